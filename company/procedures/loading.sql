-- What goes on the trucks, today's and tomorrow's, and whom a seller visits.

set term ^ ;

-- ---- what a route sheet carries

-- What an invoice's line comes to: a kit's value may stand in the lines of its VAT rates.
create or alter function SOLD_FOR(INVOICE integer, ITEM integer, REFERENCE varchar(60), TOTAL numeric(18,2)) returns numeric(18,2)
as
begin
    if (REFERENCE is distinct from '.t') then return TOTAL;
    return (select sum(FADE_TOTAL) from FACTURAS_DETALLE where FACT_ID = :INVOICE and FADE_REFERENCIA = '.t' || :ITEM);
end^

-- By line of its invoices, without what had come back before it left, or is delivered in parts, by notes; what it brought back itself was
-- on board. NAME is that of an article that each time is something else.
create or alter procedure LOADED_GOODS(SHEET integer)
returns (ARTICLE varchar(15), NAME varchar(60), WAREHOUSE varchar(2), LOT varchar(15), UNIT varchar(8), QUANTITY numeric(18,4),
    PIECES numeric(18,4), BOXES numeric(18,4), TOTAL numeric(18,2))
as
declare ELSEWHERE numeric(18,4);
declare REST numeric(18,4);
begin
    for select L.ARTI_COD, iif(ARTI_DESVAR = 'S', left(FADE_DESC, 60), null), BODE_COD, FADE_LOTE, FADE_UNIDAD, FADE_CANT,
            BASE_UNITS(FADE_CANT, FADE_FACTOR), FADE_CAJAS,
            SOLD_FOR(L.FACT_ID, FADE_ITEM, FADE_REFERENCIA, FADE_TOTAL),
            iif(coalesce(FADE_REMISIONADO, 0) = 0 or IS_ON_NOTES(L.FACT_ID), 0, BASE_UNITS(FADE_REMISIONADO, FADE_FACTOR))
                + iif(coalesce(FADE_DEVUELTO, 0) = 0, 0, (select coalesce(sum(BASE_UNITS(DVDE_CANT, DVDE_FACTOR)), 0) from DEVOLUCIONES_VENTAS V
                join DEVOLUCIONES_VENTAS_DETALLE B on B.DEVT_ID = V.DEVT_ID where DEVT_FACTID = L.FACT_ID and DVDE_ITEMORI = FADE_ITEM
                    and DEVT_ANULADO = 'N' and DEVT_FECHA <= RUTE_FECHA and V.DEVT_ID is distinct from RUTD_DEVID))
        from RUTERO R join RUTERO_DETALLE D on D.RUTE_ID = R.RUTE_ID join FACTURAS_DETALLE L on L.FACT_ID = RUTD_FACTID
        join ARTICULO A on A.ARTI_COD = L.ARTI_COD
        where R.RUTE_ID = :SHEET and L.ARTI_COD not starting with '.'
        into ARTICLE, NAME, WAREHOUSE, LOT, UNIT, QUANTITY, PIECES, BOXES, TOTAL, ELSEWHERE
    do begin
        if (ELSEWHERE > 0) then
        begin
            REST = maxvalue(PIECES - ELSEWHERE, 0);
            QUANTITY = PROPORTION(QUANTITY, REST, PIECES, -4);
            BOXES = PROPORTION(BOXES, REST, PIECES, -4);
            TOTAL = PROPORTION(TOTAL, REST, PIECES, -2);
            PIECES = REST;
        end
        if (PIECES <> 0) then suspend;
    end
end^

