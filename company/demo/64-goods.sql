-- Documents of goods: of each kind one whose 45 lines take three pages, and one that was annulled.

insert into ENTRADAS (ENTR_ID, PREF_PRE, ENTR_NUMERO, TIDO_COD, BODE_COD, ENTR_FECHA, ENTR_CONC, ENTR_REFER, ENTR_IMPTOS, ENTR_NOMTERC, TERC_NIT,
    ENTR_USUARIO, ENTR_OBS)
select 5, '0000', '', 11, '01', current_date - 101, 'Muestras del proveedor', 'MU-88', 'N', TERC_NOM, TERC_NIT, 'SUPERVISOR',
    'Se anula porque el proveedor recogió la mercancía.' from TERCEROS where TERC_NIT = '900701016';
insert into SALIDAS (SALI_ID, PREF_PRE, SALI_NUMERO, TIDO_COD, BODE_COD, SALI_FECHA, SALI_CONC, SALI_REFER, SALI_IMPTOS, SALI_NOMTERC, TERC_NIT,
    SALI_USUARIO, SALI_OBS)
select FILA, '0000', '', 12, '01', current_date - 100, C1, C2, 'N', TERC_NOM, TERC_NIT, 'SUPERVISOR', C3 from FILAS('
    Consumo interno del mes      | CI-17 | Entregado a servicios generales. Las referencias de ferretería son para las reparaciones de la bodega.
    Donación a la junta de acción comunal | | La junta no recibió la mercancía.
') join TERCEROS on TERC_NIT = '901482663';
insert into TRASFERENCIAS (TRAN_ID, PREF_PRE, TRAN_NUMERO, TRAN_FECHA, TRAN_CONC, TRAN_REFER, BODE_COD, TRAN_BODDES, TERC_NIT, TRAN_OBS)
select FILA, '0000', '', current_date - 100, C1, C2, '01', C3, '901482663', C4 from FILAS('
    Surtido del mostrador         | SM-204 | 02 | Se despacha en el furgón de la tarde. Revisar los sellos de las cajas al recibir.
    Surtido de Medellín           | SM-205 | 03 | El furgón no salió.
');
insert into AJUSTES (AJUS_ID, PREF_PRE, AJUS_NUMERO, AJUS_FECHA, AJUS_CONC, BODE_COD, AJUS_AJUSTAR, AJUS_STAND, AJUS_OBS)
select FILA, '0000', '', current_date - 99, C1, '01', C2, C3, C4 from FILAS('
    Conteo de fin de mes          | S | A-01 | Contado por dos personas.
    Conteo de estantes            | N | B-07 | Se contó dos veces el mismo estante.
');
insert into ENSAMBLES (ENSA_ID, PREF_PRE, ENSA_NUMERO, ENSA_FECHA, ENSA_CONC, ENSA_REFER, BODE_COD, ARTI_COD, ENSA_CANT, ENSA_UNIDAD,
    ENSA_OPERARIO, ENSA_MAQUINA, ENSA_RETAL, ENSA_CANTRETAL, ENSA_OBS)
select FILA, '0000', '', current_date - 98, C1, C2, '01', ARTI_COD, C3, ARTI_UNIDAD, 'Wilson Tabares', 'Selladora 2', '000120', 1.5, C4 from FILAS('
    Kits para las sedes           | OT-31 | 4 | Cada kit lleva una tarjeta.
    Kits para las sedes           | OT-32 | 2 | Faltaban las bolsas.
') join ARTICULO on ARTI_DES = 'Kit de aseo';
insert into DESENSAMBLES (DESE_ID, PREF_PRE, DESE_NUMERO, DESE_FECHA, DESE_CONC, DESE_REFER, BODE_COD, ARTI_COD, DESE_CANT, DESE_UNIDAD, DESE_OBS)
select FILA, '0000', '', current_date - 97, C1, C2, '01', ARTI_COD, C3, ARTI_UNIDAD, C4 from FILAS('
    Kits que no se vendieron      | OT-31 | 2 | Las tarjetas se guardan.
    Kits que no se vendieron      | OT-32 | 1 | Se vendieron después.
') join ARTICULO on ARTI_DES = 'Kit de aseo';
insert into RESERVAS (RESE_ID, PREF_PRE, RESE_NUMERO, RESE_FECHA, RESE_VENCE, RESE_CONC, RESE_REFER, BODE_COD, TERC_NIT, RESE_OBS)
select FILA, '0000', '', current_date - 12, current_date - 12 + cast(C3 as integer), C1, C2, '01', C4, C5 from FILAS('
    Apertura de la sede norte     | AP-1 | 30 | 900345678 | Se entrega cuando confirmen la fecha de apertura.
    Apertura de la sede sur       | AP-2 | 30 | 900345678 | La sede sur no abrirá este año.
');
insert into ORDENES_INVENTARIO (ORIN_ID, PREF_PRE, ORIN_NUMERO, ORIN_FECHA, ORIN_LLEGA, ORIN_CONC, ORIN_REFER, BODE_COD, ORIN_BODDES, TERC_NIT,
    ORIN_OBS)
select FILA, '0000', '', current_date - 10, current_date - 7, C1, C2, '03', '01', '901482663', C3 from FILAS('
    Reposición entre sedes        | RP-9  | Enviar con la transportadora de siempre.
    Reposición entre sedes        | RP-10 | Medellín no tiene existencias.
');
insert into ENTREGA_MUESTRAS (ENMU_ID, PREF_PRE, ENMU_NUMERO, ENMU_FECHA, BODE_COD, VEND_COD, ENMU_OBS)
select FILA, '0000', '', current_date - 96, '01', C1, C2 from FILAS('
    1 | Para la feria de tenderos de Suba
    2 | La feria se aplazó
');

-- ---- purchases

insert into FACTURAS_COMPRA (FACO_ID, PREF_PRE, FACO_NUMERO, FACO_FECHA, FACO_VENCE, TERC_NIT, BODE_COD, FACO_NUMPROV, FACO_PEDIDO, FACO_REMISION,
    FACO_DTOMONTO, FACO_ADICIONAL, FACO_EXTRA, FACO_RTFTEPOR, FACO_RTIVAPOR, FACO_RTICAPOR, FACO_OBS)
select FILA, '0000', '', current_date - 95, current_date - 65, '900701014', '01', C1, C2, C3, C4, C5, C6, 2.5, 0, 4.14, C7 from FILAS('
    BC-20418 | 0000000001 | 0000000001 | 45000 | 12000 | 38000 | El valor extra es el flete. El descuento es por pago antes de treinta días.
    BC-20502 |            |            | 0     | 0     | 0     | Facturada a otra compañía.
');
insert into REMISION_PROVEEDOR (REPR_ID, PREF_PRE, REPR_NUMERO, REPR_FECHA, TERC_NIT, BODE_COD, REPR_NUMPROV, REPR_PEDIDO, REPR_DTOMONTO,
    REPR_ADICIONAL, REPR_EXTRA, REPR_OBS)
select FILA, '0000', '', current_date - 96, '900701014', '01', C1, C2, C3, C4, C5, C6 from FILAS('
    R-7714 | 0000000001 | 20000 | 5000 | 15000 | Llegó completa.
    R-7820 |            | 0     | 0    | 0     | Era para otro cliente del proveedor.
');
insert into ORDENES_COMPRA (ORDC_ID, PREF_PRE, ORDC_NUMERO, ORDC_FECHA, ORDC_VENCE, ORDC_LLEGA, ORDC_PAGO, TERC_NIT, BODE_COD, ORDC_COTIZACI,
    ORDC_MONEDA, TEPA_COD, TEEN_COD, ORDC_DTOMONTO, ORDC_ADICIONAL, ORDC_EXTRA, ORDC_APROBADO, ORDC_OBS)
select FILA, '0000', '', current_date - 6, current_date + 9, current_date + 1, current_date + 31, '900701014', '01', C1, 0, 3, 1, C2, C3, C4, C5, C6
from FILAS('
    CT-551 | 60000 | 9000 | 30000 | S | Entregar en cada bodega lo que le corresponde, con su propia remisión.
    CT-560 | 0     | 0    | 0     | S | El proveedor no tiene existencias.
    CT-572 | 0     | 0    | 0     | N | Espera la aprobación de gerencia.
');
insert into DEVOLUCIONES_COMPRAS (DVCO_ID, PREF_PRE, DVCO_NUMERO, DVCO_FECHA, TERC_NIT, BODE_COD, DVCO_FACTURA, DVCO_NUMPROV, DVCO_DTOMONTO,
    DVCO_ADICIONAL, DVCO_EXTRA, DVCO_RTFTEPOR, DVCO_RTIVAPOR, DVCO_RTICAPOR, DVCO_OBS)
select FILA, '0000', '', current_date - 90, '900701014', '01', C1, C2, C3, C4, C5, 2.5, 0, 4.14, C6 from FILAS('
    BC-20418 | NC-118 | 10000 | 2000 | 5000 | Empaques golpeados en el transporte.
    BC-20418 | NC-119 | 0     | 0    | 0    | El proveedor cambió los empaques.
');

-- ---- points of sale

insert into ACTIVA_PTOVTA (PTVT_COD, ACPV_FECHA, ACPV_COCHE) values (4, current_date - 94, 'C-12');
insert into INICIO_OPERDIA (INOP_ID, INOP_PREF, INOP_NUMERO, INOP_FECHA, PTVT_ID, VEND_COD, INOP_OBS)
select FILA, '0000', '', current_date - 94, 4, 8, C1 from FILAS('
    Coche completo, con sombrilla y canasta
    Llovió todo el día
');
insert into REABASTECIMIENTO (REAB_ID, PREF_PRE, REAB_NUMERO, REAB_FECHA, REAB_CONC, BODE_COD, PTVT_ID, VEND_COD, TERC_NIT, REAB_OBS)
select FILA, '0000', '', current_date - 94, C1, '01', 4, 8, '901482663', C2 from FILAS('
    Segundo surtido del día       | Llevado al parque a las 2 p.m.
    Tercer surtido del día        | El coche ya había cerrado
');

-- ---- their lines

-- LINES from the article FIRST on; V: with VAT and some discounts; C at the supplier's cost, P at the price of a list.
create global temporary table GOODS_DEMO (
    TYPE integer, DOC integer, FIRST_ONE integer, LINES integer, KIND char(1), PRICED char(1)
) on commit delete rows;

create view GOODS_DEMO_LINES as
select TYPE, DOC, N - FIRST_ONE + 1 ITEM, ARTI_COD, ARTI_DES, ARTI_UNIDAD, 1 + mod(N, 3) CANT, PRICE,
    iif(KIND = 'V' and TYPE between 21 and 24 and mod(N, 5) = 0, 10, 0) DTOPORC, iif(KIND = 'V', TAIV_PORC, 0) IVAPORC,
    iif(KIND = 'V', ARTI_CONSUMO, 0) * (1 + mod(N, 3)) CONSUMO,
    iif(TYPE = 23, '0' || (1 + mod(N, 3)), '01') BODE
from (select D.*, A.*, T.TAIV_PORC, iif(PRICED = 'P', PRAR_FIJO, round(PVAR_COSTO)) PRICE
    from GOODS_DEMO D
    join (select ARTI_COD, ARTI_DES, ARTI_UNIDAD, TAIV_COD, coalesce(ARTI_CONSUMO, 0) ARTI_CONSUMO, row_number() over (order by ARTI_COD) N
        from (select first 250 * from ARTICULO
            where ARTI_EXIST = 'B' and ARTI_ENSAMBLE = 'N' and mod(cast(ARTI_COD as integer), 25) <> 0 order by ARTI_COD)) A    -- the others ran out
        on N between FIRST_ONE and FIRST_ONE + LINES - 1
    join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD
    join PROVEEDOR_ARTICULO V on V.ARTI_COD = A.ARTI_COD
    join PRECIOS_ARTICULO P on P.ARTI_COD = A.ARTI_COD and LIPR_COD = 1);

insert into GOODS_DEMO select C1, C2, C3, C4, C5, C6 from FILAS('
    11  | 5 |   1 |  4 | | C
    12  | 1 |   1 | 45 | | C
    12  | 2 |   1 |  3 | | C
    13  | 1 |  46 | 45 | V | C
    13  | 2 |  46 |  3 | V | C
    14  | 1 |  91 | 45 | | C
    14  | 2 |  91 |  3 | | C
    15  | 1 | 136 | 45 | | C
    15  | 2 | 136 |  3 | | C
    16  | 1 | 136 | 45 | | C
    16  | 2 | 136 |  3 | | C
    17  | 1 | 181 | 45 | | P
    17  | 2 | 181 |  3 | | P
    18  | 1 | 181 | 45 | V | C
    18  | 2 | 181 |  3 | V | C
    21  | 1 | 106 | 45 | V | C
    21  | 2 | 106 |  3 | V | C
    22  | 1 | 106 | 45 | V | C
    22  | 2 | 106 |  3 | V | C
    23  | 1 | 106 | 45 | V | C
    23  | 2 | 106 |  3 | V | C
    23  | 3 | 106 |  5 | V | C
    24  | 1 | 106 | 45 | V | C
    24  | 2 | 106 |  3 | V | C
    48  | 1 |  60 | 45 | | C
    48  | 2 |  60 |  3 | | C
    301 | 1 |  76 | 45 | V | P
    301 | 2 |  76 |  3 | V | P
    302 | 1 | 145 | 45 | V | P
    302 | 2 | 145 |  3 | V | P
    304 | 1 |  76 | 45 | V | P
    304 | 2 |  76 |  3 | V | P
');

insert into ENTRADAS_DETALLE (ENTR_ID, ENDE_ITEM, ARTI_COD, BODE_COD, ENDE_CANT, ENDE_UNIDAD, ENDE_FACTOR, ENDE_DESC, ENDE_IVAPORC, ENDE_IVAMONTO,
    ENDE_CONSUMO, ENDE_CODBAR, ENDE_COSTO, ENDE_TOTAL)
select DOC, ITEM, ARTI_COD, BODE, CANT, ARTI_UNIDAD, 1, ARTI_DES, 0, 0, 0, ARTI_COD, PRICE, CANT * PRICE from GOODS_DEMO_LINES where TYPE = 11;
insert into SALIDAS_DETALLE (SALI_ID, SADE_ITEM, ARTI_COD, BODE_COD, SADE_CANT, SADE_UNIDAD, SADE_FACTOR, SADE_DESC, SADE_IVAPORC, SADE_IVAMONTO,
    SADE_CONSUMO, SADE_CODBAR, SADE_COSTO, SADE_TOTAL)
select DOC, ITEM, ARTI_COD, BODE, CANT, ARTI_UNIDAD, 1, ARTI_DES, 0, 0, 0, ARTI_COD, PRICE, CANT * PRICE from GOODS_DEMO_LINES where TYPE = 12;

insert into DETALLE_MERCANCIA (TIDO_COD, DEME_IDDOC, DEME_ITEM, ARTI_COD, BODE_COD, DEME_CANT, DEME_UNIDAD, DEME_PRUNIT, DEME_DTOPORC, DEME_DTOMONTO,
    DEME_IVAPORC, DEME_IVAMONTO, DEME_CONSUMO, DEME_TOTAL, DEME_EXANT)
select TYPE, DOC, ITEM, ARTI_COD, BODE, CANT, ARTI_UNIDAD, PRICE, DTOPORC, PRICE * DTOPORC / 100, IVAPORC, VAT, CONSUMO,
    CANT * PRICE * (100 - DTOPORC) / 100 + VAT + CONSUMO, iif(TYPE = 14, 60 + CANT, null)
from (select L.*, round(CANT * PRICE * (100 - DTOPORC) / 100 * IVAPORC / 100, 2) VAT from GOODS_DEMO_LINES L where TYPE > 12);
commit;
drop view GOODS_DEMO_LINES;
drop table GOODS_DEMO;

-- ---- what they did: stock, vouchers, and what was annulled

set term ^ ;

execute block
as
declare TYPE integer;
declare ID integer;
declare ITEM integer;
declare ARTICLE varchar(15);
declare WAREHOUSE varchar(2);
declare TARGET varchar(2);
declare QUANTITY numeric(18,4);
declare DATED date;
declare ENTRIES integer;
declare NIT varchar(20);
declare NET numeric(15,2);
declare VAT numeric(15,2);
declare AT_SOURCE numeric(15,2);
declare FOR_ICA numeric(15,2);
declare TO_PAY numeric(15,2);
declare PROBLEMS varchar(2000);
begin
    for select D.TIDO_COD, DEME_IDDOC, DEME_ITEM, ARTI_COD, BODE_COD, DEME_CANT * iif(D.TIDO_COD in (14, 16, 22), 1, -1), FECHA,
            (select DESTINO from GOODS_DOCUMENTS G where G.TIDO_COD = D.TIDO_COD and G.ID = DEME_IDDOC)
        from DETALLE_MERCANCIA D join LINKED_DOCUMENTS L on L.TIDO_COD = D.TIDO_COD and L.ID = DEME_IDDOC
        where D.TIDO_COD in (13, 14, 15, 16, 22, 24, 48, 301, 304) and DEME_IDDOC = 1
        union all
        select 15, ENSA_ID, 0, ARTI_COD, BODE_COD, ENSA_CANT, ENSA_FECHA, null from ENSAMBLES where ENSA_ID = 1
        union all
        select 16, DESE_ID, 0, ARTI_COD, BODE_COD, -DESE_CANT, DESE_FECHA, null from DESENSAMBLES where DESE_ID = 1
        into TYPE, ID, ITEM, ARTICLE, WAREHOUSE, QUANTITY, DATED, TARGET
    do begin
        execute procedure MOVE_ARTICLE(TYPE, ID, ITEM, DATED, 'N', ARTICLE, WAREHOUSE, null, QUANTITY, null);
        if (TARGET is not null) then execute procedure MOVE_ARTICLE(TYPE, ID, ITEM, DATED, 'N', ARTICLE, TARGET, null, -QUANTITY, null);
    end

    -- type | key | account | D or C | amount: N net, I VAT, T total, F and C withheld at source and for ICA, P to be paid
    for select C1, C2 from FILAS('
            11  | 4
            12  | 1
            14  | 1
            15  | 1
            16  | 1
            21  | 1
            24  | 1
            48  | 1
            301 | 1') into TYPE, ID
    do begin
        if (TYPE in (21, 24)) then
            select first 1 NIT, TOTALFAC - IVAMONTO, IVAMONTO, RTEFTEMONTO, RTEICAMONTO, TOTALPAGAR from PRINTED_PURCHASE(:TYPE, :ID)
                into NIT, NET, VAT, AT_SOURCE, FOR_ICA, TO_PAY;
        else select first 1 '901482663', SUMNETO, SUMIVA from PRINTED_GOODS(:TYPE, :ID) into NIT, NET, VAT;
        insert into CONTABILIZACION (CNTB_TIPOREF, CNTB_IDREF, CNTB_PREFREF, CNTB_NUMREF, CNTB_FECHA, CNTB_TIPOCOMP, CNTB_PREFCNT, CNTB_CONCEPTO,
            CNTB_PROCESADO)
        select TIDO_COD, ID, PREFIJO, NUMERO, replace(FECHA, '-', ''), iif(TIDO_COD in (21, 24), 'FP', 'IN'), '0001', TIDO_NOMLARGO || ' ' || NUMERO, 'N'
        from LINKED_DOCUMENTS join TIPO_DOCUMENTO using (TIDO_COD) where TIDO_COD = :TYPE and ID = :ID
        returning CNTB_ID into ENTRIES;
        insert into CONTABILIZACION_DET (CNTB_ID, CNDE_ITEM, CNDE_CUENTA, CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC, CNDE_DEBITOS,
            CNDE_CREDITOS)
        select :ENTRIES, FILA, C2, :NIT, '0001', '0001', '0001', C5, iif(C3 = 'D', AMOUNT, 0), iif(C3 = 'C', AMOUNT, 0)
        from (select FILA, C2, C3, C5, decode(C4, 'N', :NET, 'I', :VAT, 'F', :AT_SOURCE, 'C', :FOR_ICA, 'P', :TO_PAY) AMOUNT
            from FILAS('
                11  | 14350103 | D | N | Mercancía recibida
                11  | 22050501   | C | N | Por pagar al proveedor
                12  | 51959501   | D | N | Consumo interno
                12  | 14350103 | C | N | Mercancía entregada
                14  | 14350103 | D | N | Sobrante de inventario
                14  | 42950501   | C | N | Sobrante de inventario
                15  | 14350101 | D | N | Producto terminado
                15  | 14350103 | C | N | Componentes
                16  | 14350103 | D | N | Componentes
                16  | 14350101 | C | N | Producto desarmado
                21  | 14350103 | D | N | Mercancía comprada
                21  | 24081001 | D | I | IVA descontable
                21  | 23654001   | C | F | Retención en la fuente
                21  | 23680101   | C | C | Retención de ICA
                21  | 22050501   | C | P | Por pagar al proveedor
                24  | 22050501   | D | P | Menos por pagar al proveedor
                24  | 23654001   | D | F | Retención en la fuente
                24  | 23680101   | D | C | Retención de ICA
                24  | 14350103 | C | N | Mercancía devuelta
                24  | 24082001 | C | I | IVA de la devolución
                48  | 52356001   | D | N | Muestras entregadas
                48  | 14350103 | C | N | Mercancía entregada
                301 | 14350102 | D | N | Surtido del punto
                301 | 14350103 | C | N | Mercancía entregada
            ')
            where C1 = :TYPE);
        execute procedure CONTABILIZA_PENDIENTE(ENTRIES) returning_values PROBLEMS;
        if (PROBLEMS is not null) then exception INCOMPLETE TYPE || ': ' || PROBLEMS;
    end

    update ENTRADAS set ENTR_ANULADO = 'S' where ENTR_ID = 5;
    update SALIDAS set SALI_ANULADO = 'S' where SALI_ID = 2;
    update TRASFERENCIAS set TRAN_ANULADO = 'S' where TRAN_ID = 2;
    update AJUSTES set AJUS_ANULADO = 'S' where AJUS_ID = 2;
    update ENSAMBLES set ENSA_ANULADO = 'S' where ENSA_ID = 2;
    update DESENSAMBLES set DESE_ANULADO = 'S' where DESE_ID = 2;
    update RESERVAS set RESE_ANULADO = 'S' where RESE_ID = 2;
    update ORDENES_INVENTARIO set ORIN_ANULADO = 'S' where ORIN_ID = 2;
    update FACTURAS_COMPRA set FACO_ANULADO = 'S' where FACO_ID = 2;
    update REMISION_PROVEEDOR set REPR_ANULADO = 'S' where REPR_ID = 2;
    update ORDENES_COMPRA set ORDC_ANULADO = 'S' where ORDC_ID = 2;
    update DEVOLUCIONES_COMPRAS set DVCO_ANULADO = 'S' where DVCO_ID = 2;
    update ENTREGA_MUESTRAS set ENMU_ANULADO = 'S' where ENMU_ID = 2;
    update INICIO_OPERDIA set INOP_ANULADO = 'S' where INOP_ID = 2;
    update REABASTECIMIENTO set REAB_ANULADO = 'S' where REAB_ID = 2;
end^

set term ; ^

-- A customer asked for what wasn't there, so it was ordered.
insert into CONSOLIDADO_FALTANTES (COFA_ID, COFA_ITEM, ARTI_COD, COFA_CANT, COFA_FACTOR, COFA_UNIDAD, COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI, COFA_TIPODES,
    COFA_IDDES, COFA_CANTCR)
select next value for ID_CONS, 1, ARTI_COD, DEME_CANT, 1, DEME_UNIDAD, 23, 1, 1, 34, 1, DEME_CANT from DETALLE_MERCANCIA
where TIDO_COD = 23 and DEME_IDDOC = 1 and DEME_ITEM = 1;
