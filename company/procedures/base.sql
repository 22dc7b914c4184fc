-- What the procedures and triggers of every area share.
--
-- Values:
--   ROUND_TO(AMOUNT, CODE)     AMOUNT to a multiple of 10 to the power CODE, exact halves to the even neighbour;
--                             code 5 means to the fifty. Firebird's own ROUND takes halves away from zero.
--   PROPORTION(AMOUNT, PART, WHOLE, CODE)
--                             AMOUNT * PART / WHOLE, rounded once, and like that
--   HAS_RATE(RATE)            whether a document is in another currency, which has cents. The program asks Sale::hasRate()
--   NIT_DIGIT(NIT)            check digit of a NIT; null when it isn't made of 15 digits at most
--   NEXT_NUMBER(NUMBER)       the document number after this one, just as wide; refused after 999999 or longer nines
--   FREE_NUMBER(TYPE, PREFIX) the number that a document of this prefix gets now, also where people number by hand; others wait
--   SETTING(MODULE, CATEGORY, PROPERTY)
--                             what CONFIGURACION holds; null when it has no such setting
--
-- Declarations create the triggers of a table from one pattern; triggers/base.sql uses them:
--   DECLARE_KEY(TABLE, KEY)   a row that comes without a key, or with key 0, takes the next one of ID_<table>
--   DECLARE_ITEM(TABLE, OWNER, ITEM)
--                             a row whose item is taken already gets the next one of its owner
--   DECLARE_AUDIT(TABLE, TYPE, KEY, CODE)
--                             AUDITORIA learns of every row that is inserted, changed, annulled or deleted; KEY is
--                             null for master data, which is known by its code. What an annulled or deleted document
--                             has done is taken back (TAKE_BACK)
--   DECLARE_DOCUMENT(TABLE, TYPE, KEY, PREFIX, NUMBER)
--                             the same, and storing a document confirms its number and moves PREFIJOS on; a prefix that documents
--                             bear stays
-- In TYPE and CODE a column is written as @COLUMN. A document with key 0 or less is still being made: it passes all of
-- these untouched, and counts as inserted when it gets its real key.
--
--   RAISE_SEQUENCES           lifts every sequence ID_<table> to the highest key stored, after data came with keys
--   MEASURE_INDEXES           tells Firebird how well each index tells rows apart, so that it chooses the right one; to be
--                             run when much data came
--
-- Where a query says COLUMN + 0, or COLUMN || '', Firebird would choose that column's index, which is the slow way: this keeps it from doing
-- so. Only MVAR_FECHA + 0 has an index of its own.

set term ^ ;

create or alter function HAS_RATE(RATE numeric(18, 4)) returns boolean
as
begin
    return coalesce(RATE, 0) not in (0, 1);
end^

create or alter function ROUND_TO(AMOUNT numeric(18, 6), CODE smallint) returns numeric(18, 4)
as
declare STEP numeric(18, 6);
declare STEPS bigint;
declare REST numeric(18, 6);
begin
    if (CODE = 5) then return ROUND_TO(AMOUNT * 2, 2) / 2;
    STEP = power(10, CODE);
    STEPS = floor(cast(AMOUNT as double precision) / STEP);
    REST = AMOUNT - STEPS * STEP;
    if (REST * 2 > STEP or (REST * 2 = STEP and mod(STEPS, 2) <> 0)) then STEPS = STEPS + 1;
    return STEPS * STEP;
end^

