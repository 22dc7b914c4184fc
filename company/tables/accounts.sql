-- Receivables, payables, cash boxes and banks.

create table ANTICIPOS_CLIENTE (
    ANCL_ID         integer not null,
    PREF_PRE        varchar(4),
    ANCL_NUMERO     varchar(6),
    TIDO_COD        integer,
    TERC_NIT        varchar(20),
    ANCL_FECHA      date,
    ANCL_CONC       varchar(60),
    ANCL_BASE       numeric(18,2),
    ANCL_IVAPORC    PERCENT_2,
    ANCL_IVAMONTO   numeric(18,2),
    ANCL_RTFTEPORC  PERCENT_2,
    ANCL_RTFTEMONTO numeric(18,2),
    ANCL_RTIVAPORC  PERCENT_2,
    ANCL_RTIVAMONTO numeric(18,2),
    ANCL_RTICAPORC  PERCENT_2,
    ANCL_RTICAMONTO numeric(18,2),
    ANCL_DTOFECHA   date,
    ANCL_DTOFPORC   PERCENT_2,
    ANCL_DTOFMONTO  numeric(18,2),
    ANCL_ANULADO    char(1) default 'N',
    ANCL_TRANSMIT   char(1) default 'N',
    COBR_COD        integer,
    ANCL_OBS        blob sub_type text,
    RECA_ID         integer,
    ANCL_USUARIO    varchar(10),
    ANCL_SUCURSAL   varchar(10),
    NUMOK           char(1) default 'N',
    VEND_COD        integer,
    ANCL_TRM        UNSIGNED_2,
    constraint PK_ANTICIPOS_CLIENTE primary key (ANCL_ID)
);

create table ANTICIPOS_PROVEEDOR (
    ANPR_ID         integer not null,
    PREF_PRE        varchar(4),
    ANPR_NUMERO     varchar(8),
    ANPR_FECHA      date,
    ANPR_ANULADO    char(1) default 'N',
    TERC_NIT        varchar(20),
    ANPR_CONC       varchar(60),
    ANPR_BASE       numeric(18,2),
    ANPR_IVAPORC    PERCENT_2,
    ANPR_IVAMONTO   numeric(18,2),
    ANPR_RTFTEPORC  PERCENT_2,
    ANPR_RTFTEMONTO numeric(18,2),
    ANPR_RTIVAPORC  PERCENT_2,
    ANPR_RTIVAMONTO numeric(18,2),
    ANPR_RTICAPORC  PERCENT_2,
    ANPR_RTICAMONTO numeric(18,2),
    ANPR_OBS        blob sub_type text,
    constraint PK_ANTICIPOS_PROVEEDOR primary key (ANPR_ID)
);

create table APLICACION_CLIENTE (
    APCL_ID      integer not null,
    PREF_PRE     varchar(4),
    APCL_NUMERO  varchar(6),
    APCL_FECHA   date,
    TERC_NIT     varchar(20),
    APCL_MONTO   numeric(15,2),
    APCL_USUARIO varchar(10),
    APCL_ANULADO char(1) default 'N',
    APCL_CONC    varchar(60),
    APCL_OBS     blob sub_type text,
    constraint PK_APLICACION_CLIENTE primary key (APCL_ID)
);

create table APLICACION_CLIENTE_DETALLE (
    APCL_ID      integer not null,
    ACDE_ITEM    integer not null,
    ACDE_TIPODOC integer,
    ACDE_IDDOC   integer,
    ACDE_ABONO   numeric(15,2),
    ACDE_RTFTE   numeric(15,2),
    ACDE_RTIVA   numeric(15,2),
    ACDE_RTICA   numeric(15,2),
    constraint PK_APLICACION_CLIENTE_DETALLE primary key (APCL_ID, ACDE_ITEM)
);

create table APLICACION_PROVEDOR (
    APPR_ID      integer not null,
    PREF_PRE     varchar(4),
    APPR_NUMERO  varchar(8),
    APPR_FECHA   date,
    APPR_ANULADO char(1) default 'N',
    TERC_NIT     varchar(20),
    APPR_CONC    varchar(60),
    APPR_OBS     blob sub_type text,
    constraint PK_APLICACION_PROVEDOR primary key (APPR_ID)
);

