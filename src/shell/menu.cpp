#include "menu.h"
#include "acercade.h"
#include "dm.h"
#include "handoff.h"
#include "toolkit/button.h"
#include "toolkit/form.h"

bool Launch::possible() const
{
    return form.isEmpty() ? bool(handOver) : Form::exists(form) || (otherwise && otherwise->possible());
}

void Launch::operator()() const
{
    if (option >= 0) {
        if (otherwise && !fdm.valide_acceso(fdm.modulo, option)) return (*otherwise)();
        fdm.require(fdm.modulo, option);
    }
    if (shape == Single)
        if (Form *open = Form::find(form)) return Desk::the->raise(open);
    if (handOver) handOver();
    if (form.isEmpty()) return;
    if (shape == Modal) Form::exec(form);
    else Form::open(form);
}

KeyButton &Button(const QString &caption, const Launch &launch)
{
    KeyButton &b = Button(caption, std::function<void()>(launch));
    b.setEnabled(launch.possible());
    return b;
}

static const auto Modal = Launch::Modal, Single = Launch::Single;
static void consult() { Form::give(handoff.modo_consulta, true); }
static void everyArticle()
{
    Form::give(handoff.familia_articulo, "0");
    Form::give(handoff.grupo_articulo, "0");
}
static void elegir_lista()
{
    if (Form::exec("Tfelegirlista") != Form::Ok) throw Cancelled();
}
static Launch step(std::function<void()> f) { return {.handOver = std::move(f)}; }

// ---- what menus and buttons share

static const Launch buscar_articulos{"TFBuscarti", 1, {}, consult}, crear_articulos{"TFNuevoarti", 0},
    buscar_cliente{"Tfbuscclie", 11, {}, consult}, crear_cliente{"Tfnvocliente", 10}, buscar_factura{"Tfbuscfactura"},
    registrar_factura{"Tffactventa", 20, {}, {}, &buscar_factura}, buscar_remision{"Tfbuscremision", 31},
    registrar_remision{"Tfremision", 30, {}, {}, &buscar_remision}, buscar_devolucion{"Tfbuscdevolucion", 41},
    registrar_devolucion{"Tfdevolucion", 40, {}, {}, &buscar_devolucion}, buscar_cotizacion{"Tfbusccotizaci", 51},
    registrar_cotizacion{"Tfcotizacion", 50, {}, {}, &buscar_cotizacion}, buscar_pedido{"Tfbuscpedido", 61},
    registrar_pedido{"Tfpedido", 60, {}, {}, &buscar_pedido}, vendedores{"Tfvendedores"},
    ventas_cliente{"Tfvtasxcliente", 131, Single}, ventas_vendedor{"Tfvtasxvend", 133, Single},
    ventas_articulo{"Tfvtasxarticulo", 132, Single, everyArticle}, ventas_familia{"Tfvtasxfamilia", 132, Single},
    ventas_distrito{"Tfvtasxdist", 134, Single}, ventas_proyecto{"Tfvtasxgrplin", 134, Single},
    grupos{"TFGrupinve", 120}, marcas{"TFMarcas", 121}, bodegas{"TFBodega", 122}, puntos_venta{"Tfptosvta", 123},
    numeracion{"TFConsecut", 124}, autorizacion{"Tfautorizacion", 125}, listas_precios{"Tflistprecios", 126},
    formas_pago{"Tfformapago", 127}, formatos{"Tfformatos", 128}, interfaces{"Tfinterfaces", 129},
    exportar{"Tfexportar", 130};

static const Launch lista_articulos{"Tfrngarticulos", 80}, valor_inventario{"Tfrngvrinventario", 81},
    inf_articulo{"Tfrngvtasxarti", 82}, utilidad_articulo{"Tfrngutilxarti", 83}, faltantes_articulo{"Tfrngfaltaarti", 84},
    directorio{"Tfcataterceros", 90}, inf_cliente{"Tfrngvtasxclie", 91}, articulos_cliente{"Tfrngartixclie", 92},
    utilidad_cliente{"Tfrngutilxclie", 93}, faltantes_cliente{"Tfrngfaltaclie", 94}, clientes_nuevos{"Tfrngclinuevos"},
    lista_vendedores{"Tfrngvendedores", 100}, inf_vendedor{"Tfrngvtasxvnd", 101}, articulos_vendedor{"Tfrngartixvend", 102},
    utilidad_vendedor{"Tfrngutilxvend", 103}, faltantes_vendedor{"Tfrngfaltavend", 104}, comisiones{"Tfrngcomisiones", 105},
    analisis_ventas{"Tfanalventas", 106}, estadistica_ventas{"Tfestadventas", 107}, cronologico{"Tfrngcronologico", 110},
    consecutivos{"Tfrngconsecutivo", 111}, utilidad_documento{"Tfrngutilidad", 112}, faltantes_documento{"Tfrngfaltantes", 113},
    impuestos{"Tfimpoventas", 114}, control_fiscal{"Tfctrlfiscal", 115, Modal};

