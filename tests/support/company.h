// A company of its own for each test: the demonstration databases, freshly copied, with the supervisor logged in.
//   struct Prices : Company {};
//   TEST_F(Prices, …) { set("FACTURACION", "ARTICULOS", "VER COSTOS EN CONSULTA DE PRECIOS", "NO"); … }
#pragma once
#include "shell/dm.h"
#include "shell/status.h"
#include "support/support.h"
#include "toolkit/messages.h"

struct Company : testing::Test {
    Company();
    ~Company() override;                                  // fails the test when an announced question never came
    void enter(const QString &user);                      // SUPERVISOR may do all; CAJERO, VENDEDOR1 and VENDEDOR2 less
    void kill(QProcess &till);                            // nobody is logged in afterwards
    void set(const QString &module, const QString &category, const QString &property, const QString &value);
    Value value(const QString &sql, const Values &values = {}) { return fdm.Quorvan.value(sql, values); }
    // as the owner of the databases: fdm.Quorvan may do no more than forms need
    void execute(const QString &sql, const Values &values = {});
    void emptyBooks();                                    // without the vouchers of the demonstration
    void expectSound() { ::expectSound(fdm.Quorvan); }
    // "Laser bodega/Factura de venta No. FB00000001 (1)": a printer, a job, its copy
    QStringList printed() const;
    const QString root;                                   // holds "datos", and is the folder of the installation
    Connection owner;                                     // closed before a server takes the databases for itself
};

struct Recorded : StatusLine {                            // what the status line shows, while this lives
    void draw(Kind k, const QString &text) override { seen << QString::number(k) + text; }
    QString last() const { return seen.value(seen.size() - 1); }
    QStringList seen;
};
