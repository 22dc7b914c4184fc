-- How documents become vouchers. A article, C customer, J cash box, P point of sale, K the account given, N none.

insert into INTERFAZ_VENTAS (INVE_ID, INVE_NOMBRE, TIDO_COD, PREF_PRE, TICO_COD, PRCO_PRE, INVE_CARTERA, INVE_CONFIRMAR,
    INVE_CENTRO, INVE_RTCREE, INVE_VENTAS, INVE_IVA, INVE_CONSUMO, INVE_RTFTE, INVE_RTIVA, INVE_RTICA, INVE_INVEN, INVE_COSTO,
    INVE_CTADTO, INVE_CTAEXTRA, INVE_CTADTOIVA, INVE_CTAADIC, INVE_USUARIO)
select FILA, C1, C2, C3, C4, C5, C6, C7, 'P', 'N', 'A', 'A', 'A', 'C', 'C', 'C', 'A', 'A', '53053501', '41450501', '24089001',
    '41350190', 'SUPERVISOR'
from FILAS('
    Facturas a crédito Bogotá   | 31  | FB   | FV | 0001 | C | N
    Facturas de mostrador       | 31  | FC   | FV | 0001 | J | N
    Facturas Medellín           | 31  | FM   | FV | 0002 | C | S
    Devoluciones Bogotá         | 33  | DB   | DV | 0001 | C | N
    Devoluciones de mostrador   | 33  | DC   | DV | 0001 | J | N
    Devoluciones Medellín       | 33  | DM   | DV | 0002 | C | S
');

-- The company withholds the CREE from itself: the same part of each sale on both sides, and back when goods come back.
insert into INTERFAZ_VENTAS_CTAS (INVE_ID, INVC_ITEM, INVC_CUENTA, INVC_BASE, INVC_VALOR, INVC_PORC, INVC_DB, INVC_CN)
select INVE_ID, FILA, C1, 'SUBTOTAL', 0, 0.4, iif(TIDO_COD = 31, C2, C3), 'N' from INTERFAZ_VENTAS cross join FILAS('
    13551901 | S | N
    23690101 | N | S
') where TIDO_COD in (31, 33);

-- Documents that only move goods: inventory against cost, samples against an expense.
insert into INTERFAZ_VENTAS (INVE_ID, INVE_NOMBRE, TIDO_COD, PREF_PRE, TICO_COD, PRCO_PRE, INVE_CENTRO, INVE_VENTAS, INVE_IVA,
    INVE_CONSUMO, INVE_RTFTE, INVE_RTIVA, INVE_RTICA, INVE_RTCREE, INVE_CARTERA, INVE_INVEN, INVE_COSTO, INVE_CTACOSTOS,
    INVE_USUARIO)
select FILA + 6, C1, C2, C3, C4, C5, 'P', 'N', 'N', 'N', 'N', 'N', 'N', 'N', 'N', 'A', C6, C7, 'SUPERVISOR' from FILAS('
    Remisiones Bogotá           | 32  | RB   | RV | 0001 | A |
    Remisiones Medellín         | 32  | RM   | RV | 0002 | A |
    Muestras a vendedores       | 48  | 0000 | IN | 0001 | K | 52956501
    Muestras a clientes         | 49  | 0000 | IN | 0001 | K | 52956501
    Redención de puntos         | 81  | 0000 | IN | 0001 | K | 52956501
    Inicio de operación         | 301 | 0000 | OP | 0001 | A |
    Cierre de operación         | 303 | 0000 | OP | 0001 | A |
    Reabastecimiento            | 304 | 0000 | OP | 0001 | A |
');

-- What a point is worth: 5 pesos.
insert into INTERFAZ_VENTAS_CTAS (INVE_ID, INVC_ITEM, INVC_CUENTA, INVC_BASE, INVC_VALOR, INVC_PORC, INVC_DB, INVC_CN)
select INVE_ID, FILA, C1, 'SUBTOTAL', 0, 500, C2, 'N' from INTERFAZ_VENTAS cross join FILAS('
    52956501 | S
    23359501 | N
') where TIDO_COD = 81;

-- The other book takes the same letters, with the constant accounts of its own chart.
insert into INTERFAZ_VENTAS_NIIF (INVE_ID, INVE_VENTAS, INVE_IVA, INVE_CONSUMO, INVE_RTFTE, INVE_RTICA, INVE_RTCREE,
    INVE_RTIVA, INVE_CARTERA, INVE_INVEN, INVE_COSTO, INVE_CTACOSTOS, INVE_CTADTO, INVE_CTAEXTRA, INVE_CTADTOIVA,
    INVE_CTAADIC)
select INVE_ID, INVE_VENTAS, INVE_IVA, INVE_CONSUMO, INVE_RTFTE, INVE_RTICA, INVE_RTCREE, INVE_RTIVA, INVE_CARTERA, INVE_INVEN,
    INVE_COSTO, left(INVE_CTACOSTOS, 6), left(INVE_CTADTO, 6), left(INVE_CTAEXTRA, 6), left(INVE_CTADTOIVA, 6), left(INVE_CTAADIC,
    6)
from INTERFAZ_VENTAS;

insert into INTERFAZ_CAJA (INCJ_ID, INCJ_NOMBRE, TIDO_COD, PREF_PRE) select FILA, C1, C2, C3 from FILAS('
    Recibos de caja Bogotá   | 61 | JB
    Recibos de mostrador     | 61 | JC
    Recibos de caja Medellín | 61 | JM
    Egresos                  | 62 | 0000
    Consignación de tarjetas | 64 | 0000
');
insert into INTERFAZ_BANCOS (INBC_ID, INBC_NOMBRE, TIDO_COD, PREF_PRE, CUBA_COD)
select CUBA_COD, 'Consignaciones ' || CUBA_NUMERO, 71, '0000', CUBA_COD from CUENTAS_BANCO;
