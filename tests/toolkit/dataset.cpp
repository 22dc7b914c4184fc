#include "sample.h"
#include <QScopedValueRollback>

struct DataSets : Sample {
    DataSet CMarcas{"CMarcas"}, CSubmarca{"CSubmarca"};
    FIELDS(CMarcas, MARC_COD, MARC_NOM, MARC_DSCTO)
    FIELDS(CSubmarca, SUBM_COD, SUBM_NOM)
    QStringList log;

    void SetUp() override
    {
        Sample::SetUp();
        CMarcas.select("select * from MARCAS order by MARC_COD").cascades();
        CSubmarca.select("select * from SUBMARCA where MARC_COD = :MARC_COD order by SUBM_COD")
            .detailOf(CMarcas, {"MARC_COD"});
    }
    void logEvents(DataSet &d, const QString &prefix = "")
    {
        const auto note = [this, prefix](const char *what) { return [=, this] { log << prefix + what; }; };
        d.beforeInsert(note("<insert"))
            .afterInsert(note("insert>"))
            .beforeEdit(note("<edit"))
            .afterEdit(note("edit>"))
            .beforePost(note("<post"))
            .afterPost(note("post>"))
            .beforeCancel(note("<cancel"))
            .afterCancel(note("cancel>"))
            .beforeDelete(note("<delete"))
            .afterDelete(note("delete>"))
            .beforeScroll(note("<scroll"))
            .afterScroll(note("scroll>"));
    }
    QString took() { return std::exchange(log, {}).join(' '); }
    QString names() { QStringList n; CMarcas.eachRow([&] { n << MARC_NOM.text(); }); return n.join(','); }
};

TEST_F(DataSets, EventsComeInOneOrder)
{
    CMarcas.open();
    logEvents(CMarcas);
    MARC_NOM.onChange([this] { log << "change"; });
    const struct { const char *what; std::function<void()> step; const char *events;
    } steps[] = {
        {"assign what is there", [&] { MARC_NOM = "Andina"; }, ""},
        {"assign", [&] { MARC_NOM = "Alpina"; }, "<edit edit> change"},
        {"assign again", [&] { MARC_NOM = "Alpina"; }, ""},
        {"say it anew", [&] { MARC_NOM.renew("Alpina"); }, "change"},
        {"fill in", [&] { MARC_NOM.put("Andina"); }, ""},
        {"move on", [&] { CMarcas.next(); }, "<post post> <scroll scroll>"},
        {"look only",
            [&] {
                CMarcas.edit();
                CMarcas.next();
            },
            "<edit edit> <cancel cancel> <scroll scroll>"},
        {"append", [&] { CMarcas.append(); }, "<insert insert> scroll>"},
        {"leave the new row", [&] { CMarcas.first(); }, "<cancel cancel> scroll> <scroll scroll>"},
        {"fill a new row",
            [&] {
                CMarcas.insert();
                MARC_COD = "009";
                MARC_NOM = "Z";
                CMarcas.post();
            },
            "<insert insert> scroll> change <post post>"},
        {"delete", [&] { CMarcas.remove(); }, "<delete delete> scroll>"},
    };
    for (auto &s : steps) {
        s.step();
        EXPECT_EQ(took(), s.events) << s.what;
    }
}

TEST_F(DataSets, AHandlerCanRefuseAndTheCallerSeesIt)
{
    bool refuse = true;
    CMarcas
        .afterInsert([&] {
            if (refuse) CMarcas.cancel();
        })
        .beforePost([&] {
            if (MARC_NOM == "no") throw Cancelled();
        })
        .beforeDelete([&] { throw Cancelled(); })
        .beforeScroll([&] {
            if (MARC_COD == "002") throw Cancelled();
        });
    CMarcas.open();
    EXPECT_FALSE(can([&] { CMarcas.append(); }));
    EXPECT_EQ(CMarcas.count(), 3);
    EXPECT_FALSE(can([&] { CMarcas.remove(); }));
    MARC_NOM = "no";
    EXPECT_FALSE(can([&] { CMarcas.next(); }));
    EXPECT_EQ(CMarcas.current(), 0);
    EXPECT_EQ(CMarcas.state(), DataSet::Edit);
    CMarcas.cancel();
    EXPECT_EQ(MARC_NOM, "Andina");
    CMarcas.next();
    EXPECT_FALSE(can([&] { CMarcas.next(); }));
    EXPECT_EQ(MARC_COD, "002");
    refuse = false;
    EXPECT_TRUE(can([&] { CMarcas.append(); }));
}

TEST_F(DataSets, DefaultsOfANewRowDoNotMakeItCount)
{
    CMarcas.afterInsert([&] { MARC_DSCTO = 3; });
    CMarcas.open();
    CMarcas.append();
    CMarcas.leave();
    EXPECT_EQ(CMarcas.count(), 3);
    CMarcas.append();
    MARC_COD = "004";
    EXPECT_THROW(CMarcas.leave(), DataError) << "the name is required";
    MARC_NOM = "Delta";
    CMarcas.leave();
    EXPECT_EQ(CMarcas.count(), 4);
}

