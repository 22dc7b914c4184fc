// Price lists and the prices of an article: what a percent suggests, and what is done to whole lists.
#include "services/dmart.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QRandomGenerator>
#include <future>

struct Prices : Company {
    Prices() { showDesk(); }
    ~Prices() override { closeForms(); }
    Form &pricesOf(const char *article)
    {
        Form::give(handoff.articulo_consulta, article);
        return open("Tfpreciosart");
    }
    Amount price(int list, const char *article = "000001")
    {
        return value("select PRAR_FIJO from PRECIOS_ARTICULO where LIPR_COD = ? and ARTI_COD = ?", {list, article}).amount();
    }
    Value suggested(int list, Amount percent, const char *kind, int rounding)
    {
        return value("select PRECIO from SUGIERE_PRECIO('000001', ?, current_date, ?, ?, ?)", {list, percent, kind, rounding});
    }
    void formula(int from, int to, const char *operation, const char *operand, int decimals, const char *vat = "NO",
        const char *first = nullptr, const char *last = nullptr)
    {
        fdm.Quorvan.execute("execute procedure FORMULA_PRECIOS(?, ?, ?, ?, ?, ?, ?, ?, null, null, null, null, null, null, null, null, null, null)",
            {from, to, operation, Amount(operand), decimals, vat, first ? Value(first) : Value(), last ? Value(last) : Value()});
    }
};

TEST_F(Prices, TheDatabaseBeginsWhereTheProgramDoes)
{
    QRandomGenerator dice(7);
    for (int i = 0; i < 240; ++i) {
        if (i % 30 == 0) {
            set("FACTURACION", "ARTICULOS", "REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS", QString::number(i / 30 - 2));
            set("FACTURACION", "ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA", i % 60 ? "SI" : "NO");
        }
        fdm.Quorvan.execute("update ARTICULO set ARTI_PRECIO = ?, ARTI_CONSUMO = ?, TAIV_COD = ? where ARTI_COD = '000001'",
            {Amount::scaled(dice.bounded(3000000, 90000000), 2), dice.bounded(500), dice.bounded(3)});
        for (int list : {1, 2}) {
            const Amount base = value("select BASE from BASE_PRECIO('000001', ?, current_date)", {list}).amount();
            EXPECT_EQ(base, fdmArt.precio_minimo({.article = "000001", .unit = "UNIDAD", .withVat = list == 1}));
            if (base < 10000) continue;
            const Amount typed = base + dice.bounded(1, int(base.whole())),
                         margin = ((1 - base / typed) * Amount(100)).rounded(2),
                         utility = ((typed / base - 1) * Amount(100)).rounded(2);
            // a hundredth of a percent is as near as they get
            const Amount near = (typed * Amount(typed / base) / Amount(10000)).rounded(4) + 1;
            for (auto [percent, kind] : {std::pair(margin, "M"), {utility, "U"}}) {
                const Amount again = suggested(list, percent, kind, 0).amount();
                EXPECT_LE(std::max(again - typed, typed - again), near) << kind;
            }
        }
    }
}

TEST_F(Prices, SuggestionsKnowWhenThereIsNone)
{
    execute("update ARTICULO set ARTI_PRECIO = 5000 where ARTI_COD = '000001'");
    const struct { int list; const char *percent, *kind; int rounding; const char *price; } cases[] = {
        {2, "20", "M", 0, "6250"}, {2, "20", "U", 0, "6000"}, {2, "25", "U", 5, "6250"}, {2, "24.3", "U", 5, "6200"},
        {2, "-10", "U", 2, "4500"}, {2, "0", "U", 0, nullptr}, {2, "100", "M", 0, nullptr}, {2, "-100", "U", 0, nullptr},
    };
    for (const auto &c : cases)
        EXPECT_EQ(suggested(c.list, Amount(c.percent), c.kind, c.rounding), c.price ? Value(Amount(c.price)) : Value()) << c.percent << c.kind;
    execute("update ARTICULO set ARTI_PRECIO = 100 where ARTI_COD = '000001'");
    const Amount cost = fdmArt.costo_promedio("000001", "UNIDAD", QDate::currentDate());
    EXPECT_EQ(suggested(2, 100, "U", 0), Value(Amount(cost * Amount(2)))) << "never less than it costs";
}

