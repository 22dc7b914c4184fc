-- What was sold by seller, customer, article, family, district, channel or user, what came back, and the documents behind each figure.
-- Agency 0, channel 0 and code '0' are all of them, '-' is what has none. Returns have columns of their own there, positive; lists of
-- documents show them negative. Whoever narrows a figure hands over all that made it.

set term ^ ;

-- Sellers who sold nothing have a row, too.
create or alter procedure VENTAS_VENDEDOR_MES(FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer)
returns (CODIGO integer, NOMBRE varchar(60), FACTURAS integer, MFACTURAS numeric(18,2), DEVOLUCIONES integer, MDEVOLUCIONES numeric(18,2),
    IVAFACT numeric(18,2), IVADEV numeric(18,2), CONSUMOF numeric(18,2), CONSUMOD numeric(18,2), DISTR varchar(3), ZONA varchar(3),
    PORCDEV numeric(18,4), AGENCIA integer, PROMVTA numeric(18,2))
as
begin
    for select S.VEND_COD, VEND_NOMBRE, F, F_NET, D, D_NET, F_VAT, D_VAT, F_CONS, D_CONS, iif(OF_DISTRICT = TO_DISTRICT, OF_DISTRICT, null),
            iif(ZONES = 1, OF_ZONE, null), coalesce(D_NET * 100 / nullif(F_NET, 0), 0), SUCU_ID, coalesce(F_NET / nullif(F, 0), 0)
        from (select VEND_COD, sum(F) F, sum(F_NET) F_NET, sum(F_VAT) F_VAT, sum(F_CONS) F_CONS, sum(D) D, sum(D_NET) D_NET, sum(D_VAT) D_VAT,
                sum(D_CONS) D_CONS
            from (select VEND_COD, F, F_NET, F_VAT, F_CONS, D, D_NET, D_VAT, D_CONS from COMPARED_DOCUMENTS
                    where FECHA between :FECHA_DESDE and :FECHA_HASTA and (:SUCU_ID = 0 or AGENCIA = :SUCU_ID)
                union all select VEND_COD, 0, 0, 0, 0, 0, 0, 0, 0 from VENDEDORES)
            group by 1) S
        left join VENDEDORES V on V.VEND_COD = S.VEND_COD
        left join (select VEND_COD, min(ZONA_ID) OF_DISTRICT, max(ZONA_ID) TO_DISTRICT, min(SUBZ_COD) OF_ZONE, count(*) ZONES
            from SUBZONA group by 1) Z
            on Z.VEND_COD = S.VEND_COD
        order by VEND_NOMBRE, 1
        into CODIGO, NOMBRE, FACTURAS, MFACTURAS, DEVOLUCIONES, MDEVOLUCIONES, IVAFACT, IVADEV, CONSUMOF, CONSUMOD, DISTR, ZONA, PORCDEV,
            AGENCIA, PROMVTA
    do suspend;
end^

create or alter procedure VENTAS_CLIENTE_MES(FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer)
returns (NIT varchar(20), NOMBRE varchar(60), VEND integer, COBR integer, AGENCIA integer, ZONA varchar(3), SUBZ varchar(3), CANAL integer,
    SUBC integer, GRUP integer, FACTURAS integer, MFACTURAS numeric(18,2), IVAFACT numeric(18,2), CONSUMOF numeric(18,2),
    TOTALF numeric(18,2), DEVOLUCIONES integer, MDEVOLUCIONES numeric(18,2), IVADEV numeric(18,2), CONSUMOD numeric(18,2),
    TOTALD numeric(18,2), NETO numeric(18,2))
as
begin
    for select S.TERC_NIT, TERC_NOM, VEND_COD, COBR_COD, SUCU_ID, ZONA_ID, SUBZ_COD, CLIE_CANAL, CLIE_SUBCANAL, GRCA_COD, F, F_NET, F_VAT,
            F_CONS, F_NET + F_VAT + F_CONS, D, D_NET, D_VAT, D_CONS, D_NET + D_VAT + D_CONS, F_NET - D_NET
        from (select TERC_NIT, sum(F) F, sum(F_NET) F_NET, sum(F_VAT) F_VAT, sum(F_CONS) F_CONS, sum(D) D, sum(D_NET) D_NET, sum(D_VAT) D_VAT,
                sum(D_CONS) D_CONS
            from COMPARED_DOCUMENTS where FECHA between :FECHA_DESDE and :FECHA_HASTA and (:SUCU_ID = 0 or AGENCIA = :SUCU_ID) group by 1) S
        left join TERCEROS T on T.TERC_NIT = S.TERC_NIT left join CLIENTES C on C.TERC_NIT = S.TERC_NIT
        order by TERC_NOM, 1
        into NIT, NOMBRE, VEND, COBR, AGENCIA, ZONA, SUBZ, CANAL, SUBC, GRUP, FACTURAS, MFACTURAS, IVAFACT, CONSUMOF, TOTALF, DEVOLUCIONES,
            MDEVOLUCIONES, IVADEV, CONSUMOD, TOTALD, NETO
    do suspend;
end^

-- What was sold of each article, and what came back.
create or alter procedure SOLD_ARTICLES(FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer, CANAL integer, VEND_COD integer = 0,
    NIT varchar(20) = null)
returns (ARTICLE varchar(15), F_CANT numeric(18,4), F_NET numeric(18,2), F_VAT numeric(18,2), F_CONS numeric(18,2), D_CANT numeric(18,4),
    D_NET numeric(18,2), D_VAT numeric(18,2), D_CONS numeric(18,2))
as
declare UNTIL date;                                       -- one customer is found by his own index
begin
    UNTIL = iif(NIT is null, FECHA_HASTA, date '0001-01-01');
    for select ARTI_COD, sum(iif(TIPO = 31, UNITS, 0)), sum(iif(TIPO = 31, NET, 0)), sum(iif(TIPO = 31, VAT, 0)), sum(iif(TIPO = 31, CONS, 0)),
            sum(iif(TIPO = 33, -UNITS, 0)), sum(iif(TIPO = 33, -NET, 0)), sum(iif(TIPO = 33, -VAT, 0)), sum(iif(TIPO = 33, -CONS, 0))
        from (select 31 TIPO, ARTI_COD, sum(CANT) UNITS, sum(NETO) NET, sum(IVA) VAT, sum(CONSUMO) CONS from LINES_SOLD
                where FECHA between :FECHA_DESDE and :UNTIL and :VEND_COD in (0, VEND_COD) and (:SUCU_ID = 0 or AGENCIA = :SUCU_ID)
                    and (:CANAL = 0 or CANAL = :CANAL) group by 2
            union all
            select 33, ARTI_COD, sum(CANT), sum(NETO), sum(IVA), sum(CONSUMO) from LINES_RETURNED
                where CLASE = 31 and FECHA between :FECHA_DESDE and :UNTIL and :VEND_COD in (0, VEND_COD) and (:SUCU_ID = 0 or AGENCIA = :SUCU_ID)
                    and (:CANAL = 0 or CANAL = :CANAL) group by 2
            union all
            select TIPO, ARTI_COD, CANT, NETO, IVA, CONSUMO from SOLD_LINES
                where TERC_NIT = :NIT and FECHA between :FECHA_DESDE and :FECHA_HASTA and :VEND_COD in (0, VEND_COD)
                    and (:SUCU_ID = 0 or AGENCIA = :SUCU_ID) and (:CANAL = 0 or CANAL = :CANAL))
        group by 1
        into ARTICLE, F_CANT, F_NET, F_VAT, F_CONS, D_CANT, D_NET, D_VAT, D_CONS
    do suspend;
