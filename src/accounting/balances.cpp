#include "balances.h"
#include "shell/dm.h"

Balances::Balances(std::function<void(const Values &)> show) : show_(std::move(show))
{
    rest_.setSingleShot(true);
    rest_.setInterval(300);
    connect(&rest_, &QTimer::timeout, this, [this] { send(); });
    worker_->moveToThread(&thread_);
    connect(&thread_, &QThread::finished, worker_, [this] { connection_.reset(); }, Qt::DirectConnection);
    connect(&thread_, &QThread::finished, worker_, &QObject::deleteLater);
    thread_.start();
}
Balances::~Balances()
{
    ++newest_;
    thread_.quit();
    thread_.wait();
}

void Balances::ask(std::vector<Question> questions)
{
    ++newest_;
    questions_ = std::move(questions);
    show_(Values(questions_.size()));                     // those of another line would be wrong here
    rest_.start();
}

void Balances::send()
{
    QMetaObject::invokeMethod(
        worker_, [this, login = fdm.companyLogin(fdm.cod_compania), questions = questions_, mine = newest_.load()] {
            Values answers;
            try {
                for (const auto &[sql, values] : questions) {
                    if (mine != newest_) return;
                    if (!connection_) connection_ = std::make_unique<Connection>(login);
                    answers.push_back(values.empty() ? Value() : connection_->value(sql, values));
                }
            } catch (const std::exception &) {    // the next question tries again
                connection_.reset();
                return;
            }
            QMetaObject::invokeMethod(this, [this, answers, mine] {
                if (mine == newest_) show_(answers);
            });
        });
}
