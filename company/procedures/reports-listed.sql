-- Documents one after the other: by date, by number, by project. See reports.sql for what they ask.

set term ^ ;

-- The days whose documents are to be read: those asked for; CONSECUTIVO S: each one that has documents with these numbers.
create or alter procedure DAYS_TO_READ(CONSECUTIVO char(1), MASCARA integer, FECHA_DESDE date, FECHA_HASTA date, PREF_DESDE varchar(4),
    PREF_HASTA varchar(4), NUM_DESDE varchar(8), NUM_HASTA varchar(8))
returns (SINCE date, UNTIL date)
as
begin
    SINCE = FECHA_DESDE;
    UNTIL = FECHA_HASTA;
    if (CONSECUTIVO <> 'S') then suspend;
    else
        for select distinct FECHA, FECHA from SALES_DOCUMENTS where ID > 0 and bin_and(:MASCARA, KIND_BIT(TIDO_COD)) <> 0
            and PREFIJO between coalesce(:PREF_DESDE, '') and coalesce(nullif(:PREF_HASTA, ''), 'ÿÿÿ')
            and lpad(NUMERO, 8, '0') between coalesce(:NUM_DESDE, '') and coalesce(nullif(:NUM_HASTA, ''), 'ÿÿÿ') into SINCE, UNTIL
        do suspend;
end^

-- DETALLE S: a row for each line, with its document. SOLO_DEVF S: only returns that were made of an invoice. 32 asks for samples. Who pays later
-- has a due date. CONSECUTIVO S: by their numbers, with those that are missing; a run of these has one row, and none when only some points of
-- sale are asked for.
create or alter procedure REP_COMPROBANTES_FAC(MASCARA integer, DETALLE char(1), FECHA_DESDE date, FECHA_HASTA date, PREF_DESDE varchar(4),
    PREF_HASTA varchar(4), PTVT_DESDE integer, PTVT_HASTA integer, SOLO_DEVF char(1), ANULADOS char(1), SUCU_ID integer,
    CONSECUTIVO char(1) = 'N', NUM_DESDE varchar(8) = null, NUM_HASTA varchar(8) = null)
returns (NOMTIPO varchar(50), FECHA date, PREF varchar(4), NUMERO varchar(8), VENCE date, CODBOD varchar(2), NOMBOD varchar(60), AUTORIZA varchar(30),
    PTVTID integer, PTVTNOM varchar(60), VENDCOD integer, VENDNOM varchar(60), COMIPORC numeric(18,2), COMIMONTO numeric(18,2), NIT varchar(20),
    SUCURSAL varchar(10), NOMTERCERO varchar(60), DIR varchar(60), BARRIO varchar(60), CIUD varchar(40), TEL varchar(40), AGENCIA integer,
    DISTRITO varchar(60), ZONA varchar(60), CODCANAL integer, CODSUBCANAL integer, ITEM integer, PEDIDO varchar(30), COTIZACI varchar(30),
    REMISION varchar(30), ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(60), CANT numeric(18,4), UNIDAD varchar(8), BODITEM varchar(2),
    LOTE varchar(15), REFERENCIA varchar(60), PRECIO numeric(18,2), DTOPORCIT numeric(18,4), DTOMONTOIT numeric(18,2), IVAPORCIT numeric(18,2),
    IVAMONTOIT numeric(18,2), CONSUMOIT numeric(18,2), SUBTOTALIT numeric(18,2), DTOPOR numeric(18,2), DTOMONTO numeric(18,2),
    ADICIONAL numeric(18,2), IVAMONTO numeric(18,2), CONSUMO numeric(18,2), EXTRA numeric(18,2), TOTAL numeric(18,2), RTFTEPOR numeric(18,2),
    RTFTEMONTO numeric(18,2), RTIVAPOR numeric(18,2), RTIVAMONTO numeric(18,2), RTICAPOR numeric(18,2), RTICAMONTO numeric(18,2),
    RTCREE numeric(18,4), RTCREEM numeric(18,2), DTOFPOR numeric(18,2), DTOFMONTO numeric(18,2), DTOFFECHA date, CONTADO numeric(18,2),
    CREDITO numeric(18,2), ANULADO char(1), OBS blob sub_type text, FECREG date, HORAREG time, MOTIVOANUL varchar(255), MOTIVODEV varchar(60),
    DTO1P numeric(18,4), DTO1M numeric(18,2), DTO2P numeric(18,4), DTO2M numeric(18,2), DTO3P numeric(18,4), DTO3M numeric(18,2),
    DESPACHO varchar(255), TRANSPORTA varchar(60), CODPROY varchar(4), CODCENTRO varchar(4), CODSUBC varchar(4), NOMPROY varchar(60),
    NOMCENTRO varchar(60), NOMSUBC varchar(60), NEGOCIO varchar(8), CODESTADO integer, NOMESTADO varchar(60), FECSOL date, ID integer)
