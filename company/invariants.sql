-- What must always be true of a company's data. Every query returns nothing; a row names a document whose figures don't add up.
--   isql-fb -q -b -ch UTF8 -i company/invariants.sql DATABASE
-- It only reads, also while people work. Documents still under key 0 are left out, and so are, where the books count, those from
-- before the first voucher. Each query stands alone, and begins with its name: the tests ask them all (expectSound).
set heading off;

-- ---- stock

-- S1: each line of a valid document that moves goods has moved exactly its quantity, in base units, and no line moved goods twice. Kits moved
-- other articles instead. What moved nothing may have had its reason: its article wasn't counted then, or delivery notes took along what was
-- invoiced; so it only counts if neither article nor setting has changed since
select 'S1 line and stock differ', T, D, I, AMOUNT from (
    select T, D, I, sum(Q) AMOUNT, max(HAS_MOVED) HAS_MOVED, max(A) A from (
        select 11 T, D.ENTR_ID D, ENDE_ITEM I, ARTI_COD A, ENDE_CANT * coalesce(ENDE_FACTOR, 1) Q, 0 HAS_MOVED from ENTRADAS_DETALLE D
            join ENTRADAS H on H.ENTR_ID = D.ENTR_ID where ENTR_ANULADO = 'N' and D.ENTR_ID <> 0
        union all
        select 12, D.SALI_ID, SADE_ITEM, ARTI_COD, -SADE_CANT * coalesce(SADE_FACTOR, 1), 0 from SALIDAS_DETALLE D
            join SALIDAS H on H.SALI_ID = D.SALI_ID where SALI_ANULADO = 'N' and D.SALI_ID <> 0
        union all
        select 31, D.FACT_ID, FADE_ITEM, ARTI_COD, -FADE_CANT * coalesce(FADE_FACTOR, 1), 0 from FACTURAS_DETALLE D
            join FACTURAS H on H.FACT_ID = D.FACT_ID where FACT_ANULADO = 'N' and D.FACT_ID <> 0
                and (MOVES_GOODS(FACT_CONSOLIDA) or exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = D.FACT_ID)
                    and not exists(select * from CONSOLIDADO_FALTANTES C where COFA_ID = FACT_CONSOLIDA and (C.ARTI_COD = D.ARTI_COD or COFA_TIPOORI = 12
                        or exists(select * from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = COFA_TIPOORI and MVAR_IDREF = COFA_IDORI))))
        union all
        select 32, D.REVT_ID, RVDE_ITEM, ARTI_COD, -RVDE_CANT * coalesce(RVDE_FACTOR, 1), 0 from REMISIONES_VENTA_DETALLE D
            join REMISIONES_VENTA H on H.REVT_ID = D.REVT_ID where REVT_ANULADO = 'N' and D.REVT_ID <> 0 and MOVES_GOODS(REVT_CONSOLIDA)
        union all
        select 33, D.DEVT_ID, DVDE_ITEM, ARTI_COD, DVDE_CANT * coalesce(DVDE_FACTOR, 1), 0 from DEVOLUCIONES_VENTAS_DETALLE D
            join DEVOLUCIONES_VENTAS H on H.DEVT_ID = D.DEVT_ID where DEVT_ANULADO = 'N' and D.DEVT_ID <> 0 and HAD_LEFT(DEVT_FACTID)
        union all
        select MVAR_TIPODOC, MVAR_IDREF, MVAR_ITEM, ARTI_COD, -MVAR_CANT, 1 from MOVIMIENTO_ARTICULO
            where MVAR_ANULADO = 'N' and MVAR_TIPODOC in (11, 12, 31, 32, 33)
    ) group by 1, 2, 3 having abs(sum(Q)) > 0.0001 and min(A) = max(A))
    left join AUDITORIA S on S.TIDO_COD = T and S.AUDI_IDDOC = D and S.AUDI_OPER = 'I'
    where HAS_MOVED = 1
        or exists(select * from ARTICULO where ARTI_COD = A and ARTI_EXIST <> 'N' and coalesce(ARTI_ENSAMBLE, 'N') <> 'S')
            and not exists(select * from AUDITORIA C where C.TIDO_COD = 101 and C.AUDI_COD = A and C.AUDI_ID > S.AUDI_ID)
            and (T <> 31 or not DELIVERED_LATER(D) and exists(select * from CONFIGURACION C
                where CONF_PROPIEDAD = 'AFECTAR INVENTARIO CON LA FACTURA' and CONF_VALOR = 'SI' and C.RDB$RECORD_VERSION < S.RDB$RECORD_VERSION))
            and (T <> 33 or HOW_IT_LEFT(T, D, A) is distinct from 'N'
                and not DELIVERED_LATER((select DEVT_FACTID from DEVOLUCIONES_VENTAS where DEVT_ID = D)));

