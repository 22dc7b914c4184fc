-- What articles are sold for: how a percent suggests a price, and what changes a whole price list.
--
-- A suggestion begins with the minimum price, or with the cost when that is more. A list with VAT has them with taxes, rounded as
-- precio_minimo does it in the program. Of the two percents of a price the one that the company works with counts, unless it is 0.
--
--   PRICE_BASE(LOWEST, COST, VAT, CONSUMPTION, CODE)
--                             the higher of the two with these taxes, rounded
--   SUGGESTED(BASE, UTILITY, MARGIN, USUAL, CODE)
--                             with the percent that counts (USUAL 'U' or 'M'), rounded; null when that makes no price
--   PRICED_COST(ARTICLE, ON_DAY, KIND)
--                             of a base unit: the average, or the last one
--   PRICING                   how the company suggests prices

create or alter view PRICED (LISTA, ARTICULO, FIJO, AUTOMATICO, REDONDEO, UTIL, MARGEN, MINIMO, IVA, CONSUMO) as
    select P.LIPR_COD, P.ARTI_COD, coalesce(PRAR_FIJO, 0), PRAR_AUTO, PRAR_REDON, coalesce(PRAR_UTIL, 0), coalesce(PRAR_MARGEN, 0),
        coalesce(ARTI_PRECIO, 0), iif(LIPR_MODIF = 'S', coalesce(TAIV_PORC, 0), 0), iif(LIPR_MODIF = 'S', coalesce(ARTI_CONSUMO, 0), 0)
    from PRECIOS_ARTICULO P join LISTA_PRECIOS L on L.LIPR_COD = P.LIPR_COD join ARTICULO A on A.ARTI_COD = P.ARTI_COD
        left join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD;

set term ^ ;

create or alter function PRICE_BASE(LOWEST numeric(18,4), COST numeric(18,4), VAT numeric(15,4), CONSUMPTION numeric(18,4),
                                    CODE smallint) returns numeric(18,4)
as
begin
    LOWEST = maxvalue(LOWEST, COST);
    if (LOWEST <= 0) then return 0;
    return ROUND_TO(cast(cast(LOWEST as double precision) * (100 + VAT) / 100 as numeric(18,4)) + CONSUMPTION, CODE);
end^

create or alter function SUGGESTED(BASE numeric(18,4), UTILITY numeric(18,4), MARGIN numeric(18,4), USUAL char(1), CODE smallint)
returns numeric(18,4)
as
declare FACTOR double precision;
begin
    if (MARGIN = 0 or (USUAL = 'U' and UTILITY <> 0)) then FACTOR = 1 + cast(UTILITY as double precision) / 100;
    else if (MARGIN < 100) then FACTOR = 100 / (100 - cast(MARGIN as double precision));
    if (FACTOR = 1 or coalesce(FACTOR, 0) <= 0) then return null;
    return nullif(ROUND_TO(BASE * FACTOR, coalesce(CODE, 0)), 0);
end^

create or alter function PRICED_COST(ARTICLE varchar(15), ON_DAY date, KIND varchar(255)) returns numeric(18,4)
as
begin
    if (KIND = 'PROMEDIO') then return AVERAGE_COST(ARTICLE, ON_DAY);
    return coalesce((select UCOSTO from ULTIMO_COSTO(:ARTICLE, :ON_DAY, '')), 0);
end^

create or alter procedure PRICING returns (USUAL char(1), COST varchar(255), CONSUMPTION smallint, CODE smallint)
as
begin
    USUAL = iif(SETTING('FACTURACION', 'ARTICULOS', 'SUGERIR PRECIOS CON PORCENTAJE DE MARGEN O UTILIDAD') = 'UTILIDAD', 'U', 'M');
    COST = coalesce(SETTING('FACTURACION', 'ARTICULOS', 'COSTO BASE PARA CALCULO DE PRECIOS DE VENTA AUTOMATICOS'), 'PROMEDIO');
    CONSUMPTION = iif(SETTING('FACTURACION', 'ARTICULOS', 'IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA') = 'SI', 1, 0);
    CODE = coalesce(nullif(SETTING('FACTURACION', 'ARTICULOS', 'REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS'), ''), 0);
    suspend;
end^

