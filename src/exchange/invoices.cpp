// Invoices that were issued elsewhere: each keeps its number, prices and withholdings, and is stored whole or not at all. Nobody asks for
// stock or credit; its voucher and receipt are made later.
#include "importarinv.h"
#include "importedsale.h"
#include "sales/pending.h"
#include "sales/stock.h"
#include "services/article.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "toolkit/messages.h"

struct InvoiceImport {
    ImportRun &run;
    const ImportChoice &otherwise;                        // what a record may lack
    ImportedSale s{Factura, fdmfact.TFacturas, fdmfact.TFacturadetalle, fdmfact.SCambieidfact};

    QString nameOf(const Record &r, const QString &before) const;
    void store(const ImportRun::Records &all);
    void header(const Record &r, const QString &name);
    void line(const Record &r, bool header);              // which may stand on a record of its own
    int takes();
    void chooseLots();
};

static Value required(const Value &v, const char *missing)
{
    if (v.isNull()) throw EndOfRun(missing);
    return v;
}
static Value given(const Value &v, const Value &otherwise) { return v.isNull() ? otherwise : v; }

// Prefix and number. The header of an invoice may stand on its first record alone.
QString InvoiceImport::nameOf(const Record &r, const QString &before) const
{
    const int digits = rulesOf(Factura).digits;
    const QString prefix = r["PREF_PRE"];
    if (r["FACT_NUMERO"].isEmpty()) return before;
    const QString number = Tfdm::complete_numero_n(r["FACT_NUMERO"], digits);
    if (prefix.isEmpty() && before.endsWith(number)) return before;
    return (prefix.isEmpty() ? otherwise.prefix : prefix) + number;
}

void InvoiceImport::header(const Record &r, const QString &name)
{
    const QString number = documentNumber(r, "FACT_NUMERO", rulesOf(Factura).digits);
    run.now = name + " - " + r["ARTI_COD"];
    s.begin();
    s.header("EMITIDA") = "S";
    s.foot.SERVICIO = "N";                                // what was charged for it is in the file
    s.setPrefix(name.chopped(number.size()));
    s.NUMERO = number;
    s.IVAINC = given(r.yesOrNo("FACT_IVAINC"), "N");
    s.FECHA = required(given(r.date("FACT_FECHA"), otherwise.date), "Debe indicar la fecha del documento.");
    s.header("VENCE") = given(r.date("FACT_VENCE"), s.FECHA);
    s.header("DTOFFECHA") = given(r.date("FACT_DTOFFECHA"), s.FECHA);
    s.setPointOfSale(given(r.integer("PTVT_ID"), otherwise.pointOfSale));
    s.header("BODE_COD") = s.warehouse();
    s.setSeller(required(r.integer("VEND_COD"), "Debe indicar el vendedor."));
    s.TERC_NIT = required(r.text("TERC_NIT"), "Debe indicar el Cliente.");
    const QString customer = fdmter.nombre_cliente(s.TERC_NIT.text());
    if (customer.isEmpty()) refuse("Cliente no encontrado: " + s.TERC_NIT.text());
    const Value buyer = given(r.text("FACT_NOMCLIENTE"), customer);
    s.header("NOMCLIENTE") = buyer;                       // who has no NIT is known by it everywhere
    s.NOMTERC = buyer != customer && fdm.Quorvan.value("select iif(IS_ANYBODY(?), 'S', 'N') from RDB$DATABASE", {s.TERC_NIT}) == "S" ? buyer : Value(customer);
    s.SUCURSAL = given(r.text("FACT_SUCURSAL"), "01");
    for (const char *name : {"COTIZACI", "PEDIDO", "REMISION"}) s.header(name) = r.text(qPrintable(QString("FACT_") + name));

    const QDate date = s.FECHA.date();                    // closed days stay as they are
    if (fdm.valide_fecha(date) != date || !fdmfact.valide_fecha_fac(s.FECHA, Factura, s.PREF_PRE.text()) || s.FECHA.date() != date)
        throw Cancelled();
}

void InvoiceImport::line(const Record &r, bool header)
{
    run.at(r);
    const QString code = r["ARTI_COD"];
    if (code.isEmpty()) {
        if (!header) tell("Debe indicar el artículo.");
        return;
    }
    s.CDetalle.append();
    s.CODBAR = code;
    const auto article = articleData.valide_articulo(code);
    if (!article) throw EndOfRun(("El artículo " + code + " de la factura " + s.name() + " no existe.").toStdString());
    s.DESC = given(r.text("FADE_DESC"), {});
    s.UNIDAD = given(r.text("FADE_UNIDAD"), {});
    article.fill(s.ARTI_COD, s.DESC, s.UNIDAD);
    const auto taxes = articleData.imptos_articulo(article.code);
    s.BODE_COD = given(r.text("BODE_COD"), s.header("BODE_COD"));
    const Value factor = s.UNIDAD.isEmpty() ? 1 : fdm.Quorvan.value("select FACTOR from FACTOR_UNIDAD_CANT(?, ?)", {article.code, s.UNIDAD});
    if (factor.isNull()) refuse("El artículo " + article.code + " no tiene la unidad " + s.UNIDAD.text() + '.');
    s.CANT = given(r.amount("FADE_CANT"), 0);
    if (s.CANT.amount() < 0 && !Sale::on("DOCUMENTOS", "PERMITIR CANTIDADES NEGATIVAS EN DOCUMENTOS")) refuse("La cantidad no puede ser negativa.");
    s.FACTOR = factor;
    s.CONSUMO = s.FACTOR * s.CANT * taxes.consumption;
    for (auto [name, datum] : {std::pair("LOTE", "FADE_LOTE"), {"REFERENCIA", "FADE_REFERENCIA"}}) s.line(name) = r.text(datum);
    s.PRUNIT = given(r.charge("FADE_PRUNIT"), 0);
    const Value percent = r.amount("FADE_DTOPORC"), discount = r.amount("FADE_DTOMONTO");
    if (!percent.isNull() || discount.isNull() || s.PRUNIT.amount() == 0) s.DTOPORC = given(percent, 0);
    else s.DTOPORC = Amount(discount.amount() / s.PRUNIT * 100);
    s.IVAPORC = given(r.amount("FADE_IVAPORC"), taxes.vat);
    s.calcule_item();
    s.CDetalle.post();
}

