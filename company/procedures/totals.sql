-- How the settings have a kind of sales document calculate, in the words of src/sales/line.h and totals.h; the rules that go by them
-- stand in amounts.sql. What comes back of an invoice goes by that.

set term ^ ;

-- Whether the discount at an invoice's foot is only that of its lines, which their totals have lost already. One of its own may be so small
-- that the rounded total hasn't lost it.
create or alter function SHOWS_LINE_DISCOUNTS(INVOICE integer) returns boolean
as
begin
    return coalesce((select abs(coalesce(FACT_EXTRA, 0) + FACT_IVAMONTO + coalesce(FACT_ADICIONAL, 0) - coalesce(FACT_DEC2799, 0) - FACT_TOTAL
            + (select sum(FADE_TOTAL - coalesce(FADE_IVAMONTO, 0)) from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID)) < FACT_DTOMONTO / 2
            and FACT_DTOMONTO >= (select coalesce(sum(0.5e0 * FADE_CANT * FADE_DTOMONTO), 0) from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID)
        from FACTURAS F where FACT_ID = :INVOICE), false);
end^

-- Whether an invoice bears VAT by the rate of its last line, not as the sum of its lines': what its own amounts come nearer to.
create or alter function TAXES_SUBTOTAL(INVOICE integer) returns boolean
as
declare VAT numeric(18,4);
declare TAXED numeric(18,4);
declare OF_LINES numeric(18,4);
declare LAST_RATE numeric(18,4);
begin
    select FACT_IVAMONTO, SOLD, OF_LINES from FACTURAS join TAXED_BY_SALE(FACT_ID) on true where FACT_ID = :INVOICE into VAT, TAXED, OF_LINES;
    select first 1 FADE_IVAPORC from FACTURAS_DETALLE where FACT_ID = :INVOICE order by FADE_ITEM desc into LAST_RATE;
    return coalesce(abs(VAT - PROPORTION(TAXED, LAST_RATE, 100, -4)) < abs(VAT - OF_LINES), false)
        and not exists(select * from FACTURAS where FACT_ID = :INVOICE and FACT_EMITIDA = 'S');
end^

-- What an invoice's taxes are of: its goods (BASE) with additional value and discount. OF_LINES: what their VAT comes to for that.
-- SOLD_VAT is what it bore for all of it; issued elsewhere, only its lines did.
create or alter procedure TAXED_BY_SALE(INVOICE integer)
returns (SOLD numeric(18,4), BASE numeric(18,4), OF_LINES numeric(18,4), SOLD_VAT numeric(18,4))
as
declare VAT numeric(18,4);
declare ADDED numeric(18,4);
begin
    select sum(TOTAL - IVAMONTO - CONSUMO - coalesce(INALCM, 0)), sum(IVAMONTO)
        from SALES_LINES where TIDO_COD = 31 and ID = :INVOICE into BASE, VAT;
    select coalesce(FACT_ADICIONAL, 0), :BASE + coalesce(FACT_ADICIONAL, 0) - iif(SHOWS_LINE_DISCOUNTS(FACT_ID), 0, coalesce(FACT_DTOMONTO, 0)),
        iif(FACT_EMITIDA = 'S', 0, FACT_IVAMONTO) from FACTURAS where FACT_ID = :INVOICE into ADDED, SOLD, SOLD_VAT;
    -- as FOOT_AMOUNTS has it
    if (abs(VAT) <= abs(BASE) and (VAT >= 0 or BASE < 0) and (VAT <= 0 or BASE > 0)) then ADDED = 0;
    OF_LINES = iif(BASE = 0, 0, PROPORTION(SOLD - ADDED, VAT, BASE, -4));
    suspend;
end^

-- Whether the price of a line without VAT held the consumption tax when it was agreed on; null: it doesn't say so.
create or alter function HOLDS_CONSUMPTION(TYPE integer, ID integer, ITEM integer) returns boolean
as
begin
    return (select abs(NET - PAID) < abs(NET - PAID + CONSUMED) from (
        select TOTAL - IVAMONTO PAID, CONSUMO + coalesce(INALCM, 0) CONSUMED,
            cast(CANT as double precision) * PRUNIT * (100 - coalesce(DTOPORC, 0)) / 100
                * (100 - coalesce(DTO1, 0)) / 100 * (100 - coalesce(DTO2, 0)) / 100 * (100 - coalesce(DTO3, 0)) / 100 NET
        from SALES_LINES L where TIDO_COD = :TYPE and L.ID = :ID and L.ITEM = :ITEM and CONSUMO + coalesce(INALCM, 0) > 0 and CANT > 0
            and (select IVAINC from SALES_DOCUMENTS D where D.TIDO_COD = :TYPE and D.ID = :ID) = 'N'));
