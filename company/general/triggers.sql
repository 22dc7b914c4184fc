set term ^ ;

-- Colleagues see who is here today. Whatever goes wrong, he gets in.
create or alter trigger USUARIO_CONECTADO on connect
as
begin
    update USUARIO set FECCON = current_date where USUA_COD = current_user and FECCON is distinct from current_date;
    when any do begin end
end^

set term ; ^
