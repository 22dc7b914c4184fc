// Changes of master data reach the other companies, and what doesn't stays in the journal.
#include "articles/copies.h"
#include "articles/pricecopies.h"
#include "orders/copies.h"
#include "parties/copies.h"
#include "services/dmter.h"
#include "shell/handoff.h"
#include "shell/replication.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "support/server.h"
#include <QDir>
#include <QTest>

struct Replication : Company {
    const QString otherRoot = companyRoot();
    Connection other{Login{otherRoot + "/datos/001/quorvan.fdb"}};

    Replication()
    {
        set("INVENTARIO", "ARTICULOS", "REPLICAR CAMBIOS EN ARTICULOS", "SI");
        execute(
            "insert into REPLICA_COMPANIA (RPCO_COD, RPCP_NOMBRE, RPCO_SERVIDOR) values ('000', 'Lejana', '127.0.0.1/1:/nada')");
        execute("insert into REPLICA_COMPANIA (RPCO_COD, RPCP_NOMBRE, RPCO_SERVIDOR) values ('001', 'Segunda', ?)",
            {otherRoot});
        showDesk();
    }
    ~Replication() override { closeForms(); }
    QString journal()
    {
        return value(
            "select list(trim(RPAE_TIPO) || RPAE_CIA || ARTI_COD, ' ') from (select * from REPLICA_ARTICULO_ESTADO order by RPAE_ID)")
            .text();
    }
};

TEST_F(Replication, AnArticleArrivesWithAllThatBelongsToIt)
{
    execute(
        "insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_UNIDAD, FAIN_COD, ARTI_OBS) values ('N1', 'Llave 1/2'' d''agua', 'UNIDAD', '04', 'Nota')");
    execute(
        "insert into BARRAS_ARTICULO (COBA_COD, ARTI_COD, COBA_DES, COBA_UNIDAD) values ('N1A', 'N1', '', 'UNIDAD')");
    execute("insert into PRECIOS_ARTICULO (LIPR_COD, ARTI_COD, PRAR_FIJO) values (1, 'N1', 2500)");
    expect("No se pudo entablar la conexión con Lejana");
    replicateArticle("N1"); settle();
    EXPECT_EQ(journal(), "A000N1") << "who is away leaves its row";
    EXPECT_EQ(
        other.value("select ARTI_DES || ARTI_OBS from ARTICULO where ARTI_COD = 'N1'").text(), "Llave 1/2' d'aguaNota");
    EXPECT_EQ(other.value("select COAR_RTFTE from CONTABIL_ARTICULO where ARTI_COD = 'N1'").text(), "0")
        << "accounts of its own, empty";

    // What the other company keeps for itself stays; what is gone here goes there.
    other.execute("update PRECIOS_ARTICULO set PRAR_DTO1 = 5 where ARTI_COD = 'N1'");
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = 2600 where ARTI_COD = 'N1'");
    execute("delete from BARRAS_ARTICULO where ARTI_COD = 'N1'");
    execute("delete from REPLICA_COMPANIA where RPCO_COD = '000'");
    replicateArticle("N1"); settle();
    EXPECT_EQ(other.value("select PRAR_FIJO || ' ' || PRAR_DTO1 from PRECIOS_ARTICULO where ARTI_COD = 'N1'").text(),
        "2600.0000 5.0000");
    EXPECT_EQ(other.value("select count(*) from BARRAS_ARTICULO where ARTI_COD = 'N1'").integer(), 0);
    EXPECT_EQ(journal(), "A000N1");
}

// Its list of companies may be a copy of another one's.
TEST_F(Replication, TheOwnCompanyRepeatsNoChange)
{
    execute("delete from REPLICA_COMPANIA where RPCO_COD = '000'");
    execute("update REPLICA_COMPANIA set RPCO_SERVIDOR = ?", {root});
    const auto raise = [](Connection &db) { db.execute("update PRECIOS_ARTICULO set PRAR_FIJO = PRAR_FIJO * 1.1"); };
    raise(fdm.Quorvan);
    const Value raised = value("select sum(PRAR_FIJO) from PRECIOS_ARTICULO");
    repeatListChange("1", raise); settle();
    EXPECT_EQ(value("select sum(PRAR_FIJO) from PRECIOS_ARTICULO"), raised);
}

