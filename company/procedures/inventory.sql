-- How documents move stock: each line leaves a row in the ledger MOVIMIENTO_ARTICULO, in base units. EXISTENCIA_MES adds them up
-- by month, COSTO_ARTICULO has the average cost, and nobody reads an article's whole history.
--
--   STOCK_AT(ARTICLE, WAREHOUSE, ON_DAY)
--                             what there was at the end of the day; null when there never was any. WAREHOUSE null: everywhere
--   AVERAGE_COST(ARTICLE, ON_DAY)
--                             what a base unit cost on average at the end of the day; 0 when that isn't known
--   COSTED_MOVEMENTS(ARTICLE, SINCE, UNTIL)
--                             an article's movements by date, each with the stock and the average after it. Goods that come in at a
--                             cost of their own change the average; it begins anew where stock is 0 or less
--   COUNT_STOCK_AGAIN         makes sums and averages from the ledger, for a company that didn't have them
--
-- Who sells holds his prefix until he is done, and adds up in rows of that prefix: sales don't wait for one another. What may change
-- an average (goods that came in, back-dated or annulled documents) is settled when the transaction ends, article by article
-- in the order of their codes; for goods that came in the sales under way are waited for, because the average depends on them.
--
--   DECLARE_STOCK(HEADER, LINES, TYPE, KEY, ITEM, SIGN, CONDITION)
--                             the lines of these documents take goods out (SIGN '-') or bring them in (''). KEY and ITEM are
--                             what the columns of the two tables begin with. CONDITION, over the header's columns, says which
--                             documents do so

set term ^ ;

create or alter procedure DECLARE_STOCK(HEADER varchar(31), LINES varchar(31), DOCUMENT_TYPE varchar(3), KEY_PREFIX varchar(4),
                                        ITEM_PREFIX varchar(4), SIGN varchar(1), CONDITION varchar(200))
