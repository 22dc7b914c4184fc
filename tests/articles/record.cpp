// Articles are made and changed, with what hangs on them, by key strokes.
#include "services/dmart.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"

struct ArticleForms : Company {
    ArticleForms()
    {
        showDesk();
        option("OBLIGAR PRECIOS AL GRABAR NUEVO ARTICULO", "NO");
    }
    ~ArticleForms() override { closeForms(); }
    void option(const char *property, const char *v) { set("INVENTARIO", "ARTICULOS", property, v); }
    QString next(int n = 1)                               // code
    {
        const char *last = "select max(cast(ARTI_COD as integer)) from ARTICULO where ARTI_COD similar to '[0-9]+'";
        return fdm.complete_numero(QString::number(value(last).integer() + n));
    }
    QString des(const QString &code) { return value("select ARTI_DES from ARTICULO where ARTI_COD = ?", {code}).text(); }
    static Field &field(Form &f, const char *name) { return f.findChild<FieldWidget *>(name)->field; }
    static Form &newArticle(const char *name)             // up to where it can be saved
    {
        Form &f = open("TFNuevoarti");
        fill(f, name);
        return f;
    }
    static void fill(Form &f, const char *name)
    {
        ::enter(f, "ARTI_DES", name);
        ::enter(f, "FAIN_COD", "01");
        ::enter(f, "ARTI_UNIDAD", "UNIDAD");
    }
    static Form &edit(const QString &code)
    {
        handoff.articulo_elegido = code;
        return open("TFEditararti");
    }
    void article(const char *code, const char *name, const char *more = "'01', null, null, null")
    {
        execute(QString("insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_UNIDAD, FAIN_COD, GRIN_COD, SGIN_COD, MARC_COD) "
                        "values ('%1', '%2', 'UNIDAD', %3)").arg(code, name, more));
    }
};

TEST_F(ArticleForms, ANewArticleGetsABoxAndABarcodeForEachUnit)
{
    const QString code = next();
    newArticle("Galleta Nevada x 100 g");
    press("F6");                                          // saves it first
    type("CAJA"); press("Return"); type("12"); press("Return", 2); press("F2");
    press("F7");
    type("7701234000001"); press("Return", 4);
    type("7701234000018"); press("Return", 2); type("CAJA"); press("F2");
    press("F2");
    EXPECT_EQ(des(code), "Galleta Nevada x 100 g");
    EXPECT_EQ(value("select UNAR_FACCAN || ' ' || UNAR_FACPRE from UNIDAD_ARTICULO where ARTI_COD = ?", {code}).text(),
        "12.0000 12.0000");
    EXPECT_EQ(value("select list(UNIDAD) from (select UNIDAD from VALIDE_ARTICULO('7701234000001') union all "
                    "select UNIDAD from VALIDE_ARTICULO('7701234000018'))").text(), "UNIDAD,CAJA");
}

