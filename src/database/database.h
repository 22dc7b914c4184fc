// Firebird, through its own client interface.
//   Connection db;
//   db.open({.path = "server:/datos/001/quorvan.fdb", .user = user, .password = password});
//   const Value name = db.value("select MARC_NOM from MARCAS where MARC_COD = ?", {code});
//   for (const Row &r : db.select("select * from MARCAS order by MARC_COD")) use(r["MARC_NOM"]);
//
//   Transaction save(db);                                 // what belongs together; it rolls back when left without commit()
//   db.execute("update PREFIJOS set PREF_ACTUAL = ? where TIDO_COD = 31 and PREF_PRE = ?", {next, prefix});
//   save.commit();
//
// Each question is a round trip, and a till may be far from its server: those that don't hang on one another travel together.
//   const Together ahead(db, {[&] { fdmArt.imptos_articulov(line); }, [&] { fdmArt.precio_articulo(line); }});
//
// While a Transaction lives, everything on its connection belongs to it, also what the functions called from there read
// and write; a second one inside is a part that can be rolled back alone. Reading outside never waits and sees what is stored.
// Who waits for another's transaction longer than `patience` is refused (Fault::Busy). A server that went away is connected anew by
// the next action, except inside a transaction: what was open there is lost.
#pragma once
#include "value.h"
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <vector>

namespace Firebird { class IAttachment; class ITransaction; class IStatement; class IResultSet; class IMessageMetadata; }

enum class Fault {
    Other, Duplicate, Related, Missing, Raised,           // Raised: a message of the database's own rules. So is that of a
                                                          // related row, if it says where that is in use
    Login, NoFile, NoServer, Lost, Conflict, Busy, Character, TooLong
};

struct Failure : std::runtime_error {                     // also a data set's, see DataError
    explicit Failure(const QString &m, Fault f = Fault::Other) : std::runtime_error(m.toStdString()), fault(f) {}
    bool isAway() const { return fault == Fault::Lost || fault == Fault::NoServer; }     // the server
    Fault fault;
};

struct DatabaseError : Failure {
    explicit DatabaseError(const QString &m, Fault f = Fault::Other, int c = 0) : Failure(m, f), code(c), message(m) {}
    int code;                                             // Firebird's own, such as isc_unique_key_violation
    QString message, constraint, table, column, subject;  // subject: the file or server that was not found
};

enum class Kind : unsigned char { Integer, Amount, Real, Text, Date, Time, Stamp, Memo, Bytes };

struct ColumnInfo {
    QString name, table;
    Kind kind = Kind::Text;
    int scale = 0;                                        // decimals
    int length = 0;                                       // characters
    bool nullable = true;
    std::optional<Amount> minimum, maximum;               // what it can hold: by its size, or the check of its domain
    unsigned type = 0, offset = 0, nullOffset = 0, bytes = 0, charset = 0;
};

using Values = std::vector<Value>;

class Row {                                               // by position or by name; an empty row answers null
public:
    const Value &operator[](int column) const;
    const Value &operator[](const char *name) const;
    explicit operator bool() const { return !values.empty(); }
    Values values;
    std::shared_ptr<const QStringList> names;
};

struct Rows : std::vector<Row> { qint64 affected = 0; };

struct Login {
    QString path, user = "SYSDBA", password, role, charset = "UTF8";
    int seconds = 0;                                      // for a server that is there and says nothing; 0: as the system has it
};

class Connection {
public:
    Connection() = default;
    explicit Connection(const Login &login) { open(login); }
    ~Connection() { close(); }
    Connection(const Connection &) = delete;
    void open(const Login &login);
    void close();
    bool isOpen() const { return attachment_; }
    void interrupt();                                     // from another thread: whoever waits for an answer here gets an error
    bool inTransaction() const { return writer_; }
    // once all is stored for good; now, where no transaction is open
    void afterCommit(std::function<void()> work);
    // when all this comes to nothing, the last one first; never, where no transaction is open
    void onRollback(std::function<void()> work);
    static inline unsigned char patience = 20;            // seconds
    // Over a line that breaks during a commit nobody knows whether all was stored. Where this is set, the server is asked as soon as it
    // answers again, and the commit succeeds or fails as it really did. As long as it doesn't answer, this says whether to go on trying.
    std::function<bool()> insists;
    const Login &login() const { return login_; }

