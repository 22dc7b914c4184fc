// How the price of an article has changed in one price list, as a table and as a line.
#include "printing/chart.h"
#include "services/dmart.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfhistprecios : Form {
    const QString article = std::exchange(handoff.articulo_existencia, {});
    DataSet datos{"datos"}, CHistorico{"CHistorico"};
    Field &CODIGO = datos.memory("CODIGO", Kind::Text, 15), &DESCRIPCION = datos.memory("DESCRIPCION", Kind::Text, 60),
          &DESDE = datos.memory("DESDE", Kind::Date), &FILTROS = datos.memory("FILTROS", Kind::Text, 1);
    FIELDS(CHistorico, CAPR_FECHA, CAPR_PRECIO, CAPR_USUARIO)
    Field &MILES = CHistorico.calculated("MILES", Kind::Amount, [this] { return Value(CAPR_PRECIO / 1000); });
    GridView *table;
    ChartView *chart;
    KeyButton *other;

    Tfhistprecios() : Form("Histórico precios", {705, 296})
    {
        CHistorico
            .select("select * from CAMBIA_PRECIOS where ARTI_COD = :ARTI_COD and LIPR_COD = :LIPR_COD "
                    "and CAPR_FECHA >= :DESDE order by CAPR_FECHA, CAPR_ID")
            .onlyRead()
            .parameters = {{"ARTI_COD", article}, {"LIPR_COD", fdmArt.codigo_lista.toInt()}};
        datos.open();
        CODIGO = article;
        DESCRIPCION = fdmArt.desc_articulo(article);
        for (Field *f : {&CODIGO, &DESCRIPCION}) f->readOnly = true;
        DESDE.onChange([this] { read(); });
        FILTROS.onChange([this] { table->showFilters(FILTROS == "S"); });
        content(Column(
            Line(Edit(CODIGO, "Artículo:"), Edit(DESCRIPCION, " ").grows(), Edit(DESDE, "Desde:"),
                 named(other, Button("F5:Gráfico", [this] { turn(); }))),
            named(table, Grid(CHistorico, {{CAPR_FECHA, "Fecha"}, {CAPR_PRECIO, "Precio"}, {CAPR_USUARIO, "Usuario"}}))
                .sorts()
                .file("histoprecios"),
            named(chart, Chart(DESCRIPCION.text() + ", en miles", CHistorico, CAPR_FECHA, {{"Precio", MILES}}))
                .colorful(),
            Line(Navigator(CHistorico, "first prior next last"), Check(FILTROS, "Habilitar filtros"), Gap(),
                 Button("Esc: Salir", [this] { close(); }))));
        chart->hide();
        other->setMinimumWidth(other->sizeHint().width());                       // with either caption
        onActivate([this] { table->setFocus(); });
        DESDE = QDate(QDate::currentDate().year(), 1, 1);
    }
    void read()
    {
        CHistorico.parameters["DESDE"] = DESDE.isNull() ? Value(QDate(1900, 1, 1)) : DESDE.value();
        CHistorico.reopen();
    }
    void turn()
    {
        const bool charted = table->isHidden();
        table->setVisible(charted);
        chart->setVisible(!charted);
        (charted ? static_cast<QWidget *>(table) : chart)->setFocus();
        other->caption(charted ? "F5:Gráfico" : "F5:Tabla");
    }
};
FORM(Tfhistprecios)
