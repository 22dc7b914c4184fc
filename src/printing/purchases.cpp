// What is bought: invoices and delivery notes of suppliers, orders, and what goes back to them.
#include "print.h"
#include "printform.h"
#include "sales.h"
#include "services/dmart.h"
#include "services/dmcmp.h"
#include "services/dmfact.h"
#include "shell/correo.h"
#include "shell/dm.h"
#include "toolkit/fields.h"
#include <QCheckBox>
#include <numeric>

static Term ofUser(const char *column)                    // who prints it
{
    return [column](Print &) {
        return fdm.Quorvan.value(QString("select %1 from USUARIO where USER_COD = ?").arg(column), {fdm.usuario});
    };
}
static Term ofAuthor(const char *column)                  // who stored it
{
    return registered(qPrintable(QString("(select %1 from USUARIO where USER_COD = AUDI_USUARIO)").arg(column)));
}

// Sales documents call them the same, but for what a customer or a seller is asked for.
static PrintItems purchaseItems()
{
    return salesItems()
        .without({"NUMERO BARRAS", "NIT Y DV", "TERCERO CELULAR", "NUMERO REFERENCIA", "MONEDA", "TRM", "CLIENTE SUCURSAL", "CLIENTE CODIGO",
            "ZONA CODIGO", "ZONA NOMBRE", "CLIENTE NOMBRE", "TERCERO BARRIO", "TERCERO DIRECCION PRINCIPAL", "TERCERO DIRECCION ENTREGA",
            "TERCERO BARRIO ENTREGA", "CLIENTE CANAL", "CLIENTE LISTA", "VENDEDOR", "NOMBRE VENDEDOR", "VENDEDOR TELEFONOS", "VENDEDOR EMAIL",
            "PUNTO DE VENTA", "NOMBRE PUNTO VENTA", "PROYECTO COSTO", "CENTRO COSTO", "SUBCENTRO COSTO", "PROYECTO NOMBRE", "CENTRO NOMBRE",
            "SUBCENTRO NOMBRE", "DESPACHAR A", "TRANSPORTADOR", "FACTURA", "REFERENCIAS", "DECRETO 2799", "TOTAL INALC", "SUMA TARIFA 4",
            "SUMA TARIFA 5", "IVA TARIFA 4", "IVA TARIFA 5", "SUMA CAJAS"})
        .with({
            {"REFERENCIA", text(found("select coalesce(PRVT_PROY, '') || '-' || coalesce(PRVT_CENTRO, '') || '-' || coalesce(PRVT_SUBC, '') "
                                      "from RDB$DATABASE left join PROYECTOS_VENTAS on PRVT_NUMERO = :NEGOCIO"))},
            {"VENCE", text("VENCE")},
            {"VENCE LETRAS", text(longDate("VENCE"))},
            {"DIAS VENCE", text("DIASVENCE")},
            {"REGIMEN", text("SIMPLIFICADO")},
            {"PROVEEDOR CODIGO", text("CODIGOPR")},
            {"GRUPO PROVEEDOR CODIGO", text("ZONACOD")},
            {"GRUPO PROVEEDOR NOMBRE", text("ZONANOM")},
            {"CONTACTO PROVEEDOR", text(found("select TERC_CONTACTO from TERCEROS where TERC_NIT = :NIT"))},
            {"NUMERO PROVEEDOR", text("NUMPROV")},
            {"DESCUENTO FINANCIERO FECHA", text("FECHADTO")},
            {"DESCUENTO FINANCIERO PORC.", money("DTOFPORC")},
            {"DESCUENTO FINANCIERO MONTO", money("DTOFMONTO")},
            {"DEGUELLO", money("DEGUELLO")},
            {"TOTAL FOMENTO", money("FOMENTO")},
            {"SUMA CANTIDADES", number(sum("CANT"))},
            {"PESO TOTAL", number(sum("PESO"))},
            {"TELEFONO USUARIO", text(ofUser("USER_TEL"))},
            {"EMAIL USUARIO", text(ofUser("USER_EMAIL"))},
            {"USUARIO TELEFONO", text(ofAuthor("USER_TEL"))},
            {"USUARIO EMAIL", text(ofAuthor("USER_EMAIL"))},
        });
}

