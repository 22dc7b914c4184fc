-- What customers and sellers earn in points. Two ledgers keep each movement with its document, and no balance: nobody waits there for
-- another. A customer's points last for the months that the company says; the oldest are used first.

set term ^ ;

-- Of an invoice, by line: what a peso of it weighs for its article, and how much of that the customer has kept.
create or alter procedure WEIGH_POINTS(INVOICE integer) returns (BOUGHT double precision, KEPT double precision)
as
begin
    select coalesce(sum(NETO * coalesce(PTAR_FACTOR, 1)), 0), coalesce(sum(NETO * coalesce(PTAR_FACTOR, 1) * KEPT), 0)
        from KEPT_LINES left join PUNTOS_ARTICULOS on PTAR_COD = ARTI_COD where FACT_ID = :INVOICE into BOUGHT, KEPT;
    suspend;
end^

-- Asked again, an invoice gives no more. Whoever pays without a name earns nothing: anybody could spend that.
create or alter procedure GIVE_POINTS(INVOICE integer)
as
declare NIT varchar(20);
declare DATED date;
declare FACTOR numeric(18,4);
declare SPECIAL integer;
declare POINTS bigint;
begin
    if (exists(select * from PUNTOS_CLIENTE where PTCL_TIPODOC = 31 and PTCL_IDDOC = :INVOICE)) then exit;
    select TERC_NIT, FACT_FECHA, COPU_FACTORCL from FACTURAS
        join COMISIONES_PUNTOS on COPU_COD = coalesce((select first 1 nullif(RCDE_COMIP, '') from RECIBOS_CAJA_DETALLE
            where RCDE_TIPODOC = 31 and RCDE_IDDOC = :INVOICE order by RECA_ID), 'Q')
        where FACT_ID = :INVOICE and FACT_ANULADO = 'N' and COPU_FACTORCL > 0 and not IS_ANYBODY(TERC_NIT)
        into NIT, DATED, FACTOR;
    if (NIT is null) then exit;
    select max(PTDE_FACTOR) from PUNTOS_DIASESPECIAL where :DATED between coalesce(PTDE_FECINI, :DATED) and coalesce(PTDE_FECFIN, :DATED)
        and current_time between coalesce(PTDE_HORINI, time '00:00') and coalesce(PTDE_HORFIN, time '23:59:59.9') into SPECIAL;
    POINTS = (select floor(BOUGHT * AFTER_DISCOUNT(:INVOICE) * :FACTOR * coalesce(:SPECIAL, 1) + 0.000001) from WEIGH_POINTS(:INVOICE));
    if (POINTS > 0) then
        insert into PUNTOS_CLIENTE (PTCL_NIT, PTCL_FECHA, PTCL_TIPODOC, PTCL_IDDOC, PTCL_DB, PTCL_CR, PTCL_SALDO)
            values (:NIT, :DATED, 31, :INVOICE, :POINTS, 0, 0);
end^

-- A return takes its share of what the sale had given, and the last one the rest.
create or alter procedure RETURN_POINTS(RETURNED integer, INVOICE integer)
as
declare GIVEN numeric(15,2);
declare GONE numeric(15,2);
begin
    select sum(PTCL_DB) from PUNTOS_CLIENTE where PTCL_TIPODOC = 31 and PTCL_IDDOC = :INVOICE into GIVEN;
    if (GIVEN is null) then exit;
    select coalesce(sum(PTCL_CR), 0) from DEVOLUCIONES_VENTAS join PUNTOS_CLIENTE on PTCL_TIPODOC = 33 and PTCL_IDDOC = DEVT_ID
        where DEVT_FACTID = :INVOICE into GONE;
    if (not exists(select * from KEPT_LINES where FACT_ID = :INVOICE and UNITS > 0 and KEPT > 0)) then
        GONE = GIVEN - GONE;                              -- whatever its articles weigh by now
    else GONE = (select round(:GIVEN * (1 - maxvalue(coalesce(KEPT / nullif(BOUGHT, 0), 1), 0))) from WEIGH_POINTS(:INVOICE)) - GONE;
    if (GONE > 0) then
        insert into PUNTOS_CLIENTE (PTCL_NIT, PTCL_FECHA, PTCL_TIPODOC, PTCL_IDDOC, PTCL_DB, PTCL_CR, PTCL_SALDO)
        select TERC_NIT, DEVT_FECHA, 33, DEVT_ID, 0, :GONE, 0 from DEVOLUCIONES_VENTAS where DEVT_ID = :RETURNED;
