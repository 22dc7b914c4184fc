#include "dmart.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/form.h"

ArticleData &articleData = fdmArt;

// ---- which article it is

void ArticleData::Article::fill(Field &toCode, Field &toDescription, Field &toUnit) const
{
    if (!*this) return;
    toCode = code;
    if (toDescription.isEmpty()) toDescription = description;
    if (toUnit.isEmpty()) toUnit = unit;
}

static const QString alertOfTheDay = "select first 1 ARAL_MENSAJE from ARTICULO_ALERTAS "
    "where ARTI_COD = ? and ? between ARAL_FECHAINI and ARAL_FECHAFIN order by ARTI_ITEM";

static ArticleData::Article find(const char *procedure, const QString &code)
{
    if (code.isEmpty()) return {};
    const Row r = fdm.Quorvan.row(QString("select TIPO, ID, DESCRIPCION, UNIDAD, LOTE, ESAR_COD, ARTI_DESVAR, (%1) "
                                          "from %2(?) left join ARTICULO on ARTI_COD = ID")
                                      .arg(alertOfTheDay, procedure),
        {code, QDate::currentDate(), code});
    const qint64 type = r[0].integer();
    if (type == 0) tell("Código no encontrado");
    if (type != 1 && type != 2) return {};
    if (!r[7].isNull()) fdm.mostrar_alerta(r[7].text());
    return {.code = r[1].text(),
        .description = r[2].text(),
        .unit = r[3].text(),
        .state = r[5].text(),
        .lots = r[4].text() == "L",
        .freeDescription = r[6].text() == "S"};
}
ArticleData::Article ArticleData::valide_articulo(const QString &code) { return find("VALIDE_ARTICULO", code); }
ArticleData::Article ArticleData::valide_articulov(const QString &code) { return find("VALIDE_ARTICULOV", code); }

bool ArticleData::existe_articulo(const QString &code)
{
    return !code.isEmpty() &&
           !fdm.Quorvan.value("select 1 from VALIDE_ARTICULO(?) where TIPO in ('1', '2')", {code}).isNull();
}

static QString text(const char *column, const QString &code)
{
    return code.isEmpty()
               ? ""
               : fdm.Quorvan.value(QString("select %1 from ARTICULO where ARTI_COD = ?").arg(column), {code}).text();
}
QString ArticleData::estado_articulo(const QString &code) { return code.isEmpty() ? "A" : text("ESAR_COD", code); }
bool ArticleData::descvar_articulo(const QString &code) { return code.isEmpty() || text("ARTI_DESVAR", code) == "S"; }
QString ArticleData::desc_articulo(const QString &code) { return text("ARTI_DES", code); }
QString ArticleData::descorta_articulo(const QString &code) { return text("ARTI_DESCORTA", code); }

QString ArticleData::barras_articulo(const QString &code)
{
    if (fdm.enabled("FACTURACION", "ARTICULOS",
            "MOSTRAR DESCRIPCION CORTA EN LUGAR DE CODIGO DE BARRAS EN BUSQUEDA DE ARTICULOS"))
        return descorta_articulo(code);
    return fdm.Quorvan.value("select first 1 COBA_COD from BARRAS_ARTICULO where ARTI_COD = ?", {code}).text();
}

QString ArticleData::stand_articulo(const QString &code, const QString &warehouse)
{
    return fdm.Quorvan.value("select STAND_COD from STANDS where ARTI_COD = ? and STAND_BODEGA = ?", {code, warehouse})
        .text();
}

void ArticleData::mostrar_alerta_articulo(const QString &code, QDate date)
{
    const Value alert = fdm.Quorvan.value(alertOfTheDay, {code, date});
    if (!alert.isNull()) fdm.mostrar_alerta(alert.text());
}

QString TfdmArt::pickArticle(const QString &typed)
{
    const bool code = existe_articulo(typed);
    texto_buscar = code ? QString() : typed;
    handoff.articulo_elegido = code ? typed : QString();
    const bool chosen = Form::exec("TFBuscarti") == Form::Ok;
    const QString found = std::exchange(handoff.articulo_elegido, {});
    return chosen ? found : QString();
}

void ArticleData::proponer_busqueda(const QString &words, const QString &code, int list)
{
    if (!words.isEmpty()) Form::give(fdmArt.texto_buscar, words);
    else if (!code.isEmpty()) Form::give(handoff.articulo_elegido, code);
    fdmArt.codigo_lista = QString::number(list);
}

// ---- taxes. Families under decree 1818 pay none on the prefixes that apply it

static Amount rateOf(const ArticleLine &line) { return line.rate == 0 ? 1 : line.rate; }
// Local money has rounded prices, any other its cents.
static int rounding(Amount rate, int code) { return rate == 1 ? code : -2; }

