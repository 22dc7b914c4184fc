-- Layouts of the sales documents.

-- ---- invoice

execute procedure DOCUMENT(31, 'FACTURA DE VENTA');
execute procedure CUSTOMER(31);
execute procedure FIELDS(31, '
    FECHA           | FECHA              | D0 | 10
    VENCE           | VENCE              | E0 | 10
    FORMA DE PAGO   | CONTADO CREDITO    | D1 | 10
    DÍAS            | DIAS VENCE         | E1 | 4
    VENDEDOR        | NOMBRE VENDEDOR    | D2 | 50
');
execute procedure ITEMS(31, '0000', 'H', 'REFERENCIAS | 1066 | 462 | 34 | 7');
execute procedure PRICED_LINES(31, 'SUBTOTAL ITEM');
execute procedure CLOSING(31, 'TOTAL NETO LETRAS', 'OBSERVACIONES', 'RECIBÍ A SATISFACCIÓN, ELABORÓ');
execute procedure TOTALS(31, 1508, '
    Subtotal sin impuestos | SUBTOTAL SIN IMPTOS
    Descuento              | DESCUENTO TOTAL
    Valor adicional        | VALOR ADICIONAL
    Impuesto al consumo    | TOTAL CONSUMO
    Imp. nacional consumo  | TOTAL INALC
    IVA                    | IVA TOTAL
    Decreto 2799           | DECRETO 2799
    Valor extra            | VALOR EXTRA
    Total factura          | TOTAL FACTURA
    Retención en la fuente | RETEFUENTE MONTO
    Retención de IVA       | RETENCION IVA MONTO
    Retención de ICA       | RETENCION ICA MONTO
    Anticipo               | ANTICIPO
    TOTAL A PAGAR          | TOTAL NETO
');
execute procedure SHAPES(31, '0000', 'H', 'grey | 90 | 1536 | 450 | 2');
execute procedure TEXTS(31, '0000', 'H', '
    IVA                            |  90 | 1528 | 7 | M
    BASE                           | 350 | 1528 | 7 | M | D
    IMPUESTO                       | 540 | 1528 | 7 | M | D
    19 %                           |  90 | 1560 | 8
    5 %                            |  90 | 1590 | 8
    Excluido                       |  90 | 1620 | 8
    Autorización de numeración No. |  90 | 1906 | 7 | L
');
execute procedure ITEMS(31, '0000', 'T', '
    SUMA TARIFA 2    |  350 | 1560 | #-2
    IVA TARIFA 2     |  540 | 1560 | #-2
    SUMA TARIFA 1    |  350 | 1590 | #-2
    IVA TARIFA 1     |  540 | 1590 | #-2
    SUMA EXENTOS     |  350 | 1620 | #-2
    USUARIO REGISTRO |  520 | 1830 | 40
');
execute procedure ITEMS(31, '0000', 'H', 'NUMERO AUTORIZACION | 334 | 1906 | 90 | 7 | L');

-- The till prints on a roll: the totals follow the last line.
execute procedure LAYOUT(31, 'FC', 3.15, 11, 18, 56);
execute procedure ITEMS(31, 'FC', 'H', '
    ENCABEZA COMPANIA   |   80 |   60 | 80 | 9 | M
    NIT COMPANIA        |  190 |   88 | 20 | 8
    DIR COMPANIA        |   80 |  114 | 70
    TELS COMPANIA       |   80 |  140 | 70
    PREFIJO             |  760 |  190 |  4 | 10 | M
    NUMERO              |  960 |  190 |  8 | 10 | M
    FECHA               |   80 |  222 | 10
    HORA REGISTRO       |  440 |  222 |  8
    NOMBRE VENDEDOR     |   80 |  248 | 40
    TERCERO NOMBRE      |   80 |  274 | 60
    NIT Y DV            |  190 |  300 | 22
');
execute procedure TEXTS(31, 'FC', 'H', '
    NIT                 |   80 |   88 | 8
    FACTURA DE VENTA    |   80 |  190 | 9 | M
    NIT                 |   80 |  300 | 8
    CANTIDAD            |   80 |  338 | 6 | L
    PRECIO              |  612 |  338 | 6 | L
    % DTO               |  850 |  338 | 6 | L
    % IVA               | 1022 |  338 | 6 | L
    VALOR               | 1294 |  338 | 6 | L
');
execute procedure SHAPES(31, 'FC', 'H', '
    L | 80 | 160 | 1340 | 0
    L | 80 | 314 | 1340 | 0
');
execute procedure ITEMS(31, 'FC', 'L', '
    ARTICULO DESCRIPCION      |   80 | 366 | 100 | 7
    CANTIDAD                  |  250 | 391 | #-3
    UNIDAD                    |  275 | 391 | 8 | 7
    PRECIO UNITARIO           |  760 | 391 | #-2
    DESCUENTO ITEM PORCENTAJE |  960 | 391 | #-2 | 7
    IVA ITEM PORCENTAJE       | 1120 | 391 | #-2 | 7
    SUBTOTAL ITEM             | 1420 | 391 | #-2
');
execute procedure SHAPES(31, 'FC', 'T', '
    L | 80 | 358 | 1340 | 0
    L | 80 | 766 | 1340 | 0
');
execute procedure TEXTS(31, 'FC', 'T', '
    Subtotal sin impuestos |  80 | 388 | 8
    Descuento           |   80 | 412 | 8
    Valor adicional     |   80 | 436 | 8
    Impuesto al consumo |   80 | 460 | 8
    Imp. nacional al consumo | 80 | 484 | 8
    IVA                 |   80 | 508 | 8
    Decreto 2799        |   80 | 532 | 8
    Valor extra         |   80 | 556 | 8
    Total factura       |   80 | 580 | 8
    Ret. renta, IVA e ICA |  80 | 604 | 7
    Anticipo            |   80 | 628 | 8
    TOTAL A PAGAR       |   80 | 670 | 11 | M
    Recibido            |   80 | 704 | 8
    Cambio              |   80 | 728 | 8
    IVA                 |   80 | 790 | 6 | L
    BASE                |  800 | 790 | 6 | L
    IMPUESTO            | 1230 | 790 | 6 | L
    19 %                |   80 | 814 | 8
    5 %                 |   80 | 838 | 8
    Excluido            |   80 | 862 | 8
    Autorización        |   80 | 898 | 7
    ¡Gracias por su compra! |   80 | 958 | 9 | M
');
execute procedure ITEMS(31, 'FC', 'T', '
    SUBTOTAL SIN IMPTOS | 1420 | 388 | #-2 | 8  |   | V
    DESCUENTO TOTAL     | 1420 | 412 | #-2 | 8  |   | V
    VALOR ADICIONAL     | 1420 | 436 | #-2 | 8  |   | V
    TOTAL CONSUMO       | 1420 | 460 | #-2 | 8  |   | V
    TOTAL INALC         | 1420 | 484 | #-2 | 8  |   | V
    IVA TOTAL           | 1420 | 508 | #-2 | 8  |   | V
    DECRETO 2799        | 1420 | 532 | #-2 | 8  |   | V
    VALOR EXTRA         | 1420 | 556 | #-2 | 8  |   | V
    TOTAL FACTURA       | 1420 | 580 | #-2 | 8  |   | V
    RETEFUENTE MONTO    |  940 | 604 | #-2 | 7  |   | V
    RETENCION IVA MONTO | 1190 | 604 | #-2 | 7  |   | V
    RETENCION ICA MONTO | 1420 | 604 | #-2 | 7  |   | V
    ANTICIPO            | 1420 | 628 | #-2 | 8  |   | V
    TOTAL NETO          | 1420 | 670 | #-2 | 13 | M | V
    RECIBIDO            | 1420 | 704 | #-2 | 8  |   | V
    CAMBIO              | 1420 | 728 | #-2 | 8  |   | V
    SUMA TARIFA 2       |  900 | 814 | #-2 | 8  |   | V
    IVA TARIFA 2        | 1420 | 814 | #-2 | 8  |   | V
    SUMA TARIFA 1       |  900 | 838 | #-2 | 8  |   | V
    IVA TARIFA 1        | 1420 | 838 | #-2 | 8  |   | V
    SUMA EXENTOS        |  900 | 862 | #-2 | 8  |   | V
    NUMERO AUTORIZACION |   80 | 920 | 80 | 6  |   | V
');

update FORMATOS set FORM_IMPRE = 'MOSTRADOR' where PREF_PRE = 'FC';

-- ---- delivery note

execute procedure DOCUMENT(32, 'REMISIÓN');
execute procedure CUSTOMER(32);
execute procedure FIELDS(32, '
    FECHA           | FECHA              | D0 | 10
    PEDIDO          | PEDIDO             | E0 | 30
    BODEGA          | NOMBRE BODEGA      | D1 | 30
    VENDEDOR        | NOMBRE VENDEDOR    | D2 | 50
    TRANSPORTADOR   | TRANSPORTADOR      | D3 | 50
');
execute procedure COLUMNS(32, 540, '
    CÓDIGO      | ARTICULO CODIGO           |  100 | 15
    DESCRIPCIÓN | ARTICULO DESCRIPCION      |  250 | 110 | 7
    LOTE        | LOTE                      |  822 | 15
    CANTIDAD    | CANTIDAD                  |  957 | #-3
    UNIDAD      | UNIDAD                    |  967 | 8
    PRECIO      | PRECIO UNITARIO           | 1134 | #-2
    % DTO       | DESCUENTO ITEM PORCENTAJE | 1200 | #-2
    CONSUMO     | IMPOCONSUMO ITEM          | 1285 | #-2
    VALOR       | SUBTOTAL ITEM             | 1400 | #-2
');
execute procedure CLOSING(32, 'TOTAL FACTURA LETRAS', 'OBSERVACIONES', 'DESPACHÓ, RECIBÍ A SATISFACCIÓN');
execute procedure TOTALS(32, 1528, '
    Subtotal sin IVA | SUBTOTAL
    IVA      | IVA TOTAL
    TOTAL    | TOTAL FACTURA
');

-- ---- return

execute procedure DOCUMENT(33, 'DEVOLUCIÓN EN VENTAS');
execute procedure CUSTOMER(33);
execute procedure FIELDS(33, '
    FECHA           | FECHA              | D0 | 10
    FACTURA         | FACTURA            | E0 | 30
    REMISIÓN        | REMISION           | C0 | 30
    MOTIVO          | MOTIVO DEVOLUCION  | D1 | 50
    VENDEDOR        | NOMBRE VENDEDOR    | D2 | 50
    BODEGA          | NOMBRE BODEGA      | D3 | 30
');
execute procedure PRICED_LINES(33, 'SUBTOTAL ITEM');
execute procedure CLOSING(33, 'TOTAL A PAGAR LETRAS', 'OBSERVACIONES', 'ENTREGÓ, RECIBIÓ');
execute procedure TOTALS(33, 1508, '
    Subtotal sin impuestos | SUBTOTAL SIN IMPTOS
    Descuento              | DESCUENTO PIE MONTO
    Valor adicional        | VALOR ADICIONAL
    Impuesto al consumo    | TOTAL CONSUMO
    Imp. nacional consumo  | TOTAL INALC
    IVA                    | IVA TOTAL
    Decreto 2799           | DECRETO 2799
    Valor extra            | VALOR EXTRA
    Total devolución       | TOTAL FACTURA
    Retención en la fuente | RETEFUENTE MONTO
    Retención de IVA       | RETENCION IVA MONTO
    Retención de ICA       | RETENCION ICA MONTO
    A FAVOR DEL CLIENTE    | TOTAL A PAGAR
');

-- ---- order and quotation

execute procedure DOCUMENT(34, 'PEDIDO');
execute procedure CUSTOMER(34);
execute procedure FIELDS(34, '
    FECHA           | FECHA              | D0 | 10
    ENTREGA         | FECHA ENTREGA      | E0 | 10
    ORDEN DE COMPRA | ORDEN CLIENTE      | D1 | 20
    COTIZACIÓN      | COTIZACION         | D3 | 30
    VENDEDOR        | NOMBRE VENDEDOR    | D2 | 50
');
execute procedure PRICED_LINES(34, 'SUBTOTAL ITEM');
execute procedure CLOSING(34, 'TOTAL FACTURA LETRAS', 'OBSERVACIONES', 'ACEPTADO POR EL CLIENTE, ELABORÓ');
execute procedure TOTALS(34, 1528, '
    Subtotal sin IVA  | SUBTOTAL
    Descuento         | DESCUENTO PIE MONTO
    Valor adicional   | VALOR ADICIONAL
    IVA               | IVA TOTAL
    Valor extra       | VALOR EXTRA
    TOTAL             | TOTAL FACTURA
');
execute procedure TEXTS(34, '0000', 'H', '
    DESPACHAR A | 90 | 1728 | 6 | L
    ENTREGA     | 90 | 1774 | 6 | L
');
execute procedure ITEMS(34, '0000', 'T', '
    USUARIO REGISTRO  |  520 | 1830 | 40
    DESPACHAR A       |   90 | 1750 | 200 | 7
    ENTREGA           |   90 | 1796 | 200 | 7
    PEDIDO APROBADO   |  975 | 1840 | 40 | 10 | M
');

execute procedure DOCUMENT(35, 'COTIZACIÓN');
execute procedure CUSTOMER(35);
execute procedure FIELDS(35, '
    FECHA            | FECHA              | D0 | 10
    VALIDEZ EN DÍAS  | DIAS VENCE         | E0 | 4
    CONTACTO         | TERCERO CONTACTO   | D1 | 50
    VENDEDOR         | NOMBRE VENDEDOR    | D2 | 50
    TEL. VENDEDOR    | VENDEDOR TELEFONOS | D3 | 40
');
execute procedure PRICED_LINES(35, 'SUBTOTAL ITEM');
execute procedure CLOSING(35, 'TOTAL FACTURA LETRAS', 'OBSERVACIONES', 'ELABORÓ');
execute procedure TOTALS(35, 1528, '
    Subtotal sin IVA  | SUBTOTAL
    Descuento         | DESCUENTO PIE MONTO
    Valor adicional   | VALOR ADICIONAL
    IVA               | IVA TOTAL
    Valor extra       | VALOR EXTRA
    TOTAL             | TOTAL FACTURA
');
execute procedure TEXTS(35, '0000', 'H', '
    FORMA DE PAGO      | 90 | 1660 | 6 | L
    ENTREGA            | 90 | 1728 | 6 | L
');
execute procedure ITEMS(35, '0000', 'T', '
    TERMINOS PAGO      | 90 | 1684 | 120 | 7
    TERMINOS ENTREGA   | 90 | 1750 | 200 | 7
    ENTREGA            | 90 | 1774 | 200 | 7
    USUARIO REGISTRO   | 90 | 1830 | 40
');

-- ---- what belongs to an invoice: voucher, withholding certificate, raffle ballot

execute procedure LAYOUT(68, '0000', 3.15, 4, 1, 56);
execute procedure ITEMS(68, '0000', 'H', '
    ENCABEZA COMPANIA | 80 |  165 | 80 | 9 | M
    NIT COMPANIA    |  190 |  240 | 20 |  8
    PREFIJO         |   80 |  600 |  4 | 12 | M
    NUMERO          |  285 |  600 |  6 | 12 | M
    FECHA           | 1110 |  600 | 10 |  9
    MONTO           | 1420 |  930 | #-2 | 22 | M
    NUMERO BARRAS   |  250 | 1500 |  8 | 40 | B
    USUARIO REGISTRO|   80 | 1695 | 30 |  7
');
execute procedure TEXTS(68, '0000', 'H', '
    NIT                                         |  80 |  240 | 8
    BONO DE PAGO                                |  80 |  450 | 13 | M
    Válido para compras en todos nuestros       |  80 | 1845 | 7
    puntos de venta. No se cambia por dinero.   |  80 | 1920 | 7
');
execute procedure SHAPES(68, '0000', 'H', '
    L | 80 |  307 | 1340 | 0
    L | 80 |  675 | 1340 | 0
');

execute procedure DOCUMENT(82, 'CERTIFICADO DE RETENCIÓN');
execute procedure TEXTS(82, '0000', 'H', '
    CERTIFICADO DE RETENCIÓN EN LA FUENTE                        | 360 | 470 | 13 | M
    Certificamos que en la venta de la referencia nos practicó   |  90 | 580 | 10
    retención en la fuente a título del impuesto sobre la renta: |  90 | 625 | 10
    RETENEDOR            |  90 |  720 | 8 | L
    NIT                  |  90 |  770 | 8 | L
    DIRECCIÓN            |  90 |  820 | 8 | L
    CIUDAD               |  90 |  870 | 8 | L
    FECHA DE LA FACTURA  |  90 |  920 | 8 | L
    BASE                 |  90 | 1030 | 9
    TARIFA %             |  90 | 1080 | 9
    VALOR RETENIDO       |  90 | 1140 | 10 | M
    SON                  |  90 | 1210 | 8 | L
    FIRMA AUTORIZADA     |  90 | 1562 | 6 | L
');
execute procedure SHAPES(82, '0000', 'H', '
    tint |  80 | 1102 | 820 | 58
    gold |  80 | 1158 | 820 | 3
    L    |  90 | 1540 | 480 | 0
');
execute procedure ITEMS(82, '0000', 'H', '
    TERCERO NOMBRE        | 420 |  720 | 60 | 10 | M
    NIT Y DV              | 420 |  770 | 22 | 10
    TERCERO DIRECCION     | 420 |  820 | 60 | 10
    TERCERO CIUDAD        | 420 |  870 | 40 | 10
    FECHA LETRAS          | 420 |  920 | 60 | 10
    SUBTOTAL              | 880 | 1030 | #-2 | 10
    RETEFUENTE PORCENTAJE | 880 | 1080 | #2 | 10
    RETEFUENTE MONTO      | 880 | 1140 | #-2 | 12 | M
    TOTAL LETRAS          | 160 | 1210 | 160 | 6 | M
');

execute procedure LAYOUT(84, '0000', 3.15, 4, 1, 56);
execute procedure ITEMS(84, '0000', 'H', '
    ENCABEZA COMPANIA | 80 |  165 | 80 | 9 | M
    PREMIO            |   80 |  505 | 60 |  9 | M
    TEXTO             |   80 |  580 | 138 | 7
    FECHA             |  500 |  420 | 10 |  9 | M
    PREFIJO           |   95 |  1050 |  4 | 22 | M
    NUMERO            |  455 |  1050 |  6 | 22 | M
    TERCERO NOMBRE    |  420 |  1290 | 60 |  8
    NIT               |  420 |  1380 | 20 |  8
    TERCERO TELEFONO  |  420 |  1470 | 40 |  8
    NUMERO FACTURA    |  420 | 1560 | 12 |  8
    TOTAL             | 1420 | 1560 | #-2 |  8
');
execute procedure TEXTS(84, '0000', 'H', '
    BOLETA DE SORTEO  |   80 |  330 | 11
    Fecha del sorteo  |   80 |  420 | 8
    Nombre            |   80 |  1290 | 8 | L
    Identificación    |   80 |  1380 | 8 | L
    Teléfono          |   80 |  1470 | 8 | L
    Factura           |   80 | 1560 | 8 | L
');
execute procedure SHAPES(84, '0000', 'H', '
    L | 80 |  225 | 1340 |   0
    C | 75 |  840 | 1345 | 285
');

-- ---- article labels: three beside one another, ten rows. Their pitch stands where other layouts have a size.

insert into FORMATOS (TIDO_COD, PREF_PRE, FORM_IMPRE, FORM_PAPELAN, FORM_PAPELAL, FORM_NROITEMS, FORM_ENTRELINEA, FORM_PAGINAS, FORM_FONT, FORM_FSIZE)
    values (36, '0000', 'Predeterminada', 8.5, 11, 3, 482, 'S', 'Roboto', 182);
execute procedure ITEMS(36, '0000', 'H', '
    DESCRIPCION     |  60 | 122 |  60 |  7 | M
    CODIGO          |  60 | 147 |  15 |  7
    UNIDAD          |  60 | 168 |  8  |  6 | L
    PRECIO          | 470 | 165 |  #0 | 17 | M
    CODIGO BARRAS   |  60 | 238 |  17 | 20 | B
');

-- ---- route sheet

execute procedure DOCUMENT(37, 'RUTERO DE ENTREGA');
execute procedure FIELDS(37, '
    FECHA           | FECHA              | D0 | 10
    HORA DE SALIDA  | HORA SALIDA        | E0 | 8
    RUTA            | NOMBRE RUTA        | A1 | 60
    VEHÍCULO        | VEHICULO           | C1 | 10
    CONDUCTOR       | NOMBRE CONDUCTOR   | A2 | 60
    ENTREGADOR      | NOMBRE ENTREGADOR  | C2 | 60
    AUXILIAR        | NOMBRE AUXILIAR1   | A3 | 60
    FACTURAS        | CANTIDAD FACTURAS  | E1 | #0
');
execute procedure COLUMNS(37, 540, '
    FACTURA     | FACTURA PREFIJO    |  100 | 4
    CLIENTE     | FACTURA CLIENTE    |  260 | 40 | 7
    DIRECCIÓN   | FACTURA DIRECCION  |  550 | 60 | 7
    BARRIO      | FACTURA BARRIO     |  930 | 20 | 7
    TELÉFONO    | FACTURA TELEFONO   | 1075 | 30 | 7
    VALOR       | FACTURA MONTO      | 1400 | #0
');
execute procedure ITEMS(37, '0000', 'L', 'FACTURA NUMERO | 150 | 618 | 8');
execute procedure CLOSING(37, null, null, 'DESPACHÓ, CONDUCTOR');
execute procedure TOTALS(37, 1528, '
    Cajas            | TOTAL CAJAS
    Peso             | TOTAL PESO
    TOTAL            | TOTAL MONTO
');

-- ---- redemption of points, samples, and the day at a point of sale

execute procedure DOCUMENT(81, 'REDENCIÓN DE PUNTOS');
execute procedure FIELDS(81, '
    FECHA      | FECHA          | D0 | 10
    PARA       | TERC NOMBRE    | A1 | 60
    NIT        | TERC NIT       | A2 | 20
    TELÉFONO   | TERC TELEFONO  | B2 | 40
    DIRECCIÓN  | TERC DIRECCION | A3 | 60
');
execute procedure TEXTS(81, '0000', 'H', '
    PREMIO               |  90 | 640 | 9 | L
    Puntos redimidos     |  90 | 760 | 10
    Saldo de puntos      |  90 | 810 | 10
    RECIBÍ A SATISFACCIÓN | 90 | 1062 | 6 | L
');
execute procedure ITEMS(81, '0000', 'H', '
    PREMIO CODIGO        |  90 | 690 | 10 | 12
    PREMIO NOMBRE        | 260 | 690 | 60 | 12 | M
    PUNTOS               | 640 | 760 | #0 | 12 | M
    PUNTOS ACUMULADOS    | 640 | 810 | #0 | 10
');
execute procedure SHAPES(81, '0000', 'H', 'L | 90 | 1040 | 480 | 0');
delete from FORMATO_DATOS where TIDO_COD = 81 and DAFO_DATO = 'PREFIJO';

execute procedure DOCUMENT(48, 'ENTREGA DE MUESTRAS');
execute procedure FIELDS(48, '
    FECHA           | FECHA              | D0 | 10
    VENDEDOR        | NOMBRE VENDEDOR    | A1 | 60
    BODEGA          | BODEGA             | A2 | 30
');
execute procedure GOODS(48, 'DESCRIPCION', 'COSTO', 'TOTAL');
update FORMATO_LINEAS set FOLI_CADENA = 'COSTO' where TIDO_COD = 48 and FOLI_CADENA = 'PRECIO';
execute procedure CLOSING(48, null, 'OBSERVACIONES', 'ENTREGÓ, RECIBIÓ');
execute procedure TOTALS(48, 1528, 'TOTAL | TOTAL DOCUMENTO');

execute procedure DOCUMENT(301, 'INICIO DE OPERACIÓN');
execute procedure FIELDS(301, '
    FECHA           | FECHA              | D0 | 10
    PUNTO DE VENTA  | PUNTO              | A1 | 60
    VENDEDOR        | NOMBRE VENDEDOR    | A2 | 60
    BODEGA          | BODEGA             | C2 | 30
    COCHE           | NUMERO COCHE       | D1 | 10
');
execute procedure GOODS(301, 'DESCRIPCION', 'PRECIO MAS IVA', 'TOTAL ITEM MAS IVA');
execute procedure CLOSING(301, null, 'OBSERVACIONES', 'ENTREGÓ, RECIBIÓ');
execute procedure TOTALS(301, 1528, '
    Antes de IVA | TOTAL DOCUMENTO
    TOTAL        | TOTAL DOCUMENTO MAS IVA
');

execute procedure COPY_LAYOUT(301, '0000', 302, '0000');
update FORMATO_LINEAS set FOLI_CADENA = 'ENTREGA DE MENAJE' where TIDO_COD = 302 and FOLI_CADENA = 'INICIO DE OPERACIÓN';
delete from FORMATO_LINEAS where TIDO_COD = 302 and FOLI_CADENA = 'COCHE';
delete from FORMATO_DATOS where TIDO_COD = 302 and DAFO_DATO = 'NUMERO COCHE';

execute procedure DOCUMENT(303, 'CIERRE DE OPERACIÓN');
execute procedure FIELDS(303, '
    FECHA            | FECHA              | D0 | 10
    PUNTO DE VENTA   | PUNTO              | A1 | 60
    VENDEDOR         | NOMBRE VENDEDOR    | A2 | 60
    BODEGA           | BODEGA             | C2 | 30
    COCHE            | NUMERO COCHE       | D1 | 10
    COMANDA INICIAL  | COMANDA INICIAL    | D2 | 10
    COMANDA FINAL    | COMANDA FINAL      | E2 | 10
');
execute procedure TEXTS(303, '0000', 'H', '
    Ventas antes de IVA      |  90 |  580 | 9
    IVA                      |  90 |  620 | 9
    TOTAL DE VENTAS          |  90 |  665 | 10 | M
    Menos comisión           |  90 |  740 | 9
    Menos subsidio           |  90 |  780 | 9
    Más ahorro               |  90 |  820 | 9
    Más menaje               |  90 |  860 | 9
    Más surtido              |  90 |  900 | 9
    Más retención de ICA     |  90 |  940 | 9
    Más arriendo del coche   |  90 |  980 | 9
    Más diferencia en ventas |  90 | 1020 | 9
    TOTAL A PAGAR            |  90 | 1068 | 10 | M
    Dinero por entregar      |  90 | 1130 | 9
    Factura al público       | 900 |  580 | 8 | L
    Factura de faltantes     | 900 |  640 | 8 | L
    Pedido de menaje         | 900 |  700 | 8 | L
    Salida de obsequios      | 900 |  760 | 8 | L
');
execute procedure SHAPES(303, '0000', 'H', '
    tint | 80 |  633 | 620 | 46
    tint | 80 | 1036 | 620 | 46
    gold | 80 | 1082 | 620 |  3
');
execute procedure ITEMS(303, '0000', 'H', '
    TOTAL VENTA              |  690 |  580 | #0 | 9
    IVA VENTA                |  690 |  620 | #0 | 9
    TOTAL MAS IVA VENTA      |  690 |  665 | #0 | 11 | M
    COMISION                 |  690 |  740 | #0 | 9
    SUBSIDIO COMISION        |  690 |  780 | #0 | 9
    TOTAL AHORRO             |  690 |  820 | #0 | 9
    DESCUENTO MENAJE         |  690 |  860 | #0 | 9
    DESCUENTO SURTIDO        |  690 |  900 | #0 | 9
    RETENCION ICA MONTO      |  690 |  940 | #0 | 9
    ARRIENDO COCHE           |  690 |  980 | #0 | 9
    DIFERENCIA VENTAS        |  690 | 1020 | #0 | 9
    TOTAL A PAGAR            |  690 | 1068 | #0 | 12 | M
    ENTREGAR                 |  690 | 1130 | #0 | 9
    FACTURA VENTA PUBLICO    | 1200 |  580 | 12 | 9
    FACTURA VENTA FALTANTE   | 1200 |  640 | 12 | 9
    PEDIDO MENAJE            | 1200 |  700 | 12 | 9
    SALIDA OBSEQUIOS         | 1200 |  760 | 12 | 9
    OBSERVACIONES            |   90 | 1697 | 200 | 7
');
execute procedure ENTRIES(303, 1170);
update FORMATOS set FORM_NROITEMS = 7 where TIDO_COD = 303;
execute procedure CLOSING(303, null, null, 'VENDEDOR, REVISÓ');

execute procedure DOCUMENT(304, 'REABASTECIMIENTO');
execute procedure FIELDS(304, '
    FECHA           | FECHA              | D0 | 10
    PUNTO DE VENTA  | NOMBRE PUNTO VENTA | A1 | 60
    VENDEDOR        | NOMBRE VENDEDOR    | A2 | 60
    DE LA BODEGA    | BOD ORIGEN         | D1 | 30
    A LA BODEGA     | BOD DESTINO        | D2 | 30
');
execute procedure GOODS(304, 'DESCRIPCION COMP', 'PRECIO MAS IVA', 'TOTAL ITEM MAS IVA');
execute procedure CLOSING(304, null, 'OBSERVACIONES', 'ENTREGÓ, RECIBIÓ');
execute procedure TOTALS(304, 1528, '
    Antes de IVA | TOTAL DOCUMENTO
    TOTAL        | TOTAL DOCUMENTO MAS IVA
');

-- ---- daily close of invoicing

execute procedure DOCUMENT(123, 'CIERRE DIARIO');
delete from FORMATO_DATOS where TIDO_COD = 123 and DAFO_DATO = 'NUMERO';
execute procedure FIELDS(123, '
    FECHA            | FECHA            | D0 | 10
    PUNTO DE VENTA   | PUNTO DE VENTA   | A1 | 40
    AUTORIZACIÓN     | AUTORIZACION     | B1 | 20
    PRIMERA FACTURA  | NUMERO INICIAL   | A2 | 8
    ÚLTIMA FACTURA   | NUMERO FINAL     | B2 | 8
    FACTURAS         | NUMERO FACTURAS  | D1 | 6
    ANULADAS         | NUMERO ANULADOS  | E1 | 6
    DESDE LAS        | HORA INICIO      | D2 | 8
    HASTA LAS        | HORA FIN         | E2 | 8
');
execute procedure COLUMNS(123, 1000, '
    FORMA DE PAGO | NOMBRE FORMA PAGO   |  100 | 30
    PAGOS         | CANTIDAD FORMA PAGO |  900 | #0
    VALOR         | MONTO FORMA PAGO    | 1400 | #0
');
update FORMATOS set FORM_NROITEMS = 10 where TIDO_COD = 123;
execute procedure SHAPES(123, '0000', 'H', '
    tint | 90 | 470 | 1320 | 44
    gold | 90 | 512 | 1320 |  3
    grey | 90 | 790 | 1320 |  2
    grey | 90 | 1450 | 1320 |  2
');
execute procedure TEXTS(123, '0000', 'H', '
    VENTAS POR TARIFA    |  100 | 498 | 7 | M
    BASE                 |  640 | 498 | 7 | M | D
    IVA                  |  860 | 498 | 7 | M | D
    DEVOLUCIONES         | 1130 | 498 | 7 | M | D
    IVA                  | 1400 | 498 | 7 | M | D
    Excluido             |  100 | 550 | 8
    5 %                  |  100 | 590 | 8
    19 %                 |  100 | 630 | 8
    16 %                 |  100 | 670 | 8
    Exento               |  100 | 710 | 8
    TOTAL                |  100 | 765 | 9 | M
    Venta neta           |  100 | 832 | 8
    IVA neto             |  100 | 864 | 8
    Consumo y otros      |  100 | 896 | 8
    TOTAL NETO           |  100 | 938 | 10 | M
    Ventas a crédito     |  900 | 832 | 8
    Retenciones          |  900 | 864 | 8
    Egresos              |  900 | 896 | 8
');
execute procedure ITEMS(123, '0000', 'H', '
    BASE FACTURAS TARIFA 0     |  640 | 550 | #0
    BASE FACTURAS TARIFA 1     |  640 | 590 | #0
    BASE FACTURAS TARIFA 2     |  640 | 630 | #0
    BASE FACTURAS TARIFA 3     |  640 | 670 | #0
    BASE FACTURAS TARIFA 4     |  640 | 710 | #0
    BASE FACTURAS              |  640 | 765 | #0 | 9 | M
    IVA FACTURAS TARIFA 1      |  860 | 590 | #0
    IVA FACTURAS TARIFA 2      |  860 | 630 | #0
    IVA FACTURAS TARIFA 3      |  860 | 670 | #0
    IVA FACTURAS               |  860 | 765 | #0 | 9 | M
    BASE DEVOLUCIONES TARIFA 0 | 1130 | 550 | #0
    BASE DEVOLUCIONES TARIFA 1 | 1130 | 590 | #0
    BASE DEVOLUCIONES TARIFA 2 | 1130 | 630 | #0
    BASE DEVOLUCIONES TARIFA 3 | 1130 | 670 | #0
    BASE DEVOLUCIONES TARIFA 4 | 1130 | 710 | #0
    BASE DEVOLUCIONES          | 1130 | 765 | #0 | 9 | M
    IVA DEVOLUCIONES TARIFA 1  | 1400 | 590 | #0
    IVA DEVOLUCIONES TARIFA 2  | 1400 | 630 | #0
    IVA DEVOLUCIONES TARIFA 3  | 1400 | 670 | #0
    IVA DEVOLUCIONES           | 1400 | 765 | #0 | 9 | M
    BASE NETO                  |  640 | 832 | #0
    IVA NETO                   |  640 | 864 | #0
    OTROS NETO                 |  640 | 896 | #0
    TOTAL NETO                 |  640 | 938 | #0 | 11 | M
    TOTAL CARTERA              | 1400 | 832 | #0
    TOTAL RETENCIONES          | 1400 | 864 | #0
    EGRESOS                    | 1400 | 896 | #0
');
execute procedure TOTALS(123, 1500, '
    Saldo de caja    | SALDO CAJA
    Arqueo           | ARQUEO
    Faltante         | FALTANTE
    Sobrante         | SOBRANTE
    TOTAL RECIBIDO   | TOTAL FORMAS PAGO
');
execute procedure TEXTS(123, '0000', 'H', '
    CAJERO |  90 | 1862 | 6 | L
    REVISÓ | 520 | 1862 | 6 | L
');
execute procedure SHAPES(123, '0000', 'H', '
    L |  90 | 1840 | 380 | 0
    L | 520 | 1840 | 380 | 0
');
