// Forms worked by key strokes: a master with details, a small document, and what all forms promise.
#include "sample.h"
#include "support/keyboard.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/gridtable.h"
#include <QDialog>
#include <QTest>
#include <QTimer>

struct Marcas : Form {
    DataSet CMarcas{"CMarcas"}, CSubmarca{"CSubmarca"};
    FIELDS(CMarcas, MARC_COD, MARC_NOM, MARC_DSCTO, MARC_PROVEEDOR)
    FIELDS(CSubmarca, SUBM_COD, SUBM_NOM)
    static inline QString chosen;
    int activations = 0;

    Marcas() : Form("Definición de Fabricantes/marcas", {550, 530})
    {
        CMarcas.select("select * from MARCAS order by MARC_COD").cascades().beforePost([this] {
            if (MARC_COD.isEmpty()) CMarcas.cancel();
        });
        CSubmarca.select("select * from SUBMARCA where MARC_COD = :MARC_COD order by SUBM_COD")
            .detailOf(CMarcas, {"MARC_COD"});
        onActivate([this] { ++activations; if (!chosen.isEmpty()) MARC_PROVEEDOR = std::exchange(chosen, {}); });
        content(Column(Grid(CMarcas,
                           {{MARC_COD, "Código"},
                               {MARC_NOM, "Nombre"},
                               GridColumn(MARC_DSCTO, "Dscto").sum(),
                               {MARC_PROVEEDOR, "Proveedor"}})
                           .grows()
                           .sorts()
                           .onDoubleClick(MARC_PROVEEDOR, [] { Form::open("Picker"); }),
            Grid(CSubmarca, {{SUBM_COD, "Código"}, {SUBM_NOM, "Nombre"}}).grows(),
            Line(Gap(),
                Button("F2: Grabar",
                    [this] {
                        if (CMarcas.applyUpdates()) close();
                    }),
                Button("Esc: Cancelar", [this] { forget(); }))));
        CMarcas.open();
    }
};
FORM(Marcas)

struct Picker : Form {
    DataSet CMarcas{"CMarcas"};
    FIELDS(CMarcas, MARC_COD, MARC_NOM)
    Picker() : Form("Buscar", {400, 300})
    {
        CMarcas.select("select * from MARCAS order by MARC_NOM");
        MARC_COD.readOnly = MARC_NOM.readOnly = true;
        content(Column(Grid(CMarcas, {{MARC_COD, "Código"}, {MARC_NOM, "Nombre"}}).marks().chosen([this] {
            close();
            Marcas::chosen = MARC_COD.text();
        }),
            Line(Button("F9: Preguntar", [] { tell("hola"); }), Button("Esc:Salir", [this] { close(); }))));
        CMarcas.open();
    }
};
FORM(Picker)

struct Factura : Form {
    DataSet CFactura{"CFactura"}, CDetalle{"CDetalle"};
    FIELDS(CFactura, FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, TERC_NIT, FACT_TOTAL)
    FIELDS(CDetalle, FADE_ITEM, ARTI_COD, FADE_CANT, FADE_PRUNIT, FADE_TOTAL)
    Panel *total = nullptr;

    Factura() : Form("Factura", Cascade)
    {
        CFactura.select("select * from FACTURAS where FACT_ID = 0").afterInsert([this] {
            FACT_ID = 0;
            PREF_PRE = "A";
            FACT_FECHA = QDate::currentDate();
        });
        CDetalle.select("select * from DETALLE where FACT_ID = :FACT_ID order by FADE_ITEM")
            .detailOf(CFactura, {"FACT_ID"})
            .afterInsert([this] {
                FADE_ITEM = CDetalle.count() + 1;
                FADE_CANT = 1;
            })
            .beforePost([this] {
                if (ARTI_COD.isEmpty()) CDetalle.cancel();
            })
            .afterPost([this] { FACT_TOTAL = CDetalle.sum(FADE_TOTAL).amount(); })
            .afterDelete([this] { FACT_TOTAL = CDetalle.sum(FADE_TOTAL).amount(); });
        ARTI_COD.onChange([this] {
            const Row a = DataSet::company->row("select * from ARTICULO where ARTI_COD = ?", {ARTI_COD});
            if (!a) { tell("El artículo " + ARTI_COD.text() + " no existe."); throw Cancelled(); }
            FADE_PRUNIT = a["ARTI_PRECIO"];
        });
        for (Field *f : {&FADE_CANT, &FADE_PRUNIT}) f->onChange([this] { FADE_TOTAL = FADE_PRUNIT * FADE_CANT; });
        FADE_TOTAL.readOnly = FACT_NUMERO.readOnly = true;
        content(Column(Line(Edit(FACT_NUMERO, "Número"), Edit(TERC_NIT, "Cliente"), Edit(FACT_FECHA, "Fecha"), Gap()),
            Grid(CDetalle,
                {{ARTI_COD, "Artículo"},
                    {FADE_CANT, "Cantidad"},
                    {FADE_PRUNIT, "Precio"},
                    GridColumn(FADE_TOTAL, "Total").sum()})
                .grows(),
            Line(Button("F2: Grabar", [this] { save(); }),
                Button("F4: Borrar ítem", [this] { CDetalle.remove(); }),
                Button("Esc: Salir", [this] { close(); }),
                Gap(),
                Total(FACT_TOTAL, "Total"))));
        total = &panel("Total ítem", Column(Edit(FADE_PRUNIT, "Precio")));
        onKey("F12", [this] { total->open(); });
        keepsNothing();
        onClose([this] { if (!CDetalle.isEmpty() && !ask("¿Desea salir sin grabar la factura?")) throw Cancelled(); });
        CFactura.open();
        CFactura.insert();
        CDetalle.append();
    }
    void save()
    {
        CDetalle.leave();
        if (CDetalle.isEmpty()) return tell("La factura no tiene artículos.");
        const Value was = FACT_ID.value();
        FACT_ID = DataSet::company->value("select next value for G_FACTURAS from RDB$DATABASE");
        if (!CFactura.applyUpdates()) { FACT_ID = was; return; }
        CFactura.reopen();
        CFactura.insert();
        CDetalle.append();
    }
};
FORM(Factura)

