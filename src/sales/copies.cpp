#include "copies.h"
#include "parties/copies.h"
#include "services/newarticle.h"
#include "shell/dm.h"
#include "shell/installation.h"

static QString setting(const char *name) { return fdm.configuracion("INVENTARIO", "EXISTENCIAS", name); }

// ---- stock

struct Movement {                                         // the document that moves the goods there
    int type;
    // what its columns begin with; where the warehouse has its prefix
    const char *newKey, *header, *line, *prefix;
};
static const Movement exitThere{12, "CAMBIE_ID_SALIDA", "SALI_", "SADE_", "BODE_PREFSALREP"},
                      entryThere{11, "CAMBIE_ID_ENTRADA", "ENTR_", "ENDE_", "BODE_PREFENTREP"};

static const struct StockCopy {
    int type;
    char made, annulled;                                  // in the journal
    const char *mark, *header, *line, *name;
    const Movement &as;
} stockCopies[] = {
    {31, 'F', 'f', "FV", "FACT_", "FADE_", "FACT_NOMCLIENTE", exitThere},
    {32, 'R', 'r', "RV", "REVT_", "RVDE_", "REVT_NOMTERC", exitThere},
    {33, 'D', 'd', "DV", "DEVT_", "DVDE_", "DEVT_NOMTERC", entryThere},
};

static QString tableOf(int type) { return Tfdm::tabla_documento(type)->table; }
static Value of(const Row &r, const char *beginning, const char *name)
{
    return r[(beginning + QByteArray(name)).constData()];
}

struct Written {                                          // a row for the other company
    std::vector<std::pair<QString, Value>> columns;
    operator Row() const
    {
        Row r;
        QStringList names;
        for (const auto &[name, value] : columns) { names << name; r.values.push_back(value); }
        r.names = std::make_shared<const QStringList>(names);
        return r;
    }
};

static QString databaseOf(const Row &sales)               // a row of REPLICA_VENTAS
{
    return companyDatabase(sales["RPVE_SERVIDOR"].text(), sales["RPVE_COD"].text());
}
static const char *const invoiceTargets = "select V.* from REPLICA_VENTAS V join FACTURAS on PREF_PRE = RPVE_PREF and PTVT_ID = RPVE_PTVT "
                                          "where RPVE_COD > '' and FACT_ID = ?";

// ---- articles

// The services of these lines that aren't sold there: whether their code is another article's. Goods can't move without theirs, and wait.
static std::map<QString, bool> onlySoldHere(Connection &here, Connection &other, const Rows &lines, const QString &company)
{
    const auto exists = [&](const Row &r) { return bool(other.row("select ARTI_COD from ARTICULO where ARTI_COD = ?", {r["ARTI_COD"]})); };
    std::vector<std::function<void()>> questions;
    for (const Row &r : lines) questions.push_back([&] { exists(r); });
    const Together ahead(other, questions);
    std::map<QString, bool> services;
    for (const Row &r : lines) {
        const QString code = r["ARTI_COD"].text(), another = code.isEmpty() ? "" : anotherThere(here, other, code, company);
        if (code.isEmpty() || (another.isEmpty() && exists(r))) continue;
        if (r["GOODS"] == "S")
            throw DatabaseError(another.isEmpty() ? "El artículo " + code + " no existe en " + company + ". Créelo allí y replique de nuevo." : another);
        services[code] = !another.isEmpty();
    }
    return services;
}

bool copiesStock() { return setting("REPLICAR MOVIMIENTOS DE INVENTARIO EN COMPAÑIA DE EXISTENCIAS") == "SI"; }
static bool copiesStock(int type)                         // by itself, when a document of this type is stored
{
    if (type == 33) return copiesStock();                 // what comes back goes where it had left
    const QString which = fdm.configuracion(
        "FACTURACION", "DOCUMENTOS", "REPLICAR DOCUMENTOS DE VENTA COMO MOVIMIENTO DE INVENTARIO");
    return copiesStock() && (which == "AMBAS" || which == (type == 31 ? "FACTURA" : "REMISION"));
}

