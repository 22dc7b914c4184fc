-- What belongs to a row goes with it, and follows when its key changes: a document is stored under key 0 first.

-- shell
alter table ACCESO_USUARIO add foreign key (USER_COD) references USUARIOS on update cascade on delete cascade;
alter table AUTORIZACIONES add foreign key (TIDO_COD, PREF_PRE) references PREFIJOS on update cascade on delete cascade;
alter table MODULOS add foreign key (PROG_ID) references PROGRAMAS on update cascade on delete cascade;
alter table OPCIONES add foreign key (MODU_ID, PROG_ID) references MODULOS on update cascade on delete cascade;
alter table PREFIJOS add foreign key (TIDO_COD) references TIPO_DOCUMENTO on update cascade on delete cascade;
alter table PREFIJOS_USUARIO add foreign key (TIDO_COD, PREF_PRE) references PREFIJOS on update cascade on delete cascade;
alter table PREFIJOS_USUARIO add foreign key (USER_COD) references USUARIOS on update cascade on delete cascade;

-- articles
alter table ARTICULOS_PRODUCTO add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table ARTICULO_ALERTAS add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table ARTICULO_DOCUMENTOS add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table ARTICULO_EQUIVALENCIA add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table BARRAS_ARTICULO add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table CAMBIA_PRECIOS add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table CONTABIL_ARTICULO add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table CONTABIL_ARTICULO_NIIF add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table FORMER_ACCOUNTS add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table COSTO_ARTICULO add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table ARTICLE_TURNS add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table GRUPO_INVENTARIO add foreign key (FAIN_COD) references FAMILIA_INVENTARIO on update cascade on delete cascade;
alter table LISTA_ARTICULOS_DET add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table LISTA_ARTICULOS_DET add foreign key (LIAR_ID) references LISTA_ARTICULOS on update cascade on delete cascade;
alter table PRECIOS_ARTICULO add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table PRODUCTO_MONTAJE add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table PROVEEDOR_ARTICULO add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table PUNTOS_ARTICULOS add foreign key (PTAR_COD) references ARTICULO on update cascade on delete cascade;
alter table REVPRECIOS_DETALLE add foreign key (RVPR_ID) references REVISION_PRECIOS on update cascade on delete cascade;
alter table STANDS add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table STANDS add foreign key (STAND_BODEGA) references BODEGA on update cascade on delete cascade;
alter table SUBGRUPO_INVENTARIO add foreign key (FAIN_COD, GRIN_COD) references GRUPO_INVENTARIO on update cascade on delete cascade;
alter table SUBMARCA add foreign key (MARC_COD) references MARCAS on update cascade on delete cascade;
alter table UNIDAD_ARTICULO add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;

-- parties
alter table ADMINISTRADORA add foreign key (TERC_NIT) references TERCEROS on update cascade on delete cascade;
alter table BARRIOS add foreign key (CIUD_COD) references CIUDADES on update cascade on delete cascade;
alter table CLIENTES add foreign key (TERC_NIT) references TERCEROS on update cascade on delete cascade;
alter table CLIENTES_PMA add foreign key (TERC_NIT) references CLIENTES on update cascade on delete cascade;
alter table CLIENTE_SUCURSALES add foreign key (TERC_NIT) references CLIENTES on update cascade on delete cascade;
alter table COMISIONES add foreign key (VEND_COD) references VENDEDORES on update cascade on delete cascade;
alter table COMISION_COBRO add foreign key (COBR_COD) references COBRADORES on update cascade on delete cascade;
alter table DEPOSITOS add foreign key (TERC_NIT) references TERCEROS on update cascade on delete cascade;
alter table EMPLEADOS add foreign key (TERC_NIT) references TERCEROS on update cascade on delete cascade;
alter table MICROSECTOR add foreign key (SECT_ID, SSEC_ID) references SUBSECTOR on update cascade on delete cascade;
alter table NOTAS_CLIENTES add foreign key (TERC_NIT) references CLIENTES on update cascade on delete cascade;
alter table PROVEEDORES add foreign key (TERC_NIT) references TERCEROS on update cascade on delete cascade;
alter table SUBCANAL add foreign key (CANA_COD) references CANAL on update cascade on delete cascade;
alter table SUBSECTOR add foreign key (SECT_ID) references SECTOR on update cascade on delete cascade;
alter table SUBZONA add foreign key (ZONA_ID) references ZONAS on update cascade on delete cascade;
alter table TRANSPORTADORES_INTERNAC add foreign key (TERC_NIT) references TERCEROS on update cascade on delete cascade;
alter table VENDEDORES_ZONAS add foreign key (VEND_COD) references VENDEDORES on update cascade on delete cascade;
alter table VENDEDORES_ZONAS add foreign key (ZONA_ID, SUBZ_COD) references SUBZONA on update cascade on delete cascade;
alter table VENDEDOR_COMISION_SALARIO add foreign key (VEND_COD) references VENDEDORES on update cascade on delete cascade;
alter table VENDEDOR_META add foreign key (VEND_ID) references VENDEDORES on update cascade on delete cascade;
alter table ZONA_LEGALIZA add foreign key (ZONA_ID) references ZONAS on update cascade on delete cascade;

-- accounting
alter table ACTIVOS_CENTROS add foreign key (ACFJ_COD) references ACTIVOS_FIJOS on update cascade on delete cascade;
alter table ACTIVOS_DOCUMENTOS add foreign key (ACFJ_COD) references ACTIVOS_FIJOS on update cascade on delete cascade;
alter table ACTIVOS_FIJOS_VALOR add foreign key (ACFJ_COD) references ACTIVOS_FIJOS on update cascade on delete cascade;
alter table ACTIVOS_SUBGRUPO add foreign key (ACGR_ID) references ACTIVOS_GRUPOS on update cascade on delete cascade;
alter table CENTROS add foreign key (PROY_COD) references PROYECTOS on update cascade on delete cascade;
alter table COMPROBANTE_DETALLE add foreign key (ENCO_CONSEC) references COMPROBANTE_ENCABEZADO on update cascade on delete cascade;
alter table COMPROBANTE_DETALLE_NIIF add foreign key (ENCO_CONSEC) references COMPROBANTE_ENCABEZADO on update cascade on delete cascade;
alter table CONTABILIZACION_DET add foreign key (CNTB_ID) references CONTABILIZACION on update cascade on delete cascade;
alter table DEPRECIACION_DETALLE add foreign key (DEPR_ID) references DEPRECIACION on update cascade on delete cascade;
alter table DEPRECIACION_UNIDADES add foreign key (DEPR_ID) references DEPRECIACION on update cascade on delete cascade;
alter table INTERFAZ_VENTAS_CTAS add foreign key (INVE_ID) references INTERFAZ_VENTAS on update cascade on delete cascade;
alter table INTERFAZ_VENTAS_NIIF add foreign key (INVE_ID) references INTERFAZ_VENTAS on update cascade on delete cascade;
alter table PLANTILLA_DETALLE add foreign key (PLAN_ID) references PLANTILLA_ENCABEZADO on update cascade on delete cascade;
alter table PREFIJOS_CONTA add foreign key (TICO_COD) references TIPO_COMPROBANTE on update cascade on delete cascade;
alter table SUBCENTROS add foreign key (PROY_COD, CENT_COD) references CENTROS on update cascade on delete cascade;

