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

create or alter trigger ENTREGA_DOCUMENTOS_CARGA for ENTREGA_DOCUMENTOS before insert
as
declare NAME varchar(12);
declare WHY varchar(120);
begin
    if (new.TIDO_COD <> 31) then exit;
    select PREF_PRE || FACT_NUMERO from FACTURAS where FACT_ID = new.ENDO_IDDOC with lock into NAME;
    WHY = UNDELIVERABLE(new.ENDO_IDDOC);
    if (WHY is not null) then exception RULE 'La factura ' || NAME || ' ' || WHY || '.';
end^

set term ; ^
