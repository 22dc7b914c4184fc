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
