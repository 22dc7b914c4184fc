#include "record.h"
#include "copies.h"
#include "services/dmart.h"
#include "shell/dm.h"

static Amount usualBond()                                 // of the payment voucher that comes with an article
{
    return Amount::parse(fdm.configuracion("FACTURACION", "ARTICULOS", "VALOR PREDETERMINADO DEL BONO DE PAGO FACTURADO"));
}

ArticleRecord::ArticleRecord(const QString &title)
    : Form(title, {1060, 460})
{
    CArticulo.select(
        "select ARTI_COD, ARTI_DES, ARTI_DESCORTA, FAIN_COD, GRIN_COD, SGIN_COD, MARC_COD, ARTI_SUBM, ARTI_UNIDAD, TAIV_COD, "
        "ARTI_TIPO, ARTI_EXIST, ESAR_COD, ARTI_DESVAR, ARTI_FECHA, ARTI_PRECIO, ARTI_CONSUMO, ARTI_INALC, ARTI_FOMENTO, "
        "ARTI_PORCARAN, ARTI_INVIMA, ARTI_VALORBONO, ARTI_MAX, ARTI_MIN, ARTI_DIAS, ARTI_DIANALIS, ARTI_VIDAUTIL, "
        "ARTI_TIPOCMP, ARTI_CALIDAD, ARTI_CANTMAX, ARTI_CANTSUC, ARTI_CONSUMIR, ARTI_MARGDEV, ARTI_FACCONS, ARTI_BASECONS, "
        "ARTI_ENSAMBLE from ARTICULO where ARTI_COD = :COD");
    CFamilia.select("select FAIN_COD, FAIN_NOM from FAMILIA_INVENTARIO order by FAIN_COD");
    CGrupos.select("select FAIN_COD, GRIN_COD, GRIN_NOM from GRUPO_INVENTARIO order by FAIN_COD, GRIN_COD");
    CSubgrupos.select("select FAIN_COD, GRIN_COD, SGIN_COD, SGIN_NOM from SUBGRUPO_INVENTARIO "
                      "order by FAIN_COD, GRIN_COD, SGIN_COD");
    CMarcas.select("select MARC_COD, MARC_NOM from MARCAS order by MARC_NOM");
    CSubmarca.select("select MARC_COD, SUBM_COD, SUBM_NOM from SUBMARCA order by MARC_COD, SUBM_COD");
    CTarifas.select("select TAIV_COD, TAIV_NOMBRE, TAIV_COD || ': ' || cast(TAIV_PORC as numeric(9, 2)) || ' %' TARIFA "
                    "from TARIFA_IVA order by TAIV_COD");
    GRIN_COD.within(FAIN_COD, CGrupos["FAIN_COD"]);
    SGIN_COD.within(FAIN_COD, CSubgrupos["FAIN_COD"]).within(GRIN_COD, CSubgrupos["GRIN_COD"]);
    ARTI_SUBM.within(MARC_COD, CSubmarca["MARC_COD"]);
    ARTI_FECHA.readOnly = true;
    REGISTRO.readOnly = true;
    for (Field *f : {&BONO, &ARTI_VALORBONO})
        f->visible = fdm.enabled(
            "FACTURACION", "ARTICULOS", "PERMITIR GENERAR BONOS DE PAGO AL FACTURAR ARTICULOS SELECCIONADOS");
    BONO.onChange([this] {                                // as it is ticked, and without a word to itself
        if ((BONO == "S") == (ARTI_VALORBONO.amount() == 0)) ARTI_VALORBONO.put(BONO == "S" ? usualBond() : Amount());
    });
    ARTI_VALORBONO.onChange([this] { tickBond(); });
    for (DataSet *list : lists_) list->whole();
    DataSet::refreshAll(lists_);
}

ArticleRecord::~ArticleRecord() { fdmArt.cambios_sin_replicar.remove(shown_); }

