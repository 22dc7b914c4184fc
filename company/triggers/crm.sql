set term ^ ;

create or alter trigger CRM_COMPROMISOS_BI for CRM_COMPROMISOS before insert position 1
as
begin
    new.CRCO_FECREG = current_date;
    new.CRCO_USUARIO = left(current_user, 10);
end^

set term ; ^
