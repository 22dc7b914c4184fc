// What the sales invoice refuses and puts right while it is typed and when it is to be stored.
#include "editor.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "toolkit/fields.h"
#include <QLineEdit>

struct InvoiceRules : InvoiceEditor {
    void abandon()
    {
        expect("Si cancela ahora perderá los datos no grabados, continuar?", Answer::Yes);
        press("Esc");
        EXPECT_FALSE(Form::find("Tffactventa"));
    }
    QString shown(const char *field)                      // in the invoice
    {
        const auto w = Form::find("Tffactventa")->findChild<FieldWidget *>(field);
        return w->field.shown();
    }
    int stored() { return int(value("select count(*) from FACTURAS where FACT_ID <> 0").integer()); }
};

struct Refusal {
    const char *name;
    std::function<void(Company &)> before, meanwhile;     // what is set, and what happens between typing and saving
    QStringList messages;
};
struct RefusedInvoice : InvoiceRules, testing::WithParamInterface<Refusal> {};

TEST_P(RefusedInvoice, StaysAsItWasTyped)
{
    const Refusal &r = GetParam();
    if (r.before) r.before(*this);
    Form &f = start();
    type("900234567"); press("Return");
    line("000002", "2");
    press("Up");
    const int before = stored();
    for (const QString &m : r.messages) expect(m);
    if (r.meanwhile) r.meanwhile(*this);
    press("F2");
    EXPECT_EQ(stored(), before);
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_DESC"), "Arroz blanco Tominé x 1 kg");
    abandon();
}

static std::function<void(Company &)> documents(const char *property)
{
    return [=](Company &c) { c.set("FACTURACION", "DOCUMENTOS", property, "SI"); };
}
static std::function<void(Company &)> invoices(const char *property)
{
    return [=](Company &c) { c.set("FACTURACION", "FACTURAS", property, "SI"); };
}
static std::function<void(Company &)> sql(const char *statement) { return [=](Company &c) { c.execute(statement); }; }
static void noQuantity(Company &) { press("Return"); type("0"); press("Down"); press("Up"); }

INSTANTIATE_TEST_SUITE_P(,
    RefusedInvoice,
    testing::Values(Refusal{"NoQuantity", {}, noQuantity,
                        {"No puede dejar la cantidad en cero.", "No puede dejar la cantidad en cero."}},
        Refusal{"NoTotal", documents("PERMITIR CANTIDADES EN CERO"), noQuantity, {"La factura no puede sumar cero."}},
        Refusal{"NoStock",
            [](Company &c) {
                c.set("INVENTARIO", "EXISTENCIAS", "ACCION A TOMAR SI LA EXISTENCIA ES INSUFICIENTE", "PROHIBIR");
            },
            sql("update MOVIMIENTO_ARTICULO set MVAR_CANT = 0 where ARTI_COD = '000002'"),
            {"la existencia del artículo 000002 es insuficiente en la bodega 01\nDisponible: 0.00"}},
        Refusal{"NoCredit", {}, sql("update CLIENTES set CLIE_CUPO = 1"), {"Cupo de crédito insuficiente."}},
        Refusal{"NoCarrier", documents("CONTROLAR TRANSPORTADORES CON CODIGO"), {}, {"Debe indicar un transportador."}},
        Refusal{"NoOrder", invoices("NUMERO DE PEDIDO OBLIGATORIO"), {}, {"Debe indicar el Número de pedido."}},
        Refusal{"TooManyLines", sql("update AUTORIZACIONES set AUTO_ITEMS = 0 where PREF_PRE = 'FC'"),
            [](Company &) { ::enter(*Form::find("Tffactventa"), "PREF_PRE", "FC"); },
            {"Hay artículos registrados en la bodega anterior, actualizar el detalle a la nueva bodega?",
                "No se pueden agregar más items, consulte el número máximo de items en la autorización de numeración."}},
        Refusal{"NoInterface", {}, sql("delete from INTERFAZ_VENTAS"),
            {"No se han definido interfaces para el documento. No podrá grabar hasta no definirla."}}),
    [](const auto &i) { return std::string(i.param.name); });

