-- What documents print: one row for each line, with everything that the document says beside it.

set term ^ ;

-- ---- what the prints of several documents share

create or alter procedure PRINTED_CUSTOMER(NIT varchar(20), BRANCH varchar(10))
returns (DV varchar(2), CONTACTO varchar(60), FAX varchar(25), CEL varchar(25), CODIGOCL varchar(20), DIRECENT varchar(60),
    BARRIOENT varchar(60), DIRECCION varchar(60), CIUDAD varchar(40), TELEFONO varchar(40), BARRIO varchar(60), ZONACOD varchar(3),
    ZONANOM varchar(60), SZONACOD varchar(3), SZONANOM varchar(60))
as
begin
    select TERC_DV, TERC_CONTACTO, TERC_FAX, TERC_CEL, CLIE_COD, CLIE_DIRE, CLIE_BARRIOE,
        coalesce(nullif(CLSU_DIR, ''), TERC_DIR), coalesce(nullif(CLSU_CIUDAD, ''), TERC_CIU), coalesce(nullif(CLSU_TEL, ''), TERC_TEL),
        coalesce(nullif(CLSU_BARRIO, ''), TERC_BARRIO),
        Z.ZONA_ID, ZONA_NOM, U.SUBZ_COD, SUBZ_NOM
    from TERCEROS T
    left join CLIENTES C on C.TERC_NIT = T.TERC_NIT
    left join CLIENTE_SUCURSALES S on S.TERC_NIT = T.TERC_NIT and S.CLCU_COD = :BRANCH
    left join PLACE_OF(T.TERC_NIT, :BRANCH) on true
    left join ZONAS Z on Z.ZONA_ID = CODDIST
    left join SUBZONA U on U.ZONA_ID = CODDIST and U.SUBZ_COD = CODZONA
    where T.TERC_NIT = :NIT
    into DV, CONTACTO, FAX, CEL, CODIGOCL, DIRECENT, BARRIOENT, DIRECCION, CIUDAD, TELEFONO, BARRIO, ZONACOD, ZONANOM, SZONACOD, SZONANOM;
    suspend;
end^

