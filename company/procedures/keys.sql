-- The next key of each kind of document. A key is never given twice, also when its document is never stored; after a power cut,
-- which may set a sequence back, at least no key that a document has.

set term ^ ;

create or alter procedure CAMBIE_IDNOTADOC returns (ID integer) as
begin while (ID is null or exists(select 1 from NOTAS_DOCUMENTO where NODO_ID = :ID)) do ID = next value for ID_NOTAS_DOCUMENTO; end^
create or alter procedure CAMBIE_ID_ANTICLIE returns (ID integer) as
begin while (ID is null or exists(select 1 from ANTICIPOS_CLIENTE where ANCL_ID = :ID)) do ID = next value for ID_ANTICIPOS_CLIENTE; end^
create or alter procedure CAMBIE_ID_CONS returns (ID integer) as begin ID = next value for ID_CONS; end^
create or alter procedure CAMBIE_ID_COTIZACI returns (ID integer) as
begin while (ID is null or exists(select 1 from COTIZACIONES where COTI_ID = :ID)) do ID = next value for ID_COTIZACIONES; end^
create or alter procedure CAMBIE_ID_DEPRECIA returns (ID integer) as
begin while (ID is null or exists(select 1 from DEPRECIACION where DEPR_ID = :ID)) do ID = next value for ID_DEPRECIACION; end^
create or alter procedure CAMBIE_ID_DEVOLCLIE returns (ID integer) as
begin while (ID is null or exists(select 1 from DEVOLUCIONES_VENTAS where DEVT_ID = :ID)) do ID = next value for ID_DEVOLUCIONES_VENTAS; end^
create or alter procedure CAMBIE_ID_ENTRADA returns (ID integer) as
begin while (ID is null or exists(select 1 from ENTRADAS where ENTR_ID = :ID)) do ID = next value for ID_ENTRADAS; end^
create or alter procedure CAMBIE_ID_FACTPER returns (ID integer) as
begin while (ID is null or exists(select 1 from FACTURA_CONCEPTO where FACC_ID = :ID)) do ID = next value for ID_FACTURA_CONCEPTO; end^
create or alter procedure CAMBIE_ID_FACTURA returns (ID integer) as
begin while (ID is null or exists(select 1 from FACTURAS where FACT_ID = :ID)) do ID = next value for ID_FACTURAS; end^
create or alter procedure CAMBIE_ID_INTERVTA returns (ID integer) as
begin while (ID is null or exists(select 1 from INTERFAZ_VENTAS where INVE_ID = :ID)) do ID = next value for ID_INTERFAZ_VENTAS; end^
create or alter procedure CAMBIE_ID_PEDIDO returns (ID integer) as
begin while (ID is null or exists(select 1 from PEDIDOS where PEDI_ID = :ID)) do ID = next value for ID_PEDIDOS; end^
create or alter procedure CAMBIE_ID_PLANTILLA returns (ID integer) as
begin while (ID is null or exists(select 1 from PLANTILLA_ENCABEZADO where PLAN_ID = :ID)) do ID = next value for ID_PLANTILLA_ENCABEZADO; end^
create or alter procedure CAMBIE_ID_PRESUPVTA returns (ID integer) as
begin while (ID is null or exists(select 1 from PRESUPUESTO_VENTA where PRVE_ID = :ID)) do ID = next value for ID_PRESUPUESTO_VENTA; end^
create or alter procedure CAMBIE_ID_RECICAJA returns (ID integer) as
begin while (ID is null or exists(select 1 from RECIBOS_CAJA where RECA_ID = :ID)) do ID = next value for ID_RECIBOS_CAJA; end^
create or alter procedure CAMBIE_ID_REDIPTOS returns (ID integer) as
begin while (ID is null or exists(select 1 from PUNTOS_REDENCION where PTRE_ID = :ID)
    or exists(select 1 from PUNTOS_VEND_REDENCION where PTVR_ID = :ID)) do ID = next value for ID_PUNTOS_REDENCION; end^
create or alter procedure CAMBIE_ID_REDPTOSV returns (ID integer) as begin execute procedure CAMBIE_ID_REDIPTOS returning_values ID; end^
create or alter procedure CAMBIE_ID_REMICLIE returns (ID integer) as
begin while (ID is null or exists(select 1 from REMISIONES_VENTA where REVT_ID = :ID)) do ID = next value for ID_REMISIONES_VENTA; end^
create or alter procedure CAMBIE_ID_REPLICART returns (ID integer) as
begin while (ID is null or exists(select 1 from REPLICA_ARTICULO_ESTADO where RPAE_ID = :ID)) do ID = next value for ID_REPLICA_ARTICULO_ESTADO; end^
create or alter procedure CAMBIE_ID_REVPRECIO returns (ID integer) as
begin while (ID is null or exists(select 1 from REVISION_PRECIOS where RVPR_ID = :ID)) do ID = next value for ID_REVISION_PRECIOS; end^
create or alter procedure CAMBIE_ID_RUTERO returns (ID integer) as
begin while (ID is null or exists(select 1 from RUTERO where RUTE_ID = :ID)) do ID = next value for ID_RUTERO; end^
create or alter procedure CAMBIE_ID_SALIDA returns (ID integer) as
begin while (ID is null or exists(select 1 from SALIDAS where SALI_ID = :ID)) do ID = next value for ID_SALIDAS; end^

-- ---- no area asks for these yet

create or alter procedure CAMBIE_ID_CIEROPER returns (ID integer) as
begin while (ID is null or exists(select 1 from CIERRE_OPERDIA where CIOP_ID = :ID)) do ID = next value for ID_CIERRE_OPERDIA; end^
create or alter procedure CAMBIE_ID_COMPRAS returns (ID integer) as
begin while (ID is null or exists(select 1 from FACTURAS_COMPRA where FACO_ID = :ID)) do ID = next value for ID_FACTURAS_COMPRA; end^
create or alter procedure CAMBIE_ID_ENTREGA returns (ID integer) as
begin while (ID is null or exists(select 1 from ENTREGA_MUESTRAS where ENMU_ID = :ID)) do ID = next value for ID_ENTREGA_MUESTRAS; end^
create or alter procedure CAMBIE_ID_FACTCONT returns (ID integer) as
begin while (ID is null or exists(select 1 from FACTURAS where FACT_ID = :ID)) do ID = next value for ID_FACTURAS; end^
create or alter procedure CAMBIE_ID_INIOPER returns (ID integer) as
begin while (ID is null or exists(select 1 from INICIO_OPERDIA where INOP_ID = :ID)) do ID = next value for ID_INICIO_OPERDIA; end^
create or alter procedure CAMBIE_ID_INTINVENTARIO returns (ID integer) as begin ID = next value for ID_INTERFAZ_INVENTARIO; end^
create or alter procedure CAMBIE_ID_REABASTECE returns (ID integer) as
begin while (ID is null or exists(select 1 from REABASTECIMIENTO where REAB_ID = :ID)) do ID = next value for ID_REABASTECIMIENTO; end^

set term ; ^
