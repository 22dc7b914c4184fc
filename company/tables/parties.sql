-- Third parties, customers and their branches, suppliers, sellers, collectors, zones, currencies.

create table ADMINISTRADORA (
    TERC_NIT varchar(20) not null,
    constraint PK_ADMINISTRADORA primary key (TERC_NIT)
);

create table BARRIOS (
    CIUD_COD    varchar(5) not null,
    BARR_ID     integer not null,
    BARR_NOMBRE varchar(100),
    constraint PK_BARRIOS primary key (CIUD_COD, BARR_ID)
);

create table CANAL (
    CANA_COD  integer not null,
    CANA_NOM  varchar(60) not null,
    CANA_SCAU varchar(4),
    constraint PK_CANAL primary key (CANA_COD)
);

create table CIUDADES (
    CIUD_COD    varchar(5) not null,
    CIUD_ACTIVA char(1),
    CIUD_NOM    varchar(60),
    CIUD_FLETE  UNSIGNED_4,
    CIUD_FLEMIN UNSIGNED_2,
    constraint PK_CIUDADES primary key (CIUD_COD)
);

create table CLIENTES (
    TERC_NIT           varchar(20) not null,
    CLIE_DSCTO         integer,
    CLIE_SUBCANAL      integer,
    CLIE_RUTA          integer,
    GRCA_COD           integer,
    VEND_COD           integer,
    CLIE_ESTADO        char(1) not null,
    CLIE_RTEFTE        PERCENT_2 default 0,
    CLIE_RTEIVA        PERCENT_2,
    CLIE_RTEICA        PERCENT_2,
    CLIE_RTCREE        PERCENT_4,
    CLIE_RTFTEBASE     UNSIGNED_2,
    CLIE_DTOMAX        PERCENT_2,
    CLIE_CUPO          UNSIGNED_2,
    COBR_COD           integer,
    CLIE_COD           varchar(20) not null,
    CLIE_RTICABASE     UNSIGNED_2,
    CLIE_EXENTO        char(1) default 'N',
    CLIE_DIAS          DAYS,
    CLIE_DIASBLOQ      DAYS,
    CLIE_FPAGO         smallint,
    CLIE_CONTADO       char(1),
    CLIE_RESALTAR      char(1) default 'N',
    CLIE_CALIFICA      smallint,
    LIPR_COD           integer,
    SUCU_ID            integer,
    ZONA_ID            varchar(3),
    SUBZ_COD           varchar(3),
    CLIE_CANAL         integer,
    CLIE_CODOBL        char(1) default 'N',
    CLIE_DETALLE       char(1),
    CLIE_LLAMADA       integer default 0,
    CLIE_VISITA        integer default 0,
    CLIE_ENTREGA       integer default 0,
    CLIE_SECUENCIALL   smallint,
    CLIE_SECUENCIAV    smallint,
    CLIE_SECUENCIAE    smallint,
    CLIE_INSTRUCCIONES varchar(255),
    CLIE_PEDIDOS       varchar(255),
    CLIE_INSTCARTERA   varchar(255),
    CLIE_MAILCART      varchar(100),
    CLIE_DIRE          varchar(60),
    CLIE_BARRIOE       varchar(60),
    CLIE_CODBARRIO     integer,
    CLIE_CODBARRIOE    integer,
    CLIE_BARRIO        varchar(60),
    CLIE_FECHA         date,
    CLIE_ANIV          date,
    CLIE_ULTVTA        date,
    CLIE_CAMPO1        varchar(60),
    CLIE_CAMPO2        varchar(60),
    CLIE_CAMPO3        varchar(60),
    CLIE_MONTO1        numeric(15,2),
    CLIE_MONTO2        numeric(15,2),
    CLIE_CHECK1        char(1),
    CLIE_CHECK2        char(1),
    CLIE_CHECK3        char(1),
    CLIE_CHECK4        char(1),
    CLIE_CHECK5        char(1),
    CLIE_CHECK6        char(1),
    CLIE_FOTO          blob sub_type binary,
    CLIE_LNGT          numeric(15,4),
    CLIE_LATI          numeric(15,4),
    CLIE_VALORMES      numeric(15,2),
    CLIE_FACC          integer,
    CLIE_USUARIO       varchar(10),
    constraint PK_CLIENTES primary key (TERC_NIT)
);

