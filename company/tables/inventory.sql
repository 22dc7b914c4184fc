-- Warehouses, lots, stock and purchase documents, copies to other companies.

create table AJUSTES (
    AJUS_ID      integer not null,
    PREF_PRE     varchar(4),
    AJUS_NUMERO  varchar(8),
    AJUS_FECHA   date,
    AJUS_CONC    varchar(60),
    BODE_COD     varchar(2),
    AJUS_AJUSTAR char(1),
    AJUS_STAND   varchar(15),
    AJUS_OBS     blob sub_type text,
    AJUS_ANULADO char(1) default 'N',
    constraint PK_AJUSTES primary key (AJUS_ID)
);

create table AJUSTES_DETALLE (
    AJUS_ID integer not null
);

create table BODEGA (
    BODE_COD        varchar(2) not null,
    BODE_LOTES      char(1),
    SUCU_ID         integer,
    BODE_FACTURA    char(1),
    BODE_REPLICA    varchar(255),
    BODE_PREFSALREP varchar(4),
    BODE_NOM        varchar(30),
    BODE_PREFENTREP varchar(4),
    BODE_PROY       varchar(4),
    BODE_CENTRO     varchar(4),
    BODE_ID         integer,
    constraint PK_BODEGA primary key (BODE_COD)
);

create table BODEGAS_FAMILIA (
    BODE_COD varchar(2) not null,
    FAIN_COD varchar(2) not null,
    GRIN_COD varchar(3) not null,
    constraint PK_BODEGAS_FAMILIA primary key (BODE_COD, FAIN_COD, GRIN_COD)
);

create table CAMBIO_COSTO (
    CACO_ID     integer not null,
    PREF_PRE    varchar(4),
    CACO_NUMERO varchar(8),
    constraint PK_CAMBIO_COSTO primary key (CACO_ID)
);

-- Who needs what is left of an article takes its turn here. Lines refer to ARTICULO: locked there, it would keep others from storing any.
create table ARTICLE_TURNS (
    ARTI_COD varchar(15) not null,
    constraint PK_ARTICLE_TURNS primary key (ARTI_COD)
);

-- What a base unit in stock costs on average since goods last came in at a cost of their own, on COSA_FECHA. 0: not known.
create table COSTO_ARTICULO (
    ARTI_COD      varchar(15) not null,
    COSA_PROMEDIO numeric(18,4) not null,
    COSA_FECHA    date,
    constraint PK_COSTO_ARTICULO primary key (ARTI_COD)
);

-- The same after the last entry of each month that had one.
create table COSTO_MES (
    ARTI_COD      varchar(15) not null,
    COME_MES      date not null,
    COME_FECHA    date not null,
    COME_PROMEDIO numeric(18,4) not null,
    constraint PK_COSTO_MES primary key (ARTI_COD, COME_MES)
);

-- The articles whose average this transaction has to work out before it ends, from what date on, and whether goods came in.
create global temporary table COSTO_PENDIENTE (
    ARTI_COD   varchar(15) not null primary key,
    COPE_FECHA date not null,
    COPE_ENTRA boolean not null
) on commit delete rows;

-- What sales should have cost, while it is being posted again.
create global temporary table COSTO_CORREGIDO (
    MVAR_CONS    integer not null,
    MVAR_TIPODOC integer not null,
    MVAR_IDREF   integer not null,
    MVAR_COSTO   numeric(18,4) not null,
    constraint PK_COSTO_CORREGIDO primary key (MVAR_TIPODOC, MVAR_IDREF, MVAR_CONS)
) on commit delete rows;

create table COTIZACION_PROVEEDOR (
    COPR_ID     integer not null,
    PREF_PRE    varchar(4),
    COPR_NUMERO varchar(8),
    constraint PK_COTIZACION_PROVEEDOR primary key (COPR_ID)
);

