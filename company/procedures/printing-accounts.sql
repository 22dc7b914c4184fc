-- What receipts, payments, notes and advances print: one row for each document that they pay, or a single one where they pay none.

create or alter view DOCUMENTS_PAID (TIDO_COD, ID, CROSSED, ITEM, TIPODOC, IDDOC, PREFIJO, NUMERO, NUMPRV, FECHA, SUCURSAL, ABONO, RTFTE,
    RTIVA, RTICA, RTCREE, DTOF)
as
select 61, RECA_ID, 'N', RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_PREFIJO, RCDE_NUMERO, null, null, RCDE_SUCURSAL, RCDE_ABONO, RCDE_RTFTE,
    RCDE_RTIVA, RCDE_RTICA, RCDE_RCREE, RCDE_DTOF from RECIBOS_CAJA_DETALLE
union all
select 43, APCL_ID, 'N', ACDE_ITEM, ACDE_TIPODOC, ACDE_IDDOC, null, null, null, null, null, ACDE_ABONO, ACDE_RTFTE, ACDE_RTIVA, ACDE_RTICA,
    null, null from APLICACION_CLIENTE_DETALLE
union all
select 62, EGRE_ID, 'S', EGCC_ITEM, EGCC_TIPODOC, EGCC_IDDOC, null, null, null, null, null, EGCC_ABONO, null, null, null, null, null
    from EGRESOS_CRUCEC
union all
select TIDO_COD, ID, iif(TIDO_COD = 61, 'S', 'N'), ITEM, TIPODOC, IDDOC, PREFIJO, NUMERO, NUMPRV, FECHA, SUCURSAL, ABONO, RTFTE, RTIVA,
    RTICA, RTCREE, DTOF from PAID_DOCUMENTS;

create or alter view PAID_WITH (TIDO_COD, ID, ITEM, CAJA_ID, FOPA_ID, BANCO, CUENTA, NUMERO, FECHA, MONTO, BANKED, PREFIJO, CUBA_COD, PAYEE,
    CONCEPTO)
as
select 61, P.RECA_ID, RCPA_ITEM, CAJA_ID, FOPA_ID, RCPA_BANCO, RCPA_CUENTA, RCPA_NUMERO, RCPA_FECHA, RCPA_MONTO, null, null, null, null, null
    from RECIBOS_CAJA_PAGO P join RECIBOS_CAJA R on R.RECA_ID = P.RECA_ID
union all
select TIDO_COD, ID, ITEM, coalesce(E.CAJA_ID, R.CAJA_ID), FOPA_ID, BANCO, CUENTA, NUMERO, FECHA, MONTO, BANKED, PREFIJO, CUBA_COD, PAYEE,
    EGRE_CONC from PAYMENTS
    left join EGRESOS E on TIDO_COD = 62 and EGRE_ID = ID left join RECIBO_PROVISIONAL R on TIDO_COD = 65 and RCPR_ID = ID
union all                                                 -- money given back for a return is cash
select 62, EGRE_ID, 1, CAJA_ID, 1, null, null, null, EGRE_FECHA, EGRE_MONTO, null, null, null, null, null
    from EGRESOS where not exists(select * from PAYMENTS where TIDO_COD = 62 and ID = EGRE_ID);

create or alter view ACCOUNT_NOTES (TIDO_COD, ID, PREFIJO, NUMERO, FECHA, TERC_NIT, SUCURSAL, CONC, OBS, APLICADO, NUMPROV, VENCE, COBR_COD,
    TRM, BASE, IVAPORC, IVA, RTFTEPORC, RTFTE, RTIVAPORC, RTIVA, RTICAPORC, RTICA, RTCREEPORC, RTCREE, DTOFECHA, DTOPORC, DTO)
as
select 41, NDCL_ID, PREF_PRE, NDCL_NUMERO, NDCL_FECHA, TERC_NIT, NDCL_SUCURSAL, NDCL_CONC, NDCL_OBS, null, null, NDCL_VENCE, COBR_COD,
    NDCL_TRM, NDCL_BASE, NDCL_IVAPORC, NDCL_IVAMONTO, NDCL_RTFTEPORC, NDCL_RTFTEMONTO, NDCL_RTIVAPORC, NDCL_RTIVAMONTO, NDCL_RTICAPORC,
    NDCL_RTICAMONTO, null, null, NDCL_DTOFECHA, NDCL_DTOFPORC, NDCL_DTOFMONTO from NOTAS_DEBITO_CLIENTES
union all
select 42, NCCL_ID, PREF_PRE, NCCL_NUMERO, NCCL_FECHA, TERC_NIT, NCCL_SUCURSAL, NCCL_CONC, NCCL_OBS, NCCL_APLICADO, null, null, COBR_COD,
    NCCL_TRM, NCCL_BASE, NCCL_IVAPORC, NCCL_IVAMONTO, NCCL_RTFTEPORC, NCCL_RTFTEMONTO, NCCL_RTIVAPORC, NCCL_RTIVAMONTO, NCCL_RTICAPORC,
    NCCL_RTICAMONTO, null, null, null, null, null from NOTAS_CREDITO_CLIENTES
