// A stored document, consulted in its editor. It keeps its figures: only what is changed is calculated anew, by the editor's rules.
#include "editor.h"
#include "services/dmfact.h"
#include "shell/dm.h"
#include <QScopeGuard>

void SalesEditor::examineStored()
{
    const Row r = fdm.Quorvan.row(
        "select ANULADO, APROBADO from SALES_DOCUMENTS where TIDO_COD = ? and ID = ?", {int(type), shown_});
    if (!r) refuse(document.stored->missing);
    annulled_ = r[0].text() == "S";
    const char *allowed = document.stored->changes;
    changes_ = !annulled_ && (type != Pedido || r[1].text() == "N") && (!allowed || setting(allowed) == "SI");
}

void SalesEditor::openStored()
{
    seen_ = lastChange()[0];                              // before it is read: what changes in between counts as later
    CFactura.parameters["ID"] = shown_;
    CPantalla.open();
    CPantalla.insert();
    CFactura.open();
    CPrefijo.select("select * from PREFIJOS where TIDO_COD = :TIPO order by PREF_PRE");
    CPrefijo.parameters["TIPO"] = int(type);
    CPrefijo.open();
    CVendedor.filter("");                                 // who sold it may have left
    CPtoventa.locate(CPtoventa["PTVT_ID"], PTVT_ID);
    openPointOfSale();
    customer.resume();
    pending.resume();
    pending.keep();
    followCurrency();
    withVat_ = IVAINC != "N";
    CDetalle.changeEach([this] {
        items_ = std::max(items_, int(ITEM.integer()));
        auto [header, line] = current();
        ::calcule_item(line, header, rules);
        PrNeto = line.PrNeto;
    });
    entry.nameIt();
    if (centre.asks) centre.centro.nameThem();
    foot.resume();
    lineas->fileName = document.file + PREF_PRE.text() + NUMERO.text();
    lockStored();
}

void SalesEditor::lockStored()
{
    if (!changes_)
        for (DataSet *d : {&CFactura, &CDetalle}) for (Field *f : d->columns()) f->readOnly = true;
    for (const char *name : {"PREF_PRE", "NUMERO", "TERC_NIT", "NOMTERC", "SUCURSAL", "FECHA", "VEND_COD", "PTVT_ID",
             "MONEDA", "TRM", "NEGOCIO"})
        if (Field *f = pie.find(name)) f->readOnly = true;
    for (const char *name : document.stored->locked) pie.find(name)->readOnly = true;
    for (const char *name : document.stored->lockedInLines) linea.find(name)->readOnly = true;
}

bool SalesEditor::isTouched() const
{
    return document.stored ? foot.isChanged() || CFactura.editing() || CDetalle.editing() : hasLines();
}

Row SalesEditor::lastChange() const
{
    // 1034: an order's line got another article
    return fdm.Quorvan.row("select first 1 AUDI_ID, AUDI_OPER, AUDI_USUARIO from AUDITORIA where TIDO_COD in (?, ?) and AUDI_IDDOC = ? "
                           "order by AUDI_ID desc",
        {int(type), 1000 + int(type), shown_});
}

// What others did to it meanwhile is not written over.
void SalesEditor::saveStored()
{
    CDetalle.leave();
    fdm.require("FACTURACION", document.stored->change);
    checkLines();
    if (foot.isChanged()) checkStock();
    storeChanges();
    printStored();
}

void SalesEditor::storeChanges(const std::function<void()> &first)
{
    CFactura.post();
    auto again = qScopeGuard([this] { CFactura.edit(); });                // where it is refused, it still has changes
    Row other;
    {
        Transaction save(fdm.Quorvan);
        const auto *table = Tfdm::tabla_documento(type);
        fdm.Quorvan.execute(QString("select %1 from %2 where %1 = ? with lock").arg(table->key, table->table), {shown_});
        const Row last = lastChange();
        if (last[0] == seen_) {
            if (first) first();
            CFactura.applyUpdates();
            if (foot.isChanged())
                fdm.Quorvan.execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(?, ?)", {int(type), shown_});
            save.commit();
        } else other = last;
    }
    if (other) {
        const QString what = other[1].text() == "A" ? "anulad@" : other[1].text() == "D" ? "eliminad@" : "modificad@";
        refuse("Mientras tanto " + document.here + called(" fue " + what + " por ") + other[2].text() + called(". Consúltel@ de nuevo."));
    }
    again.dismiss();
}

void SalesEditor::printStored()
{
    if (!changes_ && document.stored->print) fdm.require("FACTURACION", document.stored->print);
    guarded([this] { print(); });
    if (changes_ || document.stored->closes) leaveNow();
}
