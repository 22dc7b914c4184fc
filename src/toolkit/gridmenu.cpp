#include "gridmenu.h"
#include "gridtable.h"
#include <QClipboard>
#include <QFile>
#include <QMenu>
#include <QPainter>
#include <QPrintPreviewDialog>
#include <QPrinter>
#include <QSaveFile>
#include <QTemporaryFile>
#include <numeric>
#include <xlsxwriter.h>

static std::vector<int> visible(const GridView &g)
{
    std::vector<int> all;
    for (int c = 0; c < int(g.columns().size()); ++c) if (!g.table()->isColumnHidden(c)) all.push_back(c);
    return all;
}
static QString written(const GridColumn &c, const Value &v) { return c.checked ? v.text() : c.text(v); }
static QString shownText(const GridView &g, int row, int column)
{
    const GridColumn &c = g.columns()[size_t(column)];
    return written(c, c.field->at(row));
}
// Of many rows: each is looked up once for all of its cells.
static void eachCell(const GridView &g, int row, const std::vector<int> &columns, const std::function<void(const QString &)> &f)
{
    g.data().atRow(row, [&] {
        for (int n : columns) {
            const GridColumn &c = g.columns()[size_t(n)];
            f(written(c, c.field->value()));
        }
    });
}

static QString headingOf(const GridView &g)
{
    QString text = g.heading;
    for (const QWidget *w = &g; w && text.isEmpty(); w = w->parentWidget()) text = w->windowTitle();
    return text;
}

static bool cuts(const GridView &g) { return g.property("cuts").toBool(); }
static bool cutsRows(const GridView &g) { return g.property("cutsRows").toBool(); }

void gridMenu(GridView &g, QPoint at)
{
    QMenu m;
    const bool deletes = cuts(g) || cutsRows(g);
    if (deletes)
        m.addAction("Cor&tar", [&] {
            copyCells(g, cutsRows(g));
            guarded([&] { deleteCells(g); });
        });
    m.addAction("&Copiar", [&] { copyCells(g); });
    if (g.canPaste) m.addAction("&Pegar", [&] { guarded([&] { pasteRows(g); }); });
    if (deletes) m.addAction("&Borrar", [&] { guarded([&] { deleteCells(g); }); });
    m.addAction("Se&lecccionar todo", [&] { g.markAll(); });
    m.addSeparator();
    if (g.actions().isEmpty()) {
        m.addAction(cuts(g) ? "&Vista preliminar" : "&Imprimir", [&] { guarded([&] { printGrid(g); }); });
        m.addAction("&Guardar selección", [&] { guarded([&] { saveRows(g); }); });
    } else m.addActions(g.actions());                     // its form has entries of its own
    m.exec(at);
}

// ---- clipboard

static QString lines(const GridView &g,
    const QList<int> &rows,
    bool titles,
    const std::function<QString(QString)> &quoted,
    const char *separator)
{
    const std::vector<int> columns = visible(g);
    const QString between = separator;
    QString all;
    const auto cell = [&](const QString &t) { all += quoted(t) + between; };
    const auto end = [&] {
        if (!columns.empty()) all.chop(between.size());
        all += "\r\n";
    };
    if (titles) {
        for (int c : columns) cell(g.columns()[size_t(c)].heading());
        end();
    }
    for (int r : rows) {
        eachCell(g, r, columns, cell);
        end();
    }
    return all;
}
static QString flat(QString t)
{
    const bool plain = std::ranges::none_of(t, [](QChar c) { return c == '\t' || c == '\n' || c == '\r'; });
    return plain ? t : t.replace('\t', ' ').replace('\n', ' ').remove('\r');
}

void copyCells(const GridView &g, bool row)
{
    const DataSet &d = g.data();
    if (!d.isOpen() || d.isEmpty()) return;
    const QModelIndex i = g.table()->currentIndex();
    const bool rows = row || g.hasMarks();
    QGuiApplication::clipboard()->setText(
        rows || !i.isValid() ? lines(g, g.marked(), false, flat, "\t") : shownText(g, d.current(), i.column()));
}

void deleteCells(GridView &g)
{
    DataSet &d = g.data();
    const QModelIndex i = g.table()->currentIndex();
    if (g.marked().size() < 2) {
        if (cutsRows(g)) d.remove();
        else if (i.flags() & Qt::ItemIsEditable) g.columns()[size_t(i.column())].field->clear();
        return;
    }
    for (QList<int> rows = d.marked(); !rows.isEmpty(); rows = d.marked()) {       // a row may take others with it that come after it
        d.moveTo(*std::ranges::min_element(rows));
        d.remove();
    }
}

