-- What a sale asks once more when it is stored, and others wait for it: who sells the same goods at the same moment may have been
-- quicker.

set term ^ ;

-- Where its own orders hold the goods that the document of this list takes, also by way of their invoices.
create or alter procedure RESERVED_FOR(LIST integer) returns (ARTICLE varchar(15), WAREHOUSE varchar(2))
as
begin
    for select distinct T.ARTI_COD, iif(T.COFA_TIPOORI = 34, T.COFA_BODEGA, O.COFA_BODEGA) from CONSOLIDADO_FALTANTES T
        left join CONSOLIDADO_FALTANTES O on T.COFA_TIPOORI = 31 and O.COFA_TIPODES = 31 and O.COFA_IDDES = T.COFA_IDORI
            and O.COFA_TIPOORI = 34 and O.ARTI_COD = T.ARTI_COD and O.COFA_CANTCR <> 0
        where T.COFA_ID = :LIST and 34 in (T.COFA_TIPOORI, O.COFA_TIPOORI) into ARTICLE, WAREHOUSE
    do suspend;
end^

-- The first article of which this document leaves less than nothing, where the settings forbid that; lots never may. An annulled one takes
-- out what it had brought. Articles are locked in the order of their codes, so that no two documents wait for each other. Kits are sold
-- whatever there is of their parts. What was reserved for it is there.
-- CHECK_RESERVED 'L': the goods are with the customer already, and only lots count.
create or alter procedure LACKING_ARTICLE(TYPE integer, ID integer, CHECK_RESERVED char(1)) returns (ARTICLE varchar(15))
as
declare IF_LACKING varchar(255);
declare IF_RESERVED varchar(255);
declare BY_LOTS boolean;
declare WAREHOUSE varchar(2);
declare LOT varchar(15);
declare MOVED date;
declare HELD numeric(18,4);
declare RESERVED numeric(18,4);
declare LIST integer;
begin
    LIST = iif(TYPE = 31, (select FACT_CONSOLIDA from FACTURAS where FACT_ID = :ID), (select REVT_CONSOLIDA from REMISIONES_VENTA where REVT_ID = :ID));
    IF_LACKING = coalesce(iif(CHECK_RESERVED = 'L', '',
        SETTING('INVENTARIO', 'EXISTENCIAS', 'ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE')), '');
    IF_RESERVED = coalesce(iif(CHECK_RESERVED <> 'L',
        SETTING('INVENTARIO', 'EXISTENCIAS', 'ACCION A TOMAR SI LA EXISTENCIA ESTA RESERVADA'), ''), '');
    for select distinct L.ARTI_COD, ARTI_EXIST = 'L' from SALES_LINES L join ARTICULO A on A.ARTI_COD = L.ARTI_COD
        where TIDO_COD = :TYPE and ID = :ID and ARTI_EXIST <> 'N' and ARTI_ENSAMBLE = 'N'
            and (ARTI_EXIST = 'L' or 'PROHIBIR' in (:IF_LACKING, :IF_RESERVED))
        union select M.ARTI_COD, ARTI_EXIST = 'L' from MOVIMIENTO_ARTICULO M join ARTICULO A on A.ARTI_COD = M.ARTI_COD
            where MVAR_TIPODOC = :TYPE and MVAR_IDREF = :ID and MVAR_ANULADO = 'S' and ARTI_EXIST = 'L'
        order by 1 into ARTICLE, BY_LOTS
    do begin
        select ARTI_COD from ARTICLE_TURNS where ARTI_COD = :ARTICLE with lock into ARTICLE;
        for select BODE_COD, iif(:BY_LOTS, MVAR_LOTE, null), max(MVAR_FECHA) from MOVIMIENTO_ARTICULO
            where MVAR_TIPODOC = :TYPE and MVAR_IDREF = :ID and ARTI_COD = :ARTICLE and MVAR_CANT * iif(MVAR_ANULADO = 'N', 1, -1) < 0 group by 1, 2
            into WAREHOUSE, LOT, MOVED
        do begin
            RESERVED = 0;
            if (BY_LOTS) then
                select sum(EXME_CANT) from EXISTENCIA_MES where ARTI_COD = :ARTICLE and BODE_COD = :WAREHOUSE
                    and EXME_LOTE = coalesce(:LOT, '') into HELD;
            else
                select EXISTENCIA, RESERVADO from EXISTENCIAS_UNIDAD_BOD(:ARTICLE, :MOVED, '', :WAREHOUSE) into HELD, RESERVED;
            if (HELD < 0 and (BY_LOTS or IF_LACKING = 'PROHIBIR')
                or HELD < RESERVED and IF_RESERVED = 'PROHIBIR' and (HELD >= 0 or IF_LACKING not in ('AVISAR', 'AVISARG'))
                    and not exists(select * from RESERVED_FOR(:LIST) R where R.ARTICLE = :ARTICLE and R.WAREHOUSE = :WAREHOUSE)) then
            begin
                suspend;
                exit;
            end
        end
    end
    ARTICLE = null;
