// Invoices are found, annulled with all that they brought about, and read as they were stored.
#include "services/dmcja.h"
#include "services/dmfact.h"
#include "services/posting.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QScopedValueRollback>
#include <future>

struct Consult : Company {
    Consult()
    {
        showDesk();
        // A customer's order, invoiced by all that it holds, posted, and paid by one receipt.
        const int list = fdmfact.consolide_pendientes(34, {1}, 31);
        execute(
            "insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, FACT_VENCE, PTVT_ID, BODE_COD, VEND_COD, TERC_NIT, FACT_NOMCLIENTE, FACT_SUCURSAL, "
            "FACT_IVAINC, FACT_CONSOLIDA, FACT_IVAMONTO, FACT_SUBTOTAL, FACT_TOTAL, FACT_PEDIDO) select 9001, 'FB', '', current_date, current_date, 1, '01', 2, TERC_NIT, "
            "PEDI_NOMTERC, '01', 'N', ?, PEDI_IVAMONTO, PEDI_TOTAL - PEDI_IVAMONTO, PEDI_TOTAL, 'PB000001' from PEDIDOS where PEDI_ID = 1",
            {list});
        execute(
            "insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, ARTI_COD, FADE_CODBAR, FADE_DESC, BODE_COD, FADE_CANT, FADE_UNIDAD, FADE_PRUNIT, FADE_IVAMONTO, FADE_TOTAL, LIPR_COD) "
            "select 9001, PEDE_ITEM, ARTI_COD, ARTI_COD, PEDE_DESC, '01', PEDE_CANT, PEDE_UNIDAD, PEDE_PRUNIT, PEDE_IVAMONTO, PEDE_TOTAL, LIPR_COD from PEDIDOS_DETALLE where PEDI_ID = 1");
        number = value("select PREF_PRE || FACT_NUMERO from FACTURAS where FACT_ID = 9001").text();
        total = value("select FACT_TOTAL from FACTURAS where FACT_ID = 9001").amount();
        contabilizar(31, 9001, 1, QDate::currentDate());
        pay(9001);
        fdmcja.contabilizar_recibo(9001, "JB", QDate::currentDate());
    }
    ~Consult() override { closeForms(); }

    void pay(int receipt)
    {
        execute(
            "insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, CAJA_ID, TIDO_COD, RECA_FECHA, RECA_MONTO, TERC_NIT) "
            "values (?, 'JB', '', 1, 61, current_date, ?, '900123456')",
            {receipt, total});
        execute(
            "insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) values (?, 1, 31, 9001, ?)",
            {receipt, total});
        execute("insert into RECIBOS_CAJA_PAGO (RECA_ID, RCPA_ITEM, FOPA_ID, RCPA_MONTO) values (?, 1, 1, ?)",
            {receipt, total});
    }
    Form &search(const QString &text, const char *way = "Alt+N")
    {
        Form &f = open("Tfbuscfactura");
        press(way);
        press("Shift+F12");
        type(text);
        press("Return");
        return f;
    }
    // What is valid of the invoice and its receipt: documents, moved lines, receivables, lines taken, vouchers with amounts.
    QString valid()
    {
        return value(
            "select (select count(*) from FACTURAS where FACT_ID = 9001 and FACT_ANULADO = 'N') || (select count(*) from RECIBOS_CAJA where RECA_ID = 9001 and RECA_ANULADO = 'N') "
            "|| ' ' || (select count(*) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = 9001 and MVAR_ANULADO = 'N') "
            "|| (select count(*) from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 31 and MVCL_IDDOC = 9001 and MVCL_ANULADO = 'N') "
            "|| (select count(*) from CONSOLIDADO_FALTANTES where COFA_TIPODES = 31 and COFA_IDDES = 9001 and COFA_CANTCR <> 0) "
            "|| ' ' || (select count(*) from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF in (31, 61) and ENCO_IDREF = 9001 and ENCO_MONTO <> 0) from RDB$DATABASE")
            .text();
    }
    QString reason()
    {
        return value(
            "select list(AUDI_OPER || AUDI_USUARIO || coalesce(AUDI_MOTIVO || AUDI_RAZON, '')) from AUDITORIA where TIDO_COD = 31 and AUDI_IDDOC = 9001 and AUDI_OPER in ('A', 'D')")
            .text();
    }
    QString question() const { return "Esta seguro de anular la FACTURA " + number + "?"; }
    QString receipt()
    {
        return "La factura ya fue cancelada con el recibo " + fdm.num_documento(61, "9001") +
               ". Desea anular el recibo?";
    }