TEST_F(Prices, WhoChangesAListWaitsForAnotherWhoDoes)
{
    Connection other{Login{root + "/datos/001/quorvan.fdb"}};
    Transaction first(fdm.Quorvan);
    formula(1, 2, "*", "1.1", 0);
    auto second = std::async(std::launch::async, [&] { other.execute("execute procedure COPIA_LISTA_PRECIOS(1, 2)"); });
    EXPECT_EQ(second.wait_for(std::chrono::milliseconds(100)), std::future_status::timeout);
    first.commit();
    EXPECT_NO_THROW(second.get());
    EXPECT_EQ(price(2), price(1));
}

TEST_F(Prices, AFormulaMakesOneListFromAnother)
{
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = 2345 where ARTI_COD = '000001' and LIPR_COD = 1");
    const Amount other = price(1, "000002");
    formula(1, 1, "*", "1.1", 0, "NO", "000001", "000001");
    EXPECT_EQ(price(1), 2580) << "2579.5, to the even neighbour";
    EXPECT_EQ(price(1, "000002"), other);
    formula(1, 2, "+", "100", -3, "NO", "000001", "000001");
    EXPECT_EQ(price(2), 3000);
    execute("delete from PRECIOS_ARTICULO where ARTI_COD = '000001' and LIPR_COD = 3");
    formula(1, 3, "/", "3", 2);
    EXPECT_EQ(price(3), 860);
    EXPECT_EQ(value("select PRAR_NOMBRE from PRECIOS_ARTICULO where ARTI_COD = '000001' and LIPR_COD = 3"),
        value("select PRAR_NOMBRE from PRECIOS_ARTICULO where ARTI_COD = '000001' and LIPR_COD = 1"));
    EXPECT_THROW(formula(1, 1, "/", "0", 0), DatabaseError);
    EXPECT_THROW(formula(1, 1, "-", "100000", 0), DatabaseError) << "nobody gives goods away";
    EXPECT_EQ(price(1), 2580);
}

TEST_F(Prices, TypedPricesAndPercentsFollowOneAnother)
{
    execute("update ARTICULO set ARTI_PRECIO = 8000 where ARTI_COD = '000001'");
    execute("update PRECIOS_ARTICULO set PRAR_UTIL = 0, PRAR_MARGEN = 0, PRAR_REDON = 0 where ARTI_COD = '000001'");
    Form &f = pricesOf("000001");
    GridView &g = grid(f, "CPrecios");
    press("Down");
    g.go(g.data()["PRAR_FIJO"]);
    type("10000"); press("Return");
    EXPECT_EQ(cell(f, "CPrecios", 1, "PRAR_MARGEN"), "20.00");
    g.go(g.data()["PRAR_MARGEN"]);
    type("36"); press("Return");
    EXPECT_EQ(cell(f, "CPrecios", 1, "PRAR_FIJO"), "12,500.00");
    g.go(g.data()["PRAR_REDON"]);
    type("3"); press("Return");
    EXPECT_EQ(cell(f, "CPrecios", 1, "PRAR_FIJO"), "12,000.00") << "12,500 to the even thousand";
    press("F2");
    EXPECT_EQ(price(2), 12000);
    EXPECT_TRUE(Desk::the->forms().isEmpty());

    pricesOf("000001");
    press("F5"); press("F2");
    EXPECT_EQ(price(2), price(1)) << "that of the default list";
    EXPECT_EQ(price(3), price(1));
}

