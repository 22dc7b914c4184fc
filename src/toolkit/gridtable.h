// The inside of a grid: its model, its cursor, its table, titles with filters, and the line of sums.
#pragma once
#include "grid.h"
#include <QElapsedTimer>
#include <QHeaderView>
#include <QItemSelectionModel>
#include <QLineEdit>
#include <QMouseEvent>
#include <QStyledItemDelegate>
#include <QTableView>

inline QFont titleFont(const QWidget &w)                  // of titles and sums
{
    QFont f = w.font();
    f.setWeight(QFont::DemiBold);
    return f;
}

class GridModel : public QAbstractTableModel, public DataSet::View {
public:
    GridModel(GridView &g, DataSet &d, std::vector<GridColumn> c) : grid(g), data_(d), columns(std::move(c))
    {
        d.watch(this);
    }
    int rowCount(const QModelIndex &p = {}) const override { return p.isValid() ? 0 : int(seen_.size()); }
    int columnCount(const QModelIndex &p = {}) const override { return p.isValid() ? 0 : int(columns.size()); }
    QVariant data(const QModelIndex &i, int role) const override;
    QVariant headerData(int s, Qt::Orientation o, int role) const override;
    Qt::ItemFlags flags(const QModelIndex &i) const override;
    bool setData(const QModelIndex &i, const QVariant &v, int role) override;
    bool canFetchMore(const QModelIndex &) const override { return data_.hasMore(); }
    void fetchMore(const QModelIndex &) override { guarded([this] { data_.fetchMore(); }); }
    void changed(Change c, int row) override;
    void flush() override { grid.commit(); }
    int row(int line) const { return seen_[size_t(line)]; }               // of the data set
    int line(int row) const;                              // -1: not here
    int current() const { return line(data_.current()); }
    const std::vector<int> &seen() const { return seen_; }
    QString text(int row, int column) const;
    GridLook look(int row, int column) const;

    GridView &grid;
    DataSet &data_;
    std::vector<GridColumn> columns;
    bool keep = false;                                    // commit() wants the refusal itself, not a message
    std::exception_ptr refused;
    QString told;                                         // what was typed then
    int changing = 0;                                     // the view moves its cursor by itself while rows come and go
private:
    QVariant shown(const QModelIndex &i, int role) const;
    void read();
    void renumber(int row, int by);
    std::vector<int> seen_;                               // the rows that a person has not filtered out
    int column_ = 0;                                      // which keeps the cursor while rows are read again
    mutable int lookRow_ = -1, lookColumn_ = -1;
    mutable GridLook look_;
};

class GridCursor : public QItemSelectionModel {
public:
    GridCursor(GridModel *m, QObject *parent) : QItemSelectionModel(m, parent), model_(m) {}
    void setCurrentIndex(const QModelIndex &i, QItemSelectionModel::SelectionFlags f) override;
    void select(const QItemSelection &s, QItemSelectionModel::SelectionFlags f) override;
    using QItemSelectionModel::select;
private:
    GridModel *model_;
};

class GridHeader : public QHeaderView {
public:
    explicit GridHeader(GridView &g);
    void showFilters(bool yes);
    QSize sizeHint() const override;
    bool grouped() const;                                 // some columns have a title in common
    QList<QLineEdit *> filters;
protected:
    void updateGeometries() override;
    void mouseReleaseEvent(QMouseEvent *e) override;
    void paintSection(QPainter *p, const QRect &r, int logical) const override;
private:
    void place();
    GridView &grid_;
    QPoint pressed_;
    void mousePressEvent(QMouseEvent *e) override { pressed_ = e->pos(); QHeaderView::mousePressEvent(e); }
};

class GridTable : public QTableView {
public:
    GridTable(GridView &g, GridModel *m);
    bool typing() const { return editor_ && editor_->isVisible(); }
    void commitEditor();
    void dropEditor();
    void comeBack(const QModelIndex &to);
    bool returns = false;                                 // to a cell whose text was refused: its row isn't left
    GridView &grid;
protected:
    void keyPressEvent(QKeyEvent *e) override;
    bool focusNextPrevChild(bool next) override;
    void mousePressEvent(QMouseEvent *e) override;
    void resizeEvent(QResizeEvent *e) override { QTableView::resizeEvent(e); grid.fit(); }
    void rowsInserted(const QModelIndex &in, int from, int to) override
    {
        QTableView::rowsInserted(in, from, to);
        unmeasured_ |= !isVisible();
    }
    void showEvent(QShowEvent *e) override
    {
        if (std::exchange(unmeasured_, false)) {
            grid.measure();
            grid.fit();
        }
        QTableView::showEvent(e);
    }
    void paintEvent(QPaintEvent *e) override;
    void currentChanged(const QModelIndex &now, const QModelIndex &before) override;
private:
    struct Delegate;
    void search(const QString &letter);
    QPointer<QWidget> editor_;
    bool committing_ = false;
    bool unmeasured_ = false;                             // rows came while nobody saw it
    QString sought_;
    QElapsedTimer sinceKey_;
    const Field *entered_ = nullptr;
};
