// What an article is made of, how it is put together, and what is left over.
#include "beside.h"
#include "services/dmart.h"
#include "shell/dm.h"
#include "toolkit/fields.h"

struct Tfarticulosprod : BesideArticle {
    DataSet CComponentes{"CComponentes"}, CMontaje{"CMontaje"};
    FIELDS(CArticulo, ARTI_CICLO, ARTI_MERMA, ARTI_SOBRANTE, ARTI_PORCSOBR, ARTI_PRODCANT, ARTI_ENSAMBLE)
    FIELDS(CComponentes, ARPR_ITEM, ARPR_CODBAR, ARPR_COMP, DESCRIPCION, ARPR_CANT, ARPR_UNIDAD, ARPR_PORC, ARPR_MERMA)
    FIELDS(CMontaje, PRMO_ITEM, PRMO_PROCESO, PRMO_MINUTOS)
    GridView *components = nullptr;
    Panel *steps = nullptr;

    Tfarticulosprod();
    void resolve();
    void take(const QString &code);
    bool store() override;
};
FORM(Tfarticulosprod)

Tfarticulosprod::Tfarticulosprod() : BesideArticle("Composición producto", {820, 460})
{
    CArticulo.select("select ARTI_COD, ARTI_DES, ARTI_CICLO, ARTI_MERMA, ARTI_SOBRANTE, ARTI_PORCSOBR, ARTI_PRODCANT, "
                     "ARTI_ENSAMBLE from ARTICULO where ARTI_COD = :COD");
    CComponentes
        .select("select P.*, ARTI_DES DESCRIPCION from ARTICULOS_PRODUCTO P left join ARTICULO C on C.ARTI_COD = ARPR_COMP "
                "where P.ARTI_COD = :ARTI_COD order by ARPR_ITEM")
        .stores("ARTICULOS_PRODUCTO")
        .detailOf(CArticulo, {"ARTI_COD"})
        .numbers(ARPR_ITEM)
        .afterInsert([this] { ARPR_MERMA = ARTI_MERMA; });
    CMontaje.select("select * from PRODUCTO_MONTAJE where ARTI_COD = :ARTI_COD order by PRMO_ITEM")
        .detailOf(CArticulo, {"ARTI_COD"})
        .numbers(PRMO_ITEM);
    ARPR_CODBAR.searches([](const QString &words) { return fdmArt.pickArticle(words); });
    ARPR_CODBAR.onChange([this] { resolve(); });
    for (const char *heading : {"ARTI_COD", "ARTI_DES"}) CArticulo[heading].readOnly = true;
    DESCRIPCION.readOnly = true;
    const bool production = fdm.enabled("INVENTARIO", "ENSAMBLES", "HABILITAR EL CONTROL DE ORDENES DE PRODUCCION");
    for (Field *f : {&ARTI_CICLO, &ARTI_MERMA, &ARTI_SOBRANTE, &ARTI_PORCSOBR}) f->visible = production;

    components = &Grid(CComponentes,
        {GridColumn(ARPR_CODBAR, "Componente").first(),
            {DESCRIPCION, "Descripción"},
            {ARPR_CANT, "Cantidad"},
            UnitColumn(ARPR_UNIDAD, [this] { return fdmArt.lista_unidades(ARPR_COMP.text()); }),
            {ARPR_PORC, "Porc."},
            {ARPR_MERMA, "Merma"}});
    content(Column(Line(Edit(CArticulo["ARTI_COD"], "Producto:").width(140), Edit(CArticulo["ARTI_DES"]).grows()),
        table(components->file("CompProducto").pastes()),
        Line(after(Edit(ARTI_CICLO, "Ciclo:").width(90), "seg."),
            after(Edit(ARTI_MERMA, "Merma:").width(90), "%"),
            Edit(ARTI_SOBRANTE, "Código material sobrante:").width(170),
            Edit(ARTI_PORCSOBR, "Porc:").width(90)),
        Check(ARTI_PRODCANT, "Peso total de componentes igual a peso cantidad producida"),
        Check(ARTI_ENSAMBLE, "Ensamblar automáticamente si se registra una salida"),
        Line(saves(),
            Button("F8:Montaje", [this] { steps->open(); }).when(production),
            Button("F9:Buscar", [this] { ARPR_CODBAR.find(ARPR_CODBAR.text()); }),
            Gap(),
            forgets("ESC: Cancelar"))));
    steps = &panel("Montaje producto",
        Column(table(Grid(CMontaje, {{PRMO_ITEM, "Item"}, GridColumn(PRMO_PROCESO, "Proceso").foot("Total minutos"),
                   GridColumn(PRMO_MINUTOS, "Minutos").sum()})),
            Button("F5:Continuar", [this] { steps->close(); })));

    onActivate([this] {
        takeArticle(ARPR_CODBAR);
        components->setFocus();
    });
    begin(CComponentes);
}

void Tfarticulosprod::resolve()
{
    const QString typed = ARPR_CODBAR.text();
    for (Field *f : {&ARPR_COMP, &DESCRIPCION, &ARPR_UNIDAD}) f->clear();
    if (typed.isEmpty()) return;
    const TfdmArt::Article found = fdmArt.valide_articulo(typed);
    if (found && fdm.Quorvan.value("select iif(CONTAINS_ARTICLE(?, ?), 1, 0) from RDB$DATABASE", {found.code, article}).integer()) {
        tell("El artículo " + found.code + " contiene este producto: no puede ser uno de sus componentes.");
        ARPR_CODBAR.clear();
        throw Cancelled();
    }
    found.fill(ARPR_COMP, DESCRIPCION, ARPR_UNIDAD);
}

bool Tfarticulosprod::store()
{
    for (Field *f : {&ARTI_CICLO, &ARTI_MERMA, &ARTI_PORCSOBR}) if (f->isNull()) *f = 0;
    CComponentes.leave();
    bool complete = true;                                 // what is sold would leave such a component in stock
    CComponentes.eachRow([&] { complete &= ARPR_CANT.amount() != 0; });
    if (ARTI_ENSAMBLE == "S" && !complete) {
        tell("Digite la cantidad de cada componente: el producto se ensambla al registrar la salida.");
        return false;
    }
    return BesideArticle::store();
}
