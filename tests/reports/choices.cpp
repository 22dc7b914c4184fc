// What is chosen in a report is what it shows, whatever else was chosen.
#include "support/clerk.h"
#include <QFile>

struct Chosen : Clerk {
    // the rows of the file that a report makes, after a person has ticked and typed these in this order
    std::vector<QMap<QString, QString>> rows(const char *form, const QString &options)
    {
        Form &f = ::open(form);
        for (const QString &o : ("FECHA_DESDE=2000/01/01 " + options).split(' '))
            for (auto w : f.findChildren<FieldWidget *>()) if (w->field.name == o.section('=', 0, 0)) w->field.type(o.section('=', 1));
        const QString path = root + "/asked.txt";
        QFile::remove(path);
        expectFile(path, 1);
        press("F4");
        takeExpected();
        leave();
        QFile file(path);
        std::vector<QMap<QString, QString>> all;
        if (!file.open(QFile::ReadOnly)) return all;
        const QStringList names = QString::fromUtf8(file.readLine()).remove(QChar(0xfeff)).remove('\r').remove('\n').split('\t');
        while (!file.atEnd()) {
            const QStringList cells = QString::fromUtf8(file.readLine()).remove('\r').remove('\n').split('\t');
            QMap<QString, QString> &row = all.emplace_back();
            for (int i = 0; i < names.size(); ++i) row[names[i]] = cells.value(i);
        }
        return all;
    }
};

TEST_F(Chosen, CustomersOfACityAreThoseOfThatCityHoweverTheyAreGrouped)
{
    const size_t there = rows("Tfcataterceros", "AGRUPA=1 CIUDAD_DESDE=Medellin").size();
    ASSERT_GT(there, 0u);
    EXPECT_EQ(rows("Tfcataterceros", "CIUDAD_DESDE=Medellin").size(), there);
    EXPECT_EQ(rows("Tfcataterceros", "AGRUPA=1 ZONA_ID_DESDE=003").size(), rows("Tfcataterceros", "AGRUPA=2 ZONA_ID_DESDE=003").size());
    EXPECT_EQ(rows("Tfrngventascliano", "CIUDAD_DESDE=Medellin").size(), rows("Tfrngventascliano", "AGRUPA=1 CIUDAD_DESDE=Medellin").size());
}

TEST_F(Chosen, TheLinesOfAnArticleStayTogetherThoughGroupsWereAskedForToo)
{
    QStringList seen;
    for (auto &row : rows("Tfrngutilxarti", "DETALLE=S GRUPO=S")) if (seen.isEmpty() || seen.last() != row["ARTICULO"]) seen << row["ARTICULO"];
    ASSERT_GT(seen.size(), 1);
    EXPECT_EQ(seen.removeDuplicates(), 0) << "an article has several totals";
}

TEST_F(Chosen, TheGroupsOfASubgroupHaveWhatItSold)
{
    const auto sold = [&](const char *options) {
        Amount all;
        for (auto &row : rows("Tfrngutilxarti", QString("FAIN_COD_DESDE=01 GRIN_COD_DESDE=001 SGIN_COD_DESDE=002 ") + options)) all += Amount::parse(row["BASE"]);
        return all;
    };
    const Amount articles = sold("GRUPO=N");
    ASSERT_GT(articles, 0);
    EXPECT_EQ(sold("GRUPO=S"), articles);
}

TEST_F(Chosen, TheFilesPercentageIsThatOfItsProfit)
{
    for (auto &row : rows("Tfrngutilxarti", "FACTOR=1.5 ARTI_COD_DESDE=000001 ARTI_COD_HASTA=000009"))
        EXPECT_EQ(Amount::parse(row["PORC"]) < 0, Amount::parse(row["UTILIDAD"]) < 0) << row["ARTICULO"].toStdString();
}

TEST_F(Chosen, ACarriersQuantityIsAllThatHeCarried)
{
    set("FACTURACION", "DOCUMENTOS", "CONTROLAR TRANSPORTADORES CON CODIGO", "SI");
    execute("update FACTURAS set FACT_TRANSP = 'Coordinadora'");
    const auto carried = [&](const char *options) {
        Amount all;
        for (auto &row : rows("Tfrngvtasxarti", options)) if (row["TRANSP"] == "Coordinadora") all += Amount::parse(row["CANTIDAD"]);
        return all;
    };
    const Amount sold = carried("TRANSPORTA=S");
    ASSERT_GT(sold, 0);
    EXPECT_EQ(carried("TRANSPORTA=S UNIDADES=S"), sold) << "only what is left beside whole boxes";
    EXPECT_LT(carried("TRANSPORTA=S DOC4=S"), sold) << "what came back was carried by nobody";
}

