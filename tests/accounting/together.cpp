// Several people at once, on one database.
#include "support/clerk.h"
#include <QTest>
#include <thread>

struct Tills : Clerk {};

// Two people have the same incomplete entries before them, and both store them.
TEST_F(Tills, TwoWhoPostTheSameEntriesMakeOneVoucher)
{
    const int invoice = int(make(Factura, "000002", "3")["ID"].integer());
    const Value entries = value("select CNTB_ID from CONTABILIZACION where CNTB_TIPOREF = 31 and CNTB_IDREF = ?", {invoice});
    execute("delete from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 31 and ENCO_IDREF = ?", {invoice});
    execute("update CONTABILIZACION set CNTB_NUMERO = null where CNTB_ID = ?", {entries});

    const char *post = "execute procedure CONTABILIZA_PENDIENTE(?)";
    Connection colleague;
    colleague.open(fdm.Quorvan.login());
    Transaction first(fdm.Quorvan);
    fdm.Quorvan.execute(post, {entries});
    std::thread second([&] { colleague.execute(post, {entries}); });
    QTest::qWait(500);                                    // he waits
    first.commit();
    second.join();
    EXPECT_EQ(value("select count(*) from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 31 and ENCO_IDREF = ?", {invoice}), 1);
}

// The day's sales are closed on the last day of the authorisation, and one more customer comes: his invoice would be tomorrow's.
TEST_F(Tills, NoInvoiceIsDatedBeyondItsAuthorisation)
{
    const Value before = last(Factura)["ID"];
    execute("update AUTORIZACIONES set AUTO_VENCE = current_date where TIDO_COD = 31");
    execute("update SUCURSALES set SUCU_CIERREADM = current_date");
    make(Factura, "000002", "3");
    EXPECT_EQ(value("select count(*) from FACTURAS where FACT_ID > ? and coalesce(AUTO_NUMERO, '') = ''", {before}), 0);
}
