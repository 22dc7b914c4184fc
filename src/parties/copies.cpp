#include "copies.h"
#include "shell/dm.h"
#include "shell/replication.h"

// What somebody is there besides, he stays, with the account that he has as such.
static void keepRoles(Connection &other, Row &party)
{
    static const std::pair<const char *, const char *> roles[] = {{"TERC_CLIE", "TERC_CTACLIENTE"}, {"TERC_PROV", "TERC_CTAPROV"},
        {"TERC_EMPL", "TERC_CTAEMPL"}, {"TERC_ADMINI", nullptr}, {"TERC_CONDUCTOR", nullptr}, {"TERC_TRANS", nullptr}};
    const Row there = other.row("select * from TERCEROS where TERC_NIT = ?", {party["TERC_NIT"]});
    if (!there) return;
    for (const auto &[role, account] : roles) {
        if (party[role] == "S" || !(there[role] == "S")) continue;
        put(party, role, "S");
        if (account) put(party, account, there[account]);
    }
}

static void sendParty(Connection &here, Connection &other, const QString &nit)
{
    Rows party = known(other, "TERCEROS",
        here.select(
            "select TERC_NIT, TERC_NOM, TERC_TIPOID, TERC_CLIE, TERC_PROV, TERC_EMPL, TERC_ESTADO, TERC_ADMINI, TERC_CONDUCTOR, TERC_TRANS, TERC_NITCONTA, "
            "PAIS_ID, TERC_DIR, TERC_CIU, TERC_TEL, TERC_CONTACTO, TERC_EMAIL, TERC_FAX, TERC_CEL, TERC_CTARTFTE, TERC_CTARTIVA, TERC_CTARTICA, "
            "TERC_CTAVENTA, TERC_CTACLIENTE, TERC_CTAPROV, TERC_CTAEMPL, TERC_DV, CIUD_COD, TERC_USUARIO, TERC_APELLIDO1, TERC_APELLIDO2, TERC_NOMBRE1, "
            "TERC_NOMBRE2, TERC_EXENTO, TERC_ANIV, TERC_BARRIO, TERC_DVDIAN, TERC_SIMPLIFICA from TERCEROS where TERC_NIT = ?",
            {nit}), {"PAIS_ID", "CIUD_COD", "TERC_TIPOID"});
    for (Row &r : party) keepRoles(other, r);
    sendRows(other, "TERCEROS", party);
}

static void sendTerms(Connection &here, Connection &other, const QString &nit)
{
    sendRows(other, "CLIENTES", known(other, "CLIENTES",
        here.select(
            "select TERC_NIT, CLIE_COD, CLIE_ESTADO, coalesce(CLIE_RTEFTE, 0) CLIE_RTEFTE, coalesce(CLIE_RTEIVA, 0) CLIE_RTEIVA, "
            "coalesce(CLIE_RTEICA, 0) CLIE_RTEICA, coalesce(CLIE_RTFTEBASE, 0) CLIE_RTFTEBASE, coalesce(CLIE_DTOMAX, 0) CLIE_DTOMAX, "
            "coalesce(CLIE_CUPO, 0) CLIE_CUPO, COBR_COD, VEND_COD, LIPR_COD, coalesce(CLIE_DIAS, 0) CLIE_DIAS, CLIE_FECHA, CLIE_ANIV, CLIE_USUARIO, "
            "GRCA_COD, coalesce(CLIE_DIASBLOQ, 0) CLIE_DIASBLOQ, CLIE_DETALLE, coalesce(CLIE_FACC, 0) CLIE_FACC, CLIE_INSTRUCCIONES, "
            "coalesce(SUCU_ID, 0) SUCU_ID, SUBZ_COD, CLIE_CANAL, CLIE_SUBCANAL, CLIE_DSCTO, CLIE_CALIFICA, CLIE_CAMPO1, CLIE_CAMPO2, CLIE_CAMPO3, "
            "CLIE_MONTO1, CLIE_MONTO2, CLIE_CHECK1, CLIE_CHECK2, CLIE_CHECK3, CLIE_CHECK4, CLIE_CHECK5, CLIE_CHECK6, CLIE_FPAGO, CLIE_SECUENCIAV, "
            "CLIE_SECUENCIAE, CLIE_SECUENCIALL, CLIE_LLAMADA, CLIE_VISITA, CLIE_ENTREGA, ZONA_ID, CLIE_DIRE, CLIE_BARRIOE, CLIE_VALORMES, CLIE_CODOBL, "
            "CLIE_EXENTO, CLIE_PEDIDOS, CLIE_INSTCARTERA, CLIE_RESALTAR, CLIE_MAILCART, CLIE_BARRIO, CLIE_RTICABASE from CLIENTES where TERC_NIT = ?",
            {nit}), {"COBR_COD", "VEND_COD", "GRCA_COD", "SUBZ_COD", "ZONA_ID", "CLIE_CANAL", "CLIE_DSCTO"},
        {{"LISTA_PRECIOS", {"LIPR_COD"}, {"LIPR_COD"}}, {"SUBCANAL", {"CLIE_CANAL", "CLIE_SUBCANAL"}, {"CANA_COD", "SUBC_COD"}}}));
}

void bringCustomer(Connection &here, Connection &other, const QString &nit)
{
    if (other.row("select TERC_NIT from CLIENTES where TERC_NIT = ?", {nit})) return;
    const Value account = here.value("select TERC_CTACLIENTE from TERCEROS where TERC_NIT = ?", {nit});
    const char *becomes = "update TERCEROS set TERC_CLIE = 'S', TERC_CTACLIENTE = coalesce(nullif(TERC_CTACLIENTE, ''), ?) where TERC_NIT = ?";
    if (!other.execute(becomes, {account, nit}).affected) sendParty(here, other, nit);
    sendTerms(here, other, nit);
}

void replicateCustomer(const QString &nit)
{
    if (!fdm.enabled("CARTERA", "CLIENTES", "REPLICAR CAMBIOS DE CLIENTES")) return;
    replicate({'T'}, nit, [nit](Connection &here, Connection &other) {
        sendParty(here, other, nit);
        sendTerms(here, other, nit);
    });
}
