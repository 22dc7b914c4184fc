#include "factventa.h"
#include "parties/dmter.h"
#include "sales/dmfact.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/grid.h"

static LookupEdit &pick(Field &f, const QString &label, DataSet &from, const char *code, const char *name)
{
    return Lookup(f, label, from[code], {&from[name], &from[code]});
}

// What the clerk types at every sale stands right above the lines, and Enter leads there; what fills itself in stands further up.
void Tffactventa::arrange()
{
    followSettings();
    LookupEdit &seller = pick(VEND_COD, "Vendedor:", CVendedor, "VEND_COD", "VEND_NOMBRE");
    if (setting("DOCUMENTOS", "PREGUNTAR VENDEDOR POR CODIGO O POR NOMBRE") == "CODIGO")
        seller.shows({&CVendedor["VEND_COD"], &CVendedor["VEND_NOMBRE"]});
    const bool carriers = on("DOCUMENTOS", "CONTROLAR TRANSPORTADORES CON CODIGO");
    // Typed once at the most, so it isn't on the way to the lines; but from the cost centre one goes on to it.
    const auto place = [this](bool here) -> QWidget & {
        if (here)
            return pick(PTVT_ID, "Punto de venta:", CPtoventa, "PTVT_ID", "PTVT_NOM")
                .width(160)
                .opens("Puntos de venta", "Tfptosvta");
        QWidget &none = Gap();
        none.hide();
        return none;
    };
    const auto columns = [](const char *property) { return on("DOCUMENTOS", property); };

    QWidget &document = Line(Lookup(PREF_PRE, "Prefijo:", CPrefijo["PREF_PRE"], {&CPrefijo["PREF_PRE"]}).width(66),
        Edit(NUMERO, "Número:").width(108).opens("Buscar facturas", "Tfbuscfactura"),
        Edit(FECHA, "Fecha:").width(118),
        Edit(DIAS, "Días:").width(42),
        Edit(FACT_VENCE, "Vence:").width(118),
        place(!centre.asks),
        seller.width(180).opens("Vendedores", "Tfvendedores"),
        Edit(FACT_COTIZACI, "Cotización:")
            .width(108)
            .opens("Cotizaciones pendientes", [this] { pending.pick(Cotizacion); }),
        Edit(FACT_PEDIDO, "Pedido:").width(108).opens("F7: Pedidos pendientes", [this] { pending.pick(Pedido); }),
        Edit(FACT_REMISION, "Remisión:").width(108).opens("Remisiones pendientes", [this] { pending.pick(Remision); }),
        Gap());
    QWidget &buyer = Line(Edit(TERC_NIT, "Cliente:")
                              .width(140)
                              .onDoubleClick([this] { customer.buscar(); })
                              .opens("F6: Buscar clientes", [this] { customer.buscar(); }),
        Edit(FACT_NOMTERC, "Nombre:").grows(),
        Edit(customer.GRUPO, "Grupo:").width(130),
        pick(SUCURSAL, "Sucursal:", customer.CSucursal, "CLCU_COD", "CLSU_NOMBRE").width(240),
        Edit(FACT_ENTREGA, "Entrega:").width(118),
        Edit(FACT_CANT, "Huespedes:").width(70),
        Edit(FACT_FECINI, "F.Llegada:").width(118),
        Edit(FACT_FECFIN, "F.Salida:").width(118),
        Edit(centre.REFERENCIA, "Referencia:").width(130).onEnter([this] { centre.asked(); }),
        Edit(centre.NEGOCIO, "Proyecto:").width(100).opens("Buscar proyectos", "Tfbuscnegocios"),
        place(centre.asks),
        pick(MONEDA, "Moneda:", CMoneda, "TIMO_COD", "TIMO_NOMBRE").width(110),
        Edit(TRM, "Tasa:").width(90));

    GridView &lines = Grid(CDetalle,
        {GridColumn(CODBAR, "Artículo").letters(13).count(),
            GridColumn(DESC, "Descripción").letters(34).when(columns("PERMITIR RENGLONES DE DESCRIPCION ADICIONALES")),
            GridColumn(BODE_COD, "Bod.").passed().when(columns("PERMITIR CAMBIAR BODEGA POR ITEM")),
            GridColumn(CANT, "Cantidad").letters(9).sum(),
            GridColumn(UNIDAD, "Unidad").pick([this] { return entry.unidades(); }),
            GridColumn(FADE_CAJAS, "Cajas").sum().when(columns("PREGUNTAR NUMERO DE CAJAS POR ITEM")),
            GridColumn(FACTOR, "Factor").when(columns("MOSTRAR COLUMNA FACTOR CANTIDAD EN DOCUMENTOS")),
            GridColumn(FADE_LOTE, "Lote")
                .letters(10)
                .pick([this] { return stock.lotes(); })
                .when(columns("MOSTRAR COLUMNA DE LOTE POR ITEM")),
            GridColumn(entry.NomLista, "Lista").letters(12).pick([this] { return entry.listas(); }),
            GridColumn(PRUNIT, "Precio Unit.").letters(12),
            GridColumn(DTOPORC, "%Dto").letters(6),
            GridColumn(PrNeto, "Pr. Neto").letters(11),
            GridColumn(FADE_BASE, "Valor base").sum(),
            {FADE_PORCBASE, "Porcentaje"},
            GridColumn(FADE_IVAMONTO, "IVA").letters(11).sum(),
            GridColumn(CONSUMO, "Consumo")
                .letters(9)
                .sum()
                .when(!on("FACTURAS", "OCULTAR IMPUESTO AL CONSUMO EN ARTICULOS")),
            GridColumn(FADE_TOTAL, "Total").letters(13).sum(),
            {FADE_DTO1, "Dto1"},
            {FADE_DTO2, "Dto2"},
            {FADE_DTO3, "Dto3"}});
    lines.file("factura").grows().selectsColumns().pastes().locked([this](const Field &f) { return lockedForClerk(f); });
    lines
        .onEnter([this] {
            if (CDetalle.isEmpty()) CDetalle.append();
            lineas->go(CODBAR);
        })
        .onLeave([this] { CDetalle.leave(); });
    for (const GridColumn &c : lines.columns()) lines.onDoubleClick(*c.field, [this, f = c.field] {
        if (f == &CODBAR) entry.buscar();
        else if (f == &BODE_COD || f == &CANT || f == &UNIDAD) showStock();
        else lineData->open();
    });
    lineas = &lines;

    QWidget &totals = Column(
        Line(Edit(FACT_SUBTOTAL, foot.TERCEROS.visible ? "Ingresos propios:" : "Suma Mercancía:").width(112),
            Edit(foot.TERCEROS, "Ingreso terceros:").width(112),
            Edit(FACT_DTOPOR, "%").width(54),
            Edit(FACT_DTOMONTO, "Descuento:").width(100),
            Edit(FACT_DTOIT1, "Descuento 1:").width(90),
            Edit(FACT_DTOIT2, "Descuento 2:").width(90),
            Edit(FACT_DTOIT3, "Descuento 3:").width(90),
            Edit(FACT_ADICIONAL, "Valor Adicional:").width(100),
            Edit(FACT_IVAMONTO, "I. V. A.").width(100),
            Edit(foot.NACIONAL, "I. Nal al consumo:").width(110),
            Edit(FACT_EXTRA, "Valor Extra:").width(100),
            Check(foot.SERVICIO, "Sumar servicio"),
            Edit(FACT_DEC2799, "Decreto 2799").width(100),
            Gap()),
        Line(Edit(FACT_RTFTEPOR, "%").width(54),
            Edit(FACT_RTFTEMONTO, "Ret. Fuente:").width(100),
            Edit(FACT_RTIVAPOR, "%").width(54),
            Edit(FACT_RTIVAMONTO, "Ret. I.V.A.:").width(100),
            Edit(FACT_RTICAPOR, "por mil").width(54),
            Edit(FACT_RTICAMONTO, "Ret. ICA:").width(100),
            Edit(FACT_RTCREE, "%").width(54),
            Edit(FACT_RTCREEM, "Ret. CREE:").width(100),
            Edit(FACT_ANTICIPO, "Anticipo cliente:").width(110),
            Check(IVAINC, "IVA incluido"),
            Check(FACT_FLETE, "Genera flete"),
            Gap()));
    QWidget &conditions = Column(
        Line(Edit(FACT_OBS, "Observaciones:").grows(),
            Edit(FACT_DESPACHO, "Despachar a:")
                .grows()
                .color(setting("DOCUMENTOS", "COLOR DE FONDO PARA EL CAMPO DESPACHAR A")),
            carriers ? pick(FACT_TRANSP, "Transportador:", CTrasporta, "TRSP_NOMBRE", "TRSP_NOMBRE")
                           .width(190)
                           .opens("Transportadores", "Tftransporta")
                     : Edit(FACT_TRANSP, "Transportador:").width(190)),
        Line(pick(FACT_TIPOENTREGA, "Forma entrega:", CTerminoent, "TERM_COD", "TERM_NOM").width(150),
            pick(TEPA_COD, "Términos pago:", CTermpago, "TEPA_ID", "TEPA_NOM").width(150),
            pick(TEEN_COD, "Términos entrega:", CTermentr, "TEEN_ID", "TEEN_NOM").width(150),
            Edit(customer.INSTRUCCIONES, "Instrucciones:").grows(),
            Edit(FACT_DTOFFECHA, "Si paga antes de:").width(118),
            Edit(FACT_DTOFPOR, "%").width(54),
            Edit(FACT_DTOFMONTO, "descuente:").width(100)));

    const bool receipts = on("FACTURAS", "PERMITIR HACER RECIBO DE CAJA DESDE LA FACTURA PARA VENTAS DE CONTADO");
    const bool scales = on("DOCUMENTOS", "TRAER PRECIOS MINIMO SUMANDO CANTIDADES POR GRUPO Y MARCA");
    KeyButton &sales = Button("S+F4:Art cliente", [this] { showSales(); });
    sales.setEnabled(Form::exists("Tfvtasxarticli"));
    QWidget &buttons = Line(Button("F2: Grabar", [this] { save(); }),
        Button("F3:Descuentos", [this] { entry.precios_por_grupo(); }).when(scales),
        Button("F4: Recibo", [this] { askReceipt(); }).when(receipts),
        sales,
        Button("ESC:Cancelar", [this] { cancelInvoice(); }),
        Gap(),
        description(),
        Text("Ref:"),
        Edit(entry.BARRAS, "").width(116));
    QWidget &pages = Tabs({{"Totales", &totals}, {"Condiciones y entrega", &conditions}});
    pages.setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Maximum);

    content(Column(document,
        buyer,
        lines,
        Line(pages, Column(Total(FACT_TOTAL, "T O T A L :").large(), Total(foot.NETO, "Neto a pagar:"))),
        buttons));
    addPanels();
}

