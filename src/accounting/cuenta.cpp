// An account of either chart, new or to be changed.
#include "account.h"
#include "services/charts.h"
#include "services/dmcnt.h"
#include "shell/menu.h"
#include "toolkit/button.h"
#include "toolkit/form.h"

struct AccountForm : Form {
    const ChartOf &of;
    const bool niif;
    DataSet CCuentas{"CCuentas"}, vista{"vista"};
    FIELDS(CCuentas, CUEN_COD, CUEN_NOM, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_BASEMIN, CUEN_PORC, CUEN_TIPO,
        CUEN_ACTIVA)
    Field &CUEN_CTAJUSTE = CCuentas.optional("CUEN_CTAJUSTE"),
          &CUEN_CTACORRECION = CCuentas.optional("CUEN_CTACORRECION"),
          &CUEN_AJUSDB = CCuentas.optional("CUEN_AJUSDB"), &CUEN_EQNIIF = CCuentas.optional("CUEN_EQNIIF");
    Field &AJUSTABLE = vista.memory("AJUSTABLE", Kind::Text, 1), &NOMNIIF = vista.memory("NOMNIIF", Kind::Text, 60);

    AccountForm(Chart chart, const QString &title)
        : Form(title, {680, chart == Chart::Niif ? 290 : 400}), of(chartOf(chart)), niif(chart == Chart::Niif)
    {
        CCuentas.select(QString("select * from %1 where CUEN_COD = :COD").arg(of.table)).parameters = {{"COD", ""}};
        vista.open();
        NOMNIIF.readOnly = true;
        CUEN_RETENCION.onChange([this] {
            if (CUEN_RETENCION == "S") CUEN_TERCERO = "S";
            else {
                CUEN_BASEMIN.clear();
                CUEN_PORC.clear();
            }
            enable();
        });
        if (niif) return;
        AJUSTABLE.onChange([this] {
            for (Field *f : {&CUEN_CTAJUSTE, &CUEN_CTACORRECION}) if (AJUSTABLE != "S" && !f->isEmpty()) f->clear();
            enable();
        });
        CUEN_EQNIIF.onChange([this] { nameOfNiif(); });
    }

    QWidget &fields(QWidget &state, QWidget &buttons)
    {
        QWidget &head = Line(Edit(CUEN_COD, "Código:").width(150), Edit(CUEN_NOM, "Nombre:").grows());
        QWidget &flags = Line(Column(Check(CUEN_TERCERO, "Ter&ceros:"),
                                  Check(CUEN_CENTRO, "Centros c&osto:"),
                                  Check(CUEN_RETENCION, "Acumular información para certi&ficados:"),
                                  Line(Edit(CUEN_BASEMIN, "Base mínima:"), Edit(CUEN_PORC, "Porcentaje:"))),
            Choice(CUEN_TIPO,
                " Tipo de cuenta ",
                {{"N", "Nor&mal"}, {"I", "&Inventario"}, {"C", "C&artera"}, {"A", niif ? "&A. Fijo" : "&Activo"}}),
            state);
        if (niif) return Column(head, flags, buttons);
        return Column(head,
            flags,
            Line(Check(AJUSTABLE, "Aj&ustable:"),
                AccountEdit(CUEN_CTAJUSTE, "Cuenta de ajuste:"),
                AccountEdit(CUEN_CTACORRECION, "Cuenta de corrección:"),
                Choice(CUEN_AJUSDB, "Naturaleza ajuste", {{"S", "Dé&bito"}, {"N", "Cré&dito"}}, true)),
            Line(AccountEdit(CUEN_EQNIIF, "Equivalencia NIIF:", Chart::Niif, Typed::AsItIs), Edit(NOMNIIF).grows()),
            buttons);
    }
    KeyButton &articles()
    {
        const Launch list{.form = "Tfarticulos"};
        if (list.possible()) onKey("F11", list);
        return Button("Inventario", list);
    }