-- From what the price of an article in a list is suggested.
create or alter procedure BASE_PRECIO(CODIGO varchar(15), LISTA integer, FECHA date, MINIMO numeric(18,4) = null) returns (BASE numeric(18,4))
as
begin
    select PRICE_BASE(coalesce(:MINIMO, ARTI_PRECIO, 0), PRICED_COST(ARTI_COD, :FECHA, COST), iif(LIPR_MODIF = 'S', coalesce(TAIV_PORC, 0), 0),
            iif(LIPR_MODIF = 'S', coalesce(ARTI_CONSUMO, 0) * CONSUMPTION, 0), CODE)
        from PRICING cross join ARTICULO A left join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD left join LISTA_PRECIOS on LIPR_COD = :LISTA
        where ARTI_COD = :CODIGO into BASE;
    suspend;
end^

create or alter procedure SUGIERE_PRECIO(CODIGO varchar(15), LISTA integer, FECHA date, PORC numeric(18,4), TIPO char(1), REDONDEO smallint,
                                           MINIMO numeric(18,4) = null)
returns (PRECIO numeric(18,4))
as
begin
    select SUGGESTED(BASE, iif(:TIPO = 'U', :PORC, 0), iif(:TIPO = 'U', 0, :PORC), :TIPO, :REDONDEO)
        from BASE_PRECIO(:CODIGO, :LISTA, :FECHA, :MINIMO) into PRECIO;
    suspend;
end^

-- One row for each list in which the article has a price.
create or alter procedure REVISA_PRECIOS_ARTICULO(CODIGO varchar(15), FECHA date)
returns (LISTA integer, NOMLISTA varchar(30), DESCR varchar(60), GRUPO varchar(3), SUBGRUPO varchar(3), MARCA varchar(3), UNIDAD varchar(8),
    COSTO numeric(18,4), PORC numeric(18,4), FIJO numeric(18,4), SUGERIDO numeric(18,4), DIFER numeric(18,4), NUEVO numeric(18,4), OK char(1))
as
declare USUAL char(1);
declare KIND varchar(255);
declare CONSUMPTION smallint;
declare CODE smallint;
begin
    OK = 'N';
    select USUAL, COST, CONSUMPTION, CODE from PRICING into USUAL, KIND, CONSUMPTION, CODE;
    COSTO = PRICED_COST(CODIGO, FECHA, KIND);
    for select LISTA, LIPR_NOM, ARTI_DES, GRIN_COD, SGIN_COD, MARC_COD, ARTI_UNIDAD, FIJO,
            iif(MARGEN = 0 or (:USUAL = 'U' and UTIL <> 0), UTIL, MARGEN),
            SUGGESTED(PRICE_BASE(MINIMO, :COSTO, IVA, CONSUMO * :CONSUMPTION, :CODE), UTIL, MARGEN, :USUAL, REDONDEO)
        from PRICED join ARTICULO on ARTI_COD = ARTICULO join LISTA_PRECIOS on LIPR_COD = LISTA where ARTICULO = :CODIGO order by 1
        into LISTA, NOMLISTA, DESCR, GRUPO, SUBGRUPO, MARCA, UNIDAD, FIJO, PORC, SUGERIDO
    do begin
        DIFER = SUGERIDO - FIJO;
        NUEVO = SUGERIDO;
        suspend;
    end
end^

-- The list's articles that came in by purchase or entry between these days, and the kits that are made of them.
create or alter procedure REVISA_PRECIOS(LISTA integer, FECHAINI date, FECHAFIN date)
returns (ARTICULO varchar(15), DESCR varchar(60), FAMILIA varchar(2), GRUPO varchar(3), SUBGRUPO varchar(3), MARCA varchar(3),
    SUBMARCA varchar(4), FIJO numeric(18,4), UNIDAD varchar(8), COSTO numeric(18,4), PORC numeric(18,4), SUGERIDO numeric(18,4),
    DIFER numeric(18,4), DIFPORC numeric(18,4), NUEVO numeric(18,4), OK char(1))
