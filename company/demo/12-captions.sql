-- What the messages about a field call it.

insert into NOMBRES_CAMPOS (NOMBRE, DESCRIPCION) select C1, C2 from FILAS('
    ACCE_CENTRO     | Centro
    ACCE_ITEM       | Ítem
    ACCE_PROY       | Proy
    ACCE_SUBCEN     | Subcentro
    ACDO_ITEM       | Item
    ACDO_NOMBRE     | Documento
    ACFJ_ACTIVO     | Activo
    ACFJ_COD        | Código del activo
    ACFJ_CSUSO      | Costo Uso
    ACFJ_CTACONTA   | Cuenta del activo
    ACFJ_CTADEPC    | Cuenta depreciación crédito
    ACFJ_CTADEPD    | Cuenta depreciación débito
    ACFJ_CTADETERC  | Cuenta deterioro crédito
    ACFJ_CTADETERD  | Cuenta deterioro débito
    ACFJ_CTAIVA     | Cuenta de IVA
    ACFJ_CTAIVANIIF | Cuenta de IVA NIIF
    ACFJ_CTANIIF    | Cuenta NIIF del activo
    ACFJ_CTANIIFC   | Cuenta depreciación crédito NIIF
    ACFJ_CTANIIFD   | Cuenta depreciación débito NIIF
    ACFJ_DEP        | Depreciar
    ACFJ_DEPNIIF    | Vida útil NIIF
    ACFJ_DESC       | Descripción
    ACFJ_FECGAR     | Garantía
    ACFJ_FECING     | Ingreso
    ACFJ_MARCA      | Marca
    ACFJ_MESDEP     | Meses depreciación
    ACFJ_MODELO     | Modelo
    ACFJ_OBS        | Observaciones
    ACFJ_RESCATE    | Valor Rescate
    ACFV_CONC       | Concepto
    ACFV_CSVENTA    | Costo Venta
    ACFV_DIFER      | Diferencia
    ACFV_FECHA      | Fecha de la valoración
    ACFV_PRVENTA    | Vr. Venta
    ACFV_VALOR      | Valor
    ACFV_VRRECUP    | Vr. Recuperable
    ACFV_VRUSO      | Vr. Uso
    ACGR_DEP        | Dep.
    ACGR_ID         | Grupo de activos
    ACGR_MESDEP     | Vida
    ACGR_MESDEPN    | Vida NIIF
    ACGR_NOM        | Nombre del grupo
    ACGR_TIPODEP    | Tipo Dep.
    ACPV_FECHA      | Fecha
    ACSG_ID         | Subgrupo de activos
    ACSG_NOMBRE     | Nombre del subgrupo
    ACUS_MODULO     | Módulo
    ACUS_OPCION     | Opción
    ACUS_SI         | Acceso
    AJUS_ID         | Clave
    ANCL_ID         | Clave
    ANCL_NUMERO     | Número del anticipo
    ANPR_ID         | Clave
    APCL_ID         | Clave
    APPR_ID         | Clave
    ARAL_FECHAFIN   | Fec. Final
    ARAL_FECHAINI   | Fec.Inicial
    ARAL_MENSAJE    | Mensaje
    ARAL_USUARIO    | Usuario
    ARDO_ITEM       | Ítem
    ARDO_NOMBRE     | Título
    AREQ_EQUIVALE   | Artículo equivalente
    AREQ_ITEM       | Ítem
    ARPR_CANT       | Cantidad
    ARPR_CODBAR     | Componente
    ARPR_COMP       | Componente
    ARPR_ITEM       | Ítem
    ARPR_MERMA      | Merma
    ARPR_PORC       | Porc.
    ARPR_UNIDAD     | Unidad del componente
    ARQC_ID         | Clave
    ARTI_ALTO       | Alto
    ARTI_ANCHO      | Ancho
    ARTI_BASECONS   | Producto base para consumibles
    ARTI_CALIDAD    | Control Calidad compra
    ARTI_CANTMAX    | Cantidad máxima sin orden previa
    ARTI_CANTSUC    | Cant. x sucursal
    ARTI_CICLO      | Ciclo
    ARTI_COD        | Código del artículo
    ARTI_CONSUMIR   | Consumo total
    ARTI_CONSUMO    | Estampilla
    ARTI_DES        | Descripción del artículo
    ARTI_DESCORTA   | Descripción corta
    ARTI_DESVAR     | Descripción variable
    ARTI_DIANALIS   | Días para análisis
    ARTI_DIAS       | Días disponibilidad
    ARTI_DTOMAX     | Descuento máximo
    ARTI_EXIST      | Control de existencias
    ARTI_FACCONS    | Factor consumible
    ARTI_FECHA      | Fecha actualización
    ARTI_FOMENTO    | Fomento(%)
    ARTI_FOTO       | Foto
    ARTI_INALC      | I.Nal.Consumo
    ARTI_INVIMA     | Código Invima
    ARTI_ITEM       | Ítem
    ARTI_LARGO      | Largo
    ARTI_MARGDEV    | Margen devolución
    ARTI_MAX        | Máximo
    ARTI_MERMA      | Merma
    ARTI_MIN        | Mínimo
    ARTI_OBS        | Descripción adicional del artículo
    ARTI_PESO       | Peso
    ARTI_PESOAUTO   | Lee peso automáticamente
    ARTI_PORCARAN   | Arancel (%)
    ARTI_PORCSOBR   | Porc
    ARTI_PRECIO     | Precio base
    ARTI_SOBRANTE   | Código material sobrante
    ARTI_SUBM       | Marca
    ARTI_TIPO       | Tipo de artículo
    ARTI_TIPOCMP    | Tipo de compra
    ARTI_UNIDAD     | Unidad principal
    ARTI_VALORBONO  | Valor bono
    ARTI_VIDAUTIL   | Vida útil
    ASEG_NIT        | NIT de la aseguradora
    ASEG_NOMBRE     | Nombre de la aseguradora
    ASES_ID         | Clave
    ASES_NOMBRE     | Nombre del asesor
    AUDI_FECHA      | Fecha
    AUDI_HORA       | Hora
    AUDI_ID         | Clave
    AUDI_MOTIVO     | Motivo
    AUDI_RAZON      | Razón
    AUDI_USUARIO    | Usuario
    AUTO_AVISAR     | Avisar faltando
    AUTO_CANTIDAD   | Personas
    AUTO_CONTADO    | Contado
    AUTO_COTIZA     | Cotización
    AUTO_ENTREGA    | Fecha de entrega
    AUTO_ESPOS      | Punto de venta
    AUTO_FECHA      | Fecha de la autorización
    AUTO_FECHAS     | Fechas de llegada y salida
    AUTO_FINAL      | Número final
    AUTO_INICIAL    | Número inicial
    AUTO_ITEMS      | Items
    AUTO_MAQUINA    | Id Máquina
    AUTO_NITCONTADO | NIT contado
    AUTO_NUMERO     | Número de la autorización
    AUTO_PEDIDO     | Pedido
    AUTO_PREFRDC    | Prefijo del recibo
    AUTO_REMISION   | Remisión
    AUTO_USRAVISO   | Avisar a usuario
    AUTO_VENCE      | Vencimiento
    BANC_COD        | Banco
    BANC_NOMBRE     | Nombre del banco
    BARR_ID         | Barrio
    BARR_NOMBRE     | Nombre
    BODE_CENTRO     | Centro
    BODE_COD        | Bodega
    BODE_FACTURA    | Permite facturar
    BODE_LOTES      | Maneja lotes
    BODE_NOM        | Nombre de la bodega
    BODE_PROY       | Proyecto
    BOPA_ID         | Clave
    BOPA_NUMERO     | Número del bono
    CACO_ID         | Clave
    CACR_ID         | Clave
    CADO_ID         | Clave
    CAJA_ACTIVA     | Activa
    CAJA_CUENTA     | Cuenta de la caja
    CAJA_ID         | Caja
    CAJA_NOMBRE     | Nombre de la caja
    CAJA_RESP       | Responsable
    CANA_COD        | Canal
    CANA_NOM        | Nombre del canal
    CAPR_FECHA      | Fecha del precio
    CAPR_ID         | Clave
    CAPR_PRECIO     | Precio
    CAPR_USUARIO    | Usuario
    CEFA_ID         | Clave
    CEFA_ITEM       | Ítem
    CENT_COD        | Centro de costo
    CENT_NOM        | Nombre del centro
    CGRM_ID         | Clave
    CIOP_ID         | Clave
    CIUD_ACTIVA     | Activa
    CIUD_COD        | Ciudad
    CIUD_FLEMIN     | Fl.Mínimo
    CIUD_FLETE      | Flete
    CIUD_NOM        | Nombre de la ciudad
    CLAC_FECENT     | Fecha de entrega
    CLAC_FECRET     | Fecha retiro
    CLAC_OBS        | Observación
    CLAC_OBSREC     | Observaciones al retiro
    CLAC_VALOR      | Valor
    CLCU_COD        | Código de la sucursal
    CLIE_ANIV       | Aniversario
    CLIE_BARRIOE    | Barrio de entrega
    CLIE_CALIFICA   | Calificación
    CLIE_CANAL      | Canal
    CLIE_COD        | Código del cliente
    CLIE_CODBARRIO  | Barrio
    CLIE_CODBARRIOE | Barrio de entrega
    CLIE_CODOBL     | Código obligatorio
    CLIE_CONTADO    | Cliente de contado
    CLIE_CUPO       | Cupo de crédito
    CLIE_DETALLE    | Preguntar detalle identificación
    CLIE_DIAS       | Días de crédito
    CLIE_DIASBLOQ   | Días de bloqueo
');

insert into NOMBRES_CAMPOS (NOMBRE, DESCRIPCION) select C1, C2 from FILAS('
    CLIE_DIRE          | Dirección entrega
    CLIE_DSCTO         | Descuento
    CLIE_DTOMAX        | Descuento máximo
    CLIE_ENTREGA       | Días de entrega
    CLIE_ESTADO        | Estado del cliente
    CLIE_EXENTO        | Exento de IVA
    CLIE_FECHA         | Cliente desde
    CLIE_FPAGO         | Formas de pago
    CLIE_INSTCARTERA   | Instrucciones de cartera
    CLIE_INSTRUCCIONES | Condiciones de las facturas
    CLIE_LLAMADA       | Días de llamada
    CLIE_MAILCART      | Correo de cartera
    CLIE_PEDIDOS       | Condiciones de los pedidos
    CLIE_RESALTAR      | Resaltar en rep.cartera
    CLIE_RTCREE        | Porcentaje Ret. CREE
    CLIE_RTEFTE        | Porcentaje retención en la fuente
    CLIE_RTEICA        | Porcentaje ReteICA
    CLIE_RTEIVA        | Porcentaje ReteIVA
    CLIE_RTFTEBASE     | Base mínima retención en la fuente
    CLIE_RTICABASE     | Base mínima ReteICA
    CLIE_RUTA          | Ruta
    CLIE_SECUENCIAE    | Secuencia de entrega
    CLIE_SECUENCIALL   | Secuencia de llamada
    CLIE_SECUENCIAV    | Secuencia de visita
    CLIE_SUBCANAL      | Subcanal
    CLIE_ULTVTA        | Última compra
    CLIE_VISITA        | Días de visita
    CLSU_ACTIVO        | Activa
    CLSU_BARRIO        | Barrio
    CLSU_CIUDAD        | Ciudad
    CLSU_DIR           | Dirección
    CLSU_NOMBRE        | Nombre de la sucursal
    CLSU_OBS           | Observaciones
    CLSU_REF           | Ref.
    CLSU_SUBCENTRO     | Subcentro
    CLSU_TEL           | Teléfonos
    CLSU_VISITA        | Orden V.
    CMCB_DIASFIN       | Días hasta
    CMCB_DIASINI       | Días desde
    CMCB_ITEM          | Rango de comisión
    CMCB_PORC          | Porcentaje
    CNDE_BASE          | Base
    CNDE_CENTRO        | Centro
    CNDE_CONC          | Concepto
    CNDE_CONCOD        | Categoría
    CNDE_CREDITOS      | Crédito
    CNDE_CUENTA        | Cuenta
    CNDE_DEBITOS       | Débito
    CNDE_DOCAPLICA     | Aplica a
    CNDE_DOCNUMERO     | Número
    CNDE_ITEM          | Ítem
    CNDE_PORC          | Porc.
    CNDE_PROY          | Proyecto
    CNDE_REF           | Ref.
    CNDE_SUBC          | Subc
    CNDE_TERC          | Tercero
    CNTB_CONCEPTO      | Concepto
    CNTB_FECHA         | Fecha
    CNTB_ID            | Clave
    CNTB_NUMERO        | Número
    CNTB_NUMREF        | Número del documento
    CNTB_PREFREF       | Prefijo del documento
    CNTB_REF           | Referencia
    CNTB_TIPOCOMP      | Comprobante
    COAR_CTACOMP       | Compras
    COAR_CTACONS       | Estampilla/Consumo
    COAR_CTACOS        | Costo ventas
    COAR_CTADEV        | Devoluciones
    COAR_CTAFOMENTO    | Fomento
    COAR_CTAINV        | Inventario/Compras
    COAR_CTAIVAC       | I.V.A. en compras
    COAR_CTAIVADC      | IVA Dev. Compras
    COAR_CTAIVADV      | IVA Devoluciones
    COAR_CTAIVAV       | I.V.A. en ventas
    COAR_CTARTFTE      | Retefuente compras
    COAR_CTARTFTEV     | Retefuente ventas
    COAR_CTARTICA      | Rete. ICA compras
    COAR_CTARTICAV     | Rete. ICA ventas
    COAR_CTAVNT        | Ventas
    COAR_RTBASE        | Base mínima
    COAR_RTFTE         | Tarifa Retefuente
    COBA_ACTIVO        | Activo
    COBA_COD           | Código de barras
    COBA_DES           | Descripción
    COBA_UNIDAD        | Unidad
    COBR_COD           | Cobrador
    COBR_DIRECCION     | Dirección
    COBR_ESTADO        | Estado
    COBR_NOM           | Nombre del cobrador
    COBR_TELEFONOS     | Teléfonos
    CODE_BASE          | Base
    CODE_CONCEPTO      | Concepto
    CODE_CREDITO       | Crédito
    CODE_DEBITO        | Débito
    CODE_DESCONTABLE   | Descontable
    CODE_ITEM          | Ítem
    CODE_PORC          | Porc.
    CODE_REFER         | Ref.
    COFA_CANT          | Cantidad
    COFA_ID            | Clave
    COFA_ITEM          | Ítem
    COMI_FINAL         | Monto hasta
    COMI_ID            | Rango de comisión
    COMI_INICIAL       | Monto desde
    COMI_PORC          | Porcentaje
    CONC_COD           | Concepto contable
    CONC_NOMBRE        | Nombre
    COND_COD           | Conductor
    CONF_CATEGORIA     | Categoría
    CONF_MODULO        | Módulo
    CONF_PROPIEDAD     | Propiedad
    CONF_VALOR         | Valor
    CONS_ID            | Clave
    COPR_ID            | Clave
    COPU_COD           | Código del factor
    COPU_FACTOR        | Factor del vendedor
    COPU_FACTORCL      | Factor del cliente
    CORE_ID            | Tipo de relación
    CORE_NOM           | Nombre de la relación
    COTI_CONTACTO      | Medio de contacto
    COTI_DTOPORC       | Descuento
    COTI_FECHA         | Fecha de la cotización
    COTI_FECSOL        | Fecha solicitud
    COTI_ID            | Clave
    COTI_IMPTOS        | Impuestos incluidos
    COTI_NUMERO        | Número de la cotización
    COTI_RTCREE        | Retención CREE
    COTI_RTFTEPOR      | Retención en la fuente
    COTI_RTICAPOR      | Retención de ICA
    COTI_RTIVAPOR      | Retención de IVA
    COTI_TIPOENTREGA   | Forma de entrega
    COTJ_ID            | Clave
    CPMA_BENEFICIARIOS | Número de beneficiarios
    CPMA_COMPONENTE    | Componente del programa
    CPMA_CUPO          | Cupo del programa
    CPMA_FECFIN        | Fin de la vigencia
    CPMA_FECINI        | Inicio de la vigencia
    CRAG_ID            | Agrupación
    CRAS_ID            | Asesor
    CRCL_AGRUPA        | Agrupación
    CRCL_CLASE         | Clase
    CRCL_CONTACTO      | Contacto
    CRCL_ESTERCERO     | Es tercero
    CRCL_FOTO          | Foto
    CRCL_ID            | Clase de contacto
    CRCL_NIT           | NIT del prospecto
    CRCL_NOM           | Nombre del prospecto
    CRCL_OBS           | Observaciones
    CRCL_PAIS          | País
    CRCL_TIPOID        | Tipo ID
    CRCL_TIPORELA      | Tipo de relación
    CRCM_ID            | Campaña
    CRCO_ASESOR        | Asesor
    CRCO_CONTACTO      | Contacto
    CRCO_FECHA         | Fecha
    CRCO_HORA          | Hora
    CRCO_ID            | Clave
    CRCO_NIT           | NIT
    CRCO_NOMBRE        | Nombre del contacto
    CRCO_OBS           | Asunto
    CRCO_PRIORIDAD     | Prioridad
    CRCO_TIPO          | Comunicación
    CREM_ACTIVO        | Activo
    CREM_GENERAL       | General
    CREM_ID            | Motivo
    CREM_NOMBRE        | Nombre del motivo
    CRER_ID            | Respuesta
    CRES_ID            | Estado del prospecto
    CREV_ASESOR        | Asesor
    CREV_EXPLICA       | Resumen
    CREV_FECHA         | Fecha
    CREV_HORA          | Hora
    CREV_ID            | Clave
    CREV_MOTIVO        | Motivo del contacto
    CREV_OBS           | Observaciones
    CREV_PRODUCTO      | Oferta
    CREV_RESPUESTA     | Estado de la respuesta
    CREV_SOLUCION      | Respuesta
    CREV_SUCURSAL      | Sucursal
    CREV_TIPO          | Comunicación
    CRMO_ITEM          | Ítem
    CRPR_ACTIVO        | Activo
    CRPR_ARCHIVO       | Archivo
    CRPR_DESC          | Descripción
    CRPR_FOTO          | Foto
    CRPR_ID            | Código de la oferta
    CRPR_NOMBRE        | Nombre de la oferta
    CRSP_ACTIVO        | Activo
    CRSP_CODIGO        | Código
    CRSP_FOTO          | Foto
    CRSP_ID            | Clave
    CRSP_ITEM          | Ítem
    CRSP_NOMBRE        | Nombre del producto
    CRSP_TEXTO         | Descripción
    CRTC_ID            | Medio de contacto
    CRTC_NOMBRE        | Nombre del medio
    CRTE_ID            | Tipo de comunicación
    CRTR_ID            | Tipo de relación
    CRTR_NOMBRE        | Nombre de la relación
    CTDE_CANT          | Cantidad
    CTDE_CODBAR        | Artículo
    CTDE_CONSUMO       | Consumo
    CTDE_DESC          | Descripción
    CTDE_DTOPORC       | Descuento
    CTDE_FACTOR        | Factor
    CTDE_ITEM          | Ítem
    CTDE_IVAPORC       | IVA
    CTDE_OBS           | Observaciones
    CTDE_PRUNIT        | Precio unitario
    CTDE_RECARGO       | Recargo
    CTDE_REFERENCIA    | Referencia
    CTDE_TOTAL         | Total
');

insert into NOMBRES_CAMPOS (NOMBRE, DESCRIPCION) select C1, C2 from FILAS('
    CTDE_UNIDAD         | Unidad
    CUBA_COD            | Cuenta bancaria
    CUBA_CODCTA         | Código de la cuenta
    CUBA_NUMERO         | Número de la cuenta
    CUEN_ACTIVA         | Activa
    CUEN_AJUSDB         | Naturaleza del ajuste
    CUEN_BASEMIN        | Base mínima
    CUEN_CENTRO         | Pide centro de costo
    CUEN_COD            | Cuenta
    CUEN_CTACORRECION   | Cuenta de corrección
    CUEN_CTAJUSTE       | Cuenta de ajuste
    CUEN_EQNIIF         | Cuenta NIIF equivalente
    CUEN_NOM            | Nombre de la cuenta
    CUEN_PORC           | Porcentaje
    CUEN_RETENCION      | Acumula para certificados
    CUEN_TERCERO        | Pide tercero
    CUEN_TIPO           | Tipo de cuenta
    DAFO_CORTARPALABRAS | Cortar palabras
    DAFO_DATO           | Dato
    DAFO_FONT           | Letra
    DAFO_FORMATO        | Formato
    DAFO_FSIZE          | Tamaño
    DAFO_IMPRIME        | Imprimir
    DAFO_INI            | Inicio
    DAFO_ITEM           | Ítem
    DAFO_JUSTIFICA      | Justificación
    DAFO_LIQUIDA        | Liquidación
    DAFO_LONG           | Longitud
    DAFO_PAGINA         | Página
    DAFO_POSX           | Posición X
    DAFO_POSY           | Posición Y
    DAFO_POSYVAR        | P.Y Var
    DAFO_REPITE         | Repetir
    DCTO_ARTFIN         | Art. fin
    DCTO_ARTINI         | Art.Ini
    DCTO_CANAL          | Canal
    DCTO_GRUPO          | Grupo
    DCTO_ID             | Código del descuento
    DCTO_MARCA          | Marca
    DCTO_NOMBRE         | Nombre
    DCTO_PORCG          | Porc.%
    DCTO_ZONA           | Zona
    DCTP_BASEGRP        | Base Grp
    DCTP_BASEMIN        | Base min.
    DCTP_BONOPAGO       | Bono
    DCTP_DIASEM         | Día
    DCTP_FAMI           | Familia
    DCTP_FAMIBASE       | Familia base
    DCTP_GRUPO          | Grupo
    DCTP_GRUPOBASE      | Grupo base
    DCTP_HORAFIN        | Hora final
    DCTP_HORAINI        | Hora inicial
    DCTP_ID             | Código del descuento
    DCTP_LISTAA         | Lista de artículos
    DCTP_MARCA          | Fabricante
    DCTP_MARCABASE      | Fabricante base
    DCTP_NOMBRE         | Nombre
    DCTP_PORC           | Porc.
    DEPR_CONC           | Concepto
    DEPR_FECHA          | Fecha
    DEPR_ID             | Clave
    DEPR_REFER          | Referencia
    DEPU_ITEM           | Ítem
    DESCRIPCION         | Descripción
    DESE_ID             | Clave
    DETO_COD            | Depósito
    DEVT_ADICIONAL      | Valor Adicional
    DEVT_APLICA         | Aplicar inmediatamente
    DEVT_BONOPAGO       | Expedir bono pago
    DEVT_DEC2799        | Decreto 2799
    DEVT_DETCLI         | Identificación del cliente
    DEVT_DETCLINOM      | Nombre del cliente
    DEVT_DTOPOR         | Descuento
    DEVT_EGRESO         | Hacer egreso
    DEVT_EXTRA          | Valor Extra
    DEVT_FACTURA        | Factura
    DEVT_FECHA          | Fecha de la devolución
    DEVT_ID             | Clave
    DEVT_IVAINC         | Impuestos incluidos
    DEVT_MOTIVO         | Motivo
    DEVT_NEGOCIO        | Proyecto
    DEVT_NUMERO         | Número de la devolución
    DEVT_OBS            | Observaciones
    DEVT_REMISION       | Remisión
    DEVT_RTCREE         | Ret. CREE
    DEVT_RTFTEPORC      | Ret. Fuente
    DEVT_RTICAPORC      | Ret. ICA
    DEVT_RTIVAPORC      | Ret. I.V.A.
    DEVT_TOTAL          | Total
    DEVT_TRM            | Tasa cambio
    DOES_ID             | Estado
    DOES_NOMBRE         | Nombre del estado
    DVCH_ID             | Clave
    DVCO_ID             | Clave
    DVDE_CANT           | Cantidad
    DVDE_CODBAR         | Artículo
    DVDE_CONSUMO        | Consumo
    DVDE_DESC           | Descripción
    DVDE_DTOPORC        | Descuento
    DVDE_FACTOR         | Factor
    DVDE_ITEM           | Ítem
    DVDE_LOTE           | Lote
    DVDE_MOTIVO         | Motivo
    DVDE_OBS            | Observaciones
    DVDE_PRUNIT         | Precio unitario
    DVDE_REFERENCIA     | Referencia
    DVDE_TOTAL          | Total
    DVDE_UNIDAD         | Unidad
    DVDR_IDREL          | Clave
    DVDR_TIPOREL        | Tipo de documento
    EGRE_ID             | Clave
    ENCO_CONCEPTO       | Concepto
    ENCO_CONSEC         | Clave
    ENCO_FECHA          | Fecha del comprobante
    ENCO_MANDANTE       | Mandante
    ENCO_MONTO          | Monto
    ENCO_NUMERO         | Número del comprobante
    ENCO_REFER          | Referencia
    ENCO_REPNIIF        | Generar comprobante NIIF
    ENDE_ITEM           | Ítem
    ENDO_IDDOC          | Clave
    ENMU_ID             | Clave
    ENSA_ID             | Clave
    ENTG_ACTIVO         | Activo
    ENTG_ID             | Código del entregador
    ENTG_NOMBRE         | Nombre del entregador
    ENTR_CONC           | Concepto
    ENTR_FECHA          | Fecha de la entrada
    ENTR_ID             | Entrada
    ENTR_NUMERO         | Número de la entrada
    ESAR_COD            | Estado del artículo
    FACC_DIAS           | Días de crédito
    FACC_ID             | Clave
    FACC_NOMBRE         | Nombre del concepto
    FACC_PREF           | Prefijo
    FACC_PTVT           | Punto de venta
    FACC_VEND           | Vendedor
    FACI_CANT           | Cantidad
    FACI_DESC           | Descripción
    FACI_ITEM           | Ítem
    FACI_PRUNIT         | Precio Unitario
    FACI_TOTAL          | Total
    FACO_ID             | Clave
    FACT_ADICIONAL      | Valor Adicional
    FACT_ANTICIPO       | Anticipo cliente
    FACT_ANULADO        | Anulada
    FACT_CANT           | Huéspedes
    FACT_CENTRO         | Centro
    FACT_COMIMONTO      | Valor de la comisión
    FACT_COMIPORC       | Comisión venta
    FACT_COTIZACI       | Cotización
    FACT_DEC2799        | Decreto 2799
    FACT_DESPACHO       | Despachar a
    FACT_DETCLI         | Identificación
    FACT_DETCLINOM      | Nombre
    FACT_DTOFFECHA      | Fecha del descuento financiero
    FACT_DTOFMONTO      | Descuento financiero
    FACT_DTOFPOR        | Descuento si paga antes
    FACT_DTOIT1         | Descuento 1
    FACT_DTOIT2         | Descuento 2
    FACT_DTOIT3         | Descuento 3
    FACT_DTOMONTO       | Valor del descuento
    FACT_DTOPOR         | Descuento
    FACT_ENTREGA        | Entrega
    FACT_EXTRA          | Valor Extra
    FACT_FECFIN         | Fecha de salida
    FACT_FECHA          | Fecha de la factura
    FACT_FECINI         | Fecha de llegada
    FACT_FLETE          | Genera flete
    FACT_ID             | Clave
    FACT_IVAINC         | Impuestos incluidos
    FACT_IVAMONTO       | IVA
    FACT_MONEDA         | Moneda
    FACT_NEGOCIO        | Proyecto
    FACT_NOMCLIENTE     | Nombre del cliente
    FACT_NOMTERC        | Nombre del tercero
    FACT_NUMERO         | Número de la factura
    FACT_OBS            | Observaciones
    FACT_PEDIDO         | Pedido
    FACT_PROY           | Proyecto
    FACT_REFERENCIA     | Referencia
    FACT_REMISION       | Remisión
    FACT_RTCREE         | Retención CREE
    FACT_RTFTEMONTO     | Valor de la retención en la fuente
    FACT_RTFTEPOR       | Retención en la fuente
    FACT_RTICAMONTO     | Valor de la retención de ICA
    FACT_RTICAPOR       | Retención de ICA
    FACT_RTIVAMONTO     | Valor de la retención de IVA
    FACT_RTIVAPOR       | Retención de IVA
    FACT_SUBC           | Subcentro
    FACT_SUBTOTAL       | Suma Mercancía
    FACT_SUCURSAL       | Sucursal
    FACT_TIPOENTREGA    | Forma de entrega
    FACT_TOTAL          | Total
    FACT_TRANSP         | Transportador
    FACT_TRM            | Tasa de cambio
    FACT_VENCE          | Vence
    FADE_BASE           | Valor facturado
    FADE_CAJAS          | Cajas
    FADE_CANT           | Cantidad
    FADE_CODBAR         | Artículo
    FADE_CONSUMO        | Consumo
    FADE_DESC           | Descripción
    FADE_DTO1           | Dto1
    FADE_DTO2           | Dto2
    FADE_DTO3           | Dto3
    FADE_DTOMONTO       | Descuento por unidad
    FADE_DTOPORC        | Descuento
    FADE_FACTOR         | Factor
    FADE_ITEM           | Ítem
    FADE_IVAPORC        | IVA
    FADE_LOTE           | Lote
    FADE_OBS            | Observaciones
    FADE_PORCBASE       | %Pago
');

insert into NOMBRES_CAMPOS (NOMBRE, DESCRIPCION) select C1, C2 from FILAS('
    FADE_PRUNIT      | Precio unitario
    FADE_REFERENCIA  | Referencia
    FADE_TOTAL       | Total
    FADE_UNIDAD      | Unidad
    FAIN_BASEPRECIO  | Base Precio
    FAIN_COD         | Familia
    FAIN_CTACMP      | Cuenta Compra
    FAIN_CTACMPNIIF  | Cuenta Compras Niif
    FAIN_CTACOS      | Cuenta Costos
    FAIN_CTACOSNIIF  | Cuenta Costo Niif
    FAIN_CTADEV      | Cuenta Dev.
    FAIN_CTADEVNIIF  | Cuenta Dev Niif
    FAIN_CTAINV      | Cuenta Inv.
    FAIN_CTAINVNIIF  | Cuenta Inv. Niif
    FAIN_CTAIVAC     | Cuenta IvaC
    FAIN_CTAIVACNIIF | Cuenta IVA Cmp Niif
    FAIN_CTAIVADC    | Cuenta IVA DvC
    FAIN_CTAIVADV    | Cuenta IVA DvV
    FAIN_CTAIVAV     | Cuenta IvaV
    FAIN_CTAIVAVNIIF | Cuenta IVA Vta Niif
    FAIN_CTAIVDCNIIF | Cuenta IVA DvC Niif
    FAIN_CTAIVDVNIIF | Cuenta IVA DvV Niif
    FAIN_CTARICANIIF | Cuenta RteIca Niif
    FAIN_CTARTCRNIIF | Cuenta Rtcree Niif
    FAIN_CTARTFC     | Cuenta RtfC
    FAIN_CTARTFCNIIF | Cuenta Rtfte C Niif
    FAIN_CTARTFV     | Cuenta RtfV
    FAIN_CTARTFVNIIF | Cuenta Rtfte V Niif
    FAIN_CTAVNT      | Cuenta Venta
    FAIN_CTAVTANIIF  | Cuenta Vtas Niif
    FAIN_NOM         | Nombre de la familia
    FAPO_ID          | Clave
    FCNT_ID          | Clave
    FOLI_CADENA      | Texto
    FOLI_IMAGEN      | Imagen
    FOLI_ITEM        | Ítem
    FOLI_LIQUIDA     | Liquidación
    FOLI_PAGINA      | Pag.
    FOLI_POSX        | Posición X
    FOLI_POSY        | Posición Y
    FOLI_REPITE      | Rep.
    FOLI_TIPO        | Tipo
    FOPA_ACTIVA      | Activa
    FOPA_CTACONTA    | Cuenta
    FOPA_ID          | Forma de pago
    FOPA_NOM         | Nombre de la forma de pago
    FORM_ENTRELINEA  | Espacio entre líneas
    FORM_FONT        | Letra
    FORM_FSIZE       | Tamaño
    FORM_IMPRE       | Impresora
    FORM_NROITEMS    | Número de repeticiones items
    FORM_PAGINAS     | Permitir varias páginas
    FORM_PAPELAL     | Alto del papel
    FORM_PAPELAN     | Ancho del papel
    GAIN_ID          | Clave
    GRCA_COD         | Grupo de cartera
    GRCA_DIAS        | Días
    GRCA_NOMBRE      | Nombre del grupo
    GRIN_COD         | Grupo
    GRIN_DSCTO       | Descuento
    GRIN_IDTIENDA    | Tienda
    GRIN_NOM         | Nombre del grupo
    GRIN_RTFBASE     | Base Rtf
    GRIN_SUGAUTO     | Sug.Auto
    GRVE_NOM         | Nombre del grupo
    GRVR_COD         | Grupo de vendedores
    GRVT_ID          | Grupo de ventas
    GRVT_NOM         | Nombre del grupo
    HIVE_ANO         | Año
    HIVE_MES         | Mes
    HIVE_VENTA       | Venta mes
    IMIN_COLUMNA     | Columna
    IMIN_DATO        | Dato
    IMIN_TIPO        | Tipo de importación
    IMPO_ID          | Clave
    INCJ_ID          | Interfaz de caja
    INOP_ID          | Clave
    INVC_BASE        | Base
    INVC_CUENTA      | Cuenta
    INVC_DB          | Débito
    INVC_ITEM        | Ítem
    INVC_PORC        | Porcentaje
    INVC_VALOR       | Valor base
    INVE_CARTERA     | Cartera
    INVE_CONSUMO     | Consumo
    INVE_COSTO       | Costos
    INVE_CTACARTERA  | Cuenta cartera
    INVE_CTACONSUMO  | Cuenta consumo
    INVE_CTACOSTOS   | Cuenta costos
    INVE_CTADTO      | Descuento
    INVE_CTADTOIVA   | Cuenta IVA decreto 2799
    INVE_CTAEXTRA    | Valor extra
    INVE_CTAINVEN    | Cuenta inventario
    INVE_CTAIVA      | Cuenta IVA en ventas
    INVE_CTARTCREE   | Cuenta Ret. CREE
    INVE_CTARTFTE    | Cuenta Ret. fuente
    INVE_CTARTICA    | Cuenta Ret. ICA
    INVE_CTARTIVA    | Cuenta Ret. IVA
    INVE_CTAVENTAS   | Cuenta ventas
    INVE_ID          | Interfaz
    INVE_INVEN       | Inventario
    INVE_IVA         | IVA en ventas
    INVE_NOMBRE      | Nombre de la interfaz
    INVE_RTCREE      | Ret. CREE
    INVE_RTFTE       | Ret. fuente
    INVE_RTICA       | Ret. ICA
    INVE_RTIVA       | Ret. IVA
    INVE_VENTAS      | Cuenta ventas
    LIAR_ID          | Lista de artículos
    LIAR_NOMBRE      | Nombre de la lista
    LIPR_AUTO        | Auto
    LIPR_COD         | Lista de precios
    LIPR_COMIMONTO   | Monto comi.
    LIPR_DIASEM      | Día
    LIPR_DIASMAX     | Máx.días
    LIPR_DSCTO       | Descuento
    LIPR_FECFIN      | Fecha final
    LIPR_FECINI      | Fecha inicial
    LIPR_HORAFIN     | Hora final
    LIPR_HORAINI     | Hora inicial
    LIPR_MODIF       | Iva Inc.
    LIPR_NOM         | Nombre de la lista
    LIPR_PREDET      | Pred.
    LNVT_CENTRO      | Centro
    LNVT_CTACAR      | Cuenta Cartera
    LNVT_CTACOS      | Cuenta Costos
    LNVT_CTAIMP      | Cuenta Importación
    LNVT_CTAINV      | Cuenta Inventario
    LNVT_CTAVNT      | Cuenta Ventas
    LNVT_ID          | Línea de ventas
    LNVT_NOM         | Nombre de la línea
    LNVT_PREF        | Prefijo
    LNVT_PROY        | Proy.
    LNVT_SUBC        | Subcen.
    LOTE_NRO         | Lote
    LOTE_VENCE       | Fecha de vencimiento
    MANC_ID          | Clave
    MARC_COD         | Fabricante
    MARC_DSCTO       | Descuento
    MARC_NOM         | Nombre del fabricante
    MARC_PROVEEDOR   | Proveedor
    MARC_TIENDA      | Código de la tienda
    MENS_DESTINO     | Para
    MENS_ID          | Clave
    MENS_MENSAJE     | Mensaje
    MOAN_ID          | Motivo de anulación
    MOAN_NOM         | Nombre del motivo
    MODU_ID          | Módulo
    MODU_NOMBRE      | Nombre del módulo
    MODV_ID          | Motivo de devolución
    MODV_NOM         | Nombre del motivo
    MSEC_ID          | Microsector
    MSEC_NOMBRE      | Nombre del microsector
    MVAR_CONS        | Clave
    MVCL_ID          | Clave
    NCBC_ID          | Clave
    NCCL_ID          | Clave
    NCPR_ID          | Clave
    NDBC_ID          | Clave
    NDCL_ID          | Clave
    NDPR_ID          | Clave
    NODO_FECHA       | Fecha de la nota
    NODO_ID          | Clave
    NODO_IDDOC       | Documento
    NODO_IMAGEN      | Archivo
    NODO_RESUMEN     | Nota
    NODO_TEXTO       | Texto
    NODO_TIPO        | Tipo de nota
    NODO_USER        | Usuario
    NOMBRE           | Nombre del campo
    NOMI_ID          | Clave
    OPCI_ID          | Opción
    OPCI_NOMBRE      | Nombre de la opción
    ORDC_ID          | Clave
    ORIN_ID          | Clave
    PACL_ID          | Clave
    PAIS_ID          | País
    PAIS_NOM         | Nombre del país
    PAPR_ID          | Clave
    PEDE_CANT        | Cantidad
    PEDE_CODBAR      | Artículo
    PEDE_CONSUMO     | Consumo
    PEDE_DESC        | Descripción
    PEDE_DEVQ        | Dev.Cal.
    PEDE_DEVV        | Dev.Ven.
    PEDE_DTO1        | Dto1
    PEDE_DTO2        | Dto2
    PEDE_DTO3        | Dto3
    PEDE_DTOPORC     | Descuento
    PEDE_FACTOR      | Factor
    PEDE_ITEM        | Ítem
    PEDE_IVAPORC     | Iva%
    PEDE_MUESTRA     | Muestra
    PEDE_OBS         | Observaciones
    PEDE_PRUNIT      | Precio unitario
    PEDE_REFERENCIA  | Referencia
    PEDE_TOTAL       | Total
    PEDE_UNIDAD      | Unidad
    PEDI_ADICIONAL   | Valor Adicional
    PEDI_COTIZACI    | Cotización
    PEDI_CREDITO     | Fin del crédito
    PEDI_DESPACHO    | Despachar a
    PEDI_DIASCR      | Días de crédito
    PEDI_DTOMONTO    | Valor del descuento
    PEDI_DTOPOR      | Descuento
    PEDI_ENTREGA     | Entrega
    PEDI_EXTRA       | Valor Extra
    PEDI_FECHA       | Fecha del pedido
    PEDI_ID          | Clave
    PEDI_IVAINC      | Impuestos incluidos
    PEDI_IVAMONTO    | IVA
    PEDI_MONEDA      | Moneda
    PEDI_NOMCLI      | Cliente
    PEDI_NOMTERC     | Cliente
    PEDI_NUMERO      | Número del pedido
    PEDI_NUMNEG      | Negocio
    PEDI_OBS         | Observaciones
');

insert into NOMBRES_CAMPOS (NOMBRE, DESCRIPCION) select C1, C2 from FILAS('
    PEDI_ORDENC      | Orden de compra
    PEDI_REFERENCIA  | Ref.
    PEDI_RTCREE      | Retención CREE
    PEDI_RTFTEMONTO  | Retención en la fuente
    PEDI_RTFTEPORC   | Retención en la fuente
    PEDI_RTICAMONTO  | Retención de ICA
    PEDI_RTICAPORC   | Retención de ICA
    PEDI_RTIVAMONTO  | Retención de IVA
    PEDI_RTIVAPORC   | Retención de IVA
    PEDI_SUCURSAL    | Sucursal
    PEDI_TIPOENTREGA | Forma de entrega
    PEDI_TOTAL       | Total
    PEDI_VALIDEZ     | Validez
    PLAN_CONCEPTO    | Concepto
    PLAN_ID          | Clave
    PLDE_ITEM        | Ítem
    PLPA_ID          | Clave
    PLPR_ID          | Clave
    PRAR_AUTO        | Precio automático
    PRAR_CANTMIN     | Cantidad mínima
    PRAR_COMI        | Comisión %
    PRAR_COMIMONTO   | Comisión en valor
    PRAR_CONSUMO     | Impoconsumo
    PRAR_FIJO        | Precio fijo
    PRAR_MARGEN      | Margen
    PRAR_UTIL        | Utilidad
    PRCO_PREF        | Prefijo contable
    PRDD_ID          | Clave
    PREF_ACTIVO      | Activo
    PREF_ACTUAL      | Número actual
    PREF_AUTO        | Numeración automática
    PREF_CENTRO      | Centro
    PREF_FLETE       | Flete
    PREF_IVAINC      | Impuestos incluidos
    PREF_PRE         | Prefijo
    PREF_PROY        | Proy
    PREF_SUBC        | Subc
    PRMO_ITEM        | Item
    PRMO_MINUTOS     | Minutos
    PRMO_PROCESO     | Proceso
    PROG_ID          | Programa
    PROG_NOM         | Nombre del programa
    PROR_ID          | Clave
    PROY_COD         | Proyecto
    PROY_NOM         | Nombre del proyecto
    PRSA_ID          | Clave
    PRUS_COD         | Código del procedimiento
    PRUS_NOMBRE      | Nombre del procedimiento
    PRVA_ARTICULO    | Artículo
    PRVA_META        | Meta
    PRVE_AGENCIA     | Agencia
    PRVE_ANO         | Año
    PRVE_CANAL       | Canal
    PRVE_CRECE       | Crecimiento
    PRVE_FECFIN      | Fecha final
    PRVE_FECINI      | Fecha inicial
    PRVE_ID          | Presupuesto
    PRVE_MES         | Mes
    PRVE_PENDIENTE   | Pendiente
    PRVE_PENDRECA    | Pend.Recaudo
    PRVE_RECAUDO     | Meta Recaudo
    PRVE_TIPO        | Base
    PRVE_VENTA       | Meta Ventas
    PRVT_FECINI      | Fecha inicio
    PRVT_MONEDA      | Moneda
    PRVT_NIT         | Cliente
    PRVT_NOMBRE      | Descripción
    PRVT_NUMERO      | Número del proyecto
    PRVT_OBS         | Observación
    PRVZ_AGENCIA     | Agencia
    PRVZ_DISTRITO    | Distrito
    PRVZ_ITEM        | Ítem
    PRVZ_META        | Meta
    PRVZ_ZONA        | Zona
    PTAR_COD         | Artículo
    PTAR_FACTOR      | Factor
    PTCL_CR          | Créditos
    PTCL_DB          | Débitos
    PTCL_FECHA       | Fecha
    PTCL_ID          | Clave
    PTCL_NIT         | Cliente
    PTCL_SALDO       | Saldo inicio dia
    PTCL_TIPODOC     | Operación
    PTDE_FACTOR      | Factor
    PTDE_FECFIN      | Fecha final
    PTDE_FECINI      | Fecha inicial
    PTDE_HORFIN      | Hora final
    PTDE_HORINI      | Hora inicial
    PTDE_ID          | Clave
    PTPR_ACTIVO      | Activo
    PTPR_COD         | Código del premio
    PTPR_NOMBRE      | Nombre del premio
    PTPR_PUNTOS      | Puntos
    PTRE_ANULADO     | Anulado
    PTRE_FECHA       | Fecha
    PTRE_ID          | Clave
    PTRE_NIT         | Cliente
    PTRE_NUMERO      | Número de la redención
    PTRE_PUNTOS      | Puntos
    PTVR_FECHA       | Fecha
    PTVR_ID          | Clave
    PTVR_NUMERO      | Número
    PTVR_PREMIO      | Premio
    PTVR_PUNTOS      | Puntos
    PTVR_VEND        | Vendedor
    PTVT_COD         | Punto de venta
    PTVT_CR          | Créditos
    PTVT_DB          | Débitos
    PTVT_FECCIE      | Fecha de cierre
    PTVT_FECHA       | Fecha
    PTVT_ID          | Punto de venta
    PTVT_NOM         | Nombre del punto
    PTVT_SALDO       | Saldo
    PTVT_TIPODOC     | Operación
    PUC_AJDB         | Aj. D/C
    PUC_COD          | Cuenta
    PUC_CTAAJUS      | Cuenta Ajuste
    PUC_CTACORR      | Cuenta Correc
    PUC_NOM          | Nombre de la cuenta
    PUC_RETEN        | Reten
    PUC_TERC         | Terc
    PVAR_COD         | Referencia del proveedor
    PVAR_COSTO       | Costo
    PVAR_DES         | Descripción
    PVAR_FECHA       | Fecha
    RCDE_COMIP       | Com
    RCDE_ITEM        | Ítem
    RCPA_BANCO       | Banco
    RCPA_CUENTA      | Cuenta
    RCPA_FECHA       | Fecha del documento
    RCPA_ITEM        | Ítem
    RCPA_MONTO       | Monto
    RCPA_NUMERO      | Número
    RCPR_ID          | Clave
    REAB_ID          | Clave
    RECA_CONC        | Concepto
    RECA_FECHA       | Fecha del recibo
    RECA_ID          | Clave
    RECA_MONTO       | Valor
    RECA_NUMERO      | Número del recibo
    REPC_COMPANIA    | Compañía
    REPC_TIPO        | Tipo
    REPM_ID          | Mensaje
    REPR_ID          | Clave
    RESE_ID          | Clave
    REVT_COTIZACI    | Cotización
    REVT_DESPACHO    | Despachar a
    REVT_DTOPOR      | Descuento
    REVT_FACTURA     | Factura
    REVT_FECHA       | Fecha de la remisión
    REVT_ID          | Clave
    REVT_IVAINC      | Impuestos incluidos
    REVT_MONEDA      | Moneda
    REVT_NUMERO      | Número de la remisión
    REVT_OBS         | Observaciones
    REVT_PEDIDO      | Pedido
    REVT_REFERENCIA  | Referencia
    REVT_RTCREE      | Retención CREE
    REVT_RTFTEPOR    | Retención en la fuente
    REVT_RTICAPOR    | Retención de ICA
    REVT_RTIVAPOR    | Retención de IVA
    REVT_SUCURSAL    | Sucursal
    REVT_TRANSP      | Transportador
    RPAE_ID          | Clave
    RPCO_COD         | Compañía
    RPCO_SERVIDOR    | Servidor
    RPCP_NOMBRE      | Nombre de la compañía
    RPVE_COD         | Compañía
    RPVE_PREF        | Prefijo
    RPVE_PTVT        | Punto de venta
    RTDV_BODEGA      | Bodega
    RTDV_CANT        | Cant.
    RTDV_CODBAR      | Artículo
    RTDV_CONSUMO     | Consumo
    RTDV_ITEDV       | Ítem
    RTDV_LOTE        | Lote
    RTDV_MOTIVO      | Motivo
    RTDV_PRUNIT      | Pr.Unit.
    RTDV_TOTAL       | Total
    RTDV_UNIDAD      | Unidad
    RTOR_ITERC       | Ítem
    RTRC_ITERC       | Ítem
    RUTA_ID          | Ruta
    RUTA_NOM         | Nombre de la ruta
    RUTD_CAJAS       | Cajas
    RUTD_CONTACTO    | Contacto
    RUTD_DSCTO       | Descuento
    RUTD_ENTREGADO   | Entrega
    RUTD_EXEDENTE    | Excedente
    RUTD_FACTID      | Factura
    RUTD_ITEM        | Ítem
    RUTD_NIT         | Cliente
    RUTD_NOMCLI      | Nombre
    RUTD_NUMERO      | Factura
    RUTD_OBS         | Observaciones
    RUTD_PREF        | Prefijo
    RUTD_RTFTE       | Rte.Fuente
    RUTD_RTICA       | Rte. ICA
    RUTD_RTIVA       | Rte. IVA
    RUTD_VALOR       | Valor
    RUTD_VEND        | Vend
    RUTD_VRDEV       | Vr.Devolución
    RUTD_VRRECIBO    | Valor recibido
    RUTD_ZONA        | Distrito
    RUTE_ANULADO     | Anul
    RUTE_BODEGA      | Bodega
    RUTE_CAJA        | Caja
    RUTE_CERRADO     | Cerrado
    RUTE_CONFIMADO   | Confirmado
    RUTE_FECHA       | Fecha del rutero
    RUTE_GASTOS      | Gastos
    RUTE_HORALEG     | Hora legaliza
    RUTE_ID          | Clave
    RUTE_ITEM        | Línea del rutero
    RUTE_NOMENT      | Entregador
    RUTE_NOMVEND     | Vendedor
    RUTE_NUMERO      | Número del rutero
    RUTE_PREFDEV     | Prefijo dev.
    RUTE_PREFRDC     | Prefijo recibo
    RUTF_DESC        | Descripción
    RUTF_ITEM        | Ítem
    RVDE_CAJAS       | Cajas
    RVDE_CANT        | Cantidad
    RVDE_CODBAR      | Artículo
    RVDE_CONSUMO     | Consumo
    RVDE_DTOPORC     | Descuento
    RVDE_FACTOR      | Factor
    RVDE_ITEM        | Ítem
    RVDE_LOTE        | Lote
');

insert into NOMBRES_CAMPOS (NOMBRE, DESCRIPCION) select C1, C2 from FILAS('
    RVDE_OBS          | Observaciones
    RVDE_PRUNIT       | Precio unitario
    RVDE_REFERENCIA   | Referencia
    RVDE_TOTAL        | Total
    RVDE_UNIDAD       | Unidad
    RVPD_ITEM         | Ítem
    RVPR_CONFIRMA     | Confirmado
    RVPR_FECHA        | Fecha de la revisión
    RVPR_ID           | Clave
    RVPR_LISTA        | Lista de precios
    RVPR_NUMERO       | Número de la revisión
    SADE_ITEM         | Ítem
    SALI_CONC         | Concepto
    SALI_FECHA        | Fecha de la salida
    SALI_ID           | Clave
    SALI_NUMERO       | Número de la salida
    SECT_ID           | Sector
    SECT_NOMBRE       | Nombre del sector
    SGIN_COD          | Subgrupo
    SGIN_DESDE        | Num.Desde
    SGIN_HASTA        | Num.Hasta
    SGIN_IMAGEN       | Imagen
    SGIN_NOM          | Nombre del subgrupo
    SLIM_ID           | Clave
    SOPO_FECHA        | Fecha del soporte
    SOPO_ID           | Número del soporte
    SOPO_TEMA         | Tema
    SORC_ARTI         | Artículo
    SORC_FAIN         | Familia
    SORC_FECFIN       | Fecha hasta
    SORC_FECHA        | Fecha sorteo
    SORC_FECINI       | Fecha desde
    SORC_GRIN         | Grupo
    SORC_ID           | Sorteo
    SORC_MARC         | Marca
    SORC_PREF         | Prefijo
    SORC_PREMIO       | Premio
    SORC_SGIN         | Subgrupo
    SORC_TEXTO        | Texto
    SORC_TOTMIN       | Compra mínima
    SORC_UNASOLA      | Una sola boleta por factura
    SORT_CC           | Identificación
    SORT_DIR          | Dirección
    SORT_ID           | Clave
    SORT_MONTO        | Compra
    SORT_NOMBRE       | Cliente
    SORT_NUMERO       | Número
    SORT_TEL          | Teléfonos
    SSEC_ID           | Subsector
    SSEC_NOMBRE       | Nombre del subsector
    STAND_BODEGA      | Bodega
    SUBC_ACTIVO       | Usar
    SUBC_COD          | Subcentro
    SUBC_DIST         | Dist
    SUBC_NOM          | Nombre del subcentro
    SUBM_COD          | Marca
    SUBM_DSCTO        | Descuento
    SUBM_NOM          | Nombre de la marca
    SUBZ_COD          | Zona
    SUBZ_DTO          | Descuento
    SUBZ_FRANJA       | Franja
    SUBZ_MAPA         | Mapa
    SUBZ_NOM          | Nombre de la zona
    SUBZ_OBS          | Obs.
    SUBZ_SECCION      | Seccion
    SUBZ_SUBC         | Subcentro
    SUCU_ID           | Agencia
    SUCU_NOMBRE       | Nombre de la agencia
    TACA_FECHA        | Fecha de la tasa
    TACA_ID           | Clave
    TACA_VALOR        | Tasa de cambio
    TAIV_COD          | Tarifa de IVA
    TAIV_CTACMPNIIF   | Cuenta Cmp.NIIF
    TAIV_CTACOMP      | Cuenta Compras
    TAIV_CTACOSNIIF   | Cuenta Costo NIIF
    TAIV_CTACOSTO     | Cuenta Costos
    TAIV_CTADEV       | Cuenta Devol.
    TAIV_CTADEVNIIF   | Cuenta Dev NIIF
    TAIV_CTAINV       | Cuenta Inventario
    TAIV_CTAINVNIIF   | Cuenta Inv.NIIF
    TAIV_CTAIVACMP    | Cuenta IVA compra
    TAIV_CTAIVACNIIF  | Cuenta IVA Cmp NIIF
    TAIV_CTAIVADC     | IVA DvC
    TAIV_CTAIVADV     | IVA DvV
    TAIV_CTAIVAVNIIF  | Cuenta IVA Vta NIIF
    TAIV_CTAIVAVNT    | Cuenta IVA venta
    TAIV_CTAIVDCNIIF  | Cuenta IVA DvC Niif
    TAIV_CTAIVDVNIIF  | Cuenta IVA DvV Niif
    TAIV_CTAVTA       | Cuenta Ventas
    TAIV_CTAVTANIIF   | Cuenta Vtas NIIF
    TAIV_NOMBRE       | Nombre de la tarifa
    TAIV_PORC         | Porc.%
    TECC_ANIVERSARIO  | Aniversario
    TECC_CARGO        | Cargo
    TECC_CEL          | Móvil
    TECC_EMAIL        | e-mail
    TECC_FAX          | Fax
    TECC_IDENTIFICA   | Identificación
    TECC_ITEM         | Ítem
    TECC_NOMBRE       | Nombre
    TECC_TELEFONOS    | Teléfonos
    TEDO_ITEM         | Ítem
    TEDO_NOMBRE       | Título
    TEEN_COD          | Términos entrega
    TEEN_ID           | Términos de entrega
    TEEN_NOM          | Nombre
    TEPA_COD          | Términos pago
    TEPA_ID           | Términos de pago
    TEPA_NOM          | Nombre
    TERC_ACTIVIDAD    | Código Act. Económica
    TERC_ANIV         | Aniversario
    TERC_APELLIDO1    | Primer apellido
    TERC_APELLIDO2    | Segundo apellido
    TERC_BARRIO       | Barrio
    TERC_CATEGORIA    | Categoría Lic.
    TERC_CEL          | Celular
    TERC_CIU          | Ciudad
    TERC_CONCSH       | Concepto SDH
    TERC_CONTACTO     | Contacto
    TERC_CTACLIENIIF  | Cuenta NIIF del tercero
    TERC_CTACLIENTE   | Cuenta del tercero
    TERC_CTARCREE     | Cuenta retención CREE
    TERC_CTARCREENIIF | Cuenta NIIF retención CREE
    TERC_CTARFTENIIF  | Cuenta NIIF retención en la fuente
    TERC_CTARICANIIF  | Cuenta NIIF retención de ICA
    TERC_CTARIVANIIF  | Cuenta NIIF retención de IVA
    TERC_CTARTFTE     | Cuenta retención en la fuente
    TERC_CTARTICA     | Cuenta retención de ICA
    TERC_CTARTIVA     | Cuenta retención de IVA
    TERC_CTAVENTA     | Cuenta de ventas
    TERC_CTAVTANIIF   | Cuenta NIIF de ventas
    TERC_DIR          | Dirección
    TERC_DV           | Dígito de verificación
    TERC_EMAIL        | Correo electrónico
    TERC_ESTADO       | Activo
    TERC_EXENTO       | Exento de IVA
    TERC_FAX          | Fax
    TERC_NIT          | NIT
    TERC_NITCONTA     | Ident. DIAN
    TERC_NOM          | Nombre o razón social
    TERC_NOMBRE1      | Primer nombre
    TERC_NOMBRE2      | Segundo nombre
    TERC_OBS          | Observaciones
    TERC_SIMPLIFICA   | Régimen Simplificado
    TERC_TEL          | Teléfonos
    TERC_TIPOID       | Tipo de identificación
    TERM_COD          | Forma de entrega
    TERM_NOM          | Nombre
    TICH_NOM          | Nombre del tipo
    TICO_COD          | Tipo de comprobante
    TICO_NOM          | Nombre del tipo
    TIDO_COD          | Tipo de documento
    TIDO_NOMLARGO     | Tipo de documento
    TIID_COD          | Tipo de identificación
    TIID_NOM          | Nombre
    TIMO_COD          | Moneda
    TIMO_NOMBRE       | Nombre de la moneda
    TIND_ID           | Tipo de nota
    TIND_NOMBRE       | Nombre
    TIPU_COD          | Tipo de PUC
    TIQP_ID           | Clave
    TIVH_COD          | Tipo de vehículo
    TRAN_ID           | Clave
    TRAS_ID           | Clave
    TRCJ_ID           | Clave
    TRSP_ID           | Transportador
    TRSP_NOMBRE       | Nombre del transportador
    UNAR_ACTIVA       | Activa
    UNAR_COMPRA       | Compra
    UNAR_FACCAN       | Factor de cantidad
    UNAR_FACPRE       | Factor de precio
    UNAR_PTOVTA       | Punto de venta
    UNAR_UNIDAD       | Unidad
    UNAR_VENTA        | Venta
    USER_COD          | Usuario
    VCSA_DESDE        | Ventas desde
    VCSA_HASTA        | Ventas hasta
    VCSA_ITEM         | Rango de ventas
    VCSA_SALARIO      | Salario
    VEHI_CAPACIDAD    | Capacidad
    VEHI_CARROC       | Carrocería
    VEHI_COD          | Placa
    VEHI_COLOR        | Color
    VEHI_CONDUCTOR    | Conductor
    VEHI_LINEA        | Línea
    VEHI_MARCA        | Marca
    VEHI_MODELO       | Modelo
    VEHI_NUMERO       | Número interno
    VEHI_PESOV        | Peso vacio
    VEHI_REGISTRONC   | Reg. Nal. de carga
    VEHI_REPOTENCIADO | Repotenciado a
    VEHI_SEGCONTR     | Vence Seg. contractual
    VEHI_SEGEXTRA     | Vence Seg. extracontrac.
    VEHI_SERIE        | Serie
    VEHI_TENEDOR      | Tenedor
    VEHI_TIPO         | Tipo
    VEME_COMIBASE     | Base
    VEME_COMIMONTO    | Monto
    VEME_COMIPOR      | Porc.
');

insert into NOMBRES_CAMPOS (NOMBRE, DESCRIPCION) select C1, C2 from FILAS('
    VEME_FECHA      | Fecha de la meta
    VEME_META       | Meta
    VEND_AHORROMIN  | Ah.Mínimo
    VEND_COD        | Vendedor
    VEND_CONTADO    | Contado
    VEND_DIRECCION  | Dirección
    VEND_EMAIL      | Email
    VEND_ESTADO     | Estado del vendedor
    VEND_GRUPO      | Grupo
    VEND_ID         | Vendedor
    VEND_NIT        | Identificación
    VEND_NOMBRE     | Nombre del vendedor
    VEND_SUBSIDIO   | Subsidio
    VEND_TELEFONOS  | Teléfonos
    VHCA_ID         | Carrocería
    VHCA_NOM        | Nombre
    VHLI_COD        | Línea
    VHLI_NOM        | Nombre
    VHMA_COD        | Marca del vehículo
    VHMA_NOM        | Nombre
    ZOLE_DIA        | Día
    ZOLE_HORA       | Hora de legalización
    ZONA_BODEGA     | Bod.
    ZONA_CENTRO     | Centro C.
    ZONA_COD        | Distrito
    ZONA_CTAANTI    | Cuenta anticipo
    ZONA_CTACLIENTE | Cuenta Cliente
    ZONA_CTARICA    | Cuenta ReteIca
    ZONA_CTARIVA    | Cuenta ReteIva
    ZONA_CTARTFTE   | Cuenta Retefte
    ZONA_CTAVENTAS  | Cuenta Ventas
    ZONA_ID         | Distrito
    ZONA_MAPA       | Mapa
    ZONA_NOM        | Nombre del distrito
    ZONA_NOMSUPER   | Supervisor
    ZONA_SUPERVISOR | CC Supervisor
');
