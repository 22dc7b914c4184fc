-- What leaves with the company's own deliverers: sales documents, who has them, and since when.

set term ^ ;

-- Whether an invoice is only for a time, as a rent or a stay: nothing leaves with it.
create or alter function IS_FOR_A_TIME(INVOICE integer) returns boolean
as
begin
    return exists(select * from FACTURAS where FACT_ID = :INVOICE and FACT_FECINI is not null)
        and not exists(select * from FACTURAS_DETALLE where FACT_ID = :INVOICE and IS_GOODS(ARTI_COD));
end^

-- What is to be brought in these days: by the day that was agreed, or else the document's own. KINDS adds up 1 invoices, 2 delivery notes,
-- 4 orders.
create or alter procedure DUE_DELIVERIES(FIRST_DAY date, LAST_DAY date, KINDS integer) returns (TYPE integer, ID integer)
as
begin
    TYPE = 31;
    if (bin_and(KINDS, 1) <> 0) then
        for select FACT_ID from FACTURAS where FACT_ANULADO = 'N' and FACT_ID + 0 > 0
            and (FACT_ENTREGA between :FIRST_DAY and :LAST_DAY or FACT_ENTREGA is null and FACT_FECHA between :FIRST_DAY and :LAST_DAY) into ID
        do suspend;
    TYPE = 32;
    if (bin_and(KINDS, 2) <> 0) then
        for select REVT_ID from REMISIONES_VENTA where REVT_ANULADO = 'N' and REVT_ID + 0 > 0 and REVT_FECHA between :FIRST_DAY and :LAST_DAY into ID
        do suspend;
    TYPE = 34;
    if (bin_and(KINDS, 4) <> 0) then
        for select PEDI_ID from PEDIDOS where PEDI_ANULADO = 'N' and PEDI_ID + 0 > 0
            and (PEDI_ENTREGA between :FIRST_DAY and :LAST_DAY or PEDI_ENTREGA is null and PEDI_FECHA between :FIRST_DAY and :LAST_DAY) into ID
        do suspend;
end^

-- The last day before on which goods were invoiced or noted: what nobody took then still waits.
create or alter function WORKDAY_BEFORE(ON_DAY date) returns date
as
begin
    return coalesce((select max(DAY_OPEN) from (select max(FACT_FECHA) DAY_OPEN from FACTURAS where FACT_FECHA < :ON_DAY
        union all select max(REVT_FECHA) from REMISIONES_VENTA where REVT_FECHA < :ON_DAY)), ON_DAY - 1);
end^

-- Whether a document's goods still have to leave with it.
create or alter function IS_WAITING(TYPE integer, ID integer) returns boolean
as
declare KEPT boolean;
begin
    if (CARRIED_APART(TYPE, ID) is not null or exists(
        select * from ENTREGA_DOCUMENTOS where TIDO_COD = :TYPE and ENDO_IDDOC = :ID and ENDO_HORAE is not null)) then return false;
    if (TYPE = 31) then return UNDELIVERABLE(ID) is null and not IS_FOR_A_TIME(ID) and not IS_ON_NOTES(ID);
    if (TYPE = 34) then return HAS_REST(ID) or exists(select * from INVOICES_OF(:ID) where INVOICE is null or UNDELIVERABLE(INVOICE) is null);
    -- goods come back by their note, or by its invoice, though they were to be delivered in parts
    KEPT = exists(select * from SAME_GOODS(32, :ID) where UNDELIVERABLE(OTHER) is distinct from 'fue devuelta');
    if (not KEPT and HAS_GOODS_OF(32, ID, 31)) then return false;
    return exists(select * from REMISIONES_VENTA_DETALLE where REVT_ID = :ID
        and coalesce(RVDE_DEVUELTO, 0) < BASE_UNITS(RVDE_CANT - iif(:KEPT, 0, coalesce(RVDE_FACTURADO, 0)), RVDE_FACTOR));
end^

-- Where a customer receives his goods.
create or alter function DELIVERY_ADDRESS(NIT varchar(20), BRANCH varchar(10)) returns varchar(60)
as
begin
    return (select coalesce(nullif(CLSU_DIR, ''), nullif(CLIE_DIRE, ''), TERC_DIR) from TERCEROS T left join CLIENTES C on C.TERC_NIT = T.TERC_NIT
        left join CLIENTE_SUCURSALES S on S.TERC_NIT = T.TERC_NIT and CLCU_COD = :BRANCH where T.TERC_NIT = :NIT);
