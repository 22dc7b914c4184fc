// A customer is quoted a price, orders in parts, gets the goods in parts, is invoiced in parts and brings everything back, while units are
// renamed and the dollar moves: it costs what was agreed, and nothing is left of it. CHAINS=100 makes more of them, SEED=7 others.
#include "chain.h"
#include "support/chance.h"

struct Chains : Chain, Chance {
    struct Made { SalesDocument type; Row row; };
    std::vector<Made> made;
    QString story, customer;

    QString column(SalesDocument d, const char *name) { return rulesOf(d).line + QString(name); }
    Field &cell(Form &f, SalesDocument d, const char *name) { return lines(f)[qPrintable(column(d, name))]; }
    static double number(const Value &v) { return v.text().toDouble(); }

    void choose(const char *category, const char *property, const QStringList &values)
    {
        const QString value = one(values);
        set("FACTURACION", category, property, value);
        story += QString("%1 = %2\n").arg(property, value);
    }
    void chooseSettings()
    {
        story.clear();
        choose("DOCUMENTOS", "TRAER DOCUMENTOS RELACIONADOS EN LA MONEDA DE ORIGEN O EN LA MONEDA LOCAL", {"LOCAL", "ORIGEN"});
        choose("DOCUMENTOS", "PERMITIR CANTIDADES MAYORES AL DOCUMENTO ORIGINAL", {"SI", "NO"});
        choose("FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA", {"SI", "SI", "NO"});
        choose("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", {"SI", "NO"});
        choose("FACTURAS", "PERMITIR PRECIO MENOR AL PRECIO DE LA LISTA", {"SI", "NO"});
        choose("ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA", {"SI", "NO"});
        choose("DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", {"SI", "NO"});
        customer = one({"900234567", "900123456"});
        const bool foreign = often(35);
        set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", foreign ? "SI" : "NO");
        story += foreign ? "in dollars\n" : "";
        for (int type : {31, 32, 34, 35}) {
            const QString included = one({"S", "N"});
            story += QString("%1 with VAT: %2\n").arg(type).arg(included);
            execute("update PREFIJOS set PREF_IVAINC = ? where TIDO_COD = ?", {included, type});
        }
        execute("delete from UNIDAD_ARTICULO where UNAR_FACCAN in (12, 24, 25) and ARTI_COD in ('000002', '000033', '000080', '000029')");
        for (auto &[article, units] : boxes)
            execute("insert into UNIDAD_ARTICULO (ARTI_COD, UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE, UNAR_VENTA) values (?, 'ATADO', ?, ?, 'S')",
                {article, units, units});
        moveDollar();
    }
    void moveDollar()
    {
        execute("delete from TASA_CAMBIO_MONEDA where TACA_FECHA = current_date");
        if (often(80))
            execute("insert into TASA_CAMBIO_MONEDA (TIMO_COD, TACA_FECHA, TACA_VALOR) values (1, current_date, ?)", {3800 + 5 * any(90)});
    }
    void meanwhile()
    {
        if (often(30)) moveDollar();
        if (often(25)) choose("ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA", {"SI", "NO"});
        if (often(15)) execute("update UNIDAD_ARTICULO set UNAR_UNIDAD = 'FARDO' where UNAR_UNIDAD = 'ATADO'");
        if (often(10)) execute("delete from UNIDAD_ARTICULO where UNAR_UNIDAD in ('ATADO', 'FARDO')");
        const bool least = fdm.configuracion("FACTURACION", "FACTURAS", "PERMITIR PRECIO MENOR AL PRECIO DE LA LISTA") == "NO";
        if (often(20)) execute(QString("update PRECIOS_ARTICULO set PRAR_FIJO = PRAR_FIJO * %1").arg(least ? 0.9 : 1.1));
    }

