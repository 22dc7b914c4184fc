#include "beside.h"
#include "copies.h"
#include "shell/dm.h"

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

void BesideArticle::stored()
{
    articleChanged(article);
    close();
}
