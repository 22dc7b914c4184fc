// Notes, advances and applications: what changes a debt without goods or money, or uses up what was paid before.
#include "printform.h"
#include "services/dmbnc.h"
#include "services/dmcar.h"
#include "services/dmcxp.h"

// ---- names that they share

static PrintItems party(const char *nit)
{
    return {
        {"PREFIJO", text("PREFIJO")},
        {"NUMERO", text("NUMERO")},
        {"FECHA", text("FECHA")},
        {"CONCEPTO", text("CONCEPTO")},
        {nit, text("NIT")},
        {"TERC NOMBRE", text("NOMBRE")},
        {"TERC DIRECCION", text("DIR")},
        {"TERC CIUDAD", text("CIU")},
        {"TERC TELEFONO", text("TEL")},
        {"TERC CONTACTO", text("CONTACTO")},
        {"TERC FAX", text("FAX")},
        {"USUARIO REGISTRO", text(registered("AUDI_USUARIO"))},
    };
}

static PrintItems customer(const char *nit)
{
    return party(nit).with({
        {"FECHA LETRAS", text(longDate("FECHA"))},
        {"COD CLIENTE", text("CLIE_COD")},
        {"COD COBRADOR", text("COBR_COD")},
        {"NOM COBRADOR", text("COBR_NOM")},
    });
}

static PrintItems supplier(const QString &portfolio)
{
    return party("NIT").with({
        {"COD PROVEEDOR", text("PROV_COD")},
        {portfolio, text("PROV_CARTERA")},
        {"COD INTERNO", text("PROV_CODIGOINT")},
        {"OBSERVACION", text("OBS")},
    });
}

static PrintItems amounts()
{
    return {
        {"MONTO", money("MONTO")},
        {"IVA PORC", number("IVAPORC")},
        {"IVA MONTO", money("IVAMONTO")},
        {"RETEFUENTE PORC", number("RTFTEPORC")},
        {"RETEFUENTE MONTO", money("RTFTEMONTO")},
        {"RETEIVA PORC", number("RTIVAPORC")},
        {"RETEIVA MONTO", money("RTIVAMONTO")},
        {"RETEICA PORC", number("RTICAPORC")},
        {"RETEICA MONTO", money("RTICAMONTO")},
    };
}

static PrintItems reached()
{
    return {
        {"CELULAR", text("CEL")},
        {"EMAIL", text("EMAIL")},
    };
}

static PrintItems totals()
{
    return {
        {"TOTAL", money("TOTAL")},
        {"NETO", money("TOTALPAGAR")},
        {"TOTAL LETRAS", text(inWords("TOTAL"))},
        {"NETO LETRAS", text(inWords("TOTALPAGAR"))},
    };
}

static PrintItems discount()                              // and when it is due
{
    return {
        {"DIAS VENCE", text("VENCE")},
        {"DTO FECHA", text("DTOFECHA")},
        {"DTO PORC", number("DTOPORC")},
        {"DTO MONTO", money("DTOMONTO")},
    };
}

static PrintedBlock entries(const QStringList &without)
{
    PrintedBlock b = accounts();
    b.items = b.items.without(without);
    return b;
}

// One page, with the entries below what it says.
static PrintedDocument note(int type, const QString &title, const char *table, const char *key)
{
    return {
        .type = type,
        .title = title,
        .annulled = QString("select %2_ANULADO from %1 where %2_ID = ?").arg(table, key),
        .prefix = "PREFIJO",
        .passes = PrintedDocument::AllAtOnce,
        .plainTexts = true,
        .onePage = true,
        .zeros = true,
    };
}

// ---- notes to customers

static PrintedDocument customerNote(PrintedDocument d, const QString &file, const QString &rows, const PrintItems &items)
{
    d.file = file;
    d.rows = rows + "(:ID, :FOREIGN)";
    d.items = customer("TERC NIT").with(amounts()).with(totals()).with(items).with({
        {"NUMERO BARRAS", text(barred("NUMERO"))},
        {"OBSERVACION", text("OBS")},
        {"TERC CELULAR", text("CEL")},
        {"TERC EMAIL", text("EMAIL")},
        {"ZONA", text("ZONA")},
        {"SUBZONA", text("SUBZONA")},
        {"CANAL", text("CANAL")},
        {"SUBCANAL", text("SUBCANAL")},
        {"TRM", money("TRM")},
    });
    d.blocks = {entries({"AUXILIAR CENTRO CONTABLE"})};
    return d;
}

