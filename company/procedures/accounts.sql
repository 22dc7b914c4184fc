-- Receivables and what pays them. MOVIMIENTO_CLIENTES holds what is still to be paid: an invoice comes without what the customer
-- withholds, so that only further withholdings and discounts of a receipt pay something beside its money.

set term ^ ;

-- From a date on, if there is one, the company withholds the CREE itself: customers then pay it.
create or alter function WITHHOLDS_OWN_CREE(DATED date) returns boolean
as
begin
    return coalesce(replace(DATED, '-', '/')
        >= nullif(trim(replace(SETTING('CARTERA', 'SALDOS', 'FECHA AUTORETENEDOR DE RETENCION CREE'), '-', '/')), ''), false);
end^

-- What a payment takes off a document beside its money: a discount, and what is withheld beyond what the document says itself, for that was
-- never to be paid. Of an invoice that is annulled, only money was paid.
create or alter procedure TAKEN_OFF(TYPE integer, ID integer, DISCOUNT numeric(18,2), ALL_RTFTE numeric(18,2), ALL_RTIVA numeric(18,2),
    ALL_RTICA numeric(18,2), ALL_RTCREE numeric(18,2))
returns (DTO numeric(18,2), RTFTE numeric(18,2), RTIVA numeric(18,2), RTICA numeric(18,2), RTCREE numeric(18,2))
as
begin
    if (TYPE = 31 and not exists(select * from FACTURAS where FACT_ID = :ID and FACT_ANULADO = 'N')) then
    begin
        select 0, 0, 0, 0, 0 from RDB$DATABASE into DTO, RTFTE, RTIVA, RTICA, RTCREE;
        suspend;
        exit;
    end
    if (TYPE = 31) then
        select FACT_RTFTEMONTO, FACT_RTIVAMONTO, FACT_RTICAMONTO, FACT_RTCREEM from FACTURAS where FACT_ID = :ID into RTFTE, RTIVA, RTICA, RTCREE;
    if (TYPE = 45) then
        select ANCL_RTFTEMONTO, ANCL_RTIVAMONTO, ANCL_RTICAMONTO from ANTICIPOS_CLIENTE where ANCL_ID = :ID into RTFTE, RTIVA, RTICA;
    DTO = coalesce(DISCOUNT, 0);
    RTFTE = maxvalue(0, coalesce(ALL_RTFTE, 0) - coalesce(RTFTE, 0));
    RTIVA = maxvalue(0, coalesce(ALL_RTIVA, 0) - coalesce(RTIVA, 0));
    RTICA = maxvalue(0, coalesce(ALL_RTICA, 0) - coalesce(RTICA, 0));
    RTCREE = maxvalue(0, coalesce(ALL_RTCREE, 0) - coalesce(RTCREE, 0));
    suspend;
end^

-- All that it takes off.
create or alter function PAYS_OFF(TYPE integer, ID integer, MONEY numeric(18,2), DISCOUNT numeric(18,2), RTFTE numeric(18,2),
                                  RTIVA numeric(18,2), RTICA numeric(18,2), RTCREE numeric(18,2)) returns numeric(18,2)
as
begin
    return (select coalesce(:MONEY, 0) + DTO + T.RTFTE + T.RTIVA + T.RTICA + T.RTCREE
        from TAKEN_OFF(:TYPE, :ID, :DISCOUNT, :RTFTE, :RTIVA, :RTICA, :RTCREE) T);
end^

