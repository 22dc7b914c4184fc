#include "salesreport.h"
#include "database/names.h"
#include "printing/report.h"
#include "services/dmart.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "toolkit/fields.h"
#include <numeric>

SalesReport::SalesReport(const QString &title, const QString &file, const QString &list, int width)
    : RangeReport(title, {width, 100}, CRepArticulos)
{
    paper.file = file.isEmpty() ? file : "facturacion/Reportes/" + file;
    paper.list = list;
    CRepArticulos.onlyRead();
}

// ---- what can be asked for

void SalesReport::addAgency(bool everybody)
{
    CSubemp.select("select 0 SUCU_ID, 'Todas' SUCU_NOMBRE from RDB$DATABASE union all "
                   "select SUCU_ID, SUCU_NOMBRE from SUCURSALES where SUCU_ID <> 0").open();
    AGENCIA.visible = everybody || !fdm.sucursal;
    top_.push_back(&Lookup(AGENCIA, "Agencia:", CSubemp["SUCU_ID"], {&CSubemp["SUCU_NOMBRE"]}).grows());
}

void SalesReport::addChannel()
{
    CCanal.select("select 0 CANA_COD, 'Todos...' CANA_NOM from RDB$DATABASE union all "
                  "select CANA_COD, CANA_NOM from CANAL where CANA_COD <> 0").open();
    top_.push_back(&Lookup(CANAL, "Canal:", CCanal["CANA_COD"], {&CCanal["CANA_NOM"]}).grows());
}

void SalesReport::addDocuments(bool samples)
{
    std::vector<std::pair<int, QString>> kinds{{1, "Facturas"}, {2, "Remisiones"}, {4, "Devoluciones"}, {8, "Pedidos"}, {16, "Cotizaciones"}};
    if (samples) kinds.push_back({32, "Entrega muestras"});
    addDocuments("Documentos", std::move(kinds));
}

void SalesReport::addDocuments(const QString &title, std::vector<std::pair<int, QString>> kinds)
{
    documents_ = std::move(kinds);
    std::vector<QWidget *> lines;
    for (size_t i = 0; i < documents_.size(); i += 3) {
        std::vector<QWidget *> line;
        for (size_t n = i; n < std::min(i + 3, documents_.size()); ++n) {
            const auto &[kind, caption] = documents_[n];
            Field &f = opciones.memory("DOC" + QByteArray::number(kind), Kind::Text, 1);
            first_.push_back({&f, kind == 1 ? "S" : "N"});
            line.push_back(&Check(f, caption));
        }
        lines.push_back(&boxed(false, line));
    }
    side_.push_back(&Group(title, boxed(true, lines)));
}

Range &SalesReport::addRange(const QString &column, const QString &title, Kind kind, int size)
{
    ranged_ = true;
    return ranges_.add(column, title, kind, size);
}

Range &SalesReport::addDates()
{
    dates = &addRange("FECHA", "Fechas:", Kind::Date);
    const QDate today = QDate::currentDate();
    first_.push_back({&dates->from, QDate(today.year(), today.month(), 1)});
    first_.push_back({&dates->to, QDate(today.year(), today.month(), today.daysInMonth())});
    return *dates;
}

Range &SalesReport::addCustomers()
{
    return addRange("NIT", "Clientes:").searches([](const QString &nit) { return fdmter.pickCustomer(nit); });
}

Range &SalesReport::addSellers(bool ofAgency)
{
    CVendedor.from(fdmter.TVendedor).onlyRead().orderBy({"VEND_NOMBRE"});
    if (ofAgency) CVendedor.filter(fdmter.ofAgency());
    CVendedor.open();
    return addRange("CODVEND", "Vendedores:", Kind::Integer).among(CVendedor["VEND_COD"], CVendedor["VEND_NOMBRE"]);
}

