-- An invoice is on one truck at a time, or with one deliverer.

set term ^ ;

-- Who loads takes his turn, so that no two find an invoice free at the same moment; nor is it annulled meanwhile.
create or alter trigger RUTERO_DETALLE_CARGA for RUTERO_DETALLE before insert or update position 10
as
declare TURN integer;
declare NAME varchar(12);
declare WHY varchar(120);
begin
    if (new.RUTE_ID <= 0 or new.RUTD_ANULADO = 'S' or (old.RUTE_ID > 0 and old.RUTD_FACTID = new.RUTD_FACTID and old.RUTD_ANULADO = 'N')) then exit;
    select TIDO_COD from TIPO_DOCUMENTO where TIDO_COD = 37 with lock into TURN;
    select PREF_PRE || FACT_NUMERO from FACTURAS where FACT_ID = new.RUTD_FACTID with lock into NAME;
    WHY = UNLOADABLE(new.RUTD_FACTID);
    if (WHY is not null) then exception RULE 'La factura ' || NAME || ' ' || WHY || '.';
end^

-- Nor is anything given to somebody after it was annulled or has left.
create or alter trigger ENTREGA_DOCUMENTOS_CARGA for ENTREGA_DOCUMENTOS before insert or update
as
declare NAME varchar(30);
declare WHY varchar(120);
begin
    if (updating and new.ENDO_ENCARGADO is not distinct from old.ENDO_ENCARGADO) then exit;
    if (new.TIDO_COD = 31) then
    begin
        select 'La factura ' || PREF_PRE || FACT_NUMERO from FACTURAS where FACT_ID = new.ENDO_IDDOC with lock into NAME;
        WHY = coalesce(UNDELIVERABLE(new.ENDO_IDDOC), CARRIED_APART(31, new.ENDO_IDDOC));
    end
    else if (new.TIDO_COD = 32) then
        select 'La remisión ' || PREF_PRE || REVT_NUMERO, iif(REVT_ANULADO = 'S', 'fue anulada', CARRIED_APART(32, REVT_ID)) from REMISIONES_VENTA
            where REVT_ID = new.ENDO_IDDOC with lock into NAME, WHY;
    else
        select 'El pedido ' || PREF_PRE || PEDI_NUMERO, iif(PEDI_ANULADO = 'S', 'fue anulado', CARRIED_APART(34, PEDI_ID)) from PEDIDOS
            where PEDI_ID = new.ENDO_IDDOC with lock into NAME, WHY;
    if (old.ENDO_HORAE is not null) then
        WHY = 'ya salió con ' || coalesce((select ENTG_NOMBRE from ENTREGADORES where ENTG_ID = old.ENDO_ENCARGADO), 'otro');
    if (WHY is not null) then exception RULE NAME || ' ' || WHY || '.';
end^

set term ; ^
