-- The stock to begin with, one entry for each warehouse. Hardware is not kept in Medellín; every 25th article has run out.
-- Where a warehouse keeps lots there are two of each, the older one soon to expire.
insert into LOTES (ARTI_COD, LOTE_NRO, LOTE_VENCE)
select ARTI_COD, C1, current_date + cast(C2 as integer) from ARTICULO cross join FILAS('
    A-1001 | 45
    A-1002 | 160
') where ARTI_EXIST = 'L';

set term ^ ;

execute block
as
declare BODEGA varchar(2);
declare NOMBRE varchar(30);
declare CON_LOTES char(1);
declare ENTRADA integer;
begin
    for select BODE_COD, BODE_NOM, BODE_LOTES from BODEGA where BODE_FACTURA = 'S' order by BODE_COD
        into BODEGA, NOMBRE, CON_LOTES
    do begin
        execute procedure CAMBIE_ID_ENTRADA returning_values ENTRADA;
        insert into ENTRADAS (ENTR_ID, PREF_PRE, ENTR_NUMERO, TIDO_COD, BODE_COD, ENTR_FECHA, ENTR_CONC, ENTR_IMPTOS,
            ENTR_NOMTERC, TERC_NIT, ENTR_USUARIO)
        values (:ENTRADA, '0000', lpad(cast(:BODEGA as integer), 6, '0'), 11, :BODEGA, current_date - 120,
            'Inventario inicial ' || :NOMBRE, 'N', 'Comercializadora Tres Guayacanes S.A.S.', '901482663', 'SUPERVISOR');

        insert into ENTRADAS_DETALLE (ENTR_ID, ENDE_ITEM, ARTI_COD, BODE_COD, ENDE_CANT, ENDE_UNIDAD, ENDE_LOTE, LOTE_VENCE,
            ENDE_FACTOR, ENDE_DESC, ENDE_IVAPORC, ENDE_IVAMONTO, ENDE_CONSUMO, ENDE_CODBAR, ENDE_COSTO, ENDE_TOTAL)
        select :ENTRADA, row_number() over (order by A.ARTI_COD, LOTE_NRO), A.ARTI_COD, :BODEGA, CANTIDAD, ARTI_UNIDAD,
            coalesce(LOTE_NRO, iif(ARTI_EXIST = 'L', '1', null)), LOTE_VENCE, 1, ARTI_DES, 0, 0, 0, A.ARTI_COD, PVAR_COSTO,
            PVAR_COSTO * CANTIDAD
        from (select ARTI_COD, ARTI_DES, ARTI_UNIDAD, ARTI_EXIST, PVAR_COSTO,
                  decode(:BODEGA, '02', 24, 60) + mod(cast(ARTI_COD as integer) * 37, 240) + iif(PVAR_COSTO < 500, 2000,
                  0) CANTIDAD
              from ARTICULO join PROVEEDOR_ARTICULO using (ARTI_COD)
              where ARTI_EXIST <> 'N' and ARTI_ENSAMBLE = 'N' and mod(cast(ARTI_COD as integer), 25) <> 0
                  and (:BODEGA <> '03' or FAIN_COD in ('01', '02', '03', '99'))) A
            left join LOTES L on L.ARTI_COD = A.ARTI_COD and :CON_LOTES = 'S';
    end
end^

set term ; ^
