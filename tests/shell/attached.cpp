// PDF documents kept with a record: added, looked at and deleted by key strokes.
#include "services/dmter.h"
#include "shell/handoff.h"
#include "support/company.h"
#include "support/keyboard.h"
#include <QPainter>
#include <QPdfWriter>

struct Kept {
    const char *list, *add, *table, *title;
    QString &handOver, owner;
};

struct Attachments : Company, testing::WithParamInterface<int> {
    Attachments()
    {
        execute(QString("delete from ") + k.table);
        showDesk();
        QPdfWriter paper(scratch("rut.pdf"));
        QPainter(&paper).drawText(200, 400, "Registro único tributario");
    }
    ~Attachments() override { closeForms(); }
    const Kept kept[2] = {
        {"Tfdocsterc", "Tfnvodocterc", "TERCERO_DOCUMENTOS", "TEDO_NOMBRE", fdmter.nit_elegido,
            value("select first 1 TERC_NIT from CLIENTES order by 1").text()},
        {"Tfdocsarti", "Tfnvodocarti", "ARTICULO_DOCUMENTOS", "ARDO_NOMBRE", handoff.articulo_consulta,
            value("select first 1 ARTI_COD from ARTICULO order by 1").text()}};
    const Kept &k = kept[GetParam()];
    Form &openList()
    {
        Form::give(k.handOver, k.owner);
        return open(k.list);
    }
    QString stored() { return value(QString("select list(%2) from %1").arg(k.table, k.title)).text(); }
};
INSTANTIATE_TEST_SUITE_P(PartyAndArticle, Attachments, testing::Range(0, 2));

TEST_P(Attachments, AreAddedSeenAndDeleted)
{
    Form &list = openList();
    EXPECT_EQ(k.handOver, "");
    for (const char *title : {"RUT", "Contrato"}) {
        press("F5");
        EXPECT_EQ(focus(), k.title);
        type(title);
        expectFile(scratch("rut.pdf"));
        press("Return", 2);
        EXPECT_EQ(focus(), QString(k.title).replace("NOMBRE", "ARCHIVO"));
        press("F2");
    }
    EXPECT_EQ(stored(), "RUT,Contrato");
    EXPECT_EQ(cell(list, "CDocs", 1, k.title), "Contrato") << "the list has read it";
    press("Down");
    expect("Desea borrar definitivamente el documento Contrato?", Answer::No);
    press("F3");
    EXPECT_EQ(stored(), "RUT,Contrato");
    expect("Desea borrar definitivamente el documento Contrato?", Answer::Yes);
    press("F3");
    EXPECT_EQ(stored(), "RUT");
}

TEST_P(Attachments, AreNotLostUnaskedNorDeletedWithoutARight)
{
    openList();
    press("F5");
    type("Nuevo");
    expect("Si sale ahora perderá los datos no grabados, continuar?", Answer::No);
    Form::find(k.add)->close();
    settle();
    press("Esc");
    EXPECT_FALSE(Form::find(k.add));
    EXPECT_EQ(stored(), "");
    execute("update ACCESO_USUARIO set ACUS_SI = 'N' where USER_COD = 'CAJERO' and ACUS_OPCION in (1, 12)");
    enter("CAJERO");
    expect("Acceso no permitido. comuníquese con el administrador del sistema.");
    press("F3");
    EXPECT_FALSE(Form::find(k.list));
}