TEST_F(DataSets, AChangeMaySetOtherFieldsAndItself)
{
    int runs = 0;
    MARC_DSCTO.onChange([&] { ++runs; if (MARC_DSCTO > 50) MARC_DSCTO = 50; MARC_NOM = "d" + MARC_DSCTO.text(); });
    MARC_NOM.onChange([&] { MARC_NOM = MARC_NOM.text().toUpper(); if (MARC_NOM == "X") throw Cancelled(); });
    CMarcas.open();
    MARC_DSCTO = 80;
    EXPECT_EQ(MARC_NOM, "D50");
    EXPECT_EQ(runs, 2);
    EXPECT_FALSE(can([&] { MARC_NOM = "x"; }));
    EXPECT_FALSE(can([&] { MARC_NOM = "X"; })) << "it was refused, and is refused again";
}

TEST_F(DataSets, ValuesThatBelongTogetherAreToldWhenAllStandThere)
{
    QStringList told;
    onChange({&MARC_COD, &MARC_NOM}, [&] { told << MARC_COD.text() + MARC_NOM.text(); });
    MARC_DSCTO.onChange([&] { told << "%" + MARC_DSCTO.text(); MARC_NOM = "c"; });
    CMarcas.open();
    const auto set = [&](const char *code, const char *name, int discount) {
        CMarcas.change([&] { MARC_COD = code; MARC_NOM = name; MARC_DSCTO = discount; });
        return std::exchange(told, {}).join(' ');
    };
    EXPECT_EQ(set("1", "a", 12), "1a %12 1c");
    EXPECT_EQ(set("1", "c", 12), "");
    EXPECT_EQ(set("1", "b", 12), "1b");
    EXPECT_THROW(CMarcas.change([&] { MARC_COD = "2"; throw Cancelled(); }), Cancelled);
    EXPECT_EQ(set("2", "b", 12), "2b") << "nobody was told yet";
}

TEST_F(DataSets, TypedTextBecomesValues)
{
    DataSet d{"CFactura"};
    FIELDS(d, FACT_FECHA, FACT_TOTAL, FACT_ID, PREF_PRE)
    d.select("select * from FACTURAS");
    d.open();
    FACT_TOTAL.maximum = Amount(1000000);
    PREF_PRE.capitals = true;
    const QDate today = QDate::currentDate();
    const struct { Field &field; const char *text; Value value;
    } good[] = {
        {FACT_TOTAL, "1,234.565", Amount("1234.56")},
        {FACT_TOTAL, " ", {}},
        {FACT_ID, "7", 7},
        {PREF_PRE, "a\r\nb", "A B"},                      // two lines of another window
        {PREF_PRE, " ab ", "AB"},
        {FACT_FECHA, "2024/2/29", QDate(2024, 2, 29)},
        {FACT_FECHA, "20240229", QDate(2024, 2, 29)},
        {FACT_FECHA, "24-2-9", QDate(2024, 2, 9)},
        {FACT_FECHA, "1", QDate(today.year(), today.month(), 1)},
    };
    for (auto &c : good) { c.field.type(c.text); EXPECT_EQ(c.field.value(), c.value) << c.text; }
    const std::pair<Field *, const char *> bad[] = {
        {&FACT_TOTAL, "12x"}, {&FACT_TOTAL, "1000000.01"}, {&FACT_FECHA, "2023/2/29"}, {&PREF_PRE, "ABCDE"}};
    for (auto &[f, text] : bad) EXPECT_THROW(f->type(text), DataError) << text;
    EXPECT_EQ(PREF_PRE, "AB");
}

TEST_F(DataSets, AColumnsDomainSaysWhatMayBeTyped)
{
    CMarcas.open();
    for (const char *bad : {"-0.01", "250"}) EXPECT_THROW(MARC_DSCTO.type(bad), DataError) << bad;
    for (const char *good : {"0", "100", ""}) EXPECT_NO_THROW(MARC_DSCTO.type(good)) << good;
    MARC_DSCTO = 250;                                     // what nobody typed is refused on storing
    EXPECT_FALSE(CMarcas.applyUpdates());
    EXPECT_EQ(std::exchange(errors, {}), QStringList{"El valor 250.0000 no está permitido para MARC_DSCTO."});
}