as
begin
    for select TIDO_NOMLARGO, D.FECHA, D.PREFIJO, D.NUMERO, F.FACT_VENCE, coalesce(F.BODE_COD, R.BODE_COD, N.BODE_COD), BODE_NOM, F.AUTO_NUMERO,
            PTVT, PTVT_NOM, VEND, VEND_NOMBRE, coalesce(F.FACT_COMIPORC, DEVT_COMIPORC), SIGNO * coalesce(F.FACT_COMIMONTO, DEVT_COMIMONTO),
            D.NIT, D.SUCURSAL, coalesce(C.NOMBRE, GAP), C.DIR, TERC_BARRIO, C.CIUDAD, C.TELEFONO, O.SUCU_ID, C.NOMDIST, C.NOMZONA, C.CODCANAL,
            (select CLIE_SUBCANAL from CLIENTES K where K.TERC_NIT = D.NIT), L.ITEM, coalesce(F.FACT_PEDIDO, REVT_PEDIDO),
            coalesce(F.FACT_COTIZACI, REVT_COTIZACI, PEDI_COTIZACI),
            coalesce(F.FACT_REMISION, DEVT_REMISION), L.ARTI_COD, L.CODBAR, left(L.DES, 60), sign(SIGNO) * L.CANT, L.UNIDAD, L.BODE_COD, L.LOTE,
            left(L.REFERENCIA, 60), OWN_RATE * L.PRUNIT, L.DTOPORC, SIGNO * L.DTOMONTO * L.CANT, L.IVAPORC, SIGNO * L.IVAMONTO,
            SIGNO * (coalesce(L.CONSUMO, 0) + coalesce(L.INALCM, 0)), SIGNO * L.TOTAL, coalesce(F.FACT_DTOPOR, DEVT_DTOPOR), D.DTO, D.ADICIONAL, D.IVA,
            D.CONSUMO, D.EXTRA, D.TOTAL, T.RTFTEPOR, D.RTFTE, T.RTIVAPOR, D.RTIVA, T.RTICAPOR, D.RTICA, T.RTCREEPOR, D.RTCREE, F.FACT_DTOFPOR,
            F.FACT_DTOFMONTO, F.FACT_DTOFFECHA, iif(X.FACT_ID is null, D.TOTAL, 0), iif(X.FACT_ID is null, 0, D.TOTAL), D.ANULADO,
            coalesce(F.FACT_OBS, DEVT_OBS, REVT_OBS, PEDI_OBS, COTI_OBS), A.AUDI_FECHA, A.AUDI_HORA,
            (select first 1 AUDI_RAZON from AUDITORIA U where U.TIDO_COD = TIPO and AUDI_IDDOC = D.ID and AUDI_OPER = 'A' order by AUDI_ID desc),
            MODV_NOM, L.DTO1, SIGNO * L.DTOM1, L.DTO2, SIGNO * L.DTOM2, L.DTO3, SIGNO * L.DTOM3, coalesce(F.FACT_DESPACHO, REVT_DESPACHO, PEDI_DESPACHO),
            coalesce(F.FACT_TRANSP, REVT_TRANSP), H.PROY_COD, H.CENT_COD, H.SUBC_COD,
            (select PROY_NOM from PROYECTOS J where J.PROY_COD = H.PROY_COD),
            (select CENT_NOM from CENTROS J where J.PROY_COD = H.PROY_COD and J.CENT_COD = H.CENT_COD),
            (select SUBC_NOM from SUBCENTROS J where J.PROY_COD = H.PROY_COD and J.CENT_COD = H.CENT_COD and J.SUBC_COD = H.SUBC_COD),
            coalesce(F.FACT_NEGOCIO, DEVT_NEGOCIO), null, null, null, D.ID
        from (select Q.*, case when Q.ANULADO = 'S' then 0 when TIPO = 33 and :MASCARA <> 4 then -1 when ENMONORI = 'S' then TRM else 1 end SIGNO, iif(ENMONORI = 'S', TRM, 1) OWN_RATE
            from (select A.*, null GAP from DAYS_TO_READ(:CONSECUTIVO, :MASCARA, :FECHA_DESDE, :FECHA_HASTA, :PREF_DESDE, :PREF_HASTA,
                        :NUM_DESDE, :NUM_HASTA)
                    left join ASKED_DOCUMENTS(:MASCARA, SINCE, UNTIL, :SUCU_ID, :ANULADOS) A on true
                    where PREFIJO between coalesce(:PREF_DESDE, '') and coalesce(nullif(:PREF_HASTA, ''), 'ÿÿÿ')
                        and lpad(NUMERO, 8, '0') between coalesce(:NUM_DESDE, '') and coalesce(nullif(:NUM_HASTA, ''), 'ÿÿÿ')
                        and PTVT between coalesce(:PTVT_DESDE, 0) and coalesce(:PTVT_HASTA, 2147483647)
                union all
                select 48, ENMU_ID, ENMU_FECHA, PREF_PRE, ENMU_NUMERO, null, VEND_COD, null, null, ENMU_ANULADO, NET, 0, 0, NET, VAT, CONS, 0,
                        NET + VAT + CONS, 0, 0, 0, 0, 48, null
                    from ENTREGA_MUESTRAS E left join BODEGA W on W.BODE_COD = E.BODE_COD
                    left join (select DEME_IDDOC, sum(DEME_TOTAL - coalesce(DEME_IVAMONTO, 0) - coalesce(DEME_CONSUMO, 0)) NET,
                            sum(coalesce(DEME_IVAMONTO, 0)) VAT, sum(coalesce(DEME_CONSUMO, 0)) CONS
                        from DETALLE_MERCANCIA where TIDO_COD = 48 group by 1) V on DEME_IDDOC = ENMU_ID
                    where bin_and(:MASCARA, 32) <> 0 and ENMU_FECHA between :FECHA_DESDE and :FECHA_HASTA and ENMU_ANULADO in ('N', :ANULADOS)
                        and PREF_PRE between coalesce(:PREF_DESDE, '') and coalesce(nullif(:PREF_HASTA, ''), 'ÿÿÿ')
                        and :PTVT_DESDE is null and :PTVT_HASTA is null and (:SUCU_ID = 0 or W.SUCU_ID = :SUCU_ID)
                union all
                select TIPO, null, null, PREFIJO, NUMERO, null, null, null, null, null, null, null, null, null, null, null, null, null, null, null,
                        null, null, null, iif(UP_TO > NUMERO, 'Faltan hasta el ' || UP_TO, 'Falta')
                    from MISSING_NUMBERS(iif(:CONSECUTIVO = 'S' and coalesce(:SUCU_ID, 0) = 0 and :PTVT_DESDE is null and :PTVT_HASTA is null,
                            :MASCARA, 0), :PREF_DESDE, :PREF_HASTA, :NUM_DESDE, :NUM_HASTA)) Q
            left join SALES_DOCUMENTS S on S.TIDO_COD = TIPO and S.ID = Q.ID) D
        left join CUSTOMER_AT(D.NIT, D.SUCURSAL) C on true
        left join TIPO_DOCUMENTO Y on Y.TIDO_COD = TIPO
        left join VENDEDORES W on W.VEND_COD = VEND
        left join PUNTO_VENTA O on O.PTVT_ID = PTVT
        left join TERCEROS P on P.TERC_NIT = D.NIT
        left join SALE_FEET T on T.TIDO_COD = TIPO and T.ID = D.ID
        left join FACTURAS F on TIPO = 31 and FACT_ID = D.ID
        left join DEVOLUCIONES_VENTAS R on TIPO = 33 and R.DEVT_ID = D.ID
        left join REMISIONES_VENTA N on TIPO = 32 and N.REVT_ID = D.ID
        left join PEDIDOS on TIPO = 34 and PEDI_ID = D.ID
        left join COTIZACIONES on TIPO = 35 and COTI_ID = D.ID
        left join SALE_CENTRES H on H.TIDO_COD = TIPO and H.ID = D.ID
        left join FACTURAS X on X.FACT_ID = iif(TIPO = 33, nullif(DEVT_FACTID, 0), F.FACT_ID) and X.FACT_VENCE > X.FACT_FECHA      -- sold on credit
        left join MOTIVO_DEVOLUCION on MODV_ID = DEVT_MOTIVO
        left join BODEGA B on B.BODE_COD = coalesce(F.BODE_COD, R.BODE_COD, N.BODE_COD)
        left join AUDITORIA A on A.AUDI_ID = (select max(AUDI_ID) from AUDITORIA U where U.TIDO_COD = TIPO and AUDI_IDDOC = D.ID and AUDI_OPER = 'I')
        left join PAPER_LINES L on :DETALLE = 'S' and L.TIDO_COD = TIPO and L.ID = D.ID
        where :SOLO_DEVF <> 'S' or TIPO <> 33 or DEVT_FACTID > 0
        order by iif(:CONSECUTIVO = 'S', null, D.FECHA), TIPO, D.PREFIJO, D.NUMERO, L.ITEM
        into NOMTIPO, FECHA, PREF, NUMERO, VENCE, CODBOD, NOMBOD, AUTORIZA, PTVTID, PTVTNOM, VENDCOD, VENDNOM, COMIPORC, COMIMONTO, NIT, SUCURSAL,
            NOMTERCERO, DIR, BARRIO, CIUD, TEL, AGENCIA, DISTRITO, ZONA, CODCANAL, CODSUBCANAL, ITEM, PEDIDO, COTIZACI, REMISION, ARTICULO, CODBAR,
            ARTIDES, CANT, UNIDAD, BODITEM, LOTE, REFERENCIA, PRECIO, DTOPORCIT, DTOMONTOIT, IVAPORCIT, IVAMONTOIT, CONSUMOIT, SUBTOTALIT, DTOPOR,
            DTOMONTO, ADICIONAL, IVAMONTO, CONSUMO, EXTRA, TOTAL, RTFTEPOR, RTFTEMONTO, RTIVAPOR, RTIVAMONTO, RTICAPOR, RTICAMONTO, RTCREE, RTCREEM,
            DTOFPOR, DTOFMONTO, DTOFFECHA, CONTADO, CREDITO, ANULADO, OBS, FECREG, HORAREG, MOTIVOANUL, MOTIVODEV, DTO1P, DTO1M, DTO2P, DTO2M, DTO3P,
            DTO3M, DESPACHO, TRANSPORTA, CODPROY, CODCENTRO, CODSUBC, NOMPROY, NOMCENTRO, NOMSUBC, NEGOCIO, CODESTADO, NOMESTADO, FECSOL, ID
    do suspend;