    Rows select(const QString &sql, const Values &values = {});
    Row row(const QString &sql, const Values &values = {});              // the first one
    Value value(const QString &sql, const Values &values = {});          // the first one's first column
    // writes; also procedures that are selected from. "inTurn" does the same for who would be overtaken again and again
    Rows execute(const QString &sql, const Values &values = {}, const std::function<Rows()> &inTurn = {});
    const QStringList &keyOf(const QString &table);                      // the columns of its primary key
    // Rows that are stored together, all or none. "sql" changes one row, "columns" are those that its marks stand for; of each row it
    // answers the columns "back", and no values where it wasn't there. Where others change a row all the time, "inTurn" waits in line for it.
    struct Change { QString table, sql; QStringList columns, back; Values values; };
    Rows executeAll(const std::vector<Change> &changes, bool inTurn = false);
    // statements that wait to be used again, and one that is to wait with them
    QStringList prepared() const;
    void prepareAhead(const QString &sql);
    static inline thread_local int trips = 0;             // there and back, for measuring

    static void create(const QString &path, const QString &charset = "ISO8859_1");
private:
    friend class Transaction;
    friend class Statement;
    friend class Together;
    friend class Beside;
    struct Prepared;
    struct Question;
    struct Answer;
    std::shared_ptr<const Answer> answer(const QString &sql, const Values &values) const;
    std::shared_ptr<Prepared> prepare(const QString &sql), prepareAnew(const QString &sql);
    void describe(Prepared &p, const QByteArray &text);
    void keep(std::shared_ptr<Prepared> statement);
    void attach(const Login &login);
    void release();
    void sign();
    void hangUp(const QString &line);
    bool stands();
    template <class F> auto reaching(F action);
    Firebird::ITransaction *transaction() const { return writer_ ? writer_ : reader_; }
    Login login_, found_;                                 // found_ keeps the password, to come back
    bool unicode_ = false, signs_ = false;
    QString signature_;                                   // of this line, under which its transactions leave their number
    int signed_ = 0;
    Firebird::IAttachment *attachment_ = nullptr, *line_ = nullptr;       // line_ lasts until the server has let it go
    std::mutex lineInUse_;
    Firebird::ITransaction *reader_ = nullptr, *writer_ = nullptr;
    class Transaction *current_ = nullptr;
    std::set<Prepared *> prepared_;                       // all there are
    std::multimap<QString, std::shared_ptr<Prepared>> idle_;             // statements are prepared once
    std::map<QString, QStringList> keys_;
    std::map<std::pair<QString, QString>, QString> checks_;              // of columns whose domain has one
    std::vector<Question> *foreseen_ = nullptr;           // questions are only noted
    std::vector<std::shared_ptr<const Answer>> answers_;
};

class Transaction {
public:
    explicit Transaction(Connection &c);
    ~Transaction();
    Transaction(const Transaction &) = delete;
    void commit();
    void rollback();
    void afterCommit(std::function<void()> work) { after_.push_back(std::move(work)); }   // when all is stored for good
private:
    friend class Connection;
    Connection &connection_;
    QByteArray part() const;
    Transaction *outer_;
    int depth_;
    bool open_ = true;
    std::vector<std::function<void()>> after_, undo_;
};

// What a step is about to ask. Each of these is left at its first question, and all are answered at once. While this lives, who asks
// one of them gets that answer; nothing is remembered longer, nor when something was written meanwhile.
class Together {
public:
    Together(Connection &c, const std::vector<std::function<void()>> &questions);
    ~Together();
    Together(const Together &) = delete;
private:
    void ask(const std::vector<Connection::Question> &questions);
    Connection &connection_;
    const size_t before_;
};

class Statement {                                         // :NAME or ? stands for a value
public:
    Statement(Connection &c, const QString &sql);
    ~Statement();
    Statement(const Statement &) = delete;
    // for measuring: all that goes out
    static thread_local std::function<void(const QString &sql, const Values &values, bool writes)> sent;
    void run(const Values &values = {});
    bool next();
    Value value(int column) const { return read(columns()[size_t(column)]); }
    Value read(const ColumnInfo &c) const;
    const unsigned char *raw() const { return row_.data(); }              // the row as Firebird wrote it
    const std::vector<ColumnInfo> &columns() const;
    const QStringList &parameters() const;
    bool selects() const;
    qint64 affected();
private:
    friend class Connection;
    void bind(const Values &values);
    void sendAlong(const Values &values);
    void finish();
    bool fetch();
    Connection &connection_;
    std::shared_ptr<Connection::Prepared> prepared_;
    Firebird::ITransaction *in_ = nullptr;
    std::vector<unsigned char> row_;
    bool ready_ = false;                                  // the next row is there
    std::shared_ptr<const Connection::Answer> answer_;    // known already
    size_t at_ = 0;
};