union all
select 45, ANCL_ID, PREF_PRE, ANCL_NUMERO, ANCL_FECHA, TERC_NIT, ANCL_SUCURSAL, ANCL_CONC, ANCL_OBS, null, null, null, COBR_COD,
    1, ANCL_BASE, ANCL_IVAPORC, ANCL_IVAMONTO, ANCL_RTFTEPORC, ANCL_RTFTEMONTO, ANCL_RTIVAPORC, ANCL_RTIVAMONTO, ANCL_RTICAPORC,
    ANCL_RTICAMONTO, null, null, ANCL_DTOFECHA, ANCL_DTOFPORC, ANCL_DTOFMONTO from ANTICIPOS_CLIENTE
union all
select 51, NDPR_ID, PREF_PRE, NDPR_NUMERO, NDPR_FECHA, TERC_NIT, null, NDPR_CONC, NDPR_OBS, NDPR_APLICADO, NDPR_NUMPROV, NDPR_VENCE, null,
    1, NDPR_BASE, NDPR_IVAPORC, NDPR_IVAMONTO, NDPR_RTFTEPORC, NDPR_RTFTEMONTO, NDPR_RTIVAPORC, NDPR_RTIVAMONTO, NDPR_RTICAPORC,
    NDPR_RTICAMONTO, NDPR_RTCREEPORC, NDPR_RTCREEMONTO, NDPR_DTOFECHA, NDPR_DTOFPORC, NDPR_DTOFMONTO from NOTAS_DEBITO_PROVEEDOR
union all
select 52, NCPR_ID, PREF_PRE, NCPR_NUMERO, NCPR_FECHA, TERC_NIT, null, NCPR_CONC, NCPR_OBS, null, null, null, null,
    1, NCPR_BASE, NCPR_IVAPORC, NCPR_IVAMONTO, NCPR_RTFTEPORC, NCPR_RTFTEMONTO, NCPR_RTIVAPORC, NCPR_RTIVAMONTO, NCPR_RTICAPORC,
    NCPR_RTICAMONTO, NCPR_RTCREEPORC, NCPR_RTCREEMONTO, null, null, null from NOTAS_CREDITO_PROVEEDOR
union all
select 55, ANPR_ID, PREF_PRE, ANPR_NUMERO, ANPR_FECHA, TERC_NIT, null, ANPR_CONC, ANPR_OBS, null, null, null, null,
    1, ANPR_BASE, ANPR_IVAPORC, ANPR_IVAMONTO, ANPR_RTFTEPORC, ANPR_RTFTEMONTO, ANPR_RTIVAPORC, ANPR_RTIVAMONTO, ANPR_RTICAPORC,
    ANPR_RTICAMONTO, null, null, null, null, null from ANTICIPOS_PROVEEDOR;

set term ^ ;

-- ---- balances

-- What the books say is owed to a supplier before a document's voucher, less what he got in advance: for one of his documents, or
-- (TIPODOC 0) for all.
create or alter function OWED_TO_SUPPLIER(NIT varchar(20), TIPODOC integer, NUMERO varchar(10), TIPO integer, ID integer, DATED date)
returns numeric(18,2)
as
declare OWN integer;
begin
    OWN = (select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = :TIPO and ENCO_IDREF = :ID);
    return (select sum(coalesce(CODE_CREDITO, 0) - coalesce(CODE_DEBITO, 0)) from COMPROBANTE_DETALLE D
        join COMPROBANTE_ENCABEZADO E on E.ENCO_CONSEC = D.ENCO_CONSEC
        where D.TERC_NIT = :NIT and CUEN_COD similar to '(22|23|1330)%'
            and CUEN_COD not similar to '23(6[5-9]|70)%'              -- what was withheld is owed to the state
            and (ENCO_FECHA < replace(:DATED, '-', '') or ENCO_FECHA = replace(:DATED, '-', '')
                and (:OWN is null or E.ENCO_CONSEC < :OWN))
            and (:TIPODOC = 0 or CODE_TIPONUE = :TIPODOC and CNDE_DOCNUMERO = :NUMERO
                or CODE_TIPOAPL = :TIPODOC and CNDE_DOCAPLICA = :NUMERO));
end^

