#include "documentsearch.h"
#include "shell/handoff.h"

// All columns of a document's table begin like its key.
static QString column(const Tfdm::DocumentTable &t, const char *name)
{
    return QString(t.key).section('_', 0, 0) + '_' + name;
}

DocumentSearch::DocumentSearch(const QString &title, int type, bool works)
    : Search(title, works), ID(CBusccomp.field(Tfdm::tabla_documento(type)->key)), table_(*Tfdm::tabla_documento(type)),
      prefix_(CBusccomp.field(table_.prefix)), number_(CBusccomp.field(table_.number)),
      annulled_(CBusccomp.field(column(table_, "ANULADO")))
{
    CBusccomp.onlyRead();
    MOTIVO.title = "Motivo";
    CMotivo.select("select 0 MOAN_ID, cast('Debe seleccionar un motivo...' as varchar(60)) MOAN_NOM from RDB$DATABASE "
                   "union all select MOAN_ID, MOAN_NOM from MOTIVO_ANULACION");
}


void DocumentSearch::list(const Documents &d)
{
    columns_ = d.columns;
    joins_ = d.joins;
    ways_ = QStringList{table_.number, column(table_, "FECHA"), d.name, d.fourth.second};
    recent_ = d.recent;
    condition_ = d.only.second;
    annulment_ = d.annulment;
    order_ = table_.key;
    CMotivo.open();

    SOLO.visible = !condition_.isEmpty();
    SOLO.onChange([this] { order_ = column(table_, "FECHA"); search(); });
    onKey("Shift+F12", [this] { goToText(); });           // and stays there, where other searches search
    build({
        .by = "Buscar por ", .ways = {{0, "&Número"}, {1, "&Fecha"}, {2, "&Tercero"}, {3, d.fourth.first}}, .way = d.way,
        .options = {&Check(POSICION, "Buscar e&n cualquier posición"), &Check(SOLO, d.only.first)},
        .grid = d.grid, .key = ID, .start = number_, .buttons = d.buttons,
        .ask = [this] { compose(); }, .modify = d.consult, .pick = d.pick, .textKey = "Shift+F12",
    });
    reason_ = &panel("Indique la razon por la cual está anulando este documento :", Column(
        Edit(RAZON).width(560), Lookup(MOTIVO, "", CMotivo["MOAN_ID"], {&CMotivo["MOAN_NOM"]}).width(560),
        Line(Gap(), Button("F5:Continuar", [this] { explain(); }))));
}

KeyButton &DocumentSearch::linked(const QString &caption, const char *form)
{
    return Button(caption, Launch{form, -1, {}, [this] {
        if (id().isEmpty()) throw Cancelled();
        give(handoff.tipo_documento, QString::number(table_.type));
        give(handoff.id_documento, id());
    }});
}

// ---- searching

void DocumentSearch::compose()
{
    if (POSICION.isNull()) POSICION = "S";
    const QString by = "D." + ways_[CAMPO.integer()], key = QString("D.") + table_.key,
                  date = "D." + column(table_, "FECHA");
    const QString order = order_.isEmpty() ? by : "D." + std::exchange(order_, {});
    QString text = TEXTO.text().toUpper();
    if (by == date) text.replace('-', '/');               // people read and type dates with slashes

    QStringList conditions;
    QMap<QString, Value> &given = CBusccomp.parameters = {};
    if (!text.isEmpty()) {
        const bool anywhere = POSICION == "S";
        // accents don't count, ñ does; some columns hold numbers
        const char *const plain = "cast(%1 as varchar(255) character set ISO8859_1) collate ES_ES_CI_AI";
        conditions << QString(by == date ? "replace(%1, '-', '/')" : anywhere ? plain : "upper(%1)").arg(by) +
                          (anywhere ? " like :TEXTO" : " >= :TEXTO");
        given["TEXTO"] = anywhere ? '%' + text + '%' : text;
    } else if (const int days = recent_
                                    ? fdm.number("FACTURACION", "DOCUMENTOS", "NUMERO DE DIAS PARA BUSCAR DOCUMENTOS")
                                    : 0;
               days > 0) {
        conditions << date + " >= :DESDE";
        given["DESDE"] = QDate::currentDate().addDays(-days);
    }
    if (fdm.sucursal) {
        conditions << QString(
            "exists(select * from PREFIJOS P where P.TIDO_COD = %1 and P.PREF_PRE = D.%2 and P.SUCU_ID = :SUCURSAL)")
                          .arg(table_.type)
                          .arg(table_.prefix);
        given["SUCURSAL"] = fdm.sucursal;
    }
    if (SOLO == "S") conditions << condition_;

    const QString where = conditions.isEmpty() ? QString() : " where " + conditions.join(" and ");
    const QString inOrder = order == key ? key + " desc" : order + " desc, " + key + " desc";
    const bool soon = order != key && comesSoon(order, inOrder, where);
    CBusccomp.select(
        QString("select %1 from (select %2 CLAVE from %3 D%4 order by %5) K left join %3 D on %2 = K.CLAVE %6")
            .arg(columns_, key, table_.table, where,
                soon ? inOrder : QString("coalesce(%1, %1) desc, %2 desc").arg(order, key), joins_));
}

