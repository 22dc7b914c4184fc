// The contacts that took place: all of some days, or those with one prospect or customer. Annulled they stay.
#include "services/dmcrm.h"
#include "shell/dm.h"
#include "shell/menu.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

struct Events : Form {
    DataSet CEventos{"CEventos"}, Fechas{"Fechas"};
    Field &DESDE = Fechas.memory("DESDE", Kind::Date), &HASTA = Fechas.memory("HASTA", Kind::Date),
          &FILTROS = Fechas.memory("FILTROS", Kind::Text, 1);
    GridView *grid = nullptr;

    Events(const QString &title, const QString &sql) : Form(title, Cascade)
    {
        keepsNothing();
        CEventos.select(sql).onlyRead().key({"ID"});
        Fechas.open();
        FILTROS.onChange([this] { grid->showFilters(FILTROS == "S"); });
        onReturn([this] { CEventos.refresh(); });
    }
    Launch showing() { return {.form = "Tfevento", .handOver = [this] {
        if (CEventos.isEmpty()) throw Cancelled();
        give(fdmcrm.evento_abrir, CEventos["ID"].text());
    }}; }
    void annul(const QString &question)
    {
        fdm.require("CRM", 12);
        if (CEventos.isEmpty() || !confirm(question)) return;
        fdm.Quorvan.execute("update CRM_EVENTOS set CREV_ANULADO = 'S' where CREV_ID = ?", {CEventos["ID"]});
        CEventos.refresh();
    }
    QString text(const char *field) { return CEventos[field].shown(); }
};

struct Tfbusceventos : Events {
    Tfbusceventos() : Events("Búsqueda de eventos", "select * from BUSQUEDA_EVENTOS(:DESDE, :HASTA)")
    {
        const Launch show = showing();
        grid = &Grid(CEventos,
            {{CEventos["FECHA"], "Fecha"}, {CEventos["HORA"], "Hora"}, GridColumn(CEventos["NIT"], "NIT").count(),
                {CEventos["NOMBRE"], "Cliente"}, {CEventos["CODDIST"], "Dist"}, {CEventos["CODZONA"], "Zona"}, {CEventos["CODGRP"], "Grp"},
                {CEventos["MOTIVO"], "Motivo"}, {CEventos["TIPO"], "Tipo"}, {CEventos["ASESOR"], "Asesor"}, {CEventos["RESPUESTA"], "Respuesta"},
                {CEventos["OBS"], "Solución"}, {CEventos["CONTACTO"], "Contacto"}, GridColumn(CEventos["ANULADO"], "Anul.").check()})
                    .sorts().chosen(show).file("Eventos");
        content(Column(Line(Edit(DESDE, "Desde:"), Edit(HASTA, "Hasta:"), Check(FILTROS, "Habilitar filtros"), Gap()),
            *grid,
            Line(Gap(),
                Button("F5:&Nuevo", Launch{.form = "Tfevento", .handOver = [this] {
                    give(fdmcrm.nit_contacto, CEventos.isEmpty() ? QString() : text("NIT"));
                }}),
                Button("F4:&Modificar", show),
                Button("F3:&Eliminar", [this] { annul("Esta seguro de eliminar el evento " + text("OBS") + "?"); }),
                Button("Esc: Salir", [this] { close(); }))));
        DESDE = HASTA = QDate::currentDate();
        ::onChange({&DESDE, &HASTA}, [this] { list(); });
        list();
    }
    void list()
    {
        if (DESDE.isNull() || HASTA.isNull()) return;
        CEventos.parameters = {{"DESDE", DESDE}, {"HASTA", HASTA}};
        CEventos.reopen();
    }
};
FORM(Tfbusceventos)

struct Tfbusceventoscli : Events {
    const QString nit = std::exchange(fdmcrm.prospecto_abrir, {});
    Tfbusceventoscli() : Events("Busqueda de Eventos Cliente", "select * from BUSQUEDA_EVENTOS_CLI(:NIT)")
    {
        const Launch show = showing();
        grid = &Grid(CEventos,
            {{CEventos["FECHA"], "Fecha"}, {CEventos["HORA"], "Hora"}, {CEventos["TIPO"], "Tipo"}, {CEventos["MOTIVO"], "Motivo"},
                {CEventos["ASESOR"], "Asesor"}, {CEventos["RESPUESTA"], "Respuesta"}})
                    .sorts().chosen(show).file("Eventos");
        content(Column(Heading(nit + "  " + fdmcrm.nombre(nit)),
            *grid,
            Line(Check(FILTROS, "Habilitar filtros"), Gap(),
                Button("F3:&Eliminar", [this] {
                    annul("Desea borrar definitivamente el evento " + text("TIPO") + "-" + text("FECHA") + ":" + text("MOTIVO") + " ?");
                }),
                Button("F4:&Consultar", show),
                Button("Esc: Salir", [this] { close(); }))));
        CEventos.parameters["NIT"] = nit;
        CEventos.open();
    }
};
FORM(Tfbusceventoscli)
