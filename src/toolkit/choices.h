// The list below a line: the rows that hold what is typed there, as people read names.
#pragma once
#include "database/database.h"
#include "database/names.h"
#include <QCompleter>
#include <QStandardItemModel>

class Choices : public QCompleter {
public:
    explicit Choices(QObject *parent) : QCompleter(parent)
    {
        setCompletionRole(Sought);
        setFilterMode(Qt::MatchContains);
    }
    void offer(const QList<QStringList> &rows, const Values &codes = {})          // which are their Qt::UserRole
    {
        auto m = new QStandardItemModel(this);
        for (qsizetype i = 0; i < rows.size(); ++i) {
            QList<QStandardItem *> row;
            for (const QString &text : rows[i]) row << new QStandardItem(text);
            row[0]->setData(plain(rows[i].join('\n')), Sought);
            if (size_t(i) < codes.size()) row[0]->setData(QVariant::fromValue(codes[size_t(i)]), Qt::UserRole);
            m->appendRow(row);
        }
        delete model();
        setCompletionPrefix({});                          // the columns are measured over all rows
        setModel(m);
    }
private:
    enum { Sought = Qt::UserRole + 1 };
    QStringList splitPath(const QString &typed) const override { return {plain(typed)}; }
    QString pathFromIndex(const QModelIndex &row) const override { return row.data().toString(); }
};
