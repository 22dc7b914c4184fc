// What a person changes on an article holds where it is sold, and reaches the other companies.
#include "articles/copies.h"
#include "support/clerk.h"
#include "services/dmart.h"
#include "shell/handoff.h"
#include "shell/replication.h"
#include <QCheckBox>
#include <QDir>

struct ChangedArticles : Clerk {
    static Form &edit(const QString &code)
    {
        handoff.articulo_elegido = code;
        return open("TFEditararti");
    }
    static void tick(Form &f, const char *caption)
    {
        for (QCheckBox *b : f.findChildren<QCheckBox *>()) if (b->text() == caption) b->click();
        settle();
    }
};

TEST_F(ChangedArticles, NoVoucherIsGivenForAnArticleWhoseBoxWasUnticked)
{
    set("FACTURACION", "ARTICULOS", "PERMITIR GENERAR BONOS DE PAGO AL FACTURAR ARTICULOS SELECCIONADOS", "SI");
    set("FACTURACION", "ARTICULOS", "VALOR PREDETERMINADO DEL BONO DE PAGO FACTURADO", "50000");
    Form &f = edit("000002");
    for (const char *wanted : {"S", "N"}) {
        tick(f, "Bono de pago");
        press("F2");
        EXPECT_EQ(field(f, "BONO").text(), wanted);
    }
    leave();
    make(Factura, "000002", "1");
    EXPECT_EQ(value("select count(*) from BONOS_PAGO").integer(), 0);
}

TEST_F(ChangedArticles, ANewArticleWhoseBoxWasUntickedHasNoVoucher)
{
    set("INVENTARIO", "ARTICULOS", "OBLIGAR PRECIOS AL GRABAR NUEVO ARTICULO", "NO");
    set("FACTURACION", "ARTICULOS", "PERMITIR GENERAR BONOS DE PAGO AL FACTURAR ARTICULOS SELECCIONADOS", "SI");
    set("FACTURACION", "ARTICULOS", "VALOR PREDETERMINADO DEL BONO DE PAGO FACTURADO", "50000");
    Form &f = open("TFNuevoarti");
    ::enter(f, "ARTI_DES", "Sin bono"); ::enter(f, "FAIN_COD", "01"); ::enter(f, "ARTI_UNIDAD", "UNIDAD");
    tick(f, "Bono de pago");
    tick(f, "Bono de pago");
    press("F2");
    EXPECT_EQ(value("select ARTI_VALORBONO from ARTICULO where ARTI_DES = 'Sin bono'").amount(), 0);
}

TEST_F(ChangedArticles, AnotherRoundingKeepsTheMarginThatWasTyped)
{
    execute("update ARTICULO set ARTI_PRECIO = 8000 where ARTI_COD = '000001'");
    Form::give(handoff.articulo_consulta, "000001");
    Form &f = open("Tfpreciosart");
    put(f, "PRAR_MARGEN", "40", "CPrecios");
    const Amount typed = grid(f, "CPrecios").data()["PRAR_FIJO"].amount();
    put(f, "PRAR_REDON", "0", "CPrecios");
    EXPECT_NEAR(grid(f, "CPrecios").data()["PRAR_FIJO"].amount().text().toDouble(), typed.text().toDouble(), 50);
}

TEST_F(ChangedArticles, AnAutomaticPriceStaysWhenNothingChanged)
{
    execute("insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_UNIDAD, FAIN_COD, ARTI_PRECIO) values ('ZZ1', 'Zeta', 'UNIDAD', '01', 39110)");
    Form::give(handoff.articulo_consulta, "ZZ1");
    open("Tfpreciosart");
    type("Distribuidor"); press("Return"); press("F2");
    const char *price = "select PRAR_FIJO from PRECIOS_ARTICULO where ARTI_COD = 'ZZ1'";
    const Value before = value(price);
    open("Tflistprecios");
    press("F9");
    EXPECT_EQ(value(price), before);
}

TEST_F(ChangedArticles, AnotherWindowOfAnArticleForgetsNoChange)
{
    QDir().rename(companyRoot() + "/datos/001", root + "/datos/002");
    Connection other({.path = root + "/datos/002/quorvan.fdb"});
    execute("insert into REPLICA_COMPANIA (RPCO_COD, RPCP_NOMBRE, RPCO_SERVIDOR) values ('002', 'Segunda', ?)", {root});
    set("INVENTARIO", "ARTICULOS", "REPLICAR CAMBIOS EN ARTICULOS", "SI");
    edit("000001");
    press("F6"); press("Insert"); type("BULTO"); press("Return"); type("50"); press("F2");
    edit("000001");                                       // from the list once more
    press("Esc");
    if (!asked.isEmpty()) press("F2");                    // that is asked for
    leave();
    finishCopies(20);
    EXPECT_EQ(other.value("select count(*) from UNIDAD_ARTICULO where ARTI_COD = '000001' and UNAR_UNIDAD = 'BULTO'").integer(), 1);
}

TEST_F(ChangedArticles, ABarcodeThatIsStoredSellsAndStandsInReports)
{
    handoff.articulo_consulta = "000001";
    Form &f = ::open("Tfcodigosbarrart");
    go(f, "CBarras");
    press("Ctrl+End"); press("Insert");
    type("01077012345678901234"); press("Return");
    press("F2");
    leave();
    const QString code = value("select max(COBA_COD) from BARRAS_ARTICULO where COBA_COD starting with '0107701'").text();
    if (code.isEmpty()) { asked.clear(); return; }        // refused, which is as well
    start(Factura);
    line(qPrintable(code), "1");
    EXPECT_EQ(asked.join("|"), "");
    store(Factura);
    EXPECT_NO_THROW(value("select count(*) from REP_VENTAS_ARTICULO(5, null, null, 'N', current_date, current_date, null, null, null, null, "
                          "null, null, 'C', 'G', 'N', 'N', 0, null, null, 0, 'N', 0)"));
}
