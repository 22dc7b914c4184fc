// Families of articles with their groups and subgroups, and the accounts that they suggest.
#include "accounting/account.h"
#include "copies.h"
#include "services/dmart.h"
#include "services/dmcnt.h"
#include "shell/dm.h"
#include "shell/tableeditor.h"

struct Titled { const char *name, *title; };

struct TFGrupinve : TableEditor {
    DataSet CFamilias{"CFamilias"}, CGrupos{"CGrupos"}, CSubgrupos{"CSubgrupos"};
    FIELDS(CSubgrupos, SGIN_COD, SGIN_NOM, SGIN_DESDE, SGIN_HASTA, SGIN_IMAGEN, SGIN_PMA)
    Field &GRIN_IMAGEN = CGrupos["GRIN_IMAGEN"];
    Panel *ofGroup = nullptr, *ofSubgroup = nullptr;

    TFGrupinve();
    std::vector<GridColumn> familyColumns(), groupColumns();
    static void add(std::vector<GridColumn> &to, DataSet &rows, std::initializer_list<Titled> accounts, Chart chart);
    GridColumn picture(Field &f, Panel *&panel);
    void suggestForFamily();
    void suggestForGroup();
    void stored() override
    {
        replicateFamilies(CFamilias["FAIN_COD"].text());
        close();
    }
};
FORM(TFGrupinve)

TFGrupinve::TFGrupinve() : TableEditor("Grupos de inventario", Cascade, CFamilias)
{
    CFamilias.from(fdmArt.TFamilia).cascades().afterInsert([this] { suggestForFamily(); });
    CGrupos.from(fdmArt.TGrupos).cascades().detailOf(CFamilias, {"FAIN_COD"}).afterInsert([this] { suggestForGroup(); });
    CSubgrupos.from(fdmArt.TSubgrupos).detailOf(CGrupos, {"FAIN_COD", "GRIN_COD"});
    const auto pictures = [](const Field &f) { return f.kind == Kind::Bytes; };
    QWidget &families = table(Grid(CFamilias, familyColumns()).file("FamInv"), "Familias");
    families.setFixedWidth(480);
    QWidget &groups = table(Grid(CGrupos, groupColumns()).locked(pictures).file("FamInv"), "Grupos");
    QWidget &subgroups = table(Grid(CSubgrupos,
                  {{SGIN_COD, "Cód."},
                      {SGIN_NOM, "Nombre"},
                      {SGIN_DESDE, "Num.Desde"},
                      {SGIN_HASTA, "Num.Hasta"},
                      picture(SGIN_IMAGEN, ofSubgroup),
                      GridColumn(SGIN_PMA, "PMA").check()})
                  .locked(pictures)
                  .file("FamInv"),
            "Subgrupos");
    content(Column(Line(families, Column(groups, subgroups)), Line(Gap(), saves(), forgets())));
    ofGroup = &panel("Imagen del grupo", Picture(GRIN_IMAGEN));
    ofSubgroup = &panel("Imagen del subgrupo", Picture(SGIN_IMAGEN));
    CFamilias.open();
}

// Its cell says whether there is one; a double click shows it.
GridColumn TFGrupinve::picture(Field &f, Panel *&panel)
{
    return GridColumn(f, "Imagen")
        .format([](const Value &v) { return v.isNull() ? QString() : "Sí"; })
        .opens([&panel] { panel->open(); });
}

void TFGrupinve::add(std::vector<GridColumn> &to, DataSet &rows, std::initializer_list<Titled> accounts, Chart chart)
{
    for (auto [name, title] : accounts) to.push_back(Account(rows[name], title, chart));
}

std::vector<GridColumn> TFGrupinve::familyColumns()
{
    std::vector<GridColumn> all{{CFamilias["FAIN_COD"], "Cód."},
        GridColumn(CFamilias["FAIN_NOM"], "Nombre").letters(24),
        {CFamilias["FAIN_BASEPRECIO"], "Base Precio"},
        GridColumn(CFamilias["FAIN_DEC1818"], "D.1818").check()};
    add(all, CFamilias,
        {{"FAIN_CTAINV", "Cta.Inv."},
            {"FAIN_CTAVNT", "Cta.Venta"},
            {"FAIN_CTADEV", "Cta.Dev."},
            {"FAIN_CTAIVAC", "Cta.IvaC"},
            {"FAIN_CTAIVAV", "Cta.IvaV"},
            {"FAIN_CTACMP", "Cta.Compra"},
            {"FAIN_CTACOS", "Cta.Costos"},
            {"FAIN_CTARTFV", "Cta.RtfV"},
            {"FAIN_CTARTFC", "Cta.RtfC"},
            {"FAIN_CTAIVADV", "Cta.IVA DvV"},
            {"FAIN_CTAIVADC", "Cta. IVA DvC"}},
        Chart::Local);
    add(all, CFamilias,
        {{"FAIN_CTAINVNIIF", "Cta.Inv. Niif"},
            {"FAIN_CTAVTANIIF", "Cta. Vtas Niif"},
            {"FAIN_CTADEVNIIF", "Cta. Dev Niif"},
            {"FAIN_CTAIVACNIIF", "Cta. IVA Cmp Niif"},
            {"FAIN_CTAIVAVNIIF", "Cta. IVA Vta Niif"},
            {"FAIN_CTACMPNIIF", "Cta.Compras Niif"},
            {"FAIN_CTACOSNIIF", "Cta. Costo Niif"},
            {"FAIN_CTARTFVNIIF", "Cta. Rtfte V Niif"},
            {"FAIN_CTARTFCNIIF", "Cta.Rtfte C Niif"},
            {"FAIN_CTAIVDVNIIF", "Cta. IVA DvV Niif"},
            {"FAIN_CTAIVDCNIIF", "Cta. IVA DvC Niif"}},
        Chart::Niif);
    return all;
}

