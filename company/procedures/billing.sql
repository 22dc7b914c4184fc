-- Invoices that are made by the hundred, and the cash sales that wait for their money.

set term ^ ;

-- When a customer with so many days has to pay. On a fixed weekday they count from the Monday of the invoice's week. Who types an
-- invoice has the same from src/invoicing/factventa.cpp.
create or alter function DUE_DATE(DATED date, OWN_DAYS integer, DAYS integer) returns date
as
begin
    if (OWN_DAYS > 2 and IS_SET('FACTURAS', 'AJUSTAR VENCIMIENTO DE LA FACTURA A UN DIA FIJO DE LA SEMANA')) then
        return DATED + OWN_DAYS - mod(extract(weekday from DATED) + 6, 7);
    return DATED + iif(IS_SET('FACTURAS', 'VALIDAR DIAS DE VENCIMIENTO MAXIMO POR CLIENTE'), minvalue(DAYS, coalesce(OWN_DAYS, 0)), DAYS);
end^

-- Whom an invoice names: at his first branch a customer himself.
create or alter function BUYER_AT(NIT varchar(20), BRANCH varchar(10)) returns varchar(60)
as
begin
    return coalesce((select nullif(CLSU_NOMBRE, '') from CLIENTE_SUCURSALES where TERC_NIT = :NIT and CLCU_COD = :BRANCH
        and CLCU_COD > (select min(CLCU_COD) from CLIENTE_SUCURSALES where TERC_NIT = :NIT and CLSU_ACTIVO = 'S')),
        (select TERC_NOM from TERCEROS where TERC_NIT = :NIT));
end^

-- Until when an agency has closed its sales. A prefix of all of them goes by its user's.
create or alter function SALES_CLOSED_UNTIL(TYPE integer, PREFIX varchar(4)) returns date
as
begin
    return (select SUCU_CIERREADM from PREFIJOS P join SUCURSALES S on S.SUCU_ID = coalesce(nullif(P.SUCU_ID, 0),
        (select SUCU_ID from USUARIO where USER_COD = current_user)) where TIDO_COD = :TYPE and PREF_PRE = :PREFIX);
end^

-- What allows an invoice of this day and number, without one the prefix's next. Where an authorisation was renewed before it ended both do,
-- and the one that goes on counts.
create or alter function AUTHORISATION_OF(PREFIX varchar(4), DATED date, NUMBER varchar(8) = null) returns varchar(20)
as
begin
    return (select first 1 AUTO_NUMERO from AUTORIZACIONES A join PREFIJOS P on P.TIDO_COD = A.TIDO_COD and P.PREF_PRE = A.PREF_PRE
        where A.TIDO_COD = 31 and A.PREF_PRE = :PREFIX and :DATED between AUTO_FECHA and AUTO_VENCE
            and coalesce(:NUMBER, PREF_ACTUAL) between AUTO_INICIAL and AUTO_FINAL
        order by AUTO_VENCE desc, AUTO_FECHA desc, AUTO_NUMERO desc);
end^

-- A point of sale that has handed in its close neither sells nor takes back anything more on that day. NAME says to the clerk which row it is.
create or alter procedure REFUSE_CLOSED_POINT(POINT integer, DATED date, NAME varchar(80) = null)
as
declare CLOSED date;
begin
    CLOSED = (select PTVT_FECCIE from PUNTO_VENTA where PTVT_ID = :POINT);
    if (CLOSED >= DATED) then
        exception RULE coalesce(NAME || ': el', 'El') || ' punto de venta ' || POINT || ' esta cerrado a la fecha ' || replace(CLOSED, '-', '/');
end^

-- What a line comes to at a typed price, with the taxes that this customer pays. Who prices thousands brings the LINE_RULES along, and CONSUMED:
-- the consumption tax of a unit, as PRECIO_LINEA told it with the price.
create or alter procedure LINE_AT_PRICE(ARTICLE varchar(15), UNITS numeric(18,4), PRICE numeric(18,4), LIST integer, PREFIX varchar(4),
    POINT integer, INCLUDED boolean, EXEMPT char(1), DTOPORC numeric(18,4) = 0, FACTOR numeric(18,4) = 1, totals smallint = null,
    everyItem boolean = null, consumptionInPrice boolean = null, nationalTax boolean = null, CONSUMED numeric(18,4) = null)
returns (DTOMONTO numeric(18,2), VAT_RATE numeric(18,2), VAT numeric(18,2), CONSUMPTION numeric(18,2), INALC_RATE numeric(18,4), INALC numeric(18,2),
    TOTAL numeric(18,2))