void pasteRows(GridView &g)
{
    DataSet &d = g.data();
    const QString text = QGuiApplication::clipboard()->text();
    const QModelIndex i = g.table()->currentIndex();
    if (cuts(g) && !text.contains('\t') && !text.contains('\n') && (i.flags() & Qt::ItemIsEditable)) {
        g.columns()[size_t(i.column())].field->type(text);     // what was cut from a cell goes back into one
        return;
    }
    d.leave();
    const std::vector<int> columns = visible(g);
    const auto takes = [&](int c) {                       // in the new row, which may lock others than the last one
        return g.columns()[size_t(c)].checked || (g.table()->currentIndex().siblingAtColumn(c).flags() & Qt::ItemIsEditable);
    };
    for (const QString &line : text.split('\n', Qt::SkipEmptyParts)) {
        const QStringList cells = QString(line).remove('\r').split('\t');
        const bool copied = cells.size() == qsizetype(columns.size());    // here; else it has only what can be typed
        qsizetype n = 0;
        d.append();
        for (int c : columns) {
            Field &f = *g.columns()[size_t(c)].field;
            if (f.readOnly && !copied) continue;
            if (n == cells.size() || d.state() != DataSet::Insert) break; // it was refused, as the user was told
            if (takes(c) && !f.readOnly) f.type(cells[n]);
            ++n;
        }
        if (d.state() == DataSet::Insert) d.post();
    }
}

// ---- files

static QByteArray html(const GridView &g, const QList<int> &rows)
{
    QString t = "<!DOCTYPE html><html><head><meta charset=\"utf-8\"><title>" + headingOf(g).toHtmlEscaped() +
                "</title></head><body><table border=\"1\" cellspacing=\"0\">\r\n<tr>";
    const std::vector<int> columns = visible(g);
    for (int c : columns) t += "<th>" + g.columns()[size_t(c)].heading().toHtmlEscaped() + "</th>";
    t += "</tr>\r\n";
    const QString begin = "<td>", end = "</td>";
    for (int r : rows) {
        t += "<tr>";
        eachCell(g, r, columns, [&](const QString &cell) { t += begin + cell.toHtmlEscaped() + end; });
        t += "</tr>\r\n";
    }
    return (t + "</table></body></html>\r\n").toUtf8();
}

static QByteArray rtf(const GridView &g, const QList<int> &rows)
{
    const std::vector<int> columns = visible(g);
    QByteArray t = "{\\rtf1\\ansi\\deff0{\\fonttbl{\\f0 Arial;}}\\fs18\r\n", begin = "\\trowd";
    int right = 0;
    for (int c : columns) begin += "\\cellx" + QByteArray::number(right += g.table()->columnWidth(c) * 15);
    const auto cell = [&](const char *look, const QString &text) {
        t += look;
        for (const QChar c : text)
            if (c == '\\' || c == '{' || c == '}') (t += '\\') += c.toLatin1();
            else if (c == '\n') t += "\\line ";
            else if (c.unicode() < 128) t += c.toLatin1();
            else t += "\\u" + QByteArray::number(short(c.unicode())) + "?";
        t += "\\cell";
    };
    t += begin;
    for (int c : columns) cell("\\intbl\\b ", g.columns()[size_t(c)].heading());
    t += "\\row\r\n";
    for (int r : rows) {
        t += begin;
        eachCell(g, r, columns, [&](const QString &text) { cell("\\intbl\\b0 ", text); });
        t += "\\row\r\n";
    }
    return t + "}";
}

// Empty: there was no room for it.
static QByteArray workbook(const GridView &g, const QList<int> &rows)
{
    QTemporaryFile aside;
    if (!aside.open()) return {};
    lxw_workbook_options options{};
    options.constant_memory = true;                       // row by row, for it takes long to keep them all
    lxw_workbook *book = workbook_new_opt(QFile::encodeName(aside.fileName()), &options);
    lxw_worksheet *sheet = workbook_add_worksheet(book, nullptr);
    lxw_format *bold = workbook_add_format(book), *amount = workbook_add_format(book), *date = workbook_add_format(book);
    format_set_bold(bold);
    format_set_num_format(amount, "#,##0.00##");
    format_set_num_format(date, "yyyy/mm/dd");
    worksheet_freeze_panes(sheet, 1, 0);
    const std::vector<int> columns = visible(g);
    lxw_col_t to = 0;
    for (int c : columns) {
        worksheet_set_column(sheet, to, to, std::max(6.0, g.table()->columnWidth(c) / 7.5), nullptr);
        worksheet_write_string(sheet, 0, to++, g.columns()[size_t(c)].heading().toUtf8(), bold);
    }
    lxw_row_t line = 0;
    const auto write = [&](const GridColumn &column) {
        const Value v = column.field->value();
        // a sheet rounds longer keys
        const bool number = column.field->kind == Kind::Amount || column.field->kind == Kind::Real ||
                            (column.field->kind == Kind::Integer && v.text().size() < 15);
        if (v.isNull()) return;
        if (number && (!column.shown || column.footer == GridColumn::Sum))        // what adds up stays a number
            worksheet_write_number(sheet, line, to, v.real(), column.field->kind == Kind::Integer ? nullptr : amount);
        else if (column.field->kind == Kind::Date) {
            const QDate d = v.date();
            lxw_datetime t{d.year(), d.month(), d.day(), 0, 0, 0};
            worksheet_write_datetime(sheet, line, to, &t, date);
        } else worksheet_write_string(sheet, line, to, written(column, v).toUtf8(), nullptr);
    };
    for (int r : rows) {
        ++line;
        to = 0;
        g.data().atRow(r, [&] { for (int c : columns) { write(g.columns()[size_t(c)]); ++to; } });
    }
    return workbook_close(book) == LXW_NO_ERROR ? aside.readAll() : QByteArray();
}

