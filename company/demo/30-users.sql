-- What each user of the program works with and may do. Their codes are also the names of database users.

-- Copies from other companies come as a user of their own, who doesn't work here.
grant PROGRAMA to user REPLICA;
commit;

insert into USUARIO (USER_COD, VEND_COD, PTVT_ID, SUCU_ID, CAJA_ID, USER_EMAIL, USER_TEL, USER_ANOCNT, USER_PERCNT)
select C1, C2, C3, C4, C5, C6, C7, extract(year from current_date), extract(month from current_date) - 1 from FILAS('
    SUPERVISOR |   |   |   |   | gerencia@tresguayacanes.example  | 300 555 0142
    CAJERO     | 1 | 2 | 1 | 2 | mostrador@tresguayacanes.example | 300 555 0143
    VENDEDOR1  | 2 | 1 | 1 |   | ventas1@tresguayacanes.example   | 300 555 0144
    VENDEDOR2  | 5 | 3 | 2 |   | ventas2@tresguayacanes.example   | 300 555 0145
');

-- module, options from and to, then who holds them beside the administrator: C the cashier, V the sellers
insert into ACCESO_USUARIO (USER_COD, ACUS_MODULO, ACUS_OPCION, ACUS_SI)
with recursive NUMEROS as (
    select 0 N from RDB$DATABASE union all select N + 1 from NUMEROS where N < 150
)
select U.USER_COD, C1, N, iif(U.USER_COD = 'SUPERVISOR' or position(left(U.USER_COD, 1), C4) > 0, 'S', 'N')
from FILAS('
    CAJA         |  12 |  12 |
    CAJA         |  20 |  20 | C
    CAJA         |  22 |  22 |
    CARTERA      |   0 |   0 | V
    CARTERA      |   3 |  10 |
    CARTERA      |  12 |  12 |
    CARTERA      |  60 |  61 |
    CARTERA      |  69 |  69 |
    CONTABILIDAD |   0 |   2 |
    CONTABILIDAD |  12 |  12 |
    CONTABILIDAD |  20 |  20 |
    CONTABILIDAD |  30 |  32 |
    CRM          |   0 |   0 | V
    CRM          |   2 |   2 |
    CRM          |   3 |   9 | V
    CRM          |  11 |  12 | V
    CRM          |  21 |  22 | V
    CRM          |  50 |  60 |
    FACTURACION  |   0 |   0 |
    FACTURACION  |   1 |   1 | CV
    FACTURACION  |   2 |   3 |
    FACTURACION  |   4 |   4 | CV
    FACTURACION  |   6 |   7 |
    FACTURACION  |  10 |  11 | CV
    FACTURACION  |  12 |  13 |
    FACTURACION  |  14 |  16 | V
    FACTURACION  |  17 |  19 |
    FACTURACION  |  20 |  21 | CV
    FACTURACION  |  22 |  22 |
    FACTURACION  |  23 |  23 | CV
    FACTURACION  |  24 |  24 | C
    FACTURACION  |  30 |  31 | CV
    FACTURACION  |  32 |  32 |
    FACTURACION  |  33 |  33 | CV
    FACTURACION  |  35 |  35 |
    FACTURACION  |  40 |  41 | C
    FACTURACION  |  42 |  42 |
    FACTURACION  |  43 |  43 | C
    FACTURACION  |  50 |  51 | CV
    FACTURACION  |  52 |  52 |
    FACTURACION  |  53 |  54 | V
    FACTURACION  |  60 |  61 | CV
    FACTURACION  |  62 |  62 |
    FACTURACION  |  63 |  63 | V
    FACTURACION  |  70 |  70 |
    FACTURACION  |  80 |  80 | CV
    FACTURACION  |  81 |  84 |
    FACTURACION  |  90 |  92 | V
    FACTURACION  |  93 |  94 |
    FACTURACION  | 100 | 107 |
    FACTURACION  | 110 | 111 | C
    FACTURACION  | 112 | 114 |
    FACTURACION  | 115 | 115 | C
    FACTURACION  | 120 | 130 |
    FACTURACION  | 131 | 131 | V
    FACTURACION  | 132 | 137 |
    FACTURACION  | 139 | 143 |
    FACTURACION  | 144 | 144 | V
    FACTURACION  | 145 | 145 |
    FACTURACION  | 146 | 146 | C
    FACTURACION  | 147 | 148 |
    INVENTARIO   |   0 |   6 |
    TRANSPORTE   |   0 |   0 |
') join NUMEROS on N between cast(C2 as integer) and cast(C3 as integer) cross join USUARIO U;
