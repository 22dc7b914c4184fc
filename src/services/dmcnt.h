// The accounting data module: what forms ask about accounts, cost centres and vouchers, the period the user works in, and the
// fields through which the accounting pickers hand their choice over.
#pragma once
#include "shell/dm.h"
#include "toolkit/dataset.h"

struct Tfdmcnt {
    // ---- accounts of the local chart and of the NIIF one. The valide_ ones tell the user what is wrong; one that doesn't exist may
    // be created right away, and is answered as valid before it is stored.
    bool valide_cuenta(const QString &account);
    bool valide_cuenta_niif(const QString &account);
    // empty when there is none, or it is inactive, which the user is told
    QString nom_cuenta(const QString &account);
    QString nom_cuenta_niif(const QString &account);
    QString padre(const QString &account);                // the account above

    // ---- cost centres and assets
    // tells the user
    bool valide_centro(const QString &project, const QString &centre, const QString &subcentre);
    QString nom_proyecto(const QString &project);
    QString nom_centro(const QString &project, const QString &centre);
    QString nom_subcentro(const QString &project, const QString &centre, const QString &subcentre);
    QString desc_activo(const QString &asset);

    // ---- pickers, shown over the form that asks; empty when nothing was chosen
    QString pickAccount(const QString &beginning);
    QString pickAccountNiif(const QString &beginning);
    struct Centro { QString proyecto, centro, subcentro; explicit operator bool() const { return !centro.isEmpty(); } };
    Centro pickCentre();
    QString pickConcept();

    // ---- vouchers
    // its key: comprobante_editar
    bool existe_ComContable(const QString &type, const QString &prefix, const QString &number);
    static void openVoucher(const QString &key);          // for whoever may edit posted ones

    // ---- the working period; month 0 is January and 12 the one of adjustments. It is the user's own, and read when he comes in.
    QString ano_trabajo;
    int mes_trabajo = 0;
    void readPeriod();
    int ano_inicio() const;
    int mes_inicio() const;
    int ultimo_dia_mes() const;
    QString compone_fecha(int day) const;                 // yyyymmdd; a day the month doesn't have becomes its nearest
    QString compone_fecha_admin(int day) const;           // yyyy/mm/dd

    // ---- rows that several forms read; details are linked by the key of their header
    const Source TCuentasniif{"TCuentasniif", "select * from CUENTAS_NIIF order by CUEN_COD"};
    const Source TConceptoconta{"TConceptoconta", "select * from CONCEPTO_CONTABLE order by CONC_COD"};
    const Source TActivos{"TActivos", "select * from ACTIVOS_FIJOS where ACFJ_COD = :COD"};
    const Source TActivocent{"TActivocent", "select * from ACTIVOS_CENTROS where ACFJ_COD = :COD order by ACCE_ITEM"};
    const Source TDocsact{"TDocsact", "select * from ACTIVOS_DOCUMENTOS where ACFJ_COD = :COD order by ACDO_ITEM"};
    const Source TValactivo{"TValactivo", "select * from ACTIVOS_FIJOS_VALOR where ACFJ_COD = :COD order by ACFV_FECHA"};
    const Source TActivogr{"TActivogr", "select * from ACTIVOS_GRUPOS order by ACGR_ID"};
    const Source TActivosg{"TActivosg", "select * from ACTIVOS_SUBGRUPO where ACGR_ID = :ACGR_ID order by ACSG_ID"};
    const Source TDeprecia{"TDeprecia", "select * from DEPRECIACION where DEPR_ID = :ID"};
    const Source TDepunidad{
        "TDepunidad", "select * from DEPRECIACION_UNIDADES where DEPR_ID = :DEPR_ID order by DEPU_ITEM"};
    const Source TDepdetalle{"TDepdetalle", "select * from DEPRECIACION_DETALLE where DEPR_ID = :DEPR_ID"};
    const NewKey SIdInterfaz{"CAMBIE_ID_INTERVTA"};
    const NewKey SIddeprecia{"CAMBIE_ID_DEPRECIA"};
    const Source TPlantilla{"TPlantilla", "select * from PLANTILLA_ENCABEZADO where PLAN_ID = :ID"};
    const Source TPlantilladetalle{
        "TPlantilladetalle", "select * from PLANTILLA_DETALLE where PLAN_ID = :PLAN_ID order by PLDE_ITEM"};
    const Source TComprobantes{"TComprobantes", "select * from COMPROBANTE_ENCABEZADO where ENCO_CONSEC = :ID"};
    const Source TComprDetalle{
        "TComprDetalle", "select * from COMPROBANTE_DETALLE where ENCO_CONSEC = :ENCO_CONSEC order by CODE_ITEM"};
    const Source TCompniif{
        "TCompniif", "select * from COMPROBANTE_DETALLE_NIIF where ENCO_CONSEC = :ENCO_CONSEC order by CODE_ITEM"};

    // ---- from form to form; the reader clears them
    QString cuenta_elegida;                               // chosen in a picker; also the one to create or modify
    QString texto_busqueda;                               // where an account picker begins
    QString proyecto_elegido, centro_elegido, subcentro_elegido;
    QString interfaz_editar, comprobante_editar, activo_elegido, concepto_contable_elegido;
    QString grupo_activo, subgrupo_activo;                // chosen among the groups of assets
    // a voucher template, and the voucher type whose templates are searched
    QString plantilla_elegida, tipo_plantilla;

    // ---- no area asks for these yet
    Amount saldo_cuenta(const QString &account, const QString &date);     // yyyymmdd
    Tfdm::Checked valide_NumComConta(
        const QString &type, const QString &prefix, const QString &counter, const QString &number);
    void mes_menos();
    void mes_mas();
    const NewKey SIdPlantilla{"CAMBIE_ID_PLANTILLA"};

private:
    void storePeriod();
};
inline Tfdmcnt fdmcnt;