bool saveRows(GridView &g, const QString &proposed)
{
    static const QStringList filters{"Archivo texto (*.txt)", "Valores separados por comas (*.csv)",
        "Archivo HTML (*.htm)", "Texto con formato (*.rtf)", "Libro de Microsoft Excel (*.xlsx)"};
    static const char *extensions[] = {"txt", "csv", "htm", "rtf", "xlsx"};
    const ChosenFile f = saveFile(proposed.isEmpty() ? g.fileName : proposed, filters);
    if (!f || f.filter < 1 || f.filter > 5) return false;
    const QString extension = extensions[f.filter - 1];
    const QString path = f.path.endsWith(extension, Qt::CaseInsensitive) ? f.path : f.path + "." + extension;
    if (path != f.path && QFile::exists(path) && !confirm("El archivo " + path + " ya existe. Desea reemplazarlo?"))
        return false;
    const QList<int> rows = g.marked();
    const auto quoted = [](const QString &t) {
        const auto special = [](QChar c) { return c == ',' || c == '"' || c == '\r' || c == '\n'; };
        return std::ranges::any_of(t, special) ? '"' + QString(t).replace('"', "\"\"") + '"' : t;
    };
    QSaveFile file(path);                                 // what was there stays until all of it is written
    const bool old = g.property("latin1").toBool();       // who reads it expects that, and no end of the last line
    const QByteArray bytes = f.filter == 1 && old ? lines(g, rows, true, flat, "\t").chopped(2).toLatin1()
                             : f.filter == 1 ? lines(g, rows, true, flat, "\t").toUtf8()
                             : f.filter == 2 ? "\xef\xbb\xbf" + lines(g, rows, true, quoted, ",").toUtf8()
                             : f.filter == 3 ? html(g, rows)
                             : f.filter == 4 ? rtf(g, rows)
                                             : workbook(g, rows);
    // a full disk shows when it is flushed
    const bool room = f.filter != 5 || !bytes.isEmpty();
    if (!room || !file.open(QFile::WriteOnly) || file.write(bytes) != bytes.size() || !file.flush() || !file.commit())
        throw std::runtime_error("No se pudo escribir el archivo " + path.toStdString());
    return true;
}

// ---- paper

static QFont type(double size, bool bold)
{
    QFont f(QStringList{"Arial", "Roboto"});
    f.setStyleHint(QFont::SansSerif);                     // a substitute would be drawn in another font than measured
    f.setPointSizeF(size);
    f.setBold(bold);
    return f;
}

// How wide each column wants to be, in dots: as its longest text, which wraps beyond the width that it has on the
// screen, but never within a word.
static std::vector<double> wantedWidths(const GridView &g, QPrinter &printer)
{
    const double point = printer.resolution() / 72.0;
    const QFontMetricsF metrics(type(8, true), &printer);
    g.data().fetchAll();
    std::vector<double> widths;
    for (int c : visible(g)) {
        double text = 0, word = 0;
        const auto measure = [&](const QString &t) {
            text = std::max(text, metrics.horizontalAdvance(t));
            for (const QString &w : t.simplified().split(' ')) word = std::max(word, metrics.horizontalAdvance(w));
        };
        measure(g.columns()[size_t(c)].title);
        for (int r : g.rows()) measure(shownText(g, r, c));
        widths.push_back(std::max(word, std::min(text, g.table()->columnWidth(c) * point * 0.9)) + 7 * point);
    }
    return widths;
}

