#include "beside.h"
#include "copies.h"
#include "shell/dm.h"

void mayNotBeTaken(Form &form, Field &code)
{
    code.onChange([&form, &code] {
        if (code.isEmpty() || code.value() == code.stored()) return;
        const Row taken = fdm.Quorvan.row("select DESCRIPCION from VALIDE_ARTICULO(?) where TIPO <> '0'", {code});
        if (!taken) return;
        tell("El código ya está asignado al artículo:" + taken[0].text());
        code.clear();
        form.go(code);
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