end^

-- The first article of which an order promises what isn't there or is promised already, where the settings forbid that. What its kits need
-- of an article counts where that is ordered by itself, too.
create or alter procedure OVERPROMISED_ARTICLE(CUSTOMER_ORDER integer) returns (ARTICLE varchar(15))
as
declare IF_LACKING varchar(255);
declare IF_RESERVED varchar(255);
declare WAREHOUSE varchar(2);
declare ORDERED date;
declare PROMISED numeric(18,4);
declare HELD numeric(18,4);
declare RESERVED numeric(18,4);
begin
    IF_LACKING = coalesce(SETTING('INVENTARIO', 'EXISTENCIAS', 'ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE'), '');
    IF_RESERVED = coalesce(SETTING('INVENTARIO', 'EXISTENCIAS', 'ACCION A TOMAR SI LA EXISTENCIA ESTA RESERVADA'), '');
    if (SETTING('FACTURACION', 'PEDIDOS', 'VALIDAR EXISTENCIAS DESDE EL PEDIDO') is distinct from 'SI'
        or 'PROHIBIR' not in (IF_LACKING, IF_RESERVED)) then exit;
    select PEDI_FECHA from PEDIDOS where PEDI_ID = :CUSTOMER_ORDER into ORDERED;
    for with recursive PROMISES (ARTI_COD, BODE_COD, UNITS, ALONE) as (
            select ARTI_COD, BODE_COD,
                cast(PEDE_CANT - coalesce(PEDE_FACTURAD, 0) - coalesce(PEDE_REMISIONAD, 0) as double precision) * PEDE_FACTOR, 1
                from PEDIDOS_DETALLE where PEDI_ID = :CUSTOMER_ORDER
            union all select PART, BODE_COD, P.UNITS * K.UNITS, 0 from PROMISES P join KIT_PARTS K on KIT = ARTI_COD)
        select P.ARTI_COD, BODE_COD, sum(UNITS) from PROMISES P join ARTICULO A on A.ARTI_COD = P.ARTI_COD
        where ARTI_EXIST <> 'N' and ARTI_ENSAMBLE = 'N' group by 1, 2 having max(ALONE) = 1 order by 1, 2
        into ARTICLE, WAREHOUSE, PROMISED
    do begin
        select ARTI_COD from ARTICLE_TURNS where ARTI_COD = :ARTICLE with lock into ARTICLE;
        HELD = null;
        select EXISTENCIA, RESERVADO from EXISTENCIAS_UNIDAD_BOD(:ARTICLE, :ORDERED, '', :WAREHOUSE) into HELD, RESERVED;
        if (HELD < PROMISED and IF_LACKING = 'PROHIBIR' or HELD < RESERVED and IF_RESERVED = 'PROHIBIR'
            and (HELD >= PROMISED or IF_LACKING not in ('AVISAR', 'AVISARG'))) then
        begin
            suspend;
            exit;
        end
    end
end^

-- What is to be done once a sale's lines are stored. ARTICLE lacks: then it can't stay. CHECK_RESERVED null: nothing leaves the stock.
create or alter procedure COMPLETE_SALE(TYPE integer, ID integer, CHECK_RESERVED char(1)) returns (ARTICLE varchar(15), NUMBER varchar(8), TOTAL numeric(18,2))
as
begin
    if (CHECK_RESERVED is not null) then select ARTICLE from LACKING_ARTICLE(:TYPE, :ID, :CHECK_RESERVED) into ARTICLE;
    if (TYPE = 34) then select ARTICLE from OVERPROMISED_ARTICLE(:ID) into ARTICLE;
    if (ARTICLE is null) then execute procedure ACTUALICE_TOTAL_DOCVENTA(TYPE, ID);
    if (TYPE = 31) then execute procedure KEEP_WITHHELD(ID);
    if (TYPE = 33) then
    begin
        execute procedure TAKE_REST(ID);
        execute procedure SETTLE_RETURN(ID);
    end
    select NUMERO, TOTAL from SALES_DOCUMENTS where TIDO_COD = :TYPE and ID = :ID into NUMBER, TOTAL;
    suspend;
end^

create or alter procedure KEEP_TAKEN(ARTICLE varchar(15), QUANTITY numeric(18,4), TAKEN numeric(18,4))
as
begin
    if (TAKEN <> 0 and abs(TAKEN) > sign(TAKEN) * QUANTITY) then
        exception RULE 'Otros documentos ya tomaron ' || cast(TAKEN as numeric(18,2)) || ' del artículo ' || ARTICLE
            || ': no puede quedar en menos.';
end^

