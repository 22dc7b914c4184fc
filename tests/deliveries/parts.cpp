// What comes back little by little: once all is back, each account and each article is where it was before the sale.
#include "support/clerk.h"

struct InParts : Clerk {
    using Goods = std::vector<std::pair<const char *, const char *>>;      // articles and how many pieces
    void SetUp() override
    {
        Clerk::SetUp();
        set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
        execute("update CLIENTES set CLIE_CUPO = 99999999999, CLIE_RTEFTE = 0");
        emptyBooks();
    }
    Row sell(const Goods &goods, const char *rate = nullptr)
    {
        set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", rate ? "SI" : "NO");
        Form &f = start(Factura);
        if (rate) { field(f, "FACT_MONEDA") = 1; field(f, "FACT_TRM") = Amount(rate); }
        for (auto [article, pieces] : goods) line(article, pieces);
        ::enter(f, "FACT_DTOPOR", "3");
        ::enter(f, "FACT_ADICIONAL", rate ? "25" : "100000");
        ::enter(f, "FACT_EXTRA", rate ? "10" : "40000");
        return store(Factura);
    }
    void back(const Row &sold, const Goods &goods)
    {
        Form &f = start(Devolucion);
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
        DataSet &d = lines(f);
        for (int i = d.count(); i-- > 0; i = std::min(i, d.count())) {
            d.moveTo(i);
            if (isOfKit(d["DVDE_REFERENCIA"].text())) continue;
            const auto some = std::ranges::find(goods, d["ARTI_COD"].text(), [](auto &g) { return QString(g.first); });
            if (some == goods.end()) { d.remove(); continue; }
            d.edit();
            d["DVDE_CANT"] = Amount(some->second);
            d.post();
        }
        const Value before = last(Devolucion)["ID"];
        save(); save();                                   // the first one may ask to look at the total
        leave();
        EXPECT_NE(last(Devolucion)["ID"], before);
    }
    void expectNothingLeft(const Row &sold)
    {
        EXPECT_EQ(value("select list(CANT) from FALTANTE_DOCUMENTO(31, 33, ?)", {sold["ID"]}).text(), "") << "all is back";
        for (const char *book : {"", "_NIIF"})            // what comes back has accounts of its own beside those of the sale
            EXPECT_EQ(value(QString("select list(A || ' ' || S, ', ') from (select replace(replace(CUEN_COD, '4175', '4135'), '24081', '24080') A, "
                                    "sum(CODE_DEBITO - CODE_CREDITO) S from COMPROBANTE_DETALLE%1 where CUEN_COD not starting with '14' "
                                    "group by 1 having sum(CODE_DEBITO - CODE_CREDITO) <> 0)").arg(book)).text(), "") << "in the books" << book;
        EXPECT_EQ(value("select list(ARTI_COD || ' ' || N || ' ' || V, ', ') from (select ARTI_COD, sum(NETO) N, sum(IVA) V from SOLD_LINES "
                        "where TIPO = 31 and ID = ? or TIPO = 33 and ID in (select DEVT_ID from DEVOLUCIONES_VENTAS where DEVT_FACTID = ?) "
                        "group by 1 having sum(NETO) <> 0 or sum(IVA) <> 0)", {sold["ID"], sold["ID"]}).text(), "") << "in reports";
        EXPECT_EQ(value("select sum(abs(B)) from (select sum(R.VAT * iif(TIDO_COD = 33, -1, 1)) B from SALES_DOCUMENTS D left join SALE_RATES(TIDO_COD, D.ID, 1, "
                        "TOTAL - IVAMONTO - EXTRA + coalesce((select DTOIVA from SALE_FEET F where F.TIDO_COD = D.TIDO_COD and F.ID = D.ID), 0), IVAMONTO, 0, -2) R "
                        "on true where ANULADO = 'N' and (TIDO_COD = 31 and D.ID = ? or TIDO_COD = 33 and D.ID in "
                        "(select DEVT_ID from DEVOLUCIONES_VENTAS where DEVT_FACTID = ?)) group by TARIFF)", {sold["ID"], sold["ID"]}).amount(), 0) << "by rate";
        EXPECT_EQ(value("select count(*) from UTILIDAD_VENTAS(33, 'S', current_date, current_date, '', 'N', 0) where UTILIDAD is null"), 0);
    }
};

TEST_F(InParts, WhatWasAddedLeavesTheAccountsThatItHad)
{
    const char *const settings[] = {"update CLIENTES set CLIE_DSCTO = null",
        "update INTERFAZ_VENTAS set INVE_CTADTO = null, INVE_CTAADIC = null, INVE_CTAEXTRA = null",
        "update INTERFAZ_VENTAS_NIIF set INVE_CTADTO = null, INVE_CTAADIC = null, INVE_CTAEXTRA = null"};
    for (const char *setting : settings) {
        execute(setting);
        const Row sold = sell({{"000008", "50"}, {"000294", "20"}});
        back(sold, {{"000008", "50"}});
        back(sold, {{"000294", "20"}});
        expectNothingLeft(sold);
    }
}

