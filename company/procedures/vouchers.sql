-- What a document has in the books: whoever comes after it (what pays it, what comes back of it, a corrected cost) asks here, for settings,
-- interfaces and accounts may have changed since.

set term ^ ;

-- The interface that posted it, or else one of its prefix that makes such vouchers.
create or alter function POSTED_BY(TYPE integer, ID integer, PREFIX varchar(4)) returns integer
as
declare INTERFAZ integer;
declare VOUCHER_TYPE varchar(3);
declare VOUCHER_PREFIX varchar(4);
begin
    select CNTB_INTERFAZ, CNTB_TIPOCOMP, CNTB_PREFCNT from CONTABILIZACION where CNTB_TIPOREF = :TYPE and CNTB_IDREF = :ID
        into INTERFAZ, VOUCHER_TYPE, VOUCHER_PREFIX;
    return (select first 1 INVE_ID from INTERFAZ_VENTAS where TIDO_COD = :TYPE and PREF_PRE = :PREFIX
        order by iif(INVE_ID = :INTERFAZ, 0, 1), iif(TICO_COD = :VOUCHER_TYPE and PRCO_PRE = :VOUCHER_PREFIX, 0, 1), INVE_ID);
end^

create or alter function KEEPS_BOTH_BOOKS(YEAR_ varchar(4)) returns boolean
as
begin
    return coalesce(YEAR_ >= SETTING('CONTABILIDAD', 'GENERAL', 'AÑO BALANCE DE APERTURA NIIF'), false);
end^

-- Whose rules write a book: the other one's, where it is kept by equivalence or the interface leaves it out.
create or alter function BOOK_RULES(NIIF char(1), INTERFAZ integer) returns char(1)
as
begin
    return iif(SETTING('CONTABILIDAD', 'GENERAL', 'GENERAR COMPROBANTES DE NIIF POR INTERFAZ O EQUIVALENCIAS') = 'EQUIVALENCIAS'
        or not INTERFACE_WRITES(INTERFAZ, NIIF), 'N', NIIF);
end^

-- What a voucher's line is, for those who come later (CNDE_DEUDA): S the debt, B what was sold, C its cost, E an additional account, O consumption
-- taxes, F, I, A, R what is withheld, N what else was charged.
create or alter function PART_OF(KIND varchar(10)) returns char(1)
as
begin
    return decode(KIND, 'CARTERA', 'S', 'VENTAS', 'B', 'COSTO', 'C', 'INVEN', 'C', 'RTFTE', 'F', 'RTIVA', 'I', 'RTICA', 'A', 'RTCREE', 'R', 'CONSUMO', 'O', 'CTAS', 'E', 'N');
end^

-- On which account of a book its debt stands, the credit of a return, or what a receipt brought in advance; null: it left none.
create or alter function DEBT_ACCOUNT(NIIF char(1), TYPE integer, ID integer) returns varchar(20)
as
declare VOUCHER integer;
begin
    select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = :TYPE and ENCO_IDREF = :ID into VOUCHER;
    return (select first 1 CUEN_COD from BOOK_LINES where NIIF = :NIIF and ENCO_CONSEC = :VOUCHER and CUEN_COD > ''
        and PART = 'S' and PAYS_TYPE = iif(:TYPE = 61, 45, 0) order by abs(AMOUNT) desc);
end^

-- Where what is sold for less goes: a discount at the door, or a voucher that was given away.
create or alter function DISCOUNT_ACCOUNT(NIIF char(1), INTERFAZ integer) returns varchar(20)
as
declare RULES char(1);
declare ACCOUNT varchar(20);
begin
    RULES = BOOK_RULES(NIIF, INTERFAZ);
    ACCOUNT = (select ACCOUNT from INTERFACE_SOURCES where NIIF = :RULES and INVE_ID = :INTERFAZ and KIND = 'DTO');
    ACCOUNT = coalesce(nullif(ACCOUNT, ''), ACCOUNT_OF(RULES, 'VENTAS', 'A', null, null, null, null, null));
    return iif(RULES <> NIIF, NIIF_ACCOUNT(ACCOUNT), ACCOUNT);
end^

-- The account that a sale has for what is paid or comes back of it, which now would go to another ACCOUNT; null: it says none.
create or alter function ACCOUNT_AT_SALE(NIIF char(1), KIND varchar(10), ARTICLE varchar(15), TYPE integer, ID integer, ACCOUNT varchar(20) = null)
    returns varchar(20)