-- ALTERNATIVAS are full boxes (the article's largest unit), PRINCIPALES the units left over. PESO is in kilos.
create or alter procedure PRINTED_ARTICLE(ARTICULO varchar(15), QUANTITY numeric(18,4), WAREHOUSE varchar(2), BATCH varchar(15))
returns (DESCORTA varchar(30), FAMILIA varchar(2), NOMFAMI varchar(60), GRUPO varchar(3), NOMGRUPO varchar(60), SUBGRUPO varchar(3),
    NOMSUBG varchar(60), MARCA varchar(3), NOMMARCA varchar(30), SUBMARCA varchar(4), NOMSUBM varchar(60), PESO numeric(18,4),
    ANCHO numeric(18,4), ALTO numeric(18,4), LARGO numeric(18,4), ALTERNATIVAS numeric(18,4), PRINCIPALES numeric(18,4),
    STAND varchar(15), VLOTE date)
as
declare BOX numeric(15,4);
begin
    select ARTI_DESCORTA, F.FAIN_COD, FAIN_NOM, G.GRIN_COD, GRIN_NOM, S.SGIN_COD, SGIN_NOM, M.MARC_COD, MARC_NOM, SUBM_COD, SUBM_NOM,
        cast(ARTI_PESO as double precision) / 1000 * :QUANTITY, ARTI_ANCHO, ARTI_ALTO, ARTI_LARGO, STAND_COD, LOTE_VENCE,
        (select max(UNAR_FACCAN) from UNIDAD_ARTICULO U where U.ARTI_COD = A.ARTI_COD and UNAR_FACCAN > 1)
    from ARTICULO A
    left join FAMILIA_INVENTARIO F on F.FAIN_COD = A.FAIN_COD
    left join GRUPO_INVENTARIO G on G.FAIN_COD = A.FAIN_COD and G.GRIN_COD = A.GRIN_COD
    left join SUBGRUPO_INVENTARIO S on S.FAIN_COD = A.FAIN_COD and S.GRIN_COD = A.GRIN_COD and S.SGIN_COD = A.SGIN_COD
    left join MARCAS M on M.MARC_COD = A.MARC_COD
    left join SUBMARCA B on B.MARC_COD = A.MARC_COD and B.SUBM_COD = A.ARTI_SUBM
    left join STANDS on STANDS.ARTI_COD = A.ARTI_COD and STAND_BODEGA = :WAREHOUSE
    left join LOTES on LOTES.ARTI_COD = A.ARTI_COD and LOTE_NRO = :BATCH
    where A.ARTI_COD = :ARTICULO
    into DESCORTA, FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM, PESO, ANCHO, ALTO, LARGO,
        STAND, VLOTE, BOX;
    ALTERNATIVAS = coalesce(trunc(QUANTITY / BOX), 0);
    PRINCIPALES = QUANTITY - ALTERNATIVAS * coalesce(BOX, 0);
    suspend;
end^

-- The lines of any document of goods; amounts are divided by RATE. PRNETO is what a unit costs after its discounts. SUBTOTIT holds the
-- taxes that the price does, and the consumption tax where the document's subtotal does.
create or alter procedure PRINTED_LINES(TIPO integer, ID integer, RATE double precision)
returns (ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(18,4), UNIDAD varchar(8),
    FACTOR numeric(18,4), LOTE varchar(15), LISTAPR integer, REFITEM varchar(60), OBSITEM blob sub_type text, BODITEM varchar(2),
    PRUNIT numeric(15,2), DTOITPORC numeric(15,2), DTOITMONTO numeric(15,2), DTOIT1 numeric(15,2), DTOIT2 numeric(15,2),
    DTOIT3 numeric(15,2), PRNETO numeric(15,2), PRNETOSINIVA numeric(15,2), IVAPORC numeric(15,2), IVAITMONTO numeric(15,2),
    CONSUMO numeric(15,2), INALC numeric(15,2), AHORRO numeric(15,2), SUBTOTIT numeric(15,2), TOTAL numeric(15,2), USADO numeric(18,4),
    DEVUELTO numeric(18,4), DESCORTA varchar(30), FAMILIA varchar(2), NOMFAMI varchar(60), GRUPO varchar(3), NOMGRUPO varchar(60),
    SUBGRUPO varchar(3), NOMSUBG varchar(60), MARCA varchar(3), NOMMARCA varchar(30), SUBMARCA varchar(4), NOMSUBM varchar(60),
    PESO numeric(18,4), ANCHO numeric(18,4), ALTO numeric(18,4), LARGO numeric(18,4), ALTERNATIVAS numeric(18,4),
    PRINCIPALES numeric(18,4), STAND varchar(15), VLOTE date)
as
declare INCLUDED char(1);
declare OF_PRICE numeric(15,2);
declare BESIDES numeric(15,2);
begin
    select IVAINC from SALES_DOCUMENTS where TIDO_COD = :TIPO and ID = :ID into INCLUDED;
    for select L.ITEM, L.ARTI_COD, L.CODBAR, L.DES, L.CANT, L.UNIDAD, L.FACTOR, L.LOTE, L.LIPR_COD, L.REFERENCIA, L.OBS, L.BODE_COD,
            L.PRUNIT / :RATE, L.DTOPORC, L.DTOMONTO / :RATE, L.DTO1, L.DTO2, L.DTO3,
            (L.PRUNIT - coalesce(L.DTOMONTO, 0)
                - iif(L.CANT = 0, 0, (coalesce(L.DTOM1, 0) + coalesce(L.DTOM2, 0) + coalesce(L.DTOM3, 0)) / L.CANT)) / :RATE,
            L.IVAPORC, L.IVAMONTO / :RATE, L.CONSUMO / :RATE, L.INALCM / :RATE,
            (L.CANT * L.DTOMONTO + coalesce(L.DTOM1, 0) + coalesce(L.DTOM2, 0) + coalesce(L.DTOM3, 0)) / :RATE,
            (L.TOTAL - iif(:INCLUDED = 'S', 0, coalesce(L.IVAMONTO, 0))
                - iif(:TIPO between 31 and 35, 0, coalesce(L.CONSUMO, 0) + coalesce(L.INALCM, 0))) / :RATE,
            L.TOTAL / :RATE, L.USADO, L.DEVUELTO,
            P.DESCORTA, P.FAMILIA, P.NOMFAMI, P.GRUPO, P.NOMGRUPO, P.SUBGRUPO, P.NOMSUBG, P.MARCA, P.NOMMARCA, P.SUBMARCA, P.NOMSUBM,
            P.PESO, P.ANCHO, P.ALTO, P.LARGO, P.ALTERNATIVAS, P.PRINCIPALES, P.STAND, P.VLOTE
        from PAPER_LINES L
        left join PRINTED_ARTICLE(L.ARTI_COD, L.CANT * L.FACTOR, L.BODE_COD, L.LOTE) P on 1 = 1
        where L.TIDO_COD = :TIPO and L.ID = :ID
        order by L.ITEM
        into ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, FACTOR, LOTE, LISTAPR, REFITEM, OBSITEM, BODITEM,
            PRUNIT, DTOITPORC, DTOITMONTO, DTOIT1, DTOIT2, DTOIT3, PRNETO,
            IVAPORC, IVAITMONTO, CONSUMO, INALC, AHORRO, SUBTOTIT, TOTAL, USADO, DEVUELTO,
            DESCORTA, FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM,
            PESO, ANCHO, ALTO, LARGO, ALTERNATIVAS, PRINCIPALES, STAND, VLOTE
    do begin
        -- an invoice's value holds the consumption taxes only where its price does
        OF_PRICE = CANT * PRUNIT - coalesce(AHORRO, 0);
        BESIDES = coalesce(CONSUMO, 0) + coalesce(INALC, 0);
        if (TIPO in (31, 33) and abs(SUBTOTIT - BESIDES - OF_PRICE) < abs(SUBTOTIT - OF_PRICE)) then SUBTOTIT = SUBTOTIT - BESIDES;
        PRNETOSINIVA = iif(INCLUDED = 'N' or CANT = 0, PRNETO, PRNETO - IVAITMONTO / CANT);
        suspend;
    end
end^

-- What the foot adds or takes is spread over the rates as the lines are, until they make up NET and TAX, and what is relieved by decree
-- 2799 its own sum. Each rate is rounded to UNIT, as the totals are, and the greatest takes the rest. FREE: those of 0 %.
create or alter procedure SALE_RATES(TIPO integer, ID integer, RATE double precision, NET numeric(15,2), TAX numeric(15,2),
                                     RELIEF numeric(15,2), UNIT smallint, DESDE varchar(2) = null, HASTA varchar(2) = null)
returns (TARIFF integer, FREE char(1), BASE numeric(15,2), VAT numeric(15,2), RELIEVED numeric(15,2))
as
declare LINES numeric(15,2);
declare OF_RELIEVED numeric(15,2);
declare SHARE double precision;
begin
    UNIT = minvalue(UNIT, 0);                             -- totals may be rounded to hundreds: their taxes aren't
    select sum(NETO) / :RATE, sum(iif(:RELIEF = 0, 0, RELIEF_OF_LINE(:TIPO, :ID, ITEM)))
    from TAXED_LINES where TIDO_COD = :TIPO and ID = :ID and (:DESDE is null or coalesce(BODE_COD, '') between :DESDE and :HASTA) into LINES, OF_RELIEVED;
    SHARE = iif(LINES = 0, 1, cast(NET as double precision) / LINES);
    for with RATES as (
        select iif(IVAPORC > 0, coalesce(TIVA, OF_RATE, nullif(A.TAIV_COD, 0), 1), coalesce(OF_RATE, TIVA, 0)) TARIFF,
            iif(IVAPORC > 0, 'N', 'S') FREE,
            ROUND_TO(sum(L.IVA) * :SHARE / :RATE, :UNIT) VAT, ROUND_TO(sum(NETO) * :SHARE / :RATE, :UNIT) BASE,
            iif(:RELIEF = 0, 0, ROUND_TO(sum(iif(:RELIEF = 0, 0, RELIEF_OF_LINE(:TIPO, :ID, ITEM))) * cast(:RELIEF as double precision)
                / nullif(:OF_RELIEVED, 0), :UNIT)) RELIEVED
        from TAXED_LINES L
        left join ARTICULO A on A.ARTI_COD = L.ARTI_COD           -- orders don't keep their tariff
        left join (select TAIV_PORC, min(TAIV_COD) OF_RATE from TARIFA_IVA where TAIV_PORC > 0 group by 1)
            on TAIV_PORC = iif(:TIPO in (31, 33) and IVAPORC = 0 and L.IVA <> 0,
                (select W.IVAPORC from VAT_OF_WHOLE W where W.TIDO_COD = :TIPO and W.ID = :ID), IVAPORC)
        where TIDO_COD = :TIPO and ID = :ID and (:DESDE is null or coalesce(BODE_COD, '') between :DESDE and :HASTA)
        group by 1, 2)
    select TARIFF, FREE, BASE + iif(row_number() over (order by abs(BASE) desc) = 1, :NET - sum(BASE) over (), 0),
        VAT + iif(row_number() over (order by abs(VAT) desc) = 1, :TAX - sum(VAT) over (), 0),
        RELIEVED + iif(row_number() over (order by abs(RELIEVED) desc) = 1, :RELIEF - sum(RELIEVED) over (), 0)
    from RATES into TARIFF, FREE, BASE, VAT, RELIEVED
    do suspend;
end^

create or alter procedure PRINTED_RATES(TIPO integer, ID integer, RATE double precision, NET numeric(15,2), TAX numeric(15,2), UNIT smallint,
                                        DESDE varchar(2) = null, HASTA varchar(2) = null)
returns (SUMA1 numeric(15,2), SUMA2 numeric(15,2), SUMA3 numeric(15,2), SUMA4 numeric(15,2), SUMA5 numeric(15,2), SUMAEX numeric(15,2),
    SUMAGR numeric(15,2), IVA1 numeric(15,2), IVA2 numeric(15,2), IVA3 numeric(15,2), IVA4 numeric(15,2), IVA5 numeric(15,2))
as
begin
    select coalesce(sum(iif(FREE = 'N' and TARIFF = 1, BASE, 0)), 0), coalesce(sum(iif(FREE = 'N' and TARIFF = 2, BASE, 0)), 0),
        coalesce(sum(iif(FREE = 'N' and TARIFF = 3, BASE, 0)), 0), coalesce(sum(iif(FREE = 'N' and TARIFF = 4, BASE, 0)), 0),
        coalesce(sum(iif(FREE = 'N' and TARIFF = 5, BASE, 0)), 0),
        coalesce(sum(iif(FREE = 'S', BASE, 0)), 0), coalesce(sum(iif(FREE = 'N', BASE, 0)), 0),
        coalesce(sum(iif(TARIFF = 1, VAT, 0)), 0), coalesce(sum(iif(TARIFF = 2, VAT, 0)), 0), coalesce(sum(iif(TARIFF = 3, VAT, 0)), 0),
        coalesce(sum(iif(TARIFF = 4, VAT, 0)), 0), coalesce(sum(iif(TARIFF = 5, VAT, 0)), 0)
    from SALE_RATES(:TIPO, :ID, :RATE, :NET, :TAX, 0, :UNIT, :DESDE, :HASTA)
    into SUMA1, SUMA2, SUMA3, SUMA4, SUMA5, SUMAEX, SUMAGR, IVA1, IVA2, IVA3, IVA4, IVA5;
    suspend;
end^

-- Several documents that were taken fill their field to its end: what is left of the last number goes.
create or alter function WHOLE_NUMBERS(NUMBERS varchar(30)) returns varchar(60)
as
declare REST smallint;
begin
    REST = position(',', reverse(NUMBERS)) - 1;
    if (REST < 0) then return NUMBERS;
    return replace(left(NUMBERS, char_length(NUMBERS) - REST - 1), ',', ', ') || iif(REST > 0, ' y otros', '');
end^

create or alter procedure CODIGO_ARTICULO_PROVEEDOR(ARTI varchar(15)) returns (CODPROV varchar(30))
as
begin
    select first 1 PVAR_COD from PROVEEDOR_ARTICULO where ARTI_COD = :ARTI order by PVAR_FECHA desc nulls last into CODPROV;
    suspend;
end^

create or alter procedure IMPR_CONTABILIZACION(TIPO integer, ID integer)
returns (CUENTA varchar(20), NIT varchar(20), PROY varchar(4), CENTRO varchar(4), SUBC varchar(4), CONCEPTO varchar(60), REF varchar(10),
    BASE numeric(18,2), PORC numeric(18,2), DEBITO numeric(18,2), CREDITO numeric(18,2), NOMCUENTA varchar(60), NOMTERC varchar(60))
as
begin
    for select D.CUEN_COD, D.TERC_NIT, PROY_COD, CENT_COD, SUBC_COD, CODE_CONCEPTO, CODE_REFER, CODE_BASE, CODE_PORC, CODE_DEBITO,
            CODE_CREDITO, CUEN_NOM, TERC_NOM
        from COMPROBANTE_ENCABEZADO E
        join COMPROBANTE_DETALLE D on D.ENCO_CONSEC = E.ENCO_CONSEC
        left join CUENTAS C on C.CUEN_COD = D.CUEN_COD
        left join TERCEROS T on T.TERC_NIT = D.TERC_NIT
        where ENCO_TIPOREF = :TIPO and ENCO_IDREF = :ID
        order by CODE_ITEM
        into CUENTA, NIT, PROY, CENTRO, SUBC, CONCEPTO, REF, BASE, PORC, DEBITO, CREDITO, NOMCUENTA, NOMTERC
    do suspend;
end^

-- ---- accounting vouchers, in either book. One without lines has a row with its head. FTO is S where its type has a layout of its own.

execute block as
declare BODY varchar(4000) = 'create or alter procedure IMPR_COMPROBANTE<book>(ID integer)
    returns (TIPO varchar(3), PREF varchar(4), NUMERO varchar(8), FECHA varchar(8), CONCEPTO varchar(60), REFER varchar(8), NOMTIPO varchar(60),
        ITEM integer, CUENTA varchar(20), NOMCUENTA varchar(60), NIT varchar(20), NOMTERCERO varchar(60), PROYECTO varchar(4),
        CENTRO varchar(4), NOMPROY varchar(60), NOMCENT varchar(60), ITCONCEPTO varchar(60), ITREFER varchar(8), ARTICULO varchar(15),
        NOMARTIC varchar(60), DEBITO numeric(15,2), CREDITO numeric(15,2), BASE numeric(15,2), PORC numeric(15,4), NUMDOC varchar(10),
        NUMAPLICA varchar(10), VENCE varchar(8), TIPODOC varchar(8), TIPODOCAP varchar(8), NITENC varchar(20), NOMENC varchar(60),
        MONTO numeric(15,2), FTO char(1), SUBCENTRO varchar(4), NOMSUBCENT varchar(60))
    as
    begin
        for select E.TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA, ENCO_CONCEPTO, ENCO_REFER,
                left(TICO_NOM || replace(''<book>'', ''_'', '' ''), 60), CODE_ITEM, D.CUEN_COD, CUEN_NOM,
                D.TERC_NIT, TERC_NOM, D.PROY_COD, D.CENT_COD, PROY_NOM, CENT_NOM, CODE_CONCEPTO, CODE_REFER, D.ARTI_COD,
                coalesce(ARTI_DES, ACFJ_DESC), CODE_DEBITO, CODE_CREDITO, CODE_BASE, CODE_PORC, CNDE_DOCNUMERO, CNDE_DOCAPLICA, DOCO_VENCE,
                CODE_TIPONUE, CODE_TIPOAPL, E.TERC_NIT, ENCO_NOMTERC, ENCO_MONTO,
                iif(exists(select * from FORMATOS where TIDO_COD = 1 and PREF_PRE = E.TICO_COD), ''S'', ''N''), D.SUBC_COD, SUBC_NOM
            from COMPROBANTE_ENCABEZADO E left join TIPO_COMPROBANTE T on T.TICO_COD = E.TICO_COD
            left join COMPROBANTE_DETALLE<book> D on D.ENCO_CONSEC = E.ENCO_CONSEC
            left join CUENTAS<book> C on C.CUEN_COD = D.CUEN_COD
            left join TERCEROS N on N.TERC_NIT = D.TERC_NIT
            left join PROYECTOS P on P.PROY_COD = D.PROY_COD
            left join CENTROS Z on Z.PROY_COD = D.PROY_COD and Z.CENT_COD = D.CENT_COD
            left join SUBCENTROS S on S.PROY_COD = D.PROY_COD and S.CENT_COD = D.CENT_COD and S.SUBC_COD = D.SUBC_COD
            left join ARTICULO A on A.ARTI_COD = D.ARTI_COD and CUEN_TIPO = ''I''
            left join ACTIVOS_FIJOS F on ACFJ_COD = D.ARTI_COD and CUEN_TIPO = ''A''
            where E.ENCO_CONSEC = :ID order by CODE_ITEM
            into TIPO, PREF, NUMERO, FECHA, CONCEPTO, REFER, NOMTIPO, ITEM, CUENTA, NOMCUENTA, NIT, NOMTERCERO, PROYECTO, CENTRO, NOMPROY,
                NOMCENT, ITCONCEPTO, ITREFER, ARTICULO, NOMARTIC, DEBITO, CREDITO, BASE, PORC, NUMDOC, NUMAPLICA, VENCE, TIPODOC,
                TIPODOCAP, NITENC, NOMENC, MONTO, FTO, SUBCENTRO, NOMSUBCENT
        do suspend;
    end';
begin
    execute statement replace(BODY, '<book>', '');
    execute statement replace(BODY, '<book>', '_NIIF');
end^

-- ---- the sales invoice

-- EXTRANJERA = 'S' gives the amounts in the currency of the invoice.
create or alter procedure IMPR_FACTURA(ID integer, EXTRANJERA char(1))
returns (
    PREF varchar(4), NUMERO varchar(8), AUTORIZACION varchar(30), FECHA date, VENCE date, DIASVENCE integer, HORA time, CONTCRED char(7),
    COTIZACION varchar(60), PEDIDO varchar(60), REMISION varchar(60), COMANDA integer, REFERENCIA varchar(60), NEGOCIO varchar(8),
    OBS blob sub_type text, MONEDA varchar(60), TRM numeric(18,4),
    NIT varchar(20), DV varchar(2), NOMTERCERO varchar(60), NOMCLIENTE varchar(60), SUCUR varchar(10), CODIGOCL varchar(20),
    DIRECCION varchar(60), CIUDAD varchar(40), TELEFONO varchar(40), BARRIO varchar(60), CONTACTO varchar(60), FAX varchar(25),
    CEL varchar(25), DIRECENT varchar(60), BARRIOENT varchar(60), ZONACOD varchar(3), ZONANOM varchar(60), SZONACOD varchar(3),
    SZONANOM varchar(60), PACIENTE varchar(20), NOMPACIENTE varchar(60),
    VENDEDOR integer, NOMVENDEDOR varchar(60), COMIPORC numeric(15,2), COMIMONTO numeric(15,2), PUNTOVTA integer, NOMPUNTOVTA varchar(60),
    CODBODEGA varchar(2), NOMBODEGA varchar(60), CODPROY varchar(4), NOMPROY varchar(60), CODCENTRO varchar(4), NOMCENTRO varchar(60),
    CODSUBC varchar(4), NOMSUBC varchar(60), DESPACHO varchar(255), TRANSPORTADOR varchar(60), VEHICULO varchar(10),
    TIPOENTREGA varchar(60), TERMINOSPAGO varchar(60), ENTREGA date, FECINI date, FECFIN date, HUESPEDES varchar(20),
    SUBTOTAL numeric(15,2), DTOPORC numeric(15,2), DTOMONTO numeric(15,2), ADICIONAL numeric(15,2), IVAMONTO numeric(15,2),
    EXTRA numeric(15,2), DEC2799 numeric(15,2), TOTALFAC numeric(15,2), RTEFTEPORC numeric(15,2), RTEFTEMONTO numeric(15,2),
    RTEIVAPORC numeric(15,2), RTEIVAMONTO numeric(15,2), RTEICAPORC numeric(15,2), RTEICAMONTO numeric(15,2), RTECREE numeric(15,2),
    RTECREEM numeric(15,2), TOTALPAGAR numeric(15,2), ANTICIPO numeric(15,2), TOTALNETO numeric(15,2),
    DTOFPORC numeric(15,2), DTOFMONTO numeric(15,2), FECHADTO date, DTOIT1M numeric(15,2), DTOIT2M numeric(15,2), DTOIT3M numeric(15,2),
    INGTERCEROS numeric(15,2), INGPROPIOS numeric(15,2), TOTCONSUMO numeric(15,2), TOTINALC numeric(15,2), BASEINALC numeric(15,2),
    TOTBASE numeric(15,2), TOTCAJAS numeric(15,2), PESOTOT numeric(15,2), TOTAHORRO numeric(15,2), IVADEC1818 numeric(18,4),
    SUMA1 numeric(15,2), SUMA2 numeric(15,2), SUMA3 numeric(15,2), SUMA4 numeric(15,2), SUMA5 numeric(15,2), SUMAEX numeric(15,2),
    SUMAGR numeric(15,2), IVA1 numeric(15,2), IVA2 numeric(15,2), IVA3 numeric(15,2), IVA4 numeric(15,2), IVA5 numeric(15,2),
    RECIBIDO numeric(15,2), CAMBIO numeric(15,2), ABONOS numeric(15,2), SALDOF numeric(15,2),
    FORMAPAGO1 varchar(60), FORMAPAGO2 varchar(60), FORMAPAGO3 varchar(60), FORMAPAGO4 varchar(60), FORMAPAGO5 varchar(60),
    FORMAPAGO6 varchar(60), MONTOPAGO1 numeric(15,2), MONTOPAGO2 numeric(15,2), MONTOPAGO3 numeric(15,2), MONTOPAGO4 numeric(15,2),
    MONTOPAGO5 numeric(15,2), MONTOPAGO6 numeric(15,2), PUNTOS integer, PUNTOSACUM integer, PUNTOSVENC integer,
    ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), DESCORTA varchar(30), CANT numeric(18,4),
    UNIDAD varchar(8), FACTOR numeric(18,4), CAJAS numeric(18,4), ALTERNATIVAS numeric(18,4), PRINCIPALES numeric(18,4),
    LOTE varchar(15), VLOTE date, LISTAPR integer, REFITEM varchar(60), OBSITEM blob sub_type text, BODITEM varchar(2), STAND varchar(15),
    PRUNIT numeric(15,2), DTOITPORC numeric(15,2), DTOITMONTO numeric(15,2), DTOIT1 numeric(15,2), DTOIT2 numeric(15,2),
    DTOIT3 numeric(15,2), PRNETO numeric(15,2), PRNETOSINIVA numeric(15,2), IVAPORC numeric(15,2), IVAITMONTO numeric(15,2),
    CONSUMO numeric(15,2), INALC numeric(15,2), BASE numeric(15,2), PORCBASE numeric(15,2), AHORRO numeric(15,2), SUBTOTIT numeric(15,2),
    TOTAL numeric(15,2), FAMILIA varchar(2), NOMFAMI varchar(60), GRUPO varchar(3), NOMGRUPO varchar(60), SUBGRUPO varchar(3),
    NOMSUBG varchar(60), MARCA varchar(3), NOMMARCA varchar(30), SUBMARCA varchar(4), NOMSUBM varchar(60), PESO numeric(18,4),
    ANCHO numeric(18,4), ALTO numeric(18,4), LARGO numeric(18,4))