end^

create or alter function DELIVERY_NEIGHBOURHOOD(NIT varchar(20), BRANCH varchar(10)) returns varchar(60)
as
begin
    return (select iif(CLIE_DIRE > '' and coalesce(CLSU_DIR, '') = '', CLIE_BARRIOE, coalesce(nullif(CLSU_BARRIO, ''), TERC_BARRIO))
        from TERCEROS T left join CLIENTES C on C.TERC_NIT = T.TERC_NIT
        left join CLIENTE_SUCURSALES S on S.TERC_NIT = T.TERC_NIT and CLCU_COD = :BRANCH where T.TERC_NIT = :NIT);
end^

-- When a document was entered.
create or alter function MADE_AT(TYPE integer, ID integer) returns timestamp
as
begin
    return (select min(AUDI_FECHA + AUDI_HORA) from AUDITORIA where TIDO_COD = :TYPE and AUDI_IDDOC = :ID and AUDI_OPER = 'I');
end^

-- WAITING S: what is still to be brought in these days. GONE S: what left then, whenever it was sold.
create or alter procedure DELIVERIES(DESDE date, HASTA date, WAITING char(1), KINDS integer, GONE char(1) = 'N')
returns (TYPE integer, ID integer, PREFIX varchar(4), NUMBER varchar(8), DATED date, NIT varchar(20), NAME varchar(60), CONTACT varchar(60),
    ADDRESS varchar(60), CITY varchar(40), GROUP_NAME varchar(30), DISTRICT varchar(60), ZONE varchar(60), REGISTERED_ON date,
    REGISTERED time, ITEMS integer, TOTAL numeric(15,2), POINT integer, BRANCH varchar(10), INSTRUCTIONS varchar(255), DELIVERER integer,
    DELIVERER_NAME varchar(60), ASSIGNED_ON date, ASSIGNED_AT time, LEFT_ON date, LEFT_AT time, REMARK varchar(255))
as
declare SOLD_UNTIL date;
declare LEFT_UNTIL date;
begin
    SOLD_UNTIL = iif('S' in (WAITING, GONE), date '0001-01-01', HASTA);
    LEFT_UNTIL = iif(GONE = 'S', HASTA, date '0001-01-01');
    for select D.TIDO_COD, D.ID, D.PREFIJO, D.NUMERO, D.FECHA, D.TERC_NIT,
            left(coalesce(nullif(decode(D.TIDO_COD, 31, FACT_NOMTERC, 32, REVT_NOMTERC, PEDI_NOMTERC), ''), TERC_NOM), 60), D.PTVT_ID, D.SUCURSAL, D.TOTAL, left(CLIE_INSTRUCCIONES, 255),
            left(GRCA_NOMBRE, 30), E.ENDO_ENCARGADO, ENTG_NOMBRE, ENDO_FECHAA, ENDO_HORAA, ENDO_FECHAE, ENDO_HORAE,
            coalesce(nullif(left(ENDO_OBS, 255), ''), left(decode(D.TIDO_COD, 31, FACT_OBS, 32, REVT_OBS, PEDI_OBS), 255)),
            left(P.CONTACTO, 60), DELIVERY_ADDRESS(D.TERC_NIT, D.SUCURSAL), P.CIUDAD, P.ZONANOM, P.SZONANOM
        from (select TYPE KIND, ID SOLD from DUE_DELIVERIES(:DESDE, :HASTA, :KINDS) where :WAITING = 'S'
            union all select TIDO_COD, ID from SALES_DOCUMENTS where FECHA between :DESDE and :SOLD_UNTIL
            union all select TIDO_COD, ENDO_IDDOC from ENTREGA_DOCUMENTOS where ENDO_FECHAE between :DESDE and :LEFT_UNTIL)
        left join SALES_DOCUMENTS D on D.TIDO_COD = KIND and D.ID = SOLD
        left join FACTURAS on KIND = 31 and FACT_ID = SOLD
        left join REMISIONES_VENTA on KIND = 32 and REVT_ID = SOLD
        left join PEDIDOS on KIND = 34 and PEDI_ID = SOLD
        left join ENTREGA_DOCUMENTOS E on E.TIDO_COD = D.TIDO_COD and ENDO_IDDOC = D.ID
        left join ENTREGADORES on ENTG_ID = ENDO_ENCARGADO
        left join TERCEROS T on T.TERC_NIT = D.TERC_NIT
        left join CLIENTES C on C.TERC_NIT = D.TERC_NIT
        left join GRUPO_CARTERA G on G.GRCA_COD = C.GRCA_COD
        left join PRINTED_CUSTOMER(D.TERC_NIT, D.SUCURSAL) P on true
        where D.ID > 0 and D.ANULADO = 'N'
            and bin_and(:KINDS, decode(D.TIDO_COD, 31, 1, 32, 2, 34, 4, 0)) <> 0
            and (:WAITING = 'N' or IS_WAITING(KIND, SOLD))
        order by D.FECHA, D.TIDO_COD, D.ID
        into TYPE, ID, PREFIX, NUMBER, DATED, NIT, NAME, POINT, BRANCH, TOTAL, INSTRUCTIONS, GROUP_NAME, DELIVERER, DELIVERER_NAME, ASSIGNED_ON,
            ASSIGNED_AT, LEFT_ON, LEFT_AT, REMARK, CONTACT, ADDRESS, CITY, DISTRICT, ZONE
    do begin
        REGISTERED_ON = cast(MADE_AT(TYPE, ID) as date);
        REGISTERED = cast(MADE_AT(TYPE, ID) as time);
        ITEMS = (select count(*) from SALES_LINES L where L.TIDO_COD = :TYPE and L.ID = :ID);
        suspend;
    end
