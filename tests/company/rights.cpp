// What people can do with their own names and passwords, past the program: their work, and nothing against the books.
#include "sales.h"

TEST(Rights, ASellerCannotTouchWhatIsNotHis)
{
    const QString root = companyRoot(), path = root + "/datos/001/quorvan.fdb", general = root + "/datos/general.fdb";
    Connection owner{Login{path}};
    owner.execute("update USUARIO set USER_MAILPASS = 'de ' || USER_COD");
    const auto refused = [](const QString &database, const char *sql) {
        for (const char *role : {"PROGRAMA", ""})
            try {
                Connection(Login{.path = database, .user = "VENDEDOR1", .role = role}).execute(sql);
                ADD_FAILURE() << sql;
            } catch (const DatabaseError &) {
            }
    };
    refused(general, "update USUARIO set USUA_ADMIN = 'S'");
    refused(general, "delete from COMPANIA_USUARIO");
    for (const char *sql : {
             "update ACCESO_USUARIO set ACUS_SI = 'S'",
             "insert into ACCESO_USUARIO values ('VENDEDOR1', 'OTRO', 1, 'S')",
             "update CONFIGURACION set CONF_VALOR = ''",
             "delete from AUDITORIA",
             "update AUDITORIA set AUDI_USUARIO = 'CAJERO'",
             "insert into AUDITORIA (TIDO_COD) values (31)",
             "delete from MOVIMIENTO_ARTICULO",
             "update MOVIMIENTO_CLIENTES set MVCL_VALOR = 0",
             "execute procedure PAY_DOCUMENT(1, 31, 1)",
             "execute procedure TAKE_BACK(31, 1)",
             "execute procedure MOVE_ARTICLE(14, 0, 1, current_date, 'N', '000001', '01', null, 500, 1)",
             "select gen_id(ID_AUDITORIA, -9) from RDB$DATABASE",
             "select USER_MAILPASS from USUARIOS",
             "update USUARIO set USER_MAILPASS = ''",
             "update USUARIO set VEND_COD = 1 where USER_COD = 'CAJERO'",
             "grant PROGRAMA to user OTRO",
             "alter procedure MEASURE_INDEXES as begin end",
         })
        refused(path, sql);
    Connection seller{Login{.path = path, .user = "VENDEDOR1", .role = "PROGRAMA"}};
    EXPECT_EQ(seller.value("select list(USER_MAILPASS) from USUARIO").text(), "de VENDEDOR1");
}

TEST(Rights, WhoAnnulsSaysWhyOnce)
{
    const QString path = companyRoot() + "/datos/001/quorvan.fdb";
    Connection owner{Login{path}}, seller{Login{.path = path, .user = "VENDEDOR1", .role = "PROGRAMA"}};
    const char *const explain = "update AUDITORIA set AUDI_RAZON = ? where TIDO_COD = 31 and AUDI_OPER = 'A' order by AUDI_ID desc rows 1";
    const char *const annul = "update FACTURAS set FACT_ANULADO = 'S' where FACT_ANULADO = 'N' and PREF_PRE = 'FB' order by FACT_ID desc rows 1";
    seller.execute(annul);
    seller.execute(explain, {"Se repitió"});
    EXPECT_EQ(refusal([&] { seller.execute(explain, {"Otra cosa"}); }), "La razón de una anulación no se cambia.");
    Connection(Login{.path = path, .user = "CAJERO", .role = "PROGRAMA"}).execute(annul);
    EXPECT_EQ(refusal([&] { seller.execute(explain, {"Error del cajero"}); }), "La razón de una anulación no se cambia.");
}

TEST(Rights, CanBeGivenAgainWhilePeopleWork)
{
    const QString path = companyRoot() + "/datos/001/quorvan.fdb";
    Connection owner{Login{path}};
    const auto rights = [&] {
        return owner.value("select count(*) from RDB$USER_PRIVILEGES where RDB$USER = 'PROGRAMA'").integer();
    };
    const qint64 before = rights();
    // a new ledger, written by a trigger alone
    owner.execute("create table SALDO_NUEVO (MARCA varchar(10))");
    owner.execute("create trigger MARCAS_SALDO for MARCAS after insert as "
                  "begin insert into SALDO_NUEVO values (new.MARC_COD); end");
    // a report with a column that is named like a table, which it only reads
    owner.execute("create procedure INFORME_NUEVO returns (MARCAS integer) as "
                  "begin for select count(*) from MARCAS into MARCAS do suspend; end");
    Connection seller{Login{.path = path, .user = "VENDEDOR1", .role = "PROGRAMA"}};
    owner.close();
    QProcess isql;
    isql.setProcessChannelMode(QProcess::ForwardedChannels);
    isql.start("isql-fb", {"-q", "-b", "-user", "SYSDBA", path, "-i", source("/company/rights.sql")});
    ASSERT_TRUE(isql.waitForFinished(-1) && isql.exitCode() == 0);
    owner.open(Login{path});
    EXPECT_EQ(rights(), before + 2);                      // to read the one, and to run the other
    seller.execute("insert into MARCAS (MARC_COD, MARC_NOM) values ('~1', 'Nueva')");
    EXPECT_EQ(seller.value("select MARCA from SALDO_NUEVO").text(), "~1");
    EXPECT_GT(seller.value("select MARCAS from INFORME_NUEVO").integer(), 0);
}
