// A print layout as a company drew it: which values of a document stand where, and the texts, lines and pictures around
// them. Positions count on a grid of 1500 across and 2000 down, whatever the paper.
#pragma once
#include "database/database.h"
#include <QImage>
#include <QSizeF>
#include <optional>

struct Place {
    int x = 0, y = 0, page = 0;                           // page 1 is the document's own, the others follow it
    bool totals = false;                                  // drawn after the lines of the document, else before
    QString font;
    int size = 0;                                         // in points
};

struct DataItem : Place {
    enum class Repeat : char { Never, Once, EveryLine };
    QString name;
    bool printed = false, moves = false, wholeWords = false;      // moves: down with the lines above it
    Repeat repeat = Repeat::Never;
    char justify = 'I';                                   // I left, D right, A filled with blanks
    int decimals = 2;                                     // -3: three, but none of a whole number
    int start = 1, length = 0;
};

struct Element : Place {
    char kind = 'T';                                      // T text, L line, C box, G picture
    int width = 0, height = 0;
    QString text;
    QImage picture;
};

struct Layout {
    int type = 0;
    QString prefix, printer, font;
    int size = 0;
    int lines = 0, pitch = 0;                             // lines on a page, and how far one stands below the other
    bool turns = false;                                   // lines that don't fit go on on a new page
    QSizeF paper;                                         // inches; empty is the printer's own
    std::vector<DataItem> items;
    std::vector<Element> elements;

    static std::optional<Layout> read(Connection &company, int type, const QString &prefix);
    static std::optional<Layout> first(Connection &company, int type);    // of layouts that belong to a type alone
    int pages() const;
    int lowest() const;                                   // y of the last printed data item
    const DataItem *item(const QString &name) const;
};
