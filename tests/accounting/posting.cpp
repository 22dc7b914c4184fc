// Documents put into the database become vouchers that balance in both books; what is wrong with an interface is told.
#include "services/posting.h"
#include "services/dmcja.h"
#include "shell/handoff.h"
#include "support/company.h"
#include <QScopedValueRollback>
#include <QTest>
#include <thread>

struct Posting : Company {
    Posting() { emptyBooks(); }
    // An invoice with three articles, a discount, an extra value and withholdings, whose foot was rounded apart from its lines.
    int invoice(const char *prefix = "FB", QDate date = QDate::currentDate())
    {
        const int id = int(value("execute procedure CAMBIE_ID_FACTURA").integer());
        execute(
            "insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, FACT_VENCE, PTVT_ID, BODE_COD, VEND_COD, TERC_NIT, FACT_SUCURSAL, "
            "FACT_IVAINC, FACT_SUBTOTAL, FACT_DTOMONTO, FACT_IVAMONTO, FACT_EXTRA, FACT_TOTAL, FACT_RTFTEPOR, FACT_RTFTEMONTO) "
            "values (?, ?, '', ?, ?, 1, '01', 2, ?, '01', 'N', 100000, 10000, 17101, 5000, 112101, 2.5, 2250)",
            {id, prefix, date, date.addDays(30), customer});
        int item = 0;
        for (const char *net : {"33333.33", "33333.33", "33333.34"})
            execute(
                "insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, ARTI_COD, BODE_COD, FADE_CANT, FADE_IVAMONTO, FADE_TOTAL) "
                "values (?, ?, ?, '01', 1, ?, ?)",
                {id, ++item, QString("00000%1").arg(item), Amount(net) * 19 / 100, Amount(net) * 119 / 100});
        execute("execute procedure SHARE_FOOT(31, ?)", {id});
        return id;
    }
    int receipt(int paid, const char *prefix = "JB", int amount = 109851)
    {
        const int id = int(value("execute procedure CAMBIE_ID_RECICAJA").integer());
        execute(
            "insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, CAJA_ID, TIDO_COD, RECA_FECHA, RECA_MONTO, TERC_NIT) "
            "values (?, ?, '', 1, 61, current_date, ?, ?)",
            {id, prefix, amount, customer});
        execute(
            "insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_PREFIJO, RCDE_NUMERO, RCDE_ABONO, RCDE_RTFTE) "
            "select ?, 1, 31, FACT_ID, PREF_PRE, FACT_NUMERO, cast(? as integer), FACT_RTFTEMONTO from FACTURAS where FACT_ID = ?",
            {id, amount, paid});
        for (auto &[form, amount] : {std::pair{1, amount - 9851}, {5, 9851}})
            execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO) values (?, ?, ?, ?)",
                {id, form, form, amount});
        return id;
    }
    // "13050501 109851.00, 41350101 -100000.00": what the document's voucher says, debits above zero
    QString book(int type, int id, const char *niif = "", const char *accounts = "")
    {
        return value(
            QString(
                "select list(CUEN_COD || ' ' || VALOR, ', ') from (select CUEN_COD, sum(CODE_DEBITO - CODE_CREDITO) VALOR "
                "from COMPROBANTE_DETALLE%1 join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) where ENCO_TIPOREF = ? and ENCO_IDREF = ? "
                "and CUEN_COD starting with '%2' group by 1)")
                .arg(niif, accounts),
            {type, id})
            .text();
    }
    void expectBalanced(int type, int id)
    {
        for (const char *niif : {"", "_NIIF"})
            EXPECT_EQ(
                value(
                    QString("select sum(CODE_DEBITO - CODE_CREDITO) from COMPROBANTE_DETALLE%1 "
                            "join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) where ENCO_TIPOREF = ? and ENCO_IDREF = ?")
                        .arg(niif),
                    {type, id}),
                Value(Amount(0)))
                << niif;
    }
    // What the books say of debts and money, less what ledger and receipts say of the invoices: nothing
    QString difference(const QList<int> &sales)
    {
        QStringList keys;
        for (int sale : sales) keys << QString::number(sale);
        return value(QString(
            "select (sum(iif(CUEN_COD starting with '1305', CODE_DEBITO - CODE_CREDITO, 0)) - coalesce((select sum(MVCL_VALOR) "
            "from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 31 and MVCL_IDDOC in (%1) and MVCL_ANULADO = 'N'), 0)) || ' ' || "
            "(sum(iif(CUEN_COD starting with '11', CODE_DEBITO - CODE_CREDITO, 0)) - coalesce((select sum(RCPA_MONTO) from RECIBOS_CAJA_PAGO P "
            "join RECIBOS_CAJA R on R.RECA_ID = P.RECA_ID and RECA_ANULADO = 'N' where R.RECA_ID in (select D.RECA_ID from RECIBOS_CAJA_DETALLE D "
            "where RCDE_TIPODOC = 31 and RCDE_IDDOC in (%1))), 0)) from COMPROBANTE_DETALLE").arg(keys.join(','))).text();
    }
    const QString customer = value("select first 1 TERC_NIT from CLIENTES join TERCEROS using (TERC_NIT) "
                                   "where CIUD_COD = '11001' and CLIE_DIAS > 0 order by 1").text();
};

