// The prices of one article in every list. A percent, the rounding or another list suggest the price; a typed price tells its percent.
#include "articlerevision.h"
#include "beside.h"
#include "copies.h"
#include "services/dmart.h"
#include "shell/dm.h"
#include "shell/menu.h"
#include "toolkit/fields.h"

struct Tfpreciosart : BesideArticle {
    DataSet CPrecios{"CPrecios"}, CListas{"CListas"}, costos{"costos"};
    FIELDS(CArticulo, ARTI_DES, ARTI_UNIDAD, TAIV_PORC, ARTI_PRECIO, ARTI_DTOMAX)
    FIELDS(CPrecios, LIPR_COD, PRAR_FIJO, PRAR_MARGEN, PRAR_UTIL, PRAR_AUTO, PRAR_CONSUMO, PRAR_COMI, PRAR_COMIMONTO, PRAR_CANTMIN,
        PRAR_DTO1, PRAR_DTO2, PRAR_COMIC, PRAR_REDON, PRAR_NOMBRE)
    Field &LISTA = CPrecios.lookup("LISTA", LIPR_COD, CListas["LIPR_COD"], CListas["LIPR_NOM"]),
          &MINIMO_IMPTOS = CArticulo.calculated("MINIMO_IMPTOS", Kind::Amount, [this] { return Value(taxed(ARTI_PRECIO, 2)); }, 2),
          &PROMEDIO = costos.memory("PROMEDIO", Kind::Amount, 2), &PROMEDIO_IMPTOS = costos.memory("PROMEDIO_IMPTOS", Kind::Amount, 0),
          &ULTIMO = costos.memory("ULTIMO", Kind::Amount, 2), &ULTIMO_IMPTOS = costos.memory("ULTIMO_IMPTOS", Kind::Amount, 0);
    ArticleRevision revision{*this, [this](auto &prices) { revised(prices); }};
    const bool byUtility = fdm.configuracion("FACTURACION", "ARTICULOS",
                               "SUGERIR PRECIOS CON PORCENTAJE DE MARGEN O UTILIDAD") == "UTILIDAD";
    GridView *prices = nullptr;

    Tfpreciosart();
    Amount taxed(Amount price, int decimals) const { return (price * (1 + TAIV_PORC / 100)).rounded(decimals); }
    void showCosts();
    QStringList listNames();
    void suggest(const char *kind, const Field &percent);
    void suggestAgain();
    void tellPercent();
    void takeList();
    void copyToAll();
    void revised(const std::vector<NewPrice> &prices);
};
FORM(Tfpreciosart)

