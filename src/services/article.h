// What documents ask about an article. Nothing here changes the database.
//
// A document describes its current line once, and each handler asks about it:
//   ArticleLine Sale::articleLine() const
//   {
//       return {.article = ARTI_COD.text(), .unit = UNIDAD.text(), .warehouse = BODE_COD.text(), .quantity = CANT, .factor = FACTOR,
//               .list = int(LIPR_COD.integer()), .date = FECHA.date(), .type = type, .prefix = PREF_PRE.text(),
//               .pointOfSale = int(PTVT_ID.integer()), .rate = TRM, .withVat = IVAINC != "N"};
//   }
//   CODBAR.onChange([this] {
//       const auto found = articleData.valide_articulov(CODBAR.text());   // a code or a barcode; tells the user when it is neither
//       found.fill(ARTI_COD, DESC, UNIDAD);
//       …
//       const auto price = articleData.precio_articulo(articleLine());
//       if (price.consumption) CONSUMO = *price.consumption;
//       PRUNIT = price.value;
//   });
#pragma once
#include "rounding.h"
#include "toolkit/dataset.h"
#include <optional>

struct ArticleLine {
    QString article, unit, warehouse;
    Amount quantity;                                      // in that unit
    Amount factor = 0;                                    // base units in one; 0: as the article says
    int list = 0;                                         // of prices
    // ---- of its document
    QDate date;
    int type = 0;
    QString prefix;
    int pointOfSale = 0;
    Amount rate = 1;                                      // of its currency; 0 counts as 1
    bool withVat = false;                                 // its prices include VAT
};

struct ArticleData {
    // ---- which article it is
    struct Article {
        QString code, description, unit;                  // the unit that the code stands for
        QString state;                                    // "A": active
        bool lots = false;                                // handled by lots
        bool freeDescription = false;                     // a line may change the description
        explicit operator bool() const { return !code.isEmpty(); }
        void fill(Field &code, Field &description, Field &unit) const;    // what is there already of the last two stays
    };
    // shows the alert of the day; tells the user when there is none
    Article valide_articulo(const QString &code);
    Article valide_articulov(const QString &code);        // the same for sales documents
    bool existe_articulo(const QString &code);
    QString estado_articulo(const QString &code);
    bool descvar_articulo(const QString &code);
    QString desc_articulo(const QString &code);
    QString descorta_articulo(const QString &code);
    // the first barcode, or the short description when so configured
    QString barras_articulo(const QString &code);

    // ---- taxes
    // percent, amount for one base unit, percent on importing; relieved: by decree 1818
    struct Taxes { Amount vat, consumption, duty; bool relieved = false; };
    Taxes imptos_articulo(const QString &code);
    Taxes imptos_articulov(const ArticleLine &line);      // none where family and prefix are exempt

    // ---- units, price lists, lots
    struct Unit { QString name; Amount factor = 1; };     // base units in one of it
    QStringList lista_unidades(const QString &code);      // the article's own first
    Amount factor_unidad(const QString &code, const QString &unit);
    // the first one when the article has no such unit
    Unit valide_unidad(const QString &code, const QString &unit);

    struct PriceList { int code; QString name; };
    // That have a price for the article and are in force now; all: every list that may get one. The first is the one to propose.
    std::vector<PriceList> lista_listas(const QString &code, bool all, QDate date);

    struct Lot { QString name; Amount quantity; };
    // what the other lines of a document take of each, in base units
    using Lots = std::map<QString, Amount>;
    // what is left of those that have not expired at the line's date, the first to expire first
    std::vector<Lot> lista_lotes(const ArticleLine &line, const Lots &taken = {});
    // as much of the line's quantity as one of them can give; tells the user when none holds all of it
    Lot seleccione_lote(const ArticleLine &line, const Lots &taken = {});
    Amount saldo_lote(const QString &code, const QString &warehouse, const QString &lot);
    bool bodega_lote(const QString &warehouse);           // keeps lots

    // ---- stock
    struct Existence {                                    // in the line's unit, in its warehouse
        bool kept = false;                                // nobody counts services and kits
        bool never = false;                               // the article has never been there
        Amount all, free;                                 // free: what no order has reserved
        Amount minimum, factor = 1;                       // minimum: in base units
        bool below(Amount taken) const { return minimum != 0 && (all - taken) * factor < minimum; }
    };
    Existence existencia(const ArticleLine &line);
    // true when the line may keep its quantity. Warns and refuses as configured
    bool existencia_insuficiente(const ArticleLine &line, bool checkReserved);

    // ---- prices and costs, for one unit of the line; redondeo() is in rounding.h
    struct Price { Amount value; std::optional<Amount> consumption; };    // no consumption tax: the line keeps its own
    Price precio_articulo(const ArticleLine &line);
    Amount precio_minimo(const ArticleLine &line);
    // without VAT where family and prefix, or the customer, are exempt
    Amount precio_minimov(const ArticleLine &line, std::optional<Amount> vat = {});
    Amount descuento_articulo(const QString &code);       // the highest percentage
    Amount ultimo_costo(const QString &code, const QString &unit, QDate date);
    Amount costo_promedio(const QString &code, const QString &unit, QDate date);
    struct Profit { Amount cost, profit; };               // of one unit, of the whole line
    Profit utilidad_doc(const ArticleLine &line, Amount price);

    struct Measures { Amount weight, volume; };
    Measures peso_y_volumen(const ArticleLine &line);
    bool tiene_movimiento(const QString &code);

    // ---- another company whose stock is shown beside this one's; no path when none is configured
    Login compania2() const;

    // ---- what a document chooses from
    const Source TListprecios{"TListprecios", "select * from LISTA_PRECIOS order by LIPR_COD"};
    const Source QBodega{"QBodega",    // that may sell; branch 0: every one
        "select * from BODEGA where BODE_FACTURA = 'S' and (cast(:SUCU as integer) = 0 or SUCU_ID in (:SUCU, 0)) order by BODE_COD"};
    const Source QBodegas{"QBodegas",    // of the branch, also those that don't sell
        "select * from BODEGA where cast(:SUCU as integer) = 0 or SUCU_ID in (:SUCU, 0) order by BODE_COD"};
    // with a price for the article; TODAS = 'N': only those in force
    const Source QListapre{"QListapre",
        "select * from LISTAS_ARTICULO(:CODIGO, :FECHA, :DIAS, :TODAS, :HORA, :SUCU) order by CODLISTA"};

    // what the article search begins with: these words, or else this code; and the list whose prices it shows
    void proponer_busqueda(const QString &words, const QString &code, int list);

    // ---- no area asks for these yet
    QString stand_articulo(const QString &code, const QString &warehouse);
    void mostrar_alerta_articulo(const QString &code, QDate date);
    bool grupo_bodega(const QString &code, const QString &warehouse);     // keeps articles of this family and group
    // warns above the maximum
    void maximo_articulo(const QString &code, const QString &warehouse, QDate date, Amount baseQuantity);
    bool verifica_reservas = false;                       // what the sales editors pass on
    Price precio_articulo_pos(const ArticleLine &line);   // by the list of the weekday and hour
};
extern ArticleData &articleData;                          // is fdmArt
