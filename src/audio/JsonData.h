#pragma once
// Integers by number, kept as one JSON object.

#include <string>

#include "json11/json11.hpp"

namespace zw {

class JsonData {
public:
    // The key names a text of the user store, or a file in the writable folder.
    void setup(const std::string& key, bool toFile);

    // Saves at once.
    void set(int key, int value);
    int get(int key, int fallback) const;

    void saveData() const;

    // Gives the parser's complaint, if there is one; then there are no values.
    std::string loadData();

    // What is stored; the values in memory stay.
    void deleteData() const;

private:
    std::string filePath() const;

    std::string key_;
    bool toFile_ = false;
    json11::Json::object values_;
};

}  // namespace zw
