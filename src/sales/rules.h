// What sets one sales document apart from the others: its names, its switches, and how it calculates under the settings. The
// pieces that the editors are made of ask here, so an editor says no more than which document it is.
//   if (rulesOf(Pedido).lots) …                            // an order promises goods, not their lots
#pragma once
#include "totals.h"

enum SalesDocument { Factura = 31, Remision = 32, Devolucion = 33, Pedido = 34, Cotizacion = 35 };

struct DocumentRules {
    SalesDocument type;
    // its table, how its columns and those of its lines begin, and the category of its settings
    const char *table, *header, *line, *settings;
    int digits = 6;                                       // of its number

    // ---- lines
    bool sells = true;                                    // else it gives back what was charged

    // ---- foot
    bool longFoot = false;                                // all that settings may show there takes a second row
    // what it withholds: as a sale does, as one paid in advance, or as the invoice did whose goods come back
    enum { Nothing, OfSale, OfAdvance, OfOrigin } withholds = Nothing;

    bool keepsDiscount = false;                           // one that was typed as an amount, when a stored one changes

    // ---- goods
    bool lots = false;                                    // its lines name them
    bool namesLots = false;                               // when it tells that one is short
    // the setting "SUGERIR EL LOTE MAS NUEVO O MAS VIEJO SIN IMPORTAR LA CANTIDAD A SALIR" counts: people choose the lot
    bool ownLots = false;
    bool everyWarehouse = false;                          // of the branch; else those that sell
    int stockDays = 0;                                    // asks what will be there so many days later
    // the setting by which it looks at the stock of what it only promises
    const char *promises = nullptr;
    bool onlyWarns = false;

    // ---- lines that it takes from other documents
    const char *takes = "";                               // of their headers, by names without prefix
    bool asksFirst = false;                               // before another number takes the place of the first
    // once several orders or invoices were picked, what is typed in their boxes is only text
    bool keepsPicked = false;
    bool checksCodes = false;                             // has the setting "VERIFICAR CODIGOS DEL PEDIDO"
    bool locksSums = false;                               // added-up quantities stay as they are
    const char *between = ",";                            // the numbers of several documents
    const char *exhausted = "Documento totalmente facturado.";
    const char *replaces = "Perderá los items actuales y se reemplazarán por los items de%1?";
};
const DocumentRules &rulesOf(SalesDocument document);

// How it calculates under the settings; a return by the rules of the invoice whose goods come back. Issued: elsewhere, which stands.
struct SalesRules {
    LineRules line;
    FootRules foot;
    bool operator==(const SalesRules &) const = default;
};
SalesRules salesRules(SalesDocument document, int invoice = 0, bool issued = false);