static const Launch &movimiento_articulos() { return fdm.ventas_por_articulo ? ventas_articulo : ventas_familia; }

// ---- the menus

std::vector<MenuPart> menus()
{
    return {
        {"&Archivo", {
            {"&Configurar impresora", step([] { choosePrinter(usualPrinter()); })},
            {},
            {"&Salir", step([] { Desk::the->window()->close(); }), "Ctrl+S"}}},
        {"A&rtículos", {
            {"&Nuevo artículo", crear_articulos, "Ctrl+A"},
            {"&Busqueda artículos", buscar_articulos, "Ctrl+F2"},
            {"&Ver movimiento", movimiento_articulos(), "Ctrl+F9"},
            {"&Revisión de precios", {"Tfbuscrevision", 7, {}, elegir_lista}}}},
        {"&Clientes", {
            {"&Nuevo Cliente", crear_cliente, "Ctrl+L"},
            {"&Busqueda clientes", buscar_cliente, "Ctrl+E"},
            {"&Ver movimiento", ventas_cliente, "Ctrl+F10"},
            {"Ordenar clientes", {"Tfreordenacli"}}}},
        {"&Documentos>&Facturas", {
            {"Realizar factura &venta", registrar_factura},
            {"&Busqueda facturas", buscar_factura},
            {"Facturación periódica", {"Tfbuscconcper"}},
            {"Impresión masiva", {"Tfimprfacturamas", -1, Modal}},
            {"Contados sin recibo", {"Tfcontadosinrdc", -1, Modal}},
            {"&Artículos", {}}}},
        {"&Documentos>&Remisiones", {
            {"Regist&rar una remisión", registrar_remision},
            {"&Busqueda remisiones", buscar_remision}}},
        {"&Documentos>&Devoluciones", {
            {"R&egistrar una devolución", registrar_devolucion},
            {"&Busqueda devoluciones", buscar_devolucion, "Ctrl+F3"}}},
        {"&Documentos>&Cotizaciones", {
            {"&Realizar una cotización", registrar_cotizacion},
            {"&Buscar cotizaciones", buscar_cotizacion, "Ctrl+F4"}}},
        {"&Documentos>&Pedidos", {
            {"&Realizar un pedido", registrar_pedido},
            {"Bus&car pedidos", buscar_pedido, "Ctrl+F5"}}},
        {"&Documentos>Operación diaria", {
            {"Activar puntos", {"Tfactivaptovta"}},
            {"Inicio operación", {"Tfiniciooper"}},
            {"Reabastecimiento", {"Tfreabastece"}},
            {"Cierre operación", {"Tfcierreoper"}}}},
        {"&Documentos>Sorteos", {
            {"Configurar", {"Tfsorteos"}},
            {"Imprimir boletas", {"Tfimprboletas", -1, Modal}}}},
        {"&Vendedores", {
            {"Consulta &vendedores", vendedores, "Ctrl+B"},
            {"&Ver movimiento", ventas_vendedor, "Ctrl+F11"}}},
        {"&Informes>&Articulos", {
            {"&Listas precios", lista_articulos},
            {"&Valor inventario", valor_inventario},
            {"Ventas &artículo", inf_articulo},
            {"&Utilidad artículo", utilidad_articulo},
            {"&Faltantes ventas", faltantes_articulo}}},
        {"&Informes>&Clientes", {
            {"&Directorio", directorio},
            {"&Ventas cliente", inf_cliente},
            {"A&rtículos vendidos", articulos_cliente},
            {"&Utilidad cliente", utilidad_cliente},
            {"&Faltantes ventas", faltantes_cliente}}},
        {"&Informes>&Vendedores", {
            {"&Lista vendedores", lista_vendedores},
            {"&Ventas vendedor", inf_vendedor},
            {"&Artículos vendidos", articulos_vendedor},
            {"&Utilidad vendedor", utilidad_vendedor},
            {"&Faltantes ventas", faltantes_vendedor},
            {"&Comisión ventas", comisiones},
            {"A&nálisis ventas", analisis_ventas},
            {"&Estadística ventas", estadistica_ventas}}},
        {"&Informes>&Documentos", {
            {"Cro&nológico", cronologico},
            {"Con&secutivos", consecutivos},
            {"&Utilidad ventas", utilidad_documento},
            {"&Faltantes ventas", faltantes_documento},
            {"&Impuestos ventas", impuestos}}},
        {"&Informes>&Indicadores", {
            {"&Ampliación portafolio", {"Tfrngamportafol"}},
            {"&Clientes Nuevos", clientes_nuevos},
            {"&Inventario de clientes", {"Tfrnginvclientes"}}}},
        {"&Informes", {
            {"Control Fiscal", control_fiscal},
            {"Cierre diario", {"Tfcierre", 115, Modal}},
            {"Decreto 1818", {"Tfinfvtasdec1818", 115, Modal}},
            {"Descuadres caja", {}}}},
        {"&Informes>Exportar", {
            {"Artículos e-com", {"Tfexportarart"}},
            {"precios e-com", {"Tfexportarpre"}},
            {"vendedores e-com", {"Tfexportarvnd"}},
            {"clientes e-com", {"Tfexportarcli"}},
            {"rutero entregas e-com", {"Tfexportarrut"}},
            {"rutero preventa e-com", {}},
            {"Histórico pedidos", {"Tfexportarped"}}}},
        {"&Informes>Importar", {
            {"Pedidos e-com", {"Tfimportaped"}}}},
        {"&Informes", {
            {"Editar reporte", {"LoadingReportDesign"}}}},
        {"&Mantenimiento", {
            {"&Grupos", grupos},
            {"&Marcas", marcas},
            {"&Bodegas", bodegas},
            {"&Puntas venta", puntos_venta},
            {"&Numeración", numeracion},
            {"&Autorización", autorizacion},
            {"&Listas precios", listas_precios},
            {"&Formas pago", formas_pago},
            {"F&ormatos impresión", formatos},
            {"Interfa&z contable", interfaces},
            {"&Exportar datos", exportar},
            {},
            {"&Tasas de cambio", {"Tfbusctasacambio"}},
            {"Blo&queo facturación", {"Tfbloqueo", 139, Modal}},
            {"Cambiar vendedor/vence", {"Tfcambiavence", 35}},
            {"Procedimientos usuario", {"Tfprocusr", 139}}}},
        {"&Mantenimiento>PMA", {
            {"Importar clientes", {"Tfimportpma"}},
            {"Reporte clientes", {"Tfrngclientespma"}},
            {"Reporte artículos", {"Tfrngarticulospma"}}}},
        {"&Mantenimiento>Impresora fiscal", {
            {"Status", {}},
            {"Comando", {}},
            {"Cierre X", {}},
            {"Cierre Z", {}}}},
        {"&Ventana", {
            {"Mensaje", {"Tfmensaje"}, "Ctrl+M"},
            {},
            {"&Organizar", step([] { Desk::the->tile(); })},
            {"C&ascada", step([] { Desk::the->cascade(); })},
            {"&Cerrar", step([] { if (Form *f = Desk::the->current()) f->close(); })},
            {"&Minimizar todas", step([] { Desk::the->minimizeAll(); })}}},
        {"A&yuda", {
            {"&Contenido", {}},
            {"&Buscar", {}},
            {"&Evento de soporte", {"Tfsoporte"}},
            {"&Informe del soporte", {"Tfinfovisita"}},
            {},
            {"&Acerca de", step(Tfacercade::open)}}},
    };
}

