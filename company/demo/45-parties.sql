-- Suppliers, drivers, and three hundred customers with their branches.

create table PALABRAS (LISTA varchar(10) not null, N integer not null, TEXTO varchar(40), primary key (LISTA, N));

insert into PALABRAS (LISTA, N, TEXTO)
select 'apellido', FILA - 1, C1 from FILAS('
    Acevedo
    Arango
    Ballesteros
    Barrios
    Beltrán
    Buitrago
    Cárdenas
    Castaño
    Cifuentes
    Duarte
    Escobar
    Forero
    Galvis
    Giraldo
    Guzmán
    Henao
    Hurtado
    Jaramillo
    Londoño
    Manrique
    Marulanda
    Montoya
    Muñoz
    Narváez
    Ocampo
    Ortegón
    Pachón
    Peñaranda
    Quintero
    Rincón
    Salamanca
    Sarmiento
    Tamayo
    Triana
    Urrego
    Vanegas
    Villamil
    Yepes
    Zambrano
    Zapata
    Zuluaga
') union all
select 'nombre', FILA - 1, C1 from FILAS('
    Adriana
    Alberto
    Blanca
    Camilo
    Carmenza
    César
    Dora
    Efraín
    Elvira
    Fabio
    Gloria
    Gonzalo
    Inés
    Hernando
    Leonor
    Jairo
    Luz
    Mauricio
    Mercedes
    Nelson
    Nubia
    Orlando
    Patricia
    Ramiro
    Rosalba
    Saúl
    Teresa
    Wilson
') union all
select 'negocio', FILA - 1, C1 from FILAS('
    Tienda
    Miscelánea
    Autoservicio
    Panadería
    Ferretería
    Minimercado
    Papelería
    Cafetería
    Granero
    Restaurante
    Salsamentaria
') union all
select 'letrero', FILA - 1, C1 from FILAS('
    El Samán
    La Esquina del Sur
    Los Cerezos
    Brisas del Llano
    La Estación
    El Progreso
    Don Chucho
    La Espiga
    El Mirador
    Santa Bárbara
    Los Naranjos
    La Economía
    El Rincón Boyacense
    Tres Esquinas
    La Colmena
    El Portal
    Mi Pueblito
    La Ceiba
    El Trébol
    Las Acacias
    El Cedro
    La Libertad
    San Isidro
    El Diamante
    La Sexta
    Los Comuneros
    El Paraíso
    La Floresta
    El Faro
    Villa Luz
    La Bonanza
');

insert into TERCEROS (TERC_NIT, TERC_DV, TERC_NOM, TERC_TIPOID, TERC_PROV, TERC_CLIE, TERC_DIR, CIUD_COD, TERC_CIU, TERC_TEL,
    TERC_CONTACTO, TERC_EMAIL, TERC_NITCONTA, TERC_ACTIVIDAD, TERC_EXENTO, TERC_SIMPLIFICA, TERC_CONCSH, TERC_CTAPROV,
    TERC_CTAPROVNIIF, TERC_USUARIO)
select C1, NIT_DIGIT(C1), C2, 'J', C3, 'N', C4, C5, CIUD_NOM, C6, C7, 'ventas@' || C1 || '.example', C1, '4690', 'N', 'N', 2,
    '22050501', '220505', 'SUPERVISOR'
from FILAS('
    901482663 | Comercializadora Tres Guayacanes S.A.S. | N | Carrera 41 No. 17-68  | 11001 | 601 555 0141 | Marta Lucía Arbeláez
    900701011 | Molinos del Tominé S.A.S.               | S | Km 4 vía Funza        | 25286 | 601 555 0211 | Ricardo Ballén
    900701012 | Aceites Morichal S.A.                   | S | Carrera 30 No. 12-90  | 11001 | 601 555 0212 | Lucero Amaya
    900701013 | Alimentos Doña Rita Ltda.               | S | Calle 80 No. 70-15    | 11001 | 601 555 0213 | Iván Darío Celis
    900701014 | Embotelladora Chubasco S.A.             | S | Autopista Sur km 12   | 25754 | 601 555 0214 | Sandra Milena Pardo
    900701015 | Productos Brisa Clara S.A.S.            | S | Calle 30 No. 55-140   | 05360 | 604 555 0215 | Mario Echeverri
    900701016 | Herramientas Cabo Recio Ltda.           | S | Carrera 24 No. 11-52  | 11001 | 601 555 0216 | Álvaro Nieto
    900701017 | Luz Andina y Color Vivo S.A.S.          | S | Calle 12 No. 39-21    | 11001 | 601 555 0217 | Paola Rivas
    900701018 | Papeles El Bachiller S.A.S.             | S | Carrera 65 No. 14-33  | 11001 | 601 555 0218 | Henry Lozano
    900701019 | Agropecuaria La Vereda S.A.S.           | S | Vereda El Salitre     | 25175 | 601 555 0219 | Rosa Elena Cubillos
    900701020 | Abastos del Sur Ltda.                   | S | Avenida 80 No. 2-51   | 11001 | 601 555 0220 | Jaime Corredor
') left join CIUDADES on CIUD_COD = C5;

insert into PROVEEDORES (TERC_NIT, PROV_COD, PROV_SIMPLIFICADO, GRPR_COD, PROV_RETEFTE, PROV_RTEIVA, PROV_RTEICA, PROV_RTCREE,
    PROV_RTFTEBASE, PROV_RTICABASE, PROV_CODENTREGA)
select TERC_NIT, right(TERC_NIT, 4), iif(TERC_NIT = '900701020', 'S', 'N'), '01', 2.5, 0, 4.14, 0, 1000000, 1000000,
    'Entregar en bodega de lunes a viernes, de 7 a.m. a 3 p.m.'
from TERCEROS where TERC_PROV = 'S';

-- Drivers and their assistants are employees.
insert into TERCEROS (TERC_NIT, TERC_DV, TERC_NOM, TERC_TIPOID, TERC_APELLIDO1, TERC_APELLIDO2, TERC_NOMBRE1, TERC_NOMBRE2,
    TERC_CONDUCTOR, TERC_EMPL, TERC_DIR, CIUD_COD, TERC_CIU, TERC_CEL, TERC_NITCONTA, TERC_CATEGORIA, TERC_LICVEN,
    TERC_USUARIO)
select C1, NIT_DIGIT(C1), C2 || ' ' || C3 || ' ' || C4 || ' ' || coalesce(C5, ''), 'N', C2, C3, C4, coalesce(C5, ''), C6, 'S', C7,
    '11001', 'Bogotá D.C.', C8, C1, iif(C6 = 'S', 'C2', null), iif(C6 = 'S', current_date + 400, null), 'SUPERVISOR'
from FILAS('
    79463018   | Bernal  | Cruz    | José  | Vicente | S | Calle 38 Sur No. 72-11 | 310 555 0231
    80215574   | Fajardo | Melo    | Edwin |         | S | Carrera 90 No. 8-40    | 310 555 0232
    71654209   | Restrepo| Cano    | Luis  | Alfonso | S | Calle 45 No. 80-12     | 310 555 0233
    1013587442 | Sierra  | Poveda  | Kevin | Andrés  | N | Diagonal 2 No. 81-33   | 310 555 0234
');
insert into EMPLEADOS (TERC_NIT) select TERC_NIT from TERCEROS where TERC_EMPL = 'S';

-- Customers that differ in what a document has to mind. Terms: days, credit limit, list, then what they withhold: at source,
-- on VAT, ICA per thousand, CREE. State: A may buy, N blocked, I inactive. The last mark: X exempt from VAT, R asks a reference.
insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_TIPOID, TERC_CLIE, TERC_DIR, CIUD_COD, TERC_TEL, TERC_CONTACTO, TERC_ESTADO)
select C1, C2, 'J', 'S', C3, C4, C5, C6, 'S' from FILAS('
    222222222222 | Cuantías menores                       | Carrera 41 No. 17-68   | 11001 | 601 555 0141 |
    900123456    | Supermercados La Cosecha S.A.S.        | Calle 63 No. 24-19     | 11001 | 601 555 0301 | Liliana Prada
    900234567    | Hotel Balcones del Parque S.A.S.       | Carrera 4 No. 12-05    | 11001 | 601 555 0302 | Fernando Ariza
    900345678    | Colegio Nuevo Amanecer                 | Calle 170 No. 48-60    | 11001 | 601 555 0303 | Sor Inés Cubides
    900456789    | Ferretería y Eléctricos El Tornillo    | Avenida 68 No. 13-22   | 11001 | 601 555 0304 | Arturo Gil
    900567890    | Inversiones Puerto Libre S.A.S.        | Zona franca bodega 14  | 11001 | 601 555 0305 | Claudia Rueda
    900678901    | Distribuciones El Ocaso Ltda.          | Calle 13 No. 60-81     | 11001 | 601 555 0306 | Manuel Cepeda
    900789012    | Minimercado Sol Naciente               | Carrera 15 No. 1-40    | 11001 | 601 555 0307 | Gladys Torres
    900890123    | Cadena de Tiendas El Vecino S.A.       | Calle 50 No. 46-36     | 05001 | 604 555 0308 | Jorge Uribe
    900901234    | Restaurante Leña y Sazón               | Carrera 70 No. 44-18   | 05001 | 604 555 0309 | Beatriz Mesa
');

insert into CLIENTES (TERC_NIT, CLIE_DIAS, CLIE_CUPO, LIPR_COD, CLIE_RTEFTE, CLIE_RTEIVA, CLIE_RTEICA, CLIE_RTCREE,
    CLIE_ESTADO, ZONA_ID, SUBZ_COD, CLIE_CANAL, CLIE_SUBCANAL, CLIE_COD, CLIE_EXENTO, CLIE_DETALLE)
select C1, C2, C3, C4, C5, C6, C7, C8, C9, left(C10, 3), right(C10, 2), left(C11, 1), right(C11, 1), C1,
    iif(C12 = 'X', 'S', 'N'), iif(C12 = 'R', 'S', 'N')
from FILAS('
    222222222222 | 0  | 0        | 1 | 0   | 0  | 0     | 0   | A | 001-01 | 4-1 |
    900123456    | 30 | 40000000 | 3 | 2.5 | 15 | 11.04 | 0.4 | A | 002-01 | 2-2 |
    900234567    | 45 | 15000000 | 2 | 2.5 | 0  | 11.04 | 0   | A | 001-01 | 3-1 |
    900345678    | 45 | 12000000 | 2 | 2.5 | 15 | 0     | 0   | A | 002-02 | 3-2 | R
    900456789    | 30 | 8000000  | 2 | 0   | 0  | 0     | 0   | A | 001-03 | 1-2 |
    900567890    | 30 | 20000000 | 2 | 0   | 0  | 0     | 0   | A | 001-03 | 3-2 | X
    900678901    | 15 | 5000000  | 2 | 0   | 0  | 0     | 0   | N | 001-02 | 1-1 |
    900789012    | 15 | 500000   | 2 | 0   | 0  | 0     | 0   | A | 001-02 | 2-1 |
    900890123    | 30 | 30000000 | 3 | 2.5 | 15 | 7     | 0.4 | A | 004-01 | 2-2 |
    900901234    | 15 | 4000000  | 2 | 0   | 0  | 0     | 0   | A | 004-01 | 3-1 |
');

-- The others: two shopkeepers for each company, one customer in four pays in cash.
set term ^ ;

create procedure CLIENTES_DEMO (FIRST_N integer, LAST_N integer)
as
declare N integer;
declare NIT varchar(20);
declare NOMBRE varchar(60);
declare NEGOCIO varchar(60);
declare DIRECCION varchar(60);
declare TELEFONO varchar(20);
declare APELLIDO1 varchar(40);
declare APELLIDO2 varchar(40);
declare NOMBRE1 varchar(40);
declare NOMBRE2 varchar(40);
declare EMPRESA char(1);
declare CONTADO char(1);
declare RETIENE char(1);
declare LUGAR varchar(6);
declare CANAL_VENTA integer;
begin
    N = FIRST_N;
    while (N <= LAST_N) do
    begin
        EMPRESA = iif(mod(N, 3) = 0, 'S', 'N');
        CONTADO = iif(mod(N, 4) = 1, 'S', 'N');
        RETIENE = iif(mod(N, 9) = 0, 'S', 'N');
        LUGAR = trim(substring('001-01001-02001-03002-01002-02003-01003-02003-03004-01004-02005-01'
            from mod(N * 5, 11) * 6 + 1 for 6));
        CANAL_VENTA = iif(EMPRESA = 'S', 2, 1);
        select TEXTO from PALABRAS where LISTA = 'apellido' and N = mod(:N * 7, 41) into APELLIDO1;
        select TEXTO from PALABRAS where LISTA = 'apellido' and N = mod(:N * 11 + :N / 41, 41) into APELLIDO2;
        select TEXTO from PALABRAS where LISTA = 'nombre' and N = mod(:N * 5, 14) * 2 + mod(:N, 2) into NOMBRE1;
        select TEXTO from PALABRAS where LISTA = 'nombre' and N = mod(:N * 5 + 3, 14) * 2 + mod(:N, 2) into NOMBRE2;
        select P.TEXTO || ' ' || L.TEXTO from PALABRAS P, PALABRAS L
            where P.LISTA = 'negocio' and P.N = mod(:N, 11) and L.LISTA = 'letrero' and L.N = mod(:N, 31) into NEGOCIO;
        if (N > 340) then NEGOCIO = NEGOCIO || ' ' || (N / 341 + 1);
        DIRECCION = trim(iif(mod(N, 2) = 0, 'Calle', 'Carrera')) || ' ' || (mod(N * 17, 140) + 1)
            || ' No. ' || (mod(N * 7, 90) + 3) || '-' || lpad(mod(N * 13, 98) + 1, 2, '0');
        TELEFONO = ' 555 ' || lpad(1000 + N, 4, '0');
        if (EMPRESA = 'S') then
        begin
            NIT = 901200000 + N * 1543;
            NOMBRE = NEGOCIO || iif(mod(N, 2) = 0, ' S.A.S.', ' Ltda.');
            NEGOCIO = NOMBRE1 || ' ' || APELLIDO1;
        end
        else begin
            NIT = iif(mod(N, 2) = 0, 19400000 + N * 17011, 1010200000 + N * 30517);
            NOMBRE = APELLIDO1 || ' ' || APELLIDO2 || ' ' || NOMBRE1 || ' ' || NOMBRE2;
        end

        insert into TERCEROS (TERC_NIT, TERC_NOM, TERC_TIPOID, TERC_APELLIDO1, TERC_APELLIDO2, TERC_NOMBRE1, TERC_NOMBRE2,
            TERC_CLIE, TERC_CONTACTO, TERC_DIR, CIUD_COD, TERC_TEL, TERC_CEL, TERC_ESTADO)
        values (:NIT, :NOMBRE, iif(:EMPRESA = 'S', 'J', 'N'), iif(:EMPRESA = 'S', '', :APELLIDO1),
            iif(:EMPRESA = 'S', '', :APELLIDO2), iif(:EMPRESA = 'S', '', :NOMBRE1), iif(:EMPRESA = 'S', '', :NOMBRE2), 'S',
            :NEGOCIO, :DIRECCION,
            case left(:LUGAR, 3) when '003' then decode(right(:LUGAR, 2), '01', '25754', '02', '25286', '25175')
                when '004' then decode(right(:LUGAR, 2), '01', '05001', '05360')
                when '005' then decode(mod(:N, 4), 0, '15001', 1, '73001', 2, '50001', '66001') else '11001' end,
            iif(left(:LUGAR, 3) = '004', '604', '601') || :TELEFONO, '311' || :TELEFONO, 'S');

        insert into CLIENTES (TERC_NIT, CLIE_DIAS, CLIE_CUPO, LIPR_COD, CLIE_RTEFTE, CLIE_RTEIVA, CLIE_RTEICA, CLIE_RTCREE,
            CLIE_ESTADO, ZONA_ID, SUBZ_COD, CLIE_CANAL, CLIE_SUBCANAL, CLIE_COD, CLIE_EXENTO, CLIE_DETALLE)
        values (:NIT, iif(:CONTADO = 'S', 0, iif(:EMPRESA = 'S', 30, 15)),
            iif(:CONTADO = 'S', 0, iif(:EMPRESA = 'S', 10000000, 2000000) + mod(:N, 7) * 500000),
            iif(:CONTADO = 'S', 1, iif(:EMPRESA = 'S' and mod(:N, 2) = 0, 3, 2)), iif(:RETIENE = 'S', 2.5, 0),
            iif(:RETIENE = 'S' and mod(:N, 2) = 0, 15, 0), iif(:RETIENE = 'S', 11.04, 0), 0,
            iif(:N in (140, 200), 'I', 'A'), left(:LUGAR, 3), right(:LUGAR, 2), :CANAL_VENTA, mod(:N, 2) + 1, :NIT, 'N', 'N');
        N = N + 1;
    end
end^

set term ; ^

execute procedure CLIENTES_DEMO(1, 290);
