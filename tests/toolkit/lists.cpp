// A grid on paper and in files.
#include "sample.h"
#include "support/keyboard.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/gridmenu.h"
#include "toolkit/gridtable.h"
#include "toolkit/style.h"
#include <QClipboard>
#include <QDir>
#include <QFile>
#include <QPdfDocument>
#include <QPdfSelection>
#include <QPrinter>
#include <QPushButton>
#include <QTest>

struct Barcodes : Form {
    DataSet data{"Data"};
    FIELDS(data, A, B, C, D, E, F, G, H)
    const std::array<Field *, 8> fields{&A, &B, &C, &D, &E, &F, &G, &H};
    GridView &grid = Grid(data, {{A, "A"}, {B, "B"}, {C, "C"}, {D, "D"}, {E, "E"}, {F, "F"}, {G, "G"}, {H, "H"}});
    Barcodes() : Form("Códigos de barras", {900, 500})
    {
        for (const char *name : {"A", "B", "C", "D", "E", "F", "G", "H"}) data.memory(name, Kind::Text, 20);
        data.open();
        data.append();
        for (size_t n = 0; n < fields.size(); ++n) *fields[n] = barcode(n);
        data.post();
        content(Column(grid));
    }
    static QString barcode(size_t n) { return "77012345678901234" + QString::number(100 + n); }
};
FORM(Barcodes)

struct Lists : Sample {
    void SetUp() override { Sample::SetUp(); showDesk(); grid = &static_cast<Barcodes &>(open("Barcodes")).grid; }
    void TearDown() override { closeForms(); Sample::TearDown(); }
    GridView *grid = nullptr;
};

TEST_F(Lists, PrintAllOfTheirDigitsUnderTheNameOfTheirWindow)
{
    QPrinter printer(QPrinter::HighResolution);
    printer.setOutputFileName(scratch("list.pdf"));
    drawGrid(*grid, printer);
    QPdfDocument paper;
    ASSERT_EQ(paper.load(scratch("list.pdf")), QPdfDocument::Error::None);
    const QString text = paper.getAllText(0).text();
    EXPECT_TRUE(text.contains("Códigos de barras"));
    double right = 0;
    for (size_t n = 0; n < 8; ++n) {
        const qsizetype at = text.indexOf(Barcodes::barcode(n));
        ASSERT_GE(at, 0) << n;
        const QRectF place = paper.getSelectionAtIndex(0, int(at), 20).boundingRectangle();
        EXPECT_GT(place.left(), right) << n;
        right = place.right();
    }
    EXPECT_LT(right, paper.pagePointSize(0).width() - 5);
}

TEST_F(Lists, PrintTheirSumsBelow)
{
    DataSet sales{"Sales"};
    Field &amount = sales.memory("AMOUNT", Kind::Amount);
    sales.open();
    for (int n : {123, 456}) {
        sales.append();
        amount = n;
        sales.post();
    }
    std::unique_ptr<GridView> list(&Grid(sales, {GridColumn(amount, "Ventas").sum()}));
    QPrinter printer(QPrinter::HighResolution);
    printer.setOutputFileName(scratch("sums.pdf"));
    drawGrid(*list, printer);
    QPdfDocument paper;
    ASSERT_EQ(paper.load(scratch("sums.pdf")), QPdfDocument::Error::None);
    EXPECT_TRUE(paper.getAllText(0).text().contains("579"));
}

// Numbers, their sums and short texts are whole wherever there is room, and buttons always in sight.
struct Sales : Form {
    DataSet data{"Ventas"};
    FIELDS(data, NOMBRE, CIUDAD, DIRECCION, MONTO)
    const int enough;
    GridView &grid = Grid(data, {GridColumn(NOMBRE, "Nombre").letters(40).enough(enough), GridColumn(CIUDAD, "Ciudad").letters(6),
        GridColumn(DIRECCION, "Dirección").letters(40).enough(enough), GridColumn(MONTO, "Ventas").letters(6).sum()});
    explicit Sales(int width, int letters = 0) : Form("Ventas", {width, 300}), enough(letters)
    {
        for (const char *name : {"NOMBRE", "CIUDAD", "DIRECCION"}) data.memory(name, Kind::Text, 60).readOnly = true;
        data.memory("MONTO", Kind::Amount, 2).readOnly = true;
        std::vector<QWidget *> all{&grid};
        for (const char *name : {"F0", "F1", "F2", "F3", "F4", "F5", "F6", "F7"}) all.push_back(&Edit(data.memory(name, Kind::Text, 20), "Campo"));
        data.open();
        all.push_back(&Line(Gap(), Button("Esc: Salir", [this] { close(); })));
        content(boxed(true, all));
    }
    void add(const char *name, const char *town, const char *street, const char *amount)
    {
        data.append();
        NOMBRE = name; CIUDAD = town; DIRECCION = street; MONTO = Amount(amount);
        data.post();
        settle();
    }
    int cut(int column) const                             // pixels that lack there
    {
        const QFontMetrics letters(titleFont(grid));
        return std::max(letters.horizontalAdvance(grid.total(column)), grid.table()->fontMetrics().horizontalAdvance(grid.cell(0, column))) -
               (grid.table()->columnWidth(column) - 2 * cellMargin);
    }
};

