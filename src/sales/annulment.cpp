#include "annulment.h"
#include "services/dmfact.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

QString columnOf(const Tfdm::DocumentTable &t, const char *name)
{
    return QString(t.key).section('_', 0, 0) + '_' + name;
}

bool mayCash(int option)
{
    const bool may = fdm.valide_acceso("CAJA", option);
    if (!may) warn("Acceso no permitido. Comuníquese con el administrador del sistema.");
    return may;
}

Annulling::Annulling(Form &form, DataSet &list, int type, Annulment how, std::function<void()> readAgain)
    : form_(form), list_(list), table_(*Tfdm::tabla_documento(type)), how_(std::move(how)),
      readAgain_(std::move(readAgain)), key_(list.field(table_.key)),
      prefix_(table_.prefix ? &list.field(table_.prefix) : nullptr), number_(list.field(table_.number)),
      annulled_(list.field(columnOf(table_, "ANULADO")))
{
    CMotivo.select("select 0 MOAN_ID, cast('Debe seleccionar un motivo...' as varchar(60)) MOAN_NOM from RDB$DATABASE "
                   "union all select MOAN_ID, MOAN_NOM from MOTIVO_ANULACION");
    MOTIVO.title = "Motivo";
    CMotivo.open();
    why_.open();
    MOTIVO.visible = how_.reasons;
    reason_ = &form.panel("Indique la razon por la cual está anulando este documento :", Column(
        Edit(RAZON).width(560), Lookup(MOTIVO, "", CMotivo["MOAN_ID"], {&CMotivo["MOAN_NOM"]}).width(560),
        Line(Gap(), Button("F5:Continuar", [this] { explain(); }), Button("Esc:Cancelar", [this] { reason_->close(); })))).stays();
}

void Annulling::start()
{
    try { fdm.require("FACTURACION", how_.option); } catch (const Cancelled &) { form_.close(); throw; }
    if (id().isEmpty()) return;
    if (const Value posted = fdm.Quorvan.value(
            "select ENCO_FECHA from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = ? and ENCO_IDREF = ?", {table_.type, id()});
        !posted.isNull() && fdm.closed(posted.text()))
        return;                                           // before he explains
    if (!dayIsOpen()) return;
    if (fdm.enabled("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS")) {
        RAZON.clear();
        MOTIVO = 0;
        return reason_->open();
    }
    annul(false);
    readAgain_();
}

// What was sold on a day that its branch has closed goes as a new sale comes there: with the supervisor's password.
bool Annulling::dayIsOpen()
{
    if (!prefix_) return true;
    const Row sale = fdm.Quorvan.row(
        "select FECHA, PREFIJO from SALES_DOCUMENTS where TIDO_COD = ? and ID = ?", {table_.type, id()});
    if (!sale) return true;
    const QDate sold = sale[0].date();
    FECHA = sold;                                         // which a new one may move on
    return (fdmfact.valide_fecha_fac(FECHA, table_.type, sale[1].text()) && FECHA.date() == sold) ||
           Form::exec("Tfclaveblq") == Form::Ok;
}

void Annulling::explain()
{
    if (how_.reasons ? MOTIVO.integer() == 0 : RAZON.isEmpty()) {
        tell("Debera ingresar una razon por la cual esta anulando/eliminando el documento. Intentelo de nuevo.");
        return form_.go(how_.reasons ? MOTIVO : RAZON);
    }
    annul(true);
    reason_->close();
    readAgain_();
}