// It is sent from any thread: all that the user's own data modules know is asked here first.
class StockCompany {
public:
    StockCompany(int type, int id)
        : copy(std::ranges::find(stockCopies, type, &StockCopy::type)), id(id), company(fdm.cod_compania),
          number(fdm.num_documento(type, QString::number(id)))
    {
        // A warehouse may have a company of its own. What is brought back elsewhere goes where it had left.
        const Value left = type == 33 ? leftFrom() : Value();
        const Row own = fdm.Quorvan.row(QString("select B.BODE_REPLICA, B.%1, PREF_PRE, O.BODE_REPLICA from %2 D left join BODEGA O on O.BODE_COD = D.BODE_COD "
                                                "left join BODEGA B on B.BODE_COD = coalesce(cast(? as varchar(2)), D.BODE_COD) where %3ID = ?")
                                            .arg(copy->as.prefix, tableOf(type), copy->header), {left, id});
        const auto keeps = [](const Value &own) { return own.isEmpty() ? setting("CODIGO COMPAÑIA CONSULTA EXISTENCIAS") : own.text(); };
        keeper = keeps(own[0]);
        if (keeper != keeps(own[3])) warehouse = left;
        prefix = own[1].isEmpty() ? own[2] : own[1];
        try { if (!keeper.isEmpty()) path = fdm.companyLogin(keeper).path; }
        catch (const std::exception &) { path = keeper; } // the copy will say that nobody is there
        if (isOwnDatabase(path)) path.clear();
    }
    // Without its notes, what wasn't delivered yet has left there with its invoice.
    bool hasMoved() const { return moved(fdm.Quorvan, copy->type, id) || (copy->type == 33 && !copiesNotes && hasGoods(fdm.Quorvan)); }
    OwedCopy made(bool wanted) const
    {
        return owe(target(wanted), {copy->made}, number, [self = *this](Connection &here, Connection &other) { self.bring(here, other); });
    }
    OwedCopy annulled() const
    {
        ReplicaTarget to = target(false);
        to.annuls = number;
        return owe(to, {copy->annulled}, number, [self = *this](Connection &here, Connection &other) { self.annul(here, other); });
    }

