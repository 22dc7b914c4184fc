// Rows in memory, their current row, and the events in which the rules of the program are written.
//
//   DataSet CDetalle{"CDetalle"};
//   FIELDS(CDetalle, ARTI_COD, FADE_CANT, FADE_PRUNIT, FADE_TOTAL)     // members; a name that no column has is refused on opening
//   ...
//   CDetalle.select("select * from FACTURAS_DETALLE where FACT_ID = :FACT_ID").detailOf(CFactura, {"FACT_ID"});
//   CDetalle.beforePost([this] { if (ARTI_COD.isNull()) CDetalle.cancel(); });
//   FADE_CANT.onChange([this] { FADE_TOTAL = FADE_PRUNIT * FADE_CANT; });
//
// An assignment puts the row in edit and runs the field's handlers; the same value again changes nothing. A handler may correct
// its own field: it then comes again with that value, and returns. Values that belong together are set together, and the handlers
// see all of them:
//
//   lines.change([&] { PROY_COD = "01"; CENT_COD = "02"; SUBC_COD = "03"; });
//   onChange({&PROY_COD, &CENT_COD, &SUBC_COD}, [this] { checkCentre(); });         // once
//
// renew() tells the handlers also of the same value, where it stands for something else now: a number under another prefix, a
// customer who was changed meanwhile. put() tells them nothing: for a rule that sets the fields of which each follows from the others.
//
// A row that is left is posted when it was touched, and dropped when it is new and was not.
// A handler that throws Cancelled refuses the step, and with it whatever asked for the step; can() turns that into a bool.
// A handler of beforePost or afterInsert may also call cancel(): the row is dropped.
//
// Posted rows wait in memory. applyUpdates() stores them, masters before details, in one transaction; whenever that is refused
// nothing typed is lost, and all of it goes out again with the next save.
#pragma once
#include "database/database.h"
#include "messages.h"
#include <QMap>
#include <climits>
#include <deque>
#include <span>

class DataSet;
class Field;

// What the central error handler needs to know of an error in a data set.
struct DataError : Failure {
    enum What { Other, Required, HasDetails, Refused };   // Refused: by the database, on storing
    DataError(const DataSet &set, What what, const QString &message);
    What what;
    QString set, source;                                  // "CMarcas", "Marcas"
    QStringList fields;                                   // captions of the required ones that are empty
};

// What a person typed was not taken: a handler left the field as it was, or empty, or told him what he gets instead.
struct NotTaken : Cancelled {};

// Steps that are stored with a document and don't hold it up: one that fails is undone alone, and told once the rest is stored.
void alongside(const std::vector<std::function<void()>> &steps);
inline void alongside(const std::function<void()> &step) { alongside(std::vector{step}); }

template <class T> class Look {                           // how a field is shown now; its views follow at once
public:
    Look(DataSet &d, T v) : data_(d), value_(std::move(v)) {}
    Look &operator=(T v);
    Look &operator=(const Look &o) { return *this = o.value_; }
    operator const T &() const { return value_; }
private:
    DataSet &data_;
    T value_;
};

void onChange(std::initializer_list<Field *> fields, std::function<void()> f);        // once for those that change together
void refill(std::initializer_list<Field *> fields);       // who empties one gets what stands there now: today, all agencies
void fillMonth(Field &from, Field &to);                   // with the first and the last day of this one

class Field {
public:
    Field(DataSet &d, const QString &n)
        : name(n), data(d), title(d, n), readOnly(d, false), enabled(d, true), visible(d, true)
    {
    }
    Field(const Field &) = delete;

    Value value() const;
    bool isNull() const { return value().isNull(); }
    bool isEmpty() const { return value().isEmpty(); }    // null or ""
    bool isNumber() const { return kind == Kind::Amount || kind == Kind::Integer || kind == Kind::Real; }
    Amount amount() const { return value().amount(); }
    qint64 integer() const { return value().integer(); }
    QString text() const { return value().text(); }
    QDate date() const { return value().date(); }
    operator Amount() const { return amount(); }
    operator Value() const { return value(); }
    Value at(int row) const;
    Value stored() const;                                 // as the database has it

