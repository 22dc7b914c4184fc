// What a report file says. Companies change these files, so a fault is told with its line:
//   const ReportLayout revision = readReport(installedFile("facturacion/Reportes/articulos.rav"), "Revision");
// LEAME.txt beside them tells what a file can say. What the names in it stand for is known by report.h.
#pragma once
#include <QSizeF>
#include <QStringList>
#include <stdexcept>
#include <vector>

struct ReportFigure { QString of, by; bool percent = false; };       // BASE, BASE / CANTIDAD, VENTAS % META

struct ReportText {                                       // "Total {NOMFAMI}: {cuenta} artículos"
    struct Piece {
        enum Kind { Plain, Value, Sum, Count } kind = Plain;
        QString text = {};                                // what is plain, or which rows count
        ReportFigure figure = {};
    };
    std::vector<Piece> pieces;
    int line = 0;
};

struct ReportLine { ReportText left, right; };

struct ReportLayout {
    struct Column {
        QString title;
        double width;                                     // its part of the page
        ReportFigure figure;
        enum { Nothing, Sum, Count } total = Nothing;
        int decimals = -1;                                // as many as the field has
        int line;
    };
    struct Group {                                        // of rows with the same values in these fields
        QString name;
        QStringList by;
        ReportText head, total;
        bool apart = false;                               // each begins a page
        int line;
    };
    QString file;
    QSizeF paper{215.9, 279.4};                           // millimetres
    bool lying = false;
    double letter = 8;                                    // points
    ReportText title, total;
    std::vector<ReportLine> heading, below, end;          // of each page, under each row, after all of them
    std::vector<Group> groups;
    std::vector<Column> columns;
    QStringList order;
    int orderLine = 0;
};

ReportLayout readReport(const QString &file, const QString &report);
std::runtime_error reportFault(const QString &file, int line, const QString &what);
