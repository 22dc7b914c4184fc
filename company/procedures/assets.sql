-- Fixed assets: what they are worth in each book, and what they lose by depreciation, impairment and disposal.

-- Both books under common names. PART: S the debt, N what else was charged, C the cost; vouchers of former times know only their debts.
create or alter view BOOK_LINES (NIIF, ENCO_CONSEC, CUEN_COD, ARTI_COD, AMOUNT, PART, PAYS_TYPE, TERC_NIT, PROY_COD, CENT_COD, SUBC_COD) as
select 'N', ENCO_CONSEC, CUEN_COD, ARTI_COD, coalesce(CODE_DEBITO, 0) - coalesce(CODE_CREDITO, 0),
    coalesce(CODE_DEUDA, iif(CODE_TIPONUE > 0, 'S', null)), coalesce(CODE_TIPOAPL, 0), TERC_NIT, PROY_COD, CENT_COD, SUBC_COD from COMPROBANTE_DETALLE
union all
select 'S', ENCO_CONSEC, CUEN_COD, ARTI_COD, coalesce(CODE_DEBITO, 0) - coalesce(CODE_CREDITO, 0),
    coalesce(CODE_DEUDA, iif(CODE_TIPONUE > 0, 'S', null)), coalesce(CODE_TIPOAPL, 0), TERC_NIT, PROY_COD, CENT_COD, SUBC_COD from COMPROBANTE_DETALLE_NIIF;

-- Where an asset stands in the books. PART 1: what it cost, 2: what it lost by depreciation, 3: and by impairment.
create or alter view ASSET_ACCOUNTS (NIIF, ACFJ_COD, PART, ACCOUNT) as
select 'N', ACFJ_COD, 1, ACFJ_CTACONTA from ACTIVOS_FIJOS union all
select 'N', ACFJ_COD, 2, ACFJ_CTADEPC from ACTIVOS_FIJOS union all
select 'S', ACFJ_COD, 1, ACFJ_CTANIIF from ACTIVOS_FIJOS union all
select 'S', ACFJ_COD, 2, ACFJ_CTANIIFC from ACTIVOS_FIJOS union all
select 'S', ACFJ_COD, 3, ACFJ_CTADETERC from ACTIVOS_FIJOS;

-- A valuation that changed nothing has no voucher, and holds nothing up.
create or alter view ASSET_EVENTS (ACFJ_COD, DATED, VOUCHER, WHAT) as
select D.ACFJ_COD, DEPR_FECHA, ENCO_CONSEC, 'depreciado' from DEPRECIACION_DETALLE D join DEPRECIACION R on R.DEPR_ID = D.DEPR_ID union all
select ACFJ_COD, DEPR_FECHA, ENCO_CONSEC, 'dado de baja' from DEPRECIACION where ACFJ_COD > '' union all
select ACFJ_COD, ACFV_FECHA, ACFV_IDCOMP, 'valorado' from ACTIVOS_FIJOS_VALOR where ACFV_IDCOMP is not null;

set term ^ ;

