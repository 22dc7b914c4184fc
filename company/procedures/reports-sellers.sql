-- How sellers do: their month, day by day, and their commissions. See reports.sql for what they ask.

set term ^ ;

-- What was paid for the invoices of each seller, also in advance, and how much of it for those that were due on their own day.
create or alter procedure COLLECTED(FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer)
returns (VEND integer, FECHA date, MONTO numeric(18,2), CONTADO numeric(18,2))
as
begin
    for select VEND_COD, PAID_ON, sum(PAID), sum(iif(FACT_VENCE > FACT_FECHA, 0, PAID)) from (
            select RCDE_IDDOC INVOICE, RECA_FECHA PAID_ON, RCDE_ABONO PAID
            from RECIBOS_CAJA R join RECIBOS_CAJA_DETALLE D on D.RECA_ID = R.RECA_ID
            where RECA_FECHA between :FECHA_DESDE and :FECHA_HASTA and RECA_ANULADO = 'N' and R.RECA_ID > 0 and RCDE_TIPODOC = 31
            union all select MVCL_IDDOC, MVCL_FECHA, -MVCL_VALOR from MOVIMIENTO_CLIENTES
            where MVCL_FECHA between :FECHA_DESDE and :FECHA_HASTA and MVCL_TIPOREF = 45 and MVCL_TIPODOC + 0 = 31 and MVCL_ANULADO = 'N')
        join FACTURAS on FACT_ID = INVOICE where FACT_ID > 0 and (coalesce(:SUCU_ID, 0) = 0 or SALE_AGENCY(31, FACT_ID, PTVT_ID) = :SUCU_ID)
        group by 1, 2 into VEND, FECHA, MONTO, CONTADO
    do suspend;
end^

-- The month of each seller up to that day (of an agency: what its points of sale sold, whoever he belongs to), beside his budget, the same month
-- of the year before, and his best one since then.
create or alter procedure ANALISIS_VENTAS_VENDEDOR(SUCU_ID integer, VEND_DESDE varchar(10), VEND_HASTA varchar(10), FECHA date)
returns (CODVEND integer, NOMVEND varchar(60), CODAGENCIA integer, NOMAGENCIA varchar(60), PRESUPUESTO numeric(18,2), VENTAS numeric(18,2),
    VENTADIA numeric(18,2), PENDIENTE numeric(18,2), FALTANTE numeric(18,2), FALTANTEDIA numeric(18,2), PORCENTAJE numeric(18,2),
    PROMEDIO numeric(18,2), ESPERADO numeric(18,2), RECAUDO numeric(18,2), RECAUDODIA numeric(18,2), PENDIENTER numeric(18,2),
    MOSTRADORV numeric(18,2), MOSTRADORR numeric(18,2), MAXIMAVTA numeric(18,2), MESMAXIMO varchar(8), VENTAANOP numeric(18,2),
    DEBERIAIR numeric(18,2))
