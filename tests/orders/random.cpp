// Quotations and orders made at random over the settings that change the calculation, in any currency: screen, database and paper
// agree, and they go on doing so when one is opened and stored again. DOCUMENTS=300 makes more of them, SEED=7 others.
#include "services/dmfact.h"
#include "support/chance.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"

struct Offer {
    const char *name, *table, *header, *line, *discount, *paper, *form, *consult, *print;
    QString &wanted;
};
static const Offer quotation{"Quotations", "COTIZACIONES", "COTI_", "CTDE_", "DTOPORC", "IMPR_COTIZACION", "Tfcotizacion",
    "Tfconscotizacion", "Tfimprcotizacion", fdmfact.concepto_elegido},
    order{"Orders", "PEDIDOS", "PEDI_", "PEDE_", "DTOPOR", "IMPR_PEDIDO", "Tfpedido", "Tfconspedido", "Tfimprpedido",
        fdmfact.pedido_consultar};

struct RandomOffers : Company, Chance, testing::WithParamInterface<const Offer *> {
    const Offer &kind = *GetParam();
    QByteArray header(const char *name) { return kind.header + QByteArray(name); }
    QByteArray line(const char *name) { return kind.line + QByteArray(name); }
    QByteArray id = header("ID");
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }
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
        execute("update PREFIJOS set PREF_IVAINC = ? where TIDO_COD in (34, 35)", {one({"S", "N"})});
        choose("ARTICULOS", "REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS", {"0", "-2", "1", "5"});
        choose("ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA", {"SI", "NO"});
        choose("DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES", {"0", "-2", "1", "2"});
        choose("DOCUMENTOS", "REDONDEAR SUBTOTAL E IVA POR ITEM", {"SI", "NO"});
        choose("COTIZACIONES", "DESCUENTO PIE COTIZACION IGUAL A SUMA DE DESCUENTOS POR ITEM", {"SI", "NO", "NO"});
        choose("PEDIDOS", "DESCUENTO PIE PEDIDO IGUAL A SUMA DE DESCUENTOS POR ITEM", {"SI", "NO", "NO"});
        choose("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", {"SI", "NO"});
        choose("DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO", {"SI", "NO"});
        choose("GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", {"SI", "NO", "NO"});
    }
    void typeLines(Form &f)
    {
        GridView &lines = grid(f, "CDetalle");
        for (int n = 1 + any(6); n--;) {
            type(articles[size_t(any(int(articles.size())))][0].text()); press("Return");
            for (auto [field, most, percent] : {std::tuple{"CANT", 20, 100}, {"RECARGO", 30, 30}, {"DTOPORC", 12, 30}, {"DTO1", 5, 30},
                     {"DTO2", 5, 30}, {"DTO3", 5, 30}}) {
                const auto there = std::ranges::find_if(lines.columns(), [&](const GridColumn &c) {
                    return c.field->name == QString(line(field)) && c.wanted && c.field->visible;
                });
                if (there != lines.columns().end() && often(percent)) {
                    lines.go(*there->field);
                    type(QString::number(1 + any(most)));
                    press("Return");
                }
            }
            press("Down");
        }
    }
    // what the foot shows; the stored row; and what a paper says
    using Figures = std::map<QString, Amount>;
    Figures shown(Form &f)
    {
        Figures all;
        for (const char *name : columns)
            if (const auto w = f.findChild<FieldWidget *>(header(name)); w && !w->field.missing) all[name] = w->field.amount();
        return all;
    }
    Row row(const Value &key)
    {
        return fdm.Quorvan.row(QString("select * from %1 where %2 = ?").arg(kind.table, QString(id)), {key});
    }
    Figures stored(const Value &key)
    {
        const Row r = row(key);
        Figures all;
        for (const char *name : columns)
            if (r.names->contains(QString(header(name)))) all[name] = r[header(name)].amount();
        return all;
    }
    void expectPaper(const Value &key, const Figures &figures)
    {
        Amount lines;
        Row last;
        for (const Row &r : fdm.Quorvan.select(QString("select * from %1(?, 'S')").arg(kind.paper), {key})) {
            lines += r["TOTAL"].amount();
            last = r;
        }
        EXPECT_EQ(last["TOTALFAC"].amount(), figures.at("TOTAL"));
        EXPECT_EQ(last["IVAMONTO"].amount(), figures.at("IVAMONTO"));
        EXPECT_EQ(last["SUBTOTAL"].amount() - last["DTOMONTO"].amount() + last["ADICIONAL"].amount() +
                      last["IVAMONTO"].amount() + last["EXTRA"].amount(), last["TOTALFAC"].amount());
        if (&kind == &quotation) { EXPECT_EQ(lines, sumOfLines(key)); }
    }
    Amount sumOfLines(const Value &key)
    {
        return value(QString("select sum(%1) from %2_DETALLE where %3 = ?").arg(QString(line("TOTAL")), kind.table, QString(id)), {key}).amount();
    }
    // An order is kept in local money, a quotation in its own.
    void expectKept(const Figures &seen, const Value &key)
    {
        const Amount rate = &kind == &order ? row(key)["PEDI_TRM"].amount() : Amount(1);
        const Figures there = stored(key);
        for (auto &[name, amount] : seen)
            EXPECT_LE(std::abs((there.at(name) - Amount(amount * rate)).units()), rate == 1 ? 0 : 200) << qPrintable(name + " at " + rate.text());
    }
    void save() { saveUnprinted(kind.print); }
    void openAgain(const Value &key, const std::function<void(Form &)> &change)
    {
        kind.wanted = key.text();
        change(open(kind.consult));
        save();
    }

    static constexpr const char *columns[] = {"DTOMONTO", "ADICIONAL", "IVAMONTO", "EXTRA", "TOTAL", "RTFTEMONTO", "RTIVAMONTO",
        "RTICAMONTO", "RTCREEM"};
    const Rows articles = fdm.Quorvan.select(
        "select ARTI_COD from ARTICULO A where ESAR_COD = 'A' and ARTI_COD similar to '[0-9]+' and exists(select * from "
        "PRECIOS_ARTICULO P where P.ARTI_COD = A.ARTI_COD and PRAR_FIJO > 0) order by 1");
    QString chosen;
};

