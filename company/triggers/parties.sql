set term ^ ;

create or alter trigger TERCEROS_BIU for TERCEROS before insert or update
as
begin
    new.TERC_DVDIAN = NIT_DIGIT(new.TERC_NITCONTA);
end^

set term ; ^
