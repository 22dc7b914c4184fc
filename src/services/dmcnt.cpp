#include "dmcnt.h"
#include "charts.h"
#include "shell/handoff.h"
#include "toolkit/form.h"
#include "toolkit/messages.h"

// ---- accounts

static void tellInactive(const ChartOf &c, const QString &account)
{
    tell(QString("La cuenta %1%2 está inactiva.").arg(c.sign, account));
}
static qint64 errorOf(const ChartOf &c, const QString &account)
{
    return fdm.Quorvan.value(QString("select ERROR from %1(?)").arg(c.check), {account}).integer();
}
static bool valid(const ChartOf &c, const QString &account)
{
    const char *const problems[] = {"El código de cuenta %1está incompleto o demasiado largo.",
                                    "La cuenta %1es de nivel inferior al mínimo afectable.",
                                    "La cuenta %1indicada tiene auxiliares definidos."};
    const auto error = errorOf(c, account);
    if (error == 1) {
        if (!ask(QString("La cuenta %1especificada no existe. Desea Crearla?").arg(c.sign))) return false;
        Form::give(fdmcnt.cuenta_elegida, account);
        return Form::creates(c.create, [&c, account] { return errorOf(c, account) == 0; });
    }
    if (error >= 2 && error <= 4) tell(QString(problems[error - 2]).arg(c.sign));
    if (error == 5) tellInactive(c, account);
    return error == 0;
}
bool Tfdmcnt::valide_cuenta(const QString &account) { return valid(chartOf(Chart::Local), account); }
bool Tfdmcnt::valide_cuenta_niif(const QString &account) { return valid(chartOf(Chart::Niif), account); }

static QString name(const ChartOf &c, const QString &account)
{
    const Row r = fdm.Quorvan.row(
        QString("select CUEN_NOM, CUEN_ACTIVA from %1 where CUEN_COD = ?").arg(c.table), {account});
    if (r[1].text() != "N") return r[0].text();
    tellInactive(c, account);
    return {};
}
QString Tfdmcnt::nom_cuenta(const QString &account) { return name(chartOf(Chart::Local), account); }
QString Tfdmcnt::nom_cuenta_niif(const QString &account) { return name(chartOf(Chart::Niif), account); }

QString Tfdmcnt::padre(const QString &account)
{
    return fdm.Quorvan.value("select PADRE from PADRE(?)", {account}).text();
}
Amount Tfdmcnt::saldo_cuenta(const QString &account, const QString &date)
{
    return fdm.Quorvan.value("select SALDO from SALDO_CUENTA(?, ?)", {account, date}).amount();
}

// ---- cost centres and assets

bool Tfdmcnt::valide_centro(const QString &project, const QString &centre, const QString &subcentre)
{
    if (fdm.Quorvan.value("select OK from EXISTE_CENTRO(?, ?, ?)", {project, centre, subcentre}).text() == "S")
        return true;
    tell("Proyecto-Centro-subcentro Inactivo o no encontrado.");
    return false;
}
QString Tfdmcnt::nom_proyecto(const QString &project)
{
    return fdm.Quorvan.value("select PROY_NOM from PROYECTOS where PROY_COD = ?", {project}).text();
}
QString Tfdmcnt::nom_centro(const QString &project, const QString &centre)
{
    return fdm.Quorvan.value("select CENT_NOM from CENTROS where PROY_COD = ? and CENT_COD = ?", {project, centre})
        .text();
}
QString Tfdmcnt::nom_subcentro(const QString &project, const QString &centre, const QString &subcentre)
{
    return fdm.Quorvan.value("select SUBC_NOM from SUBCENTROS where PROY_COD = ? and CENT_COD = ? and SUBC_COD = ?",
                             {project, centre, subcentre}).text();
}
QString Tfdmcnt::desc_activo(const QString &asset)
{
    return asset.isEmpty()
               ? QString()
               : fdm.Quorvan.value("select ACFJ_DESC from ACTIVOS_FIJOS where ACFJ_COD = ?", {asset}).text();
}

// ---- pickers

static QString pickFrom(Chart chart, const QString &beginning)
{
    handoff.seleccion_cuenta = true;
    fdmcnt.texto_busqueda = beginning;
    const auto picker = Form::make(chartOf(chart).list);
    const bool chosen = picker && picker->exec() == Form::Ok;
    handoff.seleccion_cuenta = false;
    const QString account = std::exchange(fdmcnt.cuenta_elegida, {});
    return chosen ? account : QString();
}
QString Tfdmcnt::pickAccount(const QString &beginning) { return pickFrom(Chart::Local, beginning); }
QString Tfdmcnt::pickAccountNiif(const QString &beginning) { return pickFrom(Chart::Niif, beginning); }

