// What a search by words finds is what LIKE finds in the rows themselves, also after they changed.
#include "support/company.h"

struct SearchedWords : Company {
    QString found(const QString &procedure, const QString &key)
    {
        return value("select list(K, ' ') from (select " + key + " K from " + procedure + " order by 1)").text();
    }
    static QString plain(QString text)                     // in capitals without accents; ñ is a letter of its own
    {
        text = "upper(" + text + ')';
        for (const char *accent : {"ÁA", "ÉE", "ÍI", "ÓO", "ÚU", "ÜU"})
            text = QString("replace(%1, '%2', '%3')").arg(text, QString(accent).left(1), QString(accent).right(1));
        return text;
    }
    static QString condition(const QString &text, const QStringList &words, bool any)
    {
        QStringList each;
        for (const QString &w : words) each << plain(text) + " like " + plain("'%" + w + "%'");
        return each.isEmpty() ? "1 = 1" : '(' + each.join(any ? " or " : " and ") + ')';
    }
    static QString arguments(const QStringList &words, bool any, int field)
    {
        QStringList w;
        for (int i = 0; i < 5; ++i) w << (i < words.size() ? "'%" + words[i] + "%'" : "''");
        return w[0] + (any ? ", 'S', " : ", 'N', ") + QString::number(field) + ", " + w.mid(1).join(", ");
    }
    void compare()
    {
        static const QStringList searches[] = {
            {}, {"arroz"}, {"é"}, {"arroz", "tom"}, {"0001"}, {"a%z"}, {"azucar"}, {"munoz"}, {"MUÑOZ"},
            {"9", "1", "2", "3", "4"}, {"''"}};
        static const char *articles[] = {"ARTI_COD", "ARTI_DES",
            "coalesce(ARTI_DESCORTA, '') || ' ' || coalesce(ARTI_OBS, '')",
            "coalesce((select list(COBA_COD, ' ') from BARRAS_ARTICULO B where B.ARTI_COD = A.ARTI_COD), '')"};
        static const char *customers[] = {"T.TERC_NIT", "TERC_NOM", "coalesce(TERC_CONTACTO, '')", "CLIE_COD"};
        for (const QStringList &words : searches)
            for (bool any : {true, false})
                for (int field = 0; field < 4; ++field) {
                    SCOPED_TRACE(QString("%1, %2, %3").arg(words.join(' ')).arg(any).arg(field).toStdString());
                    EXPECT_EQ(found("CONSULTA_ARTICULOS_VTAS(current_date, 'S', 'FACTURACION', 1, " +
                                        arguments(words, any, field) + ")",
                                  "CODIGO"),
                        found("ARTICULO A where " + condition(articles[field], words, any), "ARTI_COD"));
                    EXPECT_EQ(found("BUSQUEDA_CLIENTES('S', 0, " + arguments(words, any, field) + ")", "NIT"),
                        found("TERCEROS T join CLIENTES C on C.TERC_NIT = T.TERC_NIT where TERC_CLIE = 'S' and " +
                                  condition(customers[field], words, any),
                            "T.TERC_NIT"));
                }
    }
};

TEST_F(SearchedWords, FindWhatLikeFinds)
{
    set("FACTURACION", "ARTICULOS", "VER EXISTENCIA EN CONSULTA ARTICULOS", "NO");          // quicker
    compare();
    execute(
        "update ARTICULO set ARTI_DES = 'Señuelo ''zzz''', ARTI_OBS = 'arroz para ' || ARTI_DES where ARTI_COD = '000001'");
    execute("insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_UNIDAD) values ('x1', 'Arroz nuevo', 'UNIDAD')");
    execute(
        "insert into BARRAS_ARTICULO (COBA_COD, ARTI_COD, COBA_DES, COBA_UNIDAD) values ('77x', 'x1', '', 'UNIDAD')");
    execute("update ARTICULO set ARTI_COD = 'zz' where ARTI_COD = 'x1'");
    execute(
        "update TERCEROS set TERC_NOM = 'Arroz Ltda.', TERC_CONTACTO = null where TERC_NIT = (select min(TERC_NIT) from CLIENTES)");
    execute(
        "delete from BARRAS_ARTICULO where ARTI_COD = '000003' or COBA_COD = (select max(COBA_COD) from BARRAS_ARTICULO)");
    execute(
        "insert into BARRAS_ARTICULO (COBA_COD, ARTI_COD, COBA_DES, COBA_UNIDAD) select '0001', ARTI_COD, ARTI_DES, ARTI_UNIDAD from ARTICULO where ARTI_COD = '000004'");
    compare();
}
