// The ledger of a third party: what made him owe, what he paid, and what he owed then.
//   Form::give(fdmter.nit_elegido, NIT.text()); Form::open("Tfmovcliente");
#include "printing/consult.h"
#include "services/dmter.h"
#include "toolkit/button.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfmovcliente : Form {
    const QString nit = std::exchange(fdmter.nit_elegido, {});
    DataSet CMovimientos{"CMovimientos"};
    FIELDS(CMovimientos, ID, TIPOREF, IDREF, FECHA, DOCUMENTO, NUMERO, APLICA, DEBITO, CREDITO, SALDO)

    Tfmovcliente() : Form("Movimientos", Cascade)
    {
        CMovimientos
            .select("select MVCL_ID ID, MVCL_TIPOREF TIPOREF, MVCL_IDREF IDREF, MVCL_FECHA FECHA, R.TIDO_NOMLARGO DOCUMENTO, D.PREFIJO || D.NUMERO NUMERO, "
                    "iif(MVCL_TIPOREF = MVCL_TIPODOC and MVCL_IDREF = MVCL_IDDOC, null, A.PREFIJO || A.NUMERO) APLICA, "
                    "iif(MVCL_VALOR > 0, MVCL_VALOR, null) DEBITO, iif(MVCL_VALOR < 0, -MVCL_VALOR, null) CREDITO, SALDO "
                    "from (select M.*, sum(MVCL_VALOR) over (order by MVCL_FECHA, MVCL_ID) SALDO "
                    "from MOVIMIENTO_CLIENTES M where TERC_NIT = :NIT and MVCL_ANULADO = 'N' order by MVCL_FECHA desc, MVCL_ID desc) "
                    "left join TIPO_DOCUMENTO R on R.TIDO_COD = MVCL_TIPOREF "
                    "left join LINKED_DOCUMENTS D on D.TIDO_COD = MVCL_TIPOREF and D.ID = MVCL_IDREF "
                    "left join LINKED_DOCUMENTS A on A.TIDO_COD = MVCL_TIPODOC and A.ID = MVCL_IDDOC")
            .key({"ID"}).onlyRead().parameters["NIT"] = nit;
        content(Column(Heading(nit + "  " + fdmter.nom_tercero(nit)),
            Grid(CMovimientos,
                {{FECHA, "Fecha"},
                    GridColumn(DOCUMENTO, "Documento").letters(24).count(),
                    GridColumn(NUMERO, "Número").letters(12),
                    GridColumn(APLICA, "Aplica a").letters(12),
                    GridColumn(DEBITO, "Débito").sum(),
                    GridColumn(CREDITO, "Crédito").sum(),
                    {SALDO, "Saldo"}})
                .sorts()
                .chosen([this] { consult(TIPOREF, IDREF); })
                .file("Movimientos"),
            Line(Gap(), Button("Esc: Salir", [this] { close(); }))));
        onActivate([this] { CMovimientos.refresh(); });
    }
};
FORM(Tfmovcliente)
