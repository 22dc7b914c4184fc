-- What a customer gets for buying: vouchers that pay a later purchase, and raffle ballots.

set term ^ ;

create or alter procedure ISSUE_VOUCHER(TYPE integer, ID integer, ITEM integer, AMOUNT numeric(15,2), GIVEN_BY blob sub_type text = null,
                                        COMPLETES integer = null)
as
begin
    insert into BONOS_PAGO (BOPA_FACTURA, BONO_TIPOREF, BOPA_ITEM, BOPA_MONTO, BOPA_FECHA, BOPA_PREF, BOPA_NUMERO, BOPA_LINEAS, BOPA_COMPLETA)
    select ID, TIDO_COD, :ITEM, :AMOUNT, FECHA, PREFIX, FREE_NUMBER(68, PREFIX), :GIVEN_BY, :COMPLETES from SALES_DOCUMENTS
        join (select min(PREF_PRE) PREFIX from PREFIJOS where TIDO_COD = 68) on 1 = 1
        where TIDO_COD = :TYPE and ID = :ID and :AMOUNT > 0;
end^

-- Whether vouchers of this company pay purchases: articles or returns give them, or have given some that are still about.
create or alter function USES_VOUCHERS returns boolean
as
begin
    return exists(select * from BONOS_PAGO) or coalesce(SETTING('FACTURACION', 'ARTICULOS', 'PERMITIR GENERAR BONOS DE PAGO AL FACTURAR ARTICULOS SELECCIONADOS') = 'SI'
        or SETTING('FACTURACION', 'DEVOLUCIONES', 'SUGERIR HACER BONO DE PAGO PARA DEVOLUCIONES CANCELADAS')
            in ('SIEMPRE', 'PREGUNTAR'), false);
end^

-- The form of payment that stands for vouchers. Null: none does.
create or alter function VOUCHER_FORM returns integer
as
declare FORM varchar(255);
begin
    FORM = SETTING('FACTURACION', 'ARTICULOS', 'FORMA DE PAGO PARA BONOS FACTURADOS');
    if (FORM similar to '[0-9]{1,9}') then return FORM;
    return null;
end^

-- Whoever uses a voucher keeps its invoice or return from being annulled.
create or alter procedure TAKE_BACK_GIFTS(TYPE integer, ID integer)
as
begin
    delete from BONOS_PAGO where BONO_TIPOREF = :TYPE and BOPA_FACTURA = :ID;
    delete from SORTEO_FACTURA where :TYPE = 31 and FACT_ID = :ID;
end^

-- What KEPT_LINES says of an invoice once GOODS of it, too, have come back: 'line=quantity;…', null all that is left.
create or alter procedure KEPT_AFTER(INVOICE integer, GOODS varchar(8000))
returns (SOLD integer, ARTI_COD varchar(15), NETO numeric(18,2), KEPT double precision)
as
begin
    for select L.SOLD, L.ARTI_COD, L.NETO, iif(FADE_CANT <= 0 or :GOODS = '', KEPT,
            iif(:GOODS is null, 0, KEPT - QUANTITY_OF(:GOODS, L.SOLD) / cast(FADE_CANT as double precision)))
        from KEPT_LINES L join FACTURAS_DETALLE D on D.FACT_ID = L.FACT_ID and FADE_ITEM = L.SOLD where L.FACT_ID = :INVOICE
        into SOLD, ARTI_COD, NETO, KEPT
    do suspend;
end^

-- The part that the customer has kept of the goods that gave him a voucher, or will have kept after GOODS came back. One from before these
-- were noted goes by all of them, or by its own line, where its article is worth vouchers.
create or alter function KEPT_PART(INVOICE integer, ITEM integer, GIVEN_BY blob sub_type text, GOODS varchar(8000) = '') returns double precision
as
begin
    if (GIVEN_BY is not null) then
        return coalesce((select coalesce(sum(NETO * KEPT) / nullif(sum(NETO), 0), avg(KEPT)) from KEPT_AFTER(:INVOICE, :GOODS)
            where :GIVEN_BY containing ',' || SOLD || ','), 1);
    return coalesce((select sum(VALUED * KEPT) / nullif(sum(VALUED), 0)
        from (select KEPT, iif(ARTI_VALORBONO > 0, 1, NETO) VALUED, iif(ARTI_VALORBONO > 0, SOLD, 0) GIVES
            from KEPT_AFTER(:INVOICE, :GOODS) L left join ARTICULO A on A.ARTI_COD = L.ARTI_COD) D
        where GIVES = :ITEM or (GIVES = 0 and not exists(select * from FACTURAS_DETALLE I join ARTICULO A on A.ARTI_COD = I.ARTI_COD
            where FACT_ID = :INVOICE and FADE_ITEM = :ITEM and ARTI_VALORBONO > 0))), 1);
