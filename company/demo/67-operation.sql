-- A day's delivery in Medellín and one that was called off, the day of a cart, a raffle that is over, and prizes for points.

insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_RUTA, RUTE_VEHICULO, RUTE_CONDUCTOR, RUTE_NOMCOND, RUTE_AUXILIAR1,
    RUTE_ASEGURA, RUTE_HORA, RUTE_CONFIMADO, RUTE_CERRADO, RUTE_GASTOS, RUTE_BASEG, RUTE_BASEGR, RUTE_COMIVND, RUTE_COMIENT, RUTE_COMIVGR, RUTE_COMIEGR,
    RUTE_NOMVEND, RUTE_NOMENT, RUTE_USUARIO)
select C1, 'TM', '', current_date - 1, 5, 'TGA103', '71654209', TERC_NOM, '1013587442', '900702001', time '06:30', C2, C2, C3, C4, C5, 1.5, 1, 0.5, 0.25,
    'Venta directa', 'Luis Alfonso Restrepo', 'VENDEDOR2'
from FILAS('
    1 | S | 48500 | 2000000 | 800000
    2 | N | 0     | 0       | 0
') join TERCEROS on TERC_NIT = '71654209';

insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_RECID, RUTD_PREF, RUTD_NUMERO, RUTD_NIT, RUTD_NOMCLI, RUTD_VEND, RUTD_VALOR,
    RUTD_CAJAS, RUTD_FECENT, RUTD_ENTREGADO, RUTD_VRRECIBO, RUTD_VRDEV)
select 1, row_number() over (order by PREF_PRE desc, FACT_ID), FACT_ID, RECA_ID, PREF_PRE, FACT_NUMERO, TERC_NIT, FACT_NOMCLIENTE, VEND_COD, FACT_TOTAL,
    1 + mod(FACT_ID, 4), current_date - 1, 'S', coalesce(RCDE_ABONO, 0), 0
from (select first 45 * from FACTURAS where FACT_ANULADO = 'N' and FACT_FECHA not between current_date - 20 and current_date - 4
        and (PREF_PRE = 'FM' or FACT_FECHA between current_date - 80 and current_date - 65)
    order by PREF_PRE desc, FACT_ID)
left join RECIBOS_CAJA_DETALLE on RCDE_TIPODOC = 31 and RCDE_IDDOC = FACT_ID;
update RUTERO set RUTE_ANULADO = 'S' where RUTE_ID = 2;
insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_ANULADO, RUTD_PREF, RUTD_NUMERO, RUTD_NIT, RUTD_NOMCLI, RUTD_VEND, RUTD_VALOR,
    RUTD_CAJAS)
select 2, RUTD_ITEM, RUTD_FACTID, 'S', RUTD_PREF, RUTD_NUMERO, RUTD_NIT, RUTD_NOMCLI, RUTD_VEND, RUTD_VALOR, RUTD_CAJAS from RUTERO_DETALLE
    where RUTD_ITEM < 4;

-- what the seller owes: his sales less commission and subsidy, and all that he saves, took or lost
insert into ACTIVA_PTOVTA (PTVT_COD, ACPV_FECHA, ACPV_COCHE) values (2, current_date - 3, 'C-07');
insert into CIERRE_OPERDIA (CIOP_ID, CIOP_PREF, CIOP_NUMERO, CIOP_FECHA, PTVT_ID, VEND_COD, CIOP_VENTA, CIOP_IVA, CIOP_COMISION, CIOP_SUBSIDIO,
    CIOP_AHORRO, CIOP_DTOMENAJE, CIOP_DTOSURTIDO, CIOP_RTICAPORC, CIOP_RTICA, CIOP_ARRIENDO, CIOP_DESCUADRE, CIOP_OBSEQUIOS, CIOP_APAGAR,
    CIOP_ENTREGAR, CIOP_COMANDAINI, CIOP_COMANDAFIN, CIOP_OBS)
