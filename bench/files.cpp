// A report's rows saved as a file: 100,000 of 38 columns, in each format.
#include "support/support.h"
#include "toolkit/grid.h"
#include "toolkit/gridmenu.h"
#include <QElapsedTimer>
#include <QFileInfo>

TEST(Bench, Files)
{
    const QString file = scratch("bench.fdb");
    Connection::create(file);
    Connection db(Login{file});
    DataSet::company = &db;
    QStringList columns;
    for (int i = 0; i < 20; ++i) columns << QString("T%1 varchar(60)").arg(i);
    for (int i = 0; i < 14; ++i) columns << QString("N%1 numeric(18,%2)").arg(i).arg(i % 3 ? 2 : 4);
    db.execute("create table T (I0 integer, D0 date, I1 integer, D1 date, " + columns.join(", ") + ")");
    db.execute("execute block as declare i integer = 0; begin while (i < 100000) do begin i = i + 1; insert into T values (:i, current_date, :i, "
               "current_date" + QString(", 'Artículo, \"número\" ' || :i, 'Bodega ' || :i").repeated(10) + QString(", :i * 1.25").repeated(14) + "); end end");
    DataSet rows{"CT"};
    rows.select("select * from T").whole();
    rows.open();
    std::vector<GridColumn> shown;
    for (Field *f : rows.columns()) shown.emplace_back(*f, f->name);
    std::unique_ptr<GridView> grid(&Grid(rows, shown));
    const char *names[] = {"text", "CSV", "HTML", "RTF", "workbook"};
    for (int format = 1; format <= 5; ++format) {
        const QString path = scratch(QString("rows%1").arg(format));
        expectFile(path, format);
        grid->markAll();
        QElapsedTimer t;
        t.start();
        saveRows(*grid);
        printf("%-10s %6.1f s\n", names[format - 1], double(t.elapsed()) / 1e3);
    }
}
