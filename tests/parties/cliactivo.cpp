// Assets lent to customers, opened from the customer.
#include "services/dmcnt.h"
#include "services/dmter.h"
#include "support/company.h"
#include "support/keyboard.h"

struct LentAssets : Company {
    LentAssets()
    {
        showDesk();
        execute("delete from CLIENTE_ACTIVOS where TERC_NIT = ?", {nit});
    }
    ~LentAssets() override { closeForms(); }
    Form &openLoan(const char *form, const QString &asset = {}, QDate since = {})
    {
        fdmter.nit_abrir = nit;
        fdmcnt.activo_elegido = asset;
        fdmter.entrega_activo = since;
        return open(form);
    }
    QString loans()
    {
        return value("select list(CLAC_FECENT || '…' || coalesce(CLAC_FECRET, '') || coalesce(CLAC_OBSREC, '')) "
                     "from CLIENTE_ACTIVOS where TERC_NIT = ?", {nit}).text();
    }
    const QString nit = "900123456", asset = value("select min(ACFJ_COD) from ACTIVOS_FIJOS").text();
};

TEST_F(LentAssets, AnAssetIsLentAsSoonAsItIsChosen)
{
    Form &f = openLoan("Tfcliactivoe");
    expect("Los campos Código del activo,  son obligatorios.");
    press("F2");
    EXPECT_EQ(Desk::the->forms(), QList<Form *>{&f});
    fdmcnt.activo_elegido = asset;                        // in the list of assets
    f.activate();
    ::enter(f, "CLAC_VALOR", "850000");
    press("F2");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(value("select ACFJ_COD || CLAC_VALOR from CLIENTE_ACTIVOS where TERC_NIT = ? and CLAC_FECENT = current_date",
                  {nit}).text(), asset + "850000.00");
}

TEST_F(LentAssets, OfAnAssetThatWasLentTwiceTheChosenLoanEnds)
{
    for (const char *day : {"2015/01/10", "2016/02/20"})
        execute("insert into CLIENTE_ACTIVOS (TERC_NIT, ACFJ_COD, CLAC_FECENT) values (?, ?, ?)", {nit, asset, day});
    Form &f = openLoan("Tfcliactivor", asset, {2016, 2, 20});
    ::enter(f, "CLAC_FECRET", "2016/03/01");
    ::enter(f, "CLAC_OBSREC", "Rayada");
    press("F2");
    EXPECT_EQ(loans(), "2015-01-10…,2016-02-20…2016-03-01Rayada");

    Form &picture = openLoan("Tfcliactivoimg", asset, {2016, 2, 20});
    go(picture, "CLAC_IMAGEN");
    expectFile(source("/installation/anulado.bmp"));
    press("Return");
    press("F2");
    EXPECT_EQ(value("select list(CLAC_FECENT) from CLIENTE_ACTIVOS where TERC_NIT = ? and CLAC_IMAGEN is not null",
                  {nit}).text(), "2016-02-20");
}