TEST_F(InParts, WhoeverBringsGoodsAgainLeavesNothingEither)
{
    execute("update DESCUENTOS set DCTO_GRUPO = 'S'");
    execute("update GRUPO_INVENTARIO set GRIN_DSCTO = 7 where FAIN_COD = '01'");            // one of the two
    for (const char *ofLines : {"NO", "SI"}) {
        set("FACTURACION", "FACTURAS", "DESCUENTO PIE FACTURA IGUAL A SUMA DE DESCUENTOS POR ITEM", ofLines);
        for (const char *book : {"", "_NIIF"})            // with the sales
            if (*ofLines == 'S') execute(QString("update INTERFAZ_VENTAS%1 set INVE_CTAADIC = null, INVE_CTAEXTRA = null").arg(book));
        const Row sold = sell({{"000008", "50"}, {"000294", "20"}});
        back(sold, {{"000008", "50"}});
        const Value first = last(Devolucion)["ID"];
        back(sold, {{"000294", "20"}});
        execute("update APLICACION_CLIENTE set APCL_ANULADO = 'S' where APCL_ID in (select APCL_ID from APLICACION_CLIENTE_DETALLE where ACDE_TIPODOC = 33 and ACDE_IDDOC = ?)", {first});
        execute("update DEVOLUCIONES_VENTAS set DEVT_ANULADO = 'S' where DEVT_ID = ?", {first});
        execute("execute procedure ANULE_CONTABILIDAD(33, ?)", {first});
        back(sold, {{"000008", "50"}});
        expectNothingLeft(sold);
    }
}

TEST_F(InParts, WordsBesideThemAreNoOtherGoods)
{
    set("FACTURACION", "DEVOLUCIONES", "PERMITIR DEVOLVER ITEMS NO FACTURADOS", "SI");
    const Row sold = sell({{"000008", "50"}, {"000294", "20"}});
    back(sold, {{"000008", "50"}});
    execute("insert into DEVOLUCIONES_VENTAS_DETALLE (DEVT_ID, DVDE_ITEM, BODE_COD, ARTI_COD, DVDE_DESC, DVDE_CANT, DVDE_FACTOR, DVDE_PRUNIT, DVDE_TOTAL) "
            "values (?, 9, '01', '.t', 'Cajas rotas', 1, 1, 0, 0)", {last(Devolucion)["ID"]});
    back(sold, {{"000294", "20"}});
    expectNothingLeft(sold);
}

TEST_F(InParts, AKitSoldByItsRatesLeavesNothingOnThem)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    const Row sold = sell({{"000390", "3"}, {"000294", "20"}});
    back(sold, {{"000390", "2"}});
    back(sold, {{"000390", "1"}});
    back(sold, {{"000294", "20"}});
    expectNothingLeft(sold);
}

TEST_F(InParts, WhatADecreeRelievedLeavesNothing)
{
    set("FACTURACION", "FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799", "SI");
    execute("update PUNTO_VENTA set PTVT_DEC2799 = 'S'");
    execute("update ARTICULO set ARTI_DEC2799 = 'S' where ARTI_COD = '000008'");
    const Row sold = sell({{"000008", "50"}, {"000294", "20"}});
    back(sold, {{"000008", "50"}});
    back(sold, {{"000294", "20"}});
    expectNothingLeft(sold);
}

// Orders have a discount of their own at the foot, invoices that of their lines.
TEST_F(InParts, WhatWasNotTakenOffAnInvoiceIsNotTakenOffItsReturn)
{
    set("FACTURACION", "FACTURAS", "DESCUENTO PIE FACTURA IGUAL A SUMA DE DESCUENTOS POR ITEM", "SI");
    execute("update CLIENTES set CLIE_DSCTO = null");
    Form &f = start(Pedido);
    line("000008", "10");
    ::enter(f, "PEDI_DTOPOR", "3");
    const Row ordered = store(Pedido);
    execute("update PEDIDOS set PEDI_APROBADO = 'S'");
    ::enter(start(Factura), "FACT_PEDIDO", ordered["DOCUMENTO"].text());
    const Row sold = store(Factura);
    back(sold, {{"000008", "10"}});
    EXPECT_EQ(last(Devolucion)["TOTAL"], sold["TOTAL"]);
    expectNothingLeft(sold);
}

TEST_F(InParts, DollarsLeaveNoCentsOnAnyAccount)
{
    const Row sold = sell({{"000008", "17"}, {"000294", "7"}, {"000123", "13"}}, "4011.17");
    for (int i = 0; i < 2; ++i) back(sold, {{"000008", "5"}, {"000294", "1"}, {"000123", "3"}});
    back(sold, {{"000008", "7"}, {"000123", "5"}});
    back(sold, {{"000294", "5"}, {"000123", "2"}});
    expectNothingLeft(sold);
}