TEST_F(DataSets, FiltersOrdersAndSearches)
{
    CMarcas.open();
    CMarcas.last();
    const std::pair<const char *, const char *> filters[] = {
        {"MARC_DSCTO > 4", "Andina,Cóndor"},
        {"MARC_COD <> '002' AND (MARC_DSCTO = 10 or MARC_NOM = 'x')", "Cóndor"},
        {"marc_dscto is null", ""},
        {"MARC_DSCTO IS NULL", "Boreal"},
        {"NOT MARC_NOM = 'O''Higgins'", "Andina,Boreal,Cóndor"},
        {"", "Andina,Boreal,Cóndor"},
    };
    for (auto &[condition, expected] : filters) {
        if (QString(condition).startsWith("marc")) { EXPECT_THROW(CMarcas.filter(condition), DataError); continue; }
        CMarcas.filter(condition);
        EXPECT_EQ(names(), expected) << condition;
    }
    EXPECT_THROW(CMarcas.filter("MARC_COD = '1' OR"), std::invalid_argument);
    CMarcas.first();
    CMarcas.orderBy({"MARC_DSCTO desc"});
    EXPECT_EQ(names(), "Cóndor,Andina,Boreal");
    EXPECT_EQ(MARC_NOM, "Andina") << "the current row stays";
    CMarcas.orderBy({});
    EXPECT_EQ(names(), "Andina,Boreal,Cóndor");
    EXPECT_TRUE(CMarcas.locate(MARC_COD, "2", true));
    EXPECT_EQ(MARC_COD, "002") << "without the zeros that fill it up";
    EXPECT_TRUE(CMarcas.locate(MARC_NOM, "con", true));
    EXPECT_FALSE(CMarcas.locate({{MARC_NOM, "Boreal"}, {MARC_COD, "001"}}));
    EXPECT_EQ(MARC_COD, "003");
}

// What the program works out and stores doesn't hang on what a person looks for at the moment.
TEST_F(DataSets, RowsThatAPersonDoesNotSeeAreStillThere)
{
    CMarcas.open();
    CMarcas.filter("MARC_COD <> '002'");
    const auto seen = [this] {
        QString all;
        for (int i = 0; i < CMarcas.loaded(); ++i) if (!CMarcas.isHidden(i)) all += MARC_COD.at(i).text().back();
        return all;
    };
    CMarcas.narrow([this] { return MARC_DSCTO.amount() > 5; });
    EXPECT_EQ(seen(), "3");
    EXPECT_EQ(MARC_COD, "003") << "the cursor is where it is seen";
    EXPECT_EQ(names(), "Andina,Cóndor");
    EXPECT_EQ(CMarcas.count(), 2);
    EXPECT_EQ(CMarcas.sum(MARC_DSCTO).amount(), 15);
    EXPECT_EQ(CMarcas.sum(MARC_DSCTO, DataSet::Seen).amount(), 10);
    CMarcas.changeEach([this] { MARC_DSCTO = MARC_DSCTO + 1; });
    EXPECT_EQ(CMarcas.sum(MARC_DSCTO).amount(), 17);
    EXPECT_FALSE(CMarcas.prior());

    MARC_DSCTO = 1;
    CMarcas.post();
    EXPECT_EQ(MARC_COD, "003") << "what is typed next belongs to the same row";
    CMarcas.append(); MARC_COD = "009"; MARC_NOM = "Nueva";
    CMarcas.orderBy({"MARC_COD desc"});
    EXPECT_EQ(MARC_COD, "009");
    EXPECT_EQ(seen(), "93");
    EXPECT_TRUE(CMarcas.locate(MARC_COD, "001"));
    EXPECT_EQ(seen(), "931") << "the program has gone there";

    CMarcas.narrow([] { return false; });
    EXPECT_TRUE(CMarcas.isEmpty());
    EXPECT_TRUE(MARC_COD.isNull()) << "nothing is done to a row that nobody sees";
    CMarcas.remove();
    EXPECT_EQ(CMarcas.count(), 3);
    CMarcas.reopen();
    EXPECT_EQ(seen(), "");
    CMarcas.narrow({});
    EXPECT_EQ(seen(), "31");
}

TEST_F(DataSets, ARowWhoseDetailsNobodySeesIsNotDeleted)
{
    DataSet CFamilias{"CFamilias"}, CGrupos{"CGrupos"};
    CFamilias.select("select * from MARCAS order by MARC_COD");
    CGrupos.select("select * from SUBMARCA where MARC_COD = :MARC_COD").detailOf(CFamilias, {"MARC_COD"});
    CFamilias.open();
    CGrupos.narrow([] { return false; });
    EXPECT_THROW(CFamilias.remove(), DataError);
    EXPECT_EQ(CFamilias.count(), 3);
}

TEST_F(DataSets, TheDetailsAreThoseOfTheRowThatIsShown)
{
    db.execute("insert into SUBMARCA values ('003', '07', 'Cóndor Plata')");
    CSubmarca.filter("SUBM_COD <> '02'");
    CSubmarca.orderBy({"SUBM_NOM desc"});
    CMarcas.open();
    QStringList all;
    const auto note = [&] {
        QStringList own;
        CSubmarca.eachRow([&] { own << SUBM_COD.text(); });
        all << MARC_COD.text() + ':' + own.join('+') + '/' + QString::number(CSubmarca.count()) + SUBM_NOM.text();
    };
    CMarcas.eachRow(note);
    EXPECT_EQ(all.join(' '), "001:01/1Andina Oro 002:/0 003:07/1Cóndor Plata");
    all.clear();
    CMarcas.changeEach(note);
    EXPECT_EQ(all.join(' '), "001:01/1Andina Oro 002:/0 003:07/1Cóndor Plata");
    EXPECT_THROW(CMarcas.eachRow([&] { SUBM_NOM = "x"; }), DataError) << "it would be another row's";
    EXPECT_EQ(SUBM_NOM, "x") << "the current row's own may be changed";
}

