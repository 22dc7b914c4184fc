-- Points of sale, sellers and collectors, and the districts and zones they visit.

insert into GRUPO_VENDEDOR (GRVR_COD, GRVE_NOM, GRVE_GRUPO) select C1, C2, C3 from FILAS('
    1 | Preventa   | Externos
    2 | Mostrador  | Internos
');

insert into PUNTO_VENTA (PTVT_ID, PTVT_NOM, SUCU_ID, PTVT_ACTIVO, PREF_PRE, BODE_COD, CAJA_ID, PTVT_BALFACTOR, PTVT_MODPREC,
    PTVT_DEC2799, TERC_NIT, PTVT_RESP)
select C1, C2, C3, C4, C5, C6, C7, C8, C9, 'N', '222222222222', C10 from FILAS('
    1 | Ventas al por mayor | 1 | S | FB | 01 | 1 |       | S | Marta Lucía Arbeláez
    2 | Mostrador Bogotá    | 1 | S | FC | 02 | 2 | 0.001 | N | Julián Ospina Duarte
    3 | Medellín            | 2 | S | FM | 03 | 3 | 0.001 | S | Andrés Felipe Zuluaga
    4 | Puesto de feria     | 1 | N | FC | 02 | 2 |       | N | Julián Ospina Duarte
');

insert into VENDEDORES (VEND_COD, VEND_NOMBRE, VEND_NIT, VEND_CC, VEND_ESTADO, SUCU_ID, PTVT_ID, VEND_GRUPO, VEND_CONTADO,
    VEND_TELEFONOS, VEND_DIRECCION, VEND_EMAIL, VEND_AHORRO, VEND_AHORROMIN, VEND_SUBSIDIO, PROY_COD, CENT_COD)
select C1, C2, C3, C3, C4, C5, C6, C7, C8, '310 555 015' || C1, C9,
    'vendedor' || C1 || '@tresguayacanes.example', 0, 0, 0, '0001', iif(C7 = '2', '0002', '0001')
from FILAS('
    1 | Julián Ospina Duarte      | 79554120   | A | 1 | 2 | 2 | S | Calle 12 Sur No. 8-31
    2 | Claudia Patricia Rincón   | 52417885   | A | 1 | 1 | 1 | N | Carrera 68 No. 22-14
    3 | Óscar Iván Peñalosa       | 80112436   | A | 1 | 1 | 1 | N | Calle 145 No. 91-07
    4 | Diana Marcela Quiñones    | 1018445230 | A | 1 | 1 | 1 | N | Transversal 30 No. 5-62
    5 | Andrés Felipe Zuluaga     | 71785014   | A | 2 | 3 | 1 | N | Circular 4 No. 71-20
    6 | Luz Adriana Gaviria       | 43670192   | A | 2 | 3 | 1 | N | Calle 10 No. 43-55
    7 | Ventas de la casa         | 901482663  | A | 0 | 1 | 2 | N | Carrera 41 No. 17-68
    8 | Hernando Caballero        | 19243377   | I | 1 | 1 | 1 | N | Carrera 7 No. 32-19
');

insert into COMISIONES (VEND_COD, COMI_ID, COMI_INICIAL, COMI_FINAL, COMI_PORC)
select VEND_COD, C1, C2, C3, C4 from VENDEDORES cross join FILAS('
    1 | 0        | 20000000  | 1.0
    2 | 20000001 | 50000000  | 1.5
    3 | 50000001 | 999999999 | 2.0
') where VEND_GRUPO = 1;

insert into VENDEDOR_COMISION_SALARIO (VEND_COD, VCSA_ITEM, VCSA_DESDE, VCSA_HASTA, VCSA_SALARIO)
select VEND_COD, C1, C2, C3, C4 from VENDEDORES cross join FILAS('
    1 | 0        | 50000000  | 1300000
    2 | 50000001 | 999999999 | 1600000
') where VEND_GRUPO = 1;

insert into VENDEDOR_META (VEND_ID, VEME_FECHA, VEME_META, VEME_COMIPOR, VEME_COMIMONTO, VEME_COMIBASE)
select VEND_COD, current_date - extract(day from current_date) + 1, 30000000 + 2500000 * VEND_COD, 1, 0, 0
from VENDEDORES where VEND_ESTADO = 'A';

insert into COBRADORES (COBR_COD, COBR_NOM, COBR_ESTADO, SUCU_ID, COBR_TELEFONOS, COBR_CC)
select VEND_COD, VEND_NOMBRE, iif(VEND_ESTADO = 'A', 'S', 'N'), SUCU_ID, VEND_TELEFONOS, VEND_CC from VENDEDORES;

insert into COMISION_COBRO (COBR_COD, CMCB_ITEM, CMCB_DIASINI, CMCB_DIASFIN, CMCB_PORC)
select COBR_COD, C1, C2, C3, C4 from COBRADORES cross join FILAS('
    1 | 0  | 30  | 1
    2 | 31 | 60  | 0.5
    3 | 61 | 999 | 0
');

insert into ZONAS (ZONA_ID, ZONA_NOM, SUCU_ID, ZONA_CTAVENTAS, ZONA_CTACLIENTE, ZONA_CTARTFTE, ZONA_CTARIVA, ZONA_CTARICA,
    ZONA_CTAANTI, ZONA_CTAVTANIIF, ZONA_CTACLIENIIF, ZONA_CTARFTENIIF, ZONA_CTARIVANIIF, ZONA_CTARICANIIF, ZONA_CTAANTINIIF,
    ZONA_CENTRO, ZONA_BODEGA, ZONA_SUPERVISOR, ZONA_NOMSUPER, ZONA_COMV, ZONA_COMVG, ZONA_COMVR, ZONA_COMVRG, ZONA_COME,
    ZONA_COMEG, ZONA_COMER, ZONA_COMERG)
select C1, C2, C3, '41350101', C4, '13551501', '13551701', '13551801', '28050501', '413501', '130505', '135515', '135517',
    '135518', '280505', '0001', C5, C6, C7, 1.5, 1, 1, 0.5, 0.8, 0.5, 0.5, 0.3
from FILAS('
    001 | Bogotá centro y sur   | 1 | 13050501 | 01 | 80112436 | Óscar Iván Peñalosa
    002 | Bogotá norte          | 1 | 13050501 | 01 | 80112436 | Óscar Iván Peñalosa
    003 | Sabana y municipios   | 1 | 13050501 | 01 | 80112436 | Óscar Iván Peñalosa
    004 | Medellín y Aburrá     | 2 | 13050502 | 03 | 43670192 | Luz Adriana Gaviria
    005 | Nacional              | 0 | 13050501 | 01 | 80112436 | Óscar Iván Peñalosa
');

-- zone, district, name, discount, seller, then the days of visit, delivery and call: Monday 1, Tuesday 2 ... Sunday 64
insert into SUBZONA (SUBZ_COD, ZONA_ID, SUBZ_NOM, SUBZ_DTO, VEND_COD, COBR_COD, SUBZ_VISITA, SUBZ_ENTREGA, SUBZ_LLAMADA,
    SUBZ_FRANJA, SUBZ_SECCION, CRAS_ID, SUBZ_SUBC)
select C1, C2, C3, C4, C5, C5, C6, C7, C8, C9, C3, C5, iif(C2 = '004', '0002', '0001') from FILAS('
    01 | 001 | Centro             | 0   | 2 | 1  | 2  | 16 | Mañana
    02 | 001 | Sur                | 0   | 2 | 2  | 4  | 16 | Tarde
    03 | 001 | Occidente          | 0.5 | 3 | 4  | 8  | 1  | Mañana
    01 | 002 | Chapinero y Usaquén| 0   | 4 | 1  | 2  | 16 | Mañana
    02 | 002 | Suba y Engativá    | 0   | 4 | 8  | 16 | 4  | Tarde
    01 | 003 | Soacha             | 1   | 3 | 2  | 4  | 1  | Mañana
    02 | 003 | Sabana occidente   | 1   | 3 | 8  | 16 | 2  | Mañana
    03 | 003 | Sabana norte       | 1   | 4 | 16 | 32 | 8  | Mañana
    01 | 004 | Medellín           | 0   | 5 | 3  | 12 | 16 | Mañana
    02 | 004 | Sur del Aburrá     | 0.5 | 6 | 12 | 16 | 1  | Tarde
    01 | 005 | Otras ciudades     | 0   | 7 | 0  | 0  | 31 | Mañana
');

insert into VENDEDORES_ZONAS (VEND_COD, ZONA_ID, SUBZ_COD) select VEND_COD, ZONA_ID, SUBZ_COD from SUBZONA;

insert into ZONA_LEGALIZA (ZONA_ID, ZOLE_DIA, ZOLE_HORA)
select ZONA_ID, C1, C2 from ZONAS cross join FILAS('
    1 | 17:30
    2 | 17:30
    3 | 17:30
    4 | 17:30
    5 | 18:30
    6 | 14:00
');
