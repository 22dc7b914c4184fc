-- Branches, warehouses, cash boxes and points of sale, and the numbering of every document.

insert into SUCURSALES (SUCU_ID, SUCU_NOMBRE, SUCU_DIRECCION, SUCU_TELEFONOS) select C1, C2, C3, C4 from FILAS('
    1 | Bogotá   | Carrera 41 No. 17-68 | (601) 555 0141
    2 | Medellín | Calle 29 No. 52-115  | (604) 555 0163
');

insert into BODEGA (BODE_COD, BODE_NOM, SUCU_ID, BODE_LOTES, BODE_FACTURA, BODE_PROY, BODE_CENTRO, BODE_ID)
select C1, C2, C3, C4, C5, '0001', C6, 0 from FILAS('
    01 | Principal Bogotá     | 1 | S | S | 0001
    02 | Mostrador Bogotá     | 1 | N | S | 0002
    03 | Principal Medellín   | 2 | S | S | 0001
    04 | Averías y vencidos   | 1 | N | N | 0001
');

insert into CAJAS (CAJA_ID, CAJA_NOMBRE, CAJA_CUENTA, CAJA_RESP, SUCU_ID, CAJA_ACTIVA, CAJA_FPBCO)
select C1, C2, C3, C4, C5, 'S', '01' from FILAS('
    1 | Caja general Bogotá | 11050501 | Marta Lucía Arbeláez    | 1
    2 | Caja mostrador      | 11050502 | Julián Ospina Duarte    | 1
    3 | Caja Medellín       | 11050503 | Andrés Felipe Zuluaga   | 2
');

-- type, prefix, prices include VAT, voucher type, branch (0 = all).
insert into PREFIJOS (TIDO_COD, PREF_PRE, PREF_IVAINC, TICO_COD, SUCU_ID, PREF_ACTUAL, PREF_PROY, PREF_CENTRO, PREF_SUBC,
    PREF_DEC1818)
select C1, C2, C3, C4, C5, trim(iif(C1 = '31', '00000001', '000001')), '0001', iif(C2 = 'FC', '0002', '0001'),
    iif(C5 = '2', '0002', '0001'), 'N'
from FILAS('
    31 | FB | N | FV | 1
    31 | FC | S | FV | 1
    31 | FM | N | FV | 2
    32 | RB | N | RV | 1
    32 | RM | N | RV | 2
    33 | DB | N | DV | 1
    33 | DC | S | DV | 1
    33 | DM | N | DV | 2
    34 | PB | N |    | 1
    34 | PM | N |    | 2
    35 | CB | N |    | 1
    35 | CM | N |    | 2
    37 | TB | N |    | 1
    37 | TM | N |    | 2
    61 | JB | N | RC | 1
    61 | JC | N | RC | 1
    61 | JM | N | RC | 2
');

-- Every other document has the one prefix 0000.
insert into PREFIJOS (TIDO_COD, PREF_PRE, PREF_ACTUAL, PREF_IVAINC, TICO_COD, SUCU_ID, PREF_PROY, PREF_CENTRO, PREF_SUBC)
select TIDO_COD, '0000', '000001', 'N',
    decode(TIDO_MODULO, 'INVENTARIO', 'IN', 'COMPRAS', 'FP', 'CARTERA', 'NC', 'CXPAGAR', 'NP', 'CAJA', 'CE', 'BANCOS', 'BC'),
    0, '0001', '0001', '0001'
from TIPO_DOCUMENTO T
where TIDO_MODULO not in ('MAESTROS', 'SISTEMA', 'NOMINA')
    and not exists (select * from PREFIJOS P where P.TIDO_COD = T.TIDO_COD);

insert into PREFIJOS_USUARIO (TIDO_COD, PREF_PRE, USER_COD)
select P.TIDO_COD, P.PREF_PRE, C1 from PREFIJOS P, FILAS('
    SUPERVISOR | 0
    CAJERO     | 1
    VENDEDOR1  | 1
    VENDEDOR2  | 2
') where C2 = '0' or P.SUCU_ID in (0, C2);

-- The resolution in force began a year ago; the one before has run out.
insert into AUTORIZACIONES (TIDO_COD, PREF_PRE, AUTO_NUMERO, AUTO_FECHA, AUTO_VENCE, AUTO_INICIAL, AUTO_FINAL, AUTO_ITEMS,
    AUTO_PREFRDC, AUTO_CONTADO, AUTO_ESPOS, AUTO_NITCONTADO, AUTO_USRAVISO, AUTO_AVISAR)
select 31, C1, C2, current_date + cast(C3 as integer), current_date + cast(C4 as integer), '00000001', C5, C6,
    C7, C8, C9, '222222222222', 'SUPERVISOR', 200
from FILAS('
    FB | 18764000012071 | -1110 | -381 | 00000500 | 30 | JB | N | N
    FB | 18764000045310 | -380  | 350  | 00500000 | 60 | JB | N | N
    FC | 18764000045311 | -380  | 350  | 00500000 | 60 | JC | S | S
    FM | 18764000045312 | -380  | 350  | 00500000 | 60 | JM | N | N
');

insert into REVISION (REVI_FECHA) values (current_date);
