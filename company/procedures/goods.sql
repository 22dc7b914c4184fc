-- What the papers of goods print: stock, purchases, and what points of sale receive. A document without lines has a row with its head.

set term ^ ;

-- Lines of a document of stock. NETO is without taxes, …ULT what it comes to at the last cost, …PR at the price that the company prints
-- on its documents. PESO and VOLUM are in kilos and dm3.
create or alter procedure GOODS_LINES(TIPO integer, ID integer, FECHA date)
returns (ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(18,4), UNIDAD varchar(8), BODITEM varchar(2),
    LOTE varchar(15), STAND varchar(15), OBSITEM blob sub_type text, COSTO numeric(15,2), COSTOMASIVA numeric(15,2), DTOPORC numeric(15,2),
    DTOMONTO numeric(15,2), IVAPORC numeric(15,2), IVAMONTO numeric(15,2), CONSUMO numeric(15,2), NETO numeric(15,2), ULTIMO numeric(15,2),
    TOTALULT numeric(15,2), IVAULT numeric(15,2), PRECIO numeric(15,2), TOTALPR numeric(15,2), IVAPRECIO numeric(15,2), PESO numeric(18,4),
    PESOUNIT numeric(18,4), VOLUM numeric(18,4), VOLUMUNIT numeric(18,4))
as
declare LIST integer;
declare WITH_VAT char(1);
declare VAT numeric(15,4);
begin
    if (TIPO in (11, 12, 13, 48)) then
        select LIPR_COD, LIPR_MODIF from LISTA_PRECIOS
            where cast(LIPR_COD as varchar(11)) = SETTING('COMPRAS', 'DOCUMENTOS', 'CODIGO DE LISTA DE PRECIOS A IMPRIMIR EN DOCUMENTOS')
            into LIST, WITH_VAT;
    for select ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, LOTE, STAND, OBSITEM, PRUNIT, DTOITPORC, DTOITMONTO, IVAPORC, IVAITMONTO,
            CONSUMO, SUBTOTIT, PESO, PESO / nullif(CANT, 0), cast(ANCHO as double precision) * ALTO * LARGO / 1000 * FACTOR
        from PRINTED_LINES(:TIPO, :ID, 1)
        into ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, LOTE, STAND, OBSITEM, COSTO, DTOPORC, DTOMONTO, IVAPORC, IVAMONTO,
            CONSUMO, NETO, PESO, PESOUNIT, VOLUMUNIT
    do begin
        VOLUM = VOLUMUNIT * CANT;
        COSTOMASIVA = COSTO + coalesce(IVAMONTO / nullif(CANT, 0), 0);
        if (TIPO in (12, 13)) then select UCOSTO from ULTIMO_COSTO(:ARTICULO, :FECHA, :UNIDAD) into ULTIMO;
        TOTALULT = CANT * ULTIMO;
        IVAULT = TOTALULT * IVAPORC / 100;
        if (LIST is not null) then
        begin
            PRECIO = null;
            select PRECIO from PRECIO_LINEA(:ARTICULO, :UNIDAD, :LIST) into PRECIO;
            select TAIV_PORC from ARTICULO A join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD where ARTI_COD = :ARTICULO into VAT;
            TOTALPR = CANT * PRECIO;
            IVAPRECIO = cast(TOTALPR as double precision) * VAT / iif(WITH_VAT = 'S', 100 + VAT, 100);
        end
        suspend;
    end
end^

-- The same with the document's head and sums. 302 are the housewares of a start of operation (301).
create or alter procedure PRINTED_GOODS(TIPO integer, ID integer)
returns (PREF varchar(4), NUMERO varchar(8), FECHA date, PLAZO date, CONCEPTO varchar(60), REFER varchar(60), CODBODEGA varchar(2),
    NOMBODEGA varchar(60), CODBODDES varchar(2), NOMBODDES varchar(60), NIT varchar(20), NOMTERC varchar(60), PUNTO integer,
    NOMPUNTO varchar(60), VEND integer, NOMVEND varchar(60), OBS blob sub_type text, LISTA integer,
    ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(18,4), UNIDAD varchar(8), BODITEM varchar(2),
    LOTE varchar(15), STAND varchar(15), OBSITEM blob sub_type text, COSTO numeric(15,2), COSTOMASIVA numeric(15,2), DTOPORC numeric(15,2),
    DTOMONTO numeric(15,2), IVAPORC numeric(15,2), IVAMONTO numeric(15,2), CONSUMO numeric(15,2), NETO numeric(15,2), ULTIMO numeric(15,2),
    TOTALULT numeric(15,2), IVAULT numeric(15,2), PRECIO numeric(15,2), TOTALPR numeric(15,2), IVAPRECIO numeric(15,2),
    PESOUNIT numeric(18,4), VOLUMUNIT numeric(18,4),
    SUMNETO numeric(15,2), SUMIVA numeric(15,2), SUMCONSUMO numeric(15,2), SUMULT numeric(15,2), SUMIVAULT numeric(15,2),
    PESOTOT numeric(18,4), VOLUMTOT numeric(18,4))
as
begin
    select PREFIJO, NUMERO, FECHA, PLAZO, CONCEPTO, REFER, BODEGA, B.BODE_NOM, DESTINO, T.BODE_NOM, D.NIT, coalesce(TERCERO, TERC_NOM),
        D.PTVT_ID, PTVT_NOM, D.VEND_COD, VEND_NOMBRE, OBS
    from GOODS_DOCUMENTS D
    left join BODEGA B on B.BODE_COD = BODEGA
    left join BODEGA T on T.BODE_COD = DESTINO
    left join TERCEROS on TERC_NIT = D.NIT
    left join PUNTO_VENTA P on P.PTVT_ID = D.PTVT_ID
    left join VENDEDORES V on V.VEND_COD = D.VEND_COD
    where TIDO_COD = iif(:TIPO = 302, 301, :TIPO) and ID = :ID
    into PREF, NUMERO, FECHA, PLAZO, CONCEPTO, REFER, CODBODEGA, NOMBODEGA, CODBODDES, NOMBODDES, NIT, NOMTERC, PUNTO, NOMPUNTO, VEND, NOMVEND,
        OBS;
    if (PREF is null) then exit;
    for select L.ITEM, L.ARTICULO, L.CODBAR, L.ARTIDES, L.CANT, L.UNIDAD, L.BODITEM, L.LOTE, L.STAND, L.OBSITEM, L.COSTO, L.COSTOMASIVA,
            L.DTOPORC, L.DTOMONTO, L.IVAPORC, L.IVAMONTO, L.CONSUMO, L.NETO, L.ULTIMO, L.TOTALULT, L.IVAULT, L.PRECIO, L.TOTALPR, L.IVAPRECIO,
            L.PESOUNIT, L.VOLUMUNIT,
            coalesce(sum(L.NETO) over (), 0), coalesce(sum(L.IVAMONTO) over (), 0), coalesce(sum(L.CONSUMO) over (), 0), sum(L.TOTALULT) over (),
            sum(L.IVAULT) over (), sum(L.PESO) over (), sum(L.VOLUM) over ()
        from RDB$DATABASE left join GOODS_LINES(:TIPO, :ID, :FECHA) L on true
        order by L.ITEM
        into ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, LOTE, STAND, OBSITEM, COSTO, COSTOMASIVA, DTOPORC, DTOMONTO, IVAPORC,
            IVAMONTO, CONSUMO, NETO, ULTIMO, TOTALULT, IVAULT, PRECIO, TOTALPR, IVAPRECIO, PESOUNIT, VOLUMUNIT,
            SUMNETO, SUMIVA, SUMCONSUMO, SUMULT, SUMIVAULT, PESOTOT, VOLUMTOT
    do suspend;
end^

create or alter procedure IMPR_ENTRADA(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60), REFER varchar(60), CODBODEGA varchar(2), NOMBODEGA varchar(60),
    NOMTERCERO varchar(60), TOTALDOC numeric(15,2), CONSUMODOC numeric(15,2), TOTALMASIMP numeric(15,2), OBS blob sub_type text,
    ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(15,4), UNIDAD varchar(8), BODITEM varchar(2),
    STAND varchar(15), LOTE varchar(15), COSTO numeric(15,2), DTOPORC numeric(15,2), DTOMONTO numeric(15,2), IVAPORC numeric(15,2),
    IVAMONTO numeric(15,2), CONSUMO numeric(15,2), PRECIO numeric(15,2), TOTAL numeric(15,2), PESOUNIT numeric(15,4), PESOTOT numeric(15,4),
    VOLUMUNIT numeric(15,4), VOLUMTOT numeric(15,4))
