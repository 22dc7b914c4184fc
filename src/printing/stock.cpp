// What moves goods, or is about to: entries, exits, transfers, adjustments, assemblies, reservations, orders between warehouses, samples,
// and what a point of sale receives for the day.
#include "print.h"
#include "printform.h"
#include "sales.h"
#include "services/dmfact.h"
#include "services/dminv.h"

// ---- names that they share; a print goes without those that its procedure has no columns for

static PrintItems stockItems()
{
    return {
        {"PREFIJO", text("PREF")},
        {"NUMERO", text("NUMERO")},
        {"FECHA", text("FECHA")},
        {"FECHA LETRAS", text(longDate("FECHA"))},
        {"CONCEPTO", text("CONCEPTO")},
        {"REFERENCIA", text("REFER")},
        {"TERCERO", text("NOMTERCERO")},
        {"BODEGA", text("NOMBODEGA")},
        {"COD BODEGA", text("CODBODEGA")},
        {"OBSERVACIONES", text("OBS")},
        {"USUARIO REGISTRO", text(registered("AUDI_USUARIO"))},
    };
}

static PrintItems stockLines()
{
    return {
        {"ITEM", text("ITEM")},
        {"ARTICULO", text("ARTICULO")},
        {"COD_ARTICULO", text("CODBAR")},
        {"DESCRIPCION COMP", text("ARTIDES")},
        {"ARTICULO BARRAS", *salesLines(money).constFind("ARTICULO BARRAS")},
        {"ARTICULO DESC. ADICIONAL", text(found("select ARTI_OBS from ARTICULO where ARTI_COD = :ARTICULO"))},
        {"BODEGA ITEM", text("BODITEM")},
        {"LOTE", text("LOTE")},
        {"CANTIDAD", number("CANT")},
        {"UNIDAD", text("UNIDAD")},
        {"COSTO", money("COSTO")},
        {"IVA PORC", number("IVAPORC")},
        {"IVA MONTO", money("IVAMONTO")},
        {"CONSUMO", money("CONSUMO")},
        {"TOTAL", money("TOTAL")},
    };
}

static const PrintItems weights{{"VOLUMEN TOTAL", number("VOLUMTOT")}, {"PESO TOTAL", number("PESOTOT")}},
    unitWeights{{"VOLUMEN UNIT", number("VOLUMUNIT")}, {"PESO UNIT", number("PESOUNIT")}};

// An entry posts to fewer columns than an invoice; some documents don't name their accounts either.
static PrintedBlock entries(const QStringList &without = {})
{
    PrintedBlock b = accounts();
    b.items = b.items.without(without + QStringList{"AUXILIAR CENTRO CONTABLE"});
    return b;
}
static const QStringList accountNames{"NOMBRE CUENTA CONTABLE", "NOMBRE TERCERO CONTABLE"};

static Term plus(const char *a, Term b) { return [a, b](Print &p) { return Value(p[a].amount() + b(p).amount()); }; }
static Term minus(const char *a, const char *b) { return [a, b](Print &p) { return Value(p[a].amount() - p[b].amount()); }; }
static Term seller(const char *column) { return found(QString("select %1 from VENDEDORES where VEND_COD = :VENDEDOR").arg(column)); }

static PrintedDocument stock(PrintedDocument d)
{
    d.plainTexts = d.zeros = true;
    d.totalsRepeat = false;
    return d;
}

// ---- entries and exits

static PrintItems movementItems()
{
    return stockItems().with(weights).with({
        {"OBSERVACIONES", paragraph("OBS")},
        {"TOTAL DOCUMENTO", number("TOTALDOC")},
        {"IVA TOTAL", number(sum("IVAMONTO"))},
        {"TOTAL MAS IVA", number(plus("TOTALDOC", sum("IVAMONTO")))},
        {"CONSUMO DOCUMENTO", number("CONSUMODOC")},
        {"TOTAL MAS CONSUMO", number("TOTALMASIMP")},
    });
}

struct Tfimprentrada : PrintForm {
    static inline const PrintedDocument entry = stock({
        .type = 11,
        .title = "Entrada de mercancía No. ",
        .rows = "IMPR_ENTRADA(:ID)",
        .annulled = "select ENTR_ANULADO from ENTRADAS where ENTR_ID = ?",
        .items = movementItems(),
        .lines = stockLines().with(unitWeights).with({
            {"STAND ITEM", text("STAND")},
            {"DESCUENTO PORC", number("DTOPORC")},
            {"DESCUENTO MONTO", money("DTOMONTO")},
            {"PRECIO", money("PRECIO")},
        }),
        .blocks = {entries()},
        .onePage = true,
    });
    Tfimprentrada() : PrintForm({.title = "Imprimir entrada", .what = "la entrada", .document = entry, .key = &fdmInv.entrada_imprimir, .general = true}) {}
};
FORM(Tfimprentrada)

