#include "support/company.h"
#include "toolkit/style.h"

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
    execute(
        "update ACCESO_USUARIO set ACUS_SI = 'S' where USER_COD = 'CAJERO' and ACUS_MODULO = 'FACTURACION' and ACUS_OPCION = 20");
    execute(
        "update ACCESO_USUARIO set ACUS_SI = 'N' where USER_COD = 'CAJERO' and ACUS_MODULO = 'FACTURACION' and ACUS_OPCION = 22");
    EXPECT_TRUE(fdm.valide_acceso("FACTURACION", 20));
    EXPECT_FALSE(fdm.valide_acceso("FACTURACION", 22));
    EXPECT_FALSE(fdm.valide_acceso("CARTERA", 9999));
    expect("Acceso no permitido. comuníquese con el administrador del sistema.");
    EXPECT_FALSE(can([] { fdm.require("FACTURACION", 22); }));
}

TEST_F(Company, DocumentsKeepTheirDateWithinTheOpenPeriod)
{
    const QDate today = QDate::currentDate();
    const auto locked = [&](QDate d) { set("CONTABILIDAD", "GENERAL", "FECHA DE BLOQUEO", d.toString("yyyyMMdd")); };
    const QString tooLate =
        "La fecha del documento es demasiado lejana. Revise la fecha del mismo y la fecha del sistema.";
    set("GENERAL", "GENERAL", "MAXIMO NUMERO DE DIAS PARA DOCUMENTOS FUTUROS", "2");

    locked({});
    EXPECT_EQ(fdm.valide_fecha(today.addYears(5)), today.addYears(5));
    locked(QDate(2016, 1, 31));
    EXPECT_EQ(fdm.valide_fecha(QDate(2016, 1, 31)), QDate(2016, 1, 31));
    EXPECT_EQ(fdm.valide_fecha(today.addDays(2)), today.addDays(2));
    EXPECT_FALSE(fdm.valide_fecha({}).isValid());
    expect(tooLate);
    EXPECT_EQ(fdm.valide_fecha(today.addDays(3)), today);
    expect("La compañía esta bloqueada a: 2016/01/31");
    EXPECT_EQ(fdm.valide_fecha(QDate(2016, 1, 15)), today);
    locked(today.addDays(40));
    expect("La compañía esta bloqueada a: " + today.addDays(40).toString("yyyy/MM/dd"));
    EXPECT_EQ(fdm.valide_fecha(today), today.addDays(40));
}

TEST(Colors, ComeAsNamesAndNumbers)
{
    for (auto [setting, color] : {std::pair("clNavy", "#000080"), {"clSkyBlue", "#a6caf0"}, {"8421631", "#ff8080"},
             {"$8080FF", "#ff8080"}, {"0", "#000000"}})
        EXPECT_EQ(colorOf(setting).name(), color) << setting;
    for (const char *none : {"", "clBtnFace", "4278190095", "rojo"}) EXPECT_FALSE(colorOf(none).isValid()) << none;
}
