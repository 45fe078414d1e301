#pragma once

#include <set>

#include "storage/JsonStore.h"

// Keeps named values for screens and directors, as one JSON object under one key of the user store.
class Vz_UserDefault : public JsonStore {
public:
    Vz_UserDefault() = default;
    ~Vz_UserDefault() override;  // stores pending changes

    // Calls `toBackground`, which flushes, whenever an event of this name is dispatched. If this function is
    // called again, the new name replaces the previous one.
    void setBackEvent(const std::string& eventName);

    // Calls `toForeground` whenever an event of this name is dispatched. If this function is called again,
    // the new name replaces the previous one.
    void setForeEvent(const std::string& eventName);
    void removeListener(bool fore);
    virtual void toForeground() {}

    // ---- Values. If a value is a text that is itself JSON, getters read that JSON: the text "true" is read
    // as true.

    bool getBoolForKey(const std::string& key, bool fallback);
    int getIntegerForKey(const std::string& key, int fallback);
    void setIntSet(const std::string& key, const std::set<int>& values);
    void getIntSet(const std::string& key, std::set<int>& values, const std::set<int>& fallback);
    void setStrStrMap(const std::string& key, const std::map<std::string, std::string>& values);
    void getStrStrMap(const std::string& key, std::map<std::string, std::string>& values,
                      const std::map<std::string, std::string>& fallback);
    void setStrIntMap(const std::string& key, const std::map<std::string, int>& values);
    void getStrIntMap(const std::string& key, std::map<std::string, int>& values,
                      const std::map<std::string, int>& fallback);

    void setJson(const std::string& key, const json11::Json& value);
    // Copies the stored value, or `fallback`, to `value`. A text stays a text, even if it is itself JSON.
    void getJson(const std::string& key, json11::Json& value, const json11::Json& fallback) const;

    // Adds `delta` to the number under `key` and returns the sum. If there is no such number yet, starts from
    // `fallback`.
    int trigger(const std::string& key, int delta, int fallback);

    // `erase` and `eraseAll` remove values and store the object at once.
    void erase(const std::string& key);
    void eraseAll();

    // Replaces the values by those of `other`. The key of this store stays.
    void clone(const Vz_UserDefault& other);

    // Returns a value as JSON text, or the whole object if the key is missing.
    std::string log(const std::string& key) const;

    // Replaces a text that is itself JSON by the value that it describes. Other values stay as they are.
    static void _convert(json11::Json& value);

private:
    Listener backListener_;
    Listener foreListener_;
};
