#include "sales/totals.h"
#include "support/support.h"
#include <random>

#include "literal.h"

static LineSums lines(Amount total, Amount vat, Amount consumption = 0)
{
    LineSums s;
    s.TOTAL = total;
    s.IVAMONTO = vat;
    s.CONSUMO = consumption;
    s.lastRate = 19;
    return s;
}

TEST(SalesTotals, FollowFromTheLines)
{
    LineSums relieved = lines(119000, 19000), national = lines(127000, 19000), others = relieved,
             discounted = lines(107100, 17100);
    relieved.relieved = 9500;
    LineSums free = relieved;
    free.lastRate = 0;
    national.INALCM = 8000.4_m;
    others.thirdParties = 40000;
    discounted.discounts = 10000;
    const struct {
        const char *what;
        LineSums sums;
        SalesFoot foot;
        FootRules rules;
        Amount subtotal, discount, vat, total;
    } cases[] = {
        {"plain", lines(119000, 19000), {}, {}, 100000, 0, 19000, 119000},
        {"hundreds", lines(3213, 513), {}, {.totals = 2}, 2700, 0, 500, 3200},
        {"foot discount", lines(119000, 19000), {.DTOPOR = 10}, {}, 100000, 10000, 17100, 107100},
        {"all of it, rounded up to more than that", lines(1785, 285), {.DTOPOR = 100}, {.totals = 3}, 2000, 1500, 0, 0},
        {"additional value with VAT, extra without", lines(119000, 19000), {.ADICIONAL = 10000, .EXTRA = 500}, {},
            100000, 0, 20900, 131400},
        {"of goods that were exchanged, which leave no rate", lines(-1194, -1200), {.ADICIONAL = 1500}, {}, 6, 0, -1200, 306},
        {"by the last line's rate", lines(105000, 5000), {}, {.vatOfSubtotal = true}, 100000, 0, 19000, 119000},
        {"consumption tax apart", lines(129000, 19000, 10000), {.DTOPOR = 10}, {}, 110000, 10000, 17100, 117100},
        {"consumption tax with the goods", lines(129000, 19000, 10000), {.DTOPOR = 10}, {.consumptionApart = false},
            110000, 11000, 17100, 116100},
        {"nothing but consumption tax", lines(10000, 0, 10000), {}, {}, 10000, 0, 0, 10000},
        {"decree 2799", relieved, {.DTOPOR = 10}, {}, 100000, 10000, 17100, 98550},
        {"decree 2799, no more than was charged", free, {}, {.vatOfSubtotal = true}, 100000, 0, 0, 100000},
        {"more taken in exchange than sold", lines(-119000, -19000), {}, {.vatOfSubtotal = true}, -100000, 0, -19000, -119000},
        {"national consumption tax", national, {}, {.nationalTax = true}, 100000, 0, 19000, 127000},
        {"income of others", others, {}, {}, 60000, 0, 19000, 119000},
        {"discounts of the lines, taken once", discounted, {.DTOPOR = 50}, {.discountOfLines = true}, 90000, 10000,
            17100, 107100},
    };
    for (const auto &c : cases) {
        SalesFoot f = c.foot;
        EXPECT_TRUE(calcule_totales(f, c.sums, {}, c.rules)) << c.what;
        EXPECT_EQ(f.SUBTOTAL, c.subtotal) << c.what;
        EXPECT_EQ(f.DTOMONTO, c.discount) << c.what;
        EXPECT_EQ(f.IVAMONTO, c.vat) << c.what;
        EXPECT_EQ(f.TOTAL, c.total) << c.what;
        EXPECT_EQ(f.net, c.total) << c.what;
    }
}

TEST(SalesTotals, KeepATypedDiscountUntilTheLinesChange)
{
    SalesFoot f{.DTOPOR = 10};
    calcule_totales(f, lines(119000, 19000), {}, {});
    f.DTOMONTO = 25000;
    EXPECT_TRUE(calcule_totales(f, lines(119000, 19000), {}, {}));
    EXPECT_EQ(f.TOTAL, 89250);
    calcule_totales(f, lines(238000, 38000), {}, {});
    EXPECT_EQ(f.DTOMONTO, 20000);
    f.DTOMONTO = 200001;
    EXPECT_FALSE(calcule_totales(f, lines(238000, 38000), {}, {}));
    EXPECT_EQ(f.DTOMONTO, 0);
    EXPECT_EQ(f.TOTAL, 238000);
}

