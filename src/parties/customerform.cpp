#include "customerform.h"
#include "accounting/account.h"
#include "services/dmcnt.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "shell/menu.h"
#include "toolkit/button.h"
#include "toolkit/grid.h"
#include "toolkit/style.h"
#include <QLineEdit>
#include <QScopedValueRollback>

CustomerForm::CustomerForm(const QString &title, QSize size, People people)
    : PartyForm(title, size), unified_(fdm.enabled("CARTERA", "COMISIONES", "UNIFICAR CODIGOS DE VENDEDORES Y COBRADORES"))
{
    CTerceros.afterInsert([this] { TERC_CLIE = "S"; });
    CClientes.from(fdmter.TClientes);
    CSucursal.from(fdmter.TSucursal).afterOpen([this] {
        for (const char *later : {"VEND_COD", "COBR_COD"}) CSucursal[later].required = false;
    });
    CContactos.from(fdmter.TContactos).numbers(CContactos["TECC_ITEM"]);
    for (DataSet *d : {&CClientes, &CSucursal, &CContactos}) {
        if (d != &CContactos || people == OfThirdParty) d->detailOf(CTerceros, {"TERC_NIT"});
        record.push_back(d);
    }

    CZonas.select("select ZONA_ID, ZONA_NOM, SUCU_ID, ZONA_CTACLIENTE, ZONA_CTAVENTAS, ZONA_CTARTFTE, ZONA_CTARIVA, "
                  "ZONA_CTARICA from ZONAS order by ZONA_ID");
    if (fdm.enabled("CARTERA", "GENERAL", "FILTRAR ZONAS DE CARTERA POR AGENCIAS")) CZonas.filter(fdmter.ofAgency());
    CSubzona.select("select ZONA_ID, SUBZ_COD, SUBZ_NOM, SUBZ_VISITA, SUBZ_LLAMADA, SUBZ_ENTREGA from SUBZONA order by SUBZ_COD");
    CAgencias.select("select SUCU_ID, SUCU_NOMBRE from SUCURSALES order by SUCU_ID");
    CCanal.select("select CANA_COD, CANA_NOM from CANAL order by CANA_COD");
    CSubcanal.select("select CANA_COD, SUBC_COD, SUBC_NOM from SUBCANAL order by SUBC_COD");
    CVendedor.select("select VEND_COD, VEND_NOMBRE, SUCU_ID from VENDEDORES where VEND_ESTADO = 'A' order by VEND_NOMBRE").filter(fdmter.ofAgency());
    CCobrador.select("select COBR_COD, COBR_NOM, SUCU_ID from COBRADORES where COBR_ESTADO = 'S' order by COBR_NOM").filter(fdmter.ofAgency());
    CListas.select("select LIPR_COD, LIPR_NOM, LIPR_PREDET, SUCU_ID from LISTA_PRECIOS order by LIPR_COD").filter(fdmter.ofAgency());
    CGrupos.select("select GRCA_COD, GRCA_NOMBRE from GRUPO_CARTERA order by GRCA_COD");
    CDescuentos.select("select DCTO_ID, DCTO_NOMBRE from DESCUENTOS order by DCTO_ID");
    CRutas.select("select RUTA_ID, RUTA_NOM from RUTAS_ENTREGA order by RUTA_ID");
    CBarrios.select("select CIUD_COD, BARR_ID, BARR_NOMBRE from BARRIOS order by BARR_NOMBRE");
    // with those that his contacts have had since before
    CRelacion.select("select CORE_ID, CORE_NOM from CONTACTOS_RELACION R where CORE_ACTIVO = 'S' or exists "
                     "(select 1 from TERCEROS_CONTACTOS C where C.TERC_NIT = :NIT and C.CORE_ID = R.CORE_ID) order by CORE_ID")
        .parameters["NIT"] = "";

    SUBZ_COD.within(ZONA_ID, CSubzona["ZONA_ID"]);
    CLIE_SUBCANAL.within(CLIE_CANAL, CSubcanal["CANA_COD"]);
    for (const char *code : {"CLIE_CODBARRIO", "CLIE_CODBARRIOE"}) CClientes[code].within(CIUD_COD, CBarrios["CIUD_COD"]);
    COBR_COD.readOnly = unified_;

    // The code follows the NIT until it gets one of its own.
    TERC_NIT.onChange([this, before = QString()]() mutable {
        if (TERC_NIT.isEmpty()) return;
        if (CLIE_COD.isEmpty() || CLIE_COD == before) CLIE_COD = TERC_NIT;
        before = TERC_NIT.text();
    });
    CClientes.afterInsert([this] {
        CLIE_COD = TERC_NIT;
        CLIE_ESTADO = "A";
    });
    VEND_COD.onChange([this] { if (unified_) COBR_COD = VEND_COD; });
}

