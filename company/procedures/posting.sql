-- How a document becomes entries (CONTABILIZACION), and entries a voucher (COMPROBANTE_ENCABEZADO), in two books.
--
-- A new kind of document needs one procedure, AMOUNTS_<name>(ID, NIIF). It answers the document's type, prefix, number, date and note,
-- nothing when there is no such document, and inserts its amounts in that book into POSTING_AMOUNTS, debits above zero and credits below.
-- triggers/posting.sql makes CONTABIL_<name> and CONTABIL_<name>_NIIF of it.
--   KIND    VENTAS, IVA, CONSUMO, DTO, EXTRA, ADIC, DTOIVA, RTFTE, RTIVA, RTICA, RTCREE, CARTERA, PAGO, INVEN, COSTO; BONO is what a
--           voucher paid that nobody had bought, NOTA what delivery notes have charged already
--   SOURCE  where its account is found; without one the sales interface decides:
--           A of the ARTICLE, C of the third party NIT, P of the one who stands for the point of sale POINT, J of the cash BOX,
--           F of the payment FORM, K ACCOUNT itself. With J and F only what was paid goes there, the rest is the customer's
--   OF_TYPE and OF_ID name the sale that a payment or return belongs to: what that has posted leaves its account there (vouchers.sql)
-- What a sale charges comes by article; what else stands at the foot comes whole, and is spread over the articles where it must.

create or alter view ARTICLE_ACCOUNTS (NIIF, ARTI_COD, VENTAS, IVA, CONSUMO, RTFTE, RTICA, RTCREE, INVEN, COSTO, DEVUELTO, IVADEV) as
select 'N', ARTI_COD, COAR_CTAVNT, COAR_CTAIVAV, COAR_CTACONS, COAR_CTARTFTEV, COAR_CTARTICAV, null, COAR_CTAINV, COAR_CTACOS,
    coalesce(nullif(COAR_CTADEV, ''), COAR_CTAVNT), coalesce(nullif(COAR_CTAIVADV, ''), COAR_CTAIVAV) from CONTABIL_ARTICULO
union all
select 'S', ARTI_COD, COAR_CTAVNT, COAR_CTAIVAV, COAR_CTACONS, COAR_CTARTFTEV, COAR_CTARTICAV, COAR_CTARTCREE, COAR_CTAINV, COAR_CTACOS,
    coalesce(nullif(COAR_CTADEV, ''), COAR_CTAVNT), coalesce(nullif(COAR_CTAIVADV, ''), COAR_CTAIVAV) from CONTABIL_ARTICULO_NIIF;

-- A customer without accounts of his own takes those of his district.
create or alter view CUSTOMER_ACCOUNTS (NIIF, TERC_NIT, VENTAS, CARTERA, RTFTE, RTIVA, RTICA, RTCREE, ANTICIPO) as
select 'N', T.TERC_NIT, coalesce(nullif(TERC_CTAVENTA, ''), ZONA_CTAVENTAS), coalesce(nullif(TERC_CTACLIENTE, ''), ZONA_CTACLIENTE),
    coalesce(nullif(TERC_CTARTFTE, ''), ZONA_CTARTFTE), coalesce(nullif(TERC_CTARTIVA, ''), ZONA_CTARIVA),
    coalesce(nullif(TERC_CTARTICA, ''), ZONA_CTARICA), TERC_CTARCREE, coalesce(nullif(ZONA_CTAANTI, ''), nullif(TERC_CTACLIENTE, ''), ZONA_CTACLIENTE)
    from TERCEROS T left join CLIENTES C on C.TERC_NIT = T.TERC_NIT left join ZONAS Z on Z.ZONA_ID = C.ZONA_ID
union all
select 'S', T.TERC_NIT, coalesce(nullif(TERC_CTAVTANIIF, ''), ZONA_CTAVTANIIF), coalesce(nullif(TERC_CTACLIENIIF, ''), ZONA_CTACLIENIIF),
    coalesce(nullif(TERC_CTARFTENIIF, ''), ZONA_CTARFTENIIF), coalesce(nullif(TERC_CTARIVANIIF, ''), ZONA_CTARIVANIIF),
    coalesce(nullif(TERC_CTARICANIIF, ''), ZONA_CTARICANIIF), TERC_CTARCREENIIF, ZONA_CTAANTINIIF
    from TERCEROS T left join CLIENTES C on C.TERC_NIT = T.TERC_NIT left join ZONAS Z on Z.ZONA_ID = C.ZONA_ID;

create or alter view INTERFACE_SOURCES (NIIF, INVE_ID, KIND, SOURCE, ACCOUNT) as
with I as (
    select 'N' NIIF, INVE_ID, INVE_VENTAS, INVE_IVA, INVE_CONSUMO, INVE_RTFTE, INVE_RTIVA, INVE_RTICA, INVE_RTCREE, INVE_CARTERA,
        INVE_INVEN, INVE_COSTO, INVE_CTAVENTAS, INVE_CTAIVA, INVE_CTACONSUMO, INVE_CTARTFTE, INVE_CTARTIVA, INVE_CTARTICA,
        INVE_CTARTCREE, INVE_CTACARTERA, INVE_CTAINVEN, INVE_CTACOSTOS, INVE_CTADTO, INVE_CTAEXTRA, INVE_CTADTOIVA, INVE_CTAADIC
        from INTERFAZ_VENTAS
    union all
    select 'S', INVE_ID, INVE_VENTAS, INVE_IVA, INVE_CONSUMO, INVE_RTFTE, INVE_RTIVA, INVE_RTICA, INVE_RTCREE, INVE_CARTERA,
        INVE_INVEN, INVE_COSTO, INVE_CTAVENTAS, INVE_CTAIVA, INVE_CTACONSUMO, INVE_CTARTFTE, INVE_CTARTIVA, INVE_CTARTICA,
        INVE_CTARTCREE, INVE_CTACARTERA, INVE_CTAINVEN, INVE_CTACOSTOS, INVE_CTADTO, INVE_CTAEXTRA, INVE_CTADTOIVA, INVE_CTAADIC
        from INTERFAZ_VENTAS_NIIF
)
select NIIF, INVE_ID, 'VENTAS', INVE_VENTAS, INVE_CTAVENTAS from I union all
select NIIF, INVE_ID, 'IVA', INVE_IVA, INVE_CTAIVA from I union all
select NIIF, INVE_ID, 'CONSUMO', INVE_CONSUMO, INVE_CTACONSUMO from I union all
select NIIF, INVE_ID, 'RTFTE', INVE_RTFTE, INVE_CTARTFTE from I union all
select NIIF, INVE_ID, 'RTIVA', INVE_RTIVA, INVE_CTARTIVA from I union all
select NIIF, INVE_ID, 'RTICA', INVE_RTICA, INVE_CTARTICA from I union all
select NIIF, INVE_ID, 'RTCREE', INVE_RTCREE, INVE_CTARTCREE from I union all
select NIIF, INVE_ID, 'CARTERA', INVE_CARTERA, INVE_CTACARTERA from I union all
select NIIF, INVE_ID, 'INVEN', INVE_INVEN, INVE_CTAINVEN from I union all
select NIIF, INVE_ID, 'COSTO', INVE_COSTO, INVE_CTACOSTOS from I union all
select NIIF, INVE_ID, 'DTO', iif(INVE_CTADTO > '', 'K', 'N'), INVE_CTADTO from I union all
select NIIF, INVE_ID, 'EXTRA', iif(INVE_CTAEXTRA > '', 'K', 'N'), INVE_CTAEXTRA from I union all
select NIIF, INVE_ID, 'DTOIVA', iif(INVE_CTADTOIVA > '', 'K', 'N'), INVE_CTADTOIVA from I union all
select NIIF, INVE_ID, 'ADIC', iif(INVE_CTAADIC > '', 'K', 'N'), INVE_CTAADIC from I;

set term ^ ;

-- An interface without a NIIF part, or whose part names no account, leaves that book to the equivalents of the local entries.
create or alter function INTERFACE_WRITES(INTERFAZ integer, NIIF char(1)) returns boolean
as
begin
    return NIIF = 'N' or exists(select * from INTERFACE_SOURCES where INVE_ID = :INTERFAZ and NIIF = 'S' and SOURCE <> 'N');
end^

-- ---- accounts and cost centres

create or alter function NIIF_ACCOUNT(ACCOUNT varchar(20)) returns varchar(20)
as
begin
    return (select CUEN_EQNIIF from CUENTAS where CUEN_COD = :ACCOUNT);
end^

-- Vouchers don't, nor does what a customer had to his credit.
create or alter function LIES_IN_DRAWER(FORM integer) returns boolean
as
begin
    return FORM = 1 or FORM is distinct from VOUCHER_FORM()
        and not exists(select * from FORMAS_PAGO where FOPA_ID = :FORM and FOPA_CARTERA = 'S');
end^

-- What an article was given itself; what only the local book has stands for NIIF, too.
create or alter function OWN_ACCOUNT(NIIF char(1), KIND varchar(10), ARTICLE varchar(15)) returns varchar(20)
as
declare ACCOUNT varchar(20);
begin
    select decode(:KIND, 'VENTAS', VENTAS, 'IVA', IVA, 'CONSUMO', CONSUMO, 'RTFTE', RTFTE, 'RTICA', RTICA, 'RTCREE', RTCREE, 'INVEN', INVEN,
        'COSTO', COSTO, 'DEVUELTO', DEVUELTO, 'IVADEV', IVADEV) from ARTICLE_ACCOUNTS where NIIF = :NIIF and ARTI_COD = :ARTICLE into ACCOUNT;
    return iif(ACCOUNT > '' or NIIF = 'N', ACCOUNT, NIIF_ACCOUNT(OWN_ACCOUNT('N', KIND, ARTICLE)));
end^

-- What articles without accounts of their own are posted to: VAT by its rate, the rest by their group or family, or by that rate, too. What these
-- lack the local book has for NIIF, and the company for all.
create or alter function USUAL_ACCOUNT(NIIF char(1), KIND varchar(10), FAMILY varchar(2), IN_GROUP varchar(3), RATE integer) returns varchar(20)
as
declare BY_GROUP boolean;
declare ACCOUNT varchar(20);
begin
    BY_GROUP = SETTING('INVENTARIO', 'ARTICULOS', 'OPCION PARA CAMBIAR AUTOMATICAMENTE LAS CTAS CONTABLES DEL ARTICULO') = 'GRUPOS';
    select decode(:KIND || :NIIF,
            'IVAN', TAIV_CTAIVAVNT, 'IVADEVN', coalesce(nullif(TAIV_CTAIVADV, ''), TAIV_CTAIVAVNT),
            'IVAS', TAIV_CTAIVAVNIIF, 'IVADEVS', coalesce(nullif(TAIV_CTAIVDVNIIF, ''), TAIV_CTAIVAVNIIF),
            'VENTASN', iif(:BY_GROUP, coalesce(nullif(GRIN_CTAVNT, ''), FAIN_CTAVNT), TAIV_CTAVTA),
            'VENTASS', iif(:BY_GROUP, coalesce(nullif(GRIN_CTAVTANIIF, ''), FAIN_CTAVTANIIF), TAIV_CTAVTANIIF),
            'DEVUELTON', iif(:BY_GROUP, coalesce(nullif(GRIN_CTADEV, ''), nullif(FAIN_CTADEV, ''), nullif(GRIN_CTAVNT, ''), FAIN_CTAVNT),
                coalesce(nullif(TAIV_CTADEV, ''), TAIV_CTAVTA)),
            'DEVUELTOS', iif(:BY_GROUP, coalesce(nullif(GRIN_CTADEVNIIF, ''), nullif(FAIN_CTADEVNIIF, ''), nullif(GRIN_CTAVTANIIF, ''),
                FAIN_CTAVTANIIF), coalesce(nullif(TAIV_CTADEVNIIF, ''), TAIV_CTAVTANIIF)),
            'INVENN', iif(:BY_GROUP, coalesce(nullif(GRIN_CTAINV, ''), FAIN_CTAINV), TAIV_CTAINV),
            'INVENS', iif(:BY_GROUP, coalesce(nullif(GRIN_CTAINVNIIF, ''), FAIN_CTAINVNIIF), TAIV_CTAINVNIIF),
            'COSTON', iif(:BY_GROUP, coalesce(nullif(GRIN_CTACOS, ''), FAIN_CTACOS), TAIV_CTACOSTO),
            'COSTOS', iif(:BY_GROUP, coalesce(nullif(GRIN_CTACOSNIIF, ''), FAIN_CTACOSNIIF), TAIV_CTACOSNIIF),
            'RTFTEN', coalesce(nullif(GRIN_CTARTFV, ''), FAIN_CTARTFV), 'RTFTES', coalesce(nullif(GRIN_CTARTFVNIIF, ''), FAIN_CTARTFVNIIF))
        from RDB$DATABASE left join TARIFA_IVA on TAIV_COD = :RATE left join FAMILIA_INVENTARIO F on F.FAIN_COD = :FAMILY
        left join GRUPO_INVENTARIO G on G.FAIN_COD = :FAMILY and GRIN_COD = :IN_GROUP into ACCOUNT;
    if (ACCOUNT > '') then return ACCOUNT;
    if (NIIF = 'S') then return NIIF_ACCOUNT(USUAL_ACCOUNT('N', KIND, FAMILY, IN_GROUP, RATE));
    return SETTING('INVENTARIO', 'CONTABILIDAD', 'CUENTA GENERAL DE ' || decode(KIND, 'VENTAS', 'VENTAS', 'DEVUELTO', 'VENTAS',
        'IVA', 'IVA EN VENTAS', 'IVADEV', 'IVA EN VENTAS', 'INVEN', 'INVENTARIO', 'COSTO', 'COSTO EN VENTAS'));
