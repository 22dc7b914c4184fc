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
    delete from BUSCA_COBA_COD where CLAVE = old.ARTI_COD
        and not exists(select 1 from BARRAS_ARTICULO where ARTI_COD = old.ARTI_COD);
    merge into BUSCA_COBA_COD
        using (select ARTI_COD, left(upper(list(COBA_COD, ' ')), 1000) TODOS from BARRAS_ARTICULO
               where ARTI_COD in (new.ARTI_COD, old.ARTI_COD) group by ARTI_COD) on CLAVE = ARTI_COD
        when matched then update set ORDEN = (select first 1 COBA_COD from BARRAS_ARTICULO where ARTI_COD = CLAVE), TEXTO = TODOS
        when not matched then insert (CLAVE, ORDEN, TEXTO) values (ARTI_COD, left(TODOS, 60), TODOS);
end^

set term ; ^
