-- Delivery runs that are back. Closing a route sheet makes what its rows stand for: first the returns, because goods sold on the road come out
-- of them, then receipts and invoices, and their vouchers last.
--
--   SHEET_STATE(ID)           changes with every save of a sheet; TAKE_SHEET(ID, SEEN) begins one, and refuses who has not seen the last
--   SHEET_RETURN(INVOICE, GOODS)
--                             what comes back of an invoice, and what the customer is credited for it
--   CLOSE_SHEET(SHEET)        makes the documents, and answers them with what keeps them out of the books

set term ^ ;

-- A return that was annulled leaves its line by itself (TAKE_BACK), which is no change SINCE.
create or alter function SHEET_STATE(ID integer, SINCE bigint = 0) returns varchar(60)
as
begin
    return (select coalesce(RUTE_CONFIMADO, 'N') from RUTERO where RUTE_ID = :ID)
        || (select coalesce(max(AUDI_ID), 0) from AUDITORIA where TIDO_COD = 37 and AUDI_IDDOC = :ID)
        || (select ' ' || count(*) || ' ' || maxvalue(coalesce(max(V), 0), :SINCE) from (
            select iif(:SINCE > 0 and exists(select * from DEVOLUCIONES_VENTAS V where DEVT_FACTID = RUTD_FACTID and DEVT_ANULADO = 'S'
                    and V.RDB$RECORD_VERSION = D.RDB$RECORD_VERSION), 0, D.RDB$RECORD_VERSION) V
                from RUTERO_DETALLE D where RUTE_ID = :ID union all
            select RDB$RECORD_VERSION from RUTERO_DEVOLUCION where RUTE_ID = :ID union all
            select RDB$RECORD_VERSION from RUTERO_RECIBO where RUTE_ID = :ID union all
            select RDB$RECORD_VERSION from RUTERO_REFACTURA where RUTE_ID = :ID union all
            select RDB$RECORD_VERSION from RUTERO_OTROS_RECIBOS where RUTE_ID = :ID));
end^

create or alter procedure TAKE_SHEET(ID integer, SEEN varchar(60))
as
declare NAME varchar(10);
declare CONFIRMED char(1);
declare CLOSED char(1);
declare ANNULLED char(1);
begin
    select PREF_PRE || RUTE_NUMERO, RUTE_CONFIMADO, RUTE_CERRADO, RUTE_ANULADO from RUTERO where RUTE_ID = :ID with lock
        into NAME, CONFIRMED, CLOSED, ANNULLED;
    if (NAME is null) then exception RULE 'Otro usuario eliminó el rutero.';
    if (ANNULLED = 'S') then exception RULE 'El rutero ' || NAME || ' fue anulado' || coalesce(': ' || (select first 1 nullif(AUDI_RAZON, '')
        from AUDITORIA where TIDO_COD = 37 and AUDI_IDDOC = :ID and AUDI_OPER = 'A' order by AUDI_ID desc), '') || '.';
    if (CLOSED = 'S') then exception RULE 'El rutero ' || NAME || ' ya fue legalizado y cerrado.';
    if (SHEET_STATE(ID, right(SEEN, position(' ' in reverse(SEEN)) - 1)) is not distinct from SEEN) then exit;
    if (CONFIRMED = 'S' and SEEN not starting with 'S') then exception RULE 'El rutero ' || NAME || ' ya fue confirmado.';
    exception RULE 'Otro usuario cambió el rutero ' || NAME || ' mientras tanto. Ábralo de nuevo.';
end^

-- ---- what comes back

-- How much of a line GOODS names.
create or alter function QUANTITY_OF(GOODS varchar(8000), ITEM integer) returns numeric(18,4)
as
declare PLACE integer;
begin
    GOODS = ';' || GOODS || ';';
    PLACE = nullif(position(';' || ITEM || '=', GOODS), 0) + char_length(';' || ITEM || '=');
    return coalesce(cast(substring(GOODS from PLACE for position(';', GOODS, PLACE) - PLACE) as numeric(18,4)), 0);
end^

-- An invoice's lines, each with the part of it that comes back: GOODS is 'line=quantity;…' in the units sold, null all that is left. A kit
-- brings the lines of its VAT rates (KIT is its line). HELD is the most that may come back.
create or alter procedure RETURNED_LINES(INVOICE integer, GOODS varchar(8000))
returns (ITEM integer, KIT integer, HELD numeric(18,4), CANT numeric(18,4), FACTOR numeric(18,4), DTOMONTO numeric(18,2), DTOM1 numeric(18,2),
    DTOM2 numeric(18,2), DTOM3 numeric(18,2), IVAMONTO numeric(18,2), CONSUMO numeric(18,2), INALCM numeric(18,2), TOTAL numeric(18,2))
as
declare CODE smallint;
declare SOLD numeric(18,4);
begin
    CODE = (select iif(everyItem, totals, -2) from SALE_RULES(33, :INVOICE));
    for select D.FADE_ITEM, K.FADE_ITEM, K.FADE_CANT, coalesce(nullif(D.FADE_FACTOR, 0), 1),
            maxvalue(STILL_HELD(31, :INVOICE, K.FADE_ITEM, 33, K.FADE_CANT, K.FADE_FACTOR, 0, coalesce(K.FADE_DEVUELTO, 0)), 0),
            coalesce(D.FADE_DTOMONTO, 0), coalesce(D.FADE_DTOM1, 0), coalesce(D.FADE_DTOM2, 0), coalesce(D.FADE_DTOM3, 0),
            coalesce(D.FADE_IVAMONTO, 0), coalesce(D.FADE_CONSUMO, 0), coalesce(D.FADE_INALCM, 0), D.FADE_TOTAL
        from KEPT_LINES L join FACTURAS_DETALLE D on D.FACT_ID = L.FACT_ID and D.FADE_ITEM = L.ITEM
        join FACTURAS_DETALLE K on K.FACT_ID = L.FACT_ID and K.FADE_ITEM = L.SOLD where L.FACT_ID = :INVOICE and K.FADE_CANT > 0 order by 1
        into ITEM, KIT, SOLD, FACTOR, HELD, DTOMONTO, DTOM1, DTOM2, DTOM3, IVAMONTO, CONSUMO, INALCM, TOTAL
    do begin
        CANT = iif(GOODS is null, HELD, QUANTITY_OF(GOODS, KIT));
        if (CANT <> SOLD) then
        begin
            DTOM1 = PROPORTION(DTOM1, CANT, SOLD, -2);
            DTOM2 = PROPORTION(DTOM2, CANT, SOLD, -2);
            DTOM3 = PROPORTION(DTOM3, CANT, SOLD, -2);
            IVAMONTO = PROPORTION(IVAMONTO, CANT, SOLD, CODE);
            CONSUMO = PROPORTION(CONSUMO, CANT, SOLD, -2);
            INALCM = PROPORTION(INALCM, CANT, SOLD, CODE);
            TOTAL = PROPORTION(TOTAL, CANT, SOLD, CODE);
        end
        suspend;
    end
