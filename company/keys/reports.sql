-- An article with the names of what it belongs to, as reports group by them. To be joined after adding up.
create view REPORTED_ARTICLES (ARTICULO, DESCRIPCION, DESCORTA, UNIDAD, PESO, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG,
    CODMARC, NOMMARC, CODSUBM, NOMSUBM)
as
select ARTI_COD, ARTI_DES, ARTI_DESCORTA, ARTI_UNIDAD, ARTI_PESO, A.FAIN_COD, FAIN_NOM, A.GRIN_COD, GRIN_NOM, A.SGIN_COD, SGIN_NOM,
    A.MARC_COD, MARC_NOM, ARTI_SUBM, SUBM_NOM
from ARTICULO A
left join FAMILIA_INVENTARIO F on F.FAIN_COD = A.FAIN_COD
left join GRUPO_INVENTARIO G on G.FAIN_COD = A.FAIN_COD and G.GRIN_COD = A.GRIN_COD
left join SUBGRUPO_INVENTARIO S on S.FAIN_COD = A.FAIN_COD and S.GRIN_COD = A.GRIN_COD and S.SGIN_COD = A.SGIN_COD
left join MARCAS M on M.MARC_COD = A.MARC_COD
left join SUBMARCA B on B.MARC_COD = A.MARC_COD and SUBM_COD = ARTI_SUBM;

-- What was sold by document.
create view SOLD_DOCUMENTS (TIPO, ID, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ITEMS, NETO, IVA, CONSUMO, AGENCIA, CANAL)
as
select D.*, SALE_AGENCY(TIPO, ID, PTVT_ID), (select CLIE_CANAL from CLIENTES C where C.TERC_NIT = D.TERC_NIT)
from (select 31 TIPO, FACT_ID ID, FACT_FECHA FECHA, PTVT_ID, VEND_COD, TERC_NIT, FACT_SUCURSAL SUCURSAL, ITEMS, NETO, IVA, CONSUMO
        from FACTURAS                                     -- each one's lines apart: sorting those of a year takes as long as reading them
        left join (select ID, count(*) ITEMS, sum(NETO) NETO, sum(IVA) IVA, sum(CONSUMO) CONSUMO from LINES_SOLD group by ID) L on L.ID = FACT_ID
        where L.ID is not null
    union all
    select 33, ID, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, count(iif(ITEM > 0, 1, null)), sum(NETO), sum(IVA), sum(CONSUMO)
        from LINES_RETURNED where CLASE = 31 group by ID, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL) D;

-- Sales and what came back side by side, both positive, as the analyses show them.
create view COMPARED_DOCUMENTS (TIPO, ID, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, AGENCIA, CANAL, F, F_ITEMS, F_NET, F_VAT, F_CONS, D,
    D_ITEMS, D_NET, D_VAT, D_CONS)
as
select TIPO, ID, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, AGENCIA, CANAL, iif(TIPO = 31, 1, 0), iif(TIPO = 31, ITEMS, 0),
    iif(TIPO = 31, NETO, 0), iif(TIPO = 31, IVA, 0), iif(TIPO = 31, CONSUMO, 0), iif(TIPO = 33, 1, 0), iif(TIPO = 33, ITEMS, 0),
    iif(TIPO = 33, -NETO, 0), iif(TIPO = 33, -IVA, 0), iif(TIPO = 33, -CONSUMO, 0)
from SOLD_DOCUMENTS;

-- The same as lists of documents show them: TIPO is how forms name their kind.
create view LISTED_SALES (TIPO, PREFIJO, NUMERO, ID, FECHA, VEND_COD, TERC_NIT, SUCURSAL, AGENCIA, NETO, IVA, CONSUMO, TOTAL)
as
select iif(TIPO = 31, 'FACTVENT', 'DEVOVENT'), PREFIJO, NUMERO, S.ID, S.FECHA, S.VEND_COD, S.TERC_NIT, S.SUCURSAL, AGENCIA, NETO, IVA, CONSUMO,
    NETO + IVA + CONSUMO
from SOLD_DOCUMENTS S left join SALES_DOCUMENTS D on D.TIDO_COD = TIPO and D.ID = S.ID;

-- What was ordered and invoiced for the sales projects. RATE is that of the document's own currency.
create view PROJECT_SALES (GRVT_ID, LNVT_ID, TIPO, ID, PREFIJO, NUMERO, FECHA, TERC_NIT, RATE, NETO, IVA, TOTAL)
as
select GRVT_ID, LNVT_ID, TIPO, D.ID, PREFIJO, NUMERO, FECHA, TERC_NIT, maxvalue(coalesce(TRM, 1), 1), NETO, IVA, NETO + IVA + CONSUMO
from PROYECTOS_VENTAS
left join SALES_DOCUMENTS D on NEGOCIO = PRVT_NUMERO
left join (select TIPO, ID, sum(NETO) NETO, sum(IVA) IVA, sum(CONSUMO) CONSUMO from DOCUMENT_LINES where CLASE in (31, 34) group by TIPO, ID) L
    on TIPO = TIDO_COD and L.ID = D.ID
where PRVT_ANULADO = 'N' and L.ID is not null;
