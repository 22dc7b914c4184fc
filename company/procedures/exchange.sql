-- What other programs get: the web shop its customers, orders and deliveries, and an outside accounting system the entries of all sales.

-- One line for each branch that may be visited, or for the customer who has none; columns in this order.
create or alter view CLIENTES_PCC (COD, NOM, NIT, CONTACTO, DIR, TEL, VEND, LISTA, DESCTO, CUPO, DIAS, ZONA, BARRIO, DISTR,
    CIU, MUNI, AGENCIA, CONGELA, TIPO, SUBC, BARRAS, ORDENR, FEC, CODOBL)
as
select C.CLIE_COD, coalesce(nullif(S.CLSU_NOMBRE, ''), T.TERC_NOM), T.TERC_NIT, T.TERC_CONTACTO,
    coalesce(nullif(S.CLSU_DIR, ''), T.TERC_DIR), coalesce(nullif(S.CLSU_TEL, ''), T.TERC_TEL),
    coalesce(S.VEND_COD, C.VEND_COD), coalesce(S.LIPR_COD, C.LIPR_COD), C.CLIE_DSCTO, C.CLIE_CUPO, C.CLIE_DIAS,
    Z.CODZONA, coalesce(nullif(S.CLSU_BARRIO, ''), T.TERC_BARRIO), Z.CODDIST, coalesce(nullif(S.CLSU_CIUDAD, ''), U.CIUD_NOM),
    iif(coalesce(S.CLSU_CIUDAD, '') in ('', U.CIUD_NOM), T.CIUD_COD,
        (select first 1 N.CIUD_COD from CIUDADES N where N.CIUD_NOM collate ES_ES_CI_AI = S.CLSU_CIUDAD order by 1)),
    C.SUCU_ID, iif(C.CLIE_ESTADO = 'A' and T.TERC_ESTADO = 'S', 'N', 'S'), T.TERC_TIPOID, cast(C.CLIE_SUBCANAL as varchar(11)),
    P.CPMA_BARRAS, S.CLSU_VISITA, C.CLIE_FECHA, C.CLIE_CODOBL
from CLIENTES C
join TERCEROS T on T.TERC_NIT = C.TERC_NIT
left join CLIENTE_SUCURSALES S on S.TERC_NIT = C.TERC_NIT
left join PLACE_OF(C.TERC_NIT, S.CLCU_COD) Z on true
left join CIUDADES U on U.CIUD_COD = T.CIUD_COD
left join CLIENTES_PMA P on P.TERC_NIT = C.TERC_NIT
where S.TERC_NIT is null or S.CLSU_ACTIVO = 'S';

-- What beneficiaries of the benefits programme bought under it: while their card is valid, of the subgroups that it pays for. What came
-- back is below zero.
create or alter view PROGRAMME_LINES (TIPO, ID, ITEM, FECHA, TERC_NIT, AGENCIA, ARTI_COD, CANT, NETO, IVA, TOTAL, CUPO)
as
select L.TIPO, L.ID, L.ITEM, L.FECHA, L.TERC_NIT, L.AGENCIA, L.ARTI_COD, L.CANT, L.NETO + L.CONSUMO, L.IVA, L.NETO + L.CONSUMO + L.IVA,
    coalesce(P.CPMA_CUPO, 0)
from CLIENTES_PMA P join SOLD_LINES L on L.TERC_NIT = P.TERC_NIT
    and L.FECHA >= coalesce(P.CPMA_FECINI, L.FECHA) and L.FECHA <= coalesce(P.CPMA_FECFIN, L.FECHA)
join ARTICULO A on A.ARTI_COD = L.ARTI_COD
join SUBGRUPO_INVENTARIO S on S.FAIN_COD = A.FAIN_COD and S.GRIN_COD = A.GRIN_COD and S.SGIN_COD = A.SGIN_COD and S.SGIN_PMA = 'S';

create or alter view BENEFICIARIES (DOCUMENTO, CC, BARRAS, NOMBRES, APELLIDOS)
as
select T.TERC_NIT, left(TIID_CODIGO, 2), CPMA_BARRAS,
    left(coalesce(nullif(trim(coalesce(TERC_NOMBRE1, '') || ' ' || coalesce(TERC_NOMBRE2, '')), ''), TERC_NOM), 60),
    left(trim(coalesce(TERC_APELLIDO1, '') || ' ' || coalesce(TERC_APELLIDO2, '')), 60)