-- What a payment pays or crosses. Before and after differ by all that it says to have paid: what a customer withholds was never in the
-- ledger, but belongs to his invoice. Each receipt repeats it, and the first one prints it.
create or alter procedure PRINTED_PAID(TIPO integer, ID integer, CROSSED char(1), NIT varchar(20), DATED date)
returns (ITEMDOC integer, TIPODOC varchar(8), IDDOC integer, PREFDOC varchar(4), NUMDOC varchar(8), NUMPRV varchar(10), FECDOC date,
    SUCURSAL varchar(10), ABONODOC numeric(15,2), RTFTEDOC numeric(15,2), RTIVADOC numeric(15,2), RTICADOC numeric(15,2),
    RTCREEDOC numeric(15,2), DSCTODOC numeric(15,2), SALDODOC numeric(15,2), ANTERDOC numeric(15,2))
as
declare KIND integer;
declare SUPPLIERS char(1);
declare PAID numeric(18,2);
declare OWED numeric(18,2);
declare OTHERS numeric(18,2);
declare OWN numeric(18,2);
declare OWN_ROW integer;
begin
    for select ITEM, TIPODOC, TIDO_NOMCORTO, TIDO_CXP, IDDOC, coalesce(P.PREFIJO, L.PREFIJO), coalesce(P.NUMERO, L.NUMERO), NUMPRV,
            coalesce(P.FECHA, L.FECHA), SUCURSAL, ABONO, RTFTE, RTIVA, RTICA, RTCREE, DTOF
        from DOCUMENTS_PAID P left join TIPO_DOCUMENTO T on T.TIDO_COD = TIPODOC
        left join LINKED_DOCUMENTS L on L.TIDO_COD = TIPODOC and L.ID = IDDOC
        where P.TIDO_COD = :TIPO and P.ID = :ID and CROSSED = :CROSSED order by ITEM
        into ITEMDOC, KIND, TIPODOC, SUPPLIERS, IDDOC, PREFDOC, NUMDOC, NUMPRV, FECDOC, SUCURSAL, ABONODOC, RTFTEDOC, RTIVADOC, RTICADOC,
            RTCREEDOC, DSCTODOC
    do begin
        OWED = PAYS_OFF(KIND, IDDOC, ABONODOC, DSCTODOC, RTFTEDOC, RTIVADOC, RTICADOC, RTCREEDOC);
        if (TIPO = 61 and exists(select * from RECIBOS_CAJA_DETALLE D join RECIBOS_CAJA R on R.RECA_ID = D.RECA_ID
                where RCDE_TIPODOC = :KIND and RCDE_IDDOC = :IDDOC and D.RECA_ID < :ID and D.RECA_ID > 0 and RECA_ANULADO = 'N')) then
            select RTFTE, RTIVA, RTICA, RTCREE from TAKEN_OFF(:KIND, :IDDOC, :DSCTODOC, :RTFTEDOC, :RTIVADOC, :RTICADOC, :RTCREEDOC)
                into RTFTEDOC, RTIVADOC, RTICADOC, RTCREEDOC;
        PAID = coalesce(ABONODOC, 0) + coalesce(RTFTEDOC, 0) + coalesce(RTIVADOC, 0) + coalesce(RTICADOC, 0) + coalesce(RTCREEDOC, 0)
            + coalesce(DSCTODOC, 0);
        if (SUPPLIERS = 'S') then
        begin
            ANTERDOC = abs(OWED_TO_SUPPLIER(NIT, KIND, PREFDOC || right(NUMDOC, 6), TIPO, ID, DATED));
            SALDODOC = ANTERDOC - PAID;
        end
        else begin
            select sum(MVCL_VALOR), min(MVCL_ID) from MOVIMIENTO_CLIENTES
                where MVCL_TIPOREF = :TIPO and MVCL_IDREF = :ID and MVCL_TIPODOC = :KIND and MVCL_IDDOC = :IDDOC into OWN, OWN_ROW;
            select coalesce(sum(MVCL_VALOR), 0) from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = :KIND and MVCL_IDDOC = :IDDOC
                and MVCL_ANULADO = 'N' and not (MVCL_TIPOREF = :TIPO and MVCL_IDREF = :ID)
                and (MVCL_FECHA < :DATED or MVCL_FECHA = :DATED and (:OWN_ROW is null or MVCL_ID < :OWN_ROW)) into OTHERS;
            OWN = coalesce(OWN, -OWED);
            SALDODOC = (OTHERS + OWN) * iif(OWN > 0, -1, 1);       -- it may use up a credit
            ANTERDOC = SALDODOC + PAID;
        end
        suspend;
    end
end^

-- ---- receipts and payments

create or alter procedure IMPR_RECICAJA(ID integer)
returns (PREFIJO varchar(4), NUMERO varchar(6), FECHA date, NOMCAJA varchar(60), CODCOBR integer, NOMCOBR varchar(60), NIT varchar(20),
    NOMBRE varchar(60), DIR varchar(60), CIU varchar(40), TEL varchar(40), CONCEPTO varchar(60), OBS blob sub_type text,
    MONTO numeric(15,2), DSCTO numeric(15,2), EXCEDE numeric(15,2), RTFTE numeric(15,2), RTIVA numeric(15,2), RTICA numeric(15,2),
    RTCREE numeric(15,2), FECAPL date, ITEMDOC integer, TIPODOC varchar(8), PREFDOC varchar(4), NUMDOC varchar(8), SUCURSAL varchar(10),
    ABONODOC numeric(15,2), RTFTEDOC numeric(15,2), RTIVADOC numeric(15,2), RTICADOC numeric(15,2), RTCREEDOC numeric(15,2),
    DSCTODOC numeric(15,2), SALDODOC numeric(15,2), ANTERDOC numeric(15,2))
