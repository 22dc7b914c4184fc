commit;
drop procedure CLIENTES_DEMO;
drop procedure FILAS;
drop function EAN;
drop table PALABRAS;