Range &SalesReport::addDistricts()
{
    CDistrito.from(fdmter.TZona).onlyRead();
    CZonas.from(fdmter.TSubzona).detailOf(CDistrito, {"ZONA_ID"}).onlyRead();
    CDistrito.open();
    return addRange("ZONA_ID", "Distritos:").among(CDistrito["ZONA_ID"], CDistrito["ZONA_NOM"]);
}

Range &SalesReport::addZones(Range &districts)
{
    return addRange("SUBZ_COD", "Zonas:").among(CZonas["SUBZ_COD"], CZonas["SUBZ_NOM"]).within(districts);
}

static const std::pair<Value, QString> levelNames[] = {{0, "Ninguno"}, {1, "Familia"}, {2, "Familia-Grupo"},
    {3, "Familia-Grupo-Subgrupo"}, {4, "Fabricante"}, {5, "Fabricante-Marca"}};

void SalesReport::addArticles(std::initializer_list<std::pair<Value, QString>> orders)
{
    articles = std::make_unique<ArticleRanges>("Fabricantes:", "Marcas:");
    articles->byMaker(false);
    Field &code = CNiveles.memory("CODIGO", Kind::Integer), &name = CNiveles.memory("NOMBRE", Kind::Text, 30);
    CNiveles.open();
    for (const auto &[level, text] : levelNames) {
        CNiveles.append();
        code = level;
        name = text;
        CNiveles.post();
    }
    side_.push_back(&Choice(ORDEN, "Ordenar por:", orders, true));
    side_.push_back(&Lookup(NIVEL, "Subtotal por:", code, {&name}).width(230));
    NIVEL.onChange([this] { articles->byMaker(byMaker()); });
    first_.push_back({&ORDEN, "C"});
    first_.push_back({&NIVEL, 0});
}

void SalesReport::addOwed()
{
    side_.push_back(&Choice(ORIGEN, "Origen", {{34, "Pedidos"}, {32, "Remisiones"}, {35, "Cotizaciones"}}, true));
    side_.push_back(&Choice(USOS, "Usos", {{31, "Facturas"}, {32, "Remisiones"}, {34, "Pedidos"}}, true));
    side_.push_back(&Edit(CORTE, "Corte:"));
    first_.push_back({&ORIGEN, 34});
    first_.push_back({&USOS, 31});
    first_.push_back({&CORTE, QDate::currentDate()});
}

Option SalesReport::option(const char *name, const QString &caption, bool checked)
{
    Field &f = opciones.memory(name, Kind::Text, 1);
    first_.push_back({&f, checked ? "S" : "N"});
    checks_.push_back(&Check(f, caption));
    return {f};
}

Field &SalesReport::choice(
    const char *name, const QString &title, std::initializer_list<std::pair<Value, QString>> options)
{
    Field &f = opciones.memory(name, options.begin()->first.isNumber() ? Kind::Integer : Kind::Text, 20);
    first_.push_back({&f, options.begin()->first});
    side_.push_back(&Choice(f, title, options));
    return f;
}

Field &SalesReport::field(const char *name, const QString &label, Kind kind, const Value &first, int size)
{
    Field &f = opciones.memory(name, kind, size);
    first_.push_back({&f, first});
    side_.push_back(&Edit(f, label));
    return f;
}

Field &SalesReport::chosen(
    const char *name, const QString &label, DataSet &among, const char *code, const char *text, const Value &first)
{
    Field &f = opciones.memory(name, first.isNumber() ? Kind::Integer : Kind::Text, 20);
    first_.push_back({&f, first});
    top_.push_back(&Lookup(f, label, among[code], {&among[text]}).grows());
    return f;
}

// Where the right half would be higher than a small screen, what comes first there goes below the left one.
static void balance(std::vector<QWidget *> &left, std::vector<QWidget *> &right)
{
    const auto height = [](const std::vector<QWidget *> &parts) {
        return std::accumulate(parts.begin(), parts.end(), 0, [](int sum, QWidget *w) { return sum + w->sizeHint().height() + 8; });
    };
    while (!left.empty() && height(right) > 400 && height(left) + right.front()->sizeHint().height() < height(right)) {
        left.push_back(right.front());
        right.erase(right.begin());
    }
}