    void bring(Connection &here, Connection &other) const
    {
        const Row document = here.row("select * from " + tableOf(copy->type) + " where " + copy->header + "ID = ?", {id});
        if (!document || of(document, copy->header, "ANULADO") == "S") return;                   // meanwhile
        if (!find(other, copy->as, copy->type, id, number).isNull() || movedByInvoice(here, other, id)) return;
        std::vector<Value> exits;
        if (copy->type == 33 && !leftThere(here, other, exits)) return;
        const QString table = tableOf(copy->as.type);
        const Value key = other.execute(QString("execute procedure ") + copy->as.newKey)[0][0];
        const Rows all = lines(here, other, document, key);
        sendRows(other, table, header(document, key));
        link(other, exits, copy->as.type, key);
        sendRows(other, table + "_DETALLE", all);
    }
    // What has left by these exits is not moved again by a document made from them, and comes back to where it was.
    static Value link(Connection &other, const std::vector<Value> &exits, int type, const Value &key)
    {
        if (exits.empty()) return 0;
        const Value group = other.execute("execute procedure CAMBIE_ID_CONS")[0][0];
        int item = 0;
        for (const Value &e : exits)
            other.execute("insert into CONSOLIDADO_FALTANTES (COFA_ID, COFA_ITEM, COFA_TIPOORI, COFA_IDORI, COFA_TIPODES, COFA_IDDES, COFA_CANTCR, "
                          "COFA_OK) values (?, ?, 12, ?, ?, ?, 1, 'S')", {group, ++item, e, type, key});
        return group;
    }
    // The document, and those that it was made from or delivered by: type, key, number.
    static Rows movers(Connection &here, int type, const Value &id)
    {
        return here.select(
            "with ALL_OF (T, I) as (select cast(? as integer), cast(? as integer) from RDB$DATABASE "
            "union select COFA_TIPOORI, COFA_IDORI from CONSOLIDADO_FALTANTES where COFA_TIPODES = ? and COFA_IDDES = ? and COFA_CANTCR <> 0 "
            "union select COFA_TIPODES, COFA_IDDES from CONSOLIDADO_FALTANTES where COFA_TIPOORI = ? and COFA_IDORI = ? and COFA_CANTCR <> 0) "
            "select T, I, PREFIJO || NUMERO from ALL_OF left join SALES_DOCUMENTS on TIDO_COD = T and ID = I "
            "where T in (31, 32) and I > 0 and ID is not null",
            {type, id, type, id, type, id});
    }
    // by which the goods of these documents left there; what still waits to be sent is waited for
    std::vector<Value> exitsOf(Connection &here, Connection &other, const Rows &documents) const
    {
        std::vector<Value> exits;
        for (const Row &d : documents) {
            const int type = int(d[0].integer()), key = int(d[1].integer());
            const Value e = find(other, exitThere, type, key, d[2].text());
            if (!e.isNull()) exits.push_back(e);
            else if ((type != copy->type || key != id) &&
                     here.row("select first 1 RPAE_ID from REPLICA_ARTICULO_ESTADO where RPAE_SERVIDOR = ? and RPAE_TIPO = ? and ARTI_COD = ?",
                         {path, type == 31 ? "F" : "R", d[2]}))
                throw DatabaseError("La salida de " + d[2].text() + " todavía no ha llegado a la compañía de existencias.");
        }
        return exits;
    }
    // Where it is copied to that company as an invoice, too, goods leave there by exits alone, as they left here; 0: they are to come.
    // Without its notes they leave by its own, which is annulled with it.
    std::vector<Value> exitsOfInvoice(Connection &here, Connection &other) const
    {
        const Rows documents = movers(here, 31, id);
        if (moved(here, 31, id) || (!copiesNotes && hasGoods(here) && exitsOf(here, other, documents).empty())) bring(here, other);
        std::vector<Value> exits = exitsOf(here, other, documents);
        const auto hasLeft = [&](const Row &d) { return moved(here, int(d[0].integer()), int(d[1].integer())); };
        if (copiesNotes && std::ranges::none_of(documents, hasLeft)) exits.push_back(0);
        return exits;
    }

