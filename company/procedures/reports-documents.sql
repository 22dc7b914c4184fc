-- Sales and what is owed by document, customer and seller, taxes and commissions. See reports.sql for what they ask.

set term ^ ;

-- The documents that are asked for, one row each, in local money: subtotal less discount, plus additional and extra value and taxes, is the
-- total. VAT is what was charged: without that which decree 2799 takes off. ANULADOS S: annulled ones too, with nothing in them.
create or alter procedure ASKED_DOCUMENTS(MASCARA integer, FECHA_DESDE date, FECHA_HASTA date, SUCU_ID integer, ANULADOS char(1),
    NIT_DESDE varchar(20) = null, NIT_HASTA varchar(20) = null, VEND_DESDE varchar(10) = null, VEND_HASTA varchar(10) = null,
    CODCANAL integer = 0, DIST_DESDE varchar(3) = null, DIST_HASTA varchar(3) = null, ZONA_DESDE varchar(3) = null, ZONA_HASTA varchar(3) = null)
returns (TIPO integer, ID integer, FECHA date, PREFIJO varchar(4), NUMERO varchar(8), PTVT integer, VEND integer, NIT varchar(20),
    SUCURSAL varchar(10), ANULADO char(1), SUBTOTAL numeric(18,2), DTO numeric(18,2), ADICIONAL numeric(18,2), NETO numeric(18,2),
    IVA numeric(18,2), CONSUMO numeric(18,2), EXTRA numeric(18,2), TOTAL numeric(18,2), RTFTE numeric(18,2), RTIVA numeric(18,2),
    RTICA numeric(18,2), RTCREE numeric(18,2), CLASE integer)
as
declare SIGN numeric(18,2);
begin
    ANULADO = 'N';
    for select S.*, D.PREFIJO, D.NUMERO, iif(TIPO = 33 and :MASCARA <> 4, -1, 1) * iif(ENMONORI = 'S', D.TRM, 1), D.DTOMONTO, D.ADICIONAL,
        D.EXTRA,
            F.RTFTE, F.RTIVA, F.RTICA, F.RTCREE
        from (select TIPO, ID, FECHA, PTVT, VEND, NIT, SUCURSAL, CLASE, sum(NETO) NETO, sum(IVA) IVA, sum(CONSUMO) CONSUMO
            from ASKED_LINES(:MASCARA, :FECHA_DESDE, :FECHA_HASTA, null, null, 'G', null, null, null, null, :SUCU_ID, :NIT_DESDE, :NIT_HASTA,
                :VEND_DESDE, :VEND_HASTA, :CODCANAL, :DIST_DESDE, :DIST_HASTA, :ZONA_DESDE, :ZONA_HASTA)
            group by 1, 2, 3, 4, 5, 6, 7, 8) S
        left join SALES_DOCUMENTS D on D.TIDO_COD = TIPO and D.ID = S.ID left join SALE_FEET F on F.TIDO_COD = TIPO and F.ID = S.ID
        into TIPO, ID, FECHA, PTVT, VEND, NIT, SUCURSAL, CLASE, NETO, IVA, CONSUMO, PREFIJO, NUMERO, SIGN, DTO, ADICIONAL, EXTRA, RTFTE, RTIVA, RTICA,
            RTCREE
    do begin
        DTO = coalesce(DTO, 0) * SIGN;
        ADICIONAL = coalesce(ADICIONAL, 0) * SIGN;
        EXTRA = coalesce(EXTRA, 0) * SIGN;
        RTFTE = coalesce(RTFTE, 0) * SIGN;
        RTIVA = coalesce(RTIVA, 0) * SIGN;
        RTICA = coalesce(RTICA, 0) * SIGN;
        RTCREE = coalesce(RTCREE, 0) * SIGN;
        SUBTOTAL = NETO + DTO - ADICIONAL;
        TOTAL = NETO + IVA + CONSUMO + EXTRA;
        suspend;
    end
    if (ANULADOS <> 'S') then exit;
    ANULADO = 'S';
    SUBTOTAL = 0;
    DTO = 0;
    ADICIONAL = 0;
    NETO = 0;
    IVA = 0;
    CONSUMO = 0;
    EXTRA = 0;
    TOTAL = 0;
    RTFTE = 0;
    RTIVA = 0;
    RTICA = 0;
    RTCREE = 0;
    for select D.TIDO_COD, D.TIDO_COD, D.ID, FECHA, PREFIJO, NUMERO, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL from SALES_DOCUMENTS D
        where FECHA between :FECHA_DESDE and :FECHA_HASTA and ANULADO = 'S' and ID > 0
            and bin_and(:MASCARA, KIND_BIT(D.TIDO_COD)) <> 0
            and (:SUCU_ID = 0 or SALE_AGENCY(D.TIDO_COD, D.ID, PTVT_ID) = :SUCU_ID)
        into TIPO, CLASE, ID, FECHA, PREFIJO, NUMERO, PTVT, VEND, NIT, SUCURSAL
    do suspend;
end^

-- DETALLE S: one row for each document, N: for each customer's branch and kind; NETEAR S: what came back in one row with what was sold.
-- CEROS S: customers without documents, too.
create or alter procedure REP_VENTAS_CLIENTE(MASCARA integer, NIT_DESDE varchar(20), NIT_HASTA varchar(20), CANAL integer,
    DIST_DESDE varchar(3), DIST_HASTA varchar(3), ZONA_DESDE varchar(3), ZONA_HASTA varchar(3), FECHA_DESDE date, FECHA_HASTA date,
    DETALLE char(1), ORDEN char(1), CEROS char(1), NETEAR char(1), SUCU_ID integer)
returns (NIT varchar(20), DV varchar(2), NOMBRE varchar(60), APELLIDO1 varchar(60), APELLIDO2 varchar(60), NOMBRE1 varchar(60),
    NOMBRE2 varchar(60), TELEFONO varchar(40), CIUDAD varchar(40), CODCIU varchar(6), SUCURSAL varchar(10), NOMTIPO varchar(50),
    PREFIJO varchar(4), NUMERO varchar(8), ID integer, FECDOC date, CANTIDAD integer, SUBTOTAL numeric(18,2), DTO numeric(18,2),
    ADICIONAL numeric(18,2), IVA numeric(18,2), EXTRA numeric(18,2), RTFTE numeric(18,2), RTIVA numeric(18,2), RTICA numeric(18,2),
    TOTAL numeric(18,2), NETO numeric(18,2), ULTVENTA date, CODCANA integer, NOMCANA varchar(60), CODDIST varchar(3), NOMDIST varchar(60),
    CODZONA varchar(3), NOMZONA varchar(60), HORA time, ENTREGA varchar(60), HORAENT time, HORAASI time, PTOVENTA varchar(60))