static PrintItems purchaseLines()
{
    return salesLines(money)
        .without({"ARTICULO DESCRIPCION ESTANDAR", "ARTICULO CODIGO PROVEEDOR", "LOTE VENCE", "LISTA PRECIOS", "CANTIDAD CAJAS", "CANTIDAD UNIDADES",
            "FACTOR CANTIDAD", "CAJAS", "PRECIO NETO SIN IVA", "PRECIO NETO MAS IVA"})
        .with({
            {"ARTICULO COD PROVEEDOR", text("ARTIPROV")},
            {"ARTICULO STAND", text("STAND")},
            {"MARCA NOMBRE", text("NOMMARC")},
            {"OBSERVACIONES ITEM", paragraph("OBSITEM")},
            {"SUBTOTAL ITEM", money("SUBTOTIT")},
            {"SUBTOTAL ITEM CON IMPTOS", money("SUBTOTITCON")},
        });
}

static PrintedDocument purchase(PrintedDocument d)
{
    d.plainTexts = d.onePage = d.zeros = true;
    return d;
}

static const QStringList financial{"DESCUENTO FINANCIERO FECHA", "DESCUENTO FINANCIERO PORC.", "DESCUENTO FINANCIERO MONTO"},
    dueDate{"VENCE", "VENCE LETRAS", "DIAS VENCE"}, toBePaid{"TOTAL A PAGAR", "TOTAL A PAGAR LETRAS"},
    withholdings{"RETEFUENTE PORCENTAJE", "RETEFUENTE MONTO", "RETENCION IVA PORCENTAJE", "RETENCION IVA MONTO", "RETENCION ICA PORCENTAJE",
        "RETENCION ICA MONTO", "RETENCION CREE PORCENTAJE", "RETENCION CREE MONTO"},
    vatByRate{"IVA TARIFA 1", "IVA TARIFA 2", "IVA TARIFA 3"}, lineSubtotals{"REFERENCIA ITEM", "SUBTOTAL ITEM", "SUBTOTAL ITEM CON IMPTOS"};

// ---- the invoice, and the labels of what it brought

struct Tfimprfacturac : PrintForm {
    static inline const PrintedDocument invoice = purchase({
        .type = 21,
        .title = "Factura de compra No. ",
        .rows = "IMPR_FACTCOMP(:ID)",
        .annulled = "select FACO_ANULADO from FACTURAS_COMPRA where FACO_ID = ?",
        .items = purchaseItems(),
        .lines = purchaseLines().with({{"PRECIO VENTA",
            money(found("select PRAR_FIJO from PRECIOS_ARTICULO where ARTI_COD = :ARTICULO and cast(LIPR_COD as varchar(11)) = "
                        "SETTING('COMPRAS', 'DOCUMENTOS', 'CODIGO DE LISTA DE PRECIOS A IMPRIMIR EN DOCUMENTOS')"))}}),
        .blocks = {accounts()},
    });
    QCheckBox *cklabel = offer("Imprimir rótulos de artículos", false);

    Tfimprfacturac()
        : PrintForm({.title = "Impresión de facturas", .what = "la factura", .document = invoice, .key = &fdmcmp.factura_imprimir}) {}
    void run() override
    {
        PrintForm::run();
        if (!cklabel->isChecked()) return;
        fdm.Quorvan.execute("delete from ARTICULOS_REPORTE");
        fdm.Quorvan.execute("insert into ARTICULOS_REPORTE (ARTI_COD) select distinct ARTICULO from IMPR_FACTCOMP(?) where ARTICULO is not null", {id});
        Form::give(fdmfact.documento_rotulos, QString::number(id));
        fdmArt.rotulos_lista = true;
        exec("Tfimprarticulo");
    }
};
FORM(Tfimprfacturac)