end^

-- A redemption of a customer and one of a seller may share their key, from before they were kept apart: each takes back its own.
create or alter procedure TAKE_BACK_POINTS(TYPE integer, ID integer)
as
declare ENTRY integer;
declare INVOICE integer;
begin
    delete from PUNTOS_CLIENTE where PTCL_TIPODOC = :TYPE and PTCL_IDDOC = :ID and (:TYPE <> 81 or not REDEEMS('C', :ID));
    delete from PUNTOS_VENDEDOR where PTVT_TIPODOC = :TYPE and PTVT_IDDOC = :ID and (:TYPE <> 81 or not REDEEMS('V', :ID));
    if (TYPE = 31) then                                   -- also what receipts that stay had earned with it
        for select PTVT_ID from SELLER_POINTS_OF(:ID) into ENTRY do delete from PUNTOS_VENDEDOR where PTVT_ID = :ENTRY;
    else
        for select DEVT_FACTID from DEVOLUCIONES_VENTAS where :TYPE = 33 and DEVT_ID = :ID
            union select RCDE_IDDOC from RECIBOS_CAJA_DETALLE where :TYPE = 61 and RECA_ID = :ID and RCDE_TIPODOC = 31 into INVOICE
        do execute procedure RETURN_SELLER_POINTS(INVOICE);
end^

create or alter function POINTS_LAST() returns integer      -- months; 0: for ever
as
begin
    return coalesce(cast(nullif(SETTING('FACTURACION', 'FACTURAS', 'MESES DE VIGENCIA DE LOS PUNTOS'), '') as integer), 0);
end^

-- Whether a customer's redemption (C) of this key is valid, or a seller's (V).
create or alter function REDEEMS(WHOSE char(1), ID integer) returns boolean
as
begin
    return iif(WHOSE = 'C', exists(select * from PUNTOS_REDENCION where PTRE_ID = :ID and PTRE_ANULADO is distinct from 'S'),
        exists(select * from PUNTOS_VEND_REDENCION where PTVR_ID = :ID and PTVR_ANULADO is distinct from 'S'));
end^

-- What nobody means as points, such as a telephone number, would never be spent.
create or alter procedure REFUSE_POINTS(DATED date, POINTS numeric(18,4))
as
begin
    if (DATED is null) then exception RULE 'Debe indicar la fecha de los puntos.';
    if (abs(POINTS) > 2147483647) then exception RULE 'Son demasiados puntos: ' || cast(POINTS as numeric(18,0)) || '.';
end^

