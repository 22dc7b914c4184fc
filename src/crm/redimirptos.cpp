// Points that were exchanged for a prize, by a customer or by a seller: a new redemption, the search for stored ones, and what one
// looked like.
#include "parties/buscclie.h"
#include "services/dmter.h"
#include "services/posting.h"
#include "shell/dm.h"
#include "shell/search.h"

struct Redemptions {                                      // of whom
    const char *table, *columns, *key, *print;
    QString party, name, nameOf;                          // his column, and where his name stands
    const char *search, *editor, *consultation;
};
static const Redemptions ofCustomers{.table = "PUNTOS_REDENCION", .columns = "PTRE_", .key = "CAMBIE_ID_REDIPTOS", .print = "Tfimpredencion",
    .party = "PTRE_NIT", .name = "TERC_NOM", .nameOf = "left join TERCEROS T on T.TERC_NIT = P.PTRE_NIT",
    .search = "Tfbuscredencion", .editor = "Tfredimirptos", .consultation = "Tfconsrediptos"};
static const Redemptions ofSellers{.table = "PUNTOS_VEND_REDENCION", .columns = "PTVR_", .key = "CAMBIE_ID_REDPTOSV", .print = "Tfimpredencionv",
    .party = "PTVR_VEND", .name = "VEND_NOMBRE", .nameOf = "left join VENDEDORES V on V.VEND_COD = P.PTVR_VEND",
    .search = "Tfbuscredencionv", .editor = "Tfredimirptosv", .consultation = "Tfconsrediptosv"};

// ---- one redemption: a new one, or as it is stored

class Redemption : public Form {
protected:
    Redemption(const QString &title, const Redemptions &whose, const QString &id);
    Field &column(const char *name) { return CRedencion[(QByteArray(whose_.columns) + name).constData()]; }
    const Redemptions &whose_;
    const QString id_;                                    // empty: a new one
    Value tried_;                                         // the key of a save whose answer may have got lost
    DataSet CRedencion{"CRedencion"}, Parte{"Parte"};
    Field &ID = column("ID"), &NUMERO = column("NUMERO"), &FECHA = column("FECHA"), &PUNTOS = column("PUNTOS"), &ANULADO = column("ANULADO");
    Field &NOMBRE = Parte.memory("NOMBRE", Kind::Text, 60);
    bool stored() const { return !id_.isEmpty(); }
    void begin();
    virtual void store() { CRedencion.applyUpdates(); }
    bool wasStored();
    void save();
    void print(const QString &id);
    QWidget &buttons(std::initializer_list<QWidget *> more);
};

Redemption::Redemption(const QString &title, const Redemptions &whose, const QString &id) : Form(title, {680, 250}), whose_(whose), id_(id)
{
    CRedencion.select(QString("select * from %1 where %2ID = :ID").arg(whose.table, whose.columns)).parameters["ID"] = stored() ? id : QString("0");
    if (stored()) CRedencion.onlyRead();
    Parte.open();
    NOMBRE.readOnly = true;
    CRedencion.afterInsert([this] {
        ID = 0;
        FECHA = QDate::currentDate();
        ANULADO = "N";
    });
}

void Redemption::begin()
{
    CRedencion.open();
    if (stored()) {
        if (!CRedencion.isEmpty()) return;
        tell("No se encontró el documento de redención.");
        throw Cancelled();
    }
    if (CRedencion.isEmpty()) return CRedencion.insert();
    if (choose("Se encontró un documento de redención previo que no está correctamente registrado. Desea Eliminarlo o Recuperarlo?",
            {Answer::Retry, Answer::Abort}) == Answer::Retry)
        return CRedencion.edit();
    fdm.Quorvan.execute(QString("delete from %1 where %2ID = 0").arg(whose_.table, whose_.columns));
    throw Cancelled();
}

bool Redemption::wasStored()
{
    return !tried_.isNull() && fdm.Quorvan.row(QString("select %1ID from %2 where %1ID = ? and %3 = ? and %1PUNTOS = ?")
        .arg(whose_.columns, whose_.table, whose_.party), {tried_, CRedencion[qPrintable(whose_.party)], PUNTOS});
}

