// What a line is charged, where taxes, lists and settings meet.
#include "editor.h"
#include "toolkit/fields.h"

struct Charge {
    const char *name;
    QStringList before;
    const char *article, *quantity, *field, *expected;    // of the first line
    std::function<void(Company &)> settings = {};
};
struct Charged : InvoiceEditor {
    static void abandon()
    {
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc");
    }
    static DataSet &lines() { return grid(*Form::find("Tffactventa"), "CDetalle").data(); }
    Amount shown(Form &f, const char *field) { return f.findChild<FieldWidget *>(field)->field.amount(); }
};
struct Charges : Charged, testing::WithParamInterface<Charge> {};

static std::function<void(Company &)> setting(const char *category, const char *property, const char *value)
{
    return [=](Company &c) { c.set("FACTURACION", category, property, value); };
}

TEST_P(Charges, AreWhatTheCustomerOwes)
{
    const Charge &c = GetParam();
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = 1050, PRAR_CONSUMO = null, PRAR_REDON = -2 where ARTI_COD = '000008'");
    execute("update CLIENTES set CLIE_DSCTO = null");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    for (const QString &sql : c.before) execute(sql);
    if (c.settings) c.settings(*this);
    Form &f = start();
    type("900234567"); press("Return");
    line(c.article, c.quantity);
    EXPECT_EQ(grid(f, "CDetalle").data()[c.field].at(0).amount(), Amount(c.expected));
    abandon();
}

INSTANTIATE_TEST_SUITE_P(, Charges, testing::Values(
    Charge{"OnlyWhatTheLotHoldsIsTaxed", {"update ARTICULO set ARTI_CONSUMO = 100 where ARTI_COD = '000029'",
        "update PRECIOS_ARTICULO set PRAR_CONSUMO = null where ARTI_COD = '000029'"}, "000029", "5000", "FADE_CONSUMO", "17300"},
    Charge{"Decree1818TakesTheTaxOff", {"update ARTICULO set ARTI_CONSUMO = 100 where ARTI_COD = '000008'",
        "update PREFIJOS set PREF_DEC1818 = 'S'", "update FAMILIA_INVENTARIO set FAIN_DEC1818 = 'S'"},
        "000008", "2", "FADE_CONSUMO", "0"},
    Charge{"AnExemptCustomersLeastPriceHasNoVat", {"update CLIENTES set CLIE_EXENTO = 'S'", "update PREFIJOS set PREF_IVAINC = 'S'",
        "update ARTICULO set ARTI_PRECIO = 1000 where ARTI_COD = '000008'"}, "000008", "2", "FADE_PRUNIT", "1000",
        setting("ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "NO")},
    Charge{"AListsOwnPriceIsNeverTooLow", {"update CLIENTES set CLIE_EXENTO = 'S'", "update PREFIJOS set PREF_IVAINC = 'S'",
        "update PRECIOS_ARTICULO set PRAR_FIJO = 1000 where ARTI_COD = '000008'"}, "000008", "2", "FADE_PRUNIT", "952.38",
        setting("FACTURAS", "PERMITIR PRECIO MENOR AL PRECIO DE LA LISTA", "NO")},
    Charge{"ADiscountIsHisWhateverListsAreSuggested", {"update CLIENTES set CLIE_DSCTO = 2"}, "000008", "2", "FADE_DTOPORC", "2",
        setting("DOCUMENTOS", "SUGERIR OTRAS LISTAS CUANDO LA LISTA DEL CLIENTE NO TIENE PRECIO ASIGNADO", "NO")},
    Charge{"ABranchWithoutListHasItsCustomers", {"update CLIENTE_SUCURSALES set LIPR_COD = null", "update CLIENTES set LIPR_COD = 2",
        "update PRECIOS_ARTICULO set PRAR_FIJO = 900 where ARTI_COD = '000008' and LIPR_COD = 2"}, "000008", "2", "FADE_PRUNIT", "900"}),
    [](const auto &i) { return std::string(i.param.name); });

TEST_F(Charged, ASplitKitIsDiscountedAndFreeOfEachVat)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    execute("update PREFIJOS set PREF_IVAINC = 'S'");
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = 10000 where ARTI_COD = '000387'");
    const Row parts = fdm.Quorvan.row("select * from TARIFAS_ENSAMBLE('000387', 10000, current_date)");
    Amount without;
    for (int i = 0; i < 5; ++i)
        without += parts[i].amount() / (1 + value("select TAIV_PORC from TARIFA_IVA join ARTICULO using (TAIV_COD) where ARTI_COD = ?",
                                               {".t" + QString::number(i)}).amount() / 100);
    const struct { const char *exempt; Amount whole; } customers[] = {{"N", 10000}, {"S", without}};
    for (auto &[exempt, whole] : customers) {
        execute("update CLIENTES set CLIE_EXENTO = ?", {exempt});
        Form &f = start();
        type("900234567"); press("Return");
        line("000387", "2");
        DataSet &lines = grid(f, "CDetalle").data();
        const Amount discount = lines["FADE_DTOPORC"].at(0).amount();
        EXPECT_GT(discount, 0);
        const Amount charged = lines.sum(lines["FADE_TOTAL"]).amount(), expected = whole * 2 * (1 - discount / 100);
        EXPECT_LE(std::abs((charged - expected).units()), 500) << exempt << charged.text().toStdString() << " " << expected.text().toStdString();
        abandon();
    }
}

TEST_F(Charged, FreightIsTheLeastOfTheCityOrNoLineAtAll)
{
    set("FACTURACION", "FACTURAS", "CODIGO ARTICULO PARA FACTURA DE VENTA AUTOMATICA POR FLETE", "000008");
    execute("delete from PRECIOS_ARTICULO where ARTI_COD = '000008'");
    execute("update PREFIJOS set PREF_FLETE = 'S' where TIDO_COD = 31");
    start();
    for (const char *least : {"5000", "0"}) {
        execute("update CIUDADES set CIUD_FLETE = 0, CIUD_FLEMIN = ?", {Amount(least)});
        type("900234567"); press("Return");
        line("000002", "1");
        save();
        EXPECT_EQ(value("select list(FADE_PRUNIT) from FACTURAS_DETALLE where FACT_ID = ? and ARTI_COD = '000008'", {last()["FACT_ID"]}).text(),
            *least == '5' ? "5000.00" : "");
    }
}

TEST_F(Charged, TheServiceChargeGoesWhenItIsTakenOff)
{
    set("FACTURACION", "FACTURAS", "GRUPO DE MERCANCIA PARA SERVICIOS A LIQUIDAR VALOR EXTRA SEGUN TARIFA INDICADA",
        value("select FAIN_COD from ARTICULO where ARTI_COD = '000002'").text());
    set("FACTURACION", "FACTURAS", "TARIFA DE SERVICIO COMO VALOR EXTRA AUTOMATICO", "10");
    Form &f = start();
    type("900234567"); press("Return");
    line("000002", "10");
    const Amount charge = shown(f, "FACT_EXTRA"), total = shown(f, "FACT_TOTAL");
    EXPECT_GT(charge, 0);
    f.findChild<FieldWidget *>("SERVICIO")->field = "N";
    EXPECT_EQ(shown(f, "FACT_EXTRA"), 0);
    EXPECT_EQ(shown(f, "FACT_TOTAL"), total - charge);
    abandon();
}

TEST_F(Charged, APercentageOfABaseGivesTheUnitPrice)
{
    set("FACTURACION", "FACTURAS", "PUNTO DE VENTA QUE PREGUNTA BASE Y PORCENTAJE PARA EL CALCULO DEL TOTAL POR ITEM", "1");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "NO");
    set("FACTURACION", "FACTURAS", "CODIGO ARTICULO QUE USA LA CANTIDAD COMO NUMERO DE DIAS PARA CALCULAR INTERESES", "000008");
    execute("update ARTICULO set ARTI_PRECIO = iif(ARTI_COD = '000008', 99999999, 0) where ARTI_COD in ('000002', '000008')");
    Form &f = start();
    DataSet &lines = grid(f, "CDetalle").data();
    type("900234567"); press("Return");
    for (const char *article : {"000002", "000008"}) {
        grid(f, "CDetalle").go(lines["FADE_CODBAR"]);
        type(article); press("Return");
        lines["FADE_BASE"] = 1000000;
        lines["FADE_PORCBASE"] = 2;
        lines["FADE_CANT"] = 4;
        lines.post();
        lines.append();
    }
    EXPECT_EQ(lines["FADE_PRUNIT"].at(0).amount(), 5000);
    EXPECT_EQ(lines["FADE_TOTAL"].at(1).amount(), Amount("233.33")) << "four days of interest, with VAT";
    save();
    EXPECT_EQ(value("select list(cast(FADE_IVAPORC as integer)) from FACTURAS_DETALLE where FACT_ID = ?", {last()["FACT_ID"]}).text(), "0,5")
        << "the other bears none, nor will it when it comes back";
}

