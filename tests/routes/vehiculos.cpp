// Vehicles, who drives them, and where.
#include "services/dmter.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"

struct Vehicles : Company {
    Vehicles() { showDesk(); }
    ~Vehicles() override { closeForms(); }
};

TEST_F(Vehicles, ANewOneIsStoredAndItsPlateIsTakenOnce)
{
    Form &f = open("Tfnvovehiculo");
    expect("Ya existe el vehículo con placa TGA101");
    type("tga101");
    press("Return");
    ::enter(f, "VEHI_COD", "xyz987");
    expect("No se encontró el tercero.");
    ::enter(f, "TERC_NIT", "1");
    ::enter(f, "TERC_NIT", "901482663");
    ::enter(f, "VEHI_TIPO", "Cami");
    press("F2");
    EXPECT_EQ(value("select TERC_NIT || VEHI_TIPO || VEHI_ACTIVO from VEHICULOS where VEHI_COD = 'XYZ987'").text(), "9014826632S");
    EXPECT_EQ(focus(), "VEHI_COD");
}

TEST_F(Vehicles, WhoeverAsksGetsOneThatIsInUse)
{
    execute("update VEHICULOS set VEHI_ACTIVO = 'N' where VEHI_COD = 'TGA101'");
    InDialog list("Tfvehiculos", [](Form &f) {
        EXPECT_EQ(grid(f, "CVehiculos").data().count(), 2);
        press("F10");
    });
    EXPECT_EQ(fdmter.pickVehicle({}), "TGA102");
    InDialog found("Tfvehiculos", [](Form &) { press("F10"); });
    EXPECT_EQ(fdmter.pickVehicle("a103"), "TGA103") << "by a part of the plate";
    for (const char *words : {"restrepo", "71654"}) {
        InDialog drivers("Tfbusconductor", [](Form &) { press("Return"); });
        EXPECT_EQ(fdmter.pickDriver(words), "71654209");
    }
}

TEST_F(Vehicles, APlateIsCorrectedWithAllThatNameNoOther)
{
    execute("insert into VEHICULOS (VEHI_COD, TERC_NIT) values ('ABC12', '901482663')");
    for (const auto &[from, typed, now] : {std::tuple{"ABC12", "abc12", "ABC12"}, {"ABC12", "abc123", "ABC123"}}) {
        fdmter.vehiculo_elegido = from;
        Form &f = open("Tfmodvehiculo");
        ::enter(f, "VEHI_COD", typed);
        press("F2");
        EXPECT_EQ(value("select list(VEHI_COD) from VEHICULOS where VEHI_COD starting with 'ABC'").text(), now);
    }
}

TEST_F(Vehicles, ACustomerGetsTheRouteThatWasChosen)
{
    fdmter.nit_abrir = "900123456";
    Form &f = open("Tfmodcliente");
    f.go(f.findChild<FieldWidget *>("CLIE_RUTA")->field);
    InDialog routes("Tfrutas", [](Form &) {
        press("Down", 2);
        press("Alt+S");
    });
    press("Alt+Down");
    press("F2");
    EXPECT_EQ(value("select CLIE_RUTA from CLIENTES where TERC_NIT = '900123456'").integer(), 3);
}

TEST_F(Vehicles, ADriverWithAnotherRoleOnlyLosesTheMark)
{
    const QString customer = value("select first 1 TERC_NIT from CLIENTES join TERCEROS using (TERC_NIT) where TERC_CLIE = 'S' order by TERC_NIT").text();
    Form &f = open("Tfnvoconductor");
    expect("NIT ya registrado, marcar como conductor?", Answer::Yes);
    ::enter(f, "TERC_NIT", customer);
    EXPECT_EQ(fdmter.nombre_conductor(customer), fdmter.nombre_cliente(customer));

    for (const char *role : {"TERC_DEPOS", "TERC_CLIE"}) {
        execute("update TERCEROS set TERC_CLIE = 'N', TERC_CONDUCTOR = 'S' where TERC_NIT = ?", {customer});
        execute(QString("update TERCEROS set %1 = 'S' where TERC_NIT = ?").arg(role), {customer});
        fdmter.nit_elegido = customer;
        open("Tfbusconductor");
        expect("Desea borrar definitivamente el conductor con NIT " + customer + " ?", Answer::Yes);
        press("F3");
        EXPECT_EQ(fdmter.nombre_conductor(customer), "");
        EXPECT_TRUE(fdmter.existe_nit(customer)) << role;
        execute(QString("update TERCEROS set %1 = 'N' where TERC_NIT = ?").arg(role), {customer});
    }
    execute("update TERCEROS set TERC_CONDUCTOR = 'S' where TERC_NIT = ?", {customer});
    execute("update VEHICULOS set VEHI_CONDUCTOR = ? where VEHI_COD = 'TGA103'", {customer});
    EXPECT_THROW(execute("update TERCEROS set TERC_CONDUCTOR = 'N' where TERC_NIT = ?", {customer}), DatabaseError) << "who drives stays one";
}
