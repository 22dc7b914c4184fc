#include "copies.h"
#include "services/dmart.h"
#include "services/newarticle.h"
#include "shell/dm.h"
#include "shell/replication.h"

static void arrived(Connection &here, const ReplicaTarget &to, const QString &code)
{
    here.execute("delete from REPLICA_ARTICULO_ESTADO where RPAE_TIPO = 'A' and RPAE_TABLA = ? and ARTI_COD = ? and RPAE_CIA = ? "
                        "and RPAE_SERVIDOR = ?", {newArticle, code, to.company, to.server});
}

// A unit that got another name keeps its barcodes there, and its place in products: it is the one with the same factor.
static void renameUnits(Connection &here, Connection &other, const QString &code)
{
    const char *sql = "select UNAR_UNIDAD, UNAR_FACCAN from UNIDAD_ARTICULO where ARTI_COD = ?";
    const Rows units = here.select(sql, {code});
    Rows there = other.select(sql, {code});
    const auto has = [](const Rows &all, const Value &name) {
        return std::ranges::any_of(all, [&](const Row &r) { return r[0] == name; });
    };
    for (Row &old : there) {
        if (has(units, old[0])) continue;
        const auto now = std::ranges::find_if(units, [&](const Row &r) { return r[1] == old[1] && !has(there, r[0]); });
        if (now == units.end()) continue;
        other.execute("update UNIDAD_ARTICULO set UNAR_UNIDAD = ? where ARTI_COD = ? and UNAR_UNIDAD = ?", {(*now)[0], code, old[0]});
        old.values[0] = (*now)[0];
    }
}

void replicateArticle(const QString &code, bool anyway, bool isNew)
{
    if (!anyway && !replicatesArticles()) return;
    replicate(replicaCompanies(), {'A', isNew ? newArticle : nullptr}, code, [code](const ReplicaTarget &to, Connection &here, Connection &other) {
        const auto rows = [&](const QString &columns, const QString &from) {
            return here.select("select " + columns + " from " + from + " where ARTI_COD = ?", {code});
        };
        const bool first = isNewThere(here, other, code);
        const auto checkCode = [&](const QString &article) {
            const QString why = anotherThere(here, other, article, to.name);
            if (!why.isEmpty()) throw DatabaseError(why + " El artículo nuevo no se copió.");
        };
        checkCode(code);
        for (const Row &part : rows("ARPR_COMP", "ARTICULOS_PRODUCTO")) checkCode(part[0].text());
        renameUnits(here, other, code);
        // what it belongs to goes at once: one part is checked by the other
        sendRows(other, "ARTICULO", known(other, "ARTICULO",
            rows("ARTI_COD, ARTI_DES, FAIN_COD, GRIN_COD, SGIN_COD, MARC_COD, ARTI_SUBM, ARTI_DESVAR, ARTI_TIPO, ARTI_EXIST, "
                 "ARTI_FECHA, ARTI_UNIDAD, TAIV_COD, ESAR_COD",
                "ARTICULO"), {"MARC_COD", "ARTI_SUBM", "GRIN_COD", "SGIN_COD"}));
        sendRows(other, "ARTICULO",
            rows(
                "ARTI_COD, ARTI_PRECIO, ARTI_CONSUMO, ARTI_MAX, ARTI_MIN, ARTI_DIAS, ARTI_DIANALIS, ARTI_CLASE, ARTI_DESCORTA, "
                "ARTI_PRODCANT, ARTI_CICLO, ARTI_TIENDA, ARTI_ENSAMBLE, ARTI_MERMA, ARTI_SOBRANTE, ARTI_PORCSOBR, ARTI_FOMENTO, "
                "ARTI_REUSOB, ARTI_INVIMA, ARTI_DEC2799, ARTI_OBS",
                "ARTICULO"),
            Empty::Skipped);
        const std::pair<const char *, const char *> details[] = {
            {"UNIDAD_ARTICULO", "ARTI_COD, UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE, UNAR_ACTIVA, UNAR_COMPRA"},
            {"BARRAS_ARTICULO", "ARTI_COD, COBA_COD, COBA_DES, COBA_UNIDAD"},
            {"ARTICULO_EQUIVALENCIA", "ARTI_COD, AREQ_ITEM, AREQ_EQUIVALE"},
            {"PRECIOS_ARTICULO",
                "LIPR_COD, ARTI_COD, PRAR_FIJO, PRAR_MARGEN, PRAR_UTIL, PRAR_AUTO, PRAR_CONSUMO, PRAR_COMI, PRAR_COMIMONTO, "
                "PRAR_CANTMIN, PRAR_REDON, PRAR_NOMBRE"},
            {"ARTICULOS_PRODUCTO", "ARTI_COD, ARPR_ITEM, ARPR_CANT, ARPR_UNIDAD, ARPR_CODBAR, ARPR_COMP"},
        };
        for (auto &[table, columns] : details) {
            Rows own = rows(columns, table);
            if (table != QString("PRECIOS_ARTICULO")) { sendDetails(other, table, "ARTI_COD", code, own); continue; }
            const auto exists = [](Connection &db, const Row &price) {
                return bool(db.row("select LIPR_COD from LISTA_PRECIOS where LIPR_COD = ?", {price["LIPR_COD"]}));
            };
            std::erase_if(own, [&](const Row &price) { return !exists(other, price); });
            sendDetails(other, table, "ARTI_COD", code, own, [&](const Row &price) { return !exists(here, price); });
        }
        // Also without accounts of its own here: those it had there would go on being used.
        sendRows(other, "CONTABIL_ARTICULO",
            rows(
                "ARTI_COD, COAR_CTAINV, COAR_CTAIVAC, COAR_CTAIVAV, COAR_CTACONS, COAR_CTADEV, "
                "COAR_CTAVNT, COAR_CTACOS, COAR_CTACOMP, COAR_CTARTFTEV, COAR_CTARTFTE, coalesce(COAR_RTFTE, 0) COAR_RTFTE, coalesce(COAR_RTBASE, 0) COAR_RTBASE, COAR_CTAIVADEC, "
                "COAR_CTAFOMENTO",
                "ARTICULO left join CONTABIL_ARTICULO using (ARTI_COD)"));
        if (first) arrived(here, to, code);
    });
}

