-- What customers bring back: which goods may come, and what becomes of the money.

set term ^ ;

create or alter function DELIVERED_LATER(INVOICE integer) returns boolean
as
begin
    return exists(select * from CONSOLIDADO_FALTANTES join MOVIMIENTO_ARTICULO on MVAR_TIPODOC = 32 and MVAR_IDREF = COFA_IDDES
        where COFA_TIPOORI = 31 and COFA_IDORI = :INVOICE and COFA_TIPODES = 32 and COFA_CANTCR <> 0);
end^

-- Which lots of which warehouses delivery notes took for an invoice, those that it was made from as well as those that deliver it; less
-- what has come back there. ONE_ARTICLE: only that.
create or alter procedure DELIVERED_GOODS(INVOICE integer, ONE_ARTICLE varchar(15) = null)
returns (ITEM integer, ARTICLE varchar(15), LOT varchar(15), WAREHOUSE varchar(2), UNITS numeric(18,4))
as
begin
    for with NOTES as (
            select NOTE, T.ITEMORI ITEM, T.ITEM PLACE, T.UNITS from (select distinct COFA_IDDES NOTE from CONSOLIDADO_FALTANTES
                where COFA_TIPOORI = 31 and COFA_IDORI = :INVOICE and COFA_TIPODES = 32 and COFA_CANTCR <> 0)
            left join TAKEN_BY(32, NOTE, :ONE_ARTICLE) T on true where T.TIPOORI = 31 and T.IDORI = :INVOICE
            union all select IDORI, ITEM, ITEMORI, UNITS from TAKEN_BY(31, :INVOICE, :ONE_ARTICLE) where TIPOORI = 32)
        select ITEM, ARTI_COD, LOT, BODE_COD, sum(UNITS) from (
            select ITEM, ARTI_COD, coalesce(RVDE_LOTE, '') LOT, BODE_COD, UNITS
            from NOTES left join REMISIONES_VENTA_DETALLE on REVT_ID = NOTE and RVDE_ITEM = PLACE
            where exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 32 and MVAR_IDREF = NOTE)
                or not exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = :INVOICE)            -- nobody counted it then
            union all
            select DVDE_ITEMORI, ARTI_COD, coalesce(DVDE_LOTE, ''), D.BODE_COD, -BASE_UNITS(DVDE_CANT, DVDE_FACTOR)
            from DEVOLUCIONES_VENTAS H join DEVOLUCIONES_VENTAS_DETALLE D on D.DEVT_ID = H.DEVT_ID
            where DEVT_FACTID = :INVOICE and DEVT_ANULADO = 'N' and H.DEVT_ID <> 0
                and exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 33 and MVAR_IDREF = H.DEVT_ID))
        group by 1, 2, 3, 4 order by 1
        into ITEM, ARTICLE, LOT, WAREHOUSE, UNITS
    do suspend;
end^

-- Whether an invoice's goods have left: with it, with the notes it was made from, or with those made from it. Without an invoice
-- they come from a customer who had them.
create or alter function HAD_LEFT(INVOICE integer) returns boolean
as
begin
    return coalesce(INVOICE, 0) = 0
        or exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = :INVOICE)
        or exists(select * from CONSOLIDADO_FALTANTES join MOVIMIENTO_ARTICULO on MVAR_TIPODOC = COFA_TIPOORI and MVAR_IDREF = COFA_IDORI
            where COFA_TIPODES = 31 and COFA_IDDES = :INVOICE and COFA_TIPOORI in (12, 32) and COFA_CANTCR <> 0)
        or DELIVERED_LATER(INVOICE);
end^

-- Whether notes took at least a part of an invoice's goods along, and not the invoice itself: the rest waits for its own note.
create or alter function LEAVES_BY_NOTES(INVOICE integer) returns boolean
as
begin
    return DELIVERED_LATER(INVOICE) or HAS_GOODS_OF(31, INVOICE, 32)
        and not exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = :INVOICE);
end^

-- Whether goods that left by this note came back by its invoice: without it fewer of an article would have left than came back, or of a lot.
create or alter function NEEDS_NOTE(INVOICE integer, NOTE integer) returns boolean
as
declare LOTS smallint = 0;
declare ARTICLE varchar(15);
begin
    if (not exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 32 and MVAR_IDREF = :NOTE)) then return false;
    while (LOTS < 2 and ARTICLE is null) do
    begin
        select first 1 ARTICLE from (
                select ARTICLE, LOT, UNITS, 0 OURS from DELIVERED_GOODS(:INVOICE)
                union all select ARTI_COD, coalesce(RVDE_LOTE, ''), -UNITS, 1 from TAKEN_BY(32, :NOTE) T
                    left join REMISIONES_VENTA_DETALLE on REVT_ID = :NOTE and RVDE_ITEM = T.ITEM where TIPOORI = 31 and IDORI = :INVOICE)
            group by ARTICLE, iif(:LOTS = 1, LOT, '') having max(OURS) = 1 and sum(UNITS) < -0.001 into ARTICLE;
        LOTS = LOTS + 1;
    end
    return ARTICLE is not null;
