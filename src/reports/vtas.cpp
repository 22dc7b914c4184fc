// The analyses of sales: one row for each seller, customer, article, family, group, district, channel, user, or sales group and line.
#include "database/names.h"
#include "figures.h"
#include "printing/report.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/gridmenu.h"

static QString tenths(const Value &v) { return v.isNull() ? QString() : v.amount().rounded(1).text(1); }
static QString cents(const Value &v) { return v.isNull() ? QString() : v.amount().rounded(2).text(2, true); }

struct Tfvtasxvend : Analysis {
    Tfvtasxvend() : Analysis("Ventas por vendedor", "select * from VENTAS_VENDEDOR_MES(:DESDE, :HASTA, :SUCU) order by " + plainSql("NOMBRE"))
    {
        key = "CODIGO";
        CMovimes.calculated("Neto", Kind::Amount, [this] { return CMovimes["MFACTURAS"] - CMovimes["MDEVOLUCIONES"]; });
        const std::vector<const char *> moved{"FACTURAS", "DEVOLUCIONES"};
        const Launch documents = narrower("Tfdetallevtasvnd", {{"VEND", "CODIGO"}}, moved);
        GridView &table = figures({column("AGENCIA", "Agencia"), column("CODIGO", "Cód.").letters(5), column("NOMBRE", "Nombre").letters(26), column("DISTR", "Distr"),
            column("ZONA", "Zona"), column("FACTURAS", "Cant.Fact").sum(), column("MFACTURAS", "Monto facturas").sum(), column("IVAFACT", "IVA Fact").sum(),
            column("CONSUMOF", "ICO ventas").sum(), column("DEVOLUCIONES", "Cant. Dev").sum(), column("MDEVOLUCIONES", "Devoluciones").sum(),
            column("IVADEV", "IVA Dev").sum(), column("CONSUMOD", "ICO dev.").sum(), column("PORCDEV", "Dev%").ratio("MDEVOLUCIONES", "MFACTURAS", 100).format(tenths),
            column("PROMVTA", "Promedio").ratio("MFACTURAS", "FACTURAS").format(cents)}, "vtasxvend").chosen(documents);
        build({&agency()}, table, {&again(), &Button("F6:Detalle x cliente", narrower("Tfvtasxvendcli", {{"VEND", "CODIGO"}}, moved)), &Button("F8:Detalle docs.", documents),
            &Button("F9:Detalle x artículo", narrower("Tfvtasxartivnd", {{"VEND", "CODIGO"}}, moved)),
            &Button("S+F5:Ventas año", narrower("Tfvtasanualesv", {{"VEND", "CODIGO"}}))}, "NOMBRE", "Neto");
    }
};
FORM(Tfvtasxvend)

struct Tfvtasxcliente : Analysis {
    Tfvtasxcliente() : Analysis("Ventas por cliente", "select * from VENTAS_CLIENTE_MES(:DESDE, :HASTA, :SUCU) order by " + plainSql("NOMBRE"))
    {
        key = "NIT";
        const bool taxed = fdm.configuracion("FACTURACION", "GENERAL", "MOSTRAR COLUMNAS DE IMPUESTO AL CONSUMO EN CONSULTAS DE VENTAS") != "NO";
        const Launch documents = narrower("Tfdetallevtascli", {{"NIT", "NIT"}}, {"FACTURAS", "DEVOLUCIONES"});
        GridView &table = figures({column("NIT", "Nit"), column("NOMBRE", "Nombre").letters(26), column("VEND", "Vend"), column("COBR", "Cobr"), column("AGENCIA", "Agen."),
            column("ZONA", "Distr."), column("SUBZ", "Zona"), column("CANAL", "Canal"), column("SUBC", "SubC"), column("GRUP", "Grupo"), column("FACTURAS", "Ventas").sum(),
            column("MFACTURAS", "Monto ventas").sum(), column("IVAFACT", "IVA ventas").sum(), column("CONSUMOF", "ICO ventas").sum().when(taxed),
            column("TOTALF", "Total ventas").sum(), column("DEVOLUCIONES", "Devoluciones").sum(), column("MDEVOLUCIONES", "Monto devoluciones").sum(),
            column("IVADEV", "IVA devoluciones").sum(), column("CONSUMOD", "ICO dev.").sum().when(taxed), column("TOTALD", "Total dev.").sum(),
            column("NETO", "Venta neta").sum()}, "vtasxcli").chosen(documents);
        rereads = false;
        build({}, table, {&again(), &Button("F8: Ver detalle", documents), &Button("S+F5:Ventas año", narrower("Tfvtasanualesc", {{"NIT", "NIT"}}))}, "NOMBRE", "NETO");
    }
};
FORM(Tfvtasxcliente)

