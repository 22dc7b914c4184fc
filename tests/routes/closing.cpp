// A delivery run that is back: what its sheet says becomes returns, receipts and invoices.
#include "routes/closing.h"
#include "support/chance.h"
#include "support/company.h"

struct Settling : Company {
    Settling() { emptyBooks(); }
    void write(const QString &sql, const Values &values = {}) { fdm.Quorvan.execute(sql, values); }
    int load(const std::vector<int> &invoices)
    {
        const int sheet = int(write1("execute procedure CAMBIE_ID_RUTERO").integer());
        write("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_CONFIMADO, RUTE_CERRADO, RUTE_PREFDEV, RUTE_PREFRDC, RUTE_CAJA, "
              "RUTE_BODEGA) values (?, 'TB', '', current_date, 'S', 'N', 'DB', 'JB', 1, '01')", {sheet});
        int line = 0;
        for (const int invoice : invoices)
            write("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_PREF, RUTD_NUMERO, RUTD_VALOR) "
                  "select ?, ?, FACT_ID, PREF_PRE, FACT_NUMERO, FACT_TOTAL from FACTURAS where FACT_ID = ?", {sheet, ++line, invoice});
        return sheet;
    }
    Value write1(const QString &sql, const Values &values = {}) { return fdm.Quorvan.execute(sql, values).at(0)[0]; }
    void sell(int sheet, int item, const char *prefix, const char *nit, const QString &article, Amount units, Amount price, bool paid = false,
        Amount factor = 1, const QString &lot = {}, Amount discount = 0)
    {
        write("insert into RUTERO_REFACTURA (RUTE_ID, RUTF_ITEM, RUTE_ITEM, RUTF_PREF, RUTF_VEND, RUTF_PTVT, RUTF_NIT, RUTF_SUCURSAL, RUTF_ARTIC, "
              "RUTF_CODBAR, RUTF_DESC, RUTF_CANT, RUTF_FACTOR, RUTF_UNIDAD, RUTF_BODEGA, RUTF_LOTE, RUTF_PRUNIT, RUTF_DTOPORC, RUTF_TOTAL, RUTF_CANCELA) "
              "select ?, ?, 1, ?, 1, 1, ?, '01', ARTI_COD, ARTI_COD, ARTI_DES, ?, ?, ARTI_UNIDAD, '01', ?, ?, ?, ?, ? from ARTICULO where ARTI_COD = ?",
            {sheet, item, prefix, nit, units, factor, lot.isEmpty() ? Value() : Value(lot), price, discount, Amount(units * price), paid ? "S" : "N", article});
    }
    // what the clerk accepts: the credit of what came back
    Amount back(int sheet, int line, const Value &goods)
    {
        const Value invoice = value("select RUTD_FACTID from RUTERO_DETALLE where RUTE_ID = ? and RUTD_ITEM = ?", {sheet, line});
        Amount credit;
        for (const Row &r : fdm.Quorvan.select("select * from SHEET_RETURN(?, ?)", {invoice, goods})) {
            write("insert into RUTERO_DEVOLUCION (RUTE_ID, RUTD_ITEM, RTDV_ITEDV, RTDV_ARTIC, RTDV_CANT, RTDV_BODEGA, RTDV_TOTAL, RTDV_MOTIVO) "
                  "values (?, ?, ?, ?, ?, '01', ?, 1)", {sheet, line, r["ITEDV"], r["ARTIC"], r["CANT"], r["TOTAL"]});
            credit = r["CREDIT"].amount();
        }
        write("update RUTERO_DETALLE set RUTD_VRDEV = ? where RUTE_ID = ? and RUTD_ITEM = ?", {credit, sheet, line});
        return credit;
    }
    void pay(int sheet, int line, Amount money, int form = 1, Amount discount = 0, Amount excess = 0, Amount withheld = 0)
    {
        write("update RUTERO_DETALLE set RUTD_VRRECIBO = ?, RUTD_DSCTO = ?, RUTD_EXEDENTE = ?, RUTD_RTFTE = ? where RUTE_ID = ? and RUTD_ITEM = ?",
            {money, discount, excess, withheld, sheet, line});
        if (money != 0)
            write("insert into RUTERO_RECIBO (RUTE_ID, RUTD_ITEM, RTRC_ITERC, RTRC_FORMAP, RTRC_FECHA, RTRC_MONTO) values (?, ?, 1, ?, current_date, ?)",
                {sheet, line, form, money});
    }
    void close(int sheet)
    {
        const auto all = [&](const char *sql) {
            QStringList names;
            for (const Row &r : fdm.Quorvan.select(sql, {sheet})) names << r[0].text();
            return names;
        };
        const SheetClosing closing(all("select distinct RUTE_PREFDEV from RUTERO where RUTE_ID = ?"),
            all("select distinct RUTF_PREF from RUTERO_REFACTURA where RUTE_ID = ?"));
        Transaction save(fdm.Quorvan);
        write("update RUTERO set RUTE_CERRADO = 'S' where RUTE_ID = ?", {sheet});
        closing.make(sheet);
        save.commit();
    }
    Amount owed(const Value &invoice) { return value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {invoice}).amount(); }
};