as
declare RATE numeric(15,2);
declare UNIT smallint;
declare NET numeric(15,2);
declare SHOWN boolean;
declare FURTHER numeric(15,2);
begin
    select F.PREF_PRE, FACT_NUMERO, FACT_FECHA, FACT_VENCE, FACT_VENCE - FACT_FECHA, iif(FACT_VENCE > FACT_FECHA, 'CREDITO', 'CONTADO'),
        WHOLE_NUMBERS(FACT_COTIZACI), WHOLE_NUMBERS(FACT_PEDIDO), WHOLE_NUMBERS(FACT_REMISION), FACT_COMANDA, FACT_REFERENCIA, FACT_NEGOCIO, FACT_OBS,
        TIMO_NOMBRE, FACT_TRM, iif(:EXTRANJERA = 'S' and FACT_TRM > 0, FACT_TRM, 1),
        F.TERC_NIT, FACT_NOMTERC, FACT_NOMCLIENTE, FACT_SUCURSAL, FACT_DETCLI, FACT_DETCLINOM,
        F.VEND_COD, VEND_NOMBRE, FACT_COMIPORC, F.PTVT_ID, PTVT_NOM, F.BODE_COD, BODE_NOM,
        FACT_PROY, PROY_NOM, FACT_CENTRO, CENT_NOM, FACT_SUBC, SUBC_NOM,
        FACT_DESPACHO, FACT_TRANSP, VEHI_COD, TEEN_NOM, TEPA_NOM, FACT_ENTREGA, FACT_FECINI, FACT_FECFIN, FACT_CANT,
        FACT_DTOPOR, FACT_RTFTEPOR, FACT_RTIVAPOR, FACT_RTICAPOR, FACT_RTCREE, FACT_DTOFPOR, FACT_DTOFFECHA,
        coalesce(F.AUTO_NUMERO, (select first 1 AUTO_NUMERO from AUTORIZACIONES A where A.TIDO_COD = 31 and A.PREF_PRE = F.PREF_PRE
            and FACT_NUMERO between AUTO_INICIAL and AUTO_FINAL and AUTO_FECHA <= FACT_FECHA order by AUTO_FECHA desc)),
        (select first 1 AUDI_HORA from AUDITORIA where TIDO_COD = 31 and AUDI_IDDOC = :ID and AUDI_OPER = 'I' order by AUDI_ID desc)
    from FACTURAS F
    left join TIPOS_MONEDA on TIMO_COD = FACT_MONEDA
    left join VENDEDORES V on V.VEND_COD = F.VEND_COD
    left join PUNTO_VENTA P on P.PTVT_ID = F.PTVT_ID
    left join BODEGA B on B.BODE_COD = F.BODE_COD
    left join PROYECTOS R on R.PROY_COD = FACT_PROY
    left join CENTROS C on C.PROY_COD = FACT_PROY and C.CENT_COD = FACT_CENTRO
    left join SUBCENTROS S on S.PROY_COD = FACT_PROY and S.CENT_COD = FACT_CENTRO and S.SUBC_COD = FACT_SUBC
    left join TERMINOS_ENTREGA on TEEN_ID = TEEN_COD
    left join TERMINOS_PAGO on TEPA_ID = TEPA_COD
    where FACT_ID = :ID
    into PREF, NUMERO, FECHA, VENCE, DIASVENCE, CONTCRED, COTIZACION, PEDIDO, REMISION, COMANDA, REFERENCIA, NEGOCIO, OBS,
        MONEDA, TRM, RATE, NIT, NOMTERCERO, NOMCLIENTE, SUCUR, PACIENTE, NOMPACIENTE,
        VENDEDOR, NOMVENDEDOR, COMIPORC, PUNTOVTA, NOMPUNTOVTA, CODBODEGA, NOMBODEGA,
        CODPROY, NOMPROY, CODCENTRO, NOMCENTRO, CODSUBC, NOMSUBC,
        DESPACHO, TRANSPORTADOR, VEHICULO, TIPOENTREGA, TERMINOSPAGO, ENTREGA, FECINI, FECFIN, HUESPEDES,
        DTOPORC, RTEFTEPORC, RTEIVAPORC, RTEICAPORC, RTECREE, DTOFPORC, FECHADTO, AUTORIZACION, HORA;
    if (PREF is null) then exit;

    select DV, CONTACTO, FAX, CEL, CODIGOCL, DIRECENT, BARRIOENT, DIRECCION, CIUDAD, TELEFONO, BARRIO, ZONACOD, ZONANOM, SZONACOD, SZONANOM
    from PRINTED_CUSTOMER(:NIT, :SUCUR)
    into DV, CONTACTO, FAX, CEL, CODIGOCL, DIRECENT, BARRIOENT, DIRECCION, CIUDAD, TELEFONO, BARRIO, ZONACOD, ZONANOM, SZONACOD, SZONANOM;

    select FACT_DTOMONTO / :RATE, FACT_ADICIONAL / :RATE, FACT_IVAMONTO / :RATE, FACT_EXTRA / :RATE, FACT_DEC2799 / :RATE,
        FACT_TOTAL / :RATE, FACT_RTFTEMONTO / :RATE, FACT_RTIVAMONTO / :RATE, FACT_RTICAMONTO / :RATE, FACT_RTCREEM / :RATE,
        FACT_ANTICIPO / :RATE, FACT_DTOFMONTO / :RATE, FACT_DTOIT1 / :RATE, FACT_DTOIT2 / :RATE, FACT_DTOIT3 / :RATE,
        FACT_COMIMONTO / :RATE, FACT_RECIBIDO / :RATE
    from FACTURAS where FACT_ID = :ID
    into DTOMONTO, ADICIONAL, IVAMONTO, EXTRA, DEC2799, TOTALFAC, RTEFTEMONTO, RTEIVAMONTO, RTEICAMONTO, RTECREEM,
        ANTICIPO, DTOFMONTO, DTOIT1M, DTOIT2M, DTOIT3M, COMIMONTO, RECIBIDO;

    select coalesce(sum(FADE_CONSUMO), 0) / :RATE, coalesce(sum(FADE_INALCM), 0) / :RATE,
        sum(iif(FADE_INALCM <> 0, FADE_TOTAL - coalesce(FADE_IVAMONTO, 0) - FADE_INALCM, 0)) / :RATE,
        sum(FADE_BASE) / :RATE, sum(FADE_CAJAS), sum(cast(FADE_CANT as double precision) * FADE_FACTOR * ARTI_PESO / 1000),
        sum(FADE_CANT * FADE_DTOMONTO + coalesce(FADE_DTOM1, 0) + coalesce(FADE_DTOM2, 0) + coalesce(FADE_DTOM3, 0)) / :RATE,
        sum(iif(FAIN_COD = CONF_VALOR, FADE_TOTAL, 0)) / :RATE
    from FACTURAS_DETALLE D
    left join ARTICULO A on A.ARTI_COD = D.ARTI_COD
    left join CONFIGURACION on CONF_MODULO = 'FACTURACION' and CONF_CATEGORIA = 'FACTURAS'
        and CONF_PROPIEDAD = 'GRUPO DE MERCANCIA PARA INGRESOS DE TERCEROS'
    where FACT_ID = :ID
    into TOTCONSUMO, TOTINALC, BASEINALC, TOTBASE, TOTCAJAS, PESOTOT, TOTAHORRO, INGTERCEROS;

    NET = TOTALFAC - EXTRA - IVAMONTO + coalesce(DEC2799, 0) - TOTINALC - TOTCONSUMO;
    SUBTOTAL = NET + TOTCONSUMO - ADICIONAL + DTOMONTO;
    INGPROPIOS = SUBTOTAL - coalesce(INGTERCEROS, 0);
    -- Where lines have further discounts, the paper shows all of them below the subtotal. The foot's discount may be that of the lines.
    SHOWN = SHOWS_LINE_DISCOUNTS(ID);
    FURTHER = coalesce(DTOIT1M, 0) + coalesce(DTOIT2M, 0) + coalesce(DTOIT3M, 0);
    if (FURTHER <> 0) then
        SUBTOTAL = SUBTOTAL + FURTHER + iif(SHOWN, 0,
            coalesce((select sum(FADE_CANT * cast(FADE_DTOMONTO / :RATE as numeric(15,2))) from FACTURAS_DETALLE where FACT_ID = :ID), 0));
    if (not SHOWN) then TOTAHORRO = TOTAHORRO + DTOMONTO;
    TOTALPAGAR = NET_TO_PAY(TOTALFAC, RTEFTEMONTO, RTEIVAMONTO, RTEICAMONTO, RTECREEM, WITHHOLDS_OWN_CREE(FECHA));
    TOTALNETO = TOTALPAGAR - coalesce(ANTICIPO, 0);

    UNIT = iif(coalesce(TRM, 1) = 1, TOTALS_UNIT(), -2);
    select SUMA1, SUMA2, SUMA3, SUMA4, SUMA5, SUMAEX, SUMAGR, IVA1, IVA2, IVA3, IVA4, IVA5
    from PRINTED_RATES(31, :ID, :RATE, :NET, :IVAMONTO, :UNIT)
    into SUMA1, SUMA2, SUMA3, SUMA4, SUMA5, SUMAEX, SUMAGR, IVA1, IVA2, IVA3, IVA4, IVA5;

    select sum(FADE_TOTAL * TAIV_PORC / 100) / :RATE
    from FACTURAS_DETALLE D
    join ARTICULO A on A.ARTI_COD = D.ARTI_COD
    join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD
    where FACT_ID = :ID and WAS_FREE(FACT_ID, FADE_ITEM)
    into IVADEC1818;

    -- Whatever pays it first brings what the customer withholds.
    select coalesce(-sum(MVCL_VALOR), 0) / :RATE + iif(count(*) > 0, :TOTALFAC - :TOTALPAGAR, 0)
        from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 31 and MVCL_IDDOC = :ID and MVCL_TIPOREF <> 31 and MVCL_ANULADO = 'N' into ABONOS;
    SALDOF = TOTALFAC - ABONOS;

    -- A receipt may pay several invoices: the share of this one.
    with PAID as (
        select FOPA_NOM FORM, sum(PROPORTION(RCPA_MONTO, MINE, WHOLE, -2)) / :RATE AMOUNT, row_number() over (order by min(RCPA_ITEM)) PLACE
        from (select RECA_ID, sum(RCDE_ABONO) MINE, (select sum(RCPA_MONTO) from RECIBOS_CAJA_PAGO P where P.RECA_ID = D.RECA_ID) WHOLE
            from RECIBOS_CAJA_DETALLE D where RCDE_TIPODOC = 31 and RCDE_IDDOC = :ID group by RECA_ID) S
        join RECIBOS_CAJA R on R.RECA_ID = S.RECA_ID
        join RECIBOS_CAJA_PAGO P on P.RECA_ID = S.RECA_ID
        join FORMAS_PAGO F on F.FOPA_ID = P.FOPA_ID
        where RECA_ANULADO = 'N' and WHOLE <> 0
        group by FOPA_NOM)
    select max(iif(PLACE = 1, FORM, null)), max(iif(PLACE = 2, FORM, null)), max(iif(PLACE = 3, FORM, null)),
        max(iif(PLACE = 4, FORM, null)), max(iif(PLACE = 5, FORM, null)), max(iif(PLACE = 6, FORM, null)),
        max(iif(PLACE = 1, AMOUNT, null)), max(iif(PLACE = 2, AMOUNT, null)), max(iif(PLACE = 3, AMOUNT, null)),
        max(iif(PLACE = 4, AMOUNT, null)), max(iif(PLACE = 5, AMOUNT, null)), max(iif(PLACE = 6, AMOUNT, null)),
        coalesce(nullif(:RECIBIDO, 0), sum(AMOUNT), 0)
    from PAID
    into FORMAPAGO1, FORMAPAGO2, FORMAPAGO3, FORMAPAGO4, FORMAPAGO5, FORMAPAGO6,
        MONTOPAGO1, MONTOPAGO2, MONTOPAGO3, MONTOPAGO4, MONTOPAGO5, MONTOPAGO6, RECIBIDO;
    CAMBIO = maxvalue(RECIBIDO - TOTALNETO, 0);

    PUNTOS = (select sum(PTCL_DB) from PUNTOS_CLIENTE where PTCL_TIPODOC = 31 and PTCL_IDDOC = :ID);
    select PTACUM, PTVENCER from CONSULTA_PUNTOS_CLIENTE(0, :NIT, current_date) into PUNTOSACUM, PUNTOSVENC;

    for select L.ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, FACTOR, FADE_CAJAS, LOTE, LISTAPR,
            REFITEM, OBSITEM, BODITEM, PRUNIT, DTOITPORC, DTOITMONTO, DTOIT1, DTOIT2, DTOIT3, PRNETO, PRNETOSINIVA,
            IVAPORC, IVAITMONTO, CONSUMO, INALC, FADE_BASE / :RATE, FADE_PORCBASE, AHORRO, SUBTOTIT, TOTAL,
            DESCORTA, FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM,
            PESO, ANCHO, ALTO, LARGO, ALTERNATIVAS, PRINCIPALES, STAND, VLOTE
        from PRINTED_LINES(31, :ID, :RATE) L
        join FACTURAS_DETALLE on FACT_ID = :ID and FADE_ITEM = L.ITEM
        order by L.ITEM
        into ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, FACTOR, CAJAS, LOTE, LISTAPR,
            REFITEM, OBSITEM, BODITEM, PRUNIT, DTOITPORC, DTOITMONTO, DTOIT1, DTOIT2, DTOIT3, PRNETO, PRNETOSINIVA,
            IVAPORC, IVAITMONTO, CONSUMO, INALC, BASE, PORCBASE, AHORRO, SUBTOTIT, TOTAL,
            DESCORTA, FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM,
            PESO, ANCHO, ALTO, LARGO, ALTERNATIVAS, PRINCIPALES, STAND, VLOTE
    do suspend;
