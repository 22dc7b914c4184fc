-- What a truck takes along: which invoices may go, and what a route sheet says of them. Everybody who lists, types or loads one asks here.

set term ^ ;

-- The sheet that holds an invoice, or on whose road it was sold. A line that is annulled no longer holds it.
create or alter function SHEET_OF(INVOICE integer) returns integer
as
begin
    return coalesce((select first 1 RUTE_ID from RUTERO_DETALLE where RUTD_FACTID = :INVOICE and RUTD_ANULADO = 'N' and RUTE_ID > 0),
        (select first 1 RUTE_ID from RUTERO_REFACTURA where RUTF_IDFACT = :INVOICE and RUTF_ANULADO = 'N'));
end^

-- Why an invoice need not be brought to its customer any more, as 'La factura FB00000001 … .' says it; null: it waits for that. It may stay
-- on its OWN sheet.
create or alter function UNDELIVERABLE(INVOICE integer, OWN integer = 0) returns varchar(80)
as
declare SHEET integer;
begin
    if (not exists(select * from FACTURAS where FACT_ID = :INVOICE and FACT_ID <> 0 and FACT_ANULADO = 'N')) then return 'fue anulada';
    SHEET = SHEET_OF(INVOICE);
    if (SHEET <> coalesce(OWN, 0)) then return 'ya está en el rutero ' || (select PREF_PRE || RUTE_NUMERO from RUTERO where RUTE_ID = :SHEET);
    if (exists(select * from FACTURAS_DETALLE where FACT_ID = :INVOICE and FADE_DEVUELTO > 0)
            and not exists(select * from KEPT_LINES where FACT_ID = :INVOICE and UNITS > 0 and KEPT > 0)) then
        return 'fue devuelta';
    return null;
end^

-- Why it can't go on a sheet; null: it can.
create or alter function UNLOADABLE(INVOICE integer, OWN integer = 0) returns varchar(120)
as
begin
    return coalesce(UNDELIVERABLE(INVOICE, OWN), CARRIED_BY(31, INVOICE), CARRIED_APART(31, INVOICE));
end^

-- Which deliverer has a document, as 'la lleva …'; null: none.
create or alter function CARRIED_BY(TYPE integer, ID integer) returns varchar(80)
as
begin
    return (select iif(:TYPE = 34, 'lo', 'la') || ' lleva ' || coalesce(ENTG_NOMBRE, 'un entregador')
        from ENTREGA_DOCUMENTOS left join ENTREGADORES on ENTG_ID = ENDO_ENCARGADO where TIDO_COD = :TYPE and ENDO_IDDOC = :ID);
end^

-- ---- goods that an order or delivery note and its invoice both name leave once

-- The notes that an invoice was made of, or that were made of it; the invoices of a note.
create or alter procedure SAME_GOODS(TYPE integer, ID integer) returns (OTHER integer)
as
begin
    for select COFA_IDORI from CONSOLIDADO_FALTANTES
            where COFA_TIPODES = :TYPE and COFA_IDDES = :ID and COFA_TIPOORI = 63 - :TYPE and COFA_CANTCR <> 0
        union select COFA_IDDES from CONSOLIDADO_FALTANTES
            where COFA_TIPOORI = :TYPE and COFA_IDORI = :ID and COFA_TIPODES = 63 - :TYPE and COFA_CANTCR <> 0
        into OTHER
    do suspend;
end^

-- Whether all goods of an invoice are on delivery notes: those are what is delivered.
create or alter function IS_ON_NOTES(INVOICE integer) returns boolean
as
begin
    return exists(select * from SAME_GOODS(31, :INVOICE)) and not exists(select * from FACTURAS_DETALLE
        where FACT_ID = :INVOICE and ARTI_COD not like '.t_' and IS_GOODS(ARTI_COD)
            and STILL_HELD(31, :INVOICE, FADE_ITEM, 32, FADE_CANT, FADE_FACTOR, coalesce(FADE_REMISIONADO, 0), coalesce(FADE_DEVUELTO, 0)) > 0.001);
end^