void CustomerForm::usualTerms(std::function<Value()> priceList)
{
    CLIE_RTEFTE.required = true;
    CClientes.afterInsert([this, priceList] {
        for (const char *no : {"CLIE_EXENTO", "CLIE_RESALTAR", "CLIE_CODOBL"}) CClientes[no] = "N";
        for (const char *zero : {"CLIE_RTEFTE", "CLIE_RTEIVA", "CLIE_RTEICA", "CLIE_LLAMADA", "CLIE_VISITA", "CLIE_ENTREGA"})
            CClientes[zero] = 0;
        LIPR_COD = priceList();
        CClientes["CLIE_DETALLE"] = fdm.enabled("FACTURACION", "FACTURAS",
            "BUSCAR FACTURAS POR DETALLE DEL CLIENTE EN LUGAR DE POR VENDEDOR") ? "S" : "N";
    });
}

void CustomerForm::takeAccounts()
{
    static const std::pair<const char *, const char *> accounts[] = {{"ZONA_CTACLIENTE", "TERC_CTACLIENTE"},
        {"ZONA_CTAVENTAS", "TERC_CTAVENTA"}, {"ZONA_CTARTFTE", "TERC_CTARTFTE"}, {"ZONA_CTARIVA", "TERC_CTARTIVA"},
        {"ZONA_CTARICA", "TERC_CTARTICA"}};
    if (!CZonas.locate(CZonas["ZONA_ID"], ZONA_ID)) return;
    std::vector<std::function<void()>> checks;            // of each new one
    for (const auto &[from, to] : accounts)
        checks.push_back([this, from = from] { fdmcnt.valide_cuenta(CZonas[from].text()); });
    const Together ahead(fdm.Quorvan, checks);
    for (const auto &[from, to] : accounts)
        if (CZonas[from].text() != CTerceros[to].text()) can([&] { CTerceros[to] = CZonas[from]; });   // a wrong one stays empty
}

void CustomerForm::takeDays()
{
    if (!CSubzona.locate({{CSubzona["ZONA_ID"], ZONA_ID}, {CSubzona["SUBZ_COD"], SUBZ_COD}})) return;
    for (const char *days : {"VISITA", "LLAMADA", "ENTREGA"})
        if (const Value set = CSubzona.field(QString("SUBZ_") + days); !set.isNull())
            CClientes.field(QString("CLIE_") + days) = set;
}

bool CustomerForm::storeCustomer(const std::function<void()> &more)
{
    return guarded([this] {
               CClientes.post();
               completeBranches();
           }) && store(more);
}

// ---- pages

// A letter in the field writes to its address.
static FieldWidget &mail(FieldWidget &address, std::function<void()> write)
{
    address.opens("Enviar un correo", std::move(write));
    static_cast<QLineEdit *>(address.input())->actions().last()->setIcon(iconNamed("mail"));
    return address;
}

void CustomerForm::writeMail(bool receivables)
{
    handoff.nit_correo = TERC_NIT.text();
    handoff.mensaje_correo = fdm.vendedor.toInt();
    handoff.opcion_correos = receivables;
    // the message is noted as one of his seller
    const QScopedValueRollback seller(fdm.vendedor, receivables && !VEND_COD.isEmpty() ? VEND_COD.text() : fdm.vendedor);
    exec("Tfenviocorreo");
}

