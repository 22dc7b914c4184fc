-- Vehicles, routes, route sheets and deliveries.

create table ASEGURADORA (
    ASEG_NIT    varchar(20) not null,
    ASEG_NOMBRE varchar(60),
    constraint PK_ASEGURADORA primary key (ASEG_NIT)
);

create table CARGA_REMESA (
    CGRM_ID     integer not null,
    CGRM_PREF   varchar(4),
    CGRM_NUMERO varchar(8),
    TIDO_COD    integer,
    constraint PK_CARGA_REMESA primary key (CGRM_ID)
);

create table ENTREGADORES (
    ENTG_ID     integer not null,
    ENTG_ACTIVO char(1) default 'S',
    ENTG_HORAE  time,
    ENTG_NOMBRE varchar(60),
    SUCU_ID     integer,
    PTVT_ID     integer,
    constraint PK_ENTREGADORES primary key (ENTG_ID)
);

create table ENTREGA_DOCUMENTOS (
    ENDO_IDDOC     integer not null,
    TIDO_COD       integer not null,
    ENDO_FECHAA    date,
    ENDO_HORAA     time,
    ENDO_ENCARGADO integer,
    ENDO_FECHAE    date,
    ENDO_HORAE     time,
    ENDO_OBS       blob sub_type text,
    constraint PK_ENTREGA_DOCUMENTOS primary key (ENDO_IDDOC, TIDO_COD)
);

create table MANIFIESTO_CARGA (
    MANC_ID     integer not null,
    MANC_PREF   varchar(4),
    MANC_NUMERO varchar(8),
    constraint PK_MANIFIESTO_CARGA primary key (MANC_ID)
);

create table PLANILLA_PASAJEROS (
    PLPA_ID     integer not null,
    PLPA_PREF   varchar(4),
    PLPA_NUMERO varchar(8),
    constraint PK_PLANILLA_PASAJEROS primary key (PLPA_ID)
);

create table RUTAS_ENTREGA (
    RUTA_ID  integer not null,
    RUTA_NOM varchar(60),
    VEHI_COD varchar(10),
    constraint PK_RUTAS_ENTREGA primary key (RUTA_ID)
);

create table RUTERO (
    RUTE_ID        integer not null,
    PREF_PRE       varchar(4),
    RUTE_NUMERO    varchar(6),
    RUTE_ANULADO   char(1) default 'N',
    RUTE_FECHA     date,
    RUTE_RUTA      integer,
    RUTE_ZONA      varchar(3),
    RUTE_CANAL     integer,
    RUTE_VEHICULO  varchar(10),
    RUTE_CONDUCTOR varchar(20),
    RUTE_NOMCOND   varchar(60),
    RUTE_ASEGURA   varchar(20),
    RUTE_HORA      time,
    RUTE_AUXILIAR1 varchar(20),
    RUTE_AUXILIAR2 varchar(20),
    RUTE_TRANSMIT  char(1) default 'N',
    RUTE_USUARIO   varchar(10),
    NUMOK          char(1) default 'N',
    RUTE_CONFIMADO char(1),
    RUTE_CERRADO   char(1) default 'N',
    RUTE_PREFRDC   varchar(4),
    RUTE_CAJA      integer,
    RUTE_PREFDEV   varchar(4),
    RUTE_BODEGA    varchar(2),
    RUTE_GASTOS    numeric(15,2) default 0,
    RUTE_BASEG     numeric(15,2),
    RUTE_BASEGR    numeric(15,2),
    RUTE_COMIVND   PERCENT_4,
    RUTE_COMIVGR   PERCENT_4,
    RUTE_COMIENT   PERCENT_4,
    RUTE_COMIEGR   PERCENT_4,
    RUTE_NOMVEND   varchar(60),
    RUTE_NOMENT    varchar(60),
    RUTE_HORALEG   time,
    constraint PK_RUTERO primary key (RUTE_ID)
);