create table CLIENTES_PMA (
    TERC_NIT           varchar(20) not null,
    CPMA_BARRAS        varchar(20),
    CPMA_CUPO          UNSIGNED_2,
    CPMA_COMPONENTE    varchar(60),
    CPMA_BENEFICIARIOS UNSIGNED_0,
    CPMA_FECINI        date,
    CPMA_FECFIN        date,
    constraint PK_CLIENTES_PMA primary key (TERC_NIT)
);

create table CLIENTE_ACTIVOS (
    TERC_NIT    varchar(20) not null,
    ACFJ_COD    varchar(15) not null,
    CLAC_FECENT date not null,
    CLAC_OBS    varchar(60),
    CLAC_VALOR  numeric(15,2),
    CLAC_FECRET date,
    CLAC_OBSREC varchar(255),
    CLAC_IMAGEN blob sub_type binary,
    constraint PK_CLIENTE_ACTIVOS primary key (TERC_NIT, ACFJ_COD, CLAC_FECENT)
);

create table CLIENTE_SUCURSALES (
    TERC_NIT       varchar(20) not null,
    CLCU_COD       varchar(10) not null,
    SUBZ_COD       varchar(3),
    CLSU_NOMBRE    varchar(60),
    CLSU_REF       varchar(12),
    CLIE_CALIFICA  smallint,
    ZONA_ID        varchar(3),
    CLSU_SECTOR    varchar(5),
    CLSU_SUBSECT   varchar(5),
    CLSU_MICROSECT varchar(5),
    CLSU_DIR       varchar(60),
    CLSU_BARRIO    varchar(60),
    CLSU_CIUDAD    varchar(40),
    CLSU_TEL       varchar(40),
    VEND_COD       integer not null,
    COBR_COD       integer not null,
    LIPR_COD       integer,
    CLSU_VISITA    integer,
    GRCA_COD       integer,
    CLSU_SUBCENTRO varchar(4),
    CLSU_ACTIVO    char(1) default 'S',
    CLSU_OBS       blob sub_type text,
    CLSU_VALORMES  numeric(15,2),
    CLSU_LNGT      numeric(15,4),
    CLSU_LATI      numeric(15,4),
    constraint PK_CLIENTE_SUCURSALES primary key (TERC_NIT, CLCU_COD)
);

create table COBRADORES (
    COBR_COD       integer not null,
    COBR_ESTADO    char(1) default 'S',
    COBR_NOM       varchar(60) not null,
    COBR_DIRECCION varchar(60),
    COBR_TELEFONOS varchar(30),
    SUCU_ID        integer,
    COBR_CC        varchar(20),
    constraint PK_COBRADORES primary key (COBR_COD)
);

create table COMISIONES (
    VEND_COD     integer not null,
    COMI_ID      integer not null,
    COMI_INICIAL UNSIGNED_2,
    COMI_FINAL   UNSIGNED_2,
    COMI_PORC    PERCENT_2,
    constraint PK_COMISIONES primary key (VEND_COD, COMI_ID)
);

create table COMISION_COBRO (
    COBR_COD     integer not null,
    CMCB_ITEM    integer not null,
    CMCB_DIASINI DAYS,
    CMCB_DIASFIN DAYS,
    CMCB_PORC    PERCENT_2,
    constraint PK_COMISION_COBRO primary key (COBR_COD, CMCB_ITEM)
);

create table CONTACTOS_RELACION (
    CORE_ID     integer not null,
    CORE_NOM    varchar(60),
    CORE_ACTIVO char(1),
    constraint PK_CONTACTOS_RELACION primary key (CORE_ID)
);

create table DEPOSITOS (
    DETO_COD integer not null,
    TERC_NIT varchar(20),
    constraint PK_DEPOSITOS primary key (DETO_COD)
);

create table EMPLEADOS (
    TERC_NIT varchar(20) not null,
    constraint PK_EMPLEADOS primary key (TERC_NIT)
);

