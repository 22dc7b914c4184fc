// From which article to which one: the ranges of price lists, formulas, labels and reports.
#include "articles/ranges.h"
#include "support/company.h"
#include "support/keyboard.h"

struct RangeForm : Form {
    ArticleRanges rangos{"Fabricantes:", "Marcas:"};
    RangeForm() : Form("Rangos", {560, 420}) { content(Column(rangos.box(), Gap())); }
    QString chosen()                                      // "FAIN_COD >= 01 and …"
    {
        auto [sql, values] = rangos.condition();
        for (const Value &v : values) sql.replace(sql.indexOf('?'), 1, v.text());
        return sql;
    }
};

struct ArticlesInRange : Company {
    ~ArticlesInRange() override { closeForms(); }
    RangeForm &form = (showDesk(), static_cast<RangeForm &>(show(new RangeForm)));
};

TEST(Bounds, AnEmptyEndTakesTheBeginningAndNothingHasNoBound)
{
    const struct { Value from, to; QString is; } cases[] = {
        {"B", "D", "B..D"}, {"B", "", "B..B"}, {"B", {}, "B..B"}, {"", "D", "..D"}, {{}, "", ".."}, {3, {}, "3..3"}, {{}, 0, "..0"},
    };
    for (const auto &c : cases) {
        const auto [from, to] = bounds(c.from, c.to);
        EXPECT_EQ(from.text() + ".." + to.text(), c.is);
        EXPECT_EQ(from.isNull(), c.from.isEmpty()) << "an empty text would leave out rows without a code";
    }
}

TEST_F(ArticlesInRange, AreAllOfThemUntilSomethingIsTyped)
{
    EXPECT_EQ(form.chosen(), "1 = 1");
    for (const Value &v : form.rangos.values()) EXPECT_TRUE(v.isNull());
    EXPECT_EQ(form.rangos.values().size(), 12u);
    ::enter(form, "ARTI_COD_DESDE", "Ñ1");
    EXPECT_EQ(form.chosen(), "ARTI_COD >= Ñ1 and ARTI_COD <= Ñ1") << "also before \"Hasta\" is left";
    press("Return");
    EXPECT_EQ(focus(), "FAIN_COD_DESDE");
    go(form, "ARTI_COD_DESDE");
    press("Delete");
    press("Return");
    EXPECT_EQ(form.chosen(), "ARTI_COD <= Ñ1");
}

TEST_F(ArticlesInRange, AreFoundInTheSearch)
{
    const QString code = value("select first 1 ARTI_COD from ARTICULO where ESAR_COD = 'A' order by ARTI_COD desc").text();
    for (auto [field, typed] : {std::pair("ARTI_COD_DESDE", code), {"ARTI_COD_HASTA", "café"}}) {
        go(form, field);
        type(typed);
        InDialog search("TFBuscarti", [](Form &) { press("Return", focus() == "TEXTO" ? 2 : 1); });
        press("Alt+Down");
    }
    const QString found = form.rangos.values()[1].text();
    EXPECT_EQ(form.rangos.values()[0].text(), code) << "the search began there";
    EXPECT_TRUE(value("select ARTI_DES from ARTICULO where ARTI_COD = ?", {found}).text().contains("café", Qt::CaseInsensitive));
    press("Return");
    EXPECT_EQ(form.rangos.values()[1].text(), found) << "what was typed before is gone";
}

TEST_F(ArticlesInRange, BelongToTheFamilyWhoseGroupWasChosen)
{
    const auto names = [&](const char *family) {
        return value("select list(GRIN_NOM) from GRUPO_INVENTARIO where FAIN_COD = ? and GRIN_COD = '002'", {family}).text();
    };
    ::enter(form, "FAIN_COD_DESDE", "02");
    ::enter(form, "FAIN_COD_HASTA", "03");
    EXPECT_EQ(form.chosen(), "FAIN_COD >= 02 and FAIN_COD <= 03");
    ::enter(form, "GRIN_COD_DESDE", names("03"));         // by its name, which family 02 hasn't
    ::enter(form, "SGIN_COD_DESDE", "001");
    ::enter(form, "MARC_COD_DESDE", "002");
    ::enter(form, "ARTI_SUBM_DESDE", "Selecta");
    const QString makers = " and MARC_COD >= 002 and MARC_COD <= 002";
    EXPECT_EQ(form.chosen(),
        "FAIN_COD >= 03 and FAIN_COD <= 03 and GRIN_COD >= 002 and GRIN_COD <= 002 and SGIN_COD >= 001 and SGIN_COD <= 001" + makers +
            " and ARTI_SUBM >= 0002 and ARTI_SUBM <= 0002");
    ::enter(form, "FAIN_COD_HASTA", "03");                 // the same again
    EXPECT_TRUE(form.chosen().contains("GRIN_COD"));
    ::enter(form, "FAIN_COD_HASTA", "04");
    EXPECT_EQ(form.chosen(), "FAIN_COD >= 03 and FAIN_COD <= 04" + makers + " and ARTI_SUBM >= 0002 and ARTI_SUBM <= 0002")
        << "the same codes would be other groups";
    ::enter(form, "MARC_COD_DESDE", "003");
    EXPECT_EQ(form.chosen(), "FAIN_COD >= 03 and FAIN_COD <= 04 and MARC_COD >= 003 and MARC_COD <= 002");
}

TEST_F(ArticlesInRange, BringTheirFamilyAndBrandAlong)
{
    ::enter(form, "SGIN_COD_HASTA", "001");
    ::enter(form, "ARTI_SUBM_DESDE", "0001");             // of the first brand by name
    EXPECT_EQ(form.chosen(), "FAIN_COD >= 01 and FAIN_COD <= 01 and GRIN_COD >= 001 and GRIN_COD <= 001 and SGIN_COD <= 001 and "
                             "MARC_COD >= 008 and MARC_COD <= 008 and ARTI_SUBM >= 0001 and ARTI_SUBM <= 0001");
    go(form, "FAIN_COD_DESDE");
    press("Delete");
    press("Return");
    EXPECT_FALSE(form.chosen().contains("GRIN_COD")) << "it would be that number in every family";
}
