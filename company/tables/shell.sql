-- Users, access rights, settings, document types and their numbering, audit, messages, notes.

create table ACCESO_USUARIO (
    USER_COD    varchar(10) not null,
    ACUS_MODULO varchar(60) not null,
    ACUS_OPCION integer not null,
    ACUS_SI     char(1),
    constraint PK_ACCESO_USUARIO primary key (USER_COD, ACUS_MODULO, ACUS_OPCION)
);

create table ASESORES (
    ASES_ID     integer not null,
    ASES_NOMBRE varchar(60),
    constraint PK_ASESORES primary key (ASES_ID)
);

create table AUDITORIA (
    AUDI_ID      integer not null,
    TIDO_COD     integer,
    AUDI_IDDOC   integer,
    AUDI_OPER    char(1),
    AUDI_COD     varchar(60),
    AUDI_USUARIO varchar(10),
    AUDI_FECHA   date,
    AUDI_HORA    time,
    AUDI_RAZON   varchar(255),
    AUDI_MOTIVO  integer,
    constraint PK_AUDITORIA primary key (AUDI_ID)
);

create table AUTORIZACIONES (
    TIDO_COD        integer not null,
    PREF_PRE        varchar(4) not null,
    AUTO_NUMERO     varchar(20) not null,
    AUTO_FECHA      date not null,
    AUTO_INICIAL    varchar(8),
    AUTO_FINAL      varchar(8),
    AUTO_VENCE      date,
    AUTO_ITEMS      UNSIGNED_0 default 30,
    AUTO_MAQUINA    varchar(60),
    AUTO_PREFRDC    varchar(4),
    AUTO_NITCONTADO varchar(20),
    AUTO_CONTADO    char(1) default 'N',
    AUTO_ESPOS      char(1) default 'N',
    AUTO_COTIZA     char(1) default 'S',
    AUTO_PEDIDO     char(1) default 'S',
    AUTO_REMISION   char(1) default 'S',
    AUTO_CANTIDAD   char(1) default 'N',
    AUTO_FECHAS     char(1) default 'N',
    AUTO_ENTREGA    char(1),
    AUTO_USRAVISO   varchar(10),
    AUTO_AVISAR     UNSIGNED_0,
    AUTO_FLETE      char(1),
    constraint PK_AUTORIZACIONES primary key (TIDO_COD, PREF_PRE, AUTO_NUMERO)
);

create table CONFIGURACION (
    CONF_MODULO    varchar(60) not null,
    CONF_CATEGORIA varchar(60) not null,
    CONF_PROPIEDAD varchar(100) not null,
    CONF_VALOR     varchar(100),
    constraint PK_CONFIGURACION primary key (CONF_MODULO, CONF_CATEGORIA, CONF_PROPIEDAD)
);

-- Where the documents of each type are, as DECLARE_DOCUMENT was told.
create table DOCUMENT_TABLES (
    TABLE_NAME    varchar(31) not null,
    DOCUMENT_TYPE varchar(31) not null,
    PREFIX_COLUMN varchar(31) not null,
    constraint PK_DOCUMENT_TABLES primary key (TABLE_NAME)
);

create table DOCUMENTOS_ESTADO (
    DOES_ID     integer not null,
    DOES_NOMBRE varchar(60),
    DOES_COT    char(1),
    constraint PK_DOCUMENTOS_ESTADO primary key (DOES_ID)
);

create table ERRORES (
    ERRO_TIPODOC integer,
    ERRO_IDDOC   integer,
    ERRO_CODIGO  integer,
    ERRO_CADENA  varchar(255)
);

create table MENSAJERIA (
    MENS_ID        integer not null,
    MENS_AUTOR     varchar(10),
    MENS_DESTINO   varchar(10),
    MENS_MENSAJE   varchar(255),
    MENS_FECHA     date,
    MENS_HORA      time,
    MENS_NIVEL     smallint default 3,
    MENS_LEIDO     char(1) default 'N',
    MENS_FECLEIDO  date,
    MENS_HORALEIDO time,
    MENS_RESPUESTA integer,
    constraint PK_MENSAJERIA primary key (MENS_ID)
);

create table MODULOS (
    MODU_ID     integer not null,
    PROG_ID     integer not null,
    MODU_NOMBRE varchar(30),
    constraint PK_MODULOS primary key (MODU_ID, PROG_ID)
);

create table MOTIVO_ANULACION (
    MOAN_ID  integer not null,
    MOAN_NOM varchar(60),
    constraint PK_MOTIVO_ANULACION primary key (MOAN_ID)
);

create table NOMBRES_CAMPOS (
    NOMBRE      varchar(30) not null,
    DESCRIPCION varchar(50),
    constraint PK_NOMBRES_CAMPOS primary key (NOMBRE)
);

create table NOTAS_DOCUMENTO (
    NODO_ID      integer not null,
    TIDO_COD     integer not null,
    NODO_IDDOC   integer not null,
    NODO_TIPO    integer not null,
    NODO_FECHA   date not null,
    NODO_USER    varchar(10) not null,
    NODO_RESUMEN varchar(60),
    NODO_TEXTO   blob sub_type text,
    NODO_IMAGEN  varchar(250),
    NODO_ARCHIVO blob sub_type binary,
    constraint PK_NOTAS_DOCUMENTO primary key (NODO_ID)
);

