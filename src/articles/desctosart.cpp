// Discounts that articles have by family, group and brand, on some days and hours.
#include "services/dmart.h"
#include "shell/tableeditor.h"
#include "weekdays.h"

struct Tfdesctosart : TableEditor {
    DataSet CDescuentos{"CDescuentos"}, CListart{"CListart"};
    FIELDS(CDescuentos, DCTP_ID, DCTP_NOMBRE, DCTP_PORC, DCTP_BASEMIN, DCTP_FAMI, DCTP_GRUPO, DCTP_MARCA, DCTP_LISTAA, DCTP_BASEGRP,
        DCTP_FAMIBASE, DCTP_GRUPOBASE, DCTP_MARCABASE, DCTP_DIASEM, DCTP_HORAINI, DCTP_HORAFIN, DCTP_BONOPAGO)
    Weekdays dias;
    Field &DIA = CDescuentos.lookup("DIA", DCTP_DIASEM, dias.CODIGO, dias.NOMBRE),
          &LISTA = CDescuentos.lookup("LISTA", DCTP_LISTAA, CListart["LIAR_ID"], CListart["LIAR_NOMBRE"]);

    Tfdesctosart() : TableEditor("Descuentos artículos", {1180, 420}, CDescuentos)
    {
        CListart.from(fdmArt.TListart).open();
        CDescuentos.select("select * from DESCUENTOS_PRECIOS order by DCTP_ID").afterInsert([this] {
            DCTP_DIASEM = 0;
            DCTP_HORAINI = QTime(0, 0);
            DCTP_HORAFIN = QTime(23, 59, 59);
        });
        content(Column(table(Grid(CDescuentos,
                           {GridColumn(DCTP_ID, "Cód").letters(4),
                               GridColumn(DCTP_NOMBRE, "Nombre").letters(20),
                               GridColumn(DCTP_PORC, "Porc.").letters(6),
                               {DCTP_BASEMIN, "Base min."},
                               {DCTP_FAMI, "Fam."},
                               {DCTP_GRUPO, "Grp."},
                               {DCTP_MARCA, "Fabr."},
                               GridColumn(LISTA, "Lista A.").letters(14),
                               GridColumn(DCTP_BASEGRP, "Base Grp").check(),
                               {DCTP_FAMIBASE, "Fam.base"},
                               {DCTP_GRUPOBASE, "Grp.base"},
                               {DCTP_MARCABASE, "Fabr.base"},
                               GridColumn(DIA, "Dia").letters(9),
                               {DCTP_HORAINI, "Hora ini."},
                               {DCTP_HORAFIN, "Hora fin"},
                               GridColumn(DCTP_BONOPAGO, "Bono").check()})
                           .file("Descuentos")),
            Line(Gap(), saves(), forgets())));
        CDescuentos.open();
    }
};
FORM(Tfdesctosart)
