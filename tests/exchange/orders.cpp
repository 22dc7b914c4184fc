// Orders of the web shop: they cost what a clerk would have typed, come in once, and wait for lines that are late.
#include "exchange/importaped.h"
#include "files.h"

struct OrderFiles : Files {
    // headers and lines as the web shop writes them: a backslash and a comma between the fields
    static QByteArray shop(QByteArray text) { return text.replace(',', "\\,"); }
    QStringList orders(const QByteArray &headers, const QByteArray &lines, const QString &prefix = "PB")
    {
        const TextFile::Format format{'\\', '"', true};
        ImportRun run("");
        OrderImport import(run, prefix, 1);
        if (!headers.isEmpty()) import.headers({file("h.txt", shop(headers)), format, FileLayout(FileLayout::OrderHeaders)});
        if (!lines.isEmpty()) import.lines({file("l.txt", shop(lines)), format, FileLayout(FileLayout::OrderLines)});
        QStringList all;
        for (const auto &[line, text] : run.said()) all << QString("%1: %2").arg(line).arg(text);
        if (run.ended()) all << "...";
        return all;
    }
    QString amounts(const QString &number)                // of an order and its lines
    {
        return value("select list(trim(ARTI_COD) || ' ' || BODE_COD || ' ' || LIPR_COD || ' ' || PEDE_CANT || ' ' || PEDE_UNIDAD || ' ' || PEDE_FACTOR || ' ' || PEDE_PRUNIT || ' ' "
                     "|| PEDE_DTOPORC || ' ' || coalesce(PEDE_DTO1, 0) || ' ' || coalesce(PEDE_DTO2, 0) || ' ' || PEDE_IVAPORC || ' ' || PEDE_IVAMONTO || ' ' || PEDE_CONSUMO || ' ' || PEDE_TOTAL, '; ') "
                     "|| max(' = ' || PEDI_DTOMONTO || ' ' || PEDI_IVAMONTO || ' ' || PEDI_TOTAL || ' ' || PEDI_RTFTEMONTO || ' ' || PEDI_RTIVAMONTO || ' ' || PEDI_RTICAMONTO || ' ' || PEDI_IVAINC) "
                     "from PEDIDOS P join (select * from PEDIDOS_DETALLE order by PEDI_ID, PEDE_ITEM) D on D.PEDI_ID = P.PEDI_ID where PREF_PRE || PEDI_NUMERO = ?",
            {number}).text();
    }
};

TEST_F(OrderFiles, CostWhatAClerkWouldHaveTyped)
{
    showDesk();
    int number = 7000;
    for (const char *customer : {"900234567", "900123456", "900567890"}) {        // two lists, and one who pays no VAT
        SCOPED_TRACE(customer);
        Form &f = open("Tfpedido");
        ::enter(f, "TERC_NIT", customer);
        go(f, "CDetalle");
        line("000002", "12");
        line("000014", "3");
        line("000021", "40");
        saveUnprinted("Tfimprpedido");
        closeForms();
        const QString typed = value("select first 1 PREF_PRE || PEDI_NUMERO from PEDIDOS order by PEDI_ID desc").text();
        const QByteArray n = QByteArray::number(++number);
        EXPECT_EQ(orders("PB," + n + ",," + customer + ",,1,1", n + ",000002,12\n" + n + ",000014,3\n" + n + ",000021,40"), QStringList());
        ASSERT_FALSE(amounts(typed).isEmpty());
        EXPECT_EQ(amounts("PB00" + n), amounts(typed));
    }
    expectSound();
}

