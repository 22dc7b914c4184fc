-- What zones are to sell, suggested from what they sold, and how far they have come.

set term ^ ;

-- What was sold where, a row for each document, or for each of its lines where articles are asked. The place is looked up once for a
-- document, whose lines come one after the other.
create or alter procedure SOLD_IN_PLACES(FECINI date, FECFIN date, ARTICLES char(1))
returns (OFFICE integer, CHANNEL integer, DISTRICT varchar(3), ZONE varchar(3), ARTICLE varchar(15), SOLD numeric(18,2))
as
declare KIND integer;
declare DOCUMENT integer;
declare LINE_KIND integer;
declare LINE_DOCUMENT integer;
declare POINT integer;
declare NIT varchar(20);
declare BRANCH varchar(10);
declare LINE_ARTICLE varchar(15);
declare NET numeric(18,2);
begin
    for select TIPO, ID, PTVT_ID, TERC_NIT, SUCURSAL, ARTI_COD, NETO from INVOICED_LINES where FECHA between :FECINI and :FECFIN
        into LINE_KIND, LINE_DOCUMENT, POINT, NIT, BRANCH, LINE_ARTICLE, NET
    do begin
        if (LINE_DOCUMENT is distinct from DOCUMENT or LINE_KIND is distinct from KIND) then
        begin
            if (SOLD is not null and ARTICLES = 'N') then suspend;
            SOLD = 0;
            KIND = LINE_KIND;
            DOCUMENT = LINE_DOCUMENT;
            OFFICE = SALE_AGENCY(KIND, DOCUMENT, POINT);
            CHANNEL = null;
            DISTRICT = null;
            ZONE = null;
            select CODCANAL, CODDIST, CODZONA from PLACE_OF(:NIT, :BRANCH) into CHANNEL, DISTRICT, ZONE;
        end
        if (ARTICLES = 'N') then SOLD = SOLD + NET;
        else begin
            ARTICLE = LINE_ARTICLE;
            SOLD = NET;
            suspend;
        end
    end
    if (SOLD is not null and ARTICLES = 'N') then suspend;
end^

-- Each zone before its articles, which add up to it: TIPO 'M' from the month before, '3' the average of three, 'A' the same days a year ago.
create or alter procedure PRESUPUESTO_VENTAS_SUGERIDO(FECINI date, FECFIN date, TIPO char(1), AGENCIA integer, CANAL integer,
    CRECE numeric(15,4), IDPRES integer)
returns (DISTRITO varchar(3), ZONA varchar(3), ARTICULO varchar(15), META numeric(15,2))
as
declare SINCE date;
declare UNTIL date;
declare PART double precision;
declare BEFORE varchar(7) = '';
declare SOLD_ARTICLE varchar(15);
declare OF_ARTICLE numeric(15,2);
declare OF_ZONE numeric(15,2);
begin
    SINCE = case TIPO when 'A' then dateadd(-1 year to FECINI) when '3' then dateadd(-3 month to FECINI) else dateadd(-1 month to FECINI) end;
    UNTIL = iif(TIPO = 'A', dateadd(-1 year to FECFIN), FECINI - 1);
    PART = (1 + coalesce(CRECE, 0) / 100) / iif(TIPO = '3', 3.0, 1.0);
    for select DISTRICT, ZONE, ARTICLE, GOAL, sum(GOAL) over (partition by DISTRICT, ZONE) from (
            select DISTRICT, ZONE, ARTICLE, cast(sum(SOLD) * :PART as numeric(15,2)) GOAL from SOLD_IN_PLACES(:SINCE, :UNTIL, 'S')
            where DISTRICT > '' and ZONE > '' and (coalesce(:AGENCIA, 0) = 0 or OFFICE = :AGENCIA) and (coalesce(:CANAL, 0) = 0 or CHANNEL = :CANAL)
            group by 1, 2, 3 having sum(SOLD) * :PART >= 0.01)
        order by 1, 2, 3 into DISTRITO, ZONA, SOLD_ARTICLE, OF_ARTICLE, OF_ZONE
    do begin
        if (DISTRITO || '.' || ZONA <> BEFORE) then
        begin
            BEFORE = DISTRITO || '.' || ZONA;
            ARTICULO = null;
            META = OF_ZONE;
            suspend;
        end
        ARTICULO = SOLD_ARTICLE;
        META = OF_ARTICLE;
        suspend;
    end
