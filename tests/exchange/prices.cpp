// Prices and sellers from a file: each is stored as it stands, or named with its line.
#include "exchange/importarinv.h"
#include "files.h"

struct PriceFiles : Files {
    QStringList prices(const QByteArray &content) { return import(FileLayout::Prices, content, importPrices); }
    QString price(const char *article, int list = 1)
    {
        const Row r = fdm.Quorvan.row("select PRAR_FIJO, PRAR_AUTO, PRAR_CANTMIN, PRAR_DTO1 from PRECIOS_ARTICULO "
                                      "where ARTI_COD = ? and LIPR_COD = ?", {article, list});
        return QString("%1 %2 %3 %4").arg(r[0].text(), r[1].text(), r[2].text(), r[3].text());
    }
};

TEST_F(PriceFiles, EachIsStoredAsItStandsOrNamed)
{
    set("FACTURACION", "ARTICULOS", "REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS", "-2");
    execute("delete from PRECIOS_ARTICULO where ARTI_COD = '000002' and LIPR_COD = 1");
    execute("update PRECIOS_ARTICULO set PRAR_CANTMIN = 5, PRAR_AUTO = 'S', PRAR_DTO1 = 3 where ARTI_COD = '000001' and LIPR_COD = 1");
    EXPECT_EQ(prices("000001,1,1500.5\r\nNOHAY,1,7\r\n\r\n000002,1,20,,,S,,,,3\r\n,1,8\r\n000003,99,9\r\n000004,1,-1\r\n000005,1,55"),
        (QStringList{"2: Código no encontrado: NOHAY", "5: Debe indicar el artículo.", "6: No existe la lista de precios 99.",
            "7: El valor -1.0000 no está permitido para Precio fijo."}));
    EXPECT_EQ(price("000001"), "1500.5 N 0 3");           // what the file lacks is reset, what no file brings stays
    EXPECT_EQ(price("000002"), "20 S 3 ");
    EXPECT_EQ(value("select PRAR_REDON from PRECIOS_ARTICULO where ARTI_COD = '000002' and LIPR_COD = 1"), -2) << "as one that is typed";
    EXPECT_EQ(price("000005").section(' ', 0, 0), "55");
}

TEST_F(PriceFiles, AnotherFormatEndsTheRunAndWhatCameBeforeStays)
{
    const QString before = price("000003");
    EXPECT_EQ(prices("000001,1,11\n000002,1,1x\n000003,1,33\n").size(), 2);
    EXPECT_EQ(prices("000002,1,22\n000002,,12\n000003,1,33\n"), (QStringList{"2: Debe indicar la lista de precios.", "..."}));
    EXPECT_EQ(price("000001").section(' ', 0, 0), "11");
    EXPECT_EQ(price("000002").section(' ', 0, 0), "22");
    EXPECT_EQ(price("000003"), before);
}

TEST_F(PriceFiles, ThousandsNeedFewTrips)
{
    QByteArray all;
    for (int list = 1; list <= 4; ++list)
        for (const Row &r : fdm.Quorvan.select("select first 250 ARTI_COD from ARTICULO order by 1"))
            all += r[0].text().toLatin1() + ',' + QByteArray::number(list % 2 + 1) + ',' + QByteArray::number(list) + "\n";
    ASSERT_GE(all.count('\n'), 1000);
    const int before = Connection::trips;
    EXPECT_EQ(prices(all), QStringList());
    EXPECT_LE(Connection::trips - before, 50);
}

TEST_F(PriceFiles, ASellerWhoIsThereStays)
{
    const QString was = value("select VEND_NOMBRE from VENDEDORES where VEND_COD = 1").text();
    const QStringList said = import(FileLayout::Sellers, "1,Otro nombre\n9001,Rosa Ni\xf1o,,,300 1\n,Nadie\n9002\n9003,Tarde", importSellers);
    EXPECT_EQ(said, (QStringList{"1: El vendedor 1 ya existe.", "3: Debe indicar el código del vendedor.",
                        "4: Debe indicar el nombre del vendedor.", "..."}));
    EXPECT_EQ(value("select VEND_NOMBRE from VENDEDORES where VEND_COD = 1"), was);
    const Row rosa = fdm.Quorvan.row("select VEND_NOMBRE, VEND_ESTADO, VEND_TELEFONOS, VEND_CONTADO from VENDEDORES where VEND_COD = 9001");
    EXPECT_EQ(rosa[0], "Rosa Niño");
    EXPECT_EQ(rosa[1].text() + rosa[2].text() + rosa[3].text(), "A300 1N");
    EXPECT_TRUE(value("select VEND_COD from VENDEDORES where VEND_COD = 9003").isNull());
}

// By keyboard alone, from the first window to the list of what was refused.
TEST_F(PriceFiles, ComeInThroughTheWizard)
{
    showDesk();
    const QString path = file("precios.csv", "000001;1;99;1500\nNOHAY;1;99;1\n");
    open("Tfimportarinv1");
    press("F2");
    Form &second = *Form::find("Tfimportarinv2");
    expect("Debe indicar antes el archivo con los datos a importar.");
    press("F2");
    ::enter(second, "UBICACION", path + "x");
    expect("No se encontró el archivo a importar.");
    press("F2");
    ::enter(second, "UBICACION", path);
    ::enter(second, "SEPARA", "Punto y coma (;)");
    press("F2");
    Form &third = *Form::find("Tfimportarinv3");
    EXPECT_EQ(cell(third, "CImportacion", 2, "NomDato"), "Precio fijo");
    go(third, "CImportacion");
    press("Down", 2); press("Right"); type("4");          // F2 takes it as it stands there
    expect("Importación finalizada.");
    inDialogs({[] { press("Esc"); }}, [] { press("F2"); });
    EXPECT_EQ(price("000001").section(' ', 0, 0), "1500");
    EXPECT_FALSE(Form::find("Tfimportarinv3"));
    closeForms();
}
