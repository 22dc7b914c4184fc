-- What is billed every month, and sales of today whose receipt was forgotten.

insert into FACTURA_CONCEPTO (FACC_ID, FACC_PREF, FACC_NOMBRE, FACC_VEND, FACC_PTVT, FACC_DIAS, FACC_OBS)
select FILA, C1, C2, C3, C4, C5, C6 from FILAS('
    FB | Arriendo de locales     | 2 | 1 | 10 | Canon del mes.
    FC | Cuota de administración | 2 | 2 | 0  |
');

insert into FACTURA_CONCEPTO_ITEMS (FACC_ID, FACI_ITEM, ARTI_COD, FACI_DESC, FACI_CANT, FACI_PRUNIT, FACI_IVAMONTO, FACI_TOTAL)
select C1, C2, ARTI_COD, ARTI_DES, 1, C4, C5, C6 from FILAS('
    1 | 1 | .renta | 850000 | 161500 | 1011500
    1 | 2 | .admon | 90000  | 17100  | 107100
    2 | 1 | .admon | 107100 | 17100  | 107100
') join ARTICULO on ARTI_COD = C3;

execute procedure VENTA_DEMO(current_date, '222222222222', 2, 2, 5, 190, 'N');
execute procedure VENTA_DEMO(current_date, '222222222222', 2, 1, 8, 190, 'N');
