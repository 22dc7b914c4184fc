// The PDF documents of an article: data sheets, certificates.
//   Form::give(handoff.articulo_consulta, ARTI_COD.text()); Form::open("Tfdocsarti");
#include "services/dmart.h"
#include "shell/attached.h"
#include "shell/dm.h"
#include "shell/handoff.h"

static const Attached ofArticles{.table = "ARTICULO_DOCUMENTOS",
    .owner = "ARTI_COD",
    .columns = "ARDO_",
    .taken = {&handoff.articulo_consulta},
    .name = [](const QString &code) { return fdmArt.desc_articulo(code); },
    .mayDelete = [] { fdm.require("FACTURACION", 1); },
    .adds = "Tfnvodocarti"};

struct Tfdocsarti : AttachedDocuments {
    Tfdocsarti() : AttachedDocuments(ofArticles, "Documentos por artículo") {}
};
FORM(Tfdocsarti)

struct Tfnvodocarti : NewAttached {
    Tfnvodocarti() : NewAttached(ofArticles, "Registrar documento al articulo") {}
};
FORM(Tfnvodocarti)
