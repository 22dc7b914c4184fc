#include "fields.h"

// ---- which values are fields

#define VALUE(name) f(v.name, #name)
template <class Line, class F> static void given(Line &v, F f)
{
    VALUE(CANT), VALUE(FACTOR), VALUE(PRUNIT), VALUE(RECARGO), VALUE(DTOPORC), VALUE(DTO1), VALUE(DTO2), VALUE(DTO3);
    VALUE(INALCP), VALUE(BASE), VALUE(PORCBASE);
}
template <class Line, class F> static void calculated(Line &v, F f)
{
    VALUE(IVAPORC), VALUE(CONSUMO), VALUE(DTOMONTO), VALUE(DTOM1), VALUE(DTOM2), VALUE(DTOM3), VALUE(PrNeto);
    VALUE(INALCM), VALUE(IVAMONTO), VALUE(TOTAL);
}
template <class Foot, class F> static void givenAtFoot(Foot &v, F f)
{
    VALUE(DTOPOR), VALUE(ADICIONAL), VALUE(RTFTEPOR), VALUE(RTIVAPOR), VALUE(RTICAPOR), VALUE(ANTICIPO), VALUE(DTOFPOR);
}
template <class Foot, class F> static void calculatedAtFoot(Foot &v, F f)
{
    VALUE(SUBTOTAL), VALUE(DTOMONTO), VALUE(DTOIT1), VALUE(DTOIT2), VALUE(DTOIT3), VALUE(IVAMONTO), VALUE(DEC2799),
        VALUE(EXTRA);
    VALUE(TOTAL), VALUE(RTCREE), VALUE(RTFTEMONTO), VALUE(RTIVAMONTO), VALUE(RTICAMONTO), VALUE(RTCREEM),
        VALUE(DTOFMONTO);
}
#undef VALUE

static const std::map<QString, QString> otherNames{
    {"COTI_IVAINC", "COTI_IMPTOS"}, {"COTI_DTOPOR", "COTI_DTOPORC"}, {"DVDE_INALCM", "DVDE_INACM"},
    {"PEDI_RTFTEPOR", "PEDI_RTFTEPORC"}, {"PEDI_RTIVAPOR", "PEDI_RTIVAPORC"}, {"PEDI_RTICAPOR", "PEDI_RTICAPORC"},
    {"DEVT_RTFTEPOR", "DEVT_RTFTEPORC"}, {"DEVT_RTIVAPOR", "DEVT_RTIVAPORC"}, {"DEVT_RTICAPOR", "DEVT_RTICAPORC"},
};

QString SalesFields::column(const QString &name) const
{
    // of another table: PTVT_ID; or of none: PrNeto
    if (name.contains('_') || name != name.toUpper()) return name;
    const auto other = otherNames.find(prefix_ + name);
    return other == otherNames.end() ? prefix_ + name : other->second;
}

Field &SalesFields::field(const char *name, Kind kind) const { return set_.optional(column(name), kind); }

Field *SalesFields::find(const char *name) const
{
    if (const auto known = found_.find(std::string_view(name)); known != found_.end()) return known->second;
    const auto found = found_.emplace(name, nullptr).first;
    const QString column = this->column(name);
    for (Field *f : set_.columns()) if (f->name == column && !f->missing) return found->second = f;
    return nullptr;
}

// ---- reading and writing

static auto into(const SalesFields &fields)
{
    return [&](auto &value, const char *name) { if (const Field *f = fields.find(name)) value = f->amount(); };
}
static auto from(const SalesFields &fields)
{
    return [&](Amount value, const char *name) {
        if (Field *f = fields.find(name)) f->put(value);
    };
}

void SalesFields::read(SalesHeader &h) const
{
    h.IVAINC = find("IVAINC")->text() != "N";
    h.PTVT_ID = find("PTVT_ID")->text();
}

void SalesFields::read(SalesLine &l) const
{
    l.ARTI_COD = find("ARTI_COD")->text();
    l.REFERENCIA = find("REFERENCIA")->text();
    given(l, into(*this));
    calculated(l, into(*this));
}

void SalesFields::read(SalesFoot &f) const
{
    givenAtFoot(f, into(*this));
    calculatedAtFoot(f, into(*this));
}

void SalesFields::write(const SalesLine &l) const { calculated(l, from(*this)); }
void SalesFields::write(const SalesFoot &f) const { calculatedAtFoot(f, from(*this)); }

LineSums SalesFields::sums() const
{
    LineSums sums;
    SalesLine line;
    set_.eachRow([&] { read(line); sums.add(line); });
    return sums;
}

void SalesFields::priceByGroup(
    const std::function<QString(const QString &)> &group, const std::function<void(Amount)> &price) const
{
    std::map<QString, QString> groups;                    // of the articles
    std::map<QString, Amount> quantities;                 // of the groups
    SalesLine line;
    const auto sells = [&] { read(line); return !line.ARTI_COD.isEmpty() && line.CANT != 0; };
    set_.eachRow([&] {
        if (!sells()) return;
        auto [of, isNew] = groups.try_emplace(line.ARTI_COD);
        if (isNew) of->second = group(line.ARTI_COD);
        quantities[of->second] += line.CANT * line.FACTOR;
    });
    set_.changeEach([&] { if (sells()) price(quantities[groups[line.ARTI_COD]]); });
}