end^

-- The account that a SOURCE (see above) has for an amount. What it lacks others have: for articles their group and rate, for what is withheld by
-- them the customer, for NIIF the local book, for somebody who was entered at the till its cash customer, and for goods and sales the company.
create or alter function ACCOUNT_OF(NIIF char(1), KIND varchar(10), SOURCE char(1), ARTICLE varchar(15), NIT varchar(20), POINT integer,
                                    BOX integer, FORM integer) returns varchar(20)
as
declare ACCOUNT varchar(20);
begin
    if (SOURCE = 'P') then NIT = (select TERC_NIT from PUNTO_VENTA where PTVT_ID = :POINT);
    if (SOURCE in ('F', 'J') and FORM is null) then SOURCE = 'C';         -- unpaid
    if (SOURCE = 'F' and FORM = 1 and BOX is not null) then SOURCE = 'J';
    if (SOURCE = 'J' and not LIES_IN_DRAWER(FORM)) then SOURCE = 'F';

    if (SOURCE = 'A') then
    begin
        ACCOUNT = OWN_ACCOUNT(NIIF, KIND, ARTICLE);
        if (coalesce(ACCOUNT, '') = '') then
            select USUAL_ACCOUNT(:NIIF, :KIND, FAIN_COD, GRIN_COD, TAIV_COD)
                from RDB$DATABASE left join ARTICULO on ARTI_COD = :ARTICLE into ACCOUNT;
    end
    else if (SOURCE in ('C', 'P')) then
        select decode(:KIND, 'VENTAS', VENTAS, 'CARTERA', CARTERA, 'RTFTE', RTFTE, 'RTIVA', RTIVA, 'RTICA', RTICA, 'RTCREE', RTCREE,
            'ANTICIPO', ANTICIPO) from CUSTOMER_ACCOUNTS where NIIF = :NIIF and TERC_NIT = :NIT into ACCOUNT;
    else if (SOURCE = 'F') then
        select iif(:NIIF = 'S', FOPA_CTANIIF, FOPA_CTACONTA) from FORMAS_PAGO where FOPA_ID = :FORM into ACCOUNT;
    else if (SOURCE = 'J' and NIIF = 'N') then
        select CAJA_CUENTA from CAJAS where CAJA_ID = :BOX into ACCOUNT;

    if (ACCOUNT > '') then return ACCOUNT;
    if (NIIF = 'S') then return NIIF_ACCOUNT(ACCOUNT_OF('N', KIND, SOURCE, ARTICLE, NIT, POINT, BOX, FORM));
    if (SOURCE = 'A' and KIND starting with 'RT') then return ACCOUNT_OF(NIIF, KIND, 'C', ARTICLE, NIT, POINT, BOX, FORM);
    if (SOURCE = 'C') then
    begin
        POINT = coalesce(POINT, DRAWER_OF(BOX, null));    -- receipts only know the cash box
        return iif(POINT > 0, ACCOUNT_OF(NIIF, KIND, 'P', ARTICLE, NIT, POINT, BOX, FORM), null);
    end
    return iif(SOURCE = 'P', USUAL_ACCOUNT(NIIF, KIND, null, null, null), null);
end^

-- Where a document's amounts find their accounts by its interface. Its letter P stands for the commercial line of the document's project; where
-- that says nothing, for the point of sale with sales and debts, for the article with goods and their cost.
create or alter procedure SOURCES_OF(TYPE integer, ID integer, INTERFAZ integer, NIIF char(1))
returns (KIND varchar(10), SOURCE char(1), ACCOUNT varchar(20))
as
declare PROJECT varchar(8);
begin
    for select trim(KIND), SOURCE, iif(SOURCE = 'K', ACCOUNT, null) from INTERFACE_SOURCES
        where NIIF = :NIIF and INVE_ID = :INTERFAZ and SOURCE not in ('N', '') into KIND, SOURCE, ACCOUNT
    do begin
        if (SOURCE = 'P') then
        begin
            if (PROJECT is null) then
                select coalesce(nullif(D.NEGOCIO, ''), FACT_NEGOCIO, '') from SALES_DOCUMENTS D
                    left join DEVOLUCIONES_VENTAS on D.TIDO_COD = 33 and DEVT_ID = D.ID left join FACTURAS on FACT_ID = DEVT_FACTID
                    where D.TIDO_COD = :TYPE and D.ID = :ID into PROJECT;
            ACCOUNT = (select decode(:KIND, 'VENTAS', LNVT_CTAVNT, 'CARTERA', LNVT_CTACAR, 'INVEN', LNVT_CTAINV, LNVT_CTACOS)
                from PROYECTOS_VENTAS P join LINEAS_VENTAS L on L.GRVT_ID = P.GRVT_ID and L.LNVT_ID = P.LNVT_ID where PRVT_NUMERO = :PROJECT);
            SOURCE = case when ACCOUNT > '' then 'K' when KIND in ('INVEN', 'COSTO') then 'A' else 'P' end;
            if (NIIF = 'S') then ACCOUNT = NIIF_ACCOUNT(ACCOUNT);
        end
        suspend;
    end
end^

-- A document's cost centre: that of its warehouse (B), seller (V), customer's branch (C) or own branch (S), and of its prefix for
-- what these leave open. On a prefix of all agencies, warehouse or cash box tell which one it was.
create or alter procedure COST_CENTRE(TYPE integer, PREFIX varchar(4), SOURCE char(1), WAREHOUSE varchar(2), SELLER integer,
                                      NIT varchar(20), BRANCH varchar(10), BOX integer)
returns (PROJECT varchar(4), CENTRE varchar(4), SUBCENTRE varchar(4))
as
declare USUAL_PROJECT varchar(4);
declare USUAL_CENTRE varchar(4);
declare USUAL_SUBCENTRE varchar(4);
declare OFFICE integer;
begin
    select nullif(PREF_PROY, ''), nullif(PREF_CENTRO, ''), nullif(PREF_SUBC, ''), SUCU_ID from PREFIJOS
        where TIDO_COD = :TYPE and PREF_PRE = :PREFIX into USUAL_PROJECT, USUAL_CENTRE, USUAL_SUBCENTRE, OFFICE;
    if (coalesce(OFFICE, 0) = 0) then
        OFFICE = coalesce((select nullif(SUCU_ID, 0) from BODEGA where BODE_COD = :WAREHOUSE), (select SUCU_ID from CAJAS where CAJA_ID = :BOX), 0);
    if (SOURCE = 'B') then
        select nullif(BODE_PROY, ''), nullif(BODE_CENTRO, '') from BODEGA where BODE_COD = :WAREHOUSE into PROJECT, CENTRE;
    else if (SOURCE = 'V') then
        select nullif(PROY_COD, ''), nullif(CENT_COD, '') from VENDEDORES where VEND_COD = :SELLER into PROJECT, CENTRE;
    else if (SOURCE = 'C') then
        select nullif(CLSU_SUBCENTRO, '') from CLIENTE_SUCURSALES where TERC_NIT = :NIT and CLCU_COD = :BRANCH into SUBCENTRE;

    if (PROJECT is null or CENTRE is null) then
    begin
        PROJECT = USUAL_PROJECT;
        CENTRE = USUAL_CENTRE;
    end
    if (not exists(select * from SUBCENTROS where PROY_COD = :PROJECT and CENT_COD = :CENTRE and SUBC_COD = :SUBCENTRE)) then SUBCENTRE = null;
    if (SUBCENTRE is null and SOURCE <> 'S' and PROJECT = USUAL_PROJECT and CENTRE = USUAL_CENTRE) then SUBCENTRE = USUAL_SUBCENTRE;
    if (SUBCENTRE is null) then
        select first 1 SUBC_COD from SUBCENTROS where PROY_COD = :PROJECT and CENT_COD = :CENTRE and coalesce(SUBC_ACTIVO, 'S') <> 'N'
            order by decode(SUCU_ID, :OFFICE, 0, 0, 1, 2), SUBC_COD into SUBCENTRE;
end^

-- ---- amounts

-- From here on POSTING_AMOUNTS is empty again.
create or alter procedure BEGIN_POSTING
as
declare POSTING integer;
begin
    POSTING = rdb$get_context('USER_TRANSACTION', 'POSTING');
    POSTING = coalesce(POSTING, 0) + 1;
    POSTING = rdb$set_context('USER_TRANSACTION', 'POSTING', POSTING);
end^

-- Gives the amounts of one kind a new sum, in proportion to what they are. Without a new base they keep theirs.
create or alter procedure SPREAD(KIND varchar(10), NEW_SUM numeric(18,2), NEW_BASE numeric(18,2))
as
declare OLD_SUM numeric(18,2);
declare PART numeric(18,2);
declare SO_FAR numeric(18,2) = 0;
declare SHARE double precision;
declare GIVEN numeric(18,2) = 0;
declare GIVEN_BASE numeric(18,2) = 0;
begin
    select sum(AMOUNT) from POSTING_AMOUNTS where KIND = :KIND into OLD_SUM;
    for select AMOUNT from POSTING_AMOUNTS where KIND = :KIND into PART as cursor C do
    begin
        SO_FAR = SO_FAR + PART;
        SHARE = iif(OLD_SUM = 0, 1, cast(SO_FAR as double precision) / nullif(OLD_SUM, 0));
        update POSTING_AMOUNTS set AMOUNT = round(:NEW_SUM * :SHARE, 2) - :GIVEN, BASE = coalesce(round(:NEW_BASE * :SHARE, 2) - :GIVEN_BASE, BASE)
            where current of C;
        GIVEN = round(NEW_SUM * SHARE, 2);
        GIVEN_BASE = round(coalesce(NEW_BASE, 0) * SHARE, 2);
    end
end^

-- What the goods cost that a document moved, as stock was charged with them.
create or alter procedure COST_OF_GOODS(TYPE integer, ID integer)
as
begin
    insert into POSTING_AMOUNTS (KIND, ARTICLE, AMOUNT)
    select 'COSTO', ARTI_COD || '', round(-sum(cast(MVAR_CANT as double precision) * MVAR_COSTO), 2) from MOVIMIENTO_ARTICULO
        where MVAR_TIPODOC = :TYPE and MVAR_IDREF = :ID and MVAR_ANULADO = 'N' and MVAR_COSTO <> 0 group by 2;
    insert into POSTING_AMOUNTS (KIND, ARTICLE, AMOUNT) select 'INVEN', ARTICLE, -AMOUNT from POSTING_AMOUNTS where KIND = 'COSTO';
end^

create or alter procedure AT_FOOT(TYPE integer, ID integer, DATED date)
as
begin
    insert into POSTING_AMOUNTS (KIND, AMOUNT, RATE)
    select trim(KIND), AMOUNT, RATE from (
        select 'DTO', DTO, null from SALE_FEET where TIDO_COD = :TYPE and ID = :ID union all
        select 'EXTRA', -EXTRA, null from SALE_FEET where TIDO_COD = :TYPE and ID = :ID union all
        select 'ADIC', -ADIC, null from SALE_FEET where TIDO_COD = :TYPE and ID = :ID union all
        select 'RTFTE', RTFTE, RTFTEPOR from SALE_FEET where TIDO_COD = :TYPE and ID = :ID union all
        select 'RTIVA', RTIVA, RTIVAPOR from SALE_FEET where TIDO_COD = :TYPE and ID = :ID union all
        select 'RTICA', RTICA, RTICAPOR / 10.00 from SALE_FEET where TIDO_COD = :TYPE and ID = :ID union all
        select 'RTCREE', RTCREE, RTCREEPOR from SALE_FEET where TIDO_COD = :TYPE and ID = :ID and not WITHHOLDS_OWN_CREE(:DATED)
    ) as F (KIND, AMOUNT, RATE) where AMOUNT <> 0;
    if ((select DTOIVA from SALE_FEET where TIDO_COD = :TYPE and ID = :ID) <> 0) then
        insert into POSTING_AMOUNTS (KIND, ARTICLE, AMOUNT)
        select 'DTOIVA', ARTI_COD, sum(RELIEF_OF_LINE(:TYPE, :ID, ITEM)) from TAXED_LINES where TIDO_COD = :TYPE and ID = :ID group by 2;
end^