    QString number;
    Amount total;
};

TEST_F(Consult, AnInvoiceIsFoundInEachWay)
{
    const auto found = [&](const char *way, const QString &text) {
        Form &f = search(text, way);
        const int rows = grid(f, "CBusccomp").data().fetchAll();
        press("Esc");
        return rows;
    };
    const auto count = [&](const char *condition) {
        return int(value(QString("select count(*) from FACTURAS where ") + condition).integer());
    };
    const QString month = QDate::currentDate().addMonths(-2).toString("yyyy/MM");
    EXPECT_EQ(found("Alt+N", "0042"), count("FACT_NUMERO like '%0042%'"));
    EXPECT_EQ(found("Alt+F", month),
        count(qPrintable("FACT_FECHA starting with '" + QString(month).replace('/', '-') + "'")));
    EXPECT_EQ(found("Alt+T", "ferretería"), count("lower(FACT_NOMCLIENTE) like '%ferretería%'"));
    EXPECT_EQ(found("Alt+T", "ferreteria"), found("Alt+T", "FERRETERÍA"));
    EXPECT_EQ(found("Alt+V", "3"), count("VEND_COD = 3"));
    EXPECT_EQ(found("Alt+T", "o'brien"), 0);
    EXPECT_EQ(found("Alt+N", ""), count("FACT_FECHA >= current_date - 90")) << "without a text only the last days";
    set("FACTURACION", "DOCUMENTOS", "NUMERO DE DIAS PARA BUSCAR DOCUMENTOS", "0");
    EXPECT_EQ(found("Alt+N", ""), count("1 = 1"));
    fdm.sucursal = 2;
    EXPECT_EQ(found("Alt+N", ""), count("PREF_PRE = 'FM'")) << "those of the user's branch";
    execute("update PREFIJOS set SUCU_ID = null where TIDO_COD = 31");
    EXPECT_EQ(found("Alt+N", ""), count("PTVT_ID = 3")) << "where all share the prefixes, those of its points of sale";
    fdm.sucursal = 0;

    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO) values (9001, '0000', '000077')");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID) values (9001, 1, 9001)");
    Form &f = open("Tfbuscfactura");
    press("Alt+N"); go(f, "POSICION"); press("Space");    // from the text upwards
    press("Shift+F12"); type("00000100"); press("Return");
    EXPECT_EQ(grid(f, "CBusccomp").data().fetchAll(), count("FACT_NUMERO >= '00000100'"));
    EXPECT_EQ(cell(f, "CBusccomp", 0, "FACT_NUMERO"), value("select max(FACT_NUMERO) from FACTURAS").text());
    go(f, "SOLO"); press("Space");                        // what still has to be delivered
    EXPECT_EQ(grid(f, "CBusccomp").data().fetchAll(), count("FACT_NUMERO >= '00000100'") - 1);
}

