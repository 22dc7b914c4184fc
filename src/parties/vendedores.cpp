// The sellers, and what belongs to each: commissions, zones, goals.
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/menu.h"
#include "shell/tableeditor.h"

struct Tfvendedores : TableEditor {
    DataSet CVendedor{"CVendedor"}, CPtosventa{"CPtosventa"}, CSucursales{"CSucursales"}, CGrupvend{"CGrupvend"};
    FIELDS(CVendedor, VEND_COD, VEND_NOMBRE, PTVT_ID, SUCU_ID, VEND_GRUPO, VEND_CONTADO, VEND_ESTADO)
    Field &PUNTO = CVendedor.lookup("PUNTO", PTVT_ID, CPtosventa["PTVT_ID"], CPtosventa["PTVT_NOM"]),
          &AGENCIA = CVendedor.lookup("AGENCIA", SUCU_ID, CSucursales["SUCU_ID"], CSucursales["SUCU_NOMBRE"]),
          &GRUPO = CVendedor.lookup("GRUPO", VEND_GRUPO, CGrupvend["GRVR_COD"], CGrupvend["GRVE_NOM"]);

    Tfvendedores() : TableEditor("Vendedores", Cascade, CVendedor)
    {
        fdm.require("FACTURACION", 70);
        CPtosventa.select("select * from PUNTO_VENTA order by PTVT_ID").filter(fdmter.ofAgency());
        CSucursales.select("select * from SUCURSALES order by SUCU_ID");
        CGrupvend.select("select * from GRUPO_VENDEDOR order by GRVR_COD");
        CVendedor.from(fdmter.TVendedor)
            .afterInsert([this] {
                VEND_ESTADO = "A";
                VEND_CONTADO = "N";
            })
            .beforePost([this] { if (VEND_NOMBRE.isEmpty()) CVendedor.cancel(); });
        DataSet::refreshAll({&CPtosventa, &CSucursales, &CGrupvend, &CVendedor});
        const auto chosen = [](Field &name, const char *title) { return GridColumn(name, title).letters(11); };
        content(Column(table(Grid(CVendedor,
                           {GridColumn(VEND_COD, "Cód.").letters(4),
                               GridColumn(VEND_NOMBRE, "Nombre").letters(24),
                               GridColumn(CVendedor["VEND_NIT"], "Identificación").letters(11),
                               GridColumn(CVendedor["VEND_DIRECCION"], "Dirección").letters(22),
                               GridColumn(CVendedor["VEND_TELEFONOS"], "Teléfonos").letters(13),
                               GridColumn(CVendedor["VEND_EMAIL"], "Email").letters(22),
                               chosen(PUNTO, "Pt.Vta"),
                               chosen(AGENCIA, "Agencia"),
                               chosen(GRUPO, "Grupo"),
                               GridColumn(VEND_CONTADO, "Contado").check(),
                               GridColumn(CVendedor["VEND_AHORRO"], "%Ahorro").letters(5),
                               GridColumn(CVendedor["VEND_AHORROMIN"], "Ah.Mínimo").letters(9),
                               GridColumn(CVendedor["VEND_SUBSIDIO"], "Subsidio").letters(9),
                               GridColumn(VEND_ESTADO, "Activo").check("A", "I")})
                           .file("Vendedores")),
            Buttons(saves(),
                Button("F5:Comisiones", ofSeller("Tfcomiventa")),
                Button("F8:Presupuesto", ofSeller("Tfnvopresup")),
                Button("F9: Puntos", ofSeller("Tfptosvend")),
                Button("F6:Ent.Muestra", Launch{"Tfentregamues"}),
                Button("F7:Grupos", Launch{"Tfgrupvend"}),
                Button("F4:Zonas", ofSeller("Tfzonavend")),
                Button("F11:Metas", Launch{"Tfmetasventas", -1, {}, [this] { hand(); }}),
                forgets())));
        onActivate([this] { DataSet::refreshAll({&CPtosventa, &CGrupvend}); });
    }
    void hand()
    {
        if (VEND_COD.isEmpty()) throw Cancelled();
        Form::give(fdmter.vendedor_abrir, VEND_COD.text());
    }
    Launch ofSeller(const char *form)                     // who must be stored first
    {
        return {form, -1, {}, [this] {
            if (!store()) throw Cancelled();
            hand();
        }};
    }
};
FORM(Tfvendedores)