end^

-- The foot of such a return. Discount and withholdings are the invoice's, in proportion; additional and extra value come back with its last
-- goods, which take all that is left of its amounts (TAKE_REST). Who types a return has the same from src/sales/foot.cpp.
create or alter procedure RETURNED_FOOT(INVOICE integer, GOODS varchar(8000))
returns (DTOPOR numeric(18,4), DTOMONTO numeric(18,2), ADICIONAL numeric(18,2), EXTRA numeric(18,2), IVAMONTO numeric(18,2), DEC2799 numeric(18,2),
    TOTAL numeric(18,2), RTFTE numeric(18,2), RTIVA numeric(18,2), RTICA numeric(18,2), RTCREE numeric(18,2), CREDIT numeric(18,2))
as
declare totals smallint;
declare discountOfLines boolean;
declare vatOfSubtotal boolean;
declare consumptionApart boolean;
declare apartFromVat boolean;
declare nationalTax boolean;
declare roundsNational boolean;
declare relieves boolean;
declare BY_ARTICLE boolean;
declare IS_REST boolean;
declare LINES numeric(18,4);
declare VAT numeric(18,4);
declare CONSUMPTION numeric(18,4);
declare INALC numeric(18,4);
declare DISCOUNTS numeric(18,4);
declare RELIEVED numeric(18,4);
declare SOLD numeric(18,4);
declare BASE numeric(18,4);
declare SOLD_VAT numeric(18,4);
declare SOLD_RELIEVED numeric(18,4);
declare LAST_RATE numeric(18,4);
declare OWN_RTFTE numeric(18,4);
declare OWN_RTIVA numeric(18,4);
declare OWN_RTICA numeric(18,4);
declare OWN_RTCREE numeric(18,4);
declare RTFTEPOR numeric(18,4);
declare RTIVAPOR numeric(18,4);
declare RTICAPOR numeric(18,4);
declare RTCREEPOR numeric(18,4);
declare HELD numeric(18,4);
declare NONE numeric(18,4);
begin
    select totals, discountOfLines, vatOfSubtotal, consumptionApart, apartFromVat, nationalTax, roundsNational, relieves from SALE_RULES(33, :INVOICE)
        into totals, discountOfLines, vatOfSubtotal, consumptionApart, apartFromVat, nationalTax, roundsNational, relieves;
    select iif(FACT_DTOMONTO <> 0, coalesce(FACT_DTOPOR, 0), 0), coalesce(FACT_DTOMONTO, 0), coalesce(FACT_IVAMONTO, 0),
        coalesce(FACT_DEC2799, 0), coalesce(FACT_RTFTEMONTO, 0), coalesce(FACT_RTIVAMONTO, 0), coalesce(FACT_RTICAMONTO, 0),
        coalesce(FACT_RTCREEM, 0), coalesce(FACT_RTFTEPOR, 0), coalesce(FACT_RTIVAPOR, 0), coalesce(FACT_RTICAPOR, 0), coalesce(FACT_RTCREE, 0), S.SOLD, S.BASE,
        iif(HAS_RATE(FACT_TRM), -2, :totals)
        from FACTURAS F left join TAXED_BY_SALE(FACT_ID) S on true where FACT_ID = :INVOICE
        into DTOPOR, DTOMONTO, SOLD_VAT, SOLD_RELIEVED, OWN_RTFTE, OWN_RTIVA, OWN_RTICA, OWN_RTCREE, RTFTEPOR, RTIVAPOR, RTICAPOR, RTCREEPOR,
            SOLD, BASE, totals;
    select sum(L.TOTAL), sum(L.IVAMONTO), sum(L.CONSUMO), sum(L.INALCM), sum(PROPORTION(L.DTOMONTO, CANT, 1, -4)),
        sum(iif(:relieves and RELIEF_OF_LINE(31, :INVOICE, ITEM) <> 0, L.IVAMONTO, 0)), max(abs(L.HELD - CANT)) <= 0.001
        from RETURNED_LINES(:INVOICE, :GOODS) L into LINES, VAT, CONSUMPTION, INALC, DISCOUNTS, RELIEVED, IS_REST;
    if (IS_REST and not BROUGHT_OTHERS(INVOICE, 0)) then
    begin
        select L.DTOMONTO, L.ADICIONAL, L.EXTRA, L.IVAMONTO, L.DEC2799, L.TOTAL, RTFTEMONTO, RTIVAMONTO, RTICAMONTO, RTCREEM
            from LEFT_OF_SALE(:INVOICE, 0) L into DTOMONTO, ADICIONAL, EXTRA, IVAMONTO, DEC2799, TOTAL, RTFTE, RTIVA, RTICA, RTCREE;
        CREDIT = NET_TO_PAY(TOTAL, RTFTE, RTIVA, RTICA, RTCREE, WITHHOLDS_OWN_CREE(current_date));
        suspend;
        exit;
    end

    select first 1 FADE_IVAPORC from FACTURAS_DETALLE where FACT_ID = :INVOICE order by FADE_ITEM desc into LAST_RATE;
    DTOMONTO = iif(discountOfLines or BASE = 0, 0,
        PROPORTION(DTOMONTO, LINES - VAT - CONSUMPTION - iif(nationalTax, INALC, 0), BASE, totals));
    execute procedure FOOT_AMOUNTS(LINES, VAT, CONSUMPTION, INALC, DISCOUNTS, 0, RELIEVED, 0, coalesce(LAST_RATE, 0), SOLD, SOLD_VAT, SOLD_RELIEVED,
        DTOPOR, DTOMONTO, 0, 0, false, totals, discountOfLines, vatOfSubtotal, consumptionApart, apartFromVat, nationalTax, roundsNational, 0)
        returning_values NONE, DTOMONTO, IVAMONTO, DEC2799, EXTRA, NONE, TOTAL, HELD;
    ADICIONAL = 0;

    BY_ARTICLE = exists(select * from WITHHELD_BY_ARTICLE(:INVOICE));
    if (BY_ARTICLE) then
        select PROPORTION(:OWN_RTFTE, BACK, nullif(ALL_OF, 0), -4), PROPORTION(:OWN_RTCREE, CREE_BACK, nullif(CREE_ALL, 0), -4)
            from WITHHELD_OF_LINES(:INVOICE, :GOODS) into OWN_RTFTE, OWN_RTCREE;
    RTFTE = iif(OWN_RTFTE = 0, 0, iif(BY_ARTICLE, WITHHELD(HELD, 0, true, OWN_RTFTE, 1, 1, totals),
        WITHHELD(HELD, 0, true, HELD, RTFTEPOR, 100, totals)));
    RTIVA = iif(OWN_RTIVA = 0, 0, WITHHELD(HELD, 0, true, IVAMONTO, RTIVAPOR, 100, totals));
    RTICA = iif(OWN_RTICA = 0, 0, WITHHELD(HELD, 0, true, HELD, RTICAPOR, 1000, totals));
    RTCREE = iif(OWN_RTCREE = 0, 0, iif(BY_ARTICLE, WITHHELD(HELD, 0, true, OWN_RTCREE, 1, 1, 0),
        WITHHELD(HELD, 0, true, HELD, RTCREEPOR, 100, 0)));

    -- all returns together credit no more than the invoice charged
    CREDIT = maxvalue(minvalue(NET_TO_PAY(TOTAL, RTFTE, RTIVA, RTICA, RTCREE, WITHHOLDS_OWN_CREE(current_date)), KEPT_OF_SALE(INVOICE)), 0);
    suspend;
