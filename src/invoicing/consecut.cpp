// The prefixes of each sales document: their numbers, what their documents begin with, and who may use them.
#include "accounting/centrefields.h"
#include "shell/numbering.h"
#include "shell/tableeditor.h"

struct TFConsecut : TableEditor {
    DataSet CTipodoc{"CTipodoc"}, CPrefijo{"CPrefijo"}, CPrefuser{"CPrefuser"}, CUsuarios{"CUsuarios"}, CTipocom{"CTipocom"},
        CSucursales{"CSucursales"}, CCentros{"CCentros"};
    FIELDS(CTipodoc, TIDO_COD, TIDO_NOMLARGO)
    FIELDS(CPrefijo, PREF_PRE, PREF_ACTUAL, PREF_AUTO, PREF_IVAINC, PREF_PROY, PREF_CENTRO, PREF_SUBC, TICO_COD, SUCU_ID,
        PREF_DEC1818, PREF_FLETE, PREF_ACTIVO)
    FIELDS(CCentros, PROY_COD, CENT_COD, SUBC_COD)
    Field &TIPOCOM = CPrefijo.lookup("TIPOCOM", TICO_COD, CTipocom["TICO_COD"], CTipocom["TICO_NOM"]),
          &AGENCIA = CPrefijo.lookup("AGENCIA", SUCU_ID, CSucursales["SUCU_ID"], CSucursales["SUCU_NOMBRE"]),
          &USUARIO = CPrefuser.lookup("USUARIO", CPrefuser["USER_COD"], CUsuarios["USUA_COD"], CUsuarios["USUA_NOMBRE"]);
    GridView *tipos = nullptr, *prefijos = nullptr, *permitidos = nullptr;

    TFConsecut() : TableEditor("Registro de consecutivos", {1120, 500}, CTipodoc)
    {
        fdm.require("FACTURACION", 124);
        refusals = DataSet::None;
        CTipodoc.select("select * from TIPO_DOCUMENTO where TIDO_MODULO = 'VENTAS' order by TIDO_NOMLARGO");
        TIDO_NOMLARGO.readOnly = true;
        PREF_ACTUAL.moves = true;                         // with each sale
        CPrefijo.select("select * from PREFIJOS where TIDO_COD = :TIDO_COD order by PREF_PRE")
            .cascades()
            .detailOf(CTipodoc, {"TIDO_COD"})
            .afterInsert([this] {
                PREF_AUTO = PREF_ACTIVO = "S";
                PREF_IVAINC = PREF_FLETE = "N";
                SUCU_ID = 0;                              // every branch
            })
            .beforePost([this] { takeNumber(PREF_ACTUAL, TIDO_COD.integer() == 31 ? 8 : 6); });
        CPrefuser.select("select * from PREFIJOS_USUARIO where TIDO_COD = :TIDO_COD and PREF_PRE = :PREF_PRE order by USER_COD")
            .detailOf(CPrefijo, {"TIDO_COD", "PREF_PRE"});
        CTipocom.select("select TICO_COD, TICO_NOM from TIPO_COMPROBANTE order by TICO_COD");
        CSucursales.select("select SUCU_ID, SUCU_NOMBRE from SUCURSALES order by SUCU_ID");
        CCentros.select("select PROY_COD, CENT_COD, SUBC_COD from PROYECTOS left join CENTROS using (PROY_COD) "
                        "left join SUBCENTROS using (PROY_COD, CENT_COD) order by 1, 2, 3");
        openCompanyUsers(CUsuarios);
        DataSet::refreshAll({&CTipocom, &CSucursales, &CCentros});

        picksCentre(PREF_PROY, PREF_CENTRO, &PREF_SUBC);
        const auto centre = [this](Field &f, const char *title, Field &code) {
            return GridColumn(f, title).pick([this, &code] { return codes(code); });
        };
        QWidget &types = Column(Heading("Documentos"), named(tipos, Grid(CTipodoc, {{TIDO_NOMLARGO, "Tipo de documento"}}))),
                &prefixes = table(named(prefijos, Grid(CPrefijo,
                                                      {{PREF_PRE, "Prefijo"},
                                                          GridColumn(PREF_ACTUAL, "Número").letters(8),
                                                          GridColumn(PREF_AUTO, "Auto").check(),
                                                          GridColumn(PREF_IVAINC, "Imp.Inc.").check(),
                                                          centre(PREF_PROY, "Proy", PROY_COD),
                                                          centre(PREF_CENTRO, "Centro", CENT_COD),
                                                          centre(PREF_SUBC, "Subc", SUBC_COD),
                                                          GridColumn(TIPOCOM, "Tipocom").letters(14),
                                                          GridColumn(AGENCIA, "Agencia").letters(10),
                                                          GridColumn(PREF_DEC1818, "D.1818").check(),
                                                          GridColumn(PREF_FLETE, "Flete").check(),
                                                          GridColumn(PREF_ACTIVO, "Act.").check()})
                                                      .file("Prefijos")),
                    "Prefijos");
        types.setFixedWidth(240);
        content(Column(Line(types, prefixes),
            Line(Gap(), saves("F2:Grabar"), Button("F8:Usuarios", [this] { users->open(permitidos); }), forgets("Esc:Cancela"))));
        users = &panel("Usuarios permitidos",
            Column(table(named(permitidos, Grid(CPrefuser, {GridColumn(USUARIO, "Usuario").letters(30)}).height(8))),
                Line(Gap(), Button("F2:Continuar", [this] {
                    users->close();
                    prefijos->setFocus();
                }))));
        onKey("Shift+F12", [this] { tipos->setFocus(); });
        CTipodoc.open();
    }
    void stored() override {}                             // it stays open

    // those of the row's project and centre
    QStringList codes(const Field &code) const
    {
        QStringList all;
        CCentros.eachRow([&] {
            if (&code != &PROY_COD && PROY_COD.value() != PREF_PROY.value()) return;
            if (&code == &SUBC_COD && CENT_COD.value() != PREF_CENTRO.value()) return;
            if (!code.isEmpty() && !all.contains(code.text())) all << code.text();
        });
        return all;
    }
    Panel *users = nullptr;
};
FORM(TFConsecut)
