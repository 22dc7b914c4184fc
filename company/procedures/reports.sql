-- What reports of sales have in common: which lines are asked for, what they cost, what is still owed.
--
-- In ranges null and '' are no bound: they hold what has no code, too. Sellers come as text, and compare as numbers. CLASE G: the two
-- ranges of a classification are families and groups, M: manufacturers and brands. 0 is all agencies, all channels.

set term ^ ;

create or alter function KIND_BIT(TYPE integer) returns integer
as
begin
    return decode(TYPE, 31, 1, 32, 2, 33, 4, 34, 8, 16);
end^

-- MASCARA adds up the kinds (KIND_BIT): 1 invoices, 2 delivery notes, 4 returns, 8 orders, 16 quotations. Returns reduce what they came back
-- of, which is CLASE; asked for alone they are positive. POR_ENTREGA S: orders count on the day of their delivery. There are rows without a
-- document, too, CEROS S: for every article of the ranges, A: for what each customer and seller had in the year before.
create or alter procedure ASKED_LINES(MASCARA integer, FECHA_DESDE date, FECHA_HASTA date, ARTI_DESDE varchar(20), ARTI_HASTA varchar(20),
    CLASE_ARTI char(1), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4), CLAS2_DESDE varchar(4), CLAS2_HASTA varchar(4), SUCU_ID integer,
    NIT_DESDE varchar(20) = null, NIT_HASTA varchar(20) = null, VEND_DESDE varchar(10) = null, VEND_HASTA varchar(10) = null,
    CODCANAL integer = 0, DIST_DESDE varchar(3) = null, DIST_HASTA varchar(3) = null, ZONA_DESDE varchar(3) = null, ZONA_HASTA varchar(3) = null,
    CEROS char(1) = 'N', POR_ENTREGA char(1) = 'N')
returns (TIPO integer, ID integer, ITEM integer, FECHA date, PTVT integer, VEND integer, NIT varchar(20), SUCURSAL varchar(10),
    ARTICULO varchar(15), CANT numeric(18,4), NETO numeric(18,2), IVA numeric(18,2), CONSUMO numeric(18,2), DTO numeric(18,2), CLASE integer)
