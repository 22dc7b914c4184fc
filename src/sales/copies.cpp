#include "copies.h"
#include "articles/article.h"
#include "shell/dm.h"
#include "shell/installation.h"
#include "shell/replication.h"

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

class StockCompany {
public:
    StockCompany(int type, int id)
        : copy(*std::ranges::find(stockCopies, type, &StockCopy::type)), there(copy.as), id(id),
          document(fdm.Quorvan.row("select * from " + tableOf(type) + " where " + copy.header + "ID = ?", {id})),
          number(document["PREF_PRE"].text() + of(document, copy.header, "NUMERO").text())
    {
        // A warehouse may have a company of its own.
        const Row own = fdm.Quorvan.row(
            QString("select BODE_REPLICA, %1 from BODEGA where BODE_COD = ?").arg(there.prefix),
            {document["BODE_COD"]});
        const QString company = own[0].isEmpty() ? setting("CODIGO COMPAÑIA CONSULTA EXISTENCIAS") : own[0].text();
        prefix = own[1].isEmpty() ? document["PREF_PRE"] : own[1];
        if (!company.isEmpty()) path = fdm.companyLogin(company).path;
    }
    bool send(char kind, const ReplicaCopy &work) const
    {
        return !path.isEmpty() &&
               replicate({.company = "INV", .server = path, .name = path, .database = path}, kind, number, work);
    }
    Rows header(const Value &key) const
    {
        const QString h = there.header, text = QString(copy.mark) + " No." + number + "-" + document[copy.name].text();
        const auto own = [&](const char *name) { return of(document, copy.header, name); };
        Rows one;
        one.push_back(Written{{{h + "ID", key}, {"TIDO_COD", there.type}, {"PREF_PRE", prefix},
            {"BODE_COD", document["BODE_COD"]}, {h + "NUMERO", own("NUMERO")}, {h + "FECHA", own("FECHA")},
            {h + "CONC", text.left(60)}, {h + "REFER", number}, {h + "IMPTOS", own("IVAINC")},
            {h + "NOMTERC", document[copy.name]}, {h + "OBS", own("OBS")}, {"TERC_NIT", document["TERC_NIT"]},
            {h + "USUARIO", own("USUARIO")}, {h + "TIPOREF", copy.type}, {h + "IDREF", id},
            {h + "CIAREF", fdm.cod_compania}}});
        return one;
    }
    // Companies that share their stock use the same keys and numbers. Older copies don't say whose they are.
    Value find(Connection &other) const
    {
        return other.value(QString("select first 1 @ID from %1 where @TIPOREF = ? and @IDREF = ? and (@CIAREF = ? or "
                                   "@CIAREF is null and @REFER = ? and @CONC starting with ?) order by @CIAREF nulls last")
                               .arg(tableOf(there.type))
                               .replace('@', there.header),
            {copy.type, id, fdm.cod_compania, number, copy.mark});
    }
    Rows lines(const Value &key) const
    {
        Rows all;
        for (const Row &r : fdm.Quorvan.select("select * from " + tableOf(copy.type) + "_DETALLE where " + copy.header +
                                                   "ID = ? order by " + copy.line + "ITEM",
                 {id})) {
            Written line{
                {{QString(there.header) + "ID", key}, {"ARTI_COD", r["ARTI_COD"]}, {"BODE_COD", r["BODE_COD"]}}};
            for (const char *same :
                {"ITEM", "CANT", "UNIDAD", "LOTE", "FACTOR", "DESC", "OBS", "IVAPORC", "IVAMONTO", "CONSUMO", "CODBAR"})
                line.columns.emplace_back(QString(there.line) + same, of(r, copy.line, same));
            const Amount cost = articleData.costo_promedio(
                r["ARTI_COD"].text(), of(r, copy.line, "UNIDAD").text(), of(document, copy.header, "FECHA").date());
            line.columns.emplace_back(QString(there.line) + "COSTO", cost);
            line.columns.emplace_back(QString(there.line) + "TOTAL", Amount(of(r, copy.line, "CANT").amount() * cost));
            all.push_back(line);
        }
        return all;
    }

    const StockCopy &copy;
    const Movement &there;
    const int id;
    const Row document;
    const QString number;
    Value prefix;
    QString path;
};

