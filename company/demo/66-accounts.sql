-- What customers and suppliers owe beside their invoices, and how it is paid: every paper of receivables, payables, cash boxes and
-- banks once valid and once annulled, some of them longer than a page.

update CUENTAS_BANCO set CUBA_TITULAR = 'Comercializadora Tres Guayacanes S.A.S.', CUBA_SUCURSAL = decode(CUBA_COD, 1, 'Zona Industrial', 'Chapinero');

set term ^ ;

-- The confirmed entries of a document: account | debit | credit | type and number of what they open | type and number of what they pay
create procedure ENTRIES_DEMO(TYPE integer, ID integer, NIT varchar(20), ROWSET varchar(8191) character set UTF8)
as
declare ENTRIES integer;
declare PROBLEMS varchar(2000);
begin
    insert into CONTABILIZACION (CNTB_TIPOREF, CNTB_IDREF, CNTB_PREFREF, CNTB_NUMREF, CNTB_FECHA, CNTB_TIPOCOMP, CNTB_PREFCNT,
        CNTB_CONCEPTO, CNTB_REF)
    select TIDO_COD, ID, PREFIJO, NUMERO, replace(FECHA, '-', ''), TICO_COD, '0001', TIDO_NOMLARGO || ' ' || NUMERO, NUMERO
        from LINKED_DOCUMENTS join TIPO_DOCUMENTO using (TIDO_COD)
        join PREFIJOS using (TIDO_COD) where TIDO_COD = :TYPE and ID = :ID and PREF_PRE = PREFIJO
    union all
    select 0, 0, '', '', replace(current_date - 90, '-', ''), 'CD', '0001', 'Saldos iniciales de proveedores', '' from RDB$DATABASE
        where :TYPE = 0
    returning CNTB_ID into ENTRIES;
    insert into CONTABILIZACION_DET (CNTB_ID, CNDE_ITEM, CNDE_CUENTA, CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC, CNDE_DEBITOS,
        CNDE_CREDITOS, CNDE_DOCTIPON, CNDE_DOCNUMERO, CNDE_DOCTIPOA, CNDE_DOCAPLICAR)
    select :ENTRIES, FILA, C1, iif(CUEN_TERCERO = 'S', :NIT, null), iif(CUEN_CENTRO = 'S', '0001', null), iif(CUEN_CENTRO = 'S', '0003', null),
        iif(CUEN_CENTRO = 'S', '0001', null), CUEN_NOM, coalesce(C2, 0), coalesce(C3, 0), C4, C5, C6, C7
    from FILAS(:ROWSET) join CUENTAS on CUEN_COD = C1;
    execute procedure CONTABILIZA_PENDIENTE(ENTRIES) returning_values PROBLEMS;
    if (PROBLEMS is not null) then exception RULE PROBLEMS;
end^

-- What a document adds to a receivable, or takes off it.
create procedure OWES_DEMO(TYPE integer, ID integer, NIT varchar(20), DATED date, OF_TYPE integer, OF_ID integer, AMOUNT numeric(18,2))
as
begin
    insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_VENCE, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, MVCL_VALOR)
        values (:NIT, :DATED, iif(:TYPE = :OF_TYPE, :DATED + 30, null), :TYPE, :ID, :OF_TYPE, :OF_ID, :AMOUNT);
end^

set term ; ^

-- ---- a refrigerator in sixty instalments, each with its debit note; then interest, in pesos and in dollars

insert into NOTAS_DEBITO_CLIENTES (NDCL_ID, PREF_PRE, NDCL_NUMERO, NDCL_FECHA, NDCL_TRM, TERC_NIT, NDCL_CONC, NDCL_BASE, NDCL_VENCE, COBR_COD,
    NDCL_SUCURSAL)
with recursive N as (select 1 I from RDB$DATABASE union all select I + 1 from N where I < 60)
select I, '0000', '', current_date - 80, 1, '901579578', 'Nevera exhibidora, cuota ' || I || ' de 60', 48500, current_date - 50, 6, '01' from N;

insert into NOTAS_DEBITO_CLIENTES (NDCL_ID, PREF_PRE, NDCL_NUMERO, NDCL_FECHA, NDCL_TRM, TERC_NIT, NDCL_CONC, NDCL_BASE, NDCL_IVAPORC,
    NDCL_IVAMONTO, NDCL_RTFTEPORC, NDCL_RTFTEMONTO, NDCL_RTIVAPORC, NDCL_RTIVAMONTO, NDCL_RTICAPORC, NDCL_RTICAMONTO, NDCL_DTOFECHA,
    NDCL_DTOFPORC, NDCL_DTOFMONTO, NDCL_VENCE, COBR_COD, NDCL_SUCURSAL, NDCL_OBS)
