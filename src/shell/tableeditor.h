// The frame of master data: tables that people keep in grids, often with details below. F2 stores them all and closes, Esc
// forgets, and a row without its code is dropped. Whoever closes the window with unsaved changes is asked.
//
//   struct Tftarifiva : TableEditor {
//       Tftarifiva() : TableEditor("Tarifas de IVA", {703, 306}, CTarifas)
//       {
//           CTarifas.from(fdmArt.TTarifa);
//           content(Column(table(Grid(CTarifas, {{TAIV_COD, "Cod."}, …}).file("TarifasIVA")), Line(Gap(), saves(), forgets())));
//           CTarifas.open();
//       }
//   };
#pragma once
#include "toolkit/button.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

class TableEditor : public Form {
protected:
    TableEditor(const QString &title, QSize size, DataSet &rows);         // other tables are its details

    QWidget &table(GridView &grid, const QString &title = {});            // its first column is the code
    KeyButton &saves(const QString &caption = "F2: Grabar");
    KeyButton &forgets(const QString &caption = "Esc: Cancelar");
    virtual bool store();                                 // also before another form reads these rows
    virtual void stored() { close(); }                    // after F2

    DataSet::Refusals refusals = DataSet::Kept;           // None: all rows are stored, or none
    struct Right { QString module; int option = -1; } right;              // that it takes to store
private:
    void dropEmpty(const DataSet &but);
    DataSet &rows_;
    std::vector<std::pair<DataSet *, Field *>> tables_;   // with their codes
};

// A short table without rules of its own:
//   struct Tftermpago : ShortTable { Tftermpago() : ShortTable("Términos de pago", {469, 350}, source, {{"TEPA_ID", "Cód."}, …}, "Termpago") {} };
struct ShortTable : TableEditor {
    DataSet rows{"filas"};
    ShortTable(const QString &title, QSize size, const Source &source, std::vector<std::pair<const char *, const char *>> columns,
        const char *file);
};
