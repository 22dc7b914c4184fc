// How everything looks: one palette computed from the company's hue and saturation, one set of icons.
#pragma once
#include <QColor>
#include <QIcon>
#include <QRect>

class QWidget;

inline constexpr int cellMargin = 5;                      // on both sides of a cell's text

void useSkin(int hue, int saturation);                    // 0 to 359, 0 to 100
QIcon iconNamed(const QString &name);                    // a black drawing in icons/, listed in toolkit.qrc
QIcon iconFor(const QString &caption);                    // by its words: "F2: Grabar", "&Buscar"; none for others
// "clNavy", "navy", "$00C08000" or 12615680: blue, green, red; else invalid
QColor colorOf(const QString &name);
QColor legible(QColor text);                              // dark enough to be read on white
QColor markedColor();
QColor currentRowColor(bool editing);
QRect lineOf(const QWidget *focus);                       // on the screen: the field, or the row with the cursor
