// The lines of an invoice or delivery note of which something is still with the customer; the return takes one of them.
//   handoff.tipo_documento = "31"; handoff.id_documento = id;
//   Form::open("Tfartifact");                             // handoff.articulo_elegido
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Tfartifact : Form {
    DataSet CArticfact{"CArticfact"};
    FIELDS(CArticfact, CODBAR, DES, ARTI_DESCORTA, CANT, UNIDAD, LOTE, PRUNIT, DTOPORC, IVAMONTO, CONSUMO, TOTAL)

    Tfartifact() : Form("Artículos facturados", {900, 300})
    {
        const QString type = std::exchange(handoff.tipo_documento, {}), id = std::exchange(handoff.id_documento, {});
        const Row origin = fdm.Quorvan.row(
            "select PREFIJO || NUMERO, coalesce(FACT_NOMCLIENTE, REVT_NOMTERC) from SALES_DOCUMENTS D "
            "left join FACTURAS on D.TIDO_COD = 31 and FACT_ID = D.ID left join REMISIONES_VENTA on D.TIDO_COD = 32 and REVT_ID = D.ID "
            "where D.TIDO_COD = ? and D.ID = ?",
            {type, id});
        CArticfact
            .select("select CODBAR, DES, ARTI_DESCORTA, CANT, UNIDAD, LOTE, PRUNIT, DTOPORC, IVAMONTO, CONSUMO, TOTAL "
                    "from SALES_LINES L join ARTICULO A on A.ARTI_COD = L.ARTI_COD where TIDO_COD = :TIPO and ID = :ID and CANT > 0 "
                    "and CANT * FACTOR - DEVUELTO > 0 and L.ARTI_COD not starting with '.t' order by ITEM")
            .onlyRead();
        CArticfact.parameters = {{"TIPO", type}, {"ID", id}};
        CArticfact.open();
        GridView *lines;
        content(Column(Text((type == "32" ? "Remisión: " : "Factura: ") + origin[0].text() + "  " + origin[1].text()),
            named(lines,
                Grid(CArticfact,
                    {{CODBAR, "Artículo"}, {DES, "Descripción"}, {ARTI_DESCORTA, "Desc. Corta"}, {CANT, "Cantidad"},
                        {UNIDAD, "Unidad"}, {LOTE, "Lote"}, {PRUNIT, "Pr.Unitario"}, {DTOPORC, "Dto."}, {IVAMONTO, "I.V.A."},
                        {CONSUMO, "Consumo"}, {TOTAL, "Total"}})
                    .sorts()
                    .chosen([this] { choose(); })),
            Line(Gap(), Button("F2: Seleccionar", [this] { choose(); }), Button("ESC:Salir", [this] { close(); }))));
        onActivate([lines] { lines->setFocus(); });
    }
    void choose()
    {
        if (!CArticfact.isEmpty()) handoff.articulo_elegido = CODBAR.text();
        close();
    }
};
FORM(Tfartifact)