static const char *const families = "select '0' CODIGO, 'Todas...' NOMBRE from RDB$DATABASE union all select FAIN_COD, FAIN_NOM from FAMILIA_INVENTARIO";

struct ArticleFigures : Analysis {                        // quantities, bases and taxes: sold, come back, and what is left
    ArticleFigures(const QString &title, const QString &sql) : Analysis(title, sql) { rereads = false; }
    std::vector<GridColumn> amounts(std::vector<GridColumn> all)
    {
        for (auto &[name, group] : {std::pair{"VTAS", "Ventas"}, {"DEV", "Devoluciones"}, {"NETO", "Neto"}})
            for (auto &[part, title] : {std::pair{"CANT", "Cant."}, {"BASE", "Base"}, {"IVA", "IVA"}, {"TOT", "Total"}})
                if (const QString column = QString(part) + name; column != "CANTNETO") all.push_back(GridColumn(CMovimes.field(column), title).under(group).sum());
        return all;
    }
    void maker(std::vector<QWidget *> &top)
    {
        choice("FABR", "Fabricante:", "select '0' CODIGO, 'Todos...' NOMBRE from RDB$DATABASE union all select MARC_COD, MARC_NOM from MARCAS", top);
    }
};

struct Tfvtasxarticulo : ArticleFigures {
    Tfvtasxarticulo()
        : ArticleFigures("Ventas por artículo", "select * from VENTAS_ARTICULO_MES(:DESDE, :HASTA, :SOLOGRUPO, :SUCU, :CANAL, :ENSAMBLES, :FAMI, :GRUP, :SUBG, :FABR)")
    {
        for (QString *all : {&handoff.familia_articulo, &handoff.grupo_articulo}) all->clear();      // the menu asks for everything
        key = "ARTICULO";
        const Launch documents = narrower("Tfdetallevtas", {{"ARTI", "ARTICULO"}}, {"CANTVTAS", "CANTDEV"});
        std::vector<QWidget *> top{&agency()};
        Field &family = choice("FAMI", "Familia:", families, top),
              &group = choice("GRUP", "Grupo:", "select '0' CODIGO, 'Todos...' NOMBRE from RDB$DATABASE union all select GRIN_COD, GRIN_NOM from GRUPO_INVENTARIO where FAIN_COD = :WITHIN", top, &family);
        choice("SUBG", "Subgrupo:", "select '0' CODIGO, 'Todos...' NOMBRE from RDB$DATABASE union all select SGIN_COD, SGIN_NOM from SUBGRUPO_INVENTARIO where FAIN_COD = :FAMI and GRIN_COD = :WITHIN", top, &group);
        if (made["FABR"].text() != "0") maker(top);
        top.push_back(&channel());
        Field &groups = asks("SOLOGRUPO", Kind::Text, 1), &kits = asks("ENSAMBLES", Kind::Text, 1);
        for (Field *f : {&groups, &kits}) f->onChange([this, f] { made[f->name] = *f == "S" ? "S" : "N"; });
        top.insert(top.end(), {&Check(groups, "Solo totales grupo"), &Check(kits, "Desglozar ensambles")});
        KeyButton &detail = Button("F8: Ver detalle", documents), &year = Button("S+F5:Ventas año", narrower("Tfvtasanualesa", {{"ARTI", "ARTICULO"}}));
        GridView &table = figures(amounts({column("ARTICULO", "Código"), column("DESCRIPCION", "Descripción").letters(26), column("UNIDAD", "Unidad"), column("CODFAMI", "Fam"),
            column("CODGRUPO", "Grupo"), column("CODSUBG", "Subg."), column("CODMARC", "Fabr"), column("CODSUBM", "Marc")}), "vtasxart").chosen([this, documents] {
            (ofGroups() ? narrower("Tfvtasxarticulo", {{"FAMI", "CODFAMI"}, {"GRUP", "CODGRUPO"}}) : documents)();
        });
        CMovimes.afterOpen([this, &detail, &year] {       // a group has neither documents nor a year
            const bool articles = !ofGroups();
            for (const char *name : {"UNIDAD", "CODSUBG", "CODMARC", "CODSUBM"}) CMovimes[name].visible = articles;
            for (KeyButton *b : {&detail, &year}) b->setVisible(articles);
        });
        onKey("Shift+F6", [this] {
            if (!CMovimes.isOpen() || CMovimes.isEmpty()) return;
            give(handoff.articulo_consulta, CMovimes["ARTICULO"].text());
            Form::open("Tfdatosadicart");
        });
        build(top, table, {&detail, &year, &Button("ESC:Cancelar", [this] { close(); })}, "DESCRIPCION", "TOTNETO");
        if (made["FAMI"].text() != "0") calculate();
    }
    bool ofGroups() const { return CMovimes.parameters["SOLOGRUPO"].text() == "S"; }
};
FORM(Tfvtasxarticulo)

