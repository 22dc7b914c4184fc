// The first sale of the day is as quick as the second: what the last session asked the server is prepared again, one by one, while
// the window stands idle. On a till that is far from its server each of them would cost its way there and back.
#pragma once
#include <QObject>
#include <QStringList>

class Ahead : public QObject {
public:
    Ahead();
    ~Ahead() override;                                    // keeps what this session has asked
private:
    void timerEvent(QTimerEvent *e) override;
    QStringList waiting_;
};
