#include "services/dmart.h"
#include "support/company.h"
#include <QDir>

// One article sold by the kilo and in sacks of 12, taxed at 19 %, with 10 kilos in warehouse 01, of which an order reserves 4.
struct Articles : Company {
    Articles()
    {
        execute(
            "insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_UNIDAD, TAIV_COD, FAIN_COD, GRIN_COD, ARTI_PRECIO, ARTI_CONSUMO, ARTI_PESO, "
            "ARTI_ANCHO, ARTI_LARGO, ARTI_MIN) values ('A1', 'Azúcar', 'KG', 2, '02', '001', 104.20, 7, 1000, 10, 20, 30)");
        execute(
            "insert into UNIDAD_ARTICULO (ARTI_COD, UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE) values ('A1', 'BULTO', 12, 11.5)");
        execute(
            "insert into BARRAS_ARTICULO (COBA_COD, ARTI_COD, COBA_DES, COBA_UNIDAD) values ('770', 'A1', 'Otro nombre', 'BULTO')");
        move(10, 100);
        execute("update PEDIDOS set PEDI_FECHA = current_date, PEDI_VALIDEZ = 3 where PEDI_ID = 1");
        execute(
            "update PEDIDOS_DETALLE set ARTI_COD = 'A1', BODE_COD = '01', PEDE_CANT = 5, PEDE_FACTOR = 1, PEDE_FACTURAD = 1, "
            "PEDE_REMISIONAD = 0 where PEDI_ID = 1 and PEDE_ITEM = 1");
    }
    void move(Amount quantity, const Value &cost, const Value &lot = {}, int type = 11, int daysAgo = 0)
    {
        execute(
            "insert into MOVIMIENTO_ARTICULO (ARTI_COD, BODE_COD, MVAR_LOTE, MVAR_FECHA, MVAR_TIPODOC, MVAR_IDREF, MVAR_CANT, MVAR_COSTO) "
            "values ('A1', '01', ?, ?, ?, 1, ?, ?)",
            {lot, today.addDays(-daysAgo), type, quantity, cost});
    }
    void price(int list, const char *value, int rounding, const char *from = "0", const char *consumption = "0")
    {
        execute(
            "update or insert into PRECIOS_ARTICULO (LIPR_COD, ARTI_COD, PRAR_FIJO, PRAR_REDON, PRAR_CANTMIN, PRAR_CONSUMO) "
            "values (?, 'A1', ?, ?, ?, ?)",
            {list, value, rounding, from, consumption});
    }
    ArticleLine line(Amount quantity = 1, const char *unit = "KG") const
    {
        return {.article = "A1",
            .unit = unit,
            .warehouse = "01",
            .quantity = quantity,
            .list = 1,
            .date = today,
            .type = 31,
            .prefix = "FB"};
    }
    const QDate today = QDate::currentDate();
    Recorded status;
};

TEST_F(Articles, AreFoundByCodeAndBarcode)
{
    execute("update ARTICULO set ARTI_EXIST = 'L', ESAR_COD = 'N' where ARTI_COD = 'A1'");
    execute("insert into ARTICULO_ALERTAS (ARTI_COD, ARTI_ITEM, ARAL_MENSAJE, ARAL_FECHAINI, ARAL_FECHAFIN) "
            "values ('A1', 1, 'Por vencer', current_date, current_date)");
    const auto scanned = fdmArt.valide_articulov("770"), typed = fdmArt.valide_articulov("A1");
    EXPECT_EQ(scanned.code + scanned.unit, "A1BULTO");
    EXPECT_EQ(typed.code + typed.unit + typed.description + typed.state, "A1KGAzúcarN");
    EXPECT_TRUE(typed.lots);
    EXPECT_EQ(status.last(), "2RECORDAR: Por vencer");

    execute("update BARRAS_ARTICULO set COBA_ACTIVO = 'N' where COBA_COD = '770'");
    EXPECT_TRUE(fdmArt.existe_articulo("770"));
    for (const char *unknown : {"770", "a1", "un código mucho más largo que cualquiera de los que puede haber", "→"}) {
        expect("Código no encontrado");
        EXPECT_FALSE(fdmArt.valide_articulov(unknown)) << unknown;
    }
    EXPECT_FALSE(fdmArt.valide_articulo(""));
    EXPECT_EQ(fdmArt.estado_articulo("") + fdmArt.estado_articulo("A1") + fdmArt.estado_articulo("?"), "AN");
    EXPECT_TRUE(fdmArt.descvar_articulo(""));
    EXPECT_FALSE(fdmArt.descvar_articulo("A1"));
}

