// Articles that became kits, or are none any more, between their sale and their return.
#include "support/clerk.h"
#include "shell/handoff.h"

struct FormerKits : Clerk {
    void SetUp() override
    {
        Clerk::SetUp();
        set("FACTURACION", "ARTICULOS", "PERMITIR PRECIOS DE VENTA MENORES QUE EL COSTO", "SI");
        set("FACTURACION", "RUTERO", "VALIDAR HORA DE LEGALIZACION DE LA ZONA", "NO");
        execute("update CLIENTES set CLIE_CUPO = 99999999999");
    }
    Row back(const Row &sold)
    {
        Form &f = start(Devolucion);
        expect("Desea traer todos los items de la factura?", Answer::Yes);
        ::enter(f, "DEVT_FACTURA", sold["DOCUMENTO"].text());
        return store(Devolucion);
    }
    // "Ensamblar automáticamente si se registra una salida"
    static void turnKit(const QString &article, const char *part = nullptr)
    {
        handoff.articulo_consulta = article;
        Form &f = open("Tfarticulosprod");
        if (part) fill({part, "3"});
        go(f, "ARTI_ENSAMBLE"); press("Space"); press("F2");
        leave();
    }
    Amount pieces(const char *article)
    {
        return value("select coalesce(sum(MVAR_CANT), 0) from MOVIMIENTO_ARTICULO where ARTI_COD = ? and MVAR_ANULADO = 'N'", {article}).amount();
    }
    Amount cost(int type, const Row &document)            // in the books
    {
        return value("select coalesce(sum(CODE_DEBITO - CODE_CREDITO), 0) from COMPROBANTE_DETALLE join COMPROBANTE_ENCABEZADO using (ENCO_CONSEC) "
                     "where ENCO_TIPOREF = ? and ENCO_IDREF = ? and CUEN_COD starting with '6135'", {type, document["ID"]}).amount();
    }
};

TEST_F(FormerKits, WhatWasSoldBeforeItBecameAKitComesBack)
{
    const Amount before = pieces("000021");
    const Row sold = make(Factura, "000021", "4"), delivered = make(Factura, "000021", "4");
    turnKit("000021", "000002");
    const Row returned = back(sold);
    EXPECT_EQ(pieces("000021"), before - 4);
    EXPECT_EQ(cost(33, returned), Amount() - cost(31, sold));

    execute("insert into RUTERO (RUTE_ID, PREF_PRE, RUTE_NUMERO, RUTE_FECHA, RUTE_ZONA, RUTE_RUTA, RUTE_VEHICULO, RUTE_CONDUCTOR, RUTE_CONFIMADO) "
            "values (501, 'TB', '000501', current_date, '001', 5, 'TGA103', '71654209', 'S')");
    execute("insert into RUTERO_DETALLE (RUTE_ID, RUTD_ITEM, RUTD_FACTID, RUTD_PREF, RUTD_NUMERO, RUTD_NIT, RUTD_VEND, RUTD_VALOR) "
            "select 501, 1, FACT_ID, PREF_PRE, FACT_NUMERO, TERC_NIT, VEND_COD, FACT_TOTAL from FACTURAS where FACT_ID = ?", {delivered["ID"]});
    fdmfact.rutero_elegido = "501";
    GridView &line = grid(open("Tflegruteros"), "CRuterodet");
    line.setFocus(); line.go(line.data()["RUTD_VRDEV"]);
    press("Return"); press("F2"); press("Alt+C"); save(); leave();
    EXPECT_EQ(value("select RUTE_CERRADO from RUTERO where RUTE_ID = 501").text(), "S") << "the truck's sheet";
}

TEST_F(FormerKits, WhatWasSoldAsAKitComesBackAsItsParts)
{
    const Amount rice = pieces("000002");
    const Row sold = make(Factura, "000387", "2");
    turnKit("000387");                                    // it is none any more
    const Row returned = back(sold);
    EXPECT_EQ(pieces("000002"), rice);
    EXPECT_EQ(cost(33, returned), Amount() - cost(31, sold));
}
