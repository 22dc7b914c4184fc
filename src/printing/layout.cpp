#include "layout.h"

static int decimalsOf(const QString &format)
{
    bool whole = false;
    const int n = format.trimmed().toInt(&whole);
    return whole ? std::clamp(n, -4, 4) : 2;
}

static void place(Place &p,
    const Row &r,
    const char *page,
    const char *x,
    const char *y,
    const char *totals,
    const char *font,
    const char *size,
    const Layout &l)
{
    p.page = int(r[page].integer());
    p.x = int(r[x].integer());
    p.y = int(r[y].integer());
    p.totals = r[totals].text() == "S";
    p.font = r[font].isEmpty() ? l.font : r[font].text();
    p.size = r[size].isNull() ? l.size : int(r[size].integer());
}

std::optional<Layout> Layout::read(Connection &db, int type, const QString &prefix)
{
    const Row head = db.row("select * from FORMATOS where TIDO_COD = ? and PREF_PRE = ?", {type, prefix});
    if (!head) return {};
    Layout l;
    l.type = type;
    l.prefix = prefix;
    l.printer = head["FORM_IMPRE"].text();
    l.font = head["FORM_FONT"].text();
    l.size = int(head["FORM_FSIZE"].integer());
    l.lines = int(head["FORM_NROITEMS"].integer());
    l.pitch = int(head["FORM_ENTRELINEA"].integer());
    l.turns = head["FORM_PAGINAS"].text() == "S" && type != 72;   // a cheque is one page
    if (!head["FORM_PAPELAN"].isNull() && !head["FORM_PAPELAL"].isNull())
        l.paper = {head["FORM_PAPELAN"].real(), head["FORM_PAPELAL"].real()};

    for (const Row &r : db.select("select * from FORMATO_DATOS where TIDO_COD = ? and PREF_PRE = ? "
                                  "order by iif(DAFO_LIQUIDA = 'S', 1, 0), DAFO_ITEM", {type, prefix})) {
        DataItem i;
        place(i, r, "DAFO_PAGINA", "DAFO_POSX", "DAFO_POSY", "DAFO_LIQUIDA", "DAFO_FONT", "DAFO_FSIZE", l);
        i.name = r["DAFO_DATO"].text();
        i.printed = r["DAFO_IMPRIME"].text() == "S";
        i.moves = r["DAFO_POSYVAR"].text() == "S";
        i.wholeWords = r["DAFO_CORTARPALABRAS"].text() == "N";
        const QString repeat = r["DAFO_REPITE"].text(), justify = r["DAFO_JUSTIFICA"].text();
        i.repeat = repeat == "S"   ? DataItem::Repeat::EveryLine
                   : repeat == "N" ? DataItem::Repeat::Once
                                   : DataItem::Repeat::Never;
        i.justify = justify == "D" || justify == "A" ? justify[0].toLatin1() : 'I';
        i.decimals = decimalsOf(r["DAFO_FORMATO"].text());
        i.start = std::max(1, int(r["DAFO_INI"].integer()));
        i.length = std::max(0, int(r["DAFO_LONG"].integer()));
        l.items.push_back(std::move(i));
    }
    for (const Row &r : db.select(
             "select * from FORMATO_LINEAS where TIDO_COD = ? and PREF_PRE = ? order by FOLI_ITEM", {type, prefix})) {
        Element e;
        place(e, r, "FOLI_PAGINA", "FOLI_POSX", "FOLI_POSY", "FOLI_LIQUIDA", "FOLI_FONT", "FOLI_FSIZE", l);
        e.kind = r["FOLI_TIPO"].text().leftJustified(1)[0].toLatin1();
        e.width = int(r["FOLI_X"].integer());
        e.height = int(r["FOLI_Y"].integer());
        e.text = r["FOLI_CADENA"].text();
        if (e.kind == 'G') e.picture = QImage::fromData(r["FOLI_IMAGEN"].bytes());
        l.elements.push_back(std::move(e));
    }
    return l;
}

std::optional<Layout> Layout::first(Connection &db, int type)
{
    const Value prefix = db.value("select first 1 PREF_PRE from FORMATOS where TIDO_COD = ? order by PREF_PRE", {type});
    return prefix.isNull() ? std::nullopt : read(db, type, prefix.text());
}

int Layout::pages() const
{
    int n = 0;
    for (const DataItem &i : items) n = std::max(n, i.page);
    if (n < 2) for (const Element &e : elements) n = std::max(n, e.page);
    return n;
}

int Layout::lowest() const
{
    int y = 0;
    for (const DataItem &i : items) if (i.printed) y = std::max(y, i.y);
    return y;
}

const DataItem *Layout::item(const QString &name) const
{
    for (const DataItem &i : items) if (i.name == name) return &i;
    return nullptr;
}
