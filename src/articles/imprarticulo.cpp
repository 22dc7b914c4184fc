// Sheets of article labels: for a range of articles, or at once for a list that somebody has put together.
#include "services/dmart.h"
#include "ranges.h"
#include "printing/printform.h"
#include "services/dmfact.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/fields.h"

static Term fenced(Term code)                             // as Code 128 fonts want it
{
    return [code](Print &p) {
        const Value v = code(p);
        return v.isEmpty() ? v : Value('#' + v.text() + '#');
    };
}
static Term entered(const char *column)                   // of who made the article
{
    return found(QString("select first 1 %1 from AUDITORIA where TIDO_COD = 101 and AUDI_OPER = 'I' and AUDI_COD = :ARTICULO "
                         "order by AUDI_ID desc").arg(column));
}
static Term ofOwnUnit(const char *column)
{
    return found(QString("select first 1 %1 from BARRAS_ARTICULO B join ARTICULO A on A.ARTI_COD = B.ARTI_COD and ARTI_UNIDAD = COBA_UNIDAD "
                         "where A.ARTI_COD = :ARTICULO").arg(column));
}
static Term total(const char *price, const char *least)
{
    return [=](Print &p) {
        return p[price].isNull() || p[least].isNull() ? Value() : Value(Amount(p[price].amount() * p[least].amount()));
    };
}
static Value pound(Print &p)                              // only of what is sold by weight
{
    static const Term weighed = found("select ARTI_PESOAUTO from ARTICULO where ARTI_COD = :ARTICULO");
    return weighed(p).text() == "S" && !p["PRECIO"].isNull() ? Value(Amount(p["PRECIO"].amount() / 2)) : Value();
}

static const PrintedDocument &labelPrint()
{
    static const PrintedDocument labels{
        .type = 36,
        .title = "Rótulo articulo ",
        .rows = "IMPR_ARTICULO(:PREFIJO, :CANTIDAD, :SINEXIST, :ORIGEN)",
        .prefix = "",
        .number = "ARTICULO",
        .items = {{"CODIGO", text("ARTICULO")},
            {"CODIGO BARRAS", text(barred("ARTICULO"))},
            {"CODIGO BARRAS 128", text(fenced("ARTICULO"))},
            {"BARRAS", text(barred(ofOwnUnit("COBA_COD")))},
            {"BARRAS 128", text(fenced(ofOwnUnit("COBA_COD")))},
            {"DESCRIPCION", text("DESCRIPCION")},
            {"DESCRIPCION CORTA", text("DESCCORTA")},
            {"FECHA", text("FECHA")},
            {"FECHA LETRAS", text(longDate("FECHA"))},
            {"FAMILIA", text("NOMFAMI")},
            {"NOMBRE FAMILIA", text("NOMFAMI")},
            {"GRUPO", text("CODGRUPO")},
            {"NOMBRE GRUPO", text("NOMGRUPO")},
            {"SUBGRUPO", text("CODSUBG")},
            {"NOMBRE SUBGRUPO", text("NOMSUBG")},
            {"FABRICANTE", text("CODMARC")},
            {"NOMBRE FABRICANTE", text("NOMMARC")},
            {"MARCA", text("CODSUBM")},
            {"NOMBRE MARCA", text("NOMSUBM")},
            {"LISTA", text("LISTA")},
            {"NOMBRE LISTA", text("NOMLISTA")},
            {"PRECIO", money("PRECIO")},
            {"PRECIO1", money("PRECIO1")},
            {"PRECIO2", money("PRECIO2")},
            {"PRECIO3", money("PRECIO3")},
            {"PRECIO4", money("PRECIO4")},
            {"NOMBRE1", text("NOMBRE1")},
            {"NOMBRE2", text("NOMBRE2")},
            {"NOMBRE3", text("NOMBRE3")},
            {"NOMBRE4", text("NOMBRE4")},
            {"TOTAL PRECIO1", money(total("PRECIO1", "CANTMIN1"))},
            {"TOTAL PRECIO2", money(total("PRECIO2", "CANTMIN2"))},
            {"TOTAL PRECIO3", money(total("PRECIO3", "CANTMIN3"))},
            {"TOTAL PRECIO4", money(total("PRECIO4", "CANTMIN4"))},
            {"CANTIDAD MINIMA 1", number("CANTMIN1")},
            {"CANTIDAD MINIMA 2", number("CANTMIN2")},
            {"CANTIDAD MINIMA 3", number("CANTMIN3")},
            {"CANTIDAD MINIMA 4", number("CANTMIN4")},
            {"PRECIO LIBRA", money(pound)},
            {"PESO", number("PESO")},
            {"P.U.M.", money("PUM")},
            {"UNIDAD", text(ofOwnUnit("ARTI_UNIDAD"))},
            {"TEXTO FIJO", text(given("TEXTO"))},
            {"FECHA REGISTRO", text(entered("AUDI_FECHA"))},
            {"HORA REGISTRO", text(entered("AUDI_HORA"))},
            {"USUARIO REGISTRO", text(entered("AUDI_USUARIO"))}},
        .passes = PrintedDocument::Labels,
        .plainTexts = true,
        .zeros = true,
        .skipped = given("FILA"),
    };
    return labels;
}