as
declare SIGN smallint;
declare NEVER date = date '0001-01-01';
declare INVOICES date;                                    -- up to when each kind is read: the others cost nothing
declare BACK date;
declare NOTES date;
declare NOTES_BACK date;
declare ORDERS date;
declare OFFERS date;
declare DELIVERED date;
declare UNTIL date;
declare ONE_ARTICLE varchar(15);
declare ONE_CUSTOMER varchar(20);
declare FIRST_SELLER integer;
declare LAST_SELLER integer;
declare ALL_CLASSES boolean;
declare ALL_PLACES boolean;
begin
    SIGN = iif(MASCARA = 4, -1, 1);
    INVOICES = iif(bin_and(MASCARA, 1) <> 0, FECHA_HASTA, NEVER);
    NOTES = iif(bin_and(MASCARA, 2) <> 0, FECHA_HASTA, NEVER);
    BACK = iif(bin_and(MASCARA, 4) <> 0 and bin_and(MASCARA, 3) <> 2, FECHA_HASTA, NEVER);
    NOTES_BACK = iif(bin_and(MASCARA, 4) <> 0 and (bin_and(MASCARA, 2) <> 0 or MASCARA = 4), FECHA_HASTA, NEVER);
    ORDERS = iif(bin_and(MASCARA, 8) <> 0, FECHA_HASTA, NEVER);
    DELIVERED = iif(POR_ENTREGA = 'S', ORDERS, NEVER);
    OFFERS = iif(bin_and(MASCARA, 16) <> 0, FECHA_HASTA, NEVER);

    ARTI_DESDE = coalesce(ARTI_DESDE, '');
    ARTI_HASTA = coalesce(nullif(ARTI_HASTA, ''), 'ÿÿÿ');
    NIT_DESDE = coalesce(NIT_DESDE, '');
    NIT_HASTA = coalesce(nullif(NIT_HASTA, ''), 'ÿÿÿ');
    if (ARTI_DESDE = ARTI_HASTA) then ONE_ARTICLE = ARTI_DESDE;
    else if (NIT_DESDE = NIT_HASTA) then ONE_CUSTOMER = NIT_DESDE;
    UNTIL = iif(ONE_ARTICLE is null and ONE_CUSTOMER is null, FECHA_HASTA, NEVER);
    FIRST_SELLER = coalesce(nullif(VEND_DESDE, ''), 0);
    LAST_SELLER = coalesce(nullif(VEND_HASTA, ''), 2147483647);
    ALL_CLASSES = OF_CLASS(null, CLASE_ARTI, CLAS1_DESDE, CLAS1_HASTA, CLAS2_DESDE, CLAS2_HASTA);
    ALL_PLACES = coalesce(DIST_DESDE, '') || coalesce(DIST_HASTA, '') || coalesce(ZONA_DESDE, '') || coalesce(ZONA_HASTA, '') = ''
        and coalesce(CODCANAL, 0) = 0;
    DIST_HASTA = coalesce(nullif(DIST_HASTA, ''), 'ÿÿÿ');
    ZONA_HASTA = coalesce(nullif(ZONA_HASTA, ''), 'ÿÿÿ');

    for select TIPO, ID, ITEM, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, :SIGN * CANT, :SIGN * NETO, :SIGN * IVA, :SIGN * CONSUMO,
            :SIGN * DTO, CLASE
        from (
            select L.*, 'N' PROMISED from DOCUMENT_LINES L where FECHA between :FECHA_DESDE and :UNTIL union all
            select L.*, 'N' from DOCUMENT_LINES L where ARTI_COD = :ONE_ARTICLE and FECHA >= :FECHA_DESDE union all
            select L.*, 'N' from DOCUMENT_LINES L where TERC_NIT = :ONE_CUSTOMER and FECHA >= :FECHA_DESDE union all
            select TIPO, L.ID, ITEM, CLASE, PEDI_ENTREGA, L.PTVT_ID, L.VEND_COD, L.TERC_NIT, SUCURSAL, ARTI_COD, CANT, NETO, IVA, CONSUMO,
                DTO, 'S'
                from PEDIDOS left join DOCUMENT_LINES L on TIPO = 34 and L.ID = PEDI_ID where PEDI_ENTREGA between :FECHA_DESDE and :DELIVERED) L
        where FECHA <= decode(CLASE, 31, iif(TIPO = 31, :INVOICES, :BACK), 32, iif(TIPO = 32, :NOTES, :NOTES_BACK),
                34, iif(PROMISED = :POR_ENTREGA, :ORDERS, :NEVER), :OFFERS)
            -- by no index: that would be searched again for each document
            and coalesce(ARTI_COD, iif(NETO <> 0, '', null)) between :ARTI_DESDE and :ARTI_HASTA and TERC_NIT || '' between :NIT_DESDE and :NIT_HASTA
            and VEND_COD + 0 between :FIRST_SELLER and :LAST_SELLER
            and (:ALL_CLASSES or OF_CLASS(ARTI_COD, :CLASE_ARTI, :CLAS1_DESDE, :CLAS1_HASTA, :CLAS2_DESDE, :CLAS2_HASTA))
            and (:ALL_PLACES or exists(select * from PLACE_OF(TERC_NIT, SUCURSAL) where :CODCANAL in (0, CODCANAL)
                and coalesce(CODDIST, '') between coalesce(:DIST_DESDE, '') and :DIST_HASTA
                and coalesce(CODZONA, '') between coalesce(:ZONA_DESDE, '') and :ZONA_HASTA))
            and (:SUCU_ID = 0 or SALE_AGENCY(TIPO, ID, PTVT_ID) = :SUCU_ID)
        into TIPO, ID, ITEM, FECHA, PTVT, VEND, NIT, SUCURSAL, ARTICULO, CANT, NETO, IVA, CONSUMO, DTO, CLASE
    do suspend;

    if (CEROS = 'N') then exit;
    TIPO = null;
    ID = null;
    ITEM = null;
    FECHA = null;
    PTVT = null;
    VEND = null;
    NIT = null;
    SUCURSAL = null;
    CLASE = null;
    CANT = 0;
    NETO = 0;
    IVA = 0;
    CONSUMO = 0;
    DTO = 0;
    if (CEROS = 'A') then
        for select distinct VEND, NIT, SUCURSAL, ARTICULO
            from ASKED_LINES(:MASCARA, dateadd(-1 year to :FECHA_DESDE), :FECHA_DESDE - 1, :ARTI_DESDE, :ARTI_HASTA, :CLASE_ARTI, :CLAS1_DESDE,
                :CLAS1_HASTA, :CLAS2_DESDE, :CLAS2_HASTA, :SUCU_ID, :NIT_DESDE, :NIT_HASTA, :VEND_DESDE, :VEND_HASTA, :CODCANAL, :DIST_DESDE,
                :DIST_HASTA, :ZONA_DESDE, :ZONA_HASTA)
            into VEND, NIT, SUCURSAL, ARTICULO
        do suspend;
    else
        for select ARTI_COD from ARTICULO where ARTI_COD between :ARTI_DESDE and :ARTI_HASTA and ESAR_COD <> 'I'
            and ARTI_COD <> '.t' and ARTI_COD not like '.t_'          -- parts of kits, and lines without an article
            and OF_CLASS(ARTI_COD, :CLASE_ARTI, :CLAS1_DESDE, :CLAS1_HASTA, :CLAS2_DESDE, :CLAS2_HASTA) into ARTICULO
        do suspend;