TEST_F(ArticleForms, ANewArticleGetsTheNextCodeOfWhatItBelongsTo)
{
    execute("insert into FAMILIA_INVENTARIO (FAIN_COD, FAIN_NOM) values ('Z1', 'Zeta')");
    execute("insert into GRUPO_INVENTARIO (FAIN_COD, GRIN_COD, GRIN_NOM) values ('Z1', '002', 'Dos')");
    execute("insert into SUBGRUPO_INVENTARIO (FAIN_COD, GRIN_COD, SGIN_COD, SGIN_NOM) values ('Z1', '002', '003', 'Tres')");
    execute("insert into MARCAS (MARC_COD, MARC_NOM) values ('AB1', 'Abril')");
    const struct { const char *mode, *digits, *there, *belongs, *code; } cases[] = {
        {"SI", "4", "1234567", "'01', null, null, null", "1234568"},
        {"SI", "4", "999999", "'01', null, null, null", "1234568"},
        {"SI", "4", "ZINC", "'01', null, null, null", "1234568"},
        {"FAMILIA", "3", "", "", "Z1001"},
        {"FAMILIA", "3", "Z1007", "'Z1', null, null, null", "Z1008"},
        {"FAMILIA", "3", ".Z9", "'Z1', null, null, null", "Z1008"},
        {"FAMILIA", "3", "Z1999", "'Z1', null, null, null", "Z11000"},
        {"FAMILIA", "3", "Z11000", "'Z1', null, null, null", "Z11001"},
        {"GRUPO", "3", "", "", "Z1002001"},
        {"SUBGRUPO", "3", "Z1002003005", "'Z1', '002', '003', null", "Z1002003006"},
        {"MARCA", "4", "AB10999", "'01', null, null, 'AB1'", "AB11000"},
        {"GRUPO-MARCA", "4", "", "", "Z1AB10001"},
    };
    for (const auto &c : cases) {
        option("CODIFICAR CON NUMERACION CONSECUTIVA", c.mode);
        option("NUMERO DE CARACTERES DEL CODIGO CONSECUTIVO AUTOMATICO", c.digits);
        if (*c.there) article(c.there, "Otro", c.belongs);
        Form &f = open("TFNuevoarti");
        if (c.mode != QString("SI"))
            for (auto [name, code] :
                {std::pair("FAIN_COD", "Z1"), {"GRIN_COD", "002"}, {"SGIN_COD", "003"}, {"MARC_COD", "AB1"}})
                ::enter(f, name, code);
        EXPECT_EQ(field(f, "ARTI_COD").text(), c.code) << c.mode << " after " << c.there;
        press("Esc");
    }
    option("NUMERO DE CARACTERES DEL CODIGO CONSECUTIVO AUTOMATICO", "tres");
    option("CODIFICAR CON NUMERACION CONSECUTIVA", "FAMILIA");
    expect("La configuración NUMERO DE CARACTERES DEL CODIGO CONSECUTIVO AUTOMATICO no es un número. Digite los códigos.");
    open("TFNuevoarti");
    press("Esc");
    option("NUMERO DE CARACTERES DEL CODIGO CONSECUTIVO AUTOMATICO", "4");
    article("Z1X", "Otro", "'Z1', null, null, null");
    Form &f = open("TFNuevoarti");
    expect("No se puede usar la opción de codificación automática por usar códigos alfanuméricos");
    ::enter(f, "FAIN_COD", "Z1");
    EXPECT_EQ(field(f, "ARTI_COD").text(), "Z10000");
    press("Esc");
}

TEST_F(ArticleForms, LettersCantBeTypedIntoACodeThatIsANumber)
{
    Form &f = open("TFNuevoarti");
    go(f, "ARTI_COD");
    type("99A8B");
    EXPECT_EQ(static_cast<QLineEdit *>(f.findChild<FieldWidget *>("ARTI_COD")->input())->text(), "998");
    press("Return");
    EXPECT_EQ(field(f, "ARTI_COD").text(), "998");
    press("Esc");
}

TEST_F(ArticleForms, ACodeThatSomebodyTookMeanwhileGivesWayToTheNext)
{
    const QString taken = next(), barcode = next(2), free = next(3);
    newArticle("Segundo");
    article(taken.toLatin1(), "Primero");
    execute("insert into BARRAS_ARTICULO (COBA_COD, ARTI_COD, COBA_DES, COBA_UNIDAD) values (?, '000001', '', 'UNIDAD')",
        {barcode});
    press("F2");
    EXPECT_EQ(des(taken), "Primero");
    EXPECT_EQ(des(free), "Segundo");
}

TEST_F(ArticleForms, ATypedCodeMayBeNeitherAnArticleNorABarcode)
{
    option("CODIFICAR CON NUMERACION CONSECUTIVA", "NO");
    const QString barcode = value("select first 1 COBA_COD from BARRAS_ARTICULO where ARTI_COD = '000001'").text();
    Form &f = open("TFNuevoarti");
    for (const QString &code : {QString("000001"), barcode}) {
        expect("El código ya está asignado al artículo:" + des("000001"));
        ::enter(f, "ARTI_COD", code);
        EXPECT_TRUE(field(f, "ARTI_COD").isEmpty());
    }
    expect("Debe indicar al menos código, descripción y grupo");
    press("F2");
    expect("'-5' no es un valor permitido para Estampilla.");
    ::enter(f, "ARTI_CONSUMO", "-5");
    press("Esc");
}

