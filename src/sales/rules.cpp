#include "sale.h"

static int totals() { return Sale::setting("DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES").toInt(); }
static bool nationalTax(SalesDocument d)
{
    return (d == Factura || d == Devolucion) && Sale::on("ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO");
}
static bool cascade(SalesDocument d) { return d == Factura || d == Pedido || d == Devolucion; }

LineRules lineRules(SalesDocument d)
{
    LineRules r;
    r.totals = totals();
    r.everyItem = Sale::on("DOCUMENTOS", "REDONDEAR SUBTOTAL E IVA POR ITEM");
    r.consumptionInPrice = Sale::on("ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA");
    r.nationalTax = nationalTax(d);
    r.cascade = cascade(d);
    r.roundsNet = d != Devolucion;
    if (r.roundsNet) r.prices = Sale::setting("ARTICULOS", "REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS").toInt();
    if (d == Factura) {
        r.basePoint = Sale::setting(
            "FACTURAS", "PUNTO DE VENTA QUE PREGUNTA BASE Y PORCENTAJE PARA EL CALCULO DEL TOTAL POR ITEM");
        r.daysArticle = Sale::setting(
            "FACTURAS", "CODIGO ARTICULO QUE USA LA CANTIDAD COMO NUMERO DE DIAS PARA CALCULAR INTERESES");
    }
    return r;
}

FootRules footRules(SalesDocument d)
{
    FootRules r;
    r.totals = totals();
    r.cree = d == Pedido ? r.totals : 0;
    r.consumptionApart = cascade(d);
    r.apartFromVat = d != Pedido;
    r.nationalTax = nationalTax(d);
    r.roundsNational = d != Devolucion;
    r.itemDiscounts = cascade(d) && Sale::on("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES");
    r.onlyAllThree = d != Factura;
    switch (d) {
    case Factura:
        r.discountOfLines = Sale::on("FACTURAS", "DESCUENTO PIE FACTURA IGUAL A SUMA DE DESCUENTOS POR ITEM");
        r.vatOfSubtotal = "SUBTOTAL" ==
                          Sale::setting("DOCUMENTOS",
                              "CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM");
        r.creeRate = true;
        break;
    case Cotizacion:
        r.discountOfLines = Sale::on("COTIZACIONES", "DESCUENTO PIE COTIZACION IGUAL A SUMA DE DESCUENTOS POR ITEM");
        break;
    case Pedido:
        r.discountOfLines = Sale::on("PEDIDOS", "DESCUENTO PIE PEDIDO IGUAL A SUMA DE DESCUENTOS POR ITEM");
        break;
    case Devolucion:
        r.discountOfLines = Sale::on("DEVOLUCIONES", "DESCUENTO PIE DEVOLUCION IGUAL A SUMA DE DESCUENTOS POR ITEM");
        break;
    case Remision: break;
    }
    return r;
}
