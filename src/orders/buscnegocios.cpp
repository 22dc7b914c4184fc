// The search for sales projects. It picks one for the document that asked, and opens, adds and annuls them.
#include "sales/documentsearch.h"
#include "services/dmfact.h"

struct Tfbuscnegocios : DocumentSearch {
    FIELDS(CBusccomp, PRVT_NUMERO, PRVT_FECINI, PRVT_NIT, TERC_NOM, GRVT_ID, LNVT_ID, PRVT_NOMBRE, PRVT_ANULADO)

    Tfbuscnegocios() : DocumentSearch("Búsqueda de Proyectos/Negocios", 162, false)
    {
        const auto handOver = [this] {
            if (id().isEmpty()) throw Cancelled();
            give(fdmfact.negocio_elegido, id());
        };
        const Launch consult{"Tfconsnegocio", -1, {}, handOver};
        list({
            .columns = "D.PRVT_NUMERO, D.PRVT_FECINI, D.PRVT_NIT, TERC_NOM, D.GRVT_ID, D.LNVT_ID, D.PRVT_NOMBRE, D.PRVT_ANULADO",
            .joins = "left join TERCEROS on TERC_NIT = D.PRVT_NIT",
            .name = "(select TERC_NOM from TERCEROS where TERC_NIT = D.PRVT_NIT)",
            .fourth = {"&Descripción", "PRVT_NOMBRE"},
            .date = "PRVT_FECINI",
            .grid = Grid(CBusccomp, {GridColumn(PRVT_NUMERO, "Número").count(), {PRVT_FECINI, "Fecha"}, {PRVT_NIT, "Nit"},
                                        {TERC_NOM, "Cliente"}, {GRVT_ID, "Grupo"}, {LNVT_ID, "Linea"},
                                        {PRVT_NOMBRE, "Descripción"}, GridColumn(PRVT_ANULADO, "Anul.").check()})
                        .sorts()
                        .file("Proyectos", "PROYECTOS"),
            .buttons = {&choosing("Enter:Seleccionar"), &Button("F4: Modificar", consult),
                &Button("F5:Nuevo", Launch{"Tfnvonegocio"}),
                &Button("F8:Documentos", Launch{"Tfdocxnegocio", -1, {}, handOver}),
                &Button("F3: Anular", [this] { annul(); }), &Button("Esc: Salir", [this] { close(); })},
            .consult = consult,
            .pick = [this] { fdmfact.negocio_elegido = id(); },
            .annulment = {.option = 52,
                .ask = "el proyecto",
                .erase = "el proyecto",
                .refusal = [this] { return used(); },
                .whose = &TERC_NOM},
        });
        onActivate([this] { refresh(); });
    }
    QString used() const
    {
        const Row r = fdm.Quorvan.row(
            "select (select count(*) from COTIZACIONES where COTI_NEGOCIO = PRVT_NUMERO and COTI_ANULADO = 'N'), "
            "(select count(*) from PEDIDOS where PEDI_NEGOCIO = PRVT_NUMERO and PEDI_ANULADO = 'N') "
            "from PROYECTOS_VENTAS where PRVT_NUMERO = ?",
            {id()});
        const char *by = r[0].integer() ? "cotizaciones" : r[1].integer() ? "pedidos" : nullptr;
        return by ? QString("No se puede anular el proyecto ya que fue utilizada en ") + by : QString();
    }
};
FORM(Tfbuscnegocios)