end^

-- Where articles say what is withheld, it is of these.
create or alter procedure IMPR_CERTRETE(ID integer)
returns (PREF varchar(4), NUMERO varchar(8), FECHA date, NIT varchar(20), NOMTERCERO varchar(60), SUCURSAL varchar(10),
    SUBTOTAL numeric(15,2), RTEFTEPORC numeric(15,2), RTEFTEMONTO numeric(15,2), DV varchar(2), DIRECCION varchar(60), CIUDAD varchar(40),
    TELEFONO varchar(40), CONTACTO varchar(60), FAX varchar(25), CEL varchar(25))
as
begin
    for select PREF_PRE, FACT_NUMERO, FACT_FECHA, TERC_NIT, FACT_NOMTERC, FACT_SUCURSAL,
            coalesce(OF_ARTICLES, FACT_TOTAL - FACT_EXTRA - FACT_IVAMONTO + coalesce(FACT_DEC2799, 0)
                - (select coalesce(sum(coalesce(FADE_CONSUMO, 0) + coalesce(FADE_INALCM, 0)), 0) from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID)),
            coalesce(PROPORTION(FACT_RTFTEMONTO, 100, OF_ARTICLES, -2), FACT_RTFTEPOR), FACT_RTFTEMONTO,
            C.DV, C.DIRECCION, C.CIUDAD, C.TELEFONO, C.CONTACTO, C.FAX, C.CEL
        from FACTURAS F left join PRINTED_CUSTOMER(F.TERC_NIT, F.FACT_SUCURSAL) C on 1 = 1
        left join (select FACT_ID ID, nullif(sum(AMOUNT), 0) OF_ARTICLES from FACTURAS I left join WITHHELD_BY_ARTICLE(I.FACT_ID) on true
            where FACT_ID = :ID and FACT_RTFTEPOR = 0 and RTFTE > 0 group by 1) on ID = F.FACT_ID
        where FACT_ID = :ID and FACT_RTFTEMONTO <> 0
        into PREF, NUMERO, FECHA, NIT, NOMTERCERO, SUCURSAL, SUBTOTAL, RTEFTEPORC, RTEFTEMONTO, DV, DIRECCION, CIUDAD, TELEFONO, CONTACTO, FAX, CEL
    do suspend;
end^

create or alter procedure IMPR_SORTEO(ID integer)
returns (PREF varchar(4), NUMERO varchar(6), FECHA date, NIT varchar(20), NOMTERCERO varchar(60), DIRECCION varchar(60), CIUDAD varchar(40),
    TELEFONO varchar(40), PREMIO varchar(60), TEXTO varchar(4000), MONTO numeric(15,2), FECFAC date, HORAFAC time, NUMFAC varchar(12))
as
begin
    for select SORT_PREF, SORT_NUMERO, SORC_FECHA, coalesce(SORT_CC, TERC_NIT), coalesce(SORT_NOMBRE, FACT_NOMTERC),
            coalesce(SORT_DIR, C.DIRECCION), C.CIUDAD, coalesce(SORT_TEL, C.TELEFONO), SORC_PREMIO, cast(SORC_TEXTO as varchar(4000)),
            FACT_TOTAL, FACT_FECHA, PREF_PRE || FACT_NUMERO,
            (select first 1 AUDI_HORA from AUDITORIA where TIDO_COD = 31 and AUDI_IDDOC = :ID and AUDI_OPER = 'I' order by AUDI_ID desc)
        from SORTEO_FACTURA S
        join FACTURAS F on F.FACT_ID = S.FACT_ID
        left join SORTEOS_CONFIGURACION G on G.SORC_ID = (select max(SORC_ID) from SORTEOS_CONFIGURACION
            where coalesce(SORC_PREF, '') = S.SORT_PREF and FACT_FECHA between SORC_FECINI and SORC_FECFIN)
        left join PRINTED_CUSTOMER(F.TERC_NIT, F.FACT_SUCURSAL) C on 1 = 1
        where S.FACT_ID = :ID
        order by SORT_PREF, SORT_NUMERO
        into PREF, NUMERO, FECHA, NIT, NOMTERCERO, DIRECCION, CIUDAD, TELEFONO, PREMIO, TEXTO, MONTO, FECFAC, NUMFAC, HORAFAC
    do suspend;