end^

-- Of no article: whether all classes are asked for.
create or alter function OF_CLASS(ARTICLE varchar(15), CLASE char(1), CLAS1_DESDE varchar(4), CLAS1_HASTA varchar(4), CLAS2_DESDE varchar(4),
                                  CLAS2_HASTA varchar(4)) returns boolean
as
begin
    if (coalesce(CLAS1_DESDE, '') || coalesce(CLAS1_HASTA, '') || coalesce(CLAS2_DESDE, '') || coalesce(CLAS2_HASTA, '') = '') then return true;
    return exists(select * from (select iif(:CLASE = 'M', MARC_COD, FAIN_COD) CLAS1, iif(:CLASE = 'M', ARTI_SUBM, GRIN_COD) CLAS2 from ARTICULO
            where ARTI_COD = :ARTICLE)
        where coalesce(CLAS1, '') between coalesce(:CLAS1_DESDE, '') and coalesce(nullif(:CLAS1_HASTA, ''), 'ÿÿÿ')
            and coalesce(CLAS2, '') between coalesce(:CLAS2_DESDE, '') and coalesce(nullif(:CLAS2_HASTA, ''), 'ÿÿÿ'));
end^

-- Where a customer's branch is: in its own zone, else in his, if that is in its district.
create or alter procedure PLACE_OF(NIT varchar(20), SUCURSAL varchar(10)) returns (CODCANAL integer, CODDIST varchar(3), CODZONA varchar(3))
as
begin
    select CLIE_CANAL, coalesce(nullif(B.ZONA_ID, ''), C.ZONA_ID),
            coalesce(nullif(B.SUBZ_COD, ''), iif(coalesce(nullif(B.ZONA_ID, ''), C.ZONA_ID) = C.ZONA_ID, C.SUBZ_COD, null))
        from CLIENTES C left join CLIENTE_SUCURSALES B on B.TERC_NIT = C.TERC_NIT and CLCU_COD = :SUCURSAL
        where C.TERC_NIT = :NIT into CODCANAL, CODDIST, CODZONA;
    suspend;
end^

create or alter procedure CUSTOMER_AT(NIT varchar(20), SUCURSAL varchar(10))
returns (DV varchar(2), NOMBRE varchar(60), TELEFONO varchar(40), DIR varchar(60), CIUDAD varchar(40), CODCANAL integer, NOMCANAL varchar(60),
    CODDIST varchar(3), NOMDIST varchar(60), CODZONA varchar(3), NOMZONA varchar(60), AGENCIA integer)
