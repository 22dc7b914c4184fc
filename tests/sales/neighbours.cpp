// What one cure does to its neighbours.
#include "support/clerk.h"
#include "toolkit/gridmenu.h"
#include <QClipboard>
#include <QPushButton>

struct Neighbours : Clerk {
    Row sell(const char *article, std::initializer_list<const char *> quantities)
    {
        start(Factura);
        for (const char *q : quantities) line(article, q);
        return store(Factura);
    }
    static void take(Form &f, const Row &sale, Answer brings)
    {
        expect("Desea traer todos los items de la factura?", brings);
        ::enter(f, "DEVT_FACTURA", sale["DOCUMENTO"].text());
    }
};

TEST_F(Neighbours, LinesThatStayBringNoMoreThanTheOtherInvoiceHad)
{
    set("FACTURACION", "DOCUMENTOS", "PERMITIR VARIAS OCURRENCIAS DEL MISMO ARTICULO EN UN DOCUMENTO", "SI");
    const Row wrong = sell("000002", {"3", "2"}), right = sell("000002", {"4"});
    Form &f = start(Devolucion);
    take(f, wrong, Answer::Yes);
    ASSERT_EQ(lines(f).count(), 2);
    expect("Desea reemplazar los items actuales por los items de la factura?", Answer::No);
    take(f, right, Answer::No);
    EXPECT_EQ(lines(f).sum(lines(f)["DVDE_CANT"]).amount(), 4);
}

TEST_F(Neighbours, AKitWithoutVatOfItsOwnIsQuotedWithThatOfItsParts)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    execute("update PREFIJOS set PREF_IVAINC = 'N'");
    execute("update ARTICULO set TAIV_COD = (select first 1 TAIV_COD from TARIFA_IVA where TAIV_PORC = 0) where ARTI_COD = '000390'");
    const Amount quoted = make(Cotizacion, "000390", "2")["TOTAL"].amount(), sold = make(Factura, "000390", "2")["TOTAL"].amount();
    EXPECT_TRUE(quoted - sold < 10 && sold - quoted < 10) << quoted.text().toStdString() << ' ' << sold.text().toStdString();
}

TEST_F(Neighbours, APastedCodeTakesNoOtherLinesPlace)
{
    for (auto [document, code] : {std::pair(Factura, "FADE_CODBAR"), {Pedido, "PEDE_CODBAR"}}) {
        Form &f = start(document);
        line("000002", "3");
        lines(f).first();
        grid(f, "CDetalle").go(lines(f)[code]);
        QGuiApplication::clipboard()->setText("000008");
        can([&] { pasteRows(grid(f, "CDetalle")); });     // which still lacks its quantity
        EXPECT_EQ(lines(f)["ARTI_COD"].at(0).text(), "000002");
        leave();
    }
}

TEST_F(Neighbours, ALineIsDeletedWhereItStands)
{
    Form &f = start(Pedido);
    line("000002", "3"); line("000008", "2");
    lines(f).first();
    grid(f, "CDetalle").go(lines(f)["PEDE_CANT"]);
    deleteCells(grid(f, "CDetalle"));
    EXPECT_EQ(lines(f).count(), 1);
    EXPECT_EQ(lines(f)["ARTI_COD"].at(0).text(), "000008");
}

TEST_F(Neighbours, WhoAddsALineByItsButtonTypesThere)
{
    Form &f = start(Pedido);
    line("000002", "5");
    go(f, "TERC_NIT");
    for (QPushButton *b : f.findChildren<QPushButton *>()) if (b->toolTip() == "Insertar") b->click();
    type("000012"); press("Return"); type("1"); press("Down");
    EXPECT_EQ(lines(f).count(), 2);
}

TEST_F(Neighbours, AnotherNitKeepsNoAddressOfTheLastOne)
{
    execute("update CLIENTES set CLIE_DIRE = 'Bodega 7' where TERC_NIT = '900234567'");
    Form &f = open("Tfnvoprospecto");
    fill({"900234567"});
    EXPECT_EQ(field(f, "CRCL_DIRE"), "Bodega 7");
    ::enter(f, "CRCL_NIT", "79456124");
    EXPECT_EQ(field(f, "CRCL_DIRE").text(), "");
}
