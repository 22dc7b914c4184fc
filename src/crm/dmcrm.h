// The data module of customer relations: the lists that others pick from, and the fields that fill in a new commitment.
//   fdmcrm.proponer_compromiso(TERC_NIT.text(), VEND_COD.text(), "CONFIRMAR RECEPCION COTIZACION");
#pragma once
#include "toolkit/dataset.h"

struct Tfdmcrm {
    const Source TTipocontacto{"TTipocontacto", "select * from CRM_TIPOCONTACTO order by CRTC_ID"};

    void proponer_compromiso(const QString &nit, const QString &seller, const QString &subject);           // and asks for the rest

    // ---- from form to form; the reader clears them
    QString nit_compromiso, asesor_compromiso, asunto_compromiso;
    bool compromiso_existente = false;
};
inline Tfdmcrm fdmcrm;
