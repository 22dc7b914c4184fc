// What every grid offers by its pop-up menu: copy, paste, select all, print, save in one of five formats. One with the
// property "cuts" also cuts and deletes, and its print has the day above; one with "cutsRows" cuts and deletes its rows, never a cell.
#pragma once
#include "grid.h"

void gridMenu(GridView &g, QPoint at);
void copyCells(const GridView &g, bool row = false);      // the marked rows, else the current cell, or its row
void deleteCells(GridView &g);                            // the same
void pasteRows(GridView &g);
void printGrid(GridView &g);                              // by way of a preview
void drawGrid(const GridView &g, class QPrinter &printer);
bool saveRows(GridView &g, const QString &proposed = {}); // the marked rows; asks for the file