struct Tfimprsalida : PrintForm {
    static inline const PrintedDocument exit = stock({
        .type = 12,
        .title = "Salida de mercancía No. ",
        .rows = "IMPR_SALIDA(:ID)",
        .annulled = "select SALI_ANULADO from SALIDAS where SALI_ID = ?",
        .items = movementItems().with({
            {"TOTAL PRECIO", number(sum("TOTALPR"))},
            {"TOTAL IVA PRECIO", number(sum("IVAPRECIO"))},
            {"SUMA TOTAL ULTIMO", number(sum("TOTALULT"))},
        }),
        .lines = stockLines().without({"ITEM"}).with(unitWeights).with({
            {"STAND ITEM", text("STAND")},
            {"COSTO", number("COSTO")},
            {"ULTIMO COSTO", number("ULTIMO")},
            {"CONSUMO", number("CONSUMO")},
            {"PRECIO", money("PRECIO")},
            {"IVA PRECIO", money("IVAPRECIO")},
            {"TOTAL PRECIO ITEM", money("TOTALPR")},
            {"TOTAL ITEM", money("TOTALITEM")},
            {"TOTAL ULTIMO", money("TOTALULT")},
        }),
        .blocks = {entries()},
        .onePage = true,
    });
    Tfimprsalida() : PrintForm({.title = "Imprimir salida", .what = "la salida", .document = exit, .key = &fdmInv.salida_imprimir, .general = true}) {}
};
FORM(Tfimprsalida)

// ---- between warehouses

static const PrintItems bothWarehouses{
    {"TERCERO NIT", text("NIT")},
    {"TERCERO NOMBRE", text("NOMTERC")},
    {"BOD ORIGEN", text("NOMBODORI")},
    {"BOD DESTINO", text("NOMBODDES")},
    {"COD BODEGA ORIGEN", text("CODBODORI")},
    {"COD BODEGA DESTINO", text("CODBODDES")},
    {"CONSUMO DOCUMENTO", number("CONSUMODOC")},
    {"TOTAL DOCUMENTO", number("TOTALDOC")},
    {"IVA TOTAL", number("IVATOTAL")},
    {"TOTAL MAS CONSUMO", number("TOTALMASIMP")},
},
    bothCodes{{"CODBODORI", text("CODBODORI")}, {"CODBODDES", text("CODBODDES")}};

struct Tfimprtrasferen : PrintForm {
    static inline const PrintedDocument transfer = stock({
        .type = 13,
        .title = "Trasferencia mercancía No. ",
        .rows = "IMPR_TRASFERENCIA(:ID)",
        .annulled = "select TRAN_ANULADO from TRASFERENCIAS where TRAN_ID = ?",
        .items = stockItems()
                     .without({"FECHA LETRAS", "TERCERO", "BODEGA", "COD BODEGA"})
                     .with(bothWarehouses)
                     .with(weights)
                     .with(unitWeights)
                     .with({
                         {"OBSERVACIONES", paragraph("OBS")},
                         {"TOTAL DOCUMENTO ULTIMO", number("TOTALDOCULT")},
                         {"IVA TOTAL ULTIMO", number("IVATOTALULT")},
                         {"SUBTOTAL DOCUMENTO", number(minus("TOTALDOC", "IVATOTAL"))},
                         {"SUBTOTAL DOCUMENTO ULTIMO", number(minus("TOTALDOCULT", "IVATOTALULT"))},
                         {"TOTAL PRECIO", number(sum([](Print &p) { return Value(p["PRECIO"].amount() * p["CANT"].amount()); }))},
                     }),
        .lines = stockLines().without({"ITEM"}).with(bothCodes).with({
            {"PRECIO", money("PRECIO")},
            {"ULTIMO COSTO", money("ULTCOSTO")},
            {"IVA MONTO ULTIMO", money("IVAMONTOU")},
            {"TOTAL ITEM MAS IVA", money("COSTOMASIVAITEM")},
            {"TOTAL ULTIMO", money("TOTALULT")},
        }),
        .onePage = true,
    });
    Tfimprtrasferen() : PrintForm({.title = "Imprimir trasferencia", .what = "la transferencia", .document = transfer, .key = &fdmInv.traslado_imprimir}) {}
};
FORM(Tfimprtrasferen)

