// The papers of goods: what stands on them adds up, and they can be looked at before they are printed.
#include "printing/consult.h"
#include "recorder.h"
#include "services/dmcmp.h"
#include "services/dmfact.h"
#include "services/dminv.h"
#include "shell/handoff.h"
#include "shell/impresion.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QCheckBox>
#include <QFile>
#include <QPdfDocument>
#include <QPushButton>

struct PapersOfGoods : Company {
    PapersOfGoods() { showDesk(); }
    ~PapersOfGoods() override { closeForms(); }
    static Form &front() { return *QApplication::activeModalWidget()->findChild<Form *>(); }
    static QPushButton &button(const char *caption)
    {
        for (QPushButton *b : Desk::the->current()->findChildren<QPushButton *>()) if (b->text().contains(caption)) return *b;
        throw std::runtime_error(caption);
    }
    int pages(const QString &job) const
    {
        QPdfDocument d;
        return d.load(printersFolder + '/' + job + ".pdf") == QPdfDocument::Error::None ? d.pageCount() : 0;
    }
};

TEST_F(PapersOfGoods, TheirLinesMakeUpTheirTotals)
{
    const struct { const char *rows, *line, *total; } papers[] = {
        {"IMPR_ENTRADA(4)", "TOTAL", "TOTALDOC"},
        {"IMPR_SALIDA(1)", "TOTALITEM - IVAMONTO - CONSUMO", "TOTALDOC"},
        {"IMPR_TRASFERENCIA(1)", "TOTAL + IVAMONTO", "TOTALDOC"},
        {"IMPR_TRASFERENCIA(1)", "CANT * ULTCOSTO + IVAMONTOU", "TOTALDOCULT"},
        {"IMPR_ENSAMBLE(1)", "TOTAL + IVAMONTO + CONSUMO", "TOTENSAMBLE"},
        {"IMPR_ORDENINV(1)", "TOTAL + IVAMONTO", "TOTALMASIVADOC"},
        {"IMPR_ENTREGAM(1)", "TOTALITEM", "TOTAL"},
        {"IMPR_INIOPERSUR(1)", "TOTALITEMIVA", "TOTALMASIVA"},
        {"IMPR_INIOPERMEN(1)", "TOTALITEM", "TOTAL"},
        {"IMPR_REABASTECIMIENTO(1)", "TOTALMASIVA", "TOTALDOCIVA"},
        {"IMPR_FACTCOMP(1)", "TOTAL", "SUBTOTAL - TOTCONSUMO"},
        {"IMPR_FACTCOMP(1)", "TOTAL", "SUMAEX + SUMAGR + DTOMONTO - ADICIONAL"},
        {"IMPR_REMIPROV(1)", "TOTAL", "TOTALFAC - EXTRA - IVAMONTO - ADICIONAL + DTOMONTO"},
        {"IMPR_ORDENCMP(1, '02', '02')", "TOTAL", "TOTALFAC - EXTRA - IVAMONTO - ADICIONAL + DTOMONTO"},
        {"IMPR_DEVOLPROV(1)", "TOTAL + CONSUMO",
            "TOTALPAGAR + RTEFTEMONTO + RTEIVAMONTO + RTEICAMONTO + RTECREEM - EXTRA - IVAMONTO - ADICIONAL + DTOMONTO"},
    };
    for (const auto &p : papers) {
        const Row r = fdm.Quorvan.row(QString("select sum(%2), max(%3), count(*) from %1").arg(p.rows, p.line, p.total));
        EXPECT_EQ(r[0].amount(), r[1].amount()) << p.rows;
        EXPECT_GT(r[2].integer(), 10) << p.rows;
    }
}

TEST_F(PapersOfGoods, WithoutLinesTheyStillHaveTheirHead)
{
    execute("delete from DETALLE_MERCANCIA where DEME_IDDOC = 2");
    for (const char *rows : {"IMPR_RESERVA(2)", "IMPR_FACTCOMP(2)", "IMPR_ORDENCMP(2, '', '')", "IMPR_INIOPERMEN(2)"})
        EXPECT_EQ(value(QString("select PREF || NUMERO from ") + rows).text(), "0000000002") << rows;
}

// Whoever opens a print form leaves the document's key in its field, and finds it empty again.
TEST_F(PapersOfGoods, ComeOutOnThreePagesAndSayWhenTheyAreAnnulled)
{
    QFile::copy(source("/installation/anulado.bmp"), root + "/anulado.bmp");
    const struct { const char *form; QString &key; } papers[] = {
        {"Tfimprsalida", fdmInv.salida_imprimir}, {"Tfimprtrasferen", fdmInv.traslado_imprimir}, {"Tfimprajuste", fdmInv.ajuste_imprimir},
        {"Tfimprensamble", fdmInv.ensamble_imprimir}, {"Tfimprdesensamble", fdmInv.desensamble_imprimir},
        {"Tfimprreserva", fdmInv.reserva_imprimir}, {"Tfimprordeninv", fdmInv.orden_imprimir}, {"Tfimprentregam", fdmfact.entrega_consultar},
        {"Tfimprinioper", fdmfact.inicio_consultar}, {"Tfimprinioperm", fdmfact.inicio_consultar},
        {"Tfimpreabastece", fdmfact.reabastecimiento_consultar}, {"Tfimprfacturac", fdmcmp.factura_imprimir},
        {"Tfimprremisionc", fdmcmp.remision_imprimir}, {"Tfimprdevolucionc", fdmcmp.devolucion_imprimir}};
    for (const auto &p : papers)
        for (const char *id : {"1", "2"}) {
            const QStringList before = printed();
            p.key = id;
            exec(p.form, {[] { press("F2"); }});
            EXPECT_EQ(p.key, "") << p.form;
            QStringList now = printed();
            for (const QString &job : before) now.removeOne(job);
            ASSERT_EQ(now.size(), 1) << p.form;
            EXPECT_EQ(pages(now[0]), *id == '1' ? 3 : 1) << p.form;
        }
    QFile::remove(root + "/anulado.bmp");                 // without its stamp an annulled paper would pass for a valid one
    fdmInv.salida_imprimir = "2";
    expect("Se presento el siguiente error: No se puede leer " + root + "/anulado.bmp");
    exec("Tfimprsalida", {[] { press("F2"); press("Esc"); }});
}

