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
alter table COSTO_ARTICULO add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table GRUPO_INVENTARIO add foreign key (FAIN_COD) references FAMILIA_INVENTARIO on update cascade on delete cascade;
alter table LISTA_ARTICULOS_DET add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table LISTA_ARTICULOS_DET add foreign key (LIAR_ID) references LISTA_ARTICULOS on update cascade on delete cascade;
alter table PRECIOS_ARTICULO add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table PRODUCTO_MONTAJE add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table PROVEEDOR_ARTICULO add foreign key (ARTI_COD) references ARTICULO on update cascade on delete cascade;
alter table PROVEEDOR_ARTICULO add foreign key (TERC_NIT) references TERCEROS on update cascade on delete cascade;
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
alter table TERCEROS_CONTACTOS add foreign key (TERC_NIT) references TERCEROS on update cascade on delete cascade;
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


-- What is used elsewhere can't be deleted. Columns where 0 stands for "none" or "all" have no such rule.

-- articles
alter table ARTICULO add foreign key (FAIN_COD) references FAMILIA_INVENTARIO;
alter table ARTICULO add foreign key (FAIN_COD, GRIN_COD) references GRUPO_INVENTARIO;
alter table ARTICULO add foreign key (FAIN_COD, GRIN_COD, SGIN_COD) references SUBGRUPO_INVENTARIO;
alter table ARTICULO add foreign key (MARC_COD) references MARCAS;
alter table ARTICULO add foreign key (MARC_COD, ARTI_SUBM) references SUBMARCA;
alter table ARTICULO add foreign key (TAIV_COD) references TARIFA_IVA;
alter table ARTICULOS_PRODUCTO add foreign key (ARPR_COMP) references ARTICULO;
alter table PRECIOS_ARTICULO add foreign key (LIPR_COD) references LISTA_PRECIOS;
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
alter table PROYECTOS_VENTAS add foreign key (GRVT_ID, LNVT_ID) references LINEAS_VENTAS;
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

set term ; ^
