#include "documentview.h"
#include "editor.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/pickkey.h"
#include "toolkit/style.h"

static QWidget &lineOf(
    std::vector<QWidget *> parts, const std::vector<QWidget *> &own, const std::vector<QWidget *> &rest)
{
    parts.insert(parts.end(), own.begin(), own.end());
    parts.insert(parts.end(), rest.begin(), rest.end());
    return boxed(false, parts);
}

// What the clerk types at every sale stands right above the lines, and Enter leads there; what fills itself in stands further up.
void SalesEditor::arrange(const Own &own)
{
    if (document.stored) examineStored();
    followSettings();
    const Shared shared = this->shared();
    std::vector<QWidget *> terms = own.conditions;
    terms.insert(terms.end(), shared.terms.begin(), shared.terms.end());
    QWidget &pages = Tabs({{"Totales", &totals()}, {"Condiciones y entrega", &conditions(terms)}});
    pages.setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Maximum);

    const bool crowded = centre.asks && MONEDA.visible;
    FieldWidget &buyer = Edit(TERC_NIT, "Cliente:").width(crowded ? 100 : 140), &number = Edit(NUMERO, "Número:").width(108),
                &name = Edit(NOMTERC, "Nombre:");
    if (!document.stored) {
        buyer.opens("F6: Buscar clientes");
        number.opens(document.search.first, document.search.second);
    }
    LookupEdit &branch = Lookup(SUCURSAL, "Sucursal:", customer.CSucursal, "CLCU_COD", "CLSU_NOMBRE");
    QWidget &whole = Column(
        lineOf({&Lookup(PREF_PRE, "Prefijo:", CPrefijo["PREF_PRE"], {&CPrefijo["PREF_PRE"]}).width(66),
                   &number,
                   &Edit(FECHA, "Fecha:").width(118)},
            own.document, shared.first),
        lineOf({&buyer,
                   &name.grows().passed([this] { return isNamed(); }),
                   &Edit(customer.GRUPO, "Grupo:").width(crowded ? 90 : 130),
                   &branch.grows()},
            own.buyer, shared.second),
        grid(own.columns),
        Line(pages, Column(Total(TOTAL, "T O T A L :").large(), Total(foot.NETO, "Neto a pagar:"))),
        buttons(own));
    static_cast<QBoxLayout *>(name.parentWidget()->layout())->setStretchFactor(&name, 2);         // it is longer than that of a branch
    branch.setMinimumWidth(60);                           // where a prefix asks for much beside it
    branch.setMaximumWidth(crowded ? 240 : 340);
    const auto offered = [this](const char *name) { return &customer.CSucursal[name]; };
    if (type == Pedido) branch.shows({offered("CLSU_NOMBRE"), offered("CLCU_COD"), offered("CLSU_DIR"), offered("CLSU_BARRIO")});
    if (const QColor c = document.color ? colorOf(setting(document.color)) : QColor(); c.isValid()) {
        QPalette p = palette();
        p.setColor(QPalette::Window, c);
        setPalette(p);
        setAutoFillBackground(true);
    }
    content(annulled_ ? Column(Stamp(type, shown_), whole) : whole);
    addPanels();
}

