// Moves or scales all that stands on a print layout.
#include "shell/dm.h"
#include "shell/handoff.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

class TFmoverforma : public Form {
public:
    TFmoverforma();
private:
    const Value type_ = handoff.formato_tipo, prefix_ = handoff.formato_prefijo;
    DataSet Mover{"Mover"};
    FIELDS(Mover, ACCION, POSICIONES, DESDE, HASTA)
};
FORM(TFmoverforma)

TFmoverforma::TFmoverforma() : Form("Mover Formato", {443, 330})
{
    Mover.memory("ACCION", Kind::Text, 1);
    for (const char *n : {"POSICIONES", "DESDE", "HASTA"}) Mover.memory(n, Kind::Integer);
    Mover.open();
    ACCION = "R";
    ACCION.onChange([this] {
        const bool moves = QString("RLUD").contains(ACCION.text());
        if (!moves) POSICIONES.clear();
        for (Field *f : {&POSICIONES, &DESDE, &HASTA}) f->enabled = moves;
    });
    content(Column(Line(Choice(ACCION,
                            "Opciones",
                            {{"R", "Mover a la derecha"},
                                {"L", "Mover a la izquierda"},
                                {"U", "Mover hacia arriba"},
                                {"D", "Mover hacia abajo"},
                                {"M", "Reducir verticalmente a la mitad"},
                                {"Y", "Reducir horizontalmente a la mitad"},
                                {"C", "Expandir verticalmente al doble"},
                                {"X", "Expandir horizontalmente al doble"}}),
                       Column(Edit(POSICIONES, "Numero de posiciones:"),
                           Edit(DESDE, "Empezando en:"),
                           Edit(HASTA, "Terminando en:"))),
        Line(Gap(),
            Button("F2: Grabar",
                [this] {
                    fdm.Quorvan.execute("execute procedure MOVER_FORMATO(?, ?, ?, ?, ?, ?)",
                        {type_,
                            prefix_,
                            POSICIONES.integer(),
                            DESDE.integer(),
                            HASTA.isNull() ? Value(2000) : HASTA.value(),
                            ACCION});
                    close();
                }),
            Button("Esc:Cancelar", [this] { close(); }))));
}
