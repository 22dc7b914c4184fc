// What a customer still owes, document by document, and what he has paid in advance.
//   Form::give(fdmter.nit_elegido, NIT.text()); Form::open("Tfcartcliente");
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "shell/menu.h"
#include "toolkit/button.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfcartcliente : Form {
    const QString nit = std::exchange(fdmter.nit_elegido, {});
    const bool consults = std::exchange(handoff.modo_consulta, false);
    DataSet CCartera{"CCartera"};
    FIELDS(CCartera, TIPO, ID, DOCUMENTO, PREFIJO, NUMERO, FECHA, VENCE, VALOR, SALDO)
    Field &DIAS = CCartera.calculated("DIAS", Kind::Integer, [this]() -> Value {
        const qint64 late = VENCE.date().daysTo(QDate::currentDate());
        return late > 0 && SALDO.amount() > 0 ? Value(late) : Value();
    });

    Tfcartcliente() : Form("Cartera por cliente", Cascade)
    {
        CCartera.select("select MVCL_TIPODOC TIPO, MVCL_IDDOC ID, TIDO_NOMLARGO DOCUMENTO, PREFIJO, NUMERO, M.FECHA, VENCE, VALOR, SALDO "
                        "from (select MVCL_TIPODOC, MVCL_IDDOC, min(MVCL_FECHA) FECHA, coalesce(max(MVCL_VENCE), min(MVCL_FECHA)) VENCE, "
                        "sum(iif(MVCL_TIPOREF = MVCL_TIPODOC and MVCL_IDREF = MVCL_IDDOC, MVCL_VALOR, 0)) VALOR, sum(MVCL_VALOR) SALDO "
                        "from MOVIMIENTO_CLIENTES where TERC_NIT = :NIT and MVCL_ANULADO = 'N' group by 1, 2 having sum(MVCL_VALOR) <> 0) M "
                        "left join TIPO_DOCUMENTO T on T.TIDO_COD = MVCL_TIPODOC "
                        "left join LINKED_DOCUMENTS D on D.TIDO_COD = MVCL_TIPODOC and D.ID = MVCL_IDDOC order by VENCE")
            .key({"TIPO", "ID"}).onlyRead().parameters["NIT"] = nit;
        const Launch payments{.form = "Tfabonoscli", .handOver = [this] {
                                  if (CCartera.isEmpty()) throw Cancelled();
                                  give(handoff.tipo_documento, TIPO.text());
                                  give(handoff.id_documento, ID.text());
                              }};
        content(Column(Heading(nit + "  " + fdmter.nombre_cliente(nit)),
            Grid(CCartera,
                {GridColumn(DOCUMENTO, "Documento").letters(24).count(),
                    {PREFIJO, "Prefijo"},
                    {NUMERO, "Número"},
                    {FECHA, "Fecha"},
                    {VENCE, "Vence"},
                    GridColumn(DIAS, "Días").letters(6),
                    {VALOR, "Valor"},
                    GridColumn(SALDO, "Saldo").sum()})
                .sorts()
                .chosen(payments)
                .colors([this](const Field &) -> GridLook { return {.text = DIAS.isNull() ? QColor() : QColor(Qt::darkRed)}; })
                .file("Cartera"),
            Line(Gap(), Button("F5:Abonos", payments), Button("Esc: Salir", [this] { close(); }))));
        onActivate([this] { CCartera.refresh(); });
    }
};
FORM(Tfcartcliente)