struct Tfvtasxfamilia : ArticleFigures {
    Field &makers = filtro.memory("MARCAS", Kind::Text, 1);
    Tfvtasxfamilia() : ArticleFigures("Ventas por familia", {})
    {
        key = "FAMILIA";
        const auto detail = [this] {
            const bool ofMakers = CMovimes.sql().contains("FABRICA");
            narrower("Tfvtasxgrupo", {{ofMakers ? "FABR" : "FAMI", "FAMILIA"}}, {"CANTVTAS", "CANTDEV"})();
        };
        std::vector<GridColumn> all = amounts({column("FAMILIA", "Familia"), column("DESCRIPCION", "Descripción").letters(26)});
        for (auto &[name, title] : {std::pair{"CANTCOMP", "Cant."}, {"BASECOMP", "Base"}, {"IVACOMP", "IVA"}, {"TOTCOMP", "Total"}})
            all.push_back(column(name, title).under("Compras").sum());
        GridView &table = figures(all, "vtasxfam").chosen(detail);
        build({&agency(), &channel(), &Check(makers, "Totales por fabricante")}, table, {&Button("F8: Ver detalle", detail), &Button("ESC:Cancelar", [this] { close(); })},
            "DESCRIPCION", "TOTNETO");
    }
    void calculate() override
    {
        CMovimes.close();
        CMovimes.select(QString("select * from VENTAS_%1_MES(:DESDE, :HASTA, :SUCU, :CANAL)").arg(makers == "S" ? "FABRICA" : "FAMILIA"));
        Analysis::calculate();
    }
};
FORM(Tfvtasxfamilia)

struct Tfvtasxgrupo : ArticleFigures {
    Tfvtasxgrupo() : ArticleFigures("Ventas por grupo", "select * from VENTAS_GRUPO_MES(:DESDE, :HASTA, :SUCU, :CANAL, :FAMI, :FABR)")
    {
        const Launch articles = narrower("Tfvtasxarticulo", {{"FAMI", "CODFAM"}, {"GRUP", "GRUPO"}}, {"CANTVTAS", "CANTDEV"});
        std::vector<QWidget *> top{&agency()};
        if (made["FABR"].text() == "0") choice("FAMI", "Familia:", families, top);
        else maker(top);
        top.push_back(&channel());
        GridView &table = figures(amounts({column("CODFAM", "Fam"), column("GRUPO", "Grupo"), column("DESCRIPCION", "Descripción").letters(26)}), "vtasxart").chosen(articles);
        build(top, table, {&Button("F8: Ver detalle", articles), &Button("ESC:Cancelar", [this] { close(); })}, "DESCRIPCION", "TOTNETO");
        calculate();
    }
};
FORM(Tfvtasxgrupo)

static bool nothing(const DataSet &rows)                  // to print
{
    const bool none = !rows.isOpen() || rows.isEmpty();
    if (none) tell("No hay datos para e reporte.");
    return none;
}

// On paper as on the screen: columns that can't be seen there are left out.
static void printFigures(const char *name, const QString &title, DataSet &rows, const Field &from, const Field &to)
{
    if (nothing(rows)) return;
    Report report(QString("facturacion/Reportes/%1.fr3").arg(name), name, rows);
    for (const char *column : {"FECHA", "MOTIVO", "FACTURAS", "BASEF", "IVAF"}) {
        const auto known = std::ranges::find(rows.columns(), column, [](const Field *f) { return f->name; });
        if (known != rows.columns().end() && !(*known)->visible) report.hide(column);
    }
    report.give("Titulo", title + " " + from.text() + "..." + to.text()).print(title);
}