end^

create or alter procedure VENTAS_POR_ENTREGAR(FECHA date)
returns (TIPODOC varchar(8), IDDOC integer, PREF varchar(4), NUMERO varchar(8), FECDOC date, NOMBRE varchar(60), CONTACTO varchar(60),
    DIRECCION varchar(60), CIUDAD varchar(40), GRUPO varchar(30), DISTRITO varchar(60), ZONA varchar(60), HORAREG time, HORAASI time,
    ITEMS integer, MONTO numeric(15,2), ENCARGADO varchar(60), INSTRUC varchar(255), OBSERVA varchar(255), PTVT integer)
as
declare KINDS integer = 3;
begin
    if (SETTING('FACTURACION', 'RUTERO', 'BANDEJA DE ENTREGAS CON PEDIDOS O FACTURAS') = 'PEDIDOS') then KINDS = 4;
    for select decode(TYPE, 31, 'FACTVENT', 32, 'REMISION', 'PEDIDO'), ID, PREFIX, NUMBER, DATED, NAME, CONTACT, ADDRESS, CITY, GROUP_NAME, DISTRICT,
            ZONE, REGISTERED, ASSIGNED_AT, ITEMS, TOTAL, DELIVERER_NAME, INSTRUCTIONS, REMARK, POINT
        from DELIVERIES(WORKDAY_BEFORE(:FECHA), :FECHA, 'S', :KINDS) order by DATED, REGISTERED
        into TIPODOC, IDDOC, PREF, NUMERO, FECDOC, NOMBRE, CONTACTO, DIRECCION, CIUDAD, GRUPO, DISTRITO, ZONA, HORAREG, HORAASI, ITEMS, MONTO,
            ENCARGADO, INSTRUC, OBSERVA, PTVT
    do suspend;
end^

create or alter procedure ENTREGAS_VENTAS(FECINI date, FECFIN date)
returns (TIPODOC varchar(8), IDDOC integer, PREF varchar(4), NUMERO varchar(8), FECDOC date, NOMBRE varchar(60), CONTACTO varchar(60),
    DIRECCION varchar(60), CIUDAD varchar(40), DISTRITO varchar(60), ZONA varchar(60), HORAREG time, FECHAA date, HORAASI time, FECHAE date,
    HORAENT time, ITEMS integer, MONTO numeric(15,2), ENCARGADO varchar(60), INSTRUC varchar(255), OBSERVA varchar(255), PTVT integer)