end^

create or alter function HAD_CONSUMPTION_IN_PRICE(INVOICE integer) returns boolean
as
begin
    return (select first 1 HOLDS_CONSUMPTION(31, FACT_ID, FADE_ITEM) from FACTURAS_DETALLE
        where FACT_ID = :INVOICE and coalesce(FADE_CONSUMO, 0) + coalesce(FADE_INALCM, 0) > 0 and FADE_CANT > 0);
end^

-- Whether decree 1818 frees an article of its taxes where this prefix sells it.
create or alter function IS_FREE(ARTICLE varchar(15), TYPE integer, PREFIX varchar(4)) returns boolean
as
begin
    return exists(select * from PREFIJOS where TIDO_COD = :TYPE and PREF_PRE = :PREFIX and PREF_DEC1818 = 'S')
        and exists(select * from ARTICULO A join FAMILIA_INVENTARIO F on F.FAIN_COD = A.FAIN_COD where ARTI_COD = :ARTICLE and FAIN_DEC1818 = 'S');
end^

-- Whether it did so when an invoice sold it. Lines of former times don't say it.
create or alter function WAS_FREE(INVOICE integer, ITEM integer) returns boolean
as
begin
    return (select coalesce(FADE_DEC1818 = 'S', FADE_IVAPORC = 0 and IS_FREE(coalesce(FADE_KIT, ARTI_COD), 31, PREF_PRE))
        from FACTURAS F join FACTURAS_DETALLE D on D.FACT_ID = F.FACT_ID where F.FACT_ID = :INVOICE and FADE_ITEM = :ITEM);
end^

create or alter function IS_SET(CATEGORY varchar(60), PROPERTY varchar(100)) returns boolean
as
begin
    return SETTING('FACTURACION', CATEGORY, PROPERTY) is not distinct from 'SI';
end^

-- How lines are calculated; apart, for who prices thousands of them.
create or alter procedure LINE_RULES(TYPE integer)
returns (totals smallint, everyItem boolean, consumptionInPrice boolean, nationalTax boolean)
as
begin
    totals = TOTALS_UNIT();
    everyItem = IS_SET('DOCUMENTOS', 'REDONDEAR SUBTOTAL E IVA POR ITEM');
    consumptionInPrice = IS_SET('ARTICULOS', 'IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA');
    nationalTax = TYPE in (31, 33) and IS_SET('ARTICULOS', 'RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO');
    suspend;
end^

-- To how many zeros totals are rounded; below 0: decimals.
create or alter function TOTALS_UNIT returns smallint
as
begin
    return maxvalue(-2, coalesce(nullif(SETTING('FACTURACION', 'DOCUMENTOS', 'REDONDEO AL MULTIPLO DE DIEZ EN TOTALES'), ''), 0));
end^

-- ISSUED: elsewhere; its lines and what was typed at the foot are added up as they are.
create or alter procedure SALE_RULES(TYPE integer, INVOICE integer, ISSUED boolean = false)
returns (prices smallint, totals smallint, cree smallint, everyItem boolean, consumptionInPrice boolean, nationalTax boolean,
    cascade boolean, roundsNet boolean, discountOfLines boolean, vatOfSubtotal boolean, consumptionApart boolean, apartFromVat boolean,
    roundsNational boolean, itemDiscounts boolean, creeRate boolean, relieves boolean, thirdParties varchar(255), services varchar(255),
    serviceRate numeric(18,4), basePoint varchar(255), daysArticle varchar(255))
