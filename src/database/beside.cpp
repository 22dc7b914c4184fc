#include "beside.h"
#include <QCoreApplication>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

struct Beside::Line {
    std::mutex own;
    std::condition_variable rests;
    std::deque<std::function<void(Connection &)>> waiting;               // one question after the other
    bool busy = false;
    Connection db;
};

Beside::Beside(const Connection &work) : login_([&work] { return work.found_; }), line_(std::make_shared<Line>()) {}
Beside::Beside(const Login &login) : login_([login] { return login; }), line_(std::make_shared<Line>()) {}

// What is on its way mostly comes soon; whoever leaves doesn't wait for more.
Beside::~Beside()
{
    alive_.reset();
    std::unique_lock own(line_->own);
    line_->waiting.clear();
    if (line_->rests.wait_for(own, std::chrono::seconds(1), [this] { return !line_->busy; })) line_->db.close();
}

void Beside::ask(std::function<Then(Connection &)> question, std::function<void(const QString &)> failed)
{
    const auto answer = [=, login = login_(), alive = std::weak_ptr(alive_)](Connection &db) {
        Then then;
        try {
            if (login.path.isEmpty()) throw DatabaseError("not connected", Fault::Lost);
            if (const Login &last = db.login(); !db.isOpen() || last.path != login.path || last.user != login.user) db.open(login);
            then = question(db);
        } catch (const std::exception &e) {
            if (failed) then = [failed, why = QString::fromUtf8(e.what())] { failed(why); };
        }
        if (then)
            QMetaObject::invokeMethod(QCoreApplication::instance(), [=] { if (!alive.expired()) then(); }, Qt::QueuedConnection);
    };
    const std::lock_guard own(line_->own);
    line_->waiting.push_back(answer);
    if (std::exchange(line_->busy, true)) return;
    std::thread([line = line_] {
        std::unique_lock own(line->own);
        while (!line->waiting.empty()) {
            const auto next = std::move(line->waiting.front());
            line->waiting.pop_front();
            own.unlock();
            next(line->db);
            own.lock();
        }
        line->busy = false;
        line->rests.notify_all();
    }).detach();
}
