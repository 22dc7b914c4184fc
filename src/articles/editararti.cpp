// One article after the other, to look at and to change.
#include "record.h"
#include "services/dmart.h"
#include "shell/dm.h"
#include "shell/replication.h"
#include <QApplication>

class TFEditararti : public ArticleRecord {
public:
    TFEditararti();
private:
    QWidget &buttons();
    void choose(const QString &codeOrBarcode);
    void show(const QString &code);
    void save(bool copies);
    void step(bool forward);
    void find();
    void showFirst(const QString &which, const Values &values);
    void mayLeave();
    void keepStock();
    void makeInactive();
    void warnOfDocuments();
    void opening(const QString &form) override;

    Field &CODIGO = ficha.memory("CODIGO", Kind::Text, 20), &BUSCAR = ficha.memory("BUSCAR", Kind::Text, 60);
    Panel *search_ = nullptr;
    bool moved_ = false;                                  // there are documents with it
};
FORM(TFEditararti)

TFEditararti::TFEditararti() : ArticleRecord("Consultar/Modificar artículo")
{
    CODIGO.onChange([this] {
        const QString typed = CODIGO.text();
        if (typed == ARTI_COD.text()) return;
        CODIGO = ARTI_COD;
        if (!typed.isEmpty()) choose(typed);
    });
    FAIN_COD.onChange([this] { if (!(FAIN_COD.value() == FAIN_COD.stored())) warnOfDocuments(); });
    GRIN_COD.onChange([this] {                            // another family empties it, and has said so
        if (FAIN_COD.value() == FAIN_COD.stored() && !(GRIN_COD.value() == GRIN_COD.stored())) warnOfDocuments();
    });
    TAIV_COD.onChange([this] {
        if (moved_ && !(TAIV_COD.value() == TAIV_COD.stored()))
            tell("Advertencia. El artículo ya tiene movimientos. Los documentos previos no se actualizarán con este "
                 "cambio.");
    });
    ESAR_COD.onChange([this] { if (ESAR_COD == "I") makeInactive(); });

    content(Column(record(Edit(CODIGO, "Código:")), buttons()));
    search_ = &panel("Búsqueda rápida por descripción ",
        Line(Edit(BUSCAR).width(360), Button("F5:Buscar", [this] { find(); })));
    search_->ends();
    onKey("Ctrl+F", [this] { search_->open(); });

    onActivate([this] {
        readAgain();
        const QString chosen = std::exchange(handoff.articulo_elegido, {});
        if (!chosen.isEmpty()) choose(chosen);
        Form::go(ARTI_DES);
    });
    onClose([this] { mayLeave(); });
    load({});
    choose(std::exchange(handoff.articulo_elegido, {}));
}

QWidget &TFEditararti::buttons()
{
    KeyButton &copyNow = Button("SF8:Replica", [this] { copy(true); })
                             .when(fdm.enabled("INVENTARIO", "ARTICULOS", "REPLICAR CAMBIOS EN ARTICULOS"));
    onKey("Alt+F8", [&copyNow] { if (copyNow.isVisible()) copyNow.click(); });
    KeyButton &leave = Button("Salir", [this] { close(); });
    leave.key = Qt::Key_Escape;
    const Launch stock{.form = "TFExistencias", .handOver = [this] { give(handoff.articulo_existencia, ARTI_COD.text()); }};
    return Column(Buttons(Button("F2: Grabar", [this] { save(true); show(ARTI_COD.text()); Form::go(CODIGO); }),
                      Button("F4: Anterior", [this] { step(false); }),
                      Button("F5: Siguiente", [this] { step(true); }),
                      Button("F6:Unidades", beside("Tfunidadarticulo")),
                      Button("F7:Cód.barras", beside("Tfcodigosbarrart")),
                      Button("F8: Existencia", stock),
                      Button("F9: Precios", beside("Tfpreciosart")),
                      leave),
        Line(Button("F3:Adicional", beside("Tfdatosadicart")),
            Button("F11:Contabil.", beside("Tfcontabilart")),
            Button("F12:Ensamble", beside("Tfarticulosprod")),
            Button("SF5:Equivale", beside("Tfequivaleart")),
            Button("&Recordar", beside("Tfalertas")),
            Button("Documento", beside("Tfdocsarti")),
            franchise(),
            copyNow,
            Gap()));
}