TEST_F(Posting, AnInvoiceAndItsReceiptFillBothBooks)
{
    const int sale = invoice();
    contabilizar(31, sale, abre_interfaz(31, "FB", true), QDate::currentDate());
    expectBalanced(31, sale);
    EXPECT_EQ(book(31, sale, "", "1305"), "13050501 109851.00");
    EXPECT_EQ(book(31, sale, "", "1355"), "13551501 2250.00, 13551901 400.00") << "and the interface's extra lines";
    EXPECT_EQ(book(31, sale, "", "4"), "41350101 -100000.00, 41450501 -5000.00");
    EXPECT_EQ(book(31, sale, "", "24080501"), "24080501 -17101.00") << "the invoice's VAT, not the sum of its lines";
    EXPECT_EQ(book(31, sale, "_NIIF", "13"), "130505 109851.00, 135515 2250.00, 135519 400.00");

    const int paid = receipt(sale);
    contabilizar(61, paid, abre_interfaz(61, "JB", true), QDate::currentDate());
    expectBalanced(61, paid);
    EXPECT_EQ(book(61, paid), "11050501 100000.00, 11100501 9851.00, 13050501 -109851.00")
        << "what the invoice withheld is not withheld again";
    EXPECT_EQ(book(61, paid, "_NIIF"), "110505 100000.00, 111005 9851.00, 130505 -109851.00");
}

TEST_F(Posting, WhatAReceiptTakesOffBeyondItsMoneyHasItsAccountAndBase)
{
    execute("update INTERFAZ_VENTAS set INVE_CTADTO = null");              // a discount lowers the sales then
    const int sale = invoice();
    contabilizar(31, sale, 1, QDate::currentDate());
    const int paid = receipt(sale, "JB", 50000);
    execute("update RECIBOS_CAJA_DETALLE set RCDE_DTOF = 1000, RCDE_RTFTE = RCDE_RTFTE + 900, RCDE_RTIVA = 1710.10 where RECA_ID = ?", {paid});
    fdmcja.contabilizar_recibo(paid, "JB", QDate::currentDate());
    EXPECT_EQ(book(61, paid), "11050501 40149.00, 11100501 9851.00, 13050501 -53610.10, 13551501 900.00, 13551701 1710.10, 41350101 1000.00");
    EXPECT_EQ(value("select list(cast(CODE_PORC as numeric(9,1)) || ' % ' || CODE_BASE, ', ') from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) "
                    "where ENCO_TIPOREF = 61 and CUEN_COD starting with '1355'"), "1.0 % 90000.00, 10.0 % 17101.00");
}

