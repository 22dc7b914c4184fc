-- An invoice is on one truck at a time.

set term ^ ;

-- Who loads takes his turn, so that no two find an invoice free at the same moment; nor is it annulled meanwhile.
create or alter trigger RUTERO_DETALLE_CARGA for RUTERO_DETALLE before insert or update position 10
as
declare TURN integer;
declare NAME varchar(12);
declare ANNULLED char(1);
declare OTHER varchar(10);
begin
    if (new.RUTE_ID <= 0 or new.RUTD_ANULADO = 'S' or (old.RUTE_ID > 0 and old.RUTD_FACTID = new.RUTD_FACTID and old.RUTD_ANULADO = 'N')) then exit;
    select TIDO_COD from TIPO_DOCUMENTO where TIDO_COD = 37 with lock into TURN;
    select PREF_PRE || FACT_NUMERO, FACT_ANULADO from FACTURAS where FACT_ID = new.RUTD_FACTID with lock into NAME, ANNULLED;
    if (ANNULLED = 'S') then exception RULE 'La factura ' || NAME || ' fue anulada.';
    select PREF_PRE || RUTE_NUMERO from RUTERO where RUTE_ID = SHEET_OF(new.RUTD_FACTID) into OTHER;
    if (OTHER is not null) then exception RULE 'La factura ' || NAME || ' ya está en el rutero ' || OTHER || '.';
end^

set term ; ^
