-- Print layouts: measures, data items, texts and lines. And how often each document was printed.

create table FORMATOS (
    TIDO_COD        integer not null,
    PREF_PRE        varchar(6) not null,
    FORM_NROITEMS   integer,
    FORM_IMPRE      varchar(60),
    FORM_PAGINAS    char(1),
    FORM_ENTRELINEA integer,
    FORM_FONT       varchar(60),
    FORM_FSIZE      integer,
    FORM_PAPELAN    numeric(15,2),
    FORM_PAPELAL    numeric(15,2),
    FORM_PREFITE    varchar(4),
    constraint PK_FORMATOS primary key (TIDO_COD, PREF_PRE)
);

create table FORMATO_DATOS (
    TIDO_COD            integer not null,
    PREF_PRE            varchar(6) not null,
    DAFO_DATO           varchar(30) not null,
    DAFO_IMPRIME        char(1),
    DAFO_POSX           integer,
    DAFO_POSY           integer,
    DAFO_FORMATO        varchar(20),
    DAFO_LONG           integer,
    DAFO_REPITE         char(1),
    DAFO_FONT           varchar(60),
    DAFO_FSIZE          integer,
    DAFO_LIQUIDA        char(1) default 'N',
    DAFO_POSYVAR        char(1) default 'N',
    DAFO_ITEM           integer not null,
    DAFO_INI            smallint default 1,
    DAFO_CORTARPALABRAS char(1) default 'S',
    DAFO_JUSTIFICA      char(1) default 'I',
    DAFO_PAGINA         smallint default 1,
    constraint PK_FORMATO_DATOS primary key (TIDO_COD, PREF_PRE, DAFO_DATO)
);

create table FORMATO_LINEAS (
    TIDO_COD     integer not null,
    PREF_PRE     varchar(6) not null,
    FOLI_ITEM    integer not null,
    FOLI_TIPO    char(1),
    FOLI_X       integer,
    FOLI_Y       integer,
    FOLI_POSX    integer,
    FOLI_POSY    integer,
    FOLI_CADENA  varchar(60),
    FOLI_FONT    varchar(60),
    FOLI_FSIZE   integer,
    FOLI_LIQUIDA char(1) default 'N',
    FOLI_IMAGEN  blob sub_type binary,
    FOLI_REPITE  char(1),
    FOLI_PAGINA  smallint default 1,
    constraint PK_FORMATO_LINEAS primary key (TIDO_COD, PREF_PRE, FOLI_ITEM)
);

create table COPIAS_DOCUMENTO (
    TIDO_COD    integer not null,
    CODO_IDDOC  integer not null,
    CODO_NUMERO integer not null,
    constraint PK_COPIAS_DOCUMENTO primary key (TIDO_COD, CODO_IDDOC)
);
