// Districts with their zones, and the order in which customers are visited there.
#include "services/dmter.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QThread>
#include <thread>

struct Districts : Company {
    Districts() { showDesk(); }
    ~Districts() override { closeForms(); }
    void column(Form &f, const char *set, const char *field) { grid(f, set).go(grid(f, set).data()[field]); }
};

TEST_F(Districts, AZoneIsStoredWithItsPeopleAndDays)
{
    execute("update TERCEROS set TERC_CONDUCTOR = 'S', TERC_NOM = 'Efraín' where TERC_NIT = "
            "(select max(TERC_NIT) from TERCEROS where TERC_NIT similar to '[0-9]{10}')");
    Form &f = open("Tfzonas");
    press("Insert");
    fill({"900", "Llanos"});
    type("Medell");
    go(f, "CSubzonas");
    fill({"01", "Piedemonte", "Luz", "Diana", "Efra", "Mañana"});
    press("F8");
    type(" ");                                            // calls on Monday
    press("F2");                                          // the panel has the keys
    ASSERT_EQ(Desk::the->forms(), QList<Form *>{&f});
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(value("select ZONA_NOM || SUCU_ID || SUBZ_NOM || VEND_COD || COBR_COD || SUBZ_FRANJA || ' ' || SUBZ_LLAMADA "
                    "|| SUBZ_VISITA || SUBZ_ENTREGA || ' ' || TERC_NOM from ZONAS join SUBZONA using (ZONA_ID) "
                    "join TERCEROS on TERC_NIT = cast(COND_COD as varchar(15)) where ZONA_ID = '900'")
                  .text(),
        "Llanos2Piedemonte64Mañana 100 Efraín");
}

TEST_F(Districts, EnterOpensWhatHasNoRoomInTheGrid)
{
    Form &f = open("Tfzonas");
    go(f, "CSubzonas");
    column(f, "CSubzonas", "SUBZ_OBS");
    press("Return");
    type("Por la carrera 7");
    press("F2", 2);
    const char *route = "select cast(SUBZ_OBS as varchar(99)) from SUBZONA where ZONA_ID = '001' and SUBZ_COD = '01'";
    EXPECT_EQ(value(route).text(), "Por la carrera 7");

    Form &again = open("Tfzonas");
    column(again, "CZonas", "ZONA_MAPA");
    press("Return");
    expectFile(source("/installation/anulado.bmp"));
    press("Return");                                      // on the picture
    press("F2", 2);
    EXPECT_GT(value("select octet_length(ZONA_MAPA) from ZONAS where ZONA_ID = '001'").integer(), 0);
}

TEST_F(Districts, TheHoursOfSettlementAreStoredAtOnce)
{
    Form &f = open("Tfzonas");
    press("Insert");
    fill({"900", "Llanos"});
    press("F9");                                          // they belong to a district that is stored
    fill({"Dom", "12:30"});
    press("F2");
    EXPECT_EQ(value("select list(ZOLE_DIA || '-' || ZOLE_HORA) from ZONA_LEGALIZA where ZONA_ID = '900'").text(),
        "7-12:30:00.0000");
    EXPECT_EQ(Desk::the->forms(), QList<Form *>{&f});
}

TEST_F(Districts, TheAgencyMaySeeItsOwnAndThoseOfAll)
{
    const auto seen = [this] {
        const int count = grid(open("Tfzonas"), "CZonas").data().count();
        closeForms();
        return count;
    };
    fdm.sucursal = 2;
    EXPECT_EQ(seen(), 5);
    set("CARTERA", "GENERAL", "FILTRAR ZONAS DE CARTERA POR AGENCIAS", "SI");
    EXPECT_EQ(seen(), 2);
    fdm.sucursal = 0;
    EXPECT_EQ(seen(), 5);
}

TEST_F(Districts, CustomersAreNumberedInTheirPresentOrder)
{
    execute("update CLIENTES set SUBZ_COD = '02' where ZONA_ID = '004'");
    execute("update CLIENTE_SUCURSALES set SUBZ_COD = '02' where ZONA_ID = '004'");
    struct { const char *nit, *name, *state; Value number; } const all[] = {{"9001", "Zapata", "A", 7},
        {"9002", "Botero", "A", 7}, {"9003", "Arias", "N", {}}, {"9004", "Olarte", "I", 1}, {"9005", "Abad", "A", 0}};
    for (auto &c : all) {
        execute("insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_CLIE) values (?, ?, 'S')", {c.nit, c.name});
        execute("insert into CLIENTES (TERC_NIT, CLIE_COD, CLIE_ESTADO, ZONA_ID, SUBZ_COD, CLIE_SECUENCIAV) "
                "values (?, ?, ?, '004', '01', ?)", {c.nit, c.nit, c.state, c.number});
    }
    execute("insert into CLIENTE_SUCURSALES (TERC_NIT, CLCU_COD, CLSU_NOMBRE, ZONA_ID, SUBZ_COD, VEND_COD, COBR_COD, "
            "CLSU_VISITA) values ('9001', 'N', 'Norte', '004', '01', 5, 5, 3)");

    Form &f = open("Tfreordenacli");
    ::enter(f, "ZONA", "004");
    ::enter(f, "SUBZ", "Medellín");
    {
        Transaction sale(owner);                          // to two of them
        execute("update CLIENTES set CLIE_CUPO = 1 where TERC_NIT = '9002'");
        execute("update CLIENTE_SUCURSALES set CLSU_DIR = 'Calle 1' where TERC_NIT = '9001'");
        const std::jthread soon([&] { QThread::msleep(100); sale.commit(); });
        press("F2");
    }
    QStringList order;
    for (int i = 0; i < 5; ++i)
        for (const char *field : {"NOMBRE", "VISITA", "I"}) order << cell(f, "CClientes", i, field);
    EXPECT_EQ(order.join(" "), "Norte 3 1 Botero 7 2 Zapata 7 3 Abad  4 Arias  5");
    EXPECT_EQ(value("select list(CLIE_SECUENCIAV) from CLIENTES where ZONA_ID = '004' and SUBZ_COD = '01'").text(),
        "3,2,5,1,4");                                     // the inactive one keeps his
    EXPECT_EQ(value("select CLSU_VISITA from CLIENTE_SUCURSALES where TERC_NIT = '9001'"), Value(1));

    const char *changes = "select count(*) from AUDITORIA";
    const Value before = value(changes);
    press("F2");                                          // nothing is left to change
    EXPECT_EQ(value(changes), before);
    EXPECT_EQ(cell(f, "CClientes", 4, "VISITA"), "5");
}

TEST_F(Districts, AZoneInUseComesBackAndStopsNoLaterSave)
{
    Form &f = open("Tfzonas");
    go(f, "CSubzonas");
    press("Ctrl+Del");
    EXPECT_EQ(cell(f, "CSubzonas", 0, "SUBZ_COD"), "02");
    expect("Está borrando o insertando un registro en la tabla Zona que tiene una relación con otra tabla. "
           "Está en uso: clientes, sucursales de clientes.");
    press("F2");
    EXPECT_EQ(cell(f, "CSubzonas", 0, "SUBZ_COD"), "01");
    press("Right"); type("Centro histórico"); press("F2");
    EXPECT_EQ(value("select SUBZ_NOM from SUBZONA where ZONA_ID = '001' and SUBZ_COD = '01'").text(), "Centro histórico");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}
