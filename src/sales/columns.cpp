#include "columns.h"
#include "sale.h"

struct Described {
    const char *name, *title;
    int letters = 0;
    bool sum = false;
    const char *category = nullptr, *shown = nullptr, *hidden = nullptr;  // settings
};
static const Described columns[] = {
    {"CODBAR", "Artículo", 13},
    {"DESC", "Descripción", 34, false, "DOCUMENTOS", "PERMITIR RENGLONES DE DESCRIPCION ADICIONALES"},
    {"BODE_COD", "Bod.", 0, false, "DOCUMENTOS", "PERMITIR CAMBIAR BODEGA POR ITEM"},
    {"CANT", "Cantidad", 9, true},
    {"UNIDAD", "Unidad"},
    {"CAJAS", "Cajas", 0, true, "DOCUMENTOS", "PREGUNTAR NUMERO DE CAJAS POR ITEM"},
    {"FACTOR", "Factor", 0, false, "DOCUMENTOS", "MOSTRAR COLUMNA FACTOR CANTIDAD EN DOCUMENTOS"},
    {"LOTE", "Lote", 10, false, "DOCUMENTOS", "MOSTRAR COLUMNA DE LOTE POR ITEM"},
    {"NomLista", "Lista", 12},
    {"PRUNIT", "Pr.Unitario", 12},
    {"RECARGO", "Recargo", 0, false, "COTIZACIONES", "PREGUNTAR PORCENTAJE DE RECARGO SOBRE EL PRECIO UNITARIO"},
    {"DTOPORC", "Dto%", 6},
    {"PrNeto", "Pr. Neto", 12},
    {"BASE", "Valor base", 0, true},
    {"PORCBASE", "Porcentaje"},
    {"IVAPORC", "Iva%"},
    {"IVAMONTO", "IVA", 12, true},
    {"CONSUMO", "Consumo", 9, true, "FACTURAS", nullptr, "OCULTAR IMPUESTO AL CONSUMO EN ARTICULOS"},
    {"TOTAL", "Total", 13, true},
    {"DTO1", "Dto1", 0, false, "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES"},
    {"DTO2", "Dto2", 0, false, "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES"},
    {"DTO3", "Dto3", 0, false, "FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES"},
    {"Motivo", "Motivo", 20},
    {"DEVQ", "Dev.Cal.", 0, true, "PEDIDOS", "COLUMNAS DE DEVOLUCION Y OBSEQUIOS ADICIONALES"},
    {"DEVV", "Dev.Ven.", 0, true, "PEDIDOS", "COLUMNAS DE DEVOLUCION Y OBSEQUIOS ADICIONALES"},
    {"MUESTRA", "Muestra", 0, true, "PEDIDOS", "COLUMNAS DE DEVOLUCION Y OBSEQUIOS ADICIONALES"},
};

std::vector<GridColumn> lineColumns(
    const std::function<Field &(const char *)> &line, const std::vector<LineColumn> &wanted)
{
    std::vector<GridColumn> all;
    for (const LineColumn &w : wanted) {
        const auto known = std::ranges::find(columns, std::string_view(w.name), &Described::name);
        if (known == std::end(columns)) throw std::logic_error(std::string("no line has a column ") + w.name);
        const Described &d = *known;
        GridColumn c(line(d.name), w.title ? w.title : d.title);
        c.letters(d.letters);
        if (d.sum) c.sum();
        if (d.shown) c.when(Sale::on(d.category, d.shown));
        if (d.hidden) c.when(!Sale::on(d.category, d.hidden));
        all.push_back(c);
    }
    all.front().count();
    return all;
}
