// A company's own reports: they run, add up and are saved, and do nothing else.
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QFile>
#include <QProcess>

struct OwnReports : Company {
    OwnReports()
    {
        showDesk();
        execute("create procedure \"Saldo; x\"(DESDE date, HASTA date, P1 varchar(60), P3 varchar(60)) "
                "returns (TEXTO varchar(200), DIA date, ENTERO integer, MONTO numeric(15,2), LLAVE bigint) as begin "
                "LLAVE = 9007199254740993; "
                "TEXTO = P1 || '/' || P3; DIA = HASTA; ENTERO = 1200; MONTO = 0.5; suspend; MONTO = 1000; suspend; end");
        execute("grant execute on procedure \"Saldo; x\" to role PROGRAMA");
        execute("update PROCEDIMIENTOS_USUARIO set PRUS_SP = 'saldo; X'");
    }
    ~OwnReports() override { closeForms(); }
};

TEST_F(OwnReports, RunForTheirParametersAndAreSaved)
{
    Form &f = open("Tfprocusr");
    expect("Debe indicar un parámetro al procedimiento.");
    press("F5");
    ::enter(f, "P1", "'; delete");
    ::enter(f, "P3", "b");
    press("F5");
    EXPECT_EQ(cell(f, "CResultado", 0, "TEXTO"), "'; delete/b");
    EXPECT_EQ(cell(f, "CResultado", 0, "ENTERO"), "1,200.00");
    EXPECT_EQ(cell(f, "CResultado", 0, "LLAVE"), "9007199254740993");
    DataSet &rows = grid(f, "CResultado").data();
    EXPECT_EQ(rows.sum(rows["MONTO"]), Amount("1000.5"));

    const QString file = scratch("saldo");
    expectFile(file, 2);
    press("F2");
    QFile saved(file + ".csv");
    ASSERT_TRUE(saved.open(QFile::ReadOnly));
    EXPECT_EQ(saved.readAll().trimmed().count('\n'), 2);
    expectFile(file, 5);
    press("F2");
    QProcess unpack;
    unpack.setWorkingDirectory(root);
    unpack.start("cmake", {"-E", "tar", "xf", file + ".xlsx"});
    ASSERT_TRUE(unpack.waitForFinished(-1));
    QFile sheet(root + "/xl/worksheets/sheet1.xml");
    ASSERT_TRUE(sheet.open(QFile::ReadOnly));
    EXPECT_TRUE(sheet.readAll().contains("<v>1200</v>"));  // a number, not a text

    execute("update PROCEDIMIENTOS_USUARIO set PRUS_SP = 'VENTAS_POR_CIUDAD'");         // other columns, in the next run
    execute("insert into PROCEDIMIENTOS_USUARIO (PRUS_COD, PRUS_NOMBRE, PRUS_SP, PRUS_MODULO) values (9, 'Otro', 'NADA', 'FACTURACION')");
    press("Esc");
    Form &other = open("Tfprocusr");
    ::enter(other, "P1", "*");
    ::enter(other, "P3", "0");
    press("F5");
    EXPECT_FALSE(grid(other, "CResultado").data().isEmpty());

    ::enter(other, "PROCEDIMIENTO", "Otro");
    expect("Se presento el siguiente error: No existe el procedimiento NADA en la base de datos.");
    press("F5");
    press("F2");                                          // there is nothing to save: the rows were another one's
}

TEST_F(OwnReports, NothingButAProcedureRunsAndItWritesNothing)
{
    execute("create procedure BORRA(DESDE date, HASTA date, P1 varchar(9), P3 varchar(9)) returns (N integer) as begin "
            "delete from MENSAJERIA; N = 1; suspend; end");
    execute("grant execute on procedure BORRA to role PROGRAMA");
    const auto run = [&](const char *name, const char *refusal) {
        execute("update PROCEDIMIENTOS_USUARIO set PRUS_SP = ?", {name});
        Form &f = open("Tfprocusr");
        ::enter(f, "P1", "1");
        ::enter(f, "P3", "1");
        expect(refusal);
        press("F5");
        press("Esc");
    };
    run("VENDEDORES v --", "Se presento el siguiente error: No existe el procedimiento VENDEDORES v -- en la base de datos.");
    run("BORRA", "Se presento el siguiente error: attempted update during read-only transaction\n"
                 "-At procedure 'BORRA' line: 1, col: 107");
    EXPECT_GT(value("select count(*) from MENSAJERIA").integer(), 0);
}

TEST_F(OwnReports, WhoeverForgetsTheParameterTypesItNext)
{
    Form &f = open("Tfprocusr");
    expect("Debe indicar un parámetro al procedimiento.");
    press("F5");
    type("Cali"); press("Return");
    EXPECT_EQ(f.findChild<FieldWidget *>("P1")->field, "Cali");
}