as
declare VOUCHER integer;
begin
    if (KIND = 'CARTERA') then return DEBT_ACCOUNT(NIIF, TYPE, ID);
    if (KIND = 'DTO') then
        return DISCOUNT_ACCOUNT(NIIF, POSTED_BY(TYPE, ID, (select PREFIJO from SALES_DOCUMENTS D where TIDO_COD = :TYPE and D.ID = :ID)));
    if (KIND = 'COSTO' and TYPE = 31 and not exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = :ID)) then
        select first 1 32, iif(COFA_TIPOORI = 32, COFA_IDORI, COFA_IDDES) from CONSOLIDADO_FALTANTES          -- its delivery notes have that
            where COFA_CANTCR <> 0 and (COFA_TIPODES = 31 and COFA_IDDES = :ID and COFA_TIPOORI = 32
                or COFA_TIPOORI = 31 and COFA_IDORI = :ID and COFA_TIPODES = 32) order by iif(ARTI_COD = :ARTICLE, 0, 1) into TYPE, ID;
    select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = :TYPE and ENCO_IDREF = :ID into VOUCHER;
    if (KIND not in ('VENTAS', 'CONSUMO') and KIND not starting with 'RT') then return FORMER_ACCOUNT(NIIF, KIND, ARTICLE, VOUCHER);
    return (select first 1 CUEN_COD from BOOK_LINES where NIIF = :NIIF and ENCO_CONSEC = :VOUCHER and PART = PART_OF(:KIND)
        order by iif(CUEN_COD = :ACCOUNT, 0, 1), abs(AMOUNT) desc);
end^

-- The cost centre on which most of it stands.
create or alter procedure CENTRE_IN_BOOKS(TYPE integer, ID integer) returns (PROY_COD varchar(4), CENT_COD varchar(4), SUBC_COD varchar(4))
as
declare VOUCHER integer;
begin
    select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = :TYPE and ENCO_IDREF = :ID into VOUCHER;
    select first 1 PROY_COD, CENT_COD, SUBC_COD from BOOK_LINES where NIIF = 'N' and ENCO_CONSEC = :VOUCHER
        and PROY_COD > '' and CENT_COD > '' and SUBC_COD > '' group by 1, 2, 3 order by sum(abs(AMOUNT)) desc into PROY_COD, CENT_COD, SUBC_COD;
    if (PROY_COD is not null) then suspend;
end^

-- Whether the entries of one document in a book say that they are for the other one.
create or alter function IS_POSTED_FOR(NIIF char(1), TYPE integer, ID integer, OTHER_TYPE integer, OTHER varchar(10)) returns boolean
as
begin
    return exists(select * from CONTABILIZACION C join CONTABILIZACION_DET D on D.CNTB_ID = C.CNTB_ID
            and CNDE_DOCTIPOA = :OTHER_TYPE and CNDE_DOCAPLICAR = :OTHER and iif(CNDE_ITEM < 100000, 'N', 'S') = :NIIF
        where CNTB_TIPOREF = :TYPE and CNTB_IDREF = :ID);
end^

-- ---- money that came with a sale

-- Whether the voucher of an invoice holds what a receipt of its day paid, or will hold it when the cash sales of the day are posted.
create or alter function HOLDS_MONEY(NIIF char(1), INVOICE integer, RECEIPT integer) returns boolean
as
declare NAME varchar(10);
declare PREFIX varchar(4);
declare INTERFAZ integer;
begin
    select R.PREF_PRE || right(RECA_NUMERO, 6), F.PREF_PRE from RECIBOS_CAJA R
        join FACTURAS F on FACT_ID = :INVOICE and FACT_ANULADO = 'N' and FACT_FECHA = RECA_FECHA where RECA_ID = :RECEIPT into NAME, PREFIX;
    if (NAME is null) then return false;
    if (exists(select * from CONTABILIZACION where CNTB_TIPOREF = 31 and CNTB_IDREF = :INVOICE)) then
        return IS_POSTED_FOR(NIIF, 31, INVOICE, 61, NAME);
    INTERFAZ = POSTED_BY(31, INVOICE, PREFIX);
    return WAITS_FOR_CLOSE('FACTURA', INVOICE) and exists(select * from INTERFACE_SOURCES
        where NIIF = BOOK_RULES(:NIIF, :INTERFAZ) and INVE_ID = :INTERFAZ and KIND = 'CARTERA' and SOURCE in ('F', 'J'));
end^

-- Whether customers got a voucher for buying, and nobody has paid for it: then what it pays is a discount. An article that is a voucher
-- itself was no income (class 4 of the national chart) when it was sold, but a debt.
create or alter function IS_GIFT(VOUCHER integer) returns boolean
as
begin
    return exists(select * from BONOS_PAGO where BOPA_ID = :VOUCHER and BONO_TIPOREF = 31 and not exists(
        select * from FACTURAS_DETALLE D where FACT_ID = BOPA_FACTURA and FADE_ITEM = BOPA_ITEM and coalesce(
            FORMER_ACCOUNT('N', 'VENTAS', D.ARTI_COD, (select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 31 and ENCO_IDREF = FACT_ID)),
            ACCOUNT_OF('N', 'VENTAS', 'A', D.ARTI_COD, null, null, null, null)) not starting with '4'));
