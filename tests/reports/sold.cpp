// What reports say of a sale, of what came back of it, and of goods that were never sold.
#include "orders/chain.h"

struct Reported : Chain {
    // <d>: today, as a range of dates
    Value sum(const QString &what) { return value("select coalesce(sum(" + QString(what).replace("<d>", "current_date, current_date")); }
    void giveBack(const Row &sold, const char *quantity = nullptr)
    {
        expect(sold["TIDO_COD"].integer() == Remision ? "Desea traer todos los items de la remisión?" : "Desea traer todos los items de la factura?", Answer::Yes);
        Form &f = take(sold, Devolucion);
        if (quantity) put(f, "DVDE_CANT", quantity);
        store(Devolucion);
    }
};

TEST_F(Reported, WhatComesBackLeavesNothingOfItsSale)
{
    execute("update PRECIOS_ARTICULO set PRAR_COMI = 3 where ARTI_COD = '000002'");       // the line's list alone has it
    execute("update GRUPO_INVENTARIO set GRIN_COMI = 1");
    const auto all = [&] {
        return QStringList{sum("COMIMONTO), 0) from COMISIONES_DOCUMENTO(null, null, <d>, 0, 'S')").text(),
            sum("COMISION), 0) from COMISIONES_ARTICULO('S', null, null, <d>, null, null, null, null, null, null, 'G', 'N', 0)").text(),
            sum("CREDITO), 0) from REP_COMPROBANTES_FAC(5, 'N', <d>, null, null, null, null, 'N', 'N', 0)").text()};
    };
    const QStringList before = all();
    start(Factura);
    line("000002", "10");
    press("Shift+F9");                                    // a commission of its own
    type("5");
    press("F5");
    const Row sold = store(Factura);
    EXPECT_NE(all(), before);
    giveBack(sold);
    EXPECT_EQ(all(), before);
}

TEST_F(Reported, WhatComesBackOfADeliveryNoteIsNotTakenOffInvoices)
{
    const char *invoiced = "TOTAL), 0) from REP_VENTAS_CLIENTE(7, '900234567', '900234567', 0, null, null, null, null, <d>, 'N', 'C', 'N', 'S', 0) "
                           "where NOMTIPO = 'Factura de venta'";
    make(Factura, "000002", "10");
    const Value before = sum(invoiced);
    giveBack(make(Remision, "000002", "8"), "3");
    EXPECT_EQ(sum(invoiced), before);
    const Rows article = fdm.Quorvan.select("select CANTIDAD from REP_ARTICULOS_CLIENTE(6, 'N', '900234567', '900234567', 0, null, null, null, null, "
                                            "current_date, current_date, '000002', '000002', null, null, null, null, 'G', 'C', 'N', 0)");
    ASSERT_EQ(article.size(), 1u) << "one row for an article";
    EXPECT_EQ(article[0][0].amount(), 5);
}

TEST_F(Reported, ArticlesWithoutMovementHaveARowOnlyWhereTheyAreAskedFor)
{
    make(Factura, "000002", "10");
    for (const char *report : {
             "ARTICULOS_CLIENTE(1, 'N', null, '900234567', 0, null, null, null, null, <d>, null, null, null, null, null, null, 'G', 'C', '%1', 0)",
             "UTILIDAD_CLIENTE(1, 'N', null, '900234567', <d>, 0, null, null, null, null, null, null, null, null, null, null, 'G', 'C', '%1', 0)",
             "ARTICULOS_VENDEDOR(1, 'N', null, null, 0, <d>, null, null, null, null, null, null, 'C', 'G', '%1', 0)",
             "UTILIDAD_VENDEDOR(1, 'N', null, null, <d>, null, null, null, null, null, null, 'G', 'C', '%1', 0)"}) {
        const auto rows = [&](const char *zeros) { return sum(QString("1), 0) from REP_%1").arg(report).arg(zeros)).integer(); };
        EXPECT_GT(rows("S"), rows("N")) << report;
    }
    for (const char *report : {"REP_VENTAS_ARTICULO(1, '000002', '000002', 'S', <d>, null, null, null, null, null, null, 'C', 'G', 'S', 'N', 0, "
                               "null, null, 0, 'N', 0)",
             "REP_UTILIDAD_VENTAS(1, 'S', <d>, '000002', '000002', null, null, null, null, 'C', 'G', 'N', 'S', 0)"})
        EXPECT_EQ(sum(QString("1), 0) from %1 where CANTIDAD = 0").arg(report)).integer(), 0) << report;
}