select C1, '0000', '', current_date - 20, C2, '901616610', C3, C4, 19, C5, 2.5, C6, 15, C7, 9.66, C8, current_date - 10, 5, C9,
    current_date + 10, 5, '01', 'Según acuerdo de pago firmado por el cliente.'
from FILAS('
    61 | 1       | Intereses de mora                | 200000 | 38000 | 5000  | 5700  | 1932 | 10000
    62 | 4112.35 | Intereses de mora, importaciones | 493482 | 93762 | 12337 | 14064 | 4767 | 24674
    63 | 1       | Intereses de mora                | 200000 | 38000 | 5000  | 5700  | 1932 | 10000
');

insert into NOTAS_CREDITO_CLIENTES (NCCL_ID, PREF_PRE, NCCL_NUMERO, NCCL_FECHA, NCCL_TRM, TERC_NIT, NCCL_CONC, NCCL_BASE, NCCL_IVAPORC,
    NCCL_IVAMONTO, NCCL_RTFTEPORC, NCCL_RTFTEMONTO, NCCL_APLICADO, COBR_COD, NCCL_SUCURSAL, NCCL_OBS)
select C1, '0000', '', current_date - 10, C2, '901616610', C3, C4, 19, C5, 2.5, C6, C7, 5, '01', 'Por pago antes de la fecha acordada.'
from FILAS('
    1 | 1       | Descuento por pronto pago           | 50000  | 9500  | 1250 | N.D.Clie 0000000061
    2 | 4112.35 | Descuento por pronto pago, dólares  | 123371 | 23440 | 3084 | N.D.Clie 0000000062
    3 | 1       | Descuento por pronto pago           | 50000  | 9500  | 1250 | N.D.Clie 0000000061
');

-- ---- what that customer has paid: in advance, and note by note; one receipt came from a collector on the road

insert into ANTICIPOS_CLIENTE (ANCL_ID, PREF_PRE, ANCL_NUMERO, TIDO_COD, TERC_NIT, ANCL_FECHA, ANCL_CONC, ANCL_BASE, ANCL_IVAPORC, ANCL_IVAMONTO,
    ANCL_RTFTEPORC, ANCL_RTFTEMONTO, COBR_COD, ANCL_SUCURSAL, VEND_COD, ANCL_TRM)
select next value for ID_ANTICIPOS_CLIENTE, '0000', '', 45, '901579578', current_date - 40, 'Anticipo de cuotas de la nevera', C1, 0, 0, 0, 0, 6, '01', 1, 1
from FILAS('
    2200000
    150000
');

set term ^ ;

execute block as
declare ADVANCE integer;
declare SECOND_ADVANCE integer;
declare ID integer;
declare NOTE integer;
declare N integer = 0;
begin
    select min(ANCL_ID), max(ANCL_ID) from ANTICIPOS_CLIENTE where TERC_NIT = '901579578' into ADVANCE, SECOND_ADVANCE;
    for select NDCL_ID, TERC_NIT, NDCL_FECHA, NDCL_BASE + coalesce(NDCL_IVAMONTO, 0) - coalesce(NDCL_RTFTEMONTO, 0) - coalesce(NDCL_RTIVAMONTO, 0)
            - coalesce(NDCL_RTICAMONTO, 0) AMOUNT from NOTAS_DEBITO_CLIENTES as cursor C
    do execute procedure OWES_DEMO(41, C.NDCL_ID, C.TERC_NIT, C.NDCL_FECHA, 41, C.NDCL_ID, C.AMOUNT);
    for select NCCL_ID, TERC_NIT, NCCL_FECHA, iif(NCCL_ID = 2, 62, 61) PAID, NCCL_BASE + NCCL_IVAMONTO - NCCL_RTFTEMONTO AMOUNT
        from NOTAS_CREDITO_CLIENTES as cursor D
    do execute procedure OWES_DEMO(42, D.NCCL_ID, D.TERC_NIT, D.NCCL_FECHA, 41, D.PAID, -D.AMOUNT);

    while (N < 4) do
    begin
        N = N + 1;
        execute procedure CAMBIE_ID_RECICAJA returning_values ID;
        insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, CAJA_ID, TIDO_COD, RECA_FECHA, RECA_CONC, RECA_MONTO, RECA_RTFTEMONTO,
            RECA_RTIVAMONTO, RECA_RTICAMONTO, RECA_RTCREEM, RECA_DTOF, RECA_EXEDENTE, TERC_NIT, RECA_NOMTERC, COBR_COD, RECA_USUARIO, RECA_TRM,
            RECA_FECAPL, RECA_OBS)
        select :ID, 'JB', '', 1, 61, current_date - 41 + :N, iif(:N < 3, 'Anticipo de cuotas', 'Cuotas de la nevera'),
            decode(:N, 1, 2200000, 2, 150000, 3, 628000, 97000), 0, 0, 0, 0, iif(:N = 3, 2500, 0), 0, TERC_NIT, TERC_NOM, 6, 'CAJERO', 1,
            current_date - 41 + :N, iif(:N = 3, 'Se concede descuento en la última cuota.', null)
        from TERCEROS where TERC_NIT = '901579578';
        if (N < 3) then
            insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_PREFIJO, RCDE_NUMERO, RCDE_SUCURSAL, RCDE_ABONO)
            select :ID, 1, 45, ANCL_ID, PREF_PRE, ANCL_NUMERO, '01', ANCL_BASE from ANTICIPOS_CLIENTE
                where ANCL_ID = iif(:N = 1, :ADVANCE, :SECOND_ADVANCE);
        else
            insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_PREFIJO, RCDE_NUMERO, RCDE_SUCURSAL, RCDE_ABONO,
                RCDE_DTOF)
            select :ID, row_number() over (order by NDCL_ID), 41, NDCL_ID, PREF_PRE, right(NDCL_NUMERO, 6), '01',
                NDCL_BASE - iif(NDCL_ID = 13, 2500, 0), iif(NDCL_ID = 13, 2500, 0)
            from NOTAS_DEBITO_CLIENTES where NDCL_ID between iif(:N = 3, 1, 14) and iif(:N = 3, 13, 15);
        insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_BANCO, RCPA_CUENTA, RCPA_NUMERO, RCPA_FECHA, RCPA_MONTO, RCPA_IVAMONTO)
        select :ID, 1, 1, null, null, null, RECA_FECHA, RECA_MONTO - iif(:N = 3, 228000, 0), 0 from RECIBOS_CAJA where RECA_ID = :ID
        union all
        select :ID, 2, 2, '02', '7720-3318-01', '004417', current_date - 38, 228000, 0 from RDB$DATABASE where :N = 3;
        if (N in (2, 4)) then update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID = :ID;
    end

    N = 0;
    while (N < 2) do
    begin
        N = N + 1;
        insert into RECIBO_PROVISIONAL (RCPR_ID, PREF_PRE, RCPR_NUMERO, RCPR_FECHA, TERC_NIT, CAJA_ID, COBR_COD, RCPR_CONC, RCPR_MONTO, RCPR_OBS)
            values (:N, '0000', '', current_date - 30, '901579578', 1, 6, 'Cuotas de la nevera', iif(:N = 1, 630500, 97000),
                'Recibido en el local del cliente.');
        insert into PAID_DOCUMENTS (TIDO_COD, ID, ITEM, TIPODOC, IDDOC, PREFIJO, NUMERO, SUCURSAL, ABONO)
        select 65, :N, row_number() over (order by NDCL_ID), 41, NDCL_ID, PREF_PRE, NDCL_NUMERO, '01', NDCL_BASE
            from NOTAS_DEBITO_CLIENTES where NDCL_ID between 14 and iif(:N = 1, 26, 15);
        insert into PAYMENTS (TIDO_COD, ID, ITEM, FOPA_ID, BANCO, CUENTA, NUMERO, FECHA, MONTO)
        select 65, :N, 1, 1, null, null, null, current_date - 30, iif(:N = 1, 430500, 97000) from RDB$DATABASE union all
        select 65, :N, 2, 2, '01', '041-220017-55', '110093', current_date - 30, 200000 from RDB$DATABASE where :N = 1;

        ID = next value for ID_APLICACION_CLIENTE;
        insert into APLICACION_CLIENTE (APCL_ID, PREF_PRE, APCL_NUMERO, APCL_FECHA, TERC_NIT, APCL_MONTO, APCL_USUARIO, APCL_CONC, APCL_OBS)
            values (:ID, '0000', '', current_date - 15, '901579578', iif(:N = 1, 2134000, 48500), 'CAJERO', 'Cuotas pagadas con el anticipo',
                iif(:N = 1, 'Quedan 66.000 pesos a favor del cliente.', 'La cuota ya estaba pagada.'));
        insert into APLICACION_CLIENTE_DETALLE (APCL_ID, ACDE_ITEM, ACDE_TIPODOC, ACDE_IDDOC, ACDE_ABONO)
        select :ID, 1, 45, :ADVANCE, iif(:N = 1, 2134000, 48500) from RDB$DATABASE union all
        select :ID, 1 + row_number() over (order by NDCL_ID), 41, NDCL_ID, NDCL_BASE from NOTAS_DEBITO_CLIENTES
            where NDCL_ID between iif(:N = 1, 17, 16) and iif(:N = 1, 60, 16);
        for select ACDE_TIPODOC, ACDE_IDDOC, ACDE_ABONO * iif(ACDE_TIPODOC = 45, 1, -1) AMOUNT from APLICACION_CLIENTE_DETALLE
            where APCL_ID = :ID as cursor A
        do execute procedure OWES_DEMO(43, ID, '901579578', current_date - 15, A.ACDE_TIPODOC, A.ACDE_IDDOC, A.AMOUNT);
        if (N = 2) then update APLICACION_CLIENTE set APCL_ANULADO = 'S' where APCL_ID = :ID;
    end
    update RECIBO_PROVISIONAL set RCPR_ANULADO = 'S' where RCPR_ID = 2;
    update ANTICIPOS_CLIENTE set ANCL_ANULADO = 'S' where ANCL_ID = :SECOND_ADVANCE;