end^

-- What a kit is made of, and which part of its value falls on each component, by cost: from FROM_PART to TO_PART. Others are whole.
create or alter procedure KIT_SHARES(ARTICLE varchar(15), DATED date)
returns (PART varchar(15), UNITS numeric(18,4), FROM_PART double precision, TO_PART double precision)
as
begin
    FROM_PART = 0;
    if (exists(select * from ARTICULO where ARTI_COD = :ARTICLE and ARTI_ENSAMBLE = 'S')) then
    for with PARTS as (select ARPR_COMP, ARPR_ITEM, cast(ARPR_CANT * FACTOR as numeric(18,4)) UNITS,
                maxvalue(ARPR_CANT * FACTOR * AVERAGE_COST(ARPR_COMP, :DATED), 0.0001) COST
            from ARTICULOS_PRODUCTO left join FACTOR_UNIDAD_CANT(ARPR_COMP, ARPR_UNIDAD) on true where ARTI_COD = :ARTICLE)
        select ARPR_COMP, UNITS, cast(sum(COST) over (order by ARPR_ITEM) as double precision) / sum(COST) over () from PARTS
        into PART, UNITS, TO_PART
    do begin
        suspend;
        FROM_PART = TO_PART;
    end
    if (PART is not null) then exit;
    PART = ARTICLE;
    UNITS = 1;
    TO_PART = 1;
    suspend;
end^

create or alter procedure MONTHS_UNTIL(DATED date) returns (BEGINS date)
as
declare I integer = -11;
begin
    while (I <= 0) do
    begin
        BEGINS = dateadd(I month to MONTH_OF(DATED));
        suspend;
        I = I + 1;
    end
end^

-- SOLO_GRUPO S: one row for each group, under its code. ENSAMBLES S: kits as what they are made of.
create or alter procedure VENTAS_ARTICULO_MES(FECHA_DESDE date, FECHA_HASTA date, SOLO_GRUPO char(1), SUCU_ID integer, CANAL integer,
    ENSAMBLES char(1), FAIN_COD varchar(2), GRIN_COD varchar(3), SGIN_COD varchar(3), MARC_COD varchar(3) = '0')
returns (ARTICULO varchar(15), DESCRIPCION varchar(60), UNIDAD varchar(8), CODFAMI varchar(2), NOMFAMI varchar(60), CODGRUPO varchar(3),
    NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30), CODSUBM varchar(4),
    NOMSUBM varchar(60), CANTVTAS numeric(18,4), BASEVTAS numeric(18,2), IVAVTAS numeric(18,2), TOTVTAS numeric(18,2),
    CANTDEV numeric(18,4), BASEDEV numeric(18,2), IVADEV numeric(18,2), TOTDEV numeric(18,2), BASENETO numeric(18,2), IVANETO numeric(18,2),
    TOTNETO numeric(18,2))
as
begin
    if (SOLO_GRUPO <> 'S') then
    for select ARTICLE, DESCRIPCION, UNIDAD, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, F_CANT,
            F_NET, F_VAT, F_NET + F_VAT + F_CONS, D_CANT, D_NET, D_VAT, D_NET + D_VAT + D_CONS, F_NET - D_NET, F_VAT - D_VAT,
            F_NET + F_VAT + F_CONS - D_NET - D_VAT - D_CONS
        from (select S.* from SOLD_ARTICLES(:FECHA_DESDE, iif(:ENSAMBLES = 'S', date '0001-01-01', :FECHA_HASTA), :SUCU_ID, :CANAL) S
            union all
            select PART, sum(F_CANT * UNITS), sum(round(F_NET * TO_PART, 2) - round(F_NET * FROM_PART, 2)),
                sum(round(F_VAT * TO_PART, 2) - round(F_VAT * FROM_PART, 2)), sum(round(F_CONS * TO_PART, 2) - round(F_CONS * FROM_PART, 2)),
                sum(D_CANT * UNITS), sum(round(D_NET * TO_PART, 2) - round(D_NET * FROM_PART, 2)),
                sum(round(D_VAT * TO_PART, 2) - round(D_VAT * FROM_PART, 2)), sum(round(D_CONS * TO_PART, 2) - round(D_CONS * FROM_PART, 2))
                from SOLD_ARTICLES(:FECHA_DESDE, iif(:ENSAMBLES = 'S', :FECHA_HASTA, date '0001-01-01'), :SUCU_ID, :CANAL)
                left join KIT_SHARES(ARTICLE, :FECHA_HASTA) on true group by 1) S
        left join REPORTED_ARTICLES A on ARTICULO = ARTICLE
        where :FAIN_COD in ('0', coalesce(CODFAMI, '-')) and :GRIN_COD in ('0', coalesce(CODGRUPO, '-')) and :SGIN_COD in ('0', coalesce(CODSUBG, '-'))
            and :MARC_COD in ('0', coalesce(CODMARC, '-'))
        order by DESCRIPCION, ARTICULO
        into ARTICULO, DESCRIPCION, UNIDAD, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM,
            CANTVTAS, BASEVTAS, IVAVTAS, TOTVTAS, CANTDEV, BASEDEV, IVADEV, TOTDEV, BASENETO, IVANETO, TOTNETO
    do suspend;
    else
    for select V.CODGRUPO, V.NOMGRUPO, V.CODFAMI, V.NOMFAMI, V.CODGRUPO, V.NOMGRUPO, sum(CANTVTAS), sum(BASEVTAS), sum(IVAVTAS), sum(TOTVTAS), sum(CANTDEV),
            sum(BASEDEV), sum(IVADEV), sum(TOTDEV), sum(BASENETO), sum(IVANETO), sum(TOTNETO)
        from VENTAS_ARTICULO_MES(:FECHA_DESDE, :FECHA_HASTA, 'N', :SUCU_ID, :CANAL, :ENSAMBLES, :FAIN_COD, :GRIN_COD, :SGIN_COD, :MARC_COD) V
        group by V.CODFAMI, V.NOMFAMI, V.CODGRUPO, V.NOMGRUPO order by 2, 4, 6
        into ARTICULO, DESCRIPCION, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CANTVTAS, BASEVTAS, IVAVTAS, TOTVTAS, CANTDEV, BASEDEV, IVADEV, TOTDEV,
            BASENETO, IVANETO, TOTNETO
    do suspend;