-- What an asset, or with null each of them, had cost by the end of a day, and what it had lost by depreciation and impairment: what it
-- was worth when it came from elsewhere, and what vouchers have put on its accounts in its name.
create or alter procedure ASSET_VALUES(NIIF char(1), ASSET varchar(15), UNTIL varchar(8))
returns (ACFJ_COD varchar(15), COST numeric(18,2), DEPRECIATED numeric(18,2), IMPAIRED numeric(18,2))
as
begin
    for select ACFJ_COD, sum(iif(PART = 1, AMOUNT, 0)), sum(iif(PART = 2, AMOUNT, 0)), sum(iif(PART = 3, AMOUNT, 0)) from (
            select ACFJ_COD, 1 PART, coalesce(ACFJ_VRORIG, 0) AMOUNT from ACTIVOS_FIJOS where ACFJ_COD = coalesce(:ASSET, ACFJ_COD)
            union all
            select ACFJ_COD, decode(CUEN_COD, iif(:NIIF = 'N', ACFJ_CTACONTA, ACFJ_CTANIIF), 1,
                iif(:NIIF = 'N', ACFJ_CTADEPC, ACFJ_CTANIIFC), 2, iif(:NIIF = 'N', null, ACFJ_CTADETERC), 3), AMOUNT
            from (select ARTI_COD, CUEN_COD, sum(AMOUNT) AMOUNT
                from (select distinct ACCOUNT from ASSET_ACCOUNTS where NIIF = :NIIF and ACFJ_COD = coalesce(:ASSET, ACFJ_COD))
                left join BOOK_LINES L on L.NIIF = :NIIF and CUEN_COD = ACCOUNT and ARTI_COD = coalesce(:ASSET, ARTI_COD)
                join COMPROBANTE_ENCABEZADO H on H.ENCO_CONSEC = L.ENCO_CONSEC and ENCO_FECHA <= :UNTIL group by 1, 2)
            join ACTIVOS_FIJOS on ACFJ_COD = ARTI_COD
        ) group by 1 into ACFJ_COD, COST, DEPRECIATED, IMPAIRED
    do suspend;
end^

-- TOTAL S: less what the asset has lost; else what it cost.
create or alter procedure ACTIVO_VALOR(ACTIVO varchar(15), FECHA varchar(8), TOTAL char(1)) returns (VALOR numeric(15,2))
as
begin
    select COST + iif(:TOTAL = 'S', DEPRECIATED, 0) from ASSET_VALUES('N', coalesce(:ACTIVO, ''), :FECHA) into VALOR;
    VALOR = coalesce(VALOR, 0);
    suspend;
end^

create or alter procedure ACTIVO_VALOR_NIIF(ACTIVO varchar(15), FECHA varchar(8), TOTAL char(1)) returns (VALOR numeric(15,2))
as
begin
    select COST + iif(:TOTAL = 'S', DEPRECIATED + IMPAIRED, 0) from ASSET_VALUES('S', coalesce(:ACTIVO, ''), :FECHA) into VALOR;
    VALOR = coalesce(VALOR, 0);
    suspend;
end^

-- The lines of a voucher name an article of the inventory or an asset: their account says which.
create or alter procedure COMPROBANTES_ACTIVO(ACTIVO varchar(15))
returns (ID integer, TIPO varchar(3), PREFIJO varchar(4), NUMERO varchar(8), FECHA varchar(8), CONCEPTO varchar(60), REF varchar(20),
    TIPOREF integer)
as
begin
    for select distinct H.ENCO_CONSEC, TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA, ENCO_CONCEPTO, ENCO_REFER, ENCO_TIPOREF
        from (select NIIF, CUEN_COD ACCOUNT from CHARTS where CUEN_TIPO = 'A' union
            select NIIF, ACCOUNT from ASSET_ACCOUNTS where ACFJ_COD = :ACTIVO) A
        left join BOOK_LINES L on L.NIIF = A.NIIF and CUEN_COD = ACCOUNT and ARTI_COD = :ACTIVO
        join COMPROBANTE_ENCABEZADO H on H.ENCO_CONSEC = L.ENCO_CONSEC
        into ID, TIPO, PREFIJO, NUMERO, FECHA, CONCEPTO, REF, TIPOREF
    do suspend;
end^

-- ---- vouchers

-- Who depreciates, values or disposes of assets, or undoes it, waits for others who do: what an asset is worth decides what is written.
-- The first asset is locked for all.
create or alter procedure BEGIN_ASSET_CHANGE(DATED varchar(8))
as
declare LOCKED varchar(15);
begin
    execute procedure REFUSE_CLOSED(DATED);
    select ACFJ_COD from ACTIVOS_FIJOS where ACFJ_COD = (select min(ACFJ_COD) from ACTIVOS_FIJOS) with lock into LOCKED;
end^

