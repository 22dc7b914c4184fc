// Dated values as lines, on the screen and on paper. The pop-up menu turns it, sets up the printer and prints it.
//   ChartView &chart = Chart("Ventas", CVentas, FECHA, {{"Ventas", VENTAS}, {"Meta", META}});
//   content(Column(grid, chart));                         // it follows the rows
// Dates stand as far apart as they are; any other value gets a place of its own, in the order of the rows.
#pragma once
#include "toolkit/dataset.h"
#include <QWidget>

class QPainter;

struct ChartLine { QString name; Field &value; };

class ChartView : public QWidget, public DataSet::View {
public:
    ChartView &colorful() { colorful_ = true; return *this; }     // each point in a colour of its own
    ChartView &pie();                                     // of the first line's values above zero, the greatest first
    ChartView &marks() { marks_ = true; return *this; }           // its value beside each point
    void draw(QPainter &p, const QRectF &at) const;
    void print();
    void changed(Change c, int row) override;

private:
    friend ChartView &Chart(const QString &, DataSet &, Field &, std::vector<ChartLine>);
    ChartView(const QString &title, DataSet &rows, Field &across, std::vector<ChartLine> lines);
    void paintEvent(QPaintEvent *e) override;
    void contextMenuEvent(QContextMenuEvent *e) override;
    void drawPie(QPainter &p, const QRectF &at) const;
    void save();
    const QString title_;
    DataSet &rows_;
    Field &across_;
    const std::vector<ChartLine> lines_;
    bool colorful_ = false, marks_ = false, deep_ = false, pie_ = false;
};

ChartView &Chart(const QString &title, DataSet &rows, Field &across, std::vector<ChartLine> lines);