as
begin
    for select
            PREF, NUMERO, FECHA, CONCEPTO, REFER, CODBODEGA, NOMBODEGA, NOMTERC, SUMNETO, SUMCONSUMO, SUMNETO + SUMCONSUMO, OBS, ITEM,
            ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, STAND, LOTE, COSTO, DTOPORC, DTOMONTO, IVAPORC, IVAMONTO, CONSUMO, PRECIO,
            NETO, PESOUNIT, PESOTOT, VOLUMUNIT, VOLUMTOT
        from PRINTED_GOODS(11, :ID)
        into
            PREF, NUMERO, FECHA, CONCEPTO, REFER, CODBODEGA, NOMBODEGA, NOMTERCERO, TOTALDOC, CONSUMODOC, TOTALMASIMP, OBS, ITEM, ARTICULO,
            CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, STAND, LOTE, COSTO, DTOPORC, DTOMONTO, IVAPORC, IVAMONTO, CONSUMO, PRECIO, TOTAL,
            PESOUNIT, PESOTOT, VOLUMUNIT, VOLUMTOT
    do suspend;
end^

create or alter procedure IMPR_SALIDA(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60), REFER varchar(60), CODBODEGA varchar(2), NOMBODEGA varchar(60),
    NOMTERCERO varchar(60), NIT varchar(20), TOTALDOC numeric(15,2), CONSUMODOC numeric(15,2), TOTALMASIMP numeric(15,2),
    OBS blob sub_type text, ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(15,4),
    UNIDAD varchar(8), BODITEM varchar(2), STAND varchar(15), LOTE varchar(15), COSTO numeric(15,2), ULTIMO numeric(15,2),
    IVAPORC numeric(15,2), IVAMONTO numeric(15,2), CONSUMO numeric(15,2), TOTAL numeric(15,2), TOTALULT numeric(15,2), PRECIO numeric(15,2),
    TOTALITEM numeric(15,2), IVAPRECIO numeric(15,2), TOTALPR numeric(15,2), PESOUNIT numeric(15,4), PESOTOT numeric(15,4),
    VOLUMUNIT numeric(15,4), VOLUMTOT numeric(15,4))
as
begin
    for select
            PREF, NUMERO, FECHA, CONCEPTO, REFER, CODBODEGA, NOMBODEGA, NOMTERC, NIT, SUMNETO, SUMCONSUMO, SUMNETO + SUMCONSUMO, OBS, ITEM,
            ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, STAND, LOTE, COSTO, ULTIMO, IVAPORC, IVAMONTO, CONSUMO, NETO, TOTALULT,
            PRECIO, NETO + IVAMONTO + CONSUMO, IVAPRECIO, TOTALPR, PESOUNIT, PESOTOT, VOLUMUNIT, VOLUMTOT
        from PRINTED_GOODS(12, :ID)
        into
            PREF, NUMERO, FECHA, CONCEPTO, REFER, CODBODEGA, NOMBODEGA, NOMTERCERO, NIT, TOTALDOC, CONSUMODOC, TOTALMASIMP, OBS, ITEM,
            ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, STAND, LOTE, COSTO, ULTIMO, IVAPORC, IVAMONTO, CONSUMO, TOTAL, TOTALULT,
            PRECIO, TOTALITEM, IVAPRECIO, TOTALPR, PESOUNIT, PESOTOT, VOLUMUNIT, VOLUMTOT
    do suspend;
end^

-- Its totals have the VAT.
create or alter procedure IMPR_TRASFERENCIA(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60), REFER varchar(60), CODBODORI varchar(2), NOMBODORI varchar(60),
    CODBODDES varchar(2), NOMBODDES varchar(60), NIT varchar(20), NOMTERC varchar(60), OBS blob sub_type text, TOTALDOC numeric(15,2),
    CONSUMODOC numeric(15,2), TOTALMASIMP numeric(15,2), TOTALDOCULT numeric(15,2), IVATOTAL numeric(15,2), IVATOTALULT numeric(15,2),
    ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(15,4), UNIDAD varchar(8), BODITEM varchar(2),
    LOTE varchar(15), COSTO numeric(15,2), IVAPORC numeric(15,2), IVAMONTO numeric(15,2), CONSUMO numeric(15,2), TOTAL numeric(15,2),
    PRECIO numeric(15,2), ULTCOSTO numeric(15,2), IVAMONTOU numeric(15,2), TOTALULT numeric(15,2), COSTOMASIVAITEM numeric(15,2),
    PESOUNIT numeric(15,4), PESOTOT numeric(15,4), VOLUMUNIT numeric(15,4), VOLUMTOT numeric(15,4))
as
begin
    for select
            PREF, NUMERO, FECHA, CONCEPTO, REFER, CODBODEGA, NOMBODEGA, CODBODDES, NOMBODDES, NIT, NOMTERC, OBS, SUMNETO + SUMIVA,
            SUMCONSUMO, SUMNETO + SUMIVA + SUMCONSUMO, SUMULT + SUMIVAULT, SUMIVA, SUMIVAULT, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD,
            BODITEM, LOTE, COSTO, IVAPORC, IVAMONTO, CONSUMO, NETO, PRECIO, ULTIMO, IVAULT, TOTALULT, NETO + IVAMONTO, PESOUNIT, PESOTOT,
            VOLUMUNIT, VOLUMTOT
        from PRINTED_GOODS(13, :ID)
        into
            PREF, NUMERO, FECHA, CONCEPTO, REFER, CODBODORI, NOMBODORI, CODBODDES, NOMBODDES, NIT, NOMTERC, OBS, TOTALDOC, CONSUMODOC,
            TOTALMASIMP, TOTALDOCULT, IVATOTAL, IVATOTALULT, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, LOTE, COSTO, IVAPORC,
            IVAMONTO, CONSUMO, TOTAL, PRECIO, ULTCOSTO, IVAMONTOU, TOTALULT, COSTOMASIVAITEM, PESOUNIT, PESOTOT, VOLUMUNIT, VOLUMTOT
    do suspend;
end^

create or alter procedure IMPR_AJUSTE(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60), CODBODEGA varchar(2), NOMBODEGA varchar(60), AJUSTAR varchar(2),
    STAND varchar(20), OBS blob sub_type text, ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255),
    EXANT numeric(15,4), EXNUE numeric(15,4), CANT numeric(15,4), UNIDAD varchar(8), BODITEM varchar(2), LOTE varchar(15),
    COSTO numeric(15,2), TOTAL numeric(15,2))
as
begin
    for select
            PREF, NUMERO, FECHA, CONCEPTO, CODBODEGA, NOMBODEGA, iif(AJUS_AJUSTAR = 'S', 'SI', 'NO'), AJUS_STAND, OBS, ITEM, ARTICULO,
            CODBAR, ARTIDES, DEME_EXANT, DEME_EXANT + CANT, CANT, UNIDAD, BODITEM, LOTE, COSTO, NETO
        from PRINTED_GOODS(14, :ID) P
        join AJUSTES on AJUS_ID = :ID left join DETALLE_MERCANCIA D on D.TIDO_COD = 14 and DEME_IDDOC = :ID and DEME_ITEM = ITEM
        into
            PREF, NUMERO, FECHA, CONCEPTO, CODBODEGA, NOMBODEGA, AJUSTAR, STAND, OBS, ITEM, ARTICULO, CODBAR, ARTIDES, EXANT, EXNUE, CANT,
            UNIDAD, BODITEM, LOTE, COSTO, TOTAL
    do suspend;
end^

create or alter procedure IMPR_ENSAMBLE(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60), REFER varchar(60), CODBODEGA varchar(2), NOMBODEGA varchar(60),
    OBS blob sub_type text, TOTENSAMBLE numeric(15,2), OPERARIO varchar(60), MAQUINA varchar(60), PESOTOTAL numeric(15,4),
    PRODARTI varchar(15), PRODCODBAR varchar(15), PRODDES varchar(60), PRODCANT numeric(15,4), PRODUNIDAD varchar(8), PRODLOTE varchar(15),
    CODRETAL varchar(20), DESCRETAL varchar(20), CANTRETAL numeric(15,4), ITEM integer, ARTICULO varchar(15), CODBAR varchar(15),
    ARTIDES varchar(255), CANT numeric(15,4), UNIDAD varchar(8), BODITEM varchar(2), LOTE varchar(15), PESO numeric(15,4),
    COSTO numeric(15,2), IVAPORC numeric(15,2), IVAMONTO numeric(15,2), CONSUMO numeric(15,2), TOTAL numeric(15,2))
