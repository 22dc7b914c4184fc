// The party data module: what documents and master data ask about a third party by its NIT, and the fields through which
// a search hands one over. Nothing here changes the database.
//
//   const auto customer = fdmter.valide_cliente(TERC_NIT.text());
//   FACT_NOMCLIENTE = customer.name;                      // empty: no customer; the user was told of a blocked one
//   if (customer) { FACT_RTFTEPOR = customer.rtefte; VEND_COD = customer.vendedor; … }
#pragma once
#include "toolkit/dataset.h"

struct Tfdmter {
    // ---- names; empty when there is none
    QString nom_tercero(const QString &nit);              // of an active third party
    QString nombre_cliente(const QString &nit);           // these three in any state
    QString nombre_proveedor(const QString &nit);
    QString nombre_conductor(const QString &nit);

    bool existe_nit(const QString &nit);                  // in any state and role
    // check digit; null when the NIT can have none, and the user was told
    Value dv(const QString &nit);

    // in the search, over the form that asks; empty when nothing was chosen
    QString pickParty(const QString &words);
    QString pickSupplier(const QString &nitOrWords);      // the same among suppliers and drivers, and vehicles by their plate
    QString pickDriver(const QString &words);
    QString pickVehicle(const QString &words);
    QString pickRoute();
    QString pickCustomer(const QString &nit);             // the same among customers, beginning with this one

    // ---- what is withheld, and who sells and collects
    struct Party {
        // stands as the name of a customer who may not buy
        static constexpr char blocked[] = "**__INACTIVO__**";
        bool found = false;
        QString name;
        Value rtefte, rteiva, rteica, rtcree;             // percentages
        Value vendedor, cobrador;                         // an inactive collector is left out
        QString simplificado;                             // "S": a supplier under the simplified VAT regime
        explicit operator bool() const { return found; }
    };
    // of a sales document; tells the user when he may not buy
    Party valide_cliente(const QString &nit,
        const char *inactive = "Cliente inactivo o bloqueado. consulte el estado del cliente.");
    Party valide_retenCartera(const QString &nit);        // and withholdings

    // ---- amounts; 0 when there are none
    Amount cupo_credito(const QString &nit);
    // owed at the end of that day, in local money; of all his documents, or of those in one currency
    Amount saldo_cliente(const QString &nit, QDate date, const Value &currency = {});
    Amount cartera_vencida_cliente(const QString &nit, QDate date);       // and overdue

    // Which districts, sellers or points of sale somebody works with: those of his agency, and those of all. For DataSet::filter().
    static QString ofAgency();

    // ---- rows that several forms read
    const Source TVendedor{"TVendedor", "select * from VENDEDORES order by VEND_COD"};
    const Source TCobrador{"TCobrador", "select * from COBRADORES order by COBR_COD"};
    const Source TCanal{"TCanal", "select * from CANAL order by CANA_COD"};
    const Source TSubcanal{"TSubcanal", "select * from SUBCANAL where CANA_COD = :CANA_COD order by SUBC_COD"};
    const Source TZona{"TZona", "select * from ZONAS order by ZONA_ID"};
    const Source TSubzona{"TSubzona", "select * from SUBZONA where ZONA_ID = :ZONA_ID order by SUBZ_COD"};
    const Source TDesctos{"TDesctos", "select * from DESCUENTOS order by DCTO_ID"};
    const Source Ttipoid{"Ttipoid", "select * from TIPO_ID order by TIID_COD"};
    const Source TCiudades{"TCiudades", "select * from CIUDADES order by CIUD_NOM"};
    const Source TPaises{"TPaises", "select * from PAISES order by PAIS_NOM"};
    const Source TTercero{"TTercero", "select * from TERCEROS where TERC_NIT = :NIT"};    // and its details, by TERC_NIT
    const Source TClientes{"TClientes", "select * from CLIENTES where TERC_NIT = :TERC_NIT"};
    const Source TSucursal{"TSucursal", "select * from CLIENTE_SUCURSALES where TERC_NIT = :TERC_NIT"};
    const Source TContactos{"TContactos", "select * from TERCEROS_CONTACTOS where TERC_NIT = :TERC_NIT"};
    const Source TCliepma{"TCliepma", "select * from CLIENTES_PMA where TERC_NIT = :NIT"};
    const Source Qsucursales{"Qsucursales",
        "select * from CLIENTE_SUCURSALES where TERC_NIT = :TERC_NIT and CLSU_ACTIVO = 'S' order by CLCU_COD"};

    // ---- from form to form; the reader clears them
    QString nit_elegido;                                  // chosen in a search; also the one to begin with
    // words to search for; the search of third parties answers with the name
    QString nombre_elegido;
    QString nit_abrir;                                    // whose record or view is opened
    QString vehiculo_elegido;                             // a plate, chosen or to be opened
    QString ruta_elegida;
    QDate entrega_activo;                                 // when fdmcnt.activo_elegido was lent to him
    QString redencion_elegida;                            // of a customer's or a seller's points
    QString vendedor_abrir, cobrador_abrir;               // commissions and goals leave them set
    bool filtro_notas = false;                            // only the notes of type 3
    QString nit_documentos, sucursal_documentos;          // whose pending documents are taken
    bool ventas_desde_documento = false;                  // the sales by article are asked for by a sales document

    // ---- no area asks for these yet
    bool valide_tercero(const QString &nit);              // tells the user when there is no active one
    bool valide_conductor(const QString &nit);
    QString valide_proveedor(const QString &nit);         // "S" or "N"; empty when there is no active third party
    QString valide_solocliente(const QString &nit);       // "S" or "N"; empty when there is no third party
    Party valide_clientCartera(const QString &nit);       // name and collector
    Party valide_proveedor_ret(const QString &nit, const Party &entered); // keeps the percentages entered that are not 0
    Party valide_retenciones(const QString &nit);         // of a supplier
    Amount base_rtfte_cli(const QString &nit);            // least base of the withholding at source
    Amount descuento_max(const QString &nit);
    int cobrador_cliente(const QString &nit);
    Amount base_rtfte(const QString &nit);                // of a supplier
    Amount base_rtica(const QString &nit);
    Amount precio_proveedor(const QString &article, const QString &nit, QDate date);
    bool busca_mandante = false;                          // the search is for a voucher's principal
};
inline Tfdmter fdmter;
