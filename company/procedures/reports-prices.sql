-- Price lists, and what stock is worth by them. See reports.sql for what they ask.

set term ^ ;

-- The lists between these that count on that day; null: on any. NUMERO is their place.
create or alter procedure CHOSEN_LISTS(LIPR_DESDE integer, LIPR_HASTA integer, FECHA date)
returns (NUMERO integer, COD integer, NOM varchar(30))
as
begin
    for select row_number() over (order by LIPR_COD), LIPR_COD, LIPR_NOM from LISTA_PRECIOS
        where LIPR_COD between coalesce(:LIPR_DESDE, 0) and coalesce(:LIPR_HASTA, 2147483647)
            and (:FECHA is null or :FECHA between coalesce(LIPR_FECINI, :FECHA) and coalesce(LIPR_FECFIN, :FECHA)) order by 2
        into NUMERO, COD, NOM
    do suspend;
end^

-- What one of an article costs by a list: BARE without taxes, CHARGED with all of them, as an invoice charges it. UNIT null: the main one. The rest are LINE_RULES.
create or alter procedure LISTED_PRICE(ARTICLE varchar(15), LIST integer, UNIT varchar(8) = null, totals smallint = null, everyItem boolean = null,
    consumptionInPrice boolean = null, nationalTax boolean = null)
returns (BARE numeric(18,4), CHARGED numeric(18,4), RATE numeric(18,4), VAT numeric(18,4), CONS numeric(18,4))
as
declare PRICE numeric(18,4);
declare FACTOR numeric(18,4) = 1;
declare INCLUDED boolean;
declare CONSUMED numeric(18,4);
begin
    select PRECIO, CONSUMO from PRECIO_LINEA(:ARTICLE, :UNIT, :LIST) into PRICE, CONSUMED;
    if (UNIT is not null) then FACTOR = coalesce((select FACTOR from FACTOR_UNIDAD_CANT(:ARTICLE, :UNIT)), 1);
    INCLUDED = coalesce((select LIPR_MODIF = 'S' from LISTA_PRECIOS where LIPR_COD = :LIST), false);
    RATE = (select TAIV_PORC from ARTICULO A join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD where ARTI_COD = :ARTICLE);
    select L.VAT, CONSUMPTION, TOTAL, TOTAL - L.VAT - CONSUMPTION - INALC
        from WHOLE_LINE(:ARTICLE, 1, :FACTOR, :PRICE, 0, :LIST, null, null, :INCLUDED, 'N', :totals, :everyItem, :consumptionInPrice, :nationalTax,
            :CONSUMED) L
        into VAT, CONS, CHARGED, BARE;
    suspend;
end^

create or alter procedure FORGET_LISTED_PRICES
as
begin
    delete from LISTED_BEFORE;
end^

-- The same for who lists thousands of articles: many are alike in all that PRECIO_LINEA and LINE_AT_PRICE go by. FORGET_LISTED_PRICES comes first,
-- for a setting may have changed.
create or alter procedure LISTED_PRICE_AGAIN(ARTICLE varchar(15), LIST integer, totals smallint, everyItem boolean, consumptionInPrice boolean,
    nationalTax boolean)
returns (BARE numeric(18,4), CHARGED numeric(18,4), RATE numeric(18,4), VAT numeric(18,4), CONS numeric(18,4))
as
declare PRICE numeric(18,4);
declare ROUNDED smallint;
declare CONSUMED numeric(18,4);
declare INALC numeric(18,4);
declare TAXED_AS integer;
begin
    select PRAR_FIJO, coalesce(PRAR_REDON, 0), coalesce(nullif(PRAR_CONSUMO, 0), ARTI_CONSUMO, 0), coalesce(ARTI_INALC, 0),
            iif(exists(select * from ARTICULOS_PRODUCTO K where K.ARTI_COD = A.ARTI_COD), null, TAIV_COD)              -- a kit goes by its parts
        from ARTICULO A join PRECIOS_ARTICULO P on P.ARTI_COD = A.ARTI_COD and LIPR_COD = :LIST where A.ARTI_COD = :ARTICLE
        into PRICE, ROUNDED, CONSUMED, INALC, TAXED_AS;
    select BARE, CHARGED, RATE, VAT, CONS from LISTED_BEFORE where PRICE = :PRICE and LIPR_COD = :LIST and TAIV_COD = :TAXED_AS
            and ROUNDED = :ROUNDED and CONSUMED = :CONSUMED and INALC = :INALC into BARE, CHARGED, RATE, VAT, CONS;
    if (row_count = 0) then
    begin
        execute procedure LISTED_PRICE(ARTICLE, LIST, null, totals, everyItem, consumptionInPrice, nationalTax) returning_values BARE, CHARGED, RATE, VAT, CONS;
        if (PRICE is not null and TAXED_AS is not null) then
            insert into LISTED_BEFORE (PRICE, LIPR_COD, TAIV_COD, ROUNDED, CONSUMED, INALC, BARE, CHARGED, RATE, VAT, CONS)
            values (:PRICE, :LIST, :TAXED_AS, :ROUNDED, :CONSUMED, :INALC, :BARE, :CHARGED, :RATE, :VAT, :CONS);
    end
    suspend;
