#include "dmcrm.h"
#include "toolkit/form.h"

void Tfdmcrm::proponer_compromiso(const QString &nit, const QString &seller, const QString &subject)
{
    if (!Form::exists("Tfcompromiso")) return;
    Form::give(nit_compromiso, nit);
    Form::give(asesor_compromiso, seller);
    Form::give(asunto_compromiso, subject);
    Form::give(compromiso_existente, false);
    Form::exec("Tfcompromiso");
}
