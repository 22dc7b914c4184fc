// Balances beside what is being typed. They add up the whole past of an account, so they are asked on a connection of
// their own, once the cursor rests: typing never waits for them, and only the newest question is answered.
//
//   Balances saldos{[this](const Values &v) { SALDOCTA = v[0]; … }};
//   saldos.ask({{"select SALDO from SALDO_CUENTA_MES(?, ?, ?, 'N')", {account, year, month}}});          // on each line
#pragma once
#include "database/database.h"
#include <QThread>
#include <QTimer>
#include <atomic>

class Balances : public QObject {
public:
    using Question = std::pair<QString, Values>;          // without values it is answered by null
    explicit Balances(std::function<void(const Values &)> show);
    ~Balances() override;
    void ask(std::vector<Question> questions);
private:
    void send();
    const std::function<void(const Values &)> show_;
    std::vector<Question> questions_;
    std::atomic<int> newest_ = 0;
    QTimer rest_;
    QThread thread_;
    QObject *worker_ = new QObject;                       // lives in the thread, with the connection
    std::unique_ptr<Connection> connection_;
};
