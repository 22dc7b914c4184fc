// A voucher that was posted: its header and both books are corrected, printed or deleted.
//   fdmcnt.openVoucher(key);
#include "balances.h"
#include "book.h"
#include "services/dmart.h"
#include "services/dmcnt.h"
#include "services/dmter.h"
#include "toolkit/button.h"
#include "toolkit/pickkey.h"

class Tfedtmovimien : public Books {
public:
    Tfedtmovimien();
private:
    // Below a book: the names and balances of the current line, and what its account wants besides.
    struct Foot {
        explicit Foot(Book &b) : book(b) { vista.open(); }
        Book &book;
        DataSet vista{"vista"};
        Field &CUENTA = vista.memory("CUENTA", Kind::Amount, 2), &TERCERO = vista.memory("TERCERO", Kind::Amount, 2),
              &CENTRO = vista.memory("CENTRO", Kind::Amount, 2), &VENCE = vista.memory("VENCE", Kind::Date),
              &NOMBRE = vista.memory("NOMBRE", Kind::Text, 60),           // of the article or asset
              &SOBRAND = vista.memory("SOBRAND", Kind::Amount, 2),        // debits above the credits, and the other way
              &SOBRANC = vista.memory("SOBRANC", Kind::Amount, 2);
        FIELDS(book.lines, CNDE_DOCNUMERO, CODE_TIPONUE, CNDE_DOCAPLICA, CODE_TIPOAPL, DOCO_VENCE, CODE_DESCONTABLE)
        GridView *grid = nullptr;
        KeyButton *back = nullptr;                        // to the line
        void compare()
        {
            const Amount d = book.lines.sum(book.debit).amount() - book.lines.sum(book.credit).amount();
            SOBRAND = d > 0 ? Value(d) : Value();
            SOBRANC = d < 0 ? Value(-d) : Value();
        }
        void wants(const QString &type)                   // of account
        {
            book.article.visible = NOMBRE.visible = type == "I" || type == "A";
            for (Field *f : {&CNDE_DOCNUMERO, &CODE_TIPONUE, &VENCE, &CNDE_DOCAPLICA, &CODE_TIPOAPL})
                f->visible = type == "C";
            if (back) back->setVisible(type == "C" || book.article.visible);
        }
    };
    QWidget &page(Foot &f);
    QWidget &head();
    QWidget &buttons();
    void follow(Foot &f);
    void askBalances(Foot &f);
    void takeParty();
    Value chooseArticle(Foot &f, const QString &words);
    void articleTyped(Foot &f);
    QString describe(const Foot &f) const;
    void categoryTyped(Book &b);
    void save();
    void print();
    void remove();
    std::vector<Values> stored() const;
    Foot &foot() { return &shown() == &local ? pieLocal : pieNiif; }

    const QString key = std::exchange(fdmcnt.comprobante_editar, {});
    FIELDS(header, TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA, ENCO_CONCEPTO, ENCO_REFER, ENCO_TIPOREF, ENCO_IDREF,
        ENCO_USUARIO, TERC_NIT, ENCO_NOMTERC, ENCO_MONTO, ENCO_REPNIIF, ENCO_MANDANTE)
    Foot pieLocal{local}, pieNiif{niif};
    DataSet CConceptos{"CConceptos"}, CTipos{"CTipos"}, vista{"vista"};
    FIELDS(CConceptos, CONC_COD)
    FIELDS(CTipos, TIDO_COD, TIDO_NOMCORTO)
    Field &NOMMANDANTE = vista.memory("NOMMANDANTE", Kind::Text, 60), &FILTRO = vista.memory("FILTRO", Kind::Text, 1);
    std::unique_ptr<Balances> saldos;                     // where people want to see them
    std::vector<Values> before;                           // as the database had it
    Foot *asks = nullptr;                                 // for an asset that is being chosen
    bool locked = false;
};
FORM(Tfedtmovimien)

static const Book::Columns columns{"CODE_ITEM", "CUEN_COD", "TERC_NIT", "PROY_COD", "CENT_COD", "SUBC_COD",
    "CODE_CONCEPTO", "CODE_REFER", "CONC_COD", "CODE_BASE", "CODE_PORC", "CODE_DEBITO", "CODE_CREDITO", "ARTI_COD"};

