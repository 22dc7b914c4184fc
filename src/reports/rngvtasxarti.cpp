// What was sold of each article.
#include "salesreport.h"
#include "services/dmart.h"
#include "shell/dm.h"

struct Tfrngvtasxarti : SalesReport {
    DataSet CListart{"CListart"};
    Range &days = addDates(), &districts = addDistricts(), &points = addRange("PTVT_ID", "Puntos de venta:", Kind::Integer),
          &prefixes = addRange("PREFIJO", "Prefijos:", Kind::Text, 4);
    Option detail = option("DETALLE", "Detalle de comprobantes"), zeros = option("CEROS", "Incluir articulos en cero"),
           carriers = option("TRANSPORTA", "Agrupar x transportador"), units = option("UNIDADES", "Discriminar unidades y cajas"),
           delivery = option("ENTREGA", "Usar fecha de entrega");
    Field *list;

    Tfrngvtasxarti() : SalesReport("Ventas por artículo", "articulos.rav", "Vtasxart")
    {
        addAgency();
        addChannel();
        CListart.select("select 0 LIAR_ID, 'Ninguna' LIAR_NOMBRE from RDB$DATABASE union all "
                        "select LIAR_ID, LIAR_NOMBRE from LISTA_ARTICULOS where LIAR_ID <> 0").open();
        list = &chosen("LISTA", "Lista artículos:", CListart, "LIAR_ID", "LIAR_NOMBRE", 0);
        addDocuments();
        addArticles();
        prefixes.enable(false);
        delivery.field.visible = false;
        carriers.field.visible = fdm.enabled("FACTURACION", "DOCUMENTOS", "CONTROLAR TRANSPORTADORES CON CODIGO");
        detail.field.onChange([this] {
            prefixes.enable(detail);
            for (const Option &o : {carriers, units}) o.field.enabled = !detail;
        });
        carriers.field.onChange([this] { detail.field.enabled = !carriers; });
        units.field.onChange([this] { if (units) detail.field = "N"; });
        document(8).onChange([this] { delivery.field.visible = document(8) == "S"; });
        build();
        computed("TOTAL", "FECHA", [this] { return Amount(BASE) + IVA + CONSUMO; });
        computed("PRUNIT", "TRANSP", [this] { return Amount(CANTIDAD) == 0 ? Value(0) : Value(Amount(BASE) / CANTIDAD); });
    }
    FIELDS(CRepArticulos, BASE, IVA, CONSUMO, CANTIDAD)

    void choose() override
    {
        paper.report = detail     ? "Vtasxarticulod"
                       : carriers ? "Vtasxarticulot"
                       : units    ? "Vtasxarticulou"
                                  : "Vtasxarticuloc";
        from("REP_VENTAS_ARTICULO") << documents() << articles->articles << (detail ? "S" : carriers ? "T" : "N") << days << classes()
                                    << points << order() << kind() << zeros
                                    << (units && !carriers ? "S" : "N") << CANAL << districts << *list << delivery
                                    << AGENCIA;
        only("PREFIJO", prefixes).onlySubgroups();
        orderBy(QStringList(carriers ? QStringList("TRANSP") : QStringList()) + levels(detail));
    }
    QString heading() const override
    {
        const QString all = documentWords() + articleWords();
        return prefixes.bounds().from.isNull() ? all : all + "Pref:" + span(prefixes);
    }
};
FORM(Tfrngvtasxarti)