-- What took something off an invoice without money, receipt by receipt, by where it was posted.
create or alter procedure PAID_WITHOUT_MONEY(INVOICE integer) returns (RECEIPT integer, KIND varchar(10), AMOUNT numeric(18,2))
as
begin
    for select RECEIPT, trim(KIND), sum(decode(KIND, 'DTO', DTO, 'RTFTE', RTFTE, 'RTIVA', RTIVA, 'RTICA', RTICA, RTCREE))
        from (select R.RECA_ID RECEIPT, RCDE_DTOF, RCDE_RTFTE, RCDE_RTIVA, RCDE_RTICA, RCDE_RCREE from RECIBOS_CAJA_DETALLE D
            join RECIBOS_CAJA R on R.RECA_ID = D.RECA_ID and RECA_ANULADO = 'N' and R.RECA_ID > 0 where RCDE_TIPODOC = 31 and RCDE_IDDOC = :INVOICE)
        left join TAKEN_OFF(31, :INVOICE, RCDE_DTOF, RCDE_RTFTE, RCDE_RTIVA, RCDE_RTICA, RCDE_RCREE) on true
        cross join (select 'DTO' KIND from RDB$DATABASE union all select 'RTFTE' from RDB$DATABASE union all select 'RTIVA' from RDB$DATABASE
            union all select 'RTICA' from RDB$DATABASE union all select 'RTCREE' from RDB$DATABASE)
        group by 1, 2 into RECEIPT, KIND, AMOUNT
    do if (AMOUNT <> 0) then suspend;
end^

-- Who pays or annuls the same invoice at the same moment waits for its row, and then finds what it still owes.
create or alter procedure PAY_DOCUMENT(RECEIPT integer, TYPE integer, ID integer)
as
declare PAID numeric(18,2);
declare OWED numeric(18,2);
declare ANNULLED char(1) = 'S';
begin
    if (TYPE = 31) then select FACT_ANULADO from FACTURAS where FACT_ID = :ID with lock into ANNULLED;
    delete from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 61 and MVCL_IDREF = :RECEIPT and MVCL_TIPODOC = :TYPE and MVCL_IDDOC = :ID;
    select sum(PAYS_OFF(RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO, RCDE_DTOF, RCDE_RTFTE, RCDE_RTIVA, RCDE_RTICA, RCDE_RCREE))
        from RECIBOS_CAJA_DETALLE where RECA_ID = :RECEIPT and RCDE_TIPODOC = :TYPE and RCDE_IDDOC = :ID into PAID;
    if (TYPE = 31 and PAID > 0 and exists(select * from RECIBOS_CAJA where RECA_ID = :RECEIPT and RECA_ANULADO = 'N')) then
    begin
        if (ANNULLED = 'S') then exception RULE 'No se encontró el documento indicado.';
        select SALDO from SALDO_DOC_CARTERA(:TYPE, :ID, date '9999-12-31', 0) into OWED;
        if (OWED <= 0) then exception RULE 'Documento totalmente cancelado.';
        if (PAID > OWED) then exception RULE 'Documento cancelado en parte. Saldo: ' || OWED;
    end
    if (PAID <> 0) then
        insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, MVCL_VALOR,
            MVCL_MONEDA, MVCL_ANULADO)
        select TERC_NIT, RECA_FECHA, 61, RECA_ID, :TYPE, :ID, -:PAID,
            (select MVCL_MONEDA from MOVIMIENTO_CLIENTES
                where MVCL_TIPOREF = :TYPE and MVCL_IDREF = :ID and MVCL_TIPODOC = :TYPE and MVCL_IDDOC = :ID),
            coalesce(RECA_ANULADO, 'N')
        from RECIBOS_CAJA where RECA_ID = :RECEIPT;
end^

-- Money that pays nothing yet stays in the customer's favour, as what he brings back does; and what he pays out of that leaves it.
create or alter procedure STANDS_IN_FAVOUR(RECEIPT integer)
as
begin
    delete from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 61 and MVCL_IDREF = :RECEIPT and MVCL_TIPODOC = 61;
    insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, MVCL_VALOR, MVCL_ANULADO)
    select TERC_NIT, RECA_FECHA, 61, RECA_ID, 61, RECA_ID, AMOUNT, coalesce(RECA_ANULADO, 'N') from (
        select R.*, coalesce((select sum(RCPA_MONTO) from RECIBOS_CAJA_PAGO P join FORMAS_PAGO F on F.FOPA_ID = P.FOPA_ID and FOPA_CARTERA = 'S'
            where P.RECA_ID = R.RECA_ID), 0) - coalesce(RECA_EXEDENTE, 0) AMOUNT
        from RECIBOS_CAJA R where RECA_ID = :RECEIPT and RECA_ID > 0) where AMOUNT <> 0;