struct Forms : Sample {
    void SetUp() override { Sample::SetUp(); showDesk(); }
    void TearDown() override { closeForms(); Sample::TearDown(); }
    static qsizetype count() { return Desk::the->forms().size(); }
};

TEST_F(Forms, RowsAreAddedChangedAndSavedWithTheEditorStillOpen)
{
    open("Marcas");
    EXPECT_EQ(focus(), "CMarcas");
    press("Down", 3);                                     // past the end: a new row
    type("004"); press("Return"); type("Cumbre"); press("Return"); type("2.5");
    press("F2");
    EXPECT_EQ(
        db.value("select MARC_NOM || ' ' || MARC_DSCTO from MARCAS where MARC_COD = '004'").text(), "Cumbre 2.5000");
    EXPECT_EQ(count(), 0);
}

TEST_F(Forms, ARowWithoutCodeIsDroppedAndTheRestSaved)
{
    open("Marcas");
    press("Return", 2); type("7"); press("Return");
    press("Insert"); press("Return"); type("Sin código"); press("F2");
    EXPECT_EQ(list("MARC_COD || cast(coalesce(MARC_DSCTO, 0) as integer) X from MARCAS order by 1"), "0017,0020,00310");
    EXPECT_EQ(count(), 0);
}

TEST_F(Forms, ARefusedSaveKeepsTheFormOpen)
{
    Form &f = open("Marcas");
    press("Insert"); type("002"); press("Return"); type("Doble"); press("F2");
    EXPECT_EQ(errors.size(), 1);
    errors.clear();
    EXPECT_EQ(cell(f, "CMarcas", 0, "MARC_NOM"), "Doble");
    press("Esc");
    EXPECT_EQ(count(), 0);
}

TEST_F(Forms, DetailsAreStoredUnderTheirRow)
{
    open("Marcas");
    press("Down"); press("Tab", 4);
    EXPECT_EQ(focus(), "CSubmarca");
    press("Down"); type("03"); press("Return"); type("Ñandú"); press("F2");
    EXPECT_EQ(list("MARC_COD || SUBM_NOM X from SUBMARCA where SUBM_COD = '03'"), "002Ñandú");
}

TEST_F(Forms, APickerHandsItsChoiceBack)
{
    Form &f = open("Marcas");
    GridView &g = grid(f, "CMarcas");
    const QRect cell = g.table()->visualRect(g.table()->model()->index(1, 3));
    QTest::mouseClick(g.table()->viewport(), Qt::LeftButton, {}, cell.center());
    QTest::mouseDClick(g.table()->viewport(), Qt::LeftButton, {}, cell.center());
    settle();
    EXPECT_EQ(count(), 2);
    press("Right");
    type("cón");                                          // incremental search in a grid that is only read
    press("Return");
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(focus(), "CMarcas");
    press("F2");
    EXPECT_EQ(db.value("select MARC_PROVEEDOR from MARCAS where MARC_COD = '002'").text(), "003");
}

struct Unfinished : Form {
    DataSet d{"d"};
    Unfinished() : Form("Unfinished", {300, 200})
    {
        Grid(d, {{d.memory("NOMBRE", Kind::Text, 20), "Nombre"}});
        throw std::runtime_error("the server is away");
    }
};
FORM(Unfinished)

TEST_F(Forms, OneThatCannotBeMadeLeavesNothingBehind)
{
    const auto before = QApplication::topLevelWidgets().size();
    EXPECT_FALSE(Form::open("Unfinished"));
    EXPECT_EQ(std::exchange(errors, {}), QStringList("the server is away"));
    EXPECT_EQ(QApplication::topLevelWidgets().size(), before);
}

TEST_F(Forms, ADocumentIsStoredWithKeyNumberAndStock)
{
    Form &f = open("Factura");
    EXPECT_EQ(focus(), "TERC_NIT") << "what can't be changed is passed over";
    type("900123456"); press("Return"); press("Return");
    EXPECT_EQ(focus(), "CDetalle");
    type("A1"); press("Return"); type("2"); press("Return", 2);
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_TOTAL"), "23,800.00");
    type("A2"); press("Return"); type("3"); press("Return", 2);
    press("F2");
    EXPECT_EQ(db.value("select FACT_NUMERO || ' ' || FACT_TOTAL from FACTURAS").text(), "00000001 31300.00");
    EXPECT_EQ(db.value("select ARTI_EXIS from ARTICULO where ARTI_COD = 'A1'").amount(), 98);
    EXPECT_TRUE(grid(f, "CDetalle").data().isEmpty());
    EXPECT_EQ(cell(f, "CDetalle", 0, "ARTI_COD"), "");
}

