set term ^ ;

-- A closed month stays as it is, whoever changes a voucher, or its lines alone.
create or alter trigger COMPROBANTE_CERRADO for COMPROBANTE_ENCABEZADO before insert or update or delete
as
begin
    execute procedure REFUSE_CLOSED(coalesce(old.ENCO_FECHA, new.ENCO_FECHA));
    if (new.ENCO_FECHA <> old.ENCO_FECHA) then execute procedure REFUSE_CLOSED(new.ENCO_FECHA);
end^

execute block as
declare LINES varchar(31);
begin
    for select trim(RDB$RELATION_NAME) from RDB$RELATIONS where RDB$RELATION_NAME starting with 'COMPROBANTE_DETALLE' into LINES
    do execute statement 'create or alter trigger ' || replace(LINES, 'DETALLE', 'CERRADO') || '_D for ' || LINES || '
            before insert or update or delete as
        begin
            execute procedure REFUSE_CLOSED((select ENCO_FECHA from COMPROBANTE_ENCABEZADO where ENCO_CONSEC = coalesce(old.ENCO_CONSEC, new.ENCO_CONSEC)));
        end';
end^

create or alter trigger PROYECTO_USADO for PROYECTOS before update or delete
as
begin
    if (new.PROY_COD is distinct from old.PROY_COD) then execute procedure REFUSE_USED_CENTRE(old.PROY_COD, null, null);
end^

create or alter trigger CENTRO_USADO for CENTROS before update or delete
as
begin
    if (new.PROY_COD is distinct from old.PROY_COD or new.CENT_COD is distinct from old.CENT_COD) then
        execute procedure REFUSE_USED_CENTRE(old.PROY_COD, old.CENT_COD, null);
end^

-- In place of a foreign key: each entry that is posted would write its index.
create or alter trigger SUBCENTRO_MOVIDO for SUBCENTROS before update or delete
as
begin
    if (new.PROY_COD is not distinct from old.PROY_COD and new.CENT_COD is not distinct from old.CENT_COD
        and new.SUBC_COD is not distinct from old.SUBC_COD) then exit;
    if (exists(select * from COMPROBANTE_DETALLE
                where PROY_COD = old.PROY_COD and CENT_COD = old.CENT_COD and SUBC_COD = old.SUBC_COD)
        or exists(select * from COMPROBANTE_DETALLE_NIIF
                where PROY_COD = old.PROY_COD and CENT_COD = old.CENT_COD and SUBC_COD = old.SUBC_COD)) then
        exception RULE 'El subcentro ' || old.PROY_COD || '-' || old.CENT_COD || '-' || old.SUBC_COD || ' tiene movimiento contable.';
    execute procedure REFUSE_USED_CENTRE(old.PROY_COD, old.CENT_COD, old.SUBC_COD);
end^

create or alter trigger ACTIVO_MOVIDO for ACTIVOS_FIJOS before update or delete
as
begin
    if (new.ACFJ_COD is distinct from old.ACFJ_COD and (exists(select * from COMPROBANTES_ACTIVO(old.ACFJ_COD))
            or exists(select * from ACTIVOS_FIJOS_VALOR where ACFJ_COD = old.ACFJ_COD))) then
        exception RULE 'El activo ' || old.ACFJ_COD || ' tiene movimiento contable.';
end^

-- What an asset is worth stands on its accounts. It leaves one that is even, unless a disposal made it so, which can be undone.
create or alter trigger ACTIVO_CUENTAS for ACTIVOS_FIJOS before update
as
declare BOOK char(1);
declare ACCOUNT varchar(20);
begin
    for select NIIF, ACCOUNT from ASSET_ACCOUNTS where ACFJ_COD = old.ACFJ_COD and ACCOUNT > ''
        and ACCOUNT is distinct from decode(NIIF || PART, 'N1', new.ACFJ_CTACONTA, 'N2', new.ACFJ_CTADEPC, 'S1', new.ACFJ_CTANIIF,
            'S2', new.ACFJ_CTANIIFC, new.ACFJ_CTADETERC) into BOOK, ACCOUNT
    do if (exists(select 1 from BOOK_LINES where NIIF = :BOOK and CUEN_COD = :ACCOUNT and ARTI_COD = old.ACFJ_COD
            having sum(AMOUNT) <> 0 or old.ACFJ_ACTIVO = 'N' and count(*) > 0)) then
        exception RULE 'El activo ' || old.ACFJ_COD || ' tiene movimiento en la cuenta ' || ACCOUNT || '.';
end^

-- What happened to an asset goes with its voucher, and the other way round. A disposed asset is in use again.
create or alter trigger DEPRECIACION_BD for DEPRECIACION before delete
as
declare ASSET varchar(15);
begin
    execute procedure BEGIN_ASSET_CHANGE(old.DEPR_FECHA);
    for select ACFJ_COD from DEPRECIACION_DETALLE where DEPR_ID = old.DEPR_ID into ASSET
    do execute procedure REFUSE_BEFORE_LATER(ASSET, old.DEPR_FECHA, old.ENCO_CONSEC);
end^

create or alter trigger DEPRECIACION_AD for DEPRECIACION after delete
as
begin
    update ACTIVOS_FIJOS set ACFJ_ACTIVO = 'S' where ACFJ_COD = old.ACFJ_COD;
    delete from COMPROBANTE_ENCABEZADO where ENCO_CONSEC = old.ENCO_CONSEC;
end^

create or alter trigger ACTIVOS_FIJOS_VALOR_BD for ACTIVOS_FIJOS_VALOR before delete
as
begin
    execute procedure BEGIN_ASSET_CHANGE(old.ACFV_FECHA);
    execute procedure REFUSE_BEFORE_LATER(old.ACFJ_COD, old.ACFV_FECHA, coalesce(old.ACFV_IDCOMP, 2147483647));
end^

create or alter trigger ACTIVOS_FIJOS_VALOR_AD for ACTIVOS_FIJOS_VALOR after delete
as
begin
    delete from COMPROBANTE_ENCABEZADO where ENCO_CONSEC = old.ACFV_IDCOMP;
end^

create or alter trigger COMPROBANTE_ACTIVOS for COMPROBANTE_ENCABEZADO after delete
as
begin
    if (old.ENCO_TIPOREF <> 0) then exit;
    delete from DEPRECIACION where ENCO_CONSEC = old.ENCO_CONSEC;
    delete from ACTIVOS_FIJOS_VALOR where ACFV_IDCOMP = old.ENCO_CONSEC;
end^

set term ; ^
