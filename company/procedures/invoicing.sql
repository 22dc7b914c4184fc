-- What sales documents take from one another, and how annulling gives it back.
--
-- CONSOLIDADO_FALTANTES lists the lines that a document may take from. When the document is stored, the quantities that its lines
-- really have are credited there (COFA_CANTCR), and each origin line counts what has been taken of it.
--
--   DECLARE_TAKER(HEADER, LINES, TYPE, KEY, ITEM)
--                             the lines of these documents take from those that the header's <key>_CONSOLIDA lists
--   DECLARE_TAKEN(LINES, TYPE, KEY, ITEM, INVOICED, DELIVERED, RETURNED, ORDERED)
--                             these lines are taken from: the columns that count it for each kind of document, null where none
--                             does. What is returned counts in base units
--   DECLARE_SOLD(LINES, KEY, ITEM)
--                             these lines say by which tariff they were sold (excluded and exempt goods both pay 0 %), and as a part of
--                             which kit

set term ^ ;

create or alter procedure DECLARE_TAKER(HEADER varchar(31), LINES varchar(31), DOCUMENT_TYPE varchar(3), KEY_PREFIX varchar(4),
                                        ITEM_PREFIX varchar(4))
as
declare BODY varchar(2000);
begin
    BODY = 'create or alter trigger TAKE_<header> for <lines> after insert or update or delete position 20 as
        begin
            if (old.<key>_ID = new.<key>_ID and old.ARTI_COD is not distinct from new.ARTI_COD
                and old.<item>_CANT is not distinct from new.<item>_CANT
                and old.<item>_FACTOR is not distinct from new.<item>_FACTOR) then exit;
            if (old.<key>_ID > 0) then execute procedure TAKE_ARTICLE(<type>, old.<key>_ID, old.ARTI_COD);
            if (new.<key>_ID > 0) then execute procedure TAKE_ARTICLE(<type>, new.<key>_ID, new.ARTI_COD);
        end';
    BODY = replace(replace(replace(BODY, '<key>', KEY_PREFIX), '<item>', ITEM_PREFIX), '<type>', DOCUMENT_TYPE);
    execute statement replace(replace(BODY, '<header>', HEADER), '<lines>', LINES);
end^

create or alter procedure DECLARE_TAKEN(LINES varchar(31), DOCUMENT_TYPE varchar(3), KEY_PREFIX varchar(4), ITEM_PREFIX varchar(4),
                                        INVOICED varchar(31), DELIVERED varchar(31), RETURNED varchar(31), ORDERED varchar(31))
