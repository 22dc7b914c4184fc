-- Column order of import files.

create table IMPORTACION_INVENTARIO (
    IMIN_TIPO    integer not null,
    IMIN_DATO    varchar(60) not null,
    IMIN_COLUMNA integer,
    IMIN_ANCHO   integer,
    constraint PK_IMPORTACION_INVENTARIO primary key (IMIN_TIPO, IMIN_DATO)
);