as
declare SELLS boolean;
begin
    SELLS = TYPE <> 33;
    prices = iif(SELLS, coalesce(nullif(SETTING('FACTURACION', 'ARTICULOS', 'REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS'), ''), 0), 0);
    select totals, everyItem, consumptionInPrice, nationalTax from LINE_RULES(:TYPE) into totals, everyItem, consumptionInPrice, nationalTax;
    cree = iif(TYPE = 34, totals, 0);
    cascade = TYPE in (31, 33, 34);
    roundsNet = SELLS;

    discountOfLines = TYPE <> 32 and IS_SET(decode(TYPE, 31, 'FACTURAS', 33, 'DEVOLUCIONES', 34, 'PEDIDOS', 'COTIZACIONES'), 'DESCUENTO PIE '
        || decode(TYPE, 31, 'FACTURA', 33, 'DEVOLUCION', 34, 'PEDIDO', 'COTIZACION') || ' IGUAL A SUMA DE DESCUENTOS POR ITEM');
    vatOfSubtotal = TYPE = 31 and 'SUBTOTAL' is not distinct from SETTING('FACTURACION', 'DOCUMENTOS',
        'CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM');
    consumptionApart = cascade;
    apartFromVat = TYPE <> 34;
    roundsNational = SELLS or INVOICE <> 0;
    itemDiscounts = cascade and IS_SET('FACTURAS', 'COLUMNAS DE DESCUENTO POR ITEM ADICIONALES');
    relieves = TYPE in (31, 33) and IS_SET('FACTURAS', 'DESCONTAR IVA DE PRODUCTOS DECRETO 2799');
    if (INVOICE <> 0) then
    begin
        discountOfLines = SHOWS_LINE_DISCOUNTS(INVOICE);
        vatOfSubtotal = TAXES_SUBTOTAL(INVOICE);
        nationalTax = exists(select * from FACTURAS_DETALLE where FACT_ID = :INVOICE and FADE_INALCM <> 0);
        consumptionInPrice = coalesce(HAD_CONSUMPTION_IN_PRICE(INVOICE), consumptionInPrice);
        relieves = exists(select * from FACTURAS where FACT_ID = :INVOICE and FACT_DEC2799 <> 0);
    end

    creeRate = TYPE = 31;
    if (TYPE = 31) then
    begin
        thirdParties = SETTING('FACTURACION', 'FACTURAS', 'GRUPO DE MERCANCIA PARA INGRESOS DE TERCEROS');
        services = SETTING('FACTURACION', 'FACTURAS', 'GRUPO DE MERCANCIA PARA SERVICIOS A LIQUIDAR VALOR EXTRA SEGUN TARIFA INDICADA');
        serviceRate = nullif(SETTING('FACTURACION', 'FACTURAS', 'TARIFA DE SERVICIO COMO VALOR EXTRA AUTOMATICO'), '');
        basePoint = SETTING('FACTURACION', 'FACTURAS',
            'PUNTO DE VENTA QUE PREGUNTA BASE Y PORCENTAJE PARA EL CALCULO DEL TOTAL POR ITEM');
        daysArticle = SETTING('FACTURACION', 'FACTURAS', 'CODIGO ARTICULO QUE USA LA CANTIDAD COMO NUMERO DE DIAS PARA CALCULAR INTERESES');
    end
    serviceRate = coalesce(serviceRate, 0);
    if (ISSUED) then
    begin
        totals = -2;
        everyItem = false;
        discountOfLines = false;
        vatOfSubtotal = false;
        relieves = false;
        services = null;
    end
    suspend;
end^

-- What a stored document comes to, out of its lines and what was typed at its foot: discount, additional and extra value. ASKED: the
-- extra value is the company's charge for services instead. Calculated in another currency, it has no other sums in local money than
-- those that were stored, and no row here.
create or alter procedure FOOT_OF_SALE(TYPE integer, ID integer, ASKED boolean)
returns (SUBTOTAL numeric(18,2), DTOMONTO numeric(18,2), IVAMONTO numeric(18,2), DEC2799 numeric(18,2), EXTRA numeric(18,2),
    TOTAL numeric(18,2), HELD numeric(18,2), DTOIT1 numeric(18,2), DTOIT2 numeric(18,2), DTOIT3 numeric(18,2))
