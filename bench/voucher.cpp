// The voucher editor: F2 on 200 changed lines, beside the same statements sent by the bare client to a copy of the same
// company, and typing with balances shown and without. COMPANY=… names a larger one.
#include "bare.h"
#include "services/dmcnt.h"
#include "services/posting.h"
#include "shell/login.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "support/server.h"

struct Bench : Company {
    Bench() { showDesk(); }
    ~Bench() override
    {
        closeForms();
        logOut();                                         // while the server is there
    }
    Server server;                                        // as in a company with many tills
    static constexpr int lines = 200;
    static void write(Connection &db)                     // a voucher of so many lines
    {
        db.execute("insert into COMPROBANTE_ENCABEZADO (ENCO_CONSEC, TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA) "
                   "values (9000000, 'CD', '0001', '999999', '20261201')");
        for (int i = 1; i <= lines; ++i)
            db.execute(
                "insert into COMPROBANTE_DETALLE (ENCO_CONSEC, CODE_ITEM, CUEN_COD, TERC_NIT, CODE_DEBITO, "
                "CODE_CREDITO) "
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
    owner.close();
    fdm.Quorvan.open(
        {.path = server.address + ":" + root + "/datos/001/quorvan.fdb", .user = "SYSDBA", .password = "clave"});
    Connection db({.path = server.address + ":" + other, .user = "SYSDBA", .password = "clave"});
    write(db);
    double ours = 1e9, bare = 1e9, single = 1e9;
    size_t statements = 0;
    for (int round = 0; round < 8; ++round) {
        const double opened = time([&] { edit(); });
        DataSet &rows = grid(*Desk::the->current(), "CLocal").data();
        for (int i = 0; i < lines; ++i) {
            rows.moveTo(i);
            rows["CODE_CONCEPTO"] = "Vez " + QString::number(round);
        }
        std::vector<Sent> sent;
        Statement::sent = [&](const QString &sql, const Values &values, bool writes) {
            sent.push_back({sql, values, writes});
        };
        ours = std::min(ours, time([] { press("F2"); }));
        Statement::sent = {};
        bare = std::min(bare, sentBare(db, sent));
        // and as people write them, each line by itself
        single = std::min(single, time([&] {
            Transaction all(db);
            for (int i = 1; i <= lines; ++i)
                db.execute("update COMPROBANTE_DETALLE set CODE_CONCEPTO = ? where ENCO_CONSEC = ? and CODE_ITEM = ?",
                    {"Vez " + QString::number(round), 9000000, i});
            all.commit();
        }));
        statements = sent.size();
        if (!round) printf("opening it: %.0f ms\n", opened);
    }
    printf("F2 on %d lines: %.0f ms; by the bare client its %zu statements %.0f ms, the lines one by one %.0f ms\n",
        lines,
        ours,
        statements,
        bare,
        single);
    for (const char *shown : {"NO", "SI", "NO", "SI"}) {
        fdm.Quorvan.execute(
            "update CONFIGURACION set CONF_VALOR = ? where CONF_PROPIEDAD starting with 'MOSTRAR SALDO POR CUENTA'",
            {shown});
        fdm.cargue_configuracion();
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
