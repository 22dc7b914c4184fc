// What each customer still waits for.
#include "salesreport.h"

struct Tfrngfaltaclie : SalesReport {
    Range &days = addDates(), &customers = addCustomers();
    Option detail = option("DETALLE", "Detalle de comprobantes"), zeros = option("CEROS", "Incluir articulos en cero");

    Tfrngfaltaclie() : SalesReport("Faltantes por cliente", "clientes.rav", "Faltaclie")
    {
        addAgency();
        addOwed();
        addArticles();
        build();
    }
    FIELDS(CRepArticulos, BASE, FALTANTE)
    Field &missing = computed("TOTFALTA", "FECHA", [this] { return Value((Amount(FALTANTE) * Amount(BASE)).rounded(2)); });

    void choose() override
    {
        paper.report = detail ? "Faltacliedet" : "Faltacliecons";
        from("REP_FALTANTES_CLIENTES") << customers << days << detail << ORIGEN << USOS << articles->articles << classes() << kind()
                                       << order() << zeros << CORTE << AGENCIA;
        onlySubgroups().orderBy(QStringList{"NIT", "SUCURSAL"} + levels(detail));
    }
    QString heading() const override { return owedWords() + articleWords(); }
};
FORM(Tfrngfaltaclie)