std::vector<GridColumn> TFGrupinve::groupColumns()
{
    std::vector<GridColumn> all{{CGrupos["GRIN_COD"], "Cód."},
        GridColumn(CGrupos["GRIN_NOM"], "Nombre").letters(24),
        {CGrupos["GRIN_COMI"], "%Com."},
        {CGrupos["GRIN_DSCTO"], "%Dscto"},
        {CGrupos["GRIN_COMIM"], "$Comi"},
        GridColumn(CGrupos["GRIN_SUGAUTO"], "Sug.Auto").check(),
        {CGrupos["GRIN_IDTIENDA"], "IdTienda"}};
    add(all, CGrupos,
        {{"GRIN_CTAINV", "Cta.Inv."},
            {"GRIN_CTAVNT", "Cta.Venta"},
            {"GRIN_CTADEV", "Cta.Dev."},
            {"GRIN_CTACMP", "Cta.Compra"},
            {"GRIN_CTACOS", "Cta.Costos"},
            {"GRIN_CTAIVAV", "Cta.IvaV"},
            {"GRIN_CTAIVAC", "Cta.IvaC"},
            {"GRIN_CTAIVADV", "Cta.IVA DV"},
            {"GRIN_CTAIVADC", "Cta.IVA DC"},
            {"GRIN_CTARTFV", "Cta.RtfV"},
            {"GRIN_CTARTFC", "Cta.RtfC"}},
        Chart::Local);
    add(all, CGrupos,
        {{"GRIN_CTAINVNIIF", "Cta. Inv. Niif"},
            {"GRIN_CTAVTANIIF", "Cta. Vta. Niif"},
            {"GRIN_CTADEVNIIF", "Cta. Dev. Niif"},
            {"GRIN_CTACMPNIIF", "Cta. Compras Niif"},
            {"GRIN_CTACOSNIIF", "Cta. Costo Niif"},
            {"GRIN_CTAIVAVNIIF", "Cta. IVA Vta Niif"},
            {"GRIN_CTAIVACNIIF", "Cta. IVA Cmp Niif"},
            {"GRIN_CTAIVDVNIIF", "Cta. IVA DvV Niif"},
            {"GRIN_CTAIVDCNIIF", "Cta. IVA DvC Niif"},
            {"GRIN_CTARTFVNIIF", "Cta. Rtfte V Niif"},
            {"GRIN_CTARTFCNIIF", "Cta.Rtfte C Niif"}},
        Chart::Niif);
    all.push_back({CGrupos["GRIN_RTFBASE"], "Base Rtf"});
    all.push_back({CGrupos["GRIN_RTFPORC"], "%Rtf"});
    all.push_back(picture(GRIN_IMAGEN, ofGroup));
    return all;
}

void TFGrupinve::suggestForFamily()
{
    for (auto [column, property] : {std::pair("FAIN_CTAINV", "CUENTA GENERAL DE INVENTARIO"),
             {"FAIN_CTAVNT", "CUENTA GENERAL DE VENTAS"},
             {"FAIN_CTACOS", "CUENTA GENERAL DE COSTO EN VENTAS"},
             {"FAIN_CTAIVAC", "CUENTA GENERAL DE IVA EN COMPRAS"},
             {"FAIN_CTAIVAV", "CUENTA GENERAL DE IVA EN VENTAS"}}) {
        const QString account = fdm.configuracion("INVENTARIO", "CONTABILIDAD", property);
        if (!fdmcnt.nom_cuenta(account).isEmpty()) can([&] { CFamilias[column] = account; });
    }
}

void TFGrupinve::suggestForGroup()
{
    for (const char *account : {"CTAINV", "CTAVNT", "CTACMP", "CTACOS", "CTAIVAV", "CTAIVAC", "CTADEV", "CTARTFV", "CTARTFC"})
        can([&] { CGrupos.field(QString("GRIN_") + account) = CFamilias.field(QString("FAIN_") + account); });
}
