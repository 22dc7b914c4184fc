// What points are worth: the prizes that they buy, and what makes a purchase count for more.
#include "services/dmart.h"
#include "shell/dm.h"
#include "shell/tableeditor.h"

struct Tfpremios : TableEditor {
    DataSet CPremios{"CPremios"};
    FIELDS(CPremios, PTPR_COD, PTPR_NOMBRE, PTPR_ACTIVO, PTPR_PUNTOS)

    Tfpremios() : TableEditor("Plan de premios", {520, 400}, CPremios)
    {
        CPremios.select("select * from PUNTOS_PREMIOS order by PTPR_COD").afterInsert([this] { PTPR_ACTIVO = "S"; });
        content(Column(table(Grid(CPremios,
                           {{PTPR_COD, "Cód"}, GridColumn(PTPR_NOMBRE, "Nombre").letters(32), {PTPR_PUNTOS, "Puntos"},
                               GridColumn(PTPR_ACTIVO, "Activo").check()})
                                   .file("Premios")),
            Line(Gap(), saves(), forgets())));
        CPremios.open();
    }
};
FORM(Tfpremios)

struct Tfptosarti : TableEditor {
    DataSet CPuntos{"CPuntos"};
    FIELDS(CPuntos, PTAR_COD, PTAR_FACTOR)
    Field &DESCRIPCION =
        CPuntos.calculated("DESCRIPCION", Kind::Text, [this] { return fdmArt.desc_articulo(PTAR_COD.text()); });

    Tfptosarti() : TableEditor("Puntos artículo", {560, 400}, CPuntos)
    {
        CPuntos.select("select * from PUNTOS_ARTICULOS order by PTAR_COD");
        const auto pick = [this] {
            const QString chosen = fdmArt.pickArticle(PTAR_COD.text());
            if (chosen.isEmpty()) return;
            if (!PTAR_COD.stored().isNull()) CPuntos.insert();             // what is stored stays
            PTAR_COD = chosen;
        };
        onKey("F9", pick);
        content(Column(table(Grid(CPuntos,
                           {GridColumn(PTAR_COD, "Artículo").letters(14).opens(pick), GridColumn(DESCRIPCION, "Descripción").letters(32),
                               {PTAR_FACTOR, "Factor"}})
                                   .file("Puntos_Articulo")),
            Line(Gap(), saves(), forgets())));
        CPuntos.open();
    }
};
FORM(Tfptosarti)

struct Tfptosdiasesp : TableEditor {
    DataSet CDias{"CDias"};
    FIELDS(CDias, PTDE_ID, PTDE_FECINI, PTDE_FECFIN, PTDE_HORINI, PTDE_HORFIN, PTDE_FACTOR)

    Tfptosdiasesp() : TableEditor("Puntos días especiales", {600, 400}, CDias)
    {
        CDias.select("select * from PUNTOS_DIASESPECIAL order by PTDE_FECINI, PTDE_ID").numbers(PTDE_ID);
        content(Column(table(Grid(CDias,
                           {{PTDE_FECINI, "Fecha inicial"}, {PTDE_FECFIN, "Fecha final"}, {PTDE_HORINI, "Hora inicial"},
                               {PTDE_HORFIN, "Hora final"}, {PTDE_FACTOR, "Factor"}})
                                   .file("Puntos_Dias")),
            Line(Gap(), saves(), forgets())));
        CDias.open();
    }
};
FORM(Tfptosdiasesp)

static const Source factors{"TPtosvend", "select * from COMISIONES_PUNTOS order by COPU_COD"};

struct Tffactorptosv : ShortTable {
    Tffactorptosv() : ShortTable("Factores puntos vendedor", {460, 350}, factors,
        {{"COPU_COD", "Cód"}, {"COPU_FACTOR", "Factor Vnd"}, {"COPU_FACTORCL", "Factor Cliente"}}, "Factor puntos vend") {}
};
FORM(Tffactorptosv)
