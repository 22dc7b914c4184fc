// Invoices made at random over the settings that change the calculation, in any currency, kits among them: what is stored, posted,
// owed and taken from the stock agrees with what the clerk saw and with a calculation of its own, also once it is paid, annulled
// or returned.
#include "random.h"
#include "services/dmfact.h"
#include "toolkit/fields.h"
#include <QScopedValueRollback>
#include <cmath>

struct RandomInvoices : RandomSettings {
    void typeLines(Form &f)
    {
        GridView &lines = grid(f, "CDetalle");
        const auto put = [&](const char *field, int most) {
            for (const GridColumn &c : lines.columns())
                if (c.field->name == field && c.wanted && c.field->visible) {
                    lines.go(*c.field);
                    type(QString::number(1 + any(most)));
                    press("Return");
                }
        };
        for (int n = 1 + any(6); n--;) {
            type(one(articles)); press("Return");
            put("FADE_CANT", 20);
            if (often(30)) put("FADE_DTOPORC", 12);
            if (often(30)) for (const char *more : {"FADE_DTO1", "FADE_DTO2", "FADE_DTO3"}) put(more, 5);
            press("Down");
        }
    }
    void typeFoot(Form &f)
    {
        if (often(30)) ::enter(f, "FACT_DTOPOR", QString::number(1 + any(9)));
        if (often(20)) ::enter(f, "FACT_ADICIONAL", QString::number(100 * any(90)));
        if (often(20)) ::enter(f, "FACT_EXTRA", QString::number(100 * any(90)));
    }

    void compare(const std::map<QString, Value> &screen, Amount lines, Amount toPay, int before)
    {
        const Row stored = last();
        const Value id = stored["FACT_ID"];
        ASSERT_GT(id.integer(), before) << "it was stored";
        const double rate = number(stored["FACT_TRM"]);
        const auto near = [&](const Value &local, Amount seen, double most) {
            EXPECT_NEAR(number(local), number(seen) * rate, rate == 1 ? 0 : most) << "at " << rate;
        };
        for (auto &[name, value] : screen) {
            SCOPED_TRACE(qPrintable(name));
            near(stored[qPrintable(name)], value.amount(), 0.02);
        }
        near(value("select sum(FADE_TOTAL) from FACTURAS_DETALLE where FACT_ID = ?", {id}), lines, 0.006);
        near(value("select sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 31 and MVCL_IDDOC = ?", {id}),
            stored["PREF_PRE"].text() == "FC" ? Amount() : toPay, 0.04);
        EXPECT_NEAR(number(value("select sum(FADE_TOTAL) from FACTURAS_DETALLE where FACT_ID = ?", {id})), charged(id),
            rounding(rate) * (2 + 5 * value("select count(*) from FACTURAS_DETALLE where FACT_ID = ?", {id}).integer()));
        EXPECT_EQ(
            value("select -sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = ?", {id})
                .amount(),
            value(
                "select cast(sum(FADE_CANT * cast(FADE_FACTOR * iif(A.ARTI_ENSAMBLE = 'S', (select sum(ARPR_CANT * (select FACTOR from FACTOR_UNIDAD_CANT(ARPR_COMP, ARPR_UNIDAD))) "
                "from ARTICULOS_PRODUCTO P join ARTICULO C on C.ARTI_COD = ARPR_COMP and C.ARTI_EXIST <> 'N' where P.ARTI_COD = A.ARTI_COD), 1) as numeric(18,4))) as numeric(18,4)) "
                "from FACTURAS_DETALLE D join ARTICULO A on A.ARTI_COD = D.ARTI_COD where FACT_ID = ? and ARTI_EXIST <> 'N'",
                {id})
                .amount());
        const Row voucher = fdm.Quorvan.row(
            "select sum(CODE_DEBITO), sum(CODE_CREDITO), sum(iif(CUEN_COD starting '1305', CODE_DEBITO - CODE_CREDITO, 0)) "
            "from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) where ENCO_TIPOREF = 31 and ENCO_IDREF = ?",
            {id});
        EXPECT_EQ(voucher[0].amount(), voucher[1].amount());
        EXPECT_GT(voucher[0].amount(), 0);
        if (toPay <= 0) return;
        if (stored["PREF_PRE"].text() == "FC" || often(33)) giveBack(stored);
        else often(50) ? pay(stored) : annul(id);
    }

