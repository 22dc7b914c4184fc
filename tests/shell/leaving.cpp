// Whoever closes a form with something typed is asked first, in each form that there is.
#include "services/dmart.h"
#include "services/dmcnt.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"

struct Leaving : Company {
    void SetUp() override
    {
        showDesk();
        fails_ = std::exchange(unexpected, [this](const QString &text) { asked << text; });
    }
    void TearDown() override
    {
        for (Form *f : Desk::the->forms()) delete f->parentWidget();
        unexpected = fails_;
    }
    void handOver()                                       // what forms expect to find when they open
    {
        const Row sold = fdm.Quorvan.row("select first 1 * from FACTURAS where FACT_ID > 0");
        const QString id = sold["FACT_ID"].text();
        handoff = {};
        handoff.tipo_documento = "31"; handoff.id_documento = id;
        handoff.articulo_consulta = handoff.articulo_existencia = handoff.articulo_inventario = "000002";
        fdmter.nit_elegido.clear();
        fdmter.nit_abrir = "900234567";
        fdmter.vendedor_abrir = value("select min(VEND_COD) from VENDEDORES").text();
        fdmter.cobrador_abrir = value("select min(COBR_COD) from COBRADORES").text();
        fdmcnt.cuenta_elegida = value("select max(CUEN_COD) from CUENTAS").text();
        fdmcnt.activo_elegido = value("select min(ACFJ_COD) from ACTIVOS_FIJOS").text();
    }
    // Ready for whatever it wants. Where it is a dialog he looks at it, and leaves.
    QPointer<Form> openAny(const QString &name, const std::function<void(Form &)> &look = [](Form &) {})
    {
        handOver();
        QPointer<Form> f;
        inDialogs({[&] { look(*Form::inFront()); press("Esc"); }}, [&] { f = Form::open(name); settle(); });
        return f;
    }
    static bool typeInto(QWidget &f)                      // the first place that keeps a text or number
    {
        for (auto w : f.findChildren<FieldWidget *>()) {
            Field &at = w->field;
            if (!at.data.isStored() || at.readOnly || !at.enabled || !w->isVisible() || !w->input()->isEnabled()) continue;
            if (at.kind != Kind::Text && at.kind != Kind::Amount && at.kind != Kind::Integer && at.kind != Kind::Memo) continue;
            if (qobject_cast<LookupEdit *>(w) || !(w->input()->inherits("QLineEdit") || w->input()->inherits("QPlainTextEdit"))) continue;
            w->setFocus();
            type(at.text() == "1" ? "2" : "1");
            return true;
        }
        for (auto g : f.findChildren<GridView *>()) {
            const auto takes = [](const GridColumn &c) { return !c.field->readOnly && c.field->enabled; };
            if (!g->data().isStored() || !g->isVisible() || std::ranges::none_of(g->columns(), takes)) continue;
            g->setFocus();
            press("Insert");
            type("77");
            press("Return");
            type("7");
            if (g->typing() || g->data().editing()) return true;
        }
        return false;
    }
    QStringList asked;
private:
    std::function<void(const QString &)> fails_;
};

TEST_F(Leaving, IsAskedWithSomethingTyped)
{
    const QStringList editors{"Tfcotizacion", "Tfdevolucion", "Tffactventa", "Tfpedido", "Tfremision"};         // ask once there are lines
    int forms = 0;
    for (const QString &name : Form::names()) {
        if (editors.contains(name)) continue;
        SCOPED_TRACE(name.toStdString());
        const QPointer<Form> f = openAny(name);
        if (!f) continue;                                 // it wants a document of its own
        asked.clear();
        if (typeInto(*f)) {
            ++forms;
            f->close();
            settle();
            EXPECT_TRUE(f && !asked.isEmpty());
            asked.clear();
        }
        if (f) f->forget();
        settle();
        EXPECT_TRUE(!f && asked.isEmpty()) << asked.join(" | ").toStdString();
        if (f) delete f->parentWidget();
    }
    EXPECT_GT(forms, 60);
}

TEST_F(Leaving, TwoButtonsNeverShareAKey)
{
    const auto compare = [](const Form &f) {
        std::map<int, QString> keys;
        for (const KeyButton *b : f.findChildren<KeyButton *>()) {
            if (!b->isVisible() || !b->key) continue;
            const auto [first, own] = keys.emplace(b->key, b->text());
            EXPECT_TRUE(own) << first->second.toStdString() << " and " << b->text().toStdString();
            EXPECT_TRUE(!keyOf(b->text()) || keyOf(b->text()) == b->key) << b->text().toStdString();
        }
    };
    for (const QString &name : Form::names()) {
        SCOPED_TRACE(name.toStdString());
        const QPointer<Form> f = openAny(name, compare);
        if (!f) continue;
        compare(*f);
        f->forget();
        settle();
        if (f) delete f->parentWidget();
    }
}

TEST_F(Leaving, EnterWhereNothingCanBeTypedEndsNothing)
{
    open("Tfbuscredencion");
    open("Tfconsrediptos");
    press("Return", 8);
    EXPECT_TRUE(Form::find("Tfconsrediptos"));
}
