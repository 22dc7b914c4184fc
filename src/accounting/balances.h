// Balances beside what is being typed. They add up the whole past of an account, so they are asked once the cursor rests: typing
// never waits for them, and only the newest question is answered.
//
//   Balances saldos{[this](const Values &v) { SALDOCTA = v[0]; … }};
//   saldos.ask({{"select SALDO from SALDO_CUENTA_MES(?, ?, ?, 'N')", {account, year, month}}});          // on each line
#pragma once
#include "database/beside.h"
#include <QTimer>
#include <atomic>

class Balances : public QObject {
public:
    using Question = std::pair<QString, Values>;          // without values it is answered by null
    explicit Balances(std::function<void(const Values &)> show);
    void ask(std::vector<Question> questions);
private:
    void send();
    const std::function<void(const Values &)> show_;
    std::vector<Question> questions_;
    const std::shared_ptr<std::atomic<int>> newest_ = std::make_shared<std::atomic<int>>();
    QTimer rest_;
    Beside server_;
};