as
declare INVOICE integer;                                  -- whose goods come back
declare POINT integer;
declare DTOPOR numeric(18,4);
declare ADICIONAL numeric(18,4);
declare totals smallint;
declare discountOfLines boolean;
declare vatOfSubtotal boolean;
declare consumptionApart boolean;
declare apartFromVat boolean;
declare nationalTax boolean;
declare roundsNational boolean;
declare itemDiscounts boolean;
declare relieves boolean;
declare thirdParties varchar(255);
declare services varchar(255);
declare serviceRate numeric(18,4);
declare LINES numeric(18,4);
declare VAT numeric(18,4);
declare CONSUMPTION numeric(18,4);
declare INALC numeric(18,4);
declare DISCOUNTS numeric(18,4);
declare OF_OTHERS numeric(18,4);
declare RELIEVED numeric(18,4);
declare OF_SERVICES numeric(18,4);
declare LAST_RATE numeric(18,4);
declare SOLD numeric(18,4) = 0;
declare SOLD_VAT numeric(18,4) = 0;
declare SOLD_RELIEVED numeric(18,4) = 0;
declare NACIONAL numeric(18,4);
declare ISSUED boolean;
begin
    select coalesce(DTOPOR, 0), coalesce(DTOMONTO, 0), coalesce(ADICIONAL, 0), coalesce(EXTRA, 0), PTVT_ID
        from SALES_DOCUMENTS where TIDO_COD = :TYPE and ID = :ID and not HAS_RATE(TRM) into DTOPOR, DTOMONTO, ADICIONAL, EXTRA, POINT;
    if (DTOPOR is null) then exit;
    INVOICE = coalesce((select DEVT_FACTID from DEVOLUCIONES_VENTAS where :TYPE = 33 and DEVT_ID = :ID), 0);
    ISSUED = exists(select * from FACTURAS where :TYPE = 31 and FACT_ID = :ID and FACT_EMITIDA = 'S');
    select totals, discountOfLines, vatOfSubtotal, consumptionApart, apartFromVat, nationalTax, roundsNational, itemDiscounts,
        relieves and (:INVOICE <> 0 or exists(select * from PUNTO_VENTA where PTVT_ID = :POINT and PTVT_DEC2799 = 'S')),
        thirdParties, services, serviceRate
        from SALE_RULES(:TYPE, :INVOICE, :ISSUED)
        into totals, discountOfLines, vatOfSubtotal, consumptionApart, apartFromVat, nationalTax, roundsNational, itemDiscounts, relieves,
            thirdParties, services, serviceRate;

    select coalesce(sum(TOTAL), 0), coalesce(sum(IVAMONTO), 0), coalesce(sum(CONSUMO), 0), coalesce(sum(INALCM), 0),
        iif(:itemDiscounts, coalesce(sum(DTOM1), 0), null), iif(:itemDiscounts, coalesce(sum(DTOM2), 0), null),
        iif(:itemDiscounts, coalesce(sum(DTOM3), 0), null), coalesce(sum(PROPORTION(DTOMONTO, CANT, 1, -4)), 0),
        coalesce(sum(iif(FAIN_COD = :thirdParties, TOTAL, 0)), 0), coalesce(sum(iif(:relieves and IS_RELIEVED(:TYPE, :ID, ITEM), IVAMONTO, 0)), 0),
        coalesce(sum(iif(FAIN_COD = :services, TOTAL - IVAMONTO, 0)), 0)
        from SALES_LINES L left join ARTICULO A on A.ARTI_COD = L.ARTI_COD where TIDO_COD = :TYPE and ID = :ID
        into LINES, VAT, CONSUMPTION, INALC, DTOIT1, DTOIT2, DTOIT3, DISCOUNTS, OF_OTHERS, RELIEVED, OF_SERVICES;
    if (vatOfSubtotal) then
        select first 1 IVAPORC from SALES_LINES where TIDO_COD = 31 and ID = iif(:INVOICE = 0, :ID, :INVOICE) order by ITEM desc into LAST_RATE;

    if (INVOICE <> 0) then
        select S.SOLD, S.SOLD_VAT, coalesce(FACT_DEC2799, 0) from FACTURAS join TAXED_BY_SALE(FACT_ID) S on true where FACT_ID = :INVOICE
            into SOLD, SOLD_VAT, SOLD_RELIEVED;

    if (ISSUED) then                                      -- what was added there bears no further VAT
    begin
        EXTRA = EXTRA + ADICIONAL;
        ADICIONAL = 0;
    end
    execute procedure FOOT_AMOUNTS(LINES, VAT, CONSUMPTION, INALC, DISCOUNTS, OF_OTHERS, RELIEVED, OF_SERVICES, coalesce(LAST_RATE, 0), SOLD,
        SOLD_VAT, SOLD_RELIEVED, DTOPOR, DTOMONTO, ADICIONAL, EXTRA, ASKED and services > '', totals, discountOfLines, vatOfSubtotal,
        consumptionApart, apartFromVat, nationalTax, roundsNational, serviceRate)
        returning_values SUBTOTAL, DTOMONTO, IVAMONTO, DEC2799, EXTRA, NACIONAL, TOTAL, HELD;
    suspend;
end^

-- ---- what decree 2799 takes off the lines; whoever asks later asks here, for articles may have lost their mark