end^

create or alter function IS_INVOICED(NOTE integer) returns boolean
as
begin
    return exists(select * from CONSOLIDADO_FALTANTES where COFA_CANTCR <> 0 and (COFA_TIPOORI = 32 and COFA_IDORI = :NOTE and COFA_TIPODES = 31
        or COFA_TIPODES = 32 and COFA_IDDES = :NOTE and COFA_TIPOORI = 31));
end^

-- Nothing comes back twice, nor what was never sold where the settings forbid that, nor by a delivery note that was invoiced.
-- Of an invoice that is delivered little by little, no more than has left.
create or alter procedure CHECK_RETURN(ID integer)
as
declare TYPE integer;
declare ORIGIN integer;
declare LISTED integer;
declare ARTICLE varchar(15);
begin
    select iif(coalesce(DEVT_FACTID, 0) <> 0, 31, 32), coalesce(nullif(DEVT_FACTID, 0), DEVT_REMID), DEVT_CONSOLIDA
        from DEVOLUCIONES_VENTAS where DEVT_ID = :ID into TYPE, ORIGIN, LISTED;
    if (coalesce(ORIGIN, 0) = 0) then exit;
    if (TYPE = 32 and IS_INVOICED(ORIGIN)) then exception RULE 'La remisión ya fue facturada.';
    select first 1 ARTI_COD from (select ARTI_COD, sum(CANT * FACTOR) UNITS from SALES_LINES
            where TIDO_COD = 33 and ID = :ID and ARTI_COD not like '.t_' group by 1) R
        where UNITS > 0.001 + (select coalesce(sum(BASE_UNITS(COFA_CANT, COFA_FACTOR)), 0) from CONSOLIDADO_FALTANTES C
                where COFA_ID = :LISTED and C.ARTI_COD = R.ARTI_COD)
            and (SETTING('FACTURACION', 'DEVOLUCIONES', 'PERMITIR DEVOLVER ITEMS NO FACTURADOS') = 'NO'
                or exists(select * from SALES_LINES S where S.TIDO_COD = :TYPE and S.ID = :ORIGIN and S.ARTI_COD = R.ARTI_COD))
        into ARTICLE;
    if (ARTICLE is not null) then
        exception RULE 'La cantidad devuelta es mayor que la ' || trim(iif(TYPE = 31, 'facturada', 'remisionada')) || '. Artículo ' || ARTICLE;
    if (TYPE = 31 and LEAVES_BY_NOTES(ORIGIN)) then
        select first 1 B.ARTI_COD from (select L.ARTI_COD, sum(DVDE_CANT * DVDE_FACTOR) UNITS
                from DEVOLUCIONES_VENTAS D join DEVOLUCIONES_VENTAS_DETALLE L on L.DEVT_ID = D.DEVT_ID
                where DEVT_FACTID = :ORIGIN and DEVT_ANULADO = 'N'
                    and exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 33 and MVAR_IDREF = D.DEVT_ID) group by 1) B
            where IS_GOODS(ARTI_COD) and UNITS > 0.001 + (select sum(FADE_REMISIONADO * FADE_FACTOR + coalesce(T.UNITS, 0)) from FACTURAS_DETALLE F
                left join TAKEN_FOR(31, :ORIGIN, 32, F.ARTI_COD) T on T.ITEM = FADE_ITEM where FACT_ID = :ORIGIN and F.ARTI_COD = B.ARTI_COD)
            into ARTICLE;
    if (ARTICLE is not null) then exception RULE 'Del artículo ' || ARTICLE
        || ' se devuelve más de lo que ha salido. Haga primero la remisión de lo que falta por entregar de la factura.';
end^

-- What an invoice took off its amounts for goods that its customer gave in exchange: he has paid with them, and they stay here.
create or alter procedure TAKEN_IN_EXCHANGE(INVOICE integer)
returns (DTOMONTO numeric(18,2), IVAMONTO numeric(18,2), DEC2799 numeric(18,2), TOTAL numeric(18,2), RTFTEMONTO numeric(18,2),
    RTIVAMONTO numeric(18,2), RTICAMONTO numeric(18,2), RTCREEM numeric(18,2))
