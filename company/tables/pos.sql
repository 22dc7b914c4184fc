-- Points of sale and their daily operation.

create table ACTIVA_PTOVTA (
    PTVT_COD   integer not null,
    ACPV_FECHA date not null,
    ACPV_COCHE varchar(10),
    constraint PK_ACTIVA_PTOVTA primary key (PTVT_COD, ACPV_FECHA)
);

create table CIERRE_OPERDIA (
    CIOP_ID         integer not null,
    CIOP_PREF       varchar(4),
    CIOP_NUMERO     varchar(8),
    CIOP_FECHA      date,
    CIOP_DTOMENAJE  numeric(18,2),
    CIOP_IDFACM     integer,
    CIOP_ANULADO    char(1) default 'N',
    CIOP_OBSEQUIOS  numeric(15,2),
    CIOP_IDFACO     integer,
    PTVT_ID         integer,
    VEND_COD        integer,
    INOP_ID         integer,
    CIOP_VENTA      numeric(15,2),
    CIOP_IVA        numeric(15,2),
    CIOP_COMISION   numeric(15,2),
    CIOP_SUBSIDIO   numeric(15,2),
    CIOP_AHORRO     numeric(15,2),
    CIOP_DTOSURTIDO numeric(15,2),
    CIOP_RTICAPORC  PERCENT_2,
    CIOP_RTICA      numeric(15,2),
    CIOP_ARRIENDO   numeric(15,2),
    CIOP_DESCUADRE  numeric(15,2),
    CIOP_APAGAR     numeric(15,2),
    CIOP_ENTREGAR   numeric(15,2),
    CIOP_IDFACV     integer,
    CIOP_IDFACF     integer,
    CIOP_COMANDAINI integer,
    CIOP_COMANDAFIN integer,
    CIOP_OBS        blob sub_type text,
    constraint PK_CIERRE_OPERDIA primary key (CIOP_ID)
);

create table CIERRE_OPERDIA_MENAJE (
    CIOP_ID integer not null
);

create table CIERRE_OPERDIA_SURTIDO (
    CIOP_ID integer not null
);

create table CIERRE_OPERDIA_VENTA (
    CIOP_ID integer not null
);

create table INICIO_OPERDIA (
    INOP_ID      integer not null,
    INOP_PREF    varchar(4),
    INOP_NUMERO  varchar(8),
    INOP_FECHA   date,
    PTVT_ID      integer,
    VEND_COD     integer,
    INOP_OBS     blob sub_type text,
    INOP_ANULADO char(1) default 'N',
    INOP_FACARR  integer,
    constraint PK_INICIO_OPERDIA primary key (INOP_ID)
);

create table INICIO_OPERDIA_MENAJE (
    INOP_ID integer not null
);

create table INICIO_OPERDIA_SURTIDO (
    INOP_ID integer not null
);

create table PUNTO_VENTA (
    PTVT_ID        integer not null,
    SUCU_ID        integer,
    PTVT_NOM       varchar(60),
    PTVT_ACTIVO    char(1),
    PREF_PRE       varchar(4),
    BODE_COD       varchar(2),
    PTVT_FECCIE    date,
    PTVT_MODPREC   char(1),
    TERC_NIT       varchar(20),
    PTVT_BALFACTOR UNSIGNED_4,
    PTVT_DEC2799   char(1),
    CAJA_ID        integer,
    PTVT_RESP      varchar(60),
    PTVT_COLOR     integer,
    constraint PK_PUNTO_VENTA primary key (PTVT_ID)
);

create table REABASTECIMIENTO (
    REAB_ID      integer not null,
    PREF_PRE     varchar(4),
    REAB_NUMERO  varchar(8),
    REAB_FECHA   date,
    REAB_CONC    varchar(60),
    BODE_COD     varchar(2),
    PTVT_ID      integer,
    VEND_COD     integer,
    TERC_NIT     varchar(20),
    REAB_OBS     blob sub_type text,
    REAB_ANULADO char(1) default 'N',
    constraint PK_REABASTECIMIENTO primary key (REAB_ID)
);

create table REABASTECIMIENTO_DETALLE (
    REAB_ID integer not null
);
