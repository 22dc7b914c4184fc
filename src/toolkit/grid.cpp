#include "grid.h"
#include "choices.h"
#include "fields.h"
#include "form.h"
#include "gridmenu.h"
#include "gridtable.h"
#include "style.h"
#include <QAbstractItemView>
#include <QKeyEvent>
#include <QPainter>
#include <QScrollBar>
#include <QToolTip>

int GridView::searchTimeout = 1500;

// ---- model

int GridModel::line(int row) const
{
    const auto at = std::ranges::lower_bound(seen_, row);
    return at == seen_.end() || *at != row ? -1 : int(at - seen_.begin());
}

void GridModel::read()
{
    seen_.clear();
    for (int i = 0; i < data_.loaded(); ++i) if (!data_.isHidden(i)) seen_.push_back(i);
}

void GridModel::renumber(int row, int by)
{
    for (auto at = std::ranges::lower_bound(seen_, row); at != seen_.end(); ++at) *at += by;
}

QString GridModel::text(int row, int column) const
{
    const GridColumn &c = columns[size_t(column)];
    return c.text(c.field->at(row));
}

GridLook GridModel::look(int row, int column) const
{
    if (!grid.colors_) return {};
    if (row != lookRow_ || column != lookColumn_) {
        data_.atRow(row, [&] { look_ = grid.colors_(*columns[size_t(column)].field); });
        lookRow_ = row;
        lookColumn_ = column;
    }
    return look_;
}

// What has to be asked for and can't be is empty: a painter may not be left by an error.
QVariant GridModel::data(const QModelIndex &i, int role) const
{
    try { return shown(i, role); } catch (const std::exception &) { return {}; }
}

QVariant GridModel::shown(const QModelIndex &i, int role) const
{
    const GridColumn &c = columns[size_t(i.column())];
    const int at = row(i.row());
    switch (role) {
    case Qt::TextAlignmentRole:
        return int((c.checked               ? Qt::AlignHCenter
                       : c.field->isNumber() ? Qt::AlignRight
                                            : Qt::AlignLeft) |
                   Qt::AlignVCenter);
    case Qt::DisplayRole: return c.inCell(c.field->at(at));
    case Qt::EditRole: {
        const Value v = c.field->at(at);
        return c.field->kind == Kind::Amount && !v.isNull() ? v.amount().text() : v.text();
    }
    case Qt::CheckStateRole:
        return c.checked ? QVariant(c.field->at(at).text() == c.checked ? Qt::Checked : Qt::Unchecked) : QVariant();
    case Qt::ForegroundRole: {
        const GridLook l = look(at, i.column());
        return !l.text.isValid() ? QVariant() : QVariant(l.back.isValid() ? l.text : legible(l.text));
    }
    case Qt::BackgroundRole: {
        if (data_.isMarked(at) || grid.selected_.contains(i.column())) return markedColor();
        const QColor color = look(at, i.column()).back;
        return color.isValid() ? QVariant(color) : QVariant();
    }
    case Qt::FontRole: {
        const GridLook l = look(at, i.column());
        if (!l.bold && !l.larger) return {};
        QFont f = grid.font();
        f.setBold(l.bold);
        f.setPointSizeF(f.pointSizeF() + l.larger);
        return f;
    }
    default: return {};
    }
}

QVariant GridModel::headerData(int s, Qt::Orientation o, int role) const
{
    if (o == Qt::Vertical) return {};
    const GridColumn &c = columns[size_t(s)];
    if (role == Qt::TextAlignmentRole)
        return int((c.field->isNumber() && !c.checked ? Qt::AlignRight : Qt::AlignLeft) | Qt::AlignVCenter);
    if (role != Qt::DisplayRole) return {};
    const QStringList by = data_.order();
    for (int i = 0; i < by.size(); ++i)
        if (grid.sorts_ && by[i].section(' ', 0, 0) == c.field->name)
            return c.title + (by[i].endsWith(" desc") ? " ▼" : " ▲") +
                   (by.size() > 1 && !grid.then_ ? QString::number(i + 1) : QString());
    return c.title;
}

Qt::ItemFlags GridModel::flags(const QModelIndex &i) const
{
    return Qt::ItemIsEnabled | Qt::ItemIsSelectable |
           (grid.editable(i.row(), i.column()) && !columns[size_t(i.column())].checked ? Qt::ItemIsEditable
                                                                                       : Qt::NoItemFlags);
}

static QString chosen(const GridColumn &c, const QString &typed)
{
    QList<QStringList> rows;
    for (const QString &one : c.choices()) rows << QStringList(one);
    return rows.value(meant(rows, typed, c.field->names ? AnyPart : Beginning)).value(0);         // others are codes and units
}

bool GridModel::setData(const QModelIndex &i, const QVariant &v, int role)
{
    if (role != Qt::EditRole) return false;
    const GridColumn &c = columns[size_t(i.column())];
    QString typed = v.toString();
    if (typed == data(i, Qt::EditRole).toString()) return true;           // an editor that was only looked at
    try {
        const QString listed = c.choices && !typed.isEmpty() ? chosen(c, typed) : QString();
        if (!listed.isEmpty()) typed = listed;
        if (c.choices && c.unknown && !typed.isEmpty() && listed.isEmpty()) c.unknown(typed);
        else c.field->type(typed);
        if (c.typed && !typed.isEmpty()) {
            c.typed->removeAll(typed);
            c.typed->prepend(typed);
            *c.typed = c.typed->mid(0, c.most);
        }
    } catch (...) {
        // a text that was refused on Enter is not refused aloud again when its editor closes
        if (!keep) {
            if (typed == told) return false;
            guarded([] { throw; });
            grid.table_->comeBack(i);
            return false;
        }
        told = typed;
        refused = std::current_exception();
        return false;
    }
    told.clear();
    return true;
}

