#include "support/company.h"
#include <QTest>

TEST_F(Company, AWarningStandsUntilItsTimeIsOver)
{
    Recorded line;
    set("GENERAL", "GENERAL", "DURACION DE LAS ADVERTENCIAS", "1");
    fdm.mostrar_mensaje();
    EXPECT_EQ(line.last(), "1Solicitando información. Espere un momento...");
    fdm.mostrar_alerta("llamar");
    fdm.quitar_mensaje();
    EXPECT_EQ(line.last(), "2RECORDAR: llamar");
    fdm.mostrar_advertencia("sin existencia");
    fdm.mostrar_alerta("otra vez");
    fdm.mostrar_mensaje();
    EXPECT_EQ(line.last(), "3Advertencia: sin existencia");
    EXPECT_TRUE(QTest::qWaitFor([&] { return line.kind() == StatusLine::Idle; }, 60000));
    fdm.sin_espera = true;
    fdm.mostrar_mensaje();
    fdm.sin_espera = false;
    EXPECT_EQ(line.last(), "0");
}

TEST_F(Company, TellsWhyADocumentWasAnnulled)
{
    const struct { int motive; const char *reason, *text; } cases[] = {
        {0, "", "Sin explicación del usuario. Anulado por:SYSDBA"},
        {0, "precio errado", "precio errado. Anulado por:SYSDBA"},
        {1, "precio errado", "Repetida:precio errado. Anulado por:SYSDBA"},
    };
    execute("update or insert into MOTIVO_ANULACION (MOAN_ID, MOAN_NOM) values (1, 'Repetida')");
    int id = 900000;
    for (auto &c : cases) {
        execute(
            "insert into AUDITORIA (TIDO_COD, AUDI_IDDOC, AUDI_OPER, AUDI_RAZON, AUDI_MOTIVO) values (31, ?, 'A', ?, nullif(?, 0))",
            {++id, c.reason, c.motive});
        EXPECT_EQ(fdm.razon_anulacion(31, QString::number(id)), c.text);
    }
    EXPECT_EQ(fdm.razon_anulacion(31, "1"), "Sin explicación del usuario. Anulado por:");
    EXPECT_TRUE(fdm.auditoria(31, id, "A").endsWith("-SYSDBA"));
    EXPECT_EQ(fdm.auditoria(31, id), "");
    EXPECT_EQ(fdm.auditoria(198, "FACTURACION").size(), 30);
}
