-- The daily close of one point of sale and prefix, or of all its prefixes: what was sold and came back, and the money of the day.

set term ^ ;

-- The day's invoices (31), and what came back that day of invoices of this point and prefix (33): returns have prefixes of their own.
-- Without an invoice they belong to the point where they were taken, and to its usual prefix; a delivery note has charged nothing.
create or alter procedure CLOSED_SALES(DATED date, POINT integer, PREFIX varchar(4))
returns (TYPE integer, ID integer, SELLER integer, ITEMS integer, BASE numeric(15,2), VAT numeric(15,2), RELIEF numeric(15,2),
    TOTAL numeric(15,2), WITHHELD numeric(15,2))
as
declare CONSUMPTION numeric(15,2);
begin
    for select 31, FACT_ID, VEND_COD, coalesce(FACT_IVAMONTO, 0), coalesce(FACT_DEC2799, 0), FACT_TOTAL, FACT_TOTAL - coalesce(FACT_EXTRA, 0),
            -NET_TO_PAY(0, FACT_RTFTEMONTO, FACT_RTIVAMONTO, FACT_RTICAMONTO, FACT_RTCREEM, WITHHOLDS_OWN_CREE(:DATED))
        from FACTURAS where FACT_FECHA = :DATED and PTVT_ID + 0 = :POINT and :PREFIX in ('', PREF_PRE) and FACT_ANULADO = 'N' and FACT_ID > 0
        union all
        select 33, DEVT_ID, D.VEND_COD, coalesce(DEVT_IVAMONTO, 0), coalesce(DEVT_DEC2799, 0), DEVT_TOTAL, DEVT_TOTAL - coalesce(DEVT_EXTRA, 0), 0
        from DEVOLUCIONES_VENTAS D left join FACTURAS F on FACT_ID = nullif(DEVT_FACTID, 0)
        left join PUNTO_VENTA P on P.PTVT_ID = D.PTVT_ID
        where DEVT_FECHA = :DATED and coalesce(F.PTVT_ID, D.PTVT_ID) = :POINT and :PREFIX in ('', coalesce(F.PREF_PRE, P.PREF_PRE))
            and coalesce(DEVT_REMID, 0) = 0 and DEVT_ANULADO = 'N' and DEVT_ID > 0
        into TYPE, ID, SELLER, VAT, RELIEF, TOTAL, BASE, WITHHELD
    do begin
        select count(*), coalesce(sum(CONSUMO), 0) + coalesce(sum(INALCM), 0) from SALES_LINES L where TIDO_COD = :TYPE and L.ID = :ID
            into ITEMS, CONSUMPTION;
        BASE = BASE - VAT + RELIEF - CONSUMPTION;
        suspend;
    end
end^

-- The same by rates of VAT: the tariffs 0 to 4.
create or alter procedure CLOSED_RATES(DATED date, POINT integer, PREFIX varchar(4), DOCUMENTS integer)
returns (
    BASE0 numeric(15,2), BASE1 numeric(15,2), BASE2 numeric(15,2), BASE3 numeric(15,2), BASE4 numeric(15,2), IVA0 numeric(15,2),
    IVA1 numeric(15,2), IVA2 numeric(15,2), IVA3 numeric(15,2), IVA4 numeric(15,2), TOTAL0 numeric(15,2), TOTAL1 numeric(15,2),
    TOTAL2 numeric(15,2), TOTAL3 numeric(15,2), TOTAL4 numeric(15,2), DEC27990 numeric(15,2), DEC27991 numeric(15,2),
    DEC27992 numeric(15,2), DEC27993 numeric(15,2), DEC27994 numeric(15,2))
