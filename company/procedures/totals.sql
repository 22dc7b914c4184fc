-- The foot of a stored sales document, out of its lines: the same calculation as the editor's (src/sales/totals.cpp), by the same
-- settings and with the same differences between documents. What a user can type there stays: discount, extra value, withholdings.

set term ^ ;

-- Whether the discount at an invoice's foot is only that of its lines, which their totals have lost already.
create or alter function SHOWS_LINE_DISCOUNTS(INVOICE integer) returns boolean
as
begin
    return coalesce((select abs(coalesce(FACT_EXTRA, 0) + FACT_IVAMONTO + coalesce(FACT_ADICIONAL, 0) - coalesce(FACT_DEC2799, 0) - FACT_TOTAL
            + (select sum(FADE_TOTAL - coalesce(FADE_IVAMONTO, 0)) from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID)) < FACT_DTOMONTO / 2
        from FACTURAS F where FACT_ID = :INVOICE), false);
end^

create or alter procedure ACTUALICE_TOTAL_DOCVENTA(TIPO integer, ID integer)
as
declare T smallint;
declare NATIONAL_TAX boolean;
declare OF_LINES boolean;                                 -- the foot shows the lines' discounts and takes none of its own
declare THREE_MORE boolean;
declare RELIEVES boolean;
declare LINES numeric(18,4);
declare VAT numeric(18,4);
declare CONSUMPTION numeric(18,4);
declare INALC numeric(18,4);
declare DTOIT1 numeric(18,4);
declare DTOIT2 numeric(18,4);
declare DTOIT3 numeric(18,4);
declare DISCOUNTS numeric(18,4);
declare OF_OTHERS numeric(18,4);
declare RELIEVED numeric(18,4);
declare LAST_RATE numeric(18,4);
declare INVOICE integer;                                  -- itself, or the one whose goods come back
declare DTOPOR numeric(18,4);
declare DTOMONTO numeric(18,4);
declare ADICIONAL numeric(18,4);
declare EXTRA numeric(18,4);
declare GOODS numeric(18,4);
declare BASE numeric(18,4);
declare TAXED numeric(18,4);
declare TAKEN numeric(18,4);
declare SUBTOTAL numeric(18,2);
declare IVAMONTO numeric(18,2) = 0;
declare DEC2799 numeric(18,2) = 0;
declare TOTAL numeric(18,2);
begin
    -- calculated in its own currency, it has no other sums in local money than those that were stored
    if (exists(select * from SALES_DOCUMENTS where TIDO_COD = :TIPO and ID = :ID and TRM not in (0, 1))) then exit;
    INVOICE = iif(TIPO = 31, ID, (select DEVT_FACTID from DEVOLUCIONES_VENTAS where :TIPO = 33 and DEVT_ID = :ID));
    T = coalesce(nullif(SETTING('FACTURACION', 'DOCUMENTOS', 'REDONDEO AL MULTIPLO DE DIEZ EN TOTALES'), ''), 0);
    NATIONAL_TAX = TIPO in (31, 33) and SETTING('FACTURACION', 'ARTICULOS', 'RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO') = 'SI';
    OF_LINES = TIPO <> 32 and SETTING('FACTURACION', decode(TIPO, 31, 'FACTURAS', 33, 'DEVOLUCIONES', 34, 'PEDIDOS', 'COTIZACIONES'),
        'DESCUENTO PIE ' || decode(TIPO, 31, 'FACTURA', 33, 'DEVOLUCION', 34, 'PEDIDO', 'COTIZACION')
        || ' IGUAL A SUMA DE DESCUENTOS POR ITEM') = 'SI';
    if (TIPO = 33 and INVOICE <> 0) then OF_LINES = SHOWS_LINE_DISCOUNTS(INVOICE);
    THREE_MORE = TIPO in (31, 33, 34) and SETTING('FACTURACION', 'FACTURAS', 'COLUMNAS DE DESCUENTO POR ITEM ADICIONALES') = 'SI';

    select coalesce(DTOPOR, 0), coalesce(DTOMONTO, 0), coalesce(ADICIONAL, 0), coalesce(EXTRA, 0),
        :TIPO in (31, 33) and PTVT_DEC2799 = 'S' and SETTING('FACTURACION', 'FACTURAS', 'DESCONTAR IVA DE PRODUCTOS DECRETO 2799') = 'SI'
        from SALES_DOCUMENTS D left join PUNTO_VENTA P on P.PTVT_ID = D.PTVT_ID where TIDO_COD = :TIPO and ID = :ID
        into DTOPOR, DTOMONTO, ADICIONAL, EXTRA, RELIEVES;
    if (DTOPOR is null) then exit;
    select coalesce(sum(TOTAL), 0), coalesce(sum(IVAMONTO), 0), coalesce(sum(CONSUMO), 0), coalesce(sum(INALCM), 0), coalesce(sum(DTOM1), 0),
        coalesce(sum(DTOM2), 0), coalesce(sum(DTOM3), 0), coalesce(sum(PROPORTION(DTOMONTO, CANT, 1, -4)), 0),
        coalesce(sum(iif(FAIN_COD = SETTING('FACTURACION', 'FACTURAS', 'GRUPO DE MERCANCIA PARA INGRESOS DE TERCEROS'), TOTAL, 0)), 0),
        coalesce(sum(iif(ARTI_DEC2799 = 'S' and :RELIEVES, IVAMONTO, 0)), 0)
        from SALES_LINES L left join ARTICULO A on A.ARTI_COD = L.ARTI_COD where TIDO_COD = :TIPO and ID = :ID
        into LINES, VAT, CONSUMPTION, INALC, DTOIT1, DTOIT2, DTOIT3, DISCOUNTS, OF_OTHERS, RELIEVED;

    INALC = iif(NATIONAL_TAX, PROPORTION(INALC, 1, 1, iif(TIPO = 33 and coalesce(INVOICE, 0) = 0, -4, T)), 0);
    GOODS = LINES - VAT - INALC;
    if (TIPO not in (31, 33, 34)) then CONSUMPTION = 0;
    if (OF_LINES) then DTOMONTO = DISCOUNTS;
    else if (DTOMONTO = 0) then DTOMONTO = minvalue(PROPORTION(GOODS - CONSUMPTION, DTOPOR, 100, T), maxvalue(GOODS, 0));
    if (not OF_LINES and DTOMONTO > maxvalue(GOODS, 0)) then DTOMONTO = 0;
    DTOMONTO = ROUND_TO(DTOMONTO, -2);
    TAKEN = iif(OF_LINES, 0, DTOMONTO);

    BASE = GOODS - iif(OF_LINES and TIPO = 34, 0, CONSUMPTION);
    TAXED = ADICIONAL + BASE - TAKEN;
    if (GOODS <> 0 and BASE <> 0) then
    begin
        IVAMONTO = ROUND_TO(PROPORTION(TAXED, VAT, BASE, T), -2);
        if (INVOICE <> 0 and 'SUBTOTAL' = SETTING('FACTURACION', 'DOCUMENTOS',
            'CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM')) then
        begin
            select first 1 coalesce(FADE_IVAPORC, 0) from FACTURAS_DETALLE where FACT_ID = :INVOICE order by FADE_ITEM desc into LAST_RATE;
            IVAMONTO = ROUND_TO(PROPORTION(TAXED, LAST_RATE, 100, T), -2);
        end
        DEC2799 = ROUND_TO(PROPORTION(TAXED, RELIEVED, BASE, T), -2);
    end
    SUBTOTAL = ROUND_TO(PROPORTION(GOODS - OF_OTHERS, 1, 1, T), -2);
    TOTAL = ROUND_TO(PROPORTION(EXTRA + IVAMONTO + ADICIONAL + GOODS - TAKEN, 1, 1, T) - DEC2799 + INALC, -2);

    update FACTURAS set FACT_SUBTOTAL = :SUBTOTAL, FACT_DTOMONTO = :DTOMONTO, FACT_IVAMONTO = :IVAMONTO,
        FACT_DEC2799 = :DEC2799, FACT_TOTAL = :TOTAL,
        FACT_DTOIT1 = iif(:THREE_MORE, :DTOIT1, FACT_DTOIT1), FACT_DTOIT2 = iif(:THREE_MORE, :DTOIT2, FACT_DTOIT2),
        FACT_DTOIT3 = iif(:THREE_MORE, :DTOIT3, FACT_DTOIT3) where :TIPO = 31 and FACT_ID = :ID;
    update REMISIONES_VENTA set REVT_IVAMONTO = :IVAMONTO, REVT_TOTAL = :TOTAL where :TIPO = 32 and REVT_ID = :ID;
    update DEVOLUCIONES_VENTAS set DEVT_DTOMONTO = :DTOMONTO, DEVT_IVAMONTO = :IVAMONTO, DEVT_DEC2799 = :DEC2799, DEVT_TOTAL = :TOTAL,
        DEVT_DTOIT1 = iif(:THREE_MORE, :DTOIT1, DEVT_DTOIT1), DEVT_DTOIT2 = iif(:THREE_MORE, :DTOIT2, DEVT_DTOIT2),
        DEVT_DTOIT3 = iif(:THREE_MORE, :DTOIT3, DEVT_DTOIT3) where :TIPO = 33 and DEVT_ID = :ID;
    update PEDIDOS set PEDI_DTOMONTO = :DTOMONTO, PEDI_IVAMONTO = :IVAMONTO, PEDI_TOTAL = :TOTAL,
        PEDI_DTOIT1 = iif(:THREE_MORE, :DTOIT1, PEDI_DTOIT1), PEDI_DTOIT2 = iif(:THREE_MORE, :DTOIT2, PEDI_DTOIT2),
        PEDI_DTOIT3 = iif(:THREE_MORE, :DTOIT3, PEDI_DTOIT3) where :TIPO = 34 and PEDI_ID = :ID;
    update COTIZACIONES set COTI_DTOMONTO = :DTOMONTO, COTI_IVAMONTO = :IVAMONTO, COTI_TOTAL = :TOTAL where :TIPO = 35 and COTI_ID = :ID;
end^

set term ; ^