as
declare NONE numeric(18,4);
declare RELIEVED boolean;
begin
    if (totals is null) then
        select totals, everyItem, consumptionInPrice, nationalTax from LINE_RULES(31) into totals, everyItem, consumptionInPrice, nationalTax;
    if (CONSUMED is null) then CONSUMED = (select CONSUMO from PRECIO_LINEA(:ARTICLE, null, :LIST, :UNITS * :FACTOR, :POINT));
    RELIEVED = PREFIX is not null and IS_FREE(ARTICLE, 31, PREFIX);
    select iif(:EXEMPT = 'S' or :RELIEVED, 0, TAIV_PORC), iif(:RELIEVED, 0, PROPORTION(coalesce(:CONSUMED, ARTI_CONSUMO, 0), :UNITS * :FACTOR, 1, -2)),
        iif(:nationalTax, coalesce(ARTI_INALC, 0), 0)
        from ARTICULO A join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD where ARTI_COD = :ARTICLE into VAT_RATE, CONSUMPTION, INALC_RATE;
    execute procedure LINE_AMOUNTS(UNITS, PRICE, 0, DTOPORC, 0, 0, 0, VAT_RATE, INALC_RATE, CONSUMPTION, 0, INCLUDED, totals, everyItem,
        consumptionInPrice, nationalTax, false) returning_values DTOMONTO, NONE, NONE, NONE, VAT, INALC, TOTAL;
    suspend;
end^

create or alter function WITHHOLDS_CREE_FROM_BASE returns boolean
as
begin
    return SETTING('CARTERA', 'SALDOS', 'CALCULAR RETENCION DEL CREE A PARTIR DE LA BASE DE RETENCION EN LA FUENTE') is distinct from 'NO';
end^

-- Where articles say what is withheld, the lines of a new invoice keep their percentages, 0 below the least value: lines of one percentage
-- reach that together. Who types an invoice has the same from src/sales/totals.cpp.
create or alter procedure KEEP_WITHHELD(INVOICE integer)
as
begin
    if (not IS_SET('DOCUMENTOS', 'CALCULAR RETENCIONES POR ARTICULO')) then exit;
    merge into FACTURAS_DETALLE using (
            select L.*, sum(AMOUNT) over (partition by RTFTE) OF_RTFTE, sum(AMOUNT) over (partition by RTCREE) OF_RTCREE
            from (select FADE_ITEM ITEM, FADE_TOTAL - coalesce(FADE_IVAMONTO, 0) - coalesce(FADE_CONSUMO, 0) AMOUNT, coalesce(COAR_RTFTE, 0) RTFTE,
                    coalesce(COAR_RTCREE, 0) RTCREE, coalesce(COAR_RTBASE, 0) RTBASE
                from FACTURAS_DETALLE D left join CONTABIL_ARTICULO A on A.ARTI_COD = D.ARTI_COD where FACT_ID = :INVOICE) L)
        on FACT_ID = :INVOICE and FADE_ITEM = ITEM
    when matched then update set FADE_RTFTE = iif(OF_RTFTE >= RTBASE, RTFTE, 0),
        FADE_RTCREE = iif(OF_RTCREE >= RTBASE or not WITHHOLDS_CREE_FROM_BASE(), RTCREE, 0);
end^

-- An invoice's lines before taxes, with those percentages: none where a customer withheld of the whole.
create or alter procedure WITHHELD_BY_ARTICLE(INVOICE integer)
returns (ITEM integer, AMOUNT numeric(18,2), RTFTE numeric(18,4), RTCREE numeric(18,4), ARTICLE varchar(15))
as
begin
    for select FADE_ITEM, FADE_TOTAL - coalesce(FADE_IVAMONTO, 0) - coalesce(FADE_CONSUMO, 0), FADE_RTFTE, FADE_RTCREE, ARTI_COD
        from FACTURAS_DETALLE where FACT_ID = :INVOICE and FADE_RTFTE is not null into ITEM, AMOUNT, RTFTE, RTCREE, ARTICLE
    do suspend;
end^

-- What a customer withholds of an invoice that nobody typed.
create or alter procedure WITHHOLD_FROM_SALE(ID integer)
as
declare T smallint;
declare BY_ARTICLE boolean;
declare VAT numeric(18,4);
declare HELD numeric(18,4);
declare OF_LINES numeric(18,4);
declare CREE_OF_LINES numeric(18,4);
declare RTFTE numeric(18,4);
declare RTIVA numeric(18,4);
declare RTICA numeric(18,4);
declare RTCREE numeric(18,4);
declare BASE numeric(18,4);
declare ICA_BASE numeric(18,4);
begin
    T = (select totals from SALE_RULES(31, 0));
    BY_ARTICLE = IS_SET('DOCUMENTOS', 'CALCULAR RETENCIONES POR ARTICULO');
    select coalesce(CLIE_RTEFTE, 0), coalesce(CLIE_RTEIVA, 0), coalesce(CLIE_RTEICA, 0), coalesce(CLIE_RTCREE, 0),
        coalesce(CLIE_RTFTEBASE, 0), coalesce(CLIE_RTICABASE, 0)
        from FACTURAS F join CLIENTES C on C.TERC_NIT = F.TERC_NIT where FACT_ID = :ID into RTFTE, RTIVA, RTICA, RTCREE, BASE, ICA_BASE;
    select IVAMONTO, HELD from FOOT_OF_SALE(31, :ID, false) into VAT, HELD;

    if (BY_ARTICLE) then
    begin
        execute procedure KEEP_WITHHELD(ID);
        select sum(PROPORTION(AMOUNT, L.RTFTE, 100, -4)), sum(PROPORTION(AMOUNT, L.RTCREE, 100, -4)) from WITHHELD_BY_ARTICLE(:ID) L
            into OF_LINES, CREE_OF_LINES;
        OF_LINES = iif(RTFTE = 0, 0, OF_LINES);
        CREE_OF_LINES = iif(RTCREE = 0, 0, CREE_OF_LINES);
        RTCREE = iif(HELD = 0, 0, PROPORTION(CREE_OF_LINES, 100, HELD, -1));
    end
    update FACTURAS set FACT_RTFTEPOR = iif(:BY_ARTICLE, 0, :RTFTE), FACT_RTIVAPOR = :RTIVA, FACT_RTICAPOR = :RTICA, FACT_RTCREE = :RTCREE,
        FACT_RTFTEMONTO = iif(:BY_ARTICLE, WITHHELD(:HELD, 0, true, :OF_LINES, 1, 1, :T), WITHHELD(:HELD, :BASE, false, :HELD, :RTFTE, 100, :T)),
        FACT_RTIVAMONTO = iif(:BY_ARTICLE and :RTFTE = 0, 0, WITHHELD(:HELD, :BASE, :BY_ARTICLE, :VAT, :RTIVA, 100, :T)),
        FACT_RTICAMONTO = WITHHELD(:HELD, :ICA_BASE, false, :HELD, :RTICA, 1000, :T),
        FACT_RTCREEM = iif(:BY_ARTICLE, WITHHELD(:HELD, 0, true, :CREE_OF_LINES, 1, 1, 0),
            WITHHELD(:HELD, :BASE, not WITHHOLDS_CREE_FROM_BASE(), :HELD, :RTCREE, 100, 0))
        where FACT_ID = :ID;
