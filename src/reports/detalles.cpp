// What opens from a row of an analysis, or from a search: the customers or articles behind it, the documents, and the document itself.
#include "figures.h"
#include "printing/consult.h"
#include "services/dmart.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/handoff.h"

// whose figures they are, the dates, the rows; read at once, and again when a date changes
struct Detail : Figures {
    Detail(const QString &title, QSize size, const QString &sql, const QString &whose, const char *code, const std::function<QString(const QString &)> &name,
           Asked made = std::exchange(asked, {}))
        : Figures(title, size, sql, std::move(made)), CODIGO(shows("CODIGO", this->made[code].text(), std::max(15, int(this->made[code].text().size())))), NOMBRE(shows("NOMBRE", name(this->made[code].text()))), whose_(whose) {}
    void build(GridView &table, std::vector<QWidget *> buttons)
    {
        buttons.insert(buttons.end(), {&Gap(), &Button("Esc: Salir", [this] { close(); })});
        content(Column(Line(Edit(CODIGO, whose_), Edit(NOMBRE, " ").grows(), Edit(DESDE, "Desde:"), Edit(HASTA, "Hasta:"), filters()), table, boxed(false, buttons)));
        begin();
        for (Field *f : {&DESDE, &HASTA}) f->onChange([this] { calculate(); });
        calculate();
    }
    Field &CODIGO, &NOMBRE;
private:
    const QString whose_;
};

static QString article(const QString &code) { return fdmArt.desc_articulo(code); }
static QString customer(const QString &nit) { return fdmter.nombre_cliente(nit); }
static QString seller(const QString &code)
{
    return code.isEmpty() ? QString() : DataSet::company->value("select VEND_NOMBRE from VENDEDORES where VEND_COD = ?", {code.toInt()}).text();
}
static Asked with(const char *name, QString &mailbox, Asked made = std::exchange(asked, {}))
{
    if (const QString code = std::exchange(mailbox, {}); !code.isEmpty()) made[name] = code;
    return made;
}

// ---- the documents behind a figure

struct DocumentList : Detail {
    using Detail::Detail;
    void build(std::vector<GridColumn> columns, const char *file)
    {
        std::vector<GridColumn> all{column("TIPO", "Tipo doc."), column("PREFIJO", "Pref."), column("NUMERO", "Número").count(), column("FECDOC", "Fecha")};
        all.insert(all.end(), columns.begin(), columns.end());
        const auto look = [this] {
            if (CMovimes.isEmpty()) return;
            static const QMap<QString, int> types{{"FACTVENT", 31}, {"DEVOVENT", 33}, {"PEDIDO", 34}};
            consult(types.value(CMovimes["TIPO"].text()), CMovimes["ID"].text());
        };
        Detail::build(figures(all, file).chosen(look), {&Navigator(CMovimes, "first prior next last"), &Button("F4: Consultar", look)});
    }
    void headed(const QString &about)                     // on paper and in files
    {
        const auto tell = [this, about] { grid->heading = "Desde: " + DESDE.text() + " Hasta: " + HASTA.text() + " " + about; };
        tell();
        CMovimes.afterOpen(tell);
    }
    std::vector<GridColumn> lineColumns()
    {
        return {column("CANTIDAD", "Cantidad").sum(), column("PRUNIT", "Vr. Unitario"), column("DTO", "%Dto"), column("IVA", "IVA").sum(),
            column("TOTAL", "Total item").sum()};
    }
    std::vector<GridColumn> documentColumns(bool named)
    {
        std::vector<GridColumn> all;
        if (named) all = {column("SUBZ", "Subzona").letters(16), column("CLIENTE", "Cliente").letters(26)};
        for (auto &[name, title] : {std::pair{"SUBTOTAL", "Subtotal"}, {"IVA", "IVA"}, {"CONSUMO", "Impoconsumo"}, {"TOTAL", "Total"}}) all.push_back(column(name, title).sum());
        return all;
    }
};

struct Tfdetallevtas : DocumentList {
    Tfdetallevtas()
        : DocumentList("Detalle ventas por artículo", {900, 400}, "select * from DETALLE_VENTAS_ARTICULO(:ARTI, :DESDE, :HASTA, :NIT, :SUCU, :VEND, :CANAL, :SUCURSAL, "
              ":ENSAMBLES) order by FECDOC, PREFIJO, NUMERO",
              "Artículo:", "ARTI", article)
    {
        build(lineColumns(), "vtasxartdet");
    }
};
FORM(Tfdetallevtas)

struct Tfdetallevtasartvnd : DocumentList {
    Tfdetallevtasartvnd()
        : DocumentList("Detalle ventas por artículo", {900, 400}, "select * from DETALLE_VENTAS_ARTICULO_VEND(:ARTI, :DESDE, :HASTA, :VEND, :SUCU)", "Artículo:", "ARTI", article)
    {
        build(lineColumns(), "vtasxartdet");
    }
};
FORM(Tfdetallevtasartvnd)

