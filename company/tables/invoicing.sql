-- Sales invoices, their periodic concepts, and what is taken from pending documents.

create table BONOS_PAGO (
    BOPA_ID      integer not null,
    BOPA_FACTURA integer,
    BOPA_PREF    varchar(4),
    BOPA_NUMERO  varchar(6),
    BOPA_FECHA   date,
    BOPA_ITEM    integer,
    BOPA_MONTO   numeric(15,2),
    BOPA_GANADO  numeric(15,2),                           -- before goods came back; null: none did
    BOPA_COMPLETA integer,                                -- the voucher that was spent while it was worth less
    BOPA_LINEAS  blob sub_type text,                      -- of the invoice, that gave it: ,1,4,
    BOPA_IDRDC   integer,
    BONO_TIPOREF integer,
    constraint PK_BONOS_PAGO primary key (BOPA_ID)
);

create table CONSOLIDADO_FALTANTES (
    COFA_ID      integer not null,
    COFA_ITEM    integer not null,
    ARTI_COD     varchar(15),
    COFA_CODBAR  varchar(15),
    COFA_CANT    numeric(15,4),
    COFA_FACTOR  numeric(15,4),
    COFA_UNIDAD  varchar(8),
    COFA_PRUNIT  numeric(15,2),
    COFA_DESCITE varchar(255),
    COFA_BODEGA  varchar(2),
    COFA_DTOITE  PERCENT_4,
    COFA_LOTE    varchar(20),
    LOTE_VENCE   date,
    COFA_LISTA   integer,
    CODE_OBSIT   blob sub_type text,
    CODE_REF     varchar(60),
    COFA_PEDIID  integer,
    COFA_TIPOORI integer,
    COFA_IDORI   integer,
    COFA_ITEMORI integer,
    COFA_TIPODES integer,
    COFA_IDDES   integer,
    COFA_CANTCR  numeric(15,4),
    COFA_OK      char(1),
    constraint PK_CONSOLIDADO_FALTANTES primary key (COFA_ID, COFA_ITEM)
);

create table CONSOLIDE_FALTANTES (
    CEFA_ID      integer not null,
    CEFA_ITEM    integer not null,
    CEFA_TIPODES integer,
    CEFA_TIPOORI integer,
    CEFA_IDORI   integer,
    constraint PK_CONSOLIDE_FALTANTES primary key (CEFA_ID, CEFA_ITEM)
);

create table FACTURAS (
    FACT_ID          integer not null,
    PREF_PRE         varchar(4) not null,
    FACT_NUMERO      varchar(8) not null,
    AUTO_NUMERO      varchar(30),
    FACT_FECHA       date not null,
    FACT_VENCE       date,
    PTVT_ID          integer not null,
    BODE_COD         varchar(2),
    VEND_COD         integer not null,
    TERC_NIT         varchar(20) not null,
    FACT_NOMTERC     varchar(60),
    FACT_NOMCLIENTE  varchar(60),
    FACT_SUCURSAL    varchar(10),
    FACT_DETCLI      varchar(20),
    FACT_DETCLINOM   varchar(60),
    FACT_IVAINC      char(1) not null,
    FACT_FLETE       char(1),
    FACT_COTIZACI    varchar(30),
    FACT_PEDIDO      varchar(30),
    FACT_REMISION    varchar(30),
    FACT_CONSOLIDA   integer,
    FACT_ANULADO     char(1) default 'N',
    FACT_TRANSMIT    char(1) default 'N',
    NUMOK            char(1) default 'N',
    FACT_USUARIO     varchar(10),
    FACT_MONEDA      integer,
    FACT_TRM         UNSIGNED_2 default 1 not null,
    FACT_RECIBIDO    numeric(15,2),
    FACT_COMIPORC    PERCENT_2,
    FACT_COMIMONTO   numeric(15,2),
    FACT_DESPACHO    varchar(255),
    FACT_TRANSP      varchar(60),
    FACT_OBS         blob sub_type text,
    FACT_ENTREGA     date,
    FACT_FECINI      date,
    FACT_FECFIN      date,
    FACT_CANT        smallint,
    FACT_TIPOENTREGA integer,
    TEPA_COD         integer,
    TEEN_COD         integer,
    FACT_REFERENCIA  varchar(60),
    FACT_PROY        varchar(4),
    FACT_CENTRO      varchar(4),
    FACT_SUBC        varchar(4),
    FACT_NEGOCIO     varchar(8),
    FACT_INTERFAZ    integer,
    FACT_IDFLETE     integer,
    FACT_COMANDA     integer,
    VEHI_COD         varchar(10),
    COBR_COD         integer,
    FACT_FACTOR      numeric(15,4),
    FACT_SUBTOTAL    numeric(15,2),
    FACT_DTOPOR      PERCENT_2,
    FACT_DTOMONTO    numeric(15,2),
    FACT_DTOIT1      numeric(15,2),
    FACT_DTOIT2      numeric(15,2),
    FACT_DTOIT3      numeric(15,2),
    FACT_ADICIONAL   numeric(15,2),
    FACT_IVAMONTO    numeric(15,2),
    FACT_EXTRA       numeric(15,2),
    FACT_DEC2799     numeric(15,2),
    FACT_EMITIDA     char(1),                              -- S: issued elsewhere, for these amounts
    FACT_TOTAL       numeric(15,2),
    FACT_RTFTEPOR    PERCENT_2,
    FACT_RTFTEMONTO  numeric(15,2),
    FACT_RTIVAPOR    PERCENT_2,
    FACT_RTIVAMONTO  numeric(15,2),
    FACT_RTICAPOR    PERCENT_2,
    FACT_RTICAMONTO  numeric(15,2),
    FACT_RTCREE      PERCENT_4,
    FACT_RTCREEM     numeric(15,2),
    FACT_ANTICIPO    numeric(15,2),
    FACT_DTOFPOR     PERCENT_2,
    FACT_DTOFMONTO   numeric(15,2),
    FACT_DTOFFECHA   date,
    FACT_INTENTO     varchar(32),
    constraint PK_FACTURAS primary key (FACT_ID)
);