as
begin
    for select decode(TYPE, 31, 'FACTVENT', 32, 'REMICLIE', 'PEDIDO'), ID, PREFIX, NUMBER, DATED, NAME, CONTACT, ADDRESS, CITY, DISTRICT, ZONE,
            REGISTERED, ASSIGNED_ON, ASSIGNED_AT, LEFT_ON, LEFT_AT, ITEMS, TOTAL, DELIVERER_NAME, INSTRUCTIONS, REMARK, POINT
        from DELIVERIES(:FECINI, :FECFIN, 'N', 7)
        into TIPODOC, IDDOC, PREF, NUMERO, FECDOC, NOMBRE, CONTACTO, DIRECCION, CIUDAD, DISTRITO, ZONA, HORAREG, FECHAA, HORAASI, FECHAE, HORAENT,
            ITEMS, MONTO, ENCARGADO, INSTRUC, OBSERVA, PTVT
    do suspend;
end^

-- TIPOS adds up 1 invoices, 2 delivery notes, 4 orders. TIEMPO is from when they were entered until they left: it ends with the day.
create or alter procedure REP_ENTREGA_FACTURAS(TIPOS integer, FECINI date, FECFIN date, ENTINI varchar(10), ENTFIN varchar(10), AGENCIA integer)
returns (IDDOC integer, PREF varchar(4), NUMERO varchar(8), ENTRID integer, ENTRNOM varchar(60), FECREG date, HORAREG time, FECASI date,
    HORAASI time, FECENT date, HORAENT time, TIEMPO time, OBSERVACION blob sub_type text, NOMCLIENTE varchar(60), ITEMS integer,
    TOTAL numeric(15,2), TIPODOC varchar(8), NIT varchar(20), SUCURSAL varchar(10), CONTACTO varchar(60), DIRECCION varchar(60),
    CIUDAD varchar(40), DISTRITO varchar(60), ZONA varchar(60), PTOVENTA varchar(60), NOMAGENCIA varchar(60))
as
declare SECONDS bigint;
begin
    for select D.ID, PREFIX, NUMBER, DELIVERER, DELIVERER_NAME, REGISTERED_ON, REGISTERED, ASSIGNED_ON, ASSIGNED_AT, LEFT_ON, LEFT_AT,
            datediff(second from cast(REGISTERED_ON || ' ' || REGISTERED as timestamp) to cast(LEFT_ON || ' ' || LEFT_AT as timestamp)),
            (select ENDO_OBS from ENTREGA_DOCUMENTOS where TIDO_COD = TYPE and ENDO_IDDOC = D.ID), NAME, ITEMS, TOTAL,
            decode(TYPE, 31, 'FACTVENT', 32, 'REMICLIE', 'PEDIDO'), NIT, BRANCH, CONTACT, ADDRESS, CITY, DISTRICT, ZONE, PTVT_NOM, SUCU_NOMBRE
        from DELIVERIES(:FECINI, :FECFIN, 'N', :TIPOS, 'S') D
        left join PREFIJOS P on P.TIDO_COD = TYPE and P.PREF_PRE = PREFIX
        left join PUNTO_VENTA V on V.PTVT_ID = POINT
        left join SUCURSALES S on S.SUCU_ID = coalesce(nullif(P.SUCU_ID, 0), V.SUCU_ID)
        where DELIVERER between coalesce(nullif(:ENTINI, ''), 0) and coalesce(nullif(:ENTFIN, ''), 2147483647)
            and IS_FOR_AGENCY(coalesce(:AGENCIA, 0), TYPE, PREFIX, POINT)
        order by DELIVERER, LEFT_ON, LEFT_AT, TYPE, D.ID
        into IDDOC, PREF, NUMERO, ENTRID, ENTRNOM, FECREG, HORAREG, FECASI, HORAASI, FECENT, HORAENT, SECONDS, OBSERVACION, NOMCLIENTE,
            ITEMS, TOTAL, TIPODOC, NIT, SUCURSAL, CONTACTO, DIRECCION, CIUDAD, DISTRITO, ZONA, PTOVENTA, NOMAGENCIA
    do begin
        TIEMPO = dateadd(minvalue(maxvalue(SECONDS, 0), 86399) second to time '00:00');
        suspend;
    end
end^

set term ; ^