TEST_F(Consult, NumbersAreFoundWithoutReadingAllInvoices)
{
    const QScopedValueRollback page(DataSet::packetRecords, 10);
    const Value us = value("select current_connection from RDB$DATABASE");
    const auto read = [&] {
        const Transaction now(owner);
        return owner.value("select sum(MON$RECORD_SEQ_READS + MON$RECORD_IDX_READS) from MON$TABLE_STATS T join MON$RECORD_STATS R "
                           "on R.MON$STAT_ID = T.MON$RECORD_STAT_ID join MON$ATTACHMENTS A on A.MON$STAT_ID = T.MON$STAT_ID "
                           "where MON$ATTACHMENT_ID = ? and trim(MON$TABLE_NAME) = 'FACTURAS'", {us}).integer();
    };
    DataSet &found = grid(search("none"), "CBusccomp").data();
    for (const QString &text : {number.mid(2), QString("0")}) {
        press("Shift+F12");
        type(text);
        const qint64 before = read();
        press("Return");
        EXPECT_LT(read() - before, 100) << text.toStdString();
        EXPECT_EQ(found.fetchAll(), value("select count(*) from FACTURAS where FACT_ID <> 0 and FACT_NUMERO containing ?", {text}).integer());
    }
}

TEST_F(Consult, AnInvoiceIsAnnulledWithItsReceiptAndAllComesBack)
{
    ASSERT_EQ(valid(), "11 323 2");
    search(number.mid(2));
    press("F3");
    type("Se equivocó de cliente"); press("Return");
    expect("Debera ingresar una razon por la cual esta anulando/eliminando el documento. Intentelo de nuevo.");
    press("F5");
    EXPECT_EQ(focus(), "MOTIVO");
    type("Cliente o precio"); press("Return");
    expect(question(), Answer::Yes);
    expect(receipt(), Answer::Yes);
    press("F5");
    EXPECT_EQ(valid(), "00 000 0");
    EXPECT_EQ(reason(), "ASUPERVISOR5Se equivocó de cliente");
    EXPECT_EQ(value("select FACT_USUARIO from FACTURAS where FACT_ID = 9001").text(), "SUPERVISOR");
    EXPECT_EQ(value("select sum(CANT) from FALTANTE_DOCUMENTO(34, 31, 1)").amount(),
        value("select sum(PEDE_CANT) from PEDIDOS_DETALLE where PEDI_ID = 1").amount());
}

TEST_F(Consult, Refusals)
{
    set("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS", "NO");
    search(number.mid(2));
    const QString all = valid();
    const auto stays = [&](const char *why) {
        press("F3");
        EXPECT_EQ(valid(), all) << why;
        EXPECT_EQ(reason(), "") << why;
    };
    expect(question(), Answer::No);
    stays("the user changed his mind");
    expect(question(), Answer::Yes);
    expect(receipt(), Answer::No);
    stays("the receipt is to stay");

    execute(
        "insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA) values (9001, '0000', '000077', current_date)");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID) values (9001, 1, 9001)");
    expect(question(), Answer::Yes);
    expect("No se puede anular la factura ya que fue utilizada en: " + fdm.nombre_tipo(37).trimmed() + " 0000000077");
    stays("it is on a route sheet");
    execute("delete from RUTERO_DETALLE");

    // An error in the midst of it undoes the receipt's annulment, too.
    fdm.usuario = "DEMASIADO LARGO";
    expect(question(), Answer::Yes);
    expect(receipt(), Answer::Yes);
    expect("Un texto es demasiado largo.");
    stays("the database refused");
    fdm.usuario = "SUPERVISOR";

    // With two receipts nobody is asked, and both stay.
    execute("update FACTURAS set FACT_TOTAL = 2 * FACT_TOTAL where FACT_ID = 9001");
    pay(9002);
    expect(question(), Answer::Yes);
    press("F3");
    EXPECT_EQ(valid().left(2), "01");
}

