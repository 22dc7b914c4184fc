// Orders, delivery notes and their invoices name the same goods: those leave once, with a deliverer or on a truck.
#include "support/chance.h"
#include "support/clerk.h"

struct SameGoods : Clerk {
    void load(const Row &sold)                            // on a truck
    {
        execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA) values (?, 'TB', ?, current_date)",
            {++sheet, QString::number(sheet).rightJustified(6, '0')});
        execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID) values (?, 1, ?)", {sheet, sold["ID"]});
    }
    void unload() { execute("delete from RUTERO where RUTE_ID = ?", {sheet}); }
    Value loaded() { return value("select sum(CANT) from RUTERO_CONSOLIDADO_ARTICULO(?)", {sheet}); }
    void leaves(int type, const Row &document)            // with a deliverer
    {
        execute("insert into ENTREGA_DOCUMENTOS (TIDO_COD, ENDO_IDDOC, ENDO_ENCARGADO, ENDO_FECHAA, ENDO_HORAA, ENDO_FECHAE, ENDO_HORAE) "
                "values (?, ?, 1, current_date, time '9:00', current_date, time '10:00')", {type, document["ID"]});
    }
    Row order(const char *quantity)
    {
        const Row ordered = make(Pedido, "000002", quantity);
        execute("update PEDIDOS set PEDI_APROBADO = 'S', PEDI_ENTREGA = current_date where PEDI_ID = ?", {ordered["ID"]});
        return ordered;
    }
    Row take(SalesDocument d, const char *field, const Row &from, const char *part = nullptr)
    {
        Form &f = start(d);
        ::enter(f, field, from["DOCUMENTO"].text());
        if (part) put(f, d == Factura ? "FADE_CANT" : "RVDE_CANT", part);
        return store(d);
    }
    QString why(const Row &sold) { return value("select UNLOADABLE(?) from RDB$DATABASE", {sold["ID"]}).text(); }
    int waits(const Row &document)                        // in the delivery tray
    {
        return int(value("select count(*) from VENTAS_POR_ENTREGAR(current_date) where PREF || NUMERO = ?", {document["DOCUMENTO"]}).integer());
    }
    int sheet = 500;
};

TEST_F(SameGoods, WhatLeftWithANoteWeeksAgoIsNotOfferedToATruck)
{
    const Row delivered = make(Remision, "000002", "12");
    execute("update REMISIONES_VENTA set REVT_FECHA = current_date - 20 where REVT_ID = ?", {delivered["ID"]});
    const Row sold = take(Factura, "FACT_REMISION", delivered);
    EXPECT_EQ(value("select count(*) from FACTURAS_RUTERO(current_date, current_date, 0, 0) where ID = ?", {sold["ID"]}).integer(), 0);
}

TEST_F(SameGoods, AnOrderLeavesWithADelivererOrItsInvoiceOnATruck)
{
    set("FACTURACION", "RUTERO", "BANDEJA DE ENTREGAS CON PEDIDOS O FACTURAS", "PEDIDOS");
    for (const bool noted : {false, true}) {              // it was delivered first, and that was invoiced
        const Row ordered = order("3");
        const Row sold = noted ? take(Factura, "FACT_REMISION", take(Remision, "REVT_PEDIDO", ordered)) : take(Factura, "FACT_PEDIDO", ordered);
        EXPECT_EQ(value("select min(FACTURA) from HISTORICO_PEDIDOS('', current_date) where PEDIDO = ?", {ordered["DOCUMENTO"]}), sold["DOCUMENTO"]);
        EXPECT_EQ(waits(ordered), 1);
        load(sold);
        EXPECT_EQ(waits(ordered), 0);
        EXPECT_THROW(leaves(34, ordered), DatabaseError);
        unload();
        leaves(34, ordered);
        EXPECT_EQ(why(sold), "lo lleva José Vicente Bernal con el pedido " + ordered["DOCUMENTO"].text());
    }
}

TEST_F(SameGoods, TheRestOfAnOrderThatHasLeftGoesOnATruck)
{
    const Row ordered = order("10"), first = take(Factura, "FACT_PEDIDO", ordered, "6");
    leaves(34, ordered);
    const Row rest = take(Factura, "FACT_PEDIDO", ordered);
    for (const auto &[sold, hour] : {std::pair(first, QTime(8, 0)), {rest, QTime(11, 0)}})
        execute("update AUDITORIA set AUDI_HORA = ? where TIDO_COD = 31 and AUDI_IDDOC = ?", {hour, sold["ID"]});
    EXPECT_NE(why(first), "");
    EXPECT_EQ(why(rest), "");
}

TEST_F(SameGoods, ATruckTakesTheRestOfWhatNotesBringInParts)
{
    const Row sold = make(Factura, "000002", "10"), part = take(Remision, "REVT_FACTURA", sold, "4");
    load(sold);
    EXPECT_EQ(loaded().amount(), 6);
    EXPECT_EQ(waits(part), 1);
}

