-- Fixed assets: what they are worth in each book.

create or alter view BOOK_LINES (NIIF, ENCO_CONSEC, CUEN_COD, ARTI_COD, AMOUNT) as
select 'N', ENCO_CONSEC, CUEN_COD, ARTI_COD, CODE_DEBITO - CODE_CREDITO from COMPROBANTE_DETALLE
union all
select 'S', ENCO_CONSEC, CUEN_COD, ARTI_COD, CODE_DEBITO - CODE_CREDITO from COMPROBANTE_DETALLE_NIIF;

-- Where an asset stands in the books. PART 1: what it cost, 2: what it lost by depreciation, 3: and by impairment.
create or alter view ASSET_ACCOUNTS (NIIF, ACFJ_COD, PART, ACCOUNT) as
select 'N', ACFJ_COD, 1, ACFJ_CTACONTA from ACTIVOS_FIJOS where ACFJ_CTACONTA > '' union all
select 'N', ACFJ_COD, 2, ACFJ_CTADEPC from ACTIVOS_FIJOS where ACFJ_CTADEPC > '' union all
select 'S', ACFJ_COD, 1, ACFJ_CTANIIF from ACTIVOS_FIJOS where ACFJ_CTANIIF > '' union all
select 'S', ACFJ_COD, 2, ACFJ_CTANIIFC from ACTIVOS_FIJOS where ACFJ_CTANIIFC > '' union all
select 'S', ACFJ_COD, 3, ACFJ_CTADETERC from ACTIVOS_FIJOS where ACFJ_CTADETERC > '';

set term ^ ;

-- What an asset, or with null each of them, had cost by the end of a day, and what it had lost by depreciation and impairment: what it
-- was worth when it came from elsewhere, and what vouchers have put on its accounts in its name.
create or alter procedure ASSET_VALUES(NIIF char(1), ASSET varchar(15), UNTIL varchar(8))
returns (ACFJ_COD varchar(15), COST numeric(18,2), DEPRECIATED numeric(18,2), IMPAIRED numeric(18,2))
as
begin
    for select ACFJ_COD, sum(iif(PART = 1, AMOUNT, 0)), sum(iif(PART = 2, AMOUNT, 0)), sum(iif(PART = 3, AMOUNT, 0)) from (
            select ACFJ_COD, 1 PART, coalesce(ACFJ_VRORIG, 0) AMOUNT from ACTIVOS_FIJOS where ACFJ_COD = coalesce(:ASSET, ACFJ_COD)
            union all
            select ACFJ_COD, decode(CUEN_COD, iif(:NIIF = 'N', ACFJ_CTACONTA, ACFJ_CTANIIF), 1,
                iif(:NIIF = 'N', ACFJ_CTADEPC, ACFJ_CTANIIFC), 2, iif(:NIIF = 'N', null, ACFJ_CTADETERC), 3), AMOUNT
            from (select distinct ACCOUNT from ASSET_ACCOUNTS where NIIF = :NIIF and ACFJ_COD = coalesce(:ASSET, ACFJ_COD))
            join BOOK_LINES L on L.NIIF = :NIIF and CUEN_COD = ACCOUNT and ARTI_COD = coalesce(:ASSET, ARTI_COD)
            join COMPROBANTE_ENCABEZADO H on H.ENCO_CONSEC = L.ENCO_CONSEC and ENCO_FECHA <= :UNTIL
            join ACTIVOS_FIJOS on ACFJ_COD = ARTI_COD
        ) group by 1 into ACFJ_COD, COST, DEPRECIATED, IMPAIRED
    do suspend;
end^

-- TOTAL S: less what the asset has lost; else what it cost.
create or alter procedure ACTIVO_VALOR(ACTIVO varchar(15), FECHA varchar(8), TOTAL char(1)) returns (VALOR numeric(15,2))
as
begin
    select COST + iif(:TOTAL = 'S', DEPRECIATED, 0) from ASSET_VALUES('N', coalesce(:ACTIVO, ''), :FECHA) into VALOR;
    VALOR = coalesce(VALOR, 0);
    suspend;
end^

create or alter procedure ACTIVO_VALOR_NIIF(ACTIVO varchar(15), FECHA varchar(8), TOTAL char(1)) returns (VALOR numeric(15,2))
as
begin
    select COST + iif(:TOTAL = 'S', DEPRECIATED + IMPAIRED, 0) from ASSET_VALUES('S', coalesce(:ACTIVO, ''), :FECHA) into VALOR;
    VALOR = coalesce(VALOR, 0);
    suspend;
end^

-- The lines of a voucher name an article of the inventory or an asset: their account says which.
create or alter procedure COMPROBANTES_ACTIVO(ACTIVO varchar(15))
returns (ID integer, TIPO varchar(3), PREFIJO varchar(4), NUMERO varchar(8), FECHA varchar(8), CONCEPTO varchar(60), REF varchar(20),
    TIPOREF integer)
as
begin
    for select distinct H.ENCO_CONSEC, TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA, ENCO_CONCEPTO, ENCO_REFER, ENCO_TIPOREF
        from (select NIIF, CUEN_COD ACCOUNT from CHARTS where CUEN_TIPO = 'A' union
            select NIIF, ACCOUNT from ASSET_ACCOUNTS where ACFJ_COD = :ACTIVO) A
        join BOOK_LINES L on L.NIIF = A.NIIF and CUEN_COD = ACCOUNT and ARTI_COD = :ACTIVO
        join COMPROBANTE_ENCABEZADO H on H.ENCO_CONSEC = L.ENCO_CONSEC
        into ID, TIPO, PREFIJO, NUMERO, FECHA, CONCEPTO, REF, TIPOREF
    do suspend;
end^

set term ; ^