end^

-- ---- price revisions

create or alter procedure IMPR_REVPRECIOS(ID integer)
returns (FECHA date, PREF varchar(4), NUMERO varchar(6), LISTA integer, NOMLISTA varchar(30), FECINI date, FECFIN date, CONFIRMA char(1),
    ITEM integer, ARTIC varchar(15), DESCRIPCION varchar(60), PRVIEJO numeric(18,4), PRNUEVO numeric(18,4), CODBAR varchar(15),
    FAMILIA varchar(2), NOMFAMI varchar(60), GRUPO varchar(3), NOMGRUPO varchar(60), SUBGRUPO varchar(3), NOMSUBG varchar(60),
    MARCA varchar(3), NOMMARCA varchar(30), SUBMARCA varchar(4), NOMSUBM varchar(60))
as
begin
    for select RVPR_FECHA, RVPR_PREF, RVPR_NUMERO, RVPR_LISTA, LIPR_NOM, RVPR_FECINI, RVPR_FECFIN, RVPR_CONFIRMA,
            RVPD_ITEM, D.ARTI_COD, coalesce(RVPD_DESC, ARTI_DES), RVPD_PRVIEJO, RVPR_PRNUEVO,
            (select first 1 left(COBA_COD, 15) from BARRAS_ARTICULO B where B.ARTI_COD = D.ARTI_COD),
            P.FAMILIA, P.NOMFAMI, P.GRUPO, P.NOMGRUPO, P.SUBGRUPO, P.NOMSUBG, P.MARCA, P.NOMMARCA, P.SUBMARCA, P.NOMSUBM
        from REVISION_PRECIOS R
        join REVPRECIOS_DETALLE D on D.RVPR_ID = R.RVPR_ID
        left join LISTA_PRECIOS on LIPR_COD = RVPR_LISTA
        left join ARTICULO A on A.ARTI_COD = D.ARTI_COD
        left join PRINTED_ARTICLE(D.ARTI_COD, 1, null, null) P on 1 = 1
        where R.RVPR_ID = :ID
        order by RVPD_ITEM
        into FECHA, PREF, NUMERO, LISTA, NOMLISTA, FECINI, FECFIN, CONFIRMA, ITEM, ARTIC, DESCRIPCION, PRVIEJO, PRNUEVO, CODBAR,
            FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM
    do suspend;
end^

-- ---- labels

-- CANTIDAD of each article in ARTICULOS_REPORTE. SINEXIST 'N' leaves out what has run out, unless a document (IDORIGEN) chose the articles.
-- Prices are those that a sale begins with; 1 to 4 are the first four lists.
create or alter procedure IMPR_ARTICULO(PREFIJO varchar(6), CANTIDAD integer, SINEXIST char(1), IDORIGEN integer)
returns (ARTICULO varchar(15), DESCRIPCION varchar(60), PRECIO numeric(15,2), PESO numeric(18,4), LISTA integer, NOMLISTA varchar(30),
    FECHA date, PUM numeric(15,2), DESCCORTA varchar(30), CODFAMI varchar(2), NOMFAMI varchar(60), CODGRUPO varchar(3), NOMGRUPO varchar(60),
    CODSUBG varchar(3), NOMSUBG varchar(60), CODMARC varchar(3), NOMMARC varchar(60), CODSUBM varchar(4), NOMSUBM varchar(60),
    PRECIO1 numeric(15,2), PRECIO2 numeric(15,2), PRECIO3 numeric(15,2), PRECIO4 numeric(15,2),
    CANTMIN1 numeric(18,4), CANTMIN2 numeric(18,4), CANTMIN3 numeric(18,4), CANTMIN4 numeric(18,4),
    NOMBRE1 varchar(60), NOMBRE2 varchar(60), NOMBRE3 varchar(60), NOMBRE4 varchar(60))
as
declare DONE integer;
begin
    FECHA = current_date;
    select first 1 LIPR_COD, LIPR_NOM from LISTA_PRECIOS where LIPR_PREDET = 'S' order by LIPR_COD into LISTA, NOMLISTA;
    for select A.ARTI_COD, ARTI_DES, ARTI_PESO, P.DESCORTA, P.FAMILIA, P.NOMFAMI, P.GRUPO, P.NOMGRUPO, P.SUBGRUPO, P.NOMSUBG, P.MARCA, P.NOMMARCA,
            P.SUBMARCA, P.NOMSUBM
        from (select distinct ARTI_COD CODE from ARTICULOS_REPORTE) join ARTICULO A on ARTI_COD = CODE
            left join PRINTED_ARTICLE(A.ARTI_COD, 1, null, null) P on true
        where :SINEXIST = 'S' or :IDORIGEN <> 0 or ARTI_EXIST = 'N' or ARTI_ENSAMBLE = 'S' or STOCK_AT(A.ARTI_COD, null, current_date) > 0
        order by 1
        into ARTICULO, DESCRIPCION, PESO, DESCCORTA, CODFAMI, NOMFAMI, CODGRUPO, NOMGRUPO, CODSUBG, NOMSUBG, CODMARC, NOMMARC, CODSUBM, NOMSUBM
    do begin
        PRECIO = (select nullif(PRECIO, 0) from PRECIO_LINEA(:ARTICULO, null, :LISTA, 1));
        select max(iif(N = 1, PRICE, null)), max(iif(N = 2, PRICE, null)), max(iif(N = 3, PRICE, null)), max(iif(N = 4, PRICE, null)),
            max(iif(N = 1, PRAR_CANTMIN, null)), max(iif(N = 2, PRAR_CANTMIN, null)), max(iif(N = 3, PRAR_CANTMIN, null)),
            max(iif(N = 4, PRAR_CANTMIN, null)),
            max(iif(N = 1, LIPR_NOM, null)), max(iif(N = 2, LIPR_NOM, null)), max(iif(N = 3, LIPR_NOM, null)), max(iif(N = 4, LIPR_NOM, null))
            from (select L.LIPR_COD, LIPR_NOM, PRAR_CANTMIN, nullif(PRECIO, 0) PRICE,
                    row_number() over (order by L.LIPR_COD) N
                from LISTA_PRECIOS L left join PRECIOS_ARTICULO P on P.LIPR_COD = L.LIPR_COD and ARTI_COD = :ARTICULO
                    left join PRECIO_LINEA(:ARTICULO, null, L.LIPR_COD) on true)
            into PRECIO1, PRECIO2, PRECIO3, PRECIO4, CANTMIN1, CANTMIN2, CANTMIN3, CANTMIN4, NOMBRE1, NOMBRE2, NOMBRE3, NOMBRE4;
        PUM = PRECIO / nullif(PESO, 0);
        DONE = 0;
        while (DONE < CANTIDAD) do
        begin
            DONE = DONE + 1;
            suspend;
        end
    end
end^

-- ---- the customer's order

-- EXTRANJERA = 'S' gives the amounts in the currency of the order.
create or alter procedure IMPR_PEDIDO(ID integer, EXTRANJERA char(1))
returns (
    PREF varchar(4), NUMERO varchar(6), FECHA date, VALIDEZ integer, ENTREGA date, COTIZACION varchar(60), REFERENCIA varchar(60),
    NEGOCIO varchar(8), NUMNEG varchar(8), ORDENCLI varchar(20), OBS blob sub_type text, MONEDA varchar(60), TRM numeric(18,4),
    NIT varchar(20), DV varchar(2), NOMTERCERO varchar(60), SUCUR varchar(10), CODIGOCL varchar(20), DIRECCION varchar(60),
    CIUDAD varchar(40), TELEFONO varchar(40), CONTACTO varchar(60), FAX varchar(25), CEL varchar(25), ZONACOD varchar(3),
    ZONANOM varchar(60), INSTRUCCIONES varchar(255), VENDEDOR integer, NOMVENDEDOR varchar(60), PUNTOVTA integer, NOMPUNTOVTA varchar(60),
    CODPROY varchar(4), NOMPROY varchar(60), CODCENTRO varchar(4), NOMCENTRO varchar(60), CODSUBC varchar(4), NOMSUBC varchar(60),
    DESPACHO varchar(255), TIPOENTREGA varchar(60), ENTR varchar(1024), TENTREGA varchar(1024), TERMINOSPAGO varchar(60),
    SUBTOTAL numeric(15,2), DTOPORC numeric(15,2), DTOMONTO numeric(15,2), ADICIONAL numeric(15,2), IVAMONTO numeric(15,2),
    EXTRA numeric(15,2), TOTALFAC numeric(15,2), RTEFTEPORC numeric(15,2), RTEFTEMONTO numeric(15,2), RTEIVAPORC numeric(15,2),
    RTEIVAMONTO numeric(15,2), RTEICAPORC numeric(15,2), RTEICAMONTO numeric(15,2), RTECREEP numeric(15,2), RTECREEM numeric(15,2),
    TOTALPAGAR numeric(15,2), DTOIT1M numeric(15,2), DTOIT2M numeric(15,2), DTOIT3M numeric(15,2), PESOTOT numeric(15,2),
    SUMA1 numeric(15,2), SUMA2 numeric(15,2), SUMA3 numeric(15,2), SUMAEX numeric(15,2), SUMAGR numeric(15,2),
    IVA1 numeric(15,2), IVA2 numeric(15,2), IVA3 numeric(15,2),
    ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(18,4), UNIDAD varchar(8),
    FACTOR numeric(18,4), ALTERNATIVAS numeric(18,4), PRINCIPALES numeric(18,4), LISTAPR integer, REFITEM varchar(60),
    OBSITEM blob sub_type text, BODEGA varchar(2), PRUNIT numeric(15,2), DTOITPORC numeric(15,2), DTOITMONTO numeric(15,2),
    DTOIT1 numeric(15,2), DTOIT2 numeric(15,2), DTOIT3 numeric(15,2), PRNETO numeric(15,2), PRNETOSINIVA numeric(15,2),
    IVAPORC numeric(15,2), IVAITMONTO numeric(15,2), CONSUMO numeric(15,2), SUBTOTIT numeric(15,2), TOTAL numeric(15,2),
    FAMILIA varchar(2), NOMFAMI varchar(60), GRUPO varchar(3), NOMGRUPO varchar(60), SUBGRUPO varchar(3), NOMSUBG varchar(60),
    MARCA varchar(3), NOMMARCA varchar(30), SUBMARCA varchar(4), NOMSUBM varchar(60), PESO numeric(18,4), ANCHO numeric(18,4),
    ALTO numeric(18,4), LARGO numeric(18,4))