-- What each was worked out from what came before it. So the last one goes first, and none is put before others. VOUCHER: the one that
-- goes; null: one comes.
create or alter procedure REFUSE_BEFORE_LATER(ASSET varchar(15), DATED varchar(8), VOUCHER integer)
as
declare WHAT varchar(20);
declare LATER varchar(8);
begin
    for select first 1 WHAT, DATED from ASSET_EVENTS
        where ACFJ_COD = :ASSET and (DATED > :DATED or DATED = :DATED and VOUCHER > :VOUCHER) order by DATED, VOUCHER into WHAT, LATER
    do exception RULE 'El activo ' || ASSET || ' ya fue ' || trim(WHAT) || ' el ' || left(LATER, 4) || '/' || substring(LATER from 5 for 2) || '/'
        || right(LATER, 2) || '.';
end^

create or alter procedure BEGIN_ASSET_VOUCHER(DATED varchar(8), TYPE varchar(3), PREFIX varchar(4), NOTE varchar(60), REFERENCE varchar(10))
returns (IDCNT integer)
as
begin
    execute procedure BEGIN_ASSET_CHANGE(DATED);
    insert into CONTABILIZACION (CNTB_FECHA, CNTB_TIPOCOMP, CNTB_PREFCNT, CNTB_CONCEPTO, CNTB_REF, CNTB_PREFREF, CNTB_NUMREF)
        values (:DATED, :TYPE, :PREFIX, :NOTE, :REFERENCE, '', '') returning CNTB_ID into IDCNT;
end^

-- What an asset loses goes to an expense, which is spread over its cost centres in proportion.
create or alter procedure ADD_EXPENSE(ASSET varchar(15), ACCOUNT varchar(20), AMOUNT numeric(18,2))
as
begin
    insert into POSTING_AMOUNTS (KIND, SOURCE, ARTICLE, ACCOUNT, PROJECT, CENTRE, SUBCENTRE, AMOUNT)
    select 'GASTO', 'K', :ASSET, :ACCOUNT, ACCE_PROY, ACCE_CENTRO, ACCE_SUBCEN,
        PROPORTION(:AMOUNT, UP_TO, TOTAL, -2) - PROPORTION(:AMOUNT, UP_TO - ACCE_PORC, TOTAL, -2)
    from (select ACCE_PROY, ACCE_CENTRO, ACCE_SUBCEN, ACCE_PORC, sum(ACCE_PORC) over (order by ACCE_ITEM) UP_TO,
            sum(ACCE_PORC) over () TOTAL
        from ACTIVOS_CENTROS where ACFJ_COD = :ASSET and ACCE_PORC > 0);
    if (row_count = 0) then
        insert into POSTING_AMOUNTS (KIND, SOURCE, ARTICLE, ACCOUNT, AMOUNT) values ('GASTO', 'K', :ASSET, :ACCOUNT, :AMOUNT);
end^

-- The amounts of one book. Nobody completes the entries of assets later: what is wrong with one is said now.
create or alter procedure WRITE_ASSET_LINES(IDCNT integer, NIIF char(1))
as
declare NOTE varchar(60);
declare PROBLEM varchar(255);
declare ACCOUNT varchar(20);
declare ASSET varchar(15);
begin
    select CNTB_CONCEPTO from CONTABILIZACION where CNTB_ID = :IDCNT into NOTE;
    execute procedure WRITE_LINES(IDCNT, 0, '', null, NOTE, NIIF, 'P');
    for select first 1 PROBLEM, ACCOUNT from ENTRY_PROBLEMS(:IDCNT, :NIIF) into PROBLEM, ACCOUNT do
    begin
        select first 1 ARTICLE from POSTING_AMOUNTS where ACCOUNT = :ACCOUNT order by iif(PROJECT > '', 1, 0), ARTICLE into ASSET;
        exception RULE 'El activo ' || coalesce(ASSET, '') || ' no se puede contabilizar'
            || trim(trailing from iif(NIIF = 'S', ' en NIIF', '')) || '. ' || PROBLEM;
    end
end^

