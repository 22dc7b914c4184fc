#include "pending.h"
#include "invoicing/dmfact.h"
#include "parties/dmter.h"
#include "shell/dm.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include "toolkit/messages.h"
#include <QScopedValueRollback>

struct Table { SalesDocument type; const char *name, *prefix; int digits; };
static const Table tables[] = {{Factura, "FACTURAS", "FACT_", 8}, {Remision, "REMISIONES_VENTA", "REVT_", 6},
    {Devolucion, "DEVOLUCIONES_VENTAS", "DEVT_", 6}, {Pedido, "PEDIDOS", "PEDI_", 6},
    {Cotizacion, "COTIZACIONES", "COTI_", 6}};
static const Table &tableOf(SalesDocument type) { return *std::ranges::find(tables, type, &Table::type); }

PendingDocuments::PendingDocuments(Sale &sale, Form &f, LineStock &stock, Field &name, std::vector<Origin> origins)
    : CONSOLIDA(sale.header("CONSOLIDA")), s(sale), form(f), stock_(stock), nombre(name), origins_(std::move(origins)),
      updatesPrices_(sale.setting("ACTUALIZAR PRECIOS AL TRAER DOCUMENTOS") == "SI"),
      checksCodes_(sale.setting("VERIFICAR CODIGOS DEL PEDIDO") == "SI")
{
    CONSOLIDA.onChange([this] { changed(); });
    for (const Origin &o : origins_) o.number.onChange([this, &o] { if (!busy_) typed(o); });
}

const Origin *PendingDocuments::origin(SalesDocument type) const
{
    for (const Origin &o : origins_) if (o.type == type) return &o;
    return nullptr;
}

// ---- the list in the database

static void remove(int list, int type)
{
    if (!list) return;
    Transaction t(fdm.Quorvan);
    fdm.Quorvan.execute("delete from CONSOLIDE_FALTANTES where CEFA_ID = ? and CEFA_TIPODES = ?", {list, type});
    fdm.Quorvan.execute(
        "delete from CONSOLIDADO_FALTANTES where COFA_ID = ? and COFA_TIPODES = ? and COFA_CANTCR = 0", {list, type});
    t.commit();
}

void PendingDocuments::changed()
{
    const int now = int(CONSOLIDA.integer());
    if (now != mine_) remove(std::exchange(mine_, now), s.type);
}

void PendingDocuments::forget() { remove(std::exchange(mine_, 0), s.type); }

void PendingDocuments::restart()
{
    mine_ = 0;
    last_.clear();
    closed_.clear();
    fromMoved_ = onlyOrdered_ = false;
    s.BODE_COD.readOnly = false;
}

void PendingDocuments::release(bool ask)
{
    if (CONSOLIDA.integer() == 0) return;
    QScopedValueRollback busy(busy_, true);
    CONSOLIDA = 0;
    for (const Origin &o : origins_) o.number.clear();
    last_.clear();
    if (ask &&
        ::ask(
            "Hay un documento relacionado previamente digitado se perderá la relacion con este documento, adicionalmente se recomienda borrar "
            "los items. Desea borrar los items previamente digitados?"))
        s.deleteLines();
}

// ---- several documents, picked

void PendingDocuments::pick(SalesDocument type)
{
    const Origin &o = *origin(type);
    QScopedValueRollback busy(busy_, true);
    fdm.tipo_documento = QString::number(type);
    fdm.tipo_destino = QString::number(s.type);
    fdm.fecha_documento = s.FECHA.text();
    fdmter.nit_documentos = s.TERC_NIT.text();
    fdmter.sucursal_documentos = s.SUCURSAL.text();
    const auto picker = Form::make("Tfdocxcliente");
    const Form::Result answer = picker ? picker->exec() : Form::Abort;
    if (answer == Form::Cancel) {                         // one of them
        closed_.remove(type);
        o.number = std::exchange(fdm.documentos_elegidos, {});
        return typed(o);
    }
    const int list = std::exchange(fdm.id_consolidacion, 0);
    if (answer != Form::Ok || !list) return;
    if (!replaceLines("Perderá los items previamente digitados, Continuar?")) return remove(list, s.type);
    CONSOLIDA = list;
    follow(o);
    const Table &t = tableOf(type);
    QString numbers;
    for (const Row &r : fdm.Quorvan.select(
             QString(
                 "select PREF_PRE || %1NUMERO from CONSOLIDE_FALTANTES join %2 on %1ID = CEFA_IDORI where CEFA_ID = ? "
                 "order by CEFA_ITEM")
                 .arg(t.prefix, t.name),
             {list}))
        numbers += r[0].text() + ",";
    o.number = numbers.left(30);
    last_[type] = o.number.text();
    if (type != Cotizacion) closed_ << type;
    if (Sale::on("DOCUMENTOS", "SUMAR CANTIDADES PENDIENTES AL CONSOLIDAR DOCUMENTOS")) bringSums(o);
    else bring(o, true);
    fromMoved_ = o.movedStock;
    if (s.lineas) s.lineas->setFocus();
}