TEST(SalesTotals, WithholdFromTheirBasesOn)
{
    const SalesFoot rates{.RTFTEPOR = 2.5_m, .RTIVAPOR = 15, .RTICAPOR = 6.9_m, .RTCREE = 0.4_m};
    const Withholding reached{.above = 100000}, exceeded{.above = 99999.99_m};
    const struct { const char *what; Withholdings how; Amount source, vat, ica, cree, net; } cases[] = {
        {"always", {}, 2500, 2850, 690, 400, 112560},
        {"a base that must be exceeded", {reached, reached, exceeded, exceeded}, 0, 0, 690, 400, 117910},
        {"CREE withheld by the company", {.ownCree = true}, 2500, 2850, 690, 400, 112960},
        {"by articles", {.RTFTE = {.ofLines = 1234.5_m}, .RTCREE = {.ofLines = 0.6_m}}, 1234, 2850, 690, 1, 114225},
    };
    for (const auto &c : cases) {
        SalesFoot f = rates;
        calcule_totales(f, lines(119000, 19000), c.how, {});
        EXPECT_EQ(f.RTFTEMONTO, c.source) << c.what;
        EXPECT_EQ(f.RTIVAMONTO, c.vat) << c.what;
        EXPECT_EQ(f.RTICAMONTO, c.ica) << c.what;
        EXPECT_EQ(f.RTCREEM, c.cree) << c.what;
        EXPECT_EQ(f.net, c.net) << c.what;
    }

    // typed amounts stay, the others follow the lines, also down to nothing
    SalesFoot f = rates;
    f.RTFTEMONTO = 777;
    const Withholdings typed{.RTFTE = {.kept = true}};
    calcule_totales(f, lines(119000, 19000), typed, {});
    calcule_totales(f, lines(238000, 38000), typed, {});
    EXPECT_EQ(f.RTFTEMONTO, 777);
    EXPECT_EQ(f.RTICAMONTO, 1380);
    f.EXTRA = 5000;
    calcule_totales(f, {}, typed, {});
    EXPECT_EQ(f.RTICAMONTO, 0);
    EXPECT_EQ(f.net, 5000 - 777);

    // cents, whatever the totals are rounded to; CREE by its own rule
    f = rates;
    calcule_totales(f, lines(1234, 0), {}, {.totals = -2});
    EXPECT_EQ(f.RTICAMONTO, 8.51_m);
    EXPECT_EQ(f.RTCREEM, 5);
}

TEST(SalesTotals, WithholdByArticle)
{
    // Two services at 4 % that reach their least value only together, a purchase at 2.5 % that does not
    const std::vector<ArticleWithholding> sold{
        {60000, 4, 100000, 0.8_m}, {500000, 2.5_m, 700000, 0.3_m}, {50000, 4, 100000, 0.4_m}};
    EXPECT_EQ(sourceOfLines(sold), 4400);
    EXPECT_EQ(sourceOfLines(sold, true), 0);
    // the same for CREE, in whatever order they were typed
    EXPECT_EQ(creeOfLines(sold, true), 0);
    EXPECT_EQ(creeOfLines({{60000, 4, 100000, 0.8_m}, {50000, 4, 100000, 0.8_m}, {90000, 4, 100000, 1}}, true), 880);
    EXPECT_EQ(creeOfLines({{90000, 4, 100000, 1}, {60000, 4, 100000, 0.8_m}, {50000, 4, 100000, 0.8_m}}, true), 880);
    EXPECT_EQ(creeOfLines({{99999, 4, 100000, 1}}, true), 0);
    EXPECT_EQ(creeOfLines({{99999, 4, 100000, 1}}, false), 999.99_m);

    SalesFoot f;
    calcule_totales(f, lines(610000, 0), {.RTCREE = {.ofLines = 2180}}, {.creeRate = true});
    EXPECT_EQ(f.RTCREE, 0.4_m);
    EXPECT_EQ(f.RTCREEM, 2180);
}

