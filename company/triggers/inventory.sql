-- Which documents move stock.

execute procedure DECLARE_STOCK('ENTRADAS', 'ENTRADAS_DETALLE', '11', 'ENTR', 'ENDE', '', 'true');
execute procedure DECLARE_STOCK('SALIDAS', 'SALIDAS_DETALLE', '12', 'SALI', 'SADE', '-', 'true');
execute procedure DECLARE_STOCK('FACTURAS', 'FACTURAS_DETALLE', '31', 'FACT', 'FADE', '-',
    'SETTING(''FACTURACION'', ''FACTURAS'', ''AFECTAR INVENTARIO CON LA FACTURA'') = ''SI'' and MOVES_GOODS(FACT_CONSOLIDA)');
execute procedure DECLARE_STOCK('REMISIONES_VENTA', 'REMISIONES_VENTA_DETALLE', '32', 'REVT', 'RVDE', '-',
    'MOVES_GOODS(REVT_CONSOLIDA)');
execute procedure DECLARE_STOCK('DEVOLUCIONES_VENTAS', 'DEVOLUCIONES_VENTAS_DETALLE', '33', 'DEVT', 'DVDE', '', 'true');
commit;

set term ^ ;

create or alter trigger MOVIMIENTO_ARTICULO_COSTO for MOVIMIENTO_ARTICULO after insert or update or delete
as
declare ARTICLE varchar(15);
declare AVERAGE numeric(18,4);
begin
    if (coalesce(new.MVAR_CANT, old.MVAR_CANT) < 0 or coalesce(new.MVAR_TIPODOC, old.MVAR_TIPODOC) = 33
        or (new.MVAR_CANT = old.MVAR_CANT and new.MVAR_COSTO is not distinct from old.MVAR_COSTO
            and new.MVAR_ANULADO = old.MVAR_ANULADO)) then exit;
    ARTICLE = coalesce(new.ARTI_COD, old.ARTI_COD);
    select COSA_PROMEDIO from COSTO_ARTICULO where ARTI_COD = :ARTICLE with lock into AVERAGE;
    select sum(cast(MVAR_CANT as double precision) * MVAR_COSTO) / nullif(sum(MVAR_CANT), 0) from MOVIMIENTO_ARTICULO
        where ARTI_COD = :ARTICLE and MVAR_COSTO is not null and MVAR_ANULADO = 'N' into AVERAGE;
    if (AVERAGE > 0) then
        update or insert into COSTO_ARTICULO (ARTI_COD, COSA_PROMEDIO) values (:ARTICLE, :AVERAGE);
end^

-- In place of a foreign key: its index would be one more page to write for each line that is sold.
create or alter trigger ARTICULO_MOVIDO for ARTICULO after update or delete
as
begin
    if (new.ARTI_COD is distinct from old.ARTI_COD and exists(select * from MOVIMIENTO_ARTICULO where ARTI_COD = old.ARTI_COD)) then
        exception RULE 'El artículo ' || old.ARTI_COD || ' tiene movimiento de inventario.';
end^

set term ; ^
