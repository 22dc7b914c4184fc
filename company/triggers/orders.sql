-- New documents begin in state 1, get their reference inside the sales project, and an order is approved by somebody else.

set term ^ ;

create or alter trigger COTIZACIONES_BI for COTIZACIONES before insert
as
begin
    new.COTI_ESTADO = coalesce(new.COTI_ESTADO, 1);
    if (new.COTI_ID <> 0 and new.COTI_NEGOCIO <> '' and new.COTI_ANULADO = 'N') then
        new.COTI_NUMNEG = TAKE_PROJECT_REFERENCE(35, new.COTI_NEGOCIO);
end^

create or alter trigger PEDIDOS_BI for PEDIDOS before insert
as
begin
    new.PEDI_ESTADO = coalesce(new.PEDI_ESTADO, 1);
    new.PEDI_APROBADO = coalesce(new.PEDI_APROBADO, 'N');
    if (new.PEDI_ID <> 0 and new.PEDI_NEGOCIO <> '' and new.PEDI_ANULADO = 'N') then
        new.PEDI_NUMNEG = TAKE_PROJECT_REFERENCE(34, new.PEDI_NEGOCIO);
end^

-- What other documents have taken of a line stays in it, and goes on counting in its unit.
create or alter trigger COTIZACIONES_DETALLE_BUD for COTIZACIONES_DETALLE before update or delete
as
declare TAKEN numeric(18,4);
begin
    if (deleting and not exists(select * from COTIZACIONES where COTI_ID = old.COTI_ID)) then exit;
    TAKEN = coalesce(old.CTDE_PEDIDO, 0) + coalesce(old.CTDE_REMISIONADO, 0) + coalesce(old.CTDE_FACTURADO, 0);
    if (updating and new.CTDE_FACTOR is distinct from old.CTDE_FACTOR) then
    begin
        TAKEN = IN_UNITS(TAKEN, old.CTDE_FACTOR, new.CTDE_FACTOR);
        new.CTDE_PEDIDO = IN_UNITS(new.CTDE_PEDIDO, old.CTDE_FACTOR, new.CTDE_FACTOR);
        new.CTDE_REMISIONADO = IN_UNITS(new.CTDE_REMISIONADO, old.CTDE_FACTOR, new.CTDE_FACTOR);
        new.CTDE_FACTURADO = IN_UNITS(new.CTDE_FACTURADO, old.CTDE_FACTOR, new.CTDE_FACTOR);
    end
    else if (updating and new.CTDE_CANT >= maxvalue(old.CTDE_CANT, 0)) then exit;
    execute procedure KEEP_TAKEN(old.ARTI_COD, iif(deleting, 0, new.CTDE_CANT), TAKEN);
end^

create or alter trigger PEDIDOS_DETALLE_BUD for PEDIDOS_DETALLE before update or delete
as
declare TAKEN numeric(18,4);
begin
    if (deleting and not exists(select * from PEDIDOS where PEDI_ID = old.PEDI_ID)) then exit;
    TAKEN = coalesce(old.PEDE_REMISIONAD, 0) + coalesce(old.PEDE_FACTURAD, 0);
    if (updating and new.PEDE_FACTOR is distinct from old.PEDE_FACTOR) then
    begin
        TAKEN = IN_UNITS(TAKEN, old.PEDE_FACTOR, new.PEDE_FACTOR);
        new.PEDE_REMISIONAD = IN_UNITS(new.PEDE_REMISIONAD, old.PEDE_FACTOR, new.PEDE_FACTOR);
        new.PEDE_FACTURAD = IN_UNITS(new.PEDE_FACTURAD, old.PEDE_FACTOR, new.PEDE_FACTOR);
    end
    else if (updating and new.PEDE_CANT >= maxvalue(old.PEDE_CANT, 0) and new.ARTI_COD = old.ARTI_COD) then exit;
    execute procedure KEEP_TAKEN(old.ARTI_COD, iif(new.ARTI_COD = old.ARTI_COD, new.PEDE_CANT, 0), TAKEN);
end^

-- What it still claims of the stock. An order may be invoiced before its goods leave.
create or alter trigger PEDIDOS_DETALLE_RESERVA for PEDIDOS_DETALLE before insert or update position 10
as
begin
    new.PEDE_RESERVA = maxvalue(0, BASE_UNITS(new.PEDE_CANT - coalesce(new.PEDE_FACTURAD, 0) - coalesce(new.PEDE_REMISIONAD, 0), new.PEDE_FACTOR))
        + iif(new.PEDE_FACTURAD > 0, SOLD_AND_HERE(new.PEDI_ID, new.PEDE_ITEM), 0);
end^

-- Another article may stand for the one that was quoted: what is ordered of it is taken from that.
create or alter trigger PEDIDOS_DETALLE_AUD for PEDIDOS_DETALLE after update or delete position 30
as
declare QUOTED varchar(15);
begin
    if (old.PEDE_ITEMORI is null or updating and new.ARTI_COD = old.ARTI_COD and new.PEDE_CANT = old.PEDE_CANT
        and new.PEDE_FACTOR is not distinct from old.PEDE_FACTOR) then exit;
    select L.ARTI_COD from PEDIDOS join CONSOLIDADO_FALTANTES L on COFA_ID = PEDI_CONSOLIDA and COFA_ITEM = old.PEDE_ITEMORI
        where PEDI_ID = old.PEDI_ID and PEDI_ID > 0 and L.ARTI_COD <> old.ARTI_COD into QUOTED;
    if (QUOTED is not null) then execute procedure TAKE_ARTICLE(34, old.PEDI_ID, QUOTED);
end^

-- A project's number is its key. Numbered by itself, it gets the next free one when somebody was quicker.
create or alter trigger PROYECTOS_VENTAS_BI for PROYECTOS_VENTAS before insert
as
declare FREE varchar(8);
declare AUTOMATIC char(1);
begin
    select PREF_ACTUAL, PREF_AUTO from PREFIJOS where TIDO_COD = 162 and PREF_PRE = '0000' with lock into FREE, AUTOMATIC;
    if (FREE is null or FREE not similar to '[0-9]+') then exit;
    while (exists(select * from PROYECTOS_VENTAS where PRVT_NUMERO = :FREE)) do FREE = NEXT_NUMBER(FREE);
    if (AUTOMATIC = 'S' and exists(select * from PROYECTOS_VENTAS where PRVT_NUMERO = new.PRVT_NUMERO)) then new.PRVT_NUMERO = FREE;
    if (new.PRVT_NUMERO <> FREE) then exit;
    FREE = NEXT_NUMBER(FREE);
    while (exists(select * from PROYECTOS_VENTAS where PRVT_NUMERO = :FREE)) do FREE = NEXT_NUMBER(FREE);
    update PREFIJOS set PREF_ACTUAL = :FREE where TIDO_COD = 162 and PREF_PRE = '0000';
end^

set term ; ^
