-- Print layouts. Positions count on a grid of 1500 across and 2000 down, whatever the paper.
-- The procedures below put a page together; the last file of layouts drops them.
--   PLACE    H before the lines of the document, T after them, L on each line
--   font     L light, M medium

set term ^ ;

create procedure LAYOUT(KIND integer, PREFIX varchar(6), WIDE numeric(15,2), HIGH numeric(15,2), LINES integer, PITCH integer)
as
begin
    insert into FORMATOS (TIDO_COD, PREF_PRE, FORM_IMPRE, FORM_PAPELAN, FORM_PAPELAL, FORM_NROITEMS, FORM_ENTRELINEA, FORM_PAGINAS,
        FORM_FONT, FORM_FSIZE) values (:KIND, :PREFIX, 'Predeterminada', :WIDE, :HIGH, :LINES, :PITCH, 'S', 'Roboto', 8);
end^

-- data item | x | y | characters, or # and the decimals of a number | size | font | D: ends at x, V: moves down with the lines
create procedure ITEMS(KIND integer, PREFIX varchar(6), PLACE char(1), ROWSET varchar(8191) character set UTF8)
as
begin
    insert into FORMATO_DATOS (TIDO_COD, PREF_PRE, DAFO_ITEM, DAFO_DATO, DAFO_IMPRIME, DAFO_POSX, DAFO_POSY, DAFO_LONG, DAFO_FORMATO,
        DAFO_FSIZE, DAFO_FONT, DAFO_REPITE, DAFO_LIQUIDA, DAFO_POSYVAR, DAFO_JUSTIFICA, DAFO_CORTARPALABRAS)
    select :KIND, :PREFIX, (select coalesce(max(DAFO_ITEM), 0) from FORMATO_DATOS where TIDO_COD = :KIND and PREF_PRE = :PREFIX) + FILA,
        C1, 'S', C2, C3, iif(C4 starting '#', null, C4), iif(C4 starting '#', substring(C4 from 2), null),
        C5, decode(C6, 'M', 'Roboto Medium', 'L', 'Roboto Light'), iif(:PLACE = 'L', 'S', 'N'), iif(:PLACE = 'T', 'S', 'N'),
        iif(C7 containing 'V', 'S', 'N'), iif(C7 containing 'D', 'D', 'I'), 'N'
    from FILAS(:ROWSET);
end^

-- text | x | y | size | font | D: ends near x
create procedure TEXTS(KIND integer, PREFIX varchar(6), PLACE char(1), ROWSET varchar(8191) character set UTF8)
as
begin
    insert into FORMATO_LINEAS (TIDO_COD, PREF_PRE, FOLI_ITEM, FOLI_TIPO, FOLI_CADENA, FOLI_POSX, FOLI_POSY, FOLI_FSIZE, FOLI_FONT, FOLI_LIQUIDA)
    select :KIND, :PREFIX, (select coalesce(max(FOLI_ITEM), 0) from FORMATO_LINEAS where TIDO_COD = :KIND and PREF_PRE = :PREFIX) + FILA,
        'T', C1, cast(C2 as integer) - iif(C6 = 'D', cast(C4 as integer) * (0.68 * char_length(C1) + 0.88 * char_length(replace(replace(C1, '.', ''), 'I', ''))), 0), C3, C4,
        decode(C5, 'M', 'Roboto Medium', 'L', 'Roboto Light'), iif(:PLACE = 'T', 'S', 'N')
    from FILAS(:ROWSET);
end^

-- L line, C box, or a colour that fills | x | y | width | height. A filled box is a picture of one dot.
create procedure SHAPES(KIND integer, PREFIX varchar(6), PLACE char(1), ROWSET varchar(8191) character set UTF8)
as
begin
    insert into FORMATO_LINEAS (TIDO_COD, PREF_PRE, FOLI_ITEM, FOLI_TIPO, FOLI_POSX, FOLI_POSY, FOLI_X, FOLI_Y, FOLI_LIQUIDA, FOLI_IMAGEN)
    select :KIND, :PREFIX, (select coalesce(max(FOLI_ITEM), 0) from FORMATO_LINEAS where TIDO_COD = :KIND and PREF_PRE = :PREFIX) + FILA,
        iif(char_length(C1) = 1, C1, 'G'), C2, C3, C4, C5, iif(:PLACE = 'T', 'S', 'N'),
        iif(char_length(C1) = 1, null, x'424D3A0000000000000036000000280000000100000001000000010018000000000004000000130B0000130B00000000000000000000'
            || decode(C1, 'tint', x'E3F4FC00', 'gold', x'1EA8E600', 'grey', x'D0D6D900', 'deep', x'A9DDF900'))
    from FILAS(:ROWSET);