-- ALTERNATIVAS are whole boxes, PRINCIPALES what is left, null where there are none; PESOTOT is in kilos.
create or alter procedure RUTERO_CONSOLIDADO_ARTICULO(RUTE_ID integer)
returns (PREFIJO varchar(4), NUMERO varchar(6), FECHA date, NOMRUTA varchar(60), RUTA integer, CONDUCTOR varchar(20), NOMCOND varchar(60),
    AUXILIAR1 varchar(20), NOMAUX1 varchar(60), AUXILIAR2 varchar(20), NOMAUX2 varchar(60), VEHICULO varchar(10), ASEGURA varchar(60),
    HORASAL time, ZONA varchar(3), NOMZONA varchar(60), CODIGO varchar(20), DESCRIPCION varchar(60), REFERENCIA varchar(20),
    BODEGA varchar(2), STAND varchar(20), CANT numeric(15,4), UNIDAD varchar(8), CAJAS numeric(15,4), LOTE varchar(15), CODFAM varchar(2),
    CODGRP varchar(3), CODSUBG varchar(3), CODMARC varchar(3), CODSUBM varchar(4), NOMFAM varchar(60), NOMGRP varchar(60),
    NOMSUBG varchar(60), NOMMARC varchar(60), NOMSUBM varchar(60), VALOR numeric(15,2), ALTERNATIVAS numeric(15,4),
    PRINCIPALES numeric(15,4), PESOTOT numeric(15,4))
as
begin
    select PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTA_NOM, RUTE_RUTA, RUTE_CONDUCTOR, coalesce(RUTE_NOMCOND, C.TERC_NOM), RUTE_AUXILIAR1,
            A.TERC_NOM, RUTE_AUXILIAR2, B.TERC_NOM, RUTE_VEHICULO, ASEG_NOMBRE, RUTE_HORA, RUTE_ZONA, ZONA_NOM
        from RUTERO R left join RUTAS_ENTREGA on RUTA_ID = RUTE_RUTA left join ASEGURADORA on ASEG_NIT = RUTE_ASEGURA
        left join ZONAS on ZONA_ID = RUTE_ZONA left join TERCEROS C on C.TERC_NIT = RUTE_CONDUCTOR
        left join TERCEROS A on A.TERC_NIT = RUTE_AUXILIAR1 left join TERCEROS B on B.TERC_NIT = RUTE_AUXILIAR2
        where R.RUTE_ID = :RUTE_ID
        into PREFIJO, NUMERO, FECHA, NOMRUTA, RUTA, CONDUCTOR, NOMCOND, AUXILIAR1, NOMAUX1, AUXILIAR2, NOMAUX2, VEHICULO, ASEGURA, HORASAL,
            ZONA, NOMZONA;
    for select ARTICLE, coalesce(NAME, DESCRIPCION),
            (select min(COBA_COD) from BARRAS_ARTICULO U where U.ARTI_COD = ARTICLE and COBA_UNIDAD = UNIT), WAREHOUSE, STAND_COD, QUANTITY,
            UNIT, G.BOXES, LOT, CODFAMI, CODGRUPO, CODSUBG, CODMARC, CODSUBM, NOMFAMI, NOMGRUPO, NOMSUBG, NOMMARC, NOMSUBM, TOTAL,
            nullif(B.BOXES, 0), nullif(coalesce(B.PIECES, G.PIECES), 0), cast(PESO as double precision) * G.PIECES / 1000
        from (select ARTICLE, NAME, WAREHOUSE, LOT, UNIT, sum(QUANTITY) QUANTITY, sum(PIECES) PIECES, sum(BOXES) BOXES, sum(TOTAL) TOTAL
            from LOADED_GOODS(:RUTE_ID) group by 1, 2, 3, 4, 5) G
        left join BOXES_OF(ARTICLE, G.PIECES) B on true
        left join REPORTED_ARTICLES on ARTICULO = ARTICLE
        left join STANDS S on S.ARTI_COD = ARTICLE and STAND_BODEGA = WAREHOUSE
        order by CODFAMI, CODGRUPO, CODSUBG, 2, UNIT, LOT
        into CODIGO, DESCRIPCION, REFERENCIA, BODEGA, STAND, CANT, UNIDAD, CAJAS, LOTE, CODFAM, CODGRP, CODSUBG, CODMARC, CODSUBM, NOMFAM,
            NOMGRP, NOMSUBG, NOMMARC, NOMSUBM, VALOR, ALTERNATIVAS, PRINCIPALES, PESOTOT
    do suspend;
