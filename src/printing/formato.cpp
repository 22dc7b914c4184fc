// The editors of a print layout: its paper, the data items placed on it, and the texts, lines and pictures around them.
#include "print.h"
#include "services/dmfact.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/gridtable.h"
#include <QCheckBox>
#include <QFile>

class LayoutEditor : public Form {
protected:
    explicit LayoutEditor(bool isNew);
    void build(QWidget &document, QWidget &prefix, QWidget &buttons);
    void open(const Value &type, const Value &prefix);

    DataSet CFormato{"CFormato"}, CFormdatos{"CFormdatos"}, CFormlineas{"CFormlineas"};
    FIELDS(CFormato,
        TIDO_COD,
        PREF_PRE,
        FORM_IMPRE,
        FORM_NROITEMS,
        FORM_PAGINAS,
        FORM_ENTRELINEA,
        FORM_FONT,
        FORM_FSIZE,
        FORM_PAPELAN,
        FORM_PAPELAL)
    FIELDS(CFormdatos,
        DAFO_DATO,
        DAFO_IMPRIME,
        DAFO_POSX,
        DAFO_POSY,
        DAFO_INI,
        DAFO_LONG,
        DAFO_FORMATO,
        DAFO_REPITE,
        DAFO_FONT,
        DAFO_FSIZE,
        DAFO_LIQUIDA,
        DAFO_POSYVAR,
        DAFO_CORTARPALABRAS,
        DAFO_JUSTIFICA,
        DAFO_PAGINA,
        DAFO_ITEM)
    FIELDS(CFormlineas,
        FOLI_TIPO,
        FOLI_POSX,
        FOLI_POSY,
        FOLI_X,
        FOLI_Y,
        FOLI_CADENA,
        FOLI_FONT,
        FOLI_FSIZE,
        FOLI_LIQUIDA,
        FOLI_REPITE,
        FOLI_PAGINA,
        FOLI_ITEM,
        FOLI_IMAGEN)
private:
    QWidget &items();
    QWidget &elements();
    void loadPicture();
    const bool new_;
    DataSet Impresoras{"Impresoras"}, Letras{"Letras"}, Tipos{"Tipos"};
    FIELDS(Impresoras, IMPRESORA)
    FIELDS(Letras, LETRA)
    FIELDS(Tipos, TIPO, NOMBRE)
    Panel *picture_ = nullptr;
};

static void fill(Field &f, const QStringList &values)
{
    f.data.memory(f.name.toLatin1(), Kind::Text, 60);
    f.data.open();
    for (const QString &v : values) {
        f.data.append();
        f = v;
        f.data.post();
    }
    f.data.first();
}

LayoutEditor::LayoutEditor(bool isNew) : Form("Definición de formatos documentos", Cascade), new_(isNew)
{
    CFormato.from(fdmfact.TFormato).cascades().afterInsert([this] {
        FORM_IMPRE = "Predeterminada";
        FORM_PAGINAS = "S";
        FORM_ENTRELINEA = 50;
    });
    CFormdatos.from(fdmfact.Tformsdatos).detailOf(CFormato, {"TIDO_COD", "PREF_PRE"}).numbers(DAFO_ITEM).afterInsert([this] {
        DAFO_INI = DAFO_PAGINA = 1;
        DAFO_FONT = FORM_FONT;
        DAFO_FSIZE = FORM_FSIZE;
        DAFO_REPITE = DAFO_LIQUIDA = DAFO_POSYVAR = "N";      // an empty one would print nowhere
        DAFO_CORTARPALABRAS = "S";
        DAFO_JUSTIFICA = "I";
    });
    CFormlineas.from(fdmfact.Tformslineas).detailOf(CFormato, {"TIDO_COD", "PREF_PRE"}).numbers(FOLI_ITEM).afterInsert([this] {
        FOLI_TIPO = "T";
        FOLI_FONT = FORM_FONT;
        FOLI_FSIZE = FORM_FSIZE;
        FOLI_LIQUIDA = "N";
        FOLI_PAGINA = 1;
    });
    fill(IMPRESORA, fdm.impresoras());
    fill(LETRA, layoutFonts());
    Tipos.memory("TIPO", Kind::Text, 1);
    fill(NOMBRE, {"Texto", "Linea", "Cuadro", "Gráfico"});
    Tipos.changeEach([this] { TIPO = NOMBRE.text().left(1); });
    CFormlineas.lookup("CLASE", FOLI_TIPO, TIPO, NOMBRE);
}

