// What a sales document is booked under: its cost centre, typed or picked in a panel over the form, and its sales project,
// which brings customer, currency and centre with it.
#pragma once
#include "sale.h"

class Form;
class Panel;

class CostCentre {
public:
    CostCentre(Sale &sale, Form &form, const QString &missing);           // what to say when there is no subcentre

    // the reference was entered: it is made of the centre where one is asked for
    void asked();
    void require();                                       // ends the save when centre or project are asked for and lack
    void tomar_negocio();                                 // the answer of the project search

    Field &PROY, &CENTRO, &SUBC, &REFERENCIA, &NEGOCIO;
    Field &NUMNEG;                                        // which quotation or order of its sales project it is
    Panel &panel;
    const bool asks;                                      // as a setting says

private:
    void project();
    void centre();
    void subcentre();
    void salesProject();
    bool takeReference();
    void pick();
    void nameIt();
    void done();
    bool complete();
    Sale &s;
    Form &form;
    Field &NOMPROY, &NOMCENTRO, &NOMSUBC;
    const QString missing;
};