struct Taxed { ArticleData::Taxes taxes; Amount minimum, consumption, factor; bool exempt; };         // minimum, consumption: local

static Taxed taxed(const ArticleLine &line)
{
    const Row r = fdm.Quorvan.row(
        "select TAIV_PORC, ARTI_CONSUMO, ARTI_PORCARAN, ARTI_PRECIO, FACTOR, "
        "iif(IS_FREE(A.ARTI_COD, ?, ?), 1, 0) "
        "from ARTICULO A join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD left join FACTOR_UNIDAD_CANT(A.ARTI_COD, ?) on true "
        "where ARTI_COD = ?",
        {line.type, line.prefix, line.unit, line.article});
    const Amount rate = rateOf(line);
    return {{r[0].amount(), r[1].amount() / rate, r[2].amount()}, r[3].amount(), r[1].amount(), r[4].isNull() ? 1 : r[4].amount(),
        r[5].integer() == 1};
}

ArticleData::Taxes ArticleData::imptos_articulo(const QString &code) { return taxed({.article = code}).taxes; }

ArticleData::Taxes ArticleData::imptos_articulov(const ArticleLine &line)
{
    Taxed t = taxed(line);
    if (t.exempt) return {.duty = t.taxes.duty, .relieved = true};
    return t.taxes;
}

// ---- units, price lists, lots

static QStringList texts(const QString &sql, const Values &values)
{
    QStringList all;
    for (const Row &r : fdm.Quorvan.select(sql, values)) all << r[0].text();
    return all;
}
QStringList ArticleData::lista_unidades(const QString &code) { return texts("select UNIDAD from UNIDADES(?)", {code}); }

Amount ArticleData::factor_unidad(const QString &code, const QString &unit)
{
    const Value factor = fdm.Quorvan.value("select FACTOR from FACTOR_UNIDAD_CANT(?, ?)", {code, unit});
    return factor.isNull() ? 1 : factor.amount();
}

ArticleData::Unit ArticleData::valide_unidad(const QString &code, const QString &unit)
{
    if (code.isEmpty() || unit.isEmpty()) return {unit};
    const Rows all = fdm.Quorvan.select("select UNIDAD, FACCAN from UNIDADES(?)", {code});
    if (all.empty()) return {};
    const auto found = std::find_if(all.begin(), all.end(), [&](const Row &r) { return r[0].text() == unit; });
    const Row &r = found == all.end() ? all.front() : *found;
    return {r[0].text(), r[1].amount()};
}

std::vector<ArticleData::PriceList> ArticleData::lista_listas(const QString &code, bool all, QDate date)
{
    std::vector<PriceList> lists;
    for (const Row &r :
        fdm.Quorvan.select("select CODLISTA, NOMLISTA from LISTAS_ARTICULO(?, ?, 0, ?, ?, ?) order by CODLISTA",
            {code, date, all ? "T" : "N", QTime::currentTime(), fdm.sucursal}))
        lists.push_back({int(r[0].integer()), r[1].text()});
    return lists;
}

std::vector<ArticleData::Lot> ArticleData::lista_lotes(const ArticleLine &line, const Lots &taken)
{
    std::vector<Lot> lots;
    for (const Row &r :
        fdm.Quorvan.select("select LOTE, SALDO from LISTA_LOTES(?, ?, 0) where VENCE is null or VENCE >= ?",
            {line.article, line.warehouse, line.date})) {
        const auto others = taken.find(r[0].text());
        lots.push_back({r[0].text(), r[1].amount() - (others == taken.end() ? Amount() : others->second)});
    }
    return lots;
}

ArticleData::Lot ArticleData::seleccione_lote(const ArticleLine &line, const Lots &taken)
{
    if (line.article.isEmpty()) return {{}, line.quantity};
    const Amount factor = line.factor != 0 ? line.factor : factor_unidad(line.article, line.unit), wanted = line.quantity * factor;
    Lot most;
    for (const Lot &lot : lista_lotes(line, taken)) {
        if (lot.quantity >= wanted) return {lot.name, line.quantity};
        if (lot.quantity > most.quantity) most = lot;
    }
    fdm.mostrar_advertencia("La existencia de cualquier lote de " + line.article + " en Bod: " + line.warehouse
                            + " es insuficiente. Se suguiere la cantidad máxima disponible.");
    most.quantity = most.quantity / factor;
    if (factor != 1) most.quantity = most.quantity.truncated();        // no part of a box
    if (most.quantity > 0) return most;
    tell("No hay ningún lote para el artículo " + line.article + " en la bod. " + line.warehouse +
         " con cantidad >= " + line.quantity.text());
    return {};
}

