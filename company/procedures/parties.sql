-- Where third parties are reached, and what they owe and charge, read from the ledger of receivables (MOVIMIENTO_CLIENTES).

set term ^ ;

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
            select 0 ITEM, TERC_EMAIL ADDRESS from TERCEROS where TERC_NIT = :NIT
            union all
            select TECC_ITEM, TECC_EMAIL from TERCEROS_CONTACTOS where TERC_NIT = :NIT and :CONTACTOS = 'S')
        where trim(ADDRESS) <> ''
        group by 1
        order by min(ITEM)
        into CORREO
    do suspend;
end^

-- What a customer owes before the day FECHA, in local money: of the documents in one currency, 0 being the country's own, or of all.
create or alter procedure SALDO_CLIENTE(NIT varchar(20), FECHA date, MONEDA integer) returns (SALDO numeric(18,4))
as
begin
    select coalesce(sum(MVCL_VALOR), 0) from MOVIMIENTO_CLIENTES
        where TERC_NIT = :NIT and MVCL_FECHA < :FECHA and MVCL_ANULADO = 'N' and coalesce(MVCL_MONEDA, 0) = coalesce(:MONEDA, MVCL_MONEDA, 0)
        into SALDO;
    suspend;
end^

-- One row for each receivable that is unpaid on the day FECHA: those overdue by more than DIAS, or all of them.
create or alter procedure VENCIDO_CLIENTE(NIT varchar(20), FECHA date, DIAS integer, SOLO_VENCIDO char(1)) returns (SALDO numeric(18,4))
as
begin
    for select sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES
        where TERC_NIT = :NIT and MVCL_FECHA <= :FECHA and MVCL_ANULADO = 'N'
        group by MVCL_TIPODOC, MVCL_IDDOC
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

set term ; ^
