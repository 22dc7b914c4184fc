// Stock and average cost, kept by the month, against the whole ledger; and that no question reads the whole ledger.
#include "sales.h"
#include <QRandomGenerator>
#include <map>

struct Costs : Sales {
    // What people do all day, in a prefix that they share or not, and with the articles in any order.
    static void work(const QString &file, int till, int documents)
    {
        Connection c{Login{file}};
        QRandomGenerator random{uint32_t(till)};
        const auto any = [&](int n) { return int(random.bounded(n)); };
        const struct {
            int type;
            const char *prefix, *date;
        } kinds[] = {{31, "FB", "FACT_FECHA"}, {31, "FC", "FACT_FECHA"}, {31, "FM", "FACT_FECHA"},
            {32, "RB", "REVT_FECHA"}, {12, "0000", "SALI_FECHA"}, {33, "DB", "DEVT_FECHA"}, {11, "0000", "ENTR_FECHA"},
            {11, "0000", "ENTR_FECHA"}};
        const char *articles[] = {"A", "B", "L"};
        std::vector<std::pair<int, int>> stored;
        for (int i = 1; i <= documents; ++i) {
            Transaction save(c);
            if (any(5) == 0 && !stored.empty()) {
                const auto [type, id] = stored[size_t(any(int(stored.size())))];
                try { annul(c, type, id); } catch (const DatabaseError &) { continue; }           // its goods were sold again
            } else {
                const auto &kind = kinds[any(std::size(kinds))];
                const int id = 100'000 + till * 10'000 + i;
                std::vector<Line> lines;
                for (int n = 1 + any(3), first = any(3); n--;)
                    lines.push_back({articles[(first + n) % 3], 1 + any(kind.type == 11 ? 60 : 25), 1 + any(2)});
                store(c, kind.type, id, lines,
                    QString("PREF_PRE = '%1', %2 = current_date - %3")
                        .arg(kind.prefix, kind.date)
                        .arg(any(3) ? 0 : any(70)));
                if (kind.type == 11)
                    c.execute(
                        "update ENTRADAS_DETALLE set ENDE_COSTO = 100 + mod(ENTR_ID * 7 + ENDE_ITEM, 90) where ENTR_ID = ?",
                        {id});
                stored.emplace_back(kind.type, id);
            }
            save.commit();
        }
    }
    void expectTheSameFromScratch()
    {
        struct State {
            double stock = 0, average = 0;
        };
        std::map<QString, State> all;
        std::map<std::pair<QString, QDate>, State> byDay;
        for (const Row &r :
            db.select("select ARTI_COD, MVAR_FECHA, MVAR_CANT, MVAR_COSTO, MVAR_TIPODOC from MOVIMIENTO_ARTICULO "
                      "where MVAR_ANULADO = 'N' and ARTI_COD in ('A', 'B', 'L') order by MVAR_FECHA, MVAR_CONS")) {
            State &s = all[r[0].text()];
            const double quantity = r[2].text().toDouble(), cost = r[3].text().toDouble();
            if (quantity > 0 && cost > 0 && r[4].integer() != 33)
                s.average = s.stock > 0 && s.average > 0
                                ? (s.stock * s.average + quantity * cost) / (s.stock + quantity)
                                : cost;
            s.stock += quantity;
            byDay[{r[0].text(), r[1].date()}] = s;
        }
        for (auto &[article, s] : all)
            EXPECT_NEAR(
                db.value("select COSA_PROMEDIO from COSTO_ARTICULO where ARTI_COD = ?", {article}).text().toDouble(),
                s.average, 0.01)
                << article.toStdString();
        for (auto &[at, s] : byDay) {
            const Row kept = db.row("select STOCK_AT(?, null, ?), AVERAGE_COST(?, ?) from RDB$DATABASE",
                {at.first, at.second, at.first, at.second});
            EXPECT_NEAR(kept[0].text().toDouble(), s.stock, 0.0001)
                << at.first.toStdString() << at.second.toString(" yyyy-MM-dd").toStdString();
            EXPECT_NEAR(kept[1].text().toDouble(), s.average, 0.01)
                << at.first.toStdString() << at.second.toString(" yyyy-MM-dd").toStdString();
        }
    }
    int64_t reads(const QString &article)
    {
        const auto soFar = [&] {
            Transaction fresh(db);
            return db
                .value("select MON$RECORD_SEQ_READS + MON$RECORD_IDX_READS from MON$ATTACHMENTS "
                       "join MON$RECORD_STATS using (MON$STAT_ID) where MON$ATTACHMENT_ID = current_connection")
                .integer();
        };
        const auto before = soFar();
        for (const char *question :
            {"EXISTENCIAS_UNIDAD_BOD(?, current_date, '', '01')", "COSTO_PROMEDIO_UNIDAD(?, current_date, '')",
                "ULTIMO_COSTO(?, current_date, '')", "LISTA_LOTES(?, '01', 1)"})
            db.select(QString("select * from ") + question, {article});
        return soFar() - before;
    }
};