-- S2: stock stands under the date of its document, so that yesterday's stock stays what it was
select 'S2 other date than the document', MVAR_TIPODOC, MVAR_IDREF, MVAR_FECHA, FECHA from MOVIMIENTO_ARTICULO left join (
    select 11 T, ENTR_ID ID, ENTR_FECHA FECHA from ENTRADAS union all select 12, SALI_ID, SALI_FECHA from SALIDAS union all
    select 31, FACT_ID, FACT_FECHA from FACTURAS union all select 32, REVT_ID, REVT_FECHA from REMISIONES_VENTA union all
    select 33, DEVT_ID, DEVT_FECHA from DEVOLUCIONES_VENTAS) on T = MVAR_TIPODOC and ID = MVAR_IDREF
    where MVAR_ANULADO = 'N' and MVAR_TIPODOC in (11, 12, 31, 32, 33) and MVAR_FECHA is distinct from FECHA;

-- S3: no goods came back that never left: returns of one customer's article never exceed what he got, unless no sale that they name had it.
-- What a sale took in exchange is none
select 'S3 more came back than went out', TERC_NIT, M.ARTI_COD, sum(MVAR_CANT) from MOVIMIENTO_ARTICULO M
    join SALES_DOCUMENTS on TIDO_COD = MVAR_TIPODOC and ID = MVAR_IDREF
    left join DEVOLUCIONES_VENTAS_DETALLE D on MVAR_TIPODOC = 33 and D.DEVT_ID = MVAR_IDREF and DVDE_ITEM = MVAR_ITEM
    where MVAR_TIPODOC in (31, 32, 33) and MVAR_ANULADO = 'N' and (MVAR_TIPODOC <> 33 and MVAR_CANT < 0
        or exists(select * from CONSOLIDADO_FALTANTES C where COFA_ID = CONSOLIDA and C.ARTI_COD = D.ARTI_COD))
    group by 2, 3 having sum(MVAR_CANT) > 0.0001;

-- S4: nothing is left over from dividing boxes: a movement is whole, or has a fraction that somebody typed
select 'S4 rounding left in stock', MVAR_TIPODOC, MVAR_IDREF, ARTI_COD, MVAR_CANT from MOVIMIENTO_ARTICULO
    where MVAR_ANULADO = 'N' and MVAR_CANT <> round(MVAR_CANT) and abs(MVAR_CANT - round(MVAR_CANT)) < 0.005;

-- L1: no lot holds less than nothing, nor do goods without lot of an article that is kept by lots
select 'L1 lot below zero', M.ARTI_COD, M.BODE_COD, MVAR_LOTE, sum(MVAR_CANT) from MOVIMIENTO_ARTICULO M
    join ARTICULO A on A.ARTI_COD = M.ARTI_COD and ARTI_EXIST = 'L' where MVAR_ANULADO = 'N' group by 2, 3, 4
        having sum(MVAR_CANT) < -0.0001;

-- L2: a lot never holds more than was received of it, in all warehouses together: damaged goods come back to one of their own
select 'L2 lot holds more than it received', ARTI_COD, MVAR_LOTE, sum(MVAR_CANT), sum(iif(MVAR_TIPODOC <> 33, maxvalue(MVAR_CANT, 0), 0))
    from MOVIMIENTO_ARTICULO left join DEVOLUCIONES_VENTAS on MVAR_TIPODOC = 33 and DEVT_ID = MVAR_IDREF
    where MVAR_LOTE > '' and MVAR_ANULADO = 'N' and (MVAR_TIPODOC <> 33 or DEVT_CONSOLIDA <> 0) group by 2, 3
    having sum(MVAR_CANT) > sum(iif(MVAR_TIPODOC <> 33, maxvalue(MVAR_CANT, 0), 0)) + 0.0001;

-- L3: nobody sold what had expired
select 'L3 expired goods sold', MVAR_TIPODOC, MVAR_IDREF, M.ARTI_COD, MVAR_LOTE, LOTE_VENCE, MVAR_FECHA from MOVIMIENTO_ARTICULO M
    join LOTES L on L.ARTI_COD = M.ARTI_COD and LOTE_NRO = MVAR_LOTE
        where MVAR_TIPODOC in (31, 32) and MVAR_ANULADO = 'N' and MVAR_CANT < 0 and LOTE_VENCE < MVAR_FECHA;

