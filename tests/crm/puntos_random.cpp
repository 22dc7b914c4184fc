// A customer's ledger at random, against points that are kept one earning at a time.
#include "support/chance.h"
#include "support/company.h"
#include <deque>

struct ExpiringPoints : Company, Chance {
    struct Earned { QDate ends; int left; };
};

TEST_F(ExpiringPoints, AreWhatIsLeftOfEachEarning)
{
    const QString nit = value("select TERC_NIT from FACTURAS where FACT_ID = 2").text();
    const QDate today = QDate::currentDate();
    set("FACTURACION", "FACTURAS", "MESES DE VIGENCIA DE LOS PUNTOS", "6");
    for (int round = 0; round < from("LEDGERS", 15) && !HasFailure(); ++round) {
        SCOPED_TRACE(round);
        execute("delete from PUNTOS_CLIENTE");
        std::deque<Earned> all;
        for (QDate day = today.addDays(-700); day <= today; day = day.addDays(1 + any(25))) {
            while (!all.empty() && all.front().ends <= day) all.pop_front();
            int there = 0, soon = 0;
            for (const Earned &e : all) there += e.left;
            int earned = often(60) ? 1 + any(100) : 0, used = earned || !there ? 0 : 1 + any(there);
            execute("insert into PUNTOS_CLIENTE (PTCL_NIT, PTCL_FECHA, PTCL_TIPODOC, PTCL_IDDOC, PTCL_DB, PTCL_CR) values (?, ?, ?, 0, ?, ?)",
                {nit, day, used ? 81 : 31, earned, used});
            if (earned) all.push_back({day.addMonths(6), earned});
            for (Earned &e : all) {
                const int part = std::min(e.left, used);
                e.left -= part;
                used -= part;
            }
            there = 0;
            for (const Earned &e : all) {
                there += e.left;
                if (e.ends <= day.addMonths(1)) soon += e.left;
            }
            const Row r = fdm.Quorvan.row("select PTACUM, PTVENCER from CONSULTA_PUNTOS_CLIENTE(0, ?, ?)", {nit, day});
            ASSERT_EQ(r[0].integer(), there) << day.toString("yyyy-MM-dd").toStdString();
            ASSERT_EQ(r[1].integer(), soon) << day.toString("yyyy-MM-dd").toStdString();
        }
    }
}
