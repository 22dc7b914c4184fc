-- New documents begin in state 1, and an order is approved by somebody else.

set term ^ ;

create or alter trigger COTIZACIONES_BI for COTIZACIONES before insert
as
begin
    new.COTI_ESTADO = coalesce(new.COTI_ESTADO, 1);
end^

create or alter trigger PEDIDOS_BI for PEDIDOS before insert
as
begin
    new.PEDI_ESTADO = coalesce(new.PEDI_ESTADO, 1);
    new.PEDI_APROBADO = coalesce(new.PEDI_APROBADO, 'N');
end^

set term ; ^