static Book::Rules rules()
{
    return {.subcentre = false,
        .amount = false,
        .article = true,
        .ownChart = true,
        .rounding = fdm.number("CONTABILIDAD", "GENERAL", "REDONDEO AL MULTIPLO DE DIEZ EN COMPROBANTES"),
        .voucher = true};
}

static bool enabled(const char *property) { return fdm.enabled("CONTABILIDAD", "COMPROBANTES", property); }
static Value nameOf(const Field &nit)
{
    return fdm.Quorvan.value("select TERC_NOM from TERCEROS where TERC_NIT = ?", {nit});
}

Tfedtmovimien::Tfedtmovimien()
    : Books("Editar comprobantes contables", Cascade, "CComprobante", "ENCO_CONCEPTO", "ENCO_REFER", columns, rules())
{
    before = stored();
    const Row voucher = fdm.Quorvan.row(
        "select CLOSED_UNTIL(ENCO_FECHA), coalesce(ENCO_TIPOREF, 0), ANULADO from COMPROBANTE_ENCABEZADO "
        "left join LINKED_DOCUMENTS on TIDO_COD = ENCO_TIPOREF and ID = ENCO_IDREF where ENCO_CONSEC = ?", {key});
    if (!voucher) {
        tell("No se encontró el comprobante solicitado.");
        throw Cancelled();
    }
    locked = !voucher[0].isNull() || voucher[2].text() == "S"             // what was annulled has nothing in the books
             || (voucher[1].integer() != 0 && !enabled("MODIFICAR COMPROBANTES GENERADOS POR OTROS MODULOS"));
    header.from(fdmcnt.TComprobantes).cascades().parameters["ID"] = key;
    local.lines.from(fdmcnt.TComprDetalle);
    niif.lines.from(fdmcnt.TCompniif);
    for (Book *b : {&local, &niif}) {
        b->lines.detailOf(header, {"ENCO_CONSEC"}).numbers(b->item);
        if (locked) b->lock();
    }
    if (locked) header.onlyRead();
    CConceptos.from(fdmcnt.TConceptoconta).open();
    CTipos
        .select("select TIDO_COD, TIDO_NOMCORTO from TIPO_DOCUMENTO where TIDO_CART = 'S' or TIDO_CXP = 'S' order by 2")
        .open();
    vista.open();
    NOMMANDANTE.readOnly = true;

    QWidget &above = head();
    QWidget &both = pages([this](Book &b) -> QWidget & { return page(&b == &local ? pieLocal : pieNiif); });
    content(Column(above, both, buttons()));
    connect(tabs_, &QTabWidget::currentChanged, this, [this] { guarded([this] { follow(foot()); }); });

    header.open();
    local.learn();
    niif.learn();
    local.lastParty = TERC_NIT;
    NOMMANDANTE = nameOf(ENCO_MANDANTE);
    niif.lines.last();
    local.lines.last();
    if (enabled("MOSTRAR SALDO POR CUENTA Y POR TERCERO AL DIGITAR MOVIMIENTOS"))
        saldos = std::make_unique<Balances>([this](const Values &v) {
            Foot &f = foot();
            f.CUENTA = v[0];
            f.TERCERO = v[1];
            f.CENTRO = v[2];
        });
    for (Foot *f : {&pieLocal, &pieNiif}) f->compare();
    follow(pieLocal);
    onActivate([this, first = true]() mutable {
        if (std::exchange(first, false)) pieLocal.grid->setFocus();
        const QString asset = std::exchange(fdmcnt.activo_elegido, {});
        if (Foot *f = std::exchange(asks, nullptr); f && !asset.isEmpty()) f->book.article = asset;
    });
}

// ---- how it looks