void GridModel::changed(Change c, int row)
{
    lookRow_ = -1;
    switch (c) {
    case Inserting: {
        const int at = int(std::ranges::lower_bound(seen_, row) - seen_.begin());
        ++changing;
        beginInsertRows({}, at, at);
        break;
    }
    case Inserted: {
        renumber(row, 1);
        seen_.insert(std::ranges::lower_bound(seen_, row), row);
        endInsertRows();
        --changing;
        break;
    }
    case Removing: grid.forget(); ++changing; beginRemoveRows({}, line(row), line(row)); break;           // else the next row would get it
    case Removed: seen_.erase(seen_.begin() + line(row)); renumber(row, -1); endRemoveRows(); --changing; break;
    case Growing: ++changing; beginInsertRows({}, rowCount(), rowCount() + row - 1); break;
    case Grown: read(); endInsertRows(); --changing; break;
    case Resetting: grid.selected_.clear(); grid.paused_ = false; column_ = std::max(0, grid.table_->currentIndex().column()); ++changing; beginResetModel(); break;
    case Reset: read(); endResetModel(); --changing; break;
    case View::Row: if (const int at = line(row); at >= 0) emit dataChanged(index(at, 0), index(at, columnCount() - 1)); break;
    case Looks: emit headerDataChanged(Qt::Horizontal, 0, columnCount() - 1); break;
    case Current: break;
    case Refused: grid.sent_ = true; if (grid.isVisible()) grid.table_->setFocus(); break;
    }
    if (c != Reset && c != Current) return;
    const int to = current(), column = c == Reset ? column_ : std::max(0, grid.table_->currentIndex().column());
    if (to >= 0) grid.table_->setCurrentIndex(index(to, column));
}

// ---- cursor

void GridCursor::setCurrentIndex(const QModelIndex &i, QItemSelectionModel::SelectionFlags f)
{
    if (model_->changing) return QItemSelectionModel::setCurrentIndex(i, f);
    if (!i.isValid() && model_->current() >= 0 && currentIndex().isValid()) return;
    if (model_->grid.table()->returns && i.row() != model_->current()) return;             // the click or arrow that took the focus
    const QPersistentModelIndex to(i);                    // leaving a row may remove it
    if (!guarded([this] { model_->grid.commit(); })) return;
    if (to.isValid() && to.row() != model_->current() && !guarded([&] { model_->data_.moveTo(model_->row(to.row())); })) return;
    if (!to.isValid()) {                                  // the rows were renewed while the view was on its way
        if (const int row = model_->current(); row >= 0)
            QItemSelectionModel::setCurrentIndex(model_->index(row, std::max(0, i.column())), f);
        return;
    }
    QItemSelectionModel::setCurrentIndex(to, f);
}

void GridCursor::select(const QItemSelection &s, QItemSelectionModel::SelectionFlags f)
{
    // follows a refused move
    if (!model_->changing && !s.isEmpty() && s.first().top() != model_->current()) return;
    QItemSelectionModel::select(s, f);
}

// ---- titles and filters

GridHeader::GridHeader(GridView &g) : QHeaderView(Qt::Horizontal), grid_(g)
{
    setHighlightSections(false);
    setSectionsClickable(true);
    setDefaultAlignment(Qt::AlignLeft | Qt::AlignVCenter);
    setMinimumSectionSize(24);
    connect(this, &QHeaderView::sectionResized, this, [this] { place(); });
}
bool GridHeader::grouped() const
{
    return std::ranges::any_of(grid_.columns(), [](const GridColumn &c) { return !c.group.isEmpty(); });
}
QSize GridHeader::sizeHint() const
{
    QSize s = QHeaderView::sizeHint();
    s.setHeight((grouped() ? 2 : 1) * fontMetrics().height() + 10 + (filters.isEmpty() ? 0 : filters[0]->sizeHint().height() + 4));
    return s;
}
void GridHeader::showFilters(bool yes)
{
    if (yes == !filters.isEmpty()) return;
    if (yes)
        for (int i = 0; i < count(); ++i) {
            auto e = new QLineEdit(viewport());
            e->setPlaceholderText("Filtrar");
            e->setClearButtonEnabled(true);
            connect(e, &QLineEdit::textChanged, this, [this] { grid_.filter(); });
            filters << e;
            e->show();
        }
    else for (QLineEdit *e : std::exchange(filters, {})) e->deleteLater();
    place();
    emit geometriesChanged();
}
void GridHeader::updateGeometries() { QHeaderView::updateGeometries(); place(); }
void GridHeader::place()
{
    for (int i = 0; i < filters.size(); ++i) {
        const int h = filters[i]->sizeHint().height();
        filters[i]->setGeometry(sectionViewportPosition(i) + 1, height() - h - 2, sectionSize(i) - 3, h);
        filters[i]->setVisible(!isSectionHidden(i));
    }
}
void GridHeader::mouseReleaseEvent(QMouseEvent *e)
{
    QHeaderView::mouseReleaseEvent(e);
    const int column = logicalIndexAt(e->pos());
    if ((e->pos() - pressed_).manhattanLength() < 4 && cursor().shape() != Qt::SplitHCursor && column >= 0)
        grid_.titleClicked(column, e->modifiers());
}
void GridHeader::paintSection(QPainter *p, const QRect &r, int logical) const
{
    p->fillRect(r, palette().color(QPalette::Button));
    p->setPen(palette().color(QPalette::Mid));
    p->drawLine(r.bottomLeft(), r.bottomRight());
    p->setPen(palette().color(QPalette::ButtonText));
    p->setFont(titleFont(*this));
    QRect text(r.left() + cellMargin, r.top(), r.width() - 2 * cellMargin, fontMetrics().height() + 10);
    if (const auto &all = grid_.columns(); !all[size_t(logical)].group.isEmpty()) {       // each column paints its part of the title above
        const auto same = [&](int visual) {
            return visual >= 0 && visual < count() && all[size_t(logicalIndex(visual))].group == all[size_t(logical)].group;
        };
        int first = visualIndex(logical), last = first, left = r.left(), width = r.width();
        while (same(first - 1)) left -= sectionSize(logicalIndex(--first));
        while (same(last + 1)) width += sectionSize(logicalIndex(++last));
        width += r.left() - left;
        p->save();
        p->setClipRect(r);
        p->drawText(QRect(left, r.top(), width, fontMetrics().height() + 6), Qt::AlignCenter, all[size_t(logical)].group);
        p->restore();
    }
    if (grouped()) text.translate(0, fontMetrics().height());
    const auto alignment = Qt::Alignment(model()->headerData(logical, Qt::Horizontal, Qt::TextAlignmentRole).toInt());
    p->drawText(text, int(alignment),
        p->fontMetrics().elidedText(
            model()->headerData(logical, Qt::Horizontal).toString(), Qt::ElideRight, text.width()));
}