-- One way through the ledger: each earning comes once more on the day it ends, and what is left of it by then is gone. What came back
-- never counted. Nothing that is valid on the day of LATEST expires after it. Points may last less long than when they were spent: what a
-- redemption took beyond those that are valid by now comes first out of those that ended unspent.
create or alter procedure POINTS_LEFT(NIT varchar(20), FECHA date, LATEST date, MONTHS integer = null) returns (PTACUM bigint, PTVENCER bigint)
as
declare LIMIT date;
declare EARNED numeric(18,2) = 0;                         -- until now,
declare GONE numeric(18,2) = 0;                           -- and used or expired of it
declare UNSPENT numeric(18,2) = 0;                        -- all that expired, and nobody has spent
declare BEYOND numeric(18,2);
declare DAY_OF date;
declare ENDS char(1);
declare AMOUNT numeric(18,2);
declare ENDED numeric(18,2) = 0;
declare SOON numeric(18,2) = 0;
begin
    MONTHS = coalesce(MONTHS, POINTS_LAST());
    if (MONTHS <= 0) then
    begin
        select floor(coalesce(sum(PTCL_DB - PTCL_CR), 0)), 0 from PUNTOS_CLIENTE where PTCL_NIT = :NIT and PTCL_FECHA <= :FECHA into PTACUM, PTVENCER;
        suspend;
        exit;
    end
    LIMIT = minvalue(FECHA, LATEST);
    for with L as (
            select PTCL_FECHA, PTCL_CR, iif(PTCL_DB = 0, 0, PTCL_DB - coalesce((select sum(R.PTCL_CR) from DEVOLUCIONES_VENTAS
                join PUNTOS_CLIENTE R on R.PTCL_TIPODOC = 33 and R.PTCL_IDDOC = DEVT_ID
                where P.PTCL_TIPODOC = 31 and P.PTCL_IDDOC <> 0 and DEVT_FACTID = P.PTCL_IDDOC and R.PTCL_FECHA <= :FECHA), 0)) PTCL_DB, PTCL_TIPODOC
            from PUNTOS_CLIENTE P where PTCL_NIT = :NIT and PTCL_FECHA <= :FECHA)
        select PTCL_FECHA, 'N', PTCL_DB from L where PTCL_DB > 0
        union all select PTCL_FECHA, 'U', PTCL_CR from L where PTCL_CR > 0 and PTCL_TIPODOC is distinct from 33
        union all select dateadd(:MONTHS month to PTCL_FECHA), 'A', PTCL_DB from L
            where PTCL_DB > 0 and dateadd(:MONTHS month to PTCL_FECHA) <= dateadd(1 month to :LIMIT)
        order by 1, 2                                     -- on one day the old ends first
        into DAY_OF, ENDS, AMOUNT
    do begin
        if (ENDS = 'N') then EARNED = EARNED + AMOUNT;
        else if (ENDS = 'U') then
        begin
            BEYOND = iif(UNSPENT = 0, 0, GONE + AMOUNT - EARNED);
            if (BEYOND > 0) then                          -- goods that came back later had their points then: those are owed
                BEYOND = BEYOND - (select coalesce(sum(R.PTCL_CR), 0) from PUNTOS_CLIENTE R join DEVOLUCIONES_VENTAS on DEVT_ID = R.PTCL_IDDOC
                    join PUNTOS_CLIENTE P on P.PTCL_TIPODOC = 31 and P.PTCL_IDDOC = DEVT_FACTID
                    where R.PTCL_NIT = :NIT and R.PTCL_TIPODOC = 33 and R.PTCL_FECHA > :DAY_OF and R.PTCL_FECHA <= :FECHA
                        and P.PTCL_FECHA <= :DAY_OF and dateadd(:MONTHS month to P.PTCL_FECHA) > :DAY_OF);
            BEYOND = maxvalue(minvalue(BEYOND, AMOUNT, UNSPENT), 0);
            UNSPENT = UNSPENT - BEYOND;
            GONE = GONE + AMOUNT - BEYOND;
        end
        else begin
            ENDED = ENDED + AMOUNT;                       -- in their order
            if (DAY_OF > LIMIT) then SOON = ENDED;
            else if (ENDED > GONE) then
            begin
                UNSPENT = UNSPENT + ENDED - GONE;
                GONE = ENDED;
            end
        end
    end
    PTACUM = floor(EARNED - GONE);
    PTVENCER = floor(maxvalue(SOON - GONE, 0));
    suspend;
end^

create or alter procedure CONSULTA_PUNTOS_CLIENTE(ID integer, NIT varchar(20), FECHA date) returns (PTACUM bigint, PTVENCER bigint)
as
begin
    select PTACUM, PTVENCER from POINTS_LEFT(:NIT, :FECHA, current_date) into PTACUM, PTVENCER;
    suspend;
end^