TEST_F(Posting, WhatWasPaidInAdvanceIsUsedUpWhereItStands)
{
    for (const char *table : {"INTERFAZ_VENTAS", "INTERFAZ_VENTAS_NIIF"})
        execute(QString("update %1 set INVE_CARTERA = 'K', INVE_CTACARTERA = '%2'").arg(table, table[15] ? "130505" : "13050502"));
    execute("insert into ANTICIPOS_CLIENTE (ANCL_ID, PREF_PRE, ANCL_NUMERO, TIDO_COD, TERC_NIT, ANCL_FECHA) values (9001, '0000', '', 45, ?, current_date)", {customer});
    const int sale = invoice(), advance = receipt(sale, "JB", 20000);
    execute("update RECIBOS_CAJA_DETALLE set RCDE_TIPODOC = 45, RCDE_IDDOC = 9001, RCDE_RTFTE = 0 where RECA_ID = ?", {advance});
    fdmcja.contabilizar_recibo(advance, "JB", QDate::currentDate());
    execute("update FACTURAS set FACT_ANTICIPO = 20000 where FACT_ID = ?", {sale});
    contabilizar(31, sale, 1, QDate::currentDate());
    EXPECT_EQ(book(31, sale, "", "1305") + ", " + book(31, sale, "", "2805"), "13050502 89851.00, 28050501 20000.00");
    fdmcja.contabilizar_recibo(receipt(sale, "JB", 89851), "JB", QDate::currentDate());
    EXPECT_EQ(value("select count(*) from (select CUEN_COD from COMPROBANTE_DETALLE where CUEN_COD starting with '1305' group by 1 having sum(CODE_DEBITO - CODE_CREDITO) <> 0)"), 0);
    expectSound();
}

TEST_F(Posting, TheLocalBookAloneBeforeTheOtherBegins)
{
    set("CONTABILIDAD", "GENERAL", "AÑO BALANCE DE APERTURA NIIF", QString::number(QDate::currentDate().year() + 1));
    const int sale = invoice();
    contabilizar(31, sale, 1, QDate::currentDate());
    EXPECT_NE(book(31, sale), "");
    EXPECT_EQ(book(31, sale, "_NIIF"), "");
}

TEST_F(Posting, TheInterfaceIsTheOnlyOneOrTheUsersChoice)
{
    EXPECT_EQ(abre_interfaz(31, "FB", true), 1);
    EXPECT_EQ(abre_interfaz(31, "FB", false), 0);
    for (bool ask : {false, true}) {
        expect("No se han definido interfaces para el documento. No podrá grabar hasta no definirla.");
        EXPECT_EQ(abre_interfaz(31, "ZZ", ask), 0);
    }
}

TEST_F(Posting, WhatIsWrongIsToldAndWaits)
{
    const struct { const char *fault, *message;
    } faults[] = {
        {"update INTERFAZ_VENTAS set INVE_VENTAS = 'K' where INVE_ID = 1", "2:Falta la cuenta de ventas. "},
        {"update INTERFAZ_VENTAS set INVE_CTAVENTAS = '4135' where INVE_ID = 1",
            "3:La cuenta 4135 no existe o no es afectable. "},
        {"update INTERFAZ_VENTAS set INVE_VENTAS = 'N' where INVE_ID = 1",
            "4:El comprobante está descuadrado: débitos 139351.00, créditos 39351.00. "},
        {"update INTERFAZ_VENTAS set TICO_COD = null, INVE_VENTAS = 'A' where INVE_ID = 1",
            "1:La interfaz no indica tipo y prefijo del comprobante. "},
    };
    const int sale = invoice();
    for (auto &f : faults) {
        execute(f.fault);
        expect(QString("Se presentaron los siguientes errores en la contabilización: ") + f.message);
        const int entries = contabilice(31, sale, 1, QDate::currentDate());
        EXPECT_GT(entries, 0);
        EXPECT_TRUE(handoff.revisar_comprobante);
        confirme_contabilizacion(entries);
        EXPECT_EQ(book(31, sale), "") << "no voucher that is wrong";
    }
    execute("update INTERFAZ_VENTAS set TICO_COD = 'FV' where INVE_ID = 1");
    contabilizar(31, sale, 1, QDate::currentDate());
    expectBalanced(31, sale);
}

TEST_F(Posting, CashSalesMayWaitForTheClose)
{
    const int sale = invoice("FC");
    for (const char *online : {"NO", "SI"}) {
        set("FACTURACION", "FACTURAS", "CONTABILIZAR EN LINEA LAS FACTURAS DE VENTA Y DEVOLUCIONES DE CONTADO", online);
        EXPECT_EQ(contabilice(31, sale, 2, QDate::currentDate()) > 0, *online == 'S');
    }
    // An old authorisation of the same prefix says nothing about an invoice that names its own.
    execute(
        "insert into AUTORIZACIONES (TIDO_COD, PREF_PRE, AUTO_NUMERO, AUTO_FECHA, AUTO_CONTADO) values (31, 'FC', '1', current_date, 'N')");
    execute("update FACTURAS set AUTO_NUMERO = '18764000045311' where FACT_ID = ?", {sale});
    set("FACTURACION", "FACTURAS", "CONTABILIZAR EN LINEA LAS FACTURAS DE VENTA Y DEVOLUCIONES DE CONTADO", "NO");
    EXPECT_EQ(contabilice(31, sale, 2, QDate::currentDate()), 0);
}