as
declare BEGINS date;
declare DAYS integer;
declare GONE integer;
declare BEST integer;
declare THIS_MONTH integer;
declare TO_COLLECT numeric(18,2);
begin
    BEGINS = FECHA - extract(day from FECHA) + 1;
    DAYS = dateadd(1 month to BEGINS) - BEGINS;
    GONE = FECHA - BEGINS + 1;
    THIS_MONTH = extract(year from FECHA) * 12 + extract(month from FECHA) - 1;
    for with MONTHS as (
            select S.VEND_COD, extract(year from FECHA) * 12 + extract(month from FECHA) - 1 M, sum(NETO) NET, sum(iif(FECHA = :FECHA, NETO, 0)) TODAY,
                sum(iif(FACT_VENCE > FACT_FECHA or FACT_ID is null, 0, NETO)) CASH, 0 PAID, 0 PAID_TODAY, 0 PAID_CASH
            from SOLD_DOCUMENTS S left join FACTURAS on TIPO = 31 and FACT_ID = ID
            where FECHA between dateadd(-1 year to :BEGINS) and :FECHA and (coalesce(:SUCU_ID, 0) = 0 or AGENCIA = :SUCU_ID) group by 1, 2
            union all select VEND_COD, null, null, 0, 0, 0, 0, 0 from VENDEDORES
            union all select VEND, null, null, 0, 0, MONTO, iif(C.FECHA = :FECHA, MONTO, 0), CONTADO from COLLECTED(:BEGINS, :FECHA, :SUCU_ID) C),
        RANKED as (select M.*, row_number() over (partition by VEND_COD order by NET desc nulls last, M) PLACE from MONTHS M),
        SELLERS as (
            select VEND_COD, sum(iif(M = :THIS_MONTH, NET, 0)) NET, sum(TODAY) TODAY, sum(iif(M = :THIS_MONTH, CASH, 0)) CASH,
                sum(iif(M = :THIS_MONTH - 12, NET, 0)) YEAR_AGO, max(iif(PLACE = 1, NET, null)) BEST, max(iif(PLACE = 1, M, null)) BEST_MONTH,
                sum(PAID) PAID, sum(PAID_TODAY) PAID_TODAY, sum(PAID_CASH) PAID_CASH from RANKED group by 1)
        select V.VEND_COD, VEND_NOMBRE, S.SUCU_ID, SUCU_NOMBRE, coalesce(PRVE_VENTA, 0), coalesce(PRVE_PENDIENTE, 0), coalesce(PRVE_RECAUDO, 0),
            NET, TODAY, CASH, YEAR_AGO, coalesce(BEST, 0), BEST_MONTH, PAID, PAID_TODAY, PAID_CASH
        from SELLERS W left join VENDEDORES V on V.VEND_COD = W.VEND_COD left join SUCURSALES S on S.SUCU_ID = coalesce(nullif(:SUCU_ID, 0), V.SUCU_ID)
        left join PRESUPUESTO_VENTAS P on P.VEND_COD = V.VEND_COD and PRVE_ANO = extract(year from :FECHA) and PRVE_MES = extract(month from :FECHA)
            and (coalesce(:SUCU_ID, 0) = 0 or V.SUCU_ID = :SUCU_ID)          -- a goal is that of the seller's own agency
        where V.VEND_COD between coalesce(nullif(:VEND_DESDE, ''), 0) and coalesce(nullif(:VEND_HASTA, ''), 2147483647)
            and (coalesce(:SUCU_ID, 0) = 0 or V.SUCU_ID = :SUCU_ID or NET <> 0 or PAID <> 0) and (VEND_ESTADO = 'A' or BEST is not null)
        order by V.VEND_COD
        into CODVEND, NOMVEND, CODAGENCIA, NOMAGENCIA, PRESUPUESTO, PENDIENTE, TO_COLLECT, VENTAS, VENTADIA, MOSTRADORV, VENTAANOP, MAXIMAVTA, BEST,
            RECAUDO, RECAUDODIA, MOSTRADORR
    do begin
        MESMAXIMO = (mod(BEST, 12) + 1) || '/' || (BEST / 12);
        FALTANTE = PRESUPUESTO - VENTAS;
        FALTANTEDIA = cast(FALTANTE as double precision) / nullif(DAYS - GONE, 0);
        PORCENTAJE = cast(VENTAS as double precision) * 100 / nullif(PRESUPUESTO, 0);
        PROMEDIO = cast(VENTAS as double precision) / GONE;
        ESPERADO = cast(VENTAS as double precision) / GONE * DAYS;
        DEBERIAIR = cast(PRESUPUESTO as double precision) * GONE / DAYS;
        PENDIENTER = TO_COLLECT - RECAUDO;
        suspend;
    end
end^

-- What each seller sold and collected on the days of a month, and his best days in it.
create or alter procedure ESTADISTICA_VENTAS_VENDEDOR_MES(SUCU_ID integer, VEND_DESDE varchar(10), VEND_HASTA varchar(10), ANO integer,
    MES integer)
returns (CODAGENCIA integer, NOMAGENCIA varchar(60), CODVEND integer, NOMVEND varchar(60), FECHA date, VENTAS numeric(18,2),
    RECAUDO numeric(18,2), MAXVENTA numeric(18,2), MAXRECAUDO numeric(18,2))