QWidget &ArticleRecord::record(FieldWidget &code)
{
    ficha.open();
    const auto among = [](Field &f, const char *label, DataSet &list, const char *key, const char *name) -> FieldWidget & {
        return Lookup(f, label, list[key], {&list[name], &list[key]});
    };
    // who makes a new family from here needs the same right as from the menu
    const auto kept = [](FieldWidget &w, const char *tip, const Launch &form) -> FieldWidget & {
        return (form.possible() ? w.opens(tip, form) : w).grows();
    };
    const auto field = [this](const char *name, const char *label, int width) -> FieldWidget & {
        return Edit(CArticulo[name], label).width(width);
    };
    return Column(
        Line(code.width(150), Edit(ARTI_DES, "Descripción:").grows(), Edit(ARTI_DESCORTA, "Desc.Corta:").width(230)),
        Line(kept(among(FAIN_COD, "Familia:", CFamilia, "FAIN_COD", "FAIN_NOM"), "Familias y grupos",
                 {.form = "TFGrupinve", .option = 120}),
            among(GRIN_COD, "Grupo:", CGrupos, "GRIN_COD", "GRIN_NOM").grows(),
            among(SGIN_COD, "Subgrupo:", CSubgrupos, "SGIN_COD", "SGIN_NOM").grows(),
            kept(among(MARC_COD, "Fabricante:", CMarcas, "MARC_COD", "MARC_NOM"), "Fabricantes y marcas",
                {.form = "TFMarcas", .option = 121}),
            among(ARTI_SUBM, "Marca:", CSubmarca, "SUBM_COD", "SUBM_NOM").grows()),
        Line(field("ARTI_UNIDAD", "Unidad ppal.:", 100),
            kept(Lookup(TAIV_COD, "I.V.A.:", CTarifas["TAIV_COD"], {&CTarifas["TARIFA"], &CTarifas["TAIV_NOMBRE"]}),
                "Tarifas de IVA", {.form = "Tftarifiva"}),
            Choice(ARTI_EXIST, "Existencias:", {{"N", "Ninguno"}, {"B", "Bodega"}, {"L", "Lotes"}}, true),
            Choice(ESAR_COD, "Estado:", {{"A", "Activo"}, {"N", "No Vender"}, {"I", "Inactivo"}}, true)),
        Heading("Otros datos"),
        Line(field("ARTI_CONSUMO", "Estampilla:", 100),
            field("ARTI_INALC", "I.Nal.Consumo:", 110),
            field("ARTI_FOMENTO", "Fomento(%):", 90),
            field("ARTI_PORCARAN", "Arancel (%):", 90),
            field("ARTI_INVIMA", "Cod. Invima:", 130),
            Choice(CArticulo["ARTI_TIPOCMP"], "Tipo compra:",
                {{"C", "Contado (Directo)"}, {"R", "Orden previa (Centralizado)"}, {"E", "Exterior"}}, true)),
        Line(field("ARTI_MAX", "Máximo:", 90),
            field("ARTI_MIN", "Mínimo:", 90),
            field("ARTI_DIAS", "Días disponibilidad:", 120),
            field("ARTI_DIANALIS", "Días para análisis:", 120),
            field("ARTI_VIDAUTIL", "Vida util:", 80),
            field("ARTI_CANTMAX", "Cantidad máxima sin orden previa:", 220),
            Check(CArticulo["ARTI_CALIDAD"], "Control Calidad compra")),
        Line(Edit(ARTI_FECHA, "Fecha actualización:"),
            Edit(REGISTRO, "Registro:").width(280),
            Check(CArticulo["ARTI_DESVAR"], "Descripción variable"),
            Check(BONO, "Bono de pago"),
            Edit(ARTI_VALORBONO, "Valor bono:").width(100)));
}

KeyButton &ArticleRecord::franchise()
{
    franchise_ = &panel("Operación franquicia",
        Column(Check(CArticulo["ARTI_CANTSUC"], "Cant. x sucursal"),
            Check(CArticulo["ARTI_CONSUMIR"], "Consumo total"),
            Edit(CArticulo["ARTI_MARGDEV"], "Margen devolución:"),
            Edit(CArticulo["ARTI_FACCONS"], "Factor consumible:"),
            Check(CArticulo["ARTI_BASECONS"], "Producto base para consumibles"),
            Button("Continuar", [this] { franchise_->close(); })));
    return Button("Franquicia", [this] { franchise_->open(); });
}

Launch ArticleRecord::beside(const QString &form)
{
    return {.form = form, .handOver = [this, form] {
        opening(form);
        give(handoff.articulo_consulta, ARTI_COD.text());
        if (form != "Tfcontabilart") return;
        give(handoff.familia_articulo, FAIN_COD.text());
        give(handoff.grupo_articulo, GRIN_COD.text());
        give(handoff.tarifa_articulo, TAIV_COD.text());
    }};
}

void ArticleRecord::load(const QString &code)
{
    show(code);
    CArticulo.reopen();
    tickBond();
}

void ArticleRecord::tickBond() { BONO = ARTI_VALORBONO.amount() == 0 ? "N" : "S"; }

void ArticleRecord::readAgain()
{
    std::vector<DataSet *> all = lists_;
    if (!CArticulo.hasChanges()) all.push_back(&CArticulo);
    DataSet::refreshAll(all);
}

void ArticleRecord::show(const QString &code)
{
    CArticulo.parameters["COD"] = code;
    if (code != shown_) fdmArt.cambios_sin_replicar.remove(std::exchange(shown_, code));
    if (!code.isEmpty() && !waits()) fdmArt.cambios_sin_replicar[code] = false;         // another window may show it, too
}
void ArticleRecord::changed(const QString &code)
{
    show(code);
    fdmArt.cambios_sin_replicar[code] = true;
}
bool ArticleRecord::waits() const { return fdmArt.cambios_sin_replicar.value(shown_); }

void ArticleRecord::copy(bool atOnce, bool isNew)
{
    if (shown_.isEmpty()) return;
    replicateArticle(shown_, atOnce, isNew);
    fdmArt.cambios_sin_replicar[shown_] = false;
}

void ArticleRecord::askForAccount()
{
    if (fdm.Quorvan.value("select ARTI_COD from ARTICULO A where ARTI_COD = ? and (ARTI_CONSUMO <> 0 or ARTI_INALC <> 0 "
                          "or exists(select * from PRECIOS_ARTICULO P where P.ARTI_COD = A.ARTI_COD and PRAR_CONSUMO <> 0)) "
                          "and coalesce(ACCOUNT_OF('N', 'CONSUMO', 'A', ARTI_COD, null, null, null, null), '') = '' "
                          "and exists(select * from INTERFAZ_VENTAS where TIDO_COD = 31 and INVE_CONSUMO = 'A')", {shown_}).isNull())
        return;
    tell("Falta la cuenta de consumo del artículo " + shown_ + ". Indíquela en \"Contabilización artículo\" (F11); "
         "sin ella sus ventas no se contabilizan.");
    throw Cancelled();
}
