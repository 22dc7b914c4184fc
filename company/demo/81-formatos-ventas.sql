-- Layouts of the sales documents.

execute procedure LAYOUT(31, 'FB', 8.5, 11, 22, 38);
execute procedure LETTERHEAD(31, 'FB', 'FACTURA DE VENTA');
execute procedure FIELDS(31, 'FB', '
    CLIENTE         | TERCERO NOMBRE     |   90 | 330 | 60
    NIT             | NIT                |   90 | 400 | 20
    DIRECCIÓN       | TERCERO DIRECCION  |   90 | 470 | 50
    CIUDAD          | TERCERO CIUDAD     |  420 | 470 | 30
    TELÉFONO        | TERCERO TELEFONO   |  420 | 400 | 25
    FECHA           | FECHA              | 1066 | 250 | 10
    VENCE           | VENCE              | 1240 | 250 | 10
    FORMA DE PAGO   | CONTADO CREDITO    | 1066 | 330 | 10
    DÍAS            | DIAS VENCE         | 1240 | 330 | 4
    VENDEDOR        | NOMBRE VENDEDOR    | 1066 | 400 | 30
    PEDIDO          | PEDIDO             | 1066 | 470 | 14
    REMISIÓN        | REMISION           | 1240 | 470 | 14
');
execute procedure COLUMNS(31, 'FB', 540, '
    CÓDIGO      | ARTICULO CODIGO       |  100 | 15
    DESCRIPCIÓN | ARTICULO DESCRIPCION  |  250 | 50
    CANTIDAD    | CANTIDAD              |  870 | #0
    UNIDAD      | UNIDAD                |  890 | 8
    PRECIO      | PRECIO UNITARIO       | 1100 | #0
    % DTO       | DESCUENTO ITEM PORCENTAJE | 1180 | #0
    % IVA       | IVA ITEM PORCENTAJE   | 1250 | #0
    VALOR       | SUBTOTAL ITEM         | 1400 | #0
');
execute procedure SHAPES(31, 'FB', 'H', '
    grey | 90 | 1450 | 1320 | 2
    grey | 90 | 1880 | 1320 | 2
');
execute procedure TEXTS(31, 'FB', 'H', '
    Autorización de numeración No. | 90 | 1906 | 7 | L
    Página | 1330 | 1906 | 7 | L
');
execute procedure ITEMS(31, 'FB', 'H', '
    NUMERO AUTORIZACION  | 334 | 1906 | 90 | 7 | L
    NUMERO PAGINA        | 1395 | 1906 | 3 | 7 | M
');
execute procedure TEXTS(31, 'FB', 'H', '
    SON                   |  90 | 1482 | 7 | L
    IVA                   |  90 | 1528 | 7 | M
    BASE                  | 350 | 1528 | 7 | M | D
    IMPUESTO              | 540 | 1528 | 7 | M | D
    19 %                  |  90 | 1560 | 8
    5 %                   |  90 | 1590 | 8
    Excluido              |  90 | 1620 | 8
    OBSERVACIONES         |  90 | 1670 | 6 | L
    RECIBÍ A SATISFACCIÓN |  90 | 1862 | 6 | L
    ELABORÓ               | 520 | 1862 | 6 | L
');
execute procedure SHAPES(31, 'FB', 'H', '
    grey |  90 | 1536 | 450 | 2
    L    |  90 | 1840 | 380 | 0
    L    | 520 | 1840 | 380 | 0
');
execute procedure ITEMS(31, 'FB', 'T', '
    TOTAL A PAGAR LETRAS |  132 | 1482 | 130 | 8 | M
    SUMA TARIFA 2        |  350 | 1560 | #0
    IVA TARIFA 2         |  540 | 1560 | #0
    SUMA TARIFA 1        |  350 | 1590 | #0
    IVA TARIFA 1         |  540 | 1590 | #0
    SUMA EXENTOS         |  350 | 1620 | #0
    OBSERVACIONES        |   90 | 1697 | 80 | 8
    USUARIO REGISTRO     |  520 | 1830 | 40 | 8
');
execute procedure TOTALS(31, 'FB', 1514, '
    Subtotal               | SUBTOTAL SIN IMPTOS
    Descuento              | DESCUENTO PIE MONTO
    Impuesto al consumo    | TOTAL CONSUMO
    IVA                    | IVA TOTAL
    Total factura          | TOTAL FACTURA
    Retención en la fuente | RETEFUENTE MONTO
    Retención de IVA       | RETENCION IVA MONTO
    Retención de ICA       | RETENCION ICA MONTO
    TOTAL A PAGAR          | TOTAL A PAGAR
');