create table DESENSAMBLES (
    DESE_ID      integer not null,
    PREF_PRE     varchar(4),
    DESE_NUMERO  varchar(8),
    DESE_FECHA   date,
    DESE_CONC    varchar(60),
    DESE_REFER   varchar(60),
    BODE_COD     varchar(2),
    ARTI_COD     varchar(15),
    DESE_CANT    numeric(18,4),
    DESE_UNIDAD  varchar(8),
    DESE_LOTE    varchar(15),
    DESE_OBS     blob sub_type text,
    DESE_ANULADO char(1) default 'N',
    constraint PK_DESENSAMBLES primary key (DESE_ID)
);

-- Lines of the documents of goods that have none of their own. TIDO_COD 302 are the housewares of a start of operation.
create table DETALLE_MERCANCIA (
    TIDO_COD      integer not null,
    DEME_IDDOC    integer not null,
    DEME_ITEM     integer not null,
    ARTI_COD      varchar(15),
    BODE_COD      varchar(2),
    DEME_CANT     numeric(18,4),
    DEME_UNIDAD   varchar(8),
    DEME_FACTOR   numeric(18,4) default 1,
    DEME_LOTE     varchar(15),
    DEME_PRUNIT   numeric(18,4),
    DEME_DTOPORC  PERCENT_4,
    DEME_DTOMONTO numeric(18,4),
    DEME_IVAPORC  PERCENT_4,
    DEME_IVAMONTO numeric(18,4),
    DEME_CONSUMO  numeric(18,4),
    DEME_TOTAL    numeric(18,4),
    DEME_EXANT    numeric(18,4),
    DEME_REFER    varchar(60),
    DEME_OBS      blob sub_type text,
    constraint PK_DETALLE_MERCANCIA primary key (TIDO_COD, DEME_IDDOC, DEME_ITEM)
);

create table DEVOLUCIONES_COMPRAS (
    DVCO_ID        integer not null,
    PREF_PRE       varchar(4),
    DVCO_NUMERO    varchar(8),
    DVCO_FECHA     date,
    TERC_NIT       varchar(20),
    BODE_COD       varchar(2),
    DVCO_NEGOCIO   varchar(8),
    DVCO_FACTURA   varchar(30),
    DVCO_NUMPROV   varchar(30),
    DVCO_DTOPOR    PERCENT_4,
    DVCO_DTOMONTO  numeric(15,2),
    DVCO_ADICIONAL numeric(15,2),
    DVCO_EXTRA     numeric(15,2),
    DVCO_DEGUELLO  numeric(15,2),
    DVCO_RTFTEPOR  PERCENT_4,
    DVCO_RTIVAPOR  PERCENT_4,
    DVCO_RTICAPOR  PERCENT_4,
    DVCO_RTCREE    PERCENT_4,
    DVCO_OBS       blob sub_type text,
    DVCO_ANULADO   char(1) default 'N',
    constraint PK_DEVOLUCIONES_COMPRAS primary key (DVCO_ID)
);

create table ENSAMBLES (
    ENSA_ID        integer not null,
    PREF_PRE       varchar(4),
    ENSA_NUMERO    varchar(8),
    ENSA_FECHA     date,
    ENSA_CONC      varchar(60),
    ENSA_REFER     varchar(60),
    BODE_COD       varchar(2),
    ARTI_COD       varchar(15),
    ENSA_CANT      numeric(18,4),
    ENSA_UNIDAD    varchar(8),
    ENSA_LOTE      varchar(15),
    ENSA_OPERARIO  varchar(60),
    ENSA_MAQUINA   varchar(60),
    ENSA_RETAL     varchar(15),
    ENSA_CANTRETAL numeric(18,4),
    ENSA_OBS       blob sub_type text,
    ENSA_ANULADO   char(1) default 'N',
    constraint PK_ENSAMBLES primary key (ENSA_ID)
);