-- The balance is what there was when the day began: it is carried on, unless points end.
create or alter procedure MOVIMIENTO_PUNTOS(NIT varchar(20), DESDE date, HASTA date)
returns (FECHA date, OPERACION varchar(10), SALDO numeric(15,2), DEBITOS numeric(15,2), CREDITOS numeric(15,2))
as
declare BEFORE date;
declare NOW_THERE numeric(18,2);
declare ENDS boolean;
begin
    ENDS = POINTS_LAST() > 0;
    if (not ENDS) then select coalesce(sum(PTCL_DB - PTCL_CR), 0) from PUNTOS_CLIENTE where PTCL_NIT = :NIT and PTCL_FECHA < :DESDE into NOW_THERE;
    for select PTCL_FECHA, TIDO_NOMCORTO, PTCL_DB, PTCL_CR from PUNTOS_CLIENTE left join TIPO_DOCUMENTO on TIDO_COD = PTCL_TIPODOC
        where PTCL_NIT = :NIT and PTCL_FECHA between :DESDE and :HASTA order by PTCL_FECHA, PTCL_ID into FECHA, OPERACION, DEBITOS, CREDITOS
    do begin
        if (FECHA is distinct from BEFORE) then
            SALDO = iif(ENDS, (select PTACUM from CONSULTA_PUNTOS_CLIENTE(0, :NIT, :FECHA - 1)), floor(NOW_THERE));
        NOW_THERE = NOW_THERE + coalesce(DEBITOS - CREDITOS, 0);
        BEFORE = FECHA;
        suspend;
    end
end^

create or alter procedure REPORTE_PUNTOS(NITINI varchar(20), NITFIN varchar(20), CORTE date, SINPUNTOS char(1))
returns (NIT varchar(60), NOMBRE varchar(60), DIRECCION varchar(60), TELEFONO varchar(40), PTACUM bigint, PTVENCER bigint)
as
declare MONTHS integer;
begin
    MONTHS = POINTS_LAST();                               -- asked once, not for each customer
    for select T.TERC_NIT, left(TERC_NOM, 60), left(TERC_DIR, 60), left(TERC_TEL, 40), coalesce(P.PTACUM, 0), coalesce(P.PTVENCER, 0)
        from TERCEROS T left join POINTS_LEFT(T.TERC_NIT, :CORTE, current_date, :MONTHS) P on true
        where TERC_CLIE = 'S' and T.TERC_NIT between coalesce(:NITINI, '') and coalesce(:NITFIN, 'zzzz')
        into NIT, NOMBRE, DIRECCION, TELEFONO, PTACUM, PTVENCER
    do if (PTACUM <> 0 or SINPUNTOS = 'S') then suspend;
end^

-- Who redeems at the same moment waits at the customer's row. The points must be there from that day on: what ends before a day to come
-- can't be spent on it.
create or alter procedure SPEND_POINTS(REDEMPTION integer, NIT varchar(20), DATED date, POINTS integer)
as
declare THERE bigint;
begin
    if (NIT is null) then exception RULE 'Debe indicar el Cliente.';
    execute procedure REFUSE_POINTS(DATED, POINTS);
    select TERC_NIT from CLIENTES where TERC_NIT = :NIT with lock into NIT;
    if (coalesce(POINTS, 0) <= 0) then exception RULE 'Debe indicar los puntos a redimir.';
    select min(PTACUM) from (select :DATED DAY_OF from RDB$DATABASE
            union select PTCL_FECHA from PUNTOS_CLIENTE where PTCL_NIT = :NIT and PTCL_FECHA > :DATED
            union select current_date from RDB$DATABASE where current_date > :DATED) D
        left join POINTS_LEFT(:NIT, D.DAY_OF, maxvalue(:DATED, current_date)) on true into THERE;
    if (POINTS > THERE) then
        exception RULE 'El acumulado de puntos ' || THERE || ' es insuficiente para esta redención.';
    insert into PUNTOS_CLIENTE (PTCL_NIT, PTCL_FECHA, PTCL_TIPODOC, PTCL_IDDOC, PTCL_DB, PTCL_CR, PTCL_SALDO)
        values (:NIT, :DATED, 81, :REDEMPTION, 0, :POINTS, 0);
end^