end^

-- What the goods that a customer has kept have earned with a voucher, and returns have kept back for it, beyond what he was given: that
-- voucher, and those that complete it.
create or alter function STILL_EARNED(VOUCHER integer, GOODS varchar(8000) = '') returns numeric(15,2)
as
begin
    return (select round(coalesce(V.BOPA_GANADO, V.BOPA_MONTO) * maxvalue(KEPT_PART(V.BOPA_FACTURA, V.BOPA_ITEM, V.BOPA_LINEAS, :GOODS), 0), 2)
            + coalesce((select sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES
                where MVCL_TIPOREF = 68 and MVCL_IDREF = V.BOPA_ID and MVCL_TIPODOC = 33 and MVCL_ANULADO = 'N'), 0)
            - (select sum(G.BOPA_MONTO) from BONOS_PAGO G
                where G.BONO_TIPOREF = 31 and G.BOPA_FACTURA = V.BOPA_FACTURA and V.BOPA_ID in (G.BOPA_ID, G.BOPA_COMPLETA))
        from BONOS_PAGO V where V.BOPA_ID = :VOUCHER);
end^

-- A voucher comes back with the goods that gave it, and is there again when their return is annulled. What was spent stays as it is: if it
-- lacks something then, a further voucher completes it.
create or alter procedure WEIGH_VOUCHERS(INVOICE integer)
as
declare VOUCHER integer;
declare ITEM integer;
declare REST numeric(15,2);
declare WORTH numeric(15,2);
begin
    for select BOPA_ID, BOPA_ITEM, STILL_EARNED(BOPA_ID) from BONOS_PAGO
        where BONO_TIPOREF = 31 and BOPA_FACTURA = :INVOICE and BOPA_COMPLETA is null into VOUCHER, ITEM, REST
    do begin
        for select BOPA_MONTO from BONOS_PAGO where BONO_TIPOREF = 31 and BOPA_FACTURA = :INVOICE and :VOUCHER in (BOPA_ID, BOPA_COMPLETA)
            and coalesce(BOPA_IDRDC, 0) = 0 order by BOPA_ID into WORTH as cursor UNSPENT
        do if (REST <> 0) then
        begin
            update BONOS_PAGO set BOPA_GANADO = coalesce(BOPA_GANADO, BOPA_MONTO), BOPA_MONTO = maxvalue(0, BOPA_MONTO + :REST)
                where current of UNSPENT;
            REST = minvalue(0, REST + WORTH);
        end
        if (REST > 0) then execute procedure ISSUE_VOUCHER(31, INVOICE, ITEM, REST, null, VOUCHER);
    end
end^

-- What customers have bought with an invoice's vouchers, and its kept goods have not earned, or will not once these come back.
create or alter procedure SPENT_VOUCHERS(INVOICE integer, GOODS varchar(8000) = '') returns (VOUCHER integer, SPENT numeric(18,2))
as
begin
    for select BOPA_ID, -STILL_EARNED(BOPA_ID, :GOODS) - (select coalesce(sum(U.BOPA_MONTO), 0) from BONOS_PAGO U
                where U.BONO_TIPOREF = 31 and U.BOPA_FACTURA = :INVOICE and V.BOPA_ID in (U.BOPA_ID, U.BOPA_COMPLETA) and coalesce(U.BOPA_IDRDC, 0) = 0)
        from BONOS_PAGO V where BONO_TIPOREF = 31 and BOPA_FACTURA = :INVOICE and BOPA_COMPLETA is null into VOUCHER, SPENT
    do suspend;
end^

