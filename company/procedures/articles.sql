-- What documents ask about an article: which one it is, its units, price lists and lots, its stock and its cost.
--
-- The ledger MOVIMIENTO_ARTICULO counts base units, and costs are those of one base unit; a unit's factors say how many base
-- units it holds, and how many times their price. Quotients and values are worked out as double precision, because a numeric
-- has no room for them; they are rounded to four decimals at once.

-- What is taken for one of a kit that is put together when it is sold, in base units.
create or alter view KIT_PARTS (KIT, PART, IN_LOTS, UNITS) as
    select P.ARTI_COD, ARPR_COMP, C.ARTI_EXIST = 'L', ARPR_CANT * coalesce(UNAR_FACCAN, 1)
    from ARTICULOS_PRODUCTO P join ARTICULO K on K.ARTI_COD = P.ARTI_COD and K.ARTI_ENSAMBLE = 'S' join ARTICULO C on C.ARTI_COD = ARPR_COMP
        left join UNIDAD_ARTICULO U on U.ARTI_COD = ARPR_COMP and UNAR_UNIDAD = ARPR_UNIDAD and UNAR_UNIDAD <> C.ARTI_UNIDAD;

set term ^ ;

-- Whether an article is something that leaves the stock, or a kit of that. Services are neither.
create or alter function IS_GOODS(ARTICLE varchar(15)) returns boolean
as
begin
    return exists(select * from ARTICULO where ARTI_COD = :ARTICLE and (ARTI_EXIST <> 'N' or ARTI_ENSAMBLE = 'S'));
end^

-- TIPO: 0 nothing has this code, 1 it is a barcode, 2 an article's own code. A barcode stands for its own unit.
create or alter procedure VALIDE_ARTICULO(CODIGO varchar(255))
returns (TIPO char(1), DESCRIPCION varchar(60), UNIDAD varchar(8), ID varchar(15), LOTE char(1))
as
begin
    TIPO = '0';
    select '2', ARTI_DES, ARTI_UNIDAD, ARTI_COD, iif(ARTI_EXIST = 'L', 'L', 'N') from ARTICULO where ARTI_COD = :CODIGO
        into TIPO, DESCRIPCION, UNIDAD, ID, LOTE;
    if (TIPO = '0') then
        select '1', ARTI_DES, COBA_UNIDAD, A.ARTI_COD, iif(ARTI_EXIST = 'L', 'L', 'N')
            from BARRAS_ARTICULO B join ARTICULO A on A.ARTI_COD = B.ARTI_COD where COBA_COD = :CODIGO
            into TIPO, DESCRIPCION, UNIDAD, ID, LOTE;
    suspend;
end^

-- The same for sales documents, which take no barcode that is out of use, nor one of a unit that is: it would sell a single piece.
-- Whether the article may be sold is up to them.
create or alter procedure VALIDE_ARTICULOV(CODIGO varchar(255))
returns (TIPO char(1), DESCRIPCION varchar(60), UNIDAD varchar(8), ID varchar(15), LOTE char(1))
as
begin
    TIPO = '0';
    select TIPO, DESCRIPCION, UNIDAD, ID, LOTE from VALIDE_ARTICULO(:CODIGO)
        where TIPO <> '1' or not exists(select * from BARRAS_ARTICULO B
            left join UNIDAD_ARTICULO U on U.ARTI_COD = B.ARTI_COD and UNAR_UNIDAD = COBA_UNIDAD
            join ARTICULO A on A.ARTI_COD = B.ARTI_COD
            where COBA_COD = :CODIGO and (COBA_ACTIVO = 'N' or UNAR_ACTIVA = 'N' and UNAR_UNIDAD <> ARTI_UNIDAD))
        into TIPO, DESCRIPCION, UNIDAD, ID, LOTE;
    suspend;
end^

