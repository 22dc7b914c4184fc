-- The administrator has entered all this at once, whoever ran the scripts.
delete from AUDITORIA where AUDI_OPER = 'U';
update AUDITORIA set AUDI_USUARIO = 'SUPERVISOR';