-- What a document sells and what stands at its foot by article, in proportion to its goods; a foot that only shows the discounts of its lines has
-- each article's own. SALE: what was sold, where that is known.
create or alter procedure SALE_IN_PARTS(TYPE integer, ID integer, SALE numeric(18,2) = null)
returns (KIND varchar(10), ARTICLE varchar(15), AMOUNT numeric(18,2))
as
declare OF_LINES boolean;
begin
    OF_LINES = SHOWS_LINE_DISCOUNTS(iif(TYPE = 31, ID, (select DEVT_FACTID from DEVOLUCIONES_VENTAS where :TYPE = 33 and DEVT_ID = :ID)));
    if (SALE is null) then
        select -sum(NETO) + coalesce(max(ADIC), 0) - coalesce(max(DTO), 0) from TAXED_LINES L
            left join SALE_FEET F on F.TIDO_COD = :TYPE and F.ID = :ID where L.TIDO_COD = :TYPE and L.ID = :ID into SALE;
    for with PARTS as (
            select coalesce(KIT, ARTI_COD) ARTICLE, sum(TOTAL - coalesce(IVAMONTO, 0) - coalesce(CONSUMO, 0) - coalesce(INALCM, 0)) NET,
                iif(:OF_LINES, sum(cast(CANT as double precision) * DTOMONTO), 0) OFF
            from SALES_LINES where TIDO_COD = :TYPE and ID = :ID group by 1),
        AMOUNTS as (
            select 'VENTAS' KIND, :SALE AMOUNT from RDB$DATABASE union all
            select 'DTO', DTO from SALE_FEET where TIDO_COD = :TYPE and ID = :ID and DTO <> 0 union all
            select 'ADIC', -ADIC from SALE_FEET where TIDO_COD = :TYPE and ID = :ID and ADIC <> 0 union all
            select 'EXTRA', -EXTRA from SALE_FEET where TIDO_COD = :TYPE and ID = :ID and EXTRA <> 0),
        WEIGHTS as (select KIND, AMOUNT, ARTICLE, cast(case when KIND = 'VENTAS' then NET + OFF when KIND = 'DTO' and :OF_LINES then OFF else NET end
            as double precision) WEIGHT from AMOUNTS cross join PARTS),
        SUMS as (select KIND, ARTICLE, round(AMOUNT * coalesce(sum(WEIGHT) over (partition by KIND order by ARTICLE)
            / nullif(sum(WEIGHT) over (partition by KIND), 0), 1), 2) SO_FAR from WEIGHTS)
        select trim(KIND), ARTICLE, SO_FAR - lag(SO_FAR, 1, 0) over (partition by KIND order by ARTICLE) from SUMS into KIND, ARTICLE, AMOUNT
    do suspend;
end^

-- The same of what comes back. Whoever takes all that others have left of one of these takes it off the articles on which it stands.
create or alter procedure RETURN_IN_PARTS(RETURNED integer, SALE numeric(18,2))
returns (KIND varchar(10), ARTICLE varchar(15), AMOUNT numeric(18,2))
as
declare INVOICE integer;
begin
    INVOICE = (select nullif(DEVT_FACTID, 0) from DEVOLUCIONES_VENTAS where DEVT_ID = :RETURNED);
    for with PARTS as (
            select KIND, ARTICLE, AMOUNT OWN, 0 OTHERS from SALE_IN_PARTS(33, :RETURNED, :SALE) union all
            select KIND, ARTICLE, 0, AMOUNT from SALE_IN_PARTS(31, :INVOICE) union all
            select KIND, ARTI_COD, 0, -AMOUNT from DEVOLUCIONES_VENTAS D join RETURNED_SALES S on S.DEVT_ID = D.DEVT_ID
                where DEVT_FACTID = :INVOICE and DEVT_ANULADO = 'N' and D.DEVT_ID <> :RETURNED),
        SUMS as (select KIND, ARTICLE, sum(OWN) OWN, sum(OTHERS) OTHERS from PARTS group by 1, 2)
        select KIND, ARTICLE, iif(sum(OWN) over (partition by KIND) = sum(OTHERS) over (partition by KIND), OTHERS, OWN) from SUMS
        into KIND, ARTICLE, AMOUNT
    do suspend;
end^

-- What is sold, and its taxes, by article: VAT comes to what the foot says, and the sale makes up for all other amounts.
create or alter procedure SOLD_BY_ARTICLE(TYPE integer, ID integer, VAT numeric(18,2))
as
declare SALE numeric(18,2);
begin
    insert into POSTING_AMOUNTS (KIND, ARTICLE, AMOUNT)
    select 'CONSUMO', ARTI_COD, -sum(coalesce(CONSUMO, 0) + coalesce(INALCM, 0))
        from SALES_LINES where TIDO_COD = :TYPE and ID = :ID group by ARTI_COD;
    insert into POSTING_AMOUNTS (KIND, ARTICLE, AMOUNT)
    select 'IVA', BEARS_IT, -sum(VAT) from (
        select iif(:TYPE in (31, 33) and IVAPORC = 0 and IVA <> 0,
                (select W.ARTI_COD from VAT_OF_WHOLE W where W.TIDO_COD = :TYPE and W.ID = :ID), ARTI_COD) BEARS_IT,
            IVA VAT from TAXED_LINES where TIDO_COD = :TYPE and ID = :ID) group by 2;
    if ((select sum(AMOUNT) from POSTING_AMOUNTS where KIND = 'IVA') <> -VAT) then execute procedure SPREAD('IVA', -VAT, null);

    select -coalesce(sum(AMOUNT), 0) from POSTING_AMOUNTS into SALE;
    delete from POSTING_AMOUNTS where KIND in ('DTO', 'ADIC', 'EXTRA');
    if (TYPE = 33) then
    begin
        delete from RETURNED_SALES where DEVT_ID = :ID;
        insert into RETURNED_SALES (DEVT_ID, KIND, ARTI_COD, AMOUNT) select :ID, KIND, ARTICLE, AMOUNT from RETURN_IN_PARTS(:ID, :SALE);
        insert into POSTING_AMOUNTS (KIND, ARTICLE, AMOUNT) select KIND, ARTI_COD, AMOUNT from RETURNED_SALES where DEVT_ID = :ID;
    end
    else
        insert into POSTING_AMOUNTS (KIND, ARTICLE, AMOUNT) select KIND, ARTICLE, AMOUNT from SALE_IN_PARTS(:TYPE, :ID, :SALE);
end^

-- Where articles say what is withheld, each bears its own part, of its own sale at its own rate. Of what comes back the INVOICE knows these.
create or alter procedure WITHHOLD_BY_ARTICLE(KIND varchar(10), TYPE integer, ID integer, INVOICE integer)
as
declare WHOLE numeric(18,2);
declare OF_ARTICLES numeric(18,2);
begin
    WHOLE = (select sum(AMOUNT) from POSTING_AMOUNTS where KIND = :KIND);
    if (WHOLE is null) then exit;
    insert into POSTING_AMOUNTS (KIND, ARTICLE, RATE, BASE, AMOUNT)
    select trim(:KIND), L.ARTI_COD, RATE, sum(SALE), sum(SALE * RATE / 100) from (
            select ARTI_COD, TOTAL - coalesce(IVAMONTO, 0) - coalesce(CONSUMO, 0) SALE from SALES_LINES where TIDO_COD = :TYPE and ID = :ID) L
        join (select ARTICLE, max(iif(:KIND = 'RTFTE', RTFTE, RTCREE)) RATE from WITHHELD_BY_ARTICLE(:INVOICE) group by 1) on ARTICLE = L.ARTI_COD
        where RATE > 0 group by 2, 3;
    OF_ARTICLES = (select sum(AMOUNT) from POSTING_AMOUNTS where KIND = :KIND and ARTICLE is not null);
    if (abs(OF_ARTICLES - WHOLE) <= (select maxvalue(1, power(10, totals)) from SALE_RULES(33, 0))) then
        delete from POSTING_AMOUNTS where KIND = :KIND and ARTICLE is null;
    else delete from POSTING_AMOUNTS where KIND = :KIND and ARTICLE is not null;      -- it was a percentage of the whole
    execute procedure SPREAD(KIND, WHOLE, null);
end^

-- What an invoice, or a return of it, withholds: by article or as a whole, each part with what it is of.
create or alter procedure WITHHELD_AT_FOOT(TYPE integer, ID integer, INVOICE integer, VAT numeric(18,2))
as
declare SALE numeric(18,2);
begin
    select -sum(AMOUNT) from POSTING_AMOUNTS where KIND in ('VENTAS', 'DTO', 'ADIC') into SALE;
    execute procedure WITHHOLD_BY_ARTICLE('RTFTE', TYPE, ID, INVOICE);
    execute procedure WITHHOLD_BY_ARTICLE('RTCREE', TYPE, ID, INVOICE);
    update POSTING_AMOUNTS set BASE = iif(KIND = 'RTIVA', :VAT, :SALE) where KIND starting with 'RT' and BASE is null;
end^

-- Which part of a delivery note its invoices took before this one, and with it: of each article, and (null) of the whole.
create or alter procedure INVOICED_OF_NOTE(NOTE integer, INVOICE integer)
returns (ARTICLE varchar(15), BEFORE_IT double precision, WITH_IT double precision)
as
begin
    for with PARTS as (
            select RVDE_ITEM ITEM, ARTI_COD, RVDE_TOTAL TOTAL, BASE_UNITS(RVDE_CANT, RVDE_FACTOR) UNITS, 0 EARLIER, 0 SO_FAR
                from REMISIONES_VENTA_DETALLE where REVT_ID = :NOTE union all
            select COFA_ITEMORI, null, 0, 0, iif(COFA_IDDES < :INVOICE, BASE_UNITS(COFA_CANTCR, COFA_FACTOR), 0), BASE_UNITS(COFA_CANTCR, COFA_FACTOR)
                from CONSOLIDADO_FALTANTES where COFA_TIPOORI = 32 and COFA_IDORI = :NOTE and COFA_TIPODES = 31 and COFA_IDDES <= :INVOICE),
        SUMS as (
            select max(ARTI_COD) ARTI_COD, sum(TOTAL) TOTAL, sum(TOTAL) * cast(sum(EARLIER) as double precision) / nullif(sum(UNITS), 0) EARLIER,
                sum(TOTAL) * cast(sum(SO_FAR) as double precision) / nullif(sum(UNITS), 0) SO_FAR from PARTS group by ITEM)
        select ARTI_COD, sum(EARLIER) / nullif(sum(TOTAL), 0), sum(SO_FAR) / nullif(sum(TOTAL), 0) from SUMS group by 1 union all
        select null, sum(EARLIER) / nullif(sum(TOTAL), 0), sum(SO_FAR) / nullif(sum(TOTAL), 0) from SUMS
        into ARTICLE, BEFORE_IT, WITH_IT
    do suspend;
end^

-- Delivery notes may have charged already what their invoice charges: its voucher takes that back, article by article. Parts are rounded
-- on the way to the whole, so that nothing is left in the end, and the same in both books. Lines that don't say what they are for have
-- charged where they stand under liabilities or income.
create or alter procedure CHARGED_BY_NOTES(INVOICE integer, NIIF char(1))
as
declare NOTE integer;
declare NAME varchar(10);
declare VOUCHER integer;
declare DEBT varchar(20);
begin
    for select REVT_ID, PREF_PRE || right(REVT_NUMERO, 6), ENCO_CONSEC, DEBT_ACCOUNT(:NIIF, 32, REVT_ID)
        from (select distinct COFA_IDORI from CONSOLIDADO_FALTANTES
            where COFA_TIPODES = 31 and COFA_IDDES = :INVOICE and COFA_TIPOORI = 32 and COFA_CANTCR <> 0) T
        join COMPROBANTE_ENCABEZADO on ENCO_TIPOREF = 32 and ENCO_IDREF = COFA_IDORI
        join REMISIONES_VENTA on REVT_ID = COFA_IDORI into NOTE, NAME, VOUCHER, DEBT
    do if (DEBT is not null) then
    begin
        insert into POSTING_AMOUNTS (KIND, SOURCE, ACCOUNT, ARTICLE, PROJECT, CENTRE, SUBCENTRE, AMOUNT)
        with PARTS as (
            select L.*, cast(AMOUNT * BEFORE_IT as numeric(18,4)) EARLIER, cast(AMOUNT * WITH_IT as numeric(18,4)) SO_FAR
            from INVOICED_OF_NOTE(:NOTE, :INVOICE) join BOOK_LINES L on coalesce(ARTI_COD, '') = coalesce(ARTICLE, '')
                where NIIF = :NIIF and ENCO_CONSEC = :VOUCHER and coalesce(PART, iif(left(CUEN_COD, 1) in ('2', '4'), 'N', 'C')) not in ('S', 'C')),
        SUMS as (
            select P.*, sum(EARLIER) over (order by CUEN_COD, ARTI_COD, PROY_COD, CENT_COD, SUBC_COD) ALL_EARLIER,
                sum(SO_FAR) over (order by CUEN_COD, ARTI_COD, PROY_COD, CENT_COD, SUBC_COD) ALL_SO_FAR from PARTS P)
        select 'NOTA', 'K', CUEN_COD, ARTI_COD, PROY_COD, CENT_COD, SUBC_COD,
            round(ALL_EARLIER, 2) - round(ALL_EARLIER - EARLIER, 2) - round(ALL_SO_FAR, 2) + round(ALL_SO_FAR - SO_FAR, 2)
            from SUMS where SO_FAR <> EARLIER;
        insert into POSTING_AMOUNTS (KIND, SOURCE, ACCOUNT, PAYS_TYPE, PAYS, AMOUNT)
        select 'NOTA', 'K', :DEBT, 32, :NAME, -sum(AMOUNT) from POSTING_AMOUNTS where KIND = 'NOTA' having sum(AMOUNT) <> 0;
    end
end^

