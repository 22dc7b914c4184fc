// The master data of places, currencies and how customers are grouped, kept by keyboard.
#include "support/company.h"
#include "support/keyboard.h"
#include <thread>

struct Masters : Company {
    Masters() { showDesk(); }
    ~Masters() override { closeForms(); }
    QString rates(const char *day = "current_date")
    {
        return value(QString("select list(TIMO_COD || ':' || TACA_VALOR) from TASA_CAMBIO_MONEDA where TACA_FECHA = ") + day)
            .text();
    }
};

TEST_F(Masters, ANewCityIsStoredWithItsNeighbourhoods)
{
    open("Tfciudades");
    press("Insert");
    fill({"99001", "Puerto Carreño", "5", "40000"});
    press("F5");
    fill({"1", "Mateo", "2", "Jorge Eliécer"});
    press("F2");                                          // the panel has the keys
    ASSERT_EQ(Desk::the->forms().size(), 1);
    press("F5");
    press("Down", 2);
    fill({"3"});
    press("Esc");                                         // "Cerrar" drops the one being typed
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(value("select CIUD_NOM || CIUD_FLETE || ' ' || CIUD_FLEMIN || CIUD_ACTIVA from CIUDADES where CIUD_COD = '99001'").text(),
        "Puerto Carreño5.0000 40000.00S");
    EXPECT_EQ(value("select list(BARR_ID || BARR_NOMBRE) from BARRIOS where CIUD_COD = '99001'").text(),
        "1Mateo,2Jorge Eliécer");
}

TEST_F(Masters, ANeighbourhoodsNewNameStandsOnThePapersOfWhoLivesThere)
{
    execute("update CLIENTES set CLIE_CODBARRIO = 1 where TERC_NIT = '900234567'");
    const auto rename = [this](const char *name) { execute("update BARRIOS set BARR_NOMBRE = ? where CIUD_COD = '11001' and BARR_ID = 1", {name}); };
    rename("El Pobldo");
    execute("update TERCEROS set CIUD_COD = '11001', TERC_BARRIO = 'El Pobldo' where TERC_NIT in ('900234567', '900123456')");
    rename("El Poblado");
    EXPECT_EQ(value("select list(TERC_BARRIO) from (select * from TERCEROS where TERC_NIT in ('900234567', '900123456') order by TERC_NIT)").text(),
        "El Pobldo,El Poblado") << "the other one's was typed";
}

TEST_F(Masters, ACodeThatIsTakenKeepsWhatWasTyped)
{
    Form &f = open("Tfpaises");
    press("Insert");
    fill({"170", "Nueva"});
    go(f, "CPaises");
    press("Insert");
    fill({"169", "Otra"});
    expect("Ya existe el registro en la tabla Paises");
    press("F2");
    EXPECT_EQ(Desk::the->forms(), QList<Form *>{&f});
    EXPECT_EQ(value("select count(*) from PAISES where PAIS_ID = '170'"), Value(0));
    press("Esc");
}