as
begin
    for select S.TERC_NIT, C.DV, C.NOMBRE, TERC_APELLIDO1, TERC_APELLIDO2, TERC_NOMBRE1, TERC_NOMBRE2, C.TELEFONO, C.CIUDAD, N.CIUD_COD,
            OF_BRANCH, TIDO_NOMLARGO, D.PREFIJO, D.NUMERO, S.I, D.FECHA, iif(KIND is null, 0, S.N), S.SUBTOTAL, S.DTO, S.ADICIONAL, S.IVA,
            S.EXTRA, S.RTFTE, S.RTIVA, S.RTICA, S.TOTAL, S.TOTAL - S.RTFTE - S.RTIVA - S.RTICA, CLIE_ULTVTA, C.CODCANAL, C.NOMCANAL,
            C.CODDIST, C.NOMDIST, C.CODZONA, C.NOMZONA,
            (select first 1 AUDI_HORA from AUDITORIA A where A.TIDO_COD = S.T and AUDI_IDDOC = S.I and AUDI_OPER = 'I'), ENTG_NOMBRE,
            ENDO_HORAE, ENDO_HORAA, PTVT_NOM
        from (select TERC_NIT, OF_BRANCH, T, I, KIND, sum(SUBTOTAL) SUBTOTAL, sum(DTO) DTO, sum(ADICIONAL) ADICIONAL, sum(IVA) IVA,
            sum(CONSUMO) CONSUMO, sum(EXTRA) EXTRA, sum(TOTAL) TOTAL,
                sum(RTFTE) RTFTE, sum(RTIVA) RTIVA, sum(RTICA) RTICA, count(*) N
            from (select iif(:DETALLE = 'S', L.TIPO, null) T, iif(:DETALLE = 'S', L.ID, null) I, L.NIT TERC_NIT, L.SUCURSAL OF_BRANCH,
                    iif(:NETEAR = 'S' and :DETALLE <> 'S', CLASE, TIPO) KIND, L.SUBTOTAL, L.DTO, L.ADICIONAL, L.IVA, L.CONSUMO,
                    L.EXTRA, L.TOTAL, L.RTFTE, L.RTIVA, L.RTICA
                from ASKED_DOCUMENTS(:MASCARA, :FECHA_DESDE, :FECHA_HASTA, :SUCU_ID, 'N', :NIT_DESDE, :NIT_HASTA, null, null, :CANAL,
                    :DIST_DESDE, :DIST_HASTA, :ZONA_DESDE, :ZONA_HASTA) L
                union all
                select null, null, C.TERC_NIT, '', null, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0 from CLIENTES C left join PLACE_OF(C.TERC_NIT,
                    '') Z on true
                    where :CEROS = 'S' and (:SUCU_ID = 0 or coalesce(C.SUCU_ID, 0) in (0, :SUCU_ID))
                        and C.TERC_NIT between coalesce(:NIT_DESDE, '') and coalesce(nullif(:NIT_HASTA, ''), 'ÿÿÿ')
                        and :CANAL in (0, Z.CODCANAL) and coalesce(Z.CODDIST, '') between coalesce(:DIST_DESDE, '')
                            and coalesce(nullif(:DIST_HASTA, ''), 'ÿÿÿ')
                        and coalesce(Z.CODZONA, '') between coalesce(:ZONA_DESDE, '') and coalesce(nullif(:ZONA_HASTA, ''), 'ÿÿÿ')
                        and not exists(select * from SALES_DOCUMENTS B where B.TERC_NIT = C.TERC_NIT and B.FECHA between :FECHA_DESDE
                            and :FECHA_HASTA
                            and B.ANULADO = 'N' and B.ID > 0 and bin_and(:MASCARA, KIND_BIT(B.TIDO_COD)) <> 0
                            and (:SUCU_ID = 0 or SALE_AGENCY(B.TIDO_COD, B.ID, B.PTVT_ID) = :SUCU_ID)))
            group by 1, 2, 3, 4, 5) S
        left join CUSTOMER_AT(TERC_NIT, OF_BRANCH) C on true left join TERCEROS N on N.TERC_NIT = S.TERC_NIT
            left join CLIENTES W on W.TERC_NIT = S.TERC_NIT
        left join SALES_DOCUMENTS D on D.TIDO_COD = S.T and D.ID = S.I
        left join TIPO_DOCUMENTO K on K.TIDO_COD = KIND
        left join PUNTO_VENTA P on P.PTVT_ID = D.PTVT_ID
        left join ENTREGA_DOCUMENTOS E on E.TIDO_COD = S.T and ENDO_IDDOC = S.I left join ENTREGADORES on ENTG_ID = ENDO_ENCARGADO
        into NIT, DV, NOMBRE, APELLIDO1, APELLIDO2, NOMBRE1, NOMBRE2, TELEFONO, CIUDAD, CODCIU, SUCURSAL, NOMTIPO, PREFIJO, NUMERO, ID,
            FECDOC, CANTIDAD, SUBTOTAL, DTO, ADICIONAL, IVA, EXTRA, RTFTE, RTIVA, RTICA, TOTAL, NETO, ULTVENTA, CODCANA, NOMCANA, CODDIST,
            NOMDIST, CODZONA, NOMZONA, HORA, ENTREGA, HORAENT, HORAASI, PTOVENTA
    do suspend;
end^

-- DETALLE S: one row for each document, N: for each seller and kind. Returns are negative beside other kinds.
create or alter procedure REP_VENTAS_VENDEDOR(MASCARA integer, VEND_DESDE varchar(10), VEND_HASTA varchar(10), FECHA_DESDE date,
    FECHA_HASTA date, DETALLE char(1), CEROS char(1), CANAL integer, DIST_DESDE varchar(3), DIST_HASTA varchar(3), SUCU_ID integer)