create or alter function PROPORTION(AMOUNT numeric(18, 4), PART numeric(18, 4), WHOLE numeric(18, 4), CODE smallint) returns numeric(18, 4)
as
declare A bigint;
declare P bigint;
declare W bigint;
declare DIGITS varchar(19);
declare PLACE smallint = 1;
declare UNITS bigint = 0;
declare REST bigint = 0;
declare STEP bigint;
declare HALF smallint;
begin
    if (AMOUNT = 0 or PART = 0) then return 0;
    A = abs(AMOUNT) * 10000;
    W = abs(WHOLE) * 10000;
    P = abs(PART) * 10000;
    if (cast(A as double precision) * P < 9e18) then
    begin
        UNITS = A * P / W;
        REST = mod(A * P, W);
    end
    else                                                  -- the product has no room
    begin
        DIGITS = P;
        while (PLACE <= char_length(DIGITS)) do
        begin
            REST = REST * 10 + A * cast(substring(DIGITS from PLACE for 1) as smallint);
            UNITS = UNITS * 10 + REST / W;
            REST = mod(REST, W);
            PLACE = PLACE + 1;
        end
    end
    STEP = power(10, maxvalue(CODE, -4) + 4);
    HALF = iif(STEP = 1, sign(REST * 2 - W), coalesce(nullif(sign(mod(UNITS, STEP) * 2 - STEP), 0), sign(REST)));
    UNITS = UNITS / STEP;
    if (HALF > 0 or (HALF = 0 and mod(UNITS, 2) = 1)) then UNITS = UNITS + 1;
    return sign(AMOUNT) * sign(PART) * sign(WHOLE) * UNITS * STEP * 0.0001;
end^

create or alter function NIT_DIGIT(NIT varchar(20)) returns smallint
as
declare WEIGHTS varchar(30) = '030713171923293741434753596771';
declare PLACE smallint = 0;
declare TOTAL integer = 0;
begin
    if (NIT not similar to '[0-9]{0,15}') then return null;
    while (PLACE < char_length(NIT)) do
    begin
        TOTAL = TOTAL + cast(substring(NIT from char_length(NIT) - PLACE for 1) as smallint)
                      * cast(substring(WEIGHTS from PLACE * 2 + 1 for 2) as smallint);
        PLACE = PLACE + 1;
    end
    TOTAL = mod(TOTAL, 11);
    return iif(TOTAL < 2, TOTAL, 11 - TOTAL);
end^

create or alter function NEXT_NUMBER(NUMBER varchar(10)) returns varchar(10)
as
declare FOLLOWING varchar(10);
begin
    FOLLOWING = cast(NUMBER as bigint) + 1;
    if (char_length(FOLLOWING) > maxvalue(6, char_length(NUMBER))) then
        exception RULE 'El prefijo agotó sus números: el ' || NUMBER || ' es el último. Defina otro prefijo.';
    return lpad(FOLLOWING, maxvalue(char_length(NUMBER), char_length(FOLLOWING)), '0');
end^

create or alter function FREE_NUMBER(TYPE integer, PREFIX varchar(4)) returns varchar(8)
as
declare NUMBER varchar(8);
begin
    select PREF_ACTUAL from PREFIJOS where TIDO_COD = :TYPE and PREF_PRE = :PREFIX with lock into NUMBER;
    return NUMBER;
end^

create or alter function SETTING(MODULE varchar(60), CATEGORY varchar(60), PROPERTY varchar(100)) returns varchar(255)
as
begin
    return (select CONF_VALOR from CONFIGURACION
        where CONF_MODULO = :MODULE and CONF_CATEGORIA = :CATEGORY and CONF_PROPIEDAD = :PROPERTY);
end^