from CLIENTES_PMA P join TERCEROS T on T.TERC_NIT = P.TERC_NIT left join TIPO_ID I on I.TIID_COD = T.TERC_TIPOID;

set term ^ ;

-- The entries of the invoices between these days, as the local book has them. An entry below zero stands on the other side. CANT is what
-- the invoice sold of the article that the entry names, in base units.
create or alter procedure EXPORTA_FACTURAS(FECINI date, FECFIN date)
returns (PREFIJO varchar(4), NUMERO varchar(6), FECHA varchar(8), VENCE varchar(8), NIT varchar(20), VENDEDOR integer, BODEGA varchar(2),
    CUENTA varchar(20), PROY varchar(4), CENTRO varchar(4), ARTICULO varchar(15), DESCR varchar(60), CANT numeric(18,4), MONTO numeric(18,2),
    DB char(1), IDDOC integer, ITEM integer)
as
declare INVOICED varchar(20);
declare VALUED numeric(18,2);
begin
    for select FACT_ID, PREF_PRE, right(FACT_NUMERO, 6), replace(cast(FACT_FECHA as varchar(10)), '-', ''),
            replace(cast(coalesce(FACT_VENCE, FACT_FECHA) as varchar(10)), '-', ''), TERC_NIT, VEND_COD, coalesce(BODE_COD, '')
        from FACTURAS where FACT_FECHA between :FECINI and :FECFIN and FACT_ID > 0 and FACT_ANULADO = 'N' order by FACT_ID
        into IDDOC, PREFIJO, NUMERO, FECHA, VENCE, INVOICED, VENDEDOR, BODEGA
    do begin
        ITEM = 0;
        for select coalesce(D.TERC_NIT, :INVOICED), CUEN_COD, coalesce(PROY_COD, ''), coalesce(CENT_COD, ''), coalesce(ARTI_COD, ''),
                coalesce(CODE_CONCEPTO, ''), coalesce(CODE_DEBITO, 0) - coalesce(CODE_CREDITO, 0)
            from COMPROBANTE_ENCABEZADO E join COMPROBANTE_DETALLE D on D.ENCO_CONSEC = E.ENCO_CONSEC + 0
            where ENCO_TIPOREF = 31 and ENCO_IDREF = :IDDOC order by E.ENCO_CONSEC, CODE_ITEM
            into NIT, CUENTA, PROY, CENTRO, ARTICULO, DESCR, VALUED
        do begin
            ITEM = ITEM + 1;
            MONTO = abs(VALUED);
            DB = iif(VALUED < 0, 'C', 'D');
            CANT = 0;
            if (ARTICULO <> '') then
                select coalesce(sum(FADE_CANT * coalesce(FADE_FACTOR, 1)), 0) from FACTURAS_DETALLE
                    where FACT_ID = :IDDOC and ARTI_COD = :ARTICULO into CANT;
            suspend;
        end
    end
end^

-- What the customers of a district ordered in the last three months, line by line; with the invoice that took it. An empty one means all.
create or alter procedure HISTORICO_PEDIDOS(ZONA varchar(3), FECHA date)
returns (NIT varchar(20), SUC varchar(10), CODIGO varchar(20), PEDIDO varchar(10), FECHAP date, VALOR numeric(18,2), VEND integer,
    FACTURA varchar(12), FECHAF date, FECHAE date, CODART varchar(15), CANT numeric(18,4), ESTADO char(1))
