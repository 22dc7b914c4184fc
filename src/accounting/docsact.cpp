// The PDF documents of a fixed asset: invoices, guarantees.
//   Form::give(fdmcnt.activo_elegido, ACFJ_COD.text()); Form::open("Tfdocsact");
#include "services/dmcnt.h"
#include "shell/attached.h"

static const Attached ofAssets{.table = "ACTIVOS_DOCUMENTOS",
    .owner = "ACFJ_COD",
    .columns = "ACDO_",
    .taken = {&fdmcnt.activo_elegido},
    .name = [](const QString &code) { return fdmcnt.desc_activo(code); },
    .mayDelete = [] { fdm.require("CONTABILIDAD", 12); },
    .adds = "Tfnvodocact"};

struct Tfdocsact : AttachedDocuments {
    Tfdocsact() : AttachedDocuments(ofAssets, "Documentos por activo") {}
};
FORM(Tfdocsact)

struct Tfnvodocact : NewAttached {
    Tfnvodocact() : NewAttached(ofAssets, "Registrar documento al activo") {}
};
FORM(Tfnvodocact)
