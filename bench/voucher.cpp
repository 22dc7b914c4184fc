// The voucher editor: F2 on 200 changed lines, beside the same statements sent by the bare client to a copy of the same company, and
// typing with balances shown and without. COMPANY=… names a larger one.
#include "accounting/dmcnt.h"
#include "accounting/posting.h"
#include "bare.h"
#include "support/company.h"
#include "support/keyboard.h"

struct Bench : Company {
    Bench() { showDesk(); }
    ~Bench() override { closeForms(); }
    static constexpr int lines = 200;
    static void write(Connection &db)                     // a voucher of so many lines
    {
        db.execute("insert into COMPROBANTE_ENCABEZADO (ENCO_CONSEC, TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA) "
                   "values (9000000, 'CD', '0001', '999999', '20261201')");
        for (int i = 1; i <= lines; ++i)
            db.execute(
                "insert into COMPROBANTE_DETALLE (ENCO_CONSEC, CODE_ITEM, CUEN_COD, TERC_NIT, CODE_DEBITO, CODE_CREDITO) "
                "select 9000000, ?, '13050501', (select min(TERC_NIT) from CLIENTES), ?, ? from RDB$DATABASE",
                {i, i % 2 ? 100 : 0, i % 2 ? 0 : 100});
    }
    Form &edit()
    {
        fdmcnt.openVoucher("9000000");
        settle();
        return *Desk::the->current();
    }
};

TEST_F(Bench, Voucher)
{
    struct Printed : Form { Printed() : Form("", {}) { throw Cancelled(); } };
    Form::add<Printed>("Tfimprcomproba");
    const QString other = companyRoot() + "/datos/001/quorvan.fdb";
    write(owner);
    std::vector<Sent> first, second;
    double ours = 0;
    for (auto *sent : {&first, &second}) {
        printf("opening it: %.0f ms\n", time([&] { edit(); }));
        DataSet &rows = grid(*Desk::the->current(), "CLocal").data();
        for (int i = 0; i < lines; ++i) {
            rows.moveTo(i);
            rows["CODE_CONCEPTO"] = sent == &first ? "Uno" : "Dos";
        }
        Statement::sent = [&](const QString &sql, const Values &values, bool writes) {
            sent->push_back({sql, values, writes});
        };
        ours = time([] { press("F2"); });
        Statement::sent = {};
    }
    {
        Connection db(Login{other});
        write(db);
        sentBare(db, first);
        const double bare = sentBare(db, second);
        printf("F2 on %d lines: %.0f ms, %zu statements by the bare client %.0f ms: %.2f times\n",
            lines,
            ours,
            second.size(),
            bare,
            ours / bare);
    }
    for (const char *shown : {"NO", "SI", "NO", "SI"}) {
        set("CONTABILIDAD", "COMPROBANTES", "MOSTRAR SALDO POR CUENTA Y POR TERCERO AL DIGITAR MOVIMIENTOS", shown);
        Form &f = edit();
        GridView &g = grid(f, "CLocal");
        double slowest = 0, sum = 0;
        for (int i = 0; i < 20; ++i) {
            const double ms = time([&] {
                press("Down");
                for (const char *text : {"13050501", "900234567"}) { type(text); press("Return"); }
                type("Ajuste"); press("Return");
            });
            g.data().cancel();
            slowest = std::max(slowest, ms);
            sum += ms;
        }
        printf("a line with balances %s: %.0f ms, the slowest %.0f ms\n", shown, sum / 20, slowest);
        press("Esc"); press("Esc");
    }
}
