// What customers pay with, where that is booked, and which bank account it goes to.
#include "accounting/account.h"
#include "shell/dm.h"
#include "shell/tableeditor.h"

struct Tfformapago : TableEditor {
    DataSet CFormapago{"CFormapago"}, CBancos{"CBancos"}, CPrefijos{"CPrefijos"};
    FIELDS(CFormapago, FOPA_ID, FOPA_NOM, FOPA_CTACONTA, FOPA_CTANIIF, FOPA_CONSIGNA, FOPA_TARJETA, FOPA_CARTERA, FOPA_ACTIVA,
        FOPA_CTABCO, FOPA_PREFBCO)
    Field &BANCO = CFormapago.lookup("BANCO", FOPA_CTABCO, CBancos["CUBA_CODCTA"], CBancos["CUBA_NUMERO"]),
          &PREFIJO = CFormapago.lookup("PREFIJO", FOPA_PREFBCO, CPrefijos["PREF_PRE"], CPrefijos["PREF_PRE"]);

    Tfformapago() : TableEditor("Formas de pago", {1000, 460}, CFormapago)
    {
        fdm.require("FACTURACION", 127);
        CBancos.select("select CUBA_CODCTA, CUBA_NUMERO from CUENTAS_BANCO order by CUBA_CODCTA");
        CPrefijos.select("select distinct PREF_PRE from PREFIJOS where TIDO_COD in (64, 71) order by PREF_PRE");
        CFormapago.select("select * from FORMAS_PAGO order by FOPA_ID").afterInsert([this] {
            FOPA_CONSIGNA = FOPA_TARJETA = FOPA_CARTERA = "N";
            FOPA_ACTIVA = "S";
        });
        content(Column(table(Grid(CFormapago,
                           {{FOPA_ID, "Código"},
                               GridColumn(FOPA_NOM, "Nombre").letters(22),
                               Account(FOPA_CTACONTA, "Cuenta", Chart::Local),
                               Account(FOPA_CTANIIF, "Cuenta NIIF", Chart::Niif),
                               GridColumn(FOPA_CONSIGNA, "Consignación").check(),
                               GridColumn(FOPA_TARJETA, "Tarjeta").check(),
                               GridColumn(FOPA_CARTERA, "Cartera").check(),
                               GridColumn(BANCO, "Cuenta bancaria").letters(14),
                               {PREFIJO, "Prefijo bancos"},
                               GridColumn(FOPA_ACTIVA, "Activa").check()})
                           .file("FormasPago")),
            Line(Gap(), saves(), forgets())));
        DataSet::refreshAll({&CBancos, &CPrefijos, &CFormapago});
    }
};
FORM(Tfformapago)