TEST_F(DataSets, SumsFollowThePostedRowsAndCanBeReadOnAnyRow)
{
    CMarcas.open();
    EXPECT_EQ(CMarcas.sum(MARC_DSCTO).amount(), 15);
    MARC_DSCTO = 7;
    EXPECT_EQ(CMarcas.sum(MARC_DSCTO).amount(), 15);
    CMarcas.post();
    CMarcas.last();
    EXPECT_EQ(CMarcas.sum(MARC_DSCTO).amount(), 17);
    EXPECT_EQ(CMarcas.sum([&] { return MARC_DSCTO * 2; }).amount(), 34);
    CMarcas.filter("MARC_COD = 'x'");
    EXPECT_TRUE(CMarcas.sum(MARC_DSCTO).isNull());
}

TEST_F(DataSets, ChangingEveryRowLeavesTheUserWhereHeIs)
{
    logEvents(CMarcas);
    CMarcas.open();
    CMarcas.next();
    MARC_NOM = "typing";
    log.clear();
    CMarcas.changeEach([&] { MARC_DSCTO = 1; });
    EXPECT_EQ(took(), "");
    EXPECT_EQ(MARC_NOM, "typing");
    EXPECT_EQ(CMarcas.state(), DataSet::Edit);
    CMarcas.post();
    EXPECT_EQ(CMarcas.sum(MARC_DSCTO).amount(), 3);
}

TEST_F(DataSets, PacketsAreReadAsNeeded)
{
    db.execute(
        "execute block as declare i int = 100; begin while (i < 200) do begin insert into MARCAS (MARC_COD, MARC_NOM) values (:i, 'n'); i = i + 1; end end");
    DataSet::packetRecords = 10;
    int fetches = 0;
    DataSet::onFetch = [&](bool begins) { fetches += begins; };
    CMarcas.open();
    EXPECT_EQ(CMarcas.loaded(), 10);
    EXPECT_TRUE(CMarcas.locate(MARC_COD, "110"));
    EXPECT_EQ(CMarcas.loaded(), 20);
    EXPECT_EQ(CMarcas.count(), 103);
    EXPECT_EQ(MARC_COD, "110");
    DataSet::onFetch = nullptr;
    EXPECT_GE(fetches, 11);
}

TEST_F(DataSets, CalculatedAndLookedUpFieldsAreReadOnEachRow)
{
    DataSet lines{"CLineas"};
    FIELDS(lines, COD, CANT)
    lines.memory("COD", Kind::Text, 3);
    lines.memory("CANT", Kind::Amount, 2);
    Field &name = lines.lookup("NOMBRE", COD, MARC_COD, MARC_NOM);
    Field &twice = lines.calculated("DOBLE", Kind::Amount, [&] { return Value(CANT * 2); });
    CMarcas.open();
    lines.open();
    lines.append(); COD = "002"; CANT = 3; lines.post();
    lines.append(); CANT = 4; name = "cóndor"; lines.post();
    EXPECT_EQ(COD, "003");
    EXPECT_EQ(name.at(0).text(), "Boreal");
    EXPECT_EQ(lines.sum(twice).amount(), 14);
}

TEST_F(DataSets, AListThatHangsOnAnotherStaysRightOnEachRow)
{
    for (const char *more : {"('002', '01', 'Boreal Oro')", "('002', '04', 'Doble')", "('002', '05', 'Doble')"})
        db.execute(QString("insert into SUBMARCA values ") + more);
    DataSet lines{"CLineas"}, all{"CTodas"};
    FIELDS(lines, MARCA, SUBMARCA)
    lines.memory("MARCA", Kind::Text, 3);
    lines.memory("SUBMARCA", Kind::Text, 4);
    all.select("select * from SUBMARCA order by MARC_COD, SUBM_COD");
    SUBMARCA.within(MARCA, all["MARC_COD"]);
    Field &name = lines.lookup("NOMBRE", SUBMARCA, all["SUBM_COD"], all["SUBM_NOM"]);
    all.open();
    lines.open();
    lines.append(); MARCA = "001"; SUBMARCA = "01"; lines.post();
    lines.append(); MARCA = "002"; SUBMARCA = "01"; lines.post();
    EXPECT_EQ(name.at(0).text() + "/" + name.at(1).text(), "Andina Oro/Boreal Oro");
    EXPECT_EQ(name.names(), (QStringList{"Boreal Oro", "Doble (04)", "Doble (05)"}));
    name = "Doble (05)";
    EXPECT_EQ(SUBMARCA, "05");
    MARCA = "002";
    EXPECT_EQ(SUBMARCA, "05") << "nothing has changed";
    MARCA = "001";
    EXPECT_TRUE(SUBMARCA.isNull());
    EXPECT_THROW(name = "Boreal Oro", DataError) << "another brand's";
}