void LayoutEditor::open(const Value &type, const Value &prefix)
{
    CFormato.parameters = {{"TIPO", type}, {"PREF", prefix}};
    CFormato.reopen();
    CFormdatos.orderBy({"DAFO_DATO"});
    CFormlineas.orderBy({"FOLI_CADENA", "FOLI_POSY"});
}

// ---- how it looks

void LayoutEditor::build(QWidget &document, QWidget &prefix, QWidget &buttons)
{
    QWidget &paper = Text("Tamaño papel (pulgadas):");
    paper.setProperty("bottom", true);
    paper.setMinimumHeight(26);
    content(Column(Line(document,
                       prefix,
                       Lookup(FORM_IMPRE, "Impresora:", IMPRESORA, {&IMPRESORA}),
                       Edit(FORM_NROITEMS, "Número de repeticiones items:").width(185),
                       Check(FORM_PAGINAS, "Permitir varias páginas"),
                       Edit(FORM_ENTRELINEA, "Espacio entre líneas:"),
                       Gap()),
        Line(Lookup(FORM_FONT, "Tipo de letra:", LETRA, {&LETRA}),
            Edit(FORM_FSIZE).width(50),
            paper,
            Edit(FORM_PAPELAN, "Ancho:").width(70),
            Edit(FORM_PAPELAL, "Alto:").width(70),
            Gap()),
        items(),
        elements(),
        buttons));
    FieldWidget &picture = Picture(FOLI_IMAGEN).onClick([this] { loadPicture(); });
    picture.setMinimumSize(420, 300);
    picture_ = &panel("Gráfico",
        Column(picture, Line(Button("&Cargar", [this] { loadPicture(); }), Gap(), Button("Continuar", [this] {
            picture_->close();
        }))));
    FOLI_IMAGEN.readOnly = true;
}

static QWidget &titled(const QString &title, GridView &grid, QWidget &more)
{
    auto filter = new QCheckBox("Filtrar");
    QObject::connect(filter, &QCheckBox::toggled, &grid, [&grid](bool on) { grid.showFilters(on); });
    return Column(
        Line(
            Heading(title), Gap(), more, *filter, Navigator(grid.data(), "first prior next last insert delete cancel")),
        grid.grows());
}

QWidget &LayoutEditor::items()
{
    DAFO_CORTARPALABRAS.visible = !new_;
    const auto justified = [] { return QStringList{"I", "D", "A"}; };
    return titled("Datos a imprimir",
        Grid(CFormdatos,
            {GridColumn(DAFO_DATO, "Dato").letters(26),
                GridColumn(DAFO_IMPRIME, new_ ? "Impr." : "Imprimir").check(),
                {DAFO_POSX, "Pos. X"},
                {DAFO_POSY, "Pos Y"},
                GridColumn(DAFO_INI, "Inicio").letters(4),
                GridColumn(DAFO_LONG, "Longitud").letters(4),
                GridColumn(DAFO_FORMATO, "Formato").letters(4),
                GridColumn(DAFO_REPITE, "Rep.").check(),
                GridColumn(DAFO_FONT, "Font").letters(14).pick(layoutFonts),
                GridColumn(DAFO_FSIZE, "Tamaño").letters(4),
                GridColumn(DAFO_LIQUIDA, "Liq.").check(),
                GridColumn(DAFO_POSYVAR, "P.Y Var").check(),
                GridColumn(DAFO_CORTARPALABRAS, "CortaPal").check(),
                GridColumn(DAFO_JUSTIFICA, new_ ? "Just." : "Just").pick(justified),
                GridColumn(DAFO_PAGINA, "Pag.").letters(3)}),
        Text({}));
}

