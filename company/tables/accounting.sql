-- Charts of accounts, cost centres, vouchers of both books, posting interfaces, fixed assets.

create table ACTIVOS_CENTROS (
    ACFJ_COD    varchar(15) not null,
    ACCE_ITEM   integer not null,
    ACCE_PROY   varchar(4),
    ACCE_CENTRO varchar(4),
    ACCE_SUBCEN varchar(4),
    ACCE_PORC   PERCENT_4,
    constraint PK_ACTIVOS_CENTROS primary key (ACFJ_COD, ACCE_ITEM)
);

create table ACTIVOS_DOCUMENTOS (
    ACFJ_COD     varchar(15) not null,
    ACDO_ITEM    integer not null,
    ACDO_NOMBRE  varchar(255),
    ACDO_ARCHIVO blob sub_type binary,
    constraint PK_ACTIVOS_DOCUMENTOS primary key (ACFJ_COD, ACDO_ITEM)
);

create table ACTIVOS_FIJOS (
    ACFJ_COD        varchar(15) not null,
    ACFJ_DESC       varchar(60),
    ACFJ_MARCA      varchar(60),
    ACFJ_MODELO     varchar(60),
    ACFJ_FECING     date,
    ACFJ_FECGAR     date,
    ACFJ_ACTIVO     char(1) default 'S',
    ACFJ_DEP        char(1) default 'S',
    ACFJ_OBS        blob sub_type text,
    ACGR_ID         integer,
    ACSG_ID         integer,
    ACFJ_MESDEP     DAYS,
    ACFJ_CTACONTA   varchar(20),
    ACFJ_CTADEPD    varchar(20),
    ACFJ_CTADEPC    varchar(20),
    ACFJ_CTAIVA     varchar(20),
    ACFJ_DEPNIIF    DAYS,
    ACFJ_RESCATE    UNSIGNED_2,
    ACFJ_CTANIIF    varchar(20),
    ACFJ_CTANIIFD   varchar(20),
    ACFJ_CTANIIFC   varchar(20),
    ACFJ_CTADETERD  varchar(20),
    ACFJ_CTADETERC  varchar(20),
    ACFJ_CTAIVANIIF varchar(20),
    ACFJ_TIPO       char(1),
    ACFJ_SERIAL     varchar(15),
    ACFJ_UBICA      varchar(60),
    ACFJ_UNITOT     UNSIGNED_0,
    ACFJ_UNIDADES   char(1),
    ACFJ_VRORIG     numeric(15,2),
    constraint PK_ACTIVOS_FIJOS primary key (ACFJ_COD)
);

create table ACTIVOS_FIJOS_VALOR (
    ACFJ_COD       varchar(15) not null,
    ACFV_FECHA     varchar(8) not null,
    ACFV_VALOR     numeric(15,2),
    ACFV_VRUSO     numeric(15,2),
    ACFJ_CSUSO     numeric(15,2),
    ACFV_PRVENTA   numeric(15,2),
    ACFV_CSVENTA   numeric(15,2),
    ACFV_VRRECUP   numeric(15,2),
    ACFV_DIFER     numeric(15,2),
    TICO_COD       varchar(3),
    PRCO_PREF      varchar(4),
    ENCO_NUMERO    varchar(8),
    ACFV_CONC      varchar(60),
    ACFV_IDCOMP    integer,
    ACFV_OBS       varchar(255),
    ACFV_DOCUMENTO blob sub_type binary,
    constraint PK_ACTIVOS_FIJOS_VALOR primary key (ACFJ_COD, ACFV_FECHA)
);

create table ACTIVOS_GRUPOS (
    ACGR_ID      integer not null,
    ACGR_NOM     varchar(60),
    ACGR_MESDEP  DAYS,
    ACGR_MESDEPN DAYS,
    ACGR_DEP     char(1),
    ACGR_TIPODEP integer,
    constraint PK_ACTIVOS_GRUPOS primary key (ACGR_ID)
);

create table ACTIVOS_SUBGRUPO (
    ACGR_ID     integer not null,
    ACSG_ID     integer not null,
    ACSG_NOMBRE varchar(60),
    constraint PK_ACTIVOS_SUBGRUPO primary key (ACGR_ID, ACSG_ID)
);

create table CENTROS (
    PROY_COD varchar(4) not null,
    CENT_COD varchar(4) not null,
    CENT_NOM varchar(60) not null,
    constraint PK_CENTROS primary key (PROY_COD, CENT_COD)
);

