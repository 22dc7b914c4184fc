-- Documents and their lines under common names, whatever the columns of their tables are called. Ask for a type and key or number;
-- when joined, these views come after a left join, so that Firebird doesn't read all documents first.

create exception RULE 'No permitido.';                    -- thrown with a message for the user
create exception IN_USE 'Está en uso.';                    -- the same, for a row that others name
create exception INCOMPLETE 'Incompleto.';                -- undoes a part of a procedure, which goes on

-- ---- sales: 31 invoice, 32 delivery note, 33 return, 34 order, 35 quotation

create view SALES_DOCUMENTS (TIDO_COD, ID, PREFIJO, NUMERO, FECHA, ANULADO, APROBADO, TERC_NIT, SUCURSAL, VEND_COD, PTVT_ID, CONSOLIDA,
    NEGOCIO, VALIDEZ, DTOPOR, DTOMONTO, ADICIONAL, IVAMONTO, EXTRA, TOTAL, IVAINC,
    MONEDA, TRM, ENMONORI)
as
select 31, FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, FACT_ANULADO, 'S', TERC_NIT, FACT_SUCURSAL, VEND_COD, PTVT_ID, FACT_CONSOLIDA,
    FACT_NEGOCIO, 0, FACT_DTOPOR, FACT_DTOMONTO, FACT_ADICIONAL, FACT_IVAMONTO, FACT_EXTRA, FACT_TOTAL, FACT_IVAINC,
    FACT_MONEDA, FACT_TRM, 'N' from FACTURAS
union all
select 32, REVT_ID, PREF_PRE, REVT_NUMERO, REVT_FECHA, REVT_ANULADO, 'S', TERC_NIT, REVT_SUCURSAL, VEND_COD, PTVT_ID, REVT_CONSOLIDA,
    REVT_NEGOCIO, 0, 0, 0, 0, REVT_IVAMONTO, 0, REVT_TOTAL, REVT_IVAINC,
    REVT_MONEDA, REVT_TRM, 'N' from REMISIONES_VENTA
union all
select 33, DEVT_ID, PREF_PRE, DEVT_NUMERO, DEVT_FECHA, DEVT_ANULADO, 'S', TERC_NIT, DEVT_SUCURSAL, VEND_COD, PTVT_ID, DEVT_CONSOLIDA,
    DEVT_NEGOCIO, 0, DEVT_DTOPOR, DEVT_DTOMONTO, DEVT_ADICIONAL, DEVT_IVAMONTO, DEVT_EXTRA, DEVT_TOTAL, DEVT_IVAINC,
    DEVT_MONEDA, DEVT_TRM, 'N' from DEVOLUCIONES_VENTAS
union all
select 34, PEDI_ID, PREF_PRE, PEDI_NUMERO, PEDI_FECHA, PEDI_ANULADO, PEDI_APROBADO, TERC_NIT, PEDI_SUCURSAL, VEND_COD, PTVT_ID, PEDI_CONSOLIDA,
    PEDI_NEGOCIO, PEDI_VALIDEZ, PEDI_DTOPOR, PEDI_DTOMONTO, PEDI_ADICIONAL, PEDI_IVAMONTO, PEDI_EXTRA, PEDI_TOTAL, PEDI_IVAINC,
    PEDI_MONEDA, PEDI_TRM, 'N' from PEDIDOS
union all
select 35, COTI_ID, PREF_PRE, COTI_NUMERO, COTI_FECHA, COTI_ANULADO, 'S', TERC_NIT, COTI_SUCURSAL, VEND_COD, PTVT_ID, 0,
    COTI_NEGOCIO, COTI_VALIDEZ, COTI_DTOPORC, COTI_DTOMONTO, COTI_ADICIONAL, COTI_IVAMONTO, COTI_EXTRA, COTI_TOTAL, COTI_IMPTOS,
    COTI_MONEDA, coalesce(nullif(COTI_TRM, 0), 1), COTI_ENMONORI from COTIZACIONES;

set term ^ ;

-- The agency to which a sale belongs: that of its point of sale; at one of all, that of its prefix. What comes back goes with its invoice.
create function SALE_AGENCY(TYPE integer, ID integer, POINT integer) returns integer
as
declare AGENCY integer;
begin
    select nullif(SUCU_ID, 0) from PUNTO_VENTA where PTVT_ID = :POINT into AGENCY;
    if (AGENCY is not null) then return AGENCY;
    if (TYPE = 33) then select 31, DEVT_FACTID from DEVOLUCIONES_VENTAS where DEVT_ID = :ID and DEVT_FACTID <> 0 into TYPE, ID;
    return coalesce((select SUCU_ID from PREFIJOS where TIDO_COD = :TYPE and PREF_PRE = iif(:TYPE = 31,
        (select PREF_PRE from FACTURAS where FACT_ID = :ID), (select PREFIJO from SALES_DOCUMENTS D where D.TIDO_COD = :TYPE and D.ID = :ID))), 0);
end^

set term ; ^

-- USADO is what further documents have taken of a line, in its unit; DEVUELTO what came back, in base units. ITEMORI says what it was made
-- of: the row of the document's list (COFA_ITEM), but for a return the line of the one document whose goods come back. PIE and IVAPIE are
-- what falls on it of the document's foot (SHARE_FOOT), IVADEC what decree 2799 takes off it (null: ask RELIEF_OF_LINE).
-- A kit may be sold by the VAT rates of its parts: its line has no value then, that stands in lines of the articles .t0 to .t4, whose KIT
-- is the kit's article. What was sold is coalesce(KIT, ARTI_COD).
create view SALES_LINES (TIDO_COD, ID, ITEM, ARTI_COD, CODBAR, DES, CANT, UNIDAD, FACTOR, PRUNIT, LOTE, LIPR_COD, BODE_COD, OBS, REFERENCIA,
    DTOPORC, DTOMONTO, DTOM1, DTOM2, DTOM3, IVAPORC, IVAMONTO, CONSUMO, INALCM, TOTAL, USADO, DEVUELTO,
    DTO1, DTO2, DTO3, TIVA, ITEMORI, PIE, IVAPIE, KIT, IVADEC)
as
select 31, FACT_ID, FADE_ITEM, ARTI_COD, FADE_CODBAR, FADE_DESC, FADE_CANT, FADE_UNIDAD, FADE_FACTOR, FADE_PRUNIT, FADE_LOTE, LIPR_COD,
    BODE_COD, FADE_OBS, FADE_REFERENCIA, FADE_DTOPORC, FADE_DTOMONTO, FADE_DTOM1, FADE_DTOM2, FADE_DTOM3, FADE_IVAPORC, FADE_IVAMONTO,
    FADE_CONSUMO, FADE_INALCM, FADE_TOTAL, coalesce(FADE_REMISIONADO, 0), coalesce(FADE_DEVUELTO, 0), FADE_DTO1, FADE_DTO2, FADE_DTO3,
        FADE_TIVA, FADE_ITEMORI,
    FADE_PIE, FADE_IVAPIE, FADE_KIT, FADE_IVADEC