as
begin
    for select PREF_PRE, RECA_NUMERO, RECA_FECHA, CAJA_NOMBRE, R.COBR_COD, COBR_NOM, R.TERC_NIT, coalesce(RECA_NOMTERC, TERC_NOM), TERC_DIR,
            TERC_CIU, TERC_TEL, RECA_CONC, RECA_OBS, RECA_MONTO, RECA_DTOF, RECA_EXEDENTE, coalesce(sum(RTFTEDOC) over (), RECA_RTFTEMONTO),
            coalesce(sum(RTIVADOC) over (), RECA_RTIVAMONTO), coalesce(sum(RTICADOC) over (), RECA_RTICAMONTO),
            coalesce(sum(RTCREEDOC) over (), RECA_RTCREEM), RECA_FECAPL, D.ITEMDOC, D.TIPODOC, D.PREFDOC, D.NUMDOC, D.SUCURSAL, D.ABONODOC, D.RTFTEDOC,
            D.RTIVADOC, D.RTICADOC, D.RTCREEDOC, D.DSCTODOC, D.SALDODOC, D.ANTERDOC
        from RECIBOS_CAJA R left join CAJAS C on C.CAJA_ID = R.CAJA_ID left join COBRADORES B on B.COBR_COD = R.COBR_COD
        left join TERCEROS T on T.TERC_NIT = R.TERC_NIT
        left join PRINTED_PAID(61, R.RECA_ID, 'N', R.TERC_NIT, RECA_FECHA) D on 1 = 1
        where RECA_ID = :ID
        into PREFIJO, NUMERO, FECHA, NOMCAJA, CODCOBR, NOMCOBR, NIT, NOMBRE, DIR, CIU, TEL, CONCEPTO, OBS, MONTO, DSCTO, EXCEDE, RTFTE, RTIVA,
            RTICA, RTCREE, FECAPL, ITEMDOC, TIPODOC, PREFDOC, NUMDOC, SUCURSAL, ABONODOC, RTFTEDOC, RTIVADOC, RTICADOC, RTCREEDOC, DSCTODOC,
            SALDODOC, ANTERDOC
    do suspend;
end^

create or alter procedure IMPR_RECIPROV(ID integer)
returns (PREFIJO varchar(4), NUMERO varchar(8), FECHA date, NOMCAJA varchar(60), CODCOBR integer, NOMCOBR varchar(60), NIT varchar(20),
    NOMBRE varchar(60), DIR varchar(60), CIU varchar(40), TEL varchar(40), CONCEPTO varchar(60), OBS blob sub_type text,
    MONTO numeric(15,2), RTFTE numeric(15,2), RTIVA numeric(15,2), RTICA numeric(15,2), RTCREE numeric(15,2), DSCTO numeric(15,2),
    ITEMDOC integer, TIPODOC varchar(8), PREFDOC varchar(4), NUMDOC varchar(8), SUCURSAL varchar(10), ABONODOC numeric(15,2),
    RTFTEDOC numeric(15,2), RTIVADOC numeric(15,2), RTICADOC numeric(15,2), RTCREEDOC numeric(15,2), DSCTODOC numeric(15,2),
    SALDODOC numeric(15,2), ANTERDOC numeric(15,2))
as
begin
    for select PREF_PRE, RCPR_NUMERO, RCPR_FECHA, CAJA_NOMBRE, R.COBR_COD, COBR_NOM, R.TERC_NIT, TERC_NOM, TERC_DIR, TERC_CIU, TERC_TEL,
            RCPR_CONC, RCPR_OBS, RCPR_MONTO, sum(coalesce(D.RTFTEDOC, 0)) over (), sum(coalesce(D.RTIVADOC, 0)) over (),
            sum(coalesce(D.RTICADOC, 0)) over (), sum(coalesce(D.RTCREEDOC, 0)) over (), sum(coalesce(D.DSCTODOC, 0)) over (),
            D.ITEMDOC, D.TIPODOC, D.PREFDOC, D.NUMDOC, D.SUCURSAL, D.ABONODOC, D.RTFTEDOC, D.RTIVADOC, D.RTICADOC,
            D.RTCREEDOC, D.DSCTODOC, D.SALDODOC, D.ANTERDOC
        from RECIBO_PROVISIONAL R left join CAJAS C on C.CAJA_ID = R.CAJA_ID left join COBRADORES B on B.COBR_COD = R.COBR_COD
        left join TERCEROS T on T.TERC_NIT = R.TERC_NIT
        left join PRINTED_PAID(65, R.RCPR_ID, 'N', R.TERC_NIT, RCPR_FECHA) D on 1 = 1
        where RCPR_ID = :ID order by D.ITEMDOC
        into PREFIJO, NUMERO, FECHA, NOMCAJA, CODCOBR, NOMCOBR, NIT, NOMBRE, DIR, CIU, TEL, CONCEPTO, OBS, MONTO, RTFTE, RTIVA, RTICA, RTCREE,
            DSCTO, ITEMDOC, TIPODOC, PREFDOC, NUMDOC, SUCURSAL, ABONODOC, RTFTEDOC, RTIVADOC, RTICADOC, RTCREEDOC, DSCTODOC, SALDODOC, ANTERDOC
    do suspend;
