-- Each AMOUNTS_<name> gets the procedures that post its documents in both books. Nothing annulled is posted, whoever asks.

set term ^ ;

execute block as
declare BODY varchar(4000) = 'create or alter procedure CONTABIL_<name><book>(ID integer, INTERFAZ integer<entries>)
        returns (ERRORES integer, VER char(1), IDCNT integer)
        as
        declare TYPE integer;
        declare PREFIX varchar(4);
        declare NUMBER varchar(8);
        declare DATED date;
        declare NOTE varchar(60);
        begin
            execute procedure BEGIN_POSTING;
            execute procedure AMOUNTS_<name>(ID, ''<niif>'') returning_values TYPE, PREFIX, NUMBER, DATED, NOTE;
            if (TYPE is null or exists(select * from LINKED_DOCUMENTS D where D.TIDO_COD = :TYPE and D.ID = :ID and ANULADO = ''S'')) then exit;
            for select ERRORES, VER, IDCNT from WRITE_ENTRIES(:TYPE, :ID, :PREFIX, :NUMBER, :DATED, :NOTE, :INTERFAZ, ''<niif>'')
                into ERRORES, VER, IDCNT do suspend;
        end';
declare BODY_HERE varchar(4000);
declare NAME varchar(31);
begin
    for select trim(substring(RDB$PROCEDURE_NAME from 9)) from RDB$PROCEDURES where RDB$PROCEDURE_NAME starting with 'AMOUNTS_' into NAME
    do begin
        BODY_HERE = replace(BODY, '<name>', NAME);
        execute statement replace(replace(replace(BODY_HERE, '<book>', ''), '<entries>', ''), '<niif>', 'N');
        execute statement replace(replace(replace(BODY_HERE, '<book>', '_NIIF'), '<entries>', ', ENTRADAS integer'), '<niif>', 'S');
    end
end^

-- What was sold stays on the accounts that it went to, also when its cost is corrected later.
execute block as
declare BODY varchar(1000) = 'create or alter trigger <table>_CUENTAS for <table> before insert or update or delete
        as
        begin
            if (new.COAR_CTAINV is distinct from old.COAR_CTAINV or new.COAR_CTACOS is distinct from old.COAR_CTACOS
                or new.COAR_CTAVNT is distinct from old.COAR_CTAVNT or new.COAR_CTADEV is distinct from old.COAR_CTADEV
                or new.COAR_CTAIVAV is distinct from old.COAR_CTAIVAV or new.COAR_CTAIVADV is distinct from old.COAR_CTAIVADV) then
                execute procedure KEEP_FORMER_ACCOUNTS(coalesce(old.ARTI_COD, new.ARTI_COD));
        end';
begin
    execute statement replace(BODY, '<table>', 'CONTABIL_ARTICULO');
    execute statement replace(BODY, '<table>', 'CONTABIL_ARTICULO_NIIF');
end^

-- An article without accounts of its own has those of its family, group and VAT rate, or the company's: it may go to others, and these may
-- change theirs.
create or alter trigger ARTICULO_CUENTAS for ARTICULO before update
as
begin
    if (new.FAIN_COD is distinct from old.FAIN_COD or new.GRIN_COD is distinct from old.GRIN_COD or new.TAIV_COD is distinct from old.TAIV_COD) then
        execute procedure KEEP_FORMER_ACCOUNTS(old.ARTI_COD);
end^

execute block as
declare BODY varchar(1000) = 'create or alter trigger <table>_CUENTAS for <table> before update or delete
        as
        begin
            if (<changed>) then execute procedure KEEP_USUAL_ACCOUNTS;
        end';
declare NAME varchar(31);
declare CHANGED varchar(3000);
begin
    for select trim(RDB$RELATION_NAME), list('new.' || trim(RDB$FIELD_NAME) || ' is distinct from old.' || trim(RDB$FIELD_NAME), ' or ')
        from RDB$RELATION_FIELDS where trim(RDB$RELATION_NAME) in ('FAMILIA_INVENTARIO', 'GRUPO_INVENTARIO', 'TARIFA_IVA')
            and substring(RDB$FIELD_NAME from 6 for 3) = 'CTA' group by 1
        union all select 'CONFIGURACION', 'new.CONF_MODULO = ''INVENTARIO'' and new.CONF_VALOR is distinct from old.CONF_VALOR
                and new.CONF_PROPIEDAD similar to ''%(CUENTA GENERAL DE|CTAS CONTABLES)%''' from RDB$DATABASE into NAME, CHANGED
    do execute statement replace(replace(BODY, '<table>', NAME), '<changed>', CHANGED);
end^

-- A document that is posted isn't stored under a closed date either: it would stay without its voucher. The close of a point of sale refuses
-- what is new there, but not the copies of what another company sold.
execute block as
declare BODY varchar(1000) = 'create or alter trigger CLOSED_<table> for <table> before insert or update
        as
        begin
            if (new.<columns>_ID > 0 and (coalesce(old.<columns>_ID, 0) <= 0 or new.<columns>_FECHA <> old.<columns>_FECHA)) then
                execute procedure REFUSE_CLOSED(replace(new.<columns>_FECHA, ''-'', ''''));<point>
        end';
declare POINT varchar(300) = '
            if (new.<columns>_ID > 0 and coalesce(old.<columns>_ID, 0) <= 0 and rdb$get_context(''USER_TRANSACTION'', ''COPY'') is null) then
                execute procedure REFUSE_CLOSED_POINT(new.PTVT_ID, new.<columns>_FECHA);';
declare TYPE varchar(4);
declare NAME varchar(31);
declare COLUMNS varchar(4);
begin
    for select DOCUMENT_TYPE, TABLE_NAME, left(RDB$FIELD_NAME, 4) from DOCUMENT_TABLES
        join RDB$RELATION_FIELDS on RDB$RELATION_NAME = TABLE_NAME and trim(RDB$FIELD_NAME) similar to '[[:ALPHA:]]{4}\_FECHA' escape '\'
        where DOCUMENT_TYPE in ('31', '32', '33', '61', '62', '64', '71', '81') into TYPE, NAME, COLUMNS
    do execute statement replace(replace(replace(BODY, '<point>', iif(TYPE in ('31', '33'), POINT, '')), '<table>', NAME), '<columns>', COLUMNS);
end^

set term ; ^