QWidget &Tfedtmovimien::head()
{
    const auto party = [](Field &f, const char *label) -> FieldWidget & { return Edit(f, label).opens("Terceros").width(150); };
    Field &date = header.calculated("FECHA", Kind::Text, [this] {
        const QString d = ENCO_FECHA.text();
        return QStringList{d.left(4), fdm.meses.value(d.mid(4, 2).toInt()), d.mid(6)}.join(' ');
    });
    for (Field *f : {&TICO_COD, &PRCO_PREF, &ENCO_NUMERO, &ENCO_NOMTERC, &ENCO_MONTO}) f->readOnly = true;
    ENCO_MANDANTE.visible = NOMMANDANTE.visible = enabled("PREGUNTAR MANDANTE EN COMPROBANTES CONTABLES");
    holdsParty(TERC_NIT);
    TERC_NIT.onChange([this] {
        ENCO_NOMTERC = nameOf(TERC_NIT);
        local.lastParty = TERC_NIT;
    });
    ENCO_MANDANTE.searches([](const QString &words) { return fdmter.pickParty(words); });
    ENCO_MANDANTE.onChange([this] {
        if (!ENCO_MANDANTE.isEmpty() && !fdmter.existe_nit(ENCO_MANDANTE.text())) {
            tell("El NIT indicado no esta registrado.");
            ENCO_MANDANTE.clear();
        }
        NOMMANDANTE = nameOf(ENCO_MANDANTE);
    });
    return Column(Line(Edit(TICO_COD, "Tipo:").width(50),
                      Edit(PRCO_PREF, "Prefijo:").width(60),
                      Edit(ENCO_NUMERO, "Número:").width(80),
                      Edit(date, "Fecha:").width(150),
                      Edit(ENCO_CONCEPTO, "Concepto:").grows(),
                      Edit(ENCO_REFER, "Referencia:").width(100),
                      Edit(ENCO_MONTO, "Monto:").width(140)),
        Line(party(TERC_NIT, "Tercero:"),
            Edit(ENCO_NOMTERC).grows(),
            party(ENCO_MANDANTE, "Mandante:"),
            Edit(NOMMANDANTE).grows(),
            Check(ENCO_REPNIIF, "Generar comprobante NIIF")));
}

QWidget &Tfedtmovimien::page(Foot &f)
{
    Book &b = f.book;
    const bool fixedPercent = enabled("INHABILITAR PORCENTAJE EN CUENTAS DE RETENCION");
    b.category.onChange([this, &b] { categoryTyped(b); });
    b.article.onChange([this, &f] { articleTyped(f); });
    b.account.onChange([&b] {
        if (b.party.isEmpty() && b.rule(Book::NeedsParty).text() == "S") b.party = b.lastParty;
    });
    b.categories = [this] {
        QStringList all;
        CConceptos.eachRow([&] { all << CONC_COD.text(); });
        return all;
    };
    onChange({&b.account, &b.party, &b.subcentre}, [this, &f] { follow(f); });
    b.lines.afterScroll([this, &f] { follow(f); }).afterInsert([&f] { f.CODE_DESCONTABLE = "S"; });
    f.VENCE.onChange([&f] {
        const QString due = f.VENCE.date().toString("yyyyMMdd");
        if (due != f.DOCO_VENCE.text()) f.DOCO_VENCE = due;
    });
    const auto sums = [this, &f] {
        f.compare();
        if (&f == &pieLocal) ENCO_MONTO = local.lines.sum(local.debit);
    };
    b.lines.afterPost(sums).afterDelete(sums);
    for (Field *field : {&f.CUENTA, &f.TERCERO, &f.CENTRO, &f.NOMBRE, &f.SOBRAND, &f.SOBRANC}) field->readOnly = true;
    if (locked) f.VENCE.readOnly = true;
    f.back = &Button("Continuar", [&f] {
        f.grid->setFocus();
        f.grid->go(f.book.party);
    });
    f.wants({});
    f.CUENTA.visible = f.TERCERO.visible = f.CENTRO.visible =
        enabled("MOSTRAR SALDO POR CUENTA Y POR TERCERO AL DIGITAR MOVIMIENTOS");

    f.grid = &b.grid({GridColumn(f.CODE_DESCONTABLE, "Desc.").check()});
    f.grid->file("EdCompCont")
        .marks()
        .locked([&b, fixedPercent](const Field &field) {
            if (&field == &b.party) return b.rule(Book::NeedsParty).text() == "N";
            if (&field == &b.project || &field == &b.centre || &field == &b.subcentre)
                return b.rule(Book::NeedsCentre).text() == "N";
            return fixedPercent && &field == &b.percent && b.rule(Book::Withholds).text() == "S";
        })
        .onDoubleClick(b.category, [&b] { if (const QString c = fdmcnt.pickConcept(); !c.isEmpty()) b.category = c; })
        .onDoubleClick(b.debit, [&b] { b.fillBalance(); })
        .onDoubleClick(b.credit, [&b] { b.fillBalance(); })
        .onLeave(b.account, [this, &b] { if (b.article.visible && b.article.isEmpty() && !locked) go(b.article); });
    if (!locked) f.grid->pastes().setProperty("cuts", true);

    const auto type = [this](Field &code) -> FieldWidget & {
        return Lookup(code, "Tipo:", TIDO_COD, {&TIDO_NOMCORTO}).width(90);
    };
    b.article.searches([this, &f](const QString &words) { return chooseArticle(f, words); });
    QWidget &more = Line(
        Edit(b.article, "Artículo o activo fijo:").opens("Lista").width(150),
        Edit(f.NOMBRE).width(260),
        Edit(f.CNDE_DOCNUMERO, "Documento cartera:").width(130),
        type(f.CODE_TIPONUE),
        Edit(f.VENCE, "Vence:"),
        Edit(f.CNDE_DOCAPLICA, "Aplica a:").width(110),
        type(f.CODE_TIPOAPL),
        *f.back,
        Gap());
    return Column(*f.grid,
        Line(Edit(b.accountName, "Cuenta:").grows(), Edit(f.CUENTA, "Saldo:").width(110),
            Edit(b.partyName, "Tercero:").grows(), Edit(f.TERCERO, "Saldo:").width(110),
            Edit(b.centreName, "Centro:").grows(), Edit(f.CENTRO, "Saldo:").width(110),
            Edit(f.SOBRAND, "Diferencia:").width(110), Edit(f.SOBRANC).width(110)),
        more);
}