create table GRUPO_CARTERA (
    GRCA_COD     integer not null,
    GRCA_NOMBRE  varchar(30) not null,
    GRCA_DIAS    DAYS,
    GRCA_CARTPOS char(1),
    constraint PK_GRUPO_CARTERA primary key (GRCA_COD)
);

create table GRUPO_VENDEDOR (
    GRVR_COD    integer not null,
    GRVE_NOM    varchar(60),
    GRVE_GRUPO  varchar(60),
    GRVE_GRUPO2 varchar(60),
    GRVE_GRUPO3 varchar(60),
    constraint PK_GRUPO_VENDEDOR primary key (GRVR_COD)
);

create table MICROSECTOR (
    SECT_ID     varchar(5) not null,
    SSEC_ID     varchar(5) not null,
    MSEC_ID     varchar(5) not null,
    MSEC_NOMBRE varchar(60),
    constraint PK_MICROSECTOR primary key (SECT_ID, SSEC_ID, MSEC_ID)
);

create table NOTAS_CLIENTES (
    NOCL_ID      integer not null,
    TERC_NIT     varchar(20),
    NOCL_FECHA   date,
    TINO_COD     integer,
    NOCL_TEXTO   blob sub_type text,
    NOCL_USUARIO varchar(10),
    constraint PK_NOTAS_CLIENTES primary key (NOCL_ID)
);

create table PAISES (
    PAIS_ID  varchar(3) not null,
    PAIS_NOM varchar(60) not null,
    constraint PK_PAISES primary key (PAIS_ID)
);

create table PROVEEDORES (
    TERC_NIT          varchar(20) not null,
    PROV_COD          varchar(10),
    PROV_SIMPLIFICADO char(1),
    GRPR_COD          varchar(4),
    PROV_RETEFTE      PERCENT_4,
    PROV_RTEIVA       PERCENT_4,
    PROV_RTEICA       PERCENT_4,
    PROV_RTCREE       PERCENT_4,
    PROV_RTFTEBASE    UNSIGNED_4,
    PROV_RTICABASE    UNSIGNED_4,
    PROV_CODENTREGA   varchar(255),
    constraint PK_PROVEEDORES primary key (TERC_NIT)
);

create table SECTOR (
    SECT_ID     varchar(5) not null,
    SECT_NOMBRE varchar(60),
    constraint PK_SECTOR primary key (SECT_ID)
);

create table SUBCANAL (
    CANA_COD   integer not null,
    SUBC_COD   integer not null,
    SUBC_DSCTO PERCENT_4,
    SUBC_NOM   varchar(60),
    constraint PK_SUBCANAL primary key (CANA_COD, SUBC_COD)
);

create table SUBSECTOR (
    SECT_ID     varchar(5) not null,
    SSEC_ID     varchar(5) not null,
    SSEC_NOMBRE varchar(60),
    constraint PK_SUBSECTOR primary key (SECT_ID, SSEC_ID)
);

create table SUBZONA (
    SUBZ_COD     varchar(3) not null,
    ZONA_ID      varchar(3) not null,
    SUBZ_DTO     PERCENT_4 default 0,
    SUBZ_NOM     varchar(60),
    VEND_COD     integer,
    COBR_COD     integer,
    COND_COD     bigint,
    SUBZ_FRANJA  varchar(60),
    SUBZ_SECCION varchar(60),
    SUBZ_SUBC    varchar(4),
    SUBZ_VISITA  integer default 0,
    SUBZ_ENTREGA integer default 0,
    SUBZ_LLAMADA integer default 0,
    CRAS_ID      integer,
    SUBZ_MAPA    blob sub_type binary,
    SUBZ_OBS     blob sub_type text,
    constraint PK_SUBZONA primary key (ZONA_ID, SUBZ_COD)
);

create table TASA_CAMBIO_MONEDA (
    TACA_ID    integer not null,
    TACA_FECHA date not null,
    TIMO_COD   integer not null,
    TACA_VALOR UNSIGNED_2 not null,
    constraint PK_TASA_CAMBIO_MONEDA primary key (TACA_ID)
);

