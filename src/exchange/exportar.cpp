// What goes out: to the web shop its lists, orders and deliveries, and to an outside accounting system the entries of all invoices.
#include "export.h"
#include "toolkit/fields.h"
#include <QStringBuilder>                                 // a million records

struct Tfexportarvnd : Export {
    Tfexportarvnd() : Export("Exportación vendedores", {{"Nombre del archivo a generar:", "VENDEDORES.txt", "VENDEDORES"}}) { ask(); }
    void write() override
    {
        rows("select VEND_COD, VEND_NOMBRE, VEND_NIT, (select cast(list(SUBZ_COD, '@') as varchar(2000)) from "
             "(select SUBZ_COD from SUBZONA S where S.VEND_COD = V.VEND_COD order by ZONA_ID, SUBZ_COD)) "
             "from VENDEDORES V where VEND_ESTADO = 'A' order by VEND_COD", {}, [this](const Statement &r) { put(commas(r)); });
    }
};
FORM(Tfexportarvnd)

struct Tfexportarart : Export {
    Tfexportarart() : Export("Exportación artículos", {{"Nombre del archivo a generar:", "ARTICULOS.txt", "ARTICULO"}}) { ask(); }
    void write() override
    {
        rows("select ARTI_COD, ARTI_DES, 0, FAIN_COD, GRIN_COD, SGIN_COD from ARTICULO A join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD "
             "where ESAR_COD = 'A' order by ARTI_COD", {}, [this](const Statement &r) { put(commas(r)); });
    }
};
FORM(Tfexportarart)

struct Tfexportarpre : Export {
    Tfexportarpre() : Export("Exportación precios", {{"Nombre del archivo a generar:", "PRECIOS.txt", "PRECIOS"}}) { ask(); }
    void write() override
    {
        rows("select P.ARTI_COD, LIPR_COD, ARTI_UNIDAD, cast(PRAR_FIJO as numeric(18,2)) from PRECIOS_ARTICULO P "
             "join ARTICULO A on A.ARTI_COD = P.ARTI_COD where PRAR_FIJO <> 0 order by P.ARTI_COD, LIPR_COD",
            {}, [this](const Statement &r) { put(commas(r)); });
    }
};
FORM(Tfexportarpre)

struct Tfexportarcli : Export {
    Field &DIST = datos.memory("DIST", Kind::Text, 3);
    Tfexportarcli() : Export("Exportación clientes", {{"Nombre del archivo a generar:", "CLIENTES.txt", "CLIENTES"}})
    {
        ask({}, {&Edit(DIST, "Distrito:").width(80)});
    }
    void write() override
    {
        rows("select * from CLIENTES_PCC where ? = '' or DISTR = ? order by COD, ORDENR, NOM", {DIST.text(), DIST.text()},
            [this](const Statement &r) { put(commas(r)); });
    }
};
FORM(Tfexportarcli)

struct Tfexportarped : Export {
    Field &DIST = datos.memory("DIST", Kind::Text, 3);
    Tfexportarped()
        : Export("Exportación histórico de pedidos", {{"Nombre del archivo pedidos:", "PEDIDOS.TXT", "PEDIDOS.TXT"},
                                                        {"Nombre del archivo detalle:", "", "DETALLEP.TXT"}})
    {
        ask({}, {&Edit(DIST, "Distrito:").width(80)});
    }
    void write() override
    {
        enum { Nit, Suc, Codigo, Pedido, Fechap, Valor, Vend, Factura, Fechaf, Fechae, Codart, Cant, Estado };
        std::optional<QString> before;
        rows("select * from HISTORICO_PEDIDOS(?, current_date)", {DIST.text()}, [&](const Statement &r) {
            const auto day = [&](int column) { return r.value(column).date() > QDate(2000, 1, 1) ? text(r.value(column)) : QByteArray(); };
            const QString order = r.value(Pedido).text();
            const QByteArray number = order.right(6).toLatin1();
            if (before != order)
                put(QByteArrayList{number, text(r.value(Codigo)), day(Fechap), text(r.value(Valor)), text(r.value(Vend)),
                        r.value(Factura).text().right(6).toLatin1(), day(Fechaf), day(Fechae)}.join(','));
            before = order;
            put(QByteArrayList{number, text(r.value(Codart)), text(r.value(Cant)), text(r.value(Estado))}.join(','), 1);
        });
    }
};
FORM(Tfexportarped)

