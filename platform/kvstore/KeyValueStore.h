#pragma once
// Typed values by key in one file. A value that was set survives a killed process.

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// Safe from any thread; every operation is atomic. Instances belong to the library and are never destroyed.
class KeyValueStore {
public:
    // The numbers stand in the files.
    enum class Kind : uint8_t { None, Bool, Int32, UInt32, Int64, Float, Double, Text, TextList };

    // The folder of instances that name none. Only the first call counts; before it, that is the stores
    // folder of the game. `logLevel` is the lowest priority of log lines that are written.
    static void initialize(const std::string& root, int logLevel);

    // Never null. An open id gives its instance, whatever key and folder are asked for. An empty key leaves
    // the file unencrypted, an empty folder is the root.
    static KeyValueStore* open(const std::string& id, const std::string& cryptKey = {},
                               const std::string& folder = {});

    // The default when the key is absent or holds another kind; `found` tells which.
    bool getBool(const std::string& key, bool fallback = false, bool* found = nullptr) const;
    int32_t getInt32(const std::string& key, int32_t fallback = 0, bool* found = nullptr) const;
    uint32_t getUInt32(const std::string& key, uint32_t fallback = 0, bool* found = nullptr) const;
    int64_t getInt64(const std::string& key, int64_t fallback = 0, bool* found = nullptr) const;
    float getFloat(const std::string& key, float fallback = 0, bool* found = nullptr) const;
    double getDouble(const std::string& key, double fallback = 0, bool* found = nullptr) const;
    std::string getText(const std::string& key, const std::string& fallback = {},
                        bool* found = nullptr) const;
    std::vector<std::string> getTextList(const std::string& key,
                                         const std::vector<std::string>& fallback = {},
                                         bool* found = nullptr) const;

    // False when the value could not be stored.
    bool setBool(const std::string& key, bool value);
    bool setInt32(const std::string& key, int32_t value);
    bool setUInt32(const std::string& key, uint32_t value);
    bool setInt64(const std::string& key, int64_t value);
    bool setFloat(const std::string& key, float value);
    bool setDouble(const std::string& key, double value);
    bool setText(const std::string& key, const std::string& value);
    bool setTextList(const std::string& key, const std::vector<std::string>& value);

    bool has(const std::string& key) const;
    Kind kindOf(const std::string& key) const;  // None when absent
    bool remove(const std::string& key);

    // Waits until the disk has everything.
    void flush();

    // The same on a thread of its own: the caller does not wait.
    void flushSoon();

    // Lets go of the file, so that its folder may be renamed. The handle stays valid: gets give defaults and
    // sets false until `open` with the same id revives it from the folder then given.
    void close();

    // Copies this instance to or from a folder. A restore shows at once; a failed one changes nothing.
    bool backup(const std::string& folder);
    bool restore(const std::string& folder);

    KeyValueStore(const KeyValueStore&) = delete;
    KeyValueStore& operator=(const KeyValueStore&) = delete;

private:
    struct State;

    explicit KeyValueStore(const std::string& id);
    ~KeyValueStore();

    std::unique_ptr<State> state_;
};
