-- Five months of sales, most of them paid, and the orders and quotations that wait to be invoiced.

set term ^ ;

-- One invoice on the terms of its customer, of the articles that SEED leads to, up to the article numbered LAST. It is added up
-- as the program does. PAID: the receipt comes a few days before it falls due, at the counter on the same day.
create procedure VENTA_DEMO (FECHA date, NIT varchar(20), PUNTO integer, LINEAS integer, SEED bigint, LAST integer, PAID char(1))
as
declare FACTURA integer;
declare PREFIJO varchar(4);
declare NUMERO varchar(8);
declare INCLUIDO char(1);
declare BODEGA varchar(2);
declare CON_LOTES char(1);
declare CAJA integer;
declare RECIBO integer;
declare VENDEDOR integer;
declare COBRADOR integer;
declare LISTA integer;
declare DIAS integer;
declare EXENTO char(1);
declare ITEM integer = 0;
declare CODIGO varchar(15);
declare CANTIDAD integer;
declare PRECIO numeric(15,2);
declare TARIFA numeric(15,2);
declare IVA numeric(15,2);
declare CONSUMO numeric(15,2);
declare TOTAL numeric(15,2);
declare SUMA numeric(15,2) = 0;
declare SUMA_IVA numeric(15,2) = 0;
declare SUMA_CONSUMO numeric(15,2) = 0;
declare NETO numeric(15,2);
begin
    select PREF_PRE, BODE_COD, CAJA_ID, PREF_IVAINC, BODE_LOTES from PUNTO_VENTA join BODEGA using (BODE_COD)
        join PREFIJOS using (PREF_PRE) where PTVT_ID = :PUNTO and TIDO_COD = 31 into PREFIJO, BODEGA, CAJA, INCLUIDO, CON_LOTES;
    select VEND_COD, COBR_COD, LIPR_COD, CLIE_DIAS, CLIE_EXENTO from CLIENTES where TERC_NIT = :NIT
        into VENDEDOR, COBRADOR, LISTA, DIAS, EXENTO;
    if (INCLUIDO = 'S') then VENDEDOR = 1;
    execute procedure CAMBIE_ID_FACTURA returning_values FACTURA;

    insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, AUTO_NUMERO, FACT_FECHA, FACT_VENCE, PTVT_ID, BODE_COD, VEND_COD,
        COBR_COD, TERC_NIT, FACT_NOMTERC, FACT_NOMCLIENTE, FACT_SUCURSAL, FACT_IVAINC, FACT_FLETE, FACT_CONSOLIDA,
        FACT_USUARIO, FACT_MONEDA, FACT_TRM, FACT_DTOFFECHA)
    select :FACTURA, :PREFIJO, '',
        (select AUTO_NUMERO from AUTORIZACIONES where PREF_PRE = :PREFIJO and :FECHA between AUTO_FECHA and AUTO_VENCE),
        :FECHA, :FECHA + :DIAS, :PUNTO, :BODEGA, :VENDEDOR, :COBRADOR, TERC_NIT, TERC_NOM, TERC_NOM, '01', :INCLUIDO, 'N', 0,
        decode(:PUNTO, 1, 'VENDEDOR1', 2, 'CAJERO', 'VENDEDOR2'), 0, 1, :FECHA
    from TERCEROS where TERC_NIT = :NIT;

    while (ITEM < LINEAS) do
    begin
        ITEM = ITEM + 1;
        CODIGO = lpad(mod(SEED * 31 + ITEM * 7919, LAST) + 1, 6, '0');
        CANTIDAD = mod(SEED + ITEM * 5, iif(INCLUIDO = 'S', 4, 12)) + 1;
        select first 1 A.ARTI_COD, PRAR_FIJO, iif(:EXENTO = 'S', 0, TAIV_PORC), ARTI_CONSUMO * :CANTIDAD
            from ARTICULO A join PRECIOS_ARTICULO P on P.ARTI_COD = A.ARTI_COD join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD
            where A.ARTI_COD >= :CODIGO and LIPR_COD = :LISTA and ESAR_COD = 'A' and ARTI_EXIST <> 'N' and ARTI_ENSAMBLE = 'N'
                and mod(cast(A.ARTI_COD as integer), 25) <> 0
            order by A.ARTI_COD into CODIGO, PRECIO, TARIFA, CONSUMO;
        TOTAL = PRECIO * CANTIDAD;
        IVA = ROUND_TO(cast(iif(INCLUIDO = 'S', (TOTAL - CONSUMO) * TARIFA / (100 + TARIFA), TOTAL * TARIFA / 100) as numeric(18, 4)), -2);
        if (INCLUIDO = 'N') then TOTAL = TOTAL + IVA + CONSUMO;
        insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, BODE_COD, ARTI_COD, FADE_CANT, FADE_UNIDAD, FADE_LOTE, FADE_PRUNIT,
            FADE_DTOPORC, FADE_DTOMONTO, FADE_IVAPORC, FADE_IVAMONTO, FADE_CONSUMO, FADE_FACTOR, FADE_DESC, FADE_CODBAR,
            FADE_TOTAL, LIPR_COD, FADE_DTO1, FADE_DTO2, FADE_DTO3, FADE_DTOM1, FADE_DTOM2, FADE_DTOM3, FADE_TIVA, FADE_INALCP,
            FADE_INALCM)
        select :FACTURA, :ITEM, :BODEGA, ARTI_COD, :CANTIDAD, ARTI_UNIDAD,
            case when ARTI_EXIST = 'L' and :CON_LOTES = 'S' then 'A-1002' when ARTI_EXIST = 'L' then '1' end, :PRECIO,
            0, 0, :TARIFA, :IVA, :CONSUMO, 1, ARTI_DES, ARTI_COD, :TOTAL, :LISTA, 0, 0, 0, 0, 0, 0, TAIV_COD, 0, 0
        from ARTICULO where ARTI_COD = :CODIGO;
        SUMA = SUMA + TOTAL;
        SUMA_IVA = SUMA_IVA + IVA;
        SUMA_CONSUMO = SUMA_CONSUMO + CONSUMO;
    end

    -- What the customer withholds, from a least base on.
    TOTAL = ROUND_TO(ROUND_TO(SUMA_IVA, 0) + SUMA - SUMA_IVA, 0);
    merge into FACTURAS F using (
        select iif(CLIE_RTFTEBASE < BASE, CLIE_RTEFTE, 0) FUENTE, iif(CLIE_RTFTEBASE < BASE, CLIE_RTEIVA, 0) RTIVA,
            iif(CLIE_RTICABASE < BASE, CLIE_RTEICA, 0) ICA, BASE
        from CLIENTES join (select :SUMA - :SUMA_IVA - :SUMA_CONSUMO BASE from RDB$DATABASE) on 1 = 1
        where TERC_NIT = :NIT
    ) C on F.FACT_ID = :FACTURA
    when matched then update set FACT_SUBTOTAL = ROUND_TO(:SUMA - :SUMA_IVA, 0), FACT_IVAMONTO = ROUND_TO(:SUMA_IVA, 0), FACT_TOTAL = :TOTAL,
        FACT_DTOPOR = 0, FACT_DTOMONTO = 0, FACT_ADICIONAL = 0, FACT_EXTRA = 0, FACT_DEC2799 = 0, FACT_ANTICIPO = 0,
        FACT_RTFTEPOR = FUENTE, FACT_RTFTEMONTO = ROUND_TO(BASE * FUENTE / 100, 0), FACT_RTIVAPOR = RTIVA,
        FACT_RTIVAMONTO = ROUND_TO(ROUND_TO(:SUMA_IVA, 0) * RTIVA / 100, 0), FACT_RTICAPOR = ICA, FACT_RTICAMONTO = ROUND_TO(BASE * ICA / 1000, 0),
        FACT_RTCREE = 0, FACT_RTCREEM = 0, FACT_RECIBIDO = iif(:INCLUIDO = 'S', :TOTAL, 0);

    if (PAID = 'S') then
    begin
        select FACT_NUMERO,
            FACT_TOTAL - FACT_RTFTEMONTO - FACT_RTIVAMONTO - FACT_RTICAMONTO from FACTURAS where FACT_ID = :FACTURA
            into NUMERO, NETO;
        execute procedure CAMBIE_ID_RECICAJA returning_values RECIBO;
        insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, CAJA_ID, TIDO_COD, RECA_FECHA, RECA_CONC, RECA_MONTO,
            RECA_RTFTEMONTO, RECA_RTIVAMONTO, RECA_RTICAMONTO, RECA_RTCREEM, RECA_DTOF, RECA_EXEDENTE, TERC_NIT, RECA_NOMTERC,
            COBR_COD, RECA_USUARIO, RECA_TRM, RECA_FECAPL)
        select :RECIBO, decode(:PUNTO, 1, 'JB', 2, 'JC', 'JM'), '', :CAJA, 61, maxvalue(FACT_FECHA, FACT_VENCE - 3),
            'Ab. factura ' || PREF_PRE || FACT_NUMERO, :NETO, FACT_RTFTEMONTO, FACT_RTIVAMONTO, FACT_RTICAMONTO, 0, 0, 0,
            TERC_NIT, FACT_NOMTERC, COBR_COD, FACT_USUARIO, 1, maxvalue(FACT_FECHA, FACT_VENCE - 3)
        from FACTURAS where FACT_ID = :FACTURA;
        insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_PREFIJO, RCDE_NUMERO,
            RCDE_SUCURSAL, RCDE_ABONO, RCDE_RTFTE, RCDE_RTIVA, RCDE_RTICA, RCDE_RCREE, RCDE_COBR, RCDE_DTOF, RCDE_DIFCAMBIO)
        select :RECIBO, 1, 31, FACT_ID, PREF_PRE, FACT_NUMERO, FACT_SUCURSAL, :NETO, FACT_RTFTEMONTO, FACT_RTIVAMONTO,
            FACT_RTICAMONTO, 0, COBR_COD, 0, 0
        from FACTURAS where FACT_ID = :FACTURA;
        insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_BANCO, RCPA_CUENTA, RCPA_NUMERO, RCPA_FECHA,
            RCPA_MONTO, RCPA_IVAMONTO)
        select :RECIBO, 1, iif(mod(:SEED, 4) = 0, 5, 1), iif(mod(:SEED, 4) = 0, '01', null), iif(mod(:SEED, 4) = 0, '4115', null),
            iif(mod(:SEED, 4) = 0, lpad(:RECIBO, 6, '0'), null), RECA_FECHA, :NETO, ROUND_TO(:SUMA_IVA, 0)
        from RECIBOS_CAJA where RECA_ID = :RECIBO;
    end
