// The ranges of invoice numbers that the tax office has authorised, and what the invoices of each may take and hold.
#include "shell/numbering.h"
#include "shell/tableeditor.h"

struct Tfautorizacion : TableEditor {
    DataSet CAutorizacion{"CAutorizacion"}, CUsuarios{"CUsuarios"};
    FIELDS(CAutorizacion, TIDO_COD, PREF_PRE, AUTO_NUMERO, AUTO_FECHA, AUTO_INICIAL, AUTO_FINAL, AUTO_VENCE, AUTO_ITEMS,
        AUTO_MAQUINA, AUTO_PREFRDC, AUTO_NITCONTADO, AUTO_CONTADO, AUTO_ESPOS, AUTO_COTIZA, AUTO_PEDIDO, AUTO_REMISION,
        AUTO_CANTIDAD, AUTO_FECHAS, AUTO_ENTREGA, AUTO_USRAVISO, AUTO_AVISAR)

    Tfautorizacion() : TableEditor("Autorizaciones de numeración", Cascade, CAutorizacion)
    {
        const QStringList invoices = prefixes(31), receipts = prefixes(61);
        if (invoices.isEmpty()) {
            tell("Debe registrar antes al menos un prefijo para la facturación.");
            throw Cancelled();
        }
        fdm.require("FACTURACION", 125);
        refusals = DataSet::None;
        openCompanyUsers(CUsuarios);
        CAutorizacion.select("select * from AUTORIZACIONES where TIDO_COD = 31 order by PREF_PRE, AUTO_FECHA")
            .afterInsert([this, invoices] {
                TIDO_COD = 31;
                PREF_PRE = invoices[0];
                AUTO_ITEMS = 30;
                AUTO_COTIZA = AUTO_PEDIDO = AUTO_REMISION = "S";
                AUTO_CONTADO = AUTO_ESPOS = AUTO_CANTIDAD = AUTO_FECHAS = "N";
            })
            .beforePost([this] { check(); });
        for (Field *f : {&AUTO_FECHA, &AUTO_INICIAL, &AUTO_FINAL, &AUTO_VENCE}) f->required = true;        // nothing is sold without them

        const auto ticked = [](Field &f, const char *title) { return GridColumn(f, title).check(); };
        const auto one = [](const QStringList &of) { return [of] { return of; }; };
        content(Column(Column(Navigator(CAutorizacion), Grid(CAutorizacion,
                           {GridColumn(PREF_PRE, "Prefijo").pick(one(invoices)).listed(),
                               GridColumn(AUTO_NUMERO, "Número").letters(14),
                               {AUTO_FECHA, "Fecha"},
                               GridColumn(AUTO_INICIAL, "N.Inicial").letters(8),
                               GridColumn(AUTO_FINAL, "N.Final").letters(8),
                               {AUTO_VENCE, "Vencimiento"},
                               GridColumn(AUTO_ITEMS, "Items").letters(4),
                               GridColumn(AUTO_MAQUINA, "Máquina").under("Id").letters(8),
                               GridColumn(AUTO_PREFRDC, "Rdc").under("Pref.").pick(one(receipts)).listed(),
                               GridColumn(AUTO_NITCONTADO, "NIT contado").letters(12),
                               ticked(AUTO_CONTADO, "Contado"),
                               ticked(AUTO_ESPOS, "Pos"),
                               ticked(AUTO_COTIZA, "Cot."),
                               ticked(AUTO_PEDIDO, "Ped."),
                               ticked(AUTO_REMISION, "Rem."),
                               ticked(AUTO_CANTIDAD, "Pers."),
                               ticked(AUTO_FECHAS, "Fec").under("R."),
                               ticked(AUTO_ENTREGA, "Entrega").under("F."),
                               GridColumn(AUTO_USRAVISO, "A usuario").under("Avisar Fin").pick([this] { return users(); }).listed().letters(10),
                               GridColumn(AUTO_AVISAR, "Faltando").letters(6)})
                                                                      .grows()
                                                                      .sorts()
                                                                      .file("Autorizaciones")),
            Line(Gap(), saves(), forgets())));
        CAutorizacion.open();
    }
    // Whose range begins further on sells nothing until somebody sets the number there.
    bool store() override
    {
        CAutorizacion.leave();
        std::vector<std::array<Value, 3>> begun;
        CAutorizacion.eachRow([&] {
            if (AUTO_INICIAL.value() != AUTO_INICIAL.stored() && AUTO_VENCE.date() >= QDate::currentDate())
                begun.push_back({PREF_PRE, AUTO_INICIAL, AUTO_NUMERO});
        });
        if (!TableEditor::store()) return false;
        for (const auto &[prefix, first, number] : begun) {
            const Row now = fdm.Quorvan.row("select PREF_ACTUAL, AUTHORISATION_OF(PREF_PRE, current_date) from PREFIJOS "
                                            "where TIDO_COD = 31 and PREF_PRE = ? and PREF_ACTUAL < ?", {prefix, first});
            if (!now) continue;
            const QString when = now[1].isNull() ? "Cambie" : "Cuando termine la autorización " + now[1].text() + ", cambie";
            tell("La autorización " + number.text() + " comienza en el número " + first.text() + ", y el prefijo " + prefix.text() + " va en el " +
                 now[0].text() + ". " + when + " su \"Número\" en \"Numeración\".");
        }
        return true;
    }
    static QStringList prefixes(int type)
    {
        QStringList all;
        for (const Row &r : fdm.Quorvan.select("select PREF_PRE from PREFIJOS where TIDO_COD = ? order by PREF_PRE", {type}))
            all << r[0].text();
        return all;
    }
    QStringList users() const
    {
        QStringList all;
        CUsuarios.eachRow([&] { all << USUA_COD.text(); });
        return all;
    }
    void check()
    {
        if (AUTO_NUMERO.isEmpty()) return CAutorizacion.cancel();
        for (Field *n : {&AUTO_INICIAL, &AUTO_FINAL}) takeNumber(*n, 8);
        if (AUTO_FINAL.isEmpty() || AUTO_FINAL.text() >= AUTO_INICIAL.text()) return;
        refuseAt(AUTO_FINAL, "La numeración termina en " + AUTO_FINAL.text() + ", antes de su comienzo " + AUTO_INICIAL.text() + ".");
    }
    Field &USUA_COD = CUsuarios["USUA_COD"];
};
FORM(Tfautorizacion)