TEST_F(Charged, WhatAPriceListSays)
{
    execute("update CLIENTES set CLIE_DSCTO = null");
    execute("update ARTICULO set ARTI_INALC = 8 where ARTI_COD = '000126'");
    const std::pair<const char *, const char *> settings[] = {{"ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO"},
        {"ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA"},
        {"DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES"}};
    for (auto [category, on] : settings) {
        set("FACTURACION", category, on, "SI");
        start();
        type("900234567"); press("Return");
        for (const char *article : {"000126", "000387"}) {
            const int from = lines().count();
            line(article, "1");
            Amount total;
            for (int i = from; i < lines().count(); ++i) total += lines()["FADE_TOTAL"].at(i).amount();
            EXPECT_EQ(value("select PRECIOT from PRECIOS_UNIDAD(?, null) where LISTA = 2", {article}).amount(), total) << article << on;
        }
        abandon();
        set("FACTURACION", category, on, "NO");
    }
    EXPECT_EQ(value("select PRECIOT from PRECIOS_UNIDAD('000021', 'CAJA') where LISTA = 2").amount(), Amount(3420 * 12 * Amount("1.19")));
}

TEST_F(Charged, PricesThatIncludeVatAreShownWithItOnce)
{
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = 1050 where ARTI_COD = '000008'");
    execute("update LISTA_PRECIOS set LIPR_MODIF = iif(LIPR_COD = 1, 'S', 'N')");
    EXPECT_EQ(value("select list(PRECIOB || '+' || IVAMONTO) from PRECIOS_UNIDAD('000008', 'UNIDAD') where LISTA in (1, 2)").text(),
        "1000.0000+50.0000,1050.0000+52.5000");
}
