-- What there is to see and to do about prices: how some of them rose, goods that came in yesterday at other costs, a list whose prices
-- nobody types, and a revision of each kind.

update CAMBIA_PRECIOS set CAPR_USUARIO = 'SUPERVISOR', CAPR_FECHA = current_date - 20;
insert into CAMBIA_PRECIOS (ARTI_COD, LIPR_COD, CAPR_FECHA, CAPR_PRECIO, CAPR_USUARIO)
select P.ARTI_COD, LIPR_COD, current_date - cast(C1 as integer), round(PRAR_FIJO * cast(C2 as numeric(5,2)) / 50) * 50, 'SUPERVISOR'
from PRECIOS_ARTICULO P cross join FILAS('
    330 | 0.86
    240 | 0.91
    150 | 0.95
    60  | 0.98
') where LIPR_COD = 1 and mod(cast(iif(P.ARTI_COD similar to '[0-9]+', P.ARTI_COD, '1') as integer), 5) = 0;

update LISTA_PRECIOS set LIPR_AUTO = 'S' where LIPR_COD = 3;
update PRECIOS_ARTICULO set PRAR_AUTO = 'S' where LIPR_COD = 3;

set term ^ ;

execute block
as
declare ENTRADA integer;
declare REVISION integer;
declare MARCA varchar(3);
declare DIAS integer;
declare CONFIRMA char(1);
declare ANULADO char(1);
begin
    execute procedure CAMBIE_ID_ENTRADA returning_values ENTRADA;
    insert into ENTRADAS (ENTR_ID, PREF_PRE, ENTR_NUMERO, TIDO_COD, BODE_COD, ENTR_FECHA, ENTR_CONC, ENTR_IMPTOS, ENTR_NOMTERC, TERC_NIT,
        ENTR_USUARIO)
    select :ENTRADA, '0000', '', 11, '01', current_date - 1, 'Pedido de la semana', 'N', TERC_NOM, TERC_NIT, 'SUPERVISOR'
    from MARCAS join TERCEROS on TERC_NIT = MARC_PROVEEDOR where MARC_COD = '010';
    insert into ENTRADAS_DETALLE (ENTR_ID, ENDE_ITEM, ARTI_COD, BODE_COD, ENDE_CANT, ENDE_UNIDAD, ENDE_FACTOR, ENDE_DESC, ENDE_IVAPORC,
        ENDE_IVAMONTO, ENDE_CONSUMO, ENDE_CODBAR, ENDE_COSTO, ENDE_TOTAL)
    select :ENTRADA, row_number() over (order by ARTI_COD), ARTI_COD, '01', 600, ARTI_UNIDAD, 1, ARTI_DES, 0, 0, 0, ARTI_COD,
        round(PVAR_COSTO * 1.15), round(PVAR_COSTO * 1.15) * 600
    from ARTICULO join PROVEEDOR_ARTICULO using (ARTI_COD) where MARC_COD = '010' and ARTI_EXIST <> 'N';

    for select C1, C2, C3, C4 from FILAS('
        011 | 45 | S | N
        012 | 20 | N | S
        013 | 3  | N | N
    ') order by FILA into MARCA, DIAS, CONFIRMA, ANULADO
    do begin
        execute procedure CAMBIE_ID_REVPRECIO returning_values REVISION;
        insert into REVISION_PRECIOS (RVPR_ID, RVPR_PREF, RVPR_NUMERO, RVPR_FECHA, RVPR_LISTA, RVPR_ANULADO, RVPR_CONFIRMA, RVPR_NUMOK,
            RVPR_FECINI, RVPR_FECFIN, RVPR_USUARIO)
        values (:REVISION, '0000', '', current_date - :DIAS, 2, 'N', :CONFIRMA, 'N', current_date - :DIAS - 7, current_date - :DIAS,
            'SUPERVISOR');
        insert into REVPRECIOS_DETALLE (RVPR_ID, RVPD_ITEM, ARTI_COD, RVPD_PRVIEJO, RVPR_PRNUEVO, RVPD_DESC, RVPD_UNIDAD, RVPD_COSTO,
            RVPD_PORC, RPVD_SUGERIDO)
        select first 8 :REVISION, row_number() over (order by ARTI_COD), ARTI_COD, FIJO, SUGERIDO, DESCR, UNIDAD, COSTO, PORC, SUGERIDO
        from ARTICULO left join REVISA_PRECIOS_ARTICULO(ARTI_COD, current_date) on true where MARC_COD = :MARCA and LISTA = 2;
        if (ANULADO = 'S') then
        begin
            update REVISION_PRECIOS set RVPR_ANULADO = 'S' where RVPR_ID = :REVISION;
            update AUDITORIA set AUDI_RAZON = 'El proveedor mantuvo sus precios' where TIDO_COD = 39 and AUDI_OPER = 'A';
        end
    end
end^

set term ; ^