TEST_F(Consult, ADayThatItsBranchHasClosedTakesTheSupervisorsPassword)
{
    set("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS", "NO");
    set("FACTURACION", "DOCUMENTOS", "CLAVE PARA OMITIR BLOQUEO DE FECHA ADMINISTRATIVO", "Sésamo");
    execute("update SUCURSALES set SUCU_CIERREADM = current_date where SUCU_ID = 1");
    search(number.mid(2));
    const QString closed = "La sucursal esta bloqueada a: " + Value(QDate::currentDate()).text();
    expect(closed);
    inDialogs({[] { press("Esc"); }}, [] { press("F3"); });
    EXPECT_EQ(valid().left(2), "11");
    expect(closed);
    expect(question(), Answer::Yes);
    expect(receipt(), Answer::Yes);
    inDialogs({[] { type("Sésamo"); press("F2"); }}, [] { press("F3"); });
    EXPECT_EQ(valid().left(2), "00");
}

TEST_F(Consult, WhoAnnulsWaitsForWhoIsPaid)
{
    set("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS", "NO");
    execute("update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID = 9001");
    search(number.mid(2));
    const QString refusal = "No se puede anular la factura ya que fue utilizada en: " + fdm.nombre_tipo(61).trimmed() + " JB" +
                            value("select PREF_ACTUAL from PREFIJOS where TIDO_COD = 61 and PREF_PRE = 'JB'").text();
    std::promise<void> paid, asked;
    std::thread till([&] {
        Connection c{Login{root + "/datos/001/quorvan.fdb"}};
        Transaction payment(c);
        c.execute("insert into RECIBOS_CAJA (RECA_ID, PREF_PRE, RECA_NUMERO, TIDO_COD, RECA_FECHA, TERC_NIT) "
                  "values (9002, 'JB', '', 61, current_date, '900123456')");
        c.execute("insert into RECIBOS_CAJA_DETALLE (RECA_ID, RCDE_ITEM, RCDE_TIPODOC, RCDE_IDDOC, RCDE_ABONO) "
                  "values (9002, 1, 31, 9001, 100)");
        paid.set_value();
        asked.get_future().wait();
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        payment.commit();
    });
    paid.get_future().wait();
    Statement::sent = [&, waits = false](const QString &sql, const Values &, bool) mutable {
        if (sql.contains("with lock") && !std::exchange(waits, true)) asked.set_value();
    };
    expect(question(), Answer::Yes);
    QString told;
    const auto failing = std::exchange(unexpected, [&](const QString &text) {
        told = text;                                      // and nobody waits until he has read it
        EXPECT_NO_THROW(execute("select 1 from FACTURAS where FACT_ID = 9001 with lock"));
    });
    press("F3");
    Statement::sent = {};
    unexpected = failing;
    EXPECT_EQ(told, refusal);
    till.join();
    EXPECT_EQ(valid().left(1), "1");
    EXPECT_EQ(value("select SALDO from SALDO_DOC_CARTERA(31, 9001, current_date, 0)").amount(), total - 100);
}