TEST_F(SameGoods, WhatCameBackNeedsNobodyToBringIt)
{
    const auto comesBack = [](const Row &sold) {
        Form &f = start(Devolucion);
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
        save();
        leave();
    };
    const Row sold = make(Factura, "000002", "6"), part = take(Remision, "REVT_FACTURA", sold, "2");
    EXPECT_EQ(waits(part), 1);
    comesBack(sold);
    EXPECT_EQ(waits(part), 0);

    set("FACTURACION", "RUTERO", "BANDEJA DE ENTREGAS CON PEDIDOS O FACTURAS", "PEDIDOS");
    const Row ordered = order("3");
    comesBack(take(Factura, "FACT_PEDIDO", ordered));
    EXPECT_EQ(waits(ordered), 0);
}

// ROUNDS=25 SEED=7 tries more.
TEST_F(SameGoods, EachPieceLeavesOnceWhateverItIsWrittenOn)
{
    Chance chance;
    for (int round = 0; round < from("ROUNDS", 3); ++round) {
        const Row ordered = order("6");
        std::vector<std::pair<int, Row>> all;
        const auto add = [&](SalesDocument d, const char *field, const Row &from, const char *part = nullptr) {
            return all.emplace_back(int(d), take(d, field, from, part)).second;
        };
        switch (chance.any(4)) {
        case 0: add(Factura, "FACT_REMISION", add(Remision, "REVT_PEDIDO", ordered, "4")); add(Factura, "FACT_PEDIDO", ordered); break;
        case 1: add(Factura, "FACT_PEDIDO", ordered, "2"); add(Remision, "REVT_PEDIDO", ordered); break;
        case 2: add(Remision, "REVT_FACTURA", add(Factura, "FACT_PEDIDO", ordered), "2"); break;
        case 3: add(Factura, "FACT_REMISION", add(Remision, "REVT_PEDIDO", ordered), "4"); break;
        }
        Amount gone;
        for (size_t tries = 0; tries <= all.size(); ++tries) {
            std::ranges::shuffle(all, chance.chance);
            const auto next = std::ranges::find_if(all, [&](const auto &d) { return waits(d.second) > 0; });
            if (next == all.end()) break;
            const auto &[type, document] = *next;
            if (type == Factura && chance.often(50)) {
                load(document);
                gone += loaded().amount();
                continue;
            }
            leaves(type, document);
            gone += value(type == Factura ? "select sum(FADE_CANT - coalesce(FADE_REMISIONADO, 0)) from FACTURAS_DETALLE where FACT_ID = ?"
                                          : "select sum(RVDE_CANT) from REMISIONES_VENTA_DETALLE where REVT_ID = ?", {document["ID"]}).amount();
        }
        EXPECT_EQ(gone, 6) << "round " << round;
    }
}

// One of its invoices is on a truck, the other isn't.
TEST_F(SameGoods, AnOrderWaitsUntilAllOfItHasLeft)
{
    set("FACTURACION", "RUTERO", "BANDEJA DE ENTREGAS CON PEDIDOS O FACTURAS", "PEDIDOS");
    const Row ordered = order("6");
    Form &f = start(Factura);
    ::enter(f, "FACT_PEDIDO", ordered["DOCUMENTO"].text());
    put(f, "FADE_CANT", "4");
    const Row sold = store(Factura);
    take(Factura, "FACT_PEDIDO", ordered);
    EXPECT_EQ(value("select sum(PEDE_CANT - PEDE_FACTURAD) from PEDIDOS_DETALLE where PEDI_ID = ?", {ordered["ID"]}).amount(), 0);
    load(sold);
    EXPECT_EQ(value("select count(*) from VENTAS_POR_ENTREGAR(current_date) where PREF || NUMERO = ?", {ordered["DOCUMENTO"]}).integer(), 1);
}

TEST_F(SameGoods, ComeBackThoughTheDistrictNamesAWarehouseThatIsntThere)
{
    set("FACTURACION", "RUTERO", "TRAER AUTOMATICAMENTE FACTURAS DEL DISTRITO ASIGNADO", "SI");
    execute("update ZONAS set ZONA_BODEGA = '1'");        // "01" was meant
    const Row sold = make(Factura, "000002", "3");
    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_ZONA, RUTE_VEHICULO, RUTE_CONDUCTOR, RUTE_CONFIMADO) "
            "values (501, 'TB', '000501', current_date, '001', 'TGA103', '71654209', 'S')");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_PREF, RUTD_NUMERO, RUTD_NIT, RUTD_VEND, RUTD_VALOR) "
            "select 501, 1, FACT_ID, PREF_PRE, FACT_NUMERO, TERC_NIT, VEND_COD, FACT_TOTAL from FACTURAS where FACT_ID = ?", {sold["ID"]});
    fdmfact.rutero_elegido = "501";
    GridView &back = grid(open("Tflegruteros"), "CRuterodet");
    back.setFocus(); back.go(back.data()["RUTD_VRDEV"]);
    press("Return"); press("F2"); press("Alt+C"); save(); leave();
    EXPECT_EQ(value("select RUTE_CERRADO from RUTERO where RUTE_ID = 501").text(), "S");
}