    static double number(const Value &v) { return v.text().toDouble(); }
    double rounding(double rate)                          // of one amount: totals, and the price that it began with
    {
        const auto digit = [](const char *category, const char *property) {
            return std::pow(10, fdm.configuracion("FACTURACION", category, property).toInt());
        };
        return rate != 1 ? 0.01 * rate : std::max(0.01, digit("DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES"));
    }
    // What the lines come to by hand: price, discounts, then the taxes that stand in the article's record.
    double charged(const Value &id)
    {
        const bool inPrice = fdm.enabled("FACTURACION", "ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA"),
                   national = fdm.enabled("FACTURACION", "ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO");
        double sum = 0;
        for (const Row &l : fdm.Quorvan.select(
                 "select FADE_PRUNIT, FADE_CANT, FADE_DTOPORC, FADE_DTO1, FADE_DTO2, FADE_DTO3, iif(CLIE_EXENTO = 'S', 0, TAIV_PORC), ARTI_INALC, FADE_CONSUMO, FACT_IVAINC "
                 "from FACTURAS_DETALLE D join FACTURAS F on F.FACT_ID = D.FACT_ID join CLIENTES C on C.TERC_NIT = F.TERC_NIT join ARTICULO A on A.ARTI_COD = D.ARTI_COD join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD "
                 "where F.FACT_ID = ? and FADE_REFERENCIA is distinct from '.t'",
                 {id})) {
            double value = number(l[0]) * number(l[1]);
            for (int discount = 2; discount < 6; ++discount) value *= 1 - number(l[discount]) / 100;
            sum += value;
            if (l[9].text() == "S") continue;
            const double consumption = number(l[8]);
            sum += (value - (inPrice ? consumption : 0)) * number(l[6]) / 100;
            if (!inPrice) sum += consumption + (national ? value * number(l[7]) / 100 : 0);
        }
        return sum;
    }

    // ---- and afterwards
    QString balance(const Value &id)                      // owed, moved and in the books
    {
        return value("select (select coalesce(sum(MVCL_VALOR), 0) from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 31 and MVCL_IDDOC = F.FACT_ID and MVCL_ANULADO = 'N') || '/' || "
                     "(select count(*) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = F.FACT_ID and MVAR_ANULADO = 'N') || '/' || "
                     "(select count(*) from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) where ENCO_TIPOREF = 31 and ENCO_IDREF = F.FACT_ID) "
                     "from FACTURAS F where FACT_ID = ?", {id}).text();
    }
    void annul(const Value &id)
    {
        execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {id});
        EXPECT_EQ(balance(id), "0.00/0/0") << "annulled";
    }
    void pay(const Row &invoice)
    {
        QScopedValueRollback cashier(fdm.administrador, true);
        Form &f = open("Tfbuscfactura");
        press("Alt+N"); press("Shift+F12");
        type(invoice["FACT_NUMERO"].text()); press("Return");
        inDialogs({[] { press("F2"); }}, [] { press("F5"); });
        EXPECT_EQ(balance(invoice["FACT_ID"]).section('/', 0, 0), "0.00") << "paid";
        f.close();
    }

    // All of it comes back, at once or in parts, at other prices, VAT rates and exemptions, and after the company went over to another way
    // of calculating: each part is stored as it was shown, and nothing is left of the sale.
    void giveBack(const Row &sold)
    {
        QScopedValueRollback may(fdm.administrador, true);
        const char *basis = "CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM",
                   *rounding = "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES";
        const auto documents = [](const char *property) { return fdm.configuracion("FACTURACION", "DOCUMENTOS", property); };
        const QString oldBasis = documents(basis), oldRounding = documents(rounding);
        const auto change = [&](const char *price, const char *vat, const QString &newBasis, const QString &newRounding) {
            execute(QString("update PRECIOS_ARTICULO set PRAR_FIJO = PRAR_FIJO %1").arg(price));
            execute(QString("update TARIFA_IVA set TAIV_PORC = TAIV_PORC %1 where TAIV_PORC > 0").arg(vat));
            execute("update CLIENTES set CLIE_EXENTO = iif(CLIE_EXENTO = 'S', 'N', 'S') where TERC_NIT = ?", {sold["TERC_NIT"]});
            set("FACTURACION", "DOCUMENTOS", basis, newBasis);
            set("FACTURACION", "DOCUMENTOS", rounding, newRounding);
        };
        change("* 2", "+ 3", one({"SUBTOTAL", "ITEM"}), one({"0", "-2", oldRounding}));
        const QString left = "select list(CANT || ' ' || ARTI) from FALTANTE_DOCUMENTO(31, 33, ?)";
        for (int parts = any(3); !value(left, {sold["FACT_ID"]}).isEmpty() && !HasFailure(); --parts) {
            expect("Desea traer todos los items de la factura?", Answer::Yes);
            fdmfact.factura_consultar = sold["FACT_ID"].text();
            Form &f = open("Tfdevolucion");
            if (parts > 0) keepSome(grid(f, "CDetalle").data());
            const Amount shown = f.findChild<FieldWidget *>("DEVT_TOTAL")->field;
            const auto leave = [] { press("Esc"); };
            inDialogs({leave, leave}, [] { press("F2"); });      // its paper, and that of the money that is given back
            const double rate = number(sold["FACT_TRM"]);
            EXPECT_NEAR(number(value("select first 1 DEVT_TOTAL from DEVOLUCIONES_VENTAS order by DEVT_ID desc")), number(shown) * rate,
                rate == 1 ? 0 : rate / 100);
        }
        change("/ 2", "- 3", oldBasis, oldRounding);
        for (const char *name : {"DTOMONTO", "IVAMONTO", "DEC2799", "TOTAL", "RTFTEMONTO", "RTIVAMONTO", "RTICAMONTO", "RTCREEM"})
            EXPECT_EQ(value(QString("select sum(DEVT_%1) from DEVOLUCIONES_VENTAS where DEVT_FACTID = ?").arg(name), {sold["FACT_ID"]}).amount(),
                sold[qPrintable(QString("FACT_") + name)].amount()) << name;
        const QString returns = "(select DEVT_ID from DEVOLUCIONES_VENTAS where DEVT_FACTID = ?)";
        EXPECT_EQ(value("select sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES where MVCL_ANULADO = 'N' and (MVCL_TIPODOC = 31 and MVCL_IDDOC = ? "
                        "or MVCL_TIPODOC = 33 and MVCL_IDDOC in " + returns + ")", {sold["FACT_ID"], sold["FACT_ID"]}).amount(), 0);
        EXPECT_EQ(value("select list(ARTI_COD || ' ' || coalesce(MVAR_LOTE, '') || ' ' || Q) from (select ARTI_COD, BODE_COD, MVAR_LOTE, "
                        "sum(MVAR_CANT) Q from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = ? or MVAR_TIPODOC = 33 and MVAR_IDREF in " +
                        returns + " group by 1, 2, 3 having sum(MVAR_CANT) <> 0)", {sold["FACT_ID"], sold["FACT_ID"]}).text(), "");
    }
    void keepSome(DataSet &lines)                         // some of it stays with the customer
    {
        for (int i = 0; i < lines.count(); ++i) {
            lines.moveTo(i);
            Field &quantity = lines["DVDE_CANT"];
            const int all = int(quantity.amount().whole());
            if (lines["ARTI_COD"].text().startsWith(".t") || all < 2) continue;      // a kit's own lines follow it
            lines.edit();
            quantity = 1 + any(all - 1);
            lines.post();
        }
    }

    QStringList articles;
};

