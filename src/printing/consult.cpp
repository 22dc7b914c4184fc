#include "consult.h"
#include "printform.h"
#include "services/dmbnc.h"
#include "services/dmcar.h"
#include "services/dmcja.h"
#include "services/dmcmp.h"
#include "services/dmfact.h"
#include "services/dminv.h"
#include "shell/dm.h"
#include "shell/handoff.h"
#include "shell/preview.h"
#include "toolkit/button.h"

struct Consultation {
    // Pages: the form prints it. PagesOnce: and the consultation closes then.
    enum How { Own, Pages, PagesOnce };
    int type;
    const char *form;
    QString *key;                                         // where the form finds it
    How how = Own;
};
static const Consultation *consultation(int type)         // null where there is none, or not yet
{
    static const Consultation all[] = {
        {11, "Tfimprentrada", &fdmInv.entrada_imprimir, Consultation::Pages},
        {12, "Tfimprsalida", &fdmInv.salida_imprimir, Consultation::Pages},
        {13, "Tfimprtrasferen", &fdmInv.traslado_imprimir, Consultation::Pages},
        {14, "Tfimprajuste", &fdmInv.ajuste_imprimir, Consultation::Pages},
        {15, "Tfimprensamble", &fdmInv.ensamble_imprimir, Consultation::Pages},
        {16, "Tfimprdesensamble", &fdmInv.desensamble_imprimir, Consultation::Pages},
        {21, "Tfimprfacturac", &fdmcmp.factura_imprimir, Consultation::Pages},
        {22, "Tfimprremisionc", &fdmcmp.remision_imprimir, Consultation::PagesOnce},
        {23, "Tfimprorden", &fdmcmp.orden_imprimir, Consultation::Pages},
        {24, "Tfimprdevolucionc", &fdmcmp.devolucion_imprimir, Consultation::Pages},
        {31, "Tfconsfactventa", &fdmfact.factura_consultar},
        {32, "Tfconsremision", &fdmfact.remision_consultar},
        {33, "Tfconsdevolucion", &fdmfact.devolucion_consultar},
        {34, "Tfconspedido", &fdmfact.pedido_consultar},
        {35, "Tfconscotizacion", &fdmfact.concepto_elegido},
        {37, "Tfruteros", &fdmfact.rutero_elegido},
        {41, "Tfimprimenotadebitocar", &fdmcar.nota_debito_imprimir, Consultation::Pages},
        {42, "Tfimprimenotacreditocar", &fdmcar.nota_credito_imprimir, Consultation::Pages},
        {43, "Tfimprimeplicacion", &fdmcar.aplicacion_imprimir, Consultation::Pages},
        {45, "Tfimprimeanticiposcar", &fdmcar.anticipo_imprimir, Consultation::Pages},
        {48, "Tfimprentregam", &fdmfact.entrega_consultar, Consultation::PagesOnce},
        {61, "Tfimprrecicaja", &fdmcja.recibo_imprimir, Consultation::Pages},
        {62, "Tfimpregreso", &fdmcja.egreso_imprimir, Consultation::Pages},
        {77, "Tfimprdevcheque", &fdmbnc.cheque_imprimir, Consultation::Pages},
        {301, "Tfimprinioper", &fdmfact.inicio_consultar, Consultation::PagesOnce},
        {303, "Tfimprcieroper", &fdmfact.cierre_consultar, Consultation::PagesOnce},
        {304, "Tfimpreabastece", &fdmfact.reabastecimiento_consultar, Consultation::PagesOnce},
    };
    const auto c = std::ranges::find(all, type, &Consultation::type);
    return c != std::end(all) && Form::exists(c->form) ? c : nullptr;
}

// ---- the pages of a document

class DocumentPages : public TFormMyPreview {
public:
    DocumentPages();
private:
    void printOn(const char *form, QString &key, const QString &document);
    void print();
    bool mayPrint() const;
    static const Consultation &asked();
    const Consultation &about_ = asked();
    const QString id_ = std::exchange(handoff.id_documento, {});
    std::unique_ptr<Form> paper_;                         // which keeps the file
    KeyButton *print_;
};
FORM(DocumentPages)

DocumentPages::DocumentPages()
    : TFormMyPreview({}, Line(named(print_, Button("F2: Imprimir", [this] { print(); })), Button("Esc: Salir", [this] { close(); })))
{
    setWindowTitle(fdm.Quorvan
                       .value("select TIDO_NOMLARGO || ' ' || PREFIJO || NUMERO from LINKED_DOCUMENTS D "
                              "join TIPO_DOCUMENTO T on T.TIDO_COD = D.TIDO_COD where D.TIDO_COD = ? and ID = ?",
                           {about_.type, id_})
                       .text());
    give(*about_.key, id_);
    paper_ = make(about_.form);
    const QString file = paper_ ? static_cast<PrintForm &>(*paper_).written() : QString();
    if (file.isEmpty()) throw Cancelled();
    load(file);
    print_->setEnabled(mayPrint());
}

const Consultation &DocumentPages::asked()
{
    const Consultation *c = consultation(std::exchange(handoff.tipo_documento, {}).toInt());
    if (!c || c->how == Consultation::Own) throw Cancelled();
    return *c;
}

bool DocumentPages::mayPrint() const
{
    return about_.type != 23 || fdm.enabled("COMPRAS", "ORDENES", "PERMITIR IMPRIMIR ORDENES DE COMPRA SIN CONFIRMAR") ||
           fdm.Quorvan.value("select ORDC_APROBADO from ORDENES_COMPRA where ORDC_ID = ?", {id_}).text() == "S";
}

void DocumentPages::printOn(const char *form, QString &key, const QString &document)
{
    give(key, document);
    exec(form);
}

void DocumentPages::print()
{
    if (about_.type == 48 &&
        !fdm.Quorvan.value("select count(*) from DETALLE_MERCANCIA where TIDO_COD = 48 and DEME_IDDOC = ?", {id_}).integer())
        return tell("Debe incluir al menos un item en la entrega.");
    printOn(about_.form, *about_.key, id_);
    if (about_.type == 301) {                             // its housewares on a paper of their own, and the rent of the cart
        printOn("Tfimprinioperm", *about_.key, id_);
        const Value rent = fdm.Quorvan.value("select nullif(INOP_FACARR, 0) from INICIO_OPERDIA where INOP_ID = ?", {id_});
        if (!rent.isNull()) printOn("Tfimprfactura", fdmfact.factura_imprimir, rent.text());
    }
    if (about_.how == Consultation::PagesOnce) close();
}

// ---- from anywhere

bool canConsult(int type) { return consultation(type); }

void consult(int type, const QString &id)
{
    const Consultation *c = consultation(type);
    if (!c) return;
    const bool own = c->how == Consultation::Own;
    if (own) Form::give(*c->key, id);
    else {
        Form::give(handoff.tipo_documento, QString::number(type));
        Form::give(handoff.id_documento, id);
    }
    Form::open(own ? c->form : "DocumentPages");
}
