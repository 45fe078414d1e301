#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <vector>

class KeyValueStore;

// One space of the player's data: typed values by key, and a folder for whole files. If the process is
// killed, the next start finds each value and each file complete, either the old one or the new one. A sync
// space can be carried to another device; an insync space stays on this one.
class DataSaveSpace {
public:
    DataSaveSpace(const std::string& name, bool sync) : DataSaveSpace(name, {}, sync) {}

    // Opens the space, and makes it if it is new. If `cryptKey` is not empty, the values are encrypted. Files
    // are never encrypted.
    DataSaveSpace(const std::string& name, const std::string& cryptKey, bool sync);
    DataSaveSpace(const DataSaveSpace&) = delete;
    DataSaveSpace& operator=(const DataSaveSpace&) = delete;

    // The getters return `fallback` if the key is missing or holds a value of another type; `found` tells
    // whether there was a value. The setters return whether the value was stored.
    bool getBoolForKey(const std::string& key, bool fallback, bool* found = nullptr) const;
    bool setBoolForKey(const std::string& key, bool value);
    int32_t getIntegerForKey(const std::string& key, int32_t fallback, bool* found = nullptr) const;
    bool setIntegerForKey(const std::string& key, int32_t value);
    int64_t getInt64ForKey(const std::string& key, int64_t fallback, bool* found = nullptr) const;
    bool setInt64ForKey(const std::string& key, int64_t value);
    float getFloatForKey(const std::string& key, float fallback, bool* found = nullptr) const;
    bool setFloatForKey(const std::string& key, float value);
    double getDoubleForKey(const std::string& key, double fallback, bool* found = nullptr) const;
    bool setDoubleForKey(const std::string& key, double value);
    std::string getStringForKey(const std::string& key, const std::string& fallback,
                                bool* found = nullptr) const;
    bool setStringForKey(const std::string& key, const std::string& value);
    std::vector<std::string> getVectorForKey(const std::string& key, const std::vector<std::string>& fallback,
                                             bool* found = nullptr) const;
    bool setVectorForKey(const std::string& key, const std::vector<std::string>& value);

    // Returns bytes, which are stored as a Base64 text. `fallback` is a Base64 text, too. If the text is not
    // Base64, throws a std::runtime_error that tells why.
    std::string getDataForKey(const std::string& key, const std::string& fallback,
                              bool* found = nullptr) const;
    bool setDataForKey(const std::string& key, const std::string& bytes);

    KeyValueStore* getMMKV() const { return store_; }
    bool backupMMKV();   // copies all values to a folder inside the space
    bool restoreMMKV();  // replaces all values by those that `backupMMKV` has copied

    // getFilesFolder and getWritablePath return the folder of the space's files, with "/" at the end.
    std::string getFilesFolder() const { return documentFolder_ + "/"; }
    std::string getWritablePath() const { return documentFolder_ + "/"; }
    void addSearchPath(bool front);

    // ---- Files. Their names may include folders, which must exist. With a callback, a function works on a
    // background thread and calls the callback there. Such calls are carried out in their order.

    using Written = std::function<void(bool success)>;
    using Read = std::function<void(const std::string& content)>;
    bool persistFile(const std::string& name, const std::string& content);
    bool persistFile(const std::string& name, const std::string& content, Written callback);
    bool readFile(const std::string& name, std::string& content) const;
    bool readFile(const std::string& name, Read callback) const;

    // Reads `length` bytes from `position` on. If the file is too short, returns false and fills the rest of
    // `content` with zeros.
    bool readPartialFile(const std::string& name, std::string& content, size_t position, size_t length) const;

    bool removeFile(const std::string& name);

    // Returns the names of the files that were directly in the space's folder when it was opened, and of
    // those written since then. The names of removed files stay in the list.
    std::set<std::string> listAllFiles() const { return fileNames_; }

private:
    friend class DataSave;

    void open();
    void close();

    const std::string identifier_;
    const std::string cryptKey_;
    const std::string storeFolder_;
    const std::string documentFolder_;
    KeyValueStore* store_ = nullptr;
    std::set<std::string> fileNames_;
};
