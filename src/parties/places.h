// Where customers are: a district and one of its zones, or all of them.
//
//   Places lugares;
//   lugares.joins(DIST, ZONA);                            // another district: all of its zones
//   content(Column(Lookup(DIST, "Distrito:", lugares.district, {&lugares.districtName}), …));
#pragma once
#include "toolkit/dataset.h"

struct Places {
    DataSet CDistritos{"CDistritos"}, CSubzonas{"CSubzonas"};
    Field &district = CDistritos["ZONA_ID"], &districtName = CDistritos["ZONA_NOM"], &districtOfZone = CSubzonas["ZONA_ID"],
          &zone = CSubzonas["SUBZ_COD"], &zoneName = CSubzonas["SUBZ_NOM"];

    explicit Places(const QString &everyZone = "Todas...")         // "0" in either list
    {
        CDistritos.select("select '0' ZONA_ID, 'Todos...' ZONA_NOM from RDB$DATABASE where not exists(select * from ZONAS where ZONA_ID = '0') "
                          "union all select ZONA_ID, ZONA_NOM from ZONAS");
        CSubzonas.select("select ZONA_ID, '0' SUBZ_COD, cast(:TODAS as varchar(60)) SUBZ_NOM "
                         "from (select ZONA_ID from ZONAS union select '0' from RDB$DATABASE) "
                         "union all select ZONA_ID, SUBZ_COD, SUBZ_NOM from SUBZONA").parameters["TODAS"] = everyZone;
        DataSet::refreshAll({&CDistritos, &CSubzonas});
    }
    void joins(Field &ofDistrict, Field &ofZone)
    {
        ofZone.within(ofDistrict, districtOfZone);
        ofDistrict.onChange([&ofZone] { if (ofZone.isEmpty()) ofZone = "0"; });
    }
};