TEST_F(Articles, FillALineWithoutOverwritingItsDescription)
{
    DataSet lines{"CDetalle"};
    Field &code = lines.memory("ARTI_COD", Kind::Text, 15), &description = lines.memory("FADE_DESC", Kind::Text, 60),
          &unit = lines.memory("FADE_UNIDAD", Kind::Text, 8);
    lines.open();
    lines.insert();
    description = "Azúcar del cliente";
    fdmArt.valide_articulo("770").fill(code, description, unit);
    EXPECT_EQ(code.text() + description.text() + unit.text(), "A1Azúcar del clienteBULTO");
}

TEST_F(Articles, PayNoTaxesWhereFamilyAndPrefixAreExempt)
{
    const struct { const char *family, *prefix; int type; const char *taxes; } cases[] = {
        {"S", "S", 31, "0 0"}, {"S", "N", 31, "19 7"}, {"N", "S", 31, "19 7"}, {"S", "S", 34, "19 7"},
    };
    for (auto &c : cases) {
        execute("update FAMILIA_INVENTARIO set FAIN_DEC1818 = ? where FAIN_COD = '02'", {c.family});
        execute("update PREFIJOS set PREF_DEC1818 = iif(TIDO_COD = 31, ?, 'N') where PREF_PRE = 'FB'", {c.prefix});
        auto l = line();
        l.type = c.type;
        const auto t = fdmArt.imptos_articulov(l);
        EXPECT_EQ(t.vat.text() + " " + t.consumption.text(), c.taxes) << c.family << c.prefix << c.type;
        l.withVat = true;                                                  // the least price loses only its VAT
        EXPECT_EQ(fdmArt.precio_minimov(l), t.vat == 0 ? 104 : 124);
    }
    EXPECT_EQ(fdmArt.imptos_articulo("A1").vat, 19);
    EXPECT_EQ(fdmArt.imptos_articulo("?").vat, 0);
}

TEST_F(Articles, HaveUnits)
{
    const struct { const char *article, *unit, *valid; int factor;
    } cases[] = {
        {"A1", "BULTO", "BULTO", 12},
        {"A1", "KG", "KG", 1},
        {"A1", "bulto", "KG", 1},
        {"A1", "", "", 1},
        {"", "BULTO", "BULTO", 1},
        {"?", "KG", "", 1},
    };
    for (auto &c : cases) {
        const auto u = fdmArt.valide_unidad(c.article, c.unit);
        EXPECT_EQ(u.name, c.valid) << c.article << c.unit;
        EXPECT_EQ(u.factor, c.factor) << c.article << c.unit;
        EXPECT_EQ(fdmArt.factor_unidad(c.article, c.valid), c.factor) << c.article << c.unit;
    }
    execute("update UNIDAD_ARTICULO set UNAR_ACTIVA = 'N' where ARTI_COD = 'A1'");
    EXPECT_EQ(fdmArt.lista_unidades("A1"), QStringList("KG"));
    // documents that have it keep their quantities
    EXPECT_EQ(fdmArt.factor_unidad("A1", "BULTO"), 12);
}

TEST_F(Articles, AreOfferedThePriceListsInForce)
{
    const auto lists = [&](bool all) {
        QString s;
        for (auto &l : fdmArt.lista_listas("A1", all, today)) s += QString::number(l.code);
        return s;
    };
    for (int list : {1, 2}) price(list, "1000", 0);
    price(3, "0", 0);
    EXPECT_EQ(lists(false), "12");
    EXPECT_EQ(lists(true), "123");
    const int weekday = today.dayOfWeek() % 7 + 1;
    for (const QString &change :
        {QString("LIPR_FECFIN = current_date - 1"), QString("LIPR_DIASEM = %1").arg(weekday % 7 + 1),
            QString("LIPR_HORAFIN = '00:00', LIPR_HORAINI = '00:00'"), QString("SUCU_ID = 2")}) {
        fdm.sucursal = 1;
        execute(
            "update LISTA_PRECIOS set LIPR_FECFIN = null, LIPR_DIASEM = 0, LIPR_HORAINI = null, LIPR_HORAFIN = null, SUCU_ID = null");
        EXPECT_EQ(lists(false), "12");
        execute("update LISTA_PRECIOS set " + change + " where LIPR_COD = 1");
        EXPECT_EQ(lists(false), "2") << change.toStdString();
    }
}

