-- What follows from the rest is the same for all: city, seller, days of visit, accounts.
update TERCEROS T set TERC_DV = NIT_DIGIT(TERC_NIT), TERC_NITCONTA = TERC_NIT, PAIS_ID = '169', TERC_ACTIVIDAD = '4711',
    TERC_CIU = (select left(CIUD_NOM, 40) from CIUDADES C where C.CIUD_COD = T.CIUD_COD),
    TERC_EMAIL = iif(TERC_NIT = '222222222222', null, 'compras@' || TERC_NIT || '.example'),
    TERC_EXENTO = 'N', TERC_SIMPLIFICA = iif(TERC_TIPOID = 'N', 'S', 'N'), TERC_CONCSH = 2, TERC_USUARIO = 'SUPERVISOR',
    TERC_CTACLIENTE = iif(CIUD_COD starting with '05', '13050502', '13050501'), TERC_CTAVENTA = '41350101',
    TERC_CTARTFTE = '13551501', TERC_CTARTIVA = '13551701', TERC_CTARTICA = '13551801', TERC_CTARCREE = '13551901',
    TERC_CTACLIENIIF = '130505', TERC_CTAVTANIIF = '413501', TERC_CTARFTENIIF = '135515', TERC_CTARIVANIIF = '135517',
    TERC_CTARICANIIF = '135518', TERC_CTARCREENIIF = '135519'
where TERC_CLIE = 'S';

merge into CLIENTES C using (
    select TERC_NIT, Z.SUCU_ID, S.VEND_COD, S.COBR_COD, SUBZ_VISITA, SUBZ_ENTREGA, SUBZ_LLAMADA, TERC_DIR
    from CLIENTES L join SUBZONA S on S.ZONA_ID = L.ZONA_ID and S.SUBZ_COD = L.SUBZ_COD join ZONAS Z on Z.ZONA_ID = L.ZONA_ID
        join TERCEROS using (TERC_NIT)
) V on V.TERC_NIT = C.TERC_NIT
when matched then update set VEND_COD = V.VEND_COD, COBR_COD = V.COBR_COD, SUCU_ID = iif(V.SUCU_ID = 0, 1, V.SUCU_ID),
    CLIE_VISITA = SUBZ_VISITA, CLIE_ENTREGA = SUBZ_ENTREGA, CLIE_LLAMADA = SUBZ_LLAMADA, CLIE_DIRE = TERC_DIR,
    GRCA_COD = decode(CLIE_DIAS, 0, 1, 15, 2, 30, 3, 4), CLIE_DSCTO = decode(LIPR_COD, 1, 1, 2, 2, 3),
    CLIE_CONTADO = iif(CLIE_DIAS = 0, 'S', 'N'), CLIE_RTFTEBASE = iif(CLIE_RTEFTE = 0, 0, 1000000),
    CLIE_RTICABASE = iif(CLIE_RTEICA = 0, 0, 150000), CLIE_DTOMAX = decode(LIPR_COD, 1, 5, 10), CLIE_DIASBLOQ = 60,
    CLIE_FPAGO = 0,
    CLIE_RESALTAR = 'N', CLIE_CALIFICA = 3, CLIE_CODOBL = 'N', CLIE_FECHA = current_date - 700, CLIE_RUTA = V.VEND_COD,
    CLIE_MAILCART = 'pagos@' || V.TERC_NIT || '.example', CLIE_VALORMES = CLIE_CUPO / 4, CLIE_CHECK1 = 'N', CLIE_CHECK2 = 'N',
    CLIE_CHECK3 = 'N', CLIE_CHECK4 = 'N', CLIE_CHECK5 = 'N', CLIE_CHECK6 = 'N', CLIE_USUARIO = 'SUPERVISOR';