TEST_F(Replication, AnArticleMovesToAnotherFamilyAndItsBoxKeepsItsPlaceInKits)
{
    execute("delete from REPLICA_COMPANIA where RPCO_COD = '000'");
    for (Connection *company : {&owner, &other})
        company->execute("insert into ARTICULOS_PRODUCTO (ARTI_COD, ARPR_ITEM, ARPR_COMP, ARPR_CODBAR, ARPR_CANT, ARPR_UNIDAD) "
                         "values ('000010', 1, '000005', '000005', 1, 'PACA')");
    execute("update ARTICULO set FAIN_COD = '05', GRIN_COD = '002', SGIN_COD = null, MARC_COD = null, ARTI_SUBM = null "
            "where ARTI_COD = '000005'");
    execute("update UNIDAD_ARTICULO set UNAR_UNIDAD = 'BULTO' where ARTI_COD = '000005' and UNAR_UNIDAD = 'PACA'");
    replicateArticle("000005"); settle();
    EXPECT_EQ(journal(), "");
    EXPECT_EQ(other.value("select FAIN_COD || GRIN_COD || coalesce(MARC_COD, '') from ARTICULO where ARTI_COD = '000005'").text(), "05002");
    EXPECT_EQ(other.value("select ARPR_UNIDAD from ARTICULOS_PRODUCTO where ARTI_COD = '000010'").text(), "BULTO");
}

TEST_F(Replication, ARefusedCopyIsUndoneWholeAndTheNextCompanyServed)
{
    const QString thirdRoot = companyRoot();
    QDir(thirdRoot + "/datos").rename("001", "002");
    Connection third(Login{thirdRoot + "/datos/002/quorvan.fdb"});
    execute(
        "update REPLICA_COMPANIA set RPCO_COD = '002', RPCP_NOMBRE = 'Tercera', RPCO_SERVIDOR = ? where RPCO_COD = '000'",
        {thirdRoot});
    // The barcode is another article's there.
    other.execute(
        "insert into BARRAS_ARTICULO (COBA_COD, ARTI_COD, COBA_DES, COBA_UNIDAD) values ('N2A', '000001', '', 'UNIDAD')");
    execute("insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_UNIDAD) values ('N2', 'Nuevo', 'UNIDAD')");
    execute(
        "insert into BARRAS_ARTICULO (COBA_COD, ARTI_COD, COBA_DES, COBA_UNIDAD) values ('N2A', 'N2', '', 'UNIDAD')");
    expect("Se presento el siguiente error: Ya lo tiene otro registro en Segunda: Código de barras N2A.");
    replicateArticle("N2"); settle();
    EXPECT_EQ(other.value("select count(*) from ARTICULO where ARTI_COD = 'N2'").integer(), 0);
    EXPECT_EQ(other.value("select ARTI_COD from BARRAS_ARTICULO where COBA_COD = 'N2A'").text(), "000001");
    EXPECT_EQ(third.value("select count(*) from BARRAS_ARTICULO where ARTI_COD = 'N2'").integer(), 1);
    EXPECT_EQ(journal(), "A001N2");
}

TEST_F(Replication, ANewArticleTakesNoOthersPlaceAlsoWhenItIsChangedOrDeleted)
{
    execute("delete from REPLICA_COMPANIA where RPCO_COD = '000'");
    execute("insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_UNIDAD) values ('N4', 'Pintura', 'UNIDAD')");
    other.execute("insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_UNIDAD) values ('N4', 'Martillo', 'UNIDAD')");
    for (const bool isNew : {true, false}) {
        expect("Se presento el siguiente error: El código N4 es Martillo en la compañia Segunda, y aquí es Pintura. El artículo nuevo no se copió.");
        replicateArticle("N4", false, isNew); settle();
    }
    other.execute("insert into PRECIOS_ARTICULO (LIPR_COD, ARTI_COD, PRAR_FIJO) values (1, 'N4', 30000)");
    replicatePrices({{"N4", 1, 5000}}); settle();
    EXPECT_EQ(other.value("select PRAR_FIJO from PRECIOS_ARTICULO where ARTI_COD = 'N4'"), 30000);
    replicateDeletion("N4"); settle();
    EXPECT_EQ(other.value("select ARTI_DES from ARTICULO where ARTI_COD = 'N4'"), "Martillo");
    EXPECT_EQ(journal(), "");
}

