#include "company.h"
#include "shell/impresion.h"
#include "shell/login.h"
#include "shell/replication.h"
#include "support/keyboard.h"
#include <QDirIterator>
#include <QSettings>

Company::Company() : root(companyRoot())
{
    fdm.start();
    afterwards = [] { if (!Undisturbed::any()) finishCopies(60); };
    QSettings::setPath(QSettings::NativeFormat, QSettings::SystemScope, root);
    QSettings(QSettings::SystemScope, "Zavek", "QuorvanERP2016").setValue("Directorio", root);
    QFile::copy(source("/installation/impresoras.cfg"), root + "/impresoras.cfg");
    for (const QString &reports : QDir(source("/installation")).entryList({"*.rav", "facturacion", "contabilidad"}))
        QFile::link(source("/installation/") + reports, root + '/' + reports);
    printersFolder = root + "/printers";
    for (const char *printer : {"Laser bodega", "Tiquetera mostrador"})
        QDir(root).mkpath(QString("printers/") + printer);
    enter("SUPERVISOR");
    set("FACTURACION", "GENERAL", "PREVISUALIZAR IMPRESION DE DOCUMENTOS", "NO");
}

Company::~Company()
{
    logOut();
    for (const QString &text : takeExpected()) ADD_FAILURE() << "announced, and never asked: " << text.toStdString();
    QDir(root).removeRecursively();
}

QStringList Company::printed() const
{
    QStringList all;
    for (QDirIterator i(printersFolder, {"*.pdf"}, QDir::Files, QDirIterator::Subdirectories); i.hasNext();)
        all << i.next().mid(printersFolder.size() + 1).chopped(4);
    all.sort();
    return all;
}

void Company::enter(const QString &user)
{
    logOut();
    if (!logIn({.user = user, .company = "001", .root = root}))
        throw std::runtime_error("refused: " + user.toStdString());
}

// Without a server, who dies can leave his locks to those who stay.
void Company::kill(QProcess &till)
{
    logOut();
    owner.close();
    till.kill();
    till.waitForFinished(-1);
}

void Company::execute(const QString &sql, const Values &values)
{
    if (!owner.isOpen()) owner.open(Login{root + "/datos/001/quorvan.fdb"});
    owner.execute(sql, values);
}

void Company::emptyBooks()
{
    for (const char *table : {"COMPROBANTE_ENCABEZADO", "CONTABILIZACION"}) execute(QString("delete from ") + table);
}

void Company::set(const QString &module, const QString &category, const QString &property, const QString &value)
{
    execute(
        "update or insert into CONFIGURACION (CONF_MODULO, CONF_CATEGORIA, CONF_PROPIEDAD, CONF_VALOR) values (?, ?, ?, ?)",
        {module, category, property, value});
    fdm.cargue_configuracion();
}
