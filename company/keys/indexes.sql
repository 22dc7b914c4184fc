-- Which columns are looked up together, beside the keys.

-- A number is used once in its prefix. Stock documents mirror those of other companies, whose numbers may meet.
alter table CAMBIO_COSTO add unique (PREF_PRE, CACO_NUMERO);
create index ENTRADAS_NUMERO on ENTRADAS (PREF_PRE, ENTR_NUMERO);
create index SALIDAS_NUMERO on SALIDAS (PREF_PRE, SALI_NUMERO);
alter table TRASFERENCIAS add unique (PREF_PRE, TRAN_NUMERO);
alter table AJUSTES add unique (PREF_PRE, AJUS_NUMERO);
alter table ENSAMBLES add unique (PREF_PRE, ENSA_NUMERO);
alter table DESENSAMBLES add unique (PREF_PRE, DESE_NUMERO);
alter table RESERVAS add unique (PREF_PRE, RESE_NUMERO);
alter table ORDENES_INVENTARIO add unique (PREF_PRE, ORIN_NUMERO);
alter table PRODUCCION_ORDEN add unique (PREF_PRE, PROR_NUMERO);
alter table PRODUCCION_ENTRADA_ENC add unique (PRDE_PREF, PRDE_NUMERO);
alter table FACTURAS_COMPRA add unique (PREF_PRE, FACO_NUMERO);
alter table REMISION_PROVEEDOR add unique (PREF_PRE, REPR_NUMERO);
alter table ORDENES_COMPRA add unique (PREF_PRE, ORDC_NUMERO);
alter table DEVOLUCIONES_COMPRAS add unique (PREF_PRE, DVCO_NUMERO);
alter table COTIZACION_PROVEEDOR add unique (PREF_PRE, COPR_NUMERO);
alter table PLAN_PRODUCCION add unique (PLPR_PREF, PLPR_NUMERO);
alter table PRODUCCION_SALIDA_ENC add unique (PRSA_PREF, PRSA_NUMERO);
alter table PRODUCCION_DEVOLUCION add unique (PRDD_PREF, PRDD_NUMERO);
alter table FACTURAS add unique (PREF_PRE, FACT_NUMERO);
alter table REMISIONES_VENTA add unique (PREF_PRE, REVT_NUMERO);
alter table DEVOLUCIONES_VENTAS add unique (PREF_PRE, DEVT_NUMERO);
alter table PEDIDOS add unique (PREF_PRE, PEDI_NUMERO);
alter table COTIZACIONES add unique (PREF_PRE, COTI_NUMERO);
alter table RUTERO add unique (PREF_PRE, RUTE_NUMERO);
alter table REVISION_PRECIOS add unique (RVPR_PREF, RVPR_NUMERO);
alter table NOTAS_DEBITO_CLIENTES add unique (PREF_PRE, NDCL_NUMERO);
alter table NOTAS_CREDITO_CLIENTES add unique (PREF_PRE, NCCL_NUMERO);
alter table APLICACION_CLIENTE add unique (PREF_PRE, APCL_NUMERO);
alter table PAGOS_CLIENTES add unique (PREF_PRE, PACL_NUMERO);
alter table ANTICIPOS_CLIENTE add unique (PREF_PRE, ANCL_NUMERO);
alter table ENTREGA_MUESTRAS add unique (PREF_PRE, ENMU_NUMERO);
alter table CAUSA_CREDITO add unique (CACR_PREF, CACR_NUMERO);
alter table NOTAS_DEBITO_PROVEEDOR add unique (PREF_PRE, NDPR_NUMERO);
alter table NOTAS_CREDITO_PROVEEDOR add unique (PREF_PRE, NCPR_NUMERO);
alter table APLICACION_PROVEDOR add unique (PREF_PRE, APPR_NUMERO);
alter table PAGOS_PROVEEDOR add unique (PREF_PRE, PAPR_NUMERO);
alter table ANTICIPOS_PROVEEDOR add unique (PREF_PRE, ANPR_NUMERO);
alter table RECIBOS_CAJA add unique (PREF_PRE, RECA_NUMERO);
alter table EGRESOS add unique (PREF_PRE, EGRE_NUMERO);
alter table CAMBIO_DOCUMENTOS add unique (PREF_PRE, CADO_NUMERO);
alter table CONSIGNA_TARJETAS add unique (PREF_PRE, COTJ_NUMERO);
alter table RECIBO_PROVISIONAL add unique (PREF_PRE, RCPR_NUMERO);
alter table TRASLADOS_CAJA add unique (PREF_PRE, TRCJ_NUMERO);
alter table ARQUEO_CAJA add unique (PREF_PRE, ARQC_NUMERO);
alter table BONOS_PAGO add unique (BOPA_PREF, BOPA_NUMERO);
alter table CONSIGNA add unique (PRBA_PREF, CONS_NUMERO);
alter table NOTAS_DEBITO add unique (PRBA_PREF, NDBC_NUMERO);
alter table NOTAS_CREDITO add unique (PRBA_PREF, NCBC_NUMERO);
alter table TRASLADOS add unique (PRBA_PREF, TRAS_NUMERO);
alter table DEVOLUCION_CHEQUES add unique (PRBA_PREF, DVCH_NUMDOC);
alter table PUNTOS_REDENCION add unique (PREF_PRE, PTRE_NUMERO);
alter table CARGA_REMESA add unique (TIDO_COD, CGRM_PREF, CGRM_NUMERO);
alter table TIQUETE_PASAJERO add unique (TIQP_PREF, TIQP_NUMERO);
alter table PLANILLA_PASAJEROS add unique (PLPA_PREF, PLPA_NUMERO);
alter table MANIFIESTO_CARGA add unique (MANC_PREF, MANC_NUMERO);
alter table IMPORTACION add unique (IMPO_PREF, IMPO_NUMERO);
alter table FACTURA_PROFORMA add unique (PREF_PRE, FAPO_NUMERO);
alter table GASTOS_IMPORTACION add unique (GAIN_PREF, GAIN_NUMERO);
alter table SOLICITUD_IMPORTACION add unique (PREF_PRE, SLIM_NUMERO);
alter table INICIO_OPERDIA add unique (INOP_PREF, INOP_NUMERO);
alter table CIERRE_OPERDIA add unique (CIOP_PREF, CIOP_NUMERO);
alter table REABASTECIMIENTO add unique (PREF_PRE, REAB_NUMERO);
alter table COMPROBANTE_ENCABEZADO add unique (TICO_COD, PRCO_PREF, ENCO_NUMERO);
alter table SORTEO_FACTURA add unique (SORT_PREF, SORT_NUMERO);

