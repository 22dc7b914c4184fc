// Customers as people enter and change them.
#include "services/dmter.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "shell/login.h"
#include "toolkit/fields.h"
#include <QLineEdit>

struct Customers : Company {
    Customers() { showDesk(); }
    ~Customers() override { closeForms(); }
    Form &modify(const char *nit)
    {
        fdmter.nit_abrir = nit;
        return open("Tfmodcliente");
    }
    // types into a field, on whatever page it is
    static void fill(Form &f, const char *field, const QString &text)
    {
        f.go(f.findChild<FieldWidget *>(field)->field);
        settle();
        type(text); press("Return");
    }
    static void turn(Form &f, const QString &page)
    {
        auto pages = f.findChild<QTabWidget *>();
        for (int i = 0; i < pages->count(); ++i) if (pages->tabText(i) == page) pages->setCurrentIndex(i);
    }
    // The whole record as text, to compare what was stored.
    QString record(const QString &nit)
    {
        QStringList all;
        for (const char *table : {"TERCEROS", "CLIENTES", "CLIENTE_SUCURSALES", "TERCEROS_CONTACTOS"})
            for (const Row &r : fdm.Quorvan.select(QString("select * from %1 where TERC_NIT = ? order by 1, 2").arg(table), {nit}))
                for (const Value &v : r.values) all << v.text();
        return all.join('|');
    }
    Value customer(const char *column, const char *nit) { return value(QString("select %1 from CLIENTES where TERC_NIT = ?").arg(column), {nit}); }
};

TEST_F(Customers, ANewOneIsStoredWithHisTermsBranchesAndContacts)
{
    Form &f = open("Tfnvocliente");
    EXPECT_EQ(focus(), "TERC_NIT");
    type("830123456"); press("Return"); press("Return");
    fill(f, "TERC_NOM", "Almacenes Río Claro S.A.S.");
    expect("Falta ingresar el Cobrador");
    press("F2");
    EXPECT_EQ(focus(), "COBR_COD");
    type("Diana"); press("Return");
    fill(f, "TERC_TEL", "601 555 9000");
    fill(f, "VEND_COD", "2");
    fill(f, "ZONA_ID", "002");
    fill(f, "SUBZ_COD", "01");
    turn(f, "Sucursales");
    go(f, "CSucursal");
    type("N1"); press("Return"); type("Sede Norte"); press("Return");
    turn(f, "Contactos");
    go(f, "CContactos");
    type("5201"); press("Return"); type("Rosa Díaz"); press("Return");
    press("F2");

    const Row r = fdm.Quorvan.row(
        "select TERC_DV, TERC_CIU, TERC_USUARIO, CLIE_COD, CLIE_ESTADO, C.COBR_COD, C.VEND_COD, LIPR_COD, CLIE_VISITA, SUBZ_VISITA, "
        "TERC_CTACLIENTE, ZONA_CTACLIENTE from TERCEROS join CLIENTES C using (TERC_NIT) join ZONAS using (ZONA_ID) "
        "join SUBZONA S on S.ZONA_ID = C.ZONA_ID and S.SUBZ_COD = C.SUBZ_COD where TERC_NIT = '830123456'");
    ASSERT_TRUE(r);
    EXPECT_EQ(r[0].text(), fdmter.dv("830123456").text());
    EXPECT_EQ(r[1].text() + r[2].text(), "Bogotá D.C.SUPERVISOR");
    EXPECT_EQ(r[3].text() + r[4].text(), "830123456A");
    EXPECT_EQ(r[5].integer() * 10 + r[6].integer(), 42);
    EXPECT_EQ(r[7].integer(), 1) << "the usual price list";
    EXPECT_EQ(r[8], r[9]) << "visited when his zone is";
    EXPECT_EQ(r[10], r[11]) << "posted as his district";
    EXPECT_EQ(value("select CLCU_COD || CLSU_NOMBRE || CLSU_TEL || VEND_COD || COBR_COD || ZONA_ID || CLSU_ACTIVO from CLIENTE_SUCURSALES "
                    "where TERC_NIT = '830123456'").text(), "N1Sede Norte601 555 900024002S");
    EXPECT_EQ(value("select TECC_ITEM || TECC_NOMBRE from TERCEROS_CONTACTOS where TERC_NIT = '830123456'").text(), "1Rosa Díaz");
    EXPECT_EQ(focus(), "TERC_NIT") << "the next one";
    EXPECT_EQ(fdmter.nit_elegido, "");
    type("830123457"); press("Return", 2);
    type("Otro"); press("Return");
    EXPECT_EQ(focus(), "TERC_DIR");
}

