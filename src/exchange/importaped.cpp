#include "importaped.h"
#include "files.h"
#include "sales/customer.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include <QFileInfo>

OrderImport::OrderImport(ImportRun &r, const QString &prefix, const Value &pointOfSale)
    : run(r), prefix_(prefix), point_(pointOfSale), validity_(fdm.number("FACTURACION", "PEDIDOS", "DIAS DE VALIDEZ")),
      s(Pedido, fdmfact.TPedido, fdmfact.TPeddetalle, fdmfact.SCambieidpedido)
{
}

void OrderImport::headers(const ImportRun::File &file)
{
    run.about("Encabezados");
    run.each(file, [this](const Record &r) { header(r); });
}

// Of a customer, who may also be named by his code.
static QString nitOf(const QString &typed)
{
    if (typed.isEmpty() || !fdmter.nombre_cliente(typed).isEmpty()) return typed;
    const Rows found = fdm.Quorvan.select(
        "select first 2 C.TERC_NIT, TERC_NOM from CLIENTES C join TERCEROS T on T.TERC_NIT = C.TERC_NIT where CLIE_COD = ? order by 1", {typed});
    if (found.size() > 1)
        refuse("El código " + typed + " es de varios clientes: " + found[0][1].text() + ", " + found[1][1].text() + ". Indique el NIT.");
    return found.empty() ? QString() : found[0][0].text();
}

void OrderImport::header(const Record &r)
{
    const Value own = r.text("PREF_PRE");
    s.begin();
    s.setPrefix(own.isNull() ? Value(prefix_) : own);
    s.NUMERO = documentNumber(r, "PEDI_NUMERO", rulesOf(Pedido).digits);
    prefixes_[s.NUMERO.text()] << s.PREF_PRE.text();
    s.FECHA = QDate::currentDate();
    fill(r);

    Transaction save(fdm.Quorvan);
    if (const Row there = s.withItsNumber()) {            // corrected, until its lines come
        const bool waits = there["PEDI_TRANSMIT"].text() == "S" && there["PEDI_ANULADO"].text() != "S";
        if (!waits || !s.reopen(there["PEDI_ID"]) || !s.CDetalle.isEmpty()) refuse("Pedido " + s.name() + " previamente registrado.");
        fill(r);
        s.CFactura.post();
        s.CFactura.applyUpdates();
    } else s.store();
    save.commit();
}

void OrderImport::fill(const Record &r)
{
    const Value branch = r.text("PEDI_SUCURSAL"), point = r.integer("PTVT_ID"), date = r.date("PEDI_FECHA"), credit = r.date("PEDI_CREDITO");
    if (!date.isNull()) s.FECHA = date;
    s.header("VALIDEZ") = validity_;
    s.header("VENCE") = s.FECHA.date().addDays(validity_);
    s.header("DIASCR") = credit.isNull() ? 1 : int(s.FECHA.date().daysTo(credit.date()));
    s.header("FACTOR") = 1;
    s.setPointOfSale(point.isNull() ? point_ : point);
    if (r["TERC_NIT"].isEmpty()) refuse("Debe indicar el Cliente.");
    const QString nit = nitOf(r["TERC_NIT"]);
    if (nit.isEmpty()) refuse("Cliente no encontrado: " + r["TERC_NIT"]);
    s.TERC_NIT = nit;
    s.NOMTERC = fdmter.nombre_cliente(nit);
    s.header("NOMCLI") = s.NOMTERC;
    s.SUCURSAL = branch.isNull() ? "01" : branch;
    s.setSeller(r.integer("VEND_COD"));
    takeWithholdings(s, fdmter.valide_retenCartera(nit));
    for (auto [amount, datum] : {std::pair("RTFTEMONTO", "PEDI_RTFTEMONTO"), {"RTIVAMONTO", "PEDI_RTIVAMONTO"}, {"RTICAMONTO", "PEDI_RTICAMONTO"}})
        s.header(amount).put(r.charge(datum).amount());
    s.TRANSMIT = "S";
}

