-- Where third parties are reached, and what they owe and charge, read from the ledger of receivables (MOVIMIENTO_CLIENTES).

set term ^ ;

-- Whether a customer stands for all who buy without a name, at a point of sale or by an authorisation.
create or alter function IS_ANYBODY(NIT varchar(20)) returns boolean
as
begin
    return exists(select * from PUNTO_VENTA where TERC_NIT = :NIT)
        or exists(select * from AUTORIZACIONES where TIDO_COD = 31 and AUTO_NITCONTADO = :NIT);
end^

create or alter procedure EXISTE_TERCERO(NIT varchar(20)) returns (OK char(1))
as
begin
    OK = iif(exists(select 1 from TERCEROS where TERC_NIT = :NIT and TERC_ESTADO = 'S'), 'S', 'N');
    suspend;
end^

-- The main address comes first; those of the contacts follow when CONTACTOS is 'S'.
create or alter procedure CORREOS_TERCERO(NIT varchar(20), CONTACTOS char(1)) returns (CORREO varchar(100))
as
begin
    for select trim(ADDRESS) from (
            select 0 ITEM, coalesce(nullif(trim(TERC_EMAIL), ''), CRCL_EMAIL) ADDRESS
            from RDB$DATABASE left join TERCEROS on TERC_NIT = :NIT left join CRM_CLIENTES on CRCL_NIT = :NIT
            union all
            select TECC_ITEM, TECC_EMAIL from TERCEROS_CONTACTOS where TERC_NIT = :NIT and :CONTACTOS = 'S')
        where trim(ADDRESS) <> ''
        group by 1
        order by min(ITEM)
        into CORREO
    do suspend;
end^

-- What a customer owes before the day FECHA, in local money: of the documents in one currency, or of all (0 or null).
create or alter procedure SALDO_CLIENTE(NIT varchar(20), FECHA date, MONEDA integer) returns (SALDO numeric(18,4))
as
begin
    select coalesce(sum(MVCL_VALOR), 0) from MOVIMIENTO_CLIENTES
        where TERC_NIT = :NIT and MVCL_FECHA < :FECHA and MVCL_ANULADO = 'N' and coalesce(MVCL_MONEDA, 0) = coalesce(nullif(:MONEDA, 0), MVCL_MONEDA, 0)
        into SALDO;
    suspend;
end^

-- One row for each receivable that is unpaid on the day FECHA: those overdue by more than DIAS, or all of them. What a receipt (61) took out
-- of his account is none.
create or alter procedure VENCIDO_CLIENTE(NIT varchar(20), FECHA date, DIAS integer, SOLO_VENCIDO char(1)) returns (SALDO numeric(18,4))
as
begin
    for select sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES
        where TERC_NIT = :NIT and MVCL_FECHA <= :FECHA and MVCL_ANULADO = 'N' and MVCL_TIPODOC + 0 <> 61
        group by MVCL_TIPODOC + 0, MVCL_IDDOC + 0
        having sum(MVCL_VALOR) > 0 and (:SOLO_VENCIDO <> 'S' or coalesce(max(MVCL_VENCE), min(MVCL_FECHA)) + :DIAS < :FECHA)
        into SALDO
    do suspend;
end^

create or alter procedure COSTO_PROVEEDOR(ARTICULO varchar(15), PROVEEDOR varchar(20), FECHA date) returns (COSTO numeric(18,4))
as
begin
    COSTO = coalesce((select PVAR_COSTO from PROVEEDOR_ARTICULO
        where ARTI_COD = :ARTICULO and TERC_NIT = :PROVEEDOR and (PVAR_FECHA is null or PVAR_FECHA <= :FECHA)), 0);
    suspend;
end^

-- Numbers who is visited in a zone, customers and their branches, in their present order; who has no number comes last.
create or alter procedure RENUMERAR_CLIENTES(ZONA varchar(3), SUBZ varchar(3)) returns (NIT varchar(20), SUCURSAL varchar(10),
    NOMBRE varchar(60), CONTACTO varchar(60), DIR varchar(60), BARRIO varchar(60), VISITA integer, I integer)
