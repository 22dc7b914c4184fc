#include "copies.h"
#include "shell/dm.h"
#include "shell/replication.h"

static const char *const groupColumns = "GRVT_ID, GRVT_NOM",
                  *const copiedColumns = "GRVT_ID, LNVT_ID, LNVT_NOM, LNVT_PROY, LNVT_CENTRO, LNVT_SUBC, LNVT_CTAINV, LNVT_CTAVNT, "
                                       "LNVT_CTACOS, LNVT_CTAIMP, LNVT_CTACAR, LNVT_PREF";

static QString changedToday(int type, const char *code)
{
    return QString("exists(select * from AUDITORIA where TIDO_COD = %1 and AUDI_COD = %2 and AUDI_FECHA = current_date "
                   "and AUDI_OPER <> 'D')")
        .arg(type)
        .arg(code);
}

// A line needs its group there.
static void sendLines(Connection &here, Connection &other, const QString &which, const QString &groups)
{
    const QString line = "select * from LINEAS_VENTAS L where L.GRVT_ID = G.GRVT_ID and " + which;
    sendRows(other, "GRUPOS_VENTAS",
        here.select(QString("select %1 from GRUPOS_VENTAS G where %2 or exists(%3)").arg(groupColumns, groups, line)));
    sendRows(other, "LINEAS_VENTAS",
        here.select(QString("select %1 from LINEAS_VENTAS L where %2").arg(copiedColumns, which)));
}

void replicateSalesGroups(const QString &current)
{
    const auto changed = [](Connection &here, Connection &other) {
        sendLines(here, other, changedToday(161, "L.GRVT_ID || '-' || L.LNVT_ID"), changedToday(160, "G.GRVT_ID"));
    };
    replicate({'G', "GRUPOS_VENTAS"}, current, changed, Covers::Today);
}

// A project whose customer isn't known there stays behind alone.
void replicateSalesProjects(const QString &group)
{
    replicate(replicaCompanies(), {'N'}, group, [](const ReplicaTarget &to, Connection &here, Connection &other) {
        sendLines(here, other,
            "exists(select * from PROYECTOS_VENTAS P where P.GRVT_ID = L.GRVT_ID and P.LNVT_ID = L.LNVT_ID and " +
                changedToday(162, "P.PRVT_NUMERO") + ")",
            "1 = 0");
        Rows known = here.select(
            "select PRVT_NUMERO, PRVT_NIT, PRVT_FECINI, GRVT_ID, LNVT_ID, PRVT_NOMBRE, PRVT_OBS, PRVT_MONEDA, "
            "PRVT_USUARIO, PRVT_ANULADO, PRVT_TRANSMIT from PROYECTOS_VENTAS where " +
            changedToday(162, "PRVT_NUMERO"));
        QStringList stay;
        std::erase_if(known, [&](const Row &r) {
            const bool there = r[1].isNull() || other.row("select TERC_NIT from TERCEROS where TERC_NIT = ?", {r[1]});
            if (!there) stay << r[0].text();
            return !there;
        });
        sendRows(other, "PROYECTOS_VENTAS", known);
        if (!stay.isEmpty())
            tellLater("En la compañia " + to.name + " no existe el cliente de: " + stay.join(", ") +
                      ". Créelo allí y grabe de nuevo el proyecto.");
    }, Covers::Today);
}