struct Tfexportarrut : Export {
    Field &FECHA = datos.memory("FECHA", Kind::Date), &PREFIJO = datos.memory("PREFIJO", Kind::Text, 4);
    Tfexportarrut()
        : Export("Exportación Rutero de entregas", {{"Nombre del archivo ruteros:", "rutero.txt", "rutero.txt"},
              {"Nombre del archivo detalle:", "detalle.txt", "detalle.txt"}, {"Nombre archivo vehículos:", "vehiculos.txt", "vehiculos.txt"}},
              {textFiles[0]})
    {
        ask({}, {&Line(Edit(FECHA, "Fecha:").width(130), Edit(PREFIJO, "Prefijo:").width(80))});
        FECHA = QDate::currentDate();
    }
    void write() override
    {
        const Values sheets{FECHA, PREFIJO};
        rows("select * from EXPORTAR_RUTERO(?, ?)", sheets, [this](const Statement &r) { put(commas(r)); });
        rows("select * from EXPORTAR_RUTERO_DET(?, ?)", sheets, [this](const Statement &r) { put(commas(r, 1), 1); });
        rows("select VEHI_COD, RUTE_CONDUCTOR, TERC_NOM, RUTE_ZONA from RUTERO join VEHICULOS on VEHI_COD = RUTE_VEHICULO "
             "join TERCEROS T on T.TERC_NIT = RUTE_CONDUCTOR where RUTE_FECHA = ? and PREF_PRE = ? and RUTE_ANULADO = 'N' order by RUTE_ID",
            sheets, [this](const Statement &r) { put(commas(r), 2); });
    }
};
FORM(Tfexportarrut)

// Records of an accounting system, each value in its place. What is longer than its place shifts the others.
struct Tfexportar : Export {
    Field &INI = datos.memory("INI", Kind::Date), &FIN = datos.memory("FIN", Kind::Date);
    Tfexportar() : Export("Exportación de movimientos", {{"Nombre del archivo a generar:", "", ""}})
    {
        ask({&Line(Edit(INI, "Exportar información desde:").width(170), Edit(FIN, "hasta:").width(130))});
    }
    static QByteArray zeros(const QByteArray &digits, int width) { return digits.rightJustified(width, '0'); }
    static QByteArray amount(const Value &v)              // whole units and hundredths, which are cut
    {
        const qint64 hundredths = qAbs(v.amount().units()) / 100;
        return zeros(QByteArray::number(hundredths), 15);         // the last two
    }
    void write() override
    {
        for (const Field *f : {&INI, &FIN}) if (f->isNull()) refuseAt(*f, "Debe indicar las fechas del rango.");
        rows("select PREFIJO, NUMERO, ITEM, NIT, CUENTA, FECHA, PROY, CENTRO, DESCR, DB, MONTO, CANT, VENDEDOR, VENCE from EXPORTA_FACTURAS(?, ?)",
            {INI, FIN}, [this](const Statement &r) {
                const auto at = [&](int column) { return text(r.value(column)); };
                static const QByteArray none(15, '0');
                const QByteArray invoice = at(0) % "00000" % at(1);
                put(invoice % zeros(at(2), 5) % zeros(at(3), 13) % "000" % at(4).leftJustified(10, '0') % none.first(13) % at(5) % zeros(at(6), 4) %
                    zeros(at(7), 3) % at(8).leftJustified(50, ' ', true) % at(9) % amount(r.value(10)) % amount(r.value(11)) % zeros(at(12), 4) %
                    "0001" "000" "0000" "000" % none % invoice % "001" % at(13) % "0001" "00");
            });
    }
};
FORM(Tfexportar)