TEST_F(Posting, PostedAgainAVoucherKeepsItsNumberAndAnAnnulledOneIsEmpty)
{
    const auto voucher = [&](int sale) {
        return value("select TICO_COD || PRCO_PREF || ENCO_NUMERO || ENCO_CONSEC from COMPROBANTE_ENCABEZADO "
                     "where ENCO_TIPOREF = 31 and ENCO_IDREF = ?", {sale}).text();
    };
    const int first = invoice(), second = invoice();
    for (int sale : {first, second}) contabilizar(31, sale, 1, QDate::currentDate());
    const QString before = voucher(first);
    EXPECT_EQ(before.left(12), "FV0001000001");
    contabilizar(31, first, 1, QDate::currentDate());
    EXPECT_EQ(voucher(first), before);
    execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {first});
    EXPECT_EQ(voucher(first), before);
    EXPECT_EQ(book(31, first) + book(31, first, "_NIIF"), "");
    expectBalanced(31, second);
}

TEST_F(Posting, TheOtherBookMayBeKeptByEquivalence)
{
    set("CONTABILIDAD", "GENERAL", "GENERAR COMPROBANTES DE NIIF POR INTERFAZ O EQUIVALENCIAS", "EQUIVALENCIAS");
    execute("update CUENTAS set CUEN_EQNIIF = '130510' where CUEN_COD = '13050501'");
    const int sale = invoice();
    contabilizar(31, sale, 1, QDate::currentDate());
    expectBalanced(31, sale);
    EXPECT_EQ(book(31, sale, "_NIIF", "1305"), "130510 109851.00");

    execute("update CUENTAS set CUEN_EQNIIF = null where CUEN_COD = '13050501'");
    expect("Se presentaron los siguientes errores en la contabilización: 2:Falta la cuenta NIIF equivalente a 13050501. ");
    EXPECT_GT(contabilice(31, sale, 1, QDate::currentDate()), 0);
}

// Cards and transfers are in the bank once they are consigned: from the account where the receipt, or the cash sale, has put them.
TEST_F(Posting, PaymentsReachTheBank)
{
    execute("update FORMAS_PAGO set FOPA_CTACONTA = '11050511' where FOPA_ID = 5");
    for (const char *prefix : {"FB", "FC"}) {
        const int sale = invoice(prefix), paid = receipt(sale);
        if (*(prefix + 1) == 'B') fdmcja.contabilizar_recibo(paid, "JB", QDate::currentDate());
        fdmcja.contabilizar_consignaciones(paid);
        const int consigned = int(value("select max(CONS_ID) from CONSIGNA").integer());
        EXPECT_EQ(book(71, consigned),
            *(prefix + 1) == 'B' ? "11050511 -9851.00, 11100501 9851.00" : "11050501 -9851.00, 11100501 9851.00");
    }
}

// One interface of the prefix says J, the other one F or C: it counts which of them has posted the sale, also when it comes last.
TEST_F(Posting, MoneyIsWhereTheInterfaceOfItsSaleHasIt)
{
    execute("update FORMAS_PAGO set FOPA_CTACONTA = '11050511' where FOPA_ID = 5");
    for (const char *table : {"INTERFAZ_VENTAS", "INTERFAZ_VENTAS_NIIF"}) {
        const QString columns = value("select list(trim(RDB$FIELD_NAME)) from RDB$RELATION_FIELDS where RDB$RELATION_NAME = ? and RDB$FIELD_NAME <> 'INVE_ID'", {table}).text();
        execute(QString("insert into %1 (INVE_ID, %2) select 99, %2 from %1 where INVE_ID = 2").arg(table, columns));
    }
    for (const char *letter : {"J", "F", "C"}) {
        SCOPED_TRACE(letter);
        emptyBooks();
        for (const char *table : {"INTERFAZ_VENTAS", "INTERFAZ_VENTAS_NIIF"}) execute(QString("update %1 set INVE_CARTERA = ? where INVE_ID = 99").arg(table), {letter});
        const int sale = invoice("FC"), paid = receipt(sale);
        contabilizar(31, sale, 99, QDate::currentDate());
        fdmcja.contabilizar_consignaciones(paid);
        EXPECT_EQ(difference({sale}), "0.00 0.00");
        EXPECT_EQ(value("select sum(CODE_DEBITO - CODE_CREDITO) from COMPROBANTE_DETALLE where CUEN_COD = '11100501'").amount(), 9851);
        EXPECT_EQ(value("select coalesce(sum(CODE_DEBITO - CODE_CREDITO), 0) from COMPROBANTE_DETALLE where CUEN_COD = '11050511'").amount(), 0);
    }
}

