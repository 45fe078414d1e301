#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vec2.h"
#include "engine/events/Listeners.h"
#include "json11/json11.hpp"

// Holds named values as one JSON object. Setters only change the object in memory; `flush` stores it as one
// text if something has changed. DataDefault and Vz_UserDefault derive from it, and each can read what the
// other has stored. Main thread only.
//
// If a key is missing or has a value of another type, a getter returns `fallback`, or leaves the caller's
// list unchanged. Reading a missing key adds it with the value null, which is then stored as well.
class JsonStore {
public:
    JsonStore(const JsonStore&) = delete;
    JsonStore& operator=(const JsonStore&) = delete;

    // Sets the key under which the values are stored. Pending changes are first stored under the old key. If
    // the key changes, forgets all values and reads those that are stored under the new key. `encrypt` does
    // not change how values are stored.
    virtual void setMainDataKey(const std::string& key, bool encrypt);
    void setDataEncrypt(bool encrypt);

    void readJsonData();
    // Stores the object if it has changed. If that fails, the next call tries again.
    void flush();
    void markDirty() { dirty_ = true; }

    virtual void toBackground() { flush(); }

    void setBoolForKey(const std::string& key, bool value);
    bool getBoolForKey(const std::string& key, bool fallback);
    void setIntegerForKey(const std::string& key, int value);
    int getIntegerForKey(const std::string& key, int fallback);
    void setFloatForKey(const std::string& key, float value);
    float getFloatForKey(const std::string& key, float fallback);
    void setDoubleForKey(const std::string& key, double value);
    double getDoubleForKey(const std::string& key, double fallback);
    void setStringForKey(const std::string& key, const std::string& value);
    std::string getStringForKey(const std::string& key, const std::string& fallback);

    void setIntArrayForKey(const std::string& key, const std::vector<int>& values);
    void getIntArrayForKey(const std::string& key, std::vector<int>& values);
    std::vector<int> getIntArrayForKey(const std::string& key);
    void setStringArrayForKey(const std::string& key, const std::vector<std::string>& values);
    void getStringArrayForKey(const std::string& key, std::vector<std::string>& values);
    std::vector<std::string> getStringArrayForKey(const std::string& key);

    void setMapForKey(const std::string& key, const std::map<std::string, json11::Json>& members);
    void getMapForKey(const std::string& key, std::map<std::string, json11::Json>& members);

    // ---- Lists and maps. These getters keep what the caller's list or map already holds, and add the stored
    // values.

    void setVec2ListForKey(const std::string& key, const std::vector<engine::Vec2>& points, bool asInt);
    void getVec2ListForKey(const std::string& key, std::vector<engine::Vec2>& points);
    void setMultIntArrayForKey(const std::string& key, const std::vector<std::vector<int>>& rows);
    void getMultIntArrayForKey(const std::string& key, std::vector<std::vector<int>>& rows);
    void setMap_IntIntForKey(const std::string& key, const std::map<int, int>& values);
    void getMap_IntIntForKey(const std::string& key, std::map<int, int>& values);

    // Stores a list of numbers as one text, with `width` digits of base 64 for each number. The numbers must
    // lie between 0 and 64^width - 1.
    void setInt64ListForKey(const std::string& key, const std::vector<int>& values, int width);
    void getInt64ListForKey(const std::string& key, std::vector<int>& values, int width);

    // Turns a number into `width` digits of base 64. The digits are "0" to "9", "A" to "Z", "a" to "z", "-"
    // and "_".
    static std::string to64Str(int value, int width);
    static int to64Int(const std::string& digits);
    static char to64Char(int digit);
    static int to64Int(char digit);

protected:
    JsonStore() = default;
    // Does not flush. Classes that derive directly from this one must do so in their destructors, because
    // their `writeText` can no longer be called here.
    virtual ~JsonStore() = default;

    virtual std::string readText(const std::string& mainKey) const;
    virtual bool writeText(const std::string& mainKey, const std::string& text);

    json11::Json& member(const std::string& key) { return data_[key]; }
    void setMember(const std::string& key, json11::Json value);

    // A listener that is called after all other listeners of its event.
    using Listener = engine::RefPtr<engine::CustomListener>;
    static Listener listen(const std::string& eventName, std::function<void()> action);
    static void stopListening(Listener& listener);

    json11::Json::object data_;
    bool dirty_ = false;

private:
    std::string mainKey_ = "dat";
    bool encrypt_ = true;
};
