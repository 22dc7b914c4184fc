#include "dmter.h"
#include "dmfact.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/form.h"
#include "toolkit/messages.h"
#include <QRegularExpression>

static Row party(const QString &nit)
{
    return fdm.Quorvan.row(
        "select TERC_NOM, TERC_ESTADO, TERC_CLIE, TERC_PROV, TERC_CONDUCTOR from TERCEROS where TERC_NIT = ?", {nit});
}

// Whoever has lost the role keeps his record, which receivables and payables still read.
enum Role { Marked, Any };
static Row playing(const Row &r, Role role, const char *mark)
{
    return role == Any || r[mark].text() == "S" ? r : Row();
}

static Row customer(const QString &nit, Role role = Marked)
{
    return playing(
        fdm.Quorvan.row(
            "select TERC_NOM, TERC_CLIE, VEND_COD, iif(TERC_ESTADO = 'N', 'I', CLIE_ESTADO) CLIE_ESTADO, CLIE_RTEFTE, CLIE_RTEIVA, CLIE_RTEICA, CLIE_RTCREE, CLIE_RTFTEBASE, "
            "CLIE_DTOMAX, CLIE_CUPO, C.COBR_COD, COBR_ESTADO "
            "from TERCEROS T join CLIENTES C on C.TERC_NIT = T.TERC_NIT left join COBRADORES B on B.COBR_COD = C.COBR_COD "
            "where T.TERC_NIT = ?",
            {nit}),
        role, "TERC_CLIE");
}

static Row supplier(const QString &nit, Role role = Marked)
{
    return playing(
        fdm.Quorvan.row(
            "select TERC_NOM, TERC_PROV, TERC_ESTADO, PROV_RETEFTE, PROV_RTEIVA, PROV_RTEICA, PROV_RTCREE, PROV_RTFTEBASE, PROV_RTICABASE, "
            "PROV_SIMPLIFICADO from TERCEROS T join PROVEEDORES P on P.TERC_NIT = T.TERC_NIT where T.TERC_NIT = ?",
            {nit}),
        role, "TERC_PROV");
}

// ---- names

static QString when(bool holds, const Value &name) { return holds ? name.text() : QString(); }

QString Tfdmter::nom_tercero(const QString &nit)
{
    const Row r = party(nit);
    return when(r["TERC_ESTADO"].text() == "S", r["TERC_NOM"]);
}
QString Tfdmter::nombre_cliente(const QString &nit) { return customer(nit)["TERC_NOM"].text(); }
QString Tfdmter::nombre_proveedor(const QString &nit) { return supplier(nit)["TERC_NOM"].text(); }
QString Tfdmter::nombre_conductor(const QString &nit)
{
    const Row r = party(nit);
    return when(r["TERC_CONDUCTOR"].text() == "S", r["TERC_NOM"]);
}

bool Tfdmter::existe_nit(const QString &nit) { return bool(party(nit)); }
bool Tfdmter::valide_conductor(const QString &nit) { return party(nit)["TERC_CONDUCTOR"].text() == "S"; }
QString Tfdmter::valide_proveedor(const QString &nit)
{
    const Row r = party(nit);
    return when(r["TERC_ESTADO"].text() == "S", r["TERC_PROV"]);
}
QString Tfdmter::valide_solocliente(const QString &nit) { return party(nit)["TERC_CLIE"].text(); }

bool Tfdmter::valide_tercero(const QString &nit)
{
    if (fdm.Quorvan.value("select OK from EXISTE_TERCERO(?)", {nit}).text() == "S") return true;
    tell("Tercero Inactivo o no encontrado.");
    return false;
}

Value Tfdmter::dv(const QString &nit)
{
    static const int weights[] = {3, 7, 13, 17, 19, 23, 29, 37, 41, 43, 47, 53, 59, 67, 71};
    static const QRegularExpression digits("^[0-9]{0,15}$");
    if (!digits.match(nit).hasMatch()) {
        tell("El NIT debe tener solo dígitos, máximo 15.");
        return {};
    }
    int sum = 0;
    for (int i = 0; i < nit.size(); ++i) sum += nit[nit.size() - 1 - i].digitValue() * weights[i];
    const int rest = sum % 11;
    return rest < 2 ? rest : 11 - rest;
}

QString Tfdmter::pickParty(const QString &words)
{
    handoff.seleccion_cuenta = true;
    nombre_elegido = words;
    const auto search = Form::make("Tfterceros");
    const bool chosen = search && search->exec() == Form::Ok;
    handoff.seleccion_cuenta = false;
    nombre_elegido.clear();
    const QString nit = std::exchange(nit_elegido, {});
    return chosen ? nit : QString();
}

QString Tfdmter::pickCustomer(const QString &from)
{
    nit_elegido = from;
    const bool chosen = Form::exec("Tfbuscclie") == Form::Ok;
    const QString nit = std::exchange(nit_elegido, {});
    return chosen ? nit : QString();
}

