// The register of fixed assets: searched, picked, entered, changed and deleted by keyboard.
#include "services/dmcnt.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include <QFile>

struct Assets : Company {
    Assets() { showDesk(); }
    ~Assets() override { closeForms(); fdmcnt.activo_elegido.clear(); }
    Form &change(const char *asset)
    {
        fdmcnt.activo_elegido = asset;
        return open("Tfedtactivo");
    }
    void book(const char *account, const char *asset, int amount, const char *day = "20260115")
    {
        execute("insert into COMPROBANTE_ENCABEZADO (TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA) "
                "select 'CD', '0001', lpad(count(*) + 900, 6, '0'), cast(? as varchar(8)) from COMPROBANTE_ENCABEZADO",
            {day});
        execute(
            "insert into COMPROBANTE_DETALLE (ENCO_CONSEC, CODE_ITEM, CUEN_COD, ARTI_COD, CODE_DEBITO, CODE_CREDITO) "
            "select max(ENCO_CONSEC), 1, cast(? as varchar(20)), cast(? as varchar(15)), cast(? as integer), 0 "
            "from COMPROBANTE_ENCABEZADO",
            {account, asset, amount});
    }
};

TEST_F(Assets, OneIsSoughtAndPicked)
{
    Form &f = open("Tfactivos");
    press("Shift+F12");
    type("NEV001");
    press("Return");                                      // all from there on
    EXPECT_EQ(cell(f, "CActivos", 1, "ACFJ_COD"), "NEV002");
    go(f, "TODAS");
    press("Space");
    press("Alt+P");
    press("Shift+F12");
    type("300");
    press("Return");
    EXPECT_EQ(cell(f, "CActivos", 0, "ACFJ_DESC"), "Congelador 300 litros");
    press("Return");
    EXPECT_EQ(fdmcnt.activo_elegido, "CON001");
    EXPECT_TRUE(Desk::the->forms().isEmpty());

    open("Tfactivos");                                    // where the last one was
    press("Esc");
    EXPECT_EQ(fdmcnt.activo_elegido, "");
}

TEST_F(Assets, ANewOneIsEnteredWithItsGroupAndAccounts)
{
    open("Tfactivos");
    press("F5");
    Form &f = *Desk::the->current();
    ::enter(f, "ACFJ_COD", "FUR002");
    ::enter(f, "ACFJ_DESC", "Furgón nuevo");
    ::enter(f, "ACGR_ID", "Veh");
    ::enter(f, "ACSG_ID", "Furg");
    expect("La cuenta indicada tiene auxiliares definidos.");
    ::enter(f, "ACFJ_CTACONTA", "154008");
    ::enter(f, "ACFJ_CTACONTA", "15400801");
    press("F2");
    EXPECT_EQ(value("select ACGR_ID || ACSG_ID || ACFJ_ACTIVO || ACFJ_DEP || ACFJ_CTACONTA from ACTIVOS_FIJOS "
                    "where ACFJ_COD = 'FUR002'"), "31SS15400801");
    EXPECT_EQ(grid(*Desk::the->current(), "CActivos").data().count(), 6) << "the list shows it";

    press("F5");                                          // a code that is taken loses nothing that was typed
    Form &again = *Desk::the->current();
    ::enter(again, "ACFJ_COD", "FUR002");
    expect("Ya existe el registro en la tabla Activos");
    press("F2");
    EXPECT_EQ(Desk::the->current(), &again);
    press("Esc");
}

TEST_F(Assets, AGroupIsMadeOnTheWayAndChosen)
{
    Form &f = change("NEV001");
    inDialogs({[] {
                  press("Insert");
                  for (const char *text : {"9", "Moldes", "60", "", "48", "Unidades/Horas producción"}) {
                      type(text);
                      press("Return");
                  }
                  press("Up");                            // the next one follows
                  press("F12");
                  for (const char *text : {"1", "De plástico"}) {
                      type(text);
                      press("Return");
                  }
                  for (auto b : QApplication::activeModalWidget()->findChildren<KeyButton *>())
                      if (b->text() == "Selecciona") b->click();
              }},
        [&] {
            for (auto b : f.findChildren<QPushButton *>())
                if (b->toolTip() == "Grupos de activos") b->click();
        });
    settle();
    press("F2");
    EXPECT_EQ(
        value("select ACGR_NOM || ACGR_TIPODEP || ACSG_NOMBRE from ACTIVOS_FIJOS join ACTIVOS_GRUPOS using (ACGR_ID) "
              "join ACTIVOS_SUBGRUPO using (ACGR_ID, ACSG_ID) where ACFJ_COD = 'NEV001'"),
        "Moldes2De plástico");
}

