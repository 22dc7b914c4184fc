// The file of the sales without VAT under decree 1818.
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/gridmenu.h"

struct Tfinfvtasdec1818 : Form {
    DataSet datos{"datos"}, CImpfactura{"CImpfactura"};
    Field &DESDE = datos.memory("DESDE", Kind::Date), &HASTA = datos.memory("HASTA", Kind::Date),
          &PREFIJO = datos.memory("PREFIJO", Kind::Text, 4), &AUTORIZA = datos.memory("AUTORIZA", Kind::Integer),
          &ARCHIVO = datos.memory("ARCHIVO", Kind::Text, 200);
    FIELDS(CImpfactura, TIPO, PREF, NUMINI, NUMFIN, FECHA, VTATOTAL, VTADEC1818)

    Tfinfvtasdec1818() : Form("Imprimir Ventas decreto 1818/15", {460, 270})
    {
        datos.open();
        fillMonth(DESDE, HASTA);
        PREFIJO = fdm.Quorvan.value("select min(P.PREF_PRE) from AUTORIZACIONES A join PREFIJOS P on P.PREF_PRE = A.PREF_PRE and P.TIDO_COD = 31 "
                                    "where A.TIDO_COD = 31 and PREF_ACTIVO = 'S' and PREF_ACTUAL between AUTO_INICIAL and AUTO_FINAL");
        AUTORIZA = 2;
        refill({&DESDE, &HASTA});
        content(Column(
            Text("Esta opción genera el archivo de relación de ventas exentas según decreto 1818 de 2015"),
            Line(Edit(DESDE, "Fecha:").width(130), Edit(HASTA, "Fecha:").width(130), Edit(PREFIJO, "Prefijo:").width(70)),
            Choice(AUTORIZA, "Autorización:", {{1, "Papel"}, {2, "Computador"}, {3, "POS"}}, true),
            Edit(ARCHIVO, "Archivo a generar:").grows(),
            Line(Button("F2: Grabar", [this] { save(); }), Gap(), Button("Esc:Salir", [this] { close(); }))));
        onKey("Return", [this] {
            if (auto b = qobject_cast<KeyButton *>(focusWidget())) b->click();
            else ARCHIVO.isEmpty() ? void(focusNextChild()) : save();
        });
    }
    void save()
    {
        if (ARCHIVO.isEmpty()) return tell("debe indicar el nombre del archivo a generar.");
        CImpfactura.select("select * from REP_DECRETO1818(:DESDE, :HASTA, :PREFIJO, :AUTORIZA)").onlyRead().parameters = {
            {"DESDE", DESDE}, {"HASTA", HASTA}, {"PREFIJO", PREFIJO}, {"AUTORIZA", AUTORIZA}};
        CImpfactura.reopen();
        const auto plain = [](const Value &v) { return v.text(); };
        GridView &list = Grid(CImpfactura, {{TIPO, "Tipo Aut."}, {PREF, "Prefijo"}, {NUMINI, "Num. Inicial"}, {NUMFIN, "Num. Final"},
            {FECHA, "Fecha"}, GridColumn(VTATOTAL, "Venta total").sum().format(plain),
            GridColumn(VTADEC1818, "Venta Dec.1818").sum().format(plain)});
        const std::unique_ptr<GridView> hidden(&list);
        list.setProperty("latin1", true);
        list.markAll();
        saveRows(list, ARCHIVO.text());
        close();
    }
};
FORM(Tfinfvtasdec1818)