FieldWidget &CustomerForm::neighbourhood(const char *code, Field &text)
{
    if (fdm.configuracion("CARTERA", "CLIENTES", "MANEJAR BARRIOS COMO TABLA CONFIGURABLE O COMO CAMPO DE TEXTO LIBRE") == "TEXTO")
        return Edit(text, "Barrio:").width(170);
    Field &chosen = CClientes[code];
    const auto follow = [this, &chosen, &text] {          // papers and lists have the text
        const bool known = CBarrios.locate({{CBarrios["CIUD_COD"], CIUD_COD}, {CBarrios["BARR_ID"], chosen}});
        const Value name = known ? Value(CBarrios["BARR_NOMBRE"].text().left(text.length)) : Value();
        if (!(text.value() == name)) text = name;
    };
    chosen.onChange(follow);
    CIUD_COD.onChange(follow);                            // what was typed before there was a table doesn't move with him
    return choice(chosen, "Barrio:", CBarrios["BARR_ID"], CBarrios["BARR_NOMBRE"]).width(170);
}
FieldWidget &CustomerForm::neighbourhood() { return neighbourhood("CLIE_CODBARRIO", CTerceros["TERC_BARRIO"]); }

QWidget &CustomerForm::place(Asked asked)
{
    std::vector<QWidget *> written{&mail(Edit(CTerceros["TERC_EMAIL"], "e-mail:").grows(), [this] { writeMail(false); })};
    if (asked == Everything)
        written.push_back(&mail(Edit(CClientes["CLIE_MAILCART"], "mail cartera:").grows(), [this] { writeMail(true); }));
    written.push_back(&Edit(CClientes["CLIE_INSTRUCCIONES"], "Instrucciones factura/entrega:").grows());
    if (asked == Everything) written.push_back(&Edit(CClientes["CLIE_PEDIDOS"], "Condiciones pedidos:").grows());
    return Column(Line(Edit(TERC_DIR, "Dirección notifica:").grows(),
                 neighbourhood(),
                 city().width(170),
                 country(),
                 Edit(TERC_TEL, "Teléfonos:").width(190)),
        Line(Edit(CClientes["CLIE_DIRE"], "Dirección entrega:").grows(),
            neighbourhood("CLIE_CODBARRIOE", CClientes["CLIE_BARRIOE"]),
            Edit(CTerceros["TERC_CONTACTO"], "Contacto/Razón social:").width(250),
            Edit(CTerceros["TERC_CEL"], "Celular:").width(130),
            Edit(CTerceros["TERC_FAX"], "Fax:").width(130)),
        boxed(false, written));
}

FieldWidget &CustomerForm::seller()
{
    return choice(VEND_COD, "Vendedor:", CVendedor["VEND_COD"], CVendedor["VEND_NOMBRE"], "Tfvendedores").width(230);
}
static bool sellerInCredit()
{
    return fdm.configuracion("CARTERA", "CLIENTES", "MOSTRAR VENDEDOR EN PESTAÑA DE CARTERA O CLASIFICACION") == "CARTERA";
}

QWidget &CustomerForm::credit(Asked asked)
{
    std::vector<QWidget *> people{&choice(COBR_COD, "Cobrador:", CCobrador["COBR_COD"], CCobrador["COBR_NOM"], "Tfcobrador").width(230)};
    if (sellerInCredit()) people.insert(people.begin(), &seller());
    people.push_back(&Edit(CClientes["CLIE_FECHA"], "Cliente desde:"));
    people.push_back(&Edit(CClientes["CLIE_ANIV"], "Aniversario:"));
    people.push_back(&Edit(CClientes["CLIE_ULTVTA"], "Ult.compra:"));
    std::vector<QWidget *> marks{&Check(CClientes["CLIE_CONTADO"], "Cliente de contado"),
        &Check(CClientes["CLIE_RESALTAR"], "Resaltar en rep.cartera"),
        &Check(CClientes["CLIE_DETALLE"], "Preguntar detalle identificación")};
    (sellerInCredit() ? marks : people).push_back(&Choice(CClientes["CLIE_FPAGO"], "Formas pago:",
        {{0, "Todas"}, {1, "Todos menos cheque"}, {2, "Solo efectivo"}}, true));
    if (asked == Everything) marks.push_back(&Edit(CClientes["CLIE_INSTCARTERA"], "Inst. Cartera:").grows());
    return Column(Line(Edit(CLIE_COD, "Cód./Referen.:").width(150),
                 choice(LIPR_COD, "Lista precios:", CListas["LIPR_COD"], CListas["LIPR_NOM"], "Tflistprecios"),
                 choice(CClientes["CLIE_DSCTO"], "Descuento:", CDescuentos["DCTO_ID"], CDescuentos["DCTO_NOMBRE"],
                     "Tfdescuentos"),
                 Edit(CClientes["CLIE_DTOMAX"], "Dscto máx.:").width(90),
                 Edit(CClientes["CLIE_CUPO"], "Cupo crédito:").width(130),
                 Edit(CClientes["CLIE_DIAS"], "Dias credito:").width(90),
                 Edit(CClientes["CLIE_DIASBLOQ"], "Bloqueo:").width(70),
                 Edit(CClientes["CLIE_CALIFICA"], "Calificación:").width(90)),
        boxed(false, people),
        boxed(false, marks));
}