end^

-- The same added up, with what suppliers invoiced meanwhile to an agency's warehouses. POR: F family, M manufacturer, G group, which has no
-- purchases; the last two arguments are the only family and manufacturer that count.
create or alter procedure SOLD_CLASSES(FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer, CANAL integer, POR char(1), FAIN_COD varchar(2) = '0',
    MARC_COD varchar(3) = '0')
returns (CODFAM varchar(3), CODIGO varchar(3), DESCRIPCION varchar(60), CANTVTAS numeric(18,4), BASEVTAS numeric(18,2), IVAVTAS numeric(18,2),
    TOTVTAS numeric(18,2), CANTDEV numeric(18,4), BASEDEV numeric(18,2), IVADEV numeric(18,2), TOTDEV numeric(18,2), BASENETO numeric(18,2),
    IVANETO numeric(18,2), TOTNETO numeric(18,2), CANTCOMP numeric(18,4), BASECOMP numeric(18,2), IVACOMP numeric(18,2), TOTCOMP numeric(18,2))
as
begin
    for select FAMILY, CODE, decode(:POR, 'F', FAIN_NOM, 'G', GRIN_NOM, MARC_NOM), F_CANT, F_NET, F_VAT, F_NET + F_VAT + F_CONS, D_CANT, D_NET, D_VAT,
            D_NET + D_VAT + D_CONS, F_NET - D_NET, F_VAT - D_VAT, F_NET + F_VAT + F_CONS - D_NET - D_VAT - D_CONS, C_CANT, C_TOTAL - C_VAT - C_CONS,
            C_VAT, C_TOTAL
        from (select iif(:POR = 'M', null, FAIN_COD) FAMILY, decode(:POR, 'F', FAIN_COD, 'G', GRIN_COD, MARC_COD) CODE, sum(F_CANT) F_CANT,
                sum(F_NET) F_NET, sum(F_VAT) F_VAT, sum(F_CONS) F_CONS, sum(D_CANT) D_CANT, sum(D_NET) D_NET, sum(D_VAT) D_VAT, sum(D_CONS) D_CONS,
                sum(C_CANT) C_CANT, sum(C_VAT) C_VAT, sum(C_CONS) C_CONS, sum(C_TOTAL) C_TOTAL
            from (select S.*, 0 C_CANT, 0 C_VAT, 0 C_CONS, 0 C_TOTAL from SOLD_ARTICLES(:FECHA_DESDE, :FECHA_HASTA, :SUCU_ID, :CANAL) S
                union all
                select ARTI_COD, 0, 0, 0, 0, 0, 0, 0, 0, DEME_CANT * coalesce(DEME_FACTOR, 1), coalesce(DEME_IVAMONTO, 0), coalesce(DEME_CONSUMO, 0),
                        DEME_TOTAL
                    from FACTURAS_COMPRA F join DETALLE_MERCANCIA on TIDO_COD = 21 and DEME_IDDOC = FACO_ID left join BODEGA W on W.BODE_COD = F.BODE_COD
                    where :POR <> 'G' and FACO_FECHA between :FECHA_DESDE and :FECHA_HASTA and FACO_ANULADO = 'N' and (:SUCU_ID = 0 or SUCU_ID = :SUCU_ID))
            left join ARTICULO on ARTI_COD = ARTICLE
            where :FAIN_COD in ('0', coalesce(FAIN_COD, '-')) and :MARC_COD in ('0', coalesce(MARC_COD, '-')) group by 1, 2) S
        left join FAMILIA_INVENTARIO F on F.FAIN_COD = FAMILY
        left join GRUPO_INVENTARIO G on G.FAIN_COD = FAMILY and G.GRIN_COD = CODE
        left join MARCAS M on M.MARC_COD = CODE
        order by FAMILY, CODE
        into CODFAM, CODIGO, DESCRIPCION, CANTVTAS, BASEVTAS, IVAVTAS, TOTVTAS, CANTDEV, BASEDEV, IVADEV, TOTDEV, BASENETO, IVANETO, TOTNETO, CANTCOMP,
            BASECOMP, IVACOMP, TOTCOMP
    do suspend;
end^

create or alter procedure VENTAS_FAMILIA_MES(FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer, CANAL integer)
returns (FAMILIA varchar(3), DESCRIPCION varchar(60), CANTVTAS numeric(18,4), BASEVTAS numeric(18,2), IVAVTAS numeric(18,2),
    TOTVTAS numeric(18,2), CANTDEV numeric(18,4), BASEDEV numeric(18,2), IVADEV numeric(18,2), TOTDEV numeric(18,2), BASENETO numeric(18,2),
    IVANETO numeric(18,2), TOTNETO numeric(18,2), CANTCOMP numeric(18,4), BASECOMP numeric(18,2), IVACOMP numeric(18,2),
    TOTCOMP numeric(18,2))
as
begin
    for select CODIGO, DESCRIPCION, CANTVTAS, BASEVTAS, IVAVTAS, TOTVTAS, CANTDEV, BASEDEV, IVADEV, TOTDEV, BASENETO, IVANETO, TOTNETO, CANTCOMP,
            BASECOMP, IVACOMP, TOTCOMP
        from SOLD_CLASSES(:FECHA_DESDE, :FECHA_HASTA, :SUCU_ID, :CANAL, 'F')
        into FAMILIA, DESCRIPCION, CANTVTAS, BASEVTAS, IVAVTAS, TOTVTAS, CANTDEV, BASEDEV, IVADEV, TOTDEV, BASENETO, IVANETO, TOTNETO, CANTCOMP,
            BASECOMP, IVACOMP, TOTCOMP
    do suspend;
end^

create or alter procedure VENTAS_FABRICA_MES(FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer, CANAL integer)
returns (FAMILIA varchar(3), DESCRIPCION varchar(60), CANTVTAS numeric(18,4), BASEVTAS numeric(18,2), IVAVTAS numeric(18,2),
    TOTVTAS numeric(18,2), CANTDEV numeric(18,4), BASEDEV numeric(18,2), IVADEV numeric(18,2), TOTDEV numeric(18,2), BASENETO numeric(18,2),
    IVANETO numeric(18,2), TOTNETO numeric(18,2), CANTCOMP numeric(18,4), BASECOMP numeric(18,2), IVACOMP numeric(18,2),
    TOTCOMP numeric(18,2))
as
begin
    for select CODIGO, DESCRIPCION, CANTVTAS, BASEVTAS, IVAVTAS, TOTVTAS, CANTDEV, BASEDEV, IVADEV, TOTDEV, BASENETO, IVANETO, TOTNETO, CANTCOMP,
            BASECOMP, IVACOMP, TOTCOMP
        from SOLD_CLASSES(:FECHA_DESDE, :FECHA_HASTA, :SUCU_ID, :CANAL, 'M')
        into FAMILIA, DESCRIPCION, CANTVTAS, BASEVTAS, IVAVTAS, TOTVTAS, CANTDEV, BASEDEV, IVADEV, TOTDEV, BASENETO, IVANETO, TOTNETO, CANTCOMP,
            BASECOMP, IVACOMP, TOTCOMP
    do suspend;