    Field &operator=(const Value &v) { assign(v); return *this; }
    Field &operator=(const Field &f) { assign(f.value()); return *this; }
    void assign(Value v);
    void clear() { assign({}); }
    void renew(const Value &v);                           // also when it stays the same: it may stand for something else now
    void put(const Value &v);                             // and no handler runs: for who sees to all that follows from it
    // What a person typed, or chose. NotTaken where a handler refuses it; whoever shows the field then shows what it holds, and keeps
    // the cursor there. A handler that throws Cancelled and leaves the value has it typed again.
    void type(const QString &text, bool lines = false);   // lines: it was typed where it may have several
    void choose(const Value &v);
    static Field *taking;                                 // the one whose handlers see what was just typed or chosen
    // What people may look for here: by "?" and the first words, or a double click. Gives their choice; nothing when they leave it, or
    // when the list is a window of its own that answers later.
    //   TERC_NIT.searches([](const QString &words) { return fdmter.pickParty(words); });
    Field &searches(std::function<Value(const QString &words)> h) { search_ = std::move(h); return *this; }
    bool isSearched() const { return bool(search_); }
    bool find(const QString &words);                      // and takes it; false: nothing was chosen
    QString shown(const Value &v) const;                  // as a person reads it
    QString shown() const { return shown(value()); }
    QString caption() const;                              // as messages name it
    [[noreturn]] void refuseUnlisted(const QString &typed) const;
    Field &onChange(std::function<void()> f) { ::onChange({this}, std::move(f)); return *this; }
    // Its list has only the rows that hold this value of above in theirs, like the zones of a district. Another district empties it.
    //   SUBZ_COD.within(ZONA_ID, CSubzonas["ZONA_ID"]);
    Field &within(Field &above, Field &theirs);
    bool offers() const;                                  // the current row of its list
    const std::vector<std::pair<Field *, Field *>> &hangsOn() const { return within_; }

    const QString name;
    DataSet &data;
    Look<QString> title;
    Look<bool> readOnly, enabled, visible;                // for people; code may always assign
    Kind kind = Kind::Text;
    int scale = 0, length = 0;
    bool required = false;                                // NOT NULL columns are, by themselves
    bool missing = false;                                 // an optional one that the table lacks
    bool capitals = false;                                // what is typed becomes capitals
    bool moves = false;                                   // while others work, like the next number: who types another means it
    std::optional<Amount> minimum, maximum;               // of what is typed; those of its column, by themselves
    std::function<QStringList()> names;                   // of a lookup: what can be taken
private:
    friend class DataSet;
    friend void onChange(std::initializer_list<Field *> fields, std::function<void()> f);
    void set(const Value &v);
    int column = -1;
    bool stored_ = false, linked = false, optional_ = false, numbered_ = false;
    bool due_ = false;                                    // its handlers have yet to be told this value…
    int told_ = 0;                                        // …and how many they were
    std::function<Value()> compute;
    std::function<void(const Value &)> take;
    std::function<Value(const QString &)> search_;
    std::deque<std::shared_ptr<const std::function<void()>>> changed;
    std::vector<std::pair<Field *, Field *>> within_;
    std::vector<Field *> below_;
};
template <size_t N> bool operator==(const Field &f, const char (&text)[N]) { return f.text() == text; }
template <std::same_as<QString> S> bool operator==(const Field &f, const S &text) { return f.text() == text; }

