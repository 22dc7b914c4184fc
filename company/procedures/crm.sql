-- Prospects and customers, who are followed up alike: a prospect has a card of his own, a customer may do without.

set term ^ ;

create or alter function FOLLOWED_NAME(NIT varchar(20)) returns varchar(60)
as
begin
    return coalesce((select CRCL_NOM from CRM_CLIENTES where CRCL_NIT = :NIT), (select left(TERC_NOM, 60) from TERCEROS where TERC_NIT = :NIT));
end^

-- What he is searched by: his card, else what he is as a customer.
create or alter procedure INDEX_FOLLOWED(NIT varchar(20))
as
declare NAME varchar(60);
declare CONTACT varchar(60);
begin
    select CRCL_NOM, CRCL_CONTACTO from CRM_CLIENTES where CRCL_NIT = :NIT into NAME, CONTACT;
    if (row_count = 0) then
        select left(TERC_NOM, 60), left(TERC_CONTACTO, 60) from TERCEROS where TERC_NIT = :NIT and TERC_CLIE = 'S' into NAME, CONTACT;
    if (row_count = 0) then
    begin
        delete from BUSCA_CRCL_NIT where CLAVE = :NIT;
        delete from BUSCA_CRCL_NOM where CLAVE = :NIT;
        delete from BUSCA_CRCL_CONTACTO where CLAVE = :NIT;
        exit;
    end
    update or insert into BUSCA_CRCL_NIT (CLAVE, ORDEN, TEXTO) values (:NIT, :NIT, upper(:NIT));
    update or insert into BUSCA_CRCL_NOM (CLAVE, ORDEN, TEXTO) values (:NIT, :NAME, upper(coalesce(:NAME, '')));
    update or insert into BUSCA_CRCL_CONTACTO (CLAVE, ORDEN, TEXTO) values (:NIT, :CONTACT, upper(coalesce(:CONTACT, '')));
end^

-- He may have been deleted while something was typed for him, and nobody could open his card any more.
create or alter procedure REQUIRE_FOLLOWED(NIT varchar(20))
as
begin
    if (NIT > '' and not exists(select * from CRM_CLIENTES where CRCL_NIT = :NIT) and not exists(select * from TERCEROS where TERC_NIT = :NIT)) then
        exception RULE 'Ya no hay prospecto ni tercero con el NIT ' || NIT || '.';
end^

-- His contacts and documents go with him, and with the last of what he is.
create or alter procedure MOVE_FOLLOWED(NIT varchar(20), NEW_NIT varchar(20))
as
begin
    if (NEW_NIT is not null) then
    begin
        update TERCERO_DOCUMENTOS set TERC_NIT = :NEW_NIT where TERC_NIT = :NIT;
        update TERCEROS_CONTACTOS set TERC_NIT = :NEW_NIT where TERC_NIT = :NIT;
        if (not exists(select * from CRM_CLIENTES where CRCL_NIT = :NIT)) then
        begin
            update CRM_EVENTOS set CRCL_NIT = :NEW_NIT where CRCL_NIT = :NIT;
            update CRM_COMPROMISOS set CRCO_NIT = :NEW_NIT where CRCO_NIT = :NIT;
        end
    end
    else if (not exists(select * from TERCEROS where TERC_NIT = :NIT) and not exists(select * from CRM_CLIENTES where CRCL_NIT = :NIT)) then
    begin
        delete from TERCERO_DOCUMENTOS where TERC_NIT = :NIT;
        delete from TERCEROS_CONTACTOS where TERC_NIT = :NIT;
    end
end^

create or alter procedure BUSQUEDA_PROSPECTOS(TODOS char(1), PATRON1 varchar(62), CLIENTES char(1), CAMPO integer, PATRON2 varchar(62),
    PATRON3 varchar(62), PATRON4 varchar(62), PATRON5 varchar(62))
returns (NIT varchar(20), CODIGO varchar(20), NOMBRE varchar(60), ENCARGADO varchar(60), DIR varchar(100), BARRIO varchar(60),
    CIUD varchar(40), TEL varchar(40), CEL varchar(40), CLASE varchar(60), AGENCIA varchar(60), ZONA varchar(3), SUBZONA varchar(3),
    CANAL integer, SUBCANAL integer, CODVEN integer, AGRUPA varchar(60), ULTFEC date, ESTADO varchar(60), RELACION varchar(60), ANIV date,
    VEND varchar(150))
