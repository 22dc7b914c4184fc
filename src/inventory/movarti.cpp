// What came in and went out of an article, with what was left each time.
#include "printing/consult.h"
#include "services/article.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfmovarti : Form {
    const QString article = std::exchange(handoff.articulo_elegido, {});
    DataSet datos{"datos"}, CMovimiento{"CMovimiento"};
    Field &ARTICULO = datos.memory("ARTICULO", Kind::Text, 80), &DESDE = datos.memory("DESDE", Kind::Date),
          &SALDO = datos.memory("SALDO", Kind::Amount, 4);
    FIELDS(CMovimiento, MVAR_FECHA, TIPO, NUMERO, BODE_COD, MVAR_LOTE, ENTRADA, SALIDA, QUEDA, MVAR_COSTO, MVAR_TIPODOC, MVAR_IDREF)

    Tfmovarti() : Form("Movimiento por artículo", Cascade)
    {
        datos.open();
        ARTICULO = article + "  " + articleData.desc_articulo(article);
        DESDE = QDate::currentDate().addMonths(-3);
        ARTICULO.readOnly = SALDO.readOnly = true;
        MVAR_COSTO.visible = !fdm.ocultar_costos;
        CMovimiento.select(movements()).onlyRead().parameters["CODIGO"] = article;
        content(Column(Line(Edit(ARTICULO, "Artículo:").width(500), Edit(DESDE, "Desde:"), Edit(SALDO, "Saldo anterior:")),
            Grid(CMovimiento,
                {{MVAR_FECHA, "Fecha"},
                    {TIPO, "Documento"},
                    {NUMERO, "Número"},
                    {BODE_COD, "Bodega"},
                    {MVAR_LOTE, "Lote"},
                    GridColumn(ENTRADA, "Entradas").sum(),
                    GridColumn(SALIDA, "Salidas").sum(),
                    {QUEDA, "Saldo"},
                    {MVAR_COSTO, "Costo"}})
                .chosen([this] { consult(MVAR_TIPODOC, MVAR_IDREF); })
                .file("Movimiento"),
            Line(Gap(), Button("ESC: Salir", [this] { close(); }))));
        DESDE.onChange([this] { read(); });
        read();
    }

    // In base units. A document's number is in its own table.
    static QString movements()
    {
        QString number;
        for (const Row &r : fdm.Quorvan.select("select TIDO_COD from TIPO_DOCUMENTO"))
            if (const auto *t = Tfdm::tabla_documento(int(r[0].integer())); t && t->prefix)
                number += QString(" when %1 then (select %2 || %3 from %4 where %5 = MVAR_IDREF)")
                              .arg(QString::number(t->type), t->prefix, t->number, t->table, t->key);
        return "select MVAR_FECHA, TIDO_NOMCORTO TIPO, cast(case MVAR_TIPODOC" + number + " end as varchar(20)) NUMERO, "
               "BODE_COD, MVAR_LOTE, iif(MVAR_CANT > 0, MVAR_CANT, null) ENTRADA, iif(MVAR_CANT < 0, -MVAR_CANT, null) SALIDA, "
               "cast(:SALDO as numeric(18, 4)) + sum(MVAR_CANT) over (order by MVAR_FECHA, MVAR_CONS) QUEDA, MVAR_COSTO, MVAR_TIPODOC, MVAR_IDREF "
               "from MOVIMIENTO_ARTICULO left join TIPO_DOCUMENTO on TIDO_COD = MVAR_TIPODOC "
               "where ARTI_COD = :CODIGO and MVAR_FECHA >= :DESDE and MVAR_ANULADO = 'N' order by MVAR_FECHA, MVAR_CONS";
    }

    void read()
    {
        SALDO = fdm.Quorvan.value("select sum(EXISTENCIA) from EXISTENCIAS_UNIDAD(?, ?, '')", {article, DESDE.date().addDays(-1)})
                    .amount();
        CMovimiento.parameters["SALDO"] = SALDO;
        CMovimiento.parameters["DESDE"] = DESDE;
        CMovimiento.reopen();
    }
};
FORM(Tfmovarti)
