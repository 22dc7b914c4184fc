#include "recorder.h"
#include "support/company.h"

TEST(Texts, AreCutAsTheLayoutAsks)
{
    const QString shirt = "CAMISA MANGA LARGA ALGODON PEINADO TALLA M";
    const struct { QString text; int start, length; bool words; char justify; QString piece; } cases[] = {
        {shirt, 1, 20, true, 'I', "CAMISA MANGA LARGA"},
        {shirt, 1, 20, false, 'I', "CAMISA MANGA LARGA A"},
        {shirt, 21, 20, true, 'I', " ALGODON PEINADO TAL"},
        {shirt, 1, 0, true, 'I', ""},
        {shirt, 50, 10, false, 'I', ""},
        {"CASA BOSQ AZUL", 1, 10, true, 'I', "CASA BOSQ"},
        {"CASA BOSQ AZUL", 11, 10, true, 'I', " AZUL"},
        {"ABC DEF", 1, 8, false, 'A', "ABC  DEF"},
        {"ABCDEFG", 1, 8, false, 'A', "ABCDEFG"},
        {"A C", 1, 8, false, 'A', "A C"},                 // too short to be filled
    };
    for (const auto &c : cases) {
        DataItem i;
        i.start = c.start;
        i.length = c.length;
        i.wholeWords = c.words;
        i.justify = c.justify;
        EXPECT_EQ(pieceOf(c.text, i), c.piece) << c.text.toStdString() << " from " << c.start;
    }
}

// ---- pages, with rows and a layout made for the purpose

static DataItem item(const char *name, int x, int y, DataItem::Repeat repeat = DataItem::Repeat::Once)
{
    DataItem i;
    i.name = name;
    i.x = x;
    i.y = y;
    i.font = "Roboto";
    i.size = 8;
    i.page = 1;
    i.printed = true;
    i.length = 30;
    i.repeat = repeat;
    return i;
}

static Rows numbered(int count, const QString &memo = {})
{
    Rows rows;
    const auto names = std::make_shared<QStringList>(QStringList{"ITEM", "OBS", "TOTAL"});
    for (int n = 1; n <= count; ++n) {
        Row &r = rows.emplace_back();
        r.names = names;
        r.values = {"fila " + QString::number(n), n == 2 ? memo : QString(), Amount("-1234.5")};
    }
    return rows;
}

static Layout page(int lines, bool turns)
{
    Layout l;
    l.font = "Roboto";
    l.size = 8;
    l.lines = lines;
    l.pitch = 40;
    l.turns = turns;
    l.items = {item("NUMERO PAGINA", 100, 50), item("LINEA", 100, 500, DataItem::Repeat::EveryLine),
        item("TOTAL FACTURA", 1400, 1800)};
    l.items[2].totals = true;
    return l;
}

static const PrintedDocument note{
    .title = "Nota ", .carryMarks = {"TOTAL FACTURA"},
    .items = {{"TOTAL FACTURA", money("TOTAL")}},
    .lines = {{"LINEA", text("ITEM")}, {"MEMO", lines("OBS")}, {"MEMO ABAJO", linesBelow("ITEM", "OBS")}},
};

TEST(Pages, HoldAsManyLinesAsTheLayoutSays)
{
    const struct { int rows, lines; bool turns; int pages, last; } cases[] = {
        {30, 25, true, 2, 30},
        {30, 25, false, 1, 25},                           // what doesn't fit stays out, and the totals follow
        {25, 25, true, 1, 25},
        {40, 0, true, 2, 40},                             // one that doesn't say it takes what fits above the totals
        {0, 25, true, 1, 0},
    };
    for (const auto &c : cases) {
        Print print(note, page(c.lines, c.turns));
        print.load(1, numbered(c.rows));
        Recorder paper;
        paper.print(print);
        EXPECT_EQ(paper.page, c.pages);
        EXPECT_EQ(paper.find("fila " + QString::number(c.last)).size(), c.last ? 1 : 0);
        EXPECT_EQ(paper.find("fila " + QString::number(c.last + 1)).size(), 0);
        EXPECT_EQ(paper.find("PASAN").size(), c.pages - 1);
        EXPECT_EQ(paper.find("-$1,234.50").size(), c.rows ? 1 : 0);
        EXPECT_EQ(paper.texts(c.pages).value(0), QString::number(c.pages));
    }
}

