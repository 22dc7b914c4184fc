-- The vouchers of the year's invoices and receipts, as if each had been posted when it was stored.

insert into COMPROBANTE_ENCABEZADO (ENCO_TIPOREF, ENCO_IDREF, TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA, ENCO_CONCEPTO, ENCO_REFER,
    TERC_NIT, ENCO_NOMTERC, ENCO_MONTO, ENCO_REPNIIF, ENCO_USUARIO)
select TYPE, ID, P.TICO_COD, '0001', lpad(row_number() over (partition by P.TICO_COD order by ID), 6, '0'), replace(DATED, '-', ''),
    NOTE || D.PREF_PRE || NUMBER, D.PREF_PRE || right(NUMBER, 6), NIT, TERC_NOM, AMOUNT, 'S', 'SUPERVISOR'
from (
    select 31 TYPE, FACT_ID ID, PREF_PRE, FACT_NUMERO NUMBER, FACT_FECHA DATED, 'Factura ' NOTE, TERC_NIT NIT, FACT_TOTAL AMOUNT
        from FACTURAS where FACT_ANULADO = 'N' and FACT_ID > 0
    union all
    select 61, RECA_ID, PREF_PRE, RECA_NUMERO, RECA_FECHA, 'Recibo ', TERC_NIT, RECA_MONTO
        from RECIBOS_CAJA where RECA_ANULADO = 'N' and RECA_ID > 0
) D join PREFIJOS P on P.TIDO_COD = TYPE and P.PREF_PRE = D.PREF_PRE left join TERCEROS on TERC_NIT = NIT;
commit;

create global temporary table ASIENTOS_DEMO (ENCO_CONSEC integer, CUENTA varchar(20), NIT varchar(20), VALOR numeric(18,2))
    on commit preserve rows;
commit;

-- what is owed and paid, what the customer withholds, what was sold and what it cost
insert into ASIENTOS_DEMO
select ENCO_CONSEC, '13050501', TERC_NIT, MVCL_VALOR from COMPROBANTE_ENCABEZADO
    join (select MVCL_TIPOREF, MVCL_IDREF, sum(MVCL_VALOR) MVCL_VALOR from MOVIMIENTO_CLIENTES where MVCL_ANULADO = 'N' group by 1, 2)
    on MVCL_TIPOREF = ENCO_TIPOREF and MVCL_IDREF = ENCO_IDREF;
insert into ASIENTOS_DEMO
select ENCO_CONSEC, FOPA_CTACONTA, null, sum(RCPA_MONTO) from COMPROBANTE_ENCABEZADO join RECIBOS_CAJA_PAGO on RECA_ID = ENCO_IDREF
    join FORMAS_PAGO using (FOPA_ID) where ENCO_TIPOREF = 61 group by 1, 2;
insert into ASIENTOS_DEMO
select ENCO_CONSEC, ACCOUNT, TERC_NIT, AMOUNT from (
    select ENCO_CONSEC, '13551501' ACCOUNT, F.TERC_NIT, FACT_RTFTEMONTO AMOUNT from COMPROBANTE_ENCABEZADO join FACTURAS F on FACT_ID = ENCO_IDREF
        where ENCO_TIPOREF = 31
    union all
    select ENCO_CONSEC, '13551801', F.TERC_NIT, FACT_RTICAMONTO from COMPROBANTE_ENCABEZADO join FACTURAS F on FACT_ID = ENCO_IDREF
        where ENCO_TIPOREF = 31) where AMOUNT <> 0;
insert into ASIENTOS_DEMO
select ENCO_CONSEC, coalesce(nullif(COAR_CTAVNT, ''), '41350101'), null, -sum(FADE_TOTAL - coalesce(FADE_IVAMONTO, 0))
    from COMPROBANTE_ENCABEZADO join FACTURAS_DETALLE on FACT_ID = ENCO_IDREF left join CONTABIL_ARTICULO using (ARTI_COD)
    where ENCO_TIPOREF = 31 group by 1, 2;
insert into ASIENTOS_DEMO
select ENCO_CONSEC, '24080501', null, -FACT_IVAMONTO from COMPROBANTE_ENCABEZADO join FACTURAS on FACT_ID = ENCO_IDREF
    where ENCO_TIPOREF = 31 and FACT_IVAMONTO <> 0;
insert into ASIENTOS_DEMO
select ENCO_CONSEC, iif(SIDE = 1, coalesce(nullif(COAR_CTACOS, ''), '61350101'), coalesce(nullif(COAR_CTAINV, ''), '14350101')), null,
    -SIDE * sum(round(MVAR_CANT * MVAR_COSTO, 2))
    from COMPROBANTE_ENCABEZADO join MOVIMIENTO_ARTICULO on MVAR_TIPODOC = ENCO_TIPOREF and MVAR_IDREF = ENCO_IDREF and MVAR_ANULADO = 'N'
    left join CONTABIL_ARTICULO using (ARTI_COD) cross join (select 1 SIDE from RDB$DATABASE union all select -1 from RDB$DATABASE)
    where ENCO_TIPOREF = 31 group by ENCO_CONSEC, 2, SIDE having sum(round(MVAR_CANT * MVAR_COSTO, 2)) <> 0;
-- the foot: discounts, freight and what was rounded
insert into ASIENTOS_DEMO
select ENCO_CONSEC, iif(sum(VALOR) > 0, '41450501', '53053501'), null, -sum(VALOR) from ASIENTOS_DEMO group by 1 having sum(VALOR) <> 0;
commit;

insert into COMPROBANTE_DETALLE (ENCO_CONSEC, CODE_ITEM, CUEN_COD, TERC_NIT, CODE_CONCEPTO, CODE_REFER, CODE_DEBITO, CODE_CREDITO)
select A.ENCO_CONSEC, row_number() over (partition by A.ENCO_CONSEC order by CUENTA), CUENTA, NIT, ENCO_CONCEPTO, ENCO_REFER,
    maxvalue(VALOR, 0), maxvalue(-VALOR, 0) from ASIENTOS_DEMO A join COMPROBANTE_ENCABEZADO E on E.ENCO_CONSEC = A.ENCO_CONSEC;
commit;
insert into COMPROBANTE_DETALLE_NIIF (ENCO_CONSEC, CODE_ITEM, CUEN_COD, TERC_NIT, CODE_CONCEPTO, CODE_REFER, CODE_DEBITO, CODE_CREDITO)
select A.ENCO_CONSEC, row_number() over (partition by A.ENCO_CONSEC order by CUENTA), CUENTA, NIT, ENCO_CONCEPTO, ENCO_REFER,
    maxvalue(VALOR, 0), maxvalue(-VALOR, 0)
from (select ENCO_CONSEC, left(CUENTA, 6) CUENTA, NIT, sum(VALOR) VALOR from ASIENTOS_DEMO group by 1, 2, 3 having sum(VALOR) <> 0) A
    join COMPROBANTE_ENCABEZADO E on E.ENCO_CONSEC = A.ENCO_CONSEC;
commit;

update PREFIJOS_CONTA P set PREF_NUMERO = coalesce(lpad((select cast(max(ENCO_NUMERO) as integer) from COMPROBANTE_ENCABEZADO E
    where E.TICO_COD = P.TICO_COD and E.PRCO_PREF = P.PRCO_PREF) + 1, 6, '0'), PREF_NUMERO);
commit;
drop table ASIENTOS_DEMO;
commit;
