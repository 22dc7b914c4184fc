-- Each VALORES_<name> gets the procedures that post its documents in both books.

set term ^ ;

execute block as
declare BODY varchar(4000) = 'create or alter procedure CONTABIL_<name><book>(ID integer, INTERFAZ integer<entries>)
        returns (ERRORES integer, VER char(1), IDCNT integer)
        as
        declare TIPO integer;
        declare PREFIJO varchar(4);
        declare NUMERO varchar(8);
        declare FECHA date;
        declare CONCEPTO varchar(60);
        begin
            delete from VALORES;
            execute procedure VALORES_<name>(ID) returning_values TIPO, PREFIJO, NUMERO, FECHA, CONCEPTO;
            if (TIPO is null) then exit;
            for select ERRORES, VER, IDCNT from CONTABILICE(:TIPO, :ID, :PREFIJO, :NUMERO, :FECHA, :CONCEPTO, :INTERFAZ, ''<niif>'')
                into ERRORES, VER, IDCNT do suspend;
        end';
declare NAME varchar(31);
begin
    for select trim(substring(RDB$PROCEDURE_NAME from 9)) from RDB$PROCEDURES where RDB$PROCEDURE_NAME starting with 'VALORES_' into NAME
    do begin
        execute statement replace(replace(replace(replace(BODY, '<name>', NAME), '<book>', ''), '<entries>', ''), '<niif>', 'N');
        execute statement replace(replace(replace(replace(BODY, '<name>', NAME), '<book>', '_NIIF'), '<entries>', ', ENTRADAS integer'), '<niif>', 'S');
    end
end^

set term ; ^