TEST(Pages, ShowTheRowsOfABlockWhoseItemsDontRepeat)
{
    for (bool repeats : {true, false}) {
        const PrintedDocument receipt{
            .title = "Recibo ", .blocks = {{.items = {{"CRUCE", text("ITEM")}}, .repeats = repeats}}};
        Layout l = page(3, true);
        l.items = {item("CRUCE", 100, 500)};
        l.items[0].totals = true;
        Print print(receipt, l);
        print.load(1, {}, {numbered(3)});
        Recorder paper;
        paper.print(print);
        EXPECT_EQ(paper.page, repeats ? 1 : 2);
        EXPECT_EQ(paper.texts(1), repeats ? QStringList() : QStringList({"fila 1", "fila 2"}));
        EXPECT_EQ(paper.texts(2), repeats ? QStringList() : QStringList("fila 3"));
    }
}

TEST(Pages, PutEverythingInItsPlace)
{
    Layout l = page(25, true);
    l.items[2].moves = true;
    Element rule;
    rule.kind = 'L';
    rule.x = 300;
    rule.y = 600;
    rule.page = 1;
    rule.totals = true;
    l.elements = {rule};
    Print print(note, l);
    print.load(1, numbered(30));
    Recorder paper;
    paper.print(print);
    auto at = [&](const char *text) {
        const Mark m = paper.find(text).at(0);
        return QString("%1: %2 %3").arg(m.page).arg(m.x, 0, 'f', 0).arg(m.y, 0, 'f', 0);
    };
    EXPECT_EQ(at("fila 1"), "1: 100 500");
    EXPECT_EQ(at("fila 25"), "1: 100 1460");
    EXPECT_EQ(at("fila 26"), "2: 100 500");
    EXPECT_EQ(at("PASAN"), "1: 1300 1800");               // beside the total, which follows on the last page
    EXPECT_EQ(at("line"), "2: 300 800");                  // totals go down with the five lines above them
    EXPECT_NEAR(paper.find("-$1,234.50")[0].y, 2000, 0.1);
    const double width = QFontMetricsF(QFont("Roboto", 8), &paper).horizontalAdvance("-$1,234.50");
    EXPECT_NEAR(paper.find("-$1,234.50")[0].x, 1400 - width / 5.7, 0.1);
}

TEST(Pages, OfTheirOwnFollowTheDocument)
{
    Layout l = page(2, true);
    l.items.push_back(item("CODIGO USUARIO", 100, 900));
    l.items.back().page = 3;
    Element terms;
    terms.text = "Condiciones";
    terms.page = 2;
    l.elements = {terms, terms};
    l.elements[1].page = 0;                               // belongs to no page
    fdm.usuario = "ANA";
    Print print(note, l);
    print.load(1, numbered(3));
    Recorder paper;
    paper.print(print);
    EXPECT_EQ(paper.page, 4);
    EXPECT_EQ(paper.texts(3), QStringList{"Condiciones"});
    EXPECT_EQ(paper.texts(4), QStringList{"ANA"});
}

TEST(Pages, TurnInTheMiddleOfALongText)
{
    const QString memo = "uno\r\ndos\ntres\ncuatro\ncinco\n";
    const struct { const char *item; int lines; QStringList first, second; } cases[] = {
        {"MEMO", 4, {"fila 1", "fila 2", "uno", "dos", "tres"}, {"cuatro", "cinco", "fila 3"}},
        {"MEMO ABAJO", 4, {"fila 1", "fila 2", "uno", "dos"}, {"tres", "cuatro", "cinco", "fila 3"}},
        {"MEMO", 9, {"fila 1", "fila 2", "uno", "dos", "tres", "cuatro", "cinco", "fila 3"}, {}},
    };
    for (const auto &c : cases) {
        Layout l = page(c.lines, true);
        l.items.insert(l.items.begin() + 1, item(c.item, 500, 500, DataItem::Repeat::EveryLine));
        Print print(note, l);
        print.load(1, numbered(3, memo));
        Recorder paper;
        paper.print(print);
        auto body = [&](int n) {
            QStringList t = paper.texts(n);
            t.removeAll("PASAN");
            t.removeDuplicates();
            return t.mid(1);
        };
        EXPECT_EQ(body(1).mid(0, c.first.size()), c.first) << c.item << c.lines;
        EXPECT_EQ(body(2).mid(0, c.second.size()), c.second) << c.item << c.lines;
        EXPECT_NEAR(
            paper.find("fila 3").back().y, c.second.isEmpty() ? 500 + 6 * 40 : 500 + (c.second.size() - 1) * 40, 0.1);
    }
}

TEST(Pages, LeaveOutALongTextWhoseColumnHasNoWidth)
{
    Layout l = page(25, true);
    l.items.push_back(item("MEMO", 500, 500, DataItem::Repeat::EveryLine));
    l.items.back().length = 0;
    Print print(note, l);
    print.load(1, numbered(3, "uno dos tres"));
    Recorder paper;
    paper.print(print);
    EXPECT_EQ(paper.texts(1).size(), 5);
    EXPECT_NEAR(paper.find("fila 3")[0].y, 500 + 2 * 40, 0.1);
}
