set term ^ ;

-- Whoever comes in (198) and goes out (199) leaves a trace, also a user of the server who is refused here.
create or alter procedure REGISTRE_VISITA(TIPO integer, MODULO varchar(60))
as
begin
    if (TIPO in (198, 199)) then
        insert into AUDITORIA (TIDO_COD, AUDI_IDDOC, AUDI_OPER, AUDI_COD) values (:TIPO, 0, 'I', :MODULO);
end^

-- The password for other companies' databases, when it still stands in the clear.
create or alter procedure CIFRE_CLAVE_REPLICA(CLAVE varchar(100))
as
begin
    update CONFIGURACION set CONF_VALOR = :CLAVE
        where CONF_MODULO = 'INVENTARIO' and CONF_CATEGORIA = 'ARTICULOS'
            and CONF_PROPIEDAD = 'CLAVE DE USUARIO PARA REPLICACION DE ARTICULOS'
            and CONF_VALOR <> '' and CONF_VALOR not starting 'cifrada:' and :CLAVE starting 'cifrada:';
end^

-- ID finds the attached document of a note for whoever reads the list without it.
create or alter procedure BUSQUEDA_NOTASDOC(TIPO integer, IDDOC integer)
returns (USUARIO varchar(10), FECHA date, TIPONOTA varchar(60), RESUMEN varchar(60), TEXTO blob sub_type text, IMAGEN blob sub_type binary,
    ID integer)
as
begin
    for select NODO_USER, NODO_FECHA, TIND_NOMBRE, NODO_RESUMEN, NODO_TEXTO, NODO_ARCHIVO, NODO_ID
        from NOTAS_DOCUMENTO join TIPO_NOTADOC on TIND_ID = NODO_TIPO
        where TIDO_COD = :TIPO and NODO_IDDOC = :IDDOC order by NODO_FECHA, NODO_ID
        into USUARIO, FECHA, TIPONOTA, RESUMEN, TEXTO, IMAGEN, ID
    do suspend;
end^

set term ; ^

grant insert on AUDITORIA to procedure REGISTRE_VISITA;
grant execute on procedure REGISTRE_VISITA to public;