TEST_F(Assets, OneThatIsNotThereIsTold)
{
    expect("No se encontró el activo X");
    Form &f = change("X");
    press("F2");
    EXPECT_NE(Desk::the->current(), &f);
}

TEST_F(Assets, ItsValueIsWhatTheBooksSay)
{
    book("15200501", "NEV001", 100000);
    book("15200501", "NEV002", 7);
    book("15921001", "NEV001", -40000, "20260201");
    const auto worth = [&](const char *book, const char *day, const char *total) {
        return value(QString("select VALOR from ACTIVO_VALOR%1('NEV001', ?, ?)").arg(book), {day, total}).amount();
    };
    EXPECT_EQ(worth("", "20260114", "S"), 2900000);
    EXPECT_EQ(worth("", "20260131", "S"), 3000000);
    EXPECT_EQ(worth("", "20260201", "S"), 2960000);
    EXPECT_EQ(worth("", "20260201", "N"), 3000000);
    EXPECT_EQ(worth("_NIIF", "20260201", "S"), 2900000);
}

TEST_F(Assets, ItsCentresAreNumberedOn)
{
    execute("delete from ACTIVOS_CENTROS");
    execute("insert into ACTIVOS_CENTROS values ('NEV001', 3, '0001', '0001', '0001', 50)");
    Form &f = change("NEV001");
    for (auto b : f.findChildren<KeyButton *>())
        if (b->text() == "Centros") b->setFocus();
    press("Return");
    EXPECT_EQ(focus(), "CCentros");
    const auto row = [](const char *centre, const char *share) {
        press("Insert");
        for (const char *text : {"0001", centre, "0001", share}) {
            type(text);
            press("Return");
        }
    };
    row("0001", "25.5");
    expect("Proyecto-Centro-subcentro Inactivo o no encontrado.");
    row("9999", "10");
    press("Home");
    press("Right", 2);
    type("0002");
    press("F2");
    EXPECT_EQ(value("select list(ACCE_ITEM || ' ' || ACCE_PORC, ', ') from (select * from ACTIVOS_CENTROS order by ACCE_ITEM)"),
        "3 50.0000, 4 25.5000, 5 10.0000");
    EXPECT_EQ(Desk::the->current(), &f);
}

TEST_F(Assets, WhatVouchersNameStays)
{
    book("15921001", "POR001", -40000);
    Form &f = open("Tfactivos");
    press("Down", 4);
    expect("Desea borrar definitivamente el activo POR001 ?", Answer::Yes);
    expect("El activo POR001 tiene movimiento contable.");
    press("F3");
    press("Up", 3);
    expect("Desea borrar definitivamente el activo FUR001 ?", Answer::Yes);
    press("F3");
    EXPECT_EQ(grid(f, "CActivos").data().count(), 4);
}

TEST_F(Assets, ItsVouchersAreForWhoMayEditThem)
{
    book("15921001", "POR001", -40000);
    fdmcnt.activo_elegido = "POR001";
    Form &f = open("Tfmovactivo");
    EXPECT_EQ(cell(f, "CMovimiento", 0, "FECHA"), "20260115");
    enter("CAJERO");
    expect("Acceso no permitido. comuníquese con el administrador del sistema.");
    press("F4");
}

TEST_F(Assets, TheCatalogueIsPrintedOrSaved)
{
    Form *f = &open("Tfcataactivos");
    ::enter(*f, "DESDE", "NEV001");                       // up to there as well, unless another end is typed
    press("Return");
    EXPECT_EQ(dynamic_cast<FieldWidget *>(f->findChild<QWidget *>("HASTA"))->field.text(), "NEV001");
    inDialogs({[] { press("Return"); }}, [] { press("F2"); });
    EXPECT_EQ(printed().size(), 1);
    EXPECT_TRUE(Desk::the->forms().isEmpty());

    f = &open("Tfcataactivos");
    ::enter(*f, "DESDE", "ZZZ");
    expect("No hay datos que cumplan con los rangos indicados.");
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());

    const QString file = root + "/activos.csv";
    open("Tfcataactivos");
    expectFile(file, 2);
    press("F4");
    QFile saved(file);
    saved.open(QFile::ReadOnly);
    EXPECT_EQ(saved.readAll().count('\n'), 6);
}