Tfpreciosart::Tfpreciosart() : BesideArticle("Precios artículo", {1100, 480})
{
    right = {fdm.modulo == "CRM" ? "FACTURACION" : accessModule(), 3};
    const bool may = fdm.valide_acceso(right.module, right.option);
    CArticulo.select("select ARTI_COD, ARTI_DES, ARTI_UNIDAD, TAIV_PORC, ARTI_PRECIO, ARTI_DTOMAX from ARTICULO A "
                     "left join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD where ARTI_COD = :COD").stores("ARTICULO");
    CListas.from(fdmArt.TListprecios).open();
    CPrecios.from(fdmArt.TArticuloPrecios).detailOf(CArticulo, {"ARTI_COD"}).afterInsert([this] {
        PRAR_AUTO = "N";
        for (Field *f : {&PRAR_CONSUMO, &PRAR_FIJO, &PRAR_CANTMIN}) *f = 0;
        PRAR_REDON = fdm.number("FACTURACION", "ARTICULOS", "REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS");
    });
    CPrecios.beforePost([this] {                          // else it would be dropped with its row
        if (!LIPR_COD.isNull() || PRAR_FIJO.amount() == 0) return;
        tell("Debe indicar la lista del precio.");
        throw Cancelled();
    });
    for (Field *f : {&ARTI_DES, &ARTI_UNIDAD, &TAIV_PORC, &PROMEDIO, &PROMEDIO_IMPTOS, &ULTIMO, &ULTIMO_IMPTOS}) f->readOnly = true;
    (byUtility ? PRAR_MARGEN : PRAR_UTIL).readOnly = true;

    PRAR_MARGEN.onChange([this] { suggest("M", PRAR_MARGEN); });
    PRAR_UTIL.onChange([this] { suggest("U", PRAR_UTIL); });
    PRAR_REDON.onChange([this] { suggestAgain(); });
    PRAR_FIJO.onChange([this] { tellPercent(); });
    LIPR_COD.onChange([this] { takeList(); });

    KeyButton &save = saves(), &copy = Button("F5:Copiar todas", [this] { copyToAll(); }),
              &revise = Button("F6: Revisar", [this] { revision.open(article, QDate::currentDate()); });
    for (KeyButton *b : {&save, &copy, &revise}) b->setEnabled(may);
    const Launch history{.form = "Tfhistprecios", .handOver = [this] {
        give(handoff.articulo_existencia, article);
        give(fdmArt.codigo_lista, LIPR_COD.text());
    }};
    content(Column(
        Line(Edit(ARTI_DES, "Descripción:").grows(), Edit(ARTI_UNIDAD, "Unidad:"), Edit(TAIV_PORC, "IVA:"),
            Edit(ARTI_PRECIO, "P.Mínimo:"), Edit(MINIMO_IMPTOS, "+ Imptos:"), Edit(ARTI_DTOMAX, "Dto.Máximo:")),
        Line(Edit(PROMEDIO, "Costo promedio:"), Edit(PROMEDIO_IMPTOS, "+ Imptos:"), Edit(ULTIMO, "Ultimo costo:"),
            Edit(ULTIMO_IMPTOS, "+ Imptos:"), Gap()),
        table(named(prices, Grid(CPrecios,
                  {GridColumn(LISTA, "Lista").letters(16).pick([this] { return listNames(); }),
                      GridColumn(PRAR_FIJO, "Precio").visited(),
                      GridColumn(PRAR_NOMBRE, "Nombre").letters(18),
                      {PRAR_MARGEN, "%Rentab"},
                      {PRAR_UTIL, "%Util"},
                      GridColumn(PRAR_AUTO, "Auto").check(),
                      {PRAR_REDON, "Redon."},
                      {PRAR_COMI, "%Comi"},
                      {PRAR_COMIMONTO, "Monto comi"},
                      {PRAR_CONSUMO, "Consumo"},
                      {PRAR_CANTMIN, "Cant. Min"},
                      {PRAR_DTO1, "Dto.1"},
                      {PRAR_DTO2, "Dto.2"},
                      {PRAR_COMIC, "Com.Cob."}})
                  .locked([this](const Field &f) { return &f == &PRAR_FIJO && PRAR_AUTO == "S"; }))),
        Buttons(save, copy, revise, Button("F8: Variación", history),
            forgets("ESC:Cancelar"))));
    onActivate([this] {
        prices->setFocus();
        CListas.refresh();
    });
    begin(CPrecios);
    if (!may) {
        for (Field *f : CPrecios.columns()) f->readOnly = true;
        for (Field *f : {&LISTA, &ARTI_PRECIO, &ARTI_DTOMAX}) f->readOnly = true;
    }
    showCosts();
}

void Tfpreciosart::showCosts()
{
    costos.open();
    const bool shown = fdm.enabled("FACTURACION", "ARTICULOS", "VER COSTOS EN CONSULTA DE PRECIOS");
    for (Field *f : {&PROMEDIO, &PROMEDIO_IMPTOS, &ULTIMO, &ULTIMO_IMPTOS}) f->visible = shown;
    if (!shown) return;
    const QDate today = QDate::currentDate();
    const Amount average = fdmArt.costo_promedio(article, ARTI_UNIDAD.text(), today),
                 last = fdmArt.ultimo_costo(article, ARTI_UNIDAD.text(), today);
    PROMEDIO = average;
    PROMEDIO_IMPTOS = taxed(average, 0);
    ULTIMO = last;
    ULTIMO_IMPTOS = taxed(last, 0);
}