as
declare RATE numeric(15,2);
declare UNIT smallint;
declare NET numeric(15,2);
declare TAXES numeric(15,2);                              -- of consumption
begin
    select P.PREF_PRE, PEDI_NUMERO, PEDI_FECHA, PEDI_VALIDEZ, PEDI_ENTREGA, WHOLE_NUMBERS(PEDI_COTIZACI), PEDI_REFERENCIA,
        PEDI_NEGOCIO, PEDI_NUMNEG, PEDI_ORDENC, PEDI_OBS, TIMO_NOMBRE, PEDI_TRM, iif(:EXTRANJERA = 'S' and PEDI_TRM > 0, PEDI_TRM, 1),
        P.TERC_NIT, PEDI_NOMTERC, PEDI_SUCURSAL, CLIE_INSTRUCCIONES, P.VEND_COD, VEND_NOMBRE, P.PTVT_ID, PTVT_NOM,
        PEDI_PROY, PROY_NOM, PEDI_CENTRO, CENT_NOM, PEDI_SUBC, SUBC_NOM,
        PEDI_DESPACHO, left(TERM_NOM, 60), PEDI_ENTR, coalesce(nullif(TEEN_OBS, ''), TEEN_NOM), TEPA_NOM,
        PEDI_DTOPOR, PEDI_RTFTEPORC, PEDI_RTIVAPORC, PEDI_RTICAPORC, PEDI_RTCREE
    from PEDIDOS P
    left join TIPOS_MONEDA on TIMO_COD = PEDI_MONEDA
    left join CLIENTES L on L.TERC_NIT = P.TERC_NIT
    left join VENDEDORES V on V.VEND_COD = P.VEND_COD
    left join PUNTO_VENTA T on T.PTVT_ID = P.PTVT_ID
    left join PROYECTOS R on R.PROY_COD = PEDI_PROY
    left join CENTROS C on C.PROY_COD = PEDI_PROY and C.CENT_COD = PEDI_CENTRO
    left join SUBCENTROS S on S.PROY_COD = PEDI_PROY and S.CENT_COD = PEDI_CENTRO and S.SUBC_COD = PEDI_SUBC
    left join TERMINOS_COMERCIO_INT on TERM_COD = cast(PEDI_TIPOENTREGA as varchar(11))
    left join TERMINOS_ENTREGA on TEEN_ID = TEEN_COD
    left join TERMINOS_PAGO on TEPA_ID = TEPA_COD
    where PEDI_ID = :ID
    into PREF, NUMERO, FECHA, VALIDEZ, ENTREGA, COTIZACION, REFERENCIA, NEGOCIO, NUMNEG, ORDENCLI, OBS, MONEDA, TRM, RATE,
        NIT, NOMTERCERO, SUCUR, INSTRUCCIONES, VENDEDOR, NOMVENDEDOR, PUNTOVTA, NOMPUNTOVTA,
        CODPROY, NOMPROY, CODCENTRO, NOMCENTRO, CODSUBC, NOMSUBC,
        DESPACHO, TIPOENTREGA, ENTR, TENTREGA, TERMINOSPAGO, DTOPORC, RTEFTEPORC, RTEIVAPORC, RTEICAPORC, RTECREEP;
    if (PREF is null) then exit;

    select DV, CONTACTO, FAX, CEL, CODIGOCL, DIRECCION, CIUDAD, TELEFONO, ZONACOD, ZONANOM from PRINTED_CUSTOMER(:NIT, :SUCUR)
    into DV, CONTACTO, FAX, CEL, CODIGOCL, DIRECCION, CIUDAD, TELEFONO, ZONACOD, ZONANOM;

    select coalesce(PEDI_DTOMONTO, 0) / :RATE, coalesce(PEDI_ADICIONAL, 0) / :RATE, coalesce(PEDI_IVAMONTO, 0) / :RATE,
        coalesce(PEDI_EXTRA, 0) / :RATE, PEDI_TOTAL / :RATE, coalesce(PEDI_RTFTEMONTO, 0) / :RATE, coalesce(PEDI_RTIVAMONTO, 0) / :RATE,
        coalesce(PEDI_RTICAMONTO, 0) / :RATE, coalesce(PEDI_RTCREEM, 0) / :RATE,
        PEDI_DTOIT1 / :RATE, PEDI_DTOIT2 / :RATE, PEDI_DTOIT3 / :RATE
    from PEDIDOS where PEDI_ID = :ID
    into DTOMONTO, ADICIONAL, IVAMONTO, EXTRA, TOTALFAC, RTEFTEMONTO, RTEIVAMONTO, RTEICAMONTO, RTECREEM, DTOIT1M, DTOIT2M, DTOIT3M;

    select coalesce(sum(PEDE_CONSUMO), 0) / :RATE, sum(cast(PEDE_CANT as double precision) * PEDE_FACTOR * ARTI_PESO / 1000)
    from PEDIDOS_DETALLE D left join ARTICULO A on A.ARTI_COD = D.ARTI_COD
    where PEDI_ID = :ID
    into TAXES, PESOTOT;

    NET = TOTALFAC - EXTRA - IVAMONTO - TAXES;
    SUBTOTAL = NET + TAXES - ADICIONAL + DTOMONTO;
    TOTALPAGAR = NET_TO_PAY(TOTALFAC, RTEFTEMONTO, RTEIVAMONTO, RTEICAMONTO, RTECREEM, false);
    UNIT = iif(coalesce(TRM, 1) = 1, TOTALS_UNIT(), -2);
    select SUMA1, SUMA2, SUMA3, SUMAEX, SUMAGR, IVA1, IVA2, IVA3 from PRINTED_RATES(34, :ID, :RATE, :NET, :IVAMONTO, :UNIT)
    into SUMA1, SUMA2, SUMA3, SUMAEX, SUMAGR, IVA1, IVA2, IVA3;

    for select ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, FACTOR, ALTERNATIVAS, PRINCIPALES, LISTAPR, REFITEM, OBSITEM, BODITEM,
            PRUNIT, DTOITPORC, DTOITMONTO, DTOIT1, DTOIT2, DTOIT3, PRNETO, PRNETOSINIVA, IVAPORC, IVAITMONTO, CONSUMO, SUBTOTIT, TOTAL,
            FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM, PESO, ANCHO, ALTO, LARGO
        from PRINTED_LINES(34, :ID, :RATE)
        into ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, FACTOR, ALTERNATIVAS, PRINCIPALES, LISTAPR, REFITEM, OBSITEM, BODEGA,
            PRUNIT, DTOITPORC, DTOITMONTO, DTOIT1, DTOIT2, DTOIT3, PRNETO, PRNETOSINIVA, IVAPORC, IVAITMONTO, CONSUMO, SUBTOTIT, TOTAL,
            FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM, PESO, ANCHO, ALTO, LARGO
    do suspend;
end^

-- ---- the quotation

-- Kept in its own currency or in local money; EXTRANJERA = 'S' gives the amounts in its own, else they are local.
create or alter procedure IMPR_COTIZACION(ID integer, EXTRANJERA char(1))
returns (
    PREF varchar(4), NUMERO varchar(6), FECHA date, FECSOL date, VALIDEZ integer, REFERENCIA varchar(60), NEGOCIO varchar(8),
    NUMNEG varchar(8), OBS blob sub_type text, MONEDA varchar(60), TRM numeric(18,4),
    NIT varchar(20), DV varchar(2), NOMTERCERO varchar(60), SUCUR varchar(10), CODIGOCL varchar(20), DIRECCION varchar(60),
    CIUDAD varchar(40), TELEFONO varchar(40), CONTACTO varchar(60), FAX varchar(25), CEL varchar(25), ZONACOD varchar(3),
    ZONANOM varchar(60), VENDEDOR integer, NOMVENDEDOR varchar(60), PUNTOVTA integer, NOMPUNTOVTA varchar(60),
    CODPROY varchar(4), NOMPROY varchar(60), CODCENTRO varchar(4), NOMCENTRO varchar(60), CODSUBC varchar(4), NOMSUBC varchar(60),
    TIPOCONTACTO varchar(60), TIPOENTREGA varchar(60), ENTR varchar(1024), ENTREGA varchar(1024), TERMINOSPAGO varchar(1024),
    SUBTOTAL numeric(15,2), DTOPORC numeric(15,2), DTOMONTO numeric(15,2), ADICIONAL numeric(15,2), IVAMONTO numeric(15,2),
    EXTRA numeric(15,2), TOTALFAC numeric(15,2), PESOTOT numeric(15,2),
    SUMA1 numeric(15,2), SUMA2 numeric(15,2), SUMA3 numeric(15,2), SUMAEX numeric(15,2), SUMAGR numeric(15,2),
    IVA1 numeric(15,2), IVA2 numeric(15,2), IVA3 numeric(15,2),
    ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(18,4), UNIDAD varchar(8),
    FACTOR numeric(18,4), ALTERNATIVAS numeric(18,4), PRINCIPALES numeric(18,4), LISTAPR integer, REFITEM varchar(60),
    OBSITEM blob sub_type text, RECARGO numeric(15,2), PRUNIT numeric(15,2), DTOITPORC numeric(15,2), DTOITMONTO numeric(15,2),
    PRNETO numeric(15,2), PRNETOSINIVA numeric(15,2), IVAPORC numeric(15,2), IVAITMONTO numeric(15,2), CONSUMO numeric(15,2),
    SUBTOTIT numeric(15,2), TOTAL numeric(15,2),
    FAMILIA varchar(2), NOMFAMI varchar(60), GRUPO varchar(3), NOMGRUPO varchar(60), SUBGRUPO varchar(3), NOMSUBG varchar(60),
    MARCA varchar(3), NOMMARCA varchar(30), SUBMARCA varchar(4), NOMSUBM varchar(60), PESO numeric(18,4), ANCHO numeric(18,4),
    ALTO numeric(18,4), LARGO numeric(18,4))
