// The panel for the days of call, visit and delivery.
#include "parties/contactdays.h"
#include "support/keyboard.h"
#include "toolkit/button.h"

struct Zone : Form {
    DataSet CZona{"CZona"};
    Field &LLAMADA = CZona.memory("LLAMADA", Kind::Integer), &VISITA = CZona.memory("VISITA", Kind::Integer),
          &ENTREGA = CZona.memory("ENTREGA", Kind::Integer);
    ContactDays dias{*this, LLAMADA, VISITA, ENTREGA};
    Zone() : Form("Zona", {500, 400})
    {
        CZona.open();
        LLAMADA = 4;
        content(Column(Button("F8: Visitas", [this] { dias.open(); }), Button("F2: Grabar", [this] { close(); })));
    }
};

TEST(ContactDays, F2TakesWhatIsTickedAndEscForgetsIt)
{
    showDesk();
    Zone &f = static_cast<Zone &>(show(new Zone));
    const auto visitOn = [&](std::initializer_list<const char *> days) {
        press("F8");
        for (const char *day : days) {
            go(f, day);
            press("Space");
        }
    };
    visitOn({"VisitaLunes", "VisitaDomingo"});
    press("F2");
    EXPECT_EQ(f.VISITA.integer(), 65);
    EXPECT_EQ(f.LLAMADA.integer(), 4);
    EXPECT_EQ(f.ENTREGA.integer(), 0);
    visitOn({"VisitaLunes", "VisitaMartes"});
    press("Esc");
    EXPECT_EQ(f.VISITA.integer(), 65);
    visitOn({"VisitaLunes"});                             // ticked again, as it is stored
    press("F2");
    EXPECT_EQ(f.VISITA.integer(), 64);
    EXPECT_EQ(Desk::the->forms().size(), 1) << "F2 was the panel's";
    closeForms();
}