end^

-- MARC_COD: of that manufacturer.
create or alter procedure VENTAS_GRUPO_MES(FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer, CANAL integer, FAIN_COD varchar(2),
    MARC_COD varchar(3) = '0')
returns (CODFAM varchar(3), GRUPO varchar(3), DESCRIPCION varchar(60), CANTVTAS numeric(18,4), BASEVTAS numeric(18,2),
    IVAVTAS numeric(18,2), TOTVTAS numeric(18,2), CANTDEV numeric(18,4), BASEDEV numeric(18,2), IVADEV numeric(18,2), TOTDEV numeric(18,2),
    BASENETO numeric(18,2), IVANETO numeric(18,2), TOTNETO numeric(18,2))
as
begin
    for select CODFAM, CODIGO, DESCRIPCION, CANTVTAS, BASEVTAS, IVAVTAS, TOTVTAS, CANTDEV, BASEDEV, IVADEV, TOTDEV, BASENETO, IVANETO, TOTNETO
        from SOLD_CLASSES(:FECHA_DESDE, :FECHA_HASTA, :SUCU_ID, :CANAL, 'G', :FAIN_COD, :MARC_COD)
        into CODFAM, GRUPO, DESCRIPCION, CANTVTAS, BASEVTAS, IVAVTAS, TOTVTAS, CANTDEV, BASEDEV, IVADEV, TOTDEV, BASENETO, IVANETO, TOTNETO
    do suspend;
end^

-- The fourth argument says nothing.
create or alter procedure VENTAS_ARTICULO_VENDEDOR(VEND_COD integer, FECHA_DESDE date, FECHA_HASTA date, CONSTANTE_N char(1),
    SUCU_ID integer)
returns (ARTICULO varchar(15), DESCRIPCION varchar(60), CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60),
    CODMARC varchar(3), NOMMARC varchar(30), UNIDAD varchar(8), CANTVTAS numeric(18,4), BASEVTAS numeric(18,2), IVAVTAS numeric(18,2),
    CANTDEV numeric(18,4), BASEDEV numeric(18,2), IVADEV numeric(18,2))
as
begin
    for select ARTICLE, DESCRIPCION, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, UNIDAD, F_CANT, F_NET, F_VAT, D_CANT, D_NET, D_VAT
        from SOLD_ARTICLES(:FECHA_DESDE, :FECHA_HASTA, :SUCU_ID, 0, :VEND_COD, null)
        left join REPORTED_ARTICLES A on ARTICULO = ARTICLE order by DESCRIPCION, ARTICULO
        into ARTICULO, DESCRIPCION, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, UNIDAD, CANTVTAS, BASEVTAS, IVAVTAS, CANTDEV,
            BASEDEV, IVADEV
    do suspend;
end^

create or alter procedure VENTAS_ARTICULO_CLIENTE(NIT varchar(20), FECHA_DESDE date, FECHA_HASTA date, CONSTANTE_N char(1), SUCU_ID integer)
returns (ARTICULO varchar(15), DESCRIPCION varchar(60), CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60),
    CODMARC varchar(3), NOMMARC varchar(30), UNIDAD varchar(8), CANTVTAS numeric(18,4), BASEVTAS numeric(18,2), IVAVTAS numeric(18,2),
    CANTDEV numeric(18,4), BASEDEV numeric(18,2), IVADEV numeric(18,2))
as
begin
    for select ARTICLE, DESCRIPCION, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, UNIDAD, F_CANT, F_NET, F_VAT, D_CANT, D_NET, D_VAT
        from SOLD_ARTICLES(:FECHA_DESDE, :FECHA_HASTA, :SUCU_ID, 0, 0, :NIT)
        left join REPORTED_ARTICLES A on ARTICULO = ARTICLE order by DESCRIPCION, ARTICULO
        into ARTICULO, DESCRIPCION, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, UNIDAD, CANTVTAS, BASEVTAS, IVAVTAS, CANTDEV,
            BASEDEV, IVADEV
    do suspend;
end^

create or alter procedure VENTAS_CLIENTE_VENDEDOR(VEND_COD integer, FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer)
returns (NIT varchar(20), NOMBRE varchar(60), FACTURAS integer, MFACTURAS numeric(18,2), TFACTURAS numeric(18,2), DEVOLUCIONES integer,
    MDEVOLUCIONES numeric(18,2), TDEVOLUCIONES numeric(18,2))
as
begin
    for select S.TERC_NIT, TERC_NOM, F, F_NET, F_TOTAL, D, D_NET, D_TOTAL
        from (select TERC_NIT, sum(F) F, sum(F_NET) F_NET, sum(F_NET + F_VAT + F_CONS) F_TOTAL, sum(D) D, sum(D_NET) D_NET,
                sum(D_NET + D_VAT + D_CONS) D_TOTAL
            from COMPARED_DOCUMENTS where VEND_COD = :VEND_COD and FECHA between :FECHA_DESDE and :FECHA_HASTA
                and (:SUCU_ID = 0 or AGENCIA = :SUCU_ID)
            group by 1) S
        left join TERCEROS T on T.TERC_NIT = S.TERC_NIT order by TERC_NOM, 1
        into NIT, NOMBRE, FACTURAS, MFACTURAS, TFACTURAS, DEVOLUCIONES, MDEVOLUCIONES, TDEVOLUCIONES
    do suspend;
end^

create or alter procedure CLIENTES_ARTICULO(FECHA_DESDE date, FECHA_HASTA date, ARTI_COD varchar(15), SUCU_ID integer)
returns (NIT varchar(20), NOMBRE varchar(60), SUCURSAL varchar(10), DV varchar(2), CODCLI varchar(20), TELEFONO varchar(40),
    CIUDAD varchar(40), CODZONA varchar(3), NOMZONA varchar(60), CANTIDAD numeric(18,4), BASE numeric(18,2), IVA numeric(18,2),
    TOTAL numeric(18,2))
as
begin
    for select S.TERC_NIT, C.NOMBRE, OF_BRANCH, DV, CLIE_COD, TELEFONO, CIUDAD, CODZONA, NOMZONA, UNITS, NET, VAT, NET + VAT + CONS
        from (select TERC_NIT, L.SUCURSAL OF_BRANCH, sum(CANT) UNITS, sum(NETO) NET, sum(L.IVA) VAT, sum(CONSUMO) CONS
            from SOLD_LINES L where ARTI_COD = :ARTI_COD and FECHA between :FECHA_DESDE and :FECHA_HASTA
                and (:SUCU_ID = 0 or AGENCIA = :SUCU_ID)
            group by 1, 2) S
        left join CUSTOMER_AT(TERC_NIT, OF_BRANCH) C on true left join CLIENTES K on K.TERC_NIT = S.TERC_NIT order by C.NOMBRE, 1, 3
        into NIT, NOMBRE, SUCURSAL, DV, CODCLI, TELEFONO, CIUDAD, CODZONA, NOMZONA, CANTIDAD, BASE, IVA, TOTAL
    do suspend;