end^

-- What a customer has paid in advance: first for the orders that this invoice comes from, also by way of their notes, and though he had no
-- name then; after that the oldest. Those of the first kind come again there.
create or alter procedure ADVANCES_FOR(INVOICE integer, NIT varchar(20)) returns (ADVANCE integer)
as
begin
    for select distinct ANCL_ID from FACTURAS
        join CONSOLIDADO_FALTANTES T on T.COFA_ID = FACT_CONSOLIDA
        left join CONSOLIDADO_FALTANTES N on T.COFA_TIPOORI = 32 and N.COFA_TIPODES = 32 and N.COFA_IDDES = T.COFA_IDORI
        join CONSOLIDADO_FALTANTES P on P.COFA_TIPODES = 34 and P.COFA_IDDES = iif(T.COFA_TIPOORI = 32, N.COFA_IDORI, T.COFA_IDORI)
            and P.COFA_TIPOORI = 61
        join RECIBOS_CAJA_DETALLE on RECA_ID = P.COFA_IDORI and RCDE_TIPODOC = 45
        join ANTICIPOS_CLIENTE A on ANCL_ID = RCDE_IDDOC and (A.TERC_NIT = :NIT or IS_ANYBODY(A.TERC_NIT)) and ANCL_ANULADO = 'N'
        where FACT_ID = :INVOICE and 34 in (T.COFA_TIPOORI, N.COFA_TIPOORI) order by 1 into ADVANCE
    do suspend;
    if (IS_ANYBODY(NIT) and exists(select * from FACTURAS join CONSOLIDADO_FALTANTES on COFA_ID = FACT_CONSOLIDA
        where FACT_ID = :INVOICE and COFA_TIPOORI in (32, 34))) then exit;               -- the others are somebody else's
    for select ANCL_ID from ANTICIPOS_CLIENTE where TERC_NIT = :NIT and ANCL_ANULADO = 'N' and ANCL_ID <> 0
        order by ANCL_FECHA, ANCL_ID into ADVANCE
    do suspend;
end^