QWidget &Tfedtmovimien::buttons()
{
    QString origin = "Id:" + key;
    const Row from = fdm.Quorvan.row("select ENCO_TIPOREF, ENCO_IDREF, TIDO_NOMCORTO from COMPROBANTE_ENCABEZADO "
                                     "join TIPO_DOCUMENTO on TIDO_COD = ENCO_TIPOREF where ENCO_CONSEC = ?", {key});
    if (from[0].integer() != 0 && from[1].integer() != 0)
        origin += " Original:" + from[2].text() + ' ' + fdm.num_documento(int(from[0].integer()), from[1].text());
    FILTRO.onChange([this] { for (Foot *f : {&pieLocal, &pieNiif}) f->grid->showFilters(FILTRO == "S"); });

    KeyButton &saves = locked ? Button("F2:&Imprime", [this] { print(); }) : Button("F2: &Grabar", [this] { save(); });
    saves.setEnabled(fdm.valide_acceso("CONTABILIDAD", 30));
    onKey("F6", [this] { takeParty(); });
    onKey("F7", [this] { shown().choose(shown().subcentre); });
    onKey("F9", [this] { shown().choose(shown().account); });
    searches(*this, "F6", {&TERC_NIT, &local.party, &niif.party});
    for (const Book *b : {&local, &niif}) {
        searches(*this, "F7", {&b->project, &b->centre, &b->subcentre});
        searches(*this, "F9", {&b->account});
    }
    onKey("F11", [this] { pieLocal.CODE_DESCONTABLE.visible = false; });
    onKey("F12", [this] { pieLocal.CODE_DESCONTABLE.visible = true; });
    return Column(
        Line(Text("Registro: " + fdm.auditoria(1, key.toInt(), "I")), Text(origin), Gap(), Check(FILTRO, "Filtro")),
        Line(saves,
            Button("F3: &Borrar", [this] { remove(); }),
            Button("F5: Cuadrar", [this] { shown().fillBalance(); }),
            Gap(),
            Button("Esc:Cancelar", [this] {
                if (shown().lines.editing()) shown().lines.cancel();
                else close();
            })));
}

// ---- the current line

void Tfedtmovimien::follow(Foot &f)
{
    Book &b = f.book;
    f.wants(b.rule(Book::Type).text());
    if (b.article.visible) f.NOMBRE = describe(f);
    const QDate due = QDate::fromString(f.DOCO_VENCE.text(), "yyyyMMdd");
    if (f.VENCE.date() != due) f.VENCE = due;
    if (saldos && &foot() == &f) askBalances(f);
}

