set term ^ ;

-- Whoever comes in (198) and goes out (199) leaves a trace, also a user of the server who is refused here.
create or alter procedure REGISTRE_VISITA(TIPO integer, MODULO varchar(60))
as
begin
    if (TIPO in (198, 199)) then
        insert into AUDITORIA (TIDO_COD, AUDI_IDDOC, AUDI_OPER, AUDI_COD) values (:TIPO, 0, 'I', :MODULO);
end^

set term ; ^

grant insert on AUDITORIA to procedure REGISTRE_VISITA;
grant execute on procedure REGISTRE_VISITA to public;
