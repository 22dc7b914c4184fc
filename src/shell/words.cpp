#include "words.h"
#include "dm.h"

// Each word brings its blank along, so that DIECI and VEINTI join with the next one.
static QString hundreds(int n)
{
    static const char *const hundred[] = {"", "CIENTO ", "DOSCIENTOS ", "TRESCIENTOS ", "CUATROCIENTOS ", "QUINIENTOS ",
        "SEISCIENTOS ", "SETECIENTOS ", "OCHOCIENTOS ", "NOVECIENTOS "};
    static const char *const ten[] = {
        "", "DIECI", "VEINTI", "TREINTA ", "CUARENTA ", "CINCUENTA ", "SESENTA ", "SETENTA ", "OCHENTA ", "NOVENTA "};
    static const char *const small[] = {"", "UN ", "DOS ", "TRES ", "CUATRO ", "CINCO ", "SEIS ", "SIETE ", "OCHO ",
        "NUEVE ", "DIEZ ", "ONCE ", "DOCE ", "TRECE ", "CATORCE ", "QUINCE "};
    if (n == 100) return "CIEN ";
    const int rest = n % 100;
    const QString start = hundred[n / 100];
    if (rest <= 15) return start + small[rest];
    if (rest == 20) return start + "VEINTE ";
    return start + ten[rest / 10] + (rest > 30 && rest % 10 ? "Y " : "") + small[rest % 10];
}

static QString thousands(qint64 n)
{
    return (n >= 1000 ? hundreds(int(n / 1000)) + "MIL " : "") + hundreds(int(n % 1000));
}

static QString group(qint64 n, const char *one, const char *many)
{
    return n == 0 ? "" : thousands(n) + (n % 1000 == 1 ? one : many);
}

QString amountInWords(Amount amount, const CurrencyWords &names)
{
    constexpr qint64 million = 1000000;
    const qint64 cents = amount.scaledTo(2), whole = cents / 100;
    if (cents <= 0) return {};
    return group(whole / million / million, "BILLON ", "BILLONES ") +
           group(whole / million % million, "MILLON ", "MILLONES ") + thousands(whole % million) + names.currency +
           " " + (cents % 100 ? QString::number(cents % 100) + " " + names.fraction : QString()) + " " + names.ending;
}

QString Tfdm::numero_a_letras(Amount amount)
{
    const auto name = [&](const char *property) { return configuracion("GENERAL", "GENERAL", property); };
    if (amount <= Amount(0)) return {};
    return amountInWords(
        amount, {name("NOMBRE DE LA MONEDA A USAR EN LOS MONTOS EN LETRAS"),
                    name("FRACCION DE MONEDA EN MONTOS EN LETRAS"), name("FINAL DE LA CADENA DE MONTOS EN LETRAS")});
}
