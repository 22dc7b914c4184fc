// The rows of a data set. The grid's cursor is the data set's: a row that may not be left keeps it.
//
//   Grid(CDetalle, {{FADE_CODBAR, "Código"}, GridColumn(FADE_CANT, "Cantidad").sum(), GridColumn(FADE_UNIDAD, "Unidad").pick([this] { return unidades; })})
//       .grows().onDoubleClick(FADE_CODBAR, [] { Form::open("TFBuscarti"); })
//
// Read-only, visible and title are those of the fields, so a column is hidden or locked by its field at any time.
#pragma once
#include "dataset.h"
#include <QAbstractTableModel>
#include <QPointer>
#include <QWidget>

struct GridLook { QColor text, back; bool bold = false; int larger = 0; };       // larger: points above the usual

struct GridColumn {
    GridColumn(Field &f, const QString &t) : field(&f), title(t) {}
    // 'S' and 'N' as a box, or other letters
    GridColumn &check(const char *yes = "S", const char *no = "N") { checked = yes; unchecked = no; return *this; }
    GridColumn &sum() { footer = Sum; return *this; }
    GridColumn &count() { footer = Count; return *this; }
    // the footer divides the sums of two columns: an average or percentage of the whole
    GridColumn &ratio(const char *of, const char *to, int times = 1);
    GridColumn &foot(const QString &t) { footer = Words; footText = t; return *this; }         // names the sum beside it
    GridColumn &under(const QString &t) { group = t; return *this; }       // a title over it and its neighbours that say the same
    // the grid lacks it otherwise, whoever else shows the field
    GridColumn &when(bool yes) { wanted = yes; return *this; }
    GridColumn &passed() { enterPasses = true; return *this; }             // Enter goes by it: it fills itself in
    GridColumn &visited() { enterStops = true; return *this; }           // also where it is locked: one types there without looking
    GridColumn &first() { begins = true; return *this; }  // Enter stays in it while it is empty: what is typed next begins the row
    GridColumn &letters(int n) { width = n; return *this; }
    GridColumn &enough(int n) { least = n; return *this; }                 // letters of it, where there is no room for all columns
    GridColumn &opens(std::function<void()> h) { opened = std::move(h); return *this; }        // by a double click
    GridColumn &pick(std::function<QStringList()> list) { choices = std::move(list); return *this; }
    GridColumn &listed() { return notListed([f = field](const QString &typed) { f->refuseUnlisted(typed); }); }
    // without either any text is taken
    GridColumn &notListed(std::function<void(const QString &)> h) { unknown = std::move(h); return *this; }
    // offers the last n values that were typed
    GridColumn &remembers(int n) { most = n; typed = std::make_shared<QStringList>(); return *this; }
    GridColumn &format(std::function<QString(const Value &)> f) { shown = std::move(f); return *this; }

    QString text(const Value &v) const { return shown ? shown(v) : field->shown(v); }
    QString inCell(const Value &v) const { return checked ? QString() : text(v).section('\n', 0, 0); }
    QString heading() const { return group.isEmpty() ? title : group + " " + title; }

    Field *field;
    QString title, group, footText;
    enum { Nothing, Sum, Count, Ratio, Words } footer = Nothing;
    Field *of = nullptr, *to = nullptr;
    int times = 1;
    const char *checked = nullptr, *unchecked = nullptr;
    bool wanted = true, enterPasses = false, enterStops = false, begins = false;
    int width = 0, least = 0, most = 0;
    std::shared_ptr<QStringList> typed;                   // the last one first
    std::function<QStringList()> choices;
    std::function<void()> opened;
    std::function<void(const QString &)> unknown;
    std::function<QString(const Value &)> shown;
};

class GridModel;
class GridTable;
class GridHeader;

class GridView : public QWidget {
    Q_OBJECT
public:
    using Handler = std::function<void()>;
    static int searchTimeout;                             // milliseconds after which typed letters begin a new search

