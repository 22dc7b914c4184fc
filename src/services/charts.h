// What differs between the two charts of accounts.
//
//   fdm.Quorvan.value(QString("select CUEN_NOM from %1 where CUEN_COD = ?").arg(chartOf(Chart::Niif).table), {account})
#pragma once

enum class Chart { Local, Niif };

struct ChartOf {
    const char *table, *lines;                            // of vouchers on its accounts
    const char *check, *sign;                             // in messages
    const char *list, *create, *modify;                   // its forms
};
inline const ChartOf &chartOf(Chart c)
{
    static const ChartOf local{
        "CUENTAS", "COMPROBANTE_DETALLE", "VALIDE_CUENTA_C", "", "Tfcuentas", "Tfnvacuenta", "Tfmodcuenta"};
    static const ChartOf niif{"CUENTAS_NIIF", "COMPROBANTE_DETALLE_NIIF", "VALIDE_CUENTA_NIIF_C", "NIIF ",
        "Tfcuentasniif", "Tfnvacuentaniif", "Tfmodcuentaniif"};
    return c == Chart::Niif ? niif : local;
}
