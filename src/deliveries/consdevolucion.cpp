// A stored return as it stands.
#include "sales/documentview.h"
#include "services/dmfact.h"

struct Tfconsdevolucion : DocumentView {
    FIELDS(CFactura, TERC_NIT, DEVT_NUMERO, DEVT_NOMTERC, DEVT_FECHA, DEVT_FACTURA, DEVT_REMISION, DEVT_SUCURSAL, DEVT_TRM)
    FIELDS(CFactura, DEVT_IVAINC, DEVT_APLICA, DEVT_EGRESO, DEVT_BONOPAGO, DEVT_OBS, NomVende, NomPtovta, MODV_NOM)
    FIELDS(CFactura, DEVT_RTFTEPORC, DEVT_RTFTEMONTO, DEVT_RTIVAPORC, DEVT_RTIVAMONTO, DEVT_RTICAPORC, DEVT_RTICAMONTO)
    FIELDS(CFactura, DEVT_RTCREE, DEVT_RTCREEM, DEVT_DTOPOR, DEVT_DTOMONTO, DEVT_ADICIONAL, DEVT_IVAMONTO, DEVT_EXTRA)
    FIELDS(CFactura, DEVT_DEC2799, DEVT_TOTAL)
    FIELDS(CDetalle, DVDE_INACM, DVDE_LOTE, DVDE_REFERENCIA, DVDE_OBS, nombodega)
    Field &SUBTOTAL = CPantalla.memory("SUBTOTAL", Kind::Amount, 2), &NETO = CPantalla.memory("NETO", Kind::Amount, 2),
          &NACIONAL = CPantalla.memory("NACIONAL", Kind::Amount, 2);

    Tfconsdevolucion()
        : DocumentView("Consulta de devolución en ventas",
              {.type = 33,
                  .header = "DEVT_",
                  .line = "DVDE_",
                  .wanted = fdmfact.devolucion_consultar,
                  .see = 41,
                  .print = 43,
                  .missing = "No se encontró la devolución a consultar",
                  .printForm = "Tfimprdevolucion",
                  .printed = fdmfact.devolucion_imprimir,
                  .file = "devolucion"})
    {
        CFactura.select("select D.*, VEND_NOMBRE \"NomVende\", PTVT_NOM \"NomPtovta\", MODV_NOM from DEVOLUCIONES_VENTAS D "
                        "left join VENDEDORES V on V.VEND_COD = D.VEND_COD left join PUNTO_VENTA P on P.PTVT_ID = D.PTVT_ID "
                        "left join MOTIVO_DEVOLUCION on MODV_ID = DEVT_MOTIVO where DEVT_ID = :ID");
        // a kit's value stands in the lines of its rates
        CDetalle.select(
            "select DVDE_ITEM, ARTI_COD, DVDE_CODBAR, DVDE_DESC, L.BODE_COD, DVDE_CANT, DVDE_UNIDAD, DVDE_FACTOR, DVDE_LOTE, DVDE_PRUNIT, "
            "DVDE_DTOPORC, DVDE_DTO1, DVDE_DTO2, DVDE_DTO3, iif(DVDE_REFERENCIA = '.t', 0, DVDE_IVAMONTO) DVDE_IVAMONTO, DVDE_CONSUMO, "
            "iif(DVDE_REFERENCIA = '.t', 0, DVDE_TOTAL) DVDE_TOTAL, DVDE_INACM, DVDE_REFERENCIA, DVDE_OBS, BODE_NOM \"nombodega\", "
            "MODV_NOM \"Motivo\" from DEVOLUCIONES_VENTAS_DETALLE L left join BODEGA B on B.BODE_COD = L.BODE_COD "
            "left join MOTIVO_DEVOLUCION on MODV_ID = DVDE_MOTIVO where DEVT_ID = :ID order by DVDE_ITEM");
        DEVT_TRM.visible = fdm.enabled("GENERAL", "GENERAL", "PREGUNTAR TASA DE CAMBIO EN DOCUMENTOS DE CARTERA");
        DEVT_DEC2799.visible = on("FACTURAS", "DESCONTAR IVA DE PRODUCTOS DECRETO 2799");
        NACIONAL.visible = on("ARTICULOS", "RESPONSABLE DEL IMPUESTO NACIONAL AL CONSUMO");
        read();
        arrange();
    }