void articleChanged(const QString &code)
{
    const auto shown = fdmArt.cambios_sin_replicar.find(code);
    if (shown == fdmArt.cambios_sin_replicar.end()) replicateArticle(code);
    else *shown = true;
}

void replicateDeletion(const QString &code)
{
    if (!replicatesArticles()) return;
    replicate(replicaCompanies(), {'d'}, code, [code](const ReplicaTarget &to, Connection &here, Connection &other) {
        if (!isNewThere(here, other, code)) other.execute("delete from ARTICULO where ARTI_COD = ?", {code});
        else arrived(here, to, code);                           // it never did, and now needn't
    });
}

void replicateBrands(const QString &current)
{
    if (!replicatesArticles()) return;
    const auto changed = [](Connection &here, Connection &other) {
        const auto today = [&](const char *rows, const char *type, const char *code) {
            return here.select(
                QString("select %1 where exists(select 1 from AUDITORIA where TIDO_COD = %2 and AUDI_COD = %3 "
                        "and AUDI_FECHA = current_date)")
                    .arg(rows, type, code));
        };
        sendRows(other, "MARCAS", today("MARC_COD, MARC_NOM from MARCAS", "204", "MARC_COD"));
        sendRows(other, "SUBMARCA",
            today("MARC_COD, SUBM_COD, SUBM_NOM, SUBM_DSCTO from SUBMARCA", "205", "MARC_COD || '-' || SUBM_COD"),
            Empty::Skipped);
    };
    replicate({'M'}, current, changed, Covers::Today);
}

void replicateFamilies(const QString &current)
{
    if (!replicatesArticles()) return;
    replicate({'G', "FAMILIA_INVENTARIO"}, current, [](Connection &here, Connection &other) {
        const auto all = [&](const char *columns, const char *table) {
            return here.select(QString("select %1 from %2").arg(columns, table));
        };
        sendRows(other, "FAMILIA_INVENTARIO",
            all("FAIN_COD, FAIN_NOM, FAIN_CTAINV, FAIN_CTAVNT, FAIN_CTACOS, FAIN_CTAIVAC, FAIN_CTAIVAV, FAIN_CTACMP, "
                "FAIN_CTADEV, FAIN_CTARTFV, FAIN_CTARTFC",
                "FAMILIA_INVENTARIO"));
        sendRows(other, "GRUPO_INVENTARIO",
            all("FAIN_COD, GRIN_COD, GRIN_NOM, GRIN_CTAINV, GRIN_CTAVNT, GRIN_CTACOS, GRIN_CTAIVAC, GRIN_CTAIVAV, "
                "GRIN_CTACMP, GRIN_CTADEV, GRIN_CTARTFV, GRIN_CTARTFC",
                "GRUPO_INVENTARIO"));
        sendRows(other, "GRUPO_INVENTARIO",
            all("FAIN_COD, GRIN_COD, GRIN_COMI, GRIN_COMIM, GRIN_RTFBASE, GRIN_RTFPORC, GRIN_DSCTO", "GRUPO_INVENTARIO"),
            Empty::Skipped);
        sendRows(other, "SUBGRUPO_INVENTARIO",
            all("FAIN_COD, GRIN_COD, SGIN_COD, SGIN_NOM, SGIN_DESDE, SGIN_HASTA", "SUBGRUPO_INVENTARIO"));
    });
}
