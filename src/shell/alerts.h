// What articles call for today, and what colleagues write, comes up while people work, and never holds them up: a question that
// fails is asked again later, and only the log learns of it.
//
//   const Alerts alerts(window);                          // somebody is logged in
#pragma once
#include "database/beside.h"
#include "popup.h"
#include <QTimer>

class Alerts : public QObject {
public:
    explicit Alerts(QWidget &window);
private:
    void askArticles();
    void askMessages();
    void markRead(qint64 message);
    void answer(qint64 message);
    void quietly(QTimer &again, const QString &sql, const Values &values, const std::function<void(const Rows &)> &news);
    QTimer articles_, messages_;
    Popup &warnings_, &letters_;                          // the window's
    bool failed_ = false;
    Beside server_;
};