// Two articles of 4 %, and one that was below its least value.
TEST(SalesTotals, GiveBackWhatWasWithheldFromWhatReturns)
{
    const ArticleWithholding service{.value = 60000, .RTFTE = 4}, other{.value = 50000, .RTFTE = 4}, goods{.value = 90000};
    const std::vector<ArticleWithholding> sold{service, other, goods};
    const struct { const char *what; std::vector<ArticleWithholding> back; Amount source; } cases[] = {
        {"everything", sold, 4400},
        {"one of them", {service}, 2400},
        {"half of it", {{.value = 30000, .RTFTE = 4}}, 1200},
        {"what withheld nothing", {goods}, 0},
    };
    for (const auto &c : cases) EXPECT_EQ(withheldOf(4400, sold, c.back, &ArticleWithholding::RTFTE), c.source) << c.what;

    // somebody had typed it
    EXPECT_EQ(withheldOf(4400, sold, sold, &ArticleWithholding::RTCREE), 4400);
    EXPECT_EQ(withheldOf(4400, sold, {other}, &ArticleWithholding::RTCREE), 1100);
}

TEST(SalesTotals, AskForEarlyPaymentAndAdvances)
{
    SalesFoot f{.RTFTEPOR = 2.5_m, .DTOFPOR = 2, .ANTICIPO = 50000};
    calcule_totales(f, lines(119000, 19000), {}, {});
    EXPECT_EQ(f.net, 66500);
    EXPECT_EQ(f.DTOFMONTO, 2000);
    f.DTOFPOR = 0;
    f.DTOFMONTO = 1500;                                   // typed
    calcule_totales(f, lines(119000, 19000), {}, {});
    EXPECT_EQ(f.DTOFMONTO, 1500);
}

// Whatever the settings and the lines: the foot is the sum of its parts, comes to what the lines come to but for its own
// roundings, and passes the check before saving.
TEST(SalesTotals, AgreeWithTheLines)
{
    std::mt19937 random(2799);
    const auto any = [&](int below) { return int(random() % unsigned(below)); };
    const auto yes = [&] { return any(2) == 1; };
    for (int i = 0; i < 5000; ++i) {
        const int totals = std::array{-2, 0, 1, 2}[size_t(any(4))];
        const bool national = yes(), inPrice = yes();
        const SalesHeader header{.IVAINC = yes(), .exempt = any(9) == 0};
        const LineRules rules{.prices = any(6), .totals = totals, .everyItem = yes(), .consumptionInPrice = inPrice,
                              .nationalTax = national, .cascade = yes()};
        LineSums sums;
        for (int n = 1 + any(12), rate = any(3) * 8; n > 0; --n) {
            SalesLine l{.CANT = Amount::scaled(1 + any(500), any(3)), .PRUNIT = Amount::scaled(100000 + any(9000000), 2),
                        .DTOPORC = any(4) * 5, .DTO1 = any(3), .IVAPORC = rate, .INALCP = national ? any(2) * 8 : 0,
                        .CONSUMO = any(2) * 3};
            calcule_item(l, header, rules);
            sums.add(l);
            if (yes()) sums.relieved += l.IVAMONTO;
        }
        const FootRules foot{.totals = totals,
            .discountOfLines = yes(),
            .consumptionApart = yes(),
            .apartFromVat = yes(),
            .nationalTax = national,
            .roundsNational = yes()};
        const Amount unit = Amount::scaled(1, -totals);

        SalesFoot f;
        ASSERT_TRUE(calcule_totales(f, sums, {}, foot));
        ASSERT_LE(f.TOTAL + f.DEC2799, sums.TOTAL + unit) << i;
        ASSERT_GE(f.TOTAL + f.DEC2799, sums.TOTAL - unit) << i;
        ASSERT_TRUE(holdsLines(f, sums, foot)) << i;

        f.DTOPOR = any(101);
        f.ADICIONAL = any(2) * any(100000);
        f.EXTRA = any(2) * any(100000);
        f.RTFTEPOR = any(4);
        f.RTIVAPOR = any(2) * 15;
        f.DTOMONTO = 0;
        ASSERT_TRUE(calcule_totales(f, sums, {}, foot));
        ASSERT_TRUE(holdsLines(f, sums, foot)) << i;
        ASSERT_EQ(f.net, f.TOTAL - f.RTFTEMONTO - f.RTIVAMONTO) << i;
        f.TOTAL = f.TOTAL - f.ADICIONAL - f.DTOMONTO - 3 * unit;
        ASSERT_FALSE(holdsLines(f, sums, foot)) << i;
    }
}
