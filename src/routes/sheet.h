// A route sheet: the invoices that one truck takes along. Who loads the truck and who settles its run see the same sheet, and both find
// here who drives and where to, what a line says of its invoice, and how a sheet is stored that others may have changed meanwhile.
//
//   Tfruteros::Tfruteros() : RouteSheet("Rutero", 140)
//   {
//       content(Column(Line(vehicle(), driver(), assistant(0), assistant(1), destination()), Grid(CRuterodet, {…}), …));
//       read();                                           // an empty key is a new one
//   }
//   … if (store()) close();
#pragma once
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

class RouteSheet : public Form {
protected:
    RouteSheet(const QString &title, int option);         // the right it takes

    const QString id = std::exchange(fdmfact.rutero_elegido, {});        // also where the right is refused: no other form takes it later
    DataSet CRutero{"CRutero"}, CRuterodet{"CRuterodet"}, CPrefijo{"CPrefijo"}, CRutas{"CRutas"}, CZona{"CZona"};
    FIELDS(CRutero, RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_RUTA, RUTE_ZONA, RUTE_CANAL, RUTE_VEHICULO, RUTE_CONDUCTOR, RUTE_NOMCOND,
        RUTE_ASEGURA, RUTE_HORA, RUTE_AUXILIAR1, RUTE_AUXILIAR2, RUTE_ANULADO, RUTE_TRANSMIT, RUTE_USUARIO, RUTE_CONFIMADO, RUTE_CERRADO,
        RUTE_GASTOS, NomAux1, NomAux2, VEHI_CAPACIDAD)
    // Subzona to BaseGr are the invoice's: its zone, kilos, what it owes today, and its goods as commissions count them
    FIELDS(CRuterodet, RUTD_ITEM, RUTD_FACTID, RUTD_PREF, RUTD_NUMERO, RUTD_NIT, RUTD_NOMCLI, RUTD_CONTACTO, RUTD_VEND, RUTD_ZONA, RUTD_VALOR,
        RUTD_CAJAS, RUTD_ANULADO, RUTD_TRANSMIT, RUTD_ENTREGADO, RUTD_DEVCAJAS, RUTD_RTFTE, RUTD_RTIVA, RUTD_RTICA, RUTD_DEVID,
        Subzona, Peso, Saldo, BaseGen, BaseGr)
    const bool byDistrict = fdm.enabled("FACTURACION", "RUTERO", "TRAER AUTOMATICAMENTE FACTURAS DEL DISTRITO ASIGNADO");

    bool read();                                          // false: there is none
    bool isNew() const { return RUTE_ID.stored().integer() == 0; }
    QString registered() const { return "Registro: " + fdm.auditoria(37, RUTE_ID.integer()); }

    // ---- the header
    FieldWidget &vehicle();
    FieldWidget &driver();                                // each with the name beside it, which is a field of its own
    FieldWidget &assistant(int which);
    FieldWidget &destination();                           // a district or a route, as the company has it
    void pickVehicle();
    void pickDriver();
    void pickAssistant();                                 // the first one where the focus is there, else the second

    // ---- invoices
    // Takes those whose keys this answers in its column ID, all in one question. What is on the sheet already stays as it is.
    void take(const QString &ids, Values values);

    // Each time but the first that the form becomes the active one: its lists may have grown, and a return that was saved meanwhile belongs to
    // the line of its invoice.
    void comeBack();

    // ---- storing
    // Locks the header first. When others changed the sheet since it was read, or put an end to it, this says so and stores nothing.
    bool store();
    void takeKey();                                       // of a new one, as it is stored
    virtual void alsoStore() {}                           // in the same transaction, once the rows are there

private:
    void invoiceTyped();
    void fillIn(const Row &invoice);
    Value state() const, state_;                          // changes with each save; as it was read
    QString prefix_;                                      // of the invoice that was typed last, and probably of the next one
};
