// What a report file says. Companies change these reports, so a fault is told with its line:
//   const ReportLayout revision = readReport(installedFile("facturacion/Reportes/articulos.rav"), "Revision");
// LEAME.txt beside them tells what a file can say. What the names in it stand for is known by report.h. What a company changed
// lies in a folder of its own, one file for each report: the next update brings the program's files again.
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
struct ReportPicture { QString of; double height; int line; };       // at most so many millimetres

struct ReportNotes {                                      // under a row, or under a group's title
    std::vector<ReportLine> lines;
    std::vector<ReportPicture> pictures;
};

struct ReportChart {                                      // a bar for each value of one field: the sum of the other
    ReportText title;
    QString by, of;
    int line;
};

struct ReportLayout {
    struct Column {
        ReportText title;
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
        ReportNotes notes = {};
        std::vector<ReportChart> charts = {};             // at its end
        int line;
    };
    QString file;
    QSizeF paper{215.9, 279.4};                           // millimetres
    bool lying = false;
    double letter = 8;                                    // points
    ReportText title, total;
    std::vector<ReportLine> heading, end;                 // of each page, after all rows
    ReportNotes notes;                                    // of each row
    std::vector<Group> groups;
    std::vector<Column> columns;
    QStringList order;
    int orderLine = 0;
    bool brief = false;                                   // sums alone, without the rows above them
};

ReportLayout readReport(const QString &file, const QString &report);      // as the company has it now
ReportLayout originalReport(const QString &file, const QString &report);      // as it came with the program
ReportLayout parseReport(const QString &file, const QString &text, const QString &report);
QString reportText(const QString &file, const QString &report);
QString ownReport(const QString &file, const QString &report);            // where its own text is, if there is any

struct ReportFault : std::runtime_error {
    ReportFault(const QString &file, int line, const QString &what);
    const int line;
};
