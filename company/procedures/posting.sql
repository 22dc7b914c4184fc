-- How a document becomes entries (CONTABILIZACION), and entries a voucher (COMPROBANTE_ENCABEZADO), in two books.
--
-- A new kind of document needs one procedure, VALORES_<name>(ID). It answers the document's type, prefix, number, date and
-- concept, nothing when there is no such document, and inserts its amounts into VALORES: debits above zero, credits below.
-- triggers/posting.sql makes CONTABIL_<name> and CONTABIL_<name>_NIIF of it.
--   RUBRO   VENTAS, IVA, CONSUMO, DTO, EXTRA, ADIC, DTOIVA, RTFTE, RTIVA, RTICA, RTCREE, CARTERA, INVEN, COSTO
--   FUENTE  where its account is found; without one the sales interface decides:
--           A of the ARTICULO, C of the third party NIT, P of the one who stands for the point of sale PUNTO,
--           J of the cash box CAJA, F of the payment form FORMA, K CUENTA itself
-- What is sold and its taxes come by article; what stands at the foot comes whole, and is spread over them where it must.

-- ---- both books under the same names

create or alter view CUENTAS_ARTICULO (NIIF, ARTI_COD, VENTAS, IVA, CONSUMO, RTFTE, RTICA, RTCREE, INVEN, COSTO) as
select 'N', ARTI_COD, COAR_CTAVNT, COAR_CTAIVAV, COAR_CTACONS, COAR_CTARTFTEV, COAR_CTARTICAV, null, COAR_CTAINV, COAR_CTACOS
    from CONTABIL_ARTICULO
union all
select 'S', ARTI_COD, COAR_CTAVNT, COAR_CTAIVAV, COAR_CTACONS, COAR_CTARTFTEV, COAR_CTARTICAV, COAR_CTARTCREE, COAR_CTAINV, COAR_CTACOS
    from CONTABIL_ARTICULO_NIIF;

-- A customer without accounts of his own takes those of his district.
create or alter view CUENTAS_CLIENTE (NIIF, TERC_NIT, VENTAS, CARTERA, RTFTE, RTIVA, RTICA, RTCREE) as
select 'N', T.TERC_NIT, coalesce(nullif(TERC_CTAVENTA, ''), ZONA_CTAVENTAS), coalesce(nullif(TERC_CTACLIENTE, ''), ZONA_CTACLIENTE),
    coalesce(nullif(TERC_CTARTFTE, ''), ZONA_CTARTFTE), coalesce(nullif(TERC_CTARTIVA, ''), ZONA_CTARIVA),
    coalesce(nullif(TERC_CTARTICA, ''), ZONA_CTARICA), TERC_CTARCREE
    from TERCEROS T left join CLIENTES C on C.TERC_NIT = T.TERC_NIT left join ZONAS Z on Z.ZONA_ID = C.ZONA_ID
union all
select 'S', T.TERC_NIT, coalesce(nullif(TERC_CTAVTANIIF, ''), ZONA_CTAVTANIIF), coalesce(nullif(TERC_CTACLIENIIF, ''), ZONA_CTACLIENIIF),
    coalesce(nullif(TERC_CTARFTENIIF, ''), ZONA_CTARFTENIIF), coalesce(nullif(TERC_CTARIVANIIF, ''), ZONA_CTARIVANIIF),
    coalesce(nullif(TERC_CTARICANIIF, ''), ZONA_CTARICANIIF), TERC_CTARCREENIIF
    from TERCEROS T left join CLIENTES C on C.TERC_NIT = T.TERC_NIT left join ZONAS Z on Z.ZONA_ID = C.ZONA_ID;

create or alter view FUENTES_VENTAS (NIIF, INVE_ID, RUBRO, FUENTE, CUENTA) as
with I as (
    select 'N' NIIF, INVE_ID, INVE_VENTAS, INVE_IVA, INVE_CONSUMO, INVE_RTFTE, INVE_RTIVA, INVE_RTICA, INVE_RTCREE, INVE_CARTERA,
        INVE_INVEN, INVE_COSTO, INVE_CTAVENTAS, INVE_CTAIVA, INVE_CTACONSUMO, INVE_CTARTFTE, INVE_CTARTIVA, INVE_CTARTICA,
        INVE_CTARTCREE, INVE_CTACARTERA, INVE_CTAINVEN, INVE_CTACOSTOS, INVE_CTADTO, INVE_CTAEXTRA, INVE_CTADTOIVA, INVE_CTAADIC
        from INTERFAZ_VENTAS
    union all
    select 'S', INVE_ID, INVE_VENTAS, INVE_IVA, INVE_CONSUMO, INVE_RTFTE, INVE_RTIVA, INVE_RTICA, INVE_RTCREE, INVE_CARTERA,
        INVE_INVEN, INVE_COSTO, INVE_CTAVENTAS, INVE_CTAIVA, INVE_CTACONSUMO, INVE_CTARTFTE, INVE_CTARTIVA, INVE_CTARTICA,
        INVE_CTARTCREE, INVE_CTACARTERA, INVE_CTAINVEN, INVE_CTACOSTOS, INVE_CTADTO, INVE_CTAEXTRA, INVE_CTADTOIVA, INVE_CTAADIC
        from INTERFAZ_VENTAS_NIIF
)
select NIIF, INVE_ID, 'VENTAS', INVE_VENTAS, INVE_CTAVENTAS from I union all
select NIIF, INVE_ID, 'IVA', INVE_IVA, INVE_CTAIVA from I union all
select NIIF, INVE_ID, 'CONSUMO', INVE_CONSUMO, INVE_CTACONSUMO from I union all
select NIIF, INVE_ID, 'RTFTE', INVE_RTFTE, INVE_CTARTFTE from I union all
select NIIF, INVE_ID, 'RTIVA', INVE_RTIVA, INVE_CTARTIVA from I union all
select NIIF, INVE_ID, 'RTICA', INVE_RTICA, INVE_CTARTICA from I union all
select NIIF, INVE_ID, 'RTCREE', INVE_RTCREE, INVE_CTARTCREE from I union all
select NIIF, INVE_ID, 'CARTERA', INVE_CARTERA, INVE_CTACARTERA from I union all
select NIIF, INVE_ID, 'INVEN', INVE_INVEN, INVE_CTAINVEN from I union all
select NIIF, INVE_ID, 'COSTO', INVE_COSTO, INVE_CTACOSTOS from I union all
select NIIF, INVE_ID, 'DTO', iif(INVE_CTADTO > '', 'K', 'N'), INVE_CTADTO from I union all
select NIIF, INVE_ID, 'EXTRA', iif(INVE_CTAEXTRA > '', 'K', 'N'), INVE_CTAEXTRA from I union all
select NIIF, INVE_ID, 'DTOIVA', iif(INVE_CTADTOIVA > '', 'K', 'N'), INVE_CTADTOIVA from I union all
select NIIF, INVE_ID, 'ADIC', iif(INVE_CTAADIC > '', 'K', 'N'), INVE_CTAADIC from I;

