-- A year of sales with a million lines, and the purchases that they were made from.

merge into COSTO_ARTICULO C using (select ARTI_COD, max(PVAR_COSTO) COSTO from PROVEEDOR_ARTICULO group by 1) P
on P.ARTI_COD = C.ARTI_COD and COSA_PROMEDIO = 0 and COSTO > 0 when matched then update set COSA_PROMEDIO = COSTO;

execute procedure VENTAS_DEMO(137000, 365, 6, 100000);
commit;

set term ^ ;

execute block
as
declare ENTRADA integer = 1000;                           -- other entries that follow have keys of their own
declare BODEGA varchar(2);
begin
    for select BODE_COD from BODEGA where BODE_FACTURA = 'S' into BODEGA
    do begin
        ENTRADA = ENTRADA + 1;
        insert into ENTRADAS (ENTR_ID, PREF_PRE, ENTR_NUMERO, TIDO_COD, BODE_COD, ENTR_FECHA, ENTR_CONC, ENTR_IMPTOS,
            ENTR_NOMTERC, TERC_NIT, ENTR_USUARIO)
        values (:ENTRADA, '0000', '', 11, :BODEGA, current_date - 366, 'Compras del año', 'N', 'Abastos del Sur Ltda.',
            '900701020', 'SUPERVISOR');
        insert into ENTRADAS_DETALLE (ENTR_ID, ENDE_ITEM, ARTI_COD, BODE_COD, ENDE_CANT, ENDE_UNIDAD, ENDE_LOTE, ENDE_FACTOR,
            ENDE_CODBAR, ENDE_COSTO, ENDE_TOTAL)
        select :ENTRADA, row_number() over (order by ARTI_COD, FADE_LOTE), ARTI_COD, :BODEGA, CANTIDAD, ARTI_UNIDAD, FADE_LOTE, 1,
            ARTI_COD, PVAR_COSTO, CANTIDAD * PVAR_COSTO
        from (select ARTI_COD, FADE_LOTE, sum(FADE_CANT * FADE_FACTOR) CANTIDAD from FACTURAS_DETALLE where BODE_COD = :BODEGA
              group by ARTI_COD, FADE_LOTE)
            join ARTICULO using (ARTI_COD) join PROVEEDOR_ARTICULO using (ARTI_COD);
    end
end^

set term ; ^