bool copiesStock() { return setting("REPLICAR MOVIMIENTOS DE INVENTARIO EN COMPAÑIA DE EXISTENCIAS") == "SI"; }
bool copiesStock(int type)
{
    if (type == 33) return copiesStock();                 // what comes back always goes where the stock is
    const QString which = fdm.configuracion(
        "FACTURACION", "DOCUMENTOS", "REPLICAR DOCUMENTOS DE VENTA COMO MOVIMIENTO DE INVENTARIO");
    return copiesStock() && (which == "AMBAS" || which == (type == 31 ? "FACTURA" : "REMISION"));
}

bool copyStock(int type, int id)
{
    if (!copiesStock() ||
        !fdm.Quorvan.row(
            "select first 1 MVAR_CONS from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = ? and MVAR_IDREF = ?", {type, id}))
        return true;
    const StockCompany company(type, id);
    const QString table = tableOf(company.there.type);
    return company.send(company.copy.made, [&](Connection &other) {
        if (!company.find(other).isNull()) return;
        const Value key = other.execute(QString("execute procedure ") + company.there.newKey)[0][0];
        sendRows(other, table, company.header(key));
        sendRows(other, table + "_DETALLE", company.lines(key));
    });
}

void annulStockCopy(int type, int id)
{
    if (!copiesStock()) return;
    const StockCompany company(type, id);
    const QString h = company.there.header;
    const bool done = company.send(company.copy.annulled, [&](Connection &other) {
        other.execute("update " + tableOf(company.there.type) + " set " + h + "ANULADO = 'S' where " + h +
                          "ID = ? and " + h + "ANULADO = 'N'",
            {company.find(other)});
    });
    if (done)                                             // a copy that never arrived must not arrive any more
        fdm.Quorvan.execute("delete from REPLICA_ARTICULO_ESTADO where RPAE_CIA = 'INV' and RPAE_TIPO = ? and ARTI_COD = ?",
            {QString(QChar(company.copy.made)), company.number});
}

// ---- invoices

bool copiesInvoices()
{
    return bool(fdm.Quorvan.row("select first 1 RPVE_COD from REPLICA_VENTAS where RPVE_COD > ''"));
}

bool copyInvoice(int id)
{
    if (!copiesInvoices()) return true;
    bool all = true;
    const Rows invoice = fdm.Quorvan.select("select * from FACTURAS where FACT_ID = ?", {id});
    const Rows lines = fdm.Quorvan.select("select * from FACTURAS_DETALLE where FACT_ID = ? order by FADE_ITEM", {id});
    const Value prefix = invoice.at(0)["PREF_PRE"], number = invoice[0]["FACT_NUMERO"];
    // what tells a copy from another invoice
    const QString same = "select TERC_NIT, FACT_FECHA, FACT_TOTAL from FACTURAS where ";
    const Values ours = fdm.Quorvan.row(same + "FACT_ID = ?", {id}).values;
    for (const Row &to :
        fdm.Quorvan.select("select * from REPLICA_VENTAS where RPVE_COD > '' and RPVE_PREF = ? and RPVE_PTVT = ?",
            {prefix, invoice[0]["PTVT_ID"]})) {
        const QString path = systemPath(to["RPVE_SERVIDOR"].text()) + "/datos/" + to["RPVE_COD"].text() + "/quorvan.fdb";
        all &= replicate({.company = to["RPVE_COD"].text(), .server = path, .name = path, .database = path}, 'F',
            prefix.text() + number.text(), [&](Connection &other) {
                const Row there = other.row(same + "PREF_PRE = ? and FACT_NUMERO = ?", {to["RPVE_PREFDES"], number});
                if (there && there.values == ours) return;
                if (there)
                    throw DatabaseError("La compañía " + to["RPVE_COD"].text() + " tiene otra factura " +
                                        to["RPVE_PREFDES"].text() + number.text() + ".");
                const Value key = other.execute("execute procedure CAMBIE_ID_FACTURA")[0][0];
                // Which lines were taken from other documents is known here only.
                sendRows(other, "FACTURAS", invoice, Empty::Sent,
                    {{"FACT_ID", key}, {"PREF_PRE", to["RPVE_PREFDES"]}, {"PTVT_ID", to["RPVE_PTVTDES"]},
                        {"FACT_CONSOLIDA", 0}});
                sendRows(other, "FACTURAS_DETALLE", lines, Empty::Sent, {{"FACT_ID", key}});
            });
    }
    return all;
}
