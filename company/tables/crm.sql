-- Prospects, events and commitments, sales budgets, loyalty points, raffles.

create table COMISIONES_PUNTOS (
    COPU_COD      varchar(2) not null,
    COPU_FACTOR   UNSIGNED_4,
    COPU_FACTORCL UNSIGNED_4,
    constraint PK_COMISIONES_PUNTOS primary key (COPU_COD)
);

create table CRM_AGRUPACION (
    CRAG_ID     integer not null,
    CRAG_NOMBRE varchar(60),
    constraint PK_CRM_AGRUPACION primary key (CRAG_ID)
);

create table CRM_ASESOR (
    CRAS_ID     integer not null,
    CRAS_NOMBRE varchar(60),
    CRAS_ACTIVO char(1),
    constraint PK_CRM_ASESOR primary key (CRAS_ID)
);

create table CRM_CAMPANA (
    CRCM_ID      integer not null,
    CRCM_NOMBRE  varchar(60),
    CRCM_ABIERTA char(1),
    constraint PK_CRM_CAMPANA primary key (CRCM_ID)
);

create table CRM_CAMPANA_MOTIVOS (
    CRCM_ID   integer not null,
    CRMO_ITEM integer not null,
    CREM_ID   integer,
    constraint PK_CRM_CAMPANA_MOTIVOS primary key (CRCM_ID, CRMO_ITEM)
);

create table CRM_CLASE (
    CRCL_ID     varchar(20) not null,
    CRCL_NOMBRE varchar(60),
    constraint PK_CRM_CLASE primary key (CRCL_ID)
);

create table CRM_CLIENTES (
    CRCL_NIT       varchar(20) not null,
    CRCL_DV        char(1),
    CRCL_TIPOID    char(1) default 'J',
    CRCL_NOM       varchar(60) not null,
    CRCL_APELLIDO1 varchar(60),
    CRCL_APELLIDO2 varchar(60),
    CRCL_NOMBRE1   varchar(60),
    CRCL_NOMBRE2   varchar(60),
    CRCL_CONTACTO  varchar(60),
    CRCL_CLASE     varchar(20),
    CRCL_TIPORELA  integer,
    CRCL_ESTERCERO char(1) default 'N',
    CRCL_DIR       varchar(60),
    CRCL_BARRIO    varchar(60),
    CRCL_DIRE      varchar(60),
    CRCL_BARRIOE   varchar(60),
    CIUD_COD       varchar(5),
    CRCL_CIU       varchar(40),
    CRCL_PAIS      varchar(3) default '169',
    CRCL_TEL       varchar(40),
    CRCL_CEL       varchar(25),
    CRCL_FAX       varchar(25),
    CRCL_EMAIL     varchar(100),
    CRCL_MAILCART  varchar(100),
    CRCL_OBS       blob sub_type text,
    CRCL_AGRUPA    integer,
    CRCL_CAMPO1    varchar(60),
    CRCL_CAMPO2    varchar(60),
    CRCL_CAMPO3    varchar(60),
    CRCL_FECHA1    date,
    CRCL_FECHA2    date,
    CRCL_MONTO1    numeric(15,2),
    CRCL_MONTO2    numeric(15,2),
    CRCL_MONTO3    numeric(15,2),
    CRCL_CHECK1    char(1) default 'N',
    CRCL_CHECK2    char(1) default 'N',
    CRCL_CHECK3    char(1) default 'N',
    CRCL_CHECK4    char(1) default 'N',
    CRCL_CHECK5    char(1) default 'N',
    CRCL_CHECK6    char(1) default 'N',
    CRCL_FOTO      blob sub_type binary,
    CRCL_ESTADO    integer default 1,
    CRCL_USUARIO   varchar(10),
    CRCL_REPLICA   char(1),
    CRCL_ANIV      date,
    CRCL_CALIFICA  smallint,
    CRCL_NITCNT    varchar(20),
    ZONA_COD       varchar(2),
    VEND_COD       integer,
    COBR_COD       integer,
    constraint PK_CRM_CLIENTES primary key (CRCL_NIT)
);

