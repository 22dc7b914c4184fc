set term ^ ;

-- Prospects have documents and contacts as well, before they are third parties: no foreign key can do this.
create or alter trigger CRM_CLIENTES_AIUD for CRM_CLIENTES after insert or update or delete
as
begin
    if (inserting) then execute procedure INDEX_FOLLOWED(new.CRCL_NIT);
    else if (deleting or new.CRCL_NIT <> old.CRCL_NIT or new.CRCL_NOM is distinct from old.CRCL_NOM
        or new.CRCL_CONTACTO is distinct from old.CRCL_CONTACTO) then
    begin
        execute procedure INDEX_FOLLOWED(old.CRCL_NIT);
        if (new.CRCL_NIT <> old.CRCL_NIT) then execute procedure INDEX_FOLLOWED(new.CRCL_NIT);
        if (new.CRCL_NIT is distinct from old.CRCL_NIT) then execute procedure MOVE_FOLLOWED(old.CRCL_NIT, new.CRCL_NIT);
    end
end^

create or alter trigger TERCEROS_FOLLOWED for TERCEROS after insert or update or delete
as
begin
    if (inserting) then
        update CRM_CLIENTES set CRCL_ESTERCERO = 'S' where CRCL_NIT = new.TERC_NIT and CRCL_ESTERCERO is distinct from 'S';
    if (deleting) then                                    -- a prospect again, until somebody wants more
        update CRM_CLIENTES set CRCL_ESTERCERO = 'N' where CRCL_NIT = old.TERC_NIT and CRCL_ESTERCERO = 'S';
    if (inserting) then execute procedure INDEX_FOLLOWED(new.TERC_NIT);
    else if (deleting or new.TERC_NIT <> old.TERC_NIT or new.TERC_NOM is distinct from old.TERC_NOM
        or new.TERC_CONTACTO is distinct from old.TERC_CONTACTO or new.TERC_CLIE is distinct from old.TERC_CLIE) then
    begin
        execute procedure INDEX_FOLLOWED(old.TERC_NIT);
        if (new.TERC_NIT <> old.TERC_NIT) then execute procedure INDEX_FOLLOWED(new.TERC_NIT);
        if (new.TERC_NIT is distinct from old.TERC_NIT) then execute procedure MOVE_FOLLOWED(old.TERC_NIT, new.TERC_NIT);
    end
end^

-- Sellers advise: contacts and commitments name them by their own code.
create or alter trigger VENDEDORES_ASESOR for VENDEDORES after insert or update or delete
as
begin
    if (deleting) then delete from CRM_ASESOR where CRAS_ID = old.VEND_COD;
    else
        update or insert into CRM_ASESOR (CRAS_ID, CRAS_NOMBRE, CRAS_ACTIVO)
            values (new.VEND_COD, left(new.VEND_NOMBRE, 60), iif(new.VEND_ESTADO = 'A', 'S', 'N')) matching (CRAS_ID);
end^

create or alter trigger CRM_EVENTOS_NIT for CRM_EVENTOS before insert or update position 1
as
begin
    -- a message (906) went out already, perhaps before the card of a new customer is stored
    if (new.CRCL_NIT is distinct from old.CRCL_NIT and new.CREV_TIPO is distinct from 906) then execute procedure REQUIRE_FOLLOWED(new.CRCL_NIT);
end^

create or alter trigger CRM_COMPROMISOS_NIT for CRM_COMPROMISOS before insert or update position 1
as
begin
    if (new.CRCO_NIT is distinct from old.CRCO_NIT) then execute procedure REQUIRE_FOLLOWED(new.CRCO_NIT);
end^

create or alter trigger CRM_COMPROMISOS_BI for CRM_COMPROMISOS before insert position 1
as
begin
    new.CRCO_FECREG = current_date;
    new.CRCO_USUARIO = left(current_user, 10);
end^

-- Points are spent as their redemption is stored, and come back when it is annulled.
create or alter trigger PUNTOS_REDENCION_AIU for PUNTOS_REDENCION after insert or update
as
begin
    if (new.PTRE_ID > 0 and coalesce(old.PTRE_ID, 0) <= 0 and new.PTRE_ANULADO is distinct from 'S') then
        execute procedure SPEND_POINTS(new.PTRE_ID, new.PTRE_NIT, new.PTRE_FECHA, new.PTRE_PUNTOS);
end^

create or alter trigger PUNTOS_VEND_REDENCION_BIU for PUNTOS_VEND_REDENCION before insert or update
as
declare KIND integer;
begin
    if (new.PTVR_ID <= 0 or old.PTVR_ID > 0) then exit;
    if (new.PTVR_VEND is null) then exception RULE 'Debe indicar el vendedor.';
    execute procedure REFUSE_POINTS(new.PTVR_FECHA, new.PTVR_PUNTOS);
    select TIDO_COD from TIPO_DOCUMENTO where TIDO_COD = 81 with lock into KIND;       -- a number is given once
    new.PTVR_NUMERO = NEXT_NUMBER(coalesce((select max(PTVR_NUMERO) from PUNTOS_VEND_REDENCION where PTVR_ID > 0), '000000'));
end^

create or alter trigger PUNTOS_VEND_REDENCION_AIU for PUNTOS_VEND_REDENCION after insert or update
as
begin
    if (new.PTVR_ID > 0 and coalesce(old.PTVR_ID, 0) <= 0 and new.PTVR_ANULADO is distinct from 'S') then
        insert into PUNTOS_VENDEDOR (VEND_COD, PTVT_FECHA, PTVT_TIPODOC, PTVT_IDDOC, PTVT_DB, PTVT_CR, PTVT_SALDO)
            values (new.PTVR_VEND, new.PTVR_FECHA, 81, new.PTVR_ID, 0, coalesce(new.PTVR_PUNTOS, 0), 0);
end^

create or alter trigger RECIBOS_CAJA_DETALLE_PUNTOS for RECIBOS_CAJA_DETALLE after insert or update or delete position 20
as
begin
    if (old.RECA_ID > 0) then execute procedure SELLER_POINTS(old.RECA_ID, old.RCDE_ITEM);
    if (new.RECA_ID > 0) then execute procedure SELLER_POINTS(new.RECA_ID, new.RCDE_ITEM);
end^

-- An invoice whose seller is corrected takes his points along.
create or alter trigger FACTURAS_PUNTOS_VEND for FACTURAS after update position 30
as
declare ID integer;
begin
    if (new.VEND_COD <> old.VEND_COD and old.FACT_ID > 0) then
        for select PTVT_ID from SELLER_POINTS_OF(new.FACT_ID) into ID do update PUNTOS_VENDEDOR set VEND_COD = new.VEND_COD where PTVT_ID = :ID;
end^

set term ; ^
