-- What the master data of articles leaves behind when it changes.

set term ^ ;

create or alter trigger PRECIOS_ARTICULO_AIU for PRECIOS_ARTICULO after insert or update as
begin
    if (new.PRAR_FIJO is distinct from coalesce(old.PRAR_FIJO, 0)) then
        insert into CAMBIA_PRECIOS (ARTI_COD, LIPR_COD, CAPR_FECHA, CAPR_PRECIO, CAPR_USUARIO)
        values (new.ARTI_COD, new.LIPR_COD, current_date, new.PRAR_FIJO, left(current_user, 10));
end^

create or alter trigger UNIDAD_ARTICULO_AU for UNIDAD_ARTICULO after update as
begin
    if (new.UNAR_UNIDAD <> old.UNAR_UNIDAD) then execute procedure RENAME_UNIT(new.ARTI_COD, old.UNAR_UNIDAD, new.UNAR_UNIDAD);
end^

create or alter trigger ARTICULO_AU for ARTICULO after update as
begin
    if (new.ARTI_UNIDAD <> old.ARTI_UNIDAD) then execute procedure RENAME_UNIT(new.ARTI_COD, old.ARTI_UNIDAD, new.ARTI_UNIDAD);
end^

-- An article that were part of itself could never be sold: taking its components from stock would find no end.
-- Two people could make two articles part of each other at once, so one waits.
create or alter trigger ARTICULOS_PRODUCTO_BIU for ARTICULOS_PRODUCTO before insert or update as
declare ARTICLES integer;
begin
    select TIDO_COD from TIPO_DOCUMENTO where TIDO_COD = 101 with lock into ARTICLES;
    if (CONTAINS_ARTICLE(new.ARPR_COMP, new.ARTI_COD)) then
        exception RULE 'El artículo ' || new.ARPR_COMP || ' contiene el producto ' || new.ARTI_COD
            || ': no puede ser uno de sus componentes.';
end^

set term ; ^
