#pragma once
// The small store that screens and directors own: one JSON object under one key of the user store.

#include <set>

#include "storage/JsonStore.h"

class Vz_UserDefault : public JsonStore {
public:
    Vz_UserDefault() = default;
    ~Vz_UserDefault() override;  // flushes

    // Flushes, or calls `toForeground`, at every event of that name. A new name replaces the one before.
    void setBackEvent(const std::string& eventName);
    void setForeEvent(const std::string& eventName);
    void removeListener(bool fore);
    virtual void toForeground() {}

    // These read a text that is itself JSON as what it says, so "true" counts as true.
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
    void getJson(const std::string& key, json11::Json& value, const json11::Json& fallback) const;

    // Adds to a number and gives the sum.
    int trigger(const std::string& key, int delta, int fallback);

    // Both store the object at once.
    void erase(const std::string& key);
    void eraseAll();

    // Takes over the other store's values, not its key.
    void clone(const Vz_UserDefault& other);

    // The member, or the whole object when there is no such key, as JSON text.
    std::string log(const std::string& key) const;

    static void _convert(json11::Json& value);

private:
    Listener backListener_;
    Listener foreListener_;
};
