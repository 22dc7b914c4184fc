// Reads the figures of printed invoices as a customer does, and adds them up.
#include "printing/sales.h"
#include "recorder.h"
#include "sales/rules.h"
#include "support/chance.h"
#include "support/company.h"

static std::ostream &operator<<(std::ostream &s, Amount a) { return s << a.text().toStdString(); }
static bool near(Amount a, Amount b, Amount by) { return std::max(a, b) - std::min(a, b) <= by; }

struct PrintedFigures : Company {
    // The figures at the right of a text, where there are any; on the last page that has them.
    std::vector<Amount> beside(const QString &text)
    {
        std::vector<Amount> r;
        for (const Mark &m : paper.find(text))
            if (const std::vector<Amount> figures = row(m, m.x); !figures.empty()) r = figures;
        return r;
    }
    Amount one(const QString &text)
    {
        const std::vector<Amount> all = beside(text);
        EXPECT_EQ(all.size(), 1) << text.toStdString();
        return all.empty() ? Amount() : all[0];
    }
    std::vector<Amount> row(const Mark &at, double from)
    {
        std::map<double, Amount> figures;
        for (const Mark &m : paper.marks) {
            bool number = false;
            const Amount a = Amount::parse(QString(m.text).remove('$'), &number);
            if (number && m.page == at.page && std::abs(m.y - at.y) < 1 && m.x > from) figures[m.x] = a;
        }
        std::vector<Amount> r;
        for (auto &[x, a] : figures) r.push_back(a);
        return r;
    }

    void addUp(int id, const QString &layout, Amount rate = 1)
    {
        Print print(invoicePrint(), *Layout::read(fdm.Quorvan, 31, layout));
        print.load(id, layout == "EXTR");
        paper.print(print);
        const bool till = layout == "FC";
        // in local money, what was rounded to a cent of another currency
        const Amount cent = layout == "EXTR" ? Amount("0.01") : Amount(rate / 100);
        Amount lines;
        int count = 0;
        const Rows units =
            fdm.Quorvan.select("select distinct FADE_UNIDAD from FACTURAS_DETALLE where FACT_ID = ?", {id});
        for (const Row &r : units)
            for (const Mark &unit : paper.find(r[0].text())) {
                const std::vector<Amount> quantity = row(unit, unit.x - 300), f = row(unit, unit.x);
                if (f.empty()) continue;                  // the heading of their column
                ASSERT_EQ(f.size(), 4);
                const Amount value = quantity[quantity.size() - 5] * f[0] * (1 - f[1] / 100);
                const Amount ofPrice = rate == 1 ? Amount() : Amount(quantity[quantity.size() - 5] / 200);
                EXPECT_TRUE(near(value, f[3], cent + ofPrice))
                    << "quantity, price and discount make " << value << ", not " << f[3];
                lines += f[3];
                ++count;
            }
        EXPECT_EQ(count, value("select count(*) from FACTURAS_DETALLE where FACT_ID = ?", {id}));

        const Amount subtotal = one("Subtotal sin impuestos"), discount = one("Descuento"),
                     added = one("Valor adicional"), consumption = one("Impuesto al consumo"),
                     vat = one("IVA"), extra = one("Valor extra"), total = one("Total factura");
        EXPECT_EQ(subtotal - discount + added + consumption + vat + extra, total);
        // totals are rounded to the peso; at the till the lines include VAT
        EXPECT_TRUE(till ? discount + added != 0 || near(lines + extra, total, 1) : near(lines, subtotal, 1 + cent))
            << lines;

        Amount bases, taxes;
        for (auto [name, percent] : {std::pair("19 %", 19), {"5 %", 5}, {"Excluido", 0}}) {
            const std::vector<Amount> f = beside(name);
            ASSERT_EQ(f.size(), percent ? 2 : 1) << name;
            bases += f[0];
            if (!percent) continue;
            taxes += f[1];
            EXPECT_TRUE(near(f[1], f[0] * percent / 100, 2 + cent * 3)) << name;
        }
        EXPECT_EQ(taxes, vat);
        EXPECT_EQ(bases, subtotal - discount + added);

        Amount held;
        if (till) for (Amount a : beside("Ret. renta, IVA e ICA")) held += a;
        else held = one("Retención en la fuente") + one("Retención de IVA") + one("Retención de ICA");
        EXPECT_EQ(total - held - one("Anticipo"), one("TOTAL A PAGAR"));
        if (till) {
            EXPECT_EQ(one("Recibido") - one("Cambio"), one("TOTAL A PAGAR"));
        }
    }
    Recorder paper;
};
TEST_F(PrintedFigures, OfTheCompanysInvoicesAddUp)
{
    for (const Row &r : fdm.Quorvan.select("select FACT_ID, PREF_PRE from FACTURAS where mod(FACT_ID, 6) = 0")) {
        addUp(int(r[0].integer()), r[1].text());
        if (HasFailure()) FAIL() << "invoice " << r[0].integer();
    }
}

TEST_F(PrintedFigures, OfOrdersAddUpWithTheirConsumptionTax)
{
    execute("update PEDIDOS_DETALLE set PEDE_CONSUMO = 3500, PEDE_TOTAL = PEDE_TOTAL + 3500 where PEDI_ID = 1 and PEDE_ITEM = 1");
    execute("update PEDIDOS set PEDI_TOTAL = PEDI_TOTAL + 3500 where PEDI_ID = 1");
    EXPECT_EQ(value("select sum(SUBTOTIT) - max(SUBTOTAL) from IMPR_PEDIDO(1, 'N')"), 0);
    Print print(orderPrint(), *Layout::read(fdm.Quorvan, 34, "0000"));
    print.load(1);
    paper.print(print);
    EXPECT_EQ(paper.find("$3,500").size(), 1);
}