-- An invoice uses up what its customer has paid in advance; an annulled one gives it back. Each advance that is crossed
-- leaves two rows of the same day and amount: the invoice owes so much less, and the advance holds so much less.
create or alter procedure CROSS_ADVANCES(INVOICE integer)
as
declare ADVANCE integer;
declare DATED date;
declare NIT varchar(20);
declare PART numeric(18,2);
declare OPEN_PART numeric(18,2) = 0;
declare AVAILABLE numeric(18,2) = 0;
begin
    for select MVCL_IDREF, MVCL_FECHA, MVCL_VALOR from MOVIMIENTO_CLIENTES
        where MVCL_TIPOREF = 45 and MVCL_TIPODOC = 31 and MVCL_IDDOC = :INVOICE into ADVANCE, DATED, PART as cursor CROSSED
    do begin
        delete from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 45 and MVCL_IDREF = :ADVANCE and MVCL_TIPODOC = 45
            and MVCL_FECHA = :DATED and MVCL_VALOR = -:PART rows 1;
        delete from MOVIMIENTO_CLIENTES where current of CROSSED;
    end

    select FACT_ANTICIPO, TERC_NIT, FACT_FECHA from FACTURAS where FACT_ID = :INVOICE and FACT_ANULADO = 'N' and FACT_ANTICIPO > 0
        into OPEN_PART, NIT, DATED;
    if (OPEN_PART = 0) then exit;
    if (OPEN_PART > (select SALDO from SALDO_DOC_CARTERA(31, :INVOICE, date '9999-12-31', 0))) then
        exception RULE 'El anticipo es mayor que el neto a pagar.';
    select TERC_NIT from CLIENTES where TERC_NIT = :NIT with lock into NIT;             -- each invoice takes his advances in an order of its own
    for select ADVANCE from ADVANCES_FOR(:INVOICE, :NIT) into ADVANCE
    do begin
        if (OPEN_PART = 0) then break;
        select ANCL_ID from ANTICIPOS_CLIENTE where ANCL_ID = :ADVANCE with lock into ADVANCE;
        select maxvalue(-SALDO, 0) from SALDO_DOC_CARTERA(45, :ADVANCE, date '9999-12-31', 0) into PART;
        AVAILABLE = AVAILABLE + PART;
        PART = minvalue(PART, OPEN_PART);
        OPEN_PART = OPEN_PART - PART;
        insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, MVCL_VALOR, MVCL_ANULADO)
        select iif(TYPE = 31, :NIT, (select TERC_NIT from ANTICIPOS_CLIENTE where ANCL_ID = :ADVANCE)), :DATED, 45, :ADVANCE, TYPE, ID,
            AMOUNT, 'N' from (
            select 31 TYPE, :INVOICE ID, -:PART AMOUNT from RDB$DATABASE union all select 45, :ADVANCE, :PART from RDB$DATABASE)
            where :PART > 0;
    end
    if (OPEN_PART > 0) then exception RULE 'El anticipo del cliente es insuficiente. Disponible: ' || AVAILABLE;
end^

-- What its receipt brought in advance can't be given back once an invoice was paid with it.
create or alter procedure KEEP_SPENT_ADVANCES(RECEIPT integer)
as
declare ADVANCE integer;
declare INVOICE varchar(12);
begin
    for select distinct MVCL_IDDOC from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 61 and MVCL_IDREF = :RECEIPT and MVCL_TIPODOC = 45 into ADVANCE
    do begin
        select ANCL_ID from ANTICIPOS_CLIENTE where ANCL_ID = :ADVANCE with lock into ADVANCE;
        INVOICE = null;
        if ((select SALDO from SALDO_DOC_CARTERA(45, :ADVANCE, date '9999-12-31', 0)) > 0) then
            select first 1 PREF_PRE || FACT_NUMERO from MOVIMIENTO_CLIENTES join FACTURAS on FACT_ID = MVCL_IDDOC
                where MVCL_TIPOREF = 45 and MVCL_IDREF = :ADVANCE and MVCL_TIPODOC = 31 order by FACT_ID desc into INVOICE;
        if (INVOICE is not null) then
            exception RULE 'No se puede anular el recibo de caja ya que su anticipo fue utilizado en: Factura ' || INVOICE;
    end
end^

-- The wanted number of a receipt, or the next one that none has; others wait.
create or alter function FREE_RECEIPT(PREFIX varchar(4), NUMBER varchar(6)) returns varchar(6)
as
declare LOCKED varchar(8);
begin
    LOCKED = FREE_NUMBER(61, PREFIX);
    if (LOCKED similar to '[0-9]+' and exists(select * from RECIBOS_CAJA where PREF_PRE = :PREFIX and RECA_NUMERO = :NUMBER)) then
        NUMBER = maxvalue(NUMBER, right(LOCKED, 6));
    while (exists(select * from RECIBOS_CAJA where PREF_PRE = :PREFIX and RECA_NUMERO = :NUMBER)) do NUMBER = NEXT_NUMBER(NUMBER);
    return NUMBER;
end^

-- What a customer pays in advance for an order, as that stands now, and withholds of it; the receipt that brings the money is linked to the
-- order.
create or alter procedure PAY_IN_ADVANCE(CUSTOMER_ORDER integer, RECEIPT integer, PAID numeric(18,2), PREFIX varchar(4), COLLECTOR integer,
    RTFTE numeric(18,2) = 0, RTIVA numeric(18,2) = 0, RTICA numeric(18,2) = 0)
