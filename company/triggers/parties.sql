set term ^ ;

create or alter trigger TERCEROS_BIU for TERCEROS before insert or update
as
begin
    new.TERC_DVDIAN = NIT_DIGIT(new.TERC_NITCONTA);
end^

-- Without a price list a customer could buy nothing. It is the usual one of the user's agency, else that of all.
create or alter trigger CLIENTES_BI for CLIENTES before insert
as
declare AGENCY integer;
begin
    if (new.LIPR_COD is not null) then exit;
    AGENCY = coalesce((select SUCU_ID from USUARIO where USER_COD = current_user), 0);
    new.LIPR_COD = (select first 1 LIPR_COD from LISTA_PRECIOS
        where LIPR_PREDET = 'S' and (:AGENCY = 0 or coalesce(SUCU_ID, 0) in (0, :AGENCY))
        order by iif(coalesce(SUCU_ID, 0) = :AGENCY, 0, 1), LIPR_COD);
end^

-- Who is set to inactive as a third party may not buy either, and his card as a customer says so; there he is active again.
create or alter trigger TERCEROS_AU for TERCEROS after update
as
begin
    if (new.TERC_ESTADO = 'N' and old.TERC_ESTADO is distinct from 'N') then
        update CLIENTES set CLIE_ESTADO = 'I' where TERC_NIT = new.TERC_NIT and CLIE_ESTADO <> 'I';
end^

create or alter trigger CLIENTES_AU for CLIENTES after update
as
begin
    if (new.CLIE_ESTADO = 'A' and old.CLIE_ESTADO <> 'A') then
        update TERCEROS set TERC_ESTADO = 'S' where TERC_NIT = new.TERC_NIT and TERC_ESTADO = 'N';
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

-- Where sellers and collectors share their codes, each seller is a collector as well.
create or alter trigger VENDEDORES_AIUD for VENDEDORES after insert or update or delete
as
begin
    if (SETTING('CARTERA', 'COMISIONES', 'UNIFICAR CODIGOS DE VENDEDORES Y COBRADORES') is distinct from 'SI') then exit;
    if (deleting) then delete from COBRADORES where COBR_COD = old.VEND_COD;
    else begin
        if (updating) then update COBRADORES set COBR_COD = new.VEND_COD where COBR_COD = old.VEND_COD;
        update or insert into COBRADORES (COBR_COD, COBR_NOM, COBR_ESTADO, COBR_DIRECCION, COBR_TELEFONOS, SUCU_ID, COBR_CC)
            values (new.VEND_COD, new.VEND_NOMBRE, iif(new.VEND_ESTADO = 'A', 'S', 'N'), new.VEND_DIRECCION, new.VEND_TELEFONOS,
                new.SUCU_ID, new.VEND_NIT)
            matching (COBR_COD);
    end
end^

create or alter trigger CONFIGURACION_COBRADORES for CONFIGURACION after insert or update
as
begin
    if (new.CONF_PROPIEDAD = 'UNIFICAR CODIGOS DE VENDEDORES Y COBRADORES' and new.CONF_VALOR = 'SI') then
        update VENDEDORES V set VEND_COD = VEND_COD
            where not exists(select 1 from COBRADORES where COBR_COD = V.VEND_COD);
end^

-- Papers, lists and files read the name that the customer's card has taken from the table.
create or alter trigger BARRIOS_AU for BARRIOS after update
as
begin
    if (new.BARR_NOMBRE = old.BARR_NOMBRE) then exit;
    update CLIENTES C set CLIE_BARRIOE = left(new.BARR_NOMBRE, 60) where CLIE_CODBARRIOE = new.BARR_ID and CLIE_BARRIOE = left(old.BARR_NOMBRE, 60)
        and exists(select * from TERCEROS T where T.TERC_NIT = C.TERC_NIT and CIUD_COD = new.CIUD_COD);
    update TERCEROS T set TERC_BARRIO = left(new.BARR_NOMBRE, 60) where CIUD_COD = new.CIUD_COD and TERC_BARRIO = left(old.BARR_NOMBRE, 60)
        and exists(select * from CLIENTES C where C.TERC_NIT = T.TERC_NIT and CLIE_CODBARRIO = new.BARR_ID);
end^

set term ; ^