TEST_F(Articles, AreTakenFromTheLotThatHoldsTheQuantity)
{
    move(30, 100, "VIEJO");
    move(60, 100, "NUEVO");
    move(90, 100, "VENCIDO");
    for (auto [lot, days] : {std::pair("VIEJO", 10), {"NUEVO", 90}, {"VENCIDO", -1}})
        execute("insert into LOTES (ARTI_COD, LOTE_NRO, LOTE_VENCE) values ('A1', ?, ?)", {lot, today.addDays(days)});
    const struct {
        int sacks;
        const char *lot;
        int taken;
    } cases[] = {{2, "VIEJO", 2}, {5, "NUEVO", 5}, {6, "NUEVO", 5}};
    for (auto &c : cases) {
        const auto lot = fdmArt.seleccione_lote(line(c.sacks, "BULTO"));
        EXPECT_EQ(lot.name, c.lot) << c.sacks;
        EXPECT_EQ(lot.quantity, c.taken) << c.sacks;
    }
    EXPECT_EQ(status.last(),
        "3Advertencia: La existencia de cualquier lote de A1 en Bod: 01 es insuficiente. Se suguiere la cantidad máxima disponible.");
    const auto lots = fdmArt.lista_lotes(line(1), {{"VIEJO", 20}});
    ASSERT_EQ(lots.size(), 2u);
    EXPECT_EQ(lots[0].quantity, 10);
    EXPECT_EQ(fdmArt.saldo_lote("A1", "01", "NUEVO"), 60);

    execute("update MOVIMIENTO_ARTICULO set MVAR_ANULADO = 'S' where ARTI_COD = 'A1'");
    expect("No hay ningún lote para el artículo A1 en la bod. 01 con cantidad >= 2.5");
    const auto none = fdmArt.seleccione_lote(line(Amount("2.5")));
    EXPECT_EQ(none.name, "");
    EXPECT_EQ(none.quantity, 0);
}

TEST_F(Articles, AreSoldAsFarAsTheStockAllows)
{
    const QString lacks = "la existencia del artículo A1 es insuficiente en la bodega 01",
                  reserved = "La existencia del artículo A1 está reservada.";
    const struct { const char *lack, *reservation; int quantity; bool allowed; QString message, warning; } cases[] = {
        // nothing else is looked at after a warning
        {"AVISAR", "PROHIBIR", 11, true, "", lacks + ". Disponible: 10.00"},
        {"AVISARG", "PROHIBIR", 11, true, lacks + "\nDisponible: 10.00", ""},
        {"PROHIBIR", "", 11, false, lacks + "\nDisponible: 10.00", ""},
        {"PROHIBIR", "", 10, true, "", "La existencia quedará bajo el mínimo."},
        {"", "PROHIBIR", 11, false, reserved + "\nDisponible: 6.00", ""},
        {"AVISAR", "AVISAR", 8, true, "", reserved + " Disponible: 6.00"},
        {"AVISAR", "PROHIBIR", 6, true, "", "La existencia quedará bajo el mínimo."},
        {"PROHIBIR", "PROHIBIR", 5, true, "", ""},
    };
    execute("update ARTICULO set ARTI_MIN = 5 where ARTI_COD = 'A1'");
    for (auto &c : cases) {
        set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE", c.lack);
        set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ESTA RESERVADA", c.reservation);
        status.seen.clear();
        if (!c.message.isEmpty()) expect(c.message);
        EXPECT_EQ(fdmArt.existencia_insuficiente(line(c.quantity), true), c.allowed)
            << c.lack << c.reservation << c.quantity;
        EXPECT_EQ(status.last(), c.warning.isEmpty() ? "" : "3Advertencia: " + c.warning);
    }
    status.seen.clear();
    EXPECT_TRUE(fdmArt.existencia_insuficiente(line(Amount("0.4"), "BULTO"), true));   // the least stock is in kilos too
    EXPECT_EQ(status.last(), "");
    for (const char *change : {"ARTI_EXIST = 'N'", "ARTI_EXIST = 'B', ARTI_ENSAMBLE = 'S'"}) {
        execute(QString("update ARTICULO set %1 where ARTI_COD = 'A1'").arg(change));
        EXPECT_TRUE(fdmArt.existencia_insuficiente(line(99), true)) << change;
    }
}

TEST_F(Articles, ThatNeverWereInAWarehouseAreRefusedWithOneMessage)
{
    auto elsewhere = line();
    elsewhere.warehouse = "02";
    for (auto [action, allowed] : {std::pair("PROHIBIR", false), {"AVISAR", true}, {"AVISARG", true}}) {
        set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE", action);
        expect("El artículo nunca ha tenido existencia en la bodega.");
        EXPECT_EQ(fdmArt.existencia_insuficiente(elsewhere, true), allowed) << action;
    }
    EXPECT_TRUE(status.seen.isEmpty());
}