Tfdmcnt::Centro Tfdmcnt::pickCentre()
{
    handoff.seleccion_cuenta = true;
    const auto picker = Form::make("Tfcentros");
    const bool chosen = picker && picker->exec() == Form::Ok;
    handoff.seleccion_cuenta = false;
    const Centro c{
        std::exchange(proyecto_elegido, {}), std::exchange(centro_elegido, {}), std::exchange(subcentro_elegido, {})};
    return chosen ? c : Centro();
}

QString Tfdmcnt::pickConcept()
{
    return Form::exec("Tfconceptos") == Form::Ok ? std::exchange(concepto_contable_elegido, {}) : QString();
}

// ---- vouchers

bool Tfdmcnt::existe_ComContable(const QString &type, const QString &prefix, const QString &number)
{
    if (number.isEmpty()) return false;
    comprobante_editar =
        fdm.Quorvan
            .value(
                "select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where TICO_COD = ? and PRCO_PREF = ? and ENCO_NUMERO = ?",
                {type, prefix, Tfdm::complete_numero(number)})
            .text();
    return !comprobante_editar.isEmpty();
}

void Tfdmcnt::openVoucher(const QString &key)
{
    fdm.require("CONTABILIDAD", 31);
    fdmcnt.comprobante_editar = key;
    Form::open("Tfedtmovimien");
}

Tfdm::Checked Tfdmcnt::valide_NumComConta(
    const QString &type, const QString &prefix, const QString &counter, const QString &number)
{
    comprobante_editar.clear();
    if (!existe_ComContable(type, prefix, number)) return {true, number};
    if (number != counter) {
        if (ask("Comprobante " + number + " previamente registrado. Consultar?"))
            return {true, number, comprobante_editar};
        comprobante_editar.clear();
        return {false};
    }
    QString next = counter;                               // somebody used it meanwhile
    do next = Tfdm::complete_numero(QString::number(next.toLongLong() + 1));
    while (existe_ComContable(type, prefix, next));
    fdm.Quorvan.execute(
        "update PREFIJOS_CONTA set PREF_NUMERO = ? where TICO_COD = ? and PRCO_PREF = ?", {next, type, prefix});
    return {true, next};
}

// ---- the working period

[[maybe_unused]] static const bool registered = (fdm.onEntry.push_back([] { fdmcnt.readPeriod(); }), true);

void Tfdmcnt::readPeriod()
{
    const Row r = fdm.Quorvan.row("select USER_ANOCNT, USER_PERCNT from USUARIO where USER_COD = ?", {fdm.usuario});
    const QDate today = QDate::currentDate();
    ano_trabajo = r[0].isEmpty() ? QString::number(today.year()) : r[0].text();
    mes_trabajo = r[1].isNull() ? today.month() - 1 : int(r[1].integer());
}

int Tfdmcnt::ano_inicio() const { return fdm.number("CONTABILIDAD", "GENERAL", "AÑO DE INICIO"); }
int Tfdmcnt::mes_inicio() const { return fdm.number("CONTABILIDAD", "GENERAL", "MES DE INICIO") - 1; }

void Tfdmcnt::mes_menos()
{
    if (ano_trabajo.toInt() <= ano_inicio()) {
        if (mes_inicio() < mes_trabajo) --mes_trabajo;
        else QApplication::beep();
    } else if (mes_trabajo > 0) {
        --mes_trabajo;
    } else {
        mes_trabajo = 12;
        ano_trabajo = QString::number(ano_trabajo.toInt() - 1);
    }
    storePeriod();
}

void Tfdmcnt::mes_mas()
{
    if (mes_trabajo > 11) {
        mes_trabajo = 0;
        ano_trabajo = QString::number(ano_trabajo.toInt() + 1);
    } else ++mes_trabajo;
    storePeriod();
}

void Tfdmcnt::storePeriod()
{
    fdm.Quorvan.execute("update USUARIO set USER_ANOCNT = ?, USER_PERCNT = ? where USER_COD = ?",
        {ano_trabajo, mes_trabajo, fdm.usuario});
}

int Tfdmcnt::ultimo_dia_mes() const
{
    static const int days[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31, 31};
    return mes_trabajo == 1 && ano_trabajo.toInt() % 4 == 0 ? 29 : days[mes_trabajo];
}

QString Tfdmcnt::compone_fecha_admin(int day) const
{
    const int fitting = std::clamp(day, 1, ultimo_dia_mes());
    if (fitting != day) QApplication::beep();
    return QString("%1/%2/%3").arg(ano_trabajo).arg(mes_trabajo + 1, 2, 10, QChar('0')).arg(fitting, 2, 10, QChar('0'));
}
QString Tfdmcnt::compone_fecha(int day) const { return compone_fecha_admin(day).remove('/'); }