struct Tfdetallevtascli : DocumentList {
    Tfdetallevtascli()
        : DocumentList("Detalle ventas cliente", {900, 400}, "select * from DETALLE_VENTAS_CLIENTE(:NIT, :DESDE, :HASTA, :SUCU, :VEND)", "Cliente:", "NIT", customer)
    {
        build(documentColumns(false), "vtasxclidet");
    }
};
FORM(Tfdetallevtascli)

struct Tfdetallevtasvnd : DocumentList {
    Tfdetallevtasvnd()
        : DocumentList("Detalle ventas vendedor", {1100, 400}, "select * from DETALLE_VENTAS_VENDEDOR(:VEND, :DESDE, :HASTA, :SUCU)", "Vendedor:", "VEND", seller)
    {
        build(documentColumns(true), "vtasxvenddet");
    }
};
FORM(Tfdetallevtasvnd)

struct Tfdetallevtasdis : DocumentList {
    Tfdetallevtasdis()
        : DocumentList("Detalle ventas distrito", {1100, 400}, "select * from DETALLE_VENTAS_DISTRITO(:VEND, :DISTRITO, :ZONA, :DESDE, :HASTA, :DECANAL, :DESUCU)", "Vendedor:", "VEND",
              seller)
    {
        build(documentColumns(true), "vtasxdistdet");
        const Row zone = fdm.Quorvan.row("select ZONA_NOM, SUBZ_NOM from ZONAS Z left join SUBZONA S on S.ZONA_ID = Z.ZONA_ID and SUBZ_COD = ? "
                                         "where Z.ZONA_ID = ?", {made["ZONA"], made["DISTRITO"]});
        headed("Distrito-Zona: " + zone[0].text() + "-" + zone[1].text() + " Vendedor: " + NOMBRE.text());
    }
};
FORM(Tfdetallevtasdis)

struct Tfdetallevtasgrplin : DocumentList {
    Tfdetallevtasgrplin()
        : DocumentList("Detalle ventas grupo-linea", {1100, 400}, "select * from DETALLE_VENTAS_GRUPO_LINEA(:GRVT, :LNVT, :DESDE, :HASTA)", "Grupo-Linea:", "GRUPO",
              [this](const QString &) { return made["LINEA"].text(); })
    {
        build({column("CLIENTE", "Cliente").letters(26), column("SUBTOTAL", "Subtotal").sum(), column("IVA", "IVA").sum(), column("TOTAL", "Total").sum()}, "vtasxgrpdet");
        headed("Grupo-Linea: " + CODIGO.text() + "-" + NOMBRE.text());
    }
};
FORM(Tfdetallevtasgrplin)

// ---- customers and articles

struct Tfvtasxvendcli : Detail {
    Tfvtasxvendcli() : Detail("Ventas por cliente", {1040, 420}, "select * from VENTAS_CLIENTE_VENDEDOR(:VEND, :DESDE, :HASTA, :SUCU)", "Vendedor:", "VEND", seller)
    {
        const Launch documents = narrower("Tfdetallevtascli", {{"NIT", "NIT"}});
        std::vector<GridColumn> all{column("NIT", "Cliente"), column("NOMBRE", "Nombre").letters(26)};
        for (auto &[name, group] : {std::pair{"FACTURAS", "Facturas"}, {"DEVOLUCIONES", "Devoluciones"}})
            for (auto &[part, title] : {std::pair{"", "Cant."}, {"M", "Base"}, {"T", "Total"}})
                all.push_back(GridColumn(CMovimes.field(part + QString(name)), title).under(group).sum());
        build(figures(all, "vtasxvndcli").chosen(documents), {&Button("F8: Detalle", documents)});
    }
};
FORM(Tfvtasxvendcli)

struct ArticleList : Detail {                             // what one seller sold, or one customer bought
    using Detail::Detail;
    GridView &articles(const char *file)
    {
        onKey("Shift+F6", [this] {
            if (CMovimes.isEmpty()) return;
            give(handoff.articulo_consulta, CMovimes["ARTICULO"].text());
            Form::open("Tfdatosadicart");
        });
        return figures({column("ARTICULO", "Artículo"), column("DESCRIPCION", "Descripción").letters(26), column("CODGRUPO", "Grp"), column("CODSUBG", "Subg"),
            column("CODMARC", "Marca"), column("UNIDAD", "Unidad"), column("CANTVTAS", "Cantidad").under("Ventas").sum(), column("BASEVTAS", "Base").under("Ventas").sum(),
            column("CANTDEV", "Cantidad").under("Devoluciones").sum(), column("BASEDEV", "Base").under("Devoluciones").sum()}, file);
    }
};