// Who sells, where, of which documents, and under what it is booked. What comes back has most of that from its invoice: there it stands
// among the terms.
SalesEditor::Shared SalesEditor::shared()
{
    const bool sells = rulesOf(type).sells, costed = centre.asks && sells;
    Shared s;
    LookupEdit &seller = Lookup(VEND_COD, "Vendedor:", CVendedor, "VEND_COD", "VEND_NOMBRE");
    if (setting("DOCUMENTOS", "PREGUNTAR VENDEDOR POR CODIGO O POR NOMBRE") == "CODIGO")
        seller.shows({&CVendedor["VEND_COD"], &CVendedor["VEND_NOMBRE"]});
    // Typed once at the most, so it isn't on the way to the lines; but from the cost centre one goes on to it.
    QWidget &place = Lookup(PTVT_ID, "Punto de venta:", CPtoventa, "PTVT_ID", "PTVT_NOM").width(160).opens("Puntos de venta", "Tfptosvta");
    if (!costed) s.first.push_back(&place);
    s.first.push_back(&seller.width(180).opens("Vendedores", "Tfvendedores"));
    for (const Origin &o : pending.origins()) s.first.push_back(&originBox(o));

    FieldWidget &reference = Edit(centre.REFERENCIA, "Referencia:").width(130), &project = Edit(centre.NEGOCIO, "Proyecto:").width(100);
    reference.onEnter([this] { centre.asked(); });
    if (!document.stored) project.opens("Buscar proyectos", "Tfbuscnegocios");
    QString which = called("%:");
    which[0] = which[0].toUpper();
    (centre.asks ? s.second : s.terms).push_back(&reference);
    auto &projects = costed ? s.first : sells ? s.second : s.terms;       // where the point of sale leaves room
    projects.insert(projects.end(), {&project, &Edit(centre.NUMNEG, which).width(90)});
    s.first.push_back(&Gap());
    if (costed) s.second.push_back(&place);
    auto &money = sells ? s.second : s.terms;
    money.insert(money.end(),
        {&Lookup(MONEDA, "Moneda:", CMoneda, "TIMO_COD", "TIMO_NOMBRE").width(110), &Edit(TRM, "Tasa:").width(90)});
    return s;
}

QWidget &SalesEditor::originBox(const Origin &o)
{
    static const struct { SalesDocument type; const char *label, *tip; } all[] = {
        {Cotizacion, "Cotización:", "Cotizaciones pendientes"}, {Pedido, "Pedido:", "F7: Pedidos pendientes"},
        {Remision, "Remisión:", "Remisiones pendientes"}, {Factura, "Factura:", "Facturas pendientes"}};
    const auto &one = *std::ranges::find(all, o.type, &std::remove_cvref_t<decltype(*all)>::type);
    FieldWidget &box = Edit(o.number, one.label).width(108);
    if (!document.stored) box.opens(one.tip, [this, type = o.type] { pending.pick(type); });
    return box;
}

GridView &SalesEditor::grid(const std::vector<LineColumn> &wanted)
{
    auto columns = lineColumns([this](const char *name) -> Field & { return line(name); }, wanted);
    for (GridColumn &c : columns) {
        if (c.field == &CODBAR) c.first();
        if (c.field == &BODE_COD) c.passed();
        if (c.field == &UNIDAD) c.pick([this] { return entry.unidades(); });
        if (c.field == &LOTE) c.pick([this] { return lots(); });
        if (c.field == &entry.NomLista) c.pick([this] { return entry.listas(); });
    }
    GridView &lines = Grid(CDetalle, columns);
    lines.file(document.file).locked([this](const Field &f) { return !changes_ || lockedForClerk(f); });
    if (changes_) lines
        .grows()
        .selectsColumns()
        .pastes()
        .onEnter([this] {
            if (CDetalle.isEmpty() && !CDetalle.editing()) CDetalle.append();
            lineas->go(CODBAR);
        })
        .onLeave([this] { if (!lineData_->isOpen()) CDetalle.leave(); })             // there it isn't finished yet
        .setProperty("cutsRows", true);
    for (const GridColumn &c : columns) lines.onDoubleClick(*c.field, [this, f = c.field] {
        if (f == &CODBAR && changes_) entry.buscar();
        else if (f == &BODE_COD || f == &CANT || f == &UNIDAD) showStock(articleLine());
        else openLine();
    });
    return *(lineas = &lines);
}