-- Whether part of an order is on no invoice or note yet.
create or alter function HAS_REST(CUSTOMER_ORDER integer) returns boolean
as
begin
    return exists(select * from PEDIDOS_DETALLE where PEDI_ID = :CUSTOMER_ORDER and ARTI_COD not like '.t_'
        and PEDE_CANT > coalesce(PEDE_FACTURAD, 0) + coalesce(PEDE_REMISIONAD, 0));
end^

-- The invoices that were made of an order, also by way of its notes; null: none was made of that note yet. ITEM is the order's line.
create or alter procedure INVOICES_OF(CUSTOMER_ORDER integer) returns (INVOICE integer, ITEM integer)
as
begin
    for select iif(COFA_TIPODES = 32, OTHER, COFA_IDDES), COFA_ITEMORI from CONSOLIDADO_FALTANTES
        left join SAME_GOODS(32, COFA_IDDES) on COFA_TIPODES = 32
        where COFA_TIPOORI = 34 and COFA_IDORI = :CUSTOMER_ORDER and COFA_TIPODES in (31, 32) and COFA_CANTCR <> 0 into INVOICE, ITEM
    do suspend;
end^

-- The orders whose goods left, or leave, with an invoice. One leaves with what was invoiced or noted by then, or else with all of it; what
-- is made for its rest goes apart.
create or alter procedure ORDERS_OF(INVOICE integer) returns (CUSTOMER_ORDER integer)
as
declare GONE timestamp;
declare MADE timestamp;
begin
    for select COFA_IDORI, max(ENDO_FECHAE + ENDO_HORAE), min(MADE_AT(KIND, DOCUMENT))
        from (select 31 KIND, :INVOICE DOCUMENT from RDB$DATABASE union all select 32, OTHER from SAME_GOODS(31, :INVOICE))
        join CONSOLIDADO_FALTANTES on COFA_TIPODES = KIND and COFA_IDDES = DOCUMENT and COFA_TIPOORI = 34 and COFA_CANTCR <> 0
        left join ENTREGA_DOCUMENTOS on TIDO_COD = 34 and ENDO_IDDOC = COFA_IDORI
        group by COFA_IDORI into CUSTOMER_ORDER, GONE, MADE
    do if (GONE is null or MADE <= GONE or not exists(select * from CONSOLIDADO_FALTANTES where COFA_TIPOORI = 34
            and COFA_IDORI = :CUSTOMER_ORDER and COFA_TIPODES in (31, 32) and COFA_CANTCR <> 0 and MADE_AT(COFA_TIPODES, COFA_IDDES) <= :GONE)) then
        suspend;
end^

-- With whom or what an invoice has left, or will; null: with none yet.
create or alter function LEAVES_WITH(INVOICE integer) returns varchar(120)
as
begin
    return coalesce((select CARRIED_BY(31, FACT_ID) || ' con la factura ' || PREF_PRE || FACT_NUMERO from FACTURAS where FACT_ID = :INVOICE),
        (select 'salió en el rutero ' || PREF_PRE || RUTE_NUMERO from RUTERO where RUTE_ID = SHEET_OF(:INVOICE)));
end^

-- Who has the goods of an invoice, note or order by another of these documents; null: nobody has, or not all of them.
create or alter function CARRIED_APART(TYPE integer, ID integer) returns varchar(120)
as
begin
    if (TYPE = 31) then
        return coalesce(
            (select iif(count(*) = count(CARRIED_BY(32, OTHER)), min(CARRIED_BY(32, OTHER) || ' con la remisión ' || PREF_PRE || REVT_NUMERO), null)
                from SAME_GOODS(31, :ID) join REMISIONES_VENTA on REVT_ID = OTHER where IS_ON_NOTES(:ID)),
            (select min(CARRIED_BY(34, PEDI_ID) || ' con el pedido ' || PREF_PRE || PEDI_NUMERO) from ORDERS_OF(:ID)
                join PEDIDOS on PEDI_ID = CUSTOMER_ORDER));
    if (TYPE = 32) then return (select min(LEAVES_WITH(OTHER)) from SAME_GOODS(32, :ID) where IS_ON_NOTES(OTHER));
    return (select iif(not HAS_REST(:ID) and count(*) = count(LEAVES_WITH(INVOICE)), min(LEAVES_WITH(INVOICE)), null) from INVOICES_OF(:ID));
end^