-- Once stored a line says whether it was relieved. Before that its article does, and for what comes back the invoice.
create or alter function IS_RELIEVED(TYPE integer, ID integer, ITEM integer) returns boolean
as
declare OWN numeric(15,2);
declare ARTICLE varchar(15);
declare INVOICE integer;
begin
    select IVADEC, coalesce(KIT, ARTI_COD) from SALES_LINES L where TIDO_COD = :TYPE and L.ID = :ID and L.ITEM = :ITEM into OWN, ARTICLE;
    if (OWN is not null) then return OWN <> 0;
    if (TYPE = 33) then INVOICE = (select nullif(DEVT_FACTID, 0) from DEVOLUCIONES_VENTAS where DEVT_ID = :ID);
    if (INVOICE is not null) then return exists(select * from RELIEVED_ARTICLES(:INVOICE) where ARTICLE = :ARTICLE);
    return exists(select * from ARTICULO where ARTI_COD = :ARTICLE and ARTI_DEC2799 = 'S');
end^

-- Each line's share of what the foot says. Where no article has its mark any more, all that bear VAT share it; where none bears any, the last
-- return has taken along what was left of it.
create or alter procedure RELIEF_BY_LINE(TYPE integer, ID integer) returns (ITEM integer, RELIEF numeric(15,2))
as
declare WHOLE numeric(15,2);
begin
    WHOLE = (select DTOIVA from SALE_FEET F where TIDO_COD = :TYPE and F.ID = :ID);
    if (coalesce(WHOLE, 0) = 0) then exit;
    for with PARTS as (select ITEM, IVAMONTO TAX, iif(IS_RELIEVED(:TYPE, :ID, ITEM), IVAMONTO, 0) RELIEVED from SALES_LINES L
            where TIDO_COD = :TYPE and L.ID = :ID and (IVAMONTO <> 0 or :TYPE = 33 and not exists(select * from SALES_LINES T
                where T.TIDO_COD = 33 and T.ID = :ID and T.IVAMONTO <> 0))),
        SUMS as (select ITEM, sum(TAX) over (order by ITEM) TAX_SO_FAR, sum(TAX) over () TAX_OF_ALL, sum(RELIEVED) over (order by ITEM) SO_FAR,
            sum(RELIEVED) over () OF_ALL from PARTS),
        SHARES as (select ITEM, round(:WHOLE * iif(OF_ALL = 0, coalesce(cast(TAX_SO_FAR as double precision) / nullif(TAX_OF_ALL, 0), 1),
            cast(SO_FAR as double precision) / nullif(OF_ALL, 0)), 2) GIVEN from SUMS)
        select ITEM, coalesce(GIVEN - lag(GIVEN, 1, 0) over (order by ITEM), 0) from SHARES into ITEM, RELIEF
    do suspend;
end^

create or alter function RELIEF_OF_LINE(TYPE integer, ID integer, ITEM integer) returns numeric(15,2)
as
begin
    if (ITEM < 0) then return (select IVADEC from RETURNED_FEET where DEVT_ID = :ID and ITEM = -:ITEM);
    return coalesce((select IVADEC from SALES_LINES L where TIDO_COD = :TYPE and L.ID = :ID and L.ITEM = :ITEM),
        (select RELIEF from RELIEF_BY_LINE(:TYPE, :ID) L where L.ITEM = :ITEM), 0);
end^

-- The articles whose VAT an invoice relieved, a kit for the lines of its rates.
create or alter procedure RELIEVED_ARTICLES(INVOICE integer) returns (ARTICLE varchar(15))
as
begin
    if (exists(select * from FACTURAS where FACT_ID = :INVOICE and FACT_DEC2799 <> 0)) then
        for select distinct coalesce(FADE_KIT, ARTI_COD) from FACTURAS_DETALLE
            where FACT_ID = :INVOICE and RELIEF_OF_LINE(31, FACT_ID, FADE_ITEM) <> 0 into ARTICLE
    do suspend;
end^

create or alter procedure SHARE_RELIEF(TYPE integer, ID integer)
as
declare ITEM integer;
declare RELIEF numeric(15,2);
begin
    for select ITEM, RELIEF from RELIEF_BY_LINE(:TYPE, :ID) into ITEM, RELIEF
    do begin
        update FACTURAS_DETALLE set FADE_IVADEC = :RELIEF where :TYPE = 31 and FACT_ID = :ID and FADE_ITEM = :ITEM;
        update DEVOLUCIONES_VENTAS_DETALLE set DVDE_IVADEC = :RELIEF where :TYPE = 33 and DEVT_ID = :ID and DVDE_ITEM = :ITEM;
    end
