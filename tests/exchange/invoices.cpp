// Invoices that were issued elsewhere keep their numbers, and each is stored whole or named.
#include "exchange/importarinv.h"
#include "files.h"
#include "services/posting.h"

struct InvoiceFiles : Files {
    QStringList invoices(const QByteArray &content)
    {
        const ImportChoice otherwise{.prefix = "FB", .pointOfSale = 1, .date = QDate::currentDate()};
        return import(FileLayout::Invoices, content,
            [&](ImportRun &run, const ImportRun::File &file) { importInvoices(run, file, otherwise); });
    }
    QString lines(const char *number)                     // of an invoice, and what it comes to
    {
        return value("select list(FADE_ITEM || ' ' || trim(ARTI_COD) || ' ' || FADE_IVAMONTO || ' ' || FADE_TOTAL) || ' = ' || max(FACT_TOTAL) "
                     "from FACTURAS F join (select * from FACTURAS_DETALLE order by FACT_ID, FADE_ITEM) D on D.FACT_ID = F.FACT_ID "
                     "where PREF_PRE || FACT_NUMERO = ?", {number}).text();
    }
};

// Their columns: prefix, number, date, due date, seller, point of sale, customer, his name, branch, article, quantity, price…
TEST_F(InvoiceFiles, EachIsStoredWholeUnderItsNumberOrNamed)
{
    execute("update ARTICULO set TAIV_COD = (select first 1 TAIV_COD from TARIFA_IVA where TAIV_PORC = 19), ARTI_CONSUMO = 0 where ARTI_COD in ('000001', '000002')");
    const QByteArray two = "FB,5001,,,1,1,900234567,,,000001,2,100,,,,,10\n"       // its header stands there alone
                           ",,,,,,,,,000002,1,50\n"
                           "FB,5002,,,1,1,900234567,,,000001,2,100,,,,,,30\n"      // a discount as an amount
                           "FB,5001,,,,,,,,000002,3,10\n"                          // apart from the others
                           "XX,1,,,1,1,900234567,,,000001,1,1\n"
                           "FB,123456789,,,1,1,900234567,,,000001,1,1\n"
                           "FB,5003,1999/01/01,,1,1,900234567,,,000001,1,1\n"
                           "FB,5004,,,1,1,NADIE,,,000001,1,1\n"
                           "FB,5005,,,1,1,900234567,,,NOHAY,1,1\n"
                           "FB,5006,,,1,1,900234567,,,000001,1,1\n";
    const QStringList said = invoices(two);
    EXPECT_EQ(lines("FB00005001"), "1 000001 34.20 214.20,2 000002 9.50 59.50,3 000002 5.70 35.70 = 309.40");
    EXPECT_EQ(lines("FB00005002"), "1 000001 26.60 166.60 = 166.60");
    EXPECT_EQ(lines("FB00005006"), "") << "nothing after an unknown article";
    ASSERT_EQ(said.size(), 7) << said.join("\n").toStdString();
    EXPECT_EQ(said[0], "5: El prefijo XX no existe.");
    EXPECT_EQ(said[1], "6: El número 123456789 no es válido.");
    EXPECT_EQ(said[3], "8: Cliente no encontrado: NADIE");
    EXPECT_EQ(said[5], "9: El artículo NOHAY de la factura FB00005005 no existe.");

    EXPECT_EQ(invoices("FB,5001,,,1,1,900234567,,,000001,2,100\n"), QStringList{"1: La factura FB00005001 ya existe."});
    EXPECT_EQ(invoices("FB,5007,,,,1,900234567,,,000001,2,100\n"), (QStringList{"1: Debe indicar el vendedor.", "..."}));
    expectSound();                                        // nobody has posted them yet
    for (const Row &r : fdm.Quorvan.select("select FACT_ID from FACTURAS where FACT_NUMERO like '000050%'"))
        contabilice(31, int(r[0].integer()), 1, QDate::currentDate());
    expectSound();
}

TEST_F(InvoiceFiles, WhatNobodyCouldHaveTypedIsRefusedWhole)
{
    const std::tuple<int, const char *, const char *> cases[] = {{10, "-2", "La cantidad no puede ser negativa."},
        {11, "-5", "El valor -5 no está permitido para Precio unitario."}, {12, "CAJON", "El artículo 000001 no tiene la unidad CAJON."},
        {24, "99999", "Descuento mayor que el total."}, {24, "-7", "El valor -7 no está permitido para Valor del descuento."},
        {27, "99999", "Las retenciones son mayores que el total."}};
    for (const auto &[column, value, why] : cases) {
        QStringList record = QString("FB,5020,,,1,1,900234567,,,000001,2,100").split(',') + QStringList(22);
        record[column] = value;
        EXPECT_EQ(invoices(record.join(',').toLatin1()), QStringList{QString("1: ") + why});
    }
    EXPECT_EQ(lines("FB00005020"), "");
}

