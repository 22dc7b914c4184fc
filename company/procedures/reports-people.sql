-- Lists of customers and sellers. What they ask for is told in reports.sql.

set term ^ ;

-- With the points that they have on that day.
create or alter procedure REP_VENDEDORES(VEND_DESDE integer, VEND_HASTA integer, CORTE date)
returns (VEND_COD integer, VEND_NOMBRE varchar(60), VEND_CC varchar(20), VEND_ESTADO char(1), VEND_DIRECCION varchar(60),
    VEND_TELEFONOS varchar(30), PUNTOS numeric(18,4), CENTROC varchar(4), SUBCENTRO varchar(4), PUNTOVTA integer)
as
begin
    for select V.VEND_COD, VEND_NOMBRE, coalesce(VEND_CC, VEND_NIT), VEND_ESTADO, VEND_DIRECCION, VEND_TELEFONOS,
            (select PTACUM from CONSULTA_PUNTOS_VENDEDOR(V.VEND_COD, :CORTE)), PROY_COD, CENT_COD, PTVT_ID
        from VENDEDORES V where V.VEND_COD between coalesce(:VEND_DESDE, 0) and coalesce(:VEND_HASTA, 2147483647) order by 1
        into VEND_COD, VEND_NOMBRE, VEND_CC, VEND_ESTADO, VEND_DIRECCION, VEND_TELEFONOS, PUNTOS, CENTROC, SUBCENTRO, PUNTOVTA
    do suspend;
end^

create or alter function HAS_BOUGHT(NIT varchar(20), SINCE date, UNTIL date) returns boolean
as
begin
    return exists(select * from FACTURAS where TERC_NIT = :NIT and FACT_FECHA between :SINCE and :UNTIL and FACT_ANULADO = 'N' and FACT_ID + 0 > 0);
end^

-- SELECCION S: only customers who bought nothing in those days, V: only those who bought for the first time then. AGRUPA C: LUGAR is a
-- city, else a district.
create or alter procedure REP_CLIENTES_ULTVENTA(NIT_DESDE varchar(20), NIT_HASTA varchar(20), SUCU_ID integer, CANA_COD integer,
    LUGAR_DESDE varchar(40), LUGAR_HASTA varchar(40), ZONA_DESDE varchar(3), ZONA_HASTA varchar(3), VEND_DESDE varchar(10),
    VEND_HASTA varchar(10), AGRUPA char(1), ORDEN char(1), FECHA_DESDE date, FECHA_HASTA date, SELECCION char(1))
returns (NIT varchar(20), NOM varchar(60), CODCLIE varchar(20), SUC varchar(10), DIR varchar(60), BARRIO varchar(60), DIRE varchar(60),
    BARRIOE varchar(60), CIU varchar(40), TEL varchar(40), CONTACTO varchar(60), OBS varchar(255), EMAIL varchar(100), FAX varchar(25),
    CEL varchar(25), CODCIU varchar(6), ZONA varchar(3), NOMZONA varchar(60), SUBZONA varchar(3), NOMSZONA varchar(60), ORDENV integer,
    CANAL integer, SUBCANAL integer, NOMCANAL varchar(60), NOMSCANAL varchar(60), GRUPOC integer, NOMGRP varchar(60), BARRAS varchar(20),
    ESTADO char(1), RTEFTE numeric(18,4), RTEIVA numeric(18,4), RTEICA numeric(18,4), RTFTEBASE numeric(18,2), DTOMAX numeric(18,4),
    CUPO numeric(18,2), COBR integer, NOMCOBR varchar(60), VEND integer, NOMVEND varchar(60), ANIV date, CLIDESDE date, LISTA integer,
    NOMLISTA varchar(30), DESCUENTO integer, NOMDSCTO varchar(60), DIAS integer, DIASBLOQ integer, DETALLE char(1), ULTVENTA date,
    NOMCIUD varchar(60), CAMPO1 varchar(60), CAMPO2 varchar(60), CAMPO3 varchar(60), MONTO1 numeric(18,2), MONTO2 numeric(18,2),
    CHECK1 char(1), CHECK2 char(1), CHECK3 char(1), CHECK4 char(1), CHECK5 char(1), CHECK6 char(1))