create table ARQUEO_CAJA (
    ARQC_ID     integer not null,
    PREF_PRE    varchar(4),
    ARQC_NUMERO varchar(8),
    constraint PK_ARQUEO_CAJA primary key (ARQC_ID)
);

create table BANCOS (
    BANC_COD    integer not null,
    BANC_NOMBRE varchar(60),
    constraint PK_BANCOS primary key (BANC_COD)
);

create table CAJAS (
    CAJA_ID     integer not null,
    CAJA_NOMBRE varchar(60),
    CAJA_CUENTA varchar(20),
    CAJA_RESP   varchar(60),
    CAJE_ID     integer,
    SUCU_ID     integer,
    CAJA_ACTIVA char(1),
    CAJA_FPBCO  varchar(2),
    constraint PK_CAJAS primary key (CAJA_ID)
);

create table CAMBIO_DOCUMENTOS (
    CADO_ID     integer not null,
    PREF_PRE    varchar(4),
    CADO_NUMERO varchar(8),
    constraint PK_CAMBIO_DOCUMENTOS primary key (CADO_ID)
);

create table CAUSA_CREDITO (
    CACR_ID     integer not null,
    CACR_PREF   varchar(4),
    CACR_NUMERO varchar(8),
    constraint PK_CAUSA_CREDITO primary key (CACR_ID)
);

create table CONSIGNA (
    CONS_ID      integer not null,
    PRBA_PREF    varchar(4),
    CONS_NUMERO  varchar(8),
    CONS_FECHA   date,
    CONS_ANULADO char(1) default 'N',
    constraint PK_CONSIGNA primary key (CONS_ID)
);

create table CONSIGNA_TARJETAS (
    COTJ_ID      integer not null,
    PREF_PRE     varchar(4),
    COTJ_NUMERO  varchar(8),
    COTJ_FECHA   date,
    COTJ_ANULADO char(1) default 'N',
    constraint PK_CONSIGNA_TARJETAS primary key (COTJ_ID)
);

create table CUENTAS_BANCO (
    CUBA_COD      integer not null,
    CUBA_CODCTA   varchar(3),
    BANC_COD      integer,
    CUBA_NUMERO   varchar(20),
    CUBA_CUENTA   varchar(20),
    CUBA_TITULAR  varchar(60),
    CUBA_SUCURSAL varchar(60),
    constraint PK_CUENTAS_BANCO primary key (CUBA_COD)
);

create table DEVOLUCION_CHEQUES (
    DVCH_ID      integer not null,
    PRBA_PREF    varchar(4),
    DVCH_NUMDOC  varchar(6),
    CUBA_COD     integer,
    TERC_NIT     varchar(20),
    DVCH_FECHA   date,
    DVCH_CONC    varchar(60),
    DVCH_BANCO   varchar(2),
    DVCH_CUENTA  varchar(20),
    DVCH_NROCH   varchar(20),
    DVCH_FECCH   date,
    DVCH_MONTO   numeric(15,2),
    DVCH_CARTERA char(1),
    DVCH_ANULADO char(1) default 'N',
    constraint PK_DEVOLUCION_CHEQUES primary key (DVCH_ID)
);

create table EGRESOS (
    EGRE_ID      integer not null,
    PREF_PRE     varchar(4),
    EGRE_NUMERO  varchar(6),
    EGRE_FECHA   date,
    TERC_NIT     varchar(20),
    CAJA_ID      integer,
    EGRE_CONC    varchar(60),
    EGRE_MONTO   numeric(15,2),
    EGRE_USUARIO varchar(10),
    EGRE_ANULADO char(1) default 'N',
    EGRE_OBS     blob sub_type text,
    constraint PK_EGRESOS primary key (EGRE_ID)
);

create table EGRESOS_CRUCEC (
    EGRE_ID      integer not null,
    EGCC_ITEM    integer not null,
    EGCC_TIPODOC integer,
    EGCC_IDDOC   integer,
    EGCC_ABONO   numeric(15,2),
    constraint PK_EGRESOS_CRUCEC primary key (EGRE_ID, EGCC_ITEM)
);

create table FORMAS_PAGO (
    FOPA_ID       integer not null,
    FOPA_NOM      varchar(60),
    FOPA_CTACONTA varchar(20),
    FOPA_CTANIIF  varchar(20),
    FOPA_CTABCO   varchar(20),
    FOPA_CONSIGNA char(1),
    FOPA_TARJETA  char(1),
    FOPA_CARTERA  char(1),
    FOPA_ACTIVA   char(1),
    FOPA_PREFBCO  varchar(4),
    constraint PK_FORMAS_PAGO primary key (FOPA_ID)
);