void SalesReport::build(const QString &prints, Designers designers)
{
    opciones.open();
    first_.push_back({&AGENCIA, fdm.sucursal});
    first_.push_back({&CANAL, 0});
    std::vector<QWidget *> all, left, middle;
    if (ranged_) left.push_back(&ranges_.box());
    if (articles) left.push_back(&Group(" Rango de artículos", articles->box()));
    if (!checks_.empty()) side_.push_back(&Group("Incluir", boxed(true, checks_)));
    for (auto &[f, value] : first_) {
        *f = value;                                       // the ranges are open now, too
        if (!dates || (f != &dates->from && f != &dates->to)) refill({f});
    }
    balance(left, side_);
    if (!top_.empty()) all.push_back(&boxed(false, top_));
    for (auto *part : {&left, &side_}) {
        if (part->empty()) continue;
        auto rest = new QWidget;                          // both begin at the top
        rest->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Expanding);
        part->push_back(rest);
        middle.push_back(&boxed(true, *part));
    }
    all.push_back(&boxed(false, middle));
    if (!paper.file.isEmpty()) all.push_back(&title());
    all.push_back(&buttons(prints, designers));
    content(boxed(true, all));
}

// ---- what was chosen

int SalesReport::documents() const
{
    int mask = 0;
    for (const auto &[kind, caption] : documents_)
        if (const_cast<SalesReport *>(this)->document(kind) == "S") mask |= kind;
    return mask;
}

QString SalesReport::documentWords() const
{
    QString all;
    for (const auto &[kind, caption] : documents_) if (documents() & kind) all += caption.toLower() + ",";
    return all;
}

QString SalesReport::span(const Range &r, const QString &last, const char *to)
{
    const Bounds b = r.bounds();
    return b.from.text() + to + (!b.to.isNull() ? b.to.text() : r.to.kind == Kind::Date ? QString() : last);
}

static QString orderName(const Field &f) { return f == "C" ? "Código " : f == "D" ? "Descripción" : "Participación"; }

QString SalesReport::priceWords(const Field &day) const
{
    QString all = orderName(ORDEN) + ":" + span(articles->articles, "zz", "..") + " Corte:" + day.text();
    for (auto [r, name] : {std::pair(articles->families, ";Fam:"), {articles->groups, ";Grp:"}, {articles->subgroups, ";Sub:"},
             {articles->makers, ";Fab:"}, {articles->brands, ";Mar:"}})
        if (!r->bounds().from.isNull() || !r->bounds().to.isNull()) all += name + span(*r, "", "..");
    return all + ";Agrup:" + levelNames[NIVEL.integer()].second;
}

QString SalesReport::articleWords() const
{
    return QString("%1:%2 Fechas:%3 Agrup:%4")
        .arg(orderName(ORDEN), span(articles->articles), span(*dates), levelNames[NIVEL.integer()].second);
}

bool SalesReport::profitOnCost()
{
    return fdm.configuracion("FACTURACION", "ARTICULOS", "SUGERIR PRECIOS CON PORCENTAJE DE MARGEN O UTILIDAD") == "UTILIDAD";
}

// ---- the statement

SalesReport &SalesReport::from(const char *procedure)
{
    procedure_ = procedure;
    arguments_.clear();
    conditions_.clear();
    order_.clear();
    bound_.clear();
    return *this;
}

SalesReport &SalesReport::operator<<(const Value &v)
{
    arguments_.push_back(v);
    return *this;
}
SalesReport &SalesReport::operator<<(const Range &r)
{
    const auto [from, to] = r.bounds();
    if (&r != dates) return *this << from << to;
    // the first day and the last one that procedures can still go back or on from
    return *this << (from.isNull() ? QDate(1900, 1, 1) : from) << (to.isNull() ? QDate(2999, 12, 31) : to);
}
SalesReport &SalesReport::operator<<(const Values &v)
{
    for (const Value &one : v) *this << one;
    return *this;
}