end^

-- What all trucks of a day take to a district; '' and '0' are all districts.
create or alter procedure RUTERO_ARTICULO_FECHA(FECHA date, ZONA varchar(3))
returns (CODIGO varchar(20), DESCRIPCION varchar(60), CODFAM varchar(2), CODGRP varchar(3), CODSUBG varchar(3), CODMARC varchar(3),
    CODSUBM varchar(4), NOMFAM varchar(60), NOMGRP varchar(60), NOMSUBG varchar(60), NOMMARC varchar(60), NOMSUBM varchar(60),
    LOTE varchar(15), CANT numeric(15,4), UNIDAD varchar(8))
as
begin
    for select ARTICLE, coalesce(NAME, DESCRIPCION), CODFAMI, CODGRUPO, CODSUBG, CODMARC, CODSUBM, NOMFAMI, NOMGRUPO, NOMSUBG, NOMMARC,
            NOMSUBM, LOT, QUANTITY, UNIT
        from (select ARTICLE, NAME, LOT, UNIT, sum(QUANTITY) QUANTITY from RUTERO left join LOADED_GOODS(RUTE_ID) on true
            where RUTE_FECHA = :FECHA and RUTE_ANULADO = 'N' and RUTE_ID > 0 and coalesce(nullif(:ZONA, ''), '0') in ('0', RUTE_ZONA)
                and ARTICLE is not null group by 1, 2, 3, 4)
        left join REPORTED_ARTICLES on ARTICULO = ARTICLE
        order by CODFAMI, CODGRUPO, ARTICLE, UNIT, LOT
        into CODIGO, DESCRIPCION, CODFAM, CODGRP, CODSUBG, CODMARC, CODSUBM, NOMFAM, NOMGRP, NOMSUBG, NOMMARC, NOMSUBM, LOTE, CANT, UNIDAD
    do suspend;
end^

-- DETALLE S: one row for each invoice, else for each sheet. Owners, vehicles and routes come as text; sheets by district have route 0.
create or alter procedure REP_RUTEROS(FECINI date, FECFIN date, VEHINI varchar(10), VEHFIN varchar(10), PROINI varchar(20),
    PROFIN varchar(20), DETALLE char(1), RUTINI varchar(10), RUTFIN varchar(10), SUCURSAL integer)
returns (ID integer, FECHA date, PREF varchar(4), NUMERO varchar(8), VEHICULO varchar(10), CONDUCTOR varchar(20), NOMCOND varchar(60),
    PROPIETARIO varchar(20), NOMPROP varchar(60), FACTURAS integer, FACTURA varchar(12), KILOS numeric(15,2), ITEMS integer,
    VALOR numeric(15,2), RUTA integer, NOMRUTA varchar(60), ZONA varchar(3), NOMZONA varchar(60), CANAL integer, NOMCANAL varchar(60))