FieldWidget &CustomerForm::district()
{
    return choice(ZONA_ID, "Distrito:", CZonas["ZONA_ID"], CZonas["ZONA_NOM"], "Tfzonas");
}
FieldWidget &CustomerForm::zone() { return choice(SUBZ_COD, "Zona:", CSubzona["SUBZ_COD"], CSubzona["SUBZ_NOM"]); }

QWidget &CustomerForm::classification()
{
    std::vector<QWidget *> company{&choice(CClientes["SUCU_ID"], "Agencia:", CAgencias["SUCU_ID"], CAgencias["SUCU_NOMBRE"])};
    if (!sellerInCredit()) company.push_back(&seller());
    company.push_back(&choice(CClientes["GRCA_COD"], "Tipo:", CGrupos["GRCA_COD"], CGrupos["GRCA_NOMBRE"], "TfGrupsCart"));
    company.push_back(&choice(CClientes["CLIE_RUTA"], "Ruta", CRutas["RUTA_ID"], CRutas["RUTA_NOM"]).opens("Rutas", [this] {
        const QString route = fdmter.pickRoute();
        CRutas.refresh();
        if (!route.isEmpty()) CClientes["CLIE_RUTA"] = route;
    }));
    return Column(boxed(false, company),
        Line(district(), zone(),
            choice(CLIE_CANAL, "Canal", CCanal["CANA_COD"], CCanal["CANA_NOM"], "Tfcanal"),
            choice(CLIE_SUBCANAL, "Subcanal:", CSubcanal["SUBC_COD"], CSubcanal["SUBC_NOM"]),
            Check(CClientes["CLIE_CODOBL"], "Código obigatorio")),
        Group("Secuencias de contacto",
            Line(Edit(CClientes["CLIE_SECUENCIALL"], "Llamada:").width(80),
                Edit(CClientes["CLIE_SECUENCIAV"], "Visita:").width(80),
                Edit(CClientes["CLIE_SECUENCIAE"], "Entrega:").width(80),
                Button("Programación Contactos", [this] { dias_.open(); }))));
}

QWidget &CustomerForm::taxes()
{
    return Line(Column(Line(Edit(CLIE_RTEFTE, "Porcentaje retención:"), Edit(CClientes["CLIE_RTFTEBASE"], "Base mínima:")),
               Line(Edit(CClientes["CLIE_RTEICA"], "Porcentaje ReteICA:"), Edit(CClientes["CLIE_RTICABASE"], "Base mínima:")),
               Line(Edit(CClientes["CLIE_RTEIVA"], "Porcentaje ReteIVA:"), Edit(CClientes["CLIE_RTCREE"], "Porcentaje Ret CREE:")),
               Line(Edit(CTerceros["TERC_ACTIVIDAD"], "Código Act. Económica:"), Check(CClientes["CLIE_EXENTO"], "Exento de IVA"))),
        taxConcept());
}

QWidget &CustomerForm::accounts()
{
    const auto chart = [this](const char *title, Chart c, std::initializer_list<const char *> fields) -> QWidget & {
        std::vector<QWidget *> edits;
        auto field = fields.begin();
        for (const char *label : {"Tercero:", "Ventas:", "R. fuente:", "R. I.V.A.:", "R. ICA:", "Retención CREE:"})
            edits.push_back(&AccountEdit(CTerceros[*field++], label, c).width(150));
        return Group(title, boxed(false, edits));
    };
    return Column(chart("Dec. 2649", Chart::Local,
                 {"TERC_CTACLIENTE", "TERC_CTAVENTA", "TERC_CTARTFTE", "TERC_CTARTIVA", "TERC_CTARTICA", "TERC_CTARCREE"}),
        chart("NIIF", Chart::Niif, {"TERC_CTACLIENIIF", "TERC_CTAVTANIIF", "TERC_CTARFTENIIF", "TERC_CTARIVANIIF",
                                       "TERC_CTARICANIIF", "TERC_CTARCREENIIF"}));
}