TEST_F(DataSets, DetailsAreStoredUnderTheirMastersNewKey)
{
    CMarcas.open();
    EXPECT_EQ(CSubmarca.count(), 2);
    MARC_COD = "00X";
    SUBM_NOM = "Oro nuevo";
    CSubmarca.append(); SUBM_COD = "03"; SUBM_NOM = "Cobre";
    CMarcas.append(); MARC_COD = "004"; MARC_NOM = "Delta";
    EXPECT_EQ(CSubmarca.count(), 0);
    CSubmarca.append(); SUBM_COD = "01"; SUBM_NOM = "Delta 1";
    EXPECT_TRUE(CMarcas.hasChanges());
    EXPECT_TRUE(CMarcas.applyUpdates());
    EXPECT_FALSE(CMarcas.hasChanges());
    EXPECT_EQ(list("MARC_COD || SUBM_COD || SUBM_NOM X from SUBMARCA order by 1"),
        "00401Delta 1,00X01Oro nuevo,00X02Andina Plata,00X03Cobre");
    SUBM_NOM = "Delta uno";
    EXPECT_TRUE(CMarcas.applyUpdates());
    CMarcas.first();
    CMarcas.remove();
    EXPECT_TRUE(CMarcas.applyUpdates());
    EXPECT_EQ(list("SUBM_NOM X from SUBMARCA"), "Delta uno");
}

TEST_F(DataSets, ARefusedSaveStoresNothingAndLosesNothing)
{
    CMarcas.open();
    MARC_NOM = "Andes";
    CMarcas.append(); MARC_COD = "002"; MARC_NOM = "Doble";
    EXPECT_FALSE(CMarcas.applyUpdates());
    ASSERT_EQ(errors.size(), 1);
    errors.clear();
    EXPECT_EQ(list("MARC_NOM X from MARCAS order by MARC_COD"), "Andina,Boreal,Cóndor");
    EXPECT_EQ(names(), "Andes,Boreal,Cóndor,Doble");
    MARC_COD = "004";
    EXPECT_TRUE(CMarcas.applyUpdates());
    EXPECT_EQ(list("MARC_NOM X from MARCAS order by MARC_COD"), "Andes,Boreal,Cóndor,Doble");
}

TEST_F(DataSets, RefusedRowsCanBeKeptWhileTheOthersAreStored)
{
    CMarcas.open();
    CMarcas.append(); MARC_COD = "002"; MARC_NOM = "Doble";
    CSubmarca.append(); SUBM_COD = "01";
    CMarcas.append(); MARC_COD = "004"; MARC_NOM = "Delta";
    EXPECT_FALSE(CMarcas.applyUpdates(DataSet::Kept));
    EXPECT_EQ(CMarcas.refused(), 1);
    EXPECT_EQ(errors.size(), 1);
    errors.clear();
    EXPECT_EQ(list("MARC_NOM X from MARCAS order by MARC_COD"), "Andina,Boreal,Cóndor,Delta");
    EXPECT_EQ(MARC_NOM.text(), "Doble");
    EXPECT_NE(CMarcas.refusal(), "");
    MARC_COD = "005";
    EXPECT_TRUE(CMarcas.applyUpdates(DataSet::Kept));
    EXPECT_EQ(list("MARC_COD || SUBM_COD X from SUBMARCA order by 1"), "00101,00102,00501");
}

TEST_F(DataSets, WhoWaitsInVainForSeveralRowsIsToldOnce)
{
    const QScopedValueRollback patience(Connection::patience, (unsigned char)1);
    CMarcas.open();
    for (const char *name : {"Norte", "Sur"}) { MARC_NOM = name; CMarcas.next(); }
    Connection other(db.login());
    Transaction open(other);
    other.execute("update MARCAS set MARC_DSCTO = 1");
    EXPECT_FALSE(CMarcas.applyUpdates(DataSet::Kept));
    EXPECT_EQ(errors.size(), 1);
    errors.clear();
    open.rollback();
    EXPECT_TRUE(CMarcas.applyUpdates(DataSet::Kept));
    EXPECT_EQ(list("MARC_NOM X from MARCAS order by MARC_COD"), "Norte,Sur,Cóndor");
}

TEST_F(DataSets, TheRefusedRowIsTheCurrentOne)
{
    CMarcas.open();
    CSubmarca.append(); SUBM_COD = "01";
    CMarcas.last();
    EXPECT_FALSE(CMarcas.applyUpdates());
    EXPECT_EQ(MARC_COD.text() + SUBM_COD.text(), "00101");
    EXPECT_EQ(CSubmarca.current(), CSubmarca.count() - 1);
    errors.clear();
}

