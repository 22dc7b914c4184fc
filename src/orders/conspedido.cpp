// A stored order: seen also in its own currency, printed once it is approved, and changed before that.
#include "pedido.h"
#include "services/article.h"
#include "services/dmfact.h"
#include "shell/handoff.h"
#include "shell/menu.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/grid.h"
#include <QScopedValueRollback>

static const StoredDocument consultation{
    .title = "Consulta de pedidos de clientes",
    .missing = "No se encontró el pedido a consultar",
    .see = 61,
    .change = 61,
    .print = 63,
    .locked = {"COTIZACI", "PROY", "CENTRO", "SUBC"},
    .lockedInLines = {"PRUNIT", "DTOPORC"},
    .closes = false,
    .leave = "Esc:Salir",
};
struct Tfconspedido : Tfpedido {
    Tfconspedido() : Tfpedido(&consultation) {}
};
FORM(Tfconspedido)

std::vector<QWidget *> Tfpedido::consulting()
{
    addOrigin();
    ACTUAL.readOnly = NOMNUEVO.readOnly = true;
    NUEVO.onChange([this] {
        if (NUEVO.isEmpty()) return NOMNUEVO.clear();
        NOMNUEVO = articleData.desc_articulo(NUEVO.text());
        if (!NOMNUEVO.isEmpty()) return;
        tell("No se encontró el artículo " + NUEVO.text());
        NUEVO.clear();
        go(NUEVO);
    });
    const auto search = [this] { entry.buscar(); };
    swap_ = &panel("Cambiar artículo pedido",
        Column(Edit(ACTUAL, "Artículo actual:").width(506),
            Line(Edit(NUEVO, "Nuevo artículo:").width(140).onDoubleClick(search).opens("Buscar artículos", search),
                Edit(NOMNUEVO, " ").width(360)),
            Line(Gap(), Button("F2:Cambiar", [this] { swapArticle(); }))));
    onKey("F9", [this] { askArticle(); });
    return {&Button("F9:Camb.artículo", [this] { askArticle(); }),
        &Button("F12:Notas", Launch{"Tfnotasdoc", -1, {}, [this] {
            give(handoff.tipo_documento, QString::number(type));
            give(handoff.id_documento, ID.text());
        }})};
}

// ---- in its own currency: beside what is stored, which stays as it is

void Tfpedido::addOrigin()
{
    const auto converted = [this](DataSet &in, const Field &amount, int decimals = 2) -> Field & {
        return in.calculated(qPrintable("Origen" + amount.name), Kind::Amount,
            [this, &amount, decimals] { return TRM.amount() == 0 ? Value() : Value((amount / TRM).rounded(decimals)); }, decimals);
    };
    const auto column = [&](Field &amount, const char *title, int decimals = 2) {
        return GridColumn(converted(CDetalle, amount, decimals), title).letters(10);
    };
    GridView &lines = Grid(CDetalle, {{CODBAR, "Artículo"}, {CANT, "Cantidad"}, {UNIDAD, "Unidad"},
                                         column(PRUNIT, "Pr. Unitario", 4), {DTOPORC, "Dto.%"}, column(PrNeto, "Pr. Neto", 4),
                                         column(line("IVAMONTO"), "I.V.A.").sum(), column(CONSUMO, "Consumo").sum(),
                                         column(line("TOTAL"), "Total").sum()});
    lines.locked([](const Field &) { return true; });
    lines.setMinimumSize(880, 280);
    lines.setObjectName("origen");
    const auto sum = [&](const char *name, const char *label) -> QWidget & {
        return Edit(converted(CFactura, header(name)), label).width(112);
    };
    origin_ = &panel("Pedido en moneda original",
        Column(lines, Line(sum("DTOMONTO", "Descuento:"), sum("ADICIONAL", "Valor Adicional:"), sum("IVAMONTO", "I. V. A."),
                          sum("EXTRA", "Valor Extra:"), sum("TOTAL", "T O T A L :")),
            Line(Gap(), Button("F5:Continuar", [this] { origin_->close(); }))));
    origin_->onClose([this] { ORIGEN = "N"; });
    ORIGEN.onChange([this] {
        if (!(ORIGEN == "S")) return;
        if (TRM.amount() != 0) return origin_->open();
        tell("No se especificó una tasa de cambio para este documento.");
        ORIGEN = "N";
    });
}

// ---- another article for a line

void Tfpedido::askArticle()
{
    fdm.require("FACTURACION", 62);
    if (ARTI_COD.isEmpty()) return;
    ACTUAL = ARTI_COD.text() + "  " + DESC.text();
    NUEVO.clear();
    swap_->open();
}

void Tfpedido::takeAnswers()
{
    if (swap_ && swap_->isOpen() && !handoff.articulo_elegido.isEmpty())
        NUEVO = std::exchange(handoff.articulo_elegido, {});
    SalesEditor::takeAnswers();
}

// The order is read again, and calculated as it is stored: what was typed here is no part of it.
void Tfpedido::swapArticle()
{
    if (NUEVO.isEmpty()) refuseAt(NUEVO, "Debe indicar el nuevo código");
    if (isTouched() && !confirm("Si cancela ahora perderá los datos no grabados, continuar?")) return;
    const QString order = ID.text();
    give(fdmfact.pedido_consultar, order);
    const auto stored = make("Tfconspedido");
    if (!stored) return;
    static_cast<Tfpedido &>(*stored).replaceArticle(ITEM, NUEVO.text());
    leaveNow();
    give(fdmfact.pedido_consultar, order);
    open("Tfconspedido");
}

void Tfpedido::replaceArticle(const Value &item, const QString &article)
{
    QScopedValueRollback own(placing_, true);             // also a part of a kit
    CDetalle.locate(ITEM, item);
    CDetalle.edit();
    if (!entry.replace(article)) refuse("El artículo " + article + " no se maneja en " + UNIDAD.text() + ".");
    Field &discount = header("DTOMONTO");
    const Value typed = discount;
    CDetalle.post();
    if (header("DTOPOR").amount() == 0) discount = typed;
    storeChanges([&] { fdm.Quorvan.execute("execute procedure SWAP_ORDERED_ARTICLE(?, ?, ?)", {ID, item, article}); });
}
