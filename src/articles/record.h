// The record of an article. One form makes new ones, another shows and changes them; beside both stand the forms of what hangs on
// an article: units, barcodes, prices, accounts, components.
//
//   struct TFNuevoarti : ArticleRecord {
//       TFNuevoarti() : ArticleRecord("Nuevo artículo ")
//       {
//           content(Column(record(Edit(ARTI_COD, "Código:")), Buttons(Button("F6:Unidades", beside("Tfunidadarticulo")), …)));
#pragma once
#include "beside.h"
#include "shell/menu.h"
#include "toolkit/fields.h"

class ArticleRecord : public Form {
protected:
    explicit ArticleRecord(const QString &title);
    ~ArticleRecord() override;
    QWidget &record(FieldWidget &code);                   // all that people type, below its code
    KeyButton &franchise();
    Launch beside(const QString &form);
    virtual void opening(const QString &form) = 0;        // Cancelled keeps it shut
    void load(const QString &code);
    void readAgain();                                     // what other forms may have changed; typed values stay
    // Between a save and the copy to the other companies, also where a form beside this one has saved.
    void changed(const QString &code);
    bool waits() const;
    void copy(bool atOnce = false, bool isNew = false);   // else as the settings say
    void askForAccount();                                 // of the consumption tax, which no group or rate has; Cancelled stays here

    DataSet CArticulo{"CArticulo"}, ficha{"ficha"};
    FIELDS(CArticulo, ARTI_COD, ARTI_DES, ARTI_DESCORTA, FAIN_COD, GRIN_COD, SGIN_COD, MARC_COD, ARTI_SUBM, ARTI_UNIDAD,
        TAIV_COD, ARTI_EXIST, ESAR_COD, ARTI_FECHA, ARTI_VALORBONO)
    Field &BONO = ficha.memory("BONO", Kind::Text, 1), &REGISTRO = ficha.memory("REGISTRO", Kind::Text, 60);
private:
    void show(const QString &code);
    void tickBond();
    DataSet CFamilia{"CFamilia"}, CGrupos{"CGrupos"}, CSubgrupos{"CSubgrupos"}, CMarcas{"CMarcas"}, CSubmarca{"CSubmarca"},
        CTarifas{"CTarifas"};
    const std::vector<DataSet *> lists_{&CFamilia, &CGrupos, &CSubgrupos, &CMarcas, &CSubmarca, &CTarifas};
    Panel *franchise_ = nullptr;
    QString shown_;
};
