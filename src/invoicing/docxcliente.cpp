#include "docxcliente.h"
#include "services/dmfact.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"

FORM(Tfdocxcliente)

Tfdocxcliente::Tfdocxcliente()
    : Form("Documentos por cliente", {900, 360}), from(handoff.tipo_documento.toInt()),
      to(std::exchange(handoff.tipo_destino, {}).toInt())
{
    handoff.documentos_elegidos.clear();
    for (auto [name, length] : {std::pair("NIT", 20), std::pair("NOMBRE", 60), std::pair("SUCURSAL", 10)})
        cliente.memory(name, Kind::Text, length);
    NIT.readOnly = NOMBRE.readOnly = true;
    cliente.open();
    NIT = std::exchange(fdmter.nit_documentos, {});
    NOMBRE = fdmter.nombre_cliente(NIT.text());
    const QString branch = std::exchange(fdmter.sucursal_documentos, {});
    SUCURSAL = branch.isEmpty() ? "Todas" : branch;

    CSucursal.select(
        "select cast('Todas' as varchar(10)) CLCU_COD, cast('Todas' as varchar(80)) CLSU_NOMBRE from RDB$DATABASE "
        "union all select CLCU_COD, CLCU_COD || ' - ' || CLSU_NOMBRE from CLIENTE_SUCURSALES where TERC_NIT = :NIT");
    CSucursal.parameters["NIT"] = NIT;
    CSucursal.open();
    CDocumentos
        .select(
            "select * from DOCVENTAS_X_CLIENTE(:NIT, :ORIGEN, :DESTINO, :FECHA, :SUCURSAL, :AGENCIA) order by FECDOC desc")
        .onlyRead();
    CDocumentos.parameters = {{"NIT", NIT}, {"ORIGEN", from}, {"DESTINO", to},
        {"FECHA", QDate::fromString(handoff.fecha_documento, "yyyy/MM/dd")}, {"SUCURSAL", SUCURSAL},
        {"AGENCIA", fdm.sucursal}};
    CDocumentos.lookup("NOMSUC", SUCUR, CLCU_COD, CLSU_NOMBRE);
    CDocumentos.open();
    SUCURSAL.onChange([this] { CDocumentos.parameters["SUCURSAL"] = SUCURSAL; CDocumentos.reopen(); });

    KeyButton &several = Button("F4: Consolidar", [this] { consolidate(); });
    several.when(to != 33).setEnabled(                    // goods come back from one document at a time
        from != 34 || (to != 31 && to != 32) ||
        !fdm.enabled("FACTURACION", to == 31 ? "FACTURAS" : "REMISIONES", "VERIFICAR CODIGOS DEL PEDIDO"));
    content(Column(Line(Edit(NIT, "NIT:"),
                       Edit(NOMBRE, "Nombre:").grows(),
                       Lookup(SUCURSAL, "Sucursal:", CLCU_COD, {&CLSU_NOMBRE, &CLCU_COD}).width(240)),
        named(lista,
            Grid(CDocumentos,
                {{PREFIJO, "Prefijo"},
                    {NUMERO, "Número"},
                    {NEGOCIO, "Num.Ref."},
                    {FECDOC, "Fecha"},
                    {VEND, "Vend."},
                    {VALIDEZ, "Validez"},
                    GridColumn(SUBTOTAL, "Subtotal").sum(),
                    GridColumn(IVA, "IVA").sum(),
                    GridColumn(TOTAL, "Total").sum(),
                    GridColumn(NOMSUC, "Sucursal").letters(24)})
                .marks()
                .sorts()
                .chosen([this] { pick(); })),
        Line(Button("Enter:Selecciona", [this] { pick(); }),
            several,
            Button("F8: Ver pendientes", [this] { showPending(); }),
            Gap(),
            Button("Esc: Salir", [this] { finish(Abort); }))));
    onActivate([this] { lista->setFocus(); });
}

void Tfdocxcliente::pick()
{
    if (CDocumentos.isEmpty()) return;
    handoff.documentos_elegidos = PREFIJO.text() + NUMERO.text();
    finish(Cancel);
}

void Tfdocxcliente::consolidate()
{
    if (!lista->hasMarks()) return;
    Values documents;
    for (int row : lista->marked()) documents.push_back(ID.at(row));
    handoff.id_consolidacion = fdmfact.consolide_pendientes(from, documents, to);
    finish(Ok);
}

void Tfdocxcliente::showPending()
{
    if (CDocumentos.isEmpty()) return;
    handoff.tipo_documento = QString::number(from);
    handoff.tipo_destino = QString::number(to);
    handoff.id_documento = ID.text();
    Form::exec("Tffaltadoc");
}