TEST_F(Reported, AnAgencySoldWhatItsPointsOfSaleSold)
{
    execute("update FACTURAS set VEND_COD = 7 where FACT_ID = ?", {make(Factura, "000002", "10")["ID"]});        // a seller of no agency
    const QDate day = QDate::currentDate();
    const Value sold = value("select sum(MFACTURAS - MDEVOLUCIONES) from VENTAS_VENDEDOR_MES(?, ?, 1)", {day.addDays(1 - day.day()), day});
    EXPECT_EQ(value("select sum(VENTAS) from ANALISIS_VENTAS_VENDEDOR(1, '0', '9999', ?)", {day}), sold);
    EXPECT_EQ(value("select sum(VENTAS) from ESTADISTICA_VENTAS_VENDEDOR_MES(1, '0', '9999', ?, ?) where FECHA <= ?",
                  {day.year(), day.month(), day}), sold);
}

TEST_F(Reported, ExemptGoodsStandApartAndAPastMonthsBudgetEndsWithIt)
{
    const QDate today = QDate::currentDate(), until = today.addDays(-today.day()), first = until.addDays(1 - until.day());
    const Row sold = make(Factura, "000361", "4");
    const Row r = fdm.Quorvan.row("select EXENTOS, GRAVADOS1 + GRAVADOS2 + GRAVADOS3 TAXED "
                                  "from IMPUESTOS_VENTAS(current_date, current_date, ?, 0, 99999, 'N', 0) where NUMERO = ?",
        {sold["PREFIJO"], sold["NUMERO"]});
    EXPECT_EQ(r["EXENTOS"].amount(), sold["TOTAL"].amount());
    EXPECT_EQ(r["TAXED"].amount(), 0);
    const char *ofMonth = "select sum(VENTAS) from PRESUPUESTOV_MES(?, ?, ?, 0, 0)";
    EXPECT_EQ(value(ofMonth, {first, until, today}), value(ofMonth, {first, until, until}));
}

TEST_F(Reported, AnAnalysisIsCurrentWhenOneComesBackToItAndLettersFindNames)
{
    const Row sold = make(Factura, "000002", "10");
    for (const char *form : {"Tfvtasxvend", "Tfvtasxdist", "Tfvtasxcanal", "Tfvtasxusua"}) {
        execute("update FACTURAS set FACT_ANULADO = 'N' where FACT_ID = ?", {sold["ID"]});
        DataSet &rows = grid(::open(form), "CMovimes").data();
        press("F2");
        const auto invoices = [&] { return rows.sum(rows[qstrcmp(form, "Tfvtasxusua") ? "FACTURAS" : "NROFAC"]).integer(); };
        const qint64 before = invoices();
        ::open("Tfmarcas");
        execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {sold["ID"]});
        press("Esc");
        EXPECT_EQ(invoices(), before - 1) << form;
        closeForms();
    }
    execute("update FACTURAS set FACT_ANULADO = 'N' where FACT_ID = ?", {sold["ID"]});
    Form &f = ::open("Tfvtasxcliente");
    press("F2");
    const QString name = value("select TERC_NOM from TERCEROS where TERC_NIT = '900234567'").text();
    type(name.left(8));
    EXPECT_EQ(grid(f, "CMovimes").data()["NOMBRE"].text(), name);
}

TEST_F(Reported, CopiedGoalsWaitForF2)
{
    const char *goals = "select sum(PRVE_VENTA) from PRESUPUESTO_VENTAS where PRVE_ANO = extract(year from current_date) "
                        "and PRVE_MES = extract(month from current_date)";
    execute("update PRESUPUESTO_VENTAS set PRVE_VENTA = 7 where PRVE_MES = 1");
    const Value before = value(goals);
    const auto copy = [] {
        ::open("Tfnvopresup");
        press("F5");
        expect("Se borrará el presupuesto previamente digitado para este mes. Continuar?", Answer::Yes);
        press("F2");
        press("Alt+Left");                                // to compare
    };
    copy();
    press("Esc");
    EXPECT_EQ(value(goals), before);
    copy();
    press("F2");                                          // also with another month on the screen
    EXPECT_NE(value(goals), before);
}