as
begin
    for select
            PREF, NUMERO, FECHA, CONCEPTO, REFER, CODBODEGA, NOMBODEGA, OBS, SUMNETO + SUMIVA + SUMCONSUMO, ENSA_OPERARIO, ENSA_MAQUINA,
            PESOTOT, M.ARTI_COD, M.ARTI_COD, A.ARTI_DES, ENSA_CANT, ENSA_UNIDAD, ENSA_LOTE, ENSA_RETAL, left(R.ARTI_DES, 20),
            ENSA_CANTRETAL, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, LOTE, PESOUNIT * CANT, COSTO, IVAPORC, IVAMONTO,
            CONSUMO, NETO
        from PRINTED_GOODS(15, :ID)
        join ENSAMBLES M on ENSA_ID = :ID left join ARTICULO A on A.ARTI_COD = M.ARTI_COD left join ARTICULO R on R.ARTI_COD = ENSA_RETAL
        into
            PREF, NUMERO, FECHA, CONCEPTO, REFER, CODBODEGA, NOMBODEGA, OBS, TOTENSAMBLE, OPERARIO, MAQUINA, PESOTOTAL, PRODARTI,
            PRODCODBAR, PRODDES, PRODCANT, PRODUNIDAD, PRODLOTE, CODRETAL, DESCRETAL, CANTRETAL, ITEM, ARTICULO, CODBAR, ARTIDES, CANT,
            UNIDAD, BODITEM, LOTE, PESO, COSTO, IVAPORC, IVAMONTO, CONSUMO, TOTAL
    do suspend;
end^

create or alter procedure IMPR_DESENSAMBLE(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60), REFER varchar(60), CODBODEGA varchar(2), NOMBODEGA varchar(60),
    OBS blob sub_type text, TOTENSAMBLE numeric(15,2), PRODCODBAR varchar(15), PRODDES varchar(60), PRODCANT numeric(15,4),
    PRODUNIDAD varchar(8), PRODLOTE varchar(15), ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255),
    CANT numeric(15,4), UNIDAD varchar(8), BODITEM varchar(2), LOTE varchar(15), COSTO numeric(15,2), IVAPORC numeric(15,2),
    IVAMONTO numeric(15,2), CONSUMO numeric(15,2), TOTAL numeric(15,2))
as
begin
    for select
            PREF, NUMERO, FECHA, CONCEPTO, REFER, CODBODEGA, NOMBODEGA, OBS, SUMNETO + SUMIVA + SUMCONSUMO, M.ARTI_COD, A.ARTI_DES,
            DESE_CANT, DESE_UNIDAD, DESE_LOTE, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, LOTE, COSTO, IVAPORC, IVAMONTO,
            CONSUMO, NETO
        from PRINTED_GOODS(16, :ID)
        join DESENSAMBLES M on DESE_ID = :ID left join ARTICULO A on A.ARTI_COD = M.ARTI_COD
        into
            PREF, NUMERO, FECHA, CONCEPTO, REFER, CODBODEGA, NOMBODEGA, OBS, TOTENSAMBLE, PRODCODBAR, PRODDES, PRODCANT, PRODUNIDAD,
            PRODLOTE, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, LOTE, COSTO, IVAPORC, IVAMONTO, CONSUMO, TOTAL
    do suspend;
end^

create or alter procedure IMPR_RESERVA(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, VENCE date, CONCEPTO varchar(60), REFER varchar(60), CODBODEGA varchar(2),
    NOMBODEGA varchar(60), NOMTERCERO varchar(60), OBS blob sub_type text, ITEM integer, ARTICULO varchar(15), CODBAR varchar(15),
    ARTIDES varchar(255), CANT numeric(15,4), UNIDAD varchar(8), BODITEM varchar(2), LOTE varchar(15), OBSITEM blob sub_type text,
    PRECIO numeric(15,2))
as
begin
    for select
            PREF, NUMERO, FECHA, PLAZO, CONCEPTO, REFER, CODBODEGA, NOMBODEGA, NOMTERC, OBS, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD,
            BODITEM, LOTE, OBSITEM, COSTO
        from PRINTED_GOODS(17, :ID)
        into
            PREF, NUMERO, FECHA, VENCE, CONCEPTO, REFER, CODBODEGA, NOMBODEGA, NOMTERCERO, OBS, ITEM, ARTICULO, CODBAR, ARTIDES, CANT,
            UNIDAD, BODITEM, LOTE, OBSITEM, PRECIO
    do suspend;
end^

create or alter procedure IMPR_ORDENINV(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, FECLLEGA date, CONCEPTO varchar(60), REFER varchar(60), NOMTERCERO varchar(60),
    CODBODEGA varchar(2), NOMBODEGA varchar(60), CODBODDES varchar(2), NOMBODDES varchar(60), OBS blob sub_type text,
    TOTALDOC numeric(15,2), IVADOC numeric(15,2), TOTALMASIVADOC numeric(15,2), ITEM integer, ARTICULO varchar(15), CODBAR varchar(15),
    ARTIDES varchar(255), CANT numeric(15,4), UNIDAD varchar(8), COSTO numeric(15,2), DTOPORC numeric(15,2), DTOMONTO numeric(15,2),
    IVAPORC numeric(15,2), IVAMONTO numeric(15,2), CONSUMO numeric(15,2), TOTAL numeric(15,2), OBSITEM blob sub_type text, LOTE varchar(15),
    BODITEM varchar(2))
as
begin
    for select
            PREF, NUMERO, FECHA, PLAZO, CONCEPTO, REFER, NOMTERC, CODBODEGA, NOMBODEGA, CODBODDES, NOMBODDES, OBS, SUMNETO, SUMIVA,
            SUMNETO + SUMIVA, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, COSTO, DTOPORC, DTOMONTO, IVAPORC, IVAMONTO, CONSUMO, NETO,
            OBSITEM, LOTE, BODITEM
        from PRINTED_GOODS(18, :ID)
        into
            PREF, NUMERO, FECHA, FECLLEGA, CONCEPTO, REFER, NOMTERCERO, CODBODEGA, NOMBODEGA, CODBODDES, NOMBODDES, OBS, TOTALDOC, IVADOC,
            TOTALMASIVADOC, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, COSTO, DTOPORC, DTOMONTO, IVAPORC, IVAMONTO, CONSUMO, TOTAL,
            OBSITEM, LOTE, BODITEM
    do suspend;
end^

create or alter procedure IMPR_ENTREGAM(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, CODBODEGA varchar(2), NOMBODEGA varchar(60), VEND integer, NOMVEND varchar(60),
    OBS blob sub_type text, TOTAL numeric(15,2), ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255),
    CANT numeric(15,4), UNIDAD varchar(8), BODITEM varchar(2), STAND varchar(20), LOTE varchar(15), COSTO numeric(15,2),
    TOTALITEM numeric(15,2), PRECIO numeric(15,2), PESOUNIT numeric(15,4), PESOTOT numeric(15,4), VOLUMUNIT numeric(15,4),
    VOLUMTOT numeric(15,4))
as
begin
    for select
            PREF, NUMERO, FECHA, CODBODEGA, NOMBODEGA, VEND, NOMVEND, OBS, SUMNETO, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM,
            STAND, LOTE, COSTO, NETO, PRECIO, PESOUNIT, PESOTOT, VOLUMUNIT, VOLUMTOT
        from PRINTED_GOODS(48, :ID)
        into
            PREF, NUMERO, FECHA, CODBODEGA, NOMBODEGA, VEND, NOMVEND, OBS, TOTAL, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM,
            STAND, LOTE, COSTO, TOTALITEM, PRECIO, PESOUNIT, PESOTOT, VOLUMUNIT, VOLUMTOT
    do suspend;
end^

