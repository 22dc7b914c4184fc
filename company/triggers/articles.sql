-- What the master data of articles leaves behind when it changes.

set term ^ ;

-- Wherever a price comes from, it is rounded as one that is typed.
create or alter trigger PRECIOS_ARTICULO_BI for PRECIOS_ARTICULO before insert as
begin
    if (new.PRAR_REDON is null) then
        new.PRAR_REDON = nullif(SETTING('FACTURACION', 'ARTICULOS', 'REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS'), '');
end^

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

-- A box that had the main unit's name would be sold as one piece.
create or alter trigger ARTICULO_AU for ARTICULO after update as
begin
    if (new.ARTI_UNIDAD <> old.ARTI_UNIDAD and exists(select * from UNIDAD_ARTICULO
            where ARTI_COD = new.ARTI_COD and UNAR_UNIDAD = new.ARTI_UNIDAD and UNAR_FACCAN <> 1)) then
        exception RULE 'El factor de la unidad principal es 1, y ' || new.ARTI_UNIDAD || ' ya es otra presentación del artículo.';
    if (new.ARTI_UNIDAD <> old.ARTI_UNIDAD) then execute procedure RENAME_UNIT(new.ARTI_COD, old.ARTI_UNIDAD, new.ARTI_UNIDAD);
end^

-- A group's number is another group in each family.
create or alter trigger DESCUENTOS_PRECIOS_BIU for DESCUENTOS_PRECIOS before insert or update as
begin
    if ((new.DCTP_GRUPO > '' and coalesce(new.DCTP_FAMI, '') = '') or (new.DCTP_GRUPOBASE > '' and coalesce(new.DCTP_FAMIBASE, '') = '')) then
        exception RULE 'El descuento ' || new.DCTP_ID || ' tiene un grupo sin su familia.';
end^
create or alter trigger SORTEOS_CONFIGURACION_BIU for SORTEOS_CONFIGURACION before insert or update as
begin
    if ((new.SORC_GRIN > '' and coalesce(new.SORC_FAIN, '') = '') or (new.SORC_SGIN > '' and coalesce(new.SORC_GRIN, '') = '')) then
        exception RULE 'El sorteo ' || new.SORC_ID || ' tiene un grupo sin su familia, o un subgrupo sin su grupo.';
end^

create or alter trigger SORTEO_FACTURA_AD for SORTEO_FACTURA after delete as
begin
    if (old.SORT_PREF is not null and old.SORT_NUMERO is not null) then
        update or insert into RETURNED_BALLOTS (SORT_PREF, SORT_NUMERO, FACT_ID) values (old.SORT_PREF, old.SORT_NUMERO, old.FACT_ID);
end^

-- Ballots and vouchers come back with the goods, and go out again when the return is annulled.
create or alter trigger FACTURAS_DETALLE_DEVUELTO for FACTURAS_DETALLE after update as
begin
    if (new.FADE_DEVUELTO is distinct from old.FADE_DEVUELTO) then execute procedure WEIGH_VOUCHERS(new.FACT_ID);
    if (new.FADE_DEVUELTO > coalesce(old.FADE_DEVUELTO, 0)) then execute procedure TAKE_BACK_BALLOTS(new.FACT_ID);
    else if (new.FADE_DEVUELTO < old.FADE_DEVUELTO and exists(select * from RETURNED_BALLOTS where FACT_ID = new.FACT_ID)) then
        execute procedure ASIGNE_BOLETAS(new.FACT_ID);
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