as
declare PART double precision;                            -- of the goods
declare SHARE double precision;                           -- of what was sold and taxed
declare totals smallint;
begin
    select -sum(iif(CANT < 0, NET, 0)) / nullif(sum(NET), 0), -sum(iif(CANT < 0, NET + PIE, 0)) / nullif(sum(NET + PIE), 0),
        -sum(iif(CANT < 0, IVAMONTO + IVAPIE, 0)), -sum(iif(CANT < 0, IVADEC, 0)), -sum(iif(CANT < 0, NET + CONSUMED + PIE, 0))
        from (select FADE_CANT CANT, coalesce(FADE_IVAMONTO, 0) IVAMONTO, coalesce(FADE_IVAPIE, 0) IVAPIE, coalesce(FADE_IVADEC, 0) IVADEC,
                coalesce(FADE_CONSUMO, 0) + coalesce(FADE_INALCM, 0) CONSUMED, cast(coalesce(FADE_PIE, 0) as double precision) PIE,
                cast(FADE_TOTAL - coalesce(FADE_IVAMONTO, 0) - coalesce(FADE_CONSUMO, 0) - coalesce(FADE_INALCM, 0) as double precision) NET
            from FACTURAS_DETALLE where FACT_ID = :INVOICE)
        having min(CANT) < 0 into PART, SHARE, IVAMONTO, DEC2799, TOTAL;
    if (TOTAL is null) then exit;
    SHARE = coalesce(SHARE, 0);
    select iif(TAXES_SUBTOTAL(FACT_ID), FACT_IVAMONTO * :SHARE, :IVAMONTO), FACT_DTOMONTO * coalesce(:PART, 0), FACT_RTFTEMONTO * :SHARE,
        FACT_RTIVAMONTO * :SHARE, FACT_RTICAMONTO * :SHARE, FACT_RTCREEM * :SHARE, iif(HAS_RATE(FACT_TRM), -2, TOTALS_UNIT()) from FACTURAS
        where FACT_ID = :INVOICE into IVAMONTO, DTOMONTO, RTFTEMONTO, RTIVAMONTO, RTICAMONTO, RTCREEM, totals;
    IVAMONTO = PROPORTION(IVAMONTO, 1, 1, totals);
    DEC2799 = PROPORTION(DEC2799, 1, 1, totals);
    TOTAL = PROPORTION(TOTAL + IVAMONTO - DEC2799, 1, 1, totals);
    suspend;
end^

create or alter function PAID_IN_GOODS(INVOICE integer) returns numeric(18,2)
as
begin
    return coalesce((select NET_TO_PAY(X.TOTAL, X.RTFTEMONTO, X.RTIVAMONTO, X.RTICAMONTO, X.RTCREEM, WITHHOLDS_OWN_CREE(FACT_FECHA))
        from TAKEN_IN_EXCHANGE(:INVOICE) X join FACTURAS on FACT_ID = :INVOICE), 0);
end^

-- Whether goods came back with an invoice's, but for one return, that it hadn't sold.
create or alter function BROUGHT_OTHERS(INVOICE integer, RETURNED integer) returns boolean
as
begin
    return exists(select * from DEVOLUCIONES_VENTAS D join DEVOLUCIONES_VENTAS_DETALLE L on L.DEVT_ID = D.DEVT_ID + 0
        where DEVT_FACTID = :INVOICE and DEVT_ANULADO = 'N' and D.DEVT_ID not in (0, :RETURNED)
        and not exists(select * from FACTURAS_DETALLE S where S.FACT_ID = :INVOICE and S.ARTI_COD = L.ARTI_COD));
end^

-- What the returns of an invoice, but for one of them, have left of its amounts. ITEMS: how many lines came back; UNIT: how roughly it was
-- calculated, or is now; less than 0 where other goods came along, which are no part of it.
create or alter procedure LEFT_OF_SALE(INVOICE integer, RETURNED integer)
returns (ITEMS integer, UNIT numeric(18,4), ADICIONAL numeric(18,2), EXTRA numeric(18,2), DTOMONTO numeric(18,2), IVAMONTO numeric(18,2),
    DEC2799 numeric(18,2), TOTAL numeric(18,2), RTFTEMONTO numeric(18,2), RTIVAMONTO numeric(18,2), RTICAMONTO numeric(18,2),
    RTCREEM numeric(18,2))