// Of the current line, where the grid doesn't show it.
QWidget &Tffactventa::description()
{
    if (on("ARTICULOS", "USAR DESCRIPCION CORTA EN LUGAR DE LA ESTANDAR EN BUSQUEDA Y DOCUMENTOS DE VENTA"))
        return Edit(entry.DESCORTA, "").width(300);
    if (on("DOCUMENTOS", "PERMITIR RENGLONES DE DESCRIPCION ADICIONALES")) return Gap();
    return Edit(DESC, "").width(420).color(
        setting("DOCUMENTOS", "COLOR DE FONDO PARA LA DESCRIPCION DE ARTICULOS EN DOCUMENTOS"));
}

void Tffactventa::addPanels()
{
    const auto leave = [this](Panel *&p, const Field *then) {
        return [this, &p, then] {
            p->close();
            if (then) go(*then);
            else lineas->setFocus();
        };
    };
    lineData = &panel("Datos del ítem",
        Column(Line(pick(BODE_COD, "Bodega:", stock.CBodega, "BODE_COD", "BODE_NOM"), Edit(FADE_LOTE, "Lote:")),
            Edit(REFERENCIA, "Referencia:"),
            Memo(OBS, "Observaciones:"),
            Line(Gap(), Button("F5:Continuar", leave(lineData, nullptr)))));
    lineTotal = &panel("Total item:", Column(Edit(TOTALITEM), Button("F5:Continuar", [this] {
        priceFromTotal();
        lineTotal->close();
        lineas->setFocus();
    })));
    comision = &panel(
        "Comisión venta", Column(Edit(FACT_COMIPORC, "%"), Button("F5:Continuar", leave(comision, &VEND_COD))));
    referencia = &panel("Referencia factura",
        Column(Edit(FACT_DETCLI, "Identificación:"),
            Edit(FACT_DETCLINOM, "Nombre:"),
            Button("F5:Continuar", leave(referencia, &FACT_NOMTERC))));
    for (Panel *p : {lineTotal, comision, referencia}) p->ends();

    onKey("F5", [this] { lineData->open(); });
    onKey("F6", [this] { customer.buscar(); });
    onKey("F7", [this] { pending.pick(Pedido); });
    onKey("F8", [this] { showStock(); });
    onKey("F9", [this] { entry.buscar(); });
    onKey("F12", [this] {                                 // the price follows, where the clerk may change it
        if (ARTI_COD.isEmpty() || PRUNIT.readOnly || lockedForClerk(PRUNIT)) return;
        TOTALITEM = FADE_TOTAL;
        lineTotal->open();
    });
    onKey("Shift+F5", [this] { referencia->open(); });
    onKey("Shift+F6", [this] { showArticle("Tfdatosadicart"); });
    onKey("Shift+F7", [this] { go(FACT_NOMTERC); });
    onKey("Shift+F9", [this] { comision->open(); });
    onKey("Shift+F12", [this] { showArticle("Tfconsartixprod"); });
}

