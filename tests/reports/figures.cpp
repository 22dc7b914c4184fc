// Whichever way somebody asks what was sold, it is the same.
#include "month.h"
#include "support/keyboard.h"

struct SoldFigures : Month {
    // what a month's report adds up to; <m> is its range of dates
    void same(const char *report)
    {
        const QString sql = QString("select coalesce(%1, 0), coalesce(%2, 0) from %3").arg(QString(report).section(';', 0, 0), QString(report).section(';', 1, 1),
            QString(report).section(';', 2).replace("<m>", QString(range).replace("and", ",")));
        const Row r = fdm.Quorvan.row(sql);
        EXPECT_EQ(r[0].amount(), sold) << report;
        EXPECT_EQ(r[1].amount(), vat) << report;
    }
    const QString range = QString("'%1' and '%2'").arg(first.toString(Qt::ISODate), last.toString(Qt::ISODate));
    const Amount sold = sum("NETO), 0) from SOLD_LINES where FECHA between " + range), vat = sum("IVA), 0) from SOLD_LINES where FECHA between " + range);
};

// sale before taxes; VAT; where they stand
static const char *reports[] = {
    "sum(BASE);sum(IVA);REP_VENTAS_ARTICULO(5, null, null, 'N', <m>, null, null, null, null, null, null, 'C', 'G', 'N', 'N', 0, null, null, 0, 'N', 0)",
    "sum(BASE);sum(IVA);REP_VENTAS_ARTICULO(5, null, null, 'S', <m>, null, null, null, null, null, null, 'C', 'G', 'S', 'N', 0, null, null, 0, 'N', 0)",
    "sum(BASE);sum(IVA);REP_UTILIDAD_VENTAS(5, 'N', <m>, null, null, null, null, null, null, 'C', 'G', 'N', 'N', 0)",
    "sum(BASE);sum(IVA);REP_UTILIDAD_VENTAS(5, 'G', <m>, null, null, null, null, null, null, 'C', 'G', 'N', 'N', 0)",
    "sum(MFACTURAS - MDEVOLUCIONES);sum(IVAFACT - IVADEV);VENTAS_VENDEDOR_MES(<m>, 0)",
    "sum(NETO);sum(IVAFACT - IVADEV);VENTAS_CLIENTE_MES(<m>, 0)",
    "sum(BASENETO);sum(IVANETO);VENTAS_ARTICULO_MES(<m>, 'N', 0, 0, 'N', '0', '0', '0')",
    "sum(BASENETO);sum(IVANETO);VENTAS_ARTICULO_MES(<m>, 'N', 0, 0, 'S', '0', '0', '0')",      // kits as what they are made of
    "sum(BASENETO);sum(IVANETO);VENTAS_ARTICULO_MES(<m>, 'S', 0, 0, 'N', '0', '0', '0')",
    "sum(BASENETO);sum(IVANETO);VENTAS_FAMILIA_MES(<m>, 0, 0)",
    "sum(BASENETO);sum(IVANETO);VENTAS_FABRICA_MES(<m>, 0, 0)",
    "sum(BASENETO);sum(IVANETO);VENTAS_GRUPO_MES(<m>, 0, 0, '0')",
    "sum(BASEF - BASEDEV);sum(IVAF - IVADEV);VENTAS_DISTRITO_MES(<m>, 0, '0', 'S', 0)",
    "sum(BASEF - BASEDEV);sum(IVAF - IVADEV);VENTAS_CANAL_MES(<m>, 0, 'N', 'S', 0)",
    "sum(VENTAS - DEVOL);sum(IVAVTA - IVADEV);VENTAS_USUARIO(<m>, 0)",
    "sum(SUBTOTAL - DTO + ADICIONAL);sum(IVA);REP_VENTAS_CLIENTE(5, null, null, 0, null, null, null, null, <m>, 'N', 'C', 'S', 'S', 0)",
    "sum(SUBTOTAL - DTO + ADICIONAL);sum(IVA);REP_VENTAS_CLIENTE(5, null, null, 0, null, null, null, null, <m>, 'S', 'C', 'N', 'N', 0)",
    "sum(SUBTOTAL - DTO + ADICIONAL);sum(IVA);REP_VENTAS_VENDEDOR(5, null, null, <m>, 'N', 'S', 0, null, null, 0)",
    "sum(TOTAL - EXTRA - IVA - CONSUMO);sum(IVA);REP_VENTAS_VENDEDOR(5, null, null, <m>, 'S', 'N', 0, null, null, 0)",
    "sum(BASE);sum(IVA);REP_ARTICULOS_CLIENTE(5, 'N', null, null, 0, null, null, null, null, <m>, null, null, null, null, null, null, 'G', 'C', 'N', 0)",
    "sum(BASE);sum(IVA);REP_ARTICULOS_CLIENTE(5, 'S', null, null, 0, null, null, null, null, <m>, null, null, null, null, null, null, 'G', 'C', 'N', 0)",
    "sum(BASE);sum(IVA);REP_UTILIDAD_CLIENTE(5, 'N', null, null, <m>, 0, null, null, null, null, null, null, null, null, null, null, 'G', 'C', 'N', 0)",
    "sum(BASE);sum(IVA);REP_UTILIDAD_VENDEDOR(5, 'N', null, null, <m>, null, null, null, null, null, null, 'G', 'C', 'N', 0)",
    "sum(BASE);sum(IVA);REP_ARTICULOS_VENDEDOR(5, 'C', null, null, 0, <m>, null, null, null, null, null, null, 'C', 'G', 'N', 0)",
    "sum(BASE);sum(IVA);REP_ARTICULOS_VENDEDORZ(5, 'Z', null, null, 0, <m>, null, null, null, null, null, null, 'C', 'G', 'N', 0, null, null, null, null)",
    "sum(EXENTOS + GRAVADOS1 + GRAVADOS2 + GRAVADOS3);sum(IVA1 + IVA2 + IVA3);IMPUESTOS_VENTAS(<m>, '', 0, 99999, 'S', 0)",
};

