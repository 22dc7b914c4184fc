-- What the drivers do today: the wholesale invoices of the last days go out, and sales from the counter are brought home. And where a
-- seller finds the customers of a zone.

update FACTURAS set FACT_ENTREGA = current_date
where PREF_PRE = 'FB' and FACT_FECHA between current_date - 12 and current_date - 1 and FACT_ANULADO = 'N';

-- What shopkeepers of Bogotá ordered for tomorrow: some seven articles each.
insert into PEDIDOS (PEDI_ID, PREF_PRE, PEDI_NUMERO, TIDO_COD, TERC_NIT, PEDI_NOMTERC, PEDI_NOMCLI, PEDI_SUCURSAL, VEND_COD,
    PTVT_ID, PEDI_FECHA, PEDI_ENTREGA, PEDI_VALIDEZ, PEDI_DIASCR, PEDI_IVAINC, PEDI_MONEDA, PEDI_TRM, PEDI_DTOPOR,
    PEDI_DTOMONTO, PEDI_ADICIONAL, PEDI_EXTRA, PEDI_FLETE, PEDI_USUARIO, PEDI_APROBADO, PEDI_ESTADO, TEPA_COD, TEEN_COD)
select 100 + row_number() over (order by TERC_NIT), 'PB', '', 34, TERC_NIT, TERC_NOM, TERC_NOM, '01', VEND_COD, 1, current_date,
    current_date + 1, 2, CLIE_DIAS, 'N', 0, 1, 0, 0, 0, 0, 'N', 'VENDEDOR1', 'S', 3, 3, 1
from (select first 8 * from CLIENTES where CLIE_CANAL = 1 and CLIE_ESTADO = 'A' and CLIE_DIAS > 0 and ZONA_ID = '001'
    and TERC_NIT not starting with '900' order by TERC_NIT) join TERCEROS using (TERC_NIT);
insert into PEDIDOS_DETALLE (PEDI_ID, PEDE_ITEM, ARTI_COD, PEDE_CODBAR, PEDE_DESC, PEDE_CANT, PEDE_UNIDAD, PEDE_FACTOR, LIPR_COD,
    PEDE_PRUNIT, PEDE_DTOPORC, PEDE_DTOMONTO, PEDE_IVAPORC, PEDE_IVAMONTO, PEDE_CONSUMO, PEDE_TOTAL, PEDE_TIVA, BODE_COD,
    PEDE_FACTURAD, PEDE_REMISIONAD, PEDE_DTO1, PEDE_DTO2, PEDE_DTO3, PEDE_DTOM1, PEDE_DTOM2, PEDE_DTOM3)
select PEDI_ID, row_number() over (partition by PEDI_ID order by A.ARTI_COD), A.ARTI_COD, A.ARTI_COD, ARTI_DES,
    2 + mod(PEDI_ID + cast(A.ARTI_COD as integer), 11), ARTI_UNIDAD, 1, C.LIPR_COD, PRAR_FIJO, 0, 0, TAIV_PORC, 0, 0, 0, A.TAIV_COD,
    '01', 0, 0, 0, 0, 0, 0, 0, 0
from PEDIDOS join CLIENTES C using (TERC_NIT)
join ARTICULO A on mod(cast(A.ARTI_COD as integer), 23) = mod(PEDI_ID * 7, 23) and A.ARTI_COD < '000200' and ARTI_EXIST = 'B'
    and ARTI_ENSAMBLE = 'N' and ESAR_COD = 'A' and ARTI_CONSUMO = 0 and mod(cast(A.ARTI_COD as integer), 25) <> 0
join TARIFA_IVA T on T.TAIV_COD = A.TAIV_COD join PRECIOS_ARTICULO P on P.ARTI_COD = A.ARTI_COD and P.LIPR_COD = C.LIPR_COD
where PEDI_ID > 100;
update PEDIDOS_DETALLE set PEDE_IVAMONTO = PEDE_PRUNIT * PEDE_CANT * PEDE_IVAPORC / 100,
    PEDE_TOTAL = PEDE_PRUNIT * PEDE_CANT * (1 + PEDE_IVAPORC / 100) where PEDI_ID > 100;
update PEDIDOS P set
    PEDI_IVAMONTO = (select ROUND_TO(sum(PEDE_IVAMONTO), 0) from PEDIDOS_DETALLE D where D.PEDI_ID = P.PEDI_ID),
    PEDI_TOTAL = (select ROUND_TO(sum(PEDE_TOTAL), 0) from PEDIDOS_DETALLE D where D.PEDI_ID = P.PEDI_ID)