Amount ArticleData::saldo_lote(const QString &code, const QString &warehouse, const QString &lot)
{
    return fdm.Quorvan.value("select SALDO from SALDO_LOTE(?, ?, ?)", {code, warehouse, lot}).amount();
}

bool ArticleData::bodega_lote(const QString &warehouse)
{
    return fdm.Quorvan.value("select BODE_LOTES from BODEGA where BODE_COD = ?", {warehouse}).text() == "S";
}

bool ArticleData::grupo_bodega(const QString &code, const QString &warehouse)
{
    return !fdm.Quorvan
                .value(
                    "select first 1 1 from ARTICULO A join BODEGAS_FAMILIA B on B.FAIN_COD = A.FAIN_COD and B.GRIN_COD = A.GRIN_COD "
                    "where ARTI_COD = ? and BODE_COD = ?",
                    {code, warehouse})
                .isNull();
}

// ---- stock

ArticleData::Existence ArticleData::existencia(const ArticleLine &line)
{
    if (line.article.isEmpty() || line.warehouse.isEmpty()) return {};
    const Row r = fdm.Quorvan.row(
        "select ARTI_EXIST, ARTI_ENSAMBLE, BODEGA, EXISTENCIA, RESERVADO, MINIMO, FACTOR from ARTICULO "
        "left join EXISTENCIAS_UNIDAD_BOD(ARTI_COD, ?, ?, ?) on true left join MINIMO_ARTICULO(ARTI_COD, ?, ?) on true "
        "left join FACTOR_UNIDAD_CANT(ARTI_COD, ?) on true where ARTI_COD = ?",
        {line.date, line.unit, line.warehouse, line.date, line.warehouse, line.unit, line.article});
    if (!r || r[0].text() == "N" || r[1].text() != "N") return {};
    const Amount factor = r[6].isNull() ? 1 : r[6].amount(), own = line.factor != 0 ? line.factor : factor;
    return {.kept = true,
        .never = r[2].isNull(),
        .all = r[3].amount() * factor / own,
        .free = (r[3].amount() - r[4].amount()) * factor / own,
        .minimum = r[5].amount(),
        .factor = own};
}

bool ArticleData::existencia_insuficiente(const ArticleLine &line, bool checkReserved)
{
    const Existence there = existencia(line);
    if (!there.kept) return true;

    // A warehouse that never had the article has said so; the settings decide, but nobody is told twice.
    const bool never = there.never;
    if (never) tell("El artículo nunca ha tenido existencia en la bodega.");
    const Amount stock = there.all, free = there.free;
    const auto action = [](const char *when) { return fdm.configuracion("INVENTARIO", "EXISTENCIAS", when); };
    const auto available = [](Amount a) { return "Disponible: " + a.text(2, true); };

    if (stock < line.quantity) {
        const QString todo = action("ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE");
        const QString lacks = "la existencia del artículo " + line.article + " es insuficiente en la bodega " +
                              line.warehouse;
        if (todo == "AVISAR" && !never) fdm.mostrar_advertencia(lacks + ". " + available(stock));
        if ((todo == "AVISARG" || todo == "PROHIBIR") && !never) tell(lacks + "\n" + available(stock));
        if (todo == "PROHIBIR") return false;
        if (todo == "AVISAR" || todo == "AVISARG") return true;
    }
    if (checkReserved && free < line.quantity) {
        const QString todo = action("ACCION A TOMAR SI LA EXISTENCIA ESTA RESERVADA");
        const QString reserved = "La existencia del artículo " + line.article + " está reservada.";
        if (todo == "AVISAR" && !never) fdm.mostrar_advertencia(reserved + " " + available(free));
        if (todo == "PROHIBIR" && !never) tell(reserved + "\n" + available(free));
        if (todo == "PROHIBIR") return false;
        if (todo == "AVISAR") return true;
    }
    if (!never && there.below(line.quantity) && action("AVISAR SI EXISTENCIA BAJO MINIMO") == "SI")
        fdm.mostrar_advertencia("La existencia quedará bajo el mínimo.");
    return true;
}

void ArticleData::maximo_articulo(const QString &code, const QString &warehouse, QDate date, Amount baseQuantity)
{
    if (code.isEmpty() || baseQuantity == 0) return;
    const Amount over = fdm.Quorvan
                            .value(
                                "select EXCESO from MAXIMO_ARTICULO(?, ?, ?, ?)", {code, date, warehouse, baseQuantity})
                            .amount();
    if (over > 0)
        tell("El artículo " + code + " quedará por encima del máximo recomendado en " + over.text() + " unidades.");
}

// ---- prices and costs