returns (CODVEND integer, NOMVEND varchar(60), NOMTIPO varchar(50), PREFIJO varchar(4), NUMERO varchar(8), ID integer, FECDOC date,
    CANTIDAD integer, SUBTOTAL numeric(18,2), DTO numeric(18,2), ADICIONAL numeric(18,2), IVA numeric(18,2), EXTRA numeric(18,2),
    TOTAL numeric(18,2), RTFTE numeric(18,2), RTIVA numeric(18,2), RTICA numeric(18,2), NETO numeric(18,2), NIT varchar(20),
    NOMBRE varchar(60), CONSUMO numeric(18,2), HORA time, ENTREGA varchar(60), HORAENT time, HORAASI time, PTOVENTA varchar(60),
    CODCANAL integer, CODDIST varchar(3), CODZONA varchar(3))
as
begin
    for select SELLER, VEND_NOMBRE, TIDO_NOMLARGO, D.PREFIJO, D.NUMERO, S.I, D.FECHA, iif(KIND is null, 0, S.N), S.SUBTOTAL, S.DTO, S.ADICIONAL,
            S.IVA, S.EXTRA, S.TOTAL, S.RTFTE, S.RTIVA, S.RTICA, S.TOTAL - S.RTFTE - S.RTIVA - S.RTICA, D.TERC_NIT, C.NOMBRE, S.CONSUMO,
            (select first 1 AUDI_HORA from AUDITORIA A where A.TIDO_COD = S.T and AUDI_IDDOC = S.I and AUDI_OPER = 'I'), ENTG_NOMBRE,
            ENDO_HORAE, ENDO_HORAA, PTVT_NOM, C.CODCANAL, C.CODDIST, C.CODZONA
        from (select SELLER, T, I, KIND, sum(SUBTOTAL) SUBTOTAL, sum(DTO) DTO, sum(ADICIONAL) ADICIONAL, sum(IVA) IVA, sum(CONSUMO) CONSUMO,
            sum(EXTRA) EXTRA, sum(TOTAL) TOTAL,
                sum(RTFTE) RTFTE, sum(RTIVA) RTIVA, sum(RTICA) RTICA, count(*) N
            from (select iif(:DETALLE = 'S', TIPO, null) T, iif(:DETALLE = 'S', ID, null) I, VEND SELLER, TIPO KIND, SUBTOTAL, DTO,
                ADICIONAL, IVA, CONSUMO, EXTRA,
                    TOTAL, RTFTE, RTIVA, RTICA
                from ASKED_DOCUMENTS(:MASCARA, :FECHA_DESDE, :FECHA_HASTA, :SUCU_ID, 'N', null, null, :VEND_DESDE, :VEND_HASTA, :CANAL,
                    :DIST_DESDE, :DIST_HASTA)
                union all
                select null, null, VEND_COD, null, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0 from VENDEDORES V
                    where :CEROS = 'S' and (:SUCU_ID = 0 or coalesce(V.SUCU_ID, 0) in (0, :SUCU_ID))
                        and VEND_COD between coalesce(nullif(:VEND_DESDE, ''), 0) and coalesce(nullif(:VEND_HASTA, ''), 2147483647)
                        and not exists(select * from SALES_DOCUMENTS B where B.VEND_COD = V.VEND_COD and B.FECHA between :FECHA_DESDE and :FECHA_HASTA
                            and B.ANULADO = 'N' and B.ID > 0 and bin_and(:MASCARA, KIND_BIT(B.TIDO_COD)) <> 0
                            and (:SUCU_ID = 0 or SALE_AGENCY(B.TIDO_COD, B.ID, B.PTVT_ID) = :SUCU_ID)))
            group by 1, 2, 3, 4) S
        left join SALES_DOCUMENTS D on D.TIDO_COD = S.T and D.ID = S.I
        left join TIPO_DOCUMENTO K on K.TIDO_COD = KIND
        left join PUNTO_VENTA P on P.PTVT_ID = D.PTVT_ID
        left join ENTREGA_DOCUMENTOS E on E.TIDO_COD = S.T and ENDO_IDDOC = S.I left join ENTREGADORES on ENTG_ID = ENDO_ENCARGADO
        left join VENDEDORES V on V.VEND_COD = SELLER left join CUSTOMER_AT(D.TERC_NIT, D.SUCURSAL) C on true
        order by SELLER, KIND, D.FECHA, D.PREFIJO, D.NUMERO
        into CODVEND, NOMVEND, NOMTIPO, PREFIJO, NUMERO, ID, FECDOC, CANTIDAD, SUBTOTAL, DTO, ADICIONAL, IVA, EXTRA, TOTAL, RTFTE, RTIVA,
            RTICA, NETO, NIT, NOMBRE, CONSUMO, HORA, ENTREGA, HORAENT, HORAASI, PTOVENTA, CODCANAL, CODDIST, CODZONA
    do suspend;
end^

-- The lines that are asked for, added up by article, with the names of all that a row belongs to. POR: what else it belongs to, C a
-- customer's branch, V a seller, VC both, VZ a seller and a district. DETALLE S: each line of a document has a row. COSTEAR S: what they cost.
-- CEROS S: also what they had in the year before, and not in these days.
create or alter procedure ADDED_LINES(MASCARA integer, POR varchar(2), DETALLE char(1), COSTEAR char(1), CEROS char(1), FECHA_DESDE date, FECHA_HASTA date,
    ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLASE char(1), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4), CLAS2_DESDE varchar(4),
    CLAS2_HASTA varchar(4), SUCU_ID integer, NIT_DESDE varchar(20), NIT_HASTA varchar(20), VEND_DESDE varchar(10), VEND_HASTA varchar(10),
    CANAL integer = 0, DIST_DESDE varchar(3) = null, DIST_HASTA varchar(3) = null, ZONA_DESDE varchar(3) = null, ZONA_HASTA varchar(3) = null)
