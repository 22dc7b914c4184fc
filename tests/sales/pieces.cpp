// What the editors are made of, in the documents that are no invoices: each behaves as its document says.
#include "sales/entry.h"
#include "sales/foot.h"
#include "sales/pending.h"
#include "support/company.h"
#include "support/keyboard.h"

struct Document : Sale {    // that nobody looks at
    using Sale::Sale;
    QString warehouse() const override { return "01"; }
    Document &start()
    {
        const DocumentRules &d = rulesOf(type);
        const QString key = QString(d.header) + "ID";
        CFactura.on(fdm.Quorvan).select(QString("select * from %1 where %2 = 0").arg(d.table, key));
        CDetalle.select(QString("select * from %1_DETALLE where %2 = :%2").arg(d.table, key)).detailOf(CFactura, {key});
        CDetalle.afterInsert([this] {
            ITEM = CDetalle.count() + 1;
            FACTOR = 1;
            BODE_COD = warehouse();
        });
        CPantalla.open();
        CFactura.open();
        CFactura.insert();
        header("ID") = 0;
        FECHA = QDate::currentDate();
        IVAINC = "N";
        TRM = 1;
        PTVT_ID = 1;
        return *this;
    }
    void line(const QString &article, Amount quantity, Amount price, Amount vat = 19)
    {
        CDetalle.append();
        ARTI_COD = article;
        UNIDAD = this->article(article).unit;
        for (auto [field, value] : {std::pair(&PRUNIT, price), {&IVAPORC, vat}, {&CANT, quantity}}) *field = value;
        calcule_item();
        CDetalle.post();
    }
    using Sale::line;
    void calcule_totales() override { foot.calcule_totales(); }
    bool stockAllows() override { return stock.allows(); }
    Amount at(const char *name) const { return pie.find(name)->amount(); }
    SaleFoot foot{*this};
    LineStock stock{*this};
};

struct Pieces : Company {
    Pieces()
    {
        // one withholds above 100,000, the other whatever is sold
        execute(
            "update ARTICULO set ARTI_EXIST = 'B', ARTI_ENSAMBLE = 'N', ARTI_MIN = 0 where ARTI_COD in ('000001', '000002')");
        execute("delete from CONTABIL_ARTICULO where ARTI_COD in ('000001', '000002')");
        execute(
            "insert into CONTABIL_ARTICULO (ARTI_COD, COAR_RTFTE, COAR_RTBASE, COAR_RTCREE) values ('000001', 2.5, 100000, 0.4)");
        execute(
            "insert into CONTABIL_ARTICULO (ARTI_COD, COAR_RTFTE, COAR_RTBASE, COAR_RTCREE) values ('000002', 4, 0, 0.8)");
    }
    // who withholds from 150,000 on
    static void customer(Document &s)
    {
        s.cliente = {.rtefte = Amount("2.5"), .rtcree = Amount("0.4"), .sourceBase = 150000, .icaBase = 150000};
        const bool byArticle = Sale::on("DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO");
        for (auto [name, value] :
            {std::pair("RTFTEPOR", byArticle ? "0" : "2.5"), {"RTIVAPOR", "15"}, {"RTICAPOR", "10"}, {"RTCREE", "0.4"}})
            if (Field *f = s.pie.find(name)) *f = Amount(value);
    }
};

TEST_F(Pieces, WithholdAsTheirDocumentSays)
{
    set("CARTERA", "SALDOS", "FECHA AUTORETENEDOR DE RETENCION CREE", "2016/01/01");
    execute(
        "update FACTURAS set FACT_RTFTEMONTO = 100, FACT_RTIVAMONTO = 0, FACT_RTICAMONTO = 0, FACT_RTCREEM = 0 where FACT_ID = 1");
    const struct {
        const char *what;
        SalesDocument type;
        bool byArticle, invoice;
        Amount source, vat, ica, cree, net;
    } cases[] = {
        {"an order below the customer's least value", Pedido, false, false, 0, 0, 1400, 560, 164640},
        {"an order, each line by itself", Pedido, true, false, 800, 3990, 1400, 560, 159850},
        {"a return, however small", Devolucion, false, false, 3500, 3990, 1400, 560, 157710},
        {"a return, the lines of an article together", Devolucion, true, false, 3800, 3990, 1400, 640, 157410},
        {"a return of what only withheld at source", Devolucion, false, true, 3500, 0, 0, 0, 163100},
        {"a quotation", Cotizacion, true, false, 0, 0, 0, 0, 166600},
        {"a delivery note", Remision, true, false, 0, 0, 0, 0, 166600},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.what);
        set("FACTURACION", "DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO", c.byArticle ? "SI" : "NO");
        Document s(c.type);
        s.start();
        customer(s);
        if (c.invoice) s.foot.givesBack(1);
        for (auto [article, price] : {std::pair("000001", 60000), {"000001", 60000}, {"000002", 20000}})
            s.line(article, 1, price);
        for (auto [name, expected] :
            {std::pair("RTFTEMONTO", c.source), {"RTIVAMONTO", c.vat}, {"RTICAMONTO", c.ica}, {"RTCREEM", c.cree}})
            if (const Field *f = s.pie.find(name)) { EXPECT_EQ(f->amount(), expected) << name; }
        EXPECT_EQ(s.foot.NETO, c.net);
    }
}