    void summarize() override
    {
        if (NACIONAL.visible) NACIONAL = CDetalle.sum(DVDE_INACM).amount();
        SUBTOTAL = DEVT_TOTAL - DEVT_EXTRA - DEVT_IVAMONTO - DEVT_ADICIONAL + DEVT_DTOMONTO - NACIONAL;
        NETO = netToPay();
    }

    void arrange()
    {
        KeyButton &books = posting();
        books.setEnabled(!annulled());
        show({
            .header = Column(Line(Edit(PREF_PRE, "Prefijo:").width(60),
                                 Edit(DEVT_NUMERO, "Número:").width(90),
                                 Edit(DEVT_FECHA, "Fecha:").width(96),
                                 Edit(NomPtovta, "Punto de venta:").width(170),
                                 Edit(NomVende, "Vendedor:").width(190),
                                 Edit(DEVT_FACTURA, "Factura:").width(120),
                                 Edit(DEVT_REMISION, "Remisión:").width(110),
                                 Edit(MODV_NOM, "Motivo:").width(190),
                                 Gap()),
                Line(Edit(TERC_NIT, "Cliente:").width(140),
                    Edit(DEVT_NOMTERC, "Nombre:").grows(),
                    Edit(DEVT_SUCURSAL, "Sucursal:").width(90),
                    Edit(DEVT_TRM, "Tasa cambio:").width(90),
                    Check(DEVT_IVAINC, "Imptos incluídos"),
                    Check(DEVT_APLICA, "Aplicación"),
                    Check(DEVT_EGRESO, "Egreso"),
                    Check(DEVT_BONOPAGO, "Bono Pago"))),
            .lines = Grid(CDetalle,
                columns({{"CODBAR"}, {"BODE_COD", "Bodega"}, {"CANT", "Cant"}, {"UNIDAD"}, {"FACTOR"}, {"LOTE"},
                    {"PRUNIT", "Vr.Unitario"}, {"DTOPORC"}, {"PrNeto"}, {"DTO1"}, {"DTO2"}, {"DTO3"}, {"IVAMONTO"}, {"CONSUMO"},
                    {"TOTAL"}, {"Motivo"}})),
            .foot = Line(Column(Line(Edit(SUBTOTAL, "Suma Mercancía:").width(112),
                                    Edit(DEVT_DTOPOR, "%").width(54),
                                    Edit(DEVT_DTOMONTO, "Descuento:").width(100),
                                    Edit(DEVT_ADICIONAL, "Valor Adicional:").width(100),
                                    Edit(DEVT_IVAMONTO, "I. V. A.").width(100),
                                    Edit(NACIONAL, "I. Nal al consumo:").width(110),
                                    Edit(DEVT_EXTRA, "Valor Extra:").width(100),
                                    Edit(DEVT_DEC2799, "Decreto 2799:").width(100),
                                    Gap()),
                             Line(Edit(DEVT_RTFTEPORC, "%").width(54),
                                 Edit(DEVT_RTFTEMONTO, "Ret. Fuente:").width(100),
                                 Edit(DEVT_RTIVAPORC, "%").width(54),
                                 Edit(DEVT_RTIVAMONTO, "Ret. I.V.A.:").width(100),
                                 Edit(DEVT_RTICAPORC, "por mil").width(54),
                                 Edit(DEVT_RTICAMONTO, "Ret. ICA:").width(100),
                                 Edit(DEVT_RTCREE, "%").width(54),
                                 Edit(DEVT_RTCREEM, "Ret. CREE:").width(100),
                                 Gap()),
                             Edit(DEVT_OBS, "Observaciones :").grows()),
                Column(Total(DEVT_TOTAL, "T O T A L :"), Total(NETO, "Neto a pagar:"))),
            .lineData = Column(Line(Edit(nombodega, "Bodega:"), Edit(DVDE_LOTE, "Lote:"), Gap()),
                Edit(DVDE_REFERENCIA, "Referencia:"),
                Memo(DVDE_OBS, "Observaciones:")),
            .buttons = Buttons(printing(), books, notes(), stockCopy(), Button("Esc: Salir", [this] { close(); })),
        });
    }
};
FORM(Tfconsdevolucion)