end^

create or alter function IS_SOLD_BY_RATES(KIT varchar(15)) returns boolean
as
begin
    return exists(select * from ARTICULOS_PRODUCTO where ARTI_COD = :KIT)
        and IS_SET('DOCUMENTOS', 'FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES');
end^

-- A kit's price by the VAT of what it is made of.
create or alter procedure RATES_OF_KIT(KIT varchar(15), PRICE numeric(18,4), DATED date)
returns (ARTICLE varchar(15), PART numeric(18,4), WITHOUT_VAT numeric(18,4))
as
begin
    for select ARTI_COD, PART, PROPORTION(PART, 100, 100 + TAIV_PORC, -4)
        from (select ARTI_COD, TAIV_COD, decode(right(ARTI_COD, 1), '0', T0, '1', T1, '2', T2, '3', T3, T4) PART
            from TARIFAS_ENSAMBLE(:KIT, :PRICE, :DATED) join ARTICULO on ARTI_COD in ('.t0', '.t1', '.t2', '.t3', '.t4')) A
        join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD order by 1
        into ARTICLE, PART, WITHOUT_VAT
    do suspend;
end^

-- A price that has VAT in it, for who pays none.
create or alter function PRICE_WITHOUT_VAT(ARTICLE varchar(15), PRICE numeric(18,4), DATED date) returns numeric(18,4)
as
begin
    if (IS_SOLD_BY_RATES(ARTICLE)) then return (select sum(WITHOUT_VAT) from RATES_OF_KIT(:ARTICLE, :PRICE, :DATED));
    return (select PROPORTION(:PRICE, 100, 100 + TAIV_PORC, -4) from ARTICULO A join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD where ARTI_COD = :ARTICLE);
end^

-- The lines of VAT rates that bear the value of a kit, where it is sold by the VAT of what it is made of, as in the editor
-- (src/sales/kits.cpp). Who pays no VAT has a price without it already: the same rates share it.
create or alter procedure KIT_BY_RATES(KIT varchar(15), PRICE numeric(18,4), DATED date, INCLUDED boolean, EXEMPT char(1), PREFIX varchar(4))
returns (ARTICLE varchar(15), PART numeric(18,4))
as
declare WITHOUT_VAT numeric(18,4);
declare WHOLE numeric(18,4);
declare SO_FAR numeric(18,4) = 0;
declare GIVEN numeric(18,4) = 0;
begin
    if (PRICE = 0 or not IS_SOLD_BY_RATES(KIT)) then exit;
    if (IS_FREE(KIT, 31, PREFIX)) then
    begin
        ARTICLE = '.t0';
        PART = PRICE;
        suspend;
        exit;
    end
    for select ARTICLE, PART, WITHOUT_VAT, sum(WITHOUT_VAT) over () from RATES_OF_KIT(:KIT, :PRICE, :DATED) order by 1
        into ARTICLE, PART, WITHOUT_VAT, WHOLE
    do begin
        if (EXEMPT = 'S' and INCLUDED) then
        begin
            SO_FAR = SO_FAR + WITHOUT_VAT;
            PART = PROPORTION(PRICE, SO_FAR, WHOLE, -2) - GIVEN;
            GIVEN = GIVEN + PART;
        end
        if (PART <> 0) then suspend;
    end
end^

-- What a line comes to with all that it brings along.
create or alter procedure WHOLE_LINE(ARTICLE varchar(15), UNITS numeric(18,4), FACTOR numeric(18,4), PRICE numeric(18,4), DTOPORC numeric(18,4),
    LIST integer, PREFIX varchar(4), POINT integer, INCLUDED boolean, EXEMPT char(1), totals smallint = null, everyItem boolean = null,
    consumptionInPrice boolean = null, nationalTax boolean = null, CONSUMED numeric(18,4) = null)