static ArticleData::Price listPrice(const ArticleLine &line, int list, Amount rate, QDate inForce = {})
{
    if (line.article.isEmpty() || line.unit.isEmpty()) return {};
    const Row r = fdm.Quorvan.row("select PRECIO, CONSUMO from PRECIO_LINEA(?, ?, ?, ?, ?, ?, ?, ?, ?)",
        {line.article, line.unit, list, line.quantity, line.pointOfSale, rate, fdm.sucursal, inForce,
            line.factor == 0 ? Amount(1) : line.factor});
    ArticleData::Price p{r[0].amount()};
    if (!r[1].isNull()) p.consumption = r[1].amount();
    return p;
}

ArticleData::Price ArticleData::precio_articulo(const ArticleLine &line) { return listPrice(line, line.list, rateOf(line)); }

ArticleData::Price ArticleData::precio_articulo_pos(const ArticleLine &line)
{
    const QDate today = QDate::currentDate();
    const Value ofTheHour = fdm.Quorvan.value("select first 1 LIPR_COD from LISTA_PRECIOS where LIPR_DIASEM = ? "
        "and ? between LIPR_HORAINI and LIPR_HORAFIN and (SUCU_ID in (0, ?) or ? = 0) order by LIPR_COD",
        {today.dayOfWeek() % 7 + 1, QTime::currentTime(), fdm.sucursal, fdm.sucursal});
    return listPrice(line, ofTheHour.isNull() ? line.list : int(ofTheHour.integer()), 1, today);
}

static Amount minimumPrice(const ArticleLine &line, const Taxed &t, Amount vat)
{
    const int code = fdm.number("FACTURACION", "ARTICULOS", "REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS");
    const Exact units = t.factor / rateOf(line);
    Amount price = t.minimum * units;
    if (line.withVat) {
        price = price * (1 + vat / 100);
        if (fdm.enabled("FACTURACION", "ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA"))
            price += t.consumption * units;
    }
    return redondeo(price, rounding(rateOf(line), code));
}

Amount ArticleData::precio_minimo(const ArticleLine &line)
{
    const Taxed t = taxed(line);
    return minimumPrice(line, t, t.taxes.vat);
}

Amount ArticleData::precio_minimov(const ArticleLine &line, std::optional<Amount> vat)
{
    const Taxed t = taxed(line);
    return minimumPrice(line, t, t.exempt ? 0 : vat.value_or(t.taxes.vat));
}

Amount ArticleData::descuento_articulo(const QString &code)
{
    if (code.isEmpty()) return 100;
    const Amount most = fdm.Quorvan.value("select ARTI_DTOMAX from ARTICULO where ARTI_COD = ?", {code}).amount();
    return most == 0 ? 100 : most;
}

static Amount cost(const char *procedure, const QString &code, const QString &unit, QDate date)
{
    if (code.isEmpty() || unit.isEmpty()) return 0;
    return fdm.Quorvan.value(QString("select * from %1(?, ?, ?)").arg(procedure), {code, date, unit}).amount();
}
Amount ArticleData::ultimo_costo(const QString &code, const QString &unit, QDate date)
{
    return cost("ULTIMO_COSTO", code, unit, date);
}
Amount ArticleData::costo_promedio(const QString &code, const QString &unit, QDate date)
{
    return cost("COSTO_PROMEDIO_UNIDAD", code, unit, date);
}

ArticleData::Profit ArticleData::utilidad_doc(const ArticleLine &line, Amount price)
{
    Amount cost = costo_promedio(line.article, line.unit, line.date) / rateOf(line);
    if (line.withVat) cost = cost * Amount(1 + imptos_articulo(line.article).vat / 100);
    return {cost, (price - cost) * line.quantity};
}

ArticleData::Measures ArticleData::peso_y_volumen(const ArticleLine &line)
{
    const Row r = fdm.Quorvan.row("select ARTI_PESO, ARTI_ANCHO, ARTI_LARGO, ARTI_ALTO, FACTOR from ARTICULO "
                                  "left join FACTOR_UNIDAD_CANT(ARTI_COD, ?) on true where ARTI_COD = ?",
        {line.unit, line.article});
    const Exact thousands = line.quantity * (r[4].isNull() ? 1 : r[4].amount()) / 1000;
    return {r[0].amount() * thousands, r[1].amount() * r[2].amount() * r[3].amount() * thousands};
}

bool ArticleData::tiene_movimiento(const QString &code)
{
    return !fdm.Quorvan.value("select first 1 1 from MOVIMIENTO_ARTICULO where ARTI_COD = ?", {code}).isNull();
}

// ---- another company

Login ArticleData::compania2() const
{
    const QString company = fdm.configuracion("INVENTARIO", "EXISTENCIAS", "CODIGO COMPAÑIA CONSULTA EXISTENCIAS");
    return company.isEmpty() ? Login() : fdm.companyLogin(company);
}