// Settings that round pesos to hundreds say nothing about dollars, also where a quotation keeps them.
TEST_F(Pieces, HaveCentsInAnotherCurrency)
{
    set("FACTURACION", "DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES", "2");
    struct Quotation : Document {
        using Document::Document;
        bool inLocalMoney() const override { return false; }
    } s(Cotizacion);
    s.start();
    s.TRM = 4000;
    s.line("000001", 1, Amount("10.55"));
    EXPECT_EQ(s.at("TOTAL"), Amount("12.55"));
    s.TRM = 1;
    s.calcule_totales();
    EXPECT_EQ(s.at("TOTAL"), 0);
}

// Half of the stock is reserved.
TEST_F(Pieces, LookAtTheStockInTheirOwnWords)
{
    execute("update MOVIMIENTO_ARTICULO set MVAR_ANULADO = 'S' where ARTI_COD = '000001'");
    execute("update PEDIDOS set PEDI_ANULADO = 'S'");
    execute(
        "insert into MOVIMIENTO_ARTICULO (ARTI_COD, BODE_COD, MVAR_CANT, MVAR_FECHA, MVAR_TIPODOC, MVAR_IDREF, MVAR_ITEM, MVAR_ANULADO) "
        "values ('000001', '01', 10, current_date, 11, 9000, 1, 'N')");
    execute(
        "insert into PEDIDOS (PEDI_ID, PREF_PRE, PEDI_NUMERO, VEND_COD, TERC_NIT, PEDI_FECHA, PEDI_VALIDEZ, PEDI_ANULADO) "
        "select 9000, 'PB', '', VEND_COD, TERC_NIT, current_date, 5, 'N' from PEDIDOS where PEDI_ID = 1");
    execute(
        "insert into PEDIDOS_DETALLE (PEDI_ID, PEDE_ITEM, ARTI_COD, BODE_COD, PEDE_CANT, PEDE_FACTOR) values (9000, 1, '000001', '01', 5, 1)");
    const QString promise = "Existencia insuficiente en el punto de venta.",
                  taken = "La existencia se encuentra actualmente reservada.";
    const struct {
        SalesDocument type;
        const char *action;
        int quantity, left;
        QString message, warning;
    } cases[] = {
        {Cotizacion, "PROHIBIR", 11, 11, "", promise},
        {Cotizacion, "PROHIBIR", 6, 6, "", taken},
        {Pedido, "AVISAR", 11, 11, "", promise + " Disponible: 10.00"},
        {Pedido, "AVISAR", 6, 6, "", taken + " Disponible: 5.00"},
        {Pedido, "PROHIBIR", 11, 0, "Existencia insuficiente en la bodega bodega 01\nDisponible: 10.00", ""},
        {Pedido, "PROHIBIR", 6, 0, "La existencia en la bodega especificada esta reservada.\nDisponible: 5.00", ""},
        {Pedido, "PROHIBIR", 5, 5, "", ""},
        {Remision, "PROHIBIR", 11, 0,
            "la existencia del artículo 000001 es insuficiente en la bodega 01\nDisponible: 10.00", ""},
        {Devolucion, "PROHIBIR", 11, 11, "", ""},
    };
    Recorded status;
    for (const auto &c : cases) {
        SCOPED_TRACE(testing::Message() << c.type << " " << c.action << " " << c.quantity);
        for (const char *when :
            {"ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE", "ACCION A TOMAR SI LA EXISTENCIA ESTA RESERVADA"})
            set("INVENTARIO", "EXISTENCIAS", when, c.action);
        Document s(c.type);
        s.start();
        s.line("000001", c.quantity, 1000);
        s.CDetalle.edit();
        status.seen.clear();
        if (!c.message.isEmpty()) expect(c.message);
        EXPECT_EQ(s.stock.allows(), c.quantity == c.left);
        EXPECT_EQ(s.CANT, c.left);
        EXPECT_EQ(status.last(), c.warning.isEmpty() ? "" : "3Advertencia: " + c.warning);
    }
    for (SalesDocument d : {Pedido, Remision}) {           // the five that are free, in a box
        Document s(d);
        s.start();
        s.movesStock = true;
        s.line("000001", 1, 1000);
        s.CDetalle.edit();
        s.FACTOR = 5;
        s.CDetalle.post();
        EXPECT_TRUE(can([&] { s.stock.check(); })) << d;
    }
    set("FACTURACION", "PEDIDOS", "VALIDAR EXISTENCIAS DESDE EL PEDIDO", "NO");
    Document s(Pedido);
    s.start();
    s.line("000001", 11, 1000);
    EXPECT_TRUE(s.stock.allows());
}

