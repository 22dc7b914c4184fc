// "Desde" and "Hasta": from which code to which one a form works. An empty "Hasta" takes "Desde"; a range with both empty has no
// bound, and rows without a code belong to it as well.
//
//   Ranges rangos;
//   Range &familias = rangos.add("FAIN_COD", "Familias:").among(CFamilia["FAIN_COD"], CFamilia["FAIN_NOM"]),
//         &grupos = rangos.add("GRIN_COD", "Grupos:").among(CGrupos["GRIN_COD"], CGrupos["GRIN_NOM"]).within(familias);
//   content(Column(Heading(" Rango de artículos"), rangos.box(), …));
//   ...
//   const Ranges::Condition chosen = rangos.condition();  // for a statement of its own
//   db.execute("update … where LIPR_COD = ? and ARTI_COD in (select ARTI_COD from ARTICULO where " + chosen.sql + ")",
//       Values{LISTA} + chosen.values);
//   procedure.run(rangos.values());                       // or for a procedure: from, to, from, to…; null has no bound
//
// Lists within another one offer what belongs to the row chosen last there. Their codes mean something else in each of its rows, so a
// group brings its family along, and a zone its district: both ends of that range; and another family, or several, empty the groups.
#pragma once
#include "toolkit/dataset.h"
#include <deque>

class FieldWidget;
class QLabel;

struct Bounds { Value from, to; };                        // null: no bound
Bounds bounds(const Value &from, const Value &to);

class Range {
public:
    Range(DataSet &data, const QString &column, const QString &title, Kind kind, int size);
    Field &from, &to;
    // chosen in the list of this field's rows, which also shows the name
    Range &among(Field &code, Field &name);
    Range &named() { named_ = true; return *this; }       // by people who don't know the codes
    Range &within(Range &other);                          // this list's rows are details of the other's
    // see Field
    Range &searches(std::function<Value(const QString &words)> h);
    Range &show(bool yes);                                // one that can't be seen has no bound
    Range &enable(bool yes);
    Bounds bounds() const { return from.visible && from.enabled ? ::bounds(from, to) : Bounds(); }

    const QString column, title;
private:
    friend class Ranges;
    FieldWidget &widget(Field &f);
    void chosen(const Field &f);
    void follow();                                        // becomes the one row to which the inner list belongs
    void empty();
    Field *code_ = nullptr, *name_ = nullptr;
    bool named_ = false;
    QLabel *label_ = nullptr;
    Range *outer_ = nullptr;
    std::vector<Range *> inner_;
};

class Ranges {
public:
    Range &add(const QString &column, const QString &title, Kind kind = Kind::Text, int size = 20);
    QWidget &box();                                       // when all are added
    void enable(bool yes) { for (Range &r : all_) r.enable(yes); }

    struct Condition { QString sql; Values values; };
    Condition condition() const;                          // "ARTI_COD >= ? and ARTI_COD <= ?"; true without any bound
    Values values() const;
private:
    DataSet rangos_{"rangos"};
    std::deque<Range> all_;
};