returns (VEND integer, NOMVEND varchar(60), NIT varchar(20), DV varchar(2), NOMBRE varchar(60), SUCURSAL varchar(10), TELEFONO varchar(40),
    DIR varchar(60), CIUDAD varchar(40), CODCANAL integer, NOMCANAL varchar(60), CODDIST varchar(3), NOMDIST varchar(60), CODZONA varchar(3),
    NOMZONA varchar(60), TIPO integer, NOMTIPO varchar(50), PREFIJO varchar(4), NUMERO varchar(8), FECHA date, HORA time, ENTREGA varchar(60),
    HORAENT time, HORAASI time, PTOVENTA varchar(60), AGENCIA integer, MOTIVO varchar(60), ARTICULO varchar(15), DESCRIPCION varchar(60),
    DESCORTA varchar(30), UNIDAD varchar(8), PESO numeric(18,4), CODFAMI varchar(2), NOMFAMI varchar(60), CODGRUPO varchar(3),
    NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30), CODSUBM varchar(4),
    NOMSUBM varchar(60), CODBOD varchar(2), BODEGA varchar(60), LISTA varchar(30), DTO1 numeric(18,2), DTO2 numeric(18,2), DTO3 numeric(18,2),
    CANT numeric(18,4), BASE numeric(18,2), IVA numeric(18,2), CONSUMO numeric(18,2), TOTAL numeric(18,2), DTO numeric(18,2),
    COSTO numeric(18,2), UTILIDAD numeric(18,2), PORC numeric(18,2))
as
declare USUAL char(1);
declare OF_NIT varchar(20);                               -- whose names these are: his rows follow one another
declare AT_BRANCH varchar(10);
declare DISTRICT varchar(3);
declare OWN_DISTRICT varchar(3);
declare OWN_NAME varchar(60);
begin
    select USUAL from PRICING into USUAL;
    for select V.VEND_COD, VEND_NOMBRE, coalesce(BUYER, D.TERC_NIT), coalesce(OF_BRANCH, D.SUCURSAL), DISTRICT, T, TIDO_NOMLARGO, D.PREFIJO, D.NUMERO,
            D.FECHA,
            (select first 1 AUDI_HORA from AUDITORIA A where A.TIDO_COD = T and AUDI_IDDOC = I and AUDI_OPER = 'I'), ENTG_NOMBRE, ENDO_HORAE,
            ENDO_HORAA, PTVT_NOM, P.SUCU_ID,
            (select MODV_NOM from DEVOLUCIONES_VENTAS join MOTIVO_DEVOLUCION on MODV_ID = DEVT_MOTIVO where T = 33 and DEVT_ID = I), ARTI,
            A.DESCRIPCION, DESCORTA, A.UNIDAD, PESO, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM,
            L.BODE_COD, BODE_NOM, (select LIPR_NOM from LISTA_PRECIOS Q where Q.LIPR_COD = L.LIPR_COD), L.DTO1, L.DTO2, L.DTO3, S.CANT, NET, VAT,
            CONS, NET + VAT + CONS, OFF * 100 / nullif(NET + OFF, 0), COST, NET - COST, (NET - COST) * 100 / nullif(iif(:USUAL = 'U', COST, NET), 0)
        from (select SELLER, BUYER, OF_BRANCH, DISTRICT, ARTI, T, I, N, KIND, count(KIND) over (partition by SELLER, BUYER, OF_BRANCH, DISTRICT, ARTI) ROWS_NOW,
                sum(CANT) CANT, sum(NETO) NET, sum(L.IVA) VAT, sum(L.CONSUMO) CONS, sum(L.DTO) OFF, sum(COST) COST
            from (select iif(:POR <> 'C', VEND, null) SELLER, iif(:POR in ('C', 'VC'), NIT, null) BUYER,
                    iif(:POR in ('C', 'VC'), SUCURSAL, null) OF_BRANCH,
                    iif(:POR = 'VZ', (select CODDIST from PLACE_OF(L.NIT, L.SUCURSAL)), null) DISTRICT, ARTICULO ARTI,
                    iif(:DETALLE = 'S', TIPO, null) T, iif(:DETALLE = 'S', ID, null) I, iif(:DETALLE = 'S', ITEM, null) N,
                    iif(:MASCARA <> 4 and :DETALLE <> 'S', CLASE, TIPO) KIND, L.CANT, L.NETO, L.IVA, L.CONSUMO, L.DTO,
                    iif(:COSTEAR <> 'S', null, iif(TIPO is null, 0, LINE_COST(TIPO, ID, ITEM, ARTICULO, L.CANT, FECHA, 'N'))) COST
                from ASKED_LINES(:MASCARA, :FECHA_DESDE, :FECHA_HASTA, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA, :CLAS2_DESDE,
                    :CLAS2_HASTA, :SUCU_ID, :NIT_DESDE, :NIT_HASTA, :VEND_DESDE, :VEND_HASTA, :CANAL, :DIST_DESDE, :DIST_HASTA, :ZONA_DESDE,
                    :ZONA_HASTA, iif(:CEROS = 'S', 'A', 'N')) L) L
            group by SELLER, BUYER, OF_BRANCH, DISTRICT, ARTI, T, I, N, KIND) S
        left join REPORTED_ARTICLES A on A.ARTICULO = ARTI
        left join SALES_DOCUMENTS D on D.TIDO_COD = T and D.ID = I
        left join SALES_LINES L on L.TIDO_COD = T and L.ID = I and L.ITEM = N
        left join TIPO_DOCUMENTO K on K.TIDO_COD = KIND
        left join PUNTO_VENTA P on P.PTVT_ID = D.PTVT_ID
        left join ENTREGA_DOCUMENTOS E on E.TIDO_COD = T and ENDO_IDDOC = I left join ENTREGADORES on ENTG_ID = ENDO_ENCARGADO
        left join BODEGA B on B.BODE_COD = L.BODE_COD
        left join CLIENTES W on W.TERC_NIT = BUYER
        left join VENDEDORES V on V.VEND_COD = coalesce(SELLER, D.VEND_COD, W.VEND_COD)
        where KIND is not null or ROWS_NOW = 0
        into VEND, NOMVEND, NIT, SUCURSAL, DISTRICT, TIPO, NOMTIPO, PREFIJO, NUMERO, FECHA, HORA, ENTREGA, HORAENT, HORAASI, PTOVENTA, AGENCIA,
            MOTIVO, ARTICULO, DESCRIPCION, DESCORTA, UNIDAD, PESO,
            CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, CODBOD, BODEGA, LISTA, DTO1, DTO2, DTO3,
            CANT, BASE, IVA, CONSUMO, TOTAL, DTO, COSTO, UTILIDAD, PORC
    do begin
        if (NIT is distinct from OF_NIT or SUCURSAL is distinct from AT_BRANCH) then
        begin
            select max(DV), max(NOMBRE), max(TELEFONO), max(DIR), max(CIUDAD), max(CODCANAL), max(NOMCANAL), max(CODDIST), max(NOMDIST), max(CODZONA),
                    max(NOMZONA) from CUSTOMER_AT(:NIT, :SUCURSAL)
                into DV, NOMBRE, TELEFONO, DIR, CIUDAD, CODCANAL, NOMCANAL, OWN_DISTRICT, OWN_NAME, CODZONA, NOMZONA;
            OF_NIT = NIT;
            AT_BRANCH = SUCURSAL;
        end
        CODDIST = coalesce(DISTRICT, OWN_DISTRICT);
        NOMDIST = coalesce((select ZONA_NOM from ZONAS where ZONA_ID = :DISTRICT), OWN_NAME);
        suspend;
    end
