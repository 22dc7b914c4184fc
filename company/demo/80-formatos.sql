-- Print layouts. Positions count on a grid of 1500 across and 2000 down, whatever the paper.
-- The procedures below put a page together; the last file of layouts drops them. They share these words:
--   PLACE     H before the lines of the document, T after them, L on each line
--   font      M medium, L light, B bars
--   C1, D2…   a cell of the page's head: columns A to E, rows 0 to 3

set term ^ ;

create function FONT(LETTER char(1)) returns varchar(60)
as
begin
    return decode(LETTER, 'M', 'Roboto Medium', 'L', 'Roboto Light', 'B', 'Libre Barcode 39');
end^

create procedure LAYOUT(KIND integer, PREFIX varchar(6), WIDE numeric(15,2), HIGH numeric(15,2), LINES integer, PITCH integer)
as
begin
    insert into FORMATOS (TIDO_COD, PREF_PRE, FORM_IMPRE, FORM_PAPELAN, FORM_PAPELAL, FORM_NROITEMS, FORM_ENTRELINEA, FORM_PAGINAS,
        FORM_FONT, FORM_FSIZE) values (:KIND, :PREFIX, 'Predeterminada', :WIDE, :HIGH, :LINES, :PITCH, 'S', 'Roboto', 8);
end^

-- data item | x | y | characters, or # and the decimals of a number | size | font | V: moves down with the lines
-- #-3 is three decimals, or none when the number is whole. Texts begin at x: some prints know nothing else.
create procedure ITEMS(KIND integer, PREFIX varchar(6), PLACE char(1), ROWSET varchar(8191) character set UTF8)
as
begin
    insert into FORMATO_DATOS (TIDO_COD, PREF_PRE, DAFO_ITEM, DAFO_DATO, DAFO_IMPRIME, DAFO_POSX, DAFO_POSY, DAFO_LONG, DAFO_FORMATO,
        DAFO_FSIZE, DAFO_FONT, DAFO_REPITE, DAFO_LIQUIDA, DAFO_POSYVAR, DAFO_JUSTIFICA, DAFO_CORTARPALABRAS)
    select :KIND, :PREFIX, (select coalesce(max(DAFO_ITEM), 0) from FORMATO_DATOS where TIDO_COD = :KIND and PREF_PRE = :PREFIX) + FILA,
        C1, 'S', C2, C3, iif(C4 starting '#', null, C4), iif(C4 starting '#', substring(C4 from 2), null),
        C5, FONT(C6), iif(:PLACE = 'L', 'S', 'N'), iif(:PLACE = 'T', 'S', 'N'),
        iif(C7 = 'V', 'S', 'N'), 'I', 'N'
    from FILAS(:ROWSET);
end^

-- text | x | y | size | font | D: ends near x
create procedure TEXTS(KIND integer, PREFIX varchar(6), PLACE char(1), ROWSET varchar(8191) character set UTF8)
as
begin
    insert into FORMATO_LINEAS (TIDO_COD, PREF_PRE, FOLI_ITEM, FOLI_TIPO, FOLI_CADENA, FOLI_POSX, FOLI_POSY, FOLI_FSIZE, FOLI_FONT, FOLI_LIQUIDA)
    select :KIND, :PREFIX, (select coalesce(max(FOLI_ITEM), 0) from FORMATO_LINEAS where TIDO_COD = :KIND and PREF_PRE = :PREFIX) + FILA,
        'T', C1, cast(C2 as integer) - iif(C6 = 'D', cast(C4 as integer)
            * (0.68 * char_length(C1) + 0.88 * char_length(replace(replace(C1, '.', ''), 'I', ''))), 0),
        C3, C4, FONT(C5), iif(:PLACE = 'T', 'S', 'N')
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
            || decode(C1, 'tint', x'E3F4FC00', 'gold', x'1EA8E600', 'grey', x'D0D6D900'))
    from FILAS(:ROWSET);
end^

-- ---- the letter page of most documents

