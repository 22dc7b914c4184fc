-- Vehicles, delivery routes and who delivers.

insert into TIPO_VEHICULO (TIVH_COD, TICH_NOM) select C1, C2 from FILAS('
    1 | Furgón
    2 | Camión
    3 | Motocicleta
');
insert into VEHICULO_MARCA (VHMA_COD, VHMA_NOM) select C1, C2 from FILAS('
    01 | Cordillera
    02 | Altiplano
    03 | Veloz
');
insert into VEHICULO_LINEA (VHLI_COD, VHLI_NOM) select C1, C2 from FILAS('
    01 | Carga liviana
    02 | Carga mediana
    03 | Reparto
');
insert into VEHICULO_CARROCERIA (VHCA_ID, VHCA_NOM) select C1, C2 from FILAS('
    1 | Furgón cerrado
    2 | Estacas
    3 | Refrigerado
');
insert into ASEGURADORA (ASEG_NIT, ASEG_NOMBRE) values ('900702001', 'Seguros del Altiplano S.A.');

insert into VEHICULOS (VEHI_COD, TERC_NIT, VEHI_NUMERO, VEHI_TIPO, VEHI_MARCA, VEHI_MODELO, VEHI_LINEA, VEHI_CAPACIDAD,
    VEHI_PESOV, VEHI_CARROC, VEHI_COLOR, VEHI_SOATASEG, VEHI_SOAT, VEHI_FECSOAT, VEHI_SEGCONTR, VEHI_SEGEXTRA, VEHI_CONDUCTOR,
    VEHI_TENEDOR, VEHI_ACTIVO)
select C1, '901482663', C2, C3, C4, C5, C6, C7, C8, C9, 'Blanco', '900702001', 'S-' || C1, current_date + 200, current_date + 200,
    current_date + 200, C10, '901482663', 'S'
from FILAS('
    TGA101 | 1 | 1 | 01 | 2019 | 01 | 1500 | 2100 | 1 | 79463018
    TGA102 | 2 | 2 | 02 | 2017 | 02 | 4500 | 3900 | 2 | 80215574
    TGA103 | 3 | 1 | 01 | 2021 | 01 | 1800 | 2200 | 3 | 71654209
');

insert into RUTAS_ENTREGA (RUTA_ID, RUTA_NOM, VEHI_COD) select C1, C2, C3 from FILAS('
    1 | Mostrador             | TGA101
    2 | Centro y sur          | TGA101
    3 | Occidente y Soacha    | TGA102
    4 | Norte                 | TGA102
    5 | Medellín              | TGA103
    6 | Sur del Aburrá        | TGA103
    7 | Envíos nacionales     | TGA102
');

insert into ENTREGADORES (ENTG_ID, ENTG_NOMBRE, SUCU_ID, PTVT_ID) select C1, C2, C3, C4 from FILAS('
    1 | José Vicente Bernal   | 1 | 0
    2 | Edwin Fajardo         | 1 | 0
    3 | Kevin Andrés Sierra   | 1 | 2
    4 | Luis Alfonso Restrepo | 2 | 0
');