// FIELDS(CDetalle, FADE_CANT, FADE_PRUNIT) gives a class the members FADE_CANT and FADE_PRUNIT.
#define FIELDS(set, ...) __VA_OPT__(FIELDS_3(FIELDS_3(FIELDS_3(FIELDS_3(FIELDS_1(set, __VA_ARGS__))))))
#define FIELDS_3(...) FIELDS_4(FIELDS_4(FIELDS_4(FIELDS_4(__VA_ARGS__))))
#define FIELDS_4(...) FIELDS_5(FIELDS_5(FIELDS_5(FIELDS_5(__VA_ARGS__))))
#define FIELDS_5(...) __VA_ARGS__
#define FIELDS_1(set, name, ...) Field &name = set[#name]; __VA_OPT__(FIELDS_2 FIELDS_0 (set, __VA_ARGS__))
#define FIELDS_2() FIELDS_1
#define FIELDS_0 ()

// A statement that several forms read from, kept by a data module: const Source TVendedor{"TVendedor", "select * from VENDEDORES"};
struct Source {
    const char *name, *sql;
    Connection *connection = nullptr;                     // the company's unless said otherwise
};
// The procedure that gives a new document its key, kept beside it: FACT_ID = fdmfact.SCambieidfact();
struct NewKey {
    const char *procedure;
    Value operator()() const;
};

QDate typedDate(const QString &t);                        // as people write it; without a year, or month, that of today

class DataSet {
public:
    enum State { Closed, Browse, Edit, Insert };
    using Handler = std::function<void()>;
    static Connection *company;                           // where rows come from unless on() says otherwise

    explicit DataSet(const char *name) : name_(name) {}
    ~DataSet();
    DataSet(const DataSet &) = delete;

    // ---- what it holds
    DataSet &select(const QString &sql) { sql_ = sql; return *this; }     // without it the rows live in memory only
    DataSet &from(const Source &s)
    {
        connection_ = s.connection;
        source_ = QString(s.name).mid(1);
        return select(s.sql);
    }
    DataSet &on(Connection &c) { connection_ = &c; return *this; }
    DataSet &detailOf(DataSet &master, const QStringList &link);
    DataSet *master() const { return master_; }
    // needed where the select joins tables
    DataSet &stores(const QString &table) { table_ = table; return *this; }
    // what tells its rows apart where they are read again; a table's own key unless said otherwise
    DataSet &key(const QStringList &columns) { key_ = columns; return *this; }
    // as messages name it; else the table
    DataSet &source(const QString &name) { source_ = name; return *this; }
    DataSet &cascades() { cascades_ = true; return *this; }               // a row with details may be deleted
    // Read all at once, not as needed. A detail is so for all rows of its master, and its select then asks for all of them.
    DataSet &whole() { packets_ = false; return *this; }
    DataSet &firstRows(int n) { firstRows_ = n; return *this; }      // so many are read on opening, while somebody waits
    DataSet &onlyRead() { onlyRead_ = true; return *this; }               // nobody types into any of its fields
    QMap<QString, Value> parameters;                      // of the select; a detail takes missing ones from its master
    Field &operator[](const char *name) { return field(QString::fromLatin1(name)); }
    Field &field(const QString &name);
    const std::vector<Field *> &columns() const { return columns_; }      // of an open data set, in their order
    Field &memory(const char *name, Kind kind, int size = 0);             // size: decimals or characters
    // a column that not every table of a family has: where it lacks, the field is kept in memory, out of sight
    Field &optional(const QString &name, Kind kind = Kind::Text);
    Field &calculated(const char *name, Kind kind, std::function<Value()> value, int scale = 4);
    DataSet &numbers(Field &item);                        // of new rows, on from the highest; the save gives the next one that is free
    // shows a name; taking a name stores its code
    Field &lookup(const char *name, Field &code, Field &otherCode, Field &otherName);