set term ^ ;

-- ---- accounts and cost centres

create or alter function CUENTA_EQUIVALENTE(CUENTA varchar(20)) returns varchar(20)
as
begin
    return (select CUEN_EQNIIF from CUENTAS where CUEN_COD = :CUENTA);
end^

create or alter function CUENTA_CONTABLE(NIIF char(1), RUBRO varchar(10), FUENTE char(1), ARTICULO varchar(15), NIT varchar(20),
                                         PUNTO integer, CAJA integer, FORMA integer) returns varchar(20)
as
declare CUENTA varchar(20);
begin
    if (FUENTE = 'P') then NIT = (select TERC_NIT from PUNTO_VENTA where PTVT_ID = :PUNTO);
    if (FUENTE = 'F' and FORMA is null) then FUENTE = 'C';                -- unpaid
    if (FUENTE = 'F' and FORMA = 1 and CAJA is not null) then FUENTE = 'J';

    if (FUENTE = 'A') then
        select decode(:RUBRO, 'VENTAS', VENTAS, 'IVA', IVA, 'CONSUMO', CONSUMO, 'RTFTE', RTFTE, 'RTICA', RTICA, 'RTCREE', RTCREE,
            'INVEN', INVEN, 'COSTO', COSTO) from CUENTAS_ARTICULO where NIIF = :NIIF and ARTI_COD = :ARTICULO into CUENTA;
    else if (FUENTE in ('C', 'P')) then
        select decode(:RUBRO, 'VENTAS', VENTAS, 'CARTERA', CARTERA, 'RTFTE', RTFTE, 'RTIVA', RTIVA, 'RTICA', RTICA, 'RTCREE', RTCREE)
            from CUENTAS_CLIENTE where NIIF = :NIIF and TERC_NIT = :NIT into CUENTA;
    else if (FUENTE = 'F') then
        select iif(:NIIF = 'S', FOPA_CTANIIF, FOPA_CTACONTA) from FORMAS_PAGO where FOPA_ID = :FORMA into CUENTA;
    else if (FUENTE = 'J' and NIIF = 'N') then
        select CAJA_CUENTA from CAJAS where CAJA_ID = :CAJA into CUENTA;

    if (CUENTA > '') then return CUENTA;
    if (NIIF = 'S') then return CUENTA_EQUIVALENTE(CUENTA_CONTABLE('N', RUBRO, FUENTE, ARTICULO, NIT, PUNTO, CAJA, FORMA));
    if (FUENTE in ('A', 'P')) then
        return SETTING('INVENTARIO', 'CONTABILIDAD', 'CUENTA GENERAL DE ' ||
            decode(RUBRO, 'VENTAS', 'VENTAS', 'IVA', 'IVA EN VENTAS', 'INVEN', 'INVENTARIO', 'COSTO', 'COSTO EN VENTAS'));
    return null;
end^

-- The cost centre of a document: its own, else that of its warehouse (B), seller (V), customer's branch (C) or branch (S), and of
-- its prefix for what these leave open.
create or alter procedure CENTRO_CONTABLE(TIPO integer, PREFIJO varchar(4), ORIGEN char(1), BODEGA varchar(2), VENDEDOR integer,
                                          NIT varchar(20), SUCURSAL varchar(10))
returns (PROY varchar(4), CENTRO varchar(4), SUBC varchar(4))
as
declare PROY_PREFIJO varchar(4);
declare CENTRO_PREFIJO varchar(4);
declare SUBC_PREFIJO varchar(4);
declare AGENCIA integer;
begin
    select nullif(PREF_PROY, ''), nullif(PREF_CENTRO, ''), nullif(PREF_SUBC, ''), SUCU_ID from PREFIJOS
        where TIDO_COD = :TIPO and PREF_PRE = :PREFIJO into PROY_PREFIJO, CENTRO_PREFIJO, SUBC_PREFIJO, AGENCIA;
    if (ORIGEN = 'B') then select nullif(BODE_PROY, ''), nullif(BODE_CENTRO, '') from BODEGA where BODE_COD = :BODEGA into PROY, CENTRO;
    else if (ORIGEN = 'V') then select nullif(PROY_COD, ''), nullif(CENT_COD, '') from VENDEDORES where VEND_COD = :VENDEDOR into PROY, CENTRO;
    else if (ORIGEN = 'C') then select nullif(CLSU_SUBCENTRO, '') from CLIENTE_SUCURSALES where TERC_NIT = :NIT and CLCU_COD = :SUCURSAL into SUBC;

    if (PROY is null or CENTRO is null) then
    begin
        PROY = PROY_PREFIJO;
        CENTRO = CENTRO_PREFIJO;
    end
    if (SUBC is null and ORIGEN <> 'S' and PROY = PROY_PREFIJO and CENTRO = CENTRO_PREFIJO) then SUBC = SUBC_PREFIJO;
    if (SUBC is null) then
        select first 1 SUBC_COD from SUBCENTROS where PROY_COD = :PROY and CENT_COD = :CENTRO and coalesce(SUBC_ACTIVO, 'S') <> 'N'
            order by iif(SUCU_ID = :AGENCIA, 0, 1), SUBC_COD into SUBC;
end^

-- ---- amounts