    Row quote()
    {
        moveDollar();
        if (value("select count(*) from TASA_CAMBIO_MONEDA where TACA_FECHA = current_date") == 0)
            execute("insert into TASA_CAMBIO_MONEDA (TIMO_COD, TACA_FECHA, TACA_VALOR) values (1, current_date, 4000)");
        Form &f = begin(Cotizacion, customer);
        if (customer == "900123456") field(f, "COTI_SUCURSAL") = one({"01", "02", "03"});
        go(f, "CDetalle");
        QStringList articles{"000136", "000002", "000033", "000080", "000029", "000390", ".t", "000008"};
        std::shuffle(articles.begin(), articles.end(), chance);
        for (int n = 1 + any(4); n--;) {
            const QString article = articles.takeFirst();
            type(article); press("Return");
            if (article == ".t") put(f, "CTDE_DESC", "Instalación");
            if (boxes.contains(article) && often(50)) cell(f, Cotizacion, "UNIDAD") = "ATADO";
            cell(f, Cotizacion, "CANT") = 1 + any(12);
            if (article == ".t") cell(f, Cotizacion, "PRUNIT") = 50;
            else if (often(30)) cell(f, Cotizacion, "DTOPORC") = 1 + any(4);
            press("Down");
        }
        if (often(40)) ::enter(f, "COTI_DTOMONTO", field(f, "COTI_MONEDA").integer() ? "0.3" : "7");
        else if (often(40)) ::enter(f, "COTI_DTOPORC", "3");
        if (often(40)) ::enter(f, "COTI_ADICIONAL", "31");
        if (often(40)) ::enter(f, "COTI_EXTRA", "17");
        return keep(Cotizacion);
    }
    Row keep(SalesDocument d)
    {
        const Row r = store(d);
        made.push_back({d, r});
        story += QString("%1 %2: %3\n").arg(d).arg(r["DOCUMENTO"].text(), r["TOTAL"].text());
        return r;
    }

    // All that a document still holds goes into one or two others.
    std::vector<Row> pass(const Row &from, SalesDocument into)
    {
        std::vector<Row> all;
        const auto left = [&] { return value("select count(*) from FALTANTE_DOCUMENTO(?, ?, ?)", {from["TIDO_COD"], int(into), from["ID"]}).integer() > 0; };
        for (bool some = often(50); left() && !HasFailure(); some = false) {
            meanwhile();
            Form &f = take(from, into);
            if (some) takeLess(f, into);
            if (into == Pedido) haggle(f);
            all.push_back(keep(into));
            EXPECT_EQ(value("select count(*) from REMISIONES_VENTA_DETALLE join CONSOLIDADO_FALTANTES on COFA_TIPODES = 32 and COFA_IDDES = REVT_ID "
                            "and COFA_ITEM = RVDE_ITEMORI where BODE_COD <> COFA_BODEGA"), 0) << "from the warehouse that was ordered from";
            if (often(12)) {
                annul(into, all.back());
                all.pop_back();
            }
        }
        return all;
    }
    // Further discounts, and another warehouse that delivers.
    void haggle(Form &f)
    {
        for (int i = 0; i < lines(f).count(); ++i) {
            lines(f).moveTo(i);
            if (fdm.enabled("FACTURACION", "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES") && often(30)) {
                cell(f, Pedido, "DTO1") = 5;
                if (often(50)) cell(f, Pedido, "DTO2") = 2;
            }
            if (often(30)) lines(f)["BODE_COD"] = "02";
            if (lines(f).editing()) lines(f).post();
        }
    }
    void takeLess(Form &f, SalesDocument d)
    {
        std::vector<Value> items;                         // the parts of kits follow those
        lines(f).eachRow([&] { if (!lines(f)["ARTI_COD"].text().startsWith(".t") || lines(f)["ARTI_COD"] == ".t") items.push_back(cell(f, d, "ITEM")); });
        for (size_t left = items.size(); const Value &item : items) {
            lines(f).locate(cell(f, d, "ITEM"), item);
            const int quantity = int(cell(f, d, "CANT").amount().whole());
            if (often(30) && left > 1) { lines(f).remove(); --left; }
            else if (quantity > 1 && often(60)) {
                cell(f, d, "CANT") = 1 + any(quantity - 1);
                lines(f).post();
            }
        }
    }
    bool annul(SalesDocument d, const Row &r)
    {
        try {
            execute(QString("update %1 set %2ANULADO = 'S' where %2ID = ?").arg(rulesOf(d).table, rulesOf(d).header), {r["ID"]});
        } catch (const DatabaseError &) { return false; }
        story += QString("annulled %1 %2\n").arg(d).arg(r["DOCUMENTO"].text());
        std::erase_if(made, [&](const Made &m) { return m.type == d && m.row["ID"] == r["ID"]; });
        return true;
    }

    // without VAT, in the quotation's money
    double worth(const Row &r, const Row &quoted, const char *column = nullptr)
    {
        const double amount = column ? number(r[column]) : number(r["TOTAL"]) - number(r["IVAMONTO"]), rate = number(quoted["TRM"]);
        if (r["ENMONORI"].text() == "S" || quoted["MONEDA"].integer() == 0) return amount;
        return amount / (r["MONEDA"].integer() ? number(r["TRM"]) : rate);
    }
    QString stock()
    {
        return value("select list(ARTI_COD || BODE_COD || coalesce(MVAR_LOTE, '') || ' ' || Q) from (select ARTI_COD, BODE_COD, MVAR_LOTE, sum(MVAR_CANT) Q "
                     "from MOVIMIENTO_ARTICULO where MVAR_ANULADO = 'N' and MVAR_FECHA = current_date group by 1, 2, 3 having sum(MVAR_CANT) <> 0 order by 1, 2, 3)").text();
    }
    Amount owed() { return value("select SALDO from SALDO_CLIENTE(?, current_date + 1, null)", {customer}).amount(); }

