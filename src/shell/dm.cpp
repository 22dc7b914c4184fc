#include "dm.h"
#include "errors.h"
#include "toolkit/dataset.h"
#include "toolkit/messages.h"
#include <QRegularExpression>

void Tfdm::start()
{
    onError = ManejarError;
    DataSet::company = &Quorvan;
    Quorvan.insists = [] {
        return choose("El servidor dejó de responder mientras grababa, y no se sabe si alcanzó a grabar. Reintente hasta que vuelva. "
                      "Si no espera, busque lo que grababa antes de grabarlo otra vez.", {Answer::Retry, Answer::Abort}) == Answer::Retry;
    };
    DataSet::captions = [this](const QString &column) { return nombre_campo(column); };
    DataSet::capitals = [](const QString &column) {       // codes, also where a range of them begins and ends
        static const QRegularExpression codes("(^|_)(PREF|PREFSALREP|PREFENTREP|PREF_PRE|PREFIJO|VEHI_COD|VEHICULO|COPU_COD|COMIP)(_DESDE|_HASTA)?$");
        return codes.match(column).hasMatch();
    };
    DataSet::onFetch = [this](bool begins) { begins ? mostrar_mensaje() : quitar_mensaje(); };
}
