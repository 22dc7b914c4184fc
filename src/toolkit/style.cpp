#include "style.h"
#include <QAbstractItemView>
#include <QApplication>
#include <QPainter>
#include <QPainterPath>
#include <QProxyStyle>
#include <QRegularExpression>
#include <QStyleOption>
#include <QSvgRenderer>

// ---- colours

static double light(const QColor &c)                      // as the eye sees it, 0 to 1
{
    const auto part = [](double v) { return v <= 0.04 ? v / 12.9 : std::pow((v + 0.055) / 1.055, 2.4); };
    return 0.2126 * part(c.redF()) + 0.7152 * part(c.greenF()) + 0.0722 * part(c.blueF());
}
QColor legible(QColor text)
{
    while (light(text) > 0.15) text = text.darker(105);
    return text;
}
static QColor tone(int hue, int saturation, double part, int lightness)
{
    return QColor::fromHsl(hue, int(saturation * 2.55 * part), lightness);
}
static QColor marked, currentRow, editedRow;
QColor markedColor() { return marked; }
QColor currentRowColor(bool editing) { return editing ? editedRow : currentRow; }

QColor colorOf(const QString &text)
{
    static const QMap<QString, QString> named{{"black", "#000000"}, {"maroon", "#800000"}, {"green", "#008000"},
        {"olive", "#808000"}, {"navy", "#000080"}, {"purple", "#800080"}, {"teal", "#008080"}, {"gray", "#808080"},
        {"silver", "#c0c0c0"}, {"red", "#ff0000"}, {"lime", "#00ff00"}, {"yellow", "#ffff00"}, {"blue", "#0000ff"},
        {"fuchsia", "#ff00ff"}, {"aqua", "#00ffff"}, {"white", "#ffffff"}, {"moneygreen", "#c0dcc0"},
        {"skyblue", "#a6caf0"}, {"cream", "#fffbf0"}, {"medgray", "#a0a0a4"}};
    QString t = text.trimmed().toLower();
    if (t.startsWith("cl")) t = t.mid(2);
    if (named.contains(t)) return QColor(named[t]);
    bool ok;
    const uint n = t.startsWith('$') ? t.mid(1).toUInt(&ok, 16) : t.toUInt(&ok);
    return ok && n <= 0xffffff ? QColor(int(n & 0xff), int(n >> 8 & 0xff), int(n >> 16 & 0xff)) : QColor();
}

// ---- icons: strokes on a field of 24 by 24