as
declare BEGINS date;
begin
    BEGINS = dateadd(12 * (ANO - 2000) + MES - 1 month to date '2000-01-01');
    for select S.SUCU_ID, SUCU_NOMBRE, V.VEND_COD, VEND_NOMBRE, D, sum(SOLD), sum(PAID), max(sum(SOLD)) over (partition by V.VEND_COD),
            max(sum(PAID)) over (partition by V.VEND_COD)
        from (select VEND_COD W, FECHA D, sum(NETO) SOLD, 0 PAID from SOLD_LINES
                where FECHA >= :BEGINS and FECHA < dateadd(1 month to :BEGINS) and (coalesce(:SUCU_ID, 0) = 0 or AGENCIA = :SUCU_ID) group by 1, 2
            union all select VEND, FECHA, 0, MONTO from COLLECTED(:BEGINS, dateadd(1 month to :BEGINS) - 1, :SUCU_ID))
        join VENDEDORES V on V.VEND_COD = W left join SUCURSALES S on S.SUCU_ID = coalesce(nullif(:SUCU_ID, 0), V.SUCU_ID)
        where V.VEND_COD between coalesce(nullif(:VEND_DESDE, ''), 0) and coalesce(nullif(:VEND_HASTA, ''), 2147483647)
        group by 1, 2, 3, 4, 5 order by 1, 3, 5
        into CODAGENCIA, NOMAGENCIA, CODVEND, NOMVEND, FECHA, VENTAS, RECAUDO, MAXVENTA, MAXRECAUDO
    do suspend;
end^

-- The percentage stands in the document, or the one that it came back of; else it is that of the seller's band for all that he sold in these
-- days.
create or alter procedure COMISIONES_DOCUMENTO(VEND_DESDE varchar(10), VEND_HASTA varchar(10), FECHA_DESDE date, FECHA_HASTA date,
    SUCU_ID integer, DETALLE char(1))
returns (CODVEND integer, NOMVEND varchar(60), NOMTIPO varchar(50), PREFIJO varchar(4), NUMERO varchar(8), FECDOC date, CLIENTE varchar(60),
    BASE numeric(18,2), COMIMONTO numeric(18,2), COMIPORC numeric(18,2))
as
begin
    for with DOCUMENTS as (
            select D.*, NETO SALE, sum(NETO) over (partition by VEND) OF_SELLER
            from ASKED_DOCUMENTS(5, :FECHA_DESDE, :FECHA_HASTA, 0, 'N', null, null, :VEND_DESDE, :VEND_HASTA) D),
        RATED as (
            select D.*, coalesce(nullif(FACT_COMIPORC, 0), nullif(DEVT_COMIPORC, 0), (select max(COMI_PORC) from COMISIONES C
                where C.VEND_COD = VEND and OF_SELLER >= coalesce(COMI_INICIAL, 0) and (OF_SELLER <= COMI_FINAL or coalesce(COMI_FINAL, 0) = 0)), 0) PERCENT
            from DOCUMENTS D left join DEVOLUCIONES_VENTAS on TIPO = 33 and DEVT_ID = D.ID
            left join FACTURAS on FACT_ID = iif(TIPO = 33, nullif(DEVT_FACTID, 0), D.ID)
            where :SUCU_ID = 0 or SALE_AGENCY(TIPO, D.ID, PTVT) = :SUCU_ID)
        select VEND, VEND_NOMBRE, TIDO_NOMLARGO, iif(:DETALLE = 'S', PREFIJO, null), iif(:DETALLE = 'S', NUMERO, null), iif(:DETALLE = 'S', FECHA, null),
            iif(:DETALLE = 'S', TERC_NOM, null), sum(SALE), sum(cast(cast(SALE as double precision) * PERCENT / 100 as numeric(18,2))),
            iif(:DETALLE = 'S', max(PERCENT), sum(cast(SALE as double precision) * PERCENT) / nullif(sum(SALE), 0))
        from RATED left join TERCEROS on TERC_NIT = NIT left join VENDEDORES V on V.VEND_COD = VEND
        left join TIPO_DOCUMENTO T on T.TIDO_COD = TIPO group by 1, 2, 3, 4, 5, 6, 7 order by 1, 6, min(TIPO), 4, 5
        into CODVEND, NOMVEND, NOMTIPO, PREFIJO, NUMERO, FECDOC, CLIENTE, BASE, COMIMONTO, COMIPORC
    do suspend;
end^

-- The percentage is that of the article's price in the list of the line, or of the one that came back; else of its group, its manufacturer, or
-- the whole list. CEROS S: also what a seller sold in the year before, and not in these days.
create or alter procedure COMISIONES_ARTICULO(DETALLE char(1), VEND_DESDE varchar(10), VEND_HASTA varchar(10), FECHA_DESDE date,
    FECHA_HASTA date, ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4), CLAS2_DESDE varchar(4),
    CLAS2_HASTA varchar(4), CLASE char(1), CEROS char(1), SUCU_ID integer)