Values SalesReport::classes() const
{
    Values all;
    for (const Range *r : {byMaker() ? articles->makers : articles->families, byMaker() ? articles->brands : articles->groups})
        for (const Value &end : {r->bounds().from, r->bounds().to}) all.push_back(end);
    return all;
}

void SalesReport::bind(const QString &condition, const Value &v)
{
    if (v.isNull()) return;
    const QString name = "B" + QString::number(bound_.size());
    conditions_ << condition + " :" + name;
    bound_[name] = v;
}

SalesReport &SalesReport::only(const char *column, const Range &r)
{
    bind(QString(column) + " >=", r.bounds().from);
    bind(QString(column) + " <=", r.bounds().to);
    return *this;
}
SalesReport &SalesReport::only(const QString &condition)
{
    conditions_ << condition;
    return *this;
}
SalesReport &SalesReport::onlySubgroups() { return only("CODSUBG", *articles->subgroups); }
void SalesReport::orderBy(const QStringList &columns) { order_ = columns; }

static const QStringList levelColumns[] = {
    {}, {"CODFAMI"}, {"CODFAMI", "CODGRUPO"}, {"CODFAMI", "CODGRUPO", "CODSUBG"}, {"CODMARC"}, {"CODMARC", "CODSUBM"}};

QStringList SalesReport::levels(const char *code, const char *name) const
{
    return levelColumns[NIVEL.integer()] + (ORDEN == "C" ? QStringList(code) : QStringList{name, code});
}

void SalesReport::ask()
{
    choose();
    QStringList names;
    for (const Value &v : arguments_) {
        names << ":A" + QString::number(names.size());
        bound_[names.last().mid(1)] = v;
    }
    QString sql = "select * from " + procedure_ + "(" + names.join(", ") + ")";
    if (!conditions_.isEmpty()) sql += " where " + conditions_.join(" and ");
    QStringList order = order_;
    for (QString &column : order)
        if (QStringList{"DESCRIPCION", "NOMBRE", "NOM", "CIU", "GRUPO"}.contains(column)) column = plainSql(column) + ", " + column;
        else if (column == "CODVEND") column = "cast(CODVEND as integer)";
    if (!order.isEmpty()) sql += " order by " + order.join(", ");
    CRepArticulos.select(sql).parameters = bound_;
}

// The levels that were chosen break; they have these names in every report.
void SalesReport::arrange(Report &r)
{
    if (!articles) return;
    static const QStringList names[] = {{}, {"Fami"}, {"Fami", "Grupo"}, {"Fami", "Grupo", "SubGrupo"}, {"Fabr"}, {"Fabr", "Marca"}};
    QStringList others{"Fami", "Grupo", "SubGrupo", "Fabr", "Marca"};
    for (const QString &n : names[NIVEL.integer()]) others.removeAll(n);
    r.dropGroups(others);
}

Field &SalesReport::computed(const char *name, const char *after, std::function<Value()> value, int scale)
{
    Field &f = CRepArticulos.calculated(name, Kind::Amount, std::move(value), scale);
    computed_.push_back({&f, after});
    return f;
}

std::vector<GridColumn> SalesReport::columns()
{
    std::vector<GridColumn> all = RangeReport::columns();
    for (const auto &[f, after] : computed_) {
        if (after.isEmpty()) continue;                    // only for the paper
        const auto at = std::ranges::find_if(all, [&](auto &c) { return c.field->name == after; });
        all.insert(at == all.end() ? at : at + 1, {*f, f->name});
    }
    std::ranges::stable_sort(all, {}, [this](const GridColumn &c) { return size_t(first.indexOf(c.field->name)); });      // -1 is the last
    return all;
}