create table CRM_COMPROMISOS (
    CRCO_ID        integer not null,
    CRCO_NIT       varchar(20) not null,
    CRCO_ASESOR    integer,
    CRCO_OBS       varchar(255),
    CRCO_FECHA     date,
    CRCO_HORA      time,
    CRCO_TIPO      integer default 1,
    CRCO_CUMPLIDO  char(1) default 'N',
    CRCO_HORAAVISO time,
    CRCO_CONTACTO  integer,
    CRCO_ANULADO   char(1) default 'N',
    CRCO_PRIORIDAD char(1),
    CRCO_FECREG    date default current_date,
    CRCO_USUARIO   varchar(10),
    constraint PK_CRM_COMPROMISOS primary key (CRCO_ID)
);

create table CRM_CONTACTOS (
    CRCO_ID     integer not null,
    CRCO_NOMBRE varchar(60),
    CRCL_NIT    varchar(20),
    constraint PK_CRM_CONTACTOS primary key (CRCO_ID)
);

create table CRM_ESTADO (
    CRES_ID     integer not null,
    CRES_NOMBRE varchar(60),
    CRES_COLOR  varchar(30),
    constraint PK_CRM_ESTADO primary key (CRES_ID)
);

create table CRM_EVENTOS (
    CREV_ID        integer not null,
    CREV_TIPO      integer,
    CREV_ORIGEN    integer,
    CREV_FECHA     date,
    CREV_HORA      time,
    CREV_MOTIVO    integer,
    CREV_ASESOR    integer,
    CREV_VALOR     numeric(15,2),
    CREV_EXPLICA   varchar(255),
    CREV_OBS       blob sub_type text,
    CREV_ACTIVIDAD integer,
    CRCL_NIT       varchar(20),
    CREV_ANULADO   char(1) default 'N',
    CREV_PRODUCTO  integer,
    CREV_PRIORIDAD smallint,
    CREV_RESPUESTA integer,
    CRCL_CONTACTO  integer,
    CREV_SOLUCION  varchar(512),
    CRCM_ID        integer,
    CREV_ESTADO    char(1),
    CREV_SUCURSAL  varchar(10),
    constraint PK_CRM_EVENTOS primary key (CREV_ID)
);

create table CRM_EVENTO_MOTIVO (
    CREM_ID      integer not null,
    CREM_NOMBRE  varchar(60),
    CREM_GENERAL char(1),
    CREM_ACTIVO  char(1) default 'S',
    constraint PK_CRM_EVENTO_MOTIVO primary key (CREM_ID)
);

create table CRM_EVENTO_RESPUESTA (
    CRER_ID      integer not null,
    CRER_NOMBRE  varchar(60),
    CRER_COLOR   varchar(30),
    CRER_GENERAL char(1),
    CRER_ACTIVO  char(1),
    CREM_ID      integer,
    constraint PK_CRM_EVENTO_RESPUESTA primary key (CRER_ID)
);

create table CRM_PRODUCTOS (
    CRPR_ID          integer not null,
    CRPR_NOMBRE      varchar(60) not null,
    CRPR_ACTIVO      char(1) default 'S',
    CRPR_DESC        varchar(255),
    CRPR_FOTO        blob sub_type binary,
    CRPR_ARCHIVO     varchar(255),
    CRPR_TEXTO       blob sub_type binary,
    constraint PK_CRM_PRODUCTOS primary key (CRPR_ID)
);

