// Files of other programs: each record as it stands in its line, and what was said of it.
#include "sample.h"
#include "toolkit/textfile.h"
#include <QTemporaryFile>

static QStringList records(const QByteArray &content, TextFile::Format format = {})
{
    QTemporaryFile f;
    if (!f.open() || f.write(content) != content.size()) return {"?"};
    f.close();
    TextFile file(f.fileName(), format);
    QStringList all;
    while (file.next()) {
        QString record = QString::number(file.line()) + ":";
        for (int i = 0; i < 4; ++i) record += file[i] + "|";
        all << record;
    }
    return all;
}

TEST(TextFiles, ARecordHoldsWhatStandsInItsLine)
{
    const TextFile::Format plain, quoted{.quote = '"'}, wide{.separator = '\\', .quote = '"', .wideSeparator = true};
    const struct { QByteArray file; TextFile::Format format; QStringList records; } cases[] = {
        {"\"Ruiz, Ana\",12\r\n", quoted, {"1:Ruiz, Ana|12|||"}},
        {"a\"\"b,c\n", quoted, {"1:ab|c|||"}},
        {"a\"\"b,c\n", plain, {"1:a\"\"b|c|||"}},
        {"a,b,c\r\nd,e\r\n", plain, {"1:a|b|c||", "2:d|e|||"}},          // nothing is left of the record before
        {"a\rb\n\n\r\nc", plain, {"1:a||||", "2:b||||", "5:c||||"}},
        {"\"a,b\nc,d", quoted, {"1:a,b||||", "2:c|d|||"}},               // an open quote costs its own line alone
        {"123\\,456\\,789\n1\\\n2", wide, {"1:123|456|789||", "2:1||||", "3:2||||"}},
        {"\x93" "A\x94 \x96 \xd1\xf1 \x80" "5\n", plain, {"1:\"A\" - Ññ EUR5||||"}},
        {"\xef\xbb\xbf" "5\xc3\xb1,CAF\xc9,\xe2\x80\x9c" "A\xe2\x80\x9d\n", plain, {"1:5ñ|CAFÉ|\"A\"||"}},   // UTF-8 beside the other
        {",\n", plain, {"1:||||"}},
        {"", plain, {}},
    };
    for (const auto &c : cases) EXPECT_EQ(records(c.file, c.format), c.records) << c.file.toStdString();
}

TEST(TextFiles, WhatIsTooLongEndsTheReadingWithItsLine)
{
    EXPECT_EQ(records(QByteArray(255, 'x')).size(), 1);
    EXPECT_EQ(records(QByteArray(50, ',')).size(), 1);
    const auto error = [](const QByteArray &file) -> std::string {
        try { records(file); } catch (const std::exception &e) { return e.what(); }
        return {};
    };
    EXPECT_EQ(error("a\n" + QByteArray(256, 'x')), "Línea 2: un campo tiene más de 255 caracteres.");
    EXPECT_EQ(error(QByteArray(51, ',')), "Línea 1: hay más de 51 campos.");
    EXPECT_THROW(TextFile("/no/hay", {}), std::runtime_error);
}

TEST(TextFiles, NobodyIsTalkedToWhileARunLasts)
{
    Gathered told;
    told.line = 3;
    tell("El artículo está inactivo.");
    EXPECT_TRUE(ask("Artículo repetido, ¿continuar?"));
    EXPECT_FALSE(confirm("¿Eliminar?"));
    told.line = 4;
    guarded([] { throw std::runtime_error("No hay lista"); });
    ASSERT_EQ(told.said.size(), 2);
    EXPECT_EQ(told.said[1].line, 4);
    EXPECT_EQ(told.said[1].text, "No hay lista");
}