// Whatever numbers are authorised here by now.
TEST_F(InvoiceFiles, MayBeOfFormerYears)
{
    const QByteArray before = value("select min(AUTO_FECHA) - 1 from AUTORIZACIONES where TIDO_COD = 31 and PREF_PRE = 'FB'")
                                  .date().toString("yyyy/MM/dd").toLatin1();
    EXPECT_EQ(invoices("FB,5001," + before + ",,1,1,900234567,,,000001,2,100\nFB,90005002,,,1,1,900234567,,,000001,2,100\n"), QStringList());
}

TEST_F(InvoiceFiles, SellEachArticleOnItsOwnAccountAndInReports)
{
    execute("update CONTABIL_ARTICULO set COAR_CTAVNT = '41350103' where ARTI_COD = '000001'");
    QStringList record = QString("FB,5200,,,1,1,900234567,,,000001,2,100").split(',') + QStringList(22);
    record[19] = "AZUL 12";                               // a reference
    EXPECT_EQ(invoices(record.join(',').toLatin1()), QStringList());
    const Value id = value("select max(FACT_ID) from FACTURAS");
    const int entries = contabilice(31, int(id.integer()), 1, QDate::currentDate());
    EXPECT_EQ(value("select list(trim(CNDE_CUENTA)) from CONTABILIZACION_DET where CNTB_ID = ? and CNDE_ITEM < 100000 "
                    "and CNDE_CUENTA starting with '41'", {entries}).text(), "41350103");
    EXPECT_EQ(value("select sum(NETO) from SOLD_LINES where TIPO = 31 and ID = ?", {id}).amount(), 200);
}

// Kept by lots: what the file doesn't say is chosen, and no lot gives more than it has.
TEST_F(InvoiceFiles, TakeTheirGoodsOutOfLots)
{
    const auto lots = [&] {
        return value("select list(LOTE || ' ' || cast(SALDO as integer), ', ') from LISTA_LOTES('000029', '01', 0)").text();
    };
    execute("update MOVIMIENTO_ARTICULO set MVAR_ANULADO = 'S' where ARTI_COD = '000029'");
    for (const char *lot : {"'A', 10", "'B', 6"})
        execute(QString("insert into MOVIMIENTO_ARTICULO (ARTI_COD, BODE_COD, MVAR_FECHA, MVAR_TIPODOC, MVAR_IDREF, MVAR_ITEM, MVAR_ANULADO, MVAR_LOTE, "
                        "MVAR_CANT) values ('000029', '01', current_date - 9, 14, 9000, 1, 'N', %1)").arg(lot));
    const QByteArray line = ",,,1,1,900234567,,,000029,";
    EXPECT_EQ(invoices("FB,5030" + line + "7,1770\nFB,5030" + line + "5,1770\n"), QStringList());
    EXPECT_EQ(lots(), "A 3, B 1");
    EXPECT_EQ(invoices("FB,5031" + line + "4,1770\n"), QStringList{"1: Ningún lote del artículo 000029 tiene la cantidad 4."});
    QStringList named = QString::fromLatin1("FB,5032" + line + "2,1770").split(',') + QStringList(22);
    named[15] = "B";
    EXPECT_EQ(invoices(named.join(',').toLatin1()), QStringList{"1: El saldo de un lote del artículo 000029 es insuficiente."});
    EXPECT_EQ(lots(), "A 3, B 1");
    EXPECT_EQ(lines("FB00005031") + lines("FB00005032"), "");
    set("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", "NO");
    EXPECT_EQ(invoices("FB,5033" + line + "40,1770\n"), QStringList()) << "a delivery note will say it";
}