from FACTURAS_DETALLE
union all
select 32, REVT_ID, RVDE_ITEM, ARTI_COD, RVDE_CODBAR, RVDE_DESC, RVDE_CANT, RVDE_UNIDAD, RVDE_FACTOR, RVDE_PRUNIT, RVDE_LOTE, LIPR_COD,
    BODE_COD, RVDE_OBS, RVDE_REFERENCIA, RVDE_DTOPORC, RVDE_DTOMONTO, 0, 0, 0, RVDE_IVAPORC, RVDE_IVAMONTO,
    RVDE_CONSUMO, 0, RVDE_TOTAL, coalesce(RVDE_FACTURADO, 0), coalesce(RVDE_DEVUELTO, 0), 0, 0, 0, null, RVDE_ITEMORI,
    RVDE_PIE, RVDE_IVAPIE, null, 0
from REMISIONES_VENTA_DETALLE
union all
select 33, DEVT_ID, DVDE_ITEM, ARTI_COD, DVDE_CODBAR, DVDE_DESC, DVDE_CANT, DVDE_UNIDAD, DVDE_FACTOR, DVDE_PRUNIT, DVDE_LOTE, null,
    BODE_COD, DVDE_OBS, DVDE_REFERENCIA, DVDE_DTOPORC, DVDE_DTOMONTO, DVDE_DTOM1, DVDE_DTOM2, DVDE_DTOM3, DVDE_IVAPORC, DVDE_IVAMONTO,
    DVDE_CONSUMO, DVDE_INACM, DVDE_TOTAL, 0, 0, DVDE_DTO1, DVDE_DTO2, DVDE_DTO3, DVDE_TIVA, DVDE_ITEMORI,
    DVDE_PIE, DVDE_IVAPIE, DVDE_KIT, DVDE_IVADEC
from DEVOLUCIONES_VENTAS_DETALLE
union all
select 34, PEDI_ID, PEDE_ITEM, ARTI_COD, PEDE_CODBAR, PEDE_DESC, PEDE_CANT, PEDE_UNIDAD, PEDE_FACTOR, PEDE_PRUNIT, null, LIPR_COD,
    BODE_COD, PEDE_OBS, PEDE_REFERENCIA, PEDE_DTOPORC, PEDE_DTOMONTO, PEDE_DTOM1, PEDE_DTOM2, PEDE_DTOM3, PEDE_IVAPORC, PEDE_IVAMONTO,
    PEDE_CONSUMO, 0, PEDE_TOTAL, coalesce(PEDE_FACTURAD, 0) + coalesce(PEDE_REMISIONAD, 0), 0, PEDE_DTO1, PEDE_DTO2, PEDE_DTO3, PEDE_TIVA,
        PEDE_ITEMORI,
    PEDE_PIE, PEDE_IVAPIE, null, 0
from PEDIDOS_DETALLE
union all
select 35, COTI_ID, CTDE_ITEM, ARTI_COD, CTDE_CODBAR, CTDE_DESC, CTDE_CANT, CTDE_UNIDAD, CTDE_FACTOR,
    cast(CTDE_PRUNIT * (1 + coalesce(CTDE_RECARGO, 0) / 100) as numeric(18,2)), null, LIPR_COD,
    null, CTDE_OBS, CTDE_REFERENCIA, CTDE_DTOPORC, CTDE_DTOMONTO, 0, 0, 0, CTDE_IVAPORC, CTDE_IVAMONTO,
    CTDE_CONSUMO, 0, CTDE_TOTAL, coalesce(CTDE_PEDIDO, 0) + coalesce(CTDE_REMISIONADO, 0) + coalesce(CTDE_FACTURADO, 0), 0, 0, 0, 0,
        CTDE_TIVA, null,
    CTDE_PIE, CTDE_IVAPIE, null, 0
from COTIZACIONES_DETALLE;

-- What the lines of an invoice are worth before VAT, under the article that was sold, and the share of it that the customer has kept. SOLD
-- is the line with its goods, UNITS of them: of a kit's VAT rates the kit's, which come back for all.
create view KEPT_LINES (FACT_ID, ITEM, SOLD, ARTI_COD, UNITS, NETO, KEPT)
as
select D.FACT_ID, D.FADE_ITEM, K.FADE_ITEM, K.ARTI_COD, UNITS, D.FADE_TOTAL - coalesce(D.FADE_IVAMONTO, 0),
    iif(abs(UNITS - RETURNED) <= 0.0001 * FACTOR, 0, 1 - RETURNED / cast(UNITS as double precision))
from FACTURAS_DETALLE D
join (select FACT_ID, FADE_ITEM, ARTI_COD, coalesce(nullif(FADE_FACTOR, 0), 1) FACTOR, coalesce(FADE_DEVUELTO, 0) RETURNED,
        FADE_CANT * coalesce(nullif(FADE_FACTOR, 0), 1) UNITS from FACTURAS_DETALLE) K
    on K.FACT_ID = D.FACT_ID and K.FADE_ITEM = iif(D.ARTI_COD like '.t_' and D.FADE_REFERENCIA similar to '.t[0-9]+',
        cast(substring(D.FADE_REFERENCIA from 3) as integer), D.FADE_ITEM);

-- What an order's line still claims of the stock, in base units; those from before it was counted (PEDE_RESERVA): what isn't invoiced or
-- delivered. PROMISED is its article as long as that is something, and found by index.
create view PROMISED_LINES (PEDI_ID, ITEM, ARTI_COD, BODE_COD, UNITS, PROMISED)
as
select PEDI_ID, PEDE_ITEM, ARTI_COD, BODE_COD,
    coalesce(PEDE_RESERVA, (PEDE_CANT - coalesce(PEDE_FACTURAD, 0) - coalesce(PEDE_REMISIONAD, 0)) * PEDE_FACTOR),
    iif(coalesce(PEDE_RESERVA, PEDE_CANT - coalesce(PEDE_FACTURAD, 0) - coalesce(PEDE_REMISIONAD, 0)) > 0, ARTI_COD, null)
from PEDIDOS_DETALLE;

-- The lines whose goods leave or come in, in base units; exits and entries are also those copied from other companies.
create view MOVED_LINES (TIDO_COD, ID, ITEM, ARTI_COD, UNITS)
as
select TIDO_COD, ID, ITEM, ARTI_COD, CANT * FACTOR from SALES_LINES where TIDO_COD in (31, 32, 33)
union all select 12, SALI_ID, SADE_ITEM, ARTI_COD, SADE_CANT * coalesce(SADE_FACTOR, 1) from SALIDAS_DETALLE
union all select 11, ENTR_ID, ENDE_ITEM, ARTI_COD, ENDE_CANT * coalesce(ENDE_FACTOR, 1) from ENTRADAS_DETALLE;

