// A clerk who sells, buys and corrects things one after another: documents are made as at a till, and read as they were stored.
//   struct Returned : Clerk {};
//   TEST_F(Returned, …) { make(Factura, "0101001", "2"); Form &f = start(Devolucion); … EXPECT_EQ(store(Devolucion)["TOTAL"], …); }
// Where the program may as well refuse something as do it right, a test accepts both: questions that no test announced are only noted, and
// answered as by Esc.
#pragma once
#include "printing/recorder.h"
#include "printing/sales.h"
#include "sales/rules.h"
#include "services/dmart.h"
#include "services/dmcja.h"
#include "services/dmcmp.h"
#include "services/dmcnt.h"
#include "services/dmcrm.h"
#include "services/dmcxp.h"
#include "services/dmfact.h"
#include "services/dminv.h"
#include "services/dmter.h"
#include "services/posting.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"

struct Clerk : Company {
    void SetUp() override
    {
        fails_ = std::exchange(unexpected, [this](const QString &text) { asked << text; });
        showDesk();
        set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    }
    void TearDown() override
    {
        if (HasFailure() && !asked.isEmpty()) ADD_FAILURE() << "it said: " << asked.join(" | ").toStdString();
        leave();
        takeExpected();
        unexpected = fails_;
    }
    static void leave()                                   // all forms, also what isn't stored
    {
        Desk::the->closeAll();
        settle();
        for (Form *f : Desk::the->forms()) delete f->parentWidget();
    }
    static void save() { inDialogs({[] { press("Esc"); }, [] { press("Esc"); }}, [] { press("F2"); }); }       // prints nothing
    static Field &field(QWidget &f, const char *name) { return f.findChild<FieldWidget *>(name)->field; }
    static DataSet &lines(QWidget &f) { return grid(f, "CDetalle").data(); }
    // into this cell of the current line, unless it is locked
    static void put(QWidget &f, const char *column, const QString &text, const char *set = "CDetalle")
    {
        GridView &g = grid(f, set);
        const Field &at = g.data()[column];
        if (at.readOnly || !at.enabled) return;
        g.setFocus();
        g.go(at);
        type(text); press("Return");
    }

    // ---- sales documents
    static Form &start(SalesDocument d, const QString &customer = "900234567")      // the cursor in the first line
    {
        static const QMap<int, const char *> forms{{Factura, "Tffactventa"}, {Remision, "Tfremision"}, {Devolucion, "Tfdevolucion"},
            {Pedido, "Tfpedido"}, {Cotizacion, "Tfcotizacion"}};
        Form &f = open(forms[d]);
        ::enter(f, "TERC_NIT", customer);
        go(f, "CDetalle");
        return f;
    }
    Row last(SalesDocument d)
    {
        return fdm.Quorvan.row(
            "select first 1 D.*, PREFIJO || NUMERO DOCUMENTO from SALES_DOCUMENTS D where TIDO_COD = ? order by ID desc", {int(d)});
    }
    Row store(SalesDocument d)                            // what stands in the form
    {
        save();
        leave();
        return last(d);
    }
    Row make(SalesDocument d, const QString &article, const QString &quantity, const QString &customer = "900234567")
    {
        start(d, customer);
        line(qPrintable(article), qPrintable(quantity));
        return store(d);
    }
    QStringList paper(SalesDocument d, const PrintedDocument &document)  // all that the last one's says; amounts are plain: 4500
    {
        const Row stored = last(d);
        Print print(document, *Layout::read(fdm.Quorvan, d, stored["PREFIJO"].text()));
        print.load(int(stored["ID"].integer()));
        Recorder recorder;
        recorder.print(print);
        QStringList all;
        for (const Mark &m : recorder.marks) all << QString(m.text).remove('$').remove(',').remove(".00").trimmed();
        return all;
    }
    QStringList asked;
private:
    std::function<void(const QString &)> fails_;
};
