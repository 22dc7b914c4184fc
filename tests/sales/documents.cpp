#include "sales/fields.h"
#include "sales/rules.h"
#include "support/company.h"

struct SalesDocuments : Company {};

static const struct Kept { SalesDocument type; QString table, key, prefix, linePrefix, category, discount; } documents[] = {
    {Factura, "FACTURAS", "FACT_ID", "FACT_", "FADE_", "FACTURAS", "FACTURA"},
    {Cotizacion, "COTIZACIONES", "COTI_ID", "COTI_", "CTDE_", "COTIZACIONES", "COTIZACION"},
    {Pedido, "PEDIDOS", "PEDI_ID", "PEDI_", "PEDE_", "PEDIDOS", "PEDIDO"},
    {Remision, "REMISIONES_VENTA", "REVT_ID", "REVT_", "RVDE_"},
    {Devolucion, "DEVOLUCIONES_VENTAS", "DEVT_ID", "DEVT_", "DVDE_", "DEVOLUCIONES", "DEVOLUCION"},
};

struct Opened {
    explicit Opened(const Kept &d) : pie(CFactura, d.prefix), linea(CDetalle, d.linePrefix)
    {
        CFactura.on(fdm.Quorvan).select(QString("select * from %1 order by %2").arg(d.table, d.key));
        CDetalle.select(QString("select * from %1_DETALLE where %2 = :%2").arg(d.table, d.key)).detailOf(CFactura, {d.key});
        CDetalle.memory("PrNeto", Kind::Amount);
        CFactura.open();
    }
    DataSet CFactura{"CFactura"}, CDetalle{"CDetalle"};
    SalesFields pie, linea;
    SalesHeader header;
    SalesLine line;
    SalesFoot foot;
};

TEST_F(SalesDocuments, KeepTheirFiguresWhenCalculatedAgain)
{
    for (const Kept &d : documents) {
        Opened o(d);
        const LineRules rules = lineRules(d.type);
        for (int i = 0; i < o.CFactura.count(); ++i) {
            o.CFactura.moveTo(i);
            const std::string which = (d.table + " " + o.CFactura[qPrintable(d.key)].text()).toStdString();
            o.pie.read(o.header);
            o.CDetalle.eachRow([&] {
                o.linea.read(o.line);
                const SalesLine stored = o.line;
                calcule_item(o.line, o.header, rules);
                EXPECT_EQ(o.line.IVAMONTO, stored.IVAMONTO) << which;
                EXPECT_EQ(o.line.TOTAL, stored.TOTAL) << which;
            });
            o.pie.read(o.foot = {});
            const SalesFoot stored = o.foot;
            EXPECT_TRUE(calcule_totales(o.foot, o.linea.sums(), {}, footRules(d.type)));
            EXPECT_EQ(o.foot.IVAMONTO, stored.IVAMONTO) << which;
            EXPECT_EQ(o.foot.TOTAL, stored.TOTAL) << which;
            EXPECT_EQ(o.foot.RTFTEMONTO, stored.RTFTEMONTO) << which;
            EXPECT_EQ(o.foot.RTICAMONTO, stored.RTICAMONTO) << which;
        }
    }
}

TEST_F(SalesDocuments, WriteTheSameFiguresWhateverTheirFieldsAreCalled)
{
    set("FACTURACION", "ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO", "SI");
    for (const Kept &d : documents) {
        if (!d.discount.isEmpty())
            set("FACTURACION", d.category, "DESCUENTO PIE " + d.discount + " IGUAL A SUMA DE DESCUENTOS POR ITEM", "SI");
        Opened o(d);
        o.CFactura.insert();
        *o.pie.find("IVAINC") = "N";
        o.pie.read(o.header);
        o.CDetalle.insert();
        const std::pair<const char *, Amount> typed[] = {{"CANT", 3}, {"PRUNIT", 1000}, {"DTOPORC", 10}, {"IVAPORC", 19}};
        for (auto &[name, value] : typed) *o.linea.find(name) = value;
        const bool national = o.linea.find("INALCP");
        EXPECT_EQ(national, d.type == Factura || d.type == Devolucion);
        if (national) *o.linea.find("INALCP") = 8;

        o.linea.read(o.line);
        calcule_item(o.line, o.header, lineRules(d.type));
        o.linea.write(o.line);
        o.linea.read(o.line = {});
        EXPECT_EQ(o.line.PrNeto, 900);
        EXPECT_EQ(o.line.TOTAL, national ? 3429 : 3213);
        EXPECT_EQ(o.line.INALCM, national ? 216 : 0);

        LineSums sums;
        sums.add(o.line);
        o.pie.read(o.foot);
        calcule_totales(o.foot, sums, {}, footRules(d.type));
        o.pie.write(o.foot);
        EXPECT_EQ(o.pie.find("TOTAL")->amount(), o.line.TOTAL) << d.table.toStdString();
        EXPECT_EQ(o.foot.DTOMONTO, d.discount.isEmpty() ? 0 : 300) << d.table.toStdString();
        for (const char *percentage : {"DTOPOR", "RTFTEPOR", "RTIVAPOR", "RTICAPOR"})
            EXPECT_EQ(o.pie.find(percentage) != nullptr, d.type != Remision && (d.type != Cotizacion || percentage[0] == 'D'))
                << percentage;
    }
}

TEST_F(SalesDocuments, PriceLinesByTheQuantityOfTheirGroup)
{
    Opened o(documents[0]);
    while (o.CDetalle.count() < 3) o.CFactura.next();
    const QString alone = o.linea.find("ARTI_COD")->at(0).text();
    Amount others;
    for (int i = 1; i < o.CDetalle.count(); ++i) others += o.linea.find("CANT")->at(i).amount();
    o.linea.priceByGroup([&](const QString &article) { return article == alone ? "A" : "B"; },
                         [&](Amount quantity) { *o.linea.find("PRUNIT") = quantity; });
    EXPECT_EQ(o.linea.find("PRUNIT")->at(0).amount(), o.linea.find("CANT")->at(0).amount());
    EXPECT_EQ(o.linea.find("PRUNIT")->at(1).amount(), others);
    EXPECT_EQ(o.linea.find("PRUNIT")->at(2).amount(), others);
}
