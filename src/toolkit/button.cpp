#include "button.h"
#include "fields.h"
#include "form.h"
#include "style.h"
#include <QRegularExpression>

int keyOf(const QString &caption)
{
    QString k = caption.section(':', 0, 0).trimmed().remove('&');
    Qt::KeyboardModifiers m;
    for (auto [mark, modifier] : {std::pair("S+", Qt::ShiftModifier), std::pair("Shift+", Qt::ShiftModifier),
             std::pair("C+", Qt::ControlModifier), std::pair("Ctrl+", Qt::ControlModifier),
             std::pair("A+", Qt::AltModifier), std::pair("Alt+", Qt::AltModifier)})
        if (k.startsWith(QLatin1String(mark), Qt::CaseInsensitive)) { m |= modifier; k = k.mid(int(strlen(mark))); }
    static const QRegularExpression shifted("^S(?=F\\d)");
    if (k.contains(shifted)) { m |= Qt::ShiftModifier; k.remove(0, 1); }
    static const QRegularExpression known(
        "^(F\\d{1,2}|Esc|Enter|Ins|Del|[A-Z0-9])$", QRegularExpression::CaseInsensitiveOption);
    if (!known.match(k).hasMatch() || (k.size() == 1 && !m)) return 0;
    if (k.compare("Enter", Qt::CaseInsensitive) == 0) return Qt::Key_Return;
    return QKeySequence(k)[0].key() | int(m);
}

KeyButton::KeyButton(const QString &text, std::function<void()> press) : press_(std::move(press))
{
    caption(text);
    setProperty("bottom", true);
    setMinimumHeight(30);
    connect(this, &QPushButton::clicked, this, &KeyButton::run);
}

void KeyButton::caption(const QString &text)
{
    setText(text);
    key = keyOf(text);
    setIcon(iconFor(text));
    // With a key of its own it leaves the focus where the typing is.
    setFocusPolicy(key ? Qt::NoFocus : Qt::StrongFocus);
}

void KeyButton::run()
{
    Form *form = formOf(this);
    if (key != Qt::Key_Escape && form && !form->flush(QApplication::focusWidget())) return;
    const auto press = press_;                            // the button may go away while it runs
    const QPointer<Form> here = form;
    guarded(press);
    if (here) here->goOn();
}

KeyButton &Button(const QString &caption, std::function<void()> press)
{
    return *new KeyButton(caption, std::move(press));
}

// What is half typed in a field stands there before anything is done with it. false: it is refused.
static bool handOver()
{
    QWidget *w = QApplication::focusWidget();
    while (w && !qobject_cast<FieldWidget *>(w)) w = w->parentWidget();
    return !w || guarded([w] { static_cast<FieldWidget *>(w)->flush(); });
}

QPushButton &IconButton(const QString &icon, const QString &tip, std::function<void()> press)
{
    auto b = new QPushButton(iconNamed(icon), {});
    b->setToolTip(tip);
    b->setFocusPolicy(Qt::NoFocus);
    b->setProperty("bottom", true);                       // beside a field, not its label
    b->setFlat(true);
    b->setFixedSize(30, 28);
    QObject::connect(b, &QPushButton::clicked, b, [press = std::move(press)] { if (handOver()) guarded(press); });
    return *b;
}