struct Tfvtasxdist : Analysis {
    Tfvtasxdist() : Analysis("Ventas por distrito", "select * from VENTAS_DISTRITO_MES(:DESDE, :HASTA, :CANAL, :DIST, :DIARIO, :SUCU)")
    {
        const bool parts = fdm.configuracion("FACTURACION", "GENERAL", "INCLUIR FANJA Y SECCION POR ZONA EN VENTAS POR DISTRITO") == "SI";
        CMovimes.calculated("Neto", Kind::Amount, [this] { return CMovimes["TOTALF"] - CMovimes["TOTALDEV"]; });
        const Launch documents = narrower("Tfdetallevtasdis",
            {{"VEND", "CODVEN"}, {"DISTRITO", "CODZONA"}, {"ZONA", "CODSUBZONA"}, {"DECANAL", "CODCANAL"}, {"DESUCU", "AGENCIA"}, {"DIA", "FECHA"}}, {"FACTURAS", "DEVOLUCIONES"});
        std::vector<QWidget *> top{&agency(), &channel()};
        // who works in one agency sells in districts of others, too
        const QString districts = "select '0' CODIGO, 'Todos...' NOMBRE from RDB$DATABASE union all select ZONA_ID, ZONA_NOM from ZONAS";
        if (fdm.sucursal) choice("DIST", "Distrito:", districts, top);
        else choice("DIST", "Distrito:", districts + " where :WITHIN in (0, SUCU_ID)", top, &filtro["SUCU"]);
        Field &daily = asks("DIARIO", Kind::Text, 1);
        for (const char *name : {"FECHA", "DIA"}) CMovimes[name].visible = false;
        daily.onChange([this, &daily] {
            made["DIARIO"] = daily == "S" ? "S" : "N";
            for (const char *name : {"FECHA", "DIA"}) CMovimes[name].visible = daily == "S";
        });
        top.push_back(&Check(daily, "Totales diarios"));
        GridView &table = figures({column("CODZONA", "Distr"), column("CODSUBZONA", "Zona"), column("FRANJA", "Franja").when(parts), column("SECCION", "Sección").when(parts),
            column("CODVEN", "Vend"), column("FECHA", "Fecha"), column("DIA", "Día"), column("NOMBRE", "Nombre").letters(26), column("FACTURAS", "# Fact").sum(),
            column("TOTALF", "Facturas").sum(), column("BASEF", "Base fact").sum(), column("IVAF", "IVA fact").sum(), column("DEVOLUCIONES", "# Dev").sum(),
            column("TOTALDEV", "Devoluciones").sum(), column("BASEDEV", "Base dev.").sum(), column("IVADEV", "IVA dev.").sum(), column("Neto", "Neto").sum(),
            column("PROMEDIO", "Promedio").ratio("TOTALF", "FACTURAS")}, "vtasxvend").chosen(documents);
        build(top, table, {&Button("F8:Detalle", documents),
            &Button("F4:Imprimir", [this] { printFigures("vtasxdist", "Ventas por distrito", CMovimes, DESDE, HASTA); })});
    }
};
FORM(Tfvtasxdist)

