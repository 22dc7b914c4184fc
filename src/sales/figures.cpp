#include "figures.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

void showStock(const ArticleLine &line)
{
    if (line.article.isEmpty()) return;
    Form::give(handoff.articulo_existencia, line.article);
    Form::give(handoff.bodega_existencia, line.warehouse);
    Form::give(handoff.fecha_documento, Value(line.date).text());
    Form::open("TFExistencias");
}

LineFigures::LineFigures(Form &form, DataSet &lines, const QString &prefix, std::function<ArticleLine()> line)
    : lines_(lines), line_(std::move(line))
{
    const auto next = [&](Panel *&p) {    // and back to the lines
        return &Button("F5:Continuar", [&p, &form, &lines] {
            p->close();
            form.findChild<GridView *>(lines.name())->setFocus();
        });
    };
    PESO.readOnly = VOLUMEN.readOnly = true;
    measures_ = &form.panel("Peso y Volumen",
        Column(Line(Edit(PESO, "Peso Total: (Kg)"), Edit(VOLUMEN, "Volumen: (dm3)")), Line(Gap(), *next(measures_))));

    const auto column = [&](const char *name) -> Field & { return lines.field(prefix + name); };
    GridView &profit = Grid(lines,
        {{column("CODBAR"), "Artículo"},
            {column("CANT"), "Cantidad"},
            {column("UNIDAD"), "Unidad"},
            {lines["PrNeto"], "Pr. Neto"},
            {fade_costo, "Costo unit."},
            GridColumn(fade_utilidad, "Utilidad").sum()});
    profit.locked([](const Field &) { return true; }).colors([this](const Field &) {
        return GridLook{fade_utilidad.amount() < 0 ? QColor(Qt::red) : QColor()};
    });
    profit.setMinimumSize(720, 280);
    profit.setObjectName("utilidad");                     // the lines have their name from the document's own grid
    profit_ = &form.panel("Utilidad por documento", Column(profit, Line(Gap(), *next(profit_))));

    form.onKey("Shift+F8", [this] { measure(); });
    form.onKey("Shift+F11", [this] { showProfit(); });
}

void LineFigures::measure()
{
    lines_.leave();
    ArticleData::Measures all;
    lines_.eachRow([&] {
        const auto m = articleData.peso_y_volumen(line_());
        all.weight += m.weight;
        all.volume += m.volume;
    });
    if (!totals_.isOpen()) totals_.open();
    PESO = all.weight;
    VOLUMEN = all.volume;
    measures_->open();
}

void LineFigures::showProfit()
{
    if (fdm.ocultar_costos) fdm.require("FACTURACION", 112);              // who may print the same of all documents
    lines_.leave();
    lines_.changeEach([this] {
        const auto p = articleData.utilidad_doc(line_(), lines_["PrNeto"]);
        fade_costo = p.cost;
        fade_utilidad = p.profit;
    });
    profit_->open();
}
