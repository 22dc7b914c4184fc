// Colleagues write to each other: who is there, what was said, and a new message.
#include "database/beside.h"
#include "dm.h"
#include "handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"
#include <QTimer>

struct Tfmensaje : Form {
    DataSet CUsuarios{"CUsuarios"}, CHistoria{"CHistoria"}, CMensaje{"CMensaje"};
    FIELDS(CUsuarios, USUARIO, NOMBRE, FECCON)
    FIELDS(CHistoria, EOS, FECHA, HORA, MENSAJE, LEIDO)
    FIELDS(CMensaje, MENS_ID, MENS_DESTINO, MENS_MENSAJE, MENS_NIVEL, MENS_LEIDO, MENS_RESPUESTA)
    Field &CONECTADO = CUsuarios.calculated("CONECTADO", Kind::Text,
        [this] { return Value(FECCON.date() == QDate::currentDate() ? "S" : "N"); });
    const QString author = std::exchange(handoff.autor_respuesta, {}), answered = std::exchange(handoff.id_respuesta, {});
    Panel *whole = nullptr;
    QTimer again;
    Beside server{fdm.Quorvan};

    Tfmensaje() : Form("Mensaje instantáneo", {795, 420})
    {
        CUsuarios.on(fdm.ConGeneral)
            .select("select U.USUA_COD USUARIO, USUA_NOMBRE NOMBRE, FECCON from USUARIO U join COMPANIA_USUARIO C "
                    "on C.USUA_COD = U.USUA_COD where COMP_COD = :COMP order by USUA_NOMBRE")
            .key({"USUARIO"})
            .onlyRead();
        CUsuarios.parameters["COMP"] = fdm.cod_compania;
        CHistoria.select("select EOS, FECHA, HORA, MENSAJE, LEIDO from HISTORIA_MENSAJES(:YO, :COLEGA)").firstRows(100).onlyRead();
        CHistoria.parameters["YO"] = fdm.usuario;
        CMensaje.select("select * from MENSAJERIA where MENS_ID = 0");

        const auto sign = [](const char *yes, const char *no) {
            return [=](const Value &v) { return QString::fromUtf8(v.text() == "S" ? yes : no); };
        };
        GridView &colleagues = Grid(CUsuarios,
            {GridColumn(CONECTADO, "").format(sign("●", "○")), GridColumn(NOMBRE, "Nombre").letters(20)})
                                   .chosen([this] { go(MENS_MENSAJE); });
        colleagues.setFixedWidth(240);
        content(Column(Line(colleagues,
                           Grid(CHistoria,
                               {GridColumn(EOS, "").format(sign("→", "←")),
                                   {FECHA, "Fecha"},
                                   {HORA, "Hora"},
                                   GridColumn(MENSAJE, "Mensaje").letters(28),
                                   GridColumn(LEIDO, "Leído").check()})
                               .sorts()
                               .chosen([this] { if (!CHistoria.isEmpty()) whole->open(); })),
            Line(Memo(MENS_MENSAJE, "Nuevo mensaje:"),
                Choice(MENS_NIVEL, "Prioridad:", {{3, "Normal"}, {2, "Media"}, {1, "Alta"}})),
            Line(Gap(), Button("F2:Enviar", [this] { send(); }), Button("Esc:Cancela", [this] { forget(); }))));
        whole = &panel("Mensaje", Column(Memo(MENSAJE), Line(Gap(), Button("cerrar", [this] { whole->close(); }))));

        CMensaje.afterInsert([this] {
            MENS_ID = MENS_RESPUESTA = 0;
            MENS_LEIDO = "N";
            MENS_NIVEL = 3;
        });
        CMensaje.open();
        CMensaje.append();
        CUsuarios.open();
        if (!author.isEmpty() && !CUsuarios.locate(USUARIO, author)) {
            tell("Quien escribió el mensaje ya no trabaja en esta compañía.");
            throw Cancelled();
        }
        talk();
        CUsuarios.afterScroll([this] { talk(); });
        colleagues.go(NOMBRE);                            // typed letters look for one
        if (!author.isEmpty()) QTimer::singleShot(0, this, [this] { go(MENS_MENSAJE); });
        again.setSingleShot(true);
        again.setInterval(15000);
        again.callOnTimeout([this] {                      // a server that doesn't answer holds nobody up
            server.ask([this](Connection &own) {
                own.value("select 1 from RDB$DATABASE");
                return [this] { look(); again.start(); };
            }, [this](const QString &) { again.start(); });
        });
        again.start();
    }
    void talk()                                           // with whom the cursor is on
    {
        if (CHistoria.isOpen() && CHistoria.parameters["COLEGA"] == USUARIO.value()) return;
        CHistoria.parameters["COLEGA"] = USUARIO;
        CHistoria.reopen();
    }
    void look()                                           // who has come, and what they have written since
    {
        if (QApplication::activeModalWidget() || fdm.Quorvan.inTransaction() || whole->isOpen()) return;
        if (!fdm.Quorvan.isOpen()) return;
        fdm.sin_espera = true;
        try {
            CUsuarios.refresh();
            CHistoria.refresh();
        } catch (const std::exception &) {}               // the next time, then
        fdm.sin_espera = false;
    }
    void send()
    {
        if (MENS_MENSAJE.isEmpty()) return go(MENS_MENSAJE);
        MENS_DESTINO = USUARIO;
        MENS_RESPUESTA = USUARIO.text() == author ? answered.toInt() : 0;
        if (CMensaje.applyUpdates()) close();
    }
};
FORM(Tfmensaje)
