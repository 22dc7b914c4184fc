-- What can be searched by words.

execute procedure DECLARE_SEARCH('ARTICULO', 'ARTI_COD', 'ARTI_COD', '@ARTI_COD', '@ARTI_COD');
execute procedure DECLARE_SEARCH('ARTICULO', 'ARTI_COD', 'ARTI_DES', '@ARTI_DES', '@ARTI_DES');
execute procedure DECLARE_SEARCH('ARTICULO', 'ARTI_COD', 'ARTI_OBS', '@ARTI_DES', 'coalesce(@ARTI_DESCORTA, '''') || '' '' || coalesce(@ARTI_OBS, '''')');
execute procedure DECLARE_SEARCH('TERCEROS', 'TERC_NIT', 'TERC_NIT', '@TERC_NIT', '@TERC_NIT');
execute procedure DECLARE_SEARCH('TERCEROS', 'TERC_NIT', 'TERC_NOM', '@TERC_NOM', '@TERC_NOM');
execute procedure DECLARE_SEARCH('TERCEROS', 'TERC_NIT', 'TERC_CONTACTO', '@TERC_CONTACTO', '@TERC_CONTACTO');
execute procedure DECLARE_SEARCH('CLIENTES', 'TERC_NIT', 'CLIE_COD', '@CLIE_COD', '@CLIE_COD');

set term ^ ;

-- An article is found by each of its barcodes, and listed by the first one.
create or alter trigger SEARCH_BARRAS for BARRAS_ARTICULO after insert or update or delete position 50 as
begin
    if (inserting) then
    begin
        update BUSCA_COBA_COD set TEXTO = left(TEXTO || ' ' || upper(new.COBA_COD), 1000) where CLAVE = new.ARTI_COD;
        if (row_count = 0) then
            insert into BUSCA_COBA_COD (CLAVE, ORDEN, TEXTO) values (new.ARTI_COD, new.COBA_COD, upper(new.COBA_COD));
        exit;
    end
    delete from BUSCA_COBA_COD where CLAVE in (old.ARTI_COD, new.ARTI_COD);
    insert into BUSCA_COBA_COD (CLAVE, ORDEN, TEXTO)
        select ARTI_COD, (select first 1 COBA_COD from BARRAS_ARTICULO F where F.ARTI_COD = B.ARTI_COD), left(upper(list(COBA_COD, ' ')), 1000)
        from BARRAS_ARTICULO B where ARTI_COD in (old.ARTI_COD, new.ARTI_COD) group by ARTI_COD;
end^

set term ; ^
