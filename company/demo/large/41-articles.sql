-- A hundred thousand articles in all: each of the few hundred in 276 further kinds.

create table CLASES (N integer primary key, NOMBRE varchar(20));
insert into CLASES (N, NOMBRE)
with recursive NUMEROS as (
    select 1 N from RDB$DATABASE union all select N + 1 from NUMEROS where N < 276
)
select N, C1 || ' ' || (N / 20 + 1) from NUMEROS join FILAS('
    clásico
    económico
    importado
    reforzado
    compacto
    familiar
    especial
    artesanal
    estándar
    básico
    industrial
    ligero
    natural
    original
    nacional
    exclusivo
    escolar
    práctico
    moderno
    tradicional
') on FILA = mod(N, 20) + 1;

create table COPIAS (CODIGO varchar(15) primary key, ORIGEN varchar(15), CLASE integer);
insert into COPIAS (CODIGO, ORIGEN, CLASE)
select lpad((select cast(max(ARTI_COD) as integer) from ARTICULO) + row_number() over (order by N, ARTI_COD), 6, '0'), ARTI_COD, N
from ARTICULO cross join CLASES where ARTI_EXIST <> 'N' and ARTI_ENSAMBLE = 'N' and ESAR_COD = 'A' and ARTI_PESOAUTO = 'N';

insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_DESCORTA, ARTI_EXIST, FAIN_COD, GRIN_COD, SGIN_COD, MARC_COD, ARTI_SUBM,
    ARTI_FECHA,
    ARTI_UNIDAD, TAIV_COD, ARTI_PRECIO, ARTI_CONSUMO, ARTI_INALC, ARTI_MIN, ARTI_MAX, ARTI_VIDAUTIL, ARTI_TIPOCMP, ARTI_PESO,
    ARTI_PESOAUTO, ARTI_DTOMAX, ARTI_CALIDAD)
select CODIGO, left(ARTI_DES, 59 - char_length(NOMBRE)) || ' ' || NOMBRE, ARTI_DESCORTA, ARTI_EXIST, FAIN_COD, GRIN_COD, SGIN_COD,
    MARC_COD,
    ARTI_SUBM, ARTI_FECHA, ARTI_UNIDAD, TAIV_COD, ARTI_PRECIO, ARTI_CONSUMO, ARTI_INALC, ARTI_MIN, ARTI_MAX, ARTI_VIDAUTIL,
    ARTI_TIPOCMP,
    ARTI_PESO, ARTI_PESOAUTO, ARTI_DTOMAX, ARTI_CALIDAD
from COPIAS join ARTICULO on ARTI_COD = ORIGEN join CLASES on N = CLASE;

insert into UNIDAD_ARTICULO (ARTI_COD, UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE, UNAR_ACTIVA, UNAR_COMPRA, UNAR_VENTA, UNAR_PTOVTA)
select CODIGO, UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE, UNAR_ACTIVA, UNAR_COMPRA, UNAR_VENTA, UNAR_PTOVTA
from COPIAS join UNIDAD_ARTICULO on ARTI_COD = ORIGEN;

insert into BARRAS_ARTICULO (COBA_COD, ARTI_COD, COBA_DES, COBA_UNIDAD)
select EAN('770999' || CODIGO), CODIGO, ARTI_DES, ARTI_UNIDAD from COPIAS join ARTICULO on ARTI_COD = CODIGO;

insert into PRECIOS_ARTICULO (LIPR_COD, ARTI_COD, PRAR_FIJO, PRAR_UTIL, PRAR_MARGEN, PRAR_AUTO, PRAR_CONSUMO, PRAR_COMI,
    PRAR_COMIMONTO,
    PRAR_CANTMIN, PRAR_DTO1, PRAR_DTO2, PRAR_COMIC, PRAR_REDON, PRAR_NOMBRE)
select LIPR_COD, CODIGO, PRAR_FIJO, PRAR_UTIL, PRAR_MARGEN, PRAR_AUTO, PRAR_CONSUMO, PRAR_COMI, PRAR_COMIMONTO, PRAR_CANTMIN,
    PRAR_DTO1,
    PRAR_DTO2, PRAR_COMIC, PRAR_REDON, PRAR_NOMBRE
from COPIAS join PRECIOS_ARTICULO on ARTI_COD = ORIGEN;

insert into PROVEEDOR_ARTICULO (TERC_NIT, ARTI_COD, PVAR_COD, PVAR_DES, PVAR_COSTO, PVAR_FECHA, PVAR_TRM)
select TERC_NIT, CODIGO, 'R-' || CODIGO, PVAR_DES, PVAR_COSTO, PVAR_FECHA,
    1 from COPIAS join PROVEEDOR_ARTICULO on ARTI_COD = ORIGEN;

commit;
drop table COPIAS;
drop table CLASES;
