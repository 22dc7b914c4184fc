// Beneficiaries of the benefits programme become customers: the third party, his customer row and his card, all of them or none.
#include "files.h"
#include "importrun.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"

class BeneficiaryImport {
public:
    explicit BeneficiaryImport(ImportRun &run);
    void store(const Record &r);
private:
    void open(const QString &nit);
    void newParty(const QString &nit);
    void newCustomer();
    void takeName(QString name);
    static void take(const Record &r, const char *datum, Field &f);
    ImportRun &run;
    DataSet CTerceros{"CTerceros"}, CClientes{"CClientes"}, CCliepma{"CCliepma"};
    FIELDS(CTerceros, TERC_NIT, TERC_NOM, CIUD_COD, TERC_CLIE, TERC_ESTADO)
    std::map<QString, Value> cities_;
};

static const std::initializer_list<const char *> partyData{"TERC_DIR", "TERC_TEL", "TERC_CONTACTO", "TERC_FAX", "TERC_CEL",
    "TERC_EMAIL", "TERC_TIPOID", "TERC_APELLIDO1", "TERC_APELLIDO2", "TERC_NOMBRE1", "TERC_NOMBRE2", "TERC_CIU"},
    customerData{"CLIE_COD", "COBR_COD", "LIPR_COD", "VEND_COD"},
    cardData{"CPMA_COMPONENTE", "CPMA_BENEFICIARIOS", "CPMA_FECINI", "CPMA_FECFIN", "CPMA_CUPO"};

BeneficiaryImport::BeneficiaryImport(ImportRun &r) : run(r)
{
    CTerceros.from(fdmter.TTercero);
    CClientes.from(fdmter.TClientes).detailOf(CTerceros, {"TERC_NIT"});
    CCliepma.from(fdmter.TCliepma);
    for (const Row &c : fdm.Quorvan.select("select CIUD_NOM, CIUD_COD from CIUDADES")) cities_[c[0].text()] = c[1];
}

void BeneficiaryImport::open(const QString &nit)
{
    for (DataSet *d : {&CTerceros, &CCliepma}) {
        d->cancelUpdates();
        d->close();
        d->parameters["NIT"] = nit;
        d->open();
    }
}

void BeneficiaryImport::newParty(const QString &nit)
{
    CTerceros.insert();
    TERC_NIT = nit;
    TERC_NOM = "Sin nombre";
    for (const char *no : {"TERC_PROV", "TERC_EMPL", "TERC_CONDUCTOR", "TERC_SIMPLIFICA", "TERC_EXENTO", "TERC_TIPOID"}) CTerceros[no] = "N";
    TERC_ESTADO = "S";
    CTerceros["PAIS_ID"] = "169";
    CIUD_COD = fdm.configuracion("CONTABILIDAD", "TERCEROS", "CODIGO DE CIUDAD A SUGERIR");
}

void BeneficiaryImport::newCustomer()
{
    const char *const setting = "CODIGO DEL VENDEDOR PARA CLIENTES CREADOS POR EL POS";
    bool number;
    const int seller = fdm.configuracion("FACTURACION", "POS", setting).toInt(&number);
    if (!number) throw EndOfRun("La configuración " + std::string(setting) + " debe ser un número.");
    CClientes.insert();
    CClientes["CLIE_ESTADO"] = "A";
    CClientes["CLIE_COD"] = TERC_NIT;
    CClientes["COBR_COD"] = CClientes["VEND_COD"] = seller;
    CClientes["ZONA_ID"] = fdm.configuracion("FACTURACION", "POS", "CODIGO DE LA ZONA PARA CLIENTES CREADOS POR EL POS");
}

void BeneficiaryImport::take(const Record &r, const char *datum, Field &f)
{
    const Value v = f.kind == Kind::Date      ? r.date(datum)
                    : f.kind == Kind::Integer ? r.integer(datum)
                    : f.kind == Kind::Amount  ? r.amount(datum)
                                              : r.text(datum);
    if (!v.isNull()) f = v;
}

// A long one is cut, as in the forms.
void BeneficiaryImport::takeName(QString name)
{
    const bool none = name.isEmpty() && TERC_NOM == "Sin nombre";
    if (none && !(CTerceros["TERC_APELLIDO1"].isEmpty() && CTerceros["TERC_NOMBRE1"].isEmpty())) {
        name = CTerceros["TERC_APELLIDO1"].text();
        for (const char *part : {"TERC_APELLIDO2", "TERC_NOMBRE1", "TERC_NOMBRE2"})
            if (!CTerceros[part].isEmpty()) name += ' ' + CTerceros[part].text();
    }
    if (!name.isEmpty()) TERC_NOM = name.left(TERC_NOM.length);
}

void BeneficiaryImport::store(const Record &r)
{
    const QString nit = r["TERC_NIT"].trimmed();
    if (nit.isEmpty()) return tell("Debe indicar el NIT.");
    open(nit);
    if (CTerceros.isEmpty()) newParty(nit);
    else if (TERC_ESTADO != "S") return tell("El tercero " + nit + " está inactivo.");
    for (const char *datum : partyData) take(r, datum, CTerceros[datum]);
    if (const auto city = cities_.find(r["TERC_CIU"]); city != cities_.end()) CIUD_COD = city->second;
    takeName(r["TERC_NOM"]);
    TERC_CLIE = "S";
    run.now = TERC_NOM.text();

    if (CClientes.isEmpty()) newCustomer();
    for (const char *datum : customerData) take(r, datum, CClientes[datum]);
    take(r, "ZONA_COD", CClientes["ZONA_ID"]);
    take(r, "CPMA_CUPO", CClientes["CLIE_CUPO"]);

    if (CCliepma.isEmpty()) {
        CCliepma.insert();
        CCliepma["TERC_NIT"] = nit;
    }
    for (const char *datum : cardData) take(r, datum, CCliepma[datum]);
    take(r, "CLIE_COD", CCliepma["CPMA_BARRAS"]);
    for (Field *f : {&CClientes["CLIE_CUPO"], &CCliepma["CPMA_CUPO"]}) if (f->isNull()) *f = 0;
    for (DataSet *d : {&CClientes, &CTerceros, &CCliepma}) d->leave();

    Transaction save(fdm.Quorvan);
    CTerceros.applyUpdates();
    CCliepma.applyUpdates();
    save.commit();
}

void importBeneficiaries(ImportRun &run, const ImportRun::File &file)
{
    BeneficiaryImport beneficiaries(run);
    run.each(file, [&](const Record &r) { beneficiaries.store(r); });
}

struct Tfimportpma : Form {
    DataSet datos{"datos"};
    Field &UBICACION = datos.memory("UBICACION", Kind::Text, 250);
    FormatChoice format{datos};
    FileLayout layout{FileLayout::Beneficiaries};
    ImportProgress progress;

    Tfimportpma() : Form("Importación de clientes PMA", {440, 540})
    {
        keepsNothing();
        datos.open();
        content(Column(Text("Seleccione al archivo con los datos a importar:"), incomingFile(UBICACION, "Ubicación:", "Examinar", delimitedFiles),
            format.box(), layout.grid("En frente de cada dato indique la columna en que se encuentra:", true), progress.box("Progreso:"),
            Line(Gap(), Button("F2: Importar", [this] { run(); }), Button("Esc:Salir", [this] { close(); }))));
        format.start();
    }
    void run()
    {
        ImportRun run(windowTitle(), &progress);
        importBeneficiaries(run, {inFilesFolder(UBICACION.text()), format.chosen(), layout});
        if (run.finish()) close();
    }
};
FORM(Tfimportpma)