struct Taking : Document {    // orders and quotations
    explicit Taking(SalesDocument type) : Document(type)
    {
        CVendedor.on(fdm.Quorvan).select("select * from VENDEDORES").open();
        CPtoventa.on(fdm.Quorvan).select("select * from PUNTO_VENTA").open();
        start();
    }
    bool keepsPrices() const override { return pending.keepsPrices(); }
    Field &PEDIDO = header("PEDIDO"), &COTIZACI = header("COTIZACI");
    ArticleEntry entry{*this};
    PendingDocuments pending{*this, entry, stock, foot, header("NOMTERC"),
        {{Pedido, PEDIDO, nullptr, nullptr, "el pedido"}, {Cotizacion, COTIZACI, nullptr, nullptr, "la cotización"}}};
};

TEST_F(Pieces, TakeOfOtherDocumentsWhatIsTheirs)
{
    execute(
        "update COTIZACIONES set COTI_ENTREGA = 'En obra', COTI_DTOPORC = 5, COTI_ADICIONAL = 700, PTVT_ID = 3 where COTI_ID = 1");
    execute(
        "update COTIZACIONES set TERC_NIT = (select TERC_NIT from COTIZACIONES where COTI_ID = 1) where COTI_ID = 2");
    const auto number = [this](const char *table, const char *prefix, int id) {
        return value(QString("select PREF_PRE || %2NUMERO from %1 where %2ID = ?").arg(table, prefix), {id}).text();
    };
    const QString first = number("COTIZACIONES", "COTI_", 1), second = number("COTIZACIONES", "COTI_", 2);
    {
        Taking order(Pedido);
        order.TERC_NIT = value("select TERC_NIT from COTIZACIONES where COTI_ID = 1");
        order.COTIZACI = first;
        EXPECT_EQ(order.CFactura["PEDI_ENTR"], "En obra");
        EXPECT_TRUE(order.CFactura["PEDI_ENTREGA"].isNull());
        EXPECT_EQ(order.at("DTOPOR"), 5);
        EXPECT_EQ(order.at("ADICIONAL"), 700);
        EXPECT_EQ(order.PTVT_ID, 1) << "its own";
        const int lines = order.CDetalle.count();
        EXPECT_GT(lines, 2);

        // A typing error, or a "no", leaves the lines with their quotation.
        const Value list = order.pending.CONSOLIDA;
        order.COTIZACI = "CB999999";
        EXPECT_EQ(order.COTIZACI, first);
        expect("Desea reemplazar los items actuales por los items de la cotización?", Answer::No);
        order.COTIZACI = second;
        EXPECT_EQ(order.COTIZACI, first);
        EXPECT_EQ(order.pending.CONSOLIDA, list);
        EXPECT_EQ(order.CDetalle.count(), lines);
        expect("Desea reemplazar los items actuales por los items de la cotización?", Answer::Yes);
        order.COTIZACI = second;
        EXPECT_EQ(order.COTIZACI, second);
        EXPECT_EQ(value("select count(*) from CONSOLIDE_FALTANTES where CEFA_ID = ?", {list}), 0);
        order.pending.forget();
    }

    // A delivery note takes orders that nobody has approved. It has no columns for their further discounts.
    set("FACTURACION", "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", "SI");
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    execute("update PEDIDOS set PTVT_ID = 3 where PEDI_ID = 3");
    execute("update PEDIDOS_DETALLE set PEDE_DTO1 = 10, PEDE_DTO2 = 10 where PEDI_ID = 3");
    Taking note(Remision);
    note.TERC_NIT = value("select TERC_NIT from PEDIDOS where PEDI_ID = 3");
    note.PEDIDO = number("PEDIDOS", "PEDI_", 3);
    EXPECT_EQ(note.PTVT_ID, 1);
    note.CDetalle.first();
    EXPECT_EQ(note.PRUNIT, value("select cast(PEDE_PRUNIT * 0.81 as numeric(18,2)) from PEDIDOS_DETALLE "
                                 "where PEDI_ID = 3 order by PEDE_ITEM rows 1"));
    note.pending.forget();
}
