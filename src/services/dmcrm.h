// The data module of customer relations: the lists that others pick from, and what one form leaves for the next. Whoever is
// followed up is a prospect with a card of his own, or a customer who may do without.
//   fdmcrm.proponer_compromiso(TERC_NIT.text(), VEND_COD.text(), "CONFIRMAR RECEPCION COTIZACION");
#pragma once
#include "toolkit/dataset.h"

struct Tfdmcrm {
    const Source TTipocontacto{"TTipocontacto", "select * from CRM_TIPOCONTACTO order by CRTC_ID"};
    const Source PTiporelacion{"PTiporelacion", "select * from CRM_TIPORELACION order by CRTR_ID"};
    const Source TClasescontacto{"TClasescontacto", "select * from CRM_CLASE order by CRCL_ID"};
    const Source TAgrupacion{"TAgrupacion", "select * from CRM_AGRUPACION order by CRAG_ID"};
    const Source TMotivos{"TMotivos", "select * from CRM_EVENTO_MOTIVO order by CREM_ID"};
    const Source TAsesores{"TAsesores", "select * from CRM_ASESOR order by CRAS_NOMBRE"};
    const Source TTipoeven{"TTipoeven", "select * from CRM_TIPOEVENTO order by CRTE_ID"};
    const Source TProspectos{"TProspectos", "select * from CRM_CLIENTES where CRCL_NIT = :NIT"};
    const Source TOferta{"TOferta", "select * from CRM_PRODUCTOS where CRPR_ID = :ID"};
    const Source TSuboferta{"TSuboferta", "select * from CRM_SUBPRODUCTOS where CRSP_ID = :CRPR_ID order by CRSP_ITEM"};
    const Source TEvento{"TEvento", "select * from CRM_EVENTOS where CREV_ID = :ID"};
    const Source TCompromiso{"TCompromiso", "select * from CRM_COMPROMISOS where CRCO_ID = :ID"};

    bool existe_nit(const QString &nit);                  // has a card
    QString nombre(const QString &nit);                   // of the prospect, else of the third party; empty when there is none
    QString pickProspect(const QString &words);           // in the search, over the form that asks; empty when nobody was chosen

    void proponer_compromiso(const QString &nit, const QString &seller, const QString &subject);           // and asks for the rest

    // ---- from form to form; the reader clears them
    QString nit_contacto;                                 // whom a new event, commitment or card is about
    QString asesor_compromiso, asunto_compromiso;
    QString prospecto_abrir;                              // whose card, events or commitments are shown
    QString prefijo_boletas;                              // of the raffle whose ballots are shown
    QString evento_abrir, compromiso_abrir, oferta_abrir;              // empty: a new one
};
inline Tfdmcrm fdmcrm;