end^

-- EXCEDENTE is what was paid beyond the documents that it names.
create or alter procedure IMPR_EGRESO(ID integer)
returns (PREFIJO varchar(4), NUMERO varchar(6), FECHA date, NIT varchar(20), NOMBRE varchar(60), DIR varchar(60), CIU varchar(40),
    TEL varchar(40), CONCEPTO varchar(60), OBS blob sub_type text, MONTO numeric(15,2), RTFTE numeric(15,2), RTIVA numeric(15,2),
    RTICA numeric(15,2), RTCREE numeric(15,2), DSCTO numeric(15,2), EXCEDENTE numeric(15,2), SALDOPROV numeric(15,2), ITEMDOC integer,
    TIPODOC varchar(8), PREFDOC varchar(4), NUMDOC varchar(8), NUMPRV varchar(10), FECDOC date, ABONODOC numeric(15,2),
    RTFTEDOC numeric(15,2), RTIVADOC numeric(15,2), RTICADOC numeric(15,2), RTCREEDOC numeric(15,2), DSCTODOC numeric(15,2),
    SALDODOC numeric(15,2), ANTERDOC numeric(15,2))
as
declare PAID numeric(18,2);
declare OWED numeric(18,2);
begin
    select sum(ABONO) from DOCUMENTS_PAID where TIDO_COD = 62 and ID = :ID into PAID;
    select OWED_TO_SUPPLIER(TERC_NIT, 0, '', 62, EGRE_ID, EGRE_FECHA) from EGRESOS where EGRE_ID = :ID into OWED;
    for select PREF_PRE, EGRE_NUMERO, EGRE_FECHA, E.TERC_NIT, TERC_NOM, TERC_DIR, TERC_CIU, TERC_TEL, EGRE_CONC, EGRE_OBS, EGRE_MONTO,
            sum(D.RTFTEDOC) over (), sum(D.RTIVADOC) over (), sum(D.RTICADOC) over (), sum(D.RTCREEDOC) over (), sum(D.DSCTODOC) over (),
            EGRE_MONTO - coalesce(:PAID, 0),
            :OWED - sum(coalesce(D.ABONODOC, 0) + coalesce(D.RTFTEDOC, 0) + coalesce(D.RTIVADOC, 0) + coalesce(D.RTICADOC, 0)
                + coalesce(D.RTCREEDOC, 0) + coalesce(D.DSCTODOC, 0)) over (),
            D.ITEMDOC, D.TIPODOC, D.PREFDOC, D.NUMDOC, D.NUMPRV, D.FECDOC, D.ABONODOC, D.RTFTEDOC, D.RTIVADOC, D.RTICADOC, D.RTCREEDOC,
            D.DSCTODOC, D.SALDODOC, D.ANTERDOC
        from EGRESOS E left join TERCEROS T on T.TERC_NIT = E.TERC_NIT
        left join PRINTED_PAID(62, E.EGRE_ID, 'N', E.TERC_NIT, EGRE_FECHA) D on 1 = 1
        where EGRE_ID = :ID order by D.ITEMDOC
        into PREFIJO, NUMERO, FECHA, NIT, NOMBRE, DIR, CIU, TEL, CONCEPTO, OBS, MONTO, RTFTE, RTIVA, RTICA, RTCREE, DSCTO, EXCEDENTE, SALDOPROV,
            ITEMDOC, TIPODOC, PREFDOC, NUMDOC, NUMPRV, FECDOC, ABONODOC, RTFTEDOC, RTIVADOC, RTICADOC, RTCREEDOC, DSCTODOC, SALDODOC, ANTERDOC
    do suspend;
end^

