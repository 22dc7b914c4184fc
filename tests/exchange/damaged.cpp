// Files as they come over bad lines, and imports beside tills: nothing strays into another record, and nothing is stored by halves or twice.
#include "exchange/importarinv.h"
#include "files.h"
#include "shell/login.h"
#include "support/chance.h"

static QByteArray damaged(QByteArray line, Chance &c)
{
    const int at = c.any(int(line.size()));
    switch (c.any(6)) {
    case 0: return line.insert(at, '"');
    case 1: return line.remove(line.indexOf(',', at), 1);
    case 2: return line.insert(at, ',');
    case 3: return line.replace(at, 1, "x");
    case 4: return line.left(at);
    default: return line.insert(at, "\r\n\r\n");
    }
}

struct DamagedFiles : Files {
    static constexpr TextFile::Format quoted{',', '"'};
    // Each record has a price that no other has. Every line up to the end is stored or named, and a price stands where its line has it.
    QList<QByteArray> write(const std::function<QByteArray(int)> &record, Chance &c)
    {
        QByteArray all;
        for (int i = 0; i < 12; ++i) all += (c.often(30) ? damaged(record(i), c) : record(i)) + (i < 11 || c.often(50) ? "\r\n" : "");
        content = all;
        return all.split('\n');
    }
    static bool holds(const QList<QByteArray> &lines, const QString &article, Amount price)
    {
        return std::ranges::any_of(lines, [&](QByteArray l) {
            l.remove(l.indexOf('"'), l.contains('"') ? 1 : 0);
            return l.contains(article.toLatin1()) && (price == 0 || l.contains(price.text().toLatin1()));
        });
    }
    QByteArray content;
};

TEST_F(DamagedFiles, NoPriceStraysIntoAnotherRecord)
{
    Chance c;
    const Rows articles = fdm.Quorvan.select("select first 12 ARTI_COD from ARTICULO where ARTI_COD starting with '0000' order by 1");
    for (int n = 0; n < from("FILES", 60) && !HasFailure(); ++n) {
        execute("update PRECIOS_ARTICULO set PRAR_FIJO = 7 where LIPR_COD = 1");
        const auto lines = write([&](int i) { return articles[size_t(i)][0].text().toLatin1() + ",1," + QByteArray::number(10001 + i * 37); }, c);
        SCOPED_TRACE(content.toStdString());
        const QStringList said = import(FileLayout::Prices, content, importPrices, quoted);
        const bool ended = said.contains("...");
        const int last = ended ? said[said.size() - 2].section(':', 0, 0).toInt() : int(lines.size());
        for (int i = 0; i < last; ++i) {
            const QByteArray line = lines[i].trimmed();
            const QString article = QString::fromLatin1(line).remove('"').section(',', 0, 0);
            if (line.isEmpty() || !said.filter(QRegularExpression(QString("^%1: ").arg(i + 1))).isEmpty()) continue;
            const Value price = value("select PRAR_FIJO from PRECIOS_ARTICULO where LIPR_COD = 1 and ARTI_COD = ?", {article});
            EXPECT_FALSE(price.isNull() || price.amount() == 7) << "line " << i + 1 << " is neither stored nor named\n" << said.join('\n').toStdString();
        }
        for (const Row &r : fdm.Quorvan.select("select ARTI_COD, PRAR_FIJO from PRECIOS_ARTICULO where LIPR_COD = 1 and PRAR_FIJO <> 7"))
            EXPECT_TRUE(holds(lines, r[0].text(), r[1].amount())) << r[0].text().toStdString() << ' ' << r[1].text().toStdString();
    }
}

static QByteArray invoiceLine(int number, const char *article, int price)
{
    return "FB," + QByteArray::number(number) + ",,,1,1,900234567,,," + article + ",1," + QByteArray::number(price);
}
static QStringList importInvoicesOf(const Files &files, const QByteArray &content, ImportRun &run)
{
    const ImportChoice otherwise{.prefix = "FB", .pointOfSale = 1, .date = QDate::currentDate()};
    importInvoices(run, {files.file("f.txt", content), DamagedFiles::quoted, FileLayout(FileLayout::Invoices)}, otherwise);
    QStringList all;
    for (const auto &[line, text] : run.said()) all << text;
    return all;
}