-- The receivables ledger: what a document (REF) adds to or takes from a receivable (DOC); an invoice opens its own.
create table MOVIMIENTO_CLIENTES (
    MVCL_ID      integer not null,
    TERC_NIT     varchar(20) not null,
    MVCL_FECHA   date not null,
    MVCL_VENCE   date,
    MVCL_TIPOREF integer not null,
    MVCL_IDREF   integer not null,
    MVCL_TIPODOC integer not null,
    MVCL_IDDOC   integer not null,
    MVCL_VALOR   numeric(18,2) not null,
    MVCL_MONEDA  integer,
    MVCL_ANULADO char(1) default 'N' not null,
    constraint PK_MOVIMIENTO_CLIENTES primary key (MVCL_ID)
);

create table NOMINA (
    NOMI_ID      integer not null,
    NOMI_ANO     integer,
    NOMI_PERIODO integer,
    constraint PK_NOMINA primary key (NOMI_ID)
);

create table NOTAS_CREDITO (
    NCBC_ID     integer not null,
    PRBA_PREF   varchar(4),
    NCBC_NUMERO varchar(8),
    constraint PK_NOTAS_CREDITO primary key (NCBC_ID)
);

create table NOTAS_CREDITO_CLIENTES (
    NCCL_ID         integer not null,
    PREF_PRE        varchar(4),
    NCCL_NUMERO     varchar(8),
    NCCL_FECHA      date,
    NCCL_ANULADO    char(1) default 'N',
    NCCL_TRM        UNSIGNED_4,
    TERC_NIT        varchar(20),
    NCCL_CONC       varchar(60),
    NCCL_BASE       numeric(18,2),
    NCCL_IVAPORC    PERCENT_2,
    NCCL_IVAMONTO   numeric(18,2),
    NCCL_RTFTEPORC  PERCENT_2,
    NCCL_RTFTEMONTO numeric(18,2),
    NCCL_RTIVAPORC  PERCENT_2,
    NCCL_RTIVAMONTO numeric(18,2),
    NCCL_RTICAPORC  PERCENT_2,
    NCCL_RTICAMONTO numeric(18,2),
    NCCL_APLICADO   varchar(21),
    COBR_COD        integer,
    NCCL_SUCURSAL   varchar(10),
    NCCL_OBS        blob sub_type text,
    constraint PK_NOTAS_CREDITO_CLIENTES primary key (NCCL_ID)
);

create table NOTAS_CREDITO_PROVEEDOR (
    NCPR_ID          integer not null,
    PREF_PRE         varchar(4),
    NCPR_NUMERO      varchar(8),
    NCPR_FECHA       date,
    NCPR_ANULADO     char(1) default 'N',
    TERC_NIT         varchar(20),
    NCPR_CONC        varchar(60),
    NCPR_BASE        numeric(18,2),
    NCPR_IVAPORC     PERCENT_2,
    NCPR_IVAMONTO    numeric(18,2),
    NCPR_RTFTEPORC   PERCENT_2,
    NCPR_RTFTEMONTO  numeric(18,2),
    NCPR_RTIVAPORC   PERCENT_2,
    NCPR_RTIVAMONTO  numeric(18,2),
    NCPR_RTICAPORC   PERCENT_2,
    NCPR_RTICAMONTO  numeric(18,2),
    NCPR_RTCREEPORC  PERCENT_2,
    NCPR_RTCREEMONTO numeric(18,2),
    NCPR_OBS         blob sub_type text,
    constraint PK_NOTAS_CREDITO_PROVEEDOR primary key (NCPR_ID)
);

create table NOTAS_DEBITO (
    NDBC_ID     integer not null,
    PRBA_PREF   varchar(4),
    NDBC_NUMERO varchar(8),
    constraint PK_NOTAS_DEBITO primary key (NDBC_ID)
);

