// Beneficiaries of the benefits programme: who they are, and what they bought under it.
#include "files.h"

void importBeneficiaries(ImportRun &run, const ImportRun::File &file);

struct Beneficiaries : Files {
    QStringList people(const QByteArray &content) { return import(FileLayout::Beneficiaries, content, importBeneficiaries, {';'}); }
    QString one(const char *nit)
    {
        const Row r = fdm.Quorvan.row("select TERC_NOM, CLIE_COD, CPMA_BARRAS, CLIE_CUPO, CPMA_CUPO, T.CIUD_COD from TERCEROS T join CLIENTES C on C.TERC_NIT = T.TERC_NIT "
                                      "join CLIENTES_PMA P on P.TERC_NIT = T.TERC_NIT where T.TERC_NIT = ?", {nit});
        QStringList all;
        for (const Value &v : r.values) all << v.text();
        return all.join('|');
    }
};

TEST_F(Beneficiaries, BecomeCustomersWholeOrNotAtAll)
{
    enter("CAJERO");
    const Row city = fdm.Quorvan.row("select first 1 CIUD_NOM, CIUD_COD from CIUDADES order by CIUD_COD desc");
    execute("update TERCEROS set TERC_ESTADO = 'N' where TERC_NIT = '900345678'");
    const QString known = value("select TERC_NOM from TERCEROS where TERC_NIT = '900234567'").text();
    const QByteArray file = "5001;;;Ruiz;Mora;Ana;;;" + city[0].text().toLatin1() + ";;;;;;T-1;;;;;150;Salud;3;2026/01/01;2026/12/31\n"
                            " 900234567;;;;;;;;;;;;;;;;;;;75\n"
                            ";Nadie\n"
                            "900345678;Inactivo\n"
                            "5002;Luis;;;;;;;;;;;;;;;999;;;10\n"          // no such seller
                            "5003;Eva\n"
                            "5004;" + QByteArray(70, 'E') + "\n"
                            "5005;;;" + QByteArray(40, 'R') + ";;" + QByteArray(40, 'A') + "\n";
    const QStringList said = people(file);
    ASSERT_EQ(said.size(), 3) << said.join("\n").toStdString();
    EXPECT_EQ(said[0], "3: Debe indicar el NIT.");
    EXPECT_EQ(said[1], "4: El tercero 900345678 está inactivo.");
    EXPECT_TRUE(said[2].startsWith("5: "));
    EXPECT_EQ(one("5001"), "Ruiz Mora Ana|T-1|T-1|150|150|" + city[1].text());
    EXPECT_TRUE(one("900234567").startsWith(known + "|900234567||75|75|"));
    EXPECT_TRUE(one("5003").startsWith("Eva|5003||0|0|"));
    EXPECT_EQ(value("select min(char_length(TERC_NOM)) from TERCEROS where TERC_NIT in ('5004', '5005') having count(*) = 2"), 60) << "long names are cut";
    EXPECT_TRUE(value("select TERC_NIT from TERCEROS where TERC_NIT = '5002'").isNull()) << "nothing of him";
    EXPECT_EQ(people(file).size(), 3);
    EXPECT_EQ(one("5001"), "Ruiz Mora Ana|T-1|T-1|150|150|" + city[1].text());
}

TEST_F(Beneficiaries, TheirPurchasesGoOutWithWhatTheCardCovers)
{
    execute("update SUBGRUPO_INVENTARIO set SGIN_PMA = 'S'");
    execute("delete from CLIENTES_PMA");
    execute("insert into CLIENTES_PMA (TERC_NIT, CPMA_BARRAS, CPMA_CUPO) select first 1 TERC_NIT, 'T-7', 1000 from FACTURAS where FACT_ANULADO = 'N' "
            "group by TERC_NIT order by count(*) desc");
    const QString period = "(date '2000-01-01', date '2100-01-01', 0)";
    const Row r = fdm.Quorvan.row("select sum(VALOR), sum(BONO), count(*), max(CONSECUTIVO), min(BARRAS) from REP_CLIENTES_PMA" + period);
    const Value sold = value("select sum(NETO + IVA + CONSUMO) from SOLD_LINES where TERC_NIT = (select TERC_NIT from CLIENTES_PMA) and ARTI_COD in (select ARTI_COD from ARTICULO)");
    EXPECT_GT(r[2].integer(), 1);
    EXPECT_EQ(r[3], r[2]);
    EXPECT_EQ(r[0].amount(), sold.amount());
    EXPECT_EQ(r[1].amount(), 1000) << "once, however much he buys";
    EXPECT_EQ(value("select sum(TOTAL) from REP_ARTICULOS_PMA" + period).amount(), sold.amount());

    showDesk();
    for (const char *form : {"Tfrngclientespma", "Tfrngarticulospma"}) {
        Form &f = open(form);
        ::enter(f, "FECINI", "2000/01/01");
        expectFile(root + '/' + form, 2);
        press("F2");
        EXPECT_TRUE(QFile::exists(root + '/' + form + ".csv"));
        EXPECT_FALSE(Form::find(form));
        open(form);
        execute("delete from CLIENTES_PMA where CPMA_BARRAS = ?", {QString(form).contains("art") ? "T-7" : ""});
    }
    expect("No hay datos para el reporte.");
    press("F2");
    closeForms();
}
