// Prints what a point of sale has sold, earned and owes at the end of its day.
#include "printform.h"
#include "services/dmfact.h"

struct Tfimprcieroper : PrintForm {
    static inline const PrintedDocument print = [] {
        PrintedDocument d{
            .type = 303,
            .title = "Cierre de operación No. ",
            .rows = "IMPR_CIEROPER(:ID)",
            .annulled = "select CIOP_ANULADO from CIERRE_OPERDIA where CIOP_ID = ?",
            .items =
                {
                    {"PREFIJO", text("PREF")},
                    {"NUMERO", text("NUMERO")},
                    {"FECHA", text("FECHA")},
                    {"FECHA LETRAS", text(longDate("FECHA"))},
                    {"MES LETRAS", text(monthOf("FECHA"))},
                    {"VENDEDOR", text("VEND")},
                    {"NOMBRE VENDEDOR", text("NOMVEND")},
                    {"BODEGA", text("NOMBODEGA")},
                    {"COD BODEGA", text("CODBODEGA")},
                    {"PUNTO", text("NOMPUNTO")},
                    {"COD PUNTO", text("CODPUNTO")},
                    {"NUMERO COCHE",
                        text(found("select ACPV_COCHE from ACTIVA_PTOVTA where PTVT_COD = :CODPUNTO and ACPV_FECHA = :FECHA"))},
                    {"TOTAL VENTA", number("TOTALVTA")},
                    {"IVA VENTA", number("IVATOTAL")},
                    {"TOTAL MAS IVA VENTA", number("TOTALMASIVA")},
                    {"OBSEQUIOS", number("OBSEQUIOS")},
                    {"SUBSIDIO COMISION", number("SUBSIDIO")},
                    {"COMISION", number("COMISION")},
                    {"TOTAL COMISION", number("TOTCOMISION")},
                    {"TOTAL AHORRO", number("AHORRO")},
                    {"DESCUENTO MENAJE", number("DTOMENAJE")},
                    {"DESCUENTO SURTIDO", number("DTOSURTIDO")},
                    {"RETENCION ICA PORCENTAJE", number("RTICAPOR")},
                    {"RETENCION ICA MONTO", number("RTICAMON")},
                    {"ARRIENDO COCHE", number("ARRIENDO")},
                    {"DIFERENCIA VENTAS", number("DESCUADRE")},
                    {"TOTAL A PAGAR", number("APAGAR")},
                    {"ENTREGAR", number("ENTREGAR")},
                    {"FACTURA VENTA PUBLICO", text("FACVTA")},
                    {"FACTURA VENTA FALTANTE", text("FACCOCH")},
                    {"PEDIDO MENAJE", text("PEDMEN")},
                    {"SALIDA OBSEQUIOS", text("SALOBS")},
                    {"COMANDA INICIAL", text("COMINI")},
                    {"COMANDA FINAL", text("COMFIN")},
                    {"OBSERVACIONES", text("OBS")},
                    {"USUARIO REGISTRO", text(registered("AUDI_USUARIO"))},
                },
            .blocks = {accounts()},
            .passes = PrintedDocument::HeaderAlone,
            .stamp = PrintedDocument::NaturalSize,
            .plainTexts = true,
            .onePage = true,
            .zeros = true,
        };
        d.blocks[0].items.remove("AUXILIAR CENTRO CONTABLE");
        return d;
    }();
    Tfimprcieroper()
        : PrintForm({.title = "Imprimir cierre operación",
              .what = "los documntos",
              .document = print,
              .key = &fdmfact.cierre_consultar,
              .general = true})
    {
    }
};
FORM(Tfimprcieroper)