as
begin
    select case when HAS_RATE(FACT_TRM) then FACT_TRM / 100 when mod(FACT_TOTAL, 100) = 0 and mod(FACT_IVAMONTO, 100) = 0 then 100
            when mod(FACT_TOTAL, 10) = 0 and mod(FACT_IVAMONTO, 10) = 0 then 10 else 1 end from FACTURAS where FACT_ID = :INVOICE into UNIT;
    UNIT = maxvalue(UNIT, power(10, (select totals from SALE_RULES(33, 0))));
    select sum(ITEMS), coalesce(sum(ADICIONAL), 0), coalesce(sum(EXTRA), 0), coalesce(sum(DTOMONTO), 0), coalesce(sum(IVAMONTO), 0),
        coalesce(sum(DEC2799), 0), sum(TOTAL), coalesce(sum(RTFTEMONTO), 0), coalesce(sum(RTIVAMONTO), 0), coalesce(sum(RTICAMONTO), 0),
        coalesce(sum(RTCREEM), 0) from (
            select 0 ITEMS, FACT_ADICIONAL ADICIONAL, FACT_EXTRA EXTRA, FACT_DTOMONTO DTOMONTO, FACT_IVAMONTO IVAMONTO, FACT_DEC2799 DEC2799,
                FACT_TOTAL TOTAL, FACT_RTFTEMONTO RTFTEMONTO, FACT_RTIVAMONTO RTIVAMONTO, FACT_RTICAMONTO RTICAMONTO, FACT_RTCREEM RTCREEM
            from FACTURAS where FACT_ID = :INVOICE
            union all
            select 0, 0, 0, DTOMONTO, IVAMONTO, DEC2799, TOTAL, RTFTEMONTO, RTIVAMONTO, RTICAMONTO, RTCREEM from TAKEN_IN_EXCHANGE(:INVOICE)
            union all
            select (select count(*) from DEVOLUCIONES_VENTAS_DETALLE D where D.DEVT_ID = R.DEVT_ID), -DEVT_ADICIONAL, -DEVT_EXTRA, -DEVT_DTOMONTO,
                -DEVT_IVAMONTO, -DEVT_DEC2799, -DEVT_TOTAL, -DEVT_RTFTEMONTO, -DEVT_RTIVAMONTO, -DEVT_RTICAMONTO, -DEVT_RTCREEM
            from DEVOLUCIONES_VENTAS R where DEVT_FACTID = :INVOICE and DEVT_ANULADO = 'N' and DEVT_ID not in (0, :RETURNED))
        into ITEMS, ADICIONAL, EXTRA, DTOMONTO, IVAMONTO, DEC2799, TOTAL, RTFTEMONTO, RTIVAMONTO, RTICAMONTO, RTCREEM;
    if (BROUGHT_OTHERS(INVOICE, RETURNED)) then UNIT = -1;
    if (TOTAL is not null) then suspend;
end^

-- Of the consumption taxes of its lines: in another currency those that came back were rounded to its cents.
create or alter procedure TAKE_REST_OF_CONSUMPTION(ID integer, INVOICE integer)
as
declare CONSUMED numeric(18,2);
declare INALC numeric(18,2);
begin
    select coalesce(sum(CONSUMED), 0), coalesce(sum(INALC), 0) from (
        select FADE_CONSUMO CONSUMED, FADE_INALCM INALC from FACTURAS_DETALLE where FACT_ID = :INVOICE and FADE_CANT > 0 union all
        select -DVDE_CONSUMO, -DVDE_INACM from DEVOLUCIONES_VENTAS R join DEVOLUCIONES_VENTAS_DETALLE D on D.DEVT_ID = R.DEVT_ID
            where DEVT_FACTID = :INVOICE and DEVT_ANULADO = 'N' and R.DEVT_ID <> 0) into CONSUMED, INALC;
    if (CONSUMED <> 0 or INALC <> 0) then
        update DEVOLUCIONES_VENTAS_DETALLE set DVDE_CONSUMO = coalesce(DVDE_CONSUMO, 0) + :CONSUMED, DVDE_INACM = coalesce(DVDE_INACM, 0) + :INALC
            where DEVT_ID = :ID order by coalesce(DVDE_CONSUMO, 0) + coalesce(DVDE_INACM, 0) desc rows 1;
end^