create table COMPROBANTE_DETALLE (
    ENCO_CONSEC      integer not null,
    CODE_ITEM        integer not null,
    CUEN_COD         varchar(20) not null,
    TERC_NIT         varchar(20),
    PROY_COD         varchar(4),
    CENT_COD         varchar(4),
    SUBC_COD         varchar(4),
    CODE_CONCEPTO    varchar(60),
    CONC_COD         varchar(4),
    CODE_REFER       varchar(8),
    CODE_BASE        numeric(18,2),
    CODE_PORC        PERCENT_4,
    CODE_DEBITO      numeric(18,2),
    CODE_CREDITO     numeric(18,2),
    CODE_DESCONTABLE char(1) default 'S',
    ARTI_COD         varchar(15),
    CNDE_DOCNUMERO   varchar(10),
    CNDE_DOCAPLICA   varchar(10),
    CODE_TIPONUE     integer,
    CODE_TIPOAPL     integer,
    DOCO_VENCE       varchar(8),
    CODE_DEUDA       char(1),                             -- as CNDE_DEUDA
    constraint PK_COMPROBANTE_DETALLE primary key (ENCO_CONSEC, CODE_ITEM)
);

create table COMPROBANTE_DETALLE_NIIF (
    ENCO_CONSEC      integer not null,
    CODE_ITEM        integer not null,
    CUEN_COD         varchar(20) not null,
    TERC_NIT         varchar(20),
    PROY_COD         varchar(4),
    CENT_COD         varchar(4),
    SUBC_COD         varchar(4),
    CODE_CONCEPTO    varchar(60),
    CONC_COD         varchar(4),
    CODE_REFER       varchar(8),
    CODE_BASE        numeric(18,2),
    CODE_PORC        PERCENT_4,
    CODE_DEBITO      numeric(18,2),
    CODE_CREDITO     numeric(18,2),
    CODE_DESCONTABLE char(1) default 'S',
    ARTI_COD         varchar(15),
    CNDE_DOCNUMERO   varchar(10),
    CNDE_DOCAPLICA   varchar(10),
    CODE_TIPONUE     integer,
    CODE_TIPOAPL     integer,
    DOCO_VENCE       varchar(8),
    CODE_DEUDA       char(1),
    constraint PK_COMPROBANTE_DETALLE_NIIF primary key (ENCO_CONSEC, CODE_ITEM)
);

create table COMPROBANTE_ENCABEZADO (
    ENCO_CONSEC   integer not null,
    ENCO_TIPOREF  integer,
    ENCO_IDREF    integer,
    TICO_COD      varchar(3) not null,
    PRCO_PREF     varchar(4) not null,
    ENCO_NUMERO   varchar(6) not null,
    ENCO_FECHA    varchar(8) not null,
    ENCO_CONCEPTO varchar(60),
    ENCO_REFER    varchar(8),
    ENCO_USUARIO  varchar(10),
    TERC_NIT      varchar(20),
    ENCO_NOMTERC  varchar(60),
    ENCO_MONTO    numeric(18,2),
    ENCO_REPNIIF  char(1),
    ENCO_MANDANTE varchar(20),
    constraint PK_COMPROBANTE_ENCABEZADO primary key (ENCO_CONSEC)
);

create table CONCEPTO_CONTABLE (
    CONC_COD    varchar(4) not null,
    CONC_NOMBRE varchar(60),
    constraint PK_CONCEPTO_CONTABLE primary key (CONC_COD)
);

create table CONTABILIZACION (
    CNTB_ID        integer not null,
    CNTB_TIPOREF   integer,
    CNTB_IDREF     integer,
    CNTB_PREFREF   varchar(4) not null,
    CNTB_NUMREF    varchar(8) not null,
    CNTB_FECHA     varchar(8),
    CNTB_TIPOCOMP  varchar(3),
    CNTB_PREFCNT   varchar(4),
    CNTB_NUMERO    varchar(8),
    CNTB_CONCEPTO  varchar(60),
    CNTB_REF       varchar(20),
    CNTB_PROCESADO char(1),
    CNTB_INTERFAZ  integer,                               -- that wrote them
    constraint PK_CONTABILIZACION primary key (CNTB_ID)
);