-- Gives the amounts of one kind a new sum, in proportion to what they are.
create or alter procedure REPARTA(RUBRO varchar(10), TOTAL numeric(18,2), TOTAL_BASE numeric(18,2))
as
declare SUMA numeric(18,2);
declare PARTE numeric(18,2);
declare HASTA numeric(18,2) = 0;
declare DADO numeric(18,2) = 0;
declare DADO_BASE numeric(18,2) = 0;
declare HASTA_AQUI double precision;
begin
    select sum(VALOR) from VALORES where RUBRO = :RUBRO into SUMA;
    for select VALOR from VALORES where RUBRO = :RUBRO into PARTE as cursor C do
    begin
        HASTA = HASTA + PARTE;
        HASTA_AQUI = iif(SUMA = 0, 1, cast(HASTA as double precision) / nullif(SUMA, 0));
        update VALORES set VALOR = round(:TOTAL * :HASTA_AQUI, 2) - :DADO, BASE = round(:TOTAL_BASE * :HASTA_AQUI, 2) - :DADO_BASE
            where current of C;
        DADO = round(TOTAL * HASTA_AQUI, 2);
        DADO_BASE = round(coalesce(TOTAL_BASE, 0) * HASTA_AQUI, 2);
    end
end^

-- What the goods cost that a document moved, as stock was charged with them.
create or alter procedure COSTO_MOVIDO(TIPO integer, ID integer)
as
begin
    insert into VALORES (RUBRO, ARTICULO, VALOR)
    select 'COSTO', ARTI_COD, round(-sum(cast(MVAR_CANT as double precision) * MVAR_COSTO), 2) from MOVIMIENTO_ARTICULO
        where MVAR_TIPODOC = :TIPO and MVAR_IDREF = :ID and MVAR_ANULADO = 'N' and MVAR_COSTO <> 0 group by ARTI_COD;
    insert into VALORES (RUBRO, ARTICULO, VALOR) select 'INVEN', ARTICULO, -VALOR from VALORES where RUBRO = 'COSTO';
end^

-- The foot of an invoice is what counts; its lines say how much of it falls on each article.
create or alter procedure VALORES_FACTURA(ID integer)
returns (TIPO integer, PREFIJO varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60))
as
declare IVA numeric(18,2);
declare VENTA numeric(18,2);
declare CON_CREE char(1);
declare CON_INALC char(1);
begin
    select 31, PREF_PRE, FACT_NUMERO, FACT_FECHA, 'Factura ' || PREF_PRE || FACT_NUMERO, coalesce(FACT_IVAMONTO, 0)
        from FACTURAS where FACT_ID = :ID into TIPO, PREFIJO, NUMERO, FECHA, CONCEPTO, IVA;
    if (TIPO is null) then exit;
    CON_CREE = iif(replace(FECHA, '-', '/') >= SETTING('CARTERA', 'SALDOS', 'FECHA AUTORETENEDOR DE RETENCION CREE'), 'N', 'S');
    CON_INALC = iif(SETTING('FACTURACION', 'ARTICULOS', 'RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO') = 'SI', 'S', 'N');

    insert into VALORES (RUBRO, VALOR, PORC)
    select trim(RUBRO), VALOR, PORC from (
        select 'DTO', FACT_DTOMONTO, null from FACTURAS where FACT_ID = :ID union all
        select 'DTOIVA', FACT_DEC2799, null from FACTURAS where FACT_ID = :ID union all
        select 'EXTRA', -FACT_EXTRA, null from FACTURAS where FACT_ID = :ID union all
        select 'ADIC', -FACT_ADICIONAL, null from FACTURAS where FACT_ID = :ID union all
        select 'RTFTE', FACT_RTFTEMONTO, FACT_RTFTEPOR from FACTURAS where FACT_ID = :ID union all
        select 'RTIVA', FACT_RTIVAMONTO, FACT_RTIVAPOR from FACTURAS where FACT_ID = :ID union all
        select 'RTICA', FACT_RTICAMONTO, FACT_RTICAPOR / 10.00 from FACTURAS where FACT_ID = :ID union all
        select 'RTCREE', FACT_RTCREEM, FACT_RTCREE from FACTURAS where FACT_ID = :ID and :CON_CREE = 'S'
    ) as F (RUBRO, VALOR, PORC) where VALOR <> 0;

    insert into VALORES (RUBRO, FORMA, VALOR)
    select 'CARTERA', FOPA_ID, sum(RCPA_MONTO) from RECIBOS_CAJA_DETALLE join RECIBOS_CAJA using (RECA_ID) join RECIBOS_CAJA_PAGO using (RECA_ID)
        where RCDE_TIPODOC = 31 and RCDE_IDDOC = :ID and RECA_FECHA + 0 = :FECHA and RECA_ANULADO = 'N' group by FOPA_ID;
    insert into VALORES (RUBRO, VALOR)
    select 'CARTERA', FACT_TOTAL - (select coalesce(sum(VALOR), 0) from VALORES where RUBRO starting with 'RT' or RUBRO = 'CARTERA')
        from FACTURAS where FACT_ID = :ID;

    insert into VALORES (RUBRO, ARTICULO, VALOR)
    select 'CONSUMO', ARTI_COD, -sum(coalesce(FADE_CONSUMO, 0) + iif(:CON_INALC = 'S', coalesce(FADE_INALCM, 0), 0))
        from FACTURAS_DETALLE where FACT_ID = :ID group by ARTI_COD;
    insert into VALORES (RUBRO, ARTICULO, VALOR)
    select 'IVA', ARTI_COD, -sum(coalesce(FADE_IVAMONTO, 0)) from FACTURAS_DETALLE where FACT_ID = :ID group by ARTI_COD;
    execute procedure REPARTA('IVA', -IVA, null);

    select -coalesce(sum(VALOR), 0) from VALORES into VENTA;
    insert into VALORES (RUBRO, ARTICULO, VALOR)
    select 'VENTAS', D.ARTI_COD, -sum(FADE_TOTAL - coalesce(FADE_IVAMONTO, 0) - coalesce(FADE_CONSUMO, 0))
        from FACTURAS_DETALLE D where FACT_ID = :ID group by ARTI_COD;
    execute procedure REPARTA('VENTAS', VENTA, null);

    select -sum(VALOR) from VALORES where RUBRO in ('VENTAS', 'DTO', 'ADIC') into VENTA;
    update VALORES set BASE = iif(RUBRO = 'RTIVA', :IVA, :VENTA) where RUBRO starting with 'RT';
    execute procedure COSTO_MOVIDO(31, ID);

    merge into VALORES using (select F.TERC_NIT, F.PTVT_ID, CAJA_ID, F.BODE_COD, VEND_COD, FACT_SUCURSAL, FACT_VENCE, FACT_PROY, FACT_CENTRO, FACT_SUBC
        from FACTURAS F left join PUNTO_VENTA P on P.PTVT_ID = F.PTVT_ID where FACT_ID = :ID) F on 1 = 1
    when matched then update set NIT = TERC_NIT, PUNTO = PTVT_ID, CAJA = CAJA_ID, BODEGA = BODE_COD, VENDEDOR = VEND_COD,
        SUCURSAL = FACT_SUCURSAL, VENCE = FACT_VENCE, PROY = FACT_PROY, CENTRO = FACT_CENTRO, SUBC = FACT_SUBC;
