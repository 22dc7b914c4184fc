// Shared by the files of this folder alone: calls of the client interface whose errors become a DatabaseError.
#pragma once
#include "database.h"
#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <QThread>
#include <firebird/Interface.h>

Firebird::IMaster *master();

struct Status : Firebird::ThrowStatusWrapper {
    Status() : ThrowStatusWrapper(master()->getStatus()) {}
    ~Status() { status->dispose(); }
};
[[noreturn]] void rethrow(Firebird::IStatus *status);

template <class F> auto checked(F f)
{
    Status s;
    try { return f(&s); } catch (const Firebird::FbException &e) { rethrow(e.getStatus()); }
}

// These release their object themselves, but only when they succeed.
template <class T> void end(T *&object, void (T::*how)(Status *))
{
    if (T *o = std::exchange(object, nullptr))
        try { checked([&](Status *s) { (o->*how)(s); }); } catch (...) { o->release(); throw; }
}
template <class T> void drop(T *&object, void (T::*how)(Status *)) { try { end(object, how); } catch (...) {} }

struct Connection::Prepared {
    explicit Prepared(Connection &c) : of(c) { of.prepared_.insert(this); }
    Prepared(const Prepared &) = delete;
    ~Prepared()
    {
        free();
        if (in) in->release();
        if (out) out->release();
        of.prepared_.erase(this);
    }
    void free()                                           // while its connection stands: the client library crashes afterwards
    {
        interrupted |= cursor != nullptr;
        drop(cursor, &Firebird::IResultSet::close<Status>);
        drop(handle, &Firebird::IStatement::free<Status>);
    }
    Connection &of;
    QString sql;
    QByteArray text;                                      // as Firebird got it, without names
    Firebird::IStatement *handle = nullptr;
    Firebird::IResultSet *cursor = nullptr;
    Firebird::IMessageMetadata *in = nullptr, *out = nullptr;
    std::vector<ColumnInfo> columns, inputs;
    std::vector<unsigned char> input;
    QStringList names;
    unsigned size = 0;
    bool selects = false, counts = false;                 // counts: the rows that it changed
    bool interrupted = false;                             // there was more to read
};

struct Connection::Question { std::shared_ptr<Prepared> of; Values values; };
struct Connection::Answer {
    QString sql;
    Values values;
    std::vector<std::vector<unsigned char>> rows = {};    // as the statement itself would have got them
    QDeadlineTimer good{5000};                            // a message may wait for somebody meanwhile
};
struct Noted {};                                          // ends a step that has asked what is only noted

// Each ? outside quotes gives way to what the function answers for it.
QByteArray replaceMarks(const QByteArray &sql, const std::function<QByteArray(size_t mark)> &by);

// Outside a transaction nothing is lost with a connection but the connection.
template <class F> auto Connection::reaching(F action)
{
    try {
        if (attachment_ || found_.path.isEmpty()) return action();
    } catch (const DatabaseError &e) {
        if (writer_ || !e.isAway()) throw;
    }
    attach(Login(found_));
    return action();
}

// What met another's change in between was undone alone: it goes again, on the row as it is by now. Whoever only tries again may be
// overtaken each time by those who wait for that row: then "inTurn" does it.
template <class F> auto again(F statement, const std::function<decltype(statement())()> &inTurn = {})
{
    QElapsedTimer time;
    time.start();
    for (;;)
        try { return statement(); }
        catch (DatabaseError &e) {
            if (e.fault != Fault::Conflict || !e.code) throw;
            if (inTurn) return inTurn();
            if (time.elapsed() >= (Connection::patience - 1) * 1000) { e.fault = Fault::Busy; throw; }
            QThread::msleep(1);
        }
}