TEST_F(Lists, ShowNumbersAndShortTextsWholeAndCutTheLongestTextFirst)
{
    auto &form = static_cast<Sales &>(show(new Sales(560)));
    const char *street = "Carrera 100 No. 200-300, bodega 27, zona industrial";
    form.add("Supermercados Sol", "Tunja", street, "9000000000");
    form.add("Tienda", "Cartagena", street, "8000000000");
    EXPECT_EQ(form.grid.total(3), "17,000,000,000.00");
    for (const int column : {0, 1, 3}) EXPECT_LE(form.cut(column), 0) << column;
    EXPECT_GT(form.cut(2), 0);
    EXPECT_LE(form.grid.table()->horizontalHeader()->length(), form.grid.table()->viewport()->width());
    for (const QPushButton *b : form.findChildren<QPushButton *>()) EXPECT_EQ(b->visibleRegion().boundingRect(), b->rect());
}

TEST_F(Lists, CutWhatIsEnoughInPartBeforeSomebodyHasToScroll)
{
    for (const int width : {420, 1400}) {
        auto &form = static_cast<Sales &>(show(new Sales(width, 8)));
        form.add("Supermercados Sol", "Tunja", "Carrera 100 No. 200-300, bodega 27, zona industrial", "9000000000");
        EXPECT_LE(form.grid.table()->horizontalHeader()->length(), form.grid.table()->viewport()->width());
        for (const int column : {1, 3}) EXPECT_LE(form.cut(column), 0) << column;
        EXPECT_EQ(form.cut(2) > 0, width == 420);
    }
}

TEST_F(Lists, CopyWhatIsSelected)
{
    const auto copied = [] { press("Ctrl+C"); return QGuiApplication::clipboard()->text().trimmed(); };
    auto &form = static_cast<Sales &>(show(new Sales(560)));
    form.add("Ana", "Tunja", "Calle 1", "1");
    form.grid.go(form.NOMBRE);
    press("Ctrl+A");
    EXPECT_EQ(copied(), "Ana\tTunja\tCalle 1\t1.00");
    const auto table = form.grid.table();
    QTest::mouseClick(table->viewport(), Qt::LeftButton, {}, table->visualRect(table->model()->index(0, 1)).center());
    EXPECT_EQ(copied(), "Tunja");
}

TEST_F(Lists, ReplaceNoFileUnasked)
{
    const QString path = scratch("list");
    expectFile(path, 2);
    EXPECT_TRUE(saveRows(*grid));
    {
        QFile file(path + ".csv");
        ASSERT_TRUE(file.open(QFile::ReadOnly));
        EXPECT_TRUE(file.readAll().contains(Barcodes::barcode(7).toUtf8()));
    }
    expectFile(path, 2);
    expect("El archivo " + path + ".csv ya existe. Desea reemplazarlo?", Answer::No);
    EXPECT_FALSE(saveRows(*grid));
    expectFile("/dev/full/list", 2);
    EXPECT_THROW(saveRows(*grid), std::runtime_error);
}

TEST_F(Lists, AreSavedWhereTheLastFileWent)
{
    expectFile(scratch("another"), 2);
    saveRows(*grid, "Lista");
    const auto proposed = [&] {
        QString asked;
        const auto usual = std::exchange(unexpected, [&](const QString &text) { asked = text; });
        saveRows(*grid, "Lista");
        unexpected = usual;
        return asked;
    };
    EXPECT_EQ(proposed(), "file dialog: " + scratch("Lista"));
    expectFile("/gone/list", 2);
    EXPECT_THROW(saveRows(*grid), std::runtime_error);
    EXPECT_EQ(proposed(), "file dialog: " + QDir::home().filePath("Lista"));
}
