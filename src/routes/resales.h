// What was sold from the truck: goods that others had not taken. Each line is calculated as in the invoice that it becomes, by its own
// prefix and customer. Lines of one prefix, customer, branch, point of sale and seller are one invoice; those that were paid at once bring
// their part of what that invoice asks for.
#pragma once
#include "exchange/importedsale.h"
#include "services/article.h"
#include "shell/dm.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

class Resales {
public:
    // warehouse: of the truck
    Resales(DataSet &sheet, Field &warehouse);

    DataSet CRuteroRfac{"CRuteroRfac"};
    FIELDS(CRuteroRfac, RUTE_ITEM, RUTF_ITEM, RUTF_PREF, RUTF_VEND, RUTF_PTVT, RUTF_NIT, RUTF_SUCURSAL, RUTF_LIPR, RUTF_ARTIC, RUTF_CODBAR,
        RUTF_DESC, RUTF_CANT, RUTF_UNIDAD, RUTF_FACTOR, RUTF_BODEGA, RUTF_LOTE, RUTF_PRUNIT, RUTF_DTOPORC, RUTF_DTOMONTO, RUTF_DTO1, RUTF_DTO2,
        RUTF_DTO3, RUTF_IVAPORC, RUTF_IVAMONTO, RUTF_CONSUMO, RUTF_TOTAL, RUTF_CANCELA, RUTF_ABONO, RUTF_ANULADO, RUTF_TRANSMIT)
    std::vector<DataSet *> lists() { return {&CPreffac, &CPtoventa, &CVendedor, &CBodega}; }        // to be read before it is opened
    QWidget &content();                                   // of its panel
    void begin();
    void followPayments();                                // once the lines are accepted
    QStringList prefixes();
    // goods that came back to the truck are sold from there: how much of each lot, in base units
    std::function<ArticleData::Lots(const QString &article)> returned;

private:
    struct Buyer { QString name; int list = 0; bool exempt = false; QStringList branches; };
    const Buyer &buyer(const QString &nit);
    struct Article { bool lots = false, kit = false; };   // kept by lots; sold by the VAT of its parts
    const Article &known(const QString &code);
    void customer();
    void article();
    void unit();
    void quantity();
    void chooseLot();
    void price();
    void calculate();
    void choosePoints();
    ArticleLine articleLine();
    bool withVat();
    Value ofPrefix(const char *column);            // of the line's own
    Amount asked(const std::vector<int> &rows);           // by the invoice that these lines become

    Field &warehouse_;
    Value from_;                                          // what it was when lines took it
    DataSet CPreffac{"CPreffac"}, CPtoventa{"CPtoventa"}, CVendedor{"CVendedor"}, CBodega{"CBodega"}, Vista{"Vista"};
    Field &NomCliente = Vista.memory("NomCliente", Kind::Text, 120);
    const LineRules rules = salesRules(Factura).line;
    std::map<QString, Buyer> buyers_;
    std::map<QString, Article> articles_;
    const bool splitsKits = fdm.enabled("FACTURACION", "DOCUMENTOS", "FACTURAR ENSAMBLES DISCRIMINANDO TARIFAS DE IVA DE LOS COMPONENTES");
    std::optional<ImportedSale> invoice_;
    GridView *grid_ = nullptr;
    QString proposed_;                                    // the lot of the current line, unless somebody chose another
};
