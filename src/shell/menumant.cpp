// Panels of buttons, which stay open while several of their forms are started: master data and set-up, deliveries, and the reports.
#include "principal.h"
#include "toolkit/form.h"
#include <QToolButton>

struct ButtonPanel : Form {
    ButtonPanel(const QString &title, int width, const std::vector<MenuItem> &items, QPoint at)
        : Form(title, {width, 31 * int(items.size()) + 4}), at_(at)
    {
        auto buttons = new QWidget;
        auto l = new QVBoxLayout(buttons);
        l->setContentsMargins({});
        l->setSpacing(0);
        for (const MenuItem &i : items) {
            QToolButton *b = buttonFor(i, 18, Qt::ToolButtonTextBesideIcon);
            b->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
            b->setFocusPolicy(Qt::StrongFocus);
            connect(b, &QToolButton::clicked, this, [this] {
                if (Form *f = Desk::the->current(); f && f != this) opened << f;
            });
            l->addWidget(b);
        }
        content(*buttons);
        onKey("Esc", [this] { close(); });
    }
    QList<QPointer<Form>> opened;
protected:
    // Before it is seen: else the mouse was over one of its buttons, which go on showing that.
    void showEvent(QShowEvent *) override
    {
        if (const auto at = std::exchange(at_, {}))
            parentWidget()->move(at->x(), std::max(0, std::min(at->y(), Desk::the->height() - parentWidget()->height() - 120)));
    }
private:
    std::optional<QPoint> at_;
};

struct TFMenumant : ButtonPanel {
    TFMenumant() : ButtonPanel("Mantenimiento", 187, maintenance(), {1, INT_MAX}) {}
};
FORM(TFMenumant)

struct Tfmnuruteros : ButtonPanel {
    Tfmnuruteros() : ButtonPanel("Ruteros", 187, deliverySteps(), {1, 180}) {}
};
FORM(Tfmnuruteros)

struct ReportPanel : ButtonPanel {                        // takes along what was opened from it
    ReportPanel(const QString &title, int width, const std::vector<MenuItem> &items, QPoint at)
        : ButtonPanel(title, width, items, at)
    {
        onClose([this] { for (const auto &f : opened) if (f) f->close(); });
    }
};

struct Tfmnuinformes : ReportPanel {
    Tfmnuinformes() : ReportPanel("Informes", 183, reports(), {1, 270}) {}
};
FORM(Tfmnuinformes)
struct Tfmnureparti : ReportPanel {
    Tfmnureparti() : ReportPanel("por artículo", 175, articleReports(), {185, 270}) {}
};
FORM(Tfmnureparti)
struct Tfmnurepclie : ReportPanel {
    Tfmnurepclie() : ReportPanel("por cliente", 170, customerReports(), {185, 300}) {}
};
FORM(Tfmnurepclie)
struct Tfmnurepdoc : ReportPanel {
    Tfmnurepdoc() : ReportPanel("documentos", 177, documentReports(), {185, 330}) {}
};
FORM(Tfmnurepdoc)
struct Tfmnurepvend : ReportPanel {
    Tfmnurepvend() : ReportPanel("por vendedor", 177, sellerReports(), {185, 300}) {}
};
FORM(Tfmnurepvend)