TEST_F(Posting, ABranchsSubcentreCountsWhereItExists)
{
    execute("update INTERFAZ_VENTAS set INVE_CENTRO = 'C'");
    execute("insert into SUBCENTROS (PROY_COD, CENT_COD, SUBC_COD, SUBC_NOM, SUCU_ID, SUBC_ACTIVO) values ('0001', '0001', '0009', 'Hoteles', 0, 'S')");
    for (const char *subcentre : {"0009", "0077"}) {
        execute("update CLIENTE_SUCURSALES set CLSU_SUBCENTRO = ? where TERC_NIT = ?", {subcentre, customer});
        const int sale = invoice();
        contabilizar(31, sale, 1, QDate::currentDate());
        EXPECT_EQ(value("select list(distinct SUBC_COD) from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) where ENCO_IDREF = ?", {sale}),
            *(subcentre + 2) == '0' ? "0009" : "0001");
    }
}

// Whatever the interface says of the receivable, in one book or both, and whether the money came at the sale, later, in parts, or goes back.
TEST_F(Posting, BooksLedgerAndReceiptsAgreeForEveryLetter)
{
    const QDate today = QDate::currentDate();
    QList<int> sales;
    for (const char *letter : {"CC", "JJ", "FF", "PP", "KK", "JC", "CJ"}) {
        for (const char *table : {"INTERFAZ_VENTAS", "INTERFAZ_VENTAS_NIIF"})
            execute(QString("update %1 set INVE_CARTERA = ?, INVE_CTACARTERA = ?, INVE_RTFTE = 'N'").arg(table),
                {QString(letter[table[15] != 0]), table[15] ? "130505" : "13050501"});
        for (const char *prefix : {"FB", "FC"}) {         // on credit, and in cash
            SCOPED_TRACE(QString("%1 %2").arg(letter, prefix).toStdString());
            const int sale = invoice(prefix), atOnce = receipt(sale, "JB", 50000);
            sales << sale;
            fdmcja.contabilizar_recibo(atOnce, "JB", today);
            contabilizar(31, sale, *(prefix + 1) == 'B' ? 1 : 2, today);
            fdmcja.contabilizar_consignaciones(atOnce);
            EXPECT_EQ(difference(sales), "0.00 0.00") << "a part is paid";
            fdmcja.contabilizar_recibo(receipt(sale, "JB", 59851), "JB", today);
            EXPECT_EQ(difference(sales), "0.00 0.00") << "the rest is paid later";
            execute("update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID = ?", {atOnce});
            EXPECT_EQ(difference(sales), "0.00 0.00") << "the first receipt is annulled";
            EXPECT_EQ(value("select count(*) from COMPROBANTE_DETALLE where CUEN_COD starting with '1305' and (CNDE_DOCNUMERO is null or DOCO_VENCE is null and CODE_TIPONUE = 31)"), 0);
            expectBalanced(31, sale);

            const int other = invoice(prefix), stays = receipt(other);
            sales << other;
            fdmcja.contabilizar_recibo(stays, "JB", today);
            contabilizar(31, other, *(prefix + 1) == 'B' ? 1 : 2, today);
            execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {other});
            EXPECT_EQ(difference(sales), "0.00 0.00") << "the invoice is annulled, and its money stays";
        }
    }
    expectSound();
}

