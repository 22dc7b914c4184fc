// Papers from report files: what a company writes there is what stands on the pages.
#include "printing/chart.h"
#include "printing/report.h"
#include "services/dmfact.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QBuffer>
#include <QFile>
#include <QPdfDocument>
#include <QPdfWriter>

struct Reports : Company {
    Reports()
    {
        for (const char *name : {"ZONA", "VENDEDOR", "ESTADO", "NOTA"}) rows.memory(name, Kind::Text, 9000);
        for (const char *name : {"VENTAS", "META"}) rows.memory(name, Kind::Amount, 2);
        rows.memory("FOTO", Kind::Bytes);
        rows.open();
        for (auto [zone, seller, sales, goal] : {std::tuple("Norte", "Ana", 150, 100), {"Norte", "Ana", 50, 100},
                 {"Norte", "Luis", 30, 40}, {"Sur", "Eva", 1000, 800}}) {
            rows.append();
            rows["ZONA"] = zone;
            rows["VENDEDOR"] = seller;
            rows["ESTADO"] = sales < goal ? "P" : "C";
            rows["VENTAS"] = sales;
            rows["META"] = goal;
            rows.post();
        }
    }
    void write(const QString &lines)
    {
        QFile file(root + "/prueba.rav");
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(("informe Otro\n    esto no se lee\ninforme Prueba\n" + lines).toUtf8());
    }
    // What each page says, from top to bottom.
    std::vector<QString> pages(const std::function<void(Report &)> &ask = [](Report &) {})
    {
        Report report("prueba.rav", "Prueba", rows);
        ask(report);
        QBuffer paper;
        paper.open(QBuffer::ReadWrite);
        { QPdfWriter to(&paper); report.draw(to); }
        paper.seek(0);
        QPdfDocument document;
        document.load(&paper);
        std::vector<QString> all;
        for (int page = 0; page < document.pageCount(); ++page)
            all.push_back(document.getAllText(page).text().simplified());
        return all;
    }
    QString fault(const QString &line)
    {
        write(line);
        try { pages(); } catch (const std::exception &e) { return e.what(); }
        return {};
    }
    DataSet rows{"filas"};
};

static void expectParts(const QString &text, const QStringList &parts)
{
    for (const QString &p : parts)
        EXPECT_TRUE(text.contains(p)) << p.toStdString() << "\nis not in\n" << text.toStdString();
}

static const char *const sales = R"(
    TÍTULO  "Ventas de {Titulo}"                          # with accents and capitals, or without
    grupo   Zona      ZONA      "Zona {ZONA}"  total "Total {ZONA}: {cuenta ESTADO = 'C'} de {cuenta}"
    grupo   Vendedor  VENDEDOR  "{VENDEDOR}"   total "Total {VENDEDOR}"
    columna "Ventas"  10 VENTAS          suma
    columna "Meta"    10 META            suma decimales 0
    columna "Logro"   10 VENTAS % META   suma
    total   "Todos"
    final   "Por peso de meta" "{suma VENTAS / META}"
    final   "{cuenta ESTADO = 'P'} por cumplir"
)";

TEST_F(Reports, GroupsHaveTheirOwnSums)
{
    write(sales);
    expectParts(pages([](Report &r) { r.give("Titulo", "enero"); }).at(0),
        {"Impreso por " + fdm.nombre_usuario, "Página 1 de 1", fdm.nombre_compania + " Ventas de enero",
            "Zona Norte Ana 150.00 100 150.0 %", "Total Ana 200.00 200 100.0 % Luis 30.00", "Total Norte: 1 de 3 230.00 240 95.8 % Zona Sur Eva 1,000.00",
            "Total Sur: 1 de 1 1,000.00 800 125.0 % Todos 1,230.00 1,040 118.3 % Por peso de meta 1.18 2 por cumplir"});

    const QString brief = pages([](Report &r) {
        r.give("Titulo", "").keepGroups({"zona", "Ciudad"}).hide("META");
    }).at(0);
    expectParts(brief, {"Ventas Logro Zona Norte 150.00 150.0 % 50.00", "Total Norte: 1 de 3 230.00 95.8 %"});
    EXPECT_FALSE(brief.contains("Ana"));
}