QWidget &CustomerForm::extras()
{
    const auto named = [](const char *what) {
        return fdm.configuracion("CRM", "PROSPECTOS", QString("NOMBRE CAMPO ") + what);
    };
    const auto flag = [&](int n) -> QWidget & {
        const QByteArray number = QByteArray::number(n);
        return Check(CClientes["CLIE_CHECK" + number], named("CHECK" + number));
    };
    Field &photo = CClientes["CLIE_FOTO"];
    photo.readOnly = true;                                // here; its panel loads it
    return Line(Column(Line(Edit(CClientes["CLIE_CAMPO1"], named("DE TEXTO1")).width(220),
                   Edit(CClientes["CLIE_CAMPO2"], named("DE TEXTO2")).width(220)),
               Line(Edit(CClientes["CLIE_CAMPO3"], named("DE TEXTO3")).width(220),
                   Edit(CClientes["CLIE_FECHA"], named("DE FECHA1"))),
               Line(Edit(CClientes["CLIE_MONTO1"], named("NUMERICO1")),
                   Edit(CClientes["CLIE_MONTO2"], named("NUMERICO2")))),
        Column(flag(1), flag(2), flag(3), flag(4), flag(5), flag(6)),
        Memo(CTerceros["TERC_OBS"], "Observaciones "),
        Column(Picture(photo).onClick([this] { foto_.open(); }), Button("Imagen", [this] { foto_.open(); })));
}

void CustomerForm::allow(TabPages &pages, const QString &module)
{
    const int first = module == "FACTURACION" ? 13 : 3;
    std::vector<std::function<void()>> questions;
    for (int i = 0; i < 7; ++i) questions.push_back([=] { fdm.valide_acceso(module, first + i); });
    const Together ahead(fdm.Quorvan, questions);
    for (int i = 0; i < 7; ++i) pages.setTabEnabled(i + 1, fdm.valide_acceso(module, first + i));       // everybody has the first
}

// ---- branches and contacts

void CustomerForm::listed(Field &f, Field &code, const char *otherwise)
{
    reads(code.data);
    Field &agency = code.data["SUCU_ID"];
    f.onChange([&f, &code, &agency, otherwise] {
        if (f.isEmpty()) return;
        bool found = false;
        code.data.eachRow([&] {
            found |= compare(code.value(), f.value()) == 0 && (!fdm.sucursal || agency.integer() == 0 || agency.integer() == fdm.sucursal);
        });
        if (found) return;
        tell(otherwise);
        f.clear();
    });
}

void CustomerForm::completeBranch()
{
    if (CSucursal["CLCU_COD"].isEmpty()) return CSucursal.cancel();
    const Value zone = CSucursal["SUBZ_COD"];             // a district empties it
    const std::pair<const char *, Field *> own[] = {{"CLSU_NOMBRE", &TERC_NOM}, {"CLSU_DIR", &TERC_DIR}, {"CLSU_CIUDAD", &TERC_CIU},
        {"CLSU_TEL", &TERC_TEL}, {"VEND_COD", &VEND_COD}, {"COBR_COD", &COBR_COD}, {"ZONA_ID", &ZONA_ID}};
    for (const auto &[field, customers] : own)
        if (CSucursal[field].isEmpty() && !customers->isEmpty()) CSucursal[field] = *customers;
    if (zone.isNull()) return;
    CSucursal["SUBZ_COD"] = zone;
    if (!CSubzona.locate({{CSubzona["ZONA_ID"], CSucursal["ZONA_ID"]}, {CSubzona["SUBZ_COD"], zone}}))
        CSucursal["SUBZ_COD"].refuseUnlisted(zone.text());
}

// Those who sell to him and collect may have been chosen after his branches.
void CustomerForm::completeBranches()
{
    CSucursal.leave();
    for (auto &[own, message] : {Needed{VEND_COD, "Falta ingresar el vendedor"}, Needed{COBR_COD, "Falta ingresar el Cobrador"}}) {
        Field &theirs = CSucursal.field(own.name);
        if (!own.isEmpty()) CSucursal.changeEach([&] { if (theirs.isEmpty()) theirs = own; });
        else if (CSucursal.locate(theirs, {})) require({{theirs, message}});
    }
}