-- The article's own unit first, then those in use.
create or alter procedure UNIDADES(CODIGO varchar(15))
returns (UNIDAD varchar(8), FACCAN numeric(18,4), FACPRE numeric(18,4))
as
declare PROPIA varchar(8);
begin
    select ARTI_UNIDAD from ARTICULO where ARTI_COD = :CODIGO into PROPIA;
    if (PROPIA is null) then exit;
    UNIDAD = PROPIA;
    FACCAN = 1;
    FACPRE = 1;
    suspend;
    for select UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE from UNIDAD_ARTICULO
        where ARTI_COD = :CODIGO and UNAR_UNIDAD <> :PROPIA and UNAR_ACTIVA is distinct from 'N' order by UNAR_FACCAN, UNAR_UNIDAD
        into UNIDAD, FACCAN, FACPRE
    do suspend;
end^

-- Barcodes and products name a unit: they go on with it under its new name.
create or alter procedure RENAME_UNIT(ARTICLE varchar(15), FORMER varchar(8), UNIT varchar(8))
as
begin
    update BARRAS_ARTICULO set COBA_UNIDAD = :UNIT where ARTI_COD = :ARTICLE and COBA_UNIDAD = :FORMER;
    update ARTICULOS_PRODUCTO set ARPR_UNIDAD = :UNIT where ARPR_COMP = :ARTICLE and ARPR_UNIDAD = :FORMER;
end^

-- The factors of units out of use are known too: older documents have them. No factor: the article has no such unit.
create or alter procedure FACTORES_UNIDAD(CODIGO varchar(15), UNIDAD varchar(8)) returns (FACCAN numeric(18,4), FACPRE numeric(18,4))
as
begin
    select iif(ARTI_UNIDAD = :UNIDAD, 1, UNAR_FACCAN), iif(ARTI_UNIDAD = :UNIDAD, 1, UNAR_FACPRE)
        from ARTICULO A left join UNIDAD_ARTICULO U on U.ARTI_COD = A.ARTI_COD and UNAR_UNIDAD = :UNIDAD
        where A.ARTI_COD = :CODIGO into FACCAN, FACPRE;
    suspend;
end^

create or alter procedure FACTOR_UNIDAD_CANT(CODIGO varchar(15), UNIDAD varchar(8)) returns (FACTOR numeric(18,4))
as
begin
    for select FACCAN from FACTORES_UNIDAD(:CODIGO, :UNIDAD) where FACCAN <> 0 into FACTOR do suspend;
end^

-- The branch's price lists. TODAS: N with a price for the article and in force, S with a price for it, T every list.
-- DIAS, of credit: leaves out the lists that allow fewer.
create or alter procedure LISTAS_ARTICULO(CODIGO varchar(15), FECHA date, DIAS integer, TODAS char(1), HORA time, SUCURSAL integer)
returns (CODLISTA integer, NOMLISTA varchar(30), IVAINC char(1))
as
begin
    for select LIPR_COD, LIPR_NOM, LIPR_MODIF from LISTA_PRECIOS L
        where (:SUCURSAL = 0 or SUCU_ID in (0, :SUCURSAL))
            and (:TODAS = 'T' or (coalesce(nullif(LIPR_DIASMAX, 0), :DIAS) >= :DIAS
                and exists(select * from PRECIOS_ARTICULO P where P.LIPR_COD = L.LIPR_COD and ARTI_COD = :CODIGO and PRAR_FIJO <> 0)))
            and (:TODAS <> 'N' or (:FECHA between coalesce(LIPR_FECINI, :FECHA) and coalesce(LIPR_FECFIN, :FECHA)
                and :HORA between coalesce(LIPR_HORAINI, :HORA) and coalesce(LIPR_HORAFIN, :HORA)
                and coalesce(LIPR_DIASEM, 0) in (0, extract(weekday from :FECHA) + 1)))
        order by LIPR_COD
        into CODLISTA, NOMLISTA, IVAINC
    do suspend;
end^