// All questions come first. What is done then is done whole or not at all; the database gives back what the document had taken.
void Annulling::annul(bool explained)
{
    const QString key = id();
    const bool valid = annulled_ == "N";
    const QStringList known = payments();
    std::vector<Paid> also;
    if (valid ? !confirmed(also)
              : !fdm.administrador ||
                    !confirm("Esta seguro de eliminar completamente " + how_.erase + " " + number() + "?"))
        return;

    Transaction all(fdm.Quorvan);
    const auto refuse = [&](const QString &why) {
        all.rollback();                                   // nobody waits for him to read this
        tell(why);
    };
    fdm.Quorvan.execute(QString("select 1 from %1 where %2 = ? with lock").arg(table_.table, table_.key), {key});
    for (const Paid &p : also)
        fdm.Quorvan.execute(QString("update %1 set %2 = 'S' where %3 = ?")
                                .arg(p.table->table, columnOf(*p.table, "ANULADO"), p.table->key),
            {p.key});
    const Rows done = valid ? fdm.Quorvan.execute(QString("update %1 set %2 = 'S', %3 = ? where %4 = ? and %2 = 'N'")
                                                      .arg(table_.table, columnOf(table_, "ANULADO"),
                                                          columnOf(table_, "USUARIO"), table_.key),
                                  {fdm.usuario, key})
                            : fdm.Quorvan.execute(
                                  QString("delete from %1 where %2 = ?").arg(table_.table, table_.key), {key});
    if (!done.affected) return;                           // somebody else was quicker
    if (valid) {                                          // while he was asked
        if (how_.refusal)
            if (const QString why = how_.refusal(); !why.isEmpty()) return refuse(why);
        for (const QString &paid : payments())
            if (!known.contains(paid))
                return refuse("No se puede anular " + how_.used + " en: " +
                              named(paid.section('/', 0, 0).toInt(), paid.section('/', 1)));
    }
    if (explained)
        fdm.Quorvan.execute(
            QString(
                "update AUDITORIA set AUDI_RAZON = ?, AUDI_MOTIVO = ? where TIDO_COD = ? and %1 = ? and AUDI_OPER = ? "
                "order by AUDI_ID desc rows 1")
                .arg(prefix_ ? "AUDI_IDDOC" : "AUDI_COD"),
            {RAZON.text(), how_.reasons ? MOTIVO.value() : Value(), table_.type, key, valid ? "A" : "D"});
    if (valid && how_.annulled) how_.annulled(key.toInt());
    all.commit();
}

bool Annulling::confirmed(std::vector<Paid> &also) const
{
    const QString whose = how_.whose ? " a nombre de " + how_.whose->text() : QString();
    if (!confirm(how_.warning + "Esta seguro de anular " + how_.ask + " " + number() + whose + "?")) return false;
    if (const QString why = refusal(); !why.isEmpty()) { tell(why); return false; }
    for (const Settlement &s : how_.settlements) {
        const Rows paid = fdm.Quorvan.select(s.keys, {id()});
        if (paid.size() != 1) continue;
        const QString key = paid[0][0].text();
        const bool yes = confirm(s.question.arg(fdm.num_documento(s.type, key)));
        if (s.needed && (!yes || !mayCash(22))) return false;
        if (yes) also.push_back({fdm.tabla_documento(s.type), key});
    }
    return true;
}

QString Annulling::refusal() const
{
    if (how_.refusal)
        if (const QString why = how_.refusal(); !why.isEmpty()) return why;
    if (!prefix_) return {};                              // no document is made from it
    for (const Row &r : fdm.Quorvan.select("select TIPODES, IDDES from BUILT_ON(?, ?)", {table_.type, id()}))
        if (const int type = int(r[0].integer()); !how_.harmless.contains(type))
            return "No se puede anular " + how_.used + " en: " + named(type, r[1].text());
    return {};
}

QStringList Annulling::payments() const
{
    QStringList all;
    for (const Settlement &s : how_.settlements)
        for (const Row &r : fdm.Quorvan.select(s.keys, {id()})) all << QString("%1/%2").arg(s.type).arg(r[0].text());
    return all;
}

QString Annulling::named(int type, const QString &key) const
{
    const QString name =
        how_.longNames ? fdm.Quorvan.value("select TIDO_NOMLARGO from TIPO_DOCUMENTO where TIDO_COD = ?", {type}).text()
                       : fdm.nombre_tipo(type);
    return name.trimmed() + " " + fdm.num_documento(type, key);
}
