// Which number a document may have, and which document has a number.
#include "dm.h"
#include "toolkit/messages.h"

static const Tfdm::DocumentTable tables[] = {
    {10, "CAMBIO_COSTO", "CACO_ID", "PREF_PRE", "CACO_NUMERO"},
    {11, "ENTRADAS", "ENTR_ID", "PREF_PRE", "ENTR_NUMERO"},
    {12, "SALIDAS", "SALI_ID", "PREF_PRE", "SALI_NUMERO"},
    {13, "TRASFERENCIAS", "TRAN_ID", "PREF_PRE", "TRAN_NUMERO"},
    {14, "AJUSTES", "AJUS_ID", "PREF_PRE", "AJUS_NUMERO"},
    {15, "ENSAMBLES", "ENSA_ID", "PREF_PRE", "ENSA_NUMERO"},
    {16, "DESENSAMBLES", "DESE_ID", "PREF_PRE", "DESE_NUMERO"},
    {17, "RESERVAS", "RESE_ID", "PREF_PRE", "RESE_NUMERO"},
    {18, "ORDENES_INVENTARIO", "ORIN_ID", "PREF_PRE", "ORIN_NUMERO"},
    {19, "PRODUCCION_ORDEN", "PROR_ID", "PREF_PRE", "PROR_NUMERO"},
    {20, "PRODUCCION_ENTRADA_ENC", "PROR_ID", "PRDE_PREF", "PRDE_NUMERO"},
    {21, "FACTURAS_COMPRA", "FACO_ID", "PREF_PRE", "FACO_NUMERO"},
    {22, "REMISION_PROVEEDOR", "REPR_ID", "PREF_PRE", "REPR_NUMERO"},
    {23, "ORDENES_COMPRA", "ORDC_ID", "PREF_PRE", "ORDC_NUMERO"},
    {24, "DEVOLUCIONES_COMPRAS", "DVCO_ID", "PREF_PRE", "DVCO_NUMERO"},
    {25, "COTIZACION_PROVEEDOR", "COPR_ID", "PREF_PRE", "COPR_NUMERO"},
    {27, "PLAN_PRODUCCION", "PLPR_ID", "PLPR_PREF", "PLPR_NUMERO"},
    {28, "PRODUCCION_SALIDA_ENC", "PRSA_ID", "PRSA_PREF", "PRSA_NUMERO"},
    {29, "PRODUCCION_DEVOLUCION", "PRDD_ID", "PRDD_PREF", "PRDD_NUMERO"},
    {31, "FACTURAS", "FACT_ID", "PREF_PRE", "FACT_NUMERO"},
    {32, "REMISIONES_VENTA", "REVT_ID", "PREF_PRE", "REVT_NUMERO"},
    {33, "DEVOLUCIONES_VENTAS", "DEVT_ID", "PREF_PRE", "DEVT_NUMERO"},
    {34, "PEDIDOS", "PEDI_ID", "PREF_PRE", "PEDI_NUMERO"},
    {35, "COTIZACIONES", "COTI_ID", "PREF_PRE", "COTI_NUMERO"},
    {37, "RUTERO", "RUTE_ID", "PREF_PRE", "RUTE_NUMERO"},
    {38, "RUTERO", "RUTE_ID", "PREF_PRE", "RUTE_NUMERO"},
    {39, "REVISION_PRECIOS", "RVPR_ID", "RVPR_PREF", "RVPR_NUMERO"},
    {41, "NOTAS_DEBITO_CLIENTES", "NDCL_ID", "PREF_PRE", "NDCL_NUMERO"},
    {42, "NOTAS_CREDITO_CLIENTES", "NCCL_ID", "PREF_PRE", "NCCL_NUMERO"},
    {43, "APLICACION_CLIENTE", "APCL_ID", "PREF_PRE", "APCL_NUMERO"},
    {44, "PAGOS_CLIENTES", "PACL_ID", "PREF_PRE", "PACL_NUMERO"},
    {45, "ANTICIPOS_CLIENTE", "ANCL_ID", "PREF_PRE", "ANCL_NUMERO"},
    {48, "ENTREGA_MUESTRAS", "ENMU_ID", "PREF_PRE", "ENMU_NUMERO"},
    {50, "CAUSA_CREDITO", "CACR_ID", "CACR_PREF", "CACR_NUMERO"},
    {51, "NOTAS_DEBITO_PROVEEDOR", "NDPR_ID", "PREF_PRE", "NDPR_NUMERO"},
    {52, "NOTAS_CREDITO_PROVEEDOR", "NCPR_ID", "PREF_PRE", "NCPR_NUMERO"},
    {53, "APLICACION_PROVEDOR", "APPR_ID", "PREF_PRE", "APPR_NUMERO"},
    {54, "PAGOS_PROVEEDOR", "PAPR_ID", "PREF_PRE", "PAPR_NUMERO"},
    {55, "ANTICIPOS_PROVEEDOR", "ANPR_ID", "PREF_PRE", "ANPR_NUMERO"},
    {61, "RECIBOS_CAJA", "RECA_ID", "PREF_PRE", "RECA_NUMERO"},
    {62, "EGRESOS", "EGRE_ID", "PREF_PRE", "EGRE_NUMERO"},
    {63, "CAMBIO_DOCUMENTOS", "CADO_ID", "PREF_PRE", "CADO_NUMERO"},
    {64, "CONSIGNA_TARJETAS", "COTJ_ID", "PREF_PRE", "COTJ_NUMERO"},
    {65, "RECIBO_PROVISIONAL", "RCPR_ID", "PREF_PRE", "RCPR_NUMERO"},
    {66, "TRASLADOS_CAJA", "TRCJ_ID", "PREF_PRE", "TRCJ_NUMERO"},
    {67, "ARQUEO_CAJA", "ARQC_ID", "PREF_PRE", "ARQC_NUMERO"},
    {71, "CONSIGNA", "CONS_ID", "PRBA_PREF", "CONS_NUMERO"},
    {74, "NOTAS_DEBITO", "NDBC_ID", "PRBA_PREF", "NDBC_NUMERO"},
    {75, "NOTAS_CREDITO", "NCBC_ID", "PRBA_PREF", "NCBC_NUMERO"},
    {76, "TRASLADOS", "TRAS_ID", "PRBA_PREF", "TRAS_NUMERO"},
    {77, "DEVOLUCION_CHEQUES", "DVCH_ID", "PRBA_PREF", "DVCH_NUMDOC"},
    {85, "CARGA_REMESA", "CGRM_ID", "CGRM_PREF", "CGRM_NUMERO"},
    {86, "TIQUETE_PASAJERO", "TIQP_ID", "TIQP_PREF", "TIQP_NUMERO"},
    {87, "CARGA_REMESA", "CGRM_ID", "CGRM_PREF", "CGRM_NUMERO"},
    {88, "PLANILLA_PASAJEROS", "PLPA_ID", "PLPA_PREF", "PLPA_NUMERO"},
    {89, "MANIFIESTO_CARGA", "MANC_ID", "MANC_PREF", "MANC_NUMERO"},
    {92, "NOMINA", "NOMI_ID", "NOMI_ANO", "NOMI_PERIODO"},
    {133, "IMPORTACION", "IMPO_ID", "IMPO_PREF", "IMPO_NUMERO"},
    {137, "FACTURA_PROFORMA", "FAPO_ID", "PREF_PRE", "FAPO_NUMERO"},
    {138, "GASTOS_IMPORTACION", "GAIN_ID", "GAIN_PREF", "GAIN_NUMERO"},
    {139, "SOLICITUD_IMPORTACION", "SLIM_ID", "PREF_PRE", "SLIM_NUMERO"},
    {162, "PROYECTOS_VENTAS", "PRVT_NUMERO", nullptr, "PRVT_NUMERO"},
    {301, "INICIO_OPERDIA", "INOP_ID", "INOP_PREF", "INOP_NUMERO"},
    {303, "CIERRE_OPERDIA", "CIOP_ID", "CIOP_PREF", "CIOP_NUMERO"},
    {304, "REABASTECIMIENTO", "REAB_ID", "PREF_PRE", "REAB_NUMERO"},
};