as
declare BY_EVENT boolean;
declare ANSWER varchar(60);
begin
    BY_EVENT = SETTING('CRM', 'PROSPECTOS', 'DETERMINAR COLOR DEL PROSPECTO POR ESTADO O POR RESPUESTA A EVENTO') is not distinct from 'EVENTO';
    for select CLAVE, C.CLIE_COD, coalesce(CRCL_NOM, TERC_NOM), iif(P.CRCL_NIT is null, TERC_CONTACTO, CRCL_CONTACTO),
            iif(P.CRCL_NIT is null, TERC_DIR, CRCL_DIR), iif(P.CRCL_NIT is null, TERC_BARRIO, CRCL_BARRIO),
            iif(P.CRCL_NIT is null, TERC_CIU, CRCL_CIU), iif(P.CRCL_NIT is null, TERC_TEL, CRCL_TEL),
            iif(P.CRCL_NIT is null, TERC_CEL, CRCL_CEL), L.CRCL_NOMBRE, SUCU_NOMBRE, C.ZONA_ID, C.SUBZ_COD, C.CLIE_CANAL, C.CLIE_SUBCANAL,
            V.VEND_COD, CRAG_NOMBRE, CRES_NOMBRE, CRTR_NOMBRE, coalesce(CRCL_ANIV, CLIE_ANIV), VEND_NOMBRE
        from BUSQUE_PALABRAS(decode(:CAMPO, 0, 'CRCL_NIT', 2, 'CRCL_CONTACTO', 'CRCL_NOM'), 'N', :PATRON1, :PATRON2, :PATRON3, :PATRON4,
                             :PATRON5)
            left join CRM_CLIENTES P on P.CRCL_NIT = CLAVE
            left join TERCEROS T on T.TERC_NIT = CLAVE
            left join CLIENTES C on C.TERC_NIT = CLAVE
            left join SUCURSALES S on S.SUCU_ID = C.SUCU_ID
            left join VENDEDORES V on V.VEND_COD = coalesce(C.VEND_COD, P.VEND_COD)
            left join CRM_CLASE L on L.CRCL_ID = P.CRCL_CLASE
            left join CRM_AGRUPACION A on A.CRAG_ID = P.CRCL_AGRUPA
            left join CRM_ESTADO E on E.CRES_ID = P.CRCL_ESTADO
            left join CRM_TIPORELACION R on R.CRTR_ID = P.CRCL_TIPORELA
        into NIT, CODIGO, NOMBRE, ENCARGADO, DIR, BARRIO, CIUD, TEL, CEL, CLASE, AGENCIA, ZONA, SUBZONA, CANAL, SUBCANAL, CODVEN, AGRUPA,
            ESTADO, RELACION, ANIV, VEND
    do begin
        ULTFEC = null; ANSWER = null;
        select first 1 CREV_FECHA, CRER_NOMBRE from CRM_EVENTOS left join CRM_EVENTO_RESPUESTA on CRER_ID = CREV_RESPUESTA
            where CRCL_NIT = :NIT and CREV_ANULADO = 'N' order by CREV_FECHA desc, CREV_HORA desc, CREV_ID desc into ULTFEC, ANSWER;
        if (BY_EVENT) then ESTADO = ANSWER;
        suspend;
    end
end^

-- Those of his card have keys below 0, so that no two people share one.
create or alter procedure CONTACTOS_CLIENTE(NIT varchar(20))
returns (ID integer, NOMBRE varchar(60), CARGO varchar(60))
as
begin
    for select TECC_ITEM, TECC_NOMBRE, TECC_CARGO from TERCEROS_CONTACTOS where TERC_NIT = :NIT
        union all select -CRCO_ID, CRCO_NOMBRE, null from CRM_CONTACTOS where CRCL_NIT = :NIT
        order by 2, 1 into ID, NOMBRE, CARGO
    do suspend;
end^

-- ---- contacts that took place

create or alter procedure BUSQUEDA_EVENTOS(DESDE date, HASTA date)
returns (ID integer, FECHA date, HORA time, NIT varchar(20), NOMBRE varchar(60), CODDIST varchar(3), CODZONA varchar(3), CODGRP varchar(11),
    MOTIVO varchar(60), TIPO varchar(60), ASESOR varchar(60), RESPUESTA varchar(60), OBS varchar(512), CONTACTO varchar(60), ANULADO char(1))
as
begin
    for select CREV_ID, CREV_FECHA, CREV_HORA, E.CRCL_NIT, FOLLOWED_NAME(E.CRCL_NIT), ZONA_ID, SUBZ_COD, GRCA_COD, CREM_NOMBRE, CRTE_NOMBRE,
            CRAS_NOMBRE, CRER_NOMBRE, CREV_SOLUCION, (select NOMBRE from CONTACTOS_CLIENTE(E.CRCL_NIT) where ID = CRCL_CONTACTO), CREV_ANULADO
        from CRM_EVENTOS E
            left join CLIENTES C on C.TERC_NIT = E.CRCL_NIT
            left join CRM_EVENTO_MOTIVO on CREM_ID = CREV_MOTIVO
            left join CRM_TIPOEVENTO on CRTE_ID = CREV_TIPO
            left join CRM_ASESOR on CRAS_ID = CREV_ASESOR
            left join CRM_EVENTO_RESPUESTA on CRER_ID = CREV_RESPUESTA
        where CREV_FECHA between :DESDE and :HASTA
        order by CREV_FECHA desc, CREV_HORA desc, CREV_ID desc
        into ID, FECHA, HORA, NIT, NOMBRE, CODDIST, CODZONA, CODGRP, MOTIVO, TIPO, ASESOR, RESPUESTA, OBS, CONTACTO, ANULADO
    do suspend;
