-- The chart of accounts of both books, cost centres, voucher types and banks.

-- Flags hold for an account and what stands below it: T third party, C cost centre, R withholding, K receivable or
-- payable, A fixed asset, I inventory article. An account of six digits without auxiliaries gets one, 01, of its name.
create global temporary table CUENTAS_DEMO (
    CODIGO varchar(20), NOMBRE varchar(60), MARCAS varchar(5), PORCENTAJE numeric(15,4), BASE numeric(15,2)
) on commit delete rows;

insert into CUENTAS_DEMO select C1, C2, coalesce(C3, ''), C4, C5 from FILAS('
    1        | ACTIVO
    11       | DISPONIBLE
    1105     | Caja
    110505   | Caja general
    11050501 | Caja general Bogotá
    11050502 | Caja mostrador Bogotá
    11050503 | Caja general Medellín
    11050510 | Cheques por consignar
    11050511 | Tarjetas por consignar
    110510   | Cajas menores
    1110     | Bancos
    111005   | Moneda nacional
    11100501 | Cuenta corriente Banco de la Sabana
    11100502 | Cuenta corriente Banco del Litoral
    111010   | Moneda extranjera
    1120     | Cuentas de ahorro
    112005   | Bancos
    1125     | Fondos
    112505   | Rotatorios moneda nacional
    12       | INVERSIONES
    1225     | Certificados
    122505   | Certificados de depósito a término
    1245     | Derechos fiduciarios
    124505   | Fideicomisos de inversión moneda nacional
    13       | DEUDORES
    1305     | Clientes                                         | TK
    130505   | Nacionales
    13050501 | Clientes nacionales
    13050502 | Clientes nacionales Medellín
    130510   | Del exterior
    1325     | Cuentas por cobrar a socios y accionistas        | T
    132510   | A accionistas
    1330     | Anticipos y avances                              | T
    133005   | A proveedores
    133010   | A contratistas
    133015   | A trabajadores
    1345     | Ingresos por cobrar                              | T
    134510   | Intereses
    134520   | Comisiones
    1355     | Anticipo de impuestos y contribuciones           | T
    135505   | Anticipo de impuestos de renta y complementarios
    135510   | Anticipo de impuestos de industria y comercio
    135515   | Retención en la fuente                           | TR | 2.5 | 1000000
    135517   | Impuesto a las ventas retenido                   | TR | 15
    135518   | Impuesto de industria y comercio retenido        | TR | 1.104
    135519   | Retención del CREE                               | TR | 0.4
    1365     | Cuentas por cobrar a trabajadores                | T
    136530   | Responsabilidades
    136595   | Otros préstamos
    1380     | Deudores varios                                  | T
    138095   | Otros deudores
    1399     | Provisiones de cartera
    139905   | Clientes
    14       | INVENTARIOS
    1435     | Mercancías no fabricadas por la empresa
    143501   | Mercancías en bodega
    14350101 | Inventario de víveres y abarrotes
    14350102 | Inventario de bebidas y licores
    14350103 | Inventario de aseo y hogar
    14350104 | Inventario de ferretería
    14350105 | Inventario de papelería
    14350106 | Inventario de productos frescos
    143505   | Mercancías en averías
    1455     | Materiales, repuestos y accesorios               | I
    145505   | Empaques y suministros
    1465     | Inventarios en tránsito
    146505   | Mercancías en tránsito
    1499     | Provisiones de inventarios
    149905   | Para obsolescencia
    15       | PROPIEDADES, PLANTA Y EQUIPO
    1516     | Construcciones y edificaciones                   | A
    151605   | Edificios
    1520     | Maquinaria y equipo                              | A
    152005   | Maquinaria y equipo de bodega
    1524     | Equipo de oficina                                | A
    152405   | Muebles y enseres
    152410   | Equipos
    1528     | Equipo de computación y comunicación             | A
    152805   | Equipos de procesamiento de datos
    152810   | Equipos de telecomunicaciones
    1540     | Flota y equipo de transporte                     | A
    154005   | Autos, camionetas y camperos
    154008   | Camiones, volquetas y furgones
    1592     | Depreciación acumulada                           | A
    159205   | Construcciones y edificaciones
    159210   | Maquinaria y equipo
    159215   | Equipo de oficina
    159220   | Equipo de computación y comunicación
    159235   | Flota y equipo de transporte
    1599     | Provisiones                                      | A
    159916   | Maquinaria y equipo
    17       | DIFERIDOS
    1705     | Gastos pagados por anticipado
    170520   | Seguros y fianzas
    170525   | Arrendamientos
    1710     | Cargos diferidos
    171016   | Programas para computador
');

insert into CUENTAS_DEMO select C1, C2, coalesce(C3, ''), C4, C5 from FILAS('
    2        | PASIVO
    21       | OBLIGACIONES FINANCIERAS
    2105     | Bancos nacionales                                | T
    210505   | Sobregiros
    210510   | Pagarés
    22       | PROVEEDORES
    2205     | Nacionales                                       | TK
    220505   | Proveedores nacionales
    2210     | Del exterior                                     | TK
    221005   | Proveedores del exterior
    23       | CUENTAS POR PAGAR
    2335     | Costos y gastos por pagar                        | TK
    233525   | Honorarios
    233530   | Servicios técnicos
    233540   | Arrendamientos
    233545   | Transportes, fletes y acarreos
    233550   | Servicios públicos
    233595   | Otros
    2365     | Retención en la fuente                           | TR
    236505   | Salarios y pagos laborales
    236515   | Honorarios                                       | TR | 11
    236525   | Servicios                                        | TR | 4   | 100000
    236530   | Arrendamientos                                   | TR | 3.5 | 1000000
    236540   | Compras                                          | TR | 2.5 | 1000000
    2367     | Impuesto a las ventas retenido                   | TR | 15
    236701   | Impuesto a las ventas retenido                   | TR | 15
    2368     | Impuesto de industria y comercio retenido        | TR | 1.104
    236801   | Impuesto de industria y comercio retenido        | TR | 1.104
    2369     | Retención del CREE por pagar                     | TR | 0.4
    236901   | Retención del CREE por pagar                     | TR | 0.4
    2370     | Retenciones y aportes de nómina                  | T
    237005   | Aportes a entidades promotoras de salud
    237006   | Aportes a administradoras de riesgos laborales
    237010   | Aportes a cajas de compensación
    2380     | Acreedores varios                                | T
    238030   | Fondos de cesantías y pensiones
    238095   | Otros
    24       | IMPUESTOS, GRAVÁMENES Y TASAS
    2404     | De renta y complementarios
    240405   | Vigencia fiscal corriente
    2408     | Impuesto sobre las ventas por pagar
    240805   | IVA generado
    24080501 | IVA generado tarifa general
    24080502 | IVA generado tarifa del 5 %
    240810   | IVA descontable
    24081001 | IVA descontable tarifa general
    24081002 | IVA descontable tarifa del 5 %
    240815   | IVA en devoluciones de ventas
    24081501 | IVA en devoluciones de ventas tarifa general
    24081502 | IVA en devoluciones de ventas tarifa del 5 %
    240820   | IVA en devoluciones de compras
    24082001 | IVA en devoluciones de compras tarifa general
    24082002 | IVA en devoluciones de compras tarifa del 5 %
    240890   | IVA descontado por decreto
    2412     | De industria y comercio
    241205   | Vigencia fiscal corriente
    2464     | Impuesto al consumo
    246405   | Impuesto nacional al consumo
    246410   | Impuesto al consumo de licores y estampillas
    25       | OBLIGACIONES LABORALES
    2505     | Salarios por pagar                               | T
    250505   | Salarios por pagar
    2510     | Cesantías consolidadas                           | T
    251010   | Ley 50 de 1990 y normas posteriores
    2525     | Vacaciones consolidadas                          | T
    252505   | Vacaciones consolidadas
    26       | PASIVOS ESTIMADOS Y PROVISIONES
    2610     | Para obligaciones laborales
    261005   | Cesantías
    2615     | Para obligaciones fiscales
    261505   | De renta y complementarios
    28       | OTROS PASIVOS
    2805     | Anticipos y avances recibidos                    | TK
    280505   | De clientes
    280510   | Bonos de pago por redimir
    2810     | Depósitos recibidos                              | T
    281005   | Para garantía de contratos
    2815     | Ingresos recibidos para terceros                 | T
    281505   | Valores recibidos para terceros
    3        | PATRIMONIO
    31       | CAPITAL SOCIAL
    3105     | Capital suscrito y pagado
    310505   | Capital autorizado
    33       | RESERVAS
    3305     | Reservas obligatorias
    330505   | Reserva legal
    36       | RESULTADOS DEL EJERCICIO
    3605     | Utilidad del ejercicio
    360505   | Utilidad del ejercicio
    3610     | Pérdida del ejercicio
    361005   | Pérdida del ejercicio
    37       | RESULTADOS DE EJERCICIOS ANTERIORES
    3705     | Utilidades acumuladas
    370505   | Utilidades acumuladas
');

insert into CUENTAS_DEMO select C1, C2, coalesce(C3, ''), C4, C5 from FILAS('
    4        | INGRESOS
    41       | OPERACIONALES
    4135     | Comercio al por mayor y al por menor             | C
    413501   | Venta de mercancías
    41350101 | Venta de víveres y abarrotes
    41350102 | Venta de bebidas y licores
    41350103 | Venta de aseo y hogar
    41350104 | Venta de ferretería
    41350105 | Venta de papelería
    41350106 | Venta de productos frescos
    41350190 | Valores adicionales en ventas
    4145     | Transporte, almacenamiento y comunicaciones      | C
    414505   | Servicio de fletes y domicilios
    4175     | Devoluciones en ventas                           | C
    417501   | Devoluciones de mercancías
    41750101 | Devoluciones de víveres y abarrotes
    41750102 | Devoluciones de bebidas y licores
    41750103 | Devoluciones de aseo y hogar
    41750104 | Devoluciones de ferretería
    41750105 | Devoluciones de papelería
    41750106 | Devoluciones de productos frescos
    42       | NO OPERACIONALES
    4210     | Financieros                                      | TC
    421005   | Intereses
    421020   | Diferencia en cambio
    421040   | Descuentos comerciales condicionados
    4250     | Recuperaciones                                   | C
    425050   | Reintegro de otros costos y gastos
    4295     | Diversos                                         | C
    429505   | Aprovechamientos
    429553   | Sobrantes de caja
    429581   | Ajuste al peso
    5        | GASTOS
    51       | OPERACIONALES DE ADMINISTRACIÓN
    5105     | Gastos de personal                               | TC
    510506   | Sueldos
    510527   | Auxilio de transporte
    510530   | Cesantías
    510539   | Vacaciones
    510568   | Aportes a administradoras de riesgos laborales
    5110     | Honorarios                                       | TC
    511025   | Asesoría jurídica
    511030   | Asesoría financiera
    5115     | Impuestos                                        | TC
    511505   | Industria y comercio
    5120     | Arrendamientos                                   | TC
    512010   | Construcciones y edificaciones
    5135     | Servicios                                        | TC
    513525   | Acueducto y alcantarillado
    513530   | Energía eléctrica
    513535   | Teléfono
    5160     | Depreciaciones                                   | C
    516005   | Construcciones y edificaciones
    516015   | Equipo de oficina
    516020   | Equipo de computación y comunicación
    5195     | Diversos                                         | TC
    519530   | Útiles, papelería y fotocopias
    519595   | Otros
    52       | OPERACIONALES DE VENTAS
    5205     | Gastos de personal                               | TC
    520506   | Sueldos
    520518   | Comisiones
    5235     | Servicios                                        | TC
    523550   | Transportes, fletes y acarreos
    523560   | Publicidad, propaganda y promoción
    5260     | Depreciaciones                                   | C
    526010   | Maquinaria y equipo
    526035   | Flota y equipo de transporte
    5295     | Diversos                                         | C
    529505   | Comisiones
    529565   | Muestras y obsequios
    5299     | Provisiones                                      | C
    529910   | Deudores
    529915   | Propiedades, planta y equipo
    53       | NO OPERACIONALES
    5305     | Financieros                                      | TC
    530505   | Gastos bancarios
    530515   | Comisiones
    530520   | Intereses
    530525   | Diferencia en cambio
    530535   | Descuentos comerciales condicionados
    5395     | Gastos diversos                                  | C
    539520   | Multas, sanciones y litigios
    539595   | Ajuste al peso
    54       | IMPUESTO DE RENTA Y COMPLEMENTARIOS
    5405     | Impuesto de renta y complementarios
    540505   | Impuesto de renta y complementarios
    6        | COSTOS DE VENTAS
    61       | COSTO DE VENTAS Y DE PRESTACIÓN DE SERVICIOS
    6135     | Comercio al por mayor y al por menor             | C
    613501   | Costo de la mercancía vendida
    61350101 | Costo de víveres y abarrotes
    61350102 | Costo de bebidas y licores
    61350103 | Costo de aseo y hogar
    61350104 | Costo de ferretería
    61350105 | Costo de papelería
    61350106 | Costo de productos frescos
    62       | COMPRAS
    6205     | De mercancías                                    | C
    620501   | Compras de mercancías
    6225     | Devoluciones en compras                          | C
    622501   | Devoluciones de mercancías
');

insert into CUENTAS_DEMO (CODIGO, NOMBRE, MARCAS, PORCENTAJE, BASE)
select CODIGO || '01', NOMBRE, MARCAS, PORCENTAJE, BASE from CUENTAS_DEMO S
where char_length(CODIGO) = 6 and not exists (select * from CUENTAS_DEMO A where A.CODIGO starting with S.CODIGO || '0'
    or A.CODIGO starting with S.CODIGO || '1' or A.CODIGO starting with S.CODIGO || '9');

update CUENTAS_DEMO C set MARCAS = (select M.MARCAS from CUENTAS_DEMO M where M.CODIGO = left(C.CODIGO, 4))
where char_length(CODIGO) > 4 and MARCAS = '';

insert into CUENTAS (CUEN_COD, CUEN_NOM, CUEN_ACTIVA, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_TIPO, CUEN_BASEMIN,
    CUEN_PORC, CUEN_AFECTABLE, CUEN_EQNIIF)
select CODIGO, NOMBRE, 'S', iif(position('T', MARCAS) > 0, 'S', 'N'), iif(position('C', MARCAS) > 0, 'S', 'N'),
    iif(position('R', MARCAS) > 0, 'S', 'N'),
    case when position('K', MARCAS) > 0 then 'C' when position('A', MARCAS) > 0 then 'A'
        when position('I', MARCAS) > 0 then 'I' else 'N' end,
    coalesce(BASE, 0), coalesce(PORCENTAJE, 0), iif(char_length(CODIGO) = 8, 'S', 'N'), left(CODIGO, 6)
from CUENTAS_DEMO;

-- The NIIF chart ends at six digits, and so does the official one.
insert into CUENTAS_NIIF (CUEN_COD, CUEN_NOM, CUEN_ACTIVA, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_TIPO, CUEN_BASEMIN,
    CUEN_PORC, CUEN_AFECTABLE)
select CUEN_COD, CUEN_NOM, 'S', CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_TIPO, CUEN_BASEMIN, CUEN_PORC,
    iif(char_length(CUEN_COD) = 6, 'S', 'N')
from CUENTAS where char_length(CUEN_COD) <= 6;

insert into PUC (TIPU_COD, PUC_COD, PUC_NOM, PUC_TERC, PUC_RETEN, PUC_AJDB)
select 1, CUEN_COD, CUEN_NOM, CUEN_TERCERO, CUEN_RETENCION, 'S' from CUENTAS where char_length(CUEN_COD) <= 6;

insert into CONCEPTO_CONTABLE (CONC_COD, CONC_NOMBRE) select C1, C2 from FILAS('
    0001 | Ventas
    0002 | Recaudos
    0003 | Compras
    0004 | Gastos
    0005 | Ajustes
');

insert into PROYECTOS (PROY_COD, PROY_NOM) values ('0001', 'Operación comercial');
insert into PROYECTOS (PROY_COD, PROY_NOM) values ('0002', 'Licitaciones');

insert into CENTROS (PROY_COD, CENT_COD, CENT_NOM) select C1, C2, C3 from FILAS('
    0001 | 0001 | Ventas al por mayor
    0001 | 0002 | Mostrador
    0001 | 0003 | Administración
    0002 | 0001 | Suministros a entidades
');

insert into SUBCENTROS (PROY_COD, CENT_COD, SUBC_COD, SUBC_NOM, SUCU_ID, SUBC_DIST, SUBC_ACTIVO)
select PROY_COD, CENT_COD, C1, C2, C3, 'N', 'S' from CENTROS cross join FILAS('
    0001 | Bogotá   | 1
    0002 | Medellín | 2
');

insert into TIPO_COMPROBANTE (TICO_COD, TICO_NOM) select C1, C2 from FILAS('
    FV | Facturas de venta
    RV | Remisiones de venta
    DV | Devoluciones en ventas
    RC | Recibos de caja
    CE | Comprobantes de egreso
    BC | Movimientos de bancos
    IN | Movimientos de inventario
    FP | Facturas de proveedores
    NC | Notas a clientes
    NP | Notas a proveedores
    OP | Operación de puntos de venta
    CD | Comprobantes de diario
    AF | Activos fijos
');

-- one accounting prefix for each branch
insert into PREFIJOS_CONTA (TICO_COD, PRCO_PREF, PREF_NUMERO, PRCO_AUTO)
select TICO_COD, C1, '000001', 'S' from TIPO_COMPROBANTE cross join FILAS('
    0001
    0002
');

insert into BANCOS (BANC_COD, BANC_NOMBRE) select C1, C2 from FILAS('
     1 | Banco de la Sabana
     2 | Banco del Litoral
     3 | Banco Cafetero Andino
     4 | Cooperativa El Roble
');

insert into CUENTAS_BANCO (CUBA_COD, CUBA_CODCTA, BANC_COD, CUBA_NUMERO, CUBA_CUENTA) select C1, C2, C3, C4, C5 from FILAS('
    1 | 001 | 1 | 041-558120-07 | 11100501
    2 | 002 | 2 | 7720-0145-93  | 11100502
');

insert into FORMAS_PAGO (FOPA_ID, FOPA_NOM, FOPA_CTACONTA, FOPA_CTANIIF, FOPA_CONSIGNA, FOPA_TARJETA, FOPA_CARTERA,
    FOPA_ACTIVA, FOPA_CTABCO, FOPA_PREFBCO)
select C1, C2, C3, left(C3, 6), C4, C5, C6, C7, C8, iif(C8 is null, null, '0000') from FILAS('
    1 | Efectivo               | 11050501 | N | N | N | S
    2 | Cheque                 | 11050510 | N | N | N | S
    3 | Tarjeta débito         | 11050511 | N | S | N | S | 001
    4 | Tarjeta crédito        | 11050511 | N | S | N | S | 001
    5 | Transferencia bancaria | 11100501 | S | N | N | S | 001
    6 | Bono de pago           | 28051001 | N | N | N | S
    7 | Billetera móvil        | 11100502 | S | N | N | S | 002
    8 | Cruce con cartera      | 13050501 | N | N | S | S
    9 | Vale de compra         | 28051001 | N | N | N | N
');

commit;
drop table CUENTAS_DEMO;