TEST_F(SoldFigures, OfReportsBooksAndClosesAgree)
{
    for (const char *r : reports) same(r);
    EXPECT_GT(sold, 1000000);
    // all accounts of sales, less the foot's discounts; the extra value has its own
    EXPECT_EQ(sold, sum("CODE_CREDITO - CODE_DEBITO), 0) from COMPROBANTE_ENCABEZADO E join COMPROBANTE_DETALLE D on D.ENCO_CONSEC = E.ENCO_CONSEC "
                        "where ENCO_TIPOREF in (31, 33) and (CUEN_COD like '41%' or CUEN_COD = '53053501') and CUEN_COD <> '41450501' "
                        "and ENCO_FECHA like '" + first.toString("yyyyMM") + "%'"));
    EXPECT_EQ(vat, sum("CODE_CREDITO - CODE_DEBITO), 0) from COMPROBANTE_ENCABEZADO E join COMPROBANTE_DETALLE D on D.ENCO_CONSEC = E.ENCO_CONSEC "
                       "where ENCO_TIPOREF in (31, 33) and CUEN_COD like '2408%' and ENCO_FECHA like '" + first.toString("yyyyMM") + "%'"));
    Amount closed, closedVat;
    for (QDate d = first; d <= last; d = d.addDays(1))
        for (const Row &r : fdm.Quorvan.select("select BASENETO, IVANETO from PUNTO_VENTA left join CIERRE_FACTURACION2(?, PTVT_ID, '') on true group by PTVT_ID, 1, 2", {d})) {
            closed += r[0].amount();
            closedVat += r[1].amount();
        }
    EXPECT_EQ(sold, closed);
    EXPECT_EQ(vat, closedVat);
    expectSound();
}

