-- What the master data of articles leaves behind when it changes.

set term ^ ;

create or alter trigger PRECIOS_ARTICULO_AIU for PRECIOS_ARTICULO after insert or update as
begin
    if (new.PRAR_FIJO is distinct from coalesce(old.PRAR_FIJO, 0)) then
        insert into CAMBIA_PRECIOS (ARTI_COD, LIPR_COD, CAPR_FECHA, CAPR_PRECIO, CAPR_USUARIO)
        values (new.ARTI_COD, new.LIPR_COD, current_date, new.PRAR_FIJO, left(current_user, 10));
end^

set term ; ^
