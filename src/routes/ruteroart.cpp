// What a route sheet takes along, by article.
#include "loadinglist.h"

struct Tfruteroart : LoadingList {
    const QString id = std::exchange(fdmfact.rutero_elegido, {});
    FIELDS(CRutero, PREFIJO, NUMERO, FECHA, VEHICULO, CONDUCTOR, NOMCOND, HORASAL, AUXILIAR1, NOMAUX1, AUXILIAR2, NOMAUX2, ASEGURA, NOMRUTA, NOMZONA)

    Tfruteroart() : LoadingList("Rutero por artículo", "Tfimpruteroart")
    {
        CRutero.select("select * from RUTERO_CONSOLIDADO_ARTICULO(:ID)").parameters["ID"] = id.toInt();
        const bool byDistrict = fdm.enabled("FACTURACION", "RUTERO", "TRAER AUTOMATICAMENTE FACTURAS DEL DISTRITO ASIGNADO");
        const auto column = [this](const char *name, const char *title) { return GridColumn(CRutero[name], title); };
        content(Column(
            Line(Edit(PREFIJO, "Número:").width(60), Edit(NUMERO, " ").width(80), Edit(FECHA, "Fecha:"), Edit(VEHICULO, "Vehículo:").width(90),
                Edit(CONDUCTOR, "Conductor:").width(110), Edit(NOMCOND, " ").grows(), Edit(HORASAL, "Hora de salida:").width(90)),
            Line(Edit(AUXILIAR1, "Auxiliar1:").width(110), Edit(NOMAUX1, " ").grows(), Edit(AUXILIAR2, "Auxiliar 2:").width(110),
                Edit(NOMAUX2, " ").grows(), Edit(ASEGURA, "Aseguradora:").grows(),
                byDistrict ? Edit(NOMZONA, "Distrito:").grows() : Edit(NOMRUTA, "Ruta:").grows()),
            list({column("CODIGO", "Artículo").letters(9).count(), column("DESCRIPCION", "Descripción").letters(40),
                     column("REFERENCIA", "Referencia").letters(14), column("BODEGA", "Bod."), column("STAND", "Stand").letters(10), column("CANT", "Cantidad").sum(), column("LOTE", "Lote"),
                     column("UNIDAD", "Unidad"), column("CAJAS", "Cajas").sum()}, "Rutero")));
        CRutero.open();
    }
    void handOver() override { fdmfact.rutero_imprimir = id; }
};
FORM(Tfruteroart)

struct Tfimpruteroart : LoadingPrint {
    const int id = std::exchange(fdmfact.rutero_imprimir, {}).toInt();
    Tfimpruteroart() : LoadingPrint("Imprimir rutero artículo", byGroup() ? "ruteroart" : apart() ? "ruteroartsinf" : "ruteroartcant") {}
    static bool apart() { return fdm.enabled("FACTURACION", "RUTERO", "SEPARAR UNIDADES ALTERNATIVAS Y PRINCIPALES AL IMPRIMIR"); }
    void ask() override { RRutero.select("select * from RUTERO_CONSOLIDADO_ARTICULO(:ID)").onlyRead().parameters["ID"] = id; }
};
FORM(Tfimpruteroart)

// The menu's "Editar reporte": no more of it than the text of its report.
struct LoadingReportDesign : Tfimpruteroart {
    LoadingReportDesign()
    {
        design();
        throw Cancelled();
    }
};
FORM(LoadingReportDesign)
