#include "style.h"
#include <QAbstractItemView>
#include <QApplication>
#include <QFile>
#include <QIconEngine>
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

// ---- icons

// Drawn afresh at every size, so that it is sharp on every screen, and in the colours of the moment.
class Drawing : public QIconEngine {
public:
    explicit Drawing(const QString &file) : svg_(new QSvgRenderer(file))
    {
        svg_->setAspectRatioMode(Qt::KeepAspectRatio);
    }
    void paint(QPainter *p, const QRect &r, QIcon::Mode mode, QIcon::State state) override
    {
        p->drawPixmap(r, scaledPixmap(r.size() * p->device()->devicePixelRatio(), mode, state, 1));
    }
    QPixmap pixmap(const QSize &size, QIcon::Mode mode, QIcon::State state) override
    {
        return scaledPixmap(size, mode, state, 1);
    }
    QPixmap scaledPixmap(const QSize &size, QIcon::Mode mode, QIcon::State, qreal) override
    {
        const QPalette q = QApplication::palette();
        QPixmap drawn(size);
        drawn.fill(Qt::transparent);
        QPainter p(&drawn);
        svg_->render(&p);
        p.setCompositionMode(QPainter::CompositionMode_SourceIn);
        p.fillRect(drawn.rect(), mode == QIcon::Disabled ? q.color(QPalette::Disabled, QPalette::ButtonText)
                                                         : q.color(QPalette::Highlight).darker(120));
        return drawn;
    }
    QIconEngine *clone() const override { return new Drawing(*this); }

private:
    std::shared_ptr<QSvgRenderer> svg_;
};

QIcon iconNamed(const QString &name)
{
    static QMap<QString, QIcon> made;
    const QString file = ":/icons/" + name + ".svg";
    if (!made.contains(name)) made[name] = QFile::exists(file) ? QIcon(new Drawing(file)) : QIcon();
    return made[name];
}

QIcon iconFor(const QString &caption)
{
    static const std::pair<const char *, const char *> words[] = {{"grabar", "save"}, {"guardar", "save"},
        {"cancel", "close"}, {"salir", "exit"}, {"cerrar", "exit"}, {"nuev", "add"}, {"agregar", "add"},
        {"crear", "add"}, {"modificar", "edit"}, {"editar", "edit"}, {"elimin", "trash"}, {"borrar", "trash"},
        {"anular", "trash"}, {"imprim", "print"}, {"buscar", "search"}, {"consult", "search"},
        {"actualizar", "refresh"}, {"continuar", "next"}, {"selec", "ok"}, {"acept", "ok"}, {"autoriza", "ok"},
        {"elegir", "ok"}, {"nota", "note"}, {"contabilidad", "book"}, {"recibo", "money"}, {"pago", "money"},
        {"precio", "tag"}, {"rótulo", "tag"}, {"existencia", "box"}, {"inventario", "box"}, {"movim", "swap"}, {"client", "people"},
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
        // also where no key was pressed yet
        if (auto f = qstyleoption_cast<const QStyleOptionFocusRect *>(o); f && !qobject_cast<const QPushButton *>(w)) {
            QStyleOptionFocusRect shown(*f);
            shown.state |= State_KeyboardFocusChange;
            return QProxyStyle::drawPrimitive(e, &shown, p, w);
        }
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
    Q_INIT_RESOURCE(toolkit);                             // a library's own are not there by themselves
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