-- The lines of valid invoices and returns as they were charged, in local money. A kit that is sold by the VAT rates of its parts has its value
-- in theirs: OF_KIT is its line there, and IS_SPLIT is true for the kit's own.
create view CHARGED_LINES (ID, ITEM, OF_KIT, IS_SPLIT, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, CANT, NETO, IVA, CONSUMO, DTO)
as
select F.FACT_ID, FADE_ITEM, iif(FADE_KIT is null, null, cast(substring(FADE_REFERENCIA from 3) as integer)), FADE_REFERENCIA = '.t',
    FACT_FECHA, F.PTVT_ID, VEND_COD, F.TERC_NIT, FACT_SUCURSAL, ARTI_COD, cast(FADE_CANT * coalesce(FADE_FACTOR, 1) as numeric(18,4)),
    FADE_TOTAL - coalesce(FADE_IVAMONTO, 0) - coalesce(FADE_CONSUMO, 0) - coalesce(FADE_INALCM, 0) + coalesce(FADE_PIE, 0),
    coalesce(FADE_IVAMONTO, 0) + coalesce(FADE_IVAPIE, 0)
        - iif(FACT_DEC2799 <> 0 and FADE_IVAMONTO <> 0, coalesce(FADE_IVADEC, RELIEF_OF_LINE(31, F.FACT_ID, FADE_ITEM)), 0),
    coalesce(FADE_CONSUMO, 0) + coalesce(FADE_INALCM, 0),
    cast(cast(FADE_CANT * coalesce(FADE_DTOMONTO, 0) + coalesce(FADE_DTOM1, 0) + coalesce(FADE_DTOM2, 0) + coalesce(FADE_DTOM3, 0)
        as double precision) * 100 / (100 + iif(FACT_IVAINC = 'S', coalesce(FADE_IVAPORC, 0), 0)) - coalesce(FADE_PIE, 0) as numeric(18,2))
from FACTURAS F join FACTURAS_DETALLE D on D.FACT_ID = F.FACT_ID where FACT_ANULADO = 'N' and F.FACT_ID + 0 > 0;

create view CREDITED_LINES (CLASE, ID, ITEM, OF_KIT, IS_SPLIT, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, CANT, NETO, IVA,
    CONSUMO, DTO)
as
select iif(DEVT_REMID <> 0, 32, 31), F.DEVT_ID, DVDE_ITEM, iif(DVDE_KIT is null, null, cast(substring(DVDE_REFERENCIA from 3) as integer)),
    DVDE_REFERENCIA = '.t', DEVT_FECHA, F.PTVT_ID, VEND_COD, F.TERC_NIT, DEVT_SUCURSAL, ARTI_COD,
    cast(DVDE_CANT * coalesce(DVDE_FACTOR, 1) as numeric(18,4)),
    DVDE_TOTAL - coalesce(DVDE_IVAMONTO, 0) - coalesce(DVDE_CONSUMO, 0) - coalesce(DVDE_INACM, 0) + coalesce(DVDE_PIE, 0),
    coalesce(DVDE_IVAMONTO, 0) + coalesce(DVDE_IVAPIE, 0)
        - iif(DEVT_DEC2799 <> 0 and (DVDE_IVAMONTO <> 0 or DVDE_IVAPIE <> 0), coalesce(DVDE_IVADEC, RELIEF_OF_LINE(33, F.DEVT_ID, DVDE_ITEM)), 0),
    coalesce(DVDE_CONSUMO, 0) + coalesce(DVDE_INACM, 0),
    cast(cast(DVDE_CANT * coalesce(DVDE_DTOMONTO, 0) + coalesce(DVDE_DTOM1, 0) + coalesce(DVDE_DTOM2, 0) + coalesce(DVDE_DTOM3, 0)
        as double precision) * 100 / (100 + iif(DEVT_IVAINC = 'S', coalesce(DVDE_IVAPORC, 0), 0)) - coalesce(DVDE_PIE, 0) as numeric(18,2))
from DEVOLUCIONES_VENTAS F join DEVOLUCIONES_VENTAS_DETALLE D on D.DEVT_ID = F.DEVT_ID where DEVT_ANULADO = 'N' and F.DEVT_ID + 0 > 0
union all
select 31, F.DEVT_ID, -ITEM, null, false, DEVT_FECHA, F.PTVT_ID, VEND_COD, F.TERC_NIT, DEVT_SUCURSAL, ARTI_COD, 0, PIE, IVAPIE - IVADEC, 0, -PIE
from DEVOLUCIONES_VENTAS F join RETURNED_FEET D on D.DEVT_ID = F.DEVT_ID where DEVT_ANULADO = 'N' and F.DEVT_ID + 0 > 0;

-- What was sold, line by line, as reports, goals and the daily close count it: a kit with all its value, less what came back.
-- NETO is a line's part of the document's sale before taxes, and IVA of its VAT: the foot's discount, additional value and rounding fall
-- on the lines (SHARE_FOOT), "Valor extra" doesn't count. DTO is what NETO lost by discounts of the line and the
-- foot, CANT is in main units. TIPO and ID name the document, CLASE what it counts with.
-- A year is added up in half the time from LINES_SOLD and LINES_RETURNED apart: a union carries all of its columns through the sort.
-- The point's agency is looked up here first, for a call of SALE_AGENCY takes as long as reading the line.
create view LINES_SOLD (ID, ITEM, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, CANT, NETO, IVA, CONSUMO, DTO, AGENCIA, CANAL)
as
select ID, ITEM, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, CANT,
    iif(IS_SPLIT, coalesce((select sum(R.NETO) from CHARGED_LINES R where R.ID = L.ID and R.OF_KIT = L.ITEM), NETO), NETO),
    iif(IS_SPLIT, coalesce((select sum(R.IVA) from CHARGED_LINES R where R.ID = L.ID and R.OF_KIT = L.ITEM), IVA), IVA),
    iif(IS_SPLIT, coalesce((select sum(R.CONSUMO) from CHARGED_LINES R where R.ID = L.ID and R.OF_KIT = L.ITEM), CONSUMO), CONSUMO),
    iif(IS_SPLIT, coalesce((select sum(R.DTO) from CHARGED_LINES R where R.ID = L.ID and R.OF_KIT = L.ITEM), DTO), DTO),
    coalesce((select nullif(SUCU_ID, 0) from PUNTO_VENTA P where P.PTVT_ID = L.PTVT_ID), SALE_AGENCY(31, ID, PTVT_ID)),
    (select CLIE_CANAL from CLIENTES C where C.TERC_NIT = L.TERC_NIT)
