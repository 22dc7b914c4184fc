#include "consfactventa.h"
#include "sales/copies.h"
#include "services/dmfact.h"

FORM(Tfconsfactventa)

static QString setting(const char *property) { return fdm.configuracion("FACTURACION", "FACTURAS", property); }

Tfconsfactventa::Tfconsfactventa()
    : DocumentView("Consulta de factura de venta",
          {.type = 31,
              .header = "FACT_",
              .line = "FADE_",
              .wanted = fdmfact.factura_consultar,
              .see = 21,
              .print = 23,
              .missing = "No se encontró la factura a consultar",
              .printForm = "Tfimprfactura",
              .printed = fdmfact.factura_imprimir,
              .file = "factura"})
{
    CFactura.select(
        "select F.*, coalesce(nullif(FACT_NOMTERC, ''), FACT_NOMCLIENTE) COMPRADOR, VEND_NOMBRE \"NomVende\", PTVT_NOM \"NomPtovta\", TIMO_NOMBRE \"NomMoneda\", CLSU_NOMBRE, TERM_NOM, TEPA_NOM, TEEN_NOM from FACTURAS F "
        "left join VENDEDORES V on V.VEND_COD = F.VEND_COD left join PUNTO_VENTA P on P.PTVT_ID = F.PTVT_ID left join TIPOS_MONEDA on TIMO_COD = FACT_MONEDA "
        "left join CLIENTE_SUCURSALES C on C.TERC_NIT = F.TERC_NIT and CLCU_COD = FACT_SUCURSAL "
        "left join TERMINOS_COMERCIO_INT on TERM_COD = cast(FACT_TIPOENTREGA as varchar(11)) left join TERMINOS_PAGO on TEPA_ID = F.TEPA_COD "
        "left join TERMINOS_ENTREGA on TEEN_ID = F.TEEN_COD where FACT_ID = :ID");
    // The first line of a kit has neither VAT nor total: they stand in the lines of its rates.
    CDetalle.select(
        "select FADE_ITEM, ARTI_COD, FADE_CODBAR, FADE_DESC, L.BODE_COD, FADE_CANT, FADE_UNIDAD, FADE_CAJAS, FADE_FACTOR, FADE_LOTE, LIPR_NOM \"NomLista\", "
        "FADE_PRUNIT, FADE_DTOPORC, FADE_DTOMONTO, FADE_BASE, FADE_PORCBASE, iif(FADE_REFERENCIA = '.t', 0, FADE_IVAMONTO) FADE_IVAMONTO, FADE_CONSUMO, "
        "iif(FADE_REFERENCIA = '.t', 0, FADE_TOTAL) FADE_TOTAL, FADE_DTO1, FADE_DTO2, FADE_DTO3, FADE_DTOM1, FADE_DTOM2, FADE_DTOM3, FADE_INALCM, "
        "FADE_REFERENCIA, FADE_OBS, BODE_NOM \"nombodega\" from FACTURAS_DETALLE L left join LISTA_PRECIOS P on P.LIPR_COD = L.LIPR_COD "
        "left join BODEGA B on B.BODE_COD = L.BODE_COD where FACT_ID = :ID order by FADE_ITEM");
    if (const QString group = setting("GRUPO DE MERCANCIA PARA INGRESOS DE TERCEROS"); group.isEmpty())
        TERCEROS.visible = false;
    else
        thirdParties_ =
            fdm.Quorvan
                .value("select sum(FADE_TOTAL) from FACTURAS_DETALLE D join ARTICULO A on A.ARTI_COD = D.ARTI_COD "
                       "where FACT_ID = ? and FAIN_COD = ?",
                    {id.toInt(), group})
                .amount();
    followSettings();
    read();
    arrange();
}

// ---- amounts

Value Tfconsfactventa::netPrice()
{
    if (FADE_CANT.amount() == 0) return {};
    return Amount(FADE_PRUNIT - FADE_DTOMONTO - (FADE_DTOM1 + FADE_DTOM2 + FADE_DTOM3) / FADE_CANT);
}

void Tfconsfactventa::summarize()
{
    const auto sum = [this](Field &f) { return CDetalle.sum(f).amount(); };
    const Amount goods = ENORIGEN == "S" ? sum(FADE_TOTAL) - sum(FADE_IVAMONTO)
                                         : FACT_TOTAL + FACT_DEC2799 - FACT_EXTRA - FACT_IVAMONTO - FACT_ADICIONAL + FACT_DTOMONTO;
    if (NACIONAL.visible) NACIONAL = sum(FADE_INALCM);
    TERCEROS = thirdParties_;
    SUBTOTAL = goods - NACIONAL - TERCEROS;
    NETO = netToPay();
}