returns (ID integer, NUMBER varchar(6))
as
begin
    execute procedure CAMBIE_ID_ANTICLIE returning_values ID;
    NUMBER = FREE_NUMBER(45, PREFIX);
    insert into ANTICIPOS_CLIENTE (ANCL_ID, TIDO_COD, PREF_PRE, ANCL_NUMERO, ANCL_CONC, TERC_NIT, ANCL_FECHA, ANCL_DTOFECHA, ANCL_BASE,
        ANCL_IVAPORC, ANCL_IVAMONTO, ANCL_RTFTEPORC, ANCL_RTFTEMONTO, ANCL_RTIVAPORC, ANCL_RTIVAMONTO, ANCL_RTICAPORC, ANCL_RTICAMONTO,
        COBR_COD, VEND_COD, RECA_ID, ANCL_USUARIO, ANCL_TRM)
    select :ID, 45, :PREFIX, :NUMBER, 'Anticipo pedido ' || PREF_PRE || PEDI_NUMERO, TERC_NIT, PEDI_FECHA, PEDI_FECHA,
        :PAID + :RTFTE + :RTIVA + :RTICA - VAT, 0, VAT, PEDI_RTFTEPORC, :RTFTE, PEDI_RTIVAPORC, :RTIVA, PEDI_RTICAPORC, :RTICA,
        :COLLECTOR, :COLLECTOR, 0, PEDI_USUARIO, 1
    from (select O.*, PROPORTION(PEDI_IVAMONTO, :PAID, NET_TO_PAY(PEDI_TOTAL, PEDI_RTFTEMONTO, PEDI_RTIVAMONTO, PEDI_RTICAMONTO, PEDI_RTCREEM,
            WITHHOLDS_OWN_CREE(PEDI_FECHA)), -2) VAT from PEDIDOS O where PEDI_ID = :CUSTOMER_ORDER);
    select ANCL_NUMERO from ANTICIPOS_CLIENTE where ANCL_ID = :ID into NUMBER;
    insert into CONSOLIDADO_FALTANTES (COFA_ID, COFA_ITEM, COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI, COFA_TIPODES, COFA_IDDES, COFA_CANTCR,
        COFA_OK)
    values (next value for ID_CONS, 1, 61, :RECEIPT, 1, 34, :CUSTOMER_ORDER, 1, 'S');
    suspend;
end^

-- The voucher that such a payment spends, which is nobody else's from now on; null: it pays in another way. NAME says to the clerk whose it is.
create or alter procedure FREE_VOUCHER(FORM integer, ACCOUNT varchar(20), NUMBER varchar(20), AMOUNT numeric(15,2), NAME varchar(80) = null)
returns (VOUCHER integer)
as
begin
    if (USES_VOUCHERS() and FORM = VOUCHER_FORM()) then
    begin
        select first 1 BOPA_ID from VOUCHERS
            where (RECA_ID is null or RECA_ID = 0) and NUMERO = :ACCOUNT and ITEM = :NUMBER and MONTO = :AMOUNT and ANULADO = 'N'
            into VOUCHER;
        select BOPA_ID from BONOS_PAGO where BOPA_ID = :VOUCHER and (BOPA_IDRDC is null or BOPA_IDRDC = 0) with lock into VOUCHER;
        if (row_count = 0) then exception RULE coalesce(NAME || ': no', 'No') || ' se encontró un bono disponible por valor de ' || AMOUNT;
    end
    suspend;
end^

-- A voucher pays once. Cards go to the bank by a consignment of their own (64), transfers have already arrived there (71). Whoever
-- needs a number of one kind takes his turn for all of them, so that no two receipts wait for each other.
create or alter procedure PLACE_PAYMENT(RECEIPT integer, ITEM integer, FORM integer, ACCOUNT varchar(20), NUMBER varchar(20),
                                        AMOUNT numeric(15,2))
