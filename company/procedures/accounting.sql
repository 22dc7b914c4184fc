-- What the accounting forms ask about accounts and cost centres.

create or alter view CHARTS (NIIF, CUEN_COD, CUEN_ACTIVA, CUEN_AFECTABLE, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_TIPO) as
select 'N', CUEN_COD, CUEN_ACTIVA, CUEN_AFECTABLE, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_TIPO from CUENTAS
union all
select 'S', CUEN_COD, CUEN_ACTIVA, CUEN_AFECTABLE, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_TIPO from CUENTAS_NIIF;

-- The official chart that the company keeps to.
create or alter view PUC_VIGENTE as
select PUC.* from PUC where TIPU_COD = decode(SETTING('CONTABILIDAD', 'GENERAL', 'TIPO DE PUC A UTILIZAR'),
    'COMERCIAL', 1, 'OFICIAL', 2, 'COOPERATIVO', 3, 'SERVICIOSP', 4, 5);

-- Who names a cost centre, besides vouchers.
create or alter view CENTRE_USES (PROY_COD, CENT_COD, SUBC_COD, USED_BY) as
select PREF_PROY, PREF_CENTRO, PREF_SUBC, 'prefijos' from PREFIJOS
union all select PROY_COD, CENT_COD, null, 'vendedores' from VENDEDORES
union all select BODE_PROY, BODE_CENTRO, null, 'bodegas' from BODEGA
union all select LNVT_PROY, LNVT_CENTRO, LNVT_SUBC, 'líneas de ventas' from LINEAS_VENTAS
union all select PRVT_PROY, PRVT_CENTRO, PRVT_SUBC, 'proyectos de ventas' from PROYECTOS_VENTAS
union all select PROY_COD, CENT_COD, SUBC_COD, 'plantillas' from PLANTILLA_DETALLE
union all select ACCE_PROY, ACCE_CENTRO, ACCE_SUBCEN, 'activos fijos' from ACTIVOS_CENTROS
union all select COTI_PROY, COTI_CENTRO, COTI_SUBC, 'cotizaciones' from COTIZACIONES
union all select PEDI_PROY, PEDI_CENTRO, PEDI_SUBC, 'pedidos' from PEDIDOS
union all select REVT_PROY, REVT_CENTRO, REVT_SUBC, 'remisiones' from REMISIONES_VENTA
union all select FACT_PROY, FACT_CENTRO, FACT_SUBC, 'facturas' from FACTURAS;

set term ^ ;

-- Null, or the day from which on vouchers may be written, when the given one (20261231) lies before it.
create or alter function CLOSED_UNTIL(DATED varchar(8)) returns varchar(10)
as
declare LOCK_DATE varchar(8);
begin
    LOCK_DATE = SETTING('CONTABILIDAD', 'GENERAL', 'FECHA DE BLOQUEO');
    return iif(DATED < LOCK_DATE, left(LOCK_DATE, 4) || '/' || substring(LOCK_DATE from 5 for 2) || '/' || right(LOCK_DATE, 2), null);
end^

create or alter procedure REFUSE_CLOSED(DATED varchar(8))
as
declare UNTIL varchar(10);
begin
    UNTIL = CLOSED_UNTIL(DATED);
    if (UNTIL is not null) then exception RULE 'La compañía esta bloqueada a: ' || UNTIL;
end^

-- What is named elsewhere is neither renamed nor deleted.
create or alter procedure REFUSE_USED_CENTRE(PROJECT varchar(4), CENTRE varchar(4), SUBCENTRE varchar(4))
as
declare USED_BY varchar(400);
begin
    select list(distinct trim(USED_BY), ', ') from CENTRE_USES where PROY_COD = :PROJECT
        and (:CENTRE is null or CENT_COD = :CENTRE) and (:SUBCENTRE is null or SUBC_COD = :SUBCENTRE) into USED_BY;
    if (USED_BY is not null) then
        exception RULE 'El ' || trim(iif(SUBCENTRE is not null, 'subcentro', iif(CENTRE is not null, 'centro', 'proyecto')))
            || ' ' || PROJECT || coalesce('-' || CENTRE, '') || coalesce('-' || SUBCENTRE, '') || ' está en uso: ' || USED_BY || '.';
end^

-- Charts have levels of 1, 2, 4, 6, 8… digits; postings go to the sixth digit or below, where nothing stands beneath.
-- 0: may be posted to; 1: doesn't exist; 2: incomplete or too long; 3: too high a level; 4: has auxiliaries
create or alter function ACCOUNT_PROBLEM(NIIF char(1), ACCOUNT varchar(20)) returns smallint
as
declare POSTABLE char(1);
declare DIGITS smallint;
begin
    DIGITS = char_length(ACCOUNT);
    if (DIGITS = 0 or DIGITS > 1 and mod(DIGITS, 2) = 1) then return 2;
    select coalesce(CUEN_AFECTABLE, '') from CHARTS where NIIF = :NIIF and CUEN_COD = :ACCOUNT into POSTABLE;
    if (POSTABLE is null) then return 1;
    if (DIGITS < 6) then return 3;
    if (exists(select * from CHARTS where NIIF = :NIIF and CUEN_COD starting with :ACCOUNT and CUEN_COD <> :ACCOUNT)) then return 4;
    return iif(POSTABLE = 'N', 3, 0);
end^

