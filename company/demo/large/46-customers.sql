-- Fifty thousand customers in all.

execute procedure CLIENTES_DEMO(291, 49990);
