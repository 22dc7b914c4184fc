-- Articles with their units, barcodes, prices, components and accounts, and how they are grouped.

create table ARTICULO (
    ARTI_COD       varchar(15) not null,
    ARTI_DES       varchar(60) not null,
    ARTI_EXIST     char(1) default 'B' not null,
    FAIN_COD       varchar(2),
    GRIN_COD       varchar(3),
    SGIN_COD       varchar(3),
    MARC_COD       varchar(3),
    ARTI_SUBM      varchar(4),
    ARTI_DESVAR    char(1) default 'N' not null,
    ARTI_TIPO      char(1) default 'A' not null,
    ESAR_COD       char(1) default 'A',
    ARTI_FECHA     date,
    ARTI_UNIDAD    varchar(8) not null,
    TAIV_COD       integer default 0 not null,
    ARTI_PRECIO    UNSIGNED_2 default 0,
    ARTI_CONSUMO   UNSIGNED_2 default 0,
    ARTI_INALC     PERCENT_4,
    ARTI_FOMENTO   PERCENT_4,
    ARTI_PORCARAN  UNSIGNED_4,
    ARTI_INVIMA    varchar(15),
    ARTI_DESCORTA  varchar(30),
    ARTI_VALORBONO UNSIGNED_2 default 0,
    ARTI_MAX       UNSIGNED_4 default 0,
    ARTI_MIN       UNSIGNED_4 default 0,
    ARTI_DIAS      DAYS default 0,
    ARTI_DIANALIS  DAYS,
    ARTI_VIDAUTIL  DAYS,
    ARTI_TIPOCMP   char(1),
    ARTI_CALIDAD   char(1),
    ARTI_CANTMAX   UNSIGNED_4,
    ARTI_CANTSUC   char(1),
    ARTI_CONSUMIR  char(1),
    ARTI_MARGDEV   numeric(15,4),
    ARTI_FACCONS   numeric(15,4),
    ARTI_BASECONS  char(1),
    ARTI_ENSAMBLE  char(1) default 'N',
    ARTI_PRODCANT  char(1),
    ARTI_CICLO     UNSIGNED_0,
    ARTI_MERMA     PERCENT_4,
    ARTI_SOBRANTE  varchar(15),
    ARTI_PORCSOBR  UNSIGNED_4,
    ARTI_PESO      UNSIGNED_4,
    ARTI_LARGO     UNSIGNED_4,
    ARTI_ANCHO     UNSIGNED_4,
    ARTI_ALTO      UNSIGNED_4,
    ARTI_OBS       blob sub_type text,
    ARTI_FOTO      blob sub_type binary,
    ARTI_PESOAUTO  char(1),
    ARTI_DTOMAX    PERCENT_4,
    ARTI_DEC2799   char(1),
    ARTI_REUSOB    char(1),
    ARTI_SOBTOT    char(1),
    ARTI_CLASE     char(1),
    ARTI_TIENDA    char(1),
    ARTI_IMPOTRO   numeric(15,2),
    ARTI_USUARIO   varchar(10),
    constraint PK_ARTICULO primary key (ARTI_COD)
);

create table ARTICULOS_PRODUCTO (
    ARTI_COD    varchar(15) not null,
    ARPR_ITEM   integer not null,
    ARPR_CODBAR varchar(15),
    ARPR_COMP   varchar(15),
    ARPR_CANT   UNSIGNED_4,
    ARPR_UNIDAD varchar(8) not null,
    ARPR_PORC   PERCENT_4,
    ARPR_MERMA  PERCENT_4,
    constraint PK_ARTICULOS_PRODUCTO primary key (ARTI_COD, ARPR_ITEM)
);

-- whose labels are wanted: each connection has its own list
create global temporary table ARTICULOS_REPORTE (
    ARTI_COD varchar(15) not null
) on commit preserve rows;

-- what prices came to so far in the list that is being made: many articles cost the same
create global temporary table LISTED_BEFORE (
    PRICE    numeric(18,4) not null,
    LIPR_COD integer not null,
    TAIV_COD integer not null,
    ROUNDED  smallint not null,
    CONSUMED numeric(18,4) not null,
    INALC    numeric(18,4) not null,
    BARE     numeric(18,4),
    CHARGED  numeric(18,4),
    RATE     numeric(18,4),
    VAT      numeric(18,4),
    CONS     numeric(18,4),
    constraint PK_LISTED_BEFORE primary key (PRICE, LIPR_COD, TAIV_COD, ROUNDED, CONSUMED, INALC)
) on commit delete rows;