TEST_F(SoldFigures, AKitIsOneRowThoughItsRatesAreCharged)
{
    showDesk();
    set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
    execute("update CLIENTES set CLIE_CUPO = 99999999999");
    QStringList rows;
    for (const char *byRates : {"NO", "SI"}) {
        set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", byRates);
        ::enter(open("Tffactventa"), "TERC_NIT", "900234567");
        go(*Form::find("Tffactventa"), "CDetalle");
        line("000387", "10");
        saveUnprinted("Tfimprfactura");
        closeForms();
        rows << value("select list(ARTICULO || ' ' || CANTIDAD || ' ' || BASE || ' ' || COSTO) from REP_UTILIDAD_VENTAS(1, 'S', current_date, current_date, "
                      "null, null, null, null, null, null, 'C', 'G', 'N', 'N', 0) where NUMERO = (select first 1 FACT_NUMERO from FACTURAS order by FACT_ID desc)").text();
    }
    EXPECT_TRUE(rows[0].startsWith("000387 10.0000 ")) << rows[0].toStdString();
    EXPECT_EQ(rows[1], rows[0]);
}

TEST_F(SoldFigures, TotalsAreWithoutTheTaxThatTheDecreeTakesOff)
{
    set("FACTURACION", "FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799", "SI");
    execute("update PUNTO_VENTA set PTVT_DEC2799 = 'S'");
    execute("update ARTICULO set ARTI_DEC2799 = 'S' where ARTI_COD = '000033'");
    for (int i = 0; i < 9; ++i) sell();
    const Amount invoiced = sum("FACT_TOTAL), 0) from FACTURAS where FACT_ID > 0 and FACT_ANULADO = 'N' and FACT_FECHA between " + range) -
                            sum("DEVT_TOTAL), 0) from DEVOLUCIONES_VENTAS where DEVT_FACTID > 0 and DEVT_ANULADO = 'N' and DEVT_FECHA between " + range);
    const QString taxes = QString("IMPUESTOS_VENTAS(%1, '', 0, 99999, 'N', 0)").arg(QString(range).replace("and", ","));
    EXPECT_EQ(sum("TOTAL), 0) from " + taxes), invoiced);
    EXPECT_EQ(sum("SUBTOTAL - DTOMONTO + ADICIONAL + IVAMONTO - IVADEC2799 + CONSUMO + EXTRA), 0) from " + taxes), invoiced);
    EXPECT_GT(sum("IVADEC2799), 0) from " + taxes), 0);
}

