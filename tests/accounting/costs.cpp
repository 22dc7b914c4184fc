// Sales are posted again at what their goods cost, after a purchase was corrected.
#include "support/company.h"
#include "support/keyboard.h"

struct CostOfSales : Company {
    const QDate today = QDate::currentDate();
    CostOfSales()
    {
        showDesk();
        execute("insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_EXIST, ARTI_UNIDAD, ARTI_ENSAMBLE) "
                "values ('Q', 'Queso', 'B', 'UNIDAD', 'N')");
        execute("update or insert into CONTABIL_ARTICULO (ARTI_COD, COAR_CTAVNT, COAR_CTAINV, COAR_CTACOS, COAR_CTAIVAV) "
                "values ('Q', '41350101', '14350101', '61350101', '24080501')");
    }
    ~CostOfSales() override { closeForms(); }
    void buy(int id, int quantity, int cost)
    {
        execute("insert into ENTRADAS (ENTR_ID, PREF_PRE, ENTR_NUMERO, ENTR_FECHA, BODE_COD, TIDO_COD) "
                "values (?, '0000', '', ?, '01', 11)", {id, today});
        execute("insert into ENTRADAS_DETALLE (ENTR_ID, ENDE_ITEM, ARTI_COD, BODE_COD, ENDE_CANT, ENDE_FACTOR, "
                "ENDE_COSTO) values (?, 1, 'Q', '01', ?, 1, ?)", {id, quantity, cost});
    }
    void sell(int id, int quantity, int interface = 1)
    {
        execute("insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, FACT_VENCE, PTVT_ID, BODE_COD, "
                "VEND_COD, TERC_NIT, FACT_SUCURSAL, FACT_IVAINC, FACT_TOTAL) "
                "values (?, 'FB', '', ?, ?, 1, '01', 2, '900123456', '01', 'N', 1000)", {id, today, today});
        execute("insert into FACTURAS_DETALLE (FACT_ID, FADE_ITEM, ARTI_COD, BODE_COD, FADE_CANT, FADE_FACTOR, "
                "FADE_TOTAL) values (?, 1, 'Q', '01', ?, 1, 1000)", {id, quantity});
        execute("select * from POST_DOCUMENT('FACTURA', ?, ?, null, 'S')", {id, interface});
    }
    // a delivery note, or what comes back
    void move(const char *header, const char *key, const char *lines, const char *item, const char *prefix, int type,
        int id, int quantity)
    {
        execute(QString("insert into %1 (%2_ID, TIDO_COD, PREF_PRE, %2_NUMERO, %2_FECHA, PTVT_ID, BODE_COD, VEND_COD, "
                        "TERC_NIT, %2_SUCURSAL, %2_IVAINC, %2_TOTAL) "
                        "values (?, ?, ?, '', ?, 1, '01', 2, '900123456', '01', 'N', 1000)").arg(header, key),
            {id, type, prefix, today});
        execute(QString("insert into %1 (%2_ID, %3_ITEM, ARTI_COD, BODE_COD, %3_CANT, %3_FACTOR, %3_TOTAL) "
                        "values (?, 1, 'Q', '01', ?, 1, 1000)").arg(lines, key, item), {id, quantity});
    }
    QString books(int invoice, const char *account, int type = 31)
    {
        const QString sum =
            "(select sum(CODE_DEBITO - CODE_CREDITO) from COMPROBANTE_DETALLE%1 D join COMPROBANTE_ENCABEZADO H "
            "on H.ENCO_CONSEC = D.ENCO_CONSEC where ENCO_TIPOREF = ? and ENCO_IDREF = ? and CUEN_COD starting with ?)";
        return value("select " + sum.arg("") + " || ' ' || " + sum.arg("_NIIF") + " from RDB$DATABASE",
            {type, invoice, account, type, invoice, account}).text();
    }
    int repost()
    {
        Form &f = open("Tfchequeocostos");
        press("F5");
        const int documents = grid(f, "CDocumentos").data().count();
        press("F5");                                      // once for each opening
        EXPECT_EQ(grid(f, "CDocumentos").data().count(), documents);
        press("Esc");
        return documents;
    }
};

