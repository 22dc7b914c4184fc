// What came into a cash box, and what went out: receipts, those that a collector gives on the road, and payments.
#include "printform.h"
#include "services/dmcja.h"
#include "shell/dm.h"

// ---- names that they share

static PrintItems payment()
{
    return {
        {"PREFIJO", text("PREFIJO")},
        {"NUMERO", text("NUMERO")},
        {"FECHA", text("FECHA")},
        {"FECHA LETRAS", text(longDate("FECHA"))},
        {"NIT", text("NIT")},
        {"TERCERO NOMBRE", text("NOMBRE")},
        {"TERCERO DIRECCION", text("DIR")},
        {"TERCERO CIUDAD", text("CIU")},
        {"TERCERO TELEFONO", text("TEL")},
        {"OBSERVACIONES", text("OBS")},
        {"CONCEPTO", text("CONCEPTO")},
        {"TOTAL DESCUENTO", money("DSCTO")},
        {"TOTAL RETEFUENTE", money("RTFTE")},
        {"TOTAL RETENCION IVA", money("RTIVA")},
        {"TOTAL RETENCION ICA", money("RTICA")},
        {"TOTAL RETENCION CREE", money("RTCREE")},
        {"TOTAL LETRAS", text(inWords("MONTO"))},
        {"USUARIO REGISTRO", text(registered("AUDI_USUARIO"))},
    };
}

static PrintItems received()
{
    return payment().with({
        {"CAJA", text("NOMCAJA")},
        {"COBRADOR CODIGO", text("CODCOBR")},
        {"COBRADOR NOMBRE", text("NOMCOBR")},
        {"TOTAL RECIBIDO", money("MONTO")},
    });
}

static Value wholePayment(Print &p)                       // CREE apart
{
    Amount sum;
    for (const char *column : {"ABONODOC", "RTFTEDOC", "RTIVADOC", "RTICADOC", "DSCTODOC"}) sum += p[column].amount();
    return sum;
}

static PrintItems documents(const QString &what)          // that are paid or crossed
{
    return {
        {what + " ITEM", text("ITEMDOC")},
        {what + " TIPO", text("TIPODOC")},
        {what + " PREFIJO", text("PREFDOC")},
        {what + " NUMERO", text("NUMDOC")},
        {what + " ABONO", number("ABONODOC")},
        {what + " RETEFUENTE", number("RTFTEDOC")},
        {what + " RETEIVA", number("RTIVADOC")},
        {what + " RETEICA", number("RTICADOC")},
        {what + " DESCUENTO", number("DSCTODOC")},
        {what + " SALDO", number("SALDODOC")},
        {what + " ANTERIOR", number("ANTERDOC")},
        {what + " TOTAL ABONO", number(wholePayment)},
    };
}

static PrintItems paidDocuments() { return documents("DOCUMENTO").with({{"DOCUMENTO RETECREE", number("RTCREEDOC")}}); }

static PrintedBlock payments()
{
    return {.rows = "IMPR_FORMAPAGO(:TYPE, :ID)",
        .items =
            {
                {"PAGO ITEM", text("ITEMPAGO")},
                {"PAGO FORMA", text("FORPAGO")},
                {"PAGO BANCO", text("BCOPAGO")},
                {"PAGO CUENTA", text("CTAPAGO")},
                {"PAGO NUMERO", text("NUMPAGO")},
                {"PAGO FECHA", text("FECPAGO")},
                {"PAGO MONTO", number("MONTOPAGO")},
            },
        .first = 0};
}

static PrintedBlock crossed()
{
    return {.rows = "IMPR_CRUCES(:TYPE, :ID)", .items = documents("CRUCE").with({{"CRUCE REFERENCIA", text("NUMPRV")}})};
}

// ---- receipts