void Tfedtmovimien::askBalances(Foot &f)
{
    const Book &b = f.book;
    const QString date = ENCO_FECHA.text(), ask = "select SALDO from SALDO_%1_MES%2(%3?, ?, 'N')",
                  book = b.chart == Chart::Niif ? "_NIIF" : "";
    const auto balance = [&](const char *of, const Values &which, bool known) -> Balances::Question {
        Values values = which;
        values.insert(values.end(), {date.left(4), date.mid(4, 2)});
        return {ask.arg(of, book, QString("?, ").repeated(int(which.size()))), known ? values : Values()};
    };
    const bool account = !b.account.isEmpty();
    saldos->ask({balance("CUENTA", {b.account}, account),
        balance("TERCERO", {b.account, b.party}, account && !b.party.isEmpty()),
        balance("CENTRO", {b.account, b.project, b.centre, b.subcentre.text()}, account && !b.centre.isEmpty())});
}

QString Tfedtmovimien::describe(const Foot &f) const
{
    const QString code = f.book.article.text();
    return f.book.rule(Book::Type).text() == "I" ? fdmArt.desc_articulo(code) : fdmcnt.desc_activo(code);
}

void Tfedtmovimien::articleTyped(Foot &f)
{
    f.NOMBRE = describe(f);
    if (f.book.article.isEmpty() || !f.NOMBRE.isEmpty()) return;
    tell("Artículo/Activo no encontrado.");
    f.book.article.clear();
    go(f.book.article);
}

Value Tfedtmovimien::chooseArticle(Foot &f, const QString &words)
{
    if (f.book.rule(Book::Type).text() != "A") return fdmArt.pickArticle(words);
    give(fdmcnt.activo_elegido, words);                   // its list is a window of its own, and answers when this one is back
    asks = &f;
    open("Tfactivos");
    return {};
}

void Tfedtmovimien::categoryTyped(Book &b)
{
    if (b.category.isEmpty() || CConceptos.locate(CONC_COD, b.category)) return;
    CConceptos.refresh();                                 // it may have been added on the way
    if (CConceptos.locate(CONC_COD, b.category)) return;
    tell(b.chart == Chart::Niif ? "La categoria indicada no existe." : "El concepto indicado no existe.");
    b.category.clear();
}

// To where the typing is: a line, or the head.
void Tfedtmovimien::takeParty()
{
    const bool inLine = foot().grid->isAncestorOf(focusWidget());
    if (inLine) return shown().choose(shown().party);
    if (!locked) TERC_NIT.find(TERC_NIT.text());
}

// ---- storing

std::vector<Values> Tfedtmovimien::stored() const
{
    std::vector<Values> all;
    for (const char *table : {"COMPROBANTE_ENCABEZADO", "COMPROBANTE_DETALLE", "COMPROBANTE_DETALLE_NIIF"})
        for (const Row &r :
            fdm.Quorvan.select(QString("select * from %1 where ENCO_CONSEC = ? order by 2").arg(table), {key}))
            all.push_back(r.values);
    return all;
}

void Tfedtmovimien::save()
{
    if (!right({&local, &niif}, "NIIF ")) return;
    bool changed = false;
    {
        Transaction all(fdm.Quorvan);
        fdm.Quorvan.execute("select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_CONSEC = ? with lock", {key});
        changed = stored() != before;
        if (!changed) {
            ENCO_USUARIO = fdm.usuario;
            header.applyUpdates();
            all.commit();
        }
    }
    if (changed)
        return tell("Otra persona modificó o anuló el comprobante mientras usted lo editaba. "
                    "Ciérrelo y ábralo de nuevo para hacer sus cambios.");
    print();
}

void Tfedtmovimien::print()
{
    fdmcnt.comprobante_editar = key;
    if (exists("Tfimprcomproba")) exec("Tfimprcomproba");
    fdmcnt.comprobante_editar.clear();
    close();
}

void Tfedtmovimien::remove()
{
    fdm.require("CONTABILIDAD", 32);
    if (fdm.closed(ENCO_FECHA.text())) return;
    if (ENCO_TIPOREF.integer() != 0)
        return tell(
            "Debe utilizar la opcion " +
            fdm.Quorvan.value("select TIDO_NOMLARGO from TIPO_DOCUMENTO where TIDO_COD = ?", {ENCO_TIPOREF}).text() +
            " para borrar el comprobante");
    if (!confirm("Desea borrar definitivamente el comprobante " + TICO_COD.text() + ' ' + PRCO_PREF.text() + ' '
                 + ENCO_NUMERO.text() + '?'))
        return;
    fdm.Quorvan.execute("delete from COMPROBANTE_ENCABEZADO where ENCO_CONSEC = ?", {key});   // with its lines
    header.cancelUpdates();
    close();
}
