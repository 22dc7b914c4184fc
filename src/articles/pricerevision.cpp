#include "pricerevision.h"
#include "toolkit/fields.h"

PriceRevision::PriceRevision(const QString &title) : Form(title, Cascade)
{
    CRevision.from(fdmfact.TReviprecios);
    CDetalle.from(fdmfact.TRevidetalle).detailOf(CRevision, {"RVPR_ID"}).numbers(RVPD_ITEM);
    CLista.select("select LIPR_NOM, LIPR_MARGEN, LIPR_UTIL, LIPR_MODIF from LISTA_PRECIOS where LIPR_COD = :COD").onlyRead();
}

void PriceRevision::show(int list)
{
    CLista.parameters["COD"] = list;
    CLista.reopen();
}

QWidget &PriceRevision::head(QWidget &prefix, QWidget &last)
{
    return Column(Line(prefix,
                      Edit(RVPR_NUMERO, "Número:"),
                      Edit(RVPR_FECHA, "Fecha:"),
                      Edit(CLista["LIPR_NOM"], "Lista de precios:"),
                      Check(CLista["LIPR_MODIF"], "Iva incluido"),
                      Edit(CLista["LIPR_UTIL"], "Utilidad:"),
                      Edit(CLista["LIPR_MARGEN"], "Margen:")),
        Line(Edit(RVPR_FECINI, "Verificar Desde:"), Edit(RVPR_FECFIN, "Hasta:"), Check(RVPR_CONFIRMA, "Confirmado"), last, Gap()));
}

std::vector<NewPrice> PriceRevision::prices() const
{
    std::vector<NewPrice> all;
    CDetalle.eachRow([&] {
        if (!RVPR_PRNUEVO.isNull()) all.push_back({ARTI_COD.text(), int(RVPR_LISTA.integer()), RVPR_PRNUEVO});
    });
    return all;
}

void PriceRevision::finish()
{
    if (RVPR_CONFIRMA == "S") replicatePrices(prices(), int(RVPR_LISTA.integer()));
    print();
}

void PriceRevision::print()
{
    give(fdmfact.revision_imprimir, RVPR_ID.text());
    exec("Tfimprrevision");
    forget();
}