end^

-- Where articles say what is withheld: what an invoice's lines weigh, and those parts that come back, as in src/sales/totals.cpp.
create or alter procedure WITHHELD_OF_LINES(INVOICE integer, GOODS varchar(8000))
returns (ALL_OF numeric(18,4), BACK numeric(18,4), CREE_ALL numeric(18,4), CREE_BACK numeric(18,4))
as
declare WHOLE numeric(18,4);
declare PART numeric(18,4);
begin
    select sum(AMOUNT * RTFTE), sum(RETURNED * RTFTE), sum(AMOUNT * RTCREE), sum(RETURNED * RTCREE), sum(AMOUNT), sum(RETURNED)
    from (select L.*, coalesce(R.TOTAL - R.IVAMONTO - R.CONSUMO, 0) RETURNED
        from WITHHELD_BY_ARTICLE(:INVOICE) L left join RETURNED_LINES(:INVOICE, :GOODS) R on R.ITEM = L.ITEM)
    into ALL_OF, BACK, CREE_ALL, CREE_BACK, WHOLE, PART;
    if (ALL_OF = 0) then                                  -- somebody typed it, though these articles withhold nothing
    begin
        ALL_OF = WHOLE;
        BACK = PART;
    end
    if (CREE_ALL = 0) then
    begin
        CREE_ALL = WHOLE;
        CREE_BACK = PART;
    end
    suspend;
end^

-- For the clerk: a kit is one row, worth what it was sold for.
create or alter procedure SHEET_RETURN(INVOICE integer, GOODS varchar(8000))
returns (ITEDV integer, ARTIC varchar(15), CODBAR varchar(15), DESCR varchar(60), CANT numeric(15,4), UNIDAD varchar(8), FACTOR numeric(15,4),
    LOTE varchar(15), PRUNIT numeric(15,2), DTOPORC numeric(15,4), DTOMONTO numeric(15,2), DTO1 numeric(15,4), DTO2 numeric(15,4), DTO3 numeric(15,4),
    IVAPORC numeric(15,4), IVAMONTO numeric(15,2), CONSUMO numeric(15,2), TOTAL numeric(15,2), REFERENCIA varchar(60), HELD numeric(15,4),
    CREDIT numeric(15,2))
as
begin
    CREDIT = (select CREDIT from RETURNED_FOOT(:INVOICE, :GOODS));
    CREDIT = CREDIT - (select coalesce(sum(PART), 0) from KEPT_BACK(:INVOICE, :CREDIT, KEPT_OF_SALE(:INVOICE), :GOODS));
    for select KIT, ARTI_COD, FADE_CODBAR, left(FADE_DESC, 60), L.CANT, FADE_UNIDAD, L.FACTOR, FADE_LOTE, FADE_PRUNIT, FADE_DTOPORC, FADE_DTOMONTO,
            FADE_DTO1, FADE_DTO2, FADE_DTO3, FADE_IVAPORC, L.IVAMONTO, L.CONSUMO, L.TOTAL, FADE_REFERENCIA, L.HELD
        from (select KIT, max(CANT) CANT, max(FACTOR) FACTOR, max(HELD) HELD, sum(IVAMONTO) IVAMONTO, sum(CONSUMO) CONSUMO, sum(TOTAL) TOTAL
            from RETURNED_LINES(:INVOICE, :GOODS) group by KIT) L join FACTURAS_DETALLE on FACT_ID = :INVOICE and FADE_ITEM = KIT
        where L.CANT > 0 order by KIT
        into ITEDV, ARTIC, CODBAR, DESCR, CANT, UNIDAD, FACTOR, LOTE, PRUNIT, DTOPORC, DTOMONTO, DTO1, DTO2, DTO3, IVAPORC, IVAMONTO, CONSUMO,
            TOTAL, REFERENCIA, HELD
    do suspend;
end^

-- What delivery notes brought comes back to the lots that they took.
create or alter procedure RETURN_LOTS(INVOICE integer, ITEM integer, LOT varchar(15), UNITS numeric(18,4))
returns (N integer, LOTE varchar(15), PART numeric(18,4))
as
begin
    N = 0;
    for select nullif(G.LOT, ''), minvalue(sum(G.UNITS), :UNITS) from FACTURAS_DETALLE D left join DELIVERED_GOODS(D.FACT_ID, ARTI_COD) G on true
        where FACT_ID = :INVOICE and FADE_ITEM = :ITEM and G.ITEM = FADE_ITEM group by 1
        having sum(G.UNITS) > 0 into LOTE, PART
    do begin
        if (UNITS > 0) then suspend;
        UNITS = UNITS - PART;
        N = N + 1;
    end
    LOTE = LOT;
    PART = UNITS;
    if (UNITS > 0) then suspend;
end^