TEST_F(Masters, GroupsOfCustomersAreStoredAsTyped)
{
    struct Case { const char *form; std::vector<std::vector<const char *>> levels; const char *sql; QString stored; };
    const Case all[] = {
        {"Tfmonedas", {{"7", "Yen"}}, "select TIMO_NOMBRE from TIPOS_MONEDA where TIMO_COD = 7", "Yen"},
        {"Tfcanal", {{"7", "Ferias", "0001"}, {"2", "Ganaderas", "1.5"}},
            "select CANA_NOM || CANA_SCAU || SUBC_NOM || SUBC_DSCTO from CANAL join SUBCANAL using (CANA_COD) where CANA_COD = 7 and SUBC_COD = 2",
            "Ferias0001Ganaderas1.5000"},
        {"Tfsectores", {{"07", "Rural"}, {"1", "Veredas"}, {"9", "Escuelas"}},
            "select SECT_NOMBRE || SSEC_NOMBRE || MSEC_NOMBRE from SECTOR join SUBSECTOR using (SECT_ID) "
            "join MICROSECTOR using (SECT_ID, SSEC_ID) where SECT_ID = '07'",
            "RuralVeredasEscuelas"},
        {"TfGrupsCart", {{"7", "Vecinos", "8"}}, "select GRCA_NOMBRE || GRCA_DIAS from GRUPO_CARTERA where GRCA_COD = 7", "Vecinos8"},
        {"Tfdescuentos", {{"7", "Zona", "5"}},
            "select DCTO_NOMBRE || DCTO_PORCG || DCTO_GRUPO || DCTO_MARCA || DCTO_ZONA || DCTO_CANAL from DESCUENTOS where DCTO_ID = 7",
            "Zona5.0000NNNN"},
        {"Tftiporela", {{"7", "Contador"}}, "select CORE_NOM from CONTACTOS_RELACION where CORE_ID = 7", "Contador"},
    };
    for (const Case &c : all) {
        SCOPED_TRACE(c.form);
        Form &f = open(c.form);
        const auto grids = f.findChildren<GridView *>();
        for (size_t i = 0; i < c.levels.size(); ++i) {
            go(f, qPrintable(grids[qsizetype(i)]->objectName()));
            press("Insert");
            for (const char *text : c.levels[i]) {
                if (text != c.levels[i][0]) press("Return");
                type(text);
            }
        }
        press("F2");
        EXPECT_TRUE(Desk::the->forms().isEmpty());
        EXPECT_EQ(value(c.sql).text(), c.stored);
    }
}

TEST_F(Masters, WhoMayNotKeepThemIsTold)
{
    enter("CAJERO");
    for (const char *form : {"Tfcanal", "Tfsectores", "TfGrupsCart"}) {
        expect("Acceso no permitido. comuníquese con el administrador del sistema.");
        EXPECT_EQ(Form::open(form), nullptr) << form;
    }
}

// ---- exchange rates

TEST_F(Masters, TheRateOfEachDayIsEnteredOnce)
{
    execute("update TASA_CAMBIO_MONEDA set TACA_VALOR = 4000 where TACA_FECHA = current_date");
    Form &f = open("Tftasacambiodia");
    ::enter(f, "TACA_VALOR", "4100");
    ::enter(f, "FECHA", "2015/12/31");                      // the unsaved one is dropped
    ::enter(f, "TACA_VALOR", "3149.47");
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(rates() + " " + rates("'2015/12/31'"), "1:4000.00,2:4000.00 1:3149.47");

    Form &again = open("Tftasacambiodia");
    ::enter(again, "MONEDA", "Euro");
    ::enter(again, "TACA_VALOR", "4500");
    press("F2");
    EXPECT_EQ(rates(), "1:4000.00,2:4500.00");
}

TEST_F(Masters, TwoTillsEnterTheSameRateAtOnceAndBothGoOn)
{
    execute("delete from TASA_CAMBIO_MONEDA where TACA_FECHA = current_date");
    Form &f = open("Tftasacambiodia");
    ::enter(f, "TACA_VALOR", "4100");
    Transaction first(owner);
    execute("insert into TASA_CAMBIO_MONEDA (TACA_ID, TIMO_COD, TACA_FECHA, TACA_VALOR) values (0, 1, current_date, 4200)");
    std::thread soon([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        first.commit();
    });
    press("F2");
    soon.join();
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(rates(), "1:4100.00");
}

TEST_F(Masters, TheListShowsTheRatesOfOneCurrency)
{
    Form &f = open("Tfbusctasacambio");
    ::enter(f, "MONEDA", "Euro");
    GridView &list = grid(f, "CTasacambio");
    EXPECT_EQ(list.data().count(), 31);
    go(f, "CTasacambio");
    press("Insert");
    fill({"2015/12/31", "3438"});
    press("F2");
    EXPECT_EQ(rates("'2015/12/31'"), "2:3438.00");

    Form &again = open("Tfbusctasacambio");
    ::enter(again, "MONEDA", "Euro");
    go(again, "CTasacambio");
    for (const Answer answer : {Answer::No, Answer::Yes}) {
        EXPECT_EQ(cell(again, "CTasacambio", 0, "TACA_FECHA"), "2015/12/31");
        expect("Esta seguro de borrar la tasa de cambio para el día 2015/12/31?", answer);
        press("F3");
    }
    EXPECT_EQ(rates("'2015/12/31'"), "");
}