end^

-- DETALLE S: by line of a document, N: by customer's branch and article.
create or alter procedure REP_ARTICULOS_CLIENTE(MASCARA integer, DETALLE char(1), NIT_DESDE varchar(20), NIT_HASTA varchar(20),
    CANAL integer, DIST_DESDE varchar(3), DIST_HASTA varchar(3), ZONA_DESDE varchar(3), ZONA_HASTA varchar(3), FECHA_DESDE date,
    FECHA_HASTA date, ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4),
    CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), CLASE char(1), ORDEN char(1), CEROS char(1), SUCU_ID integer)
returns (NIT varchar(20), DV varchar(2), NOMBRE varchar(60), TELEFONO varchar(40), DIR varchar(60), CIUDAD varchar(40), CODZONA varchar(3),
    NOMZONA varchar(60), CODCANA integer, NOMCANA varchar(60), CODDIST varchar(3), NOMDIST varchar(60), CODVEN integer, NOMVEN varchar(60),
    NOMTIPO varchar(50), ARTICULO varchar(15), DESCRIPCION varchar(60), DESCORTA varchar(30), CODFAMI varchar(2), NOMFAMI varchar(60),
    CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30),
    CODSUBM varchar(4), NOMSUBM varchar(60), UNIDAD varchar(8), CANTIDAD numeric(18,4), BASE numeric(18,2), IVA numeric(18,2),
    CONSUMO numeric(18,2), PREFIJO varchar(4), NUMERO varchar(8), FECHA date, HORA time, DTO numeric(18,2), TOTAL numeric(18,2),
    TIPODOC integer, SUCURSAL varchar(10), ENTREGA varchar(60), HORAENT time, HORAASI time, CODBOD varchar(2), BODEGA varchar(60),
    PTOVENTA varchar(60), MOTIVO varchar(60), DTO1 numeric(18,2), DTO2 numeric(18,2), DTO3 numeric(18,2))
as
begin
    for select NIT, DV, NOMBRE, TELEFONO, DIR, CIUDAD, CODZONA, NOMZONA, CODCANAL, NOMCANAL, CODDIST, NOMDIST, VEND, NOMVEND, NOMTIPO, ARTICULO,
            DESCRIPCION, DESCORTA, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, UNIDAD, CANT, BASE,
            IVA, CONSUMO, PREFIJO, NUMERO, FECHA, HORA, DTO, TOTAL, TIPO, SUCURSAL, ENTREGA, HORAENT, HORAASI, CODBOD, BODEGA, PTOVENTA, MOTIVO,
            DTO1, DTO2, DTO3
        from ADDED_LINES(:MASCARA, 'C', :DETALLE, 'N', :CEROS, :FECHA_DESDE, :FECHA_HASTA, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA,
            :CLAS2_DESDE, :CLAS2_HASTA, :SUCU_ID, :NIT_DESDE, :NIT_HASTA, null, null, :CANAL, :DIST_DESDE, :DIST_HASTA, :ZONA_DESDE, :ZONA_HASTA)
        into NIT, DV, NOMBRE, TELEFONO, DIR, CIUDAD, CODZONA, NOMZONA, CODCANA, NOMCANA, CODDIST, NOMDIST, CODVEN, NOMVEN, NOMTIPO, ARTICULO,
            DESCRIPCION, DESCORTA, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, UNIDAD, CANTIDAD,
            BASE, IVA, CONSUMO, PREFIJO, NUMERO, FECHA, HORA, DTO, TOTAL, TIPODOC, SUCURSAL, ENTREGA, HORAENT, HORAASI, CODBOD, BODEGA, PTOVENTA,
            MOTIVO, DTO1, DTO2, DTO3
    do suspend;
end^

create or alter procedure REP_UTILIDAD_CLIENTE(MASCARA integer, DETALLE char(1), NIT_DESDE varchar(20), NIT_HASTA varchar(20),
    FECHA_DESDE date, FECHA_HASTA date, CANAL integer, DIST_DESDE varchar(3), DIST_HASTA varchar(3), ZONA_DESDE varchar(3),
    ZONA_HASTA varchar(3), ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4),
    CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), CLASE char(1), ORDEN char(1), CEROS char(1), SUCU_ID integer)
returns (NIT varchar(20), SUCURSAL varchar(10), NOMBRE varchar(60), TELEFONO varchar(40), CIUDAD varchar(40), CODZONA varchar(3),
    NOMZONA varchar(60), NOMTIPO varchar(50), ARTICULO varchar(15), DESCRIPCION varchar(60), CODFAMI varchar(2), NOMFAMI varchar(60),
    CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30),
    CODSUBM varchar(4), NOMSUBM varchar(60), UNIDAD varchar(8), CANTIDAD numeric(18,4), BASE numeric(18,2), IVA numeric(18,2),
    COSTO numeric(18,2), UTILIDAD numeric(18,4), PORC numeric(18,2), TOTAL numeric(18,2), PREFIJO varchar(4), NUMERO varchar(8), FECHA date,
    DTO numeric(18,2))
