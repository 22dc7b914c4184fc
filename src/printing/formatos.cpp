// The print layouts of the sales documents: a list from which they are made, changed, copied and deleted.
#include "shell/dm.h"
#include "shell/handoff.h"
#include "shell/prefixlist.h"

struct Tfformatos : PrefixList {
    DataSet CFormatos{"CFormatos"};
    FIELDS(CFormatos, TIDO_COD, TIDO_NOMLARGO, PREF_PRE)

    Tfformatos() : PrefixList("Formatos de impresión", 128)
    {
        CFormatos
            .select("select F.TIDO_COD, TIDO_NOMLARGO, PREF_PRE from FORMATOS F "
                    "join TIPO_DOCUMENTO T on T.TIDO_COD = F.TIDO_COD where TIDO_MODULO = 'VENTAS' order by 1, 3")
            .stores("FORMATOS")
            .onlyRead();
        build(Grid(CFormatos, {{TIDO_NOMLARGO, "Tipo documento"}, {PREF_PRE, "Prefijo"}}), TIDO_COD, "Tfnvoformato",
            "Copiar formato");
    }
    void change() override
    {
        handoff.formato_tipo = TIDO_COD.text();
        handoff.formato_prefijo = PREF_PRE.text();
        Form::open("Tfmodformato");
    }
    void remove() override
    {
        if (TIDO_COD.integer() > 0
            && confirm("Esta seguro de borrar el formato de " + TIDO_NOMLARGO.text() + ' ' + PREF_PRE.text() + '?'))
            fdm.Quorvan.execute("delete from FORMATOS where TIDO_COD = ? and PREF_PRE = ?", {TIDO_COD, PREF_PRE});
    }
    void copyTo(const QString &prefix) override
    {
        for (const char *table : {"FORMATOS", "FORMATO_DATOS", "FORMATO_LINEAS"})
            copyRows(table, {{"TIDO_COD", TIDO_COD}, {"PREF_PRE", PREF_PRE}}, {{"PREF_PRE", prefix}});
    }
};
FORM(Tfformatos)