create procedure DOCUMENT(KIND integer, TITLE varchar(60) character set UTF8)
as
begin
    execute procedure LAYOUT(KIND, '0000', 8.5, 11, 22, 38);
    execute procedure SHAPES(KIND, '0000', 'H', '
        tint | 1050 |   90 | 360 | 122
        gold | 1050 |  208 | 360 |   4
        grey |   90 | 1880 | 1320 |  2
    ');
    execute procedure TEXTS(KIND, '0000', 'H', TITLE || ' | 1066 | 122 | 9 | M
        NIT    |  285 |  180 | 9 | L
        Página | 1330 | 1906 | 7 | L
    ');
    execute procedure ITEMS(KIND, '0000', 'H', '
        LOGO COMPANIA     |   90 |   90 | 170
        ENCABEZA COMPANIA |  285 |  135 |  80 | 14 | M
        NIT COMPANIA      |  326 |  180 |  20 |  9 | M
        DIR COMPANIA      |  285 |  212 |  70 |  8
        TELS COMPANIA     |  285 |  242 |  70 |  8
        PREFIJO           | 1066 |  181 |   4 | 17 | M
        NUMERO            | 1208 |  181 |   8 | 17 | M
        NUMERO PAGINA     | 1395 | 1906 |   3 |  7 | M
    ');
end^

-- A value under its label: label | data item | cell | characters
create procedure FIELDS(KIND integer, ROWSET varchar(8191) character set UTF8)
as
declare LABEL varchar(60) character set UTF8;
declare ITEM varchar(60);
declare X integer;
declare Y integer;
declare SHAPE varchar(5);
begin
    for select C1, C2, decode(left(C3, 1), 'A', 90, 'B', 420, 'C', 740, 'D', 1066, 'E', 1240), 250 + 72 * right(C3, 1), C4 from FILAS(:ROWSET)
        into LABEL, ITEM, X, Y, SHAPE
    do begin
        execute procedure TEXTS(KIND, '0000', 'H', LABEL || '|' || X || '|' || Y || '|6|L');
        execute procedure ITEMS(KIND, '0000', 'H', ITEM || '|' || (X + iif(SHAPE starting '#', 60, 0)) || '|' || (Y + 27) || '|' || SHAPE || '|9');
    end
end^

-- The table of lines: title | data item | x | characters or # and decimals | size. Numbers and their titles end at x.
create procedure COLUMNS(KIND integer, Y integer, ROWSET varchar(8191) character set UTF8)
as
declare TITLE varchar(60) character set UTF8;
declare ITEM varchar(60);
declare X integer;
declare SHAPE varchar(5);
declare SIZE varchar(2);
begin
    execute procedure SHAPES(KIND, '0000', 'H', 'tint | 90 | ' || Y || ' | 1320 | 44
        gold | 90 | ' || (Y + 42) || ' | 1320 | 3');
    for select C1, C2, C3, C4, coalesce(C5, '') from FILAS(:ROWSET) into TITLE, ITEM, X, SHAPE, SIZE
    do begin
        execute procedure TEXTS(KIND, '0000', 'H', TITLE || '|' || X || '|' || (Y + 28) || '|7|M|' || iif(SHAPE starting '#', 'D', ''));
        -- entries count from one
        execute procedure ITEMS(KIND, '0000', 'L', ITEM || '|' || X || '|' || (Y + iif(ITEM like '%CONTABLE', 40, 78)) || '|' || SHAPE
            || '|' || SIZE);
    end
end^

create procedure ENTRIES(KIND integer, Y integer)
as
begin
    execute procedure COLUMNS(KIND, Y, '
        CUENTA   | CUENTA CONTABLE    |  100 | 12
        ' || trim(iif(KIND = 77, 'CONCEPTO | CONCEPTO', 'NOMBRE | NOMBRE CUENTA')) || ' CONTABLE | 280 | 60
        TERCERO  | TERCERO CONTABLE   |  850 | 15
        DÉBITO   | DEBITO CONTABLE    | 1220 | #-2
        CRÉDITO  | CREDITO CONTABLE   | 1400 | #-2
    ');
end^

create procedure CUSTOMER(KIND integer)
as
begin
    execute procedure FIELDS(KIND, '
        CLIENTE   | TERCERO NOMBRE    | A1 | 60
        NIT       | NIT Y DV          | A2 | 22
        TELÉFONO  | TERCERO TELEFONO  | B2 | 40
        DIRECCIÓN | TERCERO DIRECCION | A3 | 60
        CIUDAD    | TERCERO CIUDAD    | C3 | 40
    ');
end^

create procedure PRICED_LINES(KIND integer, VALUE_ITEM varchar(30))
as
begin
    if (KIND in (22, 23, 34, 35)) then                    -- their value holds the consumption tax
        execute procedure COLUMNS(KIND, 540, '
            CÓDIGO      | ARTICULO CODIGO           |  100 | 15
            DESCRIPCIÓN | ARTICULO DESCRIPCION      |  250 | 110 | 7
            CANTIDAD    | CANTIDAD                  |  858 | #-3
            UNIDAD      | UNIDAD                    |  870 | 8
            PRECIO      | PRECIO UNITARIO           | 1052 | #-2
            % DTO       | DESCUENTO ITEM PORCENTAJE | 1120 | #-2
            % IVA       | IVA ITEM PORCENTAJE       | 1180 | #-2
            CONSUMO     | IMPOCONSUMO ITEM          | 1280 | #-2
            VALOR       | ' || VALUE_ITEM || ' | 1400 | #-2
        ');
    else
    execute procedure COLUMNS(KIND, 540, '
        CÓDIGO      | ARTICULO CODIGO           |  100 | 15
        DESCRIPCIÓN | ARTICULO DESCRIPCION      |  250 | 110 | 7
        CANTIDAD    | CANTIDAD                  |  870 | #-3
        UNIDAD      | UNIDAD                    |  890 | 8
        PRECIO      | PRECIO UNITARIO           | 1100 | #-2
        % DTO       | DESCUENTO ITEM PORCENTAJE | 1180 | #-2
        % IVA       | IVA ITEM PORCENTAJE       | 1250 | #-2
        VALOR       | ' || VALUE_ITEM || ' | 1400 | #-2
    ');
end^

-- Sums under one another, the last one set off: label | data item
create procedure TOTALS(KIND integer, Y integer, ROWSET varchar(8191) character set UTF8)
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
            execute procedure SHAPES(KIND, '0000', 'H', 'tint | 960 | ' || (Y - 32) || ' | 450 | 52
                gold | 960 | ' || (Y + 18) || ' | 450 | 3');
        end
        execute procedure TEXTS(KIND, '0000', 'H', LABEL || '| 975 |' || Y || iif(REST = 0, '| 10 | M', '| 8'));
        execute procedure ITEMS(KIND, '0000', 'T', ITEM || '| 1400 |' || Y || iif(REST = 0, '| #-2 | 12 | M', '| #-2 | 8'));
        Y = Y + decode(KIND, 31, 25, 33, 27, 30);
    end
    update FORMATO_DATOS set DAFO_LONG = 5 where TIDO_COD = :KIND and PREF_PRE = '0000' and DAFO_DATO in (:ITEM, 'TOTAL FACTURA');     -- PASAN
end^

-- What closes a page: the amount in words, the remarks, and who signs (up to three, between commas)
create procedure CLOSING(KIND integer, WORDS varchar(30), REMARKS varchar(30), SIGNERS varchar(100) character set UTF8)
as
declare X integer = 90;
declare Y integer;
declare COMMA integer;
begin
    Y = iif(KIND = 31, 1670, 1528);                       -- below the taxes of an invoice
    execute procedure SHAPES(KIND, '0000', 'H', 'grey | 90 | 1450 | 1320 | 2');
    if (WORDS is not null) then
    begin
        execute procedure TEXTS(KIND, '0000', 'H', 'SON | 90 | 1482 | 7 | L');
        execute procedure ITEMS(KIND, '0000', 'T', WORDS || ' | 132 | 1482 | 160 | 6 | M');
    end
    if (KIND in (14, 15, 16, 17, 43, 48, 61, 62, 301, 304)) then          -- their prints don't wrap it: it has the whole width
        execute procedure ITEMS(KIND, '0000', 'T', REMARKS || ' | 90 | 1750 | 200 | 7');
    else if (REMARKS is not null) then
        execute procedure ITEMS(KIND, '0000', 'T', REMARKS || ' | 90 | ' || Y || ' | 80 | 8');
    while (SIGNERS <> '') do
    begin
        COMMA = position(',', SIGNERS || ',');
        execute procedure SHAPES(KIND, '0000', 'H', 'L | ' || X || ' | 1840 | 380 | 0');
        execute procedure TEXTS(KIND, '0000', 'H', left(SIGNERS, COMMA - 1) || ' | ' || X || ' | 1862 | 6 | L');
        SIGNERS = trim(substring(SIGNERS from COMMA + 1));
        X = X + 430;
    end
end^

create procedure GOODS(KIND integer, DESCRIPTION_ITEM varchar(30), PRICE_ITEM varchar(30), VALUE_ITEM varchar(30))
as
begin
    execute procedure COLUMNS(KIND, 540, '
        CÓDIGO      | ARTICULO |  100 | 15
        DESCRIPCIÓN | ' || DESCRIPTION_ITEM || ' | 280 | 60 | 7
        CANTIDAD    | CANTIDAD |  980 | #-3
        UNIDAD      | UNIDAD   | 1000 | 8
        PRECIO      | ' || PRICE_ITEM || ' | 1220 | #-2
        VALOR       | ' || VALUE_ITEM || ' | 1400 | #-2
    ');
end^

create procedure COPY_LAYOUT(KIND integer, SOURCE varchar(6), NEW_KIND integer, PREFIX varchar(6))
as
begin
    insert into FORMATOS (TIDO_COD, PREF_PRE, FORM_NROITEMS, FORM_IMPRE, FORM_PAGINAS, FORM_ENTRELINEA, FORM_FONT, FORM_FSIZE, FORM_PAPELAN,
            FORM_PAPELAL)
        select :NEW_KIND, :PREFIX, FORM_NROITEMS, FORM_IMPRE, FORM_PAGINAS, FORM_ENTRELINEA, FORM_FONT, FORM_FSIZE, FORM_PAPELAN, FORM_PAPELAL
        from FORMATOS where TIDO_COD = :KIND and PREF_PRE = :SOURCE;
    insert into FORMATO_DATOS (TIDO_COD, PREF_PRE, DAFO_DATO, DAFO_IMPRIME, DAFO_POSX, DAFO_POSY, DAFO_FORMATO, DAFO_LONG, DAFO_REPITE,
            DAFO_FONT, DAFO_FSIZE, DAFO_LIQUIDA, DAFO_POSYVAR, DAFO_ITEM, DAFO_CORTARPALABRAS, DAFO_JUSTIFICA)
        select :NEW_KIND, :PREFIX, DAFO_DATO, DAFO_IMPRIME, DAFO_POSX, DAFO_POSY, DAFO_FORMATO, DAFO_LONG, DAFO_REPITE, DAFO_FONT, DAFO_FSIZE,
            DAFO_LIQUIDA, DAFO_POSYVAR, DAFO_ITEM, DAFO_CORTARPALABRAS, DAFO_JUSTIFICA
        from FORMATO_DATOS where TIDO_COD = :KIND and PREF_PRE = :SOURCE;
    insert into FORMATO_LINEAS (TIDO_COD, PREF_PRE, FOLI_ITEM, FOLI_TIPO, FOLI_X, FOLI_Y, FOLI_POSX, FOLI_POSY, FOLI_CADENA, FOLI_FONT,
            FOLI_FSIZE, FOLI_LIQUIDA, FOLI_IMAGEN)
        select :NEW_KIND, :PREFIX, FOLI_ITEM, FOLI_TIPO, FOLI_X, FOLI_Y, FOLI_POSX, FOLI_POSY, FOLI_CADENA, FOLI_FONT, FOLI_FSIZE, FOLI_LIQUIDA,
            FOLI_IMAGEN
        from FORMATO_LINEAS where TIDO_COD = :KIND and PREF_PRE = :SOURCE;
end^

set term ; ^
