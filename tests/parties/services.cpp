// What the party data module answers about customers, suppliers and what they owe.
#include "services/dmter.h"
#include "support/company.h"

struct Parties : Company {
    Parties()
    {
        execute(
            "insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_CLIE, TERC_PROV, TERC_ESTADO) values ('800', 'Ferretería Uno', 'S', 'S', 'N')");
        execute("insert into CLIENTES (TERC_NIT, CLIE_COD, CLIE_ESTADO, VEND_COD, CLIE_RTEFTE, CLIE_RTEICA, CLIE_CUPO) "
                "values ('800', '800', 'A', 2, 2.5, 9.66, 500000)");
        execute(
            "insert into PROVEEDORES (TERC_NIT, PROV_RETEFTE, PROV_RTEIVA, PROV_SIMPLIFICADO) values ('800', 3.5, 10, 'N')");
    }
    void owes(int document, int days, const char *value, int falls, const char *annulled = "N", int type = 31)
    {
        const QDate on = today.addDays(days);
        execute(
            "insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_VENCE, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, "
            "MVCL_VALOR, MVCL_ANULADO) values ('800', ?, ?, ?, ?, 31, ?, ?, ?)",
            {on, type == 31 ? on.addDays(falls) : QDate(), type, document, document, Amount(value), annulled});
    }
    const QDate today = QDate::currentDate();
};

TEST_F(Parties, TheCheckDigitIsTheOneTheDatabaseComputes)
{
    const std::pair<const char *, int> known[] = {
        {"12345678", 8}, {"15", 0}, {"11", 1}, {"", 0}, {"999999999999999", 2}};
    for (auto &[nit, digit] : known) {
        EXPECT_EQ(fdmter.dv(nit).integer(), digit) << nit;
        EXPECT_EQ(value("select NIT_DIGIT(cast(? as varchar(20))) from RDB$DATABASE", {nit}).integer(), digit) << nit;
    }
    for (const char *wrong : {"1234567890123456", "12A", "12-3"}) {
        expect("El NIT debe tener solo dígitos, máximo 15.");
        EXPECT_TRUE(fdmter.dv(wrong).isNull()) << wrong;
    }
}

TEST_F(Parties, ASalesDocumentTakesOnlyCustomersWhoMayBuy)
{
    const auto party = [&](const char *state) { execute("update TERCEROS set TERC_ESTADO = ? where TERC_NIT = '800'", {state}); };
    party("S");
    auto customer = fdmter.valide_cliente("800");
    EXPECT_TRUE(customer);
    EXPECT_EQ(customer.name, "Ferretería Uno");
    EXPECT_EQ(customer.rtefte.amount(), Amount("2.5"));
    EXPECT_EQ(customer.rteica.amount(), Amount("9.66"));
    EXPECT_EQ(customer.vendedor, Value(2));

    for (const char *state : {"N", "I", "A"}) {
        execute("update CLIENTES set CLIE_ESTADO = ? where TERC_NIT = '800'", {state});
        if (state == QString("A")) party("N");            // inactive as a third party
        expect("Cliente inactivo o bloqueado. consulte el estado del cliente.");
        customer = fdmter.valide_cliente("800");
        EXPECT_FALSE(customer);
        EXPECT_EQ(customer.name, "**__INACTIVO__**");
        EXPECT_TRUE(customer.rtefte.isNull());
        EXPECT_EQ(fdmter.nombre_cliente("800"), "Ferretería Uno");
    }
    execute("update TERCEROS set TERC_CLIE = 'N' where TERC_NIT = '800'");
    EXPECT_EQ(fdmter.valide_cliente("800").name, "") << "a supplier is no customer, and nothing is said";
    EXPECT_EQ(fdmter.nombre_cliente("800"), "");
    EXPECT_EQ(fdmter.nombre_proveedor("800"), "Ferretería Uno");
    EXPECT_EQ(fdmter.nom_tercero("800"), "");
}

TEST_F(Parties, OnlyWhatIsUnpaidAndPastItsDayIsOverdue)
{
    owes(1, -60, "100000", 30);
    owes(1, -20, "-40000", 0, "N", 61);
    owes(2, -60, "70000", 30);
    owes(2, -10, "-70000", 0, "N", 61);                   // paid
    owes(3, -60, "30000", 30, "S");                       // annulled
    owes(4, -30, "5000", 30);                             // due today
    EXPECT_EQ(fdmter.cartera_vencida_cliente("800", today), 60000);
    EXPECT_EQ(fdmter.cartera_vencida_cliente("800", today.addDays(1)), 65000);
    EXPECT_EQ(fdmter.cartera_vencida_cliente("800", today.addDays(-15)), 130000)
        << "as it was before the second payment";
    EXPECT_EQ(fdmter.cartera_vencida_cliente("", today), 0);
    EXPECT_EQ(fdmter.saldo_cliente("800", today), 65000);
    EXPECT_EQ(fdmter.saldo_cliente("800", today.addDays(-30)), 175000) << "that day's own documents count";
    EXPECT_EQ(fdmter.saldo_cliente("800", today, 1), 0) << "another currency";
    EXPECT_EQ(fdmter.cupo_credito("800"), 500000);
    EXPECT_EQ(fdmter.cupo_credito("none"), 0);
}

TEST_F(Parties, WhatIsWithheldFromASupplierFillsWhatWasNotEntered)
{
    EXPECT_FALSE(fdmter.valide_proveedor_ret("800", {})) << "inactive";
    execute("update TERCEROS set TERC_ESTADO = 'S' where TERC_NIT = '800'");
    auto supplier = fdmter.valide_proveedor_ret("800", {.rtefte = Amount("2.5"), .rteiva = 0});
    EXPECT_EQ(supplier.rtefte.amount(), Amount("2.5"));
    EXPECT_EQ(supplier.rteiva.amount(), 10);
    set("COMPRAS", "FACTURAS", "PORCENTAJE DE RETENCION DE IVA PARA REGIMEN SIMPLIFICADO", "15");
    execute("update PROVEEDORES set PROV_SIMPLIFICADO = 'S' where TERC_NIT = '800'");
    EXPECT_EQ(fdmter.valide_proveedor_ret("800", {.rteiva = 5}).rteiva.amount(), 15);
}
