-- Searches by words: articles, customers, and whatever DECLARE_SEARCH makes known.
--
--   DECLARE_SEARCH(TABLE, KEY, FIELD, ORDER, TEXT)
--                             keeps the TEXT of every row of TABLE in the table BUSCA_<FIELD>; rows that are found come by
--                             ORDER. A column is written as @COLUMN
--   BUSQUE_PALABRAS(FIELD, ANY, WORD1 to WORD5)
--                             the keys of the rows whose text holds any of the words ('S') or all of them, in order. Words
--                             are patterns of LIKE and ignore case and accents, but ñ is no n; without words every row is found.
--                             A table AMONG holds a few of them (TERC_NIT), and only those are looked for

set term ^ ;

create or alter procedure DECLARE_SEARCH(TABLE_NAME varchar(31), KEY_COLUMN varchar(31), FIELD varchar(15), ORDER_TEXT varchar(200),
                                         SEARCHED varchar(200))
as
declare BODY varchar(4000);
begin
    BODY = 'create or alter trigger SEARCH_<field> for <table> after insert or update or delete position 50 as
        begin
            if (updating and old.<key> = new.<key> and <oldorder> is not distinct from <neworder>
                and <oldtext> is not distinct from <newtext>) then exit;
            if (deleting or old.<key> <> new.<key>) then delete from BUSCA_<field> where CLAVE = old.<key>;
            if (not deleting) then update or insert into BUSCA_<field> (CLAVE, ORDEN, TEXTO)
                values (new.<key>, <neworder>, upper(left(coalesce(<newtext>, ''''), <length>)));
        end';
    BODY = replace(replace(replace(BODY, '<table>', TABLE_NAME), '<key>', KEY_COLUMN), '<field>', FIELD);
    BODY = replace(replace(BODY, '<oldorder>', replace(ORDER_TEXT, '@', 'old.')), '<neworder>', replace(ORDER_TEXT, '@', 'new.'));
    BODY = replace(replace(BODY, '<oldtext>', replace(SEARCHED, '@', 'old.')), '<newtext>', replace(SEARCHED, '@', 'new.'));
    execute statement replace(BODY, '<length>', (select RDB$CHARACTER_LENGTH from RDB$RELATION_FIELDS R
        join RDB$FIELDS F on F.RDB$FIELD_NAME = R.RDB$FIELD_SOURCE
        where R.RDB$RELATION_NAME = 'BUSCA_' || :FIELD and R.RDB$FIELD_NAME = 'TEXTO'));
end^

create or alter procedure BUSQUE_PALABRAS(FIELD varchar(15), ALGUNA char(1), PALABRA1 varchar(62), PALABRA2 varchar(62),
                                          PALABRA3 varchar(62), PALABRA4 varchar(62), PALABRA5 varchar(62), AMONG varchar(31) = null)
returns (CLAVE varchar(20))
as
declare P1 varchar(62);
declare P2 varchar(62);
declare P3 varchar(62);
declare P4 varchar(62);
declare P5 varchar(62);
declare CONDICION varchar(300) = '@ like ? # @ like ? # @ like ? # @ like ? # @ like ?';
declare HALLADAS integer = 0;
declare SEARCHED varchar(100);
begin
    -- A word that is empty or only % would find everything and isn't counted. The longest one decides soonest.
    select max(iif(N = 1, P, null)), max(iif(N = 2, P, null)), max(iif(N = 3, P, null)), max(iif(N = 4, P, null)), max(iif(N = 5, P, null))
        from (select P, row_number() over (order by char_length(P) desc) N
              from (select upper(:PALABRA1) P from RDB$DATABASE union all select upper(:PALABRA2) from RDB$DATABASE
                    union all select upper(:PALABRA3) from RDB$DATABASE union all select upper(:PALABRA4) from RDB$DATABASE
                    union all select upper(:PALABRA5) from RDB$DATABASE)
              where replace(P, '%', '') <> '')
        into P1, P2, P3, P4, P5;
    if (ALGUNA <> 'S' or P1 is null) then
    begin
        P1 = coalesce(P1, '%'); P2 = coalesce(P2, '%'); P3 = coalesce(P3, '%'); P4 = coalesce(P4, '%'); P5 = coalesce(P5, '%');
    end
    CONDICION = replace(replace(CONDICION, '@', 'TEXTO collate ES_ES_CI_AI'), '#', iif(ALGUNA = 'S', 'or', 'and'));

    -- Where many rows are found the first ones are soon met in order; few ones are sooner found in any order and then sorted.
    SEARCHED = 'BUSCA_' || FIELD;
    if (AMONG is not null) then execute statement 'select count(*) from (select first 1000 TERC_NIT from ' || AMONG || ')' into HALLADAS;
    if (AMONG is not null and HALLADAS < 1000) then
    begin
        SEARCHED = AMONG || ' left join ' || SEARCHED || ' on CLAVE = TERC_NIT';
        HALLADAS = 0;
    end
    else execute statement ('select count(*) from (select first 1000 TEXTO from ' || SEARCHED || ') where ' || CONDICION)
        (P1, P2, P3, P4, P5) into HALLADAS;
    for execute statement ('select CLAVE from ' || SEARCHED || ' where ' || CONDICION || ' order by ORDEN' || iif(HALLADAS < 5, ' || ''''', ''))
        (P1, P2, P3, P4, P5) into CLAVE
    do suspend;
end^

create or alter procedure CONSULTA_ARTICULOS_VTAS(FECHA date, CUALES char(1), MODULO varchar(20), LISTA integer,
    PALABRA1 varchar(62), ALGUNA char(1), CAMPO integer, PALABRA2 varchar(62), PALABRA3 varchar(62), PALABRA4 varchar(62),
    PALABRA5 varchar(62))
returns (CODIGO varchar(20), DES varchar(60), REF varchar(30), FAMILIA varchar(3), GRUPO varchar(60), SUBG varchar(3),
    MARCA varchar(30), SUBMARCA varchar(4), INVIMA varchar(15), UNIDAD varchar(8), IVA numeric(18,4), EXISTEN numeric(18,4),
    PRECIO numeric(18,4), CLASE char(1), ESTADO varchar(30))
as
declare EXCLUIDOS varchar(2);
declare CON_EXISTENCIA boolean;
declare COLUMNA varchar(8);
begin
    COLUMNA = decode(CAMPO, 0, 'ARTI_COD', 2, 'ARTI_OBS', 3, iif(PALABRA1 = '', 'ARTI_COD', 'COBA_COD'), 'ARTI_DES');
    -- What a scanner types is in no description.
    if (COLUMNA = 'ARTI_DES' and PALABRA1 similar to '[%][0-9]{6,}[%]') then
        COLUMNA = case when exists(select * from BARRAS_ARTICULO where COBA_COD = replace(:PALABRA1, '%', '')) then 'COBA_COD'
            when exists(select * from ARTICULO where ARTI_COD = replace(:PALABRA1, '%', '')) then 'ARTI_COD' else COLUMNA end;
    -- 'S' shows all, 'C' what is active or only not for sale, 'N' what a document of this module may hold.
    EXCLUIDOS = case when CUALES = 'S' then '' when CUALES = 'N' and MODULO in ('FACTURACION', 'CARTERA') then 'IN' else 'I' end;
    CON_EXISTENCIA = exists(select 1 from CONFIGURACION where CONF_MODULO = 'FACTURACION' and CONF_CATEGORIA = 'ARTICULOS'
        and CONF_PROPIEDAD = 'VER EXISTENCIA EN CONSULTA ARTICULOS' and CONF_VALOR = 'SI');
    for select A.ARTI_COD, A.ARTI_DES, (select first 1 COBA_COD from BARRAS_ARTICULO B where B.ARTI_COD = A.ARTI_COD), A.FAIN_COD,
            GRIN_NOM, A.SGIN_COD, MARC_NOM, A.ARTI_SUBM, A.ARTI_INVIMA, A.ARTI_UNIDAD, TAIV_PORC,
            iif(:CON_EXISTENCIA, coalesce(STOCK_AT(A.ARTI_COD, null, :FECHA), 0), null),
            (select PRECIO from PRECIO_LINEA(A.ARTI_COD, null, :LISTA, 1)), A.ARTI_CLASE, A.ESAR_COD
        from BUSQUE_PALABRAS(:COLUMNA, :ALGUNA, :PALABRA1, :PALABRA2, :PALABRA3, :PALABRA4, :PALABRA5)
            left join ARTICULO A on A.ARTI_COD = CLAVE
            left join GRUPO_INVENTARIO G on G.FAIN_COD = A.FAIN_COD and G.GRIN_COD = A.GRIN_COD
            left join MARCAS M on M.MARC_COD = A.MARC_COD
            left join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD
        where position(coalesce(A.ESAR_COD, 'A'), :EXCLUIDOS) = 0
        into CODIGO, DES, REF, FAMILIA, GRUPO, SUBG, MARCA, SUBMARCA, INVIMA, UNIDAD, IVA, EXISTEN, PRECIO, CLASE, ESTADO
    do suspend;
end^

create or alter procedure BUSQUEDA_CLIENTES(INACTIVOS char(1), SUCURSAL integer, PALABRA1 varchar(62), CUALQUIERA char(1), CAMPO integer,
    PALABRA2 varchar(62), PALABRA3 varchar(62), PALABRA4 varchar(62), PALABRA5 varchar(62))
returns (NIT varchar(20), CODIGO varchar(20), NOMBRE varchar(60), CONTACTO varchar(60), DIR varchar(100), BARRIO varchar(60),
    CIUD varchar(40), TEL varchar(40), CEL varchar(40), AGENCIA varchar(60), ZONA varchar(3), SUBZONA varchar(3), CANAL varchar(11),
    SUBCANAL varchar(11), VEND integer, COBR integer, GRUPO varchar(60), ULTVTA date, ESTADO char(1), ANIV date)
as
begin
    for select T.TERC_NIT, CLIE_COD, TERC_NOM, TERC_CONTACTO, TERC_DIR, TERC_BARRIO, TERC_CIU, TERC_TEL, TERC_CEL, SUCU_NOMBRE, C.ZONA_ID,
            C.SUBZ_COD, CLIE_CANAL, CLIE_SUBCANAL, C.VEND_COD, C.COBR_COD, GRCA_NOMBRE, CLIE_ULTVTA, CLIE_ESTADO, CLIE_ANIV
        from BUSQUE_PALABRAS(decode(:CAMPO, 0, 'TERC_NIT', 2, 'TERC_CONTACTO', 3, 'CLIE_COD', 'TERC_NOM'), :CUALQUIERA, :PALABRA1,
                             :PALABRA2, :PALABRA3, :PALABRA4, :PALABRA5)
            left join CLIENTES C on C.TERC_NIT = CLAVE
            left join TERCEROS T on T.TERC_NIT = C.TERC_NIT
            left join SUCURSALES S on S.SUCU_ID = C.SUCU_ID
            left join GRUPO_CARTERA G on G.GRCA_COD = C.GRCA_COD
        where TERC_CLIE = 'S' and (:INACTIVOS = 'S' or CLIE_ESTADO <> 'I') and (:SUCURSAL = 0 or C.SUCU_ID in (0, :SUCURSAL))
        into NIT, CODIGO, NOMBRE, CONTACTO, DIR, BARRIO, CIUD, TEL, CEL, AGENCIA, ZONA, SUBZONA, CANAL, SUBCANAL, VEND, COBR, GRUPO, ULTVTA,
            ESTADO, ANIV
    do suspend;
end^

create or alter procedure BUSQUEDA_PROVEEDORES(INACTIVOS char(1), PALABRA1 varchar(62), CUALQUIERA char(1), CAMPO integer,
    PALABRA2 varchar(62), PALABRA3 varchar(62), PALABRA4 varchar(62), PALABRA5 varchar(62))
returns (NIT varchar(20), NOMBRE varchar(60), CIUD varchar(40), TEL varchar(40), CODIGO varchar(10), SIMPLIFICADO char(1),
    CONTACTO varchar(60), GRUPO varchar(4), ESTADO char(1))
as
begin
    for select T.TERC_NIT, TERC_NOM, TERC_CIU, TERC_TEL, PROV_COD, PROV_SIMPLIFICADO, TERC_CONTACTO, GRPR_COD, TERC_ESTADO
        from BUSQUE_PALABRAS(decode(:CAMPO, 0, 'TERC_NIT', 2, 'TERC_CONTACTO', 'TERC_NOM'), :CUALQUIERA, :PALABRA1, :PALABRA2,
                             :PALABRA3, :PALABRA4, :PALABRA5, 'PROVEEDORES')
            left join PROVEEDORES P on P.TERC_NIT = CLAVE
            left join TERCEROS T on T.TERC_NIT = P.TERC_NIT
        where TERC_PROV = 'S' and (:INACTIVOS = 'S' or TERC_ESTADO = 'S')
        into NIT, NOMBRE, CIUD, TEL, CODIGO, SIMPLIFICADO, CONTACTO, GRUPO, ESTADO
    do suspend;
end^

-- What an article costs in one of its units, by price list.
create or alter procedure PRECIOS_UNIDAD(CODIGO varchar(15), UNIDAD varchar(8))
returns (LISTA integer, PRECIOB numeric(18,4), IVAPORC numeric(18,4), IVAMONTO numeric(18,4), PRECIOT numeric(18,4), AUTOM char(1),
    CANTMIN numeric(18,4), RENTA numeric(18,4), UTIL numeric(18,4), COMIPORC numeric(18,4), SUBEMPRESA integer, DIG smallint,
    NOMBRE varchar(60))
as
begin
    for select P.LIPR_COD, BARE, RATE, VAT, CHARGED, PRAR_AUTO, PRAR_CANTMIN, PRAR_MARGEN, PRAR_UTIL, PRAR_COMI, SUCU_ID, PRAR_REDON, PRAR_NOMBRE
        from PRECIOS_ARTICULO P
            join LISTA_PRECIOS L on L.LIPR_COD = P.LIPR_COD
            left join LISTED_PRICE(P.ARTI_COD, P.LIPR_COD, :UNIDAD) on true
        where P.ARTI_COD = :CODIGO
        order by P.LIPR_COD
        into LISTA, PRECIOB, IVAPORC, IVAMONTO, PRECIOT, AUTOM, CANTMIN, RENTA, UTIL, COMIPORC, SUBEMPRESA, DIG, NOMBRE
    do suspend;
end^

create or alter procedure PROVEEDORES_ARTICULO(CODIGO varchar(15))
returns (TERC_NIT varchar(20), TERC_NOM varchar(60), PVAR_COD varchar(15), PVAR_DES varchar(60), PVAR_CALIFICA varchar(15),
    PVAR_COSTO numeric(18,4), PVAR_COSTOMASIVA numeric(18,4), PVAR_FECHA date)
as
begin
    for select P.TERC_NIT, TERC_NOM, PVAR_COD, PVAR_DES, PVAR_COSTO, PVAR_COSTO * (1 + coalesce(TAIV_PORC, 0) / 100), PVAR_FECHA
        from PROVEEDOR_ARTICULO P
            join TERCEROS T on T.TERC_NIT = P.TERC_NIT
            join ARTICULO A on A.ARTI_COD = P.ARTI_COD
            left join TARIFA_IVA I on I.TAIV_COD = A.TAIV_COD
        where P.ARTI_COD = :CODIGO
        order by PVAR_FECHA desc, P.TERC_NIT
        into TERC_NIT, TERC_NOM, PVAR_COD, PVAR_DES, PVAR_COSTO, PVAR_COSTOMASIVA, PVAR_FECHA
    do suspend;
end^

set term ; ^
