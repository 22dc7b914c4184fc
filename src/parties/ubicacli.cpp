// Where a customer is. On a map where the web engine is installed, else as two numbers.
//   Form::give(fdmter.nit_abrir, NIT.text()); Form::open("Tfubicacli");
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/installation.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include <QFile>
#include <QLibrary>
#include <QUrlQuery>

// The part that shows a page. Null where the web engine isn't installed.
static QFunctionPointer mapMaker() { return QLibrary::resolve(QCoreApplication::applicationDirPath() + "/map", "makeMap"); }

struct Tfubicacli : Form {
    const QString nit = std::exchange(fdmter.nit_abrir, {});
    DataSet Posicion{"Posicion"};
    Field &LATITUD = Posicion.memory("LATITUD", Kind::Amount, 4), &LONGITUD = Posicion.memory("LONGITUD", Kind::Amount, 4);
    QWidget *map = nullptr;

    Tfubicacli() : Form("Ubicación del cliente", mapMaker() ? QSize(640, 560) : QSize(440, 110))
    {
        LATITUD.minimum = -90;
        LATITUD.maximum = 90;
        LONGITUD.minimum = -180;
        LONGITUD.maximum = 180;
        const Row r = fdm.Quorvan.row("select CLIE_LATI, CLIE_LNGT from CLIENTES where TERC_NIT = ?", {nit});
        const bool known = !r[0].isNull() && !r[1].isNull();
        Posicion.open();
        LATITUD = known ? r[0] : Value(Amount("4.598"));
        LONGITUD = known ? r[1] : Value(Amount("-74.076"));

        map = openMap();
        content(Column(map ? *map : Line(Edit(LATITUD, "Latitud:"), Edit(LONGITUD, "Longitud:")),
            Line(Gap(), Button("F2:Grabar", [this] { save(); }), Button("Esc:Cancelar", [this] { close(); }))));
    }

    QWidget *openMap() const
    {
        const auto make = reinterpret_cast<QWidget *(*)(const QUrl &)>(mapMaker());
        const QString file = installedFile("ubicacli.html");
        if (!make || !QFile::exists(file)) return nullptr;
        QUrl page = QUrl::fromLocalFile(file);
        page.setQuery(QUrlQuery{{"lat", LATITUD.text()}, {"lng", LONGITUD.text()}});
        return make(page);
    }
    // what the page has in the field with this name
    QString chosen(const char *name) const
    {
        QString value;
        QMetaObject::invokeMethod(map, "value", Q_RETURN_ARG(QString, value), Q_ARG(QString, QString(name)));
        return value;
    }

    void save()
    {
        if (map) {
            LATITUD.type(chosen("latciu"));
            LONGITUD.type(chosen("lonciu"));
        }
        if (!LATITUD.isNull() && !LONGITUD.isNull())
            fdm.Quorvan.execute("update CLIENTES set CLIE_LATI = ?, CLIE_LNGT = ? where TERC_NIT = ?", {LATITUD, LONGITUD, nit});
        close();
    }
};
FORM(Tfubicacli)
