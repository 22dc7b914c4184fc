// A delivery note as it was stored. What it took from the stock can be copied to the company that keeps that.
#include "sales/documentview.h"
#include "services/dmfact.h"
#include "shell/handoff.h"

class Tfconsremision : public DocumentView {
public:
    Tfconsremision();
private:
    FIELDS(CFactura, REVT_NUMERO, REVT_FECHA, TERC_NIT, REVT_NOMTERC, REVT_NOMCLI, CLSU_NOMBRE, REVT_COTIZACI, REVT_PEDIDO, REVT_FACTURA)
    FIELDS(CFactura, NomVende, NomPtovta, NomMoneda, REVT_TRM, REVT_REFERENCIA, REVT_IVAINC, REVT_OBS, REVT_DESPACHO, REVT_TRANSP)
    FIELDS(CFactura, REVT_IVAMONTO, REVT_TOTAL)
    FIELDS(CDetalle, RVDE_CODBAR, BODE_COD, RVDE_CANT, RVDE_REFERENCIA, RVDE_OBS, RVDE_LOTE)
    Field &SUBTOTAL = CPantalla.memory("SUBTOTAL", Kind::Amount, 2);

    void summarize() override { SUBTOTAL = REVT_TOTAL - REVT_IVAMONTO; }
    void arrange();
};
FORM(Tfconsremision)

Tfconsremision::Tfconsremision()
    : DocumentView("Consulta de remisiones a clientes",
          {.type = 32,
              .header = "REVT_",
              .line = "RVDE_",
              .wanted = fdmfact.remision_consultar,
              .see = 31,
              .print = 33,
              .missing = "No se encontró la resmisión a consultar",
              .printForm = "Tfimprremision",
              .printed = fdmfact.remision_imprimir,
              .file = "remision"})
{
    CFactura.select(
        "select R.*, VEND_NOMBRE \"NomVende\", PTVT_NOM \"NomPtovta\", TIMO_NOMBRE \"NomMoneda\", CLSU_NOMBRE from REMISIONES_VENTA R "
        "left join VENDEDORES V on V.VEND_COD = R.VEND_COD left join PUNTO_VENTA P on P.PTVT_ID = R.PTVT_ID "
        "left join TIPOS_MONEDA on TIMO_COD = REVT_MONEDA "
        "left join CLIENTE_SUCURSALES C on C.TERC_NIT = R.TERC_NIT and CLCU_COD = REVT_SUCURSAL where REVT_ID = :ID");
    CDetalle.select("select L.*, LIPR_NOM \"NomLista\" from REMISIONES_VENTA_DETALLE L "
                    "left join LISTA_PRECIOS P on P.LIPR_COD = L.LIPR_COD where REVT_ID = :ID order by RVDE_ITEM");
    NomMoneda.visible = REVT_TRM.visible =
        fdm.enabled("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA");
    read();
    arrange();
}

void Tfconsremision::arrange()
{
    for (Field *f : {&REVT_COTIZACI, &REVT_PEDIDO, &REVT_FACTURA, &REVT_REFERENCIA, &REVT_NOMCLI})
        f->visible = !f->isEmpty();                       // few notes have them
    GridView &lines = Grid(CDetalle,
        columns({{"CODBAR"}, {"BODE_COD"}, {"CANT"}, {"UNIDAD"}, {"CAJAS"}, {"FACTOR"}, {"LOTE"}, {"NomLista"}, {"PRUNIT"},
            {"DTOPORC"}, {"PrNeto"}, {"IVAMONTO", "I.V.A."}, {"CONSUMO"}, {"TOTAL"}}));
    const auto search = [] {
        give(handoff.modo_consulta, true);
        Form::open("TFBuscarti");
    };
    const auto stock = [this] {                           // wherever there is some
        ArticleLine everywhere = articleLine();
        everywhere.warehouse.clear();
        showStock(everywhere);
    };
    lines.onDoubleClick(RVDE_CODBAR, search).onDoubleClick(BODE_COD, stock).onDoubleClick(RVDE_CANT, stock);
    onKey("F8", [this] { showStock(articleLine()); });
    onKey("F9", search);

    show({
        .header = Column(Line(Edit(PREF_PRE, "Prefijo:").width(60),
                             Edit(REVT_NUMERO, "Número:").width(90),
                             Edit(REVT_FECHA, "Fecha:").width(96),
                             Edit(NomPtovta, "Pto venta:").width(170),
                             Edit(NomVende, "Vendedor:").width(190),
                             Edit(REVT_COTIZACI, "Cotización:").width(110),
                             Edit(REVT_PEDIDO, "Pedido:").width(110),
                             Edit(REVT_FACTURA, "Factura:").width(110),
                             Gap()),
            Line(Edit(TERC_NIT, "Cliente:").width(140),
                Edit(REVT_NOMTERC, "Nombre:").grows(),
                Edit(CLSU_NOMBRE, "Sucursal:").width(260),
                Edit(REVT_REFERENCIA, "Ref:").width(130),
                Edit(NomMoneda, "Moneda:").width(110),
                Edit(REVT_TRM, "Tasa:").width(90))),
        .lines = lines,
        .foot = Line(Column(Line(Edit(SUBTOTAL, "Suma Mercancía:").width(110),
                                Edit(REVT_IVAMONTO, "I. V. A.").width(100),
                                Check(REVT_IVAINC, "Imptos incluídos"),
                                Gap()),
                         Line(Edit(REVT_OBS, "Observaciones :").grows(),
                             Edit(REVT_DESPACHO, "Despachar a:").grows(),
                             Edit(REVT_TRANSP, "Transportador:").width(150),
                             Edit(REVT_NOMCLI, "Recibe:").width(240))),
            Column(Total(REVT_TOTAL, "T O T A L :"))),
        .lineData = Column(Edit(RVDE_REFERENCIA, "Referencia:"), Memo(RVDE_OBS, "Observaciones:"), Edit(RVDE_LOTE, "Lote:")),
        .buttons = Buttons(printing(), posting(), stockCopy(), Button("ESC:Cancelar", [this] { close(); })),
    });
}
