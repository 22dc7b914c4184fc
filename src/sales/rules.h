// How each sales document calculates: what the settings say, and what sets one document apart from the others.
#pragma once
#include "totals.h"

enum SalesDocument { Factura = 31, Remision = 32, Devolucion = 33, Pedido = 34, Cotizacion = 35 };

LineRules lineRules(SalesDocument document);
FootRules footRules(SalesDocument document);