returns (VAT numeric(18,2), CONSUMPTION numeric(18,2), INALC numeric(18,2), TOTAL numeric(18,2))
as
begin
    if (IS_SOLD_BY_RATES(ARTICLE)) then
        select sum(L.VAT), sum(L.CONSUMPTION), sum(L.INALC), sum(L.TOTAL) from KIT_BY_RATES(:ARTICLE, :PRICE, current_date, :INCLUDED, :EXEMPT, :PREFIX) K
            left join LINE_AT_PRICE(K.ARTICLE, :UNITS, PART, :LIST, :PREFIX, :POINT, :INCLUDED, :EXEMPT, :DTOPORC, 1, :totals, :everyItem,
                :consumptionInPrice, :nationalTax) L on true
            into VAT, CONSUMPTION, INALC, TOTAL;
    if (TOTAL is null) then
        select L.VAT, L.CONSUMPTION, L.INALC, L.TOTAL
            from LINE_AT_PRICE(:ARTICLE, :UNITS, :PRICE, :LIST, :PREFIX, :POINT, :INCLUDED, :EXEMPT, :DTOPORC, :FACTOR, :totals, :everyItem,
                :consumptionInPrice, :nationalTax, :CONSUMED) L
            into VAT, CONSUMPTION, INALC, TOTAL;
    suspend;
end^

-- The same for a customer, by an invoice of this prefix.
create or alter procedure PRICED_LINE(ARTICLE varchar(15), UNITS numeric(18,4), FACTOR numeric(18,4), PRICE numeric(18,4), DTOPORC numeric(18,4),
    LIST integer, PREFIX varchar(4), POINT integer, NIT varchar(20))
returns (IVAMONTO numeric(18,2), CONSUMO numeric(18,2), TOTAL numeric(18,2))
as
declare INCLUDED boolean;
declare EXEMPT char(1);
begin
    INCLUDED = (select PREF_IVAINC <> 'N' from PREFIJOS where TIDO_COD = 31 and PREF_PRE = :PREFIX);
    EXEMPT = (select CLIE_EXENTO from CLIENTES where TERC_NIT = :NIT);
    select VAT, CONSUMPTION, L.TOTAL from WHOLE_LINE(:ARTICLE, :UNITS, :FACTOR, :PRICE, :DTOPORC, :LIST, :PREFIX, :POINT, :INCLUDED, :EXEMPT) L
        into IVAMONTO, CONSUMO, TOTAL;
    suspend;
end^

-- Adds a line to an invoice that is being made. A kit that is sold by rates has no value itself: that stands in lines of its rates.
create or alter procedure ADD_SALE_LINE(INVOICE integer, ARTICLE varchar(15), DESCRIPTION varchar(60), UNITS numeric(18,4),
    PRICE numeric(18,4), REFERENCE varchar(60), LIST integer, EXEMPT char(1), DTOPORC numeric(18,4) = 0, FACTOR numeric(18,4) = 1)
as
declare ITEM integer;
declare DATED date;
declare INCLUDED boolean;
declare IS_SPLIT boolean;
declare PREFIX varchar(4);
declare PART numeric(18,4);
begin
    select PREF_PRE, FACT_FECHA, FACT_IVAINC <> 'N', (select count(*) + 1 from FACTURAS_DETALLE where FACT_ID = :INVOICE) from FACTURAS
        where FACT_ID = :INVOICE into PREFIX, DATED, INCLUDED, ITEM;
    IS_SPLIT = UNITS <> 0 and exists(select * from KIT_BY_RATES(:ARTICLE, :PRICE, :DATED, :INCLUDED, :EXEMPT, :PREFIX));
    insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, BODE_COD, ARTI_COD, FADE_CODBAR, FADE_DESC, FADE_UNIDAD, FADE_FACTOR, FADE_CANT,
        FADE_PRUNIT, LIPR_COD, FADE_REFERENCIA, FADE_DTOPORC, FADE_DTOMONTO, FADE_IVAPORC, FADE_IVAMONTO, FADE_CONSUMO, FADE_INALCP,
        FADE_INALCM, FADE_TOTAL)
    select :INVOICE, :ITEM, F.BODE_COD, ARTI_COD, ARTI_COD, coalesce(nullif(:DESCRIPTION, ''), ARTI_DES), ARTI_UNIDAD, :FACTOR, :UNITS, :PRICE, :LIST,
        iif(:IS_SPLIT, '.t', :REFERENCE), :DTOPORC, iif(:IS_SPLIT, 0, DTOMONTO), VAT_RATE, iif(:IS_SPLIT, 0, VAT), iif(:IS_SPLIT, 0, CONSUMPTION), INALC_RATE,
        iif(:IS_SPLIT, 0, INALC), iif(:IS_SPLIT, 0, L.TOTAL)
    from FACTURAS F join ARTICULO on ARTI_COD = :ARTICLE
    left join LINE_AT_PRICE(:ARTICLE, :UNITS, :PRICE, :LIST, F.PREF_PRE, F.PTVT_ID, :INCLUDED, :EXEMPT, :DTOPORC, :FACTOR) L on true where F.FACT_ID = :INVOICE;
    if (IS_SPLIT) then
        for select ARTICLE, PART from KIT_BY_RATES(:ARTICLE, :PRICE, :DATED, :INCLUDED, :EXEMPT, :PREFIX) into ARTICLE, PART
        do execute procedure ADD_SALE_LINE(INVOICE, ARTICLE, null, UNITS, PART, '.t' || ITEM, LIST, EXEMPT, DTOPORC);