create table CRM_SUBPRODUCTOS (
    CRSP_ID          integer not null,
    CRSP_ITEM        integer not null,
    CRSP_NOMBRE      varchar(60),
    CRSP_CODIGO      varchar(15),
    CRSP_ACTIVO      char(1) default 'S',
    CRSP_TEXTO       blob sub_type text,
    CRSP_FOTO        blob sub_type binary,
    CRSP_DESCRIPCION varchar(255),
    constraint PK_CRM_SUBPRODUCTOS primary key (CRSP_ID, CRSP_ITEM)
);

create table CRM_TIPOCONTACTO (
    CRTC_ID     integer not null,
    CRTC_NOMBRE varchar(60) not null,
    constraint PK_CRM_TIPOCONTACTO primary key (CRTC_ID)
);

create table CRM_TIPOEVENTO (
    CRTE_ID      integer not null,
    CRTE_NOMBRE  varchar(60),
    CRTE_INTERNO char(1),
    constraint PK_CRM_TIPOEVENTO primary key (CRTE_ID)
);

create table CRM_TIPORELACION (
    CRTR_ID     integer not null,
    CRTR_NOMBRE varchar(60) not null,
    constraint PK_CRM_TIPORELACION primary key (CRTR_ID)
);

create table HISTORICO_VENTAS (
    HIVE_ANO   integer not null,
    HIVE_MES   MONTH_OF_YEAR not null,
    SUCU_ID    integer not null,
    HIVE_VENTA numeric(15,2),
    constraint PK_HISTORICO_VENTAS primary key (HIVE_ANO, HIVE_MES, SUCU_ID)
);

create table PRESUPUESTO_VENTA (
    PRVE_ID      integer not null,
    PRVE_FECINI  date not null,
    PRVE_FECFIN  date not null,
    PRVE_CANAL   integer,
    PRVE_AGENCIA integer,
    PRVE_TIPO    char(1),
    PRVE_CRECE   numeric(15,4),
    constraint PK_PRESUPUESTO_VENTA primary key (PRVE_ID)
);

create table PRESUPUESTO_VENTAS (
    VEND_COD       integer not null,
    PRVE_ANO       integer not null,
    PRVE_MES       MONTH_OF_YEAR not null,
    PRVE_VENTA     UNSIGNED_2,
    PRVE_RECAUDO   UNSIGNED_2,
    PRVE_PENDIENTE numeric(15,2) default 0,
    PRVE_PENDRECA  numeric(15,2),
    constraint PK_PRESUPUESTO_VENTAS primary key (VEND_COD, PRVE_ANO, PRVE_MES)
);

create table PRESUPUESTO_VENTA_ARTICULO (
    PRVE_ID       integer not null,
    PRVZ_ITEM     integer not null,
    PRVA_ARTICULO varchar(15) not null,
    PRVA_META     UNSIGNED_2,
    constraint PK_PRESUPUESTO_VENTA_ARTICULO primary key (PRVE_ID, PRVZ_ITEM, PRVA_ARTICULO)
);

create table PRESUPUESTO_VENTA_ZONA (
    PRVE_ID       integer not null,
    PRVZ_ITEM     integer not null,
    PRVZ_AGENCIA  integer not null,
    PRVZ_DISTRITO varchar(3) not null,
    PRVZ_ZONA     varchar(3) not null,
    PRVZ_META     UNSIGNED_2,
    PRVZ_CANAL    integer,
    constraint PK_PRESUPUESTO_VENTA_ZONA primary key (PRVE_ID, PRVZ_ITEM)
);

create table PUNTOS_ARTICULOS (
    PTAR_COD    varchar(15) not null,
    PTAR_FACTOR UNSIGNED_0,
    constraint PK_PUNTOS_ARTICULOS primary key (PTAR_COD)
);

create table PUNTOS_CLIENTE (
    PTCL_ID      integer not null,
    PTCL_NIT     varchar(20) not null,
    PTCL_FECHA   date,
    PTCL_TIPODOC integer,
    PTCL_IDDOC   integer,
    PTCL_DB      numeric(15,2),
    PTCL_CR      numeric(15,2),
    PTCL_SALDO   numeric(15,2),
    constraint PK_PUNTOS_CLIENTE primary key (PTCL_ID)
);

