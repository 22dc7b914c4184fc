// Runs settled at random, by a clerk who does all that can happen on the road. ROUNDS=300 SEED=7 tries more.
#include "settlements.h"
#include "support/chance.h"

TEST_F(Settlements, WhateverHappenedOnTheRoadTheMoneyIsOnTheTable)
{
    Chance chance;
    const QStringList plain{"000001", "000002", "000005", "000012", "000040", "000101", "000169", "000246"}, kits{"000387", "000388"};
    QStringList customers;
    for (const Row &r : fdm.Quorvan.select("select first 40 TERC_NIT from CLIENTES where CLIE_ESTADO = 'A' order by CLIE_RTEFTE desc, TERC_NIT"))
        customers << r[0].text();
    load(3);
    for (int round = 0; round < from("ROUNDS", 2); ++round) {
        set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", chance.often(50) ? "SI" : "NO");
        set("FACTURACION", "DOCUMENTOS", "REDONDEAR SUBTOTAL E IVA POR ITEM", chance.often(30) ? "SI" : "NO");
        set("FACTURACION", "DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO", chance.often(20) ? "SI" : "NO");
        Form &f = start();
        DataSet &lines = grid(f, "CRuterodet").data(), &back = grid(f, "CRuterodev").data();
        std::map<int, Amount> left;                       // what they still owe
        for (int i = 0; i < int(invoices.size()); ++i) {
            if (i) press("Down");
            left[i] = owed(i);
            if (chance.often(50)) {
                press("Left"); press("Return");
                for (int row = back.count(); row-- > 0;) {
                    if (chance.often(40)) { press("Ctrl+Del"); continue; }
                    if (chance.often(40)) type(Amount(back["RTDV_CANT"].amount() / 2).rounded(0).text());
                    press("Down");
                }
                if (chance.often(80)) press("F2");
                else while (focus() != "CRuterodet") press("Esc");         // the first may only leave a cell
                grid(f, "CRuterodet").go(lines["RUTD_VRRECIBO"]);
                left[i] -= lines["RUTD_VRDEV"].amount();
            }
            if (chance.often(30) || left[i] < 3000) continue;
            press("Return");
            if (chance.often(30)) ::enter(f, "RUTD_DSCTO", "500");
            if (chance.often(30)) ::enter(f, "RUTD_RTICA", "1234");
            if (chance.often(30)) ::enter(f, "RUTD_EXEDENTE", "700");
            if (chance.often(20)) {
                while (focus() != "CRuterodet") press("Esc");
                continue;
            }
            DataSet &paid = grid(f, "CRuteroRdc").data();
            const auto pays = [&](const char *amount) {
                grid(f, "CRuteroRdc").setFocus();
                grid(f, "CRuteroRdc").go(paid["RTRC_MONTO"]);
                type(amount); press("Return");            // and another way to pay the rest
            };
            if (chance.often(30)) {
                pays("1000");
                const bool all = chance.often(50);
                if (all) { type("cheq"); press("Return"); }
                else left[i] -= 1000;
                press("F2");
                if (!all) {                               // what else was settled pays, too
                    for (const char *besides : {"RUTD_DSCTO", "RUTD_RTICA"}) left[i] -= lines[besides].amount();
                    left[i] += lines["RUTD_EXEDENTE"].amount();
                    continue;
                }
            } else press("F2");
            left[i] = 0;
        }
        press("F7");
        for (int n = 1 + chance.any(5); n--;) {
            type(chance.one(customers)); press("Return");
            const bool box = chance.often(15) && value("select SALDO from SALDO_LOTE('000029', '01', 'A-1001')").amount() > 5 * 24;
            type(box ? "000029" : chance.one(chance.often(20) ? kits : plain)); press("Return");
            type(QString::number(1 + (box ? 0 : chance.any(9)))); press("Return");
            if (box) { type("caj"); press("Return"); }
            grid(f, "CRuteroRfac").go(grid(f, "CRuteroRfac").data()["RUTF_CANCELA"]);
            if (chance.often(30)) press("Space");
            if (n) press("Return");
        }
        press("F2");
        const int expenses = chance.often(50) ? 12500 : 0;
        ::enter(f, "RUTE_GASTOS", QString::number(expenses));
        const Amount cash = shown(f, "Recibir") + expenses;
        EXPECT_EQ(cash, cash.rounded(0)) << "nobody pays cents of a rounded invoice";
        const Value before = value("select max(RECA_ID) from RECIBOS_CAJA");
        press("Alt+C");
        saveUnprinted("Tfimprutero");
        ASSERT_EQ(Form::find("Tflegruteros"), nullptr);
        EXPECT_EQ(value("select coalesce(sum(RECA_MONTO), 0) from RECIBOS_CAJA where RECA_ID > ?", {before}).amount(), cash);
        for (const auto &[i, owes] : left) EXPECT_EQ(owed(i), std::max(owes, Amount())) << invoices[size_t(i)][1].text().toStdString();
        expectCommissions();
        expectSound();
        if (HasFailure()) return;
        const Value last = sheet;
        execute("update RUTERO_REFACTURA set RUTF_ANULADO = 'S'");         // the next truck takes these invoices along, whoever has the goods
        load(fdm.Quorvan.select("select distinct RUTF_IDFACT, 'FB' from RUTERO_REFACTURA where RUTE_ID = ?", {last}));
    }
}