-- The reference of a sales project's next quotation (35) or order (34): 000123-1 to 000123-9. Null: it has nine.
create or alter function PROJECT_REFERENCE(TYPE integer, PROJECT varchar(8)) returns varchar(8)
as
declare LAST_ONE char(1);
begin
    if (TYPE = 35) then
        select right(max(COTI_NUMNEG), 1) from COTIZACIONES where COTI_NEGOCIO = :PROJECT and COTI_ANULADO = 'N' and COTI_ID <> 0
        into LAST_ONE;
    else
        select right(max(PEDI_NUMNEG), 1) from PEDIDOS where PEDI_NEGOCIO = :PROJECT and PEDI_ANULADO = 'N' and PEDI_ID <> 0
        into LAST_ONE;
    if (LAST_ONE = '9') then return null;
    return right(PROJECT, 6) || '-' || (cast(coalesce(LAST_ONE, '0') as integer) + 1);
end^

create or alter procedure DOCUMENTOS_PROYECTO(NUMERO_PROYECTO varchar(8))
returns (TIPO integer, NOMTIPO varchar(8), ID integer, PREFIJO varchar(4), NUMERO varchar(8), FECHA date)
as
begin
    for select D.TIDO_COD, left(TIDO_NOMCORTO, 8), ID, PREFIJO, NUMERO, FECHA
        from SALES_DOCUMENTS D left join TIPO_DOCUMENTO T on T.TIDO_COD = D.TIDO_COD
        where NEGOCIO = :NUMERO_PROYECTO and ID <> 0
        into TIPO, NOMTIPO, ID, PREFIJO, NUMERO, FECHA
    do suspend;
end^

-- The same reference for a document that is being stored: who takes the project at the same time waits.
create or alter function TAKE_PROJECT_REFERENCE(TYPE integer, PROJECT varchar(8)) returns varchar(8)
as
declare REFERENCE varchar(8);
begin
    select PRVT_NUMERO from PROYECTOS_VENTAS where PRVT_NUMERO = :PROJECT with lock into REFERENCE;
    REFERENCE = PROJECT_REFERENCE(TYPE, PROJECT);
    if (REFERENCE is null) then
        exception RULE 'El proyecto ' || PROJECT || ' ya tiene nueve ' || iif(TYPE = 35, 'cotizaciones', 'pedidos') || ' y no admite más.';
    return REFERENCE;
end^

-- Another article takes the place of the one that was ordered, as the form is about to store: the audit trail keeps both.
create or alter procedure SWAP_ORDERED_ARTICLE(CUSTOMER_ORDER integer, ITEM integer, ARTICLE varchar(15))
as
declare ANNULLED char(1);
declare ORDERED varchar(15);
begin
    select PEDI_ANULADO from PEDIDOS where PEDI_ID = :CUSTOMER_ORDER with lock into ANNULLED;
    if (ANNULLED = 'S') then exception RULE 'El pedido fue anulado.';
    select ARTI_COD from PEDIDOS_DETALLE where PEDI_ID = :CUSTOMER_ORDER and PEDE_ITEM = :ITEM into ORDERED;
    insert into AUDITORIA (TIDO_COD, AUDI_IDDOC, AUDI_OPER, AUDI_COD, AUDI_RAZON)
        values (1034, :CUSTOMER_ORDER, 'U', :ORDERED, :ARTICLE);
end^

-- How far each line of an order stands below the price of its list: without VAT where it pays none.
create or alter procedure DESCUENTOS_PEDIDO(CUSTOMER_ORDER integer)
returns (CODART varchar(15), DESCR varchar(255), CANT numeric(18,4), UNIDAD varchar(8), LISTA integer, PRLISTA numeric(18,4),
    PRUNIT numeric(18,4), DTO numeric(18,4))
as
begin
    for select D.ARTI_COD, PEDE_DESC, PEDE_CANT, PEDE_UNIDAD, LIPR_COD, PRICE, PEDE_PRUNIT, 100 - cast(PEDE_PRUNIT as double precision) / nullif(PRICE, 0)
            * (100 - coalesce(PEDE_DTOPORC, 0)) * (100 - coalesce(PEDE_DTO1, 0)) * (100 - coalesce(PEDE_DTO2, 0)) * (100 - coalesce(PEDE_DTO3, 0)) / 1000000
        from (select D.*, PROPORTION(iif(FREE and coalesce(PEDE_IVAPORC, 0) = 0,
                cast(PRICE_WITHOUT_VAT(D.ARTI_COD, PRECIO, DATED) as numeric(18,2)), PRECIO), RATE, 1, -2) PRICE
            from (select PEDI_ID ID, PEDI_FECHA DATED, PTVT_ID, coalesce(nullif(PEDI_TRM, 0), 1) RATE, CLIE_EXENTO = 'S' and PEDI_IVAINC <> 'N' FREE
                from PEDIDOS left join CLIENTES using (TERC_NIT) where PEDI_ID = :CUSTOMER_ORDER)
            join PEDIDOS_DETALLE D on D.PEDI_ID = ID
            left join PRECIO_LINEA(D.ARTI_COD, PEDE_UNIDAD, LIPR_COD, PEDE_CANT, PTVT_ID, RATE) on true) D
        order by PEDE_ITEM
        into CODART, DESCR, CANT, UNIDAD, LISTA, PRLISTA, PRUNIT, DTO
    do suspend;
end^

set term ; ^
