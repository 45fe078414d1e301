#pragma once

#include <string>

#include "json11/json11.hpp"

// A base for classes that store their data as JSON values by name: in the user store or, with `asFile`, as
// files in the writable folder.
class CDataJsonSer {
public:
    // Returns the stored value. Returns null when there is no such value, or when the value is not JSON. With
    // `nameFirst`, a file is looked for on the search paths first, and only then in the writable folder.
    static json11::Json _loadData(const std::string& name, bool asFile, bool nameFirst = false);
    static void _saveData(const std::string& name, const json11::Json& value, bool asFile);
    static void _deleteData(const std::string& name, bool asFile);
};