end^

create or alter function IS_PAID_BY_GIFT(RECEIPT integer, ITEM integer) returns boolean
as
begin
    return exists(select * from BONOS_PAGO B join RECIBOS_CAJA_PAGO P on P.RECA_ID = BOPA_IDRDC and RCPA_ITEM = :ITEM
        join VOUCHERS V on V.BOPA_ID = B.BOPA_ID and V.NUMERO = RCPA_CUENTA and V.ITEM = RCPA_NUMERO
        where BOPA_IDRDC = :RECEIPT and IS_GIFT(B.BOPA_ID));
end^

-- Where the money of a payment stands before it is in the bank: SOURCE J in the cash box, F on the account of its form.
create or alter procedure MONEY_IN_BOOKS(NIIF char(1), RECEIPT integer, ITEM integer, AMOUNT numeric(18,2))
returns (SOURCE char(1), PART numeric(18,2))
as
declare INTERFAZ integer;
begin
    for select POSTED_BY(31, FACT_ID, F.PREF_PRE), P.AMOUNT from RECIBOS_CAJA_DETALLE D join FACTURAS F on FACT_ID = RCDE_IDDOC
        left join PAID_BY(:RECEIPT, 31, FACT_ID) P on P.ITEM = :ITEM
        where RECA_ID = :RECEIPT and RCDE_TIPODOC = 31 and not IS_POSTED_FOR(:NIIF, 61, :RECEIPT, 31, F.PREF_PRE || right(FACT_NUMERO, 6))
        into INTERFAZ, PART
    do begin
        SOURCE = (select SOURCE from INTERFACE_SOURCES
            where NIIF = BOOK_RULES(:NIIF, :INTERFAZ) and INVE_ID = :INTERFAZ and KIND = 'CARTERA' and SOURCE = 'J');
        if (SOURCE is not null) then
        begin
            AMOUNT = AMOUNT - PART;
            suspend;
        end
    end
    SOURCE = 'F';
    PART = AMOUNT;
    if (PART <> 0) then suspend;
end^

-- Whether the vouchers of its sales say all of a receipt in the books that the company keeps: then it has none itself.
create or alter function STANDS_WITH_SALES(RECEIPT integer) returns boolean
as
declare YEAR_ varchar(4);
begin
    select extract(year from RECA_FECHA) from RECIBOS_CAJA where RECA_ID = :RECEIPT and coalesce(RECA_EXEDENTE, 0) = 0 into YEAR_;
    return YEAR_ is not null and exists(select * from RECIBOS_CAJA_DETALLE where RECA_ID = :RECEIPT)
        and not exists(select * from RECIBOS_CAJA_DETALLE where RECA_ID = :RECEIPT and (RCDE_TIPODOC <> 31
            or PAYS_OFF(RCDE_TIPODOC, RCDE_IDDOC, 0, RCDE_DTOF, RCDE_RTFTE, RCDE_RTIVA, RCDE_RTICA, RCDE_RCREE) <> 0
            or not HOLDS_MONEY('N', RCDE_IDDOC, RECA_ID) or KEEPS_BOTH_BOOKS(:YEAR_) and not HOLDS_MONEY('S', RCDE_IDDOC, RECA_ID)));
end^

-- Whether a book has what a receipt paid for an invoice: with the sale, or by itself.
create or alter function HAS_MONEY(NIIF char(1), INVOICE integer, RECEIPT integer) returns boolean
as
begin
    return HOLDS_MONEY(NIIF, INVOICE, RECEIPT)
        or IS_POSTED_FOR(NIIF, 61, RECEIPT, 31, (select PREF_PRE || right(FACT_NUMERO, 6) from FACTURAS where FACT_ID = :INVOICE));
end^

-- Receipts that were paid with a sale before it was posted as it is now, and whose money is nowhere. What is being stored at this moment is
-- posted by who stores it.
create or alter procedure POST_LOST_RECEIPTS(INVOICE integer)
as
declare RECEIPT integer;
begin
    for select distinct R.RECA_ID from FACTURAS F join RECIBOS_CAJA_DETALLE D on RCDE_TIPODOC = 31 and RCDE_IDDOC = FACT_ID
        join RECIBOS_CAJA R on R.RECA_ID = D.RECA_ID and RECA_ANULADO = 'N' and RECA_FECHA + 0 = FACT_FECHA
        where FACT_ID = :INVOICE and R.RDB$RECORD_VERSION <> current_transaction
            and (not HAS_MONEY('N', FACT_ID, R.RECA_ID)
                or KEEPS_BOTH_BOOKS(extract(year from FACT_FECHA)) and not HAS_MONEY('S', FACT_ID, R.RECA_ID))
        into RECEIPT
    do execute procedure POST_RECEIPT(RECEIPT);
end^

set term ; ^