TEST_F(InvoiceRules, WhoPaysAtOnceNeedsNoCreditForWhatHeWithholds)
{
    execute("update CLIENTES set CLIE_RTEFTE = 2.5, CLIE_RTFTEBASE = 0");
    Form &f = start();
    type("900234567"); press("Return");
    line("000002", "2");
    execute("update CLIENTES set CLIE_CUPO = 0");
    const int before = stored();
    expect("Hay artículos registrados en la bodega anterior, actualizar el detalle a la nueva bodega?", Answer::No);
    for (const char *prefix : {"FC", "FB"}) {             // with the first all others pay at once
        ::enter(f, "PREF_PRE", prefix);
        inDialogs({[] { type("Cruce"); press("Return"); press("F2"); }}, [] { press("F4"); });
        expect("Cupo de crédito insuficiente.");          // nothing stands in his favour
        press("F2");
    }
    inDialogs({[] { type("Efectivo"); press("Return"); press("F2"); }}, [] { press("F4"); });
    save();
    EXPECT_EQ(stored(), before + 1);
}

TEST_F(InvoiceRules, AnAdvanceIsSpentOnce)
{
    set("FACTURACION", "FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA", "SI");
    execute("insert into ANTICIPOS_CLIENTE (ANCL_ID, PREF_PRE, ANCL_NUMERO, TERC_NIT, ANCL_FECHA) values (9101, '0000', '1', '900234567', current_date)");
    execute("insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, MVCL_VALOR, MVCL_ANULADO) "
            "values ('900234567', current_date, 45, 9101, 45, 9101, -5000, 'N')");
    execute("update CLIENTES set CLIE_CUPO = 0");
    start();
    type("900234567"); press("Return");
    expect("Cupo de crédito insuficiente. Cupo disponible: 5,000.00");
    line("000002", "2");
    ::enter(*Desk::the->forms().last(), "FACT_ANTICIPO", "5000");
    inDialogs({[] { type("Cruce"); press("Return"); press("F2"); }}, [] { press("F4"); });
    expect("Cupo de crédito insuficiente.");
    press("F2");
    abandon();
}

TEST_F(InvoiceRules, ADiscountBelowHisMostStaysAsItIsTyped)
{
    set("FACTURACION", "DOCUMENTOS", "VALIDAR DESCUENTO MAXIMO POR CLIENTE", "PIE");
    set("FACTURACION", "FACTURAS", "GRUPO DE MERCANCIA PARA INGRESOS DE TERCEROS", value("select FAIN_COD from ARTICULO where ARTI_COD = '000002'").text());
    execute("update CLIENTES set CLIE_DTOMAX = 5");
    Form &f = start();
    type("900234567"); press("Return");
    line("000002", "2");
    ::enter(f, "FACT_DTOMONTO", "100");
    EXPECT_EQ(f.findChild<FieldWidget *>("FACT_DTOMONTO")->field, 100);
    abandon();
}

TEST_F(InvoiceRules, WhoMayNotBuyIsSentAwayAtOnce)
{
    set("FACTURACION", "FACTURAS", "ACCION A TOMAR SI EL CLIENTE TIENE CARTERA VENCIDA", "PROHIBIR");
    set("FACTURACION", "FACTURAS", "VALIDAR DIA DE ENTREGA DEL CLIENTE AL FACTURAR", "SI");
    execute("update CLIENTES set CLIE_ENTREGA = 127 where TERC_NIT <> '900456789'");
    const QString overdue = value(
        "select first 1 TERC_NIT from CLIENTES join VENCIDO_CLIENTE(TERC_NIT, current_date, 0, 'S') on 1 = 1 "
        "join TERCEROS using (TERC_NIT) where CLIE_ESTADO = 'A' and SALDO > 0 and TERC_OBS is null")
                                .text();
    start();
    const struct { QString nit, message; Answer answer;
    } cases[] = {
        {"55", "Cliente no encontrado. Crear?", Answer::No},
        {"900456789", "Este no es un día valido para hacer entregas al cliente Ferretería y Eléctricos El Tornillo",
            Answer::Ok},
        {overdue, "El cliente tiene documentos pendientes de pago.", Answer::Ok},
    };
    for (auto &c : cases) {
        expect(c.message, c.answer);
        type(c.nit); press("Return");
        EXPECT_EQ(focus(), "TERC_NIT") << qPrintable(c.nit);
        EXPECT_EQ(shown("TERC_NIT"), "") << qPrintable(c.nit);
    }
    expect("El cliente tiene documentos pendientes de pago.");
    fdmter.nit_elegido = overdue;                         // from the search
    Form::find("Tffactventa")->activate();
    settle();
    EXPECT_EQ(focus(), "TERC_NIT");
    expect("Cliente inactivo o bloqueado. consulte el estado del cliente.");
    type("900678901"); press("Return");
    EXPECT_EQ(focus(), "TERC_NIT") << "another may be typed at once";
    press("Return");
    line("000002", "1");
    expect("Cliente inactivo o bloqueado. consulte el estado del cliente.");
    press("F2");
    abandon();
}

