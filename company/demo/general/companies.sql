-- The demonstration company and its people.

insert into COMPANIA (COMP_COD, COM_NOMBRE, COMP_NIT, COMP_DIR, COMP_TELS, COMP_ENCABEZADO)
    values ('001', 'Comercializadora Tres Guayacanes S.A.S.', '901482663-9', 'Carrera 41 No. 17-68, Bogotá D.C.',
            '(601) 555 0141 - 300 555 0142', 'Víveres, aseo, ferretería y papelería al por mayor y al detal');

insert into USUARIO (USUA_COD, USUA_NOMBRE, USUA_ADMIN) values ('SUPERVISOR', 'Marta Lucía Arbeláez', 'S');
insert into USUARIO (USUA_COD, USUA_NOMBRE, USUA_ADMIN) values ('CAJERO', 'Julián Ospina Duarte', 'N');
insert into USUARIO (USUA_COD, USUA_NOMBRE, USUA_ADMIN) values ('VENDEDOR1', 'Claudia Patricia Rincón', 'N');
insert into USUARIO (USUA_COD, USUA_NOMBRE, USUA_ADMIN) values ('VENDEDOR2', 'Andrés Felipe Zuluaga', 'N');

insert into COMPANIA_USUARIO (USUA_COD, COMP_COD) select USUA_COD, '001' from USUARIO;
