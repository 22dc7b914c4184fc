// A fixed asset: what it is, and the accounts that its depreciation, its impairment and its VAT take in each book.
//   Form::give(fdmcnt.activo_elegido, ACFJ_COD.text()); Form::open("Tfedtactivo");
#include "account.h"
#include "centrefields.h"
#include "services/dmcnt.h"
#include "toolkit/button.h"
#include "toolkit/form.h"

struct AssetForm : Form {
    DataSet CActivo{"CActivo"}, CGrupos{"CGrupos"}, CSubgrupos{"CSubgrupos"};
    FIELDS(CActivo, ACFJ_COD, ACFJ_DESC, ACFJ_FECING, ACFJ_FECGAR, ACFJ_MARCA, ACFJ_MODELO, ACFJ_OBS, ACGR_ID, ACSG_ID,
        ACFJ_ACTIVO, ACFJ_DEP, ACFJ_MESDEP, ACFJ_CTACONTA, ACFJ_CTADEPD, ACFJ_CTADEPC, ACFJ_CTAIVA, ACFJ_DEPNIIF,
        ACFJ_RESCATE, ACFJ_CTANIIF, ACFJ_CTANIIFD, ACFJ_CTANIIFC, ACFJ_CTADETERD, ACFJ_CTADETERC, ACFJ_CTAIVANIIF)

    AssetForm(const QString &title, QSize size, const QString &asset) : Form(title, size)
    {
        CActivo.from(fdmcnt.TActivos).parameters["COD"] = asset;
        CGrupos.from(fdmcnt.TActivogr).open();
        CSubgrupos.select("select * from ACTIVOS_SUBGRUPO order by ACSG_ID").open();
        ACSG_ID.within(ACGR_ID, CSubgrupos["ACGR_ID"]);
    }

    QWidget &heading()
    {
        return Column(Line(Edit(ACFJ_COD, "Código:").width(130), Edit(ACFJ_DESC, "Descripción:").grows()),
            Line(Edit(ACFJ_FECING, "Fecha ingreso:"),
                Edit(ACFJ_FECGAR, "Fecha garantía:"),
                Edit(ACFJ_MARCA, "Marca:").grows(),
                Edit(ACFJ_MODELO, "Modelo:").grows()),
            Line(choice(ACGR_ID, "Grupo activos:", CGrupos, "ACGR_NOM"),
                choice(ACSG_ID, "Subgrupo:", CSubgrupos, "ACSG_NOMBRE"),
                IconButton("search", "Grupos de activos", [this] { chooseGroup(); })),
            Memo(ACFJ_OBS, "Observaciones:"));
    }
    static QWidget &choice(Field &f, const QString &label, DataSet &from, const char *name)
    {
        return Lookup(f, label, from.field(f.name), {&from[name], &from.field(f.name)}).grows();
    }
    static QWidget &niif(Field &f, const QString &label) { return AccountEdit(f, label, Chart::Niif); }
    // first: what is known of its value in that book
    QWidget &books(QWidget &local, QWidget &other)
    {
        return Tabs({{"Dec. 2649",
                         &Column(local,
                             Line(AccountEdit(ACFJ_CTACONTA, "Cuenta asociada al activo:"),
                                 AccountEdit(ACFJ_CTADEPD, "Cuentas Depreciación débito:"),
                                 AccountEdit(ACFJ_CTADEPC, "Crédito:"),
                                 AccountEdit(ACFJ_CTAIVA, "Cta IVA:")))},
            {"NIIF",
                &Column(other,
                    Line(niif(ACFJ_CTANIIF, "Cuenta asociada al activo:"),
                        niif(ACFJ_CTANIIFD, "Cuentas Depreciación débito:"),
                        niif(ACFJ_CTANIIFC, "Crédito:"),
                        niif(ACFJ_CTAIVANIIF, "Cta IVA:")),
                    Line(niif(ACFJ_CTADETERD, "Cuenta Deterioro débito:"), niif(ACFJ_CTADETERC, "Crédito:")))}});
    }
    KeyButton &saves() { return Button("F2: Grabar", [this] { if (CActivo.applyUpdates()) close(); }); }
    KeyButton &forgets() { return Button("Esc: Cancelar", [this] { forget(); }); }

