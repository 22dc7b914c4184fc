-- What the papers of a day's work say: the route of a delivery van, the close of a point of sale, and prizes for points.

set term ^ ;

-- One row for each invoice on board. What was delivered, brought back and collected stands there once the sheet was settled; CARTERA is what
-- the invoice leaves owed then. Both follow the settlement's own totals.
create or alter procedure IMPR_RUTERO(ID integer)
returns (PREFIJO varchar(4), NUMERO varchar(6), FECHA date, RUTA integer, NOMRUTA varchar(60), CONDUCTOR varchar(20), NOMCOND varchar(60),
    AUXILIAR1 varchar(20), AUXILIAR2 varchar(20), NOMAUX1 varchar(60), NOMAUX2 varchar(60), VEHICULO varchar(10), NITASEGURA varchar(20),
    ASEGURA varchar(60), HORASAL time, NOMVEN varchar(60), NOMENT varchar(60), OBS blob sub_type text, TOTALVR numeric(15,2),
    TOTALCAJAS numeric(15,2), TOTALPESO numeric(15,2), TOTDEV numeric(15,2), TOTRDC numeric(15,2), TOTREVENTA numeric(15,2),
    TOTOTROSRDC numeric(15,2), GASTOS numeric(15,2), RECIBIR numeric(15,2), BASEGEN numeric(15,2), BASEGR numeric(15,2),
    COMIVGEN numeric(15,2), COMIEGEN numeric(15,2), COMIVGR numeric(15,2), COMIEGR numeric(15,2), COMIVGENM numeric(15,2),
    COMIEGENM numeric(15,2), COMIVGRM numeric(15,2), COMIEGRM numeric(15,2), COMIVM numeric(15,2), COMIEM numeric(15,2), DEVP numeric(15,2),
    ITEMDOC integer, ENTREGA integer, PREFDOC varchar(4), NUMDOC varchar(8), NITCLIEN varchar(20), SUCURSAL varchar(10),
    NOMCLIEN varchar(60), CONTACTO varchar(60), DIRCLIEN varchar(60), BARRIO varchar(60), TELCLIEN varchar(40), VEND integer,
    NOMVEND varchar(60), ZONA varchar(3), NOMZONA varchar(60), SUBZONA varchar(3), NOMSUBZ varchar(60), RECIBO varchar(10),
    DEVOLUCION varchar(10), MONTO numeric(15,2), CAJAS numeric(15,2), BASE numeric(15,2), PESOTOT numeric(15,2), MONTORDC numeric(15,2),
    MONTODEV numeric(15,2), CARTERA numeric(15,2), SALDOF numeric(15,2), ABONOF numeric(15,2), VRNETO numeric(15,2))