TEST_F(Prices, ARevisionOfOneArticleIsWrittenAtOnce)
{
    Form &f = pricesOf("000001");
    const Amount before = price(1);
    press("F6");
    GridView &g = grid(f, "CRevisa");
    const Amount wanted = g.data()["SUGERIDO"].amount();
    ASSERT_NE(wanted, before);
    g.data()["OK"] = "S";
    g.data().next();
    g.data()["OK"] = "S";
    g.data()["NUEVO"].clear();
    const Amount second = price(2);
    press("F2");
    EXPECT_EQ(price(1), wanted);
    EXPECT_EQ(price(2), second) << "no new price, nothing changes";
    EXPECT_EQ(cell(f, "CPrecios", 0, "PRAR_FIJO"), wanted.text(2, true));
}

TEST_F(Prices, ListsAreCopiedChangedAndDeleted)
{
    Form &f = open("Tflistprecios");
    press("F5");
    ::enter(f, "ORIGEN", "1");
    type("7"); press("F2");
    EXPECT_EQ(value("select count(*) from PRECIOS_ARTICULO where LIPR_COD = 7"), value("select count(*) from PRECIOS_ARTICULO where LIPR_COD = 1"));
    EXPECT_EQ(value("select LIPR_NOM || LIPR_PREDET from LISTA_PRECIOS where LIPR_COD = 7").text(), "Detal con IVA 7N");
    EXPECT_EQ(cell(f, "CListas", 3, "LIPR_NOM"), "Detal con IVA 7");

    press("F5");
    ::enter(f, "ORIGEN", "2");
    type("7");
    expect("La lista Detal con IVA 7 ya existe y sus precios se reemplazarán. Desea continuar?", Answer::No);
    press("F2"); press("Esc");
    EXPECT_EQ(price(7), price(1));

    press("F7");
    ::enter(f, "LISTA", "7");
    ::enter(f, "UTIL", "50"); press("F2");
    ::enter(f, "ARTI_COD_DESDE", "000001"); press("F2");
    EXPECT_EQ(value("select list(ARTI_COD) from PRECIOS_ARTICULO where LIPR_COD = 7 and PRAR_UTIL = 50").text(), "000001");

    // Customers keep it from going; its prices stay then, too.
    execute("update CLIENTES set LIPR_COD = 7 rows 1");
    const QString question = "Esta seguro de eliminar la lista Detal con IVA 7?. Esto eliminará los precios de todos los artículos en esa lista.";
    expect(question, Answer::Yes);
    expect("Se presento el siguiente error: Está en uso: clientes.");
    press("F3");
    EXPECT_GT(value("select count(*) from PRECIOS_ARTICULO where LIPR_COD = 7").integer(), 0);
    execute("update CLIENTES set LIPR_COD = 0 where LIPR_COD = 7");
    expect(question, Answer::Yes);
    press("F3");
    EXPECT_EQ(value("select count(*) from LISTA_PRECIOS where LIPR_COD = 7"), 0);
}

TEST_F(Prices, AutomaticPricesFollowTheCost)
{
    execute("update PRECIOS_ARTICULO set PRAR_AUTO = 'S', PRAR_MARGEN = 20, PRAR_REDON = 0 where ARTI_COD = '000001' and LIPR_COD = 2");
    execute("update ARTICULO set ARTI_PRECIO = 10000 where ARTI_COD = '000001'");
    const Amount other = price(1);
    open("Tflistprecios");
    press("F9");
    EXPECT_EQ(price(2), 12500);
    EXPECT_EQ(price(1), other);
}

TEST_F(Prices, WhoMayNotChangeThemReadsThem)
{
    Company::enter("CAJERO");
    ASSERT_FALSE(fdm.valide_acceso("FACTURACION", 3));
    Form &f = pricesOf("000001");
    GridView &g = grid(f, "CPrecios");
    const Amount before = price(1);
    g.go(g.data()["PRAR_FIJO"]);
    type("1"); press("Return"); press("F5"); press("F2");
    EXPECT_FALSE(g.data().hasChanges());
    EXPECT_EQ(price(1), before);
}