from CHARGED_LINES L where OF_KIT is null;

-- Negative. What comes back from a delivery note counts with notes (CLASE 32).
create view LINES_RETURNED (CLASE, ID, ITEM, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, CANT, NETO, IVA, CONSUMO, DTO, AGENCIA,
    CANAL)
as
select CLASE, ID, ITEM, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, -CANT,
    -iif(IS_SPLIT, coalesce((select sum(R.NETO) from CREDITED_LINES R where R.ID = L.ID and R.OF_KIT = L.ITEM), NETO), NETO),
    -iif(IS_SPLIT, coalesce((select sum(R.IVA) from CREDITED_LINES R where R.ID = L.ID and R.OF_KIT = L.ITEM), IVA), IVA),
    -iif(IS_SPLIT, coalesce((select sum(R.CONSUMO) from CREDITED_LINES R where R.ID = L.ID and R.OF_KIT = L.ITEM), CONSUMO), CONSUMO),
    -iif(IS_SPLIT, coalesce((select sum(R.DTO) from CREDITED_LINES R where R.ID = L.ID and R.OF_KIT = L.ITEM), DTO), DTO),
    coalesce((select nullif(SUCU_ID, 0) from PUNTO_VENTA P where P.PTVT_ID = L.PTVT_ID), SALE_AGENCY(33, ID, PTVT_ID)),
    (select CLIE_CANAL from CLIENTES C where C.TERC_NIT = L.TERC_NIT)
from CREDITED_LINES L where OF_KIT is null;

create view INVOICED_LINES (TIPO, ID, ITEM, CLASE, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, CANT, NETO, IVA, CONSUMO,
    DTO)
as
select 31, ID, ITEM, 31, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, CANT, NETO, IVA, CONSUMO, DTO from LINES_SOLD
union all
select 33, ID, ITEM, 31, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, CANT, NETO, IVA, CONSUMO, DTO from LINES_RETURNED where CLASE = 31;

-- Where it was sold is looked up only when somebody asks; PLACE_OF has district and zone. Large sums are sooner made by point or customer
-- first.
create view SOLD_LINES (TIPO, ID, ITEM, CLASE, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, CANT, NETO, IVA, CONSUMO, DTO,
    AGENCIA, CANAL)
as
select L.TIPO, L.ID, L.ITEM, L.CLASE, L.FECHA, L.PTVT_ID, L.VEND_COD, L.TERC_NIT, L.SUCURSAL, L.ARTI_COD, L.CANT, L.NETO, L.IVA, L.CONSUMO,
    L.DTO,
    SALE_AGENCY(L.TIPO, L.ID, L.PTVT_ID),
    (select CLIE_CANAL from CLIENTES C where C.TERC_NIT = L.TERC_NIT)
from INVOICED_LINES L;

-- The same with delivery notes, orders and quotations, each a CLASE of its own. What comes back from a note reduces notes.
create view DOCUMENT_LINES (TIPO, ID, ITEM, CLASE, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, CANT, NETO, IVA, CONSUMO,
    DTO)
as
select * from INVOICED_LINES
union all
select 32, F.REVT_ID, RVDE_ITEM, 32, REVT_FECHA, PTVT_ID, VEND_COD, TERC_NIT, REVT_SUCURSAL, ARTI_COD,
    cast(RVDE_CANT * coalesce(RVDE_FACTOR, 1) as numeric(18,4)),
    RVDE_TOTAL - coalesce(RVDE_IVAMONTO, 0) - coalesce(RVDE_CONSUMO, 0) + coalesce(RVDE_PIE, 0),
    coalesce(RVDE_IVAMONTO, 0) + coalesce(RVDE_IVAPIE, 0), coalesce(RVDE_CONSUMO, 0),
    cast(cast(RVDE_CANT * coalesce(RVDE_DTOMONTO, 0) as double precision) * 100
        / (100 + iif(REVT_IVAINC = 'S', coalesce(RVDE_IVAPORC, 0), 0)) - coalesce(RVDE_PIE, 0) as numeric(18,2))
from REMISIONES_VENTA F join REMISIONES_VENTA_DETALLE D on D.REVT_ID = F.REVT_ID where REVT_ANULADO = 'N' and F.REVT_ID + 0 > 0
union all
select 33, ID, ITEM, 32, FECHA, PTVT_ID, VEND_COD, TERC_NIT, SUCURSAL, ARTI_COD, CANT, NETO, IVA, CONSUMO, DTO from LINES_RETURNED where CLASE = 32
union all
select 34, F.PEDI_ID, PEDE_ITEM, 34, PEDI_FECHA, PTVT_ID, VEND_COD, TERC_NIT, PEDI_SUCURSAL, ARTI_COD,
    cast(PEDE_CANT * coalesce(PEDE_FACTOR, 1) as numeric(18,4)),
    PEDE_TOTAL - coalesce(PEDE_IVAMONTO, 0) - coalesce(PEDE_CONSUMO, 0) + coalesce(PEDE_PIE, 0),
    coalesce(PEDE_IVAMONTO, 0) + coalesce(PEDE_IVAPIE, 0), coalesce(PEDE_CONSUMO, 0),
    cast(cast(PEDE_CANT * coalesce(PEDE_DTOMONTO, 0) + coalesce(PEDE_DTOM1, 0) + coalesce(PEDE_DTOM2, 0) + coalesce(PEDE_DTOM3, 0)
        as double precision) * 100 / (100 + iif(PEDI_IVAINC = 'S', coalesce(PEDE_IVAPORC, 0), 0)) - coalesce(PEDE_PIE, 0) as numeric(18,2))
from PEDIDOS F join PEDIDOS_DETALLE D on D.PEDI_ID = F.PEDI_ID where PEDI_ANULADO = 'N' and F.PEDI_ID + 0 > 0
union all
select 35, ID, CTDE_ITEM, 35, COTI_FECHA, PTVT_ID, VEND_COD, TERC_NIT, COTI_SUCURSAL, ARTI_COD,
    cast(CTDE_CANT * coalesce(CTDE_FACTOR, 1) as numeric(18,4)),
    cast((CTDE_TOTAL - coalesce(CTDE_IVAMONTO, 0) - coalesce(CTDE_CONSUMO, 0) + coalesce(CTDE_PIE, 0)) * RATE as numeric(18,2)),
    cast((coalesce(CTDE_IVAMONTO, 0) + coalesce(CTDE_IVAPIE, 0)) * RATE as numeric(18,2)),
    cast(coalesce(CTDE_CONSUMO, 0) * RATE as numeric(18,2)),
    cast(RATE * (cast(CTDE_CANT * coalesce(CTDE_DTOMONTO, 0) as double precision) * 100
        / (100 + iif(COTI_IMPTOS = 'S', coalesce(CTDE_IVAPORC, 0), 0)) - coalesce(CTDE_PIE, 0)) as numeric(18,2))