TEST_F(Customers, WhoIsKnownIsNotEnteredTwice)
{
    Form &f = open("Tfnvocliente");
    expect("Cliente previamente registrado, use la opción modificar para consultar o modificar los datos.");
    type("900123456"); press("Return");
    expect("NIT ya registrado, marcar como cliente?", Answer::No);
    fill(f, "TERC_NIT", "900701020");
    EXPECT_EQ(value("select TERC_CLIE from TERCEROS where TERC_NIT = '900701020'").text(), "N");
    expect("NIT ya registrado, marcar como cliente?", Answer::Yes);
    fill(f, "TERC_NIT", "900701020");
    EXPECT_EQ(value("select TERC_CLIE || CLIE_COD || CLIE_ESTADO || CLIE_RTEICA from TERCEROS join CLIENTES using (TERC_NIT) where TERC_NIT = '900701020'").text(),
        "S900701020A0.00");
    EXPECT_TRUE(Desk::the->forms().isEmpty());

    // Who was one before has his row still, with his terms.
    execute("update TERCEROS set TERC_CLIE = 'N' where TERC_NIT = '900123456'");
    open("Tfnvocliente");
    expect("NIT ya registrado, marcar como cliente?", Answer::Yes);
    type("900123456"); press("Return");
    EXPECT_EQ(customer("CLIE_DIAS", "900123456").integer(), 30);
    EXPECT_EQ(value("select TERC_CLIE from TERCEROS where TERC_NIT = '900123456'").text(), "S");
}

TEST_F(Customers, OpenedAndStoredAgainTheyAreTheSame)
{
    for (const char *nit : {"900123456", "900567890", "222222222222"}) {
        const QString before = record(nit);
        modify(nit);
        press("F2");
        EXPECT_EQ(record(nit), before);
        press("Esc");
        EXPECT_TRUE(Desk::the->forms().isEmpty());
    }
}

// Papers and lists have it as a text, which may be from before there was a table.
TEST_F(Customers, WhoMovesTakesNoNeighbourhoodAlong)
{
    const QString nit = "900234567", chosen = value("select max(BARR_NOMBRE) from BARRIOS where CIUD_COD = (select CIUD_COD from TERCEROS where TERC_NIT = ?)", {nit}).text();
    execute("update TERCEROS set TERC_BARRIO = 'Antiguo' where TERC_NIT = ?", {nit});
    const auto written = [&] { return value("select TERC_BARRIO from TERCEROS where TERC_NIT = ?", {nit}).text(); };
    ::enter(modify("900234567"), "CIUD_COD", "Medell");
    press("F2");
    EXPECT_EQ(written(), "");
    execute("update TERCEROS set CIUD_COD = (select max(CIUD_COD) from BARRIOS where BARR_NOMBRE = ?) where TERC_NIT = ?", {chosen, nit});
    ::enter(modify("900234567"), "CLIE_CODBARRIO", chosen);
    press("F2");
    EXPECT_EQ(written(), chosen);
}

TEST_F(Customers, TheirTermsArePossibleNumbers)
{
    Form &f = modify("900123456");
    for (auto [name, typed] : {std::pair{"CLIE_RTEFTE", "250"}, {"CLIE_RTEICA", "250"}, {"CLIE_DTOMAX", "-1"}, {"CLIE_CUPO", "-1"}, {"CLIE_DIAS", "-1"}})
        EXPECT_THROW(f.findChild<FieldWidget *>(name)->field.type(typed), DataError) << name;
}