TEST_F(Consult, TheFootSaysWhatWasToBePaid)
{
    execute(
        "update FACTURAS set FACT_RTFTEMONTO = 1000, FACT_RTCREEM = 500, FACT_DTOMONTO = 60, FACT_EXTRA = 10, FACT_TRM = 4000 where FACT_ID = 9001");
    execute("update FACTURAS_DETALLE set FADE_REFERENCIA = '.t' where FACT_ID = 9001 and FADE_ITEM = 1");
    execute("update FACTURAS_DETALLE set FADE_CANT = 0 where FACT_ID = 9001 and FADE_ITEM = 2");
    const auto shown = [](Form &f, const char *field) { return f.findChild<FieldWidget *>(field)->field.amount(); };
    const auto consult = [&]() -> Form & { fdmfact.factura_consultar = "9001"; return open("Tfconsfactventa"); };
    const Amount vat = value("select FACT_IVAMONTO from FACTURAS where FACT_ID = 9001").amount();
    {
        Form &f = consult();
        EXPECT_EQ(fdmfact.factura_consultar, "");
        EXPECT_EQ(shown(f, "SUBTOTAL"), total - vat - 10 + 60);
        EXPECT_EQ(shown(f, "NETO"), total - 1000) << "the company withholds CREE itself";
        EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_TOTAL"), "0.00") << "the first line of a kit";
        EXPECT_EQ(cell(f, "CDetalle", 1, "PrNeto"), "") << "no quantity, no price";
        go(f, "ENORIGEN"); press("Space");
        EXPECT_EQ(shown(f, "NETO"), ((total - 1000) / 4000).rounded(2));
        EXPECT_TRUE(f.findChild<FieldWidget *>("ENORIGEN")->field.readOnly);
        press("Esc");
    }
    set("CONTABILIDAD", "GENERAL", "FECHA DE BLOQUEO", "20130101");
    execute("update FACTURAS set FACT_FECHA = '2013-08-31', FACT_TRM = 0 where FACT_ID = 9001");
    Form &f = consult();
    EXPECT_EQ(shown(f, "NETO"), total - 1500);
    expect("No se especificó una tasa de cambio para este documento.");
    go(f, "ENORIGEN"); press("Space");
    EXPECT_EQ(shown(f, "NETO"), total - 1500);
    press("Esc");

    fdmfact.factura_consultar = "99999";
    expect("No se encontró la factura a consultar");
    EXPECT_FALSE(Form::open("Tfconsfactventa"));
}

TEST_F(Consult, NamesWhoBoughtAndAddsUpWhereVatIsRelieved)
{
    const Amount vat = value("select FACT_IVAMONTO from FACTURAS where FACT_ID = 9001").amount();
    execute("update FACTURAS set FACT_NOMTERC = 'Ana Restrepo', FACT_DEC2799 = FACT_IVAMONTO, FACT_TOTAL = FACT_TOTAL - FACT_IVAMONTO "
            "where FACT_ID = 9001");
    fdmfact.factura_consultar = "9001";
    Form &f = open("Tfconsfactventa");
    EXPECT_EQ(f.findChild<FieldWidget *>("COMPRADOR")->field.text(), "Ana Restrepo");
    EXPECT_EQ(f.findChild<FieldWidget *>("SUBTOTAL")->field.amount(), total - vat);
    press("Esc");
}

TEST_F(Consult, WhatHangsOnAnInvoiceIsAKeyAway)
{
    handoff.modo_apertura = true;
    search(number.mid(2));
    press("F7");
    EXPECT_EQ(cell(*Desk::the->current(), "CAbonos", 0, "MONTO"), total.text(2, true));
    press("Esc");
    press("Return");                                      // the opener asked for one
    EXPECT_EQ(fdmfact.factura_consultar, "9001");
    EXPECT_TRUE(Desk::the->forms().isEmpty());

    enter("VENDEDOR1");
    open("Tfbuscfactura");
    expect("Acceso no permitido. comuníquese con el administrador del sistema.");
    press("F3");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Consult, APaymentIsTakenOfWhatIsStillOwed)
{
    const auto owed = [&] { return value("select SALDO from SALDO_DOC_CARTERA(31, 9001, current_date, 0)").amount(); };
    search(number.mid(2));
    expect("Documento totalmente cancelado.");
    press("F5");
    execute("update RECIBOS_CAJA set RECA_ANULADO = 'S' where RECA_ID = 9001");
    ASSERT_EQ(owed(), total);
    execute("update AUTORIZACIONES set AUTO_CONTADO = 'S', AUTO_PREFRDC = 'JC' where PREF_PRE = 'FB'");
    inDialogs({[] { press("F2"); }}, [] { press("F5"); });
    EXPECT_EQ(owed(), 0);
    EXPECT_EQ(
        value(
            "select count(*) from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 61 and ENCO_IDREF = ("
            "select max(RECA_ID) from RECIBOS_CAJA where PREF_PRE = 'JC')")
            .integer(),
        1) << "a cash sale, too, when it was posted as a debt";
}