end^

-- The numbers between those of documents that no document has, from NUMERO up to UP_TO. Drafts and annulled ones have theirs.
create or alter procedure MISSING_NUMBERS(MASCARA integer, PREF_DESDE varchar(4), PREF_HASTA varchar(4), NUM_DESDE varchar(8),
    NUM_HASTA varchar(8))
returns (TIPO integer, PREFIJO varchar(4), NUMERO varchar(8), UP_TO varchar(8))
as
begin
    if (MASCARA = 0) then exit;                           -- they aren't asked for: all documents would be read
    for select TIDO_COD, PREFIJO, lpad(cast(BEFORE as integer) + 1, char_length(NUMERO), '0'),
            lpad(cast(NUMERO as integer) - 1, char_length(NUMERO), '0')
        from (select TIDO_COD, PREFIJO, NUMERO, lag(NUMERO) over (partition by TIDO_COD, PREFIJO order by NUMERO) BEFORE from SALES_DOCUMENTS
            where ID > 0 and bin_and(:MASCARA, KIND_BIT(TIDO_COD)) <> 0 and NUMERO similar to '[0-9]+'
                and PREFIJO between coalesce(:PREF_DESDE, '') and coalesce(nullif(:PREF_HASTA, ''), 'ÿÿÿ')
                and lpad(NUMERO, 8, '0') between coalesce(:NUM_DESDE, '') and coalesce(nullif(:NUM_HASTA, ''), 'ÿÿÿ'))
        where cast(NUMERO as integer) > cast(BEFORE as integer) + 1
        into TIPO, PREFIJO, NUMERO, UP_TO
    do suspend;
