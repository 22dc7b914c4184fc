#include "support/clerk.h"

struct Exchanged : Clerk {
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

TEST_F(Exchanged, LinesThatStayBringNoMoreThanTheOtherInvoiceHad)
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

TEST_F(Exchanged, WhoBroughtOtherGoodsFirstMayBringTheInvoicesOwnAfterThem)
{
    set("FACTURACION", "DEVOLUCIONES", "PERMITIR DEVOLVER ITEMS NO FACTURADOS", "SI");
    Form &f = start(Factura);
    line("000002", "2");
    press("Up"); put(f, "FADE_PRUNIT", "5000");
    const Row sale = store(Factura);
    for (const char *article : {"000003", "000002"}) {
        Form &back = start(Devolucion);
        take(back, sale, Answer::No);
        line(article, "1");
        press("Up"); put(back, "DVDE_PRUNIT", "5000");
        store(Devolucion);
    }
    EXPECT_EQ(value("select count(*) from DEVOLUCIONES_VENTAS where DEVT_FACTID = ?", {sale["ID"]}).integer(), 2);
}