as
declare RATE double precision;                            -- what is stored is divided by it
declare UNIT smallint;
declare NET numeric(15,2);
begin
    select Q.PREF_PRE, COTI_NUMERO, COTI_FECHA, COTI_FECSOL, COTI_VALIDEZ, COTI_REFERENCIA, COTI_NEGOCIO, COTI_NUMNEG, COTI_OBS,
        TIMO_NOMBRE, COTI_TRM, case
            when coalesce(COTI_TRM, 0) = 0 or COTI_ENMONORI is not distinct from :EXTRANJERA then 1
            when :EXTRANJERA = 'S' then COTI_TRM else 1 / cast(COTI_TRM as double precision) end,
        Q.TERC_NIT, COTI_NOMTERC, COTI_SUCURSAL, Q.VEND_COD, VEND_NOMBRE, Q.PTVT_ID, PTVT_NOM,
        COTI_PROY, PROY_NOM, COTI_CENTRO, CENT_NOM, COTI_SUBC, SUBC_NOM,
        CRTC_NOMBRE, left(TERM_NOM, 60), COTI_ENTREGA, coalesce(nullif(TEEN_OBS, ''), TEEN_NOM),
        coalesce(nullif(COTI_TERMINOSPAGO, ''), TEPA_NOM), COTI_DTOPORC
    from COTIZACIONES Q
    left join TIPOS_MONEDA on TIMO_COD = COTI_MONEDA
    left join VENDEDORES V on V.VEND_COD = Q.VEND_COD
    left join PUNTO_VENTA T on T.PTVT_ID = Q.PTVT_ID
    left join PROYECTOS R on R.PROY_COD = COTI_PROY
    left join CENTROS C on C.PROY_COD = COTI_PROY and C.CENT_COD = COTI_CENTRO
    left join SUBCENTROS S on S.PROY_COD = COTI_PROY and S.CENT_COD = COTI_CENTRO and S.SUBC_COD = COTI_SUBC
    left join CRM_TIPOCONTACTO on CRTC_ID = COTI_CONTACTO
    left join TERMINOS_COMERCIO_INT on TERM_COD = cast(COTI_TIPOENTREGA as varchar(11))
    left join TERMINOS_ENTREGA on TEEN_ID = TEEN_COD
    left join TERMINOS_PAGO on TEPA_ID = TEPA_COD
    where COTI_ID = :ID
    into PREF, NUMERO, FECHA, FECSOL, VALIDEZ, REFERENCIA, NEGOCIO, NUMNEG, OBS, MONEDA, TRM, RATE,
        NIT, NOMTERCERO, SUCUR, VENDEDOR, NOMVENDEDOR, PUNTOVTA, NOMPUNTOVTA,
        CODPROY, NOMPROY, CODCENTRO, NOMCENTRO, CODSUBC, NOMSUBC, TIPOCONTACTO, TIPOENTREGA, ENTR, ENTREGA, TERMINOSPAGO, DTOPORC;
    if (PREF is null) then exit;

    select DV, CONTACTO, FAX, CEL, CODIGOCL, DIRECCION, CIUDAD, TELEFONO, ZONACOD, ZONANOM from PRINTED_CUSTOMER(:NIT, :SUCUR)
    into DV, CONTACTO, FAX, CEL, CODIGOCL, DIRECCION, CIUDAD, TELEFONO, ZONACOD, ZONANOM;

    select coalesce(COTI_DTOMONTO, 0) / :RATE, coalesce(COTI_ADICIONAL, 0) / :RATE, coalesce(COTI_IVAMONTO, 0) / :RATE,
        coalesce(COTI_EXTRA, 0) / :RATE, COTI_TOTAL / :RATE
    from COTIZACIONES where COTI_ID = :ID
    into DTOMONTO, ADICIONAL, IVAMONTO, EXTRA, TOTALFAC;
    SUBTOTAL = TOTALFAC - EXTRA - IVAMONTO - ADICIONAL + DTOMONTO;

    select :TOTALFAC - :EXTRA - :IVAMONTO - coalesce(sum(CTDE_CONSUMO), 0) / :RATE,
        sum(cast(CTDE_CANT as double precision) * CTDE_FACTOR * ARTI_PESO / 1000)
    from COTIZACIONES_DETALLE D left join ARTICULO A on A.ARTI_COD = D.ARTI_COD
    where COTI_ID = :ID
    into NET, PESOTOT;
    UNIT = iif(coalesce(TRM, 1) = 1, TOTALS_UNIT(), -2);
    select SUMA1, SUMA2, SUMA3, SUMAEX, SUMAGR, IVA1, IVA2, IVA3 from PRINTED_RATES(35, :ID, :RATE, :NET, :IVAMONTO, :UNIT)
    into SUMA1, SUMA2, SUMA3, SUMAEX, SUMAGR, IVA1, IVA2, IVA3;

    for select L.ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, FACTOR, ALTERNATIVAS, PRINCIPALES, LISTAPR, REFITEM, OBSITEM, CTDE_RECARGO,
            PRUNIT, DTOITPORC, DTOITMONTO, PRNETO, PRNETOSINIVA, IVAPORC, IVAITMONTO, CONSUMO, SUBTOTIT, TOTAL,
            FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM, PESO, ANCHO, ALTO, LARGO
        from PRINTED_LINES(35, :ID, :RATE) L left join COTIZACIONES_DETALLE D on D.COTI_ID = :ID and CTDE_ITEM = L.ITEM
        into ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, FACTOR, ALTERNATIVAS, PRINCIPALES, LISTAPR, REFITEM, OBSITEM, RECARGO,
            PRUNIT, DTOITPORC, DTOITMONTO, PRNETO, PRNETOSINIVA, IVAPORC, IVAITMONTO, CONSUMO, SUBTOTIT, TOTAL,
            FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM, PESO, ANCHO, ALTO, LARGO
    do suspend;
end^

-- ---- the delivery note

-- CONSUMIDO is what the customer has kept, in the unit of the line.
create or alter procedure IMPR_REMISION(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(6), FECHA date, COTIZACION varchar(60), PEDIDO varchar(60), FACTURA varchar(60),
    REFERENCIA varchar(60), NEGOCIO varchar(8), OBS blob sub_type text, MONEDA varchar(60),
    NIT varchar(20), DV varchar(2), NOMTERCERO varchar(60), SUCUR varchar(10), CODIGOCL varchar(20), DIRECCION varchar(60),
    CIUDAD varchar(40), TELEFONO varchar(40), CONTACTO varchar(60), FAX varchar(25), CEL varchar(25), ZONACOD varchar(3),
    ZONANOM varchar(60), VENDEDOR integer, NOMVENDEDOR varchar(60), PUNTOVTA integer, NOMPUNTOVTA varchar(60), CODBODEGA varchar(2),
    NOMBODEGA varchar(60), CODPROY varchar(4), NOMPROY varchar(60), CODCENTRO varchar(4), NOMCENTRO varchar(60), CODSUBC varchar(4),
    NOMSUBC varchar(60), DESPACHO varchar(255), TRANSPORTADOR varchar(60),
    SUBTOTAL numeric(15,2), IVAMONTO numeric(15,2), TOTALFAC numeric(15,2), TOTCAJAS numeric(15,2),
    SUMA1 numeric(15,2), SUMA2 numeric(15,2), SUMA3 numeric(15,2), SUMAEX numeric(15,2), SUMAGR numeric(15,2),
    IVA1 numeric(15,2), IVA2 numeric(15,2), IVA3 numeric(15,2),
    ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(18,4), UNIDAD varchar(8),
    FACTOR numeric(18,4), CAJAS numeric(18,4), DEVUELTO numeric(18,4), CONSUMIDO numeric(18,4), ALTERNATIVAS numeric(18,4),
    PRINCIPALES numeric(18,4), LOTE varchar(15), VLOTE date, LISTAPR integer, REFITEM varchar(60), OBSITEM blob sub_type text,
    BODITEM varchar(2), STAND varchar(15), PRUNIT numeric(15,2), DTOITPORC numeric(15,2), DTOITMONTO numeric(15,2),
    PRNETO numeric(15,2), PRNETOSINIVA numeric(15,2), IVAPORC numeric(15,2), IVAITMONTO numeric(15,2), CONSUMO numeric(15,2),
    SUBTOTIT numeric(15,2), TOTAL numeric(15,2), FAMILIA varchar(2), NOMFAMI varchar(60), GRUPO varchar(3), NOMGRUPO varchar(60),
    SUBGRUPO varchar(3), NOMSUBG varchar(60), MARCA varchar(3), NOMMARCA varchar(30), SUBMARCA varchar(4), NOMSUBM varchar(60),
    PESO numeric(18,4), ANCHO numeric(18,4), ALTO numeric(18,4), LARGO numeric(18,4))
as
declare NET numeric(15,2);
declare UNIT smallint;
begin
    select R.PREF_PRE, REVT_NUMERO, REVT_FECHA, WHOLE_NUMBERS(REVT_COTIZACI), WHOLE_NUMBERS(REVT_PEDIDO), WHOLE_NUMBERS(REVT_FACTURA),
        REVT_REFERENCIA, REVT_NEGOCIO, REVT_OBS, TIMO_NOMBRE, R.TERC_NIT, REVT_NOMTERC, REVT_SUCURSAL, R.VEND_COD, VEND_NOMBRE,
        R.PTVT_ID, PTVT_NOM, R.BODE_COD, BODE_NOM, REVT_PROY, PROY_NOM, REVT_CENTRO, CENT_NOM, REVT_SUBC, SUBC_NOM,
        REVT_DESPACHO, REVT_TRANSP, coalesce(REVT_IVAMONTO, 0), REVT_TOTAL,
        iif(HAS_RATE(REVT_TRM), -2, TOTALS_UNIT())
    from REMISIONES_VENTA R
    left join TIPOS_MONEDA on TIMO_COD = REVT_MONEDA
    left join VENDEDORES V on V.VEND_COD = R.VEND_COD
    left join PUNTO_VENTA T on T.PTVT_ID = R.PTVT_ID
    left join BODEGA B on B.BODE_COD = R.BODE_COD
    left join PROYECTOS P on P.PROY_COD = REVT_PROY
    left join CENTROS C on C.PROY_COD = REVT_PROY and C.CENT_COD = REVT_CENTRO
    left join SUBCENTROS S on S.PROY_COD = REVT_PROY and S.CENT_COD = REVT_CENTRO and S.SUBC_COD = REVT_SUBC
    where REVT_ID = :ID
    into PREF, NUMERO, FECHA, COTIZACION, PEDIDO, FACTURA, REFERENCIA, NEGOCIO, OBS, MONEDA, NIT, NOMTERCERO, SUCUR, VENDEDOR, NOMVENDEDOR,
        PUNTOVTA, NOMPUNTOVTA, CODBODEGA, NOMBODEGA, CODPROY, NOMPROY, CODCENTRO, NOMCENTRO, CODSUBC, NOMSUBC,
        DESPACHO, TRANSPORTADOR, IVAMONTO, TOTALFAC, UNIT;
    if (PREF is null) then exit;

    select DV, CONTACTO, FAX, CEL, CODIGOCL, DIRECCION, CIUDAD, TELEFONO, ZONACOD, ZONANOM from PRINTED_CUSTOMER(:NIT, :SUCUR)
    into DV, CONTACTO, FAX, CEL, CODIGOCL, DIRECCION, CIUDAD, TELEFONO, ZONACOD, ZONANOM;

    SUBTOTAL = TOTALFAC - IVAMONTO;
    select sum(RVDE_CAJAS), :SUBTOTAL - coalesce(sum(RVDE_CONSUMO), 0) from REMISIONES_VENTA_DETALLE where REVT_ID = :ID into TOTCAJAS, NET;
    select SUMA1, SUMA2, SUMA3, SUMAEX, SUMAGR, IVA1, IVA2, IVA3 from PRINTED_RATES(32, :ID, 1, :NET, :IVAMONTO, :UNIT)
    into SUMA1, SUMA2, SUMA3, SUMAEX, SUMAGR, IVA1, IVA2, IVA3;

    for select L.ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, FACTOR, RVDE_CAJAS, DEVUELTO, CANT - DEVUELTO / FACTOR, ALTERNATIVAS,
            PRINCIPALES, LOTE, VLOTE, LISTAPR, REFITEM, OBSITEM, BODITEM, STAND, PRUNIT, DTOITPORC, DTOITMONTO, PRNETO, PRNETOSINIVA,
            IVAPORC, IVAITMONTO, CONSUMO, SUBTOTIT, TOTAL,
            FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM, PESO, ANCHO, ALTO, LARGO
        from PRINTED_LINES(32, :ID, 1) L
        join REMISIONES_VENTA_DETALLE on REVT_ID = :ID and RVDE_ITEM = L.ITEM
        order by L.ITEM
        into ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, FACTOR, CAJAS, DEVUELTO, CONSUMIDO, ALTERNATIVAS,
            PRINCIPALES, LOTE, VLOTE, LISTAPR, REFITEM, OBSITEM, BODITEM, STAND, PRUNIT, DTOITPORC, DTOITMONTO, PRNETO, PRNETOSINIVA,
            IVAPORC, IVAITMONTO, CONSUMO, SUBTOTIT, TOTAL,
            FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM, PESO, ANCHO, ALTO, LARGO
    do suspend;
end^

-- ---- the return

