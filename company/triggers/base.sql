-- Which tables get their keys, items, numbers and audit rows from the patterns of procedures/base.sql.

-- document type, then key, prefix and number column
execute procedure DECLARE_DOCUMENT('CAMBIO_COSTO',            '10',  'CACO_ID', 'PREF_PRE',  'CACO_NUMERO');
execute procedure DECLARE_DOCUMENT('ENTRADAS',                '11',  'ENTR_ID', 'PREF_PRE',  'ENTR_NUMERO');
execute procedure DECLARE_DOCUMENT('SALIDAS',                 '12',  'SALI_ID', 'PREF_PRE',  'SALI_NUMERO');
execute procedure DECLARE_DOCUMENT('TRASFERENCIAS',           '13',  'TRAN_ID', 'PREF_PRE',  'TRAN_NUMERO');
execute procedure DECLARE_DOCUMENT('AJUSTES',                 '14',  'AJUS_ID', 'PREF_PRE',  'AJUS_NUMERO');
execute procedure DECLARE_DOCUMENT('ENSAMBLES',               '15',  'ENSA_ID', 'PREF_PRE',  'ENSA_NUMERO');
execute procedure DECLARE_DOCUMENT('DESENSAMBLES',            '16',  'DESE_ID', 'PREF_PRE',  'DESE_NUMERO');
execute procedure DECLARE_DOCUMENT('RESERVAS',                '17',  'RESE_ID', 'PREF_PRE',  'RESE_NUMERO');
execute procedure DECLARE_DOCUMENT('ORDENES_INVENTARIO',      '18',  'ORIN_ID', 'PREF_PRE',  'ORIN_NUMERO');
execute procedure DECLARE_DOCUMENT('PRODUCCION_ORDEN',        '19',  'PROR_ID', 'PREF_PRE',  'PROR_NUMERO');
execute procedure DECLARE_DOCUMENT('PRODUCCION_ENTRADA_ENC',  '20',  'PROR_ID', 'PRDE_PREF', 'PRDE_NUMERO');
execute procedure DECLARE_DOCUMENT('FACTURAS_COMPRA',         '21',  'FACO_ID', 'PREF_PRE',  'FACO_NUMERO');
execute procedure DECLARE_DOCUMENT('REMISION_PROVEEDOR',      '22',  'REPR_ID', 'PREF_PRE',  'REPR_NUMERO');
execute procedure DECLARE_DOCUMENT('ORDENES_COMPRA',          '23',  'ORDC_ID', 'PREF_PRE',  'ORDC_NUMERO');
execute procedure DECLARE_DOCUMENT('DEVOLUCIONES_COMPRAS',    '24',  'DVCO_ID', 'PREF_PRE',  'DVCO_NUMERO');
execute procedure DECLARE_DOCUMENT('COTIZACION_PROVEEDOR',    '25',  'COPR_ID', 'PREF_PRE',  'COPR_NUMERO');
execute procedure DECLARE_DOCUMENT('PLAN_PRODUCCION',         '27',  'PLPR_ID', 'PLPR_PREF', 'PLPR_NUMERO');
execute procedure DECLARE_DOCUMENT('PRODUCCION_SALIDA_ENC',   '28',  'PRSA_ID', 'PRSA_PREF', 'PRSA_NUMERO');
execute procedure DECLARE_DOCUMENT('PRODUCCION_DEVOLUCION',   '29',  'PRDD_ID', 'PRDD_PREF', 'PRDD_NUMERO');
execute procedure DECLARE_DOCUMENT('FACTURAS',                '31',  'FACT_ID', 'PREF_PRE',  'FACT_NUMERO');
execute procedure DECLARE_DOCUMENT('REMISIONES_VENTA',        '32',  'REVT_ID', 'PREF_PRE',  'REVT_NUMERO');
execute procedure DECLARE_DOCUMENT('DEVOLUCIONES_VENTAS',     '33',  'DEVT_ID', 'PREF_PRE',  'DEVT_NUMERO');
execute procedure DECLARE_DOCUMENT('PEDIDOS',                 '34',  'PEDI_ID', 'PREF_PRE',  'PEDI_NUMERO');
execute procedure DECLARE_DOCUMENT('COTIZACIONES',            '35',  'COTI_ID', 'PREF_PRE',  'COTI_NUMERO');
execute procedure DECLARE_DOCUMENT('RUTERO',                  '37',  'RUTE_ID', 'PREF_PRE',  'RUTE_NUMERO');
execute procedure DECLARE_DOCUMENT('REVISION_PRECIOS',        '39',  'RVPR_ID', 'RVPR_PREF', 'RVPR_NUMERO');
execute procedure DECLARE_DOCUMENT('NOTAS_DEBITO_CLIENTES',   '41',  'NDCL_ID', 'PREF_PRE',  'NDCL_NUMERO');
execute procedure DECLARE_DOCUMENT('NOTAS_CREDITO_CLIENTES',  '42',  'NCCL_ID', 'PREF_PRE',  'NCCL_NUMERO');
execute procedure DECLARE_DOCUMENT('APLICACION_CLIENTE',      '43',  'APCL_ID', 'PREF_PRE',  'APCL_NUMERO');
execute procedure DECLARE_DOCUMENT('PAGOS_CLIENTES',          '44',  'PACL_ID', 'PREF_PRE',  'PACL_NUMERO');
execute procedure DECLARE_DOCUMENT('ANTICIPOS_CLIENTE',       '45',  'ANCL_ID', 'PREF_PRE',  'ANCL_NUMERO');
execute procedure DECLARE_DOCUMENT('ENTREGA_MUESTRAS',        '48',  'ENMU_ID', 'PREF_PRE',  'ENMU_NUMERO');
execute procedure DECLARE_DOCUMENT('CAUSA_CREDITO',           '50',  'CACR_ID', 'CACR_PREF', 'CACR_NUMERO');
execute procedure DECLARE_DOCUMENT('NOTAS_DEBITO_PROVEEDOR',  '51',  'NDPR_ID', 'PREF_PRE',  'NDPR_NUMERO');
execute procedure DECLARE_DOCUMENT('NOTAS_CREDITO_PROVEEDOR', '52',  'NCPR_ID', 'PREF_PRE',  'NCPR_NUMERO');
execute procedure DECLARE_DOCUMENT('APLICACION_PROVEDOR',     '53',  'APPR_ID', 'PREF_PRE',  'APPR_NUMERO');
execute procedure DECLARE_DOCUMENT('PAGOS_PROVEEDOR',         '54',  'PAPR_ID', 'PREF_PRE',  'PAPR_NUMERO');
execute procedure DECLARE_DOCUMENT('ANTICIPOS_PROVEEDOR',     '55',  'ANPR_ID', 'PREF_PRE',  'ANPR_NUMERO');
execute procedure DECLARE_DOCUMENT('RECIBOS_CAJA',            '61',  'RECA_ID', 'PREF_PRE',  'RECA_NUMERO');
execute procedure DECLARE_DOCUMENT('EGRESOS',                 '62',  'EGRE_ID', 'PREF_PRE',  'EGRE_NUMERO');
execute procedure DECLARE_DOCUMENT('CAMBIO_DOCUMENTOS',       '63',  'CADO_ID', 'PREF_PRE',  'CADO_NUMERO');
execute procedure DECLARE_DOCUMENT('CONSIGNA_TARJETAS',       '64',  'COTJ_ID', 'PREF_PRE',  'COTJ_NUMERO');
execute procedure DECLARE_DOCUMENT('RECIBO_PROVISIONAL',      '65',  'RCPR_ID', 'PREF_PRE',  'RCPR_NUMERO');
execute procedure DECLARE_DOCUMENT('TRASLADOS_CAJA',          '66',  'TRCJ_ID', 'PREF_PRE',  'TRCJ_NUMERO');
execute procedure DECLARE_DOCUMENT('ARQUEO_CAJA',             '67',  'ARQC_ID', 'PREF_PRE',  'ARQC_NUMERO');
execute procedure DECLARE_DOCUMENT('BONOS_PAGO',              '68',  'BOPA_ID', 'BOPA_PREF', 'BOPA_NUMERO');
execute procedure DECLARE_DOCUMENT('CONSIGNA',                '71',  'CONS_ID', 'PRBA_PREF', 'CONS_NUMERO');
execute procedure DECLARE_DOCUMENT('NOTAS_DEBITO',            '74',  'NDBC_ID', 'PRBA_PREF', 'NDBC_NUMERO');
execute procedure DECLARE_DOCUMENT('NOTAS_CREDITO',           '75',  'NCBC_ID', 'PRBA_PREF', 'NCBC_NUMERO');
execute procedure DECLARE_DOCUMENT('TRASLADOS',               '76',  'TRAS_ID', 'PRBA_PREF', 'TRAS_NUMERO');
execute procedure DECLARE_DOCUMENT('DEVOLUCION_CHEQUES',      '77',  'DVCH_ID', 'PRBA_PREF', 'DVCH_NUMDOC');
execute procedure DECLARE_DOCUMENT('PUNTOS_REDENCION',        '81',  'PTRE_ID', 'PREF_PRE',  'PTRE_NUMERO');
execute procedure DECLARE_DOCUMENT('CARGA_REMESA',            '@TIDO_COD', 'CGRM_ID', 'CGRM_PREF', 'CGRM_NUMERO');
execute procedure DECLARE_DOCUMENT('TIQUETE_PASAJERO',        '86',  'TIQP_ID', 'TIQP_PREF', 'TIQP_NUMERO');
execute procedure DECLARE_DOCUMENT('PLANILLA_PASAJEROS',      '88',  'PLPA_ID', 'PLPA_PREF', 'PLPA_NUMERO');
execute procedure DECLARE_DOCUMENT('MANIFIESTO_CARGA',        '89',  'MANC_ID', 'MANC_PREF', 'MANC_NUMERO');
execute procedure DECLARE_DOCUMENT('IMPORTACION',             '133', 'IMPO_ID', 'IMPO_PREF', 'IMPO_NUMERO');
execute procedure DECLARE_DOCUMENT('FACTURA_PROFORMA',        '137', 'FAPO_ID', 'PREF_PRE',  'FAPO_NUMERO');
execute procedure DECLARE_DOCUMENT('GASTOS_IMPORTACION',      '138', 'GAIN_ID', 'GAIN_PREF', 'GAIN_NUMERO');
execute procedure DECLARE_DOCUMENT('SOLICITUD_IMPORTACION',   '139', 'SLIM_ID', 'PREF_PRE',  'SLIM_NUMERO');
execute procedure DECLARE_DOCUMENT('INICIO_OPERDIA',          '301', 'INOP_ID', 'INOP_PREF', 'INOP_NUMERO');
execute procedure DECLARE_DOCUMENT('CIERRE_OPERDIA',          '303', 'CIOP_ID', 'CIOP_PREF', 'CIOP_NUMERO');
execute procedure DECLARE_DOCUMENT('REABASTECIMIENTO',        '304', 'REAB_ID', 'PREF_PRE',  'REAB_NUMERO');

