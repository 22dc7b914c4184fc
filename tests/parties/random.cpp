// Customers made at random, over the settings and rights that change the form: they stand in the database as typed, and are the same
// when they are opened and stored again. CUSTOMERS=300 makes more of them, SEED=7 others.
#include "services/dmter.h"
#include "support/chance.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QLineEdit>

struct RandomCustomers : Company, Chance {
    RandomCustomers() { showDesk(); }
    ~RandomCustomers() override { closeForms(); }
    void choose(const char *module, const char *category, const char *property, const QStringList &values)
    {
        set(module, category, property, one(values));
    }

    QString something(const Field &f)
    {
        switch (f.kind) {
        case Kind::Integer: return QString::number(any(200));
        case Kind::Amount: return QString::number(any(9000) / 100.0);
        case Kind::Date: return QDate(2000 + any(26), 1 + any(12), 1 + any(28)).toString("yyyy/MM/dd");
        default: return one({"Ñandú", "O'Brien & Cía.", "calle 5 # 4-3", "x", "Peña \"La 7\"", "a;b,c"}).left(f.length ? f.length : 99);
        }
    }
    void fill(Form &f)
    {
        for (FieldWidget *w : f.findChildren<FieldWidget *>()) {
            Field &field = w->field;
            const bool needed = QStringList{"COBR_COD", "VEND_COD", "ZONA_ID", "TERC_NOM"}.contains(field.name);
            if (field.readOnly || !field.enabled || field.name == "TERC_NIT" || field.name.contains("_CTA") || field.kind == Kind::Bytes
                || field.data.name() == "CDias" || (!needed && any(100) < 40))
                continue;
            f.go(field);
            settle();
            if (!w->isVisible() || !w->isAncestorOf(f.focusWidget())) continue;           // on a page that is locked
            if (qobject_cast<LookupEdit *>(w)) {
                press("Down");
                press("Down", any(4));                    // past the last one nothing is marked
                press("Return");
                if (needed && field.isEmpty()) { f.go(field); press("Down"); press("Return"); }
                continue;
            }
            if (!qobject_cast<QLineEdit *>(w->input())) { press("Space"); continue; }
            const QString typed = something(field) + (field.name == "TERC_NOM" || field.name == "TERC_NOMBRE1" ? f.findChild<FieldWidget *>("TERC_NIT")->field.text() : QString());
            press("Ctrl+A");
            type(typed);
            press("Return");
            const Value now = field.value();
            EXPECT_EQ(field.kind == Kind::Amount ? now.amount().text() : now.text(),
                field.kind == Kind::Amount ? Amount::parse(typed).rounded(field.scale).text() : typed) << field.name.toStdString();
        }
    }
    // what the form shows of its tables
    std::map<QString, QString> shown(Form &f)
    {
        std::map<QString, QString> all;
        for (FieldWidget *w : f.findChildren<FieldWidget *>())
            if (w->field.kind != Kind::Bytes && (w->field.data.name() == "CTerceros" || w->field.data.name() == "CClientes"))
                all[w->field.name] = w->field.text();
        return all;
    }
    std::map<QString, QString> stored(const QString &nit)
    {
        std::map<QString, QString> all;
        for (const char *table : {"TERCEROS", "CLIENTES"}) {
            Statement s(fdm.Quorvan, QString("select * from %1 where TERC_NIT = ?").arg(table));
            s.run({nit});
            if (!s.next()) continue;
            for (size_t i = 0; i < s.columns().size(); ++i) all[s.columns()[i].name] = s.value(int(i)).text();
        }
        return all;
    }
};

TEST_F(RandomCustomers, StandInTheDatabaseAsTyped)
{
    for (int n = 0; n < from("CUSTOMERS", 2); ++n) {
        const bool whole = any(3);                        // else the page of receivables is all that they may see
        choose("CARTERA", "CLIENTES", "MANEJAR BARRIOS COMO TABLA CONFIGURABLE O COMO CAMPO DE TEXTO LIBRE", {"TEXTO", "TABLA"});
        choose("CARTERA", "CLIENTES", "MOSTRAR VENDEDOR EN PESTAÑA DE CARTERA O CLASIFICACION", {"CARTERA", "CLASIFICACION"});
        choose("CARTERA", "COMISIONES", "UNIFICAR CODIGOS DE VENDEDORES Y COBRADORES", {"SI", "NO", "NO"});
        choose("CARTERA", "GENERAL", "FILTRAR ZONAS DE CARTERA POR AGENCIAS", {"SI", "NO"});
        choose("CONTABILIDAD", "TERCEROS", "PERMITIR LETRAS Y CARACTERES ADICIONALES EN NIT", {"SI", "NO"});
        choose("CONTABILIDAD", "TERCEROS", "PERMITIR MODIFICAR DIGITO DE VERIFICACION DEL NIT", {"SI", "NO"});
        set("CARTERA", "CLIENTES", "PERMITIR ACCESO A PESTAÑA DE CARTERA AL CREAR CLIENTES NUEVOS", "SI");
        Company::enter(whole ? "SUPERVISOR" : "VENDEDOR2");

        const QString nit = QString::number(700000000 + n);
        SCOPED_TRACE(nit.toStdString());
        Form &f = open("Tfnvocliente");
        type(nit); press("Return");
        fill(f);
        std::map<QString, QString> typed = shown(f);
        if (typed["TERC_TIPOID"] != "J") {
            const QString name = QStringList{typed["TERC_APELLIDO1"], typed["TERC_APELLIDO2"], typed["TERC_NOMBRE1"], typed["TERC_NOMBRE2"]}.join(' ');
            if (!name.trimmed().isEmpty()) typed["TERC_NOM"] = name;
        }
        if (typed["SUCU_ID"].isEmpty()) typed["SUCU_ID"] = "0";                 // of all
        press("F2");
        std::map<QString, QString> now = stored(nit);
        ASSERT_FALSE(now.empty());
        for (const auto &[field, text] : typed) EXPECT_EQ(now[field], text) << field.toStdString();
        press("Esc");

        fdmter.nit_abrir = nit;
        open("Tfmodcliente");
        press("F2"); press("Esc");
        EXPECT_EQ(stored(nit), now) << "opened and stored again";
        EXPECT_TRUE(Desk::the->forms().isEmpty());
    }
}
