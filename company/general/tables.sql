-- The general database: the companies of an installation and who may enter them.

create table COMPANIA (
    COMP_COD        varchar(3) not null,
    COM_NOMBRE      varchar(80),
    COMP_NIT        varchar(20),
    COMP_DIR        varchar(140),
    COMP_TELS       varchar(140),
    COMP_ENCABEZADO varchar(140),
    COMP_LOGO       blob sub_type binary,
    constraint PK_COMPANIA primary key (COMP_COD)
);

create table USUARIO (
    USUA_COD    varchar(10) not null,
    USUA_NOMBRE varchar(60),
    USUA_ADMIN  char(1) default 'N',
    FECCON      date,
    constraint PK_USUARIO primary key (USUA_COD)
);

create table COMPANIA_USUARIO (
    USUA_COD varchar(10) not null references USUARIO on delete cascade on update cascade,
    COMP_COD varchar(3) not null references COMPANIA on delete cascade on update cascade,
    constraint PK_COMPANIA_USUARIO primary key (USUA_COD, COMP_COD)
);