    // ---- events
    DataSet &afterOpen(Handler h) { return on(AfterOpen, h); }
    DataSet &beforeInsert(Handler h) { return on(BeforeInsert, h); }
    // what it assigns are defaults: the row is not touched
    DataSet &afterInsert(Handler h) { return on(AfterInsert, h); }
    DataSet &beforeEdit(Handler h) { return on(BeforeEdit, h); }
    DataSet &afterEdit(Handler h) { return on(AfterEdit, h); }
    DataSet &beforePost(Handler h) { return on(BeforePost, h); }
    DataSet &afterPost(Handler h) { return on(AfterPost, h); }
    DataSet &beforeCancel(Handler h) { return on(BeforeCancel, h); }
    DataSet &afterCancel(Handler h) { return on(AfterCancel, h); }
    DataSet &beforeDelete(Handler h) { return on(BeforeDelete, h); }
    DataSet &afterDelete(Handler h) { return on(AfterDelete, h); }
    DataSet &beforeScroll(Handler h) { return on(BeforeScroll, h); }
    DataSet &afterScroll(Handler h) { return on(AfterScroll, h); }
    static int packetRecords;                             // rows read at a time
    static std::function<void(bool begins)> onFetch;      // around each reading
    static std::function<QString(const QString &)> captions;              // of columns, where they have one for messages
    static std::function<bool(const QString &)> capitals; // whether a column's codes are looked up in capitals
    static std::function<void(const std::vector<const Field *> &)> onMissing;     // before it is said: who types them in?

    // ---- rows
    void open();
    void close();
    void reopen() { close(); open(); }
    void ask() const;                                     // for its rows, and takes none: see Together
    // Reads again and keeps the current row and the marks, by their key; not while changes wait. A row that is gone leaves the
    // cursor in its place.
    void refresh();
    // the same for several lists, which a far server answers at once; those that are closed are opened
    static void refreshAll(const std::vector<DataSet *> &lists);
    const QString &name() const { return name_; }
    const QString &sql() const { return sql_; }
    QString sourceName() const;
    State state() const { return state_; }
    bool isOpen() const { return state_ != Closed; }
    bool editing() const { return state_ >= Edit; }
    bool isBlank() const { return state_ == Insert && !touched_; }         // a new row in which nobody typed: leave() drops it
    bool isTyped() const { return typed_; }               // by a person, into the row that is being edited
    // added since the cursor came there, posted or not
    bool isBegun() const { return at_ >= 0 && rows_->view[size_t(at_)] == begun_; }
    int count() const { return fetchAll() - (state_ == Insert); }         // without the row that is being added
    int fetchAll() const;                                 // reads what is still to come; all rows, as a grid shows them
    int loaded() const { return rows_ ? int(rows()->view.size()) : 0; }
    // nothing to act on: there are no rows, or none that a person sees
    bool isEmpty() const { return rows() == rows_ ? at_ < 0 || (state_ == Insert && loaded() == 1) : !loaded(); }
    int current() const { return at_; }                   // -1: none
    void moveTo(int row);
    void first() { moveTo(nearest(0)); }
    void last() { moveTo(nearest(fetchAll())); }
    bool next();
    bool prior();
    struct Sought { const Field &field; Value value; };
    bool locate(const std::vector<Sought> &what, bool byBeginning = false);
    bool locate(const Field &f, const Value &v, bool byBeginning = false) { return locate({{f, v}}, byBeginning); }

    void insert() { insertAt(at_ < 0 ? 0 : at_); }
    void append() { insertAt(-1); }
    void edit();
    void post();
    void cancel();
    void remove();
    void removeAll();
    void leave();                                         // posts a touched row, drops an untouched new one
    void change(const std::function<void()> &values);     // of the current row: their handlers run once all of them stand there
    // What brings the rows back to where they stand now, whatever was done with them since; not those of their details.
    std::function<void()> remember();