TEST(CostsTill, DISABLED_One)                              // what each of the programs below runs
{
    const QString task = qEnvironmentVariable("TILL");
    Costs::work(task.section(' ', 2), task.section(' ', 0, 0).toInt(), task.section(' ', 1, 1).toInt());
}

TEST_F(Costs, AgreeWithTheWholeLedgerWhateverManyPeopleDoAtOnce)
{
    db.close();
    std::vector<std::unique_ptr<QProcess>> tills;
    for (int till = 0; till < 6; ++till)
        tills.push_back(another("CostsTill.DISABLED_One", QString("%1 40 %2").arg(till).arg(path)));
    finish(tills);
    db.open(Login{path});
    expectTheSameFromScratch();
    db.execute("execute procedure COUNT_STOCK_AGAIN");
    expectTheSameFromScratch();
}

TEST_F(Costs, BeginAnewWhereNothingIsLeft)
{
    const auto move = [&](int quantity, int cost, int daysAgo = 0) {
        db.execute(
            "insert into MOVIMIENTO_ARTICULO (ARTI_COD, BODE_COD, MVAR_FECHA, MVAR_TIPODOC, MVAR_IDREF, MVAR_CANT, MVAR_COSTO) "
            "values ('S', '01', current_date - cast(? as integer), ?, 1, ?, ?)",
            {daysAgo, quantity > 0 ? 11 : 31, quantity, cost});
        return db.value("select COSA_PROMEDIO from COSTO_ARTICULO where ARTI_COD = 'S'").amount();
    };
    EXPECT_EQ(move(-1, 0, 9), 0);
    EXPECT_EQ(move(11, 100, 5), 100);
    EXPECT_EQ(move(-12, 100), 100);
    EXPECT_EQ(move(3, 200), 200);    // there were two too few
    EXPECT_EQ(move(5, 130, 1), 155);    // found a day later, so that three were left
}

TEST_F(Costs, AndStockOfABestSellerAreKnownAsSoonAsThoseOfANewArticle)
{
    db.execute("update ENTRADAS_DETALLE set ENDE_COSTO = 100 where ENTR_ID = 9001");
    db.execute(
        "execute block as declare N integer = 0; begin while (N < 3000) do begin N = N + 1; "
        "insert into MOVIMIENTO_ARTICULO (ARTI_COD, BODE_COD, MVAR_LOTE, MVAR_FECHA, MVAR_TIPODOC, MVAR_IDREF, MVAR_CANT, MVAR_COSTO) "
        "values ('L', '01', 'L1', current_date - mod(:N, 60), 31, :N, -0.01, 100); end end");
    reads("A");    // what the engine itself has to read first
    EXPECT_LE(reads("L"), reads("A") + 60);    // those of one day at most
}
