// The columns of a sales document's lines, described once for editors and consultations. A form names those it has, in its order,
// and only the titles that are its own:
//   Grid(CDetalle, lineColumns([this](const char *name) -> Field & { return line(name); }, {{"CODBAR"}, {"PRUNIT", "Precio Unit."}, …}))
// What a setting hides, and what the document's table lacks, stays away.
#pragma once
#include "toolkit/grid.h"

struct LineColumn { const char *name, *title = nullptr; };
std::vector<GridColumn> lineColumns(
    const std::function<Field &(const char *name)> &line, const std::vector<LineColumn> &wanted);