TEST_F(Replication, OneThatStopsInTheMiddleHoldsBackNeitherTheOthersNorWhoLeaves)
{
    execute("delete from REPLICA_COMPANIA where RPCO_COD = '000'");
    Server server;
    const QString database = server.address + ":" + companyRoot() + "/datos/001/quorvan.fdb";
    OwedCopy stops = owe({.company = "003", .name = "Callada", .database = database}, {'M'}, "ZZ", [&](Connection &, Connection &there) {
        server.sleep(true);
        there.execute("update MARCAS set MARC_NOM = 'Llegada' where MARC_COD = (select min(MARC_COD) from MARCAS)");
    });
    stops.login = {.path = database, .user = "SYSDBA", .password = "clave"};
    sendBeside({stops});
    execute("update ARTICULO set ARTI_DES = 'Llave' where ARTI_COD = '000001'");
    replicateArticle("000001");
    finishCopies(4);                                      // who waited for its answer would never come back
    EXPECT_EQ(other.value("select ARTI_DES from ARTICULO where ARTI_COD = '000001'"), "Llave");
    EXPECT_EQ(journal(), "M003ZZ");
    server.sleep(false);
    EXPECT_TRUE(QTest::qWaitFor([this] { return journal().isEmpty(); }, 60'000)) << "what was on its way arrives";
}

TEST_F(Replication, ACustomerArrivesWithItsTerms)
{
    execute("delete from REPLICA_COMPANIA where RPCO_COD = '000'");
    execute("insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_CLIE) values ('77', 'Tienda ''La 77''', 'S')");
    execute(
        "insert into CLIENTES (TERC_NIT, CLIE_COD, CLIE_ESTADO, CLIE_DIAS, CLIE_CUPO) values ('77', 'C77', 'A', 30, null)");
    replicateCustomer("77"); settle();                    // not while the settings say no
    EXPECT_EQ(other.value("select count(*) from TERCEROS where TERC_NIT = '77'").integer(), 0);
    set("CARTERA", "CLIENTES", "REPLICAR CAMBIOS DE CLIENTES", "SI");
    replicateCustomer("77"); settle();
    EXPECT_EQ(
        other
            .value(
                "select TERC_NOM || CLIE_COD || CLIE_DIAS || CLIE_CUPO from TERCEROS join CLIENTES using (TERC_NIT) where TERC_NIT = '77'")
            .text(),
        "Tienda 'La 77'C77300.00");
    EXPECT_EQ(journal(), "");

    fdmter.nit_abrir = "900123456";
    ::enter(open("Tfmodcliente"), "TERC_TEL", "601 555 7777");
    press("F2");
    EXPECT_EQ(other.value("select TERC_TEL from TERCEROS where TERC_NIT = '900123456'").text(), "601 555 7777");
}

TEST_F(Replication, WhatIsOnlyKnownHereTakesNothingFromACustomerOrAnArticleThere)
{
    execute("delete from REPLICA_COMPANIA where RPCO_COD = '000'");
    set("CARTERA", "CLIENTES", "REPLICAR CAMBIOS DE CLIENTES", "SI");
    const auto customer = [&] {
        return other.value("select VEND_COD || ' ' || LIPR_COD || ' ' || ZONA_ID || coalesce(SUBZ_COD, '') || ' ' || CLIE_CANAL || CLIE_SUBCANAL "
                           "from CLIENTES where TERC_NIT = '900234567'").text();
    };
    ASSERT_EQ(customer(), "2 2 00101 31");
    execute("insert into VENDEDORES (VEND_COD, VEND_NOMBRE, VEND_ESTADO) values (77, 'Ana', 'A')");
    execute("insert into ZONAS (ZONA_ID, ZONA_NOM) values ('Z9', 'Sur')");
    for (const char *district : {"Z9", "002"}) execute("insert into SUBZONA (ZONA_ID, SUBZ_COD) values (?, '09')", {district});
    execute("insert into CANAL (CANA_COD, CANA_NOM) values (77, 'Nuevo')");
    execute("update CLIENTES set VEND_COD = 77, LIPR_COD = 77, ZONA_ID = 'Z9', SUBZ_COD = '09', CLIE_CANAL = 77, CLIE_SUBCANAL = 2 "
            "where TERC_NIT = '900234567'");
    replicateCustomer("900234567"); settle();
    EXPECT_EQ(customer(), "2 2 00101 31");
    execute("update CLIENTES set VEND_COD = 3, ZONA_ID = '002' where TERC_NIT = '900234567'");
    replicateCustomer("900234567"); settle();
    EXPECT_EQ(customer(), "3 2 002 31") << "his zone there was one of another district";

    const char *brand = "select MARC_COD || ARTI_SUBM from ARTICULO where ARTI_COD = '000002'";
    const QString before = other.value(brand).text();
    execute("insert into MARCAS (MARC_COD, MARC_NOM) values ('ZQ', 'Nevado')");
    execute("update ARTICULO set MARC_COD = 'ZQ', ARTI_SUBM = null where ARTI_COD = '000002'");
    replicateArticle("000002"); settle();
    EXPECT_EQ(other.value(brand).text(), before);
    EXPECT_EQ(journal(), "");
}

TEST_F(Replication, BrandsAndDeletionsGoOutFromTheirForms)
{
    execute("delete from REPLICA_COMPANIA where RPCO_COD = '000'");
    open("TFMarcas");
    press("Insert");
    type("ZZ1"); press("Return"); type("Nevado"); press("F2");
    EXPECT_EQ(other.value("select MARC_NOM from MARCAS where MARC_COD = 'ZZ1'").text(), "Nevado");

    // Only what changed today goes out: yesterday's change still waits.
    for (const char *day : {"yesterday", "today"})
        execute(QString("insert into REPLICA_ARTICULO_ESTADO (RPAE_ID, ARTI_COD, RPAE_CIA, RPAE_TIPO, RPAE_SERVIDOR, RPAE_FECHA) "
                        "select 0 - count(*), 'ZZ1', '001', 'M', max(RPCO_SERVIDOR), date '%1' from REPLICA_ARTICULO_ESTADO, REPLICA_COMPANIA")
                    .arg(day));
    replicateBrands("ZZ1"); settle();
    EXPECT_EQ(journal(), "M001ZZ1");
    execute("delete from REPLICA_ARTICULO_ESTADO");

    for (Connection *c : {&fdm.Quorvan, &other})
        c->execute("insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_UNIDAD) values ('N3', 'AAA', 'UNIDAD')");
    open("TFBuscarti");
    type("AAA");
    expect("Esta seguro de eliminar el artículo AAA?", Answer::Yes);
    press("F3");
    for (Connection *c : {&fdm.Quorvan, &other})
        EXPECT_EQ(c->value("select count(*) from ARTICULO where ARTI_COD = 'N3'").integer(), 0);
    EXPECT_EQ(journal(), "");
}

TEST_F(Replication, AnArticleGoesOutWhenItIsSavedOrAtOnceOnDemand)
{
    execute("delete from REPLICA_COMPANIA where RPCO_COD = '000'");
    const auto there = [&] { return other.value("select ARTI_DES from ARTICULO where ARTI_COD = '000001'").text(); };
    const char *when = "REPLICACION INMEDIATA POR EVENTO CUANDO OCURRE EL CAMBIO O PERIODICA CADA CIERTOS MINUTOS";
    for (auto [mode, name, key] : {std::tuple("INMEDIATA", "Uno", "F2"), {"PERIODICA", "Dos", "Alt+F8"}}) {
        set("INVENTARIO", "ARTICULOS", when, mode);
        handoff.articulo_elegido = "000001";
        Form &f = open("TFEditararti");
        ::enter(f, "ARTI_DES", name);
        press("F2");
        if (key != QString("F2")) { EXPECT_EQ(there(), "Uno"); }
        press(key);
        EXPECT_EQ(there(), name);
        press("Esc");
    }
    set("INVENTARIO", "ARTICULOS", when, "INMEDIATA");
    handoff.articulo_consulta = "000001";                 // from elsewhere, such as a line of an invoice
    open("Tfunidadarticulo");
    press("Insert"); type("BULTO"); press("Return"); type("50"); press("F2");
    EXPECT_EQ(other.value("select UNAR_FACCAN from UNIDAD_ARTICULO where ARTI_COD = '000001' and UNAR_UNIDAD = 'BULTO'").amount(), 50);
}

TEST_F(Replication, AProjectArrivesWithItsGroupAndOneWithoutCustomerStaysBehindAlone)
{
    execute("delete from REPLICA_COMPANIA where RPCO_COD = '000'");
    execute("insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_CLIE) values ('77', 'Tienda La 77', 'S')");
    Form &groups = open("Tfgrupvtas");
    press("Insert");
    fill({"OBRAS"});
    type("Obras");
    go(groups, "CLineas");
    fill({"VIAS", "Vías"});
    press("F2");
    EXPECT_EQ(other.value("select LNVT_NOM from LINEAS_VENTAS where GRVT_ID = 'OBRAS'"), "Vías");
    other.execute("delete from GRUPOS_VENTAS where GRVT_ID = 'OBRAS'");
    execute("update AUDITORIA set AUDI_FECHA = current_date - 1 where TIDO_COD in (160, 161, 162)");
    for (const char *nit : {"77", "900234567"})
        execute("insert into PROYECTOS_VENTAS (PRVT_NUMERO, PRVT_NIT, GRVT_ID, LNVT_ID) values (?, ?, 'OBRAS', 'VIAS')",
            {QString("P") + QString(nit).right(7), nit});
    expect("En la compañia Segunda no existe el cliente de: P77. Créelo allí y grabe de nuevo el proyecto.");
    replicateSalesProjects("OBRAS"); settle();
    EXPECT_EQ(other.value("select list(PRVT_NUMERO || LNVT_NOM || GRVT_NOM) from PROYECTOS_VENTAS join LINEAS_VENTAS using (GRVT_ID, LNVT_ID) "
                          "join GRUPOS_VENTAS using (GRVT_ID) where GRVT_ID = 'OBRAS'").text(), "P0234567VíasObras");
    EXPECT_EQ(journal(), "");
}