create table ARTICULO_ALERTAS (
    ARTI_COD      varchar(15) not null,
    ARTI_ITEM     integer not null,
    ARAL_MENSAJE  varchar(255),
    ARAL_FECHAINI date,
    ARAL_FECHAFIN date,
    ARAL_USUARIO  varchar(10),
    constraint PK_ARTICULO_ALERTAS primary key (ARTI_COD, ARTI_ITEM)
);

create table ARTICULO_DOCUMENTOS (
    ARTI_COD     varchar(15) not null,
    ARDO_ITEM    integer not null,
    ARDO_NOMBRE  varchar(255),
    ARDO_ARCHIVO blob sub_type binary,
    constraint PK_ARTICULO_DOCUMENTOS primary key (ARTI_COD, ARDO_ITEM)
);

create table ARTICULO_EQUIVALENCIA (
    ARTI_COD      varchar(15) not null,
    AREQ_ITEM     integer not null,
    AREQ_EQUIVALE varchar(15),
    constraint PK_ARTICULO_EQUIVALENCIA primary key (ARTI_COD, AREQ_ITEM)
);

create table BARRAS_ARTICULO (
    COBA_COD    varchar(15) not null,
    ARTI_COD    varchar(15) not null,
    COBA_DES    varchar(60) not null,
    COBA_UNIDAD varchar(8) not null,
    COBA_ACTIVO char(1) default 'S',
    constraint PK_BARRAS_ARTICULO primary key (COBA_COD)
);

create table CAMBIA_PRECIOS (
    CAPR_ID      integer not null,
    ARTI_COD     varchar(15),
    LIPR_COD     integer,
    CAPR_FECHA   date not null,
    CAPR_PRECIO  numeric(15,2),
    CAPR_USUARIO varchar(10),
    constraint PK_CAMBIA_PRECIOS primary key (CAPR_ID)
);

create table CONTABIL_ARTICULO (
    ARTI_COD        varchar(15) not null,
    COAR_CTAINV     varchar(20),
    COAR_CTAIVAC    varchar(20),
    COAR_CTAVNT     varchar(20),
    COAR_CTAIVAV    varchar(20),
    COAR_CTACOS     varchar(20),
    COAR_CTACONS    varchar(20),
    COAR_CTADEV     varchar(20),
    COAR_CTACOMP    varchar(20),
    COAR_CTAIVADV   varchar(20),
    COAR_CTAIVADC   varchar(20),
    COAR_CTARTFTE   varchar(20),
    COAR_CTARTFTEV  varchar(20),
    COAR_CTARTICA   varchar(20),
    COAR_CTARTICAV  varchar(20),
    COAR_CTAFOMENTO varchar(20),
    COAR_CTAIVADEC  varchar(20),
    COAR_RTFTE      PERCENT_4 default 0,
    COAR_RTBASE     UNSIGNED_2 default 0,
    COAR_RTCREE     PERCENT_4,
    constraint PK_CONTABIL_ARTICULO primary key (ARTI_COD)
);

create table CONTABIL_ARTICULO_NIIF (
    ARTI_COD        varchar(15) not null,
    COAR_CTAINV     varchar(20),
    COAR_CTAIVAC    varchar(20),
    COAR_CTAVNT     varchar(20),
    COAR_CTAIVAV    varchar(20),
    COAR_CTACOS     varchar(20),
    COAR_CTACONS    varchar(20),
    COAR_CTADEV     varchar(20),
    COAR_CTACOMP    varchar(20),
    COAR_CTAIVADV   varchar(20),
    COAR_CTAIVADC   varchar(20),
    COAR_CTARTFTE   varchar(20),
    COAR_CTARTFTEV  varchar(20),
    COAR_CTARTICA   varchar(20),
    COAR_CTARTICAV  varchar(20),
    COAR_CTAFOMENTO varchar(20),
    COAR_CTAIVADEC  varchar(20),
    COAR_RTFTE      PERCENT_4 default 0,
    COAR_RTBASE     UNSIGNED_2 default 0,
    COAR_RTICA      PERCENT_4,
    COAR_CTARTCREE  varchar(20),
    COAR_RTCREE     PERCENT_4,
    constraint PK_CONTABIL_ARTICULO_NIIF primary key (ARTI_COD)
);

