#include "balances.h"
#include "shell/dm.h"

Balances::Balances(std::function<void(const Values &)> show) : show_(std::move(show)), server_(fdm.Quorvan)
{
    rest_.setSingleShot(true);
    rest_.setInterval(300);
    connect(&rest_, &QTimer::timeout, this, [this] { send(); });
}

void Balances::ask(std::vector<Question> questions)
{
    ++*newest_;
    questions_ = std::move(questions);
    show_(Values(questions_.size()));                     // those of another line would be wrong here
    rest_.start();
}

void Balances::send()
{
    server_.ask([this, questions = questions_, newest = newest_, mine = newest_->load()](Connection &own) -> Beside::Then {
        Values answers;
        for (const auto &[sql, values] : questions) {
            if (mine != *newest) return {};
            answers.push_back(values.empty() ? Value() : own.value(sql, values));
        }
        return [=, this] { if (mine == *newest) show_(answers); };
    });
}
