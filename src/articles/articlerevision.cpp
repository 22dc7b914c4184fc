#include "articlerevision.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"

QString cents(const Value &v) { return v.isNull() ? QString() : v.amount().text(2, true); }

GridView &ticking(GridView &grid, Field &mark)
{
    for (auto [title, value] : {std::pair("&Marcar todo", "S"), {"&Desmarcar todo", "N"}})
        grid.addAction(title, &grid, [&grid, &mark, value = QString(value)] {
            guarded([&] {
                grid.commit();
                grid.data().changeEach([&] { if (!grid.data().isHidden(grid.data().current())) mark = value; });
                grid.data().first();
            });
        });
    return grid;
}

ArticleRevision::ArticleRevision(Form &form, std::function<void(const std::vector<NewPrice> &)> written, const QString &note)
    : written_(std::move(written))
{
    CRevisa.select("select * from REVISA_PRECIOS_ARTICULO(:CODIGO, :FECHA)");
    for (Field *f : {&NOMLISTA, &DESCR, &UNIDAD, &COSTO, &PORC, &FIJO, &SUGERIDO, &DIFER}) f->readOnly = true;
    NUEVO.minimum = 0;
    QWidget &what = Column(Text(note), Line(Edit(DESCR, "Artículo:").grows(), Edit(UNIDAD, "Unidad:")));
    if (note.isEmpty()) what.hide();
    GridView &prices = Grid(CRevisa,
        {GridColumn(NOMLISTA, "Lista").letters(16),
            GridColumn(COSTO, "Costo").format(cents),
            GridColumn(PORC, "%").letters(6),
            {FIJO, "Pr.Actual"},
            {SUGERIDO, "Sugerido"},
            {DIFER, "Dif."},
            {NUEVO, "Nuevo pr."},
            GridColumn(OK, "OK").check()});
    prices.setMinimumWidth(720);
    KeyButton &writes = Button("F2:Aceptar", [this] { write(); });
    writes.setProperty("stores", true);                   // so F5 doesn't
    panel_ = &form.panel("Revisión de Precios del artículo",
        Column(what,
            ticking(prices, OK).height(6),
            Line(Navigator(CRevisa, "first prior next last cancel refresh"),
                Gap(),
                writes,
                Button("Esc:Cancelar", [this] { panel_->close(); }))))
                  .stays();
}

void ArticleRevision::open(const QString &article, QDate date)
{
    article_ = article;
    CRevisa.parameters = {{"CODIGO", article}, {"FECHA", date}};
    CRevisa.reopen();
    panel_->open();
}

void ArticleRevision::write()
{
    CRevisa.leave();
    std::vector<NewPrice> prices;
    CRevisa.eachRow([&] {
        if (OK == "S" && !NUEVO.isNull()) prices.push_back({article_, int(LISTA.integer()), NUEVO});
    });
    Transaction all(fdm.Quorvan);
    fdm.Quorvan.execute("execute procedure LOCK_PRICES(null)");
    for (const NewPrice &p : prices)
        fdm.Quorvan.execute(
            "update PRECIOS_ARTICULO set PRAR_FIJO = ? where ARTI_COD = ? and LIPR_COD = ?", {p.price, p.article, p.list});
    all.commit();
    panel_->close();
    if (!prices.empty()) written_(prices);
}
