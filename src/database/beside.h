// Questions beside the work: they have a connection and a thread of their own, so that nobody waits with them for a slow answer, or for
// a server that gives none.
//   Beside news{db};                                      // logs in as db has
//   news.ask([=](Connection &own) {                       // in the thread
//       const Rows all = own.select("select …", {user});
//       return [=, this] { show(all); };                  // in the window's, unless `news` has gone meanwhile
//   });
#pragma once
#include "database.h"

class Beside {
public:
    explicit Beside(const Connection &work);
    explicit Beside(const Login &login);                  // to another database
    ~Beside();
    Beside(const Beside &) = delete;
    using Then = std::function<void()>;
    void ask(std::function<Then(Connection &own)> question, std::function<void(const QString &why)> failed = {});
private:
    struct Line;
    const std::function<Login()> login_;
    const std::shared_ptr<Line> line_;
    std::shared_ptr<int> alive_ = std::make_shared<int>();
};
