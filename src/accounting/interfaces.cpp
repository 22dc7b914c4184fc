// How sales documents become vouchers: for each prefix an interface says where the account of each amount is found.
#include "account.h"
#include "services/dmcnt.h"
#include "shell/prefixlist.h"
#include "toolkit/button.h"
#include <deque>

struct Tfinterfaces : PrefixList {
    DataSet CInterfaces{"CInterfaces"};
    FIELDS(CInterfaces, INVE_ID, TIDO_COD, TIDO_NOMLARGO, PREF_PRE, INVE_NOMBRE, TICO_COD, PRCO_PRE, INVE_CONFIRMAR)

    Tfinterfaces() : PrefixList("Interfaces facturación", 129)
    {
        CInterfaces
            .select("select INVE_ID, I.TIDO_COD, INVE_NOMBRE, PREF_PRE, TIDO_NOMLARGO, TICO_COD, PRCO_PRE, "
                    "INVE_CONFIRMAR from INTERFAZ_VENTAS I join TIPO_DOCUMENTO T on T.TIDO_COD = I.TIDO_COD "
                    "order by TIDO_NOMLARGO, PREF_PRE, INVE_ID")
            .key({"INVE_ID"})
            .onlyRead();
        build(Grid(CInterfaces,
                  {GridColumn(TIDO_NOMLARGO, "Documento").letters(22),
                      {PREF_PRE, "Prefijo"},
                      GridColumn(INVE_NOMBRE, "Interfaz").letters(26),
                      {TICO_COD, "Tipo conta"},
                      {PRCO_PRE, "Pref. conta"},
                      GridColumn(INVE_CONFIRMAR, "Confirmar").check()}),
            TIDO_COD,
            "Tfnvainterfaz",
            "Copiar interfaz");
    }
    void change() override
    {
        if (CInterfaces.isEmpty()) return;
        give(fdmcnt.interfaz_editar, INVE_ID.text());
        open("Tfmodinterfaz");
    }
    void remove() override
    {
        if (INVE_ID.integer() > 0 && confirm("Esta seguro de borrar la interface " + INVE_NOMBRE.text() + '?'))
            fdm.Quorvan.execute("delete from INTERFAZ_VENTAS where INVE_ID = ?", {INVE_ID});
    }
    void copyTo(const QString &prefix) override
    {
        const Value copy = fdmcnt.SIdInterfaz();
        copyRows("INTERFAZ_VENTAS", {{"INVE_ID", INVE_ID}},
            {{"INVE_ID", copy}, {"PREF_PRE", prefix}, {"INVE_USUARIO", fdm.usuario}});
        for (const char *part : {"INTERFAZ_VENTAS_CTAS", "INTERFAZ_VENTAS_NIIF"})
            copyRows(part, {{"INVE_ID", INVE_ID}}, {{"INVE_ID", copy}});
    }
};
FORM(Tfinterfaces)

// ---- one interface

// Each letter says where an account is found. What stands first is what a new interface has.
static const struct { const char *label, *source, *account, *local, *niif; } kinds[] = {
    {"Cuenta ventas:", "INVE_VENTAS", "INVE_CTAVENTAS", "ACPKN", "ACKN"},
    {"IVA en ventas:", "INVE_IVA", "INVE_CTAIVA", "AKN", "AKN"},
    {"Consumo:", "INVE_CONSUMO", "INVE_CTACONSUMO", "AKN", "AKN"},
    {"Ret. fuente:", "INVE_RTFTE", "INVE_CTARTFTE", "CKAN", "CKAN"},
    {"Ret. IVA:", "INVE_RTIVA", "INVE_CTARTIVA", "CKN", "CKN"},
    {"Ret. ICA:", "INVE_RTICA", "INVE_CTARTICA", "CKAN", "CKAN"},
    {"Ret. CREE:", "INVE_RTCREE", "INVE_CTARTCREE", "CAKN", "CAKN"},
    {"Cartera:", "INVE_CARTERA", "INVE_CTACARTERA", "CKJPNF", "CKJN"},
    {"Inventario", "INVE_INVEN", "INVE_CTAINVEN", "APKN", "AKN"},
    {"Costos", "INVE_COSTO", "INVE_CTACOSTOS", "APKN", "AKN"},
};

struct InterfaceForm : Form {
    // letters with what they stand for
    struct Letters {
        Letters(const char *letters, const QMap<QChar, QString> &meaning)
        {
            rows.open();
            for (const QChar c : QString(letters)) {
                rows.append();
                LETRA = QString(c);
                SENTIDO = meaning[c];
                rows.post();
            }
        }
        DataSet rows{"Letras"};
        Field &LETRA = rows.memory("LETRA", Kind::Text, 1), &SENTIDO = rows.memory("SENTIDO", Kind::Text, 30);
    };
    std::deque<Letters> letters;

