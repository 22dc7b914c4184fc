commit;
drop procedure VENTAS_DEMO;
drop procedure VENTA_DEMO;
drop table COMPRADORES;