-- Set again, the points with which a customer began are other ones, not more.
create or alter procedure INITIAL_POINTS(NIT varchar(20), DATED date, POINTS numeric(15,2))
as
begin
    if (POINTS is null) then exception RULE 'Debe indicar los puntos.';
    if (POINTS < 0) then exception RULE 'Los puntos iniciales no pueden ser negativos.';
    if (not exists(select * from TERCEROS where TERC_NIT = :NIT)) then exception RULE 'Cliente no encontrado.';
    execute procedure REFUSE_POINTS(DATED, POINTS);
    update PUNTOS_CLIENTE set PTCL_DB = :POINTS where PTCL_NIT = :NIT and PTCL_FECHA = :DATED and PTCL_TIPODOC = 31 and PTCL_IDDOC = 0;
    if (row_count = 0) then
        insert into PUNTOS_CLIENTE (PTCL_NIT, PTCL_FECHA, PTCL_TIPODOC, PTCL_IDDOC, PTCL_DB, PTCL_CR, PTCL_SALDO)
            values (:NIT, :DATED, 31, 0, :POINTS, 0, 0);
end^

-- ---- sellers: they earn when their invoices are paid, line by line of the receipts

create or alter procedure SELLER_POINTS(RECEIPT integer, ITEM integer)
as
begin
    delete from PUNTOS_VENDEDOR where PTVT_TIPODOC = 61 and PTVT_IDDOC = :RECEIPT and PTVT_ITEM = :ITEM;
    if (RECEIPT <= 0) then exit;
    insert into PUNTOS_VENDEDOR (VEND_COD, PTVT_FECHA, PTVT_TIPODOC, PTVT_IDDOC, PTVT_ITEM, PTVT_DB, PTVT_CR, PTVT_SALDO)
    select F.VEND_COD, RECA_FECHA, 61, R.RECA_ID, RCDE_ITEM, RCDE_ABONO * COPU_FACTOR, 0, 0
        from RECIBOS_CAJA_DETALLE D join RECIBOS_CAJA R on R.RECA_ID = D.RECA_ID join FACTURAS F on F.FACT_ID = RCDE_IDDOC
        join COMISIONES_PUNTOS on COPU_COD = coalesce(nullif(RCDE_COMIP, ''), 'Q')
        where D.RECA_ID = :RECEIPT and RCDE_ITEM = :ITEM and RCDE_TIPODOC = 31 and F.VEND_COD is not null and RCDE_ABONO * COPU_FACTOR <> 0
            and RECA_ANULADO = 'N' and SETTING('FACTURACION', 'FACTURAS', 'ACUMULAR PUNTOS DE VENTAS POR VENDEDOR') = 'SI';
    execute procedure RETURN_SELLER_POINTS(
        (select RCDE_IDDOC from RECIBOS_CAJA_DETALLE where RECA_ID = :RECEIPT and RCDE_ITEM = :ITEM and RCDE_TIPODOC = 31));
end^

-- All that an invoice has earned and taken back: by receipts, by what was paid in advance, and by returns.
create or alter procedure SELLER_POINTS_OF(INVOICE integer) returns (PTVT_ID integer, VEND_COD integer, EARNED numeric(15,4), GONE numeric(15,4))
as
begin
    for select P.PTVT_ID, P.VEND_COD, PTVT_DB, PTVT_CR
        from (select 31 TYPE, :INVOICE ID, null ITEM from RDB$DATABASE
            union all select 61, RECA_ID, RCDE_ITEM from RECIBOS_CAJA_DETALLE where RCDE_TIPODOC = 31 and RCDE_IDDOC = :INVOICE
            union all select 33, DEVT_ID, null from DEVOLUCIONES_VENTAS where DEVT_FACTID = :INVOICE)
        left join PUNTOS_VENDEDOR P on PTVT_TIPODOC = TYPE and PTVT_IDDOC = ID and PTVT_ITEM is not distinct from ITEM
        where :INVOICE > 0 and P.PTVT_ID is not null
        into PTVT_ID, VEND_COD, EARNED, GONE
    do suspend;
end^