    void giveBack(const Row &sold)
    {
        for (bool some = often(40); value("select count(*) from FALTANTE_DOCUMENTO(31, 33, ?)", {sold["ID"]}).integer() > 0 && !HasFailure(); some = false) {
            Form &f = start(Devolucion, customer);
            expect("Desea traer todos los items de la factura?", Answer::Yes);
            ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
            if (some) takeLess(f, Devolucion);
            keep(Devolucion);
        }
    }

    const std::map<QString, int> boxes{{"000002", 12}, {"000033", 25}, {"000080", 24}, {"000029", 24}};
};

TEST_F(Chains, CostWhatWasAgreedAndLeaveNothing)
{
    set("FACTURACION", "PEDIDOS", "VALIDAR EXISTENCIAS DESDE EL PEDIDO", "NO");
    set("FACTURACION", "DOCUMENTOS", "PERMITIR VARIAS OCURRENCIAS DEL MISMO ARTICULO EN UN DOCUMENTO", "SI");
    set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ESTA RESERVADA", "IGNORAR");
    execute("update ENTRADAS_DETALLE set ENDE_CANT = 100000");
    execute("update ARTICULO set ARTI_CONSUMO = 130 where ARTI_COD in ('000136', '000008')");
    for (int n = 0, all = from("CHAINS", 2); n < all && !HasFailure(); ++n) {
        made.clear();
        chooseSettings();
        const QString before = stock();
        const Amount debt = owed();
        const Row quoted = quote();
        std::vector<Row> sold;
        double agreed = 0;
        for (const Row &ordered : pass(quoted, Pedido)) {
            agreed += worth(ordered, quoted);
            if (often(50)) {
                for (const Row &r : pass(ordered, Factura)) {
                    sold.push_back(r);
                    if (!fdm.enabled("FACTURACION", "FACTURAS", "AFECTAR INVENTARIO CON LA FACTURA")) pass(r, Remision);
                }
                continue;
            }
            for (const Row &note : pass(ordered, Remision))
                for (const Row &r : pass(note, Factura)) sold.push_back(r);
        }
        SCOPED_TRACE(qPrintable(QString("chain %1\n%2").arg(n).arg(story)));
        const double units = number(value("select sum(CANT * FACTOR) from SALES_LINES where ARTI_COD not like '.t_' and TIDO_COD = 35 and ID = ?", {quoted["ID"]})),
                     cent = quoted["MONEDA"].integer() ? 0.01 : 1;
        double charged = 0, additional = 0, extra = 0, delivered = 0;
        for (const Row &r : sold) {
            charged += worth(r, quoted);
            additional += worth(r, quoted, "ADICIONAL");
            extra += worth(r, quoted, "EXTRA");
            EXPECT_EQ(r["SUCURSAL"].text(), quoted["SUCURSAL"].text());
            delivered += number(value("select sum(CANT * FACTOR) from SALES_LINES where ARTI_COD not like '.t_' and TIDO_COD = 31 and ID = ?", {r["ID"]}));
        }
        EXPECT_NEAR(delivered, units, 0.001);
        EXPECT_NEAR(additional, worth(quoted, quoted, "ADICIONAL"), cent);
        EXPECT_NEAR(extra, worth(quoted, quoted, "EXTRA"), cent);
        // a kit that is split by its rates bears another VAT
        const bool split = fdm.enabled("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES") &&
                           value("select count(*) from SALES_LINES where ARTI_COD = '000390' and TIDO_COD = 35 and ID = ?", {quoted["ID"]}) != 0;
        if (!split) { EXPECT_NEAR(charged, agreed, cent * 2 * double(made.size()) + 0.02 * units); }
        expectSound();

        for (const Row &r : sold) giveBack(r);
        EXPECT_EQ(owed(), debt);
        expectSound();

        std::vector<Made> rest = made;
        for (int tries = 0; !made.empty() && tries < 400; ++tries) {
            const Made m = made[size_t(any(int(made.size())))];
            annul(m.type, m.row);
        }
        EXPECT_TRUE(made.empty()) << "some can't be annulled";
        EXPECT_EQ(stock(), before);
        EXPECT_EQ(owed(), debt);
        expectSound();
    }
}
