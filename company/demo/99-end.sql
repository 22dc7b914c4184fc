drop procedure VENTA_DEMO;
drop procedure FILAS;
