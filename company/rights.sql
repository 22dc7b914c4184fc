-- What people may do in the databases with their own names and passwords, whatever program they come with. They hold no rights
-- of their own: whoever is entered in USUARIO may take the role PROGRAMA. Run this again after tables, triggers or procedures
-- were added; people can go on working meanwhile:
--   isql-fb -user SYSDBA SERVER:/srv/quorvan/datos/001/quorvan.fdb -i company/rights.sql
--
-- What triggers and procedures write is theirs, such as the audit trail, the ledgers and the balances: the role reads it, and
-- can't call the procedures that write. What forms write and call themselves is named here.

set term ^ ;

execute block as
begin
    if (not exists(select * from RDB$ROLES where RDB$ROLE_NAME = 'PROGRAMA')) then execute statement 'create role PROGRAMA';
end^

commit^

execute block as
declare WRITTEN_BY_FORMS varchar(2000) = ' ACTIVOS_FIJOS ACTIVOS_FIJOS_VALOR APLICACION_CLIENTE EGRESOS
 BONOS_PAGO CHARGED_FEET CLIENTES CLIENTE_SUCURSALES COBRADORES COMPROBANTE_DETALLE COMPROBANTE_DETALLE_NIIF
 COMPROBANTE_ENCABEZADO CONSIGNA CONSIGNA_TARJETAS CONSOLIDADO_FALTANTES CONSOLIDE_FALTANTES CONTABILIZACION
 CONTABILIZACION_DET COTIZACIONES COTIZACIONES_DETALLE CUENTAS DEPRECIACION DEPRECIACION_UNIDADES DEVOLUCIONES_VENTAS DEVOLUCIONES_VENTAS_DETALLE
 FACTURAS FACTURAS_DETALLE FORMATO_DATOS
 FORMATO_LINEAS MENSAJERIA PEDIDOS PEDIDOS_DETALLE PREFIJOS PREFIJOS_CONTA REMISIONES_VENTA REMISIONES_VENTA_DETALLE TASA_CAMBIO_MONEDA
 CRM_CLIENTES CRM_COMPROMISOS CRM_EVENTOS TERCEROS TERCEROS_CONTACTOS TERCERO_DOCUMENTOS VENDEDORES
 ARTICULOS_PRODUCTO BARRAS_ARTICULO LISTA_PRECIOS PRECIOS_ARTICULO REPLICA_ARTICULO_ESTADO
 RUTERO RUTERO_DETALLE RUTERO_REFACTURA RUTERO_OTROS_RECIBOS RECIBOS_CAJA RECIBOS_CAJA_DETALLE RECIBOS_CAJA_PAGO ';
declare CALLED_BY_FORMS varchar(2000) = ' ACTUALICE_TOTAL_DOCVENTA GIVE_GIFTS FACTURAR_CONCEPTOS CIFRE_CLAVE_REPLICA
 COMPLETE_NIIF CONSOLIDE_PENDIENTES CONTABILIZA_PENDIENTE CREE_CUENTA_PUC INCREMENTE_NROCOPIA MOVER_FORMATO PAY_IN_ADVANCE POST_DOCUMENT
 REGISTRE_VISITA RENUMERAR_CLIENTES CONSOLIDE_RUTEROS SWAP_ORDERED_ARTICLE
 POST_DEPRECIATION POST_VALUATION RECONTABILICE_COSTOS_VENTAS
 INITIAL_POINTS INITIAL_SELLER_POINTS CAMBIO_PRECIOS COPIA_LISTA_PRECIOS FORMULA_PRECIOS OWE_COPY
 CLOSE_SHEET ';