struct Tfimprimenotadebitocar : PrintForm {
    static inline const PrintedDocument print =
        customerNote(note(41, "Nota débito No. ", "NOTAS_DEBITO_CLIENTES", "NDCL"), "Nota debito No ", "IMPR_NOTADBCL", discount());
    Tfimprimenotadebitocar()
        : PrintForm({.title = "Imprimir Nota débito",
              .what = "la nota",
              .document = print,
              .key = &fdmcar.nota_debito_imprimir,
              .rate = "select coalesce(NDCL_TRM, 0) from NOTAS_DEBITO_CLIENTES where NDCL_ID = ?",
              .general = true,
              .subject = "-NOTA DEBITO No ",
              .body = "Adjunto nota debito de cartera expedida a su nombre.",
              .brief = true})
    {
    }
};
FORM(Tfimprimenotadebitocar)

struct Tfimprimenotacreditocar : PrintForm {
    static inline const PrintedDocument print =
        customerNote(note(42, "Nota crédito No. ", "NOTAS_CREDITO_CLIENTES", "NCCL"), "Nota credito No ", "IMPR_NOTACRCL",
            {{"APLICADO A", text("DOCAPLICADO")}, {"SUCURSAL", text("SUCURSAL")}});
    Tfimprimenotacreditocar()
        : PrintForm({.title = "Imprimir Nota crédito",
              .what = "la nota",
              .document = print,
              .key = &fdmcar.nota_credito_imprimir,
              .rate = "select coalesce(NCCL_TRM, 0) from NOTAS_CREDITO_CLIENTES where NCCL_ID = ?",
              .general = true,
              .subject = "-NOTA CREDITO No ",
              .body = "Adjunto nota crédito de cartera expedida a su nombre.",
              .brief = true})
    {
    }
};
FORM(Tfimprimenotacreditocar)

// ---- notes to suppliers

static PrintedDocument supplierNote(PrintedDocument d, const QString &rows, const PrintItems &items)
{
    d.rows = rows + "(:ID)";
    d.items = items.with(amounts()).with(reached()).with(totals()).with({
        {"RETECREE PORC", number("RTCREEPORC")},
        {"RETECREE MONTO", money("RTCREEMONTO")},
    });
    d.blocks = {accounts()};
    d.wholePages = true;
    d.logoOnce = true;
    return d;
}

struct Tfimprnotadbp : PrintForm {
    static inline const PrintedDocument print = supplierNote(
        note(51, "Cargo acreedor No. ", "NOTAS_DEBITO_PROVEEDOR", "NDPR"), "IMPR_NOTADBPR", supplier("CARTERA").with(discount()).with({
            {"NUMERO PROVEEDOR", text("NUMPROV")},
            {"APLICADO A", text("DOCAPLICADO")},
        }));
    Tfimprnotadbp()
        : PrintForm({.title = "Imprimir Cargos a Cuenta",
              .what = "el cargo en cuenta",
              .document = print,
              .key = &fdmcxp.nota_debito_imprimir,
              .module = "CXPAGAR",
              .brief = true})
    {
    }
};
FORM(Tfimprnotadbp)

struct Tfimprnotacrp : PrintForm {
    static inline const PrintedDocument print =
        supplierNote(note(52, "Descuento acreedor No. ", "NOTAS_CREDITO_PROVEEDOR", "NCPR"), "IMPR_NOTACRPR", supplier("CARTERA PROV"));
    Tfimprnotacrp()
        : PrintForm({.title = "Imprimir descuento Cuenta",
              .what = "el descuento en cuenta",
              .document = print,
              .key = &fdmcxp.nota_credito_imprimir,
              .module = "CXPAGAR",
              .brief = true})
    {
    }
};
FORM(Tfimprnotacrp)

// ---- advances

struct Tfimprimeanticiposcar : PrintForm {
    static inline const PrintedDocument print = [] {
        PrintedDocument d = note(45, "Anticipo Cliente No. ", "ANTICIPOS_CLIENTE", "ANCL");
        d.rows = "IMPR_ANTICLIE(:ID)";
        d.items = customer("NIT").with(amounts()).with(reached()).with({{"COD ZONA", text("ZONA_ID")}});
        return d;
    }();
    Tfimprimeanticiposcar()
        : PrintForm({.title = "Imprimir Anticipo Cliente",
              .what = "el anticipo",
              .document = print,
              .key = &fdmcar.anticipo_imprimir,
              .brief = true})
    {
    }
};
FORM(Tfimprimeanticiposcar)

struct Tfimpranticipoprv : PrintForm {
    static inline const PrintedDocument print = [] {
        PrintedDocument d = note(55, "Anticipo proveedor No. ", "ANTICIPOS_PROVEEDOR", "ANPR");
        d.rows = "IMPR_ANTIPROV(:ID)";
        d.items = supplier("CARTERA PROV").with(amounts()).with(reached());
        return d;
    }();
    Tfimpranticipoprv()
        : PrintForm({.title = "Imprimir Anticipo Proveedor",
              .what = "el anticipo",
              .document = print,
              .key = &fdmcxp.anticipo_imprimir,
              .module = "CXPAGAR",
              .brief = true})
    {
    }
};
FORM(Tfimpranticipoprv)