create table NOTAS_DEBITO_CLIENTES (
    NDCL_ID         integer not null,
    PREF_PRE        varchar(4),
    NDCL_NUMERO     varchar(8),
    NDCL_FECHA      date,
    NDCL_ANULADO    char(1) default 'N',
    NDCL_TRM        UNSIGNED_4,
    TERC_NIT        varchar(20),
    NDCL_CONC       varchar(60),
    NDCL_BASE       numeric(18,2),
    NDCL_IVAPORC    PERCENT_2,
    NDCL_IVAMONTO   numeric(18,2),
    NDCL_RTFTEPORC  PERCENT_2,
    NDCL_RTFTEMONTO numeric(18,2),
    NDCL_RTIVAPORC  PERCENT_2,
    NDCL_RTIVAMONTO numeric(18,2),
    NDCL_RTICAPORC  PERCENT_2,
    NDCL_RTICAMONTO numeric(18,2),
    NDCL_VENCE      date,
    NDCL_DTOFECHA   date,
    NDCL_DTOFPORC   PERCENT_2,
    NDCL_DTOFMONTO  numeric(18,2),
    COBR_COD        integer,
    NDCL_SUCURSAL   varchar(10),
    NDCL_OBS        blob sub_type text,
    constraint PK_NOTAS_DEBITO_CLIENTES primary key (NDCL_ID)
);

create table NOTAS_DEBITO_PROVEEDOR (
    NDPR_ID          integer not null,
    PREF_PRE         varchar(4),
    NDPR_NUMERO      varchar(8),
    NDPR_FECHA       date,
    NDPR_ANULADO     char(1) default 'N',
    TERC_NIT         varchar(20),
    NDPR_CONC        varchar(60),
    NDPR_BASE        numeric(18,2),
    NDPR_IVAPORC     PERCENT_2,
    NDPR_IVAMONTO    numeric(18,2),
    NDPR_RTFTEPORC   PERCENT_2,
    NDPR_RTFTEMONTO  numeric(18,2),
    NDPR_RTIVAPORC   PERCENT_2,
    NDPR_RTIVAMONTO  numeric(18,2),
    NDPR_RTICAPORC   PERCENT_2,
    NDPR_RTICAMONTO  numeric(18,2),
    NDPR_RTCREEPORC  PERCENT_2,
    NDPR_RTCREEMONTO numeric(18,2),
    NDPR_VENCE       date,
    NDPR_DTOFECHA    date,
    NDPR_DTOFPORC    PERCENT_2,
    NDPR_DTOFMONTO   numeric(18,2),
    NDPR_NUMPROV     varchar(8),
    NDPR_APLICADO    varchar(21),
    NDPR_OBS         blob sub_type text,
    constraint PK_NOTAS_DEBITO_PROVEEDOR primary key (NDPR_ID)
);

create table PAGOS_CLIENTES (
    PACL_ID     integer not null,
    PREF_PRE    varchar(4),
    PACL_NUMERO varchar(8),
    constraint PK_PAGOS_CLIENTES primary key (PACL_ID)
);

create table PAGOS_PROVEEDOR (
    PAPR_ID     integer not null,
    PREF_PRE    varchar(4),
    PAPR_NUMERO varchar(8),
    constraint PK_PAGOS_PROVEEDOR primary key (PAPR_ID)
);

-- What an egreso (62), a provisional receipt (65) or a supplier's application (53) pays. Of a receipt (61), what it crosses instead.
create table PAID_DOCUMENTS (
    TIDO_COD integer not null,
    ID       integer not null,
    ITEM     integer not null,
    TIPODOC  integer,
    IDDOC    integer,
    PREFIJO  varchar(4),
    NUMERO   varchar(8),
    NUMPRV   varchar(10),
    FECHA    date,
    SUCURSAL varchar(10),
    ABONO    numeric(15,2),
    RTFTE    numeric(15,2),
    RTIVA    numeric(15,2),
    RTICA    numeric(15,2),
    RTCREE   numeric(15,2),
    DTOF     numeric(15,2),
    constraint PK_PAID_DOCUMENTS primary key (TIDO_COD, ID, ITEM)
);

-- How an egreso or a provisional receipt is paid; BANKED is 72 or 73 where one of the company's own accounts pays.
create table PAYMENTS (
    TIDO_COD integer not null,
    ID       integer not null,
    ITEM     integer not null,
    FOPA_ID  integer,
    BANCO    varchar(2),
    CUENTA   varchar(20),
    NUMERO   varchar(20),
    FECHA    date,
    MONTO    numeric(15,2),
    BANKED   integer,
    PREFIJO  varchar(4),
    CUBA_COD integer,
    PAYEE    varchar(60),
    constraint PK_PAYMENTS primary key (TIDO_COD, ID, ITEM)
);

