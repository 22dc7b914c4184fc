// The project, cost centre and subcentre of a row: typed, or picked by "?" and a double click, with their names beside them.
//   CentreFields centro{PRVT_PROY, PRVT_CENTRO, PRVT_SUBC, CPantalla};
//   … Group("Centro costos:", centro.edits())
#pragma once
#include "toolkit/dataset.h"

class QWidget;

// For columns: a search in any of them gives all.
void picksCentre(Field &project, Field &centre, Field *subcentre = nullptr);

class CentreFields {
public:
    CentreFields(Field &project, Field &centre, Field &subcentre, DataSet &names);        // where the names are kept in memory
    QWidget &edits();
    void take(const Value &project, const Value &centre, const Value &subcentre);
    bool complete();                                      // all three are there, and may be used
    void nameThem();                                      // those that were stored
    QString text() const { return PROY.text() + "-" + CENTRO.text() + "-" + SUBC.text(); }

    Field &PROY, &CENTRO, &SUBC;
private:
    void project();
    void centre();
    void subcentre();
    Field &NOMPROY, &NOMCENTRO, &NOMSUBC;
};