QStringList Tfpreciosart::listNames()
{
    QStringList names;
    for (const auto &list : fdmArt.lista_listas(article, true, QDate::currentDate())) names << list.name;
    return names;
}

// ---- what follows from what

// Where the database suggests nothing the price stays.
void Tfpreciosart::suggest(const char *kind, const Field &percent)
{
    if (LIPR_COD.isNull() || percent.amount() == 0) return;
    const Value price = fdm.Quorvan.value("select PRECIO from SUGIERE_PRECIO(?, ?, ?, ?, ?, ?, ?)",
        {article, LIPR_COD, QDate::currentDate(), percent, kind, PRAR_REDON, ARTI_PRECIO});
    if (!price.isNull()) PRAR_FIJO.put(price);
}

void Tfpreciosart::suggestAgain()
{
    if (PRAR_MARGEN.amount() == 0 || (byUtility && PRAR_UTIL.amount() != 0)) suggest("U", PRAR_UTIL);
    else suggest("M", PRAR_MARGEN);
}

// Of the same base from which that percent suggests the price again.
void Tfpreciosart::tellPercent()
{
    if (PRAR_AUTO == "S" || PRAR_FIJO.amount() == 0 || LIPR_COD.isNull() ||
        !fdm.enabled("FACTURACION", "ARTICULOS", "CALCULAR EL PORCENTAJE DE UTILIDAD/MARGEN AL DIGITAR PRECIO FIJO MANUAL"))
        return;
    const Amount price = PRAR_FIJO, base = fdm.Quorvan.value("select BASE from BASE_PRECIO(?, ?, ?, ?)",
                                                             {article, LIPR_COD, QDate::currentDate(), ARTI_PRECIO}).amount();
    if (base == 0) return;
    if (byUtility) PRAR_UTIL.put(((price / base - 1) * Amount(100)).rounded(2));
    else PRAR_MARGEN.put(((1 - base / price) * Amount(100)).rounded(2));
}

void Tfpreciosart::takeList()
{
    if (!CListas.locate(CListas["LIPR_COD"], LIPR_COD)) return;
    for (auto [field, column] : {std::pair(&PRAR_MARGEN, "LIPR_MARGEN"), {&PRAR_UTIL, "LIPR_UTIL"}, {&PRAR_COMI, "LIPR_COMI"},
             {&PRAR_COMIMONTO, "LIPR_COMIMONTO"}, {&PRAR_AUTO, "LIPR_AUTO"}})
        field->put(CListas[column]);
    suggestAgain();
}

// ---- all lists at once

void Tfpreciosart::copyToAll()
{
    CPrecios.leave();
    const Row usual = fdm.Quorvan.row("select first 1 LIPR_COD, LIPR_NOM from LISTA_PRECIOS where LIPR_PREDET = 'S' order by LIPR_COD");
    if (!usual) return tell("Ninguna lista de precios es la predeterminada.");
    Value price, rounding;
    CPrecios.eachRow([&] {
        if (LIPR_COD.value() != usual[0]) return;
        price = PRAR_FIJO;
        rounding = PRAR_REDON;
    });
    if (price.isNull()) return tell("El artículo no tiene precio en la lista predeterminada " + usual[1].text() + ".");
    CPrecios.changeEach([&] {
        if (LIPR_COD.value() == usual[0]) return;
        PRAR_REDON = rounding;
        PRAR_FIJO = price;
    });
}

void Tfpreciosart::revised(const std::vector<NewPrice> &prices)
{
    if (CPrecios.hasChanges())                            // what is typed and not stored yet stays
        CPrecios.changeEach([&] {
            for (const NewPrice &p : prices) if (LIPR_COD.integer() == p.list) PRAR_FIJO.put(p.price);
        });
    else CPrecios.refresh();
    articleChanged(article);
}