end^

-- The foot of an invoice that nobody typed.
create or alter procedure CHARGE_SERVICES(INVOICE integer)
as
begin
    update FACTURAS set FACT_EXTRA = (select EXTRA from FOOT_OF_SALE(31, :INVOICE, true)) where FACT_ID = :INVOICE;
    execute procedure ACTUALICE_TOTAL_DOCVENTA(31, INVOICE);
end^

-- What the freight to a customer's city costs for goods of this value. PRICE is its article's own, where the city takes no percentage.
create or alter function FREIGHT(NIT varchar(20), AMOUNT numeric(18,4), PRICE numeric(18,4)) returns numeric(18,4)
as
declare LEAST numeric(18,4) = 0;
begin
    select PROPORTION(:AMOUNT, coalesce(CIUD_FLETE, 0), 100, 0), coalesce(CIUD_FLEMIN, 0)
        from TERCEROS T join CIUDADES C on C.CIUD_COD = T.CIUD_COD where TERC_NIT = :NIT into AMOUNT, LEAST;
    if (row_count = 0) then AMOUNT = 0;
    return iif(AMOUNT = 0 and PRICE <> 0, PRICE, maxvalue(AMOUNT, LEAST));
end^

-- It is a line of its own.
create or alter procedure ADD_FREIGHT(INVOICE integer, LIST integer, EXEMPT char(1))
as
declare ARTICLE varchar(15);
declare PRICE numeric(18,4);
begin
    ARTICLE = SETTING('FACTURACION', 'FACTURAS', 'CODIGO ARTICULO PARA FACTURA DE VENTA AUTOMATICA POR FLETE');
    if (exists(select * from FACTURAS_DETALLE where FACT_ID = :INVOICE and ARTI_COD = :ARTICLE)) then exit;
    select FREIGHT(F.TERC_NIT, FACT_TOTAL - FACT_IVAMONTO,
            PROPORTION(coalesce(PRECIO, 0), 100, iif(:EXEMPT = 'S' and FACT_IVAINC <> 'N', 100 + TAIV_PORC, 100), -2))
        from FACTURAS F join ARTICULO A on A.ARTI_COD = :ARTICLE join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD
        left join PRECIO_LINEA(A.ARTI_COD, null, :LIST, 1, PTVT_ID) on true where FACT_ID = :INVOICE into PRICE;
    if (coalesce(PRICE, 0) = 0) then exit;
    execute procedure ADD_SALE_LINE(INVOICE, ARTICLE, null, 1, PRICE, null, LIST, EXEMPT);
    execute procedure CHARGE_SERVICES(INVOICE);
end^

-- Each invoice of a run takes its goods from one lot: the first to expire that still holds them.
create or alter procedure CHOOSE_LOTS(WAREHOUSE varchar(2), DATED date)
as
declare ITEM integer;
declare ARTICLE varchar(15);
declare UNITS numeric(18,4);
declare INVOICE integer;
declare LOT varchar(15);
declare HELD numeric(18,4);
declare EMPTIED varchar(8000);
begin
    for select FADE_ITEM, D.ARTI_COD, FADE_CANT from FACTURAS_DETALLE D join ARTICULO A on A.ARTI_COD = D.ARTI_COD and ARTI_EXIST = 'L'
        where FACT_ID = (select -min(FACT_ID) from BILLED_INVOICES) into ITEM, ARTICLE, UNITS
    do begin
        EMPTIED = '|';
        HELD = 0;
        for select FACT_ID from BILLED_INVOICES order by FACT_ID into INVOICE
        do begin
            if (HELD < UNITS) then
            begin
                LOT = null;
                select first 1 LOTE, SALDO from LISTA_LOTES(:ARTICLE, :WAREHOUSE, :UNITS)
                    where (VENCE is null or VENCE >= :DATED) and position('|' || LOTE || '|', :EMPTIED) = 0 into LOT, HELD;
                if (LOT is null) then exception RULE 'Ningún lote del artículo ' || ARTICLE || ' alcanza para facturar a todos.';
                EMPTIED = EMPTIED || LOT || '|';
            end
            HELD = HELD - UNITS;
            update FACTURAS_DETALLE set FADE_LOTE = :LOT where FACT_ID = -:INVOICE and FADE_ITEM = :ITEM;
        end
    end
end^

-- Ballots of the raffles that run, points, and vouchers for a later purchase.
create or alter procedure GIVE_GIFTS(INVOICE integer)
as
begin
    execute procedure ASIGNE_BOLETAS(INVOICE);
    execute procedure GIVE_POINTS(INVOICE);
    if (SETTING('FACTURACION', 'FACTURAS', 'GENERAR BONO DE DESCUENTO SEGUN CONFIGURACION DE DESCUENTOS ARTICULO') = 'SI') then
        execute procedure ASIGNE_BONO(INVOICE);
end^

