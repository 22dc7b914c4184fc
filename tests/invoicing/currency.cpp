// An invoice in another currency: typed and seen in it, kept in local money.
#include "editor.h"
#include "services/dmfact.h"
#include "toolkit/fields.h"

struct ForeignInvoice : InvoiceEditor {
    void SetUp() override
    {
        InvoiceEditor::SetUp();
        set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
        execute("update TASA_CAMBIO_MONEDA set TACA_VALOR = iif(TIMO_COD = 1, 4000, 5000)");
        execute("update PRECIOS_ARTICULO set PRAR_FIJO = 400000 where ARTI_COD = '000001'");
        execute("update CLIENTES set CLIE_DSCTO = null, CLIE_RTEFTE = 0, CLIE_RTEICA = 0");
    }
    Amount shown(Form &f, const char *field) { return f.findChild<FieldWidget *>(field)->field.amount(); }
};

TEST_F(ForeignInvoice, StandsEverywhereInLocalMoney)
{
    Form &f = start();
    type("900234567"); press("Return", 3);
    EXPECT_EQ(shown(f, "FACT_TRM"), 4000);
    line("000001", "1");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_PRUNIT"), "100.00");
    EXPECT_EQ(shown(f, "FACT_TOTAL"), 100);
    const Amount owed = value("select SALDO from SALDO_CLIENTE('900234567', current_date + 1, null)").amount();
    save();

    const Row stored = last();
    const Value id = stored["FACT_ID"];
    EXPECT_EQ(stored["FACT_TOTAL"].amount(), 400000);
    EXPECT_EQ(value("select FADE_TOTAL from FACTURAS_DETALLE where FACT_ID = ?", {id}).amount(), 400000);
    EXPECT_EQ(value("select SALDO from SALDO_CLIENTE('900234567', current_date + 1, null)").amount(), owed + 400000);
    EXPECT_EQ(value("select MVCL_VALOR || '/' || MVCL_MONEDA from MOVIMIENTO_CLIENTES where MVCL_TIPOREF = 31 and MVCL_IDREF = ?", {id}).text(),
        "400000.00/1");
    for (const char *book : {"COMPROBANTE_DETALLE", "COMPROBANTE_DETALLE_NIIF"})
        EXPECT_EQ(value(QString("select sum(CODE_DEBITO) from %1 join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) "
                                "where ENCO_TIPOREF = 31 and ENCO_IDREF = ? and CUEN_COD starting '1305'").arg(book), {id}).amount(),
            400000) << book;
    EXPECT_EQ(value("select first 1 TOTALFAC from IMPR_FACTURA(?, 'S')", {id}).amount(), 100);

    closeForms();
    fdmfact.factura_consultar = id.text();
    Form &seen = open("Tfconsfactventa");
    EXPECT_EQ(shown(seen, "FACT_TOTAL"), 400000);
    go(seen, "ENORIGEN"); press("Space");
    EXPECT_EQ(shown(seen, "FACT_TOTAL"), 100);
}

TEST_F(ForeignInvoice, IsPaidToTheCentByAnAdvanceThatCoversIt)
{
    set("FACTURACION", "FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA", "SI");
    execute("update TASA_CAMBIO_MONEDA set TACA_VALOR = 4011.17 where TIMO_COD = 1");
    execute("update CLIENTES set CLIE_RTEFTE = 2.5, CLIE_RTEICA = 6, CLIE_RTFTEBASE = 0, CLIE_RTICABASE = 0");
    execute("insert into ANTICIPOS_CLIENTE (ANCL_ID, PREF_PRE, ANCL_NUMERO, TERC_NIT, ANCL_FECHA) values (9101, '0000', '1', '900234567', current_date)");
    execute("insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, MVCL_VALOR, MVCL_ANULADO) "
            "values ('900234567', current_date, 61, 0, 45, 9101, -200000, 'N')");
    for (const char *pieces : {"7", "8", "9"}) {
        Form &f = start();
        type("900234567"); press("Return", 3);
        line("000002", pieces);
        ::enter(f, "FACT_ANTICIPO", f.findChild<FieldWidget *>("NETO")->field.text());
        const Value before = last()["FACT_ID"];
        save();
        EXPECT_NE(last()["FACT_ID"], before);
        EXPECT_EQ(value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {last()["FACT_ID"]}).amount(), 0) << pieces;
        closeForms();
    }
}
