// How much of an article each warehouse has, also those of the company that keeps stock for others.
#include "database/beside.h"
#include "services/article.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include <QLabel>

static const char *const stockOf = "select BODEGA, BODE_NOM, EXISTENCIA, RESERVADO, EXISTENCIA - RESERVADO DISPONIBLE, STAND "
                                   "from EXISTENCIAS_UNIDAD(:CODIGO, :FECHA, :UNIDAD) join BODEGA on BODE_COD = BODEGA";

// The warehouses of another company come when its server answers; nobody waits for them.
class OtherCompanysStock : public QObject {
public:
    OtherCompanysStock(DataSet &rows, const Login &company) : rows_(rows), server_(company), name_(company.path)
    {
        silence_.setSingleShot(true);
        silence_.setInterval(4000);
        silence_.callOnTimeout([this] { say("No se pudo entablar la conexión con " + name_); });
    }
    QWidget &show(QWidget &grid)
    {
        grid_ = &grid;
        state_ = static_cast<QLabel *>(&Text(""));
        return Group("Compañía de existencias", Column(*state_, grid));
    }
    void ask(const Values &of)
    {
        say("Consultando…");
        silence_.start();
        server_.ask([=, this, asked = ++asked_](Connection &other) {
            return [=, this, all = other.select(stockOf, of)] { if (asked == asked_) answer(all); };
        }, [this](const QString &) { silence_.start(0); });
    }
private:
    void say(const QString &text)
    {
        state_->setText(text);
        state_->setVisible(!text.isEmpty());
        grid_->setVisible(text.isEmpty());
    }
    void answer(const Rows &all)
    {
        silence_.stop();
        say({});
        rows_.reopen();
        for (const Row &r : all) {
            rows_.append();
            for (qsizetype i = 0; i < r.names->size(); ++i) rows_.field(r.names->at(i)) = r[int(i)];
            rows_.post();
        }
        rows_.first();
    }
    DataSet &rows_;
    Beside server_;
    const QString name_;
    QTimer silence_;
    QLabel *state_ = nullptr;
    QWidget *grid_ = nullptr;
    int asked_ = 0;                                       // only the newest unit counts
};

struct TFExistencias : Form {
    const QString article = std::exchange(handoff.articulo_existencia, {}),
                  warehouse = std::exchange(handoff.bodega_existencia, {});
    const QDate asked = QDate::fromString(std::exchange(handoff.fecha_documento, {}), "yyyy/MM/dd"),
                date = asked.isValid() ? asked : QDate::currentDate();
    DataSet datos{"datos"}, CUnidades{"CUnidades"}, CExistencias{"CExistencias"}, CExistencias2{"CExistencias2"};
    Field &UNIDAD = datos.memory("UNIDAD", Kind::Text, 8), &ARTICULO = datos.memory("ARTICULO", Kind::Text, 80),
          &PROMEDIO = datos.memory("PROMEDIO", Kind::Amount, 2), &ULTIMO = datos.memory("ULTIMO", Kind::Amount, 2);
    std::optional<OtherCompanysStock> elsewhere;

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

        CExistencias.select(stockOf).onlyRead().key({"BODEGA"}).parameters = {{"CODIGO", article}, {"FECHA", date}};
        QWidget &here = stock(CExistencias);
        guarded([this] {                                  // also where that company is named wrongly
            if (const Login other = articleData.compania2(); !other.path.isEmpty()) elsewhere.emplace(CExistencias2, other);
        });
        content(Column(Edit(ARTICULO, "Artículo:").width(500),
            Line(Lookup(UNIDAD, "Unidad:", CUnidades["UNIDAD"], {&CUnidades["UNIDAD"]}).width(110),
                Edit(PROMEDIO, "Costo promedio:"),
                Edit(ULTIMO, "Último costo:")),
            elsewhere ? Column(here, elsewhere->show(there())) : here,
            Line(Gap(), Button("ESC: Salir", [this] { close(); }))));
        onKey("F2", [this] { close(); });
        UNIDAD.onChange([this] { read(); });
        read();
        CExistencias.locate(CExistencias["BODEGA"], warehouse);
    }

    QWidget &there()
    {
        for (const char *name : {"BODEGA", "BODE_NOM", "STAND"}) CExistencias2.memory(name, Kind::Text, 30).readOnly = true;
        for (const char *name : {"EXISTENCIA", "RESERVADO", "DISPONIBLE"}) CExistencias2.memory(name, Kind::Amount, 4).readOnly = true;
        return stock(CExistencias2);
    }
    static QWidget &stock(DataSet &rows)
    {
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
        CExistencias.parameters["UNIDAD"] = UNIDAD;
        CExistencias.refresh();
        if (elsewhere) elsewhere->ask({article, date, UNIDAD});
        if (fdm.ocultar_costos) return;
        PROMEDIO = articleData.costo_promedio(article, UNIDAD.text(), date);
        ULTIMO = articleData.ultimo_costo(article, UNIDAD.text(), date);
    }
};
FORM(TFExistencias)
