// Files for other programs: each value in its place, and the old file where anything goes wrong.
#include "files.h"
#include "services/posting.h"

struct Exports : Files {
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }
    QStringList lines(const QString &name) const
    {
        QFile f(root + '/' + name);
        if (!f.open(QFile::ReadOnly)) return {"?"};
        QStringList all = QString::fromLatin1(f.readAll()).split("\r\n");
        EXPECT_EQ(all.takeLast(), "") << "each line has its end";
        return all;
    }
    Form &name(const char *form, std::initializer_list<const char *> files)
    {
        Form &f = open(form);
        int n = 0;
        for (const char *file : files) ::enter(f, qPrintable("ARCHIVO" + QString::number(++n)), root + '/' + file);
        return f;
    }
    QStringList out(const char *form) { name(form, {"sale.txt"}); press("F2"); return lines("sale.txt"); }
};

TEST_F(Exports, TheWebShopGetsItsLists)
{
    execute("update ARTICULO set ARTI_DES = 'Peque\xc3\xb1o, azul', ESAR_COD = 'A' where ARTI_COD = '000001'");
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = 1234.5 where ARTI_COD = '000001' and LIPR_COD = 1");
    execute("insert into VENDEDORES (VEND_COD, VEND_NOMBRE) values (901, 'Sin zonas')");
    execute("update SUBZONA set VEND_COD = 1 where ZONA_ID = '001' and SUBZ_COD in ('01', '03')");
    // as the quick form makes them, without a branch
    execute("insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_CLIE, TERC_ESTADO) values ('777', 'Nueva' || ascii_char(10) || 'Tienda', 'S', 'S')");
    execute("insert into CLIENTES (TERC_NIT, CLIE_COD, VEND_COD, CLIE_ESTADO) values ('777', '777', 2, 'A')");
    // one branch is in another district and city, one is new
    execute("update CLIENTE_SUCURSALES set ZONA_ID = '004', SUBZ_COD = null, CLSU_CIUDAD = 'MEDELLIN' where TERC_NIT = '900123456' and CLCU_COD = '02'");
    execute("update CLIENTE_SUCURSALES set SUBZ_COD = null where TERC_NIT = '900123456' and CLCU_COD = '03'");
    EXPECT_EQ(value("select list(coalesce(C.ZONA, '') || '/' || CIU || '/' || MUNI, ' ') from CLIENTES_PCC C where NIT = '900123456' and (DISTR = '004' "
                    "or NOM = (select CLSU_NOMBRE from CLIENTE_SUCURSALES where TERC_NIT = '900123456' and CLCU_COD = '03'))").text(), "/MEDELLIN/05001 01/Bogotá D.C./11001");
    execute("update TERCEROS set TERC_ESTADO = 'N' where TERC_NIT = '900234567'");
    EXPECT_EQ(value("select min(CONGELA) from CLIENTES_PCC where NIT = '900234567'").text(), "S") << "he orders nothing";
    const QStringList articles = out("Tfexportarart"), prices = out("Tfexportarpre"), sellers = out("Tfexportarvnd"), customers = out("Tfexportarcli");
    EXPECT_EQ(articles.filter(QRegularExpression("^000001,Pequeño, azul,0,")).size(), 1);
    EXPECT_EQ(prices[0], "000001,1," + value("select ARTI_UNIDAD from ARTICULO where ARTI_COD = '000001'").text() + ",1234.5");
    EXPECT_TRUE(sellers[0].contains(",01@03")) << sellers[0].toStdString();
    EXPECT_EQ(sellers.last(), "901,Sin zonas,,");
    EXPECT_EQ(customers.filter(QRegularExpression("^777,Nueva Tienda,777,[^,]*,[^,]*,[^,]*,2,")).size(), 1);
    for (const QString &c : customers) EXPECT_GE(c.count(','), 23);
}