-- Nobody chooses an inactive account (5), but what the company sells is still posted to it.
create or alter function TYPED_ACCOUNT_PROBLEM(NIIF char(1), ACCOUNT varchar(20)) returns smallint
as
begin
    return coalesce(nullif(ACCOUNT_PROBLEM(NIIF, ACCOUNT), 0),
        iif(exists(select * from CHARTS where NIIF = :NIIF and CUEN_COD = :ACCOUNT and CUEN_ACTIVA = 'N'), 5, 0));
end^

create or alter procedure VALIDE_CUENTA_C(CUENTA varchar(20)) returns (ERROR integer)
as
begin
    ERROR = TYPED_ACCOUNT_PROBLEM('N', CUENTA);
    suspend;
end^

create or alter procedure VALIDE_CUENTA_NIIF_C(CUENTA varchar(20)) returns (ERROR integer)
as
begin
    ERROR = TYPED_ACCOUNT_PROBLEM('S', CUENTA);
    suspend;
end^

-- The account above, whether it exists or not.
create or alter procedure PADRE(CUENTA varchar(20)) returns (PADRE varchar(20))
as
begin
    PADRE = left(CUENTA, case char_length(CUENTA) when 0 then 0 when 2 then 1 else (char_length(CUENTA) - 1) / 2 * 2 end);
    suspend;
end^

-- An account of the official chart, with those above it that are missing.
create or alter procedure CREE_CUENTA_PUC(CUENTA varchar(20))
as
begin
    insert into CUENTAS (CUEN_COD, CUEN_NOM, CUEN_ACTIVA, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_TIPO, CUEN_BASEMIN,
        CUEN_PORC, CUEN_CTAJUSTE, CUEN_CTACORRECION, CUEN_AJUSDB)
    select PUC_COD, PUC_NOM, 'S', coalesce(PUC_TERC, 'N'), 'N', coalesce(PUC_RETEN, 'N'), 'N', 0, 0, PUC_CTAAJUS, PUC_CTACORR, PUC_AJDB
    from PUC_VIGENTE where :CUENTA starting with PUC_COD and not exists(select * from CUENTAS where CUEN_COD = PUC_COD);
end^

-- Debits less credits of an account and those below it, to the end of the day FECHA.
create or alter procedure SALDO_CUENTA(CUENTA varchar(20), FECHA varchar(8)) returns (SALDO numeric(15,2))
as
begin
    select coalesce(sum(coalesce(CODE_DEBITO, 0) - coalesce(CODE_CREDITO, 0)), 0)
        from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC)
        where CUEN_COD starting with :CUENTA and ENCO_FECHA <= :FECHA into SALDO;
    suspend;
end^

create or alter procedure EXISTE_CENTRO(PROYECTO varchar(4), CENTRO varchar(4), SUBCENTRO varchar(4)) returns (OK char(1))
as
begin
    OK = iif(exists(select * from SUBCENTROS where PROY_COD = :PROYECTO and CENT_COD = :CENTRO and SUBC_COD = :SUBCENTRO
        and coalesce(SUBC_ACTIVO, 'S') <> 'N'), 'S', 'N');
    suspend;
end^

-- ---- vouchers

-- What an account and those below it have come to by the end of a month, of one third party or cost centre where these are given. The
-- closing of that year counts with CIERRE S.
execute block as
declare BODY varchar(2000) = 'create or alter procedure SALDO_<what>_MES<book>(CUENTA varchar(20)<of>, ANO char(4), MES char(2), CIERRE char(1))
    returns (SALDO numeric(18,2))
    as
    declare LAST_DAY varchar(8);
    begin
        LAST_DAY = ANO || lpad(trim(MES), 2, ''0'') || ''99'';
        if (CIERRE = ''N'') then LAST_DAY = minvalue(LAST_DAY, ANO || ''1399'');
        select coalesce(sum(coalesce(CODE_DEBITO, 0) - coalesce(CODE_CREDITO, 0)), 0)
            from COMPROBANTE_DETALLE<book> D join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC)
            where CUEN_COD starting with :CUENTA and ENCO_FECHA <= :LAST_DAY<which> into SALDO;
        suspend;
    end';
declare HERE varchar(2000);
declare BOOK varchar(5);
begin
    for select '' from RDB$DATABASE union all select '_NIIF' from RDB$DATABASE into BOOK
    do begin
        HERE = replace(BODY, '<book>', BOOK);
        execute statement replace(replace(replace(HERE, '<what>', 'CUENTA'), '<of>', ''), '<which>', '');
        execute statement replace(replace(replace(HERE, '<what>', 'TERCERO'), '<of>', ', NIT varchar(20)'),
            '<which>', ' and D.TERC_NIT = :NIT');
        execute statement replace(replace(replace(HERE, '<what>', 'CENTRO'),
                '<of>', ', PROYECTO varchar(4), CENTRO varchar(4), SUBCENTRO varchar(4)'),
            '<which>', ' and PROY_COD = :PROYECTO and CENT_COD = :CENTRO and coalesce(SUBC_COD, '''') = :SUBCENTRO');
    end
end^

-- ---- no area asks for these yet

create or alter procedure ES_AFECTABLE(CUENTA varchar(20)) returns (OK char(1))
as
begin
    OK = iif(ACCOUNT_PROBLEM('N', CUENTA) = 0, 'S', 'N');
    suspend;
end^

set term ; ^
