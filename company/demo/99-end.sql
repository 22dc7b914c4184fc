drop procedure FILAS;
