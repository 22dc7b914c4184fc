#include "buscplantilla.h"
#include "database/names.h"
#include "services/dmcnt.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/grid.h"

FORM(Tfbuscplantilla)

static const char all[] = "__";

Tfbuscplantilla::Tfbuscplantilla() : Form("Búsqueda de plantillas", {553, 351})
{
    filters.memory("TIPO", Kind::Text, 3);
    filters.memory("PREFIJO", Kind::Text, 4);
    filters.memory("CONCEPTO", Kind::Text, 60);
    filters.memory("REFERENCIA", Kind::Text, 8);
    CTipocomp.select("select '__' TICO_COD, 'Todos' TICO_NOM, 0 ORDEN from RDB$DATABASE "
                     "union all select TICO_COD, TICO_NOM, 1 from TIPO_COMPROBANTE order by 3, 1");
    for (Field *f : {&tipo, &PRCO_PREF, &PLAN_CONCEPTO, &PLAN_REFER}) f->readOnly = true;
    const auto choose = [this] {
        fdmcnt.plantilla_elegida = PLAN_ID.text();
        finish(Ok);
    };
    GridView *found = nullptr;
    auto &types = Lookup(TIPO, "Tipo: ", TICO_COD, {&TICO_NOM, &TICO_COD});
    content(Column(Line(types.width(150),
                       Edit(PREFIJO, "Prefijo:").width(60),
                       Edit(CONCEPTO, "Concepto:").grows(),
                       Edit(REFERENCIA, "Referencia:").width(90),
                       Button("&Buscar", [this] { search(); })),
        named(found,
            Grid(CPlantilla,
                {GridColumn(tipo, "Tipo").letters(4),
                    GridColumn(PRCO_PREF, "Prefijo").letters(5),
                    {PLAN_CONCEPTO, "Concepto"},
                    GridColumn(PLAN_REFER, "Ref.").letters(8)})
                .chosen(choose)),
        Line(Gap(), Button("Enter: Seleccionar", choose), Button("Esc: Salir", [this] { finish(Cancel); }))));
    onKey("Shift+F12", [&types] { types.setFocus(); });
    onActivate([found] { found->setFocus(); });

    CTipocomp.open();
    filters.open();
    const QString wanted = std::exchange(fdmcnt.tipo_plantilla, {});
    TIPO = wanted.isEmpty() ? QString(all) : wanted;
    search();
}

void Tfbuscplantilla::search()
{
    QStringList where;
    CPlantilla.parameters.clear();
    const auto ask = [&](Field &f, const QString &condition, const QString &value) {
        if (f.isEmpty() || f == all) return;
        where << condition;
        CPlantilla.parameters[f.name] = value;
    };
    ask(TIPO, "TICO_COD = :TIPO", TIPO.text());
    ask(PREFIJO, "PRCO_PREF = :PREFIJO", PREFIJO.text());
    ask(CONCEPTO, plainSql("PLAN_CONCEPTO") + " like :CONCEPTO", "%" + CONCEPTO.text() + "%");
    ask(REFERENCIA, plainSql("PLAN_REFER") + " like :REFERENCIA", "%" + REFERENCIA.text() + "%");
    const QString chosen = where.isEmpty() ? QString() : " where " + where.join(" and ");
    CPlantilla.select("select * from PLANTILLA_ENCABEZADO" + chosen + " order by TICO_COD, PRCO_PREF").reopen();
}
