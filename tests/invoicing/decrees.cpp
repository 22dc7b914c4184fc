// What the law asks for beyond plain VAT: decrees 1818 and 2799, the national consumption tax. Sold is sold: marks that change later
// change nothing.
#include "orders/chain.h"

struct Decrees : Chain {
    const char *const notebook = "000294", *const rice = "000008", *const beer = "000126", *const kit = "000387";
    void SetUp() override
    {
        Chain::SetUp();
        set("FACTURACION", "FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799", "SI");
        execute("update ARTICULO set ARTI_INALC = 8 where ARTI_COD = ?", {rice});
    }
    void relieve(const char *yes) { execute("update PUNTO_VENTA set PTVT_DEC2799 = ?", {yes}); }
    void national(const char *yes) { set("FACTURACION", "ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO", yes); }
    void free(const char *prefix, const char *family = "S")
    {
        execute("update PREFIJOS set PREF_DEC1818 = iif(PREF_PRE = ?, 'S', 'N'), PREF_IVAINC = 'N' where TIDO_COD = 31", {prefix});
        execute("update FAMILIA_INVENTARIO set FAIN_DEC1818 = ? where FAIN_COD in (select FAIN_COD from ARTICULO where ARTI_COD = ?)", {family, beer});
    }
    double owed(const Row &sold) { return value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {sold["ID"]}).text().toDouble(); }
};

TEST_F(Decrees, HalfOfTheGoodsIsCreditedWithHalfOfWhatWasCharged)
{
    const struct { const char *what, *article; std::function<void()> before, since; } cases[] = {
        {"a relief that ended", notebook, [&] { relieve("S"); }, [&] { relieve("N"); }},
        {"a relief that began", notebook, [&] { relieve("N"); }, [&] { relieve("S"); }},
        {"an article that lost it, sold before lines said so", notebook, [&] { relieve("S"); },
            [&] { execute("update FACTURAS_DETALLE set FADE_IVADEC = null"); execute("update ARTICULO set ARTI_DEC2799 = 'N'"); }},
        {"the company isn't responsible for the national tax any more", rice, [&] { national("SI"); }, [&] { national("NO"); }},
    };
    for (const auto &c : cases) {
        c.before();
        const Row sold = make(Factura, c.article, "100");
        const double all = owed(sold);
        c.since();
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        put(take(sold, Devolucion), "DVDE_CANT", "50"); press("Down");
        store(Devolucion);
        EXPECT_NEAR(owed(sold) * 2, all, 5) << c.what;
    }
}

TEST_F(Decrees, ReportsOfThePastStayWhenMarksChange)
{
    relieve("S");
    free("FB");
    start(Factura);
    for (const char *article : {rice, notebook, beer}) line(article, "10");
    const Row sold = store(Factura);
    const auto figures = [&] {
        return value("select TOTALF1 || ' ' || TOTALF2 || ' ' || DEC2799F2 from CIERRE_FACTURACION2(current_date, ?, 'FB') rows 1", {sold["PTVT_ID"]}).text()
            + " " + value("select BASEDEC2799 from IMPUESTOS_VENTAS(current_date, current_date, 'FB', null, null, 'N', 0)").text()
            + " " + value("select sum(VTADEC1818) from REP_DECRETO1818(current_date, current_date, 'FB', 1)").text();
    };
    const QString before = figures();
    execute("update ARTICULO set ARTI_DEC2799 = 'N'");
    for (const char *prefix : {"", "FB"})
        for (const char *family : {"N", "S"}) {
            free(prefix, family);
            EXPECT_EQ(figures(), before) << prefix << family;
        }
    expectSound();
}

TEST_F(Decrees, WhoChoosesPrefixOrPointLastSellsWithTheirTaxes)
{
    free("FC");
    execute("update PUNTO_VENTA set PTVT_ACTIVO = 'S', BODE_COD = '01', PTVT_DEC2799 = iif(PTVT_ID = 4, 'S', 'N')");
    Amount totals[2];
    for (const bool last : {false, true}) {
        Form &f = start(Factura);
        const auto choose = [&] {
            ::enter(f, "PREF_PRE", "FC");
            ::enter(f, "PTVT_ID", "Puesto de feria");
            go(f, "CDetalle");
        };
        if (!last) choose();
        for (const char *article : {beer, notebook}) line(article, "10");
        if (last) choose();
        const Amount shown = foot(f, Factura, "TOTAL").amount();
        totals[last] = store(Factura)["TOTAL"].amount();
        EXPECT_EQ(totals[last], shown);
    }
    EXPECT_EQ(totals[1], totals[0]);
}

TEST_F(Decrees, AKitSoldByItsRatesBearsTheTaxesOfTheKit)
{
    const struct { const char *what; std::function<void()> begin; } cases[] = {
        {"decree 1818", [&] { execute("update FAMILIA_INVENTARIO set FAIN_DEC1818 = 'S' where FAIN_COD = '01'"); free("FB"); }},
        {"decree 2799", [&] { free(""); relieve("S"); execute("update ARTICULO set ARTI_DEC2799 = 'S' where ARTI_COD = ?", {kit}); }},
    };
    for (const auto &c : cases) {
        c.begin();
        double totals[2];
        for (const bool split : {false, true}) {
            set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", split ? "SI" : "NO");
            totals[split] = make(Factura, kit, "10")["TOTAL"].text().toDouble();
        }
        EXPECT_NEAR(totals[1], totals[0], 5) << c.what;
    }
}
