// What people read when something fails, and the log of it. Every error that no code catches ends here.
#pragma once
#include <QString>
#include <exception>

QString errorText(const std::exception &e);
void logError(const QString &message);                    // and nobody is told
QString noteError(const std::exception &e);               // logs it, and gives the text for people; never throws
void ManejarError(const std::exception &e);               // and shows it