void Tfconsfactventa::convert(Amount rate)
{
    const auto divide = [&](std::initializer_list<Field *> fields) {
        for (Field *f : fields) {
            f->scale = 4;
            if (!f->isNull()) *f = Amount(*f / rate);
        }
    };
    CDetalle.changeEach([&] {
        divide({&FADE_PRUNIT, &FADE_DTOMONTO, &FADE_IVAMONTO, &FADE_CONSUMO, &FADE_TOTAL, &FADE_DTOM1, &FADE_DTOM2,
            &FADE_DTOM3, &FADE_INALCM, &FADE_BASE});
    });
    divide({&FACT_DTOMONTO, &FACT_DTOIT1, &FACT_DTOIT2, &FACT_DTOIT3, &FACT_ADICIONAL, &FACT_IVAMONTO, &FACT_EXTRA,
        &FACT_DEC2799, &FACT_TOTAL, &FACT_RTFTEMONTO, &FACT_RTIVAMONTO, &FACT_RTICAMONTO, &FACT_RTCREEM, &FACT_ANTICIPO,
        &FACT_DTOFMONTO});
    thirdParties_ = thirdParties_ / rate;
}

// ---- look

void Tfconsfactventa::followSettings()
{
    const auto shown = [](bool yes, std::initializer_list<Field *> fields) { for (Field *f : fields) f->visible = yes; };
    shown(fdm.enabled("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA"),
        {&NomMoneda, &FACT_TRM});
    shown(on("ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO"), {&NACIONAL});
    shown(on("FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799"), {&FACT_DEC2799});
    shown(on("FACTURAS", "CRUZAR ANTICIPOS DE CLIENTES EN LA LIQUIDACION DE LA FACTURA"), {&FACT_ANTICIPO});
    shown(on("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES"),
        {&FACT_DTOIT1, &FACT_DTOIT2, &FACT_DTOIT3});
    shown(on("DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO"), {&FACT_NEGOCIO});
}