TEST_F(InvoiceRules, TheSearchTakesAHalfTypedNit)
{
    start();
    type("90023456"); press("F6");
    EXPECT_EQ(Desk::the->current()->objectName(), "Tfbuscclie");
    press("Return");
    EXPECT_EQ(shown("TERC_NIT"), "900234567");
}

TEST_F(InvoiceRules, NobodyBuysWhoIsNoCustomerAnyMore)
{
    set("CARTERA", "SALDOS", "ACCION A TOMAR SI EL CUPO DE CREDITO ES INSUFICIENTE", "IGNORAR");
    start("SUPERVISOR");
    type("900234567"); press("Return");
    line("000002", "1");
    execute("update TERCEROS set TERC_CLIE = 'N' where TERC_NIT = '900234567'");
    expect("Cliente no encontrado.");
    press("F2");
    abandon();
}

TEST_F(InvoiceRules, DueDaysAndDueDateFollowEachOther)
{
    set("FACTURACION", "FACTURAS", "AJUSTAR VENCIMIENTO DE LA FACTURA A UN DIA FIJO DE LA SEMANA", "SI");
    Form &f = start();
    const QDate today = QDate::currentDate();
    const auto date = [](QDate d) { return d.toString("yyyy/MM/dd"); };
    type("900234567"); press("Return");
    EXPECT_EQ(shown("FACT_VENCE"), date(today.addDays(45 + 1 - today.dayOfWeek()))) << "from the Monday of this week";
    ::enter(f, "FACT_VENCE", date(today.addDays(10)));
    EXPECT_EQ(shown("DIAS"), "10");
    EXPECT_EQ(shown("FACT_VENCE"), date(today.addDays(10)));
    expect("El vencimiento debe ser igual o posterior a la fecha de la factura.");
    ::enter(f, "FACT_VENCE", date(today.addDays(-1)));
    EXPECT_EQ(shown("FACT_VENCE"), date(today.addDays(10)));
    execute(
        "update AUTORIZACIONES set AUTO_VENCE = ? where TIDO_COD = 31 and AUTO_VENCE > ?", {today.addDays(5), today});
    f.activate();
    expect("La fecha no es válida para la autorización.");
    ::enter(f, "FACT_FECHA", date(today.addDays(6)));
    EXPECT_EQ(shown("FACT_FECHA"), date(today.addDays(5)));
}

TEST_F(InvoiceRules, ANumberThatIsTypedIsCompletedAndChecked)
{
    execute("update PREFIJOS set PREF_AUTO = 'N' where TIDO_COD = 31");
    start();
    EXPECT_EQ(focus(), "FACT_NUMERO");
    type("200"); press("Return");
    EXPECT_EQ(shown("FACT_NUMERO"), "00000200");
    const struct { QString typed, question, then; } cases[] = {
        {"9999999", "El número actual no es válido para la autorización de numeración.", number()},
        {"2A", "El número actual no es válido para la autorización de numeración.", number()},
        {QString::number(next - 1), "Documento " + number(-1) + " previamente registrado. Consultar?", ""},
    };
    for (auto &c : cases) {
        expect(c.question, Answer::No);
        ::enter(*Form::find("Tffactventa"), "FACT_NUMERO", c.typed);
        EXPECT_EQ(shown("FACT_NUMERO"), c.then) << c.typed.toStdString();
    }
}

