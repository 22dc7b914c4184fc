#include "company.h"
#include "shell/login.h"
#include <QDir>
#include <QSettings>

Company::Company() : root(companyRoot())
{
    fdm.start();
    QSettings::setPath(QSettings::NativeFormat, QSettings::SystemScope, root);
    QSettings(QSettings::SystemScope, "Zavek", "QuorvanERP2016").setValue("Directorio", root);
    enter("SUPERVISOR");
}

Company::~Company()
{
    logOut();
    for (const QString &text : takeExpected()) ADD_FAILURE() << "announced, and never asked: " << text.toStdString();
    QDir(root).removeRecursively();
}

void Company::enter(const QString &user)
{
    logOut();
    if (!logIn({.user = user, .company = "001", .root = root})) throw std::runtime_error("refused: " + user.toStdString());
}

void Company::set(const QString &module, const QString &category, const QString &property, const QString &value)
{
    execute("update or insert into CONFIGURACION (CONF_MODULO, CONF_CATEGORIA, CONF_PROPIEDAD, CONF_VALOR) values (?, ?, ?, ?)",
            {module, category, property, value});
    fdm.cargue_configuracion();
}
