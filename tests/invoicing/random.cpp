// Invoices made at random over the settings that change the calculation: what is stored, posted, owed and taken from the stock
// agrees with what the clerk saw. INVOICES=300 makes more of them, SEED=7 others.
#include "editor.h"
#include "toolkit/fields.h"
#include <random>

static int from(const char *variable, int otherwise)
{
    return qEnvironmentVariableIsSet(variable) ? qEnvironmentVariableIntValue(variable) : otherwise;
}

struct RandomInvoices : InvoiceEditor {
    int any(int n) { return int(chance() % unsigned(n)); }
    bool often(int percent) { return any(100) < percent; }
    QString one(const QStringList &of) { return of[any(int(of.size()))]; }
    void choose(const char *category, const char *property, const QStringList &values)
    {
        set("FACTURACION", category, property, one(values));
        chosen += QString("%1 = %2\n").arg(property, fdm.configuracion("FACTURACION", category, property));
    }

    void chooseSettings()
    {
        const QStringList yesNo{"SI", "NO"}, power{"0", "-2", "1", "2"};
        chosen.clear();
        execute("update PREFIJOS set PREF_IVAINC = ? where TIDO_COD = 31", {one({"S", "N"})});
        execute("update PUNTO_VENTA set PTVT_DEC2799 = ?", {one({"S", "N"})});
        choose("ARTICULOS", "REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS", power);
        choose("DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES", power);
        choose("DOCUMENTOS", "REDONDEAR SUBTOTAL E IVA POR ITEM", yesNo);
        choose("DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO", yesNo);
        choose("DOCUMENTOS", "CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM",
            {"SUBTOTAL", "ITEM", "ITEM"});
        choose("ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA", yesNo);
        choose("ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO", yesNo);
        choose("FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799", yesNo);
        choose("FACTURAS", "DESCUENTO PIE FACTURA IGUAL A SUMA DE DESCUENTOS POR ITEM", {"SI", "NO", "NO"});
        choose("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", yesNo);
    }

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
        for (auto &[name, value] : screen)
            EXPECT_EQ(stored[qPrintable(name)].amount(), value.amount()) << qPrintable(name);
        EXPECT_EQ(this->value("select sum(FADE_TOTAL) from FACTURAS_DETALLE where FACT_ID = ?", {id}).amount(), lines);
        EXPECT_EQ(
            value("select sum(MVCL_VALOR) from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 31 and MVCL_IDDOC = ?", {id})
                .amount(),
            stored["PREF_PRE"].text() == "FC" ? Amount() : toPay);
        EXPECT_EQ(
            value("select -sum(MVAR_CANT) from MOVIMIENTO_ARTICULO where MVAR_TIPODOC = 31 and MVAR_IDREF = ?", {id})
                .amount(),
            value(
                "select sum(FADE_CANT * FADE_FACTOR) from FACTURAS_DETALLE join ARTICULO using (ARTI_COD) where FACT_ID = ? and ARTI_EXIST <> 'N'",
                {id})
                .amount());
        const Row voucher = fdm.Quorvan.row(
            "select sum(CODE_DEBITO), sum(CODE_CREDITO), sum(iif(CUEN_COD starting '1305', CODE_DEBITO - CODE_CREDITO, 0)) "
            "from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) where ENCO_TIPOREF = 31 and ENCO_IDREF = ?",
            {id});
        EXPECT_EQ(voucher[0].amount(), voucher[1].amount());
        EXPECT_GT(voucher[0].amount(), 0);
    }

    std::mt19937 chance{unsigned(from("SEED", 1))};
    QStringList articles;
    QString chosen;
};

TEST_F(RandomInvoices, AgreeWithTheScreen)
{
    execute("update CLIENTES set CLIE_CUPO = 99999999999");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    for (const Row &r :
        fdm.Quorvan.select(
            "select ARTI_COD from ARTICULO A where ESAR_COD = 'A' and ARTI_COD similar to '[0-9]+' and exists(select * from PRECIOS_ARTICULO P where P.ARTI_COD = A.ARTI_COD "
            "and PRAR_FIJO > 0) and (select count(distinct BODE_COD) from MOVIMIENTO_ARTICULO M where M.ARTI_COD = A.ARTI_COD) > 1 order by 1"))
        articles << r[0].text();
    const QStringList customers{"900234567", "900456789", "900567890", "900789012"};
    for (int made = 0, all = from("INVOICES", 12); made < all && !HasFailure();) {
        chooseSettings();
        Form &f = start(often(75) ? "VENDEDOR1" : "CAJERO");
        for (int n = 3; n-- && made < all; ++made) {
            const bool cash = f.findChild<FieldWidget *>("PREF_PRE")->field == "FC";
            SCOPED_TRACE(qPrintable(QString("invoice %1\n%2").arg(made).arg(chosen)));
            type(cash ? "222222222222" : one(customers)); press("Return", cash ? 2 : 1);
            typeLines(f);
            typeFoot(f);
            std::map<QString, Value> screen;
            for (const char *name : {"FACT_SUBTOTAL", "FACT_DTOMONTO", "FACT_IVAMONTO", "FACT_DEC2799", "FACT_TOTAL",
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