end^

create or alter procedure BUSQUEDA_EVENTOS_CLI(NIT varchar(20))
returns (ID integer, FECHA date, HORA time, TIPO varchar(60), MOTIVO varchar(60), ASESOR varchar(60), RESPUESTA varchar(60),
    EXPLICA varchar(255))
as
begin
    for select CREV_ID, CREV_FECHA, CREV_HORA, CRTE_NOMBRE, CREM_NOMBRE, CRAS_NOMBRE, coalesce(CRER_NOMBRE, left(CREV_SOLUCION, 60)), CREV_EXPLICA
        from CRM_EVENTOS
            left join CRM_TIPOEVENTO on CRTE_ID = CREV_TIPO
            left join CRM_EVENTO_MOTIVO on CREM_ID = CREV_MOTIVO
            left join CRM_ASESOR on CRAS_ID = CREV_ASESOR
            left join CRM_EVENTO_RESPUESTA on CRER_ID = CREV_RESPUESTA
        where CRCL_NIT = :NIT and CREV_ANULADO = 'N'
        order by CREV_FECHA desc, CREV_HORA desc, CREV_ID desc
        into ID, FECHA, HORA, TIPO, MOTIVO, ASESOR, RESPUESTA, EXPLICA
    do suspend;
end^

-- ---- contacts that were promised

create or alter procedure BUSCAR_COMPROMISOS
returns (ID integer, FECHA date, HORA time, NIT varchar(20), NOMBRE varchar(60), CONTACTO varchar(60), ASESOR varchar(60), TIPO varchar(60),
    OBS varchar(255), OK char(1), PRIORIDAD char(1), HORAVAISO time)
as
begin
    for select CRCO_ID, CRCO_FECHA, CRCO_HORA, CRCO_NIT, FOLLOWED_NAME(CRCO_NIT),
            (select NOMBRE from CONTACTOS_CLIENTE(CRCO_NIT) where ID = CRCO_CONTACTO), CRAS_NOMBRE, CRTE_NOMBRE, CRCO_OBS,
            coalesce(CRCO_CUMPLIDO, 'N'), CRCO_PRIORIDAD, CRCO_HORAAVISO
        from CRM_COMPROMISOS left join CRM_ASESOR on CRAS_ID = CRCO_ASESOR left join CRM_TIPOEVENTO on CRTE_ID = CRCO_TIPO
        where coalesce(CRCO_ANULADO, 'N') = 'N'
        order by CRCO_FECHA desc, CRCO_HORA desc, CRCO_ID desc
        into ID, FECHA, HORA, NIT, NOMBRE, CONTACTO, ASESOR, TIPO, OBS, OK, PRIORIDAD, HORAVAISO
    do suspend;
end^

create or alter procedure BUSQUEDA_COMPROMISOS_CLI(NIT varchar(20), ANULADOS char(1))
returns (ID integer, FECHA date, HORA time, TIPO varchar(60), NOMBRE varchar(60), CONTACTO varchar(60), OBS varchar(255), OK char(1),
    PRIORIDAD char(1), HORAVAISO time, ASESOR integer)
as
begin
    for select CRCO_ID, CRCO_FECHA, CRCO_HORA, CRTE_NOMBRE, CRAS_NOMBRE,
            (select NOMBRE from CONTACTOS_CLIENTE(CRCO_NIT) where ID = CRCO_CONTACTO), CRCO_OBS, coalesce(CRCO_CUMPLIDO, 'N'), CRCO_PRIORIDAD,
            CRCO_HORAAVISO, CRCO_ASESOR
        from CRM_COMPROMISOS left join CRM_ASESOR on CRAS_ID = CRCO_ASESOR left join CRM_TIPOEVENTO on CRTE_ID = CRCO_TIPO
        where CRCO_NIT = :NIT and (:ANULADOS = 'S' or coalesce(CRCO_ANULADO, 'N') = 'N')
        order by CRCO_FECHA desc, CRCO_HORA desc, CRCO_ID desc
        into ID, FECHA, HORA, TIPO, NOMBRE, CONTACTO, OBS, OK, PRIORIDAD, HORAVAISO, ASESOR
    do suspend;
end^

set term ; ^
