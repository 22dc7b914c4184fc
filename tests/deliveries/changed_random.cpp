// Sales whose articles, customer and settings change before they come back, little by little, at the desk or on a truck: in the
// end nothing of them is left, neither in the stock nor in the books, and nobody owes anything. CHAINS=300 makes more of them, SEED=7 others.
#include "support/chance.h"
#include "support/clerk.h"

struct ChangedAtRandom : Clerk, Chance {
    void SetUp() override
    {
        Clerk::SetUp();
        set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
        set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", "SI");
        execute("update CLIENTES set CLIE_CUPO = 99999999999");
        emptyBooks();
    }
    void change(const QString &sql)
    {
        chain << sql;
        execute(sql);
    }
    void choose(const char *category, const char *property, const QStringList &values)
    {
        const QString value = one(values);
        set("FACTURACION", category, property, value);
        chain << QString("%1 = %2").arg(property, value);
    }
    void changeSettings()
    {
        const QStringList yesNo{"SI", "NO"};
        choose("DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO", yesNo);
        choose("DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES", {"0", "-2", "1"});
        choose("DOCUMENTOS", "REDONDEAR SUBTOTAL E IVA POR ITEM", yesNo);
        choose("DOCUMENTOS", "CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM", {"SUBTOTAL", "ITEM", "ITEM"});
        choose("DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", yesNo);
        choose("ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA", yesNo);
        choose("ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO", yesNo);
        choose("FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799", yesNo);
        choose("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", yesNo);
        change("update PREFIJOS set PREF_IVAINC = '" + one({"S", "N"}) + "' where TIDO_COD in (31, 33)");
        change("update PUNTO_VENTA set PTVT_DEC2799 = '" + one({"S", "N"}) + "'");
        change("update CLIENTES set CLIE_RTEFTE = " + one({"0", "2.5", "4"}) + ", CLIE_RTEIVA = " + one({"0", "15"}) + ", CLIE_EXENTO = '" +
               one({"S", "N", "N"}) + "', CLIE_RTFTEBASE = " + one({"0", "50000"}));
    }
    void changeArticle(const QString &code)
    {
        const QString of = " where ARTI_COD = '" + code + "'";
        const auto maybe = [&](int percent, const QString &sql) { if (often(percent)) change(sql + of); };
        maybe(40, "update ARTICULO set TAIV_COD = " + one({"0", "1", "2"}));
        maybe(40, "update ARTICULO set ARTI_CONSUMO = " + one({"0", "300"}) + ", ARTI_INALC = " + one({"0", "8"}));
        maybe(40, "update CONTABIL_ARTICULO set COAR_RTFTE = " + one({"0", "2.5", "4"}) + ", COAR_RTBASE = " + one({"0", "50000"}));
        maybe(30, "update ARTICULO set ARTI_DEC2799 = '" + one({"S", "N"}) + "'");
        maybe(20, "update UNIDAD_ARTICULO set UNAR_FACCAN = " + one({"6", "12", "24"}));
        maybe(20, "update ARTICULOS_PRODUCTO set ARPR_CANT = ARPR_CANT + 1");
        if (code >= "000387") maybe(30, "update ARTICULO set ARTI_ENSAMBLE = '" + one({"S", "N"}) + "'");
        else if (code != "000029") maybe(30, "update ARTICULO set ARTI_EXIST = '" + one({"B", "N"}) + "'");
    }
    Row sell(const QStringList &articles)
    {
        Form &f = start(Factura);
        if (often(30)) {
            field(f, "FACT_MONEDA") = 1;
            field(f, "FACT_TRM") = often(50) ? Amount(4000) : Amount("0.5");
            chain << "in another currency";
        }
        if (often(30)) { field(f, "FACT_ADICIONAL") = 100; chain << "with an additional value"; }
        for (const QString &article : articles) {
            const QString pieces = QString::number(2 + any(9));
            chain << "sells " + pieces + " of " + article;
            line(qPrintable(article), qPrintable(pieces));
        }
        if (often(30)) { field(f, "FACT_DTOPOR") = 3; chain << "less 3 %"; }
        return store(Factura);
    }
    void atTheDesk(const Row &sale, bool all)
    {
        chain << (all ? "the rest comes back" : "a part comes back");
        Form &f = start(Devolucion);
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        ::enter(f, "DEVT_FACTURA", sale["DOCUMENTO"].text());
        DataSet &d = lines(f);
        if (!all) for (int i = d.count(); i-- > 0; i = std::min(i, d.count())) {
            d.moveTo(i);
            if (isOfKit(d["DVDE_REFERENCIA"].text())) continue;
            if (often(30) && d.count() > 1) { d.remove(); continue; }
            d.edit();
            d["DVDE_CANT"] = 1 + any(std::max(1, int(d["DVDE_CANT"].integer())));
            d.post();
        }
        save(); save();                                   // the first one may ask to look at the total
        leave();
        if (all || !often(20)) return;
        chain << "and is annulled";
        execute("update DEVOLUCIONES_VENTAS set DEVT_ANULADO = 'S' where DEVT_ID = (select max(DEVT_ID) from DEVOLUCIONES_VENTAS where DEVT_FACTID = ?)",
            {sale["ID"]});
    }
    void onATruck(const Row &sale, bool all)
    {
        chain << (all ? "a truck brings the rest" : "a truck brings a part");
        const int sheet = ++sheets;
        execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_CONFIMADO, RUTE_CERRADO, RUTE_PREFDEV, RUTE_PREFRDC, RUTE_CAJA, RUTE_BODEGA) "
                "values (?, 'TB', ?, current_date, 'S', 'S', 'DB', 'JB', 1, '01')", {sheet, QString::number(sheet).rightJustified(6, '0')});
        execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_PREF, RUTD_NUMERO, RUTD_VALOR) "
                "select ?, 1, FACT_ID, PREF_PRE, FACT_NUMERO, FACT_TOTAL from FACTURAS where FACT_ID = ?", {sheet, sale["ID"]});
        for (const Row &r : fdm.Quorvan.select("select * from SHEET_RETURN(?, null)", {sale["ID"]}))
            execute("insert into RUTERO_DEVOLUCION (RUTE_ID, RUTD_ITEM, RTDV_ITEDV, RTDV_ARTIC, RTDV_CANT, RTDV_BODEGA, RTDV_TOTAL, RTDV_MOTIVO) "
                    "values (?, 1, ?, ?, ?, '01', ?, 1)",
                {sheet, r["ITEDV"], r["ARTIC"], all ? r["CANT"].amount() : Amount(1 + any(int(r["CANT"].integer()))), r["TOTAL"]});
        execute("select count(*) from CLOSE_SHEET(?)", {sheet});
        execute("update RUTERO_DETALLE set RUTD_ANULADO = 'S' where RUTE_ID = ?", {sheet});
    }
    QStringList chain;
    int sheets = 500;
};

