#include "sales/line.h"
#include "support/support.h"
#include <random>

#include "literal.h"

static SalesLine calculated(SalesLine l, const LineRules &rules = {}, const SalesHeader &header = {})
{
    calcule_item(l, header, rules);
    return l;
}

TEST(SalesLines, ComeToTheirTaxesAndTotal)
{
    const SalesHeader with{}, without{.IVAINC = false}, exempt{.exempt = true};
    const struct {
        const char *what;
        SalesHeader header;
        LineRules rules;
        SalesLine line;
        Amount vat, total, national = 0;
    } cases[] = {
        {"price with VAT", with, {}, {.CANT = 2, .PRUNIT = 11900, .IVAPORC = 19}, 3800, 23800},
        {"price without VAT", without, {}, {.CANT = 2, .PRUNIT = 10000, .IVAPORC = 19}, 3800, 23800},
        {"cents", with, {}, {.CANT = 3, .PRUNIT = 1000, .DTOPORC = 10, .IVAPORC = 19}, 431.09_m, 2700},
        {"every item rounded", with, {.everyItem = true}, {.CANT = 3, .PRUNIT = 1000, .DTOPORC = 10, .IVAPORC = 19},
            431, 2700},
        {"half a hundred goes down to the even one", without, {.totals = 2, .everyItem = true},
            {.CANT = 1, .PRUNIT = 12500, .IVAPORC = 10}, 1200, 13700},
        {"and up to the even one", without, {.totals = 2, .everyItem = true},
            {.CANT = 1, .PRUNIT = 13500, .IVAPORC = 10}, 1400, 14900},
        {"exempt customer", exempt, {}, {.CANT = 1, .PRUNIT = 10000, .IVAPORC = 19}, 0, 10000},
        {"surcharge", without, {.cascade = false},
            {.CANT = 2, .PRUNIT = 1000, .RECARGO = 2.5_m, .DTOPORC = 10, .IVAPORC = 16}, 295.2_m, 2140.2_m},
        {"consumption tax within the price", with, {}, {.CANT = 1, .PRUNIT = 1290, .IVAPORC = 19, .CONSUMO = 100}, 190,
            1290},
        {"consumption tax on top", without, {}, {.CANT = 1, .PRUNIT = 1000, .IVAPORC = 19, .CONSUMO = 100}, 190, 1290},
        {"consumption tax in the base price", without, {.consumptionInPrice = true},
            {.CANT = 1, .PRUNIT = 1100, .IVAPORC = 19, .CONSUMO = 100}, 190, 1290},
        {"national tax within the price", with, {.nationalTax = true},
            {.CANT = 1, .PRUNIT = 1270, .IVAPORC = 19, .INALCP = 8}, 190, 1270, 80},
        {"national tax on top", without, {.nationalTax = true}, {.CANT = 1, .PRUNIT = 1000, .IVAPORC = 19, .INALCP = 8},
            190, 1270, 80},
        {"given away", without, {.nationalTax = true},
            {.CANT = 1, .PRUNIT = 1000, .DTOPORC = 100, .IVAPORC = 19, .INALCP = 8, .INALCM = 80}, 0, 0},
        {"no quantity, no tax on it", without, {}, {.PRUNIT = 1000, .IVAPORC = 19, .CONSUMO = 100}, 0, 0},
        {"kit", with, {},
            {.REFERENCIA = ".t", .CANT = 1, .PRUNIT = 1000, .IVAPORC = 19, .IVAMONTO = 1, .INALCM = 1, .TOTAL = 1}, 0,
            0},
        {"a kit's line of one rate", with, {}, {.REFERENCIA = ".t3", .CANT = 1, .PRUNIT = 1190, .IVAPORC = 19}, 190,
            1190},
    };
    for (const auto &c : cases) {
        const SalesLine l = calculated(c.line, c.rules, c.header);
        EXPECT_EQ(l.IVAMONTO, c.vat) << c.what;
        EXPECT_EQ(l.TOTAL, c.total) << c.what;
        EXPECT_EQ(l.INALCM, c.national) << c.what;
    }
}

TEST(SalesLines, TakeEachDiscountFromWhatTheLastOneLeft)
{
    const struct { LineRules rules; SalesLine line; Amount unit, first, second, total; } cases[] = {
        // 256.5 to the even one
        {{}, {.CANT = 3, .PRUNIT = 1000, .DTOPORC = 10, .DTO1 = 5, .DTO2 = 10}, 100, 135, 256, 2309},
        {{}, {.CANT = 1, .PRUNIT = 1000, .DTOPORC = 10, .DTO1 = 5}, 100, 45, 0, 855},
        {{.totals = 2}, {.CANT = 1, .PRUNIT = 1000, .DTOPORC = 10, .DTO1 = 5}, 100, 0, 0, 900},
        {{.totals = 2}, {.CANT = 3, .PRUNIT = 1000, .DTO1 = 10}, 0, 300, 0, 2700},
        {{.totals = 3}, {.CANT = 3, .PRUNIT = 1000, .DTO1 = 10}, 0, 0, 0, 3000},
        {{.totals = 3}, {.CANT = 25, .PRUNIT = 1000, .DTO1 = 10}, 0, 2000, 0, 23000},
    };
    for (const auto &c : cases) {
        const SalesLine l = calculated(c.line, c.rules);
        EXPECT_EQ(l.DTOMONTO, c.unit);
        EXPECT_EQ(l.DTOM1, c.first);
        EXPECT_EQ(l.DTOM2, c.second);
        EXPECT_EQ(l.TOTAL, c.total);
    }
}