create table ENTRADAS (
    ENTR_ID       integer not null,
    PREF_PRE      varchar(4) not null,
    ENTR_NUMERO   varchar(6),
    TIDO_COD      integer,
    BODE_COD      varchar(2),
    ENTR_FECHA    date,
    ENTR_CONC     varchar(60),
    ENTR_REFER    varchar(20),
    ENTR_IMPTOS   char(1),
    ENTR_NOMTERC  varchar(60),
    ENTR_ANULADO  char(1) default 'N',
    ENTR_TRANSMIT char(1) default 'N',
    NUMOK         char(1) default 'N',
    ENTR_OBS      blob sub_type text,
    TERC_NIT      varchar(20),
    ENTR_USUARIO  varchar(10),
    ENTR_TIPOREF  integer,
    ENTR_IDREF    integer,
    ENTR_CIAREF   varchar(3),
    ENTR_ORDEN    varchar(10),
    ENTR_ORDENID  integer,
    constraint PK_ENTRADAS primary key (ENTR_ID)
);

create table ENTRADAS_DETALLE (
    ENTR_ID       integer not null,
    ENDE_ITEM     integer not null,
    ARTI_COD      varchar(15),
    BODE_COD      varchar(2),
    ENDE_CANT     numeric(18,4),
    ENDE_UNIDAD   varchar(8),
    ENDE_LOTE     varchar(15),
    ENDE_FACTOR   numeric(18,4),
    ENDE_DESC     varchar(255),
    ENDE_OBS      blob sub_type text,
    ENDE_IVAPORC  PERCENT_4,
    ENDE_IVAMONTO numeric(18,4),
    ENDE_CONSUMO  numeric(18,4),
    ENDE_CODBAR   varchar(15),
    ENDE_COSTO    numeric(18,4),
    ENDE_TOTAL    numeric(18,4),
    ENDE_ANULADO  char(1) default 'N',
    ENDE_TRANSMIT char(1) default 'N',
    ENDE_DTOPORC  PERCENT_4,
    ENDE_DTOMONTO numeric(18,4),
    LOTE_VENCE    date,
    ENDE_STAND    numeric(18,4),
    constraint PK_ENTRADAS_DETALLE primary key (ENTR_ID, ENDE_ITEM)
);

create table ENTREGA_MUESTRAS (
    ENMU_ID      integer not null,
    PREF_PRE     varchar(4),
    ENMU_NUMERO  varchar(8),
    ENMU_FECHA   date,
    BODE_COD     varchar(2),
    VEND_COD     integer,
    ENMU_OBS     blob sub_type text,
    ENMU_ANULADO char(1) default 'N',
    constraint PK_ENTREGA_MUESTRAS primary key (ENMU_ID)
);

create table ENTREGA_MUESTRAS_CLIENTES (
    ENMU_ID integer not null
);

create table ENTREGA_MUESTRAS_DETALLE (
    ENMU_ID integer not null
);

-- The stock ledger added up: what moved in the month that begins on EXME_MES. EXME_TURNO keeps apart those who save at the same time.
create table EXISTENCIA_MES (
    ARTI_COD   varchar(15) not null,
    BODE_COD   varchar(2) not null,
    EXME_MES   date not null,
    EXME_LOTE  varchar(15) not null,
    EXME_TURNO varchar(20) not null,
    EXME_CANT  numeric(18,4) not null,
    constraint PK_EXISTENCIA_MES primary key (ARTI_COD, BODE_COD, EXME_MES, EXME_LOTE, EXME_TURNO)
);

