-- What follows from a route sheet by itself.

set term ^ ;

create or alter trigger RUTERO_ENTREGADOR for RUTERO before insert or update as
begin
    new.RUTE_NOMENT = coalesce(new.RUTE_NOMCOND, new.RUTE_NOMENT);
end^

create or alter trigger RUTERO_CONDUCTOR for RUTERO before insert or update as
begin
    if (new.RUTE_CONDUCTOR is distinct from old.RUTE_CONDUCTOR and new.RUTE_CONDUCTOR > ''
            and not exists(select * from TERCEROS where TERC_NIT = new.RUTE_CONDUCTOR)) then
        exception RULE 'Ya no hay conductor con el NIT ' || new.RUTE_CONDUCTOR || '.';
end^

create or alter trigger RUTERO_DETALLE_VENDEDOR for RUTERO_DETALLE after insert or update or delete as
begin
    if (not updating or new.RUTE_ID <> old.RUTE_ID or new.RUTD_VEND is distinct from old.RUTD_VEND
            or new.RUTD_VALOR is distinct from old.RUTD_VALOR) then
        execute procedure NAME_SELLER(coalesce(new.RUTE_ID, old.RUTE_ID));
end^

-- Who drives a vehicle stays a driver, whoever takes that mark from him.
create or alter trigger TERCEROS_CONDUCTOR for TERCEROS before update position 9
as
begin
    if (old.TERC_CONDUCTOR = 'S' and new.TERC_CONDUCTOR is distinct from 'S'
        and exists(select * from VEHICULOS where VEHI_CONDUCTOR = old.TERC_NIT)) then exception IN_USE 'Está en uso: vehículos.';
end^

set term ; ^
