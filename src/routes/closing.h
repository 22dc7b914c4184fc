// Closing a settled route sheet makes the returns, receipts and invoices that its rows stand for, with the save that stores them.
//   const SheetClosing closing({"DB"}, {"FM", "FB"});     // before it: how they will be posted. Cancelled where nobody chose that
//   Transaction save(fdm.Quorvan);
//   …                                                     // the sheet's rows
//   closing.make(sheet);                                  // a refusal names the line, and nothing is stored
//   save.commit();                                        // copies follow, and what could not be posted is told once
#pragma once
#include <QStringList>
#include <map>

class SheetClosing {
public:
    // the prefixes of what comes back, and of what was sold on the road
    SheetClosing(const QStringList &returns, const QStringList &sales);
    void make(int sheet) const;
private:
    std::map<std::pair<int, QString>, int> interfaces_;   // by type of document and prefix
};
