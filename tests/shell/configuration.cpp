#include "support/company.h"

TEST_F(Company, SettingsAreFoundByTheirWholeName)
{
    set("FACTURACION", "GENERAL", "VACIO", "");
    EXPECT_EQ(fdm.configuracion("GENERAL", "GENERAL", "NOMBRE DE LA MONEDA A USAR EN LOS MONTOS EN LETRAS"), "PESOS");
    EXPECT_EQ(fdm.configuracion("FACTURACION", "GENERAL", "VACIO"), "");
    for (const char *name : {"vacio", "VACIO ", "VACI"}) {
        expect(QString("No se encontró la configuración ") + name);
        EXPECT_EQ(fdm.configuracion("FACTURACION", "GENERAL", name), "");
    }
    EXPECT_THROW(fdm.number("FACTURACION", "GENERAL", "VACIO"), std::runtime_error);
}

TEST_F(Company, RightsAreAskedForEachOption)
{
    EXPECT_TRUE(fdm.valide_acceso("FACTURACION", 9999));               // an administrator needs none
    enter("CAJERO");
    execute("update ACCESO_USUARIO set ACUS_SI = 'S' where USER_COD = 'CAJERO' and ACUS_MODULO = 'FACTURACION' and ACUS_OPCION = 20");
    execute("update ACCESO_USUARIO set ACUS_SI = 'N' where USER_COD = 'CAJERO' and ACUS_MODULO = 'FACTURACION' and ACUS_OPCION = 22");
    EXPECT_TRUE(fdm.valide_acceso("FACTURACION", 20));
    EXPECT_FALSE(fdm.valide_acceso("FACTURACION", 22));
    EXPECT_FALSE(fdm.valide_acceso("CARTERA", 9999));
    expect("Acceso no permitido. comuníquese con el administrador del sistema.");
    EXPECT_FALSE(can([] { fdm.require("FACTURACION", 22); }));
}