as
declare RECEIVED date;
declare VOUCHER integer;
declare TYPE integer;
declare ID integer;
declare PREFIX varchar(4);
declare BANK_ACCOUNT integer;
declare TURN_TYPE integer;
declare TURN_PREFIX varchar(4);
declare TURN varchar(8);
begin
    select RECA_FECHA from RECIBOS_CAJA where RECA_ID = :RECEIPT and RECA_ANULADO <> 'S' into RECEIVED;
    if (RECEIVED is null) then exit;

    execute procedure FREE_VOUCHER(FORM, ACCOUNT, NUMBER, AMOUNT) returning_values VOUCHER;
    if (VOUCHER is not null) then
    begin
        update BONOS_PAGO set BOPA_IDRDC = :RECEIPT where BOPA_ID = :VOUCHER;
        exit;
    end

    select iif(FOPA_CONSIGNA = 'S', 71, 64), PREF_PRE, CUBA_COD from FORMAS_PAGO
        join PREFIJOS on TIDO_COD = iif(FOPA_CONSIGNA = 'S', 71, 64) and PREF_PRE = FOPA_PREFBCO
        left join CUENTAS_BANCO on CUBA_CODCTA = FOPA_CTABCO
        where FOPA_ID = :FORM and 'S' in (FOPA_CONSIGNA, FOPA_TARJETA) into TYPE, PREFIX, BANK_ACCOUNT;
    if (TYPE is null) then exit;
    for select distinct P.TIDO_COD, P.PREF_PRE from PREFIJOS P join FORMAS_PAGO on FOPA_PREFBCO = P.PREF_PRE
        where P.TIDO_COD in (64, 71) and 'S' in (FOPA_CONSIGNA, FOPA_TARJETA) order by 1, 2 into TURN_TYPE, TURN_PREFIX
    do TURN = FREE_NUMBER(TURN_TYPE, TURN_PREFIX);
    if (TYPE = 71) then
        insert into CONSIGNA (CONS_ID, PRBA_PREF, CONS_NUMERO, CONS_FECHA)
            values (next value for ID_CONSIGNA, :PREFIX, FREE_NUMBER(71, :PREFIX), :RECEIVED) returning CONS_ID into ID;
    else
        insert into CONSIGNA_TARJETAS (COTJ_ID, PREF_PRE, COTJ_NUMERO, COTJ_FECHA)
            values (next value for ID_CONSIGNA_TARJETAS, :PREFIX, FREE_NUMBER(64, :PREFIX), :RECEIVED) returning COTJ_ID into ID;
    insert into CONSOLIDADO_FALTANTES (COFA_ID, COFA_ITEM, COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI, COFA_TIPODES, COFA_IDDES,
        COFA_LISTA, COFA_UNIDAD, COFA_CANT, COFA_PRUNIT, COFA_CANTCR, COFA_OK)
    values (next value for ID_CONS, 1, 61, :RECEIPT, :ITEM, :TYPE, :ID, :BANK_ACCOUNT, :PREFIX, 1, :AMOUNT, 1, 'S');
end^