create table DESCUENTOS (
    DCTO_ID     integer not null,
    DCTO_PORCG  PERCENT_4,
    DCTO_GRUPO  char(1) default 'N',
    DCTO_MARCA  char(1) default 'N',
    DCTO_ZONA   char(1) default 'N',
    DCTO_CANAL  char(1) default 'N',
    DCTO_ARTINI varchar(15),
    DCTO_ARTFIN varchar(15),
    DCTO_NOMBRE varchar(60),
    constraint PK_DESCUENTOS primary key (DCTO_ID)
);

create table DESCUENTOS_PRECIOS (
    DCTP_ID        integer not null,
    DCTP_NOMBRE    varchar(60),
    DCTP_PORC      PERCENT_4,
    DCTP_BASEMIN   UNSIGNED_4,
    DCTP_FAMI      varchar(2),
    DCTP_GRUPO     varchar(3),
    DCTP_MARCA     varchar(3),
    DCTP_LISTAA    integer,
    DCTP_BASEGRP   char(1),
    DCTP_FAMIBASE  varchar(2),
    DCTP_GRUPOBASE varchar(3),
    DCTP_MARCABASE varchar(3),
    DCTP_DIASEM    smallint default 0,
    DCTP_HORAINI   time default '00:00:00',
    DCTP_HORAFIN   time default '23:59:59',
    DCTP_BONOPAGO  char(1),
    constraint PK_DESCUENTOS_PRECIOS primary key (DCTP_ID)
);

create table FAMILIA_INVENTARIO (
    FAIN_COD         varchar(2) not null,
    FAIN_NOM         varchar(60),
    FAIN_BASEPRECIO  varchar(10),
    FAIN_DEC1818     char(1),
    FAIN_CTAINV      varchar(20),
    FAIN_CTAVNT      varchar(20),
    FAIN_CTADEV      varchar(20),
    FAIN_CTAIVAC     varchar(20),
    FAIN_CTAIVAV     varchar(20),
    FAIN_CTACMP      varchar(20),
    FAIN_CTACOS      varchar(20),
    FAIN_CTARTFV     varchar(20),
    FAIN_CTARTFC     varchar(20),
    FAIN_CTAIVADV    varchar(20),
    FAIN_CTAIVADC    varchar(20),
    FAIN_CTAINVNIIF  varchar(20),
    FAIN_CTAVTANIIF  varchar(20),
    FAIN_CTADEVNIIF  varchar(20),
    FAIN_CTAIVACNIIF varchar(20),
    FAIN_CTAIVAVNIIF varchar(20),
    FAIN_CTACMPNIIF  varchar(20),
    FAIN_CTACOSNIIF  varchar(20),
    FAIN_CTARTFVNIIF varchar(20),
    FAIN_CTARTFCNIIF varchar(20),
    FAIN_CTARTCRNIIF varchar(20),
    FAIN_CTARICANIIF varchar(20),
    FAIN_CTAIVDVNIIF varchar(20),
    FAIN_CTAIVDCNIIF varchar(20),
    constraint PK_FAMILIA_INVENTARIO primary key (FAIN_COD)
);

create table GRUPO_INVENTARIO (
    FAIN_COD         varchar(2) not null,
    GRIN_COD         varchar(3) not null,
    GRIN_DSCTO       PERCENT_4,
    GRIN_NOM         varchar(60),
    GRIN_COMI        PERCENT_4,
    GRIN_COMIM       UNSIGNED_2,
    GRIN_SUGAUTO     char(1),
    GRIN_IDTIENDA    integer,
    GRIN_RTFBASE     UNSIGNED_2,
    GRIN_RTFPORC     PERCENT_4,
    GRIN_IMAGEN      blob sub_type binary,
    GRIN_CTAINV      varchar(20),
    GRIN_CTAVNT      varchar(20),
    GRIN_CTADEV      varchar(20),
    GRIN_CTAIVAC     varchar(20),
    GRIN_CTAIVAV     varchar(20),
    GRIN_CTACMP      varchar(20),
    GRIN_CTACOS      varchar(20),
    GRIN_CTARTFV     varchar(20),
    GRIN_CTARTFC     varchar(20),
    GRIN_CTAIVADV    varchar(20),
    GRIN_CTAIVADC    varchar(20),
    GRIN_CTAINVNIIF  varchar(20),
    GRIN_CTAVTANIIF  varchar(20),
    GRIN_CTADEVNIIF  varchar(20),
    GRIN_CTAIVACNIIF varchar(20),
    GRIN_CTAIVAVNIIF varchar(20),
    GRIN_CTACMPNIIF  varchar(20),
    GRIN_CTACOSNIIF  varchar(20),
    GRIN_CTARTFVNIIF varchar(20),
    GRIN_CTARTFCNIIF varchar(20),
    GRIN_CTARTCRNIIF varchar(20),
    GRIN_CTARICANIIF varchar(20),
    GRIN_CTAIVDVNIIF varchar(20),
    GRIN_CTAIVDCNIIF varchar(20),
    constraint PK_GRUPO_INVENTARIO primary key (FAIN_COD, GRIN_COD)
);

