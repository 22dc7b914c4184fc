// The print forms, worked by key strokes; what they print is found in the printers' folders.
#include "invoicing/dmfact.h"
#include "shell/impresion.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QCheckBox>
#include <QFile>

struct PrintForms : Company {
    PrintForms() { showDesk(); }
    int invoice = int(value("select first 1 FACT_ID from FACTURAS where FACT_ANULADO = 'N' and PREF_PRE = 'FB'").integer());
    const QString number = value("select FACT_NUMERO from FACTURAS where FACT_ID = ?", {invoice}).text();
    const QString laser = "Laser bodega/Factura de venta No. FB" + number;
    int copies() { return int(value("select CODO_NUMERO from COPIAS_DOCUMENTO where TIDO_COD = 31 and CODO_IDDOC = ?", {invoice}).integer()); }

    // Opens the print form and works in it; it must have closed by itself, else Esc does.
    bool print(const std::function<void(Form &)> &work)
    {
        fdmfact.factura_imprimir = QString::number(invoice);
        const auto form = Form::make("Tfimprfactura");
        bool closed = false;
        QTimer::singleShot(0, [&] {
            settle();
            work(*form);
            closed = !form->isVisible();
            if (!closed) press("Esc");
        });
        form->exec();
        EXPECT_EQ(fdmfact.factura_imprimir, "");
        return closed;
    }
};

TEST_F(PrintForms, AnInvoiceGoesToItsPrinterAndTheFormCloses)
{
    for (const char *key : {"F2", "Return"}) EXPECT_TRUE(print([&](Form &) { press(key); })) << key;
    EXPECT_EQ(printed(), QStringList({laser + " (1)", laser + " (2)"}));
    EXPECT_EQ(copies(), 2);
}
