// The notes on a document of any type, each with a text and perhaps a PDF file.
//   handoff.tipo_documento = "31"; handoff.id_documento = FACT_ID.text(); Form::open("Tfnotasdoc");
#include "dm.h"
#include "handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct DocumentForm : Form {                              // takes the document that was handed over
    using Form::Form;
    const int type = std::exchange(handoff.tipo_documento, {}).toInt();
    const int id = std::exchange(handoff.id_documento, {}).toInt();
};

struct Tfnotasdoc : DocumentForm {
    DataSet CNotas{"CNotas"}, CArchivo{"CArchivo"};
    FIELDS(CNotas, USUARIO, FECHA, TIPONOTA, RESUMEN, TEXTO)
    FIELDS(CArchivo, NODO_ARCHIVO)

    Tfnotasdoc() : DocumentForm("Notas al documento", {800, 560})
    {
        CNotas.select("select USUARIO, FECHA, TIPONOTA, RESUMEN, TEXTO, ID from BUSQUEDA_NOTASDOC(:TIPO, :DOC)")
            .key({"ID"})
            .onlyRead();
        CNotas.parameters = {{"TIPO", type}, {"DOC", id}};
        // only the one shown
        CArchivo.select("select NODO_ID ID, NODO_ARCHIVO from NOTAS_DOCUMENTO where NODO_ID = :ID")
            .detailOf(CNotas, {"ID"})
            .onlyRead();
        content(Column(Grid(CNotas,
                           {GridColumn(USUARIO, "Usuario").letters(12),
                               {FECHA, "Fecha"},
                               GridColumn(TIPONOTA, "Tipo").letters(24),
                               {RESUMEN, "Nota"}})
                           .marks()
                           .sorts()
                           .height(6),
            Line(Memo(TEXTO), Pdf(NODO_ARCHIVO)),
            Line(Navigator(CNotas, "first prior next last refresh"),
                Gap(),
                Button("F5:Nueva", [this] { add(); }),
                Button("Esc:Cancela", [this] { close(); }))));
        onActivate([this] { CNotas.refresh(); });
        CNotas.open();
    }
    void add()
    {
        handoff.tipo_documento = QString::number(type);
        handoff.id_documento = QString::number(id);
        open("Tfnvanotadoc");
    }
};
FORM(Tfnotasdoc)

struct Tfnvanotadoc : DocumentForm {
    DataSet CNota{"CNota"}, CTiponota{"CTiponota"};
    FIELDS(CNota,
        NODO_ID,
        TIDO_COD,
        NODO_IDDOC,
        NODO_TIPO,
        NODO_FECHA,
        NODO_USER,
        NODO_RESUMEN,
        NODO_TEXTO,
        NODO_IMAGEN,
        NODO_ARCHIVO)
    FIELDS(CTiponota, TIND_ID, TIND_NOMBRE)

    Tfnvanotadoc() : DocumentForm("Registrar Nota al documento", {700, 500})
    {
        CTiponota.select("select * from TIPO_NOTADOC where TIND_INTERNO = 'N' order by TIND_NOMBRE").open();
        CNota.select("select * from NOTAS_DOCUMENTO where NODO_ID = :ID").parameters["ID"] = 0;
        CNota.afterInsert([this] {
            TIDO_COD = type;
            NODO_IDDOC = id;
            NODO_FECHA = QDate::currentDate();
            NODO_USER = fdm.usuario;
        });
        CNota.open();
        CNota.insert();
        NODO_FECHA.readOnly = NODO_USER.readOnly = true;

        FieldWidget &pdf = Pdf(NODO_ARCHIVO);
        content(Column(Line(Lookup(NODO_TIPO, "Tipo nota:", TIND_ID, {&TIND_NOMBRE}).grows(),
                           Edit(NODO_USER, "Usuario:"),
                           Edit(NODO_FECHA, "Fecha:")),
            Edit(NODO_RESUMEN, "Nota:").grows(),
            Line(Edit(NODO_IMAGEN, "Archivo:").grows(),
                Button("&Adjuntar PDF",
                    [this, &pdf] {
                        attachPdf(NODO_ARCHIVO);
                        pdf.setFocus();
                    })),
            Line(Memo(NODO_TEXTO), pdf),
            Line(Gap(), Button("F2:Grabar", [this] { save(); }), Button("Esc:Cancela", [this] { forget(); }))));
    }
    void save()
    {
        if (NODO_ID.isNull()) NODO_ID = NewKey{"CAMBIE_IDNOTADOC"}();
        CNota.post();
        if (CNota.applyUpdates()) close();
    }
};
FORM(Tfnvanotadoc)
