// Figures of a period that are asked for again whenever its dates change, and the narrower forms that open from their rows.
//
//   struct Tfvtasxusua : Analysis {
//       Tfvtasxusua() : Analysis("Ventas por usuario", "select * from VENTAS_USUARIO(:DESDE, :HASTA, :SUCU)") { … }
//
// What is asked for stands under the names of the statement's parameters. A narrower form takes all of it along, and the row's own key:
//
//   Button("F8:Detalle docs.", narrower("Tfdetallevtasvnd", {{"VEND", "CODIGO"}}))
#pragma once
#include "printing/chart.h"
#include "shell/menu.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

using Asked = QMap<QString, Value>;
inline Asked asked;                                       // from form to form; the reader clears it

class Figures : public Form {
protected:
    Figures(const QString &title, QSize size, const QString &sql, Asked made = std::exchange(asked, {}));
    Field &asks(const char *name, Kind kind, int size = 0);      // a field that is typed or chosen, with what was handed over
    Field &shows(const char *name, const QString &value, int size = 60);      // what it is about; nobody types there
    GridColumn column(const char *name, const QString &title) { return {CMovimes[name], title}; }
    GridView &figures(std::vector<GridColumn> columns, const QString &file);
    QWidget &filters() { return Check(FILTROS, "Habilitar filtros"); }
    Launch narrower(const QString &form, std::vector<std::pair<const char *, const char *>> keys, std::vector<const char *> moved = {});
    void begin();                                         // when all fields are there: what was handed over stands in them
    virtual void calculate();
    void refresh();                                       // what was asked last, once more

    Asked made;
    DataSet filtro{"filtro"}, CMovimes{"CMovimes"};
    Field &DESDE, &HASTA, &FILTROS;
    GridView *grid = nullptr;
    std::vector<std::pair<Field *, Value>> found;         // by whoever opens the form
    const char *key = nullptr;                            // whose row stays the current one
};

// The frame of the nine analyses: dates, agency and further choices, the table, and with some a pie.
class Analysis : public Figures {
protected:
    Analysis(const QString &title, const QString &sql);
    QWidget &agency();
    KeyButton &again();                                   // F2 stays with "F2:Calcula"
    QWidget &channel();
    // "0" is all of them, "-" what has none; a list within another one follows its choice
    Field &choice(const char *name, const QString &label, const QString &sql, std::vector<QWidget *> &to, Field *within = nullptr);
    void build(std::vector<QWidget *> top, GridView &table, std::vector<QWidget *> buttons, const char *name = nullptr, const char *value = nullptr);
    void turn();

    ChartView *pie = nullptr;
    bool rereads = true;                                  // whenever one comes back to it
private:
    DataSet &list(const QString &sql);
    std::deque<DataSet> lists_;
    KeyButton *other_ = nullptr;
};