void Tffactventa::followSettings()
{
    const auto free = [](bool yes, std::initializer_list<Field *> fields) {
        for (Field *f : fields) f->readOnly = !yes;
    };
    const auto shown = [](bool yes, std::initializer_list<Field *> fields) { for (Field *f : fields) f->visible = yes; };
    const auto enabled = [](const char *property, std::initializer_list<Field *> fields) {
        for (Field *f : fields) f->enabled = on("DOCUMENTOS", property);
    };

    free(!on("DOCUMENTOS", "INHABILITAR VENDEDOR EN DOCUMENTOS DE VENTAS"), {&VEND_COD});
    free(!on("DOCUMENTOS", "INHABILITAR FECHA EN DOCUMENTOS"), {&FECHA});
    free(on("DOCUMENTOS", "PERMITIR CAMBIAR LOS DIAS DE CREDITO ASIGNADOS AL CLIENTE"), {&DIAS, &FACT_VENCE});
    free(on("DOCUMENTOS", "PERMITIR MODIFICAR MANUALMENTE EL MONTO DE LAS RETENCIONES"),
        {&FACT_RTFTEMONTO, &FACT_RTICAMONTO, &FACT_RTIVAMONTO, &FACT_RTCREEM});
    free(on("DOCUMENTOS", "PERMITIR MODIFICAR LOS PORCENTAJES DE RETENCIONES"),
        {&FACT_RTFTEPOR, &FACT_RTIVAPOR, &FACT_RTICAPOR, &FACT_RTCREE});
    free(on("FACTURAS", "PERMITIR MODIFICAR LA LISTA DE PRECIOS") &&
             !on("DOCUMENTOS", "TRAER PRECIO MINIMO SEGUN CANTIDAD"),
        {&entry.NomLista});
    free(false, {&FACT_SUBTOTAL, &FACT_IVAMONTO, &FACT_DEC2799, &FACT_DTOIT1, &FACT_DTOIT2, &FACT_DTOIT3, &FACTOR,
                    &PrNeto, &FADE_IVAMONTO, &CONSUMO, &FADE_TOTAL, &foot.TERCEROS, &foot.NACIONAL, &customer.GRUPO,
                    &customer.INSTRUCCIONES, &entry.BARRAS, &entry.DESCORTA, &IVAINC});

    shown(on("DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO"), {&centre.NEGOCIO});
    shown(on("DOCUMENTOS", "PREGUNTAR CENTRO DE COSTOS EN DOCUMENTOS DE VENTAS"), {&centre.REFERENCIA});
    shown(on("DOCUMENTOS", "MOSTRAR GRUPO DE CARTERA DEL CLIENTE EN DOCUMENTOS"), {&customer.GRUPO});
    shown(fdm.enabled("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA"), {&MONEDA, &TRM});
    shown(on("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES"),
        {&FADE_DTO1, &FADE_DTO2, &FADE_DTO3, &FACT_DTOIT1, &FACT_DTOIT2, &FACT_DTOIT3});
    shown(on("FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799"), {&FACT_DEC2799});
    shown(crossesAdvances, {&FACT_ANTICIPO});
    shown(false, {&FADE_BASE, &FADE_PORCBASE});
    enabled("PERMITIR DESCUENTOS DE PIE DE DOCUMENTO", {&FACT_DTOPOR, &FACT_DTOMONTO});
    enabled("PERMITIR VALOR ADICIONAL EN DOCUMENTOS DE VENTA", {&FACT_ADICIONAL});
    enabled("PERMITIR VALOR EXTRA EN DOCUMENTOS DE VENTA", {&FACT_EXTRA});
}

// ---- what can be looked at beside the invoice

void Tffactventa::showArticle(const char *form)
{
    if (ARTI_COD.isEmpty()) return;
    give(handoff.articulo_consulta, ARTI_COD.text());
    Form::open(form);
}

void Tffactventa::showStock()
{
    if (ARTI_COD.isEmpty()) return;
    give(handoff.articulo_existencia, ARTI_COD.text());
    give(handoff.bodega_existencia, BODE_COD.text());
    give(handoff.fecha_documento, FECHA.text());
    Form::open("TFExistencias");
}

void Tffactventa::showSales()
{
    if (TERC_NIT.isEmpty()) return;
    give(fdmter.nit_elegido, TERC_NIT.text());
    give(fdmter.ventas_desde_documento, true);
    Form::open("Tfvtasxarticli");
}
