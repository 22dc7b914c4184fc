-- What customers still wait for, by article, customer, seller and document. See reports.sql for what they ask.

set term ^ ;

-- The lines of these documents (ORIGEN), and what of them the next document of the kind USO would bring: see FALTANTE_DOCUMENTO. What was
-- taken after CORTE is still owed on that day. Units are main ones; PRECIO is a unit's, before taxes.
create or alter procedure OWED_LINES(ORIGEN integer, USO integer, FECHA_DESDE date, FECHA_HASTA date, CORTE date, ARTI_DESDE varchar(20),
    ARTI_HASTA varchar(20), CLASE char(1), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4), CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4),
    CEROS char(1), SUCU_ID integer, CODIGO_CANAL integer = 0, NIT_DESDE varchar(20) = null, NIT_HASTA varchar(20) = null,
    VEND_DESDE varchar(10) = null, VEND_HASTA varchar(10) = null)
returns (ID integer, ITEM integer, VEND integer, NIT varchar(20), SUCURSAL varchar(10), ARTICULO varchar(15), CANT numeric(18,4),
    FALTA numeric(18,4), PRECIO numeric(18,4), IVA numeric(18,4), CONSUMO numeric(18,4), FACTURADO numeric(18,4), PEDIDO numeric(18,4),
    REMISIONADO numeric(18,4), DEVUELTO numeric(18,4))
as
declare FACTOR numeric(18,4);
declare TAKEN_LATER numeric(18,4);
begin
    for select L.ID, L.ITEM, VEND, NIT, SUCURSAL, ARTICULO, L.CANT, coalesce(nullif(FACTOR, 0), 1),
            STILL_HELD(:ORIGEN, L.ID, L.ITEM, :USO, S.CANT, FACTOR, USADO, S.DEVUELTO),
            cast(NETO as double precision) / nullif(L.CANT, 0), cast(L.IVA as double precision) / nullif(L.CANT, 0),
            cast(L.CONSUMO as double precision) / nullif(L.CANT, 0), S.DEVUELTO
        from ASKED_LINES(KIND_BIT(:ORIGEN), :FECHA_DESDE, :FECHA_HASTA, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA,
            :CLAS2_DESDE, :CLAS2_HASTA, :SUCU_ID, :NIT_DESDE, :NIT_HASTA, :VEND_DESDE, :VEND_HASTA, :CODIGO_CANAL) L
        left join SALES_LINES S on S.TIDO_COD = :ORIGEN and S.ID = L.ID and S.ITEM = L.ITEM where TIPO = :ORIGEN and ARTICULO not like '.t_'
        into ID, ITEM, VEND, NIT, SUCURSAL, ARTICULO, CANT, FACTOR, FALTA, PRECIO, IVA, CONSUMO, DEVUELTO
    do begin
        select coalesce(sum(iif(COFA_TIPODES = 31, COFA_CANTCR, 0)), 0), coalesce(sum(iif(COFA_TIPODES = 34, COFA_CANTCR, 0)), 0),
            coalesce(sum(iif(COFA_TIPODES = 32, COFA_CANTCR, 0)), 0), coalesce(sum(iif(COFA_TIPODES <> 33 and D.FECHA > :CORTE, COFA_CANTCR, 0)), 0)
            from CONSOLIDADO_FALTANTES left join SALES_DOCUMENTS D on D.TIDO_COD = COFA_TIPODES and D.ID = COFA_IDDES
            where COFA_TIPOORI = :ORIGEN and COFA_IDORI = :ID and COFA_ITEMORI = :ITEM and COFA_CANTCR <> 0
            into FACTURADO, PEDIDO, REMISIONADO, TAKEN_LATER;
        FALTA = BASE_UNITS(FALTA + TAKEN_LATER, FACTOR);
        FACTURADO = BASE_UNITS(FACTURADO, FACTOR);
        PEDIDO = BASE_UNITS(PEDIDO, FACTOR);
        REMISIONADO = BASE_UNITS(REMISIONADO, FACTOR);
        if (FALTA > 0 or CEROS = 'S') then suspend;
    end
end^