-- documents and their lines
alter table APLICACION_CLIENTE_DETALLE add foreign key (APCL_ID) references APLICACION_CLIENTE on update cascade on delete cascade;
alter table AJUSTES_DETALLE add foreign key (AJUS_ID) references AJUSTES on update cascade on delete cascade;
alter table CIERRE_OPERDIA_MENAJE add foreign key (CIOP_ID) references CIERRE_OPERDIA on update cascade on delete cascade;
alter table CIERRE_OPERDIA_SURTIDO add foreign key (CIOP_ID) references CIERRE_OPERDIA on update cascade on delete cascade;
alter table CIERRE_OPERDIA_VENTA add foreign key (CIOP_ID) references CIERRE_OPERDIA on update cascade on delete cascade;
alter table COTIZACIONES_DETALLE add foreign key (COTI_ID) references COTIZACIONES on update cascade on delete cascade;
alter table DEVOLUCIONES_VENTAS_DETALLE add foreign key (DEVT_ID) references DEVOLUCIONES_VENTAS on update cascade on delete cascade;
alter table DEVOLUCIONES_VENTAS_DOCRELA add foreign key (DEVT_ID) references DEVOLUCIONES_VENTAS on update cascade on delete cascade;
alter table RETURNED_FEET add foreign key (DEVT_ID) references DEVOLUCIONES_VENTAS on update cascade on delete cascade;
alter table RETURNED_SALES add foreign key (DEVT_ID) references DEVOLUCIONES_VENTAS on update cascade on delete cascade;
alter table EGRESOS_CRUCEC add foreign key (EGRE_ID) references EGRESOS on update cascade on delete cascade;
alter table ENTRADAS_DETALLE add foreign key (ENTR_ID) references ENTRADAS on update cascade on delete cascade;
alter table ENTREGA_MUESTRAS_CLIENTES add foreign key (ENMU_ID) references ENTREGA_MUESTRAS on update cascade on delete cascade;
alter table ENTREGA_MUESTRAS_DETALLE add foreign key (ENMU_ID) references ENTREGA_MUESTRAS on update cascade on delete cascade;
alter table FACTURAS_COMPRAS_DETALLE add foreign key (FACO_ID) references FACTURAS_COMPRA on update cascade on delete cascade;
alter table FACTURAS_CONTADO_DETALLE add foreign key (FCNT_ID) references FACTURAS_CONTADO on update cascade on delete cascade;
alter table FACTURAS_DETALLE add foreign key (FACT_ID) references FACTURAS on update cascade on delete cascade;
alter table FACTURA_CONCEPTO_ITEMS add foreign key (FACC_ID) references FACTURA_CONCEPTO on update cascade on delete cascade;
alter table FORMATO_DATOS add foreign key (TIDO_COD, PREF_PRE) references FORMATOS on update cascade on delete cascade;
alter table FORMATO_LINEAS add foreign key (TIDO_COD, PREF_PRE) references FORMATOS on update cascade on delete cascade;
alter table INICIO_OPERDIA_MENAJE add foreign key (INOP_ID) references INICIO_OPERDIA on update cascade on delete cascade;
alter table INICIO_OPERDIA_SURTIDO add foreign key (INOP_ID) references INICIO_OPERDIA on update cascade on delete cascade;
alter table PEDIDOS_DETALLE add foreign key (PEDI_ID) references PEDIDOS on update cascade on delete cascade;
alter table REABASTECIMIENTO_DETALLE add foreign key (REAB_ID) references REABASTECIMIENTO on update cascade on delete cascade;
alter table RECIBOS_CAJA_DETALLE add foreign key (RECA_ID) references RECIBOS_CAJA on update cascade on delete cascade;
alter table RECIBOS_CAJA_PAGO add foreign key (RECA_ID) references RECIBOS_CAJA on update cascade on delete cascade;
alter table REMISIONES_VENTA_DETALLE add foreign key (REVT_ID) references REMISIONES_VENTA on update cascade on delete cascade;
alter table RUTERO_DETALLE add foreign key (RUTE_ID) references RUTERO on update cascade on delete cascade;
alter table RUTERO_DEVOLUCION add foreign key (RUTE_ID, RUTD_ITEM) references RUTERO_DETALLE on update cascade on delete cascade;
alter table RUTERO_OTROS_RECIBOS add foreign key (RUTE_ID) references RUTERO on update cascade on delete cascade;
alter table RUTERO_RECIBO add foreign key (RUTE_ID, RUTD_ITEM) references RUTERO_DETALLE on update cascade on delete cascade;
alter table RUTERO_REFACTURA add foreign key (RUTE_ID) references RUTERO on update cascade on delete cascade;
alter table SALIDAS_DETALLE add foreign key (SALI_ID) references SALIDAS on update cascade on delete cascade;

-- the rest
alter table BODEGAS_FAMILIA add foreign key (BODE_COD) references BODEGA on update cascade on delete cascade;
alter table BODEGAS_FAMILIA add foreign key (FAIN_COD, GRIN_COD) references GRUPO_INVENTARIO on update cascade on delete cascade;
alter table CRM_CAMPANA_MOTIVOS add foreign key (CRCM_ID) references CRM_CAMPANA on update cascade on delete cascade;
alter table CRM_CONTACTOS add foreign key (CRCL_NIT) references CRM_CLIENTES on update cascade on delete cascade;
alter table CRM_SUBPRODUCTOS add foreign key (CRSP_ID) references CRM_PRODUCTOS on update cascade on delete cascade;
alter table LINEAS_VENTAS add foreign key (GRVT_ID) references GRUPOS_VENTAS on update cascade on delete cascade;
alter table PRESUPUESTO_VENTA_ARTICULO add foreign key (PRVE_ID, PRVZ_ITEM) references PRESUPUESTO_VENTA_ZONA on update cascade on delete cascade;
alter table PRESUPUESTO_VENTA_ZONA add foreign key (PRVE_ID) references PRESUPUESTO_VENTA on update cascade on delete cascade;
alter table REPLICACION_CONFIGURA add foreign key (REPC_COMPANIA) references REPLICA_COMPANIA on update cascade on delete cascade;


-- What is used elsewhere can't be deleted.

-- articles
alter table ARTICULO add foreign key (FAIN_COD) references FAMILIA_INVENTARIO;
alter table ARTICULO add foreign key (FAIN_COD, GRIN_COD) references GRUPO_INVENTARIO;
alter table ARTICULO add foreign key (FAIN_COD, GRIN_COD, SGIN_COD) references SUBGRUPO_INVENTARIO;
alter table ARTICULO add foreign key (MARC_COD) references MARCAS;
alter table ARTICULO add foreign key (MARC_COD, ARTI_SUBM) references SUBMARCA;
alter table ARTICULO add foreign key (TAIV_COD) references TARIFA_IVA;
alter table ARTICULOS_PRODUCTO add foreign key (ARPR_COMP) references ARTICULO;
alter table PRECIOS_ARTICULO add foreign key (LIPR_COD) references LISTA_PRECIOS;
alter table PROVEEDOR_ARTICULO add foreign key (TERC_NIT) references TERCEROS on update cascade;
alter table REVPRECIOS_DETALLE add foreign key (ARTI_COD) references ARTICULO;

-- parties
alter table CLIENTES add foreign key (CLIE_CANAL) references CANAL;
alter table CLIENTES add foreign key (CLIE_DSCTO) references DESCUENTOS;
alter table CLIENTES add foreign key (CLIE_RUTA) references RUTAS_ENTREGA;
alter table CLIENTES add foreign key (COBR_COD) references COBRADORES;
alter table CLIENTES add foreign key (GRCA_COD) references GRUPO_CARTERA;
alter table CLIENTES add foreign key (VEND_COD) references VENDEDORES;
alter table CLIENTES add foreign key (ZONA_ID) references ZONAS;
alter table CLIENTES add foreign key (ZONA_ID, SUBZ_COD) references SUBZONA;
alter table CLIENTE_ACTIVOS add foreign key (ACFJ_COD) references ACTIVOS_FIJOS;
alter table CLIENTE_ACTIVOS add foreign key (TERC_NIT) references CLIENTES;
alter table CLIENTE_SUCURSALES add foreign key (COBR_COD) references COBRADORES;
alter table CLIENTE_SUCURSALES add foreign key (VEND_COD) references VENDEDORES;
alter table CLIENTE_SUCURSALES add foreign key (ZONA_ID) references ZONAS;
alter table CLIENTE_SUCURSALES add foreign key (ZONA_ID, SUBZ_COD) references SUBZONA;
alter table TASA_CAMBIO_MONEDA add foreign key (TIMO_COD) references TIPOS_MONEDA;
alter table TERCEROS add foreign key (CIUD_COD) references CIUDADES;
alter table TERCEROS add foreign key (PAIS_ID) references PAISES;
alter table TERCEROS add foreign key (TERC_TIPOID) references TIPO_ID;
alter table TERCEROS_CONTACTOS add foreign key (CORE_ID) references CONTACTOS_RELACION;
alter table VENDEDORES add foreign key (VEND_GRUPO) references GRUPO_VENDEDOR;

