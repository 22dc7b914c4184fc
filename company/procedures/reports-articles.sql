-- What was sold by article, what it brought, what is still owed of it; prices and stock. See reports.sql for what they ask.

set term ^ ;

create or alter procedure BOXES_OF(ARTICLE varchar(15), QUANTITY numeric(18,4)) returns (BOXES numeric(18,4), PIECES numeric(18,4))
as
declare BOX numeric(18,4);
begin
    select max(UNAR_FACCAN) from UNIDAD_ARTICULO where ARTI_COD = :ARTICLE and UNAR_FACCAN > 1 into BOX;
    if (BOX is null) then exit;
    BOXES = trunc(QUANTITY / BOX);
    PIECES = QUANTITY - BOXES * BOX;
    suspend;
end^

-- DETALLE S: one row for each line of a document, T: for each carrier and article, N: for each article. UNIDADES S: ALTERNATIVAS are whole
-- boxes of the largest size, CANTIDAD what is left. LISTA_ART: only the articles of that list.
create or alter procedure REP_VENTAS_ARTICULO(MASCARA integer, ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), DETALLE char(1),
    FECHA_DESDE date, FECHA_HASTA date, CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4), CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4),
    PTVT_DESDE integer, PTVT_HASTA integer, ORDEN char(1), CLASE char(1), CEROS char(1), UNIDADES char(1), CANAL integer,
    DIST_DESDE varchar(3), DIST_HASTA varchar(3), LISTA_ART integer, POR_ENTREGA char(1), SUCU_ID integer)
returns (ARTICULO varchar(15), DESCRIPCION varchar(60), DESCORTA varchar(30), CODBAR varchar(15), CODFAMI varchar(2), NOMFAMI varchar(60),
    CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30),
    CODSUBM varchar(4), NOMSUBM varchar(60), UNIDAD varchar(8), CANTIDAD numeric(18,4), SUBTOTAL numeric(18,2), DESCUENTO numeric(18,2),
    BASE numeric(18,2), IVA numeric(18,2), CONSUMO numeric(18,2), PREFIJO varchar(4), NUMERO varchar(8), FECHA date, DTO numeric(18,2),
    TRANSP varchar(60), ALTERNATIVAS numeric(18,4), NOMTIPO varchar(50), DESCTO1 numeric(18,2), DESCTO2 numeric(18,2),
    DESCTO3 numeric(18,2), PESOUNIT numeric(18,2), PESOTOT numeric(18,2), FECENTREGA date, AGENCIA integer, CODCANAL integer)
as
begin
    for select ARTI, DESCRIPCION, DESCORTA, coalesce(CODBAR, (select min(COBA_COD || '') from BARRAS_ARTICULO B where B.ARTI_COD = ARTI)), CODFAMI,
            NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, A.UNIDAD, coalesce(PIECES, S.CANT),
            NET + OFF, OFF, NET, VAT, CONS, PREFIJO, NUMERO, D.FECHA, OFF * 100 / nullif(NET + OFF, 0), CARRIER, BOXES, TIDO_NOMLARGO, DTO1,
            DTO2, DTO3, PESO, PESO * S.CANT, (select PEDI_ENTREGA from PEDIDOS where T = 34 and PEDI_ID = I),
            SALE_AGENCY(T, I, D.PTVT_ID),
            (select CLIE_CANAL from CLIENTES C where C.TERC_NIT = D.TERC_NIT)
        from (select ARTICULO ARTI, T, I, N, CARRIER, min(TIPO) KIND, count(min(TIPO)) over (partition by ARTICULO) LINES,
                sum(CANT) CANT, sum(NETO) NET, sum(L.IVA) VAT, sum(L.CONSUMO) CONS, sum(L.DTO) OFF
            from (select L.*, iif(:DETALLE = 'S', TIPO, null) T, iif(:DETALLE = 'S', ID, null) I, iif(:DETALLE = 'S', ITEM, null) N,
                    iif(:DETALLE = 'N', null, coalesce((select FACT_TRANSP from FACTURAS where TIPO = 31 and FACT_ID = ID),
                        (select REVT_TRANSP from REMISIONES_VENTA where TIPO = 32 and REVT_ID = ID),
                        (select coalesce(FACT_TRANSP, REVT_TRANSP) from DEVOLUCIONES_VENTAS D left join FACTURAS F on FACT_ID = DEVT_FACTID
                            left join REMISIONES_VENTA R on REVT_ID = DEVT_REMID where TIPO = 33 and DEVT_ID = ID))) CARRIER
                from ASKED_LINES(:MASCARA, :FECHA_DESDE, :FECHA_HASTA, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA,
                    :CLAS2_DESDE, :CLAS2_HASTA, :SUCU_ID, null, null, null, null, :CANAL, :DIST_DESDE, :DIST_HASTA, null, null, :CEROS, :POR_ENTREGA) L
                where (PTVT is null or PTVT between coalesce(:PTVT_DESDE, 0) and coalesce(:PTVT_HASTA, 2147483647))
                    and (coalesce(:LISTA_ART, 0) = 0 or exists(select * from LISTA_ARTICULOS_DET D where LIAR_ID = :LISTA_ART
                        and D.ARTI_COD = ARTICULO))) L
            group by ARTICULO, T, I, N, CARRIER) S
        left join BOXES_OF(iif(:UNIDADES = 'S', ARTI, null), CANT) on true
        left join REPORTED_ARTICLES A on ARTICULO = ARTI
        left join SALES_DOCUMENTS D on D.TIDO_COD = T and D.ID = I
        left join SALES_LINES L on L.TIDO_COD = T and L.ID = I and L.ITEM = N
        left join TIPO_DOCUMENTO K on K.TIDO_COD = T
        where KIND is not null or LINES = 0
        into ARTICULO, DESCRIPCION, DESCORTA, CODBAR, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM,
            NOMSUBM, UNIDAD, CANTIDAD, SUBTOTAL, DESCUENTO, BASE, IVA, CONSUMO, PREFIJO, NUMERO, FECHA, DTO, TRANSP, ALTERNATIVAS, NOMTIPO,
            DESCTO1, DESCTO2, DESCTO3, PESOUNIT, PESOTOT, FECENTREGA, AGENCIA, CODCANAL
    do suspend;