as
declare BODY varchar(4000);
declare SAME varchar(1000);
declare SAME_GOODS varchar(1000);
declare COST varchar(31);
declare EXPIRY varchar(31);
begin
    select list('old.' || trim(RDB$FIELD_NAME) || ' is not distinct from new.' || trim(RDB$FIELD_NAME), ' and '),
        list(iif(trim(RDB$FIELD_NAME) = :ITEM_PREFIX || '_COSTO', null,
            'old.' || trim(RDB$FIELD_NAME) || ' is not distinct from new.' || trim(RDB$FIELD_NAME)), ' and '),
        max(iif(trim(RDB$FIELD_NAME) = :ITEM_PREFIX || '_COSTO', trim(RDB$FIELD_NAME), null))
        from RDB$RELATION_FIELDS where RDB$RELATION_NAME = :LINES
            and trim(RDB$FIELD_NAME) in (:KEY_PREFIX || '_ID', 'ARTI_COD', 'BODE_COD', 'LOTE_VENCE', :ITEM_PREFIX || '_ITEM',
                :ITEM_PREFIX || '_CANT', :ITEM_PREFIX || '_FACTOR', :ITEM_PREFIX || '_LOTE', :ITEM_PREFIX || '_COSTO')
        into SAME, SAME_GOODS, COST;
    select 'new.' || trim(RDB$FIELD_NAME) from RDB$RELATION_FIELDS where RDB$RELATION_NAME = :LINES and RDB$FIELD_NAME = 'LOTE_VENCE'
        into EXPIRY;
    BODY = 'create or alter trigger STOCK_<header> for <lines> after insert or update or delete position 10 as
        declare MOVED date;
        declare ANNULLED char(1);
        declare WAREHOUSE varchar(2);
        declare MOVES boolean;
        begin
            if (<same>) then exit;
            <corrected>
            if (old.<key>_ID > 0) then
                delete from MOVIMIENTO_ARTICULO
                    where MVAR_TIPODOC = <type> and MVAR_IDREF = old.<key>_ID and MVAR_ITEM = old.<item>_ITEM;
            if (coalesce(new.<key>_ID, 0) <= 0) then exit;
            select <key>_FECHA, coalesce(<key>_ANULADO, ''N''), coalesce(new.BODE_COD, BODE_COD), <condition>
                from <header> where <key>_ID = new.<key>_ID into MOVED, ANNULLED, WAREHOUSE, MOVES;
            if (MOVES) then execute procedure MOVE_ARTICLE(<type>, new.<key>_ID, new.<item>_ITEM, MOVED, ANNULLED, new.ARTI_COD,
                WAREHOUSE, new.<item>_LOTE, <sign>new.<item>_CANT * coalesce(new.<item>_FACTOR, 1), <cost>);
            <lot>
        end';
    BODY = replace(replace(replace(BODY, '<same>', SAME), '<condition>', CONDITION), '<sign>', SIGN);
    BODY = replace(BODY, '<lot>', coalesce('if (' || EXPIRY || ' is not null and new.<item>_LOTE > ''''
                and (<type> <> 33 or not exists(select * from LOTES where ARTI_COD = new.ARTI_COD and LOTE_NRO = new.<item>_LOTE))) then
                update or insert into LOTES (ARTI_COD, LOTE_NRO, LOTE_VENCE) values (new.ARTI_COD, new.<item>_LOTE, ' || EXPIRY || ');', ''));
    -- A corrected cost leaves the goods where they are among the movements of the day.
    BODY = replace(BODY, '<corrected>', coalesce('if (' || SAME_GOODS || ' and new.' || COST || ' > 0) then
            begin
                update MOVIMIENTO_ARTICULO set MVAR_COSTO = <cost> where MVAR_TIPODOC = <type> and MVAR_IDREF = new.<key>_ID
                    and MVAR_ITEM = new.<item>_ITEM and ARTI_COD = new.ARTI_COD;
                if (row_count > 0) then exit;
            end', ''));
    BODY = replace(BODY, '<cost>', coalesce('new.' || COST || ' / coalesce(nullif(new.<item>_FACTOR, 0), 1)', 'null'));
    BODY = replace(replace(replace(BODY, '<key>', KEY_PREFIX), '<item>', ITEM_PREFIX), '<type>', DOCUMENT_TYPE);
    execute statement replace(replace(BODY, '<header>', HEADER), '<lines>', LINES);

    BODY = 'create or alter trigger TURN_<header> for <header> before insert or update position 1 as
        declare DONE integer;
        begin
            if (old.<key>_ID = new.<key>_ID and new.<key>_ID <> 0 and old.<key>_FECHA <> new.<key>_FECHA) then
                update MOVIMIENTO_ARTICULO set MVAR_FECHA = new.<key>_FECHA
                    where MVAR_TIPODOC = <type> and MVAR_IDREF = new.<key>_ID;
            if (new.<key>_ID <= 0 or old.<key>_ID > 0) then exit;
            DONE = rdb$set_context(''USER_TRANSACTION'', ''STOCK_TURN'',
                (select TIDO_COD || PREF_PRE from PREFIJOS where TIDO_COD = <type> and PREF_PRE = new.PREF_PRE));
        end';
    execute statement replace(replace(replace(BODY, '<header>', HEADER), '<key>', KEY_PREFIX), '<type>', DOCUMENT_TYPE);
end^

-- The documents whose goods an open return (33) takes back: the one that it names, the notes that this was made from or that deliver it,
-- and what came back already. An entry (11) names the exits, where both are copies of another company's.
create or alter procedure TAKEN_BACK_BY(TYPE integer, RETURNED integer) returns (T integer, ID integer)
as
begin
    for with ORIGINS as (
            select COFA_TIPOORI T, COFA_IDORI ID from CONSOLIDADO_FALTANTES
                join DEVOLUCIONES_VENTAS on COFA_ID = DEVT_CONSOLIDA where :TYPE = 33 and DEVT_ID = :RETURNED
            union select COFA_TIPOORI, COFA_IDORI from CONSOLIDADO_FALTANTES
                where :TYPE = 11 and COFA_TIPODES = 11 and COFA_IDDES = :RETURNED),
        SOURCES as (
            select T, ID from ORIGINS
            union select COFA_TIPOORI, COFA_IDORI from ORIGINS join CONSOLIDADO_FALTANTES on COFA_TIPODES = T and COFA_IDDES = ID
                where COFA_CANTCR <> 0 and :TYPE = 33
            union select COFA_TIPODES, COFA_IDDES from ORIGINS join CONSOLIDADO_FALTANTES on COFA_TIPOORI = T and COFA_IDORI = ID
                where COFA_TIPODES = 32 and COFA_CANTCR <> 0 and :TYPE = 33)
        select T, ID from SOURCES
        union select COFA_TIPODES, COFA_IDDES from SOURCES join CONSOLIDADO_FALTANTES on COFA_TIPOORI = T and COFA_IDORI = ID
            where COFA_TIPODES in (11, 33)
        union select :TYPE, :RETURNED from RDB$DATABASE
        into T, ID
    do suspend;
end^

-- The lots from which they left, and how much of each is still out.
create or alter procedure LOTS_LEFT_FROM(TYPE integer, RETURNED integer, ARTICLE varchar(15)) returns (LOTE varchar(15), SALDO numeric(18,4))
as
begin
    for select MVAR_LOTE, -sum(MVAR_CANT) from TAKEN_BACK_BY(:TYPE, :RETURNED) D
        left join MOVIMIENTO_ARTICULO on MVAR_TIPODOC = T and MVAR_IDREF = D.ID
        where ARTI_COD = :ARTICLE and MVAR_LOTE > '' and MVAR_ANULADO = 'N' group by 1 having sum(MVAR_CANT) < 0
        into LOTE, SALDO
    do suspend;
end^

-- What a kit brings back: its share of what was taken from the stock for it, whatever it is made of by now. Its lines are found by their
-- documents: a popular one has been sold very often.
create or alter procedure LEFT_AS_KIT(TYPE integer, RETURNED integer, KIT varchar(15), QUANTITY numeric(18,4))
returns (COMPONENT varchar(15), LOTE varchar(15), UNITS numeric(18,4))
as
declare SOLD numeric(18,4);
declare UP_TO numeric(18,4);
declare WANTED numeric(18,4);
begin
    select coalesce(sum(iif(T in (11, 33), -1, 1) * L.UNITS), 0) from TAKEN_BACK_BY(:TYPE, :RETURNED) D
        left join MOVED_LINES L on L.TIDO_COD = T and L.ID = D.ID and ARTI_COD || '' = :KIT
        where exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = T and MVAR_IDREF = D.ID and MVAR_ITEM = L.ITEM
            and MVAR_ANULADO = 'N') into SOLD;
    if (SOLD <= 0) then exit;
    for select ARTI_COD, LOTE, OUT_OF_IT, sum(OUT_OF_IT) over (partition by ARTI_COD order by LOTE),
            PROPORTION(sum(OUT_OF_IT) over (partition by ARTI_COD), :QUANTITY, :SOLD, -4)
        from (select M.ARTI_COD, coalesce(MVAR_LOTE, '') LOTE, -sum(MVAR_CANT) OUT_OF_IT from TAKEN_BACK_BY(:TYPE, :RETURNED) D
            left join MOVED_LINES L on L.TIDO_COD = T and L.ID = D.ID and L.ARTI_COD || '' = :KIT
            left join MOVIMIENTO_ARTICULO M on MVAR_TIPODOC = T and MVAR_IDREF = D.ID and MVAR_ITEM = L.ITEM
            where MVAR_ANULADO = 'N' group by 1, 2 having sum(MVAR_CANT) < 0)
        into COMPONENT, LOTE, UNITS, UP_TO, WANTED
    do begin
        UNITS = minvalue(UP_TO, WANTED) - minvalue(UP_TO - UNITS, WANTED);
        LOTE = nullif(LOTE, '');
        if (UNITS > 0) then suspend;
    end
end^

-- How goods left that come back: (K) as what they were put together from, (A) as they are, or (N) not at all, as nobody counted them then.
-- Null: no document is named that sold them.
create or alter function HOW_IT_LEFT(TYPE integer, RETURNED integer, ARTICLE varchar(15)) returns char(1)
as
begin
    return (select decode(max(case when M.ARTI_COD <> :ARTICLE then 3 when M.ARTI_COD = :ARTICLE then 2 when L.ID is not null then 1 end),
            3, 'K', 2, 'A', 1, 'N')
        from (select T, ID from TAKEN_BACK_BY(:TYPE, :RETURNED) where T not in (11, 33)) D
        left join MOVED_LINES L on L.TIDO_COD = T and L.ID = D.ID and L.ARTI_COD || '' = :ARTICLE and L.UNITS > 0
        left join MOVIMIENTO_ARTICULO M on MVAR_TIPODOC = T and MVAR_IDREF = D.ID and MVAR_ITEM = L.ITEM and MVAR_ANULADO = 'N');
end^

-- Without a cost goods move at their average.
create or alter procedure MOVE_GOODS(TYPE integer, ID integer, ITEM integer, MOVED date, ANNULLED char(1), ARTICLE varchar(15),
                                     WAREHOUSE varchar(2), LOT varchar(15), QUANTITY numeric(18,4), COST numeric(18,4))
as
begin
    if (coalesce(COST, 0) = 0) then COST = coalesce(nullif(OWN_AVERAGE_COST(ARTICLE, MOVED), 0),
        (select COSA_PROMEDIO from COSTO_ARTICULO where ARTI_COD = :ARTICLE));
    insert into MOVIMIENTO_ARTICULO (ARTI_COD, BODE_COD, MVAR_LOTE, MVAR_FECHA, MVAR_TIPODOC, MVAR_IDREF, MVAR_ITEM, MVAR_CANT,
        MVAR_COSTO, MVAR_ANULADO)
    values (:ARTICLE, :WAREHOUSE, :LOT, :MOVED, :TYPE, :ID, :ITEM, :QUANTITY, :COST, :ANNULLED);
end^

-- A kit is put together when it is sold: its components leave, from as many lots as they need. What comes back does so as it left, whatever
-- its article is by now.
create or alter procedure MOVE_ARTICLE(TYPE integer, ID integer, ITEM integer, MOVED date, ANNULLED char(1), ARTICLE varchar(15),
                                       WAREHOUSE varchar(2), LOT varchar(15), QUANTITY numeric(18,4), COST numeric(18,4))
as
declare HOW char(1);
declare COMPONENT varchar(15);
declare PART numeric(18,4);
declare HELD numeric(18,4);
declare LOTS boolean;
begin
    if (ARTICLE is null or coalesce(QUANTITY, 0) = 0) then exit;
    if (TYPE in (11, 33)) then HOW = HOW_IT_LEFT(TYPE, ID, ARTICLE);
    if (HOW = 'K') then
        for select COMPONENT, LOTE, UNITS from LEFT_AS_KIT(:TYPE, :ID, :ARTICLE, :QUANTITY) into COMPONENT, LOT, PART
        do execute procedure MOVE_GOODS(TYPE, ID, ITEM, MOVED, ANNULLED, COMPONENT, WAREHOUSE, LOT, PART, null);
    else if (HOW is null and exists(select * from KIT_PARTS where KIT = :ARTICLE)) then
        for select PART, IN_LOTS, sum(UNITS) from KIT_PARTS where KIT = :ARTICLE group by 1, 2 into COMPONENT, LOTS, PART
        do begin
            PART = QUANTITY * PART;
            for select LOTE, SALDO from LISTA_LOTES(:COMPONENT, :WAREHOUSE, 0)
                    where :LOTS and :PART < 0 and (VENCE is null or VENCE >= :MOVED)
                union all select LOTE, SALDO from LOTS_LEFT_FROM(:TYPE, :ID, :COMPONENT) where :LOTS and :PART > 0 and :TYPE in (11, 33)
                into LOT, HELD
            do begin
                HELD = sign(PART) * minvalue(HELD, abs(PART));
                execute procedure MOVE_ARTICLE(TYPE, ID, ITEM, MOVED, ANNULLED, COMPONENT, WAREHOUSE, LOT, HELD, null);
                PART = PART - HELD;
            end
            execute procedure MOVE_ARTICLE(TYPE, ID, ITEM, MOVED, ANNULLED, COMPONENT, WAREHOUSE, null, PART, null);
        end
    else if (coalesce(HOW, (select ARTI_EXIST from ARTICULO where ARTI_COD = :ARTICLE)) <> 'N') then
        execute procedure MOVE_GOODS(TYPE, ID, ITEM, MOVED, ANNULLED, ARTICLE, WAREHOUSE, LOT, QUANTITY, COST);
end^

create or alter function MONTH_OF(ON_DAY date) returns date
as
begin
    return ON_DAY - extract(day from ON_DAY) + 1;
end^

create or alter function STOCK_AT(ARTICLE varchar(15), WAREHOUSE varchar(2), ON_DAY date) returns numeric(18,4)
as
declare HELD numeric(18,4);
begin
    if (WAREHOUSE is null) then
        select sum(EXME_CANT) from EXISTENCIA_MES where ARTI_COD = :ARTICLE and EXME_MES <= :ON_DAY into HELD;
    else
        select sum(EXME_CANT) from EXISTENCIA_MES where ARTI_COD = :ARTICLE and BODE_COD = :WAREHOUSE and EXME_MES <= :ON_DAY into HELD;
    if (HELD is null) then return null;
    return HELD - (select coalesce(sum(MVAR_CANT), 0) from MOVIMIENTO_ARTICULO
        where ARTI_COD = :ARTICLE and MVAR_FECHA > :ON_DAY and MVAR_FECHA < MONTH_OF(MONTH_OF(:ON_DAY) + 31) and MVAR_ANULADO = 'N'
            and BODE_COD = coalesce(:WAREHOUSE, BODE_COD));
end^

create or alter function OWN_AVERAGE_COST(ARTICLE varchar(15), ON_DAY date) returns numeric(18,4)
as
declare AVERAGE numeric(18,4);
declare SINCE date;
begin
    select COSA_PROMEDIO from COSTO_ARTICULO where ARTI_COD = :ARTICLE and coalesce(COSA_FECHA, :ON_DAY) <= :ON_DAY into AVERAGE;
    if (AVERAGE is not null) then return AVERAGE;
    select first 1 COME_FECHA, COME_PROMEDIO from COSTO_MES where ARTI_COD = :ARTICLE and COME_MES <= :ON_DAY order by COME_MES desc
        into SINCE, AVERAGE;
    if (SINCE > ON_DAY) then
    begin
        AVERAGE = null;
        for select AVERAGE from COSTED_MOVEMENTS(:ARTICLE, :ON_DAY, :ON_DAY) into AVERAGE do begin end
    end
    return coalesce(AVERAGE, 0);
end^

-- That of what it is put together from, where that is done when it is sold.
create or alter function AVERAGE_COST(ARTICLE varchar(15), ON_DAY date) returns numeric(18,4)
as
begin
    return coalesce((select sum(UNITS * AVERAGE_COST(PART, :ON_DAY)) from KIT_PARTS where KIT = :ARTICLE), OWN_AVERAGE_COST(ARTICLE, ON_DAY));
end^

-- From the first day of SINCE's month on.
create or alter procedure COSTED_MOVEMENTS(ARTICLE varchar(15), SINCE date, UNTIL date)
returns (MVAR_CONS integer, MVAR_FECHA date, MVAR_CANT numeric(18,4), STOCK numeric(18,4), AVERAGE numeric(18,4), CAME_IN boolean)
as
declare COST numeric(18,4);
begin
    SINCE = MONTH_OF(SINCE);
    STOCK = coalesce(STOCK_AT(ARTICLE, null, SINCE - 1), 0);
    select first 1 COME_PROMEDIO from COSTO_MES where ARTI_COD = :ARTICLE and COME_MES < :SINCE order by COME_MES desc into AVERAGE;
    for select MVAR_CONS, MVAR_FECHA, MVAR_CANT, iif(BRINGS_COST(MVAR_TIPODOC, MVAR_CANT, MVAR_COSTO), MVAR_COSTO, null)
        from MOVIMIENTO_ARTICULO where ARTI_COD = :ARTICLE and MVAR_FECHA between :SINCE and :UNTIL and MVAR_ANULADO = 'N'
        order by MVAR_FECHA, MVAR_CONS
        into MVAR_CONS, MVAR_FECHA, MVAR_CANT, COST
    do begin
        CAME_IN = COST is not null;
        if (CAME_IN) then AVERAGE = iif(STOCK > 0 and AVERAGE > 0,
            (cast(STOCK as double precision) * AVERAGE + cast(MVAR_CANT as double precision) * COST) / (STOCK + MVAR_CANT), COST);
        STOCK = STOCK + MVAR_CANT;
        suspend;
    end
end^

-- What customers bring back comes in at the average.
create or alter function BRINGS_COST(TYPE integer, QUANTITY numeric(18,4), COST numeric(18,4)) returns boolean
as
begin
    return TYPE <> 33 and QUANTITY > 0 and coalesce(COST, 0) > 0;
end^

-- SALE: a new exit or return, which changes no average unless goods came in after it.
create or alter procedure COUNT_MOVEMENT(ARTICLE varchar(15), WAREHOUSE varchar(2), LOT varchar(15), MOVED date, QUANTITY numeric(18,4),
                                         SALE boolean, CAME_IN boolean)
as
declare TURN varchar(20);
declare DONE integer;
begin
    TURN = rdb$get_context('USER_TRANSACTION', 'STOCK_TURN');
    SALE = SALE and TURN is not null;
    TURN = coalesce(TURN, 'T' || current_transaction);
    LOT = coalesce(LOT, '');
    update EXISTENCIA_MES set EXME_CANT = EXME_CANT + :QUANTITY where ARTI_COD = :ARTICLE and BODE_COD = :WAREHOUSE
        and EXME_MES = MONTH_OF(:MOVED) and EXME_LOTE = :LOT and EXME_TURNO = :TURN;
    if (row_count = 0) then insert into EXISTENCIA_MES (ARTI_COD, BODE_COD, EXME_MES, EXME_LOTE, EXME_TURNO, EXME_CANT)
        values (:ARTICLE, :WAREHOUSE, MONTH_OF(:MOVED), :LOT, :TURN, :QUANTITY);
    if (SALE and not exists(select * from COSTO_ARTICULO where ARTI_COD = :ARTICLE and COSA_FECHA > :MOVED)) then exit;

    update COSTO_PENDIENTE set COPE_FECHA = minvalue(COPE_FECHA, :MOVED), COPE_ENTRA = COPE_ENTRA or :CAME_IN where ARTI_COD = :ARTICLE;
    if (row_count = 0) then insert into COSTO_PENDIENTE (ARTI_COD, COPE_FECHA, COPE_ENTRA) values (:ARTICLE, :MOVED, :CAME_IN);
    DONE = rdb$set_context('USER_TRANSACTION', 'STOCK_UNSETTLED', 'S');
end^

create or alter procedure SETTLE_STOCK
as
declare TYPE integer;
declare PREFIX varchar(4);
declare NUMBER varchar(8);
declare ARTICLE varchar(15);
declare SINCE date;
declare CAME_IN boolean;
begin
    CAME_IN = exists(select * from COSTO_PENDIENTE where COPE_ENTRA);
    if (CAME_IN) then
        for select TIDO_COD, PREF_PRE from PREFIJOS where TIDO_COD in (12, 31, 32, 33) order by 1, 2 into TYPE, PREFIX
        do NUMBER = FREE_NUMBER(TYPE, PREFIX);
    for select ARTI_COD, COPE_FECHA from COSTO_PENDIENTE order by ARTI_COD into ARTICLE, SINCE
    do execute procedure SETTLE_ARTICLE(ARTICLE, SINCE, CAME_IN);
    delete from COSTO_PENDIENTE;
end^

-- ALONE: nobody sells at the moment, so that the rows of past months can be put together, too.
create or alter procedure SETTLE_ARTICLE(ARTICLE varchar(15), SINCE date, ALONE boolean)
as
declare LAST_ENTRY date;
declare AVERAGE numeric(18,4);
declare WAREHOUSE varchar(2);
declare MOVED date;
declare LOT varchar(15);
declare QUANTITY numeric(18,4);
begin
    select COSA_FECHA from COSTO_ARTICULO where ARTI_COD = :ARTICLE with lock into LAST_ENTRY;
    for select BODE_COD, EXME_MES, EXME_LOTE, sum(EXME_CANT) from EXISTENCIA_MES where ARTI_COD = :ARTICLE
            and (EXME_TURNO starting with 'T' or (:ALONE and EXME_TURNO <> '' and EXME_MES < MONTH_OF(current_date)))
        group by 1, 2, 3 into WAREHOUSE, MOVED, LOT, QUANTITY
    do begin
        update EXISTENCIA_MES set EXME_CANT = EXME_CANT + :QUANTITY where ARTI_COD = :ARTICLE and BODE_COD = :WAREHOUSE
            and EXME_MES = :MOVED and EXME_LOTE = :LOT and EXME_TURNO = '';
        if (row_count = 0) then insert into EXISTENCIA_MES (ARTI_COD, BODE_COD, EXME_MES, EXME_LOTE, EXME_TURNO, EXME_CANT)
            values (:ARTICLE, :WAREHOUSE, :MOVED, :LOT, '', :QUANTITY);
    end
    delete from EXISTENCIA_MES where ARTI_COD = :ARTICLE
        and (EXME_TURNO starting with 'T' or (:ALONE and EXME_TURNO <> '' and EXME_MES < MONTH_OF(current_date)));

    if (not ALONE and (LAST_ENTRY is null or LAST_ENTRY < SINCE)) then exit;
    delete from COSTO_MES where ARTI_COD = :ARTICLE and COME_MES >= MONTH_OF(:SINCE);
    for select MVAR_FECHA, AVERAGE from COSTED_MOVEMENTS(:ARTICLE, :SINCE, date '9999-12-31') where CAME_IN into MOVED, AVERAGE
    do update or insert into COSTO_MES (ARTI_COD, COME_MES, COME_FECHA, COME_PROMEDIO)
        values (:ARTICLE, MONTH_OF(:MOVED), :MOVED, :AVERAGE);
    LAST_ENTRY = null;
    AVERAGE = 0;
    select first 1 COME_FECHA, COME_PROMEDIO from COSTO_MES where ARTI_COD = :ARTICLE order by COME_MES desc into LAST_ENTRY, AVERAGE;
    update or insert into COSTO_ARTICULO (ARTI_COD, COSA_PROMEDIO, COSA_FECHA) values (:ARTICLE, :AVERAGE, :LAST_ENTRY);
end^

create or alter procedure COUNT_STOCK_AGAIN
as
declare ARTICLE varchar(15);
declare SINCE date;
begin
    delete from EXISTENCIA_MES;
    insert into EXISTENCIA_MES (ARTI_COD, BODE_COD, EXME_MES, EXME_LOTE, EXME_TURNO, EXME_CANT)
        select ARTI_COD, BODE_COD, MONTH_OF(MVAR_FECHA), coalesce(MVAR_LOTE, ''), '', sum(MVAR_CANT)
        from MOVIMIENTO_ARTICULO where MVAR_ANULADO = 'N' group by 1, 2, 3, 4;
    insert into COSTO_ARTICULO (ARTI_COD, COSA_PROMEDIO)
        select ARTI_COD, 0 from ARTICULO A where not exists(select * from COSTO_ARTICULO C where C.ARTI_COD = A.ARTI_COD);
    insert into ARTICLE_TURNS (ARTI_COD)
        select ARTI_COD from ARTICULO A where not exists(select * from ARTICLE_TURNS T where T.ARTI_COD = A.ARTI_COD);
    for select ARTI_COD, min(EXME_MES) from EXISTENCIA_MES group by 1 into ARTICLE, SINCE
    do execute procedure SETTLE_ARTICLE(ARTICLE, SINCE, true);
end^

-- A copy that another company is still to get, written down before it is tried. It stands for earlier ones of the same data: for all
-- (COVERS 'A'), for those of today ('T') or for none. What arrives is not to be deleted any more, and the other way round.
create or alter procedure OWE_COPY(RECORD varchar(30), COMPANY varchar(3), KIND char(1), DATA varchar(31), SERVER varchar(255),
                                   COVERS char(1)) returns (ID integer)
as
begin
    execute procedure CAMBIE_ID_REPLICART returning_values ID;
    insert into REPLICA_ARTICULO_ESTADO (RPAE_ID, ARTI_COD, RPAE_CIA, RPAE_TIPO, RPAE_TABLA, RPAE_SERVIDOR)
        values (:ID, :RECORD, :COMPANY, :KIND, :DATA, :SERVER);
    if (COVERS in ('A', 'T')) then
        delete from REPLICA_ARTICULO_ESTADO where ARTI_COD = :RECORD and RPAE_CIA = :COMPANY and RPAE_SERVIDOR = :SERVER and RPAE_ID < :ID
            and (RPAE_TIPO = :KIND and RPAE_TABLA is not distinct from :DATA or RPAE_TIPO = 'd' and :KIND = 'A'
                or RPAE_TIPO = 'A' and :KIND = 'd' and RPAE_TABLA is null)
            and (:COVERS = 'A' or RPAE_FECHA = current_date);
end^

-- Whether a document moves goods itself: false when it is made from others that have moved them, or from exits, whose copy may still
-- be to come. What left with a delivery note is gone, also where nobody counted it then.
create or alter function MOVES_GOODS(TAKEN integer) returns boolean
as
begin
    if (coalesce(TAKEN, 0) = 0) then return true;
    return not exists(select * from CONSOLIDADO_FALTANTES where COFA_ID = :TAKEN and (COFA_TIPOORI = 12
        or COFA_TIPOORI in (31, 32) and exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = COFA_TIPOORI and MVAR_IDREF = COFA_IDORI)
        or COFA_TIPOORI = 32 and IS_GOODS(ARTI_COD)));
end^

set term ; ^
