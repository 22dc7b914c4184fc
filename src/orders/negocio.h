// A sales project, made or changed: the customer, group and cost centre that its quotations, orders and invoices stand under.
#pragma once
#include "accounting/centrefields.h"
#include "toolkit/form.h"

class ProjectForm : public Form {
protected:
    ProjectForm(const QString &title, QSize size);
    void arrange(QWidget &buttons);

    DataSet CNegocio{"CNegocio"}, CPantalla{"CPantalla"};
    FIELDS(CNegocio,
        PRVT_NUMERO,
        PRVT_NIT,
        PRVT_FECINI,
        GRVT_ID,
        LNVT_ID,
        PRVT_NOMBRE,
        PRVT_OBS,
        PRVT_MONEDA,
        PRVT_USUARIO,
        PRVT_ANULADO,
        PRVT_TRANSMIT,
        PRVT_PROY,
        PRVT_CENTRO,
        PRVT_SUBC)
    Field &NOMTERC = CPantalla.memory("NOMTERC", Kind::Text);
    CentreFields centro{PRVT_PROY, PRVT_CENTRO, PRVT_SUBC, CPantalla};
    void nameCustomer();
    KeyButton &saves();

private:
    void save();
    DataSet CGrupos{"CGrupos"}, CLineas{"CLineas"}, CMoneda{"CMoneda"};
};
