// What one form leaves for the next: whoever opens a form sets it, and the form takes it and clears it.
//
//   Form::give(handoff.articulo_consulta, ARTI_COD.text());              // goes back when the form can't be made
//   Form::open("Tfconsprecios");
//
// These serve forms of many areas. A new one goes to the data module of its own area, and rebuilds no other.
#pragma once
#include <QString>

struct Handoff {
    // ---- how a search or list opens
    bool modo_consulta = false, busqueda_desde_documento = false, seleccion_cuenta = false, desde_articulo = false;
    bool modo_apertura = false;                           // its other way: the search for invoices picks one, that for route sheets settles them

    // ---- articles
    QString familia_articulo, grupo_articulo, tarifa_articulo;
    QString articulo_elegido, articulo_consulta, articulo_existencia, bodega_existencia, articulo_inventario,
        lote_elegido, texto_busqueda;

    // ---- documents
    QString tipo_documento, id_documento, tipo_destino, documentos_elegidos;
    QString fecha_documento, fecha_desde, fecha_hasta;    // yyyy/mm/dd
    int id_consolidacion = 0;
    QString forma_bono, banco_bono, cuenta_bono, numero_bono;             // the payment voucher that was chosen
    bool revisar_comprobante = false;                     // a posting asks for its voucher to be shown…
    int tipo_contabiliza = 0, id_contabiliza = 0;         // …which is this document's
    bool ventas_por_marca = false;
    bool impresion_automatica = false;                    // prints run in a series
    QString formato_tipo, formato_prefijo;                // of the print layout to change; they stay

    // ---- messages and e-mail
    QString id_respuesta, autor_respuesta;
    QString asunto_correo, adjunto_correo, nit_correo;
    int mensaje_correo = 0;
    bool opcion_correos = false;
};
inline Handoff handoff;
