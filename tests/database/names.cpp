#include "database/names.h"
#include "support/support.h"

TEST(Names, PassOverCapitalsAndAccents)
{
    const struct { const char *a, *b; int order; } cases[] = {
        {"Medellín", "MEDELLIN", 0}, {"Pingüino", "pinguino", 0}, {"Año", "año", 0}, {"Ano", "Año", -1}, {"Nuñez", "Nunez", 1},
        {"Ñame", "Oca", -1}, {"Ñame", "Nuez", 1}, {"Ana", "Ana María", -1}, {"", "a", -1}, {"La Espiga", "Espiga", 1},
    };
    for (auto &[a, b, order] : cases) {
        const int got = compareNames(QString(a), QString(b));
        EXPECT_EQ((got > 0) - (got < 0), order) << a << ", " << b;
    }
    EXPECT_NE(compare(QString("SI"), QString("si")), 0) << "marks and settings are no names";
}

TEST(Names, ATextMeansTheRowThatReadsSoOrTheOnlyOneThatBeginsSo)
{
    const QList<QStringList> cities{{"Medellín", "Antioquia"}, {"Bello", "Antioquia"}, {"Montebello", "Antioquia"}, {"Peña", "Cauca"},
        {"Pena", "Cauca"}, {"Cali", "Valle"}, {"Cáli", "Valle"}};
    const QStringList codes{"05001", "05088", "05467", "1", "2", "3", "4"};
    const struct { const char *typed; qsizetype anyPart, beginning, whole; } cases[] = {
        {"medellin", 0, 0, 0}, {"BELLO", 1, 1, 1}, {"monte", 2, 2, -1}, {"tebel", 2, -1, -1}, {"antioquia", 0, 0, 0}, {"ell", -1, -1, -1},
        {"05467", 2, 2, 2}, {"054", -1, -1, -1}, {"peña", 3, 3, 3}, {"Cáli", 6, 6, 6}, {"CALI", 5, 5, 5}, {"Tunja", -1, -1, -1},
    };
    for (auto &c : cases) {
        EXPECT_EQ(meant(cities, c.typed, AnyPart, codes), c.anyPart) << c.typed;
        EXPECT_EQ(meant(cities, c.typed, Beginning, codes), c.beginning) << c.typed;
        EXPECT_EQ(meant(cities, c.typed, Whole, codes), c.whole) << c.typed;
    }
}
