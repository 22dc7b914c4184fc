// What an article measures and looks like.
#include "beside.h"
#include "toolkit/fields.h"

struct Tfdatosadicart : BesideArticle {
    Tfdatosadicart() : BesideArticle("Datos adicionales artículo", {760, 440})
    {
        CArticulo.select("select ARTI_COD, ARTI_DES, ARTI_PESO, ARTI_LARGO, ARTI_ANCHO, ARTI_ALTO, ARTI_PESOAUTO, ARTI_OBS, "
                         "ARTI_FOTO from ARTICULO where ARTI_COD = :COD");
        CArticulo["ARTI_DES"].readOnly = true;
        const auto measure = [this](const char *name, const char *label, const char *unit) -> QWidget & {
            return after(Edit(CArticulo[name], label).width(100), unit);
        };
        content(Column(Edit(CArticulo["ARTI_DES"], "Artículo:").width(500),
            Line(Column(Group("Características físicas:",
                            Column(Line(measure("ARTI_PESO", "Peso:", "gr."), measure("ARTI_LARGO", "Largo:", "cm.")),
                                Line(measure("ARTI_ANCHO", "Ancho:", "cm."), measure("ARTI_ALTO", "Alto:", "cm.")))),
                     Check(CArticulo["ARTI_PESOAUTO"], "Lee peso automáticamente"),
                     Memo(CArticulo["ARTI_OBS"], "Descripción adicional del artículo:")),
                Picture(CArticulo["ARTI_FOTO"])),
            Line(Gap(), saves(), forgets("ESC: Cancelar"))));
        CArticulo.open();
    }
};
FORM(Tfdatosadicart)
