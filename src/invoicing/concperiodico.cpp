// A periodic concept: on which prefix and on what terms its articles are billed every month. The amounts only show what to expect;
// each invoice has the taxes that its customer pays.
#include "services/dmart.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include "toolkit/pickkey.h"

class ConceptForm : public Form {
protected:
    explicit ConceptForm(const QString &title);
    DataSet CConcepto{"CConcepto"}, CItems{"CItems"}, CPrefijo{"CPrefijo"}, CVendedor{"CVendedor"}, CPtoventa{"CPtoventa"};
private:
    FIELDS(CConcepto, FACC_ID, FACC_PREF, FACC_NOMBRE, FACC_VEND, FACC_PTVT, FACC_DIAS, FACC_OBS)
    FIELDS(CItems, FACI_ITEM, ARTI_COD, FACI_DESC, FACI_CANT, FACI_PRUNIT, FACI_IVAMONTO, FACI_TOTAL)
    struct Article { Amount vat; bool freeDescription = false; };
    const Article &article(const QString &code);
    void search();
    void take(const QString &scanned);
    void articleTyped();
    void calculate();
    void save();
    GridView *lines_ = nullptr;
    std::map<QString, Article> articles_;
};

ConceptForm::ConceptForm(const QString &title) : Form(title, {840, 500})
{
    CConcepto.from(fdmfact.TFactconc).cascades().afterInsert([this] { FACC_ID = 0; });
    CItems.from(fdmfact.TFactconcitem).detailOf(CConcepto, {"FACC_ID"}).numbers(FACI_ITEM);
    CItems.beforePost([this] { if (ARTI_COD.isEmpty()) CItems.cancel(); });
    for (Field *f : {&FACC_PREF, &FACC_PTVT}) f->required = true;         // no invoice is without them
    for (Field *f : {&FACI_IVAMONTO, &FACI_TOTAL}) f->readOnly = true;
    ARTI_COD.searches([](const QString &words) { return fdmArt.pickArticle(words); });
    ARTI_COD.onChange([this] { articleTyped(); });
    onChange({&FACI_CANT, &FACI_PRUNIT}, [this] { calculate(); });
    FACC_PREF.onChange([this] { if (CItems.isOpen()) CItems.changeEach([this] { calculate(); }); });

    const QString agency = fdmter.ofAgency();
    CPrefijo.select("select * from PREFIJOS where TIDO_COD = 31 order by PREF_PRE").filter(agency);
    CVendedor.select("select * from VENDEDORES where VEND_ESTADO = 'A' order by VEND_NOMBRE").filter(agency);
    CPtoventa.select("select * from PUNTO_VENTA order by PTVT_ID").filter(agency.isEmpty() ? "PTVT_ACTIVO = 'S'" : agency);
    DataSet::refreshAll({&CPrefijo, &CVendedor, &CPtoventa});
    if (CPrefijo.isEmpty()) tell("Debe crear antes un prefijo válido para el documento.");

    FieldWidget &notes = Memo(FACC_OBS, "Observaciones:");
    notes.setMaximumHeight(90);
    content(Column(
        Line(Lookup(FACC_PREF, "Prefijo:", CPrefijo["PREF_PRE"], {&CPrefijo["PREF_PRE"]}).width(80),
            Edit(FACC_NOMBRE, "Nombre:").grows(),
            Edit(FACC_DIAS, "Días crédito:").width(90)),
        Line(Lookup(FACC_VEND, "Vendedor:", CVendedor, "VEND_COD", "VEND_NOMBRE").grows().opens("Vendedores", "Tfvendedores"),
            Lookup(FACC_PTVT, "Punto de venta:", CPtoventa, "PTVT_ID", "PTVT_NOM").grows().opens("Puntos de venta", "Tfptosvta")),
        named(lines_,
            Grid(CItems,
                {GridColumn(ARTI_COD, "Artículo").letters(12).first(),
                    GridColumn(FACI_DESC, "Descripción").letters(36),
                    {FACI_CANT, "Cantidad"},
                    {FACI_PRUNIT, "Precio Unitario"},
                    GridColumn(FACI_IVAMONTO, "I.V.A.").sum().passed(),
                    GridColumn(FACI_TOTAL, "Total").sum().passed()})
                .grows()
                .locked([this](const Field &f) { return &f == &FACI_DESC && !article(ARTI_COD.text()).freeDescription; })
                .onLeave([this] { CItems.leave(); })),
        notes,
        Line(Navigator(CItems, "insert delete cancel"),
            Gap(),
            Button("F2:Grabar", [this] { save(); }),
            Button("ESC:Cancelar", [this] { forget(); }))));
    for (const GridColumn &c : lines_->columns()) lines_->onDoubleClick(*c.field, [this] { search(); });
    onKey("F9", [this] { search(); });
    searches(*this, "F9", {&ARTI_COD});
    onActivate([this] {
        DataSet::refreshAll({&CPrefijo, &CVendedor, &CPtoventa});
        const QString scanned = std::exchange(handoff.articulo_elegido, {});
        if (scanned.isEmpty()) return;
        if (!ARTI_COD.isEmpty()) CItems.append();         // each is a line of its own
        take(scanned);
    });
}