end^

-- What was paid, and the receivables it pays. An invoice has posted its own withholdings: the receipt posts what exceeds them.
create or alter procedure VALORES_RECICAJA(ID integer)
returns (TIPO integer, PREFIJO varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60))
as
declare DOCUMENTO integer;
declare PREFIJO_DOC varchar(4);
declare NUMERO_DOC varchar(8);
declare ABONO numeric(18,2);
declare DTO numeric(18,2);
declare RTFTE numeric(18,2);
declare RTIVA numeric(18,2);
declare RTICA numeric(18,2);
declare RTCREE numeric(18,2);
begin
    select 61, PREF_PRE, RECA_NUMERO, RECA_FECHA, coalesce(nullif(RECA_CONC, ''), 'Recibo de caja ' || PREF_PRE || RECA_NUMERO)
        from RECIBOS_CAJA where RECA_ID = :ID into TIPO, PREFIJO, NUMERO, FECHA, CONCEPTO;
    if (TIPO is null) then exit;

    insert into VALORES (RUBRO, FUENTE, FORMA, VALOR)
    select 'PAGO', 'F', FOPA_ID, sum(RCPA_MONTO) from RECIBOS_CAJA_PAGO where RECA_ID = :ID group by FOPA_ID;

    for select RCDE_TIPODOC, RCDE_PREFIJO, RCDE_NUMERO, coalesce(RCDE_ABONO, 0), coalesce(RCDE_DTOF, 0),
            maxvalue(0, coalesce(RCDE_RTFTE, 0) - coalesce(FACT_RTFTEMONTO, 0)), maxvalue(0, coalesce(RCDE_RTIVA, 0) - coalesce(FACT_RTIVAMONTO, 0)),
            maxvalue(0, coalesce(RCDE_RTICA, 0) - coalesce(FACT_RTICAMONTO, 0)), maxvalue(0, coalesce(RCDE_RCREE, 0) - coalesce(FACT_RTCREEM, 0))
        from RECIBOS_CAJA_DETALLE left join FACTURAS on RCDE_TIPODOC = 31 and FACT_ID = RCDE_IDDOC where RECA_ID = :ID
        into DOCUMENTO, PREFIJO_DOC, NUMERO_DOC, ABONO, DTO, RTFTE, RTIVA, RTICA, RTCREE
    do begin
        insert into VALORES (RUBRO, FUENTE, VALOR, TIPO_APLICA, APLICA) values ('CARTERA', 'C',
            -(:ABONO + :DTO + :RTFTE + :RTIVA + :RTICA + :RTCREE), :DOCUMENTO, :PREFIJO_DOC || right(:NUMERO_DOC, 6));
        insert into VALORES (RUBRO, FUENTE, VALOR, CUENTA) values ('DTO', 'K', :DTO,
            (select max(INVE_CTADTO) from INTERFAZ_VENTAS where TIDO_COD = :DOCUMENTO and PREF_PRE = :PREFIJO_DOC));
        insert into VALORES (RUBRO, FUENTE, VALOR) values ('RTFTE', 'C', :RTFTE);
        insert into VALORES (RUBRO, FUENTE, VALOR) values ('RTIVA', 'C', :RTIVA);
        insert into VALORES (RUBRO, FUENTE, VALOR) values ('RTICA', 'C', :RTICA);
        insert into VALORES (RUBRO, FUENTE, VALOR) values ('RTCREE', 'C', :RTCREE);
    end
    insert into VALORES (RUBRO, FUENTE, VALOR) select 'CARTERA', 'C', -coalesce(sum(VALOR), 0) from VALORES;       -- paid in advance

    merge into VALORES using (select TERC_NIT, CAJA_ID from RECIBOS_CAJA where RECA_ID = :ID) R on 1 = 1
    when matched then update set NIT = TERC_NIT, CAJA = CAJA_ID;
end^

-- What a payment brought goes from where the sale put it to the bank: to the payment form's account when the receipt was posted, or to
-- the cash box when its invoice says so.
create or alter procedure CONSIGNADO(TIPO integer, ID integer)
as
begin
    insert into VALORES (RUBRO, FUENTE, CUENTA, VALOR, NIT)
    select 'PAGO', 'K', max(CUBA_CUENTA), sum(COFA_PRUNIT), max(TERC_NIT) from CONSOLIDADO_FALTANTES
        join RECIBOS_CAJA on RECA_ID = COFA_IDORI join RECIBOS_CAJA_PAGO P on P.RECA_ID = COFA_IDORI and RCPA_ITEM = COFA_ITEMORI
        join FORMAS_PAGO F on F.FOPA_ID = P.FOPA_ID left join CUENTAS_BANCO on CUBA_CODCTA = FOPA_CTABCO
        where COFA_TIPODES = :TIPO and COFA_IDDES = :ID and COFA_TIPOORI = 61 having count(*) > 0;
    insert into VALORES (RUBRO, FUENTE, FORMA, CAJA, VALOR, NIT)
    select 'PAGO', iif(exists(select * from CONTABILIZACION where CNTB_TIPOREF = 61 and CNTB_IDREF = R.RECA_ID), 'F',
            coalesce((select max(nullif(INVE_CARTERA, 'C')) from RECIBOS_CAJA_DETALLE D join INTERFAZ_VENTAS I on I.TIDO_COD = RCDE_TIPODOC and I.PREF_PRE = RCDE_PREFIJO
                where D.RECA_ID = R.RECA_ID and INVE_CARTERA in ('F', 'J')), 'F')), P.FOPA_ID, CAJA_ID, -COFA_PRUNIT, TERC_NIT
        from CONSOLIDADO_FALTANTES join RECIBOS_CAJA R on RECA_ID = COFA_IDORI join RECIBOS_CAJA_PAGO P on P.RECA_ID = COFA_IDORI and RCPA_ITEM = COFA_ITEMORI
        where COFA_TIPODES = :TIPO and COFA_IDDES = :ID and COFA_TIPOORI = 61;
