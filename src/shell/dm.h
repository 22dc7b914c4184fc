// The central data module: the connections, who works in which company, and the services that every form shares.
// What one form leaves for the next is in handoff.h.
//
//   if (fdm.enabled("FACTURACION", "DOCUMENTOS", "PERMITIR CANTIDADES EN CERO")) …
//   fdm.require("FACTURACION", 20);                        // says so and ends the step when the user may not
#pragma once
#include "database/database.h"
#include <QHash>

class DataSet;

struct Tfdm {
    void start();                                         // first of all: data sets and errors find their way here

    Connection Quorvan, ConGeneral;                       // the company's database, the suite's

    // ---- who works here; the login fills it
    QString modulo = "FACTURACION", version = "Quorvan 2013";
    QString usuario, clave_usuario, nombre_usuario;
    bool administrador = false;
    int sucursal = 0;                                     // 0: every branch
    QString vendedor = "0", punto_venta = "0";
    QString raiz_bd, cod_compania, nombre_compania, nit_compania, direccion_compania, telefonos_compania,
        encabezado_compania;
    QByteArray logo_compania;                             // a picture file
    int duracion_busqueda = 0;                            // milliseconds
    QString color_ventana, color_prioridad_normal, color_prioridad_media, color_prioridad_alta;
    bool ocultar_costos = false, ventas_por_articulo = false;
    bool sin_espera = false;                              // says nothing while rows are read
    // by period, 1 to 14
    const QStringList meses = {"", "Enero", "Febrero", "Marzo", "Abril", "Mayo", "Junio", "Julio", "Agosto",
        "Septiembre", "Octubre", "Noviembre", "Diciembre", "Ajustes", "Cierre"};

    std::vector<std::function<void()>> onEntry;         // what other data modules read when a user comes in
    std::vector<std::function<void()>> onLeave;         // and what they still have to do when he leaves

    // ---- settings and rights
    void cargue_configuracion();
    QString configuracion(const QString &module, const QString &category, const QString &property) const;
    bool enabled(const QString &module, const QString &category, const QString &property) const;     // "SI"
    // an error when it is none
    int number(const QString &module, const QString &category, const QString &property) const;
    bool valide_acceso(const QString &module, int option);
    bool acceso_editacomproba(const QString &user, const QString &module, int option);
    void require(const QString &module, int option);
    QString valide_usuario(const QString &user);
    QDate valide_fecha(QDate date);                       // the date that the document may have
    // no voucher of this day (20261231) may be written any more, as the user was told
    bool closed(const QString &day);
    QString nombre_campo(const QString &column);

    // ---- other databases
    QString ubicaciondb() const;                          // the root that holds "datos"
    // by its code or its whole path; with this user's name and password
    Login companyLogin(const QString &company) const;

    // ---- numbers of documents
    // its other columns begin like the key
    struct DocumentTable { int type; const char *table, *key, *prefix, *number; };
    static const DocumentTable *tabla_documento(int type);                // null: no document is of this type
    struct Found { bool exists = false; QString id; explicit operator bool() const { return exists; } };
    // id: a document that the user wants to see instead
    struct Checked { bool ok = true; QString number, id; };
    static QString complete_numero(const QString &number) { return complete_numero_n(number, 6); }
    static QString complete_numero_n(const QString &number, int width) { return number.rightJustified(width, '0'); }
    Found existe_numero(int type, const QString &prefix, const QString &number);
    Checked valide_numero(int type, const QString &prefix, const QString &current, const QString &number);
    QStringList numero_documento(int type, const QString &id);            // prefix and number; empty when there is none
    QString num_documento(int type, const QString &id) { return numero_documento(type, id).join(""); }
    QString nombre_tipo(int type);
    void registre_prefijo(int type);

    // ---- who did what
    void grabe_auditoria(bool login);
    QString razon_anulacion(int type, const QString &id);
    // The last time somebody did one of these operations: "2016-01-31-08:15:00-CAJERO". A document by its key, master data by its code.
    QString auditoria(int type, const Value &keyOrCode, const QString &operations = "IU", const QString &between = "-");

    // ---- the status line, see status.h
    void mostrar_advertencia(const QString &text);
    void mostrar_alerta(const QString &text);
    void mostrar_mensaje();                               // around each reading of rows
    void quitar_mensaje();

    // ---- for prints
    QString numero_a_letras(Amount amount);
    QString nombre_impresora(const QString &name);        // the system's printer behind a logical name
    QStringList impresoras() const;                       // the logical names
    void archivo_excel(const QString &file, const DataSet &data);         // a workbook beside the program

private:
    QHash<QString, QString> settings_;
};
inline Tfdm fdm;
