// Goods by article, as the warehouse loads them on a truck: a list to look at, and the dialog that prints it.
#pragma once
#include "printing/rangereport.h"
#include "services/dmfact.h"
#include "shell/dm.h"
#include "toolkit/fields.h"

class LoadingList : public Form {
protected:
    LoadingList(const QString &title, const char *print) : Form(title, Cascade), print_(print)
    {
        keepsNothing();
        CRutero.onlyRead();
    }
    virtual void handOver() = 0;                          // what the dialog is to print
    QWidget &list(std::vector<GridColumn> columns, const QString &file)
    {
        vista.open();
        GridView &grid = Grid(CRutero, std::move(columns)).sorts().file(file);
        FILTROS.onChange([this, &grid] { grid.showFilters(FILTROS == "S"); });
        onActivate([&grid] { grid.setFocus(); });
        onKey("F8", [this] { print(); });
        return Column(grid, Line(Check(FILTROS, "Habilitar filtros"), Gap(), Button("F2: Imprimir", [this] { print(); }),
            Button("Esc: Salir", [this] { close(); })));
    }
    DataSet CRutero{"CRutero"}, vista{"vista"};
    Field &FILTROS = vista.memory("FILTROS", Kind::Text, 1);
private:
    void print()
    {
        if (CRutero.isEmpty()) return;
        handOver();
        exec(print_);
    }
    const char *const print_;
};

struct LoadingPrint : RangeReport {
    LoadingPrint(const QString &title, const QString &report) : RangeReport(title, {400, 90}, RRutero)
    {
        paper.file = "facturacion/Reportes/" + report + ".fr3";
        paper.report = report;
        content(Column(Text("Prepare la impresora y presione Imprimir para generar el rutero"), buttons("F2: Imprimir", Administrators)));
        onKey("Return", [this] { print(); });
    }
    static bool byGroup() { return fdm.enabled("FACTURACION", "RUTERO", "RUTERO POR ARTICULO CON ROMPIMIENTO POR GRUPO Y SUBGRUPO"); }
    DataSet RRutero{"RRutero"};
};
