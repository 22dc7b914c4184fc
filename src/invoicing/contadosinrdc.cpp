// Cash sales that still owe something: their receipt was forgotten, or paid a part. Here it is taken, for one or for all marked.
#include "sales/annulment.h"
#include "sales/payment.h"
#include "sales/receipt.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfcontadosinrdc : Form {
    DataSet rango{"rango"}, CSinrdc{"CSinrdc"};
    Field &DESDE = rango.memory("DESDE", Kind::Date), &HASTA = rango.memory("HASTA", Kind::Date);
    GridView *lista;
    FIELDS(CSinrdc, ID, PREF, NUMERO, FECHA, NIT, NOMBRE, MONTO, SALDO)

    Tfcontadosinrdc() : Form("Contados sin recibo de caja", {800, 470})
    {
        CSinrdc.select("select * from CONTADOS_SIN_RECIBO(:DESDE, :HASTA, :AGENCIA) order by PREF, NUMERO").key({"ID"}).onlyRead();
        rango.open();
        const QDate today = QDate::currentDate(), month(today.year(), today.month(), 1);
        DESDE = month;
        HASTA = month.addMonths(1).addDays(-1);
        onChange({&DESDE, &HASTA}, [this] { read(); });
        content(Column(Line(Edit(DESDE, "Fecha desde:").width(120), Edit(HASTA, "Fecha hasta:").width(120), Gap()),
            named(lista, Grid(CSinrdc,
                {{PREF, "Pref"},
                    GridColumn(NUMERO, "Número").count(),
                    {FECHA, "Fecha"},
                    {NIT, "Nit"},
                    {NOMBRE, "Cliente"},
                    GridColumn(MONTO, "Total").sum(),
                    GridColumn(SALDO, "Saldo").sum()})
                .marks()
                .sorts()
                .file("Contados sin recibo")),
            Line(Gap(),
                Button("F2:Recibo", [this] { if (!CSinrdc.isEmpty()) pay({CSinrdc.current()}); }),
                Button("RdC Marcados", [this] { pay(CSinrdc.marked()); }),
                Button("F5:Actuali&zar", [this] { CSinrdc.refresh(); }),
                Button("Esc: Salir", [this] { close(); }))));
        onActivate([this] { lista->setFocus(); });
        read();
        SaleReceipt().possible();
    }
    void read()
    {
        CSinrdc.parameters = {{"DESDE", DESDE}, {"HASTA", HASTA}, {"AGENCIA", fdm.sucursal}};
        CSinrdc.reopen();
    }
    // Each receipt changes the list: the invoices are known by their keys, and those that were paid meanwhile are passed over.
    void pay(const QList<int> &rows)
    {
        if (rows.isEmpty() || !mayCash(20)) return;
        std::vector<Value> invoices;
        for (int row : rows) invoices.push_back(ID.at(row));
        for (const Value &invoice : invoices)
            if (CSinrdc.locate(ID, invoice)) {
                takePayment(invoice, FECHA.date(), "Recibo de contado");
                CSinrdc.refresh();
            }
    }
};
FORM(Tfcontadosinrdc)