TEST_F(DataSets, ARowThatSomebodyElseDeletedIsNotSilentlyLost)
{
    CMarcas.open();
    MARC_NOM = "Andes";
    db.execute("delete from MARCAS where MARC_COD = '001'");
    EXPECT_FALSE(CMarcas.applyUpdates());
    EXPECT_EQ(errors, QStringList("Otro usuario borró o cambió este registro."));
    errors.clear();
}

TEST_F(DataSets, WhoTypesOverWhatSomebodyElseHasChangedIsToldAndMayStoreItThen)
{
    const QString row = "MARC_NOM || ' ' || MARC_DSCTO || ' ' || MARC_PROVEEDOR X from MARCAS where MARC_COD = '001'";
    CMarcas.open();
    MARC_NOM = "Andes";
    db.execute("update MARCAS set MARC_DSCTO = 7 where MARC_COD = '001'");
    EXPECT_TRUE(CMarcas.applyUpdates());
    EXPECT_EQ(list(qPrintable(row)), "Andes 7.0000 900123456") << "another column";

    MARC_NOM = "Los Andes";
    db.execute("update MARCAS set MARC_NOM = 'Cima', MARC_PROVEEDOR = '9' where MARC_COD = '001'");
    EXPECT_FALSE(CMarcas.applyUpdates());
    EXPECT_EQ(errors, QStringList("Otro usuario borró o cambió este registro."));
    errors.clear();
    EXPECT_EQ(MARC_NOM, "Los Andes");
    EXPECT_TRUE(CMarcas.applyUpdates());
    EXPECT_EQ(list(qPrintable(row)), "Los Andes 7.0000 9") << "what he didn't type stays as the other stored it";

    CMarcas.next();
    MARC_NOM = "Norte";
    db.execute("update MARCAS set MARC_NOM = 'Sur' where MARC_COD = '002'");
    for (const bool again : {false, true}) {
        EXPECT_EQ(CMarcas.applyUpdates(DataSet::Kept), again);
        EXPECT_EQ(list("MARC_NOM X from MARCAS where MARC_COD = '002'"), again ? "Norte" : "Sur");
    }
    EXPECT_EQ(errors.size(), 1);
    errors.clear();
}

// The save itself may have changed it, or it can't be written as it was read.
TEST_F(DataSets, NobodyIsToldOfOthersWhereThereAreNone)
{
    CMarcas.open();
    MARC_NOM = "Andes";
    {
        Transaction save(db);
        db.execute("update MARCAS set MARC_NOM = 'Cima' where MARC_COD = '001'");
        CMarcas.applyUpdates();
        save.commit();
    }
    for (const char *name : {"Los Andes", "Andina"}) {    // twice from one form
        MARC_NOM = name;
        EXPECT_TRUE(CMarcas.applyUpdates());
    }
    EXPECT_EQ(list("MARC_NOM X from MARCAS where MARC_COD = '001'"), "Andina");

    db.execute("create table TASAS (ID integer not null primary key, NOMBRE char(6), TASA numeric(18,6), HORA timestamp, NOTA blob sub_type text)");
    db.execute("insert into TASAS values (1, 'ab', 1.234567, timestamp '2024-01-02 03:04:05.6789', 'x  ')");
    DataSet d{"d"};
    FIELDS(d, NOMBRE, TASA, HORA, NOTA)
    d.select("select * from TASAS").open();
    NOMBRE = "c";
    TASA = 2;
    HORA = QDateTime(QDate(2025, 1, 1), QTime(1, 2, 3));
    NOTA = "y";
    EXPECT_TRUE(d.applyUpdates());
    EXPECT_EQ(list("trim(NOMBRE) || TASA || NOTA X from TASAS"), "c2.000000y");
}

TEST_F(DataSets, InsideASaveTheErrorGoesUpAndTheRowsWaitForTheCommit)
{
    CMarcas.open();
    MARC_NOM = "Andes";
    { Transaction save(db); EXPECT_TRUE(CMarcas.applyUpdates()); }
    EXPECT_TRUE(CMarcas.hasChanges());
    {
        Transaction save(db);
        CMarcas.applyUpdates();
        save.commit();
    }
    EXPECT_FALSE(CMarcas.hasChanges());
    CMarcas.append(); MARC_COD = "002"; MARC_NOM = "Doble";
    Transaction save(db);
    EXPECT_THROW(CMarcas.applyUpdates(), DataError);
}