static const QMap<QString, const char *> &drawings()
{
    static const QMap<QString, const char *> d{
        {"save", "M5 4h11l3 3v13H5zM8 4v5h7V4M8 20v-6h8v6"},
        {"close", "M6 6l12 12M18 6L6 18"},
        {"exit", "M10 5H5v14h5M9 12h11M16 8l4 4-4 4"},
        {"add", "M12 5v14M5 12h14"},
        {"remove", "M5 12h14"},
        {"edit", "M5 19l1-4L16 5l3 3L9 18zM14 7l3 3"},
        {"trash", "M5 7h14M10 7V4h4v3M7 7l1 13h8l1-13M10 11v5M14 11v5"},
        {"print", "M7 9V4h10v5M7 17H4V9h16v8h-3M7 14h10v6H7z"},
        {"search", "M10.5 4a6.5 6.5 0 1 0 .01 0M15.5 15.5L20 20"},
        {"refresh", "M19 9a7.5 7.5 0 1 0 .5 5M19.5 4v5h-5"},
        {"undo", "M9 5L5 9l4 4M5 9h9a5 5 0 0 1 0 10h-3"},
        {"ok", "M5 13l4 4L19 7"},
        {"down", "M7 10l5 5 5-5"},
        {"first", "M7 6v12M17 6l-6 6 6 6"},
        {"last", "M17 6v12M7 6l6 6-6 6"},
        {"prior", "M15 6l-6 6 6 6"},
        {"next", "M9 6l6 6-6 6"},
        {"calendar", "M5 6h14v14H5zM5 10h14M9 4v4M15 4v4"},
        {"note", "M6 4h9l3 3v13H6zM9 10h6M9 14h6"},
        {"money", "M3 7h18v10H3zM12 9.5a2.5 2.5 0 1 0 .01 0M6 12h.01M18 12h.01"},
        {"invoice", "M6 3h12v18l-3-2-3 2-3-2-3 2zM9 8h6M9 12h6"},
        {"cart", "M3 4h3l2 11h10l2-8H7M9 19h.01M17 19h.01"},
        {"truck", "M3 7h11v9H3zM14 10h4l3 3v3h-7M7 18h.01M17 18h.01"},
        {"people", "M9 5a3 3 0 1 0 .01 0M3 19a6 6 0 0 1 12 0M16 6a3 3 0 0 1 0 5.5M18 14a6 6 0 0 1 3 5"},
        {"person", "M12 4a4 4 0 1 0 .01 0M5 20a7 7 0 0 1 14 0"},
        {"box", "M4 8l8-4 8 4v8l-8 4-8-4zM4 8l8 4 8-4M12 12v8"},
        {"tag", "M4 4h8l8 8-8 8-8-8zM8 8h.01"},
        {"chart", "M4 20V4M4 20h16M8 16v-4M12 16V8M16 16v-6"},
        {"book", "M5 4h12a2 2 0 0 1 2 2v14H7a2 2 0 0 1-2-2zM5 18a2 2 0 0 1 2-2h12"},
        {"link", "M10 14a4 4 0 0 1 0-5l3-3a3.5 3.5 0 0 1 5 5l-2 2M14 10a4 4 0 0 1 0 5l-3 3a3.5 3.5 0 0 1-5-5l2-2"},
        {"mail", "M4 6h16v12H4zM4 7l8 6 8-6"},
        {"clip", "M16 7l-7 7a2 2 0 0 0 3 3l7-7a4 4 0 0 0-6-6l-7 7a6 6 0 0 0 8 8l5-5"},
        {"lock", "M6 11h12v9H6zM8 11V8a4 4 0 0 1 8 0v3"},
        {"gear",
            "M12 9a3 3 0 1 0 .01 0M12 3v3M12 18v3M3 12h3M18 12h3M5.6 5.6l2 2M16.4 16.4l2 2M18.4 5.6l-2 2M7.6 16.4l-2 2"},
        {"bell", "M6 16V11a6 6 0 0 1 12 0v5l2 2H4zM10 21h4"},
        {"help", "M9 9a3 3 0 1 1 4 3c-1 .5-1 1-1 2M12 17h.01M12 3a9 9 0 1 0 .01 0"},
        {"info", "M12 3a9 9 0 1 0 .01 0M12 11v6M12 7.5h.01"},
        {"alert", "M12 4l9 16H3zM12 10v5M12 17.5h.01"},
        {"list", "M8 6h12M8 12h12M8 18h12M4 6h.01M4 12h.01M4 18h.01"},
        {"file", "M6 3h8l4 4v14H6zM14 3v4h4"},
        {"move", "M12 3v18M3 12h18M9 6l3-3 3 3M9 18l3 3 3-3M6 9l-3 3 3 3M18 9l3 3-3 3"},
        {"copy", "M8 8h11v12H8zM5 16V4h11"},
        {"picture", "M4 5h16v14H4zM4 16l5-5 4 4 3-3 4 4M15 9h.01"},
        {"percent", "M18 6L6 18M7.5 6a1.5 1.5 0 1 0 .01 0M16.5 15a1.5 1.5 0 1 0 .01 0"},
        {"swap", "M4 8h14M14 4l4 4-4 4M20 16H6M10 12l-4 4 4 4"},
        {"pin", "M12 21c-4-5-6-8-6-11a6 6 0 0 1 12 0c0 3-2 6-6 11zM12 8a2 2 0 1 0 .01 0"},
        {"target", "M12 3a9 9 0 1 0 .01 0M12 7.5a4.5 4.5 0 1 0 .01 0M12 12h.01"},
        {"route", "M6 15.5a2.5 2.5 0 1 0 .01 0M18 3.5a2.5 2.5 0 1 0 .01 0M8.5 18H15a3 3 0 0 0 0-6H9a3 3 0 0 1 0-6h6.5"},
        {"folder", "M3 6h6l2 3h10v10H3z"},
        {"branches", "M5 12h6M11 12l6-6M11 12h6M11 12l6 6M19 6h.01M19 12h.01M19 18h.01"},
        {"badge", "M5 4h14v16H5zM12 7.5a2.2 2.2 0 1 0 .01 0M8 16.5a4 4 0 0 1 8 0"},
    };
    return d;
}

