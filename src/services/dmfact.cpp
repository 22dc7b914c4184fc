#include "dmfact.h"
#include "dmter.h"
#include "shell/dm.h"

// Each with the authorisation that goes on longest; a day that only an earlier one allows is allowed, too.
DataSet &Tfdmfact::prefijos_factura(DataSet &prefixes)
{
    prefixes.select(
        "select P.TIDO_COD, P.PREF_PRE, PREF_ACTUAL, SUCU_ID, PREF_IVAINC, PREF_AUTO, PREF_FLETE, AUTO_VENCE, AUTO_INICIAL, AUTO_FINAL, "
        "(select min(AUTO_FECHA) from AUTORIZACIONES B where B.TIDO_COD = P.TIDO_COD and B.PREF_PRE = P.PREF_PRE "
        "and PREF_ACTUAL between B.AUTO_INICIAL and B.AUTO_FINAL and :HOY between B.AUTO_FECHA and B.AUTO_VENCE) AUTO_FECHA, "
        "AUTO_ITEMS, AUTO_CONTADO, AUTO_PREFRDC, AUTO_NITCONTADO, AUTO_COTIZA, AUTO_PEDIDO, AUTO_REMISION, AUTO_CANTIDAD, AUTO_FECHAS, AUTO_ENTREGA "
        "from PREFIJOS P join AUTORIZACIONES A on A.TIDO_COD = P.TIDO_COD and A.PREF_PRE = P.PREF_PRE and AUTO_NUMERO = AUTHORISATION_OF(P.PREF_PRE, :HOY) "
        "where P.TIDO_COD = 31 and PREF_ACTIVO = 'S' "
        "and (cast(:SUCU as integer) = 0 or SUCU_ID in (0, :SUCU)) and (cast(:USUARIO as varchar(10)) = '' "
        "or exists(select * from PREFIJOS_USUARIO U where U.TIDO_COD = P.TIDO_COD and U.PREF_PRE = P.PREF_PRE and USER_COD = :USUARIO)) "
        "order by P.PREF_PRE");
    const bool own = fdm.enabled("FACTURACION", "DOCUMENTOS", "FILTRAR PREFIJOS POR USUARIO");
    prefixes.parameters = {
        {"HOY", QDate::currentDate()}, {"SUCU", fdm.sucursal}, {"USUARIO", own ? fdm.usuario : QString()}};
    return prefixes;
}

void Tfdmfact::puntos_venta(DataSet &points)
{
    points.select("select * from PUNTO_VENTA where PTVT_ACTIVO = 'S' and (cast(:SUCU as integer) = 0 or SUCU_ID in (0, :SUCU)) order by PTVT_ID")
        .parameters["SUCU"] = fdm.sucursal;
}

void Tfdmfact::vendedores(DataSet &sellers)
{
    const bool own = fdm.sucursal && fdm.enabled("FACTURACION", "DOCUMENTOS", "INDEPENDIZAR VENDEDORES POR AGENCIA");
    sellers.from(fdmter.TVendedor).orderBy({"VEND_NOMBRE"});
    sellers.filter("VEND_ESTADO = 'A'" + (own ? " and (" + fdmter.ofAgency() + ")" : QString()));
}

// A scheme adds up the discounts of what is sold and to whom, each when its flag is set.
Amount Tfdmfact::descuento_cliente(const QString &nit, const QString &branch, const QString &article)
{
    const Row scheme = fdm.Quorvan.row(
        "select DCTO_PORCG, DCTO_GRUPO, DCTO_MARCA, DCTO_ZONA, DCTO_CANAL, DCTO_ARTINI, DCTO_ARTFIN "
        "from CLIENTES join DESCUENTOS on DCTO_ID = CLIE_DSCTO where TERC_NIT = ?",
        {nit});
    if (!scheme || article < scheme["DCTO_ARTINI"].text() || article > scheme["DCTO_ARTFIN"].text()) return 0;
    const struct { const char *flag, *sql; Values keys;
    } parts[] = {
        {"DCTO_GRUPO",
            "select GRIN_DSCTO from ARTICULO join GRUPO_INVENTARIO using (FAIN_COD, GRIN_COD) where ARTI_COD = ?",
            {article}},
        {"DCTO_MARCA",
            "select SUBM_DSCTO from ARTICULO A join SUBMARCA S on S.MARC_COD = A.MARC_COD and S.SUBM_COD = A.ARTI_SUBM "
            "where ARTI_COD = ?",
            {article}},
        {"DCTO_ZONA",
            "select SUBZ_DTO from PLACE_OF(?, ?) join SUBZONA S on S.ZONA_ID = CODDIST and S.SUBZ_COD = CODZONA",
            {nit, branch}},
        {"DCTO_CANAL",
            "select SUBC_DSCTO from CLIENTES join SUBCANAL on CANA_COD = CLIE_CANAL and SUBC_COD = CLIE_SUBCANAL "
            "where TERC_NIT = ?",
            {nit}},
    };
    Amount discount = scheme["DCTO_PORCG"].amount();
    for (auto &p : parts) if (scheme[p.flag].text() == "S") discount += fdm.Quorvan.value(p.sql, p.keys).amount();
    return discount;
}

bool Tfdmfact::withholdsOwnCree(QDate date)
{
    return fdm.Quorvan.value("select iif(WITHHOLDS_OWN_CREE(?), 1, 0) from RDB$DATABASE", {date}).integer() != 0;
}

bool Tfdmfact::valide_fecha_fac(Field &date, int type, const QString &prefix)
{
    const QDate locked = fdm.Quorvan.value("select SALES_CLOSED_UNTIL(?, ?) from RDB$DATABASE", {type, prefix}).date();
    const QDate today = QDate::currentDate();
    if (!locked.isValid() || date.date() > locked) return true;
    tell("La sucursal esta bloqueada a: " + Value(locked).text());
    if (today > locked || date.date() != today) return false;
    date.put(locked.addDays(1));
    return true;
}

QString Tfdmfact::nombre_copia(const QString &invoice)
{
    return fdm.Quorvan.value("select * from NRO_COPIA(31, ?)", {invoice}).text();
}

int Tfdmfact::liste_documentos(int from, const Values &documents, int type)
{
    Transaction save(fdm.Quorvan);
    const Value key = NewKey{"CAMBIE_ID_CONS"}();
    std::vector<Connection::Change> rows;
    for (size_t i = 0; i < documents.size(); ++i) {
        rows.push_back({"CONSOLIDE_FALTANTES",
            "insert into CONSOLIDE_FALTANTES (CEFA_ID, CEFA_ITEM, CEFA_TIPODES, CEFA_TIPOORI, CEFA_IDORI) values (?, ?, ?, ?, ?)",
            {"CEFA_ID", "CEFA_ITEM", "CEFA_TIPODES", "CEFA_TIPOORI", "CEFA_IDORI"},
            {},
            {key, int(i), type, from, documents[i]}});
        if (rows.size() == 32 || i + 1 == documents.size()) fdm.Quorvan.executeAll(std::exchange(rows, {}));
    }
    save.commit();
    return int(key.integer());
}

int Tfdmfact::consolide_pendientes(int from, const Values &documents, int type)
{
    Transaction save(fdm.Quorvan);
    const int key = liste_documentos(from, documents, type);
    fdm.Quorvan.execute("execute procedure CONSOLIDE_PENDIENTES(?)", {key});
    save.commit();
    return key;
}