create table CHARGED_FEET (                               -- by a document that was made from several, of each of them
    TIDO_COD         integer not null,
    ID               integer not null,
    TIPOORI          integer not null,
    IDORI            integer not null,
    GOODS            numeric(15,2),
    DTOMONTO         numeric(15,2),
    ADICIONAL        numeric(15,2),
    EXTRA            numeric(15,2),
    constraint PK_CHARGED_FEET primary key (TIDO_COD, ID, TIPOORI, IDORI)
);

create table FACTURAS_DETALLE (
    FACT_ID          integer not null,
    FADE_ITEM        integer not null,
    BODE_COD         varchar(2),
    ARTI_COD         varchar(15),
    FADE_CANT        numeric(15,4),
    FADE_UNIDAD      varchar(8),
    FADE_LOTE        varchar(15),
    FADE_PRUNIT      numeric(15,2),
    FADE_DTOPORC     PERCENT_4,
    FADE_DTOMONTO    numeric(15,2),
    FADE_IVAPORC     PERCENT_2,
    FADE_IVAMONTO    numeric(15,2),
    FADE_CONSUMO     numeric(15,2),
    FADE_FACTOR      numeric(15,4) default 1,
    FADE_DESC        varchar(255),
    FADE_OBS         blob sub_type text,
    FADE_CODBAR      varchar(15),
    FADE_REMISIONADO numeric(15,4) default 0,
    FADE_DEVUELTO    numeric(15,4) default 0,
    FADE_TOTAL       numeric(15,2),
    LIPR_COD         integer,
    FADE_REFERENCIA  varchar(60),
    FADE_ANULADO     char(1) default 'N',
    FADE_TRANSMIT    char(1) default 'N',
    FADE_FACTORLISTA numeric(15,4),
    FADE_DTO1        PERCENT_4,
    FADE_DTO2        PERCENT_4,
    FADE_DTO3        PERCENT_4,
    FADE_DTOM1       numeric(15,2),
    FADE_DTOM2       numeric(15,2),
    FADE_DTOM3       numeric(15,2),
    FADE_CAJAS       numeric(15,4),
    FADE_BASE        numeric(15,2),
    FADE_PORCBASE    PERCENT_2,
    FADE_TIVA        integer,
    FADE_INALCP      PERCENT_4,
    FADE_INALCM      numeric(15,2),
    FADE_ITEMORI     integer,
    FADE_PIE         numeric(15,2),
    FADE_IVAPIE      numeric(15,2),
    FADE_IVADEC      numeric(15,2),
    FADE_DEC1818     char(1),
    FADE_KIT         varchar(15),
    FADE_RTFTE       PERCENT_4,
    FADE_RTCREE      PERCENT_4,
    constraint PK_FACTURAS_DETALLE primary key (FACT_ID, FADE_ITEM)
);

create table FACTURAS_CONTADO (
    FCNT_ID integer not null,
    constraint PK_FACTURAS_CONTADO primary key (FCNT_ID)
);

create table FACTURAS_CONTADO_DETALLE (
    FCNT_ID integer not null
);

create table FACTURAS_CONTADO_PAGO (
    FCNT_ID integer,
    FACT_ID integer
);

create table FACTURA_CONCEPTO (
    FACC_ID     integer not null,
    FACC_PREF   varchar(4),
    FACC_NOMBRE varchar(60),
    FACC_VEND   integer,
    FACC_PTVT   integer,
    FACC_DIAS   DAYS,
    FACC_OBS    blob sub_type text,
    constraint PK_FACTURA_CONCEPTO primary key (FACC_ID)
);

create table FACTURA_CONCEPTO_ITEMS (
    FACC_ID       integer not null,
    FACI_ITEM     integer not null,
    ARTI_COD      varchar(15),
    FACI_DESC     varchar(60),
    FACI_CANT     numeric(18,4),
    FACI_PRUNIT   numeric(15,2),
    FACI_IVAMONTO numeric(15,2),
    FACI_TOTAL    numeric(15,2),
    constraint PK_FACTURA_CONCEPTO_ITEMS primary key (FACC_ID, FACI_ITEM)
);

create table FACTURA_PROFORMA (
    FAPO_ID     integer not null,
    PREF_PRE    varchar(4),
    FAPO_NUMERO varchar(8),
    constraint PK_FACTURA_PROFORMA primary key (FAPO_ID)
);

-- by one run over periodic concepts
create global temporary table BILLED_INVOICES (
    FACT_ID integer not null,
    constraint PK_BILLED_INVOICES primary key (FACT_ID)
) on commit delete rows;