QIcon iconNamed(const QString &name)
{
    static QMap<QString, QIcon> made;
    const char *path = drawings().value(name);
    if (!path) return {};
    QIcon &icon = made[name];
    if (!icon.isNull()) return icon;
    const auto paint = [&](const QColor &color, QIcon::Mode mode) {
        const QString svg = QString(
            "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 24 24'><path d='%1' fill='none' stroke='%2' stroke-width='1.8' "
            "stroke-linecap='round' stroke-linejoin='round'/></svg>")
                                .arg(path, color.name());
        QSvgRenderer r(svg.toUtf8());
        for (int size : {16, 24, 32, 48}) {
            QPixmap p(size, size);
            p.fill(Qt::transparent);
            QPainter painter(&p);
            r.render(&painter);
            icon.addPixmap(p, mode);
        }
    };
    const QPalette p = QApplication::palette();
    paint(p.color(QPalette::Highlight).darker(120), QIcon::Normal);
    paint(p.color(QPalette::Disabled, QPalette::ButtonText), QIcon::Disabled);
    return icon;
}

QIcon iconFor(const QString &caption)
{
    static const std::pair<const char *, const char *> words[] = {{"grabar", "save"}, {"guardar", "save"},
        {"cancel", "close"}, {"salir", "exit"}, {"cerrar", "exit"}, {"nuev", "add"}, {"agregar", "add"},
        {"crear", "add"}, {"modificar", "edit"}, {"editar", "edit"}, {"elimin", "trash"}, {"borrar", "trash"},
        {"anular", "trash"}, {"imprim", "print"}, {"buscar", "search"}, {"consult", "search"},
        {"actualizar", "refresh"}, {"continuar", "next"}, {"selec", "ok"}, {"acept", "ok"}, {"autoriza", "ok"},
        {"elegir", "ok"}, {"nota", "note"}, {"contabilidad", "book"}, {"recibo", "money"}, {"pago", "money"},
        {"precio", "tag"}, {"rótulo", "tag"}, {"existencia", "box"}, {"movim", "swap"}, {"client", "people"},
        {"proveedor", "truck"}, {"vta", "chart"}, {"venta", "chart"}, {"factur", "invoice"}, {"correo", "mail"},
        {"e-mail", "mail"}, {"email", "mail"}, {"enviar", "mail"}, {"gráfico", "picture"}, {"adjunt", "clip"},
        {"víncul", "link"}, {"copiar", "copy"}, {"mover", "move"}, {"exportar", "file"}, {"descuento", "percent"},
        {"replicar", "swap"}, {"vista", "file"}};
    const QString t = QString(caption).remove('&').toLower();
    for (auto &[word, icon] : words) if (t.contains(QString::fromUtf8(word))) return iconNamed(icon);
    return {};
}

// ---- style

// What can be typed in or pressed.
static void drawBox(QPainter *p, const QStyleOption &o, const QColor &inside)
{
    const bool focus = o.state & QStyle::State_HasFocus, enabled = o.state & QStyle::State_Enabled;
    p->save();
    p->setRenderHint(QPainter::Antialiasing);
    p->setPen(QPen(o.palette.color(focus     ? QPalette::Highlight
                                   : enabled ? QPalette::Mid
                                             : QPalette::Midlight),
        focus ? 2 : 1));
    p->setBrush(inside);
    p->drawRoundedRect(QRectF(o.rect).adjusted(1, 1, -1, -1), 3, 3);
    p->restore();
}

class ProgramStyle : public QProxyStyle {
public:
    ProgramStyle() : QProxyStyle("Fusion") {}