as
begin
    for select T.TERC_NIT, TERC_NOM, CLIE_COD, TERC_DIR, coalesce(CLIE_BARRIO, TERC_BARRIO), CLIE_DIRE, CLIE_BARRIOE, TERC_CIU, TERC_TEL,
            TERC_CONTACTO, left(TERC_OBS, 255), TERC_EMAIL, TERC_FAX, TERC_CEL, T.CIUD_COD, C.ZONA_ID, ZONA_NOM, C.SUBZ_COD, SUBZ_NOM,
            CLIE_SECUENCIAV, CLIE_CANAL, CLIE_SUBCANAL, CANA_NOM, SUBC_NOM, C.GRCA_COD, GRCA_NOMBRE, CLIE_ESTADO, CLIE_RTEFTE, CLIE_RTEIVA,
            CLIE_RTEICA, CLIE_RTFTEBASE, CLIE_DTOMAX, CLIE_CUPO, C.COBR_COD, COBR_NOM, C.VEND_COD, VEND_NOMBRE, coalesce(CLIE_ANIV, TERC_ANIV),
            CLIE_FECHA, C.LIPR_COD, LIPR_NOM, CLIE_DSCTO, DCTO_NOMBRE, CLIE_DIAS, CLIE_DIASBLOQ, CLIE_DETALLE, CIUD_NOM, CLIE_CAMPO1,
            CLIE_CAMPO2, CLIE_CAMPO3, CLIE_MONTO1, CLIE_MONTO2, CLIE_CHECK1, CLIE_CHECK2, CLIE_CHECK3, CLIE_CHECK4, CLIE_CHECK5, CLIE_CHECK6,
            CLIE_ULTVTA
        from CLIENTES C join TERCEROS T on T.TERC_NIT = C.TERC_NIT
        left join ZONAS Z on Z.ZONA_ID = C.ZONA_ID
        left join SUBZONA S on S.ZONA_ID = C.ZONA_ID and S.SUBZ_COD = C.SUBZ_COD
        left join CANAL K on K.CANA_COD = CLIE_CANAL
        left join SUBCANAL U on U.CANA_COD = CLIE_CANAL and SUBC_COD = CLIE_SUBCANAL
        left join GRUPO_CARTERA G on G.GRCA_COD = C.GRCA_COD
        left join COBRADORES B on B.COBR_COD = C.COBR_COD
        left join VENDEDORES V on V.VEND_COD = C.VEND_COD
        left join LISTA_PRECIOS L on L.LIPR_COD = C.LIPR_COD
        left join DESCUENTOS D on DCTO_ID = CLIE_DSCTO
        left join CIUDADES I on I.CIUD_COD = T.CIUD_COD
        where TERC_CLIE = 'S' and T.TERC_NIT between coalesce(:NIT_DESDE, '') and coalesce(nullif(:NIT_HASTA, ''), 'ÿÿÿ')
            and (:SUCU_ID = 0 or C.SUCU_ID in (0, :SUCU_ID) or C.SUCU_ID is null) and :CANA_COD in (0, CLIE_CANAL)
            and coalesce(iif(:AGRUPA = 'C', TERC_CIU, C.ZONA_ID), '') collate ES_ES_CI_AI >= coalesce(:LUGAR_DESDE, '')
            and (coalesce(:LUGAR_HASTA, '') = '' or coalesce(iif(:AGRUPA = 'C', TERC_CIU, C.ZONA_ID), '') collate ES_ES_CI_AI <= :LUGAR_HASTA)
            and coalesce(C.SUBZ_COD, '') between coalesce(:ZONA_DESDE, '') and coalesce(nullif(:ZONA_HASTA, ''), 'ÿÿÿ')
            and coalesce(C.VEND_COD, 0) between coalesce(nullif(:VEND_DESDE, ''), 0) and coalesce(nullif(:VEND_HASTA, ''), 2147483647)
        into NIT, NOM, CODCLIE, DIR, BARRIO, DIRE, BARRIOE, CIU, TEL, CONTACTO, OBS, EMAIL, FAX, CEL, CODCIU, ZONA, NOMZONA, SUBZONA, NOMSZONA,
            ORDENV, CANAL, SUBCANAL, NOMCANAL, NOMSCANAL, GRUPOC, NOMGRP, ESTADO, RTEFTE, RTEIVA, RTEICA, RTFTEBASE, DTOMAX, CUPO, COBR,
            NOMCOBR, VEND, NOMVEND, ANIV, CLIDESDE, LISTA, NOMLISTA, DESCUENTO, NOMDSCTO, DIAS, DIASBLOQ, DETALLE, NOMCIUD, CAMPO1, CAMPO2,
            CAMPO3, MONTO1, MONTO2, CHECK1, CHECK2, CHECK3, CHECK4, CHECK5, CHECK6, ULTVENTA
    do
        if (decode(SELECCION, 'S', not HAS_BOUGHT(NIT, FECHA_DESDE, FECHA_HASTA),
                'V', HAS_BOUGHT(NIT, FECHA_DESDE, FECHA_HASTA) and not HAS_BOUGHT(NIT, date '0001-01-01', FECHA_DESDE - 1), true)) then suspend;