where PEDI_ID > 100;

-- Entered in the morning, one every quarter of an hour; the last one left on the next day.
insert into ENTREGA_DOCUMENTOS (TIDO_COD, ENDO_IDDOC, ENDO_ENCARGADO, ENDO_FECHAA, ENDO_HORAA, ENDO_FECHAE, ENDO_HORAE, ENDO_OBS)
select 31, FACT_ID, iif(PREF_PRE = 'FC', 3, 4), FACT_FECHA, dateadd(15 * N + 20 minute to time '08:00'), FACT_FECHA + iif(N = 12, 1, 0),
    dateadd(15 * N + 35 + mod(N * 17, 60) minute to time '08:00'), iif(mod(N, 5) = 0, 'Dejar en la portería.', null)
from (select FACT_ID, PREF_PRE, FACT_FECHA, row_number() over (order by FACT_ID) N from FACTURAS
    where PREF_PRE in ('FC', 'FM') and FACT_ANULADO = 'N' and FACT_FECHA between current_date - 20 and current_date - 4)
where N <= 12;
merge into AUDITORIA A using (select ENDO_IDDOC, ENDO_FECHAA, dateadd(-20 minute to ENDO_HORAA) ENTERED from ENTREGA_DOCUMENTOS
    where TIDO_COD = 31) E
on A.TIDO_COD = 31 and AUDI_IDDOC = ENDO_IDDOC and AUDI_OPER = 'I'
when matched then update set AUDI_FECHA = ENDO_FECHAA, AUDI_HORA = ENTERED;