struct Tfimprordeninv : PrintForm {
    static inline const PrintedDocument order = stock({
        .type = 18,
        .title = "Orden Inventario  No. ",
        .rows = "IMPR_ORDENINV(:ID)",
        .annulled = "select ORIN_ANULADO from ORDENES_INVENTARIO where ORIN_ID = ?",
        .items = stockItems().with({
            {"OBSERVACIONES", paragraph("OBS")},
            {"FECHA LLEGADA", text("FECLLEGA")},
            {"COD BODEGA DESTINO", text("CODBODDES")},
            {"BODEGA DESTINO", text("NOMBODDES")},
            {"TOTAL DOCUMENTO", number("TOTALDOC")},
            {"IVA TOTAL", number("IVADOC")},
            {"TOTAL MAS IVA", number("TOTALMASIVADOC")},
        }),
        .lines = stockLines().with({
            {"DESCUENTO PORC", number("DTOPORC")},
            {"DESCUENTO MONTO", money("DTOMONTO")},
            {"OBS ITEM", paragraph("OBSITEM")},
        }),
        .onePage = true,
    });
    Tfimprordeninv() : PrintForm({.title = "Imprime orden de inventario", .what = "la orden de inventario", .document = order, .key = &fdmInv.orden_imprimir}) {}
};
FORM(Tfimprordeninv)

// ---- adjustments, assemblies, reservations

struct Tfimprajuste : PrintForm {
    static inline const PrintedDocument adjustment = stock({
        .type = 14,
        .title = "Ajuste de Saldo  No. ",
        .rows = "IMPR_AJUSTE(:ID)",
        .annulled = "select AJUS_ANULADO from AJUSTES where AJUS_ID = ?",
        .items = stockItems().without({"REFERENCIA", "TERCERO", "COD BODEGA"}).with({
            {"CODIGO BODEGA", text("CODBODEGA")},
            {"AJUSTAR", text("AJUSTAR")},
            {"STAND", text("STAND")},
            {"TOTAL AJUSTE", money(sum("TOTAL"))},
        }),
        .lines = stockLines()
                     .without({"COD_ARTICULO", "DESCRIPCION COMP", "BODEGA ITEM", "IVA PORC", "IVA MONTO", "CONSUMO"})
                     .with({
                         {"CODIGO ARTICULO", text("CODBAR")},
                         {"DESCRIPCION", text("ARTIDES")},
                         {"ITEM BODEGA", text("BODITEM")},
                         {"EXANT", number("EXANT")},
                         {"EXNUE", number("EXNUE")},
                     }),
        .blocks = {entries(accountNames)},
        .onePage = true,
    });
    Tfimprajuste() : PrintForm({.title = "Imprimir ajuste de saldos", .what = "el ajuste de saldos", .document = adjustment, .key = &fdmInv.ajuste_imprimir}) {}
};
FORM(Tfimprajuste)

static const PrintItems productItems = stockItems().without({"TERCERO"}).with({
    {"COD PRODUCTO", text("PRODCODBAR")},
    {"DESC PRODUCTO", text("PRODDES")},
    {"CANTIDAD PRODUCTO", text("PRODCANT")},
    {"UNIDAD PRODUCTO", text("PRODUNIDAD")},
    {"LOTE PRODUCTO", text("PRODLOTE")},
    {"IVA TOTAL", money(sum("IVAMONTO"))},
    {"CONSUMO TOTAL", money(sum("CONSUMO"))},
});
static const PrintItems componentLines = stockLines().without({"COD_ARTICULO", "CANTIDAD", "UNIDAD", "COSTO", "TOTAL"}).with({
    {"CODIGO COMP", text("CODBAR")},
    {"CANTIDAD COMP", number("CANT")},
    {"UNIDAD COMP", text("UNIDAD")},
    {"COSTO COMP", money("COSTO")},
    {"TOTAL ITEM", money("TOTAL")},
    {"TOTAL ITEM CON IMPTOS", money(plus("TOTAL", plus("IVAMONTO", "CONSUMO")))},
});

struct Tfimprensamble : PrintForm {
    static inline const PrintedDocument assembly = stock({
        .type = 15,
        .title = "Ensamble No. ",
        .rows = "IMPR_ENSAMBLE(:ID)",
        .annulled = "select ENSA_ANULADO from ENSAMBLES where ENSA_ID = ?",
        .items = productItems.with({
            {"TOTAL ENSAMBLE", money("TOTENSAMBLE")},
            {"OPERARIO", text("OPERARIO")},
            {"MAQUINA", text("MAQUINA")},
            {"ARTICULO RETAL", text("CODRETAL")},
            {"DESCRIPCION RETAL", text("DESCRETAL")},
            {"CANTIDAD RETAL", money("CANTRETAL")},
            {"PESO TOTAL", money("PESOTOTAL")},
        }),
        .lines = componentLines.with({{"PESO ITEM", money("PESO")}}),
        .blocks = {entries()},
        .onePage = true,
    });
    Tfimprensamble() : PrintForm({.title = "Imprimir ensamble", .what = "el ensamble", .document = assembly, .key = &fdmInv.ensamble_imprimir}) {}
};
FORM(Tfimprensamble)

