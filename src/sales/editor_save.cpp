#include "annulment.h"
#include "copies.h"
#include "editor.h"
#include "printing/consult.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include <QCoreApplication>
#include <QDir>
#include <QLockFile>
#include <QRegularExpression>
#include <QSaveFile>
#include <QScopedValueRollback>
#include <QStandardPaths>
#include <QTimer>
#include <QUuid>

// What is being stored and printed is noted on this machine, so that the next start can tell what became of it when the program, or
// the power, went in between.
class UnderWay {
public:
    UnderWay() { held_ = lock_.tryLock(0); }              // another window of this till may be at it
    ~UnderWay() { if (!left_) end(); }
    void end() const { if (held_) QFile::remove(file_); }
    void leave() { left_ = true; }                        // for the next start: it was stored and not printed
    void note(int type, const Value &id, const Value &mark) const
    {
        QSaveFile f(file_);
        if (held_ && f.open(QFile::WriteOnly) && f.write(QStringList{QString::number(type), id.text(), mark.text()}.join(' ').toUtf8()) > 0) f.commit();
    }
    void tell() const
    {
        QFile f(file_);
        if (!held_ || !f.open(QFile::ReadOnly)) return;
        const QStringList left = QString::fromUtf8(f.readAll()).split(' ');
        f.remove();
        const auto *table = left.size() == 3 ? Tfdm::tabla_documento(left[0].toInt()) : nullptr;
        if (!table) return;
        const Row there = fdm.Quorvan.row(QString("select TIDO_NOMLARGO, PREF_PRE || %1 from TIPO_DOCUMENTO left join %2 on %3 = ? and %4 = ? "
            "where TIPO_DOCUMENTO.TIDO_COD = ?").arg(table->number, table->table, table->key, columnOf(*table, "INTENTO")), {left[1], left[2], left[0]});
        if (there[1].isNull())
            return ::tell("El programa terminó mientras grababa un documento (" + there[0].text() + "), que no quedó grabado.");
        if (ask("El programa terminó sin imprimir lo último que grabó: " + there[0].text() + ' ' + there[1].text() + ". ¿Desea abrir el documento?"))
            consult(left[0].toInt(), left[1]);
    }
private:
    static QString place()
    {
        const QString folder = QStandardPaths::writableLocation(QStandardPaths::AppDataLocation);
        QDir().mkpath(folder);
        return folder + "/grabando" + QString(fdm.Quorvan.login().path).replace(QRegularExpression("\\W"), "_").right(200);
    }
    const QString file_ = place();
    QLockFile lock_{file_ + ".lock"};
    bool held_, left_ = false;
};
static const UnderWay *underWay = nullptr;

[[maybe_unused]] static const bool toldAtEntry = (fdm.onEntry.push_back([] {
    QTimer::singleShot(0, qApp, [] { guarded([] { if (fdm.Quorvan.isOpen()) UnderWay().tell(); }); });
}), true);

void SalesEditor::refuse(const QString &why)
{
    tell(why);
    throw Cancelled();
}

// Each step may refuse, having said why; the document then stays as it was typed. Once it is stored nothing undoes it: what fails
// afterwards is told, and the next step has its turn.
void SalesEditor::save()
{
    if (document.stored) return saveStored();
    if (type == Factura && on("DOCUMENTOS", "TRAER PRECIOS MINIMO SUMANDO CANTIDADES POR GRUPO Y MARCA") &&
        ask("Desea recalcular los descuentos por escalas de grupo?"))
        entry.precios_por_grupo();
    UnderWay here;
    const QScopedValueRollback<const UnderWay *> noted(underWay, &here);
    if (!stored_) {
        if (!wasStored()) {
            CDetalle.leave();
            centre.require();
            const Together ahead(fdm.Quorvan, {[this] { checkCustomer(); }, [this] { if (limitsCredit()) exceedsCredit(); },
                [this] { stock.check(); }, [this] { if (document.posted) unica_interfaz(type, PREF_PRE.text()); },
                [this] { if (document.posted) owesCopies(type); }, [this] { fdmfact.valide_fecha_fac(FECHA, type, PREF_PRE.text()); }});
            checkCustomer();
            checkLines();
            if (TERC_NIT.isEmpty() || PREF_PRE.isEmpty()) checkHeader();       // before credit and interface are looked at
            checkStock();
            calcule_totales();
            check();
            const int interfaz = document.posted ? abre_interfaz(type, PREF_PRE.text(), true) : 0;
            if (document.posted && !interfaz) throw Cancelled();
            takeKey();
            pay();
            store(interfaz);
        }
        sendBeside(std::exchange(owed_, {}));
    }
    if (!printed_) printed_ = guarded([&] { print(); });
    printed_ ? here.end() : here.leave();
    next();
    Undisturbed::pause();
}