end^

-- By agency, channel, district, zone and seller; DIARIO S: and by day.
create or alter procedure VENTAS_DISTRITO_MES(FECHA_DESDE date, FECHA_HASTA date, CANAL integer, DISTRITO varchar(3), DIARIO char(1),
    SUCU_ID integer)
returns (CODVEN integer, NOMBRE varchar(60), FACTURAS integer, BASEF numeric(18,2), IVAF numeric(18,2), TOTALF numeric(18,2),
    DEVOLUCIONES integer, BASEDEV numeric(18,2), IVADEV numeric(18,2), TOTALDEV numeric(18,2), PROMEDIO numeric(18,2), AGENCIA integer,
    NOMAGENCIA varchar(60), CODCANAL integer, NOMCANAL varchar(60), CODZONA varchar(3), NOMZONA varchar(60), CODSUBZONA varchar(3),
    NOMSUBZONA varchar(60), FRANJA varchar(60), SECCION varchar(60), FECHA date, DIA integer)
as
begin
    for select VEND, VEND_NOMBRE, F, F_NET, F_VAT, F_TOTAL, D, D_NET, D_VAT, D_TOTAL, coalesce(F_TOTAL / nullif(F, 0), 0), S.SUCU_ID,
            SUCU_NOMBRE, S.CODCANAL, CANA_NOM, CODDIST, ZONA_NOM, S.CODZONA, SUBZ_NOM, SUBZ_FRANJA, SUBZ_SECCION, DATED,
            extract(day from DATED)
        from (select AGENCIA SUCU_ID, CODCANAL, CODDIST, CODZONA, VEND, DATED, sum(F) F, sum(F_NET) F_NET, sum(F_VAT) F_VAT, sum(F_TOTAL) F_TOTAL,
                sum(D) D, sum(D_NET) D_NET, sum(D_VAT) D_VAT, sum(D_TOTAL) D_TOTAL
            from (select AGENCIA, TERC_NIT, SUCURSAL, VEND_COD VEND, iif(:DIARIO = 'S', FECHA, null) DATED, sum(F) F, sum(F_NET) F_NET,
                    sum(F_VAT) F_VAT, sum(F_NET + F_VAT + F_CONS) F_TOTAL, sum(D) D, sum(D_NET) D_NET, sum(D_VAT) D_VAT,
                    sum(D_NET + D_VAT + D_CONS) D_TOTAL
                from COMPARED_DOCUMENTS where FECHA between :FECHA_DESDE and :FECHA_HASTA and (:SUCU_ID = 0 or AGENCIA = :SUCU_ID)
                group by 1, 2, 3, 4, 5) L
            left join PLACE_OF(L.TERC_NIT, L.SUCURSAL) on true
            where :CANAL in (0, CODCANAL) and :DISTRITO in ('0', coalesce(CODDIST, '-'))
            group by 1, 2, 3, 4, 5, 6) S
        left join SUCURSALES A on A.SUCU_ID = S.SUCU_ID left join CANAL on CANA_COD = S.CODCANAL left join ZONAS on ZONA_ID = CODDIST
        left join SUBZONA Z on Z.ZONA_ID = CODDIST and SUBZ_COD = S.CODZONA left join VENDEDORES V on V.VEND_COD = VEND
        order by S.SUCU_ID, S.CODCANAL, CODDIST, S.CODZONA, VEND, DATED
        into CODVEN, NOMBRE, FACTURAS, BASEF, IVAF, TOTALF, DEVOLUCIONES, BASEDEV, IVADEV, TOTALDEV, PROMEDIO, AGENCIA, NOMAGENCIA,
            CODCANAL, NOMCANAL, CODZONA, NOMZONA, CODSUBZONA, NOMSUBZONA, FRANJA, SECCION, FECHA, DIA
    do suspend;
end^

-- POR_MOTIVO S: what came back, by its reason; sales stand in rows of their own, so that they count once.
create or alter procedure VENTAS_CANAL_MES(FECHA_DESDE date, FECHA_HASTA date, CANAL integer, DIARIO char(1), POR_MOTIVO char(1),
    SUCU_ID integer)
returns (FECHA date, DIA integer, AGENCIA integer, NOMAGENCIA varchar(60), CODCANAL integer, NOMCANAL varchar(60), FACTURAS integer,
    BASEF numeric(18,2), IVAF numeric(18,2), TOTALF numeric(18,2), MOTIVO varchar(60), DEVOLUCIONES integer, BASEDEV numeric(18,2),
    IVADEV numeric(18,2), TOTALDEV numeric(18,2), PROMEDIO numeric(18,2))
as
begin
    for select DATED, extract(day from DATED), S.SUCU_ID, SUCU_NOMBRE, CODCANAL, CANA_NOM, F, F_NET, F_VAT, F_TOTAL, REASON, D, D_NET, D_VAT,
            D_TOTAL, coalesce(F_TOTAL / nullif(F, 0), 0)
        from (select AGENCIA SUCU_ID, CANAL CODCANAL, DATED, REASON, sum(F) F, sum(F_NET) F_NET, sum(F_VAT) F_VAT,
                sum(F_NET + F_VAT + F_CONS) F_TOTAL, sum(D) D, sum(D_NET) D_NET, sum(D_VAT) D_VAT, sum(D_NET + D_VAT + D_CONS) D_TOTAL
            from (select L.*, iif(:DIARIO = 'S', FECHA, null) DATED, iif(:POR_MOTIVO = 'S' and TIPO = 33,
                    coalesce((select MODV_NOM from DEVOLUCIONES_VENTAS join MOTIVO_DEVOLUCION on MODV_ID = DEVT_MOTIVO where DEVT_ID = L.ID), ''),
                    null) REASON
                from COMPARED_DOCUMENTS L
                where FECHA between :FECHA_DESDE and :FECHA_HASTA and (:SUCU_ID = 0 or AGENCIA = :SUCU_ID) and (:CANAL = 0 or CANAL = :CANAL)) L
            group by 1, 2, 3, 4) S
        left join SUCURSALES A on A.SUCU_ID = S.SUCU_ID left join CANAL on CANA_COD = CODCANAL
        order by S.SUCU_ID, CODCANAL, DATED, REASON
        into FECHA, DIA, AGENCIA, NOMAGENCIA, CODCANAL, NOMCANAL, FACTURAS, BASEF, IVAF, TOTALF, MOTIVO, DEVOLUCIONES, BASEDEV, IVADEV,
            TOTALDEV, PROMEDIO
    do suspend;
end^

