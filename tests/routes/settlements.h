// A truck that is back, and the clerk who settles its sheet.
#pragma once
#include "services/dmfact.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QScopedValueRollback>

struct Settlements : Company {
    Settlements()
    {
        showDesk();
        set("FACTURACION", "RUTERO", "VALIDAR HORA DE LEGALIZACION DE LA ZONA", "NO");
    }
    ~Settlements() override { closeForms(); }

    // a truck with these invoices, on its way
    void load(const Rows &some)
    {
        invoices = some;
        execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_ZONA, RUTE_RUTA, RUTE_VEHICULO, RUTE_CONDUCTOR, RUTE_CONFIMADO, "
                "RUTE_USUARIO) values (?, 'TB', ?, current_date, '001', 5, 'TGA103', '71654209', 'S', 'VENDEDOR1')",
            {++sheet, QString::number(sheet).rightJustified(6, '0')});
        int item = 0;
        for (const Row &r : some)
            execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_PREF, RUTD_NUMERO, RUTD_NIT, RUTD_NOMCLI, RUTD_VEND, RUTD_VALOR) "
                    "select ?, ?, FACT_ID, PREF_PRE, FACT_NUMERO, TERC_NIT, FACT_NOMCLIENTE, VEND_COD, FACT_TOTAL from FACTURAS where FACT_ID = ?",
                {sheet, ++item, r[0]});
    }
    void load(int count)                                  // so many that are still owed
    {
        Rows some = fdm.Quorvan.select(QString("select first %1 FACT_ID, PREF_PRE || FACT_NUMERO, FACT_TOTAL, SALDO from FACTURAS F "
            "left join SALDO_DOC_CARTERA(31, FACT_ID, date '9999-12-31', 0) on true where UNLOADABLE(FACT_ID) is null and PREF_PRE = 'FB' and SALDO > 0 "
            "and FACT_RTFTEMONTO = 0 and (select count(*) from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID) > 1 order by FACT_ID desc").arg(count + 1));
        ASSERT_EQ(int(some.size()), count + 1);
        other = some.back()[1].text();
        otherOwes = some.back()[3].amount();
        some.pop_back();
        load(some);
    }
    Form &start()
    {
        fdmfact.rutero_elegido = QString::number(sheet);
        return ::open("Tflegruteros");
    }
    static Amount shown(Form &f, const char *field) { return f.findChild<FieldWidget *>(field)->field.amount(); }
    Amount owed(int i) { return value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {invoices[size_t(i)][0]}).amount(); }
    Amount owes(int i) const { return invoices[size_t(i)][3].amount(); }
    Value line(int i, const char *column)
    {
        return value(QString("select %1 from RUTERO_DETALLE where RUTE_ID = ? and RUTD_ITEM = ?").arg(column), {sheet, i + 1});
    }
    static QString why(const std::function<void()> &step) // the message that it ends with
    {
        QString told;
        const QScopedValueRollback listens(unexpected, std::function([&](const QString &text) { told = text; }));
        step();
        return told;
    }
    // Without VAT, of goods that were paid for: calculated by the database, out of what is stored.
    Amount base(const QString &families)
    {
        return value(QString(
            "select sum(A) from (select round((RUTD_VRRECIBO - RUTD_EXEDENTE) * 1.0000 / RUTD_VALOR, 4) * (select sum(FADE_TOTAL - FADE_IVAMONTO) "
            "from FACTURAS_DETALLE D join ARTICULO using (ARTI_COD) where D.FACT_ID = RUTD_FACTID and FAIN_COD %1) A from RUTERO_DETALLE "
            "where RUTE_ID = ? and RUTD_VRRECIBO > 0 union all "
            "select round(RTOR_MONTO * 1.0000 / FACT_TOTAL, 4) * (select sum(FADE_TOTAL - FADE_IVAMONTO) from FACTURAS_DETALLE D join ARTICULO using (ARTI_COD) "
            "where D.FACT_ID = RTOR_FACTID and FAIN_COD %1) from RUTERO_OTROS_RECIBOS join FACTURAS on FACT_ID = RTOR_FACTID where RUTE_ID = ? union all "
            "select RUTF_TOTAL - RUTF_IVAMONTO from RUTERO_REFACTURA join ARTICULO on ARTI_COD = RUTF_ARTIC where RUTE_ID = ? and FAIN_COD %1)")
                .arg(families), {sheet, sheet, sheet}).amount();
    }
    void expectCommissions()
    {
        for (const auto &[column, families] : {std::pair("RUTE_BASEG", "not in ('02', '99')"), {"RUTE_BASEGR", "= '02'"}}) {
            const Amount stored = value(QString("select %1 from RUTERO where RUTE_ID = ?").arg(column), {sheet}).amount(), own = base(families);
            EXPECT_LT(std::max(stored - own, own - stored), 1) << column;
        }
    }
    int sheet = 500;
    Rows invoices;
    QString other;                                        // an invoice that stayed at home
    Amount otherOwes;
};
