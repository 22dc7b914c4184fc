// Each report asks its procedure, prints what that says, and closes.
#include "support/company.h"
#include "support/keyboard.h"
#include "toolkit/fields.h"
#include <QFile>
#include <QRegularExpression>
#include <QTimer>

struct Papers : Company {
    Papers() { showDesk(); }
    ~Papers() override { closeForms(); }
    // "DETALLE=S NIVEL=2", in the order of a person who ticks them; of thirty days, for the month may have begun today
    Form &chosen(const char *form, const QString &options)
    {
        Form &f = open(form);
        for (const QString &o : ("FECHA_DESDE=" + since + " " + options).split(' ', Qt::SkipEmptyParts))
            for (auto w : f.findChildren<FieldWidget *>()) if (w->field.name == o.section('=', 0, 0)) w->field.type(o.section('=', 1));
        return f;
    }
    const QString since = QDate::currentDate().addDays(-30).toString("yyyy/MM/dd");
};

static const std::pair<const char *, const char *> papers[] = {
    {"Tfrngvtasxarti", "NIVEL=2"}, {"Tfrngvtasxarti", "NIVEL=5 DETALLE=S"}, {"Tfrngvtasxarti", "UNIDADES=S"},
    {"Tfrngutilxarti", "ORDEN=P PARETO=S"}, {"Tfrngutilxarti", "DETALLE=S"},
    {"Tfrngartixclie", "NIVEL=1"}, {"Tfrngartixclie", "DETALLE=S"}, {"Tfrngutilxclie", "NIVEL=4"}, {"Tfrngutilxclie", "DETALLE=S"},
    {"Tfrngvtasxclie", "AGRUPA=Z"}, {"Tfrngvtasxclie", "DETALLE=N"}, {"Tfrngamportafol", "NIVEL=3"},
    {"Tfcataterceros", "AGRUPA=2"}, {"Tfrngventascliano", "AGRUPA=1"}, {"Tfrngclinuevos", ""}, {"Tfrnginvclientes", ""},
    {"Tfrngvendedores", ""}, {"Tfrngvtasxvnd", ""}, {"Tfrngvtasxvnd", "DETALLE=N"}, {"Tfrngartixvend", "ZONA=S"},
    {"Tfrngartixvend", "CLIENTE=S"}, {"Tfrngartixvend", "DETALLE=S"}, {"Tfrngutilxvend", "NIVEL=1"}, {"Tfrngutilxvend", "DETALLE=S"},
    {"Tfrngcomisiones", ""}, {"Tfrngcomisiones", "DETALLE=S"}, {"Tfrngcomisiones", "FORMA=1"}, {"Tfrngcomisiones", "FORMA=1 DETALLE=S"},
    {"Tfimpactos", "NIVEL=1"}, {"Tfimpactos", "DETALLE=S ARTI_COD_DESDE=000267 ARTI_COD_HASTA=000267"}, {"Tfanalventas", ""}, {"Tfrngconsecutivo", ""}, {"Tfrngconsecutivo", "DETALLE=S"},
    {"Tfrngcronologico", "CONTADOS=S"}, {"Tfrngcronologico", "DOC4=S MOTIVO=S"}, {"Tfrngcronologico", "DETALLE=S DOC4=S MOTIVO=S"},
    {"Tfrngcronologico", "DETALLE=S"}, {"Tfrngcronologico", ""}, {"Tfrngutilidad", ""}, {"Tfrngutilidad", "DETALLE=S"},
    {"Tfimpoventas", ""}, {"Tfimpoventas", "DETALLE=S IVADET=N"},
    {"Tfrngfaltaarti", "NIVEL=3"}, {"Tfrngfaltaarti", "DETALLE=S"}, {"Tfrngfaltaclie", "NIVEL=4"}, {"Tfrngfaltaclie", "DETALLE=S"},
    {"Tfrngfaltavend", "NIVEL=1"}, {"Tfrngfaltavend", "DETALLE=S"}, {"Tfrngfaltantes", ""}, {"Tfrngfaltantes", "DETALLE=S"},
    {"Tfrngarticulos", "NIVEL=2"}, {"Tfrngarticulos", "DEATRES=S"}, {"Tfrngarticulos", "MARGEN=S NIVEL=4"},
    {"Tfrngarticulos", "LIPR_COD_DESDE=1 LIPR_COD_HASTA=1"}, {"Tfrngarticulos", "LIPR_COD_DESDE=1 LIPR_COD_HASTA=1 SIMPLE=S"},
    {"Tfrngarticulos", "PRESENTA=S LIPR_COD_DESDE=1 LIPR_COD_HASTA=1 ARTI_COD_HASTA=000009"},
    {"Tfrngruteros", "FECHA_DESDE=2015/01/01"}, {"Tfrngruteros", "FECHA_DESDE=2015/01/01 DETALLE=S RUTA_ID_DESDE=5"},
    {"Tfrngentregas", "FECHA_DESDE=2015/01/01 DOC2=S ENTG_ID_DESDE=3"},
    {"Tfrngvrinventario", ""}, {"Tfrngvrinventario", "TOTAL=S SINBD=S NIVEL=2"},
};