as
begin
    for select NIT, SUCURSAL, NOMBRE, TELEFONO, CIUDAD, CODZONA, NOMZONA, NOMTIPO, ARTICULO, DESCRIPCION, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO,
            CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, UNIDAD, CANT, BASE, IVA, COSTO, UTILIDAD, PORC, TOTAL, PREFIJO, NUMERO, FECHA, DTO
        from ADDED_LINES(:MASCARA, 'C', :DETALLE, 'S', :CEROS, :FECHA_DESDE, :FECHA_HASTA, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA,
            :CLAS2_DESDE, :CLAS2_HASTA, :SUCU_ID, :NIT_DESDE, :NIT_HASTA, null, null, :CANAL, :DIST_DESDE, :DIST_HASTA, :ZONA_DESDE, :ZONA_HASTA)
        into NIT, SUCURSAL, NOMBRE, TELEFONO, CIUDAD, CODZONA, NOMZONA, NOMTIPO, ARTICULO, DESCRIPCION, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO,
            CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, UNIDAD, CANTIDAD, BASE, IVA, COSTO, UTILIDAD, PORC, TOTAL, PREFIJO, NUMERO,
            FECHA, DTO
    do suspend;
end^

create or alter procedure REP_UTILIDAD_VENDEDOR(MASCARA integer, DETALLE char(1), VEND_DESDE varchar(10), VEND_HASTA varchar(10),
    FECHA_DESDE date, FECHA_HASTA date, ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4),
    CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), CLASE char(1), ORDEN char(1), CEROS char(1), SUCU_ID integer)
returns (CODVEND varchar(10), NOMVEND varchar(60), NOMTIPO varchar(50), ARTICULO varchar(15), DESCRIPCION varchar(60), CODFAMI varchar(2),
    NOMFAMI varchar(60), CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3),
    NOMMARC varchar(30), CODSUBM varchar(4), NOMSUBM varchar(60), UNIDAD varchar(8), CANTIDAD numeric(18,4), BASE numeric(18,2),
    IVA numeric(18,2), COSTO numeric(18,2), UTILIDAD numeric(18,4), PORC numeric(18,2), TOTAL numeric(18,2), PREFIJO varchar(4),
    NUMERO varchar(8), FECHA date, DTO numeric(18,2), CONSUMO numeric(18,2), LISTA varchar(30))
as
begin
    for select VEND, NOMVEND, NOMTIPO, ARTICULO, DESCRIPCION, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC,
            CODSUBM, NOMSUBM, UNIDAD, CANT, BASE, IVA, COSTO, UTILIDAD, PORC, TOTAL, PREFIJO, NUMERO, FECHA, DTO, CONSUMO, LISTA
        from ADDED_LINES(:MASCARA, 'V', :DETALLE, 'S', :CEROS, :FECHA_DESDE, :FECHA_HASTA, :ARTI_DESDE, :ARTI_HASTA, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA,
            :CLAS2_DESDE, :CLAS2_HASTA, :SUCU_ID, null, null, :VEND_DESDE, :VEND_HASTA)
        into CODVEND, NOMVEND, NOMTIPO, ARTICULO, DESCRIPCION, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM,
            NOMSUBM, UNIDAD, CANTIDAD, BASE, IVA, COSTO, UTILIDAD, PORC, TOTAL, PREFIJO, NUMERO, FECHA, DTO, CONSUMO, LISTA
    do suspend;
end^

-- MODO S: by line of a document, C: by seller, customer and article, Z: by seller, district and article, N: by seller and article.
create or alter procedure REP_ARTICULOS_VENDEDOR(MASCARA integer, MODO char(1), VEND_DESDE varchar(10), VEND_HASTA varchar(10),
    CANAL integer, FECHA_DESDE date, FECHA_HASTA date, ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLAS1_DESDE varchar(4),
    CLAS1_HASTA varchar(4), CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), ORDEN char(1), CLASE char(1), CEROS char(1), SUCU_ID integer)
returns (CODVEND varchar(10), NOMVEND varchar(60), NOMTIPO varchar(50), ARTICULO varchar(15), DESCRIPCION varchar(60), DESCORTA varchar(30),
    UNIDAD varchar(8), CANTIDAD numeric(18,4), BASE numeric(18,2), IVA numeric(18,2), CONSUMO numeric(18,2), TOTAL numeric(18,2),
    PREFIJO varchar(4), NUMERO varchar(8), FECHA date, PRUNIT numeric(18,2), COSTO numeric(18,2), DTO numeric(18,2), NIT varchar(20),
    NOMCLIENTE varchar(60), SUCURSAL varchar(10), TEL varchar(40), DIR varchar(60), CIU varchar(40), PESOUNIT numeric(18,2),
    PESOTOT numeric(18,2), CODFAMI varchar(2), NOMFAMI varchar(60), CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3),
    NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30), CODSUBM varchar(4), NOMSUBM varchar(60), CODZONA varchar(3),
    CODSUBZ varchar(3), NOMZONA varchar(60), NOMSUBZ varchar(60), CODCANA integer, NOMCANA varchar(60), HORA time, ENTREGA varchar(60),
    HORAENT time, HORAASI time, PTOVENTA varchar(60), AGENCIA integer, MOTIVO varchar(60), BOD varchar(60))
as
begin
    for select *
        from REP_ARTICULOS_VENDEDORZ(:MASCARA, :MODO, :VEND_DESDE, :VEND_HASTA, :CANAL, :FECHA_DESDE, :FECHA_HASTA, :ARTI_DESDE, :ARTI_HASTA,
            :CLAS1_DESDE, :CLAS1_HASTA, :CLAS2_DESDE, :CLAS2_HASTA, :ORDEN, :CLASE, :CEROS, :SUCU_ID, null, null, null, null)
        into CODVEND, NOMVEND, NOMTIPO, ARTICULO, DESCRIPCION, DESCORTA, UNIDAD, CANTIDAD, BASE, IVA, CONSUMO, TOTAL, PREFIJO, NUMERO, FECHA, PRUNIT,
            COSTO, DTO, NIT, NOMCLIENTE, SUCURSAL, TEL, DIR, CIU, PESOUNIT, PESOTOT, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG,
            CODMARC, NOMMARC, CODSUBM, NOMSUBM, CODZONA, CODSUBZ, NOMZONA, NOMSUBZ, CODCANA, NOMCANA, HORA, ENTREGA, HORAENT, HORAASI, PTOVENTA,
            AGENCIA, MOTIVO, BOD
    do suspend;
