// What is in use is neither deleted nor given another key, and it is said who uses it.
#include "sales.h"

TEST_F(Sales, WhatIsInUseStays)
{
    db.execute("update PEDIDOS set PEDI_SUCURSAL = '02' where TERC_NIT = '900123456'");
    db.execute("insert into VENDEDORES (VEND_COD, VEND_NOMBRE, VEND_ESTADO) values (40, 'Nuevo', 'A')");
    db.execute("insert into COBRADORES (COBR_COD, COBR_NOM, COBR_ESTADO) values (40, 'Nuevo', 'A')");
    db.execute("insert into COBRADORES (COBR_COD, COBR_NOM, COBR_ESTADO) values (41, 'Libre', 'A')");
    db.execute("update FACTURA_CONCEPTO set FACC_VEND = 40");
    db.execute("update RECIBOS_CAJA set COBR_COD = 40");
    const struct { const char *row, *used; } rows[] = {
        {"SUBCANAL where CANA_COD = 1 and SUBC_COD = 1", "clientes"},
        {"SECTOR where SECT_ID = '01'", "sucursales de clientes"},
        {"VENDEDORES where VEND_COD = 40", "conceptos periódicos"},
        {"COBRADORES where COBR_COD = 40", "recibos de caja"},
        {"COBRADORES where COBR_COD = 41", ""},
        {"CLIENTE_SUCURSALES where TERC_NIT = '900123456' and CLCU_COD = '02'", "pedidos"},
        {"TERCEROS where TERC_NIT = (select min(TERC_NIT) from PROVEEDOR_ARTICULO)", "costos de artículos"},
    };
    for (auto &[row, used] : rows) {
        ASSERT_EQ(db.value(QString("select count(*) from ") + row), 1) << row;
        const QString why = refusal([&] { db.execute(QString("delete from ") + row); });
        if (*used) EXPECT_TRUE(why.startsWith("Está en uso: ") && why.contains(used)) << row << ": " << why.toStdString();
        else EXPECT_EQ(why, "");
    }
    EXPECT_EQ(refusal([&] { db.execute("update COBRADORES set COBR_COD = 42 where COBR_COD = 40"); }), "Está en uso: recibos de caja.");
}

// From then on nothing could be posted to the account itself.
TEST_F(Sales, AnAccountThatOthersNameGetsNoAuxiliary)
{
    for (auto &[chart, used] : {std::pair{"CUENTAS", "13050501"}, {"CUENTAS_NIIF", "130505"}}) {
        const auto add = [&](const QString &account) {
            return refusal([&] {
                db.execute(QString("insert into %1 (CUEN_COD, CUEN_NOM, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION) values (?, '', 'N', 'N', 'N')")
                               .arg(chart), {account});
            });
        };
        const QString why = add(QString(used) + "77");
        EXPECT_TRUE(why.startsWith(QString("La cuenta %1 no puede tener auxiliares. Está en uso: ").arg(used))) << qPrintable(why);
        EXPECT_EQ(add("139977"), "");
        EXPECT_EQ(add("13997701"), "") << "beneath one that nobody names";
    }
}