void Tfconsfactventa::arrange()
{
    const bool ofBase = PTVT_ID.text() ==
                        setting("PUNTO DE VENTA QUE PREGUNTA BASE Y PORCENTAJE PARA EL CALCULO DEL TOTAL POR ITEM");
    FADE_PRUNIT.visible = PrNeto.visible = !ofBase;
    FADE_DTOPORC.visible = !ofBase;
    FADE_BASE.visible = FADE_PORCBASE.visible = ofBase;
    for (Field *f : {&FACT_COTIZACI, &FACT_PEDIDO, &FACT_REMISION, &FACT_ENTREGA, &FACT_CANT, &FACT_FECINI,
             &FACT_FECFIN, &FACT_REFERENCIA, &TERM_NOM, &TEPA_NOM, &TEEN_NOM})
        f->visible = !f->isEmpty();                       // few invoices have them
    for (Field *f : {&FACT_DTOFFECHA, &FACT_DTOFPOR, &FACT_DTOFMONTO}) f->visible = FACT_DTOFMONTO.amount() != 0;

    QWidget &head = Column(Line(Edit(PREF_PRE, "Prefijo:").width(60),
                               Edit(FACT_NUMERO, "Número:").width(90),
                               Edit(FACT_FECHA, "Fecha:").width(96),
                               Edit(FACT_VENCE, "Vence:").width(96),
                               Edit(NomPtovta, "Punto de venta:").width(170),
                               Edit(NomVende, "Vendedor:").width(190),
                               Edit(FACT_COTIZACI, "Cotización:").width(110),
                               Edit(FACT_PEDIDO, "Pedido:").width(110),
                               Edit(FACT_REMISION, "Remisión:").width(110),
                               Gap()),
        Line(Edit(TERM_NOM, "Forma entrega:").width(200),
            Edit(TEPA_NOM, "Términos pago:").width(200),
            Edit(TEEN_NOM, "Términos entrega:").width(200),
            Edit(FACT_REFERENCIA, "Referencia:").width(130),
            Edit(FACT_NEGOCIO, "Negocio:").width(100),
            Edit(NomMoneda, "Moneda:").width(110),
            Edit(FACT_TRM, "Tasa:").width(90),
            Gap()),
        Line(Edit(TERC_NIT, "Cliente:").width(140).onClick([this] {
            if (!FACT_DETCLINOM.isEmpty()) reference_->open();
        }),
            Edit(COMPRADOR, "Nombre:").grows(),
            Edit(CLSU_NOMBRE, "Sucursal:").width(260),
            Edit(FACT_ENTREGA, "Entrega:").width(96),
            Edit(FACT_CANT, "Huespedes:").width(70),
            Edit(FACT_FECINI, "F.Llegada:").width(96),
            Edit(FACT_FECFIN, "F.Salida:").width(96)));

    GridView &lines = Grid(CDetalle,
        columns({{"CODBAR"}, {"DESC"}, {"BODE_COD"}, {"CANT"}, {"UNIDAD"}, {"CAJAS"}, {"FACTOR"}, {"LOTE"}, {"NomLista"},
            {"PRUNIT"}, {"DTOPORC"}, {"PrNeto"}, {"BASE", "Vr.Facturado"}, {"PORCBASE", "%Pago"}, {"IVAMONTO", "I.V.A."},
            {"CONSUMO"}, {"TOTAL"}, {"DTO1"}, {"DTO2"}, {"DTO3"}}));

    QWidget &foot = Line(
        Column(Line(Edit(SUBTOTAL, TERCEROS.visible ? "Ingresos propios:" : "Suma Mercancía:").width(110),
                   Edit(TERCEROS, "Ingreso terceros:").width(110),
                   Edit(FACT_DTOPOR, "%").width(50),
                   Edit(FACT_DTOMONTO, "Descuento:").width(100),
                   Edit(FACT_DTOIT1, "Descuento 1:").width(90),
                   Edit(FACT_DTOIT2, "Descuento 2:").width(90),
                   Edit(FACT_DTOIT3, "Descuento 3:").width(90),
                   Edit(FACT_ADICIONAL, "Valor Adicional:").width(100),
                   Edit(FACT_IVAMONTO, "I. V. A.").width(100),
                   Edit(NACIONAL, "I. Nal al consumo:").width(110),
                   Edit(FACT_EXTRA, "Valor Extra:").width(100),
                   Edit(FACT_DEC2799, "Decreto 2799").width(100),
                   Gap()),
            Line(Edit(FACT_RTFTEPOR, "%").width(50),
                Edit(FACT_RTFTEMONTO, "Ret. Fuente:").width(100),
                Edit(FACT_RTIVAPOR, "%").width(50),
                Edit(FACT_RTIVAMONTO, "Ret. I.V.A.:").width(100),
                Edit(FACT_RTICAPOR, "por mil").width(50),
                Edit(FACT_RTICAMONTO, "Ret. ICA:").width(100),
                Edit(FACT_RTCREE, "%").width(50),
                Edit(FACT_RTCREEM, "Ret. CREE:").width(100),
                Edit(FACT_ANTICIPO, "Anticipo cliente:").width(110),
                Check(FACT_IVAINC, "IVA incluido"),
                Gap()),
            Line(Edit(FACT_OBS, "Observaciones:").grows(),
                Edit(FACT_DESPACHO, "Despachar a:").grows(),
                Edit(FACT_TRANSP, "Transportador:").width(150),
                Edit(FACT_DTOFFECHA, "Si paga antes de:").width(110),
                Edit(FACT_DTOFPOR, "%").width(50),
                Edit(FACT_DTOFMONTO, "descuente:").width(90))),
        Column(
            Total(FACT_TOTAL, "T O T A L :"), Total(NETO, "Neto a pagar:"), Check(ENORIGEN, "Ver en moneda original")));

    KeyButton &copies = Button("Replicar Fac.", [this] { copyInvoice(id.toInt()); });
    if (!copiesInvoices()) copies.hide();
    show({
        .header = head,
        .lines = lines,
        .foot = foot,
        .lineData = Column(Line(Edit(nombodega, "Bodega:"), Edit(FADE_LOTE, "Lote:"), Gap()),
            Edit(FADE_REFERENCIA, "Referencia:"),
            Memo(FADE_OBS, "Observaciones:")),
        .buttons = Buttons(
            printing(), posting(), notes(), stockCopy(), copies, Button("Esc: Salir", [this] { close(); })),
    });
    reference_ = &panel("Referencia factura",
        Column(Edit(FACT_DETCLI, "Identificación:"),
            Edit(FACT_DETCLINOM, "Nombre:"),
            Line(Gap(), Button("F5:Continuar", [this] { reference_->close(); }))));
}