// What the lines do to the stock depends on where they come from.
void PendingDocuments::follow(const Origin &o)
{
    s.movesStock = !o.movedStock && s.movesGoods();
    s.checksReserved = !o.movedStock && o.type != Pedido;
    s.BODE_COD.readOnly = o.movedStock;
    fromMoved_ = false;                                   // until its own lines are here
    onlyOrdered_ = checksCodes_ && o.type == Pedido;
}

bool PendingDocuments::replaceLines(const QString &question)
{
    s.CDetalle.leave();
    if (!s.CDetalle.isEmpty() && !ask(question)) return false;
    s.deleteLines();
    return true;
}

// ---- one document, typed

void PendingDocuments::typed(const Origin &o)
{
    QScopedValueRollback busy(busy_, true);
    const QString number = o.number.text();
    if (number.startsWith('?')) return pick(o.type);
    if (number == last_[o.type] || closed_.contains(o.type)) return;
    if (CONSOLIDA.integer() != 0 &&
        choose(
            QString(
                "Va a perder la relación con el documento previamente traído lo cual afectará el control de faltantes. Para conservar la "
                "relación seleccione NO, para reemplazarla por %1 actual seleccion ACEPTAR")
                .arg(o.here),
            {Answer::Ok, Answer::No}) != Answer::Ok)
        return;
    CONSOLIDA = 0;
    if (!number.isEmpty()) take(o);
    last_[o.type] = o.number.text();
    if (!s.CDetalle.isEmpty() && s.lineas) s.lineas->setFocus();
}

void PendingDocuments::take(const Origin &o)
{
    const Table &t = tableOf(o.type);
    const QString typed = o.number.text();
    const Row document = fdm.Quorvan.row(
        QString("select * from %2 where PREF_PRE = ? and %1NUMERO = ? and %1ANULADO = 'N' and %1ID <> 0%3")
            .arg(t.prefix, t.name, o.approved ? " and PEDI_APROBADO = 'S'" : ""),
        {typed.chopped(std::min<qsizetype>(t.digits, typed.size())), typed.right(t.digits)});
    if (!document) {
        if (!o.validates || s.setting(o.validates) != "SI") return;
        tell(o.unknown);
        return o.number.clear();
    }
    if (!accepts(document)) {
        tell("El documento indicado pertenece a otro cliente.");
        return o.number.clear();
    }
    copyHeader(o, document);
    const QString items = QString(o.here).startsWith("el ") ? "l " + QString(o.here).mid(3) : " " + QString(o.here);
    if (!replaceLines("Perderá los items actuales y se reemplazarán por los items de" + items + "?")) return;

    CONSOLIDA = fdmfact.consolide_pendientes(o.type, {document[qPrintable(QString(t.prefix) + "ID")]}, s.type);
    follow(o);
    if (!onlyOrdered_) bring(o, false);
    fromMoved_ = o.movedStock;
}

// A cash sale's document may be taken by whoever turns out to have bought.
bool PendingDocuments::accepts(const Row &document)
{
    const QString nit = document["TERC_NIT"].text();
    return nit == s.TERC_NIT.text()
        || (Sale::on("DOCUMENTOS", "TRAER DOCUMENTOS PENDIENTES DEL CLIENTE DE CONTADO EN DOCUMENTOS DE OTROS CLIENTES")
            && fdm.Quorvan.value("select count(*) from PUNTO_VENTA where TERC_NIT = ?", {nit}).integer() > 0);
}