// No group or rate has it, and the till would find out. It is entered beside the article, which stays until then.
TEST_F(ArticleForms, WhoEntersAConsumptionTaxIsAskedForItsAccount)
{
    article("Z1", "Cerveza");
    const auto asked = [](const QString &code) {
        expect("Falta la cuenta de consumo del artículo " + code + ". Indíquela en \"Contabilización artículo\" (F11); sin ella sus ventas no se contabilizan.");
    };
    const auto charge = [](const char *amount, const char *key) { ::enter(edit("Z1"), "ARTI_CONSUMO", amount); press(key); };
    asked("Z1");
    charge("100", "F2");
    execute("insert into PRECIOS_ARTICULO (ARTI_COD, LIPR_COD, PRAR_CONSUMO) values ('Z1', 1, 50)");
    asked("Z1");
    charge("0", "F4");
    EXPECT_EQ(field(*Desk::the->current(), "CODIGO").text(), "Z1");
    execute("insert into CONTABIL_ARTICULO (ARTI_COD, COAR_CTACONS) values ('Z1', '24641001')");
    charge("200", "F2");

    article("Z2", "Sidra");
    const Form *cider = &edit("Z2");
    press("F9");
    type("Det"); press("Return");
    GridView &prices = grid(*Desk::the->current(), "CPrecios");
    prices.go(prices.data()["PRAR_CONSUMO"]);
    type("50"); press("F2");
    asked("Z2");
    press("Esc");
    EXPECT_EQ(Desk::the->current(), cider);
    press("Esc");
    EXPECT_NE(Desk::the->current(), cider);

    Form &f = newArticle("Licor");
    const QString code = field(f, "ARTI_COD").text();
    ::enter(f, "ARTI_CONSUMO", "100");
    asked(code);
    press("F2");
    EXPECT_EQ(field(f, "ARTI_COD").text(), code);
    press("F2");
    EXPECT_EQ(field(f, "ARTI_COD").text(), next());
}

TEST_F(ArticleForms, WhatACompanyDemandsComesBeforeTheNextArticle)
{
    option("OBLIGAR UNIDADES ALTERNATIVAS AL GRABAR NUEVO ARTICULO", "SI");
    option("OBLIGAR CODIGOS DE BARRAS AL GRABAR NUEVO ARTICULO", "SI");
    option("PREGUNTAR PROVEEDOR AL CREAR ARTICULO", "SI");
    const QString code = next();
    Form &f = newArticle("Exigente");
    for (const char *form : {"Tfunidadarticulo", "Tfcodigosbarrart"}) {
        press("F2");
        EXPECT_EQ(Desk::the->current()->objectName(), form);
        press("Esc");
        handoff.articulo_elegido = "7701234000001";       // scanned: its code is fixed from now on
        f.activate();
        EXPECT_EQ(field(f, "ARTI_COD").text(), code);
    }
    press("F2");                                          // asks for its supplier
    expect("debe indicar el proveedor del artículo y el costo");
    press("F2");
    ::enter(f, "TERC_NIT", "12");
    ::enter(f, "PVAR_COSTO", "1500");
    expect("El proveedor no existe.");
    press("F2");
    type("900701020"); press("Return");
    press("F2");
    EXPECT_EQ(value("select PVAR_DES || ' ' || PVAR_COSTO from PROVEEDOR_ARTICULO where ARTI_COD = ?", {code}).text(),
        "Exigente 1500.00");
    EXPECT_EQ(field(f, "ARTI_COD").text(), next());
}

