// Where this program is installed: the folder of its configuration files, pictures and report files.
#pragma once
#include <QString>

QString installationFolder();                             // as the suite's set-up wrote it down, else the program's own
QString installedFile(const QString &path);               // below it, however its letters are written there
QString keyFile();                                        // what passwords are encrypted with, see toolkit/secret.h
QString systemPath(const QString &path);                  // "\Facturacion\Reportes" in this system's own form