end^

-- ---- what the foot says, on the lines

-- What it takes off falls on each of them in proportion, and so does what it adds to goods that were sold: they come to the document's sale
-- before taxes ("Valor extra" is none) and to its VAT: SOLD_LINES goes by that. Goods that were taken in exchange may leave next to nothing of
-- a sum: what was added isn't theirs.
create or alter procedure SPREAD_FOOT(TYPE integer, ID integer)
as
declare SALE numeric(18,2);
declare VAT numeric(18,2);
declare LINES numeric(18,2);
declare OF_VAT numeric(18,2);
declare ADDED numeric(18,2);
declare DISCOUNT numeric(18,2);
declare KEPT double precision = 1;                        -- by the discount
declare RATE double precision;                            -- of all goods, where the subtotal is taxed
declare SHARED integer;
declare SOLD integer;
declare ITEM integer;
declare PIE numeric(18,2);
declare IVAPIE numeric(18,2);
begin
    execute procedure SHARE_RELIEF(TYPE, ID);
    select TOTAL - coalesce(IVAMONTO, 0) - coalesce(D.EXTRA, 0) + coalesce(DTOIVA, 0), coalesce(IVAMONTO, 0), coalesce(ADICIONAL, 0), coalesce(DTOMONTO, 0)
        from SALES_DOCUMENTS D left join SALE_FEET F on F.TIDO_COD = :TYPE and F.ID = :ID where D.TIDO_COD = :TYPE and D.ID = :ID
        into SALE, VAT, ADDED, DISCOUNT;
    select sum(TOTAL - coalesce(IVAMONTO, 0) - coalesce(CONSUMO, 0) - coalesce(INALCM, 0)), sum(coalesce(IVAMONTO, 0)),
        :SALE - sum(coalesce(CONSUMO, 0) + coalesce(INALCM, 0)), count(nullif(PIE, 0)) + count(nullif(IVAPIE, 0))
        from SALES_LINES where TIDO_COD = :TYPE and ID = :ID into LINES, OF_VAT, SALE, SHARED;
    if (SALE is null or SALE = LINES and VAT = OF_VAT and SHARED = 0) then exit;
    -- that of the lines may only be shown there
    if (LINES <> 0 and abs(SALE - LINES - ADDED + DISCOUNT) < DISCOUNT / 2) then KEPT = 1 - cast(DISCOUNT as double precision) / LINES;
    SOLD = iif(TYPE = 31, ID, (select DEVT_FACTID from DEVOLUCIONES_VENTAS where :TYPE = 33 and DEVT_ID = :ID));
    if (SOLD <> 0 and TAXES_SUBTOTAL(SOLD)) then
        select first 1 IVAPORC / 100e0 from SALES_LINES where TIDO_COD = 31 and ID = :SOLD order by ITEM desc into RATE;
    for with PARTS as (
            select ITEM, TOTAL - coalesce(IVAMONTO, 0) - coalesce(CONSUMO, 0) - coalesce(INALCM, 0) NET, coalesce(IVAMONTO, 0) TAX
            from SALES_LINES where TIDO_COD = :TYPE and ID = :ID),
        OWN as (select P.*, NET * :KEPT GOODS, coalesce(NET * :RATE, TAX) * :KEPT TAXES from PARTS P),
        SIZES as (select O.*, iif(max(GOODS) over () > 0, maxvalue(GOODS, 0), GOODS) SIZE from OWN O),
        WEIGHTS as (select S.*, iif(max(TAXES) over () > 0, maxvalue(TAXES, 0), SIZE) TAXED from SIZES S),
        SHARES as (
            select W.*, round(sum(GOODS) over (order by ITEM) + (:SALE - sum(GOODS) over ())
                    * coalesce(sum(SIZE) over (order by ITEM) / nullif(sum(SIZE) over (), 0), 1), 2) GIVEN,
                round(sum(TAXES) over (order by ITEM) + (:VAT - sum(TAXES) over ())
                    * coalesce(sum(TAXED) over (order by ITEM) / nullif(sum(TAXED) over (), 0), 1), 2) TAX_GIVEN from WEIGHTS W)
        select ITEM, GIVEN - NET - lag(GIVEN, 1, 0) over (order by ITEM), TAX_GIVEN - TAX - lag(TAX_GIVEN, 1, 0) over (order by ITEM)
        from SHARES into ITEM, PIE, IVAPIE
    do begin
        update FACTURAS_DETALLE set FADE_PIE = :PIE, FADE_IVAPIE = :IVAPIE where :TYPE = 31 and FACT_ID = :ID and FADE_ITEM = :ITEM;
        update REMISIONES_VENTA_DETALLE set RVDE_PIE = :PIE, RVDE_IVAPIE = :IVAPIE where :TYPE = 32 and REVT_ID = :ID and RVDE_ITEM = :ITEM;
        update DEVOLUCIONES_VENTAS_DETALLE set DVDE_PIE = :PIE, DVDE_IVAPIE = :IVAPIE where :TYPE = 33 and DEVT_ID = :ID and DVDE_ITEM = :ITEM;
        update PEDIDOS_DETALLE set PEDE_PIE = :PIE, PEDE_IVAPIE = :IVAPIE where :TYPE = 34 and PEDI_ID = :ID and PEDE_ITEM = :ITEM;
        update COTIZACIONES_DETALLE set CTDE_PIE = :PIE, CTDE_IVAPIE = :IVAPIE where :TYPE = 35 and COTI_ID = :ID and CTDE_ITEM = :ITEM;
    end
