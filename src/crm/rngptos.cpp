// Points on paper: what customers have at a day, and how sellers earned theirs.
#include "parties/buscclie.h"
#include "printing/rangereport.h"
#include "services/dmter.h"
#include "shell/ranges.h"
#include "toolkit/fields.h"

struct Tfrngptosclie : RangeReport {
    DataSet datos{"datos"}, CPuntos{"CPuntos"};
    Field &CORTE = datos.memory("CORTE", Kind::Date), &SINPUNTOS = datos.memory("SINPUNTOS", Kind::Text, 1),
          &ORDEN = datos.memory("ORDEN", Kind::Text, 6);
    Ranges rangos;
    Range &parties = rangos.add("TERC_NIT", " Rango de terceros ").searches([](const QString &words) { return fdmter.pickParty(words); });

    Tfrngptosclie() : RangeReport("Puntos por cliente", {520, 320}, CPuntos)
    {
        paper = {.file = "facturacion/Reportes/puntos.rav", .report = "ptosclientes", .list = "Ptosclien",
            .nothing = "No se encontraron datos que cumplan con los rangos."};
        datos.open();
        CORTE = QDate::currentDate();
        refill({&CORTE});
        SINPUNTOS = "N";
        ORDEN = "NIT";
        content(Column(rangos.box(), Line(Edit(CORTE, "Corte:"), Check(SINPUNTOS, "Incluir clientes sin puntos")),
            Choice(ORDEN, " Ordenamiento ", {{"NIT", "NIT"}, {"NOMBRE", "Nombre"}}, true), buttons("F2: Imprimir")));
    }
    QString heading() const override { return "Corte: " + CORTE.shown(); }
    void done() override                                  // the ledger that it was asked from closes with it
    {
        if (Form *ledger = find("Tfptoscliente")) ledger->close();
        RangeReport::done();
    }
    void ask() override
    {
        const Bounds of = parties.bounds();
        CPuntos.select("select * from REPORTE_PUNTOS(:DESDE, :HASTA, :CORTE, :SINPUNTOS) order by " + QString(ORDEN == "NIT" ? "NIT" : "NOMBRE"))
            .onlyRead().parameters = {{"DESDE", of.from}, {"HASTA", of.to}, {"CORTE", CORTE}, {"SINPUNTOS", SINPUNTOS == "S" ? "S" : "N"}};
    }
};
FORM(Tfrngptosclie)

struct Tfrngptosvend : RangeReport {
    DataSet CVendedor{"CVendedor"}, CPuntos{"CPuntos"};
    FIELDS(CVendedor, VEND_COD, VEND_NOMBRE)
    Ranges rangos;
    Range &sellers = rangos.add("VEND_COD", " Rango de vendedores", Kind::Integer).among(VEND_COD, VEND_NOMBRE),
          &dates = rangos.add("PTVT_FECHA", "Rango de fechas ", Kind::Date);

    Tfrngptosvend() : RangeReport("Puntos vendedor", {520, 280}, CPuntos)
    {
        paper = {.file = "facturacion/Reportes/puntos.rav", .report = "Puntosvend", .list = "Puntosvend"};
        CVendedor.select("select VEND_COD, VEND_NOMBRE, SUCU_ID from VENDEDORES order by VEND_NOMBRE").onlyRead().filter(fdmter.ofAgency());
        CVendedor.open();
        QWidget &box = rangos.box();
        fillMonth(dates.from, dates.to);
        content(Column(box, title(), buttons("F2: Imprimir")));
    }
    QString heading() const override
    {
        return QString("Vendedores:%1...%2 Fechas:%3...%4").arg(sellers.from.text(), sellers.to.text(), dates.from.shown(), dates.to.shown());
    }
    void ask() override
    {
        const Bounds who = sellers.bounds(), when = dates.bounds();
        CPuntos.select("select * from PUNTOS_VENDEDOR_FECHAS(:V1, :V2, :F1, :F2)").onlyRead().parameters = {
            {"V1", who.from.isNull() ? Value(0) : who.from}, {"V2", who.to.isNull() ? Value(INT_MAX) : who.to},
            {"F1", when.from.isNull() ? Value(QDate(1900, 1, 1)) : when.from}, {"F2", when.to.isNull() ? Value(QDate(9999, 12, 31)) : when.to}};
    }
};
FORM(Tfrngptosvend)