// Who types a row wrongly, deletes it and types it again, and who goes on typing while the save runs.
TEST_F(DataSets, OnlyWhatWentOutIsStoredAndItGoesOutOnce)
{
    const char *stored = "MARC_COD || MARC_NOM X from MARCAS where MARC_COD > '003' or MARC_COD = '001' order by 1";
    const auto add = [this](const char *code, const char *name) {
        CMarcas.append(); MARC_COD = code; MARC_NOM = name;
        CMarcas.post();
    };
    CMarcas.open();
    add("004", "Dleta");
    CMarcas.remove();
    add("004", "Delta");
    EXPECT_TRUE(CMarcas.applyUpdates());
    EXPECT_FALSE(CMarcas.hasChanges());
    EXPECT_TRUE(CMarcas.applyUpdates());
    EXPECT_EQ(list(stored), "001Andina,004Delta");

    add("005", "Eco");
    for (const bool succeeds : {false, true}) {
        Transaction save(db);
        CMarcas.applyUpdates();
        CMarcas.applyUpdates();
        CMarcas.first();
        MARC_NOM = "Andes";
        add(succeeds ? "007" : "006", "Faro");
        CMarcas.refresh();
        if (succeeds) save.commit();
    }
    EXPECT_EQ(list(stored), "001Andes,004Delta,005Eco,006Faro") << "the second time all of the first had been typed before";
    EXPECT_EQ(names(), "Andes,Boreal,Cóndor,Delta,Eco,Faro,Faro");
    EXPECT_TRUE(CMarcas.applyUpdates());
    EXPECT_EQ(list(stored), "001Andes,004Delta,005Eco,006Faro,007Faro");
}

TEST_F(DataSets, TwoPeopleMayAddRowsAtOnce)
{
    db.execute("insert into FACTURAS (FACT_ID) values (1)");
    DataSet CFactura{"CFactura"}, CDetalle{"CDetalle"};
    FIELDS(CDetalle, FADE_ITEM, ARTI_COD)
    CFactura.select("select * from FACTURAS");
    CDetalle.select("select * from DETALLE where FACT_ID = :FACT_ID").detailOf(CFactura, {"FACT_ID"}).numbers(FADE_ITEM);
    CFactura.open();
    for (const char *article : {"A1", "A2"}) { CDetalle.append(); ARTI_COD = article; }
    db.execute("insert into DETALLE (FACT_ID, FADE_ITEM) values (1, 1)");
    EXPECT_TRUE(CFactura.applyUpdates());
    EXPECT_EQ(FADE_ITEM.integer(), 3);
    EXPECT_EQ(list("FADE_ITEM || coalesce(ARTI_COD, '') X from DETALLE order by 1"), "1,2A1,3A2");
}

TEST_F(DataSets, CancellingAllChangesShowsWhatIsStored)
{
    CMarcas.open();
    SUBM_NOM = "x";
    CMarcas.remove();
    CMarcas.append(); MARC_COD = "009";
    CMarcas.cancelUpdates();
    EXPECT_EQ(names(), "Andina,Boreal,Cóndor");
    CMarcas.first();
    EXPECT_EQ(SUBM_NOM, "Andina Oro");
    EXPECT_FALSE(CMarcas.hasChanges());
}

TEST_F(DataSets, RefreshShowsTheWorkOfOthersAndKeepsTheRow)
{
    CMarcas.open();
    CMarcas.locate(MARC_COD, "002");
    db.execute("insert into MARCAS (MARC_COD, MARC_NOM) values ('000', 'Alfa')");
    CMarcas.refresh();
    EXPECT_EQ(names(), "Alfa,Andina,Boreal,Cóndor");
    EXPECT_EQ(MARC_COD, "002");
}

TEST_F(DataSets, ARowIsFoundAgainByItsKeyWithItsMarks)
{
    DataSet list{"list"};                                 // as a procedure gives it
    FIELDS(list, COD)
    list.select("select MARC_COD COD, MARC_NOM NOM from MARCAS order by 2").key({"COD"}).open();
    const auto marked = [&] {
        QStringList all;
        for (int row : list.marked()) all << COD.at(row).text();
        return all.join(",");
    };
    list.locate(COD, "002");
    list.mark(2);
    list.mark(1);
    EXPECT_EQ(marked(), "003,002");
    db.execute("insert into MARCAS (MARC_COD, MARC_NOM) values ('000', 'Alfa')");
    db.execute("update MARCAS set MARC_NOM = 'Última' where MARC_COD = '001'");
    list.refresh();
    EXPECT_EQ(COD, "002");
    EXPECT_EQ(marked(), "003,002");
    list.orderBy({"COD desc"});
    EXPECT_EQ(COD, "002");
    EXPECT_EQ(marked(), "003,002");
    db.execute("delete from MARCAS where MARC_COD = '003'");
    list.refresh();
    EXPECT_EQ(marked(), "002");
    const int packet = std::exchange(DataSet::packetRecords, 1);
    list.orderBy({});
    list.reopen();
    EXPECT_EQ(marked(), "") << "another search";
    list.locate(COD, "002");
    for (const char *code : {"00A", "00B"}) db.execute("insert into MARCAS (MARC_COD, MARC_NOM) values (?, 'A')", {code});
    db.execute("delete from MARCAS where MARC_COD = '000'");
    list.refresh();
    EXPECT_EQ(COD, "002") << "further down than it was";
    DataSet::packetRecords = packet;
}

TEST_F(DataSets, DetailsAreReadAgainEachByItself)
{
    DataSet others{"others"};
    others.select("select * from SUBMARCA where MARC_COD = :MARC_COD").detailOf(CMarcas, {"MARC_COD"});
    Field &name = others["SUBM_NOM"];
    CMarcas.open();
    const QString before = SUBM_NOM.text();
    name = "typed";
    CSubmarca.refresh();
    EXPECT_EQ(name, "typed");
    EXPECT_EQ(SUBM_NOM, before);
    others.cancel();
}