-- The bank columns tell which of the company's accounts paid a line; they are empty where none did.
create or alter procedure IMPR_FORMAPAGO(TIPO integer, ID integer)
returns (TIPOBCO varchar(8), PREFBCO varchar(4), CTABCO varchar(3), CTANRO varchar(20), CTATIT varchar(60), CTASUC varchar(60),
    CTACONTA varchar(20), NUMBCO varchar(20), FECBCO date, BENEFBCO varchar(60), CONCBCO varchar(60), MONTOBCO numeric(15,2),
    ITEMPAGO integer, NOMCAJA varchar(60), FORPAGO varchar(60), BCOPAGO varchar(2), CTAPAGO varchar(20), NUMPAGO varchar(20), FECPAGO date,
    MONTOPAGO numeric(15,2), TOTALFORMA1 numeric(15,2), TOTALFORMA2 numeric(15,2), TOTALFORMA3 numeric(15,2), TOTALFORMA4 numeric(15,2))
as
begin
    for select decode(BANKED, 72, 'CHEQUES', 73, 'RETIROS'), P.PREFIJO, CUBA_CODCTA, CUBA_NUMERO, CUBA_TITULAR, CUBA_SUCURSAL, CUBA_CUENTA,
            iif(BANKED > 0, P.NUMERO, null), iif(BANKED > 0, P.FECHA, null), PAYEE, iif(BANKED > 0, CONCEPTO, null),
            iif(BANKED > 0, MONTO, null), ITEM, CAJA_NOMBRE, FOPA_NOM, BANCO, CUENTA, P.NUMERO, P.FECHA, MONTO,
            sum(iif(P.FOPA_ID = 1, MONTO, 0)) over (), sum(iif(P.FOPA_ID = 2, MONTO, 0)) over (),
            sum(iif(P.FOPA_ID = 3, MONTO, 0)) over (), sum(iif(P.FOPA_ID = 4, MONTO, 0)) over ()
        from PAID_WITH P left join CAJAS C on C.CAJA_ID = P.CAJA_ID left join FORMAS_PAGO F on F.FOPA_ID = P.FOPA_ID
        left join CUENTAS_BANCO B on B.CUBA_COD = P.CUBA_COD
        where TIDO_COD = :TIPO and ID = :ID order by ITEM
        into TIPOBCO, PREFBCO, CTABCO, CTANRO, CTATIT, CTASUC, CTACONTA, NUMBCO, FECBCO, BENEFBCO, CONCBCO, MONTOBCO, ITEMPAGO, NOMCAJA,
            FORPAGO, BCOPAGO, CTAPAGO, NUMPAGO, FECPAGO, MONTOPAGO, TOTALFORMA1, TOTALFORMA2, TOTALFORMA3, TOTALFORMA4
    do suspend;
end^

create or alter procedure IMPR_CRUCES(TIPO integer, ID integer)
returns (ITEMDOC integer, TIPODOC varchar(8), IDDOC integer, PREFDOC varchar(4), NUMDOC varchar(8), NUMPRV varchar(10),
    ABONODOC numeric(15,2), RTFTEDOC numeric(15,2), RTIVADOC numeric(15,2), RTICADOC numeric(15,2), DSCTODOC numeric(15,2),
    SALDODOC numeric(15,2), ANTERDOC numeric(15,2), SALDOTER numeric(15,2))
as
declare NIT varchar(20);
declare DATED date;
begin
    select TERC_NIT, RECA_FECHA from RECIBOS_CAJA where :TIPO = 61 and RECA_ID = :ID into NIT, DATED;
    select TERC_NIT, EGRE_FECHA from EGRESOS where :TIPO = 62 and EGRE_ID = :ID into NIT, DATED;
    for select ITEMDOC, TIPODOC, IDDOC, PREFDOC, NUMDOC, NUMPRV, ABONODOC, RTFTEDOC, RTIVADOC, RTICADOC, DSCTODOC, SALDODOC, ANTERDOC
        from PRINTED_PAID(:TIPO, :ID, 'S', :NIT, :DATED)
        into ITEMDOC, TIPODOC, IDDOC, PREFDOC, NUMDOC, NUMPRV, ABONODOC, RTFTEDOC, RTIVADOC, RTICADOC, DSCTODOC, SALDODOC, ANTERDOC
    do begin
        if (SALDOTER is null) then select SALDO from SALDO_CLIENTE(:NIT, :DATED + 1, 0) into SALDOTER;       -- most receipts cross nothing
        suspend;
    end
end^

-- ---- applications: what uses up a credit

create or alter procedure IMPR_APLICLIE(ID integer)
returns (PREFIJO varchar(4), NUMERO varchar(6), FECHA date, CONCEPTO varchar(60), NIT varchar(20), NOMBRE varchar(60), DIR varchar(60),
    CIU varchar(40), TEL varchar(40), CONTACTO varchar(60), FAX varchar(25), CEL varchar(25), EMAIL varchar(100), CLIE_COD varchar(20),
    COBR_COD integer, COBR_NOM varchar(60), OBS blob sub_type text, ITEM integer, TIPODOC varchar(8), PREFDOC varchar(4), NUMDOC varchar(8),
    ABONO numeric(15,2), RTFTEMONTO numeric(15,2), RTIVAMONTO numeric(15,2), RTICAMONTO numeric(15,2), SALDODOC numeric(15,2),
    ANTERDOC numeric(15,2))
