#include "support/company.h"
#include <QFile>

TEST_F(Company, FindsThePrinterBehindALogicalName)
{
    QFile::remove(root + "/impresoras.cfg");
    expect("Error abriendo el archivo" + root + "/impresoras.cfg");
    EXPECT_EQ(fdm.nombre_impresora("CAJA"), "");
    QFile file(root + "/impresoras.cfg");
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write("VACIA,\r\nXCAJA,LPT2\r\nCAJA,\\\\SERVIDOR\\EPSON, piso 2\r\nCAJA2,LPT1\r\n1 VIEJA,LPT3");
    file.close();
    for (auto [name, printer] : {std::pair("CAJA", "\\\\SERVIDOR\\EPSON, piso 2"), {"CAJA2", "LPT1"}, {"VIEJA", "LPT3"},
             {"VACIA", ""}, {"caja", ""}})
        EXPECT_EQ(fdm.nombre_impresora(name), printer);
}
