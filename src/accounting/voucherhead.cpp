#include "voucherhead.h"
#include "services/dmcnt.h"
#include "shell/numbering.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

VoucherHead::VoucherHead(DataSet &of, const char *date)
    : TICO_COD(of["TICO_COD"]), PRCO_PREF(of["PRCO_PREF"]), ENCO_NUMERO(of["ENCO_NUMERO"]), FECHA(of[date]), of_(of)
{
    CTipos.select("select * from TIPO_COMPROBANTE order by TICO_COD").open();
    CPrefijos.select("select * from PREFIJOS_CONTA order by PRCO_PREF").open();
    PRCO_PREF.within(TICO_COD, CPrefijos["TICO_COD"]);
    TICO_COD.onChange([this] { chooseType(); });
    PRCO_PREF.onChange([this] { number(); });
    ENCO_NUMERO.onChange([this] {
        try { takeNumber(ENCO_NUMERO, 6); } catch (const Cancelled &) {
            ENCO_NUMERO.clear();
            throw;
        }
    });
    ENCO_NUMERO.length = 6;
    periodo.open();
    ANO = fdmcnt.ano_trabajo;
    MES = fdm.meses[fdmcnt.mes_trabajo + 1];
    DIA = 1;
    ANO.readOnly = MES.readOnly = true;
    of.afterInsert([this] {
        FECHA = fdmcnt.compone_fecha(int(DIA.integer()));
        usualType();
    });
    DIA.onChange([this] {
        FECHA = fdmcnt.compone_fecha(int(DIA.integer()));
        DIA = FECHA.text().right(2).toInt();
    });
}

QWidget &VoucherHead::box()
{
    return Line(Lookup(TICO_COD, "Tipo:", CTipos["TICO_COD"], {&CTipos["TICO_COD"], &CTipos["TICO_NOM"]})
                    .width(80)
                    .onEnter([this] { usualType(); }),
        Lookup(PRCO_PREF, " ", CPrefijos["PRCO_PREF"], {&CPrefijos["PRCO_PREF"]}).width(80).onLeave([this] {
            if (ENCO_NUMERO.isEmpty()) number();
        }),
        Edit(ENCO_NUMERO, "Número:").width(90),
        Edit(DIA, "Día:").width(50),
        Edit(ANO, " ").width(50),
        Edit(MES, " ").width(90));
}

void VoucherHead::usualType()
{
    if (TICO_COD.isEmpty() && !CTipos.isEmpty()) TICO_COD = CTipos["TICO_COD"].at(0);
}

void VoucherHead::chooseType()
{
    ENCO_NUMERO.clear();
    if (TICO_COD.isEmpty()) return;
    std::vector<Value> prefixes;
    CPrefijos.eachRow([&] { if (PRCO_PREF.offers()) prefixes.push_back(CPrefijos["PRCO_PREF"]); });
    PRCO_PREF.enabled = prefixes.size() > 1;
    if (!prefixes.empty()) PRCO_PREF = prefixes[0];
    else {
        TICO_COD.clear();
        tell("Debe registrar antes los prefijos.");
    }
}

void VoucherHead::number()
{
    CPrefijos.eachRow([this] {
        if (PRCO_PREF.offers() && CPrefijos["PRCO_PREF"].value() == PRCO_PREF.value())
            ENCO_NUMERO = CPrefijos["PREF_NUMERO"].text().trimmed();
    });
}

void VoucherHead::store(const QString &posting, const std::vector<const Field *> &values)
{
    for (const Field *f : {&TICO_COD, &PRCO_PREF})
        if (f->isEmpty()) refuseAt(*f, "Indique el tipo y el prefijo del comprobante.");
    try {
        Transaction save(fdm.Quorvan);
        of_.applyUpdates();
        Values all;
        for (const Field *f : values) all.push_back(*f);
        fdm.Quorvan.execute(posting, all);
        save.commit();
    } catch (const DatabaseError &e) {
        DataError refused(of_, DataError::Refused, e.message);
        refused.fault = e.fault;
        throw refused;
    }
}