void Redemption::save()
{
    if (!wasStored()) {
        const Value before = ID;
        const bool done = guarded([&] {                   // nobody waits for him to read why not
            Transaction save(fdm.Quorvan);
            ID = tried_ = NewKey{whose_.key}();
            CRedencion.post();
            store();
            save.commit();
        });
        if (!done) {
            ID = before;
            return;
        }
    }
    print(tried_.text());
    forget();
}

void Redemption::print(const QString &id)
{
    if (!exists(whose_.print)) return;
    give(fdmter.redencion_elegida, id);
    exec(whose_.print);
}

QWidget &Redemption::buttons(std::initializer_list<QWidget *> more)
{
    std::vector<QWidget *> all(more);
    all.push_back(&Button("ESC: Cancelar", [this] { forget(); }));
    all.insert(all.begin(), &Gap());
    return boxed(false, all);
}

class CustomerRedemption : public Redemption {
protected:
    CustomerRedemption(const QString &title, const QString &id, const QString &nit = {});
private:
    void store() override;
    void redeem();
    void party();
    void spend();
    Amount balance();
    DataSet CPremios{"CPremios"}, CPrefijos{"CPrefijos"}, Registro{"Registro"};
    Field &PREF_PRE = CRedencion["PREF_PRE"], &PTRE_NIT = CRedencion["PTRE_NIT"], &PTPR_COD = CRedencion["PTPR_COD"];
    Field &REGISTRO = Registro.memory("REGISTRO", Kind::Text, 60);
    int interfaz_ = 0;
};

CustomerRedemption::CustomerRedemption(const QString &title, const QString &id, const QString &nit) : Redemption(title, ofCustomers, id)
{
    CPrefijos.select("select PREF_PRE, PREF_ACTUAL, PREF_AUTO from PREFIJOS where TIDO_COD = 81 and PREF_ACTIVO = 'S' order by PREF_PRE").open();
    CPremios.select(stored() ? "select PTPR_COD, PTPR_NOMBRE, PTPR_PUNTOS from PUNTOS_PREMIOS"
                             : "select PTPR_COD, PTPR_NOMBRE, PTPR_PUNTOS from PUNTOS_PREMIOS where PTPR_ACTIVO = 'S' and PTPR_PUNTOS <= :PUNTOS order by PTPR_NOMBRE")
        .parameters["PUNTOS"] = INT_MAX;
    CPremios.open();
    Registro.open();
    REGISTRO.readOnly = true;
    const auto number = [this] {
        if (!CPrefijos.locate(CPrefijos["PREF_PRE"], PREF_PRE)) return;
        NUMERO = CPrefijos["PREF_ACTUAL"];
        NUMERO.readOnly = CPrefijos["PREF_AUTO"] == "S";
    };
    if (!stored()) {
        PREF_PRE.onChange([this, number] {
            number();
            abre_interfaz(81, PREF_PRE.text(), false);
        });
        ::onChange({&PTRE_NIT, &FECHA}, [this] { party(); });
        PTPR_COD.onChange([this] {
            const Value price = CPremios.locate(CPremios["PTPR_COD"], PTPR_COD) ? CPremios["PTPR_PUNTOS"].value() : Value();
            PUNTOS.readOnly = price.integer() != 0;
            if (price.integer()) PUNTOS.renew(price);
        });
        PUNTOS.onChange([this] { spend(); });
        CRedencion.afterInsert([this, number, nit] {
            CPrefijos.reopen();
            PREF_PRE.put(CPrefijos["PREF_PRE"]);
            number();
            PTRE_NIT = nit;
        });
    }
    FieldWidget &customer = Edit(PTRE_NIT, "Cliente:").width(150);
    if (!stored()) PTRE_NIT.searches(buscar_cliente);
    content(Column(Line(Lookup(PREF_PRE, "Prefijo:", CPrefijos["PREF_PRE"], {&CPrefijos["PREF_PRE"]}).width(90), Edit(NUMERO, "Número:").width(100),
                       Edit(FECHA, "Fecha:")),
        Line(stored() ? customer : customer.opens("Buscar clientes"), Edit(NOMBRE, "Nombre:").grows()),
        Line(Lookup(PTPR_COD, "Premio:", CPremios["PTPR_COD"], {&CPremios["PTPR_NOMBRE"], &CPremios["PTPR_PUNTOS"]}).grows(),
            Edit(PUNTOS, "Puntos:").width(120)),
        stored() ? buttons({&Edit(REGISTRO).grows(), &Button("F2: Imprimir", [this] { print(id_); close(); }),
                       &Button("F11:Contabilidad", [this] { abrir_contabilidad(81, id_.toInt(), PREF_PRE.text(), FECHA.date()); })})
                 : buttons({&Button("F2: Grabar", [this] { redeem(); }),
                       &Button("Buscar redenciones", Launch{.form = whose_.search})})));
    begin();
    if (stored()) {
        REGISTRO = "Registro: " + fdm.auditoria(81, id_.toLongLong(), "I");
        NOMBRE = fdmter.nombre_cliente(PTRE_NIT.text());
        return;
    }
    onKey("F6", [this] { PTRE_NIT.find({}); });
    onActivate([this] { go(PTRE_NIT.isEmpty() ? PTRE_NIT : PTPR_COD); });
    onReturn([this] { if (const QString chosen = std::exchange(fdmter.nit_elegido, {}); !chosen.isEmpty()) PTRE_NIT = chosen; });
}