end^

create or alter procedure REP_CONSECUTIVOS_FAC(MASCARA integer, DETALLE char(1), PREF_DESDE varchar(4), PREF_HASTA varchar(4), NUM_DESDE varchar(8),
    NUM_HASTA varchar(8), PTVT_DESDE integer, PTVT_HASTA integer, ANULADOS char(1), SUCU_ID integer)
returns (PREF varchar(4), NUMERO varchar(8), FECHA date, VENCE date, CODBOD varchar(2), NOMBOD varchar(60), PTVTNOM varchar(60), VENDCOD integer,
    VENDNOM varchar(60), NIT varchar(20), NOMTERCERO varchar(60), PEDIDO varchar(30), COTIZACI varchar(30), REMISION varchar(30), ITEM integer,
    ARTICULO varchar(15), CODBAR varchar(15), ARTIDES varchar(60), CANT numeric(18,4), UNIDAD varchar(8), BODITEM varchar(2), LOTE varchar(15),
    REFERENCIA varchar(60), PRECIO numeric(18,2), DTOPORCIT numeric(18,4), IVAPORCIT numeric(18,2), IVAMONTOIT numeric(18,2), CONSUMOIT numeric(18,2),
    SUBTOTALIT numeric(18,2), DTOPOR numeric(18,2), DTOMONTO numeric(18,2), ADICIONAL numeric(18,2), IVAMONTO numeric(18,2), CONSUMO numeric(18,2),
    RTFTEPOR numeric(18,2), RTFTEMONTO numeric(18,2), RTIVAPOR numeric(18,2), RTIVAMONTO numeric(18,2), RTICAPOR numeric(18,2),
    RTICAMONTO numeric(18,2), RTCREE numeric(18,4), RTCREEM numeric(18,2), EXTRA numeric(18,2), DTOFPOR numeric(18,2), DTOFMONTO numeric(18,2),
    DTOFFECHA date, TOTAL numeric(18,2), ANULADO char(1), OBS blob sub_type text, SUCURSAL varchar(10), CODPROY varchar(4), CODCENTRO varchar(4),
    CODSUBC varchar(4), NOMPROY varchar(60), NOMCENTRO varchar(60), NOMSUBC varchar(60))
