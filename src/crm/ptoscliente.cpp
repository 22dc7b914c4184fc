// What a customer, or a seller, has in points: his ledger for some days, and the points that he began with.
//   Form::give(fdmter.nit_abrir, NIT.text()); Form::open("Tfptoscliente");
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/menu.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include "toolkit/textfile.h"

class PointsLedger : public Form {
protected:
    struct Ledger {
        const char *rows, *balance, *begin;               // of whom: procedures, the last of which sets what somebody begins with
        Value whose;
        QString name;
        bool byHand;                                      // also for him alone, without a file
    };
    PointsLedger(const QString &title, const Ledger &ledger, std::initializer_list<QWidget *> buttons, int access = -1);
    void showInitial();
    bool isEmpty() const { return CPuntos_.isEmpty(); }
    const Ledger ledger_;
private:
    void list();
    void readBalance();
    void take();
    void import();
    void begin(const Value &whose, const Value &points);
    const int access_;
    DataSet CPuntos_{"CPuntos"}, Periodo_{"Periodo"};
    FIELDS(CPuntos_, FECHA, OPERACION, SALDO, DEBITOS, CREDITOS)
    Field &DESDE = Periodo_.memory("DESDE", Kind::Date), &HASTA = Periodo_.memory("HASTA", Kind::Date),
          &ACUMULADOS = Periodo_.memory("ACUMULADOS", Kind::Integer), &VENCER = Periodo_.memory("VENCER", Kind::Integer),
          &ARCHIVO = Periodo_.memory("ARCHIVO", Kind::Text, 255), &DIA = Periodo_.memory("DIA", Kind::Date),
          &INICIAL = Periodo_.memory("INICIAL", Kind::Amount, 2), &FILTROS = Periodo_.memory("FILTROS", Kind::Text, 1);
    FieldWidget &day_ = Edit(DIA, "Fecha:"), &file_ = Edit(ARCHIVO, "Archivo:");
    GridView *grid_;
    Panel *initial_;
};

PointsLedger::PointsLedger(const QString &title, const Ledger &ledger, std::initializer_list<QWidget *> buttons, int access)
    : Form(title, {760, 520}), ledger_(ledger), access_(access)
{
    keepsNothing();
    CPuntos_.select(QString("select * from %1(:QUIEN, :DESDE, :HASTA)").arg(ledger_.rows)).onlyRead();
    Periodo_.open();
    fillMonth(DESDE, HASTA);
    for (Field *f : {&ACUMULADOS, &VENCER}) f->readOnly = true;
    VENCER.visible = ledger_.byHand;                      // those of sellers last
    INICIAL.visible = ledger_.byHand;
    ::onChange({&DESDE, &HASTA}, [this] { list(); });

    grid_ = &Grid(CPuntos_,
        {{FECHA, "Fecha"}, GridColumn(OPERACION, "Operación").letters(14), GridColumn(SALDO, ledger_.byHand ? "Saldo inicio dia" : "Saldo").letters(14),
            GridColumn(DEBITOS, "Débitos").sum().letters(12), GridColumn(CREDITOS, "Créditos").sum().letters(12)})
                 .file("Puntos");
    FILTROS.onChange([this] { grid_->showFilters(FILTROS == "S"); });
    content(Column(Heading(ledger_.name),
        Line(Edit(DESDE, "Fecha Inicial:"), Edit(HASTA, "Fecha Final:"), Edit(ACUMULADOS, "Puntos acumulados"), Edit(VENCER, "Puntos por vencer"),
            Check(FILTROS, "Habilitar filtros")),
        *grid_,
        wrapped(buttons)));
    initial_ = &panel("Importación de puntos iniciales", Column(Line(day_, Edit(INICIAL, "Saldo inicial:")),
        Line(file_.width(420), IconButton("folder", "Explorar", [this] {
            if (const ChosenFile f = openFile({"Archivos de texto (*.txt)", "Archivos de valores separados por comas (*.csv)"})) ARCHIVO = f.path;
        })),
        Line(Gap(), Button("F2: Importar", [this] { take(); }), Button("Esc: Cancelar", [this] { initial_->close(); }))));
    list();
    readBalance();
    onActivate([this] { grid_->setFocus(); });
    onReturn([this] {
        CPuntos_.refresh();
        readBalance();
    });
}

void PointsLedger::list()
{
    if (DESDE.isNull() || HASTA.isNull()) return;
    CPuntos_.parameters = {{"QUIEN", ledger_.whose}, {"DESDE", DESDE}, {"HASTA", HASTA}};
    CPuntos_.reopen();
}

void PointsLedger::readBalance()
{
    const Row r = fdm.Quorvan.row(QString("select * from ") + ledger_.balance, {ledger_.whose, HASTA});
    ACUMULADOS = r["PTACUM"];
    if (ledger_.byHand) VENCER = r["PTVENCER"];
}

