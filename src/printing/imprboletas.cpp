// Prints the raffle ballots of an invoice again.
#include "ballots.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"

class Tfimprboletas : public BallotForm {
public:
    Tfimprboletas();
private:
    void run() override;
    DataSet CPrefijo{"CPrefijo"};
    FIELDS(CPrefijo, PREF_PRE)
    FIELDS(Opciones, PREFIJO, DESDE)
};
FORM(Tfimprboletas)

Tfimprboletas::Tfimprboletas() : BallotForm({.title = "Imprimir boletas", .what = "las facturas", .document = ballotPrint()})
{
    CPrefijo
        .select("select distinct P.PREF_PRE from PREFIJOS P join AUTORIZACIONES A "
                "on A.TIDO_COD = P.TIDO_COD and A.PREF_PRE = P.PREF_PRE "
                "and PREF_ACTUAL between AUTO_INICIAL and AUTO_FINAL "
                "where P.TIDO_COD = 31 and PREF_ACTIVO = 'S' order by 1")
        .open();
    Opciones.memory("PREFIJO", Kind::Text, 4);
    Opciones.memory("DESDE", Kind::Text, 8);
    ask(Line(Lookup(PREFIJO, "Prefijo:", PREF_PRE, {&PREF_PRE}).width(80),
        Edit(DESDE, "Factura:").width(120),
        IconButton("search", "Buscar facturas", [] { exec("Tfbuscfactura"); }),
        Gap()));
    PREFIJO = PREF_PRE;
}

void Tfimprboletas::run()
{
    Opciones.post();
    const QString number = fdm.complete_numero_n(DESDE.text(), 8);
    const Value invoice = fdm.Quorvan.value(
        "select FACT_ID from FACTURAS where FACT_ANULADO = 'N' and PREF_PRE = ? and FACT_NUMERO = ?", {PREFIJO, number});
    if (invoice.isNull()) tell("No se encontró la factura " + PREFIJO.text() + number);
    else if (!printBallots(int(invoice.integer()))) tell("La factura indicada no tiene boletas asociadas.");
    DESDE = QString();
    throw Cancelled();                                    // it stays open for the next invoice
}
