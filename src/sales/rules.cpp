#include "rules.h"
#include "shell/dm.h"
#include <algorithm>

static const DocumentRules allRules[] = {
    {
        .type = Factura,
        .table = "FACTURAS",
        .header = "FACT_",
        .line = "FADE_",
        .settings = "FACTURAS",
        .digits = 8,
        .longFoot = true,
        .withholds = DocumentRules::OfSale,
        .lots = true,
        .namesLots = true,
        .stockDays = 1,
        .takes =
            "NEGOCIO SUCURSAL MONEDA PROY CENTRO SUBC DESPACHO ENTREGA TIPOENTREGA TEPA_COD TEEN_COD REFERENCIA ADICIONAL EXTRA "
            "DTOPOR DIASCR PTVT_ID VEND_COD NOMTERC OBS",
        .asksFirst = true,
        .checksCodes = true,
    },
    {
        .type = Remision,
        .table = "REMISIONES_VENTA",
        .header = "REVT_",
        .line = "RVDE_",
        .settings = "REMISIONES",
        .lots = true,
        .ownLots = true,
        .everyWarehouse = true,
        .takes = "NEGOCIO SUCURSAL MONEDA PROY CENTRO SUBC VEND_COD NOMTERC OBS",
        .keepsPicked = true,
        .checksCodes = true,
        .exhausted = "Documento totalmente remisionado.",
    },
    {
        .type = Devolucion,
        .table = "DEVOLUCIONES_VENTAS",
        .header = "DEVT_",
        .line = "DVDE_",
        .settings = "DEVOLUCIONES",
        .sells = false,
        .longFoot = true,
        .withholds = DocumentRules::OfOrigin,
        .lots = true,
        .everyWarehouse = true,
    },
    {
        .type = Pedido,
        .table = "PEDIDOS",
        .header = "PEDI_",
        .line = "PEDE_",
        .settings = "PEDIDOS",
        .withholds = DocumentRules::OfAdvance,
        .promises = "VALIDAR EXISTENCIAS DESDE EL PEDIDO",
        .takes =
            "NEGOCIO SUCURSAL MONEDA PROY CENTRO SUBC TIPOENTREGA TEPA_COD REFERENCIA ADICIONAL EXTRA DTOPOR ENTR VEND_COD NOMTERC OBS",
        .locksSums = true,
        .between = ", ",
        .replaces = "Desea reemplazar los items actuales por los items de%1?",
    },
    {
        .type = Cotizacion,
        .table = "COTIZACIONES",
        .header = "COTI_",
        .line = "CTDE_",
        .settings = "COTIZACIONES",
        .keepsDiscount = true,
        .promises = "VALIDAR EXISTENCIAS DESDE LA COTIZACION",
        .onlyWarns = true,
    },
};
const DocumentRules &rulesOf(SalesDocument d) { return *std::ranges::find(allRules, d, &DocumentRules::type); }

// As the database reads them from the settings: it calculates by the same ones.
SalesRules salesRules(SalesDocument document, int invoice, bool issued)
{
    const Row r = fdm.Quorvan.row("select * from SALE_RULES(?, ?, ?)", {int(document), invoice, int(issued)});
    const auto on = [&](const char *rule) { return r[rule].integer() != 0; };
    const auto power = [&](const char *rule) { return int(r[rule].integer()); };
    return {
        {.prices = power("PRICES"),
            .totals = power("TOTALS"),
            .everyItem = on("EVERYITEM"),
            .consumptionInPrice = on("CONSUMPTIONINPRICE"),
            .nationalTax = on("NATIONALTAX"),
            .cascade = on("CASCADE"),
            .roundsNet = on("ROUNDSNET"),
            .basePoint = r["BASEPOINT"].text(),
            .daysArticle = r["DAYSARTICLE"].text()},
        {.totals = power("TOTALS"),
            .cree = power("CREE"),
            .discountOfLines = on("DISCOUNTOFLINES"),
            .vatOfSubtotal = on("VATOFSUBTOTAL"),
            .consumptionApart = on("CONSUMPTIONAPART"),
            .apartFromVat = on("APARTFROMVAT"),
            .nationalTax = on("NATIONALTAX"),
            .roundsNational = on("ROUNDSNATIONAL"),
            .itemDiscounts = on("ITEMDISCOUNTS"),
            .creeRate = on("CREERATE"),
            .relieves = on("RELIEVES"),
            .thirdParties = r["THIRDPARTIES"].text(),
            .services = r["SERVICES"].text(),
            .serviceRate = r["SERVICERATE"].amount()}};
}