TEST_F(CostOfSales, FollowsACorrectedPurchase)
{
    repost();                                             // what the company had before
    buy(9001, 10, 100);
    sell(9001, 4);
    buy(9002, 6, 200);
    sell(9002, 2);
    EXPECT_EQ(books(9001, "6135"), "400.00 400.00");
    EXPECT_EQ(books(9002, "6135"), "300.00 300.00");
    EXPECT_EQ(repost(), 0);

    execute("update ENTRADAS_DETALLE set ENDE_COSTO = 130 where ENTR_ID = 9001");
    execute(
        "update COMPROBANTE_DETALLE set CODE_DEBITO = CODE_DEBITO + 7 where CUEN_COD = '61350101' and ENCO_CONSEC = "
        "(select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = 31 and ENCO_IDREF = 9001)");
    EXPECT_EQ(repost(), 2);
    EXPECT_EQ(books(9001, "6135"), "527.00 520.00") << "what an accountant added stays";
    EXPECT_EQ(books(9001, "1435"), "-520.00 -520.00");
    EXPECT_EQ(books(9002, "6135"), "330.00 330.00");
    EXPECT_EQ(books(9002, "1435"), "-330.00 -330.00");
    EXPECT_EQ(value("select COSA_PROMEDIO from COSTO_ARTICULO where ARTI_COD = 'Q'").amount(), 165);
    EXPECT_EQ(repost(), 0);
}

TEST_F(CostOfSales, IsRightForDeliveryNotesAndReturnsToo)
{
    repost();
    buy(9001, 10, 100);
    move("REMISIONES_VENTA", "REVT", "REMISIONES_VENTA_DETALLE", "RVDE", "RB", 32, 9001, 5);
    move("DEVOLUCIONES_VENTAS", "DEVT", "DEVOLUCIONES_VENTAS_DETALLE", "DVDE", "DB", 33, 9001, 2);
    execute("select * from POST_DOCUMENT('REMICLIE', 9001, 7, null, 'S')");
    execute("select * from POST_DOCUMENT('DEVOLCLI', 9001, 4, null, 'S')");
    EXPECT_EQ(books(9001, "6135", 33), "-200.00 -200.00");
    execute("update ENTRADAS_DETALLE set ENDE_COSTO = 130 where ENTR_ID = 9001");
    EXPECT_EQ(repost(), 2);
    EXPECT_EQ(books(9001, "6135", 32) + ' ' + books(9001, "1435", 32), "650.00 650.00 -650.00 -650.00");
    EXPECT_EQ(books(9001, "6135", 33) + ' ' + books(9001, "1435", 33), "-260.00 -260.00 260.00 260.00");
}

TEST_F(CostOfSales, StaysOnTheAccountsOfTheInterfaceThatPosted)
{
    execute("insert into INTERFAZ_VENTAS (INVE_ID, TIDO_COD, PREF_PRE, INVE_NOMBRE, TICO_COD, PRCO_PRE, INVE_CENTRO, "
            "INVE_CONFIRMAR, INVE_VENTAS, INVE_IVA, INVE_CARTERA, INVE_INVEN, INVE_COSTO, INVE_CTACOSTOS) "
            "values (99, 31, 'FB', 'Otra', 'FV', '0001', 'P', 'N', 'A', 'A', 'C', 'A', 'K', '61350102')");          // as the first one
    buy(9001, 10, 100);
    sell(9001, 4, 99);
    execute("update ENTRADAS_DETALLE set ENDE_COSTO = 130 where ENTR_ID = 9001");
    repost();
    EXPECT_EQ(value("select sum(CODE_DEBITO) from COMPROBANTE_DETALLE where CUEN_COD = '61350102'").amount(), 520);
}

TEST_F(CostOfSales, StaysOnTheAccountsThatTheArticleHadThen)
{
    const auto move = [this](const char *account) { execute("update CONTABIL_ARTICULO set COAR_CTACOS = ? where ARTI_COD = 'Q'", {account}); };
    buy(9001, 10, 100);
    sell(9001, 4);
    move("61350103");
    move("61350104");
    sell(9002, 2);
    execute("update ENTRADAS_DETALLE set ENDE_COSTO = 130 where ENTR_ID = 9001");
    repost();
    EXPECT_EQ(value("select list(CUEN_COD || ' ' || CODE_DEBITO, ', ') from COMPROBANTE_ENCABEZADO join COMPROBANTE_DETALLE using (ENCO_CONSEC) "
                    "where ENCO_IDREF in (9001, 9002) and CUEN_COD starting with '6135'"), "61350101 520.00, 61350104 260.00");
}

TEST_F(CostOfSales, LockedVouchersKeepTheirs)
{
    buy(9001, 10, 100);
    sell(9001, 4);
    execute("update ENTRADAS_DETALLE set ENDE_COSTO = 130 where ENTR_ID = 9001");
    execute("update CONFIGURACION set CONF_VALOR = ? where CONF_PROPIEDAD = 'FECHA DE BLOQUEO'",
        {today.addDays(1).toString("yyyyMMdd")});
    EXPECT_EQ(repost(), 0);
    EXPECT_EQ(books(9001, "6135"), "400.00 400.00");
}