end^

create or alter procedure REP_ARTICULOS_VENDEDORZ(MASCARA integer, MODO char(1), VEND_DESDE varchar(10), VEND_HASTA varchar(10),
    CANAL integer, FECHA_DESDE date, FECHA_HASTA date, ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLAS1_DESDE varchar(4),
    CLAS1_HASTA varchar(4), CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), ORDEN char(1), CLASE char(1), CEROS char(1), SUCU_ID integer,
    DIST_DESDE varchar(3), DIST_HASTA varchar(3), ZONA_DESDE varchar(3), ZONA_HASTA varchar(3))
returns (CODVEND varchar(10), NOMVEND varchar(60), NOMTIPO varchar(50), ARTICULO varchar(15), DESCRIPCION varchar(60), DESCORTA varchar(30),
    UNIDAD varchar(8), CANTIDAD numeric(18,4), BASE numeric(18,2), IVA numeric(18,2), CONSUMO numeric(18,2), TOTAL numeric(18,2),
    PREFIJO varchar(4), NUMERO varchar(8), FECHA date, PRUNIT numeric(18,2), COSTO numeric(18,2), DTO numeric(18,2), NIT varchar(20),
    NOMCLIENTE varchar(60), SUCURSAL varchar(10), TEL varchar(40), DIR varchar(60), CIU varchar(40), PESOUNIT numeric(18,2),
    PESOTOT numeric(18,2), CODFAMI varchar(2), NOMFAMI varchar(60), CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3),
    NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30), CODSUBM varchar(4), NOMSUBM varchar(60), CODZONA varchar(3),
    CODSUBZ varchar(3), NOMZONA varchar(60), NOMSUBZ varchar(60), CODCANA integer, NOMCANA varchar(60), HORA time, ENTREGA varchar(60),
    HORAENT time, HORAASI time, PTOVENTA varchar(60), AGENCIA integer, MOTIVO varchar(60), BOD varchar(60))
as
begin
    for select VEND, NOMVEND, NOMTIPO, ARTICULO, DESCRIPCION, DESCORTA, UNIDAD, CANT, BASE, IVA, CONSUMO, TOTAL, PREFIJO, NUMERO, FECHA,
            BASE / nullif(CANT, 0), COSTO, DTO, NIT, NOMBRE, SUCURSAL, TELEFONO, DIR, CIUDAD, PESO, PESO * CANT, CODFAMI, NOMFAMI, CODGRUPO,
            NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, CODDIST, CODZONA, NOMDIST, NOMZONA, CODCANAL, NOMCANAL, HORA, ENTREGA,
            HORAENT, HORAASI, PTOVENTA, AGENCIA, MOTIVO, BODEGA
        from ADDED_LINES(:MASCARA, decode(:MODO, 'C', 'VC', 'Z', 'VZ', 'V'), :MODO, 'S', :CEROS, :FECHA_DESDE, :FECHA_HASTA, :ARTI_DESDE, :ARTI_HASTA,
            :CLASE, :CLAS1_DESDE, :CLAS1_HASTA, :CLAS2_DESDE, :CLAS2_HASTA, :SUCU_ID, null, null, :VEND_DESDE, :VEND_HASTA, :CANAL, :DIST_DESDE,
            :DIST_HASTA, :ZONA_DESDE, :ZONA_HASTA)
        into CODVEND, NOMVEND, NOMTIPO, ARTICULO, DESCRIPCION, DESCORTA, UNIDAD, CANTIDAD, BASE, IVA, CONSUMO, TOTAL, PREFIJO, NUMERO, FECHA, PRUNIT,
            COSTO, DTO, NIT, NOMCLIENTE, SUCURSAL, TEL, DIR, CIU, PESOUNIT, PESOTOT, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG,
            CODMARC, NOMMARC, CODSUBM, NOMSUBM, CODZONA, CODSUBZ, NOMZONA, NOMSUBZ, CODCANA, NOMCANA, HORA, ENTREGA, HORAENT, HORAASI, PTOVENTA,
            AGENCIA, MOTIVO, BOD
    do suspend;
end^

-- Profit of the documents of one type; DETALLE S: by line.
create or alter procedure UTILIDAD_VENTAS(TIPODOC integer, DETALLE char(1), FECHA_DESDE date, FECHA_HASTA date, PREF_PRE varchar(4),
    ULTIMO char(1), SUCU_ID integer)
returns (PREF varchar(4), NUMERO varchar(8), FECHA date, PTVTID integer, VENDCOD integer, NIT varchar(20), NOMTERCERO varchar(60),
    ARTICULO varchar(15), ARTIDES varchar(60), CANT numeric(18,4), UNIDAD varchar(8), PRECIO numeric(18,2), COSTO numeric(18,2),
    UTILIDAD numeric(18,2), PORC numeric(18,2))
as
declare USUAL char(1);
declare MASCARA integer;
begin
    select USUAL from PRICING into USUAL;
    MASCARA = KIND_BIT(TIPODOC);
    for select D.PREFIJO, D.NUMERO, D.FECHA, D.PTVT_ID, D.VEND_COD, D.TERC_NIT, TERC_NOM, ARTI, A.DESCRIPCION, S.CANT, A.UNIDAD, NET,
            COST, NET - COST, (NET - COST) * 100 / nullif(iif(:USUAL = 'U', COST, NET), 0)
        from (select T, I, N, ARTI, sum(CANT) CANT, sum(NETO) NET, sum(COST) COST
            from (select TIPO T, ID I, iif(:DETALLE = 'S', ITEM, null) N, iif(:DETALLE = 'S', ARTICULO, null) ARTI, CANT, NETO,
                    LINE_COST(TIPO, ID, ITEM, ARTICULO, CANT, FECHA, :ULTIMO) COST
                from ASKED_LINES(:MASCARA, :FECHA_DESDE, :FECHA_HASTA, null, null, 'G', null, null, null, null, :SUCU_ID)) L
            group by 1, 2, 3, 4) S
        left join SALES_DOCUMENTS D on D.TIDO_COD = T and D.ID = I left join REPORTED_ARTICLES A on A.ARTICULO = ARTI
        left join TERCEROS C on C.TERC_NIT = D.TERC_NIT
        where coalesce(:PREF_PRE, '') in ('', D.PREFIJO) order by D.PREFIJO, D.NUMERO, N
        into PREF, NUMERO, FECHA, PTVTID, VENDCOD, NIT, NOMTERCERO, ARTICULO, ARTIDES, CANT, UNIDAD, PRECIO, COSTO, UTILIDAD, PORC
    do suspend;
