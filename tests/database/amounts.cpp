#include "support/support.h"

TEST(Amounts, ProductsAndQuotientsAreRoundedOnceHalvesToEven)
{
    const Amount price("9995"), vat(19);
    const struct { Amount got, expected; } cases[] = {
        {price / (100 + vat) * vat, Amount("1595.8403")},              // the quotient alone would have lost a cent
        {Amount("0.0001") * Amount("0.5"), 0}, {Amount("0.0003") * Amount("0.5"), Amount("0.0002")},
        {Amount("-0.0003") * Amount("0.5"), Amount("-0.0002")},
        {Amount("123456789.12") * Amount("1000.5") / 1000, Amount("123518517.5146")},
        {1 - Amount(10) / 100, Amount("0.9")},
    };
    for (auto &c : cases) EXPECT_EQ(c.got, c.expected);
    EXPECT_THROW((void)Amount(Amount(1) / 0), std::domain_error);
    EXPECT_THROW((void)Amount(Amount("9000000000000") * 1000), std::overflow_error);
}

TEST(Amounts, RoundToAnyPowerOfTen)
{
    const struct { const char *value; int decimals; const char *expected;
    } cases[] = {
        {"1150", -2, "1200"},
        {"1250", -2, "1200"},
        {"1349.99", -2, "1300"},
        {"0.125", 2, "0.12"},
        {"0.135", 2, "0.14"},
        {"-2.5", 0, "-2"},
    };
    for (auto &c : cases) EXPECT_EQ(Amount(c.value).rounded(c.decimals), Amount(c.expected)) << c.value;
    EXPECT_EQ((Amount("0.5001") * Amount("0.9999")).rounded(0), 1);          // a half only when cut to four decimals
}

TEST(Amounts, ReadWhatPeopleTypeAndRefuseWhatIsNoNumber)
{
    const struct { const char *text; bool ok; const char *expected;
    } cases[] = {
        {"1,234.5", true, "1234.5"},
        {"-.5", true, "-0.5"},
        {" 7 ", true, "7"},
        {"1.23456", true, "1.2346"},
        {"", false, "0"},
        {"-", false, "0"},
        {"1.2.3", false, "0"},
        {"12a", false, "0"},
        {"99999999999999999999", false, "0"},
    };
    for (auto &c : cases) {
        bool ok;
        EXPECT_EQ(Amount::parse(c.text, &ok).text(), c.expected) << c.text;
        EXPECT_EQ(ok, c.ok) << c.text;
    }
    EXPECT_EQ(Amount("-1234567.8").text(2, true), "-1,234,567.80");
}

TEST(Values, AreComparedAsWhatTheyMean)
{
    const QDate day(2024, 5, 31);
    const struct { Value a, b; int order; bool same; } cases[] = {
        {1, Amount(1), 0, true}, {Amount("1.5"), Value::real(1.5), 0, true}, {2, Amount("2.1"), -1, false},
        {qint64(7701234567890123456), qint64(7701234567890123457), -1, false},       // too long for an amount
        {2, "02", 0, false}, {0, "abc", -1, false}, {0, "", 1, false}, {0, {}, 1, false},
        {"Ñame", "ñame", -1, false}, {"2", "02", 1, false}, {day, "2024/05/31", 0, false}, {day, "hoy", -1, false},
    };
    for (const auto &c : cases) {
        EXPECT_EQ(compare(c.a, c.b), c.order) << c.a.text().toStdString() << " and " << c.b.text().toStdString();
        EXPECT_EQ(compare(c.b, c.a), -c.order) << c.b.text().toStdString() << " and " << c.a.text().toStdString();
        EXPECT_EQ(c.a == c.b, c.same) << c.a.text().toStdString() << " and " << c.b.text().toStdString();
    }
}