QWidget &CustomerForm::branches(bool withState)
{
    Field &district = CSucursal["ZONA_ID"], &seller = CSucursal["VEND_COD"], &collector = CSucursal["COBR_COD"];
    listed(collector, CCobrador["COBR_COD"], "El cobrador indicado no existe, no esta activo o no esta asociado a la agencia.");
    listed(seller, CVendedor["VEND_COD"], "El vendedor indicado no existe, no esta activo o no esta asociado a la agencia.");
    listed(district, CZonas["ZONA_ID"], "La zona indicada no existe o no esta asociada a la agencia.");
    CSucursal["SUBZ_COD"].within(district, CSubzona["ZONA_ID"]);
    seller.onChange([this, &seller, &collector] { if (unified_) collector = seller; });
    CSucursal.beforePost([this] { completeBranch(); });
    const auto sectors = [] { open("Tfsectores"); };
    return Column(Navigator(CSucursal),
        Grid(CSucursal,
            {GridColumn(CSucursal["CLCU_COD"], "Código").letters(8),
                GridColumn(CSucursal["CLSU_NOMBRE"], "Nombre").letters(24),
                {CSucursal["CLSU_REF"], "Ref."},
                GridColumn(CSucursal["CLIE_CALIFICA"], "Calif.").letters(5),
                GridColumn(district, "Distrito").letters(6).opens(sectors),
                GridColumn(CSucursal["SUBZ_COD"], "Zona").letters(5).opens(sectors),
                GridColumn(CSucursal["CLSU_SECTOR"], "Sector").letters(6).opens(sectors),
                {CSucursal["CLSU_SUBSECT"], "Subsect."},
                {CSucursal["CLSU_MICROSECT"], "Microsec."},
                GridColumn(CSucursal["CLSU_DIR"], "Dirección").letters(24),
                GridColumn(CSucursal["CLSU_BARRIO"], "Barrio").letters(14),
                GridColumn(CSucursal["CLSU_CIUDAD"], "Ciudad").letters(14),
                GridColumn(CSucursal["CLSU_TEL"], "Teléfono").letters(14),
                GridColumn(seller, "Vendedor").letters(7),
                GridColumn(collector, "Cobrador").letters(7),
                GridColumn(CSucursal["LIPR_COD"], "Lista").letters(5),
                GridColumn(CSucursal["CLSU_VISITA"], "Orden V.").letters(7),
                GridColumn(CSucursal["GRCA_COD"], "Grupo").letters(5),
                {CSucursal["CLSU_SUBCENTRO"], "Subcen."},
                GridColumn(CSucursal["CLSU_ACTIVO"], "Activa").pick([] { return QStringList{"S", "N"}; }).when(withState),
                {CSucursal["CLSU_OBS"], "Observaciones"}})
            .grows()
            .file("Sucursales"));
}

QWidget &CustomerForm::contacts()
{
    reads(CRelacion);
    Field &relation = CContactos.lookup("RELACION", CContactos["CORE_ID"], CRelacion["CORE_ID"], CRelacion["CORE_NOM"]);
    return Column(Line(Navigator(CContactos), Gap(), Button("Relaciones", Launch{.form = "Tftiporela"})),
        Grid(CContactos,
            {{CContactos["TECC_IDENTIFICA"], "Identificación"},
                GridColumn(CContactos["TECC_NOMBRE"], "Nombre").letters(24),
                GridColumn(relation, "Relación").letters(14),
                GridColumn(CContactos["TECC_CARGO"], "Cargo").letters(16),
                GridColumn(CContactos["TECC_TELEFONOS"], "Teléfonos").letters(14),
                GridColumn(CContactos["TECC_DIR"], "Dirección").letters(20),
                GridColumn(CContactos["TECC_EMAIL"], "e-mail").letters(20),
                GridColumn(CContactos["TECC_FAX"], "Fax").letters(12),
                GridColumn(CContactos["TECC_CEL"], "Móvil").letters(12),
                {CContactos["TECC_ANIVERSARIO"], "Aniversario"}})
            .grows()
            .file("Contactos"));
}