end^

-- Who was a customer on that day, by his branches (ITEM counts them): those whose state is none of the inactive. 0 is every district, zone and channel.
create or alter procedure REP_INVENTARIO_CLIENTES(SUCU_ID integer, DISTRITO varchar(3), ZONA varchar(3), CANAL integer, FECHA date)
returns (NIT varchar(20), SUC varchar(10), NOMBRE varchar(60), CODIGO varchar(20), CONTACTO varchar(60), DIR varchar(60), BARRIO varchar(60),
    TEL varchar(40), CIU varchar(40), FAX varchar(40), CEL varchar(40), CODZONA varchar(3), NOMZONA varchar(60), CODSUBZ varchar(3),
    NOMSUBZONA varchar(60), CODCANAL integer, SUBCANAL integer, NOMCANAL varchar(60), NOMSUBC varchar(60), GRUPO varchar(30), ULTVTA date,
    SUBEMPRESA integer, NOMAGENCIA varchar(60), ITEM integer)
as
begin
    for select T.TERC_NIT, CLCU_COD, TERC_NOM, CLIE_COD, TERC_CONTACTO, coalesce(nullif(CLSU_DIR, ''), TERC_DIR),
            coalesce(nullif(CLSU_BARRIO, ''), CLIE_BARRIO, TERC_BARRIO), coalesce(nullif(CLSU_TEL, ''), TERC_TEL),
            coalesce(nullif(CLSU_CIUDAD, ''), TERC_CIU), TERC_FAX, TERC_CEL, CODDIST, NOMDIST, P.CODZONA, P.NOMZONA, CLIE_CANAL, CLIE_SUBCANAL,
            P.NOMCANAL, SUBC_NOM, GRCA_NOMBRE, CLIE_ULTVTA, C.SUCU_ID, SUCU_NOMBRE, row_number() over (partition by T.TERC_NIT order by CLCU_COD)
        from CLIENTES C join TERCEROS T on T.TERC_NIT = C.TERC_NIT
        left join CLIENTE_SUCURSALES B on B.TERC_NIT = C.TERC_NIT and CLSU_ACTIVO = 'S'
        left join CUSTOMER_AT(C.TERC_NIT, B.CLCU_COD) P on true
        left join SUBCANAL U on U.CANA_COD = CLIE_CANAL and SUBC_COD = CLIE_SUBCANAL
        left join GRUPO_CARTERA G on G.GRCA_COD = C.GRCA_COD
        left join SUCURSALES A on A.SUCU_ID = C.SUCU_ID
        where TERC_CLIE = 'S' and CLIE_ESTADO <> 'I' and (CLIE_FECHA is null or CLIE_FECHA <= :FECHA)
            and (coalesce(:SUCU_ID, 0) = 0 or C.SUCU_ID in (0, :SUCU_ID) or C.SUCU_ID is null)
            and coalesce(nullif(:DISTRITO, ''), '0') in ('0', CODDIST) and coalesce(nullif(:ZONA, ''), '0') in ('0', P.CODZONA)
            and coalesce(:CANAL, 0) in (0, CLIE_CANAL)
        into NIT, SUC, NOMBRE, CODIGO, CONTACTO, DIR, BARRIO, TEL, CIU, FAX, CEL, CODZONA, NOMZONA, CODSUBZ, NOMSUBZONA, CODCANAL, SUBCANAL,
            NOMCANAL, NOMSUBC, GRUPO, ULTVTA, SUBEMPRESA, NOMAGENCIA, ITEM
    do suspend;
