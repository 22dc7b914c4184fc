#include "sales.h"

struct DocumentTable { int type; const char *header, *lines, *key, *item, *also; };
static const DocumentTable tables[] = {
    {11, "ENTRADAS", "ENTRADAS_DETALLE", "ENTR", "ENDE", ""},
    {12, "SALIDAS", "SALIDAS_DETALLE", "SALI", "SADE", ""},
    {31, "FACTURAS", "FACTURAS_DETALLE", "FACT", "FADE",
        ", FACT_IVAINC = 'N', FACT_SUCURSAL = '01', PTVT_ID = 1, VEND_COD = 1"},
    {32, "REMISIONES_VENTA", "REMISIONES_VENTA_DETALLE", "REVT", "RVDE",
        ", REVT_IVAINC = 'N', PTVT_ID = 1, VEND_COD = 1"},
    {33, "DEVOLUCIONES_VENTAS", "DEVOLUCIONES_VENTAS_DETALLE", "DEVT", "DVDE",
        ", DEVT_IVAINC = 'N', PTVT_ID = 1, VEND_COD = 1"},
    {34, "PEDIDOS", "PEDIDOS_DETALLE", "PEDI", "PEDE", ", PEDI_APROBADO = 'S', VEND_COD = 1"},
    {35, "COTIZACIONES", "COTIZACIONES_DETALLE", "COTI", "CTDE", ", PTVT_ID = 1, VEND_COD = 1"},
};
static const DocumentTable &tableOf(int type)
{
    return *std::find_if(std::begin(tables), std::end(tables), [&](auto &t) { return t.type == type; });
}

Sales::Sales()
{
    for (const char *a : {"A B", "B B", "L L", "S N", "K N"})
        db.execute("insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_EXIST, ARTI_UNIDAD, ARTI_ENSAMBLE) "
                   "values (?, 'Artículo', ?, 'UNIDAD', ?)", {QString(a[0]), QString(a[2]), a[0] == 'K' ? "S" : "N"});
    db.execute(
        "insert into UNIDAD_ARTICULO (ARTI_COD, UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE) values ('B', 'CAJA', 12, 12)");
    for (const char *part : {"1, 'A', 2, 'UNIDAD'", "2, 'B', 1, 'CAJA'", "3, 'L', 1, 'UNIDAD'"})
        db.execute(QString(
            "insert into ARTICULOS_PRODUCTO (ARTI_COD, ARPR_ITEM, ARPR_COMP, ARPR_CANT, ARPR_UNIDAD) values ('K', %1)")
                       .arg(part));
    store(11, 9001, {{"A", 1000}, {"B", 1000}, {"L", 60, 1, "L1"}, {"L", 40, 1, "L2"}}, "ENTR_CONC = 'Inicial'");
}

void Sales::store(Connection &c, int type, int id, const std::vector<Line> &lines, const QString &extra)
{
    const DocumentTable &t = tableOf(type);
    const QString key = t.key, item = t.item;
    const QString prefix = c.value("select first 1 PREF_PRE from PREFIJOS where TIDO_COD = ? order by 1", {type}).text();
    QString set = QString("%1_ID = %2, PREF_PRE = '%3', %1_NUMERO = '', %1_FECHA = current_date, TERC_NIT = '900123456'")
                      .arg(key, QString::number(id), prefix);
    if (type != 31) set += QString(", TIDO_COD = %1").arg(type);
    if (type != 34 && type != 35) set += ", BODE_COD = '01'";
    set += t.also + (extra.isEmpty() ? QString() : ", " + extra);

    QStringList names, values;
    for (const QString &s : set.split(", ")) {             // what extra says comes last, and counts
        const QString name = s.section(" = ", 0, 0);
        if (const auto i = names.indexOf(name); i >= 0) { names.removeAt(i); values.removeAt(i); }
        names << name;
        values << s.section(" = ", 1);
    }
    c.execute(QString("insert into %1 (%2) values (%3)").arg(t.header, names.join(", "), values.join(", ")));
    const QString line = QString(
        "insert into %1 (%2_ID, %3_ITEM, ARTI_COD, %3_CANT, %3_FACTOR%4) values (?, ?, ?, ?, ?%5)")
                             .arg(t.lines, key, item, type == 35 ? "" : ", BODE_COD", type == 35 ? "" : ", '01'");
    int n = 0;
    for (const Line &l : lines) {
        c.execute(line, {id, ++n, l.article, l.quantity, l.factor});
        if (!l.lot.isEmpty())
            c.execute(QString("update %1 set %3_LOTE = ? where %2_ID = ? and %3_ITEM = ?").arg(t.lines, key, item),
                {l.lot, id, n});
    }
}

