// Route sheets, the close of a cart's day, ballots and prizes, as their callers leave them to be printed.
#include "services/dmfact.h"
#include "services/dmter.h"
#include "support/company.h"
#include "support/keyboard.h"

struct OperationPapers : Company {
    OperationPapers() { showDesk(); }
    void print(const char *form, QString &key, int id)
    {
        key = QString::number(id);
        exec(form, {[] { press("F2"); }});
        EXPECT_EQ(key, "") << form;
    }
};

TEST_F(OperationPapers, ARouteSheetIsValuedOnlyWhereItWasAskedFor)
{
    execute("update FORMATOS set FORM_IMPRE = 'MOSTRADOR' where TIDO_COD = 37 and PREF_PRE = 'VALR'");
    fdmfact.rutero_valorizado = true;
    print("Tfimprutero", fdmfact.rutero_imprimir, 1);
    print("Tfimprutero", fdmfact.rutero_imprimir, 1);
    EXPECT_EQ(printed(), QStringList({"Laser bodega/RUTERO No. TM000001 (1)", "Tiquetera mostrador/RUTERO No. TM000001 (1)"}));
}

TEST_F(OperationPapers, PrizesAndClosesPrintWhatTheirFieldNames)
{
    print("Tfimpredencion", fdmter.redencion_elegida, 1);
    print("Tfimpredencionv", fdmter.redencion_elegida, 3);
    print("Tfimprcieroper", fdmfact.cierre_consultar, 1);
    EXPECT_EQ(printed(), QStringList({"Laser bodega/Cierre de operación No. 0000000001 (1)", "Laser bodega/Redencion No. 000001 (1)",
                             "Laser bodega/Redencion No. 000901 (1)"}));
}

TEST_F(OperationPapers, BallotsArePrintedAgainByTheNumberOfTheirInvoice)
{
    exec("Tfimprboletas", {[] {
        type("FM"); press("Return");
        type("1"); press("F2");                           // three ballots
        expect("La factura indicada no tiene boletas asociadas.");
        type("2"); press("F2");
        expect("No se encontró la factura FM00009999");
        type("9999"); press("F2");
        press("Esc");
    }});
    EXPECT_EQ(printed().size(), 3);
}
