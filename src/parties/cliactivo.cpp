// An asset of the company at a customer's place: lent, taken back, and its picture there. For the latter two the opener
// says which one, and since when:
//   give(fdmter.nit_abrir, …); give(fdmcnt.activo_elegido, …); give(fdmter.entrega_activo, …); open("Tfcliactivor");
#include "services/dmcnt.h"
#include "services/dmter.h"
#include "toolkit/button.h"
#include "toolkit/fields.h"
#include "toolkit/form.h"

class LentAsset : public Form {
protected:
    DataSet CCliactivo{"CCliactivo"}, CActivo{"CActivo"};
    FIELDS(CCliactivo, TERC_NIT, ACFJ_COD, CLAC_FECENT, CLAC_OBS, CLAC_VALOR, CLAC_FECRET, CLAC_OBSREC, CLAC_IMAGEN)
    Field &NOMBRE = CCliactivo.calculated("NOMBRE", Kind::Text, [this] { return Value(name_); });

    LentAsset(const QString &title, QSize size) : Form(title, size)
    {
        CCliactivo
            .select("select * from CLIENTE_ACTIVOS "
                    "where TERC_NIT = :NIT and ACFJ_COD = :ACTIVO and CLAC_FECENT = :ENTREGA")
            .parameters = {{"NIT", std::exchange(fdmter.nit_abrir, {})},
                {"ACTIVO", std::exchange(fdmcnt.activo_elegido, {})},
                {"ENTREGA", std::exchange(fdmter.entrega_activo, {})}};
        CActivo.from(fdmcnt.TActivos).onlyRead();
        CCliactivo.open();
    }
    void showLoan()
    {
        if (CCliactivo.isEmpty()) throw std::runtime_error("Otro usuario borró o cambió este registro.");
        TERC_NIT.readOnly = true;
        showNames();
    }
    void showNames()
    {
        name_ = fdmter.nombre_cliente(TERC_NIT.text());
        CActivo.parameters["COD"] = ACFJ_COD;
        CActivo.reopen();
    }
    QWidget &customer() { return Line(Edit(TERC_NIT, "Cliente:").width(130), Edit(NOMBRE, " ").grows()); }
    // the asset may be another one
    QWidget &asset()
    {
        onChange({&TERC_NIT, &ACFJ_COD}, [this] { showNames(); });
        onActivate([this] {
            if (const QString chosen = std::exchange(fdmcnt.activo_elegido, {}); !chosen.isEmpty()) ACFJ_COD.renew(chosen);
        });
        const auto choose = [this] {
            give(fdmcnt.activo_elegido, ACFJ_COD.text());
            open("Tfactivos");
        };
        return Column(Line(Edit(ACFJ_COD, "Activo:").width(130).opens("Activos fijos", choose),
                          Edit(CActivo["ACFJ_DESC"], " ").grows()),
            Line(Edit(CActivo["ACFJ_MARCA"], "Marca:").grows(), Edit(CActivo["ACFJ_MODELO"], "Modelo:").grows()));
    }
    QWidget &delivery()
    {
        return Column(Line(Edit(CLAC_FECENT, "Fecha entrega:"), Edit(CLAC_VALOR, "Valor:")),
            Edit(CLAC_OBS, "Observaciones:").grows());
    }
    QWidget &buttons()
    {
        return Line(Gap(), Button("F2: Grabar", [this] {
            CCliactivo.post();
            if (CCliactivo.applyUpdates()) close();
        }), Button("Esc: Cancelar", [this] { forget(); }));
    }
private:
    QString name_;
};

struct Tfcliactivoe : LentAsset {
    Tfcliactivoe() : LentAsset("Entregar Activo al cliente", {460, 330})
    {
        CCliactivo.afterInsert([this] {
            TERC_NIT = CCliactivo.parameters["NIT"];
            CLAC_FECENT = QDate::currentDate();
        });
        content(Column(customer(), asset(), delivery(), buttons()));
        CCliactivo.append();
    }
};
FORM(Tfcliactivoe)

struct Tfcliactivor : LentAsset {
    Tfcliactivor() : LentAsset("Retirar activo al cliente", {460, 450})
    {
        showLoan();
        for (Field *f : {&CLAC_FECENT, &CLAC_OBS, &CLAC_VALOR}) f->readOnly = true;
        content(Column(customer(), asset(), delivery(), Edit(CLAC_FECRET, "Fecha retiro:"),
            Edit(CLAC_OBSREC, "Observaciones al retiro:").grows(), buttons()));
    }
};
FORM(Tfcliactivor)

struct Tfcliactivoimg : LentAsset {
    Tfcliactivoimg() : LentAsset("Imágen del activo en el cliente", {560, 460})
    {
        showLoan();
        ACFJ_COD.readOnly = true;
        content(Column(customer(),
            Line(Edit(ACFJ_COD, "Activo:").width(130), Edit(CActivo["ACFJ_DESC"], " ").grows()),
            Picture(CLAC_IMAGEN, {}, OwnSize),
            buttons()));
    }
};
FORM(Tfcliactivoimg)