create table RECIBOS_CAJA (
    RECA_ID          integer not null,
    PREF_PRE         varchar(4),
    RECA_NUMERO      varchar(6),
    CAJA_ID          integer,
    TIDO_COD         integer,
    RECA_FECHA       date,
    RECA_CONC        varchar(60),
    RECA_MONTO       numeric(15,2),
    RECA_RTFTEMONTO  numeric(15,2),
    RECA_RTIVAMONTO  numeric(15,2),
    RECA_RTICAMONTO  numeric(15,2),
    RECA_DTOF        numeric(15,2),
    RECA_EXEDENTE    numeric(15,2),
    RECA_RTCREEM     numeric(15,2),
    RECA_OBS         blob sub_type text,
    TERC_NIT         varchar(20),
    RECA_NOMTERC     varchar(60),
    RECA_ANULADO     char(1) default 'N',
    RECA_TRANSMIT    char(1) default 'N',
    RECA_PROVISIONAL varchar(10),
    COBR_COD         integer,
    RECA_PROVID      integer,
    RECA_USUARIO     varchar(10),
    NUMOK            char(1) default 'N',
    RECA_TRM         UNSIGNED_2,
    RECA_INTERFAZ    integer,
    RECA_PAGANOM     varchar(60),
    RECA_FECAPL      date,
    constraint PK_RECIBOS_CAJA primary key (RECA_ID)
);

create table RECIBOS_CAJA_DETALLE (
    RECA_ID        integer not null,
    RCDE_ITEM      integer not null,
    RCDE_TIPODOC   integer,
    RCDE_IDDOC     integer,
    RCDE_PREFIJO   varchar(4),
    RCDE_NUMERO    varchar(8),
    RCDE_SUCURSAL  varchar(10),
    RCDE_ABONO     numeric(15,2),
    RCDE_RTFTE     numeric(15,2),
    RCDE_RTIVA     numeric(15,2),
    RCDE_RTICA     numeric(15,2),
    RCDE_RCREE     numeric(15,2),
    RCDE_COBR      integer,
    RCDE_DTOF      numeric(15,2),
    RCDE_DIFCAMBIO numeric(15,2),
    RCDE_ANULADO   char(1) default 'N',
    RCDE_TRANSMIT  char(1) default 'N',
    RCDE_COMIP     varchar(2) default 'Q',
    constraint PK_RECIBOS_CAJA_DETALLE primary key (RECA_ID, RCDE_ITEM)
);

create table RECIBOS_CAJA_PAGO (
    RECA_ID       integer not null,
    RCPA_ITEM     integer not null,
    FOPA_ID       integer,
    RCPA_BANCO    varchar(2),
    RCPA_CUENTA   varchar(20),
    RCPA_NUMERO   varchar(20),
    RCPA_FECHA    date,
    RCPA_MONTO    numeric(15,2),
    RCPA_IVAMONTO numeric(15,2),
    RCPA_ANULADO  char(1) default 'N',
    RCPA_TRANSMIT char(1) default 'N',
    constraint PK_RECIBOS_CAJA_PAGO primary key (RECA_ID, RCPA_ITEM)
);

create table RECIBO_PROVISIONAL (
    RCPR_ID      integer not null,
    PREF_PRE     varchar(4),
    RCPR_NUMERO  varchar(8),
    RCPR_FECHA   date,
    RCPR_ANULADO char(1) default 'N',
    TERC_NIT     varchar(20),
    CAJA_ID      integer,
    COBR_COD     integer,
    RCPR_CONC    varchar(60),
    RCPR_MONTO   numeric(15,2),
    RCPR_OBS     blob sub_type text,
    constraint PK_RECIBO_PROVISIONAL primary key (RCPR_ID)
);

create table TRASLADOS (
    TRAS_ID     integer not null,
    PRBA_PREF   varchar(4),
    TRAS_NUMERO varchar(8),
    constraint PK_TRASLADOS primary key (TRAS_ID)
);

create table TRASLADOS_CAJA (
    TRCJ_ID     integer not null,
    PREF_PRE    varchar(4),
    TRCJ_NUMERO varchar(8),
    constraint PK_TRASLADOS_CAJA primary key (TRCJ_ID)
);