// ---- lines

const ConceptForm::Article &ConceptForm::article(const QString &code)
{
    const auto [found, first] = articles_.try_emplace(code);
    if (first && !code.isEmpty())
        found->second = {articleData.imptos_articulo(code).vat, articleData.descvar_articulo(code)};
    return found->second;
}

void ConceptForm::search()
{
    lines_->setFocus();
    if (ARTI_COD.find(ARTI_COD.text())) lines_->go(FACI_CANT);
}

void ConceptForm::take(const QString &scanned)
{
    ARTI_COD = scanned;
    if (!ARTI_COD.isEmpty()) lines_->go(FACI_CANT);
}

void ConceptForm::articleTyped()
{
    const QString code = ARTI_COD.text();
    if (code.isEmpty()) return;
    FACI_DESC = articleData.desc_articulo(code);
    if (FACI_DESC.isEmpty()) return ARTI_COD.clear();
    if (articleData.estado_articulo(code) != "A") {
        fdm.mostrar_advertencia("El artículo está inactivo.");
        return ARTI_COD.clear();
    }
    calculate();
}

void ConceptForm::calculate()
{
    const Amount rate = article(ARTI_COD.text()).vat, value = FACI_PRUNIT.amount() * FACI_CANT.amount();
    const bool included = !CPrefijo.locate(CPrefijo["PREF_PRE"], FACC_PREF) || !(CPrefijo["PREF_IVAINC"] == "N");
    FACI_IVAMONTO = Amount(value * rate / (included ? 100 + rate : 100));
    FACI_TOTAL = included ? value : value + FACI_IVAMONTO;
}

// ---- storing it

void ConceptForm::save()
{
    CItems.leave();
    if (FACC_ID.integer() == 0) FACC_ID = fdmfact.SCambieidconc();
    if (CConcepto.applyUpdates()) close();
}

struct Tfconcperiodico : ConceptForm {
    Tfconcperiodico() : ConceptForm("Conceptos de facturación periódica")
    {
        CConcepto.parameters["ID"] = 0;
        CConcepto.open();
        if (!CConcepto.isEmpty() && choose("Se encontró un concepto previo que no está correctamente registrado. Desea Eliminarla o Recuperar?",
                                        {Answer::Abort, Answer::Retry}) == Answer::Abort) {
            CConcepto.remove();
            CConcepto.applyUpdates();
        }
        CConcepto.isEmpty() ? CConcepto.insert() : CConcepto.edit();
    }
};
FORM(Tfconcperiodico)

struct Tfconsconcperiodico : ConceptForm {
    Tfconsconcperiodico() : ConceptForm("Consulta Conceptos de facturación periódica")
    {
        CConcepto.parameters["ID"] = std::exchange(fdmfact.concepto_elegido, {});
        CConcepto.open();
        if (CConcepto.isEmpty()) {
            tell("No se encontró el concepto.");
            throw Cancelled();
        }
        CConcepto.edit();
    }
};
FORM(Tfconsconcperiodico)
