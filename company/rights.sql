-- Program users are database users. They hold no rights of their own: the program connects with the role PROGRAMA,
-- and whoever is entered in USUARIO may take it.

create role PROGRAMA;
commit;

set term ^ ;

execute block as
declare RIGHTS varchar(200);
begin
    for select 'all on ' || RDB$RELATION_NAME from RDB$RELATIONS where RDB$SYSTEM_FLAG = 0
        union all
        select 'usage on sequence ' || RDB$GENERATOR_NAME from RDB$GENERATORS where RDB$SYSTEM_FLAG = 0
        union all
        select 'usage on exception ' || RDB$EXCEPTION_NAME from RDB$EXCEPTIONS where RDB$SYSTEM_FLAG = 0
        union all
        select 'execute on function ' || RDB$FUNCTION_NAME from RDB$FUNCTIONS where RDB$SYSTEM_FLAG = 0
        union all
        select 'execute on procedure ' || RDB$PROCEDURE_NAME from RDB$PROCEDURES
            where RDB$SYSTEM_FLAG = 0 and RDB$PROCEDURE_NAME not starting 'DECLARE_'
                and RDB$PROCEDURE_NAME not in ('RAISE_SEQUENCES', 'MEASURE_INDEXES', 'COUNT_STOCK_AGAIN')
        into RIGHTS
    do execute statement 'grant ' || RIGHTS || ' to role PROGRAMA';
end^

execute block as
declare USER_COLUMN varchar(31);
begin
    USER_COLUMN = iif(exists(select 1 from RDB$RELATION_FIELDS where RDB$RELATION_NAME = 'USUARIO' and RDB$FIELD_NAME = 'USER_COD'),
                      'USER_COD', 'USUA_COD');
    execute statement replace('create trigger USUARIO_AID for USUARIO after insert or delete as
        begin
            if (inserting) then execute statement ''grant PROGRAMA to user "'' || replace(new.<user>, ''"'', ''""'') || ''"'';
            else execute statement ''revoke PROGRAMA from user "'' || replace(old.<user>, ''"'', ''""'') || ''"'';
        end', '<user>', USER_COLUMN);
end^

set term ; ^
