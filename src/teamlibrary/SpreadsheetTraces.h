#pragma once

#include <QString>

/// What spreadsheets do to our tables of players, and how it is undone.
namespace SpreadsheetTraces {

/// Those that expect semicolons show each row in one cell, but for semicolons in someone's notes: these begin another,
/// and then all rows get as many. Puts the rows together again.
QString WithoutCellsAroundRows(const QString& text);
/// Of someone of whom this is known. An empty cell of someone else's table is no reason to forget it. Nor are letters
/// for which there are question marks, as old encodings lack them, or what spreadsheets make of numbers.
QString Told(const QString& cell, const QString& known);

} // namespace SpreadsheetTraces
