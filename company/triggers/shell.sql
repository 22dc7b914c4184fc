-- Who did something and when is the database's own statement, whatever a client sends.

set term ^ ;

create or alter trigger AUDITORIA_BI for AUDITORIA before insert
as
begin
    new.AUDI_ID = next value for ID_AUDITORIA;
    new.AUDI_USUARIO = left(current_user, 10);
    new.AUDI_FECHA = current_date;
    new.AUDI_HORA = current_time(3);
end^

grant usage on sequence ID_AUDITORIA to trigger AUDITORIA_BI^

-- People change the period that they work in and their mail password, and nothing of others.
create or alter trigger USUARIO_BIUD for USUARIO before insert or update or delete
as
begin
    if (current_role = 'PROGRAMA') then
    begin
        update USUARIOS set USER_ANOCNT = new.USER_ANOCNT, USER_PERCNT = new.USER_PERCNT, USER_MAILPASS = new.USER_MAILPASS
            where USER_COD = old.USER_COD and USER_COD = current_user;
        if (row_count = 0) then exception RULE 'Cada usuario cambia solo sus propios datos.';
    end
    else if (inserting) then
        insert into USUARIOS (USER_COD, VEND_COD, PTVT_ID, SUCU_ID, USER_EMAIL, USER_MAILSERVER, USER_MAILUSER, USER_MAILPASS,
            CAJA_ID, USER_ANOCNT, USER_PERCNT, USER_TEL)
        values (new.USER_COD, new.VEND_COD, new.PTVT_ID, new.SUCU_ID, new.USER_EMAIL, new.USER_MAILSERVER, new.USER_MAILUSER,
            new.USER_MAILPASS, new.CAJA_ID, new.USER_ANOCNT, new.USER_PERCNT, new.USER_TEL);
    else if (updating) then
        update USUARIOS set USER_COD = new.USER_COD, VEND_COD = new.VEND_COD, PTVT_ID = new.PTVT_ID, SUCU_ID = new.SUCU_ID,
            USER_EMAIL = new.USER_EMAIL, USER_MAILSERVER = new.USER_MAILSERVER, USER_MAILUSER = new.USER_MAILUSER,
            USER_MAILPASS = new.USER_MAILPASS, CAJA_ID = new.CAJA_ID, USER_ANOCNT = new.USER_ANOCNT,
            USER_PERCNT = new.USER_PERCNT, USER_TEL = new.USER_TEL
        where USER_COD = old.USER_COD;
    else delete from USUARIOS where USER_COD = old.USER_COD;
end^

create or alter trigger MENSAJERIA_BI for MENSAJERIA before insert position 1
as
begin
    new.MENS_AUTOR = left(current_user, 10);
    new.MENS_FECHA = current_date;
    new.MENS_HORA = current_time;
end^

create or alter trigger MENSAJERIA_BU for MENSAJERIA before update
as
begin
    if (new.MENS_LEIDO = 'S' and old.MENS_LEIDO is distinct from 'S') then
    begin
        new.MENS_FECLEIDO = current_date;
        new.MENS_HORALEIDO = current_time;
    end
end^

set term ; ^
