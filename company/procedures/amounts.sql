-- What a sales document comes to: a line, the foot, what the customer withholds, what is to be paid.
--
-- These rules stand here alone. The program calculates by this very text while somebody types, without asking the server: the
-- build takes what stands between BEGIN and END into src/sales/line.cpp and totals.cpp. So it holds only what SQL and C++ say alike:
-- assignments of sums, iif(), !=, and the functions of src/sales/amounts.h. Names are those of line.h and totals.h.
--
-- Codes say how an amount is rounded, as for ROUND_TO.

set term ^ ;

-- A quantity of one article at its price. INALC is what the line bears already where nobody calculates that tax.
create or alter procedure LINE_AMOUNTS(
    CANT numeric(18,4), PRUNIT numeric(18,4), RECARGO numeric(18,4), DTOPORC numeric(18,4), DTO1 numeric(18,4), DTO2 numeric(18,4),
    DTO3 numeric(18,4), IVAPORC numeric(18,4), INALCP numeric(18,4), CONSUMO numeric(18,4), INALC numeric(18,4), IVAINC boolean,
    totals smallint, everyItem boolean, consumptionInPrice boolean, nationalTax boolean, cascade boolean)
returns (DTOMONTO numeric(18,4), DTOM1 numeric(18,4), DTOM2 numeric(18,4), DTOM3 numeric(18,4), IVAMONTO numeric(18,4),
    INALCM numeric(18,4), TOTAL numeric(18,4))
as
declare PRICE numeric(18,4);
declare GROSS numeric(18,4);
declare AMOUNT numeric(18,4);
declare TAXED numeric(18,4);
declare WHOLE numeric(18,4);
begin
    PRICE = PRUNIT + iif(RECARGO != 0, PROPORTION(PRUNIT, RECARGO, 100, -4), 0);
    DTOMONTO = iif(DTOPORC != 0, ROUND_TO(PROPORTION(PRICE, DTOPORC, 100, -4), -2), 0);
    GROSS = PROPORTION(PRICE, CANT, 1, -4);
    GROSS = iif(DTOPORC != 0, PROPORTION(GROSS, 100 - DTOPORC, 100, -4), GROSS);
    DTOM1 = iif(cascade, PROPORTION(GROSS, DTO1, 100, totals), 0);
    DTOM2 = iif(cascade, PROPORTION(GROSS - DTOM1, DTO2, 100, totals), 0);
    DTOM3 = iif(cascade, PROPORTION(GROSS - DTOM1 - DTOM2, DTO3, 100, totals), 0);
    AMOUNT = GROSS - DTOM1 - DTOM2 - DTOM3;

    TAXED = AMOUNT - iif(IVAINC or consumptionInPrice, CONSUMO, 0) - iif(IVAINC and not nationalTax, INALC, 0);
    WHOLE = 100 + iif(IVAINC, IVAPORC + iif(nationalTax, INALCP, 0), 0);
    IVAMONTO = iif(AMOUNT != 0, PROPORTION(TAXED, IVAPORC, WHOLE, iif(everyItem, totals, -4)), 0);
    IVAMONTO = ROUND_TO(IVAMONTO, -2);
    INALCM = iif(IVAINC, PROPORTION(TAXED, INALCP, WHOLE, iif(everyItem, totals, -4)), PROPORTION(AMOUNT, INALCP, 100, -4));
    INALCM = iif(AMOUNT != 0, iif(nationalTax, ROUND_TO(INALCM, -2), INALC), 0);
    TOTAL = ROUND_TO(AMOUNT + iif(IVAINC, 0, IVAMONTO + iif(consumptionInPrice, 0, CONSUMO + INALCM)), -2);
    TOTAL = PROPORTION(TOTAL, 1, 1, iif(everyItem, totals, -2));
end^

-- A percentage of a declared value. DAYS: of a year, for the quantity's days, and taxed.
create or alter procedure BASE_AMOUNTS(BASE numeric(18,4), PORCBASE numeric(18,4), CANT numeric(18,4), IVAPORC numeric(18,4), DAYS boolean)
returns (AMOUNT numeric(18,4), VAT numeric(18,4))
as
begin
    AMOUNT = PROPORTION(PROPORTION(BASE, PORCBASE, 100, -4), iif(DAYS, CANT, 1), iif(DAYS, 360, 1), -2);
    VAT = iif(DAYS, ROUND_TO(PROPORTION(AMOUNT, IVAPORC, 100, -4), -2), 0);
end^

-- From the sums of the lines to the total. DISCOUNT and CHARGE are what was typed as foot discount and extra value; SERVICES is what is
-- charged for with a percentage instead, where ASKED. HELD is what the customer's percentages are of. Of goods that come back of an
-- invoice, SOLD is what that had taxed, and what it bore: the additional value gives back the taxes that it had there. Where the whole bears
-- the rate of the last line, others may have lost more VAT than was charged: that is all there is to relieve. What is left of goods that were
-- exchanged may tell no rate at all: then the additional value bears none.
create or alter procedure FOOT_AMOUNTS(
    LINES numeric(18,4), VAT numeric(18,4), CONSUMPTION numeric(18,4), INALC numeric(18,4), DISCOUNTS numeric(18,4), OTHERS numeric(18,4),
    RELIEVED numeric(18,4), SERVICES numeric(18,4), LAST_RATE numeric(18,4), SOLD numeric(18,4), SOLD_VAT numeric(18,4),
    SOLD_RELIEVED numeric(18,4), DTOPOR numeric(18,4), DISCOUNT numeric(18,4),
    ADICIONAL numeric(18,4), CHARGE numeric(18,4), ASKED boolean, totals smallint, discountOfLines boolean, vatOfSubtotal boolean,
    consumptionApart boolean, apartFromVat boolean, nationalTax boolean, roundsNational boolean, serviceRate numeric(18,4))