// ---- table

// Return in the list takes what is chosen there and goes on, like Return in the cell.
struct Picked : QObject {
    Picked(GridView &g, QLineEdit *e, QCompleter *l) : QObject(e), grid(g), edit(e), list(l)
    {
        list->popup()->installEventFilter(this);
    }
    bool eventFilter(QObject *, QEvent *e) override
    {
        if (e->type() != QEvent::KeyPress) return false;
        const int key = static_cast<QKeyEvent *>(e)->key();
        if (key != Qt::Key_Return && key != Qt::Key_Enter) return false;
        if (const QModelIndex i = list->popup()->currentIndex(); i.isValid()) edit->setText(i.data().toString());
        list->popup()->hide();
        QTimer::singleShot(0, edit, [this] { grid.enter(edit); });
        return true;
    }
    GridView &grid;
    QLineEdit *edit;
    QCompleter *list;
};

struct GridTable::Delegate : QStyledItemDelegate {
    explicit Delegate(GridTable *t) : QStyledItemDelegate(t), table(t) {}
    QWidget *createEditor(QWidget *parent, const QStyleOptionViewItem &, const QModelIndex &i) const override
    {
        const GridColumn &c = table->grid.columns()[size_t(i.column())];
        QStringList choices;
        if (c.choices && !guarded([&] { choices = c.choices(); })) return nullptr;
        auto e = new QLineEdit(parent);
        e->setFrame(false);
        e->setProperty("cellEditor", true);
        e->setAlignment(Qt::Alignment(i.data(Qt::TextAlignmentRole).toInt()));
        if (c.field->kind == Kind::Text && c.field->length) e->setMaxLength(c.field->length);
        if (c.field->isSearched()) e->setPlaceholderText(searchHint);
        if (c.choices || c.typed) {
            auto list = new Choices(e);
            QList<QStringList> rows;
            for (const QString &one : c.choices ? choices : *c.typed) rows << QStringList(one);
            list->offer(rows);
            e->setCompleter(list);
            new Picked(table->grid, e, list);
            if (c.choices) QTimer::singleShot(0, e, [e, list] {
                if (e->text().isEmpty() || e->hasSelectedText()) {
                    list->setCompletionPrefix({});
                    list->complete();
                }
            });
        }
        table->editor_ = e;
        table->grid.model_->told.clear();                 // that was another attempt
        return e;
    }
    // Who reads a message or looks at another program goes on typing afterwards; and a form that closes takes nothing more.
    bool eventFilter(QObject *o, QEvent *e) override
    {
        const auto editor = static_cast<QWidget *>(o);
        const bool away = e->type() == QEvent::FocusOut && (!editor->isActiveWindow() || !editor->isVisible());
        return !away && QStyledItemDelegate::eventFilter(o, e);
    }
    void updateEditorGeometry(QWidget *e, const QStyleOptionViewItem &o, const QModelIndex &) const override
    {
        e->setGeometry(o.rect.adjusted(2, 2, -2, -2));    // within the frame of the cell
    }
    void setEditorData(QWidget *e, const QModelIndex &i) const override
    {
        const auto line = static_cast<QLineEdit *>(e);
        line->setText(i.data(Qt::EditRole).toString());
        line->selectAll();                                // a handler may have changed it below the editor
    }
    void setModelData(QWidget *e, QAbstractItemModel *m, const QModelIndex &i) const override
    {
        const auto line = static_cast<QLineEdit *>(e);
        const QString typed = line->text();
        DataSet &d = table->grid.data();
        // what a new row proposes was typed all the same: it is meant
        const bool meant = d.isBlank() && line->isModified() && !typed.isEmpty() && typed == m->data(i, Qt::EditRole).toString();
        if (meant) guarded([&] { table->grid.columns()[size_t(i.column())].field->type(typed); });
        else m->setData(i, typed);
    }
    void paint(QPainter *p, const QStyleOptionViewItem &option, const QModelIndex &i) const override
    {
        QStyleOptionViewItem o = option;
        initStyleOption(&o, i);
        table->grid.needs(i.column(), o.fontMetrics.horizontalAdvance(o.text));
        DataSet &d = table->grid.data();
        const bool row = i.row() == table->grid.model_->current(), cell = row && i.column() == table->currentIndex().column(),
                   focus = table->hasFocus() || table->typing();
        o.state &= ~(QStyle::State_Selected | QStyle::State_HasFocus);
        const QColor accent = o.palette.color(QPalette::Highlight);
        if (row && !d.isMarked(d.current())) o.backgroundBrush = currentRowColor(d.editing());
        o.widget->style()->drawControl(QStyle::CE_ItemViewItem, &o, p, o.widget);
        if (row && i.column() == table->horizontalHeader()->logicalIndexAt(0))
            p->fillRect(QRect(o.rect.left(), o.rect.top(), 3, o.rect.height()), accent);
        if (!cell || !focus) return;
        if (o.text.isEmpty() && table->grid.columns()[size_t(i.column())].field->isSearched() && (i.flags() & Qt::ItemIsEditable)) {
            p->setPen(o.palette.color(QPalette::PlaceholderText));
            p->drawText(o.rect.adjusted(cellMargin, 0, -cellMargin, 0), Qt::AlignVCenter, searchHint);
        }
        p->setPen(QPen(accent, 2));
        p->drawRect(o.rect.adjusted(1, 1, -1, -1));
    }
    GridTable *table;
};