-- PORCLI is the part of all customers served whom he served. Cash counts are not kept yet.
create or alter procedure VENTAS_USUARIO(FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer)
returns (USUARIO varchar(10), NROFAC integer, ITEMS integer, VENTAS numeric(18,2), IVAVTA numeric(18,2), CLIENTES integer,
    PORCLI numeric(18,2), NRODEV integer, ITEDEV integer, PORCDEV numeric(18,2), DEVOL numeric(18,2), IVADEV numeric(18,2),
    PROMEDIO numeric(18,2), DESCUADRE numeric(18,2))
as
declare ALL_SERVED integer;
begin
    select count(distinct TERC_NIT) from SALES_DOCUMENTS D where TIDO_COD = 31 and FECHA between :FECHA_DESDE and :FECHA_HASTA and ANULADO = 'N'
        and ID > 0 and (:SUCU_ID = 0 or SALE_AGENCY(31, ID, PTVT_ID) = :SUCU_ID) into ALL_SERVED;
    for select WHO, F, F_ITEMS, F_NET, F_VAT, SERVED, 100.00 * SERVED / nullif(:ALL_SERVED, 0), D, D_ITEMS,
            coalesce(D_NET * 100 / nullif(F_NET, 0), 0), D_NET, D_VAT, coalesce(F_NET / nullif(F, 0), 0), 0
        from (select WHO, sum(F) F, sum(F_ITEMS) F_ITEMS, sum(F_NET) F_NET, sum(F_VAT) F_VAT, count(distinct iif(TIPO = 31, TERC_NIT, null)) SERVED,
                sum(D) D, sum(D_ITEMS) D_ITEMS, sum(D_NET) D_NET, sum(D_VAT) D_VAT
            from (select L.*, iif(TIPO = 31, (select FACT_USUARIO from FACTURAS where FACT_ID = L.ID),
                    (select DEVT_USUARIO from DEVOLUCIONES_VENTAS where DEVT_ID = L.ID)) WHO
                from COMPARED_DOCUMENTS L where FECHA between :FECHA_DESDE and :FECHA_HASTA and (:SUCU_ID = 0 or AGENCIA = :SUCU_ID))
            group by 1) S
        order by WHO
        into USUARIO, NROFAC, ITEMS, VENTAS, IVAVTA, CLIENTES, PORCLI, NRODEV, ITEDEV, PORCDEV, DEVOL, IVADEV, PROMEDIO, DESCUADRE
    do suspend;
end^

create or alter procedure DETALLE_VENTAS_CLIENTE(NIT varchar(20), FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer = 0,
    VEND_COD integer = 0)
returns (TIPO varchar(8), PREFIJO varchar(4), NUMERO varchar(8), ID integer, FECDOC date, SUBTOTAL numeric(18,2), IVA numeric(18,2),
    CONSUMO numeric(18,2), TOTAL numeric(18,2))
as
begin
    for select TIPO, PREFIJO, NUMERO, ID, FECHA, NETO, IVA, CONSUMO, TOTAL from LISTED_SALES
        where TERC_NIT = :NIT and FECHA between :FECHA_DESDE and :FECHA_HASTA and :VEND_COD in (0, VEND_COD) and (:SUCU_ID = 0 or AGENCIA = :SUCU_ID)
        order by FECHA desc, PREFIJO, NUMERO
        into TIPO, PREFIJO, NUMERO, ID, FECDOC, SUBTOTAL, IVA, CONSUMO, TOTAL
    do suspend;
end^

create or alter procedure DETALLE_VENTAS_VENDEDOR(VEND_COD integer, FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer = 0)
returns (TIPO varchar(8), PREFIJO varchar(4), NUMERO varchar(8), ID integer, FECDOC date, SUBZ varchar(60), CLIENTE varchar(60),
    SUBTOTAL numeric(18,2), IVA numeric(18,2), CONSUMO numeric(18,2), TOTAL numeric(18,2))
as
begin
    for select TIPO, PREFIJO, NUMERO, ID, FECHA, NOMZONA, left(NOMBRE, 60), NETO, IVA, CONSUMO, TOTAL
        from LISTED_SALES left join CUSTOMER_AT(TERC_NIT, SUCURSAL) on true
        where VEND_COD = :VEND_COD and FECHA between :FECHA_DESDE and :FECHA_HASTA and (:SUCU_ID = 0 or LISTED_SALES.AGENCIA = :SUCU_ID)
        order by FECHA, PREFIJO, NUMERO
        into TIPO, PREFIJO, NUMERO, ID, FECDOC, SUBZ, CLIENTE, SUBTOTAL, IVA, CONSUMO, TOTAL
    do suspend;
end^

-- Behind a row of VENTAS_DISTRITO_MES: without district, zone or channel are those who have none. CANAL, SUCU_ID 0: none either.
create or alter procedure DETALLE_VENTAS_DISTRITO(VEND_COD integer, ZONA_ID varchar(3), SUBZ_COD varchar(3), FECHA_DESDE date,
    FECHA_HASTA date, CANAL integer, SUCU_ID integer)
returns (TIPO varchar(8), PREFIJO varchar(4), NUMERO varchar(8), ID integer, FECDOC date, SUBZ varchar(60), CLIENTE varchar(60),
    SUBTOTAL numeric(18,2), IVA numeric(18,2), CONSUMO numeric(18,2), TOTAL numeric(18,2))
as
begin
    for select TIPO, PREFIJO, NUMERO, ID, FECHA, NOMZONA, left(NOMBRE, 60), NETO, IVA, CONSUMO, TOTAL
        from LISTED_SALES D left join CUSTOMER_AT(TERC_NIT, SUCURSAL) C on true
        where VEND_COD = :VEND_COD and FECHA between :FECHA_DESDE and :FECHA_HASTA and coalesce(CODDIST, '') = coalesce(:ZONA_ID, '')
            and coalesce(CODZONA, '') = coalesce(:SUBZ_COD, '') and coalesce(CODCANAL, 0) = coalesce(:CANAL, 0)
            and coalesce(D.AGENCIA, 0) = coalesce(:SUCU_ID, 0)
        order by FECHA, PREFIJO, NUMERO
        into TIPO, PREFIJO, NUMERO, ID, FECDOC, SUBZ, CLIENTE, SUBTOTAL, IVA, CONSUMO, TOTAL
    do suspend;
end^

-- What falls on a part of a kit of one of several amounts, so that all of them add up to the part of their sum. SO_FAR holds this one.
create or alter function PART_OF_KIT(SO_FAR numeric(18,2), AMOUNT numeric(18,2), FROM_PART double precision, TO_PART double precision)
returns numeric(18,2)
as
begin
    return round(SO_FAR * TO_PART, 2) - round(SO_FAR * FROM_PART, 2) - round((SO_FAR - AMOUNT) * TO_PART, 2) + round((SO_FAR - AMOUNT) * FROM_PART, 2);
end^

-- ENSAMBLES S: also what was sold of it in kits.
create or alter procedure DETALLE_VENTAS_ARTICULO(ARTI_COD varchar(15), FECHA_DESDE date, FECHA_HASTA date, NIT varchar(20),
    SUCU_ID integer = 0, VEND_COD integer = 0, CANAL integer = 0, SUCURSAL varchar(10) = null, ENSAMBLES char(1) = 'N')