struct EachPaper : Papers, testing::WithParamInterface<size_t> {};
INSTANTIATE_TEST_SUITE_P(Parts, EachPaper, testing::Range(size_t(0), size_t(5)));

TEST_P(EachPaper, HoldsWhatItsProcedureSays)
{
    int printed = 0;
    for (size_t i = GetParam(); i < std::size(papers); i += 5) {
        const auto &[form, options] = papers[i];
        SCOPED_TRACE(QString("%1 %2").arg(form, options).toStdString());
        Form &f = chosen(form, options);
        inDialogs({[] { press("Return"); }}, [] { press("F2"); });
        EXPECT_EQ(this->printed().size(), ++printed);
        if (Desk::the->forms().contains(&f)) press("Esc");
        EXPECT_TRUE(Desk::the->forms().isEmpty());
    }
}

TEST_F(Papers, OfTheDecreeAreReadByOthers)
{
    execute("update PREFIJOS set PREF_DEC1818 = 'S' where PREF_PRE = 'FB'");
    execute("update FAMILIA_INVENTARIO set FAIN_DEC1818 = 'S' where FAIN_COD = '01'");
    Form &f = open("Tfinfvtasdec1818");
    expect("debe indicar el nombre del archivo a generar.");
    press("F2");
    ::enter(f, "DESDE", since);
    ::enter(f, "PREFIJO", "FB");
    expectFile(root + "/ventas1818");
    press("Return");                                      // past the kind of authorisation
    type("ventas1818"); press("Return");
    QFile file(root + "/ventas1818.txt");
    ASSERT_TRUE(file.open(QFile::ReadOnly));
    const QStringList lines = QString::fromLatin1(file.readAll()).split("\r\n");
    EXPECT_EQ(lines[0], "Tipo Aut.\tPrefijo\tNum. Inicial\tNum. Final\tFecha\tVenta total\tVenta Dec.1818");
    EXPECT_TRUE(QRegularExpression("^2\tFB\t\\d{8}\t\\d{8}\t\\d{4}/\\d\\d/\\d\\d\t[\\d.]+\t[\\d.]+$").match(lines.last()).hasMatch())
        << lines.last().toStdString();
}

TEST_F(Papers, SubtotalsAreThoseThatWereChosen)
{
    Form &f = chosen("Tfrngvtasxarti", "NIVEL=5");
    const auto seen = [&](const char *field) {
        for (auto w : f.findChildren<FieldWidget *>()) if (w->field.name == field) return w->isVisible();
        return false;
    };
    EXPECT_TRUE(seen("MARC_COD_DESDE"));
    EXPECT_FALSE(seen("FAIN_COD_DESDE")) << "either by family or by manufacturer";
    EXPECT_FALSE(seen("ENTREGA"));
    press("Esc");
}

// 500 for each unit that stayed with its customer, beside the percentages.
TEST_F(Papers, ACommissionMayBeAnAmount)
{
    const auto of = [this](const char *figure) {
        return value(QString("select sum(%1) from COMISIONES_ARTICULO('N', null, null, date '2000-01-01', current_date, '000002', '000002', null, null, null, null, 'F', 'N', 0)")
                         .arg(figure)).amount();
    };
    execute("update PRECIOS_ARTICULO set PRAR_COMIMONTO = 0");
    const Amount before = of("COMISION");
    execute("update GRUPO_INVENTARIO set GRIN_COMIM = 500");
    ASSERT_GT(of("CANTVTAS"), 0);
    EXPECT_EQ(of("COMISION"), before + 500 * of("CANTVTAS - CANTDEV"));
}