alter table CONTABILIZACION add unique (CNTB_TIPOREF, CNTB_IDREF);
alter table TASA_CAMBIO_MONEDA add unique (TIMO_COD, TACA_FECHA);

-- the movements of an article by date; the account of a customer, and of one receivable
create index MOVIMIENTO_ARTICULO_FECHA on MOVIMIENTO_ARTICULO (ARTI_COD, MVAR_FECHA);
create index MOVIMIENTO_CLIENTES_FECHA on MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA);
create index MOVIMIENTO_CLIENTES_SALDO on MOVIMIENTO_CLIENTES (MVCL_TIPODOC, MVCL_IDDOC);

-- documents by date
create descending index ANTICIPOS_CLIENTE_FECHA on ANTICIPOS_CLIENTE (ANCL_FECHA);
create descending index DEVOLUCIONES_VENTAS_FECHA on DEVOLUCIONES_VENTAS (DEVT_FECHA);
create descending index RECIBOS_CAJA_FECHA on RECIBOS_CAJA (RECA_FECHA);
create descending index REMISIONES_VENTA_FECHA on REMISIONES_VENTA (REVT_FECHA);
create index COMPROBANTE_FECHA on COMPROBANTE_ENCABEZADO (ENCO_FECHA);

-- What people look for among a year's sales: the first ones in this order are there at once. Others are soon sorted.
create descending index FACTURAS_FECHA on FACTURAS (FACT_FECHA, FACT_ID);
create descending index FACTURAS_CLIENTE on FACTURAS (FACT_NOMCLIENTE, FACT_ID);
create descending index PEDIDOS_FECHA on PEDIDOS (PEDI_FECHA, PEDI_ID);
create descending index PEDIDOS_CLIENTE on PEDIDOS (PEDI_NOMTERC, PEDI_ID);
create descending index COTIZACIONES_FECHA on COTIZACIONES (COTI_FECHA, COTI_ID);
create descending index COTIZACIONES_CLIENTE on COTIZACIONES (COTI_NOMTERC, COTI_ID);

-- what orders still reserve of an article: lines that got all they asked for are left out
create index PEDIDOS_DETALLE_PENDIENTE on PEDIDOS_DETALLE
    computed by (iif(PEDE_CANT > coalesce(PEDE_FACTURAD, 0) + coalesce(PEDE_REMISIONAD, 0), ARTI_COD, null));

