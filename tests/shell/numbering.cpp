#include "support/company.h"

struct Numbering : Company {
    void invoice(const char *number)
    {
        execute(
            "insert into FACTURAS (FACT_ID, PREF_PRE, FACT_NUMERO, FACT_FECHA, PTVT_ID, VEND_COD, TERC_NIT, FACT_IVAINC) "
            "select next value for ID_FACTURAS, 'ZZ', ?, current_date, 1, 1, '222222222222', 'N' from RDB$DATABASE",
            {number});
    }
};

TEST_F(Numbering, MovesPastNumbersThatOthersUsedAndOffersOldOnes)
{
    execute("insert into PREFIJOS (TIDO_COD, PREF_PRE, PREF_ACTUAL, PREF_AUTO) values (31, 'ZZ', '00000125', 'N')");
    for (const char *n : {"00000125", "00000126", "00000127", "00000130"}) invoice(n);
    const auto check = [](const char *number) { return fdm.valide_numero(31, "ZZ", "00000125", number); };
    EXPECT_EQ(check("00000125").number, "00000128");
    EXPECT_EQ(check("00000129").number, "00000129");
    EXPECT_TRUE(check("").ok);

    const QString question = "Documento 00000130 previamente registrado. Consultar?";
    expect(question, Answer::Yes);
    const QString id = check("00000130").id;
    EXPECT_EQ(fdm.num_documento(31, id), "ZZ00000130");
    EXPECT_EQ(fdm.existe_numero(31, "ZZ", "00000130").id, id);
    expect(question, Answer::No);
    EXPECT_FALSE(check("00000130").ok);
}

TEST_F(Numbering, KnowsTheTableOfEveryType)
{
    for (int type = 1; type < 400; ++type) EXPECT_NO_THROW(fdm.numero_documento(type, "999999")) << type;
    EXPECT_TRUE(fdm.numero_documento(31, "999999").isEmpty());
    EXPECT_EQ(Tfdm::complete_numero("45") + Tfdm::complete_numero("1234567"), "0000451234567");
}

TEST_F(Numbering, OpensTheCommonPrefixOfAType)
{
    const auto state = [&] {
        return value(
            "select PREF_ACTIVO || PREF_AUTO || PREF_ACTUAL from PREFIJOS where TIDO_COD = 27 and PREF_PRE = '0000'")
            .text();
    };
    execute("delete from PREFIJOS where TIDO_COD = 27");
    fdm.registre_prefijo(27);
    EXPECT_EQ(state(), "SN000001");
    execute("update PREFIJOS set PREF_ACTIVO = 'N', PREF_ACTUAL = '000009' where TIDO_COD = 27");
    fdm.registre_prefijo(27);
    EXPECT_EQ(state(), "SN000009");
}