from (select F.*, COTI_ID ID, iif(COTI_ENMONORI = 'S' and COTI_TRM <> 0, COTI_TRM, 1.00) RATE from COTIZACIONES F where COTI_ANULADO = 'N' and COTI_ID + 0 > 0) F
join COTIZACIONES_DETALLE D on D.COTI_ID = F.ID;

-- ---- whatever may be linked to a sales document

create view LINKED_DOCUMENTS (TIDO_COD, ID, PREFIJO, NUMERO, FECHA, ANULADO)
as
select TIDO_COD, ID, PREFIJO, NUMERO, FECHA, ANULADO from SALES_DOCUMENTS
union all select 10, CACO_ID, PREF_PRE, CACO_NUMERO, null, 'N' from CAMBIO_COSTO
union all select 11, ENTR_ID, PREF_PRE, ENTR_NUMERO, ENTR_FECHA, ENTR_ANULADO from ENTRADAS
union all select 12, SALI_ID, PREF_PRE, SALI_NUMERO, SALI_FECHA, SALI_ANULADO from SALIDAS
union all select 13, TRAN_ID, PREF_PRE, TRAN_NUMERO, TRAN_FECHA, TRAN_ANULADO from TRASFERENCIAS
union all select 14, AJUS_ID, PREF_PRE, AJUS_NUMERO, AJUS_FECHA, AJUS_ANULADO from AJUSTES
union all select 15, ENSA_ID, PREF_PRE, ENSA_NUMERO, ENSA_FECHA, ENSA_ANULADO from ENSAMBLES
union all select 16, DESE_ID, PREF_PRE, DESE_NUMERO, DESE_FECHA, DESE_ANULADO from DESENSAMBLES
union all select 17, RESE_ID, PREF_PRE, RESE_NUMERO, RESE_FECHA, RESE_ANULADO from RESERVAS
union all select 18, ORIN_ID, PREF_PRE, ORIN_NUMERO, ORIN_FECHA, ORIN_ANULADO from ORDENES_INVENTARIO
union all select 19, PROR_ID, PREF_PRE, PROR_NUMERO, null, 'N' from PRODUCCION_ORDEN
union all select 20, PROR_ID, PRDE_PREF, PRDE_NUMERO, null, 'N' from PRODUCCION_ENTRADA_ENC
union all select 21, FACO_ID, PREF_PRE, FACO_NUMERO, FACO_FECHA, FACO_ANULADO from FACTURAS_COMPRA
union all select 22, REPR_ID, PREF_PRE, REPR_NUMERO, REPR_FECHA, REPR_ANULADO from REMISION_PROVEEDOR
union all select 23, ORDC_ID, PREF_PRE, ORDC_NUMERO, ORDC_FECHA, ORDC_ANULADO from ORDENES_COMPRA
union all select 24, DVCO_ID, PREF_PRE, DVCO_NUMERO, DVCO_FECHA, DVCO_ANULADO from DEVOLUCIONES_COMPRAS
union all select 25, COPR_ID, PREF_PRE, COPR_NUMERO, null, 'N' from COTIZACION_PROVEEDOR
union all select 27, PLPR_ID, PLPR_PREF, PLPR_NUMERO, null, 'N' from PLAN_PRODUCCION
union all select 28, PRSA_ID, PRSA_PREF, PRSA_NUMERO, null, 'N' from PRODUCCION_SALIDA_ENC
union all select 29, PRDD_ID, PRDD_PREF, PRDD_NUMERO, null, 'N' from PRODUCCION_DEVOLUCION
union all select 37, RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_ANULADO from RUTERO
union all select 38, RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_ANULADO from RUTERO
union all select 39, RVPR_ID, RVPR_PREF, RVPR_NUMERO, RVPR_FECHA, RVPR_ANULADO from REVISION_PRECIOS
union all select 41, NDCL_ID, PREF_PRE, NDCL_NUMERO, NDCL_FECHA, NDCL_ANULADO from NOTAS_DEBITO_CLIENTES
union all select 42, NCCL_ID, PREF_PRE, NCCL_NUMERO, NCCL_FECHA, NCCL_ANULADO from NOTAS_CREDITO_CLIENTES
union all select 43, APCL_ID, PREF_PRE, APCL_NUMERO, APCL_FECHA, APCL_ANULADO from APLICACION_CLIENTE
union all select 44, PACL_ID, PREF_PRE, PACL_NUMERO, null, 'N' from PAGOS_CLIENTES
union all select 45, ANCL_ID, PREF_PRE, ANCL_NUMERO, ANCL_FECHA, ANCL_ANULADO from ANTICIPOS_CLIENTE
union all select 48, ENMU_ID, PREF_PRE, ENMU_NUMERO, ENMU_FECHA, ENMU_ANULADO from ENTREGA_MUESTRAS
union all select 50, CACR_ID, CACR_PREF, CACR_NUMERO, null, 'N' from CAUSA_CREDITO
union all select 51, NDPR_ID, PREF_PRE, NDPR_NUMERO, NDPR_FECHA, NDPR_ANULADO from NOTAS_DEBITO_PROVEEDOR
union all select 52, NCPR_ID, PREF_PRE, NCPR_NUMERO, NCPR_FECHA, NCPR_ANULADO from NOTAS_CREDITO_PROVEEDOR
union all select 53, APPR_ID, PREF_PRE, APPR_NUMERO, APPR_FECHA, APPR_ANULADO from APLICACION_PROVEDOR
union all select 54, PAPR_ID, PREF_PRE, PAPR_NUMERO, null, 'N' from PAGOS_PROVEEDOR
union all select 55, ANPR_ID, PREF_PRE, ANPR_NUMERO, ANPR_FECHA, ANPR_ANULADO from ANTICIPOS_PROVEEDOR
union all select 61, RECA_ID, PREF_PRE, RECA_NUMERO, RECA_FECHA, RECA_ANULADO from RECIBOS_CAJA
union all select 62, EGRE_ID, PREF_PRE, EGRE_NUMERO, EGRE_FECHA, EGRE_ANULADO from EGRESOS
union all select 63, CADO_ID, PREF_PRE, CADO_NUMERO, null, 'N' from CAMBIO_DOCUMENTOS
union all select 64, COTJ_ID, PREF_PRE, COTJ_NUMERO, COTJ_FECHA, COTJ_ANULADO from CONSIGNA_TARJETAS
union all select 65, RCPR_ID, PREF_PRE, RCPR_NUMERO, RCPR_FECHA, RCPR_ANULADO from RECIBO_PROVISIONAL
union all select 66, TRCJ_ID, PREF_PRE, TRCJ_NUMERO, null, 'N' from TRASLADOS_CAJA
union all select 67, ARQC_ID, PREF_PRE, ARQC_NUMERO, null, 'N' from ARQUEO_CAJA
union all select 71, CONS_ID, PRBA_PREF, CONS_NUMERO, CONS_FECHA, CONS_ANULADO from CONSIGNA
union all select 74, NDBC_ID, PRBA_PREF, NDBC_NUMERO, null, 'N' from NOTAS_DEBITO
union all select 75, NCBC_ID, PRBA_PREF, NCBC_NUMERO, null, 'N' from NOTAS_CREDITO
union all select 76, TRAS_ID, PRBA_PREF, TRAS_NUMERO, null, 'N' from TRASLADOS
union all select 77, DVCH_ID, PRBA_PREF, DVCH_NUMDOC, DVCH_FECHA, DVCH_ANULADO from DEVOLUCION_CHEQUES
union all select 81, PTRE_ID, PREF_PRE, PTRE_NUMERO, PTRE_FECHA, PTRE_ANULADO from PUNTOS_REDENCION
union all select 81, PTVR_ID, '', PTVR_NUMERO, PTVR_FECHA, PTVR_ANULADO from PUNTOS_VEND_REDENCION
union all select 85, CGRM_ID, CGRM_PREF, CGRM_NUMERO, null, 'N' from CARGA_REMESA
union all select 86, TIQP_ID, TIQP_PREF, TIQP_NUMERO, null, 'N' from TIQUETE_PASAJERO
union all select 87, CGRM_ID, CGRM_PREF, CGRM_NUMERO, null, 'N' from CARGA_REMESA
union all select 88, PLPA_ID, PLPA_PREF, PLPA_NUMERO, null, 'N' from PLANILLA_PASAJEROS
union all select 89, MANC_ID, MANC_PREF, MANC_NUMERO, null, 'N' from MANIFIESTO_CARGA
union all select 133, IMPO_ID, IMPO_PREF, IMPO_NUMERO, null, 'N' from IMPORTACION
union all select 137, FAPO_ID, PREF_PRE, FAPO_NUMERO, null, 'N' from FACTURA_PROFORMA
union all select 138, GAIN_ID, GAIN_PREF, GAIN_NUMERO, null, 'N' from GASTOS_IMPORTACION
union all select 139, SLIM_ID, PREF_PRE, SLIM_NUMERO, null, 'N' from SOLICITUD_IMPORTACION
union all select 301, INOP_ID, INOP_PREF, INOP_NUMERO, INOP_FECHA, INOP_ANULADO from INICIO_OPERDIA
union all select 303, CIOP_ID, CIOP_PREF, CIOP_NUMERO, CIOP_FECHA, CIOP_ANULADO from CIERRE_OPERDIA
union all select 304, REAB_ID, PREF_PRE, REAB_NUMERO, REAB_FECHA, REAB_ANULADO from REABASTECIMIENTO;

