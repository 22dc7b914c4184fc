#include "importarinv.h"
#include "files.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include <QFileInfo>

static ImportChoice chosen;                               // stays, for another run from the second window

struct Tfimportarinv1 : Form {
    DataSet CPrefijo{"CPrefijo"}, CPtosventa{"CPtosventa"}, datos{"datos"};
    Field &IMPORTAR = datos.memory("IMPORTAR", Kind::Integer), &FECHA = datos.memory("FECHA", Kind::Date),
          &PREFIJO = datos.memory("PREFIJO", Kind::Text, 4), &NUMERO = datos.memory("NUMERO", Kind::Text, 8),
          &PTVT_ID = datos.memory("PTVT_ID", Kind::Integer);

    Tfimportarinv1() : Form("Importación de datos inventario", {405, 380})
    {
        keepsNothing();
        // a prefix may have several authorisations
        CPrefijo.select("select PREF_PRE, PREF_ACTUAL from PREFIJOS P where TIDO_COD = 31 and PREF_ACTIVO = 'S' "
                        "and exists(select * from AUTORIZACIONES A where A.PREF_PRE = P.PREF_PRE) order by PREF_PRE");
        CPtosventa.select("select PTVT_ID, PTVT_NOM from PUNTO_VENTA order by PTVT_ID");
        DataSet::refreshAll({&CPrefijo, &CPtosventa});
        datos.open();
        PREFIJO.onChange([this] {
            if (CPrefijo.locate(CPrefijo["PREF_PRE"], PREFIJO)) NUMERO = CPrefijo["PREF_ACTUAL"];
        });
        IMPORTAR.onChange([this] { follow(); });
        NUMERO.readOnly = true;                           // each invoice brings its own
        content(Column(Heading("Asistente de Importación de datos : Paso 1 de 3"),
            Choice(IMPORTAR, "Seleccione el tipo de datos a importar:", {{0, "Precios"}, {1, "Vendedores"}, {2, "Facturas"}}),
            Group("Datos de la factura ",
                Column(Line(Edit(FECHA, "Fecha:").width(130), Lookup(PREFIJO, "Prefijo:", CPrefijo["PREF_PRE"], {&CPrefijo["PREF_PRE"]}).width(80),
                           Edit(NUMERO, "Número inicial:").width(110)),
                    Lookup(PTVT_ID, "Punto Vta:", CPtosventa["PTVT_ID"], {&CPtosventa["PTVT_NOM"]}).grows())),
            Gap(), Line(Gap(), Button("F2:Siguiente", [this] { next(); }), Button("Esc:Cancelar", [this] { close(); }))));
        IMPORTAR = 0;
        FECHA = QDate::currentDate();
        NUMERO = CPrefijo["PREF_ACTUAL"];
        follow();
    }
    ~Tfimportarinv1() override
    {
        for (const char *later : {"Tfimportarinv3", "Tfimportarinv2"}) if (Form *f = Form::find(later)) f->close();
    }
    void follow() { for (Field *f : {&FECHA, &PREFIJO, &NUMERO, &PTVT_ID}) f->enabled = IMPORTAR == 2; }
    void next()
    {
        chosen.kind = int(IMPORTAR.integer());
        chosen.prefix = PREFIJO.text();
        chosen.pointOfSale = PTVT_ID.isNull() ? CPtosventa["PTVT_ID"].at(0) : PTVT_ID.value();
        chosen.date = FECHA.date();
        Form::open("Tfimportarinv2");
    }
};
FORM(Tfimportarinv1)

struct Tfimportarinv2 : Form {
    DataSet datos{"datos"};
    Field &UBICACION = datos.memory("UBICACION", Kind::Text, 250);
    FormatChoice format{datos};

    Tfimportarinv2() : Form("Importación de datos inventario 2/3", {405, 380})
    {
        keepsNothing();
        datos.open();
        content(Column(Heading("Asistente de Importación de datos al inventario: Paso 2 de 3"),
            Text("Seleccione al archivo con los datos a importar:"), incomingFile(UBICACION, "Ubicación:", "Explorar", delimitedFiles),
            format.box(), Gap(), Line(Gap(), Button("F2:Siguiente", [this] { next(); }), Button("Esc:Cancelar", [this] { close(); }))));
        format.start();
    }
    void next()
    {
        if (UBICACION.isEmpty()) refuseAt(UBICACION, "Debe indicar antes el archivo con los datos a importar.");
        chosen.path = inFilesFolder(UBICACION.text());
        if (!QFileInfo(chosen.path).isFile()) refuseAt(UBICACION, "No se encontró el archivo a importar.");
        chosen.format = format.chosen();
        Form::open("Tfimportarinv3");
    }
};
FORM(Tfimportarinv2)

struct Tfimportarinv3 : Form {
    FileLayout layout{FileLayout::Prices + chosen.kind};
    ImportProgress progress;

    Tfimportarinv3() : Form("Importación de datos inventario 3/3", {405, 465})
    {
        keepsNothing();
        content(Column(Heading("Asistente de Importación de datos: Paso 3 de 3"),
            layout.grid("En frente de cada data indique la columna en que se encuentra:"), progress.box("Progreso:"),
            Line(Gap(), Button("F2:Importar", [this] { run(); }), Button("Esc:Cancelar", [this] { close(); }))));
    }
    void run()
    {
        ImportRun run("Importación de datos", &progress);
        const ImportRun::File file{chosen.path, chosen.format, layout};
        if (chosen.kind == 0) importPrices(run, file);
        else if (chosen.kind == 1) importSellers(run, file);
        else importInvoices(run, file, chosen);
        if (run.finish()) close();
    }
};
FORM(Tfimportarinv3)