// ---- what came without one, and what went back

struct Tfimprremisionc : PrintForm {
    static inline const PrintedDocument note = purchase({
        .type = 22,
        .title = "Remision proveedor No. ",
        .rows = "IMPR_REMIPROV(:ID)",
        .annulled = "select REPR_ANULADO from REMISION_PROVEEDOR where REPR_ID = ?",
        .items = purchaseItems().without(dueDate + financial + withholdings + toBePaid + vatByRate +
                                         QStringList{"REGIMEN", "REMISION", "SUBTOTAL SIN IMPTOS", "DEGUELLO", "TOTAL CONSUMO", "TOTAL FOMENTO"}),
        .lines = purchaseLines().without(lineSubtotals),
    });
    Tfimprremisionc()
        : PrintForm({.title = "Imprimir remisión", .what = "la remisión", .document = note, .key = &fdmcmp.remision_imprimir}) {}
};
FORM(Tfimprremisionc)

struct Tfimprdevolucionc : PrintForm {
    static inline const PrintedDocument back = [] {
        PrintedDocument d = purchase({
            .type = 24,
            .title = "Devolucion proveedor No. ",
            .rows = "IMPR_DEVOLPROV(:ID)",
            .annulled = "select DVCO_ANULADO from DEVOLUCIONES_COMPRAS where DVCO_ID = ?",
            .items = purchaseItems()
                         .without(dueDate + financial + QStringList{"REGIMEN", "COTIZACION", "PEDIDO", "REMISION", "REFERENCIA", "TOTAL FOMENTO",
                                                            "SUMA CANTIDADES", "PESO TOTAL"})
                         .with({{"FACTURA", text("FACTURA")}}),
            .lines = purchaseLines().without(lineSubtotals + QStringList{"ARTICULO COD PROVEEDOR", "ARTICULO STAND"}),
            .blocks = {accounts()},
        });
        d.blocks[0].items = d.blocks[0].items.without({"AUXILIAR CENTRO CONTABLE"});
        return d;
    }();
    Tfimprdevolucionc()
        : PrintForm({.title = "Imprimir devolución", .what = "la devolución", .document = back, .key = &fdmcmp.devolucion_imprimir}) {}
};
FORM(Tfimprdevolucionc)

// ---- the order: for some warehouses, and on request each on paper of its own, which adds up by itself

static PrintItems quantitiesByWarehouse()
{
    PrintItems r;
    for (const char n : QByteArray("1234567890")) {
        const QByteArray column = QByteArray("CANTB") + n;
        r.insert(QString("CANTIDAD BODEGA") + n, number([column](Print &p) { return p[column.constData()]; }));
    }
    return r;
}

class Tfimprorden : public PrintForm {
public:
    Tfimprorden();
private:
    std::vector<int> selection() override;
    void load(Print &p, int range, bool foreign) override;
    void write(Mail &letter, const Print &p) override;
    static const PrintedDocument order;
    DataSet Cbodega{"Cbodega"};
    FIELDS(Cbodega, BODE_COD, BODE_NOM)
    Field &BODINI = Opciones.memory("BODINI", Kind::Text, 2), &BODFIN = Opciones.memory("BODFIN", Kind::Text, 2);
    QCheckBox *ckpagina = offer("Imprimir una página por cada bodega", false);
    std::vector<std::pair<Value, Value>> ranges_;         // of warehouses; without one: all
};
FORM(Tfimprorden)