create or alter procedure IMPR_INIOPERSUR(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, CODBODEGA varchar(2), NOMBODEGA varchar(60), CODPUNTO varchar(11), NOMPUNTO varchar(60),
    VEND integer, NOMVEND varchar(60), OBS blob sub_type text, TOTAL numeric(15,2), TOTALMASIVA numeric(15,2), ITEM integer,
    ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(15,4), UNIDAD varchar(8), STAND varchar(20),
    PRECIO numeric(15,2), PRECIOMASIVA numeric(15,2), IVAPOR numeric(15,4), IVAMON numeric(15,2), TOTALITEM numeric(15,2),
    TOTALITEMIVA numeric(15,2), LOTE varchar(15), PESOUNIT numeric(15,4), PESOTOT numeric(15,4), VOLUMUNIT numeric(15,4),
    VOLUMTOT numeric(15,4))
as
begin
    for select
            PREF, NUMERO, FECHA, CODBODEGA, NOMBODEGA, PUNTO, NOMPUNTO, VEND, NOMVEND, OBS, SUMNETO, SUMNETO + SUMIVA, ITEM, ARTICULO,
            CODBAR, ARTIDES, CANT, UNIDAD, STAND, COSTO, COSTOMASIVA, IVAPORC, IVAMONTO, NETO, NETO + IVAMONTO, LOTE, PESOUNIT, PESOTOT,
            VOLUMUNIT, VOLUMTOT
        from PRINTED_GOODS(301, :ID)
        into
            PREF, NUMERO, FECHA, CODBODEGA, NOMBODEGA, CODPUNTO, NOMPUNTO, VEND, NOMVEND, OBS, TOTAL, TOTALMASIVA, ITEM, ARTICULO, CODBAR,
            ARTIDES, CANT, UNIDAD, STAND, PRECIO, PRECIOMASIVA, IVAPOR, IVAMON, TOTALITEM, TOTALITEMIVA, LOTE, PESOUNIT, PESOTOT, VOLUMUNIT,
            VOLUMTOT
    do suspend;
end^

create or alter procedure IMPR_INIOPERMEN(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, CODBODEGA varchar(2), NOMBODEGA varchar(60), CODPUNTO varchar(11), NOMPUNTO varchar(60),
    VEND integer, NOMVEND varchar(60), OBS blob sub_type text, TOTAL numeric(15,2), TOTALMASIVA numeric(15,2), ITEM integer,
    ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(15,4), UNIDAD varchar(8), STAND varchar(20),
    PRECIO numeric(15,2), PRECIOMASIVA numeric(15,2), IVAPOR numeric(15,4), IVAMON numeric(15,2), TOTALITEM numeric(15,2),
    TOTALITEMIVA numeric(15,2), LISTA integer)
as
begin
    for select
            PREF, NUMERO, FECHA, CODBODEGA, NOMBODEGA, PUNTO, NOMPUNTO, VEND, NOMVEND, OBS, SUMNETO, SUMNETO + SUMIVA, ITEM, ARTICULO,
            CODBAR, ARTIDES, CANT, UNIDAD, STAND, COSTO, COSTOMASIVA, IVAPORC, IVAMONTO, NETO, NETO + IVAMONTO, LISTA
        from PRINTED_GOODS(302, :ID)
        into
            PREF, NUMERO, FECHA, CODBODEGA, NOMBODEGA, CODPUNTO, NOMPUNTO, VEND, NOMVEND, OBS, TOTAL, TOTALMASIVA, ITEM, ARTICULO, CODBAR,
            ARTIDES, CANT, UNIDAD, STAND, PRECIO, PRECIOMASIVA, IVAPOR, IVAMON, TOTALITEM, TOTALITEMIVA, LISTA
    do suspend;
end^

create or alter procedure IMPR_REABASTECIMIENTO(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60), CODBODORI varchar(2), NOMBODORI varchar(60), CODBODDES varchar(2),
    NOMBODDES varchar(60), NIT varchar(20), NOMTERC varchar(60), OBS blob sub_type text, PTOVTA integer, NOMPTO varchar(60),
    VENDEDOR integer, NOMVEND varchar(60), TOTALDOC numeric(15,2), IVATOTAL numeric(15,2), CONSUMODOC numeric(15,2),
    TOTALMASIMP numeric(15,2), TOTALDOCIVA numeric(15,2), ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255),
    CANT numeric(15,4), UNIDAD varchar(8), BODITEM varchar(2), LOTE varchar(15), COSTO numeric(15,2), COSTOMASIVA numeric(15,2),
    IVAPORC numeric(15,2), IVAMONTO numeric(15,2), CONSUMO numeric(15,2), TOTAL numeric(15,2), TOTALMASIVA numeric(15,2),
    PESOUNIT numeric(15,4), PESOTOT numeric(15,4), VOLUMUNIT numeric(15,4), VOLUMTOT numeric(15,4))
as
begin
    for select
            PREF, NUMERO, FECHA, CONCEPTO, CODBODEGA, NOMBODEGA, CODBODDES, NOMBODDES, NIT, NOMTERC, OBS, PUNTO, NOMPUNTO, VEND, NOMVEND,
            SUMNETO, SUMIVA, SUMCONSUMO, SUMNETO + SUMCONSUMO, SUMNETO + SUMIVA, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM,
            LOTE, COSTO, COSTOMASIVA, IVAPORC, IVAMONTO, CONSUMO, NETO, NETO + IVAMONTO, PESOUNIT, PESOTOT, VOLUMUNIT, VOLUMTOT
        from PRINTED_GOODS(304, :ID)
        into
            PREF, NUMERO, FECHA, CONCEPTO, CODBODORI, NOMBODORI, CODBODDES, NOMBODDES, NIT, NOMTERC, OBS, PTOVTA, NOMPTO, VENDEDOR, NOMVEND,
            TOTALDOC, IVATOTAL, CONSUMODOC, TOTALMASIMP, TOTALDOCIVA, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, LOTE, COSTO,
            COSTOMASIVA, IVAPORC, IVAMONTO, CONSUMO, TOTAL, TOTALMASIVA, PESOUNIT, PESOTOT, VOLUMUNIT, VOLUMTOT
    do suspend;
end^

-- A purchase as its paper shows it; of an order only what is for the warehouses from DESDE to HASTA, with their part of what its foot adds
-- or takes. TOTAL is what a line adds to the subtotal that stands on the paper.
create or alter procedure PRINTED_PURCHASE(TIPO integer, ID integer, DESDE varchar(2) = '', HASTA varchar(2) = 'zz')
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, VENCE date, FECHADTO date, DIASVENCE integer, NIT varchar(20), DV varchar(2),
    NOMTERCERO varchar(60), DIRECCION varchar(60), CIUDAD varchar(40), TELEFONO varchar(40), CONTACTO varchar(60), FAX varchar(25),
    SIMPLIFICADO varchar(15), CODIGOPR varchar(20), ZONACOD varchar(4), ZONANOM varchar(60), CODBODEGA varchar(2), NOMBODEGA varchar(60),
    NUMPROV varchar(30), COTIZACION varchar(30), PEDIDO varchar(30), REMISION varchar(30), NEGOCIO varchar(8), OBS blob sub_type text,
    SUBTOTAL numeric(15,2), DTOPORC numeric(15,2), DTOMONTO numeric(15,2), ADICIONAL numeric(15,2), IVAMONTO numeric(15,2),
    RTEFTEPORC numeric(15,2), RTEFTEMONTO numeric(15,2), RTEIVAPORC numeric(15,2), RTEIVAMONTO numeric(15,2), RTEICAPORC numeric(15,2),
    RTEICAMONTO numeric(15,2), RTECREE numeric(15,2), RTECREEM numeric(15,2), EXTRA numeric(15,2), DEGUELLO numeric(15,2),
    DTOFPORC numeric(15,2), DTOFMONTO numeric(15,2), TOTALFAC numeric(15,2), TOTALPAGAR numeric(15,2), TOTCONSUMO numeric(15,2),
    FOMENTO numeric(15,2), SUMAEX numeric(15,2), SUMA1 numeric(15,2), SUMA2 numeric(15,2), SUMA3 numeric(15,2), SUMAGR numeric(15,2),
    IVA1 numeric(15,2), IVA2 numeric(15,2), IVA3 numeric(15,2),
    ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), ARTIPROV varchar(30), LOTE varchar(15), UNIDAD varchar(8),
    REFITEM varchar(60), BODITEM varchar(2), STAND varchar(20), FAMILIA varchar(2), GRUPO varchar(3), SUBGRUPO varchar(3), MARCA varchar(3),
    SUBMARCA varchar(4), NOMFAMI varchar(60), NOMGRUPO varchar(60), NOMSUBG varchar(60), NOMMARC varchar(60), NOMSUBM varchar(60),
    OBSITEM blob sub_type text, CANT numeric(15,4), PESO numeric(15,4), ANCHO numeric(15,4), ALTO numeric(15,4), LARGO numeric(15,4),
    PRUNIT numeric(15,2), DTOITPORC numeric(15,2), DTOITMONTO numeric(15,2), PRNETO numeric(15,2), IVAPORC numeric(15,2),
    IVAITMONTO numeric(15,2), CONSUMO numeric(15,2), SUBTOTIT numeric(15,2), SUBTOTITCON numeric(15,2), TOTAL numeric(15,2))
