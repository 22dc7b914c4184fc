-- What a price list and its revisions bring with them.

set term ^ ;

-- The prices of a confirmed revision are due once its lines are there, too: when the transaction ends.
create or alter trigger REVISION_PRECIOS_AIU for REVISION_PRECIOS after insert or update as
declare DONE integer;
begin
    if (new.RVPR_ID <> 0 and new.RVPR_CONFIRMA = 'S' and new.RVPR_ANULADO is distinct from 'S'
            and (old.RVPR_CONFIRMA is distinct from 'S' or old.RVPR_ID = 0)) then
    begin
        execute procedure LOCK_PRICES(new.RVPR_LISTA);
        DONE = rdb$set_context('USER_TRANSACTION', 'REVISIONS',
            coalesce(rdb$get_context('USER_TRANSACTION', 'REVISIONS'), ' ') || new.RVPR_ID || ' ');
    end
end^

create or alter trigger REVISIONS_SETTLED on transaction commit as
begin
    if (rdb$get_context('USER_TRANSACTION', 'REVISIONS') is not null) then execute procedure SETTLE_REVISIONS;
end^

set term ; ^