create table OPCIONES (
    OPCI_ID     integer not null,
    MODU_ID     integer not null,
    PROG_ID     integer not null,
    OPCI_NOMBRE varchar(60),
    constraint PK_OPCIONES primary key (OPCI_ID, MODU_ID, PROG_ID)
);

create table PREFIJOS (
    TIDO_COD     integer not null,
    PREF_PRE     varchar(4) not null,
    PREF_ACTUAL  varchar(8) not null,
    PREF_AUTO    char(1) default 'S' not null,
    PREF_IVAINC  char(1) default 'N' not null,
    PREF_PROY    varchar(4),
    PREF_CENTRO  varchar(4),
    PREF_SUBC    varchar(4),
    TICO_COD     varchar(3),
    SUCU_ID      integer,
    PREF_DEC1818 char(1),
    PREF_FLETE   char(1) default 'N',
    PREF_ACTIVO  char(1) default 'S',
    PREF_USUARIO varchar(10),
    constraint PK_PREFIJOS primary key (TIDO_COD, PREF_PRE)
);

create table PREFIJOS_USUARIO (
    TIDO_COD integer not null,
    PREF_PRE varchar(4) not null,
    USER_COD varchar(10) not null,
    constraint PK_PREFIJOS_USUARIO primary key (TIDO_COD, PREF_PRE, USER_COD)
);

create table PROCEDIMIENTOS_USUARIO (
    PRUS_COD    integer not null,
    PRUS_NOMBRE varchar(60),
    PRUS_SP     varchar(250),
    PRUS_PARAM1 varchar(60),
    PRUS_PARAM2 varchar(60),
    PRUS_PARAM3 varchar(60),
    PRUS_PARAM4 varchar(60),
    PRUS_PARAM5 varchar(60),
    PRUS_MODULO varchar(60),
    constraint PK_PROCEDIMIENTOS_USUARIO primary key (PRUS_COD)
);

create table PROGRAMAS (
    PROG_ID  integer not null,
    PROG_NOM varchar(60),
    constraint PK_PROGRAMAS primary key (PROG_ID)
);

create table REPORTES_MENSAJE (
    REPM_ID      integer not null,
    REPM_MENSAJE blob sub_type text,
    constraint PK_REPORTES_MENSAJE primary key (REPM_ID)
);

create table REVISION (
    REVI_FECHA date
);

-- The last transaction of each till that came over a line, so that it can ask for it when the answer got lost.
create table SIGNED_SAVES (
    SISA_LINE   varchar(32) not null,
    SISA_NUMBER integer,
    SISA_USER   varchar(31),
    SISA_DATE   date,
    constraint PK_SIGNED_SAVES primary key (SISA_LINE)
);

create table SOPORTE (
    SOPO_ID          integer not null,
    SOPO_FECHA       date not null,
    SOPO_HORA        time,
    ASES_ID          integer,
    SOPO_MODULO      integer default 11,
    SOPO_OPCION      integer,
    SOPO_TEMA        varchar(100),
    SOPO_EXPLICACION blob sub_type text,
    SOPO_RESPUESTA   blob sub_type text,
    SOPO_PENDIENTE   blob sub_type text,
    SOPO_ESTADO      char(1) default 'P',
    constraint PK_SOPORTE primary key (SOPO_ID)
);

create table SUCURSALES (
    SUCU_ID        integer not null,
    SUCU_NOMBRE    varchar(60),
    SUCU_DIRECCION varchar(60),
    SUCU_TELEFONOS varchar(60),
    SUCU_CIERREADM date,
    constraint PK_SUCURSALES primary key (SUCU_ID)
);

create table TIPO_DOCUMENTO (
    TIDO_COD      integer not null,
    TIDO_NOMLARGO varchar(30),
    TIDO_NOMCORTO varchar(10),
    TIDO_MODULO   varchar(20),
    TIDO_CART     char(1),
    TIDO_CXP      char(1),
    constraint PK_TIPO_DOCUMENTO primary key (TIDO_COD)
);

create table TIPO_NOTADOC (
    TIND_ID      integer not null,
    TIND_NOMBRE  varchar(60),
    TIND_INTERNO char(1),
    constraint PK_TIPO_NOTADOC primary key (TIND_ID)
);

-- Everybody reads it as USUARIO, where another's mail password doesn't show.
create table USUARIOS (
    USER_COD        varchar(10) not null,
    VEND_COD        integer,
    PTVT_ID         integer,
    SUCU_ID         integer,
    USER_EMAIL      varchar(100),
    USER_MAILSERVER varchar(100),
    USER_MAILUSER   varchar(100),
    USER_MAILPASS   varchar(100),
    CAJA_ID         integer,
    USER_ANOCNT     varchar(4),
    USER_PERCNT     integer,
    USER_TEL        varchar(40),
    constraint PK_USUARIOS primary key (USER_COD)
);

create view USUARIO (USER_COD, VEND_COD, PTVT_ID, SUCU_ID, USER_EMAIL, USER_MAILSERVER, USER_MAILUSER, USER_MAILPASS, CAJA_ID,
    USER_ANOCNT, USER_PERCNT, USER_TEL) as
select USER_COD, VEND_COD, PTVT_ID, SUCU_ID, USER_EMAIL, USER_MAILSERVER, USER_MAILUSER,
    iif(current_role = 'PROGRAMA' and USER_COD <> current_user, null, USER_MAILPASS), CAJA_ID, USER_ANOCNT, USER_PERCNT, USER_TEL
from USUARIOS;