-- What one UNIDAD of an article is charged at; null is its own unit. Whoever charges, shows or prints the price of a list asks here.
-- CONSUMO null: the line keeps its consumption tax.
--   CANTIDAD  where prices follow the quantity, the lowest one that it reaches in any list of the branch counts, except for the list
--             of fixed prices. Without CANTIDAD it is that of LISTA
--   PUNTO     gives the branch of who has none. SUCURSAL, PUNTO null: those of who asks
--   TASA      of the document's currency: there prices have cents, while local money is rounded as the list says
--   VIGENTE   the day, for a point of sale that takes a list's discounts off
--   FACTOR    of UNIDAD, where the article no longer has it
create or alter procedure PRECIO_LINEA(CODIGO varchar(15), UNIDAD varchar(8), LISTA integer, CANTIDAD numeric(18,4) = null,
    PUNTO integer = null, TASA numeric(18,4) = 1, SUCURSAL integer = null, VIGENTE date = null, FACTOR numeric(18,4) = 1)
returns (PRECIO numeric(18,4), CONSUMO numeric(18,4))
as
declare CODE smallint;
declare DTO1 numeric(18,4);
declare DTO2 numeric(18,4);
declare UNITS numeric(18,4) = 1;
begin
    if (UNIDAD is not null) then
        select coalesce(nullif(FACCAN, 0), iif(FACCAN is null, :FACTOR, 1)), coalesce(nullif(FACPRE, 0), iif(FACCAN is null, :FACTOR, 1))
            from FACTORES_UNIDAD(:CODIGO, :UNIDAD) into UNITS, FACTOR;
    if (CANTIDAD is not null and SETTING('FACTURACION', 'DOCUMENTOS', 'TRAER PRECIO MINIMO SEGUN CANTIDAD') = 'SI'
        and (VIGENTE is not null or LISTA is distinct from nullif(cast(nullif(SETTING('FACTURACION', 'DOCUMENTOS',
            'LISTA DE PRECIOS FIJOS SIN TENER EN CUENTA LA CANTIDAD'), '') as integer), 0))) then
    begin
        CANTIDAD = CANTIDAD * UNITS;
        if (SUCURSAL is null) then
            select SUCU_ID, coalesce(:PUNTO, PTVT_ID) from USUARIO where USER_COD = current_user into SUCURSAL, PUNTO;
        if (coalesce(SUCURSAL, 0) = 0) then SUCURSAL = coalesce((select SUCU_ID from PUNTO_VENTA where PTVT_ID = :PUNTO), 0);
        select min(PRAR_FIJO), nullif(min(PRAR_CONSUMO), 0), min(PRAR_REDON), max(PRAR_DTO1), max(PRAR_DTO2)
            from PRECIOS_ARTICULO P join LISTA_PRECIOS L on L.LIPR_COD = P.LIPR_COD
            where ARTI_COD = :CODIGO and PRAR_FIJO <> 0 and PRAR_CANTMIN between 0.01 and :CANTIDAD
                and SUCU_ID in (0, :SUCURSAL) and (:VIGENTE is null or :VIGENTE between LIPR_FECINI and LIPR_FECFIN)
            into PRECIO, CONSUMO, CODE, DTO1, DTO2;
    end
    if (PRECIO is null) then
        select PRAR_FIJO, coalesce(nullif(PRAR_CONSUMO, 0), ARTI_CONSUMO, 0), PRAR_REDON, PRAR_DTO1, PRAR_DTO2
            from PRECIOS_ARTICULO P join ARTICULO A on A.ARTI_COD = P.ARTI_COD where P.ARTI_COD = :CODIGO and LIPR_COD = :LISTA
            into PRECIO, CONSUMO, CODE, DTO1, DTO2;
    if (VIGENTE is not null) then
        PRECIO = PROPORTION(PROPORTION(PRECIO, 100 - coalesce(DTO1, 0), 100, -4), 100 - coalesce(DTO2, 0), 100, -4);
    if (TASA <> 1) then
    begin
        CODE = -2;
        CONSUMO = PROPORTION(CONSUMO, 1, TASA, -4);
    end
    CODE = coalesce(CODE, 0);
    if (FACTOR = 1 and TASA = 1) then PRECIO = ROUND_TO(PRECIO, CODE);                 -- much quicker
    else if (CODE = 5) then PRECIO = PROPORTION(PRECIO, FACTOR * 2, TASA, 2) / 2;
    else PRECIO = PROPORTION(PRECIO, FACTOR, TASA, CODE);
    suspend;
