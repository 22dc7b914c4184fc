// New articles, one after the other.
#include "record.h"
#include "services/dmart.h"
#include "services/dmter.h"
#include "shell/dm.h"

// Where a new article gets its code: from what it belongs to, and the number after the greatest one there.
struct CodeRule {
    const char *mode;                                     // in the settings
    const char *decides;                                  // the field that brings the code
    QStringList prefix;                                   // whose articles are counted, and what their codes begin with
};
static const CodeRule codeRules[] = {
    {"SI", "", {}},
    {"FAMILIA", "FAIN_COD", {"FAIN_COD"}},
    {"GRUPO", "GRIN_COD", {"FAIN_COD", "GRIN_COD"}},
    {"SUBGRUPO", "SGIN_COD", {"FAIN_COD", "GRIN_COD", "SGIN_COD"}},
    {"MARCA", "MARC_COD", {"MARC_COD"}},
    {"GRUPO-MARCA", "MARC_COD", {"FAIN_COD", "MARC_COD"}},
};

static bool onlyDigits(const QString &t)
{
    return !t.isEmpty() && std::ranges::all_of(t, [](QChar c) { return c >= '0' && c <= '9'; });
}
static QString setting(const char *property) { return fdm.configuracion("INVENTARIO", "ARTICULOS", property); }

class TFNuevoarti : public ArticleRecord {
public:
    TFNuevoarti();
private:
    void next();
    void defaults();
    Row greatest(const QString &prefix);
    void propose();
    void save();
    void complete();
    void askSupplier();
    void storeSupplier();
    void opening(const QString &form) override;
    bool stored() const { return !ARTI_COD.stored().isEmpty(); }

    const CodeRule *rule_ = nullptr;                      // null: people type the codes
    int width_ = 6;                                       // digits of the running number
    QString proposed_;
    QStringList visited_;                                 // forms beside this one, for the article that is being made
    bool asked_ = false;                                  // for its account, which is entered here

    DataSet CProveedor{"CProveedor"};
    FIELDS(CProveedor, TERC_NIT, PVAR_COD, PVAR_DES, PVAR_COSTO)
    Field &NOMPROV = CProveedor.calculated(
        "NOMPROV", Kind::Text, [this] { return fdmter.nombre_proveedor(TERC_NIT.text()); });
    Panel *supplier_ = nullptr;
};
FORM(TFNuevoarti)

TFNuevoarti::TFNuevoarti() : ArticleRecord("Nuevo artículo ")
{
    const QString mode = setting("CODIFICAR CON NUMERACION CONSECUTIVA");
    for (const CodeRule &r : codeRules) if (mode == r.mode) rule_ = &r;
    if (rule_ && !rule_->prefix.isEmpty()) {
        bool ok;
        width_ = setting("NUMERO DE CARACTERES DEL CODIGO CONSECUTIVO AUTOMATICO").toInt(&ok);
        if (!ok || width_ < 1) {
            rule_ = nullptr;
            tell("La configuración NUMERO DE CARACTERES DEL CODIGO CONSECUTIVO AUTOMATICO no es un número. "
                 "Digite los códigos.");
        } else CArticulo[rule_->decides].onChange([this] { if (!stored()) propose(); });
    }
    REGISTRO.visible = false;
    mayNotBeTaken(ARTI_COD, &proposed_);
    CArticulo.afterInsert([this] { defaults(); });
    BONO.onChange([this] { ARTI_VALORBONO.enabled = BONO == "S"; });
    TERC_NIT.searches([](const QString &words) { return fdmter.pickSupplier(words); });
    CProveedor.select("select * from PROVEEDOR_ARTICULO where ARTI_COD = :ARTI_COD");

    const bool numbers = rule_ && rule_->prefix.isEmpty();
    FieldWidget &code = Edit(ARTI_COD, "Código:");
    if (numbers) code.only("[0-9]*");
    content(Column(record(code),
        Column(Buttons(Button("F2: Grabar", [this] { complete(); }),
                   Button("F6:Unidades", beside("Tfunidadarticulo")),
                   Button("F7: Cód. barras", beside("Tfcodigosbarrart")),
                   Button("F9: Precios", beside("Tfpreciosart")),
                   Button("ESC:Cancelar", [this] { forget(); })),
            Line(Button("F3:Adicionales", beside("Tfdatosadicart")),
                Button("F11:Contabilidad", beside("Tfcontabilart")),
                Button("F12:Ensamble", beside("Tfarticulosprod")),
                Button("F5:Equivalencia", beside("Tfequivaleart")),
                franchise(),
                Gap()))));

    KeyButton &store = Button("Grabar", [this] { storeSupplier(); });
    store.key = Qt::Key_F2;
    supplier_ = &panel("Proveedor artículo",
        Column(Line(Edit(TERC_NIT, "Proveedor:").opens("Buscar proveedores"), Edit(NOMPROV).width(260)),
            Line(Edit(PVAR_COD, "Ref. prov.:"), Edit(PVAR_COSTO, "Costo :")),
            Line(Gap(), store, Button("Esc:Cancelar", [this] { supplier_->close(); }))));
    supplier_->stays().onClose([this] { next(); });

    onActivate([this, numbers] {
        readAgain();
        const QString chosen = std::exchange(handoff.articulo_elegido, {});
        if (!chosen.isEmpty() && !stored() && (!numbers || onlyDigits(chosen))) ARTI_COD = chosen;
    });
    // Saved for the sake of a form beside it, and not finished: the other companies get it as it stands.
    onClose([this] { if (waits()) copy(); });
    next();
}

void TFNuevoarti::next()
{
    load({});
    CArticulo.append();
    go(ARTI_COD);
}