TEST_F(Customers, ANewDistrictEmptiesTheZoneAndAsksForAccountsAndDays)
{
    Form &f = modify("900123456");
    fill(f, "ZONA_ID", "002");                           // the same: nothing is asked
    fill(f, "SUBZ_COD", "01");
    const char *days = "Desea cambiar los dias de entrega, llamada y visita del cliente por las de la nueva zona?",
               *accounts = "Desea cambiar las ctas. contables del cliente por las de la nueva zona?";
    expect(days, Answer::No);
    expect(accounts, Answer::No);
    fill(f, "ZONA_ID", "004");
    press("F2");
    EXPECT_EQ(customer("coalesce(SUBZ_COD, 'none')", "900123456").text(), "none");
    expect(days, Answer::Yes);
    fill(f, "SUBZ_COD", "02");
    press("F2");
    EXPECT_EQ(customer("CLIE_VISITA", "900123456"), value("select SUBZ_VISITA from SUBZONA where ZONA_ID = '004' and SUBZ_COD = '02'"));
}

TEST_F(Customers, TwoPeopleWithTheSameNitLoseNothing)
{
    Form &f = modify("900123456");
    turn(f, "Sucursales");
    go(f, "CSucursal");
    press("Insert");
    type("99"); press("Return");
    fill(f, "TERC_TEL", "1234");
    execute("insert into CLIENTE_SUCURSALES (TERC_NIT, CLCU_COD, VEND_COD, COBR_COD) values ('900123456', '99', 1, 1)");
    expect("Ya existe el registro en la tabla Tercero");
    press("F2");
    EXPECT_NE(value("select TERC_TEL from TERCEROS where TERC_NIT = '900123456'").text(), "1234") << "all or nothing";
    execute("delete from CLIENTE_SUCURSALES where CLCU_COD = '99'");
    press("F2");                                          // as it stands
    EXPECT_EQ(value("select TERC_TEL from TERCEROS where TERC_NIT = '900123456'").text(), "1234");
    EXPECT_EQ(value("select count(*) from CLIENTE_SUCURSALES where CLCU_COD = '99'").integer(), 1);

    Form &n = open("Tfnvocliente");
    fill(n, "TERC_NIT", "830123456");
    fill(n, "TERC_NOM", "Otro S.A.S.");
    fill(n, "COBR_COD", "2");
    fill(n, "VEND_COD", "2");
    fill(n, "ZONA_ID", "002");
    execute("insert into TERCEROS (TERC_NIT, TERC_NOM) values ('830123456', 'Uno S.A.S.')");
    expect("Ya existe el registro en la tabla Tercero");
    press("F2");
    fill(n, "TERC_NIT", "830123457");
    press("F2");
    EXPECT_EQ(value("select list(TERC_NOM || coalesce(CLIE_COD, ''), ' ') from TERCEROS left join CLIENTES using (TERC_NIT) "
                    "where TERC_NIT starting '8301234'").text(), "Uno S.A.S. Otro S.A.S.830123457");
}

TEST_F(Customers, AnInvoiceGetsTheOneItWasMissing)
{
    Company::enter("VENDEDOR1");
    Form &invoice = open("Tffactventa");
    go(invoice, "TERC_NIT");
    expect("Cliente no encontrado. Crear?", Answer::Yes);
    type("1030555666"); press("Return");
    press("Esc");
    EXPECT_EQ(focus(), "TERC_NIT");
    EXPECT_EQ(static_cast<QLineEdit *>(invoice.focusWidget())->text(), "") << "nobody buys under a NIT that nobody has";
    expect("Cliente no encontrado. Crear?", Answer::Yes);
    type("1030555666"); press("Return");
    Form &quick = *Desk::the->current();
    EXPECT_EQ(quick.windowTitle(), "Nuevo cliente contado");
    EXPECT_EQ(focus(), "TERC_NIT");
    press("Return"); press("Return");
    type("Camila Ortiz"); press("Return");
    fill(quick, "TERC_DIR", "Calle 5 No. 4-3");
    fill(quick, "TERC_TEL", "311 555 7788");
    press("F2");
    EXPECT_EQ(Desk::the->current(), &invoice);
    EXPECT_EQ(invoice.windowTitle(), "FV Camila Ortiz");
    EXPECT_EQ(fdmter.nit_elegido, "");
    EXPECT_EQ(value("select TERC_NOM || TERC_TIPOID || TERC_DV || CLIE_COD || CLIE_ESTADO from TERCEROS join CLIENTES using (TERC_NIT) "
                    "where TERC_NIT = '1030555666'").text(), "Camila OrtizN" + fdmter.dv("1030555666").text() + "1030555666A");
}