-- The foot of an invoice is what counts; its lines say how much of it falls on each article.
create or alter procedure AMOUNTS_FACTURA(ID integer, NIIF char(1))
returns (TYPE integer, PREFIX varchar(4), NUMBER varchar(8), DATED date, NOTE varchar(60))
as
declare VAT numeric(18,2);
begin
    select 31, PREF_PRE, FACT_NUMERO, FACT_FECHA, 'Factura ' || PREF_PRE || FACT_NUMERO, coalesce(FACT_IVAMONTO, 0)
        from FACTURAS where FACT_ID = :ID into TYPE, PREFIX, NUMBER, DATED, NOTE, VAT;
    if (TYPE is null) then exit;
    execute procedure AT_FOOT(31, ID, DATED);

    -- What was paid at the sale, but for receipts that say it themselves. One receipt may pay several invoices.
    insert into POSTING_AMOUNTS (KIND, FORM, BOX, PAYS_TYPE, PAYS, AMOUNT)
    select iif(IS_PAID_BY_GIFT(R.RECA_ID, ITEM), 'BONO', 'CARTERA'), FORM, CAJA_ID, 61, PREF_PRE || right(RECA_NUMERO, 6), sum(AMOUNT)
        from (select distinct RECA_ID from RECIBOS_CAJA_DETALLE where RCDE_TIPODOC = 31 and RCDE_IDDOC = :ID) D
        join RECIBOS_CAJA R on R.RECA_ID = D.RECA_ID and RECA_FECHA + 0 = :DATED and RECA_ANULADO = 'N'
            and not IS_POSTED_FOR(:NIIF, 61, D.RECA_ID, 31, :PREFIX || right(:NUMBER, 6))
        left join PAID_BY(R.RECA_ID, 31, :ID) on true where AMOUNT is not null group by 1, FORM, CAJA_ID, 5;
    -- what was paid in advance stands where its receipt has put it
    insert into POSTING_AMOUNTS (KIND, OF_TYPE, OF_ID, PAYS_TYPE, PAYS, NIT, AMOUNT)
    select 'CARTERA', 61, (select max(RECA_ID) from RECIBOS_CAJA_DETALLE where RCDE_TIPODOC = 45 and RCDE_IDDOC = ANCL_ID), 45,
        PREF_PRE || right(ANCL_NUMERO, 6), A.TERC_NIT, -MVCL_VALOR from MOVIMIENTO_CLIENTES join ANTICIPOS_CLIENTE A on ANCL_ID = MVCL_IDREF
        where MVCL_TIPODOC = 31 and MVCL_IDDOC = :ID and MVCL_TIPOREF = 45 and MVCL_ANULADO = 'N';
    insert into POSTING_AMOUNTS (KIND, AMOUNT)
    select 'CARTERA', FACT_TOTAL - (select coalesce(sum(AMOUNT), 0) from POSTING_AMOUNTS where KIND starting with 'RT' or KIND in ('CARTERA', 'BONO'))
        from FACTURAS where FACT_ID = :ID;

    execute procedure SOLD_BY_ARTICLE(31, ID, VAT);
    execute procedure WITHHELD_AT_FOOT(31, ID, ID, VAT);
    execute procedure COST_OF_GOODS(31, ID);
    execute procedure CHARGED_BY_NOTES(ID, NIIF);

    merge into POSTING_AMOUNTS using (select F.TERC_NIT, F.PTVT_ID, CAJA_ID, F.BODE_COD, VEND_COD, FACT_SUCURSAL, FACT_VENCE, FACT_PROY,
        FACT_CENTRO, FACT_SUBC from FACTURAS F left join PUNTO_VENTA P on P.PTVT_ID = F.PTVT_ID where FACT_ID = :ID) F on 1 = 1
    when matched then update set NIT = coalesce(NIT, TERC_NIT), POINT = PTVT_ID, BOX = coalesce(BOX, CAJA_ID), WAREHOUSE = BODE_COD, SELLER = VEND_COD,
        BRANCH = FACT_SUCURSAL, DUE = FACT_VENCE, PROJECT = coalesce(PROJECT, FACT_PROY), CENTRE = coalesce(CENTRE, FACT_CENTRO),
        SUBCENTRE = coalesce(SUBCENTRE, FACT_SUBC);
end^

-- A delivery note posts what its goods cost, and what it charges only where the interface says so. What it delivers of an invoice, that
-- has charged.
create or alter procedure AMOUNTS_REMICLIE(ID integer, NIIF char(1))
returns (TYPE integer, PREFIX varchar(4), NUMBER varchar(8), DATED date, NOTE varchar(60))
as
declare VAT numeric(18,2);
declare TOTAL numeric(18,2);
begin
    select 32, PREF_PRE, REVT_NUMERO, REVT_FECHA, 'Remisión ' || PREF_PRE || REVT_NUMERO, coalesce(REVT_IVAMONTO, 0), REVT_TOTAL
        from REMISIONES_VENTA where REVT_ID = :ID into TYPE, PREFIX, NUMBER, DATED, NOTE, VAT, TOTAL;
    if (TYPE is null) then exit;
    if (not HAS_GOODS_OF(32, ID, 31)) then
    begin
        insert into POSTING_AMOUNTS (KIND, AMOUNT) values ('CARTERA', :TOTAL);
        execute procedure SOLD_BY_ARTICLE(32, ID, VAT);
    end
    execute procedure COST_OF_GOODS(32, ID);

    merge into POSTING_AMOUNTS using (select R.*, CAJA_ID from REMISIONES_VENTA R left join PUNTO_VENTA P on P.PTVT_ID = R.PTVT_ID
        where REVT_ID = :ID) R on 1 = 1
    when matched then update set NIT = TERC_NIT, POINT = PTVT_ID, BOX = CAJA_ID, WAREHOUSE = BODE_COD, SELLER = VEND_COD,
        BRANCH = REVT_SUCURSAL, PROJECT = REVT_PROY, CENTRE = REVT_CENTRO, SUBCENTRE = REVT_SUBC;
end^

-- Whether a delivery note charged anything. Entries that don't know it go by the interfaces of its prefix.
create or alter function HAS_CHARGED(NOTE integer) returns boolean
as
declare CHARGED char(1);
begin
    select max(CNDE_DEUDA) from CONTABILIZACION C join CONTABILIZACION_DET D on D.CNTB_ID = C.CNTB_ID
        where CNTB_TIPOREF = 32 and CNTB_IDREF = :NOTE into CHARGED;
    return coalesce(CHARGED = 'S', exists(select * from REMISIONES_VENTA R join INTERFAZ_VENTAS I on I.TIDO_COD = 32 and I.PREF_PRE = R.PREF_PRE
        and INVE_CARTERA <> 'N' where REVT_ID = :NOTE));
end^

-- The part of what had paid a sale without money that its returned goods take along.
create or alter procedure TAKEN_OFF_RETURN(RETURNED integer) returns (KIND varchar(10), AMOUNT numeric(18,2))
as
begin
    for select KIND, PROPORTION(MVCL_VALOR, UP_TO, WHOLE, -2) - PROPORTION(MVCL_VALOR, UP_TO - PART, WHOLE, -2)
        from (select MVCL_VALOR, KIND, AMOUNT PART, sum(AMOUNT) over (partition by RECEIPT order by KIND) UP_TO, sum(AMOUNT) over (partition by RECEIPT) WHOLE
            from DEVOLUCIONES_VENTAS join MOVIMIENTO_CLIENTES on MVCL_TIPODOC = 33 and MVCL_IDDOC = DEVT_ID and MVCL_TIPOREF = 61 and MVCL_ANULADO = 'N'
            left join PAID_WITHOUT_MONEY(DEVT_FACTID) on RECEIPT = MVCL_IDREF where DEVT_ID = :RETURNED)
        into KIND, AMOUNT
    do suspend;
end^

-- What a sale brought into the books leaves them: on the accounts for returns, and with the money that was paid back out of the cash
-- box or by a voucher. Against a delivery note only its cost does, and what it charged; it has withheld and relieved nothing.
create or alter procedure AMOUNTS_DEVOLCLI(ID integer, NIIF char(1))
returns (TYPE integer, PREFIX varchar(4), NUMBER varchar(8), DATED date, NOTE varchar(60))
as
declare VAT numeric(18,2);
declare TOTAL numeric(18,2);
declare SOLD_BY integer;
declare SALE integer;
begin
    select 33, PREF_PRE, DEVT_NUMERO, DEVT_FECHA, 'Devolución ' || PREF_PRE || DEVT_NUMERO, coalesce(DEVT_IVAMONTO, 0),
        DEVT_TOTAL + iif(DEVT_REMID > 0, coalesce(DEVT_DEC2799, 0), 0), iif(DEVT_REMID > 0, 32, 31), iif(DEVT_REMID > 0, DEVT_REMID, DEVT_FACTID)
        from DEVOLUCIONES_VENTAS where DEVT_ID = :ID into TYPE, PREFIX, NUMBER, DATED, NOTE, VAT, TOTAL, SOLD_BY, SALE;
    if (TYPE is null) then exit;
    if (SOLD_BY = 31 or HAS_CHARGED(SALE)) then
    begin
        execute procedure AT_FOOT(33, ID, DATED);
        if (SOLD_BY = 32) then delete from POSTING_AMOUNTS where KIND starting with 'RT' or KIND = 'DTOIVA';
        insert into POSTING_AMOUNTS (KIND, SOURCE, FORM, AMOUNT)
        select 'CARTERA', iif(MVCL_TIPOREF = 62, 'J', 'F'),
            iif(MVCL_TIPOREF = 62, 1, VOUCHER_FORM()), MVCL_VALOR
            from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 33 and MVCL_IDDOC = :ID and MVCL_ANULADO = 'N'
                and (MVCL_TIPOREF = 62 or MVCL_TIPOREF = 68 and not IS_GIFT(MVCL_IDREF));
        -- a voucher that these goods had given, and that was spent
        insert into POSTING_AMOUNTS (KIND, SOURCE, ACCOUNT, AMOUNT)
        select 'BONO', 'K', DISCOUNT_ACCOUNT(:NIIF, POSTED_BY(31, FACT_ID, PREF_PRE)), MVCL_VALOR
            from MOVIMIENTO_CLIENTES join FACTURAS on FACT_ID = :SALE
            where MVCL_TIPODOC = 33 and MVCL_IDDOC = :ID and MVCL_TIPOREF = 68 and MVCL_ANULADO = 'N' and IS_GIFT(MVCL_IDREF);
        insert into POSTING_AMOUNTS (KIND, AMOUNT)
        select 'CARTERA', :TOTAL - coalesce(sum(AMOUNT), 0) from POSTING_AMOUNTS where KIND starting with 'RT' or KIND in ('CARTERA', 'BONO');
        execute procedure SOLD_BY_ARTICLE(33, ID, VAT);
        execute procedure WITHHELD_AT_FOOT(33, ID, SALE, VAT);
        insert into POSTING_AMOUNTS (KIND, SOURCE, ACCOUNT, AMOUNT)
        select KIND, iif(KIND = 'DTO', 'K', null), iif(KIND = 'DTO', ACCOUNT_AT_SALE(:NIIF, 'DTO', null, 31, :SALE), null), AMOUNT from TAKEN_OFF_RETURN(:ID);
        insert into POSTING_AMOUNTS (KIND, AMOUNT) select 'CARTERA', -AMOUNT from TAKEN_OFF_RETURN(:ID);
        update POSTING_AMOUNTS set AMOUNT = -AMOUNT;
    end
    execute procedure COST_OF_GOODS(33, ID);

    -- it leaves the centre on which most of its sale stands
    merge into POSTING_AMOUNTS using (select D.*, coalesce(E.CAJA_ID, P.CAJA_ID) CAJA_ID, PROY_COD, CENT_COD, SUBC_COD from DEVOLUCIONES_VENTAS D
        left join PUNTO_VENTA P on P.PTVT_ID = D.PTVT_ID left join EGRESOS E on E.EGRE_ID = DEVT_IDEGRE
        left join CENTRE_IN_BOOKS(:SOLD_BY, :SALE) on true where DEVT_ID = :ID) D on 1 = 1
    when matched then update set NIT = TERC_NIT, POINT = PTVT_ID, BOX = CAJA_ID, WAREHOUSE = BODE_COD, SELLER = VEND_COD,
        BRANCH = DEVT_SUCURSAL, PROJECT = PROY_COD, CENTRE = CENT_COD, SUBCENTRE = SUBC_COD, OF_TYPE = :SOLD_BY, OF_ID = :SALE;
end^

-- Money given back for a return stands in the return's own entries, as long as that is valid.
create or alter procedure AMOUNTS_EGRESO(ID integer, NIIF char(1))
returns (TYPE integer, PREFIX varchar(4), NUMBER varchar(8), DATED date, NOTE varchar(60))
as
begin
    select 62, PREF_PRE, EGRE_NUMERO, EGRE_FECHA, EGRE_CONC from EGRESOS
        where EGRE_ID = :ID and not exists(select * from EGRESOS_CRUCEC C join DEVOLUCIONES_VENTAS on DEVT_ID = EGCC_IDDOC
            where C.EGRE_ID = :ID and EGCC_TIPODOC = 33 and DEVT_ANULADO = 'N')
        into TYPE, PREFIX, NUMBER, DATED, NOTE;
    if (TYPE is null) then exit;
    insert into POSTING_AMOUNTS (KIND, SOURCE, FORM, BOX, NIT, AMOUNT)
    select KIND, SOURCE, FORM, CAJA_ID, TERC_NIT, SIGN * EGRE_MONTO from EGRESOS cross join (
        select 'CARTERA' KIND, 'C' SOURCE, null FORM, 1 SIGN from RDB$DATABASE union all select 'PAGO', 'J', 1, -1 from RDB$DATABASE)
        where EGRE_ID = :ID;
end^

