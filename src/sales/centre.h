// What a sales document is booked under: its cost centre, typed or picked in a panel over the form, and its sales project,
// which brings customer, currency and centre with it.
#pragma once
#include "accounting/centrefields.h"
#include "borrowed.h"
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
    void followCustomer();                                // a project is only for its own

    CentreFields centro;
    Field &REFERENCIA, &NEGOCIO;
    Field &NUMNEG;                                        // which quotation or order of its sales project it is
    Panel &panel;
    const bool asks;                                      // as a setting says

private:
    void salesProject();
    bool takeReference();
    void nameIt();
    void done();
    Sale &s;
    Form &form;
    const QString missing;
    Borrowed header_;                                     // what the project has brought
};
