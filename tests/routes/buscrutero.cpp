// Route sheets that were stored: found, put together, annulled.
#include "shell/menu.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QFile>

struct RouteSheetSearch : Company {
    RouteSheetSearch()
    {
        showDesk();
        set("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS", "SI");
        for (int sheet = 11; sheet <= 13; ++sheet) {
            execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_RUTA, RUTE_VEHICULO, RUTE_CONDUCTOR, RUTE_NOMCOND) "
                    "values (?, 'TM', ?, current_date, 5, 'TGA103', '71654209', 'Luis Alfonso Restrepo')", {sheet, QString("0000%1").arg(sheet)});
            execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_VALOR) select first 2 cast(? as integer), row_number() over (order by FACT_ID), "
                    "FACT_ID, FACT_TOTAL from FACTURAS where UNLOADABLE(FACT_ID) is null order by FACT_ID", {sheet});
        }
    }
    ~RouteSheetSearch() override { closeForms(); }
    QString state() { return value("select list(RUTE_ID || RUTE_ANULADO || (select count(*) from RUTERO_DETALLE D where D.RUTE_ID = R.RUTE_ID), ' ') "
                                   "from (select * from RUTERO where RUTE_ID > 10 order by RUTE_ID) R").text(); }
    static void mark(std::initializer_list<int> downs)
    {
        for (const int down : downs) { press("Down", down); press("Ctrl+Space"); }
    }
};

TEST_F(RouteSheetSearch, SeveralTrucksBecomeOne)
{
    execute("update or insert into ACCESO_USUARIO values ('VENDEDOR2', 'FACTURACION', 141, 'S')");
    enter("VENDEDOR2");
    ::open("Tfbuscrutero");
    mark({0});
    press("F9");                                          // one alone stays as it is
    mark({3});
    expect("Consolidar los 2 ruteros?", Answer::Yes);
    expect("No se puede consolidar: el rutero TM000002 está anulado.");
    press("F9");
    press("Ctrl+Space");
    press("Up", 3);
    mark({1, 1});
    expect("Consolidar los 3 ruteros?", Answer::Yes);
    press("F9");
    EXPECT_EQ(state(), "11S0 12S0 13N6");
    expectSound();
    EXPECT_EQ(value("select AUDI_RAZON from AUDITORIA where TIDO_COD = 37 and AUDI_IDDOC = 11 and AUDI_OPER = 'A'"), "Consolidado en el rutero TM000013");
}

TEST_F(RouteSheetSearch, OnlyThoseInTheSameStateArePutTogether)
{
    for (const char *change : {"RUTE_CONFIMADO = 'S'", "RUTE_CERRADO = 'S'", "RUTE_HORALEG = '18:00'"}) {
        execute(QString("update RUTERO set RUTE_CONFIMADO = 'N', RUTE_CERRADO = 'N', RUTE_HORALEG = null where RUTE_ID > 10"));
        execute(QString("update RUTERO set %1 where RUTE_ID = 12").arg(change));
        EXPECT_ANY_THROW(fdm.Quorvan.execute("execute procedure CONSOLIDE_RUTEROS(11, 12, 13, 0, 0)")) << change;
        EXPECT_EQ(state(), "11N2 12N2 13N2");
    }
}

TEST_F(RouteSheetSearch, AnAnnulledSheetGivesItsInvoicesBack)
{
    ::open("Tfbuscrutero");
    const Value invoice = value("select RUTD_FACTID from RUTERO_DETALLE where RUTE_ID = 13 and RUTD_ITEM = 1");
    execute("update FACTURAS set FACT_FECHA = current_date where FACT_ID = ?", {invoice});
    const auto inTheTray = [&] { return value("select count(*) from VENTAS_POR_ENTREGAR(current_date) where TIPODOC = 'FACTVENT' and IDDOC = ?", {invoice}); };
    EXPECT_EQ(inTheTray(), 0);
    press("F3");
    type("Se varó el camión");
    expect("Esta seguro de anular el rutero TM000013?", Answer::Yes);
    press("F5");
    EXPECT_EQ(state(), "11N2 12N2 13S2");
    EXPECT_EQ(inTheTray(), 1);
    expectSound();
    press("F3");
    type("Era de prueba");
    expect("Esta seguro de eliminar completamente el rutero TM000013?", Answer::Yes);
    press("F5");
    EXPECT_EQ(state(), "11N2 12N2");

    press("Down", 3);                                     // it was settled
    press("F3");
    type("Se equivocó");
    expect("Esta seguro de anular el rutero TM000001?", Answer::Yes);
    expect("No se puede anular el rutero ya que fue utilizado en: Recibo de caja JM000001");
    press("F5");
    EXPECT_EQ(value("select RUTE_ANULADO from RUTERO where RUTE_ID = 1"), "N");
}

TEST_F(RouteSheetSearch, WhatTheTrucksOfADayTakeToADistrictGoesIntoAFile)
{
    execute("update RUTERO set RUTE_ZONA = iif(RUTE_ID = 12, '002', '001') where RUTE_ID > 10");
    execute("update RUTERO set RUTE_FECHA = current_date - 1 where RUTE_ID = 13");
    Form &f = ::open("Tfbuscrutero");
    for (const auto &[district, sheets] : {std::pair("", "(11, 12)"), {"001", "(11)"}}) {
        press("F12");
        ::enter(f, "DISTRITO", district);
        expectFile(root + "/articulos.csv", 2);
        press("F5");
        QFile file(root + "/articulos.csv");
        ASSERT_TRUE(file.open(QFile::ReadOnly));
        const QByteArray rows = file.readAll();
        EXPECT_EQ(rows.count("\r\n") - 1, value(QString("select count(*) from (select distinct ARTI_COD, FADE_LOTE, FADE_UNIDAD from FACTURAS_DETALLE "
            "join RUTERO_DETALLE on RUTD_FACTID = FACT_ID where RUTE_ID in %1)").arg(sheets)).integer()) << rows.toStdString();
        ASSERT_TRUE(file.remove());
    }
}

TEST_F(RouteSheetSearch, WhoSettlesFindsThoseThatAreConfirmed)
{
    execute("update RUTERO set RUTE_CONFIMADO = 'S' where RUTE_ID = 12");
    Form &all = ::open("Tfbuscrutero");
    EXPECT_EQ(grid(all, "CBusccomp").data().count(), 5);
    closeForms();
    for (const MenuItem &step : deliverySteps()) if (step.caption.startsWith("Legal")) step.launch();
    EXPECT_EQ(grid(*Form::find("Tfbuscrutero"), "CBusccomp").data().count(), 2);
}