create or alter procedure IMPR_DEVOLUCION(ID integer)
returns (
    PREF varchar(4), NUMERO varchar(6), FECHA date, FACTURA varchar(30), REMISION varchar(10), MOTIVO varchar(60), NEGOCIO varchar(8),
    OBS blob sub_type text, MONEDA varchar(60), NIT varchar(20), DV varchar(2), NOMTERCERO varchar(60), SUCUR varchar(10),
    CODIGOCL varchar(20), DIRECCION varchar(60), CIUDAD varchar(40), TELEFONO varchar(40), CONTACTO varchar(60), FAX varchar(25),
    CEL varchar(25), ZONACOD varchar(3), ZONANOM varchar(60), VENDEDOR integer, NOMVENDEDOR varchar(60), PUNTOVTA integer,
    NOMPUNTOVTA varchar(60), CODBODEGA varchar(2), NOMBODEGA varchar(60), COMIPORC numeric(15,2), COMIMONTO numeric(15,2),
    SUBTOTAL numeric(15,2), DTOPORC numeric(15,2), DTOMONTO numeric(15,2), ADICIONAL numeric(15,2), IVAMONTO numeric(15,2),
    EXTRA numeric(15,2), DEC2799 numeric(15,2), TOTALFAC numeric(15,2), RTEFTEPORC numeric(15,2), RTEFTEMONTO numeric(15,2),
    RTEIVAPORC numeric(15,2), RTEIVAMONTO numeric(15,2), RTEICAPORC numeric(15,2), RTEICAMONTO numeric(15,2), RTECREE numeric(15,2),
    RTECREEM numeric(15,2), TOTALPAGAR numeric(15,2), TOTCONSUMO numeric(15,2), TOTINALC numeric(15,2), PESOTOT numeric(15,2),
    SUMA1 numeric(15,2), SUMA2 numeric(15,2), SUMA3 numeric(15,2), SUMA4 numeric(15,2), SUMA5 numeric(15,2), SUMAEX numeric(15,2),
    SUMAGR numeric(15,2), IVA1 numeric(15,2), IVA2 numeric(15,2), IVA3 numeric(15,2), IVA4 numeric(15,2), IVA5 numeric(15,2),
    ITEM integer, ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(255), CANT numeric(18,4), UNIDAD varchar(8),
    FACTOR numeric(18,4), ALTERNATIVAS numeric(18,4), PRINCIPALES numeric(18,4), LOTE varchar(15), REFITEM varchar(60),
    OBSITEM blob sub_type text, BODITEM varchar(2), PRUNIT numeric(15,2), DTOITPORC numeric(15,2), DTOITMONTO numeric(15,2),
    PRNETO numeric(15,2), PRNETOSINIVA numeric(15,2), IVAPORC numeric(15,2), IVAITMONTO numeric(15,2), CONSUMO numeric(15,2),
    INALC numeric(15,2), SUBTOTIT numeric(15,2), TOTAL numeric(15,2), FAMILIA varchar(2), NOMFAMI varchar(60), GRUPO varchar(3),
    NOMGRUPO varchar(60), SUBGRUPO varchar(3), NOMSUBG varchar(60), MARCA varchar(3), NOMMARCA varchar(30), SUBMARCA varchar(4),
    NOMSUBM varchar(60), PESO numeric(18,4), ANCHO numeric(18,4), ALTO numeric(18,4), LARGO numeric(18,4))
as
declare NET numeric(15,2);
declare UNIT smallint;
begin
    select D.PREF_PRE, DEVT_NUMERO, DEVT_FECHA, DEVT_FACTURA, DEVT_REMISION, MODV_NOM, DEVT_NEGOCIO, DEVT_OBS, TIMO_NOMBRE, D.TERC_NIT,
        DEVT_NOMTERC, DEVT_SUCURSAL, D.VEND_COD, VEND_NOMBRE, D.PTVT_ID, PTVT_NOM, D.BODE_COD, BODE_NOM, DEVT_COMIPORC, DEVT_COMIMONTO,
        DEVT_DTOPOR, coalesce(DEVT_DTOMONTO, 0), coalesce(DEVT_ADICIONAL, 0), coalesce(DEVT_IVAMONTO, 0), coalesce(DEVT_EXTRA, 0),
        coalesce(DEVT_DEC2799, 0), DEVT_TOTAL, DEVT_RTFTEPORC, coalesce(DEVT_RTFTEMONTO, 0), DEVT_RTIVAPORC, coalesce(DEVT_RTIVAMONTO, 0),
        DEVT_RTICAPORC, coalesce(DEVT_RTICAMONTO, 0), DEVT_RTCREE, coalesce(DEVT_RTCREEM, 0),
        iif(HAS_RATE(DEVT_TRM), -2, TOTALS_UNIT())
    from DEVOLUCIONES_VENTAS D
    left join MOTIVO_DEVOLUCION on MODV_ID = DEVT_MOTIVO
    left join TIPOS_MONEDA on TIMO_COD = DEVT_MONEDA
    left join VENDEDORES V on V.VEND_COD = D.VEND_COD
    left join PUNTO_VENTA P on P.PTVT_ID = D.PTVT_ID
    left join BODEGA B on B.BODE_COD = D.BODE_COD
    where DEVT_ID = :ID
    into PREF, NUMERO, FECHA, FACTURA, REMISION, MOTIVO, NEGOCIO, OBS, MONEDA, NIT, NOMTERCERO, SUCUR, VENDEDOR, NOMVENDEDOR, PUNTOVTA,
        NOMPUNTOVTA, CODBODEGA, NOMBODEGA, COMIPORC, COMIMONTO, DTOPORC, DTOMONTO, ADICIONAL, IVAMONTO, EXTRA, DEC2799, TOTALFAC,
        RTEFTEPORC, RTEFTEMONTO, RTEIVAPORC, RTEIVAMONTO, RTEICAPORC, RTEICAMONTO, RTECREE, RTECREEM, UNIT;
    if (PREF is null) then exit;

    select DV, CONTACTO, FAX, CEL, CODIGOCL, DIRECCION, CIUDAD, TELEFONO, ZONACOD, ZONANOM from PRINTED_CUSTOMER(:NIT, :SUCUR)
    into DV, CONTACTO, FAX, CEL, CODIGOCL, DIRECCION, CIUDAD, TELEFONO, ZONACOD, ZONANOM;

    select coalesce(sum(DVDE_CONSUMO), 0), coalesce(sum(DVDE_INACM), 0),
        sum(cast(DVDE_CANT as double precision) * DVDE_FACTOR * ARTI_PESO / 1000)
    from DEVOLUCIONES_VENTAS_DETALLE D left join ARTICULO A on A.ARTI_COD = D.ARTI_COD where DEVT_ID = :ID
    into TOTCONSUMO, TOTINALC, PESOTOT;
    NET = TOTALFAC - EXTRA - IVAMONTO + DEC2799 - TOTINALC - TOTCONSUMO;
    SUBTOTAL = NET + TOTCONSUMO - ADICIONAL + DTOMONTO;
    TOTALPAGAR = NET_TO_PAY(TOTALFAC, RTEFTEMONTO, RTEIVAMONTO, RTEICAMONTO, RTECREEM, WITHHOLDS_OWN_CREE(FECHA));
    select SUMA1, SUMA2, SUMA3, SUMA4, SUMA5, SUMAEX, SUMAGR, IVA1, IVA2, IVA3, IVA4, IVA5 from PRINTED_RATES(33, :ID, 1, :NET, :IVAMONTO, :UNIT)
    into SUMA1, SUMA2, SUMA3, SUMA4, SUMA5, SUMAEX, SUMAGR, IVA1, IVA2, IVA3, IVA4, IVA5;

    for select L.ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, FACTOR, ALTERNATIVAS, PRINCIPALES, LOTE, REFITEM, OBSITEM, BODITEM,
            PRUNIT, DTOITPORC, DTOITMONTO, PRNETO, PRNETOSINIVA, IVAPORC, IVAITMONTO, CONSUMO, INALC, SUBTOTIT, TOTAL,
            FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM, PESO, ANCHO, ALTO, LARGO
        from PRINTED_LINES(33, :ID, 1) L
        into ITEM, ARTICULO, CODBAR, ARTIDES, CANT, UNIDAD, FACTOR, ALTERNATIVAS, PRINCIPALES, LOTE, REFITEM, OBSITEM, BODITEM,
            PRUNIT, DTOITPORC, DTOITMONTO, PRNETO, PRNETOSINIVA, IVAPORC, IVAITMONTO, CONSUMO, INALC, SUBTOTIT, TOTAL,
            FAMILIA, NOMFAMI, GRUPO, NOMGRUPO, SUBGRUPO, NOMSUBG, MARCA, NOMMARCA, SUBMARCA, NOMSUBM, PESO, ANCHO, ALTO, LARGO
    do suspend;
end^

-- ---- copies

create or alter procedure INCREMENTE_NROCOPIA(TIPO integer, ID integer)
as
begin
    update or insert into COPIAS_DOCUMENTO (TIDO_COD, CODO_IDDOC, CODO_NUMERO)
        values (:TIPO, :ID, coalesce((select CODO_NUMERO from COPIAS_DOCUMENTO where TIDO_COD = :TIPO and CODO_IDDOC = :ID), 0) + 1);
end^

create or alter procedure NRO_COPIA(TIPO integer, ID integer) returns (NOMBRE varchar(60))
as
begin
    select 'COPIA ' || CODO_NUMERO from COPIAS_DOCUMENTO where TIDO_COD = :TIPO and CODO_IDDOC = :ID into NOMBRE;
    NOMBRE = coalesce(NOMBRE, 'ORIGINAL');
    suspend;
end^

-- ---- layouts

-- R, L, U, D move to the right, left, up and down what stands between DESDE and HASTA; M and C halve and double all
-- heights, Y and X all widths.
create or alter procedure MOVER_FORMATO(TIPO integer, PREFI varchar(6), POSICIONES integer, DESDE integer, HASTA integer, ACCION char(1))
as
declare ACROSS integer;
declare DOWN integer;
declare WIDE numeric(9,1);
declare HIGH numeric(9,1);
begin
    ACROSS = decode(ACCION, 'R', POSICIONES, 'L', -POSICIONES, 0);
    DOWN = decode(ACCION, 'D', POSICIONES, 'U', -POSICIONES, 0);
    WIDE = decode(ACCION, 'Y', 0.5, 'X', 2, 1);
    HIGH = decode(ACCION, 'M', 0.5, 'C', 2, 1);
    if (ACCION in ('M', 'C', 'X', 'Y')) then begin DESDE = -32768; HASTA = 32767; end
    update FORMATO_DATOS set DAFO_POSX = DAFO_POSX * :WIDE + :ACROSS, DAFO_POSY = DAFO_POSY * :HIGH + :DOWN
        where TIDO_COD = :TIPO and PREF_PRE = :PREFI and iif(:ACROSS <> 0, DAFO_POSX, DAFO_POSY) between :DESDE and :HASTA;
    update FORMATO_LINEAS set FOLI_POSX = FOLI_POSX * :WIDE + :ACROSS, FOLI_POSY = FOLI_POSY * :HIGH + :DOWN,
            FOLI_X = FOLI_X * :WIDE, FOLI_Y = FOLI_Y * :HIGH
        where TIDO_COD = :TIPO and PREF_PRE = :PREFI and iif(:ACROSS <> 0, FOLI_POSX, FOLI_POSY) between :DESDE and :HASTA;
end^

set term ; ^