TEST_F(PapersOfGoods, APurchaseBringsTheLabelsOfItsArticles)
{
    fdmcmp.factura_imprimir = "2";
    QFile::copy(source("/installation/anulado.bmp"), root + "/anulado.bmp");
    exec("Tfimprfacturac", {[] {
        front().findChild<QCheckBox *>()->setChecked(true);
        press("F2");
    }});
    EXPECT_EQ(printed().size(), 2) << printed().join(", ").toStdString();
    EXPECT_EQ(value("select count(*) from ARTICULOS_REPORTE"), 3);
}

TEST_F(PapersOfGoods, AnOrderHasAPageForEachWarehouse)
{
    const auto print = [&](const std::function<void(Form &)> &choose) {
        fdmcmp.orden_imprimir = "1";
        exec("Tfimprorden", {[&] { choose(front()); press("F2"); }});
    };
    const auto newest = [&] { return pages(printed().last()); };
    print([](Form &f) { f.findChild<QCheckBox *>()->setChecked(true); });
    EXPECT_EQ(newest(), 3);
    print([](Form &f) { ::enter(f, "BODINI", "02"); });
    EXPECT_EQ(newest(), 1) << "one warehouse alone";
    const Row whole = fdm.Quorvan.row("select max(TOTALFAC), max(DTOMONTO), max(EXTRA) from IMPR_ORDENCMP(1, '', 'zz')"),
              parts = fdm.Quorvan.row("select sum(T), sum(D), sum(E) from (select BODE_COD, max(TOTALFAC) T, max(DTOMONTO) D, max(EXTRA) E "
                                      "from BODEGA join IMPR_ORDENCMP(1, BODE_COD, BODE_COD) on ITEM is not null group by 1)");
    for (int i = 0; i < 3; ++i) EXPECT_EQ(whole[i].amount().rounded(0), parts[i].amount().rounded(0));     // each page rounds its cents
}

TEST_F(PapersOfGoods, ShowThemselvesToWhoeverFollowsALink)
{
    handoff.articulo_elegido = value("select min(ARTI_COD) from ENTRADAS_DETALLE where ENTR_ID = 4").text();
    DataSet &moved = grid(open("Tfmovarti"), "CMovimiento").data();
    press("Return");
    ASSERT_TRUE(moved.locate({{moved["MVAR_TIPODOC"], 11}, {moved["MVAR_IDREF"], 4}}));
    press("Return");
    EXPECT_EQ(Desk::the->current()->windowTitle(), "Entrada de almacén 0000000004");
    {
        InDialog print("Tfimprentrada", [](Form &) { press("F2"); });
        press("F2");
    }
    EXPECT_EQ(printed().size(), 1);
    press("Esc");
    EXPECT_EQ(Desk::the->current()->objectName(), "Tfmovarti");

    handoff.tipo_documento = "34";
    handoff.id_documento = "1";
    DataSet &links = grid(open("Tfcrucesdoc"), "CCruces").data();
    ASSERT_TRUE(links.locate(links["TIPODES"], 23));
    press("Return");
    EXPECT_TRUE(button("F2").isEnabled()) << "it is approved";
    press("Esc");
    consult(23, "3");
    EXPECT_FALSE(button("F2").isEnabled());
    press("Esc");
    set("COMPRAS", "ORDENES", "PERMITIR IMPRIMIR ORDENES DE COMPRA SIN CONFIRMAR", "SI");
    consult(23, "3");
    EXPECT_TRUE(button("F2").isEnabled());
}

TEST_F(PapersOfGoods, AStartOfOperationPrintsBothItsPapers)
{
    consult(301, "1");
    {
        InDialog housewares("Tfimprinioperm", [](Form &) { press("F2"); }), goods("Tfimprinioper", [](Form &) { press("F2"); });
        press("F2");
    }
    EXPECT_EQ(printed().size(), 2);
    EXPECT_TRUE(Desk::the->forms().isEmpty()) << "it closes then";

    execute("delete from DETALLE_MERCANCIA where TIDO_COD = 48");
    consult(48, "1");
    expect("Debe incluir al menos un item en la entrega.");
    press("F2");
    EXPECT_EQ(printed().size(), 2);
}
