#pragma once

#include <string>

struct sqlite3;

// Returns whether the database is damaged. Checks the whole file, which takes 90 ms for 100,000 rows with
// three indexes.
bool isDatabaseDamaged(sqlite3* connection);

// Replaces a damaged database by a new one with every row that can still be read. Keeps a copy of the damaged
// file. Before the call, all connections to the database must be closed.
void mendDatabase(const std::string& path);