void PointsLedger::showInitial()
{
    if (access_ >= 0) fdm.require("FACTURACION", access_);
    DIA = QDate::currentDate();
    for (Field *f : {&INICIAL, &ARCHIVO}) f->clear();     // which was taken the last time
    initial_->open(ledger_.byHand ? &day_ : &file_);
}

void PointsLedger::begin(const Value &whose, const Value &points)
{
    Transaction set(fdm.Quorvan);
    fdm.Quorvan.execute(QString("execute procedure %1(?, ?, ?)").arg(ledger_.begin), {whose, DIA, points});
    set.commit();
}

void PointsLedger::take()
{
    if (!ARCHIVO.isEmpty()) import();
    else if (!ledger_.byHand) return tell("Error al abrir el archivo, asegúrece que el nombre sea correcto y que no esté abierto en otra aplicación en este momento.");
    else begin(ledger_.whose, INICIAL);
    CPuntos_.refresh();
    readBalance();
}

// Each record stands for itself: one that is refused is named, and the next ones go on.
void PointsLedger::import()
{
    std::optional<TextFile> file;
    try { file.emplace(inFilesFolder(ARCHIVO.text()), TextFile::Format{.separator = ',', .quote = '"'}); }
    catch (const std::exception &) {
        return tell("Error al abrir el archivo, asegúrece que el nombre sea correcto y que no esté abierto en otra aplicación en este momento.");
    }
    Gathered told;
    {
        Busy busy("Importando…");
        for (bool more = true; more;)
            guarded([&] {
                told.line = 0;                            // a line that can't be read names itself
                more = file->next();
                told.line = file->line();
                const QString whose = (*file)[0].trimmed(), points = (*file)[1].trimmed();
                if (whose.isEmpty()) return;
                bool number;
                const Amount initial = Amount::parse(points, &number);
                if (!number) throw std::runtime_error(("'" + points + "' no es un número válido de puntos.").toStdString());
                begin(whose, initial);
            });
    }
    told.show("Importación de puntos iniciales");
    tell("Importación finalizada.");
    initial_->close();
}

struct Tfptoscliente : PointsLedger {
    static constexpr int Points = 13;                     // the right that all of this takes
    Tfptoscliente() : Tfptoscliente(std::exchange(fdmter.nit_abrir, {})) {}
    explicit Tfptoscliente(const QString &nit)
        : PointsLedger("Puntos por cliente",
              {.rows = "MOVIMIENTO_PUNTOS", .balance = "CONSULTA_PUNTOS_CLIENTE(0, ?, ?)", .begin = "INITIAL_POINTS", .whose = nit,
                  .name = nit + "  " + fdmter.nombre_cliente(nit), .byHand = true},
              {&Button("F5: Redimir", with("Tfredimirptos", nit)), &Button("F6:Premios", with("Tfpremios")),
                  &Button("F7:Días especiales", with("Tfptosdiasesp")), &Button("F8: Artículos", with("Tfptosarti")),
                  &Button("F9: Iniciales", [this] { showInitial(); }), &Button("F2: Reporte", Launch{.form = "Tfrngptosclie"}),
                  &Button("Esc: Salir", [this] { close(); })},
              Points)
    {
    }
    static Launch with(const char *form, const QString &nit = {})
    {
        return {.form = form, .handOver = [nit] {
            fdm.require("FACTURACION", Points);
            if (!nit.isEmpty()) give(fdmter.nit_abrir, nit);
        }};
    }
};
FORM(Tfptoscliente)

struct Tfptosvend : PointsLedger {
    Tfptosvend() : Tfptosvend(std::exchange(fdmter.vendedor_abrir, {})) {}
    explicit Tfptosvend(const QString &seller)
        : PointsLedger("Puntos por vendedor",
              {.rows = "MOVIMIENTO_PUNTOS_VENDEDOR", .balance = "CONSULTA_PUNTOS_VENDEDOR(?, ?)", .begin = "INITIAL_SELLER_POINTS",
                  .whose = seller, .name = seller + "  " + fdm.Quorvan.value("select VEND_NOMBRE from VENDEDORES where VEND_COD = ?", {seller}).text(),
                  .byHand = false},
              {&Button("F5: Redimir", Launch{.form = "Tfredimirptosv", .handOver = [this, seller] { if (!isEmpty()) give(fdmter.vendedor_abrir, seller); }}),
                  &Button("Configura", Launch{.form = "Tffactorptosv"}), &Button("F: Reporte", Launch{.form = "Tfrngptosvend"}),
                  &Button("F9: Iniciales", [this] { showInitial(); }), &Button("Esc:Cerrar", [this] { close(); })})
    {
    }
};
FORM(Tfptosvend)
