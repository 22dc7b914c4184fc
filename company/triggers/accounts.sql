-- A receipt pays documents, and its payments use vouchers and make consignments.

set term ^ ;

create or alter trigger RECIBOS_CAJA_DETALLE_PAGA for RECIBOS_CAJA_DETALLE after insert or update or delete
as
begin
    if (old.RECA_ID <> 0) then execute procedure PAY_DOCUMENT(old.RECA_ID, old.RCDE_TIPODOC, old.RCDE_IDDOC);
    if (new.RECA_ID <> 0) then execute procedure PAY_DOCUMENT(new.RECA_ID, new.RCDE_TIPODOC, new.RCDE_IDDOC);
end^

-- Money that pays nothing yet stays in the customer's favour, as what he brings back does.
create or alter trigger RECIBOS_CAJA_EXEDENTE for RECIBOS_CAJA after insert or update position 10
as
begin
    if (new.RECA_ID <= 0 or coalesce(new.RECA_EXEDENTE, 0) = iif(old.RECA_ID > 0, coalesce(old.RECA_EXEDENTE, 0), 0)) then exit;
    delete from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 61 and MVCL_IDREF = new.RECA_ID and MVCL_TIPODOC = 61;
    if (new.RECA_EXEDENTE <> 0) then
        insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, MVCL_VALOR, MVCL_ANULADO)
            values (new.TERC_NIT, new.RECA_FECHA, 61, new.RECA_ID, 61, new.RECA_ID, -new.RECA_EXEDENTE, coalesce(new.RECA_ANULADO, 'N'));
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
end^

-- Payment form 1 is cash wherever one is paid.
create or alter trigger FORMAS_PAGO_EFECTIVO for FORMAS_PAGO before update or delete
as
begin
    if (old.FOPA_ID = 1 and new.FOPA_ID is distinct from 1) then
        exception RULE 'La forma de pago 1 es el efectivo: se puede cambiar su nombre, pero no borrar ni su código.';
end^

set term ; ^
