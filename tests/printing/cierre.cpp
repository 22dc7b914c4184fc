// The daily close: what it counts, and the page that people sign.
#include "printing/print.h"
#include "support/company.h"
#include "support/keyboard.h"

struct Close : Company {
    const QDate today = QDate::currentDate();
    // Two sales of today on different points, one of them paid with an older one, and a part that comes back. Other goods come back
    // without their invoice, and an order is paid in advance.
    Close()
    {
        showDesk();
        const Rows last = fdm.Quorvan.select(
            "select FACT_ID from (select FACT_ID, row_number() over (partition by PREF_PRE order by FACT_ID desc) N from FACTURAS) where N < 4 order by 1");
        for (const Row &r : last) execute("update FACTURAS set FACT_FECHA = current_date where FACT_ID = ?", {r[0]});
        execute("update RECIBOS_CAJA set RECA_FECHA = current_date where RECA_ID in (select first 20 RECA_ID from RECIBOS_CAJA_DETALLE where RCDE_TIPODOC = 31 order by RECA_ID desc)");
        const Value sold = last[0][0];
        execute("insert into DEVOLUCIONES_VENTAS (DEVT_ID, PREF_PRE, DEVT_NUMERO, VEND_COD, TERC_NIT, TIDO_COD, PTVT_ID, DEVT_FECHA, DEVT_IVAINC, DEVT_FACTID, "
                "DEVT_TOTAL, DEVT_IVAMONTO, DEVT_EXTRA, BODE_COD) select 9001, min(P.PREF_PRE), '', VEND_COD, TERC_NIT, 33, PTVT_ID, current_date, FACT_IVAINC, FACT_ID, "
                "0, 0, 0, BODE_COD from FACTURAS join PREFIJOS P on P.TIDO_COD = 33 where FACT_ID = ? group by 4, 5, 7, 9, 10, 14", {sold});
        execute("insert into DEVOLUCIONES_VENTAS_DETALLE (DEVT_ID, DVDE_ITEM, BODE_COD, ARTI_COD, DVDE_CANT, DVDE_UNIDAD, DVDE_FACTOR, DVDE_PRUNIT, DVDE_IVAPORC, DVDE_IVAMONTO, "
                "DVDE_CONSUMO, DVDE_TOTAL) select first 1 9001, 1, coalesce(D.BODE_COD, F.BODE_COD), ARTI_COD, FADE_CANT, FADE_UNIDAD, 1, FADE_PRUNIT, FADE_IVAPORC, FADE_IVAMONTO, FADE_CONSUMO, "
                "FADE_TOTAL from FACTURAS_DETALLE D join FACTURAS F on F.FACT_ID = D.FACT_ID where D.FACT_ID = ?", {sold});
        execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(33, 9001)");
        execute("insert into DEVOLUCIONES_VENTAS (DEVT_ID, PREF_PRE, DEVT_NUMERO, VEND_COD, TERC_NIT, TIDO_COD, PTVT_ID, DEVT_FECHA, DEVT_IVAINC, BODE_COD) "
                "select 9002, PREF_PRE, '', VEND_COD, TERC_NIT, 33, 2, current_date, 'S', BODE_COD from DEVOLUCIONES_VENTAS where DEVT_ID = 9001");
        execute("insert into DEVOLUCIONES_VENTAS_DETALLE (DEVT_ID, DVDE_ITEM, BODE_COD, ARTI_COD, DVDE_CANT, DVDE_UNIDAD, DVDE_FACTOR, DVDE_IVAPORC, DVDE_IVAMONTO, DVDE_CONSUMO, "
                "DVDE_TOTAL) select 9002, 1, BODE_COD, ARTI_COD, 1, DVDE_UNIDAD, 1, 19, 1900, 0, 11900 from DEVOLUCIONES_VENTAS_DETALLE where DEVT_ID = 9001");
        execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(33, 9002)");
        execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, CAJA_ID, TIDO_COD, RECA_FECHA, TERC_NIT) "
                "select 9001, 'JC', '', 1, 61, current_date, TERC_NIT from PEDIDOS where PEDI_ID = 1");
        execute("execute procedure PAY_IN_ADVANCE(1, 9001, 7000, (select min(PREF_PRE) from PREFIJOS where TIDO_COD = 45), 1)");
        execute("insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) select 9001, 1, 45, max(ANCL_ID), 7000 from ANTICIPOS_CLIENTE");
        execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO) values (9001, 1, 1, 7000)");
    }
    Amount sum(const QString &sql) { return value("select coalesce(sum(" + sql).amount(); }
};