    const StockCopy *copy;
    int id;
    QString company, number, keeper, path;
    Value prefix;
    const bool copiesNotes = copiesStock(32);

private:
    Value warehouse;                                      // where they had left: that company keeps no other
    Value thereOf(const Row &moved) const { return warehouse.isNull() ? moved["BODE_COD"] : warehouse; }
    // The documents whose goods a return brings back.
    Rows origins(Connection &here) const
    {
        const Row from = here.row("select iif(DEVT_FACTID > 0, 31, 32), iif(DEVT_FACTID > 0, DEVT_FACTID, DEVT_REMID) "
                                  "from DEVOLUCIONES_VENTAS where DEVT_ID = ?", {id});
        return movers(here, int(from[0].integer()), from[1]);
    }
    Value leftFrom() const                                // their warehouse
    {
        for (const Row &o : origins(fdm.Quorvan)) {
            const int type = int(o[0].integer()), key = int(o[1].integer());
            if (moved(fdm.Quorvan, type, key))
                return fdm.Quorvan.value("select BODE_COD from " + tableOf(type) + (type == 31 ? " where FACT_ID = ?" : " where REVT_ID = ?"), {key});
        }
        return {};
    }
    static bool moved(Connection &here, int type, int id)
    {
        return bool(here.row("select first 1 MVAR_CONS from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = ? and MVAR_IDREF = ?", {type, id}));
    }
    bool hasGoods(Connection &here) const
    {
        return bool(here.row(QString("select first 1 1 from %1_DETALLE where %2ID = ? and IS_GOODS(ARTI_COD)").arg(tableOf(copy->type), copy->header), {id}));
    }
    ReplicaTarget target(bool wanted) const
    {
        return {.company = "INV", .server = path, .name = path, .database = path, .wanted = wanted};
    }
    Rows header(const Row &document, const Value &key) const
    {
        const QString h = copy->as.header, text = QString(copy->mark) + " No." + number + "-" + document[copy->name].text();
        const auto own = [&](const char *name) { return of(document, copy->header, name); };
        Rows one;
        one.push_back(Written{{{h + "ID", key}, {"TIDO_COD", copy->as.type}, {"PREF_PRE", prefix},
            {"BODE_COD", thereOf(document)}, {h + "NUMERO", own("NUMERO")}, {h + "FECHA", own("FECHA")},
            {h + "CONC", text.left(60)}, {h + "REFER", number}, {h + "IMPTOS", own("IVAINC")},
            {h + "NOMTERC", document[copy->name]}, {h + "OBS", own("OBS")}, {"TERC_NIT", document["TERC_NIT"]},
            {h + "USUARIO", own("USUARIO")}, {h + "TIPOREF", copy->type}, {h + "IDREF", id},
            {h + "CIAREF", company}}});
        return one;
    }
    // Companies that share their stock use the same keys and numbers. Older copies don't say whose they are.
    Value find(Connection &other, const Movement &as, int type, int of, const QString &called) const
    {
        return other.value(QString("select first 1 @ID from %1 where @TIPOREF = ? and @IDREF = ? and (@CIAREF = ? or "
                                   "@CIAREF is null and @REFER = ? and @CONC starting with ?) order by @CIAREF nulls last")
                               .arg(tableOf(as.type))
                               .replace('@', as.header),
            {type, of, company, called, std::ranges::find(stockCopies, type, &StockCopy::type)->mark});
    }
    // That company may have got the invoice itself, before any exit.
    bool movedByInvoice(Connection &here, Connection &other, int invoice) const
    {
        if (copy->type == 32) return false;
        for (const Row &to : here.select(invoiceTargets, {invoice}))
            if (databaseOf(to) == path &&
                other.row("select first 1 FACT_ID from FACTURAS join MOVIMIENTO_ARTICULO on MVAR_TIPODOC = 31 and MVAR_IDREF = FACT_ID "
                          "where PREF_PRE = ? and FACT_NUMERO = ?",
                    {to["RPVE_PREFDES"], here.value("select FACT_NUMERO from FACTURAS where FACT_ID = ?", {invoice})}))
                return true;
        return false;
    }
    bool leftThere(Connection &here, Connection &other, std::vector<Value> &exits) const
    {
        const Rows from = origins(here);
        if (from.empty()) return true;                    // nobody knows where they come from
        exits = exitsOf(here, other, from);
        return !exits.empty() || std::ranges::any_of(from, [&](const Row &o) {
            return o[0] == 31 && movedByInvoice(here, other, int(o[1].integer()));
        });
    }
    Rows lines(Connection &here, Connection &other, const Row &document, const Value &key) const
    {
        const Rows sold = here.select(QString("select D.*, (select COSTO from COSTO_PROMEDIO_UNIDAD(D.ARTI_COD, ?, D.%1UNIDAD)) COSTED, "
                                              "iif(IS_GOODS(ARTI_COD), 'S', 'N') GOODS from %2_DETALLE D where %3ID = ? order by %1ITEM")
                                          .arg(copy->line, tableOf(copy->type), copy->header),
            {of(document, copy->header, "FECHA"), id});
        const auto services = onlySoldHere(here, other, sold, keeper);
        Rows all;
        for (const Row &r : sold) {
            if (services.contains(r["ARTI_COD"].text())) continue;
            Written line{
                {{QString(copy->as.header) + "ID", key}, {"ARTI_COD", r["ARTI_COD"]}, {"BODE_COD", thereOf(r)}}};
            for (const char *same :
                {"ITEM", "CANT", "UNIDAD", "LOTE", "FACTOR", "DESC", "OBS", "IVAPORC", "IVAMONTO", "CONSUMO", "CODBAR"})
                line.columns.emplace_back(QString(copy->as.line) + same, of(r, copy->line, same));
            const Amount cost = r["COSTED"].amount();
            line.columns.emplace_back(QString(copy->as.line) + "COSTO", cost);
            line.columns.emplace_back(QString(copy->as.line) + "TOTAL", Amount(of(r, copy->line, "CANT").amount() * cost));
            all.push_back(line);
        }
        return all;
    }
    void annul(Connection &here, Connection &other) const
    {
        const QString h = copy->as.header;
        other.execute("update " + tableOf(copy->as.type) + " set " + h + "ANULADO = 'S' where " + h + "ID = ? and " + h + "ANULADO = 'N'",
            {find(other, copy->as, copy->type, id, number)});
        // a copy that never arrived must not arrive any more
        here.execute("delete from REPLICA_ARTICULO_ESTADO where RPAE_CIA = 'INV' and RPAE_TIPO = ? and ARTI_COD = ?",
            {QString(QChar(copy->made)), number});
    }
};

