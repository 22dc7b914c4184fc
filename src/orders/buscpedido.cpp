// The search for orders: they are approved here, released, annulled, and handed to the invoice.
#include "sales/documentsearch.h"
#include "services/dmfact.h"
#include "services/dmter.h"

class Tfbuscpedido : public DocumentSearch {
public:
    Tfbuscpedido();
private:
    FIELDS(CBusccomp,
        PREF_PRE,
        PEDI_NUMERO,
        PEDI_NEGOCIO,
        PEDI_NUMNEG,
        PEDI_FECHA,
        VEND_COD,
        PEDI_NOMTERC,
        TERC_CONTACTO,
        PEDI_TOTAL,
        PEDI_IVAMONTO,
        PEDI_APROBADO,
        PEDI_ANULADO,
        DOES_NOMBRE,
        PEDI_ESTADO,
        TERC_NIT)
    DataSet CDescuentos{"CDescuentos"}, CPrefijo{"CPrefijo"}, factura{"factura"}, pedido{"pedido"};
    Field &PREFIJO = factura.memory("PREFIJO", Kind::Text, 4), &NOMBRE = pedido.memory("NOMBRE", Kind::Text, 80);
    Panel *discounts_ = nullptr, *invoice_ = nullptr;

    QWidget &discounts();
    GridLook look() const;
    void change(int option, const QString &what, const char *to);
    void showDiscounts();
    void askPrefix();
    void invoice();
};
FORM(Tfbuscpedido)

Tfbuscpedido::Tfbuscpedido() : DocumentSearch("Búsqueda de pedidos", 34, !std::exchange(handoff.modo_apertura, false))
{
    if (works) fdm.require("FACTURACION", 61);
    const Launch consult = consulting("Tfconspedido", fdmfact.pedido_consultar);
    list({
        .columns = "D.PEDI_ID, D.PREF_PRE, D.PEDI_NUMERO, D.PEDI_NEGOCIO, D.PEDI_NUMNEG, D.PEDI_FECHA, D.VEND_COD, D.PEDI_NOMTERC, "
                   "TERC_CONTACTO, D.PEDI_TOTAL, D.PEDI_IVAMONTO, D.PEDI_APROBADO, D.PEDI_ANULADO, DOES_NOMBRE, D.PEDI_ESTADO, D.TERC_NIT",
        .joins = "left join TERCEROS T on T.TERC_NIT = D.TERC_NIT left join DOCUMENTOS_ESTADO on DOES_ID = D.PEDI_ESTADO",
        .name = "PEDI_NOMTERC",
        .fourth = fdm.enabled("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO")
                      ? std::pair("&Proyecto", "PEDI_NEGOCIO")
                      : std::pair("&Vendedor", "VEND_COD"),
        .way = 1,
        .recent = true,
        .only = {"Sólo pedidos por facturar",
            "not exists(select * from CONSOLIDADO_FALTANTES where COFA_TIPOORI = 34 and COFA_IDORI = D.PEDI_ID and COFA_TIPODES = 31 "
            "and COFA_CANTCR <> 0)"},
        .grid = Grid(CBusccomp, {{PREF_PRE, "Prefijo"}, GridColumn(PEDI_NUMERO, "Número").count(),
                                    {PEDI_NEGOCIO, "Proyecto"}, {PEDI_NUMNEG, "Referencia"}, {PEDI_FECHA, "Fecha"},
                                    {VEND_COD, "Vend."}, {PEDI_NOMTERC, "Tercero"}, {TERC_CONTACTO, "Contacto/R.Social"},
                                    {PEDI_TOTAL, "Total"}, {PEDI_IVAMONTO, "IVA"}, GridColumn(PEDI_APROBADO, "OK").check(),
                                    GridColumn(PEDI_ANULADO, "Anul.").check(), {DOES_NOMBRE, "Estado"}})
                    .sorts()
                    .colors([this](const Field &) { return look(); })
                    .file("Pedidos", "PEDIDOS"),
        .buttons = {&Button("F4: Consultar", consult), &Button("F3: Anular", [this] { annul(); }),
            &Button("F2:Aprobar", [this] { change(63, "aprobar el pedido", "PEDI_APROBADO = 'S'"); }),
            &Button("F6: Descargar", [this] { change(62, "descargar las reservas del pedido", "PEDI_VALIDEZ = -1"); }),
            &Button("F9:Descuentos", [this] { showDiscounts(); }), &linked("F8: cruces", "Tfcrucesdoc"),
            &linked("F12:Notas", "Tfnotasdoc"), &Button("F7: Facturar", [this] { askPrefix(); }), &choosing("Selecciona"),
            &Button("Esc: Salir", [this] { close(); })},
        .consult = consult,
        .pick = [this] {
            if (id().isEmpty()) throw Cancelled();
            give(fdmfact.pedido_facturar, number());
        },
        .annulment = {.option = 62,
            .ask = "el pedido",
            .erase = "el PEDIDO",
            .used = "el pedido ya que fue utilizado",
            .settlements = {{61,
                "select R.RECA_ID from RECIBOS_CAJA R join CONSOLIDADO_FALTANTES on COFA_TIPOORI = 61 and COFA_IDORI = R.RECA_ID "
                "where RECA_ANULADO = 'N' and COFA_TIPODES = 34 and COFA_IDDES = ?",
                "El pedido fue cancelado con el recibo %1. Desea anular el recibo?"}}},
    });
    discounts_ = &panel("Descuentos del pedido", discounts());
    invoice_ = &panel("Facturar con", Column(Lookup(PREFIJO, "Prefijo:", CPrefijo["PREF_PRE"], {&CPrefijo["PREF_PRE"]}).width(120),
        Line(Gap(), Button("F7:Facturar", [this] { invoice(); }))));
}

