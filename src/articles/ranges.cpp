#include "ranges.h"
#include "services/dmart.h"

ArticleRanges::ArticleRanges(const QString &brands, const QString &subBrands)
{
    articles.searches([](const QString &typed) { return fdmArt.pickArticle(typed); });

    CFamilia.from(fdmArt.TFamilia).onlyRead();
    CGrupos.from(fdmArt.TGrupos).detailOf(CFamilia, {"FAIN_COD"}).onlyRead();
    CSubgrupos.from(fdmArt.TSubgrupos).detailOf(CGrupos, {"FAIN_COD", "GRIN_COD"}).onlyRead();
    families = &add("FAIN_COD", "Familias:").among(CFamilia["FAIN_COD"], CFamilia["FAIN_NOM"]);
    groups = &add("GRIN_COD", "Grupos:").among(CGrupos["GRIN_COD"], CGrupos["GRIN_NOM"]).within(*families);
    subgroups = &add("SGIN_COD", "Subgrupos:").among(CSubgrupos["SGIN_COD"], CSubgrupos["SGIN_NOM"]).within(*groups);
    CFamilia.open();

    CMarcas.from(fdmArt.TMarcas).onlyRead();
    CSubmarca.from(fdmArt.TSubmarca).detailOf(CMarcas, {"MARC_COD"}).onlyRead();
    makers = &add("MARC_COD", brands).among(CMarcas["MARC_COD"], CMarcas["MARC_NOM"]);
    if (!subBrands.isEmpty())
        this->brands = &add("ARTI_SUBM", subBrands).among(CSubmarca["SUBM_COD"], CSubmarca["SUBM_NOM"]).within(*makers);
    CMarcas.open();
}

void ArticleRanges::byMaker(bool yes)
{
    for (Range *r : {families, groups, subgroups}) r->show(!yes);
    for (Range *r : {makers, brands}) if (r) r->show(yes);
}
