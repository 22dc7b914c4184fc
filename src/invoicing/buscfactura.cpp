#include "buscfactura.h"
#include "sales/copies.h"
#include "sales/payment.h"
#include "services/dmfact.h"
#include "shell/handoff.h"

FORM(Tfbuscfactura)

Tfbuscfactura::Tfbuscfactura()
    : DocumentSearch("Búsqueda de facturas de venta", 31, !std::exchange(handoff.modo_apertura, false))
{
    fdm.require("FACTURACION", 21);
    const bool byProject = fdm.enabled("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO");
    const bool byReference = fdm.enabled(
        "FACTURACION", "FACTURAS", "BUSCAR FACTURAS POR DETALLE DEL CLIENTE EN LUGAR DE POR VENDEDOR");
    FACT_DETCLINOM.visible = byReference;

    const Launch consult = consulting("Tfconsfactventa", fdmfact.factura_consultar);
    list({
        .columns =
            "D.FACT_ID, D.PREF_PRE, D.FACT_NUMERO, D.FACT_FECHA, D.FACT_NOMCLIENTE, D.FACT_ANULADO, D.VEND_COD, D.FACT_IVAMONTO, D.FACT_TOTAL, "
            "D.FACT_DETCLINOM, TERC_CONTACTO, CODDIST ZONA_ID, CODZONA SUBZ_COD, D.FACT_NEGOCIO",
        .joins =
            "left join TERCEROS T on T.TERC_NIT = D.TERC_NIT left join PLACE_OF(D.TERC_NIT, D.FACT_SUCURSAL) on true",
        .name = "FACT_NOMCLIENTE",
        .fourth = byReference ? std::pair("&Referencia", "FACT_DETCLINOM")
                  : byProject ? std::pair("&Proyecto", "FACT_NEGOCIO")
                              : std::pair("&Vendedor", "VEND_COD"),
        .recent = true,
        .only = {"Sólo sin entregar", "D.FACT_ANULADO = 'N' and SHEET_OF(D.FACT_ID) is null"},
        .grid = Grid(
            CBusccomp, {{PREF_PRE, "Prefijo"}, GridColumn(FACT_NUMERO, "Número").count(), {FACT_NEGOCIO, "Proyecto"},
                           {FACT_FECHA, "Fecha"}, {FACT_NOMCLIENTE, "Tercero"}, {TERC_CONTACTO, "Contacto/R.Social"},
                           {VEND_COD, "Vend."}, {ZONA_ID, "Dist."}, {SUBZ_COD, "Zona"}, {FACT_DETCLINOM, "Referencia"},
                           GridColumn(FACT_IVAMONTO, "IVA").sum(), GridColumn(FACT_TOTAL, "Total").sum(),
                           GridColumn(FACT_ANULADO, "Anul.").check()})
                    .sorts()
                    .file("Facturas", "FACTURAS DE VENTA"),
        .buttons = {&Button("F4: Consultar", consult), &Button("F3: Anular", [this] { annul(); }),
            &Button("F5: Recibo",
                [this] { if (mayCash(20) && !id().isEmpty()) takePayment(ID, QDate::currentDate()); }), &linked("F7: Abonos", "Tfabonoscli"),
            &linked("F8: cruces", "Tfcrucesdoc"), &linked("F12:Notas", "Tfnotasdoc"),
            &Button("F6: Entrega", Launch{"Tfentregadoc", -1, {}, [this] { requireOrClose("FACTURACION", 24); }}),
            &choosing("Enter:Seleccionar"), &Button("Esc: Salir", [this] { close(); })},
        .consult = consult,
        .pick = consult.handOver,
        .annulment = {.option = 22,
            .ask = "la FACTURA",
            .erase = "la FACTURA",
            .used = "la factura ya que fue utilizada",
            .settlements = {{61,
                "select R.RECA_ID from RECIBOS_CAJA R join RECIBOS_CAJA_DETALLE D on D.RECA_ID = R.RECA_ID "
                "where RECA_ANULADO = 'N' and RCDE_TIPODOC = 31 and RCDE_IDDOC = ?",
                "La factura ya fue cancelada con el recibo %1. Desea anular el recibo?"}},
            .longNames = false,
            .annulled = [](int id) { annulStockCopy(31, id); }},
    });
}
