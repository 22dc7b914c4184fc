-- A company that begins with its own keeps what the program needs, and one of each where others are named: branch, warehouse, cash
-- box, point of sale, seller, district, bank account and kind of goods. What is only demonstration goes, and what belongs to it.

-- articles: documents name those with a dot by their code
delete from ARTICULOS_PRODUCTO;
delete from ARTICULO where ARTI_COD not starting with '.' or ARTI_COD in ('.renta', '.admon');
delete from DESCUENTOS_PRECIOS;
delete from LISTA_ARTICULOS;
delete from BODEGAS_FAMILIA;
delete from MARCAS where MARC_COD <> '999';
update MARCAS set MARC_PROVEEDOR = null;
delete from SUBMARCA where SUBM_COD <> '0001';
delete from SUBGRUPO_INVENTARIO where SGIN_COD <> '001';
delete from GRUPO_INVENTARIO where FAIN_COD not in ('01', '07') or GRIN_COD <> '001';
delete from FAMILIA_INVENTARIO where FAIN_COD not in ('01', '07');
update FAMILIA_INVENTARIO set FAIN_NOM = 'Mercancías' where FAIN_COD = '01';
update GRUPO_INVENTARIO set GRIN_NOM = 'Mercancías' where FAIN_COD = '01';
update SUBGRUPO_INVENTARIO set SGIN_PMA = 'N';
update CONFIGURACION set CONF_VALOR = '' where CONF_PROPIEDAD in ('GRUPO DE MERCANCIA A EXCLUIR DE LAS COMISIONES EN RUTERO',
    'GRUPO DE MERCANCIA CON PORCENTAJE DE COMISION ESPECIAL EN RUTERO');

-- what sales are made of, beside articles
delete from PROYECTOS_VENTAS;
delete from LINEAS_VENTAS;
delete from GRUPOS_VENTAS;
delete from PRESUPUESTO_VENTAS;
delete from PUNTOS_PREMIOS;
delete from TASA_CAMBIO_MONEDA;

-- assets, and vehicles with their routes
delete from CLIENTE_ACTIVOS;
delete from ACTIVOS_CENTROS;
delete from ACTIVOS_FIJOS;
delete from ENTREGADORES;
update RUTAS_ENTREGA set VEHI_COD = null;
delete from VEHICULOS;
delete from VEHICULO_MARCA;
delete from ASEGURADORA;
delete from TRASPORTADORES where TRSP_ID <> 1;

-- parties: the cash customer stays
delete from CRM_COMPROMISOS;
delete from CRM_EVENTOS;
delete from CRM_CAMPANA;
delete from CRM_PRODUCTOS;
delete from CRM_CLIENTES where CRCL_NIT <> '222222222222';
update CRM_CLIENTES set CRCL_AGRUPA = null, CRCL_DIR = null, CRCL_TEL = null, VEND_COD = 1, COBR_COD = 1;
delete from CRM_AGRUPACION;
delete from TERCEROS where TERC_NIT <> '222222222222';
update TERCEROS set TERC_DIR = null, TERC_TEL = null;
update CLIENTES set ZONA_ID = '001', SUBZ_COD = '01', VEND_COD = 1, COBR_COD = 1, CLIE_RUTA = 1, CLIE_DIRE = null, CLIE_MAILCART = null;
delete from RUTAS_ENTREGA where RUTA_ID <> 1;
update CLIENTE_SUCURSALES set ZONA_ID = '001', SUBZ_COD = '01', VEND_COD = 1, COBR_COD = 1, CLSU_DIR = null, CLSU_TEL = null,
    CLSU_VISITA = 1;

-- who sells, and where
update USUARIOS set VEND_COD = iif(VEND_COD is null, null, 1), PTVT_ID = iif(PTVT_ID is null, null, 1),
    SUCU_ID = iif(SUCU_ID is null, null, 1), CAJA_ID = iif(CAJA_ID is null, null, 1), USER_EMAIL = null, USER_TEL = null;
update SUBZONA set VEND_COD = 1, COBR_COD = 1, CRAS_ID = 1, SUBZ_NOM = 'Principal', SUBZ_SECCION = 'Principal';
delete from SUBZONA where ZONA_ID <> '001' or SUBZ_COD <> '01';
delete from ZONAS where ZONA_ID <> '001';
update ZONAS set ZONA_NOM = 'Principal', ZONA_SUPERVISOR = null, ZONA_NOMSUPER = null, ZONA_COMV = 0, ZONA_COMVG = 0,
    ZONA_COMVR = 0, ZONA_COMVRG = 0, ZONA_COME = 0, ZONA_COMEG = 0, ZONA_COMER = 0, ZONA_COMERG = 0;