end^

-- SALES invoices in as many DAYS up to today, every third at the counter; one in twelve is left unpaid.
create table COMPRADORES (CONTADO char(1) not null, N integer not null, NIT varchar(20), DIAS integer, PUNTO integer,
    primary key (CONTADO, N))^
commit^

create procedure VENTAS_DEMO (SALES integer, DAYS integer, LINES integer, LAST integer)
as
declare N integer = 0;
declare CREDITO integer;
declare CONTADO integer;
declare NIT varchar(20);
declare DIAS integer;
declare PUNTO integer;
declare FECHA date;
begin
    select sum(iif(CONTADO = 'N', 1, 0)), sum(iif(CONTADO = 'S', 1, 0)) from COMPRADORES into CREDITO, CONTADO;
    while (N < SALES) do
    begin
        N = N + 1;
        FECHA = current_date - DAYS + cast(N as bigint) * DAYS / SALES;
        if (mod(N, 3) = 0) then
        begin
            NIT = '222222222222';
            if (mod(N, 2) = 0) then
                select NIT from COMPRADORES where CONTADO = 'S' and N = mod(:N * 17, :CONTADO) into NIT;
            execute procedure VENTA_DEMO (FECHA, NIT, 2, mod(N, 5) + 1, N, 190, 'S');
        end
        else begin
            select NIT, DIAS, PUNTO from COMPRADORES where CONTADO = 'N' and N = mod(:N * 17, :CREDITO) into NIT, DIAS, PUNTO;
            execute procedure VENTA_DEMO (FECHA, NIT, PUNTO, mod(N, 8) + LINES, N, iif(PUNTO = 3, 190, LAST),
                iif(FECHA + DIAS < current_date + 3 and mod(N, 12) <> 1, 'S', 'N'));
        end
    end
end^

set term ; ^

insert into COMPRADORES (CONTADO, N, NIT, DIAS, PUNTO)
select CLIE_CONTADO, row_number() over (partition by CLIE_CONTADO order by TERC_NIT) - 1, TERC_NIT, CLIE_DIAS,
    iif(SUCU_ID = 2, 3, 1)
from CLIENTES where CLIE_ESTADO = 'A' and (CLIE_CONTADO = 'N' or SUCU_ID = 1);

execute procedure VENTAS_DEMO(300, 150, 2, 370);
