-- What people search by, in capitals, apart from the wide rows it belongs to: a part of a word can't use an index, but a hundred
-- thousand of these rows are read in a moment. DECLARE_SEARCH fills one table for each kind of text, BUSQUE_PALABRAS reads it.

create table BUSCA_ARTI_COD      (CLAVE varchar(15) not null primary key, ORDEN varchar(60) collate ES_ES_CI_AI, TEXTO varchar(62));
create table BUSCA_ARTI_DES      (CLAVE varchar(15) not null primary key, ORDEN varchar(60) collate ES_ES_CI_AI, TEXTO varchar(62));
create table BUSCA_ARTI_OBS      (CLAVE varchar(15) not null primary key, ORDEN varchar(60) collate ES_ES_CI_AI, TEXTO varchar(8000));
create table BUSCA_COBA_COD      (CLAVE varchar(15) not null primary key, ORDEN varchar(60) collate ES_ES_CI_AI, TEXTO varchar(1000));
create table BUSCA_TERC_NIT      (CLAVE varchar(20) not null primary key, ORDEN varchar(60) collate ES_ES_CI_AI, TEXTO varchar(62));
create table BUSCA_TERC_NOM      (CLAVE varchar(20) not null primary key, ORDEN varchar(60) collate ES_ES_CI_AI, TEXTO varchar(62));
create table BUSCA_TERC_CONTACTO (CLAVE varchar(20) not null primary key, ORDEN varchar(60) collate ES_ES_CI_AI, TEXTO varchar(62));
create table BUSCA_CLIE_COD      (CLAVE varchar(20) not null primary key, ORDEN varchar(60) collate ES_ES_CI_AI, TEXTO varchar(62));

-- prospects, and customers without a card of their own
create table BUSCA_CRCL_NIT      (CLAVE varchar(20) not null primary key, ORDEN varchar(60) collate ES_ES_CI_AI, TEXTO varchar(62));
create table BUSCA_CRCL_NOM      (CLAVE varchar(20) not null primary key, ORDEN varchar(60) collate ES_ES_CI_AI, TEXTO varchar(62));
create table BUSCA_CRCL_CONTACTO (CLAVE varchar(20) not null primary key, ORDEN varchar(60) collate ES_ES_CI_AI, TEXTO varchar(62));

create index BUSCA_ARTI_COD_ORDEN on BUSCA_ARTI_COD (ORDEN);
create index BUSCA_ARTI_DES_ORDEN on BUSCA_ARTI_DES (ORDEN);
create index BUSCA_ARTI_OBS_ORDEN on BUSCA_ARTI_OBS (ORDEN);
create index BUSCA_COBA_COD_ORDEN on BUSCA_COBA_COD (ORDEN);
create index BUSCA_TERC_NIT_ORDEN on BUSCA_TERC_NIT (ORDEN);
create index BUSCA_TERC_NOM_ORDEN on BUSCA_TERC_NOM (ORDEN);
create index BUSCA_TERC_CONTACTO_ORDEN on BUSCA_TERC_CONTACTO (ORDEN);
create index BUSCA_CLIE_COD_ORDEN on BUSCA_CLIE_COD (ORDEN);
create index BUSCA_CRCL_NIT_ORDEN on BUSCA_CRCL_NIT (ORDEN);
create index BUSCA_CRCL_NOM_ORDEN on BUSCA_CRCL_NOM (ORDEN);
create index BUSCA_CRCL_CONTACTO_ORDEN on BUSCA_CRCL_CONTACTO (ORDEN);
