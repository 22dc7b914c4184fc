-- Amounts in the currency of the document, and the route sheet with prices. Then every prefix gets the page of its type.

set term ^ ;

execute block as
declare KIND integer;
declare PREFIX varchar(6);
begin
    for select distinct TIDO_COD from FORMATOS where TIDO_COD in (31, 34, 35, 41, 42) into KIND
    do begin
        execute procedure COPY_LAYOUT(KIND, '0000', KIND, 'EXTR');
        update FORMATO_DATOS set DAFO_FORMATO = '2' where TIDO_COD = :KIND and PREF_PRE = 'EXTR' and DAFO_FORMATO in ('0', '-2')
            and DAFO_DATO not like '%PORCENTAJE';
        delete from FORMATO_DATOS where TIDO_COD = :KIND and PREF_PRE = 'EXTR' and DAFO_DATO like '%LETRAS';      -- they name pesos
        delete from FORMATO_LINEAS where TIDO_COD = :KIND and PREF_PRE = 'EXTR' and FOLI_CADENA = 'SON';
        execute procedure TEXTS(KIND, 'EXTR', 'H', 'TASA DE CAMBIO | 650 | 286 | 7 | L');
        execute procedure ITEMS(KIND, 'EXTR', 'H', 'TRM | 915 | 286 | #2 | 9 | M');
        execute procedure TEXTS(KIND, 'EXTR', 'H', 'VALORES EN ' || iif(KIND < 40, '', 'MONEDA EXTRANJERA') || '| 285 | 286 | 7 | L');
        -- notes don't know its name
        if (KIND < 40) then execute procedure ITEMS(KIND, 'EXTR', 'H', 'MONEDA | 400 | 286 | 20 | 9 | M');
        else execute procedure TEXTS(KIND, 'EXTR', 'H', 'CONTABILIZACIÓN EN PESOS | 90 | 826 | 6 | L');
    end
    -- with prices, it says what was paid and came back
    execute procedure COPY_LAYOUT(37, '0000', 37, 'VALR');
    delete from FORMATO_DATOS where TIDO_COD = 37 and PREF_PRE = 'VALR' and DAFO_DATO in ('FACTURA DIRECCION', 'FACTURA BARRIO', 'FACTURA TELEFONO');
    delete from FORMATO_LINEAS where TIDO_COD = 37 and PREF_PRE = 'VALR' and (FOLI_CADENA in ('BARRIO', 'TELÉFONO')
        or FOLI_CADENA = 'DIRECCIÓN' and FOLI_POSY > 540 or FOLI_CADENA in ('Cajas', 'Peso'));
    delete from FORMATO_DATOS where TIDO_COD = 37 and PREF_PRE = 'VALR' and DAFO_DATO in ('TOTAL CAJAS', 'TOTAL PESO');
    update FORMATO_DATOS set DAFO_LONG = 60 where TIDO_COD = 37 and PREF_PRE = 'VALR' and DAFO_DATO = 'FACTURA CLIENTE';
    execute procedure TEXTS(37, 'VALR', 'H', '
        RECIBIDO | 1060 |  568 | 7 | M | D
        DEVUELTO | 1220 |  568 | 7 | M | D
        Recibido |  975 | 1528 | 8
        Devuelto |  975 | 1558 | 8
        Reventa        |  90 | 1528 | 8
        Otros recaudos |  90 | 1558 | 8
        Gastos         |  90 | 1588 | 8
        NETO A RECIBIR | 495 | 1606 | 10 | M
    ');
    execute procedure SHAPES(37, 'VALR', 'H', '
        tint | 480 | 1574 | 450 | 52
        gold | 480 | 1624 | 450 | 3
    ');
    execute procedure ITEMS(37, 'VALR', 'L', '
        RECIBO MONTO     | 1060 | 618 | #0
        DEVOLUCION MONTO | 1220 | 618 | #0
    ');
    execute procedure ITEMS(37, 'VALR', 'T', '
        TOTAL RECIBIDO | 1400 | 1528 | #-2 | 8
        TOTAL DEVUELTO | 1400 | 1558 | #-2 | 8
        TOTAL REVENTA  |  440 | 1528 | #-2 | 8
        TOTAL RECAUDOS |  440 | 1558 | #-2 | 8
        GASTOS         |  440 | 1588 | #-2 | 8
        TOTAL RECIBIR  |  920 | 1606 | #-2 | 12 | M
    ');

    for select P.TIDO_COD, P.PREF_PRE from PREFIJOS P join FORMATOS F on F.TIDO_COD = P.TIDO_COD and F.PREF_PRE = '0000'
        where not exists(select 1 from FORMATOS O where O.TIDO_COD = P.TIDO_COD and O.PREF_PRE = P.PREF_PRE)
        into KIND, PREFIX
    do execute procedure COPY_LAYOUT(KIND, '0000', KIND, PREFIX);
    for select PREF_PRE from PREFIJOS where TIDO_COD = 31 into PREFIX
    do execute procedure COPY_LAYOUT(123, '0000', 123, PREFIX);             -- the close is that of an invoice prefix
end^

set term ; ^

drop procedure COPY_LAYOUT;
drop procedure CLOSING;
drop procedure TOTALS;
drop procedure PRICED_LINES;
drop procedure GOODS;
drop procedure CUSTOMER;
drop procedure ENTRIES;
drop procedure COLUMNS;
drop procedure FIELDS;
drop procedure DOCUMENT;
drop procedure SHAPES;
drop procedure TEXTS;
drop procedure ITEMS;
drop procedure LAYOUT;
drop function FONT;
