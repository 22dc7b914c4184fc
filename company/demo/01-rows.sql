-- The demonstration data is written as tables: one row a line, columns between bars.
-- FILAS reads such a text; an empty column is null. The last file drops it.

set term ^ ;

create procedure FILAS (TEXTO varchar(8191) character set UTF8)
returns (
    FILA integer,
    C1 varchar(255) character set UTF8, C2 varchar(255) character set UTF8, C3 varchar(255) character set UTF8,
    C4 varchar(255) character set UTF8, C5 varchar(255) character set UTF8, C6 varchar(255) character set UTF8,
    C7 varchar(255) character set UTF8, C8 varchar(255) character set UTF8, C9 varchar(255) character set UTF8,
    C10 varchar(255) character set UTF8, C11 varchar(255) character set UTF8, C12 varchar(255) character set UTF8)
as
declare LINEA varchar(1000) character set UTF8;
declare VALOR varchar(255) character set UTF8;
declare DESDE integer = 1;
declare HASTA integer;
declare COLUMNA integer;
declare CORTE integer;
begin
    FILA = 0;
    while (DESDE <= char_length(TEXTO)) do
    begin
        HASTA = position(ascii_char(10), TEXTO, DESDE);
        if (HASTA = 0) then HASTA = char_length(TEXTO) + 1;
        LINEA = trim(substring(TEXTO from DESDE for HASTA - DESDE));
        DESDE = HASTA + 1;
        if (LINEA <> '') then
        begin
            C1 = null; C2 = null; C3 = null; C4 = null; C5 = null; C6 = null;
            C7 = null; C8 = null; C9 = null; C10 = null; C11 = null; C12 = null;
            COLUMNA = 0;
            while (LINEA is not null) do
            begin
                CORTE = position('|', LINEA);
                VALOR = nullif(trim(iif(CORTE = 0, LINEA, substring(LINEA from 1 for CORTE - 1))), '');
                LINEA = iif(CORTE = 0, null, substring(LINEA from CORTE + 1));
                COLUMNA = COLUMNA + 1;
                if (COLUMNA = 1) then C1 = VALOR;
                else if (COLUMNA = 2) then C2 = VALOR;
                else if (COLUMNA = 3) then C3 = VALOR;
                else if (COLUMNA = 4) then C4 = VALOR;
                else if (COLUMNA = 5) then C5 = VALOR;
                else if (COLUMNA = 6) then C6 = VALOR;
                else if (COLUMNA = 7) then C7 = VALOR;
                else if (COLUMNA = 8) then C8 = VALOR;
                else if (COLUMNA = 9) then C9 = VALOR;
                else if (COLUMNA = 10) then C10 = VALOR;
                else if (COLUMNA = 11) then C11 = VALOR;
                else if (COLUMNA = 12) then C12 = VALOR;
            end
            FILA = FILA + 1;
            suspend;
        end
    end
end^

set term ; ^