end^

create or alter procedure SALDO_LOTE(CODIGO varchar(15), BODEGA varchar(2), LOTE varchar(15)) returns (SALDO numeric(18,4))
as
begin
    select coalesce(sum(EXME_CANT), 0) from EXISTENCIA_MES
        where ARTI_COD = :CODIGO and BODE_COD = :BODEGA and EXME_LOTE = :LOTE into SALDO;
    suspend;
end^

-- The lots that hold the quantity, the first to expire first; those that have expired come last.
create or alter procedure LISTA_LOTES(CODIGO varchar(15), BODEGA varchar(2), CANTIDAD numeric(18,4))
returns (LOTE varchar(15), SALDO numeric(18,4), VENCE date)
as
begin
    for select EXME_LOTE, CANT, LOTE_VENCE
        from (select EXME_LOTE, sum(EXME_CANT) CANT from EXISTENCIA_MES
              where ARTI_COD = :CODIGO and BODE_COD = :BODEGA and EXME_LOTE <> '' group by EXME_LOTE)
            left join LOTES on ARTI_COD = :CODIGO and LOTE_NRO = EXME_LOTE
        where CANT > 0 and CANT >= :CANTIDAD
        order by iif(LOTE_VENCE < current_date, 1, 0), LOTE_VENCE nulls last, EXME_LOTE
        into LOTE, SALDO, VENCE
    do suspend;
end^

-- In base units. Orders reserve what they still have to get, for as many days as they say, and of a kit what it is made of.
-- CUSTOMER_ORDER null: all of them.
create or alter function RESERVED_GOODS(ARTICLE varchar(15), WAREHOUSE varchar(2), ON_DAY date, CUSTOMER_ORDER integer) returns numeric(18,4)
as
declare RESERVED numeric(18,4);
declare WHOLE varchar(15);
declare UNITS numeric(18,4);
begin
    select coalesce(sum(D.UNITS), 0)
        from PROMISED_LINES D left join PEDIDOS P on P.PEDI_ID = D.PEDI_ID       -- its own lines first, not every order
        where PROMISED = :ARTICLE
            and D.BODE_COD = :WAREHOUSE and PEDI_ANULADO = 'N' and (:CUSTOMER_ORDER is null or D.PEDI_ID = :CUSTOMER_ORDER)
            and PEDI_VALIDEZ >= 0 and PEDI_FECHA + PEDI_VALIDEZ >= :ON_DAY
        into RESERVED;
    for select KIT, UNITS from KIT_PARTS where PART = :ARTICLE into WHOLE, UNITS
    do RESERVED = RESERVED + UNITS * RESERVED_GOODS(WHOLE, WAREHOUSE, ON_DAY, CUSTOMER_ORDER);
    return RESERVED;
end^

-- What was invoiced of an order's line, but is still here, because only delivery notes take goods along. An invoice of several lines or
-- orders delivers the first ones first.
create or alter function SOLD_AND_HERE(CUSTOMER_ORDER integer, ITEM integer) returns numeric(18,4)
as
begin
    if (IS_SET('FACTURAS', 'AFECTAR INVENTARIO CON LA FACTURA')) then return 0;
    return coalesce((select sum(maxvalue(0, minvalue(BASE_UNITS(COFA_CANTCR, COFA_FACTOR),
            (select sum(maxvalue(0, BASE_UNITS(STILL_HELD(31, FACT_ID, FADE_ITEM, 32, FADE_CANT, FADE_FACTOR, coalesce(FADE_REMISIONADO, 0),
                    coalesce(FADE_DEVUELTO, 0)), FADE_FACTOR)))
                from FACTURAS_DETALLE F where FACT_ID = COFA_IDDES and F.ARTI_COD = C.ARTI_COD)
            - (select coalesce(sum(BASE_UNITS(COFA_CANTCR, COFA_FACTOR)), 0) from CONSOLIDADO_FALTANTES L
                where L.COFA_ID = C.COFA_ID and L.ARTI_COD = C.ARTI_COD and L.COFA_ITEM > C.COFA_ITEM))))
        from CONSOLIDADO_FALTANTES C where COFA_TIPOORI = 34 and COFA_IDORI = :CUSTOMER_ORDER and COFA_ITEMORI = :ITEM and COFA_TIPODES = 31
            and COFA_CANTCR <> 0 and not exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = COFA_IDDES)), 0);