GridTable::GridTable(GridView &g, GridModel *m) : grid(g)
{
    setModel(m);
    setSelectionModel(new GridCursor(m, this));
    setItemDelegate(new Delegate(this));
    setSelectionBehavior(SelectItems);
    setSelectionMode(SingleSelection);
    // a double click that opens a form must not open an editor after it
    setEditTriggers(EditKeyPressed | AnyKeyPressed);
    setTabKeyNavigation(false);
    setAlternatingRowColors(true);
    setShowGrid(false);
    setWordWrap(false);
    setHorizontalScrollMode(ScrollPerPixel);
    verticalHeader()->hide();
    verticalHeader()->setDefaultSectionSize(fontMetrics().height() + 8);
    connect(this, &QTableView::doubleClicked, this, [this](const QModelIndex &i) {
        if (i.row() != grid.model_->current()) return;    // the row before may not be left
        Field *f = grid.columns()[size_t(i.column())].field;
        const bool own = std::any_of(
            grid.doubleClick_.begin(), grid.doubleClick_.end(), [&](auto &h) { return h.first == f; });
        if (own) grid.fire(grid.doubleClick_, f);
        else if (f->isSearched() && grid.editable(i.row(), i.column())) guarded([&] { f->find(f->text()); });
        else if (grid.chosen_) { const auto h = grid.chosen_; guarded(h); }
        else if (grid.editable(i.row(), i.column())) edit(i);
    });
    connect(this, &QTableView::clicked, this, [this](const QModelIndex &i) {
        const GridColumn &c = grid.columns()[size_t(i.column())];
        if (c.checked && i.row() == grid.model_->current() && grid.editable(i.row(), i.column()))
            guarded([&] { *c.field = c.field->text() == c.checked ? c.unchecked : c.checked; });
    });
}

void GridTable::commitEditor()
{
    if (!typing() || committing_) return;
    struct Off { bool &b; ~Off() { b = false; } };
    auto model = static_cast<GridModel *>(this->model());
    const Off off{committing_ = true}, off2{model->keep = true};
    QPointer<QWidget> e = editor_;
    commitData(e);                                        // setModelData, through to the field's change event
    // around Qt's frames, not through them
    const auto refused = std::exchange(model->refused, nullptr);
    const auto close = [&] {
        // a message has just closed: the focus comes back later
        const bool asked = e && !isActiveWindow() && window()->focusWidget() == e;
        if (e && typing()) closeEditor(e, QAbstractItemDelegate::NoHint);
        if (asked) setFocus();
    };
    if (!refused) return close();
    try { std::rethrow_exception(refused); }
    catch (const NotTaken &) { close(); throw; }
    catch (...) {
        if (auto line = qobject_cast<QLineEdit *>(e)) line->selectAll();              // the next letter replaces it
        throw;
    }
}

void GridTable::dropEditor()
{
    if (typing() && !committing_) closeEditor(editor_, QAbstractItemDelegate::RevertModelCache);
}

// What was typed was refused as the focus went.
void GridTable::comeBack(const QModelIndex &to)
{
    returns = true;
    QTimer::singleShot(0, this, [this, to = QPersistentModelIndex(to)] {
        returns = false;
        if (!to.isValid() || !isVisible()) return;
        setFocus();
        setCurrentIndex(to);
    });
}

void GridTable::currentChanged(const QModelIndex &now, const QModelIndex &before)
{
    QTableView::currentChanged(now, before);
    grid.full_ = false;
    viewport()->update();
    const Field *f = now.isValid() ? grid.columns()[size_t(now.column())].field : nullptr;
    if (f == entered_) return;
    sought_.clear();                                      // another column, another search
    const Field *left = std::exchange(entered_, f);
    if (left) grid.fire(grid.columnLeave_, left);
    if (f) grid.fire(grid.columnEnter_, f);
}

