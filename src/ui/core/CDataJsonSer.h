#pragma once
// The base of what saves itself as one JSON value, under a name of its own.

#include <string>

#include "json11/json11.hpp"

// In the user store, or in a file of that name in the writable folder.
class CDataJsonSer {
public:
    // Null when there is nothing, or no JSON. `nameFirst`: a file that the search paths find counts first.
    static json11::Json _loadData(const std::string& name, bool asFile, bool nameFirst = false);
    static void _saveData(const std::string& name, const json11::Json& value, bool asFile);
    static void _deleteData(const std::string& name, bool asFile);
};