-- What became of a delivery run: returns, receipts and invoices.
create view SETTLED_DOCUMENTS (RUTE_ID, T, I)
as
select RUTE_ID, 33, RUTD_DEVID from RUTERO_DETALLE where RUTD_DEVID <> 0 union all
select RUTE_ID, 61, RUTD_RECID from RUTERO_DETALLE where RUTD_RECID <> 0 union all
select RUTE_ID, 31, RUTF_IDFACT from RUTERO_REFACTURA where RUTF_IDFACT <> 0 union all
select RUTE_ID, 61, RTOR_IDREC from RUTERO_OTROS_RECIBOS where RTOR_IDREC <> 0;

-- What an invoice was numbered by, which says whether it is a cash sale: the authorisation that it names, or its prefix's newest.
create view SALE_AUTHORISATIONS (FACT_ID, AUTO_CONTADO, AUTO_PREFRDC, AUTO_NITCONTADO)
as
select FACT_ID, AUTO_CONTADO, AUTO_PREFRDC, AUTO_NITCONTADO
from FACTURAS F join AUTORIZACIONES A on A.TIDO_COD = 31 and A.PREF_PRE = F.PREF_PRE and A.AUTO_NUMERO = coalesce(nullif(F.AUTO_NUMERO, ''),
    (select first 1 L.AUTO_NUMERO from AUTORIZACIONES L where L.TIDO_COD = 31 and L.PREF_PRE = F.PREF_PRE order by L.AUTO_FECHA desc));

-- What stands at the foot of a sale, or of a return.
create view SALE_FEET (TIDO_COD, ID, DTO, DTOIVA, EXTRA, ADIC, RTFTE, RTFTEPOR, RTIVA, RTIVAPOR, RTICA, RTICAPOR, RTCREE, RTCREEPOR)
as
select 31, FACT_ID, FACT_DTOMONTO, FACT_DEC2799, FACT_EXTRA, FACT_ADICIONAL, FACT_RTFTEMONTO, FACT_RTFTEPOR, FACT_RTIVAMONTO,
    FACT_RTIVAPOR, FACT_RTICAMONTO, FACT_RTICAPOR, FACT_RTCREEM, FACT_RTCREE from FACTURAS
union all
select 33, DEVT_ID, DEVT_DTOMONTO, DEVT_DEC2799, DEVT_EXTRA, DEVT_ADICIONAL, DEVT_RTFTEMONTO, DEVT_RTFTEPORC, DEVT_RTIVAMONTO,
    DEVT_RTIVAPORC, DEVT_RTICAMONTO, DEVT_RTICAPORC, DEVT_RTCREEM, DEVT_RTCREE from DEVOLUCIONES_VENTAS;

-- The cost centres that they name; what comes back leaves that of its sale.
create view SALE_CENTRES (TIDO_COD, ID, PROY_COD, CENT_COD, SUBC_COD)
as
select 31, FACT_ID, FACT_PROY, FACT_CENTRO, FACT_SUBC from FACTURAS union all
select 32, REVT_ID, REVT_PROY, REVT_CENTRO, REVT_SUBC from REMISIONES_VENTA union all
select 34, PEDI_ID, PEDI_PROY, PEDI_CENTRO, PEDI_SUBC from PEDIDOS union all
select 35, COTI_ID, COTI_PROY, COTI_CENTRO, COTI_SUBC from COTIZACIONES;

-- Where an invoice bears VAT as a whole, what has none of its own bears that of the last line, and takes it back.
create view VAT_OF_WHOLE (TIDO_COD, ID, ARTI_COD, IVAPORC)
as
select 31, FACT_ID, ARTI_COD, FADE_IVAPORC from FACTURAS_DETALLE D
    where not exists(select * from FACTURAS_DETALLE L where L.FACT_ID = D.FACT_ID and L.FADE_ITEM > D.FADE_ITEM)