as
declare INVOICE integer;
declare SPECIAL varchar(255);
declare RETURNED numeric(18,4);
begin
    select PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_RUTA, RUTA_NOM, RUTE_CONDUCTOR, coalesce(RUTE_NOMCOND, C.TERC_NOM), RUTE_AUXILIAR1,
            RUTE_AUXILIAR2, A.TERC_NOM, B.TERC_NOM, RUTE_VEHICULO, RUTE_ASEGURA, ASEG_NOMBRE, RUTE_HORA, RUTE_NOMVEND, RUTE_NOMENT,
            coalesce(RUTE_GASTOS, 0), RUTE_BASEG, RUTE_BASEGR, RUTE_COMIVND, RUTE_COMIENT, RUTE_COMIVGR, RUTE_COMIEGR
        from RUTERO R left join RUTAS_ENTREGA on RUTA_ID = RUTE_RUTA left join ASEGURADORA on ASEG_NIT = RUTE_ASEGURA
        left join TERCEROS C on C.TERC_NIT = RUTE_CONDUCTOR left join TERCEROS A on A.TERC_NIT = RUTE_AUXILIAR1
        left join TERCEROS B on B.TERC_NIT = RUTE_AUXILIAR2
        where RUTE_ID = :ID
        into PREFIJO, NUMERO, FECHA, RUTA, NOMRUTA, CONDUCTOR, NOMCOND, AUXILIAR1, AUXILIAR2, NOMAUX1, NOMAUX2, VEHICULO, NITASEGURA, ASEGURA,
            HORASAL, NOMVEN, NOMENT, GASTOS, BASEGEN, BASEGR, COMIVGEN, COMIEGEN, COMIVGR, COMIEGR;
    if (PREFIJO is null) then exit;
    select coalesce(sum(RUTD_VALOR), 0), coalesce(sum(RUTD_CAJAS), 0), coalesce(sum(RUTD_VRDEV), 0), coalesce(sum(RUTD_VRRECIBO), 0)
        from RUTERO_DETALLE where RUTE_ID = :ID into TOTALVR, TOTALCAJAS, TOTDEV, TOTRDC;
    TOTALPESO = coalesce((select sum(WEIGHT_OF_SALE(RUTD_FACTID)) from RUTERO_DETALLE where RUTE_ID = :ID), 0);
    TOTREVENTA = coalesce((select sum(RUTF_TOTAL) from RUTERO_REFACTURA where RUTE_ID = :ID and RUTF_ANULADO = 'N'), 0);
    TOTOTROSRDC = coalesce((select sum(RTOR_MONTO) from RUTERO_OTROS_RECIBOS where RUTE_ID = :ID and RTOR_ANULADO = 'N'), 0);
    RECIBIR = TOTRDC + coalesce((select sum(RUTF_ABONO) from RUTERO_REFACTURA where RUTE_ID = :ID and RUTF_ANULADO = 'N'), 0)
        + TOTOTROSRDC - GASTOS;
    SPECIAL = coalesce(SETTING('FACTURACION', 'RUTERO', 'GRUPO DE MERCANCIA CON PORCENTAJE DE COMISION ESPECIAL EN RUTERO'), '');
    select sum(RTDV_TOTAL - coalesce(RTDV_IVAMONTO, 0)) from RUTERO_DEVOLUCION left join ARTICULO on ARTI_COD = RTDV_ARTIC
        where RUTE_ID = :ID and coalesce(FAIN_COD, '') <> :SPECIAL into RETURNED;
    DEVP = coalesce(PROPORTION(RETURNED, 100, nullif(BASEGEN, 0), -2), 0);
    COMIVGENM = cast(BASEGEN as double precision) * COMIVGEN / 100;
    COMIEGENM = cast(BASEGEN as double precision) * COMIEGEN / 100;
    COMIVGRM = cast(BASEGR as double precision) * COMIVGR / 100;
    COMIEGRM = cast(BASEGR as double precision) * COMIEGR / 100;
    COMIVM = coalesce(COMIVGENM, 0) + coalesce(COMIVGRM, 0);
    COMIEM = coalesce(COMIEGENM, 0) + coalesce(COMIEGRM, 0);

    for select RUTD_ITEM, RUTD_FACTID, CLIE_ENTREGA, coalesce(RUTD_PREF, F.PREF_PRE), coalesce(RUTD_NUMERO, FACT_NUMERO),
            coalesce(RUTD_NIT, F.TERC_NIT), FACT_SUCURSAL, coalesce(RUTD_NOMCLI, FACT_NOMCLIENTE), coalesce(RUTD_CONTACTO, P.CONTACTO),
            DELIVERY_ADDRESS(F.TERC_NIT, FACT_SUCURSAL), DELIVERY_NEIGHBOURHOOD(F.TERC_NIT, FACT_SUCURSAL), P.TELEFONO,
            coalesce(RUTD_VEND, F.VEND_COD), VEND_NOMBRE, P.ZONACOD, P.ZONANOM, P.SZONACOD, P.SZONANOM,
            R.PREF_PRE || RECA_NUMERO, V.PREF_PRE || DEVT_NUMERO, RUTD_VALOR, RUTD_CAJAS, coalesce(RUTD_VRRECIBO, 0), coalesce(RUTD_VRDEV, 0),
            iif(:TOTRDC = 0, RUTD_VALOR, coalesce(MVCL_VALOR, RUTD_VALOR) - coalesce(RUTD_VRDEV, 0) - coalesce(RUTD_VRRECIBO, 0)
                - coalesce(RUTD_DSCTO, 0) - coalesce(RUTD_RTFTE, 0) - coalesce(RUTD_RTIVA, 0) - coalesce(RUTD_RTICA, 0) + coalesce(RUTD_EXEDENTE, 0))
        from RUTERO_DETALLE D join FACTURAS F on FACT_ID = RUTD_FACTID
        left join CLIENTES C on C.TERC_NIT = F.TERC_NIT left join PRINTED_CUSTOMER(F.TERC_NIT, F.FACT_SUCURSAL) P on 1 = 1
        left join VENDEDORES S on S.VEND_COD = coalesce(RUTD_VEND, F.VEND_COD)
        left join RECIBOS_CAJA R on R.RECA_ID = RUTD_RECID and RUTD_RECID <> 0
        left join DEVOLUCIONES_VENTAS V on V.DEVT_ID = RUTD_DEVID and RUTD_DEVID <> 0
        left join MOVIMIENTO_CLIENTES on MVCL_TIPOREF = 31 and MVCL_IDREF = FACT_ID and MVCL_TIPODOC = 31 and MVCL_IDDOC = FACT_ID
        where RUTE_ID = :ID order by RUTD_ITEM
        into ITEMDOC, INVOICE, ENTREGA, PREFDOC, NUMDOC, NITCLIEN, SUCURSAL, NOMCLIEN, CONTACTO, DIRCLIEN, BARRIO, TELCLIEN, VEND, NOMVEND,
            ZONA, NOMZONA, SUBZONA, NOMSUBZ, RECIBO, DEVOLUCION, MONTO, CAJAS, MONTORDC, MONTODEV, CARTERA
    do begin
        select sum(NETO) from INVOICED_LINES where TIPO = 31 and ID = :INVOICE into BASE;
        PESOTOT = WEIGHT_OF_SALE(INVOICE);
        select SALDO from SALDO_DOC_CARTERA(31, :INVOICE, date '9999-12-31', 0) into SALDOF;
        ABONOF = MONTO - SALDOF;
        VRNETO = MONTO - MONTODEV;
        suspend;
    end
    if (ITEMDOC is null) then suspend;