update CLIENTES set CLIE_INSTRUCCIONES = 'Enviar la factura con la orden de compra.' where TERC_NIT in ('900123456', '900345678');
update TERCEROS set TERC_OBS = 'Recibe mercancía hasta las 11 a.m.' where TERC_NIT = '900123456';
update TERCEROS set TERC_OBS = 'La factura debe llevar el número de la orden.' where TERC_NIT = '900345678';
update TERCEROS set TERC_OBS = 'Exento: anexar el certificado.' where TERC_NIT = '900567890';
update CLIENTES set CLIE_FPAGO = 2 where TERC_NIT = '900789012';

-- The main branch of every customer, and two more for the chains.
insert into CLIENTE_SUCURSALES (TERC_NIT, CLCU_COD, CLSU_NOMBRE, ZONA_ID, SUBZ_COD, CLSU_DIR, CLSU_CIUDAD, CLSU_TEL, VEND_COD,
    COBR_COD, LIPR_COD, GRCA_COD, CLSU_VISITA, CLSU_ACTIVO, CLIE_CALIFICA, CLSU_SECTOR, CLSU_SUBSECT, CLSU_MICROSECT,
    CLSU_VALORMES)
select TERC_NIT, C1, iif(C1 = '01', TERC_NOM, left(TERC_NOM, 45) || ' - ' || C2), ZONA_ID, SUBZ_COD,
    iif(C1 = '01', TERC_DIR, 'Avenida ' || C3 || ' No. ' || C1 || '-20'), TERC_CIU, TERC_TEL, VEND_COD, COBR_COD, LIPR_COD,
    GRCA_COD, row_number() over (partition by ZONA_ID, SUBZ_COD order by TERC_NIT, C1), 'S', 3, '01', '01', '01', CLIE_VALORMES
from CLIENTES join TERCEROS using (TERC_NIT) cross join FILAS('
    01 | Principal |
    02 | Norte     | 19
    03 | Sur       | 68
') where C1 = '01' or TERC_NIT in ('900123456', '900890123');

set term ^ ;
execute block as
declare VISITED integer;
begin
    select count(*) from SUBZONA Z left join RENUMERAR_CLIENTES(Z.ZONA_ID, Z.SUBZ_COD) on 1 = 1 into VISITED;
end^
set term ; ^

insert into TERCEROS_CONTACTOS (TERC_NIT, TECC_ITEM, TECC_NOMBRE, TECC_CARGO, CORE_ID, TECC_TELEFONOS, TECC_EMAIL)
select TERC_NIT, 1, TERC_CONTACTO, 'Administración', 2, TERC_TEL, TERC_EMAIL from TERCEROS
where TERC_CLIE = 'S' and TERC_TIPOID = 'J' and TERC_CONTACTO is not null;

-- A branch without a list buys at its customer's prices.
update CLIENTE_SUCURSALES set LIPR_COD = null where TERC_NIT = '900123456' and CLCU_COD = '03';

insert into NOTAS_CLIENTES (TERC_NIT, NOCL_FECHA, TINO_COD, NOCL_TEXTO, NOCL_USUARIO)
select C1, current_date - cast(C2 as integer), C3, C4, 'SUPERVISOR' from FILAS('
    900123456 | 40 | 3 | Pagan los jueves, con la orden de compra a la vista.
    900123456 | 12 | 3 | Liliana Prada confirma el pago de la factura vencida para esta semana.
    900123456 | 90 | 1 | Reciben mercancía por la puerta de la carrera 24.
    900345678 | 25 | 2 | Devolvieron dos cajas golpeadas; se les repuso al día siguiente.
');

insert into TERCERO_DOCUMENTOS (TERC_NIT, TEDO_ITEM, TEDO_NOMBRE, TEDO_ARCHIVO)
select TERC_NIT, 1, 'Registro único tributario', '%PDF-1.4
1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj
2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 420 200]/Contents 4 0 R
/Resources<</Font<</F<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>>>>>>>endobj
4 0 obj<</Length 90>>stream
BT /F 16 Tf 30 150 Td (REGISTRO UNICO TRIBUTARIO) Tj 0 -30 Td (NIT ' || rpad(TERC_NIT, 12) || ') Tj ET
endstream endobj
trailer<</Root 1 0 R>>' from TERCEROS where TERC_NIT in ('900345678', '900890123');
