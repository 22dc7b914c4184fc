// Prints the daily close of a point of sale: what was sold and came back, how it was paid, and what must lie in the drawer.
#include "printform.h"
#include "shell/dm.h"
#include "toolkit/fields.h"

// Its data items are called like their columns, but in whole words.
static PrintItems figures()
{
    PrintItems items{
        {"PREFIJO", text("PREF")},
        {"AUTORIZACION", text("AUTORIZA")},
        {"FECHA", text(given("FECHA"))},
        {"NUMERO INICIAL", text("NUMINI")},
        {"NUMERO FINAL", text("NUMFIN")},
        {"NUMERO FACTURAS", text("NROFAC")},
        {"NUMERO ANULADOS", text("NROFACTANUL")},
        {"ITEMS FACTURADOS", text("NROITE")},
        {"ITEMS DEVUELTOS", text("NRODEV")},
        {"PUNTO DE VENTA", text("PUNTOVTA")},
        {"HORA INICIO", text("HORAINI")},
        {"HORA FIN", text("HORAFIN")},
        {"TOTAL FORMAS PAGO", number(sum("MONTOFP"))},
        {"TOTAL CARTERA", number("CARTERA")},
        {"TOTAL RETENCIONES", number("RETES")},
        {"TOTAL ANULADO", number("TOTALFACANUL")},
        {"IVA ANULADOS", number("IVANUL")},
        {"TRASLADOS", number("TRASLADO")},
        {"TRASLADOSX", number("TRASLADOX")},
        {"EGRESOS", number("EGRESOS")},
        {"SALDO CAJA", number("SALDOCAJA")},
        {"ARQUEO", number("ARQUEO")},
        {"FALTANTE", number("FALTANTE")},
        {"SOBRANTE", number("SOBRANTE")},
        // what makes up the total beside goods and VAT
        {"OTROS NETO", number([](Print &p) { return Value(p["TOTALNETO"].amount() - p["BASENETO"].amount() - p["IVANETO"].amount()); })},
    };
    const auto column = [](const QString &name) -> Term {
        return [name = name.toLatin1()](Print &p) { return p[name.constData()]; };
    };
    for (const QString amount : {"BASE", "IVA", "DEC2799", "TOTAL"}) {
        const bool relief = amount == "DEC2799";
        for (auto &[documents, whole, rate] : {std::tuple{"FACTURAS", "FAC", "F"}, {"DEVOLUCIONES", "DEV", "D"}}) {
            items.insert(amount + " " + documents, number(column(amount + (relief ? rate : whole))));
            for (int tariff = 0; tariff < 5 && amount != "TOTAL"; ++tariff)
                items.insert(QString("%1 %2 TARIFA %3").arg(amount, documents).arg(tariff),
                    number(column(amount + rate + QString::number(tariff))));
        }
        items.insert(amount + " NETO", number(column(amount + (relief ? "N" : "NETO"))));
    }
    for (const QString seller : {"1", "2", "3", "4", "5"}) {
        items.insert("VENDEDOR " + seller, text(column("VENDEDOR" + seller)));
        items.insert("NETO VENDEDOR " + seller, number(column("VTAVEND" + seller)));
    }
    return items;
}

static const PrintedDocument &closePrint()
{
    static const PrintedDocument close{
        .type = 123,
        .title = "CIERRE FACTURACION DE ",
        .rows = "CIERRE_FACTURACION2(:FECHA, :PTVT_ID, :PREFIJO) cross join (select cast(:FECHA as date) DIA from RDB$DATABASE)",
        .prefix = "",
        .number = "DIA",
        .items = figures(),
        .lines = {{"FORMA PAGO", text("FORMAP")},
            {"NOMBRE FORMA PAGO", text("NOMFORMA")},
            {"CANTIDAD FORMA PAGO", number("CANTFP")},
            {"MONTO FORMA PAGO", number("MONTOFP")}},
        .plainTexts = true,
        .onePage = true,
        .zeros = true,
    };
    return close;
}

struct Tfcierre : PrintForm {
    DataSet CPunto{"CPunto"};
    FIELDS(Opciones, FECHA, PTVT_ID, PREFIJO)

    Tfcierre() : PrintForm({.title = "Imprimir cierre", .what = "el cierre", .document = closePrint(), .module = "FACTURACION"})
    {
        Opciones.memory("FECHA", Kind::Date).required = true;
        Opciones.memory("PTVT_ID", Kind::Integer).required = true;
        Opciones.memory("PREFIJO", Kind::Text, 4);
        CPunto.select("select PTVT_ID, PTVT_NOM from PUNTO_VENTA order by PTVT_ID").open();
        ask(Line(Edit(FECHA, "Fecha:").width(120),
            Lookup(PTVT_ID, "Punto de venta:", CPunto["PTVT_ID"], {&CPunto["PTVT_ID"], &CPunto["PTVT_NOM"]}).width(200),
            Edit(PREFIJO, "Prefijo:").width(70), Gap()));
        FECHA = QDate::currentDate();
        if (fdm.punto_venta != "0") PTVT_ID = fdm.punto_venta;
        onKey("Return", [this] { print(); });
    }
    QString layout(const Print &) const override { return PREFIJO.isEmpty() ? "0000" : PREFIJO.text(); }
};
FORM(Tfcierre)
