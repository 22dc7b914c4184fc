#include "posting.h"
#include "dmcnt.h"
#include "preginterfaz.h"
#include "shell/dm.h"
#include "shell/handoff.h"

struct InterfaceTable { const char *name, *columns, *account = ""; };    // a bank has interfaces by account
static const InterfaceTable sales{"INTERFAZ_VENTAS", "INVE"}, cash{"INTERFAZ_CAJA", "INCJ"},
    bank{"INTERFAZ_BANCOS", "INBC", " and CUBA_COD = :CUENTA"};

struct Posted {
    int type;
    const char *name;                                     // AMOUNTS_<name> in the database
    const InterfaceTable &interfaces;
};

static const Posted documents[] = {
    {31, "FACTURA", sales},
    {32, "REMICLIE", sales},
    {33, "DEVOLCLI", sales},
    {61, "RECICAJA", cash},
    {64, "CONSIGNATAR", cash},
    {71, "CONSIGNA", bank},
    {81, "REDENCION", sales},
};

static const Posted &posted(int type)
{
    for (const Posted &p : documents) if (p.type == type) return p;
    throw std::runtime_error("documents of type " + std::to_string(type) + " are not posted");
}

static QString interfacesOf(int type)
{
    const InterfaceTable &t = posted(type).interfaces;
    return QString("select %2_ID ID, %2_NOMBRE NOMBRE from %1 where TIDO_COD = :TIPO and PREF_PRE = :PREFIJO%3 order by 1")
        .arg(t.name, t.columns, t.account);
}

int unica_interfaz(int type, const QString &prefix, const Value &bankAccount)
{
    Values of{type, prefix};
    if (*posted(type).interfaces.account) of.push_back(bankAccount);
    const Rows all = fdm.Quorvan.select(interfacesOf(type), of);
    return all.size() == 1 ? int(all[0][0].integer()) : 0;
}

int abre_interfaz(int type, const QString &prefix, bool ask, const Value &bankAccount)
{
    Tfpreginterfaz choice(interfacesOf(type), {{"TIPO", type}, {"PREFIJO", prefix}, {"CUENTA", bankAccount}});
    if (choice.CInterfaz.isEmpty())
        tell("No se han definido interfaces para el documento. No podrá grabar hasta no definirla.");
    if (!ask || choice.CInterfaz.isEmpty()) return 0;
    return choice.CInterfaz.count() == 1 || choice.exec() == Form::Ok ? int(choice.ID.integer()) : 0;
}

static const char *const wrong = "Se presentaron los siguientes errores en la contabilización: ";

// The key of the entries; with "confirm" they become a voucher.
static int post(int type, int id, int interfaz, QDate date, bool confirm)
{
    handoff.revisar_comprobante = false;
    const Rows result = fdm.Quorvan.execute("select ERRORES, VER, IDCNT, BOOK from POST_DOCUMENT(?, ?, ?, ?, ?)",
        {posted(type).name, id, interfaz, date, confirm ? "S" : "N"});
    if (result.empty()) return 0;
    const Row &r = result[0];
    if (r[0].integer() > 0) {
        QString text = wrong;
        for (const Row &e :
            fdm.Quorvan.select("select ERRO_CODIGO, ERRO_CADENA from ERRORES where ERRO_TIPODOC = ? and ERRO_IDDOC = ?",
                {type + (r[3].text() == "S" ? 1000 : 0), id}))
            text += e[0].text() + ":" + e[1].text() + " ";
        fdm.Quorvan.afterCommit([text] { tell(text); });  // nobody waits for an answer while others wait for the document
    }
    handoff.revisar_comprobante = r[1].text() == "S";
    return int(r[2].integer());
}

int contabilice(int type, int id, int interfaz, QDate date) { return post(type, id, interfaz, date, false); }

QString confirme_contabilizacion(int entries)
{
    if (!entries) return {};
    const QString problems = fdm.Quorvan.execute("execute procedure CONTABILIZA_PENDIENTE(?)", {entries})[0][0].text();
    return problems.isEmpty() ? QString() : wrong + problems;
}

// A review that is given up leaves the voucher as it was.
static void review(int type, int id)
{
    handoff.tipo_contabiliza = type;
    handoff.id_contabiliza = id;
    if (const auto form = Form::make("Tfcontabiliza")) form->exec();
}

// Also what is to be reviewed becomes a voucher: the program may end before somebody did it.
void contabilizar(int type, int id, int interfaz, QDate date)
{
    if (post(type, id, interfaz, date, true) && handoff.revisar_comprobante)
        fdm.Quorvan.afterCommit([=] { guarded([=] { review(type, id); }); });
}

void abrir_contabilidad(int type, int id, const QString &prefix, QDate date)
{
    const Value voucher = fdm.Quorvan.value(
        "select ENCO_CONSEC from COMPROBANTE_ENCABEZADO where ENCO_TIPOREF = ? and ENCO_IDREF = ?", {type, id});
    if (voucher.isNull()) {
        if (fdm.closed(date.toString("yyyyMMdd"))) return;
        if (const int interfaz = abre_interfaz(type, prefix, true)) contabilizar(type, id, interfaz, date);
        return;
    }
    fdmcnt.openVoucher(voucher.text());
}
