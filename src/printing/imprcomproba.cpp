// Prints an accounting voucher in one of its books, with the layout of its type or else as the report file says.
#include "printform.h"
#include "report.h"
#include "services/dmcnt.h"
#include <QCheckBox>

static PrintedDocument voucher(const QString &rows)
{
    return {
        .type = 1,
        .title = "Comprobante No. ",
        .rows = rows + "(:ID)",
        .carryMarks = {"TOTAL DEBITOS", "TOTAL CREDITOS"},
        .items =
            {
                {"TIPO", text("TIPO")},
                {"NOMBRE TIPO", text("NOMTIPO")},
                {"PREFIJO", text("PREF")},
                {"NUMERO", text("NUMERO")},
                {"FECHA", text("FECHA")},
                {"CONCEPTO", text("CONCEPTO")},
                {"REFERENCIA", text("REFER")},
                {"ENCABEZADO NIT", text("NITENC")},
                {"ENCABEZADO NOMBRE", text("NOMENC")},
                {"TOTAL DEBITOS", money(sum("DEBITO"))},
                {"TOTAL CREDITOS", money(sum("CREDITO"))},
                {"MONTO COMPROBANTE", money("MONTO")},
                {"MONTO LETRAS", text(inWords("MONTO"))},
            },
        .lines =
            {
                {"ITEM", text("ITEM")},
                {"CUENTA", text("CUENTA")},
                {"NOMBRE CUENTA", text("NOMCUENTA")},
                {"NIT TERCERO", text("NIT")},
                {"NOMBRE TERCERO", text("NOMTERCERO")},
                {"CENTRO COSTO", text("PROYECTO")},
                {"SUBCENTRO COSTO", text("CENTRO")},
                {"SUBSUBCENTRO COSTO", text("SUBCENTRO")},
                {"NOMBRE CENTRO COSTO", text("NOMPROY")},
                {"NOMBRE SUBCEBTRO COSTO", text("NOMCENT")},
                {"NOMBRE SUBSUBCEBTRO COSTO", text("NOMSUBCENT")},
                {"CONCEPTO ITEM", text("ITCONCEPTO")},
                {"REFERENCIA ITEM", reference("ITREFER")},
                {"ARTICULO", text("ARTICULO")},
                {"DESCRIPCION ARTICULO", text("NOMARTIC")},
                {"DEBITO ITEM", number("DEBITO")},
                {"CREDITO ITEM", number("CREDITO")},
                {"NETO ITEM", number([](Print &p) { return Value(p["DEBITO"].amount() - p["CREDITO"].amount()); })},
                {"BASE ITEM", number("BASE")},
                {"PORCENTAJE ITEM", number("PORC")},
                {"DOCUMENTO ITEM", text("NUMDOC")},
                {"DOCUMENTO APLICACION", text("NUMAPLICA")},
                {"DOCUMENTO VENCE", text("VENCE")},
            },
        .plainTexts = true,
        .onePage = true,
        .zeros = true,
    };
}

struct Tfimprcomproba : PrintForm {
    static inline const PrintedDocument local = voucher("IMPR_COMPROBANTE"), niif = voucher("IMPR_COMPROBANTE_NIIF");
    QCheckBox *ckniif = offer("Cuentas NIIF", false);
    DataSet CComproba{"CComproba"};
    FIELDS(CComproba, TIPO, PREF, NUMERO, FECHA, FTO)

    Tfimprcomproba()
        : PrintForm({.title = "Imprimir comprobante",
              .what = "el comprobante",
              .document = local,
              .key = &fdmcnt.comprobante_editar,
              .general = true,
              .asks = true})
    {
    }
    const PrintedDocument &document() const override { return ckniif->isChecked() ? niif : local; }
    QString layout(const Print &p) const override { return p["TIPO"].text().trimmed(); }
    QString missing(const Print &p) const override
    {
        return "No se encontró el formato de impresión para el comprobante " + p["TIPO"].text();
    }
    void run() override
    {
        // A zero says nothing beside the amount on the other side.
        CComproba
            .select("select P.*, nullif(DEBITO, 0) DEBE, nullif(CREDITO, 0) HABER from "
                    + QString(document().rows).replace(":ID", ":CLAVE") + " P")
            .onlyRead()
            .parameters = {{"CLAVE", id}};
        CComproba.reopen();
        if (FTO == "S") return PrintForm::run();
        const bool letter = fdm.configuracion("CONTABILIDAD", "COMPROBANTES",
                                "TAMAÑO DEL PAPEL PARA IMPRIMIR COMPROBANTES CONTABLES") == "CARTA";
        const QString day = FECHA.text();
        Report("contabilidad/Reportes/comprobantes.rav", letter ? "Comprobante" : "Comprobantemed", CComproba)
            .give("Titulo", ckniif->isChecked() ? "Comprobante contable NIIF" : "Comprobante contable")
            .give("Fecha", QStringList{day.left(4), fdm.meses.value(day.mid(4, 2).toInt()), day.mid(6)}.join(' '))
            .print("Comprobante No. " + TIPO.text() + PREF.text() + NUMERO.text());
    }
};
FORM(Tfimprcomproba)
