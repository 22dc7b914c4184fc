#include "dmimport.h"
#include "shell/dm.h"

QString Tfdmimport::nombre_transportador(const QString &nit)
{
    return fdm.Quorvan
        .value("select TERC_NOM from TERCEROS join TRANSPORTADORES_INTERNAC using (TERC_NIT) "
               "where TERC_NIT = ? and TERC_TRANS = 'S'",
            {nit})
        .text();
}

QString Tfdmimport::nombre_deposito(const Value &code)
{
    const Row r = fdm.Quorvan.row(
        "select DETO_COD, TERC_NOM from DEPOSITOS join TERCEROS using (TERC_NIT) where DETO_COD = ? and TERC_DEPOS = 'S'",
        {code});
    deposito = int(r[0].integer());
    return r[1].text();
}