-- accounting
alter table ACTIVOS_CENTROS add foreign key (ACCE_PROY, ACCE_CENTRO, ACCE_SUBCEN) references SUBCENTROS;
alter table ACTIVOS_FIJOS add foreign key (ACGR_ID) references ACTIVOS_GRUPOS;
alter table COMPROBANTE_DETALLE add foreign key (CUEN_COD) references CUENTAS;
alter table COMPROBANTE_DETALLE_NIIF add foreign key (CUEN_COD) references CUENTAS_NIIF;
alter table COMPROBANTE_ENCABEZADO add foreign key (TICO_COD) references TIPO_COMPROBANTE;
alter table DEPRECIACION add foreign key (ACFJ_COD) references ACTIVOS_FIJOS;
alter table DEPRECIACION_DETALLE add foreign key (ACFJ_COD) references ACTIVOS_FIJOS;
alter table DEPRECIACION_UNIDADES add foreign key (ACFJ_COD) references ACTIVOS_FIJOS;
alter table INTERFAZ_VENTAS add foreign key (TICO_COD) references TIPO_COMPROBANTE;

-- sales
alter table COTIZACIONES add foreign key (PTVT_ID) references PUNTO_VENTA;
alter table COTIZACIONES add foreign key (TEEN_COD) references TERMINOS_ENTREGA;
alter table COTIZACIONES add foreign key (TEPA_COD) references TERMINOS_PAGO;
alter table COTIZACIONES add foreign key (TERC_NIT) references TERCEROS;
alter table COTIZACIONES add foreign key (VEND_COD) references VENDEDORES;
alter table COTIZACIONES_DETALLE add foreign key (ARTI_COD) references ARTICULO;
alter table DEVOLUCIONES_VENTAS add foreign key (PTVT_ID) references PUNTO_VENTA;
alter table DEVOLUCIONES_VENTAS add foreign key (TERC_NIT) references TERCEROS;
alter table DEVOLUCIONES_VENTAS add foreign key (VEND_COD) references VENDEDORES;
alter table DEVOLUCIONES_VENTAS_DETALLE add foreign key (ARTI_COD) references ARTICULO;
alter table RETURNED_FEET add foreign key (ARTI_COD) references ARTICULO;
alter table RETURNED_SALES add foreign key (ARTI_COD) references ARTICULO;
alter table FACTURAS add foreign key (BODE_COD) references BODEGA;
alter table FACTURAS add foreign key (PTVT_ID) references PUNTO_VENTA;
alter table FACTURAS add foreign key (TEEN_COD) references TERMINOS_ENTREGA;
alter table FACTURAS add foreign key (TEPA_COD) references TERMINOS_PAGO;
alter table FACTURAS add foreign key (TERC_NIT) references TERCEROS;
alter table FACTURAS add foreign key (VEND_COD) references VENDEDORES;
alter table FACTURAS_DETALLE add foreign key (ARTI_COD) references ARTICULO;
alter table FACTURA_CONCEPTO_ITEMS add foreign key (ARTI_COD) references ARTICULO;
alter table PEDIDOS add foreign key (PTVT_ID) references PUNTO_VENTA;
alter table PEDIDOS add foreign key (TEEN_COD) references TERMINOS_ENTREGA;
alter table PEDIDOS add foreign key (TEPA_COD) references TERMINOS_PAGO;
alter table PEDIDOS add foreign key (TERC_NIT) references TERCEROS;
alter table PEDIDOS add foreign key (VEND_COD) references VENDEDORES;
alter table PEDIDOS_DETALLE add foreign key (ARTI_COD) references ARTICULO;
alter table PROYECTOS_VENTAS add foreign key (GRVT_ID, LNVT_ID) references LINEAS_VENTAS on update cascade;
alter table PROYECTOS_VENTAS add foreign key (PRVT_NIT) references TERCEROS;
alter table REMISIONES_VENTA add foreign key (BODE_COD) references BODEGA;
alter table REMISIONES_VENTA add foreign key (PTVT_ID) references PUNTO_VENTA;
alter table REMISIONES_VENTA add foreign key (TERC_NIT) references TERCEROS;
alter table REMISIONES_VENTA add foreign key (VEND_COD) references VENDEDORES;
alter table REMISIONES_VENTA_DETALLE add foreign key (ARTI_COD) references ARTICULO;

-- money and stock
alter table ANTICIPOS_CLIENTE add foreign key (TERC_NIT) references TERCEROS;
alter table CUENTAS_BANCO add foreign key (BANC_COD) references BANCOS;
alter table ENTRADAS_DETALLE add foreign key (ARTI_COD) references ARTICULO;
alter table MOVIMIENTO_ARTICULO add foreign key (BODE_COD) references BODEGA;
alter table MOVIMIENTO_CLIENTES add foreign key (TERC_NIT) references TERCEROS;
alter table PUNTO_VENTA add foreign key (BODE_COD) references BODEGA;
alter table RECIBOS_CAJA add foreign key (CAJA_ID) references CAJAS;
alter table RECIBOS_CAJA add foreign key (TERC_NIT) references TERCEROS;
alter table RECIBOS_CAJA_PAGO add foreign key (FOPA_ID) references FORMAS_PAGO;
alter table SALIDAS_DETALLE add foreign key (ARTI_COD) references ARTICULO;

-- the rest
alter table CRM_CLIENTES add foreign key (CIUD_COD) references CIUDADES;
alter table CRM_CLIENTES add foreign key (CRCL_AGRUPA) references CRM_AGRUPACION;
alter table CRM_CLIENTES add foreign key (CRCL_CLASE) references CRM_CLASE;
alter table CRM_CLIENTES add foreign key (CRCL_ESTADO) references CRM_ESTADO;
alter table CRM_CLIENTES add foreign key (CRCL_PAIS) references PAISES;
alter table CRM_CLIENTES add foreign key (CRCL_TIPOID) references TIPO_ID;
alter table CRM_CLIENTES add foreign key (CRCL_TIPORELA) references CRM_TIPORELACION;
alter table CRM_COMPROMISOS add foreign key (CRCO_TIPO) references CRM_TIPOEVENTO;
alter table CRM_EVENTOS add foreign key (CREV_MOTIVO) references CRM_EVENTO_MOTIVO;
alter table CRM_EVENTOS add foreign key (CREV_PRODUCTO) references CRM_PRODUCTOS;
alter table CRM_EVENTOS add foreign key (CREV_RESPUESTA) references CRM_EVENTO_RESPUESTA;
alter table CRM_EVENTOS add foreign key (CREV_TIPO) references CRM_TIPOEVENTO;
alter table CRM_EVENTO_RESPUESTA add foreign key (CREM_ID) references CRM_EVENTO_MOTIVO;
alter table ENTREGA_DOCUMENTOS add foreign key (ENDO_ENCARGADO) references ENTREGADORES;
alter table NOTAS_DOCUMENTO add foreign key (NODO_TIPO) references TIPO_NOTADOC;
alter table PRESUPUESTO_VENTA_ARTICULO add foreign key (PRVA_ARTICULO) references ARTICULO;
alter table PRESUPUESTO_VENTA_ZONA add foreign key (PRVZ_DISTRITO, PRVZ_ZONA) references SUBZONA;
alter table PRESUPUESTO_VENTAS add foreign key (VEND_COD) references VENDEDORES;
alter table PUNTOS_CLIENTE add foreign key (PTCL_NIT) references TERCEROS;
alter table PUNTOS_REDENCION add foreign key (PTRE_NIT) references TERCEROS;
alter table PUNTOS_REDENCION add foreign key (PTPR_COD) references PUNTOS_PREMIOS;
alter table PUNTOS_VENDEDOR add foreign key (VEND_COD) references VENDEDORES;
alter table PUNTOS_VEND_REDENCION add foreign key (PTVR_VEND) references VENDEDORES;
alter table RUTERO add foreign key (RUTE_RUTA) references RUTAS_ENTREGA;
alter table RUTERO add foreign key (RUTE_VEHICULO) references VEHICULOS;
alter table RUTERO add foreign key (RUTE_ZONA) references ZONAS;
alter table RUTERO_DETALLE add foreign key (RUTD_FACTID) references FACTURAS;
alter table VEHICULOS add foreign key (TERC_NIT) references TERCEROS;
alter table VEHICULOS add foreign key (VEHI_CARROC) references VEHICULO_CARROCERIA;
alter table VEHICULOS add foreign key (VEHI_LINEA) references VEHICULO_LINEA;
alter table VEHICULOS add foreign key (VEHI_MARCA) references VEHICULO_MARCA;
alter table VEHICULOS add foreign key (VEHI_TIPO) references TIPO_VEHICULO;

