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

set term ; ^
