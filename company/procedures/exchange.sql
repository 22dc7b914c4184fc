-- The customers file of the e-commerce channel: one line for each branch that may be visited, columns in this order.
create or alter view CLIENTES_PCC (COD, NOM, NIT, CONTACTO, DIR, TEL, VEND, LISTA, DESCTO, CUPO, DIAS, ZONA, BARRIO, DISTR,
    CIU, MUNI, AGENCIA, CONGELA, TIPO, SUBC, BARRAS, ORDENR, FEC, CODOBL)
as
select C.CLIE_COD, coalesce(nullif(S.CLSU_NOMBRE, ''), T.TERC_NOM), T.TERC_NIT, T.TERC_CONTACTO,
    coalesce(nullif(S.CLSU_DIR, ''), T.TERC_DIR), coalesce(nullif(S.CLSU_TEL, ''), T.TERC_TEL),
    S.VEND_COD, coalesce(S.LIPR_COD, C.LIPR_COD), C.CLIE_DSCTO, C.CLIE_CUPO, C.CLIE_DIAS,
    coalesce(S.SUBZ_COD, C.SUBZ_COD), coalesce(nullif(S.CLSU_BARRIO, ''), T.TERC_BARRIO), coalesce(S.ZONA_ID, C.ZONA_ID),
    U.CIUD_NOM, T.CIUD_COD, C.SUCU_ID, iif(C.CLIE_ESTADO = 'A', 'N', 'S'), T.TERC_TIPOID, cast(C.CLIE_SUBCANAL as varchar(11)),
    P.CPMA_BARRAS, S.CLSU_VISITA, C.CLIE_FECHA, C.CLIE_CODOBL
from CLIENTES C
join TERCEROS T on T.TERC_NIT = C.TERC_NIT
join CLIENTE_SUCURSALES S on S.TERC_NIT = C.TERC_NIT and S.CLSU_ACTIVO = 'S'
left join CIUDADES U on U.CIUD_COD = T.CIUD_COD
left join CLIENTES_PMA P on P.TERC_NIT = C.TERC_NIT;