create or alter procedure MAKE_RETURN(SHEET integer, LINE integer, NAME varchar(80), PREFIX varchar(4), DATED date) returns (ID integer)
as
declare INVOICE integer;
declare WAREHOUSE varchar(2);
declare GOODS varchar(8000);
declare ARTICLE varchar(15);
declare UNITS numeric(18,4);
begin
    select RUTD_FACTID, nullif(RUTE_BODEGA, '') from RUTERO R join RUTERO_DETALLE D on D.RUTE_ID = R.RUTE_ID
        where R.RUTE_ID = :SHEET and RUTD_ITEM = :LINE into INVOICE, WAREHOUSE;
    select list(RTDV_ITEDV || '=' || RTDV_CANT, ';') from RUTERO_DEVOLUCION
        where RUTE_ID = :SHEET and RUTD_ITEM = :LINE and RTDV_CANT > 0 and RTDV_ANULADO = 'N' into GOODS;
    select first 1 RTDV_ARTIC, coalesce(HELD, 0) from RUTERO_DEVOLUCION left join RETURNED_LINES(:INVOICE, :GOODS) L on L.ITEM = RTDV_ITEDV
        where RUTE_ID = :SHEET and RUTD_ITEM = :LINE and RTDV_ANULADO = 'N' and RTDV_CANT > coalesce(HELD, 0) + 0.001 into ARTICLE, UNITS;
    if (ARTICLE is not null) then exception RULE NAME || ': del artículo ' || ARTICLE || ' se devuelve más de lo que queda por devolver ('
        || cast(UNITS as numeric(18,2)) || ').';

    execute procedure CAMBIE_ID_DEVOLCLIE returning_values ID;
    insert into DEVOLUCIONES_VENTAS (DEVT_ID, PREF_PRE, DEVT_NUMERO, DEVT_FECHA, TIDO_COD, VEND_COD, TERC_NIT, DEVT_NOMTERC, DEVT_SUCURSAL, PTVT_ID,
        BODE_COD, DEVT_IVAINC, DEVT_FACTURA, DEVT_FACTID, DEVT_USUARIO, DEVT_MONEDA, DEVT_TRM, DEVT_NEGOCIO, DEVT_APLICA, DEVT_EGRESO, DEVT_BONOPAGO,
        DEVT_RTFTEPORC, DEVT_RTIVAPORC, DEVT_RTICAPORC, DEVT_RTCREE, DEVT_DTOPOR, DEVT_DTOMONTO, DEVT_ADICIONAL, DEVT_EXTRA, DEVT_IVAMONTO,
        DEVT_DEC2799, DEVT_TOTAL, DEVT_RTFTEMONTO, DEVT_RTIVAMONTO, DEVT_RTICAMONTO, DEVT_RTCREEM, DEVT_MOTIVO)
    select :ID, :PREFIX, right(FREE_NUMBER(33, :PREFIX), 6), :DATED, 33,
        iif(IS_SET('DEVOLUCIONES', 'TRAER VENDEDOR DE LA FACTURA EN LUGAR DEL VENDEDOR ASIGNADO AL CLIENTE'), F.VEND_COD,
            coalesce(nullif(B.VEND_COD, 0), nullif(C.VEND_COD, 0), F.VEND_COD)),
        F.TERC_NIT, FACT_NOMCLIENTE, FACT_SUCURSAL, PTVT_ID, coalesce(:WAREHOUSE, F.BODE_COD), FACT_IVAINC, F.PREF_PRE || FACT_NUMERO, FACT_ID,
        left(current_user, 10), FACT_MONEDA, FACT_TRM, FACT_NEGOCIO, 'S', 'N', 'N', FACT_RTFTEPOR, FACT_RTIVAPOR, FACT_RTICAPOR, FACT_RTCREE,
        R.DTOPOR, R.DTOMONTO, R.ADICIONAL, R.EXTRA, R.IVAMONTO, R.DEC2799, R.TOTAL, R.RTFTE, R.RTIVA, R.RTICA, R.RTCREE,
        (select first 1 RTDV_MOTIVO from RUTERO_DEVOLUCION where RUTE_ID = :SHEET and RUTD_ITEM = :LINE and RTDV_CANT > 0 order by RTDV_ITEDV)
    from FACTURAS F left join RETURNED_FOOT(FACT_ID, :GOODS) R on true left join CLIENTES C on C.TERC_NIT = F.TERC_NIT
    left join CLIENTE_SUCURSALES B on B.TERC_NIT = F.TERC_NIT and CLCU_COD = FACT_SUCURSAL where FACT_ID = :INVOICE;

    -- of a box that was opened pieces come back
    insert into DEVOLUCIONES_VENTAS_DETALLE (DEVT_ID, DVDE_ITEM, BODE_COD, ARTI_COD, DVDE_CODBAR, DVDE_DESC, DVDE_CANT, DVDE_UNIDAD, DVDE_FACTOR,
        DVDE_LOTE, DVDE_PRUNIT, DVDE_DTOPORC, DVDE_DTO1, DVDE_DTO2, DVDE_DTO3, DVDE_IVAPORC, DVDE_INALCP, DVDE_TIVA, DVDE_REFERENCIA, DVDE_MOTIVO,
        DVDE_ITEMORI, DVDE_DTOMONTO, DVDE_DTOM1, DVDE_DTOM2, DVDE_DTOM3, DVDE_IVAMONTO, DVDE_CONSUMO, DVDE_INACM, DVDE_TOTAL)
    select :ID, ITEM + 1000 * N, H.BODE_COD, L.ARTI_COD, FADE_CODBAR, FADE_DESC,
        iif(IN_PIECES, PART, iif(PART = UNITS, CANT, PART / FACTOR)), iif(IN_PIECES, ARTI_UNIDAD, FADE_UNIDAD), iif(IN_PIECES, 1, FACTOR),
        LOTE, iif(IN_PIECES, FADE_PRUNIT / FACTOR, FADE_PRUNIT), FADE_DTOPORC, FADE_DTO1, FADE_DTO2, FADE_DTO3, FADE_IVAPORC, FADE_INALCP, FADE_TIVA,
        FADE_REFERENCIA, RTDV_MOTIVO, ITEM, iif(IN_PIECES, DTOMONTO / FACTOR, DTOMONTO), PROPORTION(DTOM1, PART, UNITS, -2),
        PROPORTION(DTOM2, PART, UNITS, -2), PROPORTION(DTOM3, PART, UNITS, -2), PROPORTION(IVAMONTO, PART, UNITS, -2),
        PROPORTION(CONSUMO, PART, UNITS, -2), PROPORTION(INALCM, PART, UNITS, -2), PROPORTION(TOTAL, PART, UNITS, -2)
    from (select R.*, D.*, BASE_UNITS(CANT, FACTOR) UNITS, FACTOR > 1 and CANT <> round(CANT) IN_PIECES
        from RETURNED_LINES(:INVOICE, :GOODS) R join FACTURAS_DETALLE D on FACT_ID = :INVOICE and FADE_ITEM = R.ITEM where CANT > 0) L
    join RUTERO_DEVOLUCION on RUTE_ID = :SHEET and RUTD_ITEM = :LINE and RTDV_ITEDV = KIT
    join DEVOLUCIONES_VENTAS H on DEVT_ID = :ID
    left join ARTICULO A on A.ARTI_COD = L.ARTI_COD
    left join RETURN_LOTS(:INVOICE, ITEM, FADE_LOTE, UNITS) on true order by ITEM, N;
    select ARTICLE from COMPLETE_SALE(33, :ID, null) into ARTICLE;
end^

-- ---- money

-- What a customer paid for an invoice, with what he withheld of it beyond its own withholdings. EXCESS is money that pays nothing yet, and stays
-- in his favour. NAME says to the clerk which row it is.
create or alter procedure MAKE_RECEIPT(NAME varchar(80), PREFIX varchar(4), BOX integer, DATED date, INVOICE integer, MONEY numeric(18,2),
    EXCESS numeric(18,2), DISCOUNT numeric(18,2), RTFTE numeric(18,2), RTIVA numeric(18,2), RTICA numeric(18,2)) returns (ID integer)