static const PrintedDocument &receiptPrint()
{
    static const PrintedDocument receipt = [] {
        PrintedDocument d{
            .type = 61,
            .title = "Recibo de caja No. ",
            .file = "Recibo de caja No ",
            .rows = "IMPR_RECICAJA(:ID)",
            .annulled = "select RECA_ANULADO from RECIBOS_CAJA where RECA_ID = ?",
            .prefix = "PREFIJO",
            .items = received().with({
                {"FECHA APLICACION", text("FECAPL")},
                {"EXCEDENTE", money("EXCEDE")},
                {"TOTAL CARTERA",
                    money(found("select SALDO from SALDO_CLIENTE(:NIT, cast(:FECHA as date) + 1, 0)"))},
                {"CAMBIO", money([](Print &) { return Value(0); })},          // receipts are paid exactly
            }),
            .lines = paidDocuments().with({{"DOCUMENTO SUCURSAL", text("SUCURSAL")}}),
            .blocks = {payments(), crossed(), accounts()},
            .plainTexts = true,
            .onePage = true,
            .totalsRepeat = false,
            .zeros = true,
        };
        d.blocks[1].repeats = false;
        return d;
    }();
    return receipt;
}

struct Tfimprrecicaja : PrintForm {
    Tfimprrecicaja()
        : PrintForm({.title = "Imprimir recibo de caja",
              .what = "el recibo",
              .document = receiptPrint(),
              .key = &fdmcja.recibo_imprimir,
              .general = true,
              .copies = "CAJA",
              .subject = "-RECIBO DE CAJA No ",
              .body = "Adjunto recibo de caja expedido a su nombre."})
    {
    }
};
FORM(Tfimprrecicaja)

static const PrintedDocument &provisionalPrint()
{
    static const PrintedDocument receipt = [] {
        PrintedDocument d{
            .type = 65,
            .title = "Recibo provisional No. ",
            .rows = "IMPR_RECIPROV(:ID)",
            .annulled = "select RCPR_ANULADO from RECIBO_PROVISIONAL where RCPR_ID = ?",
            .prefix = "PREFIJO",
            .items = received(),
            .lines = paidDocuments()
                         .without({"DOCUMENTO TOTAL ABONO"})
                         .with({{"DOCUMENTO SUCURSAL", text("SUCURSAL")}}),
            .blocks = {payments()},
            .plainTexts = true,
            .onePage = true,
            .totalsRepeat = false,
            .zeros = true,
        };
        d.blocks[0].moves = true;
        return d;
    }();
    return receipt;
}

struct Tfimprreciprov : PrintForm {
    Tfimprreciprov()
        : PrintForm({.title = "Imprimir recibo provisional",
              .what = "el recibo",
              .document = provisionalPrint(),
              .key = &fdmcja.provisional_imprimir,
              .copies = "CAJA"})
    {
    }
};
FORM(Tfimprreciprov)

// ---- payments: on a page of their own, or on the cheque that pays them

enum { Paying, Posted };                                  // their blocks

// The payment that the layout was chosen by: no cheque may take its amount from another one.
static Term banked(const char *column) { return ofBlock(Paying, column); }

static Term paidInAll(const char *column)
{
    return [column](Print &p) {
        Amount sum;
        for (const Row &r : p.block(Paying)) sum += r[column].amount();
        return Value(sum);
    };
}

static Term dayOf(int from, int length)                   // of the bank movement, without leading zeros
{
    return [=](Print &p) {
        const QDate day = banked("FECBCO")(p).date();
        return day.isValid() ? Value(day.toString("yyyyMMdd").mid(from, length).toInt()) : Value();
    };
}

// Nobody can add words to a cheque.
static Value guardedWords(Print &p)
{
    return fdm.numero_a_letras(banked("MONTOBCO")(p).amount()).leftJustified(255, '*');
}