as
begin
    for select SHEET, RUTE_FECHA, PREF_PRE, RUTE_NUMERO, RUTE_VEHICULO, RUTE_CONDUCTOR, RUTE_NOMCOND, V.TERC_NIT, TERC_NOM, INVOICES,
            INVOICE, KILOS, LINES, TOTAL, RUTE_RUTA, RUTA_NOM, RUTE_ZONA, ZONA_NOM, RUTE_CANAL, CANA_NOM
        from (select R.RUTE_ID SHEET, iif(:DETALLE = 'S', RUTD_ITEM, 0) ITEM, count(RUTD_FACTID) INVOICES,
                iif(:DETALLE = 'S', max(RUTD_PREF || RUTD_NUMERO), null) INVOICE, sum(WEIGHT_OF_SALE(RUTD_FACTID)) KILOS,
                sum(RUTD_VALOR) TOTAL,
                sum((select count(*) from FACTURAS_DETALLE where FACT_ID = RUTD_FACTID and ARTI_COD not starting with '.t')) LINES
            from RUTERO R left join RUTERO_DETALLE D on D.RUTE_ID = R.RUTE_ID
            where RUTE_FECHA between :FECINI and :FECFIN and RUTE_ANULADO = 'N' and R.RUTE_ID > 0
                and coalesce(RUTE_VEHICULO, '') between coalesce(:VEHINI, '') and coalesce(nullif(:VEHFIN, ''), 'ÿÿÿ')
                and coalesce(RUTE_RUTA, 0) between coalesce(nullif(:RUTINI, ''), 0) and coalesce(nullif(:RUTFIN, ''), 2147483647)
            group by 1, 2)
        left join RUTERO R on R.RUTE_ID = SHEET
        left join VEHICULOS V on VEHI_COD = RUTE_VEHICULO left join TERCEROS T on T.TERC_NIT = V.TERC_NIT
        left join RUTAS_ENTREGA on RUTA_ID = RUTE_RUTA left join ZONAS on ZONA_ID = RUTE_ZONA left join CANAL on CANA_COD = RUTE_CANAL
        where coalesce(V.TERC_NIT, '') between coalesce(:PROINI, '') and coalesce(nullif(:PROFIN, ''), 'ÿÿÿ')
            and IS_FOR_AGENCY(coalesce(:SUCURSAL, 0), 37, PREF_PRE, null)
        order by RUTE_FECHA, PREF_PRE, RUTE_NUMERO, ITEM
        into ID, FECHA, PREF, NUMERO, VEHICULO, CONDUCTOR, NOMCOND, PROPIETARIO, NOMPROP, FACTURAS, FACTURA, KILOS, ITEMS, VALOR, RUTA,
            NOMRUTA, ZONA, NOMZONA, CANAL, NOMCANAL
    do suspend;
end^

-- ---- what the orders of a day will take

-- Those of which nothing was delivered yet. '' and '0' are all districts and zones, 0 is all sellers.
create or alter procedure ORDERS_DUE(FECHA date, SUCURSAL integer, CANAL integer, ZONA varchar(3), SUBZONA varchar(3), VENDEDOR integer)
returns (ID integer)
as
begin
    for select PEDI_ID from PEDIDOS O join CLIENTES C on C.TERC_NIT = O.TERC_NIT join TERCEROS T on T.TERC_NIT = O.TERC_NIT and TERC_ESTADO = 'S'
        left join PLACE_OF(O.TERC_NIT, PEDI_SUCURSAL) on true
        where PEDI_ENTREGA = :FECHA and PEDI_ANULADO = 'N' and PEDI_ID > 0 and CLIE_ESTADO = 'A' and coalesce(CLIE_CANAL, :CANAL) = :CANAL
            and IS_FOR_AGENCY(:SUCURSAL, 34, PREF_PRE, PTVT_ID) and coalesce(:VENDEDOR, 0) in (0, O.VEND_COD)
            and coalesce(nullif(:ZONA, ''), '0') in ('0', CODDIST) and coalesce(nullif(:SUBZONA, ''), '0') in ('0', CODZONA)
            and not exists(select * from CONSOLIDADO_FALTANTES where COFA_TIPOORI = 34 and COFA_IDORI = PEDI_ID and COFA_CANTCR <> 0)
        order by PEDI_ID into ID
    do suspend;
end^

-- EXISTE is what the warehouse has now, in the unit that was ordered.
create or alter procedure PRECARGUE_CONSOLIDADO_ARTICULO(FECHA date, SUCURSAL integer, CANAL integer, ZONA varchar(3), SUBZONA varchar(3),
    VENDEDOR integer)
