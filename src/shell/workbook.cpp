// A data set as a workbook: names first, then every row as text.
#include "dm.h"
#include "toolkit/dataset.h"
#include <QCoreApplication>
#include <QFile>
#include <xlsxwriter.h>

void Tfdm::archivo_excel(const QString &file, const DataSet &data)
{
    const QString path = QCoreApplication::applicationDirPath() + '/' + file;
    lxw_workbook *book = workbook_new(QFile::encodeName(path));
    lxw_worksheet *sheet = workbook_add_worksheet(book, "None");
    std::vector<qsizetype> widths(data.columns().size());
    lxw_row_t row = 0;
    const auto write = [&](const std::function<QString(const Field &)> &text) {
        for (size_t c = 0; c < widths.size(); ++c) {
            const QString t = text(*data.columns()[c]);
            worksheet_write_string(sheet, row, lxw_col_t(c), t.toUtf8(), nullptr);
            widths[c] = std::max(widths[c], t.size());
        }
        ++row;
    };
    write([](const Field &f) { return f.name; });
    data.eachRow([&] { write([](const Field &f) { return f.text(); }); });
    for (size_t c = 0; c < widths.size(); ++c)
        worksheet_set_column(
            sheet, lxw_col_t(c), lxw_col_t(c), double(std::min<qsizetype>(widths[c], 100)) + 2, nullptr);
    if (workbook_close(book) != LXW_NO_ERROR)
        throw std::runtime_error("No se pudo escribir el archivo " + path.toStdString());
}