QWidget &SalesEditor::totals()
{
    const auto sum = [this](const char *name, const char *label, int width = 100) -> QWidget & {
        return Edit(header(name), label).width(width);
    };
    // the total keeps its place beside them
    const bool crowded = rulesOf(type).longFoot && header("DTOIT1").visible && (foot.NACIONAL.visible || header("DEC2799").visible);
    const std::vector<QWidget *> further{
        &sum("DTOIT1", "Descuento 1:", 90), &sum("DTOIT2", "Descuento 2:", 90), &sum("DTOIT3", "Descuento 3:", 90)};
    QWidget &apart = crowded ? lineOf({}, further, {&Gap()}) : Gap();
    if (!crowded) apart.hide();
    return Column(
        lineOf({&Edit(foot.SUBTOTAL, foot.TERCEROS.visible ? "Ingresos propios:" : "Suma Mercancía:").width(112),
                   &Edit(foot.TERCEROS, "Ingreso terceros:").width(112),
                   &sum("DTOPOR", "%", 54),
                   &sum("DTOMONTO", "Descuento:")},
            crowded ? std::vector<QWidget *>() : further,
            {&sum("ADICIONAL", "Valor Adicional:"),
                &sum("IVAMONTO", "I. V. A."),
                &Edit(foot.NACIONAL, "I. Nal al consumo:").width(110),
                &sum("EXTRA", "Valor Extra:"),
                &Check(foot.SERVICIO, "Sumar servicio"),
                &sum("DEC2799", "Decreto 2799"),
                &Gap()}),
        apart,
        Line(sum("RTFTEPOR", "%", 54),
            sum("RTFTEMONTO", "Ret. Fuente:"),
            sum("RTIVAPOR", "%", 54),
            sum("RTIVAMONTO", "Ret. I.V.A.:"),
            sum("RTICAPOR", "por mil", 54),
            sum("RTICAMONTO", "Ret. ICA:"),
            sum("RTCREE", "%", 54),
            sum("RTCREEM", "Ret. CREE:"),
            sum("ANTICIPO", "Anticipo cliente:", 110),
            Check(IVAINC, type == Factura ? "IVA incluido" : "Imptos incluídos"),
            Check(FLETE, "Genera flete"),
            Gap()));
}

QWidget &SalesEditor::conditions(const std::vector<QWidget *> &own)
{
    Field &carrier = header("TRANSP");
    const bool offers = rulesOf(type).promises;           // who agrees on terms may also keep them
    const auto terms = [&](const char *name, const char *label, DataSet &from, const char *code, const char *text,
                           const char *form) -> QWidget & {
        LookupEdit &f = Lookup(header(name), label, from, code, text);
        if (offers) f.opens(label, form);
        return f.width(150);
    };
    return Column(
        Line(Edit(header("OBS"), "Observaciones:").grows(),
            Edit(header("DESPACHO"), "Despachar a:")
                .grows()
                .color(setting("DOCUMENTOS", "COLOR DE FONDO PARA EL CAMPO DESPACHAR A")),
            on("DOCUMENTOS", "CONTROLAR TRANSPORTADORES CON CODIGO")
                ? Lookup(carrier, "Transportador:", CTrasporta, "TRSP_NOMBRE", "TRSP_NOMBRE")
                      .width(190)
                      .opens("Transportadores", "Tftransporta")
                : Edit(carrier, "Transportador:").width(190)),
        lineOf({&terms("TIPOENTREGA", "Forma entrega:", CTerminoent, "TERM_COD", "TERM_NOM", "TFtermcomint"),
                   &terms("TEPA_COD", "Términos pago:", CTermpago, "TEPA_ID", "TEPA_NOM", "Tftermpago"),
                   &terms("TEEN_COD", "Términos entrega:", CTermentr, "TEEN_ID", "TEEN_NOM", "Tftermentrega"),
                   &Edit(customer.INSTRUCCIONES, "Instrucciones:").grows()},
            own, {}));
}

QWidget &SalesEditor::buttons(const Own &own)
{
    KeyButton &discounts = Button("F3:Descuentos", [this] { entry.precios_por_grupo(); })
                               .when(changes_ &&
                                     on("DOCUMENTOS", "TRAER PRECIOS MINIMO SUMANDO CANTIDADES POR GRUPO Y MARCA"));
    std::vector<QWidget *> rest;
    if (changes_)
        rest = {&IconButton("add", "Insertar", [this] { beginLine(&DataSet::insert); }),
            &IconButton("remove", "Eliminar", [this] {
                const bool blank = CDetalle.isBlank();
                CDetalle.remove();                        // the next code is for a new line, not for the one that came into this place
                if (!blank && !pending.addsNothing()) beginLine(&DataSet::append);
            })};
    if (changes_ && type == Devolucion) rest.push_back(&IconButton("undo", "Deshacer", [this] {
        lineas->forget();
        CDetalle.cancel();
        calcule_totales();
        lineas->setFocus();
    }));
    if (!document.stored) {
        rest.push_back(&Button("S+F4:Art cliente", [this] { showSales(); }));
        rest.back()->setEnabled(Form::exists("Tfvtasxarticli"));
    }
    rest.push_back(&Button(document.stored ? document.stored->leave : "ESC:Cancelar", [this] { cancelDocument(); }));
    if (document.stored) rest.push_back(&Text("Registro: " + fdm.auditoria(type, shown_.toLongLong(), "I")));
    rest.insert(rest.end(), {&Gap(), &description(own.columns), &Text("Ref:"), &Edit(entry.BARRAS, "").width(116)});
    return lineOf({changes_ ? &Button("F2: Grabar", [this] { save(); })
                            : &Button("F2: Imprimir", [this] { printStored(); }),
                      &discounts},
        own.buttons, rest);
}