returns (TIPO varchar(8), PREFIJO varchar(4), NUMERO varchar(8), ID integer, FECDOC date, CANTIDAD numeric(18,4), PRUNIT numeric(18,2),
    DTO numeric(18,2), IVA numeric(18,2), TOTAL numeric(18,2))
as
declare SOLD_AS varchar(15);
declare UNITS numeric(18,4);
declare FROM_PART double precision;
declare TO_PART double precision;
begin
    for select ARTI_COD, 1, 0, 1 from ARTICULO where ARTI_COD = :ARTI_COD
        union all
        select KIT, UNITS, FROM_PART, TO_PART
            from (select distinct ARTI_COD KIT from ARTICULOS_PRODUCTO where ARPR_COMP = :ARTI_COD and :ENSAMBLES = 'S')
            left join KIT_SHARES(KIT, :FECHA_HASTA) on true where PART = :ARTI_COD
        into SOLD_AS, UNITS, FROM_PART, TO_PART
    do
        for select iif(TIPO = 31, 'FACTVENT', 'DEVOVENT'), H.PREFIJO, H.NUMERO, D.ID, D.FECHA, D.CANT * :UNITS,
                S.PRUNIT * (:TO_PART - :FROM_PART) / :UNITS / coalesce(nullif(S.FACTOR, 0), 1), S.DTOPORC,
                PART_OF_KIT(VAT, D.IVA, :FROM_PART, :TO_PART),
                PART_OF_KIT(NET, NETO, :FROM_PART, :TO_PART) + PART_OF_KIT(VAT, D.IVA, :FROM_PART, :TO_PART)
                    + PART_OF_KIT(CONS, D.CONSUMO, :FROM_PART, :TO_PART)
            from (select L.*, sum(NETO) over (partition by TIPO order by ID, ITEM) NET, sum(L.IVA) over (partition by TIPO order by ID, ITEM) VAT,
                    sum(CONSUMO) over (partition by TIPO order by ID, ITEM) CONS
                from SOLD_LINES L
                where L.ARTI_COD = :SOLD_AS and FECHA between :FECHA_DESDE and :FECHA_HASTA and coalesce(:NIT, '') in ('', TERC_NIT)
                    and :VEND_COD in (0, VEND_COD) and (:SUCURSAL is null or L.SUCURSAL = :SUCURSAL)
                    and (:CANAL = 0 or CANAL = :CANAL) and (:SUCU_ID = 0 or AGENCIA = :SUCU_ID)) D
            left join SALES_DOCUMENTS H on H.TIDO_COD = TIPO and H.ID = D.ID
            left join SALES_LINES S on S.TIDO_COD = TIPO and S.ID = D.ID and S.ITEM = D.ITEM
            order by D.FECHA, H.PREFIJO, H.NUMERO
            into TIPO, PREFIJO, NUMERO, ID, FECDOC, CANTIDAD, PRUNIT, DTO, IVA, TOTAL
        do suspend;
end^

create or alter procedure DETALLE_VENTAS_ARTICULO_VEND(ARTI_COD varchar(15), FECHA_DESDE date, FECHA_HASTA date, VEND_COD integer,
    SUCU_ID integer = 0)
returns (TIPO varchar(8), PREFIJO varchar(4), NUMERO varchar(8), ID integer, FECDOC date, CANTIDAD numeric(18,4), PRUNIT numeric(18,2),
    DTO numeric(18,2), IVA numeric(18,2), TOTAL numeric(18,2))
as
begin
    for select * from DETALLE_VENTAS_ARTICULO(:ARTI_COD, :FECHA_DESDE, :FECHA_HASTA, '', :SUCU_ID, :VEND_COD)
        into TIPO, PREFIJO, NUMERO, ID, FECDOC, CANTIDAD, PRUNIT, DTO, IVA, TOTAL
    do suspend;
end^

-- The twelve months that end with that of FECHA, of one article, customer or seller: the other two are null.
create or alter procedure SOLD_BY_MONTH(ARTICLE varchar(15), NIT varchar(20), SELLER integer, FECHA date, SUCU_ID integer)
returns (PERIODO varchar(8), TOTAL numeric(18,2))
as
declare SINCE date;
declare UNTIL date;
begin
    SINCE = dateadd(-11 month to MONTH_OF(FECHA));
    UNTIL = dateadd(1 month to MONTH_OF(FECHA)) - 1;
    for select extract(year from BEGINS) || '/' || lpad(extract(month from BEGINS), 2, '0'), NET
        from (select BEGINS, sum(NETO) NET
            from (select MONTH_OF(FECHA) BEGINS, NETO     -- an article is found by its own index alone
                from (select TIPO, ID, FECHA, PTVT_ID, NETO from INVOICED_LINES where ARTI_COD = :ARTICLE and FECHA + 0 between :SINCE and :UNTIL union all
                    select TIPO, ID, FECHA, PTVT_ID, NETO from INVOICED_LINES where TERC_NIT = :NIT and FECHA between :SINCE and :UNTIL union all
                    select TIPO, ID, FECHA, PTVT_ID, NETO from INVOICED_LINES where VEND_COD = :SELLER and FECHA between :SINCE and :UNTIL) L
                where :SUCU_ID = 0 or SALE_AGENCY(TIPO, ID, PTVT_ID) = :SUCU_ID
                union all select BEGINS, 0 from MONTHS_UNTIL(:FECHA))
            group by 1)
        order by BEGINS
        into PERIODO, TOTAL
    do suspend;
end^

create or alter procedure VENTAS_ANUALES_ARTICULO(ARTI_COD varchar(15), FECHA date, SUCU_ID integer = 0)
returns (PERIODO varchar(8), TOTAL numeric(18,2))
as
begin
    for select PERIODO, TOTAL from SOLD_BY_MONTH(:ARTI_COD, null, null, :FECHA, :SUCU_ID) into PERIODO, TOTAL do suspend;
end^

create or alter procedure VENTAS_ANUALES_CLIENTE(NIT varchar(20), FECHA date, SUCU_ID integer = 0)
returns (PERIODO varchar(8), TOTAL numeric(18,2))
as
begin
    for select PERIODO, TOTAL from SOLD_BY_MONTH(null, :NIT, null, :FECHA, :SUCU_ID) into PERIODO, TOTAL do suspend;
end^

create or alter procedure VENTAS_ANUALES_VENDEDOR(VEND_COD varchar(10), FECHA date, SUCU_ID integer = 0)
returns (PERIODO varchar(8), TOTAL numeric(18,2))
as
begin
    for select PERIODO, TOTAL from SOLD_BY_MONTH(null, null, nullif(:VEND_COD, ''), :FECHA, :SUCU_ID) into PERIODO, TOTAL do suspend;
end^