create table TERCEROS (
    TERC_NIT          varchar(20) not null,
    TERC_NOM          varchar(60) not null,
    TERC_CIU          varchar(40),
    TERC_TEL          varchar(40),
    TERC_CONTACTO     varchar(60),
    TERC_ESTADO       char(1) default 'S',
    TERC_PROV         char(1) default 'N',
    TERC_DV           varchar(2),
    TERC_TIPOID       char(1) default 'J',
    TERC_APELLIDO1    varchar(60),
    TERC_APELLIDO2    varchar(60),
    TERC_NOMBRE1      varchar(60),
    TERC_NOMBRE2      varchar(60),
    TERC_NITCONTA     varchar(20),
    TERC_DVDIAN       char(1),
    TERC_ACTIVIDAD    varchar(4),
    TERC_CLIE         char(1) default 'N',
    TERC_EMPL         char(1) default 'N',
    TERC_CONDUCTOR    char(1) default 'N',
    TERC_TRANS        char(1) default 'N',
    TERC_DEPOS        char(1) default 'N',
    TERC_ADMINI       char(1) default 'N',
    TERC_DIR          varchar(60),
    TERC_BARRIO       varchar(60),
    CIUD_COD          varchar(5),
    PAIS_ID           varchar(3) default '169',
    TERC_FAX          varchar(25),
    TERC_CEL          varchar(25),
    TERC_EMAIL        varchar(100),
    TERC_ANIV         date,
    TERC_OBS          blob sub_type text,
    TERC_EXENTO       char(1),
    TERC_SIMPLIFICA   char(1),
    TERC_CONCSH       smallint,
    TERC_CTACLIENTE   varchar(20),
    TERC_CTARTFTE     varchar(20),
    TERC_CTAVENTA     varchar(20),
    TERC_CTARTIVA     varchar(20),
    TERC_CTARTICA     varchar(20),
    TERC_CTARCREE     varchar(20),
    TERC_CTAPROV      varchar(20),
    TERC_CTAEMPL      varchar(20),
    TERC_CTACLIENIIF  varchar(20),
    TERC_CTAPROVNIIF  varchar(20),
    TERC_CTARFTENIIF  varchar(20),
    TERC_CTARIVANIIF  varchar(20),
    TERC_CTARICANIIF  varchar(20),
    TERC_CTARCREENIIF varchar(20),
    TERC_CTAVTANIIF   varchar(20),
    TERC_LICVEN       date,
    TERC_CATEGORIA    varchar(20),
    TERC_USUARIO      varchar(10),
    constraint PK_TERCEROS primary key (TERC_NIT)
);

create table TERCEROS_CONTACTOS (
    TERC_NIT         varchar(20) not null,
    TECC_ITEM        integer not null,
    TECC_IDENTIFICA  varchar(20),
    TECC_NOMBRE      varchar(60),
    CORE_ID          integer,
    TECC_CARGO       varchar(60),
    TECC_TELEFONOS   varchar(40),
    TECC_DIR         varchar(60),
    TECC_EMAIL       varchar(100),
    TECC_FAX         varchar(40),
    TECC_CEL         varchar(40),
    TECC_ANIVERSARIO date,
    constraint PK_TERCEROS_CONTACTOS primary key (TERC_NIT, TECC_ITEM)
);

create table TERCERO_DOCUMENTOS (
    TERC_NIT     varchar(20) not null,
    TEDO_ITEM    integer not null,
    TEDO_NOMBRE  varchar(255),
    TEDO_ARCHIVO blob sub_type binary,
    constraint PK_TERCERO_DOCUMENTOS primary key (TERC_NIT, TEDO_ITEM)
);

create table TIPOS_MONEDA (
    TIMO_COD    integer not null,
    TIMO_NOMBRE varchar(60),
    constraint PK_TIPOS_MONEDA primary key (TIMO_COD)
);

create table TIPO_ID (
    TIID_COD    char(1) not null,
    TIID_NOM    varchar(30),
    TIID_CODIGO integer,
    constraint PK_TIPO_ID primary key (TIID_COD)
);