-- The same added up, with the names of all that a row belongs to. POR: A article, C customer's branch and article, V seller and article, D
-- document. DETALLE S: line by line. PRECIO, IVA and CONSUMO are those of one of what is missing.
create or alter procedure OWED_ROWS(ORIGEN integer, USO integer, POR char(1), DETALLE char(1), FECHA_DESDE date, FECHA_HASTA date, CORTE date,
    ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLASE char(1), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4), CLAS2_DESDE varchar(4),
    CLAS2_HASTA varchar(4), CEROS char(1), SUCU_ID integer, CODIGO_CANAL integer = 0, NIT_DESDE varchar(20) = null, NIT_HASTA varchar(20) = null,
    VEND_DESDE varchar(10) = null, VEND_HASTA varchar(10) = null)
returns (VEND integer, NOMVEND varchar(60), NIT varchar(20), NOMBRE varchar(60), SUCURSAL varchar(10), CONTACTO varchar(255), TELEFONO varchar(40),
    CIUDAD varchar(40), CODZONA varchar(3), NOMZONA varchar(60), NOMTIPO varchar(50), PREFIJO varchar(4), NUMERO varchar(8), FECHA date, ITEM integer,
    PTVTA varchar(60), BODEGA varchar(60), ORDENC varchar(30), ARTICULO varchar(15), DESCRIPCION varchar(60), UNIDAD varchar(8), CODFAMI varchar(2),
    NOMFAMI varchar(60), CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30),
    CODSUBM varchar(4), NOMSUBM varchar(60), OBS varchar(255), REFERENCIA varchar(60), DTOPORC numeric(18,2), NUMCRUCE varchar(60),
    CANT numeric(18,4), FALTA numeric(18,4), PRECIO numeric(18,4), IVA numeric(18,2), CONSUMO numeric(18,2), FACTURADO numeric(18,4),
    PEDIDO numeric(18,4), REMISIONADO numeric(18,4), DEVUELTO numeric(18,4), COSTO numeric(18,4), TOTPRE numeric(18,2), TOTCOS numeric(18,2))