as
declare USUAL char(1);
declare KIND varchar(255);
declare CONSUMPTION smallint;
declare CODE smallint;
declare LOWEST numeric(18,4);
declare VAT numeric(15,4);
declare TAX numeric(18,4);
declare UTILITY numeric(18,4);
declare MARGIN numeric(18,4);
declare PRICE_CODE smallint;
begin
    OK = 'N';
    select USUAL, COST, CONSUMPTION, CODE from PRICING into USUAL, KIND, CONSUMPTION, CODE;
    for with recursive DEARER (CAME_IN) as (
            select ARTI_COD from (select distinct ARTI_COD from MOVIMIENTO_ARTICULO where MVAR_TIPODOC in (11, 21, 22, 133)
                and MVAR_FECHA between :FECHAINI and :FECHAFIN and MVAR_CANT > 0 and MVAR_ANULADO = 'N')
            union all select KIT from DEARER join KIT_PARTS on PART = CAME_IN)
        select ARTICULO, ARTI_DES, FAIN_COD, GRIN_COD, SGIN_COD, MARC_COD, ARTI_SUBM, ARTI_UNIDAD, FIJO,
            MINIMO, IVA, CONSUMO * :CONSUMPTION, UTIL, MARGEN, REDONDEO
        from (select distinct CAME_IN from DEARER)
            join PRICED on ARTICULO = CAME_IN and LISTA = :LISTA join ARTICULO A on ARTI_COD = CAME_IN
        order by 1
        into ARTICULO, DESCR, FAMILIA, GRUPO, SUBGRUPO, MARCA, SUBMARCA, UNIDAD, FIJO, LOWEST, VAT, TAX, UTILITY, MARGIN, PRICE_CODE
    do begin
        COSTO = PRICED_COST(ARTICULO, FECHAFIN, KIND);
        PORC = iif(MARGIN = 0 or (USUAL = 'U' and UTILITY <> 0), UTILITY, MARGIN);
        SUGERIDO = SUGGESTED(PRICE_BASE(LOWEST, COSTO, VAT, TAX, CODE), UTILITY, MARGIN, USUAL, PRICE_CODE);
        DIFER = SUGERIDO - FIJO;
        DIFPORC = coalesce(cast(DIFER as double precision) / nullif(FIJO, 0) * 100, 0);
        NUEVO = SUGERIDO;
        suspend;
    end
end^

-- Who changes many prices waits here for another who does; else one of them would fail half way. Null: the prices of every list.
create or alter procedure LOCK_PRICES(LIST integer)
as
declare LOCKED integer;
begin
    for select LIPR_COD from LISTA_PRECIOS where :LIST is null or LIPR_COD = :LIST order by LIPR_COD with lock into LOCKED
    do begin end
end^

-- What the revisions that this transaction confirms have decided. An empty new price changes nothing.
create or alter procedure SETTLE_REVISIONS
as
declare CONFIRMED varchar(255);
declare LIST integer;
declare ARTICLE varchar(15);
declare PRICE numeric(18,4);
begin
    CONFIRMED = rdb$get_context('USER_TRANSACTION', 'REVISIONS');
    for select RVPR_LISTA, ARTI_COD, RVPR_PRNUEVO from REVISION_PRECIOS R join REVPRECIOS_DETALLE D on D.RVPR_ID = R.RVPR_ID
        where :CONFIRMED containing ' ' || R.RVPR_ID || ' ' and D.RVPR_ANULADO is distinct from 'S' and RVPR_PRNUEVO is not null
        order by R.RVPR_ID, ARTI_COD, RVPD_ITEM into LIST, ARTICLE, PRICE
    do begin
        update PRECIOS_ARTICULO set PRAR_FIJO = :PRICE where LIPR_COD = :LIST and ARTI_COD = :ARTICLE;
        if (row_count = 0) then insert into PRECIOS_ARTICULO (LIPR_COD, ARTI_COD, PRAR_FIJO) values (:LIST, :ARTICLE, :PRICE);
    end
end^

-- ---- whole lists

-- The prices that nobody types.
create or alter procedure CAMBIO_PRECIOS(FECHA date)
as
declare USUAL char(1);
declare KIND varchar(255);
declare CONSUMPTION smallint;
declare CODE smallint;
declare ARTICLE varchar(15);
declare LIST integer;
declare PRICE numeric(18,4);
begin
    execute procedure LOCK_PRICES(null);
    select USUAL, COST, CONSUMPTION, CODE from PRICING into USUAL, KIND, CONSUMPTION, CODE;
    for select LISTA, ARTICULO, SUGGESTED(PRICE_BASE(MINIMO, PRICED_COST(ARTICULO, :FECHA, :KIND), IVA,
            CONSUMO * :CONSUMPTION, :CODE), UTIL, MARGEN, :USUAL, REDONDEO)
        from PRICED where AUTOMATICO = 'S' into LIST, ARTICLE, PRICE
    do if (PRICE is not null) then update PRECIOS_ARTICULO set PRAR_FIJO = :PRICE
        where LIPR_COD = :LIST and ARTI_COD = :ARTICLE and PRAR_FIJO is distinct from :PRICE;