end^

set term ; ^

-- ---- suppliers: 57 invoices from before the books were opened, and what came after them

insert into NOTAS_DEBITO_PROVEEDOR (NDPR_ID, PREF_PRE, NDPR_NUMERO, NDPR_FECHA, TERC_NIT, NDPR_CONC, NDPR_BASE, NDPR_IVAPORC, NDPR_IVAMONTO,
    NDPR_RTFTEPORC, NDPR_RTFTEMONTO, NDPR_RTICAPORC, NDPR_RTICAMONTO, NDPR_VENCE, NDPR_NUMPROV, NDPR_OBS)
select FILA, '0000', '', current_date - 30, '900701018', 'Fletes de mercancía', 300000, 19, 57000, 4, 12000, 4.14, 1242, current_date, C1,
    'Remesas del mes pasado.' from FILAS('
    FL-2218
    FL-2219
');
insert into NOTAS_CREDITO_PROVEEDOR (NCPR_ID, PREF_PRE, NCPR_NUMERO, NCPR_FECHA, TERC_NIT, NCPR_CONC, NCPR_BASE, NCPR_IVAPORC, NCPR_IVAMONTO,
    NCPR_RTFTEPORC, NCPR_RTFTEMONTO, NCPR_OBS)
select FILA, '0000', '', current_date - 25, '900701018', 'Descuento por volumen', C1, 19, C2, 2.5, C3, 'Compras del semestre.' from FILAS('
    1888412 | 358798 | 47210
    100000  | 19000  | 2500
');
insert into ANTICIPOS_PROVEEDOR (ANPR_ID, PREF_PRE, ANPR_NUMERO, ANPR_FECHA, TERC_NIT, ANPR_CONC, ANPR_BASE, ANPR_IVAPORC, ANPR_IVAMONTO,
    ANPR_RTFTEPORC, ANPR_RTFTEMONTO, ANPR_OBS)
select FILA, '0000', '', current_date - 12, '900701018', 'Anticipo de temporada escolar', C1, 0, 0, 2.5, C2, 'Orden de enero.' from FILAS('
    1500000 | 37500
    800000  | 20000
');
set term ^ ;

execute block as
declare OWED varchar(8000) character set UTF8;
declare ID integer;
declare N integer = 0;
begin
    with recursive N as (select 1 I from RDB$DATABASE union all select I + 1 from N where I < 57)
    select '37050501|' || sum(iif(I > 13, 50000, 80000 + I * 10000)) || ascii_char(10)
        || list('22050501|0|' || iif(I > 13, 50000, 80000 + I * 10000) || '|21|0000000' || (100 + I), ascii_char(10)) from N into OWED;
    execute procedure ENTRIES_DEMO(0, 0, '900701018', OWED);

    -- paid by cheque, given back to a customer by cheque and from the bank, and one in cash that was annulled
    while (N < 4) do
    begin
        N = N + 1;
        ID = next value for ID_EGRESOS;
        insert into EGRESOS (EGRE_ID, PREF_PRE, EGRE_NUMERO, EGRE_FECHA, TERC_NIT, CAJA_ID, EGRE_CONC, EGRE_MONTO, EGRE_USUARIO, EGRE_OBS)
            values (:ID, '0000', '', current_date - 9 + :N, iif(:N in (2, 3), '901579578', '900701018'), 1,
                iif(:N in (2, 3), 'Devolución de anticipo', 'Pago de facturas'), decode(:N, 1, 1943000, 2, 40000, 3, 26000, 100000), 'SUPERVISOR',
                iif(:N = 1, 'El descuento se acordó por correo.', null));
        insert into PAID_DOCUMENTS (TIDO_COD, ID, ITEM, TIPODOC, PREFIJO, NUMERO, NUMPRV, FECHA, ABONO, RTFTE, DTOF)
        with recursive N as (select 1 I from RDB$DATABASE union all select I + 1 from N where I < 13)
        select 62, :ID, I, 21, '0000', '000' || (100 + I), 'PB-' || (7730 + I), current_date - 100 + I,
            80000 + I * 10000 - decode(I, 12, 2000, 13, 5000, 0), iif(I = 13, 5000, 0), iif(I = 12, 2000, 0) from N where :N = 1
        union all
        select 62, :ID, 1, 51, PREF_PRE, right(NDPR_NUMERO, 6), NDPR_NUMPROV, NDPR_FECHA, 100000, 0, 0 from NOTAS_DEBITO_PROVEEDOR
            where NDPR_ID = 1 and :N = 4;
        if (N in (2, 3)) then
        begin
            insert into EGRESOS_CRUCEC (EGRE_ID, EGCC_ITEM, EGCC_TIPODOC, EGCC_IDDOC, EGCC_ABONO)
            select EGRE_ID, 1, 45, (select min(ANCL_ID) from ANTICIPOS_CLIENTE where TERC_NIT = '901579578'), EGRE_MONTO from EGRESOS
                where EGRE_ID = :ID;
            for select EGCC_IDDOC, EGCC_ABONO from EGRESOS_CRUCEC where EGRE_ID = :ID as cursor C
            do execute procedure OWES_DEMO(62, ID, '901579578', current_date - 9 + N, 45, C.EGCC_IDDOC, C.EGCC_ABONO);
        end
        insert into PAYMENTS (TIDO_COD, ID, ITEM, FOPA_ID, BANCO, CUENTA, NUMERO, FECHA, MONTO, BANKED, PREFIJO, CUBA_COD, PAYEE)
        select 62, :ID, 1, iif(:N = 3, 5, 2), '01', '041-558120-07', '00073' || :N, EGRE_FECHA, EGRE_MONTO, iif(:N = 3, 73, 72), '0000', 1, TERC_NOM
            from EGRESOS join TERCEROS using (TERC_NIT) where EGRE_ID = :ID and :N < 4;
        if (N = 1) then
        begin
            select list('22050501|' || (ABONO + RTFTE + DTOF) || '|||| 21|' || PREFIJO || NUMERO, ascii_char(10)) || '
                11100501 |   | 1943000
                23654001 |   | 5000
                42104001 |   | 2000' from PAID_DOCUMENTS where TIDO_COD = 62 and ID = :ID into OWED;
            execute procedure ENTRIES_DEMO(62, ID, '900701018', OWED);
        end
        if (N in (2, 3)) then execute procedure ENTRIES_DEMO(62, ID, '901579578', iif(N = 2, '
            13050501 | 40000
            11100501 |       | 40000', '
            13050501 | 26000
            11100501 |       | 26000'));
    end
    update EGRESOS set EGRE_ANULADO = 'S' where EGRE_ID = :ID;
end^

set term ; ^

execute procedure ENTRIES_DEMO(41, 61, '901616610', '
    13050501 | 225368
    13551501 | 5000
    13551701 | 5700
    13551801 | 1932
    42100501 |        | 200000
    24080501 |        | 38000
');
execute procedure ENTRIES_DEMO(41, 62, '901616610', '
    13050501 | 556076
    13551501 | 12337
    13551701 | 14064
    13551801 | 4767
    42100501 |        | 493482
    24080501 |        | 93762
');
execute procedure ENTRIES_DEMO(42, 1, '901616610', '
    53053501 | 50000
    24081501 | 9500
    13551501 |       | 1250
    13050501 |       | 58250
');
execute procedure ENTRIES_DEMO(42, 2, '901616610', '
    53053501 | 123371
    24081501 | 23440
    13551501 |        | 3084
    13050501 |        | 143727
');
execute procedure ENTRIES_DEMO(51, 1, '900701018', '
    52355001 | 300000
    24081001 | 57000
    23652501 |        | 12000
    23680101 |        | 1242
    22050501 |        | 343758 | 51 | 0000000001
');
execute procedure ENTRIES_DEMO(52, 1, '900701018', '
    22050501 | 2200000 |         | 52 | 0000000001
    23654001 | 47210
    42104001 |         | 1888412
    24081001 |         | 358798
');
update NOTAS_DEBITO_CLIENTES set NDCL_ANULADO = 'S' where NDCL_ID = 63;
update NOTAS_CREDITO_CLIENTES set NCCL_ANULADO = 'S' where NCCL_ID = 3;
update NOTAS_DEBITO_PROVEEDOR set NDPR_ANULADO = 'S' where NDPR_ID = 2;
update NOTAS_CREDITO_PROVEEDOR set NCPR_ANULADO = 'S' where NCPR_ID = 2;
update ANTICIPOS_PROVEEDOR set ANPR_ANULADO = 'S' where ANPR_ID = 2;

-- the discount is used for the other 44 invoices
insert into APLICACION_PROVEDOR (APPR_ID, PREF_PRE, APPR_NUMERO, APPR_FECHA, TERC_NIT, APPR_CONC, APPR_OBS)
select FILA, '0000', '', current_date - 5, '900701018', 'Descuento por volumen aplicado', C1 from FILAS('
    Queda aplicado todo el descuento.
    Aplicada al documento equivocado.
');
insert into PAID_DOCUMENTS (TIDO_COD, ID, ITEM, TIPODOC, PREFIJO, NUMERO, ABONO)
with recursive N as (select 1 I from RDB$DATABASE union all select I + 1 from N where I < 45)
select 53, 1, I, iif(I = 1, 52, 21), '0000', '000' || iif(I = 1, '001', 112 + I), iif(I = 1, 2200000, 50000) from N
union all select 53, 2, I, iif(I = 1, 52, 51), '0000', '000001', 50000 from N where I < 3;

set term ^ ;

execute block as
declare USED varchar(8000) character set UTF8;
begin
    select list('22050501|' || iif(TIPODOC = 52, '|' || ABONO, ABONO || '|') || '|||' || TIPODOC || '|' || PREFIJO || NUMERO, ascii_char(10))
        from PAID_DOCUMENTS where TIDO_COD = 53 and ID = 1 into USED;
    execute procedure ENTRIES_DEMO(53, 1, '900701018', USED);
end^

set term ; ^

update APLICACION_PROVEDOR set APPR_ANULADO = 'S' where APPR_ID = 2;

-- ---- cheques that came back

insert into DEVOLUCION_CHEQUES (DVCH_ID, PRBA_PREF, DVCH_NUMDOC, CUBA_COD, TERC_NIT, DVCH_FECHA, DVCH_CONC, DVCH_BANCO, DVCH_CUENTA, DVCH_NROCH,
    DVCH_FECCH, DVCH_MONTO, DVCH_CARTERA)
select FILA, '0000', '', 1, '901616610', current_date - 4, C1, '02', '7720-9908-14', C2, current_date - 8, C3, 'S' from FILAS('
    Devuelto por fondos insuficientes | 000218 | 350000
    Devuelto por firma no registrada  | 000219 | 120000
');
execute procedure OWES_DEMO(77, 1, '901616610', current_date - 4, 77, 1, 350000);
execute procedure ENTRIES_DEMO(77, 1, '901616610', '
    13050501 | 350000
    11100501 |        | 350000
');
update DEVOLUCION_CHEQUES set DVCH_ANULADO = 'S' where DVCH_ID = 2;

drop procedure ENTRIES_DEMO;
drop procedure OWES_DEMO;