// Where the first rows in order are soon found, an index gives them in that order. Else reading all and sorting what is found is
// quicker than going through the whole index, and Firebird must not choose that.
bool DocumentSearch::comesSoon(const QString &by, const QString &order, const QString &where) const
{
    if (!fdm.Quorvan.row(
            "select 1 from RDB$INDICES I join RDB$INDEX_SEGMENTS S on S.RDB$INDEX_NAME = I.RDB$INDEX_NAME where RDB$RELATION_NAME = ? "
            "and RDB$INDEX_TYPE = 1 and RDB$SEGMENT_COUNT = 2 and RDB$FIELD_POSITION = 0 and RDB$FIELD_NAME = ?",
            {table_.table, by.mid(2)}))
        return false;
    const int page = DataSet::packetRecords;
    Statement s(fdm.Quorvan, QString("select count(*) from (select first %1 D.* from %2 D order by %3) D%4")
                                 .arg(2 * page)
                                 .arg(table_.table, order, where));
    Values values;
    for (const QString &name : s.parameters()) values.push_back(CBusccomp.parameters[name]);
    s.run(values);
    return s.next() && s.value(0).integer() >= page;
}

// ---- annulling

void DocumentSearch::annul()
{
    requireOrClose("FACTURACION", annulment_.option);
    if (id().isEmpty()) return;
    if (fdm.enabled("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS")) {
        RAZON.clear();
        MOTIVO = 0;
        return reason_->open();
    }
    annulCurrent(false);
    refresh();
}

void DocumentSearch::explain()
{
    if (MOTIVO.integer() == 0)
        return tell("Debera ingresar una razon por la cual esta anulando/eliminando el documento. Intentelo de nuevo.");
    annulCurrent(true);
    reason_->close();
    refresh();
}

bool DocumentSearch::confirmAnnulment(std::vector<Paid> &also)
{
    const Annulment &a = annulment_;
    if (!confirm("Esta seguro de anular " + a.ask + " " + number() + "?")) return false;
    if (const QString user = userOf(id()); !user.isEmpty()) {
        tell("No se puede anular " + a.used + " en: " + user);
        return false;
    }
    for (const Settlement &s : a.settlements) {
        const Rows paid = fdm.Quorvan.select(s.keys, {id()});
        if (paid.size() != 1) continue;
        const QString key = paid[0][0].text();
        const bool yes = confirm(s.question.arg(fdm.num_documento(s.type, key)));
        if (s.needed && (!yes || !mayCash(22))) return false;
        if (yes) also.push_back({fdm.tabla_documento(s.type), key});
    }
    return true;
}

QStringList DocumentSearch::payments() const
{
    QStringList all;
    for (const Settlement &s : annulment_.settlements)
        for (const Row &r : fdm.Quorvan.select(s.keys, {id()})) all << QString("%1/%2").arg(s.type).arg(r[0].text());
    return all;
}

// All questions come first. What is done then is done whole or not at all; the database gives back what the document had taken.
void DocumentSearch::annulCurrent(bool explained)
{
    const QString key = id();
    const bool valid = annulled_ == "N";
    const QStringList known = payments();
    std::vector<Paid> also;
    if (valid ? !confirmAnnulment(also)
              : !fdm.administrador ||
                    !confirm("Esta seguro de eliminar completamente " + annulment_.erase + " " + number() + "?"))
        return;

    Transaction all(fdm.Quorvan);
    fdm.Quorvan.execute(QString("select 1 from %1 where %2 = ? with lock").arg(table_.table, table_.key), {key});
    for (const Paid &p : also)
        fdm.Quorvan.execute(QString("update %1 set %2 = 'S' where %3 = ?")
                                .arg(p.table->table, column(*p.table, "ANULADO"), p.table->key),
            {p.key});
    const Rows done = valid ? fdm.Quorvan.execute(QString("update %1 set %2 = 'S', %3 = ? where %4 = ? and %2 = 'N'")
                                                      .arg(table_.table, column(table_, "ANULADO"),
                                                          column(table_, "USUARIO"), table_.key),
                                  {fdm.usuario, key})
                            : fdm.Quorvan.execute(
                                  QString("delete from %1 where %2 = ?").arg(table_.table, table_.key), {key});
    if (!done.affected) return;                           // somebody else was quicker
    if (valid)
        for (const QString &paid : payments())
            if (!known.contains(paid)) {                  // while he was asked
                all.rollback();                           // nobody waits for him to read this
                return tell("No se puede anular " + annulment_.used + " en: " +
                            named(paid.section('/', 0, 0).toInt(), paid.section('/', 1), annulment_.longNames));
            }
    if (explained)
        fdm.Quorvan.execute(
            "update AUDITORIA set AUDI_RAZON = ?, AUDI_MOTIVO = ? where TIDO_COD = ? and AUDI_IDDOC = ? and AUDI_OPER = ?",
            {RAZON.text(), MOTIVO, table_.type, key, valid ? "A" : "D"});
    all.commit();
    if (valid && annulment_.annulled) annulment_.annulled(key.toInt());
}

QString DocumentSearch::userOf(const QString &id) const
{
    for (const Row &r :
        fdm.Quorvan.select("select TIPODES, ID from CRUCES_DOCUMENTOS(?, ?) where USOORI = 'USO'", {table_.type, id})) {
        const int type = int(r[0].integer());
        if (annulment_.harmless.contains(type)) continue;
        return named(type, r[1].text(), annulment_.longNames);
    }
    return {};
}

QString DocumentSearch::named(int type, const QString &key, bool longName)
{
    const QString name =
        longName ? fdm.Quorvan.value("select TIDO_NOMLARGO from TIPO_DOCUMENTO where TIDO_COD = ?", {type}).text()
                 : fdm.nombre_tipo(type);
    return name.trimmed() + " " + fdm.num_documento(type, key);
}

bool DocumentSearch::mayCash(int option)
{
    const bool may = fdm.valide_acceso("CAJA", option);
    if (!may) warn("Acceso no permitido. Comuníquese con el administrador del sistema.");
    return may;
}