end^

create or alter procedure VALORES_CONSIGNA(ID integer)
returns (TIPO integer, PREFIJO varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60))
as
begin
    select 71, PRBA_PREF, CONS_NUMERO, CONS_FECHA, 'Consignación ' || PRBA_PREF || CONS_NUMERO from CONSIGNA where CONS_ID = :ID
        into TIPO, PREFIJO, NUMERO, FECHA, CONCEPTO;
    execute procedure CONSIGNADO(71, ID);
end^

create or alter procedure VALORES_CONSIGNATAR(ID integer)
returns (TIPO integer, PREFIJO varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60))
as
begin
    select 64, PREF_PRE, COTJ_NUMERO, COTJ_FECHA, 'Consignación de tarjetas ' || PREF_PRE || COTJ_NUMERO from CONSIGNA_TARJETAS where COTJ_ID = :ID
        into TIPO, PREFIJO, NUMERO, FECHA, CONCEPTO;
    execute procedure CONSIGNADO(64, ID);
end^

-- ---- entries

-- What keeps entries from becoming a voucher (codes below 10), and what an accountant would complete.
create or alter procedure PROBLEMAS_ASIENTOS(IDCNT integer, NIIF char(1)) returns (CODIGO integer, TEXTO varchar(255))
as
declare CUENTA varchar(20);
declare DEBITOS numeric(18,2);
declare CREDITOS numeric(18,2);
begin
    for select distinct CNDE_CUENTA from CONTABILIZACION_DET
        where CNTB_ID = :IDCNT and iif(CNDE_ITEM < 100000, 'N', 'S') = :NIIF and PROBLEMA_CUENTA(:NIIF, CNDE_CUENTA) <> 0 into CUENTA
    do begin
        CODIGO = iif(CUENTA = '', 2, 3);
        TEXTO = iif(CUENTA = '', 'Falta una cuenta.', 'La cuenta ' || CUENTA || ' no existe o no es afectable.');
        suspend;
    end

    select sum(CNDE_DEBITOS), sum(CNDE_CREDITOS) from CONTABILIZACION_DET
        where CNTB_ID = :IDCNT and iif(CNDE_ITEM < 100000, 'N', 'S') = :NIIF into DEBITOS, CREDITOS;
    if (DEBITOS <> CREDITOS and SETTING('CONTABILIDAD', 'GENERAL', 'PERMITIR COMPROBANTES DESCUADRADOS') is distinct from 'SI') then
    begin
        CODIGO = 4;
        TEXTO = 'El comprobante está descuadrado: débitos ' || DEBITOS || ', créditos ' || CREDITOS || '.';
        suspend;
    end

    for select distinct CNDE_CUENTA, iif(coalesce(CNDE_TERC, '') = '' and CUEN_TERCERO = 'S', 11, 12)
        from CONTABILIZACION_DET join PLAN_CUENTAS P on P.NIIF = :NIIF and CUEN_COD = CNDE_CUENTA
        where CNTB_ID = :IDCNT and iif(CNDE_ITEM < 100000, 'N', 'S') = :NIIF and (coalesce(CNDE_TERC, '') = '' and CUEN_TERCERO = 'S'
            or (coalesce(CNDE_PROY, '') = '' or coalesce(CNDE_CENTRO, '') = '' or coalesce(CNDE_SUBC, '') = '') and CUEN_CENTRO = 'S')
        into CUENTA, CODIGO
    do begin
        TEXTO = 'La cuenta ' || CUENTA || iif(CODIGO = 11, ' requiere un tercero.', ' requiere proyecto, centro y subcentro.');
        suspend;
    end
end^

-- Gives each amount the source of its account, and adds the interface's extra lines. What has no account of its own goes where it
-- belongs: foot amounts with the sales, a VAT relief with the VAT, a withholding that does not apply stays receivable.
create or alter procedure APLIQUE_INTERFAZ(INTERFAZ integer, NIIF char(1))
as
declare RUBRO varchar(10);
declare SUMA numeric(18,2);
declare SUMA_BASE numeric(18,2);
begin
    insert into VALORES (RUBRO, FUENTE, CUENTA, BASE, PORC, VALOR, NIT, PROY, CENTRO, SUBC, BODEGA, VENDEDOR, SUCURSAL)
    select 'CTAS', 'K', iif(:NIIF = 'S', CUENTA_EQUIVALENTE(INVC_CUENTA), INVC_CUENTA), BASE, INVC_PORC,
        round(BASE * INVC_PORC / 100, 2) * iif(INVC_DB = 'S', 1, -1), NIT, PROY, CENTRO, SUBC, BODEGA, VENDEDOR, SUCURSAL
    from (select first 1 NIT, PROY, CENTRO, SUBC, BODEGA, VENDEDOR, SUCURSAL from VALORES) cross join (
        select INVC_CUENTA, INVC_PORC, INVC_DB, INVC_VALOR, (select abs(sum(VALOR)) from VALORES V
            where V.RUBRO = decode(INVC_BASE, 'SUBTOTAL', 'VENTAS', 'ADICIONAL', 'ADIC', 'DESCUENTO', 'DTO', INVC_BASE)
                or INVC_BASE = 'TOTAL' and (V.RUBRO = 'CARTERA' or V.RUBRO starting with 'RT')) BASE
        from INTERFAZ_VENTAS_CTAS where INVE_ID = :INTERFAZ
    ) where BASE >= coalesce(INVC_VALOR, 0) and BASE > 0;

    update VALORES V set RUBRO = case when RUBRO starting with 'RT' then 'CARTERA' when RUBRO = 'DTOIVA' then 'IVA' else 'VENTAS' end
        where FUENTE is null and (RUBRO starting with 'RT' or RUBRO in ('DTO', 'DTOIVA', 'EXTRA', 'ADIC'))
            and not exists(select * from FUENTES_VENTAS F where F.NIIF = :NIIF and F.INVE_ID = :INTERFAZ and F.RUBRO = V.RUBRO and F.FUENTE <> 'N');
    merge into VALORES V using (select * from FUENTES_VENTAS where NIIF = :NIIF and INVE_ID = :INTERFAZ) F
        on F.RUBRO = V.RUBRO and V.FUENTE is null
    when matched then update set FUENTE = F.FUENTE, CUENTA = iif(F.FUENTE = 'K', F.CUENTA, null);
    delete from VALORES where FUENTE = 'N' or FUENTE is null;

    -- A whole amount whose account is the article's is spread over the articles.
    for select RUBRO from VALORES where FUENTE = 'A' group by RUBRO having count(ARTICULO) < count(*) into RUBRO
    do begin
        select sum(VALOR), sum(BASE) from VALORES where RUBRO = :RUBRO into SUMA, SUMA_BASE;
        if (not exists(select * from VALORES where RUBRO = :RUBRO and ARTICULO is not null)) then
            insert into VALORES (RUBRO, FUENTE, ARTICULO, VALOR, NIT, PORC, PROY, CENTRO, SUBC, BODEGA, VENDEDOR, SUCURSAL)
            select R.RUBRO, 'A', A.ARTICULO, A.VALOR, R.NIT, R.PORC, R.PROY, R.CENTRO, R.SUBC, R.BODEGA, R.VENDEDOR, R.SUCURSAL
                from VALORES R join VALORES A on A.RUBRO = 'VENTAS' and A.ARTICULO is not null where R.RUBRO = :RUBRO;
        delete from VALORES where RUBRO = :RUBRO and ARTICULO is null;
        execute procedure REPARTA(RUBRO, SUMA, SUMA_BASE);
    end
