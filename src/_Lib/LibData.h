#pragma once

#include <set>
#include <string>

#include "json11/json11.hpp"

// Keeps named values as one JSON text in the `UserStore` or in a file. Changes stay in memory until
// `saveData`. `getInt`, `getStr` and `getBool` return `fallback` only if the key is missing. A value of
// another type reads as 0, an empty text or false.
class LibData {
public:
    virtual ~LibData() = default;

    // Sets where the values are kept: in the file `name` of the writable folder, or under the key `name` in
    // the `UserStore`. Reads nothing yet.
    virtual void setup(const std::string& name, bool asFile);

    std::string loadData();  // reads the stored values; returns an error message, or an empty text
    bool saveData() const;
    void deleteData() const;  // deletes what is stored, but not the values in memory

    void setInt(const std::string& key, int value) { values[key] = value; }
    void setInt(int key, int value) { setInt(std::to_string(key), value); }
    void setStr(const std::string& key, const std::string& value) { values[key] = value; }
    void setBool(const std::string& key, bool value) { values[key] = value; }
    void setIntSet(const std::string& key, const std::set<int>& value) { values[key] = value; }
    void setJson(const std::string& key, const json11::Json& value) { values[key] = value; }
    void trigger(const std::string& key, int step) { setInt(key, getInt(key, 0) + step); }

    int getInt(const std::string& key, int fallback) const;
    int getInt(int key, int fallback) const { return getInt(std::to_string(key), fallback); }
    std::string getStr(const std::string& key, const std::string& fallback) const;
    bool getBool(const std::string& key, bool fallback) const;
    // Returns the numbers of a list, or `fallback` if the key is missing or its value is no list.
    std::set<int> getIntSet(const std::string& key, const std::set<int>& fallback) const;
    json11::Json getJson(const std::string& key, const json11::Json& fallback) const;

    void erase(const std::string& key) { values.erase(key); }
    void eraseAll() { values.clear(); }

private:
    std::string getPath() const;

    std::string storeName;
    bool toFile = false;
    json11::Json::object values;
};