as
begin
    CORTE = coalesce(CORTE, current_date);
    for select V, VEND_NOMBRE, N, C.NOMBRE, S, TERC_CONTACTO, C.TELEFONO, C.CIUDAD, C.CODZONA, C.NOMZONA, TIDO_NOMLARGO, D.PREFIJO, D.NUMERO, D.FECHA,
            M, PTVT_NOM, BODE_NOM, (select left(PEDI_ORDENC, 30) from PEDIDOS where :ORIGEN = 34 and PEDI_ID = I), ARTI, DESCRIPCION, A.UNIDAD,
            CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, left(L.OBS, 255), left(L.REFERENCIA, 60),
            L.DTOPORC, iif(:DETALLE = 'S', (select left(list(distinct X.PREFIJO || X.NUMERO), 60) from CONSOLIDADO_FALTANTES
                left join SALES_DOCUMENTS X on X.TIDO_COD = COFA_TIPODES and X.ID = COFA_IDDES
                where COFA_TIPOORI = :ORIGEN and COFA_IDORI = I and COFA_ITEMORI = M and COFA_CANTCR <> 0), null),
            Q.CANT, Q.FALTA, PRICE, TAX, CONS, BILLED, ORDERED, SENT, BACK,
            iif(:POR = 'A', AVERAGE_COST(ARTI, :CORTE), cast(COST as double precision) / nullif(Q.CANT, 0)), VALUED, COST
        from (select iif(:DETALLE = 'S' or :POR in ('V', 'D'), VEND, null) V, iif(:DETALLE = 'S' or :POR in ('C', 'D'), NIT, null) N,
                iif(:DETALLE = 'S' or :POR in ('C', 'D'), SUCURSAL, null) S, iif(:DETALLE = 'S' or :POR = 'D', ID, null) I,
                iif(:DETALLE = 'S', ITEM, null) M, iif(:DETALLE = 'S' or :POR <> 'D', ARTICULO, null) ARTI, sum(CANT) CANT, sum(FALTA) FALTA,
                coalesce(cast(sum(cast(PRECIO as double precision) * FALTA) / nullif(sum(FALTA), 0) as numeric(18,4)), min(PRECIO)) PRICE,
                coalesce(cast(sum(cast(IVA as double precision) * FALTA) / nullif(sum(FALTA), 0) as numeric(18,4)), min(IVA)) TAX,
                coalesce(cast(sum(cast(CONSUMO as double precision) * FALTA) / nullif(sum(FALTA), 0) as numeric(18,4)), min(CONSUMO)) CONS,
                sum(FACTURADO) BILLED, sum(PEDIDO) ORDERED, sum(REMISIONADO) SENT, sum(DEVUELTO) BACK,
                sum(cast(PRECIO * CANT as numeric(18,2))) VALUED,
                sum(iif(:POR = 'D', cast(AVERAGE_COST(ARTICULO, :CORTE) * CANT as numeric(18,2)), null)) COST
            from OWED_LINES(:ORIGEN, :USO, :FECHA_DESDE, :FECHA_HASTA, :CORTE, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA,
                :CLAS2_DESDE, :CLAS2_HASTA, iif(:POR = 'D' and :DETALLE <> 'S', 'S', :CEROS), :SUCU_ID, :CODIGO_CANAL, :NIT_DESDE, :NIT_HASTA,
                :VEND_DESDE, :VEND_HASTA)
            group by 1, 2, 3, 4, 5, 6 having :CEROS = 'S' or sum(FALTA) > 0) Q
        left join REPORTED_ARTICLES A on ARTICULO = ARTI
        left join CUSTOMER_AT(N, S) C on N is not null
        left join TERCEROS T on T.TERC_NIT = N
        left join VENDEDORES W on W.VEND_COD = V
        left join SALES_DOCUMENTS D on D.TIDO_COD = :ORIGEN and D.ID = I
        left join SALES_LINES L on L.TIDO_COD = :ORIGEN and L.ID = I and L.ITEM = M
        left join BODEGA B on B.BODE_COD = L.BODE_COD
        left join PUNTO_VENTA P on P.PTVT_ID = D.PTVT_ID
        left join TIPO_DOCUMENTO K on K.TIDO_COD = :ORIGEN
        into VEND, NOMVEND, NIT, NOMBRE, SUCURSAL, CONTACTO, TELEFONO, CIUDAD, CODZONA, NOMZONA, NOMTIPO, PREFIJO, NUMERO, FECHA, ITEM, PTVTA, BODEGA,
            ORDENC, ARTICULO, DESCRIPCION, UNIDAD, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, OBS,
            REFERENCIA, DTOPORC, NUMCRUCE, CANT, FALTA, PRECIO, IVA, CONSUMO, FACTURADO, PEDIDO, REMISIONADO, DEVUELTO, COSTO,
            TOTPRE, TOTCOS
    do suspend;
end^

-- DETALLE S: line by line, N: by article. BASE is the price of one of what is missing.
create or alter procedure FALTANTES_VENTAS_ARTICULO(ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), FECHA_DESDE date, FECHA_HASTA date,
    CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4), CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), CLASE char(1), DETALLE char(1), ORIGEN integer,
    USO integer, ORDEN char(1), CEROS char(1), CORTE date, CODIGO_CANAL integer, SUCU_ID integer)
returns (ARTICULO varchar(15), DESCRIPCION varchar(60), CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60),
    CODMARC varchar(3), NOMMARC varchar(30), CANTIDAD numeric(18,4), UNIDAD varchar(8), FACTURADO numeric(18,4), PEDIDO numeric(18,4),
    REMISIONADO numeric(18,4), DEVUELTO numeric(18,4), BASE numeric(18,4), IVA numeric(18,2), CONSUMO numeric(18,2), PREFIJO varchar(4),
    NUMERO varchar(8), FECHA date, FALTANTE numeric(18,4), OBS varchar(255), COSTOUN numeric(18,2), COSTOTOT numeric(18,2), PTVTA varchar(60),
    NIT varchar(20), NOMCLIENTE varchar(60), CIUDAD varchar(40), BOD varchar(60), NUMCRUCE varchar(60), REFERENCIA varchar(60), PROY varchar(4),
    CENTRO varchar(4), SUBC varchar(4), ORDENC varchar(30), CODFAMI varchar(2), NOMFAMI varchar(60), CODSUBM varchar(4), NOMSUBM varchar(60))