-- C1: the average cost lies between the lowest and the highest cost at which the article ever came in
select 'C1 average cost outside all costs', ARTI_COD, COSA_PROMEDIO, LOWEST, HIGHEST from COSTO_ARTICULO join (
    select ARTI_COD, min(MVAR_COSTO) LOWEST, max(MVAR_COSTO) HIGHEST from MOVIMIENTO_ARTICULO
    where MVAR_CANT > 0 and MVAR_COSTO > 0 and MVAR_ANULADO = 'N' and MVAR_TIPODOC <> 33 group by 1) using (ARTI_COD)
    where COSA_PROMEDIO not between LOWEST - 0.001 and HIGHEST + 0.001;

-- C2: goods whose cost is known left at a cost, or the books lack their cost of sales
select 'C2 sold without cost', MVAR_TIPODOC, MVAR_IDREF, ARTI_COD, MVAR_CANT from MOVIMIENTO_ARTICULO
    join COSTO_ARTICULO using (ARTI_COD)
    where MVAR_ANULADO = 'N' and MVAR_CANT <> 0 and coalesce(MVAR_COSTO, 0) = 0 and COSA_PROMEDIO > 0;

-- ---- documents that take from one another

-- P1: what a line counts as taken is what valid documents took of it
select 'P1 taken quantity differs', T, D, I, sum(Q) from (
    select TIDO_COD T, ID D, ITEM I, USADO Q from SALES_LINES where USADO <> 0 and ID <> 0 union all
    select COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI, -IN_UNITS(COFA_CANTCR, COFA_FACTOR, FACTOR) from CONSOLIDADO_FALTANTES
        left join SALES_LINES on TIDO_COD = COFA_TIPOORI and ID = COFA_IDORI and ITEM = COFA_ITEMORI
        where COFA_TIPOORI in (31, 32, 34, 35) and COFA_TIPODES <> 33 and COFA_CANTCR <> 0
) group by 2, 3, 4 having abs(sum(Q)) > 0.001;

-- P2: the same for what came back
select 'P2 returned quantity differs', T, D, I, sum(Q) from (
    select TIDO_COD T, ID D, ITEM I, DEVUELTO Q from SALES_LINES where DEVUELTO <> 0 and ID <> 0 union all
    select COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI, -BASE_UNITS(COFA_CANTCR, COFA_FACTOR) from CONSOLIDADO_FALTANTES
        where COFA_TIPODES = 33 and COFA_CANTCR <> 0
) group by 2, 3, 4 having abs(sum(Q)) > 0.001;

-- P3: no valid document is built on an annulled or missing one
select 'P3 built on an annulled document', COFA_TIPODES, COFA_IDDES, COFA_TIPOORI, COFA_IDORI from CONSOLIDADO_FALTANTES
    left join SALES_DOCUMENTS on TIDO_COD = COFA_TIPOORI and ID = COFA_IDORI
    where COFA_CANTCR <> 0 and COFA_TIPOORI in (31, 32, 34, 35) and (ANULADO = 'S' or ANULADO is null);

-- P4: what an invoice is credited with of an article is what its lines hold, at most what its list held
select 'P4 credited and invoiced differ', COFA_IDDES, ARTI_COD, C, Q, H from (
    select COFA_IDDES, ARTI_COD, sum(COFA_CANTCR * coalesce(nullif(COFA_FACTOR, 0), 1)) C,
        sum(COFA_CANT * coalesce(nullif(COFA_FACTOR, 0), 1)) H,
        (select sum(FADE_CANT * FADE_FACTOR) from FACTURAS_DETALLE D where D.FACT_ID = COFA_IDDES and D.ARTI_COD = X.ARTI_COD) Q
    from CONSOLIDADO_FALTANTES X join FACTURAS F on F.FACT_ID = COFA_IDDES and FACT_ANULADO = 'N'
    where COFA_TIPODES = 31 and COFA_IDDES <> 0 group by 1, 2) where abs(C - iif(H < 0, maxvalue(coalesce(Q, 0), H), minvalue(coalesce(Q, 0), H))) > 0.01;