-- What a sheet says of an invoice. The two bases are its goods without VAT as commissions count them: those of the family with
-- percentages of its own, and the others but for the one that counts for nothing.
create or alter procedure CARRIED_INVOICE(INVOICE integer)
returns (PREFIX varchar(4), NUMBER varchar(8), DATED date, NIT varchar(20), BRANCH varchar(10), NAME varchar(60), CONTACT varchar(60),
    SELLER integer, CHANNEL integer, DISTRICT varchar(3), ZONE varchar(3), TOTAL numeric(15,2), BOXES numeric(15,4), WEIGHT numeric(15,2),
    OWED numeric(15,2), GENERAL_BASE numeric(15,2), SPECIAL_BASE numeric(15,2))
as
declare SPECIAL varchar(255);
declare EXCLUDED varchar(255);
begin
    select F.PREF_PRE, FACT_NUMERO, FACT_FECHA, F.TERC_NIT, FACT_SUCURSAL, left(FACT_NOMCLIENTE, 60), left(TERC_CONTACTO, 60), VEND_COD,
            FACT_TOTAL, CODCANAL, CODDIST, CODZONA, WEIGHT_OF_SALE(:INVOICE)
        from FACTURAS F left join TERCEROS T on T.TERC_NIT = F.TERC_NIT left join PLACE_OF(F.TERC_NIT, FACT_SUCURSAL) on true
        where FACT_ID = :INVOICE
        into PREFIX, NUMBER, DATED, NIT, BRANCH, NAME, CONTACT, SELLER, TOTAL, CHANNEL, DISTRICT, ZONE, WEIGHT;
    if (PREFIX is null) then exit;
    SPECIAL = coalesce(SETTING('FACTURACION', 'RUTERO', 'GRUPO DE MERCANCIA CON PORCENTAJE DE COMISION ESPECIAL EN RUTERO'), '');
    EXCLUDED = coalesce(SETTING('FACTURACION', 'RUTERO', 'GRUPO DE MERCANCIA A EXCLUIR DE LAS COMISIONES EN RUTERO'), '');
    select coalesce(sum(FADE_CAJAS), 0), coalesce(sum(iif(FAIN_COD not in (:SPECIAL, :EXCLUDED), FADE_TOTAL - coalesce(FADE_IVAMONTO, 0), 0)), 0),
            coalesce(sum(iif(FAIN_COD = :SPECIAL, FADE_TOTAL - coalesce(FADE_IVAMONTO, 0), 0)), 0)
        from FACTURAS_DETALLE D left join ARTICULO A on A.ARTI_COD = D.ARTI_COD where FACT_ID = :INVOICE
        into BOXES, GENERAL_BASE, SPECIAL_BASE;
    WEIGHT = coalesce(WEIGHT, 0);
    select SALDO from SALDO_DOC_CARTERA(31, :INVOICE, date '9999-12-31', 0) into OWED;
    suspend;
end^

-- The invoice of this number, when it may go.
create or alter procedure RUTERO_FACTURA(PREFIJO varchar(4), NUMERO varchar(8), OWN integer = 0)
returns (ID integer, CLIENTE varchar(20), SUCURSAL varchar(10), NOMBRE varchar(60), MONTO numeric(15,2), CAJAS numeric(15,4), VENDEDOR integer,
    ZONA varchar(3), SUBZONA varchar(3), CONTACTO varchar(60), PESO numeric(15,2), SALDO numeric(15,2), BASEGEN numeric(15,2),
    BASEGR numeric(15,2))
as
begin
    for select FACT_ID, C.NIT, C.BRANCH, C.NAME, C.TOTAL, C.BOXES, C.SELLER, C.DISTRICT, C.ZONE, C.CONTACT, C.WEIGHT, C.OWED, C.GENERAL_BASE,
            C.SPECIAL_BASE
        from FACTURAS left join CARRIED_INVOICE(FACT_ID) C on true
        where PREF_PRE = :PREFIJO and FACT_NUMERO = lpad(:NUMERO, 8, '0') and UNLOADABLE(FACT_ID, :OWN) is null
        into ID, CLIENTE, SUCURSAL, NOMBRE, MONTO, CAJAS, VENDEDOR, ZONA, SUBZONA, CONTACTO, PESO, SALDO, BASEGEN, BASEGR
    do suspend;