const PrintedDocument Tfimprorden::order = purchase({
    .type = 23,
    .title = "Orden de compra No. ",
    .file = "Orden de compra No ",
    .rows = "IMPR_ORDENCMP(:ID, :BODEGAINI, :BODEGAFIN)",
    .annulled = "select ORDC_ANULADO from ORDENES_COMPRA where ORDC_ID = ?",
    .items = purchaseItems()
                 .without(withholdings + toBePaid + vatByRate +
                          QStringList{"VENCE LETRAS", "REGIMEN", "NUMERO PROVEEDOR", "PEDIDO", "REMISION", "SUBTOTAL SIN IMPTOS", "DEGUELLO", "TOTAL FOMENTO"})
                 .with({
                     {"DIAS LLEGA", text("DIASLLEGA")},
                     {"DIAS PAGO", text("DIASPAGO")},
                     {"FECHA LLEGA", text("FECLLEGA")},
                     {"FECHA PAGO", text("FECPAGO")},
                     {"TOTAL CONSUMO", money(sum("CONSUMO"))},
                     {"MONEDA", text("MONEDA")},
                     {"ENTREGA", text("CONDENTREGA")},
                     {"CONDICIONES DE ENTREGA", text(found("select PROV_CODENTREGA from PROVEEDORES where TERC_NIT = :NIT"))},
                     {"TERMINOS PAGO", text("TERMINOSPAGO")},
                     {"TERMINOS ENTREGA", text("ENTREGA")},
                 }),
    .lines = purchaseLines().without(lineSubtotals + QStringList{"LOTE", "ARTICULO STAND"}).with(quantitiesByWarehouse()),
});

Tfimprorden::Tfimprorden()
    : PrintForm({.title = "Impresión de ordenes de compra",
          .what = "la orden",
          .document = order,
          .key = &fdmcmp.orden_imprimir,
          .subject = "-ORDEN DE COMPRA No ",
          .body = "SEÑORES:"})
{
    Cbodega.from(fdmArt.TBodega).onlyRead().open();
    ask(Group("Rango de Bodegas", Line(Lookup(BODINI, "Desde:", BODE_COD, {&BODE_COD, &BODE_NOM}).width(170),
                                      Lookup(BODFIN, "Hasta:", BODE_COD, {&BODE_COD, &BODE_NOM}).width(170))));
}

std::vector<int> Tfimprorden::selection()
{
    const Value from = BODINI, to = BODFIN.isEmpty() ? from : BODFIN.value();
    ranges_.clear();
    if (ckpagina->isChecked())
        for (const Row &r : fdm.Quorvan.select("select BODE_COD from BODEGA where BODE_COD between coalesce(?, '') and coalesce(?, 'zz') "
                                               "and exists(select * from IMPR_ORDENCMP(?, BODE_COD, BODE_COD) where ITEM is not null) order by BODE_NOM",
                 {from, to, id}))
            ranges_.emplace_back(r[0], r[0]);
    if (ranges_.empty()) ranges_.emplace_back(from, to);
    std::vector<int> all(ranges_.size());
    std::iota(all.begin(), all.end(), 0);
    return all;
}

void Tfimprorden::load(Print &p, int range, bool foreign)
{
    std::tie(p.given["BODEGAINI"], p.given["BODEGAFIN"]) = ranges_[range];
    p.load(id, foreign);
}

void Tfimprorden::write(Mail &letter, const Print &p)
{
    const auto setting = [](const char *name) { return fdm.configuracion("COMPRAS", "ORDENES", name); };
    letter.copies = setting("CUENTA PARA ENVIAR COPIA DEL CORREO ELECTRONICO DE ORDENES DE COMPRA");
    letter.ends = true;
    letter.body = QStringList{letter.body.trimmed(), p["NOMTERCERO"].text(), "",
        "Anexo órden de compra No. " + p.prefix() + p.number() + " de fecha " + p["FECHA"].text() + " expedida a su nombre.", "", "Cordialmente,",
        "", fdm.nombre_compania, "Departamento de compras", fdm.telefonos_compania, "", "", "________________________",
        setting("MENSAJE DE PIE DE CORREO ELECTRONICO PARA ENVIO DE ORDENES DE COMPRA"), "", "",
        setting("FIRMA DEL CORREO ELECTRONICO PARA ENVIO DE ORDENES DE COMPRA")}.join('\n');
}
