// What a seller is to sell each day of a month, typed or taken from what he has sold.
#include "salesforce.h"
#include "shell/menu.h"
#include "shell/tableeditor.h"
#include "toolkit/fields.h"

struct Tfmetasventas : TableEditor {
    const Keeper vendedor = Keeper::seller();
    DataSet periodo{"periodo"}, calculo{"calculo"}, CMetas{"CMetas"};
    Field &ANO = periodo.memory("ANO", Kind::Integer), &MES = periodo.memory("MES", Kind::Text, 10),
          &BASE = calculo.memory("BASE", Kind::Text, 1), &CRECIMIENTO = calculo.memory("CRECIMIENTO", Kind::Amount);
    FIELDS(CMetas, VEME_FECHA, VEME_META, VEME_COMIPOR, VEME_COMIMONTO, VEME_COMIBASE)
    QDate month{QDate::currentDate().year(), QDate::currentDate().month(), 1};
    Panel *suggestion;

    Tfmetasventas() : TableEditor("Metas Vendedores", {560, 540}, CMetas)
    {
        fdm.require("FACTURACION", 70);
        vendedor.owns(CMetas.select("select * from VENDEDOR_META where VEND_ID = :CODE "
                                    "and VEME_FECHA between :DESDE and :HASTA order by VEME_FECHA"), "VEND_ID");
        CMetas.afterInsert([this] { VEME_META = 0; });
        periodo.open();
        calculo.open();
        for (Field *f : {&ANO, &MES}) f->readOnly = true;

        content(Column(Line(Heading(vendedor.name), Gap(),
                           IconButton("prior", "Mes anterior", [this] { turn(-1); }),
                           Edit(ANO).width(56), Edit(MES).width(92),
                           IconButton("next", "Mes siguiente", [this] { turn(1); })),
            table(Grid(CMetas,
                {{VEME_FECHA, "Fecha"}, {VEME_META, "Meta"}, GridColumn(VEME_COMIPOR, "Porc.").letters(5),
                    {VEME_COMIMONTO, "Monto"}, {VEME_COMIBASE, "Base"}})),
            Line(saves("F2:Grabar"), Button("F6:Asig.Meta", [this] { suggest(); }),
                Button("F12:Reporte", Launch{"Tfrngmetaventas"}), Gap(), forgets("Esc:Salir"))));
        suggestion = &panel("Cálculo de meta por vendedor", Column(
            Choice(BASE, "Base:", {{"M", "Mes anterior"}, {"T", "Promedio trimestre anterior"}, {"A", "Año anterior"}}),
            Edit(CRECIMIENTO, "Crecimiento:"),
            Line(Button("F2:Grabar", [this] { take(); }), Button("Esc:Salir", [this] { suggestion->close(); }))));
        turn(0);
    }
    void turn(int months)
    {
        CMetas.leave();                                   // with what is half typed
        if (CMetas.hasChanges() && !confirm("Si sale ahora perderá los datos no grabados, continuar?")) return;
        month = month.addMonths(months);
        ANO = month.year();
        MES = fdm.meses[month.month()];
        CMetas.parameters["DESDE"] = month;
        CMetas.parameters["HASTA"] = lastDay();
        CMetas.reopen();
    }
    QDate lastDay() const { return month.addMonths(1).addDays(-1); }

    void suggest()
    {
        BASE = "M";
        CRECIMIENTO = 0;
        suggestion->open();
    }
    void take()
    {
        const Value percentage = fdm.Quorvan.value(
            "select first 1 COMI_PORC from COMISIONES where VEND_COD = ? order by COMI_ID", {vendedor.code});
        for (const Row &day : fdm.Quorvan.select("select FECHA, VENTAS from SUGIERE_METAS_VENTAS(?, ?, ?, ?, ?)",
                 {vendedor.code, month, lastDay(), BASE, CRECIMIENTO.amount()})) {
            if (!CMetas.locate(VEME_FECHA, day[0])) CMetas.append();
            VEME_FECHA = day[0];
            VEME_META = day[1];
            VEME_COMIPOR = percentage.amount();
            CMetas.post();
        }
        suggestion->close();
    }
};
FORM(Tfmetasventas)