as
begin
    if (NIT is null) then exit;
    select CODCANAL, CODDIST, CODZONA from PLACE_OF(:NIT, :SUCURSAL) into CODCANAL, CODDIST, CODZONA;
    select TERC_DV, TERC_NOM, coalesce(nullif(CLSU_TEL, ''), TERC_TEL), coalesce(nullif(CLSU_DIR, ''), TERC_DIR),
            coalesce(nullif(CLSU_CIUDAD, ''), TERC_CIU), CANA_NOM, ZONA_NOM, SUBZ_NOM, C.SUCU_ID
        from TERCEROS T left join CLIENTES C on C.TERC_NIT = T.TERC_NIT
        left join CLIENTE_SUCURSALES B on B.TERC_NIT = T.TERC_NIT and CLCU_COD = :SUCURSAL left join CANAL on CANA_COD = :CODCANAL
        left join ZONAS Z on Z.ZONA_ID = :CODDIST left join SUBZONA S on S.ZONA_ID = :CODDIST and S.SUBZ_COD = :CODZONA
        where T.TERC_NIT = :NIT
        into DV, NOMBRE, TELEFONO, DIR, CIUDAD, NOMCANAL, NOMDIST, NOMZONA, AGENCIA;
    suspend;
end^

-- What a line's goods cost: what stock was charged with when they left, a kit's components together; of an invoice that left or leaves with
-- delivery notes what they cost there. What never moved costs the average of that day. LAST_ONE: what they were last bought for instead.
create or alter function LINE_COST(TYPE integer, ID integer, ITEM integer, ARTICLE varchar(15), QUANTITY numeric(18,4), DATED date,
                                   LAST_ONE char(1)) returns numeric(18,2)
as
declare COST double precision;
declare UNITS double precision = 0;
begin
    if (QUANTITY = 0) then return 0;
    if (LAST_ONE = 'S') then return QUANTITY * PRICED_COST(ARTICLE, DATED, 'ULTIMO');
    select -sum(cast(MVAR_CANT as double precision) * MVAR_COSTO) from MOVIMIENTO_ARTICULO
        where MVAR_TIPODOC = :TYPE and MVAR_IDREF = :ID and MVAR_ITEM = :ITEM and MVAR_ANULADO = 'N' into COST;
    if (COST is not null) then return sign(QUANTITY) * abs(COST);
    if (TYPE = 31) then select sum(N.UNITS), sum(N.COST) from DELIVERED_COST(:ID, :ITEM, :ARTICLE, :DATED) N into UNITS, COST;
    if (UNITS >= abs(QUANTITY)) then return QUANTITY * COST / UNITS;
    return sign(QUANTITY) * coalesce(COST, 0) + (QUANTITY - sign(QUANTITY) * coalesce(UNITS, 0)) * AVERAGE_COST(ARTICLE, DATED);
end^

-- How much of an invoice's line left with delivery notes, those that it was made from and those made from it, and what that cost.
create or alter procedure DELIVERED_COST(INVOICE integer, ITEM integer, ARTICLE varchar(15), DATED date)
returns (UNITS double precision, COST double precision)
as
begin
    for select TAKEN, TAKEN * sum(LINE_COST(32, NOTE, L.ITEM, :ARTICLE, BASE_UNITS(CANT, FACTOR), :DATED, 'N')) / sum(BASE_UNITS(CANT, FACTOR))
        from (select COFA_IDORI NOTE, COFA_ITEMORI LINE, null NAMED, abs(BASE_UNITS(COFA_CANTCR, COFA_FACTOR)) TAKEN from CONSOLIDADO_FALTANTES
                where COFA_TIPODES = 31 and COFA_IDDES = :INVOICE and COFA_TIPOORI = 32 and ARTI_COD = :ARTICLE and COFA_CANTCR <> 0
            union all
            select COFA_IDDES, null, COFA_ITEM, abs(BASE_UNITS(COFA_CANTCR, COFA_FACTOR)) from CONSOLIDADO_FALTANTES
                where COFA_TIPOORI = 31 and COFA_IDORI = :INVOICE and COFA_ITEMORI = :ITEM and COFA_TIPODES = 32 and COFA_CANTCR <> 0) C
        left join SALES_LINES L on L.TIDO_COD = 32 and L.ID = NOTE and ARTI_COD = :ARTICLE and L.ITEM = coalesce(LINE, L.ITEM)
            and (NAMED is null or coalesce(ITEMORI, NAMED) = NAMED)
        group by NOTE, LINE, NAMED, TAKEN having sum(BASE_UNITS(CANT, FACTOR)) <> 0
        into UNITS, COST
    do suspend;
end^

set term ; ^