end^

-- The entries of one book out of VALORES. No row: there is no such interface.
create or alter procedure CONTABILICE(TIPO integer, ID integer, PREFIJO varchar(4), NUMERO varchar(8), FECHA date, CONCEPTO varchar(60),
                                      INTERFAZ integer, NIIF char(1))
returns (ERRORES integer, VER char(1), IDCNT integer)
as
declare TIPO_ERROR integer;
declare COMPROBANTE varchar(3);
declare PREFIJO_CONTA varchar(4);
declare ORIGEN_CENTRO char(1);
declare PRIMERO integer;
declare PROY varchar(4);
declare CENTRO varchar(4);
declare SUBC varchar(4);
declare BODEGA varchar(2);
declare VENDEDOR integer;
declare NIT varchar(20);
declare SUCURSAL varchar(10);
begin
    TIPO_ERROR = TIPO + iif(NIIF = 'S', 1000, 0);
    PRIMERO = iif(NIIF = 'S', 100000, 0);
    delete from ERRORES where ERRO_TIPODOC in (:TIPO_ERROR, :TIPO + 1000) and ERRO_IDDOC = :ID;

    select TICO_COD, PRCO_PRE, INVE_CONFIRMAR, INVE_CENTRO from INTERFAZ_VENTAS where INVE_ID = :INTERFAZ and TIDO_COD = :TIPO
        into COMPROBANTE, PREFIJO_CONTA, VER, ORIGEN_CENTRO;
    if (ROW_COUNT > 0) then execute procedure APLIQUE_INTERFAZ(INTERFAZ, NIIF);
    else begin
        if (not exists(select * from INTERFAZ_CAJA where INCJ_ID = :INTERFAZ and TIDO_COD = :TIPO)
            and not exists(select * from INTERFAZ_BANCOS where INBC_ID = :INTERFAZ and TIDO_COD = :TIPO)) then exit;
        if (NIIF = 'S') then update VALORES set CUENTA = CUENTA_EQUIVALENTE(CUENTA) where CUENTA > '';
        COMPROBANTE = (select TICO_COD from PREFIJOS where TIDO_COD = :TIPO and PREF_PRE = :PREFIJO);
        PREFIJO_CONTA = (select min(PRCO_PREF) from PREFIJOS_CONTA where TICO_COD = :COMPROBANTE);
        VER = 'N';
    end

    for select distinct BODEGA, VENDEDOR, NIT, SUCURSAL from VALORES where PROY is null or PROY = '' into BODEGA, VENDEDOR, NIT, SUCURSAL
    do begin
        execute procedure CENTRO_CONTABLE(TIPO, PREFIJO, coalesce(ORIGEN_CENTRO, 'P'), BODEGA, VENDEDOR, NIT, SUCURSAL)
            returning_values PROY, CENTRO, SUBC;
        update VALORES set PROY = :PROY, CENTRO = :CENTRO, SUBC = :SUBC
            where (PROY is null or PROY = '') and BODEGA is not distinct from :BODEGA and VENDEDOR is not distinct from :VENDEDOR
                and NIT is not distinct from :NIT and SUCURSAL is not distinct from :SUCURSAL;
    end
    update VALORES set CUENTA = coalesce(CUENTA_CONTABLE(:NIIF, RUBRO, FUENTE, ARTICULO, NIT, PUNTO, CAJA, FORMA), '') where FUENTE <> 'K';
    update VALORES set CUENTA = '' where CUENTA is null;

    select CNTB_ID from CONTABILIZACION where CNTB_TIPOREF = :TIPO and CNTB_IDREF = :ID into IDCNT;
    if (IDCNT is null) then
        insert into CONTABILIZACION (CNTB_TIPOREF, CNTB_IDREF, CNTB_PREFREF, CNTB_NUMREF) values (:TIPO, :ID, :PREFIJO, :NUMERO)
            returning CNTB_ID into IDCNT;
    if (NIIF = 'N') then
        update CONTABILIZACION set CNTB_PREFREF = :PREFIJO, CNTB_NUMREF = :NUMERO, CNTB_FECHA = replace(:FECHA, '-', ''),
            CNTB_NUMERO = iif(CNTB_TIPOCOMP = :COMPROBANTE and CNTB_PREFCNT = :PREFIJO_CONTA, CNTB_NUMERO, null),
            CNTB_TIPOCOMP = :COMPROBANTE, CNTB_PREFCNT = :PREFIJO_CONTA, CNTB_CONCEPTO = :CONCEPTO, CNTB_REF = :PREFIJO || :NUMERO,
            CNTB_PROCESADO = 'N' where CNTB_ID = :IDCNT;
    delete from CONTABILIZACION_DET where CNTB_ID = :IDCNT and CNDE_ITEM >= :PRIMERO;

    insert into CONTABILIZACION_DET (CNTB_ID, CNDE_ITEM, CNDE_CUENTA, CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC, CNDE_REF,
        CNDE_BASE, CNDE_PORC, CNDE_DEBITOS, CNDE_CREDITOS, CNDE_DOCVENCE, CNDE_DOCTIPON, CNDE_DOCNUMERO, CNDE_DOCTIPOA, CNDE_DOCAPLICAR, CNDE_ARTICULO)
    select :IDCNT, :PRIMERO + row_number() over (order by ORDEN, CUENTA), CUENTA, TERCERO, PROY, CENTRO, SUBC, :CONCEPTO, :NUMERO,
        BASE, coalesce(nullif(PORC, 0), abs(VALOR) * 100 / nullif(BASE, 0)), iif(VALOR > 0, VALOR, 0), iif(VALOR < 0, -VALOR, 0),
        iif(CARTERA = 'S', replace(VENCE, '-', ''), null), iif(CARTERA = 'S', :TIPO, null), iif(CARTERA = 'S', :PREFIJO || right(:NUMERO, 6), null),
        TIPO_APLICA, APLICA, ARTICULO
    from (
        select V.CUENTA, iif(CUEN_TERCERO = 'N', null, NIT) TERCERO, iif(CUEN_CENTRO = 'S', PROY, null) PROY,
            iif(CUEN_CENTRO = 'S', CENTRO, null) CENTRO, iif(CUEN_CENTRO = 'S', SUBC, null) SUBC,
            iif(CUEN_TIPO = 'I', ARTICULO, null) ARTICULO, iif(CUEN_TIPO = 'C', 'S', 'N') CARTERA, TIPO_APLICA, APLICA,
            sum(iif(CUEN_RETENCION = 'S', BASE, null)) BASE, max(iif(CUEN_RETENCION = 'S', PORC, null)) PORC, max(VENCE) VENCE,
            min(position(' ' || RUBRO || ' ', ' PAGO CARTERA RTFTE RTIVA RTICA RTCREE DTO DTOIVA VENTAS ADIC EXTRA CONSUMO IVA CTAS COSTO INVEN ')) ORDEN,
            sum(VALOR) VALOR
        from VALORES V left join PLAN_CUENTAS P on P.NIIF = :NIIF and P.CUEN_COD = V.CUENTA
        group by 1, 2, 3, 4, 5, 6, 7, 8, 9
    ) where VALOR <> 0;

    insert into ERRORES (ERRO_TIPODOC, ERRO_IDDOC, ERRO_CODIGO, ERRO_CADENA)
    select :TIPO_ERROR, :ID, 1, 'La interfaz no indica tipo y prefijo del comprobante.' from RDB$DATABASE
        where coalesce(:COMPROBANTE, '') = '' or coalesce(:PREFIJO_CONTA, '') = ''
    union all
    select :TIPO_ERROR, :ID, 2, 'Falta la cuenta de ' || decode(RUBRO, 'PAGO', 'forma de pago', 'INVEN', 'inventario', 'DTO', 'descuento', 'CTAS',
        'cuentas adicionales', lower(RUBRO)) || coalesce(' para ' || left(list(iif(FUENTE = 'A', ARTICULO, null), ', '), 150), '') || '.'
        from VALORES where CUENTA = '' and VALOR <> 0 group by RUBRO
    union all
    select :TIPO_ERROR, :ID, CODIGO, TEXTO from PROBLEMAS_ASIENTOS(:IDCNT, :NIIF) where CODIGO <> 2;
    ERRORES = ROW_COUNT;
    if (ERRORES > 0) then VER = 'S';                      -- somebody has to mend it
    suspend;