-- The part of its lines' value that a discount at the foot leaves; the lines may have lost theirs already.
create or alter function AFTER_DISCOUNT(INVOICE integer) returns double precision
as
begin
    if (SHOWS_LINE_DISCOUNTS(INVOICE)) then return 1;
    return coalesce((select 1 - max(FACT_DTOMONTO) / cast(nullif(sum(FADE_TOTAL - coalesce(FADE_IVAMONTO, 0)), 0) as double precision)
        from FACTURAS F join FACTURAS_DETALLE D on D.FACT_ID = F.FACT_ID where F.FACT_ID = :INVOICE), 1);
end^

-- One voucher for each scheme of article discounts that gives them and holds at this hour: a percentage of what was bought of its
-- articles, once the articles of its base come to the least amount.
create or alter procedure ASIGNE_BONO(IDF integer)
as
declare ITEM integer;
declare AMOUNT numeric(15,2);
declare GIVEN_BY blob sub_type text;
declare ALIKE integer;                                    -- which one of those schemes that give as much for the same
declare PART double precision;
begin
    PART = AFTER_DISCOUNT(IDF);
    for with BOUGHT as (
            select SOLD, A.ARTI_COD, FAIN_COD, GRIN_COD, MARC_COD, NETO * :PART NET
            from KEPT_LINES L join ARTICULO A on A.ARTI_COD = L.ARTI_COD where FACT_ID = :IDF)
        select min(SOLD), round(sum(NET) * DCTP_PORC / 100, 2), ',' || list(distinct SOLD) || ',',
            row_number() over (partition by min(SOLD), round(sum(NET) * DCTP_PORC / 100, 2) order by DCTP_ID)
        from DESCUENTOS_PRECIOS S
        join BOUGHT on coalesce(DCTP_FAMI, '') in ('', FAIN_COD) and coalesce(DCTP_GRUPO, '') in ('', GRIN_COD)
            and coalesce(DCTP_MARCA, '') in ('', MARC_COD) and (coalesce(DCTP_LISTAA, 0) = 0
                or exists(select * from LISTA_ARTICULOS_DET L where LIAR_ID = DCTP_LISTAA and L.ARTI_COD = BOUGHT.ARTI_COD))
        where DCTP_BONOPAGO = 'S' and coalesce(DCTP_DIASEM, 0) in (0, extract(weekday from current_date) + 1)
            and current_time between coalesce(DCTP_HORAINI, time '00:00') and coalesce(DCTP_HORAFIN, time '23:59:59.9')
            and coalesce(DCTP_BASEMIN, 0) <= (select coalesce(sum(NET), 0) from BOUGHT B where DCTP_BASEGRP is distinct from 'S' or (
                coalesce(DCTP_FAMIBASE, '') in ('', B.FAIN_COD) and coalesce(DCTP_GRUPOBASE, '') in ('', B.GRIN_COD)
                and coalesce(DCTP_MARCABASE, '') in ('', B.MARC_COD)))
        group by DCTP_ID, DCTP_PORC
        into ITEM, AMOUNT, GIVEN_BY, ALIKE
    do if ((select count(*) from BONOS_PAGO
        where BONO_TIPOREF = 31 and BOPA_FACTURA = :IDF and BOPA_ITEM = :ITEM and BOPA_MONTO = :AMOUNT) < ALIKE) then
        execute procedure ISSUE_VOUCHER(31, IDF, ITEM, AMOUNT, GIVEN_BY);
end^

