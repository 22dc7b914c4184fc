#include "month.h"

static const struct SaleTable { int type; const char *header, *lines, *key, *item, *posted; } tables[] = {
    {31, "FACTURAS", "FACTURAS_DETALLE", "FACT", "FADE", "FACTURA"},
    {32, "REMISIONES_VENTA", "REMISIONES_VENTA_DETALLE", "REVT", "RVDE", "REMICLIE"},
    {33, "DEVOLUCIONES_VENTAS", "DEVOLUCIONES_VENTAS_DETALLE", "DEVT", "DVDE", "DEVOLCLI"},
};
static const SaleTable &tableOf(int type) { return tables[type - 31]; }
static QString filled(QString sql, const SaleTable &t)
{
    return sql.replace("<header>", t.header).replace("<lines>", t.lines).replace("<key>", t.key).replace("<item>", t.item);
}

Month::Month()
{
    execute("update CLIENTES set CLIE_CUPO = 99999999999, CLIE_CANAL = iif(TERC_NIT = '900123456', 1, CLIE_CANAL)");
    execute("insert into CLIENTE_SUCURSALES (TERC_NIT, CLCU_COD, CLSU_NOMBRE, ZONA_ID, SUBZ_COD, VEND_COD, COBR_COD) "
            "select '900123456', 'SUR', 'Sur', '003', min(SUBZ_COD), 2, 1 from SUBZONA where ZONA_ID = '003'");
    execute("update AUTORIZACIONES set AUTO_VENCE = ?", {last});
    for (int i = 0; i < from("MONTH", 40); ++i) often(80) ? sell() : deliver();
}

int Month::header(int type, int point)
{
    const SaleTable &t = tableOf(type);
    const QString next = QString("ID_") + t.header;
    const int id = int(owner.value("select next value for " + next + " from RDB$DATABASE").integer());
    const QString customer = one({"900123456", "900123456", "900234567", "222222222222"});
    execute(filled("insert into <header> (<key>_ID, PREF_PRE, <key>_NUMERO, <key>_FECHA, PTVT_ID, BODE_COD, VEND_COD, TERC_NIT, <key>_SUCURSAL, "
                   "<key>_IVAINC, <key>_TRM, <key>_USUARIO", t) + (type == 31 ? "" : ", TIDO_COD") +
            ") select ?, P.PREF_PRE, '', ?, ?, ?, ?, ?, ?, PREF_IVAINC, ?, 'SUPERVISOR'" + (type == 31 ? "" : ", P.TIDO_COD") +
            " from PREFIJOS P where TIDO_COD = ? and PREF_PRE like ?",
        {id, first.addDays(any(26)), point, QString("0%1").arg(point), 1 + any(4), customer, customer == "900123456" && often(50) ? "SUR" : "01",
            type == 31 && often(15) ? 4000 : 1, type, point == 1 ? "_B" : point == 2 ? "_C" : "_M"});
    return id;
}

// calculated as the editors do
void Month::lines(int type, int id)
{
    const SaleTable &t = tableOf(type);
    const Value included = value(filled("select <key>_IVAINC from <header> where <key>_ID = ?", t), {id});
    for (int item = 1, n = 1 + any(5); item <= n; ++item) {
        const QString article = one({"000002", "000033", "000080", "000120", "000388"});
        const int quantity = 1 + any(9), factor = often(30) ? 12 : 1, price = 1000 + any(90000), discount = often(30) ? 7 : 0;
        const Row a = fdm.Quorvan.row("select TAIV_PORC, ARTI_CONSUMO from ARTICULO join TARIFA_IVA using (TAIV_COD) where ARTI_COD = ?", {article});
        const Amount consumption = a[1].amount() * quantity * factor;
        const Row r = owner.execute("execute procedure LINE_AMOUNTS(?, ?, 0, ?, 0, 0, 0, ?, 0, ?, 0, cast(? as char(1)) = 'S', 0, false, false, false, false)",
            {quantity, price, discount, a[0], consumption, included})[0];
        execute(filled("insert into <lines> (<key>_ID, <item>_ITEM, BODE_COD, ARTI_COD, <item>_CANT, <item>_FACTOR, <item>_PRUNIT, <item>_DTOPORC, "
                       "<item>_DTOMONTO, <item>_IVAPORC, <item>_IVAMONTO, <item>_CONSUMO, <item>_TOTAL) "
                       "select <key>_ID, ?, BODE_COD, ?, ?, ?, ?, ?, ?, ?, ?, ?, ? from <header> where <key>_ID = ?", t),
            {item, article, quantity, factor, price, discount, r["DTOMONTO"], a[0], r["IVAMONTO"], consumption, r["TOTAL"], id});
    }
}

void Month::finish(int type, int id)
{
    const SaleTable &t = tableOf(type);
    execute("select * from COMPLETE_SALE(?, ?, null)", {type, id});
    const Value interface = value(filled("select INVE_ID from INTERFAZ_VENTAS I join <header> H on H.PREF_PRE = I.PREF_PRE where I.TIDO_COD = ? and <key>_ID = ?", t), {type, id});
    execute("select * from POST_DOCUMENT(?, ?, ?, null, 'S')", {t.posted, id, interface});
}