TEST_F(InvoiceRules, TheCostCentreIsAskedOnTheWay)
{
    set("FACTURACION", "DOCUMENTOS", "PREGUNTAR CENTRO DE COSTOS EN DOCUMENTOS DE VENTAS", "SI");
    start();
    type("900234567"); press("Return");
    EXPECT_EQ(focus(), "FACT_PROY");
    type("0001"); press("Return", 2);
    inDialogs({[] { press("Esc"); }}, [] { type("?"); press("Return"); });
    EXPECT_EQ(focus(), "FACT_SUBC") << "nothing was chosen";
    expect("Debe indicar un centro de costo válido en la factura.");
    press("Return");
    type("0001"); press("Return");
    EXPECT_EQ(shown("FACT_REFERENCIA"), "0001-0001-0001");
    EXPECT_EQ(focus(), "CDetalle") << "past the seller's own point of sale, which is locked";
    line("000002", "1");
    save();
    EXPECT_EQ(last()["FACT_SUBC"].text(), "0001");
}

TEST_F(InvoiceRules, EachKeyOpensItsPanelAndF5LeadsBack)
{
    start();
    type("900234567"); press("Return");
    line("000002", "12");
    press("Up");
    const struct { const char *key, *focus, *back; } panels[] = {
        {"F5", "BODE_COD", "CDetalle"}, {"F12", "TOTALITEM", "CDetalle"}, {"Shift+F5", "FACT_DETCLI", "CDetalle"},
        {"Shift+F9", "FACT_COMIPORC", "VEND_COD"}, {"Shift+F8", "", "CDetalle"}, {"Shift+F11", "", "CDetalle"}};
    for (auto &p : panels) {
        press(p.key);
        if (*p.focus) { EXPECT_EQ(focus(), p.focus) << p.key; }
        press("F5");
        EXPECT_EQ(focus(), p.back) << p.key;
    }
    abandon();
}

TEST_F(InvoiceRules, WhoMayNotSellGetsNoEditorWhereverHeAsks)
{
    execute("update ACCESO_USUARIO set ACUS_SI = 'N' where ACUS_OPCION = 20");
    enter("VENDEDOR1");
    expect("Acceso no permitido. comuníquese con el administrador del sistema.");
    EXPECT_FALSE(Form::open("Tffactventa"));
}

TEST_F(InvoiceRules, ADiscountForPayingEarlyCanBeTakenBack)
{
    Form &f = start();
    type("900234567"); press("Return");
    line("000002", "2");
    for (const char *percentage : {"5", "0"}) {
        f.findChild<FieldWidget *>("FACT_DTOFPOR")->field.type(percentage);
        EXPECT_EQ(f.findChild<FieldWidget *>("FACT_DTOFMONTO")->field.amount() == 0, *percentage == '0');
    }
    abandon();
}

// Letters, a comma, a long text and a code that nobody has, in every field and cell: each message comes once, the wrong text is
// selected, Esc asks before it leaves, and no line is lost.
TEST_F(InvoiceRules, NothingThatIsTypedStopsTheClerk)
{
    Form &f = start("SUPERVISOR");
    type("900234567"); press("Return");
    line("000002", "12");
    line("000001", "3");
    press("Up");
    GridView &lines = grid(f, "CDetalle");
    QStringList said;
    const auto announced = std::exchange(unexpected, [&](const QString &text) { said << text; });
    const auto enterAll = [&](const std::string &where, const std::function<void()> &go) {
        for (const QString &text : {QString("abc"), QString("1,5"), QString(70, 'x'), QString("99999999")}) {
            go();
            said.clear();
            type(text); press("Return");
            const std::string which = where + " " + text.left(9).toStdString();
            EXPECT_EQ(QStringList(said).removeDuplicates(), 0) << which << ": " << said.join(" / ").toStdString();
            if (auto box = qobject_cast<QLineEdit *>(QApplication::focusWidget()); box && said.size()) {
                EXPECT_EQ(box->selectedText(), box->text()) << which;
            }
            if (lines.typing()) press("Esc");
            ASSERT_EQ(Form::find("Tffactventa"), &f) << which;
            lines.data().leave();
            ASSERT_EQ(lines.data().count(), 2) << which;
        }
    };
    for (const GridColumn &c : lines.columns())
        if (c.wanted && c.field->visible && !c.field->readOnly)
            enterAll(c.field->name.toStdString(), [&] { ::go(f, "CDetalle"); lines.data().first(); lines.go(*c.field); });
    for (auto w : f.findChildren<FieldWidget *>())
        if (w->isVisible() && w->field.enabled && !w->field.readOnly && qobject_cast<QLineEdit *>(w->input()))
            enterAll(w->field.name.toStdString(), [&] { w->input()->setFocus(Qt::TabFocusReason); settle(); });
    said.clear();
    press("Esc");
    EXPECT_EQ(said, QStringList("Si cancela ahora perderá los datos no grabados, continuar?"));
    unexpected = announced;
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_CODBAR"), "000002");
    EXPECT_EQ(cell(f, "CDetalle", 1, "FADE_CANT"), "3.00");
    abandon();
}

