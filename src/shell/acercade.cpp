#include "acercade.h"
#include "toolkit/style.h"
#include <QGuiApplication>
#include <QLabel>
#include <QPainter>
#include <QScreen>
#include <QTimer>

const char *const revision = "2016/11/21", *const webPage = "https://quorvan.example";

// A bill with its torn edge, and the tick of what is paid.
void drawMark(QPainter &p, QRectF in)
{
    const QPalette colors = QGuiApplication::palette();
    p.save();
    p.setRenderHint(QPainter::Antialiasing);
    p.translate(in.topLeft());
    p.scale(in.width() / 24, in.height() / 24);
    p.setPen(Qt::NoPen);
    p.setBrush(colors.color(QPalette::Highlight));
    p.drawRoundedRect(QRectF(0, 0, 24, 24), 5, 5);
    p.setBrush(Qt::white);
    p.drawPolygon(QPolygonF{{6.5, 4.5}, {17.5, 4.5}, {17.5, 19.5}, {15.7, 18}, {13.8, 19.5}, {12, 18}, {10.2, 19.5},
        {8.3, 18}, {6.5, 19.5}});
    p.setPen(QPen(colors.color(QPalette::Highlight), 1.8, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    p.drawPolyline(QPolygonF{{9.2, 11.4}, {11.4, 13.6}, {15, 8.8}});
    p.restore();
}

Tfacercade::Tfacercade()
    : QWidget(
          nullptr, Qt::SplashScreen | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::WindowDoesNotAcceptFocus)
{
    setAttribute(Qt::WA_DeleteOnClose);
    setAttribute(Qt::WA_ShowWithoutActivating);
    setFixedSize(368, 202);
    move(QGuiApplication::primaryScreen()->geometry().center() - rect().center());
    auto link = new QLabel(QString("<a href='%1'>%2</a>").arg(webPage, QString(webPage).section('/', 2)), this);
    link->setOpenExternalLinks(true);
    link->adjustSize();
    link->move(width() - link->width() - 20, height() - 34);
    QTimer::singleShot(2000, this, &QWidget::close);
}

void Tfacercade::open()
{
    auto box = new Tfacercade;
    box->show();
    box->repaint();
}

bool Tfacercade::event(QEvent *e)
{
    if (e->type() == QEvent::WindowBlocked) close();      // a message must not stand behind it
    return QWidget::event(e);
}

void Tfacercade::paintEvent(QPaintEvent *)
{
    QPainter p(this);
    const QPalette &colors = palette();
    p.fillRect(rect(), colors.color(QPalette::Base));
    p.setPen(colors.color(QPalette::Mid));
    p.drawRect(rect().adjusted(0, 0, -1, -1));
    drawMark(p, {24, 34, 64, 64});
    const auto write = [&](double size, int weight, QPalette::ColorRole color, QPoint at, const QString &text) {
        QFont f = font();
        f.setPointSizeF(size);
        f.setWeight(QFont::Weight(weight));
        p.setFont(f);
        p.setPen(colors.color(color));
        p.drawText(at, text);
    };
    write(22, QFont::DemiBold, QPalette::Text, {108, 66}, "Quorvan");
    write(11, QFont::Normal, QPalette::PlaceholderText, {109, 90}, "Facturación");
    write(9, QFont::DemiBold, QPalette::Highlight, {300, 60}, "N I I F");
    write(9, QFont::Normal, QPalette::PlaceholderText, {24, 152}, "Revisión: " + QString(revision).replace('/', '-'));
    write(9, QFont::Normal, QPalette::PlaceholderText, {24, 182}, "Todos los derechos reservados.");
}