    void prepared() { touched_ = false; }                 // nobody typed what stands in the current row so far
    // "ACTIVO = 'S' AND (SUCU_ID = 0 OR SUCU_ID = 3)"; "" shows all
    void filter(const QString &condition);
    void filter(std::function<bool()> keep);
    // What a person looks for. It shortens what he sees, and nothing else: the program goes on with all rows. A row at which the
    // cursor is can be seen, also when what is typed there no longer fits.
    void narrow(std::function<bool()> fits);
    bool isHidden(int row) const { return rows()->view[size_t(row)]->hidden; }
    void orderBy(const QStringList &fields);              // "FADE_CANT desc"; none: the order in which they came
    const QStringList &order() const { return order_; }

    // Marks are of rows on which something is done together. They stay with their row when it moves.
    void mark(int row, bool yes = true);
    void markAll(bool yes = true);
    bool isMarked(int row) const { return row >= 0 && row < loaded() && rows_->view[size_t(row)]->mark; }
    QList<int> marked() const;                            // in the order of marking

    // Fields show each row in turn, those of its details their first row, and nothing moves: no events, no assignments. The row
    // being edited shows as last posted.
    void eachRow(const std::function<void()> &f) const;
    void atRow(int row, const std::function<void()> &f) const;            // one row, as a person sees it now
    // The same for changing rows: assignments fire the fields' events, storing a row fires none. The user's row stays as it is.
    void changeEach(const std::function<void()> &f);
    Value sum(const std::function<Amount()> &f) const;    // null when there is nothing to sum
    enum Which { All, Seen };                             // by a person
    Value sum(const Field &f, Which rows = All) const;

    // ---- storing
    // What the database gets in place of a row's values, while people go on seeing their own: for the amounts of documents in
    // another currency. A master comes before its details, and rows in the order in which they were added.
    using Sent = std::function<Value &(const Field &)>;
    DataSet &sends(std::function<void(const Sent &)> convert) { convert_ = std::move(convert); return *this; }
    enum Refusals { None, Kept };                         // Kept: store what can be stored, keep the refused rows
    bool applyUpdates(Refusals refusals = None);          // false: some were refused, and the user was told
    QString refusal() const;                              // why the current row was
    int refused() const { return int(refused_.size()); }
    void cancelUpdates();                                 // forgets all changes that are not stored
    bool isStored() const;                                // in a table, and not only to be read
    enum Changes { Any, OfTable };                        // OfTable: not of ticks, sums, and what else is in memory alone
    bool hasChanges(Changes which = Any) const;

    struct View {                                         // whatever shows these rows
        enum Change { Inserting, Inserted, Removing, Removed, Growing, Grown, Resetting, Reset, Row, Current, Looks,
            Refused };                                    // what the cursor has just been moved to
        virtual void changed(Change, int row) = 0;
        virtual void flush() {}                           // hand over what is typed and not yet assigned
        virtual ~View() { if (watched) std::erase(watched->views_, this); }
        DataSet *watched = nullptr;                       // a form's data sets go before its widgets do
    };
    void watch(View *v) { views_.push_back(v); v->watched = this; }
    void fetchMore();
    bool hasMore() const { return more_ != nullptr; }

private:
    friend class Field;
    template <class T> friend class Look;
    enum Event {
        AfterOpen,
        BeforeInsert,
        AfterInsert,
        BeforeEdit,
        AfterEdit,
        BeforePost,
        AfterPost,
        BeforeCancel,
        AfterCancel,
        BeforeDelete,
        AfterDelete,
        BeforeScroll,
        AfterScroll,
        Events
    };
    struct RowSet;
    struct Record {
        const unsigned char *stored = nullptr;            // as the database has it, packed; none in a new row
        std::unique_ptr<Values> changed;                  // as posted since
        std::unique_ptr<std::vector<std::unique_ptr<RowSet>>> details;
        bool deleted = false, hidden = false;             // hidden: from people
        int mark = 0;                                     // the first one is 1
    };
    struct RowSet {
        std::deque<Record> all;
        std::vector<Record *> view;                       // those shown, in their order
        std::vector<std::unique_ptr<unsigned char[]>> blocks;
        size_t used = 0, size = 0;
        int arranged = 0;
        int read = 0;                                     // so many came from the database
        unsigned char *room(size_t bytes);
    };
    struct Packer;
    struct Store;
    struct Changed { Field *field; std::optional<Value> before; int told = 0; };          // before: none is the same