as
declare PART numeric(18,4);
declare WHOLE numeric(18,4);
declare VAT numeric(18,4);
declare HELD numeric(18,4);
declare NONE numeric(18,4);
begin
    select PREFIJO, NUMERO, FECHA, VENCE, VENCE - FECHA, D.NIT, NEGOCIO, NUMPROV, COTIZACION, PEDIDO, REFERIDO, BODEGA, BODE_NOM, OBS,
        coalesce(DTOPOR, 0), coalesce(DTOMONTO, 0), coalesce(ADICIONAL, 0), coalesce(EXTRA, 0), coalesce(DEGUELLO, 0), coalesce(FOMENTO, 0),
        coalesce(RTFTEPOR, 0), coalesce(RTIVAPOR, 0), coalesce(RTICAPOR, 0), coalesce(RTCREE, 0), DTOFPOR, DTOFMONTO, DTOFFECHA,
        TERC_NOM, TERC_DV, TERC_DIR, TERC_CIU, TERC_TEL, TERC_CONTACTO, TERC_FAX, PROV_COD, GRPR_COD,
        iif(PROV_SIMPLIFICADO = 'S', 'Simplificado', 'Común')
    from PURCHASE_DOCUMENTS D
    left join BODEGA B on BODE_COD = BODEGA
    left join TERCEROS T on T.TERC_NIT = D.NIT
    left join PROVEEDORES P on P.TERC_NIT = D.NIT
    where TIDO_COD = :TIPO and ID = :ID
    into PREF, NUMERO, FECHA, VENCE, DIASVENCE, NIT, NEGOCIO, NUMPROV, COTIZACION, PEDIDO, REMISION, CODBODEGA, NOMBODEGA, OBS,
        DTOPORC, DTOMONTO, ADICIONAL, EXTRA, DEGUELLO, FOMENTO, RTEFTEPORC, RTEIVAPORC, RTEICAPORC, RTECREE, DTOFPORC, DTOFMONTO, FECHADTO,
        NOMTERCERO, DV, DIRECCION, CIUDAD, TELEFONO, CONTACTO, FAX, CODIGOPR, ZONACOD, SIMPLIFICADO;
    if (PREF is null) then exit;
    select BODE_COD, BODE_NOM from BODEGA where BODE_COD = :DESDE and :DESDE = :HASTA into CODBODEGA, NOMBODEGA;

    select coalesce(sum(NET), 0), coalesce(sum(iif(HERE = 1, NET, 0)), 0), coalesce(sum(iif(HERE = 1, L.IVAMONTO, 0)), 0),
        coalesce(sum(iif(HERE = 1, L.CONSUMO, 0)), 0)
    from (select TOTAL - coalesce(IVAMONTO, 0) - coalesce(CONSUMO, 0) NET, IVAMONTO, CONSUMO,
            iif(coalesce(BODE_COD, '') between :DESDE and :HASTA, 1, 0) HERE
        from PAPER_LINES where TIDO_COD = :TIPO and ID = :ID) L
    into WHOLE, PART, VAT, TOTCONSUMO;
    if (PART <> WHOLE) then
    begin
        DTOMONTO = PROPORTION(DTOMONTO, PART, WHOLE, -2);
        ADICIONAL = PROPORTION(ADICIONAL, PART, WHOLE, -2);
        EXTRA = PROPORTION(EXTRA, PART, WHOLE, -2);
        DTOFMONTO = PROPORTION(DTOFMONTO, PART, WHOLE, -2);
    end
    execute procedure FOOT_AMOUNTS(PART + TOTCONSUMO + VAT, VAT, TOTCONSUMO, 0, 0, 0, 0, 0, 0, 0, 0, 0, DTOPORC, DTOMONTO, ADICIONAL, EXTRA,
        false, -2, false, false, true, true, false, false, 0)
        returning_values SUBTOTAL, DTOMONTO, IVAMONTO, NONE, EXTRA, NONE, TOTALFAC, HELD;
    TOTALFAC = TOTALFAC + DEGUELLO + FOMENTO;
    RTEFTEMONTO = WITHHELD(HELD, 0, true, HELD, RTEFTEPORC, 100, -2);
    RTEIVAMONTO = WITHHELD(HELD, 0, true, IVAMONTO, RTEIVAPORC, 100, -2);
    RTEICAMONTO = WITHHELD(HELD, 0, true, HELD, RTEICAPORC, 1000, -2);
    RTECREEM = WITHHELD(HELD, 0, true, HELD, RTECREE, 100, -2);
    TOTALPAGAR = NET_TO_PAY(TOTALFAC, RTEFTEMONTO, RTEIVAMONTO, RTEICAMONTO, RTECREEM, false);
    select SUMA1, SUMA2, SUMA3, SUMAEX, SUMAGR, IVA1, IVA2, IVA3 from PRINTED_RATES(:TIPO, :ID, 1, :HELD, :IVAMONTO, -2, :DESDE, :HASTA)
    into SUMA1, SUMA2, SUMA3, SUMAEX, SUMAGR, IVA1, IVA2, IVA3;

    for select L.ITEM, L.ARTICULO, L.CODBAR, L.ARTIDES, PVAR_COD, L.LOTE, L.UNIDAD, L.REFITEM, L.BODITEM, L.STAND, L.FAMILIA, L.GRUPO, L.SUBGRUPO,
            L.MARCA, L.SUBMARCA, L.NOMFAMI, L.NOMGRUPO, L.NOMSUBG, L.NOMMARCA, L.NOMSUBM, L.OBSITEM, L.CANT, L.PESO, L.ANCHO, L.ALTO, L.LARGO,
            L.PRUNIT, L.DTOITPORC, L.DTOITMONTO, L.PRNETO, L.IVAPORC, L.IVAITMONTO, L.CONSUMO, L.SUBTOTIT, L.TOTAL,
            L.SUBTOTIT + iif(:TIPO in (22, 23), coalesce(L.CONSUMO, 0), 0)
        from RDB$DATABASE left join PRINTED_LINES(:TIPO, :ID, 1) L on coalesce(L.BODITEM, '') between :DESDE and :HASTA
        left join PROVEEDOR_ARTICULO V on V.TERC_NIT = :NIT and V.ARTI_COD = L.ARTICULO
        order by L.ITEM
        into ITEM, ARTICULO, CODBAR, ARTIDES, ARTIPROV, LOTE, UNIDAD, REFITEM, BODITEM, STAND, FAMILIA, GRUPO, SUBGRUPO,
            MARCA, SUBMARCA, NOMFAMI, NOMGRUPO, NOMSUBG, NOMMARC, NOMSUBM, OBSITEM, CANT, PESO, ANCHO, ALTO, LARGO,
            PRUNIT, DTOITPORC, DTOITMONTO, PRNETO, IVAPORC, IVAITMONTO, CONSUMO, SUBTOTIT, SUBTOTITCON, TOTAL
    do suspend;
end^