-- What was paid, and the receivables it pays, but for what the vouchers of its sales say. An invoice has posted its own withholdings: the
-- receipt posts what exceeds them.
create or alter procedure AMOUNTS_RECICAJA(ID integer, NIIF char(1))
returns (TYPE integer, PREFIX varchar(4), NUMBER varchar(8), DATED date, NOTE varchar(60))
as
declare PAID_TYPE integer;
declare PAID_ID integer;
declare NAME varchar(10);
declare PAID numeric(18,2);
declare DISCOUNT numeric(18,2);
declare RTFTE numeric(18,2);
declare RTIVA numeric(18,2);
declare RTICA numeric(18,2);
declare RTCREE numeric(18,2);
declare SALE numeric(18,2);
declare VAT numeric(18,2);
begin
    select 61, PREF_PRE, RECA_NUMERO, RECA_FECHA, coalesce(nullif(RECA_CONC, ''), 'Recibo de caja ' || PREF_PRE || RECA_NUMERO)
        from RECIBOS_CAJA where RECA_ID = :ID and not STANDS_WITH_SALES(:ID) into TYPE, PREFIX, NUMBER, DATED, NOTE;
    if (TYPE is null) then exit;

    insert into POSTING_AMOUNTS (KIND, SOURCE, FORM, AMOUNT)
    select iif(IS_PAID_BY_GIFT(:ID, RCPA_ITEM), 'DTO', 'PAGO'), 'F', FOPA_ID + 0, sum(RCPA_MONTO)
        from RECIBOS_CAJA_PAGO where RECA_ID = :ID group by 1, 3;

    for select RCDE_TIPODOC, RCDE_IDDOC, coalesce(F.PREF_PRE || right(FACT_NUMERO, 6), RCDE_PREFIJO || right(RCDE_NUMERO, 6)),
            coalesce(RCDE_ABONO, 0), DTO, W.RTFTE, W.RTIVA, W.RTICA, W.RTCREE,
            coalesce(ANCL_BASE, (select sum(NETO) from LINES_SOLD L where L.ID = F.FACT_ID)), coalesce(ANCL_IVAMONTO, FACT_IVAMONTO)
        from RECIBOS_CAJA_DETALLE D left join FACTURAS F on RCDE_TIPODOC = 31 and FACT_ID = RCDE_IDDOC
        left join ANTICIPOS_CLIENTE on RCDE_TIPODOC = 45 and ANCL_ID = RCDE_IDDOC
        left join TAKEN_OFF(RCDE_TIPODOC, RCDE_IDDOC, RCDE_DTOF, RCDE_RTFTE, RCDE_RTIVA, RCDE_RTICA, RCDE_RCREE) W on true where D.RECA_ID = :ID
        into PAID_TYPE, PAID_ID, NAME, PAID, DISCOUNT, RTFTE, RTIVA, RTICA, RTCREE, SALE, VAT
    do begin
        if (PAID_TYPE = 31 and HOLDS_MONEY(NIIF, PAID_ID, ID)) then
        begin
            insert into POSTING_AMOUNTS (KIND, SOURCE, FORM, AMOUNT)
            select iif(IS_PAID_BY_GIFT(:ID, ITEM), 'DTO', 'PAGO'), 'F', FORM, -AMOUNT from PAID_BY(:ID, 31, :PAID_ID);
            PAID = 0;
        end
        insert into POSTING_AMOUNTS (KIND, SOURCE, OF_TYPE, OF_ID, AMOUNT, PAYS_TYPE, PAYS) values ('CARTERA', 'C', :PAID_TYPE, :PAID_ID,
            -(:PAID + :DISCOUNT + :RTFTE + :RTIVA + :RTICA + :RTCREE), iif(:PAID <> 0, :PAID_TYPE, null), iif(:PAID <> 0, :NAME, null));
        insert into POSTING_AMOUNTS (KIND, SOURCE, AMOUNT) values ('DTO', 'A', :DISCOUNT);
        update POSTING_AMOUNTS set OF_TYPE = :PAID_TYPE, OF_ID = :PAID_ID where KIND = 'DTO' and OF_ID is null;
        insert into POSTING_AMOUNTS (KIND, SOURCE, AMOUNT, BASE) values ('RTFTE', 'C', :RTFTE, :SALE);
        insert into POSTING_AMOUNTS (KIND, SOURCE, AMOUNT, BASE) values ('RTIVA', 'C', :RTIVA, :VAT);
        insert into POSTING_AMOUNTS (KIND, SOURCE, AMOUNT, BASE) values ('RTICA', 'C', :RTICA, :SALE);
        insert into POSTING_AMOUNTS (KIND, SOURCE, AMOUNT, BASE) values ('RTCREE', 'C', :RTCREE, :SALE);
    end
    -- the rest is paid in advance
    insert into POSTING_AMOUNTS (KIND, SOURCE, AMOUNT) select 'CARTERA', 'C', -coalesce(sum(AMOUNT), 0) from POSTING_AMOUNTS;

    merge into POSTING_AMOUNTS using (select TERC_NIT, CAJA_ID from RECIBOS_CAJA where RECA_ID = :ID) R on 1 = 1
    when matched then update set NIT = TERC_NIT, BOX = CAJA_ID;
end^

-- What a payment brings to the bank leaves where the sale has put it, or else the account of its form.
create or alter procedure BANKED(TYPE integer, ID integer, NIIF char(1))
as
declare AMOUNT numeric(18,2);
declare ACCOUNT varchar(20);
declare RECEIPT integer;
declare ITEM integer;
declare FORM integer;
declare BOX integer;
declare NIT varchar(20);
begin
    for select COFA_PRUNIT, CUBA_CUENTA, R.RECA_ID, RCPA_ITEM, P.FOPA_ID, CAJA_ID, TERC_NIT
        from CONSOLIDADO_FALTANTES join RECIBOS_CAJA R on R.RECA_ID = COFA_IDORI
        join RECIBOS_CAJA_PAGO P on P.RECA_ID = COFA_IDORI and RCPA_ITEM = COFA_ITEMORI
        join FORMAS_PAGO F on F.FOPA_ID = P.FOPA_ID left join CUENTAS_BANCO on CUBA_CODCTA = FOPA_CTABCO
        where COFA_TIPODES = :TYPE and COFA_IDDES = :ID and COFA_TIPOORI = 61
        into AMOUNT, ACCOUNT, RECEIPT, ITEM, FORM, BOX, NIT
    do begin
        insert into POSTING_AMOUNTS (KIND, SOURCE, ACCOUNT, AMOUNT, NIT) values ('PAGO', 'K', :ACCOUNT, :AMOUNT, :NIT);
        insert into POSTING_AMOUNTS (KIND, SOURCE, FORM, BOX, AMOUNT, NIT)
        select 'PAGO', SOURCE, :FORM, :BOX, -sum(PART), :NIT from MONEY_IN_BOOKS(:NIIF, :RECEIPT, :ITEM, :AMOUNT) group by SOURCE;
    end
end^

-- The interface's additional lines say what its points are worth.
create or alter procedure AMOUNTS_REDENCION(ID integer, NIIF char(1))
returns (TYPE integer, PREFIX varchar(4), NUMBER varchar(8), DATED date, NOTE varchar(60))
as
begin
    select 81, PREF_PRE, PTRE_NUMERO, PTRE_FECHA, 'Redención ' || PREF_PRE || PTRE_NUMERO from PUNTOS_REDENCION where PTRE_ID = :ID
        into TYPE, PREFIX, NUMBER, DATED, NOTE;
    insert into POSTING_AMOUNTS (KIND, AMOUNT, NIT) select 'VENTAS', PTRE_PUNTOS, PTRE_NIT from PUNTOS_REDENCION where PTRE_ID = :ID;
end^

create or alter procedure AMOUNTS_CONSIGNA(ID integer, NIIF char(1))
returns (TYPE integer, PREFIX varchar(4), NUMBER varchar(8), DATED date, NOTE varchar(60))
as
begin
    select 71, PRBA_PREF, CONS_NUMERO, CONS_FECHA, 'Consignación ' || PRBA_PREF || CONS_NUMERO from CONSIGNA
        where CONS_ID = :ID into TYPE, PREFIX, NUMBER, DATED, NOTE;
    execute procedure BANKED(71, ID, NIIF);
end^

create or alter procedure AMOUNTS_CONSIGNATAR(ID integer, NIIF char(1))
returns (TYPE integer, PREFIX varchar(4), NUMBER varchar(8), DATED date, NOTE varchar(60))
as
begin
    select 64, PREF_PRE, COTJ_NUMERO, COTJ_FECHA, 'Consignación de tarjetas ' || PREF_PRE || COTJ_NUMERO from CONSIGNA_TARJETAS
        where COTJ_ID = :ID into TYPE, PREFIX, NUMBER, DATED, NOTE;
    execute procedure BANKED(64, ID, NIIF);
end^

-- At what rate a sale or delivery note has such an additional account, or one that the interface of what comes back doesn't know (any more).
-- 0: it has none, and takes none back. Null: it isn't posted.
create or alter function ADDED_AT_SALE(TYPE integer, ID integer, INTERFAZ integer, ACCOUNT varchar(20), RATE numeric(15,4)) returns numeric(15,4)
as
declare ENTRIES integer;
begin
    if (coalesce(TYPE, 0) not in (31, 32)) then return null;
    select CNTB_ID from CONTABILIZACION where CNTB_TIPOREF = :TYPE and CNTB_IDREF = :ID into ENTRIES;
    if (ENTRIES is null) then return null;
    return coalesce((select first 1 coalesce(CNDE_PORC, :RATE) from CONTABILIZACION_DET where CNTB_ID = :ENTRIES and CNDE_ITEM < 100000
        and (CNDE_CUENTA = :ACCOUNT or CNDE_DEUDA = PART_OF('CTAS') and not exists(select * from INTERFAZ_VENTAS_CTAS
            where INVE_ID = :INTERFAZ and INVC_CUENTA = CNDE_CUENTA)) order by iif(CNDE_CUENTA = :ACCOUNT, 0, 1)), 0);
end^

-- The interface's additional accounts: each has a part of one of the amounts, once that is large enough. What comes back takes those of its sale
-- along.
create or alter procedure ADD_ACCOUNTS(INTERFAZ integer, NIIF char(1))
as
begin
    insert into POSTING_AMOUNTS (KIND, SOURCE, ACCOUNT, BASE, RATE, AMOUNT, NIT, PROJECT, CENTRE, SUBCENTRE, WAREHOUSE, SELLER, BRANCH)
    select 'CTAS', 'K', iif(:NIIF = 'S', NIIF_ACCOUNT(INVC_CUENTA), INVC_CUENTA), BASE, coalesce(SOLD_AT, INVC_PORC),
        round(BASE * coalesce(SOLD_AT, INVC_PORC) / 100, 2) * iif(INVC_DB = 'S', 1, -1), NIT, PROJECT, CENTRE, SUBCENTRE, WAREHOUSE, SELLER, BRANCH
    from (select P.*, C.*, ADDED_AT_SALE(OF_TYPE, OF_ID, :INTERFAZ, INVC_CUENTA, INVC_PORC) SOLD_AT
        from (select first 1 NIT, PROJECT, CENTRE, SUBCENTRE, WAREHOUSE, SELLER, BRANCH, OF_TYPE, OF_ID from POSTING_AMOUNTS
            where PAYS_TYPE is distinct from 45) P cross join (         -- somebody else may have paid that
            select INVC_CUENTA, INVC_BASE, INVC_PORC, INVC_DB, INVC_VALOR, (select abs(sum(A.AMOUNT)) from POSTING_AMOUNTS A
                where A.KIND = decode(INVC_BASE, 'SUBTOTAL', 'VENTAS', 'ADICIONAL', 'ADIC', 'DESCUENTO', 'DTO', INVC_BASE)
                    or INVC_BASE = 'TOTAL' and (A.KIND in ('CARTERA', 'BONO') or A.KIND starting with 'RT')) BASE
            from INTERFAZ_VENTAS_CTAS where INVE_ID = :INTERFAZ) C
    ) where BASE > 0 and (SOLD_AT > 0 or SOLD_AT is null and BASE >= coalesce(INVC_VALOR, 0));
end^

