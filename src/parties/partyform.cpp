#include "partyform.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include <QRegularExpression>

static QString setting(const char *property) { return fdm.configuracion("CONTABILIDAD", "TERCEROS", property); }

PartyForm::PartyForm(const QString &title, QSize size)
    : Form(title, size), digits_(setting("PERMITIR LETRAS Y CARACTERES ADICIONALES EN NIT") == "NO")
{
    CTerceros.from(fdmter.TTercero);
    CTipoid.select("select TIID_COD, TIID_NOM from TIPO_ID order by TIID_NOM");
    CCiudades.select("select CIUD_COD, CIUD_NOM from CIUDADES where CIUD_ACTIVA = 'S' order by CIUD_NOM");
    CPaises.select("select PAIS_ID, PAIS_NOM from PAISES order by PAIS_NOM");

    CTerceros.afterInsert([this] {                        // a company in the usual city
        for (const char *no : {"TERC_CLIE", "TERC_PROV", "TERC_EMPL", "TERC_CONDUCTOR", "TERC_TRANS", "TERC_ADMINI",
                 "TERC_EXENTO", "TERC_SIMPLIFICA"})
            CTerceros[no] = "N";
        TERC_TIPOID = "J";
        TERC_ESTADO = "S";
        usualPlace(PAIS_ID, CIUD_COD, TERC_CIU);
    });
    identifies({TERC_NIT, TERC_DV, TERC_TIPOID, TERC_NOM, TERC_APELLIDO1, TERC_APELLIDO2, TERC_NOMBRE1, TERC_NOMBRE2, CIUD_COD, TERC_CIU, PAIS_ID});
    onReturn([this] { DataSet::refreshAll(lists_); });    // others may have added to them
    onActivate([this] {
        static const QRegularExpression digits("^[0-9]{1,15}$");
        if (!handedOver.isEmpty() && (!digits_ || digits.match(handedOver).hasMatch())) who_->nit = handedOver;
    });
}

void PartyForm::identifies(const Identity &who)
{
    who_ = std::make_unique<Identity>(who);
    const Identity i = who;
    i.dv.readOnly = setting("PERMITIR MODIFICAR DIGITO DE VERIFICACION DEL NIT") == "NO";
    i.nit.onChange([this, &nit = i.nit] { if (nit_ && !nit.isEmpty()) nit_(nit.text()); });
    i.kind.onChange([this, i] {
        if (i.kind == "J") for (Field *part : {&i.surname1, &i.surname2, &i.name1, &i.name2}) part->clear();
        follow();
        go(i.kind == "J" ? i.name : i.surname1);
    });
    i.city.onChange([this, i] {
        QString name;
        CCiudades.eachRow([&] { if (CCiudades["CIUD_COD"].value() == i.city.value()) name = CCiudades["CIUD_NOM"].text(); });
        i.cityName = name.left(i.cityName.length);
    });
}

void PartyForm::usualPlace(Field &country, Field &city, const Field &cityName)
{
    country = "169";
    city = setting("CODIGO DE CIUDAD A SUGERIR");
    if (cityName.isEmpty()) city = {};                    // there is no such city
}

// A company has no names but one.
void PartyForm::follow()
{
    const bool company = who_->kind == "J";
    for (Field *part : {&who_->surname1, &who_->surname2, &who_->name1, &who_->name2}) part->visible = !company;
    if (composed) who_->name.readOnly = !company;
}

// ---- what it shows

void PartyForm::reads(DataSet &list)
{
    if (std::ranges::find(lists_, &list) == lists_.end()) lists_.push_back(&list);
}

FieldWidget &PartyForm::choice(Field &f, const QString &label, Field &code, Field &name, const char *form)
{
    reads(code.data);
    FieldWidget &w = Lookup(f, label, code, {&name, &code});
    return form ? w.opens(QString(label).remove(':'), form) : w;
}

QWidget &PartyForm::identity(const QString &name)
{
    FieldWidget &nit = Edit(who_->nit, "N.I.T.:").width(150);
    if (digits_) nit.only("[0-9]{0,15}");
    return Column(Line(nit,
                      Edit(who_->dv, "DV:").width(44),
                      choice(who_->kind, "Tipo ID:", CTipoid["TIID_COD"], CTipoid["TIID_NOM"]).width(200),
                      Edit(who_->name, name).grows()),
        Line(Edit(who_->surname1, "1er apellido:").grows(),
            Edit(who_->surname2, "2do apellido:").grows(),
            Edit(who_->name1, "1er nombre:").grows(),
            Edit(who_->name2, "2do nombre:").grows()));
}

FieldWidget &PartyForm::city()
{
    return choice(who_->city, "Ciudad:", CCiudades["CIUD_COD"], CCiudades["CIUD_NOM"], "Tfciudades").grows();
}
FieldWidget &PartyForm::country()
{
    return choice(who_->country, "País:", CPaises["PAIS_ID"], CPaises["PAIS_NOM"], "Tfpaises").width(150);
}
QWidget &PartyForm::reached()
{
    return Line(Edit(TERC_TEL, "Teléfonos:").grows(),
        Edit(CTerceros["TERC_CEL"], "Celular:").width(130),
        Edit(CTerceros["TERC_FAX"], "Fax:").width(130),
        Edit(CTerceros["TERC_EMAIL"], "e-mail:").grows());
}
FieldWidget &PartyForm::taxConcept()
{
    return Choice(CTerceros["TERC_CONCSH"],
        "Concepto SDH:",
        {{1, "Venta/Compra de servicios"},
            {2, "Venta/Compra de Bienes"},
            {3, "Venta/Compra Bienes y servicios"},
            {4, "Venta/Compra para terceros"},
            {5, "Venta Activos fijos"}});
}