end^

-- In that unit. No row: the article has never been in the warehouse.
create or alter procedure EXISTENCIAS_UNIDAD_BOD(CODIGO varchar(15), FECHA date, UNIDAD varchar(8), BODEGA_PEDIDA varchar(2))
returns (BODEGA varchar(2), EXISTENCIA numeric(18,4), RESERVADO numeric(18,4), ORDENADO numeric(18,4), STAND varchar(15))
as
declare FACTOR double precision = 1;
begin
    EXISTENCIA = STOCK_AT(CODIGO, BODEGA_PEDIDA, FECHA);
    if (EXISTENCIA is null) then exit;
    RESERVADO = RESERVED_GOODS(CODIGO, BODEGA_PEDIDA, FECHA, null);
    select STAND_COD from STANDS where ARTI_COD = :CODIGO and STAND_BODEGA = :BODEGA_PEDIDA into STAND;
    select FACTOR from FACTOR_UNIDAD_CANT(:CODIGO, :UNIDAD) into FACTOR;
    BODEGA = BODEGA_PEDIDA;
    EXISTENCIA = EXISTENCIA / FACTOR;
    RESERVADO = RESERVADO / FACTOR;
    ORDENADO = 0;                                         -- purchase orders keep their lines in the purchasing module
    suspend;
end^

create or alter procedure EXISTENCIAS_UNIDAD(CODIGO varchar(15), FECHA date, UNIDAD varchar(8))
returns (BODEGA varchar(2), EXISTENCIA numeric(18,4), RESERVADO numeric(18,4), ORDENADO numeric(18,4), STAND varchar(15))
as
begin
    for select E.BODEGA, E.EXISTENCIA, E.RESERVADO, E.ORDENADO, E.STAND
        from BODEGA B left join EXISTENCIAS_UNIDAD_BOD(:CODIGO, :FECHA, :UNIDAD, B.BODE_COD) E on true
        where E.BODEGA is not null order by 1
        into BODEGA, EXISTENCIA, RESERVADO, ORDENADO, STAND
    do suspend;
end^

-- The warehouse to sell from: the given one, unless it lacks the quantity and another of the branch has it, first of its own agency.
create or alter procedure BODEGA_FACTURACION(CODIGO varchar(15), FECHA date, SUCURSAL integer, BODEGA varchar(2), CANTIDAD numeric(18,4))
returns (BODEGA_SUGERIDA varchar(2))
as
begin
    BODEGA_SUGERIDA = BODEGA;
    select first 1 BODE_COD from BODEGA B left join EXISTENCIAS_UNIDAD_BOD(:CODIGO, :FECHA, '', B.BODE_COD) E on true
        where EXISTENCIA >= :CANTIDAD
            and (BODE_COD = :BODEGA or (BODE_FACTURA = 'S' and (:SUCURSAL = 0 or SUCU_ID in (0, :SUCURSAL))))
        order by iif(BODE_COD = :BODEGA, 0, 1), iif(SUCU_ID = (select SUCU_ID from BODEGA where BODE_COD = :BODEGA), 0, 1), BODE_COD
        into BODEGA_SUGERIDA;
    suspend;
end^