TEST_F(Reports, PagesGoOnWhereTheLastOneEnded)
{
    QStringList words;
    for (int i = 1; i <= 1200; ++i) words << "p" + QString::number(i);
    rows.moveTo(1);
    rows["NOTA"] = words.join(' ');
    rows.post();
    write(QString(sales) + "papel media\n debajo \"Nota\" \"{NOTA}\"");
    const std::vector<QString> all = pages([](Report &r) { r.give("Titulo", ""); });
    ASSERT_GT(all.size(), 2u);
    QStringList found;
    for (size_t i = 0; i < all.size(); ++i) {
        expectParts(all[i], {QString("Página %1 de %2").arg(i + 1).arg(all.size()), "Ventas Meta Logro"});
        for (const QString &w : all[i].split(' ')) if (words.contains(w)) found << w;
    }
    EXPECT_EQ(found, words);
    expectParts(all[1], {"Zona Norte (continúa) Ana (continúa)"});
    EXPECT_EQ(all[0].count("Nota"), 1) << "a row without a note has none";

    write(QString(sales).replace("ZONA      \"Zona {ZONA}\"  total \"Total {ZONA}: {cuenta ESTADO = 'C'} de {cuenta}\"",
        "ZONA \"Zona {ZONA}\" aparte") + "orden VENTAS");
    const std::vector<QString> apart = pages([](Report &r) { r.give("Titulo", ""); });
    ASSERT_EQ(apart.size(), 2u);
    expectParts(apart[0], {"Luis 30.00 40", "Ana 50.00 100"});
    expectParts(apart[1], {"Zona Sur Eva"});
    EXPECT_EQ(rows["VENDEDOR"].at(0), "Ana") << "the rows stay as they were";
}

TEST_F(Reports, SayWhatHasNoNameAndNothingOfEmptyColumns)
{
    rows.moveTo(3);
    rows["ZONA"] = "";
    rows.post();
    write("grupo Zona ZONA \"Zona {ZONA}\" total \"Total {ZONA}: {cuenta}\"\ncolumna \"Nota\" 10 NOTA\ncolumna \"Ventas\" 10 VENTAS suma");
    const QString page = pages().at(0);
    expectParts(page, {"Zona sin clasificar 1,000.00 Total sin clasificar: 1"});
    EXPECT_FALSE(page.contains("Nota"));
}

TEST_F(Reports, SumsNeverStandAloneOnAPage)
{
    write("papel 20 x 8\ngrupo Zona ZONA \"Zona {ZONA}\" total \"Total {ZONA}\"\ncolumna \"Vendedor\" 10 VENDEDOR\n"
          "columna \"Ventas\" 10 VENTAS suma\ntotal \"Todos\"");
    for (int n = 0; n < 20; ++n) {
        rows.append();
        rows["ZONA"] = "Sur";
        rows["VENDEDOR"] = "Eva";
        rows.post();
        const QString last = pages().back();
        EXPECT_TRUE(last.contains("Eva")) << last.toStdString();
    }
}

TEST_F(Reports, NotesStayWithTheirRow)
{
    rows.reopen();
    for (int n = 0; n < 20; ++n) {
        rows.append();
        rows["ZONA"] = n / 3;
        rows["VENDEDOR"] = "Eva";
        rows["ESTADO"] = "pan";
        rows["NOTA"] = "leche";
        rows.post();
    }
    const char *const zones = "grupo Zona ZONA \"Zona {ZONA}\"\n";
    for (const QString &group : {QString(), QString(zones), QString(zones) + "debajo \"Camino\" \"junto al río\" grupo Zona\n"}) {
        write("papel 20 x 8\n" + group + "columna \"Vendedor\" 10 VENDEDOR\ndebajo \"Compra\" \"{NOTA}\"\ndebajo \"Pedido\" \"{ESTADO}\"");
        const std::vector<QString> all = pages();
        ASSERT_GT(all.size(), 2u);
        for (const QString &page : all) {
            EXPECT_EQ(page.count("Eva"), page.count("leche")) << page.toStdString();
            EXPECT_EQ(page.count("Eva"), page.count("pan")) << page.toStdString();
        }
    }
}

TEST_F(Reports, SumsAloneAreLinesThemselves)
{
    write("grupo Zona ZONA \"Zona {ZONA}\" total \"Total {ZONA}\"\ngrupo Vendedor VENDEDOR \"De {VENDEDOR}\" total \"{VENDEDOR}\"\n"
          "columna \"Estado\" 10 ESTADO\ncolumna \"{Venta}\" 10 VENTAS suma\ntotal \"Todos\"");
    const auto ask = [](Report &r) { r.give("Venta", "Con I.V.A."); };
    expectParts(pages(ask).at(0), {"Estado Con I.V.A. Zona Norte De Ana C 150.00 P 50.00"});
    expectParts(pages([&](Report &r) { ask(r); r.brief(); }).at(0),
        {"Con I.V.A. Zona Norte Ana 200.00 Luis 30.00 Total Norte 230.00 Zona Sur Eva 1,000.00 Total Sur 1,000.00 Todos 1,230.00"});
}

