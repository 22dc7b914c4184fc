// The demonstration company hangs together: what no foreign key can watch over. Each question lists what is wrong.
#include "support/support.h"

TEST(DemonstrationCompany, HangsTogether)
{
    Connection db{Login{companyRoot() + "/datos/001/quorvan.fdb"}};
    const struct { const char *what, *wrong;
    } questions[] = {
        {"check digits of NITs", "select TERC_NIT from TERCEROS where TERC_DV is distinct from NIT_DIGIT(TERC_NIT)"},
        {"customers that a document can be made for",
            "select TERC_NIT from CLIENTES C where coalesce(SUCU_ID, 0) = 0 or ZONA_ID is null or not exists"
            " (select * from CLIENTE_SUCURSALES S where S.TERC_NIT = C.TERC_NIT)"},
        {"articles with prices and accounts",
            "select ARTI_COD from ARTICULO A where (left(ARTI_COD, 1) <> '.' and (select count(*) from PRECIOS_ARTICULO P"
            " where P.ARTI_COD = A.ARTI_COD) < 3) or not exists (select * from CONTABIL_ARTICULO C where C.ARTI_COD = A.ARTI_COD)"},
        {"units of barcodes",
            "select COBA_COD from BARRAS_ARTICULO B join ARTICULO A on A.ARTI_COD = B.ARTI_COD where COBA_UNIDAD <> ARTI_UNIDAD"
            " and not exists (select * from UNIDAD_ARTICULO U where U.ARTI_COD = B.ARTI_COD and UNAR_UNIDAD = COBA_UNIDAD)"},
        {"numbering valid today",
            "select PREF_PRE from PREFIJOS P where TIDO_COD = 31 and not exists (select * from AUTORIZACIONES A where A.PREF_PRE = P.PREF_PRE"
            " and current_date between AUTO_FECHA and AUTO_VENCE and PREF_ACTUAL between AUTO_INICIAL and AUTO_FINAL)"},
        {"interfaces of sales documents",
            "select TIDO_COD || PREF_PRE from PREFIJOS P where TIDO_COD in (31, 32, 33, 48, 49, 81, 301, 303, 304) and not exists"
            " (select * from INTERFAZ_VENTAS I where I.TIDO_COD = P.TIDO_COD and I.PREF_PRE = P.PREF_PRE)"},
        {"voucher types of interfaces",
            "select INVE_ID from INTERFAZ_VENTAS I where not exists"
            " (select * from PREFIJOS_CONTA C where C.TICO_COD = I.TICO_COD and C.PRCO_PREF = I.PRCO_PRE)"},
        {"invoices that add up",
            "select FACT_ID from FACTURAS F where abs(FACT_TOTAL - (select sum(FADE_TOTAL) from FACTURAS_DETALLE D"
            " where D.FACT_ID = F.FACT_ID)) > 1 or FACT_TOTAL is null"},
        {"stock below zero", "select ARTI_COD || ' ' || BODE_COD from MOVIMIENTO_ARTICULO where MVAR_ANULADO = 'N'"
                             " group by ARTI_COD, BODE_COD, MVAR_LOTE having sum(MVAR_CANT) < 0"},
        {"settings that name a code",
            "select CONF_PROPIEDAD from CONFIGURACION where case"
            " when CONF_PROPIEDAD = 'CODIGO DE CIUDAD A SUGERIR' then (select count(*) from CIUDADES where CIUD_COD = CONF_VALOR)"
            " when CONF_PROPIEDAD starting 'CODIGO ARTICULO PARA' then (select count(*) from ARTICULO where ARTI_COD = CONF_VALOR)"
            " when CONF_PROPIEDAD starting 'CODIGO DE LA ZONA' then (select count(*) from ZONAS where ZONA_ID = CONF_VALOR)"
            " when CONF_PROPIEDAD starting 'CODIGO DEL VENDEDOR' then (select count(*) from VENDEDORES where VEND_COD = CONF_VALOR)"
            " when CONF_PROPIEDAD starting 'NIT PARA EVENTOS' then (select count(*) from CRM_CLIENTES where CRCL_NIT = CONF_VALOR)"
            " when CONF_PROPIEDAD starting 'FORMA DE PAGO' then (select count(*) from FORMAS_PAGO where FOPA_ID = CONF_VALOR)"
            " when CONF_PROPIEDAD starting 'CUENTA GENERAL' then (select count(*) from CUENTAS where CUEN_COD = CONF_VALOR)"
            " else 1 end = 0"},
    };
    for (auto &q : questions)
        for (const Row &r : db.select(q.wrong)) ADD_FAILURE() << q.what << ": " << r[0].text().toStdString();
}

// Accounts are often typed, so no key guards them. Whatever column holds one holds a postable account of its book.
TEST(DemonstrationCompany, NamesOnlyAccountsThatExist)
{
    Connection db{Login{companyRoot() + "/datos/001/quorvan.fdb"}};
    const auto columns = db.select(
        "select trim(C.RDB$RELATION_NAME), trim(C.RDB$FIELD_NAME) from RDB$RELATION_FIELDS C"
        " join RDB$FIELDS F on F.RDB$FIELD_NAME = C.RDB$FIELD_SOURCE"
        " where C.RDB$SYSTEM_FLAG = 0 and RDB$CHARACTER_LENGTH = 20 and C.RDB$FIELD_NAME similar to '%[_](CTA%|CUENTA)'"
        " and C.RDB$FIELD_NAME not in ('FOPA_CTABCO', 'RCPA_CUENTA', 'DVCH_CUENTA', 'RTOR_CUENTA', 'RTRC_CUENTA')");
    EXPECT_GT(columns.size(), 150u);
    for (const Row &c : columns) {
        const QString table = c[0].text(), column = c[1].text();
        const bool niif = table.endsWith("_NIIF") || column.contains("NIIF") || column.contains("CTADETER");
        for (const Row &r :
            db.select(QString("select distinct %1 from %2 where %1 <> '' and %1 not in (select CUEN_COD from %3"
                              " where CUEN_AFECTABLE = 'S')")
                          .arg(column, table, niif ? "CUENTAS_NIIF" : "CUENTAS")))
            ADD_FAILURE() << table.toStdString() << '.' << column.toStdString() << ": " << r[0].text().toStdString();
    }
}

TEST(DemonstrationCompany, BarcodesEndInTheirCheckDigit)
{
    Connection db{Login{companyRoot() + "/datos/001/quorvan.fdb"}};
    for (const Row &r : db.select("select COBA_COD from BARRAS_ARTICULO where char_length(COBA_COD) > 12")) {
        const QString code = r[0].text();
        int sum = 0;
        for (int i = 0; i < code.size(); ++i) sum += code[code.size() - 1 - i].digitValue() * (i % 2 ? 3 : 1);
        EXPECT_EQ(sum % 10, 0) << code.toStdString();
    }
}