TEST_F(OrderFiles, ComeInOnceAndTheListSaysWhy)
{
    const QByteArray headers = "PB,123,2026/03/01,900234567,02,1,1,2026/03/31\r\n,124,,NOHAY,,1\r\nXX,125,,900234567,,1\r\n,126,,900234567\r\n"
                               ",127,,900123456,,1\r\n,128,,900123456,,1\r\n,12x,,900123456,,1\r\n",
                     // the lines of 123 don't stand together
                     lines = "123,000001,2,,1,50\r\n127,NOHAY,1\r\n123,000002,3,,,,2026-03-02T10:00,2026-03-09\r\n127,000002,1\r\n128,NOHAY,1\r\n"
                             "129,000001,1\r\n,000001,1\r\n";
    EXPECT_EQ(orders(headers, lines), (QStringList{"2: Encabezados: Cliente no encontrado: NOHAY", "3: Encabezados: El prefijo XX no existe.",
        "4: Encabezados: Debe indicar el vendedor.", "7: Encabezados: El número 12x no es válido.",
        "2: Código no encontrado", "2: El artículo NOHAY no quedó en el pedido PB000127.", "5: Código no encontrado",
        "5: El artículo NOHAY no quedó en el pedido PB000128.", "5: El pedido PB000128 quedó sin items, y los sigue esperando.",
        "6: Pedido PB000129 no encontrado.", "7: Debe indicar el número del documento."}));
    const Row first = fdm.Quorvan.row("select P.*, (select list(PEDE_ITEM || ':' || PEDE_PRUNIT || ':' || PEDE_DTOPORC) from PEDIDOS_DETALLE D where D.PEDI_ID = P.PEDI_ID) "
                                      "LINEAS from PEDIDOS P where PEDI_NUMERO = '000123'");
    EXPECT_EQ(first["PEDI_FECHA"], QDate(2026, 3, 2));
    EXPECT_EQ(first["PEDI_ENTREGA"], QDate(2026, 3, 9));
    EXPECT_EQ(first["PEDI_DIASCR"], 30);
    EXPECT_EQ(first["PEDI_SUCURSAL"], "02");
    EXPECT_TRUE(first["LINEAS"].text().startsWith("1:1.00:50.0000,2:")) << first["LINEAS"].text().toStdString();      // however low

    const Value before = value("select count(*) || '/' || sum(PEDI_TOTAL) from PEDIDOS");
    const QStringList again = orders("PB,123,,900234567,,1\n,127,,900123456,,1\n,128,,900123456,,1", "123,000001,2\n127,000002,1\n");
    EXPECT_EQ(again, (QStringList{"1: Encabezados: Pedido PB000123 previamente registrado.", "2: Encabezados: Pedido PB000127 previamente registrado.",
        "1: Pedido PB000123 previamente registrado.", "2: Pedido PB000127 previamente registrado."}));
    EXPECT_EQ(value("select count(*) || '/' || sum(PEDI_TOTAL) from PEDIDOS"), before);
    EXPECT_EQ(orders({}, "128,000001,2"), QStringList());                 // late, but here
    EXPECT_EQ(value("select PEDI_TRANSMIT from PEDIDOS where PEDI_NUMERO = '000128'"), "N");
    EXPECT_EQ(orders("PB,130,,900234567,,1", "130,000001,1\n130,000002,1,,,150"),
        (QStringList{"1: 000130: no se importó.", "1: El valor 150.0000 no está permitido para Descuento."}));
    expectSound();
}

// Until its lines come.
TEST_F(OrderFiles, AHeaderMayBeCorrected)
{
    const auto order = [this] {
        return value("select P.PEDI_ID || ' ' || TERC_NIT || ' ' || VEND_COD || ' ' || coalesce(LIPR_COD, '') from PEDIDOS P "
                     "left join PEDIDOS_DETALLE D on D.PEDI_ID = P.PEDI_ID where PEDI_NUMERO = '000401'").text();
    };
    EXPECT_EQ(orders("PB,401,,900234567,,1", {}), QStringList());
    const QString first = order();
    EXPECT_EQ(orders("PB,401,,900234567,,1", {}), QStringList());
    EXPECT_EQ(order(), first);
    EXPECT_EQ(orders("PB,401,,900123456,,2", "401,000002,12"), QStringList());
    EXPECT_EQ(order(), first.section(' ', 0, 0) + " 900123456 2 " + value("select LIPR_COD from CLIENTES where TERC_NIT = '900123456'").text());

    execute("update CLIENTES set CLIE_COD = 'C1' where TERC_NIT in ('900234567', '900123456')");
    EXPECT_TRUE(orders("PB,402,,C1,,1", {}).value(0).startsWith("1: Encabezados: El código C1 es de varios clientes: "));
}