    void enable()
    {
        CUEN_BASEMIN.enabled = CUEN_PORC.enabled = CUEN_RETENCION == "S";
        CUEN_CTAJUSTE.enabled = CUEN_CTACORRECION.enabled = CUEN_AJUSDB.enabled = AJUSTABLE == "S";
    }
    void nameOfNiif()
    {
        NOMNIIF = CUEN_EQNIIF.isEmpty() ? QString() : fdmcnt.nom_cuenta_niif(CUEN_EQNIIF.text());
    }

    void require()
    {
        if (CUEN_COD.isEmpty()) refuseAt(CUEN_COD, "Falta ingresar el código de la cuenta.");
        if (CUEN_NOM.isEmpty()) refuseAt(CUEN_NOM, "Falta ingresar el nombre de la cuenta.");
        if (CUEN_CTAJUSTE.isEmpty() != CUEN_CTACORRECION.isEmpty())
            refuseAt(CUEN_CTAJUSTE, "Debe ingresar tanto la cuenta de ajuste como la de corrección.");
    }
};

// ---- a new one

struct NewAccount : AccountForm {
    NewAccount(Chart chart, const QString &title) : AccountForm(chart, title)
    {
        fdm.require("CONTABILIDAD", 0);
        CCuentas.afterInsert([this] {
            CUEN_TIPO = CUEN_TERCERO = CUEN_CENTRO = CUEN_RETENCION = "N";
            CUEN_BASEMIN = CUEN_PORC = 0;
            if (niif) CUEN_ACTIVA = "S";
            else CUEN_AJUSDB = "S";
            AJUSTABLE = "N";
            enable();
            NOMNIIF.clear();
            if (const QString wanted = std::exchange(fdmcnt.cuenta_elegida, {}); !wanted.isEmpty()) CUEN_COD = wanted;
        });
        CUEN_COD.onChange([this] { if (!CUEN_COD.isEmpty()) check(); });
        QWidget &buttons = Line(Gap(),
            Button("F2: Grabar", [this] { save(); }),
            Button("PUC", [this] { copyOfficial(); }).when(!niif),
            articles(),
            Button("Esc: Cancelar", [this] { forget(); }));
        if (!niif) onKey("F5", [this] { copyOfficial(); });
        content(fields(Gap(), buttons));
        CCuentas.open();
        CCuentas.insert();
        if (!CUEN_COD.isEmpty()) QTimer::singleShot(0, this, [this] { go(CUEN_NOM); });
    }
    void check()
    {
        std::vector<Field *> alike{&CUEN_RETENCION, &CUEN_TERCERO, &CUEN_CENTRO, &CUEN_TIPO};         // to the account above it
        if (!niif) alike.push_back(&CUEN_EQNIIF);
        QStringList columns;
        for (const Field *f : alike) columns << f->name;
        const QString account = CUEN_COD.text(), kept = "select " + columns.join(", ") + " from " + of.table + " where CUEN_COD = ?";
        if (!fdm.Quorvan.row(kept, {account})[0].isNull()) {
            tell("La cuenta " + account + " ya existe.");
            return CUEN_COD.clear();
        }
        const Row above = fdm.Quorvan.row(kept, {fdmcnt.padre(account)});
        const bool none = above[0].isNull();              // nor does what another code had taken from its own stay
        for (size_t i = 0; i < alike.size(); ++i) *alike[i] = !none ? above[i] : alike[i] == &CUEN_EQNIIF ? Value() : Value("N");
    }
    void save()
    {
        require();
        if (!CCuentas.applyUpdates()) return;
        CCuentas.insert();
        go(CUEN_COD);
    }
    void copyOfficial()
    {
        const auto official = Form::make("Tfpuc");
        if (!official || official->exec() != Ok) return;
        const Row r = fdm.Quorvan.row(
            "select PUC_NOM, PUC_RETEN, PUC_TERC, PUC_CTAAJUS, PUC_CTACORR, PUC_AJDB, PUC_COD from PUC_VIGENTE "
            "where PUC_COD = ?",
            {std::exchange(fdmcnt.cuenta_elegida, {})});
        CCuentas.cancelUpdates();
        CCuentas.insert();
        CUEN_COD = r[6];
        CUEN_NOM = r[0];
        CUEN_RETENCION = r[1];
        CUEN_TERCERO = r[2];
        CUEN_CENTRO = "N";
        AJUSTABLE = r[3].isEmpty() ? "N" : "S";
        can([&] { CUEN_CTAJUSTE = r[3]; });
        can([&] { CUEN_CTACORRECION = r[4]; });
        CUEN_AJUSDB = r[5];
    }
};