// ---- what may speak against it

void SalesEditor::checkCustomer()
{
    if (TERC_NIT.isEmpty()) return;                       // which the header's check tells
    const auto found = fdmter.valide_cliente(TERC_NIT.text());
    if (found.name.isEmpty()) refuseAt(TERC_NIT, "Cliente no encontrado.");           // nobody has created him
    const bool blocked = nombre == Tfdmter::Party::blocked;
    if (found && blocked) return TERC_NIT.renew(TERC_NIT);                // no longer
    if (found) return;
    if (!blocked) nombre = found.name;
    followLines();                                        // another may buy it instead
    go(TERC_NIT);
    throw Cancelled();
}

void SalesEditor::checkLines()
{
    if (CDetalle.isEmpty()) refuseAt(TERC_NIT.isEmpty() ? TERC_NIT : CODBAR, "Debe incluir al menos un item en " + document.here + ".");
    const auto none = [this](Field &f, const char *allowed, const char *why) {
        if (on("DOCUMENTOS", allowed)) return;
        for (int i = 0; i < CDetalle.count(); ++i) {
            if (f.at(i).amount() != 0) continue;
            CDetalle.moveTo(i);
            refuseAt(f, why);
        }
    };
    none(CANT, "PERMITIR CANTIDADES EN CERO", "No puede dejar la cantidad en cero.");
    if (rulesOf(type).sells) none(PRUNIT, "PERMITIR PRECIOS EN CERO", "No puede dejar el precio vacio.");
}

void SalesEditor::checkStock()
{
    stock.check();
    pending.checkQuantities();
}

void SalesEditor::check()
{
    checkDate();
    if (!knowsRate()) throw Cancelled();
    addFreight();
    checkCredit();
    pending.checkNumbers();
}

// The day may have been closed since it was typed; today's document moves on.
void SalesEditor::checkDate()
{
    const QDate today = QDate::currentDate();
    if (FECHA.readOnly && FECHA.date() < today) FECHA = today;            // nobody could choose it, and its day may be closed
    const QDate before = FECHA.date();
    if (!mayBeDated()) throw Cancelled();
    if (FECHA.date() != before) dateChanged();
}

bool SalesEditor::exceedsCredit()
{
    cliente.owed = fdmter.saldo_cliente(TERC_NIT.text(), FECHA.date());
    const bool paid = foot.toPay() <= received();         // also who withholds a part of the total
    const Amount crosses = crossed();                     // which an advance has used, too: it stands in his favour as well
    const Amount owes = !paid ? local(TOTAL) - received() : crosses == 0 ? Amount() : foot.advance();
    return owes + crosses > 0 && fdmter.cupo_credito(TERC_NIT.text()) - cliente.owed < owes + crosses;
}

void SalesEditor::checkCredit()
{
    if (limitsCredit() && exceedsCredit()) refuse("Cupo de crédito insuficiente.");
}

