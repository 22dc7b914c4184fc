#include "buscclie.h"
#include "services/dmter.h"
#include "shell/handoff.h"

FORM(Tfbuscclie)

static void begin(const QString &nitOrWords)
{
    Form::give(fdmter.existe_nit(nitOrWords) ? fdmter.nit_elegido : fdmter.nombre_elegido, nitOrWords);
}
Value buscar_cliente(const QString &nitOrWords)
{
    begin(nitOrWords);
    Form::open("Tfbuscclie");
    return {};
}
QString pickCustomer(const QString &nitOrWords)
{
    begin(nitOrWords);
    const bool chosen = Form::exec("Tfbuscclie") == Form::Ok;
    const QString nit = std::exchange(fdmter.nit_elegido, {});
    return chosen ? nit : QString();
}

bool isHalfNit(const QString &words)
{
    return words.size() > 4 && std::ranges::all_of(words, [](QChar c) { return c.isDigit(); });
}

Tfbuscclie::Tfbuscclie() : Search("Búsqueda de Clientes")
{
    // Whoever picks one is never offered a customer that isn't active.
    CTerceros.select("select * from BUSQUEDA_CLIENTES(:INACTIVOS, :SUCURSAL, :P1, :ALGUNA, :CAMPO, :P2, :P3, :P4, :P5)"
                     + QString(works ? "" : " where ESTADO = 'A'")).onlyRead();
    INACTIVOS.onChange([this] { search(); });

    const Launch modify = opens("Tfmodcliente", fdmter.nit_abrir);
    const Launch create{.form = "Tfnvocliente", .handOver = [] {
        if (fdm.modulo != "FACTURACION" && fdm.modulo != "CARTERA") throw Cancelled();
        fdm.require(fdm.modulo, fdm.modulo == "CARTERA" ? 0 : 10);
    }};
    const Launch account{.form = "Tfcartcliente", .handOver = [this] {
                             give(handoff.modo_consulta, true);
                             give(fdmter.nit_elegido, NIT.text());
                         }};
    build({
        .by = "Buscar en:",
        .ways = {{0, "&NIT"}, {1, "No&mbre"}, {2, "Con&tacto"}, {3, "Códig&o"}},
        .way = isHalfNit(fdmter.nombre_elegido) ? 0 : 1,
        .options = {&Check(TODAS, "Traer sólo los clientes con TODAS las palabras"),
            &Check(INACTIVOS, "Mostrar inactivos")},
        .grid = Grid(CTerceros,
            {GridColumn(NIT, "NIT").letters(11).count(),
                GridColumn(CODIGO, "Código").letters(11),
                {NOMBRE, "Nombre"},
                {CONTACTO, "Contacto/Razó n social"},
                {DIR, "Dirección"},
                {BARRIO, "Barrio"},
                {CIUD, "Ciudad"},
                {TEL, "Teléfonos"},
                {CEL, "Móvil"},
                {AGENCIA, "Agencia"},
                {ZONA, "Dist"},
                {SUBZONA, "Zona"},
                {CANAL, "Canal"},
                {SUBCANAL, "Subc"},
                {VEND, "Vend"},
                {COBR, "Cobr"},
                {GRUPO, "Tipo"},
                {ULTVTA, "Ult.Venta"},
                {ESTADO, "Estado"}})
                    .sorts()
                    .file("Terceros"),
        .key = NIT,
        .start = NOMBRE,
        .text = std::exchange(fdmter.nombre_elegido, {}),
        .at = fdmter.nit_elegido,
        .buttons = {&Button("F3:&Eliminar", [this] { remove(); }),
            &Button("F4:&Modificar", modify),
            &Button("F5:&Nuevo", create),
            &Button("F6:V. x Artículo", opens("Tfvtasxarticli", fdmter.nit_elegido)),
            &Button("F7:Puntos", opens("Tfptoscliente", fdmter.nit_abrir)),
            &Button("F8:Cartera", account),
            &Button("F9:Movimiento", opens("Tfmovcliente", fdmter.nit_elegido)),
            &Button("F11:V.año", opens("Tfvtasanualesc", fdmter.nit_abrir)),
            &choosing("Enter:Seleccionar"),
            &Button("Esc: Salir", [this] { close(); })},
        .ask =
            [this] {
                const QStringList w = words();
                CTerceros.parameters = {{"INACTIVOS", INACTIVOS == "S" ? "S" : "N"},
                    {"SUCURSAL", fdm.sucursal},
                    {"CAMPO", CAMPO},
                    {"ALGUNA", TODAS == "S" ? "N" : "S"},
                    {"P1", w[0]},
                    {"P2", w[1]},
                    {"P3", w[2]},
                    {"P4", w[3]},
                    {"P5", w[4]}};
            },
        .modify = modify,
        .pick = [this] { fdmter.nit_elegido = NIT.text(); },
    });
    onActivate([this, first = true]() mutable {
        if (!std::exchange(first, false) && fdmter.nit_elegido.isEmpty()) refresh();
        fdmter.nit_elegido.clear();
    });
}

void Tfbuscclie::remove()
{
    requireOrClose("FACTURACION", 12);
    if (CTerceros.isEmpty() || !confirm("Desea borrar definitivamente el tercero con NIT " + NIT.text() + " ?")) return;
    erase("Terceros", "TERC_NIT");
}
