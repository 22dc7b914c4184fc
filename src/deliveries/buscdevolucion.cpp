// The search for returns. From the editor it also shows the sales project, and offers to annul the money that was given back.
#include "sales/copies.h"
#include "sales/documentsearch.h"
#include "services/dmfact.h"

struct Tfbuscdevolucion : DocumentSearch {
    FIELDS(CBusccomp,
        PREF_PRE,
        DEVT_NUMERO,
        DEVT_NEGOCIO,
        DEVT_FECHA,
        DEVT_NOMTERC,
        DEVT_TOTAL,
        DEVT_IVAMONTO,
        VEND_COD,
        DEVT_ANULADO)

    explicit Tfbuscdevolucion(bool fromEditor = false) : DocumentSearch("Búsqueda de devoluciones de clientes", 33)
    {
        fdm.require("FACTURACION", 41);
        const Launch consult = consulting("Tfconsdevolucion", fdmfact.devolucion_consultar);
        Annulment annulment{.option = 42,
            .ask = "la devolución",
            .erase = "la DEVOLUCION",
            .used = "la devolución ya que fue utilizada",
            .settlements = {{43,
                "select distinct A.APCL_ID from APLICACION_CLIENTE A join APLICACION_CLIENTE_DETALLE D on D.APCL_ID = A.APCL_ID "
                "where APCL_ANULADO = 'N' and ACDE_TIPODOC = 33 and ACDE_IDDOC = ?",
                "La devolución ya fue cancelada con la aplicación %1. Desea anular la aplicación?", false}},
            .harmless = {43},
            .annulled = [](int id) { annulStockCopy(33, id); }};
        if (fromEditor) {
            annulment.harmless << 62;
            annulment.settlements.push_back({62,
                "select distinct E.EGRE_ID from EGRESOS E join EGRESOS_CRUCEC D on D.EGRE_ID = E.EGRE_ID "
                "where EGRE_ANULADO = 'N' and EGCC_TIPODOC = 33 and EGCC_IDDOC = ?",
                "La devolución ya fue cancelada con un egreso %1. Desea anular el egreso?", false});
        }
        const bool byProject =
            fromEditor && fdm.enabled("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO");
        DEVT_NEGOCIO.visible = fromEditor;
        list({
            .columns = "D.DEVT_ID, D.PREF_PRE, D.DEVT_NUMERO, D.DEVT_NEGOCIO, D.DEVT_FECHA, D.DEVT_NOMTERC, D.DEVT_TOTAL, "
                       "D.DEVT_IVAMONTO, D.VEND_COD, D.DEVT_ANULADO",
            .name = "DEVT_NOMTERC",
            .fourth = byProject ? std::pair("&Proyecto", "DEVT_NEGOCIO") : std::pair("Vended&or", "VEND_COD"),
            .grid = Grid(CBusccomp,
                {{PREF_PRE, "Prefijo"}, GridColumn(DEVT_NUMERO, "Número").count(), {DEVT_NEGOCIO, "Proyecto"},
                    {DEVT_FECHA, "Fecha"}, {DEVT_NOMTERC, "Tercero"}, {DEVT_TOTAL, "Total"}, {DEVT_IVAMONTO, "IVA"},
                    {VEND_COD, "Vend."}, GridColumn(DEVT_ANULADO, "Anul.").check()})
                        .sortsDown(ID)
                        .file("Devoluciones", "DEVOLUCIONES"),
            .buttons = {&Button("F4: Consultar", consult), &Button("F3: Anular", [this] { annul(); }),
                &linked("F8: Abonos", "Tfabonoscli"), &linked("F12:Notas", "Tfnotasdoc"),
                &Button("Esc: Salir", [this] { close(); })},
            .consult = consult,
            .annulment = annulment,
        });
    }
};
FORM(Tfbuscdevolucion)

struct Tfbuscdevolucionv : Tfbuscdevolucion {
    Tfbuscdevolucionv() : Tfbuscdevolucion(true) {}
};
FORM(Tfbuscdevolucionv)
