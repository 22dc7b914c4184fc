// Both books of sales, and of what pays them or comes back of them.
//   struct … : InTheBooks {};  const Row sold = make(Factura, "000008", "20"); giveBack(sold); EXPECT_EQ(open("1305%"), "");
#pragma once
#include "orders/chain.h"
#include "services/posting.h"
#include <QScopedValueRollback>

struct InTheBooks : Chain {
    const char *const charges = "INVE_CARTERA = 'C', INVE_VENTAS = 'A', INVE_IVA = 'A'";
    void SetUp() override
    {
        Chain::SetUp();
        emptyBooks();
        execute("delete from INTERFAZ_VENTAS_CTAS");
    }
    void interfaces(int type, const QString &set)
    {
        for (const char *book : {"INTERFAZ_VENTAS", "INTERFAZ_VENTAS_NIIF"})
            execute(QString("update %1 set %2 where INVE_ID in (select INVE_ID from INTERFAZ_VENTAS where TIDO_COD = %3)").arg(book, set).arg(type));
    }
    // "13050501 900.00": what such accounts still have, or their cost centres
    QString open(const char *accounts, const char *book = "", const char *by = "CUEN_COD")
    {
        return value(QString("select list(A || ' ' || S, ', ') from (select %1 A, sum(CODE_DEBITO - CODE_CREDITO) S from COMPROBANTE_DETALLE%2 "
                             "where CUEN_COD similar to '%3' group by 1 having sum(CODE_DEBITO - CODE_CREDITO) <> 0)").arg(by, book, accounts)).text();
    }
    Row giveBack(const Row &sold, const char *pieces = nullptr)          // of the first line, or all
    {
        expect(sold["TIDO_COD"] == 32 ? "Desea traer todos los items de la remisión?" : "Desea traer todos los items de la factura?", Answer::Yes);
        Form &f = take(sold, Devolucion);
        if (pieces) { go(f, "CDetalle"); lines(f).first(); put(f, "DVDE_CANT", pieces); press("Down"); }
        return store(Devolucion);
    }
    void withoutAccounts(const char *article)             // nobody opened "Contabilización artículo" yet
    {
        for (const char *book : {"", "_NIIF"}) execute(QString("delete from CONTABIL_ARTICULO%1 where ARTI_COD = ?").arg(book), {article});
    }
    void addAccount(const char *code, const char *like)      // a new one of that kind
    {
        const char *const same = "CUEN_NOM, CUEN_ACTIVA, CUEN_AFECTABLE, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_TIPO, CUEN_EQNIIF";
        execute(QString("insert into CUENTAS (CUEN_COD, %1) select ?, %1 from CUENTAS where CUEN_COD = ?").arg(same), {code, like});
    }
    void pay(const Row &sold)
    {
        QScopedValueRollback cashier(fdm.administrador, true);
        ::open("Tfbuscfactura");
        press("Alt+N"); press("Shift+F12");
        type(sold["NUMERO"].text()); press("Return");
        inDialogs({[] { press("F2"); }}, [] { press("F5"); });
        closeForms();
    }
};