returns (NOMAGE varchar(60), NOMCANAL varchar(60), NOMZONA varchar(60), NOMSUBZ varchar(60), NOMVEND varchar(60), CODIGO varchar(20),
    DESCRIPCION varchar(60), REFERENCIA varchar(60), CODFAM varchar(2), CODGRP varchar(3), CODSUBG varchar(3), CODMARC varchar(3),
    CODSUBM varchar(4), NOMFAM varchar(60), NOMGRP varchar(60), NOMSUBG varchar(60), NOMMARC varchar(60), NOMSUBM varchar(60),
    BODEGA varchar(2), STAND varchar(20), EXISTE numeric(15,4), CANT numeric(15,4), UNIDAD varchar(8), ALTERNATIVAS numeric(15,4),
    PRINCIPALES numeric(15,4), VALOR numeric(15,2))
as
begin
    NOMAGE = coalesce((select SUCU_NOMBRE from SUCURSALES where SUCU_ID = :SUCURSAL), 'Todas');
    NOMCANAL = (select CANA_NOM from CANAL where CANA_COD = :CANAL);
    NOMZONA = coalesce((select ZONA_NOM from ZONAS where ZONA_ID = :ZONA), 'Todos');
    NOMSUBZ = coalesce((select SUBZ_NOM from SUBZONA where ZONA_ID = :ZONA and SUBZ_COD = :SUBZONA), 'Todas');
    NOMVEND = coalesce((select VEND_NOMBRE from VENDEDORES where VEND_COD = :VENDEDOR), 'Todos');
    for select ARTICLE, coalesce(NAME, DESCRIPCION),
            (select min(COBA_COD) from BARRAS_ARTICULO U where U.ARTI_COD = ARTICLE and COBA_UNIDAD = UNIT), CODFAMI, CODGRUPO, CODSUBG,
            CODMARC, CODSUBM, NOMFAMI, NOMGRUPO, NOMSUBG, NOMMARC, NOMSUBM, WAREHOUSE, STAND_COD,
            coalesce(PROPORTION(STOCK_AT(ARTICLE, WAREHOUSE, current_date), QUANTITY, G.PIECES, -4), 0), QUANTITY, UNIT, nullif(BOXES, 0),
            nullif(coalesce(B.PIECES, G.PIECES), 0), TOTAL
        from (select L.ARTI_COD ARTICLE, iif(ARTI_DESVAR = 'S', left(PEDE_DESC, 60), null) NAME, BODE_COD WAREHOUSE, PEDE_UNIDAD UNIT,
                sum(PEDE_CANT) QUANTITY, sum(BASE_UNITS(PEDE_CANT, PEDE_FACTOR)) PIECES,
                sum(iif(PEDE_REFERENCIA = '.t', (select sum(PEDE_TOTAL) from PEDIDOS_DETALLE T where T.PEDI_ID = L.PEDI_ID
                    and T.PEDE_REFERENCIA = '.t' || L.PEDE_ITEM), PEDE_TOTAL)) TOTAL
            from ORDERS_DUE(:FECHA, :SUCURSAL, :CANAL, :ZONA, :SUBZONA, :VENDEDOR) join PEDIDOS_DETALLE L on PEDI_ID = ID
            join ARTICULO A on A.ARTI_COD = L.ARTI_COD
            where L.ARTI_COD not starting with '.' group by 1, 2, 3, 4 having sum(PEDE_CANT) <> 0) G
        left join BOXES_OF(ARTICLE, G.PIECES) B on true
        left join REPORTED_ARTICLES on ARTICULO = ARTICLE
        left join STANDS S on S.ARTI_COD = ARTICLE and STAND_BODEGA = WAREHOUSE
        order by CODFAMI, CODGRUPO, CODSUBG, 2, UNIT
        into CODIGO, DESCRIPCION, REFERENCIA, CODFAM, CODGRP, CODSUBG, CODMARC, CODSUBM, NOMFAM, NOMGRP, NOMSUBG, NOMMARC, NOMSUBM, BODEGA,
            STAND, EXISTE, CANT, UNIDAD, ALTERNATIVAS, PRINCIPALES, VALOR
    do suspend;
