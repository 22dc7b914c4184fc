#include "sale.h"

static const DocumentRules allRules[] = {
    {
        .type = Factura,
        .table = "FACTURAS",
        .header = "FACT_",
        .line = "FADE_",
        .settings = "FACTURAS",
        .digits = 8,
        .cascade = true,
        .nationalTax = true,
        .discountOfLines = "DESCUENTO PIE FACTURA IGUAL A SUMA DE DESCUENTOS POR ITEM",
        .relieves = true,
        .withholds = DocumentRules::OfSale,
        .lots = true,
        .namesLots = true,
        .stockDays = 1,
        .takes =
            "NEGOCIO SUCURSAL MONEDA PROY CENTRO SUBC DESPACHO ENTREGA TIPOENTREGA TEPA_COD TEEN_COD REFERENCIA ADICIONAL EXTRA "
            "DTOPOR DIASCR VEND_COD NOMTERC OBS PTVT_ID",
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
        .cascade = true,
        .nationalTax = true,
        .discountOfLines = "DESCUENTO PIE DEVOLUCION IGUAL A SUMA DE DESCUENTOS POR ITEM",
        .relieves = true,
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
        .cascade = true,
        .discountOfLines = "DESCUENTO PIE PEDIDO IGUAL A SUMA DE DESCUENTOS POR ITEM",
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
        .discountOfLines = "DESCUENTO PIE COTIZACION IGUAL A SUMA DE DESCUENTOS POR ITEM",
        .promises = "VALIDAR EXISTENCIAS DESDE LA COTIZACION",
        .onlyWarns = true,
    },
};
const DocumentRules &rulesOf(SalesDocument d) { return *std::ranges::find(allRules, d, &DocumentRules::type); }

static int totals() { return Sale::setting("DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES").toInt(); }
static bool nationalTax(const DocumentRules &d)
{
    return d.nationalTax && Sale::on("ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO");
}

LineRules lineRules(SalesDocument document)
{
    const DocumentRules &d = rulesOf(document);
    LineRules r;
    r.totals = totals();
    r.everyItem = Sale::on("DOCUMENTOS", "REDONDEAR SUBTOTAL E IVA POR ITEM");
    r.consumptionInPrice = Sale::on("ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA");
    r.nationalTax = nationalTax(d);
    r.cascade = d.cascade;
    r.roundsNet = d.sells;
    if (r.roundsNet) r.prices = Sale::setting("ARTICULOS", "REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS").toInt();
    if (document == Factura) {
        r.basePoint = Sale::setting(
            "FACTURAS", "PUNTO DE VENTA QUE PREGUNTA BASE Y PORCENTAJE PARA EL CALCULO DEL TOTAL POR ITEM");
        r.daysArticle = Sale::setting(
            "FACTURAS", "CODIGO ARTICULO QUE USA LA CANTIDAD COMO NUMERO DE DIAS PARA CALCULAR INTERESES");
    }
    return r;
}

FootRules footRules(SalesDocument document)
{
    const DocumentRules &d = rulesOf(document);
    FootRules r;
    r.totals = totals();
    r.cree = document == Pedido ? r.totals : 0;
    r.discountOfLines = d.discountOfLines && Sale::on(d.settings, d.discountOfLines);
    r.consumptionApart = d.cascade;
    r.apartFromVat = document != Pedido;
    r.nationalTax = nationalTax(d);
    r.roundsNational = d.sells;
    r.itemDiscounts = d.cascade && Sale::on("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES");
    r.relieves = d.relieves && Sale::on("FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799");
    if (document == Factura) {
        r.vatOfSubtotal = "SUBTOTAL" ==
                          Sale::setting("DOCUMENTOS",
                              "CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM");
        r.creeRate = true;
        r.thirdParties = Sale::setting("FACTURAS", "GRUPO DE MERCANCIA PARA INGRESOS DE TERCEROS");
        r.services = Sale::setting(
            "FACTURAS", "GRUPO DE MERCANCIA PARA SERVICIOS A LIQUIDAR VALOR EXTRA SEGUN TARIFA INDICADA");
        r.serviceRate = Amount::parse(
            Sale::setting("FACTURAS", "TARIFA DE SERVICIO COMO VALOR EXTRA AUTOMATICO"));
    }
    return r;
}