as
declare ORDERED integer;
declare LINE integer;
begin
    for select P.TERC_NIT, PEDI_SUCURSAL, CLIE_CODIGO, P.PREF_PRE || PEDI_NUMERO, PEDI_FECHA, PEDI_TOTAL, P.VEND_COD, PEDI_ENTREGA,
            D.ARTI_COD, BASE_UNITS(PEDE_CANT, PEDE_FACTOR), iif(coalesce(PEDE_FACTURAD, 0) + coalesce(PEDE_REMISIONAD, 0) >= PEDE_CANT, 'F', 'P'), P.PEDI_ID, PEDE_ITEM
        from PEDIDOS P join (select TERC_NIT NIT, CLIE_COD CLIE_CODIGO from CLIENTES) C on NIT = P.TERC_NIT
            join PEDIDOS_DETALLE D on D.PEDI_ID = P.PEDI_ID
            left join PLACE_OF(P.TERC_NIT, PEDI_SUCURSAL) on true
        where PEDI_FECHA between dateadd(-3 month to :FECHA) and :FECHA and P.PEDI_ID > 0 and PEDI_ANULADO = 'N'
            and (coalesce(:ZONA, '') = '' or CODDIST = :ZONA)
        order by P.PEDI_ID, PEDE_ITEM
        into NIT, SUC, CODIGO, PEDIDO, FECHAP, VALOR, VEND, FECHAE, CODART, CANT, ESTADO, ORDERED, LINE
    do begin
        FACTURA = null;
        FECHAF = null;
        select first 1 PREF_PRE || FACT_NUMERO, FACT_FECHA from INVOICES_OF(:ORDERED) join FACTURAS on FACT_ID = INVOICE
            order by iif(ITEM = :LINE, 0, 1), FACT_ID into FACTURA, FECHAF;
        suspend;
    end
end^

-- The invoices on the route sheets of a day, and below the goods on them.
create or alter procedure EXPORTAR_RUTERO(FECHA date, PREFIJO varchar(4))
returns (NUMRUT varchar(6), NUMERO varchar(6), FECRUT date, NIT varchar(20), NOMBRE varchar(60), CONTACTO varchar(60), DIR varchar(100),
    BARRIO varchar(60), CAJAS numeric(18,2), MONTO numeric(18,2), ZONA varchar(3), CONDUCTOR varchar(20))
as
begin
    for select RUTE_NUMERO, right(FACT_NUMERO, 6), RUTE_FECHA, F.TERC_NIT, coalesce(nullif(FACT_NOMCLIENTE, ''), TERC_NOM),
            coalesce(nullif(RUTD_CONTACTO, ''), left(TERC_CONTACTO, 60)), DELIVERY_ADDRESS(F.TERC_NIT, FACT_SUCURSAL),
            DELIVERY_NEIGHBOURHOOD(F.TERC_NIT, FACT_SUCURSAL), RUTD_CAJAS, RUTD_VALOR, coalesce(RUTD_ZONA, RUTE_ZONA), RUTE_CONDUCTOR
        from RUTERO R join RUTERO_DETALLE D on D.RUTE_ID = R.RUTE_ID join FACTURAS F on FACT_ID = RUTD_FACTID
            join TERCEROS T on T.TERC_NIT = F.TERC_NIT
        where RUTE_FECHA = :FECHA and R.PREF_PRE = :PREFIJO and R.RUTE_ID > 0 and RUTE_ANULADO = 'N' and RUTD_ANULADO is distinct from 'S'
        order by R.RUTE_ID, RUTD_ITEM
        into NUMRUT, NUMERO, FECRUT, NIT, NOMBRE, CONTACTO, DIR, BARRIO, CAJAS, MONTO, ZONA, CONDUCTOR
    do suspend;
end^

create or alter procedure EXPORTAR_RUTERO_DET(FECHA date, PREFIJO varchar(4))
returns (IDFACT integer, NUMRUT varchar(6), NUMERO varchar(6), CODART varchar(15), DESCRIP varchar(60), CANT numeric(18,4),
    UNIDAD varchar(8), PRUNIT numeric(18,2), TOTAL numeric(18,2))
as
begin
    for select F.FACT_ID, RUTE_NUMERO, right(FACT_NUMERO, 6), L.ARTI_COD, left(FADE_DESC, 60), FADE_CANT, FADE_UNIDAD, FADE_PRUNIT,
            SOLD_FOR(F.FACT_ID, FADE_ITEM, FADE_REFERENCIA, FADE_TOTAL)
        from RUTERO R join RUTERO_DETALLE D on D.RUTE_ID = R.RUTE_ID join FACTURAS F on FACT_ID = RUTD_FACTID
            join FACTURAS_DETALLE L on L.FACT_ID = F.FACT_ID
        where RUTE_FECHA = :FECHA and R.PREF_PRE = :PREFIJO and R.RUTE_ID > 0 and RUTE_ANULADO = 'N' and RUTD_ANULADO is distinct from 'S'
            and coalesce(L.ARTI_COD, '') <> '' and L.ARTI_COD not starting with '.t'
        order by R.RUTE_ID, RUTD_ITEM, FADE_ITEM
        into IDFACT, NUMRUT, NUMERO, CODART, DESCRIP, CANT, UNIDAD, PRUNIT, TOTAL
    do suspend;
