// The search for delivery notes. One that was annulled has not left the stock company either.
#include "sales/copies.h"
#include "sales/documentsearch.h"
#include "services/dmfact.h"

class Tfbuscremision : public DocumentSearch {
public:
    Tfbuscremision();
private:
    FIELDS(CBusccomp, PREF_PRE, REVT_NUMERO, REVT_FECHA, REVT_NOMTERC, VEND_COD, REVT_TOTAL, REVT_IVAMONTO, USADO, REVT_ANULADO)
};
FORM(Tfbuscremision)

Tfbuscremision::Tfbuscremision() : DocumentSearch("Búsqueda de remisiones a clientes", 32)
{
    fdm.require("FACTURACION", 31);
    const Launch consult = consulting("Tfconsremision", fdmfact.remision_consultar);
    list({
        .columns = "D.REVT_ID, D.PREF_PRE, D.REVT_NUMERO, D.REVT_FECHA, D.REVT_NOMTERC, D.VEND_COD, D.REVT_TOTAL, D.REVT_IVAMONTO, "
                   "iif(exists(select * from CONSOLIDADO_FALTANTES where COFA_TIPOORI = 32 and COFA_IDORI = D.REVT_ID "
                   "and COFA_CANTCR <> 0), 'S', 'N') USADO, D.REVT_ANULADO",
        .name = "REVT_NOMTERC",
        .fourth = {"Vended&or", "VEND_COD"},
        .grid = Grid(CBusccomp, {{PREF_PRE, "Pref."}, GridColumn(REVT_NUMERO, "Número").count(), {REVT_FECHA, "Fecha"},
                                    {REVT_NOMTERC, "Cliente"}, {VEND_COD, "Vned."}, {REVT_TOTAL, "Total"},
                                    {REVT_IVAMONTO, "IVA"}, GridColumn(USADO, "Usad").check(),
                                    GridColumn(REVT_ANULADO, "Anul.").check()})
                    .sorts()
                    .file("Remisiones", "REMISIONES A CLIENTES"),
        .buttons = {&Button("F4: Consultar", consult), &Button("F3: Anular", [this] { annul(); }),
            &linked("F8: cruces", "Tfcrucesdoc"), &linked("F12:Notas", "Tfnotasdoc"),
            &Button("Esc: Salir", [this] { close(); })},
        .consult = consult,
        .annulment = {.option = 32,
            .ask = "la remisión",
            .erase = "la REMISION",
            .used = "la remisión ya que fue utilizada",
            .annulled = [](int id) { annulStockCopy(32, id); }},
    });
}