TEST_F(Close, OfAllPointsAndPrefixesAddUpToTheDay)
{
    std::map<QString, Amount> all;
    for (const Row &at : fdm.Quorvan.select("select PTVT_ID, P.PREF_PRE from PUNTO_VENTA cross join PREFIJOS P where TIDO_COD = 31")) {
        const Rows rows = fdm.Quorvan.select("select * from CIERRE_FACTURACION2(?, ?, ?)", {today, at[0], at[1]});
        ASSERT_FALSE(rows.empty()) << "a day without sales prints, too";
        for (const char *figure : {"NROFAC", "TOTALFAC", "IVAFAC", "TOTALDEV", "IVADEV", "CARTERA", "RETES", "SALDOCAJA"}) all[figure] += rows[0][figure].amount();
        for (const Row &r : rows) all["MONTOFP"] += r["MONTOFP"].amount();
        for (const char *documents : {"F", "D"})
            for (const char *amount : {"BASE", "IVA"}) {
                Amount ofRates;
                for (int tariff = 0; tariff < 5; ++tariff) ofRates += rows[0][qPrintable(QString("%1%2%3").arg(amount, documents).arg(tariff))].amount();
                EXPECT_EQ(ofRates, rows[0][qPrintable(amount + QString(*documents == 'F' ? "FAC" : "DEV"))].amount()) << amount << documents;
            }
    }
    const QString invoices = " from FACTURAS where FACT_FECHA = current_date and FACT_ANULADO = 'N'";
    EXPECT_GT(all["NROFAC"], 5);
    EXPECT_EQ(all["TOTALFAC"], sum("FACT_TOTAL), 0)" + invoices));
    EXPECT_EQ(all["IVAFAC"], sum("FACT_IVAMONTO), 0)" + invoices));
    EXPECT_EQ(all["TOTALDEV"], sum("DEVT_TOTAL), 0) from DEVOLUCIONES_VENTAS where DEVT_FECHA = current_date"));
    EXPECT_GT(all["TOTALDEV"], 0);
    EXPECT_EQ(all["CARTERA"], sum("SALDO), 0) from FACTURAS left join SALDO_DOC_CARTERA(31, FACT_ID, current_date, 0) on true where FACT_FECHA = current_date"));
    const QString receipts = " from RECIBOS_CAJA R join RECIBOS_CAJA_PAGO P on P.RECA_ID = R.RECA_ID where RECA_FECHA = current_date and RECA_ANULADO = 'N'";
    EXPECT_EQ(all["MONTOFP"], sum("RCPA_MONTO), 0)" + receipts));
    EXPECT_EQ(all["SALDOCAJA"], sum("RCPA_MONTO), 0)" + receipts + " and FOPA_ID = 1"));
}

TEST_F(Close, CountsMoneyWhereItWasTaken)
{
    const auto drawer = [&](int point, const char *prefix) {
        return fdm.Quorvan.select("select SALDOCAJA from CIERRE_FACTURACION2(?, ?, ?)", {today, point, prefix})[0][0].amount();
    };
    const Amount first = drawer(1, "FB"), second = drawer(2, "FC");
    execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, CAJA_ID, TIDO_COD, RECA_FECHA, TERC_NIT) "
            "select 9002, 'JC', '', 2, 61, current_date, TERC_NIT from FACTURAS where FACT_ID = (select max(FACT_ID) from FACTURAS where PTVT_ID = 1)");
    execute("insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) "
            "select 9002, 1, 31, max(FACT_ID), 500 from FACTURAS where PTVT_ID = 1");
    execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO) values (9002, 1, 1, 500)");
    EXPECT_EQ(drawer(1, "FB"), first);
    EXPECT_EQ(drawer(2, "FC"), second + 500);
}

TEST_F(Close, IsPrintedForThePointThatIsNamed)
{
    enter("SUPERVISOR");
    exec("Tfcierre", {[&] {
        Form &f = *QApplication::activeModalWidget()->findChild<Form *>();
        expect("Los campos Punto de venta,  son obligatorios.");
        press("F2");
        ::enter(f, "PTVT_ID", "2");
        press("F2");
    }});
    EXPECT_EQ(printed(), QStringList("Laser bodega/CIERRE FACTURACION DE " + today.toString("yyyy-MM-dd") + " (1)"));
}
