#pragma once

#include "engine/files/Data.h"
#include "storage/JsonStore.h"

namespace SS {

// The base class of objects that store their data, such as strategies and records. Derived classes write
// their fields in `toBackground`.
class DataDefault : public JsonStore {
public:
    DataDefault() = default;
    ~DataDefault() override;  // stores pending changes, but does not call `toBackground`

    // If true, the object is stored in the writable folder, in a file named after the main key. If false, the
    // object is stored in the user store. Set `inFile` before the main key.
    bool inFile = false;

    // Calls `toBackground` whenever an event of this name is dispatched. Only the first call of this function
    // has an effect.
    void setBackEvent(const std::string& eventName);

    // Empties the object in memory. The stored data stay until a later change is flushed.
    void clearData();

    // Sets bytes, which are stored as Base64 text. This does not count as a change: `flush` stores the bytes
    // only if something else has changed, too.
    void setDataForKey(const std::string& key, const engine::Data& data);
    virtual engine::Data getDataForKey(const std::string& key, const engine::Data& fallback);

    void setInt(int index, int value) { setIntegerForKey(std::to_string(index), value); }
    int getInt(int index, int fallback) { return getIntegerForKey(std::to_string(index), fallback); }
    void setInt(const std::string& key, int value) { setIntegerForKey(key, value); }
    int getInt(const std::string& key, int fallback) { return getIntegerForKey(key, fallback); }

protected:
    std::string readText(const std::string& mainKey) const override;
    bool writeText(const std::string& mainKey, const std::string& text) override;

private:
    Listener backListener_;
};

}  // namespace SS
