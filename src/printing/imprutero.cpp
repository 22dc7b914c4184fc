// Prints the route of a delivery van, or what it brought back.
#include "printform.h"
#include "services/dmfact.h"

static Term receiptOfRoute(const char *what, const char *order)            // the receipts say when it was settled, and by whom
{
    return found(QString("select first 1 %1 from AUDITORIA A join RUTERO_DETALLE on RUTD_RECID = AUDI_IDDOC "
                         "where A.TIDO_COD = 61 and AUDI_OPER = 'I' and RUTE_ID = :ID order by AUDI_ID %2").arg(what, order));
}

static const PrintedDocument &routePrint()
{
    static const PrintedDocument route{
        .type = 37,
        .title = "RUTERO No. ",
        .rows = "IMPR_RUTERO(:ID)",
        .annulled = "select RUTE_ANULADO from RUTERO where RUTE_ID = ?",
        .prefix = "PREFIJO",
        .carryMarks = {"TOTAL MONTO"},
        .items =
            {
                {"PREFIJO", text("PREFIJO")},
                {"NUMERO", text("NUMERO")},
                {"FECHA", text("FECHA")},
                {"FECHA LETRAS", text(longDate("FECHA"))},
                {"RUTA", text("RUTA")},
                {"NOMBRE RUTA", text("NOMRUTA")},
                {"CONDUCTOR", text("CONDUCTOR")},
                {"NOMBRE CONDUCTOR", text("NOMCOND")},
                {"NOMBRE VENDEDOR", text("NOMVEN")},
                {"NOMBRE ENTREGADOR", text("NOMENT")},
                {"AUXILIAR1", text("AUXILIAR1")},
                {"NOMBRE AUXILIAR1", text("NOMAUX1")},
                {"AUXILIAR2", text("AUXILIAR2")},
                {"NOMBRE AUXILIAR2", text("NOMAUX2")},
                {"VEHICULO", text("VEHICULO")},
                {"NIT ASEGURADORA", text("NITASEGURA")},
                {"ASEGURADORA", text("ASEGURA")},
                {"HORA SALIDA", text("HORASAL")},
                {"HORA LEGALIZA", text(receiptOfRoute("AUDI_FECHA || '-' || left(AUDI_HORA, 8)", ""))},
                {"USUARIO LEGALIZA", text(receiptOfRoute("AUDI_USUARIO", "desc"))},
                {"USUARIO REGISTRO", text(registered("AUDI_USUARIO"))},

                {"TOTAL VENTA", money("TOTALVR")},
                {"TOTAL MONTO", money(sum("MONTO"))},
                {"TOTAL RECIBIDO", money("TOTRDC")},
                {"TOTAL CARTERA", money(sum("CARTERA"))},
                {"TOTAL DEVUELTO", money(sum("MONTODEV"))},
                {"TOTAL BASE", money(sum("BASE"))},
                {"DEVUELTO PORCENTAJE", number("DEVP")},
                {"TOTAL CAJAS", number("TOTALCAJAS")},
                {"TOTAL PESO", number("TOTALPESO")},
                {"TOTAL REVENTA", number("TOTREVENTA")},
                {"TOTAL RECAUDOS", number("TOTOTROSRDC")},
                {"GASTOS", number("GASTOS")},
                {"TOTAL RECIBIR", number("RECIBIR")},
                {"CANTIDAD FACTURAS", number(sum([](Print &p) { return Value(p["ITEMDOC"].isNull() ? 0 : 1); }))},
                {"BASE GENERAL", number("BASEGEN")},
                {"BASE GRUPO", number("BASEGR")},
                {"COMISION VENDEDOR GENERAL P", number("COMIVGEN")},
                {"COMISION ENTREGADOR GENERAL P", number("COMIEGEN")},
                {"COMISION VENDEDOR GENERAL M", number("COMIVGENM")},
                {"COMISION ENTREGADOR GENERAL M", number("COMIEGENM")},
                {"COMISION VENDEDOR GRUPO P", number("COMIVGR")},
                {"COMISION ENTREGADOR GRUPO P", number("COMIEGR")},
                {"COMISION VENDEDOR GRUPO M", number("COMIVGRM")},
                {"COMISION ENTREGADOR GRUPO M", number("COMIEGRM")},
                {"COMISION VENDEDOR TOTAL", number("COMIVM")},
                {"COMISION ENTREGADOR TOTAL", number("COMIEM")},
            },
        .lines =
            {
                {"NUMERO ITEM", text("ITEMDOC")},
                {"FACTURA ENTREGA", text("ENTREGA")},
                {"FACTURA PREFIJO", text("PREFDOC")},
                {"FACTURA NUMERO", text("NUMDOC")},
                {"FACTURA NIT", text("NITCLIEN")},
                {"FACTURA SUCURSAL", text("SUCURSAL")},
                {"FACTURA CLIENTE", text("NOMCLIEN")},
                {"FACTURA CONTACTO", text("CONTACTO")},
                {"FACTURA DIRECCION", text("DIRCLIEN")},
                {"FACTURA BARRIO", text("BARRIO")},
                {"FACTURA TELEFONO", text("TELCLIEN")},
                {"FACTURA SUBZONA", text("SUBZONA")},
                {"FACTURA NOMBRE SUBZONA", text("NOMSUBZ")},
                {"FACTURA ZONA", text("ZONA")},
                {"FACTURA NOMBRE ZONA", text("NOMZONA")},
                {"FACTURA VENDEDOR", text("VEND")},
                {"FACTURA NOMBRE VENDEDOR", text("NOMVEND")},
                {"FACTURA RECIBO", text("RECIBO")},
                {"FACTURA DEVOLUCION", text("DEVOLUCION")},
                {"FACTURA CONTENIDO", text([](Print &) { return Value("VIVERES Y ALIMENTOS"); })},
                {"FACTURA TRANSPORTE", text([](Print &) { return Value("VEHICULO PROPIO"); })},
                {"FACTURA MONTO", number("MONTO")},
                {"FACTURA SALDO", number("SALDOF")},
                {"FACTURA ABONOS", number("ABONOF")},
                {"RECIBO MONTO", number("MONTORDC")},
                {"DEVOLUCION MONTO", number("MONTODEV")},
                {"CARTERA MONTO", number("CARTERA")},
                {"FACTURA BASE", number("BASE")},
                {"FACTURA CAJAS", number("CAJAS")},
                {"FACTURA PESO", number("PESOTOT")},
            },
        .stamp = PrintedDocument::NaturalSize,
        .plainTexts = true,
        .onePage = true,
    };
    return route;
}

struct Tfimprutero : PrintForm {
    Tfimprutero()
        : PrintForm({.title = "Imprimir rutero",
              .what = "el rutero",
              .document = routePrint(),
              .key = &fdmfact.rutero_imprimir,
              .copies = "FACTURACION"})
    {
    }
private:
    QString layout(const Print &p) const override { return valued_ ? "VALR" : p.prefix(); }
    const bool valued_ = std::exchange(fdmfact.rutero_valorizado, false);
};
FORM(Tfimprutero)
