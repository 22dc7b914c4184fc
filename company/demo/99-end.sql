commit;
drop procedure VENTAS_DEMO;
drop procedure VENTA_DEMO;
drop procedure CLIENTES_DEMO;
drop procedure FILAS;
drop function EAN;
drop table COMPRADORES;
drop table PALABRAS;
