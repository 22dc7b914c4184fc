-- Kits, articles that documents need by their code, posting accounts and alerts.

-- What a kit holds, with quantities; each part bears its share of the price. The left joins stop at a name that isn't there.
insert into ARTICULOS_PRODUCTO (ARTI_COD, ARPR_ITEM, ARPR_COMP, ARPR_CODBAR, ARPR_CANT, ARPR_UNIDAD, ARPR_PORC, ARPR_MERMA)
select K.ARTI_COD, FILA, P.ARTI_COD, P.ARTI_COD, C3, P.ARTI_UNIDAD,
    round(100 * PVAR_COSTO * cast(C3 as integer) / sum(PVAR_COSTO * cast(C3 as integer)) over (partition by K.ARTI_COD), 2), 0
from FILAS('
    Mercado básico        | Arroz blanco Tominé x 1 kg                | 2
    Mercado básico        | Aceite vegetal Morichal x 1 l             | 1
    Mercado básico        | Azúcar blanca Tominé x 1 kg               | 1
    Mercado básico        | Lenteja Don Eliécer x 500 g               | 1
    Mercado básico        | Pasta espagueti Doña Rita x 500 g         | 2
    Mercado básico        | Panela redonda La Vereda x 500 g          | 2
    Mercado básico        | Sal refinada Tominé x 500 g               | 1
    Kit escolar           | Cuaderno cosido El Bachiller rayado 100 h | 3
    Kit escolar           | Lápiz No. 2 Trazo x 1                     | 2
    Kit escolar           | Borrador de nata Trazo                    | 1
    Kit escolar           | Sacapuntas metálico Trazo                 | 1
    Kit escolar           | Colores Trazo x 12                        | 1
    Kit de aseo           | Detergente en polvo Rinde Más x 1 kg      | 1
    Kit de aseo           | Blanqueador Brisa Clara x 1 l             | 1
    Kit de aseo           | Limpiapisos lavanda Brisa Clara x 1 l     | 1
    Kit de aseo           | Escoba suave                              | 1
    Ancheta de fin de año | Vino tinto La Vereda x 750 ml             | 1
    Ancheta de fin de año | Galleta dulce Frailejón x 12 paquetes     | 1
    Ancheta de fin de año | Café molido Frailejón x 250 g             | 1
    Ancheta de fin de año | Arroz blanco Tominé x 1 kg                | 1
') left join ARTICULO K on K.ARTI_DES = C1 left join ARTICULO P on P.ARTI_DES = C2
    left join PROVEEDOR_ARTICULO V on V.ARTI_COD = P.ARTI_COD;

update ARTICULOS_PRODUCTO A
set ARPR_PORC = ARPR_PORC + 100 - (select sum(T.ARPR_PORC) from ARTICULOS_PRODUCTO T where T.ARTI_COD = A.ARTI_COD)
where ARPR_ITEM = (select max(U.ARPR_ITEM) from ARTICULOS_PRODUCTO U where U.ARTI_COD = A.ARTI_COD);

insert into PRODUCTO_MONTAJE (ARTI_COD, PRMO_ITEM, PRMO_PROCESO, PRMO_MINUTOS)
select ARTI_COD, C1, C2, C3 from ARTICULO cross join FILAS('
    1 | Reunir los productos    | 3
    2 | Armar y sellar el paquete | 5
') where ARTI_ENSAMBLE = 'S';

-- A description without article, the VAT rates of a kit, the freight that a document adds by itself, and what is billed every month.
insert into ARTICULO (ARTI_COD, ARTI_DES, ARTI_EXIST, ARTI_DESVAR, ARTI_UNIDAD, TAIV_COD, FAIN_COD, GRIN_COD, SGIN_COD,
    MARC_COD, ARTI_FECHA)
select C1, C2, 'N', 'S', 'UNIDAD', C3, '07', '001', '001', '999', current_date - 200 from FILAS('
    .t     | Descripción                | 0
    .t0    | Parte del ensamble sin IVA | 0
    .t1    | Parte del ensamble al 5 %  | 1
    .t2    | Parte del ensamble al 19 % | 2
    .t3    | Parte del ensamble al 16 % | 3
    .t4    | Parte del ensamble exenta  | 4
    .flete | Servicio de flete          | 0
    .renta | Arriendo de local          | 2
    .admon | Cuota de administración    | 2
    .mora  | Intereses de mora          | 0
');

update ARTICULO set ESAR_COD = 'N' where ARTI_DES in ('Mostaza Doña Rita x 200 g', 'Refajo Chubasco x 1.5 l');
update ARTICULO set ESAR_COD = 'I' where ARTI_DES in ('Gaseosa uva Chubasco x 1.5 l', 'Crema de whisky La Vereda x 750 ml');
update ARTICULO set ARTI_DEC2799 = 'S' where FAIN_COD = '05' and GRIN_COD = '001';

insert into CONTABIL_ARTICULO (ARTI_COD, COAR_CTAINV, COAR_CTAVNT, COAR_CTADEV, COAR_CTACOS, COAR_CTACOMP, COAR_CTAIVAV,
    COAR_CTAIVAC, COAR_CTAIVADV, COAR_CTAIVADC, COAR_CTACONS, COAR_CTARTFTE, COAR_CTARTFTEV, COAR_CTARTICA, COAR_CTARTICAV,
    COAR_CTAIVADEC, COAR_RTFTE, COAR_RTBASE, COAR_RTCREE)
select ARTI_COD, GRIN_CTAINV, GRIN_CTAVNT, GRIN_CTADEV, GRIN_CTACOS, GRIN_CTACMP, TAIV_CTAIVAVNT, TAIV_CTAIVACMP, TAIV_CTAIVADV,
    TAIV_CTAIVADC, iif(ARTI_INALC > 0, '24640501', '24641001'), '23654001', '13551501', '23680101', '13551801', '24089001',
    iif(A.FAIN_COD = '07', 4, 2.5), iif(A.FAIN_COD = '07', 100000, 1000000), 0.4
from ARTICULO A join GRUPO_INVENTARIO G on G.FAIN_COD = A.FAIN_COD and G.GRIN_COD = A.GRIN_COD
    join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD;

insert into CONTABIL_ARTICULO_NIIF (ARTI_COD, COAR_CTAINV, COAR_CTAVNT, COAR_CTADEV, COAR_CTACOS, COAR_CTACOMP, COAR_CTAIVAV,
    COAR_CTAIVAC, COAR_CTAIVADV, COAR_CTAIVADC, COAR_CTACONS, COAR_CTARTFTE, COAR_CTARTFTEV, COAR_CTARTICA, COAR_CTARTICAV,
    COAR_CTAIVADEC, COAR_CTARTCREE, COAR_RTFTE, COAR_RTBASE, COAR_RTICA, COAR_RTCREE)
select ARTI_COD, left(COAR_CTAINV, 6), left(COAR_CTAVNT, 6), left(COAR_CTADEV, 6), left(COAR_CTACOS, 6), left(COAR_CTACOMP, 6),
    left(COAR_CTAIVAV, 6), left(COAR_CTAIVAC, 6), left(COAR_CTAIVADV, 6), left(COAR_CTAIVADC, 6), left(COAR_CTACONS, 6),
    left(COAR_CTARTFTE, 6), left(COAR_CTARTFTEV, 6), left(COAR_CTARTICA, 6), left(COAR_CTARTICAV, 6), left(COAR_CTAIVADEC, 6),
    '135519', COAR_RTFTE, COAR_RTBASE, 11.04, COAR_RTCREE
from CONTABIL_ARTICULO;

insert into ARTICULO_EQUIVALENCIA (ARTI_COD, AREQ_ITEM, AREQ_EQUIVALE)
select A.ARTI_COD, row_number() over (partition by A.ARTI_COD order by E.ARTI_COD), E.ARTI_COD
from FILAS('
    Aceite vegetal Morichal x 1 l        | Aceite vegetal Guacharaca x 1 l
    Aceite vegetal Guacharaca x 1 l      | Aceite vegetal Morichal x 1 l
    Arroz blanco Tominé x 1 kg           | Arroz Don Eliécer x 1 kg
    Arroz Don Eliécer x 1 kg             | Arroz blanco Tominé x 1 kg
    Detergente en polvo Rinde Más x 1 kg | Detergente en polvo Brisa Clara x 1 kg
    Atún en aceite Guacharaca x 160 g    | Atún en aceite Morichal x 160 g
    Atún en aceite Guacharaca x 160 g    | Atún en agua Guacharaca x 160 g
') left join ARTICULO A on A.ARTI_DES = C1 left join ARTICULO E on E.ARTI_DES = C2;

insert into ARTICULO_ALERTAS (ARTI_COD, ARTI_ITEM, ARAL_MENSAJE, ARAL_FECHAINI, ARAL_FECHAFIN, ARAL_USUARIO)
select ARTI_COD, 1, C2, current_date - 5, current_date + 90, 'SUPERVISOR' from FILAS('
    Aceite vegetal Morichal x 3 l       | El proveedor subirá el precio el próximo mes.
    Taladro percutor Cabo Recio 1/2" 750 W | Revisar que la caja traiga las dos brocas.
') left join ARTICULO on ARTI_DES = C1;

insert into LISTA_ARTICULOS (LIAR_ID, LIAR_NOMBRE) values (1, 'Temporada escolar');
insert into LISTA_ARTICULOS_DET (LIAR_ID, ARTI_COD)
select 1, ARTI_COD from ARTICULO where FAIN_COD = '05' and GRIN_COD in ('001', '002');

insert into DESCUENTOS_PRECIOS (DCTP_ID, DCTP_NOMBRE, DCTP_PORC, DCTP_BASEMIN, DCTP_FAMI, DCTP_GRUPO, DCTP_MARCA, DCTP_LISTAA,
    DCTP_BASEGRP, DCTP_DIASEM, DCTP_BONOPAGO)
select C1, C2, C3, C4, C5, null, null, C6, 'N', C7, 'N' from FILAS('
    1 | Miércoles de aseo      | 10 | 50000  | 03 |   | 4
    2 | Temporada escolar      | 5  | 100000 |    | 1 | 0
');

insert into BODEGAS_FAMILIA (BODE_COD, FAIN_COD, GRIN_COD)
select BODE_COD, FAIN_COD, GRIN_COD from BODEGA cross join GRUPO_INVENTARIO
where FAIN_COD <> '07' and (BODE_COD <> '03' or FAIN_COD in ('01', '02', '03', '99'));

insert into STANDS (ARTI_COD, STAND_BODEGA, STAND_COD)
select ARTI_COD, '01', 'P' || FAIN_COD || '-' || GRIN_COD || '-' || (mod(cast(ARTI_COD as integer), 5) + 1)
from ARTICULO where ARTI_EXIST <> 'N';
