#include "sales/fields.h"
#include "sales/rules.h"
#include "support/company.h"
#include <random>

struct SalesDocuments : Company {};

static const struct Kept {
    SalesDocument type;
    QString table, key, prefix, linePrefix, category, discount;
} documents[] = {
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
        CDetalle.select(QString("select * from %1_DETALLE where %2 = :%2").arg(d.table, d.key))
            .detailOf(CFactura, {d.key});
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
        const LineRules rules = salesRules(d.type).line;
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
            EXPECT_TRUE(calcule_totales(o.foot, o.linea.sums(), {}, salesRules(d.type).foot));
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
        const std::pair<const char *, Amount> typed[] = {
            {"CANT", 3}, {"PRUNIT", 1000}, {"DTOPORC", 10}, {"IVAPORC", 19}};
        for (auto &[name, value] : typed) *o.linea.find(name) = value;
        const bool national = o.linea.find("INALCP");
        EXPECT_EQ(national, d.type == Factura || d.type == Devolucion);
        if (national) *o.linea.find("INALCP") = 8;

        o.linea.read(o.line);
        calcule_item(o.line, o.header, salesRules(d.type).line);
        o.linea.write(o.line);
        o.linea.read(o.line = {});
        EXPECT_EQ(o.line.PrNeto, 900);
        EXPECT_EQ(o.line.TOTAL, national ? 3429 : 3213);
        EXPECT_EQ(o.line.INALCM, national ? 216 : 0);

        LineSums sums;
        sums.add(o.line);
        o.pie.read(o.foot);
        calcule_totales(o.foot, sums, {}, salesRules(d.type).foot);
        o.pie.write(o.foot);
        EXPECT_EQ(o.pie.find("TOTAL")->amount(), o.line.TOTAL) << d.table.toStdString();
        EXPECT_EQ(o.foot.DTOMONTO, d.discount.isEmpty() ? 0 : 300) << d.table.toStdString();
        for (const char *percentage : {"DTOPOR", "RTFTEPOR", "RTIVAPOR", "RTICAPOR"})
            EXPECT_EQ(
                o.pie.find(percentage) != nullptr, d.type != Remision && (d.type != Cotizacion || percentage[0] == 'D'))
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

// Documents made at random under random settings: the database comes to the figures of the editor.
struct StoredTotals : SalesDocuments {
    int upTo(int n) { return int(random() % unsigned(n)); }
    void oneOf(const char *category, const QString &property, std::initializer_list<const char *> values)
    {
        set("FACTURACION", category, property, values.begin()[upTo(int(values.size()))]);
    }
    void randomSettings()
    {
        oneOf("DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES", {"0", "0", "-2", "2"});
        oneOf("DOCUMENTOS", "REDONDEAR SUBTOTAL E IVA POR ITEM", {"SI", "NO"});
        oneOf("DOCUMENTOS", "CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM",
            {"ITEM", "ITEM", "SUBTOTAL"});
        oneOf("ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO", {"SI", "NO"});
        oneOf("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", {"SI", "NO"});
        oneOf("FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799", {"SI", "NO"});
        oneOf("FACTURAS", "GRUPO DE MERCANCIA PARA INGRESOS DE TERCEROS", {"", "01"});
        for (const Kept &d : documents)
            if (!d.discount.isEmpty())
                oneOf(d.category.toLatin1(), "DESCUENTO PIE " + d.discount + " IGUAL A SUMA DE DESCUENTOS POR ITEM",
                    {"SI", "NO", "NO"});
    }
    void type(const SalesFields &fields, std::initializer_list<std::pair<const char *, Amount>> values)
    {
        for (auto &[name, value] : values) if (Field *f = fields.find(name)) *f = value;
    }
    void typeDocument(Opened &o, const LineRules &rules)
    {
        o.pie.read(o.header);
        o.CDetalle.changeEach([&] {
            type(o.linea, {{"CANT", Amount(upTo(9) + 1) / 4}, {"PRUNIT", Amount(upTo(90'000'000)) / 100},
                              {"DTOPORC", upTo(3) * 5}, {"DTO1", upTo(2) * 3}, {"DTO2", upTo(2) * 7},
                              {"DTO3", upTo(2) * 2}, {"INALCP", upTo(2) * 8}, {"IVAPORC", Amount(upTo(3) * 19) / 2}});
            o.linea.read(o.line);
            calcule_item(o.line, o.header, rules);
            o.linea.write(o.line);
        });
        type(o.pie, {{"DTOPOR", upTo(3) * 5}, {"DTOMONTO", upTo(3) * 1000}, {"ADICIONAL", upTo(2) * 7777},
                        {"EXTRA", upTo(2) * 333}});
    }
    LineSums sums(Opened &o, const FootRules &rules)
    {
        LineSums sums = o.linea.sums();
        o.CDetalle.eachRow([&] {
            o.linea.read(o.line);
            if (families[o.line.ARTI_COD] == rules.thirdParties) sums.thirdParties += o.line.TOTAL;
            if (families[o.line.ARTI_COD] == "01" && rules.relieves) sums.relieved += o.line.IVAMONTO;
        });
        return sums;
    }
    std::mt19937 random{7};
    QMap<QString, QString> families;
};

TEST_F(StoredTotals, AreTheSameInTheDatabase)
{
    execute("update PUNTO_VENTA set PTVT_DEC2799 = 'S'");
    execute("update ARTICULO set ARTI_DEC2799 = iif(FAIN_COD = '01', 'S', 'N')");
    for (const Row &r : fdm.Quorvan.select("select ARTI_COD, FAIN_COD from ARTICULO")) families[r[0].text()] = r[1].text();
    execute("delete from MOVIMIENTO_CLIENTES where MVCL_TIPODOC = 33");
    execute("delete from DEVOLUCIONES_VENTAS");
    execute(
        "insert into DEVOLUCIONES_VENTAS (DEVT_ID, PREF_PRE, DEVT_NUMERO, VEND_COD, TERC_NIT, TIDO_COD, PTVT_ID, DEVT_FECHA, DEVT_IVAINC) "
        "select first 8 FACT_ID, 'DB', '', VEND_COD, TERC_NIT, 33, PTVT_ID, FACT_FECHA, FACT_IVAINC from FACTURAS order by FACT_ID");
    execute(
        "insert into DEVOLUCIONES_VENTAS_DETALLE (DEVT_ID, DVDE_ITEM, BODE_COD, ARTI_COD, DVDE_FACTOR) "
        "select FACT_ID, FADE_ITEM, D.BODE_COD, ARTI_COD, 1 from FACTURAS_DETALLE D join DEVOLUCIONES_VENTAS on DEVT_ID = FACT_ID");
    for (int round = 0; round < 12; ++round) {
        randomSettings();
        for (const Kept &d : documents) {
            Opened o(d);
            for (int i = 0; i < std::min(o.CFactura.count(), 8); ++i) {
                o.CFactura.moveTo(i);
                typeDocument(o, salesRules(d.type).line);
                const FootRules rules = salesRules(d.type).foot;
                const LineSums sums = this->sums(o, rules);
                o.pie.read(o.foot = {});
                o.foot.lines = sums.TOTAL;                 // a typed discount holds
                calcule_totales(o.foot, sums, {}, rules);
                o.CFactura.applyUpdates();

                const Value id = o.CFactura[qPrintable(d.key)];
                fdm.Quorvan.execute("execute procedure ACTUALICE_TOTAL_DOCVENTA(?, ?)", {int(d.type), id});
                const Row stored = fdm.Quorvan.row(QString("select * from %1 where %2 = ?").arg(d.table, d.key), {id});
                const SalesFoot &f = o.foot;
                for (auto &[name, value] :
                    {std::pair{"SUBTOTAL", f.SUBTOTAL}, {"DTOMONTO", f.DTOMONTO}, {"IVAMONTO", f.IVAMONTO},
                        {"DEC2799", f.DEC2799}, {"TOTAL", f.TOTAL}, {"DTOIT1", f.DTOIT1}, {"DTOIT2", f.DTOIT2}, {"DTOIT3", f.DTOIT3}}) {
                    const Field *field = o.pie.find(name);
                    if (!field) continue;
                    EXPECT_EQ(stored[qPrintable(field->name)].amount(), Amount(value))
                        << (field->name + " of " + id.text()).toStdString();
                }
            }
        }
    }
}