-- What was ordered and invoiced for the sales projects of each group and line; M: in the documents' own currencies.
create or alter procedure RES_SEGUIMIENTO_PROYECTOS(FECHA_DESDE date, FECHA_HASTA date, GRVT_DESDE varchar(8), GRVT_HASTA varchar(8),
    LNVT_DESDE varchar(8), LNVT_HASTA varchar(8))
returns (GRVT_ID varchar(8), GRVT_NOM varchar(60), LNVT_ID varchar(8), LNVT_NOM varchar(60), PEDIDOS numeric(18,2), PEDIDOSM numeric(18,2),
    FACTURAS numeric(18,2), FACTURASM numeric(18,2))
as
begin
    for select S.GRVT_ID, GRVT_NOM, S.LNVT_ID, LNVT_NOM, sum(iif(TIPO = 34, TOTAL, 0)), sum(iif(TIPO = 34, TOTAL / RATE, 0)),
            sum(iif(TIPO = 34, 0, TOTAL)), sum(iif(TIPO = 34, 0, TOTAL / RATE))
        from PROJECT_SALES S
        left join GRUPOS_VENTAS G on G.GRVT_ID = S.GRVT_ID left join LINEAS_VENTAS L on L.GRVT_ID = S.GRVT_ID and L.LNVT_ID = S.LNVT_ID
        where FECHA between :FECHA_DESDE and :FECHA_HASTA and S.GRVT_ID between coalesce(:GRVT_DESDE, '') and coalesce(nullif(:GRVT_HASTA, ''), 'ÿÿÿ')
            and S.LNVT_ID between coalesce(:LNVT_DESDE, '') and coalesce(nullif(:LNVT_HASTA, ''), 'ÿÿÿ')
        group by S.GRVT_ID, GRVT_NOM, S.LNVT_ID, LNVT_NOM order by GRVT_NOM, LNVT_NOM
        into GRVT_ID, GRVT_NOM, LNVT_ID, LNVT_NOM, PEDIDOS, PEDIDOSM, FACTURAS, FACTURASM
    do suspend;
end^

create or alter procedure DETALLE_VENTAS_GRUPO_LINEA(GRVT_ID varchar(8), LNVT_ID varchar(8), FECHA_DESDE date, FECHA_HASTA date)
returns (TIPO varchar(8), PREFIJO varchar(4), NUMERO varchar(8), ID integer, FECDOC date, CLIENTE varchar(60), SUBTOTAL numeric(18,2),
    IVA numeric(18,2), TOTAL numeric(18,2))
as
begin
    for select decode(TIPO, 31, 'FACTVENT', 33, 'DEVOVENT', 'PEDIDO'), PREFIJO, NUMERO, ID, FECHA, TERC_NOM, NETO, IVA, TOTAL
        from PROJECT_SALES S left join TERCEROS C on C.TERC_NIT = S.TERC_NIT
        where GRVT_ID = :GRVT_ID and LNVT_ID = :LNVT_ID and FECHA between :FECHA_DESDE and :FECHA_HASTA order by FECHA, PREFIJO, NUMERO
        into TIPO, PREFIJO, NUMERO, ID, FECDOC, CLIENTE, SUBTOTAL, IVA, TOTAL
    do suspend;
end^

-- How many customers a seller reached with an article, each branch one, and with how much of it. DETALLE S: who they are. Who has brought
-- all of it back was not reached. The fourteenth argument says nothing.
create or alter procedure REP_IMPACTOS_VENDEDOR(DETALLE char(1), VEND_DESDE varchar(10), VEND_HASTA varchar(10), FECHA_DESDE date,
    FECHA_HASTA date, ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4),
    CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), ORDEN char(1), CLASE char(1), CONSTANTE_S char(1), SUCU_ID integer, CANAL integer,
    DIST_DESDE varchar(3), DIST_HASTA varchar(3), ZONA_DESDE varchar(3), ZONA_HASTA varchar(3))
returns (CODVEND integer, NOMVEND varchar(60), NOMTIPO varchar(50), ARTICULO varchar(15), DESCRIPCION varchar(60), CODFAMI varchar(2),
    NOMFAMI varchar(60), CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3),
    NOMMARC varchar(30), CODSUBM varchar(4), NOMSUBM varchar(60), NUMCLI integer, CANTIDAD numeric(18,4), NIT varchar(20),
    NOMCLIENTE varchar(60), SUCURSAL varchar(10), CODZONA varchar(3), NOMZONA varchar(60), CODSUBZ varchar(3), NOMSUBZ varchar(60),
    CODCANAL integer, NOMCANAL varchar(60))
as
begin
    for select SELLER, VEND_NOMBRE, null, ARTI, A.DESCRIPCION, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC,
            CODSUBM, NOMSUBM, REACHED, UNITS, BUYER, TERC_NOM, OF_BRANCH, DISTRICT, ZONA_NOM, ZONE, SUBZ_NOM, CHANNEL, CANA_NOM
        from (select SELLER, ARTI, BUYER, OF_BRANCH, CHANNEL, DISTRICT, ZONE, sum(REACHED) REACHED, sum(UNITS) UNITS
            from (select VEND SELLER, ARTICULO ARTI, iif(:DETALLE = 'S', NIT, null) BUYER, iif(:DETALLE = 'S', SUCURSAL, null) OF_BRANCH,
                    P.CODCANAL CHANNEL, P.CODDIST DISTRICT, P.CODZONA ZONE, UNITS, iif(UNITS > 0, 1, 0) REACHED
                from (select VEND, ARTICULO, NIT, SUCURSAL, sum(CANT) UNITS
                    from ASKED_LINES(5, :FECHA_DESDE, :FECHA_HASTA, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA, :CLAS2_DESDE,
                        :CLAS2_HASTA, :SUCU_ID, null, null, :VEND_DESDE, :VEND_HASTA, :CANAL, :DIST_DESDE, :DIST_HASTA, :ZONA_DESDE, :ZONA_HASTA)
                    group by 1, 2, 3, 4) L
                left join PLACE_OF(NIT, SUCURSAL) P on true)
            group by 1, 2, 3, 4, 5, 6, 7) S
        left join REPORTED_ARTICLES A on A.ARTICULO = ARTI left join VENDEDORES V on V.VEND_COD = SELLER
            left join TERCEROS C on C.TERC_NIT = BUYER
        left join CANAL on CANA_COD = CHANNEL left join ZONAS Z on Z.ZONA_ID = DISTRICT
        left join SUBZONA B on B.ZONA_ID = DISTRICT and B.SUBZ_COD = ZONE
        where REACHED > 0
        into CODVEND, NOMVEND, NOMTIPO, ARTICULO, DESCRIPCION, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC,
            CODSUBM, NOMSUBM, NUMCLI, CANTIDAD, NIT, NOMCLIENTE, SUCURSAL, CODZONA, NOMZONA, CODSUBZ, NOMSUBZ, CODCANAL, NOMCANAL
    do suspend;
end^

set term ; ^