static QString pickedIn(const char *form, const QString &words, QString &answer)
{
    handoff.modo_consulta = false;
    fdmter.nombre_elegido = words;
    const auto search = Form::make(form);
    const bool chosen = search && search->exec() == Form::Ok;
    fdmter.nombre_elegido.clear();
    const QString key = std::exchange(answer, {});
    return chosen ? key : QString();
}
QString Tfdmter::pickSupplier(const QString &nitOrWords)
{
    const bool known = existe_nit(nitOrWords);
    nit_elegido = known ? nitOrWords : QString();
    return pickedIn("Tfbuscprove", known ? QString() : nitOrWords, nit_elegido);
}
QString Tfdmter::pickDriver(const QString &words) { return pickedIn("Tfbusconductor", words, nit_elegido); }
QString Tfdmter::pickVehicle(const QString &words) { return pickedIn("Tfvehiculos", words, vehiculo_elegido); }
QString Tfdmter::pickRoute()
{
    const bool chosen = Form::exec("Tfrutas") == Form::Ok;
    const QString route = std::exchange(ruta_elegida, {});
    return chosen ? route : QString();
}

QString Tfdmter::ofAgency()
{
    return fdm.sucursal ? QString("SUCU_ID = %1 or SUCU_ID = 0 or SUCU_ID is null").arg(fdm.sucursal) : QString();
}

// ---- withholdings

static Tfdmter::Party withheldByCustomer(const Row &r)
{
    return {.found = bool(r), .name = r["TERC_NOM"].text(), .rtefte = r["CLIE_RTEFTE"], .rteiva = r["CLIE_RTEIVA"],
            .rteica = r["CLIE_RTEICA"], .rtcree = r["CLIE_RTCREE"], .vendedor = r["VEND_COD"],
            .cobrador = r["COBR_ESTADO"].text() == "S" ? r["COBR_COD"] : Value()};
}

Tfdmter::Party Tfdmter::valide_cliente(const QString &nit, const char *inactive)
{
    const Row r = customer(nit);
    const QString state = r["CLIE_ESTADO"].text();
    if (!r || (fdm.modulo == "FACTURACION" ? state == "A" : state != "I")) return withheldByCustomer(r);
    tell(inactive);
    return {.name = Party::blocked};
}
Tfdmter::Party Tfdmter::valide_retenCartera(const QString &nit) { return withheldByCustomer(customer(nit, Any)); }
Tfdmter::Party Tfdmter::valide_clientCartera(const QString &nit)
{
    const Party p = withheldByCustomer(customer(nit));
    return {.found = p.found, .name = p.name, .cobrador = p.cobrador};
}

static Tfdmter::Party withheldFromSupplier(const Row &r)
{
    if (r["TERC_ESTADO"].text() != "S") return {};
    return {.found = true, .name = r["TERC_NOM"].text(), .rtefte = r["PROV_RETEFTE"], .rteiva = r["PROV_RTEIVA"],
            .rteica = r["PROV_RTEICA"], .rtcree = r["PROV_RTCREE"], .simplificado = r["PROV_SIMPLIFICADO"].text()};
}

Tfdmter::Party Tfdmter::valide_retenciones(const QString &nit) { return withheldFromSupplier(supplier(nit, Any)); }

Tfdmter::Party Tfdmter::valide_proveedor_ret(const QString &nit, const Party &entered)
{
    Party p = withheldFromSupplier(supplier(nit));
    if (!p) return p;
    for (Value Party::*rate : {&Party::rtefte, &Party::rteiva, &Party::rteica, &Party::rtcree})
        if ((entered.*rate).amount() != 0) p.*rate = entered.*rate;
    if (p.simplificado == "S")
        p.rteiva = Amount::parse(
            fdm.configuracion("COMPRAS", "FACTURAS", "PORCENTAJE DE RETENCION DE IVA PARA REGIMEN SIMPLIFICADO"));
    return p;
}

// ---- amounts

Amount Tfdmter::cupo_credito(const QString &nit) { return customer(nit)["CLIE_CUPO"].amount(); }
Amount Tfdmter::base_rtfte_cli(const QString &nit) { return customer(nit)["CLIE_RTFTEBASE"].amount(); }
Amount Tfdmter::descuento_max(const QString &nit) { return customer(nit)["CLIE_DTOMAX"].amount(); }
int Tfdmter::cobrador_cliente(const QString &nit) { return int(customer(nit)["COBR_COD"].integer()); }
Amount Tfdmter::base_rtfte(const QString &nit) { return supplier(nit)["PROV_RTFTEBASE"].amount(); }
Amount Tfdmter::base_rtica(const QString &nit) { return supplier(nit)["PROV_RTICABASE"].amount(); }

Amount Tfdmter::saldo_cliente(const QString &nit, QDate date, const Value &currency)
{
    return fdm.Quorvan.value("select SALDO from SALDO_CLIENTE(?, ?, ?)", {nit, date.addDays(1), currency}).amount();
}

Amount Tfdmter::cartera_vencida_cliente(const QString &nit, QDate date)
{
    return fdm.Quorvan.value("select sum(SALDO) from VENCIDO_CLIENTE(?, ?, 0, 'S')", {nit, date}).amount();
}

Amount Tfdmter::precio_proveedor(const QString &article, const QString &nit, QDate date)
{
    if (article.isEmpty() || nit.isEmpty()) return 0;
    return fdm.Quorvan.value("select COSTO from COSTO_PROVEEDOR(?, ?, ?)", {article, nit, date}).amount();
}