// ---- applications

static PrintedDocument application(int type, const QString &title, const QString &rows, const QString &annulled, PrintItems items)
{
    return {
        .type = type,
        .title = title,
        .rows = rows,
        .annulled = annulled,
        .prefix = "PREFIJO",
        .items = std::move(items),
        .lines =
            {
                {"ITEM", number("ITEM")},
                {"TIPODOC", text("TIPODOC")},
                {"PREFDOC", text("PREFDOC")},
                {"NUMDOC", text("NUMDOC")},
                {"ABONO", money("ABONO")},
                {"RETEFUENTE", money("RTFTEMONTO")},
                {"RETEIVA", money("RTIVAMONTO")},
                {"RETEICA", money("RTICAMONTO")},
            },
        .plainTexts = true,
        .onePage = true,
        .zeros = true,
    };
}

struct Tfimprimeplicacion : PrintForm {
    static inline const PrintedDocument print = [] {
        PrintedDocument d = application(43, "Aplicación de créditos No. ", "IMPR_APLICLIE(:ID)",
            "select APCL_ANULADO from APLICACION_CLIENTE where APCL_ID = ?", customer("NIT").with({{"OBSERVACION", text("OBS")}}));
        d.file = "Aplicacion No ";
        return d;
    }();
    Tfimprimeplicacion()
        : PrintForm({.title = "Imprimir Aplicación",
              .what = "la aplicación",
              .document = print,
              .key = &fdmcar.aplicacion_imprimir,
              .subject = "-APLICACION No ",
              .body = "Adjunto aplicación de cartera expedida a su nombre.",
              .brief = true})
    {
    }
};
FORM(Tfimprimeplicacion)

struct Tfimpraplicacionp : PrintForm {
    static inline const PrintedDocument print = [] {
        PrintedDocument d = application(53, "Aplicación de crédito No. ", "IMPR_APLIPROV(:ID)",
            "select APPR_ANULADO from APLICACION_PROVEDOR where APPR_ID = ?", supplier("CARTERA"));
        d.lines = d.lines.with({
            {"RETENCION CREE", money("RTCREEMONTO")},
            {"DOCUMENTO SALDO", money("SALDODOC")},
            {"DOCUMENTO ANTERIOR", money("ANTERDOC")},
        });
        d.blocks = {accounts()};
        d.first = 1;
        d.wholePages = true;
        d.logoOnce = true;
        return d;
    }();
    Tfimpraplicacionp()
        : PrintForm({.title = "Imprimir Aplicación",
              .what = "la aplicación",
              .document = print,
              .key = &fdmcxp.aplicacion_imprimir,
              .module = "CXPAGAR",
              .brief = true})
    {
    }
};
FORM(Tfimpraplicacionp)

// ---- cheques that came back

struct Tfimprdevcheque : PrintForm {
    static inline const PrintedDocument print = [] {
        PrintedDocument d = note(77, "Devolución No. ", "DEVOLUCION_CHEQUES", "DVCH");
        d.rows = "DEVOLUCION_CHEQUES join CUENTAS_BANCO using (CUBA_COD) join TERCEROS using (TERC_NIT) where DVCH_ID = :ID";
        d.prefix = "PRBA_PREF";
        d.number = "DVCH_NUMDOC";
        d.items = {
            {"PREFIJO", text("PRBA_PREF")},
            {"NUMERO", text("DVCH_NUMDOC")},
            {"FECHA", text("DVCH_FECHA")},
            {"FECHA LETRAS", text("DVCH_FECHA")},
            {"CONCEPTO", text("DVCH_CONC")},
            {"MONTO", number("DVCH_MONTO")},
            {"COD CUENTA", text("CUBA_COD")},
            {"BANCO", text("DVCH_BANCO")},
            {"NRO CHEQUE", text("DVCH_NROCH")},
            {"CTA CHEQUE", text("DVCH_CUENTA")},
            {"CARTERA", text("DVCH_CARTERA")},
            {"COD BANCO", text("BANC_COD")},
            {"NRO CUENTA", text("CUBA_NUMERO")},
            {"TERCERO NIT", text("TERC_NIT")},
            {"TERCERO NOMBRE", text("TERC_NOM")},
            {"USUARIO REGISTRO", text(registered("AUDI_USUARIO"))},
        };
        d.blocks = {entries({"NOMBRE CUENTA CONTABLE", "NOMBRE TERCERO CONTABLE", "AUXILIAR CENTRO CONTABLE"})};
        d.logoOnce = true;
        return d;
    }();
    Tfimprdevcheque()
        : PrintForm({.title = "Imprimir dev cheques",
              .what = "la devolución",
              .document = print,
              .key = &fdmbnc.cheque_imprimir,
              .brief = true})
    {
    }
};
FORM(Tfimprdevcheque)