create or alter procedure IMPR_FACTCOMP(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, VENCE date, FECHADTO date, DIASVENCE integer, NIT varchar(20), DV varchar(2),
    NOMTERCERO varchar(60), DIRECCION varchar(60), CIUDAD varchar(40), TELEFONO varchar(40), CONTACTO varchar(60), FAX varchar(25),
    SIMPLIFICADO varchar(15), CODIGOPR varchar(20), ZONACOD varchar(4), ZONANOM varchar(60), CODBODEGA varchar(2), NOMBODEGA varchar(60),
    NUMPROV varchar(30), COTIZACION varchar(30), PEDIDO varchar(30), REMISION varchar(30), NEGOCIO varchar(8), OBS blob sub_type text,
    SUBTOTAL numeric(15,2), DTOPORC numeric(15,2), DTOMONTO numeric(15,2), ADICIONAL numeric(15,2), IVAMONTO numeric(15,2),
    RTEFTEPORC numeric(15,2), RTEFTEMONTO numeric(15,2), RTEIVAPORC numeric(15,2), RTEIVAMONTO numeric(15,2), RTEICAPORC numeric(15,2),
    RTEICAMONTO numeric(15,2), RTECREE numeric(15,2), RTECREEM numeric(15,2), EXTRA numeric(15,2), DEGUELLO numeric(15,2),
    DTOFPORC numeric(15,2), DTOFMONTO numeric(15,2), TOTALFAC numeric(15,2), TOTALPAGAR numeric(15,2), TOTCONSUMO numeric(15,2),
    FOMENTO numeric(15,2), SUMAEX numeric(15,2), SUMA1 numeric(15,2), SUMA2 numeric(15,2), SUMA3 numeric(15,2), SUMAGR numeric(15,2),
    IVA1 numeric(15,2), IVA2 numeric(15,2), IVA3 numeric(15,2), ITEM integer, ARTICULO varchar(15), CODBAR varchar(15),
    ARTIDES varchar(255), ARTIPROV varchar(30), LOTE varchar(15), UNIDAD varchar(8), REFITEM varchar(60), BODITEM varchar(2),
    STAND varchar(20), FAMILIA varchar(2), GRUPO varchar(3), SUBGRUPO varchar(3), MARCA varchar(3), SUBMARCA varchar(4),
    NOMFAMI varchar(60), NOMGRUPO varchar(60), NOMSUBG varchar(60), NOMMARC varchar(60), NOMSUBM varchar(60), OBSITEM blob sub_type text,
    CANT numeric(15,4), PESO numeric(15,4), ANCHO numeric(15,4), ALTO numeric(15,4), LARGO numeric(15,4), PRUNIT numeric(15,2),
    DTOITPORC numeric(15,2), DTOITMONTO numeric(15,2), PRNETO numeric(15,2), IVAPORC numeric(15,2), IVAITMONTO numeric(15,2),
    CONSUMO numeric(15,2), SUBTOTIT numeric(15,2), SUBTOTITCON numeric(15,2), TOTAL numeric(15,2))
as
begin
    for select
            PREF, NUMERO, FECHA, VENCE, FECHADTO, DIASVENCE, NIT, DV, NOMTERCERO, DIRECCION, CIUDAD, TELEFONO, CONTACTO, FAX, SIMPLIFICADO,
            CODIGOPR, ZONACOD, ZONANOM, CODBODEGA, NOMBODEGA, NUMPROV, COTIZACION, PEDIDO, REMISION, NEGOCIO, OBS, SUBTOTAL, DTOPORC,
            DTOMONTO, ADICIONAL, IVAMONTO, RTEFTEPORC, RTEFTEMONTO, RTEIVAPORC, RTEIVAMONTO, RTEICAPORC, RTEICAMONTO, RTECREE, RTECREEM,
            EXTRA, DEGUELLO, DTOFPORC, DTOFMONTO, TOTALFAC, TOTALPAGAR, TOTCONSUMO, FOMENTO, SUMAEX, SUMA1, SUMA2, SUMA3, SUMAGR, IVA1,
            IVA2, IVA3, ITEM, ARTICULO, CODBAR, ARTIDES, ARTIPROV, LOTE, UNIDAD, REFITEM, BODITEM, STAND, FAMILIA, GRUPO, SUBGRUPO, MARCA,
            SUBMARCA, NOMFAMI, NOMGRUPO, NOMSUBG, NOMMARC, NOMSUBM, OBSITEM, CANT, PESO, ANCHO, ALTO, LARGO, PRUNIT, DTOITPORC, DTOITMONTO,
            PRNETO, IVAPORC, IVAITMONTO, CONSUMO, SUBTOTIT, SUBTOTITCON, TOTAL
        from PRINTED_PURCHASE(21, :ID)
        into
            PREF, NUMERO, FECHA, VENCE, FECHADTO, DIASVENCE, NIT, DV, NOMTERCERO, DIRECCION, CIUDAD, TELEFONO, CONTACTO, FAX, SIMPLIFICADO,
            CODIGOPR, ZONACOD, ZONANOM, CODBODEGA, NOMBODEGA, NUMPROV, COTIZACION, PEDIDO, REMISION, NEGOCIO, OBS, SUBTOTAL, DTOPORC,
            DTOMONTO, ADICIONAL, IVAMONTO, RTEFTEPORC, RTEFTEMONTO, RTEIVAPORC, RTEIVAMONTO, RTEICAPORC, RTEICAMONTO, RTECREE, RTECREEM,
            EXTRA, DEGUELLO, DTOFPORC, DTOFMONTO, TOTALFAC, TOTALPAGAR, TOTCONSUMO, FOMENTO, SUMAEX, SUMA1, SUMA2, SUMA3, SUMAGR, IVA1,
            IVA2, IVA3, ITEM, ARTICULO, CODBAR, ARTIDES, ARTIPROV, LOTE, UNIDAD, REFITEM, BODITEM, STAND, FAMILIA, GRUPO, SUBGRUPO, MARCA,
            SUBMARCA, NOMFAMI, NOMGRUPO, NOMSUBG, NOMMARC, NOMSUBM, OBSITEM, CANT, PESO, ANCHO, ALTO, LARGO, PRUNIT, DTOITPORC, DTOITMONTO,
            PRNETO, IVAPORC, IVAITMONTO, CONSUMO, SUBTOTIT, SUBTOTITCON, TOTAL
    do suspend;
end^

create or alter procedure IMPR_REMIPROV(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, NIT varchar(20), DV varchar(2), NOMTERCERO varchar(60), DIRECCION varchar(60),
    CIUDAD varchar(40), TELEFONO varchar(40), CONTACTO varchar(60), FAX varchar(25), CODIGOPR varchar(20), ZONACOD varchar(4),
    ZONANOM varchar(60), CODBODEGA varchar(2), NOMBODEGA varchar(60), NUMPROV varchar(30), COTIZACION varchar(30), PEDIDO varchar(30),
    NEGOCIO varchar(8), OBS blob sub_type text, SUBTOTAL numeric(15,2), DTOPORC numeric(15,2), DTOMONTO numeric(15,2),
    ADICIONAL numeric(15,2), IVAMONTO numeric(15,2), EXTRA numeric(15,2), TOTALFAC numeric(15,2), SUMAEX numeric(15,2), SUMA1 numeric(15,2),
    SUMA2 numeric(15,2), SUMA3 numeric(15,2), SUMAGR numeric(15,2), IVA1 numeric(15,2), IVA2 numeric(15,2), IVA3 numeric(15,2),
    ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), ARTIPROV varchar(30), CANT numeric(15,4),
    LOTE varchar(15), UNIDAD varchar(8), BODITEM varchar(2), STAND varchar(20), PRUNIT numeric(15,2), DTOITPORC numeric(15,2),
    DTOITMONTO numeric(15,2), PRNETO numeric(15,2), IVAPORC numeric(15,2), IVAITMONTO numeric(15,2), CONSUMO numeric(15,2),
    TOTAL numeric(15,2), GRUPO varchar(3), SUBGRUPO varchar(3), MARCA varchar(3), FAMILIA varchar(2), SUBMARCA varchar(4),
    NOMFAMI varchar(60), NOMGRUPO varchar(60), NOMSUBG varchar(60), NOMMARC varchar(60), NOMSUBM varchar(60), PESO numeric(15,4),
    ANCHO numeric(15,4), ALTO numeric(15,4), LARGO numeric(15,4), OBSITEM blob sub_type text)
