#include "documentsearch.h"
#include "database/names.h"
#include "shell/handoff.h"

DocumentSearch::DocumentSearch(const QString &title, int type, bool works)
    : Search(title, works), ID(CBusccomp.field(Tfdm::tabla_documento(type)->key)), table_(*Tfdm::tabla_documento(type)),
      prefix_(table_.prefix ? &CBusccomp.field(table_.prefix) : nullptr), number_(CBusccomp.field(table_.number))
{
    CBusccomp.onlyRead();
}

void DocumentSearch::list(const Documents &d)
{
    columns_ = d.columns;
    joins_ = d.joins;
    date_ = d.date.isEmpty() ? columnOf(table_, "FECHA") : d.date;
    ways_ = QStringList{table_.number, date_, d.name, d.fourth.second};
    recent_ = d.recent;
    condition_ = d.only.second;
    always_ = d.always;
    point_ = d.point;
    order_ = table_.key;

    SOLO.visible = !condition_.isEmpty();
    SOLO.onChange([this] { order_ = date_; search(); });
    onKey("Shift+F12", [this] { goToText(); });           // and stays there, where other searches search
    build({
        .by = "Buscar por ",
        .ways = {{0, "&Número"}, {1, "&Fecha"}, {2, d.named}, {3, d.fourth.first}},
        .way = d.way,
        .options = {&Check(POSICION, "Buscar e&n cualquier posición"), &Check(SOLO, d.only.first)},
        .grid = d.grid,
        .key = ID,
        .start = number_,
        .buttons = d.buttons,
        .ask = [this] { compose(); },
        .modify = d.consult,
        .pick = d.pick,
        .textKey = "Shift+F12",
    });
    annulling_.emplace(*this, CBusccomp, table_.type, d.annulment, [this] { refresh(); });
}

KeyButton &DocumentSearch::linked(const QString &caption, const char *form)
{
    return Button(caption, Launch{form, -1, {}, [this] {
        if (id().isEmpty()) throw Cancelled();
        give(handoff.tipo_documento, QString::number(table_.type));
        give(handoff.id_documento, id());
    }});
}

Launch DocumentSearch::consulting(const char *form, QString &wanted)
{
    return {form, -1, {}, [this, &wanted] {
        if (id().isEmpty()) throw Cancelled();
        give(wanted, id());
    }};
}

// ---- searching

void DocumentSearch::compose()
{
    if (POSICION.isNull()) POSICION = "S";
    const QString way = ways_[CAMPO.integer()], by = way.startsWith('(') ? way : "D." + way,
                  key = QString("D.") + table_.key, date = "D." + date_;
    const QString order = order_.isEmpty() ? by : "D." + std::exchange(order_, {});
    QString text = TEXTO.text();
    if (by == date) text.replace('-', '/');               // people read and type dates with slashes

    QStringList conditions;
    QMap<QString, Value> &given = CBusccomp.parameters = {};
    const bool anywhere = POSICION == "S";
    // a whole number is part of no other one, and has an index
    const bool whole = anywhere && way == table_.number && !text.isEmpty() && text.size() == number_.length
        && std::ranges::all_of(text, [](QChar c) { return c >= '0' && c <= '9'; });
    if (whole) {
        conditions << by + " = :TEXTO";
        given["TEXTO"] = text;
    } else if (!text.isEmpty()) {
        conditions << (by == date ? "replace(" + by + ", '-', '/')" : plainSql(by)) + (anywhere ? " like :TEXTO" : " >= :TEXTO");
        given["TEXTO"] = anywhere ? '%' + text + '%' : text;
    } else if (const int days = recent_
                                    ? fdm.number("FACTURACION", "DOCUMENTOS", "NUMERO DE DIAS PARA BUSCAR DOCUMENTOS")
                                    : 0;
               days > 0) {
        conditions << date + " >= :DESDE";
        given["DESDE"] = QDate::currentDate().addDays(-days);
    }
    if (fdm.sucursal && prefix_) {
        conditions << QString("IS_FOR_AGENCY(:SUCURSAL, %1, D.%2, %3)").arg(table_.type).arg(table_.prefix, point_);
        given["SUCURSAL"] = fdm.sucursal;
    }
    if (SOLO == "S") conditions << condition_;
    if (!always_.isEmpty()) conditions << always_;

    const QString where = conditions.isEmpty() ? QString() : " where " + conditions.join(" and ");
    const QString inOrder = order == key ? key + " desc" : order + " desc, " + key + " desc";
    const bool soon = !whole && order != key && comesSoon(order, inOrder, where);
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
