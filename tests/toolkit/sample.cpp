#include "sample.h"

static const char *tables[] = {
    "create domain PERCENT numeric(15,4) check (value between 0 and 100)",
    "create table MARCAS (MARC_COD varchar(3) not null primary key, MARC_NOM varchar(30) not null, MARC_DSCTO PERCENT, MARC_PROVEEDOR varchar(20))",
    "create table SUBMARCA (MARC_COD varchar(3) not null references MARCAS on update cascade on delete cascade, SUBM_COD varchar(4) not null, SUBM_NOM varchar(60), primary key (MARC_COD, SUBM_COD))",
    "create table PREFIJOS (PREF_PRE varchar(4) not null primary key, PREF_ACTUAL integer)",
    "create table ARTICULO (ARTI_COD varchar(15) not null primary key, ARTI_NOM varchar(60), ARTI_PRECIO numeric(15,2), ARTI_EXIS numeric(15,4))",
    "create table FACTURAS (FACT_ID integer not null primary key, PREF_PRE varchar(4), FACT_NUMERO varchar(8), FACT_FECHA date, TERC_NIT varchar(20), FACT_TOTAL numeric(15,2), unique (PREF_PRE, FACT_NUMERO))",
    "create table DETALLE (FACT_ID integer not null references FACTURAS on update cascade on delete cascade, FADE_ITEM integer not null, ARTI_COD varchar(15) references ARTICULO, FADE_CANT numeric(15,4), FADE_PRUNIT numeric(15,2), FADE_TOTAL numeric(15,2), primary key (FACT_ID, FADE_ITEM))",
    "create table LOTES (FACT_ID integer not null, FADE_ITEM integer not null, LOTE varchar(10) not null, CANT numeric(15,4), primary key (FACT_ID, FADE_ITEM, LOTE), foreign key (FACT_ID, FADE_ITEM) references DETALLE on update cascade on delete cascade)",
    "create exception SIN_EXISTENCIA 'No hay existencia'",
    "create sequence G_FACTURAS",
    // As the real ones do: a stored document takes the next number and moves the stock, the row with key 0 is passed over.
    "create trigger T_NUMERO for FACTURAS before insert as begin if (new.FACT_ID <> 0) then begin "
    "  update PREFIJOS set PREF_ACTUAL = PREF_ACTUAL + 1 where PREF_PRE = new.PREF_PRE returning lpad(PREF_ACTUAL, 8, '0') into new.FACT_NUMERO; end end",
    "create trigger T_EXISTENCIA for DETALLE before insert as declare queda numeric(15,4); begin if (new.FACT_ID <> 0) then begin "
    "  update ARTICULO set ARTI_EXIS = ARTI_EXIS - new.FADE_CANT where ARTI_COD = new.ARTI_COD returning ARTI_EXIS into queda; "
    "  if (queda < 0) then exception SIN_EXISTENCIA 'No hay existencia suficiente del artículo ' || new.ARTI_COD; end end",
};
static const char *rows[] = {
    "insert into MARCAS values ('001', 'Andina', 5, '900123456')",
    "insert into MARCAS values ('002', 'Boreal', null, null)",
    "insert into MARCAS values ('003', 'Cóndor', 10, null)",
    "insert into SUBMARCA values ('001', '01', 'Andina Oro')",
    "insert into SUBMARCA values ('001', '02', 'Andina Plata')",
    "insert into PREFIJOS values ('A', 0)",
    "insert into ARTICULO values ('A1', 'Arroz', 11900, 100)",
    "insert into ARTICULO values ('A2', 'Panela', 2500, 100000)",
};

void Sample::SetUp()
{
    static const QString ready = [] {
        const QString path = scratch("sample.fdb");
        Connection::create(path);
        Connection c(Login{path});
        for (const char *sql : tables) c.execute(sql);
        for (const char *sql : rows) c.execute(sql);
        return path;
    }();
    db.open(Login{copyOf(ready)});
    DataSet::company = &db;
    onError = [this](const std::exception &e) { errors << QString::fromUtf8(e.what()); };
}

void Sample::TearDown()
{
    EXPECT_EQ(errors, QStringList());
    EXPECT_EQ(takeExpected(), QStringList()) << "questions that did not come";
    onError = nullptr;
    DataSet::packetRecords = 1000;
}