as
begin
    for select
            PREF, NUMERO, FECHA, NIT, DV, NOMTERCERO, DIRECCION, CIUDAD, TELEFONO, CONTACTO, FAX, CODIGOPR, ZONACOD, ZONANOM, CODBODEGA,
            NOMBODEGA, NUMPROV, COTIZACION, PEDIDO, NEGOCIO, OBS, SUBTOTAL, DTOPORC, DTOMONTO, ADICIONAL, IVAMONTO, EXTRA, TOTALFAC, SUMAEX,
            SUMA1, SUMA2, SUMA3, SUMAGR, IVA1, IVA2, IVA3, ITEM, ARTICULO, CODBAR, ARTIDES, ARTIPROV, CANT, LOTE, UNIDAD, BODITEM, STAND,
            PRUNIT, DTOITPORC, DTOITMONTO, PRNETO, IVAPORC, IVAITMONTO, CONSUMO, TOTAL, GRUPO, SUBGRUPO, MARCA, FAMILIA, SUBMARCA, NOMFAMI,
            NOMGRUPO, NOMSUBG, NOMMARC, NOMSUBM, PESO, ANCHO, ALTO, LARGO, OBSITEM
        from PRINTED_PURCHASE(22, :ID)
        into
            PREF, NUMERO, FECHA, NIT, DV, NOMTERCERO, DIRECCION, CIUDAD, TELEFONO, CONTACTO, FAX, CODIGOPR, ZONACOD, ZONANOM, CODBODEGA,
            NOMBODEGA, NUMPROV, COTIZACION, PEDIDO, NEGOCIO, OBS, SUBTOTAL, DTOPORC, DTOMONTO, ADICIONAL, IVAMONTO, EXTRA, TOTALFAC, SUMAEX,
            SUMA1, SUMA2, SUMA3, SUMAGR, IVA1, IVA2, IVA3, ITEM, ARTICULO, CODBAR, ARTIDES, ARTIPROV, CANT, LOTE, UNIDAD, BODITEM, STAND,
            PRUNIT, DTOITPORC, DTOITMONTO, PRNETO, IVAPORC, IVAITMONTO, CONSUMO, TOTAL, GRUPO, SUBGRUPO, MARCA, FAMILIA, SUBMARCA, NOMFAMI,
            NOMGRUPO, NOMSUBG, NOMMARC, NOMSUBM, PESO, ANCHO, ALTO, LARGO, OBSITEM
    do suspend;
end^

create or alter procedure IMPR_DEVOLPROV(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, NEGOCIO varchar(8), CODBODEGA varchar(2), NOMBODEGA varchar(60), FACTURA varchar(30),
    NUMPROV varchar(30), OBS blob sub_type text, NIT varchar(20), DV varchar(2), NOMTERCERO varchar(60), CODIGOPR varchar(20),
    ZONACOD varchar(4), ZONANOM varchar(60), DIRECCION varchar(60), CIUDAD varchar(40), TELEFONO varchar(40), CONTACTO varchar(60),
    FAX varchar(25), SUBTOTAL numeric(15,2), DTOPORC numeric(15,2), DTOMONTO numeric(15,2), ADICIONAL numeric(15,2), IVAMONTO numeric(15,2),
    EXTRA numeric(15,2), DEGUELLO numeric(15,2), TOTCONSUMO numeric(15,2), TOTALFAC numeric(15,2), TOTALPAGAR numeric(15,2),
    RTEFTEPORC numeric(15,2), RTEFTEMONTO numeric(15,2), RTEIVAPORC numeric(15,2), RTEIVAMONTO numeric(15,2), RTEICAPORC numeric(15,2),
    RTEICAMONTO numeric(15,2), RTECREE numeric(15,2), RTECREEM numeric(15,2), SUMAEX numeric(15,2), SUMA1 numeric(15,2),
    SUMA2 numeric(15,2), SUMA3 numeric(15,2), SUMAGR numeric(15,2), IVA1 numeric(15,2), IVA2 numeric(15,2), IVA3 numeric(15,2),
    ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(15,4), UNIDAD varchar(8), BODITEM varchar(2),
    LOTE varchar(20), OBSITEM blob sub_type text, PRUNIT numeric(15,2), DTOITPORC numeric(15,2), DTOITMONTO numeric(15,2),
    PRNETO numeric(15,2), IVAPORC numeric(15,2), IVAITMONTO numeric(15,2), CONSUMO numeric(15,2), TOTAL numeric(15,2), FAMILIA varchar(2),
    GRUPO varchar(3), SUBGRUPO varchar(3), MARCA varchar(3), SUBMARCA varchar(4), NOMFAMI varchar(60), NOMGRUPO varchar(60),
    NOMSUBG varchar(60), NOMMARC varchar(60), NOMSUBM varchar(60), PESO numeric(15,4), ANCHO numeric(15,4), ALTO numeric(15,4),
    LARGO numeric(15,4))
as
begin
    for select
            PREF, NUMERO, FECHA, NEGOCIO, CODBODEGA, NOMBODEGA, REMISION, NUMPROV, OBS, NIT, DV, NOMTERCERO, CODIGOPR, ZONACOD, ZONANOM,
            DIRECCION, CIUDAD, TELEFONO, CONTACTO, FAX, SUBTOTAL, DTOPORC, DTOMONTO, ADICIONAL, IVAMONTO, EXTRA, DEGUELLO, TOTCONSUMO,
            TOTALFAC, TOTALPAGAR, RTEFTEPORC, RTEFTEMONTO, RTEIVAPORC, RTEIVAMONTO, RTEICAPORC, RTEICAMONTO, RTECREE, RTECREEM, SUMAEX,
            SUMA1, SUMA2, SUMA3, SUMAGR, IVA1, IVA2, IVA3, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, LOTE, OBSITEM, PRUNIT,
            DTOITPORC, DTOITMONTO, PRNETO, IVAPORC, IVAITMONTO, CONSUMO, TOTAL, FAMILIA, GRUPO, SUBGRUPO, MARCA, SUBMARCA, NOMFAMI,
            NOMGRUPO, NOMSUBG, NOMMARC, NOMSUBM, PESO, ANCHO, ALTO, LARGO
        from PRINTED_PURCHASE(24, :ID)
        into
            PREF, NUMERO, FECHA, NEGOCIO, CODBODEGA, NOMBODEGA, FACTURA, NUMPROV, OBS, NIT, DV, NOMTERCERO, CODIGOPR, ZONACOD, ZONANOM,
            DIRECCION, CIUDAD, TELEFONO, CONTACTO, FAX, SUBTOTAL, DTOPORC, DTOMONTO, ADICIONAL, IVAMONTO, EXTRA, DEGUELLO, TOTCONSUMO,
            TOTALFAC, TOTALPAGAR, RTEFTEPORC, RTEFTEMONTO, RTEIVAPORC, RTEIVAMONTO, RTEICAPORC, RTEICAMONTO, RTECREE, RTECREEM, SUMAEX,
            SUMA1, SUMA2, SUMA3, SUMAGR, IVA1, IVA2, IVA3, ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, LOTE, OBSITEM, PRUNIT,
            DTOITPORC, DTOITMONTO, PRNETO, IVAPORC, IVAITMONTO, CONSUMO, TOTAL, FAMILIA, GRUPO, SUBGRUPO, MARCA, SUBMARCA, NOMFAMI,
            NOMGRUPO, NOMSUBG, NOMMARC, NOMSUBM, PESO, ANCHO, ALTO, LARGO
    do suspend;
end^