create table RUTERO_DETALLE (
    RUTE_ID        integer not null,
    RUTD_ITEM      integer not null,
    RUTD_FACTID    integer not null,
    RUTD_ANULADO   char(1) default 'N',
    RUTD_RECID     integer,
    RUTD_PREF      varchar(4),
    RUTD_NUMERO    varchar(8),
    RUTD_NIT       varchar(20),
    RUTD_NOMCLI    varchar(60),
    RUTD_CONTACTO  varchar(60),
    RUTD_VEND      integer,
    RUTD_ZONA      varchar(3),
    RUTD_VALOR     numeric(15,2),
    RUTD_CAJAS     numeric(15,4),
    RUTD_FECENT    date,
    RUTD_HORAENT   time,
    RUTD_DEVCAJAS  numeric(15,4) default 0,
    RUTD_OBS       blob sub_type text,
    RUTD_TRANSMIT  char(1) default 'N',
    RUTD_ENTREGADO char(1) default 'N',
    RUTD_DEVID     integer,
    RUTF_PREFRDC   varchar(4),
    RUTD_PREFDEV   varchar(4),
    RUTD_VRRECIBO  numeric(15,2),
    RUTD_VRDEV     numeric(15,2),
    RUTD_DSCTO     numeric(15,2),
    RUTD_EXEDENTE  numeric(15,2),
    RUTD_RTFTE     numeric(15,2) default 0,
    RUTD_RTIVA     numeric(15,2) default 0,
    RUTD_RTICA     numeric(15,2) default 0,
    constraint PK_RUTERO_DETALLE primary key (RUTE_ID, RUTD_ITEM)
);

create table RUTERO_DEVOLUCION (
    RUTE_ID         integer not null,
    RUTD_ITEM       integer not null,
    RTDV_ITEDV      integer not null,
    RTDV_ARTIC      varchar(15),
    RTDV_CODBAR     varchar(15),
    RTDV_CANT       numeric(15,4),
    RTDV_UNIDAD     varchar(8),
    RTDV_FACTOR     numeric(15,4),
    RTDV_BODEGA     varchar(2),
    RTDV_LOTE       varchar(15),
    RTDV_PRUNIT     numeric(15,2),
    RTDV_DTOPORC    PERCENT_4,
    RTDV_DTOMONTO   numeric(15,2),
    RTDV_DTO1       PERCENT_4,
    RTDV_DTO2       PERCENT_4,
    RTDV_DTO3       PERCENT_4,
    RTDV_IVAPORC    PERCENT_4,
    RTDV_IVAMONTO   numeric(15,2),
    RTDV_TOTAL      numeric(15,2),
    RTDV_CONSUMO    numeric(15,2),
    RTDV_REFERENCIA varchar(60),
    RTDV_MOTIVO     integer,
    RTDV_DESC       varchar(60),
    RTDV_ANULADO    char(1) default 'N',
    RTDV_TRANSMIT   char(1) default 'N',
    constraint PK_RUTERO_DEVOLUCION primary key (RUTE_ID, RUTD_ITEM, RTDV_ITEDV)
);

create table RUTERO_OTROS_RECIBOS (
    RUTE_ID       integer not null,
    RTOR_ITERC    integer not null,
    RTOR_NUMFAC   varchar(12),
    RTOR_FACTID   integer,
    RTOR_FORMAP   integer default 1,
    RTOR_BANCO    varchar(2),
    RTOR_CUENTA   varchar(20),
    RTOR_NUMERO   varchar(20),
    RTOR_FECHA    date,
    RTOR_MONTO    numeric(15,2) default 0,
    RTOR_IVAMONTO numeric(15,2),
    RTOR_IDREC    integer,
    RTOR_ANULADO  char(1) default 'N',
    RTOR_TRANSMIT char(1) default 'N',
    constraint PK_RUTERO_OTROS_RECIBOS primary key (RUTE_ID, RTOR_ITERC)
);

create table RUTERO_RECIBO (
    RUTE_ID       integer not null,
    RUTD_ITEM     integer not null,
    RTRC_ITERC    integer not null,
    RTRC_FORMAP   integer,
    RTRC_BANCO    varchar(2),
    RTRC_CUENTA   varchar(20),
    RTRC_NUMERO   varchar(20),
    RTRC_FECHA    date,
    RTRC_MONTO    numeric(15,2),
    RTRC_IVAMONTO numeric(15,2),
    RTRC_ANULADO  char(1) default 'N',
    RTRC_TRANSMIT char(1) default 'N',
    constraint PK_RUTERO_RECIBO primary key (RUTE_ID, RUTD_ITEM, RTRC_ITERC)
);

