#include "attached.h"
#include "dm.h"
#include "menu.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/grid.h"

static QString take(const std::vector<QString *> &from)
{
    QString code;
    for (QString *f : from) {
        const QString left = std::exchange(*f, {});
        if (code.isEmpty()) code = left;
    }
    return code;
}

AttachedForm::AttachedForm(const Attached &attached, const QString &title)
    : Form(title, Cascade), a(attached), code(take(attached.taken))
{
    CDocs.parameters["COD"] = code;
}
QWidget &AttachedForm::heading() { return Heading(code + "   " + a.name(code)); }

AttachedDocuments::AttachedDocuments(const Attached &attached, const QString &title) : AttachedForm(attached, title)
{
    const QString from = QString(" from %1 where %2 = :").arg(a.table, a.owner);
    CDocs.select("select " + QStringList{CODIGO.name, ITEM.name, NOMBRE.name}.join(", ") + from + "COD order by " + ITEM.name)
        .onlyRead();
    Field &file = CArchivo.field(QString(a.columns) + "ARCHIVO");         // only the one shown
    CArchivo.select("select " + file.name + from + CODIGO.name + " and " + ITEM.name + " = :" + ITEM.name)
        .detailOf(CDocs, {CODIGO.name, ITEM.name})
        .onlyRead();

    content(Column(heading(),
        Line(Grid(CDocs, {GridColumn(ITEM, "#").letters(4), {NOMBRE, "Titulo"}}).marks().sorts(), Pdf(file)),
        Line(Navigator(CDocs, "first prior next last refresh"),
            Gap(),
            Button("F5:Nuevo", Launch{.form = a.adds, .handOver = [this] { give(*a.taken[0], code); }}),
            Button("F3:Borrar", [this] { erase(); }),
            Button("Esc:Salir", [this] { close(); }))));
    onActivate([this] { CDocs.refresh(); });
    CDocs.open();
}

void AttachedDocuments::erase()
{
    if (!can(a.mayDelete)) return close();
    if (CDocs.isEmpty() || !confirm("Desea borrar definitivamente el documento " + NOMBRE.text() + "?")) return;
    fdm.Quorvan.execute(
        QString("delete from %1 where %2 = ? and %3 = ?").arg(a.table, a.owner, ITEM.name), {CODIGO, ITEM});
    CDocs.refresh();
}

NewAttached::NewAttached(const Attached &attached, const QString &title) : AttachedForm(attached, title)
{
    Field &file = CDocs.field(QString(a.columns) + "ARCHIVO");
    CDocs.select(QString("select * from %1 where %2 = :COD and %3 is null").arg(a.table, a.owner, ITEM.name))
        .afterInsert([this] {
            CODIGO = code;
            ITEM = 1;                                     // the database goes on from the last one
        });
    CDocs.open();
    CDocs.insert();

    FieldWidget &pdf = Pdf(file);
    QSizePolicy room = pdf.sizePolicy();
    room.setRetainSizeWhenHidden(true);                   // the rest stays where it is when the page comes
    pdf.setSizePolicy(room);
    content(Column(heading(),
        Line(Edit(NOMBRE, "Título doc.:").grows(), Button("&Adjuntar PDF", [&file, &pdf] {
            attachPdf(file);
            pdf.setFocus();
        })),
        pdf,
        Line(Gap(),
            Button("F2:Grabar", [this, &file] {
                if (NOMBRE.isEmpty() && file.isEmpty()) return forget();
                const Busy busy("Grabando el documento. Espere un momento...");
                if (CDocs.applyUpdates()) close();
            }),
            Button("Esc:Cancela", [this] { forget(); }))));
}