TEST_F(ArticleForms, WhatIsTypedStaysWhileOthersAreSavedBesideIt)
{
    Form &f = edit("000001");
    ::enter(f, "ARTI_DES", "Otro nombre");
    press("F6");
    press("Insert"); type("BULTO"); press("Return"); type("50"); press("F2");
    press("F9");
    ::enter(*Desk::the->current(), "ARTI_PRECIO", "4321");
    GridView &prices = grid(*Desk::the->current(), "CPrecios");
    prices.setFocus();
    prices.go(prices.data()["PRAR_FIJO"]);
    type("5678"); press("F2");
    EXPECT_NE(des("000001"), "Otro nombre");
    press("F2");
    EXPECT_EQ(value("select ARTI_DES || ' ' || ARTI_PRECIO || ' ' || PRAR_FIJO from ARTICULO natural join PRECIOS_ARTICULO "
                    "where ARTI_COD = '000001' and LIPR_COD = 1").text(), "Otro nombre 4321.00 5678.0000");
    EXPECT_EQ(fdmArt.factor_unidad("000001", "BULTO"), 50);
    press("Esc");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(ArticleForms, OneGoesFromArticleToArticleByDescriptionOrCode)
{
    article("Y3", "Zzz gemelo");
    article("Y1", "Zzz gemelo");
    article("Y2", "Zzz otro");
    handoff.texto_busqueda = "DES";
    Form &f = edit("Y1");
    const auto shown = [&] { return field(f, "CODIGO").text(); };
    press("F5"); EXPECT_EQ(shown(), "Y3");
    press("F5"); EXPECT_EQ(shown(), "Y2");
    press("F5"); EXPECT_EQ(shown(), "Y2");                // the last one
    press("F4"); EXPECT_EQ(shown(), "Y3");
    handoff.texto_busqueda = "CODIGO";
    press("F4"); EXPECT_EQ(shown(), "Y2");
    press("Ctrl+F"); type("Zzz gemelo"); press("Return");
    EXPECT_EQ(shown(), "Y2");
    expect("Código NADA no encontrado");
    ::enter(f, "CODIGO", "NADA");
    EXPECT_EQ(shown(), "Y2");
    const QString barcode = value("select first 1 COBA_COD from BARRAS_ARTICULO where ARTI_COD = '000001'").text();
    ::enter(f, "ARTI_DESCORTA", "typed");
    expect("Si sale ahora perderá los datos no grabados, continuar?", Answer::No);
    ::enter(f, "CODIGO", barcode);
    EXPECT_EQ(shown(), "Y2");
    expect("Si sale ahora perderá los datos no grabados, continuar?", Answer::Yes);
    ::enter(f, "CODIGO", barcode);
    EXPECT_EQ(shown(), "000001");
}

TEST_F(ArticleForms, ARefusedSaveKeepsTheArticleAndWhoMayNotChangeItMovesOn)
{
    handoff.texto_busqueda = "CODIGO";
    Form *f = &edit("000002");
    go(*f, "ARTI_DES"); press("Delete");
    expect("Los campos Descripción del artículo,  son obligatorios.");
    press("F5");
    EXPECT_EQ(field(*f, "CODIGO").text(), "000002");
    expect("Si sale ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
    enter("CAJERO");
    f = &edit("000002");
    ::enter(*f, "ARTI_DES", "Otro");
    expect("Acceso no permitido. NO se grabarán los cambios.");
    press("F5");
    EXPECT_EQ(field(*f, "CODIGO").text(), "000003");
    EXPECT_NE(des("000002"), "Otro");
}

TEST_F(ArticleForms, AnArticleWithStockIsNotMadeInactive)
{
    const QString there = value("select first 1 ARTI_COD from EXISTENCIA_MES group by 1 having sum(EXME_CANT) > 0").text();
    Form &f = edit(there);
    EXPECT_FALSE(field(f, "ARTI_EXIST").enabled);
    expect("No se puede inactivar un artículo con existencias. Se dejara en No Vender. Haga la salida de la existencia para "
           "inactivarlo.");
    field(f, "ESAR_COD") = "I";
    EXPECT_EQ(field(f, "ESAR_COD").text(), "N");
    expect("Advertencia. El artículo ya tiene movimientos. La contabilización no se actualizará automáticamente ni se "
           "afectarán los documentos previamente contabilizados.");
    ::enter(f, "FAIN_COD", "07");
    EXPECT_TRUE(field(f, "GRIN_COD").isEmpty());
    press("F2");
    article("Y1", "Sin existencia");
    ::enter(f, "CODIGO", "Y1");
    field(f, "ESAR_COD") = "I";
    EXPECT_EQ(field(f, "ESAR_COD").text(), "I");
    press("F2");
}

TEST_F(ArticleForms, WhatWasSavedBesideAnArticleGoesToOtherCompaniesWithIt)
{
    option("REPLICAR CAMBIOS EN ARTICULOS", "SI");
    Form &f = edit("000002");
    press("F6"); press("Insert"); type("BULTO"); press("Return"); type("50"); press("F2");
    expect("No se han replicado los cambios del artículo. Use el botón grabar antes de editar un nuevo artículo.");
    ::enter(f, "CODIGO", "000003");
    EXPECT_EQ(field(f, "CODIGO").text(), "000002");
    press("F2");
    ::enter(f, "CODIGO", "000003");
    EXPECT_EQ(field(f, "CODIGO").text(), "000003");
}

TEST_F(ArticleForms, HowItsStockIsKeptStaysOnceGoodsCameIn)
{
    article("A1", "Galleta");
    Form &f = edit("A1");                                 // and meanwhile, elsewhere:
    execute("insert into ENTRADAS (ENTR_ID, PREF_PRE, ENTR_NUMERO, TIDO_COD, BODE_COD, ENTR_FECHA) values (9999, '0000', '999999', 11, '01', current_date)");
    execute("insert into ENTRADAS_DETALLE (ENTR_ID, ENDE_ITEM, ARTI_COD, BODE_COD, ENDE_CANT, ENDE_UNIDAD, ENDE_FACTOR, ENDE_COSTO, ENDE_TOTAL) "
            "values (9999, 1, 'A1', '01', 100, 'UNIDAD', 1, 600, 60000)");
    field(f, "ARTI_EXIST") = "L";
    field(f, "ARTI_DES") = "Galleta dulce";
    expect("Entre tanto el artículo tuvo movimientos. La forma de manejar sus existencias ya no se puede cambiar.");
    press("F2", 2);
    EXPECT_EQ(value("select ARTI_EXIST || ARTI_DES from ARTICULO where ARTI_COD = 'A1'").text(), "BGalleta dulce");
}
