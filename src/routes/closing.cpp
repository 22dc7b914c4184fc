#include "closing.h"
#include "sales/copies.h"
#include "services/posting.h"
#include "shell/dm.h"
#include "toolkit/messages.h"

SheetClosing::SheetClosing(const QStringList &returns, const QStringList &sales)
{
    for (const auto &[type, prefixes] : {std::pair{33, returns}, {31, sales}})
        for (const QString &prefix : prefixes) {
            if (prefix.isEmpty() || interfaces_.contains({type, prefix})) continue;
            const int chosen = abre_interfaz(type, prefix, true);
            if (!chosen) throw Cancelled();
            interfaces_[{type, prefix}] = chosen;
        }
}

void SheetClosing::make(int sheet) const
{
    for (const auto &[of, chosen] : interfaces_)
        fdm.Quorvan.execute("select rdb$set_context('USER_TRANSACTION', ?, ?) from RDB$DATABASE",
            {"INTERFAZ" + QString::number(of.first) + of.second, QString::number(chosen)});
    const Row wrong = fdm.Quorvan.execute("select count(PROBLEM), min(PROBLEM) from CLOSE_SHEET(?)", {sheet}).at(0);
    std::vector<OwedCopy> owed;
    for (const int type : {31, 33}) {
        if (!owesCopies(type)) continue;
        for (const Row &made : fdm.Quorvan.select("select ID from SHEET_DOCUMENTS where TIDO_COD = ? order by ID", {type}))
            for (OwedCopy &c : owedCopies(type, int(made[0].integer()))) owed.push_back(std::move(c));
    }
    fdm.Quorvan.afterCommit([owed, wrong] {
        sendBeside(owed);
        if (wrong[0].integer() > 0)
            tell(wrong[0].text() + " documentos presentaron errores en la contabilización: " + wrong[1].text());
    });
}