int Sales::take(int type, int from, int id)
{
    const int list = int(db.execute("execute procedure CAMBIE_ID_CONS")[0][0].integer());
    db.execute(
        "insert into CONSOLIDE_FALTANTES (CEFA_ID, CEFA_ITEM, CEFA_TIPODES, CEFA_TIPOORI, CEFA_IDORI) values (?, 0, ?, ?, ?)",
        {list, type, from, id});
    db.execute("execute procedure CONSOLIDE_PENDIENTES(?)", {list});
    return list;
}

Amount Sales::held(int type, int from, int id)
{
    return db.value("select coalesce(sum(CANT), 0) from FALTANTE_DOCUMENTO(?, ?, ?)", {from, type, id}).amount();
}

void Sales::annul(Connection &c, int type, int id)
{
    const DocumentTable &t = tableOf(type);
    c.execute(QString("update %1 set %2_ANULADO = 'S' where %2_ID = ?").arg(t.header, t.key), {id});
}

Amount Sales::stock(const QString &article)
{
    return db.value("select coalesce(sum(MVAR_CANT), 0) from MOVIMIENTO_ARTICULO "
                    "where ARTI_COD = ? and BODE_COD = '01' and MVAR_ANULADO = 'N'", {article}).amount();
}

QString refusal(const std::function<void()> &work)
{
    try {
        work();
    } catch (const DatabaseError &e) {
        return e.fault == Fault::Raised || e.fault == Fault::Related ? e.message : "not a refusal: " + e.message;
    }
    return {};
}

TEST_F(Sales, AnAnnulledOneIsNobodysLastPurchase)
{
    for (int id : {9111, 9112, 9113}) store(31, id, {{"A", 1}}, QString("FACT_FECHA = current_date + %1").arg(id == 9111 ? 3 : 5));
    for (auto &[id, days] : {std::pair{9112, "5"}, {9113, "3"}}) {
        annul(31, id);
        EXPECT_EQ(text("select CLIE_ULTVTA - current_date from CLIENTES where TERC_NIT = '900123456'"), days);
    }
}

TEST_F(Sales, NumbersStayWithinTheirAuthorisationAndTheirDigits)
{
    db.execute("update AUTORIZACIONES A set AUTO_FINAL = (select NEXT_NUMBER(PREF_ACTUAL) from PREFIJOS P "
               "where P.TIDO_COD = A.TIDO_COD and P.PREF_PRE = A.PREF_PRE) where TIDO_COD = 31 and PREF_PRE = 'FB'");
    const auto sell = [&](int id) { return refusal([&] { store(31, id, {{"A", 1}}); }); };
    EXPECT_EQ(sell(9101) + sell(9102), "");
    EXPECT_EQ(sell(9103), "El número actual no es válido para la autorización de numeración.");
    EXPECT_EQ(text("select NEXT_NUMBER('000999') from RDB$DATABASE"), "001000");
    EXPECT_EQ(refusal([&] { text("select NEXT_NUMBER('999999') from RDB$DATABASE"); }),
        "El prefijo agotó sus números: el 999999 es el último. Defina otro prefijo.");
}
