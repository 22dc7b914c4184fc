-- How documents move stock: each line leaves a row in MOVIMIENTO_ARTICULO, in base units. Nobody waits for anybody there.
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
declare COST varchar(31);
declare EXPIRY varchar(31);
begin
    select list('old.' || trim(RDB$FIELD_NAME) || ' is not distinct from new.' || trim(RDB$FIELD_NAME), ' and '),
        max(iif(trim(RDB$FIELD_NAME) = :ITEM_PREFIX || '_COSTO', trim(RDB$FIELD_NAME), null))
        from RDB$RELATION_FIELDS where RDB$RELATION_NAME = :LINES
            and trim(RDB$FIELD_NAME) in (:KEY_PREFIX || '_ID', 'ARTI_COD', 'BODE_COD', 'LOTE_VENCE', :ITEM_PREFIX || '_ITEM',
                :ITEM_PREFIX || '_CANT', :ITEM_PREFIX || '_FACTOR', :ITEM_PREFIX || '_LOTE', :ITEM_PREFIX || '_COSTO')
        into SAME, COST;
    select 'new.' || trim(RDB$FIELD_NAME) from RDB$RELATION_FIELDS where RDB$RELATION_NAME = :LINES and RDB$FIELD_NAME = 'LOTE_VENCE'
        into EXPIRY;
    BODY = 'create or alter trigger STOCK_<header> for <lines> after insert or update or delete position 10 as
        declare MOVED date;
        declare ANNULLED char(1);
        declare WAREHOUSE varchar(2);
        declare MOVES boolean;
        begin
            if (<same>) then exit;
            if (old.<key>_ID <> 0) then
                delete from MOVIMIENTO_ARTICULO
                    where MVAR_TIPODOC = <type> and MVAR_IDREF = old.<key>_ID and MVAR_ITEM = old.<item>_ITEM;
            if (coalesce(new.<key>_ID, 0) = 0) then exit;
            select <key>_FECHA, coalesce(<key>_ANULADO, ''N''), coalesce(new.BODE_COD, BODE_COD), <condition>
                from <header> where <key>_ID = new.<key>_ID into MOVED, ANNULLED, WAREHOUSE, MOVES;
            if (MOVES) then execute procedure MOVE_ARTICLE(<type>, new.<key>_ID, new.<item>_ITEM, MOVED, ANNULLED, new.ARTI_COD,
                WAREHOUSE, new.<item>_LOTE, <sign>new.<item>_CANT * coalesce(new.<item>_FACTOR, 1), <cost>);
            <lot>
        end';
    BODY = replace(replace(replace(BODY, '<same>', SAME), '<condition>', CONDITION), '<sign>', SIGN);
    BODY = replace(BODY, '<lot>', coalesce('if (' || EXPIRY || ' is not null and new.<item>_LOTE > '''') then
                update or insert into LOTES (ARTI_COD, LOTE_NRO, LOTE_VENCE) values (new.ARTI_COD, new.<item>_LOTE, ' || EXPIRY || ');', ''));
    BODY = replace(BODY, '<cost>', coalesce('new.' || COST || ' / coalesce(nullif(new.<item>_FACTOR, 0), 1)', 'null'));
    BODY = replace(replace(replace(BODY, '<key>', KEY_PREFIX), '<item>', ITEM_PREFIX), '<type>', DOCUMENT_TYPE);
    execute statement replace(replace(BODY, '<header>', HEADER), '<lines>', LINES);
end^

-- Where goods go back to when they are returned: the lots from which they left, by the document that is returned or by the note
-- that it was made from, and how much of each is still out.
create or alter procedure LOTS_LEFT_FROM(RETURNED integer, ARTICLE varchar(15)) returns (LOTE varchar(15), SALDO numeric(18,4))
as
begin
    for with ORIGINS as (
            select COFA_TIPOORI TYPE, COFA_IDORI ID from CONSOLIDADO_FALTANTES
                join DEVOLUCIONES_VENTAS on COFA_ID = DEVT_CONSOLIDA where DEVT_ID = :RETURNED
            union select N.COFA_TIPOORI, N.COFA_IDORI from DEVOLUCIONES_VENTAS
                join CONSOLIDADO_FALTANTES O on O.COFA_ID = DEVT_CONSOLIDA
                join CONSOLIDADO_FALTANTES N on N.COFA_TIPODES = O.COFA_TIPOORI and N.COFA_IDDES = O.COFA_IDORI and N.COFA_CANTCR <> 0
                where DEVT_ID = :RETURNED)
        select MVAR_LOTE, -sum(MVAR_CANT) from (
            select TYPE, ID from ORIGINS
            union select COFA_TIPODES, COFA_IDDES from CONSOLIDADO_FALTANTES join ORIGINS on COFA_TIPOORI = TYPE and COFA_IDORI = ID
                where COFA_TIPODES = 33
            union select 33, :RETURNED from RDB$DATABASE)
        join MOVIMIENTO_ARTICULO on MVAR_TIPODOC = TYPE and MVAR_IDREF = ID
        where ARTI_COD = :ARTICLE and MVAR_LOTE > '' and MVAR_ANULADO = 'N' group by 1 having sum(MVAR_CANT) < 0
        into LOTE, SALDO
    do suspend;
end^

-- A kit that is put together when it is sold takes its components instead, from as many lots as it takes. Without a cost goods move at the average.
create or alter procedure MOVE_ARTICLE(TYPE integer, ID integer, ITEM integer, MOVED date, ANNULLED char(1), ARTICLE varchar(15),
                                       WAREHOUSE varchar(2), LOT varchar(15), QUANTITY numeric(18,4), COST numeric(18,4))
as
declare STOCK char(1);
declare KIT char(1);
declare COMPONENT varchar(15);
declare PART numeric(18,4);
declare HELD numeric(18,4);
declare LOTS boolean;
begin
    select ARTI_EXIST, ARTI_ENSAMBLE from ARTICULO where ARTI_COD = :ARTICLE into STOCK, KIT;
    if (KIT = 'S') then
    begin
        for select ARPR_COMP, ARTI_EXIST = 'L', sum(ARPR_CANT * coalesce(UNAR_FACCAN, 1)) from ARTICULOS_PRODUCTO P
            join ARTICULO C on C.ARTI_COD = ARPR_COMP
            left join UNIDAD_ARTICULO U on U.ARTI_COD = ARPR_COMP and UNAR_UNIDAD = ARPR_UNIDAD
            where P.ARTI_COD = :ARTICLE group by 1, 2
            into COMPONENT, LOTS, PART
        do begin
            PART = QUANTITY * PART;
            for select LOTE, SALDO from LISTA_LOTES(:COMPONENT, :WAREHOUSE, 0)
                    where :LOTS and :PART < 0 and (VENCE is null or VENCE >= :MOVED)
                union all select LOTE, SALDO from LOTS_LEFT_FROM(:ID, :COMPONENT) where :LOTS and :PART > 0 and :TYPE = 33
                into LOT, HELD
            do begin
                HELD = sign(PART) * minvalue(HELD, abs(PART));
                execute procedure MOVE_ARTICLE(TYPE, ID, ITEM, MOVED, ANNULLED, COMPONENT, WAREHOUSE, LOT, HELD, null);
                PART = PART - HELD;
            end
            execute procedure MOVE_ARTICLE(TYPE, ID, ITEM, MOVED, ANNULLED, COMPONENT, WAREHOUSE, null, PART, null);
            STOCK = 'N';
        end
    end
    if (STOCK = 'N' or coalesce(QUANTITY, 0) = 0) then exit;
    if (coalesce(COST, 0) = 0) then COST = (select COSA_PROMEDIO from COSTO_ARTICULO where ARTI_COD = :ARTICLE);
    insert into MOVIMIENTO_ARTICULO (ARTI_COD, BODE_COD, MVAR_LOTE, MVAR_FECHA, MVAR_TIPODOC, MVAR_IDREF, MVAR_ITEM, MVAR_CANT,
        MVAR_COSTO, MVAR_ANULADO)
    values (:ARTICLE, :WAREHOUSE, :LOT, :MOVED, :TYPE, :ID, :ITEM, :QUANTITY, :COST, :ANNULLED);
end^

-- Whether a document moves goods itself: false when it is made from others that have moved them.
create or alter function MOVES_GOODS(TAKEN integer) returns boolean
as
begin
    if (coalesce(TAKEN, 0) = 0) then return true;
    return not exists(select * from CONSOLIDADO_FALTANTES where COFA_ID = :TAKEN and COFA_TIPOORI in (31, 32)
        and exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = COFA_TIPOORI and MVAR_IDREF = COFA_IDORI));
end^

set term ; ^
