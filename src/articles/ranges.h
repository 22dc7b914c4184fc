// Which articles: the ranges that price lists, formulas, labels and reports ask for.
//
//   ArticleRanges rangos{"Fabricantes:", "Marcas:"};
//   content(Column(Heading(" Rango de artículos"), rangos.box(), …));
#pragma once
#include "shell/ranges.h"

struct ArticleRanges : Ranges {
    // as this form calls brands and sub-brands; without a title it lacks the latter
    ArticleRanges(const QString &brands, const QString &subBrands = {});
    // either by family, group and subgroup, or by manufacturer and brand
    void byMaker(bool yes);
    Range &articles = add("ARTI_COD", "Artículos:");
    Range *families, *groups, *subgroups, *makers, *brands = nullptr;
private:
    DataSet CFamilia{"CFamilia"}, CGrupos{"CGrupos"}, CSubgrupos{"CSubgrupos"}, CMarcas{"CMarcas"}, CSubmarca{"CSubmarca"};
};