create or alter procedure END_ASSET_VOUCHER(IDCNT integer, WANTED varchar(8)) returns (VOUCHER integer, NUMBER varchar(6))
as
declare TYPE varchar(3);
declare PREFIX varchar(4);
begin
    select CNTB_TIPOCOMP, CNTB_PREFCNT from CONTABILIZACION where CNTB_ID = :IDCNT into TYPE, PREFIX;
    select trim(PREF_NUMERO) from PREFIJOS_CONTA where TICO_COD = :TYPE and PRCO_PREF = :PREFIX with lock into NUMBER;
    WANTED = nullif(lpad(WANTED, 6, '0'), NUMBER);        -- none wanted: the next one, which moves its prefix on
    execute procedure WRITE_VOUCHER(IDCNT, null, WANTED) returning_values VOUCHER, NUMBER;
    delete from CONTABILIZACION where CNTB_ID = :IDCNT;
end^

create or alter function BOOK_OF_NIIF(DATED varchar(8)) returns boolean
as
begin
    return left(DATED, 4) >= SETTING('CONTABILIDAD', 'GENERAL', 'AÑO BALANCE DE APERTURA NIIF');
end^

-- ---- depreciation

-- Which assets a month depreciates, how, and over how many months or units. The period of adjustments belongs to December.
create or alter procedure ASSETS_TO_DEPRECIATE(FECHA varchar(8))
returns (ACFJ_COD varchar(15), PERIOD varchar(6), METHOD integer, LIFE integer, LIFE_NIIF integer, UNITS_LEFT integer, SALVAGE numeric(18,2))
as
begin
    PERIOD = left(FECHA, 4) || minvalue(substring(FECHA from 5 for 2), '12');
    for select ACFJ_COD, iif(ACFJ_UNIDADES = 'S', 2, coalesce(ACGR_TIPODEP, 1)), coalesce(nullif(ACFJ_MESDEP, 0), ACGR_MESDEP),
            coalesce(nullif(ACFJ_DEPNIIF, 0), ACGR_MESDEPN), ACFJ_UNITOT, coalesce(ACFJ_RESCATE, 0)
        from ACTIVOS_FIJOS A left join ACTIVOS_GRUPOS G on G.ACGR_ID = A.ACGR_ID
        where ACFJ_ACTIVO = 'S' and ACFJ_DEP = 'S' and coalesce(ACGR_DEP, 'S') = 'S'
            and (ACFJ_FECING is null or left(replace(ACFJ_FECING, '-', ''), 6) <= :PERIOD)
            and not exists(select * from DEPRECIACION_DETALLE D where D.ACFJ_COD = A.ACFJ_COD and DEDE_MES = :PERIOD)
        order by ACFJ_COD into ACFJ_COD, METHOD, LIFE, LIFE_NIIF, UNITS_LEFT, SALVAGE
    do begin
        if (METHOD = 2) then
            UNITS_LEFT = coalesce(nullif(UNITS_LEFT, 0), LIFE, 0)
                - (select coalesce(sum(DEPU_UNIDADES), 0) from DEPRECIACION_UNIDADES where ACFJ_COD = :ACFJ_COD);
        suspend;
    end
end^

create or alter procedure ULTIMA_DEPRECIACION_UNIDADES(FECHA varchar(8)) returns (ACTIVO varchar(15), FECULT varchar(8), UNIREST integer)
as
begin
    for select ACFJ_COD, UNITS_LEFT, (select coalesce(max(DEPR_FECHA), '') from DEPRECIACION_DETALLE D
            join DEPRECIACION R on R.DEPR_ID = D.DEPR_ID where D.ACFJ_COD = A.ACFJ_COD)
        from ASSETS_TO_DEPRECIATE(:FECHA) A where METHOD = 2 and UNITS_LEFT > 0 into ACTIVO, UNIREST, FECULT
    do suspend;
end^

-- What an asset loses in a month. MONTHS are those of its life that were not depreciated yet.
create or alter function DEPRECIATION_OF(METHOD integer, WORTH numeric(18,2), SALVAGE numeric(18,2), COST numeric(18,2), LIFE integer,
                                         MONTHS integer, UNITS integer, UNITS_LEFT integer) returns numeric(18,2)