TEST_F(Reports, NotesAndPicturesStandUnderTheirGroupOnce)
{
    QByteArray photo;
    QBuffer to(&photo);
    to.open(QBuffer::WriteOnly);
    QImage red(40, 400, QImage::Format_RGB32);
    red.fill(Qt::red);
    red.save(&to, "PNG");
    rows.reopen();
    for (const char *zone : {"Norte", "Norte", "Sur"}) {
        rows.append();
        rows["ZONA"] = zone;
        rows["NOTA"] = "junto al río";
        rows["FOTO"] = photo;
        rows.post();
    }
    write("papel media\ncolumna \"Zona\" 10 ZONA\ngrupo Zona ZONA \"Zona {ZONA}\"\n"
          "debajo \"Mapa\" \"{NOTA}\" grupo Zona\nimagen FOTO 8 grupo Zona");
    const std::vector<QString> all = pages();
    ASSERT_EQ(all.size(), 2u) << "eight centimetres, twice";
    expectParts(all[0], {"Zona Norte Mapa junto al río Norte Norte"});
    expectParts(all[1], {"Zona Sur Mapa junto al río Sur"});
}

TEST_F(Reports, AFaultIsToldWithItsLine)
{
    const std::pair<const char *, const char *> faults[] = {
        {"colunma \"Ventas\" 10 VENTAS", "no se entiende colunma"},
        {"columna \"Ventas 10 VENTAS", "faltan las comillas del final"},
        {"columna \"Ventas\" VENTAS", "falta el ancho de la columna"},
        {"columna \"Ventas\" 10 VENTA", "las filas no tienen VENTA"},
        {"columna \"Ventas\" 10 VENTAS sum", "no se entiende sum"},
        {"columna \"Zona\" 10 ZONA suma", "ZONA no es un número"},
        {"titulo \"Ventas {VENTAS\"", "falta la llave } del final"},
        {"titulo \"Ventas {suma VENTAS}\"", "sumas y cuentas van en los totales y al final"},
        {"final \"{cuenta ESTADO == 1}\"", "no se entiende la condición ESTADO == 1"},
        {"columna \"Ventas\" nan VENTAS", "falta el ancho de la columna"},
        {"columna \"Zona\" 10 ZONA decimales 2", "ZONA no es un número"},
        {"columna \"Ventas\" 1 VENTAS\ncolumna \"Zona\" 99 ZONA", "la columna es muy angosta"},
        {"informe Prueba", "el informe Prueba ya está más arriba"},
        {"debajo \"{NOTA}\" grupo Zona", "más arriba no hay un grupo Zona"},
        {"como Prueba", "Prueba se toma a sí mismo"},
        {"papel pequeño", "falta carta, media, oficio, a4 o el ancho en centímetros"},
    };
    for (auto &[line, what] : faults) EXPECT_EQ(fault(line), QString("prueba.rav, línea 4: %1.").arg(what));
    EXPECT_EQ(fault("columna \"Ventas\" 10,5 VENTAS"), "");
    EXPECT_THROW(Report("prueba.rav", "Prueba2", rows), std::runtime_error);
    EXPECT_THROW(Report("no.rav", "Prueba", rows), std::runtime_error);
}

TEST_F(Reports, AChartLeavesOutRowsWithoutADate)
{
    DataSet sales("ventas");
    sales.memory("FECHA", Kind::Date);
    sales.memory("VENTAS", Kind::Amount, 2);
    sales.open();
    const std::unique_ptr<ChartView> chart(&Chart("Ventas", sales, sales["FECHA"], {{"Ventas", sales["VENTAS"]}}));
    for (const Value &day : {Value(QDate(2016, 3, 1)), Value()}) {
        sales.append();
        sales["FECHA"] = day;
        sales["VENTAS"] = 10;
        chart->grab();
    }
}

TEST_F(Reports, APriceRevisionIsPrinted)
{
    execute("insert into REVISION_PRECIOS (RVPR_ID, RVPR_PREF, RVPR_NUMERO, RVPR_FECHA, RVPR_LISTA) "
            "values (7, 'RP', '000007', '2016-03-01', 1)");
    execute("insert into REVPRECIOS_DETALLE (RVPR_ID, RVPD_ITEM, ARTI_COD, RVPD_PRVIEJO, RVPR_PRNUEVO) "
            "select 7, row_number() over (order by ARTI_COD desc), ARTI_COD, PRAR_FIJO, PRAR_FIJO * 1.05 "
            "from PRECIOS_ARTICULO where LIPR_COD = 1");
    showDesk();
    fdmfact.revision_imprimir = "7";
    exec("Tfimprrevision", {[] { press("F2"); }, [] { press("Return"); }});
    EXPECT_EQ(printed(), QStringList("Laser bodega/Revisión No. RP000007 (1)"));
}