end^

-- ---- whom a seller visits

-- 1,250,000
create or alter function IN_THOUSANDS(AMOUNT numeric(18,2)) returns varchar(30)
as
declare DIGITS varchar(20);
declare GROUPED varchar(30) = '';
begin
    DIGITS = cast(round(abs(AMOUNT)) as bigint);
    while (char_length(DIGITS) > 3) do
    begin
        GROUPED = ',' || right(DIGITS, 3) || GROUPED;
        DIGITS = left(DIGITS, char_length(DIGITS) - 3);
    end
    return trim(iif(AMOUNT <= -0.5, '-', '')) || DIGITS || GROUPED;
end^

-- What somebody bought in that month and the three before, less taxes; null: nothing.
create or alter function BOUGHT_LATELY(NIT varchar(20), BRANCH varchar(10), ON_DAY date) returns varchar(255)
as
declare BACK integer = 3;
declare BEGINS date;
declare NET numeric(18,2);
declare ALL_MONTHS varchar(255) = '';
begin
    while (BACK >= 0) do
    begin
        BEGINS = dateadd(-BACK month to ON_DAY - extract(day from ON_DAY) + 1);
        select coalesce(sum(NETO), 0) from INVOICED_LINES where TERC_NIT = :NIT and (:BRANCH is null or SUCURSAL = :BRANCH)
            and FECHA between :BEGINS and dateadd(1 month to :BEGINS) - 1 into NET;
        if (NET <> 0) then ALL_MONTHS = ALL_MONTHS || '     ' || decode(extract(month from BEGINS), 1, 'Ene', 2, 'Feb', 3, 'Mar', 4,
            'Abr', 5, 'May', 6, 'Jun', 7, 'Jul', 8, 'Ago', 9, 'Sep', 10, 'Oct', 11, 'Nov', 'Dic') || ' ' || IN_THOUSANDS(NET);
        BACK = BACK - 1;
    end
    return nullif(trim(ALL_MONTHS), '');
end^

-- As much of it as there is room for, up to the last article that is whole.
create or alter function LAST_ORDER(NIT varchar(20), BRANCH varchar(10)) returns varchar(255)
as
declare CUSTOMER_ORDER integer;
declare GOODS varchar(255);
declare ARTICLE varchar(400);
declare BEFORE varchar(2) = ' ';
begin
    select first 1 PEDI_ID, replace(PEDI_FECHA, '-', '/') || ':' from PEDIDOS
        where TERC_NIT = :NIT and (:BRANCH is null or PEDI_SUCURSAL = :BRANCH) and PEDI_ANULADO = 'N' and PEDI_ID > 0
        order by PEDI_FECHA desc, PEDI_ID desc into CUSTOMER_ORDER, GOODS;
    for select iif(PEDE_CANT = trunc(PEDE_CANT), cast(cast(PEDE_CANT as bigint) as varchar(20)),
                cast(cast(PEDE_CANT as numeric(18,2)) as varchar(20)))
            || iif(PEDE_FACTOR <> 1, ' ' || PEDE_UNIDAD, '') || ' ' || coalesce(PEDE_DESC, ARTI_COD)
        from PEDIDOS_DETALLE where PEDI_ID = :CUSTOMER_ORDER and ARTI_COD not starting with '.t' order by PEDE_ITEM into ARTICLE
    do begin
        if (char_length(GOODS || ARTICLE) > 248) then return GOODS || ' ...';
        GOODS = GOODS || BEFORE || ARTICLE;
        BEFORE = ', ';
    end
    return GOODS;
end^