as
begin
    for select PREF_PRE, APCL_NUMERO, APCL_FECHA, APCL_CONC, A.TERC_NIT, TERC_NOM, TERC_DIR, TERC_CIU, TERC_TEL, TERC_CONTACTO, TERC_FAX,
            TERC_CEL, TERC_EMAIL, C.CLIE_COD, C.COBR_COD, B.COBR_NOM, APCL_OBS, ITEMDOC, D.TIPODOC, D.PREFDOC, D.NUMDOC, ABONODOC, RTFTEDOC,
            RTIVADOC, RTICADOC, D.SALDODOC, D.ANTERDOC
        from APLICACION_CLIENTE A left join TERCEROS T on T.TERC_NIT = A.TERC_NIT left join CLIENTES C on C.TERC_NIT = A.TERC_NIT
        left join COBRADORES B on B.COBR_COD = C.COBR_COD
        left join PRINTED_PAID(43, A.APCL_ID, 'N', A.TERC_NIT, APCL_FECHA) D on 1 = 1
        where APCL_ID = :ID
        into PREFIJO, NUMERO, FECHA, CONCEPTO, NIT, NOMBRE, DIR, CIU, TEL, CONTACTO, FAX, CEL, EMAIL, CLIE_COD, COBR_COD, COBR_NOM, OBS, ITEM,
            TIPODOC, PREFDOC, NUMDOC, ABONO, RTFTEMONTO, RTIVAMONTO, RTICAMONTO, SALDODOC, ANTERDOC
    do suspend;
end^

create or alter procedure IMPR_APLIPROV(ID integer)
returns (PREFIJO varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60), NIT varchar(20), NOMBRE varchar(60), DIR varchar(60),
    CIU varchar(40), TEL varchar(40), CONTACTO varchar(60), FAX varchar(25), CEL varchar(25), EMAIL varchar(100), PROV_COD varchar(10),
    PROV_CARTERA varchar(60), PROV_CODIGOINT varchar(15), OBS blob sub_type text, ITEM integer, TIPODOC varchar(8), PREFDOC varchar(4),
    NUMDOC varchar(8), ABONO numeric(15,2), RTFTEMONTO numeric(15,2), RTIVAMONTO numeric(15,2), RTICAMONTO numeric(15,2),
    RTCREEMONTO numeric(15,2), SALDODOC numeric(15,2), ANTERDOC numeric(15,2))
as
begin
    for select PREF_PRE, APPR_NUMERO, APPR_FECHA, APPR_CONC, A.TERC_NIT, TERC_NOM, TERC_DIR, TERC_CIU, TERC_TEL, TERC_CONTACTO, TERC_FAX,
            TERC_CEL, TERC_EMAIL, P.PROV_COD, GRPR_COD, APPR_OBS, ITEMDOC, D.TIPODOC, D.PREFDOC, D.NUMDOC, ABONODOC, RTFTEDOC, RTIVADOC, RTICADOC,
            RTCREEDOC, D.SALDODOC, D.ANTERDOC
        from APLICACION_PROVEDOR A left join TERCEROS T on T.TERC_NIT = A.TERC_NIT left join PROVEEDORES P on P.TERC_NIT = A.TERC_NIT
        left join PRINTED_PAID(53, A.APPR_ID, 'N', A.TERC_NIT, APPR_FECHA) D on 1 = 1
        where APPR_ID = :ID
        into PREFIJO, NUMERO, FECHA, CONCEPTO, NIT, NOMBRE, DIR, CIU, TEL, CONTACTO, FAX, CEL, EMAIL, PROV_COD, PROV_CARTERA, OBS, ITEM,
            TIPODOC, PREFDOC, NUMDOC, ABONO, RTFTEMONTO, RTIVAMONTO, RTICAMONTO, RTCREEMONTO, SALDODOC, ANTERDOC
    do suspend;
end^

-- ---- notes and advances

commit^                                                   -- the block below sees the views above