struct Tfnvacuenta : NewAccount { Tfnvacuenta() : NewAccount(Chart::Local, "Nueva cuenta") {} };
struct Tfnvacuentaniif : NewAccount { Tfnvacuentaniif() : NewAccount(Chart::Niif, "Nueva cuenta NIIF") {} };
FORM(Tfnvacuenta)
FORM(Tfnvacuentaniif)

// ---- one that exists

struct ChangedAccount : AccountForm {
    ChangedAccount(Chart chart, const QString &title) : AccountForm(chart, title)
    {
        QWidget &state = niif ? Choice(CUEN_ACTIVA, "Estado ", {{"S", "&Activo"}, {"N", "I&nactivo"}}) : Gap();
        QWidget &buttons = Buttons(Button("F2: Grabar", [this] { save(); }),
            Button("F4: Anterior", [this] { leaf("max", "<"); }),
            Button("F5: Siguiente", [this] { leaf("min", ">"); }),
            articles(),
            Button("Esc: Cancelar", [this] { forget(); }),
            Button("Salir", [this] { close(); }));
        content(fields(state, buttons));
        CUEN_COD.enabled = false;
        show(std::exchange(fdmcnt.cuenta_elegida, {}));
    }
    void show(const QString &account)
    {
        CCuentas.parameters["COD"] = account;
        CCuentas.reopen();
        // What its entries already carry stays.
        CUEN_TERCERO.enabled = CUEN_RETENCION.enabled = CUEN_CENTRO.enabled = CUEN_TIPO.enabled =
            fdm.Quorvan.value(QString("select first 1 CUEN_COD from %1 where CUEN_COD starting with ?").arg(of.lines),
                           {account})
                .isNull();
        AJUSTABLE = CUEN_CTAJUSTE.isEmpty() ? "N" : "S";
        enable();
        nameOfNiif();
    }
    void leaf(const char *nearest, const char *side)
    {
        if (CCuentas.hasChanges() && !CCuentas.applyUpdates()) return;
        const Value next = fdm.Quorvan.value(
            QString("select %1(CUEN_COD) from %2 where CUEN_COD %3 ?").arg(nearest, of.table, side), {CUEN_COD});
        if (next.isNull()) QApplication::beep();
        else show(next.text());
    }
    void save()
    {
        require();
        const auto changed = [](const Field &f) { return f.value() != f.stored(); };
        const bool flags = changed(CUEN_TERCERO) || changed(CUEN_CENTRO) || changed(CUEN_RETENCION);
        if (!CCuentas.applyUpdates()) return;
        if (flags && ask("Desea aplicar el cambio a las subcuentas?"))
            fdm.Quorvan.execute(QString("update %1 set CUEN_TERCERO = ?, CUEN_CENTRO = ?, CUEN_RETENCION = ? "
                                        "where CUEN_COD starting with ?").arg(of.table),
                {CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_COD});
        show(CUEN_COD.text());
    }
};

struct Tfmodcuenta : ChangedAccount { Tfmodcuenta() : ChangedAccount(Chart::Local, "Modificar cuenta") {} };
struct Tfmodcuentaniif : ChangedAccount { Tfmodcuentaniif() : ChangedAccount(Chart::Niif, "Modificar cuenta NIIF") {} };
FORM(Tfmodcuenta)
FORM(Tfmodcuentaniif)