void PendingDocuments::copyHeader(const Origin &o, const Row &document)
{
    const QString prefix = tableOf(o.type).prefix;
    const auto value = [&](const char *name) {            // null where its table has no such column
        for (const QString &column : {prefix + name, QString(name)})
            if (const auto i = document.names->indexOf(column); i >= 0) return document[int(i)];
        return Value();
    };
    for (const char *name : {"SUCURSAL", "PROY", "CENTRO", "SUBC", "DESPACHO", "ENTREGA", "TIPOENTREGA", "TEPA_COD",
             "TEEN_COD", "REFERENCIA", "ADICIONAL", "EXTRA"})
        if (Field *f = s.pie.find(name); f && !value(name).isNull()) *f = value(name);
    if (Field *f = s.pie.find("DTOPOR"))
        for (const char *name : {"DTOPOR", "DTOPORC"})
            if (!value(name).isNull()) *f = value(name);
    if (!value("DIASCR").isNull()) s.setCreditDays(value("DIASCR"));
    if (Sale::originCurrency()) s.MONEDA = value("MONEDA");
    if (s.CVendedor.locate(s.CVendedor["VEND_COD"], value("VEND_COD"))) s.VEND_COD = value("VEND_COD");
    nombre = value("NOMTERC");
    if (Field *f = s.pie.find("OBS")) *f = value("OBS");
    if (s.CPtoventa.locate(s.CPtoventa["PTVT_ID"], value("PTVT_ID"))) s.PTVT_ID = value("PTVT_ID");
}

// ---- their lines

void PendingDocuments::bring(const Origin &o, bool several)
{
    const Rows lines = fdm.Quorvan.select(
        "select * from CONSOLIDADO_FALTANTES where COFA_ID = ? order by COFA_ITEM", {CONSOLIDA});
    if (lines.empty() && !several) tell("Documento totalmente facturado.");
    QScopedValueRollback taking(s.taking, true);
    // a line of one document whose goods lack is left out
    QScopedValueRollback remembers(stock_.remembers, !several);
    for (const Row &line : lines) {
        stock_.lacking.clear();
        if (!can([&] { s.CDetalle.append(); })) break;    // no more lines are allowed
        fill(line, o, several ? Several : One);
        if (stock_.lacking.isEmpty()) s.CDetalle.post(); else s.CDetalle.cancel();
    }
}

void PendingDocuments::fill(const Row &line, const Origin &o, Manner manner)
{
    const auto take = [&](Field &f, const char *name) { if (!line[name].isEmpty()) f = line[name]; };
    s.CODBAR = line[line["COFA_CODBAR"].isEmpty() ? "ARTI_COD" : "COFA_CODBAR"];
    if (manner == Several) take(s.BODE_COD, "COFA_BODEGA");
    if (manner != Sum) take(s.UNIDAD, "COFA_UNIDAD");
    take(s.CANT, "COFA_CANT");
    take(s.LIPR_COD, "COFA_LISTA");
    if (!updatesPrices_)
        s.PRUNIT = manner == Sum ? Value(line["COFA_PRUNIT"].amount() / line["COFA_CANT"].amount())
                                 : line["COFA_PRUNIT"];
    s.DTOPORC = line["COFA_DTOITE"];
    if (manner == One && o.type == Pedido && Sale::on("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES")) {
        const Row ordered = fdm.Quorvan.row(
            "select PEDE_DTO1, PEDE_DTO2, PEDE_DTO3 from PEDIDOS_DETALLE where PEDI_ID = ? and PEDE_ITEM = ?",
            {line["COFA_IDORI"], line["COFA_ITEMORI"]});
        for (int i = 0; i < 3; ++i)
            if (Field *f = s.linea.find(qPrintable("DTO" + QString::number(i + 1)))) *f = ordered[i];
    }
    s.DESC = line["COFA_DESCITE"];
    s.OBS = line["CODE_OBSIT"];
    s.REFERENCIA = line["CODE_REF"];
    if (o.movedStock && s.article().lots) take(stock_.LOTE, "COFA_LOTE");
}