TEST_F(Forms, ARefusedDocumentLosesNothing)
{
    Form &f = open("Factura");
    go(f, "CDetalle");
    type("A1"); press("Return"); type("500"); press("Return", 2);
    press("F2");
    EXPECT_EQ(errors, QStringList("No hay existencia suficiente del artículo A1"));
    errors.clear();
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_CANT"), "500.00");
    EXPECT_EQ(db.value("select count(*) from FACTURAS").integer(), 0);
    press("Return"); type("5"); press("F2");
    EXPECT_EQ(db.value("select FADE_CANT from DETALLE where FACT_ID > 0").amount(), 5);
    EXPECT_EQ(db.value("select FACT_NUMERO from FACTURAS").text(), "00000001") << "a refused save uses no number";
}

TEST_F(Forms, LeavingUnsavedWorkIsAsked)
{
    Form &f = open("Factura");
    go(f, "CDetalle");
    type("A1"); press("Return"); press("Down");
    expect("¿Desea salir sin grabar la factura?", Answer::No);
    press("Esc");
    EXPECT_EQ(count(), 1);
    EXPECT_EQ(focus(), "CDetalle");
    expect("¿Desea salir sin grabar la factura?", Answer::Yes);
    press("Esc");
    EXPECT_EQ(count(), 0);
}

TEST_F(Forms, AWrongEntryIsSaidOnceAndStaysToBeCorrected)
{
    Form &f = open("Factura");
    go(f, "CDetalle");
    expect("El artículo X no existe.");
    type("X"); press("Return");
    EXPECT_TRUE(grid(f, "CDetalle").typing());
    press("Esc");
    EXPECT_FALSE(grid(f, "CDetalle").typing());
    EXPECT_EQ(count(), 1);
    for (const char *typed : {"2024/13/1", "20244/12/1"}) {
        enter(f, "FACT_FECHA", typed);
        EXPECT_EQ(errors, QStringList(QString("'%1' no es una fecha válida para Fecha.").arg(typed)));
        errors.clear();
    }
    EXPECT_EQ(focus(), "FACT_FECHA");
}

TEST_F(Forms, WhatIsRefusedIsSaidOnceAndReplacedByTheNextLetter)
{
    Form &f = open("Factura");
    go(f, "CDetalle");
    type("A1"); press("Return");
    for (const char *typed : {"abc", "1,5"}) {
        type(typed); press("Return");
        EXPECT_EQ(errors, QStringList(QString("'%1' no es un número válido para Cantidad.").arg(typed)));
        errors.clear();
    }
    type("2"); press("Return");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_CANT"), "2.00");
    enter(f, "FACT_FECHA", "ayer");
    EXPECT_EQ(errors.size(), 1);
    errors.clear();
    type("2024/12/31"); press("Return");
    EXPECT_EQ(static_cast<Factura &>(f).FACT_FECHA.shown(), "2024/12/31");
    go(f, "FACT_FECHA");
    type("31/12/2025"); press("Tab");
    errors.clear();
    type("2025/12/31"); press("Tab");
    EXPECT_EQ(static_cast<Factura &>(f).FACT_FECHA.shown(), "2025/12/31");
    static_cast<Factura &>(f).CDetalle.remove();
}

// Each way to say no: the next word belongs in the same place.
struct Refusing : Form {
    DataSet d{"d"};
    Field &A = d.memory("A", Kind::Text, 9), &B = d.memory("B", Kind::Text, 9), &C = d.memory("C", Kind::Text, 9);
    explicit Refusing(bool asGrid) : Form("Refusing", {500, 400})
    {
        A.searches([](const QString &words) { return Value(words == "left" ? QString() : words); });
        A.onChange([this] {
            const QString typed = A.text();
            if (typed == "empties") A.clear();
            if (typed == "restores") A = "old";
            if (typed == "throws") throw Cancelled();
        });
        C.required = true;
        d.open();
        d.append();
        A = "old";
        content(Column(asGrid ? Grid(d, {{A, "A"}, {B, "B"}}) : Line(Edit(A, "A"), Edit(B, "B")),
            Tabs({{"One", &Column(Text("nothing"))}, {"Two", &Column(Edit(C, "Último"))}}),
            Line(Gap(), Button("F2: Grabar", [this] { d.post(); }))));
    }
};

TEST_F(Forms, WhoRefusesAValueKeepsTheCursorThere)
{
    for (const bool asGrid : {false, true}) {
        auto &f = static_cast<Refusing &>(show(new Refusing(asGrid)));
        const auto at = [&] { return asGrid ? grid(f, "d").column()->name : focus(); };
        f.go(f.A);
        const struct { const char *typed, *left; } cases[] = {
            {"empties", ""}, {"restores", "old"}, {"throws", "throws"}, {"?left", "old"}, {"?empties", ""}};
        for (auto &c : cases) {
            f.A = "old";
            type(c.typed); press("Return");
            EXPECT_EQ(at(), "A") << c.typed;
            EXPECT_EQ(f.A.text(), c.left) << c.typed;
        }
        type("good"); press("Return");
        EXPECT_EQ(at(), "B");
        EXPECT_EQ(f.A.text(), "good");
        f.forget();
    }
}

TEST_F(Forms, WhatIsMissingGetsTheCursorOnWhateverPage)
{
    auto &f = static_cast<Refusing &>(show(new Refusing(false)));
    press("F2");
    EXPECT_EQ(errors.size(), 1);
    errors.clear();
    EXPECT_EQ(focus(), "C");
    type("x"); press("F2");
    EXPECT_EQ(f.C.text(), "x");
}

