#include "sale.h"
#include "shell/dm.h"
#include "toolkit/messages.h"
#include <QScopedValueRollback>

struct Names { SalesDocument type; const char *header, *line, *withVat, *settings; };
static const Names names[] = {
    {Factura, "FACT_", "FADE_", "IVAINC", "FACTURAS"}, {Remision, "REVT_", "RVDE_", "IVAINC", "REMISIONES"},
    {Devolucion, "DEVT_", "DVDE_", "IVAINC", "DEVOLUCIONES"}, {Pedido, "PEDI_", "PEDE_", "IVAINC", "PEDIDOS"},
    {Cotizacion, "COTI_", "CTDE_", "IMPTOS", "COTIZACIONES"},
};
static const Names &namesOf(SalesDocument type) { return *std::ranges::find(names, type, &Names::type); }

Sale::Sale(SalesDocument document)
    : type(document), pie(CFactura, namesOf(document).header), linea(CDetalle, namesOf(document).line),
      rules(lineRules(document)),
      lowPrices_(
          fdm.configuracion("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO") != "NO")
{
    CDetalle.memory("PrNeto", Kind::Amount);
}

QString Sale::setting(const char *category, const char *property)
{
    return fdm.configuracion("FACTURACION", category, property);
}
bool Sale::on(const char *category, const char *property) { return fdm.enabled("FACTURACION", category, property); }
QString Sale::setting(const char *property) const { return setting(namesOf(type).settings, property); }
Field &Sale::line(const char *name) { return CDetalle.field(QString(namesOf(type).line) + name); }
Field &Sale::header(const char *name)
{
    const Names &n = namesOf(type);
    return CFactura.field(QString(n.header) + (qstrcmp(name, "IVAINC") ? name : n.withVat));
}

ArticleLine Sale::articleLine() const
{
    return {.article = ARTI_COD.text(),
        .unit = UNIDAD.text(),
        .warehouse = BODE_COD.text(),
        .quantity = CANT,
        .list = int(LIPR_COD.integer()),
        .date = FECHA.date(),
        .type = type,
        .prefix = PREF_PRE.text(),
        .pointOfSale = int(PTVT_ID.integer()),
        .rate = TRM,
        .withVat = IVAINC != "N"};
}

Amount Sale::minimumPrice() const
{
    return lowPrices_ || ARTI_COD.isEmpty() ? Amount() : fdmArt.precio_minimov(articleLine());
}

const Sale::Article &Sale::article(const QString &code)
{
    auto [found, isNew] = articles_.try_emplace(code);
    if (isNew) {
        const Row r = fdm.Quorvan.row(
            "select ARTI_EXIST, ARTI_DESVAR, ARTI_DEC2799, FAIN_COD, MARC_COD, ARTI_UNIDAD, ARTI_INALC, COAR_RTFTE, "
            "COAR_RTBASE, COAR_RTCREE, (select count(*) from ARTICULOS_PRODUCTO P where P.ARTI_COD = A.ARTI_COD) from ARTICULO A left join CONTABIL_ARTICULO C on C.ARTI_COD = A.ARTI_COD "
            "where A.ARTI_COD = ?",
            {code});
        found->second = {r[0].text() == "L", r[1].text() == "S", r[10].integer() > 0, r[2].text() == "S", r[3].text(),
            r[4].text(), r[5].text(), r[6].amount(), r[7].amount(), r[8].amount(), r[9].amount()};
    }
    return found->second;
}

void Sale::incomplete(const QString &why)
{
    tell(why);
    throw Cancelled();
}

void Sale::calcule_item()
{
    if (calculating_) return;                             // the minimum price sets fields that come here again
    QScopedValueRollback guard(calculating_, true);
    SalesHeader header;
    SalesLine line;
    pie.read(header);
    header.exempt = cliente.exempt;
    const auto calculate = [&] {
        linea.read(line);
        ::calcule_item(line, header, rules);
    };
    calculate();
    if (type == Factura && line.PrNeto > 0) {             // an invoice minds the discounts, too
        const Amount minimum = minimumPrice();
        if (belowMinimum(line, minimum)) {
            tell("Precio menor que el mínimo.");
            for (const char *discount : {"DTO3", "DTO2", "DTO1", "DTOPORC"})
                if (Field *f = linea.find(discount); f && f->amount() != 0) *f = 0;
            PRUNIT = minimum;
            calculate();
        }
    }
    linea.write(line);
}

void Sale::deleteLines()
{
    QScopedValueRollback guard(clearing, true);
    CDetalle.cancel();
    while (!CDetalle.isEmpty()) CDetalle.remove();
}