void TFEditararti::opening(const QString &form)
{
    if (ARTI_COD.isEmpty()) throw Cancelled();
    if (form == "Tfarticulosprod" && !fdm.valide_acceso(accessModule(), 6)) throw Cancelled();
    if (form != "Tfpreciosart" || fdm.valide_acceso(accessModule(), 3) ||
        fdm.enabled("FACTURACION", "ARTICULOS",
            "PERMITIR ENTRAR A LA OPCION DE PRECIOS EN MODO DE SOLO LECTURA A USUARIOS SIN ACCESO"))
        return;
    tell("Acceso no permitido. Contacte al administrador del sistema.");
    throw Cancelled();
}

// ---- which article it is

void TFEditararti::choose(const QString &codeOrBarcode)
{
    if (codeOrBarcode.isEmpty()) return;
    mayLeave();
    const Row found = fdm.Quorvan.row("select ID from VALIDE_ARTICULO(?) where TIPO <> '0'", {codeOrBarcode});
    if (!found) return tell("Código " + codeOrBarcode + " no encontrado");
    if (CArticulo.hasChanges() && !confirm("Si sale ahora perderá los datos no grabados, continuar?")) return;
    show(found[0].text());
}

void TFEditararti::show(const QString &code)
{
    CArticulo.parameters["COD"] = code;
    const Together ahead(fdm.Quorvan,
        {[&] { CArticulo.ask(); }, [&] { fdmArt.tiene_movimiento(code); }, [&] { fdm.auditoria(101, code); }});
    load(code);
    CODIGO = code;
    REGISTRO = fdm.auditoria(101, code);
    moved_ = fdmArt.tiene_movimiento(code);
    ARTI_EXIST.enabled = !moved_;
}

void TFEditararti::step(bool forward)
{
    save(false);
    const QString than = forward ? ">" : "<", order = forward ? "" : " desc";
    if (handoff.texto_busqueda == "CODIGO")
        return showFirst("ARTI_COD " + than + " ? order by ARTI_COD" + order, {ARTI_COD});
    // || '' keeps the database from gathering half of all articles before it takes the next one
    showFirst(QString("ARTI_DES %1= ? and (ARTI_DES || '' <> ? or ARTI_COD || '' %1 ?) order by ARTI_DES%2, ARTI_COD%2")
                  .arg(than, order),
        {ARTI_DES, ARTI_DES, ARTI_COD});
}

void TFEditararti::find()
{
    search_->close();
    save(false);
    showFirst("ARTI_DES > ? order by ARTI_DES, ARTI_COD", {BUSCAR});
}

void TFEditararti::showFirst(const QString &which, const Values &values)
{
    const Value code = fdm.Quorvan.value("select first 1 ARTI_COD from ARTICULO where " + which, values);
    if (code.isNull()) QApplication::beep();
    else show(code.text());
}

void TFEditararti::mayLeave()
{
    if (!waits()) return;
    if (replicatesArticles()) {
        tell("No se han replicado los cambios del artículo. Use el botón grabar antes de editar un nuevo artículo.");
        throw Cancelled();
    }
    copy();                                               // to nobody; what was saved beside it is looked at once
    askForAccount();
}

// ---- changes

void TFEditararti::save(bool copies)
{
    if (fdm.valide_acceso(accessModule(), 0)) {
        keepStock();
        copies |= CArticulo.hasChanges() || waits();
        if (!CArticulo.applyUpdates()) throw Cancelled();
        if (!copies) return;
        copy();
        return askForAccount();
    }
    tell("Acceso no permitido. NO se grabarán los cambios.");
    if (waits()) copy();                                  // saved beside it, by a right of its own
    CArticulo.cancelUpdates();
}

// The first goods may have come in since the article was shown.
void TFEditararti::keepStock()
{
    if (ARTI_EXIST.value() == ARTI_EXIST.stored() || !fdmArt.tiene_movimiento(ARTI_COD.text())) return;
    ARTI_EXIST = ARTI_EXIST.stored();
    ARTI_EXIST.enabled = !(moved_ = true);
    tell("Entre tanto el artículo tuvo movimientos. La forma de manejar sus existencias ya no se puede cambiar.");
    throw Cancelled();
}

void TFEditararti::warnOfDocuments()
{
    if (moved_)
        tell("Advertencia. El artículo ya tiene movimientos. La contabilización no se actualizará automáticamente ni se "
             "afectarán los documentos previamente contabilizados.");
}

void TFEditararti::makeInactive()
{
    const Amount stock = fdm.Quorvan.value("select sum(EXISTENCIA) from EXISTENCIAS_UNIDAD(?, ?, ?)",
        {ARTI_COD, QDate::currentDate(), ARTI_UNIDAD.stored()}).amount();
    if (stock <= 0) return;
    tell("No se puede inactivar un artículo con existencias. Se dejara en No Vender. Haga la salida de la existencia para "
         "inactivarlo.");
    ESAR_COD = "N";
}