TEST_F(Customers, OnlyWhomNoDocumentNamesIsDeletedWithAllThatIsHis)
{
    execute("insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_CLIE) values ('77', 'Nunca Compró', 'S')");
    execute("insert into CLIENTES (TERC_NIT, CLIE_COD, CLIE_ESTADO) values ('77', '77', 'A')");
    EXPECT_EQ(customer("LIPR_COD", "77").integer(), 1) << "the usual price list";
    execute("insert into CLIENTE_SUCURSALES (TERC_NIT, CLCU_COD, VEND_COD, COBR_COD) values ('77', '1', 1, 1)");
    execute("insert into NOTAS_CLIENTES (TERC_NIT) values ('77')");
    execute("insert into TERCERO_DOCUMENTOS (TERC_NIT) values ('77')");
    execute("insert into TERCEROS (TERC_NIT, TERC_NOM) values ('78', 'Asesor')");
    execute("update ENTRADAS set TERC_NIT = '78'");

    handoff.modo_consulta = true;
    fdmter.nombre_elegido = "nunca";
    Form &f = open("Tfbuscclie");
    expect("Desea borrar definitivamente el tercero con NIT 77 ?", Answer::Yes);
    press("F3");
    for (const char *table : {"TERCEROS", "CLIENTES", "CLIENTE_SUCURSALES", "NOTAS_CLIENTES", "TERCERO_DOCUMENTOS"})
        EXPECT_EQ(value(QString("select count(*) from %1 where TERC_NIT = '77'").arg(table)).integer(), 0) << table;
    EXPECT_THROW(fdm.Quorvan.execute("delete from TERCEROS where TERC_NIT = '78'"), DatabaseError);
    f.close();
}

TEST_F(Customers, ContactsKeepARelationThatIsNoLongerOffered)
{
    execute("update TERCEROS_CONTACTOS set CORE_ID = 1 where TERC_NIT = '900123456'");
    execute("update CONTACTOS_RELACION set CORE_ACTIVO = iif(CORE_ID = 3, 'S', 'N')");
    const auto offered = [](Form &f) { return grid(f, "CContactos").data()["RELACION"].names().size(); };
    EXPECT_EQ(offered(open("Tfnvocliente")), 1);
    Form &f = modify("900123456");
    EXPECT_EQ(offered(f), 2);
    EXPECT_EQ(cell(f, "CContactos", 0, "RELACION"), value("select CORE_NOM from CONTACTOS_RELACION where CORE_ID = 1").text());
}

TEST_F(Customers, WhoSavesGoesOnAtTheSameContact)
{
    execute("insert into TERCEROS_CONTACTOS (TERC_NIT, TECC_ITEM, TECC_NOMBRE) values ('900123456', 98, 'Zoila')");
    Form &f = modify("900123456");
    turn(f, "Contactos");
    DataSet &contacts = grid(f, "CContactos").data();
    contacts.locate(contacts["TECC_ITEM"], 98);
    contacts["TECC_NOMBRE"] = "Zoila Paz";
    press("F2");
    EXPECT_EQ(contacts["TECC_NOMBRE"].text(), "Zoila Paz");
}

TEST_F(Customers, ABranchAndAContactMakeRoomForOthersWithTheSameNumber)
{
    execute("insert into CLIENTE_SUCURSALES (TERC_NIT, CLCU_COD, CLSU_NOMBRE, VEND_COD, COBR_COD) values ('900123456', '98', 'Vieja', 1, 1)");
    Form &f = modify("900123456");
    const auto replace = [&](const char *page, const char *rows, const char *key, const char *number) {
        turn(f, page);
        go(f, rows);
        DataSet &d = grid(f, rows).data();
        d.locate(d[key], number);
        d.remove();
        press("Insert");
        type("98"); press("Return"); type("Nueva"); press("Return");
    };
    replace("Sucursales", "CSucursal", "CLCU_COD", "98");
    replace("Contactos", "CContactos", "TECC_ITEM", "1");
    DataSet &branches = grid(f, "CSucursal").data();
    branches["SUBZ_COD"] = "77";
    expect("'77' no está en la lista de Zona.");
    press("F2");
    branches["SUBZ_COD"] = "02";                          // of his customer's district
    press("F2");
    EXPECT_EQ(value("select ZONA_ID || SUBZ_COD from CLIENTE_SUCURSALES where TERC_NIT = '900123456' and CLCU_COD = '98'").text(), "00202");
    EXPECT_EQ(value("select CLSU_NOMBRE || TECC_NOMBRE from CLIENTE_SUCURSALES join TERCEROS_CONTACTOS using (TERC_NIT) "
                    "where TERC_NIT = '900123456' and CLCU_COD = '98'").text(), "NuevaNueva");
}