as
declare OWED numeric(18,2);
begin
    if (not exists(select * from CAJAS where CAJA_ID = :BOX)) then exception RULE NAME || ': falta la caja para los recibos.';
    if (EXCESS > MONEY) then exception RULE NAME || ': el excedente no puede ser mayor que lo recibido.';
    select SALDO from SALDO_DOC_CARTERA(31, :INVOICE, date '9999-12-31', 0) into OWED;
    if (MONEY - EXCESS + DISCOUNT + RTFTE + RTIVA + RTICA > OWED) then
        exception RULE NAME || ': se recibió más de lo que debe. Saldo: ' || cast(OWED as numeric(18,2));

    execute procedure CAMBIE_ID_RECICAJA returning_values ID;
    insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, CAJA_ID, TIDO_COD, RECA_FECHA, RECA_FECAPL, RECA_CONC, RECA_MONTO, RECA_RTFTEMONTO,
        RECA_RTIVAMONTO, RECA_RTICAMONTO, RECA_RTCREEM, RECA_DTOF, RECA_EXEDENTE, TERC_NIT, RECA_NOMTERC, COBR_COD, RECA_USUARIO, RECA_TRM)
    select :ID, :PREFIX, FREE_RECEIPT(:PREFIX, right(FREE_NUMBER(61, :PREFIX), 6)), :BOX, 61, :DATED, :DATED,
        'Ab. factura ' || PREF_PRE || FACT_NUMERO, :MONEY, coalesce(FACT_RTFTEMONTO, 0) + :RTFTE, coalesce(FACT_RTIVAMONTO, 0) + :RTIVA, coalesce(FACT_RTICAMONTO, 0) + :RTICA,
        iif(WITHHOLDS_OWN_CREE(FACT_FECHA), 0, coalesce(FACT_RTCREEM, 0)), :DISCOUNT, :EXCESS, TERC_NIT, FACT_NOMTERC,
        coalesce(F.COBR_COD, (select COBR_COD from COBRADORES C where C.COBR_COD = F.VEND_COD)), left(current_user, 10), 1
        from FACTURAS F where FACT_ID = :INVOICE;
    insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_PREFIJO, RCDE_NUMERO, RCDE_SUCURSAL, RCDE_ABONO, RCDE_RTFTE,
        RCDE_RTIVA, RCDE_RTICA, RCDE_RCREE, RCDE_COBR, RCDE_DTOF, RCDE_DIFCAMBIO)
    select RECA_ID, 1, 31, FACT_ID, F.PREF_PRE, FACT_NUMERO, FACT_SUCURSAL, :MONEY - :EXCESS, RECA_RTFTEMONTO, RECA_RTIVAMONTO, RECA_RTICAMONTO,
        RECA_RTCREEM, F.COBR_COD, :DISCOUNT, 0 from RECIBOS_CAJA join FACTURAS F on FACT_ID = :INVOICE where RECA_ID = :ID;
    insert into SHEET_DOCUMENTS (TIDO_COD, ID) values (61, :ID);
end^

-- ---- goods sold on the road

-- What one customer bought of one seller, as the sheet has it. Whatever there is of the goods: they are sold. But no lot falls below zero.
create or alter procedure MAKE_ROAD_SALE(SHEET integer, NAME varchar(80), PREFIX varchar(4), POINT integer, SELLER integer, NIT varchar(20),
    BRANCH varchar(10), DATED date) returns (ID integer, PAID numeric(18,2))
