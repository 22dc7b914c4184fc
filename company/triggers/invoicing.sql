-- What sales documents do beside moving stock.

execute procedure DECLARE_TAKER('FACTURAS', 'FACTURAS_DETALLE', '31', 'FACT', 'FADE');
execute procedure DECLARE_TAKER('REMISIONES_VENTA', 'REMISIONES_VENTA_DETALLE', '32', 'REVT', 'RVDE');
execute procedure DECLARE_TAKER('DEVOLUCIONES_VENTAS', 'DEVOLUCIONES_VENTAS_DETALLE', '33', 'DEVT', 'DVDE');
execute procedure DECLARE_TAKER('PEDIDOS', 'PEDIDOS_DETALLE', '34', 'PEDI', 'PEDE');

execute procedure DECLARE_TAKEN('FACTURAS_DETALLE', '31', 'FACT', 'FADE', null, 'FADE_REMISIONADO', 'FADE_DEVUELTO', null);
execute procedure DECLARE_TAKEN('REMISIONES_VENTA_DETALLE', '32', 'REVT', 'RVDE', 'RVDE_FACTURADO', null, 'RVDE_DEVUELTO', null);
execute procedure DECLARE_TAKEN('PEDIDOS_DETALLE', '34', 'PEDI', 'PEDE', 'PEDE_FACTURAD', 'PEDE_REMISIONAD', null, null);
execute procedure DECLARE_TAKEN('COTIZACIONES_DETALLE', '35', 'COTI', 'CTDE', 'CTDE_FACTURADO', 'CTDE_REMISIONADO', null,
    'CTDE_PEDIDO');
execute procedure DECLARE_SOLD('FACTURAS_DETALLE', 'FACT', 'FADE');
execute procedure DECLARE_SOLD('DEVOLUCIONES_VENTAS_DETALLE', 'DEVT', 'DVDE');
commit;

set term ^ ;

-- A return names the one document whose lines it takes back.
create or alter trigger DEVOLUCIONES_VENTAS_ORIGEN for DEVOLUCIONES_VENTAS before insert or update position 10
as
begin
    if (new.DEVT_ID = 0 or old.DEVT_ID <> 0 or coalesce(new.DEVT_CONSOLIDA, 0) <> 0
        or (coalesce(new.DEVT_FACTID, 0) = 0 and coalesce(new.DEVT_REMID, 0) = 0)) then exit;
    new.DEVT_CONSOLIDA = next value for ID_CONS;
    insert into CONSOLIDE_FALTANTES (CEFA_ID, CEFA_ITEM, CEFA_TIPODES, CEFA_TIPOORI, CEFA_IDORI)
    values (new.DEVT_CONSOLIDA, 0, 33, iif(coalesce(new.DEVT_FACTID, 0) <> 0, 31, 32),
        coalesce(nullif(new.DEVT_FACTID, 0), new.DEVT_REMID));
    execute procedure CONSOLIDE_PENDIENTES(new.DEVT_CONSOLIDA);
end^

-- What pays with its credit would be left without it.
create or alter trigger DEVOLUCIONES_VENTAS_BD for DEVOLUCIONES_VENTAS before delete
as
declare USED_BY varchar(60);
begin
    select first 1 trim(TIDO_NOMLARGO) || ' ' || D.PREFIJO || D.NUMERO from MOVIMIENTO_CLIENTES
        left join TIPO_DOCUMENTO T on TIDO_COD = MVCL_TIPOREF left join LINKED_DOCUMENTS D on D.TIDO_COD = MVCL_TIPOREF and D.ID = MVCL_IDREF
        where MVCL_TIPODOC = 33 and MVCL_IDDOC = old.DEVT_ID and MVCL_TIPOREF <> 33 and MVCL_ANULADO = 'N' and old.DEVT_ID <> 0 into USED_BY;
    if (USED_BY is not null) then exception RULE 'No se puede eliminar la devolución ya que fue utilizada en: ' || USED_BY;
end^

-- What comes back opens a credit, as an invoice opens a debt; a delivery note has charged nothing.
create or alter trigger DEVOLUCIONES_VENTAS_AU for DEVOLUCIONES_VENTAS after insert or update position 10
as
declare NET numeric(18,2);
begin
    if (new.DEVT_ID = 0) then exit;
    if (old.DEVT_ID is distinct from new.DEVT_ID and coalesce(nullif(new.DEVT_FACTID, 0), new.DEVT_REMID, 0) <> 0) then
        insert into DEVOLUCIONES_VENTAS_DOCRELA (DEVT_ID, DVDR_TIPOREL, DVDR_IDREL)
        values (new.DEVT_ID, iif(coalesce(new.DEVT_FACTID, 0) <> 0, 31, 32), coalesce(nullif(new.DEVT_FACTID, 0), new.DEVT_REMID));
    if (coalesce(new.DEVT_REMID, 0) <> 0) then exit;
    NET = NET_TO_PAY(coalesce(new.DEVT_TOTAL, 0), new.DEVT_RTFTEMONTO, new.DEVT_RTIVAMONTO, new.DEVT_RTICAMONTO, new.DEVT_RTCREEM,
        WITHHOLDS_OWN_CREE(new.DEVT_FECHA));
    update MOVIMIENTO_CLIENTES set TERC_NIT = new.TERC_NIT, MVCL_FECHA = new.DEVT_FECHA, MVCL_VALOR = -:NET,
        MVCL_MONEDA = nullif(new.DEVT_MONEDA, 0) where MVCL_TIPOREF = 33 and MVCL_IDREF = new.DEVT_ID;
    if (row_count = 0) then
        insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, MVCL_VALOR, MVCL_MONEDA,
            MVCL_ANULADO)
        values (new.TERC_NIT, new.DEVT_FECHA, 33, new.DEVT_ID, 33, new.DEVT_ID, -:NET, nullif(new.DEVT_MONEDA, 0),
            coalesce(new.DEVT_ANULADO, 'N'));