as
begin
    if (NUM_DESDE similar to '[0-9]+') then NUM_DESDE = lpad(NUM_DESDE, 8, '0');
    if (NUM_HASTA similar to '[0-9]+') then NUM_HASTA = lpad(NUM_HASTA, 8, '0');
    for select PREF, NUMERO, FECHA, VENCE, CODBOD, NOMBOD, PTVTNOM, VENDCOD, VENDNOM, NIT, NOMTERCERO, PEDIDO, COTIZACI, REMISION, ITEM, ARTICULO,
            CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, LOTE, REFERENCIA, PRECIO, DTOPORCIT, IVAPORCIT, IVAMONTOIT, CONSUMOIT, SUBTOTALIT, DTOPOR,
            DTOMONTO, ADICIONAL, IVAMONTO, CONSUMO, RTFTEPOR, RTFTEMONTO, RTIVAPOR, RTIVAMONTO, RTICAPOR, RTICAMONTO, RTCREE, RTCREEM, EXTRA, DTOFPOR,
            DTOFMONTO, DTOFFECHA, TOTAL, ANULADO, OBS, SUCURSAL, CODPROY, CODCENTRO, CODSUBC, NOMPROY, NOMCENTRO, NOMSUBC
        from REP_COMPROBANTES_FAC(:MASCARA, :DETALLE, null, null, :PREF_DESDE, :PREF_HASTA, :PTVT_DESDE, :PTVT_HASTA, 'N',
            :ANULADOS, :SUCU_ID, 'S', :NUM_DESDE, :NUM_HASTA)
        into PREF, NUMERO, FECHA, VENCE, CODBOD, NOMBOD, PTVTNOM, VENDCOD, VENDNOM, NIT, NOMTERCERO, PEDIDO, COTIZACI, REMISION, ITEM, ARTICULO,
            CODBAR, ARTIDES, CANT, UNIDAD, BODITEM, LOTE, REFERENCIA, PRECIO, DTOPORCIT, IVAPORCIT, IVAMONTOIT, CONSUMOIT, SUBTOTALIT, DTOPOR,
            DTOMONTO, ADICIONAL, IVAMONTO, CONSUMO, RTFTEPOR, RTFTEMONTO, RTIVAPOR, RTIVAMONTO, RTICAPOR, RTICAMONTO, RTCREE, RTCREEM, EXTRA, DTOFPOR,
            DTOFMONTO, DTOFFECHA, TOTAL, ANULADO, OBS, SUCURSAL, CODPROY, CODCENTRO, CODSUBC, NOMPROY, NOMCENTRO, NOMSUBC
    do suspend;
