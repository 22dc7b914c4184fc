-- Document types, what documents refer to by a code, and why they are annulled or returned.

insert into TIPO_DOCUMENTO (TIDO_COD, TIDO_NOMLARGO, TIDO_NOMCORTO, TIDO_MODULO, TIDO_CART, TIDO_CXP)
select C1, C2, C3, C4, coalesce(C5, 'N'), coalesce(C6, 'N') from FILAS('
     10 | Cambio de costo                | CamCosto | INVENTARIO
     11 | Entrada de almacén             | Entrada  | INVENTARIO
     12 | Salida de almacén              | Salida   | INVENTARIO
     13 | Traslado entre bodegas         | Traslado | INVENTARIO
     14 | Ajuste de inventario           | Ajuste   | INVENTARIO
     15 | Ensamble                       | Ensamble | INVENTARIO
     16 | Desensamble                    | Desensam | INVENTARIO
     17 | Reserva de inventario          | Reserva  | INVENTARIO
     18 | Orden de inventario            | Ord.Inv. | INVENTARIO
     19 | Orden de producción            | Ord.Prod | INVENTARIO
     20 | Entrada de producción          | Ent.Prod | INVENTARIO
     21 | Factura de compra              | F.Compra | COMPRAS    | N | S
     22 | Remisión de proveedor          | Rem.Prov | COMPRAS
     23 | Orden de compra                | O.Compra | COMPRAS
     24 | Devolución en compras          | Dev.Comp | COMPRAS    | N | S
     25 | Cotización de proveedor        | Cot.Prov | COMPRAS
     27 | Plan de producción             | Plan.Prd | INVENTARIO
     28 | Salida a producción            | Sal.Prod | INVENTARIO
     29 | Devolución de producción       | Dev.Prod | INVENTARIO
     31 | Factura de venta               | Factura  | VENTAS     | S | N
     32 | Remisión de venta              | Remisión | VENTAS
     33 | Devolución en ventas           | Devoluc. | VENTAS     | S | N
     34 | Pedido de cliente              | Pedido   | VENTAS
     35 | Cotización                     | Cotizac. | VENTAS
     36 | Rótulo de artículo             | Rótulo   | VENTAS
     37 | Rutero de entrega              | Rutero   | VENTAS
     38 | Legalización de rutero         | Leg.Rut. | VENTAS
     39 | Revisión de precios            | Rev.Prec | VENTAS
     41 | Nota débito a cliente          | N.D.Clie | CARTERA    | S | N
     42 | Nota crédito a cliente         | N.C.Clie | CARTERA    | S | N
     43 | Aplicación de cliente          | Apl.Clie | CARTERA
     44 | Pago de cliente                | PagoClie | CARTERA
     45 | Anticipo de cliente            | Ant.Clie | CARTERA    | S | N
     48 | Entrega de muestras a vendedor | Muestras | VENTAS
     49 | Entrega de muestras a cliente  | Mues.Cli | VENTAS
     50 | Causación de crédito           | Caus.Cré | CARTERA    | S | N
     51 | Nota débito a proveedor        | N.D.Prov | CXPAGAR    | N | S
     52 | Nota crédito a proveedor       | N.C.Prov | CXPAGAR    | N | S
     53 | Aplicación de proveedor        | Apl.Prov | CXPAGAR
     54 | Pago a proveedor               | PagoProv | CXPAGAR
     55 | Anticipo a proveedor           | Ant.Prov | CXPAGAR    | N | S
     61 | Recibo de caja                 | Recibo   | CAJA
     62 | Comprobante de egreso          | Egreso   | CAJA
     63 | Cambio de documentos           | Cam.Doc. | CAJA
     64 | Consignación de tarjetas       | Cons.Tar | CAJA
     65 | Recibo provisional             | Rec.Prov | CAJA
     66 | Traslado entre cajas           | Tras.Caj | CAJA
     67 | Arqueo de caja                 | Arqueo   | CAJA
     68 | Bono de pago                   | Bono     | VENTAS
     71 | Consignación                   | Consigna | BANCOS
     72 | Cheque                         | Cheque   | BANCOS
     73 | Retiro bancario                | Retiro   | BANCOS
     74 | Nota débito bancaria           | N.D.Banc | BANCOS
     75 | Nota crédito bancaria          | N.C.Banc | BANCOS
     76 | Traslado entre cuentas         | Tras.Cta | BANCOS
     77 | Cheque devuelto                | Cheq.Dev | BANCOS     | S | N
     81 | Redención de puntos            | Redenc.  | VENTAS
     82 | Certificado de retención       | Cert.Ret | VENTAS
     84 | Boleta de sorteo               | Boleta   | VENTAS
     85 | Remesa de carga                | Remesa   | TRANSPORTE
     86 | Tiquete de pasajero            | Tiquete  | TRANSPORTE
     87 | Remesa de encomienda           | Encomien | TRANSPORTE
     88 | Planilla de pasajeros          | Planilla | TRANSPORTE
     89 | Manifiesto de carga            | Manif.   | TRANSPORTE
     92 | Nómina                         | Nómina   | NOMINA
    101 | Artículo                       | Artículo | MAESTROS
    102 | Tercero                        | Tercero  | MAESTROS
    123 | Cierre diario de facturación   | Cierre   | VENTAS
    126 | Precio de artículo             | Precio   | MAESTROS
    133 | Importación                    | Importac | IMPORTACION
    137 | Factura proforma               | Proforma | IMPORTACION
    138 | Gastos de importación          | Gas.Imp. | IMPORTACION
    139 | Solicitud de importación       | Sol.Imp. | IMPORTACION
    160 | Grupo de ventas                | Gr.Ventas| MAESTROS
    161 | Línea de ventas                | Lín.Vta. | MAESTROS
    162 | Proyecto de ventas             | Proyecto | VENTAS
    198 | Entrada al sistema             | Entró    | SISTEMA
    199 | Salida del sistema             | Salió    | SISTEMA
    204 | Fabricante                     | Fabric.  | MAESTROS
    205 | Marca                          | Marca    | MAESTROS
    301 | Inicio de operación            | Inicio   | VENTAS
    302 | Entrega de menaje              | Menaje   | VENTAS
    303 | Cierre de operación            | Cie.Oper | VENTAS
    304 | Reabastecimiento               | Reabast. | VENTAS
   1034 | Cambio de artículo en pedido   | Cam.Art. | SISTEMA
');

insert into MOTIVO_ANULACION (MOAN_ID, MOAN_NOM) select C1, C2 from FILAS('
    1 | Error de digitación
    2 | El cliente desistió de la compra
    3 | Mercancía agotada
    4 | Documento duplicado
    5 | Cliente o precio equivocado
    9 | Otro motivo
');

insert into MOTIVO_DEVOLUCION (MODV_ID, MODV_NOM) select C1, C2 from FILAS('
    1 | Producto averiado
    2 | Producto vencido
    3 | Pedido equivocado
    4 | Precio no acordado
    5 | Cliente cerrado
');

insert into TIPO_NOTADOC (TIND_ID, TIND_NOMBRE, TIND_INTERNO) select C1, C2, C3 from FILAS('
    1 | Observación general   | N
    2 | Reclamo del cliente   | N
    3 | Gestión de cobro      | N
    4 | Soporte de la entrega | N
    9 | Nota del sistema      | S
');

insert into DOCUMENTOS_ESTADO (DOES_ID, DOES_NOMBRE, DOES_COT) select C1, C2, C3 from FILAS('
    1 | En estudio | S
    2 | En trámite | S
    3 | Aprobado   | S
    4 | Aplazado   | S
    5 | Perdido    | S
');