end^

-- BONO is the part of each invoice that the beneficiary's card still covers, beginning with his first one.
create or alter procedure REP_CLIENTES_PMA(FECINI date, FECFIN date, AGENCIA integer)
returns (CONSECUTIVO integer, CC varchar(2), DOCUMENTO varchar(20), BARRAS varchar(20), NOMBRES varchar(60), APELLIDOS varchar(60),
    FACTURA varchar(12), BONO numeric(18,2), VALOR numeric(18,2), FECHA date, SUCURSAL varchar(60), IVA numeric(18,2))
as
begin
    CONSECUTIVO = 0;
    for select CC, DOCUMENTO, BARRAS, NOMBRES, APELLIDOS, PREFIJO || NUMERO, minvalue(CUPO, maxvalue(SPENT, 0)) - minvalue(CUPO, maxvalue(SPENT - S.TOTAL, 0)),
            S.TOTAL, S.FECHA, SUCU_NOMBRE, S.IVA
        from (select TIPO, ID, L.FECHA, TERC_NIT, L.AGENCIA, CUPO, sum(TOTAL) TOTAL, sum(L.IVA) IVA,
                sum(sum(TOTAL)) over (partition by TERC_NIT order by L.FECHA, TIPO, ID) SPENT
            from PROGRAMME_LINES L where L.FECHA <= :FECFIN group by TIPO, ID, L.FECHA, TERC_NIT, L.AGENCIA, CUPO) S
            join BENEFICIARIES on DOCUMENTO = S.TERC_NIT left join SALES_DOCUMENTS D on D.TIDO_COD = TIPO and D.ID = S.ID
            left join SUCURSALES U on U.SUCU_ID = S.AGENCIA
        where S.FECHA >= :FECINI and (coalesce(:AGENCIA, 0) = 0 or S.AGENCIA = :AGENCIA) order by S.FECHA, TIPO, S.ID
        into CC, DOCUMENTO, BARRAS, NOMBRES, APELLIDOS, FACTURA, BONO, VALOR, FECHA, SUCURSAL, IVA
    do begin
        CONSECUTIVO = CONSECUTIVO + 1;
        suspend;
    end
end^

create or alter procedure REP_ARTICULOS_PMA(FECINI date, FECFIN date, AGENCIA integer)
returns (CONSECUTIVO integer, CC varchar(2), DOCUMENTO varchar(20), BARRAS varchar(20), NOMBRES varchar(60), APELLIDOS varchar(60),
    FACTURA varchar(12), FECHA date, CODPRODUCTO varchar(15), PRODUCTO varchar(60), PRECIO numeric(18,2), CANTIDAD numeric(18,2),
    SUBTOTAL numeric(18,2), IVA numeric(18,2), TOTAL numeric(18,2), SUCURSAL varchar(60))
as
begin
    CONSECUTIVO = 0;
    for select CC, DOCUMENTO, BARRAS, NOMBRES, APELLIDOS, PREFIJO || NUMERO, L.FECHA, L.ARTI_COD, ARTI_DES, NETO / nullif(CANT, 0), CANT,
            NETO, L.IVA, L.TOTAL, SUCU_NOMBRE
        from PROGRAMME_LINES L join BENEFICIARIES on DOCUMENTO = L.TERC_NIT left join SALES_DOCUMENTS D on D.TIDO_COD = TIPO and D.ID = L.ID
            join ARTICULO A on A.ARTI_COD = L.ARTI_COD left join SUCURSALES U on U.SUCU_ID = L.AGENCIA
        where L.FECHA between :FECINI and :FECFIN and (coalesce(:AGENCIA, 0) = 0 or L.AGENCIA = :AGENCIA) order by L.FECHA, TIPO, L.ID, ITEM
        into CC, DOCUMENTO, BARRAS, NOMBRES, APELLIDOS, FACTURA, FECHA, CODPRODUCTO, PRODUCTO, PRECIO, CANTIDAD, SUBTOTAL, IVA, TOTAL, SUCURSAL
    do begin
        CONSECUTIVO = CONSECUTIVO + 1;
        suspend;
    end
end^

set term ; ^