end^

-- What a document adds to its project: its total; UTILIDAD S: what was sold before taxes, and what it cost.
create or alter procedure ADDED_TO_PROJECT(TIPO integer, ID integer, TOTAL numeric(18,2), UTILIDAD char(1))
returns (NOMTIPO varchar(50), MONTO numeric(18,2))
as
declare COST numeric(18,2);
begin
    select TIDO_NOMLARGO from TIPO_DOCUMENTO where TIDO_COD = :TIPO into NOMTIPO;
    MONTO = TOTAL;
    if (UTILIDAD = 'S') then
        select sum(NETO), -sum(LINE_COST(TIPO, ID, ITEM, ARTI_COD, CANT, FECHA, 'N')) from SOLD_LINES where TIPO = :TIPO and ID = :ID
            into MONTO, COST;
    suspend;
    if (COST is null) then exit;
    NOMTIPO = iif(TIPO = 33, 'Costo de lo devuelto', 'Costo de lo vendido');
    MONTO = COST;
    suspend;
end^

-- The documents of the sales projects that began in those days. UTILIDAD S: only invoices and what came back of them. COMPRAS S: also
-- what was bought for them.
create or alter procedure SEGUIMIENTO_PROYECTOS(FECHA_DESDE date, FECHA_HASTA date, GRVT_DESDE varchar(8), GRVT_HASTA varchar(8),
    LNVT_DESDE varchar(8), LNVT_HASTA varchar(8), PRVT_DESDE varchar(20), PRVT_HASTA varchar(20), COMPRAS char(1), UTILIDAD char(1))
returns (PRVT_NUMERO varchar(8), PRVT_NIT varchar(20), PRVT_NOMNIT varchar(60), PRVT_FECINI date, GRVT_ID varchar(8), GRVT_NOM varchar(60),
    LNVT_ID varchar(8), LNVT_NOM varchar(60), PRVT_NOMBRE varchar(60), PRVT_OBS blob sub_type text, PRVT_MONEDA integer, PRVT_NOMMON varchar(60),
    PRVT_PROY varchar(4), PRVT_CENTRO varchar(4), PRVT_SUBC varchar(4), DOC_TIPO varchar(50), DOC_FECHA date, DOC_NUMERO varchar(12),
    DOC_NUMNEG varchar(8), DOC_MONTO numeric(18,2), DOC_TRM numeric(18,2), DOC_MONTOM numeric(18,2), DOC_PROV varchar(20), DOC_NOMPROV varchar(60))
