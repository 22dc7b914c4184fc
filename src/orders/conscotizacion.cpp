// A stored quotation: looked at, printed, and changed where that is allowed.
#include "cotizacion.h"

static const StoredDocument consultation{
    .title = "Consulta de cotizaciones",
    .missing = "No se encontró la cotización a consultar",
    .see = 51,
    .change = 53,
    .changes = "PERMITIR MODIFICAR COTIZACIONES PREVIAMENTE REGISTRADAS",
    .locked = {"DTOPOR", "DTOMONTO", "ADICIONAL", "EXTRA"},
    .lockedInLines = {"REFERENCIA", "OBS"},
};
struct Tfconscotizacion : Tfcotizacion {
    Tfconscotizacion() : Tfcotizacion(&consultation) {}
};
FORM(Tfconscotizacion)
