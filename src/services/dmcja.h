// The cash data module: receipts, what pays them, and where that money goes.
#pragma once
#include "toolkit/dataset.h"

struct Tfdmcja {
    const Source TRecicja{"TRecicja", "select * from RECIBOS_CAJA where RECA_ID = :ID"};
    // the documents it pays, and how
    const Source TPagoclie{
        "TPagoclie", "select * from RECIBOS_CAJA_DETALLE where RECA_ID = :RECA_ID order by RCDE_ITEM"};
    const Source TRecipago{"TRecipago", "select * from RECIBOS_CAJA_PAGO where RECA_ID = :RECA_ID order by RCPA_ITEM"};
    const Source TFormapago{"TFormapago", "select * from FORMAS_PAGO where FOPA_ACTIVA = 'S' order by FOPA_ID"};
    const Source TCaja{"TCaja", "select * from CAJAS where CAJA_ACTIVA = 'S' order by CAJA_ID"};
    const NewKey Sidrecicaja{"CAMBIE_ID_RECICAJA"};

    // A cheque, card or transfer that is in the cash box already; 0 when it isn't.
    Amount monto_doc_en_caja(int box, int form, const QString &bank, const QString &account, const QString &number);
    struct Bono {
        QString banco, cuenta, numero;
        QDate fecha;
        explicit operator bool() const { return !numero.isEmpty(); }
    };

    // Posting a stored receipt, with its voucher; then what its payments bring to the bank.
    // the key of the entries, to be confirmed; 0 when the voucher of the sale says it all
    int contabilice_recicaja(int receipt, const QString &prefix, QDate date);
    void contabilizar_recibo(int receipt, const QString &prefix, QDate date);
    void contabilizar_consignaciones(int receipt);

    // ---- from form to form; the reader clears them
    QDate fecha_bono;                                     // vouchers available until then
    QString recibo_editar, recibo_imprimir, provisional_imprimir, egreso_imprimir;

    // ---- no area asks for these yet
    Bono valide_bono(QDate date, Amount amount);          // an unused voucher of exactly this amount
};
inline Tfdmcja fdmcja;
