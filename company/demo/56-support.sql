-- What colleagues wrote to each other, what advisers did, and a report that the company wrote for itself.

insert into MENSAJERIA (MENS_DESTINO, MENS_MENSAJE, MENS_NIVEL, MENS_LEIDO, MENS_RESPUESTA) select C1, C2, C3, 'S', 0 from FILAS('
    CAJERO     | ¿Queda arroz de 5 kg en el mostrador?     | 3
    SUPERVISOR | Quedan dos bultos.                        | 3
    VENDEDOR1  | El cliente de la 68 pide factura hoy.     | 2
');
update MENSAJERIA set MENS_AUTOR = decode(MENS_DESTINO, 'SUPERVISOR', 'CAJERO', 'SUPERVISOR');

insert into SOPORTE (SOPO_FECHA, SOPO_HORA, ASES_ID, SOPO_MODULO, SOPO_OPCION, SOPO_TEMA, SOPO_EXPLICACION, SOPO_RESPUESTA,
    SOPO_PENDIENTE, SOPO_ESTADO)
select current_date, C1, C2, C3, C4, C5, C6, C7, C8, C9 from FILAS('
    08:30 | 1 | 11 | 1 | Factura sin imprimir | La tiquetera estaba apagada. | Se encendió y se imprimió de nuevo. | | R
    10:15 |   | 11 |   | Lista de precios nueva | Los precios del distrito sur cambian en enero. | | Enviar la lista aprobada. | P
');

set term ^ ;

create procedure VENTAS_POR_CIUDAD(DESDE date, HASTA date, CIUDAD varchar(60), MINIMO numeric(15,2))
returns (CLIENTE varchar(60), ULTIMA date, FACTURAS integer, TOTAL numeric(15,2))
as
begin
    for select TERC_NOM, max(FACT_FECHA), count(*), sum(FACT_TOTAL)
        from FACTURAS F join TERCEROS T on T.TERC_NIT = F.TERC_NIT left join CIUDADES C on C.CIUD_COD = T.CIUD_COD
        where FACT_FECHA between :DESDE and :HASTA and FACT_ANULADO = 'N' and (:CIUDAD = '*' or CIUD_NOM containing :CIUDAD)
        group by 1 having sum(FACT_TOTAL) >= coalesce(:MINIMO, 0) order by 4 desc
        into CLIENTE, ULTIMA, FACTURAS, TOTAL
    do suspend;
end^

set term ; ^

grant execute on procedure VENTAS_POR_CIUDAD to role PROGRAMA;
insert into PROCEDIMIENTOS_USUARIO (PRUS_COD, PRUS_NOMBRE, PRUS_SP, PRUS_PARAM1, PRUS_PARAM3, PRUS_MODULO)
values (1, 'Ventas por ciudad', 'ventas_por_ciudad', 'Ciudad (* todas):', 'Ventas desde:', 'FACTURACION');
