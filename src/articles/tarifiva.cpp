// The VAT rates of articles, with the accounts that they suggest.
#include "accounting/account.h"
#include "services/dmart.h"
#include "shell/tableeditor.h"

struct Tftarifiva : TableEditor {
    DataSet CTarifas{"CTarifas"};

    GridColumn local(const char *name, const char *title, Typed typed = Typed::AsItIs)
    {
        return Account(CTarifas[name], title, Chart::Local, typed);
    }
    GridColumn niif(const char *name, const char *title)
    {
        return Account(CTarifas[name], title, Chart::Niif, Typed::AsItIs);
    }

    Tftarifiva() : TableEditor("Tarifas de IVA", {703, 306}, CTarifas)
    {
        refusals = DataSet::None;
        CTarifas.from(fdmArt.TTarifa);
        content(Column(table(Grid(CTarifas,
                           {{CTarifas["TAIV_COD"], "Cod."},
                               {CTarifas["TAIV_PORC"], "Porc.%"},
                               {CTarifas["TAIV_NOMBRE"], "Nombre"},
                               local("TAIV_CTAVTA", "Cta.Ventas", Typed::Checked),
                               local("TAIV_CTADEV", "Cta.Devol."),
                               local("TAIV_CTAIVACMP", "Cta.IVA compra"),
                               local("TAIV_CTAIVAVNT", "Cta.IVA venta"),
                               local("TAIV_CTAIVADV", "IVA DvV"),
                               local("TAIV_CTAIVADC", "IVA DvC"),
                               local("TAIV_CTAINV", "Cta.Inventario"),
                               local("TAIV_CTACOMP", "Cta.Compras"),
                               local("TAIV_CTACOSTO", "Cta.Costos"),
                               niif("TAIV_CTAVTANIIF", "Cta.Vtas NIIF"),
                               niif("TAIV_CTADEVNIIF", "Cta. Dev NIIF"),
                               niif("TAIV_CTAIVAVNIIF", "Cta. IVA Vta NIIF"),
                               niif("TAIV_CTAIVACNIIF", "Cta. IVA Cmp NIIF"),
                               niif("TAIV_CTAIVDVNIIF", "Cta. IVA DvV Niif"),
                               niif("TAIV_CTAIVDCNIIF", "Cta.IVA DvC Niif"),
                               niif("TAIV_CTAINVNIIF", "Cta. Inv.NIIF"),
                               niif("TAIV_CTACMPNIIF", "Cta. Cmp.NIIF"),
                               niif("TAIV_CTACOSNIIF", "Cta.Costo NIIF")})
                           .file("TarifasIVA")),
            Line(Gap(), saves(), forgets())));
        CTarifas.open();
    }
};
FORM(Tftarifiva)
