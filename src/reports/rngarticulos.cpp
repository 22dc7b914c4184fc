// Price lists on paper: one or several of them, or a sheet for each article.
#include "printing/report.h"
#include "salesreport.h"
#include "services/dmart.h"
#include "shell/dm.h"

struct Tfrngarticulos : SalesReport {
    DataSet CListas{"CListas"}, CListart{"CListart"}, CBodegas{"CBodegas"};
    Range &lists = addRange("LIPR_COD", "Listas:", Kind::Integer);
    Option every = option("TODAS", "Incluir listas no vigentes"), taxes = option("MASIVA", "Incluir impuestos"),
           today = option("HOY", "Sólo precios que cambiaron hoy"), simple = option("SIMPLE", "Versión simple"),
           three = option("DEATRES", "Incluir tres listas por renglón"),
           margin = option("MARGEN", "Mostrar porcentaje margen/utilidad"), sheets = option("PRESENTA", "Una hoja por artículo"),
           stocked = option("EXIST", "Sólo artículos con existencia");
    Field &day = field("CORTELISTA", "Fecha corte:", Kind::Date, QDate::currentDate()), *chosenArticles, *store;

    Tfrngarticulos() : SalesReport("Rango de artículos", "articulos.rav", "RangoArti")
    {
        CListas.from(fdmArt.TListprecios).onlyRead().open();
        lists.among(CListas["LIPR_COD"], CListas["LIPR_NOM"]);
        CListart.select("select 0 LIAR_ID, 'Ninguna' LIAR_NOMBRE from RDB$DATABASE union all "
                        "select LIAR_ID, LIAR_NOMBRE from LISTA_ARTICULOS where LIAR_ID <> 0").open();
        chosenArticles = &chosen("LISTAART", "Lista artículos:", CListart, "LIAR_ID", "LIAR_NOMBRE", 0);
        CBodegas.select("select '0' BODE_COD, 'Todas...' BODE_NOM from RDB$DATABASE union all "
                        "select BODE_COD, BODE_NOM from BODEGA").open();
        store = &chosen("BODEGA", "Bodega:", CBodegas, "BODE_COD", "BODE_NOM", "0");
        addArticles();
        store->enabled = simple.field.enabled = false;
        onChange({&lists.from, &lists.to}, [this] { simple.field.enabled = oneList(); });
        three.field.onChange([this] { margin.field.enabled = !three; });
        stocked.field.onChange([this] { store->enabled = bool(stocked); });
        build();
    }
    bool oneList() const { return !lists.bounds().from.isNull() && lists.bounds().from == lists.bounds().to; }

    void choose() override
    {
        paper.file = QString("facturacion/Reportes/") + (sheets ? "PRESENTARTICULOS.fr3" : "articulos.rav");
        paper.report = sheets      ? "PRESENTARTICULOS"
                       : margin    ? "PreciosUtil"
                       : !oneList() ? three ? "Listasdea3" : "Listastodas"
                       : simple    ? "PrSimple"
                                   : "Precios";
        from("REP_LISTA_PRECIOS") << articles->articles << classes() << kind() << order() << *chosenArticles << lists
                                  << (every ? Value() : day.value()) << three << taxes << today << stocked
                                  << (stocked ? store->value() : Value("0"));
        onlySubgroups().orderBy(priceLevels());
    }
    void arrange(Report &r) override
    {
        SalesReport::arrange(r);
        r.give("Margen", profitOnCost() ? "Utilidad %" : "Margen %");
        const Bounds b = lists.bounds();
        const Rows lists = fdm.Quorvan.select("select NUMERO, NOM from CHOSEN_LISTS(?, ?, ?) where NUMERO <= 3 order by NUMERO",
            {b.from, b.to, every ? Value() : day.value()});
        for (const Row &list : lists) r.give("Lista" + list["NUMERO"].text(), list["NOM"].text());
        for (size_t i = lists.size() + 1; i <= 3; ++i) r.hide("PRECIO" + QString::number(i));
    }
    QString heading() const override
    {
        const QString name = fdm.Quorvan.value("select LIPR_NOM from LISTA_PRECIOS where LIPR_COD = ?", {lists.bounds().from}).text();
        return (oneList() ? name + " " : QString()) + priceWords(day);
    }
};
FORM(Tfrngarticulos)
