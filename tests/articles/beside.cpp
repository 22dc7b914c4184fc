// What hangs on an article, entered by key strokes in the forms beside it.
#include "services/dmart.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"

struct BesideArticles : Company {
    BesideArticles() { showDesk(); }
    ~BesideArticles() override { closeForms(); }
    static Form &of(const char *form, const QString &article)
    {
        handoff.articulo_consulta = article;
        return open(form);
    }
    QString list(const char *what, const char *from, const QString &article = "000001")
    {
        const QString rows = "select list(%1, ' ') from (select * from %2 where ARTI_COD = ? order by 1, 2)";
        return value(rows.arg(what, from), {article}).text();
    }
};

TEST_F(BesideArticles, AUnitHoldsSomethingAndABarcodeIsOnlyOnes)
{
    of("Tfunidadarticulo", "000001");
    press("Insert"); type("BULTO"); press("Return"); type("0"); press("Return");
    expect("No puede dejar el factor de cantidad vacio.");
    press("F2");
    type("24"); press("F2");
    EXPECT_EQ(list("UNAR_UNIDAD || UNAR_FACPRE", "UNIDAD_ARTICULO").section(' ', 0, 0), "BULTO24.0000");

    const QString own = value("select first 1 COBA_COD from BARRAS_ARTICULO where ARTI_COD = '000001'").text();
    of("Tfcodigosbarrart", "000001");
    press("Insert");
    expect("El artículo 000001 ya tiene ese código de barras.");
    type(own); press("Return");
    expect("El código ya está asignado como código principal del artículo " + fdmArt.desc_articulo("000002"));
    type("000002"); press("F2");
    EXPECT_FALSE(Desk::the->forms().isEmpty()) << "it is to be typed again";
    type("7701234000001"); press("Return", 2);
    expect("'LITRO' no está en la lista de Unidad.");
    type("LITRO"); press("F2");
    press("Esc"); press("Ctrl+Delete");
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(BesideArticles, AScannedBarcodeIsOneMore)
{
    const auto before = value("select count(*) from BARRAS_ARTICULO where ARTI_COD = '000005'").integer();
    Form &f = of("Tfcodigosbarrart", "000005");
    for (const char *code : {"7701234000001", "7701234000018"}) {
        handoff.articulo_elegido = code;
        f.activate();
        settle();
    }
    press("F2");
    EXPECT_EQ(value("select count(*) from BARRAS_ARTICULO where ARTI_COD = '000005'"), before + 2);
}

TEST_F(BesideArticles, PricesFollowTheMinimumThatWasTypedAndAnAutomaticListTakesNone)
{
    Form &f = of("Tfpreciosart", "000005");
    ::enter(f, "ARTI_PRECIO", "50000");
    grid(f, "CPrecios").setFocus();
    press("Down");
    DataSet &prices = grid(f, "CPrecios").data();
    prices["PRAR_MARGEN"].type("20");
    EXPECT_GE(prices["PRAR_FIJO"].amount(), 50000);
    prices["PRAR_AUTO"].type("S");
    prices["PRAR_NOMBRE"].type("Caja");
    grid(f, "CPrecios").go(prices["LISTA"]);
    press("Return"); type("3000"); press("Return");
    EXPECT_EQ(prices["PRAR_NOMBRE"], "Caja");
}

// else its barcode would sell a single piece for the whole box
TEST_F(BesideArticles, AUnitWithABarcodeIsNotLost)
{
    const Row box = fdm.Quorvan.row("select first 1 ARTI_COD, COBA_COD, UNAR_FACCAN from BARRAS_ARTICULO natural join UNIDAD_ARTICULO "
                                    "where COBA_UNIDAD = UNAR_UNIDAD and UNAR_UNIDAD = 'CAJA'");
    const QString article = box[0].text(), code = box[1].text();
    const auto sold = [&] { return value("select TIPO || UNIDAD from VALIDE_ARTICULOV(?)", {code}).text(); };
    execute("insert into ARTICULOS_PRODUCTO (ARTI_COD, ARPR_ITEM, ARPR_COMP, ARPR_CANT, ARPR_UNIDAD) values ('000001', 90, ?, 1, 'CAJA')",
        {article});
    Form &f = of("Tfunidadarticulo", article);
    DataSet &units = grid(f, "CUnidades").data();
    units.locate(units["UNAR_UNIDAD"], "CAJA");
    expect("La unidad CAJA la usa el código de barras " + code + ".");
    press("Ctrl+Delete");
    units["UNAR_UNIDAD"] = "BULTO";
    press("F2");
    EXPECT_EQ(sold(), "1BULTO");
    EXPECT_EQ(value("select ARPR_UNIDAD from ARTICULOS_PRODUCTO where ARPR_ITEM = 90").text(), "BULTO");
    EXPECT_ANY_THROW(execute("update ARTICULO set ARTI_UNIDAD = 'BULTO' where ARTI_COD = ?", {article})) << "a box isn't one piece";
    execute("update ARTICULO set ARTI_UNIDAD = 'PIEZA' where ARTI_COD = ?", {article});
    EXPECT_EQ(value("select count(*) from BARRAS_ARTICULO where ARTI_COD = ? and COBA_UNIDAD not in ('BULTO', 'PIEZA')", {article}), 0);
    execute("update UNIDAD_ARTICULO set UNAR_ACTIVA = 'N' where ARTI_COD = ?", {article});
    EXPECT_EQ(value("select TIPO from VALIDE_ARTICULOV(?)", {code}).text(), "0") << "out of use, as its unit is";

    of("Tfunidadarticulo", article);
    press("Insert"); type("PIEZA"); press("Return"); type("6"); press("Return");
    expect("El factor de la unidad principal es 1.");
    press("F2");
    expect("Si sale ahora perderá los datos no grabados, continuar?", Answer::Yes);
    Desk::the->current()->close();
}

TEST_F(BesideArticles, AnArticleHasAccountsInBothBooksFromItsFirstSaveOn)
{
    execute("delete from CONTABIL_ARTICULO where ARTI_COD = '000001'");
    execute("delete from CONTABIL_ARTICULO_NIIF where ARTI_COD = '000001'");
    const auto open = [&] {
        handoff.familia_articulo = "01";
        handoff.grupo_articulo = value("select GRIN_COD from ARTICULO where ARTI_COD = '000001'").text();
        handoff.tarifa_articulo = "2";
        return &of("Tfcontabilart", "000001");
    };
    open();
    press("F2");
    EXPECT_EQ(list("COAR_RTFTE || COAR_RTBASE", "CONTABIL_ARTICULO"), "0.00000.00");
    EXPECT_EQ(list("COAR_RTFTE || COAR_RTBASE", "CONTABIL_ARTICULO_NIIF"), "0.00000.00");
    for (const char *by : {"GRUPOS", "TARIFA"}) {
        set("INVENTARIO", "ARTICULOS", "OPCION PARA CAMBIAR AUTOMATICAMENTE LAS CTAS CONTABLES DEL ARTICULO", by);
        open();
        expect("Se reemplazaran las cuentas actuales por las de la Familia/grupo o Tarifa de iva. Continuar?", Answer::Yes);
        press("F5"); press("F2");
        const QString from = by == QString("GRUPOS")
                                 ? "GRIN_CTAVNT from GRUPO_INVENTARIO natural join ARTICULO where ARTI_COD = '000001'"
                                 : "TAIV_CTAVTA from TARIFA_IVA where TAIV_COD = 2";
        EXPECT_EQ(list("COAR_CTAVNT", "CONTABIL_ARTICULO"), value("select " + from).text());
        EXPECT_EQ(list("COAR_CTAVNT", "CONTABIL_ARTICULO_NIIF"), "") << "only the book that is looked at";
    }
}

TEST_F(BesideArticles, AProductIsMadeOfOthersAndNeverOfItself)
{
    execute("update ARTICULO set ARTI_CICLO = 30 where ARTI_COD = '000001'");
    for (auto [product, part] : {std::pair("000001", "000002"), {"000002", "000003"}}) {
        of("Tfarticulosprod", product);
        type(part); press("Return"); type("2"); press("F2");
        EXPECT_EQ(list("ARPR_ITEM || ARPR_COMP || ARPR_CANT || ARPR_UNIDAD", "ARTICULOS_PRODUCTO", product),
            "1" + QString(part) + "2.0000UNIDAD");
    }
    EXPECT_EQ(list("ARTI_CICLO", "ARTICULO"), "30");
    Form &f = of("Tfarticulosprod", "000001");
    expect("'-2' no es un valor permitido para Cantidad.");
    press("Return"); type("-2"); press("Return");
    type("0"); press("Return");
    go(f, "ARTI_ENSAMBLE"); press("Space");
    expect("Digite la cantidad de cada componente: el producto se ensambla al registrar la salida.");
    press("F2"); press("Esc");
    of("Tfarticulosprod", "000003");
    for (const char *part : {"000003", "000001"}) {
        expect(QString("El artículo %1 contiene este producto: no puede ser uno de sus componentes.").arg(part));
        type(part); press("Return");
    }
    press("F2");
    EXPECT_EQ(list("ARPR_COMP", "ARTICULOS_PRODUCTO", "000003"), "");
    EXPECT_THROW(execute("insert into ARTICULOS_PRODUCTO (ARTI_COD, ARPR_ITEM, ARPR_COMP, ARPR_UNIDAD) "
                         "values ('000003', 1, '000001', 'UNIDAD')"),
        DatabaseError);
}

TEST_F(BesideArticles, EquivalentsAndAlertsAreNumberedOn)
{
    execute("delete from ARTICULO_EQUIVALENCIA where ARTI_COD = '000001'");
    execute("delete from ARTICULO_ALERTAS where ARTI_COD = '000001'");
    execute("insert into ARTICULO_EQUIVALENCIA (ARTI_COD, AREQ_ITEM, AREQ_EQUIVALE) values ('000001', 7, '000002')");
    of("Tfequivaleart", "000001");
    press("Insert");
    expect("El código equivalente no puede ser igual al artículo.");
    type("000001"); press("Return");
    type("000003"); press("F2");
    EXPECT_EQ(list("AREQ_ITEM || AREQ_EQUIVALE", "ARTICULO_EQUIVALENCIA"), "7000002 8000003");
    of("Tfalertas", "000001");
    type("Se agota"); press("Return"); type("2026/01/01"); press("Return"); type("2026/12/31"); press("F2");
    EXPECT_EQ(list("ARTI_ITEM || ARAL_MENSAJE || ARAL_USUARIO", "ARTICULO_ALERTAS"), "1Se agotaSUPERVISOR");
}

TEST_F(BesideArticles, OnlyWhoMayChangeArticlesStoresWhatHangsOnThem)
{
    enter("CAJERO");
    for (const char *form : {"Tfunidadarticulo", "Tfcodigosbarrart", "Tfcontabilart", "Tfarticulosprod", "Tfequivaleart",
             "Tfalertas", "Tfdatosadicart"}) {
        of(form, "000001");
        expect("Acceso no permitido. NO se grabarán los cambios.");
        press("F2");
        press("Esc");
        EXPECT_TRUE(Desk::the->forms().isEmpty()) << form;
    }
}

TEST_F(BesideArticles, AShortListMakesAndChangesThem)
{
    open("Tfarticulos");
    press("F5");
    type("D'ORO"); press("Return"); type("Panela d'oro"); press("F2");
    EXPECT_EQ(list("ARTI_DES || ARTI_DESVAR || ARTI_USUARIO", "ARTICULO", "D'ORO"), "Panela d'oroSSUPERVISOR");
    press("Shift+F12"); type("D'ORO"); press("Return");
    press("F4");
    press("Return"); type("Otra"); press("F2");
    EXPECT_EQ(list("ARTI_DES", "ARTICULO", "D'ORO"), "Otra");
    expect("Desea borrar definitivamente el artículo D'ORO ?", Answer::Yes);
    press("F3");
    EXPECT_EQ(list("ARTI_DES", "ARTICULO", "D'ORO"), "");
}

TEST_F(BesideArticles, GroupsTakeTheAccountsOfTheirFamilyAndStayWhileArticlesNameThem)
{
    Form &f = open("TFGrupinve");
    press("Insert"); type("Z1"); press("Return"); type("Zeta"); press("Return");
    const QString sales = cell(f, "CFamilias", grid(f, "CFamilias").data().current(), "FAIN_CTAVNT");
    EXPECT_EQ(sales, fdm.configuracion("INVENTARIO", "CONTABILIDAD", "CUENTA GENERAL DE VENTAS"));
    go(f, "CGrupos");
    press("Insert"); type("001"); press("Return"); type("Uno"); press("F2");
    EXPECT_EQ(value("select GRIN_CTAVNT from GRUPO_INVENTARIO where FAIN_COD = 'Z1'").text(), sales);
    for (const char *used : {"GRUPO_INVENTARIO where FAIN_COD = '01' and GRIN_COD = '001'",
             "SUBGRUPO_INVENTARIO where FAIN_COD = '01' and GRIN_COD = '001' and SGIN_COD = '001'",
             "SUBMARCA where exists(select * from ARTICULO A where A.MARC_COD = SUBMARCA.MARC_COD and ARTI_SUBM = SUBM_COD)"})
        EXPECT_THROW(execute(QString("delete from ") + used), DatabaseError) << used;
}

TEST_F(BesideArticles, AWarehouseKeepsGroupsOfArticles)
{
    Form &f = open("TFBodega");
    press("Insert"); type("Z1"); press("Return"); type("Vitrina"); press("Return");
    go(f, "CGuarda");
    press("Insert"); type("Papelería"); press("Return");
    const QString group = value("select first 1 GRIN_NOM from GRUPO_INVENTARIO where FAIN_COD = '05' order by GRIN_COD").text();
    type(group); press("F2");
    EXPECT_EQ(value("select BODE_NOM || FAIN_COD || GRIN_NOM from BODEGA natural join BODEGAS_FAMILIA "
                    "natural join GRUPO_INVENTARIO where BODE_COD = 'Z1'").text(), "Vitrina05" + group);
}

TEST_F(BesideArticles, APriceWithoutItsListIsNotLost)
{
    execute("delete from PRECIOS_ARTICULO where ARTI_COD = '000001'");
    GridView &prices = grid(of("Tfpreciosart", "000001"), "CPrecios");
    prices.setFocus(); prices.go(prices.data()["PRAR_FIJO"]);
    type("2500"); press("Return");
    expect("Debe indicar la lista del precio.");
    press("F2");
    EXPECT_EQ(prices.data()["PRAR_FIJO"].amount(), 2500);
}
