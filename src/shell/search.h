// The frame of all searches: a text, where it is sought, the rows found, and what can be done with them. Opened from a menu a
// search works on its rows; opened by a form it picks one for it.
//
//   Tfbuscclie::Tfbuscclie() : Search("Búsqueda de Clientes")
//   {
//       CTerceros.select("select * from BUSQUEDA_CLIENTES(:INACTIVOS, …)");
//       build({
//           .by = "Buscar en:", .ways = {{0, "&NIT"}, {1, "No&mbre"}, {2, "Con&tacto"}}, .way = 1,
//           .options = {&Check(TODAS, "Traer sólo los clientes con TODAS las palabras")},
//           .grid = Grid(CTerceros, {{NIT, "NIT"}, {NOMBRE, "Nombre"}, …}), .key = NIT, .start = NOMBRE,
//           .buttons = {&Button("F7:Puntos", opens("Tfptoscliente", fdmter.nit_abrir)), &Button("Esc: Salir", [this] { close(); })},
//           .ask = [this] { CTerceros.parameters["INACTIVOS"] = INACTIVOS; },       // before each search
//           .modify = [this] { modify(); }, .pick = [this] { fdmter.nit_elegido = NIT.text(); },
//       });
//   }
// Enter in the text searches and goes to the rows.
#pragma once
#include "dm.h"
#include "handoff.h"
#include "menu.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

class Search : public Form {
protected:
    explicit Search(const QString &title, bool works = std::exchange(handoff.modo_consulta, false))
        : Form(title, Cascade), works(works)
    {
    }
    const bool works;                                     // on its rows; else it picks one

    DataSet busqueda{"busqueda"};
    Field &TEXTO = busqueda.memory("TEXTO", Kind::Text, 255), &CAMPO = busqueda.memory("CAMPO", Kind::Text, 31),
          &TODAS = busqueda.memory("TODAS", Kind::Text, 1), &INACTIVOS = busqueda.memory("INACTIVOS", Kind::Text, 1),
          &FILTROS = busqueda.memory("FILTROS", Kind::Text, 1);

    struct Parts {
        QString by;                                       // the title above the ways to search
        std::initializer_list<std::pair<Value, QString>> ways;
        Value way;                                        // chosen at first
        std::initializer_list<QWidget *> options;
        GridView &grid;
        // what tells a row from others; the column where the cursor waits
        Field &key, &start;
        QString text;                                     // sought at first
        Value at;                                         // the key of the row to begin with
        bool inText = false;                              // begins in the text, if no row is given
        QString hint;
        std::initializer_list<QWidget *> buttons;
        std::function<void()> ask;
        std::function<void()> modify, pick;               // Enter and double click on a row
        int letters = 0;                                  // from so many on each key stroke searches; 0: only Enter does
        QString textKey = "F12";                          // goes to the text, and there it searches too
    };
    KeyButton &choosing(const QString &caption);          // "Enter:Seleccionar", where one is picked
    Launch opens(const QString &form, QString &handOver); // which finds the key of the current row there
    void build(const Parts &p);
    void search();
    void refresh();                                       // keeps the current row
    // deletes it from its table and reads again, near by
    void erase(const QString &table, const QString &column);
    void requireOrClose(const QString &module, int option);               // who may not, must leave
    void choose();
    void goToText();
    void goToRows();
    QStringList words() const;                            // as patterns of LIKE, always five
    // "select … where " and what the column that was chosen must hold: the text anywhere, or else from there on. A date is typed with "/"
    void lookFor(DataSet &rows, const QString &select, const QString &order = {});
private:
    bool seek(const Value &key, int among);
    void seekOn(const Value &key);
    QPointer<QTimer> further_;
    QTimer *later_ = nullptr;
    Value wanted_;                                        // while further_ looks for it
    FieldWidget *text_ = nullptr;
    GridView *grid_ = nullptr;
    Field *key_ = nullptr, *start_ = nullptr;
    std::function<void()> ask_, modify_, pick_;
};