void copyStock(int type, int id)
{
    if (!copiesStock()) return;
    const StockCompany company(type, id);
    if (!company.path.isEmpty() && company.hasMoved()) sendBeside({company.made(true)});
}

void annulStockCopy(int type, int id)
{
    if (!copiesStock()) return;
    const StockCompany company(type, id);
    if (!company.path.isEmpty()) sendBeside({company.annulled()});
}

// ---- invoices

bool copiesInvoices()
{
    return bool(fdm.Quorvan.row("select first 1 RPVE_COD from REPLICA_VENTAS where RPVE_COD > ''"));
}

// Who sold and which services go with it where nobody knows them.
static void bringSeller(Connection &here, Connection &other, const Value &code)
{
    if (!other.row("select VEND_COD from VENDEDORES where VEND_COD = ?", {code}))
        sendRows(other, "VENDEDORES", here.select("select VEND_COD, VEND_NOMBRE, VEND_ESTADO from VENDEDORES where VEND_COD = ?", {code}));
}

static void bringServices(Connection &here, Connection &other, Rows &lines, const QString &company)
{
    const auto services = onlySoldHere(here, other, lines, company);
    for (const auto &[code, isAnother] : services)
        if (!isAnother)
            sendRows(other, "ARTICULO", known(other, "ARTICULO",
                here.select("select ARTI_COD, ARTI_DES, FAIN_COD, GRIN_COD, SGIN_COD, ARTI_TIPO, ARTI_EXIST, ARTI_UNIDAD, TAIV_COD, ESAR_COD "
                            "from ARTICULO where ARTI_COD = ?", {code}), {"FAIN_COD", "GRIN_COD", "SGIN_COD"}));
    for (Row &r : lines)                                  // the line stays: the invoice has to add up
        if (const auto s = services.find(r["ARTI_COD"].text()); s != services.end() && s->second) put(r, "ARTI_COD", {});
}

// Whether it has arrived already, and not another one under its number.
static bool isThere(Connection &other, const Row &to, const Row &invoice)
{
    const Row there = other.row("select TERC_NIT, FACT_FECHA, FACT_TOTAL from FACTURAS where PREF_PRE = ? and FACT_NUMERO = ?",
        {to["RPVE_PREFDES"], invoice["FACT_NUMERO"]});
    if (there && there.values != Values{invoice["TERC_NIT"], invoice["FACT_FECHA"], invoice["FACT_TOTAL"]})
        throw DatabaseError("La compañía " + to["RPVE_COD"].text() + " tiene otra factura " + to["RPVE_PREFDES"].text() +
                            invoice["FACT_NUMERO"].text() + ".");
    return bool(there);
}