as
declare EXEMPT char(1);
declare ROW_ITEM integer;
declare ARTICLE varchar(15);
declare DESCRIPTION varchar(60);
declare UNITS numeric(18,4);
declare FACTOR numeric(18,4);
declare PRICE numeric(18,4);
declare DISCOUNT numeric(18,4);
declare REFERENCE varchar(60);
declare LIST integer;
declare ITEM integer;
declare WHOLE numeric(18,2);
begin
    execute procedure CAMBIE_ID_FACTURA returning_values ID;
    insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, FACT_VENCE, FACT_ENTREGA, PTVT_ID, BODE_COD, VEND_COD, COBR_COD, TERC_NIT,
        FACT_NOMTERC, FACT_NOMCLIENTE, FACT_SUCURSAL, FACT_IVAINC, FACT_FLETE, FACT_USUARIO, FACT_MONEDA, FACT_TRM, FACT_RECIBIDO, FACT_DTOPOR,
        FACT_DTOMONTO, FACT_DTOIT1, FACT_DTOIT2, FACT_DTOIT3, FACT_ADICIONAL, FACT_EXTRA, FACT_ANTICIPO, FACT_DTOFPOR, FACT_DTOFFECHA)
    select -:ID, :PREFIX, '-' || right('000000' || :ID, 7), :DATED,
        iif(exists(select * from AUTORIZACIONES where TIDO_COD = 31 and PREF_PRE = :PREFIX and AUTO_NUMERO = AUTHORISATION_OF(:PREFIX, :DATED)
            and AUTO_CONTADO = 'S'), :DATED, DUE_DATE(:DATED, CLIE_DIAS, coalesce(CLIE_DIAS, 0))),
        :DATED, :POINT, coalesce(nullif(RUTE_BODEGA, ''), P.BODE_COD), :SELLER, coalesce(B.COBR_COD, C.COBR_COD), C.TERC_NIT, TERC_NOM,
        BUYER_AT(C.TERC_NIT, :BRANCH), :BRANCH, PREF_IVAINC, 'N', left(current_user, 10), 0, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, :DATED
    from CLIENTES C join TERCEROS T on T.TERC_NIT = C.TERC_NIT join RUTERO on RUTE_ID = :SHEET
    join PREFIJOS X on X.TIDO_COD = 31 and X.PREF_PRE = :PREFIX join PUNTO_VENTA P on P.PTVT_ID = :POINT
    left join CLIENTE_SUCURSALES B on B.TERC_NIT = C.TERC_NIT and CLCU_COD = :BRANCH
    where C.TERC_NIT = :NIT and exists(select * from VENDEDORES where VEND_COD = :SELLER);
    if (row_count = 0) then exception RULE NAME || ': faltan cliente, vendedor o punto de venta.';
    EXEMPT = (select CLIE_EXENTO from CLIENTES where TERC_NIT = :NIT);

    for select RUTF_ITEM, RUTF_ARTIC, RUTF_DESC, RUTF_CANT, coalesce(nullif(RUTF_FACTOR, 0), 1), RUTF_PRUNIT, coalesce(RUTF_DTOPORC, 0),
            RUTF_REFERENCIA, RUTF_LIPR
        from RUTERO_REFACTURA where RUTE_ID = :SHEET and RUTF_ANULADO = 'N' and coalesce(RUTF_IDFACT, 0) = 0 and RUTF_PREF = :PREFIX
            and RUTF_PTVT = :POINT and RUTF_VEND = :SELLER and RUTF_NIT = :NIT and coalesce(RUTF_SUCURSAL, '') = :BRANCH order by RUTF_ITEM
        into ROW_ITEM, ARTICLE, DESCRIPTION, UNITS, FACTOR, PRICE, DISCOUNT, REFERENCE, LIST
    do begin
        ITEM = (select count(*) + 1 from FACTURAS_DETALLE where FACT_ID = -:ID);
        execute procedure ADD_SALE_LINE(-ID, ARTICLE, DESCRIPTION, UNITS, PRICE, REFERENCE, LIST, EXEMPT, DISCOUNT, FACTOR);
        merge into FACTURAS_DETALLE using RUTERO_REFACTURA on FACT_ID = -:ID and FADE_ITEM = :ITEM and RUTE_ID = :SHEET and RUTF_ITEM = :ROW_ITEM
        when matched then update set BODE_COD = coalesce(nullif(RUTF_BODEGA, ''), BODE_COD), FADE_UNIDAD = RUTF_UNIDAD,
            FADE_LOTE = nullif(RUTF_LOTE, ''), FADE_CODBAR = RUTF_CODBAR;
        update RUTERO_REFACTURA set RUTF_IDFACT = :ID where RUTE_ID = :SHEET and RUTF_ITEM = :ROW_ITEM;
    end
    execute procedure CHARGE_SERVICES(-ID);
    execute procedure WITHHOLD_FROM_SALE(-ID);
    if (exists(select * from FACTURAS where FACT_ID = -:ID and FACT_TOTAL = 0)) then exception RULE NAME || ': la factura no puede sumar cero.';
    if ((select count(*) from FACTURAS_DETALLE where FACT_ID = -:ID) > (select AUTO_ITEMS from AUTORIZACIONES
            where TIDO_COD = 31 and PREF_PRE = :PREFIX and AUTO_NUMERO = AUTHORISATION_OF(:PREFIX, :DATED))) then
        exception RULE NAME || ': no caben tantos items en una factura ' || PREFIX || '.';
    -- who paid for some of his goods has brought as much of what the invoice asks for, without cents where invoices have none; the sheet
    -- has shown the same (src/routes/resales.cpp)
    select sum(iif(RUTF_CANCELA = 'S', RUTF_TOTAL, 0)), sum(RUTF_TOTAL) from RUTERO_REFACTURA where RUTE_ID = :SHEET and RUTF_IDFACT = :ID
        into PAID, WHOLE;
    select iif(:PAID = :WHOLE, NET, PROPORTION(NET, :PAID, :WHOLE, minvalue(0, (select totals from SALE_RULES(31, 0)))))
        from (select NET_TO_PAY(FACT_TOTAL, FACT_RTFTEMONTO, FACT_RTIVAMONTO, FACT_RTICAMONTO, FACT_RTCREEM, WITHHOLDS_OWN_CREE(FACT_FECHA)) NET
            from FACTURAS where FACT_ID = -:ID) into PAID;
    update RUTERO_REFACTURA set RUTF_ABONO = coalesce(RUTF_ABONO, 0) + :PAID
            - (select coalesce(sum(RUTF_ABONO), 0) from RUTERO_REFACTURA where RUTE_ID = :SHEET and RUTF_IDFACT = :ID)
        where RUTE_ID = :SHEET and RUTF_ITEM = (select min(RUTF_ITEM) from RUTERO_REFACTURA
            where RUTE_ID = :SHEET and RUTF_IDFACT = :ID and RUTF_CANCELA = 'S');
    update FACTURAS set FACT_ID = :ID, FACT_NUMERO = FREE_NUMBER(31, PREF_PRE), FACT_RECIBIDO = :PAID where FACT_ID = -:ID;
    ARTICLE = (select ARTICLE from LACKING_ARTICLE(31, :ID, 'L'));
    if (ARTICLE is not null) then exception RULE NAME || ': del artículo ' || ARTICLE || ' no hay tanto en el lote.';
    insert into SHEET_DOCUMENTS (TIDO_COD, ID) values (31, :ID);
end^

-- ---- closing

-- How documents of this prefix are posted: as it was chosen before, else the only way there is.
create or alter function CHOSEN_INTERFACE(TYPE integer, PREFIX varchar(4)) returns integer
as
begin
    return coalesce(rdb$get_context('USER_TRANSACTION', 'INTERFAZ' || TYPE || PREFIX),
        (select min(INVE_ID) from INTERFAZ_VENTAS where TIDO_COD = :TYPE and PREF_PRE = :PREFIX));
end^

-- Everybody's turn first, in the order in which tills, returns and receipts take theirs: else they stop one another.
create or alter procedure TAKE_TURNS(SHEET integer)
as
declare TYPE integer;
declare PREFIX varchar(4);
declare LOCKED varchar(20);
declare ID integer;
begin
    for select distinct TYPE, PREFIX from OWED_BY_SHEET(:SHEET) where TYPE in (31, 33) order by 1, 2 into TYPE, PREFIX
    do LOCKED = FREE_NUMBER(TYPE, PREFIX);
    for select distinct RUTF_NIT from RUTERO_REFACTURA where RUTE_ID = :SHEET and RUTF_ANULADO = 'N' and coalesce(RUTF_IDFACT, 0) = 0 order by 1
        into LOCKED
    do select TERC_NIT from CLIENTES where TERC_NIT = :LOCKED with lock into LOCKED;
    for select distinct RUTF_ARTIC from RUTERO_REFACTURA join ARTICULO on ARTI_COD = RUTF_ARTIC and ARTI_EXIST = 'L'
        where RUTE_ID = :SHEET and RUTF_ANULADO = 'N' and coalesce(RUTF_IDFACT, 0) = 0 order by 1 into LOCKED
    do select ARTI_COD from ARTICLE_TURNS where ARTI_COD = :LOCKED with lock into LOCKED;
    for select distinct PREFIX from OWED_BY_SHEET(:SHEET) where TYPE = 61 order by 1 into PREFIX
    do LOCKED = FREE_NUMBER(61, PREFIX);
    for select RUTD_FACTID from RUTERO_DETALLE where RUTE_ID = :SHEET and RUTD_ANULADO = 'N'
        union select RTOR_FACTID from RUTERO_OTROS_RECIBOS where RUTE_ID = :SHEET and RTOR_ANULADO = 'N' order by 1 into ID
    do select FACT_ID from FACTURAS where FACT_ID = :ID with lock into ID;
    for select distinct USUAL_PREFIX(43, P.SUCU_ID) from OWED_BY_SHEET(:SHEET) join PREFIJOS P on TIDO_COD = TYPE and PREF_PRE = PREFIX
        where TYPE = 33 order by 1 into PREFIX
    do LOCKED = FREE_NUMBER(43, PREFIX);