TEST_F(Chosen, ADistrictsSalesByArticleMayShowTheirDocuments)
{
    const auto all = rows("Tfrngartixvend", "DETALLE=S ZONA=S ZONA_ID_DESDE=003");
    ASSERT_FALSE(all.empty());
    for (auto &row : all) ASSERT_NE(row["NUMERO"], "");
}

TEST_F(Chosen, AParetoOfDetailedArticlesHoldsAllTheirLines)
{
    const QString large = value("select list(ARTICULO) from REP_UTILIDAD_VENTAS(1, 'N', date '2000-01-01', current_date, null, null, null, null, null, null, 'C', 'G', 'N', 'N', 0) "
                                "where PART >= 1").text();
    const QStringList articles = large.split(',');
    QMap<QString, Amount> sold, shown;
    for (auto &row : rows("Tfrngutilxarti", "DETALLE=S")) sold[row["ARTICULO"]] += Amount::parse(row["BASE"]);
    for (auto &row : rows("Tfrngutilxarti", "DETALLE=S PARETO=S")) shown[row["ARTICULO"]] += Amount::parse(row["BASE"]);
    ASSERT_GT(articles.size(), 5);
    EXPECT_EQ(shown.size(), articles.size());
    for (const QString &a : articles) EXPECT_EQ(shown[a], sold[a]) << a.toStdString();
}

// Nobody has to say when it began, also where more is asked for than those days.
TEST_F(Chosen, DaysMayBeLeftOpen)
{
    for (const char *options : {"FECHA_DESDE= CEROS=S", "FECHA_DESDE= FECHA_HASTA= CEROS=S"})
        for (const char *form : {"Tfrngartixclie", "Tfrngartixvend"}) EXPECT_GT(rows(form, options).size(), 100u) << form << options;
    EXPECT_GT(rows("Tfcataterceros", "NUEVOS=S FECHA_DESDE= FECHA_HASTA=").size(), 0u);
}

TEST_F(Chosen, ThreeListsBesideOneAnotherHoldWhatOnlyTheLaterOnesHave)
{
    execute("delete from PRECIOS_ARTICULO where LIPR_COD = 1 and ARTI_COD = '000002' or LIPR_COD in (1, 2) and ARTI_COD = '000003'");
    QStringList seen;
    for (auto &row : rows("Tfrngarticulos", "DEATRES=S ARTI_COD_DESDE=000001 ARTI_COD_HASTA=000003"))
        seen << row["CODIGO"] + (row["PRECIO"].isEmpty() ? " -" : " 1") + (row["PRECIO2"].isEmpty() ? "-" : "2") + (row["PRECIO3"].isEmpty() ? "-" : "3");
    EXPECT_EQ(seen, QStringList({"000001 123", "000002 -23", "000003 --3"}));
}

// Articles of one price, but for their roundings, taxes and parts: a list may not take one for the other.
TEST_F(Chosen, AListChargesEachArticleAsIfItWereAlone)
{
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = 10010, PRAR_REDON = iif(right(ARTI_COD, 1) < '5', 2, 0), PRAR_CONSUMO = iif(right(ARTI_COD, 1) in ('1', '6'), 300, 0)");
    execute("update ARTICULO set ARTI_CONSUMO = iif(right(ARTI_COD, 1) in ('2', '7'), 400, 0), ARTI_INALC = iif(right(ARTI_COD, 1) in ('3', '8'), 8, 0)");
    execute("update LISTA_PRECIOS set LIPR_MODIF = iif(LIPR_COD = 2, 'S', 'N')");
    const QString differ = "select count(*), count(iif(PRECIO is distinct from CHARGED or R.IVA <> RATE or CONSUMO <> CONS, 1, null)), count(distinct PRECIO) "
                           "from REP_LISTA_PRECIOS(null, null, null, null, null, null, 'G', 'C', 0, null, null, null, 'N', 'S', 'N', 'N', null) R "
                           "join LISTA_PRECIOS on LIPR_NOM = NOMLISTA left join LISTED_PRICE(CODIGO, LIPR_COD) on true";
    for (const char *tax : {"NO", "SI"}) {                // the second time nothing of the first may count
        set("FACTURACION", "ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO", tax);
        set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", tax);
        const Row r = fdm.Quorvan.row(differ);
        EXPECT_GT(r.values[0].integer(), 900);
        EXPECT_EQ(r.values[1].integer(), 0) << tax;
        EXPECT_GT(r.values[2].integer(), 10) << tax;
    }
}