-- Money that came before the invoice earns with it. Asked again, once.
create or alter procedure SELLER_POINTS_OF_ADVANCES(INVOICE integer)
as
begin
    delete from PUNTOS_VENDEDOR where PTVT_TIPODOC = 31 and PTVT_IDDOC = :INVOICE;
    if (INVOICE <= 0 or SETTING('FACTURACION', 'FACTURAS', 'ACUMULAR PUNTOS DE VENTAS POR VENDEDOR') is distinct from 'SI') then exit;
    insert into PUNTOS_VENDEDOR (VEND_COD, PTVT_FECHA, PTVT_TIPODOC, PTVT_IDDOC, PTVT_DB, PTVT_CR, PTVT_SALDO)
    select VEND_COD, FACT_FECHA, 31, FACT_ID, sum(-MVCL_VALOR * COPU_FACTOR), 0, 0
        from FACTURAS join MOVIMIENTO_CLIENTES M on MVCL_TIPODOC = 31 and MVCL_IDDOC = FACT_ID and MVCL_TIPOREF = 45 and MVCL_ANULADO = 'N'
        join COMISIONES_PUNTOS on COPU_COD = coalesce((select first 1 nullif(RCDE_COMIP, '') from RECIBOS_CAJA_DETALLE
            where RCDE_TIPODOC = 45 and RCDE_IDDOC = MVCL_IDREF), 'Q')
        where FACT_ID = :INVOICE and VEND_COD is not null group by 1, 2, 4 having sum(-MVCL_VALOR * COPU_FACTOR) <> 0;
end^

-- What was paid for goods that came back earns nothing either. The last return makes up for what the others have taken.
create or alter procedure RETURN_SELLER_POINTS(INVOICE integer)
as
declare RETURNED integer;
declare DATED date;
declare KEPT double precision;
declare PAID double precision;
begin
    select first 1 DEVT_ID, DEVT_FECHA from DEVOLUCIONES_VENTAS where DEVT_FACTID = nullif(:INVOICE, 0) and DEVT_ANULADO = 'N' and DEVT_ID > 0
        order by DEVT_ID desc into RETURNED, DATED;
    if (RETURNED is null or not exists(select * from SELLER_POINTS_OF(:INVOICE))) then exit;
    delete from PUNTOS_VENDEDOR where PTVT_TIPODOC = 33 and PTVT_IDDOC = :RETURNED;
    KEPT = KEPT_OF_SALE(INVOICE);
    PAID = (select -sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES
        where MVCL_TIPODOC = 31 and MVCL_IDDOC = :INVOICE and MVCL_TIPOREF in (45, 61) and MVCL_ANULADO = 'N');
    insert into PUNTOS_VENDEDOR (VEND_COD, PTVT_FECHA, PTVT_TIPODOC, PTVT_IDDOC, PTVT_DB, PTVT_CR, PTVT_SALDO)
    select VEND_COD, :DATED, 33, :RETURNED, 0, LOST, 0 from (
        select VEND_COD, cast(sum(EARNED) * iif(:PAID > :KEPT, (:PAID - :KEPT) / :PAID, 0) - sum(GONE) as numeric(15,4)) LOST
        from SELLER_POINTS_OF(:INVOICE) group by 1) where LOST <> 0;
end^

create or alter procedure CONSULTA_PUNTOS_VENDEDOR(VEND integer, FECHA date) returns (PTACUM bigint)
as
begin
    select floor(coalesce(sum(PTVT_DB - PTVT_CR), 0)) from PUNTOS_VENDEDOR where VEND_COD = :VEND and PTVT_FECHA <= :FECHA into PTACUM;
    suspend;
end^

create or alter procedure MOVIMIENTO_PUNTOS_VENDEDOR(VEND integer, DESDE date, HASTA date)
returns (FECHA date, OPERACION varchar(10), SALDO numeric(15,2), DEBITOS numeric(15,2), CREDITOS numeric(15,2))
as
declare BEFORE date;
declare NOW_THERE numeric(18,4);
begin
    select coalesce(sum(PTVT_DB - PTVT_CR), 0) from PUNTOS_VENDEDOR where VEND_COD = :VEND and PTVT_FECHA < :DESDE into NOW_THERE;
    for select PTVT_FECHA, TIDO_NOMCORTO, PTVT_DB, PTVT_CR from PUNTOS_VENDEDOR left join TIPO_DOCUMENTO on TIDO_COD = PTVT_TIPODOC
        where VEND_COD = :VEND and PTVT_FECHA between :DESDE and :HASTA order by PTVT_FECHA, PTVT_ID into FECHA, OPERACION, DEBITOS, CREDITOS
    do begin
        if (FECHA is distinct from BEFORE) then SALDO = NOW_THERE;
        NOW_THERE = NOW_THERE + coalesce(DEBITOS - CREDITOS, 0);
        BEFORE = FECHA;
        suspend;
    end
