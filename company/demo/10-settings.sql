-- Every setting that the program reads, with the value that suits the demonstration company.

insert into CONFIGURACION select 'BANCOS', 'DEVOLUCIONES', C1, coalesce(C2, '') from FILAS('
    CONSECUTIVOS POR CUENTA | NO
');

insert into CONFIGURACION select 'CAJA', 'DOCUMENTOS', C1, coalesce(C2, '') from FILAS('
    ESPERAR PARA IMPRIMIR VARIAS COPIAS DEL DOCUMENTO | NO
');

insert into CONFIGURACION select 'CAJA', 'EGRESOS', C1, coalesce(C2, '') from FILAS('
    CODIGO DE LA CUENTA DEL BANCO PARA IMPRESION ADICIONAL DE CHEQUE |
    IMPRIMIR CON FORMATO DEL CHEQUE SI EL PAGO ES DEL BANCO          | SI
    USAR FORMATO DEL RETIRO O DEL CHEQUE SEGUN TIPO EN EL EGRESO     | SI
');

insert into CONFIGURACION select 'CAJA', 'RECIBOS', C1, coalesce(C2, '') from FILAS('
    PERMITIR FORMAS DE PAGO NEGATIVAS PARA REGISTRAR DEVOLUCIONES A CLIENTES | NO
    PREGUNTAR FECHA DE APLICACION DEL PAGO QUE SE USA EN COMISIONES          | NO
    USAR NUMERACION CONSECUTIVA PARA LAS FORMAS DE PAGO                      | NO
');

insert into CONFIGURACION select 'CARTERA', 'CLIENTES', C1, coalesce(C2, '') from FILAS('
    CONTROLAR ACTIVOS EN PODER DEL CLIENTE                              | SI
    MANEJAR BARRIOS COMO TABLA CONFIGURABLE O COMO CAMPO DE TEXTO LIBRE | TABLA
    MOSTRAR VENDEDOR EN PESTAÑA DE CARTERA O CLASIFICACION              | CLASIFICACION
    NOMBRE DE LA PESTAÑA DE CONTACTOS/FAMILIARES                        | CONTACTOS
    PERMITIR ACCESO A PESTAÑA DE CARTERA AL CREAR CLIENTES NUEVOS       | NO
    REPLICAR CAMBIOS DE CLIENTES                                        | NO
');

insert into CONFIGURACION select 'CARTERA', 'COMISIONES', C1, coalesce(C2, '') from FILAS('
    UNIFICAR CODIGOS DE VENDEDORES Y COBRADORES | NO
');

insert into CONFIGURACION select 'CARTERA', 'GENERAL', C1, coalesce(C2, '') from FILAS('
    FILTRAR ZONAS DE CARTERA POR AGENCIAS                       | NO
    FORMA DE HACER LAS BUSQUEDAS DE CLIENTES DE VARIAS PALABRAS |
');

insert into CONFIGURACION select 'CARTERA', 'SALDOS', C1, coalesce(C2, '') from FILAS('
    ACCION A TOMAR SI EL CUPO DE CREDITO ES INSUFICIENTE                      | PROHIBIR
    CALCULAR RETENCION DEL CREE A PARTIR DE LA BASE DE RETENCION EN LA FUENTE | SI
    FECHA AUTORETENEDOR DE RETENCION CREE                                     | 2013/09/01
');

insert into CONFIGURACION select 'COMPRAS', 'DOCUMENTOS', C1, coalesce(C2, '') from FILAS('
    CODIGO DE LISTA DE PRECIOS A IMPRIMIR EN DOCUMENTOS | 1
    MOSTRAR COLUMNA DE LOTE POR ITEM                    | SI
    PERMITIR CAMBIAR BODEGA POR ITEM                    | SI
');

insert into CONFIGURACION select 'COMPRAS', 'FACTURAS', C1, coalesce(C2, '') from FILAS('
    CUENTA CONTABLE PARA IMPUESTO AL DEGUELLO DE GANADO      |
    PORCENTAJE DE RETENCION DE IVA PARA REGIMEN SIMPLIFICADO | 15
    USAR IMPOCONSUMO COMO PORCENTAJE DE FOMENTO              | NO
');

insert into CONFIGURACION select 'COMPRAS', 'ORDENES', C1, coalesce(C2, '') from FILAS('
    CUENTA PARA ENVIAR COPIA DEL CORREO ELECTRONICO DE ORDENES DE COMPRA |
    FIRMA DEL CORREO ELECTRONICO PARA ENVIO DE ORDENES DE COMPRA         | Departamento de compras
    MENSAJE DE PIE DE CORREO ELECTRONICO PARA ENVIO DE ORDENES DE COMPRA | Favor confirmar el recibo de esta orden.
    MONTO MAXIMO DE ORDEN DE COMPRA APROBADA POR JEFE DE COMPRAS         | 5000000
    PERMITIR IMPRIMIR ORDENES DE COMPRA SIN CONFIRMAR                    | NO
');

insert into CONFIGURACION select 'COMPRAS', 'REMISIONES', C1, coalesce(C2, '') from FILAS('
    DESCUENTO PIE REMISION IGUAL A SUMA DE DESCUENTOS POR ITEM | NO
');

insert into CONFIGURACION select 'CONTABILIDAD', 'COMPROBANTES', C1, coalesce(C2, '') from FILAS('
    FILTRAR CENTROS DE COSTO POR AGENCIA                          | NO
    INHABILITAR PORCENTAJE EN CUENTAS DE RETENCION                | NO
    MODIFICAR COMPROBANTES GENERADOS POR OTROS MODULOS            | SI
    MOSTRAR SALDO POR CUENTA Y POR TERCERO AL DIGITAR MOVIMIENTOS | SI
    PREGUNTAR MANDANTE EN COMPROBANTES CONTABLES                  | NO
    TAMAÑO DEL PAPEL PARA IMPRIMIR COMPROBANTES CONTABLES         | CARTA
');

insert into CONFIGURACION select 'CONTABILIDAD', 'GENERAL', C1, coalesce(C2, '') from FILAS('
    AÑO BALANCE DE APERTURA NIIF                              | 2015
    AÑO DE INICIO                                             | 2015
    FECHA DE BLOQUEO                                          | 20200101
    GENERAR COMPROBANTES DE NIIF POR INTERFAZ O EQUIVALENCIAS | INTERFAZ
    MES DE INICIO                                             | 1
    PERMITIR COMPROBANTES DESCUADRADOS                        | NO
    REDONDEO AL MULTIPLO DE DIEZ EN COMPROBANTES              | 0
    TIPO DE PUC A UTILIZAR                                    | COMERCIAL
');

insert into CONFIGURACION select 'CONTABILIDAD', 'TERCEROS', C1, coalesce(C2, '') from FILAS('
    CODIGO DE CIUDAD A SUGERIR                        | 11001
    CODIGO DE GRUPO PROVEEDORES                       | 01
    PERMITIR LETRAS Y CARACTERES ADICIONALES EN NIT   | NO
    PERMITIR MODIFICAR DIGITO DE VERIFICACION DEL NIT | NO
');

insert into CONFIGURACION select 'CRM', 'COMPROMISOS', C1, coalesce(C2, '') from FILAS('
    COLOR COMPROMISOS DE PRIORIDAD ALTA                | 8421631
    COLOR COMPROMISOS DE PRIORIDAD MEDIA               | clYellow
    COLOR COMPROMISOS DE PRIORIDAD NORMAL              | clWhite
    GENERAR COMPROMISO DE CONFIRMACION DE COTIZACIONES | NO
    GENERAR COMPROMISO PARA TOMA DEL PROXIMO PEDIDO    | NO
');

insert into CONFIGURACION select 'CRM', 'EVENTOS', C1, coalesce(C2, '') from FILAS('
    INHABILITAR FECHA EN EVENTOS   | NO
    NIT PARA EVENTOS SIN PROSPECTO | 222222222222
');

insert into CONFIGURACION select 'CRM', 'PROSPECTOS', C1, coalesce(C2, '') from FILAS('
    DETERMINAR COLOR DEL PROSPECTO POR ESTADO O POR RESPUESTA A EVENTO | ESTADO
    NOMBRE CAMPO CHECK1                                                | Tiene nevera
    NOMBRE CAMPO CHECK2                                                | Tiene exhibidor
    NOMBRE CAMPO CHECK3                                                | Local propio
    NOMBRE CAMPO CHECK4                                                | Acepta tarjetas
    NOMBRE CAMPO CHECK5                                                | Recibe promociones
    NOMBRE CAMPO CHECK6                                                | Visita dominical
    NOMBRE CAMPO CONTACTO/RAZON SOCIAL                                 | Contacto
    NOMBRE CAMPO DE FECHA1                                             | Fecha vinculación
    NOMBRE CAMPO DE FECHA2                                             | Última visita
    NOMBRE CAMPO DE TEXTO1                                             | Referido por
    NOMBRE CAMPO DE TEXTO2                                             | Representante legal
    NOMBRE CAMPO DE TEXTO3                                             | Referido por
    NOMBRE CAMPO GRUPO                                                 | Agrupación
    NOMBRE CAMPO NUMERICO1                                             | Compra mensual
    NOMBRE CAMPO NUMERICO2                                             | Área local m2
    NOMBRE CAMPO NUMERICO3                                             | Potencial mensual
');

insert into CONFIGURACION select 'CXPAGAR', 'GENERAL', C1, coalesce(C2, '') from FILAS('
    PREVISUALIZAR IMPRESION DE DOCUMENTOS | NO
');

insert into CONFIGURACION select 'FACTURACION', 'ARTICULOS', C1, coalesce(C2, '') from FILAS('
    CALCULAR EL PORCENTAJE DE UTILIDAD/MARGEN AL DIGITAR PRECIO FIJO MANUAL                 | SI
    COSTO BASE PARA CALCULO DE PRECIOS DE VENTA AUTOMATICOS                                 | PROMEDIO
    FORMA DE PAGO PARA BONOS FACTURADOS                                                     | 6
    GRUPO DE MERCANCIA CON PRECIOS VARIABLES                                                |
    IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA                            | NO
    MOSTRAR DESCRIPCION CORTA EN LUGAR DE CODIGO DE BARRAS EN BUSQUEDA DE ARTICULOS         | NO
    PERMITIR ENTRAR A LA OPCION DE PRECIOS EN MODO DE SOLO LECTURA A USUARIOS SIN ACCESO    | SI
    PERMITIR GENERAR BONOS DE PAGO AL FACTURAR ARTICULOS SELECCIONADOS                      | NO
    PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO                                          | NO
    POSICIONES DE SEPARACION ENTRE EL CODIGO Y LA CANTIDAD INCLUIDOS EN EL CODIGO DE BARRAS | 1
    PREFIJO PARA CODIGOS DE BARRAS QUE INCLUYEN CODIGO Y CANTIDAD                           | 2
    REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS                                                 | 0
    RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO                                            | NO
    SUGERIR PRECIOS CON PORCENTAJE DE MARGEN O UTILIDAD                                     | MARGEN
    TAMAÑO DEL CODIGO DE ARTICULO INCLUIDO EN EL CODIGO DE BARRAS                           | 5
    USAR DESCRIPCION CORTA EN LUGAR DE LA ESTANDAR EN BUSQUEDA Y DOCUMENTOS DE VENTA        | NO
    VALOR PREDETERMINADO DEL BONO DE PAGO FACTURADO                                         | 10000
    VER COSTOS EN CONSULTA DE PRECIOS                                                       | SI
    VER EXISTENCIA EN CONSULTA ARTICULOS                                                    | SI
');

insert into CONFIGURACION select 'FACTURACION', 'COTIZACIONES', C1, coalesce(C2, '') from FILAS('
    COLOR DE FONDO PARA LAS COTIZACIONES                         |
    DESCUENTO PIE COTIZACION IGUAL A SUMA DE DESCUENTOS POR ITEM | NO
    DIAS DE VALIDEZ                                              | 30
    NUMERO DE ITEMS EN COTIZACION                                | 50
    PERMITIR MODIFICAR COTIZACIONES PREVIAMENTE REGISTRADAS      | SI
    PERMITIR MODIFICAR PRECIOS EN LA COTIZACION                  | SI
    PREGUNTAR PORCENTAJE DE RECARGO SOBRE EL PRECIO UNITARIO     | NO
    VALIDAR EXISTENCIAS DESDE LA COTIZACION                      | SI
    VERIFICAR DIRECCION DEL CLIENTE AL COTIZAR                   | NO
');

insert into CONFIGURACION select 'FACTURACION', 'DEVOLUCIONES', C1, coalesce(C2, '') from FILAS('
    DESCUENTO PIE DEVOLUCION IGUAL A SUMA DE DESCUENTOS POR ITEM            | NO
    HACER DEVOLUCIONES SOBRE REMISIONES                                     | SI
    MOTIVO DE DEVOLUCION POR ITEM OBLIGATORIO                               | NO
    PERMITIR APLICAR DIRECTAMENTE LA DEVOLUCION A LA FACTURA DE VENTA       | PREGUNTAR
    PERMITIR DEVOLVER ITEMS NO FACTURADOS                                   | NO
    PREGUNTAR CLAVE DE USUARIO AL ENTRAR A REGISTRAR DEVOLUCIONES           | NO
    SUGERIR HACER BONO DE PAGO PARA DEVOLUCIONES CANCELADAS                 | PREGUNTAR
    SUGERIR HACER EGRESO AUTOMATICO PARA DEVOLUCION SOBRE VENTAS CANCELADAS | NO
    TRAER VENDEDOR DE LA FACTURA EN LUGAR DEL VENDEDOR ASIGNADO AL CLIENTE  | SI
');

insert into CONFIGURACION select 'FACTURACION', 'DOCUMENTOS', C1, coalesce(C2, '') from FILAS('
    AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO                                           | NO
    ASIGNAR BODEGA CON EXISTENCIA AUTOMATICAMENTE AL FACTURAR CADA ARTICULO                     | NO
    CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM              | ITEM
    CALCULAR RETENCIONES POR ARTICULO                                                           | NO
    CLAVE PARA OMITIR BLOQUEO DE FECHA ADMINISTRATIVO                                           |
    COLOR DE FONDO PARA EL CAMPO DESPACHAR A                                                    | clWhite
    COLOR DE FONDO PARA LA DESCRIPCION DE ARTICULOS EN DOCUMENTOS                               | clWhite
    CONTROLAR TRANSPORTADORES CON CODIGO                                                        | NO
    CREAR CLIENTES NUEVOS DESDE EL DOCUMENTO CON TODOS LOS DATOS DE CARTERA Y CLASIFICACION     | NO
    ESPERAR PARA IMPRIMIR VARIAS COPIAS DE LOS DOCUMENTOS                                       | NO
    FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES                          | NO
    FACTURAR ITEMS INDIVIDUALES DEL ENSAMBLE CON PRECIO COMO PORCENTAJE DEL PRECIO DEL ENSAMBLE | NO
    FILTRAR PREFIJOS POR USUARIO                                                                | NO
    FILTRAR PUNTOS DE VENTA SEGUN EL PREFIJO                                                    | NO
    IMPRIMIR CANTIDADES Y PRECIOS EN CERO                                                       | SI
    INDEPENDIZAR VENDEDORES POR AGENCIA                                                         | NO
    INHABILITAR FECHA EN DOCUMENTOS                                                             | NO
    INHABILITAR VENDEDOR EN DOCUMENTOS DE VENTAS                                                | NO
    LISTA DE PRECIOS FIJOS SIN TENER EN CUENTA LA CANTIDAD                                      | 0
    LLEVAR CONTROL DEL NUMERO DE VECES QUE SE IMPRIME UN DOCUMENTO.                             | SI
    MOSTRAR COLUMNA DE LOTE POR ITEM                                                            | NO
    MOSTRAR COLUMNA FACTOR CANTIDAD EN DOCUMENTOS                                               | NO
    MOSTRAR GRUPO DE CARTERA DEL CLIENTE EN DOCUMENTOS                                          | SI
    NUMERO DE DIAS PARA BUSCAR DOCUMENTOS                                                       | 90
    PERMITIR CAMBIAR BODEGA POR ITEM                                                            | SI
    PERMITIR CAMBIAR LOS DIAS DE CREDITO ASIGNADOS AL CLIENTE                                   | SI
    PERMITIR CANTIDADES EN CERO                                                                 | NO
    PERMITIR CANTIDADES MAYORES AL DOCUMENTO ORIGINAL                                           | NO
    PERMITIR CANTIDADES NEGATIVAS EN DOCUMENTOS                                                 | NO
    PERMITIR DESCUENTOS DE PIE DE DOCUMENTO                                                     | SI
    PERMITIR DESCUENTOS POR ITEM                                                                | SI
    PERMITIR MODIFICAR LOS PORCENTAJES DE RETENCIONES                                           | SI
    PERMITIR MODIFICAR MANUALMENTE EL MONTO DE LAS RETENCIONES                                  | NO
    PERMITIR PRECIOS EN CERO                                                                    | NO
    PERMITIR RENGLONES DE DESCRIPCION ADICIONALES                                               | SI
    PERMITIR VALOR ADICIONAL EN DOCUMENTOS DE VENTA                                             | SI
    PERMITIR VALOR EXTRA EN DOCUMENTOS DE VENTA                                                 | SI
    PERMITIR VARIAS OCURRENCIAS DEL MISMO ARTICULO EN UN DOCUMENTO                              | SI
    PREGUNTAR CENTRO DE COSTOS EN DOCUMENTOS DE VENTAS                                          | NO
    PREGUNTAR NUMERO DE CAJAS POR ITEM                                                          | NO
    PREGUNTAR VENDEDOR POR CODIGO O POR NOMBRE                                                  | NOMBRE
    REDONDEAR SUBTOTAL E IVA POR ITEM                                                           | NO
    REDONDEO AL MULTIPLO DE DIEZ EN TOTALES                                                     | 0
    REPLICAR DOCUMENTOS DE VENTA COMO MOVIMIENTO DE INVENTARIO                                  | FACTURA
    SUGERIR DESCUENTO POR ITEM CON BASE EN GRUPO DE MERCANCIA Y LISTA DE PRECIOS                | NO
    SUGERIR OTRAS LISTAS CUANDO LA LISTA DEL CLIENTE NO TIENE PRECIO ASIGNADO                   | SI
    SUGERIR SOLAMENTE LAS LISTAS DE PRECIOS VIGENTES                                            | NO
    SUMAR CANTIDADES PENDIENTES AL CONSOLIDAR DOCUMENTOS                                        | NO
    TRAER DOCUMENTOS PENDIENTES DEL CLIENTE DE CONTADO EN DOCUMENTOS DE OTROS CLIENTES          | NO
    TRAER DOCUMENTOS RELACIONADOS EN LA MONEDA DE ORIGEN O EN LA MONEDA LOCAL                   | LOCAL
    TRAER PRECIO MINIMO SEGUN CANTIDAD                                                          | NO
    TRAER PRECIOS MINIMO SUMANDO CANTIDADES POR GRUPO Y MARCA                                   | NO
    VALIDAR DESCUENTO MAXIMO POR CLIENTE                                                        | NO
');

insert into CONFIGURACION select 'FACTURACION', 'FACTURAS', C1, coalesce(C2, '') from FILAS('
    ACCION A TOMAR SI EL CLIENTE TIENE CARTERA VENCIDA                                               | AVISAR
    ACTUALIZAR PRECIOS AL TRAER DOCUMENTOS                                                           | NO
    ACUMULAR PUNTOS DE VENTAS POR VENDEDOR                                                           | NO
    AFECTAR INVENTARIO CON LA FACTURA                                                                | SI
    AJUSTAR VENCIMIENTO DE LA FACTURA A UN DIA FIJO DE LA SEMANA                                     | NO
    AVISAR SI EL CLIENTE TIENE FACTURA DEL MISMO DIA                                                 | NO
    BUSCAR FACTURAS POR DETALLE DEL CLIENTE EN LUGAR DE POR VENDEDOR                                 | NO
    CODIGO ARTICULO PARA FACTURA DE VENTA AUTOMATICA POR FLETE                                       | .flete
    CODIGO ARTICULO QUE USA LA CANTIDAD COMO NUMERO DE DIAS PARA CALCULAR INTERESES                  | .mora
    CODIGO DE LA LISTA DE PRECIOS A MOSTRAR EN ARTICULOS                                             | 1
    CODIGO DE LA SEGUNDA IMPRESORA                                                                   | Predeterminada
    COLUMNAS DE DESCUENTO POR ITEM ADICIONALES                                                       | NO
    CONTABILIZAR EN LINEA LAS FACTURAS DE VENTA Y DEVOLUCIONES DE CONTADO                            | SI
    CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA                                     | NO
    DESCONTAR IVA DE PRODUCTOS DECRETO 2799                                                          | NO
    DESCUENTO PIE FACTURA IGUAL A SUMA DE DESCUENTOS POR ITEM                                        | NO
    GENERAR BOLETAS DE SORTEO POR COMPRAS                                                            | NO
    GENERAR BONO DE DESCUENTO SEGUN CONFIGURACION DE DESCUENTOS ARTICULO                             | NO
    GENERAR PEDIDO AUTOMATICAMENTE CON LA FACTURA                                                    | NO
    GRUPO DE MERCANCIA PARA INGRESOS DE TERCEROS                                                     |
    GRUPO DE MERCANCIA PARA SERVICIOS A LIQUIDAR VALOR EXTRA SEGUN TARIFA INDICADA                   |
    IMPRIMIR ADICIONALMENTE CERTIFICADO DE RETENCION AL IMPRIMIR FACTURAS CON RETENCION EN LA FUENTE | NO
    INCREMENTAR NUMERACION AUTOMATICAMENTE EN FACTURAS DE VARIAS HOJAS                               | NO
    MESES DE VIGENCIA DE LOS PUNTOS                                                                  |
    MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA                                      | SI
    NUMERO DE PEDIDO OBLIGATORIO                                                                     | NO
    NUMERO DE RECIBO DE CAJA IGUAL AL DE FACTURA PARA VENTAS DE CONTADO                              | NO
    NUMERO DE REMISION OBLIGATORIO                                                                   | NO
    OCULTAR IMPUESTO AL CONSUMO EN ARTICULOS                                                         | NO
    PERMITIR CAMBIAR EL CLIENTE CUANDO HAY ITEMS DIGITADOS                                           | NO
    PERMITIR HACER RECIBO DE CAJA DESDE LA FACTURA PARA VENTAS DE CONTADO                            | SI
    PERMITIR MODIFICAR LA LISTA DE PRECIOS                                                           | SI
    PERMITIR MODIFICAR PRECIOS EN LA FACTURA                                                         | SI
    PERMITIR PRECIO MENOR AL PRECIO DE LA LISTA                                                      | SI
    PREFIJO DEL RECIBO PARA VENTAS DE CONTADO                                                        |
    PUERTO SERIE PARA IMPRESORA FISCAL                                                               | COM1
    PUNTO DE VENTA QUE PREGUNTA BASE Y PORCENTAJE PARA EL CALCULO DEL TOTAL POR ITEM                 | 0
    RESTRINGIR VENDEDORES POR PUNTO DE VENTA                                                         | NO
    SUGERIR LISTA DE PRECIOS SEGUN DIAS DE VENCIMIENTO                                               | NO
    TARIFA DE SERVICIO COMO VALOR EXTRA AUTOMATICO                                                   | 0
    VALIDAR DIA DE ENTREGA DEL CLIENTE AL FACTURAR                                                   | NO
    VALIDAR DIAS DE VENCIMIENTO MAXIMO POR CLIENTE                                                   | SI
    VALIDAR NUMERO DE LA REMISION                                                                    | SI
    VALIDAR NUMERO DEL PEDIDO                                                                        | SI
    VERIFICAR CODIGOS DEL PEDIDO                                                                     | NO
    VERIFICAR CUPO DE CREDITO AL AGREGAR ITEMS                                                       | SI
    VERIFICAR DIRECCION DEL CLIENTE AL FACTURAR                                                      | NO
');

insert into CONFIGURACION select 'FACTURACION', 'FRANQUICIA', C1, coalesce(C2, '') from FILAS('
    LISTA DE PRECIOS PARA ARTICULOS DE MENAJE                   | 1
    LISTA DE PRECIOS PARA ARTICULOS DE SURTIDO A PUNTOS PROPIOS | 1
');

insert into CONFIGURACION select 'FACTURACION', 'GENERAL', C1, coalesce(C2, '') from FILAS('
    COLOR VENTANA PRINCIPAL                                            | 0
    DIRECCION DE CORREO ELECTRONICO PARA COPIAS DE ENVIO DE DOCUMENTOS |
    INCLUIR FANJA Y SECCION POR ZONA EN VENTAS POR DISTRITO            | SI
    MOSTRAR COLUMNAS DE IMPUESTO AL CONSUMO EN CONSULTAS DE VENTAS     | SI
    MOSTRAR CONSULTA DE VENTAS POR CLIENTE AL ENTRAR AL MODULO         | NO
    PREVISUALIZAR IMPRESION DE DOCUMENTOS                              | SI
    VENTAS POR ARTICULO O POR FAMILIA EN FACTURACION                   | FAMILIA
');

insert into CONFIGURACION select 'FACTURACION', 'PEDIDOS', C1, coalesce(C2, '') from FILAS('
    ACCION A TOMAR SI EL CLIENTE TIENE CARTERA VENCIDA          | AVISAR
    ACTUALIZAR PRECIOS AL TRAER DOCUMENTOS                      | NO
    CODIGO DE LA SEGUNDA IMPRESORA                              | Predeterminada
    COLOR DE FONDO PARA LOS PEDIDOS                             |
    COLUMNAS DE DEVOLUCION Y OBSEQUIOS ADICIONALES              | NO
    DESCUENTO PIE PEDIDO IGUAL A SUMA DE DESCUENTOS POR ITEM    | NO
    DIAS DE VALIDEZ                                             | 8
    NOTA A MOSTRAR EN EL PEDIDO CUANDO ESTA CONFIRMADO          | PEDIDO APROBADO
    NUMERO DE ITEMS EN PEDIDO                                   | 50
    PERMITIR MODIFICAR PRECIOS EN EL PEDIDO                     | SI
    PREFIJO PARA INGRESAR AL INVENTARIO PENDIENTES POR ENTREGAR |
    REDONDEAR A UNIDADES ENTERAS LOS ITEMS DEL PEDIDO           | NO
    SUMAR CANTIDADES DE ARTICULOS REPETIDOS                     | NO
    VALIDAR CUPO DE CREDITO EN EL PEDIDO                        | SI
    VALIDAR EXISTENCIAS DESDE EL PEDIDO                         | SI
    VERIFICAR CUPO DE CREDITO AL AGREGAR ITEMS                  | NO
    VERIFICAR DIRECCION DEL CLIENTE AL HACER PEDIDOS            | NO
');

insert into CONFIGURACION select 'FACTURACION', 'POS', C1, coalesce(C2, '') from FILAS('
    CODIGO DE LA ZONA PARA CLIENTES CREADOS POR EL POS                                 | 001
    CODIGO DEL VENDEDOR PARA CLIENTES CREADOS POR EL POS                               | 1
    NOMBRE DEL PERFIL DEL DRIVER OPOS PARA EL SCANNER DE CODIGO DE BARRAS SERIAL O USB |
    NOMBRE DEL PERFIL DEL DRIVER OPOS PARA LA BALANZA SERIAL/USB                       |
');

insert into CONFIGURACION select 'FACTURACION', 'REMISIONES', C1, coalesce(C2, '') from FILAS('
    ACCION A TOMAR SI EL CLIENTE TIENE CARTERA VENCIDA | AVISAR
    ACTUALIZAR PRECIOS AL TRAER DOCUMENTOS             | NO
    CODIGO DE LA SEGUNDA IMPRESORA                     | Predeterminada
    NUMERO DE FACTURA OBLIGATORIO                      | NO
    NUMERO DE ITEMS EN REMISION                        | 50
    NUMERO DE PEDIDO OBLIGATORIO                       | NO
    PERMITIR MODIFICAR PRECIOS EN LA REMISION          | SI
    VALIDAR CARTERA AL REMISIONAR                      | SI
    VALIDAR NUMERO DE LA FACTURA                       | NO
    VALIDAR NUMERO DEL PEDIDO                          | NO
    VERIFICAR CODIGOS DEL PEDIDO                       | NO
    VERIFICAR DIRECCION DEL CLIENTE AL REMISIONAR      | NO
');

insert into CONFIGURACION select 'FACTURACION', 'RUTERO', C1, coalesce(C2, '') from FILAS('
    BANDEJA DE ENTREGAS CON PEDIDOS O FACTURAS                                      | FACTURAS
    GRUPO DE MERCANCIA A EXCLUIR DE LAS COMISIONES EN RUTERO                        | 99
    GRUPO DE MERCANCIA CON PORCENTAJE DE COMISION ESPECIAL EN RUTERO                | 02
    MAXIMO NUMERO DE MINUTOS DE ESPERA PARA LEGALIZAR RUTERO SEGUN HORARIO ASIGNADO | 30
    MOSTRAR RUTEROS CONFIRMADOS EN BUSQUEDA DE RUTEROS                              | SI
    NUMERO DE DIAS PARA LLAMAR FACTURAS AL RUTERO                                   | 3
    PERMITIR AGREGAR FACTURAS DESPUES DE GRABAR POR PRIMERA VEZ EL RUTERO           | SI
    PREGUNTAR PORCENTAJE DE COMISION EN RUTERO                                      | SI
    RUTERO POR ARTICULO CON ROMPIMIENTO POR GRUPO Y SUBGRUPO                        | SI
    SEPARAR UNIDADES ALTERNATIVAS Y PRINCIPALES AL IMPRIMIR                         | NO
    TRAER AUTOMATICAMENTE FACTURAS DEL DISTRITO ASIGNADO                            | NO
    VALIDAR HORA DE LEGALIZACION DE LA ZONA                                         | SI
');

insert into CONFIGURACION select 'GENERAL', 'GENERAL', C1, coalesce(C2, '') from FILAS('
    DURACION DE LAS ADVERTENCIAS                                | 50
    DURACION DE LAS BUSQUEDAS                                   | 3
    ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS      | SI
    FINAL DE LA CADENA DE MONTOS EN LETRAS                      | M/CTE
    FRACCION DE MONEDA EN MONTOS EN LETRAS                      | CENTAVOS
    MAXIMO NUMERO DE DIAS PARA DOCUMENTOS FUTUROS               | 30
    MONEDA PREDETERMINADA EN OPERACIONES CON EL EXTERIOR        | 1
    NOMBRE COMPAÑIA                                             | Comercializadora Tres Guayacanes S.A.S.
    NOMBRE DE LA MONEDA A USAR EN LOS MONTOS EN LETRAS          | PESOS
    NUMERO DE REGISTROS A TRANSMITIR SIMULTANEAMENTE            | 1000
    PERMITIR ENVIAR LA CONTRASEÑA DEL CORREO SIN CIFRAR         | NO
    PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA           | NO
    PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CUENTAS POR PAGAR | NO
    PUERTO TCP PARA ENVIO DE CORREO ELECTRONICO                 | 25
');

insert into CONFIGURACION select 'INVENTARIO', 'AJUSTES', C1, coalesce(C2, '') from FILAS('
    HACER AJUSTES POR CONTEO FISICO POR STAND | NO
');

insert into CONFIGURACION select 'INVENTARIO', 'ARTICULOS', C1, coalesce(C2, '') from FILAS('
    CLAVE DE USUARIO PARA REPLICACION DE ARTICULOS                                            |
    CODIFICAR CON NUMERACION CONSECUTIVA                                                      | SI
    COLOR PARA ARTICULOS EN ESTADO DE NO VENDER                                               | clNavy
    INACTIVAR FACTOR DE PRECIO DE FORMA QUE SIEMPRE SEA IGUAL AL DE CANTIDAD                  | NO
    MOSTRAR CODIGO INVIMA EN CONSULTA DE ARTICULOS                                            | NO
    NOMBRE DE USUARIO PARA REPLICACION DE ARTICULOS                                           | REPLICA
    NUMERO DE CARACTERES DEL CODIGO CONSECUTIVO AUTOMATICO                                    | 4
    OBLIGAR CODIGOS DE BARRAS AL GRABAR NUEVO ARTICULO                                        | NO
    OBLIGAR PRECIOS AL GRABAR NUEVO ARTICULO                                                  | SI
    OBLIGAR UNIDADES ALTERNATIVAS AL GRABAR NUEVO ARTICULO                                    | NO
    OPCION PARA CAMBIAR AUTOMATICAMENTE LAS CTAS CONTABLES DEL ARTICULO                       | GRUPOS
    PREGUNTAR PROVEEDOR AL CREAR ARTICULO                                                     | NO
    REPLICACION INMEDIATA POR EVENTO CUANDO OCURRE EL CAMBIO O PERIODICA CADA CIERTOS MINUTOS | INMEDIATA
    REPLICAR CAMBIOS EN ARTICULOS                                                             | NO
    UBICAR CURSOR INCIALMENTE EN LA CASILLA DE BUSQUEDA O EN LA GRILLA DE DATOS               | BUSQUEDA
');

insert into CONFIGURACION select 'INVENTARIO', 'CONTABILIDAD', C1, coalesce(C2, '') from FILAS('
    CUENTA GENERAL DE COSTO EN VENTAS | 61350101
    CUENTA GENERAL DE INVENTARIO      | 14350101
    CUENTA GENERAL DE IVA EN COMPRAS  | 24081001
    CUENTA GENERAL DE IVA EN VENTAS   | 24080501
    CUENTA GENERAL DE VENTAS          | 41350101
');

insert into CONFIGURACION select 'INVENTARIO', 'DOCUMENTOS', C1, coalesce(C2, '') from FILAS('
    FILTRAR PREFIJOS POR USUARIO                 | NO
    INHABILITAR FECHA EN DOCUMENTOS              | NO
    MOSTRAR COLUMNA DE IMPOCONSUMO EN DOCUMENTOS | NO
    PERMITIR CAMBIAR BODEGA POR ITEM             | SI
    PERMITIR CANTIDADES NEGATIVAS EN DOCUMENTOS  | NO
');

insert into CONFIGURACION select 'INVENTARIO', 'ENSAMBLES', C1, coalesce(C2, '') from FILAS('
    HABILITAR EL CONTROL DE ORDENES DE PRODUCCION | SI
');

insert into CONFIGURACION select 'INVENTARIO', 'EXISTENCIAS', C1, coalesce(C2, '') from FILAS('
    ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE                        | AVISAR
    ACCION A TOMAR SI LA EXISTENCIA ESTA RESERVADA                         | AVISAR
    AVISAR SI EXISTENCIA BAJO MINIMO                                       | SI
    CODIGO COMPAÑIA CONSULTA EXISTENCIAS                                   |
    FILTRAR BODEGAS POR FAMILIA Y GRUPO DE INVENTARIO                      | NO
    FILTRAR BODEGAS POR USUARIO                                            | NO
    PREGUNTAR ID DE LA BODEGA EN LUGAR DEL CODIGO                          | NO
    REPLICAR MOVIMIENTOS DE INVENTARIO DE COMPROBANTES DE INVENTARIO       | NO
    REPLICAR MOVIMIENTOS DE INVENTARIO EN COMPAÑIA DE EXISTENCIAS          | NO
    SUGERIR EL LOTE MAS NUEVO O MAS VIEJO SIN IMPORTAR LA CANTIDAD A SALIR | NO
');

insert into CONFIGURACION select 'INVENTARIO', 'TRASLADOS', C1, coalesce(C2, '') from FILAS('
    ACTIVAR SIEMPRE LA ENTREGA CONFIRMADA EN TRASLADOS | NO
');
