#include "beside.h"
#include <QCoreApplication>
#include <mutex>
#include <thread>

struct Beside::Line {
    std::timed_mutex busy;                                // one question after the other
    Connection db;
};

Beside::Beside(const Connection &work) : work_(work), line_(std::make_shared<Line>()) {}

// What is on its way mostly comes soon; whoever leaves doesn't wait for more.
Beside::~Beside()
{
    alive_.reset();
    const std::unique_lock idle(line_->busy, std::chrono::seconds(1));
    if (idle) line_->db.close();
}

void Beside::ask(std::function<Then(Connection &)> question, std::function<void(const QString &)> failed)
{
    std::thread([=, line = line_, login = work_.found_, alive = std::weak_ptr(alive_)] {
        const std::lock_guard one(line->busy);
        if (alive.expired()) return;
        Then then;
        try {
            if (login.path.isEmpty()) throw DatabaseError("not connected", Fault::Lost);
            if (const Login &last = line->db.login(); !line->db.isOpen() || last.path != login.path || last.user != login.user)
                line->db.open(login);
            then = question(line->db);
        } catch (const std::exception &e) {
            if (failed) then = [failed, why = QString::fromUtf8(e.what())] { failed(why); };
        }
        if (then)
            QMetaObject::invokeMethod(QCoreApplication::instance(), [=] { if (!alive.expired()) then(); }, Qt::QueuedConnection);
    }).detach();
}