// ---- the buttons

std::vector<MenuItem> tasks()
{
    return {
        {"Artic&ulos", buscar_articulos, {}, "box"},
        {"C&lientes", buscar_cliente, {}, "people"},
        {"&Facturas", registrar_factura, {}, "invoice"},
        {"Remi&siones", registrar_remision, {}, "truck"},
        {"Dev&oluciones", registrar_devolucion, {}, "undo"},
        {"Coti&zaciones", registrar_cotizacion, {}, "note"},
        {"&Pedidos", registrar_pedido, {}, "cart"},
        {"Vend&edores", vendedores, {}, "person"},
        {"&Mantenimiento", {"TFMenumant"}, {}, "gear"},
        {"I&nformes", {"Tfmnuinformes"}, {}, "chart"},
        {"Ru&tero", {"Tfmnuruteros"}, {}, "route"},
    };
}

std::vector<MenuItem> analyses()
{
    const bool projects = fdm.enabled("FACTURACION", "DOCUMENTOS", "AGRUPAR DOCUMENTOS DE VENTAS POR PROYECTO/NEGOCIO");
    return {
        {"V. Cliente", ventas_cliente, {}, "people"},
        {"V. Articulo", movimiento_articulos(), {}, "box"},
        {"V. Vendedor", ventas_vendedor, {}, "person"},
        projects ? MenuItem{"V. Proyecto", ventas_proyecto, {}, "folder"}
                 : MenuItem{"V. Distrito", ventas_distrito, {}, "pin"},
        {"Impactos", {"Tfimpactos", 136, Single}, {}, "target"},
        {"Presupuesto", {"Tfpresupuesto", 137}, {}, "money"},
        {"V. Canal", {"Tfvtasxcanal", 135, Single}, {}, "branches"},
        {"V. Usuario", {"Tfvtasxusua", 133, Single}, {}, "badge"},
    };
}

