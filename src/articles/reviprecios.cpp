// A new price revision, out of the articles that came in lately.
#include "articlerevision.h"
#include "pricerevision.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/grid.h"

struct Tfreviprecios : PriceRevision {
    DataSet CPrefijo{"CPrefijo"}, CPropuesta{"CPropuesta"}, datos{"datos"};
    FIELDS(CPrefijo, PREF_PRE, PREF_ACTUAL, PREF_AUTO)
    FIELDS(CPropuesta, ARTICULO, DESCR, FAMILIA, GRUPO, SUBGRUPO, MARCA, SUBMARCA, FIJO, UNIDAD, COSTO, PORC, SUGERIDO, DIFER, DIFPORC,
        NUEVO, OK)
    Field &FILTROS = datos.memory("FILTROS", Kind::Text, 1);
    GridView *proposals = nullptr;
    ArticleRevision otherLists{*this, [this](auto &written) { alsoElsewhere(written); },
        "Los cambios realizados por esta opción no son parte del documento de revisión de precios."};

    Tfreviprecios();
    void begin();
    void takeLeftOver();
    void propose();
    void alsoElsewhere(const std::vector<NewPrice> &written);
    void save();
};
FORM(Tfreviprecios)

Tfreviprecios::Tfreviprecios() : PriceRevision("Revisión de precios")
{
    CPrefijo.select("select * from PREFIJOS where TIDO_COD = 39 and PREF_ACTIVO = 'S' order by PREF_PRE").open();
    if (CPrefijo.isEmpty()) tell("Debe crear antes un prefijo válido para el documento.");
    keeps(CPropuesta);
    for (Field *f : {&ARTICULO, &DESCR, &FAMILIA, &GRUPO, &SUBGRUPO, &MARCA, &SUBMARCA, &FIJO, &UNIDAD, &COSTO, &PORC, &SUGERIDO, &DIFER,
             &DIFPORC})
        f->readOnly = true;
    NUEVO.minimum = 0;
    RVPR_PREF.readOnly = CPrefijo.count() < 2;
    RVPR_PREF.onChange([this] {
        if (!CPrefijo.locate(PREF_PRE, RVPR_PREF)) return;
        RVPR_NUMERO = PREF_ACTUAL;
        RVPR_NUMERO.readOnly = PREF_AUTO == "S";
    });
    datos.open();
    FILTROS.onChange([this] { proposals->showFilters(FILTROS == "S"); });

    content(Column(head(Lookup(RVPR_PREF, "Prefijo:", PREF_PRE, {&PREF_PRE}), Button("F8: Revisar", [this] { propose(); })),
        named(proposals,
            ticking(Grid(CPropuesta,
                        {GridColumn(ARTICULO, "Código").letters(9),
                            GridColumn(DESCR, "Descripción").letters(26),
                            {FAMILIA, "Fam."},
                            {GRUPO, "Grp"},
                            {SUBGRUPO, "Subg"},
                            {MARCA, "Fabr"},
                            {SUBMARCA, "Marca"},
                            {FIJO, "Precio Ant."},
                            {UNIDAD, "Unidad"},
                            GridColumn(COSTO, "Costo").format(cents),
                            GridColumn(PORC, "Porc.").letters(6),
                            {SUGERIDO, "Precio sugerido"},
                            {DIFER, "Diferencia"},
                            GridColumn(DIFPORC, "Dif%").letters(6).format(cents),
                            {NUEVO, "Nuevo"},
                            GridColumn(OK, "Cambiar").check()}),
                OK))
            .sorts()
            .colors([this](const Field &f) -> GridLook {
                if (&f != &FIJO) return {};
                return {.back = QColor(221, 242, 221)};
            }),
        Line(Check(FILTROS, "Habilitar filtros"), Gap()),
        Buttons(Button("F2: Grabar", [this] { save(); }),
            Button("F6:Otras listas",
                [this] { if (!CPropuesta.isEmpty()) otherLists.open(ARTICULO.text(), RVPR_FECFIN.date()); }),
            Button("Esc: Salir", [this] { close(); }))));

    show(fdmArt.codigo_lista.toInt());
    CRevision.afterInsert([this] { begin(); });
    CRevision.parameters["ID"] = 0;
    CRevision.open();
    if (CRevision.isEmpty()) CRevision.insert();
    else takeLeftOver();
}