-- The first day of a period for which a customer has paid no interest yet: it is charged once, whichever of his branches is billed, and when.
create or alter function INTEREST_FROM(NIT varchar(20), FECINI date, FECFIN date, INTEREST varchar(15)) returns date
as
begin
    return maxvalue(FECINI, coalesce((select max(FACT_FECFIN) + 1 from FACTURAS F join FACTURAS_DETALLE D on D.FACT_ID = F.FACT_ID and ARTI_COD || '' = :INTEREST
        where F.TERC_NIT = :NIT and FACT_FECINI <= :FECFIN and FACT_FECFIN >= :FECINI and FACT_ANULADO = 'N'), FECINI));
end^

-- One invoice of a concept for each branch of the customers in the ranges: AGRUPA 1 by group of receivables, 2 by seller,
-- 3 by zone: 001-02 is zone 02 of district 001.
-- They are made under keys below zero, where nobody waits for them, and numbered last: then they count. INTERFAZ of the transaction
-- says how they are posted. What a clerk could not store is refused: then none is made.
create or alter procedure FACTURAR_CONCEPTOS(ID integer, NITINI varchar(20), NITFIN varchar(20), AGRINI varchar(10), AGRFIN varchar(10),
    AGRUPA integer, FECHA date, REFITEM varchar(60), FECINI date, FECFIN date, TASAMORA numeric(18,4))
