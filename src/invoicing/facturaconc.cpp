// Bills a periodic concept to a range of customers, in one go: every invoice is made, or none.
#include "parties/buscclie.h"
#include "sales/copies.h"
#include "services/dmfact.h"
#include "shell/dm.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include <QUuid>

struct Tffacturaconc : Form {
    enum Grouping { None, Receivables, Seller, Zone };
    const QString conceptId = std::exchange(fdmfact.concepto_elegido, {});
    DataSet rango{"rango"}, CFacturas{"CFacturas"}, CZonas{"CZonas"};
    Field &NITINI = text("NITINI", 20), &NITFIN = text("NITFIN", 20), &AGRINI = text("AGRINI", 10), &AGRFIN = text("AGRFIN", 10),
          &ZONINI = text("ZONINI", 7), &ZONFIN = text("ZONFIN", 7), &REFERENCIA = text("REFERENCIA", 60), &AGRUPA = rango.memory("AGRUPA", Kind::Integer);
    Field &FECHA = date("FECHA"), &FECINI = date("FECINI"), &FECFIN = date("FECFIN");
    Field &TASA = rango.memory("TASA", Kind::Amount, 4);
    KeyButton *facturar = nullptr;
    QString mark;                                         // of the invoices of a run whose answer may have got lost

    Field &text(const char *name, int size) { return rango.memory(name, Kind::Text, size); }
    Field &date(const char *name)
    {
        Field &f = rango.memory(name, Kind::Date);
        f.required = true;
        return f;
    }

    Tffacturaconc() : Form("Rango a facturar", {960, 560})
    {
        for (auto &[name, size] : {std::pair{"PREFIJO", 4}, {"NUMERO", 8}, {"NIT", 20}, {"SUCURSAL", 10}, {"NOMBRE", 60}})
            CFacturas.memory(name, Kind::Text, size);
        CFacturas.memory("TOTAL", Kind::Amount, 2);
        CZonas.select("select ZONA_ID || '-' || SUBZ_COD CODIGO, SUBZ_NOM, ZONA_NOM from SUBZONA join ZONAS using (ZONA_ID) order by 1")
            .onlyRead().open();
        TASA.minimum = 0;
        AGRUPA.onChange([this] {
            const bool zones = AGRUPA.integer() == Zone;
            for (Field *f : {&ZONINI, &ZONFIN}) f->visible = zones;
            for (Field *f : {&AGRINI, &AGRFIN}) f->visible = !zones;
        });
        rango.open();
        CFacturas.onlyRead().open();
        const QDate today = QDate::currentDate(), month(today.year(), today.month(), 1);
        FECHA = today;
        FECINI = month;
        FECFIN = month.addMonths(1).addDays(-1);
        AGRUPA = Receivables;
        TASA = 0;

        const auto customer = [this](Field &f, const char *label) -> FieldWidget & {
            f.searches(pickCustomer);
            return Edit(f, label).width(160).opens("Buscar clientes");
        };
        const auto closes = [](Field &from, Field &to) { return [&] { if (to.isEmpty()) to = from; }; };
        const auto zone = [this](Field &f, const char *label) -> FieldWidget & {
            return Lookup(f, label, CZonas["CODIGO"], {&CZonas["CODIGO"], &CZonas["SUBZ_NOM"], &CZonas["ZONA_NOM"]}).width(100);
        };
        content(Column(
            Line(Group(" Rango de terceros ",
                     Line(customer(NITINI, "Desde:"), customer(NITFIN, "Hasta:").onLeave(closes(NITINI, NITFIN)))),
                Group("Agrupamiento",
                    Line(Choice(AGRUPA,
                             "Agrupar por",
                             {{None, "Ninguno"}, {Receivables, "Grupo cartera"}, {Seller, "Vendedor"}, {Zone, "Zona"}},
                             true),
                        Edit(AGRINI, "Desde:").width(70),
                        Edit(AGRFIN, "Hasta:").width(70).onLeave(closes(AGRINI, AGRFIN)),
                        zone(ZONINI, "Desde:"),
                        zone(ZONFIN, "Hasta:").onLeave(closes(ZONINI, ZONFIN))))),
            Line(Edit(FECHA, "Fecha expedición:").width(130),
                Edit(FECINI, "Fec.Inicio:").width(120),
                Edit(FECFIN, "Fec.Final:").width(120),
                Edit(TASA, "Tasa mora:").width(90),
                Edit(REFERENCIA, "Referencia item:").grows()),
            Grid(CFacturas,
                {{CFacturas["PREFIJO"], "Pref."},
                    GridColumn(CFacturas["NUMERO"], "Número").count(),
                    {CFacturas["NIT"], "NIT"},
                    {CFacturas["SUCURSAL"], "Suc."},
                    {CFacturas["NOMBRE"], "Cliente"},
                    GridColumn(CFacturas["TOTAL"], "Total").sum()})
                .file("Facturas"),
            Line(Gap(),
                named(facturar, Button("F2: Facturar", [this] { run(); })),
                Button("Esc: Salir", [this] { close(); }))));
    }