-- The same where no foreign key fits, for 0 or an empty text stands for "none" or "all", or where its index would cost each posting.
-- The columns are in the order of the other table's key.
create table LOOSE_REFERENCES (TABLE_NAME varchar(31), COLUMNS varchar(200), OWNER varchar(31));
commit;

-- sales
insert into LOOSE_REFERENCES values ('ANTICIPOS_CLIENTE', 'COBR_COD', 'COBRADORES');
insert into LOOSE_REFERENCES values ('ANTICIPOS_CLIENTE', 'TERC_NIT, ANCL_SUCURSAL', 'CLIENTE_SUCURSALES');
insert into LOOSE_REFERENCES values ('ANTICIPOS_CLIENTE', 'VEND_COD', 'VENDEDORES');
insert into LOOSE_REFERENCES values ('COTIZACIONES', 'TERC_NIT, COTI_SUCURSAL', 'CLIENTE_SUCURSALES');
insert into LOOSE_REFERENCES values ('COTIZACIONES', 'COTI_CONTACTO', 'CRM_TIPOCONTACTO');
insert into LOOSE_REFERENCES values ('COTIZACIONES', 'COTI_ESTADO', 'DOCUMENTOS_ESTADO');
insert into LOOSE_REFERENCES values ('COTIZACIONES', 'COTI_NEGOCIO', 'PROYECTOS_VENTAS');
insert into LOOSE_REFERENCES values ('COTIZACIONES', 'cast(COTI_TIPOENTREGA as varchar(11))', 'TERMINOS_COMERCIO_INT');
insert into LOOSE_REFERENCES values ('COTIZACIONES', 'COTI_MONEDA', 'TIPOS_MONEDA');
insert into LOOSE_REFERENCES values ('DEVOLUCIONES_VENTAS', 'BODE_COD', 'BODEGA');
insert into LOOSE_REFERENCES values ('DEVOLUCIONES_VENTAS', 'TERC_NIT, DEVT_SUCURSAL', 'CLIENTE_SUCURSALES');
insert into LOOSE_REFERENCES values ('DEVOLUCIONES_VENTAS', 'COBR_COD', 'COBRADORES');
insert into LOOSE_REFERENCES values ('DEVOLUCIONES_VENTAS', 'DEVT_MOTIVO', 'MOTIVO_DEVOLUCION');
insert into LOOSE_REFERENCES values ('DEVOLUCIONES_VENTAS', 'DEVT_NEGOCIO', 'PROYECTOS_VENTAS');
insert into LOOSE_REFERENCES values ('DEVOLUCIONES_VENTAS', 'DEVT_MONEDA', 'TIPOS_MONEDA');
insert into LOOSE_REFERENCES values ('DEVOLUCIONES_VENTAS_DETALLE', 'BODE_COD', 'BODEGA');
insert into LOOSE_REFERENCES values ('DEVOLUCIONES_VENTAS_DETALLE', 'DVDE_MOTIVO', 'MOTIVO_DEVOLUCION');
insert into LOOSE_REFERENCES values ('FACTURAS', 'TERC_NIT, FACT_SUCURSAL', 'CLIENTE_SUCURSALES');
insert into LOOSE_REFERENCES values ('FACTURAS', 'COBR_COD', 'COBRADORES');
insert into LOOSE_REFERENCES values ('FACTURAS', 'FACT_NEGOCIO', 'PROYECTOS_VENTAS');
insert into LOOSE_REFERENCES values ('FACTURAS', 'cast(FACT_TIPOENTREGA as varchar(11))', 'TERMINOS_COMERCIO_INT');
insert into LOOSE_REFERENCES values ('FACTURAS', 'FACT_MONEDA', 'TIPOS_MONEDA');
insert into LOOSE_REFERENCES values ('FACTURAS', 'VEHI_COD', 'VEHICULOS');
insert into LOOSE_REFERENCES values ('FACTURAS_DETALLE', 'BODE_COD', 'BODEGA');
insert into LOOSE_REFERENCES values ('FACTURA_CONCEPTO', '31, FACC_PREF', 'PREFIJOS');
insert into LOOSE_REFERENCES values ('FACTURA_CONCEPTO', 'FACC_PTVT', 'PUNTO_VENTA');
insert into LOOSE_REFERENCES values ('FACTURA_CONCEPTO', 'FACC_VEND', 'VENDEDORES');
insert into LOOSE_REFERENCES values ('PEDIDOS', 'TERC_NIT, PEDI_SUCURSAL', 'CLIENTE_SUCURSALES');
insert into LOOSE_REFERENCES values ('PEDIDOS', 'PEDI_ESTADO', 'DOCUMENTOS_ESTADO');
insert into LOOSE_REFERENCES values ('PEDIDOS', 'PEDI_NEGOCIO', 'PROYECTOS_VENTAS');
insert into LOOSE_REFERENCES values ('PEDIDOS', 'cast(PEDI_TIPOENTREGA as varchar(11))', 'TERMINOS_COMERCIO_INT');
insert into LOOSE_REFERENCES values ('PEDIDOS', 'PEDI_MONEDA', 'TIPOS_MONEDA');
insert into LOOSE_REFERENCES values ('PEDIDOS_DETALLE', 'BODE_COD', 'BODEGA');
insert into LOOSE_REFERENCES values ('PROYECTOS_VENTAS', 'PRVT_MONEDA', 'TIPOS_MONEDA');
insert into LOOSE_REFERENCES values ('REMISIONES_VENTA', 'TERC_NIT, REVT_SUCURSAL', 'CLIENTE_SUCURSALES');
insert into LOOSE_REFERENCES values ('REMISIONES_VENTA', 'REVT_NEGOCIO', 'PROYECTOS_VENTAS');
insert into LOOSE_REFERENCES values ('REMISIONES_VENTA', 'REVT_MONEDA', 'TIPOS_MONEDA');
insert into LOOSE_REFERENCES values ('REMISIONES_VENTA_DETALLE', 'BODE_COD', 'BODEGA');