-- BOD1 to BOD9, then BOD0, are the first ten warehouses of the order.
create or alter procedure IMPR_ORDENCMP(ID integer, BODEGAINI varchar(2), BODEGAFIN varchar(2))
returns (
    PREF varchar(4), NUMERO varchar(8), FECHA date, DIASVENCE integer, NIT varchar(20), NOMTERCERO varchar(60), DV varchar(2),
    CODBODEGA varchar(2), NOMBODEGA varchar(60), COTIZACION varchar(30), CODIGOPR varchar(20), ZONACOD varchar(4), ZONANOM varchar(60),
    DIRECCION varchar(60), CIUDAD varchar(40), TELEFONO varchar(40), CONTACTO varchar(60), FAX varchar(25), OBS blob sub_type text,
    NEGOCIO varchar(8), DIASPAGO integer, DIASLLEGA integer, VENCE date, FECPAGO date, FECLLEGA date, FECHADTO date,
    CONDENTREGA varchar(255), TERMINOSPAGO varchar(1024), MONEDA varchar(60), ENTREGA varchar(1024), SUBTOTAL numeric(15,2),
    DTOPORC numeric(15,2), DTOMONTO numeric(15,2), ADICIONAL numeric(15,2), IVAMONTO numeric(15,2), EXTRA numeric(15,2),
    DTOFPORC numeric(15,2), DTOFMONTO numeric(15,2), TOTALFAC numeric(15,2), SUMA1 numeric(15,2), SUMA2 numeric(15,2), SUMA3 numeric(15,2),
    SUMAEX numeric(15,2), SUMAGR numeric(15,2), ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255),
    ARTIPROV varchar(30), UNIDAD varchar(8), BODITEM varchar(2), CANT numeric(15,4), CANTB1 numeric(15,4), CANTB2 numeric(15,4),
    CANTB3 numeric(15,4), CANTB4 numeric(15,4), CANTB5 numeric(15,4), CANTB6 numeric(15,4), CANTB7 numeric(15,4), CANTB8 numeric(15,4),
    CANTB9 numeric(15,4), CANTB0 numeric(15,4), PRUNIT numeric(15,2), DTOITPORC numeric(15,2), DTOITMONTO numeric(15,2),
    PRNETO numeric(15,2), IVAPORC numeric(15,2), IVAITMONTO numeric(15,2), CONSUMO numeric(15,2), TOTAL numeric(15,2),
    OBSITEM blob sub_type text, FAMILIA varchar(2), GRUPO varchar(3), SUBGRUPO varchar(3), MARCA varchar(3), SUBMARCA varchar(4),
    NOMFAMI varchar(60), NOMGRUPO varchar(60), NOMSUBG varchar(60), NOMMARC varchar(60), NOMSUBM varchar(60), PESO numeric(15,4),
    ANCHO numeric(15,4), ALTO numeric(15,4), LARGO numeric(15,4), BOD1 varchar(2), BOD2 varchar(2), BOD3 varchar(2), BOD4 varchar(2),
    BOD5 varchar(2), BOD6 varchar(2), BOD7 varchar(2), BOD8 varchar(2), BOD9 varchar(2), BOD0 varchar(2), IVA1 numeric(15,2),
    IVA2 numeric(15,2), IVA3 numeric(15,2), RTEFTEPORC numeric(15,2), RTEFTEMONTO numeric(15,2), RTEIVAPORC numeric(15,2),
    RTEIVAMONTO numeric(15,2), RTEICAPORC numeric(15,2), RTEICAMONTO numeric(15,2), RTECREE numeric(15,2), RTECREEM numeric(15,2),
    TOTALPAGAR numeric(15,2), APROBADO char(1))
as
declare STORES varchar(20);
begin
    BODEGAINI = coalesce(BODEGAINI, '');
    BODEGAFIN = coalesce(BODEGAFIN, 'zz');
    select list(rpad(BODE_COD, 2), '') from (select distinct BODE_COD from PAPER_LINES where TIDO_COD = 23 and ID = :ID order by 1 rows 10)
        into STORES;
    for select
            P.PREF, P.NUMERO, P.FECHA, DIASVENCE, P.NIT, NOMTERCERO, DV, CODBODEGA, NOMBODEGA, COTIZACION, CODIGOPR, ZONACOD, ZONANOM,
            DIRECCION, CIUDAD, TELEFONO, CONTACTO, FAX, OBS, NEGOCIO, ORDC_PAGO - P.FECHA, ORDC_LLEGA - P.FECHA, VENCE, ORDC_PAGO,
            ORDC_LLEGA, FECHADTO, PROV_CODENTREGA, TEPA_NOM, TIMO_NOMBRE, TEEN_NOM, SUBTOTAL, DTOPORC, DTOMONTO, ADICIONAL, IVAMONTO, EXTRA,
            DTOFPORC, DTOFMONTO, TOTALFAC, SUMA1, SUMA2, SUMA3, SUMAEX, SUMAGR, ITEM, ARTICULO, CODBAR, ARTIDES, ARTIPROV, UNIDAD, BODITEM,
            CANT, iif(BODITEM = substring(:STORES from 1 for 2), CANT, null), iif(BODITEM = substring(:STORES from 3 for 2), CANT, null),
            iif(BODITEM = substring(:STORES from 5 for 2), CANT, null), iif(BODITEM = substring(:STORES from 7 for 2), CANT, null),
            iif(BODITEM = substring(:STORES from 9 for 2), CANT, null), iif(BODITEM = substring(:STORES from 11 for 2), CANT, null),
            iif(BODITEM = substring(:STORES from 13 for 2), CANT, null), iif(BODITEM = substring(:STORES from 15 for 2), CANT, null),
            iif(BODITEM = substring(:STORES from 17 for 2), CANT, null), iif(BODITEM = substring(:STORES from 19 for 2), CANT, null),
            PRUNIT, DTOITPORC, DTOITMONTO, PRNETO, IVAPORC, IVAITMONTO, CONSUMO, TOTAL, OBSITEM, FAMILIA, GRUPO, SUBGRUPO, MARCA, SUBMARCA,
            NOMFAMI, NOMGRUPO, NOMSUBG, NOMMARC, NOMSUBM, PESO, ANCHO, ALTO, LARGO, nullif(substring(:STORES from 1 for 2), ''),
            nullif(substring(:STORES from 3 for 2), ''), nullif(substring(:STORES from 5 for 2), ''),
            nullif(substring(:STORES from 7 for 2), ''), nullif(substring(:STORES from 9 for 2), ''),
            nullif(substring(:STORES from 11 for 2), ''), nullif(substring(:STORES from 13 for 2), ''),
            nullif(substring(:STORES from 15 for 2), ''), nullif(substring(:STORES from 17 for 2), ''),
            nullif(substring(:STORES from 19 for 2), ''), IVA1, IVA2, IVA3, RTEFTEPORC, RTEFTEMONTO, RTEIVAPORC, RTEIVAMONTO, RTEICAPORC,
            RTEICAMONTO, RTECREE, RTECREEM, TOTALPAGAR, ORDC_APROBADO
        from PRINTED_PURCHASE(23, :ID, :BODEGAINI, :BODEGAFIN) P
        join ORDENES_COMPRA O on ORDC_ID = :ID
        left join PROVEEDORES R on R.TERC_NIT = O.TERC_NIT
        left join TERMINOS_PAGO on TEPA_ID = TEPA_COD
        left join TERMINOS_ENTREGA on TEEN_ID = TEEN_COD
        left join TIPOS_MONEDA on TIMO_COD = ORDC_MONEDA
        into
            PREF, NUMERO, FECHA, DIASVENCE, NIT, NOMTERCERO, DV, CODBODEGA, NOMBODEGA, COTIZACION, CODIGOPR, ZONACOD, ZONANOM, DIRECCION,
            CIUDAD, TELEFONO, CONTACTO, FAX, OBS, NEGOCIO, DIASPAGO, DIASLLEGA, VENCE, FECPAGO, FECLLEGA, FECHADTO, CONDENTREGA,
            TERMINOSPAGO, MONEDA, ENTREGA, SUBTOTAL, DTOPORC, DTOMONTO, ADICIONAL, IVAMONTO, EXTRA, DTOFPORC, DTOFMONTO, TOTALFAC, SUMA1,
            SUMA2, SUMA3, SUMAEX, SUMAGR, ITEM, ARTICULO, CODBAR, ARTIDES, ARTIPROV, UNIDAD, BODITEM, CANT, CANTB1, CANTB2, CANTB3, CANTB4,
            CANTB5, CANTB6, CANTB7, CANTB8, CANTB9, CANTB0, PRUNIT, DTOITPORC, DTOITMONTO, PRNETO, IVAPORC, IVAITMONTO, CONSUMO, TOTAL,
            OBSITEM, FAMILIA, GRUPO, SUBGRUPO, MARCA, SUBMARCA, NOMFAMI, NOMGRUPO, NOMSUBG, NOMMARC, NOMSUBM, PESO, ANCHO, ALTO, LARGO,
            BOD1, BOD2, BOD3, BOD4, BOD5, BOD6, BOD7, BOD8, BOD9, BOD0, IVA1, IVA2, IVA3, RTEFTEPORC, RTEFTEMONTO, RTEIVAPORC, RTEIVAMONTO,
            RTEICAPORC, RTEICAMONTO, RTECREE, RTECREEM, TOTALPAGAR, APROBADO
    do suspend;
end^

set term ; ^