void SalesEditor::beginLine(void (DataSet::*how)())
{
    lineas->setFocus();
    (CDetalle.*how)();
    lineas->go(CODBAR);
}

// Of the current line, where the grid doesn't show it.
QWidget &SalesEditor::description(const std::vector<LineColumn> &columns)
{
    if (on("ARTICULOS", "USAR DESCRIPCION CORTA EN LUGAR DE LA ESTANDAR EN BUSQUEDA Y DOCUMENTOS DE VENTA"))
        return Edit(entry.DESCORTA, "").width(300);
    const bool inGrid = std::ranges::any_of(columns, [](auto &c) { return std::string_view(c.name) == "DESC"; });
    if (inGrid && on("DOCUMENTOS", "PERMITIR RENGLONES DE DESCRIPCION ADICIONALES")) return Gap();
    return Edit(DESC, "").width(document.stored ? 260 : rulesOf(type).sells ? 420 : 320).color(
        setting("DOCUMENTOS", "COLOR DE FONDO PARA LA DESCRIPCION DE ARTICULOS EN DOCUMENTOS"));
}

// ---- panels and keys

bool SalesEditor::takesOrders() const
{
    return std::ranges::find(pending.origins(), Pedido, &Origin::type) != pending.origins().end();
}

Panel &SalesEditor::box(const QString &title, QWidget &fields, std::function<void()> then)
{
    const auto p = std::make_shared<Panel *>();
    *p = &panel(title, Column(fields, Button("F5:Continuar", [p, then] { (*p)->close(); if (then) then(); })));
    return (*p)->ends();
}

void SalesEditor::addPanels()
{
    Field &lot = CLotes.memory("NOMBRE", Kind::Text, 15);
    lineData_ = &panel("Datos del ítem",
        Column(Line(Lookup(BODE_COD, "Bodega:", stock.CBodega, "BODE_COD", "BODE_NOM"),
                   Lookup(LOTE, "Lote:", lot, {&lot}).freeText().width(130),
                   Edit(line("LOTE_VENCE", Kind::Date), "F. vence:").width(118)),
            Edit(REFERENCIA, "Referencia:"),
            Memo(OBS, "Observaciones:"),
            Line(Gap(), Button("F5:Continuar", [this] { lineData_->close(); lineas->setFocus(); }))));
    reference_ = &box("Referencia factura",
        Column(Edit(DETCLI, "Identificación:"), Edit(header("DETCLINOM"), "Nombre:"))).leads([this] { leaveCustomer(); });
    customer.ubicacion.leads([this] {
        if (std::exchange(asksReference_, false)) reference_->open();
        else go(type == Cotizacion ? PTVT_ID : VEND_COD);
    });

    onKey("F5", [this] { openLine(); });
    onKey("F8", [this] { showStock(articleLine()); });
    if (changes_) onKey("F9", [this] { entry.buscar(); });
    onKey("Shift+F6", [this] { showArticle("Tfdatosadicart"); });
    onKey("Shift+F12", [this] { showArticle("Tfconsartixprod"); });
    searches(*this, "F9", {&CODBAR});
    if (document.stored) return;
    searches(*this, "F6", {&TERC_NIT});
    for (const Origin &o : pending.origins()) if (o.type == Pedido) searches(*this, "F7", {&o.number});
    onKey("F6", [this] { TERC_NIT.find(TERC_NIT.text()); });
    onKey("F7", [this] { takesOrders() ? pending.pick(Pedido) : go(NOMTERC); });
    onKey("Shift+F5", [this] { if (!DETCLI.missing) reference_->open(); });
    onKey("Shift+F7", [this] { go(NOMTERC); });
}