create table CONTABILIZACION_DET (
    CNTB_ID         integer not null,
    CNDE_ITEM       integer not null,
    CNDE_CUENTA     varchar(20) not null,
    CNDE_TERC       varchar(20),
    CNDE_PROY       varchar(4),
    CNDE_CENTRO     varchar(4),
    CNDE_SUBC       varchar(4),
    CNDE_CONC       varchar(60),
    CNDE_REF        varchar(8),
    CNDE_CONCOD     varchar(4),
    CNDE_BASE       numeric(18,2),
    CNDE_PORC       PERCENT_4,
    CNDE_DEBITOS    numeric(18,2),
    CNDE_CREDITOS   numeric(18,2),
    CNDE_DOCVENCE   varchar(8),
    CNDE_DOCTIPON   integer,
    CNDE_DOCTIPOA   integer,
    CNDE_DOCNUMERO  varchar(10),
    CNDE_DOCAPLICAR varchar(10),
    CNDE_ARTICULO   varchar(15),
    CNDE_DEUDA      char(1),                              -- what the line is: PART_OF
    constraint PK_CONTABILIZACION_DET primary key (CNTB_ID, CNDE_ITEM)
);

create table CUENTAS (
    CUEN_COD          varchar(20) not null,
    CUEN_NOM          varchar(60) not null,
    CUEN_ACTIVA       char(1),
    CUEN_TERCERO      char(1) not null,
    CUEN_CENTRO       char(1) not null,
    CUEN_RETENCION    char(1) not null,
    CUEN_TIPO         char(1) default 'N' not null,
    CUEN_BASEMIN      UNSIGNED_2,
    CUEN_PORC         PERCENT_4,
    CUEN_CTAJUSTE     varchar(20),
    CUEN_CTACORRECION varchar(20),
    CUEN_AJUSDB       char(1) default 'S',
    CUEN_AFECTABLE    char(1),
    CUEN_EQNIIF       varchar(20),
    constraint PK_CUENTAS primary key (CUEN_COD)
);

create table CUENTAS_NIIF (
    CUEN_COD       varchar(20) not null,
    CUEN_NOM       varchar(60) not null,
    CUEN_ACTIVA    char(1) default 'S',
    CUEN_TERCERO   char(1) default 'N' not null,
    CUEN_CENTRO    char(1) default 'N' not null,
    CUEN_RETENCION char(1) default 'N' not null,
    CUEN_TIPO      char(1) default 'N',
    CUEN_BASEMIN   UNSIGNED_2 default 0,
    CUEN_PORC      PERCENT_4 default 0,
    CUEN_AFECTABLE char(1),
    constraint PK_CUENTAS_NIIF primary key (CUEN_COD)
);

create table DEPRECIACION (
    DEPR_ID      integer not null,
    DEPR_FECHA   varchar(8),
    TICO_COD     varchar(3),
    PRCO_PREF    varchar(4),
    ENCO_NUMERO  varchar(8),
    ENCO_CONSEC  integer,
    DEPR_REFER   varchar(10),
    DEPR_CONC    varchar(60),
    DEPR_USUARIO varchar(10),
    ACFJ_COD     varchar(15),
    constraint PK_DEPRECIACION primary key (DEPR_ID)
);

create table DEPRECIACION_DETALLE (
    DEPR_ID     integer not null,
    ACFJ_COD    varchar(15) not null,
    DEDE_MES    varchar(6) not null,
    DEDE_VALOR  numeric(18,2),
    DEDE_VRNIIF numeric(18,2),
    constraint PK_DEPRECIACION_DETALLE primary key (DEPR_ID, ACFJ_COD),
    constraint UNA_DEPRECIACION_AL_MES unique (ACFJ_COD, DEDE_MES)
);

create table DEPRECIACION_UNIDADES (
    DEPR_ID       integer not null,
    DEPU_ITEM     integer not null,
    ACFJ_COD      varchar(15),
    DEPU_UNIDADES UNSIGNED_0,
    constraint PK_DEPRECIACION_UNIDADES primary key (DEPR_ID, DEPU_ITEM)
);

-- The accounts that an article had in vouchers up to UNTIL, before somebody changed them; those that its family, group and rate gave it are kept below.
create table FORMER_ACCOUNTS (
    ARTI_COD varchar(15) not null,
    NIIF     char(1) not null,
    UNTIL    integer not null,
    FAIN_COD varchar(2),
    GRIN_COD varchar(3),
    TAIV_COD integer not null,
    INVEN    varchar(20),
    COSTO    varchar(20),
    VENTAS   varchar(20),
    DEVUELTO varchar(20),
    IVA      varchar(20),
    IVADEV   varchar(20),
    constraint PK_FORMER_ACCOUNTS primary key (ARTI_COD, NIIF, UNTIL)
);

create table FORMER_USUAL_ACCOUNTS (
    UNTIL    integer not null,
    NIIF     char(1) not null,
    FAIN_COD varchar(2) not null,
    GRIN_COD varchar(3) not null,
    TAIV_COD integer not null,
    INVEN    varchar(20),
    COSTO    varchar(20),
    VENTAS   varchar(20),
    DEVUELTO varchar(20),
    IVA      varchar(20),
    IVADEV   varchar(20),
    constraint PK_FORMER_USUAL_ACCOUNTS primary key (UNTIL, NIIF, FAIN_COD, GRIN_COD, TAIV_COD)
);

