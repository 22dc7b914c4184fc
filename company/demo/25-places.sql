-- Countries, cities, districts and zones, currencies, and how customers and sellers are grouped.

insert into PAISES (PAIS_ID, PAIS_NOM) select C1, C2 from FILAS('
    169 | Colombia
    063 | Brasil
    097 | Canadá
    211 | Chile
    215 | China
    239 | Ecuador
    245 | España
    249 | Estados Unidos
    493 | México
    580 | Panamá
    589 | Perú
    850 | Venezuela
');

-- code, name, in use, freight as a percentage of the goods, smallest freight
insert into CIUDADES (CIUD_COD, CIUD_NOM, CIUD_ACTIVA, CIUD_FLETE, CIUD_FLEMIN) select C1, C2, C3, C4, C5 from FILAS('
    11001 | Bogotá D.C.   | S | 0   | 8000
    05001 | Medellín      | S | 0   | 8000
    05088 | Bello         | S | 1.5 | 12000
    05266 | Envigado      | S | 1.5 | 12000
    05360 | Itagüí        | S | 1.5 | 12000
    05615 | Rionegro      | S | 2   | 18000
    08001 | Barranquilla  | S | 4   | 35000
    13001 | Cartagena     | S | 4   | 35000
    15001 | Tunja         | S | 2.5 | 20000
    15238 | Duitama       | S | 2.5 | 22000
    17001 | Manizales     | S | 3   | 25000
    18001 | Florencia     | S | 4   | 38000
    19001 | Popayán       | S | 3.5 | 32000
    23001 | Montería      | S | 4   | 36000
    25126 | Cajicá        | S | 1.5 | 14000
    25175 | Chía          | S | 1.5 | 14000
    25269 | Facatativá    | S | 2   | 16000
    25286 | Funza         | S | 1.5 | 14000
    25290 | Fusagasugá    | S | 2   | 18000
    25430 | Madrid        | S | 1.5 | 14000
    25754 | Soacha        | S | 1   | 10000
    25899 | Zipaquirá     | S | 2   | 16000
    41001 | Neiva         | S | 3   | 28000
    47001 | Santa Marta   | S | 4   | 36000
    50001 | Villavicencio | S | 2.5 | 22000
    52001 | Pasto         | S | 4   | 38000
    54001 | Cúcuta        | S | 4   | 36000
    63001 | Armenia       | S | 3   | 25000
    66001 | Pereira       | S | 3   | 25000
    68001 | Bucaramanga   | S | 3   | 28000
    70001 | Sincelejo     | S | 4   | 36000
    73001 | Ibagué        | S | 2.5 | 22000
    76001 | Cali          | S | 3   | 28000
    76520 | Palmira       | S | 3   | 28000
    88001 | San Andrés    | N | 9   | 90000
    91001 | Leticia       | N | 9   | 95000
');

insert into BARRIOS (CIUD_COD, BARR_ID, BARR_NOMBRE) select C1, C2, C3 from FILAS('
    11001 | 1  | Puente Aranda
    11001 | 2  | Chapinero Alto
    11001 | 3  | Restrepo
    11001 | 4  | Fontibón Centro
    11001 | 5  | Engativá Pueblo
    11001 | 6  | Suba Rincón
    11001 | 7  | Kennedy Central
    11001 | 8  | Veinte de Julio
    11001 | 9  | Siete de Agosto
    11001 | 10 | Santa Isabel
    05001 | 1  | Laureles
    05001 | 2  | Belén
    05001 | 3  | Manrique
    05001 | 4  | Guayabal
    05001 | 5  | Aranjuez
    05360 | 1  | Santa María
    25754 | 1  | San Mateo
    25754 | 2  | Compartir
');

insert into TIPO_ID (TIID_COD, TIID_NOM, TIID_CODIGO) select C1, C2, C3 from FILAS('
    J | Persona jurídica (NIT)     | 31
    N | Persona natural (cédula)   | 13
    E | Cédula de extranjería      | 22
    P | Pasaporte                  | 41
    T | Tarjeta de identidad       | 12
');

insert into TIPOS_MONEDA (TIMO_COD, TIMO_NOMBRE) values (1, 'Dólar estadounidense');
insert into TIPOS_MONEDA (TIMO_COD, TIMO_NOMBRE) values (2, 'Euro');

-- The rate of each of the last thirty days and of today: it sways by a few pesos.
insert into TASA_CAMBIO_MONEDA (TACA_ID, TACA_FECHA, TIMO_COD, TACA_VALOR)
with recursive DIAS as (
    select 0 N from RDB$DATABASE union all select N + 1 from DIAS where N < 30
)
select N * 2 + TIMO_COD, current_date - N, TIMO_COD, decode(TIMO_COD, 1, 4015.25, 4390.80) + mod(N * 37, 23) * 2.35
from DIAS cross join TIPOS_MONEDA;

insert into CANAL (CANA_COD, CANA_NOM) select C1, C2 from FILAS('
    1 | Tradicional
    2 | Autoservicios
    3 | Institucional
    4 | Mostrador
');

insert into SUBCANAL (CANA_COD, SUBC_COD, SUBC_NOM, SUBC_DSCTO) select C1, C2, C3, C4 from FILAS('
    1 | 1 | Tiendas de barrio       | 0
    1 | 2 | Ferreterías             | 1
    1 | 3 | Papelerías              | 1
    1 | 4 | Panaderías y cafeterías | 0
    2 | 1 | Minimercados            | 1.5
    2 | 2 | Supermercados           | 3
    3 | 1 | Restaurantes y hoteles  | 1
    3 | 2 | Colegios y entidades    | 2
    4 | 1 | Consumidor final        | 0
');

insert into SECTOR (SECT_ID, SECT_NOMBRE) values ('01', 'Urbano');
insert into SECTOR (SECT_ID, SECT_NOMBRE) values ('02', 'Municipios');
insert into SUBSECTOR (SECT_ID, SSEC_ID, SSEC_NOMBRE) select C1, C2, C3 from FILAS('
    01 | 01 | Comercial
    01 | 02 | Residencial
    02 | 01 | Cabecera
');
insert into MICROSECTOR (SECT_ID, SSEC_ID, MSEC_ID, MSEC_NOMBRE) select C1, C2, C3, C4 from FILAS('
    01 | 01 | 01 | Centros comerciales
    01 | 01 | 02 | Plazas de mercado
    01 | 02 | 01 | Conjuntos
    02 | 01 | 01 | Plaza principal
');

insert into GRUPO_CARTERA (GRCA_COD, GRCA_NOMBRE, GRCA_DIAS, GRCA_CARTPOS) select C1, C2, C3, C4 from FILAS('
    1 | Contado       | 0  | S
    2 | Tenderos      | 15 | N
    3 | Autoservicios | 30 | N
    4 | Institucional | 45 | N
');

insert into DESCUENTOS (DCTO_ID, DCTO_NOMBRE, DCTO_PORCG, DCTO_GRUPO, DCTO_MARCA, DCTO_ZONA, DCTO_CANAL, DCTO_ARTINI,
    DCTO_ARTFIN)
select C1, C2, C3, C4, C5, C6, C7, '000000', '999999' from FILAS('
    1 | Sin descuento     | 0 | N | N | N | N
    2 | Cliente frecuente | 2 | N | N | N | N
    3 | Mayorista         | 3 | N | N | N | N
    4 | Zona y marca      | 0 | N | S | S | N
');

insert into TERMINOS_PAGO (TEPA_ID, TEPA_NOM, TEPA_OBS) select C1, C2, C3 from FILAS('
    1 | Contado                  | Pago contra entrega de la mercancía.
    2 | Crédito 15 días          | Pago a los 15 días de la fecha de la factura.
    3 | Crédito 30 días          | Pago a los 30 días de la fecha de la factura.
    4 | 50 % anticipo            | La mitad con el pedido y el saldo contra entrega.
');

insert into TERMINOS_ENTREGA (TEEN_ID, TEEN_NOM, TEEN_OBS) select C1, C2, C3 from FILAS('
    1 | Inmediata               | Entrega el mismo día para pedidos recibidos antes de las 10 a.m.
    2 | Dos días hábiles        | Entrega en bodega del cliente dentro de los dos días hábiles siguientes.
    3 | Recoge el cliente       | La mercancía se entrega en nuestra bodega con la factura cancelada.
');

insert into TERMINOS_COMERCIO_INT (TERM_COD, TERM_NOM, TERM_DESC) select C1, C2, C3 from FILAS('
    1 | EXW En fábrica            | El comprador recoge la mercancía y asume todos los gastos.
    2 | FOB Libre a bordo         | El vendedor entrega la mercancía a bordo del buque.
    3 | CIF Costo, seguro y flete | El vendedor paga flete y seguro hasta el puerto de destino.
    4 | DDP Entregada con derechos pagados | El vendedor asume todos los gastos hasta el destino.
');

insert into CONTACTOS_RELACION (CORE_ID, CORE_NOM, CORE_ACTIVO) select C1, C2, C3 from FILAS('
    1 | Propietario          | S
    2 | Compras              | S
    3 | Pagos                | S
    4 | Familiar             | S
    5 | Asistente            | N
');

insert into TRASPORTADORES (TRSP_ID, TRSP_NOMBRE) select C1, C2 from FILAS('
    1 | Vehículo propio
    2 | Transportes La Ceiba
    3 | Mensajería Colibrí
');