// The freight to the customer's city, as a line of its own.
void SalesEditor::addFreight()
{
    const QString article = setting("FACTURAS", "CODIGO ARTICULO PARA FACTURA DE VENTA AUTOMATICA POR FLETE");
    if (freight_ && CDetalle.locate(ARTI_COD, article) && PRUNIT.amount() == *freight_) {
        CDetalle.remove();                                // the goods, or the city, may have changed since that save was refused
        freight_.reset();
    }
    if (FLETE.missing || !(FLETE == "S") || freight_ || CDetalle.locate(ARTI_COD, article) || pending.agreedOn(article)) return;
    if (CDetalle.count() >= mostLines()) return tell("El flete no se agregó: no caben más items en " + document.here + ".");
    const Amount value = TOTAL - IVAMONTO;
    QScopedValueRollback own(adding, true);               // also where nobody may add a line
    if (!can([this] { CDetalle.append(); })) return;      // no more lines are allowed, as the user was told
    CODBAR = article;
    CANT = 1;
    const Amount charged = fdm.Quorvan.value(
        "select FREIGHT(?, ?, ?) from RDB$DATABASE", {TERC_NIT, local(value), local(PRUNIT)}).amount();
    if (charged != local(PRUNIT)) entry.charge(inCurrency(charged));
    if (PRUNIT.amount() == 0) return CDetalle.cancel();   // nothing is charged there
    CDetalle.post();
    freight_ = PRUNIT;
}

// ---- how it is paid

PaidDocument SalesEditor::paid()
{
    const auto withheld = [this](const char *name) { const Field *f = pie.find(name); return f ? local(*f) : Amount(); };
    return {.prefix = PREF_PRE.text(),
        .number = NUMERO.text(),
        .nit = TERC_NIT.text(),
        .name = NOMTERC.text(),
        .branch = SUCURSAL.text(),
        .date = FECHA.date(),
        .seller = VEND_COD,
        .pointOfSale = PTVT_ID,
        .total = local(TOTAL),
        .net = foot.toPay(),
        .vat = local(IVAMONTO),
        .rtfte = withheld("RTFTEMONTO"),
        .rtiva = withheld("RTIVAMONTO"),
        .rtica = withheld("RTICAMONTO"),
        .rtcree = foot.ownCree() ? Amount() : withheld("RTCREEM")};
}

// ---- storing it

// Others may have the key of a save that came to nothing: after a power cut the server gives it once more.
void SalesEditor::takeKey()
{
    ID = document.newKey();
    INTENTO = QUuid::createUuid().toString(QUuid::Id128);
    CFactura.post();
}

// When the server goes away in the middle of a save, only the document's mark tells afterwards whether it had been stored.
bool SalesEditor::wasStored()
{
    if (INTENTO.isEmpty()) return false;
    const Row there = fdm.Quorvan.row(QString("select PREF_PRE || %1, %2 from %3 where %4 = ? and %5 = ?")
                                          .arg(NUMERO.name, TOTAL.name, Tfdm::tabla_documento(type)->table, ID.name, INTENTO.name),
        {ID, INTENTO});
    if (!there) return false;
    given = there[0].text().mid(PREF_PRE.text().size());
    if (there[1].amount() != local(TOTAL))
        tell(storedAs("ya había quedado", there[0].text()) + ", por " + there[1].amount().text(2, true) + ". Lo que cambió después no se grabó.");
    stored_ = true;
    pending.keep();
    return true;
}

// Who has to wait for another's save is told so after a moment.
template <class F> static bool inTurn(F save)
{
    try {
        const QScopedValueRollback moment(Connection::patience, std::min<unsigned char>(Connection::patience, 2));
        return save();
    }
    catch (const Failure &e) { if (e.fault != Fault::Busy) throw; }
    const Busy busy("Otro usuario está grabando. Espere un momento...");
    return save();
}

void SalesEditor::store(int interfaz)
{
    const auto stored = [&] {
        try { return storeAll(interfaz); }
        catch (const DataError &e) {
            if (e.fault == Fault::Related && !fdm.Quorvan.row("select ARTI_COD from ARTICULO where ARTI_COD = ?", {ARTI_COD}))
                refuse("Código no encontrado: " + ARTI_COD.text());       // somebody has deleted it; the cursor is in its line
            if (e.fault != Fault::Duplicate) throw;
        }
        if (const QString taken = NUMERO.text(); !NUMERO.readOnly && fdm.existe_numero(type, PREF_PRE.text(), taken)) {
            NUMERO = fdm.valide_numero(type, PREF_PRE.text(), taken, taken).number;
            tell("Otro usuario ya grabó el número " + taken + ". El siguiente es " + NUMERO.text() + '.');
            go(NUMERO);
            throw Cancelled();
        }
        takeKey();                                        // another till had just taken it, or the number
        return storeAll(interfaz);
    };
    if (inTurn(stored)) return;
    if (followRules()) {
        foot.followOrigin();
        CDetalle.changeEach([this] { calcule_item(); });
        calcule_totales();
        refuse("Mientras tanto cambió la forma de calcular las ventas. Revise el total.");
    }
    checkStock();
    checkCredit();
    overtaken();
}