TEST_F(Customers, HisPictureIsKeptAsABitmapHoweverLargeItIsShown)
{
    Form &f = modify("900123456");
    const auto click = [&](const char *caption) {
        for (QAbstractButton *b : f.findChildren<QAbstractButton *>()) if (b->text() == caption && b->isVisible()) return b->click();
        FAIL() << caption;
    };
    QImage picture(1000, 800, QImage::Format_ARGB32);
    picture.fill(Qt::green);
    picture.save(scratch("tienda.png"));
    turn(f, "Adicionales");
    click("Imagen");
    expectFile(source("/README.md"));                    // no picture
    expect("Se presento el siguiente error: No se puede mostrar esta imagen. Guárdela como BMP, JPG o PNG y vuelva a cargarla.");
    click("Abrir");
    expectFile(scratch("tienda.png"));
    click("Abrir");
    for (int i = 0; i < 2; ++i) click("Disminuir");
    click("Cerrar");
    settle();
    press("F2");
    const QByteArray stored = customer("CLIE_FOTO", "900123456").bytes();
    EXPECT_EQ(stored.left(2), "BM");
    EXPECT_EQ(QImage::fromData(stored).size(), QSize(1000, 800));
}

TEST_F(Customers, ADocumentGetsWhoeverItLacks)
{
    Form &invoice = open("Tffactventa");
    go(invoice, "TERC_NIT");
    expect("Cliente no encontrado. Crear?", Answer::Yes);
    expect("NIT ya registrado, marcar como cliente?", Answer::Yes);
    type("900701011"); press("Return");
    EXPECT_EQ(Desk::the->forms().size(), 1);
    EXPECT_EQ(invoice.windowTitle(), "FV Molinos del Tominé S.A.S.");

    set("FACTURACION", "DOCUMENTOS", "CREAR CLIENTES NUEVOS DESDE EL DOCUMENTO CON TODOS LOS DATOS DE CARTERA Y CLASIFICACION", "SI");
    go(invoice, "TERC_NIT");
    expect("Cliente no encontrado. Crear?", Answer::Yes);
    type("830123456"); press("Return");
    Form &f = *Desk::the->current();
    EXPECT_EQ(f.windowTitle(), "Nuevo cliente");
    fill(f, "TERC_NOM", "Río Claro S.A.S.");
    fill(f, "COBR_COD", "2");
    fill(f, "VEND_COD", "2");
    fill(f, "ZONA_ID", "002");
    press("F2");
    EXPECT_EQ(Desk::the->current(), &invoice);
    EXPECT_EQ(invoice.windowTitle(), "FV Río Claro S.A.S.");
    press("Esc");
}

TEST_F(Customers, ABranchBuysAtItsCustomersPricesUntilNobodySells)
{
    Form &f = open("Tfnvocliente");
    type("830123456"); press("Return");
    fill(f, "TERC_NOM", "Mayorista S.A.S.");
    fill(f, "LIPR_COD", "3");
    fill(f, "COBR_COD", "2");
    fill(f, "VEND_COD", "2");
    fill(f, "ZONA_ID", "002");
    turn(f, "Sucursales");
    go(f, "CSucursal");
    for (const char *branch : {"01", "02"}) { type(branch); press("Down"); }
    press("F2"); press("Esc");
    EXPECT_EQ(value("select count(*) from CLIENTE_SUCURSALES where TERC_NIT = '830123456' and LIPR_COD is null").integer(), 2);

    const auto buys = [&](int branch) {
        Form &invoice = open("Tffactventa");
        go(invoice, "TERC_NIT");
        type("830123456"); press("Return");
        go(invoice, "FACT_SUCURSAL");
        press("Down"); press("Down", branch); press("Return");
        go(invoice, "CDetalle");
        type("000002"); press("Return");
        const QString price = cell(invoice, "CDetalle", 0, "FADE_PRUNIT");
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc"); press("Esc");
        return Amount::parse(price);
    };
    const Amount own = value("select PRAR_FIJO from PRECIOS_ARTICULO where LIPR_COD = 3 and ARTI_COD = '000002'").amount();
    EXPECT_EQ(buys(0), own);
    EXPECT_EQ(buys(1), own);

    Form &m = modify("830123456");
    for (QAbstractButton *b : m.findChildren<QAbstractButton *>()) if (b->text() == "No &vender") b->click();
    press("F2"); press("Esc");
    open("Tffactventa");
    expect("Cliente inactivo o bloqueado. consulte el estado del cliente.");
    type("830123456"); press("Return");
    press("Esc");
}