TEST_F(PrintedFigures, OfLinesHoldTheTaxesThatTheirPricesDo)         // 2 x 9,150 = 18,300
{
    EXPECT_EQ(value("select first 1 CANT * PRUNIT - SUBTOTIT from IMPR_DEVOLUCION((select min(ID) from SALES_DOCUMENTS "
                    "where TIDO_COD = 33 and IVAINC = 'S'))"), 0);
    const Value sale = value("select min(FACT_ID) from FACTURAS where FACT_IVAINC = 'N'");
    for (int besides : {0, 700}) {                        // the consumption tax: in the price, or added to it
        execute("update FACTURAS_DETALLE set FADE_CANT = 2, FADE_PRUNIT = 5000, FADE_DTOMONTO = 0, FADE_CONSUMO = 700, FADE_IVAMONTO = 1900, "
                "FADE_TOTAL = 11900 + ? where FACT_ID = ?", {besides, sale});
        EXPECT_EQ(value("select first 1 SUBTOTIT from IMPR_FACTURA(?, 'N')", {sale}), 10000) << besides;
    }
}

// Kilos and boxes, discounts of lines and foot, values added and extra: calculated as the editor does.
TEST_F(PrintedFigures, OfInvoicesMadeAtRandomAddUp)
{
    Chance chance;
    const auto any = [&](int n) { return chance.any(n); };
    const LineRules rules = salesRules(Factura).line;
    const FootRules local = salesRules(Factura).foot;
    Connection owner(Login{root + "/datos/001/quorvan.fdb"});
    owner.execute("alter trigger FACTURAS_AU inactive");  // nobody has really paid in advance
    for (const Row &r : fdm.Quorvan.select(
             "select first 60 FACT_ID, PREF_PRE, FACT_IVAINC from FACTURAS order by mod(FACT_ID, 7)")) {
        const int id = int(r[0].integer());
        SalesHeader header;
        header.IVAINC = r[2].text() == "S";
        // of another currency, which has cents
        const Amount rate = !header.IVAINC && any(3) == 0 ? Amount("4012.37") : 1;
        FootRules foot = local;
        if (rate != 1) foot.totals = -2;
        const auto stored = [&](Amount a) { return Amount(a * rate).rounded(2); };
        LineSums sums;
        for (const Row &d : fdm.Quorvan.select(
                 "select FADE_ITEM, FADE_IVAPORC from FACTURAS_DETALLE where FACT_ID = ?", {id})) {
            SalesLine l;
            const bool kilos = any(2);
            l.CANT = kilos ? Amount::scaled(1 + any(9000), 3) : Amount(1 + any(200));
            l.FACTOR = kilos ? 1 : 12;
            l.PRUNIT = rate == 1 ? Amount(100 + any(90000)) : Amount::scaled(1 + any(9000), 2);
            if (any(3) == 0) l.DTOPORC = Amount::scaled(any(300), 1);
            l.IVAPORC = d[1].amount();
            if (any(4) == 0 && rate == 1) l.CONSUMO = any(2000);
            calcule_item(l, header, rules);
            sums.add(l);
            owner.execute(
                "update FACTURAS_DETALLE set FADE_CANT = ?, FADE_FACTOR = ?, FADE_UNIDAD = ?, FADE_PRUNIT = ?, "
                "FADE_DTOPORC = ?, FADE_DTOMONTO = ?, FADE_IVAMONTO = ?, FADE_CONSUMO = ?, FADE_TOTAL = ? "
                "where FACT_ID = ? and FADE_ITEM = ?",
                {l.CANT, l.FACTOR, kilos ? "KILO" : "CAJA", stored(l.PRUNIT), l.DTOPORC, stored(l.DTOMONTO),
                    stored(l.IVAMONTO), stored(l.CONSUMO), stored(l.TOTAL), id, d[0]});
        }
        SalesFoot f;
        if (any(3) == 0) f.DTOPOR = any(10);
        if (any(3) == 0) f.ADICIONAL = any(900);
        if (any(3) == 0) f.EXTRA = any(900);
        if (any(3) == 0) { f.RTFTEPOR = Amount("2.5"); f.RTIVAPOR = 15; f.RTICAPOR = Amount("4.14"); }
        calcule_totales(f, sums, {}, foot);
        owner.execute(
            "update FACTURAS set FACT_DTOPOR = ?, FACT_DTOMONTO = ?, FACT_ADICIONAL = ?, FACT_EXTRA = ?, "
            "FACT_IVAMONTO = ?, FACT_TOTAL = ?, FACT_RTFTEMONTO = ?, FACT_RTIVAMONTO = ?, FACT_RTICAMONTO = ?, "
            "FACT_RECIBIDO = ?, FACT_ANTICIPO = ?, FACT_TRM = ? where FACT_ID = ?",
            {f.DTOPOR, stored(f.DTOMONTO), stored(f.ADICIONAL), stored(f.EXTRA), stored(f.IVAMONTO), stored(f.TOTAL),
                stored(f.RTFTEMONTO), stored(f.RTIVAMONTO), stored(f.RTICAMONTO), stored(f.TOTAL) + any(20000),
                any(3) == 0 ? stored(any(90)) : Amount(), rate, id});
        addUp(id, r[1].text(), rate);
        if (rate != 1) addUp(id, "EXTR", rate);
        if (HasFailure()) FAIL() << "invoice " << id;
    }
}