-- The customers of a district and zone ('0': all) who are visited on that day of the week (null: any), in the order of the visits.
-- DETALLES S: also what each ordered last. A zone's map and remarks come with its first customer alone: they are large.
create or alter procedure IMPR_AGENDAV(ZONA varchar(3), SUBZONA varchar(3), FECHA date, DETALLES char(1))
returns (NIT varchar(20), NOMBRE varchar(60), CONTACTO varchar(60), DIR varchar(60), BARRIO varchar(60), DIRE varchar(60),
    BARRIOE varchar(60), TEL varchar(40), CIU varchar(40), FAX varchar(40), CEL varchar(40), EMAIL varchar(100), CANAL integer,
    SUBCANAL integer, GRUPO varchar(30), CODIGO varchar(20), PEDMES varchar(255), DETALLE varchar(255), SUC varchar(10), ORDENV integer,
    NOMCANAL varchar(60), NOMSUBC varchar(60), NOMZONA varchar(60), NOMSUBZONA varchar(60), OBSZONA blob sub_type text,
    MAPAZONA blob sub_type binary)
as
declare DISTRICT varchar(3);
declare ZONE varchar(3);
declare PLACE varchar(7);
declare ITS_PLACE varchar(7);
begin
    for select T.TERC_NIT, coalesce(nullif(CLSU_NOMBRE, ''), TERC_NOM), TERC_CONTACTO, P.DIR, coalesce(nullif(CLSU_BARRIO, ''), CLIE_BARRIO,
            TERC_BARRIO), CLIE_DIRE, CLIE_BARRIOE, P.TELEFONO, P.CIUDAD, TERC_FAX, TERC_CEL, TERC_EMAIL, CLIE_CANAL, CLIE_SUBCANAL,
            GRCA_NOMBRE, CLIE_COD, CLCU_COD, coalesce(CLSU_VISITA, CLIE_SECUENCIAV) VISITED, P.NOMCANAL, SUBC_NOM, P.NOMDIST, P.NOMZONA,
            CODDIST, CODZONA
        from CLIENTES C join TERCEROS T on T.TERC_NIT = C.TERC_NIT
        left join CLIENTE_SUCURSALES B on B.TERC_NIT = C.TERC_NIT and CLSU_ACTIVO = 'S'
        left join CUSTOMER_AT(C.TERC_NIT, B.CLCU_COD) P on true
        left join SUBCANAL U on U.CANA_COD = CLIE_CANAL and SUBC_COD = CLIE_SUBCANAL
        left join GRUPO_CARTERA G on G.GRCA_COD = C.GRCA_COD
        where TERC_CLIE = 'S' and CLIE_ESTADO = 'A' and TERC_ESTADO = 'S' and coalesce(nullif(:ZONA, ''), '0') in ('0', CODDIST)
            and coalesce(nullif(:SUBZONA, ''), '0') in ('0', CODZONA)
            and (:FECHA is null or coalesce(CLIE_VISITA, 0) = 0
                or bin_and(CLIE_VISITA, bin_shl(1, mod(extract(weekday from :FECHA) + 6, 7))) <> 0)
        order by CODDIST, CODZONA, VISITED, T.TERC_NIT, CLCU_COD
        into NIT, NOMBRE, CONTACTO, DIR, BARRIO, DIRE, BARRIOE, TEL, CIU, FAX, CEL, EMAIL, CANAL, SUBCANAL, GRUPO, CODIGO, SUC, ORDENV,
            NOMCANAL, NOMSUBC, NOMZONA, NOMSUBZONA, DISTRICT, ZONE
    do begin
        OBSZONA = null;
        MAPAZONA = null;
        ITS_PLACE = coalesce(DISTRICT, '') || '/' || coalesce(ZONE, '');
        if (PLACE is distinct from ITS_PLACE) then
            select SUBZ_OBS, SUBZ_MAPA from SUBZONA where ZONA_ID = :DISTRICT and SUBZ_COD = :ZONE into OBSZONA, MAPAZONA;
        PLACE = ITS_PLACE;
        PEDMES = BOUGHT_LATELY(NIT, SUC, coalesce(FECHA, current_date));
        DETALLE = iif(DETALLES = 'S', LAST_ORDER(NIT, SUC), null);
        suspend;
    end
end^

set term ; ^