end^

-- What there is to make, by its row: a line of the sheet, or none. NAME says to the clerk which row it is.
create or alter procedure OWED_BY_SHEET(SHEET integer) returns (LINE integer, TYPE integer, PREFIX varchar(4), POINT integer, NAME varchar(80))
as
begin
    for select RUTD_ITEM, 33, coalesce(nullif(RUTD_PREFDEV, ''), RUTE_PREFDEV, ''), PTVT_ID, 'Factura ' || RUTD_PREF || RUTD_NUMERO
        from RUTERO R join RUTERO_DETALLE D on D.RUTE_ID = R.RUTE_ID join FACTURAS on FACT_ID = RUTD_FACTID
        where R.RUTE_ID = :SHEET and RUTD_ANULADO = 'N' and coalesce(RUTD_DEVID, 0) = 0 and exists(select * from RUTERO_DEVOLUCION V
            where V.RUTE_ID = D.RUTE_ID and V.RUTD_ITEM = D.RUTD_ITEM and RTDV_CANT > 0 and RTDV_ANULADO = 'N')
        union all
        select RUTD_ITEM, 61, coalesce(nullif(RUTF_PREFRDC, ''), RUTE_PREFRDC, ''), null, 'Factura ' || RUTD_PREF || RUTD_NUMERO
        from RUTERO R join RUTERO_DETALLE D on D.RUTE_ID = R.RUTE_ID
        where R.RUTE_ID = :SHEET and RUTD_ANULADO = 'N' and coalesce(RUTD_RECID, 0) = 0
            and (RUTD_VRRECIBO <> 0 or RUTD_DSCTO <> 0 or RUTD_RTFTE <> 0 or RUTD_RTIVA <> 0 or RUTD_RTICA <> 0 or exists(
                select * from RUTERO_RECIBO V where V.RUTE_ID = D.RUTE_ID and V.RUTD_ITEM = D.RUTD_ITEM and RTRC_MONTO <> 0 and RTRC_ANULADO = 'N'))
        union all
        select null, 31, coalesce(RUTF_PREF, ''), RUTF_PTVT, 'Reventa a ' || coalesce(RUTF_NIT, '?') from RUTERO_REFACTURA
        where RUTE_ID = :SHEET and RUTF_ANULADO = 'N' and coalesce(RUTF_IDFACT, 0) = 0
        union all
        select null, 61, coalesce(RUTE_PREFRDC, ''), null, 'Reventa a ' || coalesce(RUTF_NIT, '?') from RUTERO_REFACTURA F
        join RUTERO R on R.RUTE_ID = F.RUTE_ID
        where F.RUTE_ID = :SHEET and RUTF_ANULADO = 'N' and coalesce(RUTF_IDFACT, 0) = 0 and RUTF_CANCELA = 'S'
        union all
        select null, 61, coalesce(RUTE_PREFRDC, ''), null, 'Recaudo de la factura ' || coalesce(RTOR_NUMFAC, '?') from RUTERO_OTROS_RECIBOS O
        join RUTERO R on R.RUTE_ID = O.RUTE_ID
        where O.RUTE_ID = :SHEET and RTOR_ANULADO = 'N' and coalesce(RTOR_IDREC, 0) = 0 and RTOR_MONTO <> 0
        into LINE, TYPE, PREFIX, POINT, NAME
    do suspend;
end^

-- Refuses what nobody could number or post today.
create or alter procedure CHECK_PREFIX(NAME varchar(80), TYPE integer, PREFIX varchar(4), DATED date)
as
declare LOCKED date;
declare KIND varchar(20);
begin
    KIND = trim(decode(TYPE, 31, 'las facturas', 33, 'las devoluciones', 'los recibos'));
    if (not exists(select * from PREFIJOS where TIDO_COD = :TYPE and PREF_PRE = :PREFIX)) then
        exception RULE NAME || ': falta el prefijo de ' || KIND || '.';
    if (TYPE = 61 and not exists(select * from INTERFAZ_CAJA where TIDO_COD = 61 and PREF_PRE = :PREFIX)
        or TYPE <> 61 and CHOSEN_INTERFACE(TYPE, PREFIX) is null) then
        exception RULE NAME || ': no se ha definido interfaz para ' || KIND || ' ' || PREFIX || '.';
    LOCKED = SALES_CLOSED_UNTIL(TYPE, PREFIX);
    if (LOCKED >= DATED and TYPE <> 61) then exception RULE NAME || ': la sucursal esta bloqueada a: ' || replace(LOCKED, '-', '/');
    if (TYPE = 31 and AUTHORISATION_OF(PREFIX, DATED) is null) then
        exception RULE NAME || ': el prefijo ' || PREFIX || ' no tiene una autorización vigente.';
end^