end^

-- Each sale stands in one row: that of its channel, or that of all channels where its zone has a goal for all and none for this one.
create or alter procedure SOLD_BY_ZONE(FECINI date, FECFIN date, CORTE date, CANAL integer, AGENCIA integer, ARTICLES char(1))
returns (OFFICE integer, CHANNEL integer, DISTRICT varchar(3), ZONE varchar(3), ARTICLE varchar(15), SOLD numeric(18,2))
as
begin
    for with SALES as (
            select OFFICE, CHANNEL, DISTRICT, ZONE, ARTICLE, sum(SOLD) SOLD from SOLD_IN_PLACES(:FECINI, minvalue(:CORTE, :FECFIN), :ARTICLES)
            where (:AGENCIA = 0 or OFFICE = :AGENCIA) and (:CANAL = 0 or CHANNEL = :CANAL) group by 1, 2, 3, 4, 5),
        GOALS as (
            select distinct PRVZ_AGENCIA, coalesce(PRVZ_CANAL, 0) PRVZ_CANAL, PRVZ_DISTRITO, PRVZ_ZONA from PRESUPUESTO_VENTA P
            join PRESUPUESTO_VENTA_ZONA Z on Z.PRVE_ID = P.PRVE_ID where PRVE_FECINI >= :FECINI and PRVE_FECFIN <= :FECFIN and :CANAL = 0)
        select OFFICE, iif(A.PRVZ_ZONA is not null and C.PRVZ_ZONA is null, 0, CHANNEL), DISTRICT, ZONE, ARTICLE, sum(SOLD)
        from SALES
        left join GOALS C on C.PRVZ_AGENCIA = OFFICE and C.PRVZ_CANAL = CHANNEL and C.PRVZ_DISTRITO = DISTRICT and C.PRVZ_ZONA = ZONE
        left join GOALS A on A.PRVZ_AGENCIA = OFFICE and A.PRVZ_CANAL = 0 and A.PRVZ_DISTRITO = DISTRICT and A.PRVZ_ZONA = ZONE
        group by 1, 2, 3, 4, 5
        into OFFICE, CHANNEL, DISTRICT, ZONE, ARTICLE, SOLD
    do suspend;
end^

create or alter procedure PRESUPUESTOV_MES(FECINI date, FECFIN date, CORTE date, CANAL integer, SUCURSAL integer)
returns (AGENCIA integer, NOMAGENCIA varchar(60), CODCANAL integer, NOMCANAL varchar(60), CODZONA varchar(3), NOMZONA varchar(60),
    CODSUBZONA varchar(3), NOMSUBZONA varchar(60), VENDEDOR integer, NOMVEND varchar(60), VENTAS numeric(15,2), PRESUPUESTO numeric(15,2),
    FALTANTE numeric(15,2), PORC numeric(15,2), PROYECTADO numeric(15,2), DIARIO numeric(15,2))
