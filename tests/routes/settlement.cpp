#include "routes/settlement.h"
#include "sales/literal.h"
#include "support/support.h"

TEST(Settlement, AsksForWhatIsStillOwed)
{
    const struct { const char *what; DeliveredSale sale; Amount toPay; } cases[] = {
        {"all of it", {.owed = 500000}, 500000},
        {"less what came back", {.owed = 500000, .returned = 100000}, 400000},
        {"whose return has lowered the debt already", {.owed = 400000, .returned = 100000, .credited = true}, 400000},
        {"discount, excess and withholdings, each once",
            {.owed = 500000, .returned = 100000, .discount = 20000, .excess = 500, .withholdings = 9500}, 371000},
    };
    for (const auto &c : cases) EXPECT_EQ(c.sale.toPay(), c.toPay) << c.what;
}

TEST(Settlement, TheDriverHandsOverWhatWasPaid)
{
    DeliveryRun run{.sales = {{.value = 100000, .withheld = 2500, .owed = 97500, .discount = 1000, .excess = 300, .received = 96800},
                {.value = 50000, .owed = 50000, .returned = 20000, .withholdings = 600, .received = 29400}, {.value = 30000, .owed = 30000}},
        .resold = {{.total = 20000, .paid = 19500}, {.total = 5000}},
        .collected = {{.amount = 7000}}, .expenses = 12000};
    RunTotals t = totals(run);
    EXPECT_EQ(t.Venta, 180000);
    EXPECT_EQ(t.Reventa, 25000);
    EXPECT_EQ(t.DevTotal, 20000);
    EXPECT_EQ(t.Neto, 185000);
    EXPECT_EQ(t.Recibido, 126200);
    EXPECT_EQ(t.Recaudos, 7000);
    EXPECT_EQ(t.Recibir, 126200 + 7000 + 19500 - 12000);
    EXPECT_EQ(t.Cartera, 30000) << "the invoice that nobody paid";

    for (DeliveredSale &s : run.sales) s.received = 0;
    EXPECT_EQ(totals(run).Cartera, 180000) << "before the first receipt the sales are owed";
}

TEST(Settlement, CommissionsAreOfWhatWasPaidFor)
{
    const DeliveredSale sale{.value = 1000000, .received = 600000, .goods = {800000, 100000}};
    DeliveredSale more = sale, free = sale, unpaid = sale;
    more.excess = 50000;
    more.received += 50000;
    free.value = 0;
    unpaid.received = 0;
    const struct { const char *what; DeliveryRun run; Amount general, special; } cases[] = {
        {"a part", {.sales = {sale}}, 480000, 60000},
        {"an excess pays for no goods", {.sales = {more}}, 480000, 60000},
        {"an invoice without value counts whole", {.sales = {free}}, 800000, 100000},
        {"not paid", {.sales = {unpaid}}, 0, 0},
        {"sold on the road", {.resold = {{.total = 11900, .goods = {10000, 0}}, {.total = 5000, .goods = {0, 5000}}}}, 10000, 5000},
        {"another invoice, a third of it", {.collected = {{.amount = 100, .invoice = 300, .goods = {270, 0}}}}, 89.991_m, 0},
    };
    for (const auto &c : cases) {
        const Goods base = commissioned(c.run);
        EXPECT_EQ(base.general, c.general) << c.what;
        EXPECT_EQ(base.special, c.special) << c.what;
    }
}

TEST(Settlement, ManyReturnsAndALateDriverEarnLess)
{
    EXPECT_FALSE(returnsTooMuch(30000, 1000000));
    EXPECT_TRUE(returnsTooMuch(30001, 1000000));
    EXPECT_FALSE(returnsTooMuch(30000, 0));

    const QTime due(14, 0);
    for (const auto &[settled, late] : {std::pair(QTime(9, 0), false), {QTime(14, 30, 59), false}, {QTime(14, 31), true}})
        EXPECT_EQ(isLate(settled, due, 30), late) << settled.toString().toStdString();
}