-- The last goods of an invoice take along what is left of its amounts, however they were rounded or taxed, unless some came back at another
-- price: nothing of it stays open. The editor has shown the same (src/sales/foot.cpp).
create or alter procedure TAKE_REST(ID integer)
as
declare INVOICE integer;
declare RATE numeric(18,4);
begin
    select DEVT_FACTID, maxvalue(coalesce(DEVT_TRM, 1), 1) from DEVOLUCIONES_VENTAS where DEVT_ID = :ID and DEVT_FACTID <> 0 into INVOICE, RATE;
    if (INVOICE is null or exists(select * from FALTANTE_DOCUMENTO(31, 33, :INVOICE))
        or exists(select * from SALES_LINES R where TIDO_COD = 33 and ID = :ID and (ARTI_COD = '.t' or ARTI_COD not starting with '.t')
            and not exists(select * from SALES_LINES S where S.TIDO_COD = 31 and S.ID = :INVOICE and S.ARTI_COD = R.ARTI_COD and S.CANT > 0
                and abs(R.PRUNIT / R.FACTOR - S.PRUNIT / coalesce(nullif(S.FACTOR, 0), 1)) <= :RATE / 100
                and coalesce(R.DTOPORC, 0) = coalesce(S.DTOPORC, 0) and coalesce(R.DTO1, 0) = coalesce(S.DTO1, 0)
                and coalesce(R.DTO2, 0) = coalesce(S.DTO2, 0) and coalesce(R.DTO3, 0) = coalesce(S.DTO3, 0)))) then exit;
    merge into DEVOLUCIONES_VENTAS D
        using (select L.*, ITEMS + (select count(*) from DEVOLUCIONES_VENTAS_DETALLE where DEVT_ID = :ID) ALL_ITEMS from LEFT_OF_SALE(:INVOICE, :ID) L) L
        on DEVT_ID = :ID and TOTAL >= 0 and AS_SOLD(coalesce(DEVT_DTOMONTO, 0) - DTOMONTO, coalesce(DEVT_ADICIONAL, 0) - ADICIONAL,
            coalesce(DEVT_EXTRA, 0) - EXTRA, ALL_ITEMS, UNIT)
    when matched then update set DEVT_TOTAL = TOTAL, DEVT_IVAMONTO = IVAMONTO, DEVT_DEC2799 = DEC2799, DEVT_DTOMONTO = DTOMONTO,
        DEVT_RTFTEMONTO = iif(abs(DEVT_RTFTEMONTO - RTFTEMONTO) <= UNIT * ALL_ITEMS, RTFTEMONTO, DEVT_RTFTEMONTO),
        DEVT_RTIVAMONTO = iif(abs(DEVT_RTIVAMONTO - RTIVAMONTO) <= UNIT * ALL_ITEMS, RTIVAMONTO, DEVT_RTIVAMONTO),
        DEVT_RTICAMONTO = iif(abs(DEVT_RTICAMONTO - RTICAMONTO) <= UNIT * ALL_ITEMS, RTICAMONTO, DEVT_RTICAMONTO),
        DEVT_RTCREEM = iif(abs(DEVT_RTCREEM - RTCREEM) <= UNIT * ALL_ITEMS, RTCREEM, DEVT_RTCREEM);
    if (row_count > 0) then execute procedure TAKE_REST_OF_CONSUMPTION(ID, INVOICE);
    execute procedure SHARE_FOOT(33, ID);
end^

-- What the goods that a customer has kept of an invoice are to be paid with: its debt and what he gave in exchange, less what its returns
-- have credited.
create or alter function KEPT_OF_SALE(INVOICE integer) returns numeric(18,2)
as
begin
    return PAID_IN_GOODS(INVOICE) + (select sum(MVCL_VALOR) from (
        select MVCL_VALOR from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 31 and MVCL_IDREF = :INVOICE and MVCL_TIPODOC = 31
        union all select MVCL_VALOR from DEVOLUCIONES_VENTAS
            join MOVIMIENTO_CLIENTES on MVCL_TIPOREF = 33 and MVCL_IDREF = DEVT_ID and MVCL_TIPODOC = 33 and MVCL_ANULADO = 'N'
            where DEVT_FACTID = :INVOICE and DEVT_ANULADO = 'N'));
end^

-- A return's credit is used by an application (43), an egress (62) or a voucher (68), which its links name; and as far as a receipt (61) had
-- paid the sale without money.
create or alter procedure USE_CREDIT(TYPE integer, ID integer, RETURNED integer, AMOUNT numeric(18,2))
as
begin
    insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, MVCL_VALOR, MVCL_MONEDA,
        MVCL_ANULADO)
    select TERC_NIT, MVCL_FECHA, :TYPE, :ID, 33, :RETURNED, :AMOUNT, MVCL_MONEDA, 'N' from MOVIMIENTO_CLIENTES
        where MVCL_TIPOREF = 33 and MVCL_IDREF = :RETURNED;
    if (TYPE in (43, 62)) then
        insert into CONSOLIDADO_FALTANTES (COFA_ID, COFA_ITEM, COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI, COFA_TIPODES, COFA_IDDES,
            COFA_CANT, COFA_PRUNIT, COFA_CANTCR, COFA_OK)
        values (next value for ID_CONS, 1, 33, :RETURNED, 1, :TYPE, :ID, 1, :AMOUNT, 1, 'S');
end^