as
declare DAYS_GONE integer;
declare DAYS_LEFT integer;
begin
    DAYS_GONE = maxvalue(minvalue(CORTE, FECFIN) - FECINI + 1, 0);
    DAYS_LEFT = maxvalue(FECFIN - CORTE, 0);
    for select R.OFFICE, SUCU_NOMBRE, R.CHANNEL, iif(R.CHANNEL = 0, 'Todos', CANA_NOM), R.DISTRICT, ZONA_NOM, R.ZONE, SUBZ_NOM, S.VEND_COD,
            left(VEND_NOMBRE, 60), R.SOLD, R.GOAL
        from (select OFFICE, CHANNEL, DISTRICT, ZONE, sum(SOLD) SOLD, sum(GOAL) GOAL from (
                select OFFICE, CHANNEL, DISTRICT, ZONE, SOLD, 0 GOAL from SOLD_BY_ZONE(:FECINI, :FECFIN, :CORTE, :CANAL, :SUCURSAL, 'N')
                union all
                select PRVZ_AGENCIA, coalesce(PRVZ_CANAL, 0), PRVZ_DISTRITO, PRVZ_ZONA, 0, PRVZ_META from PRESUPUESTO_VENTA P
                    join PRESUPUESTO_VENTA_ZONA Z on Z.PRVE_ID = P.PRVE_ID
                    where PRVE_FECINI >= :FECINI and PRVE_FECFIN <= :FECFIN and (:SUCURSAL = 0 or PRVZ_AGENCIA = :SUCURSAL)
                        and (:CANAL = 0 or PRVZ_CANAL = :CANAL))
            group by 1, 2, 3, 4) R
        left join SUCURSALES O on O.SUCU_ID = R.OFFICE
        left join CANAL C on C.CANA_COD = R.CHANNEL
        left join ZONAS D on D.ZONA_ID = R.DISTRICT
        left join SUBZONA S on S.ZONA_ID = R.DISTRICT and S.SUBZ_COD = R.ZONE
        left join VENDEDORES V on V.VEND_COD = S.VEND_COD
        into AGENCIA, NOMAGENCIA, CODCANAL, NOMCANAL, CODZONA, NOMZONA, CODSUBZONA, NOMSUBZONA, VENDEDOR, NOMVEND, VENTAS, PRESUPUESTO
    do begin
        FALTANTE = PRESUPUESTO - VENTAS;
        PORC = coalesce(VENTAS * 100 / cast(nullif(PRESUPUESTO, 0) as double precision), 0);
        DIARIO = iif(DAYS_LEFT > 0, maxvalue(FALTANTE, 0) / maxvalue(DAYS_LEFT, 1), 0);
        PROYECTADO = iif(DAYS_GONE > 0, VENTAS * cast(FECFIN - FECINI + 1 as double precision) / maxvalue(DAYS_GONE, 1), 0);
        suspend;
    end
end^

-- Of one of its rows, whatever that holds: also sales without a zone or a channel.
create or alter procedure PRESUPUESTO_ARTICULO_MES(FECINI date, FECFIN date, CORTE date, CANAL integer, AGENCIA integer, CODZONA varchar(3),
    CODSUBZONA varchar(3))
returns (CODART varchar(15), NOMART varchar(60), FAMI varchar(2), GRUPO varchar(3), SUBGRUPO varchar(3), VENTAS numeric(15,2),
    PRESUPUESTO numeric(15,2), FALTANTE numeric(15,2), PORC numeric(15,2), DIARIO numeric(15,2))
as
declare DAYS_LEFT integer;
begin
    DAYS_LEFT = maxvalue(FECFIN - CORTE, 0);
    for select R.ARTICLE, left(ARTI_DES, 60), FAIN_COD, GRIN_COD, SGIN_COD, R.SOLD, R.GOAL
        from (select ARTICLE, sum(SOLD) SOLD, sum(GOAL) GOAL from (
                select ARTICLE, SOLD, 0 GOAL from SOLD_BY_ZONE(:FECINI, :FECFIN, :CORTE, coalesce(:CANAL, 0), coalesce(:AGENCIA, 0), 'S')
                    where OFFICE is not distinct from :AGENCIA and CHANNEL is not distinct from :CANAL and DISTRICT is not distinct from :CODZONA
                        and ZONE is not distinct from :CODSUBZONA
                union all
                select PRVA_ARTICULO, 0, PRVA_META from PRESUPUESTO_VENTA P join PRESUPUESTO_VENTA_ZONA Z on Z.PRVE_ID = P.PRVE_ID
                    join PRESUPUESTO_VENTA_ARTICULO A on A.PRVE_ID = Z.PRVE_ID and A.PRVZ_ITEM = Z.PRVZ_ITEM
                    where PRVE_FECINI >= :FECINI and PRVE_FECFIN <= :FECFIN and PRVZ_AGENCIA = :AGENCIA and coalesce(PRVZ_CANAL, 0) = :CANAL
                        and PRVZ_DISTRITO = :CODZONA and PRVZ_ZONA = :CODSUBZONA)
            group by 1) R
        left join ARTICULO A on A.ARTI_COD = R.ARTICLE
        order by 1
        into CODART, NOMART, FAMI, GRUPO, SUBGRUPO, VENTAS, PRESUPUESTO
    do begin
        FALTANTE = PRESUPUESTO - VENTAS;
        PORC = coalesce(VENTAS * 100 / cast(nullif(PRESUPUESTO, 0) as double precision), 0);
        DIARIO = iif(DAYS_LEFT > 0, maxvalue(FALTANTE, 0) / maxvalue(DAYS_LEFT, 1), 0);
        suspend;
    end
end^

set term ; ^