TEST_F(InvoiceRules, AClosedDateIsSaidOnceAndKeepsTheLines)
{
    const QDate today = QDate::currentDate();
    Form &f = start("SUPERVISOR");
    type("900234567"); press("Return");
    line("000002", "12");
    set("CONTABILIDAD", "GENERAL", "FECHA DE BLOQUEO", today.addYears(1).toString("yyyyMMdd"));
    expect("La compañía esta bloqueada a: " + today.addYears(1).toString("yyyy/MM/dd"));
    ::enter(f, "FACT_FECHA", today.addDays(-1).toString("yyyy/MM/dd"));
    EXPECT_EQ(grid(f, "CDetalle").data().count(), 1);
    abandon();
}
TEST_F(InvoiceRules, LessThanNoDiscountIsRefused)
{
    set("FACTURACION", "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", "SI");
    set("FACTURACION", "FACTURAS", "PERMITIR PRECIO MENOR AL PRECIO DE LA LISTA", "");        // no list is the least
    Form &f = start();
    type("900234567"); press("Return");
    line("000002", "2");
    press("Up");
    DataSet &lines = grid(f, "CDetalle").data();
    const Amount total = f.findChild<FieldWidget *>("FACT_TOTAL")->field;
    for (Field *field : {&lines["FADE_DTOPORC"], &lines["FADE_DTO1"], &f.findChild<FieldWidget *>("FACT_DTOPOR")->field,
             &f.findChild<FieldWidget *>("FACT_DTOMONTO")->field})
        EXPECT_THROW(field->type("-50"), DataError) << qPrintable(field->name);
    EXPECT_THROW(lines["FADE_DTO1"].type("150"), DataError);
    EXPECT_EQ(f.findChild<FieldWidget *>("FACT_TOTAL")->field.amount(), total);
    abandon();
}

TEST_F(InvoiceRules, ThereAreNoMoreBoxesThanPiecesCouldBe)
{
    set("FACTURACION", "DOCUMENTOS", "PREGUNTAR NUMERO DE CAJAS POR ITEM", "SI");
    GridView &lines = grid(start(), "CDetalle");
    type("900456789"); press("Return");
    line("000002", "1");
    lines.data().first();
    Field &boxes = lines.data()["FADE_CAJAS"];
    for (auto &[typed, why] : {std::pair{"-5", "La cantidad no puede ser negativa."}, {"1000000", "La Cantidad excede el máximo programado."}}) {
        lines.go(boxes);
        expect(why);
        type(typed); press("Return");
        EXPECT_EQ(boxes, 0);
    }
    lines.data().cancel();
    save();
}

TEST_F(InvoiceRules, TheSellersOfAPointOfSaleStayForTheNextInvoice)
{
    set("FACTURACION", "FACTURAS", "RESTRINGIR VENDEDORES POR PUNTO DE VENTA", "SI");
    execute("update PUNTO_VENTA set PREF_PRE = 'FB' where PTVT_ID in (1, 2)");
    execute("update USUARIO set PTVT_ID = 0");
    execute("update CLIENTES set VEND_COD = 1");
    Form &f = start();
    f.findChild<FieldWidget *>("PTVT_ID")->field = 2;     // where seller 1 works
    type("900234567"); press("Return");
    line("000002", "2");
    save();
    EXPECT_EQ(shown("PTVT_ID") + shown("VEND_COD"), "21");
}