declare READ_ONLY varchar(4000) = ' ACCESO_USUARIO CONFIGURACION ';
declare INTERNAL varchar(4000) = ' MOVE_ARTICLE ';         -- others are found by what they write
declare GENERAL boolean;
declare MODULE varchar(31);
declare KIND varchar(10);
declare TABLE_NAME varchar(31);
declare RIGHTS varchar(200);
begin
    GENERAL = exists(select * from RDB$RELATIONS where RDB$RELATION_NAME = 'COMPANIA_USUARIO');
    WRITTEN_BY_FORMS = replace(WRITTEN_BY_FORMS, ascii_char(10), '');
    CALLED_BY_FORMS = replace(CALLED_BY_FORMS, ascii_char(10), '');

    for with MODULES (NAME, KIND, TYPE, SOURCE) as (
            select RDB$PROCEDURE_NAME, 'procedure', 5, RDB$PROCEDURE_SOURCE from RDB$PROCEDURES where RDB$SYSTEM_FLAG = 0
            union all
            select RDB$FUNCTION_NAME, 'function', 15, RDB$FUNCTION_SOURCE from RDB$FUNCTIONS where RDB$SYSTEM_FLAG = 0
            union all
            select RDB$TRIGGER_NAME, 'trigger', 2, RDB$TRIGGER_SOURCE from RDB$TRIGGERS where RDB$SYSTEM_FLAG = 0
        ), USED (NAME, KIND, SOURCE, TABLE_NAME) as (
            select NAME, KIND, replace(replace(SOURCE, ascii_char(10), ' '), ';', ' '), trim(RDB$RELATION_NAME)
            from MODULES cross join RDB$RELATIONS
            where exists(select * from RDB$DEPENDENCIES where RDB$DEPENDENT_NAME = NAME and RDB$DEPENDENT_TYPE = TYPE
                and RDB$DEPENDED_ON_NAME = RDB$RELATION_NAME and RDB$DEPENDED_ON_TYPE = 0)
            union all
            select NAME, KIND, SOURCE, '' from MODULES where SOURCE containing 'execute statement'
        )
        select trim(NAME), KIND, TABLE_NAME from USED
        where TABLE_NAME = '' or SOURCE containing 'insert into ' || TABLE_NAME || ' ' or SOURCE containing 'merge into ' || TABLE_NAME || ' '
            or SOURCE containing 'update ' || TABLE_NAME || ' ' or SOURCE containing 'delete from ' || TABLE_NAME || ' '
        into MODULE, KIND, TABLE_NAME
    do begin
        if (position(' ' || TABLE_NAME || ' ', WRITTEN_BY_FORMS || READ_ONLY) = 0) then READ_ONLY = READ_ONLY || TABLE_NAME || ' ';
        if (KIND = 'procedure' and MODULE not starting 'CONTABIL_' and position(' ' || MODULE || ' ', CALLED_BY_FORMS || INTERNAL) = 0) then
            INTERNAL = INTERNAL || MODULE || ' ';
    end

    for select distinct decode(RDB$OBJECT_TYPE, 0, 'all on ', 5, 'execute on procedure ', 14, 'usage on sequence ') || RDB$RELATION_NAME
        from RDB$USER_PRIVILEGES where RDB$USER = 'PROGRAMA' and RDB$USER_TYPE = 13 and RDB$OBJECT_TYPE in (0, 5, 14)
        into RIGHTS
    do execute statement 'revoke ' || RIGHTS || ' from role PROGRAMA';
    for select iif(:GENERAL or RDB$VIEW_BLR is not null and RDB$RELATION_NAME <> 'POSTING_AMOUNTS'       -- a view, but everybody's own
            or position(' ' || trim(RDB$RELATION_NAME) || ' ', :READ_ONLY) > 0, 'select', 'all')
            || ' on ' || RDB$RELATION_NAME
        from RDB$RELATIONS where RDB$SYSTEM_FLAG = 0 and RDB$RELATION_NAME <> 'USUARIOS'
        union all
        select 'update (AUDI_RAZON, AUDI_MOTIVO) on AUDITORIA' from RDB$DATABASE where not :GENERAL
        union all
        select 'update on USUARIO' from RDB$DATABASE where not :GENERAL
        union all
        select 'usage on exception ' || RDB$EXCEPTION_NAME from RDB$EXCEPTIONS where RDB$SYSTEM_FLAG = 0
        union all
        select 'execute on function ' || RDB$FUNCTION_NAME from RDB$FUNCTIONS where RDB$SYSTEM_FLAG = 0
        union all
        select 'execute on procedure ' || RDB$PROCEDURE_NAME from RDB$PROCEDURES
            where RDB$SYSTEM_FLAG = 0 and position(' ' || trim(RDB$PROCEDURE_NAME) || ' ', :INTERNAL) = 0
        into RIGHTS
    do execute statement 'grant ' || RIGHTS || ' to role PROGRAMA';

    -- Triggers and procedures may do what they are there for, whoever sets them off.
    for select distinct decode(RDB$DEPENDED_ON_TYPE, 0, 'all on ', 5, 'execute on procedure ', 'usage on sequence ') || RDB$DEPENDED_ON_NAME
            || ' to ' || decode(RDB$DEPENDENT_TYPE, 2, 'trigger ', 5, 'procedure ', 'function ') || RDB$DEPENDENT_NAME
        from RDB$DEPENDENCIES left join RDB$TRIGGERS on RDB$DEPENDENT_TYPE = 2 and RDB$TRIGGER_NAME = RDB$DEPENDENT_NAME
        where RDB$DEPENDENT_TYPE in (2, 5, 15) and coalesce(RDB$SYSTEM_FLAG, 0) = 0 and RDB$DEPENDED_ON_NAME not starting 'RDB$'
            and (RDB$DEPENDED_ON_TYPE = 14
                or position(' ' || trim(RDB$DEPENDED_ON_NAME) || ' ', decode(RDB$DEPENDED_ON_TYPE, 0, :READ_ONLY, 5, :INTERNAL)) > 0)
        into RIGHTS
    do execute statement 'grant ' || RIGHTS;
end^

-- Who is entered may take the role, and who is taken out can't any more.
execute block as
declare TABLE_NAME varchar(31);
declare USER_COLUMN varchar(31);
declare NAME varchar(31);
begin
    TABLE_NAME = iif(exists(select * from RDB$RELATIONS where RDB$RELATION_NAME = 'USUARIOS'), 'USUARIOS', 'USUARIO');
    USER_COLUMN = iif(TABLE_NAME = 'USUARIOS', 'USER_COD', 'USUA_COD');
    for execute statement 'select ' || USER_COLUMN || ' from ' || TABLE_NAME into NAME
    do execute statement 'grant PROGRAMA to user "' || replace(NAME, '"', '""') || '"';
    execute statement replace(replace('create or alter trigger USUARIO_AID for <table> after insert or delete as
        begin
            if (inserting) then execute statement ''grant PROGRAMA to user "'' || replace(new.<user>, ''"'', ''""'') || ''"'';
            else execute statement ''revoke PROGRAMA from user "'' || replace(old.<user>, ''"'', ''""'') || ''"'';
        end', '<table>', TABLE_NAME), '<user>', USER_COLUMN);
end^

set term ; ^
commit;