end^

-- A row for each article and list that has a price for it. TRES S: for each article that one of the first three lists has, with its prices in
-- all of them. IMPUESTOS S: PRECIO holds all taxes. SOLO_HOY S: what changed today. CON_EXIST S: what is in stock there; '0' is every warehouse.
create or alter procedure REP_LISTA_PRECIOS(ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4),
    CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), CLASE char(1), ORDEN char(1), LISTA_ART integer, LIPR_DESDE integer, LIPR_HASTA integer,
    FECHA date, TRES char(1), IMPUESTOS char(1), SOLO_HOY char(1), CON_EXIST char(1), BODE_COD varchar(2))
returns (CODIGO varchar(15), NOMBRE varchar(60), DESCORTA varchar(30), UNIDAD varchar(8), CODFAMI varchar(2), NOMFAMI varchar(60),
    CODGRUPO varchar(3), NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30), CODSUBM varchar(4),
    NOMSUBM varchar(60), NOMLISTA varchar(30), NOMPRECIO varchar(60), PRECIO numeric(18,2), MARGEN numeric(18,2), IVA numeric(18,2),
    CONSUMO numeric(18,2), TOTAL numeric(18,2), PRECIO2 numeric(18,2), PRECIO3 numeric(18,2), IVAMONTO numeric(18,2), PESO numeric(18,4),
    ANCHO numeric(18,4), ALTO numeric(18,4), LARGO numeric(18,4), FOTO blob sub_type binary, OBS blob sub_type text, CANTMIN numeric(18,4),
    REFERENCIA varchar(60), UNIDAD2 varchar(8), FACTOR2 numeric(18,4), UNIDAD3 varchar(8), FACTOR3 numeric(18,4), UNIDAD4 varchar(8),
    FACTOR4 numeric(18,4), CANT numeric(18,4), DTO1 numeric(18,4), DTO2 numeric(18,4), COMI numeric(18,4), COMIC numeric(18,4), FECPRE date)