// Tab goes from cell to cell, like Enter: what is typed next must not land in a field beside the grid. It leaves after the last
// row, and after the last cell of a row that goes on in the next grid, where its details are.
bool GridTable::focusNextPrevChild(bool next)
{
    if (grid.model_->changing) {                         // no Tab: the cell goes away with its row, while somebody types there
        setFocus();
        return true;
    }
    Form *const form = formOf(this);
    const auto after = dynamic_cast<GridTable *>(nextStop(this, form ? form : window()));
    const auto isLast = [&] {
        const QModelIndex at = currentIndex();
        for (int c = at.column() + 1; at.isValid() && c < model()->columnCount(); ++c)
            if (grid.stops(at.row(), c) && !grid.columns()[size_t(c)].enterPasses) return false;
        return true;
    };
    bool moved = false;
    const bool done = guarded([&] {
        if (!next) moved = grid.back();
        else if (!after || after->grid.data().master() != &grid.data() || !isLast()) moved = grid.forth();
    });
    return !done || moved || QTableView::focusNextPrevChild(next);
}

void GridTable::paintEvent(QPaintEvent *e)
{
    QTableView::paintEvent(e);
    if (grid.grows_ || !grid.data().isOpen() || model()->rowCount()) return;
    QPainter p(viewport());
    p.setPen(palette().color(QPalette::PlaceholderText));
    p.drawText(viewport()->rect().adjusted(0, 20, 0, 0), Qt::AlignTop | Qt::AlignHCenter, "No se encontraron datos.");
}

void GridTable::mousePressEvent(QMouseEvent *e)
{
    const QModelIndex i = indexAt(e->pos());
    QTableView::mousePressEvent(e);
    if (!i.isValid()) return;
    if (grid.marks_ && e->modifiers() & Qt::ControlModifier) grid.toggleMark(grid.model_->row(i.row()));
    else if (e->button() == Qt::LeftButton) { grid.data().markAll(false); viewport()->update(); }
}

void GridTable::search(const QString &letter)
{
    if (sinceKey_.isValid() && sinceKey_.elapsed() > GridView::searchTimeout) sought_.clear();
    sinceKey_.start();
    sought_ += letter;
    const Field &f = grid.seeks_ ? grid.seeks_(sought_) : *grid.columns()[size_t(std::max(0, currentIndex().column()))].field;
    if (!grid.data().locate(f, sought_, true)) { QApplication::beep(); sought_.chop(1); }
    QToolTip::showText(viewport()->mapToGlobal(visualRect(currentIndex()).topLeft()) - QPoint(0, 34), sought_, this);
}

void GridTable::keyPressEvent(QKeyEvent *e)
{
    DataSet &d = grid.data();
    const auto key = e->key();
    const auto m = e->modifiers() & ~Qt::KeypadModifier;
    const bool leaves = key == Qt::Key_Down || key == Qt::Key_Up || key == Qt::Key_PageDown || key == Qt::Key_PageUp;
    if (leaves && typing() && !guarded([this] { grid.commit(); })) return;          // it was refused, and stays to be corrected
    const QModelIndex at = currentIndex();
    const bool editable = at.isValid() && grid.editable(at.row(), at.column());
    const bool changes = grid.grows_ ? grid.takes() : editable;
    const bool letter = !e->text().isEmpty() && e->text()[0].isPrint() && !(m & ~Qt::ShiftModifier);
    if (grid.full_ && model()->rowCount() && (letter || (!m && (key == Qt::Key_Delete || key == Qt::Key_Backspace)))) return QApplication::beep();
    if (letter && grid.grows_ && d.isOpen() && !model()->rowCount()) {           // typing begins the first row
        if (guarded([&] { grid.add(&DataSet::append); })) QTableView::keyPressEvent(e);
        return;
    }
    if (grid.marks_ && (key == Qt::Key_Up || key == Qt::Key_Down) && m == Qt::ShiftModifier) {
        if (!d.isMarked(d.current())) grid.toggleMark(d.current());
        guarded([&] { key == Qt::Key_Up ? d.prior() : d.next(); });
        if (!d.isMarked(d.current())) grid.toggleMark(d.current());
    }
    else if (grid.marks_ && key == Qt::Key_Space && m == Qt::ControlModifier) grid.toggleMark(d.current());
    else if (key == Qt::Key_A && m == Qt::ControlModifier && grid.isList()) grid.markAll();
    else if (key == Qt::Key_C && m == Qt::ControlModifier) copyCells(grid);
    else if (key == Qt::Key_V && m == Qt::ControlModifier && editable) edit(at, AnyKeyPressed, e);       // in place of what is there
    else if (key == Qt::Key_Insert && !m && grid.grows_) guarded([&] { grid.insert(); });
    else if (key == Qt::Key_Delete && m == Qt::ControlModifier && grid.grows_) guarded([&] { d.remove(); });
    else if (key == Qt::Key_Delete && !m && editable && !grid.columns()[size_t(at.column())].checked)
        guarded([&] { grid.columns()[size_t(at.column())].field->clear(); });
    else if (key == Qt::Key_Space && editable && grid.columns()[size_t(at.column())].checked) emit clicked(at);
    else if (key == Qt::Key_Down && !m && grid.grows_ && grid.isLast())
        guarded([&] {
            d.leave();                                    // it may be dropped, move, or add others
            grid.add(&DataSet::append);
        });
    else if (key == Qt::Key_Up && !m && d.state() == DataSet::Insert) guarded([&] { if (d.isBlank() || !d.prior()) d.leave(); });       // back to where it was begun
    else if (letter && !changes) guarded([&] { search(e->text()); });
    else if (letter && !editable) e->accept();
    else QTableView::keyPressEvent(e);
}

// ---- the line of sums

