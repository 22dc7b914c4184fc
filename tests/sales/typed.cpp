// Lines as they are typed, pasted, added and deleted at the keyboard, and by the buttons below them.
#include "support/clerk.h"
#include "toolkit/gridmenu.h"
#include <QClipboard>
#include <QPushButton>

struct TypedLines : Clerk {};

TEST_F(TypedLines, TheLotOfALineMayBeChosenBeforeItsQuantity)
{
    Form &f = start(Factura);
    type("000002"); press("Return");
    press("F5"); press("F5");
    type("7"); press("Down");
    EXPECT_EQ(asked, QStringList());
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_CODBAR") + ' ' + cell(f, "CDetalle", 0, "FADE_CANT"), "000002 7.00");
}

TEST_F(TypedLines, APastedCodeTakesNoOtherLinesPlace)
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

TEST_F(TypedLines, ACopiedCodeIsPastedLikeATypedOne)
{
    Form &f = start(Factura);
    go(f, "CDetalle");
    QGuiApplication::clipboard()->setText("000008");
    press("Ctrl+V"); press("Return");
    type("2"); press("Return");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_CODBAR") + ' ' + cell(f, "CDetalle", 0, "FADE_CANT"), "000008 2.00");
    QGuiApplication::clipboard()->setText("30\n");        // from a cell of another program
    press("Shift+Tab"); press("Ctrl+V"); press("Return");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_CANT"), "30.00");
}

TEST_F(TypedLines, WhoAddsALineByItsButtonTypesThere)
{
    Form &f = start(Pedido);
    line("000002", "5");
    go(f, "TERC_NIT");
    for (QPushButton *b : f.findChildren<QPushButton *>()) if (b->toolTip() == "Insertar") b->click();
    type("000012"); press("Return"); type("1"); press("Down");
    EXPECT_EQ(lines(f).count(), 2);
}

TEST_F(TypedLines, ALineIsDeletedWhereItStands)
{
    Form &f = start(Pedido);
    line("000002", "3"); line("000008", "2");
    lines(f).first();
    grid(f, "CDetalle").go(lines(f)["PEDE_CANT"]);
    deleteCells(grid(f, "CDetalle"));
    EXPECT_EQ(lines(f).count(), 1);
    EXPECT_EQ(lines(f)["ARTI_COD"].at(0).text(), "000008");
}

TEST_F(TypedLines, ALineIsDeletedWhileSomebodyTypesInItsLastCell)
{
    Form &f = start(Devolucion);
    grid(f, "CDetalle").go(lines(f)["Motivo"]);
    type("zz"); press("Return");
    for (QPushButton *b : f.findChildren<QPushButton *>()) if (b->toolTip() == "Eliminar" && b->isVisible()) b->click();
    settle();
    EXPECT_EQ(lines(f).count(), 0);
    EXPECT_EQ(focus(), "CDetalle");
}

// Who takes out a wrong article by the button scans on at once.
TEST_F(TypedLines, TheCodeAfterADeletedLineReplacesNoOther)
{
    Form &f = start(Factura);
    for (const char *code : {"000001", "000002", "000003"}) line(code, "1");
    press("Up");
    for (QPushButton *b : f.findChildren<QPushButton *>()) if (b->toolTip() == "Eliminar" && b->isVisible()) b->click();
    settle();
    type("000005"); press("Return"); type("1"); press("Down");
    EXPECT_TRUE(lines(f).locate(lines(f)["ARTI_COD"], "000002"));
    EXPECT_TRUE(lines(f).locate(lines(f)["ARTI_COD"], "000005"));
}

TEST_F(TypedLines, WhatIsHalfTypedGoesWithItsLine)
{
    Form &f = start(Factura);
    line("000001", "7"); line("000002", "4"); line("000003", "2");
    press("Up", 2);
    grid(f, "CDetalle").go(lines(f)["FADE_CANT"]);
    type("9");
    for (QPushButton *b : f.findChildren<QPushButton *>()) if (b->toolTip() == "Eliminar" && b->isVisible()) b->click();
    settle();
    EXPECT_EQ(lines(f)["ARTI_COD"].at(0).text() + ' ' + lines(f)["ARTI_COD"].at(1).text(), "000001 000003");
    EXPECT_EQ(lines(f)["FADE_CANT"].at(1), 2);
}

TEST_F(TypedLines, WhatIsHalfTypedIsUndone)
{
    const Row sale = make(Factura, "000001", "7");
    Form &f = start(Devolucion);
    ::enter(f, "DEVT_FACTURA", sale["DOCUMENTO"].text());
    line("000001", "7");
    lines(f).first();
    grid(f, "CDetalle").go(lines(f)["DVDE_CANT"]);
    type("5");
    for (QPushButton *b : f.findChildren<QPushButton *>()) if (b->toolTip() == "Deshacer") b->click();
    press("Return");
    EXPECT_EQ(lines(f)["DVDE_CANT"].at(0), 7);
}

// Nobody may add one there, and nobody wants to.
TEST_F(TypedLines, WhoDeletesALineOfADeliveryNoteIsToldNothingOfNewOnes)
{
    start(Remision);
    line("000001", "2"); line("000002", "1");
    const Row note = store(Remision);
    Form &f = start(Factura);
    ::enter(f, "FACT_REMISION", note["DOCUMENTO"].text());
    for (QPushButton *b : f.findChildren<QPushButton *>()) if (b->toolTip() == "Eliminar" && b->isVisible()) b->click();
    settle();
    EXPECT_EQ(lines(f).count(), 1);
    EXPECT_EQ(asked, QStringList());
}