TEST_F(Papers, ProfitIsShownAsAPie)
{
    open("Tfrngutilxarti");
    inDialogs({[] { press("Esc"); }}, [] { press("F5"); });
    EXPECT_TRUE(Desk::the->forms().isEmpty());
}

TEST_F(Papers, AnalysesArePrintedAsTheyStand)
{
    for (const char *form : {"Tfvtasxdist", "Tfvtasxcanal"}) {
        const int before = int(printed().size());
        Form &f = open(form);
        expect("No hay datos para e reporte.");
        press("F4");
        press("F2");
        inDialogs({[] { press("Return"); }}, [] { press("F4"); });
        EXPECT_EQ(printed().size(), before + 1) << form;
        f.close();
    }
}

TEST_F(Papers, SalesGroupsArePrintedWithTheirDays)
{
    execute("insert into GRUPOS_VENTAS (GRVT_ID, GRVT_NOM) values ('OBRAS', 'Obras')");
    execute("insert into LINEAS_VENTAS (GRVT_ID, LNVT_ID, LNVT_NOM) values ('OBRAS', 'VIAS', 'Vías')");
    execute("insert into PROYECTOS_VENTAS (PRVT_NUMERO, GRVT_ID, LNVT_ID) values ('PR-00012', 'OBRAS', 'VIAS')");
    open("Tfvtasxgrplin");
    press("F2");
    expect("No hay datos para e reporte.");
    press("F4");
    execute("update FACTURAS set FACT_NEGOCIO = 'PR-00012', FACT_FECHA = current_date where FACT_ID = (select max(FACT_ID) from FACTURAS)");
    press("F2");
    QString title;
    QTimer::singleShot(0, [&] {                           // the preview is no form
        title = QApplication::activeModalWidget()->windowTitle();
        QApplication::activeModalWidget()->close();
    });
    press("F4");
    EXPECT_TRUE(title.startsWith("Ventas por grupo/linea Desde: " + QDate::currentDate().toString("yyyy/MM/01"))) << title.toStdString();
}

TEST_F(Papers, AFileHasTheColumnsInTheirOrder)
{
    open("Tfrngvtasxarti");
    expectFile(root + "/ventas.csv", 2);
    press("F4");
    QFile file(root + "/ventas.csv");
    ASSERT_TRUE(file.open(QFile::ReadOnly));
    const QString titles = QString::fromUtf8(file.readLine()).trimmed();
    EXPECT_TRUE(titles.endsWith("PREFIJO,NUMERO,FECHA,TOTAL,DTO,TRANSP,PRUNIT,ALTERNATIVAS,NOMTIPO,DESCTO1,DESCTO2,DESCTO3,PESOUNIT,PESOTOT,"
                                "FECENTREGA,AGENCIA,CODCANAL")) << titles.toStdString();
    EXPECT_EQ(titles.count(',') + 1, 38);
}

TEST_F(Papers, OfDocumentsHoldOnlyWhatIsAskedFor)
{
    ASSERT_GT(value("select count(distinct PREF_PRE) from FACTURAS where FACT_ID > 0 and FACT_FECHA > current_date - 90").integer(), 1);
    for (const char *form : {"Tfrngcronologico", "Tfrngconsecutivo"}) {
        chosen(form, "PREF_DESDE=fb PREF_HASTA=fb");
        expectFile(root + "/documentos.csv", 2);
        press("F4");
        QFile file(root + "/documentos.csv");
        ASSERT_TRUE(file.open(QFile::ReadOnly));
        const qsizetype prefix = QString::fromUtf8(file.readLine()).remove(QChar(0xfeff)).split(',').indexOf("PREF");
        QStringList seen;
        while (!file.atEnd()) seen << QString::fromUtf8(file.readLine()).split(',').value(prefix);
        seen.removeDuplicates();
        EXPECT_EQ(seen, QStringList("FB")) << form;
        ASSERT_TRUE(QFile::remove(file.fileName()));
    }
}

TEST_F(Papers, NumbersAreFoundWithoutTheirZeros)
{
    for (const int kind : {1, 8, 16})                     // invoices have longer ones than orders and quotations
        EXPECT_GT(value("select count(*) from REP_CONSECUTIVOS_FAC(?, 'N', null, null, '2', '2', null, null, 'S', 0)", {kind}).integer(), 0) << kind;
}