create table PUNTOS_DIASESPECIAL (
    PTDE_ID     integer not null,
    PTDE_FECINI date,
    PTDE_FECFIN date,
    PTDE_HORINI time,
    PTDE_HORFIN time,
    PTDE_FACTOR UNSIGNED_0,
    constraint PK_PUNTOS_DIASESPECIAL primary key (PTDE_ID)
);

create table PUNTOS_PREMIOS (
    PTPR_COD    varchar(15) not null,
    PTPR_NOMBRE varchar(60),
    PTPR_INVEN  char(1),
    PTPR_ACTIVO char(1) default 'S',
    PTPR_PUNTOS UNSIGNED_0,
    constraint PK_PUNTOS_PREMIOS primary key (PTPR_COD)
);

create table PUNTOS_REDENCION (
    PTRE_ID      integer not null,
    PTRE_ANULADO char(1) default 'N',
    PTRE_NUMERO  varchar(6) not null,
    PTRE_FECHA   date,
    PTRE_NIT     varchar(20),
    PTPR_COD     varchar(15),
    PTRE_PUNTOS  UNSIGNED_0,
    PREF_PRE     varchar(4),
    constraint PK_PUNTOS_REDENCION primary key (PTRE_ID)
);

create table PUNTOS_VENDEDOR (
    PTVT_ID      integer not null,
    VEND_COD     integer not null,
    PTVT_FECHA   date,
    PTVT_TIPODOC integer,
    PTVT_IDDOC   integer,
    PTVT_ITEM    integer,                                 -- of the receipt
    PTVT_DB      numeric(15,4),
    PTVT_CR      numeric(15,4),
    PTVT_SALDO   numeric(15,4),
    constraint PK_PUNTOS_VENDEDOR primary key (PTVT_ID)
);

create table PUNTOS_VEND_REDENCION (
    PTVR_ID      integer not null,
    PTVR_NUMERO  varchar(6),
    PTVR_FECHA   date,
    PTVR_VEND    integer,
    PTVR_PUNTOS  UNSIGNED_2,
    PTVR_ANULADO char(1) default 'N',
    PTVR_PREMIO  varchar(60),
    constraint PK_PUNTOS_VEND_REDENCION primary key (PTVR_ID)
);

create table SORTEOS_CONFIGURACION (
    SORC_ID      integer not null,
    SORC_PREMIO  varchar(60),
    SORC_TEXTO   blob sub_type text,
    SORC_FECINI  date,
    SORC_FECFIN  date,
    SORC_FECHA   date,
    SORC_TOTMIN  UNSIGNED_2,
    SORC_PREF    varchar(4),
    SORC_GRIN    varchar(3),
    SORC_FAIN    varchar(2),
    SORC_SGIN    varchar(3),
    SORC_MARC    varchar(3),
    SORC_ARTI    varchar(15),
    SORC_UNASOLA char(1) default 'N',
    constraint PK_SORTEOS_CONFIGURACION primary key (SORC_ID)
);

create table SORTEO_FACTURA (
    SORT_ID     integer not null,
    SORT_PREF   varchar(4),
    SORT_NUMERO varchar(6),
    SORT_NOMBRE varchar(60),
    SORT_DIR    varchar(60),
    SORT_TEL    varchar(40),
    SORT_CC     varchar(20),
    SORT_MONTO  numeric(15,2),
    FACT_ID     integer,
    constraint PK_SORTEO_FACTURA primary key (SORT_ID)
);

create table RETURNED_BALLOTS (                           -- that came back with the goods: nobody else gets their numbers
    SORT_PREF   varchar(4) not null,
    SORT_NUMERO varchar(6) not null,
    FACT_ID     integer,
    constraint PK_RETURNED_BALLOTS primary key (SORT_PREF, SORT_NUMERO)
);