-- what belongs to a sales project
create index COTIZACIONES_PROYECTO on COTIZACIONES (COTI_NEGOCIO);
create index PEDIDOS_PROYECTO on PEDIDOS (PEDI_NEGOCIO);

-- what belongs to a document of any type
create index AUDITORIA_DOCUMENTO on AUDITORIA (TIDO_COD, AUDI_IDDOC);
create index AUDITORIA_CODIGO on AUDITORIA (TIDO_COD, AUDI_COD);
create index AUDITORIA_FECHA on AUDITORIA (AUDI_FECHA);
create index BONOS_PAGO_DOCUMENTO on BONOS_PAGO (BONO_TIPOREF, BOPA_FACTURA);
create index BONOS_PAGO_RECIBO on BONOS_PAGO (BOPA_IDRDC);
create index COMPROBANTE_ORIGEN on COMPROBANTE_ENCABEZADO (ENCO_TIPOREF, ENCO_IDREF);
create index CONSOLIDADO_ORIGEN on CONSOLIDADO_FALTANTES (COFA_TIPOORI, COFA_IDORI);
create index CONSOLIDADO_DESTINO on CONSOLIDADO_FALTANTES (COFA_TIPODES, COFA_IDDES);
create index CONSOLIDE_ORIGEN on CONSOLIDE_FALTANTES (CEFA_TIPOORI, CEFA_IDORI);
create index EGRESOS_CRUCEC_DOCUMENTO on EGRESOS_CRUCEC (EGCC_TIPODOC, EGCC_IDDOC);
create index ENTRADAS_ORIGEN on ENTRADAS (ENTR_TIPOREF, ENTR_IDREF);
create index ERRORES_DOCUMENTO on ERRORES (ERRO_TIPODOC, ERRO_IDDOC);
create index MOVIMIENTO_ARTICULO_DOCUMENTO on MOVIMIENTO_ARTICULO (MVAR_TIPODOC, MVAR_IDREF);
create index MOVIMIENTO_CLIENTES_DOCUMENTO on MOVIMIENTO_CLIENTES (MVCL_TIPOREF, MVCL_IDREF);
create index NOTAS_DOCUMENTO_DOCUMENTO on NOTAS_DOCUMENTO (TIDO_COD, NODO_IDDOC);
create index PUNTOS_CLIENTE_DOCUMENTO on PUNTOS_CLIENTE (PTCL_TIPODOC, PTCL_IDDOC);
create index PUNTOS_VENDEDOR_DOCUMENTO on PUNTOS_VENDEDOR (PTVT_TIPODOC, PTVT_IDDOC);
create index RECIBOS_CAJA_PAGO_NUMERO on RECIBOS_CAJA_PAGO (RCPA_CUENTA, RCPA_NUMERO);
create index RECIBOS_DOCUMENTO on RECIBOS_CAJA_DETALLE (RCDE_TIPODOC, RCDE_IDDOC);
create index RUTERO_REFACTURA_FACTURA on RUTERO_REFACTURA (RUTF_IDFACT);
create index SALIDAS_ORIGEN on SALIDAS (SALI_TIPOREF, SALI_IDREF);
create index SORTEO_FACTURA_FACTURA on SORTEO_FACTURA (FACT_ID);

-- lists in the order people read them, and the highest code in use
create index ARTICULO_DES on ARTICULO (ARTI_DES, ARTI_COD);
create descending index ARTICULO_DES_ATRAS on ARTICULO (ARTI_DES, ARTI_COD);
create descending index ARTICULO_ULTIMO on ARTICULO (ARTI_COD);
create descending index ARTICULO_NUMERO on ARTICULO
    computed by (iif(ARTI_COD similar to '[0-9]+', cast(ARTI_COD as bigint), 0));
create index TERCEROS_NOM on TERCEROS (TERC_NOM);
create index CRM_COMPROMISOS_NIT on CRM_COMPROMISOS (CRCO_NIT);
create index CRM_COMPROMISOS_FECHA on CRM_COMPROMISOS (CRCO_FECHA);
create index CRM_EVENTOS_NIT on CRM_EVENTOS (CRCL_NIT);
create index CRM_EVENTOS_FECHA on CRM_EVENTOS (CREV_FECHA);
create index MENSAJERIA_DESTINO on MENSAJERIA (MENS_DESTINO, MENS_LEIDO);