TEST_F(Articles, ArePricedByTheirListOrByQuantity)
{
    price(1, "104.20", 5);
    price(2, "98.70", 0, "6", "3");
    price(3, "90", 0, "24", "2");
    const struct {
        const char *scales, *fixed;
        int list;
        const char *quantity, *unit, *rate, *price, *consumption;
    } cases[] = {
        // 1198.30 to the fifty; the article's consumption tax
        {"NO", "", 1, "1", "BULTO", "1", "1200", "7"},
        {"NO", "", 2, "1", "BULTO", "0", "1135", "3"},
        {"NO", "", 2, "1", "KG", "4", "24.68", "0.75"},    // another currency has cents
        {"NO", "", 9, "1", "KG", "1", "0", "none"},
        {"SI", "0", 1, "0.5", "BULTO", "1", "1135", "3"},    // six kilos
        {"SI", "0", 1, "24", "KG", "1", "90", "2"},
        {"SI", "0", 1, "5", "KG", "1", "100", "7"},    // none reached: its own list
        {"SI", "1", 1, "24", "KG", "1", "100", "7"},
        {"SI", "1", 2, "24", "KG", "1", "90", "2"},
        {"SI", "0", 1, "24", "", "1", "0", "none"},
    };
    for (auto &c : cases) {
        set("FACTURACION", "DOCUMENTOS", "TRAER PRECIO MINIMO SEGUN CANTIDAD", c.scales);
        set("FACTURACION", "DOCUMENTOS", "LISTA DE PRECIOS FIJOS SIN TENER EN CUENTA LA CANTIDAD", c.fixed);
        auto l = line(Amount(c.quantity), c.unit);
        l.list = c.list;
        l.rate = Amount(c.rate);
        const auto p = fdmArt.precio_articulo(l);
        EXPECT_EQ(p.value, Amount(c.price)) << c.scales << c.fixed << c.list << " " << c.quantity << c.unit;
        EXPECT_EQ(p.consumption ? p.consumption->text() : "none", c.consumption)
            << c.scales << c.list << " " << c.quantity << c.unit;
    }

    // Another branch's lists don't compete: neither for its users, nor at its points of sale.
    execute("update LISTA_PRECIOS set SUCU_ID = 2 where LIPR_COD = 3");
    for (auto [branch, point, expected] : {std::tuple(1, 3, 99), {0, 1, 99}, {0, 3, 90}, {2, 1, 90}}) {
        fdm.sucursal = branch;
        auto l = line(24);
        l.pointOfSale = point;
        set("FACTURACION", "DOCUMENTOS", "LISTA DE PRECIOS FIJOS SIN TENER EN CUENTA LA CANTIDAD", "0");
        EXPECT_EQ(fdmArt.precio_articulo(l).value, expected) << branch << point;
    }
}

TEST_F(Articles, CostTheSameWhereverTheirPriceIsAsked)
{
    price(1, "104.20", 5);
    price(2, "98.70", 0, "1");
    execute("update LISTA_PRECIOS set LIPR_PREDET = iif(LIPR_COD = 1, 'S', 'N')");
    fdm.Quorvan.execute("insert into ARTICULOS_REPORTE (ARTI_COD) values ('A1')");
    execute("update PEDIDOS_DETALLE set PEDE_UNIDAD = 'KG', LIPR_COD = 1 where PEDI_ID = 1 and PEDE_ITEM = 1");
    for (auto [scales, charged] : {std::pair("NO", 100), {"SI", 99}}) {
        set("FACTURACION", "DOCUMENTOS", "TRAER PRECIO MINIMO SEGUN CANTIDAD", scales);
        EXPECT_EQ(fdmArt.precio_articulo(line()).value, charged);
        for (const char *shown : {
                 "select PRECIO from CONSULTA_ARTICULOS_VTAS(current_date, 'N', 'FACTURACION', 1, 'A1', 'N', 0, '', '', '', '')",
                 "select PRECIO from IMPR_ARTICULO('', 1, 'S', 0)", "select PRLISTA from DESCUENTOS_PEDIDO(1) where CODART = 'A1'"})
            EXPECT_EQ(value(shown).amount(), charged) << shown;
        EXPECT_EQ(value("select PRECIOT from PRECIOS_UNIDAD('A1', 'BULTO') where LISTA = 1").amount(), 1200) << "its own";
    }
}