end^

create or alter function WEIGHT_OF_SALE(INVOICE integer) returns numeric(18,4)      -- kilos
as
begin
    return (select sum(cast(FADE_CANT as double precision) * FADE_FACTOR * ARTI_PESO / 1000)
        from FACTURAS_DETALLE D join ARTICULO A on A.ARTI_COD = D.ARTI_COD where FACT_ID = :INVOICE);
end^

create or alter procedure IMPR_CIEROPER(ID integer)
returns (PREF varchar(4), NUMERO varchar(8), FECHA date, CODBODEGA varchar(2), NOMBODEGA varchar(60), CODPUNTO integer, NOMPUNTO varchar(60),
    VEND integer, NOMVEND varchar(60), OBS blob sub_type text, TOTALVTA numeric(15,2), IVATOTAL numeric(15,2), TOTALMASIVA numeric(15,2),
    OBSEQUIOS numeric(15,2), SUBSIDIO numeric(15,2), COMISION numeric(15,2), TOTCOMISION numeric(15,2), AHORRO numeric(15,2),
    DTOMENAJE numeric(15,2), DTOSURTIDO numeric(15,2), RTICAPOR numeric(15,2), RTICAMON numeric(15,2), APAGAR numeric(15,2),
    ARRIENDO numeric(15,2), DESCUADRE numeric(15,2), ENTREGAR numeric(15,2), FACVTA varchar(12), FACCOCH varchar(12), PEDMEN varchar(12),
    SALOBS varchar(12), COMINI integer, COMFIN integer, INICIO integer)