union all
select 33, DEVT_ID, ARTI_COD, FADE_IVAPORC from DEVOLUCIONES_VENTAS join FACTURAS_DETALLE D on FACT_ID = DEVT_FACTID
    and not exists(select * from FACTURAS_DETALLE L where L.FACT_ID = D.FACT_ID and L.FADE_ITEM > D.FADE_ITEM);

-- Cheques, cards and transfers are in the cash box until they are consigned (DPCA_TIPOSAL, DPCA_IDSAL).
create view DOCUMENTOS_PAGO_CAJA (CAJA_ID, FOPA_ID, DPCA_BANCO, DPCA_CUENTA, DPCA_NUMERO, DPCA_MONTO, DPCA_TIPOSAL, DPCA_IDSAL)
as
select CAJA_ID, FOPA_ID, RCPA_BANCO, RCPA_CUENTA, RCPA_NUMERO, RCPA_MONTO, coalesce(COFA_TIPODES, 0), coalesce(COFA_IDDES, 0)
from RECIBOS_CAJA_PAGO P
join RECIBOS_CAJA R on R.RECA_ID = P.RECA_ID and RECA_ANULADO = 'N'
left join CONSOLIDADO_FALTANTES on COFA_TIPOORI = 61 and COFA_IDORI = P.RECA_ID and COFA_ITEMORI = RCPA_ITEM and COFA_TIPODES in (64, 71)
where FOPA_ID <> 1;

-- Vouchers are known by the document and line that issued them, further ones of a line as "1-1"; RECA_ID is the receipt that they have paid.
create view VOUCHERS (BOPA_ID, NUMERO, ITEM, FECHA, MONTO, RECA_ID, ANULADO)
as
select BOPA_ID, PREFIJO || NUMERO, cast(coalesce(BOPA_ITEM, 1) || coalesce('-' || (select nullif(count(*), 0) from BONOS_PAGO E
    where E.BONO_TIPOREF = B.BONO_TIPOREF and E.BOPA_FACTURA = B.BOPA_FACTURA and coalesce(E.BOPA_ITEM, 1) = coalesce(B.BOPA_ITEM, 1)
        and E.BOPA_ID < B.BOPA_ID), '') as varchar(10)), BOPA_FECHA, BOPA_MONTO, BOPA_IDRDC, ANULADO
from BONOS_PAGO B left join SALES_DOCUMENTS on TIDO_COD = BONO_TIPOREF and ID = BOPA_FACTURA;

-- ---- goods: stock, purchases, and what points of sale receive

-- Their lines and those of sales under common names. PRUNIT is what a unit costs or is bought at; TOTAL has the taxes.
create view PAPER_LINES (TIDO_COD, ID, ITEM, ARTI_COD, CODBAR, DES, CANT, UNIDAD, FACTOR, PRUNIT, LOTE, LIPR_COD, BODE_COD, OBS, REFERENCIA,
    DTOPORC, DTOMONTO, DTOM1, DTOM2, DTOM3, IVAPORC, IVAMONTO, CONSUMO, INALCM, TOTAL, USADO, DEVUELTO, DTO1, DTO2, DTO3, TIVA, PIE, IVAPIE,
    KIT)
as
select TIDO_COD, ID, ITEM, ARTI_COD, CODBAR, DES, CANT, UNIDAD, FACTOR, PRUNIT, LOTE, LIPR_COD, BODE_COD, OBS, REFERENCIA,
    DTOPORC, DTOMONTO, DTOM1, DTOM2, DTOM3, IVAPORC, IVAMONTO, CONSUMO, INALCM, TOTAL, USADO, DEVUELTO, DTO1, DTO2, DTO3, TIVA, PIE, IVAPIE, KIT
from SALES_LINES
union all
select 11, ENTR_ID, ENDE_ITEM, ARTI_COD, ENDE_CODBAR, ENDE_DESC, ENDE_CANT, ENDE_UNIDAD, ENDE_FACTOR, ENDE_COSTO, ENDE_LOTE, null, BODE_COD,
    ENDE_OBS, null, ENDE_DTOPORC, ENDE_DTOMONTO, 0, 0, 0, ENDE_IVAPORC, ENDE_IVAMONTO, ENDE_CONSUMO, 0,
    ENDE_TOTAL + coalesce(ENDE_IVAMONTO, 0) + coalesce(ENDE_CONSUMO, 0), 0, 0, 0, 0, 0, null, 0, 0, null
from ENTRADAS_DETALLE
union all
select 12, SALI_ID, SADE_ITEM, ARTI_COD, SADE_CODBAR, SADE_DESC, SADE_CANT, SADE_UNIDAD, SADE_FACTOR, SADE_COSTO, SADE_LOTE, null, BODE_COD,
    SADE_OBS, null, 0, 0, 0, 0, 0, SADE_IVAPORC, SADE_IVAMONTO, SADE_CONSUMO, 0,
    SADE_TOTAL + coalesce(SADE_IVAMONTO, 0) + coalesce(SADE_CONSUMO, 0), 0, 0, 0, 0, 0, null, 0, 0, null
from SALIDAS_DETALLE
union all
select TIDO_COD, DEME_IDDOC, DEME_ITEM, D.ARTI_COD, D.ARTI_COD, ARTI_DES, DEME_CANT, DEME_UNIDAD, DEME_FACTOR, DEME_PRUNIT, DEME_LOTE, null,
    BODE_COD, DEME_OBS, DEME_REFER, DEME_DTOPORC, DEME_DTOMONTO, 0, 0, 0, DEME_IVAPORC, DEME_IVAMONTO, DEME_CONSUMO, 0,
    DEME_TOTAL, 0, 0, 0, 0, 0, null, 0, 0, null
from DETALLE_MERCANCIA D left join ARTICULO A on A.ARTI_COD = D.ARTI_COD;

-- What each line comes to with its part of the foot, before VAT, and its VAT. ITEM is below 0 for those of an invoice that had come back before,
-- of which a return's foot still takes something.
create view TAXED_LINES (TIDO_COD, ID, ITEM, ARTI_COD, KIT, BODE_COD, IVAPORC, TIVA, NETO, IVA)
as
select TIDO_COD, ID, ITEM, ARTI_COD, KIT, BODE_COD, IVAPORC, TIVA,
    TOTAL - coalesce(IVAMONTO, 0) - coalesce(CONSUMO, 0) - coalesce(INALCM, 0) + coalesce(PIE, 0), coalesce(IVAMONTO, 0) + coalesce(IVAPIE, 0)
from PAPER_LINES
union all
select 33, R.DEVT_ID, -ITEM, D.ARTI_COD, FADE_KIT, D.BODE_COD, FADE_IVAPORC, FADE_TIVA, PIE, IVAPIE
from RETURNED_FEET R left join DEVOLUCIONES_VENTAS V on V.DEVT_ID = R.DEVT_ID left join FACTURAS_DETALLE D on FACT_ID = DEVT_FACTID and FADE_ITEM = ITEM;