-- documents that take their number elsewhere
execute procedure DECLARE_AUDIT('COMPROBANTE_ENCABEZADO', '1', 'ENCO_CONSEC', '@TICO_COD || @PRCO_PREF || @ENCO_NUMERO');
execute procedure DECLARE_AUDIT('PUNTOS_VEND_REDENCION', '81', 'PTVR_ID', '@PTVR_NUMERO');

-- master data: the copy to other companies finds by these codes what changed today
execute procedure DECLARE_AUDIT('ARTICULO', '101', null, '@ARTI_COD');
execute procedure DECLARE_AUDIT('TERCEROS', '102', null, '@TERC_NIT');
execute procedure DECLARE_AUDIT('CLIENTES', '102', null, '@TERC_NIT');
execute procedure DECLARE_AUDIT('GRUPOS_VENTAS', '160', null, '@GRVT_ID');
execute procedure DECLARE_AUDIT('LINEAS_VENTAS', '161', null, '@GRVT_ID || ''-'' || @LNVT_ID');
execute procedure DECLARE_AUDIT('PROYECTOS_VENTAS', '162', null, '@PRVT_NUMERO');
execute procedure DECLARE_AUDIT('MARCAS', '204', null, '@MARC_COD');
execute procedure DECLARE_AUDIT('SUBMARCA', '205', null, '@MARC_COD || ''-'' || @SUBM_COD');