GridLook Tfbuscpedido::look() const
{
    static const QColor colors[] = {QColor("green"), QColor("purple"), QColor("red")};
    const auto state = PEDI_ESTADO.integer();
    return {state >= 3 && state <= 5 ? colors[state - 3] : QColor()};
}

// The list shows it at the next search.
void Tfbuscpedido::change(int option, const QString &what, const char *to)
{
    requireOrClose("FACTURACION", option);
    if (id().isEmpty() || PEDI_ANULADO == "S" || !confirm("Esta seguro de " + what + " " + number() + "?")) return;
    fdm.Quorvan.execute(QString("update PEDIDOS set %1, PEDI_USUARIO = ? where PEDI_ID = ? and PEDI_ANULADO = 'N'").arg(to),
        {fdm.usuario, id()});
}

// ---- what was granted

QWidget &Tfbuscpedido::discounts()
{
    CDescuentos.select("select * from DESCUENTOS_PEDIDO(:ID)").onlyRead();
    NOMBRE.readOnly = true;
    const auto column = [this](const char *name, const char *title) { return GridColumn(CDescuentos[name], title); };
    GridView &grid = Grid(CDescuentos, {column("CODART", "Artículo"), column("DESCR", "Descripción").letters(34), column("CANT", "Cant."),
        column("UNIDAD", "Unidad"), column("LISTA", "Lista"), column("PRLISTA", "Pr.Lista"), column("PRUNIT", "Pr.Venta"),
        column("DTO", "Dto.")});
    grid.setMinimumSize(820, 300);
    return Column(Edit(NOMBRE).width(560), grid, Line(Gap(), Button("Esc:Continuar", [this] { discounts_->close(); })));
}

void Tfbuscpedido::showDiscounts()
{
    if (id().isEmpty()) return;
    pedido.reopen();
    NOMBRE = number() + "-" + PEDI_NOMTERC.text();
    CDescuentos.parameters["ID"] = id();
    CDescuentos.reopen();
    discounts_->open();
}

// ---- its invoice

void Tfbuscpedido::askPrefix()
{
    if (id().isEmpty()) return;
    fdmfact.prefijos_factura(CPrefijo).reopen();
    factura.reopen();
    CPrefijo.locate(CPrefijo["SUCU_ID"], fdm.Quorvan.value("select SALE_AGENCY(34, PEDI_ID, PTVT_ID) from PEDIDOS where PEDI_ID = ?", {id()}));
    PREFIJO = CPrefijo["PREF_PRE"];                       // of the agency that has the goods
    invoice_->open();
}

void Tfbuscpedido::invoice()
{
    give(fdmter.nit_elegido, TERC_NIT.text());
    give(fdmfact.pedido_facturar, number());
    give(fdmfact.prefijo_factura, PREFIJO.text());
    invoice_->close();
    open("Tffactventa");
}