end^

-- A value under its label: label | data item | x | y | characters
create procedure FIELDS(KIND integer, PREFIX varchar(6), ROWSET varchar(8191) character set UTF8)
as
declare LABEL varchar(60) character set UTF8;
declare ITEM varchar(60);
declare X integer;
declare Y integer;
declare LENGTH varchar(5);
begin
    for select C1, C2, C3, C4, C5 from FILAS(:ROWSET) into LABEL, ITEM, X, Y, LENGTH
    do begin
        if (LABEL is not null) then execute procedure TEXTS(KIND, PREFIX, 'H', LABEL || '|' || X || '|' || Y || '|6|L');
        execute procedure ITEMS(KIND, PREFIX, 'H', ITEM || '|' || X || '|' || (Y + 27) || '|' || LENGTH || '|9');
    end
end^

-- The table of lines: title | data item | x | characters or # and decimals. Numbers and their titles end at x.
create procedure COLUMNS(KIND integer, PREFIX varchar(6), Y integer, ROWSET varchar(8191) character set UTF8)
as
declare TITLE varchar(60) character set UTF8;
declare ITEM varchar(60);
declare X integer;
declare SHAPE varchar(5);
begin
    execute procedure SHAPES(KIND, PREFIX, 'H', 'tint | 90 | ' || Y || ' | 1320 | 44
        gold | 90 | ' || (Y + 42) || ' | 1320 | 3');
    for select C1, C2, C3, C4 from FILAS(:ROWSET) into TITLE, ITEM, X, SHAPE
    do begin
        if (TITLE is not null) then
            execute procedure TEXTS(KIND, PREFIX, 'H', TITLE || '|' || X || '|' || (Y + 28) || '|7|M|' || iif(SHAPE starting '#', 'D', ''));
        execute procedure ITEMS(KIND, PREFIX, 'L', ITEM || '|' || X || '|' || (Y + 78) || '|' || SHAPE);
    end
end^

create procedure LETTERHEAD(KIND integer, PREFIX varchar(6), TITLE varchar(60) character set UTF8)
as
begin
    execute procedure ITEMS(KIND, PREFIX, 'H', '
        LOGO COMPANIA     |   90 |  90 | 170
        NOMBRE COMPANIA   |  285 | 128 |  60 | 14 | M
        ENCABEZA COMPANIA |  285 | 161 |  90 |  8 | L
        NIT COMPANIA      |  326 | 199 |  20 |  9 | M
        DIR COMPANIA      |  285 | 228 |  70 |  8
        TELS COMPANIA     |  285 | 255 |  70 |  8
        PREFIJO           | 1200 | 181 |   4 | 17 | M | D
        NUMERO            | 1395 | 181 |   8 | 17 | M | D
    ');
    execute procedure SHAPES(KIND, PREFIX, 'H', '
        tint | 1050 |  90 | 360 | 122
        gold | 1050 | 208 | 360 |   4
    ');
    execute procedure TEXTS(KIND, PREFIX, 'H', TITLE || ' | 1066 | 122 | 9 | M
        NIT | 285 | 199 | 9 | L');
end^

-- Sums under one another, the last one set off: label | data item | size
create procedure TOTALS(KIND integer, PREFIX varchar(6), Y integer, ROWSET varchar(8191) character set UTF8)
as
declare LABEL varchar(60) character set UTF8;
declare ITEM varchar(60);
declare REST integer;
begin
    select count(*) from FILAS(:ROWSET) into REST;
    for select C1, C2 from FILAS(:ROWSET) into LABEL, ITEM
    do begin
        REST = REST - 1;
        if (REST = 0) then
        begin
            Y = Y + 18;
            execute procedure SHAPES(KIND, PREFIX, 'H', 'tint | 960 | ' || (Y - 32) || ' | 450 | 52
                gold | 960 | ' || (Y + 18) || ' | 450 | 3');
        end
        execute procedure TEXTS(KIND, PREFIX, 'H', LABEL || '| 975 |' || Y || iif(REST = 0, '| 10 | M', '| 8'));
        execute procedure ITEMS(KIND, PREFIX, 'T', ITEM || '| 1400 |' || Y || iif(REST = 0, '| #0 | 12 | M', '| #0 | 8'));
        Y = Y + 32;
    end
    update FORMATO_DATOS set DAFO_LONG = 5 where TIDO_COD = :KIND and PREF_PRE = :PREFIX and DAFO_DATO = :ITEM;      -- PASAN
end^

set term ; ^