create or alter procedure CLOSE_SHEET(SHEET integer) returns (TYPE integer, ID integer, PROBLEM varchar(255))
as
declare DATED date;
declare BOX integer;
declare LINE integer;
declare INVOICE integer;
declare NAME varchar(80);
declare PREFIX varchar(4);
declare MONEY numeric(18,2);
declare PAID numeric(18,2);
declare EXCESS numeric(18,2);
declare DISCOUNT numeric(18,2);
declare RTFTE numeric(18,2);
declare RTIVA numeric(18,2);
declare RTICA numeric(18,2);
declare POINT integer;
declare SELLER integer;
declare NIT varchar(20);
declare BRANCH varchar(10);
declare PAID_BY varchar(4);
declare VOUCHER integer;
declare ENTRIES integer;
begin
    select RUTE_CAJA from RUTERO where RUTE_ID = :SHEET and RUTE_ANULADO = 'N' and RUTE_CERRADO = 'S' with lock into BOX;
    if (row_count = 0) then exit;
    DATED = current_date;
    execute procedure TAKE_TURNS(SHEET);
    for select TYPE, PREFIX, POINT, min(NAME) from OWED_BY_SHEET(:SHEET) group by 1, 2, 3 into TYPE, PREFIX, POINT, NAME
    do begin
        execute procedure CHECK_PREFIX(NAME, TYPE, PREFIX, DATED);
        execute procedure REFUSE_CLOSED_POINT(POINT, DATED, NAME);
    end

    for select LINE, PREFIX, NAME from OWED_BY_SHEET(:SHEET) where TYPE = 33 order by 1 into LINE, PREFIX, NAME
    do begin
        execute procedure MAKE_RETURN(SHEET, LINE, NAME, PREFIX, DATED) returning_values ID;
        update RUTERO_DETALLE set RUTD_DEVID = :ID, RUTD_VRDEV = CREDITED_BY(:ID) where RUTE_ID = :SHEET and RUTD_ITEM = :LINE;
        insert into SHEET_DOCUMENTS (TIDO_COD, ID) values (33, :ID);
    end

    for select LINE, PREFIX, NAME, RUTD_FACTID, coalesce(RUTD_VRRECIBO, 0), coalesce(RUTD_EXEDENTE, 0), coalesce(RUTD_DSCTO, 0),
            coalesce(RUTD_RTFTE, 0), coalesce(RUTD_RTIVA, 0), coalesce(RUTD_RTICA, 0), coalesce((select sum(RTRC_MONTO) from RUTERO_RECIBO R
                where R.RUTE_ID = :SHEET and R.RUTD_ITEM = D.RUTD_ITEM and RTRC_ANULADO = 'N'), 0)
        from OWED_BY_SHEET(:SHEET) join RUTERO_DETALLE D on D.RUTE_ID = :SHEET and D.RUTD_ITEM = LINE where TYPE = 61
        order by 1 into LINE, PREFIX, NAME, INVOICE, MONEY, EXCESS, DISCOUNT, RTFTE, RTIVA, RTICA, PAID
    do begin
        if (PAID <> MONEY) then exception RULE NAME || ': las formas de pago no suman lo recibido.';
        select max(VOUCHER) from RUTERO_RECIBO left join FREE_VOUCHER(RTRC_FORMAP, RTRC_CUENTA, RTRC_NUMERO, RTRC_MONTO, :NAME) on true
            where RUTE_ID = :SHEET and RUTD_ITEM = :LINE and RTRC_ANULADO = 'N' and RTRC_MONTO <> 0 into VOUCHER;
        execute procedure MAKE_RECEIPT(NAME, PREFIX, BOX, DATED, INVOICE, MONEY, EXCESS, DISCOUNT, RTFTE, RTIVA, RTICA) returning_values ID;
        insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_BANCO, RCPA_CUENTA, RCPA_NUMERO, RCPA_FECHA, RCPA_MONTO, RCPA_IVAMONTO)
        select :ID, RTRC_ITERC, RTRC_FORMAP, RTRC_BANCO, RTRC_CUENTA, RTRC_NUMERO, coalesce(RTRC_FECHA, :DATED), RTRC_MONTO, RTRC_IVAMONTO
            from RUTERO_RECIBO where RUTE_ID = :SHEET and RUTD_ITEM = :LINE and RTRC_ANULADO = 'N' and RTRC_MONTO <> 0;
        update RUTERO_DETALLE set RUTD_RECID = :ID where RUTE_ID = :SHEET and RUTD_ITEM = :LINE;
    end

    for select distinct RUTF_PREF, RUTF_PTVT, RUTF_VEND, RUTF_NIT, coalesce(RUTF_SUCURSAL, ''), 'Reventa a ' || coalesce(RUTF_NIT, '?'), RUTE_PREFRDC
        from RUTERO_REFACTURA F join RUTERO R on R.RUTE_ID = F.RUTE_ID
        where F.RUTE_ID = :SHEET and RUTF_ANULADO = 'N' and coalesce(RUTF_IDFACT, 0) = 0 order by 1, 4, 5, 2, 3
        into PREFIX, POINT, SELLER, NIT, BRANCH, NAME, PAID_BY
    do begin
        execute procedure MAKE_ROAD_SALE(SHEET, NAME, PREFIX, POINT, SELLER, NIT, BRANCH, DATED) returning_values INVOICE, MONEY;
        if (MONEY <> 0) then
        begin
            execute procedure MAKE_RECEIPT(NAME, PAID_BY, BOX, DATED, INVOICE, MONEY, 0, 0, 0, 0, 0) returning_values ID;
            insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_FECHA, RCPA_MONTO, RCPA_IVAMONTO)
            select :ID, 1, 1, :DATED, :MONEY, FACT_IVAMONTO from FACTURAS where FACT_ID = :INVOICE;
        end
        execute procedure GIVE_GIFTS(INVOICE);
    end

    for select RTOR_ITERC, RTOR_FACTID, 'Recaudo de la factura ' || RTOR_NUMFAC, RTOR_MONTO, RUTE_PREFRDC from RUTERO_OTROS_RECIBOS O
        join RUTERO R on R.RUTE_ID = O.RUTE_ID
        where O.RUTE_ID = :SHEET and RTOR_ANULADO = 'N' and coalesce(RTOR_IDREC, 0) = 0 and RTOR_MONTO <> 0 order by 1
        into LINE, INVOICE, NAME, MONEY, PREFIX
    do begin
        select VOUCHER from RUTERO_OTROS_RECIBOS left join FREE_VOUCHER(RTOR_FORMAP, RTOR_CUENTA, RTOR_NUMERO, RTOR_MONTO, :NAME) on true
            where RUTE_ID = :SHEET and RTOR_ITERC = :LINE into VOUCHER;
        execute procedure MAKE_RECEIPT(NAME, PREFIX, BOX, DATED, INVOICE, MONEY, 0, 0, 0, 0, 0) returning_values ID;
        insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_BANCO, RCPA_CUENTA, RCPA_NUMERO, RCPA_FECHA, RCPA_MONTO, RCPA_IVAMONTO)
        select :ID, 1, RTOR_FORMAP, RTOR_BANCO, RTOR_CUENTA, RTOR_NUMERO, coalesce(RTOR_FECHA, :DATED), RTOR_MONTO, RTOR_IVAMONTO
            from RUTERO_OTROS_RECIBOS where RUTE_ID = :SHEET and RTOR_ITERC = :LINE;
        update RUTERO_OTROS_RECIBOS set RTOR_IDREC = :ID where RUTE_ID = :SHEET and RTOR_ITERC = :LINE;
    end

    -- where nobody was at home the invoice can go out again
    update RUTERO_DETALLE set RUTD_ANULADO = 'S' where RUTE_ID = :SHEET and RUTD_ANULADO = 'N' and RUTD_ENTREGADO is distinct from 'S'
        and coalesce(RUTD_DEVID, 0) = 0 and coalesce(RUTD_RECID, 0) = 0;

    -- A sale's voucher holds the money that was paid with it: those of receipts come after it.
    for select TIDO_COD, ID from SHEET_DOCUMENTS order by decode(TIDO_COD, 61, 1, 0), TIDO_COD, ID into TYPE, ID
    do begin
        if (TYPE = 61) then execute procedure POST_RECEIPT(ID);
        else select IDCNT from POST_DOCUMENT(decode(:TYPE, 31, 'FACTURA', 'DEVOLCLI'), :ID,
            CHOSEN_INTERFACE(:TYPE, (select PREFIJO from SALES_DOCUMENTS D where TIDO_COD = :TYPE and D.ID = :ID)), :DATED, 'S') into ENTRIES;
        PROBLEM = (select first 1 ERRO_CADENA from ERRORES where ERRO_TIPODOC in (:TYPE, :TYPE + 1000) and ERRO_IDDOC = :ID);
        suspend;
    end
end^

set term ; ^
