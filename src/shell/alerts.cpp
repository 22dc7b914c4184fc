#include "alerts.h"
#include "dm.h"
#include "errors.h"
#include "handoff.h"
#include "toolkit/form.h"

Alerts::Alerts(QWidget &window)
    : warnings_(*new Popup(window, Popup::Corner, "Ctrl+F8")), letters_(*new Popup(window, Popup::Middle, "Ctrl+F12")), server_(fdm.Quorvan)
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

void Alerts::quietly(QTimer &again, const QString &sql, const Values &values, const std::function<void(const Rows &)> &news)
{
    const auto failed = [this, &again](const QString &why) {
        if (!std::exchange(failed_, true)) logError(why);
        again.start();
    };
    server_.ask([=, this, &again](Connection &own) {
        return [=, this, &again, all = own.select(sql, values)] {
            if (QApplication::activeModalWidget()) return again.start();  // nobody could click it
            try { news(all); } catch (const std::exception &e) { return failed(QString::fromUtf8(e.what())); }
            failed_ = false;
        };
    }, failed);
}

void Alerts::askArticles()
{
    const char *const today = "select A.ARTI_COD, ARTI_DES, ARAL_MENSAJE from ARTICULO_ALERTAS L join ARTICULO A "
                              "on A.ARTI_COD = L.ARTI_COD where ? between ARAL_FECHAINI and ARAL_FECHAFIN";
    quietly(articles_, today, {QDate::currentDate()}, [this](const Rows &alerts) {
        std::vector<Notice> all;
        for (const Row &r : alerts) all.push_back({0, r[2].text() + " " + r[0].text(), r[1].text(), QColor("#ffffe1")});
        if (!all.empty()) warnings_.show(all);            // a day without any has no more
    });
}

void Alerts::askMessages()
{
    const char *const written = "select MENS_ID, MENS_AUTOR, MENS_MENSAJE, MENS_NIVEL, MENS_FECHA, MENS_HORA "
                                "from MENSAJERIA where MENS_DESTINO = ? and MENS_LEIDO = 'N' order by MENS_ID";
    quietly(messages_, written, {fdm.usuario}, [this](const Rows &unread) {
        static const QColor colors[] = {"#ff80ff", "#ffff80", "#80ffff"};                // high, medium, normal
        if (unread.empty()) return messages_.start();
        QHash<QString, QString> names;
        for (const Row &r : fdm.ConGeneral.select("select USUA_COD, USUA_NOMBRE from USUARIO")) names[r[0].text()] = r[1].text();
        std::vector<Notice> all;
        for (const Row &r : unread) {
            const QString sent = r[4].date().toString("yyyy/MM/dd") + "-" + r[5].time().toString("HH:mm:ss");
            all.push_back({r[0].integer(), r[2].text(),
                "De : " + names[r[1].text()] + "\nFecha : " + sent + "\nHaga clic para marcar como leído",
                colors[std::clamp<qint64>(r[3].integer(), 1, 3) - 1]});
        }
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
