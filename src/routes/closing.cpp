#include "closing.h"
#include "accounting/posting.h"
#include "sales/copies.h"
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
    const Rows made = fdm.Quorvan.execute("select TYPE, ID, PROBLEM from CLOSE_SHEET(?)", {sheet});
    std::vector<OwedCopy> owed;
    QStringList wrong;
    const bool invoices = owesCopies(31), returns = owesCopies(33);
    for (const Row &r : made) {
        const int type = int(r[0].integer());
        if (!r[2].isEmpty()) wrong << r[2].text();
        if ((type == 31 && invoices) || (type == 33 && returns))
            for (OwedCopy &c : owedCopies(type, int(r[1].integer()))) owed.push_back(std::move(c));
    }
    fdm.Quorvan.afterCommit([owed, wrong] {
        sendBeside(owed);
        if (!wrong.isEmpty())
            tell(QString::number(wrong.size()) + " documentos presentaron errores en la contabilización: " + wrong[0]);
    });
}