create table FACTURAS_COMPRA (
    FACO_ID        integer not null,
    PREF_PRE       varchar(4),
    FACO_NUMERO    varchar(8),
    FACO_FECHA     date,
    FACO_VENCE     date,
    TERC_NIT       varchar(20),
    BODE_COD       varchar(2),
    FACO_NEGOCIO   varchar(8),
    FACO_NUMPROV   varchar(10),
    FACO_COTIZACI  varchar(30),
    FACO_PEDIDO    varchar(30),
    FACO_REMISION  varchar(30),
    FACO_DTOPOR    PERCENT_4,
    FACO_DTOMONTO  numeric(15,2),
    FACO_ADICIONAL numeric(15,2),
    FACO_EXTRA     numeric(15,2),
    FACO_DEGUELLO  numeric(15,2),
    FACO_FOMENTO   numeric(15,2),
    FACO_RTFTEPOR  PERCENT_4,
    FACO_RTIVAPOR  PERCENT_4,
    FACO_RTICAPOR  PERCENT_4,
    FACO_RTCREE    PERCENT_4,
    FACO_DTOFPOR   PERCENT_4,
    FACO_DTOFMONTO numeric(15,2),
    FACO_DTOFFECHA date,
    FACO_OBS       blob sub_type text,
    FACO_ANULADO   char(1) default 'N',
    constraint PK_FACTURAS_COMPRA primary key (FACO_ID)
);

create table FACTURAS_COMPRAS_DETALLE (
    FACO_ID integer not null
);

create table GASTOS_IMPORTACION (
    GAIN_ID     integer not null,
    GAIN_PREF   varchar(4),
    GAIN_NUMERO varchar(8),
    constraint PK_GASTOS_IMPORTACION primary key (GAIN_ID)
);

create table IMPORTACION (
    IMPO_ID     integer not null,
    IMPO_PREF   varchar(4),
    IMPO_NUMERO varchar(8),
    constraint PK_IMPORTACION primary key (IMPO_ID)
);

create table LOTES (
    ARTI_COD   varchar(15) not null,
    LOTE_NRO   varchar(15) not null,
    LOTE_VENCE date,
    constraint PK_LOTES primary key (ARTI_COD, LOTE_NRO)
);

-- The stock ledger. Quantities are in the article's base unit: entries above 0, exits below.
create table MOVIMIENTO_ARTICULO (
    MVAR_CONS    integer not null,
    ARTI_COD     varchar(15) not null,
    BODE_COD     varchar(2) not null,
    MVAR_LOTE    varchar(15),
    MVAR_FECHA   date not null,
    MVAR_TIPODOC integer not null,
    MVAR_IDREF   integer not null,
    MVAR_ITEM    integer,
    MVAR_CANT    numeric(18,4) not null,
    MVAR_COSTO   numeric(18,4),
    MVAR_ANULADO char(1) default 'N' not null,
    constraint PK_MOVIMIENTO_ARTICULO primary key (MVAR_CONS)
);

create table ORDENES_COMPRA (
    ORDC_ID        integer not null,
    PREF_PRE       varchar(4),
    ORDC_NUMERO    varchar(8),
    ORDC_FECHA     date,
    ORDC_VENCE     date,
    ORDC_LLEGA     date,
    ORDC_PAGO      date,
    BODE_COD       varchar(2),
    ORDC_NEGOCIO   varchar(8),
    ORDC_COTIZACI  varchar(30),
    ORDC_MONEDA    integer,
    TEPA_COD       integer,
    TEEN_COD       integer,
    ORDC_DTOPOR    PERCENT_4,
    ORDC_DTOMONTO  numeric(15,2),
    ORDC_ADICIONAL numeric(15,2),
    ORDC_EXTRA     numeric(15,2),
    ORDC_DTOFPOR   PERCENT_4,
    ORDC_DTOFMONTO numeric(15,2),
    ORDC_DTOFFECHA date,
    ORDC_OBS       blob sub_type text,
    ORDC_ANULADO   char(1) default 'N',
    TERC_NIT       varchar(20),
    ORDC_APROBADO  char(1),
    constraint PK_ORDENES_COMPRA primary key (ORDC_ID)
);