end^

-- Those to be brought in these days, but for what notes of older days brought. Who wants a rent to be collected on the way types its number.
create or alter procedure LOADABLE_INVOICES(FIRST_DAY date, LAST_DAY date, OWN integer = 0) returns (INVOICE integer)
as
declare SINCE date;
begin
    SINCE = WORKDAY_BEFORE(FIRST_DAY);
    for select ID from DUE_DELIVERIES(:FIRST_DAY, :LAST_DAY, 1) where UNLOADABLE(ID, :OWN) is null and not IS_FOR_A_TIME(ID)
        and (not IS_ON_NOTES(ID) or exists(select * from SAME_GOODS(31, ID) join REMISIONES_VENTA on REVT_ID = OTHER where REVT_FECHA >= :SINCE))
        into INVOICE
    do suspend;
end^

-- Whose customers belong to no route or channel are offered to each truck.
create or alter procedure FACTURAS_RUTERO(FECINI date, FECFIN date, RUTA integer, SUCURSAL_USU integer)
returns (ID integer, PREF varchar(4), NUMERO varchar(8), FECHA date, CLIENTE varchar(20), SUCURSAL varchar(10), NOMBRE varchar(60),
    DIR varchar(60), VEND integer, NOMVEND varchar(60), ZONA varchar(3), NOMZONA varchar(60), MONTO numeric(15,2), CAJAS numeric(15,4),
    SUBZONA varchar(3), NOMSUBZONA varchar(60))
as
begin
    for select INVOICE, C.PREFIX, C.NUMBER, C.DATED, C.NIT, C.BRANCH, C.NAME, DELIVERY_ADDRESS(C.NIT, C.BRANCH), C.SELLER, VEND_NOMBRE, C.DISTRICT, P.NOMDIST, C.TOTAL, C.BOXES,
            C.ZONE, P.NOMZONA
        from LOADABLE_INVOICES(:FECINI, :FECFIN) left join CARRIED_INVOICE(INVOICE) C on true
        left join CUSTOMER_AT(C.NIT, C.BRANCH) P on true left join CLIENTES K on K.TERC_NIT = C.NIT left join VENDEDORES V on V.VEND_COD = C.SELLER
        left join FACTURAS F on FACT_ID = INVOICE
        where coalesce(:RUTA, 0) in (0, coalesce(CLIE_RUTA, :RUTA)) and IS_FOR_AGENCY(coalesce(:SUCURSAL_USU, 0), 31, C.PREFIX, F.PTVT_ID)
        into ID, PREF, NUMERO, FECHA, CLIENTE, SUCURSAL, NOMBRE, DIR, VEND, NOMVEND, ZONA, NOMZONA, MONTO, CAJAS, SUBZONA, NOMSUBZONA
    do suspend;
end^

-- In the order in which they are visited. What another agency has sold lies in its warehouse.
create or alter procedure FACTURAS_DISTRITO(DISTRICT varchar(3), CHANNEL integer, DAY_OUT date, OWN integer = 0, AGENCY integer = 0)
returns (ID integer, PREF varchar(4), NUMERO varchar(8), NIT varchar(20), CODIGO varchar(20), NOMBRE varchar(60), ZONA varchar(3), CANAL integer,
    VEND integer, MONTO numeric(15,2), CONTACTO varchar(60))
as
begin
    for select INVOICE, C.PREFIX, C.NUMBER, C.NIT, CLIE_COD, C.NAME, C.DISTRICT, C.CHANNEL, C.SELLER, C.TOTAL, C.CONTACT
        from LOADABLE_INVOICES(:DAY_OUT, :DAY_OUT, :OWN) left join CARRIED_INVOICE(INVOICE) C on true left join CLIENTES K on K.TERC_NIT = C.NIT
        left join FACTURAS F on FACT_ID = INVOICE
        where C.DISTRICT = :DISTRICT and coalesce(C.CHANNEL, :CHANNEL) = :CHANNEL and IS_FOR_AGENCY(:AGENCY, 31, C.PREFIX, F.PTVT_ID)
        order by C.ZONE, CLIE_SECUENCIAE, INVOICE
        into ID, PREF, NUMERO, NIT, CODIGO, NOMBRE, ZONA, CANAL, VEND, MONTO, CONTACTO
    do suspend;
