-- A receipt pays documents, and its payments use vouchers and make consignments.

set term ^ ;

create or alter trigger RECIBOS_CAJA_DETALLE_PAGA for RECIBOS_CAJA_DETALLE after insert or update or delete
as
begin
    if (old.RECA_ID <> 0) then execute procedure PAY_DOCUMENT(old.RECA_ID, old.RCDE_TIPODOC, old.RCDE_IDDOC);
    if (new.RECA_ID <> 0) then execute procedure PAY_DOCUMENT(new.RECA_ID, new.RCDE_TIPODOC, new.RCDE_IDDOC);
end^

create or alter trigger RECIBOS_CAJA_EXEDENTE for RECIBOS_CAJA after insert or update position 10
as
begin
    if (new.RECA_ID > 0 and coalesce(new.RECA_EXEDENTE, 0) <> iif(old.RECA_ID > 0, coalesce(old.RECA_EXEDENTE, 0), 0)) then
        execute procedure STANDS_IN_FAVOUR(new.RECA_ID);
end^

create or alter trigger RECIBOS_CAJA_PAGO_USA for RECIBOS_CAJA_PAGO after insert or update or delete
as
begin
    if (old.RECA_ID = new.RECA_ID and old.RCPA_ITEM = new.RCPA_ITEM and old.FOPA_ID is not distinct from new.FOPA_ID
        and old.RCPA_CUENTA is not distinct from new.RCPA_CUENTA and old.RCPA_NUMERO is not distinct from new.RCPA_NUMERO
        and old.RCPA_MONTO is not distinct from new.RCPA_MONTO) then exit;
    if (old.RECA_ID <> 0 and old.FOPA_ID <> 1) then
        execute procedure RELEASE_PAYMENT(old.RECA_ID, old.RCPA_ITEM, old.RCPA_CUENTA, old.RCPA_NUMERO);
    if (new.RECA_ID <> 0 and new.FOPA_ID <> 1) then
        execute procedure PLACE_PAYMENT(new.RECA_ID, new.RCPA_ITEM, new.FOPA_ID, new.RCPA_CUENTA, new.RCPA_NUMERO, new.RCPA_MONTO);
    if (exists(select * from FORMAS_PAGO where FOPA_ID in (new.FOPA_ID, old.FOPA_ID) and FOPA_CARTERA = 'S')) then
        execute procedure STANDS_IN_FAVOUR(coalesce(new.RECA_ID, old.RECA_ID));
end^

-- Payment form 1 is cash wherever one is paid.
create or alter trigger FORMAS_PAGO_EFECTIVO for FORMAS_PAGO before update or delete
as
begin
    if (old.FOPA_ID = 1 and new.FOPA_ID is distinct from 1) then
        exception RULE 'La forma de pago 1 es el efectivo: se puede cambiar su nombre, pero no borrar ni su código.';
end^

set term ; ^