as
declare REST numeric(18,2);
begin
    REST = WORTH - SALVAGE;
    if (REST <= 0 or METHOD = 2 and coalesce(UNITS, 0) = 0) then return 0;
    if (iif(METHOD = 2, UNITS >= UNITS_LEFT, MONTHS <= 1)) then return REST;
    return minvalue(REST, case METHOD
        when 2 then PROPORTION(REST, UNITS, UNITS_LEFT, -2)
        when 3 then PROPORTION(REST, 2, MONTHS + 1, -2)
        when 4 then PROPORTION(WORTH, 2, LIFE, -2)
        when 5 then round(WORTH * (1 - power(maxvalue(SALVAGE, 1) / cast(COST as double precision), 1.0e0 / LIFE)), 2)
        else PROPORTION(REST, 1, MONTHS, -2) end);
end^

-- One book's part of a month.
create or alter procedure WRITE_DEPRECIATION(IDCNT integer, ID integer, NIIF char(1))
as
declare ASSET varchar(15);
declare ACCOUNT varchar(20);
declare EXPENSE varchar(20);
declare AMOUNT numeric(18,2);
begin
    execute procedure BEGIN_POSTING;
    for select ACFJ_COD, iif(:NIIF = 'N', ACFJ_CTADEPC, ACFJ_CTANIIFC), iif(:NIIF = 'N', ACFJ_CTADEPD, ACFJ_CTANIIFD),
            iif(:NIIF = 'N', DEDE_VALOR, DEDE_VRNIIF)
        from DEPRECIACION_DETALLE join ACTIVOS_FIJOS using (ACFJ_COD) where DEPR_ID = :ID into ASSET, ACCOUNT, EXPENSE, AMOUNT
    do begin
        insert into POSTING_AMOUNTS (KIND, SOURCE, ARTICLE, ACCOUNT, AMOUNT) values ('ACTIVO', 'K', :ASSET, :ACCOUNT, -:AMOUNT);
        execute procedure ADD_EXPENSE(ASSET, EXPENSE, AMOUNT);
    end
    execute procedure WRITE_ASSET_LINES(IDCNT, NIIF);
end^

