// A month that is closed stays as it is, for whoever comes and by whatever way.
#include "books.h"

struct ClosedMonth : BooksOfASale {
    ClosedMonth() { post(); }
    void close() { Company::set("CONTABILIDAD", "GENERAL", "FECHA DE BLOQUEO", until.toString("yyyyMMdd")); }
    QString entries()
    {
        return value("select list(CODE_ITEM || CUEN_COD || CODE_DEBITO || coalesce(CODE_CONCEPTO, ''), ' ') from COMPROBANTE_DETALLE "
                     "where ENCO_CONSEC = ?", {voucher()}).text();
    }
    const QDate until = QDate::currentDate().addDays(7);
    const QString refused = "La compañía esta bloqueada a: " + until.toString("yyyy/MM/dd");
};

TEST_F(ClosedMonth, IsRefusedByTheDatabase)
{
    const QString open = until.toString("yyyyMMdd"), key = voucher(), before = entries();
    close();
    const QString statements[] = {
        "insert into COMPROBANTE_ENCABEZADO (TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA) values ('CD', '0001', '000900', '20260131')",
        "update COMPROBANTE_ENCABEZADO set ENCO_CONCEPTO = 'otro' where ENCO_CONSEC = " + key,
        "update COMPROBANTE_ENCABEZADO set ENCO_FECHA = '" + open + "' where ENCO_CONSEC = " + key,
        "delete from COMPROBANTE_ENCABEZADO where ENCO_CONSEC = " + key,
        "insert into COMPROBANTE_DETALLE (ENCO_CONSEC, CODE_ITEM, CUEN_COD) values (" + key + ", 900, '41350101')",
        "update COMPROBANTE_DETALLE set CODE_DEBITO = 1 where ENCO_CONSEC = " + key,
        "delete from COMPROBANTE_DETALLE where ENCO_CONSEC = " + key,
        "delete from COMPROBANTE_DETALLE_NIIF where ENCO_CONSEC = " + key,
        "insert into PUNTOS_REDENCION (PTRE_ID, PREF_PRE, PTRE_NUMERO, PTRE_FECHA) values (900, '0000', '', current_date)",
        "update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = " + QString::number(sale),
        "update FACTURAS set FACT_FECHA = FACT_FECHA - 1 where FACT_ID = " + QString::number(sale),
    };
    for (const QString &sql : statements) {
        QString why;
        try { execute(sql); } catch (const DatabaseError &e) { why = e.message; }
        EXPECT_EQ(why, refused) << qPrintable(sql);
    }
    EXPECT_EQ(entries(), before);
    execute("insert into COMPROBANTE_ENCABEZADO (TICO_COD, PRCO_PREF, ENCO_NUMERO, ENCO_FECHA) values ('CD', '0001', '000900', ?)", {open});
}

TEST_F(ClosedMonth, IsClosedForWhoWasAtWork)
{
    const QString before = entries();
    fdmcnt.openVoucher(voucher());
    Form &f = *Desk::the->current();
    close();
    at(f, rowOf(f, "13050501"), "CODE_CONCEPTO", "cambiado");
    expect(refused);
    press("F2");
    EXPECT_EQ(entries(), before);
    expect("Desea salir del comprobante y perder los movimientos que no ha grabado?", Answer::Yes);
    press("Esc");

    execute("delete from CONTABILIZACION");
    const int other = int(value("select max(FACT_ID) from FACTURAS where PREF_PRE = 'FB' and FACT_ANULADO = 'N'").integer());
    expect(refused);
    abrir_contabilidad(31, other, "FB", QDate::currentDate());
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}