TEST(SalesLines, RoundTheirNetPrice)
{
    const struct { LineRules rules; SalesLine line; Amount net; } cases[] = {
        {{.prices = 5}, {.CANT = 1, .PRUNIT = 1025}, 1000},
        {{.prices = 5}, {.CANT = 1, .PRUNIT = 1075}, 1100},
        {{.prices = 5}, {.CANT = 1, .PRUNIT = 1074}, 1050},
        {{.prices = 5, .cascade = false}, {.PRUNIT = 1416, .DTOPORC = 10}, 1250},                            // 1274.40
        {{.prices = -2}, {.CANT = 3, .PRUNIT = 1000, .DTO1 = 10}, 900},
        // no quantity yet
        {{.prices = 2}, {.PRUNIT = 1000, .PrNeto = 7}, 7},
        {{.prices = 2, .roundsNet = false}, {.CANT = 1, .PRUNIT = 1025, .DTOPORC = 10}, 922.5_m},
    };
    for (const auto &c : cases) EXPECT_EQ(calculated(c.line, c.rules).PrNeto, c.net);
}

TEST(SalesLines, BillAPercentageOfABaseAtOnePointOfSale)
{
    const LineRules rules{.basePoint = "7", .daysArticle = "INTERES"};
    const SalesHeader there{.PTVT_ID = "7"};
    SalesLine l{.ARTI_COD = "AVALUO", .CANT = 30, .PRUNIT = 5, .IVAPORC = 19, .BASE = 1000000, .PORCBASE = 2};
    EXPECT_EQ(calculated(l, rules, there).TOTAL, 20000);
    EXPECT_EQ(calculated(l, rules, there).IVAPORC, 0) << "nor does a taxed subtotal that ends with it";
    EXPECT_EQ(calculated(l, rules, {.PTVT_ID = "1"}).TOTAL, 150);
    l.ARTI_COD = "INTERES";
    EXPECT_EQ(calculated(l, rules, there).IVAMONTO, 316.67_m);
    // 20000 / 360 × 30 = 1666.67
    EXPECT_EQ(calculated(l, rules, there).TOTAL, 1983.34_m);
    l.PORCBASE = 0;
    EXPECT_EQ(calculated(l, rules, there).TOTAL, 0);
}

TEST(SalesLines, KnowWhenTheyAreBelowTheMinimumPriceOnlyWhileThatCanBeMended)
{
    const SalesLine discounted = calculated({.CANT = 1, .PRUNIT = 1000, .DTOPORC = 5});
    EXPECT_FALSE(belowMinimum(discounted, 950));
    EXPECT_TRUE(belowMinimum(discounted, 950.01_m));
    // its net price is 1000
    EXPECT_FALSE(belowMinimum(calculated({.CANT = 1, .PRUNIT = 1049}, {.prices = 2}), 1049));
}

TEST(SalesLines, FindThePriceForATypedTotal)
{
    const SalesLine l{.CANT = 1, .IVAPORC = 19};
    EXPECT_EQ(priceForTotal(119, l, {.IVAINC = false}, {}), 100);
    EXPECT_EQ(priceForTotal(119, l, {}, {}), 119);
    EXPECT_FALSE(priceForTotal(119, {.IVAPORC = 19}, {}, {}));
    EXPECT_FALSE(priceForTotal(119, {.CANT = 1, .DTOPORC = 100}, {}, {}));
}

// Whatever the settings: a typed total comes back, but for the cents of the price; and the same goods bear the same taxes
// whether their price holds them or not.
TEST(SalesLines, AgreeWithAndWithoutTaxesInThePrice)
{
    std::mt19937 random(20130901);
    const auto any = [&](int below) { return int(random() % unsigned(below)); };
    for (int i = 0; i < 3000; ++i) {
        const LineRules rules{
            .totals = -2, .everyItem = any(2) == 1, .consumptionInPrice = any(2) == 1, .nationalTax = any(2) == 1};
        SalesLine l{.CANT = 1 + any(50), .DTOPORC = any(30), .DTO1 = any(10), .DTO2 = any(5), .IVAPORC = any(2) ? 19 : 5,
                    .CONSUMO = any(300)};
        if (rules.nationalTax && !rules.consumptionInPrice) l.INALCP = 8;
        const Amount total = 20000 + Amount::scaled(any(100000000), 2), cents = l.CANT * 0.01_m + 0.05_m;
        SalesLine found[2];
        for (int with : {0, 1}) {
            const SalesHeader header{.IVAINC = with == 1};
            found[with] = l;
            found[with].PRUNIT = Cents(*priceForTotal(total, l, header, rules));
            calcule_item(found[with], header, rules);
            ASSERT_LE(std::max(found[with].TOTAL - total, total - found[with].TOTAL), cents) << i;
        }
        for (int with : {0, 1}) {                         // what one document agreed, another one charges
            const Amount price = agreedPrice(found[!with], {.IVAINC = with == 1}, {with == 0, rules.consumptionInPrice}, rules);
            ASSERT_LE(std::max(price - found[with].PRUNIT, found[with].PRUNIT - price), 0.05_m) << i;
        }
        ASSERT_LE(std::max(found[0].IVAMONTO - found[1].IVAMONTO, found[1].IVAMONTO - found[0].IVAMONTO), cents) << i;
        ASSERT_LE(std::max(found[0].INALCM - found[1].INALCM, found[1].INALCM - found[0].INALCM), cents) << i;
    }
}