-- What all assets lose in the month of a day; its amounts are kept, and none is depreciated twice.
create or alter procedure DEPRECIATE(IDCNT integer, ID integer, DATED varchar(8))
as
declare UNTIL varchar(8);
declare WITH_NIIF boolean;
declare ASSET varchar(15);
declare PERIOD varchar(6);
declare METHOD integer;
declare LIFE integer;
declare LIFE_NIIF integer;
declare UNITS integer;
declare UNITS_LEFT integer;
declare SALVAGE numeric(18,2);
declare COST numeric(18,2);
declare WORTH numeric(18,2);
declare COST_NIIF numeric(18,2);
declare WORTH_NIIF numeric(18,2);
declare DONE integer;
declare DONE_NIIF integer;
declare AMOUNT numeric(18,2);
declare AMOUNT_NIIF numeric(18,2);
begin
    WITH_NIIF = BOOK_OF_NIIF(DATED);
    UNTIL = left(DATED, 4) || iif(substring(DATED from 5 for 2) >= '12', '13', substring(DATED from 5 for 2)) || '99';

    for select A.ACFJ_COD, PERIOD, METHOD, LIFE, LIFE_NIIF, UNITS_LEFT, SALVAGE, L.COST, L.COST + L.DEPRECIATED, N.COST,
            N.COST + N.DEPRECIATED + N.IMPAIRED
        from ASSETS_TO_DEPRECIATE(:DATED) A join ASSET_VALUES('N', null, :UNTIL) L on L.ACFJ_COD = A.ACFJ_COD
        join ASSET_VALUES('S', null, :UNTIL) N on N.ACFJ_COD = A.ACFJ_COD
        into ASSET, PERIOD, METHOD, LIFE, LIFE_NIIF, UNITS_LEFT, SALVAGE, COST, WORTH, COST_NIIF, WORTH_NIIF
    do begin
        execute procedure REFUSE_BEFORE_LATER(ASSET, DATED, null);
        select count(*), count(DEDE_VRNIIF) from DEPRECIACION_DETALLE where ACFJ_COD = :ASSET into DONE, DONE_NIIF;
        select coalesce(sum(DEPU_UNIDADES), 0) from DEPRECIACION_UNIDADES where DEPR_ID = :ID and ACFJ_COD = :ASSET into UNITS;
        UNITS_LEFT = UNITS_LEFT + UNITS;
        AMOUNT = DEPRECIATION_OF(METHOD, WORTH, 0, COST, LIFE, LIFE - DONE, UNITS, UNITS_LEFT);
        AMOUNT_NIIF = iif(WITH_NIIF,
            DEPRECIATION_OF(METHOD, WORTH_NIIF, SALVAGE, COST_NIIF, LIFE_NIIF, LIFE_NIIF - DONE_NIIF, UNITS, UNITS_LEFT), 0);
        if (AMOUNT is null or AMOUNT_NIIF is null) then exception RULE 'El activo ' || ASSET || ' no tiene vida útil.';
        if (AMOUNT <> 0 or AMOUNT_NIIF <> 0) then
            insert into DEPRECIACION_DETALLE (DEPR_ID, ACFJ_COD, DEDE_MES, DEDE_VALOR, DEDE_VRNIIF)
                values (:ID, :ASSET, :PERIOD, :AMOUNT, iif(:WITH_NIIF, :AMOUNT_NIIF, null));
    end
    if (not exists(select * from DEPRECIACION_DETALLE where DEPR_ID = :ID)) then
        exception RULE 'No hay activos por depreciar en ese mes.';
    delete from DEPRECIACION_UNIDADES U where DEPR_ID = :ID                               -- somebody else was first
        and not exists(select * from DEPRECIACION_DETALLE D where D.DEPR_ID = :ID and D.ACFJ_COD = U.ACFJ_COD);

    execute procedure WRITE_DEPRECIATION(IDCNT, ID, 'N');
    if (WITH_NIIF) then execute procedure WRITE_DEPRECIATION(IDCNT, ID, 'S');
end^

-- ---- disposal and impairment

-- Clears the accounts of an asset in one book. What it was still worth is an expense.
create or alter procedure WRITE_OFF(IDCNT integer, ASSET varchar(15), NIIF char(1))
as
declare ACCOUNT varchar(20);
declare WORTH numeric(18,2);
begin
    execute procedure BEGIN_POSTING;
    insert into POSTING_AMOUNTS (KIND, SOURCE, ARTICLE, ACCOUNT, AMOUNT)
    select 'ACTIVO', 'K', :ASSET, ACCOUNT, -decode(PART, 1, COST, 2, DEPRECIATED, IMPAIRED)
        from ASSET_VALUES(:NIIF, :ASSET, '99999999') join ASSET_ACCOUNTS A on A.ACFJ_COD = :ASSET and A.NIIF = :NIIF;
    select iif(:NIIF = 'N', ACFJ_CTADEPD, ACFJ_CTANIIFD), (select -sum(AMOUNT) from POSTING_AMOUNTS) from ACTIVOS_FIJOS
        where ACFJ_COD = :ASSET into ACCOUNT, WORTH;
    execute procedure ADD_EXPENSE(ASSET, ACCOUNT, coalesce(WORTH, 0));
    execute procedure WRITE_ASSET_LINES(IDCNT, NIIF);
end^