create table ORDENES_INVENTARIO (
    ORIN_ID      integer not null,
    PREF_PRE     varchar(4),
    ORIN_NUMERO  varchar(8),
    ORIN_FECHA   date,
    ORIN_LLEGA   date,
    ORIN_CONC    varchar(60),
    ORIN_REFER   varchar(60),
    BODE_COD     varchar(2),
    ORIN_BODDES  varchar(2),
    TERC_NIT     varchar(20),
    ORIN_OBS     blob sub_type text,
    ORIN_ANULADO char(1) default 'N',
    constraint PK_ORDENES_INVENTARIO primary key (ORIN_ID)
);

create table PLAN_PRODUCCION (
    PLPR_ID     integer not null,
    PLPR_PREF   varchar(4),
    PLPR_NUMERO varchar(8),
    constraint PK_PLAN_PRODUCCION primary key (PLPR_ID)
);

create table PRODUCCION_DEVOLUCION (
    PRDD_ID     integer not null,
    PRDD_PREF   varchar(4),
    PRDD_NUMERO varchar(8),
    constraint PK_PRODUCCION_DEVOLUCION primary key (PRDD_ID)
);

create table PRODUCCION_ENTRADA_ENC (
    PROR_ID     integer not null,
    PRDE_PREF   varchar(4),
    PRDE_NUMERO varchar(8),
    constraint PK_PRODUCCION_ENTRADA_ENC primary key (PROR_ID)
);

create table PRODUCCION_ORDEN (
    PROR_ID     integer not null,
    PREF_PRE    varchar(4),
    PROR_NUMERO varchar(8),
    constraint PK_PRODUCCION_ORDEN primary key (PROR_ID)
);

create table PRODUCCION_SALIDA_ENC (
    PRSA_ID     integer not null,
    PRSA_PREF   varchar(4),
    PRSA_NUMERO varchar(8),
    constraint PK_PRODUCCION_SALIDA_ENC primary key (PRSA_ID)
);

create table REMISION_PROVEEDOR (
    REPR_ID        integer not null,
    PREF_PRE       varchar(4),
    REPR_NUMERO    varchar(8),
    REPR_FECHA     date,
    TERC_NIT       varchar(20),
    BODE_COD       varchar(2),
    REPR_NEGOCIO   varchar(8),
    REPR_NUMPROV   varchar(10),
    REPR_COTIZACI  varchar(30),
    REPR_PEDIDO    varchar(30),
    REPR_DTOPOR    PERCENT_4,
    REPR_DTOMONTO  numeric(15,2),
    REPR_ADICIONAL numeric(15,2),
    REPR_EXTRA     numeric(15,2),
    REPR_OBS       blob sub_type text,
    REPR_ANULADO   char(1) default 'N',
    constraint PK_REMISION_PROVEEDOR primary key (REPR_ID)
);

create table REPLICACION_CONFIGURA (
    REPC_TIPO     integer not null,
    REPC_COMPANIA varchar(3) not null,
    REPC_REPLICA  char(1),
    constraint PK_REPLICACION_CONFIGURA primary key (REPC_TIPO, REPC_COMPANIA)
);

create table REPLICA_ARTICULO_ESTADO (
    RPAE_ID       integer not null,
    RPAE_FECHA    date default current_date,
    RPAE_HORA     time default current_time,
    ARTI_COD      varchar(30),
    RPAE_CIA      varchar(3),
    RPAE_TIPO     char(1),
    RPAE_SERVIDOR varchar(255),
    RPAE_MOTIVO   varchar(255),
    RPAE_TABLA    varchar(31),
    constraint PK_REPLICA_ARTICULO_ESTADO primary key (RPAE_ID)
);

create table REPLICA_COMPANIA (
    RPCO_COD      varchar(3) not null,
    RPCP_NOMBRE   varchar(80),
    RPCO_SERVIDOR varchar(60),
    RPCO_ERRO     char(1),
    SUCU_ID       integer,
    constraint PK_REPLICA_COMPANIA primary key (RPCO_COD)
);