-- P5: an order, delivery note or quotation whose number stands on an invoice was taken by it (a customer's own number may, too)
select 'P5 names a document that it did not take', FACT_ID, T, NUMBER from (
    select FACT_ID, FACT_ANULADO, 34 T, FACT_PEDIDO NUMBER from FACTURAS union all
    select FACT_ID, FACT_ANULADO, 32, FACT_REMISION from FACTURAS union all
    select FACT_ID, FACT_ANULADO, 35, FACT_COTIZACI from FACTURAS)
    where FACT_ID <> 0 and FACT_ANULADO = 'N' and NUMBER > ''
    and not exists(select * from CONSOLIDADO_FALTANTES where COFA_TIPODES = 31 and COFA_IDDES = FACT_ID and COFA_TIPOORI = T
        and COFA_CANTCR <> 0)
    and (NUMBER = '?' or exists(select * from SALES_DOCUMENTS where TIDO_COD = T and PREFIJO || NUMERO = NUMBER));

-- P6: a price that was agreed without VAT isn't charged as one that includes it, nor the other way round. That of a list may be the same, where
-- invoices take it anew, or have since
select 'P6 VAT lost or charged twice', F.FACT_ID, COFA_TIPOORI, COFA_IDORI, D.ARTI_COD, COFA_PRUNIT from CONSOLIDADO_FALTANTES C
    join FACTURAS F on F.FACT_ID = COFA_IDDES and FACT_ANULADO = 'N'
    join FACTURAS_DETALLE D on D.FACT_ID = F.FACT_ID and D.ARTI_COD = C.ARTI_COD and FADE_PRUNIT = COFA_PRUNIT and FADE_IVAPORC > 0
    left join PEDIDOS on COFA_TIPOORI = 34 and PEDI_ID = COFA_IDORI
    left join REMISIONES_VENTA on COFA_TIPOORI = 32 and REVT_ID = COFA_IDORI
    left join COTIZACIONES on COFA_TIPOORI = 35 and COTI_ID = COFA_IDORI
    where COFA_TIPODES = 31 and COFA_CANTCR <> 0 and FACT_IVAINC <> coalesce(PEDI_IVAINC, REVT_IVAINC, COTI_IMPTOS)
        and exists(select * from CONFIGURACION S join AUDITORIA A on A.TIDO_COD = 31 and AUDI_IDDOC = F.FACT_ID and AUDI_OPER = 'I'
            where CONF_CATEGORIA = 'FACTURAS' and CONF_PROPIEDAD = 'ACTUALIZAR PRECIOS AL TRAER DOCUMENTOS' and CONF_VALOR <> 'SI'
                and S.RDB$RECORD_VERSION < A.RDB$RECORD_VERSION);

-- P7: what a document's lines are counted as sold for is what its foot says, before taxes and without the extra value; so is their VAT
select 'P7 lines and foot differ', T, D, sum(S), sum(V) from (
    select TIPO T, ID D, NETO + CONSUMO S, IVA V from SOLD_LINES union all
    select 31, FACT_ID, coalesce(FACT_EXTRA, 0) + coalesce(FACT_IVAMONTO, 0) - coalesce(FACT_DEC2799, 0) - FACT_TOTAL, coalesce(FACT_DEC2799, 0) - coalesce(FACT_IVAMONTO, 0)
        from FACTURAS where FACT_ANULADO = 'N' and FACT_ID <> 0 union all
    select 33, DEVT_ID, DEVT_TOTAL - coalesce(DEVT_EXTRA, 0) - coalesce(DEVT_IVAMONTO, 0) + coalesce(DEVT_DEC2799, 0), coalesce(DEVT_IVAMONTO, 0) - coalesce(DEVT_DEC2799, 0)
        from DEVOLUCIONES_VENTAS where DEVT_ANULADO = 'N' and DEVT_ID <> 0 and coalesce(DEVT_REMID, 0) = 0
) group by 2, 3 having (sum(S) <> 0 or sum(V) <> 0) and count(S) = count(*);

-- ---- receivables and receipts

-- R1: each valid invoice opened one receivable, of its customer, at its date; an annulled one holds none
select 'R1 invoice and receivable differ', FACT_ID, FACT_ANULADO, count(MVCL_ID), sum(MVCL_VALOR) from FACTURAS F
    left join MOVIMIENTO_CLIENTES M on MVCL_TIPOREF = 31 and MVCL_IDREF = FACT_ID and MVCL_ANULADO = 'N'
        and M.TERC_NIT = F.TERC_NIT and MVCL_FECHA = FACT_FECHA
    where FACT_ID <> 0 group by 2, 3 having count(MVCL_ID) <> iif(FACT_ANULADO = 'S', 0, 1);

-- R2: no valid document is paid beyond what it was worth (less than nothing, where more was taken in exchange), and no return used beyond
-- its credit, and none is paid after it was annulled (receipts from before may stay valid)
select 'R2 paid too much', MVCL_TIPODOC, MVCL_IDDOC, sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES
    join SALES_DOCUMENTS on TIDO_COD = MVCL_TIPODOC and ID = MVCL_IDDOC and ANULADO = 'N'
    where MVCL_ANULADO = 'N' group by 2, 3 having sum(MVCL_VALOR) * iif(MVCL_TIPODOC = 33, -1, 1)
        < minvalue(sum(iif(MVCL_TIPOREF = MVCL_TIPODOC, MVCL_VALOR, 0)) * iif(MVCL_TIPODOC = 33, -1, 1), 0) - 0.005;
select 'R2 paid after it was annulled', MVCL_TIPODOC, MVCL_IDDOC, MVCL_IDREF from MOVIMIENTO_CLIENTES
    join AUDITORIA A on A.TIDO_COD = MVCL_TIPODOC and A.AUDI_IDDOC = MVCL_IDDOC and A.AUDI_OPER = 'A'
    join AUDITORIA R on R.TIDO_COD = 61 and R.AUDI_IDDOC = MVCL_IDREF and R.AUDI_OPER = 'I' and R.AUDI_ID > A.AUDI_ID
    where MVCL_TIPOREF = 61 and MVCL_ANULADO = 'N';

-- R3: a receipt's part in the ledger stands under the receipt's customer and date, and is gone with the receipt; what returns take back of its
-- discount (33) has their own date
select 'R3 receipt and ledger differ', MVCL_IDREF, MVCL_FECHA, RECA_FECHA, MVCL_ANULADO, RECA_ANULADO from MOVIMIENTO_CLIENTES M
    left join RECIBOS_CAJA R on RECA_ID = MVCL_IDREF
    where MVCL_TIPOREF = 61 and MVCL_TIPODOC <> 33 and (MVCL_ANULADO is distinct from coalesce(RECA_ANULADO, 'S')
        or MVCL_ANULADO = 'N' and (MVCL_FECHA <> RECA_FECHA or M.TERC_NIT <> R.TERC_NIT));

-- R4: a receipt's money is what it pays off
select 'R4 receipt: money and what it pays differ', R.RECA_ID,
    (select sum(RCPA_MONTO) from RECIBOS_CAJA_PAGO P where P.RECA_ID = R.RECA_ID),
    (select sum(RCDE_ABONO) from RECIBOS_CAJA_DETALLE D where D.RECA_ID = R.RECA_ID)
    from RECIBOS_CAJA R where RECA_ANULADO = 'N' and RECA_ID <> 0
    and (select coalesce(sum(RCPA_MONTO), 0) from RECIBOS_CAJA_PAGO P where P.RECA_ID = R.RECA_ID) - coalesce(RECA_EXEDENTE, 0)
        <> (select coalesce(sum(RCDE_ABONO), 0) from RECIBOS_CAJA_DETALLE D where D.RECA_ID = R.RECA_ID);

-- M1: what paid a receipt is used once: a voucher names a valid receipt, a consignment of an annulled receipt is annulled
select 'M1 voucher used by an annulled receipt', BOPA_ID, BOPA_IDRDC from BONOS_PAGO
    left join RECIBOS_CAJA on RECA_ID = BOPA_IDRDC where BOPA_IDRDC <> 0 and coalesce(RECA_ANULADO, 'S') = 'S';
select 'M1 consignment of an annulled receipt', COFA_TIPODES, COFA_IDDES from CONSOLIDADO_FALTANTES
    left join RECIBOS_CAJA on RECA_ID = COFA_IDORI where COFA_TIPOORI = 61 and coalesce(RECA_ANULADO, 'S') = 'S';

-- M2: vouchers that paid a receipt are worth what it counts for them
select 'M2 voucher payments and vouchers differ', R.RECA_ID, PAID, WORTH from RECIBOS_CAJA R
    left join (select RECA_ID, sum(RCPA_MONTO) PAID from RECIBOS_CAJA_PAGO
        where FOPA_ID = VOUCHER_FORM()
        group by 1) P on P.RECA_ID = R.RECA_ID
    left join (select BOPA_IDRDC, sum(BOPA_MONTO) WORTH from BONOS_PAGO group by 1) B on BOPA_IDRDC = R.RECA_ID
    where RECA_ANULADO = 'N' and R.RECA_ID <> 0 and coalesce(PAID, 0) <> coalesce(WORTH, 0)
        and USES_VOUCHERS();

-- M3: each voucher has a name of its own
select 'M3 two vouchers of one name', NUMERO, ITEM, count(*) from VOUCHERS where ANULADO = 'N' group by 2, 3 having count(*) > 1;

-- ---- the two books

-- B1: every voucher balances in both books
select 'B1 voucher out of balance', BOOK, ENCO_CONSEC, sum(D), sum(C) from (
    select 'local' BOOK, ENCO_CONSEC, CODE_DEBITO D, CODE_CREDITO C from COMPROBANTE_DETALLE union all
    select 'NIIF', ENCO_CONSEC, CODE_DEBITO, CODE_CREDITO from COMPROBANTE_DETALLE_NIIF) group by 2, 3 having sum(D) <> sum(C);

-- B2: an annulled or deleted document has nothing in the books
select 'B2 annulled but in the books', ENCO_TIPOREF, ENCO_IDREF, ENCO_MONTO from COMPROBANTE_ENCABEZADO H
    left join LINKED_DOCUMENTS on TIDO_COD = ENCO_TIPOREF and ID = ENCO_IDREF
    where ENCO_TIPOREF in (31, 32, 33, 61, 62, 64, 71) and coalesce(ANULADO, 'S') = 'S'
        and exists(select * from COMPROBANTE_DETALLE D where D.ENCO_CONSEC = H.ENCO_CONSEC);

-- B3: what an invoice left to be paid in the books (classes 11 and 1305 of the national chart), and what was paid with it, is what the
-- receivables ledger says; what its delivery notes had charged before leaves their debts
select 'B3 books and receivables ledger differ', MVCL_IDREF, MVCL_VALOR, POSTED from MOVIMIENTO_CLIENTES join (
    select ENCO_IDREF, sum(iif(CODE_TIPOAPL in (61, 45) or CUEN_COD similar to '(11|1305)%' and coalesce(CODE_TIPOAPL, 0) in (0, 45),
        CODE_DEBITO - CODE_CREDITO, 0)) POSTED
    from COMPROBANTE_ENCABEZADO join COMPROBANTE_DETALLE using (ENCO_CONSEC) where ENCO_TIPOREF = 31 group by 1)
    on ENCO_IDREF = MVCL_IDREF
    where MVCL_TIPOREF = 31 and MVCL_ANULADO = 'N' and MVCL_VALOR <> POSTED;

-- B4: what a document's goods cost in the books (1435) is what stock was charged with
select 'B4 cost in the books and in stock differ', ENCO_TIPOREF, ENCO_IDREF, POSTED, CHARGED from (
    select ENCO_TIPOREF, ENCO_IDREF, sum(CODE_CREDITO - CODE_DEBITO) POSTED from COMPROBANTE_ENCABEZADO
        join COMPROBANTE_DETALLE using (ENCO_CONSEC)
        where ENCO_TIPOREF in (31, 32) and CUEN_COD starting with '1435' group by 1, 2) join (
    select MVAR_TIPODOC, MVAR_IDREF, -sum(cast(MVAR_CANT as double precision) * MVAR_COSTO) CHARGED from MOVIMIENTO_ARTICULO
        where MVAR_ANULADO = 'N' group by 1, 2) on MVAR_TIPODOC = ENCO_TIPOREF and MVAR_IDREF = ENCO_IDREF
    where abs(POSTED - CHARGED) > 0.5;

-- B5: entries that are confirmed have their voucher
select 'B5 confirmed without voucher', CNTB_TIPOREF, CNTB_IDREF from CONTABILIZACION C where CNTB_PROCESADO = 'S'
    and not exists(select * from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = CNTB_TIPOREF and ENCO_IDREF = CNTB_IDREF);

-- B6: what the books say a customer owes (1305) is what the receivables ledger says, over all his documents but for what delivery notes
-- charge before their invoice. Invoices without voucher (B8) owe nothing there yet, and hold what receipts leave to them
select 'B6 customer: books and ledger differ', NIT, sum(BOOKS), sum(LEDGER) from (
    select D.TERC_NIT NIT, CODE_DEBITO - CODE_CREDITO BOOKS, 0 LEDGER from COMPROBANTE_DETALLE D
        join COMPROBANTE_ENCABEZADO H on H.ENCO_CONSEC = D.ENCO_CONSEC left join DEVOLUCIONES_VENTAS on ENCO_TIPOREF = 33 and DEVT_ID = ENCO_IDREF
        where (CUEN_COD starting with '1305' or CODE_TIPOAPL = 45) and 32 not in (ENCO_TIPOREF, coalesce(CODE_TIPOAPL, 0))
            and coalesce(DEVT_REMID, 0) = 0 union all
    select M.TERC_NIT, 0, iif(FACT_ID is null, MVCL_VALOR, iif(MVCL_TIPOREF = 31, 0, MVCL_VALOR + coalesce((
            select sum(RCDE_ABONO) from RECIBOS_CAJA_DETALLE where MVCL_TIPOREF = 61 and RECA_ID = MVCL_IDREF and RCDE_TIPODOC = 31
                and RCDE_IDDOC = FACT_ID and not IS_POSTED_FOR('N', 61, RECA_ID, 31, PREF_PRE || right(FACT_NUMERO, 6))), 0)))
        from MOVIMIENTO_CLIENTES M left join FACTURAS on MVCL_TIPODOC = 31 and FACT_ID = MVCL_IDDOC and FACT_ANULADO = 'N'
            and not exists(select * from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 31 and ENCO_IDREF = FACT_ID)
        where MVCL_ANULADO = 'N' and (MVCL_ID >= (
        select min(MVCL_ID) from MOVIMIENTO_CLIENTES
            join COMPROBANTE_ENCABEZADO on ENCO_TIPOREF = MVCL_TIPOREF and ENCO_IDREF = MVCL_IDREF where MVCL_TIPOREF in (31, 33, 61))
        or exists(select * from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = MVCL_TIPOREF and ENCO_IDREF = MVCL_IDREF))
) group by 2 having sum(BOOKS) <> sum(LEDGER);

-- B7: the money in the books (class 11, vouchers 2805) is what valid receipts brought, less what was given back, paid, or bounced; vouchers
-- that were given away are discounts. What receipts leave to an invoice isn't there before its own voucher (B8)
select 'B7 money in the books and in receipts differ', sum(BOOKS), sum(PAID) from (
    select CODE_DEBITO - CODE_CREDITO BOOKS, 0 PAID from COMPROBANTE_DETALLE
        where CUEN_COD starting with '11' or CUEN_COD starting with '2805' and CODE_TIPOAPL is distinct from 45 union all
    select 0, -MVCL_VALOR from MOVIMIENTO_CLIENTES where (MVCL_TIPOREF = 62 or MVCL_TIPOREF = 68 and not IS_GIFT(MVCL_IDREF))
        and MVCL_ANULADO = 'N' and (MVCL_ID >= (
        select min(MVCL_ID) from MOVIMIENTO_CLIENTES
            join COMPROBANTE_ENCABEZADO on ENCO_TIPOREF = MVCL_TIPOREF and ENCO_IDREF = MVCL_IDREF where MVCL_TIPOREF in (31, 33, 61))
        or exists(select * from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = MVCL_TIPOREF and ENCO_IDREF = MVCL_IDREF)) union all
    select 0, -EGRE_MONTO from EGRESOS join COMPROBANTE_ENCABEZADO on ENCO_TIPOREF = 62 and ENCO_IDREF = EGRE_ID
        where EGRE_ANULADO = 'N' and not exists(select * from EGRESOS_CRUCEC C where C.EGRE_ID = EGRESOS.EGRE_ID) union all
    select 0, -DVCH_MONTO from DEVOLUCION_CHEQUES join COMPROBANTE_ENCABEZADO on ENCO_TIPOREF = 77 and ENCO_IDREF = DVCH_ID
        where DVCH_ANULADO = 'N' union all
    select 0, iif(IS_PAID_BY_GIFT(P.RECA_ID, RCPA_ITEM), 0, RCPA_MONTO - coalesce((select sum(AMOUNT) from RECIBOS_CAJA_DETALLE D
            join FACTURAS I on RCDE_TIPODOC = 31 and FACT_ID = RCDE_IDDOC and FACT_ANULADO = 'N' left join PAID_BY(D.RECA_ID, 31, FACT_ID) on true
            where D.RECA_ID = P.RECA_ID and ITEM = RCPA_ITEM and not IS_POSTED_FOR('N', 61, D.RECA_ID, 31, I.PREF_PRE || right(FACT_NUMERO, 6))
                and not exists(select * from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 31 and ENCO_IDREF = FACT_ID)), 0))
        from RECIBOS_CAJA_PAGO P join RECIBOS_CAJA R on R.RECA_ID = P.RECA_ID and RECA_ANULADO = 'N'
        join FORMAS_PAGO F on F.FOPA_ID = P.FOPA_ID and FOPA_CARTERA is distinct from 'S' where R.RECA_ID >= (
        select min(MVCL_IDREF) from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 61 and MVCL_ID >= (
            select min(MVCL_ID) from MOVIMIENTO_CLIENTES
                join COMPROBANTE_ENCABEZADO on ENCO_TIPOREF = MVCL_TIPOREF and ENCO_IDREF = MVCL_IDREF where MVCL_TIPOREF in (31, 33, 61)))
) having sum(BOOKS) <> sum(PAID);

-- B8: a valid invoice has its voucher, in both books. Only those that nobody has posted yet may lack it: from files, and cash sales, unless these
-- were posted at once then and are still
select 'B8 invoice without voucher', FACT_ID, PREF_PRE, FACT_NUMERO from FACTURAS F where FACT_ANULADO = 'N'
    and FACT_ID >= (select min(ENCO_IDREF) from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 31)
    and (not exists(select * from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC)
        where ENCO_TIPOREF = 31 and ENCO_IDREF = FACT_ID)
        or not exists(select * from COMPROBANTE_DETALLE_NIIF join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC)
            where ENCO_TIPOREF = 31 and ENCO_IDREF = FACT_ID))
    and (exists(select * from CONTABILIZACION where CNTB_TIPOREF = 31 and CNTB_IDREF = FACT_ID)
        or FACT_EMITIDA is distinct from 'S' and (
            not exists(select * from SALE_AUTHORISATIONS A where A.FACT_ID = F.FACT_ID and AUTO_CONTADO = 'S')
            or exists(select * from CONFIGURACION C join AUDITORIA S on S.TIDO_COD = 31 and AUDI_IDDOC = FACT_ID and AUDI_OPER = 'I'
                where CONF_PROPIEDAD = 'CONTABILIZAR EN LINEA LAS FACTURAS DE VENTA Y DEVOLUCIONES DE CONTADO' and CONF_VALOR = 'SI'
                    and C.RDB$RECORD_VERSION < S.RDB$RECORD_VERSION)));