end^

-- A list that isn't there yet is made like the other one.
create or alter procedure COPIA_LISTA_PRECIOS(ORIGEN integer, DESTINO integer)
as
begin
    if (ORIGEN = DESTINO) then exit;
    if (not exists(select * from LISTA_PRECIOS where LIPR_COD = :ORIGEN)) then
        exception RULE 'No existe la lista de precios ' || coalesce(ORIGEN, '') || '.';
    if (not exists(select * from LISTA_PRECIOS where LIPR_COD = :DESTINO)) then
        insert into LISTA_PRECIOS (LIPR_COD, LIPR_NOM, SUCU_ID, LIPR_COMI, LIPR_COMIMONTO, LIPR_DIASMAX, LIPR_DSCTO, LIPR_FECINI,
            LIPR_FECFIN, LIPR_DIASEM, LIPR_HORAINI, LIPR_HORAFIN, LIPR_AUTO, LIPR_MARGEN, LIPR_UTIL, LIPR_MODIF, LIPR_PREDET)
        select :DESTINO, left(LIPR_NOM, 29 - char_length(:DESTINO)) || ' ' || :DESTINO, SUCU_ID, LIPR_COMI, LIPR_COMIMONTO,
            LIPR_DIASMAX, LIPR_DSCTO, LIPR_FECINI, LIPR_FECFIN, LIPR_DIASEM, LIPR_HORAINI, LIPR_HORAFIN, LIPR_AUTO, LIPR_MARGEN,
            LIPR_UTIL, LIPR_MODIF, 'N' from LISTA_PRECIOS where LIPR_COD = :ORIGEN;
    execute procedure LOCK_PRICES(DESTINO);
    merge into PRECIOS_ARTICULO D using (select * from PRECIOS_ARTICULO where LIPR_COD = :ORIGEN) O
        on D.LIPR_COD = :DESTINO and D.ARTI_COD = O.ARTI_COD
        when matched then update set PRAR_FIJO = O.PRAR_FIJO, PRAR_MARGEN = O.PRAR_MARGEN, PRAR_UTIL = O.PRAR_UTIL,
            PRAR_AUTO = O.PRAR_AUTO, PRAR_CONSUMO = O.PRAR_CONSUMO, PRAR_COMI = O.PRAR_COMI, PRAR_COMIMONTO = O.PRAR_COMIMONTO,
            PRAR_CANTMIN = O.PRAR_CANTMIN, PRAR_DTO1 = O.PRAR_DTO1, PRAR_DTO2 = O.PRAR_DTO2, PRAR_COMIC = O.PRAR_COMIC,
            PRAR_REDON = O.PRAR_REDON, PRAR_NOMBRE = O.PRAR_NOMBRE
        when not matched then insert (LIPR_COD, ARTI_COD, PRAR_FIJO, PRAR_MARGEN, PRAR_UTIL, PRAR_AUTO, PRAR_CONSUMO, PRAR_COMI,
                PRAR_COMIMONTO, PRAR_CANTMIN, PRAR_DTO1, PRAR_DTO2, PRAR_COMIC, PRAR_REDON, PRAR_NOMBRE)
            values (:DESTINO, O.ARTI_COD, O.PRAR_FIJO, O.PRAR_MARGEN, O.PRAR_UTIL, O.PRAR_AUTO, O.PRAR_CONSUMO, O.PRAR_COMI,
                O.PRAR_COMIMONTO, O.PRAR_CANTMIN, O.PRAR_DTO1, O.PRAR_DTO2, O.PRAR_COMIC, coalesce(O.PRAR_REDON, 0), O.PRAR_NOMBRE);
end^