as
declare FIRST_LIST integer;
declare SECOND_LIST integer;
declare THIRD_LIST integer;
declare LIST integer;
declare SEEN varchar(15);                                 -- what doesn't depend on the list is asked once
declare BARE numeric(18,4);
declare USUAL char(1);
declare totals smallint;
declare everyItem boolean;
declare consumptionInPrice boolean;
declare nationalTax boolean;
begin
    select USUAL from PRICING into USUAL;
    select totals, everyItem, consumptionInPrice, nationalTax from LINE_RULES(31) into totals, everyItem, consumptionInPrice, nationalTax;
    if (TRES = 'S') then
        select min(iif(NUMERO = 1, COD, null)), min(iif(NUMERO = 2, COD, null)), min(iif(NUMERO = 3, COD, null))
            from CHOSEN_LISTS(:LIPR_DESDE, :LIPR_HASTA, :FECHA) into FIRST_LIST, SECOND_LIST, THIRD_LIST;
    execute procedure FORGET_LISTED_PRICES;
    for select A.ARTI_COD, COD, NOM, PRAR_NOMBRE, iif(:USUAL = 'U', PRAR_UTIL, PRAR_MARGEN), PRAR_CANTMIN, PRAR_DTO1, PRAR_DTO2, PRAR_COMI, PRAR_COMIC,
            ARTI_PESO, ARTI_ANCHO, ARTI_ALTO, ARTI_LARGO, ARTI_FOTO, ARTI_OBS
        from ARTICULO A
        join CHOSEN_LISTS(:LIPR_DESDE, :LIPR_HASTA, :FECHA) L on :TRES <> 'S' or COD = :FIRST_LIST
        join PRECIOS_ARTICULO P on P.ARTI_COD = A.ARTI_COD and (P.LIPR_COD = COD and (PRAR_FIJO <> 0 or :TRES = 'S')
            or P.LIPR_COD in (:SECOND_LIST, :THIRD_LIST) and not exists(select * from PRECIOS_ARTICULO T
                where T.ARTI_COD = A.ARTI_COD and T.LIPR_COD in (COD, :SECOND_LIST) and T.LIPR_COD < P.LIPR_COD))
        where ESAR_COD <> 'I' and A.ARTI_COD between coalesce(:ARTI_DESDE, '') and coalesce(nullif(:ARTI_HASTA, ''), 'ÿÿÿ')
            and OF_CLASS(A.ARTI_COD, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA, :CLAS2_DESDE, :CLAS2_HASTA)
            and (coalesce(:LISTA_ART, 0) = 0 or exists(select * from LISTA_ARTICULOS_DET D where LIAR_ID = :LISTA_ART and D.ARTI_COD = A.ARTI_COD))
            and (:SOLO_HOY <> 'S' or exists(select * from CAMBIA_PRECIOS C
                where C.ARTI_COD = A.ARTI_COD and C.LIPR_COD in (COD, :SECOND_LIST, :THIRD_LIST) and CAPR_FECHA = current_date))
        order by A.ARTI_COD
        into CODIGO, LIST, NOMLISTA, NOMPRECIO, MARGEN, CANTMIN, DTO1, DTO2, COMI, COMIC, PESO, ANCHO, ALTO, LARGO, FOTO, OBS
    do begin
        if (CODIGO is distinct from SEEN) then
        begin
            SEEN = CODIGO;
            CANT = coalesce(STOCK_AT(CODIGO, nullif(BODE_COD, '0'), current_date), 0);
            select DESCRIPCION, DESCORTA, UNIDAD, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM,
                    (select min(COBA_COD || '') from BARRAS_ARTICULO where ARTI_COD = :CODIGO)
                from REPORTED_ARTICLES where ARTICULO = :CODIGO
                into NOMBRE, DESCORTA, UNIDAD, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, REFERENCIA;
            select max(iif(N = 1, UNAR_UNIDAD, null)), max(iif(N = 1, UNAR_FACCAN, null)), max(iif(N = 2, UNAR_UNIDAD, null)),
                max(iif(N = 2, UNAR_FACCAN, null)), max(iif(N = 3, UNAR_UNIDAD, null)), max(iif(N = 3, UNAR_FACCAN, null))
                from (select UNAR_UNIDAD, UNAR_FACCAN, row_number() over (order by UNAR_FACCAN) N from UNIDAD_ARTICULO
                    where ARTI_COD = :CODIGO and UNAR_FACCAN > 1 and UNAR_ACTIVA = 'S')
                into UNIDAD2, FACTOR2, UNIDAD3, FACTOR3, UNIDAD4, FACTOR4;
        end
        if (CON_EXIST = 'S' and CANT <= 0) then continue;
        FECPRE = (select max(CAPR_FECHA) from CAMBIA_PRECIOS where ARTI_COD = :CODIGO and LIPR_COD = :LIST);
        execute procedure LISTED_PRICE_AGAIN(CODIGO, LIST, totals, everyItem, consumptionInPrice, nationalTax)
            returning_values BARE, TOTAL, IVA, IVAMONTO, CONSUMO;
        PRECIO = iif(IMPUESTOS = 'S', TOTAL, BARE);
        IVAMONTO = TOTAL - BARE - CONSUMO;
        if (SECOND_LIST is not null) then
            select iif(:IMPUESTOS = 'S', CHARGED, BARE)
                from LISTED_PRICE_AGAIN(:CODIGO, :SECOND_LIST, :totals, :everyItem, :consumptionInPrice, :nationalTax) into PRECIO2;
        if (THIRD_LIST is not null) then
            select iif(:IMPUESTOS = 'S', CHARGED, BARE)
                from LISTED_PRICE_AGAIN(:CODIGO, :THIRD_LIST, :totals, :everyItem, :consumptionInPrice, :nationalTax) into PRECIO3;
        suspend;
    end
end^

-- What was in stock before that day, in each warehouse or in all of these together (CONSOLIDA S), by one list. TODAS S: also when the list no
-- longer counts. IMPUESTOS S: PRECIO holds all taxes. What has a price and was never in stock has a row, too.
create or alter procedure REP_EXISTENCIAS_PRECIOS(ARTI_DESDE varchar(20), ARTI_HASTA varchar(20), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4),
    CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), CLASE char(1), ORDEN char(1), LIPR_COD integer, FECHA date, BODE_DESDE varchar(2),
    BODE_HASTA varchar(2), TODAS char(1), IMPUESTOS char(1), CONSOLIDA char(1), SUCU_ID integer)
