// Whose commissions, zones, salaries or goals a form keeps: it shows his rows alone, and new ones are his.
//
//   const Keeper vendedor = Keeper::seller();             // left in fdmter.vendedor_abrir, which stays set
//   vendedor.owns(CComision.select("select * from COMISIONES where VEND_COD = :CODE"), "VEND_COD");
#pragma once
#include "services/dmter.h"
#include "shell/dm.h"

struct Keeper {
    int code;
    QString name;

    static Keeper seller() { return {"select VEND_NOMBRE from VENDEDORES where VEND_COD = ?", fdmter.vendedor_abrir}; }
    static Keeper collector() { return {"select COBR_NOM from COBRADORES where COBR_COD = ?", fdmter.cobrador_abrir}; }
    void owns(DataSet &rows, const char *column) const
    {
        rows.parameters["CODE"] = code;
        rows.afterInsert([&rows, column, code = code] { rows[column] = code; });
    }
private:
    Keeper(const char *names, const QString &opened)
        : code(opened.toInt()), name(fdm.Quorvan.value(names, {code}).text()) {}
};
