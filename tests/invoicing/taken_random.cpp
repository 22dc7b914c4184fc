// Invoices that take orders, quotations and delivery notes at random, whole or in part, alone or together, with boxes, lots and
// kits, and prices with VAT or without: they cost what was agreed, and afterwards all documents agree. INVOICES=300, SEED=7.
#include "editor.h"
#include "support/chance.h"
#include "toolkit/fields.h"

struct OriginTable { int type; const char *header, *lines, *key, *item, *withVat, *number; };
static const OriginTable kinds[] = {
    {34, "PEDIDOS", "PEDIDOS_DETALLE", "PEDI", "PEDE", "PEDI_IVAINC", "FACT_PEDIDO"},
    {35, "COTIZACIONES", "COTIZACIONES_DETALLE", "COTI", "CTDE", "COTI_IMPTOS", "FACT_COTIZACI"},
    {32, "REMISIONES_VENTA", "REMISIONES_VENTA_DETALLE", "REVT", "RVDE", "REVT_IVAINC", "FACT_REMISION"},
};
// the fourth is kept by lots, the fifth is a kit
static const struct { const char *code, *box; int units; } articles[] = {{"000002", "PACA", 12}, {"000033", "PACA", 25},
    {"000080", "CAJA", 24}, {"000029", "CAJA", 24}, {"000388", "UNIDAD", 1}};

struct RandomTaken : InvoiceEditor, Chance {
    // What the customer orders, is offered or gets; its number and what it comes to.
    std::pair<QString, Amount> agree(const OriginTable &k)
    {
        const int id = ++lastId;
        const QString key = k.key, warehouse = k.type == 35 ? "" : ", BODE_COD", withVat = often(50) ? "S" : "N";
        execute(QString("insert into %1 (%2_ID, PREF_PRE, %2_NUMERO, TIDO_COD, %2_FECHA, TERC_NIT, %2_SUCURSAL, VEND_COD, PTVT_ID, %3%4) "
                        "select ?, max(PREF_PRE), '', ?, current_date, '900123456', '01', 1, 1, ?%5 from %1 where PTVT_ID = 1")
                    .arg(k.header, key, k.withVat, k.type == 34 ? ", PEDI_APROBADO" : k.type == 32 ? ", BODE_COD" : "",
                        k.type == 34 ? ", 'S'" : k.type == 32 ? ", '01'" : ""),
            {id, k.type, withVat});
        for (int item = 1, n = 1 + any(4); item <= n; ++item) {
            const auto &a = articles[any(5)];
            const bool box = often(50);
            execute(QString("insert into %1 (%2_ID, %3_ITEM, ARTI_COD, %3_CODBAR, %3_CANT, %3_UNIDAD, %3_FACTOR, %3_PRUNIT, "
                            "%3_DTOPORC, LIPR_COD%4) values (?, ?, ?, ?, ?, ?, ?, ?, ?, 3%5)")
                        .arg(k.lines, key, k.item, warehouse, warehouse.isEmpty() ? "" : ", '01'"),
                {id, item, a.code, a.code, 1 + any(box ? 3 : 20), box ? a.box : "UNIDAD", box ? a.units : 1,
                    (1000 + 10 * any(900)) * (box ? a.units : 1), often(30) ? 5 : 0});
            if (k.type == 32 && qstrcmp(a.code, "000029") == 0)
                execute("update REMISIONES_VENTA_DETALLE set RVDE_LOTE = 'A-1001' where REVT_ID = ? and RVDE_ITEM = ?", {id, item});
        }
        const Row r = fdm.Quorvan.row(
            "select PREFIJO || NUMERO, sum(cast(CANT * PRUNIT as numeric(18,4)) * (1 - DTOPORC / 100) * iif(IVAINC = 'S', 1, 1 + TAIV_PORC / 100)) "
            "from SALES_DOCUMENTS D join SALES_LINES L on L.TIDO_COD = D.TIDO_COD and L.ID = D.ID "
            "join ARTICULO A on A.ARTI_COD = L.ARTI_COD join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD "
            "where D.TIDO_COD = ? and D.ID = ? group by 1",
            {k.type, id});
        return {r[0].text(), r[1].amount()};
    }

    // Some lines are taken off, and of some there is less.
    void takeLess(DataSet &lines)
    {
        for (int i = lines.count() - 1; i >= 0; --i) {
            lines.moveTo(i);
            Field &quantity = lines["FADE_CANT"], &factor = lines["FADE_FACTOR"];
            const int units = int(Amount(quantity * factor).whole());
            if (often(20) && lines.count() > 1) lines.remove();
            else if (often(50) && units > 1) {
                const int less = 1 + any(units - 1);
                quantity = 0;
                lines["FADE_UNIDAD"] = "UNIDAD";
                quantity = less;
                lines["FADE_PRUNIT"] = 1000;
                lines.post();
            }
        }
    }

    int lastId = 9000;
};

TEST_F(RandomTaken, DocumentsAgreeAfterwards)
{
    execute("update CLIENTES set CLIE_CUPO = 99999999999");
    execute("update ENTRADAS_DETALLE set ENDE_CANT = 100000");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    for (int made = 0; made < from("INVOICES", 6) && !HasFailure(); ++made) {
        SCOPED_TRACE(made);
        const OriginTable &k = kinds[any(3)];
        const auto [number, agreed] = agree(k);
        execute("update PREFIJOS set PREF_IVAINC = ? where TIDO_COD = 31", {often(50) ? "S" : "N"});
        Form &f = start();
        type("900123456"); press("Return");
        DataSet &lines = grid(f, "CDetalle").data();
        if (often(60)) {
            ::enter(f, k.number, number);
            const Amount total = f.findChild<FieldWidget *>("FACT_TOTAL")->field;
            EXPECT_LE(std::max(total - agreed, agreed - total), 2 + Amount(lines.sum(lines["FADE_CANT"]).amount() * Amount("0.02")));
        } else {
            const auto open = value("select count(*) from DOCVENTAS_X_CLIENTE('900123456', ?, 31, current_date, '01', 1)", {k.type});
            const int marks = 1 + any(std::min(3, int(open.integer())));
            const auto mark = [&] { for (int i = 0; i < marks; ++i) { press("Ctrl+Space"); press("Down"); } press("F4"); };
            inDialogs({mark}, [&] { ::enter(f, k.number, "?"); });
        }
        if (often(60)) takeLess(lines);
        grid(f, "CDetalle").setFocus();
        const int before = int(last()["FACT_ID"].integer());
        save();
        EXPECT_GT(last()["FACT_ID"].integer(), before);
        if (often(15)) execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {last()["FACT_ID"]});
        press("Esc");
    }
    expectSound();
}