-- Gives back what one payment of a receipt has used, or all of them (ITEM null).
create or alter procedure RELEASE_PAYMENT(RECEIPT integer, ITEM integer, ACCOUNT varchar(20), NUMBER varchar(20))
as
declare TYPE integer;
declare ID integer;
begin
    for select iif(BONO_TIPOREF = 31, BOPA_FACTURA, null) INVOICE from BONOS_PAGO B where BOPA_IDRDC = :RECEIPT
        and (:ITEM is null or exists(select * from VOUCHERS V
            where V.BOPA_ID = B.BOPA_ID and V.NUMERO = :ACCOUNT and V.ITEM = :NUMBER)) into ID as cursor FREED
    do begin
        update BONOS_PAGO set BOPA_IDRDC = null where current of FREED;
        execute procedure WEIGH_VOUCHERS(ID);
    end
    for select COFA_TIPODES, COFA_IDDES from CONSOLIDADO_FALTANTES
        where COFA_TIPOORI = 61 and COFA_IDORI = :RECEIPT and COFA_TIPODES in (64, 71) and (:ITEM is null or COFA_ITEMORI = :ITEM)
        into TYPE, ID
    do begin
        update CONSIGNA set CONS_ANULADO = 'S' where :TYPE = 71 and CONS_ID = :ID;
        update CONSIGNA_TARJETAS set COTJ_ANULADO = 'S' where :TYPE = 64 and COTJ_ID = :ID;
        delete from CONSOLIDADO_FALTANTES where COFA_TIPODES = :TYPE and COFA_IDDES = :ID;
    end
    if (ITEM is null) then                                -- an order was paid in advance
        delete from CONSOLIDADO_FALTANTES where COFA_TIPOORI = 61 and COFA_IDORI = :RECEIPT and COFA_TIPODES = 34;
end^

-- ---- questions

-- What each payment of a receipt gave to one document: a receipt may pay several.
create or alter procedure PAID_BY(RECEIPT integer, TYPE integer, ID integer) returns (ITEM integer, FORM integer, AMOUNT numeric(18,2))
as
declare SHARE double precision;
begin
    select sum(RCDE_ABONO) / cast(nullif((select sum(RCPA_MONTO) from RECIBOS_CAJA_PAGO where RECA_ID = :RECEIPT), 0) as double precision)
        from RECIBOS_CAJA_DETALLE where RECA_ID = :RECEIPT and RCDE_TIPODOC = :TYPE and RCDE_IDDOC = :ID into SHARE;
    if (TYPE = 61) then                                   -- what stayed in the customer's favour
        select RECA_EXEDENTE / cast(nullif((select sum(RCPA_MONTO) from RECIBOS_CAJA_PAGO where RECA_ID = :RECEIPT), 0) as double precision)
            from RECIBOS_CAJA where RECA_ID = :RECEIPT into SHARE;
    for select RCPA_ITEM, FOPA_ID, round(:SHARE * UP_TO, 2) - round(:SHARE * (UP_TO - RCPA_MONTO), 2)
        from (select P.*, sum(RCPA_MONTO) over (order by RCPA_ITEM) UP_TO from RECIBOS_CAJA_PAGO P where RECA_ID = :RECEIPT)
        into ITEM, FORM, AMOUNT
    do suspend;
end^

create or alter procedure SALDO_DOC_CARTERA(TIPODOC integer, IDDOC integer, FECHA date, CERO integer) returns (SALDO numeric(18,4))
as
begin
    SALDO = coalesce((select sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES
        where MVCL_TIPODOC = :TIPODOC and MVCL_IDDOC = :IDDOC and MVCL_FECHA <= :FECHA and MVCL_ANULADO = 'N'), 0);
    suspend;
end^

-- ERROR: 0 may be paid at this date, 1 not found, 2 another customer's, 3 of a later date, 4 wholly paid
create or alter procedure BUSCA_ID_DOC_CARTERA(TIPO integer, PREFIJO varchar(4), NUMERO varchar(8), NIT varchar(20), FECHA date,
                                               CERO integer)
returns (ERROR integer, ID integer, SALDO numeric(18,4))
as
begin
    ERROR = 1;
    select first 1 D.ID, case when TERC_NIT <> :NIT then 2 when D.FECHA > :FECHA then 3 else 0 end from SALES_DOCUMENTS D
        where TIDO_COD = :TIPO and D.PREFIJO = :PREFIJO and D.NUMERO = :NUMERO and ANULADO = 'N' and D.ID <> 0 into ID, ERROR;
    select SALDO from SALDO_DOC_CARTERA(:TIPO, :ID, date '9999-12-31', 0) into SALDO;
    if (ERROR = 0 and SALDO = 0) then ERROR = 4;
    suspend;
