set term ^ ;

-- Whoever comes in (198) and goes out (199) leaves a trace, also a user of the server who is refused here.
create or alter procedure REGISTRE_VISITA(TIPO integer, MODULO varchar(60))
as
begin
    if (TIPO in (198, 199)) then
        insert into AUDITORIA (TIDO_COD, AUDI_IDDOC, AUDI_OPER, AUDI_COD) values (:TIPO, 0, 'I', :MODULO);
end^

-- Each transaction of a till over a line begins with its number there…
create or alter procedure SIGN_SAVE(LINE varchar(32), NUMBER integer) returns (SIGNED integer)
as
begin
    update SIGNED_SAVES set SISA_NUMBER = :NUMBER where SISA_LINE = :LINE;
    if (row_count = 0) then begin
        insert into SIGNED_SAVES (SISA_LINE, SISA_NUMBER, SISA_USER, SISA_DATE) values (:LINE, :NUMBER, current_user, current_date);
        rdb$set_context('USER_SESSION', 'LINE', LINE);
        begin
            delete from SIGNED_SAVES where SISA_USER = current_user and SISA_DATE < current_date - 7;
            when any do begin end                         -- his other till is at it
        end
    end
    SIGNED = NUMBER;
    suspend;
end^

-- …so that its line can be ended, where the server hasn't heard that it is gone…
create or alter procedure HANG_UP(LINE varchar(32))
as
begin
    delete from MON$ATTACHMENTS where MON$ATTACHMENT_ID in (
        select MON$ATTACHMENT_ID from MON$CONTEXT_VARIABLES where MON$VARIABLE_NAME = 'LINE' and MON$VARIABLE_VALUE = :LINE);
end^

-- …and so that this tells whether it was stored, when its answer got lost: 1 or 0.
create or alter procedure SAVE_STANDS(LINE varchar(32), NUMBER integer) returns (STANDS integer)
as
begin
    STANDS = 0;
    begin
        insert into SIGNED_SAVES (SISA_LINE) values (:LINE);              -- waits for the transaction that has this row
        when gdscode unique_key_violation do
            for select SISA_NUMBER from SIGNED_SAVES where SISA_LINE = :LINE with lock into STANDS do STANDS = iif(STANDS = NUMBER, 1, 0);
    end
    suspend;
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

-- What USUARIO has sent (EOS = 'S') and received, with everybody or with one colleague, the last first. Nobody reads others' messages.
create or alter procedure HISTORIA_MENSAJES(USUARIO varchar(10), COLEGA varchar(10) = null)
returns (ID integer, EOS char(1), FECHA date, HORA time, REMITE varchar(10), MENSAJE varchar(255), LEIDO char(1))
as
begin
    if (current_role = 'PROGRAMA' and USUARIO <> current_user) then exit;
    if (COLEGA is null) then
        for select MENS_ID, iif(MENS_AUTOR = :USUARIO, 'S', 'E'), MENS_FECHA, MENS_HORA,
                iif(MENS_AUTOR = :USUARIO, MENS_DESTINO, MENS_AUTOR), MENS_MENSAJE, MENS_LEIDO
            from MENSAJERIA where MENS_AUTOR = :USUARIO or MENS_DESTINO = :USUARIO order by MENS_ID desc
            into ID, EOS, FECHA, HORA, REMITE, MENSAJE, LEIDO
        do suspend;
    else
        for select MENS_ID, iif(MENS_AUTOR = :USUARIO, 'S', 'E'), MENS_FECHA, MENS_HORA, :COLEGA, MENS_MENSAJE, MENS_LEIDO
            from MENSAJERIA where minvalue(MENS_AUTOR, MENS_DESTINO) || '/' || maxvalue(MENS_AUTOR, MENS_DESTINO) || '/' || lpad(MENS_ID, 10, '0')
                starting with minvalue(:USUARIO, :COLEGA) || '/' || maxvalue(:USUARIO, :COLEGA) || '/'
            order by minvalue(MENS_AUTOR, MENS_DESTINO) || '/' || maxvalue(MENS_AUTOR, MENS_DESTINO) || '/' || lpad(MENS_ID, 10, '0') desc
            into ID, EOS, FECHA, HORA, REMITE, MENSAJE, LEIDO
        do suspend;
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
grant all on SIGNED_SAVES to procedure SIGN_SAVE;
grant all on SIGNED_SAVES to procedure SAVE_STANDS;
grant execute on procedure SIGN_SAVE to public;
grant execute on procedure HANG_UP to public;
grant execute on procedure SAVE_STANDS to public;
