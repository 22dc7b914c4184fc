// The catalogue of fixed assets, on paper or as a file.
#include "printing/rangereport.h"
#include "services/dmcnt.h"
#include "shell/ranges.h"
#include "toolkit/fields.h"

struct Tfcataactivos : RangeReport {
    DataSet rango{"rango"}, CActivos{"CActivos"};
    Field &DESDE = rango.memory("DESDE", Kind::Text, 60), &HASTA = rango.memory("HASTA", Kind::Text, 60),
          &ORDEN = rango.memory("ORDEN", Kind::Integer);

    Tfcataactivos() : RangeReport("Catálogo de activos", {420, 250}, CActivos)
    {
        paper = {"contabilidad/Reportes/catalogos.rav", "RActivos", "RepActivos."};
        rango.open();
        ORDEN = 0;
        content(Column(Heading(" Rango de activos"),
            Line(limit(DESDE, "Desde:"),
                limit(HASTA, "Hasta:").onLeave([this] { if (HASTA.isEmpty() && !DESDE.isEmpty()) HASTA = DESDE; })),
            Choice(ORDEN, " Ordenamiento ", {{0, "Código"}, {1, "Descripción"}}, true),
            title().onEnter([this] { if (TITULO.isEmpty()) TITULO = heading(); }),
            buttons("F2: Imprimir")));
    }
    FieldWidget &limit(Field &f, const char *label)
    {
        f.searches([this](const QString &) {
            if (exec("Tfactivos") != Ok) return QString();
            const QString asset = std::exchange(fdmcnt.activo_elegido, {});
            return ORDEN == "0" ? asset : fdmcnt.desc_activo(asset);
        });
        return Edit(f, label).opens("Activos").grows();
    }
    QString heading() const override
    {
        return QString("Orden:%1:%2...%3").arg(ORDEN == "0" ? "Código" : "Descripción", DESDE.text(), HASTA.text());
    }
    void ask() override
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
    }
    std::vector<GridColumn> columns() override
    {
        return {{CActivos["ACFJ_COD"], "Código"}, {CActivos["ACFJ_DESC"], "Descripción"},
            {CActivos["ACFJ_FECING"], "Ingreso"}, {CActivos["ACFJ_FECGAR"], "Garantía"},
            {CActivos["ACFJ_MODELO"], "Modelo"}, {CActivos["ACFJ_MARCA"], "Marca"}, {CActivos["ACFJ_MESDEP"], "Meses"},
            {CActivos["ACFJ_DEP"], "Depreciar"}, {CActivos["ACFJ_ACTIVO"], "Activo"},
            {CActivos["ACFJ_OBS"], "Observaciones"}};
    }
};
FORM(Tfcataactivos)