end^

-- What pays a debt, or uses up the credit of a return.
create or alter procedure ABONOS_DOCUMENTO_CARTERA(TIPO integer, IDDOC integer)
returns (TIPODOC varchar(60), PREFIJO varchar(4), NUMERO varchar(8), FECHA date, MONTO numeric(18,2), TIDO_COD integer, ID integer)
as
begin
    for select TIDO_NOMLARGO, D.PREFIJO, D.NUMERO, MVCL_FECHA, abs(MVCL_VALOR), MVCL_TIPOREF, MVCL_IDREF from MOVIMIENTO_CLIENTES
        left join TIPO_DOCUMENTO T on T.TIDO_COD = MVCL_TIPOREF
        left join LINKED_DOCUMENTS D on D.TIDO_COD = MVCL_TIPOREF and D.ID = MVCL_IDREF
        where MVCL_TIPODOC = :TIPO and MVCL_IDDOC = :IDDOC and sign(MVCL_VALOR) = iif(:TIPO = 33, 1, -1) and MVCL_ANULADO = 'N'
            and (MVCL_TIPOREF <> :TIPO or MVCL_IDREF <> :IDDOC)
        order by MVCL_FECHA, MVCL_ID
        into TIPODOC, PREFIJO, NUMERO, FECHA, MONTO, TIDO_COD, ID
    do suspend;
end^

-- A payment names a voucher by account (NUMERO) and number (ITEM).
create or alter procedure BONOS_DISPONIBLES(HASTA date)
returns (FORMA integer, NUMERO varchar(12), ITEM varchar(10), FECHA date, MONTO numeric(15,2))
as
begin
    FORMA = VOUCHER_FORM();
    for select V.NUMERO, V.ITEM, V.FECHA, V.MONTO from VOUCHERS V
        where (RECA_ID is null or RECA_ID = 0) and ANULADO = 'N' and V.FECHA <= :HASTA and V.MONTO > 0 order by V.FECHA, BOPA_ID
        into NUMERO, ITEM, FECHA, MONTO
    do suspend;
end^

create or alter procedure VALIDE_BONO(HASTA date, VALOR numeric(15,2))
returns (BANCO varchar(2), CUENTA varchar(20), NUMERO varchar(10), FECHA date)
as
begin
    select first 1 '0', B.NUMERO, ITEM, B.FECHA from BONOS_DISPONIBLES(:HASTA) B where MONTO = :VALOR
        into BANCO, CUENTA, NUMERO, FECHA;
    if (BANCO is not null) then suspend;
end^

-- The cash boxes that a user may work with: his own, or without one all of his branch.
create or alter procedure CASH_BOXES(USER_CODE varchar(10)) returns (CAJA_ID integer)
as
declare OFFICE integer = 0;
declare OWN integer = 0;
begin
    select SUCU_ID, coalesce(CAJA_ID, 0) from USUARIO where USER_COD = :USER_CODE into OFFICE, OWN;
    for select CAJA_ID from CAJAS
        where CAJA_ACTIVA = 'S' and (:OFFICE = 0 or SUCU_ID in (0, :OFFICE)) and :OWN in (0, CAJA_ID) order by CAJA_ID into CAJA_ID
    do suspend;
end^

-- Where his money comes in and goes out: the point of sale's box, if it is one of them; else his own.
create or alter function USUAL_BOX(USER_CODE varchar(10), POINT integer) returns integer
as
begin
    return (select first 1 B.CAJA_ID from CASH_BOXES(:USER_CODE) B left join PUNTO_VENTA P on P.PTVT_ID = :POINT
        order by iif(B.CAJA_ID = P.CAJA_ID, 0, 1), B.CAJA_ID);
end^

set term ; ^
