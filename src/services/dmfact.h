// The sales documents' data module: where their rows come from, their keys, what a customer's discount is and whether a
// date is still open, and the fields through which one form tells the next which document to show, print or invoice.
//
//   CFactura.from(fdmfact.TFacturas).parameters["ID"] = 0;                // a new document is edited under key 0
//   CDetalle.from(fdmfact.TFacturadetalle).detailOf(CFactura, {"FACT_ID"});
//   FACT_ID = fdmfact.SCambieidfact();                    // and gets its own just before it is stored
#pragma once
#include "posting.h"
#include "toolkit/dataset.h"

struct Tfdmfact {
    // ---- the documents; each header is followed by its details
    const Source TFacturas{"TFacturas", "select * from FACTURAS where FACT_ID = :ID"};
    const Source TFacturadetalle{
        "TFacturadetalle", "select * from FACTURAS_DETALLE where FACT_ID = :FACT_ID order by FADE_ITEM"};
    const Source TFactpago{"TFactpago", "select * from FACTURAS_CONTADO_PAGO where FCNT_ID = :FACT_ID"};
    const NewKey SCambieidfact{"CAMBIE_ID_FACTURA"};

    const Source TRemision{"TRemision", "select * from REMISIONES_VENTA where REVT_ID = :ID"};
    const Source TRemidetalle{
        "TRemidetalle", "select * from REMISIONES_VENTA_DETALLE where REVT_ID = :REVT_ID order by RVDE_ITEM"};
    const NewKey SCambieidremi{"CAMBIE_ID_REMICLIE"};

    const Source TDevolucion{"TDevolucion", "select * from DEVOLUCIONES_VENTAS where DEVT_ID = :ID"};
    const Source TDevdetalle{
        "TDevdetalle", "select * from DEVOLUCIONES_VENTAS_DETALLE where DEVT_ID = :DEVT_ID order by DVDE_ITEM"};
    const Source TDevdocrela{"TDevdocrela", "select * from DEVOLUCIONES_VENTAS_DOCRELA where DEVT_ID = :DEVT_ID"};
    const NewKey SCambieiddev{"CAMBIE_ID_DEVOLCLIE"};

    const Source TPedido{"TPedido", "select * from PEDIDOS where PEDI_ID = :ID"};
    const Source TPeddetalle{"TPeddetalle", "select * from PEDIDOS_DETALLE where PEDI_ID = :PEDI_ID order by PEDE_ITEM"};
    const NewKey SCambieidpedido{"CAMBIE_ID_PEDIDO"};

    const Source TCotizaci{"TCotizaci", "select * from COTIZACIONES where COTI_ID = :ID"};
    const Source TCotidetalle{
        "TCotidetalle", "select * from COTIZACIONES_DETALLE where COTI_ID = :COTI_ID order by CTDE_ITEM"};
    const NewKey SCambieidcoti{"CAMBIE_ID_COTIZACI"};

    const Source TFactconc{"TFactconc", "select * from FACTURA_CONCEPTO where FACC_ID = :ID"};
    const Source TFactconcitem{
        "TFactconcitem", "select * from FACTURA_CONCEPTO_ITEMS where FACC_ID = :FACC_ID order by FACI_ITEM"};
    const NewKey SCambieidconc{"CAMBIE_ID_FACTPER"};

