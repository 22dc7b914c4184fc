#include "support.h"
#include "database/engine.h"
#include "toolkit/messages.h"
#include <QDir>
#include <QFile>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <future>

QT_BEGIN_NAMESPACE
void PrintTo(const QString &s, std::ostream *o) { *o << '"' << s.toStdString() << '"'; }
void PrintTo(QDate d, std::ostream *o) { *o << d.toString(Qt::ISODate).toStdString(); }
QT_END_NAMESPACE
void PrintTo(Amount a, std::ostream *o) { *o << a.text().toStdString(); }
void PrintTo(const Value &v, std::ostream *o) { *o << (v.isNull() ? "null" : '"' + v.text().toStdString() + '"'); }
void PrintTo(const Field &f, std::ostream *o) { PrintTo(f.value(), o); }

QString source(const char *path) { return QString(SOURCES) + path; }
static QTemporaryDir &folder() { static QTemporaryDir f; return f; }
QString scratch(const QString &name) { return folder().filePath(name); }
QString copyOf(const QString &ready)
{
    static int n = 0;
    const QString to = scratch(QString("copy%1.fdb").arg(++n));
    if (!QFile::copy(ready, to)) throw std::runtime_error("cannot copy " + ready.toStdString());
    QFile::setPermissions(to, QFile::ReadOwner | QFile::WriteOwner);
    return to;
}

static QString copiedCompany()
{
    static int n = 0;
    const QString ready = qEnvironmentVariable("COMPANY", READY_COMPANY), root = scratch(QString("company%1").arg(++n));
    QDir().mkpath(root + "/datos/001");
    for (const char *name : {"/datos/general.fdb", "/datos/001/quorvan.fdb"})
        if (!QFile::copy(ready + name, root + name))
            throw std::runtime_error("cannot copy " + root.toStdString() + name);
    return root;
}

static std::future<QString> nextCompany;                  // copied while a test works on the one before
QString companyRoot()
{
    const QString root = nextCompany.valid() ? nextCompany.get() : copiedCompany();
    nextCompany = std::async(std::launch::async, copiedCompany);
    return root;
}

int main(int argc, char **argv)
{
    testing::InitGoogleTest(&argc, argv);
    if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
    prepareEngine();
    qInstallMessageHandler([](QtMsgType, const QMessageLogContext &, const QString &text) {
        if (!text.startsWith("This plugin does not support") && !text.startsWith("QStandardPaths:"))
            fprintf(stderr, "%s\n", qPrintable(text));
    });
    QApplication app(argc, argv);
    unexpected = [](const QString &text) {
        ADD_FAILURE() << "a question that no test announced: " << text.toStdString();
    };
    const int result = RUN_ALL_TESTS();
    nextCompany = {};                                     // waits
    folder().remove();
    return result;
}

std::unique_ptr<QProcess> another(const char *test, const QString &task)
{
    auto p = std::make_unique<QProcess>();
    QProcessEnvironment e = QProcessEnvironment::systemEnvironment();
    e.insert("TILL", task);
    e.insert("GTEST_TOTAL_SHARDS", "1");                  // its test is not shared out
    e.insert("GTEST_SHARD_INDEX", "0");
    p->setProcessEnvironment(e);
    p->start(QCoreApplication::applicationFilePath(),
        {QString("--gtest_filter=") + test, "--gtest_also_run_disabled_tests"});
    return p;
}
void finish(const std::vector<std::unique_ptr<QProcess>> &all)
{
    for (auto &p : all) {
        ASSERT_TRUE(p->state() == QProcess::NotRunning || p->waitForFinished(-1));
        EXPECT_EQ(p->exitCode(), 0) << p->readAllStandardOutput().toStdString()
                                    << p->readAllStandardError().toStdString();
    }
}

QStringList unsound(Connection &db)
{
    QStringList found;
    QFile file(source("/company/invariants.sql"));
    if (!file.open(QFile::ReadOnly)) return {file.errorString()};
    static const QRegularExpression comment("^--.*\n", QRegularExpression::MultilineOption);
    for (const QString &query : QString::fromUtf8(file.readAll()).remove(comment).split(";\n", Qt::SkipEmptyParts)) {
        if (!query.trimmed().startsWith("select")) continue;
        for (const Row &r : db.select(query)) {
            QStringList values;
            for (const Value &v : r.values) values << v.text();
            found << values.join(' ');
        }
    }
    return found;
}

void expectSound(Connection &db) { for (const QString &fault : unsound(db)) ADD_FAILURE() << fault.toStdString(); }
