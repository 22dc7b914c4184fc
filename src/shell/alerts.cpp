#include "alerts.h"
#include "dm.h"
#include "errors.h"
#include "handoff.h"
#include "toolkit/form.h"
#include <QRegularExpression>
#include <QTcpSocket>

Alerts::Alerts(QWidget &window)
    : warnings_(*new Popup(window, Popup::Corner, "Ctrl+F8")), letters_(*new Popup(window, Popup::Middle, "Ctrl+F12"))
{
    articles_.setInterval(300000);
    messages_.setInterval(10000);
    for (QTimer *t : {&articles_, &messages_}) t->setSingleShot(true);
    articles_.callOnTimeout([this] { askArticles(); });
    messages_.callOnTimeout([this] { askMessages(); });

    warnings_.button("prior", "Previous", Qt::Key_Left, [this] { warnings_.turn(-1); });
    warnings_.button("next", "Next", Qt::Key_Right, [this] { warnings_.turn(1); });
    warnings_.button("trash", "Delete", Qt::Key_Delete, [this] { warnings_.drop(); });
    warnings_.button("close", "Close", Qt::Key_Escape, [this] { warnings_.leave(); });
    warnings_.onGone([this] { articles_.start(); });

    letters_.button("prior", "Anterior", Qt::Key_Left, [this] { letters_.turn(-1); });
    letters_.button("next", "Siguiente", Qt::Key_Right, [this] { letters_.turn(1); });
    letters_.button("mail", "Contestar al autor", Qt::Key_F2, [this] { answer(letters_.current().key); });
    letters_.button("close", "Cerrar", Qt::Key_Escape, [this] { letters_.leave(); });
    letters_.onClick([this](const Notice &n) { markRead(n.key); });
    letters_.onGone([this] { messages_.start(); });

    QTimer::singleShot(0, this, [this] { askArticles(); askMessages(); });
}

// Who knocks at a server that went away may wait long for an answer. That is tried beside the work.
static void knock(QObject *whose, const std::function<void()> &answered)
{
    static const QRegularExpression server("^([^/:]{2,})(?:/(\\d+))?:");
    const auto at = server.match(fdm.Quorvan.login().path);
    if (!at.hasMatch()) return answered();
    auto socket = new QTcpSocket(whose);
    QObject::connect(socket, &QTcpSocket::connected, socket, [=] { socket->deleteLater(); answered(); });
    QObject::connect(socket, &QTcpSocket::errorOccurred, socket, &QObject::deleteLater);
    socket->connectToHost(at.captured(1), at.hasCaptured(2) ? quint16(at.captured(2).toUInt()) : 3050);
}

void Alerts::quietly(QTimer &again, const std::function<void()> &question)
{
    again.start();                                        // unless something comes up
    if (QApplication::activeModalWidget() || fdm.Quorvan.inTransaction()) return;      // nobody could click it
    const auto ask = [this, question] {
        try {
            question();
            failed_ = false;
        } catch (const std::exception &e) {
            if (!std::exchange(failed_, true)) logError(QString::fromUtf8(e.what()));
        }
    };
    if (fdm.Quorvan.isOpen()) ask();
    else knock(this, ask);
}

void Alerts::askArticles()
{
    quietly(articles_, [this] {
        std::vector<Notice> all;
        for (const Row &r : fdm.Quorvan.select("select A.ARTI_COD, ARTI_DES, ARAL_MENSAJE from ARTICULO_ALERTAS L join ARTICULO A "
                                               "on A.ARTI_COD = L.ARTI_COD where ? between ARAL_FECHAINI and ARAL_FECHAFIN",
                 {QDate::currentDate()}))
            all.push_back({0, r[2].text() + " " + r[0].text(), r[1].text(), QColor("#ffffe1")});
        articles_.stop();                                 // a day without any has no more
        if (!all.empty()) warnings_.show(all);
    });
}

void Alerts::askMessages()
{
    quietly(messages_, [this] {
        static const QColor colors[] = {"#ff80ff", "#ffff80", "#80ffff"};                // high, medium, normal
        const Rows unread = fdm.Quorvan.select("select MENS_ID, MENS_AUTOR, MENS_MENSAJE, MENS_NIVEL, MENS_FECHA, MENS_HORA "
                                               "from MENSAJERIA where MENS_DESTINO = ? and MENS_LEIDO = 'N' order by MENS_ID",
            {fdm.usuario});
        if (unread.empty()) return;
        QHash<QString, QString> names;
        for (const Row &r : fdm.ConGeneral.select("select USUA_COD, USUA_NOMBRE from USUARIO")) names[r[0].text()] = r[1].text();
        std::vector<Notice> all;
        for (const Row &r : unread) {
            const QString sent = r[4].date().toString("yyyy/MM/dd") + "-" + r[5].time().toString("HH:mm:ss");
            all.push_back({r[0].integer(), r[2].text(),
                "De : " + names[r[1].text()] + "\nFecha : " + sent + "\nHaga clic para marcar como leído",
                colors[std::clamp<qint64>(r[3].integer(), 1, 3) - 1]});
        }
        messages_.stop();
        letters_.show(all);
    });
}

void Alerts::markRead(qint64 message)
{
    fdm.Quorvan.execute("update MENSAJERIA set MENS_LEIDO = 'S' where MENS_ID = ?", {message});
    letters_.leave();
}

void Alerts::answer(qint64 message)
{
    if (Form *f = Desk::the->current(); f && !f->flush(QApplication::focusWidget())) return;
    const QString author = fdm.Quorvan.value("select MENS_AUTOR from MENSAJERIA where MENS_ID = ?", {message}).text();
    markRead(message);
    Form::give(handoff.id_respuesta, QString::number(message));
    Form::give(handoff.autor_respuesta, author);
    Form::open("Tfmensaje");
}
