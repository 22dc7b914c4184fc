#include "colors.h"

QColor colorOf(const QString &setting)
{
    QString text = setting.trimmed().toLower();
    if (text.startsWith("cl")) {
        for (auto [name, color] : {std::pair("clskyblue", 0xa6caf0u), {"clmoneygreen", 0xc0dcc0u}, {"clcream", 0xfffbf0u}, {"clmedgray", 0xa0a0a4u}})
            if (text == name) return QColor(color);
        const QString name = text.mid(2);
        return QColor::isValidColor(name) ? QColor(name) : QColor();
    }
    bool ok;
    const int base = text.startsWith('$') ? 16 : 10;
    const uint n = text.remove('$').toUInt(&ok, base);
    return ok && n <= 0xffffff ? QColor(n & 255, n >> 8 & 255, n >> 16) : QColor();
}