TEST_F(Forms, AnEmptyGridThatRefusesItsFirstLineSaysSoOnce)
{
    struct Full : Form {
        DataSet d{"d"};
        FIELDS(d, MARC_COD, MARC_NOM)
        Full() : Form("Full", {400, 200})
        {
            d.select("select * from MARCAS where MARC_COD = ''").afterInsert([this] { tell("No más."); d.cancel(); });
            content(Column(Edit(MARC_NOM, "Nombre"),
                Grid(d, {{MARC_COD, "Código"}}).grows().onEnter([this] { if (d.isEmpty()) d.append(); })));
            d.open();
        }
    };
    Form &f = show(new Full);
    expect("No más.");
    go(f, "d");
    press("Return");
    EXPECT_EQ(takeExpected(), QStringList());
    press("Shift+Tab");
    EXPECT_EQ(focus(), "MARC_NOM");
}

TEST_F(Forms, EnterAloneLosesNothing)
{
    const auto answered = [](bool (*question)(const QString &), std::vector<const char *> keys) {
        const auto nobody = std::exchange(unexpected, nullptr);               // the box waits for its keys
        QTimer::singleShot(30, [] { press("Alt+N"); press("Esc"); });         // by who hasn't read it yet
        QTimer reader;                                        // a busy machine may show it late
        reader.callOnTimeout([keys] { for (const char *key : keys) press(key); });
        reader.start(400);
        const bool yes = question("¿Borrar todo?");
        unexpected = nobody;
        return yes;
    };
    EXPECT_TRUE(answered(ask, {"Return"}));
    EXPECT_FALSE(answered(confirm, {"Return"}));
    EXPECT_TRUE(answered(confirm, {"Alt+S"}));
    EXPECT_TRUE(answered(confirm, {"Left", "Return"}));
}

TEST_F(Forms, WhatIsLockedIsPassedOver)
{
    auto &f = static_cast<Factura &>(open("Factura"));
    f.go(f.FACT_FECHA);
    EXPECT_EQ(focus(), "FACT_FECHA");
    f.go(f.FACT_NUMERO);
    EXPECT_EQ(focus(), "TERC_NIT") << "what is scanned next would vanish";
}

struct PartlyHidden : Form {
    DataSet d{"d"};
    Field &A = d.memory("A", Kind::Text, 5), &B = d.memory("B", Kind::Text, 5);
    PartlyHidden() : Form("Hidden", {500, 400})
    {
        B.visible = false;
        d.open();
        content(Column(Edit(A, "A"), Line(Edit(B, "B")), Column()));
    }
};

TEST_F(Forms, WhatIsHiddenTakesNoClicks)
{
    Form &f = show(new PartlyHidden);
    QWidget *a = f.findChild<QWidget *>("A");
    EXPECT_TRUE(a->isAncestorOf(f.childAt(a->mapTo(&f, a->rect().center()))));
}

struct Paged : Form {
    DataSet d{"d"};
    Field &A = d.memory("A", Kind::Text, 5), &B = d.memory("B", Kind::Text, 5), &C = d.memory("C", Kind::Text, 5),
          &D = d.memory("D", Kind::Text, 5), &ABOVE = d.memory("ABOVE", Kind::Text, 5), &PHOTO = d.memory("PHOTO", Kind::Bytes);
    TabPages &pages = Tabs({{"One", &Column(Edit(A, "A"), Edit(B, "B"))}, {"Two", &Column(Button("List", [] {}), Edit(C, "C"))},
        {"Text", &Column(Text("nothing to type"))}, {"Four", &Column(Edit(D, "D"), Picture(PHOTO, "Photo"))}});
    Paged() : Form("Pages", {500, 400})
    {
        d.open();
        d.append();
        content(Column(Edit(ABOVE, "Above"), pages, Line(Gap(), Button("Esc: Salir", [this] { close(); }))));
    }
};

TEST_F(Forms, EnterGoesThroughAllPagesButLockedOnes)
{
    auto &f = static_cast<Paged &>(show(new Paged));
    go(f, "ABOVE"); press("Return");
    EXPECT_EQ(focus(), "A") << "what is typed on the tabs would be lost";
    const auto path = [] {
        QStringList all;
        for (int i = 0; i < 3; ++i) { press("Return"); all << focus(); }
        return all.join(" ");
    };
    EXPECT_EQ(path(), "B C D");
    f.pages.allow("Two", false);
    f.go(f.A);
    EXPECT_EQ(focus(), "A") << "its page comes to the front";
    EXPECT_EQ(path(), "B D PHOTO");
    f.go(f.C);
    EXPECT_EQ(focus(), "PHOTO") << "nobody gets into a page that is locked";
}

TEST_F(Forms, WhoChoosesAPageTypesThere)
{
    auto &f = static_cast<Paged &>(show(new Paged));
    const auto click = [&](int page) {
        QTest::mouseClick(f.pages.tabBar(), Qt::LeftButton, {}, f.pages.tabBar()->tabRect(page).center());
        settle();
        return focus();
    };
    f.go(f.ABOVE);
    EXPECT_EQ(click(1), "C");
    f.go(f.ABOVE);
    EXPECT_EQ(click(1), "C") << "it was in front already";
    EXPECT_EQ(click(0), "A");
    f.pages.tabBar()->setFocus();
    press("Right"); press("Return");
    EXPECT_EQ(focus(), "C");
}