class GridFooter : public QWidget, DataSet::View {
public:
    explicit GridFooter(GridView &g) : grid_(g)
    {
        g.data().watch(this);
        setFixedHeight(fontMetrics().height() + 10);
        connect(g.table()->horizontalHeader(), &QHeaderView::sectionResized, this, [this] { update(); });
        connect(g.table()->horizontalScrollBar(), &QScrollBar::valueChanged, this, [this] { update(); });
    }
private:
    void changed(Change, int) override { update(); }
    void paintEvent(QPaintEvent *) override
    {
        QPainter p(this);
        p.fillRect(rect(), palette().color(QPalette::Button));
        p.setFont(titleFont(*this));
        if (!grid_.data().isOpen()) return;
        const auto header = grid_.table()->horizontalHeader();
        for (size_t i = 0; i < grid_.columns().size(); ++i) {
            if (header->isSectionHidden(int(i))) continue;
            const QRect cell = QRect(header->sectionViewportPosition(int(i)), 0, header->sectionSize(int(i)), height())
                                   .adjusted(cellMargin, 0, -cellMargin, 0);
            const QString total = grid_.total(int(i));
            grid_.needs(int(i), p.fontMetrics().horizontalAdvance(total));
            p.drawText(cell, Qt::AlignRight | Qt::AlignVCenter, p.fontMetrics().elidedText(total, Qt::ElideRight, cell.width()));
        }
    }
    GridView &grid_;
};

// ---- grid

GridColumn &GridColumn::ratio(const char *part, const char *whole, int n)
{
    footer = Ratio;
    of = &field->data[part];
    to = &field->data[whole];
    times = n;
    return *this;
}

GridView::GridView(DataSet &d, std::vector<GridColumn> c)
    : model_(new GridModel(*this, d, std::move(c))), table_(new GridTable(*this, model_)),
      header_(new GridHeader(*this))
{
    model_->setParent(this);
    table_->setHorizontalHeader(header_);
    setObjectName(d.name());
    auto l = new QVBoxLayout(this);
    l->setContentsMargins(0, 0, 0, 0);
    l->setSpacing(0);
    l->addWidget(table_);
    const auto hasFooter = [](const GridColumn &c) { return c.footer != GridColumn::Nothing; };
    if (std::any_of(columns().begin(), columns().end(), hasFooter)) l->addWidget(footer_ = new GridFooter(*this));
    setFocusProxy(table_);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    table_->setMinimumHeight(80);
    for (GridColumn &g : model_->columns) {
        if (g.field->title == g.field->name) g.field->title = g.title;
        if (g.opened) onDoubleClick(*g.field, g.opened);
        if (!g.choices && g.field->names) g.choices = g.field->names;
    }
    connect(table_, &QAbstractItemView::pressed, this, [this] { full_ = false; });
    connect(model_, &QAbstractItemModel::modelReset, this, [this] { measure(); fit(); });
    connect(model_, &QAbstractItemModel::headerDataChanged, this, [this] { fit(); });
    table_->setContextMenuPolicy(Qt::CustomContextMenu);
    connect(table_, &QWidget::customContextMenuRequested, this,
        [this](QPoint at) { gridMenu(*this, table_->viewport()->mapToGlobal(at)); });
    connect(qApp, &QApplication::focusChanged, this, [this, away = false](QWidget *, QWidget *now) mutable {
        if (!isVisible()) return;                         // the form is going away, and what was typed with it
        // a message box or another program; coming back from them is no entering
        if (!now || now->window() != window()) return;
        const bool is = isAncestorOf(now);
        if (!is && inside_ && (formOf(now) != formOf(this) || now == formOf(this))) { away = true; return; }      // he comes back to where he was
        const bool back = std::exchange(away, false);
        if (std::exchange(inside_, is) == is) {
            if (is && back) goOn();
            return;
        }
        if (is) goOn();
        else if (!paused_) {
            pause();
            if (paused_) rows_ = data().count();
        }
        const auto h = is ? enter_ : leave_;
        if (h) guarded([&] { if (!is) commit(); h(); });
        table_->viewport()->update();
    });
    if (d.isOpen()) for (auto c : {DataSet::View::Resetting, DataSet::View::Reset}) model_->changed(c, 0);
    fit();
}

GridView &Grid(DataSet &d, std::vector<GridColumn> columns) { return *new GridView(d, std::move(columns)); }

DataSet &GridView::data() const { return model_->data_; }
const std::vector<GridColumn> &GridView::columns() const { return model_->columns; }
const std::vector<int> &GridView::rows() const { return model_->seen(); }
QString GridView::cell(int row, int column) const { return model_->text(row, column); }
QString GridView::total(int column) const
{
    const GridColumn &c = columns()[size_t(column)];
    const bool part = data().hasMore();                   // a long list isn't read to its end for its footer
    if (c.footer == GridColumn::Nothing || c.footer == GridColumn::Words) return c.footText;
    if (c.footer == GridColumn::Count)
        return QString::number(int(rows().size()) - (data().state() == DataSet::Insert)) + (part ? "+" : "");
    if (part) return "…";
    if (c.footer == GridColumn::Sum) return c.field->shown(data().sum(*c.field, DataSet::Seen));
    const Amount whole = data().sum(*c.to, DataSet::Seen).amount();
    return c.text(whole == 0 ? Value(0) : Value(Amount(data().sum(*c.of, DataSet::Seen).amount() * c.times / whole).rounded(2)));
}
bool GridView::typing() const { return table_->typing(); }
void GridView::commit() { table_->commitEditor(); }
void GridView::forget() { table_->dropEditor(); }
void GridView::fire(const Handlers &from, const Field *f)
{
    const auto all = from;
    for (auto &[field, h] : all) if (field == f) guarded(h);
}