TEST_F(Posting, AReceiptOverSeveralSalesCountsForEachWithItsShare)
{
    execute("update INTERFAZ_VENTAS set INVE_CARTERA = 'F' where INVE_ID = 2");
    const int first = invoice("FC"), second = invoice("FC"), paid = receipt(first, "JB", 100000);
    execute("update RECIBOS_CAJA_PAGO set RCPA_MONTO = RCPA_MONTO + 50000 where RECA_ID = ? and FOPA_ID = 1", {paid});
    execute("insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) values (?, 2, 31, ?, 50000)",
        {paid, second});
    for (int sale : {first, second}) contabilizar(31, sale, 2, QDate::currentDate());
    EXPECT_EQ(book(31, first, "", "11"), "11050501 93432.67, 11100501 6567.33");
    EXPECT_EQ(difference({first, second}), "0.00 0.00");
}

// One article bears the national consumption tax, another one a tax of its own.
TEST_F(Posting, ConsumptionTaxesStayWithTheirArticle)
{
    set("FACTURACION", "ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO", "SI");
    execute("update CONTABIL_ARTICULO set COAR_CTAVNT = '41450501' where ARTI_COD = '000002'");
    const int sale = invoice();
    execute("delete from FACTURAS_DETALLE where FACT_ID = ? and FADE_ITEM = 3", {sale});
    execute("update FACTURAS set FACT_TOTAL = 2180, FACT_DTOMONTO = 0, FACT_EXTRA = 0, FACT_IVAMONTO = 0, FACT_RTFTEMONTO = 0 where FACT_ID = ?", {sale});
    execute("update FACTURAS_DETALLE set FADE_IVAMONTO = 0, FADE_TOTAL = 1000 + iif(FADE_ITEM = 1, 80, 100), "
            "FADE_INALCM = iif(FADE_ITEM = 1, 80, 0), FADE_CONSUMO = iif(FADE_ITEM = 1, 0, 100) where FACT_ID = ?", {sale});
    for (auto &[letter, sales] : {std::pair{"A", "41350101 -1000.00, 41450501 -1000.00"}, {"N", "41350101 -1080.00, 41450501 -1100.00"}}) {
        execute("update INTERFAZ_VENTAS set INVE_CONSUMO = ? where INVE_ID = 1", {letter});
        contabilizar(31, sale, 1, QDate::currentDate());
        EXPECT_EQ(book(31, sale, "", "4"), sales);
    }
}

TEST_F(Posting, NothingAnnulledIsPosted)
{
    const int sale = invoice();
    execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {sale});
    contabilizar(31, sale, 1, QDate::currentDate());
    EXPECT_EQ(book(31, sale), "");
}

// Cash sales wait for the day's close, returns don't.
TEST_F(Posting, AReturnIsPostedAtOnce)
{
    set("FACTURACION", "FACTURAS", "CONTABILIZAR EN LINEA LAS FACTURAS DE VENTA Y DEVOLUCIONES DE CONTADO", "NO");
    const int sale = invoice("FC"), back = int(value("select max(DEVT_ID) from DEVOLUCIONES_VENTAS where DEVT_ANULADO = 'N'").integer());
    execute("update DEVOLUCIONES_VENTAS set DEVT_FACTID = ? where DEVT_ID = ?", {sale, back});
    contabilizar(33, back, 4, QDate::currentDate());
    EXPECT_NE(book(33, back), "");
}

// Two people have the same incomplete entries before them, and both store them.
TEST_F(Posting, TwoWhoPostTheSameEntriesMakeOneVoucher)
{
    const int sale = invoice();
    execute("select * from POST_DOCUMENT('FACTURA', ?, 1, null, 'N')", {sale});
    const Value entries = value("select CNTB_ID from CONTABILIZACION where CNTB_TIPOREF = 31 and CNTB_IDREF = ?", {sale});
    const char *post = "execute procedure CONTABILIZA_PENDIENTE(?)";
    Connection colleague;
    colleague.open(fdm.Quorvan.login());
    Transaction first(fdm.Quorvan);
    fdm.Quorvan.execute(post, {entries});
    std::thread second([&] { colleague.execute(post, {entries}); });
    QTest::qWait(500);                                    // he waits
    first.commit();
    second.join();
    EXPECT_EQ(value("select count(*) from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 31 and ENCO_IDREF = ?", {sale}), 1);
}

TEST_F(Posting, NobodyAnnulsASaleWhileItIsPosted)
{
    const int sale = invoice();
    Transaction posting(fdm.Quorvan);
    contabilizar(31, sale, 1, QDate::currentDate());
    QScopedValueRollback patience(Connection::patience, (unsigned char)1);
    EXPECT_THROW(execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {sale}), DatabaseError);
}
