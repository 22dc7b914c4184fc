#include "dmcja.h"
#include "posting.h"
#include "shell/dm.h"

Amount Tfdmcja::monto_doc_en_caja(int box, int form, const QString &bank, const QString &account, const QString &number)
{
    return fdm.Quorvan
        .value(
            "select first 1 DPCA_MONTO from DOCUMENTOS_PAGO_CAJA "
            "where CAJA_ID = ? and FOPA_ID = ? and DPCA_BANCO = ? and DPCA_CUENTA = ? and DPCA_NUMERO = ? and DPCA_TIPOSAL = 0 and DPCA_IDSAL = 0",
            {box, form, bank, account, number})
        .amount();
}

Tfdmcja::Bono Tfdmcja::valide_bono(QDate date, Amount amount)
{
    const Row r = fdm.Quorvan.row("select BANCO, CUENTA, NUMERO, FECHA from VALIDE_BONO(?, ?)", {date, amount});
    return {r[0].text(), r[1].text(), r[2].text(), r[3].date()};
}

int Tfdmcja::contabilice_recicaja(int receipt, const QString &prefix, QDate date)
{
    const Row r = fdm.Quorvan.row(
        "select (select min(INCJ_ID) from INTERFAZ_CAJA where TIDO_COD = 61 and PREF_PRE = ?), iif(STANDS_WITH_SALES(?), 1, 0) "
        "from RDB$DATABASE", {prefix, receipt});
    const int interfaz = int(r[0].integer());
    if (r[1].integer()) return 0;
    if (interfaz) return contabilice(61, receipt, interfaz, date);
    fdm.Quorvan.afterCommit([] { tell("Interfaz de recibo no encontrada. No se contabilizará el recibo."); });
    return 0;
}

void Tfdmcja::contabilizar_recibo(int receipt, const QString &prefix, QDate date)
{
    confirme_contabilizacion(contabilice_recicaja(receipt, prefix, date));
}

void Tfdmcja::contabilizar_consignaciones(int receipt)
{
    for (const Row &r : fdm.Quorvan.select(
             "select COFA_TIPODES, COFA_IDDES, COFA_UNIDAD, COFA_LISTA, coalesce(CONS_FECHA, COTJ_FECHA) FECHA "
             "from CONSOLIDADO_FALTANTES left join CONSIGNA on COFA_TIPODES = 71 and CONS_ID = COFA_IDDES "
             "left join CONSIGNA_TARJETAS on COFA_TIPODES = 64 and COTJ_ID = COFA_IDDES "
             "where COFA_TIPOORI = 61 and COFA_IDORI = ? and COFA_TIPODES in (64, 71)",
             {receipt})) {
        const int type = int(r[0].integer()), id = int(r[1].integer());
        const QDate date = r[4].date();
        if (const int only = unica_interfaz(type, r[2].text(), r[3])) {
            contabilizar(type, id, only, date);
            continue;
        }
        fdm.Quorvan.afterCommit([=] {
            guarded([=] {
                if (const int chosen = abre_interfaz(type, r[2].text(), true, r[3])) contabilizar(type, id, chosen, date);
            });
        });
    }
}