bool GridView::editable(int line, int column) const
{
    const Field &f = *columns()[size_t(column)].field;
    if (f.readOnly || !f.enabled || !data().isOpen()) return false;
    bool locked = false;
    if (locked_ && line < model_->rowCount()) data().atRow(model_->row(line), [&] { locked = locked_(f); });
    return !locked;
}

GridView &GridView::sorts() { sorts_ = true; return *this; }
GridView &GridView::selectsColumns() { columns_ = true; return *this; }
GridView &GridView::height(int rows)
{
    table_->setFixedHeight(header_->sizeHint().height() + rows * table_->verticalHeader()->defaultSectionSize() + 4);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Maximum);
    return *this;
}

void GridView::titleClicked(int column, Qt::KeyboardModifiers m)
{
    if (columns_) {
        const bool was = selected_.contains(column);
        if (!(m & Qt::ControlModifier)) selected_.clear();
        if (was) selected_.removeAll(column); else selected_ << column;
        table_->viewport()->update();
        return;
    }
    if (!sorts_) return;
    const QString name = columns()[size_t(column)].field->name;
    QStringList by = data().order();
    const auto same = [&](const QString &o) { return o.section(' ', 0, 0) == name; };
    const auto here = std::find_if(by.begin(), by.end(), same);
    const QString next = here == by.end() ? name : here->endsWith(" desc") ? QString() : name + " desc";
    if (then_) by = {name + " desc", then_->name + " desc"};
    else if (!(m & (Qt::ControlModifier | Qt::ShiftModifier))) by = next.isEmpty() ? QStringList() : QStringList(next);
    else if (here == by.end()) by << next;
    else if (next.isEmpty()) by.erase(here);
    else *here = next;
    guarded([&] { data().orderBy(by); });
    header_->viewport()->update();
}

QList<const Field *> GridView::selectedColumns() const
{
    QList<const Field *> all;
    for (int c : selected_) all << columns()[size_t(c)].field;
    return all;
}

void GridView::toggleMark(int row)
{
    data().mark(row, !data().isMarked(row));
    table_->viewport()->update();
}
QList<int> GridView::marked() const
{
    const QList<int> rows = data().marked();
    return rows.isEmpty() && data().current() >= 0 ? QList<int>{data().current()} : rows;
}
void GridView::markAll()
{
    data().markAll();
    table_->viewport()->update();
}

void GridView::showFilters(bool yes)
{
    header_->showFilters(yes);
    if (!yes) guarded([this] { data().narrow({}); });
    else if (!header_->filters.isEmpty()) header_->filters[std::max(0, table_->currentIndex().column())]->setFocus();
}

// What a filter box asks of a row: a part of the text, or a sign with a value, as in ">1000", "<=2024/05/31", "<>A", "=5".
static std::function<bool()> condition(const GridColumn &c, const QString &typed)
{
    static const QRegularExpression form("^\\s*(<>|<=|>=|=|<|>)?\\s*(.*?)\\s*$");
    const auto parts = form.match(typed);
    const QString sign = parts.captured(1), text = plain(parts.captured(2));
    const Field &f = *c.field;
    if (text.isEmpty()) return {};
    const QDate day = f.kind == Kind::Date || f.kind == Kind::Stamp ? typedDate(text) : QDate();
    const auto date = [&f] { return f.isNull() ? Value() : Value(f.date()); };
    if (sign.isEmpty()) return [=, &c, &f] {
        QString shown = plain(c.checked ? f.shown() : c.text(f.value()));
        if (f.isNumber() && !text.contains(',')) shown.remove(',');
        return shown.contains(text) || (day.isValid() && date() == Value(day));
    };
    const auto holds = [sign](int order) { return sign.contains(order < 0 ? '<' : order > 0 ? '>' : '='); };
    if (day.isValid()) return [=] { return holds(compare(date(), day)); };
    const bool named = c.shown && f.kind == Kind::Text;   // people see the name of what is stored
    return [=, &c, &f] { return holds(compareNames(named ? Value(c.text(f.value())) : f.value(), text)); };
}

void GridView::filter()
{
    std::vector<std::function<bool()>> all;
    for (int i = 0; i < header_->filters.size(); ++i)
        if (auto one = condition(columns()[size_t(i)], header_->filters[i]->text())) all.push_back(std::move(one));
    QPointer<QWidget> focus = QApplication::focusWidget();
    guarded([&] {
        if (all.empty()) data().narrow({});
        else data().narrow([all] { return std::ranges::all_of(all, [](auto &fits) { return fits(); }); });
    });
    if (focus) focus->setFocus();
}

void GridView::go(const Field &f)
{
    full_ = false;
    sent_ = true;
    for (size_t i = 0; i < columns().size(); ++i)
        if (columns()[i].field == &f) table_->setCurrentIndex(model_->index(std::max(0, model_->current()), int(i)));
}
bool GridView::newRow(void (DataSet::*how)())
{
    try { (data().*how)(); }
    catch (...) { full_ = true; throw; }                  // the cursor went there and back
    full_ = data().state() != DataSet::Insert;
    return !full_;
}
void GridView::add(void (DataSet::*how)())
{
    sent_ = false;
    if (!newRow(how) || sent_) return;
    for (int c = 0, row = std::max(0, model_->current()); c < model_->columnCount(); ++c)
        if (!table_->isColumnHidden(c) && !columns()[size_t(c)].enterPasses && editable(row, c))
            return table_->setCurrentIndex(model_->index(row, c));
}
void GridView::insert() { add(&DataSet::insert); }
bool GridView::has(const Field &f) const
{
    return f.visible && std::ranges::any_of(columns(), [&](const GridColumn &c) { return c.wanted && c.field == &f; });
}
void GridView::pause()
{
    if (!grows_ || !data().isBlank()) return;
    paused_ = true;
    sent_ = false;
    rows_ = -1;
}
void GridView::goOn()
{
    if (!isAncestorOf(window()->focusWidget()) || !std::exchange(paused_, false)) return;
    const bool others = rows_ >= 0 && data().count() != rows_;           // came meanwhile, and are looked at
    if (!sent_ && !others && !data().editing() && !data().isEmpty()) guarded([this] { add(&DataSet::append); });
}
const Field *GridView::column() const
{
    const QModelIndex i = table_->currentIndex();
    return i.isValid() ? columns()[size_t(i.column())].field : nullptr;
}

