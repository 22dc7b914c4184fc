#include "shell/words.h"
#include "support/company.h"

TEST(Words, SayAmounts)
{
    const struct { const char *amount, *words;
    } cases[] = {
        {"0", ""},
        {"-5", ""},
        {"0.004", ""},
        {"0.50", "PESOS 50 CENTAVOS M/CTE"},
        {"1", "UN PESOS  M/CTE"},
        {"1.999", "DOS PESOS  M/CTE"},
        {"1234.56", "UN MIL DOSCIENTOS TREINTA Y CUATRO PESOS 56 CENTAVOS M/CTE"},
        {"100", "CIEN PESOS  M/CTE"},
        {"101", "CIENTO UN PESOS  M/CTE"},
        {"115", "CIENTO QUINCE PESOS  M/CTE"},
        {"116", "CIENTO DIECISEIS PESOS  M/CTE"},
        {"120", "CIENTO VEINTE PESOS  M/CTE"},
        {"122", "CIENTO VEINTIDOS PESOS  M/CTE"},
        {"530", "QUINIENTOS TREINTA PESOS  M/CTE"},
        {"131", "CIENTO TREINTA Y UN PESOS  M/CTE"},
        {"100000", "CIEN MIL PESOS  M/CTE"},
        {"1000000", "UN MILLON PESOS  M/CTE"},
        {"1001000000", "UN MIL UN MILLON PESOS  M/CTE"},
        {"2005000010", "DOS MIL CINCO MILLONES DIEZ PESOS  M/CTE"},
        {"1000000000000", "UN BILLON PESOS  M/CTE"},
        {"21000000999999.99",
            "VEINTIUN BILLONES NOVECIENTOS NOVENTA Y NUEVE MIL NOVECIENTOS NOVENTA Y NUEVE PESOS 99 CENTAVOS M/CTE"},
    };
    for (auto &c : cases)
        EXPECT_EQ(amountInWords(Amount(c.amount), {"PESOS", "CENTAVOS", "M/CTE"}), c.words) << c.amount;
}
