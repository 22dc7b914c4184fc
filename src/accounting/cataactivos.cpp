// The catalogue of fixed assets, on paper or as a file.
#include "dmcnt.h"
#include "printing/report.h"
#include "shell/ranges.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/gridmenu.h"

struct Tfcataactivos : Form {
    DataSet rango{"rango"}, CActivos{"CActivos"};
    Field &DESDE = rango.memory("DESDE", Kind::Text, 60), &HASTA = rango.memory("HASTA", Kind::Text, 60),
          &ORDEN = rango.memory("ORDEN", Kind::Integer), &TITULO = rango.memory("TITULO", Kind::Text, 150);
    FIELDS(CActivos, ACFJ_COD, ACFJ_DESC, ACFJ_FECING, ACFJ_FECGAR, ACFJ_MODELO, ACFJ_MARCA, ACFJ_MESDEP, ACFJ_DEP,
        ACFJ_ACTIVO, ACFJ_OBS)

    Tfcataactivos() : Form("Catálogo de activos", {420, 250})
    {
        rango.open();
        ORDEN = 0;
        content(Column(Heading(" Rango de activos"),
            Line(limit(DESDE, "Desde:"),
                limit(HASTA, "Hasta:").onLeave([this] { if (HASTA.isEmpty() && !DESDE.isEmpty()) HASTA = DESDE; })),
            Choice(ORDEN, " Ordenamiento ", {{0, "Código"}, {1, "Descripción"}}, true),
            Edit(TITULO, "Título:").onEnter([this] { TITULO = title(); }).grows(),
            Line(Button("F2: Imprimir", [this] { print(); }), Button("F4:Exportar", [this] { save(); }), Gap(),
                Button("Esc:Salir", [this] { close(); }))));
    }
    FieldWidget &limit(Field &f, const char *label)
    {
        const auto choose = [this, &f] {
            if (exec("Tfactivos") != Ok) return;
            const QString asset = std::exchange(fdmcnt.activo_elegido, {});
            f = ORDEN == "0" ? asset : fdmcnt.desc_activo(asset);
        };
        return Edit(f, label).onDoubleClick(choose).opens("Activos", choose).grows();
    }
    QString title() const
    {
        if (!TITULO.isEmpty()) return TITULO.text();
        return QString("Orden:%1:%2...%3").arg(ORDEN == "0" ? "Código" : "Descripción", DESDE.text(), HASTA.text());
    }

    bool found()
    {
        const QString column = ORDEN == "0" ? "ACFJ_COD" : "ACFJ_DESC";
        const Bounds b = bounds(DESDE, HASTA);
        CActivos
            .select(QString(
                "select * from ACTIVOS_FIJOS where coalesce(%1, '') between coalesce(cast(:DESDE as varchar(60)), '') "
                "and coalesce(cast(:HASTA as varchar(60)), %1, '') order by %1")
                        .arg(column))
            .onlyRead()
            .parameters = {{"DESDE", b.from}, {"HASTA", b.to}};
        {
            const Busy busy("Generando informe. espere un momento...");
            CActivos.reopen();
        }
        if (!CActivos.isEmpty()) return true;
        tell("No hay datos que cumplan con los rangos indicados.");
        close();
        return false;
    }
    void print()
    {
        if (!found()) return;
        Report report("contabilidad/Reportes/catalogos.rav", "RActivos", CActivos);
        if (report.give("Titulo", title()).print("Catálogo de activos", "Opciones de impresión")) close();
    }
    void save()
    {
        if (!found()) return;
        GridView &rows = Grid(CActivos,
            {{ACFJ_COD, "Código"}, {ACFJ_DESC, "Descripción"}, {ACFJ_FECING, "Ingreso"}, {ACFJ_FECGAR, "Garantía"},
                {ACFJ_MODELO, "Modelo"}, {ACFJ_MARCA, "Marca"}, {ACFJ_MESDEP, "Meses"}, {ACFJ_DEP, "Depreciar"},
                {ACFJ_ACTIVO, "Activo"}, {ACFJ_OBS, "Observaciones"}});
        const std::unique_ptr<GridView> hidden(&rows);
        rows.markAll();
        if (saveRows(rows, "RepActivos.")) close();
    }
};
FORM(Tfcataactivos)