bool GridView::enter(QWidget *focus)
{
    if (header_->isAncestorOf(focus)) {
        if (grows_ || model_->rowCount()) table_->setFocus();             // else it is typed anew
        return true;
    }
    const QModelIndex at = table_->currentIndex();
    const auto opensHere = [&](auto &h) { return h.first == column(); };
    if (at.isValid() && !editable(at.row(), at.column()) && std::ranges::any_of(doubleClick_, opensHere)) {
        fire(doubleClick_, column());
        return true;
    }
    if (!takes()) {
        if (!chosen_) return false;
        const auto h = chosen_;
        guarded(h);
        return true;
    }
    guarded([&] { forth(); });
    return true;
}

bool GridView::stops(int line, int column) const
{
    return !table_->isColumnHidden(column) && (columns()[size_t(column)].enterStops || editable(line, column));
}
bool GridView::takes() const
{
    for (int c = 0; c < model_->columnCount(); ++c)
        if (!table_->isColumnHidden(c) && editable(std::max(0, model_->current()), c)) return true;
    return false;
}

bool GridView::isLast() const
{
    data().fetchAll();
    return model_->current() == model_->rowCount() - 1;
}

bool GridView::forth()
{
    if (!takes() || !model_->rowCount()) return false;
    sent_ = false;
    commit();
    if (sent_) return true;
    if (full_) {                                          // perhaps there is room by now
        add(&DataSet::append);
        return !full_;
    }
    DataSet &d = data();
    int row = model_->current(), column = table_->currentIndex().column();
    const int here = row;
    const bool adds = grows_ && d.isBegun();              // also between others: the next one is new, too
    if (column >= 0 && columns()[size_t(column)].begins && columns()[size_t(column)].field->isEmpty() && stops(row, column)) return false;
    do if (++column >= model_->columnCount()) { column = 0; ++row; }
    while (columns()[size_t(column)].enterPasses || !stops(row, column));
    bool further = true;
    if (d.fetchAll(); row >= model_->rowCount() || (adds && row != here)) {
        if (!grows_) return false;
        const int before = d.loaded();
        d.leave();
        // a line that was dropped is not followed by another
        further = d.loaded() >= before && before > 0;
        if (further && !newRow(&DataSet::append)) return false;
        row = model_->current();
    }
    if (row >= 0) table_->setCurrentIndex(model_->index(row, column));
    return further;
}

bool GridView::back()
{
    int row = model_->current(), column = table_->currentIndex().column();
    if (!takes()) return false;
    do if (--column < 0) { column = model_->columnCount() - 1; --row; }
    while (row >= 0 && !stops(row, column));
    if (row >= 0) table_->setCurrentIndex(model_->index(row, column));
    return row >= 0;
}

// ---- navigator

// What is typed after a step belongs to the rows in which it was taken. false: what was typed before it is refused.
static bool goTo(GridView *g)
{
    QWidget *const focus = QApplication::focusWidget();
    if (!g || g->isAncestorOf(focus)) return true;
    if (!formOf(g)->flush(focus)) return false;
    g->setFocus();
    return true;
}
static GridView *gridFor(const DataSet &d, QWidget *beside)
{
    for (auto g : formOf(beside)->findChildren<GridView *>()) if (&g->data() == &d && g->isVisible()) return g;
    return nullptr;
}

QWidget &Navigator(DataSet &d, const QString &buttons)
{
    struct Step { const char *name, *icon, *tip; void (*go)(DataSet &); };
    static const Step steps[] = {
        {"first", "first", "Primero", [](DataSet &d) { d.first(); }},
        {"prior", "prior", "Anterior", [](DataSet &d) { d.prior(); }},
        {"next", "next", "Siguiente", [](DataSet &d) { d.next(); }},
        {"last", "last", "Último", [](DataSet &d) { d.last(); }},
        {"insert", "add", "Insertar", [](DataSet &d) { d.insert(); }},
        {"delete", "remove", "Eliminar", [](DataSet &d) { d.remove(); }},
        {"edit", "edit", "Modificar", [](DataSet &d) { d.edit(); }},
        {"post", "ok", "Confirmar", [](DataSet &d) { d.post(); }},
        {"cancel", "undo", "Deshacer", [](DataSet &d) { d.cancel(); }},
        {"refresh", "refresh", "Actualizar", [](DataSet &d) { d.refresh(); }},
    };
    auto w = new QWidget;
    auto l = new QHBoxLayout(w);
    l->setContentsMargins(0, 0, 0, 0);
    l->setSpacing(0);
    for (const QString &name : buttons.split(' '))
        for (const Step &s : steps)
            if (name == s.name) l->addWidget(&IconButton(s.icon, s.tip, [&d, &s, w] {
                GridView *g = gridFor(d, w);
                if (!goTo(g)) return;
                if (g && s.name == QString("cancel")) g->forget();
                if (g && s.name == QString("insert")) g->insert();
                else s.go(d);
            }));
    w->setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Maximum);
    return *w;
}
