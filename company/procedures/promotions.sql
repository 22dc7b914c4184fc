-- What a customer gets for buying: vouchers that pay a later purchase, and raffle ballots.

set term ^ ;

create or alter procedure ISSUE_VOUCHER(TYPE integer, ID integer, ITEM integer, AMOUNT numeric(15,2))
as
begin
    insert into BONOS_PAGO (BOPA_FACTURA, BONO_TIPOREF, BOPA_ITEM, BOPA_MONTO, BOPA_FECHA, BOPA_PREF, BOPA_NUMERO)
    select ID, TIDO_COD, :ITEM, :AMOUNT, FECHA, PREFIX, FREE_NUMBER(68, PREFIX) from SALES_DOCUMENTS
        join (select min(PREF_PRE) PREFIX from PREFIJOS where TIDO_COD = 68) on 1 = 1
        where TIDO_COD = :TYPE and ID = :ID and :AMOUNT > 0;
end^

-- Articles that are vouchers give them, and returns.
create or alter function GIVES_VOUCHERS returns boolean
as
begin
    return coalesce(SETTING('FACTURACION', 'ARTICULOS', 'PERMITIR GENERAR BONOS DE PAGO AL FACTURAR ARTICULOS SELECCIONADOS') = 'SI'
        or SETTING('FACTURACION', 'DEVOLUCIONES', 'SUGERIR HACER BONO DE PAGO PARA DEVOLUCIONES CANCELADAS')
            in ('SIEMPRE', 'PREGUNTAR'), false);
end^

-- Whoever uses a voucher keeps its invoice or return from being annulled.
create or alter procedure TAKE_BACK_GIFTS(TYPE integer, ID integer)
as
begin
    delete from BONOS_PAGO where BONO_TIPOREF = :TYPE and BOPA_FACTURA = :ID;
    delete from SORTEO_FACTURA where :TYPE = 31 and FACT_ID = :ID;
end^

-- The part of its lines' value that a discount at the foot leaves; the lines may have lost theirs already.
create or alter function AFTER_DISCOUNT(INVOICE integer) returns double precision
as
begin
    if (SETTING('FACTURACION', 'FACTURAS', 'DESCUENTO PIE FACTURA IGUAL A SUMA DE DESCUENTOS POR ITEM') = 'SI') then return 1;
    return coalesce((select 1 - max(FACT_DTOMONTO) / cast(nullif(sum(FADE_TOTAL - coalesce(FADE_IVAMONTO, 0)), 0) as double precision)
        from FACTURAS F join FACTURAS_DETALLE D on D.FACT_ID = F.FACT_ID where F.FACT_ID = :INVOICE), 1);
end^

-- One voucher for each scheme of article discounts that gives them and holds at this hour: a percentage of what was bought of its
-- articles, once the articles of its base come to the least amount.
create or alter procedure ASIGNE_BONO(IDF integer)
as
declare ITEM integer;
declare AMOUNT numeric(15,2);
declare PART double precision;
begin
    PART = AFTER_DISCOUNT(IDF);
    for with BOUGHT as (
            select FADE_ITEM, A.ARTI_COD, FAIN_COD, GRIN_COD, MARC_COD, (FADE_TOTAL - coalesce(FADE_IVAMONTO, 0)) * :PART NET
            from FACTURAS_DETALLE D join ARTICULO A on A.ARTI_COD = D.ARTI_COD where FACT_ID = :IDF)
        select min(FADE_ITEM), round(sum(NET) * DCTP_PORC / 100, 2)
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
        into ITEM, AMOUNT
    do if (not exists(select * from BONOS_PAGO
        where BONO_TIPOREF = 31 and BOPA_FACTURA = :IDF and BOPA_ITEM = :ITEM and BOPA_MONTO = :AMOUNT)) then
        execute procedure ISSUE_VOUCHER(31, IDF, ITEM, AMOUNT);
end^

-- One ballot for each raffle and least purchase, or a single one. Asked again, an invoice gets no more.
create or alter procedure ASIGNE_BOLETAS(IDF integer)
as
declare RAFFLE integer;
declare PREFIX varchar(4);
declare LEAST numeric(15,2);
declare SINGLE char(1);
declare BOUGHT numeric(15,2);
declare BALLOTS integer;
declare NUMBER varchar(10);
declare PART double precision;
begin
    PART = AFTER_DISCOUNT(IDF);
    for select SORC_ID, SORC_PREF, coalesce(SORC_TOTMIN, 0), SORC_UNASOLA, round(sum(FADE_TOTAL - coalesce(FADE_IVAMONTO, 0)) * :PART, 2)
        from FACTURAS F
        join SORTEOS_CONFIGURACION on FACT_FECHA between SORC_FECINI and SORC_FECFIN
        join FACTURAS_DETALLE D on D.FACT_ID = F.FACT_ID
        join ARTICULO A on A.ARTI_COD = D.ARTI_COD and coalesce(SORC_ARTI, '') in ('', A.ARTI_COD)
            and coalesce(SORC_FAIN, '') in ('', FAIN_COD) and coalesce(SORC_GRIN, '') in ('', GRIN_COD)
            and coalesce(SORC_SGIN, '') in ('', SGIN_COD) and coalesce(SORC_MARC, '') in ('', MARC_COD)
        where F.FACT_ID = :IDF and FACT_ANULADO = 'N'
            and not exists(select * from SORTEO_FACTURA S where S.FACT_ID = F.FACT_ID and SORT_PREF = SORC_PREF)
        group by 1, 2, 3, 4
        into RAFFLE, PREFIX, LEAST, SINGLE, BOUGHT
    do if (BOUGHT > 0 and BOUGHT >= LEAST) then
    begin
        BALLOTS = iif(SINGLE = 'S' or LEAST = 0, 1, trunc(BOUGHT / nullif(LEAST, 0)));
        select SORC_ID from SORTEOS_CONFIGURACION where SORC_ID = :RAFFLE with lock into RAFFLE;
        NUMBER = (select max(SORT_NUMERO) from SORTEO_FACTURA where SORT_PREF = :PREFIX);
        while (BALLOTS > 0) do
        begin
            NUMBER = NEXT_NUMBER(coalesce(NUMBER, '000000'));
            insert into SORTEO_FACTURA (SORT_PREF, SORT_NUMERO, FACT_ID, SORT_MONTO, SORT_NOMBRE, SORT_DIR, SORT_TEL, SORT_CC)
            select :PREFIX, :NUMBER, FACT_ID, :BOUGHT, coalesce(nullif(FACT_NOMCLIENTE, ''), TERC_NOM), TERC_DIR, left(TERC_TEL, 40), F.TERC_NIT
                from FACTURAS F join TERCEROS T on T.TERC_NIT = F.TERC_NIT where FACT_ID = :IDF;
            BALLOTS = BALLOTS - 1;
        end
    end
end^

set term ; ^