TEST_F(InvoiceFiles, TakeTheDocumentsThatTheyName)
{
    const Row order = fdm.Quorvan.row("select first 1 P.PEDI_ID, PREF_PRE || PEDI_NUMERO, TERC_NIT, ARTI_COD, PEDE_CANT, PEDE_UNIDAD, PEDE_ITEM from PEDIDOS P "
                                      "join PEDIDOS_DETALLE D on D.PEDI_ID = P.PEDI_ID where PEDI_ANULADO = 'N' and coalesce(PEDE_FACTURAD, 0) + coalesce(PEDE_REMISIONAD, 0) = 0");
    ASSERT_TRUE(order);
    QStringList record(34);
    record[0] = "FB"; record[1] = "5010"; record[4] = record[5] = "1"; record[6] = order[2].text(); record[9] = order[3].text();
    record[10] = order[4].text(); record[11] = "100"; record[12] = order[5].text(); record[21] = order[1].text();
    record[25] = "1000"; record[27] = "7";                // what is added, and what was withheld
    EXPECT_EQ(invoices(record.join(',').toLatin1()), QStringList());
    EXPECT_EQ(value("select PEDE_FACTURAD from PEDIDOS_DETALLE where PEDI_ID = ? and PEDE_ITEM = ?", {order[0], order[6]}).amount(), order[4].amount());
    const Row f = fdm.Quorvan.row("select FACT_ADICIONAL, FACT_RTFTEMONTO, FACT_TOTAL - (select sum(FADE_TOTAL) from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID) "
                                  "from FACTURAS F where FACT_NUMERO = '00005010'");
    EXPECT_EQ(f[0].amount(), 1000);
    EXPECT_EQ(f[1].amount(), 7);
    EXPECT_GE(f[2].amount(), 1000);
}

// However this company rounds and taxes: the customer has that paper.
TEST_F(InvoiceFiles, KeepTheAmountsWithWhichTheyWereIssued)
{
    execute("update ARTICULO set TAIV_COD = (select first 1 TAIV_COD from TARIFA_IVA where TAIV_PORC = iif(ARTI_COD = '000001', 19, 0)), "
            "ARTI_CONSUMO = 0 where ARTI_COD in ('000001', '000002')");
    int number = 5100;
    for (auto [vat, rounding] : {std::pair{"ITEM", "2"}, {"SUBTOTAL", "-2"}}) {
        set("FACTURACION", "DOCUMENTOS", "CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM", vat);
        set("FACTURACION", "DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES", rounding);
        set("FACTURACION", "DOCUMENTOS", "REDONDEAR SUBTOTAL E IVA POR ITEM", *rounding == '2' ? "SI" : "NO");
        const QByteArray head = "FB," + QByteArray::number(++number) + ",,,1,1,900234567,,,";
        // two columns near the end: additional and extra value
        EXPECT_EQ(invoices(head + "000001,1,1048,,,,,,,,,,,,,,50,30\n" + head + "000002,1,1048,,,,,,,,,,,,,,50,30\n"), QStringList());
        const Value id = value("select max(FACT_ID) from FACTURAS");
        for (const char *when : {"imported", "calculated again"}) {
            EXPECT_EQ(value("select FACT_IVAMONTO || ' ' || FACT_TOTAL from FACTURAS where FACT_ID = ?", {id}).text(), "199.12 2375.12") << vat << ' ' << when;
            execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(31, ?)", {id});
        }
        contabilice(31, int(id.integer()), 1, QDate::currentDate());
    }
    expectSound();
}

TEST_F(InvoiceFiles, SellWhatWasDeliveredOnceAndNoMoreThanThat)
{
    int number = 5300;
    const auto sell = [&](const QStringList &goods, const char *customer = "900123456") {              // article and quantity
        ++number;
        QByteArray all;
        for (const QString &g : goods) all += QString("FB,%1,,,1,1,%2,,,%3,100,,,,,,,,,,,RB000001,,\n").arg(number).arg(customer, g).toLatin1();
        return invoices(all).value(0);
    };
    const QString stock = "select sum(MVAR_CANT) from MOVIMIENTO_ARTICULO";
    const Value before = value(stock);
    EXPECT_EQ(sell({"000033,1"}, "900234567"), "1: El documento RB000001 pertenece a otro cliente.");
    EXPECT_EQ(sell({"000033,20"}), "1: la Cantidad del articulo 000033 es mayor que la digitada en el documento original.");
    EXPECT_EQ(sell({"000033,1", "000300,1"}), "1: No se encontró el artículo en el documento relacionado.");
    EXPECT_EQ(sell({"000033,10"}), "");
    EXPECT_EQ(sell({"000033,2", "000080,6", "000174,18"}), "");
    EXPECT_EQ(sell({"000033,1"}), "1: Documento totalmente facturado.");
    EXPECT_EQ(value(stock), before);
    expectSound();
}