returns (CODIGO varchar(15), NOMBRE varchar(60), UNIDAD varchar(8), CODFAMI varchar(2), NOMFAMI varchar(60), CODGRUPO varchar(3),
    NOMGRUPO varchar(60), CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(30), CODSUBM varchar(4), NOMSUBM varchar(60),
    NOMLISTA varchar(30), PRECIO numeric(18,2), MARGEN numeric(18,2), IVA numeric(18,2), CODBOD varchar(2), NOMBOD varchar(60), CANT numeric(18,4),
    COSTOTOT numeric(18,2))
as
declare MONTH_END date;
declare USUAL char(1);
declare PRICED varchar(15);                               -- once for all of an article's warehouses, whose rows come together
declare COST numeric(18,4);
declare totals smallint;
declare everyItem boolean;
declare consumptionInPrice boolean;
declare nationalTax boolean;
begin
    select USUAL from PRICING into USUAL;
    select totals, everyItem, consumptionInPrice, nationalTax from LINE_RULES(31) into totals, everyItem, consumptionInPrice, nationalTax;
    execute procedure FORGET_LISTED_PRICES;
    MONTH_END = MONTH_OF(MONTH_OF(FECHA - 1) + 31);
    for select S.ARTI_COD, DESCRIPCION, UNIDAD, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, LIPR_NOM,
            iif(:USUAL = 'U', PRAR_UTIL, PRAR_MARGEN), STORE, BODE_NOM, HELD
        from (select ARTI_COD, iif(:CONSOLIDA = 'S', null, BODE_COD) STORE, sum(CANT) HELD
            from (select ARTI_COD, BODE_COD, EXME_CANT CANT from EXISTENCIA_MES where EXME_MES < :FECHA union all
                select ARTI_COD, BODE_COD, -MVAR_CANT from MOVIMIENTO_ARTICULO
                    where MVAR_FECHA + 0 >= :FECHA and MVAR_FECHA + 0 < :MONTH_END and MVAR_ANULADO = 'N' union all
                select P.ARTI_COD, null, 0 from PRECIOS_ARTICULO P join ARTICULO A on A.ARTI_COD = P.ARTI_COD
                    where P.LIPR_COD = :LIPR_COD and ARTI_EXIST <> 'N' and ESAR_COD <> 'I'
                        and not exists(select * from EXISTENCIA_MES E where E.ARTI_COD = P.ARTI_COD)) Q
            where ARTI_COD between coalesce(:ARTI_DESDE, '') and coalesce(nullif(:ARTI_HASTA, ''), 'ÿÿÿ')
                and coalesce(BODE_COD, :BODE_DESDE, '') between coalesce(:BODE_DESDE, '') and coalesce(nullif(:BODE_HASTA, ''), 'ÿÿÿ')
                and (coalesce(:SUCU_ID, 0) = 0 or BODE_COD is null or exists(select * from BODEGA W where W.BODE_COD = Q.BODE_COD and coalesce(W.SUCU_ID, 0) in (0, :SUCU_ID)))
            group by 1, 2) S
        join LISTA_PRECIOS L on L.LIPR_COD = :LIPR_COD
            and (:TODAS = 'S' or :FECHA - 1 between coalesce(LIPR_FECINI, :FECHA - 1) and coalesce(LIPR_FECFIN, :FECHA - 1))
        left join PRECIOS_ARTICULO P on P.ARTI_COD = S.ARTI_COD and P.LIPR_COD = L.LIPR_COD
        left join REPORTED_ARTICLES R on ARTICULO = S.ARTI_COD
        left join BODEGA B on B.BODE_COD = STORE
        where OF_CLASS(S.ARTI_COD, :CLASE, :CLAS1_DESDE, :CLAS1_HASTA, :CLAS2_DESDE, :CLAS2_HASTA)
        into CODIGO, NOMBRE, UNIDAD, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM, NOMLISTA, MARGEN,
            CODBOD, NOMBOD, CANT
    do begin
        if (CODIGO is distinct from PRICED) then
        begin
            PRICED = CODIGO;
            COST = AVERAGE_COST(CODIGO, FECHA - 1);
            select iif(:IMPUESTOS = 'S', CHARGED, BARE), RATE
                from LISTED_PRICE_AGAIN(:CODIGO, :LIPR_COD, :totals, :everyItem, :consumptionInPrice, :nationalTax) into PRECIO, IVA;
        end
        COSTOTOT = CANT * COST;
        suspend;
    end
end^

set term ; ^