// stock: where that company keeps ours
static void bringInvoice(Connection &here, Connection &other, int id, const Row &to, const StockCompany *stock)
{
    Rows invoice = here.select("select * from FACTURAS where FACT_ID = ?", {id});
    if (isThere(other, to, invoice.at(0))) return;
    bringCustomer(here, other, invoice[0]["TERC_NIT"].text());
    bringSeller(here, other, invoice[0]["VEND_COD"]);
    Rows lines = here.select("select D.*, iif(IS_GOODS(ARTI_COD), 'S', 'N') GOODS from FACTURAS_DETALLE D where FACT_ID = ? order by FADE_ITEM", {id});
    bringServices(here, other, lines, to["RPVE_COD"].text());
    const std::vector<Value> exits = stock ? stock->exitsOfInvoice(here, other) : std::vector<Value>();

    other.execute("select rdb$set_context('USER_TRANSACTION', 'COPY', 'S') from RDB$DATABASE");
    const Value key = other.execute("execute procedure CAMBIE_ID_FACTURA")[0][0];
    const bool annulled = invoice[0]["FACT_ANULADO"] == "S";
    // Which lines were taken from other documents is known here only, and so is what the customer had paid in advance.
    const QMap<QString, Value> there{{"FACT_ID", key}, {"PREF_PRE", to["RPVE_PREFDES"]}, {"PTVT_ID", to["RPVE_PTVTDES"]},
        {"FACT_CONSOLIDA", StockCompany::link(other, exits, 31, key)}, {"FACT_ANTICIPO", 0}, {"FACT_ANULADO", "N"}};
    for (const auto [column, value] : there.asKeyValueRange()) put(invoice[0], column, value);
    sendRows(other, "FACTURAS", known(other, "FACTURAS", invoice, {"TEEN_COD", "TEPA_COD"}));
    sendRows(other, "FACTURAS_DETALLE", lines, Empty::Sent,
        {{"FACT_ID", key}, {"FADE_DEVUELTO", 0}, {"FADE_REMISIONADO", 0}, {"FADE_ITEMORI", {}}});
    other.execute("delete from BONOS_PAGO where BONO_TIPOREF = 31 and BOPA_FACTURA = ?", {key});             // spent here
    if (annulled) other.execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {key});
}

static std::vector<OwedCopy> invoiceCopies(int id, bool wanted)
{
    std::vector<OwedCopy> all;
    std::optional<StockCompany> stock;
    if (copiesStock()) stock.emplace(31, id);
    for (const Row &to : fdm.Quorvan.select(invoiceTargets, {id})) {
        const QString path = databaseOf(to);
        if (isOwnDatabase(path)) continue;
        all.push_back(owe({.company = to["RPVE_COD"].text(), .server = path, .name = path, .database = path, .wanted = wanted}, {'F'},
            fdm.num_documento(31, QString::number(id)), [=](Connection &here, Connection &other) {
                bringInvoice(here, other, id, to, stock && stock->path == path ? &*stock : nullptr);
            }));
    }
    return all;
}

void copyInvoice(int id) { sendBeside(invoiceCopies(id, true)); }

bool owesCopies(int type) { return copiesStock(type) || (type == 31 && copiesInvoices()); }

std::vector<OwedCopy> owedCopies(int type, int id)
{
    std::vector<OwedCopy> all;
    if (type == 31) all = invoiceCopies(id, false);
    if (!copiesStock(type)) return all;
    const StockCompany company(type, id);
    if (!company.path.isEmpty() && company.hasMoved()) all.push_back(company.made(false));
    return all;
}