end^

-- ---- vouchers

-- The NIIF entries that stand for the local ones, where the company keeps that book by equivalence, or no interface wrote them.
create or alter procedure COMPLETE_NIIF(IDCNT integer)
as
begin
    if (SETTING('CONTABILIDAD', 'GENERAL', 'GENERAR COMPROBANTES DE NIIF POR INTERFAZ O EQUIVALENCIAS') = 'EQUIVALENCIAS') then
        delete from CONTABILIZACION_DET where CNTB_ID = :IDCNT and CNDE_ITEM >= 100000;
    else if (exists(select * from CONTABILIZACION_DET where CNTB_ID = :IDCNT and CNDE_ITEM >= 100000)) then exit;
    insert into CONTABILIZACION_DET (CNTB_ID, CNDE_ITEM, CNDE_CUENTA, CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC, CNDE_REF,
        CNDE_CONCOD, CNDE_BASE, CNDE_PORC, CNDE_DEBITOS, CNDE_CREDITOS, CNDE_DOCVENCE, CNDE_DOCTIPON, CNDE_DOCTIPOA, CNDE_DOCNUMERO,
        CNDE_DOCAPLICAR, CNDE_ARTICULO)
    select CNTB_ID, CNDE_ITEM + 100000, coalesce(CUENTA_EQUIVALENTE(CNDE_CUENTA), ''), CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC, CNDE_REF,
        CNDE_CONCOD, CNDE_BASE, CNDE_PORC, CNDE_DEBITOS, CNDE_CREDITOS, CNDE_DOCVENCE, CNDE_DOCTIPON, CNDE_DOCTIPOA, CNDE_DOCNUMERO,
        CNDE_DOCAPLICAR, CNDE_ARTICULO
    from CONTABILIZACION_DET where CNTB_ID = :IDCNT and CNDE_ITEM < 100000;
end^

