// Who did what. The database writes the rows of documents itself.
#include "dm.h"

void Tfdm::grabe_auditoria(bool login)
{
    Quorvan.execute("execute procedure REGISTRE_VISITA(?, ?)", {login ? 198 : 199, modulo});
}

QString Tfdm::razon_anulacion(int type, const QString &id)
{
    const Row r = Quorvan.row(
        "select a.AUDI_RAZON, a.AUDI_USUARIO, m.MOAN_NOM from AUDITORIA a left join MOTIVO_ANULACION m "
        "on m.MOAN_ID = a.AUDI_MOTIVO where a.TIDO_COD = ? and a.AUDI_IDDOC = ? and a.AUDI_OPER = 'A'",
        {type, id});
    QString reason = r[0].text();
    if (!r[2].isEmpty()) reason = r[2].text() + ":" + reason;
    return (reason.isEmpty() ? "Sin explicación del usuario" : reason) + ". Anulado por:" + r[1].text();
}

QString Tfdm::auditoria(int type, const Value &keyOrCode, const QString &operations, const QString &between)
{
    const bool code = std::holds_alternative<QString>(keyOrCode.data);
    const Row r = Quorvan.row(
        QString("select first 1 AUDI_FECHA, AUDI_HORA, AUDI_USUARIO from AUDITORIA where TIDO_COD = ? and %1 = ? "
                "and position(AUDI_OPER, cast(? as varchar(4))) > 0 order by AUDI_FECHA desc, AUDI_HORA desc")
            .arg(code ? "AUDI_COD" : "AUDI_IDDOC"),
        {type, keyOrCode, operations});
    if (!r) return {};
    return QStringList{r[0].date().toString(Qt::ISODate), r[1].time().toString("HH:mm:ss"), r[2].text()}.join(between);
}
