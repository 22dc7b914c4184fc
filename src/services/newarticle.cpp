#include "newarticle.h"
#include "shell/replication.h"

const char *const newArticle = "ARTICULO";

bool isNewThere(Connection &here, const Connection &other, const QString &code)
{
    return std::ranges::any_of(here.select("select RPAE_SERVIDOR, RPAE_CIA from REPLICA_ARTICULO_ESTADO "
                                           "where RPAE_TIPO = 'A' and RPAE_TABLA = ? and ARTI_COD = ?", {newArticle, code}),
        [&](const Row &r) { return companyDatabase(r[0].text(), r[1].text()) == other.login().path; });
}

QString anotherThere(Connection &here, Connection &other, const QString &code, const QString &company)
{
    if (!isNewThere(here, other, code)) return {};
    const char *name = "select ARTI_DES from ARTICULO where ARTI_COD = ?";
    const Value there = other.value(name, {code}), ours = here.value(name, {code});
    if (there.isNull() || there == ours) return {};
    return "El código " + code + " es " + there.text() + " en la compañia " + company + ", y aquí es " + ours.text() + '.';
}