-- PLAZO is when a reservation ends, or an order arrives. Goods go from BODEGA to DESTINO.
create view GOODS_DOCUMENTS (TIDO_COD, ID, PREFIJO, NUMERO, FECHA, PLAZO, CONCEPTO, REFER, BODEGA, DESTINO, NIT, TERCERO, PTVT_ID, VEND_COD, OBS)
as
select 11, ENTR_ID, PREF_PRE, ENTR_NUMERO, ENTR_FECHA, null, ENTR_CONC, ENTR_REFER, BODE_COD, null, TERC_NIT, ENTR_NOMTERC, null, null, ENTR_OBS
from ENTRADAS
union all
select 12, SALI_ID, PREF_PRE, SALI_NUMERO, SALI_FECHA, null, SALI_CONC, SALI_REFER, BODE_COD, null, TERC_NIT, SALI_NOMTERC, null, null, SALI_OBS
from SALIDAS
union all
select 13, TRAN_ID, PREF_PRE, TRAN_NUMERO, TRAN_FECHA, null, TRAN_CONC, TRAN_REFER, BODE_COD, TRAN_BODDES, TERC_NIT, null, null, null, TRAN_OBS
from TRASFERENCIAS
union all
select 14, AJUS_ID, PREF_PRE, AJUS_NUMERO, AJUS_FECHA, null, AJUS_CONC, null, BODE_COD, null, null, null, null, null, AJUS_OBS from AJUSTES
union all
select 15, ENSA_ID, PREF_PRE, ENSA_NUMERO, ENSA_FECHA, null, ENSA_CONC, ENSA_REFER, BODE_COD, null, null, null, null, null, ENSA_OBS from ENSAMBLES
union all
select 16, DESE_ID, PREF_PRE, DESE_NUMERO, DESE_FECHA, null, DESE_CONC, DESE_REFER, BODE_COD, null, null, null, null, null, DESE_OBS
from DESENSAMBLES
union all
select 17, RESE_ID, PREF_PRE, RESE_NUMERO, RESE_FECHA, RESE_VENCE, RESE_CONC, RESE_REFER, BODE_COD, null, TERC_NIT, null, null, null, RESE_OBS
from RESERVAS
union all
select 18, ORIN_ID, PREF_PRE, ORIN_NUMERO, ORIN_FECHA, ORIN_LLEGA, ORIN_CONC, ORIN_REFER, BODE_COD, ORIN_BODDES, TERC_NIT, null, null, null,
    ORIN_OBS from ORDENES_INVENTARIO
union all
select 48, ENMU_ID, PREF_PRE, ENMU_NUMERO, ENMU_FECHA, null, null, null, BODE_COD, null, null, null, null, VEND_COD, ENMU_OBS from ENTREGA_MUESTRAS
union all
select 301, INOP_ID, INOP_PREF, INOP_NUMERO, INOP_FECHA, null, null, null, P.BODE_COD, null, null, null, P.PTVT_ID, VEND_COD, INOP_OBS
from INICIO_OPERDIA I left join PUNTO_VENTA P on P.PTVT_ID = I.PTVT_ID
union all
select 304, REAB_ID, R.PREF_PRE, REAB_NUMERO, REAB_FECHA, null, REAB_CONC, null, R.BODE_COD, P.BODE_COD, R.TERC_NIT, null, P.PTVT_ID, VEND_COD, REAB_OBS
from REABASTECIMIENTO R left join PUNTO_VENTA P on P.PTVT_ID = R.PTVT_ID;

-- What came from suppliers, goes back to them, or was ordered there. REFERIDO: the delivery notes of an invoice, or the invoice of a return.
create view PURCHASE_DOCUMENTS (TIDO_COD, ID, PREFIJO, NUMERO, FECHA, VENCE, NIT, BODEGA, NEGOCIO, NUMPROV, COTIZACION, PEDIDO, REFERIDO,
    DTOPOR, DTOMONTO, ADICIONAL, EXTRA, DEGUELLO, FOMENTO, RTFTEPOR, RTIVAPOR, RTICAPOR, RTCREE, DTOFPOR, DTOFMONTO, DTOFFECHA, OBS, ANULADO)
as
select 21, FACO_ID, PREF_PRE, FACO_NUMERO, FACO_FECHA, FACO_VENCE, TERC_NIT, BODE_COD, FACO_NEGOCIO, FACO_NUMPROV, FACO_COTIZACI,
    FACO_PEDIDO, FACO_REMISION, FACO_DTOPOR, FACO_DTOMONTO, FACO_ADICIONAL, FACO_EXTRA, FACO_DEGUELLO, FACO_FOMENTO, FACO_RTFTEPOR,
    FACO_RTIVAPOR, FACO_RTICAPOR, FACO_RTCREE, FACO_DTOFPOR, FACO_DTOFMONTO, FACO_DTOFFECHA, FACO_OBS, FACO_ANULADO
from FACTURAS_COMPRA
union all
select 22, REPR_ID, PREF_PRE, REPR_NUMERO, REPR_FECHA, null, TERC_NIT, BODE_COD, REPR_NEGOCIO, REPR_NUMPROV, REPR_COTIZACI,
    REPR_PEDIDO, null, REPR_DTOPOR, REPR_DTOMONTO, REPR_ADICIONAL, REPR_EXTRA, 0, 0, 0, 0, 0, 0, 0, 0, null, REPR_OBS, REPR_ANULADO
from REMISION_PROVEEDOR
union all
select 23, ORDC_ID, PREF_PRE, ORDC_NUMERO, ORDC_FECHA, ORDC_VENCE, TERC_NIT, BODE_COD, ORDC_NEGOCIO, null, ORDC_COTIZACI,
    null, null, ORDC_DTOPOR, ORDC_DTOMONTO, ORDC_ADICIONAL, ORDC_EXTRA, 0, 0, 0, 0, 0, 0, ORDC_DTOFPOR, ORDC_DTOFMONTO, ORDC_DTOFFECHA, ORDC_OBS,
    ORDC_ANULADO
from ORDENES_COMPRA
union all
select 24, DVCO_ID, PREF_PRE, DVCO_NUMERO, DVCO_FECHA, null, TERC_NIT, BODE_COD, DVCO_NEGOCIO, DVCO_NUMPROV, null,
    null, DVCO_FACTURA, DVCO_DTOPOR, DVCO_DTOMONTO, DVCO_ADICIONAL, DVCO_EXTRA, DVCO_DEGUELLO, 0, DVCO_RTFTEPOR,
    DVCO_RTIVAPOR, DVCO_RTICAPOR, DVCO_RTCREE, 0, 0, null, DVCO_OBS, DVCO_ANULADO from DEVOLUCIONES_COMPRAS;
