// Documents made of one another at the keyboard, as a customer's goods go from the quotation to the invoice.
//   const Row quoted = make(Cotizacion, "000002", "12");
//   take(quoted, Pedido);                                 // with all lines that it still holds
//   const Row ordered = store(Pedido);
#pragma once
#include "sales/rules.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"

struct Chain : Company {
    void SetUp() override
    {
        showDesk();
        set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
        set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
        execute("update CLIENTES set CLIE_CUPO = 99999999999");
    }
    void TearDown() override { closeForms(); }

    static Field &field(QWidget &f, const char *name) { return f.findChild<FieldWidget *>(name)->field; }
    static Field &foot(QWidget &f, SalesDocument d, const char *name) { return field(f, qPrintable(rulesOf(d).header + QString(name))); }
    static DataSet &lines(QWidget &f) { return grid(f, "CDetalle").data(); }
    static void put(QWidget &f, const char *column, const QString &text)           // into the current line
    {
        GridView &g = grid(f, "CDetalle");
        g.setFocus();
        g.go(g.data()[column]);
        type(text); press("Return");
    }
    static Form &begin(SalesDocument d, const QString &customer)
    {
        static const QMap<int, const char *> forms{{Factura, "Tffactventa"}, {Remision, "Tfremision"}, {Devolucion, "Tfdevolucion"},
            {Pedido, "Tfpedido"}, {Cotizacion, "Tfcotizacion"}};
        Form &f = open(forms[d]);
        ::enter(f, "TERC_NIT", customer);
        return f;
    }
    static Form &start(SalesDocument d, const QString &customer = "900234567")     // the cursor in the first line
    {
        Form &f = begin(d, customer);
        go(f, "CDetalle");
        return f;
    }
    static QByteArray boxOf(const Row &from, SalesDocument into)           // for its number
    {
        static const QMap<int, const char *> names{{Cotizacion, "COTIZACI"}, {Pedido, "PEDIDO"}, {Remision, "REMISION"}, {Factura, "FACTURA"}};
        return QByteArray(rulesOf(into).header) + names[int(from["TIDO_COD"].integer())];
    }
    Form &take(const Row &from, SalesDocument into)
    {
        if (into == Factura) execute("update PEDIDOS set PEDI_APROBADO = 'S'");
        Form &f = begin(into, from["TERC_NIT"].text());
        ::enter(f, boxOf(from, into), from["DOCUMENTO"].text());
        return f;
    }
    Form &together(const std::vector<Row> &from, SalesDocument into)       // marked in the list of open documents
    {
        execute("update PEDIDOS set PEDI_APROBADO = 'S'");
        Form &f = begin(into, from[0]["TERC_NIT"].text());
        inDialogs({[&] {
            DataSet &list = QApplication::activeModalWidget()->findChild<GridView *>()->data();
            for (const Row &r : from) { list.locate(list["ID"], r["ID"]); press("Ctrl+Space"); }
            press("F4");
        }}, [&] { ::enter(f, boxOf(from[0], into), "?"); });
        return f;
    }
    Row last(SalesDocument d)
    {
        return fdm.Quorvan.row(
            "select first 1 D.*, PREFIJO || NUMERO DOCUMENTO from SALES_DOCUMENTS D where TIDO_COD = ? order by ID desc", {int(d)});
    }
    Row store(SalesDocument d)                            // what stands in the form
    {
        static const QMap<int, const char *> prints{{Factura, "Tfimprfactura"}, {Remision, "Tfimprremision"}, {Devolucion, "Tfimprdevolucion"},
            {Pedido, "Tfimprpedido"}, {Cotizacion, "Tfimprcotizacion"}};
        const Value before = last(d)["ID"];
        saveUnprinted(prints[d]);
        closeForms();
        const Row stored = last(d);
        EXPECT_NE(stored["ID"], before);
        return stored;
    }
    Row make(SalesDocument d, const char *article, const char *quantity)
    {
        start(d);
        line(article, quantity);
        return store(d);
    }
    Row all(const Row &from, SalesDocument into) { take(from, into); return store(into); }
};
