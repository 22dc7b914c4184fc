// What can be looked at beside an article: its stock, its movements, its suppliers.
#include "services/dmter.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QDir>
#include <QLabel>
#include <QTest>

struct StockOfArticles : Company {
    StockOfArticles() { showDesk(); }
    ~StockOfArticles() override { closeForms(); }
};

TEST_F(StockOfArticles, IsShownByWarehouseInAnyUnit)
{
    const Row box = fdm.Quorvan.row("select first 1 ARTI_COD, UNAR_FACCAN from UNIDAD_ARTICULO natural join ARTICULO "
                                    "where UNAR_UNIDAD = 'CAJA' and ARTI_EXIST = 'B'");
    const auto stock = [&](Form &f) {
        const DataSet &rows = grid(f, "CExistencias").data();
        return const_cast<DataSet &>(rows)["EXISTENCIA"].amount();
    };
    handoff.articulo_existencia = box[0].text();
    handoff.bodega_existencia = "02";
    Form &f = open("TFExistencias");
    EXPECT_EQ(cell(f, "CExistencias", grid(f, "CExistencias").data().current(), "BODEGA"), "02");
    const Amount units = stock(f);
    EXPECT_EQ(units, value("select EXISTENCIA from EXISTENCIAS_UNIDAD_BOD(?, current_date, '', '02')", {box[0]}).amount());
    ::enter(f, "UNIDAD", "CAJA");
    EXPECT_EQ(stock(f), Amount(units / box[1].amount()));
    press("Esc");
    execute("update ARTICULO set ARTI_EXIST = 'N' where ARTI_COD = '000001'");
    handoff.articulo_existencia = "000001";
    expect("El artículo no tiene control de existencias.");
    EXPECT_EQ(Form::open("TFExistencias"), nullptr);
}

TEST_F(StockOfArticles, ThatLacksComesFromTheSameAgencyFirst)
{
    const QString from = "select BODEGA_SUGERIDA from BODEGA_FACTURACION('000214', current_date, 0, '03', 5)";
    execute("update BODEGA set SUCU_ID = iif(BODE_COD = '01', 1, 2)");
    EXPECT_EQ(value(from), "02");
}

TEST_F(StockOfArticles, IsShownAtOnceAndThatOfAnotherCompanyWhenItComes)
{
    QDir(root + "/datos").mkdir("002");
    const QString other = root + "/datos/002/quorvan.fdb";
    QFile::copy(root + "/datos/001/quorvan.fdb", other);
    set("INVENTARIO", "EXISTENCIAS", "CODIGO COMPAÑIA CONSULTA EXISTENCIAS", "002");
    const auto look = [&](const auto &until) {
        handoff.articulo_existencia = "000002";
        Form &f = open("TFExistencias");
        const int own = grid(f, "CExistencias").data().count();
        EXPECT_GT(own, 0);
        EXPECT_TRUE(QTest::qWaitFor([&] { return until(f, own); }));
        press("Esc");
    };
    look([](Form &f, int own) { return grid(f, "CExistencias2").data().count() == own; });
    QFile::remove(other);
    look([&](Form &f, int) {
        return std::ranges::any_of(f.findChildren<QLabel *>(), [&](auto l) { return l->text() == "No se pudo entablar la conexión con " + other; });
    });
}

TEST_F(StockOfArticles, IsWhatItsMovementsLeave)
{
    const QString article = value("select first 1 ARTI_COD from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31").text();
    handoff.articulo_elegido = article;
    Form &f = open("Tfmovarti");
    for (const char *since : {"", "2000/01/01"}) {
        if (*since) ::enter(f, "DESDE", since);
        DataSet &rows = grid(f, "CMovimiento").data();
        rows.last();
        EXPECT_FALSE(rows["NUMERO"].isEmpty());
        EXPECT_EQ(rows["QUEDA"].amount(), value("select sum(EXISTENCIA) from EXISTENCIAS_UNIDAD(?, '2999-12-31', '')", {article}).amount());
    }
}

TEST_F(StockOfArticles, LeadsFromAMovementToItsDocument)
{
    const QString article = value("select first 1 ARTI_COD from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_ANULADO = 'N' "
                                  "order by MVAR_CONS desc").text();
    handoff.articulo_elegido = article;
    Form &f = open("Tfmovarti");
    DataSet &rows = grid(f, "CMovimiento").data();
    press("Return");                                      // from the date into the rows
    ASSERT_TRUE(rows.locate(rows["MVAR_TIPODOC"], 31));
    press("Return");
    ASSERT_EQ(Desk::the->current()->objectName(), "Tfconsfactventa");
    DataSet &lines = grid(*Desk::the->current(), "CDetalle").data();
    EXPECT_TRUE(lines.locate(lines["ARTI_COD"], article));
}

TEST_F(StockOfArticles, ASupplierIsPickedByItsWords)
{
    open("Tfbuscprove");
    press("F12"); type("rita"); press("Return", 2);
    EXPECT_EQ(std::exchange(fdmter.nit_elegido, {}), "900701013");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}
