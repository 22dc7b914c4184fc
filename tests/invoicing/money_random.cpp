// What one customer buys, pays, brings back and has annulled in any order, by cash, vouchers and advances, with discounts on the road. After
// each step he owes what he kept, less what he paid; the drawer, its closes and both books say the same. CHAINS=200 makes more, SEED=7 others.
#include "support/chance.h"
#include "support/company.h"

struct MoneyChains : Company, Chance {
    const QString customer = "900123456";
    struct Receipt { int id, sale; Amount cash, discount; };             // sale 0: it stands in his favour, or pays an advance
    struct Return { int id, sale, pieces; Amount cash; std::map<int, Amount> discounts; };       // that it takes back, by receipt
    struct Sale { int id, pieces; bool earns; };
    std::vector<Sale> sales;
    std::vector<Return> returns;
    std::vector<Receipt> receipts;
    Amount before, opened;                                // what he owed at first, and what lay in the drawer
    QString story;
    static constexpr int each = 1190, earned = 100;       // a piece with its VAT, and the voucher that it brings

    MoneyChains()
    {
        set("FACTURACION", "FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA", "SI");
        set("FACTURACION", "FACTURAS", "GENERAR BONO DE DESCUENTO SEGUN CONFIGURACION DE DESCUENTOS ARTICULO", "SI");
        set("FACTURACION", "FACTURAS", "ACUMULAR PUNTOS DE VENTAS POR VENDEDOR", "SI");
        execute("delete from DESCUENTOS_PRECIOS");
        execute("insert into DESCUENTOS_PRECIOS (DCTP_ID, DCTP_NOMBRE, DCTP_PORC, DCTP_BONOPAGO) values (99, 'x', 10, 'S')");
        before = owes();
        opened = drawer();
    }
    Amount owes()                                         // less what he can still buy with vouchers
    {
        return value("select SALDO - (select coalesce(sum(MONTO), 0) from BONOS_DISPONIBLES(current_date)) from SALDO_CLIENTE(?, current_date + 1, null)",
            {customer}).amount();
    }
    Amount drawer()
    {
        return value("select coalesce(sum(M), 0) from (select RCPA_MONTO M from RECIBOS_CAJA R join RECIBOS_CAJA_PAGO P on P.RECA_ID = R.RECA_ID "
                     "where RECA_FECHA = current_date and RECA_ANULADO = 'N' and FOPA_ID = 1 union all "
                     "select -EGRE_MONTO from EGRESOS where EGRE_FECHA = current_date and EGRE_ANULADO = 'N')").amount();
    }
    Amount closed()
    {
        return value("select sum(CASH) from (select (select first 1 SALDOCAJA from CIERRE_FACTURACION2(current_date, PTVT_ID, '')) CASH from PUNTO_VENTA)").amount();
    }
    int key(const char *table) { return int(owner.value(QString("select next value for ID_%1 from RDB$DATABASE").arg(table)).integer()); }
    int kept(const Sale &s)
    {
        int pieces = s.pieces;
        for (auto &r : returns) if (r.sale == s.id) pieces -= r.pieces;
        return pieces;
    }
    Amount open(int sale) { return value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {sale}).amount(); }
    // all or nothing, as the forms do it; false: refused
    bool done(const QString &what, const std::function<void()> &work)
    {
        const auto was = std::tuple(sales, returns, receipts);
        try {
            Transaction t(owner);
            work();
            t.commit();
        } catch (const DatabaseError &e) {
            std::tie(sales, returns, receipts) = was;
            story += "(" + what + ": " + e.message + ")\n";
            return false;
        }
        story += what + '\n';
        return true;
    }

    void sell()
    {
        const int id = key("FACTURAS"), pieces = 1 + any(10), point = 1 + any(2);
        const Amount ahead = -value("select coalesce(sum(minvalue(SALDO, 0)), 0) from ANTICIPOS_CLIENTE "
                                    "left join SALDO_DOC_CARTERA(45, ANCL_ID, date '9999-12-31', 0) on true where TERC_NIT = ?", {customer}).amount();
        const Amount advance = often(50) ? std::min(ahead, Amount(each * pieces)) : Amount();
        done(QString("sale %1 of %2, %3 in advance").arg(id).arg(pieces).arg(advance.text()), [&] {
            execute("insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, PTVT_ID, BODE_COD, VEND_COD, TERC_NIT, FACT_SUCURSAL, FACT_IVAINC, FACT_TRM, "
                    "FACT_USUARIO, FACT_ANTICIPO, FACT_TOTAL) values (?, ?, '', current_date, ?, '01', 2, ?, '01', 'N', 1, 'SUPERVISOR', ?, ?)",
                {id, point == 1 ? "FB" : "FC", point, customer, advance, each * pieces});
            execute("insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, BODE_COD, ARTI_COD, FADE_CANT, FADE_FACTOR, FADE_PRUNIT, FADE_DTOPORC, FADE_DTOMONTO, FADE_IVAPORC, "
                    "FADE_IVAMONTO, FADE_CONSUMO, FADE_TOTAL) values (?, 1, '01', '000136', ?, 1, 1000, 0, 0, 19, ?, 0, ?)", {id, pieces, 190 * pieces, each * pieces});
            execute("select * from COMPLETE_SALE(31, ?, null)", {id});
            execute("execute procedure GIVE_GIFTS(?)", {id});
            execute("select * from POST_DOCUMENT('FACTURA', ?, ?, null, 'S')", {id, point});
            sales.push_back({id, pieces, true});
        });
    }
    // by cash and perhaps a voucher, for this much; answers the cash
    Amount pay(int receipt, Amount amount)
    {
        const Row voucher = often(50) ? owner.row("select first 1 NUMERO, ITEM, MONTO from BONOS_DISPONIBLES(current_date) where MONTO <= ? order by rand()", {amount}) : Row();
        int item = 0;
        if (voucher) {
            execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_CUENTA, RCPA_NUMERO, RCPA_MONTO) values (?, ?, 6, ?, ?, ?)",
                {receipt, ++item, voucher[0], voucher[1], voucher[2]});
            amount -= voucher[2].amount();
            story += "voucher " + voucher[2].text() + ": ";
        }
        if (amount > 0) execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO) values (?, ?, 1, ?)", {receipt, ++item, amount});
        execute("execute procedure POST_RECEIPT(?)", {receipt});
        return amount;
    }
    void collect()
    {
        if (sales.empty()) return;
        const Sale s = sales[any(int(sales.size()))];
        const Amount owed = open(s.id);
        if (owed <= 0) return;
        // no return credits less than nothing: so once for each sale, and at most half of what its goods are worth
        const bool whole = std::none_of(receipts.begin(), receipts.end(), [&](auto &p) { return p.sale == s.id && p.discount != 0; });
        const int most = whole ? int(std::min(owed, Amount(each * kept(s))).whole()) / 4 + 1 : 1;
        const int off = any(most), withheld = often(30) ? any(most) : 0, excess = any(5) ? 0 : 700;
        const Amount money = (often(70) ? owed - off - withheld : Amount(1 + any(int(owed.whole()) - off - withheld))) + excess;
        done(QString("collected %1 for %2, discount %3, withheld %4, excess %5").arg(money.text()).arg(s.id).arg(off).arg(withheld).arg(excess), [&] {
            const int id = int(owner.execute("execute procedure MAKE_RECEIPT('x', ?, ?, current_date, ?, ?, ?, ?, ?, 0, 0)",
                {often(50) ? "JB" : "JC", 1 + any(2), s.id, money, excess, off, withheld})[0][0].integer());
            receipts.push_back({id, s.id, pay(id, money), Amount(off + withheld)});
        });
    }
    void payAhead()
    {
        const int id = key("RECIBOS_CAJA"), order = int(value("select min(PEDI_ID) from PEDIDOS where TERC_NIT = ? and PEDI_ID > 0 and PEDI_ANULADO = 'N'", {customer}).integer());
        const Amount money = 300 + any(4000);
        done(QString("receipt %1: %2 in advance").arg(id).arg(money.text()), [&] {
            execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, CAJA_ID, TIDO_COD, RECA_FECHA, TERC_NIT, RECA_MONTO) values (?, 'JB', '', 1, 61, current_date, ?, ?)",
                {id, customer, money});
            const Row advance = owner.execute("select ID, NUMBER from PAY_IN_ADVANCE(?, ?, ?, '0000', 1)", {order, id, money})[0];
            execute("insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_PREFIJO, RCDE_NUMERO, RCDE_ABONO) values (?, 1, 45, ?, '0000', ?, ?)",
                {id, advance[0], advance[1], money});
            receipts.push_back({id, 0, pay(id, money), 0});
        });
    }
    void bringBack()
    {
        if (sales.empty()) return;
        const Sale s = sales[any(int(sales.size()))];
        const int had = kept(s);
        if (!had) return;
        const int id = key("DEVOLUCIONES_VENTAS"), pieces = often(40) ? had : 1 + any(had);
        const QString how = one({"SNN", "SSN", "SNS", "NNN", "NSN"});
        done(QString("return %1 of %2 pieces of %3, %4").arg(id).arg(pieces).arg(s.id).arg(how), [&] {
            execute("insert into DEVOLUCIONES_VENTAS (DEVT_ID, PREF_PRE, DEVT_NUMERO, VEND_COD, TERC_NIT, TIDO_COD, PTVT_ID, DEVT_FECHA, DEVT_IVAINC, BODE_COD, DEVT_SUCURSAL, "
                    "DEVT_USUARIO, DEVT_TRM, DEVT_FACTID, DEVT_APLICA, DEVT_EGRESO, DEVT_BONOPAGO) select ?, 'D' || right(PREF_PRE, 1), '', VEND_COD, TERC_NIT, 33, PTVT_ID, "
                    "current_date, FACT_IVAINC, BODE_COD, '01', 'SUPERVISOR', 1, FACT_ID, ?, ?, ? from FACTURAS where FACT_ID = ?",
                {id, how.mid(0, 1), how.mid(1, 1), how.mid(2, 1), s.id});
            execute("insert into DEVOLUCIONES_VENTAS_DETALLE (DEVT_ID, DVDE_ITEM, BODE_COD, ARTI_COD, DVDE_CANT, DVDE_FACTOR, DVDE_PRUNIT, DVDE_DTOPORC, DVDE_DTOMONTO, DVDE_IVAPORC, "
                    "DVDE_IVAMONTO, DVDE_CONSUMO, DVDE_TOTAL, DVDE_ITEMORI) values (?, 1, '01', '000136', ?, 1, 1000, 0, 0, 19, ?, 0, ?, 1)", {id, pieces, 190 * pieces, each * pieces});
            execute("select * from COMPLETE_SALE(33, ?, null)", {id});
            execute("select * from POST_DOCUMENT('DEVOLCLI', ?, (select INVE_ID from INTERFAZ_VENTAS I join DEVOLUCIONES_VENTAS D on D.PREF_PRE = I.PREF_PRE "
                    "where I.TIDO_COD = 33 and DEVT_ID = ?), null, 'S')", {id, id});
            Return r{id, s.id, pieces, owner.value("select coalesce(sum(EGRE_MONTO), 0) from EGRESOS join DEVOLUCIONES_VENTAS on DEVT_IDEGRE = EGRE_ID where DEVT_ID = ?", {id}).amount(), {}};
            for (auto &p : receipts)
                if (p.sale == s.id) r.discounts[p.id] = Amount(discount(p) * pieces / had).rounded(2);
            returns.push_back(r);
        });
    }
    Amount discount(const Receipt &p)                     // that goods still have which he kept
    {
        Amount left = p.discount;
        for (auto &r : returns) if (const auto d = r.discounts.find(p.id); d != r.discounts.end()) left -= d->second;
        return left;
    }
    void undo()
    {
        if (!returns.empty() && often(50)) {
            const int at = any(int(returns.size()));
            const int id = returns[at].id;
            done(QString("return %1 annulled").arg(id), [&] {
                execute("update APLICACION_CLIENTE set APCL_ANULADO = 'S' where APCL_ANULADO = 'N' and APCL_ID in (select APCL_ID from APLICACION_CLIENTE_DETALLE where ACDE_TIPODOC = 33 and ACDE_IDDOC = ?)", {id});
                execute("update EGRESOS set EGRE_ANULADO = 'S' where EGRE_ANULADO = 'N' and EGRE_ID in (select EGRE_ID from EGRESOS_CRUCEC where EGCC_TIPODOC = 33 and EGCC_IDDOC = ?)", {id});
                execute("update DEVOLUCIONES_VENTAS set DEVT_ANULADO = 'S' where DEVT_ID = ?", {id});
                returns.erase(returns.begin() + at);
            });
        } else if (!receipts.empty() && often(50)) {
            const int at = any(int(receipts.size()));
            done(QString("receipt %1 annulled").arg(receipts[at].id), [&] {
                execute("update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID = ?", {receipts[at].id});
                for (auto &r : returns) r.discounts.erase(receipts[at].id);
                receipts.erase(receipts.begin() + at);
            });
        } else if (!sales.empty()) {
            const int at = any(int(sales.size()));
            const int id = sales[at].id;
            done(QString("sale %1 annulled").arg(id), [&] {
                execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {id});
                if (often(50)) execute("delete from FACTURAS where FACT_ID = ?", {id});
                sales.erase(sales.begin() + at);
                for (auto &p : receipts) if (p.sale == id) p.discount = 0, p.sale = -id;
            });
        }
    }
    void check()
    {
        Amount owed = before, cash = opened;
        for (auto &s : sales) owed += kept(s) * (each - (s.earns ? earned : 0));
        for (auto &p : receipts) {
            owed -= p.cash + discount(p);
            cash += p.cash;
        }
        for (auto &r : returns) {
            owed += r.cash;
            cash -= r.cash;
        }
        EXPECT_EQ(owes(), owed);
        EXPECT_EQ(drawer(), cash);
        EXPECT_EQ(closed(), cash);
    }
};

TEST_F(MoneyChains, CountWhatWasPaidOnce)
{
    for (int n = 0, all = from("CHAINS", 3); n < all && !HasFailure(); ++n) {
        story += QString("chain %1\n").arg(n);
        for (int step = 0; step < 25 && !HasFailure(); ++step) {
            const int what = any(100);
            what < 25 ? sell() : what < 50 ? collect() : what < 58 ? payAhead() : what < 80 ? bringBack() : undo();
            check();
        }
        expectSound();
        if (HasFailure()) ADD_FAILURE() << story.toStdString();
    }
}