Amount CustomerRedemption::balance()
{
    return fdm.Quorvan.value("select PTACUM from CONSULTA_PUNTOS_CLIENTE(0, ?, ?)", {PTRE_NIT, FECHA}).amount();
}

void CustomerRedemption::party()
{
    if (PTRE_NIT.isEmpty()) return;
    NOMBRE = fdmter.nombre_cliente(PTRE_NIT.text());
    if (NOMBRE.isEmpty()) {
        tell("Cliente no encontrado.");
        return PTRE_NIT.clear();
    }
    CPremios.parameters["PUNTOS"] = balance();
    CPremios.reopen();
}

// A prize of a fixed price is taken off when it costs more than there is; whoever names the points himself gets what there is.
void CustomerRedemption::spend()
{
    if (PUNTOS.integer() == 0 || PTRE_NIT.isEmpty()) return;
    const Amount there = balance();
    if (PUNTOS.amount() <= there) return;
    tell(there <= 0 ? "No hay puntos acumulados." : "El acumulado de puntos " + Value(there).text() + "es insuficiente para esta redención.");
    if (PUNTOS.readOnly) {
        PTPR_COD.clear();
        PUNTOS.readOnly = false;
        PUNTOS = 0;
    } else PUNTOS = there <= 0 ? Amount(0) : there;
}

void CustomerRedemption::redeem()
{
    if (PUNTOS.integer() == 0) refuseAt(PUNTOS, "Debe indicar los puntos a redimir.");
    interfaz_ = abre_interfaz(81, PREF_PRE.text(), true);
    if (interfaz_) save();
}

void CustomerRedemption::store()
{
    CRedencion.applyUpdates();
    alongside([this] { contabilizar(81, int(ID.integer()), interfaz_, FECHA.date()); });
}

struct Tfredimirptos : CustomerRedemption {
    Tfredimirptos() : CustomerRedemption("Redimir puntos", {}, std::exchange(fdmter.nit_abrir, {})) {}
};
FORM(Tfredimirptos)
struct Tfconsrediptos : CustomerRedemption {
    Tfconsrediptos() : CustomerRedemption("Consulta de Redención de puntos", std::exchange(fdmter.redencion_elegida, {})) {}
};
FORM(Tfconsrediptos)

class SellerRedemption : public Redemption {
protected:
    SellerRedemption(const QString &title, const QString &id, const QString &seller = {}) : Redemption(title, ofSellers, id)
    {
        CVendedor.select(QString("select VEND_COD, VEND_NOMBRE from VENDEDORES") + (stored() ? "" : " where VEND_ESTADO = 'A'") + " order by VEND_NOMBRE").open();
        NUMERO.readOnly = true;
        CRedencion.afterInsert([this, seller] {
            NUMERO = fdm.complete_numero(QString::number(fdm.Quorvan.value("select max(PTVR_NUMERO) from PUNTOS_VEND_REDENCION where PTVR_ID > 0").text().toInt() + 1));
            if (!seller.isEmpty()) PTVR_VEND = seller;
        });
        FieldWidget &who = Lookup(PTVR_VEND, "Vendedor:", CVendedor["VEND_COD"], {&CVendedor["VEND_NOMBRE"]}).opens("Vendedores", "Tfvendedores");
        content(Column(Line(Edit(NUMERO, "Número:").width(100), Edit(FECHA, "Fecha:")),
            who.grows(),
            Line(Edit(CRedencion["PTVR_PREMIO"], "Premio:").grows(), Edit(PUNTOS, "Puntos:").width(120)),
            stored() ? buttons({&Button("F2: Imprimir", [this] { print(id_); close(); })})
                     : buttons({&Button("F2: Grabar", [this] { save(); }), &Button("Buscar redenciones", Launch{.form = whose_.search})})));
        begin();
    }
private:
    DataSet CVendedor{"CVendedor"};
    Field &PTVR_VEND = CRedencion["PTVR_VEND"];
};
struct Tfredimirptosv : SellerRedemption {
    Tfredimirptosv() : SellerRedemption("Redimir puntos vendedor", {}, std::exchange(fdmter.vendedor_abrir, {})) {}
};
FORM(Tfredimirptosv)
struct Tfconsrediptosv : SellerRedemption {
    Tfconsrediptosv() : SellerRedemption("Consulta de Redención de puntos vendedor", std::exchange(fdmter.redencion_elegida, {})) {}
};
FORM(Tfconsrediptosv)