end^

-- Whoever brings the last goods of an invoice takes what is left of each article there, also of those that came back before; not where goods
-- came along that it didn't sell.
create or alter procedure TAKE_REST_OF_LINES(RETURNED integer)
as
declare INVOICE integer;
declare ITEM integer;
declare SOLD integer;
declare ARTICLE varchar(15);
declare NET numeric(18,2);
declare VAT numeric(18,2);
declare RELIEF numeric(18,2);
declare RELIEVED boolean;
begin
    delete from RETURNED_FEET where DEVT_ID = :RETURNED;
    select DEVT_FACTID from DEVOLUCIONES_VENTAS where DEVT_ID = :RETURNED and DEVT_FACTID <> 0 and DEVT_ANULADO = 'N' into INVOICE;
    if (INVOICE is null) then exit;
    RELIEVED = exists(select * from FACTURAS where FACT_ID = :INVOICE and FACT_DEC2799 <> 0);
    for with DOCUMENTS as (
            select 31 TYPE, FACT_ID DOCUMENT, 1 SIGN from FACTURAS where FACT_ID = :INVOICE union all
            select 33, DEVT_ID, -1 from DEVOLUCIONES_VENTAS where DEVT_FACTID = :INVOICE and DEVT_ANULADO = 'N' and DEVT_ID between 1 and :RETURNED),
        PARTS as (
            select TYPE, DOCUMENT, ITEM, ARTI_COD, coalesce(KIT, '') KIT, SIGN * NETO NET, SIGN * IVA VAT,
                iif(:RELIEVED, SIGN * RELIEF_OF_LINE(TYPE, DOCUMENT, ITEM), 0) RELIEF
            from DOCUMENTS left join TAXED_LINES on TIDO_COD = TYPE and ID = DOCUMENT),
        RESTS as (
            select max(iif(TYPE = 33 and DOCUMENT = :RETURNED, ITEM, null)) ITEM, min(iif(TYPE = 31, ITEM, null)) SOLD,
                coalesce(nullif(KIT, ''), ARTI_COD) ARTICLE, sum(NET) NET, sum(VAT) VAT, sum(RELIEF) RELIEF
            from PARTS group by ARTI_COD, KIT)
        select ITEM, SOLD, ARTICLE, NET, VAT, RELIEF
        from (select R.*, sum(NET) over () ALL_NET, sum(VAT) over () ALL_VAT, sum(RELIEF) over () ALL_RELIEF,
            count(iif(SOLD is null, nullif(NET, 0), null)) over () OTHERS from RESTS R)
        where OTHERS = 0 and ALL_NET = 0 and ALL_VAT = 0 and ALL_RELIEF = 0 and (NET <> 0 or VAT <> 0 or RELIEF <> 0)
        into ITEM, SOLD, ARTICLE, NET, VAT, RELIEF
    do if (ITEM is null) then
        insert into RETURNED_FEET (DEVT_ID, ITEM, ARTI_COD, PIE, IVAPIE, IVADEC)
        values (:RETURNED, :SOLD, :ARTICLE, :NET, :VAT, :RELIEF);
    else
        update DEVOLUCIONES_VENTAS_DETALLE set DVDE_PIE = coalesce(DVDE_PIE, 0) + :NET, DVDE_IVAPIE = coalesce(DVDE_IVAPIE, 0) + :VAT,
            DVDE_IVADEC = iif(:RELIEF = 0, DVDE_IVADEC, coalesce(DVDE_IVADEC, 0) + :RELIEF)
            where DEVT_ID = :RETURNED and DVDE_ITEM = :ITEM;
