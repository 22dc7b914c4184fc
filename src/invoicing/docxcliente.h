// The documents of a customer that still hold something for the one being made. The user picks one (the answer is Cancel), or
// marks several and lists together what they hold (Ok).
//   handoff.tipo_documento = "34"; handoff.tipo_destino = "31"; handoff.fecha_documento = FECHA.text();
//   fdmter.nit_documentos = TERC_NIT.text(); fdmter.sucursal_documentos = SUCURSAL.text();
//   const auto answer = Form::exec("Tfdocxcliente");      // handoff.documentos_elegidos, handoff.id_consolidacion
#pragma once
#include "toolkit/dataset.h"
#include "toolkit/form.h"
#include "toolkit/grid.h"

class Tfdocxcliente : public Form {
public:
    Tfdocxcliente();
private:
    void pick();
    void consolidate();
    void showPending();

    const int from, to;
    DataSet cliente{"cliente"}, CSucursal{"CSucursal"}, CDocumentos{"CDocumentos"};
    FIELDS(cliente, NIT, NOMBRE, SUCURSAL)
    FIELDS(CSucursal, CLCU_COD, CLSU_NOMBRE)
    FIELDS(CDocumentos, PREFIJO, NUMERO, NEGOCIO, FECDOC, VEND, VALIDEZ, SUBTOTAL, IVA, TOTAL, SUCUR, NOMSUC, ID)
    GridView *lista;
};