void Tfreviprecios::begin()
{
    const QDate today = QDate::currentDate();
    RVPR_ID = 0;
    CPrefijo.first();
    RVPR_PREF = PREF_PRE;
    RVPR_LISTA = fdmArt.codigo_lista.toInt();
    for (Field *f : {&RVPR_ANULADO, &RVPR_CONFIRMA, &RVPR_NUMOK}) *f = "N";
    RVPR_FECHA = today;
    RVPR_FECINI = today.addDays(-1);
    RVPR_FECFIN = today;
    RVPR_USUARIO = fdm.usuario;
}

// One whose save was interrupted is kept as an annulled one, or taken up again with what had been ticked.
void Tfreviprecios::takeLeftOver()
{
    if (choose("Se encontró una revisión previa que no está correctamente registrada. Desea Eliminarla o Recuperarla?",
            {Answer::Abort, Answer::Retry}) == Answer::Retry) {
        show(int(RVPR_LISTA.integer()));
        CPropuesta.select(
            "select D.ARTI_COD ARTICULO, RVPD_DESC DESCR, FAIN_COD FAMILIA, GRIN_COD GRUPO, SGIN_COD SUBGRUPO, MARC_COD MARCA, "
            "ARTI_SUBM SUBMARCA, RVPD_PRVIEJO FIJO, RVPD_UNIDAD UNIDAD, RVPD_COSTO COSTO, RVPD_PORC PORC, RPVD_SUGERIDO SUGERIDO, "
            "RPVD_SUGERIDO - RVPD_PRVIEJO DIFER, cast(null as numeric(18,4)) DIFPORC, RVPR_PRNUEVO NUEVO, 'S' OK "
            "from REVPRECIOS_DETALLE D join ARTICULO A on A.ARTI_COD = D.ARTI_COD where RVPR_ID = 0 order by RVPD_ITEM").open();
        return CRevision.edit();
    }
    RVPR_ID = fdmfact.SRevprecio();
    RVPR_ANULADO = "S";
    CRevision.applyUpdates();
    CRevision.reopen();
    CRevision.insert();
}

void Tfreviprecios::propose()
{
    if (CPropuesta.hasChanges() && !confirm("Si sale ahora perderá los datos no grabados, continuar?")) return;
    const Busy busy("Revisando los precios ...");
    CPropuesta.select("select * from REVISA_PRECIOS(:LISTA, :DESDE, :HASTA)").parameters = {
        {"LISTA", RVPR_LISTA}, {"DESDE", RVPR_FECINI}, {"HASTA", RVPR_FECFIN}};
    CPropuesta.reopen();
    proposals->setFocus();
    proposals->go(NUEVO);
}

void Tfreviprecios::alsoElsewhere(const std::vector<NewPrice> &written)
{
    for (const NewPrice &p : written) if (p.list == RVPR_LISTA.integer()) FIJO = p.price;
    replicatePrices(written);
}

void Tfreviprecios::save()
{
    CPropuesta.leave();
    CDetalle.removeAll();                                 // those of a save that was refused, too
    CPropuesta.eachRow([this] {
        if (OK != "S") return;
        CDetalle.append();
        for (auto [line, from] : {std::pair(&ARTI_COD, &ARTICULO), {&RVPD_PRVIEJO, &FIJO}, {&RVPR_PRNUEVO, &NUEVO}, {&RVPD_DESC, &DESCR},
                 {&RVPD_UNIDAD, &UNIDAD}, {&RVPD_COSTO, &COSTO}, {&RVPD_PORC, &PORC}, {&RPVD_SUGERIDO, &SUGERIDO}})
            *line = *from;
        CDetalle.post();
    });
    if (RVPR_ID.integer() == 0) RVPR_ID = fdmfact.SRevprecio();
    if (CRevision.applyUpdates()) finish();
}
