#include "dm.h"

Tfdm fdm;

void Tfdm::grabe_auditoria(bool login)
{
    Quorvan.execute("insert into AUDITORIA (TIDO_COD, AUDI_IDDOC, AUDI_OPER, AUDI_COD) values (?, 0, 'I', ?)",
                    {login ? 198 : 199, modulo});
}
