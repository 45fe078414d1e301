#pragma once
// One space of the player's data: typed values by key, and a folder for whole files.

#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <vector>

class KeyValueStore;

// Values set and files written survive a killed process: the next start finds the old ones or the new ones,
// whole. A sync space belongs to the folder that can be carried to another device; an insync one stays here.
class DataSaveSpace {
public:
    DataSaveSpace(const std::string& name, bool sync) : DataSaveSpace(name, {}, sync) {}

    // With a key, the values are encrypted; files never are.
    DataSaveSpace(const std::string& name, const std::string& cryptKey, bool sync);
    DataSaveSpace(const DataSaveSpace&) = delete;
    DataSaveSpace& operator=(const DataSaveSpace&) = delete;

    // The default when the key is absent; `found` tells which. Setters give whether the value was stored.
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

    // Bytes, kept as Base64. The default is such a text too; one that is no Base64 gives no bytes.
    std::string getDataForKey(const std::string& key, const std::string& fallback,
                              bool* found = nullptr) const;
    bool setDataForKey(const std::string& key, const std::string& bytes);

    KeyValueStore* getMMKV() const { return store_; }
    bool backupMMKV();   // to a folder inside the space
    bool restoreMMKV();  // from there

    // Both end in "/".
    std::string getFilesFolder() const { return documentFolder_ + "/"; }
    std::string getWritablePath() const { return documentFolder_ + "/"; }
    void addSearchPath(bool front);

    // Names may hold folders, which must be there already. With a callback the work is done in the
    // background, in the order asked for, and the callback is called there.
    using Written = std::function<void(bool success)>;
    using Read = std::function<void(const std::string& content)>;
    bool persistFile(const std::string& name, const std::string& content);
    bool persistFile(const std::string& name, const std::string& content, Written callback);
    bool readFile(const std::string& name, std::string& content) const;
    bool readFile(const std::string& name, Read callback) const;

    // False when the file ends before that; what is missing reads as zero bytes.
    bool readPartialFile(const std::string& name, std::string& content, size_t position, size_t length) const;

    bool removeFile(const std::string& name);

    // The files found when the space was opened and those written since; removed ones stay listed.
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