std::vector<MenuItem> maintenance()
{
    return {
        {"&Grupos", grupos, {}, "folder"},
        {"&Marcas", marcas, {}, "tag"},
        {"&Bodegas", bodegas, {}, "box"},
        {"&Puntos venta", puntos_venta, {}, "pin"},
        {"&Numeración", numeracion, {}, "list"},
        {"&Autorización", autorizacion, {}, "ok"},
        {"&Lista precios", listas_precios, {}, "percent"},
        {"&Formas pago", formas_pago, {}, "money"},
        {"F&ormatos imp.", formatos, {}, "print"},
        {"&Interfaz conta.", interfaces, {}, "book"},
        {"&Recontabiliza costo", {"Tfchequeocostos", 129}, {}, "refresh"},
        {"&Importar datos", {"Tfimportarinv1", 130}, {}, "down"},
        {"&Exportar datos", exportar, {}, "file"},
    };
}

std::vector<MenuItem> deliverySteps()
{
    return {
        {"Preventa", {"Tfagendavend", 144}, {}, "calendar"},
        {"Precargue", {"Tfprecargue", 145}, {}, "box"},
        {"Rutero de entrega", {"Tfruteros", 140}, {}, "route"},
        {"Legalización rutero", {"Tfbuscrutero", 143, {}, [] { Form::give(handoff.modo_apertura, true); }}, {}, "money"},
        {"Bandeja entregas", {"Tfentregafact", 146}, {}, "truck"},
    };
}

std::vector<MenuItem> reports()
{
    return {
        {"I&nf. Artículo", {"Tfmnureparti"}, {}, "box"},
        {"Inf. C&liente", {"Tfmnurepclie"}, {}, "people"},
        {"Inf. Doc&umento", {"Tfmnurepdoc"}, {}, "note"},
        {"Inf. &Vendedor", {"Tfmnurepvend"}, {}, "person"},
    };
}

std::vector<MenuItem> articleReports()
{
    return {
        {"&Listas precios", lista_articulos, {}, "percent"},
        {"&Valor inventario", valor_inventario, {}, "box"},
        {"Ven&tas artículo", inf_articulo, {}, "chart"},
        {"&Faltantes ventas", faltantes_articulo, {}, "truck"},
        {"&Utilidad artículo", utilidad_articulo, {}, "money"},
    };
}

std::vector<MenuItem> customerReports()
{
    return {
        {"&Directorio", directorio, {}, "book"},
        {"&Ventas cliente", inf_cliente, {}, "chart"},
        {"&Artículos vendidos", articulos_cliente, {}, "box"},
        {"&Utilidad cliente", utilidad_cliente, {}, "money"},
        {"&Faltantes ventas", faltantes_cliente, {}, "truck"},
        {"&Ventas anuales", {"Tfrngventascliano"}, {}, "list"},
        {"Clientes &Nuevos", clientes_nuevos, {}, "people"},
    };
}

std::vector<MenuItem> documentReports()
{
    return {
        {"Con&secutivos", consecutivos, {}, "list"},
        {"Cro&nológico", cronologico, {}, "note"},
        {"&Faltantes ventas", faltantes_documento, {}, "truck"},
        {"&Utilidad ventas", utilidad_documento, {}, "money"},
        {"&Impuestos ventas", impuestos, {}, "percent"},
        {"Control &Fiscal", control_fiscal, {}, "print"},
        {"&Seg.  proyectos", {"Tfrngsegproy", 115}, {}, "folder"},
    };
}

std::vector<MenuItem> sellerReports()
{
    return {
        {"Ve&ndedores", lista_vendedores, {}, "person"},
        {"&Ventas vendedor", inf_vendedor, {}, "chart"},
        {"&Artículos vendidos", articulos_vendedor, {}, "box"},
        {"&Faltantes ventas", faltantes_vendedor, {}, "truck"},
        {"&Utilidad vendedor", utilidad_vendedor, {}, "money"},
        {"&Comisión ventas", comisiones, {}, "percent"},
        {"Aná&lisis ventas", analisis_ventas, {}, "target"},
        {"&Estadística ventas", estadistica_ventas, {}, "list"},
    };
}

std::vector<Launch> atLogin()
{
    std::vector<Launch> all;
    if (fdm.enabled("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA"))
        all.push_back({"Tftasacambiodia"});
    if (fdm.enabled("FACTURACION", "GENERAL", "MOSTRAR CONSULTA DE VENTAS POR CLIENTE AL ENTRAR AL MODULO"))
        all.push_back({"Tfvtasxcliente", 130});
    return all;
}