end^

-- The invoices of several trucks go on one: the first sheet takes them all, and the others are annulled.
create or alter procedure CONSOLIDE_RUTEROS(ID1 integer, ID2 integer, ID3 integer, ID4 integer, ID5 integer)
as
declare SHEET integer;
declare LINE integer;
declare LAST_LINE integer;
declare NUMBER varchar(10);
declare STATE char(1);
declare FIRST_STATE char(1);
declare WHY varchar(60);
begin
    if ((select count(distinct ID) from (select :ID1 ID from RDB$DATABASE union all select :ID2 from RDB$DATABASE union all
            select :ID3 from RDB$DATABASE union all select :ID4 from RDB$DATABASE union all select :ID5 from RDB$DATABASE) where ID <> 0) < 2) then exit;
    for select RUTE_ID, coalesce(RUTE_CONFIMADO, 'N'), PREF_PRE || RUTE_NUMERO, trim(case when RUTE_ANULADO = 'S' then 'está anulado'
                when RUTE_CERRADO = 'S' then 'está cerrado' when RUTE_HORALEG is not null then 'ya se está legalizando' end)
        from RUTERO where RUTE_ID in (:ID1, :ID2, :ID3, :ID4, :ID5) and RUTE_ID <> 0 order by RUTE_ID with lock
        into SHEET, STATE, NUMBER, WHY
    do begin
        FIRST_STATE = coalesce(FIRST_STATE, STATE);
        if (WHY is null and STATE <> FIRST_STATE) then WHY = iif(STATE = 'S', 'ya está confirmado y otro no', 'no está confirmado y otro sí');
        if (WHY is not null) then exception RULE 'No se puede consolidar: el rutero ' || NUMBER || ' ' || WHY || '.';
    end
    select PREF_PRE || RUTE_NUMERO from RUTERO where RUTE_ID = :ID1 into NUMBER;
    LAST_LINE = coalesce((select max(RUTD_ITEM) from RUTERO_DETALLE where RUTE_ID = :ID1), 0);
    for select RUTE_ID, RUTD_ITEM from RUTERO_DETALLE where RUTE_ID in (:ID2, :ID3, :ID4, :ID5) and RUTE_ID not in (0, :ID1)
        order by position(',' || RUTE_ID || ',', ',' || :ID2 || ',' || :ID3 || ',' || :ID4 || ',' || :ID5 || ','), RUTD_ITEM
        into SHEET, LINE
    do begin
        LAST_LINE = LAST_LINE + 1;
        update RUTERO_DETALLE set RUTE_ID = :ID1, RUTD_ITEM = :LAST_LINE where RUTE_ID = :SHEET and RUTD_ITEM = :LINE;
    end
    for select RUTE_ID from RUTERO where RUTE_ID in (:ID2, :ID3, :ID4, :ID5) and RUTE_ID not in (0, :ID1) into SHEET
    do begin
        update RUTERO set RUTE_ANULADO = 'S', RUTE_USUARIO = left(current_user, 10) where RUTE_ID = :SHEET;
        update AUDITORIA set AUDI_RAZON = 'Consolidado en el rutero ' || :NUMBER where TIDO_COD = 37 and AUDI_IDDOC = :SHEET and AUDI_OPER = 'A';
    end
end^

-- Whose sales a sheet carries: of several sellers the one who sold most.
create or alter procedure NAME_SELLER(SHEET integer)
as
declare NAME varchar(60);
begin
    select first 1 VEND_NOMBRE from (select RUTD_VEND, sum(RUTD_VALOR) SOLD from RUTERO_DETALLE where RUTE_ID = :SHEET group by 1)
        join VENDEDORES on VEND_COD = RUTD_VEND order by SOLD desc, VEND_COD into NAME;
    update RUTERO set RUTE_NOMVEND = :NAME where RUTE_ID = :SHEET and RUTE_NOMVEND is distinct from :NAME;
end^

-- ---- no area asks for these yet

create or alter procedure PESO_FACTURA(FACT_ID integer) returns (PESO numeric(15,4))
as
begin
    PESO = coalesce(WEIGHT_OF_SALE(FACT_ID), 0);
    suspend;
end^

set term ; ^
