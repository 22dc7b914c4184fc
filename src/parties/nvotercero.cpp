// Third parties of any role: a new one, and one to change. Customers have a form with all their terms.
//   Form::give(fdmter.nit_abrir, NIT.text()); Form::open("Tfmodtercero");
#include "accounting/account.h"
#include "partyform.h"
#include "services/dmter.h"
#include "shell/dm.h"
#include "shell/menu.h"
#include "toolkit/button.h"

struct ThirdParty : PartyForm {
    ThirdParty(const QString &title, const char *sales, bool cree) : PartyForm(title, {960, 520})
    {
        std::vector<QWidget *> own{&AccountEdit(CTerceros["TERC_CTACLIENTE"], "Tercero:"),
            &AccountEdit(CTerceros["TERC_CTARTFTE"], "Retencion fuente:"),
            &AccountEdit(CTerceros["TERC_CTAVENTA"], sales),
            &AccountEdit(CTerceros["TERC_CTARTIVA"], "Retención I.V.A.:"),
            &AccountEdit(CTerceros["TERC_CTARTICA"], "Retención ICA:")};
        if (cree) own.push_back(&AccountEdit(CTerceros["TERC_CTARCREE"], "Retención CREE:"));
        own.push_back(&Line(Gap(), Button("F2: Continuar", [this] { accounts->close(); })));
        accounts = &panel("Contabilidad", boxed(true, own));
        CTerceros["TERC_DVDIAN"].readOnly = true;
    }

    QWidget &fields()
    {
        return Column(identity(),
            Line(Edit(TERC_DIR, "Dirección:").grows(), Edit(CTerceros["TERC_BARRIO"], "Barrio:").width(200), city(), country()),
            reached(),
            Line(Edit(CTerceros["TERC_CONTACTO"], "Contacto:").grows(),
                Edit(CTerceros["TERC_ANIV"], "Aniversario:"),
                Edit(CTerceros["TERC_NITCONTA"], "Ident. DIAN:").width(150),
                Edit(CTerceros["TERC_DVDIAN"], "DV:").width(30),
                Edit(CTerceros["TERC_ACTIVIDAD"], "Código Act. Económica:")),
            Line(Column(Check(TERC_CLIE, "&Cliente"),
                     Check(TERC_PROV, "&Acreedor"),
                     Check(CTerceros["TERC_EMPL"], "&Empleado"),
                     Check(CTerceros["TERC_CONDUCTOR"], "C&onductor"),
                     Check(CTerceros["TERC_EXENTO"], "Exento de IVA"),
                     Check(CTerceros["TERC_SIMPLIFICA"], "Régimen Simplificado")),
                taxConcept(),
                Memo(CTerceros["TERC_OBS"], "Observaciones ")));
    }
    KeyButton &opensAccounts() { return Button("F11:Contabilidad", [this] { accounts->open(); }); }

    bool save()
    {
        composeName();
        require({{TERC_NIT, "Falta ingresar el NIT o identificación del tercero."},
            {TERC_TIPOID, "Falta ingresar el tipo de documento."},
            {TERC_NOM, "Falta ingresar el nombre del tercero."}});
        return store([this] { addRoles(); });
    }
    Panel *accounts;
};

struct Tfnvotercero : ThirdParty {
    Tfnvotercero() : ThirdParty("Nuevo tercero", "Gastos:", false)
    {
        onNit([this](const QString &nit) {
            if (!fdmter.existe_nit(nit)) return newNit();
            tell("El Nit ya está Registrado.");
            TERC_NIT.clear();
        });
        warnsOfNamesakes();
        content(Column(fields(),
            Line(Button("F2: Grabar", [this] { create(); }), opensAccounts(), Gap(), Button("ESC:Cancelar", [this] { forget(); }))));
        begin();
    }
    void create()
    {
        if (!save()) return;
        if (!handedOver.isEmpty()) return close();        // a voucher waits for this one
        begin();
        go(TERC_NIT);
    }
};
FORM(Tfnvotercero)

struct Tfmodtercero : ThirdParty {
    const QString nit = std::exchange(fdmter.nit_abrir, {});
    DataSet Registro{"Registro"};
    Field &MODIFICADO = Registro.memory("MODIFICADO", Kind::Text, 60);

    Tfmodtercero() : ThirdParty("Modificar tercero", "Ventas:", true)
    {
        TERC_NIT.readOnly = MODIFICADO.readOnly = true;
        KeyButton &saves = Button("F2: Guardar", [this] {
            if (save()) showAudit();
        });
        saves.setEnabled(fdm.valide_acceso(fdm.modulo, 10));
        content(Column(fields(),
            Line(saves,
                opensAccounts(),
                Button("Documento", Launch{.form = "Tfdocsterc", .handOver = [this] { give(fdmter.nit_abrir, nit); }}),
                Choice(TERC_ESTADO, "Estado ", {{"S", "&Activo"}, {"N", "I&nactivo"}}, true),
                Edit(MODIFICADO).grows(),
                Button("Esc: Cancelar", [this] { forget(); }))));
        Registro.open();
        if (!read(nit)) {
            tell("No se encontró el NIT seleccionado.");
            throw Cancelled();
        }
        showAudit();
        QTimer::singleShot(0, this, [this] { go(TERC_NOM); });
    }
    void showAudit() { MODIFICADO = "Modificado: " + fdm.auditoria(102, nit, "IUAD", "  "); }
};
FORM(Tfmodtercero)
