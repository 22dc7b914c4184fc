// A range report on sales. A member says what can be asked for, in the order of the form, and hands that to its procedure:
//
//   struct Tfrngvtasxclie : SalesReport {
//       Range &customers = addCustomers(), &dates = addDates();
//       Option detail = option("DETALLE", "Detalle de comprobantes", true);
//       Tfrngvtasxclie() : SalesReport("Comprobantes de venta por cliente", "clientes.rav", "Vtasxclie")
//       {
//           addDocuments();
//           build();
//       }
//       void choose() override
//       {
//           paper.report = detail ? "Vtasxcliedet" : "Vtasxcliecons";
//           from("REP_VENTAS_CLIENTE") << documents() << customers << dates << detail << AGENCIA;
//           orderBy({"NIT", "FECDOC"});
//       }
//       QString heading() const override { return documentWords() + " Clientes:" + span(customers); }
//   };
#pragma once
#include "articles/ranges.h"
#include "printing/rangereport.h"

struct Option {                                           // one that can't be chosen now says no
    Field &field;
    operator bool() const { return field.enabled && field.visible && field == "S"; }
};

struct SalesReport : RangeReport {

    SalesReport(const QString &title, const QString &file, const QString &list, int width = 840);

    // ---- what can be asked for
    void addAgency(bool everybody = false);               // all of them; who belongs to one doesn't choose, unless everybody does
    void addChannel();
    void addDocuments(bool samples = false);
    void addDocuments(const QString &title, std::vector<std::pair<int, QString>> kinds);
    Range &addDates();                                    // this month
    Range &addCustomers();
    Range &addSellers(bool ofAgency = true);
    Range &addDistricts();
    Range &addZones(Range &districts);
    Range &addRange(const QString &column, const QString &title, Kind kind = Kind::Text, int size = 20);
    // by their own code and by family or manufacturer, as the subtotals want it
    void addArticles(std::initializer_list<std::pair<Value, QString>> orders = {{"C", "Código "}, {"D", "Descripción"}});
    void addOwed();                                       // the documents whose goods are owed, and those that bring them
    Option option(const char *name, const QString &caption, bool checked = false);
    Field &choice(const char *name, const QString &title, std::initializer_list<std::pair<Value, QString>> options);
    Field &field(const char *name, const QString &label, Kind kind, const Value &first = {}, int size = 0);
    Field &chosen(const char *name, const QString &label, DataSet &among, const char *code, const char *text, const Value &first);
    void besides(QWidget &w) { side_.push_back(&w); }
    void build(const QString &prints = "F2: Imprimir", Designers designers = Nobody);

    // ---- what was chosen
    Field &document(int kind) { return opciones["DOC" + QByteArray::number(kind)]; }
    int documents() const;                                // invoices 1, notes 2, returns 4, orders 8, quotations 16, samples 32
    QString documentWords() const;                        // "facturas,devoluciones,"
    static QString span(const Range &r, const QString &last = "zz", const char *to = "...");
    QString owedWords() const { return ORIGEN == Value(34) ? "Pedidos" : ORIGEN == Value(32) ? "Remisiones" : "Cotizaciones"; }
    QString priceWords(const Field &day) const;           // "Código:A1..A9 Corte:2016/01/31;Fam:01..02;Agrup:Familia"
    QString articleWords() const;                         // "Código :A1...A9 Fechas:2016/01/01...2016/01/31 Agrup:Familia"
    bool byMaker() const { return NIVEL.integer() > 3; }
    static bool profitOnCost();                           // it is measured against the cost, not the sale

    // ---- the statement
    virtual void choose() = 0;
    SalesReport &from(const char *procedure);
    SalesReport &operator<<(const Value &v);
    SalesReport &operator<<(const Range &r);              // both ends; null has none
    SalesReport &operator<<(const Option &o) { return *this << Value(o ? "S" : "N"); }
    Values classes() const;                               // four ends: families and groups, or manufacturers and brands
    SalesReport &operator<<(const Values &v);
    Value kind() const { return byMaker() ? "M" : "G"; }
    Value order() const { return ORDEN == "C" ? "C" : "D"; }
    SalesReport &only(const char *column, const Range &r);             // of its rows
    SalesReport &only(const QString &condition);
    SalesReport &onlySubgroups();
    void orderBy(const QStringList &columns);
    // the columns of the subtotals, that of the articles, and those of the documents where they are shown
    QStringList levels(const char *code = "ARTICULO", const char *name = "DESCRIPCION") const;
    QStringList levels(const Option &detail) const
    {
        return levels() + (detail ? QStringList{"FECHA", "PREFIJO", "NUMERO"} : QStringList());
    }
    QStringList priceLevels() const { return levels("CODIGO", "NOMBRE") + QStringList("NOMLISTA"); }
    // a column that the procedure lacks; the file has it after that one
    Field &computed(const char *name, const char *after, std::function<Value()> value, int scale = 2);
    QStringList first;                                    // columns with which the file begins, where the procedure has them otherwise

    void ask() override;
    void arrange(Report &r) override;
    std::vector<GridColumn> columns() override;

    DataSet CRepArticulos{"CRepArticulos"}, opciones{"opciones"};
    Field &AGENCIA = opciones.memory("AGENCIA", Kind::Integer), &CANAL = opciones.memory("CANAL", Kind::Integer),
          &NIVEL = opciones.memory("NIVEL", Kind::Integer), &ORDEN = opciones.memory("ORDEN", Kind::Text, 1),
          &ORIGEN = opciones.memory("ORIGEN", Kind::Integer), &USOS = opciones.memory("USOS", Kind::Integer),
          &CORTE = opciones.memory("CORTE", Kind::Date);
    std::unique_ptr<ArticleRanges> articles;
    Range *dates = nullptr;

private:
    void bind(const QString &condition, const Value &v);
    DataSet CSubemp{"CSubemp"}, CCanal{"CCanal"}, CVendedor{"CVendedor"}, CDistrito{"CDistrito"}, CZonas{"CZonas"},
        CNiveles{"CNiveles"};
    Ranges ranges_;
    bool ranged_ = false;
    std::vector<QWidget *> top_, side_, checks_;
    std::vector<std::pair<Field *, Value>> first_;
    std::vector<std::pair<int, QString>> documents_;
    std::vector<std::pair<Field *, QString>> computed_;
    QString procedure_;
    QStringList conditions_, order_;
    Values arguments_;
    QMap<QString, Value> bound_;
};
