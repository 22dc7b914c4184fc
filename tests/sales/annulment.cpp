// Annulling where the list is a plain one, or where documents are known by their number alone.
#include "sales/annulment.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/button.h"

struct Revisions : Form {
    DataSet CBuscrevi{"CBuscrevi"};
    FIELDS(CBuscrevi, RVPR_ID, RVPR_PREF, RVPR_NUMERO, RVPR_ANULADO)
    Annulling annulling{*this, CBuscrevi, 39,
        {.option = 3,
            .ask = "la Revisión",
            .erase = "la Revisión",
            .used = "la revisión ya que fue utilizada",
            .warning = "Los precios no cambian. ",
            .reasons = false},
        [this] { CBuscrevi.refresh(); }};
    Revisions() : Form("Revisiones", {500, 400})
    {
        CBuscrevi.select("select RVPR_ID, RVPR_PREF, RVPR_NUMERO, RVPR_ANULADO from REVISION_PRECIOS order by RVPR_ID");
        CBuscrevi.open();
        content(
            Column(Grid(CBuscrevi, {{RVPR_NUMERO, "Número"}}), Button("F3: Anular", [this] { annulling.start(); })));
    }
};
FORM(Revisions)

struct Annulments : Company {
    void SetUp() override { showDesk(); }
    void TearDown() override { closeForms(); }
    QString reason(int type)
    {
        return value(
            "select list(AUDI_OPER || coalesce(AUDI_MOTIVO, '-') || coalesce(AUDI_RAZON, ''), ' ') from AUDITORIA "
            "where TIDO_COD = ? and AUDI_OPER in ('A', 'D')",
            {type})
            .text();
    }
};

TEST_F(Annulments, APlainListAsksForAWrittenReason)
{
    for (const char *table : {"REVISION_PRECIOS", "AUDITORIA"}) execute(QString("delete from ") + table);
    execute(
        "insert into REVISION_PRECIOS (RVPR_ID, RVPR_PREF, RVPR_NUMERO, RVPR_LISTA) values (7, '0000', '000012', 1)");
    open("Revisions");
    press("F3");
    expect("Debera ingresar una razon por la cual esta anulando/eliminando el documento. Intentelo de nuevo.");
    press("F5");
    type("Precios viejos");
    expect("Los precios no cambian. Esta seguro de anular la Revisión 0000000012?", Answer::Yes);
    press("F5");
    EXPECT_EQ(value("select RVPR_ANULADO || RVPR_USUARIO from REVISION_PRECIOS"), "SSUPERVISOR");
    EXPECT_EQ(reason(39), "A-Precios viejos");

    enter("CAJERO");    // who may not, must leave
    EXPECT_EQ(Desk::the->forms().size(), 1);
    expect("Acceso no permitido. comuníquese con el administrador del sistema.");
    press("F3");
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Annulments, AProjectIsKnownByItsNumber)
{
    execute("insert into GRUPOS_VENTAS (GRVT_ID) values ('1')");
    execute("insert into LINEAS_VENTAS (GRVT_ID, LNVT_ID) values ('1', '1')");
    execute("insert into PROYECTOS_VENTAS (PRVT_NUMERO, PRVT_NIT, PRVT_FECINI, GRVT_ID, LNVT_ID, PRVT_NOMBRE) "
            "select 'PR-00012', TERC_NIT, current_date, '1', '1', 'Puente' from TERCEROS where TERC_NIT = '900123456'");
    set("GENERAL", "GENERAL", "ESTABLECER CONTROL DEL PORQUE SE ANULAN LOS DOCUMENTOS", "SI");
    const QString name = value("select TERC_NOM from TERCEROS where TERC_NIT = '900123456'").text(),
                  question = "Esta seguro de anular el proyecto PR-00012 a nombre de " + name + "?";
    execute("update COTIZACIONES set COTI_NEGOCIO = 'PR-00012' where COTI_ID = 1");

    Form &f = open("Tfbuscnegocios");
    press("Shift+F12");
    type(name.left(6));
    press("Return");
    ASSERT_EQ(grid(f, "CBusccomp").data().count(), 1);
    const auto annul = [&] {
        press("F3");
        go(f, "MOTIVO");
        type("Cliente o precio");
        press("Return");
        press("F5");
    };
    expect(question, Answer::Yes);
    expect("No se puede anular el proyecto ya que fue utilizada en cotizaciones");
    annul();
    execute("update COTIZACIONES set COTI_ANULADO = 'S' where COTI_ID = 1");
    expect(question, Answer::Yes);
    annul();
    EXPECT_EQ(value("select PRVT_ANULADO from PROYECTOS_VENTAS where PRVT_NUMERO = 'PR-00012'"), "S");
    EXPECT_EQ(reason(162).right(2), "A5");
}