as
declare BODY varchar(4000);
declare COUNTED varchar(1000);
begin
    select list(NAME || ' = coalesce(' || NAME || ', 0) + iif(:BY_TYPE = ' || BY_TYPE || ', IN_UNITS(:TAKEN, :FACTOR, ' || UNIT || '), 0)', ', ')
        from (select :INVOICED NAME, 31 BY_TYPE, '<item>_FACTOR' UNIT from RDB$DATABASE union all
              select :DELIVERED, 32, '<item>_FACTOR' from RDB$DATABASE union all
              select :RETURNED, 33, '1' from RDB$DATABASE union all
              select :ORDERED, 34, '<item>_FACTOR' from RDB$DATABASE)
        where NAME is not null into COUNTED;

    -- The locks come first: another document may be taking from the same line, or somebody be annulling the whole.
    BODY = 'create or alter trigger TAKEN_<type> for CONSOLIDADO_FALTANTES after insert or update or delete as
        declare ID integer;
        declare ITEM integer;
        declare BY_TYPE integer;
        declare TAKEN numeric(18,4);
        declare FACTOR numeric(18,4);
        declare ANNULLED char(1);
        declare ARTICLE varchar(15);
        declare TAKES_MORE boolean;
        begin
            FACTOR = coalesce(new.COFA_FACTOR, old.COFA_FACTOR);
            TAKEN = coalesce(new.COFA_CANTCR, 0) - coalesce(old.COFA_CANTCR, 0);
            TAKES_MORE = abs(coalesce(new.COFA_CANTCR, 0)) > abs(coalesce(old.COFA_CANTCR, 0));
            if (TAKEN = 0 or coalesce(new.COFA_TIPOORI, old.COFA_TIPOORI) <> <type>) then exit;
            ID = coalesce(new.COFA_IDORI, old.COFA_IDORI);
            ITEM = coalesce(new.COFA_ITEMORI, old.COFA_ITEMORI);
            BY_TYPE = coalesce(new.COFA_TIPODES, old.COFA_TIPODES);
            select <key>_ANULADO from <header> where <key>_ID = :ID with lock into ANNULLED;
            if (TAKES_MORE and ANNULLED = ''S'') then exception RULE ''El documento original fue anulado.'';
            select ARTI_COD from <lines> where <key>_ID = :ID and <item>_ITEM = :ITEM with lock into ARTICLE;
            if (TAKES_MORE and new.ARTI_COD <> coalesce(ARTICLE, '''')) then
                exception RULE ''El documento original ya no tiene el artículo '' || new.ARTI_COD || ''. Tráigalo de nuevo.'';
            update <lines> set <counted> where <key>_ID = :ID and <item>_ITEM = :ITEM;
            if (TAKES_MORE) then execute procedure CHECK_TAKEN(<type>, ID, ITEM, BY_TYPE);
        end';
    BODY = replace(replace(replace(BODY, '<counted>', COUNTED), '<key>', KEY_PREFIX), '<item>', ITEM_PREFIX);
    BODY = replace(BODY, '<header>', replace(LINES, '_DETALLE', ''));
    execute statement replace(replace(BODY, '<lines>', LINES), '<type>', DOCUMENT_TYPE);
end^

create or alter procedure DECLARE_SOLD(LINES varchar(31), KEY_PREFIX varchar(4), ITEM_PREFIX varchar(4))
as
begin
    execute statement replace(replace(replace('create or alter trigger SOLD_<item> for <lines> before insert or update position 10 as
        begin
            if (new.<item>_TIVA is null or new.ARTI_COD is distinct from old.ARTI_COD
                or new.<item>_IVAPORC is distinct from old.<item>_IVAPORC) then new.<item>_TIVA = TARIFF_OF(new.ARTI_COD, new.<item>_IVAPORC);
            if (new.ARTI_COD like ''.t_'' and new.<item>_KIT is null) then
                new.<item>_KIT = (select ARTI_COD from <lines> where <key>_ID = new.<key>_ID and ''.t'' || <item>_ITEM = new.<item>_REFERENCIA);
        end', '<key>', KEY_PREFIX), '<item>', ITEM_PREFIX), '<lines>', LINES);
end^

-- The tariff of this percentage: the article's own, where that has it.
create or alter function TARIFF_OF(ARTICLE varchar(15), RATE numeric(15,2)) returns integer
as
begin
    return (select first 1 T.TAIV_COD from TARIFA_IVA T left join ARTICULO A on A.ARTI_COD = :ARTICLE
        where TAIV_PORC = coalesce(:RATE, 0) order by iif(T.TAIV_COD = A.TAIV_COD, 0, 1), T.TAIV_COD);
end^

-- How much each line of a document took of which lines of others, in base units: of the one that it names, and what is beyond that of what
-- others have left, in their order. Lines may have more than they were made from. ARTICLE: only its lines, for who asks line by line.
create or alter procedure TAKEN_BY(TYPE integer, ID integer, ARTICLE varchar(15) = null)
returns (ITEM integer, TIPOORI integer, IDORI integer, ITEMORI integer, UNITS numeric(18,4))
as
declare LISTED integer;
begin
    LISTED = (select CONSOLIDA from SALES_DOCUMENTS where TIDO_COD = :TYPE and ID = :ID);
    for with NAMED as (
            select L.*, maxvalue(0, minvalue(SOLD, coalesce(abs(BASE_UNITS(COFA_CANTCR, COFA_FACTOR)), 0) + SOLD
                - sum(SOLD) over (partition by L.ITEMORI order by L.ITEM))) OWN
            from (select ITEM, ARTI_COD ARTICLE, ITEMORI, sign(CANT) SIDE, abs(BASE_UNITS(CANT, FACTOR)) SOLD from SALES_LINES
                where TIDO_COD = :TYPE and ID = :ID and CANT <> 0 and ARTI_COD = coalesce(:ARTICLE, ARTI_COD)) L
            left join CONSOLIDADO_FALTANTES on COFA_ID = :LISTED and COFA_ITEM = L.ITEMORI and ARTI_COD = ARTICLE),
        TAKERS as (select N.*, iif(IS_REST = 1, SOLD - OWN, OWN) PART, IS_REST
            from NAMED N cross join (select 0 IS_REST from RDB$DATABASE union all select 1 from RDB$DATABASE)),
        LINES as (select T.*, sum(PART) over (partition by ARTICLE, SIDE order by IS_REST, ITEMORI, ITEM) UP_TO from TAKERS T),
        ORIGINS as (select C.*, sum(TAKEN) over (partition by ARTI_COD, SIDE order by COFA_ITEM) UP_TO
            from (select C.*, sign(COFA_CANTCR) SIDE, abs(BASE_UNITS(COFA_CANTCR, COFA_FACTOR)) TAKEN from CONSOLIDADO_FALTANTES C
                where COFA_TIPODES = :TYPE and COFA_IDDES = :ID and COFA_CANTCR <> 0 and ARTI_COD = coalesce(:ARTICLE, ARTI_COD)) C)
        select ITEM, COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI,
            L.SIDE * sum(minvalue(L.UP_TO, O.UP_TO) - maxvalue(L.UP_TO - PART, O.UP_TO - TAKEN))
        from LINES L join ORIGINS O on ARTI_COD = ARTICLE and O.SIDE = L.SIDE
        where minvalue(L.UP_TO, O.UP_TO) > maxvalue(L.UP_TO - PART, O.UP_TO - TAKEN)
        group by 1, 2, 3, 4, L.SIDE into ITEM, TIPOORI, IDORI, ITEMORI, UNITS
    do suspend;
end^

-- What a line still holds for documents of one kind. What was taken of it can still be returned, but goods that were delivered and
-- invoiced come back by their invoice alone. Of an invoice that its notes deliver, the rest is delivered though some came back.
create or alter function STILL_HELD(TYPE integer, ID integer, ITEM integer, BY_TYPE integer, QUANTITY numeric(18,4),
                                    FACTOR numeric(18,4), TAKEN numeric(18,4), RETURNED numeric(18,4)) returns numeric(18,4)
as
declare GONE numeric(18,4) = 0;                           -- with documents that this one was made from
begin
    FACTOR = coalesce(nullif(FACTOR, 0), 1);
    if (BY_TYPE = 33 and TYPE = 32 and HAS_GOODS_OF(TYPE, ID, 31)) then return 0;
    if (BY_TYPE = 33) then return QUANTITY - iif(TYPE = 32, TAKEN, 0) - RETURNED / FACTOR;
    if (TYPE in (31, 32)) then
        GONE = iif(IS_MADE_FROM(TYPE, ID, BY_TYPE), QUANTITY * FACTOR,
            coalesce((select T.UNITS from SALES_LINES L left join TAKEN_FOR(:TYPE, :ID, :BY_TYPE, L.ARTI_COD) T on T.ITEM = L.ITEM
                where L.TIDO_COD = :TYPE and L.ID = :ID and L.ITEM = :ITEM), 0));
    -- a service may come back, with goods, before it was done
    if (TYPE = 31 and RETURNED > 0 and not exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = :ID)) then
        RETURNED = RETURNED - minvalue(TAKEN * FACTOR + GONE, FACTOR * (select coalesce(sum(COFA_CANTCR), 0) from CONSOLIDADO_FALTANTES
            where COFA_TIPOORI = 31 and COFA_IDORI = :ID and COFA_ITEMORI = :ITEM and COFA_TIPODES = 33
                and exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 33 and MVAR_IDREF = COFA_IDDES)));
    RETURNED = RETURNED + GONE;
    return QUANTITY - TAKEN - RETURNED / FACTOR;
end^

-- Whether that is anything. What was taken in exchange, a quantity below zero, goes along with the goods, and doesn't come back.
create or alter function IS_HELD(QUANTITY numeric(18,4), HELD numeric(18,4), BY_TYPE integer) returns boolean
as
begin
    return iif(QUANTITY < 0, BY_TYPE <> 33 and HELD < -0.001, HELD > 0);
end^

create or alter function HAS_GOODS_OF(TYPE integer, ID integer, FROM_TYPE integer) returns boolean
as
begin
    return exists(select * from CONSOLIDADO_FALTANTES
        where COFA_TIPODES = :TYPE and COFA_IDDES = :ID and COFA_TIPOORI = :FROM_TYPE and COFA_CANTCR <> 0);
end^

-- What an invoice has from delivery notes has left, and what a note has from an invoice is invoiced: how much that is of each line, in base
-- units.
create or alter procedure TAKEN_FOR(TYPE integer, ID integer, FROM_TYPE integer, ARTICLE varchar(15) = null)
returns (ITEM integer, UNITS numeric(18,4))
as
begin
    if (HAS_GOODS_OF(TYPE, ID, FROM_TYPE)) then
        for select ITEM, sum(UNITS) from TAKEN_BY(:TYPE, :ID, :ARTICLE) group by 1 into ITEM, UNITS
    do suspend;
end^

-- Whether a document was made from those of the other kind, and has nothing that they hadn't: it isn't delivered or invoiced again.
create or alter function IS_MADE_FROM(TYPE integer, ID integer, BY_TYPE integer) returns boolean
as
declare TAKEN numeric(18,4);
begin
    select sum(BASE_UNITS(COFA_CANTCR, COFA_FACTOR)) from CONSOLIDADO_FALTANTES
        where COFA_TIPODES = :TYPE and COFA_IDDES = :ID and COFA_TIPOORI = :BY_TYPE and COFA_CANTCR > 0 into TAKEN;
    if (TAKEN is null) then return false;
    return (select sum(BASE_UNITS(CANT, FACTOR)) from SALES_LINES
        where TIDO_COD = :TYPE and ID = :ID and CANT > 0 and ARTI_COD not like '.t_') <= TAKEN + 0.001;
end^

-- A part of a box is kept with four decimals; in pieces, which is how it is sold, what is all but whole is whole.
create or alter function BASE_UNITS(QUANTITY numeric(18,4), FACTOR numeric(18,4)) returns numeric(18,4)
as
declare UNITS numeric(18,4);
begin
    UNITS = QUANTITY * coalesce(nullif(FACTOR, 0), 1);
    return iif(FACTOR > 1 and abs(UNITS - round(UNITS)) <= FACTOR * 0.0001, round(UNITS), UNITS);
end^

-- So many units of one size in units of another.
create or alter function IN_UNITS(QUANTITY numeric(18,4), FACTOR numeric(18,4), OTHER numeric(18,4)) returns numeric(18,4)
as
begin
    OTHER = coalesce(nullif(OTHER, 0), 1);
    if (coalesce(nullif(FACTOR, 0), 1) = OTHER) then return QUANTITY;
    return cast(BASE_UNITS(QUANTITY, FACTOR) as double precision) / OTHER;
end^

-- Somebody else may have taken the line, or annulled it, since this document listed it. A document may ask for more than was ordered, but
-- not for what others have.
create or alter procedure CHECK_TAKEN(TYPE integer, ID integer, ITEM integer, BY_TYPE integer)
as
declare ARTICLE varchar(15);
begin
    select ARTI_COD from SALES_LINES L where TIDO_COD = :TYPE and ID = :ID and ITEM = :ITEM
        and (iif(CANT < 0, -1, 1) * STILL_HELD(:TYPE, :ID, :ITEM, :BY_TYPE, CANT, FACTOR, USADO, DEVUELTO) < -0.001
            or exists(select * from SALES_DOCUMENTS D where D.TIDO_COD = :TYPE and D.ID = :ID and ANULADO = 'S'))
        into ARTICLE;
    if (ARTICLE is not null) then
        exception RULE 'la Cantidad del articulo ' || ARTICLE || ' es mayor que la que queda en el documento original.';
end^

-- What a document takes comes first off the very lines that its own were made of: others may have had another price, lot or order.
create or alter function NAMED_TAKEN(TYPE integer, ID integer, LISTED integer, ITEM integer, HELD numeric(18,4)) returns numeric(18,4)
as
declare TAKEN numeric(18,4);
begin
    select coalesce(sum(CANT * FACTOR), 0) from SALES_LINES
        where TIDO_COD = :TYPE and ID = :ID and ITEMORI = iif(:TYPE = 33, :ITEM, :LISTED) into TAKEN;
    return iif(HELD < 0, maxvalue(HELD, minvalue(TAKEN, 0)), minvalue(HELD, maxvalue(TAKEN, 0)));
end^

create or alter procedure TAKE_ARTICLE(TYPE integer, ID integer, ARTICLE varchar(15))
as
declare LISTED integer;
declare LEFT_OVER numeric(18,4);
declare ITEM integer;
declare HELD numeric(18,4);
declare FACTOR numeric(18,4);
declare UNITS numeric(18,4);
declare REST numeric(18,4);
declare NAMED numeric(18,4);
declare SIDE smallint;
declare RAISES boolean;
begin
    select CONSOLIDA from SALES_DOCUMENTS where TIDO_COD = :TYPE and ID = :ID and ANULADO <> 'S' into LISTED;
    if (coalesce(LISTED, 0) = 0) then exit;
    select sum(CANT * FACTOR) from SALES_LINES where TIDO_COD = :TYPE and ID = :ID and ARTI_COD = :ARTICLE into LEFT_OVER;
    select :LEFT_OVER - coalesce(sum(NAMED_TAKEN(:TYPE, :ID, COFA_ITEM, COFA_ITEMORI, BASE_UNITS(COFA_CANT, COFA_FACTOR))), 0)
        from CONSOLIDADO_FALTANTES where COFA_ID = :LISTED and ARTI_COD = :ARTICLE into LEFT_OVER;
    -- an order that is there already may be raised beyond what was quoted, as a new one; others keep what they have taken meanwhile
    RAISES = TYPE = 34 and SETTING('FACTURACION', 'DOCUMENTOS', 'PERMITIR CANTIDADES MAYORES AL DOCUMENTO ORIGINAL') is distinct from 'NO'
        and exists(select * from AUDITORIA where TIDO_COD = 34 and AUDI_IDDOC = :ID and AUDI_OPER = 'I' and RDB$RECORD_VERSION <> current_transaction);
    for select COFA_ITEM, iif(:RAISES, minvalue(COFA_CANT, coalesce(COFA_CANTCR + (select maxvalue(CANT - USADO, 0) from SALES_LINES
                where TIDO_COD = COFA_TIPOORI and ID = COFA_IDORI and ITEM = COFA_ITEMORI), COFA_CANT)), COFA_CANT),
            coalesce(nullif(COFA_FACTOR, 0), 1),
            NAMED_TAKEN(:TYPE, :ID, COFA_ITEM, COFA_ITEMORI, BASE_UNITS(COFA_CANT, COFA_FACTOR)) from CONSOLIDADO_FALTANTES
        where COFA_ID = :LISTED and ARTI_COD = :ARTICLE order by COFA_ITEM
        into ITEM, HELD, FACTOR, NAMED
    do begin
        -- counted from the rest, so that nothing is left of a box whose pieces have all gone
        SIDE = iif(HELD < 0, -1, 1);
        UNITS = BASE_UNITS(HELD, FACTOR);
        REST = SIDE * maxvalue(0, SIDE * (UNITS - NAMED) - maxvalue(0, SIDE * coalesce(LEFT_OVER, 0)));
        HELD = iif(REST = UNITS, 0, HELD - REST / FACTOR);
        update CONSOLIDADO_FALTANTES set COFA_CANTCR = :HELD, COFA_OK = iif(:HELD <> 0, 'S', 'N'),
            COFA_TIPODES = :TYPE, COFA_IDDES = :ID
            where COFA_ID = :LISTED and COFA_ITEM = :ITEM and COFA_CANTCR is distinct from :HELD;
        LEFT_OVER = LEFT_OVER - SIDE * maxvalue(0, SIDE * (UNITS - REST - NAMED));
    end
end^

-- The lines that the documents of CONSOLIDE_FALTANTES still hold, in their order. A kit brings the lines of its VAT rates itself. Texts
-- without a quantity go with the first goods.
create or alter procedure CONSOLIDE_PENDIENTES(IDCONS integer)
as
begin
    insert into CONSOLIDADO_FALTANTES (COFA_ID, COFA_ITEM, ARTI_COD, COFA_CODBAR, COFA_CANT, COFA_FACTOR, COFA_UNIDAD, COFA_PRUNIT,
        COFA_DESCITE, COFA_BODEGA, COFA_DTOITE, COFA_LOTE, LOTE_VENCE, COFA_LISTA, CODE_OBSIT, CODE_REF, COFA_PEDIID, COFA_TIPOORI,
        COFA_IDORI, COFA_ITEMORI, COFA_TIPODES, COFA_CANTCR, COFA_OK)
    select :IDCONS, row_number() over (order by CEFA_ITEM, ITEM), L.ARTI_COD, CODBAR,
        STILL_HELD(CEFA_TIPOORI, CEFA_IDORI, ITEM, CEFA_TIPODES, CANT, FACTOR, USADO, DEVUELTO), FACTOR, UNIDAD, PRUNIT, DES, BODE_COD, DTOPORC,
        LOTE, LOTE_VENCE, LIPR_COD, OBS, REFERENCIA, iif(CEFA_TIPOORI = 34, CEFA_IDORI, null), CEFA_TIPOORI, CEFA_IDORI, ITEM, CEFA_TIPODES, 0, 'N'
    from CONSOLIDE_FALTANTES
    left join SALES_LINES L on L.TIDO_COD = CEFA_TIPOORI and L.ID = CEFA_IDORI
    left join LOTES T on T.ARTI_COD = L.ARTI_COD and LOTE_NRO = LOTE
    where CEFA_ID = :IDCONS and L.ARTI_COD not like '.t_'
        and (IS_HELD(CANT, STILL_HELD(CEFA_TIPOORI, CEFA_IDORI, ITEM, CEFA_TIPODES, CANT, FACTOR, USADO, DEVUELTO), CEFA_TIPODES)
            or CANT = 0 and CEFA_TIPODES <> 33 and not exists(select * from CONSOLIDADO_FALTANTES
                where COFA_TIPOORI = CEFA_TIPOORI and COFA_IDORI = CEFA_IDORI and COFA_CANTCR <> 0));
    delete from CONSOLIDADO_FALTANTES T where COFA_ID = :IDCONS and COFA_CANT = 0 and not exists(select * from CONSOLIDADO_FALTANTES G
        where G.COFA_ID = :IDCONS and G.COFA_TIPOORI = T.COFA_TIPOORI and G.COFA_IDORI = T.COFA_IDORI and G.COFA_CANT <> 0);
end^

-- Whose foot holds for each line of a list, and for how much of it, in base units and local money. A delivery note has none of its own, that of its order
-- counts: of all of them, where it has their goods in one line.
create or alter procedure AGREED_FOR(LISTED integer)
returns (ITEM integer, ARTICLE varchar(15), UNITS numeric(18,4), VALUED numeric(18,2), TYPE integer, ID integer)
as
declare WORTH double precision;
begin
    for select C.COFA_ITEM, C.ARTI_COD, coalesce(O.COFA_TIPOORI, T.TIPOORI, C.COFA_TIPOORI), coalesce(O.COFA_IDORI, T.IDORI, C.COFA_IDORI),
            iif(T.ITEM is null, BASE_UNITS(C.COFA_CANT, C.COFA_FACTOR), T.UNITS * (cast(C.COFA_CANT as double precision) / RVDE_CANT)),
            iif(T.ITEM is null, UNIT_WORTH(C.COFA_TIPOORI, C.COFA_IDORI, C.COFA_ITEMORI), UNIT_WORTH(T.TIPOORI, T.IDORI, T.ITEMORI))
        from CONSOLIDADO_FALTANTES C left join REMISIONES_VENTA N on C.COFA_TIPOORI = 32 and REVT_ID = C.COFA_IDORI
        left join REMISIONES_VENTA_DETALLE D on D.REVT_ID = N.REVT_ID and RVDE_ITEM = C.COFA_ITEMORI
        left join CONSOLIDADO_FALTANTES O on O.COFA_ID = N.REVT_CONSOLIDA and O.COFA_TIPOORI in (34, 35) and O.COFA_ITEM = RVDE_ITEMORI
        left join TAKEN_BY(32, iif(O.COFA_ID is null and N.REVT_CONSOLIDA <> 0, N.REVT_ID, null), C.ARTI_COD) T
            on T.ITEM = RVDE_ITEM and T.TIPOORI in (34, 35)
        where C.COFA_ID = :LISTED order by 1 into ITEM, ARTICLE, TYPE, ID, UNITS, WORTH
    do begin
        VALUED = UNITS * WORTH;
        suspend;
    end
end^

-- What a base unit of a line costs before taxes and the foot.
create or alter function UNIT_WORTH(TYPE integer, ID integer, ITEM integer) returns double precision
as
begin
    return (select cast(L.TOTAL - coalesce(L.IVAMONTO, 0) - coalesce(CONSUMO, 0) - coalesce(INALCM, 0) as double precision)
            / nullif(BASE_UNITS(CANT, FACTOR), 0) * iif(ENMONORI = 'S', coalesce(nullif(TRM, 0), 1), 1)
        from SALES_LINES L left join SALES_DOCUMENTS D on D.TIDO_COD = L.TIDO_COD and D.ID = L.ID
        where L.TIDO_COD = :TYPE and L.ID = :ID and ITEM = :ITEM);
end^

-- What the documents of a list agree on beside their lines, in local money. GOODS is what all their lines come to without taxes; the fields
-- OTHERS_… are what further documents have charged of it already: one that was made from several notes down what it charged of each.
create or alter procedure AGREED_FEET(LISTED integer)
returns (TYPE integer, ID integer, CURRENCY integer, RATE numeric(18,4), DTOPOR numeric(18,4), DTOMONTO numeric(18,2), ADICIONAL numeric(18,2),
    EXTRA numeric(18,2), GOODS numeric(18,2), OTHERS_DTOMONTO numeric(18,2), OTHERS_ADICIONAL numeric(18,2), OTHERS_EXTRA numeric(18,2),
    OTHERS_GOODS numeric(18,2))
as
declare OWN boolean;
begin
    for select distinct TYPE, ID from AGREED_FOR(:LISTED) into TYPE, ID
    do begin
        select MONEDA, coalesce(nullif(TRM, 0), 1), ENMONORI = 'S' and coalesce(TRM, 0) <> 0, DTOPOR, DTOMONTO, ADICIONAL, EXTRA
            from SALES_DOCUMENTS where TIDO_COD = :TYPE and ID = :ID into CURRENCY, RATE, OWN, DTOPOR, DTOMONTO, ADICIONAL, EXTRA;
        GOODS = GOODS_OF(TYPE, ID);
        if (OWN) then
        begin
            DTOMONTO = DTOMONTO * RATE;
            ADICIONAL = ADICIONAL * RATE;
            EXTRA = EXTRA * RATE;
            GOODS = GOODS * RATE;
        end
        -- in the same currency it was as much of that, whatever the rate
        select coalesce(sum(PROPORTION(DTOMONTO, :RATE, THEIRS, -2)), 0), coalesce(sum(PROPORTION(ADICIONAL, :RATE, THEIRS, -2)), 0),
            coalesce(sum(PROPORTION(EXTRA, :RATE, THEIRS, -2)), 0), coalesce(sum(PROPORTION(GOODS, :RATE, THEIRS, -2)), 0)
        from (select coalesce(F.DTOMONTO, D.DTOMONTO * PART) DTOMONTO, coalesce(F.ADICIONAL, D.ADICIONAL * PART) ADICIONAL,
                coalesce(F.EXTRA, D.EXTRA * PART) EXTRA, coalesce(F.GOODS, GOODS_OF(T, I) * PART) GOODS,
                iif(MONEDA = :CURRENCY, coalesce(nullif(TRM, 0), 1), :RATE) THEIRS
            from (select T, I, PART_TAKEN(T, I, :TYPE, :ID) PART from (select COFA_TIPODES T, COFA_IDDES I from CONSOLIDADO_FALTANTES
                    where COFA_TIPOORI = :TYPE and COFA_IDORI = :ID and COFA_TIPODES in (31, 34) and COFA_CANTCR <> 0
                union select N.COFA_TIPODES, N.COFA_IDDES from CONSOLIDADO_FALTANTES O
                    join CONSOLIDADO_FALTANTES N on N.COFA_TIPOORI = 32 and N.COFA_IDORI = O.COFA_IDDES and N.COFA_TIPODES = 31 and N.COFA_CANTCR <> 0
                    where O.COFA_TIPOORI = :TYPE and O.COFA_IDORI = :ID and O.COFA_TIPODES = 32 and O.COFA_CANTCR <> 0))
            left join SALES_DOCUMENTS D on D.TIDO_COD = T and D.ID = I
            left join CHARGED_FEET F on F.TIDO_COD = T and F.ID = I and F.TIPOORI = :TYPE and F.IDORI = :ID)
        into OTHERS_DTOMONTO, OTHERS_ADICIONAL, OTHERS_EXTRA, OTHERS_GOODS;
        suspend;
    end
end^

-- What a base unit was agreed on for, and what a list asks for it today, if that is more: on the same terms, for that quantity, in that
-- currency and with VAT or without. What was made of other documents goes by theirs, unless it was lowered since: there the price may hold
-- discounts, have other taxes, or be for a part of the goods. NET is what it comes to before taxes, WHOLE also without its discounts.
create or alter procedure AGREED_AND_LISTED(TYPE integer, ID integer, ITEM integer, LIST integer, POINT integer, BRANCH integer)
returns (AGREED numeric(18,4), LISTED numeric(18,4), NET double precision, WHOLE double precision)
as
declare ARTICLE varchar(15);
declare UNIT varchar(8);
declare QUANTITY numeric(18,4);
declare FACTOR numeric(18,4);
declare RATE numeric(18,4);
declare FREE boolean;                                     -- the list's price has VAT in it, and this one hasn't
declare FROM_LIST integer;
declare FROM_ITEM integer;
declare THEIR_NET double precision;
declare THEIR_WHOLE double precision;
declare THEIR_AGREED numeric(18,4);
declare THEIR_LISTED numeric(18,4);
begin
    select L.ARTI_COD, UNIDAD, CANT, coalesce(nullif(L.FACTOR, 0), 1), D.RATE, PRUNIT / STORED, EXEMPT and IVAPORC = 0, CONSOLIDA, ITEMORI,
            cast(TOTAL - IVAMONTO - CONSUMO as double precision) / STORED / nullif(CANT * L.FACTOR, 0),
            cast(100 - DTOPORC as double precision) * (100 - coalesce(DTO1, 0)) * (100 - coalesce(DTO2, 0)) * (100 - coalesce(DTO3, 0)) / 100000000
        from (select S.*, iif(ENMONORI = 'S', 1, RATE) STORED from (select CONSOLIDA, ENMONORI, coalesce(nullif(TRM, 0), 1) RATE, IVAINC <> 'N' and CLIE_EXENTO = 'S' EXEMPT
            from SALES_DOCUMENTS D left join CLIENTES C on C.TERC_NIT = D.TERC_NIT where D.TIDO_COD = :TYPE and D.ID = :ID) S) D
        left join SALES_LINES L on L.TIDO_COD = :TYPE and L.ID = :ID and ITEM = :ITEM
        into ARTICLE, UNIT, QUANTITY, FACTOR, RATE, AGREED, FREE, FROM_LIST, FROM_ITEM, NET, WHOLE;
    WHOLE = NET / nullif(WHOLE, 0);

    select sum(UNITS * O.NET) / sum(UNITS), sum(UNITS * O.WHOLE) / sum(UNITS), sum(UNITS * O.AGREED) / sum(UNITS), sum(UNITS * O.LISTED) / sum(UNITS)
        from (select A.*, COFA_CANTCR * cast(COFA_FACTOR as double precision) UNITS
            from CONSOLIDADO_FALTANTES left join AGREED_AND_LISTED(COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI, :LIST, :POINT, :BRANCH) A on true
            where COFA_ID = :FROM_LIST and ARTI_COD = :ARTICLE and COFA_CANTCR <> 0 and (COFA_ITEM = :FROM_ITEM or :FROM_ITEM is null)) O
        into THEIR_NET, THEIR_WHOLE, THEIR_AGREED, THEIR_LISTED;
    if (NET >= THEIR_NET * 0.98 or WHOLE >= THEIR_WHOLE * 0.98) then
    begin
        AGREED = THEIR_AGREED;
        LISTED = THEIR_LISTED;
    end
    else
    begin
        select cast(iif(:FREE, PRICE_WITHOUT_VAT(:ARTICLE, PRECIO, current_date), PRECIO) as numeric(18,2))
            from PRECIO_LINEA(:ARTICLE, :UNIT, :LIST, :QUANTITY, :POINT, :RATE, :BRANCH, null, :FACTOR) into LISTED;
        LISTED = maxvalue(AGREED, coalesce(LISTED, 0)) / FACTOR;
        AGREED = AGREED / FACTOR;
    end
    suspend;
end^

-- The part of its price that a line gave away. One of several may have it in its price, and then bears no discount: theirs counts.
create or alter function GIVEN_DISCOUNT(TYPE integer, ID integer, ITEM integer) returns double precision
as
declare GIVEN double precision;
declare LISTED integer;
declare NAMED integer;
declare ARTICLE varchar(15);
begin
    select 1 - cast(100 - DTOPORC as double precision) * (100 - coalesce(DTO1, 0)) * (100 - coalesce(DTO2, 0)) * (100 - coalesce(DTO3, 0)) / 100000000,
            CONSOLIDA, ITEMORI, ARTI_COD
        from SALES_LINES L left join SALES_DOCUMENTS D on D.TIDO_COD = L.TIDO_COD and D.ID = L.ID
        where L.TIDO_COD = :TYPE and L.ID = :ID and ITEM = :ITEM into GIVEN, LISTED, NAMED, ARTICLE;
    if (GIVEN <> 0 or coalesce(LISTED, 0) = 0) then return GIVEN;
    return coalesce((select 1 - sum(WORTH) / nullif(sum(WORTH / nullif(1 - THEIRS, 0)), 0)
        from (select BASE_UNITS(COFA_CANTCR, COFA_FACTOR) UNITS, GIVEN_DISCOUNT(COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI) THEIRS,
                BASE_UNITS(COFA_CANTCR, COFA_FACTOR) * UNIT_WORTH(COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI) WORTH
            from CONSOLIDADO_FALTANTES where COFA_ID = :LISTED and ARTI_COD = :ARTICLE and COFA_CANTCR <> 0 and COFA_ITEM = coalesce(:NAMED, COFA_ITEM))
        having UNIT_WORTH(:TYPE, :ID, :ITEM) < 1.005 * sum(WORTH) / sum(UNITS)), 0);
end^

-- The part of what a document took that is of this one, by its value: for those that came by file, and so don't say it.
create or alter function PART_TAKEN(TYPE integer, ID integer, FROM_TYPE integer, FROM_ID integer) returns double precision
as
begin
    return coalesce((select nullif(sum(iif(COFA_TIPOORI = :FROM_TYPE and COFA_IDORI = :FROM_ID, COFA_CANTCR * COFA_PRUNIT, 0)), 0)
            / cast(nullif(sum(COFA_CANTCR * COFA_PRUNIT), 0) as double precision)
        from CONSOLIDADO_FALTANTES where COFA_TIPODES = :TYPE and COFA_IDDES = :ID and COFA_CANTCR <> 0), 1);
end^

create or alter function GOODS_OF(TYPE integer, ID integer) returns numeric(18,2)
as
begin
    return (select sum(TOTAL - coalesce(IVAMONTO, 0) - coalesce(CONSUMO, 0) - coalesce(INALCM, 0)) from SALES_LINES
        where TIDO_COD = :TYPE and ID = :ID);
end^

create or alter procedure FALTANTE_DOCUMENTO(TIPOORI integer, TIPODES integer, IDDOC integer)
returns (ARTI varchar(15), DES varchar(60), CANT numeric(15,4), UNIDAD varchar(8))
as
declare FACTOR numeric(18,4);
declare PIECE varchar(8);
begin
    for select L.ARTI_COD, left(L.DES, 60), STILL_HELD(:TIPOORI, :IDDOC, ITEM, :TIPODES, L.CANT, FACTOR, USADO, DEVUELTO), L.UNIDAD, FACTOR,
            ARTI_UNIDAD
        from SALES_LINES L left join ARTICULO A on A.ARTI_COD = L.ARTI_COD
        where TIDO_COD = :TIPOORI and ID = :IDDOC and L.ARTI_COD not like '.t_'
            and IS_HELD(L.CANT, STILL_HELD(:TIPOORI, :IDDOC, ITEM, :TIPODES, L.CANT, FACTOR, USADO, DEVUELTO), :TIPODES) order by ITEM
        into ARTI, DES, CANT, UNIDAD, FACTOR, PIECE
    do begin
        if (FACTOR > 1 and CANT <> round(CANT)) then
        begin
            CANT = BASE_UNITS(CANT, FACTOR);
            UNIDAD = PIECE;
        end
        suspend;
    end
end^

-- Whether an agency works with this document: its own, or one of all. A prefix of all is shared: there the point of sale tells whose it is.
create or alter function IS_FOR_AGENCY(AGENCY integer, TYPE integer, PREFIX varchar(4), POINT integer) returns boolean
as
begin
    return AGENCY = 0 or coalesce((select nullif(SUCU_ID, 0) from PREFIJOS where TIDO_COD = :TYPE and PREF_PRE = :PREFIX),
        (select SUCU_ID from PUNTO_VENTA where PTVT_ID = :POINT), 0) in (0, AGENCY);
end^

-- The customer's documents that still hold something. An invoice takes approved orders only.
create or alter procedure DOCVENTAS_X_CLIENTE(NIT varchar(20), TIPOORI integer, TIPODES integer, FECHA date, SUCURSAL varchar(10),
                                              SUCU_ID integer)
returns (PREFIJO varchar(4), NUMERO varchar(8), NEGOCIO varchar(12), VALIDEZ integer, VEND integer, ID integer, FECDOC date,
    SUBTOTAL numeric(15,2), IVA numeric(15,2), CONSUMO numeric(15,2), TOTAL numeric(15,2), SUCUR varchar(10))
as
declare RATE numeric(18,4);                               -- of quotations that stand in their own currency
begin
    for select D.PREFIJO, D.NUMERO, D.NEGOCIO, D.VALIDEZ, VEND_COD, D.ID, D.FECHA, D.TOTAL, IVAMONTO, D.SUCURSAL,
            iif(ENMONORI = 'S', TRM, 1)
        from SALES_DOCUMENTS D
        where D.TIDO_COD = :TIPOORI and D.TERC_NIT = :NIT and D.ID <> 0 and D.ANULADO = 'N' and D.FECHA <= :FECHA
            and (D.APROBADO = 'S' or :TIPODES <> 31) and (coalesce(:SUCURSAL, '') in ('', 'Todas') or D.SUCURSAL = :SUCURSAL)
            and IS_FOR_AGENCY(:SUCU_ID, :TIPOORI, D.PREFIJO, D.PTVT_ID)
            and (:TIPOORI <> 32 or :TIPODES <> 33 or not IS_INVOICED(D.ID))
            and not IS_MADE_FROM(:TIPOORI, D.ID, :TIPODES)
            and exists(select * from SALES_LINES L where L.TIDO_COD = :TIPOORI and L.ID = D.ID and ARTI_COD not like '.t_'
                and (:TIPODES = 33 or CANT <> USADO) and IS_HELD(CANT, STILL_HELD(:TIPOORI, D.ID, ITEM, :TIPODES, CANT, FACTOR, USADO, DEVUELTO), :TIPODES))
        into PREFIJO, NUMERO, NEGOCIO, VALIDEZ, VEND, ID, FECDOC, TOTAL, IVA, SUCUR, RATE
    do begin
        TOTAL = TOTAL * RATE;
        IVA = IVA * RATE;
        CONSUMO = coalesce((select sum(L.CONSUMO) from SALES_LINES L where TIDO_COD = :TIPOORI and L.ID = :ID), 0) * RATE;
        SUBTOTAL = TOTAL - IVA - CONSUMO;
        suspend;
    end
end^

-- ---- links and annulment

-- USO: the document was made from this one, ORIGEN: this one from it. Read by position, too.
create or alter procedure CRUCES_DOCUMENTOS(TIPO integer, IDDOC integer)
returns (USOORI varchar(6), TIPODES integer, ID integer, NOMTIPO varchar(8), PREFIJO varchar(4), NUMERO varchar(8), FECHA date)
as
begin
    for select L.USOORI, L.TIDO_COD, L.ID, TIDO_NOMCORTO, D.PREFIJO, D.NUMERO, D.FECHA
        from (
            select 'USO' USOORI, COFA_TIPODES TIDO_COD, COFA_IDDES ID from CONSOLIDADO_FALTANTES
                where COFA_TIPOORI = :TIPO and COFA_IDORI = :IDDOC and COFA_CANTCR <> 0
            union
            select 'ORIGEN', COFA_TIPOORI, COFA_IDORI from CONSOLIDADO_FALTANTES
                where COFA_TIPODES = :TIPO and COFA_IDDES = :IDDOC and COFA_CANTCR <> 0
            union
            select 'USO', 37, RUTE_ID from RUTERO_DETALLE where :TIPO = 31 and RUTD_FACTID = :IDDOC and RUTD_ANULADO = 'N'
            union
            select 'USO', T, I from SETTLED_DOCUMENTS where RUTE_ID = :IDDOC and :TIPO = 37
            union
            select 'ORIGEN', 31, RUTD_FACTID from RUTERO_DETALLE where :TIPO = 37 and RUTE_ID = :IDDOC
            union
            select 'ORIGEN', 37, RUTE_ID from SETTLED_DOCUMENTS where T = :TIPO and I = :IDDOC
            union
            select 'USO', 61, BOPA_IDRDC from BONOS_PAGO where BONO_TIPOREF = :TIPO and BOPA_FACTURA = :IDDOC and BOPA_IDRDC <> 0
        ) L
        left join LINKED_DOCUMENTS D on D.TIDO_COD = L.TIDO_COD and D.ID = L.ID
        left join TIPO_DOCUMENTO T on T.TIDO_COD = L.TIDO_COD
        where D.ANULADO = 'N'
        into USOORI, TIPODES, ID, NOMTIPO, PREFIJO, NUMERO, FECHA
    do suspend;
end^

-- What was made from a document, and keeps it from being annulled. A route sheet that is settled leaves its invoices free.
create or alter procedure BUILT_ON(TYPE integer, ID integer) returns (TIPODES integer, IDDES integer, NAME varchar(40))
as
begin
    for select TIPODES, C.ID, trim(NOMTIPO) || ' ' || PREFIJO || NUMERO from CRUCES_DOCUMENTOS(:TYPE, :ID) C
        where USOORI = 'USO' and (TIPODES <> 37 or exists(select * from RUTERO where RUTE_ID = C.ID and RUTE_CERRADO is distinct from 'S'))
        into TIPODES, IDDES, NAME
    do suspend;
end^

-- A customer's last purchase is that of his last valid invoice.
create or alter procedure FORGET_PURCHASE(INVOICE integer)
as
declare NIT varchar(20);
declare DATED date;
begin
    select C.TERC_NIT, FACT_FECHA from FACTURAS F join CLIENTES C on C.TERC_NIT = F.TERC_NIT and CLIE_ULTVTA = FACT_FECHA where FACT_ID = :INVOICE
        into NIT, DATED;
    if (NIT is null) then exit;
    update CLIENTES set CLIE_ULTVTA = (select first 1 FACT_FECHA from FACTURAS
            where TERC_NIT = :NIT and FACT_FECHA <= :DATED and FACT_ID > 0 and FACT_ANULADO = 'N' order by FACT_FECHA desc, FACT_ID desc)
        where TERC_NIT = :NIT;
end^

-- What a document did is undone when it is annulled, unless another one is built on it.
create or alter procedure TAKE_BACK(TYPE integer, ID integer)
as
declare BUILT_ON_IT varchar(40);
declare ARTICLE varchar(15);
begin
    if (TYPE = 37) then update RUTERO_DETALLE set RUTD_ANULADO = 'S' where RUTE_ID = :ID and RUTD_ANULADO = 'N';
    -- a route sheet that is settled stays as long as what it has made
    if (TYPE between 31 and 35 or TYPE = 37 and exists(select * from RUTERO where RUTE_ID = :ID and RUTE_CERRADO = 'S')) then
        select first 1 NAME from BUILT_ON(:TYPE, :ID) where TIPODES not in (43, 62) into BUILT_ON_IT;
    if (TYPE = 32 and BUILT_ON_IT is null) then           -- goods that left by it came back by their invoice
        select first 1 'devolución ' || V.PREF_PRE || DEVT_NUMERO from (select distinct COFA_IDORI INVOICE from CONSOLIDADO_FALTANTES
                where COFA_TIPODES = 32 and COFA_IDDES = :ID and COFA_TIPOORI = 31 and COFA_CANTCR <> 0)
            join DEVOLUCIONES_VENTAS V on DEVT_FACTID = INVOICE and DEVT_ANULADO = 'N' and DEVT_ID <> 0
                and exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 33 and MVAR_IDREF = DEVT_ID)
            where NEEDS_NOTE(INVOICE, :ID) order by DEVT_ID desc into BUILT_ON_IT;
    if (BUILT_ON_IT is not null) then exception RULE 'No se puede anular '
        || decode(TYPE, 31, 'la factura', 32, 'la remisión', 33, 'la devolución', 34, 'el pedido', 37, 'el rutero', 'la Cotización')
        || ' ya que fue ' || iif(TYPE in (34, 37), 'utilizado', 'utilizada') || ' en: ' || BUILT_ON_IT;

    update MOVIMIENTO_ARTICULO set MVAR_ANULADO = 'S' where MVAR_TIPODOC = :TYPE and MVAR_IDREF = :ID and MVAR_ANULADO = 'N';
    update MOVIMIENTO_CLIENTES set MVCL_ANULADO = 'S' where MVCL_ANULADO = 'N' and (MVCL_TIPOREF = :TYPE and MVCL_IDREF = :ID
        or :TYPE = 33 and MVCL_TIPOREF in (61, 68) and MVCL_TIPODOC = 33 and MVCL_IDDOC = :ID);
    if (TYPE = 33 or TYPE in (31, 32) and exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = :TYPE and MVAR_IDREF = :ID and MVAR_CANT > 0)) then
        select ARTICLE from LACKING_ARTICLE(:TYPE, :ID, 'S') into ARTICLE;
    if (ARTICLE is not null) then exception RULE 'No se puede anular ' || decode(TYPE, 31, 'la factura', 32, 'la remisión', 'la devolución')
        || ': el artículo ' || ARTICLE || ' ya se volvió a vender.';
    update CONSOLIDADO_FALTANTES set COFA_CANTCR = 0, COFA_OK = 'N'
        where COFA_TIPODES = :TYPE and COFA_IDDES = :ID and COFA_CANTCR <> 0;
    if (TYPE <> 81 or not REDEEMS('C', ID)) then execute procedure ANULE_CONTABILIDAD(TYPE, ID);
    if (TYPE = 31) then
    begin
        execute procedure CROSS_ADVANCES(ID);
        execute procedure FORGET_PURCHASE(ID);
    end
    if (TYPE in (31, 33)) then execute procedure TAKE_BACK_GIFTS(TYPE, ID);
    if (TYPE in (31, 33, 61, 81)) then execute procedure TAKE_BACK_POINTS(TYPE, ID);
    if (TYPE = 33) then                                   -- the truck that brought it is still being settled
        update RUTERO_DETALLE set RUTD_DEVID = null, RUTD_VRDEV = 0 where RUTD_DEVID = :ID
            and exists(select * from RUTERO R where R.RUTE_ID = RUTERO_DETALLE.RUTE_ID and RUTE_CERRADO is distinct from 'S');
    if (TYPE = 61) then
    begin
        execute procedure KEEP_SPENT_ADVANCES(ID);
        execute procedure RELEASE_PAYMENT(ID, null, null, null);
        execute procedure CREDIT_WHOLE_RETURNS(ID);
    end
end^

set term ; ^