struct Tfvtasxcanal : Analysis {
    Tfvtasxcanal() : Analysis("Ventas por canal", "select * from VENTAS_CANAL_MES(:DESDE, :HASTA, :CANAL, :DIARIO, :MOTIVO, :SUCU)")
    {
        for (auto &[name, sold, back] : {std::tuple{"Neto", "BASEF", "BASEDEV"}, {"IvaN", "IVAF", "IVADEV"}, {"TotalN", "TOTALF", "TOTALDEV"}})
            CMovimes.calculated(name, Kind::Amount, [this, sold, back] { return CMovimes[sold] - CMovimes[back]; });
        Field &daily = asks("DIARIO", Kind::Text, 1), &reasons = asks("MOTIVO", Kind::Text, 1);
        const auto show = [this, &daily, &reasons] {
            made["DIARIO"] = daily == "S" ? "S" : "N";
            made["MOTIVO"] = reasons == "S" ? "S" : "N";
            for (const char *name : {"FECHA", "DIA"}) CMovimes[name].visible = daily == "S";
            for (const char *name : {"FACTURAS", "BASEF", "IVAF", "TOTALF"}) CMovimes[name].visible = reasons != "S";
            CMovimes["MOTIVO"].visible = reasons == "S";
        };
        for (Field *f : {&daily, &reasons}) f->onChange(show);
        GridView &table = figures({column("FECHA", "Fecha"), column("DIA", "Día"), column("NOMAGENCIA", "Agencia"), column("NOMCANAL", "Canal").letters(20),
            column("FACTURAS", "Nro Facts").sum(), column("BASEF", "Base ventas").sum(), column("IVAF", "IVA Ventas").sum(), column("TOTALF", "Total Ventas").sum(),
            column("MOTIVO", "Motivo").letters(20), column("DEVOLUCIONES", "Nro Devs").sum(), column("BASEDEV", "Base devoluciones").sum(),
            column("IVADEV", "IVA devoluciones").sum(), column("TOTALDEV", "Total devoluciones").sum(), column("Neto", "Base Neta").sum(),
            column("IvaN", "IVA Neto").sum(), column("TotalN", "Total Neto").sum()}, "vtasxcanal");
        build({&agency(), &channel(), &Check(daily, "Totales diarios"), &Check(reasons, "Devoluciones por motivo")}, table,
            {&Button("F4:Imprimir", [this] { printFigures("vtasxcanal", "Ventas por canal", CMovimes, DESDE, HASTA); })});
    }
};
FORM(Tfvtasxcanal)

struct Tfvtasxusua : Analysis {
    Tfvtasxusua() : Analysis("Ventas por usuario", "select * from VENTAS_USUARIO(:DESDE, :HASTA, :SUCU)")
    {
        key = "USUARIO";
        CMovimes.calculated("TotVentas", Kind::Amount, [this] { return CMovimes["VENTAS"] + CMovimes["IVAVTA"]; });
        CMovimes.calculated("TotDev", Kind::Amount, [this] { return CMovimes["DEVOL"] + CMovimes["IVADEV"]; });
        CMovimes.calculated("Neto", Kind::Amount, [this] { return CMovimes["VENTAS"] + CMovimes["IVAVTA"] - CMovimes["DEVOL"] - CMovimes["IVADEV"]; });
        GridView &table = figures({column("USUARIO", "Usuario"), column("NROFAC", "# Fact.").sum(), column("ITEMS", "Items Fac").sum(), column("VENTAS", "Ventas").sum(),
            column("IVAVTA", "IVA ventas").sum(), column("TotVentas", "Tot. Ventas").sum(), column("CLIENTES", "Clientes"), column("PORCLI", "%Cli"),
            column("NRODEV", "# Dev.").sum(), column("ITEDEV", "Items dev").sum(), column("PORCDEV", "%Dev").ratio("DEVOL", "VENTAS", 100),
            column("DEVOL", "Devolución").sum(), column("IVADEV", "IVA Dev.").sum(), column("TotDev", "Tot. Devol").sum(), column("Neto", "Neto").sum(),
            column("PROMEDIO", "Promedio").ratio("VENTAS", "NROFAC"), column("DESCUADRE", "Descuadre").sum()}, "vtasxusua");
        build({&agency()}, table, {});
    }
};
FORM(Tfvtasxusua)

struct Tfvtasxgrplin : Analysis {
    Tfvtasxgrplin() : Analysis("Ventas por grupo/linea", "select * from RES_SEGUIMIENTO_PROYECTOS(:DESDE, :HASTA, '', '', '', '')")
    {
        const Launch documents = narrower("Tfdetallevtasgrplin", {{"GRVT", "GRVT_ID"}, {"LNVT", "LNVT_ID"}, {"GRUPO", "GRVT_NOM"}, {"LINEA", "LNVT_NOM"}}, {"PEDIDOS", "FACTURAS"});
        GridView &table = figures({column("GRVT_NOM", "Grupo").letters(26), column("LNVT_NOM", "Linea").letters(26), column("PEDIDOS", "Pedidos").sum(),
            column("PEDIDOSM", "Pedidos M.E.").sum(), column("FACTURAS", "Facturas").sum(), column("FACTURASM", "Facturas M.E.").sum()}, "vtasxgrp").chosen(documents);
        build({}, table, {&Button("F8:Detalle", documents), &Button("F4:Imprimir", [this, &table] {
            if (nothing(CMovimes)) return;
            table.heading = windowTitle() + " Desde: " + DESDE.text() + " Hasta: " + HASTA.text();
            printGrid(table);
        })});
    }
};
FORM(Tfvtasxgrplin)