TEST(CustomerTill, DISABLED_One)                           // what the program below runs until it dies
{
    showDesk();
    fdm.start();
    ASSERT_TRUE(logIn({.user = "SUPERVISOR", .company = "001", .root = qEnvironmentVariable("TILL")}));
    Form &f = open("Tfnvocliente");
    for (int n = 0; n < 9000; ++n) {
        Customers::fill(f, "TERC_NIT", QString::number(600000000 + n));
        Customers::fill(f, "TERC_NOM", QString("Cliente %1").arg(n));
        for (const char *seller : {"COBR_COD", "VEND_COD"}) Customers::fill(f, seller, "2");
        Customers::fill(f, "ZONA_ID", "002");
        Customers::turn(f, "Sucursales");
        go(f, "CSucursal");
        for (const char *branch : {"01", "02", "03"}) { type(branch); press("Down"); }
        press("F2");
    }
}

TEST_F(Customers, AProgramThatDiesLeavesAWholeOneOrNone)
{
    const auto made = [&] { return value("select count(*) from TERCEROS where TERC_NIT starting '6000'").integer(); };
    auto dying = another("CustomerTill.DISABLED_One", root);
    while (made() < 2) ASSERT_FALSE(dying->waitForFinished(7));
    kill(*dying);
    Company::enter("SUPERVISOR");
    EXPECT_EQ(value("select count(*) from CLIENTES C where TERC_NIT starting '6000' and "
                    "(select count(*) from CLIENTE_SUCURSALES S where S.TERC_NIT = C.TERC_NIT) = 3").integer(), made());
}

TEST_F(Customers, AThirdPartyWithoutTermsGetsTheUsualOnes)
{
    modify("900701011");
    press("Esc");                                         // looked at only
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    Form &f = modify("900701011");
    fill(f, "COBR_COD", "2");
    expect("Desea cambiar las ctas. contables del cliente por las de la nueva zona?", Answer::No);
    fill(f, "ZONA_ID", "002");
    press("F2");
    EXPECT_EQ(value("select CLIE_COD || CLIE_ESTADO || LIPR_COD || CLIE_RTEFTE from CLIENTES where TERC_NIT = '900701011'").text(), "900701011A10.00");
}

TEST_F(Customers, HisBranchesMayComeBeforeHisSeller)
{
    Form &f = open("Tfnvocliente");
    type("830123456"); press("Return");
    fill(f, "TERC_NOM", "Mayorista S.A.S."); fill(f, "COBR_COD", "2"); fill(f, "ZONA_ID", "002");
    turn(f, "Sucursales");
    go(f, "CSucursal");
    for (const char *branch : {"01", "02"}) { type(branch); press("Return"); type("Sede"); press("Down"); }
    expect("Falta ingresar el vendedor");
    press("F2");
    type("2"); press("Return"); press("F2");
    EXPECT_EQ(value("select count(*) from CLIENTE_SUCURSALES where TERC_NIT = '830123456' and VEND_COD = 2 and COBR_COD = 2"), 2);
}

// by the quick form, and who was a supplier and is inactive
TEST_F(Customers, WhoeverBecomesOneBuysAtTheUsualPricesOfTheAgency)
{
    execute("insert into LISTA_PRECIOS (LIPR_COD, LIPR_NOM, SUCU_ID, LIPR_PREDET) values (9, 'Medellín', 2, 'S')");
    execute("insert into LISTA_PRECIOS (LIPR_COD, LIPR_NOM, SUCU_ID, LIPR_PREDET) values (0, 'Bogotá', 1, 'S')");
    execute("insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_PROV, TERC_CLIE, TERC_ESTADO) values ('800', 'Ferretería', 'S', 'N', 'N')");
    enter("VENDEDOR2");
    Form &quick = open("Tfnvoclicontado");
    fill(quick, "TERC_NIT", "71555666"); fill(quick, "TERC_NOM", "Paisa");
    press("F2");
    fdmter.nit_elegido.clear();                           // no document waits for him
    expect("NIT ya registrado, marcar como cliente?", Answer::Yes);
    fill(open("Tfnvoclicontado"), "TERC_NIT", "800");
    EXPECT_EQ(customer("LIPR_COD", "71555666"), 9);
    EXPECT_EQ(customer("LIPR_COD", "800"), 9);
    EXPECT_TRUE(fdmter.valide_cliente("800"));
}