end^

-- An invoice is named with what brought or took its points: a receipt, an advance, or a return.
create or alter procedure PUNTOS_VENDEDOR_FECHAS(VENINI integer, VENFIN integer, FECINI date, FECFIN date)
returns (CODVEN integer, NOMVEN varchar(60), FECDOC date, NUMDOC varchar(12), MONDOC numeric(15,2), FECREC date, NUMREC varchar(10),
    MONREC numeric(15,2), COMI varchar(2), DB numeric(15,2), CR numeric(15,2), CLIENTE varchar(60))
as
begin
    for select P.VEND_COD, left(VEND_NOMBRE, 60), FACT_FECHA, F.PREF_PRE || FACT_NUMERO, FACT_TOTAL, PTVT_FECHA,
            coalesce(R.PREF_PRE || RECA_NUMERO, B.PREF_PRE || DEVT_NUMERO, iif(F.FACT_ID is null, null, 'Anticipo')),
            RCDE_ABONO, iif(R.RECA_ID is null, null, coalesce(nullif(RCDE_COMIP, ''), 'Q')), PTVT_DB, PTVT_CR,
            coalesce(left(TERC_NOM, 60), iif(PTVT_CR <> 0, 'Redención de puntos', 'Puntos iniciales'))
        from PUNTOS_VENDEDOR P join VENDEDORES V on V.VEND_COD = P.VEND_COD
        left join RECIBOS_CAJA R on PTVT_TIPODOC = 61 and R.RECA_ID = PTVT_IDDOC
        left join RECIBOS_CAJA_DETALLE D on D.RECA_ID = R.RECA_ID and RCDE_ITEM = PTVT_ITEM
        left join DEVOLUCIONES_VENTAS B on PTVT_TIPODOC = 33 and DEVT_ID = PTVT_IDDOC
        left join FACTURAS F on F.FACT_ID = decode(PTVT_TIPODOC, 61, RCDE_IDDOC, 33, DEVT_FACTID, 31, nullif(PTVT_IDDOC, 0))
        left join TERCEROS T on T.TERC_NIT = F.TERC_NIT
        where P.VEND_COD between :VENINI and :VENFIN and PTVT_FECHA between :FECINI and :FECFIN
        order by P.VEND_COD, PTVT_FECHA, P.PTVT_ID
        into CODVEN, NOMVEN, FECDOC, NUMDOC, MONDOC, FECREC, NUMREC, MONREC, COMI, DB, CR, CLIENTE
    do suspend;
end^

create or alter procedure INITIAL_SELLER_POINTS(VEND integer, DATED date, POINTS numeric(15,4))
as
begin
    if (POINTS is null) then exception RULE 'Debe indicar los puntos.';
    if (not exists(select * from VENDEDORES where VEND_COD = :VEND)) then exception RULE 'Vendedor no encontrado.';
    execute procedure REFUSE_POINTS(DATED, POINTS);
    update PUNTOS_VENDEDOR set PTVT_DB = :POINTS where VEND_COD = :VEND and PTVT_FECHA = :DATED and PTVT_TIPODOC = 31 and PTVT_IDDOC = 0;
    if (row_count = 0) then
        insert into PUNTOS_VENDEDOR (VEND_COD, PTVT_FECHA, PTVT_TIPODOC, PTVT_IDDOC, PTVT_DB, PTVT_CR, PTVT_SALDO)
            values (:VEND, :DATED, 31, 0, :POINTS, 0, 0);
end^

set term ; ^
