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

-- Who annuls says why, once.
create or alter trigger AUDITORIA_BU for AUDITORIA before update
as
begin
    if (current_role = 'PROGRAMA' and (old.AUDI_USUARIO <> left(current_user, 10) or old.AUDI_RAZON <> '' or old.AUDI_MOTIVO <> 0)) then
        exception RULE 'La razón de una anulación no se cambia.';
end^

-- A prefix that documents bear neither goes nor changes its name: PREF_ACTIVO retires it.
create or alter trigger PREFIJOS_USADO for PREFIJOS before update or delete
as
declare BEARER varchar(200);
declare BORNE integer;
begin
    if (new.TIDO_COD = old.TIDO_COD and new.PREF_PRE = old.PREF_PRE) then exit;
    for select TABLE_NAME || ' where ' || PREFIX_COLUMN || ' = ?' || iif(DOCUMENT_TYPE starting '@',
            ' and ' || substring(DOCUMENT_TYPE from 2) || ' = ' || old.TIDO_COD, '')
        from DOCUMENT_TABLES where DOCUMENT_TYPE = cast(old.TIDO_COD as varchar(31)) or DOCUMENT_TYPE starting '@' into BEARER
    do begin
        execute statement ('select first 1 1 from ' || BEARER) (old.PREF_PRE) into BORNE;
        if (BORNE = 1) then exception RULE 'El prefijo ' || old.PREF_PRE || ' tiene documentos. Para no usarlo más, desmarque "Act.".';
    end
end^

-- Nor does the authorisation of an invoice, which is printed on it and says whether it was paid at once.
create or alter trigger AUTORIZACIONES_USADA for AUTORIZACIONES before update or delete
as
begin
    if (new.TIDO_COD = old.TIDO_COD and new.PREF_PRE = old.PREF_PRE and new.AUTO_NUMERO = old.AUTO_NUMERO) then exit;
    if (exists(select * from FACTURAS where PREF_PRE = old.PREF_PRE and (AUTO_NUMERO = old.AUTO_NUMERO
            or coalesce(AUTO_NUMERO, '') = '' and FACT_NUMERO between old.AUTO_INICIAL and old.AUTO_FINAL))) then
        exception RULE 'La autorización ' || old.AUTO_NUMERO || ' tiene facturas.';
end^

-- Whoever looks after a range of numbers learns that it runs low, in the moment when so many are left. No sale waits for that.
create or alter trigger PREFIJOS_AVISA for PREFIJOS after update
as
begin
    if (new.TIDO_COD <> 31 or new.PREF_ACTUAL = old.PREF_ACTUAL) then exit;
    begin
        insert into MENSAJERIA (MENS_DESTINO, MENS_NIVEL, MENS_RESPUESTA, MENS_MENSAJE)
        select AUTO_USRAVISO, 1, 0, 'Quedan ' || (cast(AUTO_FINAL as integer) - cast(new.PREF_ACTUAL as integer) + 1)
                || ' números del prefijo ' || new.PREF_PRE || ', autorización ' || AUTO_NUMERO || '.'
            from AUTORIZACIONES where TIDO_COD = 31 and PREF_PRE = new.PREF_PRE and new.PREF_ACTUAL >= AUTO_INICIAL
                and old.PREF_ACTUAL <= AUTO_FINAL and current_date between AUTO_FECHA and AUTO_VENCE and AUTO_USRAVISO <> ''
                and AUTO_AVISAR between cast(AUTO_FINAL as integer) - cast(new.PREF_ACTUAL as integer) + 1
                    and cast(AUTO_FINAL as integer) - cast(old.PREF_ACTUAL as integer)
                and AUTO_NUMERO = coalesce(AUTHORISATION_OF(new.PREF_PRE, current_date, new.PREF_ACTUAL), AUTO_NUMERO);
        when any do begin end
    end
end^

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