struct Tfimprdesensamble : PrintForm {
    static inline const PrintedDocument breakdown = stock({
        .type = 16,
        .title = "Desemsamble  No. ",
        .rows = "IMPR_DESENSAMBLE(:ID)",
        .annulled = "select DESE_ANULADO from DESENSAMBLES where DESE_ID = ?",
        .items = productItems.with({{"TOTAL", money("TOTENSAMBLE")}}),
        .lines = componentLines,
        .blocks = {entries(accountNames)},
        .onePage = true,
    });
    Tfimprdesensamble() : PrintForm({.title = "Imprimir desensamble", .what = "el desensamble", .document = breakdown, .key = &fdmInv.desensamble_imprimir}) {}
};
FORM(Tfimprdesensamble)

// The document's warehouse among the lines stays where it is, above them.
static Term above(const char *column) { return [column](Print &p) { return p.line() ? Value() : p[column]; }; }

struct Tfimprreserva : PrintForm {
    static inline const PrintedDocument reservation = stock({
        .type = 17,
        .title = "Reserva de mercancía No. ",
        .rows = "IMPR_RESERVA(:ID)",
        .annulled = "select RESE_ANULADO from RESERVAS where RESE_ID = ?",
        .items = stockItems().without({"REFERENCIA"}).with({{"VENCE", text("VENCE")}}),
        .lines = stockLines().without({"ITEM", "COSTO", "IVA PORC", "IVA MONTO", "CONSUMO", "TOTAL"}).with({
            {"BODEGA", text(above("NOMBODEGA"))},
            {"COD BODEGA", text(above("CODBODEGA"))},
            {"REFERENCIA", text("REFER")},
            {"PRECIO", money("PRECIO")},
        }),
        .onePage = true,
    });
    Tfimprreserva() : PrintForm({.title = "Imprimir reserva", .what = "la reserva", .document = reservation, .key = &fdmInv.reserva_imprimir}) {}
};
FORM(Tfimprreserva)

// ---- samples, and points of sale

struct Tfimprentregam : PrintForm {
    static inline const PrintedDocument samples = stock({
        .type = 48,
        .title = "Entrega de muestras No. ",
        .rows = "IMPR_ENTREGAM(:ID)",
        .annulled = "select ENMU_ANULADO from ENTREGA_MUESTRAS where ENMU_ID = ?",
        .items = stockItems().without({"CONCEPTO", "REFERENCIA", "TERCERO"}).with(weights).with({
            {"VENDEDOR", text("VEND")},
            {"NOMBRE VENDEDOR", text("NOMVEND")},
            {"TOTAL DOCUMENTO", number("TOTAL")},
        }),
        .lines = stockLines().without({"DESCRIPCION COMP", "IVA PORC", "IVA MONTO", "CONSUMO"}).with(unitWeights).with({
            {"DESCRIPCION", text("ARTIDES")},
            {"STAND ITEM", text("STAND")},
            {"PRECIO", money("PRECIO")},
            {"TOTAL", money("TOTALITEM")},
        }),
        .blocks = {entries()},
        .stamp = PrintedDocument::NaturalSize,
        .onePage = true,
    });
    Tfimprentregam() : PrintForm({.title = "Imprimir entrega", .what = "la entrega", .document = samples, .key = &fdmfact.entrega_consultar, .general = true}) {}
};
FORM(Tfimprentregam)