    int pixelMetric(PixelMetric m, const QStyleOption *o, const QWidget *w) const override
    {
        switch (m) {
        case PM_SmallIconSize: return 18;
        case PM_MdiSubWindowFrameWidth: return 1;
        case PM_ButtonMargin: return 12;
        case PM_FocusFrameHMargin: return cellMargin - 1;
        default: return QProxyStyle::pixelMetric(m, o, w);
        }
    }
    int styleHint(StyleHint h, const QStyleOption *o, const QWidget *w, QStyleHintReturn *r) const override
    {
        return h == SH_DialogButtonBox_ButtonsHaveIcons ? 0 : QProxyStyle::styleHint(h, o, w, r);
    }
    QSize sizeFromContents(ContentsType t, const QStyleOption *o, const QSize &s, const QWidget *w) const override
    {
        QSize r = QProxyStyle::sizeFromContents(t, o, s, w);
        if (t == CT_LineEdit) r.setHeight(std::max(r.height(), o->fontMetrics.height() + 10));
        return r;
    }
    QRect subElementRect(SubElement e, const QStyleOption *o, const QWidget *w) const override
    {
        const QRect r = QProxyStyle::subElementRect(e == SE_TabWidgetTabContents ? SE_TabWidgetTabPane : e, o, w);
        if (e != SE_LineEditContents) return r;
        // Qt adds 2 on both sides. What is locked begins where its label does; in a grid the text stays where it was.
        auto line = qobject_cast<const QLineEdit *>(w);
        const int margin = line && !line->hasFrame() ? cellMargin - 4 : o->state & State_ReadOnly ? -2 : 4;
        return o->rect.adjusted(margin, 0, -margin, 0);
    }
    QIcon standardIcon(StandardPixmap s, const QStyleOption *o, const QWidget *w) const override
    {
        switch (s) {
        case SP_MessageBoxQuestion: return iconNamed("help");
        case SP_MessageBoxInformation: return iconNamed("info");
        case SP_MessageBoxCritical: return iconNamed("alert");
        default: return QProxyStyle::standardIcon(s, o, w);
        }
    }
    void drawPrimitive(PrimitiveElement e, const QStyleOption *o, QPainter *p, const QWidget *w) const override
    {
        const QPalette &q = o->palette;
        const bool enabled = o->state & State_Enabled;
        if (e == PE_PanelLineEdit) {
            auto line = qobject_cast<const QLineEdit *>(w);
            const QColor inside = q.color(QPalette::Base);
            // a text, with something behind it only where the company chose its colour
            if (o->state & State_ReadOnly) {
                if (inside != Qt::white) p->fillRect(o->rect, inside);
                if (o->state & State_HasFocus)
                    p->fillRect(o->rect.adjusted(0, o->rect.height() - 2, 0, 0), q.color(QPalette::Highlight));
            }
            else if (line && !line->hasFrame()) p->fillRect(o->rect, inside);
            else drawBox(p, *o, enabled ? inside : Qt::transparent);
            return;
        }
        if (e == PE_FrameLineEdit) return;
        if (e == PE_FrameFocusRect && qobject_cast<const QPushButton *>(w) == nullptr)
            return QProxyStyle::drawPrimitive(e, o, p, w);
        if (e == PE_PanelButtonCommand) {
            const bool down = o->state & (State_Sunken | State_On), over = o->state & State_MouseOver && enabled;
            auto b = qstyleoption_cast<const QStyleOptionButton *>(o);
            if (b && b->features & QStyleOptionButton::Flat && !down && !over) return;
            return drawBox(p, *o, q.color(down ? QPalette::Midlight : over ? QPalette::Light : QPalette::Button));
        }
        if (e == PE_FrameTabWidget)
            return p->fillRect(o->rect.left(), o->rect.top(), o->rect.width(), 1, q.color(QPalette::Mid));
        QProxyStyle::drawPrimitive(e, o, p, w);
    }
    void drawControl(ControlElement e, const QStyleOption *o, QPainter *p, const QWidget *w) const override
    {
        if (e != CE_TabBarTabShape) return QProxyStyle::drawControl(e, o, p, w);
        if (o->state & State_Selected)
            p->fillRect(o->rect.adjusted(0, o->rect.height() - 3, 0, 0), o->palette.color(QPalette::Highlight));
    }
    void drawComplexControl(ComplexControl c, const QStyleOptionComplex *o, QPainter *p, const QWidget *w) const override
    {
        if (c != CC_TitleBar) return QProxyStyle::drawComplexControl(c, o, p, w);
        auto t = qstyleoption_cast<const QStyleOptionTitleBar *>(o);
        if (!t) return;
        const bool active = t->titleBarState & State_Active;
        const QPalette &q = o->palette;
        p->fillRect(o->rect, active ? q.color(QPalette::Highlight) : q.color(QPalette::Mid));
        const QColor ink = active ? q.color(QPalette::HighlightedText) : q.color(QPalette::WindowText);
        p->setPen(ink);
        QFont f = w ? w->font() : QFont();
        f.setWeight(QFont::DemiBold);
        p->setFont(f);
        QRect title = subControlRect(c, o, SC_TitleBarLabel, w);
        title.setLeft(13);                                // where the form's own begins
        p->drawText(title, Qt::AlignVCenter | Qt::AlignLeft, t->text);
        p->setRenderHint(QPainter::Antialiasing);
        for (auto [part, shape] : {std::pair(SC_TitleBarCloseButton, 0), std::pair(SC_TitleBarMaxButton, 1),
                 std::pair(SC_TitleBarMinButton, 2), std::pair(SC_TitleBarNormalButton, 1)}) {
            if (!(t->subControls & part)) continue;
            const bool minimized = t->titleBarState & Qt::WindowMinimized,
                       maximized = t->titleBarState & Qt::WindowMaximized;
            if ((part == SC_TitleBarNormalButton && !minimized && !maximized) ||
                (part == SC_TitleBarMaxButton && maximized) || (part == SC_TitleBarMinButton && minimized))
                continue;
            const QRect r = subControlRect(c, o, part, w);
            if (!r.isValid()) continue;
            if (t->activeSubControls & part) p->fillRect(r, QColor(255, 255, 255, 60));
            const QRectF x = QRectF(r.center().x() - 4, r.center().y() - 4, 9, 9);
            p->setPen(QPen(ink, 1.4));
            p->setBrush(Qt::NoBrush);
            if (shape == 0) { p->drawLine(x.topLeft(), x.bottomRight()); p->drawLine(x.topRight(), x.bottomLeft()); }
            if (shape == 1) p->drawRect(x);
            if (shape == 2) p->drawLine(x.bottomLeft(), x.bottomRight());
        }
    }
    using QProxyStyle::polish;
    void polish(QWidget *w) override
    {
        QProxyStyle::polish(w);
        if (!w->property("soft").toBool()) return;
        QPalette p = w->palette();
        p.setColor(QPalette::WindowText, QApplication::palette().color(QPalette::PlaceholderText));
        w->setPalette(p);
        QFont f = w->font();
        f.setPointSizeF(f.pointSizeF() * 0.92);
        w->setFont(f);
    }
};

