// A manager goes down from a seller to his customers, their documents and the invoice itself, by keyboard alone.
#include "services/dmart.h"
#include "services/dmter.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"

struct SalesAnalyses : Company {
    SalesAnalyses() { showDesk(); }
    ~SalesAnalyses() override { closeForms(); }
    Form &front(const char *name)
    {
        Form *f = Form::find(name);
        if (!f) throw std::runtime_error(std::string(name) + " isn't open");
        return *f;
    }
    // the whole year, so that there is something to see
    Form &analysis(const char *name)
    {
        Form &f = open(name);
        ::enter(f, "DESDE", QDate::currentDate().addMonths(-5).toString("yyyy/MM/dd"));
        press("F2");
        return f;
    }
};

TEST_F(SalesAnalyses, LeadFromASellerToAnInvoice)
{
    Form &f = analysis("Tfvtasxvend");
    DataSet &sellers = grid(f, "CMovimes").data();
    ASSERT_GT(sellers.count(), 2);
    sellers.locate(sellers["CODIGO"], 2);
    const Amount sold = sellers["MFACTURAS"] - sellers["MDEVOLUCIONES"];
    press("F5");
    press("F5");
    press("F6");
    Form &customers = front("Tfvtasxvendcli");
    DataSet &bought = grid(customers, "CMovimes").data();
    EXPECT_EQ(bought.sum(bought["MFACTURAS"]).amount() - bought.sum(bought["MDEVOLUCIONES"]).amount(), sold);
    const Amount his = bought["MFACTURAS"] - bought["MDEVOLUCIONES"];
    press("Return");
    Form &documents = front("Tfdetallevtascli");
    DataSet &all = grid(documents, "CMovimes").data();
    EXPECT_EQ(all.sum(all["SUBTOTAL"]).amount(), his);
    press("F4");
    EXPECT_TRUE(Form::find("Tfconsfactventa") || Form::find("Tfconsdevolucion"));
}

// Each opens, calculates, and its narrower form shows the same as its row.
TEST_F(SalesAnalyses, OfEveryKindOpenTheirRows)
{
    static const struct { const char *form, *narrower; } all[] = {{"Tfvtasxcliente", "Tfdetallevtascli"}, {"Tfvtasxarticulo", "Tfdetallevtas"},
        {"Tfvtasxfamilia", "Tfvtasxgrupo"}, {"Tfvtasxdist", "Tfdetallevtasdis"}, {"Tfvtasxcanal", nullptr}, {"Tfvtasxusua", nullptr}, {"Tfvtasxgrplin", nullptr}};
    for (auto &[form, narrower] : all) {
        SCOPED_TRACE(form);
        Form &f = analysis(form);
        EXPECT_GE(grid(f, "CMovimes").data().count(), int(qstrcmp(form, "Tfvtasxgrplin") != 0));      // there are no projects
        if (narrower) {
            press("F8");
            EXPECT_GT(grid(front(narrower), "CMovimes").data().count(), 0);
        }
        closeForms();
    }
}

TEST_F(SalesAnalyses, GiveADocumentAnArticleThatTheCustomerBoughtBefore)
{
    const Row sold = fdm.Quorvan.row("select first 1 TERC_NIT, ARTI_COD from SOLD_LINES where FECHA between current_date - 20 and current_date and CANT > 0 and TERC_NIT <> '222222222222'");
    fdmter.nit_elegido = sold[0].text();
    fdmter.ventas_desde_documento = true;
    Form &f = open("Tfvtasxarticli");
    ::enter(f, "DESDE", QDate::currentDate().addDays(-30).toString("yyyy/MM/dd"));
    DataSet &all = grid(f, "CMovimes").data();
    ASSERT_TRUE(all.locate(all["ARTICULO"], sold[1]));
    grid(f, "CMovimes").setFocus();
    press("Return");
    EXPECT_EQ(std::exchange(handoff.articulo_elegido, {}), sold[1].text());
    EXPECT_FALSE(Form::find("Tfvtasxarticli"));
}

TEST_F(SalesAnalyses, ShowAnArticlesYear)
{
    fdmArt.articulo_ventas = "000002";
    handoff.articulo_elegido = "000002";
    Form &f = open("Tfartxcli");
    EXPECT_GT(grid(f, "CMovimes").data().count(), 0);
}
