-- Prospects and how they are followed up, points, assets, budgets, and what support and mail refer to.

insert into CRM_TIPOEVENTO (CRTE_ID, CRTE_NOMBRE, CRTE_INTERNO) select C1, C2, C3 from FILAS('
      1 | Llamada              | N
      2 | Visita               | N
      3 | Mensaje              | N
    906 | Correo electrónico   | S
    907 | Compromiso cumplido  | S
');
insert into CRM_EVENTO_MOTIVO (CREM_ID, CREM_NOMBRE, CREM_GENERAL, CREM_ACTIVO) select C1, C2, C3, C4 from FILAS('
    1 | Ofrecer productos      | S | S
    2 | Tomar pedido           | S | S
    3 | Confirmar cotización   | S | S
    4 | Reclamo                | S | S
    5 | Cobro                  | N | S
    6 | Envío de documentos    | S | S
    7 | Encuesta               | N | N
');
insert into CRM_EVENTO_RESPUESTA (CRER_ID, CRER_NOMBRE, CRER_COLOR, CRER_GENERAL, CRER_ACTIVO, CREM_ID)
select C1, C2, C3, C4, 'S', C5 from FILAS('
    1 | Interesado          | clGreen  | S | 1
    2 | No contesta         | clGray   | S | 1
    3 | No le interesa      | clRed    | S | 1
    4 | Hizo pedido         | clGreen  | S | 2
    5 | Aplazó el pedido    | clPurple | S | 2
    6 | Cotización aprobada | clGreen  | N | 3
    7 | Pide otro precio    | clNavy   | N | 3
    8 | Reclamo resuelto    | clGreen  | N | 4
    9 | Promesa de pago     | clNavy   | N | 5
');
insert into CRM_ESTADO (CRES_ID, CRES_NOMBRE, CRES_COLOR) select C1, C2, C3 from FILAS('
    1 | Nuevo       |
    2 | En contacto | clNavy
    3 | Cliente     | clGreen
    4 | Perdido     | clRed
');
insert into CRM_CLASE (CRCL_ID, CRCL_NOMBRE) select C1, C2 from FILAS('
    1 | Tendero
    2 | Institución
    3 | Mayorista
');
insert into CRM_TIPORELACION (CRTR_ID, CRTR_NOMBRE) select C1, C2 from FILAS('
    1 | Comprador
    2 | Recomendado
');
insert into CRM_AGRUPACION (CRAG_ID, CRAG_NOMBRE) select C1, C2 from FILAS('
    1 | Plaza de mercado
    2 | Feria escolar
');
insert into CRM_TIPOCONTACTO (CRTC_ID, CRTC_NOMBRE) select C1, C2 from FILAS('
    1 | Teléfono
    2 | Correo
    3 | En el mostrador
');
insert into CRM_CAMPANA (CRCM_ID, CRCM_NOMBRE, CRCM_ABIERTA) values (1, 'Regreso a clases', 'S');
insert into CRM_CAMPANA_MOTIVOS (CRCM_ID, CRMO_ITEM, CREM_ID) values (1, 1, 1);
insert into CRM_CAMPANA_MOTIVOS (CRCM_ID, CRMO_ITEM, CREM_ID) values (1, 2, 2);
insert into CRM_PRODUCTOS (CRPR_ID, CRPR_NOMBRE, CRPR_ACTIVO, CRPR_DESC) select C1, C2, 'S', C3 from FILAS('
    1 | Surtido escolar        | Cuadernos, lápices y colores con descuento por volumen.
    2 | Dotación para tiendas  | Primer pedido de víveres y aseo con plazo de 30 días.
');
insert into CRM_SUBPRODUCTOS (CRSP_ID, CRSP_ITEM, CRSP_NOMBRE, CRSP_CODIGO) select C1, C2, C3, C4 from FILAS('
    1 | 1 | Paquete de 50 estudiantes  | ESC50
    1 | 2 | Paquete de 100 estudiantes | ESC100
    2 | 1 | Tienda pequeña             | TIE1
');

-- The cash customer stands for events without a prospect.
insert into CRM_CLIENTES (CRCL_NIT, CRCL_DV, CRCL_TIPOID, CRCL_NOM, CRCL_CONTACTO, CRCL_CLASE, CRCL_TIPORELA, CRCL_ESTERCERO,
    CRCL_DIR, CIUD_COD, CRCL_CIU, CRCL_TEL, CRCL_EMAIL, CRCL_AGRUPA, CRCL_ESTADO, CRCL_USUARIO, VEND_COD, COBR_COD)
select C1, NIT_DIGIT(C1), 'J', C2, C3, C4, 1, C5, C6, '11001', 'Bogotá D.C.', C7, iif(C3 is null, null,
    'compras@' || C1 || '.example'), 1, C8,
    'SUPERVISOR', 2, 2
from FILAS('
    222222222222 | Cuantías menores                  |                  | 1 | S | Carrera 41 No. 17-68 | 601 555 0141 | 3
    900123456    | Supermercados La Cosecha S.A.S.   | Liliana Prada    | 3 | S | Calle 63 No. 24-19   | 601 555 0301 | 3
    900611223    | Granja Escuela Los Saltamontes    | Pilar Orozco     | 2 | N | Vereda La Balsa      | 601 555 0401 | 1
    900622334    | Depósito La Gran Muralla Ltda.    | Ernesto Saavedra | 3 | N | Calle 10 No. 38-77   | 601 555 0402 | 2
    900633445    | Cafetería Universitaria El Recreo | Mónica Baquero   | 1 | N | Carrera 3 No. 18-45  | 601 555 0403 | 2
    900644556    | Casa de Banquetes Alborada        | Rafael Tovar     | 2 | N | Calle 94 No. 15-02   | 601 555 0404 | 4
');
insert into CRM_CONTACTOS (CRCO_ID, CRCO_NOMBRE, CRCL_NIT)
select row_number() over (order by CRCL_NIT), CRCL_CONTACTO, CRCL_NIT from CRM_CLIENTES where CRCL_CONTACTO is not null;

insert into CRM_EVENTOS (CREV_ID, CREV_TIPO, CREV_ORIGEN, CREV_FECHA, CREV_HORA, CREV_MOTIVO, CREV_RESPUESTA, CREV_ASESOR,
    CREV_VALOR, CREV_EXPLICA, CREV_ACTIVIDAD, CRCL_NIT, CRCL_CONTACTO, CRCM_ID)
select FILA, C1, 0, current_date - cast(C2 as integer), C3, C4, C5, 2, 0, C6, 1, C7, 0, 0 from FILAS('
    1 | 12 | 09:20 | 1 | 1 | Pide lista de precios de víveres.   | 900622334
    2 | 8  | 15:10 | 1 | 1 | Compra semanal de gaseosas y pan.   | 900633445
    1 | 5  | 10:45 | 3 | 7 | Quiere mejor precio en el arroz.    | 900622334
    1 | 3  | 11:30 | 1 | 3 | Ya tiene proveedor.                 | 900644556
');
insert into CRM_COMPROMISOS (CRCO_ID, CRCO_NIT, CRCO_ASESOR, CRCO_OBS, CRCO_FECHA, CRCO_HORA, CRCO_TIPO, CRCO_PRIORIDAD,
    CRCO_CONTACTO)
select FILA, C1, 2, C2, current_date + cast(C3 as integer), C4, 1, C5, 0 from FILAS('
    900622334 | Enviar cotización con el precio nuevo | 0 | 15:00 | A
    900611223 | Primera visita                        | 1 | 09:00 | M
    900633445 | Tomar pedido de la semana             | 3 | 08:30 | N
');

insert into COMISIONES_PUNTOS (COPU_COD, COPU_FACTOR, COPU_FACTORCL) values ('Q', 0.01, 0.001);
insert into COMISIONES_PUNTOS (COPU_COD, COPU_FACTOR, COPU_FACTORCL) values ('D', 0.02, 0.001);
insert into PUNTOS_PREMIOS (PTPR_COD, PTPR_NOMBRE, PTPR_INVEN, PTPR_ACTIVO, PTPR_PUNTOS) select C1, C2, 'N', C3, C4 from FILAS('
    MUG  | Pocillo con el logo  | S | 150
    MOR  | Morral escolar       | S | 600
    BONO | Bono de mercado      | S | 0
    GOR  | Gorra                | N | 200
');

insert into ACTIVOS_GRUPOS (ACGR_ID, ACGR_NOM, ACGR_MESDEP, ACGR_MESDEPN, ACGR_DEP, ACGR_TIPODEP) select C1, C2, C3, C4, 'S',
    1 from FILAS('
    1 | Equipo de frío           | 120 | 96
    2 | Equipo de cómputo        | 60  | 48
    3 | Vehículos                | 60  | 84
');
insert into ACTIVOS_SUBGRUPO (ACGR_ID, ACSG_ID, ACSG_NOMBRE) select C1, C2, C3 from FILAS('
    1 | 1 | Neveras
    1 | 2 | Congeladores
    2 | 1 | Portátiles
    3 | 1 | Furgones
');
insert into ACTIVOS_FIJOS (ACFJ_COD, ACFJ_DESC, ACFJ_MARCA, ACGR_ID, ACSG_ID, ACFJ_MESDEP, ACFJ_DEPNIIF, ACFJ_CTACONTA,
    ACFJ_CTADEPD, ACFJ_CTADEPC, ACFJ_CTANIIF, ACFJ_CTANIIFD, ACFJ_CTANIIFC, ACFJ_CTADETERD, ACFJ_CTADETERC,
    ACFJ_VRORIG, ACFJ_RESCATE, ACFJ_FECING, ACFJ_FECGAR)
select C1, C2, C3, C4, C5, C6, C7, C8, C9, C10, left(C8, 6), left(C9, 6), left(C10, 6), '529915', '159916', C11, 0,
    current_date - 500, current_date + 230
from FILAS('
    NEV001 | Nevera exhibidora 12 pies | Boreal    | 1 | 1 | 120 | 96 | 15200501 | 52601001 | 15921001 | 2900000
    NEV002 | Nevera exhibidora 12 pies | Boreal    | 1 | 1 | 120 | 96 | 15200501 | 52601001 | 15921001 | 2900000
    CON001 | Congelador 300 litros     | Boreal    | 1 | 2 | 120 | 96 | 15200501 | 52601001 | 15921001 | 2100000
    POR001 | Portátil de gerencia      | Nimbo     | 2 | 1 | 60  | 48 | 15280501 | 51602001 | 15922001 | 3600000
    FUR001 | Furgón TGA101             | Cordillera| 3 | 1 | 60  | 84 | 15400801 | 52603501 | 15923501 | 78000000
');
insert into ACTIVOS_CENTROS (ACFJ_COD, ACCE_ITEM, ACCE_PROY, ACCE_CENTRO, ACCE_SUBCEN, ACCE_PORC)
select C1, C2, '0001', C3, '0001', C4 from FILAS('
    NEV001 | 1 | 0001 | 100
    NEV002 | 1 | 0002 | 100
    CON001 | 1 | 0001 | 100
    POR001 | 1 | 0001 | 50
    POR001 | 2 | 0002 | 50
    FUR001 | 1 | 0001 | 100
');
insert into CLIENTE_ACTIVOS (TERC_NIT, ACFJ_COD, CLAC_FECENT, CLAC_OBS, CLAC_VALOR) select C1, C2, current_date - 300, C3,
    2900000 from FILAS('
    900789012 | NEV001 | Entregada nueva, con parrillas
    900123456 | NEV002 | Para la sede norte
');

insert into GRUPOS_VENTAS (GRVT_ID, GRVT_NOM) values ('MAYOR', 'Ventas al por mayor');
insert into GRUPOS_VENTAS (GRVT_ID, GRVT_NOM) values ('LICITA', 'Licitaciones');
insert into LINEAS_VENTAS (GRVT_ID, LNVT_ID, LNVT_NOM, LNVT_PROY, LNVT_CENTRO, LNVT_SUBC, LNVT_CTAINV, LNVT_CTAVNT,
    LNVT_CTACOS, LNVT_CTAIMP, LNVT_CTACAR, LNVT_PREF)
select C1, C2, C3, C4, '0001', '0001', C5, C6, C7, '14650501', '13050501', 'FB' from FILAS('
    MAYOR  | VIVERES | Víveres      | 0001 | 14350101 | 41350101 | 61350101
    MAYOR  | ASEO    | Aseo         | 0001 | 14350103 | 41350103 | 61350103
    LICITA | ESCOLAR | Kits escolares | 0002 | 14350105 | 41350105 | 61350105
');

insert into PROYECTOS_VENTAS (PRVT_NUMERO, PRVT_NIT, PRVT_FECINI, GRVT_ID, LNVT_ID, PRVT_NOMBRE, PRVT_MONEDA, PRVT_PROY, PRVT_CENTRO,
    PRVT_SUBC, PRVT_USUARIO)
select C1, C2, current_date - cast(C3 as integer), C4, C5, C6, null, C7, '0001', '0001', 'SUPERVISOR' from FILAS('
    000001 | 900345678 | 60 | MAYOR  | VIVERES | Surtido de apertura, sede norte | 0001
    000002 | 900234567 | 25 | MAYOR  | ASEO    | Dotación de aseo por un año     | 0001
    000003 | 900890123 | 12 | LICITA | ESCOLAR | Kits escolares del municipio    | 0002
');

insert into PRESUPUESTO_VENTAS (VEND_COD, PRVE_ANO, PRVE_MES, PRVE_VENTA, PRVE_RECAUDO, PRVE_PENDRECA)
with recursive MESES as (
    select 1 M from RDB$DATABASE union all select M + 1 from MESES where M < 12
)
select VEND_COD, extract(year from current_date), M, 30000000 + 1500000 * mod(VEND_COD * M, 7),
    28000000 + 1500000 * mod(VEND_COD * M, 7), 0
from VENDEDORES cross join MESES where VEND_ESTADO = 'A';

insert into PROGRAMAS (PROG_ID, PROG_NOM) values (1, 'Gestión comercial');
insert into MODULOS (MODU_ID, PROG_ID, MODU_NOMBRE) select C1, 1, C2 from FILAS('
     1 | Contabilidad
     3 | Inventario
     5 | Cartera
     7 | Caja
    11 | Facturación
');
insert into OPCIONES (OPCI_ID, MODU_ID, PROG_ID, OPCI_NOMBRE) select C1, C2, 1, C3 from FILAS('
    1 | 11 | Facturas
    2 | 11 | Pedidos y cotizaciones
    3 | 11 | Artículos y precios
    4 | 11 | Clientes
    5 | 11 | Informes
    1 | 3  | Entradas y salidas
    1 | 5  | Saldos de clientes
    1 | 7  | Recibos de caja
    1 | 1  | Comprobantes
');
insert into ASESORES (ASES_ID, ASES_NOMBRE) values (1, 'Mesa de ayuda');

-- The body of a mail is chosen by the number of the seller who writes it; 0 is everybody else's.
insert into REPORTES_MENSAJE (REPM_ID, REPM_MENSAJE)
select C1, 'Apreciado cliente:' || ascii_char(13) || ascii_char(10) || C2 from FILAS('
    0 | Adjuntamos el documento de la referencia. Quedamos atentos a sus comentarios.
') union all
select VEND_COD,
    'Apreciado cliente:' || ascii_char(13) || ascii_char(10) || 'Adjunto el documento de la referencia. Cordialmente, '
    || VEND_NOMBRE || '.'
from VENDEDORES;
