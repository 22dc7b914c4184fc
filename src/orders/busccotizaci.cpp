// The search for quotations: they are consulted, annulled, and followed through the stages of a sale.
#include "sales/documentsearch.h"
#include "services/dmfact.h"

class Tfbusccotizaci : public DocumentSearch {
public:
    Tfbusccotizaci();
private:
    FIELDS(CBusccomp,
        PREF_PRE,
        COTI_NUMERO,
        COTI_NEGOCIO,
        COTI_NUMNEG,
        COTI_FECHA,
        VEND_COD,
        PTVT_ID,
        COTI_NOMTERC,
        COTI_TOTAL,
        COTI_IVAMONTO,
        COTI_ESTADO,
        DOES_NOMBRE,
        COTI_ANULADO)
    DataSet CEstado{"CEstado"}, nuevo{"nuevo"};
    Field &ESTADO = nuevo.memory("ESTADO", Kind::Integer);
    Panel *state_ = nullptr;

    GridLook look() const;
    void askState();
    void changeState();
};
FORM(Tfbusccotizaci)

Tfbusccotizaci::Tfbusccotizaci() : DocumentSearch("Búsqueda de cotizaciones", 35)
{
    fdm.require("FACTURACION", 51);
    CEstado.select("select * from DOCUMENTOS_ESTADO where DOES_COT = 'S' order by DOES_ID");
    const Launch consult = consulting("Tfconscotizacion", fdmfact.concepto_elegido);
    list({
        .columns = "D.COTI_ID, D.PREF_PRE, D.COTI_NUMERO, D.COTI_NEGOCIO, D.COTI_NUMNEG, D.COTI_FECHA, D.VEND_COD, D.PTVT_ID, "
                   "D.COTI_NOMTERC, D.COTI_TOTAL, D.COTI_IVAMONTO, D.COTI_ESTADO, DOES_NOMBRE, D.COTI_ANULADO",
        .joins = "left join DOCUMENTOS_ESTADO on DOES_ID = D.COTI_ESTADO",
        .name = "COTI_NOMTERC",
        .fourth = fdm.enabled("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO")
                      ? std::pair("&Proyecto", "COTI_NEGOCIO")
                      : std::pair("&Vendedor", "VEND_COD"),
        .grid = Grid(CBusccomp, {{PREF_PRE, "Prefijo"}, GridColumn(COTI_NUMERO, "Número").count(),
                                    {COTI_NEGOCIO, "Proyecto"}, {COTI_NUMNEG, "Referencia"}, {COTI_FECHA, "Fecha"},
                                    {VEND_COD, "Vend"}, {PTVT_ID, "Punto"}, {COTI_NOMTERC, "Tercero"},
                                    {COTI_TOTAL, "Total"}, {COTI_IVAMONTO, "IVA"}, {DOES_NOMBRE, "Estado"},
                                    GridColumn(COTI_ANULADO, "Anul.").check()})
                    .sortsDown(ID)
                    .colors([this](const Field &) { return look(); })
                    .file("Cotizaciones", "COTIZACIONES"),
        .buttons = {&Button("F4: Modificar", consult), &Button("F3: Anular", [this] { annul(); }),
            &linked("F8: cruces", "Tfcrucesdoc"), &linked("F12:Notas", "Tfnotasdoc"),
            &Button("F7:Estado", [this] { askState(); }), &Button("Esc: Salir", [this] { close(); })},
        .consult = consult,
        .annulment = {.option = 52,
            .ask = "la Cotización",
            .erase = "la COTIZACION",
            .used = "la Cotización ya que fue utilizada"},
    });
    state_ = &panel("Cambiar estado",
        Column(Lookup(ESTADO, "Nuevo Estado:", CEstado["DOES_ID"], {&CEstado["DOES_NOMBRE"]}).width(300),
            Line(Gap(), Button("F7:Cambiar", [this] { changeState(); }))));
}

GridLook Tfbusccotizaci::look() const
{
    static const QColor colors[] = {QColor("navy"), QColor("green"), QColor("purple"), QColor("red")};
    const auto state = COTI_ESTADO.integer();
    return {state >= 2 && state <= 5 ? colors[state - 2] : QColor()};
}

void Tfbusccotizaci::askState()
{
    fdm.require("FACTURACION", 54);
    if (id().isEmpty()) return;
    CEstado.reopen();
    nuevo.reopen();
    state_->open();
}

void Tfbusccotizaci::changeState()
{
    if (ESTADO.isNull()) refuseAt(ESTADO, "Debe indicar el nuevo estado.");
    fdm.Quorvan.execute("update COTIZACIONES set COTI_ESTADO = ? where COTI_ID = ?", {ESTADO, id()});
    state_->close();
    refresh();
}