void useSkin(int hue, int saturation)
{
    hue = std::clamp(hue, 0, 359);
    saturation = std::clamp(saturation, 0, 100);
    const QColor ink(32, 36, 42);
    // white letters can be read on it, also where it is yellow
    const QColor accent = legible(tone(hue, saturation, 0.75, 95));
    QPalette p;
    const auto set = [&](QPalette::ColorRole r, const QColor &c) { p.setColor(r, c); };
    set(QPalette::Window, tone(hue, saturation, 0.22, 244));
    set(QPalette::WindowText, ink);
    set(QPalette::Base, Qt::white);
    set(QPalette::AlternateBase, tone(hue, saturation, 0.25, 250));
    set(QPalette::Text, ink);
    set(QPalette::Button, tone(hue, saturation, 0.22, 236));
    set(QPalette::ButtonText, ink);
    set(QPalette::Light, tone(hue, saturation, 0.4, 247));
    set(QPalette::Midlight, tone(hue, saturation, 0.3, 222));
    set(QPalette::Mid, tone(hue, saturation, 0.18, 200));
    set(QPalette::Dark, tone(hue, saturation, 0.18, 150));
    set(QPalette::Shadow, tone(hue, saturation, 0.18, 90));
    set(QPalette::Highlight, accent);
    set(QPalette::HighlightedText, Qt::white);
    set(QPalette::PlaceholderText, tone(hue, saturation, 0.15, 96));
    set(QPalette::ToolTipBase, Qt::white);
    set(QPalette::ToolTipText, ink);
    set(QPalette::Link, accent);
    for (auto r : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText})
        p.setColor(QPalette::Disabled, r, tone(hue, saturation, 0.1, 155));
    marked = tone(hue, saturation, 0.8, 205);
    currentRow = tone(hue, saturation, 0.6, 232);
    editedRow = QColor(255, 247, 214);
    if (!qobject_cast<QProxyStyle *>(QApplication::style())) QApplication::setStyle(new ProgramStyle);
    QApplication::setPalette(p);
    QFont f("Roboto");                                    // its digits have one width: amounts line up
    f.setPointSizeF(10);
    f.setStyleHint(QFont::SansSerif);
    QApplication::setFont(f);
}

QRect lineOf(const QWidget *at)
{
    QRect line = at->rect();
    if (auto rows = qobject_cast<const QAbstractItemView *>(at)) {
        line = rows->visualRect(rows->currentIndex());
        at = rows->viewport();
    }
    line.moveTopLeft(at->mapToGlobal(line.topLeft()));
    return line;
}