create table INTERFAZ_BANCOS (
    INBC_ID     integer not null,
    INBC_NOMBRE varchar(60),
    TIDO_COD    integer,
    PREF_PRE    varchar(4),
    CUBA_COD    integer,
    constraint PK_INTERFAZ_BANCOS primary key (INBC_ID)
);

create table INTERFAZ_CAJA (
    INCJ_ID     integer not null,
    INCJ_NOMBRE varchar(60),
    TIDO_COD    integer,
    PREF_PRE    varchar(4),
    constraint PK_INTERFAZ_CAJA primary key (INCJ_ID)
);

create table INTERFAZ_VENTAS (
    INVE_ID         integer not null,
    INVE_NOMBRE     varchar(60),
    TIDO_COD        integer,
    PREF_PRE        varchar(4),
    TICO_COD        varchar(3),
    PRCO_PRE        varchar(4),
    INVE_CONFIRMAR  char(1) default 'N',
    INVE_CENTRO     char(1) default 'B',
    INVE_USUARIO    varchar(10),
    INVE_VENTAS     char(1) default 'A',
    INVE_IVA        char(1) default 'A',
    INVE_CONSUMO    char(1) default 'A',
    INVE_RTFTE      char(1) default 'C',
    INVE_RTIVA      char(1) default 'C',
    INVE_RTICA      char(1) default 'C',
    INVE_RTCREE     char(1),
    INVE_CARTERA    char(1) default 'C',
    INVE_INVEN      char(1) default 'A',
    INVE_COSTO      char(1) default 'A',
    INVE_CTAVENTAS  varchar(20),
    INVE_CTAIVA     varchar(20),
    INVE_CTACONSUMO varchar(20),
    INVE_CTARTFTE   varchar(20),
    INVE_CTARTIVA   varchar(20),
    INVE_CTARTICA   varchar(20),
    INVE_CTARTCREE  varchar(20),
    INVE_CTACARTERA varchar(20),
    INVE_CTAINVEN   varchar(20),
    INVE_CTACOSTOS  varchar(20),
    INVE_CTADTO     varchar(20),
    INVE_CTAEXTRA   varchar(20),
    INVE_CTADTOIVA  varchar(20),
    INVE_CTAADIC    varchar(20),
    constraint PK_INTERFAZ_VENTAS primary key (INVE_ID)
);

create table INTERFAZ_VENTAS_CTAS (
    INVE_ID     integer not null,
    INVC_ITEM   integer not null,
    INVC_CUENTA varchar(20),
    INVC_BASE   varchar(20),
    INVC_VALOR  numeric(18,2),
    INVC_PORC   UNSIGNED_2,                               -- 500 of a point are 5 pesos
    INVC_DB     char(1) default 'S',
    INVC_CN     char(1),
    constraint PK_INTERFAZ_VENTAS_CTAS primary key (INVE_ID, INVC_ITEM)
);

create table INTERFAZ_VENTAS_NIIF (
    INVE_ID         integer not null,
    INVE_VENTAS     char(1),
    INVE_IVA        char(1),
    INVE_CONSUMO    char(1),
    INVE_RTFTE      char(1),
    INVE_RTICA      char(1),
    INVE_RTCREE     char(1),
    INVE_RTIVA      char(1),
    INVE_CARTERA    char(1),
    INVE_INVEN      char(1),
    INVE_COSTO      char(1),
    INVE_CTAVENTAS  varchar(20),
    INVE_CTAIVA     varchar(20),
    INVE_CTACONSUMO varchar(20),
    INVE_CTARTFTE   varchar(20),
    INVE_CTARTIVA   varchar(20),
    INVE_CTARTICA   varchar(20),
    INVE_CTARTCREE  varchar(20),
    INVE_CTACARTERA varchar(20),
    INVE_CTAINVEN   varchar(20),
    INVE_CTACOSTOS  varchar(20),
    INVE_CTADTO     varchar(20),
    INVE_CTAEXTRA   varchar(20),
    INVE_CTADTOIVA  varchar(20),
    INVE_CTAADIC    varchar(20),
    constraint PK_INTERFAZ_VENTAS_NIIF primary key (INVE_ID)
);

