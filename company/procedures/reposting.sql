-- Posts what sales cost again, when a purchase was corrected after them.

set term ^ ;

-- Changes the line of an account by an amount, debits above zero. A voucher that has none gets it, beside its others.
create or alter procedure ADD_TO_VOUCHER(VOUCHER integer, NIIF char(1), ACCOUNT varchar(20), ARTICLE varchar(15), AMOUNT numeric(18,2))
as
declare LINES varchar(31);
declare ITEM integer;
begin
    LINES = iif(NIIF = 'S', 'COMPROBANTE_DETALLE_NIIF', 'COMPROBANTE_DETALLE');
    execute statement ('select first 1 CODE_ITEM from ' || LINES || ' where ENCO_CONSEC = ? and CUEN_COD = ?
            and coalesce(nullif(ARTI_COD, ''''), ?) = ? order by CODE_ITEM') (VOUCHER, ACCOUNT, ARTICLE, ARTICLE) into ITEM;
    if (ITEM is null) then
        execute statement ('insert into ' || LINES || ' (ENCO_CONSEC, CODE_ITEM, CUEN_COD, TERC_NIT, PROY_COD, CENT_COD, SUBC_COD,
                CODE_CONCEPTO, CODE_REFER, ARTI_COD, CODE_DEBITO, CODE_CREDITO)
            select first 1 ENCO_CONSEC, (select max(CODE_ITEM) + 1 from ' || LINES || ' where ENCO_CONSEC = L.ENCO_CONSEC), C.CUEN_COD,
                iif(CUEN_TERCERO = ''S'', TERC_NIT, null), iif(CUEN_CENTRO = ''S'', PROY_COD, null),
                iif(CUEN_CENTRO = ''S'', CENT_COD, null), iif(CUEN_CENTRO = ''S'', SUBC_COD, null), CODE_CONCEPTO, CODE_REFER,
                iif(CUEN_TIPO = ''I'', cast(? as varchar(15)), null), 0, 0
            from ' || LINES || ' L join CHARTS C on C.NIIF = ? and C.CUEN_COD = ? where ENCO_CONSEC = ?
            order by iif(PROY_COD > '''', 0, 1), iif(TERC_NIT > '''', 0, 1) returning CODE_ITEM')
            (ARTICLE, NIIF, ACCOUNT, VOUCHER) into ITEM;
    execute statement ('update ' || LINES || ' set CODE_DEBITO = maxvalue(0, CODE_DEBITO - CODE_CREDITO + cast(? as numeric(18,2))),
            CODE_CREDITO = maxvalue(0, CODE_CREDITO - CODE_DEBITO - cast(? as numeric(18,2))) where ENCO_CONSEC = ? and CODE_ITEM = ?')
        (AMOUNT, AMOUNT, VOUCHER, ITEM);
end^

-- What an article was given itself, and whose accounts it had for the rest. An account that changes twice before anything is posted was never used.
create or alter procedure KEEP_FORMER_ACCOUNTS(ARTICLE varchar(15))
as
declare LAST_VOUCHER integer;
begin
    LAST_VOUCHER = gen_id(ID_COMPROBANTE_ENCABEZADO, 0);
    insert into FORMER_ACCOUNTS (ARTI_COD, NIIF, UNTIL, FAIN_COD, GRIN_COD, TAIV_COD, INVEN, COSTO, VENTAS, DEVUELTO, IVA, IVADEV)
    select ARTI_COD, NIIF, :LAST_VOUCHER, FAIN_COD, GRIN_COD, TAIV_COD, OWN_ACCOUNT(NIIF, 'INVEN', ARTI_COD), OWN_ACCOUNT(NIIF, 'COSTO', ARTI_COD),
        OWN_ACCOUNT(NIIF, 'VENTAS', ARTI_COD), OWN_ACCOUNT(NIIF, 'DEVUELTO', ARTI_COD), OWN_ACCOUNT(NIIF, 'IVA', ARTI_COD),
        OWN_ACCOUNT(NIIF, 'IVADEV', ARTI_COD)
    from ARTICULO cross join (select 'N' NIIF from RDB$DATABASE union all select 'S' from RDB$DATABASE)
    where ARTI_COD = :ARTICLE and :LAST_VOUCHER > 0
        and not exists(select * from FORMER_ACCOUNTS where ARTI_COD = :ARTICLE and UNTIL >= :LAST_VOUCHER);
    when gdscode unique_key_violation do exit;            -- somebody changes them at the same moment, and has kept these
end^

-- The same for what articles without accounts of their own have: once for all that share family, group and VAT rate, or did.
create or alter procedure KEEP_USUAL_ACCOUNTS
as
declare LAST_VOUCHER integer;
begin
    LAST_VOUCHER = gen_id(ID_COMPROBANTE_ENCABEZADO, 0);
    if (LAST_VOUCHER = 0 or exists(select * from FORMER_USUAL_ACCOUNTS where UNTIL >= :LAST_VOUCHER)) then exit;
    insert into FORMER_USUAL_ACCOUNTS (UNTIL, NIIF, FAIN_COD, GRIN_COD, TAIV_COD, INVEN, COSTO, VENTAS, DEVUELTO, IVA, IVADEV)
    select :LAST_VOUCHER, NIIF, FAIN_COD, GRIN_COD, TAIV_COD, USUAL_ACCOUNT(NIIF, 'INVEN', FAIN_COD, GRIN_COD, TAIV_COD),
        USUAL_ACCOUNT(NIIF, 'COSTO', FAIN_COD, GRIN_COD, TAIV_COD), USUAL_ACCOUNT(NIIF, 'VENTAS', FAIN_COD, GRIN_COD, TAIV_COD),
        USUAL_ACCOUNT(NIIF, 'DEVUELTO', FAIN_COD, GRIN_COD, TAIV_COD), USUAL_ACCOUNT(NIIF, 'IVA', FAIN_COD, GRIN_COD, TAIV_COD),
        USUAL_ACCOUNT(NIIF, 'IVADEV', FAIN_COD, GRIN_COD, TAIV_COD)
    from (select coalesce(FAIN_COD, '') FAIN_COD, coalesce(GRIN_COD, '') GRIN_COD, TAIV_COD from ARTICULO
        union select coalesce(FAIN_COD, ''), coalesce(GRIN_COD, ''), TAIV_COD from FORMER_ACCOUNTS)
        cross join (select 'N' NIIF from RDB$DATABASE union all select 'S' from RDB$DATABASE);
    when gdscode unique_key_violation do exit;
end^

-- The account that an article had when a voucher was posted.
create or alter function ACCOUNT_THEN(NIIF char(1), KIND varchar(10), ARTICLE varchar(15), VOUCHER integer) returns varchar(20)
as
declare ACCOUNT varchar(20);
declare FAMILY varchar(2);
declare IN_GROUP varchar(3);
declare RATE integer;
begin
    select first 1 decode(:KIND, 'INVEN', INVEN, 'COSTO', COSTO, 'VENTAS', VENTAS, 'DEVUELTO', DEVUELTO, 'IVA', IVA, 'IVADEV', IVADEV),
            FAIN_COD, GRIN_COD, TAIV_COD from FORMER_ACCOUNTS where ARTI_COD = :ARTICLE and NIIF = :NIIF and UNTIL >= :VOUCHER order by UNTIL
        into ACCOUNT, FAMILY, IN_GROUP, RATE;
    if (row_count = 0) then
        select OWN_ACCOUNT(:NIIF, :KIND, ARTI_COD), FAIN_COD, GRIN_COD, TAIV_COD from ARTICULO where ARTI_COD = :ARTICLE
            into ACCOUNT, FAMILY, IN_GROUP, RATE;
    if (ACCOUNT > '') then return ACCOUNT;
    select decode(:KIND, 'INVEN', INVEN, 'COSTO', COSTO, 'VENTAS', VENTAS, 'DEVUELTO', DEVUELTO, 'IVA', IVA, 'IVADEV', IVADEV)
        from FORMER_USUAL_ACCOUNTS where UNTIL = (select min(UNTIL) from FORMER_USUAL_ACCOUNTS where UNTIL >= :VOUCHER) and NIIF = :NIIF
            and FAIN_COD = coalesce(:FAMILY, '') and GRIN_COD = coalesce(:IN_GROUP, '') and TAIV_COD = :RATE into ACCOUNT;
    return iif(row_count = 0, USUAL_ACCOUNT(NIIF, KIND, FAMILY, IN_GROUP, RATE), ACCOUNT);
end^

-- The same, or what it had before, where somebody was just entering others. Null: the voucher was changed by hand or posted again since, and has
-- neither.
create or alter function FORMER_ACCOUNT(NIIF char(1), KIND varchar(10), ARTICLE varchar(15), VOUCHER integer) returns varchar(20)
as
declare SOLD varchar(20);
declare MOMENT integer;
begin
    for select :VOUCHER from RDB$DATABASE union all select max(UNTIL) from (
            select UNTIL from FORMER_ACCOUNTS where ARTI_COD = :ARTICLE and NIIF = :NIIF and UNTIL < :VOUCHER
            union all select max(UNTIL) from FORMER_USUAL_ACCOUNTS where UNTIL < :VOUCHER) into MOMENT
    do begin
        SOLD = ACCOUNT_THEN(NIIF, decode(KIND, 'DEVUELTO', 'VENTAS', 'IVADEV', 'IVA', KIND), ARTICLE, MOMENT);
        if (exists(select * from BOOK_LINES where NIIF = :NIIF and ENCO_CONSEC = :VOUCHER and CUEN_COD = :SOLD)) then
            return iif(KIND in ('DEVUELTO', 'IVADEV'), ACCOUNT_THEN(NIIF, KIND, ARTICLE, MOMENT), SOLD);
    end
    return null;
end^

-- Where a document's voucher has what goods cost, or the goods themselves (KIND INVEN): on the accounts that the article had then. The cost of what
-- came back stands where its sale has it.
create or alter function POSTED_ACCOUNT(TYPE integer, ID integer, NIIF char(1), RULES char(1), KIND varchar(10), SOURCE char(1), OWN varchar(20),
                                        ARTICLE varchar(15)) returns varchar(20)
as
declare ACCOUNT varchar(20);
begin
    if (SOURCE = 'A' and TYPE = 33 and KIND = 'COSTO') then
        select ACCOUNT_AT_SALE(:RULES, :KIND, :ARTICLE, iif(DEVT_REMID > 0, 32, 31), iif(DEVT_REMID > 0, DEVT_REMID, DEVT_FACTID))
            from DEVOLUCIONES_VENTAS where DEVT_ID = :ID into ACCOUNT;
    if (SOURCE = 'A' and ACCOUNT is null) then ACCOUNT = ACCOUNT_AT_SALE(RULES, KIND, ARTICLE, TYPE, ID);
    if (ACCOUNT is null) then ACCOUNT = iif(SOURCE = 'K', OWN, ACCOUNT_OF(RULES, KIND, SOURCE, ARTICLE, null, null, null, null));
    return iif(RULES <> NIIF, NIIF_ACCOUNT(ACCOUNT), ACCOUNT);
end^

-- The voucher of a document changes by what its goods should have cost, and its interface says where.
create or alter procedure REPOST_COST(TYPE integer, ID integer, VOUCHER integer, INTERFAZ integer, NIIF char(1))
as
declare RULES char(1);
declare GOODS_SOURCE char(1);
declare GOODS_ACCOUNT varchar(20);
declare COST_SOURCE char(1);
declare COST_ACCOUNT varchar(20);
declare ARTICLE varchar(15);
declare MORE numeric(18,2);
declare GOODS varchar(20);
declare COST varchar(20);
begin
    RULES = BOOK_RULES(NIIF, INTERFAZ);
    select max(iif(KIND = 'INVEN', SOURCE, null)), max(iif(KIND = 'INVEN', ACCOUNT, null)), max(iif(KIND = 'COSTO', SOURCE, null)),
            max(iif(KIND = 'COSTO', ACCOUNT, null)) from SOURCES_OF(:TYPE, :ID, :INTERFAZ, :RULES)
        into GOODS_SOURCE, GOODS_ACCOUNT, COST_SOURCE, COST_ACCOUNT;

    for select ARTI_COD || '', round(-sum(cast(MVAR_CANT as double precision) * coalesce(C.MVAR_COSTO, M.MVAR_COSTO)), 2)
            - round(-sum(cast(MVAR_CANT as double precision) * M.MVAR_COSTO), 2)
        from MOVIMIENTO_ARTICULO M left join COSTO_CORREGIDO C on C.MVAR_TIPODOC = M.MVAR_TIPODOC and C.MVAR_IDREF = M.MVAR_IDREF
            and C.MVAR_CONS = M.MVAR_CONS
        where M.MVAR_TIPODOC = :TYPE and M.MVAR_IDREF = :ID and MVAR_ANULADO = 'N' group by 1 into ARTICLE, MORE
    do begin
        GOODS = POSTED_ACCOUNT(TYPE, ID, NIIF, RULES, 'INVEN', GOODS_SOURCE, GOODS_ACCOUNT, ARTICLE);
        COST = POSTED_ACCOUNT(TYPE, ID, NIIF, RULES, 'COSTO', COST_SOURCE, COST_ACCOUNT, ARTICLE);
        if (MORE <> 0 and GOODS > '' and COST > '') then
        begin
            execute procedure ADD_TO_VOUCHER(VOUCHER, NIIF, COST, ARTICLE, MORE);
            execute procedure ADD_TO_VOUCHER(VOUCHER, NIIF, GOODS, ARTICLE, -MORE);
        end
    end
end^

-- Goods that were sold or came back cost what they did on average at that moment. Where the ledger says something else, it is put
-- right, and the voucher changes by the difference: what an accountant corrected there stays. Locked ones keep their cost.
create or alter procedure RECONTABILICE_COSTOS_VENTAS(DESDE date, HASTA date)
returns (ID integer, PREF varchar(4), NUMERO varchar(8), IDC integer)
as
declare LOCK_DATE varchar(8);
declare ARTICLE varchar(15);
declare TYPE integer;
declare INTERFAZ integer;
declare LOCKED integer;
begin
    LOCK_DATE = nullif(SETTING('CONTABILIDAD', 'GENERAL', 'FECHA DE BLOQUEO'), '');
    if (LOCK_DATE is not null) then
        DESDE = maxvalue(DESDE, cast(left(LOCK_DATE, 4) || '-' || substring(LOCK_DATE from 5 for 2) || '-' || right(LOCK_DATE, 2) as date));

    for select distinct ARTI_COD from EXISTENCIA_MES where EXME_MES between MONTH_OF(:DESDE) and :HASTA into ARTICLE
    do insert into COSTO_CORREGIDO (MVAR_CONS, MVAR_TIPODOC, MVAR_IDREF, MVAR_COSTO)
        select M.MVAR_CONS, MVAR_TIPODOC, MVAR_IDREF, AVERAGE from COSTED_MOVEMENTS(:ARTICLE, :DESDE, :HASTA) C
        join MOVIMIENTO_ARTICULO M on M.MVAR_CONS = C.MVAR_CONS
        where M.MVAR_FECHA >= :DESDE and MVAR_TIPODOC in (31, 32, 33) and AVERAGE > 0 and AVERAGE is distinct from MVAR_COSTO;

    for select distinct MVAR_TIPODOC, MVAR_IDREF, PREFIJO, NUMERO, ENCO_CONSEC, POSTED_BY(MVAR_TIPODOC, MVAR_IDREF, PREFIJO)
        from COSTO_CORREGIDO left join SALES_DOCUMENTS D on D.TIDO_COD = MVAR_TIPODOC and D.ID = MVAR_IDREF
        join COMPROBANTE_ENCABEZADO on ENCO_TIPOREF = MVAR_TIPODOC and ENCO_IDREF = MVAR_IDREF
        into TYPE, ID, PREF, NUMERO, IDC, INTERFAZ
    do begin
        select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_CONSEC = :IDC with lock into LOCKED;
        execute procedure REPOST_COST(TYPE, ID, IDC, INTERFAZ, 'N');
        execute procedure REPOST_COST(TYPE, ID, IDC, INTERFAZ, 'S');
        update COMPROBANTE_ENCABEZADO set ENCO_MONTO = (select sum(CODE_DEBITO) from COMPROBANTE_DETALLE where ENCO_CONSEC = :IDC)
            where ENCO_CONSEC = :IDC;
        suspend;
    end
    merge into MOVIMIENTO_ARTICULO M using COSTO_CORREGIDO C on M.MVAR_CONS = C.MVAR_CONS
        when matched then update set MVAR_COSTO = C.MVAR_COSTO;
    delete from COSTO_CORREGIDO;
end^

-- Where sales stand in the cost centre of their seller, one whose seller is corrected moves to his, with what came back of it. Lines that an
-- accountant has put elsewhere stay, and so do closed months; returns stay with a sale that does.
create or alter procedure MOVE_TO_SELLER(INVOICE integer, PREFIX varchar(4), FORMER integer, SELLER integer)
as
declare WAREHOUSE varchar(2);
declare PROJECT varchar(4);
declare CENTRE varchar(4);
declare SUBCENTRE varchar(4);
declare NEW_PROJECT varchar(4);
declare NEW_CENTRE varchar(4);
declare NEW_SUBCENTRE varchar(4);
declare TYPE integer;
declare DOCUMENT integer;
declare VOUCHER integer;
begin
    select BODE_COD from FACTURAS join INTERFAZ_VENTAS on INVE_ID = POSTED_BY(31, FACT_ID, :PREFIX) and INVE_CENTRO = 'V'
        where FACT_ID = :INVOICE and CLOSED_UNTIL(replace(FACT_FECHA, '-', '')) is null into WAREHOUSE;
    if (row_count = 0) then exit;
    execute procedure COST_CENTRE(31, PREFIX, 'V', WAREHOUSE, FORMER, null, null, null) returning_values PROJECT, CENTRE, SUBCENTRE;
    execute procedure COST_CENTRE(31, PREFIX, 'V', WAREHOUSE, SELLER, null, null, null) returning_values NEW_PROJECT, NEW_CENTRE, NEW_SUBCENTRE;
    for select T, I, ENCO_CONSEC from (select 31 T, :INVOICE I from RDB$DATABASE union all select 33, DEVT_ID from DEVOLUCIONES_VENTAS where DEVT_FACTID = :INVOICE)
        left join COMPROBANTE_ENCABEZADO on ENCO_TIPOREF = T and ENCO_IDREF = I
        where CLOSED_UNTIL(ENCO_FECHA) is null into TYPE, DOCUMENT, VOUCHER
    do begin
        update COMPROBANTE_DETALLE set PROY_COD = :NEW_PROJECT, CENT_COD = :NEW_CENTRE, SUBC_COD = :NEW_SUBCENTRE
            where ENCO_CONSEC = :VOUCHER and PROY_COD = :PROJECT and CENT_COD = :CENTRE and SUBC_COD is not distinct from :SUBCENTRE;
        update COMPROBANTE_DETALLE_NIIF set PROY_COD = :NEW_PROJECT, CENT_COD = :NEW_CENTRE, SUBC_COD = :NEW_SUBCENTRE
            where ENCO_CONSEC = :VOUCHER and PROY_COD = :PROJECT and CENT_COD = :CENTRE and SUBC_COD is not distinct from :SUBCENTRE;
        update CONTABILIZACION_DET set CNDE_PROY = :NEW_PROJECT, CNDE_CENTRO = :NEW_CENTRE, CNDE_SUBC = :NEW_SUBCENTRE
            where CNTB_ID = (select CNTB_ID from CONTABILIZACION where CNTB_TIPOREF = :TYPE and CNTB_IDREF = :DOCUMENT)
                and CNDE_PROY = :PROJECT and CNDE_CENTRO = :CENTRE and CNDE_SUBC is not distinct from :SUBCENTRE;
    end
end^

set term ; ^
