// The lists of what each prefix of a document has of its own, like its print layout: made, changed, deleted, and copied
// to another prefix.
//
//   Tfformatos::Tfformatos() : PrefixList("Formatos de impresión", 128)
//   {
//       CFormatos.select(…);
//       build(Grid(CFormatos, {{TIDO_NOMLARGO, "Tipo documento"}, …}), TIDO_COD, "Tfnvoformato", "Copiar formato");
//   }
#pragma once
#include "toolkit/form.h"
#include "toolkit/grid.h"

class PrefixList : public Form {
protected:
    PrefixList(const QString &title, int option);         // the right it takes
    void build(GridView &grid, Field &type, const char *create, const QString &copying);
    virtual void change() = 0;
    virtual void remove() = 0;
    virtual void copyTo(const QString &prefix) = 0;       // in one transaction

    using Columns = std::vector<std::pair<QString, Value>>;
    // the rows of a table that hold these values once more, with others in their place
    void copyRows(const QString &table, const Columns &those, const Columns &instead);
private:
    DataSet CPrefijos{"CPrefijos"}, Copia{"Copia"};
    Field &NUEVO = Copia.memory("NUEVO", Kind::Text, 6);
    Panel *copying_ = nullptr;
};