-- rows that come without a key
execute procedure DECLARE_KEY('BONOS_PAGO', 'BOPA_ID');
execute procedure DECLARE_KEY('CAMBIA_PRECIOS', 'CAPR_ID');
execute procedure DECLARE_KEY('COMPROBANTE_ENCABEZADO', 'ENCO_CONSEC');
execute procedure DECLARE_KEY('CONTABILIZACION', 'CNTB_ID');
execute procedure DECLARE_KEY('CRM_COMPROMISOS', 'CRCO_ID');
execute procedure DECLARE_KEY('CRM_CONTACTOS', 'CRCO_ID');
execute procedure DECLARE_KEY('CRM_EVENTOS', 'CREV_ID');
execute procedure DECLARE_KEY('MENSAJERIA', 'MENS_ID');
execute procedure DECLARE_KEY('MOVIMIENTO_ARTICULO', 'MVAR_CONS');
execute procedure DECLARE_KEY('MOVIMIENTO_CLIENTES', 'MVCL_ID');
execute procedure DECLARE_KEY('NOTAS_CLIENTES', 'NOCL_ID');
execute procedure DECLARE_KEY('PUNTOS_CLIENTE', 'PTCL_ID');
execute procedure DECLARE_KEY('PUNTOS_VENDEDOR', 'PTVT_ID');
execute procedure DECLARE_KEY('SOPORTE', 'SOPO_ID');
execute procedure DECLARE_KEY('SORTEO_FACTURA', 'SORT_ID');
execute procedure DECLARE_KEY('TASA_CAMBIO_MONEDA', 'TACA_ID');

-- attached papers: every new one comes as item 1
execute procedure DECLARE_ITEM('ACTIVOS_DOCUMENTOS', 'ACFJ_COD', 'ACDO_ITEM');
execute procedure DECLARE_ITEM('ARTICULO_DOCUMENTOS', 'ARTI_COD', 'ARDO_ITEM');
execute procedure DECLARE_ITEM('TERCERO_DOCUMENTOS', 'TERC_NIT', 'TEDO_ITEM');

-- What is left without a branch belongs to all, and says so: lists and conditions ask for the user's own branch and for 0.
set term ^ ;
execute block as
declare OWNER varchar(31);
begin
    for select trim(F.RDB$RELATION_NAME) from RDB$RELATION_FIELDS F join RDB$RELATIONS R on R.RDB$RELATION_NAME = F.RDB$RELATION_NAME
        where RDB$FIELD_NAME = 'SUCU_ID' and RDB$VIEW_BLR is null and coalesce(RDB$NULL_FLAG, 0) = 0 into OWNER
    do execute statement 'create or alter trigger OF_ALL_' || OWNER || ' for ' || OWNER || ' before insert or update as
        begin new.SUCU_ID = coalesce(new.SUCU_ID, 0); end';
end^
set term ; ^
