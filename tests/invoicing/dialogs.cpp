// What the editors of sales documents open: a customer's pending documents, the carriers.
#include "services/dmter.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QLineEdit>

struct SalesDialogs : Company {
    SalesDialogs() { showDesk(); }
    ~SalesDialogs() override { closeForms(); }
};

struct PendingDialogs : SalesDialogs {
    PendingDialogs()
    {
        execute(
            "update PEDIDOS set TERC_NIT = '900123456', PEDI_APROBADO = 'S', PEDI_FECHA = current_date - PEDI_ID where PEDI_ID <= 3");
        execute("update PEDIDOS set PEDI_SUCURSAL = '02' where PEDI_ID = 3");
    }
    Form::Result choose(std::vector<std::function<void()>> steps, const char *branch = "")
    {
        handoff.tipo_documento = "34";
        handoff.tipo_destino = "31";
        handoff.fecha_documento = QDate::currentDate().toString("yyyy/MM/dd");
        handoff.documentos_elegidos = "?";
        handoff.id_consolidacion = 0;
        fdmter.nit_documentos = "900123456";
        fdmter.sucursal_documentos = branch;
        return exec("Tfdocxcliente", std::move(steps));
    }
};

TEST_F(PendingDialogs, OneIsPickedOrSeveralAreListedTogether)
{
    EXPECT_EQ(choose({[] { press("Down"); }, [] { press("Return"); }}), Form::Cancel);
    EXPECT_EQ(handoff.documentos_elegidos, "PB000002");

    EXPECT_EQ(choose({[] { press("F4"); },
                  [] {
                      press("Down", 2);
                      press("Ctrl+Space");
                      press("Up", 2);
                      press("Ctrl+Space");
                      press("F4");
                  }}),
        Form::Ok);
    EXPECT_EQ(
        value(
            "select list(CEFA_ITEM || ':' || CEFA_IDORI || ':' || CEFA_TIPOORI || CEFA_TIPODES) from CONSOLIDE_FALTANTES where CEFA_ID = ?",
            {handoff.id_consolidacion})
            .text(),
        "0:3:3431,1:1:3431")
        << "as marked; nothing without a mark";
    EXPECT_EQ(
        value("select count(distinct COFA_IDORI) from CONSOLIDADO_FALTANTES where COFA_ID = ?",
            {handoff.id_consolidacion})
            .integer(),
        2);
    EXPECT_EQ(handoff.documentos_elegidos, "");

    EXPECT_EQ(choose({[] { press("F8"); },
                  [] {
                      EXPECT_FALSE(cell(*QApplication::activeModalWidget(), "CFaltante", 0, "CANT").isEmpty());
                      press("Esc");
                  },
                  [] { press("Esc"); }}),
        Form::Abort);
    EXPECT_EQ(handoff.documentos_elegidos + handoff.tipo_destino + fdmter.nit_documentos, "");
}

TEST_F(PendingDialogs, OfOneBranchOrOfAll)
{
    const auto shown = [] { return int(grid(*QApplication::activeModalWidget(), "CDocumentos").data().count()); };
    choose({[&] {
                EXPECT_EQ(shown(), 1);
                auto branch = QApplication::activeModalWidget()->findChild<FieldWidget *>("SUCURSAL");
                EXPECT_EQ(branch->findChild<QLineEdit *>()->cursorPosition(), 0) << "a long name shows its beginning";
                go(*QApplication::activeModalWidget(), "SUCURSAL");
                type("Todas");
                press("Esc");
                press("Return");
            },
               [&] {
                   EXPECT_EQ(shown(), 3);
                   press("Esc");
               }},
        "02");
}

TEST_F(PendingDialogs, OrdersWhoseArticlesAreCheckedComeOneByOne)
{
    set("FACTURACION", "FACTURAS", "VERIFICAR CODIGOS DEL PEDIDO", "SI");
    EXPECT_EQ(choose({[] { press("Ctrl+Space"); press("F4"); }, [] { press("Esc"); }}), Form::Abort);
    EXPECT_EQ(handoff.id_consolidacion, 0);
}

TEST_F(SalesDialogs, CarriersAreKeptInAGrid)
{
    open("Tftransporta");
    press("Insert"); type("77"); press("Return"); type("Andina"); press("F2");
    EXPECT_EQ(value("select TRSP_NOMBRE from TRASPORTADORES where TRSP_ID = 77").text(), "Andina");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    open("Tftransporta");
    press("Down"); press("Return"); type("Otra"); press("Return"); press("Esc");
    EXPECT_EQ(value("select count(*) from TRASPORTADORES where TRSP_NOMBRE = 'Otra'").integer(), 0);
}

TEST_F(SalesDialogs, LinkedDocumentsCanBeConsulted)
{
    struct Consultation : Form { Consultation() : Form("Consulta", {200, 100}) {} };
    if (!Form::exists("Tfconsfactventa")) Form::add<Consultation>("Tfconsfactventa");
    execute(
        "insert into CONSOLIDADO_FALTANTES (COFA_ID, COFA_ITEM, COFA_TIPOORI, COFA_IDORI, COFA_ITEMORI, COFA_TIPODES, COFA_IDDES, COFA_CANTCR) "
        "select 9001, 1, 34, 1, 1, 31, min(FACT_ID), 1 from FACTURAS union all select 9001, 2, 35, 1, 1, 34, 1, 1 from RDB$DATABASE");
    handoff.tipo_documento = "34";
    handoff.id_documento = "1";
    Form &links = open("Tfcrucesdoc");
    auto &rows = grid(links, "CCruces").data();
    ASSERT_TRUE(rows.locate(rows["TIPODES"], 35));
    press("F4");
    EXPECT_EQ(Desk::the->current(), &links) << "quotations are not consulted from here";
    ASSERT_TRUE(rows.locate(rows["TIPODES"], 31));
    press("Return");
    EXPECT_EQ(Desk::the->current()->objectName(), "Tfconsfactventa");
}
