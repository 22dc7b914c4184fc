// What is in stock, at the prices of a list.
#include "printing/report.h"
#include "salesreport.h"
#include "services/dmart.h"

struct Tfrngvrinventario : SalesReport {
    DataSet CListas{"CListas"};
    Range &stores = addRange("CODBOD", "Bodegas:", Kind::Text, 2);
    Option every = option("TODAS", "Incluir listas no vigentes"), bare = option("PRECIOS", "Mostrar precios sin impuestos"),
           totals = option("TOTAL", "Totalizar existencia * precio"), empty = option("SINEX", "Incluir artículos sin existencia"),
           together = option("SINBD", "Consolidar existencias"), hidden = option("OCULTAR", "Ocultar existencias");
    Field &day = field("CORTEINV", "Fecha corte:", Kind::Date, QDate::currentDate()), *list;

    Tfrngvrinventario() : SalesReport("Rangos Vr. inventario", "articulos.rav", "RangoArti")
    {
        addAgency();
        CListas.from(fdmArt.TListprecios).onlyRead().open();
        list = &chosen("LISTA", "Lista de precios:", CListas, "LIPR_COD", "LIPR_NOM", CListas["LIPR_COD"].value());
        addArticles({{"C", "Código"}, {"D", "Descripción"}});
        totals.field.onChange([this] {
            if (totals) hidden.field = "N";
            hidden.field.enabled = !totals;
        });
        build();
    }
    FIELDS(CRepArticulos, PRECIO, CANT)
    Field &worth = computed("VALOR", "", [this] { return Value((Amount(PRECIO) * Amount(CANT)).rounded(2)); });

    void choose() override
    {
        paper.report = totals ? "ValorInventario" : "Existprecios";
        from("REP_EXISTENCIAS_PRECIOS") << articles->articles << classes() << kind() << order() << *list
                                        << day.date().addDays(1) << stores << every << (bare ? "N" : "S") << together << AGENCIA;
        onlySubgroups();
        if (!empty) only("CANT > 0");
        orderBy(QStringList("CODBOD") + priceLevels());
    }
    void arrange(Report &r) override
    {
        SalesReport::arrange(r);
        if (hidden) r.hide("CANT");
        if (together) r.dropGroups({"Bodega"});
    }
    QString heading() const override { return priceWords(day); }
};
FORM(Tfrngvrinventario)