create table RUTERO_REFACTURA (
    RUTE_ID         integer not null,
    RUTF_ITEM       integer not null,
    RUTF_IDFACT     integer,
    RUTF_ANULADO    char(1) default 'N',
    RUTE_ITEM       integer not null,
    RUTF_PREF       varchar(4),
    RUTF_VEND       integer,
    RUTF_PTVT       integer,
    RUTF_NIT        varchar(20),
    RUTF_SUCURSAL   varchar(10),
    RUTF_LIPR       integer,
    RUTF_ARTIC      varchar(15),
    RUTF_CODBAR     varchar(15),
    RUTF_DESC       varchar(60),
    RUTF_CANT       numeric(15,4),
    RUTF_FACTOR     numeric(15,4),
    RUTF_UNIDAD     varchar(8),
    RUTF_BODEGA     varchar(2),
    RUTF_LOTE       varchar(15),
    RUTF_PRUNIT     numeric(15,2),
    RUTF_DTOMONTO   numeric(15,2),
    RUTF_CONSUMO    numeric(15,2),
    RUTF_DTOPORC    PERCENT_4 default 0,
    RUTF_DTO1       PERCENT_4 default 0,
    RUTF_DTO2       PERCENT_4 default 0,
    RUTF_DTO3       PERCENT_4 default 0,
    RUTF_IVAPORC    PERCENT_4 default 0,
    RUTF_IVAMONTO   numeric(15,2),
    RUTF_TOTAL      numeric(15,2),
    RUTF_REFERENCIA varchar(60),
    RUTF_CANCELA    char(1) default 'N',
    RUTF_ABONO      numeric(15,2) default 0,
    RUTF_TRANSMIT   char(1) default 'N',
    constraint PK_RUTERO_REFACTURA primary key (RUTE_ID, RUTF_ITEM)
);

-- made by closing one sheet
create global temporary table SHEET_DOCUMENTS (
    TIDO_COD integer not null,
    ID       integer not null,
    constraint PK_SHEET_DOCUMENTS primary key (TIDO_COD, ID)
) on commit delete rows;

create table TIPO_VEHICULO (
    TIVH_COD integer not null,
    TICH_NOM varchar(30),
    constraint PK_TIPO_VEHICULO primary key (TIVH_COD)
);

create table TIQUETE_PASAJERO (
    TIQP_ID     integer not null,
    TIQP_PREF   varchar(4),
    TIQP_NUMERO varchar(8),
    constraint PK_TIQUETE_PASAJERO primary key (TIQP_ID)
);

create table TRASPORTADORES (
    TRSP_ID     integer not null,
    TRSP_NOMBRE varchar(60),
    constraint PK_TRASPORTADORES primary key (TRSP_ID)
);

create table VEHICULOS (
    VEHI_COD          varchar(10) not null,
    TERC_NIT          varchar(20) not null,
    VEHI_NUMERO       varchar(15),
    VEHI_TIPO         integer,
    VEHI_MARCA        varchar(30),
    VEHI_MODELO       varchar(30),
    VEHI_LINEA        varchar(3),
    VEHI_CAPACIDAD    UNSIGNED_0,
    VEHI_PESOV        UNSIGNED_2,
    VEHI_REGISTRONC   varchar(20),
    VEHI_SERIE        varchar(20),
    VEHI_SOATASEG     varchar(20),
    VEHI_SOAT         varchar(20),
    VEHI_CARROC       integer,
    VEHI_REPOTENCIADO varchar(4),
    VEHI_COLOR        varchar(60),
    VEHI_FECSOAT      date,
    VEHI_SEGCONTR     date,
    VEHI_SEGEXTRA     date,
    VEHI_CONDUCTOR    varchar(20),
    VEHI_TENEDOR      varchar(20),
    VEHI_ACTIVO       char(1) default 'S',
    constraint PK_VEHICULOS primary key (VEHI_COD)
);

create table VEHICULO_CARROCERIA (
    VHCA_ID  integer not null,
    VHCA_NOM varchar(60),
    constraint PK_VEHICULO_CARROCERIA primary key (VHCA_ID)
);

create table VEHICULO_LINEA (
    VHLI_COD varchar(3) not null,
    VHLI_NOM varchar(60),
    constraint PK_VEHICULO_LINEA primary key (VHLI_COD)
);

create table VEHICULO_MARCA (
    VHMA_COD varchar(3) not null,
    VHMA_NOM varchar(60),
    constraint PK_VEHICULO_MARCA primary key (VHMA_COD)
);
