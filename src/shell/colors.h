// Colours as the settings hold them: "clNavy", "8421631" or "$8080FF", blue first.
#pragma once
#include <QColor>

QColor colorOf(const QString &setting);                   // none: an empty setting, or the system's own colour