create table LISTA_ARTICULOS (
    LIAR_ID     integer not null,
    LIAR_NOMBRE varchar(60),
    constraint PK_LISTA_ARTICULOS primary key (LIAR_ID)
);

create table LISTA_ARTICULOS_DET (
    LIAR_ID  integer not null,
    ARTI_COD varchar(15) not null,
    constraint PK_LISTA_ARTICULOS_DET primary key (LIAR_ID, ARTI_COD)
);

create table LISTA_PRECIOS (
    LIPR_COD       integer not null,
    LIPR_NOM       varchar(30) not null,
    SUCU_ID        integer default 0,
    LIPR_COMI      PERCENT_4 default 0,
    LIPR_COMIMONTO UNSIGNED_4 default 0,
    LIPR_DIASMAX   DAYS default 0,
    LIPR_DSCTO     PERCENT_4,
    LIPR_FECINI    date,
    LIPR_FECFIN    date,
    LIPR_DIASEM    smallint default 0,
    LIPR_HORAINI   time default '00:00:00',
    LIPR_HORAFIN   time default '23:59:59',
    LIPR_AUTO      char(1) default 'N',
    LIPR_MARGEN    numeric(18,4) default 0,
    LIPR_UTIL      numeric(18,4) default 0,
    LIPR_MODIF     char(1) default 'S',
    LIPR_PREDET    char(1),
    constraint PK_LISTA_PRECIOS primary key (LIPR_COD)
);

create table MARCAS (
    MARC_COD       varchar(3) not null,
    MARC_NOM       varchar(30) not null,
    MARC_DSCTO     PERCENT_4,
    MARC_COMIPOR   PERCENT_4,
    MARC_PROVEEDOR varchar(20),
    MARC_TIENDA    integer,
    constraint PK_MARCAS primary key (MARC_COD)
);

create table PRECIOS_ARTICULO (
    LIPR_COD       integer not null,
    ARTI_COD       varchar(15) not null,
    PRAR_FIJO      UNSIGNED_4 default 0,
    PRAR_MARGEN    numeric(18,4),
    PRAR_UTIL      numeric(18,4),
    PRAR_AUTO      char(1) default 'N',
    PRAR_CONSUMO   UNSIGNED_4 default 0,
    PRAR_COMI      PERCENT_4,
    PRAR_COMIMONTO UNSIGNED_4,
    PRAR_CANTMIN   UNSIGNED_4 default 0,
    PRAR_DTO1      PERCENT_4,
    PRAR_DTO2      PERCENT_4,
    PRAR_COMIC     PERCENT_4,
    PRAR_REDON     smallint,
    PRAR_NOMBRE    varchar(60),
    constraint PK_PRECIOS_ARTICULO primary key (LIPR_COD, ARTI_COD)
);

create table PRODUCTO_MONTAJE (
    ARTI_COD     varchar(15) not null,
    PRMO_ITEM    integer not null,
    PRMO_PROCESO varchar(60),
    PRMO_MINUTOS UNSIGNED_0,
    constraint PK_PRODUCTO_MONTAJE primary key (ARTI_COD, PRMO_ITEM)
);

create table PROVEEDOR_ARTICULO (
    TERC_NIT   varchar(20) not null,
    ARTI_COD   varchar(15) not null,
    PVAR_COD   varchar(15),
    PVAR_DES   varchar(60),
    PVAR_COSTO UNSIGNED_2,
    PVAR_FECHA date,
    PVAR_TRM   UNSIGNED_4,
    constraint PK_PROVEEDOR_ARTICULO primary key (TERC_NIT, ARTI_COD)
);