-- Gives each amount the source of its account. What the interface has none for goes where it belongs: foot amounts and consumption taxes with the
-- sales, a VAT relief with the VAT. What a customer withholds he doesn't owe, whatever the interface says: it goes to his own account for it.
create or alter procedure APPLY_INTERFACE(TYPE integer, ID integer, INTERFAZ integer, NIIF char(1))
as
declare DEBTS char(1);
declare KIND varchar(10);
declare AMOUNT numeric(18,2);
declare BASE numeric(18,2);
begin
    if (not INTERFACE_WRITES(INTERFAZ, NIIF)) then
    begin
        delete from POSTING_AMOUNTS;
        exit;
    end
    execute procedure ADD_ACCOUNTS(INTERFAZ, NIIF);

    DEBTS = (select SOURCE from SOURCES_OF(:TYPE, :ID, :INTERFAZ, :NIIF) where KIND = 'CARTERA');
    if (DEBTS in ('F', 'J')) then
        update POSTING_AMOUNTS set SOURCE = 'K', ACCOUNT = DISCOUNT_ACCOUNT(:NIIF, :INTERFAZ) where KIND = 'BONO' and SOURCE is null;
    update POSTING_AMOUNTS A set KIND = decode(KIND, 'BONO', 'CARTERA', 'DTOIVA', 'IVA', 'VENTAS')
        where SOURCE is null and KIND in ('BONO', 'DTOIVA', 'DTO', 'EXTRA', 'ADIC', 'CONSUMO')
            and not exists(select * from INTERFACE_SOURCES I where I.NIIF = :NIIF and I.INVE_ID = :INTERFAZ and I.KIND = A.KIND and I.SOURCE <> 'N');
    merge into POSTING_AMOUNTS A using (select * from SOURCES_OF(:TYPE, :ID, :INTERFAZ, :NIIF)) S on S.KIND = A.KIND and A.SOURCE is null
        when matched then update set SOURCE = S.SOURCE, ACCOUNT = S.ACCOUNT;
    if (DEBTS is not null) then update POSTING_AMOUNTS set SOURCE = 'C' where KIND starting with 'RT' and SOURCE is null;
    delete from POSTING_AMOUNTS where SOURCE is null;
    update POSTING_AMOUNTS set PAYS_TYPE = null, PAYS = null where PAYS_TYPE = 61 and KIND = 'CARTERA' and SOURCE not in ('F', 'J');

    -- A whole amount whose account is the article's is spread over the articles.
    for select KIND from POSTING_AMOUNTS where SOURCE = 'A' group by KIND having count(ARTICLE) < count(*) into KIND
    do begin
        select sum(AMOUNT), sum(BASE) from POSTING_AMOUNTS where KIND = :KIND into AMOUNT, BASE;
        if (not exists(select * from POSTING_AMOUNTS where KIND = :KIND and ARTICLE is not null)) then
            insert into POSTING_AMOUNTS (KIND, SOURCE, ARTICLE, AMOUNT, NIT, RATE, PROJECT, CENTRE, SUBCENTRE, WAREHOUSE, SELLER, BRANCH, OF_TYPE, OF_ID)
            select W.KIND, 'A', S.ARTICLE, S.AMOUNT, W.NIT, W.RATE, W.PROJECT, W.CENTRE, W.SUBCENTRE, W.WAREHOUSE, W.SELLER, W.BRANCH, W.OF_TYPE, W.OF_ID
                from POSTING_AMOUNTS W join POSTING_AMOUNTS S on S.KIND = 'VENTAS' and S.ARTICLE is not null where W.KIND = :KIND;
        delete from POSTING_AMOUNTS where KIND = :KIND and ARTICLE is null;
        execute procedure SPREAD(KIND, AMOUNT, BASE);
    end
end^

-- ---- entries

-- Where the NIIF book is kept by equivalence, what is missing there is to be mended in the local one.
create or alter function WITHOUT_EQUIVALENT(IDCNT integer) returns varchar(200)
as
begin
    if (SETTING('CONTABILIDAD', 'GENERAL', 'GENERAR COMPROBANTES DE NIIF POR INTERFAZ O EQUIVALENCIAS') is distinct from 'EQUIVALENCIAS')
        then return null;
    return (select left(list(distinct L.CNDE_CUENTA, ', '), 200) from CONTABILIZACION_DET N
        join CONTABILIZACION_DET L on L.CNTB_ID = N.CNTB_ID and L.CNDE_ITEM = N.CNDE_ITEM - 100000
        where N.CNTB_ID = :IDCNT and N.CNDE_ITEM >= 100000 and N.CNDE_CUENTA = '' and L.CNDE_CUENTA > '');
end^

-- What keeps entries from becoming a voucher (codes below 10), and what an accountant would complete.
create or alter procedure ENTRY_PROBLEMS(IDCNT integer, NIIF char(1))
returns (CODE integer, PROBLEM varchar(255), ACCOUNT varchar(20))
as
declare DEBITS numeric(18,2);
declare CREDITS numeric(18,2);
begin
    for select max(CNDE_CUENTA) from CONTABILIZACION_DET           -- max: each account is looked at once, not each line
        where CNTB_ID = :IDCNT and iif(CNDE_ITEM < 100000, 'N', 'S') = :NIIF
        group by CNDE_CUENTA having ACCOUNT_PROBLEM(:NIIF, max(CNDE_CUENTA)) <> 0 into ACCOUNT
    do begin
        CODE = iif(ACCOUNT = '', 2, 3);
        PROBLEM = iif(ACCOUNT = '', coalesce('Falta la cuenta NIIF equivalente a ' || iif(:NIIF = 'S', WITHOUT_EQUIVALENT(IDCNT), null),
            'Falta una cuenta') || '.', 'La cuenta ' || ACCOUNT || ' no existe o no es afectable.');
        suspend;
    end

    select sum(CNDE_DEBITOS), sum(CNDE_CREDITOS) from CONTABILIZACION_DET
        where CNTB_ID = :IDCNT and iif(CNDE_ITEM < 100000, 'N', 'S') = :NIIF into DEBITS, CREDITS;
    if (DEBITS <> CREDITS and SETTING('CONTABILIDAD', 'GENERAL', 'PERMITIR COMPROBANTES DESCUADRADOS') is distinct from 'SI') then
    begin
        CODE = 4;
        ACCOUNT = null;
        PROBLEM = 'El comprobante está descuadrado: débitos ' || DEBITS || ', créditos ' || CREDITS || '.';
        suspend;
    end

    for select distinct CNDE_CUENTA, iif(coalesce(CNDE_TERC, '') = '' and CUEN_TERCERO = 'S', 11, 12)
        from CONTABILIZACION_DET left join CHARTS C on C.NIIF = :NIIF and CUEN_COD = CNDE_CUENTA
        where CNTB_ID = :IDCNT and iif(CNDE_ITEM < 100000, 'N', 'S') = :NIIF and (coalesce(CNDE_TERC, '') = '' and CUEN_TERCERO = 'S'
            or (coalesce(CNDE_PROY, '') = '' or coalesce(CNDE_CENTRO, '') = '' or coalesce(CNDE_SUBC, '') = '') and CUEN_CENTRO = 'S')
        into ACCOUNT, CODE
    do begin
        PROBLEM = 'La cuenta ' || ACCOUNT || iif(CODE = 11, ' requiere un tercero.', ' requiere proyecto, centro y subcentro.');
        suspend;
    end
end^

-- The NIIF entries that stand for the local ones, where the company keeps that book by equivalence, or no interface wrote them.
create or alter procedure COMPLETE_NIIF(IDCNT integer)
as
begin
    if (SETTING('CONTABILIDAD', 'GENERAL', 'GENERAR COMPROBANTES DE NIIF POR INTERFAZ O EQUIVALENCIAS') = 'EQUIVALENCIAS') then
        delete from CONTABILIZACION_DET where CNTB_ID = :IDCNT and CNDE_ITEM >= 100000;
    else if (exists(select * from CONTABILIZACION_DET where CNTB_ID = :IDCNT and CNDE_ITEM >= 100000)
        or exists(select * from CONTABILIZACION join RECIBOS_CAJA_DETALLE on RECA_ID = CNTB_IDREF and RCDE_TIPODOC = 31
            where CNTB_ID = :IDCNT and CNTB_TIPOREF = 61 and HOLDS_MONEY('S', RCDE_IDDOC, RECA_ID))) then exit;
    insert into CONTABILIZACION_DET (CNTB_ID, CNDE_ITEM, CNDE_CUENTA, CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC, CNDE_REF,
        CNDE_CONCOD, CNDE_BASE, CNDE_PORC, CNDE_DEBITOS, CNDE_CREDITOS, CNDE_DOCVENCE, CNDE_DOCTIPON, CNDE_DOCTIPOA, CNDE_DOCNUMERO,
        CNDE_DOCAPLICAR, CNDE_ARTICULO, CNDE_DEUDA)
    select CNTB_ID, CNDE_ITEM + 100000, coalesce(NIIF_ACCOUNT(CNDE_CUENTA), ''), CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC,
        CNDE_REF, CNDE_CONCOD, CNDE_BASE, CNDE_PORC, CNDE_DEBITOS, CNDE_CREDITOS, CNDE_DOCVENCE, CNDE_DOCTIPON, CNDE_DOCTIPOA,
        CNDE_DOCNUMERO, CNDE_DOCAPLICAR, CNDE_ARTICULO, CNDE_DEUDA
    from CONTABILIZACION_DET where CNTB_ID = :IDCNT and CNDE_ITEM < 100000;
end^

-- Turns the amounts into the lines of one book. What delivery notes charge stands there by article, for they may be invoiced in parts.
create or alter procedure WRITE_LINES(IDCNT integer, TYPE integer, PREFIX varchar(4), NUMBER varchar(8), NOTE varchar(60), NIIF char(1),
                                      CENTRE_SOURCE char(1))
as
declare PROJECT varchar(4);
declare CENTRE varchar(4);
declare SUBCENTRE varchar(4);
declare WAREHOUSE varchar(2);
declare SELLER integer;
declare NIT varchar(20);
declare BRANCH varchar(10);
declare BOX integer;
declare FIRST_ITEM integer;
begin
    FIRST_ITEM = iif(NIIF = 'S', 100000, 0);
    for select distinct WAREHOUSE, SELLER, NIT, BRANCH, BOX from POSTING_AMOUNTS where coalesce(PROJECT, '') = ''
        into WAREHOUSE, SELLER, NIT, BRANCH, BOX
    do begin
        execute procedure COST_CENTRE(TYPE, PREFIX, CENTRE_SOURCE, WAREHOUSE, SELLER, NIT, BRANCH, BOX)
            returning_values PROJECT, CENTRE, SUBCENTRE;
        update POSTING_AMOUNTS set PROJECT = :PROJECT, CENTRE = :CENTRE, SUBCENTRE = :SUBCENTRE
            where coalesce(PROJECT, '') = '' and WAREHOUSE is not distinct from :WAREHOUSE and SELLER is not distinct from :SELLER
                and NIT is not distinct from :NIT and BRANCH is not distinct from :BRANCH and BOX is not distinct from :BOX;
    end
    if (TYPE = 33) then
        update POSTING_AMOUNTS set KIND = decode(KIND, 'VENTAS', 'DEVUELTO', 'IVADEV') where KIND in ('VENTAS', 'IVA') and SOURCE = 'A';
    update POSTING_AMOUNTS set ACCOUNT = ACCOUNT_OF(:NIIF, iif(KIND = 'CARTERA' and 45 in (OF_TYPE, PAYS_TYPE), 'ANTICIPO', KIND),
        SOURCE, ARTICLE, NIT, POINT, BOX, FORM) where SOURCE <> 'K';
    update POSTING_AMOUNTS set ACCOUNT = coalesce(ACCOUNT_AT_SALE(:NIIF, KIND, ARTICLE, OF_TYPE, OF_ID, ACCOUNT), ACCOUNT) where OF_ID > 0
        and (KIND = 'CARTERA' and FORM is null or KIND = 'DTO' and :TYPE = 61 or KIND in ('DEVUELTO', 'IVADEV', 'COSTO') and SOURCE = 'A'
            or (KIND in ('VENTAS', 'CONSUMO') or KIND starting with 'RT') and SOURCE in ('A', 'C'));
    update POSTING_AMOUNTS set ACCOUNT = '' where ACCOUNT is null;

    delete from CONTABILIZACION_DET where CNTB_ID = :IDCNT and CNDE_ITEM >= :FIRST_ITEM;
    insert into CONTABILIZACION_DET (CNTB_ID, CNDE_ITEM, CNDE_CUENTA, CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC, CNDE_REF,
        CNDE_BASE, CNDE_PORC, CNDE_DEBITOS, CNDE_CREDITOS, CNDE_DOCVENCE, CNDE_DOCTIPON, CNDE_DOCNUMERO, CNDE_DOCTIPOA, CNDE_DOCAPLICAR,
        CNDE_ARTICULO, CNDE_DEUDA)
    select :IDCNT, :FIRST_ITEM + row_number() over (order by PLACE, ACCOUNT), ACCOUNT, PARTY, PROJECT, CENTRE, SUBCENTRE, :NOTE, :NUMBER,
        BASE, coalesce(RATE, abs(AMOUNT) * 100 / nullif(BASE, 0)), iif(AMOUNT > 0, AMOUNT, 0), iif(AMOUNT < 0, -AMOUNT, 0),
        iif(RECEIVABLE = 'S', replace(DUE, '-', ''), null), iif(RECEIVABLE = 'S', :TYPE, null),
        iif(RECEIVABLE = 'S', :PREFIX || right(:NUMBER, 6), null), PAYS_TYPE, PAYS, ARTICLE, DEBT
    from (
        select A.ACCOUNT, iif(CUEN_TERCERO = 'N', null, NIT) PARTY, iif(CUEN_CENTRO = 'S', PROJECT, null) PROJECT,
            iif(CUEN_CENTRO = 'S', CENTRE, null) CENTRE, iif(CUEN_CENTRO = 'S', SUBCENTRE, null) SUBCENTRE,
            iif(CUEN_TIPO = 'I' or KIND = 'ACTIVO' or :TYPE = 32 and KIND in ('VENTAS', 'IVA', 'CONSUMO'), ARTICLE, null) ARTICLE,
            iif(CUEN_TIPO = 'C', 'S', 'N') RECEIVABLE, PAYS_TYPE, PAYS,
            iif(CUEN_RETENCION = 'S' or KIND = 'CTAS' and RATE <= 100, nullif(RATE, 0), null) RATE, sum(iif(CUEN_RETENCION = 'S', BASE, null)) BASE, max(DUE) DUE,
            min(position(' ' || KIND || ' ',
                ' PAGO CARTERA BONO RTFTE RTIVA RTICA RTCREE DTO DTOIVA VENTAS DEVUELTO ADIC EXTRA CONSUMO IVA IVADEV NOTA CTAS COSTO INVEN GASTO ACTIVO ')) PLACE,
            sum(AMOUNT) AMOUNT, max(PART_OF(KIND)) DEBT
        from POSTING_AMOUNTS A left join CHARTS C on C.NIIF = :NIIF and C.CUEN_COD = A.ACCOUNT
        group by 1, 2, 3, 4, 5, 6, 7, 8, 9, 10
    ) where AMOUNT <> 0;