TEST_F(InvoiceRules, SellersOfAnotherPointOfSaleAreNotCalledInactive)
{
    set("FACTURACION", "FACTURAS", "RESTRINGIR VENDEDORES POR PUNTO DE VENTA", "SI");
    execute("update PUNTO_VENTA set PREF_PRE = 'FB'");
    execute("update CLIENTES set VEND_COD = 1");          // who works at point 2
    execute("update CLIENTE_SUCURSALES set VEND_COD = 1");
    Form &f = start();
    expect("El vendedor 1 no vende en este punto de venta. Elija otro.");
    type("900234567"); press("Return");
    ::enter(f, "VEND_COD", "Claudia");
    EXPECT_EQ(shown("PTVT_ID") + shown("VEND_COD"), "12");
    expect("El vendedor 2 no vende en este punto de venta. Elija otro.");
    f.findChild<FieldWidget *>("PTVT_ID")->field = 2;
    ::enter(f, "VEND_COD", "Julián");
    go(f, "CDetalle");
    line("000002", "2");
    save();
    EXPECT_EQ(last()["PTVT_ID"].text() + last()["VEND_COD"].text(), "21");
    EXPECT_EQ(shown("PTVT_ID") + shown("VEND_COD"), "1") << "the next one begins at the cashier's own, without a word";
}

// The same customer stands for them at every point of sale, and has one seller.
TEST_F(InvoiceRules, WhoSellsToPeopleWithoutANameChoosesTheSellerOnce)
{
    set("FACTURACION", "FACTURAS", "RESTRINGIR VENDEDORES POR PUNTO DE VENTA", "SI");
    execute("update CLIENTES set VEND_COD = 1");          // who works at point 2
    execute("update CLIENTE_SUCURSALES set VEND_COD = 1");
    Form &f = start();
    for (int sale : {1, 2}) {
        type("222222222222"); press("Return");
        if (sale == 1) ::enter(f, "VEND_COD", "Claudia");
        go(f, "CDetalle");
        line("000002", "2");
        save();
        EXPECT_EQ(last()["VEND_COD"], 2);
    }
}

TEST_F(InvoiceRules, LinesKeepTheCurrencyOfTheirPrices)
{
    set("FACTURACION", "DOCUMENTOS",
        "TRAER DOCUMENTOS RELACIONADOS EN LA MONEDA DE ORIGEN O EN LA MONEDA LOCAL", "ORIGEN");
    set("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO", "SI");
    execute("insert into PROYECTOS_VENTAS (GRVT_ID, LNVT_ID, PRVT_NUMERO, PRVT_NIT, PRVT_MONEDA) "
            "select first 1 GRVT_ID, LNVT_ID, 'P1', '900234567', 1 from LINEAS_VENTAS");
    Form &f = start();
    Field &project = f.findChild<FieldWidget *>("FACT_NEGOCIO")->field;
    project = "P1";
    EXPECT_NE(shown("FACT_TRM"), "1.00");
    press("Esc");
    start();
    type("900234567"); press("Return");
    grid(*Form::find("Tffactventa"), "CDetalle").setFocus();
    line("000002", "2");
    Form::find("Tffactventa")->findChild<FieldWidget *>("FACT_NEGOCIO")->field = "P1";
    EXPECT_EQ(shown("FACT_TRM"), "1.00");
    abandon();
}

TEST_F(InvoiceRules, APriceThatIsLockedDoesNotFollowATypedTotal)
{
    set("FACTURACION", "FACTURAS", "PERMITIR MODIFICAR PRECIOS EN LA FACTURA", "NO");
    start();
    type("900234567"); press("Return");
    line("000002", "2");
    press("Up");
    press("F12");
    EXPECT_EQ(focus(), "CDetalle");
    abandon();
}

// Nor are the years of their sales added up for it.
TEST_F(InvoiceRules, WhatSomebodyWithoutANameOwesStopsNobodyElse)
{
    set("FACTURACION", "FACTURAS", "ACCION A TOMAR SI EL CLIENTE TIENE CARTERA VENCIDA", "PROHIBIR");
    const QString anybody = value("select max(AUTO_NITCONTADO) from AUTORIZACIONES where PREF_PRE = 'FB'").text();
    execute("insert into MOVIMIENTO_CLIENTES (TERC_NIT, MVCL_FECHA, MVCL_VENCE, MVCL_TIPOREF, MVCL_IDREF, MVCL_TIPODOC, MVCL_IDDOC, MVCL_VALOR, MVCL_ANULADO) "
            "values (?, current_date - 90, current_date - 60, 31, 9001, 31, 9001, 1000, 'N')", {anybody});
    start();
    type(anybody); press("Return");
    EXPECT_EQ(shown("TERC_NIT"), anybody);
}

