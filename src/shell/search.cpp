#include "search.h"
#include "database/names.h"
#include <QKeyEvent>
#include <QScopedValueRollback>

// Hands over each letter at once. Enter searches, the arrow goes down to the rows.
class SearchBox : public FieldWidget {
public:
    SearchBox(Field &f, std::function<void()> typing, std::function<void()> search, std::function<void()> down)
        : FieldWidget(f, "Texto a buscar:"), line_(new QLineEdit), typing_(std::move(typing)),
          search_(std::move(search)), down_(std::move(down))
    {
        line_->setClearButtonEnabled(true);
        line_->setMaxLength(f.length);
        place(line_);
        connect(line_, &QLineEdit::textChanged, this, [this](const QString &t) {
            if (t == field.text()) return;
            guarded([&] { field = t; });
            typing_();
        });
        changed(Reset, 0);
    }
private:
    void display() override { if (field.data.isOpen() && line_->text() != field.text()) line_->setText(field.text()); }
    void take() override {}
    bool enter() override { guarded(search_); return true; }
    bool eventFilter(QObject *o, QEvent *e) override
    {
        if (e->type() == QEvent::FocusIn && !line_->hasFocus()) return true;           // told too early: it may go to the rows
        if (e->type() == QEvent::FocusOut) marked_ = line_->hasSelectedText();         // Qt takes it back
        if (e->type() == QEvent::FocusIn && std::exchange(marked_, false)) line_->selectAll();
        if (e->type() != QEvent::KeyPress || static_cast<QKeyEvent *>(e)->key() != Qt::Key_Down)
            return FieldWidget::eventFilter(o, e);
        guarded(down_);
        return true;
    }
    QLineEdit *line_;
    const std::function<void()> typing_, search_, down_;
    bool marked_ = false;                                 // when another window opened
};

void Search::build(const Parts &p)
{
    grid_ = &p.grid;
    key_ = &p.key;
    start_ = &p.start;
    ask_ = p.ask;
    modify_ = p.modify;
    pick_ = p.pick;
    p.grid.data().firstRows(100).key({p.key.name});
    INACTIVOS.visible = works;                            // only what is active can be picked
    busqueda.open();
    CAMPO = p.way;
    TEXTO = p.text;

    const auto searchAndGo = [this] { search(); goToRows(); };
    later_ = new QTimer(this);                            // after the letters that wait already
    later_->setSingleShot(true);
    connect(later_, &QTimer::timeout, this, [this] {
        const QScopedValueRollback quiet(fdm.sin_espera, true);
        guarded([this] { search(); });
    });
    text_ = new SearchBox(
        TEXTO,
        [this, least = p.letters] {
            if (least && TEXTO.text().size() >= least) later_->start(0);
        },
        searchAndGo,
        [this] {                                          // to the row below the one that is marked meanwhile
            if (later_->isActive()) search();
            goToRows();
            grid_->data().next();
        });
    onKey(p.textKey, [this, searchAndGo] { if (text_->input()->hasFocus()) searchAndGo(); else goToText(); });
    FILTROS.onChange([this] { grid_->showFilters(FILTROS == "S"); });
    p.grid.chosen([this] { choose(); });

    const std::vector<QWidget *> options(p.options);
    QWidget &further = Line(Check(FILTROS, "Habilitar filtros"), Gap());
    for (size_t i = 1; i < options.size(); ++i)
        static_cast<QBoxLayout *>(further.layout())->insertWidget(int(i) - 1, options[i]);
    text_->setProperty("bottom", true);
    QWidget &question = Line(text_->grows(),
        Button("&Buscar", searchAndGo),
        Choice(CAMPO, p.by, p.ways, true),
        options.empty() ? further : Column(*options[0], further));
    QWidget &buttons = wrapped(p.buttons);
    content(p.hint.isEmpty() ? Column(question, p.grid, buttons) : Column(question, p.grid, Text(p.hint), buttons));
    search();
    p.grid.go(p.start);                                   // filters begin there, too
    if (!p.at.isEmpty() && !seek(p.at, DataSet::packetRecords)) seekOn(p.at);
    if (!p.at.isEmpty() || !p.inText) QTimer::singleShot(0, this, [this] { goToRows(); });
}