    void chooseGroup()
    {
        const bool chosen = exec("Tfgruposact") == Ok;
        const QString group = std::exchange(fdmcnt.grupo_activo, {}),
                      subgroup = std::exchange(fdmcnt.subgrupo_activo, {});
        DataSet::refreshAll({&CGrupos, &CSubgrupos});
        if (!chosen) return;
        ACGR_ID = group;
        ACSG_ID = subgroup;
    }
};

struct Tfnvoactivo : AssetForm {
    Tfnvoactivo() : AssetForm("Nuevo Activo", {431, 431}, {})
    {
        CActivo.afterInsert([this] { ACFJ_ACTIVO = ACFJ_DEP = "S"; }).open();
        CActivo.insert();
        content(Column(heading(),
            books(Edit(ACFJ_MESDEP, "Meses depreciación:"),
                Line(Edit(ACFJ_DEPNIIF, "Vida útil:"), Edit(ACFJ_RESCATE, "Valor Rescate:"))),
            Line(Gap(), saves(), forgets())));
    }
};
FORM(Tfnvoactivo)

struct Tfedtactivo : AssetForm {
    const QString asset = fdmcnt.activo_elegido;          // stays for the list that opened this
    DataSet CValor{"CValor"}, CCentros{"CCentros"};
    FIELDS(CValor, LOCAL, NIIF)
    FIELDS(CCentros, ACCE_ITEM, ACCE_PROY, ACCE_CENTRO, ACCE_SUBCEN, ACCE_PORC)
    GridView &distribution = Grid(CCentros,
        {GridColumn(ACCE_ITEM, "#").letters(3),
            {ACCE_PROY, "Proy"},
            {ACCE_CENTRO, "Centro"},
            {ACCE_SUBCEN, "Subcentro"},
            GridColumn(ACCE_PORC, "Porc%").letters(9).sum()});
    Panel *centros = nullptr;

    Tfedtactivo() : AssetForm("Consultar Activo", {406, 410}, fdmcnt.activo_elegido)
    {
        CActivo.open();
        if (CActivo.isEmpty()) {
            tell("No se encontró el activo " + asset);
            CActivo.onlyRead();
        }
        CValor
            .select("select L.VALOR \"LOCAL\", N.VALOR NIIF from ACTIVO_VALOR(:COD, :FECHA, 'S') L "
                    "cross join ACTIVO_VALOR_NIIF(:COD, :FECHA, 'S') N")
            .onlyRead()
            .parameters = {{"COD", asset}, {"FECHA", fdmcnt.compone_fecha(fdmcnt.ultimo_dia_mes())}};
        CValor.open();
        CCentros.from(fdmcnt.TActivocent).numbers(ACCE_ITEM).afterInsert([this] { CCentros["ACFJ_COD"] = asset; });
        CCentros.parameters["COD"] = asset;
        CCentros.beforePost([this] {
            if (!fdmcnt.valide_centro(ACCE_PROY.text(), ACCE_CENTRO.text(), ACCE_SUBCEN.text())) throw Cancelled();
        });
        ACCE_ITEM.readOnly = true;
        picksCentre(ACCE_PROY, ACCE_CENTRO, &ACCE_SUBCEN);

        content(Column(heading(),
            books(Line(Edit(ACFJ_MESDEP, "Meses depreciación:"),
                      Edit(LOCAL, "Vr. actual:"),
                      Check(ACFJ_DEP, "Depreciable")),
                Line(
                    Edit(ACFJ_DEPNIIF, "Vida útil:"), Edit(ACFJ_RESCATE, "Valor Rescate:"), Edit(NIIF, "Vr. actual:"))),
            Line(Button("Documento",
                     [this] {
                         give(fdmcnt.activo_elegido, asset);
                         open("Tfdocsact");
                     }),
                Button("Centros", [this] { showCentres(); }),
                Gap(),
                saves(),
                forgets())));
        distribution.grows().height(5).setMinimumWidth(400);
        centros = &panel("Centros por activo",
            Column(distribution,
                Line(Navigator(CCentros, "insert delete cancel"),
                    Gap(),
                    Button("F2:Grabar", [this] { if (CCentros.applyUpdates()) centros->close(); }),
                    Button("Esc:Cancela", [this] {
                        CCentros.cancelUpdates();
                        centros->close();
                    }))))
                       .stays();
    }
    void showCentres()
    {
        CCentros.reopen();
        centros->open(&distribution);
    }
};
FORM(Tfedtactivo)
