// The panel of master data and set-up; it stays open while several of its forms are started.
#include "principal.h"
#include "toolkit/form.h"
#include <QToolButton>

struct TFMenumant : Form {
    TFMenumant() : Form("Mantenimiento", {187, 407})
    {
        auto buttons = new QWidget;
        auto l = new QVBoxLayout(buttons);
        l->setContentsMargins({});
        l->setSpacing(0);
        for (const MenuItem &i : maintenance()) {
            QToolButton *b = buttonFor(i, 18, Qt::ToolButtonTextBesideIcon);
            b->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
            b->setFocusPolicy(Qt::StrongFocus);
            l->addWidget(b);
        }
        content(*buttons);
        onKey("Esc", [this] { close(); });
        QTimer::singleShot(0, this,
            [this] { parentWidget()->move(1, std::max(0, Desk::the->height() - parentWidget()->height() - 120)); });
    }
};
FORM(TFMenumant)