    DataSet &on(Event e, Handler h) { events_[e].push_back(std::move(h)); return *this; }
    void fire(Event e) { for (size_t i = 0; i < events_[e].size() && !quiet_; ++i) events_[e][i](); }
    void tell(View::Change c, int row = -1);
    Connection &connection() const;
    void resolve(const std::vector<ColumnInfo> &columns);
    void start(Statement &s) const;
    bool read(RowSet &rows, Statement &s, int most);
    void load(RowSet &rows, int least = 0);
    RowSet *rowsOf(Record &master);
    std::unique_ptr<RowSet> &placeIn(Record &master) const;
    void loadForAll();
    bool strays() const { return peek_ || quiet_ || (master_ && master_->strays()); }
    RowSet *rows() const { return master_ && master_->strays() && rows_ ? strayed() : rows_; }
    RowSet *strayed() const;
    Record *here() const;
    void mayMove() const;
    bool needsAll() const { return keep_ || fits_ || !order_.isEmpty(); }
    int nearest(int row) const;
    void begin();
    void judge();
    bool isUndecided() const;
    void attach();
    void attachDetails();
    void insertAt(int row);
    void show(Record *keep);
    void stay(const Record *keep);
    void arrange(RowSet &rows) const;
    bool shown(const Record &r) const { return !r.deleted && (r.stored || r.changed); }
    Value valueOf(const Record &r, int column) const;
    Value unpack(const unsigned char *row, int column) const;
    Values valuesOf(const Record &r) const;
    void pack(RowSet &rows, Record &r, const Values &v);
    bool hasChanges(const RowSet &rows, Changes which = Any) const;
    bool hasDetails(Record &r);
    void store(Store &s, RowSet &rows, const QMap<QString, Value> &link);
    void storeRow(Store &s, RowSet &rows, Record &r, const QMap<QString, Value> &link);
    void accept(RowSet &rows, Record &r, const Values *now);
    bool clashes(RowSet &rows, Record &r, const Row &there, bool told);
    void tellRows();
    void forget(RowSet &rows);
    bool reveal(const Record *sought);

    QString name_, sql_, table_, source_;
    QStringList key_;
    int firstRows_ = INT_MAX;
    Connection *connection_ = nullptr;
    bool packets_ = true, onlyRead_ = false, cascades_ = false, touched_ = false, typed_ = false, quiet_ = false;
    std::map<QString, std::unique_ptr<Field>> fields_;
    std::vector<Field *> columns_;                        // those that a row holds
    std::vector<Field *> memory_;
    DataSet *master_ = nullptr;
    QStringList link_;
    std::vector<DataSet *> details_;
    std::deque<Handler> events_[Events];
    std::vector<View *> views_;

    RowSet own_, *rows_ = nullptr;
    std::unique_ptr<Statement> more_;
    State state_ = Closed;
    int at_ = -1;
    Values buffer_;                                       // the row being edited
    std::vector<Changed> *together_ = nullptr;            // while values are set together
    mutable Record *peek_ = nullptr;
    const Record *cameFrom_ = nullptr, *begun_ = nullptr; // a dropped new row gives the place back
    std::function<bool()> keep_, fits_;
    int arrangement_ = 0;                                 // how often these changed
    std::function<void(const Sent &)> convert_;
    QStringList order_;
    std::map<const Record *, QString> refused_;
    std::shared_ptr<bool> generation_;                    // are the rows still those? So asks whoever may have to undo something
};

template <class T> Look<T> &Look<T>::operator=(T v)
{
    if (value_ == v) return *this;
    value_ = std::move(v);
    data_.tell(DataSet::View::Looks);
    return *this;
}