-- Entries that are incomplete wait: the document has no voucher, and its F11 key posts it again.
create or alter procedure CONTABILIZA_PENDIENTE(IDCNT integer)
as
declare COMPROBANTE varchar(3);
declare PREFIJO varchar(4);
declare NUMERO varchar(8);
declare VOUCHER integer;
declare TIPO integer;
declare ID integer;
begin
    select CNTB_TIPOREF, CNTB_IDREF, CNTB_TIPOCOMP, CNTB_PREFCNT, CNTB_NUMERO from CONTABILIZACION where CNTB_ID = :IDCNT
        into TIPO, ID, COMPROBANTE, PREFIJO, NUMERO;
    if (coalesce(COMPROBANTE, '') = '' or coalesce(PREFIJO, '') = ''
        or not exists(select * from CONTABILIZACION_DET where CNTB_ID = :IDCNT)
        or exists(select * from PROBLEMAS_ASIENTOS(:IDCNT, 'N') where CODIGO < 10)
        or exists(select * from PROBLEMAS_ASIENTOS(:IDCNT, 'S') where CODIGO < 10)) then exit;

    -- A document keeps its voucher's key, and its number as long as the type stays.
    select ENCO_CONSEC, iif(TICO_COD = :COMPROBANTE and PRCO_PREF = :PREFIJO, ENCO_NUMERO, null) from COMPROBANTE_ENCABEZADO
        where ENCO_TIPOREF = :TIPO and ENCO_IDREF = :ID into VOUCHER, NUMERO;
    delete from COMPROBANTE_ENCABEZADO where ENCO_CONSEC = :VOUCHER;
    NUMERO = right(NUMERO, 6);
    if (coalesce(NUMERO, '') = '' or exists(select * from COMPROBANTE_ENCABEZADO
            where TICO_COD = :COMPROBANTE and PRCO_PREF = :PREFIJO and ENCO_NUMERO = :NUMERO)) then
    begin
        NUMERO = null;
        select trim(PREF_NUMERO) from PREFIJOS_CONTA where TICO_COD = :COMPROBANTE and PRCO_PREF = :PREFIJO with lock into NUMERO;
        NUMERO = coalesce(nullif(NUMERO, ''), '000001');
        while (exists(select * from COMPROBANTE_ENCABEZADO where TICO_COD = :COMPROBANTE and PRCO_PREF = :PREFIJO and ENCO_NUMERO = :NUMERO)) do
            NUMERO = NEXT_NUMBER(NUMERO);
        update PREFIJOS_CONTA set PREF_NUMERO = NEXT_NUMBER(:NUMERO) where TICO_COD = :COMPROBANTE and PRCO_PREF = :PREFIJO;
    end

    insert into COMPROBANTE_ENCABEZADO (ENCO_CONSEC, ENCO_TIPOREF, ENCO_IDREF, TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA, ENCO_CONCEPTO, ENCO_REFER,
        ENCO_USUARIO, TERC_NIT, ENCO_NOMTERC, ENCO_MONTO, ENCO_REPNIIF)
    select :VOUCHER, CNTB_TIPOREF, CNTB_IDREF, CNTB_TIPOCOMP, CNTB_PREFCNT, :NUMERO, CNTB_FECHA, CNTB_CONCEPTO, left(CNTB_REF, 8),
        left(current_user, 10), TERC_NIT, TERC_NOM,
        (select sum(CNDE_DEBITOS) from CONTABILIZACION_DET D where D.CNTB_ID = C.CNTB_ID and CNDE_ITEM < 100000),
        iif(exists(select * from CONTABILIZACION_DET D where D.CNTB_ID = C.CNTB_ID and CNDE_ITEM >= 100000), 'S', 'N')
    from CONTABILIZACION C left join TERCEROS on TERC_NIT = (select first 1 CNDE_TERC from CONTABILIZACION_DET D
        where D.CNTB_ID = C.CNTB_ID and CNDE_TERC > '' order by CNDE_ITEM)
    where CNTB_ID = :IDCNT returning ENCO_CONSEC into VOUCHER;

    insert into COMPROBANTE_DETALLE (ENCO_CONSEC, CODE_ITEM, CUEN_COD, TERC_NIT, PROY_COD, CENT_COD, SUBC_COD, CODE_CONCEPTO, CONC_COD, CODE_REFER,
        CODE_BASE, CODE_PORC, CODE_DEBITO, CODE_CREDITO, ARTI_COD, CNDE_DOCNUMERO, CNDE_DOCAPLICA, CODE_TIPONUE, CODE_TIPOAPL, DOCO_VENCE)
    select :VOUCHER, row_number() over (order by CNDE_ITEM), CNDE_CUENTA, CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC, CNDE_CONCOD, CNDE_REF,
        CNDE_BASE, CNDE_PORC, coalesce(CNDE_DEBITOS, 0), coalesce(CNDE_CREDITOS, 0), CNDE_ARTICULO, CNDE_DOCNUMERO, CNDE_DOCAPLICAR, CNDE_DOCTIPON, CNDE_DOCTIPOA, CNDE_DOCVENCE
    from CONTABILIZACION_DET where CNTB_ID = :IDCNT and CNDE_ITEM < 100000;
    insert into COMPROBANTE_DETALLE_NIIF (ENCO_CONSEC, CODE_ITEM, CUEN_COD, TERC_NIT, PROY_COD, CENT_COD, SUBC_COD, CODE_CONCEPTO, CONC_COD, CODE_REFER,
        CODE_BASE, CODE_PORC, CODE_DEBITO, CODE_CREDITO, ARTI_COD, CNDE_DOCNUMERO, CNDE_DOCAPLICA, CODE_TIPONUE, CODE_TIPOAPL, DOCO_VENCE)
    select :VOUCHER, row_number() over (order by CNDE_ITEM), CNDE_CUENTA, CNDE_TERC, CNDE_PROY, CNDE_CENTRO, CNDE_SUBC, CNDE_CONC, CNDE_CONCOD, CNDE_REF,
        CNDE_BASE, CNDE_PORC, coalesce(CNDE_DEBITOS, 0), coalesce(CNDE_CREDITOS, 0), CNDE_ARTICULO, CNDE_DOCNUMERO, CNDE_DOCAPLICAR, CNDE_DOCTIPON, CNDE_DOCTIPOA, CNDE_DOCVENCE
    from CONTABILIZACION_DET where CNTB_ID = :IDCNT and CNDE_ITEM >= 100000;
    update CONTABILIZACION set CNTB_PROCESADO = 'S', CNTB_NUMERO = :NUMERO where CNTB_ID = :IDCNT;
end^

-- An annulled document leaves its voucher empty, so that no number is missing.
create or alter procedure ANULE_CONTABILIDAD(TIPO integer, ID integer)
as
declare VOUCHER integer;
begin
    delete from CONTABILIZACION where CNTB_TIPOREF = :TIPO and CNTB_IDREF = :ID;
    select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = :TIPO and ENCO_IDREF = :ID into VOUCHER;
    if (VOUCHER is null) then exit;
    delete from COMPROBANTE_DETALLE where ENCO_CONSEC = :VOUCHER;
    delete from COMPROBANTE_DETALLE_NIIF where ENCO_CONSEC = :VOUCHER;
    update COMPROBANTE_ENCABEZADO set ENCO_MONTO = 0, ENCO_CONCEPTO = left('ANULADO ' || coalesce(ENCO_CONCEPTO, ''), 60) where ENCO_CONSEC = :VOUCHER;
end^

set term ; ^