    // a route sheet, and what its lines say of their invoices
    const Source TRutero{"TRutero", "select R.*, left(A.TERC_NOM, 60) \"NomAux1\", left(B.TERC_NOM, 60) \"NomAux2\", VEHI_CAPACIDAD "
        "from RUTERO R left join TERCEROS A on A.TERC_NIT = RUTE_AUXILIAR1 left join TERCEROS B on B.TERC_NIT = RUTE_AUXILIAR2 "
        "left join VEHICULOS on VEHI_COD = RUTE_VEHICULO where RUTE_ID = :ID"};
    const Source TRuterodet{"TRuterodet", "select D.*, ZONE \"Subzona\", WEIGHT \"Peso\", OWED \"Saldo\", GENERAL_BASE \"BaseGen\", "
        "SPECIAL_BASE \"BaseGr\" from RUTERO_DETALLE D left join CARRIED_INVOICE(RUTD_FACTID) on true where RUTE_ID = :RUTE_ID order by RUTD_ITEM"};
    const Source TRuetrodev{"TRuetrodev",                 // these two of all lines: whole()
        "select * from RUTERO_DEVOLUCION where RUTE_ID = :RUTE_ID order by RUTD_ITEM, RTDV_ITEDV"};
    const Source TRuterordc{"TRuterordc", "select * from RUTERO_RECIBO where RUTE_ID = :RUTE_ID order by RUTD_ITEM, RTRC_ITERC"};
    const Source TRuterorefact{
        "TRuterorefact", "select * from RUTERO_REFACTURA where RUTE_ID = :RUTE_ID order by RUTF_ITEM"};
    const Source TRuteroOtrordc{
        "TRuteroOtrordc", "select * from RUTERO_OTROS_RECIBOS where RUTE_ID = :RUTE_ID order by RTOR_ITERC"};
    const NewKey SCambieidrut{"CAMBIE_ID_RUTERO"};

    const Source TReviprecios{"TReviprecios", "select * from REVISION_PRECIOS where RVPR_ID = :ID"};
    const Source TRevidetalle{
        "TRevidetalle", "select * from REVPRECIOS_DETALLE where RVPR_ID = :RVPR_ID order by RVPD_ITEM"};
    const NewKey SRevprecio{"CAMBIE_ID_REVPRECIO"};

    const Source TPresupvta{"TPresupvta", "select * from PRESUPUESTO_VENTA where PRVE_ID = :ID"};
    const Source TPresupzona{
        "TPresupzona", "select * from PRESUPUESTO_VENTA_ZONA where PRVE_ID = :PRVE_ID order by PRVZ_ITEM"};
    const Source TPresupart{"TPresupart",    // by district
        "select * from PRESUPUESTO_VENTA_ARTICULO where PRVE_ID = :PRVE_ID and PRVZ_ITEM = :PRVZ_ITEM order by PRVA_ARTICULO"};
    const NewKey SIdpresup{"CAMBIE_ID_PRESUPVTA"};

    const Source TInterfaz{"TInterfaz", "select * from INTERFAZ_VENTAS order by INVE_ID"};
    const Source TInterctas{
        "TInterctas", "select * from INTERFAZ_VENTAS_CTAS where INVE_ID = :INVE_ID order by INVC_ITEM"};
    const Source TInterniif{"TInterniif", "select * from INTERFAZ_VENTAS_NIIF where INVE_ID = :INVE_ID"};

    const Source TNegocio{"TNegocio", "select * from PROYECTOS_VENTAS where PRVT_NUMERO = :NUM"};
    const Source TGrupvtas{"TGrupvtas", "select * from GRUPOS_VENTAS order by GRVT_ID"};
    const Source TLinvtas{"TLinvtas", "select * from LINEAS_VENTAS where GRVT_ID = :GRVT_ID order by LNVT_ID"};
    const Source TSorteo{"TSorteo", "select * from SORTEO_FACTURA order by SORT_ID"};
    const Source TFormato{"TFormato", "select * from FORMATOS where TIDO_COD = :TIPO and PREF_PRE = :PREF"};
    const Source Tformsdatos{"Tformsdatos",
        "select * from FORMATO_DATOS where TIDO_COD = :TIDO_COD and PREF_PRE = :PREF_PRE order by DAFO_DATO"};
    const Source Tformslineas{"Tformslineas",
        "select * from FORMATO_LINEAS where TIDO_COD = :TIDO_COD and PREF_PRE = :PREF_PRE order by FOLI_ITEM"};