-- B9: both books say the same of a document, group by group of the chart (unless somebody changed one of them in the review). Money and
-- what it pays may stand with the sale in one book and with the receipt in the other
select 'B9 the two books differ', iif(GROUPED in ('11', '13', '28'), 0, ENCO_TIPOREF), iif(GROUPED in ('11', '13', '28'), 0, ENCO_IDREF), GROUPED,
    sum(L), sum(N) from (
    select ENCO_CONSEC, left(CUEN_COD, 2) GROUPED, CODE_DEBITO - CODE_CREDITO L, 0 N from COMPROBANTE_DETALLE union all
    select ENCO_CONSEC, left(CUEN_COD, 2), 0, CODE_DEBITO - CODE_CREDITO from COMPROBANTE_DETALLE_NIIF)
        join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) where ENCO_TIPOREF <> 0
    group by 2, 3, 4 having sum(L) <> sum(N);

-- ---- the rest

-- N1: the number a prefix gives next is free
select 'N1 next number is taken', P.TIDO_COD, PREF_PRE, PREF_ACTUAL from PREFIJOS P
    join LINKED_DOCUMENTS D on D.TIDO_COD = P.TIDO_COD and PREFIJO = PREF_PRE and NUMERO = PREF_ACTUAL where PREF_AUTO = 'S';

