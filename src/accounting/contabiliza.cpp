#include "contabiliza.h"
#include "services/dmcnt.h"
#include "services/posting.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/grid.h"

FORM(Tfcontabiliza)

static const Book::Columns columns{"CNDE_ITEM", "CNDE_CUENTA", "CNDE_TERC", "CNDE_PROY", "CNDE_CENTRO", "CNDE_SUBC",
    "CNDE_CONC", "CNDE_REF", "CNDE_CONCOD", "CNDE_BASE", "CNDE_PORC", "CNDE_DEBITOS", "CNDE_CREDITOS", "CNDE_ARTICULO"};

Tfcontabiliza::Tfcontabiliza()
    : Books("Contabilización", {1120, 540}, "CContab", "CNTB_CONCEPTO", "CNTB_REF", columns, {}),
      type_(std::exchange(handoff.tipo_contabiliza, 0)), id_(std::exchange(handoff.id_contabiliza, 0))
{
    header.select("select * from CONTABILIZACION where CNTB_TIPOREF = :TIPO and CNTB_IDREF = :ID").parameters = {
        {"TIPO", type_}, {"ID", id_}};
    const struct {
        Book &book;
        const char *range;
        int first;
    } books[] = {{local, "< 100000", 1}, {niif, ">= 100000", 100001}};
    for (auto &[book, range, first] : books)
        book.lines
            .select(QString(
                "select * from CONTABILIZACION_DET where CNTB_ID = :CNTB_ID and CNDE_ITEM %1 order by CNDE_ITEM")
                        .arg(range))
            .detailOf(header, {"CNTB_ID"})
            .afterInsert([&b = book, first] {
                qint64 last = first;
                b.lines.eachRow([&] { last = std::max(last, b.item.integer()); });
                b.item = last + 1;
            });
    Field &date = header.calculated(
        "FECHA", Kind::Text, [this] { return CNTB_FECHA.text().insert(6, '/').insert(4, '/'); });
    for (Field *f : {&CNTB_TIPOCOMP, &CNTB_PREFCNT, &CNTB_NUMERO}) f->readOnly = true;

    QWidget &both = pages([this](Book &b) -> QWidget & {
        GridView &g = b.grid();
        if (!grid_) grid_ = &g;
        return Column(g, Line(Edit(b.accountName, "Cuenta:").grows(), Edit(b.partyName, "Tercero:").grows()));
    });
    tabs_->setTabEnabled(1, fdm.configuracion("CONTABILIDAD", "GENERAL",
                                "GENERAR COMPROBANTES DE NIIF POR INTERFAZ O EQUIVALENCIAS") == "INTERFAZ");
    content(Column(Line(Edit(date, "Fecha:").width(90),
                       Edit(CNTB_TIPOCOMP, "Comprobante:").width(90),
                       Edit(CNTB_PREFCNT, "Prefijo:").width(60),
                       Edit(CNTB_NUMERO, "Número:").width(80),
                       Edit(CNTB_CONCEPTO, "Concepto:").grows(),
                       Edit(CNTB_REF, "Referencia:").width(140)),
        both,
        Line(Button("F9: Plantilla", [this] { useTemplate(); }),
            Button("F5: Cuadrar", [this] { shown().fillBalance(); }),
            Gap(),
            Button("F2: Grabar", [this] { save(); }),
            Button("Esc: Cancelar", [this] {
                if (shown().lines.editing()) shown().lines.cancel();
                else finish(Cancel);
            }))));
    onActivate([this] { if (auto g = std::exchange(grid_, nullptr)) g->setFocus(); });
    header.open();
}

void Tfcontabiliza::save()
{
    Book &front = shown();
    if (!right({&front, &front == &local ? &niif : &local})) return;
    QString problems;
    {
        Transaction save(fdm.Quorvan);
        header.applyUpdates();
        // with its lines
        fdm.Quorvan.execute(
            "delete from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = ? and ENCO_IDREF = ?", {type_, id_});
        problems = confirme_contabilizacion(int(CNTB_ID.integer()));
        if (problems.isEmpty()) save.commit();
    }
    if (problems.isEmpty()) finish(Ok);
    else tell(problems);
}

void Tfcontabiliza::useTemplate()
{
    Book &b = shown();
    fdmcnt.tipo_plantilla = CNTB_TIPOCOMP.text();
    const auto search = Form::make("Tfbuscplantilla");
    if (search) search->exec();
    const QString chosen = std::exchange(fdmcnt.plantilla_elegida, {});
    if (chosen.isEmpty()) return;
    if (!b.lines.isEmpty()) {
        if (!confirm("Al traer la plantilla perderá los movimientos digitados en el comprobante, Continuar?")) return;
        b.lines.removeAll();
    }
    for (const Row &r :
        fdm.Quorvan.select("select * from PLANTILLA_DETALLE where PLAN_ID = ? order by PLDE_ITEM", {chosen})) {
        b.lines.append();
        const std::pair<Field *, const char *> copied[] = {{&b.account, "CUEN_COD"}, {&b.party, "TERC_NIT"},
            {&b.project, "PROY_COD"}, {&b.centre, "CENT_COD"}, {&b.subcentre, "SUBC_COD"}, {&b.note, "PLDE_CONCEPTO"},
            {&b.base, "PLDE_BASE"}, {&b.percent, "PLDE_PORC"}};
        for (auto &[field, column] : copied) *field = r[column];
        for (auto &[field, column] : {std::pair{&b.debit, "PLDE_DEBITOS"}, {&b.credit, "PLDE_CREDITOS"}})
            if (r[column].amount() != 0) *field = r[column];              // else what base and percentage come to
        CNTB_CONCEPTO = r["PLDE_CONCEPTO"];
        b.lines.post();
    }
}
