// Price revisions and labels, as a clerk works with them.
#include "services/dmart.h"
#include "services/dmfact.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QAction>
#include <QDir>

struct Revision : Company {
    Revision()
    {
        showDesk();
        execute("update MOVIMIENTO_ARTICULO set MVAR_FECHA = current_date - 9 where MVAR_TIPODOC = 11 and MVAR_FECHA = current_date - 1");
        execute("update MOVIMIENTO_ARTICULO set MVAR_FECHA = current_date where MVAR_TIPODOC = 11 and ARTI_COD in ('000001', '000002')");
        Form::give(fdmArt.codigo_lista, "2");
    }
    ~Revision() override { closeForms(); }
    Amount price(const char *article)
    {
        return value("select PRAR_FIJO from PRECIOS_ARTICULO where LIPR_COD = 2 and ARTI_COD = ?", {article}).amount();
    }
    int changes() { return int(value("select count(*) from CAMBIA_PRECIOS where LIPR_COD = 2 and CAPR_FECHA = current_date").integer()); }
    int last() { return int(value("select max(RVPR_ID) from REVISION_PRECIOS").integer()); }
    // the articles at 5000 and 6000
    int revise(bool confirmed)
    {
        Form &f = open("Tfreviprecios");
        press("F8");
        DataSet &rows = grid(f, "CPropuesta").data();
        EXPECT_EQ(rows.count(), 4) << "what came in lately, and the kits that are made of it";
        EXPECT_EQ(focus(), "CPropuesta");
        for (const char *price : {"5000", "6000"}) {
            rows["OK"] = "S";
            rows["NUEVO"] = Amount(price);
            rows.next();
        }
        if (confirmed) { go(f, "RVPR_CONFIRMA"); press("Space"); }
        InDialog paper("Tfimprrevision", [](Form &) { press("Esc"); });
        press("F2");
        return last();
    }
    void consult(int id)
    {
        Form::give(fdmfact.documento_rotulos, QString::number(id));
        open("Tfconsreviprecios");
    }
};

TEST_F(Revision, ItsPricesAreDueWhenItIsConfirmedAndOnce)
{
    const int before = changes();
    const Amount old = price("000001");
    const int id = revise(false);
    EXPECT_TRUE(Desk::the->forms().isEmpty());
    EXPECT_EQ(price("000001"), old);
    EXPECT_EQ(value("select list(RVPD_ITEM || ARTI_COD) from REVPRECIOS_DETALLE where RVPR_ID = ?", {id}).text(), "1000001,2000002");

    // Two clerks have it open; the second one comes too late.
    consult(id);
    Form &second = *Desk::the->current();
    consult(id);
    Form &first = *Desk::the->current();
    go(first, "RVPR_CONFIRMA"); press("Space");
    saveUnprinted("Tfimprrevision");
    EXPECT_EQ(price("000001"), 5000);
    EXPECT_EQ(price("000002"), 6000);
    EXPECT_EQ(changes(), before + 2);
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = 7000 where LIPR_COD = 2 and ARTI_COD = '000001'");
    go(second, "RVPR_CONFIRMA"); press("Space");
    expect("Otro usuario ya confirmó o anuló esta revisión. NO se grabarán los cambios.");
    press("F2");
    EXPECT_EQ(price("000001"), 7000);
    expect("Si sale ahora perderá los datos no grabados, continuar?", Answer::Yes);
    press("Esc");
}

TEST_F(Revision, OnlyThePricesThatAreSeenAreMarkedTogether)
{
    GridView &g = grid(open("Tfreviprecios"), "CPropuesta");
    press("F8");
    DataSet &rows = g.data();
    const auto choose = [&](const char *action) { for (QAction *a : g.actions()) if (a->text() == action) a->trigger(); };
    const auto marked = [&] {
        QString all;
        rows.eachRow([&] { all += rows["OK"] == "S" ? 'S' : 'N'; });
        return all;
    };
    rows.narrow([&] { return rows["ARTICULO"] == "000002"; });
    choose("&Marcar todo");
    EXPECT_EQ(marked(), "NSNN");
    rows.narrow([&] { return rows["ARTICULO"] == "000001"; });
    choose("&Desmarcar todo");
    EXPECT_EQ(marked(), "NSNN") << "what was marked before stays";
    rows.cancelUpdates();
}

TEST_F(Revision, WhatIsTypedIsNotProposedAnew)
{
    DataSet &rows = grid(open("Tfreviprecios"), "CPropuesta").data();
    press("F8"); type("5000"); press("Return");
    for (const Answer answer : {Answer::No, Answer::Yes}) {
        expect("Si sale ahora perderá los datos no grabados, continuar?", answer);
        press("F8");
        EXPECT_EQ(rows["NUEVO"].amount() == 5000, answer == Answer::No);
    }
}

