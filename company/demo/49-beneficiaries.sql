-- Customers who buy with vouchers of the benefits programme.

insert into CLIENTES_PMA (TERC_NIT, CPMA_BARRAS, CPMA_CUPO, CPMA_COMPONENTE, CPMA_BENEFICIARIOS, CPMA_FECINI, CPMA_FECFIN)
select first 12 TERC_NIT, '7700' || lpad(row_number() over (order by TERC_NIT), 6, '0'), 150000, 'Alimentación familiar',
    mod(row_number() over (order by TERC_NIT), 4) + 1, dateadd(-1 year to current_date), dateadd(1 year to current_date)
from CLIENTES join TERCEROS using (TERC_NIT) where TERC_TIPOID = 'N' and CLIE_ESTADO = 'A' order by TERC_NIT;
