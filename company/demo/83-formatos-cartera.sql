-- Layouts of receipts, payments, notes and vouchers.

-- ---- receipts: the documents paid, how they were paid, and the entries, one below the other

set term ^ ;

create procedure PAID(KIND integer, SIGNERS varchar(100) character set UTF8, TOTAL varchar(100) character set UTF8)
as
begin
    execute procedure COLUMNS(KIND, 540, '
        DOCUMENTO   | DOCUMENTO TIPO       |  100 | 8
        SALDO       | DOCUMENTO ANTERIOR   |  560 | #-2
        ABONO       | DOCUMENTO ABONO      |  700 | #-2
        RETEFUENTE  | DOCUMENTO RETEFUENTE |  840 | #-2
        RETEIVA     | DOCUMENTO RETEIVA    |  980 | #-2
        RETEICA     | DOCUMENTO RETEICA    | 1120 | #-2
        DESCUENTO   | DOCUMENTO DESCUENTO  | 1260 | #-2
        NUEVO SALDO | DOCUMENTO SALDO      | 1400 | #-2
    ');
    execute procedure ITEMS(KIND, '0000', 'L', '
        DOCUMENTO PREFIJO | 250 | 618 | 4
        DOCUMENTO NUMERO  | 310 | 618 | 8
    ');
    execute procedure COLUMNS(KIND, 850, '
        FORMA DE PAGO | PAGO FORMA  |  100 | 30
        BANCO         | PAGO BANCO  |  500 | 4
        CUENTA        | PAGO CUENTA |  620 | 20
        NÚMERO        | PAGO NUMERO |  900 | 20
        VALOR         | PAGO MONTO  | 1400 | #-2
    ');
    execute procedure ENTRIES(KIND, 1160);
    update FORMATOS set FORM_NROITEMS = 6 where TIDO_COD = :KIND;
    execute procedure CLOSING(KIND, 'TOTAL LETRAS', 'OBSERVACIONES', SIGNERS);
    execute procedure TOTALS(KIND, 1528, '
        Descuento              | TOTAL DESCUENTO
        Retención en la fuente | TOTAL RETEFUENTE
        Retención de IVA       | TOTAL RETENCION IVA
        Retención de ICA       | TOTAL RETENCION ICA
        ' || TOTAL);
end^

set term ; ^

execute procedure DOCUMENT(61, 'RECIBO DE CAJA');
execute procedure CUSTOMER(61);
update FORMATO_DATOS set DAFO_DATO = 'NIT' where TIDO_COD = 61 and DAFO_DATO = 'NIT Y DV';
execute procedure FIELDS(61, '
    FECHA     | FECHA          | D0 | 10
    CAJA      | CAJA           | D1 | 50
    COBRADOR  | COBRADOR NOMBRE | D2 | 50
');
execute procedure ITEMS(61, '0000', 'T', 'CONCEPTO | 90 | 1528 | 60 | 8 | M');
execute procedure PAID(61, 'RECIBIÓ', 'Excedente | EXCEDENTE
        TOTAL RECIBIDO | TOTAL RECIBIDO');

execute procedure COPY_LAYOUT(61, '0000', 65, '0000');
update FORMATO_LINEAS set FOLI_CADENA = 'RECIBO PROVISIONAL' where TIDO_COD = 65 and FOLI_CADENA = 'RECIBO DE CAJA';
delete from FORMATO_LINEAS where TIDO_COD = 65 and (FOLI_CADENA in ('CAJA', 'Excedente') or FOLI_POSY between 1150 and 1240);
delete from FORMATO_DATOS where TIDO_COD = 65 and (DAFO_DATO in ('CAJA', 'EXCEDENTE') or DAFO_DATO like '%CONTABLE');

execute procedure DOCUMENT(62, 'COMPROBANTE DE EGRESO');
execute procedure FIELDS(62, '
    FECHA      | FECHA               | D0 | 10
    PAGADO A   | TERCERO NOMBRE      | A1 | 60
    NIT        | NIT                 | A2 | 20
    TELÉFONO   | TERCERO TELEFONO    | B2 | 40
    CONCEPTO   | CONCEPTO            | A3 | 60
    CUENTA     | NUMERO CUENTA BANCO | D1 | 20
    CHEQUE O TRANSFERENCIA No. | NUMERO MOV. BANCO | D2 | 20
');
execute procedure PAID(62, 'ELABORÓ, RECIBÍ', 'TOTAL PAGADO | TOTAL EGRESO');
update FORMATO_DATOS set DAFO_POSY = DAFO_POSY + 38 where TIDO_COD = 62 and DAFO_DATO like '%CONTABLE';      -- they count with the documents

-- Only what is written on a cheque, at its places.
execute procedure LAYOUT(72, '0000', 6.9, 3, 1, 10);
execute procedure ITEMS(72, '0000', 'H', '
    ANO MOV. BANCO          |  880 |  330 |   4 | 10
    MES MOV. BANCO          | 1010 |  330 |   2 | 10
    DIA MOV. BANCO          | 1100 |  330 |   2 | 10
    MONTO MOV. BANCO        | 1430 |  330 |  #2 | 11 | M
    BENEFICIARIO MOV. BANCO |  230 |  620 |  60 | 10
    MONTO BANCO LETRAS      |  110 |  820 | 160 |  6
');
execute procedure COPY_LAYOUT(62, '0000', 73, '0000');
update FORMATO_LINEAS set FOLI_CADENA = 'RETIRO BANCARIO' where TIDO_COD = 73 and FOLI_CADENA = 'COMPROBANTE DE EGRESO';

-- ---- one page for a note, an advance or an application: what it says, what it comes to, and its entries

set term ^ ;

create procedure NOTE(KIND integer, TITLE varchar(60) character set UTF8, PARTY varchar(20) character set UTF8, NIT varchar(20),
    HEAD varchar(800) character set UTF8)
as
begin
    execute procedure DOCUMENT(KIND, TITLE);
    execute procedure FIELDS(KIND, 'FECHA | FECHA | D0 | 10
        ' || PARTY || ' | TERC NOMBRE | A1 | 60
        NIT       | ' || NIT || '  | A2 | 20
        TELÉFONO  | TERC TELEFONO  | B2 | 40
        DIRECCIÓN | TERC DIRECCION | A3 | 60
        CIUDAD    | TERC CIUDAD    | C3 | 40
        ' || HEAD);
    execute procedure TEXTS(KIND, '0000', 'H', '
        CONCEPTO               |  90 | 560 | 6 | L
        OBSERVACIONES          |  90 | 640 | 6 | L
        Valor                  | 975 | 570 | 8
        IVA                    | 975 | 602 | 8
        Retención en la fuente | 975 | 634 | 8
        Retención de IVA       | 975 | 666 | 8
        Retención de ICA       | 975 | 698 | 8
    ');
    execute procedure ITEMS(KIND, '0000', 'H', '
        CONCEPTO         |   90 | 587 | 60 | 10 | M
        MONTO            | 1400 | 570 | #-2
        IVA MONTO        | 1400 | 602 | #-2
        RETEFUENTE MONTO | 1400 | 634 | #-2
        RETEIVA MONTO    | 1400 | 666 | #-2
        RETEICA MONTO    | 1400 | 698 | #-2
    ');
    if (KIND <> 45) then execute procedure ITEMS(KIND, '0000', 'H', 'OBSERVACION | 90 | 667 | 140 | 7');
    else delete from FORMATO_LINEAS where TIDO_COD = 45 and FOLI_CADENA = 'OBSERVACIONES';
    if (KIND in (41, 42, 51, 52)) then
    begin
        execute procedure SHAPES(KIND, '0000', 'H', 'tint | 960 | 716 | 450 | 52
            gold | 960 | 766 | 450 | 3');
        execute procedure TEXTS(KIND, '0000', 'H', 'TOTAL | 975 | 748 | 10 | M
            SON | 90 | 800 | 7 | L');
        execute procedure ITEMS(KIND, '0000', 'H', 'NETO | 1400 | 748 | #-2 | 12 | M
            NETO LETRAS | 132 | 800 | 160 | 6 | M');
        execute procedure ENTRIES(KIND, 840);
    end
    execute procedure SHAPES(KIND, '0000', 'H', 'L | 90 | 1840 | 380 | 0
        L | 520 | 1840 | 380 | 0');
    execute procedure TEXTS(KIND, '0000', 'H', 'ELABORÓ | 90 | 1862 | 6 | L
        ACEPTADO | 520 | 1862 | 6 | L');
    delete from FORMATO_DATOS where TIDO_COD = :KIND and DAFO_DATO = 'NUMERO PAGINA';
    delete from FORMATO_LINEAS where TIDO_COD = :KIND and FOLI_CADENA = 'Página';
end^

set term ; ^

execute procedure NOTE(41, 'NOTA DÉBITO', 'CLIENTE', 'TERC NIT', '
    VENCE      | DIAS VENCE  | E0 | 10
    COBRADOR   | NOM COBRADOR | D1 | 50
');
execute procedure NOTE(42, 'NOTA CRÉDITO', 'CLIENTE', 'TERC NIT', '
    APLICADA A | APLICADO A   | D2 | 21
    COBRADOR   | NOM COBRADOR | D1 | 50
');
execute procedure NOTE(45, 'ANTICIPO DE CLIENTE', 'CLIENTE', 'NIT', 'COBRADOR | NOM COBRADOR | D1 | 50');
execute procedure NOTE(51, 'NOTA DÉBITO DE PROVEEDOR', 'PROVEEDOR', 'NIT', '
    VENCE              | DIAS VENCE       | E0 | 10
    No. DEL PROVEEDOR  | NUMERO PROVEEDOR | D1 | 30
');
execute procedure NOTE(52, 'NOTA CRÉDITO DE PROVEEDOR', 'PROVEEDOR', 'NIT', 'CÓDIGO | COD PROVEEDOR | D1 | 15');
execute procedure NOTE(55, 'ANTICIPO A PROVEEDOR', 'PROVEEDOR', 'NIT', 'CÓDIGO | COD PROVEEDOR | D1 | 15');
drop procedure NOTE;
drop procedure PAID;

execute procedure DOCUMENT(43, 'APLICACIÓN DE CARTERA');
execute procedure FIELDS(43, '
    FECHA     | FECHA          | D0 | 10
    CLIENTE   | TERC NOMBRE    | A1 | 60
    NIT       | NIT            | A2 | 20
    TELÉFONO  | TERC TELEFONO  | B2 | 40
    CONCEPTO  | CONCEPTO       | A3 | 60
    COBRADOR  | NOM COBRADOR   | D1 | 50
');
execute procedure COLUMNS(43, 540, '
    DOCUMENTO  | TIPODOC    |  100 | 8
    ABONO      | ABONO      |  880 | #-2
    RETEFUENTE | RETEFUENTE | 1060 | #-2
    RETEIVA    | RETEIVA    | 1230 | #-2
    RETEICA    | RETEICA    | 1400 | #-2
');
execute procedure ITEMS(43, '0000', 'L', '
    PREFDOC | 250 | 618 | 4
    NUMDOC  | 310 | 618 | 8
');
execute procedure CLOSING(43, null, 'OBSERVACION', 'ELABORÓ, ACEPTADO');
execute procedure COPY_LAYOUT(43, '0000', 53, '0000');
update FORMATO_LINEAS set FOLI_CADENA = 'APLICACIÓN DE PROVEEDOR' where TIDO_COD = 53 and FOLI_CADENA = 'APLICACIÓN DE CARTERA';
update FORMATO_LINEAS set FOLI_CADENA = 'PROVEEDOR' where TIDO_COD = 53 and FOLI_CADENA = 'CLIENTE';
delete from FORMATO_LINEAS where TIDO_COD = 53 and FOLI_CADENA = 'COBRADOR';
delete from FORMATO_DATOS where TIDO_COD = 53 and DAFO_DATO = 'NOM COBRADOR';

execute procedure DOCUMENT(77, 'CHEQUE DEVUELTO');
execute procedure FIELDS(77, '
    FECHA            | FECHA          | D0 | 10
    GIRADOR          | TERCERO NOMBRE | A1 | 60
    NIT              | TERCERO NIT    | A2 | 20
    CONCEPTO         | CONCEPTO       | A3 | 60
    CHEQUE No.       | NRO CHEQUE     | D1 | 20
    BANCO            | BANCO          | E1 | 4
    CUENTA           | CTA CHEQUE     | D2 | 20
    CONSIGNADO EN    | NRO CUENTA     | D3 | 20
');
execute procedure SHAPES(77, '0000', 'H', '
    tint | 960 | 550 | 450 | 52
    gold | 960 | 600 | 450 | 3
    L    |  90 | 1840 | 380 | 0
');
execute procedure TEXTS(77, '0000', 'H', '
    VALOR   | 975 |  582 | 10 | M
    ELABORÓ |  90 | 1862 | 6 | L
');
execute procedure ITEMS(77, '0000', 'H', 'MONTO | 1400 | 582 | #-2 | 12 | M');
execute procedure ENTRIES(77, 680);

-- ---- accounting voucher

execute procedure DOCUMENT(1, 'COMPROBANTE CONTABLE');
execute procedure FIELDS(1, '
    FECHA      | FECHA              | D0 | 10
    TIPO       | NOMBRE TIPO        | A1 | 60
    CONCEPTO   | CONCEPTO           | A2 | 60
    TERCERO    | ENCABEZADO NOMBRE  | A3 | 60
    REFERENCIA | REFERENCIA         | D1 | 8
');
execute procedure COLUMNS(1, 540, '
    CUENTA   | CUENTA         |  100 | 12
    NOMBRE   | NOMBRE CUENTA  |  260 | 60 | 7
    TERCERO  | NIT TERCERO    |  620 | 15
    CONCEPTO | CONCEPTO ITEM  |  780 | 60 | 7
    DÉBITO   | DEBITO ITEM    | 1240 | #2
    CRÉDITO  | CREDITO ITEM   | 1400 | #2
');
execute procedure CLOSING(1, 'MONTO LETRAS', null, 'ELABORÓ, REVISÓ');
execute procedure ITEMS(1, '0000', 'T', '
    TOTAL DEBITOS  | 1240 | 1482 | #2 | 8 | M
    TOTAL CREDITOS | 1400 | 1482 | #2 | 8 | M
');
update FORMATO_DATOS set DAFO_LONG = 5 where TIDO_COD = 1 and DAFO_DATO starting 'TOTAL ';     -- PASAN
