// The accounts by which documents with one article are posted, in both books.
#include "accounting/account.h"
#include "beside.h"
#include "shell/dm.h"

struct Tfcontabilart : BesideArticle {
    DataSet CLocal{"CLocal"}, CNiif{"CNiif"};
    const QString family = std::exchange(handoff.familia_articulo, {}), group = std::exchange(handoff.grupo_articulo, {}),
                  rate = std::exchange(handoff.tarifa_articulo, {});
    TabPages *books = nullptr;

    Tfcontabilart() : BesideArticle("Contabilización artículo", {500, 600})
    {
        CLocal.select("select * from CONTABIL_ARTICULO where ARTI_COD = :ARTI_COD").detailOf(CArticulo, {"ARTI_COD"});
        CNiif.select("select * from CONTABIL_ARTICULO_NIIF where ARTI_COD = :ARTI_COD").detailOf(CArticulo, {"ARTI_COD"});
        content(Column(named(books, Tabs({{"Colgap Dec.2649", &book(CLocal, Chart::Local)}, {"NIIF", &book(CNiif, Chart::Niif)}})),
            Line(saves(), Button("F5: Sugerir", [this] { suggest(); }), Gap(), forgets("ESC: Cancelar"))));
        begin(CLocal);
        begin(CNiif);
    }

    QWidget &book(DataSet &rows, Chart chart)
    {
        // of the others anything is taken that somebody types
        const Typed typed = chart == Chart::Local ? Typed::Checked : Typed::AsItIs;
        const auto account = [&rows, chart](const char *name, const char *label, Typed typed) -> QWidget & {
            return AccountEdit(rows[name], label, chart, typed).width(230);
        };
        const auto figure = [&rows](const char *name, const char *label) -> QWidget & {
            return Edit(rows[name], label).width(230);
        };
        return Column(Line(account("COAR_CTAINV", "Inventario/Compras:", typed), account("COAR_CTAIVAC", "I.V.A. en compras:", typed)),
            Line(account("COAR_CTAVNT", "Ventas:", typed), account("COAR_CTAIVAV", "I.V.A. en ventas:", typed)),
            Line(account("COAR_CTACOS", "Costo ventas:", typed), account("COAR_CTACONS", "Estampilla/Consumo:", typed)),
            Line(account("COAR_CTADEV", "Devoluciones:", typed), account("COAR_CTACOMP", "Compras:", typed)),
            Line(account("COAR_CTAIVADV", "IVA Devoluciones:", Typed::AsItIs),
                account("COAR_CTAIVADC", "IVA Dev. Compras:", Typed::AsItIs)),
            Line(account("COAR_CTARTFTE", "Retefuente compras:", typed),
                account("COAR_CTARTFTEV", "Retefuente ventas:", typed)),
            Line(figure("COAR_RTFTE", "Tarifa Retefuente:"), figure("COAR_RTBASE", "Base mínima:")),
            Line(account("COAR_CTARTICA", "Rete. ICA compras:", Typed::AsItIs),
                account("COAR_CTARTICAV", "Rete. ICA ventas:", Typed::AsItIs)),
            account("COAR_CTAFOMENTO", "Fomento:", Typed::AsItIs));
    }

    // Both books have a row of the article from its first save on.
    bool store() override
    {
        for (DataSet *rows : {&CLocal, &CNiif})
            for (const char *figure : {"COAR_RTFTE", "COAR_RTBASE"})
                if (rows->field(figure).isNull()) rows->field(figure) = 0;
        return BesideArticle::store();
    }

    void suggest();
};
FORM(Tfcontabilart)

// From the article's group or family, or from its VAT rate, into the book that is being looked at.
void Tfcontabilart::suggest()
{
    if (!ask("Se reemplazaran las cuentas actuales por las de la Familia/grupo o Tarifa de iva. Continuar?")) return;
    const bool byGroup = fdm.configuracion("INVENTARIO", "ARTICULOS",
                             "OPCION PARA CAMBIAR AUTOMATICAMENTE LAS CTAS CONTABLES DEL ARTICULO") == "GRUPOS";
    const QString prefix = !byGroup ? "TAIV_" : group.isEmpty() ? "FAIN_" : "GRIN_";
    const Row from =
        prefix == "TAIV_"   ? fdm.Quorvan.row("select * from TARIFA_IVA where TAIV_COD = ?", {rate.toInt()})
        : prefix == "FAIN_" ? fdm.Quorvan.row("select * from FAMILIA_INVENTARIO where FAIN_COD = ?", {family})
                            : fdm.Quorvan.row(
                                  "select * from GRUPO_INVENTARIO where FAIN_COD = ? and GRIN_COD = ?", {family, group});
    if (!from) return;
    const bool niif = books->currentIndex() == 1;
    static const struct { const char *to, *group, *rate, *niif; } accounts[] = {
        {"COAR_CTAINV", "CTAINV", "CTAINV", "CTAINVNIIF"},
        {"COAR_CTACOMP", "CTACMP", "CTACOMP", "CTACMPNIIF"},
        {"COAR_CTAIVAC", "CTAIVAC", "CTAIVACMP", "CTAIVACNIIF"},
        {"COAR_CTAIVAV", "CTAIVAV", "CTAIVAVNT", "CTAIVAVNIIF"},
        {"COAR_CTAVNT", "CTAVNT", "CTAVTA", "CTAVTANIIF"},
        {"COAR_CTADEV", "CTADEV", "CTADEV", "CTADEVNIIF"},
        {"COAR_CTACOS", "CTACOS", "CTACOSTO", "CTACOSNIIF"},
        {"COAR_CTARTFTE", "CTARTFC", nullptr, "CTARTFCNIIF"},
        {"COAR_CTARTFTEV", "CTARTFV", nullptr, "CTARTFVNIIF"},
    };
    DataSet &book = niif ? CNiif : CLocal;
    for (const auto &a : accounts)
        if (byGroup || a.rate)                            // one that takes no entries is told, and left out
            can([&] { book[a.to] = from[(prefix + (niif ? a.niif : byGroup ? a.group : a.rate)).toLatin1()]; });
    if (prefix != "GRIN_") return;
    book["COAR_RTBASE"] = from["GRIN_RTFBASE"];
    book["COAR_RTFTE"] = from["GRIN_RTFPORC"];
}