TEST_F(InvoiceRules, WhoOwesTooLongGetsNoCreditByAnotherPrefix)
{
    set("FACTURACION", "FACTURAS", "ACCION A TOMAR SI EL CLIENTE TIENE CARTERA VENCIDA", "PROHIBIR");
    set("FACTURACION", "FACTURAS", "MOSTRAR OBSERVACIONES DEL CLIENTE AL LLAMARLO EN LA FACTURA", "NO");
    execute("update USUARIO set PTVT_ID = 0");
    const QString overdue = value("select first 1 TERC_NIT from CLIENTES "
        "join VENCIDO_CLIENTE(TERC_NIT, current_date, 0, 'S') on 1 = 1 where CLIE_ESTADO = 'A' and SALDO > 0").text();
    Form &f = start();
    Field &prefix = f.findChild<FieldWidget *>("PREF_PRE")->field;
    Field &customer = f.findChild<FieldWidget *>("TERC_NIT")->field;
    prefix = "FC";
    customer = overdue;
    EXPECT_EQ(shown("TERC_NIT"), overdue) << "he pays at once";
    expect("El cliente tiene documentos pendientes de pago.");
    prefix = "FB";
    EXPECT_EQ(shown("TERC_NIT"), "");
}

TEST_F(InvoiceRules, TheGroupsPriceOfAKitIsThatOfItsParts)
{
    set("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", "SI");
    set("FACTURACION", "DOCUMENTOS", "TRAER PRECIOS MINIMO SUMANDO CANTIDADES POR GRUPO Y MARCA", "SI");
    set("FACTURACION", "FACTURAS", "PERMITIR PRECIO MENOR AL PRECIO DE LA LISTA", "NO");
    Form &f = start();
    DataSet &lines = grid(f, "CDetalle").data();
    type("900234567"); press("Return");
    line("000387", "2");
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = PRAR_FIJO * 2");
    press("F3");
    Amount parts;
    for (int i = 1; i < 4; ++i) parts += lines["FADE_PRUNIT"].at(i).amount();
    EXPECT_EQ(parts, lines["FADE_PRUNIT"].at(0).amount());
    EXPECT_GT(parts, 80000);
    abandon();
}

TEST_F(InvoiceRules, LinesFollowTheirPointOfSaleToItsWarehouseAndItsLots)
{
    execute("update PUNTO_VENTA set PREF_PRE = 'FB' where PTVT_ID in (1, 2)");
    Form &f = start();
    type("900234567"); press("Return");
    line("000029", "2");
    EXPECT_EQ(cell(f, "CDetalle", 0, "FADE_LOTE"), "A-1001");
    Field &point = f.findChild<FieldWidget *>("PTVT_ID")->field;
    point = 1;                                            // no question: they are there
    expect("Hay artículos registrados en la bodega anterior, actualizar el detalle a la nueva bodega?", Answer::Yes);
    point = 2;
    const QString lot = cell(f, "CDetalle", 0, "FADE_LOTE");
    EXPECT_GT(value("select SALDO from SALDO_LOTE('000029', '02', ?)", {lot}).amount(), 2) << qPrintable(lot);
    settle();
    abandon();
}

TEST_F(InvoiceRules, AnotherPrefixLeavesTheSellerAtHisPointOfSale)
{
    enter("VENDEDOR1");
    fdmfact.prefijo_factura = "FC";                       // that of point 2
    Form &f = open("Tffactventa");
    EXPECT_EQ(shown("PREF_PRE") + shown("PTVT_ID"), "FC1");
    EXPECT_EQ(f.findChild<FieldWidget *>("PTVT_ID")->field.data["BODE_COD"].text(), "01");
}

