-- Nothing of the demonstration's on anybody's papers, should its own name be forgotten.
update COMPANIA set COM_NOMBRE = 'Compañía nueva', COMP_ENCABEZADO = 'Compañía nueva', COMP_NIT = null, COMP_DIR = null, COMP_TELS = null,
    COMP_LOGO = null;
update USUARIO set USUA_NOMBRE = USUA_COD;