create or alter procedure MINIMO_ARTICULO(CODIGO varchar(15), FECHA date, BODEGA varchar(2)) returns (MINIMO numeric(18,4))
as
begin
    MINIMO = coalesce((select ARTI_MIN from ARTICULO where ARTI_COD = :CODIGO), 0);
    suspend;
end^

-- By how much the warehouse would hold more than the maximum; 0 without one.
create or alter procedure MAXIMO_ARTICULO(CODIGO varchar(15), FECHA date, BODEGA varchar(2), CANTIDAD numeric(18,4))
returns (EXCESO numeric(18,4))
as
declare MAXIMO numeric(18,4);
declare HAY numeric(18,4) = 0;
begin
    EXCESO = 0;
    select ARTI_MAX from ARTICULO where ARTI_COD = :CODIGO into MAXIMO;
    select EXISTENCIA from EXISTENCIAS_UNIDAD_BOD(:CODIGO, :FECHA, '', :BODEGA) into HAY;
    if (MAXIMO > 0) then EXCESO = maxvalue(0, HAY + CANTIDAD - MAXIMO);
    suspend;
end^

-- Of the last purchase, entry or production up to the date.
create or alter procedure ULTIMO_COSTO(CODIGO varchar(15), FECHA date, UNIDAD varchar(8)) returns (UCOSTO numeric(18,4))
as
declare FACTOR double precision = 1;
declare DESDE date;
declare HASTA date;
begin
    select sum(UNITS * U.UCOSTO) from KIT_PARTS left join ULTIMO_COSTO(PART, :FECHA, '') U on true where KIT = :CODIGO into UCOSTO;
    -- the last day on which goods came in, then the rest of its month
    for select iif(PARTE = 1, minvalue(COME_FECHA, :FECHA), COME_MES), minvalue(COME_FECHA, :FECHA)
        from COSTO_MES cross join (select 1 PARTE from RDB$DATABASE union all select 2 from RDB$DATABASE)
        where ARTI_COD = :CODIGO and COME_MES <= :FECHA and :UCOSTO is null order by COME_MES desc, PARTE into DESDE, HASTA
    do begin
        select first 1 MVAR_COSTO from MOVIMIENTO_ARTICULO
            where ARTI_COD = :CODIGO and MVAR_FECHA between :DESDE and :HASTA and MVAR_CANT > 0 and MVAR_COSTO > 0
                and MVAR_ANULADO = 'N' and MVAR_TIPODOC in (11, 15, 20, 21, 22, 133)
            order by MVAR_FECHA desc, MVAR_CONS desc
            into UCOSTO;
        if (UCOSTO is not null) then break;
    end
    if (UCOSTO is null) then exit;
    select FACTOR from FACTOR_UNIDAD_CANT(:CODIGO, :UNIDAD) into FACTOR;
    UCOSTO = UCOSTO * FACTOR;
    suspend;
end^

create or alter procedure COSTO_PROMEDIO_UNIDAD(CODIGO varchar(15), FECHA date, UNIDAD varchar(8)) returns (COSTO numeric(18,4))
as
declare FACTOR double precision = 1;
begin
    select FACTOR from FACTOR_UNIDAD_CANT(:CODIGO, :UNIDAD) into FACTOR;
    COSTO = AVERAGE_COST(CODIGO, FECHA) * FACTOR;
    suspend;
end^