    GridView &grows(bool yes = true) { grows_ = yes; return *this; }      // going past the last row adds one
    GridView &sorts();                                    // by a click on a title; with Ctrl by several columns
    GridView &sortsDown(const Field &key) { then_ = &key; return sorts(); }              // always, and then by their key
    GridView &selectsColumns();                           // a click on a title selects the whole column
    GridView &marks() { marks_ = true; return *this; }    // several rows: Ctrl+click, Shift+arrows, Ctrl+space
    // Enter or double click where nothing is typed
    GridView &chosen(Handler h) { chosen_ = std::move(h); return *this; }
    // fields show the row
    GridView &colors(std::function<GridLook(const Field &)> f) { colors_ = std::move(f); return *this; }
    // besides read-only fields
    GridView &locked(std::function<bool(const Field &)> f) { locked_ = std::move(f); return *this; }
    // Enter does the same where nothing is typed
    GridView &onDoubleClick(const Field &f, Handler h) { return on(doubleClick_, f, h); }
    GridView &onEnter(const Field &f, Handler h) { return on(columnEnter_, f, h); }
    GridView &onLeave(const Field &f, Handler h) { return on(columnLeave_, f, h); }
    GridView &onEnter(Handler h) { enter_ = std::move(h); return *this; }         // the whole grid
    GridView &onLeave(Handler h) { leave_ = std::move(h); return *this; }
    // where typed letters are sought, if not in the column of the cursor
    GridView &seeks(std::function<const Field &(const QString &letters)> f) { seeks_ = std::move(f); return *this; }
    GridView &file(const QString &name, const QString &heading = {})
    {
        fileName = name;
        this->heading = heading;
        return *this;
    }
    GridView &pastes() { canPaste = true; return *this; }
    GridView &height(int rows);

    void showFilters(bool yes);
    // the cursor into this column; a handler that says so keeps it there on Enter
    void go(const Field &f);
    void insert();                                        // a new row here, and the cursor to where it begins
    bool has(const Field &f) const;                       // as a column that is shown
    const Field *column() const;                          // where the cursor is
    // rows in the order of marking; the current one when none is
    QList<int> marked() const;
    bool hasMarks() const { return !data().marked().isEmpty(); }
    void markAll();
    QList<const Field *> selectedColumns() const;

    bool enter(QWidget *focus);                           // the Enter key
    // Around what a person asks for: who stood on a new row, which that had to leave, gets one again.
    void pause();
    void goOn();
    bool typing() const;
    void commit();                                        // hands over what is typed; throws when it is refused
    void forget();                                        // drops it
    DataSet &data() const;
    const std::vector<GridColumn> &columns() const;
    QString cell(int row, int column) const;              // as it is shown
    QString total(int column) const;                      // what its footer says
    const std::vector<int> &rows() const;                 // that are seen
    GridTable *table() const { return table_; }
    int lacks() const { return lacks_; }                  // so much room that nothing in it would be cut
    bool isList() const { return marks_ || !takes(); }    // nothing is typed in its rows
    QString fileName, heading;                            // for the pop-up menu's file and print
    bool canPaste = false;
private:
    friend GridView &Grid(DataSet &, std::vector<GridColumn>);
    friend class GridTable;
    friend class GridModel;
    friend class GridFooter;
    friend class GridHeader;
    GridView(DataSet &d, std::vector<GridColumn> columns);
    using Handlers = std::vector<std::pair<const Field *, Handler>>;
    GridView &on(Handlers &to, const Field &f, Handler h) { to.emplace_back(&f, std::move(h)); return *this; }
    void fire(const Handlers &from, const Field *f);
    bool editable(int line, int column) const;            // lines are those that are seen
    bool stops(int line, int column) const;
    bool takes() const;                                   // something in this row
    bool isLast() const;                                  // the current row
    bool forth();                                         // to the next cell that takes something; false: there is none
    bool back();
    void measure();
    void needs(int column, int pixels);                   // a text that is painted there
    void fit();
    void titleClicked(int column, Qt::KeyboardModifiers m);
    void toggleMark(int row);
    void filter();
    bool newRow(void (DataSet::*how)());                  // a new row; false: there is none
    void add(void (DataSet::*how)());                     // and the cursor to where it begins

    GridModel *model_;
    GridTable *table_;
    GridHeader *header_;
    QWidget *footer_ = nullptr;
    const Field *then_ = nullptr;
    bool inside_ = false, sent_ = false, paused_ = false, grows_ = false, sorts_ = false, columns_ = false, marks_ = false;
    bool full_ = false;                                   // no new row came; who types on meant that one
    std::vector<int> held_;                               // the widest text of each column
    int lacks_ = 0;
    int rows_ = -1;                                       // that there were when the focus left
    QList<int> selected_;
    Handler chosen_, enter_, leave_;
    Handlers doubleClick_, columnEnter_, columnLeave_;
    std::function<GridLook(const Field &)> colors_;
    std::function<bool(const Field &)> locked_;
    std::function<const Field &(const QString &)> seeks_;
};

GridView &Grid(DataSet &d, std::vector<GridColumn> columns);
QWidget &Navigator(DataSet &d, const QString &buttons = "first prior next last insert delete cancel");