QWidget &LayoutEditor::elements()
{
    Field &kind = CFormlineas["CLASE"];
    const GridColumn type = GridColumn(kind, "Tipo").letters(8).pick([] {
        return QStringList{"Texto", "Linea", "Cuadro", "Gráfico"};
    }),
                     text = GridColumn(FOLI_CADENA, "Texto").letters(40), x(FOLI_POSX, "Pos. X"),
                     y(FOLI_POSY, "Pos. Y"), across(FOLI_X, "Long. X"), down(FOLI_Y, "Long. Y"),
                     font = GridColumn(FOLI_FONT, "Font").letters(14).pick(layoutFonts),
                     size = GridColumn(FOLI_FSIZE, "Tamaño").letters(4),
                     moves = GridColumn(FOLI_LIQUIDA, "P.Y Var").check(),
                     repeats = GridColumn(FOLI_REPITE, "Rep.").check(),
                     page = GridColumn(FOLI_PAGINA, "Pag.").letters(3);
    GridView &grid = new_ ? Grid(CFormlineas, {type, text, x, y, across, down, font, size, moves, repeats, page})
                          : Grid(CFormlineas, {type, x, y, across, down, text, font, size, moves, repeats, page});
    const auto showPicture = [this] { if (FOLI_TIPO == "G") picture_->open(); };
    for (const GridColumn &c : grid.columns())
        grid.onDoubleClick(*c.field, [this, showPicture, &grid] {
            if (FOLI_TIPO == "G") showPicture();
            else grid.table()->edit(grid.table()->currentIndex());
        });
    return titled(new_ ? "Textos, Lineas y cuadros " : "Lineas y cuadros ", grid, Button("&Gráfico", showPicture));
}

void LayoutEditor::loadPicture()
{
    const ChosenFile f = openFile({"Archivos de mapas de bits (*.bmp)"});
    if (!f) return;
    QFile file(f.path);
    if (!file.open(QFile::ReadOnly)) throw std::runtime_error("No se pudo leer " + f.path.toStdString());
    const QByteArray picture = file.readAll();
    if (QImage::fromData(picture, "BMP").isNull()) throw std::runtime_error("El archivo no es un mapa de bits.");
    FOLI_IMAGEN = picture;
}

// ---- a new one

class Tfnvoformato : public LayoutEditor {
public:
    Tfnvoformato();
private:
    DataSet CTipodoc{"CTipodoc"}, CPrefijos{"CPrefijos"};
    FIELDS(CPrefijos, PREFIJO)
};
FORM(Tfnvoformato)

Tfnvoformato::Tfnvoformato() : LayoutEditor(true)
{
    CTipodoc.select(
        "select TIDO_COD, TIDO_NOMLARGO from TIPO_DOCUMENTO where TIDO_MODULO = 'VENTAS' order by TIDO_NOMLARGO");
    CPrefijos.select("select PREF_PRE as PREFIJO from PREFIJOS where TIDO_COD = :TIPO order by PREF_PRE");
    TIDO_COD.onChange([this] {
        CPrefijos.parameters["TIPO"] = TIDO_COD;
        CPrefijos.reopen();
        if (CPrefijos.isEmpty()) {
            tell("Debe crear antes los prefijos para el tipo de documento.");
            return close();
        }
        PREF_PRE = PREFIJO;
    });
    build(Lookup(TIDO_COD, "Documento:", CTipodoc["TIDO_COD"], {&CTipodoc["TIDO_NOMLARGO"]}).width(230),
        Lookup(PREF_PRE, "Prefijo:", PREFIJO, {&PREFIJO}).width(80),
        Line(Gap(),
            Button("F2: Grabar",
                [this] {
                    if (CFormato.applyUpdates()) close();
                }),
            Button("Esc: Cancelar", [this] { forget(); })));
    CTipodoc.open();
    open({}, {});
    CFormato.append();
}