-- articles and prices
insert into LOOSE_REFERENCES values ('ARTICULO', 'ARTI_SOBRANTE', 'ARTICULO');
insert into LOOSE_REFERENCES values ('CLIENTES', 'LIPR_COD', 'LISTA_PRECIOS');
insert into LOOSE_REFERENCES values ('CLIENTE_SUCURSALES', 'LIPR_COD', 'LISTA_PRECIOS');
insert into LOOSE_REFERENCES values ('REVISION_PRECIOS', 'iif(RVPR_ANULADO <> ''S'' and RVPR_FECFIN >= current_date, RVPR_LISTA, null)', 'LISTA_PRECIOS');
insert into LOOSE_REFERENCES values ('DESCUENTOS_PRECIOS', 'DCTP_FAMI', 'FAMILIA_INVENTARIO');
insert into LOOSE_REFERENCES values ('DESCUENTOS_PRECIOS', 'DCTP_FAMIBASE', 'FAMILIA_INVENTARIO');
insert into LOOSE_REFERENCES values ('DESCUENTOS_PRECIOS', 'DCTP_FAMI, DCTP_GRUPO', 'GRUPO_INVENTARIO');
insert into LOOSE_REFERENCES values ('DESCUENTOS_PRECIOS', 'DCTP_FAMIBASE, DCTP_GRUPOBASE', 'GRUPO_INVENTARIO');
insert into LOOSE_REFERENCES values ('DESCUENTOS_PRECIOS', 'DCTP_LISTAA', 'LISTA_ARTICULOS');
insert into LOOSE_REFERENCES values ('DESCUENTOS_PRECIOS', 'DCTP_MARCA', 'MARCAS');
insert into LOOSE_REFERENCES values ('DESCUENTOS_PRECIOS', 'DCTP_MARCABASE', 'MARCAS');
insert into LOOSE_REFERENCES values ('MARCAS', 'MARC_PROVEEDOR', 'TERCEROS');
insert into LOOSE_REFERENCES values ('SORTEOS_CONFIGURACION', 'SORC_ARTI', 'ARTICULO');
insert into LOOSE_REFERENCES values ('SORTEOS_CONFIGURACION', 'SORC_FAIN', 'FAMILIA_INVENTARIO');
insert into LOOSE_REFERENCES values ('SORTEOS_CONFIGURACION', 'SORC_FAIN, SORC_GRIN', 'GRUPO_INVENTARIO');
insert into LOOSE_REFERENCES values ('SORTEOS_CONFIGURACION', 'SORC_MARC', 'MARCAS');
insert into LOOSE_REFERENCES values ('SORTEOS_CONFIGURACION', 'SORC_FAIN, SORC_GRIN, SORC_SGIN', 'SUBGRUPO_INVENTARIO');

