// What the line at the foot of the main window says. The window draws it; until there is one, nothing is shown.
#pragma once
#include <QString>
#include <QTimer>

class StatusLine {
public:
    enum Kind { Idle, Waiting, Reminder, Warning };
    StatusLine();
    virtual ~StatusLine();
    void put(Kind kind, const QString &text = {}, int milliseconds = 0);      // 0: until something else comes
    Kind kind() const { return kind_; }
    static void say(const QString &text);                 // without a colour, on the line there is
protected:
    virtual void draw(Kind kind, const QString &text) = 0;                // at once: the program may be about to wait
private:
    Kind kind_ = Idle;
    QTimer reset_;
};