    DataSet CInterfaz{"CInterfaz"}, CNiif{"CNiif"}, CCuentas{"CCuentas"}, CTipodoc{"CTipodoc"}, CPrefijos{"CPrefijos"},
        CTipocomp{"CTipocomp"}, CPrefconta{"CPrefconta"}, Bases{"Bases"};
    FIELDS(CInterfaz, INVE_ID, INVE_NOMBRE, TIDO_COD, PREF_PRE, TICO_COD, PRCO_PRE, INVE_CONFIRMAR, INVE_CENTRO,
        INVE_USUARIO)
    FIELDS(CCuentas, INVC_ITEM, INVC_CUENTA, INVC_VALOR, INVC_PORC, INVC_DB, INVC_BASE)
    FIELDS(CPrefijos, PREFIJO)
    FIELDS(CPrefconta, PRCO_PREF)
    Field &BASE = Bases.memory("BASE", Kind::Text, 20), &NOMBRE = Bases.memory("NOMBRE", Kind::Text, 20);

    explicit InterfaceForm(const QString &title) : Form(title, {900, 490})
    {
        CInterfaz.select("select * from INTERFAZ_VENTAS where INVE_ID = :ID").cascades();
        CNiif.select("select * from INTERFAZ_VENTAS_NIIF where INVE_ID = :INVE_ID").detailOf(CInterfaz, {"INVE_ID"});
        CCuentas.select("select * from INTERFAZ_VENTAS_CTAS where INVE_ID = :INVE_ID order by INVC_ITEM")
            .detailOf(CInterfaz, {"INVE_ID"})
            .numbers(INVC_ITEM)
            .afterInsert([this] { INVC_DB = "S"; })
            .beforePost([this] { if (INVC_CUENTA.isEmpty() && INVC_BASE.isEmpty() && INVC_VALOR.isEmpty()) CCuentas.cancel(); });
        INVC_CUENTA.required = INVC_BASE.required = true;
        CTipodoc.select(
            "select TIDO_COD, TIDO_NOMLARGO from TIPO_DOCUMENTO where TIDO_MODULO = 'VENTAS' order by TIDO_NOMLARGO");
        CPrefijos.select("select PREF_PRE as PREFIJO from PREFIJOS where TIDO_COD = :TIPO order by PREF_PRE");
        CTipocomp.select("select TICO_COD, TICO_NOM from TIPO_COMPROBANTE order by TICO_NOM");
        CPrefconta.select("select PRCO_PREF from PREFIJOS_CONTA where TICO_COD = :TIPO order by PRCO_PREF");
        Bases.open();
        for (const char *name : {"Subtotal", "IVA", "Consumo", "Adicional", "Descuento", "Extra", "Total"}) {
            Bases.append();
            NOMBRE = name;
            BASE = QString(name).toUpper();
            Bases.post();
        }
        CCuentas.lookup("SOBRE", INVC_BASE, BASE, NOMBRE);
        TIDO_COD.onChange([this] { PREF_PRE = offer(CPrefijos, TIDO_COD, PREFIJO); });
        TICO_COD.onChange([this] { PRCO_PRE = offer(CPrefconta, TICO_COD, PRCO_PREF); });

        CTipodoc.open();
        CTipocomp.open();
        auto &books = Tabs({{"Local", &sources(CInterfaz, Chart::Local)},
            {"Cuentas adicionales ", &extraLines()},
            {"NIIF", &sources(CNiif, Chart::Niif)}});
        connect(&books, &QTabWidget::currentChanged, this, [this](int page) {
            if (page == 2) guarded([this] { beginNiif(); });
        });
        content(Column(header(),
            books,
            Line(Gap(),
                Button("F2: Grabar", [this] { save(); }),
                Button("ESC:Cancelar", [this] { forget(); }))));
    }
    // those of this type; the first one
    static Value offer(DataSet &prefixes, const Value &type, const Field &first)
    {
        prefixes.parameters["TIPO"] = type;
        prefixes.reopen();
        return first;
    }