-- A1: every document left its trace: it arrived once, and whoever annulled it is known
select 'A1 audit rows missing', TIDO_COD, ID, ANULADO from SALES_DOCUMENTS D where ID <> 0
    and ((select count(*) from AUDITORIA A where A.TIDO_COD = D.TIDO_COD and AUDI_IDDOC = D.ID and AUDI_OPER = 'I') <> 1
        or ANULADO = 'S' and not exists(select * from AUDITORIA A
            where A.TIDO_COD = D.TIDO_COD and AUDI_IDDOC = D.ID and AUDI_OPER = 'A'));

-- K1: nobody left a document under key 0, whose next save would meet it
select 'K1 document under key 0', TIDO_COD, NUMERO from SALES_DOCUMENTS where ID = 0;

-- T1: an invoice is on one truck at a time, and no sheet that was annulled holds one
select 'T1 invoice on two sheets, or on an annulled one', RUTD_FACTID, count(*) from RUTERO_DETALLE D join RUTERO R on R.RUTE_ID = D.RUTE_ID
    where RUTD_ANULADO = 'N' and R.RUTE_ID > 0 group by 2 having count(*) > 1 or max(RUTE_ANULADO) = 'S';

-- T2: a sheet that was closed has made all that its rows stand for
select 'T2 closed without its documents', RUTE_ID, N from RUTERO join (
    select RUTE_ID, RUTD_ITEM N from RUTERO_DETALLE
        where RUTD_VRRECIBO <> 0 and coalesce(RUTD_RECID, 0) = 0 or RUTD_VRDEV <> 0 and coalesce(RUTD_DEVID, 0) = 0 union all
    select RUTE_ID, RUTF_ITEM from RUTERO_REFACTURA where RUTF_ANULADO = 'N' and coalesce(RUTF_IDFACT, 0) = 0 union all
    select RUTE_ID, RTOR_ITERC from RUTERO_OTROS_RECIBOS where RTOR_ANULADO = 'N' and RTOR_MONTO <> 0 and coalesce(RTOR_IDREC, 0) = 0)
    using (RUTE_ID) where RUTE_CERRADO = 'S' and RUTE_ANULADO = 'N';

-- G1: who gave the goods back has no ballot in the raffle
select 'G1 ballots of an annulled or deleted invoice', S.FACT_ID, count(*) from SORTEO_FACTURA S
    left join FACTURAS F on F.FACT_ID = S.FACT_ID where coalesce(FACT_ANULADO, 'S') = 'S' group by 2;