-- What a return keeps back of its credit, each part with the receipt (61) or voucher (68) that it is for. Who paid less, for a discount or
-- what he withheld on the way, gets back what he paid: what the returned goods had of that goes with them; and with them go their vouchers,
-- though they were spent. BEFORE is what he had to pay for until then, GOODS are those that are only about to come back.
create or alter procedure KEPT_BACK(INVOICE integer, CREDIT numeric(18,2), BEFORE numeric(18,2), GOODS varchar(8000) = '')
returns (TYPE integer, ID integer, PART numeric(18,2))
as
declare REST numeric(18,2);
begin
    TYPE = 61;
    REST = CREDIT;
    for select RECEIPT, sum(AMOUNT) - coalesce((select sum(MVCL_VALOR) from DEVOLUCIONES_VENTAS
            join MOVIMIENTO_CLIENTES on MVCL_TIPODOC = 33 and MVCL_IDDOC = DEVT_ID and MVCL_TIPOREF = 61 and MVCL_ANULADO = 'N'
            where DEVT_FACTID = :INVOICE and MVCL_IDREF = RECEIPT), 0)
        from PAID_WITHOUT_MONEY(:INVOICE) group by RECEIPT into ID, PART
    do begin
        if (CREDIT < BEFORE) then PART = PROPORTION(PART, CREDIT, BEFORE, -2);
        PART = minvalue(PART, REST);
        if (PART > 0) then suspend;
        REST = REST - maxvalue(PART, 0);
    end
    TYPE = 68;
    for select VOUCHER, SPENT from SPENT_VOUCHERS(:INVOICE, :GOODS) into ID, PART
    do begin
        PART = minvalue(PART, REST);
        if (PART > 0) then suspend;
        REST = REST - maxvalue(PART, 0);
    end
end^

-- What a return has credited its customer with, without that.
create or alter function CREDITED_BY(RETURNED integer) returns numeric(18,2)
as
begin
    return (select -sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 33 and MVCL_IDDOC = :RETURNED and MVCL_ANULADO = 'N'
        and (MVCL_TIPOREF in (33, 61) or MVCL_TIPOREF = 68 and exists(select * from BONOS_PAGO where BOPA_ID = MVCL_IDREF and BONO_TIPOREF = 31)));
end^

