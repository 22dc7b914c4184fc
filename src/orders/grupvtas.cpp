// Sales groups and the lines of business in them, with their cost centres and accounts.
#include "accounting/account.h"
#include "accounting/centrefields.h"
#include "copies.h"
#include "services/dmfact.h"
#include "shell/tableeditor.h"

struct Tfgrupvtas : TableEditor {
    DataSet CGrupos{"CGrupos"}, CLineas{"CLineas"};
    FIELDS(CGrupos, GRVT_ID, GRVT_NOM)
    FIELDS(CLineas, LNVT_ID, LNVT_NOM, LNVT_PROY, LNVT_CENTRO, LNVT_SUBC, LNVT_PREF)

    Tfgrupvtas() : TableEditor("Grupos y lilneas comerciales", {550, 530}, CGrupos)
    {
        CGrupos.from(fdmfact.TGrupvtas).cascades();
        CLineas.from(fdmfact.TLinvtas).detailOf(CGrupos, {"GRVT_ID"});
        picksCentre(LNVT_PROY, LNVT_CENTRO, &LNVT_SUBC);
        const auto account = [this](const char *name, const char *title) {
            return Account(CLineas[name], title, Chart::Local, Typed::AsItIs);
        };
        content(Column(table(Grid(CGrupos, {{GRVT_ID, "Código"}, {GRVT_NOM, "Nombre"}})),
            table(Grid(CLineas,
                      {{LNVT_ID, "Cód."},
                          {LNVT_NOM, "Nombre"},
                          {LNVT_PROY, "Proy."},
                          {LNVT_CENTRO, "Centro"},
                          {LNVT_SUBC, "Subcen."},
                          account("LNVT_CTAINV", "Cta. Inventario"),
                          account("LNVT_CTAVNT", "Cta. Ventas"),
                          account("LNVT_CTACOS", "Cta. Costos"),
                          account("LNVT_CTAIMP", "Cta. Importación"),
                          account("LNVT_CTACAR", "Cta. Cartera"),
                          {LNVT_PREF, "Prefijo"}}),
                "Lineas"),
            Line(Gap(), saves(), forgets())));
        CGrupos.open();
    }
    void stored() override
    {
        replicateSalesGroups(GRVT_ID.text());
        close();
    }
};
FORM(Tfgrupvtas)
