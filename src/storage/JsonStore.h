#pragma once
// Named values held as one JSON object and stored as one text. Both of the game's stores are made of it and
// read each other's texts.

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vec2.h"
#include "engine/events/Listeners.h"
#include "json11/json11.hpp"

// Setters change memory only; `flush` stores the object when something has changed. For the main thread.
//
// A getter gives its default, or leaves its list alone, when the key is missing or holds something else.
// Asking for a missing key adds it to the object as a null, which the next stored text shows.
class JsonStore {
public:
    JsonStore(const JsonStore&) = delete;
    JsonStore& operator=(const JsonStore&) = delete;

    // Stores what is pending, then turns to the object under this key; it is empty when there is none. The
    // flag changes nothing in what is stored.
    virtual void setMainDataKey(const std::string& key, bool encrypt);
    void setDataEncrypt(bool encrypt);

    void readJsonData();
    void flush();  // what could not be written stays to be written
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

    // These getters add to what the list or map already holds.
    void setVec2ListForKey(const std::string& key, const std::vector<engine::Vec2>& points, bool asInt);
    void getVec2ListForKey(const std::string& key, std::vector<engine::Vec2>& points);
    void setMultIntArrayForKey(const std::string& key, const std::vector<std::vector<int>>& rows);
    void getMultIntArrayForKey(const std::string& key, std::vector<std::vector<int>>& rows);
    void setMap_IntIntForKey(const std::string& key, const std::map<int, int>& values);
    void getMap_IntIntForKey(const std::string& key, std::map<int, int>& values);

    // Numbers from 0 to 64^width - 1, packed into one text of `width` digits each.
    void setInt64ListForKey(const std::string& key, const std::vector<int>& values, int width);
    void getInt64ListForKey(const std::string& key, std::vector<int>& values, int width);

    // The digits of those texts: "0" to "9", "A" to "Z", "a" to "z", "-" and "_".
    static std::string to64Str(int value, int width);
    static int to64Int(const std::string& digits);
    static char to64Char(int digit);
    static int to64Int(char digit);

protected:
    JsonStore() = default;
    virtual ~JsonStore() = default;  // the stores flush in their own destructors, while they can still write

    virtual std::string readText(const std::string& mainKey) const;
    virtual bool writeText(const std::string& mainKey, const std::string& text);

    json11::Json& member(const std::string& key) { return data_[key]; }
    void setMember(const std::string& key, json11::Json value);

    // A listener that is heard after all others.
    using Listener = engine::RefPtr<engine::CustomListener>;
    static Listener listen(const std::string& eventName, std::function<void()> action);
    static void stopListening(Listener& listener);

    json11::Json::object data_;
    bool dirty_ = false;

private:
    std::string mainKey_ = "dat";
    bool encrypt_ = true;
};