-- Once its totals are final: first what the invoice still owes, then money or a voucher for the rest, no more than was paid for that
-- invoice and not given back yet. What remains stays in the customer's favour.
create or alter procedure SETTLE_RETURN(ID integer)
as
declare INVOICE integer;
declare NIT varchar(20);
declare DATED date;
declare USER_CODE varchar(10);
declare OFFICE integer;
declare BOX integer;
declare HOW varchar(3);                                   -- applied, paid in cash, by voucher: S or N each
declare CREDIT numeric(18,2);
declare EXCESS numeric(18,2);
declare PART numeric(18,2);
declare PREFIX varchar(4);
declare TYPE integer;
declare DOCUMENT integer;
begin
    execute procedure CHECK_RETURN(ID);
    select DEVT_FACTID, D.TERC_NIT, DEVT_FECHA, DEVT_USUARIO, coalesce(nullif(P.SUCU_ID, 0), SALE_AGENCY(33, DEVT_ID, D.PTVT_ID)), USUAL_BOX(DEVT_USUARIO, D.PTVT_ID),
        coalesce(DEVT_APLICA, 'N') || coalesce(DEVT_EGRESO, 'N') || coalesce(DEVT_BONOPAGO, 'N')
        from DEVOLUCIONES_VENTAS D left join PREFIJOS P on P.TIDO_COD = 33 and P.PREF_PRE = D.PREF_PRE
        where DEVT_ID = :ID and DEVT_FACTID <> 0
        into INVOICE, NIT, DATED, USER_CODE, OFFICE, BOX, HOW;
    if (INVOICE is null) then exit;
    select FACT_ID from FACTURAS where FACT_ID = :INVOICE with lock into INVOICE;      -- who pays it at this moment waits
    select maxvalue(-SALDO, 0) from SALDO_DOC_CARTERA(33, :ID, date '9999-12-31', 0) into CREDIT;

    -- All returns of an invoice together credit no more than it charged, unless other goods came along.
    EXCESS = minvalue(-KEPT_OF_SALE(INVOICE), CREDIT);
    if (EXCESS > 0 and not BROUGHT_OTHERS(INVOICE, 0)) then
    begin
        -- no more is withheld than the invoice withheld either: what falls away leaves the total too
        merge into DEVOLUCIONES_VENTAS D using (select coalesce(FACT_RTFTEMONTO, 0) - coalesce(sum(DEVT_RTFTEMONTO), 0) SOURCE,
                coalesce(FACT_RTIVAMONTO, 0) - coalesce(sum(DEVT_RTIVAMONTO), 0) OF_VAT,
                coalesce(FACT_RTICAMONTO, 0) - coalesce(sum(DEVT_RTICAMONTO), 0) ICA,
                coalesce(FACT_RTCREEM, 0) - coalesce(sum(DEVT_RTCREEM), 0) CREE
                from FACTURAS left join DEVOLUCIONES_VENTAS on DEVT_FACTID = FACT_ID and DEVT_ANULADO = 'N' and DEVT_ID <> :ID
                where FACT_ID = :INVOICE group by FACT_RTFTEMONTO, FACT_RTIVAMONTO, FACT_RTICAMONTO, FACT_RTCREEM) R on D.DEVT_ID = :ID
        when matched then update set DEVT_RTFTEMONTO = minvalue(DEVT_RTFTEMONTO, maxvalue(SOURCE, 0)),
            DEVT_RTIVAMONTO = minvalue(DEVT_RTIVAMONTO, maxvalue(OF_VAT, 0)), DEVT_RTICAMONTO = minvalue(DEVT_RTICAMONTO, maxvalue(ICA, 0)),
            DEVT_RTCREEM = minvalue(DEVT_RTCREEM, maxvalue(CREE, 0));
        select -SALDO from SALDO_DOC_CARTERA(33, :ID, date '9999-12-31', 0) into PART;
        EXCESS = EXCESS + PART - CREDIT;
        CREDIT = PART;
        select coalesce(FACT_IVAMONTO, 0) - (select coalesce(sum(DEVT_IVAMONTO), 0) from DEVOLUCIONES_VENTAS
            where DEVT_FACTID = :INVOICE and DEVT_ANULADO = 'N' and DEVT_ID <> :ID) from FACTURAS where FACT_ID = :INVOICE into PART;
        update DEVOLUCIONES_VENTAS set DEVT_TOTAL = DEVT_TOTAL - :EXCESS,
            DEVT_IVAMONTO = maxvalue(minvalue(:PART, DEVT_TOTAL - :EXCESS), 0) where DEVT_ID = :ID;
        execute procedure SHARE_FOOT(33, ID);
        CREDIT = CREDIT - EXCESS;
    end

    execute procedure RETURN_POINTS(ID, INVOICE);
    execute procedure RETURN_SELLER_POINTS(INVOICE);
    for select TYPE, K.ID, PART from KEPT_BACK(:INVOICE, :CREDIT, KEPT_OF_SALE(:INVOICE) + :CREDIT) K into TYPE, DOCUMENT, PART
    do begin
        execute procedure USE_CREDIT(TYPE, DOCUMENT, ID, PART);
        CREDIT = CREDIT - PART;
    end
    select minvalue(maxvalue(SALDO, 0), :CREDIT) from SALDO_DOC_CARTERA(31, :INVOICE, date '9999-12-31', 0) into PART;
    if (HOW starting with 'S' and PART > 0) then
    begin
        PREFIX = USUAL_PREFIX(43, OFFICE);
        DOCUMENT = next value for ID_APLICACION_CLIENTE;
        insert into APLICACION_CLIENTE (APCL_ID, PREF_PRE, APCL_NUMERO, APCL_FECHA, TERC_NIT, APCL_MONTO, APCL_USUARIO)
            values (:DOCUMENT, :PREFIX, FREE_NUMBER(43, :PREFIX), :DATED, :NIT, :PART, :USER_CODE);
        insert into APLICACION_CLIENTE_DETALLE (APCL_ID, ACDE_ITEM, ACDE_TIPODOC, ACDE_IDDOC, ACDE_ABONO)
        select :DOCUMENT, 1, 33, :ID, :PART from RDB$DATABASE union all select :DOCUMENT, 2, 31, :INVOICE, :PART from RDB$DATABASE;
        execute procedure USE_CREDIT(43, DOCUMENT, ID, PART);
        insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, MVCL_VALOR, MVCL_MONEDA,
            MVCL_ANULADO)
        select TERC_NIT, :DATED, 43, :DOCUMENT, 31, :INVOICE, -:PART, MVCL_MONEDA, 'N' from MOVIMIENTO_CLIENTES
            where MVCL_TIPOREF = 31 and MVCL_IDREF = :INVOICE and MVCL_TIPODOC = 31;
        CREDIT = CREDIT - PART;
    end

    if (HOW not containing 'S' or HOW = 'SNN') then exit;
    PART = minvalue(CREDIT, PAID_FOR(INVOICE));
    if (substring(HOW from 2 for 1) = 'S') then PART = minvalue(PART, MONEY_FOR(INVOICE));
    if (PART <= 0) then exit;
    if (substring(HOW from 2 for 1) = 'S') then
    begin
        PREFIX = USUAL_PREFIX(62, OFFICE);
        DOCUMENT = next value for ID_EGRESOS;
        insert into EGRESOS (EGRE_ID, PREF_PRE, EGRE_NUMERO, EGRE_FECHA, TERC_NIT, CAJA_ID, EGRE_CONC, EGRE_MONTO, EGRE_USUARIO)
        select :DOCUMENT, :PREFIX, FREE_NUMBER(62, :PREFIX), :DATED, :NIT, :BOX, 'Devolución ' || PREF_PRE || DEVT_NUMERO,
            :PART, :USER_CODE from DEVOLUCIONES_VENTAS where DEVT_ID = :ID;
        insert into EGRESOS_CRUCEC (EGRE_ID, EGCC_ITEM, EGCC_TIPODOC, EGCC_IDDOC, EGCC_ABONO) values (:DOCUMENT, 1, 33, :ID, :PART);
        update DEVOLUCIONES_VENTAS set DEVT_IDEGRE = :DOCUMENT where DEVT_ID = :ID;
        execute procedure USE_CREDIT(62, DOCUMENT, ID, PART);
    end
    else begin
        if (VOUCHER_FORM() is null) then
            exception RULE 'No se puede expedir el bono de pago: falta configurar la forma de pago para bonos facturados.';
        execute procedure ISSUE_VOUCHER(33, ID, 1, PART);
        select BOPA_ID from BONOS_PAGO where BONO_TIPOREF = 33 and BOPA_FACTURA = :ID into DOCUMENT;
        execute procedure USE_CREDIT(68, DOCUMENT, ID, PART);
    end
