#pragma once
// The store that dealing and the application's data are built on.

#include "engine/files/Data.h"
#include "storage/JsonStore.h"

namespace SS {

// Strategies and records derive from this class. They write their fields in `toBackground`.
class DataDefault : public JsonStore {
public:
    DataDefault() = default;
    ~DataDefault() override;  // flushes, but does not call `toBackground`

    // True: the object is stored in a file of the writable folder, named after the main key, and not in the
    // user store. Set this before the main key.
    bool inFile = false;

    // Calls `toBackground` at each event of this name. Only the first call has an effect.
    void setBackEvent(const std::string& eventName);

    // Empties the object in memory. What is stored stays until a later change is flushed.
    void clearData();

    // Keeps bytes as Base64 text. This does not count as a change: `flush` stores the bytes only if something
    // else has changed, too.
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
