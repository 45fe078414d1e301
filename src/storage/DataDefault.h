#pragma once
// The store on which the dealing layer and the application data build.

#include "engine/files/Data.h"
#include "storage/JsonStore.h"

namespace SS {

// Strategies and records derive from it and write their fields in `toBackground`.
class DataDefault : public JsonStore {
public:
    DataDefault() = default;
    ~DataDefault() override;  // flushes, without asking `toBackground`

    // Set before the main key: the object lives in the writable folder, in a file named after the key, and
    // not in the user store.
    bool inFile = false;

    // Calls `toBackground` at every event of that name. Only the first name counts.
    void setBackEvent(const std::string& eventName);

    // Empties the object in memory; what is stored stays until a later change is flushed.
    void clearData();

    // Bytes as Base64. Setting them alone leaves nothing to be written.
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