void SalesEditor::followSettings()
{
    using Looks = Look<bool> Field::*;
    const auto all = [this](Looks how, bool yes, std::initializer_list<const char *> names) {
        for (const char *name : names) header(name).*how = yes;
    };
    const Looks readOnly = &Field::readOnly, visible = &Field::visible, enabled = &Field::enabled;
    const auto documents = [](const char *property) { return on("DOCUMENTOS", property); };

    all(readOnly, documents("INHABILITAR FECHA EN DOCUMENTOS"), {"FECHA"});
    all(readOnly, !documents("PERMITIR MODIFICAR MANUALMENTE EL MONTO DE LAS RETENCIONES"),
        {"RTFTEMONTO", "RTICAMONTO", "RTIVAMONTO", "RTCREEM"});
    all(readOnly, !documents("PERMITIR MODIFICAR LOS PORCENTAJES DE RETENCIONES"),
        {"RTFTEPOR", "RTIVAPOR", "RTICAPOR", "RTCREE"});
    all(readOnly, true, {"NUMNEG", "IVAMONTO", "DEC2799", "DTOIT1", "DTOIT2", "DTOIT3", "IVAINC"});
    for (Field *f : {&FACTOR, &PrNeto, &IVAPORC, &line("IVAMONTO"), &CONSUMO, &line("TOTAL"), &foot.SUBTOTAL, &foot.TERCEROS, &foot.NACIONAL,
             &customer.GRUPO, &customer.INSTRUCCIONES, &entry.BARRAS, &entry.DESCORTA})
        f->readOnly = true;
    entry.NomLista.readOnly =
        documents("TRAER PRECIO MINIMO SEGUN CANTIDAD") ||
        ((type == Factura || type == Pedido) && !on("FACTURAS", "PERMITIR MODIFICAR LA LISTA DE PRECIOS"));

    all(visible, documents("AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO"), {"NEGOCIO", "NUMNEG"});
    all(visible, type != Factura || centre.asks, {"REFERENCIA"});         // others have one that is free
    all(visible, fdm.enabled("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA"),
        {"MONEDA", "TRM"});
    all(visible, on("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES"), {"DTOIT1", "DTOIT2", "DTOIT3"});
    all(visible, on("FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799"), {"DEC2799"});
    customer.GRUPO.visible = documents("MOSTRAR GRUPO DE CARTERA DEL CLIENTE EN DOCUMENTOS");
    DTOPORC.visible = documents("PERMITIR DESCUENTOS POR ITEM");
    for (const char *further : {"DTO1", "DTO2", "DTO3"}) line(further).readOnly = !DTOPORC.visible;       // those of its price list stay

    all(enabled, documents("PERMITIR DESCUENTOS DE PIE DE DOCUMENTO"), {"DTOPOR", "DTOMONTO"});
    all(enabled, documents("PERMITIR VALOR ADICIONAL EN DOCUMENTOS DE VENTA"), {"ADICIONAL"});
    all(enabled, documents("PERMITIR VALOR EXTRA EN DOCUMENTOS DE VENTA"), {"EXTRA"});
}

// ---- what can be looked at beside the document

void SalesEditor::openLine()
{
    CLotes.reopen();
    if (!ARTI_COD.isEmpty() && !lockedForClerk(LOTE))
        for (const QString &name : lots()) {
            CLotes.append();
            CLotes["NOMBRE"] = name;
            CLotes.post();
        }
    lineData_->onClose([this, at = lineas->column()] {    // goes on where he was
        if (!lineas->isAncestorOf(window()->focusWidget())) CDetalle.leave();
        else if (at) lineas->go(*at);
    });
    // an invoice and a return choose the warehouse here
    lineData_->open(type == Factura || type == Devolucion ? nullptr : lineData_->findChild<QWidget *>(REFERENCIA.name));
}

void SalesEditor::showArticle(const char *form)
{
    if (ARTI_COD.isEmpty()) return;
    give(handoff.articulo_consulta, ARTI_COD.text());
    Form::open(form);
}

void SalesEditor::showSales()
{
    if (TERC_NIT.isEmpty()) return;
    give(fdmter.nit_elegido, TERC_NIT.text());
    give(fdmter.ventas_desde_documento, true);
    Form::open("Tfvtasxarticli");
}