// What a point of sale starts the day with. Both papers ask for the same document.
static PrintedDocument start(int type, const char *title, const char *rows)
{
    const auto seller = [](const char *column) { return text(found(QString("select %1 from VENDEDORES where VEND_COD = :VEND").arg(column))); };
    return stock({
        .type = type,
        .title = title,
        .rows = rows,
        .annulled = "select INOP_ANULADO from INICIO_OPERDIA where INOP_ID = ?",
        .items = stockItems().without({"CONCEPTO", "REFERENCIA", "TERCERO"}).with({
            {"MES LETRAS", text(monthOf("FECHA"))},
            {"VENDEDOR", text("VEND")},
            {"NOMBRE VENDEDOR", text("NOMVEND")},
            {"VENDEDOR NIT", seller("VEND_NIT")},
            {"VENDEDOR DIRECCION", seller("VEND_DIRECCION")},
            {"VENDEDOR TELEFONOS", seller("VEND_TELEFONOS")},
            {"PUNTO", text("NOMPUNTO")},
            {"COD PUNTO", text("CODPUNTO")},
            {"TOTAL DOCUMENTO", number("TOTAL")},
            {"TOTAL DOCUMENTO MAS IVA", number("TOTALMASIVA")},
        }),
        .lines = stockLines()
                     .without({"DESCRIPCION COMP", "BODEGA ITEM", "LOTE", "COSTO", "IVA PORC", "CONSUMO", "TOTAL"})
                     .with({
                         {"DESCRIPCION", text("ARTIDES")},
                         {"STAND ITEM", text("STAND")},
                         {"PRECIO", money("PRECIO")},
                         {"PRECIO MAS IVA", money("PRECIOMASIVA")},
                         {"IVA PORCENTAJE", money("IVAPOR")},
                         {"IVA MONTO", money("IVAMON")},
                         {"TOTAL ITEM", money("TOTALITEM")},
                         {"TOTAL ITEM MAS IVA", money("TOTALITEMIVA")},
                     }),
        .stamp = PrintedDocument::NaturalSize,
    });
}

struct Tfimprinioper : PrintForm {
    static inline const PrintedDocument assortment = [] {
        PrintedDocument d = start(301, "Inicio de operación No. ", "IMPR_INIOPERSUR(:ID)");
        d.items = d.items.with(weights).with({{"NUMERO COCHE",
            text(found("select ACPV_COCHE from ACTIVA_PTOVTA where PTVT_COD = :CODPUNTO and ACPV_FECHA = :FECHA"))}});
        d.lines = d.lines.without({"COD_ARTICULO"}).with(unitWeights).with({{"COD ARTICULO", text("CODBAR")}, {"LOTE", text("LOTE")}});
        d.blocks = {entries()};
        return d;
    }();
    Tfimprinioper()
        : PrintForm({.title = "Imprimir inicio operación", .what = "los documntos", .document = assortment, .key = &fdmfact.inicio_consultar, .general = true}) {}
};
FORM(Tfimprinioper)

struct Tfimprinioperm : PrintForm {
    static inline const PrintedDocument housewares = start(302, "Inicio de operación menaje No. ", "IMPR_INIOPERMEN(:ID)");
    Tfimprinioperm()
        : PrintForm({.title = "Imprimir inicio operación menaje", .what = "los documntos", .document = housewares, .key = &fdmfact.inicio_consultar, .general = true}) {}
};
FORM(Tfimprinioperm)

struct Tfimpreabastece : PrintForm {
    static inline const PrintedDocument replenishment = stock({
        .type = 304,
        .title = "Reabastecimiento mercancía No. ",
        .rows = "IMPR_REABASTECIMIENTO(:ID)",
        .annulled = "select REAB_ANULADO from REABASTECIMIENTO where REAB_ID = ?",
        .items = stockItems()
                     .without({"REFERENCIA", "TERCERO", "BODEGA", "COD BODEGA"})
                     .with(bothWarehouses)
                     .with(weights)
                     .with(unitWeights)
                     .with({
                         {"MES LETRAS", text(monthOf("FECHA"))},
                         {"PUNTO VENTA", text("PTOVTA")},
                         {"NOMBRE PUNTO VENTA", text("NOMPTO")},
                         {"VENDEDOR", text("VENDEDOR")},
                         {"NOMBRE VENDEDOR", text("NOMVEND")},
                         {"VENDEDOR NIT", text(seller("VEND_NIT"))},
                         {"VENDEDOR DIRECCION", text(seller("VEND_DIRECCION"))},
                         {"VENDEDOR TELEFONOS", text(seller("VEND_TELEFONOS"))},
                         {"TOTAL DOCUMENTO MAS IVA", number("TOTALDOCIVA")},
                     }),
        .lines = stockLines().without({"ITEM", "COSTO", "TOTAL"}).with(bothCodes).with({
            {"PRECIO", money("COSTO")},
            {"PRECIO MAS IVA", money("COSTOMASIVA")},
            {"TOTAL ITEM", money("TOTAL")},
            {"TOTAL ITEM MAS IVA", money("TOTALMASIVA")},
        }),
    });
    Tfimpreabastece()
        : PrintForm({.title = "Imprimir reabastecimiento", .what = "el reabastecimiento", .document = replenishment, .key = &fdmfact.reabastecimiento_consultar}) {}
};
FORM(Tfimpreabastece)
