// The prices of one article in all its lists, beside what the database suggests for them. What is ticked there is written at once,
// whatever becomes of the form.
//
//   ArticleRevision revision{*this, [this](const std::vector<NewPrice> &written) { … }};
//   … Button("F6: Revisar", [this] { revision.open(article, QDate::currentDate()); })
#pragma once
#include "pricecopies.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

// a grid where people tick rows: its menu ticks all of them, or none
GridView &ticking(GridView &grid, Field &mark);

QString cents(const Value &v);                            // of a cost, which has more decimals

class ArticleRevision {
public:
    ArticleRevision(Form &form, std::function<void(const std::vector<NewPrice> &)> written, const QString &note = {});
    void open(const QString &article, QDate date);
private:
    void write();
    DataSet CRevisa{"CRevisa"};
    FIELDS(CRevisa, LISTA, NOMLISTA, DESCR, UNIDAD, COSTO, PORC, FIJO, SUGERIDO, DIFER, NUEVO, OK)
    const std::function<void(const std::vector<NewPrice> &)> written_;
    QString article_;
    Panel *panel_;
};