end^

-- What receipts brought for an invoice (31) or an advance (45) in money: neither vouchers nor what was left on credit.
create or alter function MONEY_TAKEN(TYPE integer, ID integer) returns numeric(18,2)
as
begin
    return (select coalesce(sum(PAID), 0) - coalesce(sum((select sum(AMOUNT) from PAID_BY(RECEIPT, :TYPE, :ID) where not LIES_IN_DRAWER(FORM))), 0)
        from (select R.RECA_ID RECEIPT, sum(RCDE_ABONO) PAID from RECIBOS_CAJA_DETALLE D join RECIBOS_CAJA R on R.RECA_ID = D.RECA_ID
            where RCDE_TIPODOC = :TYPE and RCDE_IDDOC = :ID and RECA_ANULADO = 'N' and R.RECA_ID > 0 group by 1));
end^

-- How much may go out in cash for returns of an invoice: what came in for it, also in advance, less what went out.
create or alter function MONEY_FOR(INVOICE integer) returns numeric(18,2)
as
begin
    return MONEY_TAKEN(31, INVOICE)
        + coalesce((select sum(iif(WHOLE > 0, PROPORTION(USED, MONEY_TAKEN(45, ADVANCE), WHOLE, -2), USED)) from (
            select ADVANCE, USED, (select -sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES
                where MVCL_TIPODOC = 45 and MVCL_IDDOC = ADVANCE and MVCL_TIPOREF = 61 and MVCL_ANULADO = 'N') WHOLE
            from (select MVCL_IDREF ADVANCE, -sum(MVCL_VALOR) USED from MOVIMIENTO_CLIENTES
                where MVCL_TIPODOC = 31 and MVCL_IDDOC = :INVOICE and MVCL_TIPOREF = 45 and MVCL_ANULADO = 'N' group by 1))), 0)
        - coalesce((select sum(MVCL_VALOR) from DEVOLUCIONES_VENTAS join MOVIMIENTO_CLIENTES on MVCL_TIPODOC = 33 and MVCL_IDDOC = DEVT_ID
            where DEVT_FACTID = :INVOICE and MVCL_TIPOREF = 62 and MVCL_ANULADO = 'N'), 0);
end^

-- What a customer has paid for an invoice, less what he got back for returns of it.
create or alter function PAID_FOR(INVOICE integer) returns numeric(18,2)
as
begin
    return PAID_IN_GOODS(INVOICE)
        + coalesce((select sum(RCDE_ABONO) from RECIBOS_CAJA_DETALLE D join RECIBOS_CAJA R on R.RECA_ID = D.RECA_ID
            where RCDE_TIPODOC = 31 and RCDE_IDDOC = :INVOICE and RECA_ANULADO = 'N' and R.RECA_ID <> 0), 0)
        - coalesce((select sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES
            where MVCL_TIPODOC = 31 and MVCL_IDDOC = :INVOICE and MVCL_TIPOREF = 45 and MVCL_ANULADO = 'N'), 0)
        - coalesce((select sum(MVCL_VALOR) from DEVOLUCIONES_VENTAS join MOVIMIENTO_CLIENTES on MVCL_TIPODOC = 33 and MVCL_IDDOC = DEVT_ID
            where DEVT_FACTID = :INVOICE and MVCL_TIPOREF in (62, 68) and MVCL_ANULADO = 'N'), 0);
end^

-- The prefix for documents that nobody numbers: that of the branch, or of all.
create or alter function USUAL_PREFIX(TYPE integer, OFFICE integer) returns varchar(4)
as
begin
    return (select first 1 PREF_PRE from PREFIJOS where TIDO_COD = :TYPE and coalesce(PREF_ACTIVO, 'S') = 'S'
        order by decode(SUCU_ID, :OFFICE, 0, 0, 1, 2), PREF_PRE);
end^

set term ; ^
