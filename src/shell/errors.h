// What people read when something fails, and the log of it. Every error that no code catches ends here.
#pragma once
#include "database/database.h"

struct Failure {
    enum Where { Anywhere, Editing, Storing } where = Anywhere;           // the last two: in the rows of a data set
    QString message;
    Fault fault = Fault::Other;
    QString subject;                                      // the file or server that was not found
    QString source;                                       // the table as people know it
    enum What { Other, Required, HasDetails } what = Other;
    QStringList captions;                                 // of the required fields that are empty
};
QString errorText(const Failure &f);

void ManejarError(const std::exception &e);               // logs it and tells the user; never throws