-- The prices of DESTINO become those of ORIGEN with VALOR added (OPER '+'), subtracted, multiplied or divided by, and with VAT when IVA
-- is 'SI'. DECIMALES: 2 are cents, -3 thousands. A range has no bound where it is null. What has no price in ORIGEN gets none.
create or alter procedure FORMULA_PRECIOS(ORIGEN integer, DESTINO integer, OPER char(1), VALOR numeric(18,4), DECIMALES integer, IVA varchar(2),
    CODINI varchar(20), CODFIN varchar(20), FAMINI varchar(20), FAMFIN varchar(20), GRPINI varchar(20), GRPFIN varchar(20),
    SUBINI varchar(20), SUBFIN varchar(20), MARINI varchar(20), MARFIN varchar(20), SBMINI varchar(20), SBMFIN varchar(20))
as
declare ARTICLE varchar(15);
declare PRICE numeric(18,4);
declare VAT numeric(15,4) = 0;
declare CHOOSES boolean;
begin
    if (coalesce(OPER, '') not in ('+', '-', '*', '/') or VALOR is null) then exception RULE 'Falta la operación o su valor.';
    if (OPER = '/' and VALOR = 0) then exception RULE 'No se puede dividir por cero.';
    execute procedure LOCK_PRICES(DESTINO);
    CHOOSES = IVA = 'SI' or coalesce(FAMINI, FAMFIN, GRPINI, GRPFIN, SUBINI, SUBFIN, MARINI, MARFIN, SBMINI, SBMFIN) is not null;
    for select ARTI_COD, PRAR_FIJO from PRECIOS_ARTICULO where LIPR_COD = :ORIGEN and PRAR_FIJO <> 0
            and (:CODINI is null or ARTI_COD >= :CODINI) and (:CODFIN is null or ARTI_COD <= :CODFIN)
        into ARTICLE, PRICE
    do begin
        if (CHOOSES) then
        begin
            VAT = null;
            select iif(:IVA = 'SI', coalesce(TAIV_PORC, 0), 0) from ARTICULO A left join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD
                where ARTI_COD = :ARTICLE
                and (:FAMINI is null or FAIN_COD >= :FAMINI) and (:FAMFIN is null or FAIN_COD <= :FAMFIN)
                and (:GRPINI is null or GRIN_COD >= :GRPINI) and (:GRPFIN is null or GRIN_COD <= :GRPFIN)
                and (:SUBINI is null or SGIN_COD >= :SUBINI) and (:SUBFIN is null or SGIN_COD <= :SUBFIN)
                and (:MARINI is null or MARC_COD >= :MARINI) and (:MARFIN is null or MARC_COD <= :MARFIN)
                and (:SBMINI is null or ARTI_SUBM >= :SBMINI) and (:SBMFIN is null or ARTI_SUBM <= :SBMFIN)
                into VAT;
        end
        if (VAT is not null) then
        begin
            PRICE = ROUND_TO(decode(OPER, '+', PRICE + VALOR, '-', PRICE - VALOR, '*', cast(PRICE as double precision) * VALOR,
                cast(PRICE as double precision) / VALOR) * (100 + cast(VAT as double precision)) / 100, -coalesce(DECIMALES, 0));
            if (PRICE <= 0) then exception RULE 'El artículo ' || ARTICLE || ' quedaría sin precio.';
            update PRECIOS_ARTICULO set PRAR_FIJO = :PRICE where LIPR_COD = :DESTINO and ARTI_COD = :ARTICLE;
            if (row_count = 0) then
                insert into PRECIOS_ARTICULO (LIPR_COD, ARTI_COD, PRAR_FIJO, PRAR_MARGEN, PRAR_UTIL, PRAR_AUTO, PRAR_CONSUMO, PRAR_COMI,
                    PRAR_COMIMONTO, PRAR_CANTMIN, PRAR_DTO1, PRAR_DTO2, PRAR_COMIC, PRAR_REDON, PRAR_NOMBRE)
                select :DESTINO, ARTI_COD, :PRICE, PRAR_MARGEN, PRAR_UTIL, PRAR_AUTO, PRAR_CONSUMO, PRAR_COMI, PRAR_COMIMONTO,
                    PRAR_CANTMIN, PRAR_DTO1, PRAR_DTO2, PRAR_COMIC, PRAR_REDON, PRAR_NOMBRE
                from PRECIOS_ARTICULO where LIPR_COD = :ORIGEN and ARTI_COD = :ARTICLE;
        end
    end
end^

set term ; ^
