#include "support/company.h"
#include "toolkit/dataset.h"
#include <QFile>
#include <QProcess>

TEST_F(Company, WritesADataSetAsAWorkbook)
{
    DataSet CMarcas{"CMarcas"};
    CMarcas.select("select MARC_COD, cast('Ñandú & Cía' as varchar(60)) NOMBRE from MARCAS order by MARC_COD").open();
    fdm.archivo_excel("marcas.xlsx", CMarcas);
    const QString path = QCoreApplication::applicationDirPath() + "/marcas.xlsx";
    QProcess unpack;
    unpack.setWorkingDirectory(root);
    unpack.start("cmake", {"-E", "tar", "xf", path});
    ASSERT_TRUE(unpack.waitForFinished(-1));
    QString all;
    for (const char *part : {"workbook.xml", "sharedStrings.xml", "worksheets/sheet1.xml"}) {
        QFile file(root + "/xl/" + part);
        ASSERT_TRUE(file.open(QFile::ReadOnly)) << part;
        all += QString::fromUtf8(file.readAll());
    }
    for (const char *part : {"<sheet name=\"None\"", "<t>MARC_COD</t>", "<t>Ñandú &amp; Cía</t>"})
        EXPECT_TRUE(all.contains(part)) << part;
    EXPECT_EQ(all.count("<row "), CMarcas.count() + 1);
    QFile::remove(path);
}
