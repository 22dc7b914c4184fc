-- What the shop sells: families, brands, price lists and some four hundred articles with units, barcodes and prices.

-- VAT: the codes 0 to 4 are also those of the articles .t0 to .t4, which carry the rates of a kit.
insert into TARIFA_IVA (TAIV_COD, TAIV_NOMBRE, TAIV_PORC, TAIV_CTAIVAVNT, TAIV_CTAIVACMP, TAIV_CTAIVADV, TAIV_CTAIVADC,
    TAIV_CTAIVAVNIIF, TAIV_CTAIVACNIIF, TAIV_CTAIVDVNIIF, TAIV_CTAIVDCNIIF, TAIV_CTAVTA, TAIV_CTADEV, TAIV_CTAINV,
    TAIV_CTACOMP, TAIV_CTACOSTO, TAIV_CTAVTANIIF, TAIV_CTADEVNIIF, TAIV_CTAINVNIIF, TAIV_CTACMPNIIF, TAIV_CTACOSNIIF)
select C1, C2, C3, '240805' || C4, '240810' || C4, '240815' || C4, '240820' || C4, '240805', '240810', '240815', '240820',
    '41350101', '41750101', '14350101', '62050101', '61350101', '413501', '417501', '143501', '620501', '613501'
from FILAS('
    0 | Excluido | 0  | 01
    1 | IVA 5 %  | 5  | 02
    2 | IVA 19 % | 19 | 01
    3 | IVA 16 % | 16 | 01
    4 | Exento   | 0  | 01
');

insert into FAMILIA_INVENTARIO (FAIN_COD, FAIN_NOM, FAIN_DEC1818, FAIN_CTAINV, FAIN_CTAVNT, FAIN_CTADEV, FAIN_CTACOS,
    FAIN_CTACMP, FAIN_CTAIVAC, FAIN_CTAIVAV, FAIN_CTAIVADV, FAIN_CTAIVADC, FAIN_CTARTFV, FAIN_CTARTFC, FAIN_CTAINVNIIF,
    FAIN_CTAVTANIIF, FAIN_CTADEVNIIF, FAIN_CTACOSNIIF, FAIN_CTACMPNIIF, FAIN_CTAIVACNIIF, FAIN_CTAIVAVNIIF, FAIN_CTAIVDVNIIF,
    FAIN_CTAIVDCNIIF, FAIN_CTARTFVNIIF, FAIN_CTARTFCNIIF, FAIN_CTARTCRNIIF, FAIN_CTARICANIIF)
select C1, C2, C3, '143501' || coalesce(C4, C1), '413501' || coalesce(C4, C1), '417501' || coalesce(C4, C1), '613501' || coalesce(C4, C1),
    '62050101', '24081001', '24080501', '24081501', '24082001', '13551501', '23654001', '143501', '413501', '417501',
    '613501', '620501', '240810', '240805', '240815', '240820', '135515', '236540', '135519', '135518'
from FILAS('
    01 | Víveres y abarrotes | N
    02 | Bebidas y licores   | S
    03 | Aseo y hogar        | N
    04 | Ferretería          | N
    05 | Papelería           | N
    06 | Productos frescos   | N
    99 | Precio regulado     | N | 01
');

-- Services keep no stock; what they sell has one account of its own.
insert into FAMILIA_INVENTARIO (FAIN_COD, FAIN_NOM, FAIN_DEC1818, FAIN_CTAVNT, FAIN_CTADEV, FAIN_CTAIVAV, FAIN_CTAIVADV,
    FAIN_CTARTFV, FAIN_CTAVTANIIF, FAIN_CTADEVNIIF, FAIN_CTAIVAVNIIF, FAIN_CTAIVDVNIIF, FAIN_CTARTFVNIIF)
values ('07', 'Servicios', 'N', '41450501', '41750101', '24080501', '24081501', '13551501', '414505', '417501', '240805',
    '240815', '135515');

insert into GRUPO_INVENTARIO (FAIN_COD, GRIN_COD, GRIN_NOM, GRIN_DSCTO, GRIN_COMI, GRIN_COMIM, GRIN_SUGAUTO, GRIN_RTFPORC,
    GRIN_RTFBASE, GRIN_CTAINV, GRIN_CTAVNT, GRIN_CTADEV, GRIN_CTAIVAC, GRIN_CTAIVAV, GRIN_CTACMP, GRIN_CTACOS, GRIN_CTARTFV,
    GRIN_CTARTFC, GRIN_CTAIVADV, GRIN_CTAIVADC, GRIN_CTAINVNIIF, GRIN_CTAVTANIIF, GRIN_CTADEVNIIF, GRIN_CTAIVACNIIF,
    GRIN_CTAIVAVNIIF, GRIN_CTACMPNIIF, GRIN_CTACOSNIIF, GRIN_CTARTFVNIIF, GRIN_CTARTFCNIIF, GRIN_CTARTCRNIIF,
    GRIN_CTARICANIIF, GRIN_CTAIVDVNIIF, GRIN_CTAIVDCNIIF)
select C1, C2, C3, C4, 1, 0, 'N', 2.5, 1000000, FAIN_CTAINV, FAIN_CTAVNT, FAIN_CTADEV, FAIN_CTAIVAC, FAIN_CTAIVAV, FAIN_CTACMP,
    FAIN_CTACOS, FAIN_CTARTFV, FAIN_CTARTFC, FAIN_CTAIVADV, FAIN_CTAIVADC, FAIN_CTAINVNIIF, FAIN_CTAVTANIIF, FAIN_CTADEVNIIF,
    FAIN_CTAIVACNIIF, FAIN_CTAIVAVNIIF, FAIN_CTACMPNIIF, FAIN_CTACOSNIIF, FAIN_CTARTFVNIIF, FAIN_CTARTFCNIIF,
    FAIN_CTARTCRNIIF, FAIN_CTARICANIIF, FAIN_CTAIVDVNIIF, FAIN_CTAIVDCNIIF
from FILAS('
    01 | 001 | Granos                   | 0
    01 | 002 | Aceites y grasas         | 0
    01 | 003 | Azúcar                   | 0
    01 | 004 | Harinas y pastas         | 1
    01 | 005 | Enlatados                | 1
    01 | 006 | Café y chocolate         | 0
    01 | 007 | Salsas y condimentos     | 1
    01 | 008 | Galletas y dulces        | 2
    02 | 001 | Gaseosas                 | 1
    02 | 002 | Jugos y aguas            | 1
    02 | 003 | Cervezas                 | 0
    02 | 004 | Licores                  | 0
    03 | 001 | Detergentes              | 2
    03 | 002 | Limpiadores              | 2
    03 | 003 | Papel                    | 1
    03 | 004 | Cuidado personal         | 1
    04 | 001 | Tornillería              | 5
    04 | 002 | Herramienta              | 3
    04 | 003 | Eléctricos               | 3
    04 | 004 | Pinturas                 | 2
    04 | 005 | Plomería                 | 3
    05 | 001 | Cuadernos y papel        | 3
    05 | 002 | Escritura                | 3
    05 | 003 | Oficina                  | 2
    06 | 001 | Frutas y verduras        | 0
    06 | 002 | Carnes                   | 0
    06 | 003 | Lácteos y huevos         | 0
    07 | 001 | Fletes y otros servicios | 0
    99 | 001 | Panela                   | 0
') join FAMILIA_INVENTARIO on FAIN_COD = C1;

insert into SUBGRUPO_INVENTARIO (FAIN_COD, GRIN_COD, SGIN_COD, SGIN_NOM, SGIN_PMA)
select FAIN_COD, GRIN_COD, C1, C2, iif(FAIN_COD = '01' and C1 = '001', 'S', 'N') from GRUPO_INVENTARIO cross join FILAS('
    001 | Línea corriente
    002 | Línea especial
');

insert into MARCAS (MARC_COD, MARC_NOM, MARC_DSCTO, MARC_COMIPOR, MARC_PROVEEDOR) select C1, C2, C3, 0,
    '9007010' || C4 from FILAS('
    001 | Tominé       | 0 | 11
    002 | Don Eliécer  | 0 | 11
    003 | Morichal     | 1 | 12
    004 | Guacharaca   | 0 | 12
    005 | Doña Rita    | 0 | 13
    006 | Frailejón    | 1 | 13
    007 | Chubasco     | 0 | 14
    008 | Brisa Clara  | 2 | 15
    009 | Rinde Más    | 1 | 15
    010 | Tres Llaves  | 0 | 16
    011 | Cabo Recio   | 0 | 16
    012 | Luz Andina   | 0 | 17
    013 | Color Vivo   | 2 | 17
    014 | Trazo        | 0 | 18
    015 | El Bachiller | 0 | 18
    016 | La Vereda    | 0 | 19
    017 | Campo Alegre | 0 | 19
    999 | Sin marca    | 0 | 20
');

insert into SUBMARCA (MARC_COD, SUBM_COD, SUBM_NOM, SUBM_DSCTO)
select MARC_COD, C1, C2, C3 from MARCAS cross join FILAS('
    0001 | Tradicional | 0
    0002 | Selecta     | 1
');

insert into LISTA_PRECIOS (LIPR_COD, LIPR_NOM, SUCU_ID, LIPR_MODIF, LIPR_PREDET, LIPR_UTIL, LIPR_MARGEN, LIPR_DSCTO,
    LIPR_DIASMAX, LIPR_FECINI, LIPR_FECFIN)
select C1, C2, 0, C3, C4, C5, C6, 0, 120, current_date - 365, current_date + 730 from FILAS('
    1 | Detal con IVA | S | S | 30 | 23.08
    2 | Mayorista     | N | N | 18 | 15.25
    3 | Distribuidor  | N | N | 12 | 10.71
');

-- One line for a product: family, group, brand, VAT, unit, name, its sizes with their cost, a larger unit with its factor,
-- and marks: L lots, B sold by weight with a scale label, E stamp tax, I national consumption tax, A expires, N keeps no
-- stock, K kit.
set term ^ ;

-- a barcode with its check digit
create function EAN(DIGITOS varchar(14)) returns varchar(15)
as
declare SUMA integer = 0;
declare LUGAR integer = 0;
begin
    while (LUGAR < char_length(DIGITOS)) do
    begin
        SUMA = SUMA + cast(substring(DIGITOS from char_length(DIGITOS) - LUGAR for 1) as integer) * iif(mod(LUGAR, 2) = 0, 3, 1);
        LUGAR = LUGAR + 1;
    end
    return DIGITOS || mod(10 - mod(SUMA, 10), 10);
end^

create procedure ARTICULOS_DEMO (TEXTO varchar(8191) character set UTF8)
as
declare FAMILIA varchar(2);
declare GRUPO varchar(3);
declare MARCA varchar(3);
declare TARIFA integer;
declare UNIDAD varchar(8);
declare PRODUCTO varchar(60);
declare TALLAS varchar(255);
declare MAYOR varchar(20);
declare MARCAS varchar(5);
declare NOMBRE_MARCA varchar(30);
declare IVA numeric(15,4);
declare TALLA varchar(60);
declare CORTE integer;
declare CODIGO varchar(15);
declare NUMERO integer;
declare COSTO numeric(15,2);
declare ESTAMPILLA numeric(15,2);
declare REDONDEO smallint;
declare DESCRIPCION varchar(60);
declare BARRAS varchar(15);
begin
    select coalesce(max(ARTI_COD), '0') from ARTICULO where left(ARTI_COD, 1) <> '.' into NUMERO;
    for select C1, C2, C3, C4, C5, C6, C7, C8, coalesce(C9, ''), trim(MARC_NOM), TAIV_PORC
        from FILAS(:TEXTO) join MARCAS on MARC_COD = C3 join TARIFA_IVA on TAIV_COD = C4 order by FILA
        into FAMILIA, GRUPO, MARCA, TARIFA, UNIDAD, PRODUCTO, TALLAS, MAYOR, MARCAS, NOMBRE_MARCA, IVA
    do while (TALLAS <> '') do
    begin
        CORTE = position(';', TALLAS);
        TALLA = trim(iif(CORTE = 0, TALLAS, substring(TALLAS from 1 for CORTE - 1)));
        TALLAS = iif(CORTE = 0, '', substring(TALLAS from CORTE + 1));
        CORTE = char_length(TALLA) - position(' ', reverse(TALLA)) + 1;
        COSTO = cast(substring(TALLA from iif(position(' ', TALLA) = 0, 1, CORTE + 1)) as numeric(15,2));
        TALLA = iif(position(' ', TALLA) = 0, '', ' ' || substring(TALLA from 1 for CORTE - 1));

        NUMERO = NUMERO + 1;
        CODIGO = lpad(NUMERO, 6, '0');
        DESCRIPCION = PRODUCTO || iif(MARCA = '999', '', ' ' || NOMBRE_MARCA) || TALLA;
        REDONDEO = iif(COSTO < 500, 0, 1);
        ESTAMPILLA = iif(position('E', MARCAS) > 0, round(COSTO * 0.15, -1), 0);

        insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_DESCORTA, ARTI_EXIST, FAIN_COD, GRIN_COD, SGIN_COD, MARC_COD,
            ARTI_SUBM, ARTI_FECHA, ARTI_UNIDAD, TAIV_COD, ARTI_PRECIO, ARTI_CONSUMO, ARTI_INALC, ARTI_MIN, ARTI_MAX,
            ARTI_DIAS, ARTI_VIDAUTIL, ARTI_TIPOCMP, ARTI_PESO, ARTI_PESOAUTO, ARTI_DTOMAX, ARTI_CALIDAD, ARTI_ENSAMBLE)
        values (:CODIGO, :DESCRIPCION, left(:PRODUCTO, 30 - char_length(:TALLA)) || :TALLA,
            case when position('L', :MARCAS) > 0 then 'L' when position('N', :MARCAS) > 0 then 'N' else 'B' end, :FAMILIA, :GRUPO,
            iif(mod(:NUMERO, 4) = 0, '002', '001'), :MARCA,
            iif(mod(:NUMERO, 5) = 0, '0002', '0001'), current_date - 200, :UNIDAD, :TARIFA, round(:COSTO * 1.06, -:REDONDEO),
            :ESTAMPILLA, iif(position('I', :MARCAS) > 0, 8, 0), 12, 600, 0, iif(position('A', :MARCAS) > 0, 180, null), 'C',
            100 + mod(:NUMERO * 70, 900), iif(position('B', :MARCAS) > 0, 'S', 'N'), iif(mod(:NUMERO, 10) = 0, 10, 0), 'N',
            iif(position('K', :MARCAS) > 0, 'S', 'N'));

        if (MAYOR is not null) then
            insert into UNIDAD_ARTICULO (ARTI_COD, UNAR_UNIDAD, UNAR_FACCAN, UNAR_FACPRE, UNAR_ACTIVA, UNAR_COMPRA,
                UNAR_VENTA, UNAR_PTOVTA)
            values (:CODIGO, substring(:MAYOR from 1 for position(' ', :MAYOR) - 1), substring(:MAYOR from position(' ', :MAYOR)),
                substring(:MAYOR from position(' ', :MAYOR)), 'S', 'S', 'S', 'N');

        -- A scale label holds five digits of article: they stand among the barcodes. The others are bought with a code on them.
        BARRAS = iif(position('B', MARCAS) > 0, cast(NUMERO as varchar(6)), EAN('770999' || CODIGO));
        insert into BARRAS_ARTICULO (COBA_COD, ARTI_COD, COBA_DES, COBA_UNIDAD) values (:BARRAS, :CODIGO, :DESCRIPCION, :UNIDAD);
        if (MAYOR is not null and position('B', MARCAS) = 0) then
            insert into BARRAS_ARTICULO (COBA_COD, ARTI_COD, COBA_DES, COBA_UNIDAD)
            values (EAN('1770999' || :CODIGO), :CODIGO, :DESCRIPCION, substring(:MAYOR from 1 for position(' ', :MAYOR) - 1));

        insert into PRECIOS_ARTICULO (LIPR_COD, ARTI_COD, PRAR_FIJO, PRAR_UTIL, PRAR_MARGEN, PRAR_AUTO, PRAR_CONSUMO,
            PRAR_COMI, PRAR_COMIMONTO, PRAR_CANTMIN, PRAR_DTO1, PRAR_DTO2, PRAR_COMIC, PRAR_REDON, PRAR_NOMBRE)
        select LIPR_COD, :CODIGO,
            iif(LIPR_MODIF = 'S', round(:COSTO * (1 + LIPR_UTIL / 100) * (1 + :IVA / 100) / 50) * 50,
                round(:COSTO * (1 + LIPR_UTIL / 100), -:REDONDEO)),
            LIPR_UTIL, LIPR_MARGEN, 'N', :ESTAMPILLA, 0, 0, decode(LIPR_COD, 1, 0, 2, 1, 24), 0, 0, 0,
            iif(LIPR_MODIF = 'S', 5, :REDONDEO), :DESCRIPCION
        from LISTA_PRECIOS;

        insert into PROVEEDOR_ARTICULO (TERC_NIT, ARTI_COD, PVAR_COD, PVAR_DES, PVAR_COSTO, PVAR_FECHA, PVAR_TRM)
        select MARC_PROVEEDOR, :CODIGO, 'R-' || :CODIGO, :DESCRIPCION, :COSTO, current_date - 60,
            1 from MARCAS where MARC_COD = :MARCA;
    end
end^

set term ; ^

execute procedure ARTICULOS_DEMO('
    01 | 001 | 001 | 0 | UNIDAD | Arroz blanco            | x 500 g 1950; x 1 kg 3800                  | PACA 12
    01 | 001 | 001 | 0 | UNIDAD | Arroz blanco            | x 3 kg 11100; x 5 kg 18200                 |
    01 | 001 | 002 | 0 | UNIDAD | Arroz                   | x 500 g 1780; x 1 kg 3450                  | PACA 12
    01 | 001 | 002 | 0 | UNIDAD | Arroz                   | x 10 kg 33600                              |
    01 | 001 | 001 | 1 | UNIDAD | Arroz parbolizado       | x 1 kg 4300                                | PACA 12
    01 | 001 | 002 | 0 | UNIDAD | Fríjol bola roja        | x 500 g 4900; x 1 kg 9600                  | PACA 24
    01 | 001 | 002 | 0 | UNIDAD | Fríjol cargamanto       | x 500 g 6100; x 1 kg 11900                 | PACA 24
    01 | 001 | 002 | 0 | UNIDAD | Lenteja                 | x 500 g 2700; x 1 kg 5200                  | PACA 24
    01 | 001 | 002 | 0 | UNIDAD | Garbanzo                | x 500 g 3600; x 1 kg 7000                  | PACA 24
    01 | 001 | 002 | 0 | UNIDAD | Arveja seca             | x 500 g 2300; x 1 kg 4400                  | PACA 24
    01 | 001 | 002 | 0 | UNIDAD | Maíz pira               | x 500 g 2100; x 1 kg 3950                  | PACA 24
    01 | 002 | 003 | 2 | UNIDAD | Aceite vegetal          | x 250 ml 2900; x 500 ml 5400; x 1 l 9800; x 3 l 28300 | CAJA 12
    01 | 002 | 003 | 2 | UNIDAD | Aceite de girasol       | x 500 ml 7200; x 1 l 13500                 | CAJA 12
    01 | 002 | 004 | 2 | UNIDAD | Aceite vegetal          | x 500 ml 4900; x 1 l 8900                  | CAJA 12
    01 | 002 | 004 | 2 | UNIDAD | Margarina               | x 125 g 1500; x 250 g 2800; x 500 g 5300   | CAJA 24 | LA
    01 | 003 | 001 | 1 | UNIDAD | Azúcar blanca           | x 500 g 2050; x 1 kg 3900                  | PACA 25
    01 | 003 | 001 | 1 | UNIDAD | Azúcar blanca           | x 5 kg 19100                               |
    01 | 003 | 001 | 1 | UNIDAD | Azúcar morena           | x 500 g 2200; x 1 kg 4200                  | PACA 25
    99 | 001 | 016 | 0 | UNIDAD | Panela redonda          | x 500 g 2400; x 1 kg 4600                  | CAJA 24
    99 | 001 | 016 | 0 | UNIDAD | Panela pulverizada      | x 500 g 3100                               | CAJA 24
    01 | 003 | 001 | 0 | UNIDAD | Sal refinada            | x 500 g 900; x 1 kg 1650                   | PACA 25
    01 | 004 | 005 | 1 | UNIDAD | Harina de maíz          | x 500 g 1700; x 1 kg 3250                  | PACA 12
    01 | 004 | 005 | 1 | UNIDAD | Harina de trigo         | x 500 g 1850; x 1 kg 3500                  | PACA 12
    01 | 004 | 005 | 1 | UNIDAD | Harina de trigo         | x 10 kg 33900                              |
    01 | 004 | 005 | 1 | UNIDAD | Pasta espagueti         | x 250 g 1350; x 500 g 2500; x 1 kg 4800    | CAJA 24
    01 | 004 | 005 | 1 | UNIDAD | Pasta conchitas         | x 250 g 1350; x 500 g 2500                 | CAJA 24
    01 | 004 | 005 | 1 | UNIDAD | Pasta para sopa         | x 250 g 1300                               | CAJA 24
    01 | 004 | 005 | 2 | UNIDAD | Avena en hojuelas       | x 200 g 1600; x 500 g 3500                 | CAJA 24
    01 | 005 | 004 | 2 | UNIDAD | Atún en aceite          | x 160 g 4700; x 175 g 5100                 | CAJA 48 | LA
    01 | 005 | 004 | 2 | UNIDAD | Atún en agua            | x 160 g 4900                               | CAJA 48 | LA
    01 | 005 | 004 | 2 | UNIDAD | Sardina en tomate       | x 155 g 3300; x 425 g 6900                 | CAJA 24 | LA
    01 | 005 | 004 | 2 | UNIDAD | Maíz dulce              | x 241 g 4200                               | CAJA 24 | A
    01 | 005 | 004 | 2 | UNIDAD | Arveja con zanahoria    | x 300 g 3700; x 580 g 6400                 | CAJA 24 | A
    01 | 005 | 003 | 2 | UNIDAD | Atún en aceite          | x 160 g 4200                               | CAJA 48 | LA
    01 | 005 | 004 | 2 | UNIDAD | Salchicha enlatada      | x 150 g 3900                               | CAJA 24 | LA
    01 | 006 | 006 | 1 | UNIDAD | Café molido             | x 125 g 4600; x 250 g 8900; x 500 g 17200  | CAJA 20
    01 | 006 | 016 | 1 | UNIDAD | Café molido             | x 250 g 7900; x 500 g 15300                | CAJA 20
    01 | 006 | 006 | 1 | UNIDAD | Café instantáneo        | x 50 g 6800; x 85 g 10900; x 170 g 20700   | CAJA 12
    01 | 006 | 006 | 1 | UNIDAD | Chocolate de mesa       | x 250 g 4800; x 500 g 9300                 | CAJA 24
    01 | 006 | 006 | 2 | UNIDAD | Chocolatina de leche    | x 12 g 700; x 30 g 1700                    | CAJA 50
    01 | 006 | 006 | 1 | UNIDAD | Aromática surtida       | x 20 sobres 2600                           | CAJA 36
');

execute procedure ARTICULOS_DEMO('
    01 | 007 | 005 | 2 | UNIDAD | Salsa de tomate         | x 200 g 2900; x 400 g 5200; x 1 kg 10900   | CAJA 24 | A
    01 | 007 | 005 | 2 | UNIDAD | Mayonesa                | x 200 g 3800; x 400 g 7100                 | CAJA 24 | LA
    01 | 007 | 005 | 2 | UNIDAD | Mostaza                 | x 200 g 2700                               | CAJA 24 | A
    01 | 007 | 005 | 2 | UNIDAD | Caldo de gallina        | x 8 cubos 2300; x 24 cubos 6500            | CAJA 24
    01 | 007 | 005 | 2 | UNIDAD | Color molido            | x 60 g 1100                                | CAJA 50
    01 | 007 | 005 | 2 | UNIDAD | Vinagre blanco          | x 500 ml 1900; x 1 l 3400                  | CAJA 12
    01 | 008 | 006 | 2 | UNIDAD | Galleta de soda         | x 3 tacos 3400; x 5 tacos 5500             | CAJA 12
    01 | 008 | 006 | 2 | UNIDAD | Galleta dulce           | x 6 paquetes 4700; x 12 paquetes 8900      | CAJA 12
    01 | 008 | 006 | 2 | UNIDAD | Galleta tipo wafer      | x 24 unidades 9800                         | CAJA 8
    01 | 008 | 006 | 2 | UNIDAD | Bocadillo veleño        | x 18 unidades 6900                         | CAJA 12
    01 | 008 | 006 | 2 | UNIDAD | Caramelo surtido        | x 100 unidades 6200                        | CAJA 18
    01 | 008 | 006 | 2 | UNIDAD | Papa frita              | x 30 g 1200; x 105 g 3900                  | PACA 12
    02 | 001 | 007 | 2 | UNIDAD | Gaseosa cola            | x 250 ml 1100; x 400 ml 1750; x 1.5 l 4100; x 3 l 6700 | PACA 12
    02 | 001 | 007 | 2 | UNIDAD | Gaseosa manzana         | x 250 ml 1050; x 400 ml 1700; x 1.5 l 3900 | PACA 12
    02 | 001 | 007 | 2 | UNIDAD | Gaseosa uva             | x 400 ml 1700; x 1.5 l 3900                | PACA 12
    02 | 001 | 007 | 2 | UNIDAD | Gaseosa limón           | x 400 ml 1700; x 1.5 l 3900                | PACA 12
    02 | 001 | 007 | 2 | UNIDAD | Soda                    | x 300 ml 1500                              | PACA 24
    02 | 002 | 007 | 0 | UNIDAD | Agua sin gas            | x 300 ml 650; x 600 ml 1050; x 5 l 5200    | PACA 24
    02 | 002 | 007 | 2 | UNIDAD | Agua con gas            | x 600 ml 1300                              | PACA 24
    02 | 002 | 007 | 2 | UNIDAD | Jugo de mango           | x 200 ml 1250; x 1 l 4300                  | CAJA 24 | A
    02 | 002 | 016 | 2 | UNIDAD | Jugo de guayaba         | x 200 ml 1150; x 1 l 3900                  | CAJA 24 | A
    02 | 002 | 016 | 2 | UNIDAD | Jugo de lulo            | x 200 ml 1150; x 1 l 3900                  | CAJA 24 | A
    02 | 002 | 007 | 2 | UNIDAD | Jugo de mora            | x 200 ml 1250; x 1 l 4300                  | CAJA 24 | A
    02 | 002 | 007 | 2 | UNIDAD | Té frío limón           | x 400 ml 2100; x 1.5 l 4600                | PACA 12
    02 | 002 | 007 | 2 | UNIDAD | Bebida energizante      | x 269 ml 2900; x 473 ml 4400               | PACA 24
    02 | 003 | 007 | 2 | UNIDAD | Cerveza rubia           | lata x 330 ml 2500; botella x 330 ml 2300  | CAJA 24 | E
    02 | 003 | 007 | 2 | UNIDAD | Cerveza rubia           | botella x 750 ml 4600                      | CAJA 12 | E
    02 | 003 | 007 | 2 | UNIDAD | Cerveza negra           | lata x 330 ml 2900                         | CAJA 24 | E
    02 | 003 | 007 | 2 | UNIDAD | Refajo                  | lata x 330 ml 2400; x 1.5 l 6100           | CAJA 24 | E
    02 | 004 | 016 | 1 | UNIDAD | Aguardiente             | x 375 ml 19800; x 750 ml 37500             | CAJA 12 | E
    02 | 004 | 016 | 1 | UNIDAD | Ron añejo               | x 375 ml 23700; x 750 ml 44900             | CAJA 12 | E
    02 | 004 | 016 | 1 | UNIDAD | Vino tinto              | x 750 ml 26800                             | CAJA 6  | E
    02 | 004 | 016 | 1 | UNIDAD | Crema de whisky         | x 750 ml 35600                             | CAJA 6  | E
');

execute procedure ARTICULOS_DEMO('
    03 | 001 | 009 | 2 | UNIDAD | Detergente en polvo     | x 250 g 2100; x 500 g 3900; x 1 kg 7500; x 3 kg 21600 | PACA 12
    03 | 001 | 008 | 2 | UNIDAD | Detergente en polvo     | x 500 g 4300; x 1 kg 8200                  | PACA 12
    03 | 001 | 009 | 2 | UNIDAD | Detergente líquido      | x 1 l 9200; x 3 l 25900                    | CAJA 6
    03 | 001 | 009 | 2 | UNIDAD | Jabón en barra azul     | x 250 g 2200; x 3 barras 6300              | CAJA 24
    03 | 001 | 009 | 2 | UNIDAD | Suavizante floral       | x 400 ml 3900; x 1 l 8400                  | CAJA 12
    03 | 001 | 009 | 2 | UNIDAD | Lavaloza crema          | x 235 g 3100; x 450 g 5400; x 900 g 9900   | CAJA 24
    03 | 002 | 008 | 2 | UNIDAD | Blanqueador             | x 500 ml 1400; x 1 l 2500; x 3.8 l 8200    | CAJA 12
    03 | 002 | 008 | 2 | UNIDAD | Limpiapisos lavanda     | x 500 ml 2800; x 1 l 5000; x 3.8 l 16900   | CAJA 12
    03 | 002 | 008 | 2 | UNIDAD | Limpiavidrios           | x 500 ml 4700                              | CAJA 12
    03 | 002 | 008 | 2 | UNIDAD | Desengrasante           | x 500 ml 6900                              | CAJA 12
    03 | 002 | 008 | 2 | UNIDAD | Ambientador             | x 400 ml 7900                              | CAJA 12
    03 | 002 | 008 | 2 | UNIDAD | Insecticida             | x 230 ml 8700; x 400 ml 12900              | CAJA 12
    03 | 002 | 008 | 2 | UNIDAD | Esponja de brillo       | x 12 unidades 3600                         | CAJA 24
    03 | 002 | 008 | 2 | UNIDAD | Bolsa para basura       | 65 x 90 x 10 unidades 2900; 90 x 110 x 10 unidades 5600 | PACA 24
    03 | 002 | 999 | 2 | UNIDAD | Escoba                  | suave 6200; dura 6500                      | DOCENA 12
    03 | 002 | 999 | 2 | UNIDAD | Trapero                 | x 250 g 7100; x 500 g 10900                | DOCENA 12
    03 | 002 | 999 | 2 | UNIDAD | Recogedor con palo      | 5900                                       | DOCENA 12
    03 | 002 | 999 | 2 | UNIDAD | Balde plástico          | 10 l 6900; 12 l 7900                       | DOCENA 12
    03 | 003 | 008 | 2 | UNIDAD | Papel higiénico         | x 4 rollos 5200; x 12 rollos 14700; x 24 rollos 28300 | PACA 8
    03 | 003 | 009 | 2 | UNIDAD | Papel higiénico         | x 4 rollos 4600; x 12 rollos 13100         | PACA 8
    03 | 003 | 008 | 2 | UNIDAD | Toalla de cocina        | x 1 rollo 2900; x 3 rollos 8100            | PACA 12
    03 | 003 | 008 | 2 | UNIDAD | Servilleta              | x 100 unidades 1500; x 300 unidades 4100   | PACA 24
    03 | 004 | 008 | 2 | UNIDAD | Jabón de tocador        | x 110 g 2100; x 3 unidades 5900            | CAJA 48
    03 | 004 | 008 | 2 | UNIDAD | Champú                  | x 200 ml 6800; x 400 ml 11900              | CAJA 12
    03 | 004 | 008 | 2 | UNIDAD | Crema dental            | x 60 ml 3200; x 100 ml 4900; x 150 ml 6800 | CAJA 72
    03 | 004 | 008 | 2 | UNIDAD | Cepillo de dientes      | medio 2600; suave 2600                     | CAJA 72
    03 | 004 | 009 | 2 | UNIDAD | Jabón de tocador        | x 110 g 1800; x 3 unidades 5100            | CAJA 48
    03 | 004 | 008 | 2 | UNIDAD | Crema para manos        | x 200 ml 7900; x 400 ml 13900              | CAJA 24
    03 | 004 | 008 | 2 | UNIDAD | Desodorante en barra    | x 50 g 7400                                | CAJA 24
    03 | 004 | 008 | 1 | UNIDAD | Toalla higiénica        | x 10 unidades 3300; x 30 unidades 9100     | PACA 24
    03 | 004 | 008 | 2 | UNIDAD | Máquina de afeitar      | x 1 unidad 1900; x 3 unidades 5200         | CAJA 24
    04 | 001 | 010 | 2 | UNIDAD | Tornillo para lámina    | 6 x 1" 45; 8 x 1" 60; 8 x 1 1/2" 75; 10 x 2" 110 | CAJA 500
    04 | 001 | 010 | 2 | UNIDAD | Tornillo para madera    | 6 x 1" 50; 8 x 1 1/2" 80; 10 x 3" 150      | CAJA 500
    04 | 001 | 010 | 2 | UNIDAD | Chazo plástico          | 1/4" 40; 3/8" 90                           | CAJA 500
    04 | 001 | 010 | 2 | LIBRA  | Puntilla con cabeza     | 1" 3300; 2" 3100; 3" 3100                  | CAJA 50
    04 | 001 | 010 | 2 | UNIDAD | Tuerca hexagonal        | 1/4" 70; 3/8" 160                          | CAJA 200
    04 | 001 | 010 | 2 | UNIDAD | Arandela plana          | 1/4" 35; 3/8" 70                           | CAJA 200
');

execute procedure ARTICULOS_DEMO('
    04 | 002 | 011 | 2 | UNIDAD | Martillo de uña         | 16 oz 21900; 20 oz 26800                   | CAJA 6
    04 | 002 | 011 | 2 | UNIDAD | Destornillador          | pala 3/16" 5200; pala 1/4" 6300            | CAJA 12
    04 | 002 | 011 | 2 | UNIDAD | Destornillador          | estrella No. 1 5400; estrella No. 2 6500   | CAJA 12
    04 | 002 | 011 | 2 | UNIDAD | Alicate universal       | 6" 16800; 8" 21900                         | CAJA 6
    04 | 002 | 011 | 2 | UNIDAD | Llave expansiva         | 8" 23800; 10" 31900                        | CAJA 6
    04 | 002 | 011 | 2 | UNIDAD | Serrucho                | 18" 24700                                  | CAJA 6
    04 | 002 | 011 | 2 | UNIDAD | Flexómetro              | 3 m 8900; 5 m 14700; 8 m 23900             | CAJA 12
    04 | 002 | 011 | 2 | UNIDAD | Broca para concreto     | 1/4" 4300; 3/8" 6900                       | CAJA 10
    04 | 002 | 011 | 2 | UNIDAD | Taladro percutor        | 1/2" 500 W 139000; 1/2" 750 W 187000       |
    04 | 002 | 011 | 2 | UNIDAD | Segueta                 | con marco 15900; hoja 2900                 | CAJA 12
    04 | 002 | 011 | 2 | UNIDAD | Juego de llaves         | Allen x 9 17900; mixtas x 6 42900          | CAJA 6
    04 | 002 | 011 | 2 | UNIDAD | Guante de carnaza       | corto 8900; largo 11900                    | DOCENA 12
    04 | 002 | 011 | 2 | UNIDAD | Candado                 | 30 mm 8600; 40 mm 12700; 50 mm 18900       | CAJA 12
    04 | 003 | 012 | 2 | UNIDAD | Bombillo LED            | 9 W 4600; 12 W 6100; 15 W 7900             | CAJA 50
    04 | 003 | 012 | 2 | UNIDAD | Tomacorriente doble     | 5900                                       | CAJA 20
    04 | 003 | 012 | 2 | UNIDAD | Interruptor sencillo    | 4900                                       | CAJA 20
    04 | 003 | 012 | 2 | METRO  | Cable de cobre          | No. 12 2900; No. 14 1900                   | ROLLO 100
    04 | 003 | 012 | 2 | UNIDAD | Cinta aislante          | x 10 m 2700; x 20 m 4900                   | CAJA 100
    04 | 003 | 012 | 2 | UNIDAD | Extensión eléctrica     | 3 m 11900; 5 m 16800                       | CAJA 12
    04 | 003 | 012 | 2 | UNIDAD | Clavija                 | con polo a tierra 3900; sencilla 2300      | CAJA 50
    04 | 003 | 012 | 2 | UNIDAD | Breaker                 | 15 A 12900; 20 A 12900; 30 A 13900         | CAJA 12
    04 | 003 | 012 | 2 | UNIDAD | Linterna LED            | pequeña 14900; recargable 39900            | CAJA 12
    04 | 003 | 012 | 2 | UNIDAD | Pila alcalina           | AA x 2 4900; AAA x 2 4900; D x 2 13800     | CAJA 24
    04 | 004 | 013 | 2 | UNIDAD | Vinilo tipo 1 blanco    | 1/4 galón 19800; galón 64900; cuñete 296000 |
    04 | 004 | 013 | 2 | UNIDAD | Esmalte 1/4 galón       | negro 26900; blanco 26900; rojo 27800      | CAJA 4
    04 | 004 | 013 | 2 | UNIDAD | Brocha                  | 1" 2900; 2" 4700; 3" 7600                  | DOCENA 12
    04 | 004 | 013 | 2 | UNIDAD | Rodillo de felpa        | 9" 9800                                    | DOCENA 12
    04 | 004 | 013 | 2 | UNIDAD | Tíner                   | botella 7900; galón 32800                  | CAJA 12
    04 | 004 | 013 | 2 | UNIDAD | Lija de agua            | No. 80 1300; No. 150 1300; No. 220 1300    | CAJA 50
    04 | 005 | 010 | 2 | UNIDAD | Tubo PVC presión 3 m    | 1/2" 9900; 3/4" 13900                      | PACA 10
    04 | 005 | 010 | 2 | UNIDAD | Codo PVC 90°            | 1/2" 650; 3/4" 1050                        | CAJA 100
    04 | 005 | 010 | 2 | UNIDAD | Unión PVC               | 1/2" 450; 3/4" 750                         | CAJA 100
    04 | 005 | 010 | 2 | UNIDAD | Llave para lavamanos    | 32900                                      | CAJA 6
    04 | 005 | 010 | 2 | UNIDAD | Te PVC                  | 1/2" 850; 3/4" 1350                        | CAJA 100
    04 | 005 | 010 | 2 | UNIDAD | Registro de bola        | 1/2" 16900; 3/4" 22900                     | CAJA 12
    04 | 005 | 010 | 2 | UNIDAD | Teflón                  | 1/2" x 10 m 1200                           | CAJA 100
    04 | 005 | 010 | 2 | UNIDAD | Manguera para jardín    | x 10 m 28900; x 20 m 54800                 |
    05 | 001 | 015 | 2 | UNIDAD | Cuaderno cosido         | rayado 50 h 2300; rayado 100 h 3600; cuadriculado 100 h 3600 | PACA 20
    05 | 001 | 015 | 2 | UNIDAD | Cuaderno argollado      | rayado 80 h 6900; cuadriculado 80 h 6900; 5 materias 15800 | PACA 10
    05 | 001 | 015 | 2 | UNIDAD | Papel bond              | carta x 500 h 14900; oficio x 500 h 18700  | CAJA 10
    05 | 001 | 015 | 2 | UNIDAD | Block                   | carta rayado 3200; carta sin rayas 3200; iris carta 4900 | PACA 12
    05 | 001 | 015 | 2 | UNIDAD | Libreta de notas        | x 80 h 2900; adhesiva x 100 h 3300         | CAJA 24
    05 | 001 | 015 | 2 | UNIDAD | Sobre de manila         | carta 250; oficio 350                      | PACA 100
    05 | 001 | 015 | 2 | UNIDAD | Cartulina               | blanca 1/8 450; de colores x 10 3900       | PACA 100
');

execute procedure ARTICULOS_DEMO('
    05 | 002 | 014 | 2 | UNIDAD | Bolígrafo               | negro 850; azul 850; rojo 850              | CAJA 12
    05 | 002 | 014 | 2 | UNIDAD | Lápiz No. 2             | x 1 750; x 12 8200                         | CAJA 144
    05 | 002 | 014 | 2 | UNIDAD | Colores                 | x 12 9800; x 24 18700                      | CAJA 24
    05 | 002 | 014 | 2 | UNIDAD | Marcador permanente     | negro 2100; azul 2100; rojo 2100           | CAJA 12
    05 | 002 | 014 | 2 | UNIDAD | Marcador borrable       | negro 2300; azul 2300                      | CAJA 12
    05 | 002 | 014 | 2 | UNIDAD | Resaltador              | amarillo 1900; verde 1900; rosado 1900     | CAJA 12
    05 | 002 | 014 | 2 | UNIDAD | Borrador de nata        | 700                                        | CAJA 40
    05 | 002 | 014 | 2 | UNIDAD | Sacapuntas metálico     | 900                                        | CAJA 24
    05 | 003 | 014 | 2 | UNIDAD | Grapadora               | mediana 14900; industrial 68900            | CAJA 12
    05 | 003 | 014 | 2 | UNIDAD | Grapas                  | 26/6 x 5000 3900                           | CAJA 20
    05 | 003 | 014 | 2 | UNIDAD | Carpeta                 | colgante oficio 1700; legajadora 1100      | CAJA 50
    05 | 003 | 014 | 2 | UNIDAD | Cinta transparente      | 12 mm x 40 m 1300; 48 mm x 100 m 4900      | CAJA 36
    05 | 003 | 014 | 2 | UNIDAD | Pegante en barra        | 10 g 1900; 40 g 4900                       | CAJA 24
    05 | 003 | 014 | 2 | UNIDAD | Perforadora             | 2 huecos 12900; 3 huecos 34900             | CAJA 12
    05 | 003 | 014 | 2 | UNIDAD | Clip                    | pequeño x 100 1300; mariposa x 50 2900     | CAJA 20
    05 | 003 | 014 | 2 | UNIDAD | Regla                   | 30 cm 1200; 50 cm 2900                     | DOCENA 12
    05 | 003 | 014 | 2 | UNIDAD | Tijeras                 | escolares 2900; de oficina 6900            | DOCENA 12
    05 | 003 | 014 | 2 | UNIDAD | Calculadora             | de bolsillo 13900; de escritorio 27900     |
    06 | 001 | 999 | 0 | KILO   | Papa pastusa            | 1900                                       | BULTO 50 | B
    06 | 001 | 999 | 0 | KILO   | Papa criolla            | 3200                                       | BULTO 50 | B
    06 | 001 | 999 | 0 | KILO   | Tomate chonto           | 2900                                       | BULTO 22 | B
    06 | 001 | 999 | 0 | KILO   | Cebolla cabezona        | 2300                                       | BULTO 50 | B
    06 | 001 | 999 | 0 | KILO   | Zanahoria               | 1800                                       | BULTO 50 | B
    06 | 001 | 999 | 0 | KILO   | Yuca                    | 2100                                       | BULTO 50 | B
    06 | 001 | 999 | 0 | KILO   | Aguacate                | 6900                                       | BULTO 20 | B
    06 | 001 | 999 | 0 | KILO   | Plátano hartón          | 2600                                       | BULTO 22 | B
    06 | 001 | 999 | 0 | KILO   | Banano                  | 1700                                       | BULTO 20 | B
    06 | 001 | 999 | 0 | KILO   | Naranja tangelo         | 2200                                       | BULTO 40 | B
    06 | 001 | 999 | 0 | KILO   | Mango de azúcar         | 4100                                       | BULTO 20 | B
    06 | 001 | 999 | 0 | KILO   | Limón tahití            | 2800                                       | BULTO 20 | B
    06 | 002 | 017 | 4 | KILO   | Carne de res molida     | 17900                                      |          | B
    06 | 002 | 017 | 4 | KILO   | Lomo de cerdo           | 18900                                      |          | B
    06 | 002 | 017 | 4 | KILO   | Pechuga de pollo        | 13900                                      |          | B
    06 | 002 | 017 | 4 | KILO   | Pollo entero            | 9800                                       |          | B
    06 | 002 | 017 | 1 | UNIDAD | Salchicha ranchera      | x 480 g 11900; x 960 g 22800               | CAJA 12  | LA
    06 | 002 | 017 | 1 | UNIDAD | Jamón de cerdo          | x 230 g 8900; x 450 g 16400                | CAJA 12  | LA
    06 | 002 | 017 | 1 | UNIDAD | Chorizo antioqueño      | x 5 unidades 10900                         | CAJA 12  | LA
    06 | 003 | 017 | 4 | UNIDAD | Leche entera            | x 900 ml 3500; x 1.1 l 4300                | PACA 6   | LA
    06 | 003 | 017 | 4 | UNIDAD | Leche deslactosada      | x 900 ml 3800                              | PACA 6   | LA
    06 | 003 | 017 | 4 | UNIDAD | Queso campesino         | x 250 g 6900; x 500 g 13200                | CAJA 12  | LA
    06 | 003 | 017 | 2 | UNIDAD | Yogur                   | x 150 g 1900; x 1 l 7900                   | CAJA 12  | LA
    06 | 003 | 017 | 2 | UNIDAD | Mantequilla             | x 125 g 4900; x 250 g 9400                 | CAJA 24  | LA
    06 | 003 | 017 | 4 | UNIDAD | Huevo AA                | x 12 6900; x 30 15900                      | CAJA 12
    06 | 003 | 017 | 0 | UNIDAD | Sánduche preparado      | de jamón 6200; de pollo 6900               |          | I
    06 | 003 | 017 | 0 | UNIDAD | Almuerzo empacado       | corriente 11900; ejecutivo 16900           |          | I
    07 | 001 | 999 | 2 | UNIDAD | Instalación a domicilio | 45000                                      |          | N
    07 | 001 | 999 | 2 | UNIDAD | Copia de llave          | sencilla 3000; de seguridad 9000           |          | N
    07 | 001 | 999 | 2 | UNIDAD | Fotocopia               | 100                                        |          | N
    01 | 001 | 999 | 2 | UNIDAD | Mercado básico          | 36900                                      |          | K
    05 | 001 | 999 | 2 | UNIDAD | Kit escolar             | 23900                                      |          | K
    03 | 002 | 999 | 2 | UNIDAD | Kit de aseo             | 21200                                      |          | K
    01 | 008 | 999 | 2 | UNIDAD | Ancheta de fin de año   | 49900                                      |          | K
');

drop procedure ARTICULOS_DEMO;