returns (SUBTOTAL numeric(18,4), DTOMONTO numeric(18,4), IVAMONTO numeric(18,4), DEC2799 numeric(18,4), EXTRA numeric(18,4),
    NACIONAL numeric(18,4), TOTAL numeric(18,4), HELD numeric(18,4))
as
declare GOODS numeric(18,4);
declare MOST numeric(18,4);
declare APART numeric(18,4);
declare TAKEN numeric(18,4);
declare BASE numeric(18,4);
declare TAXED numeric(18,4);
declare RATED boolean;
declare PLACES smallint;
begin
    NACIONAL = iif(nationalTax, PROPORTION(INALC, 1, 1, iif(roundsNational, totals, -2)), 0);
    GOODS = LINES - VAT - NACIONAL;
    APART = iif(consumptionApart, CONSUMPTION, 0);
    SUBTOTAL = PROPORTION(GOODS - OTHERS, 1, 1, totals);

    MOST = iif(GOODS > 0, GOODS, 0);
    DTOMONTO = iif(DISCOUNT != 0, DISCOUNT, minvalue(PROPORTION(GOODS - APART, DTOPOR, 100, totals), MOST));
    DTOMONTO = iif(discountOfLines, ROUND_TO(DISCOUNTS, -2), iif(DTOMONTO > MOST, 0, DTOMONTO));
    TAKEN = iif(discountOfLines, 0, DTOMONTO);

    BASE = GOODS - iif(discountOfLines and not apartFromVat, 0, APART);
    PLACES = iif(SOLD != 0, -4, totals);
    RATED = vatOfSubtotal or (abs(VAT) <= abs(BASE) and (VAT >= 0 or BASE < 0) and (VAT <= 0 or BASE > 0));
    TAXED = iif(GOODS != 0 and BASE != 0, iif(SOLD != 0 or not RATED, 0, ADICIONAL) + BASE - TAKEN, 0);
    IVAMONTO = iif(TAXED != 0, PROPORTION(TAXED, iif(vatOfSubtotal, LAST_RATE, VAT), iif(vatOfSubtotal, 100, BASE), PLACES), 0);
    IVAMONTO = iif(SOLD != 0, PROPORTION(IVAMONTO + PROPORTION(ADICIONAL, SOLD_VAT, SOLD, -4), 1, 1, totals), IVAMONTO);
    DEC2799 = iif(TAXED != 0, PROPORTION(TAXED, RELIEVED, BASE, PLACES), 0);
    DEC2799 = iif(SOLD != 0, PROPORTION(DEC2799 + PROPORTION(ADICIONAL, SOLD_RELIEVED, SOLD, -4), 1, 1, totals), DEC2799);
    DEC2799 = iif(vatOfSubtotal and abs(DEC2799) > abs(IVAMONTO), IVAMONTO, DEC2799);
    EXTRA = iif(ASKED, PROPORTION(SERVICES, serviceRate, 100, totals), CHARGE);
    TOTAL = PROPORTION(EXTRA + IVAMONTO + ADICIONAL + GOODS - TAKEN, 1, 1, totals) - DEC2799 + NACIONAL;
    HELD = ADICIONAL + GOODS - TAKEN - APART;
end^

-- Whether the rest of an invoice's goods comes back as it was sold: what differs from the rest of its amounts by more than roundings was
-- meant.
create or alter function AS_SOLD(DISCOUNT numeric(18,4), ADICIONAL numeric(18,4), EXTRA numeric(18,4), ITEMS integer, UNIT numeric(18,4))
    returns boolean
as
begin
    return abs(DISCOUNT) <= UNIT * ITEMS and abs(ADICIONAL) <= UNIT and abs(EXTRA) <= UNIT;
end^

-- A withholding: RATE of PER parts of an amount, once HELD exceeds what the customer begins with; EVEN_LESS: whatever it is.
create or alter function WITHHELD(HELD numeric(18,4), ABOVE numeric(18,4), EVEN_LESS boolean, AMOUNT numeric(18,4), RATE numeric(18,4),
                                  PER smallint, CODE smallint) returns numeric(18,4)
as
begin
    return iif(HELD != 0 and (EVEN_LESS or HELD > ABOVE), PROPORTION(AMOUNT, RATE, PER, CODE), 0);
end^

-- "Neto a pagar". Where the company withholds CREE itself, the customer pays that, too.
create or alter function NET_TO_PAY(TOTAL numeric(18,4), RTFTE numeric(18,4), RTIVA numeric(18,4), RTICA numeric(18,4),
                                    RTCREE numeric(18,4), OWN_CREE boolean) returns numeric(18,4)
as
begin
    return TOTAL - coalesce(RTFTE, 0) - coalesce(RTIVA, 0) - coalesce(RTICA, 0) - iif(OWN_CREE, 0, coalesce(RTCREE, 0));
end^

set term ; ^