// ---- whom

static Together ahead(std::initializer_list<const std::vector<DataSet *> *> sets)
{
    std::vector<std::function<void()>> questions;
    for (const auto *all : sets) for (const DataSet *d : *all) questions.push_back([d] { d->ask(); });
    return Together(fdm.Quorvan, questions);
}

bool PartyForm::read(const QString &nit)
{
    CTerceros.parameters["NIT"] = nit;
    for (DataSet *d : record) if (d != &CTerceros) d->parameters["TERC_NIT"] = nit;
    const Together all = ahead({&lists_, &record});
    for (DataSet *d : lists_) d->open();
    CTerceros.open();
    if (CTerceros.isEmpty()) return false;
    follow();
    return true;
}

void PartyForm::readAgain()
{
    const Together all = ahead({&record});
    CTerceros.refresh();
}

void PartyForm::begin()
{
    if (!CTerceros.isOpen()) {
        handedOver = std::exchange(fdmter.nit_elegido, {});
        read("");
    }
    CTerceros.insert();
    follow();
}

void PartyForm::newNit() { if (digits_) who_->dv = fdmter.dv(who_->nit.text()); }

void PartyForm::warnsOfNamesakes()
{
    TERC_NOM.onChange([this] {
        if (TERC_NOM.isEmpty()) return;
        const QString other = fdm.Quorvan.value("select first 1 CLAVE from BUSCA_TERC_NOM where ORDEN = ? and CLAVE <> ?",
            {TERC_NOM.text().left(60), TERC_NIT.text()}).text();
        if (!other.isEmpty()) warn("Ya existe un tercero con el nombre " + TERC_NOM.text() + " e identificación " + other);
    });
}

// Who was a customer before has kept his row.
static void addRoles(const QString &nit, bool customer, bool supplier = false)
{
    const auto lacks = [&](const char *table) {
        return !fdm.Quorvan.row(QString("select TERC_NIT from %1 where TERC_NIT = ?").arg(table), {nit});
    };
    if (customer && lacks("CLIENTES"))
        fdm.Quorvan.execute("insert into CLIENTES (TERC_NIT, CLIE_COD, CLIE_ESTADO, CLIE_RTEFTE, CLIE_RTEIVA, CLIE_RTEICA) "
                            "values (?, ?, 'A', 0, 0, 0)", {nit, nit});
    if (supplier && lacks("PROVEEDORES"))
        fdm.Quorvan.execute("insert into PROVEEDORES (TERC_NIT, GRPR_COD, PROV_SIMPLIFICADO) values (?, ?, 'N')",
            {nit, setting("CODIGO DE GRUPO PROVEEDORES")});
}

void PartyForm::customerNit()
{
    const QString nit = TERC_NIT.text();
    if (!fdmter.nombre_cliente(nit).isEmpty())
        return tell("Cliente previamente registrado, use la opción modificar para consultar o modificar los datos.");
    if (!fdmter.existe_nit(nit)) return newNit();
    if (!ask("NIT ya registrado, marcar como cliente?")) throw Cancelled();
    Transaction save(fdm.Quorvan);
    fdm.Quorvan.execute("update TERCEROS set TERC_CLIE = 'S', TERC_ESTADO = 'S' where TERC_NIT = ?", {nit});
    fdm.Quorvan.execute("update CLIENTES set CLIE_ESTADO = 'A' where TERC_NIT = ?", {nit});
    ::addRoles(nit, true);
    save.commit();
    if (!handedOver.isEmpty()) fdmter.nit_elegido = nit;
    forget();
}

// ---- storing

void PartyForm::composeName()
{
    if (who_->kind == "J") return;
    const QStringList parts{who_->surname1.text(), who_->surname2.text(), who_->name1.text(), who_->name2.text()};
    const QString whole = parts.join(' ').left(who_->name.length);
    if (!whole.trimmed().isEmpty() && whole != who_->name.text()) who_->name = whole;
}

// What a known one lacked before isn't asked of somebody for whom its page is locked.
void PartyForm::require(std::initializer_list<Needed> fields)
{
    const auto isThere = [this](const Field &f) {
        for (QWidget *w = window()->focusWidget(); w; w = w->parentWidget())
            if (auto at = qobject_cast<FieldWidget *>(w)) return &at->field == &f;
        return false;
    };
    for (const auto &[field, message] : fields) {
        if (!field.text().trimmed().isEmpty()) continue;
        go(field);
        if (!TERC_NIT.stored().isEmpty() && field.stored().isEmpty() && !isThere(field)) continue;
        tell(message);
        throw Cancelled();
    }
}

bool PartyForm::store(const std::function<void()> &more)
{
    return guarded([&] {
        CTerceros.leave();                                // what is typed may still ask something
        if (CTerceros.hasChanges()) TERC_USUARIO = fdm.usuario;
        Transaction save(fdm.Quorvan);
        CTerceros.applyUpdates();
        if (more) more();
        save.commit();
    });
}
void PartyForm::addRoles() { ::addRoles(TERC_NIT.text(), TERC_CLIE == "S", TERC_PROV == "S"); }