as
begin
    for select CIOP_PREF, CIOP_NUMERO, CIOP_FECHA, P.BODE_COD, BODE_NOM, C.PTVT_ID, PTVT_NOM, C.VEND_COD, VEND_NOMBRE, CIOP_OBS, CIOP_VENTA,
            CIOP_IVA, CIOP_VENTA + coalesce(CIOP_IVA, 0), CIOP_OBSEQUIOS, CIOP_SUBSIDIO, CIOP_COMISION,
            coalesce(CIOP_COMISION, 0) + coalesce(CIOP_SUBSIDIO, 0), CIOP_AHORRO, CIOP_DTOMENAJE, CIOP_DTOSURTIDO, CIOP_RTICAPORC, CIOP_RTICA,
            CIOP_APAGAR, CIOP_ARRIENDO, CIOP_DESCUADRE, CIOP_ENTREGAR,
            (select PREF_PRE || FACT_NUMERO from FACTURAS where FACT_ID = nullif(CIOP_IDFACV, 0)),
            (select PREF_PRE || FACT_NUMERO from FACTURAS where FACT_ID = nullif(CIOP_IDFACF, 0)),
            (select PREF_PRE || PEDI_NUMERO from PEDIDOS where PEDI_ID = nullif(CIOP_IDFACM, 0)),
            (select PREF_PRE || SALI_NUMERO from SALIDAS where SALI_ID = nullif(CIOP_IDFACO, 0)),
            CIOP_COMANDAINI, CIOP_COMANDAFIN, INOP_ID
        from CIERRE_OPERDIA C left join PUNTO_VENTA P on P.PTVT_ID = C.PTVT_ID left join BODEGA B on B.BODE_COD = P.BODE_COD
        left join VENDEDORES V on V.VEND_COD = C.VEND_COD
        where CIOP_ID = :ID
        into PREF, NUMERO, FECHA, CODBODEGA, NOMBODEGA, CODPUNTO, NOMPUNTO, VEND, NOMVEND, OBS, TOTALVTA, IVATOTAL, TOTALMASIVA, OBSEQUIOS,
            SUBSIDIO, COMISION, TOTCOMISION, AHORRO, DTOMENAJE, DTOSURTIDO, RTICAPOR, RTICAMON, APAGAR, ARRIENDO, DESCUADRE, ENTREGAR, FACVTA,
            FACCOCH, PEDMEN, SALOBS, COMINI, COMFIN, INICIO
    do suspend;
end^

-- Of a customer (C) or a seller (V). What is left is that of the day, also on a later copy.
create or alter procedure IMPR_REDENCION(ID integer, WHOSE char(1) = null)
returns (NUMERO varchar(6), FECHA date, NIT varchar(20), NOMCLIENTE varchar(60), DIR varchar(60), TEL varchar(60), PREMIO varchar(15),
    NOMPREMIO varchar(60), PUNTOS bigint, PUNTOSACUM bigint, PUNTOSVENC bigint)
as
begin
    for select PTRE_NUMERO, PTRE_FECHA, PTRE_NIT, TERC_NOM, TERC_DIR, TERC_TEL, R.PTPR_COD, PTPR_NOMBRE, PTRE_PUNTOS, PTACUM, PTVENCER
        from PUNTOS_REDENCION R left join TERCEROS on TERC_NIT = PTRE_NIT left join PUNTOS_PREMIOS P on P.PTPR_COD = R.PTPR_COD
        left join CONSULTA_PUNTOS_CLIENTE(0, R.PTRE_NIT, R.PTRE_FECHA) on 1 = 1 where PTRE_ID = :ID and coalesce(:WHOSE, 'C') = 'C'
        union all
        select PTVR_NUMERO, PTVR_FECHA, VEND_NIT, VEND_NOMBRE, VEND_DIRECCION, VEND_TELEFONOS, null, PTVR_PREMIO, PTVR_PUNTOS, PTACUM, 0
        from PUNTOS_VEND_REDENCION R left join VENDEDORES on VEND_COD = PTVR_VEND
        left join CONSULTA_PUNTOS_VENDEDOR(R.PTVR_VEND, R.PTVR_FECHA) on 1 = 1 where PTVR_ID = :ID and coalesce(:WHOSE, 'V') = 'V'
        into NUMERO, FECHA, NIT, NOMCLIENTE, DIR, TEL, PREMIO, NOMPREMIO, PUNTOS, PUNTOSACUM, PUNTOSVENC
    do suspend;
end^

set term ; ^