TEST_F(DataSets, ThreeLevelsAreEditedAndStoredTogether)
{
    DataSet CFactura{"CFactura"}, CDetalle{"CDetalle"}, CLotes{"CLotes"};
    FIELDS(CFactura, FACT_ID, PREF_PRE, FACT_NUMERO)
    FIELDS(CDetalle, FADE_ITEM, ARTI_COD, FADE_CANT)
    FIELDS(CLotes, LOTE, CANT)
    CFactura.select("select * from FACTURAS where FACT_ID = :ID");
    CFactura.parameters["ID"] = 0;
    CDetalle.select("select * from DETALLE where FACT_ID = :FACT_ID").detailOf(CFactura, {"FACT_ID"});
    CLotes.select("select * from LOTES where FACT_ID = :FACT_ID and FADE_ITEM = :FADE_ITEM")
        .detailOf(CDetalle, {"FACT_ID", "FADE_ITEM"});
    CFactura.open();
    CFactura.append(); FACT_ID = 0; PREF_PRE = "A";
    for (int i = 1; i <= 2; ++i) {
        CDetalle.append(); FADE_ITEM = i; ARTI_COD = "A1"; FADE_CANT = i;
        CLotes.append(); LOTE = "L1"; CANT = i;
        CLotes.append(); LOTE = "L2"; CANT = 0;
    }
    FACT_ID = db.value("select next value for G_FACTURAS from RDB$DATABASE");
    EXPECT_TRUE(CFactura.applyUpdates());
    EXPECT_EQ(FACT_NUMERO, "00000001") << "what the database filled in is seen";
    EXPECT_EQ(list("FACT_ID || FADE_ITEM || LOTE || cast(CANT as integer) X from LOTES order by 1"),
        "11L11,11L20,12L12,12L20");
    EXPECT_EQ(db.value("select ARTI_EXIS from ARTICULO where ARTI_COD = 'A1'").amount(), 97);
}

TEST_F(DataSets, OneQuestionBringsTheDetailsOfAllLines)
{
    for (const char *sql : {"insert into FACTURAS (FACT_ID, PREF_PRE) values (1, 'A')", "insert into DETALLE (FACT_ID, FADE_ITEM, FADE_CANT) values (1, 1, 1)",
             "insert into DETALLE (FACT_ID, FADE_ITEM, FADE_CANT) values (1, 2, 1)", "insert into DETALLE (FACT_ID, FADE_ITEM, FADE_CANT) values (1, 3, 1)",
             "insert into LOTES values (1, 1, 'L1', 4)", "insert into LOTES values (1, 3, 'L2', 5)", "insert into LOTES values (1, 3, 'L3', 6)"})
        db.execute(sql);
    DataSet CFactura{"CFactura"}, CDetalle{"CDetalle"}, CLotes{"CLotes"};
    FIELDS(CDetalle, FADE_ITEM, FADE_CANT)
    FIELDS(CLotes, LOTE, CANT)
    CFactura.select("select * from FACTURAS where FACT_ID = 1");
    CDetalle.select("select * from DETALLE where FACT_ID = :FACT_ID order by FADE_ITEM").detailOf(CFactura, {"FACT_ID"});
    CLotes.select("select * from LOTES where FACT_ID = :FACT_ID order by LOTE").whole().detailOf(CDetalle, {"FACT_ID", "FADE_ITEM"});
    CFactura.open();
    const int asked = Connection::trips;
    QStringList sums;
    CDetalle.eachRow([&] { sums << CLotes.sum(CANT).text(); });
    EXPECT_EQ(sums.join("/"), "4//11");
    CDetalle.last();
    EXPECT_EQ(CLotes.count(), 2);
    EXPECT_EQ(Connection::trips, asked);
    CANT = 7;
    CDetalle.prior();
    CLotes.append(); LOTE = "L9"; CANT = 1;
    CDetalle.append(); FADE_ITEM = 4; FADE_CANT = 1;
    CLotes.append(); LOTE = "L4"; CANT = 2;
    EXPECT_TRUE(CFactura.applyUpdates());
    EXPECT_EQ(list("FADE_ITEM || LOTE || cast(CANT as integer) X from LOTES order by 1"), "1L14,2L91,3L27,3L36,4L42");
    CLotes.refresh();
    EXPECT_EQ(CLotes.count(), 1);
}

TEST_F(DataSets, WhoMayNotDeleteARowKeepsWhatHeTypedThere)
{
    CMarcas.open();
    CMarcas.beforeDelete([] { throw Cancelled(); });
    MARC_NOM = "Alpina";
    EXPECT_THROW(CMarcas.remove(), Cancelled);
    EXPECT_EQ(MARC_NOM, "Alpina");
    CMarcas.post();
    EXPECT_TRUE(names().startsWith("Alpina"));
}
