#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <variant>
#include <vector>

// Keeps typed values by key in a file. A value that was set is not lost when the process is killed. Any
// thread may call at any time; every operation is atomic. `open` makes the stores, which are never destroyed.
class KeyValueStore {
public:
    // The type of a value. Files contain these numbers, so they must not change.
    enum class Kind : uint8_t { None, Bool, Int32, UInt32, Int64, Float, Double, Text, TextList };

    // Sets the folder for stores that are opened without a folder. By default it is
    // `engine::folders::stores`. Only the first call counts. Log lines with a priority below `logLevel` are
    // not written.
    static void initialize(const std::string& root, int logLevel);

    // Returns the store `id` and opens it if necessary. If it is open already, ignores the other parameters.
    // Never returns null. The file is encrypted unless `cryptKey` is empty. An empty `folder` means the one
    // that `initialize` has set.
    static KeyValueStore* open(const std::string& id, const std::string& cryptKey = {},
                               const std::string& folder = {});

    // A value of any type; `std::monostate` stands for a missing one.
    using Any = std::variant<std::monostate, bool, int32_t, uint32_t, int64_t, float, double, std::string,
                             std::vector<std::string>>;
    Any get(const std::string& key) const;

    // ---- Reading values of one type. If the key is missing or holds a value of another type, the getters
    // return `fallback` and set `found` to false.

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

    // ---- Writing. The setters return false if the value could not be stored.

    bool setBool(const std::string& key, bool value);
    bool setInt32(const std::string& key, int32_t value);
    bool setUInt32(const std::string& key, uint32_t value);
    bool setInt64(const std::string& key, int64_t value);
    bool setFloat(const std::string& key, float value);
    bool setDouble(const std::string& key, double value);
    bool setText(const std::string& key, const std::string& value);
    bool setTextList(const std::string& key, const std::vector<std::string>& value);

    // ---- Keys.

    bool has(const std::string& key) const;
    // Returns the type of a value; `Kind::None` if the key is missing.
    Kind kindOf(const std::string& key) const;
    bool remove(const std::string& key);  // removes a value; returns false if the removal could not be stored

    // ---- The file.

    // Waits until the disk has stored all changes.
    void flush();
    // Starts to flush all changes to the disk on another thread, and returns at once.
    void flushSoon();

    // Closes the file, so that its folder can be renamed. The store object stays valid, but reads as empty
    // and refuses changes until `open` is called with its id again.
    void close();

    // Writes a copy of the store's file into another folder. Returns false if that fails.
    bool backup(const std::string& folder);
    // Replaces all values by those of a copy that `backup` has made. If that fails, returns false and changes
    // nothing.
    bool restore(const std::string& folder);

    KeyValueStore(const KeyValueStore&) = delete;
    KeyValueStore& operator=(const KeyValueStore&) = delete;

private:
    struct State;

    explicit KeyValueStore(const std::string& id);
    ~KeyValueStore();

    std::unique_ptr<State> state_;
};