create table TRANSPORTADORES_INTERNAC (
    TERC_NIT varchar(20) not null,
    constraint PK_TRANSPORTADORES_INTERNAC primary key (TERC_NIT)
);

create table VENDEDORES (
    VEND_COD       integer not null,
    VEND_NOMBRE    varchar(60) not null,
    VEND_ESTADO    char(1) default 'A' not null,
    VEND_NIT       varchar(20),
    VEND_DIRECCION varchar(60),
    VEND_TELEFONOS varchar(30),
    VEND_EMAIL     varchar(100),
    PTVT_ID        integer,
    SUCU_ID        integer,
    VEND_GRUPO     integer,
    VEND_CONTADO   char(1) default 'N',
    VEND_AHORRO    PERCENT_4,
    VEND_AHORROMIN UNSIGNED_2,
    VEND_SUBSIDIO  UNSIGNED_2,
    PROY_COD       varchar(4),
    CENT_COD       varchar(4),
    VEND_CC        varchar(20),
    constraint PK_VENDEDORES primary key (VEND_COD)
);

create table VENDEDORES_ZONAS (
    VEND_COD integer not null,
    ZONA_ID  varchar(3) not null,
    SUBZ_COD varchar(3) not null,
    constraint PK_VENDEDORES_ZONAS primary key (VEND_COD, ZONA_ID, SUBZ_COD)
);

create table VENDEDOR_COMISION_SALARIO (
    VEND_COD     integer not null,
    VCSA_ITEM    integer not null,
    VCSA_DESDE   UNSIGNED_2,
    VCSA_HASTA   UNSIGNED_2,
    VCSA_SALARIO UNSIGNED_2,
    constraint PK_VENDEDOR_COMISION_SALARIO primary key (VEND_COD, VCSA_ITEM)
);

create table VENDEDOR_META (
    VEND_ID        integer not null,
    VEME_FECHA     date not null,
    VEME_META      UNSIGNED_2 default 0,
    VEME_COMIPOR   PERCENT_4,
    VEME_COMIMONTO UNSIGNED_2,
    VEME_COMIBASE  UNSIGNED_2,
    constraint PK_VENDEDOR_META primary key (VEND_ID, VEME_FECHA)
);

create table ZONAS (
    ZONA_ID          varchar(3) not null,
    ZONA_NOM         varchar(60) not null,
    SUCU_ID          integer,
    ZONA_CTAVENTAS   varchar(20),
    ZONA_CTACLIENTE  varchar(20),
    ZONA_CTARTFTE    varchar(20),
    ZONA_CTARIVA     varchar(20),
    ZONA_CTARICA     varchar(20),
    ZONA_CTAANTI     varchar(20),
    ZONA_SUPERVISOR  varchar(20),
    ZONA_NOMSUPER    varchar(60),
    ZONA_CENTRO      varchar(4),
    ZONA_BODEGA      varchar(2),
    ZONA_COMV        PERCENT_4,
    ZONA_COMVG       PERCENT_4,
    ZONA_COMVR       PERCENT_4,
    ZONA_COMVRG      PERCENT_4,
    ZONA_COME        PERCENT_4,
    ZONA_COMEG       PERCENT_4,
    ZONA_COMER       PERCENT_4,
    ZONA_COMERG      PERCENT_4,
    ZONA_MAPA        blob sub_type binary,
    ZONA_FRANJA      varchar(60),
    ZONA_SECC        varchar(60),
    ZONA_CTAVTANIIF  varchar(20),
    ZONA_CTACLIENIIF varchar(20),
    ZONA_CTARFTENIIF varchar(20),
    ZONA_CTARIVANIIF varchar(20),
    ZONA_CTARICANIIF varchar(20),
    ZONA_CTAANTINIIF varchar(20),
    constraint PK_ZONAS primary key (ZONA_ID)
);

create table ZONA_LEGALIZA (
    ZONA_ID   varchar(3) not null,
    ZOLE_DIA  smallint not null,
    ZOLE_HORA time,
    constraint PK_ZONA_LEGALIZA primary key (ZONA_ID, ZOLE_DIA)
);