TEST_F(InvoiceRules, NobodyIsWithheldWhatTheLastCustomerWas)
{
    set("FACTURACION", "DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO", "SI");
    set("CARTERA", "SALDOS", "CALCULAR RETENCION DEL CREE A PARTIR DE LA BASE DE RETENCION EN LA FUENTE", "NO");
    execute("update CLIENTES set CLIE_RTCREE = iif(TERC_NIT = '900234567', 0.4, 0)");
    execute("update CONTABIL_ARTICULO set COAR_RTCREE = 0.4");
    Form &f = start();
    type("900234567"); press("Return");
    line("000002", "100");
    EXPECT_NE(shown("FACT_RTCREEM"), "0.00");
    f.findChild<FieldWidget *>("TERC_NIT")->field = "900456789";
    EXPECT_EQ(shown("FACT_RTCREEM"), "0.00");
    abandon();
}

TEST_F(InvoiceRules, WhoWasForgottenIsNamedAfterTheLines)
{
    Form &f = start();
    go(f, "CDetalle");
    line("000002", "1");
    expect("Debe indicar el Cliente.");
    expect("Debe indicar el vendedor.");                  // his own comes with him
    press("F2");
    ::enter(f, "TERC_NIT", "900234567");
    save();
    EXPECT_EQ(last()["TERC_NIT"].text(), "900234567");
}

TEST_F(InvoiceRules, TheAddressIsLookedAtThenTheReferenceThenItGoesOn)
{
    set("FACTURACION", "FACTURAS", "VERIFICAR DIRECCION DEL CLIENTE AL FACTURAR", "SI");
    execute("update CLIENTES set CLIE_DETALLE = 'S'");
    for (const char *key : {"F5", "Esc"}) {
        SCOPED_TRACE(key);
        start();
        type("900234567"); press("Return");
        EXPECT_EQ(focus(), "CLSU_DIR");
        press(key);
        EXPECT_EQ(focus(), "FACT_DETCLI");
        press(key);
        EXPECT_NE(focus(), "TERC_NIT");
        press("Esc");
    }
}

TEST_F(InvoiceRules, ACustomerWhoWasMadeOnTheWayStays)
{
    set("CARTERA", "SALDOS", "ACCION A TOMAR SI EL CUPO DE CREDITO ES INSUFICIENTE", "IGNORAR");
    Form &f = start("SUPERVISOR");
    expect("Cliente no encontrado. Crear?", Answer::Yes);
    type("79123456"); press("Return");
    settle();
    ASSERT_TRUE(Form::find("Tfnvoclicontado"));
    execute("insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_CLIE, TERC_ESTADO) values ('79123456', 'Luis Mora', 'S', 'S')");
    execute("insert into CLIENTES (CLIE_COD, TERC_NIT, CLIE_ESTADO, VEND_COD) values (99999, '79123456', 'A', 1)");
    fdmter.nit_elegido = "79123456";
    Form::find("Tfnvoclicontado")->forget();
    settle();
    EXPECT_EQ(shown("FACT_NOMTERC"), "Luis Mora");
    go(f, "CDetalle");
    line("000002", "2");
    press("F9");                                          // any other window
    settle();
    press("Esc");
    settle();
    EXPECT_EQ(shown("TERC_NIT"), "79123456");
    abandon();
}

TEST_F(InvoiceRules, WhatNobodyTypedIsToldOnce)
{
    set("FACTURACION", "FACTURAS", "PERMITIR PRECIO MENOR AL PRECIO DE LA LISTA", "1");
    start();
    type("900234567"); press("Return", 2);
    expect("Precio menor al de lista de precios.");
    line("000080", "3");
    press("Up");
    abandon();
}

TEST_F(InvoiceRules, NoMoneyLeavesTheDrawerWhereThatIsForbidden)
{
    set("FACTURACION", "DOCUMENTOS", "PERMITIR CANTIDADES NEGATIVAS EN DOCUMENTOS", "SI");
    set("CAJA", "RECIBOS", "PERMITIR FORMAS DE PAGO NEGATIVAS PARA REGISTRAR DEVOLUCIONES A CLIENTES", "NO");
    start("CAJERO");
    type("222222222222"); press("Return", 2);
    line("000008", "-2");
    const int before = stored();
    expect("El monto de la forma de pago no puede ser negativo.");
    press("F2");
    EXPECT_EQ(stored(), before);
    abandon();
}
