// The papers of customers, suppliers and cash boxes. Each stands for money: it must add up, and print once.
#include "printing/sales.h"
#include "recorder.h"
#include "services/dmbnc.h"
#include "services/dmcar.h"
#include "services/dmcja.h"
#include "services/dmcxp.h"
#include "shell/impresion.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QCheckBox>
#include <QFile>
#include <QPdfDocument>
#include <QPdfSelection>

struct AccountPapers : Company {
    AccountPapers() { showDesk(); }
    void print(const char *form, QString &key, int id, const char *with = "F2")
    {
        key = QString::number(id);
        exec(form, {[=] { press(with); }});
        EXPECT_EQ(key, "") << form;
    }
    int paying(const QString &how) { return int(value("select min(ID) from PAYMENTS where TIDO_COD = 62 and BANKED = ?", {how}).integer()); }
    const QString laser = "Laser bodega/", till = "Tiquetera mostrador/";
};

TEST_F(AccountPapers, PrintWhatTheirFieldNames)
{
    const struct { const char *form; QString &key; int id; const char *job; } papers[] = {
        {"Tfimprimenotadebitocar", fdmcar.nota_debito_imprimir, 61, "Nota débito No. 0000000061"},
        {"Tfimprimenotacreditocar", fdmcar.nota_credito_imprimir, 1, "Nota crédito No. 0000000001"},
        {"Tfimprimeplicacion", fdmcar.aplicacion_imprimir, 1, "Aplicación de créditos No. 0000000001"},
        {"Tfimprimeanticiposcar", fdmcar.anticipo_imprimir, 1, "Anticipo Cliente No. 0000000001"},
        {"Tfimprnotadbp", fdmcxp.nota_debito_imprimir, 1, "Cargo acreedor No. 0000000001"},
        {"Tfimprnotacrp", fdmcxp.nota_credito_imprimir, 1, "Descuento acreedor No. 0000000001"},
        {"Tfimpraplicacionp", fdmcxp.aplicacion_imprimir, 1, "Aplicación de crédito No. 0000000001"},
        {"Tfimpranticipoprv", fdmcxp.anticipo_imprimir, 1, "Anticipo proveedor No. 0000000001"},
        {"Tfimprdevcheque", fdmbnc.cheque_imprimir, 1, "Devolución No. 0000000001"},
        {"Tfimprreciprov", fdmcja.provisional_imprimir, 1, "Recibo provisional No. 0000000001"},
        {"Tfimprrecicaja", fdmcja.recibo_imprimir, 1, "Recibo de caja No. JB000001"},
    };
    QStringList jobs;
    for (const auto &p : papers) {
        print(p.form, p.key, p.id);
        jobs << laser + p.job + " (1)";
    }
    jobs.sort();
    EXPECT_EQ(printed(), jobs);
}

TEST_F(AccountPapers, AddUp)
{
    // what a document owed, less all that was paid of it, is what it owes; and the money is what pays them
    const QString wrong = "select %1_ID from %2 where %1_ID > 0 and (%1_MONTO <> (select sum(MONTOPAGO) from IMPR_FORMAPAGO(%4, %1_ID))"
        " or %1_MONTO <> (select sum(ABONODOC) from %3(%1_ID)) or exists(select * from %3(%1_ID) where ANTERDOC <> SALDODOC + ABONODOC"
        " + coalesce(RTFTEDOC, 0) + coalesce(RTIVADOC, 0) + coalesce(RTICADOC, 0) + coalesce(RTCREEDOC, 0) + coalesce(DSCTODOC, 0)))";
    const struct { const char *key, *table, *rows; int type; } payments[] = {
        {"RECA", "RECIBOS_CAJA", "IMPR_RECICAJA", 61},
        {"EGRE", "EGRESOS", "IMPR_EGRESO", 62},
        {"RCPR", "RECIBO_PROVISIONAL", "IMPR_RECIPROV", 65},
    };
    for (const auto &p : payments)
        for (const Row &r : fdm.Quorvan.select(wrong.arg(p.key, p.table, p.rows).arg(p.type)))
            ADD_FAILURE() << p.table << " " << r[0].text().toStdString();
    // nothing is owed any more of what was paid, and a note in dollars comes to the sum of its own amounts
    EXPECT_EQ(value("select sum(SALDODOC) from IMPR_EGRESO(2)"), 0);
    const Row note = fdm.Quorvan.row("select * from IMPR_NOTADBCL(62, 'S')");
    EXPECT_EQ(note["TOTALPAGAR"].amount(), note["MONTO"].amount() + note["IVAMONTO"].amount() - note["RTFTEMONTO"].amount()
            - note["RTIVAMONTO"].amount() - note["RTICAMONTO"].amount());
    EXPECT_EQ(note["MONTO"].amount(), Amount("120"));
}

