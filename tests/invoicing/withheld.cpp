#include "support/clerk.h"

struct Withheld : Clerk {};

TEST_F(Withheld, ACertificateNamesWhatWasWithheldOf)
{
    execute("update CLIENTES set CLIE_CUPO = 99999999999");
    set("FACTURACION", "DOCUMENTOS", "CALCULAR RETENCIONES POR ARTICULO", "SI");
    execute("update CLIENTES set CLIE_RTEFTE = 2.5");
    execute("update CONTABIL_ARTICULO set COAR_RTFTE = iif(ARTI_COD = '000003', 2.5, 0), COAR_RTBASE = 0");
    start(Factura);
    line("000003", "100"); line("000002", "100");
    const Row paper = fdm.Quorvan.row("select SUBTOTAL, RTEFTEPORC, RTEFTEMONTO from IMPR_CERTRETE(?)", {store(Factura)["ID"]});
    EXPECT_EQ(paper[1].amount(), Amount("2.5"));
    EXPECT_EQ(Amount(paper[0].amount() * paper[1].amount() / 100).rounded(0), paper[2].amount());
}