end^

-- The invoices of those days for customers who had none before. ITEM counts a customer's invoices.
create or alter procedure REP_CLIENTES_NUEVOS(SUCU_ID integer, DISTRITO varchar(3), ZONA varchar(3), CANAL integer, FECHA_DESDE date,
    FECHA_HASTA date)
returns (NIT varchar(20), SUC varchar(10), NOMBRE varchar(60), CODIGO varchar(20), CONTACTO varchar(60), DIR varchar(60), BARRIO varchar(60),
    TEL varchar(40), CIU varchar(40), FAX varchar(40), CEL varchar(40), CODZONA varchar(3), NOMZONA varchar(60), CODSUBZ varchar(3),
    NOMSUBZONA varchar(60), CODCANAL integer, SUBCANAL integer, NOMCANAL varchar(60), NOMSUBC varchar(60), GRUPO varchar(30), FECHA date,
    MONTO numeric(18,2), ULTVTA date, NUMERO varchar(12), ITEM integer)
as
begin
    for select T.TERC_NIT, FACT_SUCURSAL, TERC_NOM, CLIE_COD, TERC_CONTACTO, P.DIR, coalesce(CLIE_BARRIO, TERC_BARRIO), P.TELEFONO, P.CIUDAD,
            TERC_FAX, TERC_CEL, CODDIST, NOMDIST, P.CODZONA, P.NOMZONA, CLIE_CANAL, CLIE_SUBCANAL, P.NOMCANAL, SUBC_NOM, GRCA_NOMBRE, FACT_FECHA,
            FACT_TOTAL, CLIE_ULTVTA, F.PREF_PRE || FACT_NUMERO, row_number() over (partition by T.TERC_NIT order by FACT_FECHA, FACT_ID)
        from FACTURAS F join TERCEROS T on T.TERC_NIT = F.TERC_NIT join CLIENTES C on C.TERC_NIT = F.TERC_NIT
        left join CUSTOMER_AT(F.TERC_NIT, FACT_SUCURSAL) P on true
        left join SUBCANAL U on U.CANA_COD = CLIE_CANAL and SUBC_COD = CLIE_SUBCANAL
        left join GRUPO_CARTERA G on G.GRCA_COD = C.GRCA_COD
        where FACT_FECHA between :FECHA_DESDE and :FECHA_HASTA and FACT_ANULADO = 'N' and FACT_ID + 0 > 0
            and not HAS_BOUGHT(F.TERC_NIT, date '0001-01-01', :FECHA_DESDE - 1)
            and (coalesce(:SUCU_ID, 0) = 0 or C.SUCU_ID in (0, :SUCU_ID) or C.SUCU_ID is null)
            and coalesce(nullif(:DISTRITO, ''), '0') in ('0', CODDIST) and coalesce(nullif(:ZONA, ''), '0') in ('0', P.CODZONA)
            and coalesce(:CANAL, 0) in (0, CLIE_CANAL)
        order by CODDIST, P.CODZONA, CLIE_CANAL, T.TERC_NIT, FACT_FECHA, FACT_ID
        into NIT, SUC, NOMBRE, CODIGO, CONTACTO, DIR, BARRIO, TEL, CIU, FAX, CEL, CODZONA, NOMZONA, CODSUBZ, NOMSUBZONA, CODCANAL, SUBCANAL,
            NOMCANAL, NOMSUBC, GRUPO, FECHA, MONTO, ULTVTA, NUMERO, ITEM
    do suspend;
end^