create or alter procedure DECLARE_KEY(TABLE_NAME varchar(31), KEY_COLUMN varchar(31))
as
begin
    execute statement replace(replace(
        'create or alter trigger KEY_<table> for <table> before insert position 0 as
        begin
            if (coalesce(new.<key>, 0) = 0) then new.<key> = next value for ID_<table>;
        end', '<table>', TABLE_NAME), '<key>', KEY_COLUMN);
end^

create or alter procedure DECLARE_ITEM(TABLE_NAME varchar(31), OWNER_COLUMN varchar(31), ITEM_COLUMN varchar(31))
as
begin
    execute statement replace(replace(replace(
        'create or alter trigger ITEM_<table> for <table> before insert position 0 as
        begin
            if (new.<item> is null or exists(select 1 from <table> where <owner> = new.<owner> and <item> = new.<item>)) then
                new.<item> = (select coalesce(max(<item>), 0) + 1 from <table> where <owner> = new.<owner>);
        end', '<table>', TABLE_NAME), '<owner>', OWNER_COLUMN), '<item>', ITEM_COLUMN);
end^

create or alter procedure DECLARE_AUDIT(TABLE_NAME varchar(31), DOCUMENT_TYPE varchar(31), KEY_COLUMN varchar(31),
                                        CODE varchar(100))
as
declare BODY varchar(16000);
declare CHANGED varchar(12000);
declare ANNULLED varchar(200);
begin
    select list('old.' || trim(RDB$FIELD_NAME) || ' is distinct from new.' || trim(RDB$FIELD_NAME), ' or ')
        from RDB$RELATION_FIELDS
        where RDB$RELATION_NAME = :TABLE_NAME and trim(RDB$FIELD_NAME) not similar to '%(TRANSMIT|NROCOPIA|NUMOK|ULTVTA)'
        into CHANGED;
    select 'new.' || trim(RDB$FIELD_NAME) || ' = ''S'' and old.' || trim(RDB$FIELD_NAME) || ' is distinct from ''S'''
        from RDB$RELATION_FIELDS where RDB$RELATION_NAME = :TABLE_NAME and trim(RDB$FIELD_NAME) like '%ANULADO'
        into ANNULLED;

    BODY = 'create or alter trigger AUDIT_<table> for <table> after insert or update or delete position 100 as
        declare OPERATION char(1);
        begin
            if (<editing>) then exit;
            if (deleting) then OPERATION = ''D'';
            else if (<arriving>) then OPERATION = ''I'';
            else if (<annulled>) then OPERATION = ''A'';
            else if (<changed>) then OPERATION = ''U'';
            else exit;
            insert into AUDITORIA (TIDO_COD, AUDI_IDDOC, AUDI_OPER, AUDI_COD)
                values (iif(deleting, <oldtype>, <newtype>), <id>, :OPERATION, iif(deleting, <oldcode>, <newcode>));
            if (OPERATION in (''A'', ''D'') and <id> <> 0) then execute procedure TAKE_BACK(iif(deleting, <oldtype>, <newtype>), <id>);
        end';
    BODY = replace(BODY, '<editing>', iif(KEY_COLUMN is null, 'false', '<id> <= 0'));
    BODY = replace(BODY, '<arriving>', iif(KEY_COLUMN is null, 'inserting', 'inserting or old.<key> <= 0'));
    BODY = replace(BODY, '<id>', iif(KEY_COLUMN is null, '0', 'coalesce(new.<key>, old.<key>)'));
    BODY = replace(BODY, '<key>', coalesce(KEY_COLUMN, ''));
    BODY = replace(BODY, '<annulled>', coalesce(ANNULLED, 'false'));
    BODY = replace(BODY, '<changed>', CHANGED);
    BODY = replace(BODY, '<oldtype>', replace(DOCUMENT_TYPE, '@', 'old.'));
    BODY = replace(BODY, '<newtype>', replace(DOCUMENT_TYPE, '@', 'new.'));
    BODY = replace(BODY, '<oldcode>', replace(CODE, '@', 'old.'));
    BODY = replace(BODY, '<newcode>', replace(CODE, '@', 'new.'));
    execute statement replace(BODY, '<table>', TABLE_NAME);
end^

create or alter procedure DECLARE_DOCUMENT(TABLE_NAME varchar(31), DOCUMENT_TYPE varchar(31), KEY_COLUMN varchar(31),
                                           PREFIX_COLUMN varchar(31), NUMBER_COLUMN varchar(31))
as
declare BODY varchar(4000);
begin
    execute procedure DECLARE_AUDIT(TABLE_NAME, DOCUMENT_TYPE, KEY_COLUMN, '@' || PREFIX_COLUMN || ' || @' || NUMBER_COLUMN);
    update or insert into DOCUMENT_TABLES (TABLE_NAME, DOCUMENT_TYPE, PREFIX_COLUMN)
        values (:TABLE_NAME, :DOCUMENT_TYPE, :PREFIX_COLUMN);

    -- The lock comes first: who saves at the same time waits there, and then reads the number that is really free.
    BODY = 'create or alter trigger NUMBER_<table> for <table> before insert or update position 0 as
        declare FREE_NUMBER varchar(10);
        declare AUTOMATIC char(1);
        begin
            if (new.<key> <= 0 or old.<key> > 0) then exit;
            <confirm>
            select PREF_ACTUAL, PREF_AUTO from PREFIJOS where TIDO_COD = <type> and PREF_PRE = new.<prefix>
                with lock into FREE_NUMBER, AUTOMATIC;
            if (FREE_NUMBER is null or FREE_NUMBER not similar to ''[0-9]+'') then exit;
            if (AUTOMATIC = ''S'' and (coalesce(new.<number>, '''') = '''' or exists(select 1 from <table>
                    where <prefix> = new.<prefix> and <number> = new.<number> and <key> is distinct from old.<key>))) then
            begin
                while (exists(select 1 from <table> where <prefix> = new.<prefix> and <number> = :FREE_NUMBER)) do
                    FREE_NUMBER = NEXT_NUMBER(FREE_NUMBER);
                new.<number> = FREE_NUMBER;
            end
            -- the next one, also after it was set back to numbers that documents have
            while (new.<number> = FREE_NUMBER or exists(select 1 from <table> where <prefix> = new.<prefix> and <number> = :FREE_NUMBER)) do
                FREE_NUMBER = NEXT_NUMBER(FREE_NUMBER);
            update PREFIJOS set PREF_ACTUAL = :FREE_NUMBER where TIDO_COD = <type> and PREF_PRE = new.<prefix> and PREF_ACTUAL <> :FREE_NUMBER;
        end';
    BODY = replace(BODY, '<confirm>', iif(exists(select 1 from RDB$RELATION_FIELDS
        where RDB$RELATION_NAME = :TABLE_NAME and RDB$FIELD_NAME = 'NUMOK'), 'new.NUMOK = ''S'';', ''));
    BODY = replace(BODY, '<type>', replace(DOCUMENT_TYPE, '@', 'new.'));
    BODY = replace(BODY, '<key>', KEY_COLUMN);
    BODY = replace(BODY, '<prefix>', PREFIX_COLUMN);
    BODY = replace(BODY, '<number>', NUMBER_COLUMN);
    execute statement replace(BODY, '<table>', TABLE_NAME);
end^

create or alter procedure RAISE_SEQUENCES
as
declare TABLE_NAME varchar(31);
declare KEY_COLUMN varchar(31);
declare HIGHEST integer;
begin
    for select trim(C.RDB$RELATION_NAME), trim(S.RDB$FIELD_NAME)
        from RDB$GENERATORS G
        join RDB$RELATION_CONSTRAINTS C on G.RDB$GENERATOR_NAME = 'ID_' || C.RDB$RELATION_NAME
        join RDB$INDEX_SEGMENTS S on S.RDB$INDEX_NAME = C.RDB$INDEX_NAME
        where C.RDB$CONSTRAINT_TYPE = 'PRIMARY KEY'
        into TABLE_NAME, KEY_COLUMN
    do begin
        execute statement 'select max(' || KEY_COLUMN || ') from ' || TABLE_NAME into HIGHEST;
        execute statement replace('select gen_id(ID_@, maxvalue(0, ' || coalesce(HIGHEST, 0)
            || ' - gen_id(ID_@, 0))) from RDB$DATABASE', '@', TABLE_NAME) into HIGHEST;
    end
end^

create or alter procedure MEASURE_INDEXES
as
declare INDEX_NAME varchar(31);
begin
    for select trim(RDB$INDEX_NAME) from RDB$INDICES where RDB$SYSTEM_FLAG = 0 into INDEX_NAME
    do execute statement 'set statistics index ' || INDEX_NAME;
end^

set term ; ^