// ---- one that exists

class Tfmodformato : public LayoutEditor {
public:
    Tfmodformato();
private:
    void save() { if (!CFormato.applyUpdates()) throw Cancelled(); }
    void preview();
    const Value type_ = handoff.formato_tipo, prefix_ = handoff.formato_prefijo;
    bool moving_ = false;
};
FORM(Tfmodformato)

Tfmodformato::Tfmodformato() : LayoutEditor(false)
{
    CFormato.calculated("DOCUMENTO", Kind::Text,
        [name = fdm.Quorvan.value("select TIDO_NOMLARGO from TIPO_DOCUMENTO where TIDO_COD = ?", {type_})] {
            return name;
        });
    PREF_PRE.readOnly = true;
    build(Edit(CFormato["DOCUMENTO"], "Documento:").width(230), Edit(PREF_PRE, "Prefijo:").width(80),
          Line(Gap(), Button("F2: Grabar", [this] { save(); close(); }),
               Button("F5: Mover", [this] {
                   save();
                   handoff.formato_tipo = type_.text();
                   handoff.formato_prefijo = prefix_.text();
                   moving_ = Form::open("TFmoverforma");
               }),
               Button("F8: Vista previa", [this] { save(); preview(); }), Button("Esc: Cancelar", [this] { forget(); })));
    open(type_, prefix_);
    if (CFormato.isEmpty()) {
        tell("Formato no encontrado.");
        throw Cancelled();
    }
    onActivate([this] { if (std::exchange(moving_, false) && !CFormato.hasChanges()) open(type_, prefix_); });
}

// The newest document of this prefix, as its own print form prints it.
void Tfmodformato::preview()
{
    static const struct { int type; const char *newest; QString Tfdmfact::*key; const char *form, *none;
    } prints[] = {
        {31, "select max(FACT_ID) from FACTURAS", &Tfdmfact::factura_imprimir, "Tfimprfactura",
            "Debe registrar antes al menos una factura."},
        {32, "select max(REVT_ID) from REMISIONES_VENTA", &Tfdmfact::remision_imprimir, "Tfimprremision",
            "Debe registrar antes al menos una remisión."},
        {33, "select max(DEVT_ID) from DEVOLUCIONES_VENTAS", &Tfdmfact::devolucion_imprimir, "Tfimprdevolucion",
            "Debe registrar antes al menos una devolución."},
        {34, "select max(PEDI_ID) from PEDIDOS", &Tfdmfact::pedido_imprimir, "Tfimprpedido",
            "Debe registrar antes al menos un pedido."},
        {35, "select max(COTI_ID) from COTIZACIONES", &Tfdmfact::cotizacion_imprimir, "Tfimprcotizacion",
            "Debe registrar antes al menos una cotización."},
        {301, "select max(INOP_ID) from INICIO_OPERDIA", &Tfdmfact::inicio_consultar, "Tfimprinioper",
            "Debe registrar antes al menos un inicio de operación."},
        {302, "select max(INOP_ID) from INICIO_OPERDIA", &Tfdmfact::inicio_consultar, "Tfimprinioperm",
            "Debe registrar antes al menos un inicio de operación."},
    };
    for (const auto &p : prints) {
        if (p.type != type_.integer()) continue;
        const Value id = fdm.Quorvan.value(p.newest + QString(p.type > 300 ? " where INOP_PREF = ?" : " where PREF_PRE = ?"), {prefix_});
        if (id.integer() <= 0) return tell(p.none);
        fdmfact.*p.key = id.text();
        if (const auto form = Form::make(p.form)) form->exec();
    }
}