end^

-- DETALLE S: by line of a document, N: by article, G: by group. PART is which part of all these sales the article or group has, in percent.
create or alter procedure REP_UTILIDAD_VENTAS(MASCARA integer, DETALLE char(1), FECHA_DESDE date, FECHA_HASTA date, ARTI_DESDE varchar(20),
    ARTI_HASTA varchar(20), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4), CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), ORDEN char(1),
    CLASE char(1), ULTIMO char(1), CEROS char(1), SUCU_ID integer, SUBG_DESDE varchar(3) = null, SUBG_HASTA varchar(3) = null)
returns (ARTICULO varchar(15), DESCRIPCION varchar(60), CODFAMI varchar(2), NOMFAMI varchar(60), CODGRUPO varchar(3), NOMGRUPO varchar(60),
    CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30), CODSUBM varchar(4), NOMSUBM varchar(60),
    UNIDAD varchar(8), CANTIDAD numeric(18,4), BASE numeric(18,2), COSTO numeric(18,2), UTILIDAD numeric(18,4), IVA numeric(18,2),
    CONSUMO numeric(18,2), PREFIJO varchar(4), NUMERO varchar(8), FECHA date, PORC numeric(18,2), TIPODOC integer, PART numeric(18,4))
as
declare USUAL char(1);
begin
    select USUAL from PRICING into USUAL;
    for select ARTI, iif(ARTI is null, NOMGRUPO, DESCRIPCION), CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, iif(ARTI is null, null, CODSUBG),
            iif(ARTI is null, null, NOMSUBG), iif(ARTI is null, null, CODMARC), iif(ARTI is null, null, NOMMARC),
            iif(ARTI is null, null, CODSUBM), iif(ARTI is null, null, NOMSUBM), iif(ARTI is null, null, UNIDAD), CANT, NET, COST,
            NET - COST, VAT, CONS, PREFIJO, NUMERO, D.FECHA, (NET - COST) * 100 / nullif(iif(:USUAL = 'U', COST, NET), 0), T, PART
        from (select S.*, 100 * cast(sum(NET) over (partition by ONE) as double precision) / nullif(sum(NET) over (), 0) PART from (
            select iif(:DETALLE = 'G', null, ARTICULO) ARTI, min(ARTICULO) ONE, T, I, count(T) over (partition by min(ARTICULO)) LINES, sum(CANT) CANT,
                sum(NETO) NET, sum(L.IVA) VAT, sum(L.CONSUMO) CONS,
                sum(iif(TIPO is null, 0, LINE_COST(TIPO, ID, ITEM, ARTICULO, CANT, FECHA, :ULTIMO))) COST
            from (select L.*, iif(:DETALLE = 'S', TIPO, null) T, iif(:DETALLE = 'S', ID, null) I, iif(:DETALLE = 'S', ITEM, null) N,
                    iif(:DETALLE = 'G', (select FAIN_COD || '/' || coalesce(GRIN_COD, '') from ARTICULO where ARTI_COD = ARTICULO),
                        null) OF_GROUP
                from ASKED_LINES(:MASCARA, :FECHA_DESDE, :FECHA_HASTA, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA,
                    :CLAS2_DESDE, :CLAS2_HASTA, :SUCU_ID, null, null, null, null, 0, null, null, null, null, :CEROS) L
                where coalesce(:SUBG_DESDE, '') || coalesce(:SUBG_HASTA, '') = '' or exists(select * from ARTICULO A where A.ARTI_COD = ARTICULO
                    and SGIN_COD between coalesce(:SUBG_DESDE, '') and coalesce(nullif(:SUBG_HASTA, ''), 'ÿÿÿ'))) L
            group by 1, T, I, N, OF_GROUP) S) S
        left join REPORTED_ARTICLES A on ARTICULO = ONE
        left join SALES_DOCUMENTS D on D.TIDO_COD = T and D.ID = I
        where :DETALLE <> 'S' or T is not null or LINES = 0
        into ARTICULO, DESCRIPCION, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, UNIDAD,
            CANTIDAD, BASE, COSTO, UTILIDAD, IVA, CONSUMO, PREFIJO, NUMERO, FECHA, PORC, TIPODOC, PART
    do suspend;
end^

set term ; ^