// The customer's documents that it names are invoiced with it, once. The goods of a note have left already: no others leave with them.
int InvoiceImport::takes()
{
    for (auto [type, name] : {std::pair(Remision, "REMISION"), {Pedido, "PEDIDO"}, {Cotizacion, "COTIZACI"}}) {
        Values documents;
        for (const QString &number : s.header(name).text().split(',', Qt::SkipEmptyParts)) {
            const Row d = findDocument(type, number.trimmed());
            if (!d) continue;                             // the customer may have his own
            if (!mayTake(s, d)) refuse("El documento " + d["DOCUMENTO"].text() + " pertenece a otro cliente.");
            documents.push_back(d[qPrintable(QString(rulesOf(type).header) + "ID")]);
        }
        if (documents.empty()) continue;
        const int list = fdmfact.consolide_pendientes(type, documents, Factura);
        const Rows held = heldLines(list);
        if (held.empty()) refuse(rulesOf(Factura).exhausted);
        const bool deliversRest = allowsMore() && !Sale::on("FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA");      // another note
        if (const Excess more = excess(s, held); type == Remision && !deliversRest && !more.article.isNull()) refuse(more.why);
        return list;
    }
    return 0;
}

// Goods that are kept by lots leave from one, also where the file names none.
void InvoiceImport::chooseLots()
{
    Field &lot = s.line("LOTE");
    s.CDetalle.changeEach([&] {
        if (!lot.isEmpty() || !s.article().lots) return;
        const auto lots = articleData.lista_lotes(s.articleLine(), lotsOfOthers(s, lot));
        const auto enough = std::ranges::find_if(lots, [&](const auto &l) { return l.quantity >= s.CANT * s.FACTOR; });
        if (enough == lots.end()) refuse("Ningún lote del artículo " + s.ARTI_COD.text() + " tiene la cantidad " + s.CANT.text() + '.');
        lot = enough->name;
    });
}

void InvoiceImport::store(const ImportRun::Records &all)
{
    const Record &first = all.front();
    header(first, nameOf(first, {}));
    for (const Record &r : all) line(r, &r == &first);
    run.at(first);
    for (const char *name : {"DTOMONTO", "ADICIONAL", "EXTRA", "DTOFMONTO", "COMIPORC", "COMIMONTO"}) {
        Field &f = s.header(name);
        const QByteArray datum = QByteArray("FACT_") + name;
        const Value v = f.minimum ? first.charge(datum) : first.amount(datum);
        if (v.isNull()) continue;
        f = v;
        if (f.amount() == 0 && v.amount().rounded(f.scale) != 0) throw Cancelled();        // more than the invoice, as was told
    }
    Amount withheld;
    for (const char *name : {"RTFTEMONTO", "RTIVAMONTO", "RTICAMONTO"}) {
        s.header(name).put(given(first.charge(qPrintable(QString("FACT_") + name)), 0));
        withheld += s.header(name).amount();
    }

    Transaction save(fdm.Quorvan);
    if (s.withItsNumber()) refuse("La factura " + s.name() + " ya existe.");
    s.header("CONSOLIDA") = takes();
    const bool moves = Sale::on("FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA") &&
                       fdm.Quorvan.value("select iif(MOVES_GOODS(?), 'S', 'N') from RDB$DATABASE", {s.header("CONSOLIDA")}) == "S";
    if (moves) chooseLots();
    s.store();
    const Row done = fdm.Quorvan.execute("select ARTICLE, TOTAL from COMPLETE_SALE(?, ?, 'L')", {int(Factura), s.ID}).at(0);
    if (!done[0].isNull()) refuse("El saldo de un lote del artículo " + done[0].text() + " es insuficiente.");
    if (withheld > 0 && withheld > done[1].amount()) refuse("Las retenciones son mayores que el total.");
    save.commit();
}

void importInvoices(ImportRun &run, const ImportRun::File &file, const ImportChoice &otherwise)
{
    InvoiceImport invoices{run, otherwise};
    invoices.s.wasIssued();
    run.together(file, [&](const Record &r, const QString &before) { return invoices.nameOf(r, before); },
        [&](const ImportRun::Records &all) { invoices.store(all); });
}
