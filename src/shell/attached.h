// PDF documents kept with a record, such as an article or a third party: a list that shows the one it stands on, and the form that
// adds one. A pair of them is a description of whose they are:
//
//   static const Attached ofArticles{.table = "ARTICULO_DOCUMENTOS", .owner = "ARTI_COD", .columns = "ARDO_",
//       .taken = {&handoff.articulo_consulta}, .name = [](const QString &code) { return fdmArt.desc_articulo(code); },
//       .mayDelete = [] { fdm.require("FACTURACION", 1); }, .adds = "Tfnvodocarti"};
//   struct Tfdocsarti : AttachedDocuments { Tfdocsarti() : AttachedDocuments(ofArticles, "Documentos por artículo") {} };
//   struct Tfnvodocarti : NewAttached { Tfnvodocarti() : NewAttached(ofArticles, "Registrar documento al articulo") {} };
#pragma once
#include "toolkit/dataset.h"
#include "toolkit/form.h"

struct Attached {
    const char *table, *owner, *columns;                  // what its columns begin with: _ITEM, _NOMBRE, _ARCHIVO
    std::vector<QString *> taken;                         // where the owner's code is left; the first one that holds any counts
    std::function<QString(const QString &)> name;         // of the owner
    std::function<void()> mayDelete;                      // Cancelled closes the list
    const char *adds;
};

class AttachedForm : public Form {
protected:
    AttachedForm(const Attached &a, const QString &title);
    QWidget &heading();

    const Attached &a;
    const QString code;
    DataSet CDocs{"CDocs"};
    Field &CODIGO = CDocs.field(a.owner), &ITEM = CDocs.field(QString(a.columns) + "ITEM"),
          &NOMBRE = CDocs.field(QString(a.columns) + "NOMBRE");
};

class AttachedDocuments : public AttachedForm {
public:
    AttachedDocuments(const Attached &a, const QString &title);
private:
    void erase();
    DataSet CArchivo{"CArchivo"};
};

class NewAttached : public AttachedForm {
public:
    NewAttached(const Attached &a, const QString &title);
};