as
begin
    select SUBZ_COD from SUBZONA where ZONA_ID = :ZONA and SUBZ_COD = :SUBZ with lock into SUBZ;
    for select TERC_NIT from CLIENTES where ZONA_ID = :ZONA and SUBZ_COD = :SUBZ order by TERC_NIT
        with lock into NIT do NIT = null;                 -- after the sale that one of them is at
    I = 0;
    for with ACTIVE as (
            select C.TERC_NIT, TERC_NOM, TERC_CONTACTO, TERC_DIR, TERC_BARRIO, ZONA_ID, SUBZ_COD, CLIE_SECUENCIAV
            from CLIENTES C join TERCEROS T on T.TERC_NIT = C.TERC_NIT
            where TERC_CLIE = 'S' and TERC_ESTADO = 'S' and CLIE_ESTADO <> 'I')
        select TERC_NIT, '', TERC_NOM, TERC_CONTACTO, TERC_DIR, TERC_BARRIO, nullif(CLIE_SECUENCIAV, 0)
        from ACTIVE where ZONA_ID = :ZONA and SUBZ_COD = :SUBZ
        union all
        select S.TERC_NIT, CLCU_COD, CLSU_NOMBRE, TERC_NOM, CLSU_DIR, CLSU_BARRIO, nullif(CLSU_VISITA, 0)
        from CLIENTE_SUCURSALES S join ACTIVE A on A.TERC_NIT = S.TERC_NIT left join PLACE_OF(S.TERC_NIT, CLCU_COD) on true
        where CODDIST = :ZONA and CODZONA = :SUBZ and CLSU_ACTIVO = 'S'
        order by 7 nulls last, 3, 1, 2
        into NIT, SUCURSAL, NOMBRE, CONTACTO, DIR, BARRIO, VISITA
    do begin
        I = I + 1;
        if (VISITA is distinct from I) then
            if (SUCURSAL = '') then update CLIENTES set CLIE_SECUENCIAV = :I where TERC_NIT = :NIT;
            else begin
                select CLCU_COD from CLIENTE_SUCURSALES where TERC_NIT = :NIT and CLCU_COD = :SUCURSAL with lock into SUCURSAL;
                update CLIENTE_SUCURSALES set CLSU_VISITA = :I where TERC_NIT = :NIT and CLCU_COD = :SUCURSAL;
            end
        suspend;
    end
end^

-- Goals for the days of a month, from what the seller sold on the same days of the month before (BASE M), on average of the three months
-- before (T), or a year before (A). A shorter month has the rest on its last day.
create or alter procedure SUGIERE_METAS_VENTAS(VENDEDOR integer, DESDE date, HASTA date, BASE char(1), CRECIMIENTO numeric(15,4))
returns (FECHA date, VENTAS numeric(15,2))
as
declare BEGINS date;
declare MONTHS smallint;
begin
    MONTHS = iif(BASE = 'T', 3, 1);
    BEGINS = dateadd(iif(BASE = 'A', -12, -MONTHS) month to DESDE);
    for select :DESDE + minvalue(extract(day from FECHA) - 1, :HASTA - :DESDE), sum(NETO) * (100 + :CRECIMIENTO) / 100 / :MONTHS
        from SOLD_LINES where VEND_COD = :VENDEDOR and FECHA >= :BEGINS and FECHA < dateadd(:MONTHS month to :BEGINS)
        group by 1 having sum(NETO) > 0
        into FECHA, VENTAS
    do suspend;
end^

-- A goal counts until the next one, at most until its month ends: whoever has one for each day sees each day's sales.
create or alter procedure REP_METAS_VENTAS(VEND_DESDE integer, VEND_HASTA integer, FECHA_DESDE date, FECHA_HASTA date, SUCURSAL integer)
returns (CODVEND integer, NOMVEND varchar(60), FECHA date, META numeric(15,2), VENTAS numeric(15,2), COMIPORC numeric(15,2),
    COMIMONTO numeric(15,2))
as
declare ENDS date;
begin
    for select VEND_COD, VEND_NOMBRE, VEME_FECHA, VEME_META, VEME_COMIPOR, VEME_COMIMONTO,
            minvalue(:FECHA_HASTA, dateadd(1 month to VEME_FECHA - extract(day from VEME_FECHA) + 1) - 1,
                coalesce(lead(VEME_FECHA) over (partition by VEND_COD order by VEME_FECHA) - 1, :FECHA_HASTA))
        from VENDEDOR_META join VENDEDORES on VEND_COD = VEND_ID
        where VEND_ID between :VEND_DESDE and :VEND_HASTA and VEME_FECHA between :FECHA_DESDE and :FECHA_HASTA
            and (:SUCURSAL = 0 or SUCU_ID in (0, :SUCURSAL))
        order by 1, 3
        into CODVEND, NOMVEND, FECHA, META, COMIPORC, COMIMONTO, ENDS
    do begin
        VENTAS = coalesce((select sum(NETO) from SOLD_LINES where VEND_COD = :CODVEND and FECHA between :FECHA and :ENDS), 0);
        suspend;
    end
end^

set term ; ^