    // ---- lists
    const Source TAutorizacion{"TAutorizacion", "select * from AUTORIZACIONES order by PREF_PRE, AUTO_FECHA"};
    const Source TTransporta{"TTransporta", "select * from TRASPORTADORES order by TRSP_NOMBRE"};
    const Source TRutas{"TRutas", "select * from RUTAS_ENTREGA order by RUTA_ID"};
    const Source TMotivodev{"TMotivodev", "select * from MOTIVO_DEVOLUCION order by MODV_ID"};
    const Source TSorteoConf{"TSorteoConf", "select * from SORTEOS_CONFIGURACION order by SORC_ID"};
    const Source TEntregador{"TEntregador", "select * from ENTREGADORES order by ENTG_ID"};
    const Source QEntregalibre{
        "QEntregalibre", "select * from ENTREGADORES where ENTG_ACTIVO = 'S' and ENTG_HORAE is null"};
    const Source QEntregaocup{
        "QEntregaocup", "select * from ENTREGADORES where ENTG_ACTIVO = 'S' and ENTG_HORAE is not null"};
    const Source TEntregadoc{"TEntregadoc", "select * from ENTREGA_DOCUMENTOS where ENDO_IDDOC = :ID"};
    const Source TPresventas{"TPresventas", "select * from PRESUPUESTO_VENTAS"};
    const Source THistoventas{"THistoventas", "select * from HISTORICO_VENTAS"};
    const Source TActivaptovta{"TActivaptovta", "select * from ACTIVA_PTOVTA"};
    const Source TVendzonas{"TVendzonas", "select * from VENDEDORES_ZONAS where VEND_COD = :VEND"};
    const Source TComisalario{
        "TComisalario", "select * from VENDEDOR_COMISION_SALARIO where VEND_COD = :VEND order by VCSA_ITEM"};

    // ---- services
    Amount descuento_cliente(const QString &nit, const QString &branch, const QString &article);          // percent
    bool withholdsOwnCree(QDate date);                                     // the company itself; else its customers
    // tells the user of a closed date; may move today's
    bool valide_fecha_fac(Field &date, int type, const QString &prefix);
    // those that may number an invoice of this user today
    DataSet &prefijos_factura(DataSet &prefixes);
    void puntos_venta(DataSet &points);                   // where he may sell
    void vendedores(DataSet &sellers);                    // who may sell there
    // These documents of one type, for one of another type that is made from them: the key of the list, CONSOLIDE_FALTANTES.
    int liste_documentos(int from, const Values &documents, int type);
    // Lists what these documents of one type still hold for a document of another type: the key of the list.
    int consolide_pendientes(int from, const Values &documents, int type);

    // ---- posting; see posting.h for the whole sequence
    int abre_interfaz(int type, const QString &prefix, bool ask) { return ::abre_interfaz(type, prefix, ask); }

    // ---- from form to form; the reader clears them
    QString factura_consultar, remision_consultar, devolucion_consultar, pedido_consultar;            // keys
    QString concepto_elegido;                             // a periodic concept, or the quotation to show
    QString rutero_elegido, presupuesto_elegido, sorteo_elegido;
    QString entrega_consultar, inicio_consultar, cierre_consultar, reabastecimiento_consultar;
    QString factura_imprimir, remision_imprimir, devolucion_imprimir, pedido_imprimir, cotizacion_imprimir;
    QString bono_imprimir, rutero_imprimir, revision_imprimir;
    struct Preload {                                      // of which orders; '0' and 0 are all
        QDate fecha;
        int sucursal = 0, canal = 0;
        QString distrito = "0", zona = "0";
        int vendedor = 0;
        QMap<QString, Value> parameters() const
        {
            return {{"FECHA", fecha}, {"SUCURSAL", sucursal}, {"CANAL", canal}, {"DIST", distrito}, {"ZONA", zona}, {"VEND", vendedor}};
        }
    } precargue;
    bool rutero_valorizado = false;                       // with what was paid and came back
    QString documento_rotulos;                            // the price revision or purchase whose articles get labels
    QString factura_recibo, pedido_facturar;              // prefix and number, written together
    QString prefijo_factura;                              // of the next new invoice
    QString negocio_elegido;                              // a sales project

    // ---- no area asks for these yet
    const NewKey SIdinterfaz{"CAMBIE_ID_INTERVTA"};
    QString nombre_copia(const QString &invoice);                         // "ORIGINAL", "COPIA 1"…
    int contabilice_factura(int id, int interfaz, QDate date) { return ::contabilice(31, id, interfaz, date); }
};
inline Tfdmfact fdmfact;