void TFNuevoarti::defaults()
{
    visited_.clear();
    asked_ = false;
    proposed_.clear();
    ARTI_COD.readOnly = false;
    for (const char *none :
        {"TAIV_COD", "ARTI_MAX", "ARTI_MIN", "ARTI_DIAS", "ARTI_PRECIO", "ARTI_CONSUMO", "ARTI_VALORBONO"})
        CArticulo[none] = 0;
    for (const char *no : {"ARTI_DESVAR", "ARTI_ENSAMBLE"}) CArticulo[no] = "N";
    CArticulo["ARTI_TIPO"] = "A";
    ARTI_EXIST = "B";
    ESAR_COD = "A";
    ARTI_FECHA = QDate::currentDate();
    if (rule_ && rule_->prefix.isEmpty()) propose();
}

// The greatest code there, and the greatest number that follows what their codes begin with.
Row TFNuevoarti::greatest(const QString &prefix)
{
    if (rule_->prefix.isEmpty())                          // each has an index of its own
        return fdm.Quorvan.row("select (select max(ARTI_COD) from ARTICULO where ARTI_COD not starting with '.'), "
                               "(select max(iif(ARTI_COD similar to '[0-9]+', cast(ARTI_COD as bigint), 0)) from ARTICULO) "
                               "from RDB$DATABASE");
    Values values{prefix, int(prefix.size()) + 1, width_};
    for (const QString &name : rule_->prefix) values.push_back(CArticulo.field(name));
    return fdm.Quorvan.row(
        "select max(ARTI_COD), max(iif(NUMERO similar to '[0-9]+', cast(NUMERO as bigint), 0)) from ("
        "select ARTI_COD, iif(ARTI_COD starting with ?, substring(ARTI_COD from cast(? as integer)), "
        "right(ARTI_COD, cast(? as integer))) NUMERO from ARTICULO where " + rule_->prefix.join(" = ? and ") +
            " = ? and ARTI_COD not starting with '.')",
        values);
}

void TFNuevoarti::propose()
{
    QString prefix;
    for (const QString &name : rule_->prefix) {
        if (CArticulo.field(name).isEmpty()) return;
        prefix += CArticulo.field(name).text();
    }
    const Row there = greatest(prefix);
    const QString last = there[0].text(),
                  end = last.startsWith(prefix) ? last.mid(prefix.size()) : last.right(width_);
    const bool numbered = prefix.isEmpty() && there[1].integer() > 0;      // a few codes with letters don't end that
    if (!last.isEmpty() && !onlyDigits(end) && !numbered) {
        tell("No se puede usar la opción de codificación automática por usar códigos alfanuméricos");
        ARTI_COD = prefix + QString(width_, '0');
        return;
    }
    if (rule_->mode == QString("SUBGRUPO") && !last.isEmpty() && !last.startsWith(prefix)) prefix = last.chopped(width_);
    qint64 number = there[1].integer();
    do proposed_ = prefix + fdm.complete_numero_n(QString::number(++number), width_);
    while (fdmArt.existe_articulo(proposed_));            // it may be a barcode
    ARTI_COD = proposed_;
}

void TFNuevoarti::save()
{
    for (const Field *f : {&ARTI_COD, &ARTI_DES, &FAIN_COD})
        if (f->isEmpty()) refuseAt(*f, "Debe indicar al menos código, descripción y grupo");
    Transaction all(fdm.Quorvan);
    if (!stored() && ARTI_COD == proposed_) {             // who makes one at the same time waits here, and gets the next code
        fdm.Quorvan.execute("select TIDO_COD from TIPO_DOCUMENTO where TIDO_COD = 101 with lock");
        if (fdmArt.existe_articulo(proposed_)) propose();
    }
    CArticulo.applyUpdates();
    all.commit();
    ARTI_COD.readOnly = true;
    changed(ARTI_COD.text());
}

void TFNuevoarti::opening(const QString &form)
{
    save();
    visited_ << form;
}

void TFNuevoarti::complete()
{
    static const std::pair<const char *, const char *> obligatory[] = {
        {"OBLIGAR UNIDADES ALTERNATIVAS AL GRABAR NUEVO ARTICULO", "Tfunidadarticulo"},
        {"OBLIGAR CODIGOS DE BARRAS AL GRABAR NUEVO ARTICULO", "Tfcodigosbarrart"},
        {"OBLIGAR PRECIOS AL GRABAR NUEVO ARTICULO", "Tfpreciosart"},
    };
    for (auto [property, form] : obligatory)
        if (!visited_.contains(form) && setting(property) == "SI") return beside(form)();
    save();
    if (!std::exchange(asked_, true)) askForAccount();
    copy(false, true);
    if (setting("PREGUNTAR PROVEEDOR AL CREAR ARTICULO") == "SI") askSupplier();
    else next();
}

void TFNuevoarti::askSupplier()
{
    const bool brief = fdm.enabled("FACTURACION", "ARTICULOS",
        "USAR DESCRIPCION CORTA EN LUGAR DE LA ESTANDAR EN BUSQUEDA Y DOCUMENTOS DE VENTA");
    CProveedor.parameters["ARTI_COD"] = ARTI_COD;
    CProveedor.reopen();
    CProveedor.append();
    CProveedor["ARTI_COD"] = ARTI_COD;
    PVAR_DES = brief ? ARTI_DESCORTA : ARTI_DES;
    supplier_->open();
}

void TFNuevoarti::storeSupplier()
{
    for (const Field *f : {&TERC_NIT, &PVAR_COSTO})
        if (f->isEmpty()) refuseAt(*f, "debe indicar el proveedor del artículo y el costo");
    if (NOMPROV.isEmpty()) refuseAt(TERC_NIT, "El proveedor no existe.");
    if (CProveedor.applyUpdates()) supplier_->close();
}
