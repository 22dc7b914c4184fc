// Prints the invoices of a prefix one after the other: those of some numbers, sellers, days or customers.
#include "printform.h"
#include "sales.h"
#include "shell/dm.h"
#include "toolkit/fields.h"

class Tfimprfacturamas : public PrintForm {
public:
    Tfimprfacturamas();
private:
    QString layout(const Print &) const override { return PREFIJO.text(); }
    std::vector<int> selection() override;
    DataSet CPrefijo{"CPrefijo"}, CAgencia{"CAgencia"}, CCanal{"CCanal"}, CDistrito{"CDistrito"}, CZona{"CZona"};
    FIELDS(CPrefijo, PREF_PRE)
    FIELDS(CAgencia, SUCU_ID, SUCU_NOMBRE)
    FIELDS(CCanal, CANA_COD, CANA_NOM)
    FIELDS(CDistrito, ZONA_ID, ZONA_NOM)
    FIELDS(CZona, SUBZ_COD, SUBZ_NOM)
    FIELDS(Opciones, PREFIJO, NUMINI, NUMFIN, VENDINI, VENDFIN, FECINI, FECFIN, AGENCIA, CANAL, DIST, ZONA)
};
FORM(Tfimprfacturamas)

Tfimprfacturamas::Tfimprfacturamas()
    : PrintForm({.title = "Imprimir facturas", .what = "las facturas", .document = invoicesPrint(), .general = true})
{
    CPrefijo.select("select distinct P.PREF_PRE from PREFIJOS P join AUTORIZACIONES A "
                    "on A.TIDO_COD = P.TIDO_COD and A.PREF_PRE = P.PREF_PRE "
                    "and PREF_ACTUAL between AUTO_INICIAL and AUTO_FINAL "
                    "where P.TIDO_COD = 31 and PREF_ACTIVO = 'S' order by 1");
    CAgencia.select("select SUCU_ID, SUCU_NOMBRE from SUCURSALES order by SUCU_ID");
    CCanal.select("select 0 CANA_COD, 'Todos...' CANA_NOM from RDB$DATABASE "
                  "union all select CANA_COD, CANA_NOM from CANAL");
    CDistrito.select("select '0' ZONA_ID, 'Todos...' ZONA_NOM from RDB$DATABASE "
                     "union all select ZONA_ID, ZONA_NOM from ZONAS");
    CZona.select("select '0' SUBZ_COD, 'Todas...' SUBZ_NOM from RDB$DATABASE "
                 "union all select SUBZ_COD, SUBZ_NOM from SUBZONA where ZONA_ID = :DIST");
    CZona.parameters["DIST"] = "0";
    for (DataSet *d : {&CPrefijo, &CAgencia, &CCanal, &CDistrito, &CZona}) d->open();

    for (const char *name : {"PREFIJO", "DIST", "ZONA"}) Opciones.memory(name, Kind::Text, 4);
    for (const char *name : {"NUMINI", "NUMFIN"}) Opciones.memory(name, Kind::Text, 8);
    for (const char *name : {"VENDINI", "VENDFIN", "AGENCIA", "CANAL"}) Opciones.memory(name, Kind::Integer);
    for (const char *name : {"FECINI", "FECFIN"}) Opciones.memory(name, Kind::Date).required = true;
    DIST.onChange([this] {
        CZona.parameters["DIST"] = DIST;
        CZona.reopen();
        ZONA = "0";
    });
    ask(Column(Line(Lookup(PREFIJO, "Prefijo:", PREF_PRE, {&PREF_PRE}).width(80),
                   Edit(NUMINI, "Números:").width(100),
                   Edit(NUMFIN, "Hasta:").width(100),
                   Edit(VENDINI, "Vendedores:").width(80),
                   Edit(VENDFIN, "Hasta:").width(80),
                   Gap()),
        Line(Edit(FECINI, "Fecha:").width(120),
            Edit(FECFIN, "Hasta:").width(120),
            Lookup(AGENCIA, "Agencia:", SUCU_ID, {&SUCU_NOMBRE}).grows()),
        Line(Lookup(CANAL, "Canal:", CANA_COD, {&CANA_NOM}).width(150),
            Lookup(DIST, "Distrito:", ZONA_ID, {&ZONA_NOM, &ZONA_ID}).width(150),
            Lookup(ZONA, "Zona:", SUBZ_COD, {&SUBZ_NOM, &SUBZ_COD}).width(150),
            Gap())));
    PREFIJO = PREF_PRE;
    FECINI = FECFIN = QDate::currentDate();
    AGENCIA = SUCU_ID;
    CANAL = 0;
    DIST = "0";
}

// Customers without an agency belong to each; an invoice that the point of sale still holds can't be printed yet.
std::vector<int> Tfimprfacturamas::selection()
{
    QString sql = "select FACT_ID from FACTURAS F join CLIENTES C on C.TERC_NIT = F.TERC_NIT "
                  "left join PLACE_OF(F.TERC_NIT, FACT_SUCURSAL) on true "
                  "where PREF_PRE = ? and FACT_FECHA between ? and ? "
                  "and coalesce(nullif(C.SUCU_ID, 0), ?) is not distinct from ? and FACT_TRANSMIT is distinct from 'S'";
    Values values{PREFIJO, FECINI, FECFIN, AGENCIA, AGENCIA};
    const auto only = [&](const char *condition, const Value &v) {
        if (v.isEmpty()) return;
        sql += condition;
        values.push_back(v);
    };
    const auto number = [](const Field &f) {
        return f.isEmpty() ? Value() : Value(fdm.complete_numero_n(f.text(), 8));
    };
    const auto unlessAll = [](const Field &f) { return f.text() == "0" ? Value() : f.value(); };
    only(" and FACT_NUMERO >= ?", number(NUMINI));
    only(" and FACT_NUMERO <= ?", number(NUMFIN));
    only(" and F.VEND_COD >= ?", VENDINI);
    only(" and F.VEND_COD <= ?", VENDFIN);
    only(" and CLIE_CANAL = ?", unlessAll(CANAL));
    only(" and CODDIST = ?", unlessAll(DIST));
    only(" and CODZONA = ?", unlessAll(ZONA));
    std::vector<int> keys;
    for (const Row &r : fdm.Quorvan.select(sql + " order by FACT_NUMERO", values)) keys.push_back(int(r[0].integer()));
    if (keys.empty()) {                                   // other ranges may be tried
        tell("No hay datos que cumplan con los rangos indicados.");
        throw Cancelled();
    }
    return keys;
}