TEST_F(Forms, APictureComesFromAFileByEnterOrClick)
{
    const QString good = scratch("photo.png"), bad = scratch("map.wmf");
    QPixmap(30, 20).save(good);
    QFile other(bad);
    ASSERT_TRUE(other.open(QFile::WriteOnly) && other.write("\xd7\xcd\xc6\x9a") == 4);
    other.close();
    auto &f = static_cast<Paged &>(show(new Paged));
    f.go(f.PHOTO);
    expectFile(good);
    press("Return");
    EXPECT_FALSE(f.PHOTO.isNull());
    f.PHOTO.clear();
    f.go(f.PHOTO);
    expectFile(good);
    QTest::mouseClick(QApplication::focusWidget(), Qt::LeftButton);
    settle();
    const Value stored = f.PHOTO.value();
    EXPECT_FALSE(stored.isNull());
    expectFile(bad);
    press("Return");
    EXPECT_EQ(errors, QStringList("No se puede mostrar esta imagen. Guárdela como BMP, JPG o PNG y vuelva a cargarla."));
    errors.clear();
    EXPECT_EQ(f.PHOTO.value().bytes(), stored.bytes());
}

TEST_F(Forms, AFormThatCantBeMadeTakesItsQuestionBack)
{
    struct Refuses : Form { Refuses() : Form("", {}) { throw Cancelled(); } };
    Form::add<Refuses>("Refuses");
    QString code = "before";
    for (const char *name : {"Refuses", "Unknown"}) {
        Form::give(code, "question");
        EXPECT_EQ(code, "question");
        EXPECT_FALSE(Form::open(name));
        EXPECT_EQ(code, "before") << name;
        EXPECT_EQ(Form::exec(name), Form::Abort);
    }
    Form::give(code, "question");
    open("Picker");
    EXPECT_EQ(code, "question");
}

TEST_F(Forms, TheFocusStaysWhereTheTypingIs)
{
    Form &f = open("Factura");
    go(f, "FACT_FECHA");
    for (auto b : f.findChildren<KeyButton *>()) if (b->text().startsWith("F4")) QTest::mouseClick(b, Qt::LeftButton);
    EXPECT_EQ(focus(), "FACT_FECHA");
    press("Tab", 2);
    EXPECT_EQ(focus(), "TERC_NIT") << "round again";
    press("Shift+Tab");
    EXPECT_EQ(focus(), "CDetalle");
}

TEST_F(Forms, TabGoesThroughTheLinesAndOnAfterTheLast)
{
    Form &f = open("Factura");
    go(f, "FACT_FECHA");
    press("Tab"); type("A1"); press("Return");
    press("Shift+Tab"); press("Tab"); type("3"); press("Tab", 2);
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_CANT"), "3.00");
    EXPECT_EQ(focus(), "CDetalle");
    press("Tab", 3);
    EXPECT_EQ(focus(), "TERC_NIT") << "nothing was begun in the new line";
    expect("¿Desea salir sin grabar la factura?", Answer::Yes);
}

TEST_F(Forms, AFilterRowShortensWhatIsSeenAndMovesNobodyWhileHeTypes)
{
    Form &f = open("Marcas");
    GridView &g = grid(f, "CMarcas");
    const DataSet &d = g.data();
    const auto seen = [&] {
        QString all;
        for (int row : g.rows()) all += cell(f, "CMarcas", row, "MARC_COD").back();
        return all;
    };
    const auto look = [&](const char *text) {
        g.go(g.data()["MARC_NOM"]);
        g.showFilters(true);
        type(text);
    };
    look("n");
    EXPECT_EQ(seen(), "13");
    press("Return"); press("Down"); type("Zeta"); press("Return");
    EXPECT_EQ(cell(f, "CMarcas", 2, "MARC_NOM"), "Zeta");
    type("7"); press("Return");
    EXPECT_EQ(cell(f, "CMarcas", 2, "MARC_DSCTO"), "7.00") << "still in the row that no longer fits";
    press("Insert"); fill({"004", "Delta"}); press("Down");
    EXPECT_EQ(seen().left(3), "143");
    EXPECT_EQ(g.table()->model()->rowCount(), int(g.rows().size()));
    g.data().cancelUpdates();
    g.showFilters(false);
    EXPECT_EQ(seen(), "123");
    look("CON");
    EXPECT_EQ(seen(), "3") << "Cóndor";
    g.showFilters(false);

    look("x");
    EXPECT_EQ(seen(), "");
    press("Return"); press("Ctrl+Delete"); type("009");
    press("Return");
    EXPECT_EQ(d.count(), 3) << "nothing happens to rows that nobody sees";
    EXPECT_EQ(cell(f, "CMarcas", 0, "MARC_COD"), "001");
    EXPECT_EQ(seen(), "9") << "it began a row of its own";
    g.data().cancelUpdates();
    f.close();
}

TEST_F(Forms, AFilterTakesDaysAmountsAndNamesAsPeopleTypeThem)
{
    DataSet sales{"Ventas"};
    Field &day = sales.memory("DIA", Kind::Date), &at = sales.memory("HORA", Kind::Stamp), &amount = sales.memory("MONTO", Kind::Amount, 2),
          &level = sales.memory("NIVEL", Kind::Text, 1);
    sales.open();
    for (const int n : {1, 2, 10}) {
        sales.append();
        day = QDate(2026, 12, n);
        at = QDateTime(QDate(2026, 12, n), QTime(15, 30));
        amount = 1234567 * n;
        level = n == 2 ? "A" : "B";
        sales.post();
    }
    const std::unique_ptr<GridView> g(&Grid(sales, {{day, "Día"}, {at, "Hora"}, {amount, "Monto"},
        GridColumn(level, "Nivel").format([](const Value &v) { return QString(v.text() == "A" ? "Alta" : "Baja"); })}));
    g->showFilters(true);
    const auto &boxes = static_cast<GridHeader *>(g->table()->horizontalHeader())->filters;
    const struct { int column; const char *typed; size_t rows; } cases[] = {
        {0, ">=2026/12/2", 2}, {0, ">2026-12-02", 1}, {0, "2026-12-10", 1}, {0, "2026/12/1", 2}, {1, "<=2026/12/2", 2}, {1, "=20261210", 1},
        {2, "1234567", 2}, {2, "2,469,134", 1}, {2, ">=2469134", 2}, {2, ">=2,469,134", 2}, {3, "alta", 1}, {3, "=Baja", 2}, {3, "<>baja", 1}};
    for (const auto &[column, typed, rows] : cases) {
        boxes[column]->setText(typed);
        EXPECT_EQ(g->rows().size(), rows) << typed;
        boxes[column]->clear();
    }
}