TEST_F(Reported, WhatACustomerWithheldStandsOnOneReceipt)
{
    const Row sold = make(Factura, "000002", "100");
    execute("update FACTURAS set FACT_RTICAMONTO = 6009 where FACT_ID = ?", {sold["ID"]});
    Amount withheld;
    for (int i = 0; i < 2; ++i) {
        execute("execute procedure MAKE_RECEIPT('', 'JB', 1, current_date, ?, 100000, 0, 0, 0, 0, 0)", {sold["ID"]});
        withheld += value("select sum(RTICADOC) from IMPR_RECICAJA((select max(RECA_ID) from RECIBOS_CAJA))").amount();
    }
    EXPECT_EQ(withheld, 6009);
}

TEST_F(Reported, AnAgencysGoalIsThatOfItsOwnSellers)
{
    const auto goal = [this] { return value("select sum(PRESUPUESTO) from ANALISIS_VENTAS_VENDEDOR(2, null, null, current_date)"); };
    const Value before = goal();
    const Row sold = make(Factura, "000002", "10");
    execute("update FACTURAS set PTVT_ID = 3, VEND_COD = 1 where FACT_ID = ?", {sold["ID"]});       // Bogotá's seller helps out in Medellín
    EXPECT_EQ(goal(), before);
}

// They are stored by other programs of the suite, and printed here.
TEST_F(Reported, PurchasesAndSamplesAreThereWhenAskedFor)
{
    execute("insert into GRUPOS_VENTAS (GRVT_ID, GRVT_NOM) values ('OBRAS', 'Obras')");
    execute("insert into LINEAS_VENTAS (GRVT_ID, LNVT_ID, LNVT_NOM) values ('OBRAS', 'VIAS', 'Vías')");
    execute("insert into PROYECTOS_VENTAS (PRVT_NUMERO, GRVT_ID, LNVT_ID, PRVT_FECINI, PRVT_ANULADO) values ('PR-00012', 'OBRAS', 'VIAS', current_date, 'N')");
    execute("update FACTURAS_COMPRA set FACO_NEGOCIO = 'PR-00012' where FACO_ID = 1");
    EXPECT_EQ(value("select count(*) from SEGUIMIENTO_PROYECTOS(current_date, current_date, null, null, null, null, null, null, 'S', 'N') "
                    "where DOC_PROV is not null"), 1) << "Incluir doc. de compra";
    EXPECT_GT(value("select coalesce(sum(BASECOMP), 0) from VENTAS_FAMILIA_MES(date '2000-01-01', current_date, 0, 0)").amount(), 0);
    EXPECT_GT(value("select count(*) from REP_COMPROBANTES_FAC(32, 'N', date '2000-01-01', current_date, null, null, null, null, 'N', 'N', 0)").integer(), 0)
        << "Entrega muestras";
}

TEST_F(Reported, ListsOfDocumentsHoldTheNotesOfEachKind)
{
    const struct { int bit; const char *noted; } kinds[] = {{1, "FACTURAS set FACT_OBS"}, {2, "REMISIONES_VENTA set REVT_OBS"}, {4, "DEVOLUCIONES_VENTAS set DEVT_OBS"},
        {8, "PEDIDOS set PEDI_OBS"}, {16, "COTIZACIONES set COTI_OBS"}};
    for (auto &[bit, noted] : kinds) {
        execute(QString("update %1 = 'Frágil'").arg(noted));
        EXPECT_GT(value("select count(*) from REP_COMPROBANTES_FAC(?, 'N', date '2000-01-01', current_date, null, null, null, null, 'N', 'N', 0) where OBS = 'Frágil'",
                      {bit}).integer(), 0) << noted;
    }
}

TEST_F(Reported, WhatIsOwedBearsTheSameVatByArticleAndByLine)
{
    const auto vat = [this](const char *detail) {
        return value("select cast(sum(FALTANTE * IVA) as numeric(18,2)) from FALTANTES_VENTAS_ARTICULO(null, null, date '2000-01-01', current_date, null, null, null, null, "
                     "'G', ?, 34, 31, 'C', 'N', current_date, 0, 0)", {detail}).amount();
    };
    const Amount apart = vat("N") - vat("S");             // what one of them bears is rounded
    EXPECT_TRUE(apart > -10 && apart < 10) << apart.text(2).toStdString();
}