returns (CODVEND integer, NOMVEND varchar(60), NOMTIPO varchar(50), ARTICULO varchar(15), DESCRIPCION varchar(60), CODGRUPO varchar(3),
    NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30), UNIDAD varchar(8),
    CANTVTAS numeric(18,4), CANTDEV numeric(18,4), BASEVTAS numeric(18,2), BASEDEV numeric(18,2), PORC numeric(18,2), COMISION numeric(18,2),
    PREFIJO varchar(4), NUMERO varchar(8), FECHA date, CODFAMI varchar(2), NOMFAMI varchar(60), CODSUBM varchar(4), NOMSUBM varchar(60))
as
begin
    for with SOLD as (
            select S.*, coalesce(nullif(PRAR_COMI, 0), nullif(GRIN_COMI, 0), nullif(MARC_COMIPOR, 0), LIPR_COMI, 0) PERCENT,
                coalesce(nullif(PRAR_COMIMONTO, 0), nullif(GRIN_COMIM, 0), LIPR_COMIMONTO, 0) OF_UNIT
            from (select TIPO, ID, ITEM, VEND, ARTICULO, CANT, NETO
                    from ASKED_LINES(5, :FECHA_DESDE, :FECHA_HASTA, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA, :CLAS2_DESDE,
                        :CLAS2_HASTA, :SUCU_ID, null, null, :VEND_DESDE, :VEND_HASTA, 0, null, null, null, null, iif(:CEROS = 'S', 'A', 'N'))) S
            left join SALES_LINES L on L.TIDO_COD = TIPO and L.ID = S.ID and L.ITEM = S.ITEM
            left join DEVOLUCIONES_VENTAS B on TIPO = 33 and DEVT_ID = S.ID
            left join FACTURAS_DETALLE O on O.FACT_ID = nullif(DEVT_FACTID, 0) and O.FADE_ITEM = L.ITEMORI
            left join LISTA_PRECIOS T on T.LIPR_COD = coalesce(O.LIPR_COD, L.LIPR_COD)
            left join PRECIOS_ARTICULO P on P.LIPR_COD = T.LIPR_COD and P.ARTI_COD = S.ARTICULO
            left join ARTICULO A on A.ARTI_COD = S.ARTICULO
            left join GRUPO_INVENTARIO G on G.FAIN_COD = A.FAIN_COD and G.GRIN_COD = A.GRIN_COD
            left join MARCAS M on M.MARC_COD = A.MARC_COD),
        SUMS as (
            select VEND W, ARTICULO ARTI, iif(:DETALLE = 'S', TIPO, null) T, iif(:DETALLE = 'S', ID, null) I, iif(:DETALLE = 'S', ITEM, null) N,
                sum(iif(TIPO = 31, CANT, 0)) SOLD_CANT, -sum(iif(TIPO = 33, CANT, 0)) BACK_CANT, sum(iif(TIPO = 31, NETO, 0)) SOLD_BASE,
                -sum(iif(TIPO = 33, NETO, 0)) BACK_BASE, sum(cast(cast(NETO as double precision) * PERCENT / 100 + CANT * OF_UNIT as numeric(18,2))) EARNED,
                max(PERCENT) PERCENT
            from SOLD group by 1, 2, 3, 4, 5)
        select W, VEND_NOMBRE, TIDO_NOMLARGO, ARTI, DESCRIPCION, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, UNIDAD, SOLD_CANT, BACK_CANT,
            SOLD_BASE, BACK_BASE, iif(:DETALLE = 'S', PERCENT, cast(EARNED as double precision) * 100 / nullif(SOLD_BASE - BACK_BASE, 0)), EARNED,
            PREFIJO, NUMERO, D.FECHA, CODFAMI, NOMFAMI, CODSUBM, NOMSUBM
        from (select S.*, count(T) over (partition by W, ARTI) LINES from SUMS S) left join REPORTED_ARTICLES on ARTICULO = ARTI left join VENDEDORES V on V.VEND_COD = W
        left join SALES_DOCUMENTS D on D.TIDO_COD = T and D.ID = I left join TIPO_DOCUMENTO K on K.TIDO_COD = T
        where :DETALLE <> 'S' or T is not null or LINES = 0
        into CODVEND, NOMVEND, NOMTIPO, ARTICULO, DESCRIPCION, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, UNIDAD, CANTVTAS, CANTDEV,
            BASEVTAS, BASEDEV, PORC, COMISION, PREFIJO, NUMERO, FECHA, CODFAMI, NOMFAMI, CODSUBM, NOMSUBM
    do suspend;
end^

set term ; ^