select FILA, '0000', '', current_date - 3, 2, 1, 420000, 79800, 63000, 10000, 15000, 4200, 6500, 9.66, 4057, 25000, 1300, 8000, 482857, 482857,
    1201, 1263, C1 from FILAS('
    Faltó un paquete de vasos.
    Repetido.
');
insert into CONTABILIZACION (CNTB_TIPOREF, CNTB_IDREF, CNTB_PREFREF, CNTB_NUMREF, CNTB_FECHA, CNTB_TIPOCOMP, CNTB_PREFCNT, CNTB_CONCEPTO, CNTB_REF)
select 303, CIOP_ID, CIOP_PREF, CIOP_NUMERO, replace(CIOP_FECHA, '-', ''), 'OP', '0001', 'Cierre de operación', CIOP_NUMERO from CIERRE_OPERDIA
    where CIOP_ID = 1;
insert into CONTABILIZACION_DET (CNTB_ID, CNDE_ITEM, CNDE_CUENTA, CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC, CNDE_DEBITOS, CNDE_CREDITOS)
select CNTB_ID, FILA, C1, iif(CUEN_TERCERO = 'S', '222222222222', null), iif(CUEN_CENTRO = 'S', '0001', null),
    iif(CUEN_CENTRO = 'S', '0002', null), iif(CUEN_CENTRO = 'S', '0001', null), CUEN_NOM, C2, C3
from FILAS('
    52051801 | 63000 | 0
    13809501 | 0     | 63000
') join CUENTAS on CUEN_COD = C1 join CONTABILIZACION on CNTB_TIPOREF = 303;
set term ^ ;
execute block as
declare ENTRIES integer;
declare PROBLEMS varchar(2000);
begin
    select CNTB_ID from CONTABILIZACION where CNTB_TIPOREF = 303 into ENTRIES;
    execute procedure CONTABILIZA_PENDIENTE(ENTRIES) returning_values PROBLEMS;
    if (PROBLEMS is not null) then exception RULE PROBLEMS;
end^
set term ; ^
update CIERRE_OPERDIA set CIOP_ANULADO = 'S' where CIOP_ID = 2;

insert into SORTEOS_CONFIGURACION (SORC_ID, SORC_PREF, SORC_PREMIO, SORC_TEXTO, SORC_FECINI, SORC_FECFIN, SORC_FECHA, SORC_TOTMIN)
    values (100, '0000', 'Una nevera de 300 litros', 'Presente esta boleta el día del sorteo, con su documento.', current_date - 150,
        current_date - 100, current_date - 95, 50000);
insert into SORTEO_FACTURA (SORT_PREF, SORT_NUMERO, SORT_MONTO, FACT_ID)
select '0000', '000' || (900 + FILA), FACT_TOTAL, FACT_ID from FILAS('
    a
    b
    c
') join FACTURAS on FACT_ID = (select min(FACT_ID) from FACTURAS where PREF_PRE = 'FM' and FACT_ANULADO = 'N');

insert into PUNTOS_CLIENTE (PTCL_NIT, PTCL_FECHA, PTCL_DB, PTCL_CR, PTCL_SALDO) values ('901579578', current_date - 30, 1000, 0, 0);
insert into PUNTOS_VENDEDOR (VEND_COD, PTVT_FECHA, PTVT_DB, PTVT_CR, PTVT_SALDO) values (3, current_date - 30, 900, 0, 0);
insert into PUNTOS_REDENCION (PTRE_ID, PREF_PRE, PTRE_NUMERO, PTRE_FECHA, PTRE_NIT, PTPR_COD, PTRE_PUNTOS)
select next value for ID_PUNTOS_REDENCION, '0000', C1, current_date - 20, '901579578', C2, C3 from FILAS('
    000901 | MOR | 600
    000902 | MUG | 150
');
insert into PUNTOS_VEND_REDENCION (PTVR_ID, PTVR_FECHA, PTVR_VEND, PTVR_PREMIO, PTVR_PUNTOS)
select next value for ID_PUNTOS_REDENCION, current_date - 20, 3, C1, C2 from FILAS('
    Día de descanso | 500
    Bono de almuerzo | 100
');
update PUNTOS_REDENCION set PTRE_ANULADO = 'S' where PTRE_NUMERO = '000902';
update PUNTOS_VEND_REDENCION set PTVR_ANULADO = 'S' where PTVR_NUMERO = '000002';