end^

-- By rate of VAT, as the foot says, before what decree 2799 takes off. What comes back is negative; annulled documents have nothing.
create or alter procedure IMPUESTOS_VENTAS(FECHA_DESDE date, FECHA_HASTA date, PREF_PRE varchar(4), PTVT_DESDE integer, PTVT_HASTA integer,
    ANULADOS char(1), SUCU_ID integer)
returns (TIPO integer, NOMTIPO varchar(50), PREF varchar(4), NUMERO varchar(8), FECHA date, NIT varchar(20), NOMTERCERO varchar(60),
    SUBTOTAL numeric(18,2), DTOMONTO numeric(18,2), ADICIONAL numeric(18,2), IVAMONTO numeric(18,2), EXTRA numeric(18,2),
    TOTAL numeric(18,2), RTFTEMONTO numeric(18,2), RTIVAMONTO numeric(18,2), RTICAMONTO numeric(18,2), RTCREEM numeric(18,2),
    NETO numeric(18,2), ANULADO char(1), EXENTOS numeric(18,2), GRAVADOS1 numeric(18,2), GRAVADOS2 numeric(18,2), GRAVADOS3 numeric(18,2),
    BASEDEC2799 numeric(18,2), IVA1 numeric(18,2), IVA2 numeric(18,2), IVA3 numeric(18,2), IVADEC2799 numeric(18,2), CONSUMO numeric(18,2))
as
declare UNIT smallint;
begin
    UNIT = TOTALS_UNIT();
    for select TIPO, TIDO_NOMLARGO, PREFIJO, NUMERO, L.FECHA, L.NIT, TERC_NOM, SUBTOTAL, DTO, ADICIONAL, IVA + SIGN * RELIEF, EXTRA, TOTAL, RTFTE,
            RTIVA, RTICA, RTCREE, TOTAL - RTFTE - RTIVA - RTICA - RTCREE, ANULADO, coalesce(BASE0, 0) * SIGN, coalesce(BASE1, 0) * SIGN, coalesce(BASE2, 0) * SIGN,
            coalesce(BASE3, 0) * SIGN, coalesce(OF_RELIEVED, 0) * SIGN, coalesce(IVA1, 0) * SIGN, coalesce(IVA2, 0) * SIGN,
            coalesce(IVA3, 0) * SIGN, RELIEF * SIGN, CONSUMO
        from (select L.*, BASE0, BASE1, BASE2, BASE3, IVA1, IVA2, IVA3, OF_RELIEVED
            from (select L.*, iif(TIPO = 33, -1, 1) SIGN,
                    coalesce((select DTOIVA from SALE_FEET F where ANULADO = 'N' and F.TIDO_COD = TIPO and F.ID = L.ID), 0) RELIEF
                from ASKED_DOCUMENTS(5, :FECHA_DESDE, :FECHA_HASTA, :SUCU_ID, :ANULADOS) L
                where coalesce(:PREF_PRE, '') in ('', PREFIJO) and PTVT between coalesce(:PTVT_DESDE, 0) and coalesce(:PTVT_HASTA, 2147483647)) L
            left join TAXES_BY_RATE(TIPO, ID, SIGN * NETO, SIGN * IVA + RELIEF, RELIEF, :UNIT) R on ANULADO = 'N') L
        left join TERCEROS C on C.TERC_NIT = L.NIT left join TIPO_DOCUMENTO K on K.TIDO_COD = TIPO
        order by TIPO, PREFIJO, NUMERO
        into TIPO, NOMTIPO, PREF, NUMERO, FECHA, NIT, NOMTERCERO, SUBTOTAL, DTOMONTO, ADICIONAL, IVAMONTO, EXTRA, TOTAL, RTFTEMONTO,
            RTIVAMONTO, RTICAMONTO, RTCREEM, NETO, ANULADO, EXENTOS, GRAVADOS1, GRAVADOS2, GRAVADOS3, BASEDEC2799, IVA1, IVA2, IVA3,
            IVADEC2799, CONSUMO
    do suspend;
end^

create or alter procedure TAXES_BY_RATE(TIPO integer, ID integer, NET numeric(18,2), TAX numeric(18,2), RELIEF numeric(18,2), UNIT smallint)
returns (BASE0 numeric(18,2), BASE1 numeric(18,2), BASE2 numeric(18,2), BASE3 numeric(18,2), IVA1 numeric(18,2), IVA2 numeric(18,2),
    IVA3 numeric(18,2),
    OF_RELIEVED numeric(18,2))
as
begin
    select sum(iif(FREE = 'S', R.BASE, 0)), sum(iif(TARIFF = 1 and FREE = 'N', R.BASE, 0)), sum(iif(TARIFF = 2 and FREE = 'N', R.BASE, 0)),
            sum(iif(TARIFF > 2 and FREE = 'N', R.BASE, 0)), sum(iif(TARIFF = 1, R.VAT, 0)), sum(iif(TARIFF = 2, R.VAT, 0)),
            sum(iif(TARIFF > 2, R.VAT, 0)), ROUND_TO(sum(iif(R.RELIEVED <> 0, cast(R.BASE as double precision) * R.RELIEVED / nullif(R.VAT, 0), 0)), :UNIT)
        from SALE_RATES(:TIPO, :ID, 1, :NET, :TAX, :RELIEF, :UNIT) R into BASE0, BASE1, BASE2, BASE3, IVA1, IVA2, IVA3, OF_RELIEVED;
    suspend;
end^

set term ; ^