as
begin
    for select ARTICULO, DESCRIPCION, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CANT, UNIDAD, FACTURADO, PEDIDO, REMISIONADO, DEVUELTO,
            PRECIO, IVA, CONSUMO, PREFIJO, NUMERO, FECHA, FALTA, OBS, COSTO, COSTO * FALTA, PTVTA, NIT, NOMBRE, CIUDAD, BODEGA, NUMCRUCE, REFERENCIA,
            ORDENC, CODFAMI, NOMFAMI, CODSUBM, NOMSUBM
        from OWED_ROWS(:ORIGEN, :USO, 'A', :DETALLE, :FECHA_DESDE, :FECHA_HASTA, :CORTE, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA,
            :CLAS2_DESDE, :CLAS2_HASTA, :CEROS, :SUCU_ID, :CODIGO_CANAL)
        into ARTICULO, DESCRIPCION, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CANTIDAD, UNIDAD, FACTURADO, PEDIDO, REMISIONADO,
            DEVUELTO, BASE, IVA, CONSUMO, PREFIJO, NUMERO, FECHA, FALTANTE, OBS, COSTOUN, COSTOTOT, PTVTA, NIT, NOMCLIENTE, CIUDAD, BOD, NUMCRUCE,
            REFERENCIA, ORDENC, CODFAMI, NOMFAMI, CODSUBM, NOMSUBM
    do suspend;
end^

-- The same by customer.
create or alter procedure REP_FALTANTES_CLIENTES(NIT_DESDE varchar(20), NIT_HASTA varchar(20), FECHA_DESDE date, FECHA_HASTA date, DETALLE char(1),
    ORIGEN integer, USO integer, ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4),
    CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), CLASE char(1), ORDEN char(1), CEROS char(1), CORTE date, SUCU_ID integer)
returns (NIT varchar(20), NOMBRE varchar(60), SUCURSAL varchar(10), CONTACTO varchar(255), TELEFONO varchar(40), CIUDAD varchar(40),
    CODZONA varchar(3), NOMZONA varchar(60), NOMTIPO varchar(50), ARTICULO varchar(15), DESCRIPCION varchar(60), CODGRUPO varchar(3),
    NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30), CANTIDAD numeric(18,4), UNIDAD varchar(8),
    BASE numeric(18,4), IVA numeric(18,2), PREFIJO varchar(4), NUMERO varchar(8), FECHA date, CODFAMI varchar(2), NOMFAMI varchar(60),
    CODSUBM varchar(4), NOMSUBM varchar(60), OBS varchar(255), NUMCRUCE varchar(60), FALTANTE numeric(18,4))
as
begin
    for select NIT, NOMBRE, SUCURSAL, CONTACTO, TELEFONO, CIUDAD, CODZONA, NOMZONA, NOMTIPO, ARTICULO, DESCRIPCION, CODGRUPO, NOMGRUPO, CODSUBG,
            NOMSUBG, CODMARC, NOMMARC, CANT, UNIDAD, PRECIO, IVA, PREFIJO, NUMERO, FECHA, CODFAMI, NOMFAMI, CODSUBM, NOMSUBM, OBS, NUMCRUCE, FALTA
        from OWED_ROWS(:ORIGEN, :USO, 'C', :DETALLE, :FECHA_DESDE, :FECHA_HASTA, :CORTE, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA,
            :CLAS2_DESDE, :CLAS2_HASTA, :CEROS, :SUCU_ID, 0, :NIT_DESDE, :NIT_HASTA)
        into NIT, NOMBRE, SUCURSAL, CONTACTO, TELEFONO, CIUDAD, CODZONA, NOMZONA, NOMTIPO, ARTICULO, DESCRIPCION, CODGRUPO, NOMGRUPO, CODSUBG,
            NOMSUBG, CODMARC, NOMMARC, CANTIDAD, UNIDAD, BASE, IVA, PREFIJO, NUMERO, FECHA, CODFAMI, NOMFAMI, CODSUBM, NOMSUBM, OBS, NUMCRUCE,
            FALTANTE
    do suspend;
end^

-- And by seller.
create or alter procedure REP_FALTANTES_VENDEDOR(VEND_DESDE varchar(10), VEND_HASTA varchar(10), FECHA_DESDE date, FECHA_HASTA date, DETALLE char(1),
    ORIGEN integer, USO integer, ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4),
    CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), CLASE char(1), ORDEN char(1), CEROS char(1), CORTE date, SUCU_ID integer)
