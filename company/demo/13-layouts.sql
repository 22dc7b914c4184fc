-- In which column of an import file each datum stands, and how wide it is.

-- Prices.
insert into IMPORTACION_INVENTARIO (IMIN_TIPO, IMIN_DATO, IMIN_COLUMNA, IMIN_ANCHO) select 17, C1, FILA, C2 from FILAS('
    ARTI_COD       | 15
    LIPR_COD       | 4
    PRAR_FIJO      | 15
    PRAR_MARGEN    | 8
    PRAR_UTIL      | 8
    PRAR_AUTO      | 1
    PRAR_CONSUMO   | 15
    PRAR_COMI      | 8
    PRAR_COMIMONTO | 15
    PRAR_CANTMIN   | 10
');

-- Sellers.
insert into IMPORTACION_INVENTARIO (IMIN_TIPO, IMIN_DATO, IMIN_COLUMNA, IMIN_ANCHO) select 18, C1, FILA, C2 from FILAS('
    VEND_COD       | 4
    VEND_NOMBRE    | 60
    VEND_ESTADO    | 1
    VEND_DIRECCION | 60
    VEND_TELEFONOS | 30
    VEND_CONTADO   | 1
    PTVT_ID        | 4
    PROY_COD       | 4
    CENT_COD       | 4
');

-- Invoices, one record a line.
insert into IMPORTACION_INVENTARIO (IMIN_TIPO, IMIN_DATO, IMIN_COLUMNA, IMIN_ANCHO) select 19, C1, FILA, C2 from FILAS('
    PREF_PRE        | 4
    FACT_NUMERO     | 8
    FACT_FECHA      | 10
    FACT_VENCE      | 10
    VEND_COD        | 4
    PTVT_ID         | 4
    TERC_NIT        | 20
    FACT_NOMCLIENTE | 60
    FACT_SUCURSAL   | 10
    ARTI_COD        | 15
    FADE_CANT       | 10
    FADE_PRUNIT     | 15
    FADE_UNIDAD     | 8
    FADE_DESC       | 60
    BODE_COD        | 2
    FADE_LOTE       | 15
    FADE_DTOPORC    | 8
    FADE_DTOMONTO   | 15
    FADE_IVAPORC    | 8
    FADE_REFERENCIA | 20
    FACT_COTIZACI   | 12
    FACT_PEDIDO     | 12
    FACT_REMISION   | 12
    FACT_IVAINC     | 1
    FACT_DTOMONTO   | 15
    FACT_ADICIONAL  | 15
    FACT_EXTRA      | 15
    FACT_RTFTEMONTO | 15
    FACT_RTIVAMONTO | 15
    FACT_RTICAMONTO | 15
    FACT_DTOFMONTO  | 15
    FACT_DTOFFECHA  | 10
    FACT_COMIPORC   | 8
    FACT_COMIMONTO  | 15
');

-- Headers of the web shop's orders.
insert into IMPORTACION_INVENTARIO (IMIN_TIPO, IMIN_DATO, IMIN_COLUMNA, IMIN_ANCHO) select 23, C1, FILA, C2 from FILAS('
    PREF_PRE        | 4
    PEDI_NUMERO     | 6
    PEDI_FECHA      | 10
    TERC_NIT        | 20
    PEDI_SUCURSAL   | 10
    VEND_COD        | 4
    PTVT_ID         | 4
    PEDI_CREDITO    | 10
    PEDI_NOMTERC    | 60
    PEDI_RTFTEMONTO | 15
    PEDI_RTIVAMONTO | 15
    PEDI_RTICAMONTO | 15
');

-- …and their lines.
insert into IMPORTACION_INVENTARIO (IMIN_TIPO, IMIN_DATO, IMIN_COLUMNA, IMIN_ANCHO) select 24, C1, FILA, C2 from FILAS('
    PEDI_NUMERO  | 6
    ARTI_COD     | 15
    PEDE_CANT    | 10
    PEDE_UNIDAD  | 8
    PEDE_PRUNIT  | 15
    PEDE_DTOPORC | 8
    PEDI_FECHA   | 10
    PEDI_ENTREGA | 10
');

-- Beneficiaries.
insert into IMPORTACION_INVENTARIO (IMIN_TIPO, IMIN_DATO, IMIN_COLUMNA, IMIN_ANCHO) select 31, C1, FILA, C2 from FILAS('
    TERC_NIT           | 20
    TERC_NOM           | 60
    TERC_TIPOID        | 1
    TERC_APELLIDO1     | 60
    TERC_APELLIDO2     | 60
    TERC_NOMBRE1       | 60
    TERC_NOMBRE2       | 60
    TERC_DIR           | 60
    TERC_CIU           | 40
    TERC_TEL           | 40
    TERC_CEL           | 40
    TERC_FAX           | 40
    TERC_EMAIL         | 60
    TERC_CONTACTO      | 60
    CLIE_COD           | 20
    ZONA_COD           | 3
    VEND_COD           | 4
    COBR_COD           | 4
    LIPR_COD           | 4
    CPMA_CUPO          | 15
    CPMA_COMPONENTE    | 60
    CPMA_BENEFICIARIOS | 3
    CPMA_FECINI        | 10
    CPMA_FECFIN        | 10
');
