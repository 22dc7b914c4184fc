// The PDF documents of a third party, a prospect among them: contracts, tax registrations.
//   Form::give(fdmter.nit_elegido, TERC_NIT.text()); Form::open("Tfdocsterc");
#include "services/dmter.h"
#include "shell/attached.h"
#include "shell/dm.h"

static const Attached ofParties{.table = "TERCERO_DOCUMENTOS",
    .owner = "TERC_NIT",
    .columns = "TEDO_",
    .taken = {&fdmter.nit_elegido, &fdmter.nit_abrir},
    .name = [](const QString &nit) { return fdmter.nom_tercero(nit); },
    .mayDelete = [] { fdm.require(fdm.modulo == "C. X PAGAR" ? "CAJA" : fdm.modulo, 12); },
    .adds = "Tfnvodocterc"};

struct Tfdocsterc : AttachedDocuments {
    Tfdocsterc() : AttachedDocuments(ofParties, "Documentos por tercero") {}
};
FORM(Tfdocsterc)

struct Tfnvodocterc : NewAttached {
    Tfnvodocterc() : NewAttached(ofParties, "Registrar documento del tercero") {}
};
FORM(Tfnvodocterc)