TEST_F(Forms, WhoLooksAtAnotherProgramGoesOnInHisCell)
{
    auto &f = static_cast<Factura &>(open("Factura"));
    go(f, "CDetalle");
    type("A1"); press("Return"); type("1");
    QWidget other;
    other.show();
    other.activateWindow();
    settle();
    f.window()->activateWindow();
    settle();
    type("2"); press("Return");
    EXPECT_EQ(f.FADE_CANT.amount(), 12);
    f.CDetalle.remove();
}

TEST_F(Forms, WhoTurnsToAnotherFormGoesOnInHisCell)
{
    std::vector<Factura *> both;
    for (const char *quantity : {"3", "4"}) {
        both.push_back(static_cast<Factura *>(&open("Factura")));
        go(*both.back(), "CDetalle");
        type("A1"); press("Return"); type(quantity);
    }
    QWindow *const window = both[0]->window()->windowHandle();
    for (int i = 0; i < 4; ++i) {
        QTest::keyPress(window, Qt::Key_Control, Qt::ControlModifier);
        press("Ctrl+Tab");
        QTest::keyRelease(window, Qt::Key_Control);
        settle();
        ASSERT_EQ(Desk::the->current(), both[i % 2]);
        EXPECT_EQ(both[i % 2]->FADE_CANT.amount(), 3 + i);
        type(QString::number(5 + i));
    }
    for (Factura *f : both) f->CDetalle.remove();
}

TEST_F(Forms, KeysTypedDuringALongWaitDoNothing)
{
    Form &f = open("Factura");
    for (const bool longer : {false, true}) {
        go(f, "TERC_NIT");
        const auto tests = std::exchange(unexpected, nullptr);
        { const Busy busy("Grabando…"); QThread::msleep(longer ? 1001 : 50); }
        unexpected = tests;
        press("Tab");
        EXPECT_EQ(focus() == "TERC_NIT", longer);
    }
    EXPECT_TRUE(QTest::qWaitFor([] { press("Tab"); return focus() != "TERC_NIT"; })) << "soon they do again";
}

struct Note : Form {                                      // a dialog, and who opens it
    DataSet d{"d"};
    Field &TEXTO = d.memory("TEXTO", Kind::Text, 10), &OTRO = d.memory("OTRO", Kind::Text, 10);
    static inline QStringList written;
    Note() : Form("Nota", {300, 200})
    {
        if (written.size() == 2) throw Cancelled();
        const auto later = [this] { QTimer::singleShot(0, this, [this] { QTimer::singleShot(0, this, [this] { go(OTRO); }); }); };
        content(Column(Edit(TEXTO, "Texto"), Edit(OTRO, "Otro"), Line(Button("F2: Aceptar", [this] { finish(Ok); }),
            Button("F7: Luego", later), Button("F8: Avisar", [] { tell("hola"); }),
            Button("F9: Otra", [] {
                if (const auto f = Form::make("Note"); f && f->exec() == Ok) written << static_cast<Note &>(*f).TEXTO.text();
            }))));
        keepsNothing();
        d.open();
        d.insert();
    }
};
FORM(Note)

TEST_F(Forms, WhatIsTypedAheadOfADialogReachesItAndTheRestWhoOpenedIt)
{
    Note::written.clear();
    auto &f = static_cast<Note &>(open("Note"));
    typeAhead({"a", "F9", "b", "c", "F2", "d", "F9", "e", "F2", "f", "Return"});
    EXPECT_TRUE(QTest::qWaitFor([&] { return f.TEXTO == "f"; }));
    EXPECT_EQ(Note::written, QStringList({"bc", "e"}));
    expect("hola");
    typeAhead({"F8", "g", "Return"});
    QTest::qWait(50);
    EXPECT_EQ(f.TEXTO, "f") << "nobody answers what he hasn't read";
    const auto tests = std::exchange(unexpected, nullptr);
    press("F9");
    type("h"); press("Return");
    unexpected = tests;
    EXPECT_EQ(f.TEXTO, "f") << "it was for a dialog that didn't open";
    QTest::qWait(100);
}

TEST_F(Forms, WhatIsTypedAheadKeepsItsOrder)
{
    Note::written.clear();
    auto &f = static_cast<Note &>(open("Note"));
    const auto accent = [&] {
        QCoreApplication::postEvent(f.window()->windowHandle(), new QKeyEvent(QEvent::KeyPress, Qt::Key_Dead_Acute, {}));
    };
    typeAhead({"j", "o", "s"});
    accent();
    typeAhead({"e"});
    for (int i = 0; i < 3; ++i) accent();                 // two are one alone, and F7 has none
    typeAhead({"F7", "a", "y"});                          // for where the cursor is a moment after F7
    settle();
    press("Return");
    EXPECT_EQ(f.TEXTO, "josé'");
    EXPECT_EQ(f.OTRO, "ay");
}

