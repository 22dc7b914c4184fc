#include "services/rounding.h"
#include "support/support.h"

TEST(Rounding, GoesToAPowerOfTenOrToTheFifty)
{
    const struct { const char *price; int code; const char *expected;
    } cases[] = {
        {"1250", 2, "1200"},
        {"1350", 2, "1400"},
        {"1251", 2, "1300"},
        {"2.5", 0, "2"},
        {"3.5", 0, "4"},
        {"0.125", -2, "0.12"},
        {"125", 5, "100"},
        {"126", 5, "150"},
        {"175", 5, "200"},
        {"75", 5, "100"},
        {"25", 5, "0"},
        {"24.99", 5, "0"},
        {"-126", 5, "-150"},
    };
    for (auto &c : cases)
        EXPECT_EQ(redondeo(Amount(c.price), c.code), Amount(c.expected)) << c.price << " to " << c.code;
    EXPECT_EQ(redondeo(Amount("104.20") * 12, 5), 1250);
}
