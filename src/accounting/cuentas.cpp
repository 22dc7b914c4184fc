// The lists of accounts in which other forms pick one: both charts, and the official one that new ones are taken from.
#include "database/names.h"
#include "services/charts.h"
#include "services/dmcnt.h"
#include "shell/search.h"

struct ChartSearch : Search {
    explicit ChartSearch(const QString &title) : Search(title, false) {}

    // By code at first. The text is sought in the chosen column; without "in any position" the list begins there.
    void ask(DataSet &accounts, const QString &table, const QString &condition = "1 = 1")
    {
        const QString column = CAMPO.text().endsWith("COD") ? CAMPO.text() : plainSql(CAMPO.text()),
                      sought = column + (TODAS == "S" ? " like '%' || :TEXTO || '%'" : " >= :TEXTO");
        accounts.select(QString("select * from %1 where %2%3 order by %4")
                            .arg(table,
                                condition,
                                TEXTO.isEmpty() ? QString() : " and " + sought,
                                std::exchange(opening, false) ? CAMPO.text().section('_', 0, 0) + "_COD" : column));
        accounts.parameters["TEXTO"] = TEXTO.text().left(60);
    }
    // Who types digits means a code.
    static auto codeOrName(const Field &code, const Field &name)
    {
        return [&](const QString &typed) -> const Field & { return typed[0].isDigit() ? code : name; };
    }
    QWidget &anywhere() { return Check(TODAS, "Buscar e&n cualquier posición"); }
    bool opening = true;
};

struct AccountList : ChartSearch {
    const Chart chart;
    const ChartOf &of = chartOf(chart);
    DataSet CCuentas{"CCuentas"};
    FIELDS(CCuentas, CUEN_COD, CUEN_NOM, CUEN_TERCERO, CUEN_CENTRO, CUEN_RETENCION, CUEN_TIPO, CUEN_ACTIVA)

    AccountList(Chart chart, const QString &title) : ChartSearch(title), chart(chart)
    {
        handoff.seleccion_cuenta = false;
        const bool niif = chart == Chart::Niif;
        if (niif) fdm.require("CONTABILIDAD", 1);
        const QString wanted = std::exchange(fdmcnt.texto_busqueda, {});
        CCuentas.onlyRead();
        INACTIVOS.onChange([this] { search(); });
        build({
            .by = "Buscar en:",
            .ways = {{"CUEN_COD", "Códig&o"}, {"CUEN_NOM", "No&mbre"}},
            .way = "CUEN_NOM",
            .options = {&anywhere(), &Check(INACTIVOS, "Mostrar inactivas")},
            .grid = Grid(CCuentas,
                {GridColumn(CUEN_COD, "Código").letters(12),
                    {CUEN_NOM, "Nombre"},
                    GridColumn(CUEN_TERCERO, "Terc").check(),
                    GridColumn(CUEN_CENTRO, "Cent").check(),
                    GridColumn(CUEN_RETENCION, "Rete").check(),
                    {CUEN_TIPO, "Tipo"},
                    GridColumn(CUEN_ACTIVA, "Act.").check().when(niif)})
                        .sorts()
                        .seeks(codeOrName(CUEN_COD, CUEN_NOM))
                        .file(niif ? "Cuentasniif" : "Cuentas")
                        .colors([this, niif](const Field &) -> GridLook {
                            if (!niif) return {};
                            return {.text = CUEN_ACTIVA == "N" ? QColor(Qt::red) : QColor(),
                                .bold = CUEN_COD.text().size() <= 2,
                                .larger = std::max(0, 3 - int(CUEN_COD.text().size()))};
                        }),
            .key = CUEN_COD,
            .start = CUEN_COD,
            .buttons = {&choosing("Enter:Selecciona"), &Button("Esc: Salir", [this] { close(); })},
            .ask =
                [this, niif] {
                    ask(CCuentas, of.table, niif && INACTIVOS != "S" ? "CUEN_ACTIVA = 'S'" : "1 = 1");
                },
            .pick = [this] { fdmcnt.cuenta_elegida = CUEN_COD.text(); },
            .textKey = "Shift+F12",
        });
        onKey("F3", [this] { remove(); });                // without buttons, where others pick an account
        onKey("F4", opens(of.modify, fdmcnt.cuenta_elegida));
        onKey("F5", Launch{.form = of.create});
        INACTIVOS.visible = niif;                         // the other list has them always
        if (!wanted.isEmpty() && !CCuentas.locate(codeOrName(CUEN_COD, CUEN_NOM)(wanted), wanted, !niif)) CCuentas.first();
        onActivate([this, first = true]() mutable {
            fdmcnt.cuenta_elegida.clear();
            if (!std::exchange(first, false)) refresh();
        });
    }