end^

-- After the number was given: no invoice leaves the range that the tax office has authorised for its day, and each names it. Copies were
-- authorised elsewhere, and so was what is imported.
create or alter trigger FACTURAS_AUTORIZADA for FACTURAS before insert or update position 5
as
declare AUTHORISATION varchar(20);
begin
    if (new.FACT_ID <= 0 or old.FACT_ID > 0) then exit;
    AUTHORISATION = AUTHORISATION_OF(new.PREF_PRE, new.FACT_FECHA, new.FACT_NUMERO);
    if (coalesce(new.AUTO_NUMERO, '') = '') then new.AUTO_NUMERO = AUTHORISATION;
    if (AUTHORISATION is not null or new.FACT_EMITIDA = 'S') then exit;
    if (exists(select * from AUTORIZACIONES where TIDO_COD = 31 and PREF_PRE = new.PREF_PRE and new.FACT_FECHA between AUTO_FECHA and AUTO_VENCE)) then
        exception RULE 'El número actual no es válido para la autorización de numeración.';
    if (rdb$get_context('USER_TRANSACTION', 'COPY') is null
        and exists(select * from AUTORIZACIONES where TIDO_COD = 31 and PREF_PRE = new.PREF_PRE)) then
        exception RULE 'La fecha no es válida para la autorización.';
end^

-- The invoice opens its receivable with what is to be paid: the total without what the customer withholds. That is worked out anew
-- when customer, date or an amount changes, by the settings of that day; its due date may always change. What he has paid in advance
-- then pays it.
create or alter trigger FACTURAS_AU for FACTURAS after insert or update position 10
as
declare NET numeric(18,2);
declare SAME_DEBT boolean;
declare NIT varchar(20);
begin
    if (new.FACT_ID <= 0) then exit;
    SAME_DEBT = old.FACT_ID = new.FACT_ID and old.TERC_NIT = new.TERC_NIT and old.FACT_FECHA = new.FACT_FECHA
        and old.FACT_TOTAL is not distinct from new.FACT_TOTAL and old.FACT_RTFTEMONTO is not distinct from new.FACT_RTFTEMONTO
        and old.FACT_RTIVAMONTO is not distinct from new.FACT_RTIVAMONTO and old.FACT_RTICAMONTO is not distinct from new.FACT_RTICAMONTO
        and old.FACT_RTCREEM is not distinct from new.FACT_RTCREEM;
    NET = NET_TO_PAY(new.FACT_TOTAL, new.FACT_RTFTEMONTO, new.FACT_RTIVAMONTO, new.FACT_RTICAMONTO, new.FACT_RTCREEM,
        WITHHOLDS_OWN_CREE(new.FACT_FECHA));
    update MOVIMIENTO_CLIENTES set TERC_NIT = new.TERC_NIT, MVCL_FECHA = new.FACT_FECHA, MVCL_VENCE = new.FACT_VENCE,
        MVCL_VALOR = iif(:SAME_DEBT, MVCL_VALOR, coalesce(:NET, 0)), MVCL_MONEDA = nullif(new.FACT_MONEDA, 0)
        where MVCL_TIPOREF = 31 and MVCL_IDREF = new.FACT_ID and MVCL_TIPODOC = 31;
    if (row_count = 0 and SAME_DEBT is not true) then
        insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_VENCE, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC,
            MVCL_VALOR, MVCL_MONEDA, MVCL_ANULADO)
        values (new.TERC_NIT, new.FACT_FECHA, new.FACT_VENCE, 31, new.FACT_ID, 31, new.FACT_ID, coalesce(:NET, 0),
            nullif(new.FACT_MONEDA, 0), coalesce(new.FACT_ANULADO, 'N'));
    if ((new.FACT_ANTICIPO <> 0 or old.FACT_ANTICIPO <> 0) and (old.FACT_ID is distinct from new.FACT_ID
        or new.FACT_ANTICIPO is distinct from old.FACT_ANTICIPO or new.TERC_NIT <> old.TERC_NIT or new.FACT_FECHA <> old.FACT_FECHA)) then
    begin
        execute procedure CROSS_ADVANCES(new.FACT_ID);
        execute procedure SELLER_POINTS_OF_ADVANCES(new.FACT_ID);
    end

    -- What came back is taken off the one who sold it, where it isn't the customer's own seller's.
    if (new.VEND_COD <> old.VEND_COD
        and IS_SET('DEVOLUCIONES', 'TRAER VENDEDOR DE LA FACTURA EN LUGAR DEL VENDEDOR ASIGNADO AL CLIENTE')) then
        update DEVOLUCIONES_VENTAS set VEND_COD = new.VEND_COD where DEVT_FACTID = new.FACT_ID and VEND_COD = old.VEND_COD;
    if (old.FACT_ID > 0 and new.VEND_COD <> old.VEND_COD) then
    begin
        execute procedure MOVE_TO_SELLER(new.FACT_ID, new.PREF_PRE, old.VEND_COD, new.VEND_COD);
        update RUTERO_DETALLE D set RUTD_VEND = new.VEND_COD where RUTD_FACTID = new.FACT_ID and RUTD_VEND = old.VEND_COD     -- the driver's paper
            and exists(select * from RUTERO R where R.RUTE_ID = D.RUTE_ID and RUTE_CERRADO is distinct from 'S');
    end

    -- Many tills sell to the same customer at once.
    select TERC_NIT from CLIENTES where TERC_NIT = new.TERC_NIT and (CLIE_ULTVTA is null or CLIE_ULTVTA < new.FACT_FECHA)
        with lock into NIT;
    if (NIT is not null and new.FACT_ANULADO = 'N') then update CLIENTES set CLIE_ULTVTA = new.FACT_FECHA where TERC_NIT = :NIT;
