-- What a price list and its revisions bring with them.

set term ^ ;

-- In place of a foreign key: customers without a list have 0.
create or alter trigger LISTA_PRECIOS_USADA for LISTA_PRECIOS after update or delete as
begin
    if (new.LIPR_COD is distinct from old.LIPR_COD and (exists(select * from CLIENTES where LIPR_COD = old.LIPR_COD)
            or exists(select * from CLIENTE_SUCURSALES where LIPR_COD = old.LIPR_COD))) then
        exception RULE 'La lista de precios ' || old.LIPR_NOM || ' la tienen clientes.';
end^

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