struct Tfvtasxartivnd : ArticleList {
    Tfvtasxartivnd()
        : ArticleList("Ventas vendedor por artículo", {1040, 420}, "select * from VENTAS_ARTICULO_VENDEDOR(:VEND, :DESDE, :HASTA, 'N', :SUCU)", "Vendedor:", "VEND", seller)
    {
        const Launch documents = narrower("Tfdetallevtasartvnd", {{"ARTI", "ARTICULO"}});
        build(articles("vtasxvendart").chosen(documents), {&Button("F8: Detalle", documents)});
    }
};
FORM(Tfvtasxartivnd)

// What a customer has bought. A sales document takes an article from here.
struct Tfvtasxarticli : ArticleList {
    const bool picks = std::exchange(fdmter.ventas_desde_documento, false);
    Tfvtasxarticli()
        : ArticleList("Ventas por artículo", {1040, 420}, "select * from VENTAS_ARTICULO_CLIENTE(:NIT, :DESDE, :HASTA, 'N', :SUCU)", "Cliente:", "NIT", customer,
              with("NIT", fdmter.nit_elegido))
    {
        const Launch documents = narrower("Tfdetallevtas", {{"ARTI", "ARTICULO"}});
        const auto pick = [this] {
            if (CMovimes.isEmpty()) return;
            handoff.articulo_elegido = CMovimes["ARTICULO"].text();
            close();
        };
        GridView &table = articles("vtasxartcli");
        if (picks) table.chosen(pick);
        else table.chosen(documents);
        build(table, {&Button("F8: Detalle", documents), &Button("Enter:Seleccionar", pick).when(picks)});
    }
};
FORM(Tfvtasxarticli)

struct Tfartxcli : Detail {
    Tfartxcli()
        : Detail("Ventas por cliente", {1180, 420}, "select * from CLIENTES_ARTICULO(:DESDE, :HASTA, :ARTI, :SUCU)", "Artículo:", "ARTI", article, aYear())
    {
        CMovimes.calculated("Unitario", Kind::Amount, [this]() -> Value {
            if (CMovimes["CANTIDAD"].amount() == 0) return 0;
            return Value(CMovimes["BASE"] / CMovimes["CANTIDAD"].amount());
        });
        const Launch documents = narrower("Tfdetallevtas", {{"NIT", "NIT"}, {"SUCURSAL", "SUCURSAL"}});
        build(figures({column("NIT", "Identificación"), column("NOMBRE", "Nombre").letters(26), column("SUCURSAL", "Sucursal"), column("DV", "DV"), column("TELEFONO", "Teléfonos"),
            column("CIUDAD", "Ciudad"), column("CODZONA", "Zona"), column("CANTIDAD", "Cant.").sum(), column("Unitario", "Unitario"), column("BASE", "Base").sum(),
            column("IVA", "IVA").sum(), column("TOTAL", "Total").sum()}, "vtasartcli").chosen(documents), {&Button("F8:Detalle", documents)});
    }
    static Asked aYear()
    {
        Asked made = with("ARTI", handoff.articulo_elegido);
        const QDate today = QDate::currentDate(), back = today.addDays(-360);
        made["DESDE"] = back.addDays(1 - back.day());
        made["HASTA"] = today.addDays(1 - today.day()).addMonths(1).addDays(-1);
        return made;
    }
};
FORM(Tfartxcli)

// ---- a year, month by month

struct Year : Figures {
    Year(const QString &title, const QString &heading, const QString &sql, const char *code, QString (*name)(const QString &), Asked made) : Figures(title, {860, 380}, sql, std::move(made))
    {
        Field &CODIGO = shows("CODIGO", this->made[code].text(), 15), &NOMBRE = shows("NOMBRE", name(this->made[code].text()));
        begin();
        content(Column(Line(Edit(CODIGO, "Código:"), Edit(NOMBRE, "Nombre:").grows()), Chart(heading, CMovimes, CMovimes["PERIODO"], {{"Ventas", CMovimes["TOTAL"]}}).marks(),
            Line(Gap(), Button("Esc: Salir", [this] { close(); }))));
        calculate();
    }
};
struct Tfvtasanualesa : Year {
    Tfvtasanualesa() : Year("Ventas anuales por artículo", "Ventas anuales artículo", "select * from VENTAS_ANUALES_ARTICULO(:ARTI, current_date, :SUCU)", "ARTI", article, with("ARTI", fdmArt.articulo_ventas)) {}
};
struct Tfvtasanualesc : Year {
    Tfvtasanualesc() : Year("Ventas anuales por cliente", "Ventas anuales cliente", "select * from VENTAS_ANUALES_CLIENTE(:NIT, current_date, :SUCU)", "NIT", customer, with("NIT", fdmter.nit_abrir)) {}
};
struct Tfvtasanualesv : Year {
    Tfvtasanualesv() : Year("Ventas anuales por vendedor", "Ventas anuales vendedor", "select * from VENTAS_ANUALES_VENDEDOR(:VEND, current_date, :SUCU)", "VEND", seller, std::exchange(asked, {})) {}
};
FORM(Tfvtasanualesa)
FORM(Tfvtasanualesc)
FORM(Tfvtasanualesv)