-- What each customer bought in the months of that year up to that day, before taxes. AGRUPA C: RANGO1 are cities, RANGO2 districts; else
-- districts and zones.
create or alter procedure REP_VENTAS_CLIENTE_ANO(NIT_DESDE varchar(20), NIT_HASTA varchar(20), RANGO1_DESDE varchar(40),
    RANGO1_HASTA varchar(40), RANGO2_DESDE varchar(3), RANGO2_HASTA varchar(3), VEND_DESDE varchar(10), VEND_HASTA varchar(10), AGRUPA char(1),
    FECHA date, ORDEN char(1), CEROS char(1), SUCU_ID integer)
returns (NIT varchar(20), NOMBRE varchar(60), TELEFONO varchar(40), NOMZONA varchar(60), TOTAL1 numeric(18,2), TOTAL2 numeric(18,2),
    TOTAL3 numeric(18,2), TOTAL4 numeric(18,2), TOTAL5 numeric(18,2), TOTAL6 numeric(18,2), TOTAL7 numeric(18,2), TOTAL8 numeric(18,2),
    TOTAL9 numeric(18,2), TOTAL10 numeric(18,2), TOTAL11 numeric(18,2), TOTAL12 numeric(18,2), CODCIU varchar(6), COBR integer, VEND integer,
    GRUPOC integer, ZONA varchar(3), SUBZONA varchar(3), CIU varchar(40), CANAL integer, SUBCANAL integer, NOMVEND varchar(60),
    NOMCOBR varchar(60), NOMSZONA varchar(60), NOMCIUD varchar(60), NOMCANAL varchar(60), NOMSCANAL varchar(60), NOMGRP varchar(60))
as
declare BEGINS date;
begin
    BEGINS = dateadd(1 - extract(month from FECHA) month to FECHA - extract(day from FECHA) + 1);
    for select R.NIT, NOM, TEL, NOMZONA, M1, M2, M3, M4, M5, M6, M7, M8, M9, M10, M11, M12, CODCIU, COBR, VEND, GRUPOC, ZONA, SUBZONA, CIU,
            CANAL, SUBCANAL, NOMVEND, NOMCOBR, NOMSZONA, NOMCIUD, NOMCANAL, NOMSCANAL, NOMGRP
        from (select NIT, sum(iif(M = 1, NETO, 0)) M1, sum(iif(M = 2, NETO, 0)) M2, sum(iif(M = 3, NETO, 0)) M3, sum(iif(M = 4, NETO, 0)) M4,
                sum(iif(M = 5, NETO, 0)) M5, sum(iif(M = 6, NETO, 0)) M6, sum(iif(M = 7, NETO, 0)) M7, sum(iif(M = 8, NETO, 0)) M8,
                sum(iif(M = 9, NETO, 0)) M9, sum(iif(M = 10, NETO, 0)) M10, sum(iif(M = 11, NETO, 0)) M11, sum(iif(M = 12, NETO, 0)) M12
            from (select NIT, extract(month from FECHA) M, sum(NETO) NETO
                from ASKED_LINES(5, :BEGINS, :FECHA, null, null, 'G', null, null, null, null, :SUCU_ID, :NIT_DESDE, :NIT_HASTA)
                group by 1, 2)
            group by 1) S
        join REP_CLIENTES_ULTVENTA(S.NIT, S.NIT, 0, 0, :RANGO1_DESDE, :RANGO1_HASTA, iif(:AGRUPA = 'C', null, :RANGO2_DESDE),
            iif(:AGRUPA = 'C', null, :RANGO2_HASTA), :VEND_DESDE, :VEND_HASTA, :AGRUPA, 'C', :FECHA, :FECHA, 'N') R on true
        where :AGRUPA <> 'C' or coalesce(ZONA, '') between coalesce(:RANGO2_DESDE, '') and coalesce(nullif(:RANGO2_HASTA, ''), 'ÿÿÿ')
        into NIT, NOMBRE, TELEFONO, NOMZONA, TOTAL1, TOTAL2, TOTAL3, TOTAL4, TOTAL5, TOTAL6, TOTAL7, TOTAL8, TOTAL9, TOTAL10, TOTAL11, TOTAL12,
            CODCIU, COBR, VEND, GRUPOC, ZONA, SUBZONA, CIU, CANAL, SUBCANAL, NOMVEND, NOMCOBR, NOMSZONA, NOMCIUD, NOMCANAL, NOMSCANAL, NOMGRP
    do suspend;
end^