struct Tfimprarticulo : PrintForm {
    const bool listed = fdmArt.rotulos_lista;             // the articles are chosen already
    bool first = true;
    Field &PREFIJO = Opciones.memory("PREFIJO", Kind::Text, 4), &FILA = Opciones.memory("FILA", Kind::Amount, 2),
          &CANTIDAD = Opciones.memory("CANTIDAD", Kind::Integer), &TEXTO = Opciones.memory("TEXTO", Kind::Text, 60),
          &SINEXIST = Opciones.memory("SINEXIST", Kind::Text, 1), &ORIGEN = Opciones.memory("ORIGEN", Kind::Integer);
    ArticleRanges rangos{"Fabricantes:"};

    Tfimprarticulo() : PrintForm({.title = "Imprimir rótulo artículo", .what = "los rótulos", .document = labelPrint()})
    {
        ask(Column(Line(Edit(PREFIJO, "Prefijo:"), Edit(FILA, "Fila Inicio:"), Edit(CANTIDAD, "Cantidad:")),
            Edit(TEXTO, "Texto fijo:"), rangos.box(), Check(SINEXIST, "Incluir articulos sin existencia")));
        if (const auto usual = Layout::first(fdm.Quorvan, 36)) PREFIJO = usual->prefix;
        FILA = std::exchange(fdmArt.fila_rotulos, {});
        FILA.minimum = 0;
        CANTIDAD = 1;
        CANTIDAD.minimum = 1;
        SINEXIST = "N";
        ORIGEN = std::exchange(fdmfact.documento_rotulos, {}).toInt();
        const QString article = std::exchange(handoff.articulo_elegido, {});
        if (!listed) rangos.articles.from = rangos.articles.to = article;
        onActivate([this] { if (std::exchange(first, false) && listed) print(); });
    }
    QString layout(const Print &) const override { return PREFIJO.text(); }
    std::vector<int> selection() override
    {
        if (!listed) {
            const auto [where, bounds] = rangos.condition();
            fdm.Quorvan.execute("delete from ARTICULOS_REPORTE");
            fdm.Quorvan.execute("insert into ARTICULOS_REPORTE (ARTI_COD) select ARTI_COD from ARTICULO where " + where, bounds);
        }
        if (!fdm.Quorvan.value("select first 1 1 from IMPR_ARTICULO(?, ?, ?, ?)", {PREFIJO, CANTIDAD, SINEXIST, ORIGEN}).isNull()) return {0};
        tell("No hay artículos para imprimir.");
        return {};
    }
};
FORM(Tfimprarticulo)
