// Two boxes over the form of a sales document: what its goods weigh (Shift+F8), and what each line earns (Shift+F11).
//   LineFigures figures{*this, CDetalle, "FADE_", [this] { return articleLine(); }};
#pragma once
#include "services/article.h"

class Form;
class Panel;

void showStock(const ArticleLine &line);                  // of its article, on the document's day

class LineFigures {
public:
    // The lines have their net price in the field PrNeto.
    LineFigures(Form &form, DataSet &lines, const QString &prefix, std::function<ArticleLine()> line);
    void showProfit();
private:
    void measure();

    DataSet &lines_;
    const std::function<ArticleLine()> line_;
    DataSet totals_{"totales"};
    Field &PESO = totals_.memory("PESO", Kind::Amount, 3), &VOLUMEN = totals_.memory("VOLUMEN", Kind::Amount, 3);
    Field &fade_costo = lines_.memory("fade_costo", Kind::Amount, 2),
          &fade_utilidad = lines_.memory("fade_utilidad", Kind::Amount, 2);
    Panel *measures_, *profit_;
};
