// "F12: Diseñar": a company changes its papers, and keeps what it changed.
#include "printing/rangereport.h"
#include "printing/report.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QFile>
#include <QPlainTextEdit>

struct Tfdiseno : RangeReport {
    DataSet filas{"filas"};
    Tfdiseno() : RangeReport("Bodegas", {420, 160}, filas)
    {
        paper = {"bodegas.rav", "Bodegas", "Bodegas"};
        content(Column(title(), buttons("F2:Imprimir", Administrators)));
    }
    void ask() override { filas.select("select BODE_ID, BODE_NOM from BODEGA order by BODE_NOM").onlyRead(); }
    void arrange(Report &r) override { r.give("Corte", "hoy").keepGroups({"Bodega"}); }
};
FORM(Tfdiseno)

static const char *const shipped = "informe Otro\n    grupo Bodega BODE_ID \"{BODE_NOM}\"\ninforme Bodegas\n    como Otro\n"
                                   "    titulo \"Bodegas de {Corte}\"\n    columna \"Nombre\" 10 BODE_NOM\n";

struct Designs : Company {
    Designs()
    {
        write(root + "/bodegas.rav", shipped);
        showDesk();
    }
    ~Designs() override { closeForms(); }
    static void write(const QString &path, const QByteArray &text)
    {
        QFile f(path);
        ASSERT_TRUE(f.open(QFile::WriteOnly));
        f.write(text);
    }
    // What its editor shows; then the person writes this, and stores it.
    QString design(const QString &from, const QString &to, const char *message = nullptr)
    {
        QString before;
        inDialogs({[&] {
            auto text = QApplication::activeModalWidget()->findChild<QPlainTextEdit *>();
            before = text->toPlainText();
            text->setPlainText(from.isEmpty() ? to : QString(before).replace(from, to));
            if (message) expect(message);
            press("F2");
            if (!message) return;
            line = text->textCursor().blockNumber() + 1;
            expect("Si sale ahora perderá los datos no grabados, continuar?", Answer::Yes);
            press("Esc");
        }}, [] { press("F12"); });
        return before;
    }
    int line = 0;
};

TEST_F(Designs, WhatACompanyChangedOutlivesAnUpdate)
{
    open("Tfdiseno");
    EXPECT_EQ(design("Nombre", "Bodega"), "informe Bodegas\n    grupo Bodega BODE_ID \"{BODE_NOM}\"\n"
                                          "    titulo \"Bodegas de {Corte}\"\n    columna \"Nombre\" 10 BODE_NOM");
    write(root + "/bodegas.rav", shipped);              // the next version of the program
    EXPECT_TRUE(design("", "").contains("columna \"Bodega\" 10 BODE_NOM"));
    EXPECT_TRUE(design("x", "x").contains("columna \"Nombre\" 10 BODE_NOM")) << "without a text it is the program's again";
    inDialogs({[] { press("Return"); }}, [] { press("F2"); });
    EXPECT_EQ(printed().size(), 1);
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Designs, AMistakeIsRefusedWithItsLine)
{
    open("Tfdiseno");
    design("columna", "colunma", "Bodegas.rav, línea 4: no se entiende colunma.");
    EXPECT_EQ(line, 4);
    design("10 BODE_NOM", "10 BODE_NOMBRE", "Bodegas.rav, línea 4: las filas no tienen BODE_NOMBRE.");
    design("grupo Bodega", "grupo Bodegas", "Bodegas.rav, línea 2: el programa no conoce el grupo Bodegas.");
    EXPECT_FALSE(QFile::exists(root + "/propios/Bodegas.rav"));

    write(root + "/propios", "");                       // no folder can be made here
    design("Nombre", "Bodega", qPrintable("No tiene permiso para cambiar los informes en " + root + "/propios."));
}

TEST_F(Designs, OnlyWhoMayDoesSeeTheButton)
{
    enter("CAJERO");
    Form &f = open("Tfdiseno");
    for (QPushButton *b : f.findChildren<QPushButton *>()) EXPECT_TRUE(b->isHidden() == b->text().contains("Diseñar"));
}
