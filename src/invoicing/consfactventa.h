// A sales invoice as it was stored, with what was to be paid after withholdings; also in its currency of origin. It can be copied
// to other companies from here.
#pragma once
#include "sales/documentview.h"

class Tfconsfactventa : public DocumentView {
public:
    Tfconsfactventa();
private:
    FIELDS(CFactura,
        FACT_NUMERO,
        FACT_FECHA,
        FACT_VENCE,
        PTVT_ID,
        TERC_NIT,
        COMPRADOR,
        FACT_DETCLI,
        FACT_DETCLINOM,
        FACT_COTIZACI,
        FACT_PEDIDO,
        FACT_REMISION,
        FACT_ENTREGA,
        FACT_CANT,
        FACT_FECINI,
        FACT_FECFIN,
        FACT_REFERENCIA,
        FACT_NEGOCIO,
        FACT_TRM,
        FACT_IVAINC,
        FACT_OBS,
        FACT_DESPACHO)
    FIELDS(CFactura,
        FACT_TRANSP,
        NomVende,
        NomPtovta,
        NomMoneda,
        CLSU_NOMBRE,
        TERM_NOM,
        TEPA_NOM,
        TEEN_NOM,
        FACT_DTOFFECHA,
        FACT_DTOFPOR,
        FACT_DTOFMONTO)
    FIELDS(CFactura,
        FACT_DTOPOR,
        FACT_DTOMONTO,
        FACT_DTOIT1,
        FACT_DTOIT2,
        FACT_DTOIT3,
        FACT_ADICIONAL,
        FACT_IVAMONTO,
        FACT_EXTRA,
        FACT_DEC2799,
        FACT_TOTAL,
        FACT_RTFTEPOR,
        FACT_RTFTEMONTO,
        FACT_RTIVAPOR,
        FACT_RTIVAMONTO,
        FACT_RTICAPOR,
        FACT_RTICAMONTO,
        FACT_RTCREE,
        FACT_RTCREEM,
        FACT_ANTICIPO)
    FIELDS(CDetalle, nombodega, FADE_CANT, FADE_LOTE, FADE_REFERENCIA, FADE_OBS, FADE_PRUNIT, FADE_DTOPORC)
    FIELDS(CDetalle, FADE_BASE, FADE_PORCBASE, FADE_IVAMONTO, FADE_CONSUMO, FADE_TOTAL, FADE_INALCM)
    FIELDS(CDetalle, FADE_DTOMONTO, FADE_DTOM1, FADE_DTOM2, FADE_DTOM3)
    Field &SUBTOTAL = CPantalla.memory("SUBTOTAL", Kind::Amount, 2),
          &TERCEROS = CPantalla.memory("TERCEROS", Kind::Amount, 2);
    Field &NACIONAL = CPantalla.memory("NACIONAL", Kind::Amount, 2), &NETO = CPantalla.memory("NETO", Kind::Amount, 2);

    Value netPrice() override;
    void convert(Amount rate) override;
    void summarize() override;
    void followSettings();
    void arrange();

    Amount thirdParties_;                                 // of the total, sold for them
    Panel *reference_ = nullptr;
};