as
declare UNIT smallint;
begin
    UNIT = TOTALS_UNIT();
    select
        coalesce(sum(iif(TARIFF = 0, R.BASE, 0)), 0), coalesce(sum(iif(TARIFF = 1, R.BASE, 0)), 0),
        coalesce(sum(iif(TARIFF = 2, R.BASE, 0)), 0), coalesce(sum(iif(TARIFF = 3, R.BASE, 0)), 0),
        coalesce(sum(iif(TARIFF = 4, R.BASE, 0)), 0), coalesce(sum(iif(TARIFF = 0, R.VAT, 0)), 0),
        coalesce(sum(iif(TARIFF = 1, R.VAT, 0)), 0), coalesce(sum(iif(TARIFF = 2, R.VAT, 0)), 0),
        coalesce(sum(iif(TARIFF = 3, R.VAT, 0)), 0), coalesce(sum(iif(TARIFF = 4, R.VAT, 0)), 0),
        coalesce(sum(iif(TARIFF = 0, R.BASE + R.VAT - RELIEVED, 0)), 0),
        coalesce(sum(iif(TARIFF = 1, R.BASE + R.VAT - RELIEVED, 0)), 0),
        coalesce(sum(iif(TARIFF = 2, R.BASE + R.VAT - RELIEVED, 0)), 0),
        coalesce(sum(iif(TARIFF = 3, R.BASE + R.VAT - RELIEVED, 0)), 0),
        coalesce(sum(iif(TARIFF = 4, R.BASE + R.VAT - RELIEVED, 0)), 0), coalesce(sum(iif(TARIFF = 0, RELIEVED, 0)), 0),
        coalesce(sum(iif(TARIFF = 1, RELIEVED, 0)), 0), coalesce(sum(iif(TARIFF = 2, RELIEVED, 0)), 0),
        coalesce(sum(iif(TARIFF = 3, RELIEVED, 0)), 0), coalesce(sum(iif(TARIFF = 4, RELIEVED, 0)), 0)
        from CLOSED_SALES(:DATED, :POINT, :PREFIX) S
        left join SALE_RATES(TYPE, S.ID, 1, S.BASE, S.VAT, RELIEF, :UNIT) R on true where TYPE = :DOCUMENTS
        into
            BASE0, BASE1, BASE2, BASE3, BASE4, IVA0, IVA1, IVA2, IVA3, IVA4, TOTAL0, TOTAL1, TOTAL2, TOTAL3, TOTAL4, DEC27990, DEC27991,
            DEC27992, DEC27993, DEC27994;
    suspend;
end^

-- The point of sale that counts the money of a cash box: that of the sale, unless the box is another's.
create or alter function DRAWER_OF(BOX integer, SOLD_AT integer) returns integer
as
begin
    return coalesce((select first 1 PTVT_ID from PUNTO_VENTA where CAJA_ID = :BOX order by iif(PTVT_ID = :SOLD_AT, 0, 1), PTVT_ID), SOLD_AT);
end^

-- The day's receipts whose money lies in this point's drawer: for its invoices of this prefix, older ones too, and with its usual prefix
-- for orders paid in advance, for what other points had sold, and for what was deleted. What pays nothing yet goes with the first document.
create or alter procedure CLOSED_PAYMENTS(DATED date, POINT integer, PREFIX varchar(4)) returns (FORM integer, PAYMENTS integer, AMOUNT numeric(15,2))
as
begin
    for select FORM, count(distinct RECA_ID || '/' || ITEM), sum(AMOUNT) from (
            select distinct R.RECA_ID, iif(IS_EXCESS, 61, RCDE_TIPODOC) TYPE, iif(IS_EXCESS, R.RECA_ID, RCDE_IDDOC) ID from RECIBOS_CAJA R
                join (select false IS_EXCESS from RDB$DATABASE union all select true from RDB$DATABASE) on not IS_EXCESS or RECA_EXEDENTE <> 0
                left join RECIBOS_CAJA_DETALLE D on D.RECA_ID = R.RECA_ID and (not IS_EXCESS or RCDE_ITEM = 1)
                left join FACTURAS F on RCDE_TIPODOC = 31 and FACT_ID = RCDE_IDDOC
                left join CONSOLIDADO_FALTANTES on RCDE_TIPODOC = 45 and COFA_TIPOORI = 61 and COFA_IDORI = R.RECA_ID and COFA_TIPODES = 34
                left join PEDIDOS O on PEDI_ID = COFA_IDDES left join PUNTO_VENTA P on P.PTVT_ID = :POINT
                where RECA_FECHA = :DATED and RECA_ANULADO = 'N' and R.RECA_ID > 0
                    and DRAWER_OF(R.CAJA_ID, coalesce(F.PTVT_ID, O.PTVT_ID)) = :POINT
                    and :PREFIX in ('', iif(F.PTVT_ID = :POINT, F.PREF_PRE, P.PREF_PRE)))
        left join PAID_BY(RECA_ID, TYPE, ID) on true where AMOUNT is not null group by 1 order by 1
        into FORM, PAYMENTS, AMOUNT
    do suspend;
