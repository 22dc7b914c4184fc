// Prints what a customer or a seller got for his points.
#include "printform.h"
#include "services/dmter.h"
#include "shell/dm.h"

static PrintedDocument redemption(const char *rows, const char *annulled)
{
    return {
        .type = 81,
        .title = "Redencion No. ",
        .rows = rows,
        .annulled = annulled,
        .prefix = "",
        .items =
            {
                {"NUMERO", text("NUMERO")},
                {"FECHA", text("FECHA")},
                {"FECHA LETRAS", text(longDate("FECHA"))},
                {"TERC NIT", text("NIT")},
                {"TERC NOMBRE", text("NOMCLIENTE")},
                {"TERC DIRECCION", text("DIR")},
                {"TERC TELEFONO", text("TEL")},
                {"PREMIO CODIGO", text("PREMIO")},
                {"PREMIO NOMBRE", text("NOMPREMIO")},
                {"PUNTOS", number("PUNTOS")},
                {"PUNTOS ACUMULADOS", number("PUNTOSACUM")},
                {"PUNTOS POR VENCER", number("PUNTOSVENC")},
                {"USUARIO REGISTRO", text(registered("AUDI_USUARIO"))},
                // prizes come from the company, whatever the branch
                {"NOMBRE COMPANIA", text([](Print &) { return Value(fdm.nombre_compania); })},
                {"DIR COMPANIA", text([](Print &) { return Value(fdm.direccion_compania); })},
                {"TELS COMPANIA", text([](Print &) { return Value(fdm.telefonos_compania); })},
            },
        .passes = PrintedDocument::AllAtOnce,
        .plainTexts = true,
        .onePage = true,
        .zeros = true,
    };
}

struct RedemptionForm : PrintForm {
    explicit RedemptionForm(const PrintedDocument &document)
        : PrintForm({.title = "Imprimir Redención puntos",
              .what = "la nota",
              .document = document,
              .key = &fdmter.redencion_elegida,
              .brief = true})
    {
    }
    QString layout(const Print &p) const override         // there is one for all
    {
        const auto first = Layout::first(fdm.Quorvan, p.type());
        return first ? first->prefix : QString();
    }
};

struct Tfimpredencion : RedemptionForm {
    static inline const PrintedDocument print = [] {
        PrintedDocument d = redemption("IMPR_REDENCION(:ID, 'C')", "select PTRE_ANULADO from PUNTOS_REDENCION where PTRE_ID = ?");
        d.items.insert("PUNTOS DOBLES", number([](Print &p) { return Value(p["PUNTOS"].amount() * 2); }));
        d.stamp = PrintedDocument::NaturalSize;
        return d;
    }();
    Tfimpredencion() : RedemptionForm(print) {}
};
FORM(Tfimpredencion)

struct Tfimpredencionv : RedemptionForm {
    static inline const PrintedDocument print = redemption("IMPR_REDENCION(:ID, 'V')", "select PTVR_ANULADO from PUNTOS_VEND_REDENCION where PTVR_ID = ?");
    Tfimpredencionv() : RedemptionForm(print) {}
};
FORM(Tfimpredencionv)