// One line for each article, in base units, at the value that its lines have together.
void PendingDocuments::bringSums(const Origin &o)
{
    const Rows sums = fdm.Quorvan.select(
        "select ARTI_COD, max(COFA_CODBAR) COFA_CODBAR, cast(sum(COFA_CANT * COFA_FACTOR) as numeric(18,4)) COFA_CANT, "
        "cast(sum(COFA_CANT * COFA_PRUNIT * (1 - COFA_DTOITE / 100)) as numeric(18,4)) COFA_PRUNIT, max(COFA_DESCITE) COFA_DESCITE, 0 COFA_DTOITE, "
        "max(COFA_LISTA) COFA_LISTA, max(CODE_OBSIT) CODE_OBSIT, max(CODE_REF) CODE_REF from CONSOLIDADO_FALTANTES where COFA_ID = ? group by ARTI_COD",
        {CONSOLIDA});
    stock_.lacking.clear();
    QScopedValueRollback taking(s.taking, true), remembers(stock_.remembers, true);
    for (const Row &sum : sums) {
        if (s.movesStock && s.article(sum["ARTI_COD"].text()).lots) {
            s.CDetalle.last();
            return tell("Al manejar existencias por lo lotes, no prodra sumar las cantidades pendientes al consolidar.\n"
                        "Asegurece de que el valor de la prodiedad este en NO.");
        }
        if (!can([&] { s.CDetalle.append(); })) break;
        fill(sum, o, Sum);
        if (!stock_.lacking.isEmpty()) break;
        s.CDetalle.post();
    }
    if (stock_.lacking.isEmpty()) return;
    s.CDetalle.cancel();
    tell("La existencia del articulo " + stock_.lacking +
         " es insuficiente. Se cancelará la consolidación. Intente de nuevo con menos documentos o "
         "incremente la existencia.");
    s.deleteLines();
}

// ---- what the documents hold

void PendingDocuments::checkArticle()
{
    if (!checksCodes_ || CONSOLIDA.integer() == 0) return;
    const Rows lines = fdm.Quorvan.select(
        "select * from CONSOLIDADO_FALTANTES where COFA_ID = ? and ARTI_COD = ?", {CONSOLIDA, s.ARTI_COD});
    if (lines.empty()) {
        tell("El artículo indicado no fue pedido.");
        s.ARTI_COD.clear();
        s.CODBAR.clear();
        return;
    }
    if (lines.size() > 1) return;
    const Row &line = lines[0];
    s.UNIDAD = line["COFA_UNIDAD"];
    s.CANT = line["COFA_CANT"];
    s.LIPR_COD = line["COFA_LISTA"];
    if (!updatesPrices_) s.PRUNIT = line["COFA_PRUNIT"];
    s.DTOPORC = line["COFA_DTOITE"];
}

void PendingDocuments::checkQuantity(const LineStock::Sum &sum)
{
    if (CONSOLIDA.integer() == 0 ||
        Sale::setting("DOCUMENTOS", "PERMITIR CANTIDADES MAYORES AL DOCUMENTO ORIGINAL") != "NO")
        return;
    const Value held = fdm.Quorvan.value(
        "select sum(COFA_CANT * COFA_FACTOR) from CONSOLIDADO_FALTANTES where COFA_ID = ? and ARTI_COD = ?",
        {CONSOLIDA, sum.article});
    if (held.isNull()) tell("No se encontró el artículo en el documento relacionado.");
    else if (sum.quantity <= held.amount()) return;
    else {
        tell("la Cantidad del articulo " + sum.article + " es mayor que la digitada en el documento original.");
        s.CDetalle.locate(s.ARTI_COD, sum.article);
        s.CANT = 0;
    }
    throw Cancelled();
}

void PendingDocuments::checkNumbers()
{
    for (const Origin &o : origins_) {
        if (!o.validates || o.number.isEmpty() || s.setting(o.validates) != "SI") continue;
        const Value from = fdm.Quorvan.value(
            "select first 1 COFA_TIPOORI from CONSOLIDADO_FALTANTES where COFA_ID = ? order by COFA_ITEM", {CONSOLIDA});
        if (from.integer() == o.type) continue;
        const QString what = QString(o.here).section(' ', 1);
        tell("El número de " + what + " indicado no corresponde al documento traído.");
        throw Cancelled();
    }
}