TEST_F(DamagedFiles, NoInvoiceHasLinesOfAnother)
{
    Chance c;
    for (int n = 0; n < from("FILES", 25) && !HasFailure(); ++n) {
        const int first = 50000 + n * 100;
        const auto lines = write([&](int i) { return invoiceLine(first + i / 3, i % 2 ? "000001" : "000002", 10001 + i * 37); }, c);
        SCOPED_TRACE(content.toStdString());
        ImportRun run("");
        const QString said = importInvoicesOf(*this, content, run).join('\n');
        for (const Row &r : fdm.Quorvan.select("select FACT_NUMERO, ARTI_COD, FADE_PRUNIT from FACTURAS F join FACTURAS_DETALLE D on D.FACT_ID = F.FACT_ID "
                                               "where FACT_NUMERO >= ?", {Tfdm::complete_numero_n(QString::number(first), 8)}))
            EXPECT_TRUE(holds(lines, r[1].text(), r[2].amount())) << r[0].text().toStdString() << ' ' << r[2].text().toStdString() << '\n' << said.toStdString();
        execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_NUMERO >= '00050000' and FACT_ANULADO = 'N'");
    }
}

// ---- beside others

struct ImportsBesideTills : Files {
    static QByteArray invoices(int first, int count)
    {
        QByteArray all;
        for (int i = 0; i < count; ++i) all += invoiceLine(first + i, "000001", 100) + '\n' + invoiceLine(first + i, "000002", 200) + '\n';
        return all;
    }
    int next() { return value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 31 and PREF_PRE = 'FB'").text().toInt(); }
    // whole, and no number twice
    void expectWhole()
    {
        EXPECT_EQ(value("select count(*) - count(distinct FACT_NUMERO) from FACTURAS where PREF_PRE = 'FB'").integer(), 0);
        EXPECT_EQ(value("select count(*) from FACTURAS F where FACT_NOMCLIENTE = 'importada' and (select count(*) from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID) <> 2").integer(), 0);
    }
    int imported() { return int(value("select count(*) from FACTURAS where FACT_NOMCLIENTE = 'importada'").integer()); }
    static QByteArray named(QByteArray all) { return all.replace("900234567,,,", "900234567,importada,,"); }
};

TEST(ImportingTill, DISABLED_Sells)                        // what each of the programs below runs
{
    const QStringList task = qEnvironmentVariable("TILL").split(' ');
    showDesk();
    fdm.start();
    ASSERT_TRUE(logIn({.user = "VENDEDOR1", .company = "001", .root = task[1]}));
    open("Tffactventa");
    for (int n = task[0].toInt(); n-- && !testing::Test::HasFailure();) {
        type("900456789"); press("Return");
        line("000001", "1");
        line("000002", "1");
        saveUnprinted("Tfimprfactura");
    }
    closeForms();
    logOut();
}
TEST(ImportingTill, DISABLED_Imports)
{
    struct Here : Files { void TestBody() override {} };
    const QStringList task = qEnvironmentVariable("TILL").split(' ');
    fdm.start();
    ASSERT_TRUE(logIn({.user = "SUPERVISOR", .company = "001", .root = task[1]}));
    ImportRun run("");
    const ImportChoice otherwise{.prefix = "FB", .pointOfSale = 1, .date = QDate::currentDate()};
    importInvoices(run, {task[0], DamagedFiles::quoted, FileLayout(FileLayout::Invoices)}, otherwise);
    logOut();
}

TEST_F(ImportsBesideTills, EachNumberIsGivenOnce)
{
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    execute("update CLIENTES set CLIE_CUPO = 99999999999");
    const int count = from("INVOICES", 60), tills = from("TILLS", 3), each = 4, first = next() + 4;       // the tills come to them, too
    std::vector<std::unique_ptr<QProcess>> all;
    for (int till = 0; till < tills; ++till) all.push_back(another("ImportingTill.DISABLED_Sells", QString("%1 %2").arg(each).arg(root)));
    while (next() < first - 3) ASSERT_FALSE(all[0]->waitForFinished(7));
    ImportRun run("");
    const QStringList said = importInvoicesOf(*this, named(invoices(first, count)), run);
    finish(all);
    for (const QString &text : said) EXPECT_TRUE(text.contains(" ya existe.")) << text.toStdString();
    EXPECT_EQ(imported(), count - said.size());
    EXPECT_EQ(value("select count(*) from FACTURAS where PREF_PRE = 'FB' and FACT_NUMERO >= ?", {Tfdm::complete_numero_n(QString::number(first - 4), 8)}).integer(),
        imported() + tills * each);
    expectWhole();
}

TEST_F(ImportsBesideTills, OneThatIsKilledIsStartedAgainAndTakesTheRest)
{
    const QByteArray all = named(invoices(next() + 10, 40));
    auto dying = another("ImportingTill.DISABLED_Imports", file("todo.txt", all) + ' ' + root);
    while (imported() < 5) ASSERT_FALSE(dying->waitForFinished(7));
    kill(*dying);
    enter("SUPERVISOR");
    const int there = imported();
    ImportRun run("");
    EXPECT_EQ(importInvoicesOf(*this, all, run).size(), there);
    EXPECT_EQ(imported(), 40);
    expectWhole();
}