-- parties
insert into LOOSE_REFERENCES values ('CLIENTES', '(select CIUD_COD from TERCEROS T where T.TERC_NIT = CLIENTES.TERC_NIT), CLIE_CODBARRIO', 'BARRIOS');
insert into LOOSE_REFERENCES values ('CLIENTES', '(select CIUD_COD from TERCEROS T where T.TERC_NIT = CLIENTES.TERC_NIT), CLIE_CODBARRIOE', 'BARRIOS');
insert into LOOSE_REFERENCES values ('CLIENTES', 'CLIE_CANAL, CLIE_SUBCANAL', 'SUBCANAL');
insert into LOOSE_REFERENCES values ('CLIENTES', 'SUCU_ID', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('CLIENTE_SUCURSALES', 'GRCA_COD', 'GRUPO_CARTERA');
insert into LOOSE_REFERENCES values ('CLIENTE_SUCURSALES', 'CLSU_SECTOR, CLSU_SUBSECT, CLSU_MICROSECT', 'MICROSECTOR');
insert into LOOSE_REFERENCES values ('CLIENTE_SUCURSALES', 'CLSU_SECTOR', 'SECTOR');
insert into LOOSE_REFERENCES values ('CLIENTE_SUCURSALES', 'CLSU_SECTOR, CLSU_SUBSECT', 'SUBSECTOR');
insert into LOOSE_REFERENCES values ('COBRADORES', 'SUCU_ID', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('LISTA_PRECIOS', 'SUCU_ID', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('HISTORICO_VENTAS', 'SUCU_ID', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('NOTAS_CLIENTES', 'TINO_COD', 'TIPO_NOTADOC');
insert into LOOSE_REFERENCES values ('ORDENES_COMPRA', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('SUBZONA', 'COBR_COD', 'COBRADORES');
insert into LOOSE_REFERENCES values ('SUBZONA', 'CRAS_ID', 'CRM_ASESOR');
insert into LOOSE_REFERENCES values ('SUBZONA', 'VEND_COD', 'VENDEDORES');
insert into LOOSE_REFERENCES values ('VENDEDORES', 'PTVT_ID', 'PUNTO_VENTA');
insert into LOOSE_REFERENCES values ('VENDEDORES', 'SUCU_ID', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('ZONAS', 'ZONA_BODEGA', 'BODEGA');
insert into LOOSE_REFERENCES values ('ZONAS', 'SUCU_ID', 'SUCURSALES');

-- accounting
insert into LOOSE_REFERENCES values ('ACTIVOS_FIJOS', 'ACGR_ID, ACSG_ID', 'ACTIVOS_SUBGRUPO');
insert into LOOSE_REFERENCES values ('ACTIVOS_FIJOS_VALOR', 'TICO_COD, PRCO_PREF', 'PREFIJOS_CONTA');
insert into LOOSE_REFERENCES values ('COMPROBANTE_DETALLE', 'CONC_COD', 'CONCEPTO_CONTABLE');
insert into LOOSE_REFERENCES values ('COMPROBANTE_DETALLE', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('COMPROBANTE_DETALLE_NIIF', 'CONC_COD', 'CONCEPTO_CONTABLE');
insert into LOOSE_REFERENCES values ('COMPROBANTE_DETALLE_NIIF', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('COMPROBANTE_ENCABEZADO', 'TICO_COD, PRCO_PREF', 'PREFIJOS_CONTA');
insert into LOOSE_REFERENCES values ('COMPROBANTE_ENCABEZADO', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('COMPROBANTE_ENCABEZADO', 'ENCO_MANDANTE', 'TERCEROS');
insert into LOOSE_REFERENCES values ('DEPRECIACION', 'TICO_COD, PRCO_PREF', 'PREFIJOS_CONTA');
insert into LOOSE_REFERENCES values ('INTERFAZ_BANCOS', 'CUBA_COD', 'CUENTAS_BANCO');
insert into LOOSE_REFERENCES values ('INTERFAZ_VENTAS', 'TICO_COD, PRCO_PRE', 'PREFIJOS_CONTA');
insert into LOOSE_REFERENCES values ('PLANTILLA_DETALLE', 'ARTI_COD', 'ARTICULO');
insert into LOOSE_REFERENCES values ('PLANTILLA_DETALLE', 'CONC_COD', 'CONCEPTO_CONTABLE');
insert into LOOSE_REFERENCES values ('PLANTILLA_DETALLE', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('PLANTILLA_ENCABEZADO', 'TICO_COD', 'TIPO_COMPROBANTE');
insert into LOOSE_REFERENCES values ('PREFIJOS', 'TICO_COD', 'TIPO_COMPROBANTE');
insert into LOOSE_REFERENCES values ('SUBCENTROS', 'SUCU_ID', 'SUCURSALES');

-- money and stock
insert into LOOSE_REFERENCES values ('APLICACION_CLIENTE', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('BODEGA', 'SUCU_ID', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('CAJAS', 'SUCU_ID', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('DEVOLUCION_CHEQUES', 'CUBA_COD', 'CUENTAS_BANCO');
insert into LOOSE_REFERENCES values ('DEVOLUCION_CHEQUES', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('EGRESOS', 'CAJA_ID', 'CAJAS');
insert into LOOSE_REFERENCES values ('ANTICIPOS_PROVEEDOR', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('APLICACION_PROVEDOR', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('NOTAS_CREDITO_CLIENTES', 'COBR_COD', 'COBRADORES');
insert into LOOSE_REFERENCES values ('NOTAS_CREDITO_CLIENTES', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('NOTAS_CREDITO_PROVEEDOR', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('NOTAS_DEBITO_CLIENTES', 'COBR_COD', 'COBRADORES');
insert into LOOSE_REFERENCES values ('NOTAS_DEBITO_CLIENTES', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('NOTAS_DEBITO_PROVEEDOR', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('RECIBO_PROVISIONAL', 'COBR_COD', 'COBRADORES');
insert into LOOSE_REFERENCES values ('RECIBO_PROVISIONAL', 'CAJA_ID', 'CAJAS');
insert into LOOSE_REFERENCES values ('RECIBO_PROVISIONAL', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('PAYMENTS', 'CUBA_COD', 'CUENTAS_BANCO');
insert into LOOSE_REFERENCES values ('PAYMENTS', 'FOPA_ID', 'FORMAS_PAGO');
insert into LOOSE_REFERENCES values ('EGRESOS', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('ENTRADAS', 'BODE_COD', 'BODEGA');
insert into LOOSE_REFERENCES values ('ENTRADAS', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('ENTRADAS_DETALLE', 'BODE_COD', 'BODEGA');
insert into LOOSE_REFERENCES values ('FORMAS_PAGO', '(select CUBA_COD from CUENTAS_BANCO B where B.CUBA_CODCTA = FOPA_CTABCO)', 'CUENTAS_BANCO');
insert into LOOSE_REFERENCES values ('MOVIMIENTO_ARTICULO', 'ARTI_COD', 'ARTICULO');
insert into LOOSE_REFERENCES values ('PUNTO_VENTA', 'CAJA_ID', 'CAJAS');
insert into LOOSE_REFERENCES values ('PUNTO_VENTA', 'SUCU_ID', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('PUNTO_VENTA', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('RECIBOS_CAJA', 'COBR_COD', 'COBRADORES');
insert into LOOSE_REFERENCES values ('RECIBOS_CAJA_DETALLE', 'RCDE_COBR', 'COBRADORES');
insert into LOOSE_REFERENCES values ('SALIDAS', 'BODE_COD', 'BODEGA');
insert into LOOSE_REFERENCES values ('SALIDAS', 'TERC_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('SALIDAS_DETALLE', 'BODE_COD', 'BODEGA');

-- the rest
insert into LOOSE_REFERENCES values ('AUDITORIA', 'AUDI_MOTIVO', 'MOTIVO_ANULACION');
insert into LOOSE_REFERENCES values ('AUTORIZACIONES', '61, AUTO_PREFRDC', 'PREFIJOS');
insert into LOOSE_REFERENCES values ('AUTORIZACIONES', 'AUTO_NITCONTADO', 'TERCEROS');
insert into LOOSE_REFERENCES values ('CRM_CAMPANA_MOTIVOS', 'CREM_ID', 'CRM_EVENTO_MOTIVO');
insert into LOOSE_REFERENCES values ('CRM_CLIENTES', 'COBR_COD', 'COBRADORES');
insert into LOOSE_REFERENCES values ('CRM_CLIENTES', 'VEND_COD', 'VENDEDORES');
insert into LOOSE_REFERENCES values ('CRM_COMPROMISOS', 'CRCO_ASESOR', 'VENDEDORES');
insert into LOOSE_REFERENCES values ('CRM_COMPROMISOS', 'CRCO_NIT', 'CRM_CLIENTES');
insert into LOOSE_REFERENCES values ('CRM_EVENTOS', 'CRCM_ID', 'CRM_CAMPANA');
insert into LOOSE_REFERENCES values ('CRM_EVENTOS', 'CRCL_NIT', 'CRM_CLIENTES');
insert into LOOSE_REFERENCES values ('CRM_EVENTOS', 'CREV_ASESOR', 'VENDEDORES');
-- customers who have no card
insert into LOOSE_REFERENCES values ('CRM_COMPROMISOS',
    'new.TERC_NIT is null and not exists(select * from CRM_CLIENTES where CRCL_NIT = CRCO_NIT) and CRCO_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('CRM_EVENTOS',
    'new.TERC_NIT is null and not exists(select * from CRM_CLIENTES C where C.CRCL_NIT = CRM_EVENTOS.CRCL_NIT) and CRCL_NIT', 'TERCEROS');
insert into LOOSE_REFERENCES values ('ENTREGADORES', 'PTVT_ID', 'PUNTO_VENTA');
insert into LOOSE_REFERENCES values ('ENTREGADORES', 'SUCU_ID', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('PREFIJOS', 'SUCU_ID', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('PRESUPUESTO_VENTA', 'PRVE_CANAL', 'CANAL');
insert into LOOSE_REFERENCES values ('PRESUPUESTO_VENTA', 'PRVE_AGENCIA', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('REPLICA_COMPANIA', 'SUCU_ID', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('REPLICA_VENTAS', 'RPVE_PTVT', 'PUNTO_VENTA');
insert into LOOSE_REFERENCES values ('RUTAS_ENTREGA', 'VEHI_COD', 'VEHICULOS');
insert into LOOSE_REFERENCES values ('RUTERO', 'RUTE_ASEGURA', 'ASEGURADORA');
insert into LOOSE_REFERENCES values ('RUTERO', 'RUTE_BODEGA', 'BODEGA');
insert into LOOSE_REFERENCES values ('RUTERO', 'RUTE_CAJA', 'CAJAS');
insert into LOOSE_REFERENCES values ('RUTERO', 'RUTE_CANAL', 'CANAL');
insert into LOOSE_REFERENCES values ('RUTERO', 'RUTE_AUXILIAR1', 'TERCEROS');
insert into LOOSE_REFERENCES values ('RUTERO', 'RUTE_AUXILIAR2', 'TERCEROS');
insert into LOOSE_REFERENCES values ('RUTERO', 'RUTE_CONDUCTOR', 'TERCEROS');
insert into LOOSE_REFERENCES values ('RUTERO_DETALLE', 'RUTD_VEND', 'VENDEDORES');
insert into LOOSE_REFERENCES values ('RUTERO_DETALLE', 'RUTD_ZONA', 'ZONAS');
insert into LOOSE_REFERENCES values ('RUTERO_DEVOLUCION', 'RTDV_ARTIC', 'ARTICULO');
insert into LOOSE_REFERENCES values ('RUTERO_DEVOLUCION', 'RTDV_BODEGA', 'BODEGA');
insert into LOOSE_REFERENCES values ('RUTERO_DEVOLUCION', 'RTDV_MOTIVO', 'MOTIVO_DEVOLUCION');
insert into LOOSE_REFERENCES values ('RUTERO_OTROS_RECIBOS', 'RTOR_FORMAP', 'FORMAS_PAGO');
insert into LOOSE_REFERENCES values ('RUTERO_RECIBO', 'RTRC_FORMAP', 'FORMAS_PAGO');
insert into LOOSE_REFERENCES values ('RUTERO_REFACTURA', 'RUTF_ARTIC', 'ARTICULO');
insert into LOOSE_REFERENCES values ('RUTERO_REFACTURA', 'RUTF_BODEGA', 'BODEGA');
insert into LOOSE_REFERENCES values ('RUTERO_REFACTURA', 'RUTF_NIT, RUTF_SUCURSAL', 'CLIENTE_SUCURSALES');
insert into LOOSE_REFERENCES values ('RUTERO_REFACTURA', 'RUTF_LIPR', 'LISTA_PRECIOS');
insert into LOOSE_REFERENCES values ('RUTERO_REFACTURA', 'RUTF_PTVT', 'PUNTO_VENTA');
insert into LOOSE_REFERENCES values ('RUTERO_REFACTURA', 'RUTF_VEND', 'VENDEDORES');
insert into LOOSE_REFERENCES values ('SOPORTE', 'ASES_ID', 'ASESORES');
insert into LOOSE_REFERENCES values ('USUARIOS', 'CAJA_ID', 'CAJAS');
insert into LOOSE_REFERENCES values ('USUARIOS', 'PTVT_ID', 'PUNTO_VENTA');
insert into LOOSE_REFERENCES values ('USUARIOS', 'SUCU_ID', 'SUCURSALES');
insert into LOOSE_REFERENCES values ('USUARIOS', 'VEND_COD', 'VENDEDORES');
insert into LOOSE_REFERENCES values ('VEHICULOS', 'VEHI_REGISTRONC', 'ASEGURADORA');
insert into LOOSE_REFERENCES values ('VEHICULOS', 'VEHI_SERIE', 'ASEGURADORA');
insert into LOOSE_REFERENCES values ('VEHICULOS', 'VEHI_SOAT', 'ASEGURADORA');
insert into LOOSE_REFERENCES values ('VEHICULOS', 'VEHI_SOATASEG', 'ASEGURADORA');
insert into LOOSE_REFERENCES values ('VEHICULOS', 'VEHI_CONDUCTOR', 'TERCEROS');
insert into LOOSE_REFERENCES values ('VEHICULOS', 'VEHI_TENEDOR', 'TERCEROS');

-- accounts, by each column that holds one
insert into LOOSE_REFERENCES
select trim(F.RDB$RELATION_NAME), trim(RDB$FIELD_NAME), iif(trim(F.RDB$RELATION_NAME) like '%NIIF' or RDB$FIELD_NAME like '%NIIF%'
        or RDB$FIELD_NAME like 'ACFJ_CTADETER%', 'CUENTAS_NIIF', 'CUENTAS')
    from RDB$RELATION_FIELDS F join RDB$RELATIONS R on R.RDB$RELATION_NAME = F.RDB$RELATION_NAME and RDB$VIEW_BLR is null
    where trim(RDB$FIELD_NAME) similar to '[A-Z]+\_CTA%' escape '\' and RDB$FIELD_NAME <> 'FOPA_CTABCO' and F.RDB$RELATION_NAME <> 'PUC';
insert into LOOSE_REFERENCES values ('CAJAS', 'CAJA_CUENTA', 'CUENTAS');
insert into LOOSE_REFERENCES values ('CONFIGURACION', 'iif(CONF_PROPIEDAD starting with ''CUENTA '', CONF_VALOR, null)', 'CUENTAS');
insert into LOOSE_REFERENCES values ('CUENTAS', 'CUEN_EQNIIF', 'CUENTAS_NIIF');
insert into LOOSE_REFERENCES values ('CUENTAS_BANCO', 'CUBA_CUENTA', 'CUENTAS');
insert into LOOSE_REFERENCES values ('INTERFAZ_VENTAS_CTAS', 'INVC_CUENTA', 'CUENTAS');
insert into LOOSE_REFERENCES values ('PLANTILLA_DETALLE', 'CUEN_COD', 'CUENTAS');
commit;

set term ^ ;

-- Forms write an empty text where nothing was chosen; a foreign key knows only null.
execute block as
declare TABLE_NAME varchar(31);
declare CHECKS varchar(4000);
begin
    for select RELATION, list('if (new.' || FIELD || ' = '''') then new.' || FIELD || ' = null;', ' ') from (
            select distinct trim(C.RDB$RELATION_NAME) RELATION, trim(S.RDB$FIELD_NAME) FIELD
            from RDB$RELATION_CONSTRAINTS C
            join RDB$INDEX_SEGMENTS S on S.RDB$INDEX_NAME = C.RDB$INDEX_NAME
            join RDB$RELATION_FIELDS R on R.RDB$RELATION_NAME = C.RDB$RELATION_NAME and R.RDB$FIELD_NAME = S.RDB$FIELD_NAME
            join RDB$FIELDS F on F.RDB$FIELD_NAME = R.RDB$FIELD_SOURCE
            where C.RDB$CONSTRAINT_TYPE = 'FOREIGN KEY' and F.RDB$CHARACTER_LENGTH > 0 and R.RDB$NULL_FLAG is null)
        group by RELATION
        into TABLE_NAME, CHECKS
    do execute statement 'create trigger EMPTY_' || TABLE_NAME || ' for ' || TABLE_NAME
        || ' before insert or update position 0 as begin ' || CHECKS || ' end';
end^

create function LOOSE_CONDITION(OWNER varchar(31), COLUMNS varchar(200)) returns varchar(1000)
as
declare KEY_COLUMN varchar(31);
declare KEY_VALUE varchar(60);
declare KEYS integer;
declare CUT integer;
declare CONDITION varchar(1000);
begin
    for select trim(S.RDB$FIELD_NAME), trim(iif(RDB$FIELD_TYPE in (7, 8, 16), 'nullif(old.%, 0)', 'old.%')), count(*) over ()
        from RDB$RELATION_CONSTRAINTS C join RDB$INDEX_SEGMENTS S on S.RDB$INDEX_NAME = C.RDB$INDEX_NAME
        join RDB$RELATION_FIELDS R on R.RDB$RELATION_NAME = C.RDB$RELATION_NAME and R.RDB$FIELD_NAME = S.RDB$FIELD_NAME
        join RDB$FIELDS F on F.RDB$FIELD_NAME = R.RDB$FIELD_SOURCE
        where C.RDB$RELATION_NAME = :OWNER and C.RDB$CONSTRAINT_TYPE = 'PRIMARY KEY'
        order by S.RDB$FIELD_POSITION into KEY_COLUMN, KEY_VALUE, KEYS
    do begin
        CUT = iif(KEYS > 1, position(', ' in COLUMNS || ', '), char_length(COLUMNS) + 1);
        CONDITION = coalesce(CONDITION || ' and ', '') || left(COLUMNS, CUT - 1) || ' = ' || replace(KEY_VALUE, '%', KEY_COLUMN);
        COLUMNS = substring(COLUMNS from CUT + 2);
    end
    return CONDITION;
end^

-- Where rows are used. What follows a new key of its owner only keeps him from being deleted.
create view USES (OWNER, TABLE_NAME, LOOSE, CONDITION)
as
select OWNER, TABLE_NAME, 'S', LOOSE_CONDITION(OWNER, COLUMNS) from LOOSE_REFERENCES
union all
select trim(U.RDB$RELATION_NAME), trim(C.RDB$RELATION_NAME), 'N', cast(list(trim(CS.RDB$FIELD_NAME) || ' = old.' || trim(US.RDB$FIELD_NAME)
        || iif(RDB$UPDATE_RULE = 'CASCADE', ' and new.' || trim(US.RDB$FIELD_NAME) || ' is null', ''), ' and ') as varchar(1000))
    from RDB$REF_CONSTRAINTS R join RDB$RELATION_CONSTRAINTS C on C.RDB$CONSTRAINT_NAME = R.RDB$CONSTRAINT_NAME
    join RDB$RELATION_CONSTRAINTS U on U.RDB$CONSTRAINT_NAME = RDB$CONST_NAME_UQ
    join RDB$INDEX_SEGMENTS CS on CS.RDB$INDEX_NAME = C.RDB$INDEX_NAME
    join RDB$INDEX_SEGMENTS US on US.RDB$INDEX_NAME = U.RDB$INDEX_NAME and US.RDB$FIELD_POSITION = CS.RDB$FIELD_POSITION
    where RDB$DELETE_RULE <> 'CASCADE' group by R.RDB$CONSTRAINT_NAME, U.RDB$RELATION_NAME, C.RDB$RELATION_NAME^

create function USED_AS(TABLE_NAME varchar(31)) returns varchar(60)
as
begin
    TABLE_NAME = replace(replace(replace(replace(TABLE_NAME, '_DETALLE', ''), '_ENCABEZADO', ''), '_NIIF', ''), '_PAGO', '');
    return coalesce(decode(TABLE_NAME,
        'ACTIVOS_CENTROS', 'activos fijos', 'ACTIVOS_FIJOS_VALOR', 'valoraciones de activos',
        'ANTICIPOS_CLIENTE', 'anticipos de clientes', 'APLICACION_CLIENTE', 'aplicaciones de clientes', 'ARTICULO', 'artículos',
        'ARTICULOS_PRODUCTO', 'productos', 'AUDITORIA', 'documentos anulados', 'BODEGA', 'bodegas',
        'CLIENTE_ACTIVOS', 'activos de clientes', 'CLIENTE_SUCURSALES', 'sucursales de clientes', 'COMPROBANTE', 'comprobantes',
        'CONFIGURACION', 'configuración', 'CONTABIL_ARTICULO', 'artículos', 'CRM_CAMPANA_MOTIVOS', 'campañas',
        'CRM_CLIENTES', 'prospectos', 'CRM_COMPROMISOS', 'compromisos', 'CRM_EVENTOS', 'eventos', 'CRM_EVENTO_RESPUESTA', 'respuestas',
        'CUENTAS_BANCO', 'cuentas de banco', 'DEPRECIACION', 'depreciaciones', 'DEPRECIACION_UNIDADES', 'depreciaciones',
        'DESCUENTOS_PRECIOS', 'promociones', 'DEVOLUCIONES_VENTAS', 'devoluciones', 'DEVOLUCION_CHEQUES', 'cheques devueltos',
        'ENTREGA_DOCUMENTOS', 'entregas', 'FACTURA_CONCEPTO', 'conceptos periódicos', 'FACTURA_CONCEPTO_ITEMS', 'conceptos periódicos',
        'FAMILIA_INVENTARIO', 'familias', 'FORMAS', 'formas de pago', 'GRUPO_INVENTARIO', 'grupos',
        'HISTORICO_VENTAS', 'historia de ventas', 'INTERFAZ_BANCOS', 'interfaces', 'INTERFAZ_VENTAS', 'interfaces',
        'INTERFAZ_VENTAS_CTAS', 'interfaces', 'LINEAS_VENTAS', 'líneas de ventas', 'LISTA_PRECIOS', 'listas de precios',
        'MOVIMIENTO_ARTICULO', 'movimientos de inventario', 'MOVIMIENTO_CLIENTES', 'cartera', 'NOTAS_CLIENTES', 'notas de clientes',
        'NOTAS_DOCUMENTO', 'notas de documentos', 'ORDENES_COMPRA', 'órdenes de compra', 'PLANTILLA', 'plantillas',
        'PRECIOS_ARTICULO', 'precios', 'PRESUPUESTO_VENTA', 'presupuestos', 'PRESUPUESTO_VENTAS', 'presupuestos',
        'PRESUPUESTO_VENTA_ARTICULO', 'presupuestos', 'PRESUPUESTO_VENTA_ZONA', 'presupuestos',
        'PROVEEDOR_ARTICULO', 'costos de artículos', 'PROYECTOS_VENTAS', 'proyectos de ventas', 'PUNTOS_CLIENTE', 'puntos',
        'PUNTOS_REDENCION', 'puntos', 'PUNTOS_VENDEDOR', 'puntos', 'PUNTOS_VEND_REDENCION', 'puntos', 'PUNTO_VENTA', 'puntos de venta',
        'RECIBOS_CAJA', 'recibos de caja', 'REMISIONES_VENTA', 'remisiones', 'REPLICA_COMPANIA', 'réplicas',
        'REPLICA_VENTAS', 'réplicas', 'REVISION_PRECIOS', 'revisiones de precios', 'REVPRECIOS', 'revisiones de precios',
        'RUTAS_ENTREGA', 'rutas de entrega', 'RUTERO', 'ruteros', 'RUTERO_DEVOLUCION', 'ruteros', 'RUTERO_OTROS_RECIBOS', 'ruteros',
        'RUTERO_RECIBO', 'ruteros', 'RUTERO_REFACTURA', 'ruteros', 'SORTEOS_CONFIGURACION', 'sorteos', 'SUBZONA', 'zonas',
        'TARIFA_IVA', 'tarifas de IVA', 'TASA_CAMBIO_MONEDA', 'tasas de cambio', 'TERCEROS_CONTACTOS', 'contactos',
        'VEHICULOS', 'vehículos', 'ZONAS', 'distritos'),
        lower(replace(TABLE_NAME, '_', ' ')));
end^

-- Who deletes such a row, or gives it another key, is told where it is used.
execute block as
declare BODY varchar(8000) = 'create trigger IN_USE_<owner> for <owner> before update or delete position 9 as
    declare USED_BY varchar(2000);
    begin
        if (<same key>) then exit;
        select list(trim(USED_AS), '', '') from (<uses>) into USED_BY;
        if (USED_BY is not null) then exception IN_USE ''Está en uso: '' || USED_BY || ''.'';
    end';
-- An account that others name than its own entries gets no auxiliaries: nothing could be posted there any more.
declare ACCOUNT varchar(8000) = 'create trigger AUXILIAR_<owner> for <owner> before insert as
    declare ABOVE varchar(20);
    declare USED_BY varchar(2000);
    begin
        select max(CUEN_COD) from <owner> where new.CUEN_COD starting with CUEN_COD and CUEN_COD <> new.CUEN_COD into ABOVE;
        if (ABOVE is null or ACCOUNT_PROBLEM(''<niif>'', ABOVE) <> 0) then exit;
        select list(trim(USED_AS), '', '') from (<uses>) into USED_BY;
        if (USED_BY is not null) then
            exception RULE ''La cuenta '' || ABOVE || '' no puede tener auxiliares. Está en uso: '' || USED_BY || ''.'';
    end';
declare OWNER varchar(31);
declare SAME_KEY varchar(1000);
declare ALL_USES varchar(8000);
declare LOOSE_USES varchar(8000);
begin
    for select U.OWNER, list('select ''' || USED_AS(TABLE_NAME) || ''' USED_AS from RDB$DATABASE where exists(select * from '
                || TABLE_NAME || ' where ' || CONDITION || ')', ' union '),
            list(iif(LOOSE = 'S', 'select ''' || USED_AS(TABLE_NAME) || ''' USED_AS from RDB$DATABASE where exists(select * from '
                || TABLE_NAME || ' where ' || CONDITION || ')', null), ' union ')
        from (select OWNER, TABLE_NAME, LOOSE, list(CONDITION, ' or ') CONDITION from USES group by 1, 2, 3) U
        where not exists(select * from DOCUMENT_TABLES D where D.TABLE_NAME = U.OWNER) group by 1
        into OWNER, ALL_USES, LOOSE_USES
    do begin
        select list('new.' || trim(RDB$FIELD_NAME) || ' is not distinct from old.' || trim(RDB$FIELD_NAME), ' and ')
            from RDB$RELATION_CONSTRAINTS C join RDB$INDEX_SEGMENTS S on S.RDB$INDEX_NAME = C.RDB$INDEX_NAME
            where RDB$RELATION_NAME = :OWNER and RDB$CONSTRAINT_TYPE = 'PRIMARY KEY' into SAME_KEY;
        execute statement replace(replace(replace(BODY, '<owner>', OWNER), '<same key>', SAME_KEY), '<uses>', ALL_USES);
        if (ALL_USES containing 'from USUARIOS ') then execute statement 'grant select on USUARIOS to trigger IN_USE_' || OWNER;
        if (OWNER in ('CUENTAS', 'CUENTAS_NIIF')) then
            execute statement replace(replace(replace(ACCOUNT, '<owner>', OWNER), '<niif>', iif(OWNER = 'CUENTAS', 'N', 'S')), '<uses>',
                replace(LOOSE_USES, 'old.CUEN_COD', ':ABOVE'));
    end
end^

set term ; ^
commit;
drop view USES;
drop function LOOSE_CONDITION;
drop function USED_AS;
drop table LOOSE_REFERENCES;