TEST_F(Revision, GoesOnceToTheCompaniesOfItsListAndIsAnnulledWithoutUndoing)
{
    const QString otherRoot = companyRoot();
    Connection other{Login{otherRoot + "/datos/001/quorvan.fdb"}};
    set("INVENTARIO", "ARTICULOS", "REPLICAR CAMBIOS EN ARTICULOS", "SI");
    execute("insert into REPLICA_COMPANIA (RPCO_COD, RPCP_NOMBRE, RPCO_SERVIDOR) values ('000', 'Lejana', '127.0.0.1/1:/nada')");
    execute("insert into REPLICA_COMPANIA (RPCO_COD, RPCP_NOMBRE, RPCO_SERVIDOR) values ('001', 'Segunda', ?)", {otherRoot});
    execute("insert into REPLICA_COMPANIA (RPCO_COD, RPCP_NOMBRE, RPCO_SERVIDOR, SUCU_ID) values ('003', 'De otra agencia', '/nada', 2)");
    for (int times : {1, 2}) {                            // a later one leaves the row of the first
        if (times == 1) expect("No se pudo entablar la conexión con Lejana");
        revise(true);
        EXPECT_EQ(value("select count(*) from REPLICA_ARTICULO_ESTADO where RPAE_TIPO = 'P' and RPAE_CIA = '000'"), times);
    }
    EXPECT_EQ(value("select count(*) from REPLICA_ARTICULO_ESTADO"), 2);
    EXPECT_EQ(other.value("select PRAR_FIJO from PRECIOS_ARTICULO where LIPR_COD = 2 and ARTI_COD = '000002'").amount(), 6000);

    open("Tfbuscrevision");
    const QString number = value("select RVPR_PREF || RVPR_NUMERO from REVISION_PRECIOS where RVPR_ID = ?", {last()}).text();
    expect("Por seguridad la anulación de este documento no reversará los cambios de precios. Esta seguro de anular la Revisión " + number + "?",
        Answer::Yes);
    press("F3"); type("Sobra"); press("F5");
    EXPECT_EQ(value("select RVPR_ANULADO from REVISION_PRECIOS where RVPR_ID = ?", {last()}).text(), "S");
    EXPECT_EQ(price("000001"), 5000);
}

TEST_F(Revision, ItsLabelsComeAtOnceAndOthersForARange)
{
    const int id = revise(false);
    execute("insert into REVPRECIOS_DETALLE (RVPR_ID, RVPD_ITEM, ARTI_COD) values (?, 9, '000001')", {id});
    consult(id);
    for (QAbstractButton *b : Desk::the->current()->findChildren<QAbstractButton *>()) if (b->text().contains("Rótulos")) b->click();
    settle();
    EXPECT_EQ(printed(), QStringList("Laser bodega/Rótulo articulo 000001 (1)"));
    EXPECT_EQ(value("select count(*) from ARTICULOS_REPORTE"), 2) << "each article once";
    execute("update FORMATOS set FORM_NROITEMS = 1 where TIDO_COD = 36");
    const int rows = 2000 / int(value("select FORM_FSIZE from FORMATOS where TIDO_COD = 36").integer());
    ::enter(*Desk::the->current(), "FILA", QString::number(rows - 1));
    press("F11");
    EXPECT_EQ(printed().last(), "Laser bodega/Rótulo articulo 000001 (2)") << "begun in the last row of a sheet";
    EXPECT_EQ(value("select count(*) from IMPR_ARTICULO('0000', 3, 'N', ?)", {id}), 6);

    fdmArt.rotulos_lista = false;
    Form::give(handoff.articulo_elegido, "000003");
    exec("Tfimprarticulo", {[] { press("F2"); }});
    EXPECT_EQ(printed().last(), "Laser bodega/Rótulo articulo 000003 (1)");
    Form::give(handoff.articulo_elegido, "nada");
    expect("No hay artículos para imprimir.");
    exec("Tfimprarticulo", {[] { press("F2"); }});
    EXPECT_EQ(printed().size(), 3);
}

TEST_F(Revision, AFormulaGoesByItsFormAndLeavesTheSwitches)
{
    execute("insert into REPLICA_COMPANIA (RPCO_COD, RPCP_NOMBRE, RPCO_SERVIDOR) values ('001', 'Segunda', '')");
    execute("insert into REPLICACION_CONFIGURA (REPC_TIPO, REPC_COMPANIA, REPC_REPLICA) values (126, '001', 'S')");
    const Amount before = price("000002");
    Form &f = open("Tfcalcprecios");
    ::enter(f, "DESTINO", "Mayorista");
    ::enter(f, "ORIGEN", "Mayorista");
    ::enter(f, "VALOR", "0");
    for (const auto &[key, rounding] : {std::pair("Down", -3), {"Up", 2}}) {
        go(f, "DECIMALES");
        press(key, 9);
        EXPECT_EQ(f.findChild<FieldWidget *>("DECIMALES")->field, rounding);
    }
    ::enter(f, "DECIMALES", "0");
    ::enter(f, "ARTI_COD_DESDE", "000002");
    expect("Se presento el siguiente error: El artículo 000002 quedaría sin precio.");
    press("F2");
    ::enter(f, "VALOR", "2");
    execute("update PRECIOS_ARTICULO set PRAR_FIJO = PRAR_FIJO * 2 where ARTI_COD = '000002' and LIPR_COD = 2");   // a try whose answer got lost
    execute("update CAMBIA_PRECIOS set CAPR_USUARIO = 'SUPERVISOR'");
    expect("Los precios ya cambiaron en el intento anterior, cuya respuesta se perdió. Calcularlos otra vez?", Answer::No);
    press("F2");
    EXPECT_EQ(price("000002"), before + before);
    expect("Los precios ya cambiaron en el intento anterior, cuya respuesta se perdió. Calcularlos otra vez?", Answer::Yes);
    press("F2");
    EXPECT_EQ(price("000002"), 4 * before);
    EXPECT_EQ(value("select REPC_REPLICA from REPLICACION_CONFIGURA").text(), "S");
}