// The same one isn't refused twice: the user has seen that it stays.
bool SalesEditor::isShown(Amount stored)
{
    return !rulesOf(type).sells || foreign() || stored == local(TOTAL) || std::exchange(refused_, stored) == stored;
}

void SalesEditor::overtaken()
{
    if (!lacking_.isEmpty())                              // also as part of a kit, which is sold whatever there is of its parts
        refuse("La existencia del artículo " + lacking_ + " no alcanza, contando lo que llevan los ensambles. Revise las cantidades.");
    refuse("Otro usuario vendió al mismo tiempo lo que necesita " + document.here + ". Revise las cantidades.");
}

// All or nothing. Who stores with the same prefix at the same time waits at its row, and gets the number after this one. What had
// spoken against it is asked again, now that nobody else can change it: false when somebody was quicker.
bool SalesEditor::storeAll(int interfaz)
{
    const int id = int(ID.integer());
    const bool owes = document.posted && owesCopies(type);
    lacking_.clear();
    Transaction save(fdm.Quorvan);
    save.afterCommit([this] {
        stored_ = true;
        pending.keep();
    });
    const auto lockPrefix = [&] {
        fdm.Quorvan.execute(
            "select PREF_ACTUAL from PREFIJOS where TIDO_COD = ? and PREF_PRE = ? with lock", {int(type), PREF_PRE});
    };
    const auto lockCustomer = [&] {
        fdm.Quorvan.execute("select TERC_NIT from CLIENTES where TERC_NIT = ? with lock", {TERC_NIT});
    };
    if (limitsCredit()) {
        const Together locked(fdm.Quorvan, {lockPrefix, lockCustomer, [&] { exceedsCredit(); },
            [&] { fdmter.cupo_credito(TERC_NIT.text()); }});
        if (exceedsCredit()) return false;
    } else lockPrefix();
    CFactura.applyUpdates();
    pending.store();
    const Row done = fdm.Quorvan.execute("select ARTICLE, NUMBER, TOTAL from COMPLETE_SALE(?, ?, ?)",
        {int(type), id, movesStock ? Value("S") : Value()}).at(0);
    lacking_ = done[0].text();
    if (!lacking_.isEmpty() || !isShown(done[2].amount())) return false;
    given = done[1].text();
    alsoStore(interfaz);
    if (owes) owed_ = owedCopies(type, id);
    if (underWay) underWay->note(type, ID, INTENTO);
    save.commit();
    return true;
}

void SalesEditor::alsoStore(int interfaz)
{
    if (interfaz) alongside([&] { contabilizar(type, int(ID.integer()), interfaz, FECHA.date()); });
}

// ---- after it

void SalesEditor::print()
{
    document.printed = ID.text();
    const auto form = Form::make(document.print);
    if (!form) throw Cancelled();
    form->exec();
}

void SalesEditor::next()
{
    beginAnew();
    begin();
}

void SalesEditor::beginAnew()
{
    const Value prefix = PREF_PRE.isEmpty() ? CPrefijo["PREF_PRE"] : PREF_PRE;     // the last attempt may have come to nothing
    const Together ahead(fdm.Quorvan, {[this] { CPrefijo.ask(); }, [this] { CFactura.ask(); }, [this] { salesRules(type); }});
    CPrefijo.ask();                                       // without its server the document stays, and F2 comes here again
    for (DataSet *d : {&CPrefijo, &CFactura}) d->close();
    DataSet::refreshAll({&CPrefijo, &CFactura});
    if (!can([this] { checkPrefixes(); })) {
        leaveNow();
        throw Cancelled();
    }
    followRules();
    if (!CPrefijo.locate(CPrefijo["PREF_PRE"], prefix)) prefixEnded(prefix);
    CFactura.insert();
}
