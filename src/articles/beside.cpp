#include "beside.h"
#include "copies.h"
#include "shell/dm.h"

void mayNotBeTaken(Field &code, const QString *proposal)
{
    code.onChange([&code, proposal] {
        if (code.isEmpty() || code.value() == code.stored() || (proposal && code == *proposal)) return;
        const Row taken = fdm.Quorvan.row("select DESCRIPCION from VALIDE_ARTICULO(?) where TIPO <> '0'", {code});
        if (!taken) return;
        tell("El código ya está asignado al artículo:" + taken[0].text());
        code.clear();
        throw Cancelled();                                // it is typed again before anything is stored
    });
}

QString accessModule() { return fdm.modulo == "CARTERA" ? "INVENTARIO" : fdm.modulo; }

BesideArticle::BesideArticle(const QString &title, QSize size) : TableEditor(title, size, CArticulo)
{
    right = {accessModule(), 0};
    refusals = DataSet::None;
    CArticulo.select("select ARTI_COD, ARTI_DES from ARTICULO where ARTI_COD = :COD").parameters["COD"] = article;
}

void BesideArticle::begin(DataSet &table)
{
    CArticulo.open();
    if (table.isEmpty() && !CArticulo.isEmpty()) table.append();
}

GridColumn BesideArticle::UnitColumn(Field &f, std::function<QStringList()> units)
{
    return GridColumn(f, "Unidad").pick(std::move(units)).notListed([&f](const QString &typed) {
        throw DataError(f.data, DataError::Other, QString("'%1' no está en la lista de Unidad.").arg(typed));
    });
}

QWidget &BesideArticle::after(FieldWidget &amount, const char *unit)
{
    QWidget &text = Text(unit);
    text.setContentsMargins(0, 0, 0, 6);                  // level with what is typed
    text.setProperty("bottom", true);
    text.setMinimumWidth(28);
    if (!amount.field.visible) text.hide();
    return Line(amount, text);
}

void BesideArticle::takeArticle(Field &f)
{
    const QString code = std::exchange(handoff.articulo_elegido, {});
    if (code.isEmpty()) return;
    if (!f.data.editing()) f.data.append();
    f = code;
}

void BesideArticle::stored()
{
    articleChanged(article);
    close();
}
