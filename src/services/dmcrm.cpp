#include "dmcrm.h"
#include "dmter.h"
#include "shell/dm.h"
#include "toolkit/form.h"

bool Tfdmcrm::existe_nit(const QString &nit)
{
    return bool(fdm.Quorvan.row("select CRCL_NIT from CRM_CLIENTES where CRCL_NIT = ?", {nit}));
}

QString Tfdmcrm::nombre(const QString &nit)
{
    return nit.isEmpty() ? QString() : fdm.Quorvan.value("select FOLLOWED_NAME(?) from RDB$DATABASE", {nit}).text();
}

QString Tfdmcrm::pickProspect(const QString &words)
{
    fdmter.nombre_elegido = words;
    const auto search = Form::make("Tfprospectos");
    const bool chosen = search && search->exec() == Form::Ok;
    fdmter.nombre_elegido.clear();
    const QString nit = std::exchange(fdmter.nit_elegido, {});
    return chosen ? nit : QString();
}

void Tfdmcrm::proponer_compromiso(const QString &nit, const QString &seller, const QString &subject)
{
    if (!Form::exists("Tfcompromiso")) return;
    Form::give(nit_contacto, nit);
    Form::give(asesor_compromiso, seller);
    Form::give(asunto_compromiso, subject);
    Form::give(compromiso_abrir, QString());
    Form::exec("Tfcompromiso");
}