TEST_F(Settling, WhoGaveBackWhatTheSheetSaysAndPaidWhatItAsksOwesNothing)
{
    Chance chance;
    const int rounds = from("ROUNDS", 2);
    const QStringList plain{"000001", "000002", "000005", "000012", "000040", "000101", "000169", "000246"}, kits{"000387", "000388", "000389"};
    QStringList customers;
    for (const Row &r : fdm.Quorvan.select("select first 40 TERC_NIT from CLIENTES where CLIE_ESTADO = 'A' order by CLIE_RTEFTE desc, TERC_NIT"))
        customers << r[0].text();
    std::vector<int> open;
    for (int round = 0; round < rounds; ++round) {
        set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", chance.often(50) ? "SI" : "NO");
        set("FACTURACION", "DOCUMENTOS", "REDONDEAR SUBTOTAL E IVA POR ITEM", chance.often(30) ? "SI" : "NO");
        set("FACTURACION", "DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO", chance.often(20) ? "SI" : "NO");
        const int sold = load({open.empty() ? 1 : open[0]});
        int item = 0;
        for (int i = 0; i < 12; ++i) {
            const QByteArray nit = chance.one(customers).toLatin1(), prefix = chance.one({"FB", "FB", "FC", "FM"}).toLatin1();
            for (int lines = 1 + chance.any(5); lines--;) {
                const bool lot = chance.often(15), kit = chance.often(15), box = !lot && chance.often(30);
                sell(sold, ++item, prefix, nit, lot ? "000029" : chance.one(kit ? kits : plain), 1 + chance.any(kit || lot ? 3 : 12),
                    Amount::units((chance.any(30000) + 500) * qint64(10000) + (chance.often(30) ? chance.any(100) * 100 : 0)) * (box ? 12 : 1), false,
                    box ? 12 : 1, lot ? chance.one({"A-1001", "A-1002"}) : "", chance.often(20) ? chance.any(15) : 0);
            }
        }
        close(sold);
        execute("update RUTERO_DETALLE set RUTD_ANULADO = 'S' where RUTE_ID = ?", {sold});
        execute("update RUTERO_REFACTURA set RUTF_ANULADO = 'S' where RUTE_ID = ?", {sold});     // or they have been delivered
        for (const Row &r : fdm.Quorvan.select("select distinct RUTF_IDFACT from RUTERO_REFACTURA where RUTE_ID = ?", {sold})) {
            open.push_back(int(r[0].integer()));
            if (!chance.often(40)) continue;
            execute("update FACTURAS set FACT_DTOPOR = ?, FACT_ADICIONAL = ? where FACT_ID = ?", {1 + chance.any(12), chance.often(20) ? 5000 : 0, r[0]});
            for (const char *again : {"execute procedure ACTUALICE_TOTAL_DOCVENTA(31, ?)", "execute procedure WITHHOLD_FROM_SALE(?)",
                     "execute procedure POST_DOCUMENT('FACTURA', ?, CHOSEN_INTERFACE(31, (select PREF_PRE from FACTURAS where FACT_ID = ?)), current_date, 'S')"})
                execute(again, QByteArray(again).count('?') == 1 ? Values{r[0]} : Values{r[0], r[0]});
        }

        const int sheet = load(open);
        std::vector<int> left;
        std::vector<std::pair<int, Amount>> rest;
        std::map<int, Amount> credits;
        for (int line = 1; line <= int(open.size()); ++line) {
            const int invoice = open[size_t(line - 1)];
            Amount owes = owed(invoice);
            if (chance.often(60)) {
                QStringList goods;
                if (!chance.often(20))
                    for (const Row &r : fdm.Quorvan.select("select ITEDV, CANT, FACTOR from SHEET_RETURN(?, null)", {invoice}))
                        if (chance.often(50)) {
                            const int units = int((r["CANT"].amount() * r["FACTOR"].amount() + Amount("0.5")).operator Amount().whole());
                            const Amount part = Amount(1 + chance.any(units)) / r["FACTOR"].amount();
                            goods << r[0].text() + "=" + std::min(part, r["CANT"].amount()).text();
                        }
                owes -= credits[line] = back(sheet, line, goods.isEmpty() ? Value() : Value(goods.join(';')));
            }
            if (chance.often(40) && owes > 1000) {          // he owes: next time
                left.push_back(invoice);
                rest.emplace_back(invoice, owes);
                continue;
            }
            rest.emplace_back(invoice, 0);
            const Amount discount = chance.often(20) && owes > 500 ? 500 : 0, withheld = chance.often(20) && owes > 2000 ? 1234 : 0,
                         excess = chance.often(15) && owes > 0 ? 700 : 0;
            if (owes > 0) pay(sheet, line, owes - discount - withheld + excess, chance.one({"1", "1", "2", "5"}).toInt(), discount, excess, withheld);
        }
        close(sheet);
        for (const auto &[invoice, owes] : rest) EXPECT_EQ(owed(invoice), owes) << "factura " << invoice;
        for (const auto &[line, credit] : credits)
            EXPECT_EQ(value("select RUTD_VRDEV from RUTERO_DETALLE where RUTE_ID = ? and RUTD_ITEM = ?", {sheet, line}).amount(), credit) << "línea " << line;
        execute("update RUTERO_DETALLE set RUTD_ANULADO = 'S' where RUTE_ID = ?", {sheet});
        open = left;
        expectSound();
        if (HasFailure()) return;
    }
}