    QWidget &header()
    {
        auto &centres = letters.emplace_back("BPVCSF",
            QMap<QChar, QString>{{'B', "Bodega"}, {'P', "Prefijo"}, {'V', "Vendedor"}, {'C', "Sucursal del cliente"},
                {'S', "Agencia"}, {'F', "Prefijo"}});
        return Column(
            Line(Lookup(TIDO_COD, "Documento:", CTipodoc["TIDO_COD"], {&CTipodoc["TIDO_NOMLARGO"]}).width(230),
                Lookup(PREF_PRE, "Prefijo:", PREFIJO, {&PREFIJO}).width(80),
                Edit(INVE_NOMBRE, "Nombre:").grows()),
            Line(Lookup(TICO_COD, "Tipo comprobante:", CTipocomp["TICO_COD"], {&CTipocomp["TICO_NOM"]}).width(230),
                Lookup(PRCO_PRE, "Prefijo:", PRCO_PREF, {&PRCO_PREF}).width(80),
                Lookup(INVE_CENTRO, "Centro de costo:", centres.LETRA, {&centres.LETRA, &centres.SENTIDO}).width(120),
                Check(INVE_CONFIRMAR, "Ver comprobante en pantalla antes de grabar")));
    }
    QWidget &extraLines()
    {
        return Column(Navigator(CCuentas),
            Grid(CCuentas,
                {Account(INVC_CUENTA, "Cuenta"),
                    GridColumn(CCuentas["SOBRE"], "Base").letters(12).pick([this] {
                        QStringList all;
                        Bases.eachRow([&] { all << NOMBRE.text(); });
                        return all;
                    }),
                    {INVC_VALOR, "Valor base"},
                    {INVC_PORC, "Porcentaje"},
                    GridColumn(INVC_DB, "Débito").check()})
                .grows());
    }
    QWidget &sources(DataSet &part, Chart chart)
    {
        static const QMap<QChar, QString> meaning{{'A', "Artículo"}, {'C', "Cliente"}, {'K', "Constante"},
            {'N', "No aplica"}, {'P', "Proyecto"}, {'J', "Caja"}, {'F', "Forma de pago"}};
        std::vector<QWidget *> columns[3];
        for (const auto &k : kinds) {
            Field &source = part[k.source], &account = part[k.account];
            source.onChange([this, &source, &account] {
                enable(source, account);
                if (source == "K") go(account);
                else account.clear();
            });
            auto &l = letters.emplace_back(chart == Chart::Niif ? k.niif : k.local, meaning);
            columns[(&k - kinds) / 4].push_back(
                &Line(Lookup(source, k.label, l.LETRA, {&l.LETRA, &l.SENTIDO}).width(90),
                    AccountEdit(account, {}, chart).width(150)));
        }
        columns[2].push_back(&AccountEdit(part["INVE_CTADTO"], "Descuento:", chart).width(250));
        columns[2].push_back(&AccountEdit(part["INVE_CTAEXTRA"], "Valor extra:", chart).width(250));
        return Column(Line(boxed(true, columns[0]), boxed(true, columns[1]), boxed(true, columns[2])),
            Line(AccountEdit(part["INVE_CTADTOIVA"], "Cuenta IVA decreto 2799:", chart).width(250),
                Text("A:Artículo C:Cliente K:Constante N:No aplica P:Proyecto J:Caja F:Forma de pago")));
    }
    static void enable(const Field &source, Field &account) { account.enabled = account.required = source == "K"; }
    void enableAll()
    {
        for (DataSet *part : {&CInterfaz, &CNiif})
            for (const auto &k : kinds) enable((*part)[k.source], (*part)[k.account]);
    }
    void beginNiif()
    {
        if (!CNiif.isEmpty() || CNiif.editing()) return;
        CNiif.insert();
        for (const auto &k : kinds) CNiif[k.source] = "N";
    }
    void save()
    {
        if (INVE_ID.integer() == 0) INVE_ID = fdmcnt.SIdInterfaz();
        INVE_USUARIO = fdm.usuario;
        if (CInterfaz.applyUpdates()) close();
    }
};

struct Tfnvainterfaz : InterfaceForm {
    Tfnvainterfaz() : InterfaceForm("Nueva interface contable")
    {
        CInterfaz.parameters["ID"] = 0;
        CInterfaz.open();
        CInterfaz.afterInsert([this] {
            INVE_ID = 0;
            TIDO_COD = 31;
            TICO_COD = CTipocomp["TICO_COD"];
            for (const auto &k : kinds)
                if (k.source != QLatin1String("INVE_RTCREE")) CInterfaz[k.source] = QString(k.local).left(1);
            INVE_CONFIRMAR = "N";
            INVE_CENTRO = "B";
        });
        CInterfaz.insert();
        enableAll();
    }
};
FORM(Tfnvainterfaz)

struct Tfmodinterfaz : InterfaceForm {
    Tfmodinterfaz() : InterfaceForm("Modificar interface contable")
    {
        CInterfaz.parameters["ID"] = std::exchange(fdmcnt.interfaz_editar, {});
        CInterfaz.open();
        if (CInterfaz.isEmpty()) throw std::runtime_error("No se encontró la interface.");
        offer(CPrefijos, TIDO_COD, PREFIJO);
        offer(CPrefconta, TICO_COD, PRCO_PREF);
        if (PRCO_PRE == "0000") QApplication::beep();     // vouchers need a prefix of their own
        enableAll();
    }
};
FORM(Tfmodinterfaz)