// what a row of an analysis says; the narrower list that opens from it, with all that made the row
static const char *narrower[][2] = {
    {"VENTAS_VENDEDOR_MES(<m>, 2)|CODIGO|MFACTURAS - MDEVOLUCIONES", "SUBTOTAL from DETALLE_VENTAS_VENDEDOR(?, <m>, 2)"},
    {"VENTAS_VENDEDOR_MES(<m>, 2)|CODIGO|MFACTURAS - MDEVOLUCIONES", "MFACTURAS - MDEVOLUCIONES from VENTAS_CLIENTE_VENDEDOR(?, <m>, 2)"},
    {"VENTAS_VENDEDOR_MES(<m>, 2)|CODIGO|MFACTURAS - MDEVOLUCIONES", "BASEVTAS - BASEDEV from VENTAS_ARTICULO_VENDEDOR(?, <m>, 'N', 2)"},
    {"VENTAS_CLIENTE_VENDEDOR(2, <m>, 1)|NIT|MFACTURAS - MDEVOLUCIONES", "SUBTOTAL from DETALLE_VENTAS_CLIENTE(?, <m>, 1, 2)"},
    {"VENTAS_ARTICULO_VENDEDOR(2, <m>, 'N', 1)|ARTICULO|CANTVTAS - CANTDEV", "CANTIDAD from DETALLE_VENTAS_ARTICULO_VEND(?, <m>, 2, 1)"},
    {"VENTAS_CLIENTE_MES(<m>, 1)|NIT|NETO", "SUBTOTAL from DETALLE_VENTAS_CLIENTE(?, <m>, 1)"},
    {"VENTAS_ARTICULO_CLIENTE('900123456', <m>, 'N', 0)|ARTICULO|CANTVTAS - CANTDEV", "CANTIDAD from DETALLE_VENTAS_ARTICULO(?, <m>, '900123456')"},
    {"VENTAS_ARTICULO_MES(<m>, 'N', 1, 1, 'N', '0', '0', '0')|ARTICULO|TOTNETO", "TOTAL from DETALLE_VENTAS_ARTICULO(?, <m>, '', 1, 0, 1)"},
    {"VENTAS_FAMILIA_MES(<m>, 1, 1)|FAMILIA|BASENETO", "BASENETO from VENTAS_GRUPO_MES(<m>, 1, 1, ?)"},
    {"VENTAS_ARTICULO_MES(<m>, 'N', 0, 0, 'S', '0', '0', '0')|ARTICULO|TOTNETO", "TOTAL from DETALLE_VENTAS_ARTICULO(?, <m>, '', 0, 0, 0, null, 'S')"},
    {"VENTAS_FABRICA_MES(<m>, 1, 1)|coalesce(FAMILIA, '-')|BASENETO", "BASENETO from VENTAS_GRUPO_MES(<m>, 1, 1, '0', ?)"},
    {"VENTAS_ARTICULO_MES(<m>, 'N', 1, 0, 'N', '0', '0', '0')|ARTICULO|BASENETO",
        "TOTAL from (select first 1 TOTAL from VENTAS_ANUALES_ARTICULO(?, maxvalue(<m>), 1) order by PERIODO desc)"},
    {"VENTAS_CLIENTE_MES(<m>, 0)|NIT|NETO", "TOTAL from (select first 1 TOTAL from VENTAS_ANUALES_CLIENTE(?, maxvalue(<m>), 0) order by PERIODO desc)"},
    {"VENTAS_VENDEDOR_MES(<m>, 2)|CODIGO|MFACTURAS - MDEVOLUCIONES",
        "TOTAL from (select first 1 TOTAL from VENTAS_ANUALES_VENDEDOR(?, maxvalue(<m>), 2) order by PERIODO desc)"},
    {"CLIENTES_ARTICULO(<m>, '000002', 1)|NIT|TOTAL", "TOTAL from DETALLE_VENTAS_ARTICULO('000002', <m>, ?, 1)"},
};
TEST_F(SoldFigures, OfANarrowerFormAddUpToTheRowItCameFrom)
{
    execute("update ARTICULO set MARC_COD = null where ARTI_COD = '000120'");
    for (auto &[analysis, list] : narrower) {
        SCOPED_TRACE(list);
        const auto dated = [&](const QString &sql) { return QString(sql).replace("<m>", QString(range).replace("and", ",")); };
        const QStringList of = dated(analysis).split('|');
        const Rows rows = fdm.Quorvan.select(QString("select %1, sum(%2) from %3 group by 1").arg(of[1], of[2], of[0]));
        EXPECT_GT(rows.size(), 0u);
        for (const Row &r : rows)
            EXPECT_EQ(value(dated(QString("select coalesce(sum(%1), 0) from %2").arg(QString(list).section(" from ", 0, 0), QString(list).section(" from ", 1))), {r[0]}).amount(),
                r[1].amount()) << r[0].text().toStdString();
    }
}

// A point of sale may belong to all: its sales are those of the agency that has the prefix.
TEST_F(SoldFigures, OfAllAgenciesAddUpToTheWhole)
{
    execute("update PUNTO_VENTA set SUCU_ID = 0 where PTVT_ID in (1, 3)");
    for (const char *report : {"NETO) from VENTAS_CLIENTE_MES(<m>, <a>)", "BASENETO) from VENTAS_ARTICULO_MES(<m>, 'N', <a>, 0, 'N', '0', '0', '0')",
             "VENTAS - DEVOL) from VENTAS_USUARIO(<m>, <a>)", "BASE) from REP_UTILIDAD_VENTAS(5, 'N', <m>, null, null, null, null, null, null, 'C', 'G', 'N', 'N', <a>)",
             "SUBTOTAL - DTO + ADICIONAL) from REP_VENTAS_CLIENTE(5, null, null, 0, null, null, null, null, <m>, 'N', 'C', 'S', 'S', <a>)"}) {
        Amount all;
        for (const Row &agency : fdm.Quorvan.select("select SUCU_ID from SUCURSALES where SUCU_ID > 0"))
            all += value("select sum(" + QString(report).replace("<m>", QString(range).replace("and", ",")).replace("<a>", agency[0].text())).amount();
        EXPECT_EQ(all, sold) << report;
    }
}
