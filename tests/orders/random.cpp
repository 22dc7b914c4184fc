// Quotations made at random over the settings that change the calculation, in any currency: screen, database and paper agree, and
// they go on doing so when one is opened and stored again. QUOTATIONS=300 makes more of them, SEED=7 others.
#include "sales/dmfact.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <random>

struct RandomQuotations : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }
    int any(int n) { return int(chance() % unsigned(n)); }
    bool often(int percent) { return any(100) < percent; }
    template <class T> T one(std::initializer_list<T> of) { return of.begin()[any(int(of.size()))]; }

    void choose(const char *category, const char *property, std::initializer_list<const char *> values)
    {
        const char *value = one(values);
        set(qstrcmp(category, "GENERAL") ? "FACTURACION" : "GENERAL", category, property, value);
        chosen += QString("%1 = %2\n").arg(property, value);
    }
    void chooseSettings()
    {
        chosen.clear();
        execute("update PREFIJOS set PREF_IVAINC = ? where TIDO_COD = 35", {one({"S", "N"})});
        choose("ARTICULOS", "REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS", {"0", "-2", "1", "5"});
        choose("ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA", {"SI", "NO"});
        choose("DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES", {"0", "-2", "1", "2"});
        choose("DOCUMENTOS", "REDONDEAR SUBTOTAL E IVA POR ITEM", {"SI", "NO"});
        choose("COTIZACIONES", "DESCUENTO PIE COTIZACION IGUAL A SUMA DE DESCUENTOS POR ITEM", {"SI", "NO", "NO"});
        choose("GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", {"SI", "NO", "NO"});
    }
    void typeLines(Form &f)
    {
        GridView &lines = grid(f, "CDetalle");
        for (int n = 1 + any(6); n--;) {
            type(articles[size_t(any(int(articles.size())))][0].text()); press("Return");
            for (auto [field, most, percent] : {std::tuple{"CTDE_CANT", 20, 100}, {"CTDE_RECARGO", 30, 30}, {"CTDE_DTOPORC", 12, 30}})
                if (often(percent)) {
                    lines.go(lines.data()[field]);
                    type(QString::number(1 + any(most)));
                    press("Return");
                }
            press("Down");
        }
    }
    // what the foot shows; the stored row; and what a paper says
    using Figures = std::map<QString, Amount>;
    static Figures shown(Form &f)
    {
        Figures all;
        for (const char *name : columns) all[name] = f.findChild<FieldWidget *>(name)->field.amount();
        return all;
    }
    Figures stored(const Value &id)
    {
        const Row r = fdm.Quorvan.row("select * from COTIZACIONES where COTI_ID = ?", {id});
        Figures all;
        for (const char *name : columns) all[name] = r[name].amount();
        return all;
    }
    void expectPaper(const Value &id, const Figures &figures)
    {
        Amount lines;
        Row last;
        for (const Row &r : fdm.Quorvan.select("select * from IMPR_COTIZACION(?, 'S')", {id})) {
            lines += r["TOTAL"].amount();
            last = r;
        }
        EXPECT_EQ(last["TOTALFAC"].amount(), figures.at("COTI_TOTAL"));
        EXPECT_EQ(last["IVAMONTO"].amount(), figures.at("COTI_IVAMONTO"));
        EXPECT_EQ(last["SUBTOTAL"].amount() - last["DTOMONTO"].amount() + last["ADICIONAL"].amount() +
                      last["IVAMONTO"].amount() + last["EXTRA"].amount(), last["TOTALFAC"].amount());
        EXPECT_EQ(lines, value("select sum(CTDE_TOTAL) from COTIZACIONES_DETALLE where COTI_ID = ?", {id}).amount());
    }
    static void save()
    {
        InDialog print("Tfimprcotizacion", [](Form &) { press("Esc"); });
        press("F2");
    }
    void openAgain(const Value &id, const std::function<void(Form &)> &change)
    {
        fdmfact.concepto_elegido = id.text();
        change(open("Tfconscotizacion"));
        save();
    }

    static constexpr const char *columns[] = {"COTI_DTOMONTO", "COTI_ADICIONAL", "COTI_IVAMONTO", "COTI_EXTRA", "COTI_TOTAL"};
    const Rows articles = fdm.Quorvan.select(
        "select ARTI_COD from ARTICULO A where ESAR_COD = 'A' and ARTI_COD similar to '[0-9]+' and exists(select * from "
        "PRECIOS_ARTICULO P where P.ARTI_COD = A.ARTI_COD and PRAR_FIJO > 0) order by 1");
    std::mt19937 chance{qEnvironmentVariableIsSet("SEED") ? unsigned(qEnvironmentVariableIntValue("SEED")) : 1};
    QString chosen;
};

TEST_F(RandomQuotations, AgreeOnScreenInTheBooksAndOnPaper)
{
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    set("FACTURACION", "COTIZACIONES", "PREGUNTAR PORCENTAJE DE RECARGO SOBRE EL PRECIO UNITARIO", "SI");
    set("FACTURACION", "DOCUMENTOS", "PERMITIR VARIAS OCURRENCIAS DEL MISMO ARTICULO EN UN DOCUMENTO", "SI");
    const int all = qEnvironmentVariableIsSet("QUOTATIONS") ? qEnvironmentVariableIntValue("QUOTATIONS") : 3;
    for (int made = 0; made < all && !HasFailure(); ++made) {
        chooseSettings();
        SCOPED_TRACE(qPrintable(QString("quotation %1\n%2").arg(made).arg(chosen)));
        Form &f = open("Tfcotizacion");
        ::enter(f, "TERC_NIT", one({"900234567", "900456789", "900567890", "900789012"}));
        if (often(30) && f.findChild<FieldWidget *>("COTI_TRM")->field.visible) ::enter(f, "COTI_TRM", "3987.45");
        go(f, "CDetalle");
        typeLines(f);
        if (often(30)) ::enter(f, "COTI_DTOPORC", QString::number(1 + any(9)));
        if (often(20)) ::enter(f, "COTI_ADICIONAL", QString::number(100 * any(90)));
        if (often(20)) ::enter(f, "COTI_EXTRA", QString::number(100 * any(90)));
        const Figures seen = shown(f);
        save();
        const Value id = value("select max(COTI_ID) from COTIZACIONES");
        EXPECT_EQ(stored(id), seen);
        expectPaper(id, seen);
        f.close();

        openAgain(id, [&](Form &again) { EXPECT_EQ(shown(again), seen); });
        EXPECT_EQ(stored(id), seen) << "stored again as it was";
        openAgain(id, [&](Form &again) {                  // its first line calculated anew
            GridView &lines = grid(again, "CDetalle");
            lines.go(lines.data()["CTDE_DESC"]);
            const QString quantity = lines.data()["CTDE_CANT"].text();
            lines.go(lines.data()["CTDE_CANT"]);
            type(quantity); press("Return"); press("Down");
        });
        EXPECT_EQ(stored(id), seen) << "calculated again as it was";
    }
}