-- What customers bought for the first time in those days, where they first did.
create or alter procedure REP_AMPLIACION_PORTAFOLIO(NIT_DESDE varchar(20), NIT_HASTA varchar(20), CODIGO_CANAL integer, DIST_DESDE varchar(3),
    DIST_HASTA varchar(3), ZONA_DESDE varchar(3), ZONA_HASTA varchar(3), FECHA_DESDE date, FECHA_HASTA date, ARTI_DESDE varchar(20),
    ARTI_HASTA varchar(20), FAIN_DESDE varchar(2), FAIN_HASTA varchar(2), GRIN_DESDE varchar(3), GRIN_HASTA varchar(3), CLASE char(1), ORDEN char(1),
    SUCU_ID integer)
returns (NIT varchar(20), DV varchar(2), SUCURSAL varchar(10), NOMBRE varchar(60), TELEFONO varchar(40), CIUDAD varchar(40), CODZONA varchar(3),
    NOMZONA varchar(60), NOMTIPO varchar(50), ARTICULO varchar(15), DESCRIPCION varchar(60), CODGRUPO varchar(3), NOMGRUPO varchar(60),
    CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30), UNIDAD varchar(8), CANTIDAD numeric(18,4), BASE numeric(18,2),
    IVA numeric(18,2), CONSUMO numeric(18,2), PREFIJO varchar(4), NUMERO varchar(8), FECHA date, DTO numeric(18,2), TOTAL numeric(18,2),
    TIPODOC integer, CODFAMI varchar(2), NOMFAMI varchar(60), CODSUBM varchar(4), NOMSUBM varchar(60))
as
begin
    for select S.NIT, DV, S.SUCURSAL, NOMBRE, TELEFONO, C.CIUDAD, CODZONA, NOMZONA, TIDO_NOMLARGO, S.ARTICULO, DESCRIPCION, CODGRUPO, NOMGRUPO,
            CODSUBG, NOMSUBG, CODMARC, NOMMARC, A.UNIDAD, CANT, NETO, S.IVA, S.CONSUMO, PREFIJO, NUMERO, D.FECHA,
            S.DTO * 100 / nullif(NETO + S.DTO, 0), NETO + S.IVA + S.CONSUMO, TIPO, CODFAMI, NOMFAMI, CODSUBM, NOMSUBM
        from (select S.*, row_number() over (partition by NIT, ARTICULO order by ID, ITEM) TIME_
            from ASKED_LINES(1, :FECHA_DESDE, :FECHA_HASTA, :ARTI_DESDE, :ARTI_HASTA, 'G', :FAIN_DESDE, :FAIN_HASTA, :GRIN_DESDE, :GRIN_HASTA,
                :SUCU_ID, :NIT_DESDE, :NIT_HASTA, null, null, :CODIGO_CANAL, :DIST_DESDE, :DIST_HASTA, :ZONA_DESDE, :ZONA_HASTA) S) S
        left join REPORTED_ARTICLES A on A.ARTICULO = S.ARTICULO
        left join CUSTOMER_AT(S.NIT, S.SUCURSAL) C on true
        left join SALES_DOCUMENTS D on D.TIDO_COD = TIPO and D.ID = S.ID
        left join TIPO_DOCUMENTO K on K.TIDO_COD = TIPO
        where TIME_ = 1 and not exists(select * from FACTURAS F join FACTURAS_DETALLE L on L.FACT_ID = F.FACT_ID
            where F.TERC_NIT = S.NIT and FACT_FECHA + 0 < :FECHA_DESDE and FACT_ANULADO = 'N' and F.FACT_ID + 0 > 0 and L.ARTI_COD = S.ARTICULO)
        into NIT, DV, SUCURSAL, NOMBRE, TELEFONO, CIUDAD, CODZONA, NOMZONA, NOMTIPO, ARTICULO, DESCRIPCION, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG,
            CODMARC, NOMMARC, UNIDAD, CANTIDAD, BASE, IVA, CONSUMO, PREFIJO, NUMERO, FECHA, DTO, TOTAL, TIPODOC, CODFAMI, NOMFAMI, CODSUBM, NOMSUBM
    do suspend;
end^

set term ; ^