create table REPLICA_VENTAS (
    RPVE_COD      varchar(3) not null,
    RPVE_PREF     varchar(4) not null,
    RPVE_PTVT     integer not null,
    RPVE_NOMBRE   varchar(60),
    RPVE_SERVIDOR varchar(60),
    RPVE_PREFDES  varchar(4),
    RPVE_PTVTDES  integer,
    constraint PK_REPLICA_VENTAS primary key (RPVE_COD, RPVE_PREF, RPVE_PTVT)
);

create table RESERVAS (
    RESE_ID      integer not null,
    PREF_PRE     varchar(4),
    RESE_NUMERO  varchar(8),
    RESE_FECHA   date,
    RESE_VENCE   date,
    RESE_CONC    varchar(60),
    RESE_REFER   varchar(60),
    BODE_COD     varchar(2),
    TERC_NIT     varchar(20),
    RESE_OBS     blob sub_type text,
    RESE_ANULADO char(1) default 'N',
    constraint PK_RESERVAS primary key (RESE_ID)
);

create table SALIDAS (
    SALI_ID       integer not null,
    PREF_PRE      varchar(4) not null,
    SALI_NUMERO   varchar(8),
    TIDO_COD      integer,
    BODE_COD      varchar(2),
    SALI_FECHA    date,
    SALI_CONC     varchar(60),
    SALI_REFER    varchar(20),
    SALI_TIPOREF  integer,
    SALI_IDREF    integer,
    SALI_CIAREF   varchar(3),
    SALI_IMPTOS   char(1),
    SALI_NOMTERC  varchar(60),
    SALI_ANULADO  char(1) default 'N',
    SALI_TRANSMIT char(1) default 'N',
    NUMOK         char(1) default 'N',
    SALI_OBS      blob sub_type text,
    TERC_NIT      varchar(20),
    SALI_USUARIO  varchar(10),
    SALI_RESERVA  varchar(10),
    SALI_RESEID   integer,
    constraint PK_SALIDAS primary key (SALI_ID)
);

create table SALIDAS_DETALLE (
    SALI_ID       integer not null,
    SADE_ITEM     integer not null,
    ARTI_COD      varchar(15),
    BODE_COD      varchar(2),
    SADE_CANT     numeric(15,4),
    SADE_UNIDAD   varchar(8),
    SADE_LOTE     varchar(15),
    SADE_FACTOR   numeric(15,4),
    SADE_DESC     varchar(255),
    SADE_OBS      blob sub_type text,
    SADE_IVAPORC  PERCENT_2,
    SADE_IVAMONTO numeric(15,2),
    SADE_CONSUMO  numeric(15,2),
    SADE_CODBAR   varchar(15),
    SADE_COSTO    numeric(18,4),
    SADE_TOTAL    numeric(15,2),
    SADE_ANULADO  char(1) default 'N',
    SADE_TRANSMIT char(1) default 'N',
    constraint PK_SALIDAS_DETALLE primary key (SALI_ID, SADE_ITEM)
);

create table SOLICITUD_IMPORTACION (
    SLIM_ID     integer not null,
    PREF_PRE    varchar(4),
    SLIM_NUMERO varchar(8),
    constraint PK_SOLICITUD_IMPORTACION primary key (SLIM_ID)
);

create table TRASFERENCIAS (
    TRAN_ID      integer not null,
    PREF_PRE     varchar(4),
    TRAN_NUMERO  varchar(8),
    TRAN_FECHA   date,
    TRAN_CONC    varchar(60),
    TRAN_REFER   varchar(60),
    BODE_COD     varchar(2),
    TRAN_BODDES  varchar(2),
    TERC_NIT     varchar(20),
    TRAN_OBS     blob sub_type text,
    TRAN_ANULADO char(1) default 'N',
    constraint PK_TRASFERENCIAS primary key (TRAN_ID)
);
