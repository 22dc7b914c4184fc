// Whom a seller visits on a day, and what each of them bought lately.
#include "parties/places.h"
#include "printing/rangereport.h"
#include "printing/report.h"
#include "toolkit/fields.h"

struct Tfagendavend : RangeReport {
    Places lugares{"Todos..."};
    DataSet Seleccion{"Seleccion"}, RAgenda{"RAgenda"};
    Field &FECHA = Seleccion.memory("FECHA", Kind::Date), &ZONA = Seleccion.memory("ZONA", Kind::Text, 3),
          &SUBZ = Seleccion.memory("SUBZ", Kind::Text, 3), &DETALLE = Seleccion.memory("DETALLE", Kind::Text, 1);

    Tfagendavend() : RangeReport("Clientes por zona con histórico", {460, 130}, RAgenda)
    {
        paper.file = "facturacion/Reportes/agendav.fr3";
        paper.report = "agendav";
        paper.nothing = "No se encontraron clientes en esa zona.";
        paper.stays = true;
        Seleccion.open();
        FECHA = QDate::currentDate();
        ZONA = SUBZ = "0";
        DETALLE = "S";
        lugares.joins(ZONA, SUBZ);
        content(Column(Line(Edit(FECHA, "Fecha:"), Lookup(ZONA, "Distrito:", lugares.district, {&lugares.district, &lugares.districtName}).grows(),
                           Lookup(SUBZ, "Zona:", lugares.zone, {&lugares.zone, &lugares.zoneName}).grows()),
            Check(DETALLE, "Incluir detalle de pedidos"), buttons("F2:&Imprimir", Administrators)));
    }
    QString heading() const override { return "Zona: " + ZONA.text() + "-" + SUBZ.text(); }
    void arrange(Report &r) override { r.give("Fecha", FECHA.text()); }
    void ask() override
    {
        RAgenda.select("select * from IMPR_AGENDAV(:ZONA, :SUBZ, :FECHA, :DETALLE)").onlyRead().parameters = {
            {"ZONA", ZONA}, {"SUBZ", SUBZ}, {"FECHA", FECHA}, {"DETALLE", DETALLE == "S" ? "S" : "N"}};
    }
};
FORM(Tfagendavend)