end^

-- To be called whenever a stored foot has changed.
create or alter procedure SHARE_FOOT(TYPE integer, ID integer)
as
begin
    execute procedure SPREAD_FOOT(TYPE, ID);
    if (TYPE = 33) then execute procedure TAKE_REST_OF_LINES(ID);
end^

-- For documents that came with data, or were stored before their lines held this.
create or alter procedure SHARE_ALL_FEET
as
declare TYPE integer;
declare ID integer;
begin
    update FACTURAS_DETALLE set FADE_KIT = null where ARTI_COD in ('.t0', '.t1', '.t2', '.t3', '.t4');      -- their triggers name it
    update DEVOLUCIONES_VENTAS_DETALLE set DVDE_KIT = null where ARTI_COD in ('.t0', '.t1', '.t2', '.t3', '.t4');
    for select TIDO_COD, ID from SALES_DOCUMENTS where ID <> 0 into TYPE, ID do execute procedure SHARE_FOOT(TYPE, ID);
end^

create or alter procedure ACTUALICE_TOTAL_DOCVENTA(TIPO integer, ID integer)
as
declare SUBTOTAL numeric(18,2);
declare DTOMONTO numeric(18,2);
declare IVAMONTO numeric(18,2);
declare DEC2799 numeric(18,2);
declare TOTAL numeric(18,2);
declare DTOIT1 numeric(18,2);
declare DTOIT2 numeric(18,2);
declare DTOIT3 numeric(18,2);
begin
    select SUBTOTAL, DTOMONTO, IVAMONTO, DEC2799, TOTAL, DTOIT1, DTOIT2, DTOIT3 from FOOT_OF_SALE(:TIPO, :ID, false)
        into SUBTOTAL, DTOMONTO, IVAMONTO, DEC2799, TOTAL, DTOIT1, DTOIT2, DTOIT3;
    if (TOTAL is null) then
    begin
        execute procedure SHARE_FOOT(TIPO, ID);
        exit;
    end
    update FACTURAS set FACT_SUBTOTAL = :SUBTOTAL, FACT_DTOMONTO = :DTOMONTO, FACT_IVAMONTO = :IVAMONTO, FACT_DEC2799 = :DEC2799, FACT_TOTAL = :TOTAL,
        FACT_DTOIT1 = coalesce(:DTOIT1, FACT_DTOIT1), FACT_DTOIT2 = coalesce(:DTOIT2, FACT_DTOIT2),
        FACT_DTOIT3 = coalesce(:DTOIT3, FACT_DTOIT3) where :TIPO = 31 and FACT_ID = :ID;
    update REMISIONES_VENTA set REVT_IVAMONTO = :IVAMONTO, REVT_TOTAL = :TOTAL where :TIPO = 32 and REVT_ID = :ID;
    update DEVOLUCIONES_VENTAS set DEVT_DTOMONTO = :DTOMONTO, DEVT_IVAMONTO = :IVAMONTO, DEVT_DEC2799 = :DEC2799, DEVT_TOTAL = :TOTAL,
        DEVT_DTOIT1 = coalesce(:DTOIT1, DEVT_DTOIT1), DEVT_DTOIT2 = coalesce(:DTOIT2, DEVT_DTOIT2),
        DEVT_DTOIT3 = coalesce(:DTOIT3, DEVT_DTOIT3) where :TIPO = 33 and DEVT_ID = :ID;
    update PEDIDOS set PEDI_DTOMONTO = :DTOMONTO, PEDI_IVAMONTO = :IVAMONTO, PEDI_TOTAL = :TOTAL,
        PEDI_DTOIT1 = coalesce(:DTOIT1, PEDI_DTOIT1), PEDI_DTOIT2 = coalesce(:DTOIT2, PEDI_DTOIT2),
        PEDI_DTOIT3 = coalesce(:DTOIT3, PEDI_DTOIT3) where :TIPO = 34 and PEDI_ID = :ID;
    update COTIZACIONES set COTI_DTOMONTO = :DTOMONTO, COTI_IVAMONTO = :IVAMONTO, COTI_TOTAL = :TOTAL where :TIPO = 35 and COTI_ID = :ID;
    execute procedure SHARE_FOOT(TIPO, ID);
end^

set term ; ^
