// What is asked for in a report is what it shows.
#include "support/clerk.h"
#include <QFile>

struct Asking : Clerk {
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

TEST_F(Asking, CustomersOfACityAreThoseOfThatCityHoweverTheyAreGrouped)
{
    const size_t there = rows("Tfcataterceros", "AGRUPA=1 CIUDAD_DESDE=Medellin").size();
    ASSERT_GT(there, 0u);
    EXPECT_EQ(rows("Tfcataterceros", "CIUDAD_DESDE=Medellin").size(), there);
    EXPECT_EQ(rows("Tfcataterceros", "AGRUPA=1 ZONA_ID_DESDE=003").size(), rows("Tfcataterceros", "AGRUPA=2 ZONA_ID_DESDE=003").size());
    EXPECT_EQ(rows("Tfrngventascliano", "CIUDAD_DESDE=Medellin").size(), rows("Tfrngventascliano", "AGRUPA=1 CIUDAD_DESDE=Medellin").size());
}

TEST_F(Asking, TheLinesOfAnArticleStayTogetherThoughGroupsWereAskedForToo)
{
    QStringList seen;
    for (auto &row : rows("Tfrngutilxarti", "DETALLE=S GRUPO=S")) if (seen.isEmpty() || seen.last() != row["ARTICULO"]) seen << row["ARTICULO"];
    ASSERT_GT(seen.size(), 1);
    EXPECT_EQ(seen.removeDuplicates(), 0) << "an article has several totals";
}

TEST_F(Asking, TheGroupsOfASubgroupHaveWhatItSold)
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

TEST_F(Asking, TheFilesPercentageIsThatOfItsProfit)
{
    for (auto &row : rows("Tfrngutilxarti", "FACTOR=1.5 ARTI_COD_DESDE=000001 ARTI_COD_HASTA=000009"))
        EXPECT_EQ(Amount::parse(row["PORC"]) < 0, Amount::parse(row["UTILIDAD"]) < 0) << row["ARTICULO"].toStdString();
}

TEST_F(Asking, ACarriersQuantityIsAllThatHeCarried)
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

TEST_F(Asking, ADistrictsSalesByArticleMayShowTheirDocuments)
{
    const auto all = rows("Tfrngartixvend", "DETALLE=S ZONA=S ZONA_ID_DESDE=003");
    ASSERT_FALSE(all.empty());
    for (auto &row : all) ASSERT_NE(row["NUMERO"], "");
}

TEST_F(Asking, AnAgencysGoalIsThatOfItsOwnSellers)
{
    const auto goal = [this] { return value("select sum(PRESUPUESTO) from ANALISIS_VENTAS_VENDEDOR(2, null, null, current_date)"); };
    const Value before = goal();
    const Row sold = make(Factura, "000002", "10");
    execute("update FACTURAS set PTVT_ID = 3, VEND_COD = 1 where FACT_ID = ?", {sold["ID"]});       // Bogotá's seller helps out in Medellín
    EXPECT_EQ(goal(), before);
}

// They are stored by other programs of the suite, and printed here.
TEST_F(Asking, PurchasesAndSamplesAreThereWhenAskedFor)
{
    execute("insert into GRUPOS_VENTAS (GRVT_ID, GRVT_NOM) values ('OBRAS', 'Obras')");
    execute("insert into LINEAS_VENTAS (GRVT_ID, LNVT_ID, LNVT_NOM) values ('OBRAS', 'VIAS', 'Vías')");
    execute("insert into PROYECTOS_VENTAS (PRVT_NUMERO, GRVT_ID, LNVT_ID, PRVT_FECINI, PRVT_ANULADO) values ('PR-00012', 'OBRAS', 'VIAS', current_date, 'N')");
    execute("update FACTURAS_COMPRA set FACO_NEGOCIO = 'PR-00012' where FACO_ID = 1");
    EXPECT_EQ(value("select count(*) from SEGUIMIENTO_PROYECTOS(current_date, current_date, null, null, null, null, null, null, 'S', 'N') "
                    "where DOC_PROV is not null"), 1) << "Incluir doc. de compra";
    EXPECT_GT(value("select coalesce(sum(BASECOMP), 0) from VENTAS_FAMILIA_MES(date '2000-01-01', current_date, 0, 0)").amount(), 0);
    EXPECT_GT(value("select count(*) from REP_COMPROBANTES_FAC(32, 'N', date '2000-01-01', current_date, null, null, null, null, 'N', 'N', 0)").integer(), 0)
        << "Entrega muestras";
}

TEST_F(Asking, ListsOfDocumentsHoldTheNotesOfEachKind)
{
    const struct { int bit; const char *noted; } kinds[] = {{1, "FACTURAS set FACT_OBS"}, {2, "REMISIONES_VENTA set REVT_OBS"}, {4, "DEVOLUCIONES_VENTAS set DEVT_OBS"},
        {8, "PEDIDOS set PEDI_OBS"}, {16, "COTIZACIONES set COTI_OBS"}};
    for (auto &[bit, noted] : kinds) {
        execute(QString("update %1 = 'Frágil'").arg(noted));
        EXPECT_GT(value("select count(*) from REP_COMPROBANTES_FAC(?, 'N', date '2000-01-01', current_date, null, null, null, null, 'N', 'N', 0) where OBS = 'Frágil'",
                      {bit}).integer(), 0) << noted;
    }
}