-- Those to customers can come in their own currency (EXTRANJERA S). The sums are those of the rounded amounts above them.
execute block as
declare NAME varchar(20);
declare TYPE integer;
declare BODY varchar(8000) = 'create or alter procedure <name>(ID integer<foreign>)
    returns (PREFIJO varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60), NIT varchar(20), NOMBRE varchar(60), DIR varchar(60),
        CIU varchar(40), TEL varchar(40), CONTACTO varchar(60), FAX varchar(25), CEL varchar(25), EMAIL varchar(100), SUCURSAL varchar(10),
        OBS blob sub_type text, DOCAPLICADO varchar(21), NUMPROV varchar(8), VENCE date, TRM numeric(18,4), MONTO numeric(15,2),
        IVAPORC numeric(15,2), IVAMONTO numeric(15,2), RTFTEPORC numeric(15,2), RTFTEMONTO numeric(15,2), RTIVAPORC numeric(15,2),
        RTIVAMONTO numeric(15,2), RTICAPORC numeric(15,2), RTICAMONTO numeric(15,2), RTCREEPORC numeric(15,2), RTCREEMONTO numeric(15,2),
        TOTAL numeric(15,2), TOTALPAGAR numeric(15,2), DTOFECHA date, DTOPORC numeric(15,2), DTOMONTO numeric(15,2), CLIE_COD varchar(20),
        COBR_COD integer, COBR_NOM varchar(60), ZONA_ID varchar(3), ZONA varchar(60), SUBZONA varchar(60), CANAL varchar(60),
        SUBCANAL varchar(60), PROV_COD varchar(10), PROV_CARTERA varchar(60), PROV_CODIGOINT varchar(15))
    as
    declare RATE double precision = 1;
    begin
        select coalesce(nullif(TRM, 0), 1) from ACCOUNT_NOTES where TIDO_COD = <type> and ID = :ID into TRM;
        <rate>
        for select PREFIJO, NUMERO, FECHA, CONC, N.TERC_NIT, TERC_NOM, P.DIRECCION, P.CIUDAD, P.TELEFONO, P.CONTACTO, P.FAX, P.CEL, TERC_EMAIL,
                N.SUCURSAL, N.OBS, APLICADO, NUMPROV, VENCE, BASE / :RATE, IVAPORC, coalesce(IVA, 0) / :RATE,
                RTFTEPORC, coalesce(RTFTE, 0) / :RATE, RTIVAPORC, coalesce(RTIVA, 0) / :RATE, RTICAPORC, coalesce(RTICA, 0) / :RATE,
                RTCREEPORC, coalesce(RTCREE, 0) / :RATE, DTOFECHA, DTOPORC, DTO / :RATE, C.CLIE_COD, N.COBR_COD,
                B.COBR_NOM, P.ZONACOD, P.ZONANOM, P.SZONANOM, CANA_NOM, SUBC_NOM, V.PROV_COD, GRPR_COD
            from ACCOUNT_NOTES N left join TERCEROS T on T.TERC_NIT = N.TERC_NIT left join CLIENTES C on C.TERC_NIT = N.TERC_NIT
            left join PRINTED_CUSTOMER(N.TERC_NIT, N.SUCURSAL) P on 1 = 1
            left join COBRADORES B on B.COBR_COD = N.COBR_COD left join CANAL on CANA_COD = CLIE_CANAL
            left join SUBCANAL S on S.CANA_COD = CLIE_CANAL and SUBC_COD = CLIE_SUBCANAL
            left join PROVEEDORES V on V.TERC_NIT = N.TERC_NIT
            where TIDO_COD = <type> and ID = :ID
            into PREFIJO, NUMERO, FECHA, CONCEPTO, NIT, NOMBRE, DIR, CIU, TEL, CONTACTO, FAX, CEL, EMAIL, SUCURSAL, OBS, DOCAPLICADO, NUMPROV,
                VENCE, MONTO, IVAPORC, IVAMONTO, RTFTEPORC, RTFTEMONTO, RTIVAPORC, RTIVAMONTO, RTICAPORC, RTICAMONTO, RTCREEPORC, RTCREEMONTO,
                DTOFECHA, DTOPORC, DTOMONTO, CLIE_COD, COBR_COD, COBR_NOM, ZONA_ID, ZONA, SUBZONA, CANAL, SUBCANAL, PROV_COD, PROV_CARTERA
        do begin
            TOTAL = coalesce(MONTO, 0) + coalesce(IVAMONTO, 0);
            TOTALPAGAR = TOTAL - coalesce(RTFTEMONTO, 0) - coalesce(RTIVAMONTO, 0) - coalesce(RTICAMONTO, 0) - coalesce(RTCREEMONTO, 0);
            suspend;
        end
    end';
begin
    for select 'IMPR_NOTADBCL', 41 from RDB$DATABASE union all select 'IMPR_NOTACRCL', 42 from RDB$DATABASE union all
        select 'IMPR_ANTICLIE', 45 from RDB$DATABASE union all select 'IMPR_NOTADBPR', 51 from RDB$DATABASE union all
        select 'IMPR_NOTACRPR', 52 from RDB$DATABASE union all select 'IMPR_ANTIPROV', 55 from RDB$DATABASE into NAME, TYPE
    do execute statement replace(replace(replace(replace(BODY, '<name>', trim(NAME)), '<type>', TYPE),
        '<foreign>', iif(TYPE < 45, ', EXTRANJERA char(1)', '')), '<rate>', iif(TYPE < 45, 'if (EXTRANJERA = ''S'') then RATE = TRM;', ''));
end^

set term ; ^
