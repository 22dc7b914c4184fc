-- Which documents move stock.

execute procedure DECLARE_STOCK('ENTRADAS', 'ENTRADAS_DETALLE', '11', 'ENTR', 'ENDE', '', 'true');
execute procedure DECLARE_STOCK('SALIDAS', 'SALIDAS_DETALLE', '12', 'SALI', 'SADE', '-', 'true');
execute procedure DECLARE_STOCK('FACTURAS', 'FACTURAS_DETALLE', '31', 'FACT', 'FADE', '-',
    'SETTING(''FACTURACION'', ''FACTURAS'', ''AFECTAR INVENTARIO CON LA FACTURA'') = ''SI'' and MOVES_GOODS(FACT_CONSOLIDA)');
execute procedure DECLARE_STOCK('REMISIONES_VENTA', 'REMISIONES_VENTA_DETALLE', '32', 'REVT', 'RVDE', '-',
    'MOVES_GOODS(REVT_CONSOLIDA)');
execute procedure DECLARE_STOCK('DEVOLUCIONES_VENTAS', 'DEVOLUCIONES_VENTAS_DETALLE', '33', 'DEVT', 'DVDE', '',
    'HAD_LEFT(DEVT_FACTID)');
commit;

set term ^ ;

create or alter trigger MOVIMIENTO_ARTICULO_SUMAS for MOVIMIENTO_ARTICULO after insert or update or delete
as
begin
    if (old.ARTI_COD = new.ARTI_COD and old.BODE_COD = new.BODE_COD and old.MVAR_LOTE is not distinct from new.MVAR_LOTE
        and old.MVAR_FECHA = new.MVAR_FECHA and old.MVAR_CANT = new.MVAR_CANT and old.MVAR_ANULADO = new.MVAR_ANULADO
        and not BRINGS_COST(old.MVAR_TIPODOC, old.MVAR_CANT, old.MVAR_COSTO)
        and not BRINGS_COST(new.MVAR_TIPODOC, new.MVAR_CANT, new.MVAR_COSTO)) then exit;
    if (old.MVAR_ANULADO = 'N') then execute procedure COUNT_MOVEMENT(old.ARTI_COD, old.BODE_COD, old.MVAR_LOTE, old.MVAR_FECHA,
        -old.MVAR_CANT, false, false);
    if (new.MVAR_ANULADO = 'N') then execute procedure COUNT_MOVEMENT(new.ARTI_COD, new.BODE_COD, new.MVAR_LOTE, new.MVAR_FECHA,
        new.MVAR_CANT, inserting and new.MVAR_TIPODOC in (12, 31, 32, 33),
        BRINGS_COST(new.MVAR_TIPODOC, new.MVAR_CANT, new.MVAR_COSTO));
end^

create or alter trigger STOCK_SETTLED on transaction commit
as
begin
    if (rdb$get_context('USER_TRANSACTION', 'STOCK_UNSETTLED') = 'S') then execute procedure SETTLE_STOCK;
end^

create or alter trigger ARTICULO_COSTO for ARTICULO after insert
as
begin
    insert into COSTO_ARTICULO (ARTI_COD, COSA_PROMEDIO) values (new.ARTI_COD, 0);
    insert into ARTICLE_TURNS (ARTI_COD) values (new.ARTI_COD);
end^

set term ; ^