TEST_F(ChangedAtRandom, NothingIsLeftOfWhatComesBack)
{
    const QStringList all{"000002", "000021", "000008", "000029", "000123", "000387", "000390"};
    for (int n = from("CHAINS", 3); n-- && !HasFailure();) {
        chain.clear();
        asked.clear();
        QStringList articles;
        for (int i = 1 + any(4); i--;) articles << one(all);
        articles.removeDuplicates();
        changeSettings();
        for (const QString &a : articles) changeArticle(a);
        const Value before = value("select max(FACT_ID) from FACTURAS");
        const Row sale = sell(articles);
        if (sale["ID"] == before) continue;               // there wasn't enough
        for (int part = any(4); part >= 0; --part) {
            if (often(70)) changeSettings();
            for (const QString &a : articles) changeArticle(a);
            const bool held = value("select count(*) from SHEET_RETURN(?, null)", {sale["ID"]}).integer() != 0;
            if (held) often(40) ? onATruck(sale, part == 0) : atTheDesk(sale, part == 0);
        }
        const auto left = [&](const char *what) {
            return value(QString("with BACK as (select 31 T, FACT_ID ID from FACTURAS where FACT_ID = ? union all "
                                 "select 33, DEVT_ID from DEVOLUCIONES_VENTAS where DEVT_FACTID = ?) select list(W || ' ' || Q) from (%1)").arg(what),
                {sale["ID"], sale["ID"]}).text();
        };
        EXPECT_EQ(left("select ARTI_COD || coalesce(MVAR_LOTE, '') W, sum(MVAR_CANT) Q from BACK join MOVIMIENTO_ARTICULO on MVAR_TIPODOC = T and MVAR_IDREF = ID "
                       "where MVAR_ANULADO = 'N' group by 1 having sum(MVAR_CANT) <> 0"), "") << "in the stock";
        EXPECT_EQ(left("select replace(replace(CUEN_COD, '4175', '4135'), '24081', '24080') W, sum(CODE_DEBITO - CODE_CREDITO) Q from BACK "
                       "join COMPROBANTE_ENCABEZADO on ENCO_TIPOREF = T and ENCO_IDREF = ID join COMPROBANTE_DETALLE using (ENCO_CONSEC) "
                       "group by 1 having abs(sum(CODE_DEBITO - CODE_CREDITO)) > iif(max(left(CUEN_COD, 6)) in ('135519', '236901'), 1, 0)"), "")
            << "in the books";
        EXPECT_EQ(value("select SALDO from SALDO_DOC_CARTERA(31, ?, date '9999-12-31', 0)", {sale["ID"]}).amount(), 0) << "to be paid";
        if (HasFailure()) ADD_FAILURE() << chain.join('\n').toStdString();
    }
}
