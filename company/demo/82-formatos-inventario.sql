-- Layouts of stock and purchase documents.

-- ---- movements: the same page, other words

set term ^ ;

create procedure MOVEMENT(KIND integer, TITLE varchar(60) character set UTF8, HEAD varchar(1000) character set UTF8, SUMS varchar(500) character set UTF8)
as
declare PART varchar(5) = '';
begin
    execute procedure DOCUMENT(KIND, TITLE);
    execute procedure FIELDS(KIND, 'FECHA | FECHA | D0 | 10
        CONCEPTO   | CONCEPTO   | A1 | 60
        ' || HEAD);
    if (KIND in (15, 16)) then PART = ' COMP';            -- of what is put together or taken apart
    if (KIND not in (14, 17)) then
        execute procedure COLUMNS(KIND, 540, '
            CÓDIGO      | ARTICULO         |  100 | 15
            DESCRIPCIÓN | DESCRIPCION COMP |  250 | 60 | 7
            LOTE        | LOTE             |  830 | 15
            CANTIDAD    | CANTIDAD' || PART || ' | 1030 | #2
            UNIDAD      | UNIDAD' || PART || ' | 1050 | 8
            COSTO       | COSTO' || PART || ' | 1240 | #-2
            VALOR       | ' || iif(PART = '', 'TOTAL', 'TOTAL ITEM') || ' | 1400 | #-2
        ');
    execute procedure CLOSING(KIND, null, 'OBSERVACIONES', 'ENTREGÓ, RECIBIÓ');
    execute procedure TOTALS(KIND, 1528, SUMS);
end^

set term ; ^

execute procedure MOVEMENT(11, 'ENTRADA DE ALMACÉN', '
    TERCERO    | TERCERO    | A2 | 60
    REFERENCIA | REFERENCIA | A3 | 60
    BODEGA     | BODEGA     | D1 | 30
', '
    Subtotal | TOTAL DOCUMENTO
    IVA      | IVA TOTAL
    TOTAL    | TOTAL MAS IVA
');
execute procedure MOVEMENT(12, 'SALIDA DE ALMACÉN', '
    TERCERO    | TERCERO    | A2 | 60
    REFERENCIA | REFERENCIA | A3 | 60
    BODEGA     | BODEGA     | D1 | 30
', '
    Subtotal | TOTAL DOCUMENTO
    IVA      | IVA TOTAL
    TOTAL    | TOTAL MAS IVA
');
execute procedure MOVEMENT(13, 'TRASLADO ENTRE BODEGAS', '
    TERCERO      | TERCERO NOMBRE | A2 | 60
    REFERENCIA   | REFERENCIA     | A3 | 60
    DE LA BODEGA | BOD ORIGEN     | D1 | 30
    A LA BODEGA  | BOD DESTINO    | D2 | 30
', '
    Subtotal | SUBTOTAL DOCUMENTO
    IVA      | IVA TOTAL
    TOTAL    | TOTAL DOCUMENTO
');
execute procedure MOVEMENT(14, 'AJUSTE DE INVENTARIO', '
    BODEGA | BODEGA  | A2 | 30
    ESTANTE | STAND  | C2 | 15
    AJUSTA | AJUSTAR | D1 | 2
', 'TOTAL | TOTAL AJUSTE');
execute procedure MOVEMENT(15, 'ENSAMBLE', '
    PRODUCTO   | DESC PRODUCTO     | A2 | 60
    CANTIDAD   | CANTIDAD PRODUCTO | C2 | 12
    REFERENCIA | REFERENCIA        | A3 | 60
    BODEGA     | BODEGA            | D1 | 30
    OPERARIO   | OPERARIO          | D2 | 50
    MÁQUINA    | MAQUINA           | D3 | 50
', '
    IVA                 | IVA TOTAL
    Impuesto al consumo | CONSUMO TOTAL
    TOTAL               | TOTAL ENSAMBLE
');
execute procedure MOVEMENT(16, 'DESENSAMBLE', '
    PRODUCTO   | DESC PRODUCTO     | A2 | 60
    CANTIDAD   | CANTIDAD PRODUCTO | C2 | 12
    REFERENCIA | REFERENCIA        | A3 | 60
    BODEGA     | BODEGA            | D1 | 30
', '
    IVA                 | IVA TOTAL
    Impuesto al consumo | CONSUMO TOTAL
    TOTAL               | TOTAL
');
execute procedure MOVEMENT(17, 'RESERVA DE INVENTARIO', '
    TERCERO | TERCERO | A2 | 60
    BODEGA  | BODEGA  | D1 | 30
    VENCE   | VENCE   | E0 | 10
', '');
execute procedure MOVEMENT(18, 'ORDEN DE INVENTARIO', '
    TERCERO      | TERCERO        | A2 | 60
    REFERENCIA   | REFERENCIA     | A3 | 60
    LLEGA        | FECHA LLEGADA  | E0 | 10
    DE LA BODEGA | BODEGA         | D1 | 30
    A LA BODEGA  | BODEGA DESTINO | D2 | 30
', '
    Subtotal | TOTAL DOCUMENTO
    IVA      | IVA TOTAL
    TOTAL    | TOTAL MAS IVA
');

execute procedure COLUMNS(14, 540, '
    CÓDIGO      | ARTICULO    |  100 | 15
    DESCRIPCIÓN | DESCRIPCION |  250 | 60 | 7
    ANTES       | EXANT       |  880 | #2
    DESPUÉS     | EXNUE       |  980 | #2
    AJUSTE      | CANTIDAD    | 1080 | #2
    UNIDAD      | UNIDAD      | 1095 | 8
    COSTO       | COSTO       | 1270 | #-2
    VALOR       | TOTAL       | 1400 | #-2
');
execute procedure COLUMNS(17, 540, '
    CÓDIGO      | ARTICULO         |  100 | 15
    DESCRIPCIÓN | DESCRIPCION COMP |  250 | 60 | 7
    LOTE        | LOTE             |  830 | 15
    CANTIDAD    | CANTIDAD         | 1030 | #2
    UNIDAD      | UNIDAD           | 1050 | 8
    PRECIO      | PRECIO           | 1400 | #-2
');

-- ---- purchases

set term ^ ;

create procedure PURCHASE(KIND integer, TITLE varchar(60) character set UTF8, HEAD varchar(1000) character set UTF8,
    SUMS varchar(800) character set UTF8, SIGNERS varchar(100) character set UTF8)
as
begin
    execute procedure DOCUMENT(KIND, TITLE);
    execute procedure FIELDS(KIND, 'FECHA | FECHA | D0 | 10
        PROVEEDOR | TERCERO NOMBRE    | A1 | 60
        NIT       | NIT               | A2 | 20
        TELÉFONO  | TERCERO TELEFONO  | B2 | 40
        DIRECCIÓN | TERCERO DIRECCION | A3 | 60
        CIUDAD    | TERCERO CIUDAD    | C3 | 40
        BODEGA    | NOMBRE BODEGA     | D1 | 30
        ' || HEAD);
    execute procedure PRICED_LINES(KIND, 'TOTAL ITEM');
    execute procedure CLOSING(KIND, iif(KIND in (21, 24), 'TOTAL A PAGAR LETRAS', 'TOTAL FACTURA LETRAS'), 'OBSERVACIONES', SIGNERS);
    execute procedure TOTALS(KIND, 1514, SUMS);
end^

set term ; ^

execute procedure PURCHASE(21, 'FACTURA DE COMPRA', '
    VENCE              | VENCE            | E0 | 10
    No. DEL PROVEEDOR  | NUMERO PROVEEDOR | D2 | 30
    REMISIÓN           | REMISION         | D3 | 27
    PEDIDO             | PEDIDO           | E3 | 30
', '
    Subtotal               | SUBTOTAL SIN IMPTOS
    Descuento              | DESCUENTO PIE MONTO
    Valor adicional        | VALOR ADICIONAL
    Impuesto al consumo    | TOTAL CONSUMO
    IVA                    | IVA TOTAL
    Valor extra            | VALOR EXTRA
    Total factura          | TOTAL FACTURA
    Retención en la fuente | RETEFUENTE MONTO
    Retención de IVA       | RETENCION IVA MONTO
    Retención de ICA       | RETENCION ICA MONTO
    TOTAL A PAGAR          | TOTAL A PAGAR
', 'RECIBIÓ, AUTORIZÓ');
execute procedure PURCHASE(22, 'REMISIÓN DE PROVEEDOR', '
    No. DEL PROVEEDOR  | NUMERO PROVEEDOR | D2 | 30
    PEDIDO             | PEDIDO           | D3 | 30
', '
    Subtotal        | SUBTOTAL
    Descuento       | DESCUENTO PIE MONTO
    Valor adicional | VALOR ADICIONAL
    IVA             | IVA TOTAL
    Valor extra     | VALOR EXTRA
    TOTAL           | TOTAL FACTURA
', 'ENTREGÓ, RECIBIÓ');
execute procedure PURCHASE(23, 'ORDEN DE COMPRA', '
    LLEGA           | FECHA LLEGA        | E0 | 10
    CONTACTO        | CONTACTO PROVEEDOR | D2 | 50
    FORMA DE PAGO   | TERMINOS PAGO      | D3 | 50
', '
    Subtotal        | SUBTOTAL
    Descuento       | DESCUENTO PIE MONTO
    Valor adicional | VALOR ADICIONAL
    IVA             | IVA TOTAL
    Valor extra     | VALOR EXTRA
    TOTAL           | TOTAL FACTURA
', 'ELABORÓ, AUTORIZÓ');
execute procedure PURCHASE(24, 'DEVOLUCIÓN EN COMPRAS', '
    FACTURA            | FACTURA          | D2 | 30
    No. DEL PROVEEDOR  | NUMERO PROVEEDOR | D3 | 30
', '
    Subtotal               | SUBTOTAL SIN IMPTOS
    Descuento              | DESCUENTO PIE MONTO
    Valor adicional        | VALOR ADICIONAL
    Impuesto al consumo    | TOTAL CONSUMO
    IVA                    | IVA TOTAL
    Valor extra            | VALOR EXTRA
    Total devolución       | TOTAL FACTURA
    Retención en la fuente | RETEFUENTE MONTO
    Retención de IVA       | RETENCION IVA MONTO
    Retención de ICA       | RETENCION ICA MONTO
    TOTAL                  | TOTAL A PAGAR
', 'ENTREGÓ, RECIBIÓ');

drop procedure MOVEMENT;
drop procedure PURCHASE;