// ---- the search for them

class RedemptionSearch : public Search {
protected:
    RedemptionSearch(const QString &title, const Redemptions &whose, const QString &who, const QString &annulled);
private:
    Field &column(const char *name) { return CRedenciones[(QByteArray(whose_.columns) + name).constData()]; }
    void ask();
    void annul();
    const Redemptions &whose_;
    DataSet CRedenciones{"CRedenciones"};
    Field &ID = column("ID"), &NUMERO = column("NUMERO"), &ANULADO = column("ANULADO");
};

RedemptionSearch::RedemptionSearch(const QString &title, const Redemptions &whose, const QString &who, const QString &annulled)
    : Search(title, true), whose_(whose)
{
    CRedenciones.onlyRead();
    const QString c = whose.columns;
    Field &name = CRedenciones[whose.name.toLatin1().constData()];
    const Launch consult = opens(whose.consultation, fdmter.redencion_elegida);
    build({
        .by = "Buscar por ",
        .ways = {{c + "NUMERO", "&Número"}, {c + "FECHA", "&Fecha"}, {whose.name, '&' + who}},
        .way = whose.name,
        .options = {&Check(TODAS, "Buscar e&n cualquier posición")},
        .grid = Grid(CRedenciones, {GridColumn(NUMERO, "Número").count(), {column("FECHA"), "Fecha"}, GridColumn(name, who).letters(40),
                                       {column("PUNTOS"), "Puntos"}, GridColumn(ANULADO, annulled).check()})
                    .sorts().file("Redenciones"),
        .key = ID,
        .start = name,
        .buttons = {&Button("F4: Consultar", consult), &Button("F3: Anular", [this] { annul(); }), &Button("Esc: Salir", [this] { close(); })},
        .ask = [this] { ask(); },
        .modify = consult,
        .textKey = "Shift+F12",
    });
    onReturn([this] { refresh(); });
}

void RedemptionSearch::ask()
{
    lookFor(CRedenciones, QString("select P.*, %1 from %2 P %3 where %4ID > 0 and ").arg(whose_.name, whose_.table, whose_.nameOf, whose_.columns),
        QString("%1FECHA desc, %1ID desc").arg(whose_.columns));
}

void RedemptionSearch::annul()
{
    if (CRedenciones.isEmpty() || (ANULADO == "S" && !fdm.administrador)) return;
    const bool gone = ANULADO == "S";
    if (!confirm((gone ? "Esta seguro de eliminar completamente la Redención " : "Esta seguro de anular la Redención ") + NUMERO.text() + "?")) return;
    fdm.Quorvan.execute(QString(gone ? "delete from %1 where %2ID = ?" : "update %1 set %2ANULADO = 'S' where %2ID = ?").arg(whose_.table, whose_.columns), {ID});
    refresh();
}

struct Tfbuscredencion : RedemptionSearch {
    Tfbuscredencion() : RedemptionSearch("Búsqueda de redenciones", ofCustomers, "Cliente", "Anulado") {}
};
FORM(Tfbuscredencion)
struct Tfbuscredencionv : RedemptionSearch {
    Tfbuscredencionv() : RedemptionSearch("Búsqueda de redenciones vendedor", ofSellers, "Vendedor", "Anul.") {}
};
FORM(Tfbuscredencionv)
