// The till's scanner and scale. What is scanned goes to the form in front: code after code, each when the one before is done with,
// and none while a question waits for its answer.
//
//   const Devices devices;                                // somebody is logged in; it ends with the main window
#pragma once
#include <QPointer>
#include <QStringList>
#include <QTimer>
#include <QWidget>
#include <memory>

class PosDevice;

class Devices : public QObject {
public:
    Devices();
    ~Devices() override;
    static inline bool delivering = false;                // the form in front is activated for a scanned code
private:
    void deliver();
    bool hand(const QString &code);
    const std::unique_ptr<PosDevice> scanner_, scale_;
    QStringList waiting_;
    QTimer next_;
    QPointer<QWidget> refused_;                           // a code came while this was typed in, and it was wrong
};