as
begin
    for select P.PRVT_NUMERO, P.PRVT_NIT, C.TERC_NOM, P.PRVT_FECINI, P.GRVT_ID, G.GRVT_NOM, P.LNVT_ID, L.LNVT_NOM, P.PRVT_NOMBRE, P.PRVT_OBS,
            P.PRVT_MONEDA, TIMO_NOMBRE, P.PRVT_PROY, P.PRVT_CENTRO, P.PRVT_SUBC, A.NOMTIPO, D.FECHA, D.PREFIJO || D.NUMERO,
            (select PEDI_NUMNEG from PEDIDOS where D.TIDO_COD = 34 and PEDI_ID = D.ID union all
                select COTI_NUMNEG from COTIZACIONES where D.TIDO_COD = 35 and COTI_ID = D.ID),
            A.MONTO, RATE, cast(A.MONTO as double precision) / RATE, D.NIT, S.TERC_NOM
        from PROYECTOS_VENTAS P
        left join TERCEROS C on C.TERC_NIT = P.PRVT_NIT
        left join GRUPOS_VENTAS G on G.GRVT_ID = P.GRVT_ID
        left join LINEAS_VENTAS L on L.GRVT_ID = P.GRVT_ID and L.LNVT_ID = P.LNVT_ID
        left join TIPOS_MONEDA M on TIMO_COD = P.PRVT_MONEDA
        left join (select TIDO_COD, ID, NEGOCIO, FECHA, PREFIJO, NUMERO, iif(ENMONORI = 'S', TRM, 1) * TOTAL * iif(TIDO_COD = 33, -1, 1) WORTH,
                    coalesce(nullif(TRM, 0), 1) RATE, null NIT
                from SALES_DOCUMENTS where ANULADO = 'N' and ID > 0 and (:UTILIDAD <> 'S' or TIDO_COD in (31, 33))
            union all
            select TIDO_COD, ID, NEGOCIO, FECHA, PREFIJO, NUMERO, iif(TIDO_COD = 24, -1, 1) * (select first 1 TOTALFAC from PRINTED_PURCHASE(TIDO_COD, ID)), 1, NIT
                from PURCHASE_DOCUMENTS where :COMPRAS = 'S' and :UTILIDAD <> 'S' and TIDO_COD in (21, 24) and ANULADO = 'N') D
            on D.NEGOCIO = P.PRVT_NUMERO
        left join TERCEROS S on S.TERC_NIT = D.NIT
        left join ADDED_TO_PROJECT(D.TIDO_COD, D.ID, WORTH, :UTILIDAD) A on true
        where D.ID is not null and PRVT_ANULADO = 'N' and P.PRVT_FECINI between :FECHA_DESDE and :FECHA_HASTA
            and P.PRVT_NUMERO between coalesce(:PRVT_DESDE, '') and coalesce(nullif(:PRVT_HASTA, ''), 'ÿÿÿ')
            and P.GRVT_ID between coalesce(:GRVT_DESDE, '') and coalesce(nullif(:GRVT_HASTA, ''), 'ÿÿÿ')
            and P.LNVT_ID between coalesce(:LNVT_DESDE, '') and coalesce(nullif(:LNVT_HASTA, ''), 'ÿÿÿ')
        order by P.PRVT_NUMERO, D.FECHA
        into PRVT_NUMERO, PRVT_NIT, PRVT_NOMNIT, PRVT_FECINI, GRVT_ID, GRVT_NOM, LNVT_ID, LNVT_NOM, PRVT_NOMBRE, PRVT_OBS, PRVT_MONEDA, PRVT_NOMMON,
            PRVT_PROY, PRVT_CENTRO, PRVT_SUBC, DOC_TIPO, DOC_FECHA, DOC_NUMERO, DOC_NUMNEG, DOC_MONTO, DOC_TRM, DOC_MONTOM, DOC_PROV, DOC_NOMPROV
    do suspend;
end^

-- The invoices of a prefix day by day, in unbroken runs of numbers, and what of them was sold without VAT under the decree. TIPO_AUT 3: those
-- of tills.
create or alter procedure REP_DECRETO1818(FECHA_DESDE date, FECHA_HASTA date, PREF_PRE varchar(4), TIPO_AUT integer)
returns (TIPO integer, PREF varchar(4), NUMINI varchar(8), NUMFIN varchar(8), FECHA date, VTATOTAL numeric(18,2), VTADEC1818 numeric(18,2))
as
begin
    for with INVOICES as (
            select FACT_FECHA DAY_, FACT_NUMERO NUM, iif(FACT_ANULADO = 'S', 0, FACT_TOTAL) TOTAL,
                coalesce((select sum(NETO + L.IVA + L.CONSUMO) from LINES_SOLD L where L.ID = FACT_ID and WAS_FREE(L.ID, ITEM)), 0) FREE_TOTAL,
                iif(FACT_NUMERO similar to '[0-9]+', cast(FACT_NUMERO as integer), 0) - row_number() over (partition by FACT_FECHA order by FACT_NUMERO) RUN
            from FACTURAS F join PREFIJOS P on P.TIDO_COD = 31 and P.PREF_PRE = F.PREF_PRE
            left join AUTORIZACIONES A on A.TIDO_COD = 31 and A.PREF_PRE = F.PREF_PRE and A.AUTO_NUMERO = F.AUTO_NUMERO
            where FACT_FECHA between :FECHA_DESDE and :FECHA_HASTA and F.PREF_PRE = :PREF_PRE and FACT_ID > 0
                and coalesce(AUTO_ESPOS, 'N') = iif(:TIPO_AUT = 3, 'S', 'N'))
        select :TIPO_AUT, :PREF_PRE, min(NUM), max(NUM), DAY_, sum(TOTAL), sum(FREE_TOTAL) from INVOICES group by DAY_, RUN order by DAY_, 3
        into TIPO, PREF, NUMINI, NUMFIN, FECHA, VTATOTAL, VTADEC1818
    do suspend;
end^

set term ; ^
