// The fields of a sales document as the plain values of its calculation. All five documents name them alike, but for a prefix.
//   SalesFields linea{CDetalle, "FADE_"}, pie{CFactura, "FACT_"};
// A value that the document has no field for is left as it is. What is written follows from the others, and sets nothing off.
#pragma once
#include "toolkit/dataset.h"
#include "totals.h"

class SalesFields {
public:
    SalesFields(DataSet &set, const QString &prefix) : set_(set), prefix_(prefix) {}
    void read(SalesHeader &header) const;
    void read(SalesLine &line) const;
    void read(SalesFoot &foot) const;
    void write(const SalesLine &line) const;
    void write(const SalesFoot &foot) const;
    LineSums sums() const;                                // of the posted lines

    // Prices by quantity scales that count all lines of a group together: for each line that sells something, price() gets the
    // group's quantity in base units and changes the line where it has to. Post the line being edited first.
    void priceByGroup(const std::function<QString(const QString &article)> &group,
                      const std::function<void(Amount quantity)> &price) const;
    // by its name without prefix, before it is open; what the document has no column for is kept in memory, out of sight
    Field &field(const char *name, Kind kind = Kind::Text) const;
    Field *find(const char *name) const;                  // once it is open; null: the document has none

private:
    QString column(const QString &name) const;
    DataSet &set_;
    const QString prefix_;
    mutable std::map<std::string, Field *, std::less<>> found_;
};
