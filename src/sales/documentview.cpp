#include "documentview.h"
#include "copies.h"
#include "services/dmfact.h"
#include "services/posting.h"
#include "shell/handoff.h"
#include "shell/menu.h"
#include <QLabel>

DocumentView::DocumentView(const QString &title, const Document &d, QSize size)
    : Form(title, size), document(d), id(std::exchange(d.wanted, {}))
{
    fdm.require("FACTURACION", d.see);
    for (DataSet *set : {&CFactura, &CDetalle, &CPantalla}) set->onlyRead();
    CDetalle.afterScroll([this] { describeArticle(); });
    ENORIGEN.onChange([this] { changeCurrency(); });
}

void DocumentView::read()
{
    CFactura.parameters["ID"] = CDetalle.parameters["ID"] = id;
    CFactura.open();
    if (CFactura.isEmpty()) {
        tell(document.missing);
        throw Cancelled();
    }
    CPantalla.open();
    CDetalle.open();
    CDetalle.changeEach([this] { PrNeto = netPrice(); });
    summarize();
    describeArticle();
    ENORIGEN.readOnly = false;
}

Amount DocumentView::netToPay()
{
    SalesFoot foot;
    SalesFields(CFactura, document.header).read(foot);
    return ::netToPay(foot, fdmfact.withholdsOwnCree(header("FECHA").date()));
}

// ---- what it shows

QWidget &Stamp(int type, const QString &id)
{
    auto l = new QLabel("<b>ANULADO</b> &nbsp; " + fdm.razon_anulacion(type, id).toHtmlEscaped());
    l->setAlignment(Qt::AlignCenter);
    l->setWordWrap(true);
    l->setMargin(6);
    l->setFrameShape(QFrame::Box);
    QPalette p = l->palette();
    p.setColor(QPalette::WindowText, QColor(176, 24, 24));
    l->setPalette(p);
    return *l;
}

void DocumentView::show(const Look &look)
{
    const QString registered = fdm.auditoria(document.type, id.toLongLong(), "I");
    QWidget &article = Line(Edit(DESCRIPCION).grows(), Edit(BARRAS).width(140), Text("Registro: " + registered));
    look.lines.sorts().file(document.file + PREF_PRE.text() + header("NUMERO").text()).chosen([this] {
        lineData_->open();
    });
    if (annulled())
        content(Column(Stamp(document.type, id), look.header, look.lines, article, look.foot, look.buttons));
    else content(Column(look.header, look.lines, article, look.foot, look.buttons));

    lineData_ = &panel(
        "Datos del ítem", Column(look.lineData, Line(Gap(), Button("F5:Continuar", [this] { lineData_->close(); }))));
    onKey("F5", [this] { lineData_->open(); });
    onKey("Shift+F6", [this] {
        if (ARTI_COD.isEmpty()) return;
        give(handoff.articulo_consulta, ARTI_COD.text());
        Form::open("Tfdatosadicart");
    });
    onActivate([&lines = look.lines] { lines.setFocus(); });
}

void DocumentView::describeArticle()
{
    if (!CPantalla.isOpen()) return;
    static const char
        *const shorter = "USAR DESCRIPCION CORTA EN LUGAR DE LA ESTANDAR EN BUSQUEDA Y DOCUMENTOS DE VENTA";
    const QString code = CDetalle.isEmpty() ? QString() : ARTI_COD.text();
    BARRAS = code.isEmpty() ? QString() : articleData.barras_articulo(code);
    DESCRIPCION = CDetalle.isEmpty()         ? QString()
                  : on("ARTICULOS", shorter) ? articleData.descorta_articulo(code)
                                             : line("DESC").text();
}

ArticleLine DocumentView::articleLine()
{
    return {.article = ARTI_COD.text(),
        .unit = line("UNIDAD").text(),
        .warehouse = CDetalle["BODE_COD"].text(),
        .quantity = line("CANT"),
        .date = header("FECHA").date(),
        .type = document.type,
        .rate = ENORIGEN == "S" ? header("TRM").amount() : 1,
        .withVat = header("IVAINC") == "S"};
}

// There is no way back: who wants the local amounts again opens the document again.
void DocumentView::changeCurrency()
{
    if (!(ENORIGEN == "S")) return;
    const Amount rate = header("TRM");
    if (rate == 0) {
        tell("No se especificó una tasa de cambio para este documento.");
        ENORIGEN = "N";
        return;
    }
    convert(rate);
    CDetalle.changeEach([this] { PrNeto = netPrice(); });
    summarize();
    ENORIGEN.readOnly = true;
}

// ---- what can be done with it

KeyButton &DocumentView::printing()
{
    return Button("F2: Imprimir", Launch{document.printForm, -1, Launch::Modal, [this] {
                                             fdm.require("FACTURACION", document.print);
                                             document.printed = id;
                                         }});
}

KeyButton &DocumentView::posting()
{
    return Button("F11:Contabilidad",
        [this] { abrir_contabilidad(document.type, id.toInt(), PREF_PRE.text(), header("FECHA").date()); });
}

KeyButton &DocumentView::notes()
{
    return Button("F12:Notas", Launch{"Tfnotasdoc", -1, {}, [this] {
                                          give(handoff.tipo_documento, QString::number(document.type));
                                          give(handoff.id_documento, id);
                                      }});
}

KeyButton &DocumentView::stockCopy()
{
    KeyButton &b = Button("Replicar Inv.", [this] { copyStock(document.type, id.toInt()); });
    if (annulled() || !copiesStock()) b.hide();
    return b;
}