TEST_F(Forms, AnOpenPanelTakesTheKeys)
{
    auto &f = static_cast<Factura &>(open("Factura"));
    go(f, "CDetalle");
    type("A1"); press("Return");
    for (const char *key : {"F2", "F5", "Esc"}) {
        press("F12");
        press("Return");
        EXPECT_EQ(focus(), "FADE_PRUNIT") << "going on stays in the panel";
        press(key);
        EXPECT_FALSE(f.total->isOpen()) << key;
        EXPECT_EQ(focus(), "CDetalle");
    }
    QDialog message(f.window());
    QTimer::singleShot(0, &message, &QDialog::accept);
    message.exec();
    f.total->open();
    f.window()->activateWindow();
    settle();
    press("Esc");
    EXPECT_EQ(focus(), "CDetalle") << "also where a message came before it";
    press("Shift+F2");                                    // plain keys act without modifiers only
    EXPECT_EQ(db.value("select count(*) from FACTURAS").integer(), 0);
    f.CDetalle.remove();
}

TEST_F(Forms, AClickBesideACellThatIsTypedInLeavesTheKeysThere)
{
    auto &f = static_cast<Factura &>(open("Factura"));
    go(f, "CDetalle");
    type("A1"); press("Return"); type("5");
    QTest::mouseClick(f.window()->windowHandle(), Qt::LeftButton, {}, f.mapTo(f.window(), QPoint(4, 4)));
    settle();
    EXPECT_EQ(f.FADE_CANT.amount(), 5);
    EXPECT_EQ(focus(), "CDetalle");
    press("F4");
    EXPECT_TRUE(f.CDetalle.isEmpty());
}

TEST_F(Forms, ActivationComesOnceForEachTimeAFormBecomesTheActiveOne)
{
    auto &a = static_cast<Marcas &>(open("Marcas")), &b = static_cast<Marcas &>(open("Marcas"));
    EXPECT_EQ(a.activations, 1); EXPECT_EQ(b.activations, 1);
    open("Picker");
    expect("hola");
    press("F9");
    EXPECT_EQ(b.activations, 1) << "a message box is no activation";
    press("Esc");
    EXPECT_EQ(b.activations, 2);
    EXPECT_EQ(a.activations, 1);
    EXPECT_EQ(Form::find("Marcas"), &b);
}

TEST_F(Forms, AModalFormGivesItsAnswerAndItsFields)
{
    struct Question : Form {
        DataSet d{"d"};
        FIELDS(d, NOMBRE, CLASE)
        Question() : Form("Pregunta", {300, 200})
        {
            d.memory("NOMBRE", Kind::Text, 10);
            d.memory("CLASE", Kind::Text, 1);
            content(Column(Edit(NOMBRE, "Nombre"),
                Choice(CLASE, "Clase", {{"A", "&Alta"}, {"B", "&Baja"}}),
                Line(Button("F2: Aceptar", [this] { finish(Ok); }))));
            d.open();
        }
    } q;
    QTimer::singleShot(30, [&] { type("zz"); go(q, "CLASE"); press("Down"); press("Space"); press("F2"); });
    EXPECT_EQ(q.exec(), Form::Ok);
    EXPECT_EQ(q.NOMBRE, "zz");
    EXPECT_EQ(q.CLASE, "B");
}

TEST_F(Forms, ALookupTakesCodesNamesAndChoices)
{
    struct Chooser : Form {
        DataSet d{"d"}, CMarcas{"CMarcas"};
        FIELDS(d, MARCA, OTRO)
        FIELDS(CMarcas, MARC_COD, MARC_NOM)
        Chooser() : Form("Elegir", {300, 200})
        {
            CMarcas.select("select * from MARCAS");
            CMarcas.open();
            d.memory("MARCA", Kind::Text, 3);
            d.memory("OTRO", Kind::Text, 3);
            content(Column(Lookup(MARCA, "Marca", MARC_COD, {&MARC_NOM, &MARC_COD}),
                Edit(OTRO, "Otro"),
                Button("F2: Copiar", [this] { OTRO = MARCA; })));
            d.open();
        }
    };
    auto &f = static_cast<Chooser &>(show(new Chooser));
    const std::pair<const char *, const char *> typed[] = {{"002", "002"}, {"condor", "003"}, {"and", "001"}};
    for (auto &[text, code] : typed) {
        go(f, "MARCA");
        type(text);
        press("Return");
        EXPECT_EQ(f.MARCA.text(), code) << text;
        EXPECT_EQ(focus(), "OTRO") << text;
    }
    go(f, "MARCA");
    type("c");
    press("Esc");                                         // closes the list, not the form
    EXPECT_EQ(focus(), "MARCA");
    press("Down"); press("Down"); press("Return");
    EXPECT_EQ(f.MARCA, "002") << "the one after that which it had";
    go(f, "MARCA");
    type("zzz"); press("Esc"); press("Down"); press("Return");
    EXPECT_EQ(f.MARCA, "002") << "the marked one, not what was typed";
    go(f, "MARCA");
    type("con"); press("F2");
    EXPECT_EQ(f.OTRO, "003");
    press("Tab"); press("Shift+Tab");
    type("a"); press("Down"); press("F2");
    EXPECT_EQ(f.OTRO, "001") << "the marked one of several";
    enter(f, "MARCA", "zzz");
    EXPECT_EQ(errors.size(), 1);
    errors.clear();
}