end^

-- One row for each payment form, with all the figures; a day without payments has one, too.
create or alter procedure CIERRE_FACTURACION2(FECHA date, PTVT integer, PREFIJO varchar(4))
returns (
    PREF varchar(4), AUTORIZA varchar(60), NUMINI varchar(8), NUMFIN varchar(8), NROFAC integer, NROFACTANUL integer, NROITE integer,
    NRODEV integer, BASEFAC numeric(15,2), IVAFAC numeric(15,2), DEC2799F numeric(15,2), TOTALFAC numeric(15,2), BASEDEV numeric(15,2),
    IVADEV numeric(15,2), DEC2799D numeric(15,2), TOTALDEV numeric(15,2), TOTALFACANUL numeric(15,2), IVANUL numeric(15,2),
    BASENETO numeric(15,2), IVANETO numeric(15,2), DEC2799N numeric(15,2), TOTALNETO numeric(15,2), BASEF0 numeric(15,2),
    BASEF1 numeric(15,2), BASEF2 numeric(15,2), BASEF3 numeric(15,2), BASEF4 numeric(15,2), IVAF0 numeric(15,2), IVAF1 numeric(15,2),
    IVAF2 numeric(15,2), IVAF3 numeric(15,2), IVAF4 numeric(15,2), TOTALF0 numeric(15,2), TOTALF1 numeric(15,2), TOTALF2 numeric(15,2),
    TOTALF3 numeric(15,2), TOTALF4 numeric(15,2), DEC2799F0 numeric(15,2), DEC2799F1 numeric(15,2), DEC2799F2 numeric(15,2),
    DEC2799F3 numeric(15,2), DEC2799F4 numeric(15,2), BASED0 numeric(15,2), BASED1 numeric(15,2), BASED2 numeric(15,2),
    BASED3 numeric(15,2), BASED4 numeric(15,2), IVAD0 numeric(15,2), IVAD1 numeric(15,2), IVAD2 numeric(15,2), IVAD3 numeric(15,2),
    IVAD4 numeric(15,2), TOTALD0 numeric(15,2), TOTALD1 numeric(15,2), TOTALD2 numeric(15,2), TOTALD3 numeric(15,2),
    TOTALD4 numeric(15,2), DEC2799D0 numeric(15,2), DEC2799D1 numeric(15,2), DEC2799D2 numeric(15,2), DEC2799D3 numeric(15,2),
    DEC2799D4 numeric(15,2), PUNTOVTA varchar(60), CARTERA numeric(15,2), HORAINI time, HORAFIN time, VENDEDOR1 varchar(60),
    VENDEDOR2 varchar(60), VENDEDOR3 varchar(60), VENDEDOR4 varchar(60), VENDEDOR5 varchar(60), VTAVEND1 numeric(15,2),
    VTAVEND2 numeric(15,2), VTAVEND3 numeric(15,2), VTAVEND4 numeric(15,2), VTAVEND5 numeric(15,2), RETES numeric(15,2),
    TRASLADO numeric(15,2), TRASLADOX numeric(15,2), EGRESOS numeric(15,2), SALDOCAJA numeric(15,2), ARQUEO numeric(15,2),
    FALTANTE numeric(15,2), SOBRANTE numeric(15,2), ANTICIPOS numeric(15,2), FORMAP integer, NOMFORMA varchar(30), CANTFP integer,
    MONTOFP numeric(15,2))
