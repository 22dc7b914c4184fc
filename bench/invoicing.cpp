// The sales invoice at the keyboard: opening it, a line where 200 stand already, and F2 on 50 lines with receipt and posting,
// beside the same statements sent by the bare client to a copy of the same company; the same for an order that is paid in advance,
// F2 on a delivery note and on a return, and bringing an invoice's lines into one. COMPANY=… names a larger one.
#include "bare.h"
#include "invoicing/editor.h"

struct Bench : InvoiceEditor {
    Bench()
    {
        execute("update AUTORIZACIONES set AUTO_ITEMS = 500");
        for (const Row &r :
            fdm.Quorvan.select(
                "select first 220 ARTI_COD from ARTICULO A where ESAR_COD = 'A' and ARTI_COD similar to '[0-9]+' and ARTI_DESVAR = 'N' "
                "and exists(select * from PRECIOS_ARTICULO P where P.ARTI_COD = A.ARTI_COD and PRAR_FIJO > 0) "
                "and exists(select * from MOVIMIENTO_ARTICULO M where M.ARTI_COD = A.ARTI_COD and BODE_COD = '02') order by 1"))
            articles << r[0].text();
        set("FACTURACION", "DOCUMENTOS", "CONTROLAR TRANSPORTADORES CON CODIGO", "NO");
        set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    }
    void sell(int lines)
    {
        type("222222222222"); press("Return", 2);
        for (int i = 0; i < lines; ++i) line(qPrintable(articles[i]), "1");
    }
    // From F2 until it is there to be printed.
    static double saved(const char *printed, std::vector<Sent> &statements)
    {
        QElapsedTimer t;
        double ms = 0;
        Statement::sent = [&](const QString &sql, const Values &values, bool writes) {
            statements.push_back({sql, values, writes});
        };
        InDialog print(printed, [&](Form &) {
            ms = double(t.nsecsElapsed()) / 1e6;
            Statement::sent = {};
            press("Esc");
        });
        t.start();
        press("F2");
        return ms;
    }
    // What it costs to store 50 lines more, once everything is warm.
    void compare(const char *printed, const std::function<void()> &fill)
    {
        std::vector<Sent> first, second;
        fill();
        saved(printed, first);
        fill();
        const double ours = saved(printed, second);
        Connection db(Login{other});
        db.execute("update AUTORIZACIONES set AUTO_ITEMS = 500");
        sentBare(db, first);
        const double bare = sentBare(db, second);
        printf("F2 on 50 lines: %.0f ms, %zu statements by the bare client %.0f ms: %.2f times\n", ours, second.size(),
            bare, ours / bare);
    }
    void addLines()                                       // to 200
    {
        double slowest = 0, sum = 0;
        for (int i = 200; i < 210; ++i) {
            const double ms = time([&] { line(qPrintable(articles[i]), "1"); });
            slowest = std::max(slowest, ms);
            sum += ms;
        }
        printf("a line where 200 stand: %.0f ms, the slowest %.0f ms\n", sum / 10, slowest);
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc");
    }
    const QString other = companyRoot() + "/datos/001/quorvan.fdb";
    QStringList articles;
};

TEST_F(Bench, Invoicing)
{
    enter("CAJERO");
    for (int i = 0; i < 5; ++i) {
        printf("opening it: %.0f ms\n", time([] { open("Tffactventa"); }));
        if (i < 4) press("Esc");
    }
    compare("Tfimprfactura", [this] { sell(50); });
    sell(200);
    addLines();
}

TEST_F(Bench, Ordering)
{
    set("FACTURACION", "PEDIDOS", "NUMERO DE ITEMS EN PEDIDO", "500");
    execute("update CLIENTES set CLIE_CUPO = 99999999999");
    enter("CAJERO");
    open("Tfpedido");
    const auto order = [this](int lines) {
        type("900234567"); press("Return", 2);
        for (int i = 0; i < lines; ++i) line(qPrintable(articles[i]), "1");
    };
    compare("Tfimprpedido", [&] {
        order(50);
        inDialogs({[] { press("F2"); }}, [] { press("F4"); });
    });
    order(200);
    addLines();
}

TEST_F(Bench, Delivering)
{
    enter("CAJERO");
    open("Tfremision");
    compare("Tfimprremision", [this] {
        type("900234567"); press("Return", 2);
        for (int i = 0; i < 50; ++i) line(qPrintable(articles[i]), "1");
    });
}

TEST_F(Bench, Returning)
{
    const auto sold = [this](int id, int lines) {
        Connection db(Login{other});
        for (Connection *c : {&owner, &db}) {
            c->execute("insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, TERC_NIT, FACT_NOMCLIENTE, PTVT_ID, VEND_COD, BODE_COD, "
                       "FACT_IVAINC, FACT_SUCURSAL, FACT_TOTAL) values (?, 'FB', '', current_date, '900234567', 'Cliente', 1, 1, '01', 'N', '01', ?)",
                {id, lines * 119});
            for (int i = 0; i < lines; ++i)
                c->execute("insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, BODE_COD, ARTI_COD, FADE_CODBAR, FADE_CANT, FADE_UNIDAD, FADE_FACTOR, "
                           "FADE_PRUNIT, FADE_IVAPORC, FADE_IVAMONTO, FADE_TOTAL, FADE_LOTE) select ?, ?, '01', ARTI_COD, ARTI_COD, 1, ARTI_UNIDAD, 1, 100, 19, 19, "
                           "119, iif(ARTI_EXIST = 'L', 'A-1001', null) from ARTICULO where ARTI_COD = ?",
                    {id, i + 1, articles[i % articles.size()]});
        }
        return fdm.num_documento(31, QString::number(id));
    };
    const QStringList invoices{sold(900001, 50), sold(900002, 50), sold(900003, 200), sold(900004, 400)};
    Form &f = open("Tfdevolucion");
    const auto bring = [&](int i) {
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        type("900234567"); press("Return");
        ::enter(f, "DEVT_FACTURA", invoices[i]);
    };
    compare("Tfimprdevolucion", [&, i = 0]() mutable { bring(i++); });
    double half = 0;
    for (int i : {2, 3}) {
        const double ms = time([&] { bring(i); });
        printf("bringing %d lines: %.0f ms, %.2f times\n", i == 2 ? 200 : 400, ms, half ? ms / half : 1);
        half = ms;
        expect("Perderá los items previamente digitados, Continuar?", Answer::Yes);
        ::enter(f, "TERC_NIT", "900123456");
        go(f, "TERC_NIT");
    }
}
