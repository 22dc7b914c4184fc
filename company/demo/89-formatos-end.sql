drop procedure TOTALS;
drop procedure LETTERHEAD;
drop procedure COLUMNS;
drop procedure FIELDS;
drop procedure SHAPES;
drop procedure TEXTS;
drop procedure ITEMS;
drop procedure LAYOUT;
