-- What a column may hold. The program takes its bounds from these checks: what is typed beyond them is refused at once, in every form.

create domain PERCENT_2 numeric(18,2) check (value between 0 and 100);    -- withholdings (ICA per thousand), taxes, discounts, commissions
create domain PERCENT_4 numeric(18,4) check (value between 0 and 100);
create domain DAYS integer check (value between 0 and 99999);             -- or months
create domain MONTH_OF_YEAR integer check (value between 1 and 12);
create domain UNSIGNED_0 integer check (value >= 0);                      -- limits, minimums, goals, rates of exchange
create domain UNSIGNED_2 numeric(18,2) check (value >= 0);
create domain UNSIGNED_4 numeric(18,4) check (value >= 0);