-- A run, or with an asset its disposal.
create or alter procedure POST_DEPRECIATION(ID integer)
as
declare IDCNT integer;
declare DATED varchar(8);
declare TYPE varchar(3);
declare PREFIX varchar(4);
declare NUMBER varchar(8);
declare NOTE varchar(60);
declare REFERENCE varchar(10);
declare ASSET varchar(15);
declare VOUCHER integer;
begin
    select DEPR_FECHA, TICO_COD, PRCO_PREF, ENCO_NUMERO, DEPR_CONC, DEPR_REFER, ACFJ_COD from DEPRECIACION where DEPR_ID = :ID
        into DATED, TYPE, PREFIX, NUMBER, NOTE, REFERENCE, ASSET;
    execute procedure BEGIN_ASSET_VOUCHER(DATED, TYPE, PREFIX, NOTE, REFERENCE) returning_values IDCNT;
    if (ASSET is null) then execute procedure DEPRECIATE(IDCNT, ID, DATED);
    else begin
        execute procedure REFUSE_BEFORE_LATER(ASSET, DATED, null);
        update ACTIVOS_FIJOS set ACFJ_ACTIVO = 'N' where ACFJ_COD = :ASSET and ACFJ_ACTIVO = 'S';
        if (row_count = 0) then exception RULE 'El activo ' || ASSET || ' no está en uso.';
        execute procedure WRITE_OFF(IDCNT, ASSET, 'N');
        if (BOOK_OF_NIIF(DATED)) then execute procedure WRITE_OFF(IDCNT, ASSET, 'S');
    end
    execute procedure END_ASSET_VOUCHER(IDCNT, NUMBER) returning_values VOUCHER, NUMBER;
    update DEPRECIACION set ENCO_CONSEC = :VOUCHER, ENCO_NUMERO = :NUMBER, DEPR_USUARIO = left(current_user, 10) where DEPR_ID = :ID;
end^

-- Brings an asset to its recoverable value. Impairment is known to the NIIF book alone.
create or alter procedure POST_VALUATION(ASSET varchar(15), DATED varchar(8))
as
declare IDCNT integer;
declare TYPE varchar(3);
declare PREFIX varchar(4);
declare NUMBER varchar(8);
declare NOTE varchar(60);
declare VOUCHER integer;
declare WORTH numeric(18,2);
declare GAIN numeric(18,2);
declare ACCOUNT varchar(20);
declare EXPENSE varchar(20);
begin
    select TICO_COD, PRCO_PREF, ENCO_NUMERO, ACFV_CONC, ACFJ_CTADETERC, ACFJ_CTADETERD from ACTIVOS_FIJOS_VALOR V
        join ACTIVOS_FIJOS A on A.ACFJ_COD = V.ACFJ_COD where V.ACFJ_COD = :ASSET and ACFV_FECHA = :DATED and ACFJ_ACTIVO = 'S'
        into TYPE, PREFIX, NUMBER, NOTE, ACCOUNT, EXPENSE;
    if (row_count = 0) then exception RULE 'El activo ' || ASSET || ' no está en uso.';
    execute procedure BEGIN_ASSET_VOUCHER(DATED, TYPE, PREFIX, NOTE, ASSET) returning_values IDCNT;
    execute procedure REFUSE_BEFORE_LATER(ASSET, DATED, null);
    select VALOR from ACTIVO_VALOR_NIIF(:ASSET, :DATED, 'S') into WORTH;
    update ACTIVOS_FIJOS_VALOR set ACFV_VALOR = :WORTH, ACFV_DIFER = ACFV_VRRECUP - :WORTH where ACFJ_COD = :ASSET and ACFV_FECHA = :DATED
        returning ACFV_DIFER into GAIN;
    if (GAIN = 0) then
    begin
        delete from CONTABILIZACION where CNTB_ID = :IDCNT;
        exit;
    end

    execute procedure BEGIN_POSTING;
    insert into POSTING_AMOUNTS (KIND, SOURCE, ARTICLE, ACCOUNT, AMOUNT) values ('ACTIVO', 'K', :ASSET, :ACCOUNT, :GAIN);
    execute procedure ADD_EXPENSE(ASSET, EXPENSE, -GAIN);
    execute procedure WRITE_ASSET_LINES(IDCNT, 'S');
    execute procedure END_ASSET_VOUCHER(IDCNT, NUMBER) returning_values VOUCHER, NUMBER;
    update ACTIVOS_FIJOS_VALOR set ACFV_IDCOMP = :VOUCHER, ENCO_NUMERO = :NUMBER where ACFJ_COD = :ASSET and ACFV_FECHA = :DATED;
end^

set term ; ^