end^

-- One book's entries. No row: there is no such interface.
create or alter procedure WRITE_ENTRIES(TYPE integer, ID integer, PREFIX varchar(4), NUMBER varchar(8), DATED date, NOTE varchar(60),
                                        INTERFAZ integer, NIIF char(1))
returns (ERRORES integer, VER char(1), IDCNT integer)
as
declare ERROR_TYPE integer;
declare VOUCHER_TYPE varchar(3);
declare VOUCHER_PREFIX varchar(4);
declare CENTRE_SOURCE char(1) = 'P';
declare IN_BOOK varchar(5) = '';
begin
    ERROR_TYPE = TYPE + iif(NIIF = 'S', 1000, 0);
    delete from ERRORES where ERRO_TIPODOC in (:ERROR_TYPE, :TYPE + 1000) and ERRO_IDDOC = :ID;

    select TICO_COD, PRCO_PRE, INVE_CONFIRMAR, INVE_CENTRO from INTERFAZ_VENTAS where INVE_ID = :INTERFAZ and TIDO_COD = :TYPE
        into VOUCHER_TYPE, VOUCHER_PREFIX, VER, CENTRE_SOURCE;
    if (row_count > 0) then execute procedure APPLY_INTERFACE(TYPE, ID, INTERFAZ, NIIF);
    else begin
        if (not exists(select * from INTERFAZ_CAJA where INCJ_ID = :INTERFAZ and TIDO_COD = :TYPE)
            and not exists(select * from INTERFAZ_BANCOS where INBC_ID = :INTERFAZ and TIDO_COD = :TYPE)) then exit;
        if (NIIF = 'S') then update POSTING_AMOUNTS set ACCOUNT = NIIF_ACCOUNT(ACCOUNT) where ACCOUNT > '';
        VOUCHER_TYPE = (select TICO_COD from PREFIJOS where TIDO_COD = :TYPE and PREF_PRE = :PREFIX);
        VOUCHER_PREFIX = (select min(PRCO_PREF) from PREFIJOS_CONTA where TICO_COD = :VOUCHER_TYPE);
        VER = 'N';
    end

    select CNTB_ID from CONTABILIZACION where CNTB_TIPOREF = :TYPE and CNTB_IDREF = :ID into IDCNT;
    if (IDCNT is null) then
        insert into CONTABILIZACION (CNTB_TIPOREF, CNTB_IDREF, CNTB_PREFREF, CNTB_NUMREF) values (:TYPE, :ID, :PREFIX, :NUMBER)
            returning CNTB_ID into IDCNT;
    if (NIIF = 'N') then
        update CONTABILIZACION set CNTB_PREFREF = :PREFIX, CNTB_NUMREF = :NUMBER, CNTB_FECHA = replace(:DATED, '-', ''),
            CNTB_NUMERO = iif(CNTB_TIPOCOMP = :VOUCHER_TYPE and CNTB_PREFCNT = :VOUCHER_PREFIX, CNTB_NUMERO, null),
            CNTB_TIPOCOMP = :VOUCHER_TYPE, CNTB_PREFCNT = :VOUCHER_PREFIX, CNTB_CONCEPTO = :NOTE,
            CNTB_REF = :PREFIX || right(:NUMBER, 8 - char_length(:PREFIX)),       -- vouchers have room for eight letters
            CNTB_INTERFAZ = :INTERFAZ, CNTB_PROCESADO = 'N' where CNTB_ID = :IDCNT;

    if (NIIF = 'S'
        and SETTING('CONTABILIDAD', 'GENERAL', 'GENERAR COMPROBANTES DE NIIF POR INTERFAZ O EQUIVALENCIAS') = 'EQUIVALENCIAS') then
    begin
        delete from POSTING_AMOUNTS;
        execute procedure COMPLETE_NIIF(IDCNT);
    end
    else execute procedure WRITE_LINES(IDCNT, TYPE, PREFIX, NUMBER, NOTE, NIIF, coalesce(CENTRE_SOURCE, 'P'));

    if (NIIF = 'S' and not exists(select * from ERRORES where ERRO_TIPODOC = :TYPE and ERRO_IDDOC = :ID and ERRO_CODIGO = 2)) then
        IN_BOOK = ' NIIF';                                -- else both lack it
    insert into ERRORES (ERRO_TIPODOC, ERRO_IDDOC, ERRO_CODIGO, ERRO_CADENA)
    select :ERROR_TYPE, :ID, 1, 'La interfaz no indica tipo y prefijo del comprobante.' from RDB$DATABASE
        where coalesce(:VOUCHER_TYPE, '') = '' or coalesce(:VOUCHER_PREFIX, '') = ''
    union all
    select :ERROR_TYPE, :ID, 2, 'Falta la cuenta' || :IN_BOOK || ' de ' || decode(KIND, 'PAGO', 'forma de pago', 'INVEN', 'inventario',
        'DTO', 'descuento', 'CTAS', 'cuentas adicionales', 'IVA', 'IVA', 'IVADEV', 'IVA', 'DEVUELTO', 'ventas',
        'RTFTE', 'retención en la fuente', 'RTIVA', 'retención de IVA',
        'RTICA', 'retención de ICA', 'RTCREE', 'retención de CREE', lower(KIND))
        || coalesce(' para ' || left(list(iif(SOURCE = 'A', ARTICLE, null), ', '), 150)
            || ': indíquela en "Contabilización artículo"', '') || '.'
        from POSTING_AMOUNTS where ACCOUNT = '' and AMOUNT <> 0 group by KIND
    union all
    select :ERROR_TYPE, :ID, CODE, PROBLEM from ENTRY_PROBLEMS(:IDCNT, :NIIF) where CODE <> 2 or not exists(select * from POSTING_AMOUNTS);
    ERRORES = row_count;
    if (ERRORES > 0) then VER = 'S';                      -- somebody has to mend it
    suspend;
end^

-- ---- vouchers

-- The voucher that entries become, in both books. It keeps its number if that is free; else it takes the next one of its prefix, where
-- others wait.
create or alter procedure WRITE_VOUCHER(IDCNT integer, VOUCHER integer, NUMBER varchar(8)) returns (WRITTEN integer, NUMBERED varchar(6))
as
declare VOUCHER_TYPE varchar(3);
declare PREFIX varchar(4);
begin
    select CNTB_TIPOCOMP, CNTB_PREFCNT from CONTABILIZACION where CNTB_ID = :IDCNT into VOUCHER_TYPE, PREFIX;
    NUMBER = right(NUMBER, 6);
    if (coalesce(NUMBER, '') = '' or exists(select * from COMPROBANTE_ENCABEZADO
            where TICO_COD = :VOUCHER_TYPE and PRCO_PREF = :PREFIX and ENCO_NUMERO = :NUMBER)) then
    begin
        NUMBER = null;
        select trim(PREF_NUMERO) from PREFIJOS_CONTA where TICO_COD = :VOUCHER_TYPE and PRCO_PREF = :PREFIX with lock into NUMBER;
        NUMBER = coalesce(nullif(NUMBER, ''), '000001');
        while (exists(select * from COMPROBANTE_ENCABEZADO
                where TICO_COD = :VOUCHER_TYPE and PRCO_PREF = :PREFIX and ENCO_NUMERO = :NUMBER)) do
            NUMBER = NEXT_NUMBER(NUMBER);
        update PREFIJOS_CONTA set PREF_NUMERO = NEXT_NUMBER(:NUMBER) where TICO_COD = :VOUCHER_TYPE and PRCO_PREF = :PREFIX;
    end

    insert into COMPROBANTE_ENCABEZADO (ENCO_CONSEC, ENCO_TIPOREF, ENCO_IDREF, TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA,
        ENCO_CONCEPTO, ENCO_REFER, ENCO_USUARIO, TERC_NIT, ENCO_NOMTERC, ENCO_MONTO, ENCO_REPNIIF)
    select :VOUCHER, coalesce(CNTB_TIPOREF, 0), CNTB_IDREF, CNTB_TIPOCOMP, CNTB_PREFCNT, :NUMBER, CNTB_FECHA, CNTB_CONCEPTO,
        left(CNTB_REF, 8), left(current_user, 10), TERC_NIT, TERC_NOM,
        coalesce((select sum(CNDE_DEBITOS) from CONTABILIZACION_DET D where D.CNTB_ID = C.CNTB_ID and CNDE_ITEM < 100000),
            (select sum(CNDE_DEBITOS) from CONTABILIZACION_DET D where D.CNTB_ID = C.CNTB_ID)),
        iif(exists(select * from CONTABILIZACION_DET D where D.CNTB_ID = C.CNTB_ID and CNDE_ITEM >= 100000), 'S', 'N')
    from CONTABILIZACION C left join TERCEROS on TERC_NIT = (select first 1 CNDE_TERC from CONTABILIZACION_DET D
        where D.CNTB_ID = C.CNTB_ID and CNDE_TERC > '' order by CNDE_ITEM)
    where CNTB_ID = :IDCNT returning ENCO_CONSEC into VOUCHER;

    insert into COMPROBANTE_DETALLE (ENCO_CONSEC, CODE_ITEM, CUEN_COD, TERC_NIT, PROY_COD, CENT_COD, SUBC_COD, CODE_CONCEPTO, CONC_COD,
        CODE_REFER, CODE_BASE, CODE_PORC, CODE_DEBITO, CODE_CREDITO, ARTI_COD, CNDE_DOCNUMERO, CNDE_DOCAPLICA, CODE_TIPONUE, CODE_TIPOAPL,
        DOCO_VENCE, CODE_DEUDA)
    select :VOUCHER, row_number() over (order by CNDE_ITEM), CNDE_CUENTA, CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC,
        CNDE_CONCOD, CNDE_REF, CNDE_BASE, CNDE_PORC, coalesce(CNDE_DEBITOS, 0), coalesce(CNDE_CREDITOS, 0), CNDE_ARTICULO, CNDE_DOCNUMERO,
        CNDE_DOCAPLICAR, CNDE_DOCTIPON, CNDE_DOCTIPOA, CNDE_DOCVENCE, CNDE_DEUDA
    from CONTABILIZACION_DET where CNTB_ID = :IDCNT and CNDE_ITEM < 100000;
    insert into COMPROBANTE_DETALLE_NIIF (ENCO_CONSEC, CODE_ITEM, CUEN_COD, TERC_NIT, PROY_COD, CENT_COD, SUBC_COD, CODE_CONCEPTO, CONC_COD,
        CODE_REFER, CODE_BASE, CODE_PORC, CODE_DEBITO, CODE_CREDITO, ARTI_COD, CNDE_DOCNUMERO, CNDE_DOCAPLICA, CODE_TIPONUE, CODE_TIPOAPL,
        DOCO_VENCE, CODE_DEUDA)
    select :VOUCHER, row_number() over (order by CNDE_ITEM), CNDE_CUENTA, CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC,
        CNDE_CONCOD, CNDE_REF, CNDE_BASE, CNDE_PORC, coalesce(CNDE_DEBITOS, 0), coalesce(CNDE_CREDITOS, 0), CNDE_ARTICULO, CNDE_DOCNUMERO,
        CNDE_DOCAPLICAR, CNDE_DOCTIPON, CNDE_DOCTIPOA, CNDE_DOCVENCE, CNDE_DEUDA
    from CONTABILIZACION_DET where CNTB_ID = :IDCNT and CNDE_ITEM >= 100000;
    WRITTEN = VOUCHER;
    NUMBERED = NUMBER;
end^

-- Entries that are incomplete wait: the document has no voucher, and its F11 key posts it again. PROBLEMS says what is wrong. The NIIF
-- lines that stand for local ones follow them first.
create or alter procedure CONTABILIZA_PENDIENTE(IDCNT integer) returns (PROBLEMS varchar(2000))
as
declare DATED varchar(8);
declare TYPE integer;
declare ID integer;
declare VOUCHER integer;
declare VOUCHER_TYPE varchar(3);
declare PREFIX varchar(4);
declare NUMBER varchar(8);
begin
    select CNTB_TIPOREF, CNTB_IDREF, CNTB_TIPOCOMP, CNTB_PREFCNT, CNTB_NUMERO, CNTB_FECHA from CONTABILIZACION where CNTB_ID = :IDCNT
        with lock into TYPE, ID, VOUCHER_TYPE, PREFIX, NUMBER, DATED;
    if (KEEPS_BOTH_BOOKS(left(DATED, 4))) then execute procedure COMPLETE_NIIF(IDCNT);
    select left(list(CODE || ':' || PROBLEM, ' '), 2000) from (
        select 1 CODE, 'La interfaz no indica tipo y prefijo del comprobante.' PROBLEM from RDB$DATABASE
            where coalesce(:VOUCHER_TYPE, '') = '' or coalesce(:PREFIX, '') = '' union all
        select CODE, PROBLEM from ENTRY_PROBLEMS(:IDCNT, 'N') union all
        select CODE, PROBLEM from ENTRY_PROBLEMS(:IDCNT, 'S')) where CODE < 10 into PROBLEMS;
    if (PROBLEMS is not null or not exists(select * from CONTABILIZACION_DET where CNTB_ID = :IDCNT)) then exit;

    -- A document keeps its voucher's key, and its number as long as the type stays.
    select ENCO_CONSEC, iif(TICO_COD = :VOUCHER_TYPE and PRCO_PREF = :PREFIX, ENCO_NUMERO, null) from COMPROBANTE_ENCABEZADO
        where ENCO_TIPOREF = :TYPE and ENCO_IDREF = :ID into VOUCHER, NUMBER;
    delete from COMPROBANTE_ENCABEZADO where ENCO_CONSEC = :VOUCHER;
    execute procedure WRITE_VOUCHER(IDCNT, VOUCHER, NUMBER) returning_values VOUCHER, NUMBER;
    update CONTABILIZACION set CNTB_PROCESADO = 'S', CNTB_NUMERO = :NUMBER where CNTB_ID = :IDCNT;