-- What the goods that a customer has kept earn in the raffles: a ballot for each least purchase, or a single one.
create or alter procedure EARNED_BALLOTS(INVOICE integer) returns (PREFIX varchar(4), BOUGHT numeric(15,2), BALLOTS integer)
as
declare PART double precision;
begin
    PART = AFTER_DISCOUNT(INVOICE);
    for select SORC_PREF, max(KEPT), sum(case when KEPT <= 0 or KEPT < LEAST then 0 when SORC_UNASOLA = 'S' or LEAST = 0 then 1
            else trunc(KEPT / LEAST) end)
        from (
            select SORC_ID, coalesce(SORC_PREF, '') SORC_PREF, SORC_UNASOLA, coalesce(SORC_TOTMIN, 0) LEAST,
                cast(sum(NETO * KEPT) * :PART as numeric(15,2)) KEPT
            from FACTURAS F
            join SORTEOS_CONFIGURACION on FACT_FECHA between SORC_FECINI and SORC_FECFIN
            join KEPT_LINES L on L.FACT_ID = F.FACT_ID
            left join ARTICULO A on A.ARTI_COD = L.ARTI_COD                          -- those of the invoice, not every article
            where F.FACT_ID = :INVOICE and FACT_ANULADO = 'N' and A.ARTI_COD is not null and coalesce(SORC_ARTI, '') in ('', A.ARTI_COD)
                and coalesce(SORC_FAIN, '') in ('', FAIN_COD) and coalesce(SORC_GRIN, '') in ('', GRIN_COD)
                and coalesce(SORC_SGIN, '') in ('', SGIN_COD) and coalesce(SORC_MARC, '') in ('', MARC_COD)
            group by 1, 2, 3, 4)
        group by 1
        into PREFIX, BOUGHT, BALLOTS
    do suspend;
end^

-- Asked again, an invoice gets no more. A number is given once: only who brought it back may have it again.
create or alter procedure ASIGNE_BOLETAS(IDF integer)
as
declare RAFFLE integer;
declare PREFIX varchar(4);
declare BOUGHT numeric(15,2);
declare MISSING integer;
declare LATEST varchar(10);
declare NUMBER varchar(10);
begin
    for select PREFIX, BOUGHT, BALLOTS - (select count(*) from SORTEO_FACTURA S where S.FACT_ID = :IDF and SORT_PREF = PREFIX)
        from EARNED_BALLOTS(:IDF) into PREFIX, BOUGHT, MISSING
    do if (MISSING > 0) then
    begin
        for select SORC_ID from SORTEOS_CONFIGURACION where coalesce(SORC_PREF, '') = :PREFIX order by SORC_ID with lock into RAFFLE do LATEST = null;
        LATEST = (select max(SORT_NUMERO) from SORTEO_FACTURA where SORT_PREF = :PREFIX);
        LATEST = maxvalue(coalesce(LATEST, '000000'),
            coalesce((select max(SORT_NUMERO) from RETURNED_BALLOTS where SORT_PREF = :PREFIX), '000000'));
        while (MISSING > 0) do
        begin
            NUMBER = (select min(SORT_NUMERO) from RETURNED_BALLOTS where SORT_PREF = :PREFIX and FACT_ID = :IDF);
            delete from RETURNED_BALLOTS where SORT_PREF = :PREFIX and SORT_NUMERO = :NUMBER;
            if (NUMBER is null) then
            begin
                LATEST = NEXT_NUMBER(LATEST);
                NUMBER = LATEST;
            end
            insert into SORTEO_FACTURA (SORT_PREF, SORT_NUMERO, FACT_ID, SORT_MONTO, SORT_NOMBRE, SORT_DIR, SORT_TEL, SORT_CC)
            select :PREFIX, :NUMBER, FACT_ID, :BOUGHT, coalesce(nullif(FACT_NOMCLIENTE, ''), TERC_NOM),
                iif(IS_ANYBODY(F.TERC_NIT), null, TERC_DIR), iif(IS_ANYBODY(F.TERC_NIT), null, left(TERC_TEL, 40)), F.TERC_NIT
                from FACTURAS F join TERCEROS T on T.TERC_NIT = F.TERC_NIT where FACT_ID = :IDF;
            MISSING = MISSING - 1;
        end
    end
end^

-- With the goods go the ballots that they had earned, the last ones first.
create or alter procedure TAKE_BACK_BALLOTS(INVOICE integer)
as
declare PREFIX varchar(4);
declare UNEARNED integer;
begin
    for select PREFIX, (select count(*) from SORTEO_FACTURA S where S.FACT_ID = :INVOICE and SORT_PREF = PREFIX) - BALLOTS
        from EARNED_BALLOTS(:INVOICE) into PREFIX, UNEARNED
    do if (UNEARNED > 0) then
        delete from SORTEO_FACTURA where FACT_ID = :INVOICE and SORT_PREF = :PREFIX order by SORT_NUMERO desc rows :UNEARNED;
end^

set term ; ^