create table PLANTILLA_DETALLE (
    PLAN_ID       integer not null,
    PLDE_ITEM     integer not null,
    CUEN_COD      varchar(20),
    PLDE_CONCEPTO varchar(60),
    PLDE_REFER    varchar(8),
    PLDE_DEBITOS  numeric(18,2),
    PLDE_CREDITOS numeric(18,2),
    PLDE_PORC     PERCENT_2,
    PLDE_BASE     numeric(18,2),
    TERC_NIT      varchar(20),
    PROY_COD      varchar(4),
    CENT_COD      varchar(4),
    SUBC_COD      varchar(4),
    ARTI_COD      varchar(15),
    CONC_COD      varchar(4),
    constraint PK_PLANTILLA_DETALLE primary key (PLAN_ID, PLDE_ITEM)
);

create table PLANTILLA_ENCABEZADO (
    PLAN_ID       integer not null,
    TICO_COD      varchar(3),
    PRCO_PREF     varchar(4),
    PLAN_CONCEPTO varchar(60),
    PLAN_REFER    varchar(8),
    PLAN_USUARIO  varchar(10),
    constraint PK_PLANTILLA_ENCABEZADO primary key (PLAN_ID)
);

create table PREFIJOS_CONTA (
    TICO_COD    varchar(3) not null,
    PRCO_PREF   varchar(4) not null,
    PREF_NUMERO varchar(6),
    PRCO_AUTO   char(1),
    constraint PK_PREFIJOS_CONTA primary key (TICO_COD, PRCO_PREF)
);

create table PROYECTOS (
    PROY_COD varchar(4) not null,
    PROY_NOM varchar(60) not null,
    constraint PK_PROYECTOS primary key (PROY_COD)
);

create table PUC (
    TIPU_COD    integer not null,
    PUC_COD     varchar(20) not null,
    PUC_NOM     varchar(60) not null,
    PUC_TERC    char(1),
    PUC_RETEN   char(1),
    PUC_CTAAJUS varchar(20),
    PUC_CTACORR varchar(20),
    PUC_AJDB    char(1),
    constraint PK_PUC primary key (TIPU_COD, PUC_COD)
);

create table SUBCENTROS (
    PROY_COD    varchar(4) not null,
    CENT_COD    varchar(4) not null,
    SUBC_COD    varchar(4) not null,
    SUCU_ID     integer,
    SUBC_NOM    varchar(60),
    SUBC_DIST   char(1),
    SUBC_ACTIVO char(1),
    constraint PK_SUBCENTROS primary key (PROY_COD, CENT_COD, SUBC_COD)
);

create table TIPO_COMPROBANTE (
    TICO_COD varchar(3) not null,
    TICO_NOM varchar(60),
    constraint PK_TIPO_COMPROBANTE primary key (TICO_COD)
);

-- The amounts of the document that is being posted; see procedures/posting.sql. Each posting of a transaction has its own rows:
-- those deleted would be read again and again.
create global temporary table POSTING_ROWS (
    POSTING   integer,
    KIND      varchar(10) not null,
    AMOUNT    numeric(18,2) not null,
    BASE      numeric(18,2),
    RATE      numeric(18,4),
    SOURCE    char(1),
    ACCOUNT   varchar(20),
    ARTICLE   varchar(15),
    NIT       varchar(20),
    POINT     integer,
    BOX       integer,
    FORM      integer,
    PROJECT   varchar(4),
    CENTRE    varchar(4),
    SUBCENTRE varchar(4),
    WAREHOUSE varchar(2),
    SELLER    integer,
    BRANCH    varchar(10),
    DUE       date,
    PAYS_TYPE integer,
    PAYS      varchar(10),
    OF_TYPE   integer,
    OF_ID     integer
) on commit delete rows;
create index POSTING_ROWS_POSTING on POSTING_ROWS (POSTING);

create view POSTING_AMOUNTS (KIND, AMOUNT, BASE, RATE, SOURCE, ACCOUNT, ARTICLE, NIT, POINT, BOX, FORM, PROJECT, CENTRE, SUBCENTRE,
    WAREHOUSE, SELLER, BRANCH, DUE, PAYS_TYPE, PAYS, OF_TYPE, OF_ID)
as
select KIND, AMOUNT, BASE, RATE, SOURCE, ACCOUNT, ARTICLE, NIT, POINT, BOX, FORM, PROJECT, CENTRE, SUBCENTRE,
    WAREHOUSE, SELLER, BRANCH, DUE, PAYS_TYPE, PAYS, OF_TYPE, OF_ID
from POSTING_ROWS where POSTING = cast(rdb$get_context('USER_TRANSACTION', 'POSTING') as integer);

set term ^ ;
create trigger POSTING_ROWS_BI for POSTING_ROWS before insert
as
begin
    new.POSTING = rdb$get_context('USER_TRANSACTION', 'POSTING');
end^
set term ; ^
