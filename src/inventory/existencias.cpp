// How much of an article each warehouse has, also those of the company that keeps stock for others.
#include "services/article.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct TFExistencias : Form {
    const QString article = std::exchange(handoff.articulo_existencia, {}),
                  warehouse = std::exchange(handoff.bodega_existencia, {});
    const QDate asked = QDate::fromString(std::exchange(handoff.fecha_documento, {}), "yyyy/MM/dd"),
                date = asked.isValid() ? asked : QDate::currentDate();
    DataSet datos{"datos"}, CUnidades{"CUnidades"}, CExistencias{"CExistencias"}, CExistencias2{"CExistencias2"};
    Field &UNIDAD = datos.memory("UNIDAD", Kind::Text, 8), &ARTICULO = datos.memory("ARTICULO", Kind::Text, 80),
          &PROMEDIO = datos.memory("PROMEDIO", Kind::Amount, 2), &ULTIMO = datos.memory("ULTIMO", Kind::Amount, 2);
    const bool elsewhere = articleData.conecte_compania2();

    TFExistencias() : Form("Existencias", {760, 420})
    {
        fdm.require(fdm.modulo == "CARTERA" ? "FACTURACION" : fdm.modulo, 4);
        const Row known = fdm.Quorvan.row("select ARTI_DES, ARTI_EXIST from ARTICULO where ARTI_COD = ?", {article});
        if (!known || known[1].text() == "N") {
            tell("El artículo no tiene control de existencias.");
            throw Cancelled();
        }
        CUnidades.select("select UNIDAD from UNIDADES(:CODIGO)").parameters["CODIGO"] = article;
        CUnidades.open();
        datos.open();
        ARTICULO = article + "  " + known[0].text();
        UNIDAD = CUnidades["UNIDAD"];
        for (Field *f : {&ARTICULO, &PROMEDIO, &ULTIMO}) f->readOnly = true;
        for (Field *cost : {&PROMEDIO, &ULTIMO}) cost->visible = !fdm.ocultar_costos;

        QWidget &here = stock(CExistencias, fdm.Quorvan);
        const auto there = [this]() -> QWidget & {
            return Group("Compañía de existencias", stock(CExistencias2, articleData.Compania2));
        };
        content(Column(Edit(ARTICULO, "Artículo:").width(500),
            Line(Lookup(UNIDAD, "Unidad:", CUnidades["UNIDAD"], {&CUnidades["UNIDAD"]}).width(110),
                Edit(PROMEDIO, "Costo promedio:"),
                Edit(ULTIMO, "Último costo:")),
            elsewhere ? Column(here, there()) : here,
            Line(Gap(), Button("ESC: Salir", [this] { close(); }))));
        onKey("F2", [this] { close(); });
        UNIDAD.onChange([this] { read(); });
        read();
        CExistencias.locate(CExistencias["BODEGA"], warehouse);
    }

    QWidget &stock(DataSet &rows, Connection &company)
    {
        rows.on(company)
            .select("select E.*, BODE_NOM, EXISTENCIA - RESERVADO DISPONIBLE from EXISTENCIAS_UNIDAD(:CODIGO, :FECHA, :UNIDAD) E "
                    "join BODEGA on BODE_COD = BODEGA")
            .onlyRead()
            .key({"BODEGA"})
            .parameters = {{"CODIGO", article}, {"FECHA", date}};
        return Grid(rows,
            {{rows["BODEGA"], "Bodega"},
                GridColumn(rows["BODE_NOM"], "Nombre").letters(22),
                GridColumn(rows["EXISTENCIA"], "Existencia").sum(),
                GridColumn(rows["RESERVADO"], "Reservado").sum(),
                GridColumn(rows["DISPONIBLE"], "Disponible").sum(),
                {rows["STAND"], "Stand"}})
            .file("Existencias");
    }

    void read()
    {
        for (DataSet *rows : {&CExistencias, &CExistencias2}) {
            if (rows == &CExistencias2 && !elsewhere) continue;
            rows->parameters["UNIDAD"] = UNIDAD;
            rows->refresh();
        }
        if (fdm.ocultar_costos) return;
        PROMEDIO = articleData.costo_promedio(article, UNIDAD.text(), date);
        ULTIMO = articleData.ultimo_costo(article, UNIDAD.text(), date);
    }
};
FORM(TFExistencias)