returns (CODVEND varchar(10), NOMVEND varchar(60), NOMTIPO varchar(50), ARTICULO varchar(15), DESCRIPCION varchar(60), CODFAMI varchar(2),
    NOMFAMI varchar(60), CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30),
    CODSUBM varchar(4), NOMSUBM varchar(60), CANTIDAD numeric(18,4), UNIDAD varchar(8), BASE numeric(18,4), FALTANTE numeric(18,4), IVA numeric(18,2),
    PREFIJO varchar(4), NUMERO varchar(8), FECHA date, OBS varchar(255), NUMCRUCE varchar(60))
as
begin
    for select VEND, NOMVEND, NOMTIPO, ARTICULO, DESCRIPCION, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM,
            NOMSUBM, CANT, UNIDAD, PRECIO, FALTA, IVA, PREFIJO, NUMERO, FECHA, OBS, NUMCRUCE
        from OWED_ROWS(:ORIGEN, :USO, 'V', :DETALLE, :FECHA_DESDE, :FECHA_HASTA, :CORTE, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA,
            :CLAS2_DESDE, :CLAS2_HASTA, :CEROS, :SUCU_ID, 0, null, null, :VEND_DESDE, :VEND_HASTA)
        into CODVEND, NOMVEND, NOMTIPO, ARTICULO, DESCRIPCION, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM,
            NOMSUBM, CANTIDAD, UNIDAD, BASE, FALTANTE, IVA, PREFIJO, NUMERO, FECHA, OBS, NUMCRUCE
    do suspend;
end^

-- By document, or by its lines. SIN_FALTANTE S: those that wait for nothing, too.
create or alter procedure REP_FALTANTES_VENTA(ORIGEN integer, FECHA_DESDE date, FECHA_HASTA date, CORTE date, USO integer, SIN_FALTANTE char(1),
    DETALLE char(1), SUCU_ID integer)
returns (PREFIJO varchar(4), NUMERO varchar(8), FECHA date, PTVTA varchar(60), NIT varchar(20), NOMCLIENTE varchar(60), VEND integer,
    NOMVEND varchar(60), VENCE date, ARTICULO varchar(15), DESCRIPCION varchar(60), CODFAMI varchar(2), NOMFAMI varchar(60), CODGRUPO varchar(3),
    NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30), CODSUBM varchar(4), NOMSUBM varchar(60),
    CANTIDAD numeric(18,4), CRUCE numeric(18,4), UNIDAD varchar(8), PRECIO numeric(18,4), COSTO numeric(18,2), TOTPRE numeric(18,2),
    TOTCOS numeric(18,2), DESCUENTO numeric(18,2), FALTANTE numeric(18,4), OBS varchar(255), NUMCRUCE varchar(60), REFERENCIA varchar(60),
    PROY varchar(4), CENTRO varchar(4), SUBC varchar(4), ORDENC varchar(30))
as
begin
    for select PREFIJO, NUMERO, FECHA, PTVTA, NIT, NOMBRE, VEND, NOMVEND, ARTICULO, DESCRIPCION, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG,
            NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, CANT, CANT - FALTA, UNIDAD, PRECIO, COSTO, TOTPRE, TOTCOS, DTOPORC, FALTA, OBS,
            NUMCRUCE, REFERENCIA, ORDENC
        from OWED_ROWS(:ORIGEN, :USO, 'D', :DETALLE, :FECHA_DESDE, :FECHA_HASTA, :CORTE, null, null, 'G', null, null, null, null, :SIN_FALTANTE,
            :SUCU_ID)
        order by FECHA, PREFIJO, NUMERO, ITEM
        into PREFIJO, NUMERO, FECHA, PTVTA, NIT, NOMCLIENTE, VEND, NOMVEND, ARTICULO, DESCRIPCION, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG,
            NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, CANTIDAD, CRUCE, UNIDAD, PRECIO, COSTO, TOTPRE, TOTCOS, DESCUENTO, FALTANTE, OBS, NUMCRUCE,
            REFERENCIA, ORDENC
    do suspend;
end^

set term ; ^