create table REVISION_PRECIOS (
    RVPR_ID       integer not null,
    RVPR_PREF     varchar(4),
    RVPR_NUMERO   varchar(6),
    RVPR_FECHA    date,
    RVPR_LISTA    integer not null,
    RVPR_ANULADO  char(1) default 'N',
    RVPR_CONFIRMA char(1),
    RVPR_NUMOK    char(1),
    RVPR_FECINI   date,
    RVPR_FECFIN   date,
    RVPR_USUARIO  varchar(10),
    constraint PK_REVISION_PRECIOS primary key (RVPR_ID)
);

create table REVPRECIOS_DETALLE (
    RVPR_ID       integer not null,
    RVPD_ITEM     integer not null,
    ARTI_COD      varchar(15),
    RVPD_PRVIEJO  numeric(18,4),
    RVPR_PRNUEVO  UNSIGNED_4,
    RVPR_ANULADO  char(1) default 'N',
    RVPD_DESC     varchar(60),
    RVPD_UNIDAD   varchar(8),
    RVPD_COSTO    numeric(18,4),
    RVPD_PORC     numeric(18,4),
    RPVD_SUGERIDO numeric(18,4),
    constraint PK_REVPRECIOS_DETALLE primary key (RVPR_ID, RVPD_ITEM)
);

create table STANDS (
    ARTI_COD     varchar(15) not null,
    STAND_BODEGA varchar(2) not null,
    STAND_COD    varchar(15),
    constraint PK_STANDS primary key (ARTI_COD, STAND_BODEGA)
);

create table SUBGRUPO_INVENTARIO (
    FAIN_COD    varchar(2) not null,
    GRIN_COD    varchar(3) not null,
    SGIN_COD    varchar(3) not null,
    SGIN_NOM    varchar(60),
    SGIN_DESDE  varchar(15),
    SGIN_HASTA  varchar(15),
    SGIN_IMAGEN blob sub_type binary,
    SGIN_PMA    char(1),
    constraint PK_SUBGRUPO_INVENTARIO primary key (FAIN_COD, GRIN_COD, SGIN_COD)
);

create table SUBMARCA (
    MARC_COD   varchar(3) not null,
    SUBM_COD   varchar(4) not null,
    SUBM_DSCTO PERCENT_4,
    SUBM_NOM   varchar(60),
    constraint PK_SUBMARCA primary key (MARC_COD, SUBM_COD)
);

create table TARIFA_IVA (
    TAIV_COD         integer not null,
    TAIV_PORC        PERCENT_4,
    TAIV_NOMBRE      varchar(20),
    TAIV_CTAVTA      varchar(20),
    TAIV_CTADEV      varchar(20),
    TAIV_CTAIVACMP   varchar(20),
    TAIV_CTAIVAVNT   varchar(20),
    TAIV_CTAIVADV    varchar(20),
    TAIV_CTAIVADC    varchar(20),
    TAIV_CTAINV      varchar(20),
    TAIV_CTACOMP     varchar(20),
    TAIV_CTACOSTO    varchar(20),
    TAIV_CTAVTANIIF  varchar(20),
    TAIV_CTADEVNIIF  varchar(20),
    TAIV_CTAIVAVNIIF varchar(20),
    TAIV_CTAIVACNIIF varchar(20),
    TAIV_CTAIVDVNIIF varchar(20),
    TAIV_CTAIVDCNIIF varchar(20),
    TAIV_CTAINVNIIF  varchar(20),
    TAIV_CTACMPNIIF  varchar(20),
    TAIV_CTACOSNIIF  varchar(20),
    TAIV_TIENDA      integer,
    constraint PK_TARIFA_IVA primary key (TAIV_COD)
);

create table UNIDAD_ARTICULO (
    ARTI_COD    varchar(15) not null,
    UNAR_UNIDAD varchar(8) not null,
    UNAR_FACCAN numeric(15,4) not null,
    UNAR_FACPRE numeric(15,4) not null,
    UNAR_ACTIVA char(1) default 'S',
    UNAR_COMPRA char(1) default 'N',
    UNAR_VENTA  char(1),
    UNAR_PTOVTA char(1),
    constraint PK_UNIDAD_ARTICULO primary key (ARTI_COD, UNAR_UNIDAD)
);