TEST_F(AccountPapers, APaymentPrintsOnTheChequeThatPaysIt)
{
    execute("update FORMATOS set FORM_IMPRE = 'MOSTRADOR' where TIDO_COD = 72");
    execute("update FORMATOS set FORM_IMPRE = null where TIDO_COD = 73");
    const int cheque = paying("72"), withdrawal = paying("73");
    const QString job = "Comprobante de egreso No. ", first = job + "0000000002", other = job + "0000000004";
    const auto print = [&](int id, const char *with = "F2") { AccountPapers::print("Tfimpregreso", fdmcja.egreso_imprimir, id, with); };

    print(cheque);
    EXPECT_EQ(printed(), QStringList(till + first + " (1)"));
    set("CAJA", "EGRESOS", "CODIGO DE LA CUENTA DEL BANCO PARA IMPRESION ADICIONAL DE CHEQUE", "001");
    print(cheque);                                        // twice
    print(cheque, "F10");                                 // the voucher itself, once
    print(withdrawal);
    EXPECT_EQ(printed().filter(till), QStringList({till + first + " (1)", till + first + " (2)", till + first + " (3)"}));
    EXPECT_EQ(printed().filter(first).size(), 4);
    set("CAJA", "EGRESOS", "USAR FORMATO DEL RETIRO O DEL CHEQUE SEGUN TIPO EN EL EGRESO", "NO");
    print(withdrawal);
    EXPECT_EQ(printed().filter(till + other).size(), 2);
    set("CAJA", "EGRESOS", "IMPRIMIR CON FORMATO DEL CHEQUE SI EL PAGO ES DEL BANCO", "NO");
    print(cheque);
    EXPECT_EQ(printed().filter(till + first).size(), 3);
}

TEST_F(AccountPapers, NotesOfferTheirOwnCurrency)
{
    for (auto [id, offers] : {std::pair(61, 0), {62, 1}}) {
        fdmcar.nota_debito_imprimir = QString::number(id);
        exec("Tfimprimenotadebitocar", {[offers = offers] {
            EXPECT_EQ(QApplication::activeModalWidget()->findChildren<QCheckBox *>().size(), offers);
            press("F4");
        }});
    }
    EXPECT_EQ(printed(), QStringList());
}

TEST_F(AccountPapers, EntriesNameTheirAccounts)          // what they are for is the same in each
{
    execute("update COMPROBANTE_DETALLE set CODE_CONCEPTO = 'Nota 61'");
    print("Tfimprimenotadebitocar", fdmcar.nota_debito_imprimir, 61);
    QPdfDocument paper;
    paper.load(printersFolder + '/' + printed()[0] + ".pdf");
    EXPECT_TRUE(paper.getAllText(0).text().contains("Clientes nacionales"));
}

TEST_F(AccountPapers, AStampFillsAPaperAsLowAsACheque)
{
    QFile::copy(source("/installation/anulado.bmp"), root + "/anulado.bmp");
    const int id = int(value("select min(FACT_ID) from FACTURAS where PREF_PRE = 'FB'").integer());
    execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {id});
    Recorder cheque({6.9, 3}), letter;
    for (Recorder *paper : {&cheque, &letter}) {
        Layout l;
        DataItem &i = l.items.emplace_back();
        i.name = "NUMERO";
        i.y = 820;
        i.printed = true;
        i.length = 8;
        Print print(invoicePrint(), l);
        print.load(id);
        paper->print(print);
        ASSERT_EQ(paper->find("picture").size(), 1);
    }
    EXPECT_EQ(cheque.find("picture")[0].x, 0);
    EXPECT_GT(letter.find("picture")[0].x, 100) << "an inch from the corner";
}

// ---- lists beside one another

TEST(Lists, GoDownThePageTogether)
{
    const PrintedDocument payment{
        .title = "Egreso ",
        .lines = {{"PAGADO", text("ITEM")}},
        .blocks = {{.items = {{"PAGO", text("ITEM")}}}, {.items = {{"CUENTA", text("ITEM")}}}},
        .first = 1,
        .sideBySide = true,
        .wholePages = true,
    };
    Layout l;
    l.lines = 4;
    l.pitch = 40;
    l.turns = true;
    for (const char *name : {"PAGADO", "PAGO", "CUENTA"}) {
        DataItem &i = l.items.emplace_back();
        i.name = name;
        i.y = 500;
        i.page = 1;
        i.printed = true;
        i.length = 10;
        i.repeat = DataItem::Repeat::EveryLine;
    }
    const auto rows = [](const char *list, int count) {
        Rows r;
        for (int n = 1; n <= count; ++n)
            r.push_back({{list + QString::number(n)}, std::make_shared<const QStringList>(QStringList("ITEM"))});
        return r;
    };
    Print print(payment, l);
    print.load(1, rows("d", 5), {rows("p", 2), rows("c", 6)});
    Recorder paper;
    paper.print(print);
    EXPECT_EQ(paper.texts(1), QStringList({"d1", "p1", "c1", "d2", "p2", "c2", "d3", "c3"}));
    EXPECT_EQ(paper.texts(2), QStringList({"d4", "c4", "d5", "c5", "c6"}));
    EXPECT_NEAR(paper.find("d1")[0].y, 540, 1);           // the first page begins a line lower
    EXPECT_NEAR(paper.find("d4")[0].y, 500, 1);
}