const Tfdm::DocumentTable *Tfdm::tabla_documento(int type)
{
    for (const DocumentTable &t : tables) if (t.type == type) return &t;
    return nullptr;
}

Tfdm::Found Tfdm::existe_numero(int type, const QString &prefix, const QString &number)
{
    if (number.isEmpty()) return {true};
    const DocumentTable *t = tabla_documento(type);
    if (!t) throw std::runtime_error("There is no document type " + std::to_string(type));
    const Row r = Quorvan.row(
        QString("select %1 from %2 where %3 = ? and %4 = ?").arg(t->key, t->table, t->prefix ? t->prefix : "'0000'", t->number),
        {prefix, complete_numero(number)});
    return {bool(r), r[0].text()};
}

Tfdm::Checked Tfdm::valide_numero(int type, const QString &prefix, const QString &current, const QString &number)
{
    if (number.isEmpty()) return {true, number};
    const Found found = existe_numero(type, prefix, number);
    if (!found) return {true, number};
    if (number != current) {
        if (ask("Documento " + number + " previamente registrado. Consultar?")) return {true, number, found.id};
        return {false};
    }
    QString next = current;                               // somebody used it meanwhile
    do {
        bool ok;
        const qlonglong n = next.toLongLong(&ok);
        if (!ok) throw std::runtime_error("El número " + next.toStdString() + " del prefijo no es un número entero.");
        next = complete_numero_n(QString::number(n + 1), std::max(6, int(current.size())));
    } while (existe_numero(type, prefix, next));
    return {true, next};
}

QStringList Tfdm::numero_documento(int type, const QString &id)
{
    const DocumentTable *t = tabla_documento(type);
    if (!t) return {};
    const Row r = Quorvan.row(
        QString("select %1, %2 from %3 where %4 = ?").arg(t->prefix ? t->prefix : "''", t->number, t->table, t->key), {id});
    return r ? QStringList{r[0].text(), r[1].text()} : QStringList();
}

QString Tfdm::nombre_tipo(int type)
{
    return Quorvan.value("select TIDO_NOMCORTO from TIPO_DOCUMENTO where TIDO_COD = ?", {type}).text();
}

void Tfdm::registre_prefijo(int type)
{
    if (Quorvan.execute("update PREFIJOS set PREF_ACTIVO = 'S' where TIDO_COD = ? and PREF_PRE = '0000'", {type})
            .affected)
        return;
    Quorvan.execute("insert into PREFIJOS (TIDO_COD, PREF_PRE, PREF_AUTO, PREF_ACTUAL, PREF_IVAINC, PREF_ACTIVO) "
                    "values (?, '0000', 'N', '000001', 'N', 'S')", {type});
}