TEST_F(RandomInvoices, AgreeWithTheScreen)
{
    execute("update CLIENTES set CLIE_CUPO = 99999999999");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    set("FACTURACION", "DEVOLUCIONES", "SUGERIR HACER EGRESO AUTOMATICO PARA DEVOLUCION SOBRE VENTAS CANCELADAS", "SI");
    for (const Row &r :
        fdm.Quorvan.select(
            "select ARTI_COD from ARTICULO A where ESAR_COD = 'A' and ARTI_COD similar to '[0-9]+' and exists(select * from PRECIOS_ARTICULO P where P.ARTI_COD = A.ARTI_COD "
            "and PRAR_FIJO > 0) and (select count(distinct BODE_COD) from MOVIMIENTO_ARTICULO M where M.ARTI_COD = A.ARTI_COD) > 1 order by 1"))
        articles << r[0].text();
    for (int kits = int(articles.size()) / 8; kits--;) articles << "000387";
    const QStringList customers{"900234567", "900456789", "900567890", "900789012"};
    for (int made = 0, all = from("INVOICES", 12); made < all && !HasFailure();) {
        chooseSettings();
        Form &f = start(often(75) ? "VENDEDOR1" : "CAJERO");
        for (int n = 3; n-- && made < all; ++made) {
            const bool cash = f.findChild<FieldWidget *>("PREF_PRE")->field == "FC";
            SCOPED_TRACE(qPrintable(QString("invoice %1\n%2").arg(made).arg(chosen)));
            go(f, "TERC_NIT");
            type(cash ? "222222222222" : one(customers)); press("Return");
            go(f, "CDetalle");
            typeLines(f);
            typeFoot(f);
            std::map<QString, Value> screen;
            screen["FACT_SUBTOTAL"] = f.findChild<FieldWidget *>("SUBTOTAL")->field.value();
            for (const char *name : {"FACT_DTOMONTO", "FACT_IVAMONTO", "FACT_DEC2799", "FACT_TOTAL",
                     "FACT_RTFTEMONTO", "FACT_RTIVAMONTO", "FACT_RTICAMONTO", "FACT_RTCREEM"})
                screen[name] = f.findChild<FieldWidget *>(name)->field.value();
            const int before = int(last()["FACT_ID"].integer());
            Amount lines;
            for (const GridColumn &c : grid(f, "CDetalle").columns())
                if (c.field->name == "FADE_TOTAL") lines = grid(f, "CDetalle").data().sum(*c.field).amount();
            const Amount toPay = f.findChild<FieldWidget *>("NETO")->field.amount();
            save();
            compare(screen, lines, toPay, before);
        }
        press("Esc");
    }
    expectSound();
}