static const PrintedDocument &disbursementPrint()
{
    static const PrintedDocument disbursement = [] {
        PrintedDocument d{
            .type = 62,
            .title = "Comprobante de egreso No. ",
            .file = "Egreso No ",
            .rows = "IMPR_EGRESO(:ID)",
            .annulled = "select EGRE_ANULADO from EGRESOS where EGRE_ID = ?",
            .prefix = "PREFIJO",
            .items = payment().with({
                {"SALDO PROVEEDOR", money("SALDOPROV")},
                {"TOTAL EGRESO", money("MONTO")},
                {"EXCEDENTE", money("EXCEDENTE")},
                {"TOTAL SALDO ANTERIOR", money(sum("ANTERDOC"))},
                {"TOTAL NUEVO SALDO", money(sum("SALDODOC"))},
                {"TIPO MOV. BANCO", text(banked("TIPOBCO"))},
                {"PREFIJO MOV. BANCO", text(banked("PREFBCO"))},
                {"NUMERO MOV. BANCO", text(banked("NUMBCO"))},
                {"CODIGO CUENTA BANCO", text(banked("CTABCO"))},
                {"NUMERO CUENTA BANCO", text(banked("CTANRO"))},
                {"TITULAR CUENTA BANCO", text(banked("CTATIT"))},
                {"SUCURSAL CUENTA BANCO", text(banked("CTASUC"))},
                {"CONTABILIDAD CUENTA BANCO", text(banked("CTACONTA"))},
                {"FECHA MOV. BANCO", text(banked("FECBCO"))},
                {"ANO MOV. BANCO", text(dayOf(0, 4))},
                {"MES MOV. BANCO", text(dayOf(4, 2))},
                {"DIA MOV. BANCO", text(dayOf(6, 2))},
                {"BENEFICIARIO MOV. BANCO", text(banked("BENEFBCO"))},
                {"CONCEPTO MOV. BANCO", text(banked("CONCBCO"))},
                {"MONTO MOV. BANCO", number(banked("MONTOBCO"))},
                {"MONTO BANCO LETRAS", text(guardedWords)},
                {"TOTAL MONTO CAJA", number(paidInAll("MONTOPAGO"))},
            }),
            .lines = paidDocuments().with({
                {"DOCUMENTO FECHA", text("FECDOC")},
                {"NUMERO PROVEEDOR", text("NUMPRV")},
            }),
            .blocks = {payments(), accounts(), crossed()},
            .first = 1,
            .sideBySide = true,
            .item = "ITEMDOC",
            .wholePages = true,
            .onePage = true,
            .totalsRepeat = false,
            .zeros = true,
            .emptyIsZero = true,
            .logoOnce = true,
        };
        static const char *const forms[] = {"TOTALFORMA1", "TOTALFORMA2", "TOTALFORMA3", "TOTALFORMA4"};
        for (int n = 0; n < 4; ++n) {
            d.items.insert(QString("TOTAL FORMA %1").arg(n + 1), sinking(number(banked(forms[n]))));
            d.items.insert(QString("TOTAL FORMA PAGO %1").arg(n + 1), number(banked(forms[n])));
        }
        d.blocks[Paying].items.insert("PAGO CAJA", text("NOMCAJA"));
        d.blocks[Posted].items.insert(
            "NETO CONTABLE", number([](Print &p) { return Value(p["DEBITO"].amount() - p["CREDITO"].amount()); }));
        return d;
    }();
    return disbursement;
}

class Tfimpregreso : public PrintForm {
public:
    Tfimpregreso()
        : PrintForm({.title = "Imprimir egreso",
              .what = "el egreso",
              .document = disbursementPrint(),
              .key = &fdmcja.egreso_imprimir,
              .general = true,
              .copies = "CAJA",
              .subject = "-EGRESO No ",
              .body = "Adjunto egreso expedido a su nombre."})
    {
    }
private:
    enum { Cheque = 72, Withdrawal = 73 };
    static Row bank(const Print &p) { return p.block(Paying).empty() ? Row() : p.block(Paying).front(); }
    int layoutType(const Print &p) const override
    {
        static const auto wanted = [](const char *setting) { return fdm.enabled("CAJA", "EGRESOS", setting); };
        if (bank(p)["MONTOBCO"].amount() == 0 || !wanted("IMPRIMIR CON FORMATO DEL CHEQUE SI EL PAGO ES DEL BANCO"))
            return p.type();
        return bank(p)["TIPOBCO"] != "CHEQUES"
                && wanted("USAR FORMATO DEL RETIRO O DEL CHEQUE SEGUN TIPO EN EL EGRESO") ? Withdrawal : Cheque;
    }
    QString layout(const Print &p) const override
    {
        return layoutType(p) == p.type() ? p.prefix() : bank(p)["PREFBCO"].text();
    }
    int copies(const Print &p) const override
    {
        const QString twice =
            fdm.configuracion("CAJA", "EGRESOS", "CODIGO DE LA CUENTA DEL BANCO PARA IMPRESION ADICIONAL DE CHEQUE");
        return p.layout().type == Cheque && !twice.isEmpty() && bank(p)["CTABCO"] == twice ? 2 : 1;
    }
};
FORM(Tfimpregreso)