end^

-- Some articles are vouchers: whoever buys them pays with them later.
create or alter trigger FACTURAS_DETALLE_BONOS for FACTURAS_DETALLE after insert or update or delete position 30
as
begin
    if ((old.FACT_ID = new.FACT_ID and old.ARTI_COD is not distinct from new.ARTI_COD and old.FADE_CANT is not distinct from new.FADE_CANT
            and old.FADE_FACTOR is not distinct from new.FADE_FACTOR)
        or SETTING('FACTURACION', 'ARTICULOS', 'PERMITIR GENERAR BONOS DE PAGO AL FACTURAR ARTICULOS SELECCIONADOS') is distinct from 'SI') then exit;
    if (old.FACT_ID > 0) then
        delete from BONOS_PAGO where BONO_TIPOREF = 31 and BOPA_FACTURA = old.FACT_ID and BOPA_ITEM = old.FADE_ITEM
            and (BOPA_IDRDC is null or BOPA_IDRDC = 0);
    if (new.FACT_ID > 0) then
        execute procedure ISSUE_VOUCHER(31, new.FACT_ID, new.FADE_ITEM,
            (select ARTI_VALORBONO from ARTICULO where ARTI_COD = new.ARTI_COD) * new.FADE_CANT * coalesce(new.FADE_FACTOR, 1),
            ',' || new.FADE_ITEM || ',');
end^

-- What was sold free of taxes stays so in reports, whatever its family and prefix say later.
create or alter trigger FACTURAS_DETALLE_DEC1818 for FACTURAS_DETALLE before insert position 20
as
begin
    if (new.FADE_DEC1818 is null) then                    -- a copy brings it
        new.FADE_DEC1818 = iif(new.FADE_IVAPORC = 0
            and IS_FREE(coalesce(new.FADE_KIT, new.ARTI_COD), 31, (select PREF_PRE from FACTURAS where FACT_ID = new.FACT_ID)), 'S', 'N');
end^

-- What leaves with a delivery note, or is given up before, is no longer reserved by the order that it was invoiced for.
create or alter trigger FACTURAS_DETALLE_RESERVA for FACTURAS_DETALLE after update position 40
as
declare CUSTOMER_ORDER integer;
declare ITEM integer;
begin
    if ((new.FADE_REMISIONADO is not distinct from old.FADE_REMISIONADO and new.FADE_DEVUELTO is not distinct from old.FADE_DEVUELTO)
        or IS_SET('FACTURAS', 'AFECTAR INVENTARIO CON LA FACTURA')) then exit;
    for select COFA_IDORI, COFA_ITEMORI from CONSOLIDADO_FALTANTES
        where COFA_TIPODES = 31 and COFA_IDDES = new.FACT_ID and COFA_TIPOORI = 34 and ARTI_COD = new.ARTI_COD and COFA_CANTCR <> 0
        order by 1, 2 into CUSTOMER_ORDER, ITEM
    do begin
        select PEDI_ID from PEDIDOS where PEDI_ID = :CUSTOMER_ORDER with lock into CUSTOMER_ORDER;
        update PEDIDOS_DETALLE set PEDE_RESERVA = null where PEDI_ID = :CUSTOMER_ORDER and PEDE_ITEM = :ITEM;      -- its trigger counts anew
    end
end^

-- What is a percentage of a declared base bears no VAT, nor does it when it comes back.
create or alter trigger FACTURAS_DETALLE_BASE for FACTURAS_DETALLE before insert or update position 5
as
begin
    if (new.FADE_BASE <> 0 and new.FADE_PORCBASE <> 0 and coalesce(new.FADE_IVAMONTO, 0) = 0) then new.FADE_IVAPORC = 0;
end^

set term ; ^