returns (PREFIJO varchar(4), NUMERO varchar(8), NIT varchar(20), SUCURSAL varchar(10), NOMBRE varchar(60), TOTAL numeric(15,2))
as
declare INCLUDED char(1);
declare CHARGES_FREIGHT char(1);
declare WAREHOUSE varchar(2);
declare POINT integer;
declare SELLER integer;
declare DAYS integer;
declare MOST_LINES integer;
declare UNSOLD varchar(900) = '';                         -- the customers that nobody sells to
declare NOTES blob sub_type text;
declare INTEREST varchar(15);
declare INTERFACE integer;
declare INVOICE integer;
declare PARTY varchar(60);
declare DUE date;
declare EXEMPT char(1);
declare LIST integer;
declare OWN_SELLER integer;
declare OVERDUE numeric(18,2);
declare ARTICLE varchar(15);
declare DESCRIPTION varchar(60);
declare UNITS numeric(18,4);
declare PRICE numeric(18,4);
declare VAT_RATE numeric(18,4);
declare VAT numeric(18,4);
declare MOVES boolean;
declare ENTRIES integer;
begin
    select FACC_PREF, PREF_IVAINC, coalesce(PREF_FLETE, 'N'), FACC_PTVT, BODE_COD, nullif(FACC_VEND, 0), coalesce(FACC_DIAS, 0), FACC_OBS from FACTURA_CONCEPTO
        join PREFIJOS P on TIDO_COD = 31 and P.PREF_PRE = FACC_PREF join PUNTO_VENTA on PTVT_ID = FACC_PTVT where FACC_ID = :ID
        into PREFIJO, INCLUDED, CHARGES_FREIGHT, POINT, WAREHOUSE, SELLER, DAYS, NOTES;
    if (PREFIJO is null) then exception RULE 'El concepto no tiene prefijo o punto de venta.';
    if (not exists(select * from FACTURA_CONCEPTO_ITEMS where FACC_ID = :ID)) then
        exception RULE 'Debe incluir al menos un item en el concepto.';
    if (exists(select * from FACTURA_CONCEPTO_ITEMS where FACC_ID = :ID and coalesce(FACI_CANT, 0) = 0)
        and SETTING('FACTURACION', 'DOCUMENTOS', 'PERMITIR CANTIDADES EN CERO') is distinct from 'SI') then
        exception RULE 'No puede dejar la cantidad en cero.';
    if (exists(select * from FACTURA_CONCEPTO_ITEMS where FACC_ID = :ID and coalesce(FACI_PRUNIT, 0) = 0)
        and SETTING('FACTURACION', 'DOCUMENTOS', 'PERMITIR PRECIOS EN CERO') is distinct from 'SI') then
        exception RULE 'No puede dejar el precio vacio.';
    ARTICLE = (select min(I.ARTI_COD) from FACTURA_CONCEPTO_ITEMS I join ARTICULO A on A.ARTI_COD = I.ARTI_COD where FACC_ID = :ID and ESAR_COD <> 'A');
    if (ARTICLE is not null) then exception RULE 'El artículo ' || ARTICLE || ' está inactivo.';
    INTEREST = SETTING('FACTURACION', 'FACTURAS', 'CODIGO ARTICULO QUE USA LA CANTIDAD COMO NUMERO DE DIAS PARA CALCULAR INTERESES');
    if (TASAMORA > 0 and not exists(select * from ARTICULO where ARTI_COD = :INTEREST)) then
        exception RULE 'No se ha definido el artículo para cobrar los intereses de mora.';
    MOST_LINES = (select AUTO_ITEMS from AUTORIZACIONES
        where TIDO_COD = 31 and PREF_PRE = :PREFIJO and AUTO_NUMERO = AUTHORISATION_OF(:PREFIJO, :FECHA));

    for select C.TERC_NIT, coalesce(CLCU_COD, ''), TERC_NOM,
            BUYER_AT(C.TERC_NIT, CLCU_COD), CLIE_EXENTO, coalesce(nullif(S.LIPR_COD, 0), C.LIPR_COD), coalesce(S.VEND_COD, C.VEND_COD),
            DUE_DATE(:FECHA, CLIE_DIAS, :DAYS)
        from CLIENTES C join TERCEROS T on T.TERC_NIT = C.TERC_NIT
        left join CLIENTE_SUCURSALES S on S.TERC_NIT = C.TERC_NIT
        where C.TERC_NIT between :NITINI and :NITFIN and CLIE_ESTADO = 'A' and TERC_ESTADO = 'S' and TERC_CLIE = 'S'
            and coalesce(CLSU_ACTIVO, 'S') = 'S' and case :AGRUPA
                when 1 then coalesce(iif(CLCU_COD is null, C.GRCA_COD, S.GRCA_COD), 0) between cast(:AGRINI as integer) and cast(:AGRFIN as integer)
                when 2 then coalesce(iif(CLCU_COD is null, C.VEND_COD, S.VEND_COD), 0) between cast(:AGRINI as integer) and cast(:AGRFIN as integer)
                when 3 then coalesce((select CODDIST || '-' || CODZONA from PLACE_OF(C.TERC_NIT, CLCU_COD)), '0') between :AGRINI and :AGRFIN
                else true end
            and not IS_ANYBODY(C.TERC_NIT)
        order by C.TERC_NIT, CLCU_COD
        into NIT, SUCURSAL, PARTY, NOMBRE, EXEMPT, LIST, OWN_SELLER, DUE
    do begin
        if (coalesce(SELLER, OWN_SELLER, 0) = 0 and char_length(UNSOLD) < 800 and position(NIT, UNSOLD) = 0) then
            UNSOLD = UNSOLD || ', ' || NIT || ' ' || PARTY;
        if (UNSOLD <> '') then continue;
        execute procedure CAMBIE_ID_FACTURA returning_values INVOICE;
        insert into BILLED_INVOICES (FACT_ID) values (:INVOICE);
        INVOICE = -INVOICE;
        insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, FACT_VENCE, PTVT_ID, BODE_COD, VEND_COD, TERC_NIT, FACT_NOMTERC,
            FACT_NOMCLIENTE, FACT_SUCURSAL, FACT_IVAINC, FACT_FLETE, FACT_USUARIO, FACT_MONEDA, FACT_TRM, FACT_RECIBIDO, FACT_OBS, FACT_FECINI,
            FACT_FECFIN, FACT_DTOPOR, FACT_DTOMONTO, FACT_DTOIT1, FACT_DTOIT2, FACT_DTOIT3, FACT_ADICIONAL, FACT_EXTRA, FACT_ANTICIPO,
            FACT_DTOFPOR, FACT_DTOFFECHA, FACT_INTENTO)
        values (:INVOICE, :PREFIJO, '-' || right('000000' || -:INVOICE, 7), :FECHA, :DUE, :POINT, :WAREHOUSE, coalesce(:SELLER, :OWN_SELLER), :NIT, :PARTY,
            :NOMBRE, :SUCURSAL, :INCLUDED, :CHARGES_FREIGHT, left(current_user, 10), 0, 1, 0, :NOTES, :FECINI, :FECFIN, 0, 0, 0, 0, 0, 0, 0, 0, 0, current_date,
            rdb$get_context('USER_TRANSACTION', 'INTENTO'));

        for select ARTI_COD, FACI_DESC, FACI_CANT, FACI_PRUNIT from FACTURA_CONCEPTO_ITEMS where FACC_ID = :ID order by FACI_ITEM
            into ARTICLE, DESCRIPTION, UNITS, PRICE
        do execute procedure ADD_SALE_LINE(INVOICE, ARTICLE, DESCRIPTION, UNITS, PRICE, REFITEM, LIST, EXEMPT);

        UNITS = iif(TASAMORA > 0, FECFIN - INTEREST_FROM(NIT, FECINI, FECFIN, INTEREST) + 1, 0);
        OVERDUE = iif(UNITS > 0, (select sum(SALDO) from VENCIDO_CLIENTE(:NIT, :FECHA, 0, 'S')), 0);
        if (OVERDUE > 0) then
        begin
            VAT_RATE = iif(EXEMPT = 'S', 0, (select TAIV_PORC from ARTICULO A join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD where ARTI_COD = :INTEREST));
            execute procedure BASE_AMOUNTS(OVERDUE, TASAMORA, UNITS, VAT_RATE, true) returning_values PRICE, VAT;
            insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, BODE_COD, ARTI_COD, FADE_CODBAR, FADE_DESC, FADE_UNIDAD, FADE_FACTOR, FADE_CANT,
                FADE_PRUNIT, LIPR_COD, FADE_REFERENCIA, FADE_DTOPORC, FADE_DTOMONTO, FADE_BASE, FADE_PORCBASE, FADE_IVAPORC, FADE_IVAMONTO,
                FADE_CONSUMO, FADE_INALCP, FADE_INALCM, FADE_TOTAL)
            select :INVOICE, (select count(*) + 1 from FACTURAS_DETALLE where FACT_ID = :INVOICE), :WAREHOUSE, ARTI_COD, ARTI_COD, ARTI_DES,
                ARTI_UNIDAD, 1, :UNITS, PROPORTION(:PRICE + iif(:INCLUDED = 'N', 0, :VAT), 1, :UNITS, -2), :LIST, :REFITEM, 0, 0, :OVERDUE, :TASAMORA,
                :VAT_RATE, :VAT, 0, 0, 0, :PRICE + :VAT from ARTICULO where ARTI_COD = :INTEREST;
        end

        execute procedure CHARGE_SERVICES(INVOICE);
        if (CHARGES_FREIGHT = 'S') then execute procedure ADD_FREIGHT(INVOICE, LIST, EXEMPT);
        execute procedure WITHHOLD_FROM_SALE(INVOICE);
        if (MOST_LINES < (select count(*) from FACTURAS_DETALLE where FACT_ID = :INVOICE)) then
            exception RULE 'No se pueden agregar más items, consulte el número máximo de items en la autorización de numeración.';
        if (0 = (select FACT_TOTAL from FACTURAS where FACT_ID = :INVOICE)) then
            exception RULE 'La factura no puede sumar cero. Cliente ' || NIT || ' ' || PARTY;
    end
    if (UNSOLD <> '') then exception RULE 'Debe indicar el vendedor. No lo tienen los clientes: ' || substring(UNSOLD from 3);

    MOVES = SETTING('FACTURACION', 'FACTURAS', 'AFECTAR INVENTARIO CON LA FACTURA') = 'SI';
    if (MOVES) then execute procedure CHOOSE_LOTS(WAREHOUSE, FECHA);
    for select FACT_ID from BILLED_INVOICES order by FACT_ID into INVOICE
    do update FACTURAS set FACT_ID = :INVOICE, FACT_NUMERO = FREE_NUMBER(31, PREF_PRE) where FACT_ID = -:INVOICE;
    -- They all take the same goods: what lacks in the end lacks in the last one, unless they have different lots.
    if (MOVES) then
        for select FACT_ID from BILLED_INVOICES order by FACT_ID desc into INVOICE
        do begin
            ARTICLE = (select ARTICLE from LACKING_ARTICLE(31, :INVOICE, 'S'));
            if (ARTICLE is not null) then
                exception RULE 'La existencia del artículo ' || ARTICLE || ' es insuficiente para facturar a todos.';
            if (not exists(select * from FACTURAS_DETALLE where FACT_ID = :INVOICE and FADE_LOTE > '')) then leave;
        end

    -- Vouchers come last: who posts other sales waits for their numbers, too.
    INTERFACE = rdb$get_context('USER_TRANSACTION', 'INTERFAZ');
    for select FACT_ID from BILLED_INVOICES order by FACT_ID into INVOICE
    do begin
        execute procedure GIVE_GIFTS(INVOICE);
        if (INTERFACE > 0) then select IDCNT from POST_DOCUMENT('FACTURA', :INVOICE, :INTERFACE, :FECHA, 'S') into ENTRIES;
        select FACT_NUMERO, TERC_NIT, FACT_SUCURSAL, FACT_NOMCLIENTE, FACT_TOTAL from FACTURAS where FACT_ID = :INVOICE
            into NUMERO, NIT, SUCURSAL, NOMBRE, TOTAL;
        suspend;
    end
