#include "cotizacion.h"
#include "services/dmcrm.h"
#include "services/dmfact.h"
#include "toolkit/fields.h"

FORM(Tfcotizacion)

Tfcotizacion::Tfcotizacion(const StoredDocument *stored)
    : SalesEditor(Cotizacion,
          {.title = "Cotizaciones", .caption = "CT ", .here = "la cotización", .option = 50,
              .header = fdmfact.TCotizaci, .lines = fdmfact.TCotidetalle, .newKey = fdmfact.SCambieidcoti,
              .search = {"Buscar cotizaciones", "Tfbusccotizaci"}, .consult = "Tfconscotizacion",
              .print = "Tfimprcotizacion", .wanted = fdmfact.concepto_elegido,
              .printed = fdmfact.cotizacion_imprimir, .file = "cotizacion",
              .prices = "PERMITIR MODIFICAR PRECIOS EN LA COTIZACION",
              .address = "VERIFICAR DIRECCION DEL CLIENTE AL COTIZAR",
              .color = "COLOR DE FONDO PARA LAS COTIZACIONES", .stored = stored})
{
    CContacto.from(fdmcrm.TTipocontacto).open();
    CTDE_RECARGO.onChange([this] { calcule_item(); });
    if (stored) COTI_ENMONORI.onChange([this] { changeCurrency(); });
    COTI_ENMONORI.visible =
        stored && fdm.enabled("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA");
    arrange({.document = {&Edit(COTI_FECSOL, "Fecha solicitud:").width(118), &Edit(COTI_VALIDEZ, "Validez:").width(50)},
        .buyer = {&Check(COTI_ENMONORI, "Ver en moneda original")},
        .columns = {{"CODBAR"}, {"DESC"}, {"CANT"}, {"UNIDAD"}, {"FACTOR"}, {"NomLista"}, {"PRUNIT", "Precio Unit."},
            {"RECARGO"}, {"DTOPORC", "%Dto"}, {"PrNeto"}, {"IVAMONTO"}, {"CONSUMO"}, {"TOTAL"}},
        .conditions = {&Lookup(COTI_CONTACTO, "Medio contacto:", CContacto, "CRTC_ID", "CRTC_NOMBRE")
                            .width(130)
                            .opens("Tipos de contacto", "Tftipocontacto"),
            &Edit(COTI_ENTREGA, "Entrega:").grows()}});
    start();
}

void Tfcotizacion::takeAnswers()
{
    CContacto.refresh();
    SalesEditor::takeAnswers();
}

void Tfcotizacion::begun()
{
    COTI_VALIDEZ = fdm.number("FACTURACION", "COTIZACIONES", "DIAS DE VALIDEZ");
    COTI_ENMONORI = "S";
}

// Its amounts go into local money, or back into its own.
void Tfcotizacion::changeCurrency()
{
    const bool own = inOwnCurrency();
    const Amount rate = TRM;
    if (rate == 0) {
        COTI_ENMONORI.put(own ? "N" : "S");
        return tell("No se especificó una tasa de cambio para este documento.");
    }
    const auto convert = [&](Field &f) { f.put(own ? Amount(f / rate) : Amount(f * rate)); };
    followCurrency();
    CDetalle.changeEach([&] {
        CTDE_ENMONORI = COTI_ENMONORI;
        convert(CONSUMO);
        convert(PRUNIT);
        calcule_item();
    });
    for (const char *typed : {"ADICIONAL", "EXTRA", "DTOMONTO"}) convert(*pie.find(typed));
    calcule_totales();
}

void Tfcotizacion::print()
{
    SalesEditor::print();
    if (!document.stored &&
        fdm.enabled("CRM", "COMPROMISOS", "GENERAR COMPROMISO DE CONFIRMACION DE COTIZACIONES"))
        fdmcrm.proponer_compromiso(TERC_NIT.text(), VEND_COD.text(), "CONFIRMAR RECEPCION COTIZACION");
}