void drawGrid(const GridView &g, QPrinter &printer)
{
    const double point = printer.resolution() / 72.0;
    std::vector<double> widths = wantedWidths(g, printer);
    const double total = std::accumulate(widths.begin(), widths.end(), 0.0);
    QPainter p(&printer);
    const QRectF page = printer.pageRect(QPrinter::DevicePixel);
    const double fit = page.width() / std::max(1.0, total), shrunk = std::min(1.0, fit), pad = 3 * point * shrunk;
    for (double &w : widths) w *= fit;
    const std::vector<int> columns = visible(g);
    double y = 0;
    int number = 0;
    const auto newPage = [&] {
        if (number++) printer.newPage();
        p.setFont(type(9, false));
        p.setPen(Qt::black);
        p.drawText(QRectF(0, 0, page.width(), 14 * point), Qt::AlignCenter, QString("Page. %1").arg(number));
        if (cuts(g))
            p.drawText(QRectF(0, 0, page.width(), 14 * point),
                Qt::AlignRight | Qt::AlignVCenter,
                QDate::currentDate().toString("yyyy/MM/dd"));
        for (double line : {16 * point, 18 * point}) p.drawLine(QPointF(0, line), QPointF(page.width(), line));
        y = 24 * point;
    };
    const auto row = [&](bool title, auto &&cell, auto &&look) {
        p.setFont(type(8 * shrunk, title));
        double height = 0, x = 0;
        for (size_t n = 0; n < columns.size(); ++n)
            height = std::max(height,
                p.boundingRect(QRectF(0, 0, widths[n] - 2 * pad, 1e6), Qt::TextWordWrap, cell(columns[n])).height());
        height += pad;
        const bool fits = y + height <= page.height() - 14 * point;
        if (!fits) return false;
        for (size_t n = 0; n < columns.size(); ++n) {
            const int c = columns[n];
            const double w = widths[n];
            const GridLook l = look(c);
            if (l.back.isValid() || title) p.fillRect(QRectF(x, y, w, height), title ? QColor(230, 230, 230) : l.back);
            p.setFont(type(8 * shrunk, title || l.bold));
            p.setPen(l.text.isValid() ? l.text : Qt::black);
            const auto side = Qt::Alignment(
                                  g.table()->model()->headerData(c, Qt::Horizontal, Qt::TextAlignmentRole).toInt()) &
                              Qt::AlignHorizontal_Mask;
            p.drawText(QRectF(x + pad, y + pad / 2, w - 2 * pad, height), int(side) | Qt::TextWordWrap, cell(c));
            x += w;
        }
        y += height;
        p.setPen(QPen(QColor(190, 190, 190), 0));
        p.drawLine(QPointF(0, y), QPointF(x, y));
        return true;
    };
    const auto titles = [&] {
        row(
            true, [&](int c) { return g.columns()[size_t(c)].heading(); }, [](int) { return GridLook(); });
    };
    newPage();
    if (const QString heading = headingOf(g); !heading.isEmpty()) {
        p.setFont(type(14, true));
        p.drawText(QRectF(0, y, page.width(), 22 * point), Qt::AlignCenter, heading);
        y += 28 * point;
    }
    titles();
    auto model = static_cast<GridModel *>(g.table()->model());
    for (int r : g.rows()) {
        const auto line = [&] {
            return row(
                false, [&](int c) { return shownText(g, r, c); }, [&](int c) { return model->look(r, c); });
        };
        if (!line()) { newPage(); titles(); line(); }
    }
    const auto sums = [&] { return row(true, [&](int c) { return g.total(c); }, [](int) { return GridLook(); }); };
    if (std::ranges::any_of(columns, [&](int c) { return !g.total(c).isEmpty(); }) && !sums()) { newPage(); titles(); sums(); }
    p.setPen(Qt::black);
    p.setFont(type(10, true));
    const QString printed = "Impreso: ";
    p.drawText(QPointF(0, y + 16 * point), printed);
    const double after = p.fontMetrics().horizontalAdvance(printed);
    p.setFont(type(8, false));
    p.drawText(QPointF(after, y + 16 * point), QDate::currentDate().toString("yyyy/MM/dd"));
}

void printGrid(GridView &g)
{
    QPrinter &printer = usualPrinter();
    printer.setPageMargins(QMarginsF(12, 12, 12, 12), QPageLayout::Millimeter);
    printer.setPageOrientation(QPageLayout::Portrait);
    const std::vector<double> widths = wantedWidths(g, printer);
    if (std::accumulate(widths.begin(), widths.end(), 0.0) > 1.2 * printer.pageRect(QPrinter::DevicePixel).width())
        printer.setPageOrientation(QPageLayout::Landscape);
    QPrintPreviewDialog preview(&printer, g.window());
    preview.setWindowTitle(headingOf(g));
    preview.resize(g.window()->size() * 0.9);
    QObject::connect(
        &preview, &QPrintPreviewDialog::paintRequested, [&](QPrinter *to) { guarded([&] { drawGrid(g, *to); }); });
    for (QAction *a : preview.findChildren<QAction *>())
        if (a->text() == QPrintPreviewDialog::tr("Print")) a->setShortcut(QKeySequence::Print);
    preview.exec();
}
