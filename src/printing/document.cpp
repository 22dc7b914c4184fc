#include "document.h"
#include "print.h"
#include "shell/dm.h"
#include <QLocale>

Term::Term(const char *column) : value_([column](Print &p) { return p[column]; }) {}

Term found(const QString &sql) { return [sql](Print &p) { return p.find(sql); }; }

Term given(const char *name) { return [name](Print &p) { return p.given.value(name); }; }

Term longDate(Term date)
{
    return [date](Print &p) {
        return Value(QLocale(QLocale::Spanish, QLocale::Colombia).toString(date(p).date(), "dddd, MMMM d, yyyy"));
    };
}

Term monthOf(Term date)
{
    return [day = longDate(date)](Print &p) { return Value(day(p).text().section(' ', 1, 1)); };
}

// They name the company's currency, whatever the layout.
Term inWords(Term amount)
{
    return [amount](Print &p) { return p.foreign() ? Value() : Value(fdm.numero_a_letras(amount(p).amount())); };
}

Term barred(Term code)
{
    return [code](Print &p) {
        const Value v = code(p);
        return v.isEmpty() ? v : Value('*' + v.text() + '*');
    };
}

Term sum(Term value)
{
    return [value](Print &p) {
        Value total;
        p.eachRow([&] { if (const Value v = value(p); !v.isNull()) total = total.amount() + v.amount(); });
        return total;
    };
}

Term ofBlock(int block, const char *column)
{
    return [=](Print &p) { return p.block(block).empty() ? Value() : p.block(block).front()[column]; };
}

Term registered(const char *column)
{
    return found(QString("select first 1 %1 from AUDITORIA where TIDO_COD = :TYPE and AUDI_OPER = 'I' "
                         "and AUDI_IDDOC = :ID order by AUDI_ID desc")
                     .arg(column));
}

// The company's own, unless the user works in a branch.
static Term ours(QString Tfdm::*company, const char *branch)
{
    const Term there = found(QString("select %1 from SUCURSALES where SUCU_ID = :BRANCH").arg(branch));
    return [company, there](Print &p) { return fdm.sucursal ? there(p) : Value(fdm.*company); };
}

const PrintItems &commonItems()
{
    static const PrintItems items{
        {"NOMBRE USUARIO", text([](Print &) { return Value(fdm.nombre_usuario); })},
        {"CODIGO USUARIO", text([](Print &) { return Value(fdm.usuario); })},
        {"NUMERO PAGINA", text([](Print &p) { return Value(p.page()); })},
        {"FECHA REGISTRO", text(registered("AUDI_FECHA"))},
        {"HORA REGISTRO", text(registered("AUDI_HORA"))},
        {"USUARIO REGISTRO", text([](Print &p) {
            const QString user = registered("AUDI_USUARIO")(p).text();
            return user.isEmpty() ? Value() : Value(fdm.valide_usuario(user));
        })},
        {"NOMBRE COMPANIA", text(ours(&Tfdm::nombre_compania, "SUCU_NOMBRE"))},
        {"DIR COMPANIA", text(ours(&Tfdm::direccion_compania, "SUCU_DIRECCION"))},
        {"TELS COMPANIA", text(ours(&Tfdm::telefonos_compania, "SUCU_TELEFONOS"))},
        {"NIT COMPANIA", text([](Print &) { return Value(fdm.nit_compania); })},
        {"ENCABEZA COMPANIA", text([](Print &) { return Value(fdm.encabezado_compania); })},
        {"LOGO COMPANIA", {PrintSource::Picture, [](Print &) { return Value(fdm.logo_compania); }}},
    };
    return items;
}

PrintedBlock accounts()
{
    return {.rows = "IMPR_CONTABILIZACION(:TYPE, :ID)",
        .items = {
            {"CUENTA CONTABLE", text("CUENTA")},
            {"NOMBRE CUENTA CONTABLE", text("NOMCUENTA")},
            {"TERCERO CONTABLE", text("NIT")},
            {"NOMBRE TERCERO CONTABLE", text("NOMTERC")},
            {"CONCEPTO CONTABLE", text("CONCEPTO")},
            {"REFERENCIA CONTABLE", text("REF")},
            {"CENTRO CONTABLE", text("PROY")},
            {"SUBCENTRO CONTABLE", text("CENTRO")},
            {"AUXILIAR CENTRO CONTABLE", text("SUBC")},
            {"BASE CONTABLE", number("BASE")},
            {"PORCENTAJE CONTABLE", number("PORC")},
            {"DEBITO CONTABLE", number("DEBITO")},
            {"CREDITO CONTABLE", number("CREDITO")},
        }};
}