KeyButton &Search::choosing(const QString &caption)
{
    KeyButton &b = Button(caption, [this] { choose(); });
    if (works) b.hide();
    return b;
}

Launch Search::opens(const QString &form, QString &handOver)
{
    return {.form = form, .handOver = [this, &handOver] {
        if (grid_->data().isEmpty()) throw Cancelled();   // nothing was found
        Form::give(handOver, key_->text());
    }};
}

void Search::search()
{
    delete further_;
    later_->stop();
    ask_();
    grid_->data().reopen();
}

void Search::refresh() { grid_->data().refresh(); }

void Search::erase(const QString &table, const QString &column)
{
    try {
        fdm.Quorvan.execute("delete from " + table + " where " + column + " = ?", {*key_});
    } catch (const DatabaseError &e) {
        DataError refused(grid_->data(), DataError::Refused, e.message);
        refused.source = table;
        refused.fault = e.fault;
        throw refused;
    }
    if (!grid_->data().next()) grid_->data().prior();
    refresh();
}

void Search::requireOrClose(const QString &module, int option)
{
    try { fdm.require(module, option); } catch (const Cancelled &) { close(); throw; }
}

bool Search::seek(const Value &key, int among)
{
    DataSet &rows = grid_->data();
    for (int i = 0; i < among; ++i) {
        while (i >= rows.loaded() && rows.hasMore()) rows.fetchMore();
        if (i >= rows.loaded()) return false;
        if (key_->at(i) == key) { rows.moveTo(i); return true; }
    }
    return false;
}

// Far down in a long list: people see its beginning meanwhile, and may as well do something else.
void Search::seekOn(const Value &key)
{
    wanted_ = key;
    further_ = new QTimer(this);
    connect(further_, &QTimer::timeout, this, [this, from = grid_->data().loaded()]() mutable {
        DataSet &rows = grid_->data();
        const QScopedValueRollback quiet(fdm.sin_espera, true);
        bool found = !guarded([&] { rows.fetchMore(); }) || rows.current() != 0;
        for (; !found && from < rows.loaded(); ++from)
            if (key_->at(from) == wanted_) { rows.moveTo(from); found = true; }
        if (found || !rows.hasMore()) further_->deleteLater();
    });
    further_->start(0);
}

void Search::choose()
{
    if (further_) {                                       // somebody is quicker than the list
        delete further_;
        if (grid_->data().current() == 0) seek(wanted_, INT_MAX);
    }
    if (grid_->data().isEmpty()) return;
    if (works) return modify_();
    pick_();
    finish(Ok);
}

void Search::goToText()
{
    text_->setFocus(Qt::ShortcutFocusReason);
    static_cast<QLineEdit *>(text_->input())->selectAll();            // the next words replace those that found nothing
}
void Search::goToRows()
{
    if (grid_->data().isEmpty()) return goToText();
    grid_->setFocus();
    grid_->go(*start_);
}

QStringList Search::words() const
{
    QStringList all = TEXTO.text().split(' ');
    // A longer one, as from a scanner, is in no column: without its second sign it finds none.
    if (!TEXTO.isEmpty()) for (QString &w : all) w = ('%' + w + '%').left(62);
    all.resize(5);
    return all;
}

void Search::lookFor(DataSet &rows, const QString &select, const QString &order)
{
    if (TODAS.isEmpty()) TODAS = "S";
    const bool anywhere = TODAS == "S";
    const QString last = " order by " + (order.isEmpty() ? CAMPO.text() : order);
    bool counts;                                          // 9 comes before 10, as a number
    const qint64 number = TEXTO.text().toLongLong(&counts);
    const auto isNumber = [this](const Field *f) { return f->name == CAMPO.text() && f->kind == Kind::Integer; };
    if (counts && !anywhere && std::ranges::any_of(rows.columns(), isNumber)) {
        rows.select(select + CAMPO.text() + " >= :TEXTO" + last).parameters["TEXTO"] = number;
        return;
    }
    const QString column = plainSql("replace(" + CAMPO.text() + ", '-', '/')");
    rows.select(select + column + (anywhere ? " like :TEXTO" : " >= :TEXTO") + last);
    const QString text = TEXTO.text().left(250).replace('-', '/');
    rows.parameters["TEXTO"] = anywhere ? '%' + text + '%' : text;
}