end^

-- Cash sales may be left to the day's close; what comes back of them is posted at once.
create or alter function WAITS_FOR_CLOSE(NAME varchar(20), ID integer) returns boolean
as
begin
    if (NAME <> 'FACTURA' or IS_SET('FACTURAS', 'CONTABILIZAR EN LINEA LAS FACTURAS DE VENTA Y DEVOLUCIONES DE CONTADO')) then return false;
    return exists(select * from SALE_AUTHORISATIONS where FACT_ID = :ID and FACT_ID <> 0 and AUTO_CONTADO = 'S');
end^

-- A document's entries in both books and, with CONFIRM S, its voucher; incomplete entries wait as they are. No row: nothing is posted.
-- The errors are those of BOOK: S is the second one.
create or alter procedure POST_DOCUMENT(NAME varchar(20), ID integer, INTERFAZ integer, DATED date, CONFIRM char(1))
returns (ERRORES integer, VER char(1), IDCNT integer, BOOK char(1))
as
declare PROBLEMS varchar(2000);
begin
    if (not exists(select * from RDB$PROCEDURES where RDB$PROCEDURE_NAME = 'AMOUNTS_' || :NAME) or WAITS_FOR_CLOSE(NAME, ID)) then exit;
    if (NAME = 'FACTURA') then select FACT_ID from FACTURAS where FACT_ID = :ID with lock into ID;         -- who annuls it at this moment waits
    execute statement ('select ERRORES, VER, IDCNT from CONTABIL_' || NAME || '(?, ?)') (ID, INTERFAZ) into ERRORES, VER, IDCNT;
    if (IDCNT is null) then exit;
    BOOK = 'N';
    if (ERRORES = 0 and KEEPS_BOTH_BOOKS(
            coalesce(extract(year from DATED), (select left(CNTB_FECHA, 4) from CONTABILIZACION where CNTB_ID = :IDCNT)))) then
    begin
        BOOK = 'S';
        VER = null;
        execute statement ('select ERRORES, VER from CONTABIL_' || NAME || '_NIIF(?, ?, ?)') (ID, INTERFAZ, IDCNT) into ERRORES, VER;
    end
    if (CONFIRM = 'S') then
    begin
        begin
            execute procedure CONTABILIZA_PENDIENTE(IDCNT) returning_values PROBLEMS;
            if (PROBLEMS is not null) then exception INCOMPLETE;
            when any do exception;                        -- only an inner part that ends with an error is undone
        end
        when exception INCOMPLETE do PROBLEMS = null;
    end
    if (CONFIRM = 'S' and NAME = 'FACTURA') then execute procedure POST_LOST_RECEIPTS(ID);
    suspend;
end^

-- Posts a receipt or consignment where nobody is asked anything.
create or alter procedure POST_MONEY(TYPE integer, ID integer, PREFIX varchar(4))
as
declare ENTRIES integer;
begin
    select IDCNT from POST_DOCUMENT(decode(:TYPE, 61, 'RECICAJA', 62, 'EGRESO', 64, 'CONSIGNATAR', 71, 'CONSIGNA'), :ID,
        coalesce((select min(INCJ_ID) from INTERFAZ_CAJA where TIDO_COD = :TYPE and PREF_PRE = :PREFIX),
            (select min(INBC_ID) from INTERFAZ_BANCOS where TIDO_COD = :TYPE and PREF_PRE = :PREFIX)), null, 'S') into ENTRIES;
end^

-- A receipt with the deposits that its payments have made.
create or alter procedure POST_RECEIPT(ID integer)
as
declare TYPE integer;
declare DEPOSIT integer;
declare PREFIX varchar(4);
begin
    execute procedure POST_MONEY(61, ID, (select PREF_PRE from RECIBOS_CAJA where RECA_ID = :ID));
    for select COFA_TIPODES, COFA_IDDES, COFA_UNIDAD from CONSOLIDADO_FALTANTES
        where COFA_TIPOORI = 61 and COFA_IDORI = :ID and COFA_TIPODES in (64, 71) into TYPE, DEPOSIT, PREFIX
    do execute procedure POST_MONEY(TYPE, DEPOSIT, PREFIX);
end^

-- Receipts whose money stands in the voucher of an invoice that goes, but which stay valid themselves, get their own; so do those that waited
-- for the close with it.
create or alter procedure KEEP_MONEY(INVOICE integer)
as
declare RECEIPT integer;
begin
    for select distinct R.RECA_ID from CONTABILIZACION C
        join CONTABILIZACION_DET E on E.CNTB_ID = C.CNTB_ID and CNDE_DOCTIPOA = 61
        join RECIBOS_CAJA_DETALLE D on RCDE_TIPODOC = 31 and RCDE_IDDOC = :INVOICE
        join RECIBOS_CAJA R on R.RECA_ID = D.RECA_ID and RECA_ANULADO = 'N' and PREF_PRE || right(RECA_NUMERO, 6) = CNDE_DOCAPLICAR
        where CNTB_TIPOREF = 31 and CNTB_IDREF = :INVOICE into RECEIPT
    do execute procedure POST_RECEIPT(RECEIPT);
    if (WAITS_FOR_CLOSE('FACTURA', INVOICE) and not exists(select * from FACTURAS F join PUNTO_VENTA P on P.PTVT_ID = F.PTVT_ID
            and PTVT_FECCIE >= FACT_FECHA where FACT_ID = :INVOICE)) then execute procedure POST_LOST_RECEIPTS(INVOICE);
end^

-- The same for money given back for a return that goes.
create or alter procedure KEEP_MONEY_BACK(RETURNED integer)
as
declare PAID integer;
declare PREFIX varchar(4);
begin
    for select E.EGRE_ID, PREF_PRE from EGRESOS_CRUCEC C join EGRESOS E on E.EGRE_ID = C.EGRE_ID and EGRE_ANULADO = 'N'
        where EGCC_TIPODOC = 33 and EGCC_IDDOC = :RETURNED into PAID, PREFIX
    do execute procedure POST_MONEY(62, PAID, PREFIX);
end^

-- What was taken off an invoice without money goes with it: receipts that stay have brought their money alone.
create or alter procedure FORGET_DISCOUNTS(INVOICE integer)
as
declare RECEIPT integer;
declare MONEY numeric(18,2);
begin
    for select R.RECA_ID, sum(RCDE_ABONO) from RECIBOS_CAJA_DETALLE D join RECIBOS_CAJA R on R.RECA_ID = D.RECA_ID and RECA_ANULADO = 'N'
        where RCDE_TIPODOC = 31 and RCDE_IDDOC = :INVOICE and R.RECA_ID > 0 group by 1 into RECEIPT, MONEY
    do begin
        update MOVIMIENTO_CLIENTES set MVCL_VALOR = -:MONEY
            where MVCL_TIPOREF = 61 and MVCL_IDREF = :RECEIPT and MVCL_TIPODOC = 31 and MVCL_IDDOC = :INVOICE and MVCL_VALOR <> -:MONEY;
        if (row_count > 0) then execute procedure POST_RECEIPT(RECEIPT);
    end
end^

-- What an annulled receipt had paid, and the voucher of the sale says so, is owed again there, as if it had been a sale on credit.
create or alter procedure OWE_AGAIN(RECEIPT integer)
as
declare ENTRIES integer;
declare VOUCHER integer;
declare NAME varchar(10);
declare NIT varchar(20);
declare NIIF char(1);
declare DEBT varchar(20);
declare INVOICE varchar(10);
declare DUE varchar(8);
declare TYPE integer;
begin
    for select CNTB_ID, ENCO_CONSEC, R.PREF_PRE || right(RECA_NUMERO, 6), R.TERC_NIT, NIIF, 31, F.PREF_PRE || right(FACT_NUMERO, 6),
            replace(FACT_VENCE, '-', ''), coalesce(DEBT_ACCOUNT(NIIF, 31, FACT_ID), ACCOUNT_OF(NIIF, 'CARTERA', 'C', null, F.TERC_NIT, F.PTVT_ID, null, null), '')
        from RECIBOS_CAJA R join RECIBOS_CAJA_DETALLE D on D.RECA_ID = R.RECA_ID and RCDE_TIPODOC = 31
        join FACTURAS F on FACT_ID = RCDE_IDDOC
        join CONTABILIZACION on CNTB_TIPOREF = 31 and CNTB_IDREF = FACT_ID
        left join COMPROBANTE_ENCABEZADO on ENCO_TIPOREF = 31 and ENCO_IDREF = FACT_ID
        cross join (select 'N' NIIF from RDB$DATABASE union all select 'S' from RDB$DATABASE)
        where R.RECA_ID = :RECEIPT into ENTRIES, VOUCHER, NAME, NIT, NIIF, TYPE, INVOICE, DUE, DEBT
    do begin
        if (not exists(select * from CHARTS C where C.NIIF = :NIIF and CUEN_COD = :DEBT and CUEN_TIPO = 'C')) then
        begin
            TYPE = null;                                  -- such an account knows no documents
            INVOICE = null;
            DUE = null;
        end
        update CONTABILIZACION_DET set CNDE_CUENTA = :DEBT, CNDE_TERC = :NIT, CNDE_DOCTIPOA = null, CNDE_DOCAPLICAR = null,
            CNDE_DOCTIPON = :TYPE, CNDE_DOCNUMERO = :INVOICE, CNDE_DOCVENCE = :DUE, CNDE_DEUDA = 'S'
            where CNTB_ID = :ENTRIES and CNDE_DOCTIPOA = 61 and CNDE_DOCAPLICAR = :NAME and iif(CNDE_ITEM < 100000, 'N', 'S') = :NIIF;
        execute statement ('update COMPROBANTE_DETALLE' || iif(NIIF = 'S', '_NIIF', '') || ' set CUEN_COD = ?, TERC_NIT = ?, CODE_TIPOAPL = null,
            CNDE_DOCAPLICA = null, CODE_TIPONUE = ?, CNDE_DOCNUMERO = ?, DOCO_VENCE = ?, CODE_DEUDA = ''S''
            where ENCO_CONSEC = ? and CODE_TIPOAPL = 61 and CNDE_DOCAPLICA = ?')
            (DEBT, NIT, TYPE, INVOICE, DUE, VOUCHER, NAME);
    end
end^

-- The discount of an annulled receipt takes nothing off returns any more, nor do their entries.
create or alter procedure CREDIT_WHOLE_RETURNS(RECEIPT integer)
as
declare RETURNED integer;
declare INTERFAZ integer;
declare ENTRIES integer;
begin
    for select distinct CNTB_IDREF, CNTB_INTERFAZ from MOVIMIENTO_CLIENTES join CONTABILIZACION on CNTB_TIPOREF = 33 and CNTB_IDREF = MVCL_IDDOC
        where MVCL_TIPOREF = 61 and MVCL_IDREF = :RECEIPT and MVCL_TIPODOC = 33 into RETURNED, INTERFAZ
    do select IDCNT from POST_DOCUMENT('DEVOLCLI', :RETURNED, :INTERFAZ, null, 'S') into ENTRIES;
end^

-- An annulled document leaves its voucher empty, so that no number is missing.
create or alter procedure ANULE_CONTABILIDAD(TYPE integer, ID integer)
as
declare VOUCHER integer;
begin
    if (TYPE = 31) then
    begin
        execute procedure KEEP_MONEY(ID);
        execute procedure FORGET_DISCOUNTS(ID);
    end
    if (TYPE = 33) then execute procedure KEEP_MONEY_BACK(ID);
    if (TYPE = 61) then execute procedure OWE_AGAIN(ID);
    delete from CONTABILIZACION where CNTB_TIPOREF = :TYPE and CNTB_IDREF = :ID;
    select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = :TYPE and ENCO_IDREF = :ID into VOUCHER;
    if (VOUCHER is null) then exit;
    delete from COMPROBANTE_DETALLE where ENCO_CONSEC = :VOUCHER;
    delete from COMPROBANTE_DETALLE_NIIF where ENCO_CONSEC = :VOUCHER;
    update COMPROBANTE_ENCABEZADO set ENCO_MONTO = 0, ENCO_CONCEPTO = left('ANULADO ' || coalesce(ENCO_CONCEPTO, ''), 60)
        where ENCO_CONSEC = :VOUCHER;
end^

set term ; ^