as
begin
    PREFIJO = coalesce(PREFIJO, '');
    PREF = PREFIJO;
    select PTVT_NOM from PUNTO_VENTA where PTVT_ID = :PTVT into PUNTOVTA;
    select first 1 AUTO_NUMERO from AUTORIZACIONES
        where TIDO_COD = 31 and PREF_PRE = :PREFIJO and :FECHA between AUTO_FECHA and AUTO_VENCE order by AUTO_FECHA desc into AUTORIZA;

    select min(FACT_NUMERO), max(FACT_NUMERO), count(iif(FACT_ANULADO = 'S', 1, null)), coalesce(sum(iif(FACT_ANULADO = 'S', FACT_TOTAL, 0)), 0),
        coalesce(sum(iif(FACT_ANULADO = 'S', FACT_IVAMONTO, 0)), 0), min(AUDI_HORA), max(AUDI_HORA)
        from FACTURAS left join AUDITORIA on TIDO_COD = 31 and AUDI_IDDOC = FACT_ID and AUDI_OPER = 'I'
        where FACT_FECHA = :FECHA and PTVT_ID + 0 = :PTVT and :PREFIJO in ('', PREF_PRE) and FACT_ID > 0
        into NUMINI, NUMFIN, NROFACTANUL, TOTALFACANUL, IVANUL, HORAINI, HORAFIN;

    select count(iif(TYPE = 31, 1, null)), coalesce(sum(iif(TYPE = 31, ITEMS, 0)), 0), coalesce(sum(iif(TYPE = 33, ITEMS, 0)), 0),
        coalesce(sum(iif(TYPE = 31, BASE, 0)), 0), coalesce(sum(iif(TYPE = 31, VAT, 0)), 0), coalesce(sum(iif(TYPE = 31, RELIEF, 0)), 0),
        coalesce(sum(iif(TYPE = 31, TOTAL, 0)), 0), coalesce(sum(iif(TYPE = 33, BASE, 0)), 0), coalesce(sum(iif(TYPE = 33, VAT, 0)), 0),
        coalesce(sum(iif(TYPE = 33, RELIEF, 0)), 0), coalesce(sum(iif(TYPE = 33, TOTAL, 0)), 0), coalesce(sum(WITHHELD), 0),
        coalesce(sum(iif(TYPE = 31, (select SALDO from SALDO_DOC_CARTERA(31, ID, :FECHA, 0)), 0)), 0)
        from CLOSED_SALES(:FECHA, :PTVT, :PREFIJO)
        into NROFAC, NROITE, NRODEV, BASEFAC, IVAFAC, DEC2799F, TOTALFAC, BASEDEV, IVADEV, DEC2799D, TOTALDEV, RETES, CARTERA;
    BASENETO = BASEFAC - BASEDEV;
    IVANETO = IVAFAC - IVADEV;
    DEC2799N = DEC2799F - DEC2799D;
    TOTALNETO = TOTALFAC - TOTALDEV;

    select BASE0, BASE1, BASE2, BASE3, BASE4, IVA0, IVA1, IVA2, IVA3, IVA4, TOTAL0, TOTAL1, TOTAL2, TOTAL3, TOTAL4, DEC27990, DEC27991,
        DEC27992, DEC27993, DEC27994
        from CLOSED_RATES(:FECHA, :PTVT, :PREFIJO, 31)
        into BASEF0, BASEF1, BASEF2, BASEF3, BASEF4, IVAF0, IVAF1, IVAF2, IVAF3, IVAF4, TOTALF0, TOTALF1, TOTALF2, TOTALF3, TOTALF4,
            DEC2799F0, DEC2799F1, DEC2799F2, DEC2799F3, DEC2799F4;
    select BASE0, BASE1, BASE2, BASE3, BASE4, IVA0, IVA1, IVA2, IVA3, IVA4, TOTAL0, TOTAL1, TOTAL2, TOTAL3, TOTAL4, DEC27990, DEC27991,
        DEC27992, DEC27993, DEC27994
        from CLOSED_RATES(:FECHA, :PTVT, :PREFIJO, 33)
        into BASED0, BASED1, BASED2, BASED3, BASED4, IVAD0, IVAD1, IVAD2, IVAD3, IVAD4, TOTALD0, TOTALD1, TOTALD2, TOTALD3, TOTALD4,
            DEC2799D0, DEC2799D1, DEC2799D2, DEC2799D3, DEC2799D4;

    with SELLERS as (
        select VEND_NOMBRE, sum(iif(TYPE = 31, BASE, -BASE)) SOLD, row_number() over (order by sum(iif(TYPE = 31, BASE, -BASE)) desc) PLACE
        from CLOSED_SALES(:FECHA, :PTVT, :PREFIJO) left join VENDEDORES on VEND_COD = SELLER group by 1)
    select max(iif(PLACE = 1, VEND_NOMBRE, null)), max(iif(PLACE = 2, VEND_NOMBRE, null)), max(iif(PLACE = 3, VEND_NOMBRE, null)),
        max(iif(PLACE = 4, VEND_NOMBRE, null)), max(iif(PLACE = 5, VEND_NOMBRE, null)),
        max(iif(PLACE = 1, SOLD, null)), max(iif(PLACE = 2, SOLD, null)), max(iif(PLACE = 3, SOLD, null)),
        max(iif(PLACE = 4, SOLD, null)), max(iif(PLACE = 5, SOLD, null))
        from SELLERS
        into VENDEDOR1, VENDEDOR2, VENDEDOR3, VENDEDOR4, VENDEDOR5, VTAVEND1, VTAVEND2, VTAVEND3, VTAVEND4, VTAVEND5;

    -- What was given back for a return leaves the drawer that it was paid from. Transfers and counts of cash aren't kept yet.
    TRASLADO = 0;
    TRASLADOX = 0;
    ARQUEO = 0;
    FALTANTE = 0;
    SOBRANTE = 0;
    EGRESOS = coalesce((select sum(EGRE_MONTO) from EGRESOS E
        left join EGRESOS_CRUCEC C on C.EGRE_ID = E.EGRE_ID and EGCC_ITEM = 1 and EGCC_TIPODOC = 33
        left join DEVOLUCIONES_VENTAS on DEVT_ID = EGCC_IDDOC left join FACTURAS F on FACT_ID = DEVT_FACTID
        left join PUNTO_VENTA P on P.PTVT_ID = :PTVT
        where EGRE_FECHA = :FECHA and EGRE_ANULADO = 'N' and DRAWER_OF(E.CAJA_ID, F.PTVT_ID) = :PTVT
            and :PREFIJO in ('', iif(F.PTVT_ID = :PTVT, F.PREF_PRE, P.PREF_PRE))), 0);
    select coalesce(sum(FACT_ANTICIPO), 0) from CLOSED_SALES(:FECHA, :PTVT, :PREFIJO) S left join FACTURAS on FACT_ID = S.ID where TYPE = 31
        into ANTICIPOS;
    SALDOCAJA = coalesce((select sum(AMOUNT) from CLOSED_PAYMENTS(:FECHA, :PTVT, :PREFIJO) where FORM = 1), 0) - EGRESOS;

    for select FORM, left(FOPA_NOM, 30), PAYMENTS, AMOUNT from CLOSED_PAYMENTS(:FECHA, :PTVT, :PREFIJO) left join FORMAS_PAGO on FOPA_ID = FORM
        order by FORM into FORMAP, NOMFORMA, CANTFP, MONTOFP
    do suspend;
    if (FORMAP is null) then suspend;
end^

set term ; ^