-- The price of a kit, divided among the VAT rates of its components by what they sell for, or have cost. T0 to T4 stand for the
-- rates of the articles .t0 to .t4; the largest part takes what rounding leaves.
create or alter procedure TARIFAS_ENSAMBLE(CODIGO varchar(15), PRECIO numeric(18,4), FECHA date)
returns (T0 numeric(18,4), T1 numeric(18,4), T2 numeric(18,4), T3 numeric(18,4), T4 numeric(18,4), TC numeric(18,4))
as
declare TARIFA smallint;
declare PUESTO integer;
declare PROPORCION double precision;
declare PARTE numeric(18,4);
declare RESTO numeric(18,4);
begin
    T0 = 0; T1 = 0; T2 = 0; T3 = 0; T4 = 0; TC = 0;
    RESTO = PRECIO;
    for select TARIFA, VALOR / sum(VALOR) over (), row_number() over (order by VALOR desc)
        from (select coalesce(right(T.ARTI_COD, 1), 0) TARIFA, sum(cast(ARPR_CANT as double precision) * coalesce(FACTOR, 1) * coalesce(
                    (select nullif(PRECIO, 0) from PRECIO_LINEA(A.ARTI_COD, null,
                        (select min(LIPR_COD) from LISTA_PRECIOS where LIPR_PREDET = 'S'))),
                    (select nullif(COSTO, 0) from COSTO_PROMEDIO_UNIDAD(A.ARTI_COD, :FECHA, A.ARTI_UNIDAD)), 1)) VALOR
              from ARTICULOS_PRODUCTO C join ARTICULO A on A.ARTI_COD = ARPR_COMP
                  left join FACTOR_UNIDAD_CANT(ARPR_COMP, ARPR_UNIDAD) on true
                  left join ARTICULO T on T.ARTI_COD in ('.t0', '.t1', '.t2', '.t3', '.t4') and T.TAIV_COD = A.TAIV_COD
              where C.ARTI_COD = :CODIGO group by 1)
        order by 3 desc
        into TARIFA, PROPORCION, PUESTO
    do begin
        PARTE = iif(PUESTO = 1, RESTO, cast(PRECIO * PROPORCION as numeric(18,2)));
        RESTO = RESTO - PARTE;
        T0 = iif(TARIFA = 0, PARTE, T0);
        T1 = iif(TARIFA = 1, PARTE, T1);
        T2 = iif(TARIFA = 2, PARTE, T2);
        T3 = iif(TARIFA = 3, PARTE, T3);
        T4 = iif(TARIFA = 4, PARTE, T4);
    end
    suspend;
end^

-- Also within the kits that it is made of.
create or alter function CONTAINS_ARTICLE(WHOLE varchar(15), PART varchar(15)) returns boolean
as
begin
    return WHOLE = PART or exists(
        with recursive PARTS (CODE, TRAIL) as (
            select ARPR_COMP, cast('|' || ARPR_COMP || '|' as varchar(4000)) from ARTICULOS_PRODUCTO where ARTI_COD = :WHOLE
            union all
            select P.ARPR_COMP, TRAIL || P.ARPR_COMP || '|' from PARTS join ARTICULOS_PRODUCTO P on P.ARTI_COD = CODE
            where position('|' || P.ARPR_COMP || '|', TRAIL) = 0
        )
        select * from PARTS where CODE = :PART);
end^

-- ---- no area asks for these yet

create or alter procedure FACTOR_UNIDAD_PRE(CODIGO varchar(15), UNIDAD varchar(8)) returns (FACTOR numeric(18,4))
as
begin
    for select FACPRE from FACTORES_UNIDAD(:CODIGO, :UNIDAD) where FACPRE <> 0 into FACTOR do suspend;
end^

-- When no lot holds the quantity: the one that holds most.
create or alter procedure FECHAS_ANTERIORES_LOTE(CODIGO varchar(15), BODEGA varchar(2))
returns (LOTE varchar(15), SALDO numeric(18,4))
as
begin
    select first 1 LOTE, SALDO from LISTA_LOTES(:CODIGO, :BODEGA, 0) where VENCE is null or VENCE >= current_date
        order by SALDO desc, VENCE into LOTE, SALDO;
    if (LOTE is not null) then suspend;
end^

create or alter procedure SELECCIONE_LOTE(CODIGO varchar(15), BODEGA varchar(2), CANTIDAD numeric(18,4)) returns (LOTE varchar(15))
as
begin
    select first 1 LOTE from LISTA_LOTES(:CODIGO, :BODEGA, :CANTIDAD) where VENCE is null or VENCE >= current_date into LOTE;
    suspend;
end^

set term ; ^