void OrderImport::lines(const ImportRun::File &file)
{
    run.about({});
    run.together(file, [](const Record &r, const QString &) { return Tfdm::complete_numero(r["PEDI_NUMERO"]); },
        [this](const ImportRun::Records &all) { complete(all); });
}

void OrderImport::complete(const ImportRun::Records &lines)
{
    if (lines.front()["PEDI_NUMERO"].isEmpty()) {
        for (const Record &r : lines) { run.at(r); tell("Debe indicar el número del documento."); }
        return;
    }
    const QString number = documentNumber(lines.front(), "PEDI_NUMERO", rulesOf(Pedido).digits);
    const auto with = prefixes_.find(number);
    if (with != prefixes_.end() && with->second.size() > 1) refuse("Varios prefijos tienen el pedido " + number + '.');
    const QString prefix = with == prefixes_.end() ? prefix_ : *with->second.begin();
    run.now = prefix + number;
    const Value id = fdm.Quorvan.value("select PEDI_ID from PEDIDOS where PREF_PRE = ? and PEDI_NUMERO = ? and PEDI_ID <> 0", {prefix, number});
    if (id.isNull() || !s.reopen(id)) refuse("Pedido " + prefix + number + " no encontrado.");
    const auto check = [&](const Value &waits, const Value &annulled) {
        if (annulled.text() == "S") refuse("Pedido " + prefix + number + " anulado.");
        if (waits.text() != "S") refuse("Pedido " + prefix + number + " previamente registrado.");
    };
    check(s.TRANSMIT, s.header("ANULADO"));

    Value date, delivery;
    for (const Record &r : lines) {
        run.at(r);
        if (const Value d = r.day("PEDI_FECHA"); !d.isNull()) date = d;
        if (const Value d = r.day("PEDI_ENTREGA"); !d.isNull()) delivery = d;
    }
    if (!date.isNull()) s.FECHA = date;
    s.header("ENTREGA") = delivery.isNull() ? Value(QDate::currentDate()) : delivery;
    s.header("VENCE") = s.FECHA.date().addDays(int(s.header("VALIDEZ").integer()));
    s.setPointOfSale(s.PTVT_ID);
    takeConditions(s);
    if (!s.cliente.list) s.cliente.list = 1;
    std::map<const char *, Amount> given;                 // by the header's record
    for (const char *amount : {"RTFTEMONTO", "RTIVAMONTO", "RTICAMONTO"})
        if (const Amount a = s.header(amount); a != 0) given[amount] = a;

    for (const Record &r : lines) {
        run.at(r);
        if (r["ARTI_COD"].isEmpty()) { tell("Debe indicar el artículo."); continue; }
        if (can([&] { line(r); })) continue;
        s.CDetalle.cancel();
        tell("El artículo " + r["ARTI_COD"] + " no quedó en el pedido " + s.name() + '.');
    }
    run.at(lines.front());
    if (s.CDetalle.isEmpty()) refuse("El pedido " + s.name() + " quedó sin items, y los sigue esperando.");
    for (auto &[amount, value] : given) s.header(amount).put(value);
    s.TRANSMIT = "N";
    s.CFactura.post();

    Transaction save(fdm.Quorvan);
    const Row now = fdm.Quorvan.execute("select PEDI_TRANSMIT, PEDI_ANULADO from PEDIDOS where PEDI_ID = ? with lock", {id}).at(0);
    check(now[0], now[1]);
    s.CFactura.applyUpdates();
    fdm.Quorvan.execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(?, ?)", {int(Pedido), id});
    save.commit();
}