TEST_F(Customers, ACashierCorrectsOneWhoLacksWhatStandsOnALockedPage)
{
    execute("insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_CLIE, CIUD_COD, TERC_TIPOID) values ('77', 'Camlia Ortiz', 'S', '11001', 'N')");
    execute("insert into CLIENTES (TERC_NIT, CLIE_COD, CLIE_ESTADO) values ('77', '77', 'A')");
    enter("CAJERO");
    fill(modify("77"), "TERC_NOM", "Camila Ortiz");
    press("F2");
    EXPECT_EQ(value("select TERC_NOM from TERCEROS where TERC_NIT = '77'").text(), "Camila Ortiz");
}

TEST_F(Customers, AChannelWithALongCodeLeavesCustomersInSight)
{
    execute("insert into CANAL (CANA_COD, CANA_NOM) values (1001, 'Tiendas')");
    execute("update CLIENTES set CLIE_CANAL = 1001 where TERC_NIT = '900234567'");
    EXPECT_GT(grid(open("Tfbuscclie"), "CTerceros").data().count(), 0);
}

TEST_F(Customers, AGroupWithALongCodeLeavesEventsInSight)
{
    execute("insert into GRUPO_CARTERA (GRCA_COD, GRCA_NOMBRE) values (10001, 'Tiendas')");
    execute("update CLIENTES set GRCA_COD = 10001 where TERC_NIT = '900234567'");
    execute("insert into CRM_EVENTOS (CREV_ID, CRCL_NIT, CREV_FECHA) values (0, '900234567', current_date)");
    EXPECT_GT(grid(open("Tfbusceventos"), "CEventos").data().count(), 0);
}

TEST_F(Customers, WhoeverWasInactiveAsAThirdPartyIsActivatedOnHisCard)
{
    fdmter.nit_abrir = "900234567";
    open("Tfmodtercero").findChild<FieldWidget *>("TERC_ESTADO")->field.choose("N");
    press("F2");
    Field &state = modify("900234567").findChild<FieldWidget *>("CLIE_ESTADO")->field;
    EXPECT_EQ(state.text(), "I");                         // as the invoice says
    state.choose("A");
    press("F2");
    EXPECT_TRUE(fdmter.valide_cliente("900234567"));
}

TEST_F(Customers, ANeighbourhoodWithALongNameCanBeChosen)
{
    execute("insert into BARRIOS (CIUD_COD, BARR_ID, BARR_NOMBRE) select CIUD_COD, 999, 'Zaragocilla ' || lpad('', 60, 'x') from TERCEROS "
            "where TERC_NIT = '900234567'");
    fill(modify("900234567"), "CLIE_CODBARRIO", "Zaragocilla");
    press("F2");
    EXPECT_EQ(value("select CLIE_CODBARRIO from CLIENTES where TERC_NIT = '900234567'"), 999);
}

// He was given up meanwhile, though the form in which he was to be made stayed open.
TEST_F(Customers, WhoIsNotMadeAfterAllTakesNobodyOffTheInvoice)
{
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    Form &sale = open("Tffactventa");
    const Field &buyer = sale.findChild<FieldWidget *>("TERC_NIT")->field;
    expect("Cliente no encontrado. Crear?", Answer::Yes);
    ::enter(sale, "TERC_NIT", "811222333");
    Form *maker = Desk::the->current();
    ASSERT_NE(maker, &sale);
    Desk::the->raise(&sale); settle();
    ::enter(sale, "TERC_NIT", "900234567");
    Desk::the->raise(maker); settle();
    maker->forget(); settle();
    EXPECT_EQ(buyer, "900234567");
    sale.forget();
}
