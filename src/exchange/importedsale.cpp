#include "importedsale.h"
#include "shell/dm.h"
#include "toolkit/messages.h"

void refuse(const QString &why)
{
    tell(why);
    throw Cancelled();
}

QString documentNumber(const Record &r, const char *datum, int digits)
{
    const QString number = r[datum];
    if (number.isEmpty()) refuse("Debe indicar el número del documento.");
    if (number.size() > digits || !std::ranges::all_of(number, [](QChar c) { return c >= '0' && c <= '9'; }))
        refuse("El número " + number + " no es válido.");
    return Tfdm::complete_numero_n(number, digits);
}

ImportedSale::ImportedSale(SalesDocument type, const Source &header, const Source &lines, const NewKey &newKey)
    : Sale(type), newKey_(newKey)
{
    CFactura.from(header);
    CDetalle.from(lines).detailOf(CFactura, {ID.name});
    CDetalle.afterInsert([this] {
        ITEM = ++items_;
        FACTOR = 1;
        for (const char *no : {"ANULADO", "TRANSMIT"}) if (Field *f = linea.find(no)) *f = "N";
        if (this->type == Pedido) *linea.find("KIT") = "N";     // an invoice's line names its kit there
        for (const char *zero : {"CANT", "PRUNIT", "IVAPORC", "CONSUMO", "DTOPORC", "REMISIONADO", "REMISIONAD", "FACTURAD", "DEVUELTO"})
            if (Field *f = linea.find(zero)) *f = 0;
        LIPR_COD = cliente.list ? Value(cliente.list) : Value();
        BODE_COD = warehouse_;
    });
}

void ImportedSale::wasIssued()
{
    stated = salesRules(type, 0, true);
    rules = stated.line;
}

bool ImportedSale::reopen(const Value &id)
{
    if (!CPantalla.isOpen()) {
        CPantalla.open();
        CFactura.parameters["ID"] = -1;
        CFactura.open();
        CFactura.insert();
        foot.restart();                                   // which may calculate the first time
    }
    CFactura.cancelUpdates();
    CFactura.close();
    CFactura.parameters["ID"] = id;
    CFactura.open();
    items_ = 0;
    CDetalle.eachRow([this] { items_ = std::max(items_, int(ITEM.integer())); });
    cliente = {};
    foot.restart();
    return !CFactura.isEmpty();
}

void ImportedSale::begin()
{
    reopen(-1);                                           // who left a document half made has it under 0
    CFactura.insert();
    if (Field *f = pie.find("TIDO_COD")) *f = int(type);
    for (const char *no : {"ANULADO", "TRANSMIT"}) *pie.find(no) = "N";
    for (const char *zero : {"DTOPOR", "DTOMONTO", "ADICIONAL", "EXTRA", "RTFTEPOR", "RTIVAPOR", "RTICAPOR", "RTCREE", "DTOFPOR",
             "RECIBIDO", "ANTICIPO", "MONEDA"})
        if (Field *f = pie.find(zero)) *f = 0;
    *pie.find("USUARIO") = fdm.usuario;
    TRM = 1;
}

void ImportedSale::setPrefix(const Value &prefix)
{
    PREF_PRE = prefix;
    if (prefix.isEmpty()) refuse("Debe indicar el prefijo del documento.");
    const Row r = fdm.Quorvan.row("select PREF_IVAINC from PREFIJOS where TIDO_COD = ? and PREF_PRE = ?", {int(type), prefix});
    if (!r) refuse("El prefijo " + prefix.text() + " no existe.");
    IVAINC = r[0].text() == "S" ? "S" : "N";
}

void ImportedSale::setPointOfSale(const Value &point)
{
    PTVT_ID = point;
    if (point.isNull()) refuse("Debe indicar el punto de venta.");
    const Row r = fdm.Quorvan.row("select BODE_COD from PUNTO_VENTA where PTVT_ID = ?", {point});
    if (!r) refuse("El punto de venta " + point.text() + " no existe.");
    warehouse_ = r[0].text();
}

void ImportedSale::setSeller(const Value &seller)
{
    VEND_COD = seller;
    if (seller.isNull()) refuse("Debe indicar el vendedor.");
    if (!fdm.Quorvan.row("select VEND_COD from VENDEDORES where VEND_COD = ?", {seller}))
        refuse("El vendedor " + seller.text() + " está inactivo o no existe.");
}

// Who stores with the same prefix waits here, as the editors do.
Row ImportedSale::withItsNumber()
{
    fdm.Quorvan.execute("select PREF_ACTUAL from PREFIJOS where TIDO_COD = ? and PREF_PRE = ? with lock", {int(type), PREF_PRE});
    return fdm.Quorvan.row(QString("select * from %1 where PREF_PRE = ? and %2 = ? and %3 <> 0")
                               .arg(rulesOf(type).table, NUMERO.name, ID.name), {PREF_PRE, NUMERO});
}

void ImportedSale::store()
{
    ID = newKey_();
    CFactura.post();
    CFactura.applyUpdates();
}