// As it would be typed; but what the file says of price and discount stays, however low.
void OrderImport::line(const Record &r)
{
    const Value unit = r.text("PEDE_UNIDAD"), quantity = r.amount("PEDE_CANT"), price = r.charge("PEDE_PRUNIT"), discount = r.amount("PEDE_DTOPORC");
    s.CDetalle.append();
    s.CODBAR = r["ARTI_COD"];
    if (s.ARTI_COD.isEmpty()) throw Cancelled();          // as was told
    if (!unit.isNull()) {
        s.UNIDAD = unit;
        if (s.UNIDAD != unit.text()) refuse("El artículo " + s.ARTI_COD.text() + " no tiene la unidad " + unit.text() + '.');
    }
    s.CANT = quantity.isNull() ? 0 : quantity;
    if (!price.isNull()) s.PRUNIT.put(price);
    if (!discount.isNull()) s.DTOPORC.put(discount);
    s.calcule_item();
    s.CDetalle.post();
}

struct Tfimportaped : Form {
    DataSet CPrefijo{"CPrefijo"}, CPtosventa{"CPtosventa"}, datos{"datos"};
    Field &ENCABEZA = datos.memory("ENCABEZA", Kind::Text, 250), &DETALLE = datos.memory("DETALLE", Kind::Text, 250),
          &PREFIJO = datos.memory("PREFIJO", Kind::Text, 4), &PTVT_ID = datos.memory("PTVT_ID", Kind::Integer);

    Tfimportaped() : Form("Importación Pedidos", {423, 270})
    {
        keepsNothing();
        CPrefijo.select("select PREF_PRE from PREFIJOS where TIDO_COD = 34 and PREF_ACTIVO = 'S' order by PREF_PRE");
        CPtosventa.select("select PTVT_ID, PTVT_NOM from PUNTO_VENTA order by PTVT_ID");
        DataSet::refreshAll({&CPrefijo, &CPtosventa});
        datos.open();
        content(Column(incomingFile(ENCABEZA, "Nombre archivo encabezados:", "Examinar", textFiles),
            incomingFile(DETALLE, "Nombre del archivo de detalle:", "Examinar", textFiles),
            Line(Lookup(PREFIJO, "Prefijo pedido:", CPrefijo["PREF_PRE"], {&CPrefijo["PREF_PRE"]}).freeText().width(90),
                Lookup(PTVT_ID, "Punto de venta:", CPtosventa["PTVT_ID"], {&CPtosventa["PTVT_NOM"]}).grows()),
            Gap(), Line(Gap(), Button("F2: Importar", [this] { run(); }), Button("Esc: Cancelar", [this] { close(); }))));
        ENCABEZA = "CLIENTESP.txt";
        DETALLE = "PEDIDOSP.txt";
    }
    void run()
    {
        const TextFile::Format format{.separator = '\\', .quote = '"', .wideSeparator = true};
        ImportRun run(windowTitle());
        {
            const Busy busy("Importando pedidos. Espere un momento...");
            OrderImport orders(run, PREFIJO.text(), PTVT_ID.isNull() ? CPtosventa["PTVT_ID"].at(0) : PTVT_ID.value());
            const auto readable = [](const QString &path) {
                try { TextFile(path, {}); return true; }
                catch (const std::exception &e) { tell(QString::fromUtf8(e.what())); return false; }
            };
            const QString headers = inFilesFolder(ENCABEZA.text()), lines = inFilesFolder(DETALLE.text());
            if (ENCABEZA.isEmpty()) tell("Debe indicar antes el archivo con los datos DE ENCABEZADO a importar.");
            else if (!QFileInfo(headers).isFile()) tell("No se encontró el archivo a importar.");
            else if (readable(headers)) orders.headers({headers, format, FileLayout(FileLayout::OrderHeaders)});
            if (!run.ended() && !DETALLE.isEmpty() && QFileInfo(lines).isFile())
                orders.lines({lines, format, FileLayout(FileLayout::OrderLines)});
        }
        if (run.finish()) close();
    }
};
FORM(Tfimportaped)
