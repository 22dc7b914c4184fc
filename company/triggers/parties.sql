set term ^ ;

create or alter trigger TERCEROS_BIU for TERCEROS before insert or update
as
begin
    new.TERC_DVDIAN = NIT_DIGIT(new.TERC_NITCONTA);
end^

-- Prospects have documents as well, before they are third parties: no foreign key can do this.
create or alter trigger TERCEROS_DOCUMENTOS for TERCEROS after update or delete
as
begin
    if (deleting) then delete from TERCERO_DOCUMENTOS where TERC_NIT = old.TERC_NIT;
    else if (new.TERC_NIT <> old.TERC_NIT) then
        update TERCERO_DOCUMENTOS set TERC_NIT = new.TERC_NIT where TERC_NIT = old.TERC_NIT;
end^

-- A currency has one rate for a day. Who enters it again changes it, also when two people do so at the same moment.
create or alter trigger TASA_CAMBIO_MONEDA_BI for TASA_CAMBIO_MONEDA before insert position 1
as
begin
    for select TIMO_COD from TIPOS_MONEDA where TIMO_COD = new.TIMO_COD with lock as cursor CURRENCY do
        for select TACA_ID from TASA_CAMBIO_MONEDA where TIMO_COD = new.TIMO_COD and TACA_FECHA = new.TACA_FECHA as cursor BEFORE do
        begin
            new.TACA_ID = BEFORE.TACA_ID;
            delete from TASA_CAMBIO_MONEDA where current of BEFORE;
        end
end^

set term ; ^
