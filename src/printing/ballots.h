// Prints the raffle ballots that an invoice has earned, each as a job of its own.
#pragma once
#include "printform.h"
#include "sales.h"
#include "shell/dm.h"

class BallotForm : public PrintForm {
protected:
    using PrintForm::PrintForm;
    bool printBallots(int invoice)                        // false: it has none
    {
        const Rows ballots = fdm.Quorvan.select("select * from IMPR_SORTEO(?)", {invoice});
        Print p(ballotPrint());
        for (const Row &r : ballots) {
            const QString prefix = r["PREF"].text();
            Rows one;
            one.push_back(r);
            p.load(invoice, one);
            if (arrange(p, Layout::read(fdm.Quorvan, 84, prefix.isEmpty() ? QString("0000") : prefix),
                    "No se encontró el formato de impresión del sorteo con prefijo " + prefix))
                put(p, p.printer());
        }
        return !ballots.empty();
    }
};