TEST_F(Articles, HaveALeastPrice)
{
    const struct { const char *unit; bool withVat; const char *rate, *consumption, *rounding, *expected;
    } cases[] = {
        {"KG", false, "1", "NO", "-2", "104.20"}, {"BULTO", false, "0", "NO", "5", "1250"},
        {"BULTO", true, "1", "NO", "0", "1488"},
        {"BULTO", true, "4", "SI", "-2", "392.99"}, {"BULTO", false, "23", "NO", "-2", "54.37"},
    };
    for (auto &c : cases) {
        set("FACTURACION", "ARTICULOS", "REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS", c.rounding);
        set("FACTURACION", "ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA", c.consumption);
        auto l = line(1, c.unit);
        l.rate = Amount(c.rate);
        l.withVat = c.withVat;
        EXPECT_EQ(fdmArt.precio_minimo(l), Amount(c.expected)) << c.unit << c.rounding;
    }
    set("FACTURACION", "ARTICULOS", "REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS", "");
    EXPECT_THROW(fdmArt.precio_minimo(line()), std::runtime_error);
    EXPECT_EQ(fdmArt.descuento_articulo("A1"), 100);
}

TEST_F(Articles, CostWhatTheirStockHasCost)
{
    move(30, 140, {}, 11, 2);
    move(-20, 130, {}, 31);
    move(5, 999, {}, 33);                                                  // a return is no purchase
    execute("update MOVIMIENTO_ARTICULO set MVAR_ANULADO = 'S' where MVAR_COSTO = 999");
    const auto average = [&](int daysAgo, const char *unit) {
        return fdmArt.costo_promedio("A1", unit, today.addDays(-daysAgo));
    };
    EXPECT_EQ(average(0, "KG"), 130);                                      // (10 x 100 + 30 x 140) / 40
    EXPECT_EQ(average(0, "BULTO"), 1560);
    EXPECT_EQ(average(1, "KG"), 140);
    EXPECT_EQ(average(3, "KG"), 0);
    EXPECT_EQ(fdmArt.ultimo_costo("A1", "KG", today), 100);
    EXPECT_EQ(fdmArt.ultimo_costo("A1", "BULTO", today.addDays(-1)), 1680);
    EXPECT_EQ(fdmArt.ultimo_costo("A1", "", today), 0);

    auto sold = line(3);
    sold.withVat = true;
    const auto profit = fdmArt.utilidad_doc(sold, 200);
    EXPECT_EQ(profit.cost, Amount("154.7"));
    EXPECT_EQ(profit.profit, Amount("135.9"));
    execute("delete from COSTO_ARTICULO where ARTI_COD = 'A1'");           // as in a company whose ledger never kept it
    EXPECT_EQ(average(0, "KG"), 130);
    move(-20, 130, {}, 31);
    EXPECT_EQ(average(0, "KG"), 130);                                      // sold out: as it was, until more comes in

    EXPECT_EQ(fdmArt.peso_y_volumen(line(2, "BULTO")).weight, 24);
    EXPECT_EQ(fdmArt.peso_y_volumen(line(2, "BULTO")).volume, 0);          // its height isn't known
    EXPECT_TRUE(fdmArt.tiene_movimiento("A1"));
    EXPECT_FALSE(fdmArt.tiene_movimiento("?"));
}

TEST_F(Articles, ShareThePriceOfTheirKitByVatRate)
{
    for (const char *code : {"A2", "A3"})
        execute(
            "insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_UNIDAD, TAIV_COD) values (?, 'Panela', 'KG', 1)", {code});
    execute(
        "insert into ARTICULOS_PRODUCTO (ARTI_COD, ARPR_ITEM, ARPR_COMP, ARPR_CANT, ARPR_UNIDAD) "
        "select 'A3', 1, 'A1', 1, 'BULTO' from RDB$DATABASE union all select 'A3', 2, 'A2', 24, 'KG' from RDB$DATABASE");
    price(1, "50", 0);
    execute("insert into PRECIOS_ARTICULO (LIPR_COD, ARTI_COD, PRAR_FIJO) values (1, 'A2', 50)");
    const Row r = fdm.Quorvan.row("select * from TARIFAS_ENSAMBLE('A3', 100, current_date)");
    EXPECT_EQ(r["T2"].amount(), Amount("33.33"));
    EXPECT_EQ(r["T1"].amount(), Amount("66.67"));
    EXPECT_EQ(r["T0"].amount(), 0);
}