TEST_P(RandomOffers, AgreeOnScreenInTheBooksAndOnPaper)
{
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    set("FACTURACION", "COTIZACIONES", "PREGUNTAR PORCENTAJE DE RECARGO SOBRE EL PRECIO UNITARIO", "SI");
    set("FACTURACION", "DOCUMENTOS", "PERMITIR VARIAS OCURRENCIAS DEL MISMO ARTICULO EN UN DOCUMENTO", "SI");
    set("FACTURACION", "PEDIDOS", "VALIDAR EXISTENCIAS DESDE EL PEDIDO", "NO");
    execute("update CLIENTES set CLIE_CUPO = 99999999999");
    const int all = from("DOCUMENTS", 3);
    for (int made = 0; made < all && !HasFailure(); ++made) {
        chooseSettings();
        SCOPED_TRACE(qPrintable(QString("number %1\n%2").arg(made).arg(chosen)));
        Form &f = open(kind.form);
        ::enter(f, "TERC_NIT", one({"900234567", "900456789", "900567890", "900789012"}));
        if (often(30) && f.findChild<FieldWidget *>(header("TRM"))->field.visible) ::enter(f, header("TRM"), "3987.45");
        go(f, "CDetalle");
        typeLines(f);
        if (often(30)) ::enter(f, header(kind.discount), QString::number(1 + any(9)));
        if (often(20)) ::enter(f, header("ADICIONAL"), QString::number(100 * any(90)));
        if (often(20)) ::enter(f, header("EXTRA"), QString::number(100 * any(90)));
        const Figures seen = shown(f);
        save();
        const Value key = value(QString("select max(%1) from %2").arg(QString(id), kind.table));
        expectKept(seen, key);
        expectPaper(key, seen);
        f.close();

        const Figures kept = stored(key);
        openAgain(key, [&](Form &again) { EXPECT_EQ(shown(again), kept); });
        EXPECT_EQ(stored(key), kept) << "stored again as it was";
        if (&kind == &order && row(key)["PEDI_TRM"].amount() != 1) continue;              // local money is rounded otherwise
        openAgain(key, [&](Form &again) {                 // its first line calculated anew
            GridView &lines = grid(again, "CDetalle");
            lines.go(lines.data()[line("CANT")]);
            const QString quantity = lines.data()[line("CANT")].text();
            lines.go(lines.data()[line("UNIDAD")]);
            lines.go(lines.data()[line("CANT")]);
            type(quantity); press("Return"); press("Down");
        });
        EXPECT_EQ(stored(key), kept) << "calculated again as it was";
    }
}
INSTANTIATE_TEST_SUITE_P(Of, RandomOffers, testing::Values(&quotation, &order),
    [](const auto &kind) { return std::string(kind.param->name); });