    void remove()
    {
        if (chart == Chart::Niif) fdm.require("CONTABILIDAD", 2);
        const QString account = CUEN_COD.text();
        if (account.isEmpty()) return;
        if (chart == Chart::Local
            && !fdm.Quorvan.value("select first 1 CUEN_COD from COMPROBANTE_DETALLE where CUEN_COD = ?", {account})
                    .isNull())
            return tell("La cuenta '" + account + "' ya tiene movimientos y no puede ser eliminada.");
        if (confirm(QString("Desea borrar definitivamente la cuenta %1%2 ?").arg(of.sign, account)))
            erase(of.table, "CUEN_COD");
    }
};

struct Tfcuentas : AccountList {
    Tfcuentas() : AccountList(Chart::Local, "Mantenimiento de cuentas") {}
};
FORM(Tfcuentas)

struct Tfcuentasniif : AccountList {
    Tfcuentasniif() : AccountList(Chart::Niif, "Mantenimiento de cuentas NIIF") {}
};
FORM(Tfcuentasniif)

struct Tfpuc : ChartSearch {
    DataSet CPuc{"CPuc"};
    FIELDS(CPuc, PUC_COD, PUC_NOM, PUC_TERC, PUC_RETEN, PUC_CTAAJUS, PUC_AJDB, PUC_CTACORR)
    GridView *cuentas = nullptr;

    Tfpuc() : ChartSearch("Plan Unico de Cuentas")
    {
        CPuc.onlyRead();
        build({
            .by = "Buscar en:",
            .ways = {{"PUC_COD", "Códig&o"}, {"PUC_NOM", "No&mbre"}},
            .way = "PUC_NOM",
            .options = {&anywhere()},
            .grid = named(cuentas,
                Grid(CPuc,
                    {GridColumn(PUC_COD, "Código").letters(12),
                        {PUC_NOM, "Nombre de la cuenta"},
                        GridColumn(PUC_TERC, "Terc").check(),
                        GridColumn(PUC_RETEN, "Reten").check(),
                        {PUC_CTAAJUS, "Cta.Ajuste"},
                        {PUC_AJDB, "Aj. D/C"},
                        {PUC_CTACORR, "Cta.Correc"}})
                    .sorts()
                    .seeks(codeOrName(PUC_COD, PUC_NOM))
                    .marks()
                    .file("PUC")),
            .key = PUC_COD,
            .start = PUC_COD,
            .buttons = {&choosing("Enter:Seleccionar"),
                &Button("Crear Seleccionadas", [this] { create(); }),
                &Button("Esc: Salir", [this] { close(); })},
            .ask = [this] { ask(CPuc, "PUC_VIGENTE"); },
            .pick = [this] { fdmcnt.cuenta_elegida = PUC_COD.text(); },
            .textKey = "Shift+F12",
        });
        onKey("F11", [this] { create(); });
    }
    void create()
    {
        Transaction all(fdm.Quorvan);
        if (cuentas->hasMarks())
            for (const int row : cuentas->marked())
                fdm.Quorvan.execute("execute procedure CREE_CUENTA_PUC(?)", {PUC_COD.at(row)});
        all.commit();
        close();
    }
};
FORM(Tfpuc)
