// The receivables data module: whether a document may be paid, and what it still owes.
#pragma once
#include "shell/dm.h"

struct Tfdmcar {
    // Later: the document's date comes after the payment
    enum Payable { Yes, NotFound, OtherCustomer, Later, Paid };
    Payable valide_documento(
        int type, const QString &prefix, const QString &number, const QString &nit, QDate date) const
    {
        return Payable(
            fdm.Quorvan
                .value("select ERROR from BUSCA_ID_DOC_CARTERA(?, ?, ?, ?, ?, 0)", {type, prefix, number, nit, date})
                .integer());
    }
    Amount saldo_doc_cartera(int type, int id, QDate date) const
    {
        return fdm.Quorvan.value("select SALDO from SALDO_DOC_CARTERA(?, ?, ?, 0)", {type, id, date}).amount();
    }

    // ---- from form to form; the reader clears them
    QString nota_debito_imprimir, nota_credito_imprimir, aplicacion_imprimir, anticipo_imprimir;
};
inline Tfdmcar fdmcar;