delete from VENDEDOR_META;
delete from COMISION_COBRO;
delete from VENDEDORES where VEND_COD <> 1;
delete from COBRADORES where COBR_COD <> 1;
update VENDEDORES set VEND_NOMBRE = 'Ventas de la casa', VEND_NIT = null, VEND_CC = null, VEND_TELEFONOS = null, VEND_DIRECCION = null,
    VEND_EMAIL = null, PTVT_ID = 1, CENT_COD = '0001';
update COBRADORES set COBR_NOM = 'Ventas de la casa', COBR_TELEFONOS = null, COBR_CC = null;
delete from REPORTES_MENSAJE where REPM_ID <> 0;

delete from PUNTO_VENTA where PTVT_ID <> 1;
update PUNTO_VENTA set PTVT_NOM = 'Principal', PTVT_RESP = null, PREF_PRE = 'FC', PTVT_BALFACTOR = 0.001, PTVT_MODPREC = 'N';
delete from CAJAS where CAJA_ID <> 1;
update CAJAS set CAJA_NOMBRE = 'Caja general', CAJA_RESP = null;
delete from BODEGA where BODE_COD <> '01';
update BODEGA set BODE_NOM = 'Principal';
delete from INTERFAZ_VENTAS where PREF_PRE in (select PREF_PRE from PREFIJOS where SUCU_ID = 2);
delete from INTERFAZ_CAJA where PREF_PRE in (select PREF_PRE from PREFIJOS where SUCU_ID = 2);
delete from FORMATOS where PREF_PRE in (select PREF_PRE from PREFIJOS where SUCU_ID = 2);
delete from AUTORIZACIONES;                               -- its own, before the first invoice
delete from PREFIJOS where SUCU_ID = 2;
delete from PREFIJOS_CONTA where PRCO_PREF = '0002';
delete from SUBCENTROS where SUBC_COD = '0002' or PROY_COD = '0002';
update SUBCENTROS set SUBC_NOM = 'Principal';
delete from CENTROS where PROY_COD = '0002';
delete from PROYECTOS where PROY_COD = '0002';
delete from SUCURSALES where SUCU_ID <> 1;
update SUCURSALES set SUCU_NOMBRE = 'Principal', SUCU_DIRECCION = null, SUCU_TELEFONOS = null;

-- Whoever buys, whatever list he has, pays its price: VAT is in all of them, and in every document.
update LISTA_PRECIOS set LIPR_MODIF = 'S', LIPR_NOM = LIPR_NOM || ' con IVA' where LIPR_MODIF = 'N';
update PREFIJOS set PREF_IVAINC = 'S' where TIDO_COD between 31 and 35;

-- banks
update FORMAS_PAGO set FOPA_CTABCO = '001', FOPA_CTACONTA = '11100501' where FOPA_CTABCO = '002';
delete from INTERFAZ_BANCOS where CUBA_COD <> 1;
delete from CUENTAS_BANCO where CUBA_COD <> 1;
delete from BANCOS where BANC_COD <> 1;
update INTERFAZ_BANCOS set INBC_NOMBRE = 'Consignaciones';
update CUENTAS_BANCO set CUBA_NUMERO = '000-000000-00';
update BANCOS set BANC_NOMBRE = 'Banco principal';

-- accounts and interfaces that bore the names of these
delete from CUENTAS where CUEN_COD in ('11050502', '11050503', '11100502', '13050502')
    or CUEN_COD similar to '(1435|4135|4175|6135)010[2-6]';
update CUENTAS set CUEN_NOM = replace(replace(replace(CUEN_NOM, 'víveres y abarrotes', 'mercancías'), ' Banco de la Sabana', ''),
    ' Bogotá', '');
update INTERFAZ_VENTAS set INVE_NOMBRE = replace(INVE_NOMBRE, ' Bogotá', '');
update INTERFAZ_CAJA set INCJ_NOMBRE = replace(INCJ_NOMBRE, ' Bogotá', '');

update CONFIGURACION set CONF_VALOR = 'Compañía nueva' where CONF_PROPIEDAD = 'NOMBRE COMPAÑIA';

-- what people wrote
drop procedure VENTAS_POR_CIUDAD;
delete from PROCEDIMIENTOS_USUARIO;
delete from MENSAJERIA;
delete from SOPORTE;
delete from AUDITORIA;