update SUBZONA set SUBZ_OBS = 'Se entra por la Calle 10, que es de doble vía hasta las 9 de la mañana; después hay que dar la vuelta por la Carrera 11. Los tenderos de la Carrera 9 atienden sólo hasta las 10, porque a esa hora salen a la plaza.
Los martes hay mercado campesino en la plaza y la Calle 11 se cierra entre las carreras 5 y 7: deje el vehículo en el parqueadero de la Carrera 8 y haga a pie las visitas 7 y 8.
Quien pida después de las 3 recibe el miércoles de la otra semana: el camión se carga esa misma tarde, y ya no espera.',
    SUBZ_MAPA =
    x'89504e470d0a1a0a0000000d49484452000002f8000001ae0803000000d2c382a600000021504c5445fbf9f2f1ce72a9cbe0e6e1d370755ee2d0c9' ||
    x'b49471c3aea2bbd8a7b46654b3402addfe3aba000013f44944415478daeddd8196a3a8128061f7425131efffc05750109338bd3b015be0afd3bb9d' ||
    x'ee9e4392f29314a8384dc4b7f1cf314808017c82003e41009f20804f10c02708e01304f00902f804017c82003e41009f20804fa4f8dfa7309f836c' ||
    x'5584ff9aecffdd3b9a87f1eb496b7fbf7a87df10e06b37f8e0f09bdcafb05c7d8b019f20f25d02f804117707e013c47fdf19c81831e4ae407e8891' ||
    x'f604e0134307f009e013c430f0b3c3336483180efe87c3942487180efee703f6a48b180dfe9f4f6069e6ed563927eee524b5cf670a41ad2bf87f73' ||
    x'bead2904f736a7fc5d7a3ebe61bf6a053ee7e33714c3ec57b005fe90fb15db02f843ee57240bf804017c82003e41009f20804f10c027800f7c02f8' ||
    x'4463618dff2280df7d88b5d6c9297cb556fd77e3ac15b205fc5e42ad9a49f414be880b7f5cf80b9f05c0efa7b6d1d4b3fb1e7d85efbbf7b42fa87f' ||
    x'64ecf23fa7e40bf8bd143af18159ec47f88b7a930a9b0cbe2361c0ef0cfe5ee7581394abcbe1afa50ef081df1bfc870db54e80efc7bbd61ee12fd5' ||
    x'8f53e003bfb31adff8816b846fec61f89b2a7b6a7ce07713dbac8eb72e117ed81bd205ad2b7c31462de9027e47c54e98c7d7a59249f0fdacce36b8' ||
    x'f5b33d7e3f58be3b6633814f10c027800f7c02f804017ca2c730e5e2a5e547b9a8f79affd51282b53244cbc0073ef0810f7ce0031ff8c0073ef081' ||
    x'0f7ce0031ff8c0073ef0810f7ce0031ff8c0073ef0810f7ce0031ff8c0073ef0810f7c78021ff8c0073ef0810f7ce0031ff8c0073ef0810ffc31e1' ||
    x'afeb19021ff8c3c17f3c9c053ef00784ff58ba7cbfba9bdd3e019cffbfdf1bacfadf6cbf053ef03becf1ddea7fdb11ecf6df063ffe0c7ce0f758e3' ||
    x'874ede6d9dbce6f01fdb2f810ffc9e4a9de07c2d673c7c8dd037f8ebdfc20fc0077e5ff03debf71edf653d3e353ef07b841f4b7b97d7f8797def80' ||
    x'0ffcfee0bbacd479c4599dfc3b835be08f71e4d6328f4fcbc0073ef0810f7ce073921af0810f7ce0031ff8c0073ef0810f7ce0031ff8c0073ef081' ||
    x'0f7ce0031ff8c0073ef0810f7ce0031ff8f0043ef0810f7ce0031ff8c0073ef0cbc297f9b9c62cc007fe28f0f59987021ff843c09f9fc79805f8c0' ||
    x'ef1ffea65d4544b77d40800ffcdee107e92e35eb8aca073ef06f0a3ff4f192b52ba1ff073ef0bb8e30ae8d395a1f9930c22dd3fc0b7cf2dd6c58e3' ||
    x'bffa89bcbf77db2e10fa7ce08f1ee2d7229353f86a6de81dd745599b7b73597d6f9ebaf5fdeea5fa01fe88b5805533899ec21771fb1fa5b5773767' ||
    x'7dfbac128b1e5fe5037ff0da4653cfee5daff08dcb7a778d8f1eb6c54a270ad7794af0e752b50ef0db2d74e203b3d88ff017f52675ef09beab5fe9' ||
    x'c8b378c417bd143709be967f1ad73cfc0ab9ffb8216e067faf73ac31fe97ea5ee09b0b46bd15922fa9c3dfe10bf0819fea9850eb04f8b2de7de705' ||
    x'bebaa95df8c67f073ef05f6bfcd09d47f8e650cc47f857cce954831f1b9e810ffc7c56c75b97083f184f87c636f862db4cbec6d929117d8aa1c607' ||
    x'7e2c76c23cbe5aa709be9fd5d906b71ae7efafa874d6a3aa4f7f3e599938ce5b1e66758ab41fe6723a815f3af7c7cd50eac849af513845c779cb4a' ||
    x'f3f8e13577309d598f27f0af4e911ccecc8c51f8c82df0817fbb147d6aaef4b93ac007feed5274383b33ab6515f8c0ff6a4454f8fcea3d45855abd' ||
    x'e07cfc1d7edbe7e317cffd052d03ff2ca4fe1558c007fe0d5324d5afb9053ef0ef9822a9bdca02f0817fcf14555e5707f8c0bf6b8aaaaea4067ce0' ||
    x'df3945464cf1d70c7ce0b79322e0031ff8c0073ef0810f7ce0031ff8c0073ef081df23fc5a13bec007fe8ddf47bd437cc007fe6ddf47cd933a800f' ||
    x'fcbbbe8faaa7f1011ff8377d1f754fdc063ef06ffa3eea5eaa037ce0dff37d6417672e75ceecd2c599c0077ecff0f7fede3d9dacab27853e1ff8c0' ||
    x'ef18bea6fa5eb27ac715ebf2810ffc5bbe8f7dc92d371fd74598810ffc7ee1ef8bcacdce79eddb0fa56a1de003ff8eef43f63586fc712b99b7bd40' ||
    x'810ffc9ee1eb3e95194a1e932dab0e7ce08f007fedecb7fe1ff8c0073ef081df718d1fee021ce734a9f1813fcaacced2e58bc6c12db33ac0ef1b7e' ||
    x'7eeb0cb79fabc63c3ef0fb86afa7b7cee0c82df03b866f4e6f9d61800ffc8ee19fde3a03f8c0ef193ee7e3037f4cf85c8105fc21e173cd2df0c784' ||
    x'cf2a0bc01f133eebea007f50f8aca406fc41e14fac9d097ce0031ff8c0073ef0810f7ce0031ff8c0073ef0ef39a5d6307ccdf302fcdee0573e88d2' ||
    x'2cfc97bc00bf2ff8d50f9b370aff3d2fc0ef097efd13a5da84ff292f06f8ddc0bfe0d4d826e17fce0bf0bb817fc1c5104dc23fc90bf07f1d7e9948' ||
    x'97bff98a76d6fdf2b7bbbff017f8d5f2a269605b312fcf4f97dfdebce562618dffba3a525ed4a9b8e77e7382c1e1ef79792e35be98ba79190cbe58' ||
    x'6b9d9cc2576b43ffe2967f666bbd84e31217ee99ea59191afe9e177d4e873a5f80fff5a7a95533899ec217712bfc8a65c77cecc3e2563eccdd8d08' ||
    x'7fcf4b0ebf5a5ec6826f35f5ec56227ce3ac4dd0b53afce39694d97ddc1fc683bfe7459f71ec53312f43c19758be2c05a4da087f516fac1ce1e705' ||
    x'51e199a17cb896553dda12fc4ab1e54574f9e4dd5777adff84e3c0dfeb1c6b8c0de3cc037c31462b0d7b25cf8a8846f902fc83966dec3309f00bc2' ||
    x'7fd850eb04f87ebcbb74f007f815cb1d799bab36c0ff003fcf0bf00bd5f8c6f7e611be394cdf5c0e3fbf1d0df0815f7556c75b97083fec0de9d0d8' ||
    x'0affe1c700754a1df3926f8d37da06fe212ff3931abf68b11386ad6a9d26f87e56671bdcfad91ebf1fecbfa939ab333b55f76c6c56c785f08fa46c' ||
    x'1cf33247943e2f5221d4871906fe0d229baf9eb369bb56e6f1f7202fc0ffaf45fee79b13c8d0f0dbcd0bf0ff7d623ede9c601a1a7ebb7901febf1c' ||
    x'619fdd9c6070f8cde6a57ff89c8f9f47dbe7e357c9d00b7c2e44e9e80aac8af03fe7c5009f6b6efb867fe935b7c0ff05f82dafb25013fe87bc9809' ||
    x'f81dc16f785d9daaf02f5c5707f8bf03bfd995d42ac3bf6c2535e0ff16fca9cdb533abc30f258f4a6d9ec007fefde05fc013f8c0073ef0810f7ce0' ||
    x'031ff8c0073ef0810f7ce0031ff8c0073ef0810f7ce0031ff8c01f01fe4527a2001ff8776af9b2530f810ffcfbb47ce1c9e6c007fe6d5abef2f222' ||
    x'e003ff2e2d5f7a4129f0817f97962f5d4200f8c0bf49cb697194392d806b0a8e70810ffc7bb69c36655899735df236f4f9c0077ec7f0f5b800e2f6' ||
    x'd815ebf2810ffc5bb67c5cec5a62b15facca073ef06fd9f27151e7781fa350f0031ff8ddc297e35a28875bfa011ff8ddc2d7c35466aa74c2f016f8' ||
    x'c01f04be9b27e0037f3cf87bd5037ce08f53e3ebbeca3f353ef0c799d599f7f91d667580df37fc7c1e3f9bdf611e1ff87dc3d7d35bd771e416f81d' ||
    x'c337a7b7ae33c0077ec7f04f6f5d077ce0f70c9ff3f1813f267caec002fe90f0b9e616f863c2679505e08f099f7575803f287c565203fea0f027d6' ||
    x'ce043ef0810f7ce0031ff8c0073ef0810f7ce0031ff8c0073ef0810ffc7ee2f9e924eefbc60bfc896875ab5ae3bf4811f0bbdfaa62ad75720a5fad' ||
    x'd5edbb55e003bf97adaa56cd247a0a5fc4853fcaf2afac001ff89d6cd5d88dfb1e5d227ce3b2ee5df5f5df021ff8ad6f55b1f18159ec47f88b7093' ||
    x'baf70dbedf33eabf9c67dd50e003ff087faf73ac31fe97ea5e7a7c230a7ce0f706ff6143ad13e0fbf1ee32e27d2b7554810ffcbe6a7ce387b411be' ||
    x'39d434c0077ebfb33adeba44f8616f4887c656eefe5fd907f081dfcb94c5368fafd66982ef6775b6c1ad1fd3fafdc05d328f6fd487d4882ac9077e' ||
    x'8f7375241ff8c027f9c0073ec9073ef0810ffcf1e00f7e4ef8af9e8fff28172de61ef8c0073ef0810f7ce0031ff8c0073ef0810f7ce0031ff8c007' ||
    x'3ef0810f7ce0031ff8c0073ef0810f7ce0031ff8c0073ef0810f7ce0031ff8c0073ef0810f7ce003bf4acbb56e320c7ce0df187ebddbca031ff8b7' ||
    x'859f7afb67eaf5810ffceee16f8bb3cd7e992addf601013ef03b87bfba77a95957543ef0817f53f8f3ebca16614f98810ffcaee18771ad6f5adc1c' ||
    x'a67496860b8e70810ffc7bc24f199f6755b7ae961cfafcbee15b07fca1e16baaefcdaa3fd5f9da25fcf58e1ec01f1ebeaff0b33675fba158957f3f' ||
    x'f88f87b3c01f1ebe179eb5b9f5f8d35caad6b9237cafdec3f77734587e0c3738b01a7f04fe08f0e578131489d33bda33fcd8e3bbbdd60fbffe53e9' ||
    x'0ffcbee0eb612ad3a4e97ce917feb1c67776ff7ffe00f823c19fe7a97ff8fbacce5ae324eee947e00f067f773f06fca5ae5fcdfb07d98fc01fabc6' ||
    x'cfdcf75de327f8dbcfb1cecffe0cfc716675e667b899e208b33a1b7cb7d6362e9fd501fe70f3f8db29c99dcfe373ca02f05391efde5e74bf476e81' ||
    x'0ffc54ebbcdd756c80737580cfd999dbd99959c39c9d097ccec7073ef0b9020bf8c0e79a5be0039f5516800ffcd6e0b3ae0ef00785cf4a6ac01f14' ||
    x'fec4da99c0073ef0810f7ce0031ff8c0073ef0810f7ce0031ff8c0073ef0810f7ce0031ff8c0073ef0810f7ce003ffec8dd43aa306f83fc36f2ff7' ||
    x'ddc0af770e25f07f8a1673df09fc9a67cd03ff876832f77dc0af7a9d14f0ff1c6de6be0bf875af8c05fecfeedbcb7d17f0ebae8500fc1feb9c0673' ||
    x'3f751069f51be3ef4d98ad7e53f0399e9fd696fa365ee0379d7b3fb133bb76725f36acf15f5747ca8bcc2eae6a2ccfe3fdab805f3bf74fb794f873' ||
    x'33b9ff36c4df43434ee1abb59a7faff212f21a332de7edca260bf83fe4decde147d34aeebffda4b36a26d153f8224ef3ef35e2706fc27d1dfb973b' ||
    x'b701bf6eee73f82de4fedbda4653cf6e25c2372eebdf558fdfab7cdace1fe0cf453f6f81ff43ee6529eb4d7e5fc8aee18b8d0fcc623fc25fd41b2b' ||
    x'a7f0e5593cf4037cadf934adc2af987bc93aa006725f08fe5ee75863fc2fd55d09ffec166dc0af0f5f62cb4ee430b53004fc70a74859e1cb7ad748' ||
    x'e00f053f24de6c3f750f3fd6f8c60f69237c630fc35fe00f017f4dce96a2fee16fb33adeba44f8616f4887c6a8f1c7a8f1e7755647c6a8f1d33cbe' ||
    x'5aa709be9fd5d906b7e1bec0ba7f0f1f0feb1b9152910daa7c9599df9bb0d87388fa30cdc3af977bdd0f603591fb5f9a032b393db5cf9dad9bb5ca' ||
    x'5c7295f885e9cc6ab99ffc9999ce4cade4be03f8727a6f42013eb9ef17fe747a6fc209f8e4be63f8a7f726043eb9bf27fc76cec7cfb66bd3e7e393' ||
    x'fb5f3c1fbf78f22fb8020bf89de5be0bf8175c730bfcce72df07fcfaab2c00bfb3dc7702bffaba3ac0ef2cf7ddc0afbc9a17f03bcb7d47f0438362' ||
    x'6aa708f85de4be33f817a408f85de41ef8c0073ef0810f7ce0031ff8c0073ef0810f7ce0031ff8c0073ef0810f7ce0031ff8c0073ec9073ef0810f' ||
    x'7ce0031ff8c0073ef0810f7ce0031ff8c0073ef0810f7ce0031ff8c0073ef0814fee810f7ce0031ff8c0073ef0810f7ce0031ff8c0073ef0810f7c' ||
    x'e0031ff8c0073ef0810f7ce0031ff8c027f9c0073ef0810f7ce0031ff8c0073ef0810f7ce0031ff8c0073ef0810f7ce0031ff83784afe9a6b80a7c' ||
    x'e08f02ff3fdd061df8c0ef037eba05fa33dd0a1df8c0ef1ebec41a474462c523c0077ee7f057f72efd4bf7937ce003bf07f8737af62dc29e308f07' ||
    x'7ff07881df7deec3b836905b4afd5903e530c26d7e4b5ae3bf800ffcd32797b5a377a2abf7d0e737b8edc45aebe414be5abbeece2e3e88859dc3fd' ||
    x'68f0256df6790e0e1287f67a41b56a26d153f8222efc51ddb28bac6fcf6cf35806f883c19f53df1e3a7bd95e87aff2dbab6d34f5ecdef50adf64dd' ||
    x'fba4e191ffe3fa684a87ed803f18fc7da36ff0f5657f68a9d0890fcc623fc25fd41b2b397c63c3ce916a3aaafc5f822fcfdf8dad3f9c5d18eaea3e' ||
    x'e4fdc5906fe0ef758e35ab72f706ff61f30e9f2e7f44f812a777d4bf14bdd36bfa3bf80f1b6a9d00df8f779711efe71e5fbe7c46e0f7003f8c6875' ||
    x'fba945f8b1c6377e481be11b7b18fe1e6bfcc353027f54f80b99e5b59876e16fb33adeba44f8616f4887c6f430aba39f2a3ee08f56e3ef739a8dd6' ||
    x'f8691e5fadd304dfcfea6c835b3fdb133e15b6899e97e704fec5f08dfa90df897d5c274e758e13da7ed427bf1857ccabeb1f3a00e0f7fe76f7794b' ||
    x'7fd2ce6cde6639fb8db78f19e00f045f3e1eb077034c73b837f80ef8e3c09f3e55d43240ff673e8c2c0cf0c781afef5bdc8c50f1ce1fe0cfc01f07' ||
    x'fe74723efe00255ea9c924e037fc99ff7a0596196177a7cb1f197eac760fd7dcf6ee5e8a1e3f007ea3f2df5659e87e94777ae40cf803c1e7e03d31' ||
    x'28fc70c16d5c530703c01f077e2879842bf0803f207c02f8c027804f10c02708e01304f00902f804017c82003e41009f20804f10c0276ac67125fd' ||
    x'1471057dcd56582edb72be367f9996fdc24152201beff0cddfbfd6bf781f36ae7a54bce5b0a6a4a9d1b25fb3c956c9865f10b0c2e2072f2be9efaf' ||
    x'625b413f7e2fdf72b6367fa196172cf2dd665d5b766ff0c342d37a55eec37b912a5b7569d6981a2d3bad970de72ac08f9bd32e1d715c4e7f7b217a' ||
    x'fc5ebae56c6dfe322d87c541bfdb006bcbfffc63970eec1fdf8945f8f2f779f89b0c6d4b58176ff9fb9df7ac6557ad65bfbe5b79f8695de5f069b2' ||
    x'2da75f04fe4f2d676bf3176a7985efbecfc602df8b5f3a7e6757f89adf5ae082dc7fe9e8b465ab5fd650a72dbb9332a54036aca90a5fd2d39486ff' ||
    x'b9e56c6dfe522d8752a70cfc58ed6cf08dad50e3ff2143e6bb8aedace5a55836df956ca7af598cd1af5ef469cb8b96aaf0cd9496d32f0cff73cb25' ||
    x'7afc97969721e8779f8a3b7c8f3e8cd75cbd1aff4f1972555a0e9f5a6aebbce62f3fa6ce5ff35403fe5e59997d39fdc235fe49cb056afcb7968bd5' ||
    x'f8b1b75fe11f6f267341eebfddc9ce5afe1a7ef5dcbfb51c16f6fe76c2e80f63e9f5e9a66ca2e55bf83fb5fcfdacce6bcbe1e3b640365c82efb21e' ||
    x'dfe965b9175ba9e525e75f7e729db5fcf045b9a9d1b259b6aaab7025f0367b1a5ef4b69c7edad1345b49bf78cbdfcfe37f68f9db0c6df3f8b1d489' ||
    x'f0fd3cbebb2cf7053e5c4e5bfe7aac72d2b2b3658ea17c78cd754a1de23d38724b001ff804f00902f804017c82003e41009f20804fd48aff03e5dd' ||
    x'9fadaa979e8e0000000049454e44ae426082'
where ZONA_ID = '001' and SUBZ_COD = '02';