TEST_F(Forms, ALookupOffersWhatBelongsToTheOther)
{
    db.execute("insert into SUBMARCA values ('002', '01', 'Boreal Oro')");
    struct Chooser : Form {
        DataSet record{"record"}, address{"address"}, list{"list"};
        FIELDS(record, SUBM)
        FIELDS(address, MARCA)
        FIELDS(list, MARC_COD, SUBM_COD, SUBM_NOM)
        Chooser() : Form("Elegir", {300, 200})
        {
            record.memory("SUBM", Kind::Text, 4);
            address.memory("MARCA", Kind::Text, 3);
            SUBM.within(MARCA, MARC_COD);
            content(Column(Edit(MARCA, "Marca"), Lookup(SUBM, "Submarca", SUBM_COD, {&SUBM_NOM})));
            list.select("select * from SUBMARCA").open();
            record.open();
            address.open();
        }
        QString shown() { return findChild<FieldWidget *>("SUBM")->findChild<QLineEdit *>()->text(); }
    };
    auto &f = static_cast<Chooser &>(show(new Chooser));
    enter(f, "MARCA", "002");
    enter(f, "SUBM", "oro");
    EXPECT_EQ(f.SUBM, "01");
    EXPECT_EQ(f.shown(), "Boreal Oro");
    // Another record is loaded, the brand last.
    f.address.append(); f.MARCA = "001"; f.SUBM = "01"; f.address.post();
    EXPECT_EQ(f.shown(), "Andina Oro");
    f.address.first();
    EXPECT_EQ(f.shown(), "Boreal Oro");
}

// What a change handler does to the rows while the cell's editor is still open, and how the user leaves the cell.
TEST_F(Forms, HandlersMayTurnEverythingOverBeneathTheEditor)
{
    struct Nasty : Form {
        DataSet d{"d"};
        FIELDS(d, MARC_COD, MARC_NOM, MARC_DSCTO)
        explicit Nasty(const std::function<void(Nasty &)> &f) : Form("nasty", {400, 200})
        {
            keepsNothing();
            d.select("select * from MARCAS order by MARC_COD");
            MARC_NOM.onChange([this, f] { f(*this); });
            content(
                Column(Grid(d, {{MARC_COD, "a"}, {MARC_NOM, "b"}, {MARC_DSCTO, "c"}}).grows(), Button("F2: x", [] {})));
            d.open();
        }
    };
    const std::pair<const char *, std::function<void(Nasty &)>> handlers[] = {
        {"removes the row", [](Nasty &n) { n.d.remove(); }},
        {"cancels", [](Nasty &n) { n.d.cancel(); }},
        {"posts", [](Nasty &n) { n.d.post(); }},
        {"sorts",
            [](Nasty &n) {
                n.d.post();
                n.d.orderBy({"MARC_NOM"});
            }},
        {"filters",
            [](Nasty &n) {
                n.d.post();
                n.d.filter("MARC_COD = '003'");
            }},
        {"reopens", [](Nasty &n) { n.d.reopen(); }},
        {"moves on", [](Nasty &n) { n.d.last(); }},
        {"adds a row", [](Nasty &n) { n.d.append(); }},
        {"closes the form", [](Nasty &n) { n.close(); }},
        {"throws", [](Nasty &) { throw std::runtime_error("no"); }},
        {"refuses", [](Nasty &) { throw Cancelled(); }},
    };
    for (auto &[name, handler] : handlers)
        for (const char *way : {"Return", "Tab", "Down", "mouse", "F2"}) {
            SCOPED_TRACE(std::string(name) + ", " + way);
            QPointer<Form> form = &show(new Nasty(handler));
            GridView &g = grid(*form, "d");
            auto model = g.table()->model();
            g.table()->setCurrentIndex(model->index(1, 1));
            type("Zeta");
            if (QString(way) == "mouse")
                QTest::mouseClick(
                    g.table()->viewport(), Qt::LeftButton, {}, g.table()->visualRect(model->index(2, 0)).center());
            else press(way);
            settle();
            if (form) {
                EXPECT_EQ(g.table()->currentIndex().row(), g.data().current());
                EXPECT_LE(errors.size(), 2);
                g.data().cancelUpdates();
            }
            errors.clear();
            closeForms();
        }
}

TEST(Message, GoesWithTheWindowThatAsked)
{
    auto window = new QWidget;
    window->show();
    window->activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(window));
    QTimer::singleShot(0, window, [=] { delete window; });
    expect("¿Sigue?", Answer::Yes);
    EXPECT_FALSE(ask("¿Sigue?"));
}

struct Tall : Form {
    DataSet d{"d"};
    std::vector<Field *> fields;
    Tall() : Form("Alto", {300, 200})
    {
        QWidget *all = nullptr;
        for (int i = 0; i < 30; ++i) {
            const QString name = QString("F%1").arg(i);
            fields.push_back(&d.memory(name.toLatin1(), Kind::Text, 20));
        }
        d.open();
        for (Field *f : fields) all = all ? &Column(*all, Edit(*f, f->name)) : &Edit(*f, f->name);
        content(*all);
    }
};

TEST_F(Forms, TheFieldWithTheFocusIsInSightAlsoWhereAFormIsLargerThanItsPlace)
{
    Form &form = show(new Tall);
    const QRect place(Desk::the->mapToGlobal(QPoint()), Desk::the->size());
    const auto inSight = [&] {
        settle();
        const QWidget *w = QApplication::focusWidget();
        return place.contains(QRect(w->mapToGlobal(QPoint()), w->size())) && w->visibleRegion().boundingRect() == w->rect();
    };
    EXPECT_TRUE(place.contains(QRect(form.mapToGlobal(QPoint()), form.size())));
    press("Return", 29);
    EXPECT_EQ(focus(), "F29");
    EXPECT_TRUE(inSight());
    press("Tab");
    EXPECT_EQ(focus(), "F0");
    EXPECT_TRUE(inSight());
}
