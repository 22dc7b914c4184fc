// Settings that change what an invoice comes to, chosen at random. INVOICES=300 makes more of them, SEED=7 others.
#pragma once
#include "editor.h"
#include "support/chance.h"

struct RandomSettings : InvoiceEditor, Chance {
    void choose(const char *category, const char *property, const QStringList &values)
    {
        set("FACTURACION", category, property, one(values));
        chosen += QString("%1 = %2\n").arg(property, fdm.configuracion("FACTURACION", category, property));
    }

    void chooseSettings()
    {
        const QStringList yesNo{"SI", "NO"}, power{"0", "-2", "1", "2"};
        chosen.clear();
        execute("update PREFIJOS set PREF_IVAINC = ? where TIDO_COD = 31", {one({"S", "N"})});
        execute("update PUNTO_VENTA set PTVT_DEC2799 = ?", {one({"S", "N"})});
        choose("ARTICULOS", "REDONDEO AL MULTIPLO DE DIEZ EN PRECIOS", power);
        choose("DOCUMENTOS", "REDONDEO AL MULTIPLO DE DIEZ EN TOTALES", power);
        choose("DOCUMENTOS", "REDONDEAR SUBTOTAL E IVA POR ITEM", yesNo);
        choose("DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO", yesNo);
        choose("DOCUMENTOS", "CALCULAR IVA SOBRE EL SUBTOTAL DEL DOCUMENTO O COMO SUMA DEL IMPUESTO POR ITEM",
            {"SUBTOTAL", "ITEM", "ITEM"});
        choose("ARTICULOS", "IMPOCONSUMO INCLUIDO EN EL PRECIO BASE DE VENTA ANTES DE IVA", yesNo);
        choose("ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO", yesNo);
        choose("FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799", yesNo);
        choose("FACTURAS", "DESCUENTO PIE FACTURA IGUAL A SUMA DE DESCUENTOS POR ITEM", {"SI", "NO", "NO"});
        choose("FACTURAS", "COLUMNAS DE DESCUENTO POR ITEM ADICIONALES", yesNo);
        choose("DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES", yesNo);
        set("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA", one({"SI", "NO"}));
    }

    QString chosen;
};