TEST_F(Exports, OrdersAndDeliveriesGoOutInTheirFiles)
{
    execute("update PEDIDOS set PEDI_FECHA = current_date - 200 where PEDI_ID > 2");
    execute("update PEDIDOS set PEDI_FECHA = current_date, PEDI_ENTREGA = null where PEDI_ID in (1, 2)");
    execute("update PEDIDOS_DETALLE set PEDE_CANT = 7, PEDE_FACTOR = 11 where PEDI_ID = 1 and PEDE_ITEM = 1");
    name("Tfexportarped", {"p.txt", "d.txt"});
    press("F2");
    EXPECT_EQ(lines("p.txt").size(), 2);
    EXPECT_EQ(lines("d.txt").size(), value("select count(*) from PEDIDOS_DETALLE where PEDI_ID in (1, 2)").integer());
    EXPECT_TRUE(lines("d.txt")[0].startsWith(lines("p.txt")[0].left(7)));
    EXPECT_TRUE(lines("d.txt")[0].contains(",77")) << "in pieces: " << lines("d.txt")[0].toStdString();

    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA) values (9001, '0000', '000077', current_date)");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_VALOR) values (9001, 1, 1, 500)");
    execute("update FACTURAS set FACT_NOMCLIENTE = 'Ana Pérez' where FACT_ID = 1");
    execute("update CLIENTE_SUCURSALES set CLSU_DIR = null where TERC_NIT = (select TERC_NIT from FACTURAS where FACT_ID = 1)");
    execute("update CLIENTES set CLIE_DIRE = 'Bodega Calle 80' where TERC_NIT = (select TERC_NIT from FACTURAS where FACT_ID = 1)");
    Form &f = name("Tfexportarrut", {"r.txt", "rd.txt", "v.txt"});
    ::enter(f, "PREFIJO", "0000");
    press("F2");
    const QString invoice = value("select right(FACT_NUMERO, 6) from FACTURAS where FACT_ID = 1").text();
    ASSERT_EQ(lines("r.txt").size(), 1);
    EXPECT_TRUE(lines("r.txt")[0].startsWith("000077," + invoice));
    EXPECT_TRUE(lines("r.txt")[0].contains(",Ana Pérez,")) << "who bought";
    EXPECT_TRUE(lines("r.txt")[0].contains(",Bodega Calle 80,")) << "where the goods go";
    EXPECT_EQ(value("select DIRCLIEN from IMPR_RUTERO(9001)").text(), "Bodega Calle 80") << "and the driver reads the same";
    EXPECT_EQ(lines("rd.txt").size(), value("select count(*) from FACTURAS_DETALLE where FACT_ID = 1").integer());
    EXPECT_EQ(lines("rd.txt")[0].count(','), 7);
    EXPECT_EQ(lines("v.txt"), QStringList());
}

TEST_F(Exports, TheBooksGoOutAsTheyStand)
{
    const QDate day = QDate::currentDate();
    const int first = int(value("select min(FACT_ID) from FACTURAS where PREF_PRE = 'FB' and FACT_RTFTEMONTO > 0 and FACT_ANULADO = 'N'").integer());
    execute("update FACTURAS set FACT_FECHA = current_date where FACT_ID = ?", {first});
    ASSERT_GT(contabilice(31, first, 1, day), 0);
    execute("update COMPROBANTE_DETALLE set CODE_DEBITO = 3000000000.99, CODE_CONCEPTO = 'Peque\xc3\xb1o' where CODE_ITEM = (select min(CODE_ITEM) from "
            "COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) where ENCO_IDREF = ? and CODE_DEBITO > 0)", {first});
    const Rows book = fdm.Quorvan.select("select D.* from COMPROBANTE_ENCABEZADO E join COMPROBANTE_DETALLE D on D.ENCO_CONSEC = E.ENCO_CONSEC "
                                         "where ENCO_TIPOREF = 31 and ENCO_IDREF = ? order by CODE_ITEM", {first});
    const Row invoice = fdm.Quorvan.row("select * from FACTURAS where FACT_ID = ?", {first});
    Form &f = name("Tfexportar", {"m.txt"});
    ::enter(f, "INI", day.toString("yyyy/MM/dd"));
    ::enter(f, "FIN", day.toString("yyyy/MM/dd"));
    press("F2");
    const QStringList all = lines("m.txt").filter(QRegularExpression("^FB00000" + invoice["FACT_NUMERO"].text().right(6)));
    ASSERT_EQ(all.size(), int(book.size()));
    for (int i = 0; i < all.size(); ++i) {
        const Row &b = book[size_t(i)];
        const QString r = "  " + all[i].left(1) + all[i].mid(1);          // a prefix of two letters leaves the record two short
        EXPECT_EQ(all[i].size(), 216);
        EXPECT_EQ(r.mid(15, 5).toInt(), i + 1);
        EXPECT_EQ(r.mid(36, 10), b["CUEN_COD"].text().leftJustified(10, '0'));
        EXPECT_EQ(r.mid(59, 8), day.toString("yyyyMMdd"));
        const bool debit = b["CODE_DEBITO"].amount() != 0;
        EXPECT_EQ(r.mid(124, 1), debit ? "D" : "C");
        EXPECT_EQ(Amount::parse(r.mid(125, 13) + '.' + r.mid(138, 2)), b[debit ? "CODE_DEBITO" : "CODE_CREDITO"].amount());
    }
}

TEST_F(Exports, WhatGoesWrongLeavesTheOldFile)
{
    file("v.txt", "antes");
    Form &f = name("Tfexportarrut", {"v.txt", "rd.txt", "/no/hay.txt"});
    expect("Se presento el siguiente error: No se pudo escribir el archivo " + root + "//no/hay.txt: No such file or directory");
    press("F2");
    EXPECT_TRUE(Form::find("Tfexportarrut") == &f) << "it stays open";
    QFile old(root + "/v.txt");
    ASSERT_TRUE(old.open(QFile::ReadOnly));
    EXPECT_EQ(old.readAll(), "antes");
    ::enter(f, "ARCHIVO3", root + "/v.txt");
    expect("Cada archivo debe tener un nombre distinto.");
    press("F2");
}