end^

-- Cash sales that still owe something: their receipt was forgotten, or paid a part. And sales whose money was taken, but not its receipt.
create or alter procedure CONTADOS_SIN_RECIBO(FECINI date, FECFIN date, AGENCY integer = 0)
returns (ID integer, PREF varchar(4), NUMERO varchar(8), FECHA date, VEND integer, NIT varchar(20), NOMBRE varchar(60),
    MONTO numeric(15,2), IVAM numeric(15,2), RTFTE numeric(15,2), RTIVA numeric(15,2), RTICA numeric(15,2), RCREE numeric(15,2),
    SALDO numeric(15,2), CAJA integer, SUCURSAL varchar(10))
as
begin
    for select F.FACT_ID, F.PREF_PRE, FACT_NUMERO, FACT_FECHA, F.VEND_COD, F.TERC_NIT, FACT_NOMCLIENTE, FACT_TOTAL, FACT_IVAMONTO,
            FACT_RTFTEMONTO, FACT_RTIVAMONTO, FACT_RTICAMONTO, iif(WITHHOLDS_OWN_CREE(FACT_FECHA), 0, FACT_RTCREEM), S.SALDO, CAJA_ID,
            FACT_SUCURSAL
        from FACTURAS F left join SALE_AUTHORISATIONS A on A.FACT_ID = F.FACT_ID
        left join PUNTO_VENTA P on P.PTVT_ID = F.PTVT_ID left join SALDO_DOC_CARTERA(31, F.FACT_ID, date '9999-12-31', 0) S on true
        where FACT_FECHA between :FECINI and :FECFIN and FACT_ANULADO = 'N' and F.FACT_ID <> 0 and S.SALDO > 0
            and IS_FOR_AGENCY(:AGENCY, 31, F.PREF_PRE, F.PTVT_ID) and (AUTO_CONTADO = 'S' or (FACT_RECIBIDO > 0 and not exists(select * from RECIBOS_CAJA_DETALLE
                where RCDE_TIPODOC = 31 and RCDE_IDDOC = F.FACT_ID)))
        into ID, PREF, NUMERO, FECHA, VEND, NIT, NOMBRE, MONTO, IVAM, RTFTE, RTIVA, RTICA, RCREE, SALDO, CAJA, SUCURSAL
    do suspend;
end^

set term ; ^
