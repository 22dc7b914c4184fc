// Two questions for a password before a sensitive step: the user's own, and the supervisor's that opens a closed date.
//   if (Form::exec("Tfclaveblq") != Form::Ok) …           // refused
#pragma once
#include "toolkit/form.h"

class QLineEdit;

class PasswordQuestion : public Form {
protected:
    PasswordQuestion(const QString &title, QString (*expected)());
private:
    void authorise();
    QString (*const expected_)();
    QLineEdit *TClave;
};

struct Tfclave : PasswordQuestion { Tfclave(); };
struct Tfclaveblq : PasswordQuestion { Tfclaveblq(); };