    [[noreturn]] static void refuse(const QString &why)
    {
        tell(why);
        throw Cancelled();
    }
    // What the editor asks of an invoice's date. A closed one is replaced, and the user looks at it before he goes on.
    void checkDate(const Row &terms)
    {
        if (const QDate allowed = fdm.valide_fecha(FECHA.date()); allowed != FECHA.date()) {
            FECHA = allowed;
            throw Cancelled();
        }
        const QDate asked = FECHA.date();
        if (!fdmfact.valide_fecha_fac(FECHA, 31, terms["FACC_PREF"].text()) || FECHA.date() != asked) throw Cancelled();
        if (terms["AUTORIZACION"].isNull()) refuse("La fecha no es válida para la autorización.");
        if (FECFIN.date() < FECINI.date()) refuseAt(FECFIN, "La fecha final es anterior a la inicial.");
    }
    Values ranges()
    {
        const auto both = [](Field &from, Field &to, const char *first, const char *last) {
            if (to.isEmpty()) to = from;
            return Values{from.isEmpty() ? Value(first) : from, to.isEmpty() ? Value(last) : to};
        };
        const Values nits = both(NITINI, NITFIN, "0", "zz"),
                     groups = AGRUPA.integer() == Zone ? both(ZONINI, ZONFIN, "0", "zz") : both(AGRINI, AGRFIN, "00", "99999");
        if (AGRUPA.integer() == Receivables || AGRUPA.integer() == Seller)
            for (const Value &v : groups) {
                bool number = v.isEmpty();
                if (!number) v.text().toInt(&number);
                if (!number) refuse("El agrupamiento debe ser un número.");
            }
        return {conceptId, nits[0], nits[1], groups[0], groups[1], AGRUPA};
    }

    void run()
    {
        const Values asked = ranges();
        const Row terms = fdm.Quorvan.row(
            "select FACC_PREF, AUTHORISATION_OF(FACC_PREF, ?) AUTORIZACION from FACTURA_CONCEPTO where FACC_ID = ?", {FECHA, conceptId});
        if (!terms) refuse("No se encontró el concepto.");
        DataSet prefixes{"CPrefijo"};                     // those that a clerk could take
        fdmfact.prefijos_factura(prefixes).open();
        if (!prefixes.locate(prefixes["PREF_PRE"], terms["FACC_PREF"]))
            refuse("El prefijo " + terms["FACC_PREF"].text() + " no está disponible para facturar, o no tiene una autorización vigente.");
        checkDate(terms);
        if (!mark.isEmpty())
            if (const Rows stored = fdm.Quorvan.select("select PREF_PRE PREFIJO, FACT_NUMERO NUMERO, TERC_NIT NIT, FACT_SUCURSAL SUCURSAL, "
                    "FACT_NOMCLIENTE NOMBRE, FACT_TOTAL TOTAL from FACTURAS where FACT_INTENTO = ? order by FACT_ID", {mark}); !stored.empty()) {
                facturar->setEnabled(false);
                return show(stored);
            }
        const int interfaz = abre_interfaz(31, terms["FACC_PREF"].text(), true);
        if (!interfaz) return;
        mark = QUuid::createUuid().toString(QUuid::Id128);

        const bool owes = owesCopies(31);
        std::vector<OwedCopy> owed;
        Rows made;
        Row wrong;
        {
            const Busy busy("Facturando. Espere un momento...");
            Transaction save(fdm.Quorvan);
            fdm.Quorvan.execute("select rdb$set_context('USER_TRANSACTION', 'INTERFAZ', ?), rdb$set_context('USER_TRANSACTION', 'INTENTO', ?) from RDB$DATABASE",
                {QString::number(interfaz), mark});
            Values values = asked;
            for (const Field *f : {&FECHA, &REFERENCIA, &FECINI, &FECFIN, &TASA}) values.push_back(*f);
            made = fdm.Quorvan.execute("select PREFIJO, NUMERO, NIT, SUCURSAL, NOMBRE, TOTAL from FACTURAR_CONCEPTOS(?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)", values);
            if (owes)
                for (const Row &invoice : fdm.Quorvan.select("select FACT_ID from BILLED_INVOICES order by FACT_ID"))
                    for (OwedCopy &c : owedCopies(31, int(invoice[0].integer()))) owed.push_back(std::move(c));
            wrong = fdm.Quorvan.row("select count(distinct ERRO_IDDOC), min(ERRO_CADENA) from BILLED_INVOICES "
                                    "join ERRORES on ERRO_TIPODOC in (31, 1031) and ERRO_IDDOC = FACT_ID");
            save.commit();
        }
        if (made.empty()) refuse("Ningún cliente activo está en el rango.");
        facturar->setEnabled(false);
        show(made);
        if (wrong[0].integer() > 0)
            tell(wrong[0].text() + " facturas presentaron errores en la contabilización: " + wrong[1].text());
        sendBeside(std::move(owed));
    }
    void show(const Rows &made)
    {
        for (const Row &r : made) {
            CFacturas.append();
            for (int i = 0; i < int(r.values.size()); ++i) CFacturas[qPrintable(r.names->at(i))] = r[i];
            CFacturas.post();
        }
        CFacturas.first();
    }
};
FORM(Tffacturaconc)
