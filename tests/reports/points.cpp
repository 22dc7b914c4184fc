// A month of sales, returns, receipts, redemptions and annulments at random leaves both ledgers of points as calculated apart.
#include "month.h"
#include <cmath>

struct PointsOfAMonth : Month {
    // what a sale gives, less the share of what came back
    std::map<QString, double> earned()
    {
        std::map<QString, double> all;
        for (const Row &f : fdm.Quorvan.select("select FACT_ID, TERC_NIT, FACT_FECHA - cast(? as date), coalesce(FACT_DTOMONTO, 0) from FACTURAS where FACT_ANULADO = 'N' "
                                               "and FACT_ID > ? and TERC_NIT <> '222222222222'", {first, before})) {
            double net = 0, bought = 0, kept = 0;
            for (const Row &l : fdm.Quorvan.select("select FADE_TOTAL - FADE_IVAMONTO, coalesce(PTAR_FACTOR, 1), FADE_CANT * FADE_FACTOR, (select coalesce(sum(DVDE_CANT * "
                                                   "DVDE_FACTOR), 0) from DEVOLUCIONES_VENTAS_DETALLE D join DEVOLUCIONES_VENTAS V on V.DEVT_ID = D.DEVT_ID where "
                                                   "DEVT_FACTID = FACT_ID and DEVT_ANULADO = 'N' and DVDE_ITEMORI = FADE_ITEM) from FACTURAS_DETALLE "
                                                   "left join PUNTOS_ARTICULOS on PTAR_COD = ARTI_COD where FACT_ID = ?", {f[0]})) {
                const double value = l[0].text().toDouble(), weight = value * l[1].text().toDouble();
                net += value;
                bought += weight;
                kept += weight * (1 - l[3].text().toDouble() / l[2].text().toDouble());
            }
            const int day = int(f[2].integer()), special = day >= 10 && day <= 12 ? 3 : day >= 8 && day <= 15 ? 2 : 1;
            const double given = std::floor(bought * (1 - f[3].text().toDouble() / net) * 0.001 * special + 1e-6);
            all[f[1].text()] += given - (bought ? std::round(given * (1 - kept / bought)) : 0);
        }
        return all;
    }
    double balance(const QString &nit) { return value("select PTACUM from CONSULTA_PUNTOS_CLIENTE(0, ?, ?)", {nit, last.addDays(9)}).text().toDouble(); }
    void expectAsCalculated(const char *when, const std::map<QString, double> &used = {})
    {
        for (const auto &[nit, points] : earned())
            EXPECT_EQ(balance(nit), points - (used.count(nit) ? used.at(nit) : 0)) << when << ' ' << nit.toStdString();
    }
    PointsOfAMonth()                                      // for what is sold from here on
    {
        before = int(value("select max(FACT_ID) from FACTURAS").integer());
        made.clear();
        execute("delete from PUNTOS_CLIENTE");
        execute("delete from PUNTOS_ARTICULOS");
        execute("insert into PUNTOS_ARTICULOS (PTAR_COD, PTAR_FACTOR) values ('000033', 2)");
        execute("insert into PUNTOS_ARTICULOS (PTAR_COD, PTAR_FACTOR) values ('000080', 0)");
        execute("delete from PUNTOS_DIASESPECIAL");
        execute("insert into PUNTOS_DIASESPECIAL (PTDE_ID, PTDE_FECINI, PTDE_FECFIN, PTDE_FACTOR) values (1, ?, ?, 2)", {first.addDays(8), first.addDays(15)});
        execute("insert into PUNTOS_DIASESPECIAL (PTDE_ID, PTDE_FECINI, PTDE_FECFIN, PTDE_FACTOR) values (2, ?, ?, 3)", {first.addDays(10), first.addDays(12)});
    }
    int before = 0;
};

TEST_F(PointsOfAMonth, AreWhatWasBoughtAndKept)
{
    for (int i = 0; i < from("MONTH", 40); ++i) sell();
    expectAsCalculated("sold");
    for (const Row &r : fdm.Quorvan.select("select DEVT_ID from DEVOLUCIONES_VENTAS where  DEVT_ANULADO = 'N' and DEVT_FACTID > ?", {before}))
        if (often(30)) {
            try { execute("update DEVOLUCIONES_VENTAS set DEVT_ANULADO = 'S' where DEVT_ID = ?", {r[0]}); } catch (const DatabaseError &) {}
        }
    expectAsCalculated("returns annulled");
    std::map<QString, double> used;
    for (int i = 0; i < 30; ++i) {
        const QString nit = one({"900123456", "900234567"});
        const int points = 1 + any(2 * int(balance(nit)) / 5 + 2), id = 7000 + i;
        const bool enough = points <= balance(nit);
        try {
            execute("insert into PUNTOS_REDENCION (PTRE_ID, PREF_PRE, PTRE_NUMERO, PTRE_FECHA, PTRE_NIT, PTRE_PUNTOS, PTRE_ANULADO) "
                    "values (?, '0000', '', ?, ?, ?, 'N')", {id, last.addDays(5), nit, points});
            EXPECT_TRUE(enough);
            used[nit] += points;
        } catch (const DatabaseError &) {
            EXPECT_FALSE(enough);
            continue;
        }
        if (often(30)) {
            execute("update PUNTOS_REDENCION set PTRE_ANULADO = 'S' where PTRE_ID = ?", {id});
            used[nit] -= points;
        }
    }
    expectAsCalculated("redeemed", used);
    for (int id : made)
        if (often(20)) {
            try { execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ? and FACT_ANULADO = 'N'", {id}); } catch (const DatabaseError &) {}
        }
    expectAsCalculated("invoices annulled", used);
}