void Month::sell()
{
    const int id = header(31, 1 + any(3));
    lines(31, id);
    execute("update FACTURAS set FACT_DTOPOR = ?, FACT_ADICIONAL = ?, FACT_EXTRA = ? where FACT_ID = ?",
        {often(40) ? 3 : 0, often(30) ? 5000 : 0, often(30) ? 3300 : 0, id});
    // in dollars the form's own sums count, each rounded to the cent there
    execute("update FACTURAS F set FACT_IVAMONTO = (select cast(sum(FADE_IVAMONTO) / FACT_TRM as numeric(18,2)) * FACT_TRM from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID), "
            "FACT_TOTAL = (select cast((sum(FADE_TOTAL) + FACT_ADICIONAL + FACT_EXTRA) / FACT_TRM as numeric(18,2)) * FACT_TRM from FACTURAS_DETALLE D where D.FACT_ID = F.FACT_ID) "
            "where FACT_ID = ? and FACT_TRM > 1", {id});
    finish(31, id);
    execute("execute procedure GIVE_POINTS(?)", {id});
    made.push_back(id);
    if (often(10)) execute("update FACTURAS set FACT_ANULADO = 'S' where FACT_ID = ?", {id});
    else if (often(40)) takeBack(31, id);
}

void Month::deliver()
{
    const int id = header(32, 1 + 2 * any(2));
    lines(32, id);
    finish(32, id);
    if (often(50)) takeBack(32, id);
}

// all of it, or some of its lines
void Month::takeBack(int type, int id)
{
    const SaleTable &t = tableOf(type);
    const int back = int(owner.value("select next value for ID_DEVOLUCIONES_VENTAS from RDB$DATABASE").integer());
    const int list = int(owner.value("select next value for ID_CONS from RDB$DATABASE").integer());
    execute("insert into CONSOLIDE_FALTANTES (CEFA_ID, CEFA_ITEM, CEFA_TIPODES, CEFA_TIPOORI, CEFA_IDORI) values (?, 0, 33, ?, ?)", {list, type, id});
    execute("execute procedure CONSOLIDE_PENDIENTES(?)", {list});
    execute(filled("insert into DEVOLUCIONES_VENTAS (DEVT_ID, PREF_PRE, DEVT_NUMERO, VEND_COD, TERC_NIT, TIDO_COD, PTVT_ID, DEVT_FECHA, DEVT_IVAINC, BODE_COD, "
                   "DEVT_SUCURSAL, DEVT_USUARIO, DEVT_TRM, DEVT_CONSOLIDA, DEVT_APLICA, DEVT_EGRESO, DEVT_BONOPAGO, DEVT_FACTID, DEVT_REMID) "
                   "select ?, 'D' || right(PREF_PRE, 1), '', VEND_COD, TERC_NIT, 33, PTVT_ID, <key>_FECHA + cast(? as integer), <key>_IVAINC, BODE_COD, <key>_SUCURSAL, "
                   "<key>_USUARIO, <key>_TRM, ?, 'N', 'N', 'N', ?, ? from <header> where <key>_ID = ?", t),
        {back, any(3), list, type == 31 ? id : 0, type == 32 ? id : 0, id});
    const int most = often(50) ? 99 : 2;
    execute(filled("insert into DEVOLUCIONES_VENTAS_DETALLE (DEVT_ID, DVDE_ITEM, BODE_COD, ARTI_COD, DVDE_CANT, DVDE_FACTOR, DVDE_PRUNIT, DVDE_DTOPORC, DVDE_DTOMONTO, "
                   "DVDE_IVAPORC, DVDE_IVAMONTO, DVDE_CONSUMO, DVDE_TOTAL, DVDE_ITEMORI) select ?, <item>_ITEM, BODE_COD, ARTI_COD, <item>_CANT, <item>_FACTOR, "
                   "<item>_PRUNIT, <item>_DTOPORC, <item>_DTOMONTO, <item>_IVAPORC, <item>_IVAMONTO, <item>_CONSUMO, <item>_TOTAL, <item>_ITEM "
                   "from <lines> where <key>_ID = ? and <item>_ITEM <= ?", t), {back, id, most});
    if (type == 31) {
        execute("update DEVOLUCIONES_VENTAS set DEVT_DTOPOR = (select FACT_DTOPOR from FACTURAS where FACT_ID = DEVT_FACTID), DEVT_ADICIONAL = "
                "(select iif(? = 99, FACT_ADICIONAL, 0) from FACTURAS where FACT_ID = DEVT_FACTID) where DEVT_ID = ?", {most, back});
        execute("update DEVOLUCIONES_VENTAS set DEVT_IVAMONTO = (select sum(DVDE_IVAMONTO) from DEVOLUCIONES_VENTAS_DETALLE where DEVT_ID = ?), "
                "DEVT_TOTAL = (select sum(DVDE_TOTAL) from DEVOLUCIONES_VENTAS_DETALLE where DEVT_ID = ?) where DEVT_ID = ? and DEVT_TRM > 1", {back, back, back});
    }
    finish(33, back);
}
